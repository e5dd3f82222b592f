"""The chapters' covers, each from its line in covers.txt, in front of the place that its table names as `backgroundImage`."""
import csv
import math
import pathlib
import random
import re
from typing import NamedTuple

from cards.effects import EFFECTS
from cards.painter import MOODS
from cards.poses import HEM, posed, wrists
from cards.props import has_colours, inked, prop
from cards.props.parts import DARK, rod
from kit.colours import BAND
from kit.light import lit
from kit.svg import curve, group, line, picture
from people.cast import GUESTS, MEMBERS
from people.wardrobe import costumes
from scenery.lights import LIGHTS
from scenery.scene import HEIGHT, WIDTH, graded
from scenery.things import BRIGHT

OWNS = ["covers/*.svg"]

FILE = pathlib.Path(__file__).with_name("covers.txt")
WORLD = pathlib.Path(__file__).resolve().parents[3] / "assets" / "world"
COVER_WIDTH, COVER_HEIGHT = 960, 540
SCALE = COVER_WIDTH / WIDTH
PEOPLE = {person["first"]: person for person in MEMBERS + GUESTS}
VIEWS = {"left": 0, "middle": 0.5, "right": 1}
STANDING = re.compile(r"([<>]?)(\w+)@([-\d.,]+)")
MANY = re.compile(r"(\w+)\*(\d+)@([-\d.,]+)")


class Person(NamedTuple):
    """Somebody on a cover, as the cards' poses and effects want to know them."""

    name: str
    member: dict
    x: float
    y: float
    size: float
    slant: float
    face: list
    arms: list
    open_side: int
    lamp_side: int
    stars: int = 3


def pictures():
    compositions = dict(read())
    for kind in ("main", "band", "event"):
        with open(WORLD / f"{kind}_stories.csv", encoding="utf-8", newline="") as table:
            for chapter in csv.DictReader(table):
                scene = chapter["scenarioId"]
                if scene not in compositions:
                    raise SystemExit(f"{FILE} has no line for {scene}: compose its cover there, as the lines above do")
                try:
                    drawing = cover(scene, chapter["backgroundImage"], *compositions[scene])
                except (KeyError, ValueError) as fault:
                    raise SystemExit(f"{FILE}: {scene}: {fault}") from fault
                yield f"covers/{kind}_{chapter['coverImage']}.svg", drawing


def read():
    for text in FILE.read_text(encoding="utf-8").splitlines():
        if text.strip() and not text.startswith("#"):
            scene, *columns = (column.strip() for column in text.split("|"))
            yield scene, columns


def cover(scene, place, wear, view, cast, behind, before):
    light, (part, zoom) = LIGHTS[place], view.split()
    people = everybody(scene, wear, cast.split(";"), light)
    _, _, deep = BAND[people[0].member["band"]]
    drawing = backdrop(place, VIEWS[part], float(zoom)) + "".join(thing(word, people) for word in behind.split())
    for row, person in reversed(list(enumerate(people))):
        figure = group(posed(person), person.x, person.y, person.size, person.slant)
        drawing += lit(figure, light, 0.55 if row == 0 else 0.7, 0.9, person.size * SCALE)
    drawing += "".join(thing(word, people, True) for word in before.split())
    foot = graded(f"M0 {HEIGHT - 190}H{WIDTH}V{HEIGHT}H0Z", [(0, deep, 0), (1, deep, 0.4)])
    return picture(group(drawing + foot, s=SCALE), 0, 0, COVER_WIDTH, COVER_HEIGHT)


def everybody(scene, wear, cast, light):
    """All people, the foremost first; who isn't told otherwise turns to the others, or to where there is room."""
    standing = [STANDING.fullmatch(person.split()[0]) for person in cast]
    places = [[*map(float, found[3].split(",")), 0][:4] for found in standing]
    people = []
    for person, found, (x, y, size, slant) in zip(cast, standing, places):
        _, face, *arms = person.split()
        member = PEOPLE[found[2]]
        others = [other[0] for other in places if other[0] != x] or [WIDTH / 2]
        side = {"<": -1, ">": 1, "": 1 if sum(others) / len(others) >= x else -1}[found[1]]
        y -= (member["height"] - 166) * 1.5 * size
        if y + HEM * size < HEIGHT + 20:
            raise ValueError(f"{found[2]} ends inside the picture")
        words = face.split(",")
        words = words if len(words) > 1 else [*words, "5"]
        dressed = costumes(member, of_stories=True).get(wear, member)
        people.append(Person(scene + found[2], dressed, x, y, size, slant, words, arms, side, light.side))
    return people


def backdrop(place, part, zoom):
    width, height = round(WIDTH * zoom) + 2, round(HEIGHT * zoom) + 2
    left, top = round((WIDTH - width) * part), round((HEIGHT - height) * 0.4)
    return f'<image href="../places/{place}.svg" x="{left}" y="{top}" width="{width}" height="{height}"/>'


def thing(word, people, in_front=False):
    if word == "cable":
        return cable(people)
    if found := MANY.fullmatch(word):
        return scattered(found[1], int(found[2]), *map(float, found[3].split(",")), people if in_front else [])
    if found := STANDING.fullmatch(word):
        x, y, size, turn = [*map(float, found[3].split(",")), 0][:4]
        return inked(group(prop(found[2]), x, y, abs(size), turn, flip=size < 0), abs(size))
    return EFFECTS[word](people[0], MOODS["lamp"])


def scattered(name, count, left, top, right, bottom, size, people):
    """Many of a prop, evenly over a rectangle but not in rows, and never before anybody's face."""
    chance, copies = random.Random(name), ""
    for i in range(count):
        x, y = left + (i * 0.618 + 0.3) % 1 * (right - left), top + (i + 0.5) / count * (bottom - top)
        drawing = prop(name, BRIGHT[i % len(BRIGHT)]) if has_colours(name) else prop(name)
        place = x, y, size * chance.uniform(0.7, 1.25), chance.uniform(-24, 24)
        if all(math.dist((x, y - 40 * size), (person.x, person.y + 10)) > 125 * person.size + 45 * size for person in people):
            copies += group(drawing, *place)
    return inked(copies, size)


def cable(people):
    """Runs through everybody's hands, from one edge of the picture to the other."""
    held = [(person.x + x * person.size, person.y + (y + 20) * person.size) for person in people for x, y in wrists(person)]
    d = curve([(-40, HEIGHT - 60), *sorted(held), (WIDTH + 40, HEIGHT - 60)])
    return rod(d, DARK, 12) + line(d, "#5FD8F6", 3, 0.8)
