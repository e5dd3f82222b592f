"""Paints a card from its line of the table. What tells the rarities apart is added here, the same for all members:

one and two stars  the place as it is, in plain light
three stars        the place out of focus, and coloured light, also on the member
four stars         rays, bands of light round the member, and glitter; after training a rainbow too
"""
import math
import random
import re
from typing import NamedTuple

from cards.effects import EFFECTS, HEIGHT, WIDTH, covers_member, likeness
from cards.poses import HEM
from cards.props import has_colours, inked, prop
from cards.props.parts import halo
from cards.swarms import PATTERNS, row
from kit.colours import BAND, mix, tint
from kit.light import Light, lit
from kit.svg import clip, glow, group, path, picture, rounded, star_path, uid
from scenery.lights import LIGHTS
from scenery.scene import DAY, disc, faint, graded, oval, slab
from scenery.things import BRIGHT


class Mood(NamedTuple):
    """A card's own light."""

    glow: str
    main: str
    deep: str
    accent: str


MOODS = {
    "day": Mood("#FFFBE8", "#8FD0FF", "#3F7FD8", "#FFE9A0"),
    "grey": Mood("#EEF0FA", "#8A90B4", "#4A4A78", "#C8D6FF"),
    "lamp": Mood("#FFE9B0", "#D9803A", "#3F1A3E", "#FFB85C"),
    "gold": Mood("#FFF6C8", "#FFAE2E", "#A8382E", "#FFF07A"),
    "sunset": Mood("#FFE9A8", "#FF6F6A", "#4A1F86", "#FFC45C"),
    "crimson": Mood("#FFD8C8", "#E0244E", "#24061E", "#FF9A5C"),
    "rose": Mood("#FFF0F0", "#FF7AB0", "#5A2496", "#FFE08A"),
    "violet": Mood("#F6DCFF", "#8A4DF0", "#180A44", "#FF9ADB"),
    "moon": Mood("#E0ECFF", "#3F52C8", "#0A0A34", "#9FE0FF"),
    "storm": Mood("#E8F4FF", "#56629E", "#100E30", "#FFE95A"),
    "neon": Mood("#D8FCFF", "#14A8E0", "#140F52", "#FF5FB0"),
    "lagoon": Mood("#F0FFF4", "#22C8D0", "#0F4A9E", "#FFF07A"),
    "forest": Mood("#FAFFC8", "#4DB85A", "#0A3438", "#FFE07A"),
}
PLACED = re.compile(r"(\w+)@([-\d.,]+)")
SWARM = re.compile(r"(\w+)\*(\d+):(\w+)(?:,([\d.]+))?")


def painting(card):
    light = MOODS[card.light]
    behind, before = {1: ([], []), 2: ([], []), 3: (["bokeh"], []), 4: (["rays"], ["near_orbit", "glitter"])}[card.stars]
    halos = ["prism"] * card.trained + ["far_orbit"] if card.stars == 4 else []
    layers = [ground(card, light), *(thing(card, light, word) for word in behind + card.behind + halos), member(card, light)]
    layers += [thing(card, light, word, True) for word in card.before + before]
    return picture("".join(layers) + vignette(card, light), 0, 0, WIDTH, HEIGHT)


def ground(card, light):
    """A place, `<` or `>` for its left or right part, or "sky" for nothing but the light."""
    definition, paint = glow([(0, light.glow, 1), (0.36, light.main, 1), (1, light.deep, 1)])
    wash = definition + oval(card.x + card.open_side * 110, card.y, 1250, 1080, paint)
    if card.place == "sky":
        return slab(0, 0, WIDTH, HEIGHT, light.deep) + wash
    if card.stars < 3:
        return scenery(card, 1.02) + faint(wash, 0.6 if card.light in ("grey", "storm") else 0.12)
    place = scenery(card, 1.08 + abs(card.slant) / 52, card.slant * 0.7)
    return slab(0, 0, WIDTH, HEIGHT, light.deep) + blurred(place, 4) + faint(wash, 0.36 if card.stars == 3 else 0.68)


def scenery(card, zoom, turn=0):
    width, height = round(1782 * zoom), round(HEIGHT * zoom)
    shift = (("<" in card.place) - (">" in card.place)) * 220
    file = f"../../places/{card.place.strip('<>')}.svg"
    image = f'<image href="{file}" x="{-width // 2}" y="{-height // 2}" width="{width}" height="{height}"/>'
    return group(image, WIDTH / 2 + shift, HEIGHT / 2, turn=turn)


def surroundings(card):
    """The place of a card with one or two stars, without its member and far out of focus, for the draw's reveal."""
    light = MOODS[card.light]
    definition, paint = glow([(0, light.glow, 0.5), (0.4, light.main, 0.2), (1, light.deep, 0.7)])
    tinted = definition + slab(0, 0, WIDTH, HEIGHT, paint)
    return picture(slab(0, 0, WIDTH, HEIGHT, light.deep) + blurred(scenery(card, 1.1), 9) + tinted, 0, 0, WIDTH, HEIGHT)


def member(card, light):
    lean = math.radians(abs(card.slant) + abs(float(card.face[1])) * 0.45)
    if card.y + card.size * (HEM * math.cos(lean) - 140 * math.sin(lean)) < HEIGHT:
        raise ValueError("the figure ends inside the picture: make it larger, lower or less slanted")
    figure = lit(group(likeness(card), card.x, card.y, card.size, card.slant), *light_on(card, light), card.size)
    if card.stars < 3:
        return halo(card.x, card.y + 120, 430, "#FFFFFF", 0.3) + figure
    return halo(card.x + card.open_side * 60, card.y + 60, 560, light.glow, 0.75) + figure


def light_on(card, mood):
    """The light on the member, and how deep its shade is: a place's own for one and two stars, the card's for the others."""
    if card.stars < 3 and card.place != "sky":
        return LIGHTS[card.place.strip("<>")], 0.45, 0.7
    return Light(mix(mood.glow, mood.accent, 0.35), mood.deep, card.lamp_side, 0.1), 0.55, 0.9


def blurred(drawing, softness):
    """Filters are the dearest part of painting a card, and every full build paints them all."""
    name, steps = uid("f"), f'<feGaussianBlur stdDeviation="{softness}"/>'
    area = f'filterUnits="userSpaceOnUse" x="-20" y="-20" width="{WIDTH + 40}" height="{HEIGHT + 40}"'
    return f'<filter id="{name}" {area} color-interpolation-filters="sRGB">{steps}</filter><g filter="url(#{name})">{drawing}</g>'


def thing(card, light, word, in_front=False):
    if found := PLACED.fullmatch(word):
        x, y, size, turn = [*map(float, found[2].split(",")), 0][:4]
        return inked(group(prop(found[1]), x, y, abs(size), turn, flip=size < 0), abs(size))
    if found := SWARM.fullmatch(word):
        return swarm(card, found[1], int(found[2]), PATTERNS[found[3]], float(found[4] or 1), in_front)
    return EFFECTS[word](card, light)


def swarm(card, name, count, pattern, scale, in_front):
    """Many of a prop, each colour drawn once. In front of the member they keep clear of face and hands."""
    kinds = {uid("p"): prop(name, colour) for colour in (BRIGHT[:count] if has_colours(name) else [None])}
    names, copies = list(kinds), ""
    for i, (x, y, size, turn) in enumerate(pattern(card, count, random.Random(card.name + name))):
        if not (in_front and pattern is not row and covers_member(card, x, y - 45 * size * scale, 50 * size * scale)):
            copies += group(f'<use href="#{names[i % len(names)]}"/>', x, y, size * scale, turn)
    return inked(
        "".join(f'<defs><g id="{kind}">{drawing}</g></defs>' for kind, drawing in kinds.items() if f'#{kind}"' in copies) + copies, scale
    )


def vignette(card, light):
    definition, paint = glow([(0.6, light.deep, 0), (1, light.deep, (0.2, 0.2, 0.55, 0.35)[card.stars - 1])])
    return definition + slab(-300, -260, WIDTH + 600, HEIGHT + 480, paint)


def thumbnail(card):
    """The face: on the band's colour for one and two stars, closer and slanted in the card's own light for three and four."""
    light, (pale, main, _) = MOODS[card.light], BAND[card.member["band"]]
    tones = (
        [tint(pale, 0.6), mix(pale, main, 0.15 * card.stars**2)] if card.stars < 3 else [light.main, mix(light.main, light.deep, 0.8)]
    )
    drawing = graded("M0 0h160v160H0Z", tones, 65)
    if card.stars >= 3:
        drawing += halo(80, 66, 110, light.glow, 1)
    if card.stars == 4:
        drawing += faint("".join(group(path("M0 0l130-14v28Z", light.glow), 80, 70, turn=i * 30) for i in range(12)), 0.45)
    elif card.stars > 1:
        drawing += faint("".join(disc(x, y, r, "#FFFFFF") for x, y, r in ((16, 30, 16), (146, 84, 20), (14, 104, 10), (126, 12, 9))), 0.3)
    size = (0.42, 0.44, 0.48, 0.51)[card.stars - 1]
    face = group(likeness(card).replace("../", "../../"), 80, 70, size, card.slant * 0.6)
    plain = DAY.light._replace(side=card.lamp_side), 0.45, 0.35
    drawing += lit(face, *(plain if card.stars < 3 else light_on(card, light)), size * 1.3)
    if card.stars == 4:
        drawing += "".join(path(star_path(x, y, r, 0.2, 4), "#FFFFFF") for x, y, r in ((22, 26, 15), (140, 96, 12), (18, 88, 8)))
    return picture(clip(rounded([(0, 0), (160, 0), (160, 160), (0, 160)], 17), drawing), 0, 0, 160, 160)
