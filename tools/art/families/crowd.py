"""The crowd below the draw, from behind: everybody has come with the hair of their favourite member."""
import random
import re

from kit.svg import group, path, picture
from people import rear
from people.cast import MEMBERS

OWNS = ["gacha/spin/crowd.svg"]

WIDTH, HEIGHT = 1334, 120
DARK, EDGE = "#24125A", "#8E6BF0"
FANS = [member for member in MEMBERS if member["extra"] not in ("headphones", "strawhat")]  # those hide who sits behind


def pictures():
    chance = random.Random(5)
    fans = chance.sample(FANS, len(FANS))
    rows = ""
    for near in (False, True):
        step = WIDTH / 15
        for i in range(-1, 16):
            x, y = (i + 0.5 * near + chance.uniform(0.1, 0.4)) * step, 46 + 11 * near + chance.uniform(-4, 5)
            rows += group(fan(fans[(i * 2 + near) % len(fans)]), x, y, chance.uniform(0.18, 0.21), chance.uniform(-5, 5))
    yield "gacha/spin/crowd.svg", picture(path(f"M0 92H{WIDTH}V{HEIGHT}H0Z", DARK) + rows, 0, 0, WIDTH, HEIGHT)


def fan(member):
    """Head and shoulders in one colour, and the light of the stage along their upper edge."""
    shoulders = path("M-190 520Q-214 190-96 140Q-40 118-34 60H34Q40 118 96 140Q214 190 190 520Z", DARK)
    figure = silhouette(shoulders + rear.hair(member) + rear.hat(member))
    return group(figure.replace(DARK, EDGE), 0, -10) + figure


def silhouette(drawing):
    """Its outer shapes, all in one colour; what lies within them, and what is faint, is left out."""
    shapes = re.findall(r'<path d="([^"]+)" fill="(?!none)[^"]+"(?![^>]*opacity)', drawing)
    return f'<g fill="{DARK}" stroke="{DARK}" stroke-width="9">' + "".join(f'<path d="{d}"/>' for d in dict.fromkeys(shapes)) + "</g>"
