"""The small figures on bones, as sheets of parts. assets/skeletons/README.md says how sheets become figures.

Each part is a group named after its picture and lies where it belongs in the figure that stands straight, with arms hanging and
the floor between the feet at 0, 0. A person has a sheet for the head, one for each costume, one for the instrument and one for
what is carried about town; joints.txt has the measures.
"""
from kit.colours import INK, mix, shade, tint
from kit.svg import curve, glow, gradient, group, line, num, picture, shape
from people import cast, rear
from people.arms import SLEEVES, arm, hand, sleeve_colour
from people.clothes import TOPS, Body
from people.figures import SHOES, behind, leg, shoe, skirt, trouser_colour
from people.heads import blush, brow, eye, head, mouth
from people.instruments import CYMBALS, cymbal, drums, guitar, keys, microphone, stick
from people.wardrobe import costumes, folder

OWNS = ["members/*/small/*"]

SIDES = ((-1, "l"), (1, "r"))  # as seen
ARM, ANKLE, HIP_WIDTH = 92, -17, 21
SEAT = 26  # how far drummers sit down, as their skin says
GUITAR_TILT = 20
HIDDEN = ' display="none"'
EYES = {kind: (kind, kind) for kind in ("open", "closed", "happy", "half", "wide", "glare")} | {"wink": ("open", "happy")}
BROWS = {"calm": (-1, -6), "sad": (-1, -17), "angry": (6, 17)}
MOUTHS = {
    "smile": ("smile", "closed"),
    "talk": ("smile", "half"),
    "laugh": ("laugh", "open"),
    "flat": ("flat", "closed"),
    "sad": ("sad", "closed"),
    "round": ("round", "open"),
    "small": ("round", "half"),
    "wavy": ("wavy", "closed"),
    "shout": ("shout", "open"),
}


class Measures:
    """Heights of a person's joints, downwards from the floor as SVG counts."""

    def __init__(self, person):
        tall = person["height"] - 148
        self.torso = 118 + tall * 0.36
        self.hip = -(146 + tall * 0.9)
        self.neck = self.hip - self.torso + 12
        self.shoulder = self.neck + 18
        self.shoulder_width = 44 if person["sex"] == "m" else 40
        self.hand = self.shoulder + ARM
        self.head = self.neck - 100
        self.keys = round(self.shoulder + 92)
        self.drum_scale = (-self.shoulder - SEAT) / 212


def pictures():
    for person in cast.MEMBERS + cast.GUESTS:
        size, to = Measures(person), f"{folder(person)}/small"
        yield f"{to}/joints.txt", joints(person, size)
        yield f"{to}/head.svg", sheet(head_parts(person, size))
        yield f"{to}/props.svg", sheet(prop_parts(person, size))
        if person in cast.MEMBERS:
            yield f"{to}/instrument.svg", sheet(instrument_parts(person, size))
        for wear, dressed in costumes(person).items():
            yield f"{to}/{wear}.svg", sheet(costume_parts(dressed, size))


def sheet(parts):
    """Parts are (name, svg, whether it shows when the sheet is opened by itself); the build takes the hidden ones too."""
    groups = (f'<g id="{name}"{"" if shown else HIDDEN}>{svg}</g>' for name, svg, shown in parts if svg)
    return picture("".join(groups), -240, -620, 480, 660)


def joints(person, size):
    """The bones whose places differ from person to person, with y upwards."""
    places = {"hips": (0, size.hip), "head": (0, size.neck - 10), "guitar": (-18, size.neck + 92)}
    for side, s in SIDES:
        places[f"foot_{s}"] = side * HIP_WIDTH, ANKLE
        places[f"shoulder_{s}"] = places[f"reach_{s}"] = side * size.shoulder_width, size.shoulder
        if person["role"] == "keys":
            places[f"kit_{s}"] = side * 48, size.keys - 17
        elif person["role"] == "drums":
            x, y, *_ = CYMBALS[side > 0]
            places[f"kit_{s}"] = side * (36 * size.drum_scale + 42), -120 * size.drum_scale - 50
            places[f"cymbal_{s}"] = x * size.drum_scale, (y - 118) * size.drum_scale
    skin = f'skin {person["role"]}\n' if person in cast.MEMBERS else ""
    return skin + "".join(f"{name} {num(x)} {num(-y)}\n" for name, (x, y) in places.items())


def head_parts(person, size):
    layers = dict(head(person))
    pair = lambda draw, x, y: "".join(group(draw(side), side * x, y, 1.06) for side in (-1, 1))
    parts = [("hair", layers["hair_back"], True), ("head", layers["ear"] + layers["face"] + layers["hair_shadow"], True)]
    parts.append(("blush", blush(person, 1, False) + blush(person, 0.7, False), False))
    for name, states in EYES.items():
        parts.append((f"eyes_{name}", pair(lambda side: eye(person, states[side > 0], side), 43, 28), name == "open"))
    for name, kind in MOUTHS.items():
        parts.append((f"mouth_{name}", group(mouth(*kind), 0, 70), name == "smile"))
    parts += [("glasses", layers["worn_face"], True), ("locks", layers["hair_side"], True), ("fringe", layers["hair_front"], True)]
    for name, (lift, turn) in BROWS.items():
        brows = pair(lambda side: brow(person, lift, turn, side), 44, -15.5)
        parts.append((f"brows_{name}", f'<g opacity=".88">{brows}</g>', name == "calm"))
    parts += [("hat", layers["worn_front"], True), ("rear_hair", rear.hair(person), False), ("rear_hat", rear.hat(person), False)]
    drop = shape("M92 -52Q106 -28 106 -20A14 14 0 0 1 78 -20Q78 -28 92 -52Z", "#BFEBFF", "#3D8BFF", 3) + line(
        "M85 -24Q84 -15 90 -13", "#FFFFFF", 3
    )
    parts.append(("sweat", drop, False))
    parts = [(name, svg and group(svg, 0, size.head), shown) for name, svg, shown in parts]

    for side, s in SIDES:
        for kind in ("relaxed", "open", "fist", "point", "peace"):
            parts.append((f"hand_{s}_{kind}", group(mitten(person, kind), side * size.shoulder_width, size.hand, flip=side > 0), False))
    return parts


def mitten(person, kind):
    """A hand around 0, 0 that points down."""
    if kind not in ("point", "peace"):
        return hand(person, 0, 0, 14, 0, kind)
    tips = [(4, 29)] if kind == "point" else [(11, 27), (-5, 30)]
    fingers = "".join(f"M{x * 0.4:.0f} 4L{x} {y}" for x, y in tips)
    return line(fingers, shade(person["skin"], 0.5), 12) + hand(person, 0, 0, 14, 0, "fist") + line(fingers, person["skin"], 6.4)


def costume_parts(person, size):
    b = Body(person, False)
    b.T, hip = size.torso, size.hip
    sole, trim, _ = SHOES[person["band"]]
    tails = behind(person, 0, b.T - 12, "stand")
    parts = [("tails", tails and group(tails, 0, size.neck), True)]
    for side, s in SIDES:
        points = [(side * HIP_WIDTH, y) for y in (hip - 4, (hip + ANKLE) / 2, ANKLE)]
        parts.append((f"leg_{s}", leg(person, points, side, with_shoe=False), True))
        parts.append((f"foot_{s}_out", shoe(person, points, side, sole, trim), True))
        parts.append((f"foot_{s}_in", shoe(person, points, -side, sole, trim), False))
        parts.append((f"foot_{s}_heel", group(rear.heel(person), *points[-1]), False))
    c = trouser_colour(person)
    seat = curve([(-30, hip - 20), (30, hip - 20), (42, hip + 6), (16, hip + 20), (0, hip + 16), (-16, hip + 20), (-42, hip + 6)], True)
    parts.append(("hips", shape(seat, c, shade(c, 0.55), 3), True))
    parts.append(("skirt", skirt(person, hip, hip - 24, "stand") if person["bottom"] in ("skirt", "long") else "", True))

    neck = shape("M-16 -34L-17 6Q0 18 17 6L16 -34Z", shade(mix(person["skin"], "#D9566A", 0.25), 0.2), shade(person["skin"], 0.5), 3)
    parts.append(("torso", group(neck + TOPS[person["top"]](b), 0, size.neck), True))
    outside = behind(person, 0, b.T - 12, "stand", lining=b.cloth)
    parts.append(("rear_tails", outside and group(outside, 0, size.neck), False))
    parts.append(("rear_torso", group(neck + rear.torso(b), 0, size.neck), False))
    return parts + [(f"arm_{s}", straight_arm(person, side * size.shoulder_width, size.shoulder), True) for side, s in SIDES]


def straight_arm(person, x, y):
    """With a round shoulder, which looks the same however the arm is raised."""
    kind, colour, _ = SLEEVES[person["top"]]
    width = 28 if person["sex"] == "m" else 25
    c, radius = (person["skin"], width * 0.42) if kind == "none" else (sleeve_colour(person, colour), width * 0.52)
    g, fill = gradient([tint(c, 0.14), (0.4, c, 1), (1, shade(c, 0.16), 1)], 10)
    ball = lambda r, more: f'<circle cx="{x}" cy="{num(y)}" r="{num(r)}" fill="{fill}"{more}/>'
    sleeve = arm(person, [(x, y + (ARM - 10) * i / 4) for i in range(5)], width, 3.2)
    return g + ball(radius, f' stroke="{shade(c, 0.55)}" stroke-width="3.2"') + sleeve + ball(radius - 1.6, "")


def instrument_parts(person, size):
    band, role = person["band"], person["role"]
    in_hand = lambda svg, side: group(svg, side * size.shoulder_width, size.hand, turn=180)  # points the way the hand does
    if role == "vocals":
        return [("held_r", in_hand(group(microphone(band), 0, -36, 0.95), 1), True)]
    if role == "keys":
        return [("kit", group(keys(band, round(-size.keys / 1.12)), 0, size.keys, 1.12), True)]
    if role == "drums":
        on_floor = lambda svg: group(svg, 0, -118 * size.drum_scale, size.drum_scale)
        cymbals = [(f"cymbal_{s}", on_floor(cymbal(*CYMBALS[side > 0])), True) for side, s in SIDES]
        sticks = [(f"held_{s}", in_hand(group(stick(), s=1.15), side), True) for side, s in SIDES]
        return [("kit", on_floor(drums(band, with_cymbals=False)), True), *cymbals, *sticks]
    band_of_cloth = curve([(30, 0), (12, 44), (-30, 92)])
    strap = line(band_of_cloth, shade(person["accent"], 0.45), 11) + line(band_of_cloth, person["accent"], 7)
    strung = group(guitar(band, role == "bass"), -18, size.neck + 92, 0.84, -GUITAR_TILT)
    return [("strap", group(strap, 0, size.neck), True), ("guitar", strung, True)]


def prop_parts(person, size):
    g, soft = glow([(0, INK, 0.34), (0.6, INK, 0.2), (1, INK, 0)])
    cover = person["accent"]
    book = shape("M-44 -34L0 -24L44 -34V-26L0 -14L-44 -26Z", "#FFFDF8", "#8E86A6", 2.4)
    book += shape("M-48 -29L0 -17L48 -29V20L0 32L-48 20Z", cover, shade(cover, 0.6), 3.2) + line("M0 -17V32", shade(cover, 0.5), 3)
    book += line("M-36 -12L-12 -6M-33 -2L-15 2", tint(cover, 0.7), 3.4)
    cup = shape("M-17 -26H17Q18 6 8 10H-8Q-18 6 -17 -26Z", "#FFFDF8", "#4A3F5E", 3) + line("M-16 -12H16", cover, 5)
    cup += '<ellipse cy="-26" rx="17" ry="4.5" fill="#7A4230" stroke="#4A3F5E" stroke-width="3"/>'
    return [
        ("shadow", g + f'<ellipse rx="92" ry="28" cy="-2" fill="{soft}"/>', True),
        ("book", group(book, 0, size.shoulder + 38), True),
        ("cup", group(cup, size.shoulder_width - 16, size.hand), True),
    ]
