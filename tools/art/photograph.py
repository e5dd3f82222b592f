"""Takes the photographs of the pages that explain the game again, from the pictures that the journeys of ./test have left.

    python3 tools/art/photograph.py            all of them
    python3 tools/art/photograph.py WORD ...   those with such a word in their journey or name

It needs ImageMagick. Take only those whose screens have changed, since each new file stays in the repository.
"""
import pathlib
import subprocess
import sys

sys.dont_write_bytecode = True

from families.guides import PAGES, photograph_of

ROOT = pathlib.Path(__file__).resolve().parent.parent.parent


def main(words):
    for screen, file in {page.screen: photograph_of(page) for page in PAGES.values()}.items():
        if words and not any(word in screen for word in words):
            continue
        source, target = ROOT / "artifacts/journeys" / f"{screen}.png", ROOT / "assets/pictures/tutorial" / file
        if not source.exists():
            sys.exit(f"There is no {source}: run ./test first.")
        target.parent.mkdir(exist_ok=True)
        subprocess.run(["convert", source, "-resize", "896x504!", "-strip", "-quality", "84", target], check=True)


if __name__ == "__main__":
    main(sys.argv[1:])
