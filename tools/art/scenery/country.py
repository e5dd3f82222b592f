"""Places out of town: the beach, the bay when the sea has left it, and the farmer's field."""
import math
import random

from kit.colours import shade, tint
from kit.svg import curve, group, line, path, star_path
from scenery import distance, things
from scenery.scene import DAY, FOCAL_LENGTH, SHADOW, Scene, disc, faint, front, graded, level, oval, slab
from scenery.things import BRASS, CHINA, IRON, WOOD
from scenery.town import bunting


def beach(hour=DAY, come_ashore=True):
    """In fog the sea begins and ends at the first wave. `come_ashore` are the boat with fruit, the keyboard that somebody lives in
    and the whelk that the sea is rung up with; in fog, the boat alone."""
    scene = Scene(hour, horizon=300, eye=1.7, visibility=9 if hour.foggy else 260)
    if hour.foggy:
        distance.sky(scene, [])
        distance.sea(scene, 560, 500)
    else:
        distance.sky(scene, [(300, 170, 1.3), (760, 110, 0.7), (1100, 200, 0.9), (600, 270, 0.45)])
        scene.shine(480, 30, 380, 300, "#fffbe0", 0.7)
        distance.sea(scene, 560, 500)
        distance.hill(scene, [(0, 225), (160, 248), (400, 302)], 308, "#4FB57A", 120)
        distance.lighthouse(scene, 440, 312, 0.6)
        distance.boats(scene, (560, 338, 0.55), (330, 352, 0.7))
        distance.flying(scene, "#ffffff", (520, 150, 1.4), (575, 185, 0.9), (880, 90, 1.1))
    shore(scene)
    pier(scene)
    for z, colour in ((9.6, "#2FB6F6"), (7.6, "#FF8055")):
        beach_hut(scene, -6.7, z, colour)
    if hour.foggy:
        distance.mist(scene)
        if come_ashore:
            scene.stand(fruit() + rowing_boat(), (0, 0, 7.2), shadow=2.2)
    else:
        summer_things(scene, come_ashore)
    return scene


def fruit():
    return "".join(
        disc(-50 + i % 7 * 15 + i // 7 * 8, -52 - i // 7 * 12, 9, ("#FF9A1F", "#FFD23E", "#8ED04A")[i * 5 % 3]) for i in range(13)
    )


def summer_things(scene, come_ashore):
    if come_ashore:
        scene.stand(fruit() + rowing_boat(), (-2.9, 0, 6.6), shadow=2.2)
    panels = "".join(
        path(f"M0-215Q{x * 0.75} -210 {x} -165q{-22} -8 {-44} 0Q{(x - 44) * 0.75} -210 0-215Z", colour)
        for x, colour in zip(range(-66, 111, 44), ("#FF9A1F", CHINA) * 3)
    )
    scene.pool((3.1, 0, 5.6), 1.5, "#8a5a6a", 0.5)
    scene.stand(group(line("M0 0v-220", CHINA, 4) + panels, turn=-9), (3.3, 0, 5.9))
    if come_ashore:
        scene.stand(
            line("M-40 0l70-62M40 0l-70-62", IRON, 4)
            + slab(-58, -78, 116, 17, "#FFC42E", 4)
            + group(things.keys(108), 0, -63)
            + group(things.crab(), 8, -77),
            (2.5, 0, 5.5),
            shadow=1,
        )
    scene.stand(path(star_path(0, -8, 13, 0.45), "#FF7A6B"), (-1.3, 0, 4.3))
    if come_ashore:
        post = slab(-6, -130, 12, 130, "#8A5A44", 2) + slab(-9, -134, 18, 7, CHINA, 2)
        scene.stand(post + group(whelk(), 0, -134, flip=True), (-1.5, 0, 7), shadow=0.5)


def whelk():
    """It lies on its side, its mouth towards whoever listens."""
    body = path("M-20-4q-8-16 4-28q10-9 22-6q10 3 14 10l7 3 3 6 9 6-10 1-4 6-7 1q-8 10-22 9q-10-1-16-8Z", "#FFD9C0")
    whorls = line("M16-29q5 9-2 23M25-26q3 7-2 14M31-20q2 4-1 7", "#D9805A", 1.8)
    return body + whorls + group(oval(0, 0, 7, 13, "#F0708A"), -7, -18, turn=24)


def rowing_boat(colour="#2F8FD0", seam="#1F6AA8"):
    return (
        path("M-110-58q110 22 220-8q-8 50-50 66h-130q-30-14-40-58Z", colour)
        + line("M-109-56q110 22 218-8", CHINA, 7)
        + line("M-98-30q100 16 198-6", seam, 2)
    )


def bay_floor(hour, lanterns=True, beside_pier=False, far_out=False):
    """The bottom of the bay on the day when the sea was out: sand to a thin bright line, and all that she had been keeping."""
    scene = Scene(hour, horizon=300, eye=1.9, visibility=170)
    distance.sky(scene, [(300, 150, 1.1), (820, 110, 0.8), (1120, 205, 0.7), (620, 262, 0.4)])
    bright = "#fff6d8" if hour is DAY else "#ffd9a8"
    scene.shine(700, 300, 620, 70, bright, 0.9)
    distance.hill(scene, [(0, 236), (170, 252), (420, 303)], 306, "#4FB57A", 120)
    scene.surface(level(0, -400, 2.2, 800, 400), "#F2CD9A", (0, 0, 90), (0, 0, 2.6))
    scene.add(line("M0 301H1334", bright, 3))
    distance.lighthouse(scene, 470, 316, 0.6)
    chance = random.Random(12)
    for _ in range(70):
        z = 3 + chance.random() ** 2 * 60
        x, length = chance.uniform(-0.9, 0.9) * z, chance.uniform(0.5, 1.6)
        scene.strokes([[(x + i * length / 5, 0, z + 0.07 * (i % 2)) for i in range(6)]], "#B98F78", max(1, 9 / z), 0.5)
    puddles = [(-9, 34, 5), (12, 40, 7), (3.4, 22, 2.6), (-6.4, 15, 2.2)]
    puddles += [(-1.5, 11.5, 1.3), (4.6, 9.6, 1.3), (-3.4, 6.3, 0.8), (1.6, 5, 0.6)]
    for x, z, across in puddles:
        (left, y), size = scene.project((x, 0, z)), FOCAL_LENGTH / z
        scene.add(oval(left, y, across * size, across * size * 0.9 / z, scene.tone("#B98F78", (x, 0, z))))
        scene.add(oval(left, y + 20 / z, across * size * 0.96, across * size * 0.8 / z, hour.sky[-1]))
    if far_out:
        scene.stand(drowned_piano(), (0, 0, 5.4), 1.35, shadow=1.7)
        return scene
    if beside_pier:
        pier(scene)
    for x, z, colour, turn in ((-10, 30, "#FF8055", 24), (7.5 if not beside_pier else 1.6, 21, "#22CDA2", -22), (-4.6, 11, "#2F8FD0", 20)):
        mast = line("M6-60v-190", WOOD, 6) + path("M2-240q-60 70-70 150q40 6 70-14Z", CHINA)
        scene.stand(group(mast + rowing_boat(colour, shade(colour, 0.25)), 0, 12, turn=turn), (x, 0, z), shadow=2.2)
    for x, z in ((-2.4, 8.4), (2.7, 7.4), (3.1, 5.2), (-1.9, 4.9), (5.6, 12), (-0.9, 14)):
        leather = chance.choice(("#8A4F6B", "#4F6FD0", "#3F8F6E"))
        shoe = path("M-15 0v-16q8 4 13 0q6 9 19 10q6 2 5 6Z", leather) + slab(-16, -2, 39, 4, IRON, 2)
        scene.stand(shoe, (x, 0, z), 1.1, flip=True, shadow=0.4)
    scene.stand(path(star_path(0, -8, 13, 0.45), "#FF7A6B"), (0.5, 0, 4.4))
    for z in range(76, 5, -5) if lanterns else ():
        paper_lantern(scene, (0.3 + 2.4 * math.sin(z / 13), 0, z))
    scene.vignette(0.1 if hour is DAY else 0.4)
    return scene


def drowned_piano():
    """An upright that went off the pier in somebody's grandmother's day; five of its keys are worn."""
    chance = random.Random(21)
    case = slab(-78, -128, 156, 122, "#6B4436", 4) + slab(-84, -134, 168, 10, "#8A5A44", 3) + slab(-66, -116, 132, 38, "#7A4E3C", 3)
    desk = slab(-82, -68, 164, 9, "#8A5A44", 2) + slab(-78, -59, 14, 55, "#5A3830", 2) + slab(64, -59, 14, 55, "#5A3830", 2)
    keyboard = group(things.keys(140), 0, -63) + "".join(slab(-26 + i * 9, -68, 6, 5, "#D9BE98") for i in range(5))
    weed = "".join(
        line(f"M{x} {top}q{chance.choice((-7, 7))} {length / 2:.0f} 0 {length}", chance.choice(("#3F8F6E", "#2F7A5A", "#6FA85A")), 5)
        for x, top, length in ((chance.randint(-80, 80), chance.choice((-132, -132, -66)), chance.randint(16, 52)) for _ in range(34))
    )
    pedals = slab(-14, -12, 8, 6, BRASS, 1) + slab(6, -12, 8, 6, BRASS, 1) + path("M-96 2q20-16 50-8q46-10 96 0q30-6 48 8Z", "#E8C496")
    return case + desk + keyboard + weed + pedals + group(things.gull(), 46, -134, 0.75)


def paper_lantern(scene, foot):
    x, y, z = foot
    scene.pool(foot, 1.1, strength=0.55)
    scene.halo((x, y + 0.25, z), 0.9, strength=0.7)
    moon = disc(0, -24, 23, "#ffd98a") + disc(0, -24, 15, "#fff3c4") + line("M-21-33q21 7 42 0M-21-15q21 7 42 0", "#e89a5a", 1.5)
    scene.stand(moon + slab(-10, -4, 20, 4, IRON, 1), foot)


def shore(scene):
    def tide_line(y):
        return [(x, y + x * 0.035 + 9 * math.sin(x / 85 + y / 30)) for x in range(-60, 1441, 60)]

    for y, colours in (
        (425, ["#7FE6E0", "#C9F7EC"]),
        (452, ["#FFFFFF"] * 2),
        (460, ["#E0C096", "#EED2A4"]),
        (482, ["#FFEDC4", "#F7CF9A"]),
    ):
        sand = graded(curve(tide_line(y)) + "V750H-60Z", colours)
        scene.add(scene.lit(sand, (0, 0, 2.6 if y > 455 else 11)) if scene.hour.foggy else sand)
    scene.add(line(curve(tide_line(424)), "#ffffff", 3, 0.8), line(curve(tide_line(392)), "#ffffff", 2, 0.4))
    chance = random.Random(4)
    for _ in range(110):
        z = chance.uniform(3, 6)
        scene.add(oval(*scene.project((chance.uniform(-5, 5), 0, z)), 12 / z, 6 / z, chance.choice(("#E0B080", "#FFF8E8", "#F0B8A0"))))


def pier(scene):
    left, right, deck = 5.6, 8.2, 1.35
    scene.veil(level(0, left - 0.4, 6, 3.4, 30), "#1f4a9a", 0.08 if scene.hour.foggy else 0.22)
    for z in range(36, 5, -2):
        for x in (right, left):
            scene.box(x, 0, z, 0.2, deck, 0.2, "#8A5A44")
        scene.strokes([[(left, 0.2, z), (left, deck, z + 2)], [(left, deck, z), (right, 0.2, z)]], "#6B4436", 40 / z)
    scene.box(left - 0.1, deck - 0.2, 6, 2.9, 0.22, 32, "#D9A06A")
    scene.box(left, deck, 33, 3, 2.4, 3, CHINA)
    scene.face([(left - 0.6, deck + 2.4, 33), (left + 1.5, deck + 4.2, 34), (left + 3.6, deck + 2.4, 33)], "#F0506E")
    for i in range(3):
        scene.face(front(33, left + 0.3 + i * 0.9, deck + 0.9, 0.6, 1.1), "#4F9FE0")
    for x in (right, left):
        posts = [[(x, deck, z), (x, deck + 0.95, z)] for z in range(6, 34)]
        scene.strokes(posts + [[(x, deck + up, 6), (x, deck + up, 33)] for up in (0.5, 0.95)], CHINA, 2.6)
    for z in (27, 19, 12):
        scene.stand(things.street_lamp(False), (left, deck, z), 0.85)
    bunting(scene, (left, deck + 2.3, 19), (left, deck + 2.3, 12))
    scene.stand(things.life_ring(), (left, deck + 0.5, 10.4))
    scene.stand(things.gull(), (left, deck + 0.95, 9), 1.2, flip=True)


def beach_hut(scene, x, z, colour):
    scene.pool((x + 1.2, 0, z), 1.8, "#8a5a6a")
    scene.box(x, 0, z, 1.9, 2.2, 1.5, CHINA)
    for i in range(5):
        scene.face(front(z, x + i * 0.42, 0, 0.21, 2.2), colour)
        scene.face([(x + 1.9, y, z + i * 0.3 + along) for y, along in ((0, 0), (0, 0.15), (2.2, 0.15), (2.2, 0))], shade(colour, 0.2))
    scene.face([(x + 2.1, 2.1, z), (x + 0.95, 3, z), (x + 0.95, 3, z + 1.6), (x + 2.1, 2.1, z + 1.6)], shade(colour, 0.3))
    scene.face([(x - 0.1, 2.2, z), (x + 0.95, 2.95, z), (x + 2, 2.2, z)], tint(colour, 0.5))
    scene.strokes([[(x - 0.2, 2.1, z), (x + 0.95, 3, z), (x + 2.1, 2.1, z)]], CHINA, 8)
    scene.stand(slab(-38, -185, 76, 185, shade(colour, 0.15), 4) + group(things.life_ring(), 0, -130, 0.8), (x + 1.1, 0, z))


def field(hour):
    scene = Scene(hour, horizon=330, eye=1.6)
    distance.sky(scene, [(430, 150, 1.3), (900, 120, 0.8), (1180, 230, 0.7), (700, 265, 0.45)])
    if hour.starry:
        meteor = graded("M0 0l-230-74 232 69Z", [(0, "#c8ffe0", 0), (1, "#c8ffe0", 1)], 0) + disc(1, -2, 3.5, "#ffffff")
        scene.add(group(meteor, 780, 130), group(meteor, 1090, 90, 0.5))
    else:
        scene.shine(820, 20, 380, 280, "#fffbe0", 0.6)
    distance.sea(scene, 420, 760)
    distance.lighthouse(scene, 800, 338, 0.32)
    distance.hill(scene, [(0, 225), (240, 240), (520, 305), (760, 352)], 420, "#6CC070", 110)
    distance.hill(scene, [(700, 362), (960, 305), (1180, 262), (1334, 270)], 420, "#B5D060", 70)
    chance = random.Random(8)
    for i in range(46):
        scene.stand(things.bush(i, None, "#2F9E62"), (-42 + i * 1.9, -0.6, 46 + chance.uniform(0, 4)), chance.uniform(2.2, 3.8))
    meadow = graded("M0 372Q667 358 1334 372V750H0Z", ["#C4E882", "#7FCF5F", "#3DA35D"])
    track = faint(path("M690 372Q560 440 640 520T520 750H900Q860 600 770 520T710 372Z", "#F0DCA0"), 0.75)
    scene.add(scene.lit(meadow + track, (0, 0, 8)))
    barn(scene)
    scene.stand(things.tree(3), (-13, 0, 27), 1.5, shadow=4)
    for x, z, patch in ((-3.5, 24, IRON), (1.8, 19, WOOD), (-6.6, 14, WOOD), (-1.9, 10.5, IRON), (2.1, 9, WOOD), (-3.9, 7.6, IRON)):
        scene.stand(things.cow(patch), (x, 0, z), flip=x > 0, shadow=1.9)
    scene.stand(things.tree(6), (-6.2, 0, 8), 1.15, shadow=3.5)
    fence(scene)
    for z in sorted((chance.uniform(3, 6) for _ in range(120)), reverse=True):
        flower = (
            line("M0 0v-24", "#2F9E62", 2) + disc(0, -26, 7, chance.choice((CHINA, "#FFD95E", "#FF9BB4"))) + disc(0, -26, 3, "#FF9A1F")
        )
        x = chance.choice((-1, 1)) * chance.uniform(0.9, 5)
        scene.stand(flower if chance.random() < 0.35 else things.tuft(chance.choice(("#3DA35D", "#9ADB6A"))), (x, 0, z), 0.5)
    return scene


def barn(scene):
    x, z, red = 6.4, 19, "#D9504E"
    scene.pool((x + 2, 0, z), 6, SHADOW, 0.4)
    scene.box(x, 0, z, 6, 3.6, 7, red)
    gable = [(x - 0.3, 3.4, z), (x + 1, 5.5, z), (x + 3, 6.6, z), (x + 5, 5.5, z), (x + 6.3, 3.4, z)]
    scene.face([gable[0], gable[1], (x + 1, 5.5, z + 7), (x - 0.3, 3.4, z + 7)], "#6F6AB0")
    scene.face(gable, red)
    scene.strokes([[(x + i * 0.4, 0, z), (x + i * 0.4, 3.5, z)] for i in range(15)], SHADOW, 1.2, 0.2)
    scene.strokes([gable], CHINA, 7)
    doors = slab(-140, -280, 280, 280, shade(red, 0.25)) + line(
        "M-140 0v-280h280V0M0 0v-280L-140 0M0-280 140 0M-140-280 0 0l140-280", CHINA, 12
    )
    scene.stand(
        doors + slab(-55, -500, 110, 120, CHINA) + slab(-44, -489, 88, 98, "#43284E") + slab(-44, -420, 88, 29, "#FFD95E"), (x + 3, 0, z)
    )
    for along in (5.4, 6.9):
        scene.stand(
            disc(0, -60, 62, "#F2C455") + line("M0-60q14-14 22 4t-24 26t-36-34t44-42t44 50", "#C9922C", 4),
            (along + 2.4, 0, 15),
            shadow=1.5,
        )


def fence(scene):
    z = 6.2
    for start, end in ((-6, -1.2), (1.2, 6)):
        scene.veil(level(0, start, z - 0.5, end - start, 0.12), opacity=0.12)
        for y in (0.3, 0.72):
            scene.box(start, y, z, end - start, 0.12, 0.05, "#E0B488")
        for i in range(5):
            scene.box(start + i * 1.2 - 0.07, 0, z - 0.1, 0.14, 1.05, 0.14, "#B9834F")
    bars = [[(1.2, y, z), (0.75, y, z + 1.9)] for y in (0.2, 0.45, 0.7, 0.95)]
    scene.strokes(bars + [[(1.2, 0.2, z), (0.75, 0.95, z + 1.9), (0.75, 0.1, z + 1.9)]], CHINA, 5)
    churn = (
        graded("M-17 0v-42l8-14v-10h18v10l8 14V0Z", ["#F4F0FF", "#A39DC4"], 0)
        + slab(-12, -70, 24, 6, "#8D88A8", 2)
        + line("M-17-40h34M-17-6h34", "#8D88A8", 2)
    )
    scene.stand(churn, (3, 0, 5.7), shadow=0.5)
    scene.stand(things.raven(), (3.6, 1.05, z - 0.05), 0.8, flip=True)
