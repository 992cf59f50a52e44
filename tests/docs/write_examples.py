#!/usr/bin/env python3
"""Writes the examples of the pages in docs/ into a small project:  write_examples.py code|content OUT

The first line of an example names its place:
    // src/game/events/well/WishingWell.h                      a C++ file; a later example replaces it
    # content/texts/English/well.yaml                          a YAML file, or more lines at its end; a key that the file
                                                               has gets the new value
    # content/art/items.yaml, in Chain                         at the end of what this key holds
    // src/game/core/app/GameHubs.cpp, in startManagers, save   at the end of these lists or functions
Files of the game that are only added to are copied first. Examples without a place are not written.
"""
import pathlib
import re
import shutil
import sys
import textwrap

PROJECT = pathlib.Path(__file__).resolve().parents[2]
PAGES = ["adding-a-chain", "adding-a-chapter", "adding-a-feature", "changing-a-saved-record"]


def examples(page):
    """Gives (file, places in it, text) of each."""
    text = (PROJECT / "docs" / (page + ".md")).read_text()
    for block in re.findall(r"^ *```(?:cpp|yaml)\n.*?^ *```$", text, re.M | re.S):
        first, _, rest = textwrap.dedent(block).split("\n", 1)[1].rsplit("\n", 1)[0].partition("\n")
        if place := re.fullmatch(r"(?://|#) ((?:src|tests|content)/\S+?)(?:, in (.+))?", first):
            yield place[1], re.split(r", (?![^(]*\))", place[2]) if place[2] else [], rest


def add_to_map(text, key, added):
    """To YAML, at the end of what the key holds."""
    lines = text.split("\n")
    start = next(i for i, line in enumerate(lines) if re.match(rf"\s*{re.escape(key)}:", line))
    if "}" in lines[start]:
        before, _, after = lines[start].rpartition("}")
        return "\n".join([*lines[:start], before + ", " + added + "}" + after, *lines[start + 1:]])
    depth = len(lines[start]) - len(lines[start].lstrip())
    end = last = start + 1
    while end < len(lines) and (not lines[end].strip() or len(lines[end]) - len(lines[end].lstrip()) > depth):
        end += 1
        if lines[end - 1].strip():
            last = end
    return "\n".join(lines[:last] + [added] + lines[last:])


def add_at_end(text, added):
    """To YAML. A line whose key stands there already replaces the old one."""
    for line in added.split("\n"):
        key = re.match(r"\w+:", line)
        old = key and re.search(rf"^{key[0]} .*$", text, re.M)
        text = text[:old.start()] + line + text[old.end():] if old else text + line + "\n"
    return text


def add_to_braces(text, name, added):
    """To C++, at the end of a function or of a list in braces. Includes go to the top."""
    includes, added = re.fullmatch(r"((?:#include [^\n]*\n)*)\n?(.*)", added, re.S).groups()
    if "(" in name:  # the function gets these parameters
        name, parameters = name.rstrip(")").split("(")
        text = re.sub(rf"\b{name}\([^)]*\)", f"{name}({parameters})", text)
    at = text.index("{", re.search(rf"\b{name}\(", text).start()) + 1
    depth = 1
    while depth:
        depth += {"{": 1, "}": -1}.get(text[at], 0)
        at += 1
    before = text[:at - 1].rstrip()
    text = before + ("" if before[-1] in ";}" else ",") + "\n" + added + "\n" + text[at - 1:]
    return text.replace("#include", includes + "#include", 1)


def changed_files(folders):
    """Gives the texts of all files with an example, by their paths."""
    files = {}
    for page in PAGES:
        for file, places, text in examples(page):
            if file.split("/")[0] not in folders:
                continue
            adds_to_map = file.endswith(".yaml")
            old = files.get(file)
            if old is None and (PROJECT / file).exists():
                old = (PROJECT / file).read_text()
            for place in places:
                old = (add_to_map if adds_to_map else add_to_braces)(old, place, text)
            if not places:
                old = add_at_end(old, text) if adds_to_map and old else text + "\n"
            files[file] = old
    return files


def main(part, out):
    if part == "content":
        for folder in ["content", "build/content"]:  # what is compiled already saves time
            shutil.rmtree(out / folder, ignore_errors=True)
            shutil.copytree(PROJECT / folder, out / folder)
        if not (out / "tools").exists():
            (out / "tools").symlink_to(PROJECT / "tools")
        files = changed_files(["content"])
    else:
        files = changed_files(["src", "tests"])
        for path in [*out.glob("src/**/*.*"), *out.glob("tests/**/*.*")]:
            if path.relative_to(out).as_posix() not in files:
                path.unlink()
    for file, text in files.items():
        path = out / file
        path.parent.mkdir(parents=True, exist_ok=True)
        if not path.exists() or path.read_text() != text:
            path.write_text(text)


if __name__ == "__main__":
    main(sys.argv[1], pathlib.Path(sys.argv[2]))
