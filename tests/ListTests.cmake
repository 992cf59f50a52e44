# Read by ctest when it starts: makes an entry of every few tests of a suite. They share a process, and with it what the
# game has unpacked and laid out, which takes two thirds of the time of a process each. Long tests run alone.
set(largest 6)
if(DEFINED ENV{FERNHILL_LONG_TESTS})
  set(largest 1)
endif()

if(NOT EXISTS ${program}) # `./check bingo` builds only what it needs
  return()
endif()
execute_process(COMMAND ${program} --gtest_list_tests OUTPUT_VARIABLE list RESULT_VARIABLE failed)
if(failed)
  message(FATAL_ERROR "${program} can't list its tests")
endif()

# An entry with the tests of `suite` that were collected.
macro(add_entry)
  if(tests)
    math(EXPR part "${part} + 1")
    list(TRANSFORM tests PREPEND "${suite}")
    list(JOIN tests ":" filter)
    string(REPLACE "_tests" "" folder ${label})
    set(entry "${folder}/${suite}${part}") # "play/Bingo.1"
    add_test("${entry}" ${program} "--gtest_filter=${filter}")
    set_tests_properties("${entry}" PROPERTIES LABELS ${label} ENVIRONMENT "${environment}"
      SKIP_RETURN_CODE 77) # see support/Main.cpp
    set(tests "")
  endif()
endmacro()

string(REPLACE "\n" ";" lines "${list}")
set(tests "")
foreach(line IN LISTS lines)
  string(REGEX REPLACE " *#.*" "" line "${line}") # the value of a parameter
  if(line MATCHES "^  (.+)")
    list(APPEND tests "${CMAKE_MATCH_1}")
    list(LENGTH tests count)
    if(count EQUAL largest)
      add_entry()
    endif()
  elseif(line MATCHES "^[^ ]+\\.$")
    add_entry()
    set(suite "${line}")
    set(part 0)
  endif()
endforeach()
add_entry()
