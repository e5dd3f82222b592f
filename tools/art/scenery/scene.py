"""A scene in one-point perspective, painted from back to front and lit by its own lamps.

Points are metres: x to the right, y up from the ground under the viewer, z away. Flat drawings that stand in a scene are centimetres,
y down, with their foot at the origin. Colours in capitals take the scene's light; colours in small letters shine by themselves.
"""
import math
import re
from typing import NamedTuple

from kit.colours import mix, shade, tint
from kit.light import LEFT, RIGHT, Light
from kit.svg import glow, gradient, group, line, num, path, picture

WIDTH, HEIGHT, FOCAL_LENGTH = 1334, 750, 800
LAMPLIGHT, SHADOW = "#ffc46b", "#1c0f3e"


class Hour(NamedTuple):
    """The light of a time of day. Sky and sea run from top to bottom, clouds from their top to their belly; `light` falls on people.

    `glow` is how much of their light the lamps still give.
    """

    ambient: str
    haze: str
    light: Light
    sky: tuple = ()
    sea: tuple = ()
    clouds: tuple = ()
    starry: bool = False
    lamps_lit: bool = False
    snowy: bool = False
    rainy: bool = False
    foggy: bool = False
    glow: float = 1


DAY = Hour(
    "#FFFCF6",
    "#C4E6FF",
    Light("#FFF4D0", "#5A3F96", RIGHT, 0.08),
    ("#3FA4F5", "#86CDFF", "#E6F7FF"),
    ("#2A8FE0", "#35B8EC", "#7FE6E0"),
    ("#FFFFFF", "#CFE2FB"),
)
DUSK = Hour(
    "#B98CB8",
    "#E58A9A",
    Light("#FFDDA6", "#3A1A78", LEFT, 0.34),
    ("#3B2A86", "#B0509E", "#FF8F7A", "#FFD98A"),
    ("#F59A86", "#8A4C9E", "#43308A"),
    ("#8A4A9E", "#FFB08A"),
    True,
    True,
)
NIGHT = Hour(
    "#7670C0",
    "#4A3A94",
    Light("#FFDFA0", "#1A1058", LEFT, 0.4),
    ("#120C3A", "#2C2074", "#8A4E9E"),
    ("#5A48A8", "#30268A", "#231A66"),
    ("#33277E", "#6A4AA6"),
    True,
    True,
)
DIM = NIGHT._replace(ambient="#5C5AB0", haze="#3A3290", light=Light("#E8B8A8", "#140E52", LEFT, 0.5), glow=0.35)
BLACKOUT = Hour(
    "#4E5AA0",
    "#2C357A",
    Light("#A8C8FF", "#0C0E48", RIGHT, 0.55),
    ("#080826", "#182060", "#44549E"),
    ("#34428A", "#222A6A", "#181C54"),
    ("#1A1E58", "#38428A"),
    True,
)
STORM = Hour(
    "#9BA0C8",
    "#7681A8",
    Light("#E2E6FF", "#22264E", LEFT, 0.3),
    ("#262B4E", "#4C557E", "#8E90AE"),
    ("#6A789C", "#44507A", "#2C365E"),
    ("#2E3356", "#6D7498"),
    lamps_lit=True,
    rainy=True,
)
FOG = Hour(
    "#D9E2EA",
    "#E9EEF3",
    Light("#F6FAFF", "#76849E", LEFT, 0.22),
    ("#D3DCE6", "#E4EAF0", "#EDF1F5"),
    ("#EBF0F4", "#DCE6EC", "#C6D6DE"),
    foggy=True,
)
SNOWFALL = Hour(
    "#CDC8F0",
    "#B9C4F0",
    Light("#FFE3B0", "#3A3C96", LEFT, 0.2),
    ("#3E4FA8", "#8C9CE0", "#F3D9E6"),
    ("#7F9AE0", "#5C78C8", "#A9BCF0"),
    ("#F4F4FF", "#A9B2E4"),
    lamps_lit=True,
    snowy=True,
)
SNOWY_MORNING = Hour(
    "#F4E9F4",
    "#FFDCD6",
    Light("#FFE9B8", "#5A4A9E", RIGHT, 0.12),
    ("#6FA8E8", "#B9CDF6", "#FFE3D0"),
    ("#7FA8E0", "#9FB8EC", "#C4D0F4"),
    ("#FFFFFF", "#FFD3CC"),
    snowy=True,
)
LAMPLIT = Hour("#FFFFFF", "#FFFFFF", Light("#FFE0A0", "#4A1F5E", RIGHT, 0.22), lamps_lit=True)  # a room takes its own ambient light


def channels(colour):
    return [int(colour[i : i + 2], 16) for i in (1, 3, 5)]


def slab(x, y, width, height, fill, radius=0):
    corners = f' rx="{num(radius)}"' if radius else ""
    return f'<rect x="{num(x)}" y="{num(y)}" width="{num(width)}" height="{num(height)}"{corners} fill="{fill}"/>'


def oval(x, y, across, down, fill):
    return f'<ellipse cx="{num(x)}" cy="{num(y)}" rx="{num(across)}" ry="{num(down)}" fill="{fill}"/>'


def disc(x, y, radius, fill):
    return f'<circle cx="{num(x)}" cy="{num(y)}" r="{num(radius)}" fill="{fill}"/>'


def faint(drawing, opacity):
    return f'<g opacity="{opacity:.2f}">{drawing}</g>'


def graded(d, stops, angle=90):
    definition, paint = gradient(stops, angle)
    return definition + path(d, paint)


def side(x, z, y, length, height):
    """The corners of a rectangle on a wall that runs away from the viewer."""
    return [(x, y, z), (x, y, z + length), (x, y + height, z + length), (x, y + height, z)]


def front(z, x, y, width, height):
    return [(x, y, z), (x + width, y, z), (x + width, y + height, z), (x, y + height, z)]


def level(y, x, z, width, length):
    return [(x, y, z), (x + width, y, z), (x + width, y, z + length), (x, y, z + length)]


class Scene:
    def __init__(self, hour, horizon, centre=WIDTH / 2, eye=1.5, visibility=260):
        self.hour, self.horizon, self.centre, self.eye, self.visibility = hour, horizon, centre, eye, visibility
        self.lamps, self.parts, self.glows = [], [], {}

    def add(self, *drawings):
        self.parts += drawings

    def svg(self):
        return picture("".join(definition for definition, _ in self.glows.values()) + "".join(self.parts), 0, 0, WIDTH, HEIGHT)

    def project(self, point):
        x, y, z = point
        return self.centre + x * FOCAL_LENGTH / z, self.horizon + (self.eye - y) * FOCAL_LENGTH / z

    def trace(self, points):
        return "M" + " ".join(f"{num(x)} {num(y)}" for x, y in map(self.project, points))

    def lamp(self, point, reach, colour=LAMPLIGHT):
        """Lights all that is painted from now on; at `reach` metres half of the light is left."""
        self.lamps.append((point, reach, channels(colour)))

    def tone(self, colour, point):
        """What a colour looks like at a point: under ambient light and lamps, behind the haze."""
        if colour != colour.upper():
            return colour
        light = channels(self.hour.ambient)
        for source, reach, lamp in self.lamps:
            share = 1 / (1 + (math.dist(source, point) / reach) ** 3)
            light = [have + (max(have, more * 1.12) - have) * share for have, more in zip(light, lamp)]
        lit = "#" + "".join(f"{min(255, round(own * got / 255)):02X}" for own, got in zip(channels(colour), light))
        return mix(lit, self.hour.haze, 1 - math.exp(-point[2] / self.visibility))

    def face(self, points, colour):
        middle = [sum(axis) / len(points) for axis in zip(*points)]
        self.add(f'<path d="{self.trace(points)}Z" fill="{self.tone(colour, middle)}"/>')

    def surface(self, points, colour, start, end, angle=90):
        """A large face whose light changes along the way from `start` to `end`, which runs at `angle` in the picture."""
        stops = [self.tone(colour, [a + (b - a) * step / 4 for a, b in zip(start, end)]) for step in range(5)]
        self.add(graded(self.trace(points) + "Z", stops, angle))

    def veil(self, points, colour=SHADOW, opacity=0.25):
        """A cast shadow, or a patch of light."""
        self.add(path(self.trace(points) + "Z", colour, f'opacity="{opacity}"'))

    def beam(self, points, colour, opacity=0.3):
        self.add(graded(self.trace(points) + "Z", [(0, colour, opacity), (1, colour, 0)]))

    def strokes(self, lines, colour, width=1.5, opacity=1):
        self.add(line("".join(map(self.trace, lines)), self.tone(colour, lines[0][0]), num(width), opacity))

    def box(self, x, y, z, width, height, length, colour, top=None):
        """A box from its near, lower, left corner; only the faces that the viewer sees are painted."""
        if x > 0 or x + width < 0:
            self.face(side(x if x > 0 else x + width, z, y, length, height), shade(colour, 0.26))
        if y + height < self.eye:
            self.face(level(y + height, x, z, width, length), top or tint(colour, 0.25))
        elif y > self.eye:
            self.face(level(y, x, z, width, length), shade(colour, 0.4))
        self.face(front(z, x, y, width, height), colour)

    def lit(self, drawing, point):
        return re.sub(r"#[0-9A-F]{6}\b", lambda found: self.tone(found[0], point), drawing)

    def stand(self, drawing, point, size=1, flip=False, shadow=0):
        """Stands a flat drawing at a point, facing the viewer, on a shadow `shadow` metres wide."""
        x, y, z = point
        if shadow:
            self.pool(point, shadow * 0.75, SHADOW, 0.6)
        self.add(group(self.lit(drawing, (x, y + 0.6, z)), *self.project(point), size * FOCAL_LENGTH / z / 100, flip=flip))

    def hang(self, drawing, point):
        """Hangs a small flat drawing on a wall that runs away from the viewer."""
        x, y, z = point
        (left, top), (far, high) = self.project(point), self.project((x, y, z + 0.01))
        matrix = f"{far - left:.3f} {high - top:.3f} 0 {FOCAL_LENGTH / z / 100:.3f} {num(left)} {num(top)}"
        self.add(f'<g transform="matrix({matrix})">{self.lit(drawing, point)}</g>')

    def shine(self, x, y, across, down, colour, strength=1):
        """A soft light, in the picture's own measures."""
        if colour not in self.glows:
            self.glows[colour] = glow([(0, colour, 1), (0.2, colour, 0.6), (0.55, colour, 0.18), (1, colour, 0)])
        self.add(oval(x, y, across, down, self.glows[colour][1]).replace("/>", f' opacity="{strength}"/>'))

    def halo(self, point, radius, colour=LAMPLIGHT, strength=0.8):
        size = radius * FOCAL_LENGTH / point[2]
        self.shine(*self.project(point), size, size, colour, strength)

    def pool(self, point, radius, colour=LAMPLIGHT, strength=0.5):
        """Light or shadow lying on the ground."""
        size = radius * FOCAL_LENGTH / point[2]
        self.shine(*self.project(point), size, size * (self.eye - point[1]) / point[2], colour, strength)

    def vignette(self, strength):
        definition, paint = glow([(0.5, SHADOW, 0), (1, SHADOW, strength)])
        self.add(definition, slab(-260, -190, WIDTH + 520, HEIGHT + 330, paint))


def sagging(start, end, sag, steps=14):
    """Points along a rope between two points."""
    shares = [step / steps for step in range(steps + 1)]
    return [tuple(a + (b - a) * t - (axis == 1) * sag * 4 * t * (1 - t) for axis, (a, b) in enumerate(zip(start, end))) for t in shares]
