"""Reads compositions.txt, whose head explains its words."""
import pathlib
from typing import NamedTuple

from people.cast import find_member
from people.wardrobe import costumes
from scenery.lights import LIGHTS

FILE = pathlib.Path(__file__).with_name("compositions.txt")


class Card(NamedTuple):
    """One line of the table. `x` and `y` are where the face is in the picture."""

    number: int
    trained: bool
    place: str
    light: str
    x: float
    y: float
    size: float
    slant: float
    face: list
    arms: list
    behind: list
    before: list

    @property
    def stars(self):
        return self.number % 10

    @property
    def name(self):
        return f"res{self.number // 10:03}{self.stars:03}_{'after_training' if self.trained else 'normal'}"

    @property
    def member(self):
        return costumes(find_member(self.number // 10))["stage" if self.trained else "casual"]

    @property
    def lamp_side(self):
        """One and two stars stand in their place's own light; the others in one that comes from where the picture has room."""
        return self.open_side if self.stars > 2 or self.place == "sky" else LIGHTS[self.place.strip("<>")].side

    @property
    def open_side(self):
        """Where the picture has room: 1 to the right of the member, -1 to the left."""
        return 1 if self.x <= 667 else -1


def each_card(draw):
    """Yields all that `draw` yields for each card; a mistake in the table ends the run with its line."""
    for line, text in enumerate(FILE.read_text(encoding="utf-8").splitlines(), 1):
        if text.strip() and not text.startswith("#"):
            try:
                yield from draw(parse(text))
            except KeyError as word:
                raise SystemExit(f"{FILE}:{line}: unknown word {word}") from word
            except ValueError as fault:
                raise SystemExit(f"{FILE}:{line}: {fault}") from fault


def parse(text):
    (card,), (place, light), framing, face, arms, behind, before = (column.split() for column in text.split("|"))
    x, y, size, slant = map(float, framing)
    return Card(int(card.rstrip("+")), card.endswith("+"), place, light, x, y, size, slant, face, arms, behind, before)
