"""Furniture and instruments that several areas have. Each stands round the middle of its cell."""
from kit.colours import INK, shade, tint
from kit.svg import star_path
from town.decor import cone, panels
from town.flat import *
from town.solids import *

SEAT = 44  # where a sitting member's hips are; a member stands 20 beyond the middle of a cell in x and y


def chair(colour, wood=WALNUT, facing="down"):
    """Facing down or right it can be sat on; facing up it shows its back."""
    y = 42 if facing == "up" else -20
    posts = [rod([(x, y, 0), (x, y, 100)], wood, 7) for x in (-12, 36)]
    back = [on_front(-19, y + depth, 66, rect(0, -54, 62, 54, tone, 20)) for depth, tone in ((-3, shade(colour)), (3, colour))]
    back += [on_front(-19, y + 3, 66, stroke("M12 -26q0 -18 16 -19", WHITE, 4, 0.5))]
    cushion = [
        on_top(-19, -19, z, rect(0, 0, 62, 62, tone, 16))
        for z, tone in ((SEAT - 9, shade(colour)), (SEAT - 5, shade(colour)), (SEAT, tint(colour, 0.2)))
    ]
    base = [shadow(62, 4, 14), legs(-12, -12, 48, 48, SEAT - 8, wood)]
    order = [base, cushion, posts, back] if facing == "up" else [base, posts, back, cushion]
    return moved(0, 0, order, flip=facing == "right")


def round_table(*laid, cloth=None):
    """What is laid stands round 0, 0 of the top."""
    top = (
        cylinder(0, -50, 74, 32, cloth) + ring(0, -82, 62, 31, WHITE, 3, 0.8, "2 9") if cloth else cylinder(0, -72, 74, 10, OAK, "#F6CC96")
    )
    return join(shadow(92), oval(0, 0, 34, 16, IRON), rect(-6, -70, 12, 70, IRON), top, moved(0, -82, laid))


def counter(colour, *laid, top=CREAM):
    """One cell of a counter, 100 high."""
    body = box(
        -50,
        -36,
        0,
        100,
        72,
        90,
        colour,
        front=panels(100, 90, colour, 2, 9) + rect(0, -8, 100, 8, shade(colour, 0.4)),
        side=panels(72, 90, shade(colour, 0.2), 1),
    )
    return join(
        on_top(-50, 36, 0, rect(0, 0, 100, 34, UNDER)), body, box(-50, -44, 90, 100, 88, 10, shade(top, 0.08), top), put(0, 0, 100, laid)
    )


def till(colour):
    keys = dots([(x, y) for x in (12, 26, 40) for y in (24, 36)], 4.5, WHITE)
    drawer = box(-28, -24, 0, 54, 48, 22, colour, front=rect(18, -13, 18, 4, GOLD, 2), lid=keys)
    return drawer + box(-28, -24, 22, 54, 14, 34, colour, front=rect(7, -28, 40, 18, INK, 3) + words(27, -14, "4.40", 13, "#8CF0C8"))


def sofa(x, y, length, colour, cushions=()):
    """Faces down, from its far corner."""
    count = max(1, round((length - 44) / 100))
    each = (length - 44) / count
    backs = [
        rect(i * each + 2, -70, each - 4, 72, tint(colour, 0.12), 16)
        + dots([(i * each + each * t, -40) for t in (0.33, 0.67)], 3, shade(colour))
        for i in range(count)
    ]
    seats = [box(x + 23 + i * each, y + 24, 28, each - 2, 68, SEAT - 28, tint(colour, 0.1)) for i in range(count)]
    arm = lambda at: box(at, y, 8, 22, 92, 58, colour) + rod([(at + 11, y + 10, 66), (at + 11, y + 84, 66)], tint(colour, 0.25), 24)
    pillows = [
        on_front(x + 30 + i * (length - 106), y + 36, SEAT, moved(22, -22, rect(-22, -22, 44, 44, tone, 11), turn=10 - 20 * i))
        for i, tone in enumerate(cushions)
    ]
    frame = box(x, y, 8, length, 22, 98, colour), arm(x), box(x + 22, y + 22, 8, length - 44, 68, 22, shade(colour, 0.1))
    return join(footprint(x, y, length, 92), frame, on_front(x + 22, y + 26, SEAT, backs), seats, pillows, arm(x + length - 22))


def amplifier(x, y, z, w, h, colour="#3F3184"):
    knobs = dots([(12 + i * 11, -h + 11) for i in range(int(w / 11) - 2)], 3.4, WHITE) + disc(w - 10, -h + 11, 3.4, "#FF5E91")
    front = (
        rect(6, -h + 21, w - 12, h - 27, GOLD, 5)
        + rect(8, -h + 23, w - 16, h - 31, "#271C58", 4)
        + cone(w / 2, -h / 2 + 8, min(w, h - 20) * 0.36)
        + knobs
    )
    return box(x, y, z, w, 50, h, colour, front=front, lid=stroke(f"M{w * .32:.0f} 25h{w * .36:.0f}", INK, 7))


def microphone():
    return join(
        oval(0, 0, 24, 11, IRON),
        stroke("M0 0V-140l-22 -18", "#8E88B4", 5),
        stroke("M-18 -155l-12 -9", INK, 11),
        disc(-36, -168, 10, "#E9E2F8"),
    )


def drum(x, y, r, h, colour):
    lugs = stroke(
        "".join(f"M{x + r * t:.0f} {y - h * .7 + r * .5 * (1 - t * t) ** .5:.0f}v{h * .45:.0f}" for t in (-0.75, -0.25, 0.3, 0.78)),
        WHITE,
        3.5,
    )
    return cylinder(x, y, r, h, colour, CREAM) + lugs + ring(x, y - h, r, r / 2, "#D9D2F0", 4)


def bass_drum(r, colour, depth=56):
    """On its edge, its skin to the front."""
    shell = [on_front(0, y, r, disc(0, 0, r, shade(colour, 0.15) if y < 0 else colour)) for y in range(-depth // 2, depth // 2, 4)]
    skin = (
        disc(0, 0, r + 2, "#E9E2F8")
        + disc(0, 0, r - 5, CREAM)
        + fill(star_path(0, 2, r * 0.5), colour)
        + ring(0, 0, r, r, shade(colour), 7, 1, f"1 {r * .76:.0f}")
    )
    return join(shell, on_front(0, depth / 2, r, skin))


def cymbal(x, y, h, turn):
    plate = moved(
        x,
        y - h,
        oval(0, 2, 44, 14, "#D9961E"),
        oval(0, 0, 44, 13, GOLD),
        ring(0, 0, 28, 8, "#FFF0B8", 1.6),
        oval(0, -2, 10, 5, "#FFF0B8"),
        turn=turn,
    )
    return stroke(f"M{x} {y - h}V{y - 22}l-20 22m20 -22l20 22m-20 -22v30", "#A9A2CC", 4) + plate


def drum_kit(colour):
    """Takes two cells by two."""
    return join(
        shadow(170, 0, 10),
        stroke("M50 -14V-60", STEEL, 7),
        cylinder(50, -56, 28, 12, INK),
        cymbal(-92, -14, 160, -10),
        stroke("M-78 -20v36M-40 -20v36M70 0v50l-16 14m16 -14l18 12", "#A9A2CC", 4),
        drum(-62, -24, 38, 56, colour),
        put(14, 24, 0, bass_drum(52, colour)),
        drum(-20, -88, 28, 32, colour),
        drum(36, -68, 28, 32, colour),
        drum(74, -8, 34, 24, "#D9D2F0"),
        cymbal(122, 24, 140, 9),
    )


def keys(w, d=26):
    """A keyboard for a lid."""
    blacks = "".join(f"M{x} 0v{d * .58:.0f}" for i, x in enumerate(range(9, w - 4, 9)) if i % 7 not in (2, 6))
    return rect(0, 0, w, d, WHITE) + stroke("".join(f"M{x} 0v{d}" for x in range(9, w, 9)), STEEL, 1) + stroke(blacks, INK, 5, cap="butt")


def cables():
    """Coils on the floor before a crate of more."""
    coil = lambda x, y, colour: [ring(x + i * 2, y - i * 4, 30 - i, 14, shade(colour, 0.3 - 0.12 * i), 5.5) for i in range(3)]
    crate = box(-44, -46, 0, 76, 62, 52, "#FFB020", "#7A4A22", front=stroke("M12 -36h52M12 -24h52M12 -12h52", "#C97A12", 5))
    lead = stroke("M-14 -58q-34 -4 -34 40t-26 34", "#22CDA2", 5.5) + stroke("M-74 16l-12 3", GOLD, 7)
    return join(
        shadow(96), crate, coil(2, -66, "#8A6CF0"), coil(20, -76, "#22CDA2"), lead, coil(-26, 30, "#FF5E91"), coil(42, 24, "#2FB6F6")
    )


def rug(x, y, w, d, colour, trim=CREAM):
    """For the floor's own drawing. The squares along its middle are seen as diamonds."""
    squares = "".join(
        f"M{a - 26} {y + d / 2 - 26:.0f}h52v52h-52Z" for a in range(int(x + w / 2) - (int(w / 2 - 80) // 84) * 84, int(x + w - 76), 84)
    )
    edge = f"M{x + 34} {y + 34}h{w - 68}v{d - 68}h{68 - w}Z"
    fringe = stroke(f"M{x} {y + 6}v{d - 12}M{x + w} {y + 6}v{d - 12}", trim, 20, 1, "4 6", "butt")
    bands = (
        rect(x + 4, y + 4, w, d, SHADOW, 6, 0.15),
        fringe,
        rect(x, y, w, d, shade(colour, 0.14), 6),
        rect(x + 18, y + 18, w - 36, d - 36, colour, 4),
    )
    return join(bands, stroke(edge, trim, 5, 0.85, "14 12"), fill(squares, trim, 0.4))


def round_rug(x, y, r, colour, trim=CREAM):
    bands = [
        disc(x, y, r * t, tone)
        for t, tone in ((1, trim), (0.95, colour), (0.7, tint(colour, 0.25)), (0.45, colour), (0.22, tint(colour, 0.45)))
    ]
    return join(
        disc(x + 4, y + 4, r, SHADOW, 0.14),
        bands,
        ring(x, y, r * 0.83, r * 0.83, trim, 5, 0.9, "14 14"),
        ring(x, y, r * 0.57, r * 0.57, trim, 7, 0.8, "1 18"),
    )
