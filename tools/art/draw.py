"""Draws the families of pictures in families/ into assets/pictures.

    python3 tools/art/draw.py              all families
    python3 tools/art/draw.py NAME ...     only these
    python3 tools/art/draw.py --check      changes nothing, and fails if anything would change

A family is one module in families/ with two names:

    OWNS        patterns like "members/*/half/**/*" below assets/pictures; a file that matches and isn't drawn is removed
    pictures()  yields (path below assets/pictures, text) for every file of the family
"""
import importlib
import pathlib
import sys

sys.dont_write_bytecode = True

HERE = pathlib.Path(__file__).resolve().parent
PICTURES = HERE.parent.parent / "assets" / "pictures"


def main(arguments):
    check = "--check" in arguments
    known = sorted(file.stem for file in (HERE / "families").glob("*.py"))
    names = [argument for argument in arguments if argument != "--check"] or known
    if unknown := [name for name in names if name not in known]:
        sys.exit(f"There is no family {unknown[0]}. There are: {', '.join(known)}.\n\n{__doc__}")
    changes = sum(draw(name, check) for name in names)
    sys.exit(1 if check and changes else 0)


def draw(name, check):
    """Brings one family's files up to date, and returns how many differed."""
    family = importlib.import_module(f"families.{name}")
    drawn = {PICTURES / path: text.encode() for path, text in family.pictures()}
    changed = [file for file, content in drawn.items() if not file.exists() or file.read_bytes() != content]
    stale = {file for pattern in family.OWNS for file in PICTURES.glob(pattern) if file.is_file() and file not in drawn}
    if not check:
        for file in changed:
            file.parent.mkdir(parents=True, exist_ok=True)
            file.write_bytes(drawn[file])
        for file in stale:
            remove(file)
    print(f"{name}: {len(drawn)} files, {sum(map(len, drawn.values())) // 1000} kB; {len(changed)} differed, {len(stale)} stale")
    return len(changed) + len(stale)


def remove(file):
    """Removes a file, and the folders that it leaves empty."""
    file.unlink()
    for folder in file.parents:
        if any(folder.iterdir()):
            return
        folder.rmdir()


if __name__ == "__main__":
    main(sys.argv[1:])
