# What ./play, ./check and the scripts in tools/ share: packages, build, tests and sheets. What fails is told above the last
# line.

say() { printf '\033[1m== %s\033[0m\n' "$*" >&2; }
trap '[ $? = 0 ] || say "Stopped: see above."' EXIT

jobs=${CTEST_PARALLEL_LEVEL:-$(nproc)} # how many programs run at once

# install_packages LIST: installs those of the list that are missing; uses sudo only when there are any.
install_packages() {
    local stamp=build/.${1//\//-} missing
    [ -f "$stamp" ] && [ "$stamp" -nt "$1" ] && return
    missing=$(comm -23 <(sort "$1") <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' | sed -n 's/^ii //p' | sort -u))
    if [ -n "$missing" ]; then
        say "Installing" $missing
        local root=""
        if [ "$(id -u)" != 0 ]; then
            root=sudo
            sudo true || { say "Without sudo, install them as root first: apt install" $missing; exit 1; }
        fi
        $root apt-get update -q >/dev/null
        $root env DEBIAN_FRONTEND=noninteractive apt-get install -yq --no-install-recommends $missing >/dev/null
    fi
    mkdir -p build && touch "$stamp"
}

# install_server_packages PRESET: a build that was configured without them has no server, and is configured anew.
install_server_packages() {
    install_packages tools/server/packages.txt
    grep -qs fernhill_serve "build/$1/build.ninja" || rm -f "build/$1/build.ninja"
}

# tests_in FILE...: their suites as an expression for ctest -R.
tests_in() {
    local suites
    suites=$(sed -nE 's/^TEST(_F|_P)?\((\w+), (\w+)\).*/\2/p' "$@" | sort -u | paste -sd '|')
    echo "(^|/)($suites)[./]" # ctest allows only few brackets
}

# sheets COLUMNSxROWS SIZE PICTURE...: lays them side by side with their names, in the folder sheets beside them.
sheets() {
    local tile=$1 size=$2 font
    font=$(fc-match -f '%{file}' Quicksand:bold)
    printf '%s\0' "${@:3}" | font=$font tile=$tile size=$size xargs -0 -P "$jobs" -n $((${tile/x/*})) sh -c \
        'montage -font "$font" -label %t "$@" -tile "$tile" -geometry "$size" -background "#F3DCB2" -quality 88 \
            "sheets/${1%.png}.jpg"' sheet
}

# build PRESET TARGET...
build() {
    local preset=$1
    shift
    install_packages packages.txt
    [ -f "build/$preset/build.ninja" ] || { say "Configuring ($preset)"; cmake --preset "$preset" >/dev/null; }
    say "Building ($preset)"
    local progress=
    [ -t 1 ] || progress=--quiet # one line that counts up, or none
    ninja -C "build/$preset" $progress "$@"
}
