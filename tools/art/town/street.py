"""Out of doors: paving, lawns, water, houses, and what stands in a lane."""
import math
from random import Random

from kit.colours import INK, shade, tint
from town.decor import door, note
from town.flat import *
from town.plants import GREEN, LIME, PETALS, blooms, bush, foliage, scatter, tulips
from town.solids import *

GRASS = "#8ED89A"
PAINTS = (  # walls and roof
    ("#FFE9D6", "#FF8F70"),
    ("#E6F4FF", "#5E96EC"),
    ("#FFF4D2", "#45B884"),
    ("#F1E8FF", "#9C7CEC"),
    ("#FFE2E8", "#EE6A96"),
    ("#E2F8EC", "#FFAE52"),
)


def paving(x, y, w, d, colour, size=100, seed=1):
    """Slabs or cobbles in courses, for the ground's own drawing."""
    chance, gap, out = Random(seed), max(3, size / 22), [rect(x, y, w, d, shade(colour, 0.1))]
    courses = range(y, y + d - size + 1, size)
    for odd in (0, 1):
        rows = "".join(f"M{x + odd * size * .6:.0f} {top + size / 2}H{x + w}" for top in courses[odd::2])
        out += [stroke(rows, colour, size - gap, 1, f"{size * 1.3 - gap:.1f} {gap:.1f}", "butt")]
    out += [rect(x, y, size * 0.55, d, colour, alpha=0.7)]
    for tone, alpha in ((WHITE, 0.36), ("#B48CD8", 0.14), ("#FFB48C", 0.16)):
        stones = [(chance.randrange(int(w / size / 1.3) - 1), chance.randrange(len(courses))) for _ in range(int(w * d / size**2 / 11))]
        marks = "".join(f"M{x + (i * 1.3 + k % 2 * .6) * size:.0f} {y + (k + .5) * size:.0f}h{size * 1.3 - gap:.0f}" for i, k in stones)
        out += [stroke(marks, tone, size - gap, alpha, cap="butt")]
    return join(out)


def meadow(x, y, w, h, seed=1):
    """Grass with tufts and daisies over a rectangle of the picture."""
    chance = Random(seed)
    anywhere = lambda count: [(x + chance.uniform(0, w), y + chance.uniform(0, h)) for _ in range(int(count * w * h / 6e6))]
    patches = [
        oval(a, b, r, r / 2, chance.choice(("#B4EA9C", "#6CC890")), 0.3) for a, b in anywhere(70) for r in [chance.uniform(80, 220)]
    ]
    tufts = stroke("".join(f"M{a - 8:.0f} {b - 11:.0f}l6 11 2 -16 3 16 6 -10" for a, b in anywhere(420)), "#52B47E", 3, 0.7)
    return join(rect(x, y, w, h, GRASS), patches, tufts, dots(anywhere(260), 4.5, WHITE), dots(anywhere(120), 4, "#FFE27A"))


def water(x, y, w, d, seed=1, ripples=160):
    """For the ground's own drawing; it runs along x."""
    chance, out = Random(seed), [rect(x, y, w, d, "#6CCDF6")]
    out += [rect(x, y + d * t, w, d * (1 - 2 * t), "#2F9CEC", alpha=0.14) for t in (0.08, 0.16, 0.25, 0.34)]
    for colour, width, alpha in (("#2F8FE0", 14, 0.25), ("#C8F4FF", 9, 0.4), (WHITE, 4, 0.8)):
        marks = "".join(
            f"M{x + chance.uniform(0, w):.0f} {y + chance.uniform(20, d - 20):.0f}h{chance.uniform(24, 130):.0f}" for _ in range(ripples)
        )
        out += [stroke(marks, colour, width, alpha)]
    return join(out)


def shuttered(x, y, colour, flowers):
    shutters = [
        rect(a, y - 4, 26, 118, colour, 3) + stroke("".join(f"M{a + 6} {y + b}h14" for b in range(12, 106, 14)), shade(colour), 3)
        for a in (x - 34, x + 84)
    ]
    glass = rect(x - 7, y - 7, 90, 124, WHITE, 5) + rect(x, y, 76, 110, SKY) + fill(f"M{x} {y + 70}l48 -70h20l-68 100Z", WHITE, 0.4)
    leaves = [(x + a, y + 106 - a % 3 * 3) for a in range(0, 80, 11)]
    trough = dots(leaves, 12, GREEN[1]) + dots([(a, b - 5) for a, b in leaves[::2]], 6.5, flowers) + rect(x - 10, y + 112, 96, 20, OAK, 4)
    return join(shutters, glass, stroke(f"M{x + 38} {y}v110M{x} {y + 46}h76", WHITE, 5), trough)


def facade(w, h, colour, flowers, entrance):
    count = max(1, w // 180)
    places = [w * (i + 0.5) / count - 38 for i in range(count)]
    upstairs = [shuttered(round(x), top, colour, flowers) for top in range(-440, -h + 20, -220) for x in places]
    downstairs = [
        door(round(x) - 10, 96, 210, shade(colour, 0.12)) if entrance and x == places[-1] else shuttered(round(x), -215, colour, flowers)
        for x in places
    ]
    return join(rect(0, -36, w, 36, "#C9BCE0", alpha=0.7), upstairs, downstairs)


def house(w, d, h, paint):
    """Its near corner is 0, 0; its ridge runs along x, and its gable is the side."""
    (wall, roof), rise, eaves = PAINTS[paint % 6], d * 0.42, 26
    flowers, low = PETALS[paint % 4], h - eaves * 0.84
    slope = lambda t, x: (x, eaves - (d / 2 + eaves) * t, low + (h + rise - low) * t)
    courses = [t / 8 for t in range(8)]
    tiles = [face([slope(t, -w - eaves), slope(t, eaves), slope(1, eaves), slope(1, -w - eaves)], tint(roof, t * 0.3)) for t in courses]
    joints = [
        through([point(*slope(t, x)), point(*slope(t + 0.125, x))]) for i, t in enumerate(courses) for x in range(-w + i % 2 * 24, 10, 48)
    ]
    laps = [through([point(*slope(t, -w - eaves)), point(*slope(t, eaves))]) for t in courses]
    attic = disc(d / 2, -h - rise * 0.34, 34, WHITE) + disc(d / 2, -h - rise * 0.34, 26, SKY)
    return join(
        face([(-w, 0, 0), (-w, 24, 0), (110, 24, 0), (110, -d, 0), (0, -d, 0)], SHADOW, 0.13),
        on_front(-w, 0, 0, rect(0, -h, w, h, wall), facade(w, h, roof, flowers, True), rect(0, -h + 20, w, 70, UNDER)),
        on_side(0, 0, 0, fill(f"M0 0V{-h}l{d / 2} {-rise:.0f} {d / 2} {rise:.0f}V0Z", wall), facade(d, h, roof, flowers, False), attic),
        on_side(0, 0, 0, fill(f"M0 0V{-h}l{d / 2} {-rise:.0f} {d / 2} {rise:.0f}V0Z", "#5A3C9C", 0.2)),
        face([slope(1, -w - eaves), slope(1, eaves), (eaves, -d - eaves, low), (-w - eaves, -d - eaves, low)], shade(roof, 0.25)),
        tiles,
        stroke("".join(joints), shade(roof), 3, 0.25),
        stroke("".join(laps), shade(roof), 5, 0.4),
        rod([slope(0, -w - eaves), slope(0, eaves), slope(1, eaves), (eaves, -d - eaves, low)], WHITE, 13),
        rod([slope(1, -w - eaves), slope(1, eaves)], tint(roof, 0.5), 15),
        box(-w * 0.72, -d / 2 - 26, h + rise - 20, 56, 52, 84, "#F2B49C"),
        box(-w * 0.72 - 6, -d / 2 - 32, h + rise + 64, 68, 64, 14, CREAM, lid=rect(16, 16, 36, 32, shade(WALNUT), 4)),
    )


def lamp():
    """One of Murvette's, which run on music. 430 high."""
    post = (
        cylinder(0, 0, 17, 46, IRON, foot=24)
        + rect(-7, -320, 14, 280, IRON)
        + rect(-5, -320, 4, 272, "#7A68C0")
        + rect(-13, -150, 26, 10, IRON, 5)
    )
    lantern = (
        fill("M-20 -326L-31 -388H31L20 -326Z", "#FFF3C4")
        + note(0, -355, "#F2A020", 0.8)
        + stroke("M-20 -326L-31 -388H31L20 -326Z", IRON, 6)
    )
    cap = (
        fill("M-42 -388L0 -420L42 -388Z", IRON)
        + disc(0, -424, 7, GOLD)
        + stroke("M-30 -300h60M0 -296q-22 -6 -20 -30M0 -296q22 -6 20 -30", IRON, 5)
    )
    return join(shadow(48), disc(0, -356, 84, GLOW), post, lantern, cap)


def planter(colour, along=False, flowers=PETALS):
    """One cell of a flower box that runs along the columns, or the rows."""
    trough = box(-44, -34, 0, 88, 44, 36, colour, "#6F4238", front=stroke("M0 -24h88M0 -12h88", shade(colour), 2, 0.5))
    plants = [put(x, -12, 32, bush(29, (GREEN, LIME)[i % 2], flowers[i % len(flowers)], i, False)) for i, x in enumerate((-26, 0, 26))]
    return moved(0, 0, footprint(-44, -34, 88, 44), trough, plants, flip=along)


def hedge(along=False):
    chance = Random(3)
    return join(shadow(84), [foliage(*point(*((-8, t) if along else (t, -8)), 30), 42, GREEN, chance) for t in (-34, 0, 34)])


def sandwich_board(first, second, colour):
    text = words(34, -74, first, 17, "#FFE76A") + words(34, -52, second, 17, WHITE) + stroke("M16 -36q9 -8 18 0t18 0", "#FFB0CC", 3)
    return join(
        shadow(58),
        rod([(30, -30, 0), (30, 6, 104)], WALNUT, 7),
        on_front(-34, 10, 0, stroke("M3 0V-20M65 0V-20", OAK, 7), rect(-2, -108, 72, 92, OAK, 6), rect(3, -103, 62, 82, colour, 3), text),
    )


def canopy(r, z, rise, colours, count=12):
    """A striped round roof with a scalloped edge."""
    rim = lambda i: (r * math.cos(i * math.tau / count), r / 2 * math.sin(i * math.tau / count) - z)
    out = []
    for i in sorted(range(count), key=lambda i: rim(i + 0.5)[1]):
        (ax, ay), (bx, by), top = rim(i), rim(i + 1), -z - rise
        colour = shade(colours[i % 2], max(0, (ax + bx) / r * 0.09))
        gore = f"M0 {top}Q{ax * .4:.0f} {ay * .62 + top * .38:.0f} {ax:.0f} {ay:.0f}"
        gore += f"L{bx:.0f} {by:.0f}Q{bx * .4:.0f} {by * .62 + top * .38:.0f} 0 {top}Z"
        sag = f"{(ax + bx) / 2:.0f} {(ay + by) / 2 + r * .2:.0f}"
        flap = f"M{ax:.0f} {ay - 1:.0f}v{r * .06:.0f}Q{sag} {bx:.0f} {by + r * .06:.0f}V{by - 1:.0f}Z"
        out += [fill(flap, shade(colour, 0.1)), fill(gore, colour)]
    return join(out, disc(0, -z - rise - 4, r * 0.035 + 4, GOLD))


def bicycle(colour):
    wheels = [ring(x, -44, 42, 42, INK, 7) + ring(x, -44, 19, 19, STEEL, 34, 0.7, "1 8", "butt") for x in (-66, 66)]
    frame = stroke("M-66 -44L-28 -104H46L-6 -44ZM-6 -44L-32 -118M66 -44L42 -126", colour, 7) + stroke(
        "M-46 -120h26M42 -126l-20 -8", WALNUT, 9
    )
    basket = (
        dots([(62, -130), (76, -134), (88, -128)], 10, GREEN[1])
        + blooms([(66, -138), (84, -136)], PETALS[0], 5)
        + rect(52, -126, 44, 30, WOOD, 6)
    )
    return join(footprint(-100, -6, 200, 12), on_front(0, 0, 0, wheels, frame, basket))


def bench(start=False, end=False, colour=WOOD):
    """One cell of a bench that faces down."""
    irons = [
        rod([(x, -26, 0), (x, -26, 108)], IRON, 8) + rod([(x, 36, 0), (x, 36, 38), (x, -26, 38)], IRON, 8) for x in [-42] * start + [42]
    ]
    back = [box(-50, -24, z, 100, 6, 20, colour) for z in (58, 86)]
    seat = [box(-50, y, 36, 100, 18, 8, colour) for y in (-18, 3, 24)]
    arm = lambda x: rod([(x, -20, 74), (x, 34, 70), (x, 38, 44)], IRON, 7)
    return join(
        on_top(-50, -24, 0, rect(0, 0, 100, 76, SHADOW, alpha=0.14)), irons, back, seat, arm(-46) if start else "", arm(46) if end else ""
    )


def van():
    """Corvanta's: 250 long, its nose towards +x."""
    red, wheel = "#E8476A", lambda x: disc(x, 2, 30, INK) + disc(x, 2, 16, WHITE) + disc(x, 2, 6, STEEL)
    flank = (
        rect(0, -150, 250, 70, CREAM)
        + join(rect(x, -138, 64, 48, SKY, 9) for x in (14, 92, 172))
        + words(112, -44, "CORVANTA", 24, WHITE)
        + wheel(54)
        + wheel(196)
    )
    nose = (
        rect(0, -150, 130, 70, "#DDD0DC")
        + fill("M0 -81L65 -30L130 -81Z", "#DDD0DC")
        + rect(10, -138, 110, 50, SKY, 9)
        + dots([(20, -36), (110, -36)], 12, "#FFF3C4")
    )
    body = box(-125, -65, 28, 250, 130, 150, red, WHITE, flank, nose + rect(-4, -10, 138, 14, "#E9E2F8", 7))
    rack = [rod([(x, -56, 186), (x, 56, 186)], STEEL, 6) for x in (-96, -30, 36)]
    return join(
        footprint(-125, -65, 250, 130),
        body,
        rack,
        box(-100, -40, 188, 76, 76, 38, IRON),
        put(24, 0, 192, cylinder(0, 0, 44, 30, INK, "#4A3C8C")),
    )


def boat(colour, sail=None):
    """Some 330 long, its bow towards +x."""
    outline = "M-150 -48Q30 -84 180 0Q30 84 -150 48Z"
    hull = [
        on_top(0, 0, z, moved(0, 0, fill(outline, WHITE if z > 36 else shade(colour, 0.3 - z / 120)), scale=0.8 + z / 220))
        for z in range(0, 45, 4)
    ]
    inside = on_top(
        0,
        0,
        44,
        moved(
            0,
            0,
            fill(outline, OAK),
            stroke("M-130 -20H110M-130 20H110", WALNUT, 3, 0.5),
            stroke("M-70 -54V54M40 -50V50", "#F6CC96", 30, cap="butt"),
            scale=0.87,
        ),
    )
    wake = on_top(0, 0, -4, moved(4, 4, fill(outline, "#1F6FC0", 0.3), stroke(outline, WHITE, 5, 0.7, "70 24"), scale=1.02))
    if not sail:
        return join(wake, hull, inside, rod([(-110, -20, 52), (70, 40, 54)], CREAM, 7))
    sails = (
        fill("M-8 -340Q-40 -170 -150 -50H-8Z", WHITE)
        + fill("M8 -310Q110 -170 130 -40H8Z", sail)
        + stroke("M0 0V-370", WALNUT, 8)
        + fill("M0 -374l46 14 -46 14Z", colour)
    )
    return join(wake, hull, inside, on_front(20, 0, 44, sails))


def flower_bed(r):
    heads = sorted(scatter(Random(2), int(r * r / 330), 0, -22, r * 0.8, r * 0.38), key=lambda head: head[1])
    rows = [tulips(heads[i : i + 9], ("#FF5E91", "#FFE27A", WHITE, "#FF9DBC")) for i in range(0, len(heads), 9)]
    return join(shadow(r * 1.25), cylinder(0, 0, r, 24, "#EFE0E8", CREAM), oval(0, -24, r - 14, r / 2 - 8, GREEN[0]), rows)


def post_box():
    slot = rect(-19, -104, 38, 9, INK, 4) + rect(-13, -80, 26, 32, CREAM, 3)
    return join(shadow(56), cylinder(0, 0, 36, 16, IRON), cylinder(0, -16, 31, 112, "#F0506E"), slot, cylinder(0, -126, 37, 12, "#F0506E"))
