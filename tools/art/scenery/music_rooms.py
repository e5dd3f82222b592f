"""Where the bands meet: the record shop, the school's hall, the practice room."""
import math

from kit.colours import mix, shade
from kit.svg import curve, group, line, path, star_path
from scenery import things
from scenery.rooms import BACK, HALF, band, pendant, room, rug, shelf, uprights, window
from scenery.scene import LAMPLIT, SHADOW, Scene, disc, front, graded, level, oval, sagging, side, slab
from scenery.things import BRASS, BRIGHT, CHINA, IRON, WOOD
from scenery.town import amplifier, bulbs

DAYLIGHT = ("#56b4f8", "#e6f7ff", "#f0b8a8")
SUNSET = ("#4a2a8e", "#ff9a86", "#3c2474")


def sleeve(number, size=30):
    """A record in its cover."""
    colour, half = BRIGHT[number * 5 % 6], size / 2
    emblems = (
        path(star_path(0, -half, half * 0.62), CHINA),
        disc(0, -half, half * 0.55, IRON) + disc(0, -half, half * 0.18, CHINA),
        line(f"M{-half * 0.6} {-half * 0.5}l{half * 0.5} {-half}M{-half * 0.1} {-half * 0.5}l{half * 0.5} {-half}", CHINA, half * 0.22),
        disc(0, -half * 0.9, half * 0.5, "#FFF0B8") + slab(-half, -half * 0.85, size, half * 0.85, shade(colour, 0.3)),
    )
    return slab(-half, -size, size, size, colour) + emblems[number % 4] + slab(-half, -size, size * 0.08, size, shade(colour, 0.25))


def record_shop(evening=False):
    lamps = [((-1.5, 2.2, 4.2), 2, "#ffdca8"), ((1.7, 2.2, 4.2), 2, "#ffdca8")]
    if evening:
        scene = room("#8A74C0", lamps, "#A8B4F0", "#C98F78", "#B0A4D8")
    else:
        scene = room("#F2EEFA", [((0.9, 1.8, 4.6), 2.6, "#fffbe8")], "#A8D8FA", "#E8B48C", "#F4F8FF")
    uprights(scene, 0.5, 2.4, 0.6, CHINA, 14, 0.1)
    for y, height, colour in ((0, 0.5, "#5F8FD0"), (0.48, 0.05, CHINA), (2.88, 0.12, CHINA)):
        band(scene, y, height, colour)
    scene.stand(window(SUNSET if evening else DAYLIGHT, "#FF7FA8"), (1.05, 1.15, BACK))
    for y in (1.72, 1.2):
        shelf(scene, -2.75, y, 2.9, [sleeve(i + round(y * 4), 31) for i in range(8)])
    neon(scene, (-1.3, 2.3, BACK))
    scene.stand(things.poster("#8A4DF0"), (2.3, 1.75, BACK), 1.2)
    for z, colour in ((5, "#FF5E91"), (4.35, "#22CDA2"), (3.7, "#FFC42E")):
        scene.hang(things.poster(colour), (HALF, 1.7, z))
        for i in range(2):
            scene.hang(sleeve(round(z * 3) + i, 34), (-HALF, 1.35 + i * 0.55, z))
    rug(scene, "#7F6AE0", "#FFD98A")
    if not evening:
        scene.beam([(0.5, 2.4, BACK), (1.6, 2.4, BACK), (0.7, 0, 3), (-1.2, 0, 3)], "#fffbe0", 0.35)
    for z in (4.75, 4.1, 3.45):
        bin_of_records(scene, -2.85, z, round(z * 7))
    counter(scene)
    for x, colour in ((-1.5, "#FFC42E"), (1.7, "#22CDA2")):
        pendant(scene, (x, 2.5, 4.2), colour)
    scene.vignette(0.45 if evening else 0.18)
    return scene


def neon(scene, point):
    """The shop's sign: a record and its grooves of light, between two notes."""
    x, y, z = point
    scene.halo(point, 1.5, "#ff8ac0", 0.55)
    note = "M0 0a6 5 0 1 1-1-3V-30l18-5v26a6 5 0 1 1-1-3"
    rings = "".join(f"M{-r} -20a{r} {r} 0 1 0 {2 * r} 0a{r} {r} 0 1 0 {-2 * r} 0" for r in (24, 15, 5))
    wave = "M-104-20q8-18 16 0t16 0t16 0M104-20q-8-18-16 0t-16 0t-16 0"
    for colour, width in (("#ff5ea0", 6), ("#fff0f8", 2.4)):
        scene.stand(
            line(rings + wave, colour, width) + "".join(group(line(note, colour, width), side * 130, -4) for side in (-1, 1)), point, 0.8
        )


def bin_of_records(scene, x, z, seed):
    """A crate on legs, full of sleeves that one leafs through."""
    scene.pool((x + 0.5, 0, z + 0.2), 0.8, SHADOW, 0.5)
    for leg in (x + 0.04, x + 0.94):
        scene.box(leg, 0, z + 0.03, 0.07, 0.5, 0.07, shade(WOOD, 0.2))
    scene.box(x, 0.42, z, 1.05, 0.3, 0.46, "#D99A62", "#5A3450")
    for i in range(8, -1, -1):
        for column in range(3):
            leaning = (i * 7 + column * 3 + seed) % 5 * 0.012
            scene.stand(sleeve(seed + i * 2 + column, 30), (x + 0.19 + column * 0.34, 0.56 + leaning, z + 0.05 + i * 0.043))
    scene.face(front(z, x, 0.42, 1.05, 0.3), "#E0A46C")
    scene.stand(slab(-17, -13, 34, 13, CHINA, 2) + line("M-10-6.500h20", IRON, 3), (x + 0.52, 0.5, z))


def counter(scene):
    """It runs along the right wall, with the turntable on which everything may be heard, and the till."""
    scene.pool((2.2, 0, 4), 1.6, SHADOW, 0.6)
    scene.box(1.75, 0, 3.5, 1.1, 0.95, 1.65, "#FF7FA8")
    for i in range(7):
        scene.face(side(1.75, 3.55 + i * 0.23, 0.08, 0.16, 0.76), "#D9507E")
    for i in range(4):
        scene.face(front(3.5, 1.82 + i * 0.26, 0.08, 0.2, 0.76), "#F0608F")
    scene.box(1.68, 0.95, 3.44, 1.2, 0.06, 1.75, CHINA)
    scene.box(2.05, 1.01, 4.75, 0.55, 0.34, 0.3, "#8CE6D8")
    scene.stand(slab(-22, -30, 44, 12, IRON, 2) + "".join(disc(-15 + i * 10, -9, 3, CHINA) for i in range(4)), (2.32, 1.01, 4.75))
    scene.box(1.8, 1.01, 3.85, 0.62, 0.12, 0.5, "#43347E", "#5A4A9E")
    scene.add(
        scene.lit(
            oval(*scene.project((2.08, 1.14, 4.1)), 43, 9, IRON) + oval(*scene.project((2.08, 1.14, 4.1)), 13, 3, "#FFC42E"), (2, 1.2, 4.1)
        )
    )
    scene.strokes([[(2.36, 1.2, 4.25), (2.3, 1.17, 4.02), (2.2, 1.15, 3.98)]], CHINA, 3.5)
    scene.stand(things.flower_pot(2), (2.6, 1.01, 3.7), 0.6)


WALL, DEEP, HIGH, FRONT = 5.6, 14, 6.2, 10.4


def school_hall(evening=False, snowed_in=False, has_organ=True):
    """A high hall with windows on both sides, and a stage at its end on which there has once been a school play about turnips.

    The organ is made of nine wardrobes; before they came down from the dormitories, the stage had none.
    """
    lit = evening or snowed_in
    ambient = "#9E7AB8" if evening else "#8C8CC8" if snowed_in else "#F6EEE6"
    scene = Scene(LAMPLIT._replace(ambient=ambient, haze=ambient, lamps_lit=lit), horizon=330, eye=1.7, visibility=130)
    for z in (5.5, 9) if lit else ():
        scene.lamp((0, 4, z), 3.4, "#ffd9a0")
    scene.lamp((0, 2.6, 11.2), 3, "#ffe9c0")
    wall, floor = "#FFF0D4", "#D99A62"
    scene.surface(level(HIGH, -WALL, 3, 2 * WALL, DEEP - 3), "#FFF8EA", (0, HIGH, 3), (0, HIGH, DEEP))
    scene.surface(front(DEEP, -WALL, 0, 2 * WALL, HIGH), wall, (-WALL, 3, DEEP), (WALL, 3, DEEP), 0)
    for hand, angle in ((-1, 0), (1, 180)):
        x = hand * WALL
        scene.surface(side(x, 3, 0, DEEP - 3, HIGH), shade(wall, 0.1), (x, 2, 3), (x, 2, DEEP), angle)
        scene.surface(side(x, 3, 0, DEEP - 3, 1.25), "#B9804E", (x, 1, 3), (x, 1, DEEP), angle)
        scene.strokes([[(x, 0.15, z), (x, 1.1, z)] for z in (3.6 + i * 0.7 for i in range(15))], SHADOW, 2, 0.3)
        scene.strokes([[(x, 1.25, 3), (x, 1.25, DEEP)]], "#F2C48A", 5)
        for z in (11.6, 8.9, 6.2):
            tall_window(scene, x, z, evening, snowed_in)
    scene.face(level(0, -WALL, 2.4, 2 * WALL, DEEP), shade(floor, 0.35))
    for board in range(28):
        x = -WALL + board * 0.4
        scene.surface(level(0, x, 2.4, 0.385, DEEP), mix(floor, shade(floor, 0.14), board * 7 % 5 / 4), (x, 0.4, 12), (x, 0, 2.6))
    scene.face(front(DEEP, -WALL, HIGH - 0.3, 2 * WALL, 0.3), "#C98F5A")
    for x in (-WALL, WALL):
        scene.face(side(x, 3, HIGH - 0.3, DEEP - 3, 0.3), "#B9804E")
    if not lit:
        for z in (9.8, 7.1, 4.4):
            scene.beam([(-WALL, 4.6, z + 1), (-WALL, 1.8, z + 1), (-0.8, 0, z - 1), (0.6, 0, z + 0.4)], "#fffbe0", 0.4)
    stage(scene, has_organ)
    for z in (9.2, 5.6):
        chandelier(scene, z, lit)
    for row, z in enumerate((8.4, 6.9, 5.5)):
        for x in (3.9, 3.1, 2.3) if row else (3.9, 3.1):
            for hand in (-1, 1):
                scene.stand(things.chair("#3DA35D"), (hand * x, 0, z), 1.05, shadow=0.5)
    scene.vignette(0.5 if lit else 0.16)
    return scene


def tall_window(scene, x, z, evening, snowed_in):
    """Arched, two metres wide; under snow it is white nearly to the top."""

    def arch(half, foot, top):
        ends = [(math.cos(turn * math.pi / 12) * half, top + math.sin(turn * math.pi / 12) * half) for turn in range(13)]
        return [(x, y, z + along) for along, y in [(half, foot), *ends, (-half, foot)]]

    sky = ("#5a2f9a", "#ff9a86") if evening else ("#24246e", "#5a5ab8") if snowed_in else ("#56b4f8", "#e6f7ff")
    scene.face(arch(0.88, 1.72, 4), CHINA)
    scene.add(graded(scene.trace(arch(0.76, 1.84, 4)) + "Z", sky))
    if snowed_in:
        drift = [(x, 1.84, z + 0.76), (x, 4.1, z + 0.76), (x, 4.3, z + 0.3), (x, 4.05, z - 0.2), (x, 4.25, z - 0.76), (x, 1.84, z - 0.76)]
        scene.add(graded(scene.trace(drift) + "Z", ["#f4f4ff", "#c4c8f0"]))
    else:
        roofs = [
            (x, 1.84, z + 0.76),
            (x, 2.5, z + 0.76),
            (x, 2.75, z + 0.45),
            (x, 2.4, z + 0.15),
            (x, 2.8, z - 0.2),
            (x, 2.45, z - 0.5),
            (x, 2.6, z - 0.76),
            (x, 1.84, z - 0.76),
        ]
        scene.add(path(scene.trace(roofs) + "Z", "#4a2a7e" if evening else "#f0b8a8"))
    bars = [[(x, 1.84, z), (x, 4.76, z)]] + [[(x, y, z - 0.76), (x, y, z + 0.76)] for y in (2.6, 3.3, 4)]
    scene.strokes(bars, CHINA, 46 / z)
    scene.box(x - 0.12 if x > 0 else x, 1.66, z - 0.95, 0.12, 0.1, 1.9, CHINA)


def stage(scene, has_organ):
    """Boards at the height of a child, a green curtain, and the piano that was too heavy to move."""
    half, boards, green = 3.7, 0.95, "#2F9E62"
    scene.surface(front(DEEP - 0.1, -half, boards, 2 * half, 4), "#1E5A44", (-half, 2, DEEP), (half, 2, DEEP), 0)
    for x in (-2, 0, 2):
        scene.beam([(x - 0.1, 4.7, 13), (x + 0.1, 4.7, 13), (x * 0.6 + 0.9, boards, 12), (x * 0.6 - 0.9, boards, 12)], "#fff3c4", 0.3)
    for i in range(9) if has_organ else ():
        scene.stand(wardrobe(i), ((i - 4) * 0.76, boards, 13.6))
    scene.stand(path(star_path(0, 0, 52, 0.45, 8), "#F2D98A"), (0, 4.1 if has_organ else 3.6, 13.6))
    scene.box(-half - 0.2, 0, FRONT, 2 * half + 0.4, boards, DEEP - FRONT, "#A8683A", "#E0A468")
    scene.strokes([[(x * 0.5, boards, FRONT), (x * 0.5, boards, 13.8)] for x in range(-7, 8)], SHADOW, 1.4, 0.25)
    scene.strokes([[(-half - 0.2, boards, FRONT), (half + 0.2, boards, FRONT)]], "#F4C890", 5)
    for i in (2, 1, 0):
        scene.box(2.1, 0, FRONT - 0.9 + i * 0.3, 1.2, 0.3 + i * 0.3, 0.3, "#C98F5A")
    scene.stand(grand_piano(), (1.1, boards, 12.2), 1.15, shadow=2.4)
    scene.stand(
        oval(0, -2, 17, 3, IRON) + line("M0 0v-140l12-10", IRON, 3) + disc(15, -153, 6, "#D6D0EE"), (-0.7, boards, 11.4), shadow=0.5
    )
    scene.stand(things.drum_kit("#3DA35D", path(star_path(0, -33, 19), "#FFC42E")), (-1.9, boards, 12.4), shadow=1.8)
    for hand in (-1, 1):
        for fold in range(6):
            x = hand * (half - fold * 0.17)
            hem = path(
                curve([(-11, 0, 1), (-13, -380, 1), (13, -380, 1), (11 - fold, -170), (11, 0, 1)], True),
                shade(green, 0.26 if fold % 2 else 0.05),
            )
            scene.stand(hem, (x, boards, FRONT + 0.25))
        scene.stand(slab(-14 if hand < 0 else -66, -150, 80, 9, BRASS, 3), (hand * half, boards, FRONT + 0.2))
    for i in range(9):
        swag = path("M0 0H92Q88 74 46 80Q4 74 0 0Z", green if i % 2 else shade(green, 0.14)) + line("M2 62q44 34 88 0", BRASS, 5)
        scene.stand(swag, (-half - 0.15 + i * 0.84, 4.95, FRONT + 0.15))
    scene.box(-half - 0.3, 4.9, FRONT + 0.1, 2 * half + 0.6, 0.16, 0.1, BRASS)


def wardrobe(place):
    """One of a row, with its pipes on top; the middle ones are the tallest."""
    high, wood = 232 - 9 * abs(place - 4), ("#B9784A", "#8A5236", "#D09A5C")[place % 3]
    pipes = "".join(slab(x - 5, -high - 52 + abs(x), 10, 60 - abs(x), BRASS, 3) for x in (-24, -12, 0, 12, 24))
    doors = "".join(slab(x, -high + 14, 30, high - 56, shade(wood, 0.16), 3) + disc(-x / 8, -high / 2, 2.5, BRASS) for x in (-32, 2))
    drawer = slab(-32, -34, 64, 24, shade(wood, 0.24), 3) + slab(-6, -24, 12, 4, BRASS, 2)
    return pipes + slab(-37, -high, 74, high, wood, 4) + doors + drawer


def grand_piano():
    black, light = "#2A1C5E", "#4A3A92"
    legs = slab(-82, -62, 9, 62, black) + slab(70, -62, 9, 62, black) + slab(-6, -62, 8, 62, black)
    lid = path("M-84-96L-66-196Q10-206 44-160T92-106L88-96Z", light) + path("M-78-98L-62-188Q8-196 38-154T84-104Z", black)
    body = path("M-90-98H92V-62H-90Z", black) + slab(-90, -98, 182, 5, light) + line("M20-98L34-158", BRASS, 2.5)
    return (
        legs
        + lid
        + body
        + group(things.keys(80), -46, -70)
        + slab(-66, -124, 40, 26, CHINA, 1)
        + line("M-46-124v26M-60-116h10M-60-110h10M-42-116h10M-42-110h10", IRON, 1.2)
    )


def chandelier(scene, z, lit):
    for hand in (-1, 1):
        point = (hand * 2.5, 4.3, z)
        if lit:
            scene.halo(point, 1.8, strength=0.7)
        arms = "".join(
            line(f"M0-8Q{x * 0.7} 14 {x} -6", BRASS, 3) + slab(x - 3, -22, 6, 16, CHINA) + oval(x, -28, 3.5, 7, "#fff3c4")
            for x in (-42, -21, 21, 42)
        )
        scene.stand(line("M0-8v-160", BRASS, 2.5) + arms + disc(0, 0, 7, BRASS), point)


def practice_room():
    scene = room("#F6EEF8", [((-0.4, 1.9, 4.6), 2.8, "#fffbe8")], "#E6DAFA", "#E0A070", "#FFFFFF")
    for y, height, colour in ((0, 0.75, "#FFFFFF"), (0.73, 0.05, "#C9B8F0"), (0, 0.1, "#D9CCF0")):
        band(scene, y, height, colour)
    uprights(scene, 0.1, 0.6, 0.5, "#C9B8F0", 2, 0.7)
    for x in (-0.95, 0.35):
        scene.stand(window(DAYLIGHT, "#FF7FA8"), (x, 1.05, BACK), 1.05)
    for x, y, colour in ((1.5, 1.5, "#FF5E91"), (2.05, 1.72, "#9B7CFF"), (2.6, 1.45, "#FFC42E")):
        scene.stand(things.poster(colour), (x, y, BACK), 1.1)
    shelf(scene, -2.85, 1.85, 1, [group(things.books(4, 8), -22), group(things.books(8, 7), -20)])
    shelf(scene, -2.85, 1.4, 1, [things.flower_pot(1).join(('<g transform="scale(.6)">', "</g>")), group(things.books(2, 7), -20)])
    for z, colour in ((4.9, "#22CDA2"), (4.3, "#2FB6F6"), (3.7, "#FF8055")):
        scene.hang(things.poster(colour), (HALF, 1.5, z))
    for z, colour in ((4.7, "#2FB6F6"), (4.1, "#FFB04A"), (3.5, "#FF5E91")):
        scene.hang(guitar(colour), (-HALF, 1.05, z))
    rug(scene, "#FF7FA8", "#FFE3EE")
    scene.beam([(-1.5, 2.4, BACK), (-0.4, 2.4, BACK), (-0.6, 0, 3), (-2.6, 0, 3)], "#fffbe0", 0.4)
    scene.beam([(-0.2, 2.4, BACK), (0.9, 2.4, BACK), (1.1, 0, 3), (-0.4, 0, 3)], "#fffbe0", 0.35)
    scene.stand(things.drum_kit("#FF5E91", path(star_path(0, -33, 19), "#FF5E91")), (0.1, 0, 4.85), 1.12, shadow=1.7)
    for x, y, z, trim in ((1.45, 0, 4.9, "#FF8A9B"), (1.47, 0.61, 4.93, "#FFC42E"), (-2.2, 0, 4.9, "#8CF0FF")):
        amplifier(scene, (x, y, z), trim)
    legs = line("M-44 0L40-78M44 0L-40-78", IRON, 4)
    scene.stand(legs + slab(-62, -92, 124, 14, "#FF5E91", 3) + group(things.keys(116), 0, -90), (-1.85, 0, 4.15), shadow=1)
    scene.stand(guitar("#9B7CFF") + line("M-12 4l-8 14M12 4l8 14", IRON, 3), (2.45, 0.16, 4.6), 1.05, shadow=0.5)
    scene.stand(things.chair("#9B7CFF"), (1.9, 0, 4), shadow=0.6)
    scene.stand(things.fern(), (2.6, 0, 3.75), 0.95, shadow=0.7)
    scene.strokes([[(1.8 - t * 0.08, 0, 4.85 - t * 0.03 - t * (20 - t) * 0.005) for t in range(21)]], IRON, 3)
    bulbs(scene, sagging((-2.9, 2.75, 4.4), (2.9, 2.75, 4.4), 0.3, 14))
    scene.vignette(0.14)
    return scene


def guitar(colour):
    """Upright, a metre high."""
    body = curve(
        [(0, -44), (15, -48), (17, -36), (12, -28), (20, -14), (12, 0), (0, 2), (-12, 0), (-20, -14), (-12, -28), (-17, -36), (-15, -48)],
        True,
    )
    neck = slab(-2.5, -92, 5, 60, WOOD) + slab(-4, -104, 8, 13, IRON, 2)
    return (
        path(body, shade(colour, 0.3))
        + group(path(body, colour), 0, -1.5, 0.93)
        + neck
        + disc(0, -24, 5, IRON)
        + slab(-6, -11, 12, 3, CHINA)
    )
