"""Drawings of places that aren't made here, at another hour: each shade is taken from the file that stands beside them."""
import pathlib
import random
import re
from typing import NamedTuple

from kit.colours import mix
from kit.svg import glow, group, line, path
from scenery import things
from scenery.scene import channels, disc, slab

PLACES = pathlib.Path(__file__).parents[3] / "assets/pictures/places"
COLOUR = re.compile(r'"#([0-9a-f]{6}|[0-9a-f]{3})"')
VIEW, PANES = '<g clip-path="url(#c)">', '<path fill="#fff" fill-opacity=".14"'  # what the café's window shows, and its glass

AUTUMN = {
    "#ffb8d0": "#f2a03a",
    "#ffc9dc": "#f7bc55",
    "#ff9dbc": "#dc7430",
    "#ffdce8": "#ffd887",
    "#fff4f8": "#ffcb66",
    "#ff6f9b": "#c4552c",
    "#3f2f75": "#9a4632",
    "#5a4691": "#c86a34",
    "#8464a7": "#e89a44",
}


class Drawing(NamedTuple):
    text: str

    def svg(self):
        return self.text


def source(name):
    return (PLACES / f"{name}.svg").read_text()


def recoloured(drawing, change):
    def long(digits):
        return "#" + (digits if len(digits) == 6 else "".join(digit * 2 for digit in digits))

    return COLOUR.sub(lambda found: f'"{change(long(found[1])).lower()}"', drawing)


def under(light):
    """What a colour looks like when only this light is left."""
    return lambda colour: "#" + "".join(f"{own * got // 255:02x}" for own, got in zip(channels(colour), channels(light)))


def cafe_without_power():
    """The lamps are out and the coffee is cold; the window lets in what light the night has."""
    room, view, rest = parts("cafe_late")
    moonlight = '<path fill="#a8c8ff" fill-opacity=".13" d="M70 520H520L760 750H150Z"/>\n'
    room, rest = (re.sub(r'<(circle|ellipse)[^>]*(url\(#b\)|#fff6d8)[^>]*/>\n', "", part) for part in (room, rest))
    dark, table = under("#5c66a6"), '<g transform="matrix(1.2 0 0 1.2 250 590)">'
    rest = re.sub(r'<path[^>]*stroke-opacity=".6" stroke-width="2.4"[^>]*/>\n', "", rest)  # steam
    rest = recoloured(rest.replace("#fff3c4", "#8d88a8"), dark).replace(table, moonlight + table)
    return Drawing(recoloured(room, dark) + view + rest)


def cafe_in_rain():
    """Weeks of rain: a grey town behind drops that run down the panes."""
    room, view, rest = parts("cafe_day")
    chance = random.Random(3)
    falling = "".join(f"M{chance.randint(70, 540)} {chance.randint(60, 390)}l-4 {chance.randint(12, 26)}" for _ in range(130))
    drops = ""
    for _ in range(70):
        x, y, size = chance.randint(66, 524), chance.randint(76, 390), chance.uniform(1.6, 3.6)
        drops += disc(x, y, size, "#f2f6ff").replace("/>", ' fill-opacity=".75"/>')
        if size > 2.6:
            drops += line(f"M{x} {y}v-{chance.randint(14, 60)}", "#e4ecfa", 1.6, 0.4)
    grey = recoloured(view, lambda colour: mix(under("#98a2b8")(colour), "#76829c", 0.55))
    dim = under("#d9d3e0")
    return Drawing(recoloured(room, dim) + grey + line(falling, "#dce4f4", 1.2, 0.5) + drops + "\n" + recoloured(rest, dim))


def parts(name):
    """The café's wall, the view from its window, and all that stands in front of both."""
    drawing = source(name)
    view, panes = drawing.index(VIEW), drawing.index(PANES)
    return drawing[:view], drawing[view:panes], drawing[panes:]


def theatre_by_match():
    """The spotlights are out, and so is the dust in them; somebody in the front rows has struck a match."""
    drawing = re.sub(r'<(ellipse|circle|path) [^>]*("#ffe9b0"|url\(#[bdef]\))[^>]*/>\n', "", source("theatre"))
    drawing = re.sub(r"<ellipse[^>]*/>\n", "", drawing)
    definition, paint = glow([(0, "#ffc878", 0.6), (0.3, "#ff9a4a", 0.28), (1, "#ff7a3a", 0)])
    flame = (definition + f'<circle cx="667" cy="470" r="520" fill="{paint}"/>').replace(paint[5:-1], "match")
    return Drawing(recoloured(drawing, under("#4a4468")).replace("</svg>", flame + "</svg>"))


def theatre_with_organs():
    """Ambrose's two organs, and between them the board on which they play him."""
    organs = organ(496, lamp=True) + organ(838) + chessboard(667)
    curtains = '<defs>\n<linearGradient id="g"'
    return Drawing(source("theatre").replace(curtains, organs + curtains))


def organ(x, lamp=False):
    pipes = "".join(
        slab(i * 24 - 11, -330 + abs(i) * 26, 22, 240 - abs(i) * 26, "#f0a52c", 9)
        + slab(i * 24 - 6, -322 + abs(i) * 26, 6, 220 - abs(i) * 26, "#ffe29a", 3)
        + path(f"M{i * 24 - 6}-116l6-20 6 20Z", "#7a4a10")
        for i in range(-4, 5)
    )
    case = slab(-118, -100, 236, 100, "#3a1a86", 8) + slab(-126, -106, 252, 12, "#ffd25a", 5) + slab(-100, -44, 200, 34, "#230b5c", 5)
    light = line("M84-106v-26h16", "#ffd25a", 3) + disc(100, -126, 9, "#fff3c4") if lamp else ""
    return group(pipes + case + group(things.keys(176), 0, -64) + light, x, 610, 1.2)


def chessboard(x):
    squares = "".join(slab(i % 6 * 11 - 33, i // 6 * 5 - 76, 11, 5, "#fff3dc" if (i + i // 6) % 2 else "#5a2ab0") for i in range(24))
    black, white = ((-24, -71), (-3, -72), (20, -70)), ((-14, -59), (9, -58))
    men = "".join(
        disc(at, foot - 15, 4.5, colour) + path(f"M{at - 5} {foot}l3-12h4l3 12Z", colour)
        for colour, places in (("#230b5c", black), ("#ffffff", white))
        for at, foot in places
    )
    table = line("M0-52v50M-18 0h36", "#8a5200", 7) + slab(-37, -80, 74, 28, "#8a5200", 3)
    return group(table + squares + men, x, 646, 2.1)


def river_in_autumn():
    return Drawing(recoloured(source("riverside_evening"), lambda colour: AUTUMN.get(colour, colour)))
