"""Places in town: a lane, the bus stop, the harbour wall, Corvanta's roof."""
import math
import random

from kit.colours import mix, shade, tint
from kit.svg import group, line, path
from scenery import distance, things
from scenery.distance import PLASTER, roofing
from scenery.scene import DAY, DUSK, LAMPLIGHT, NIGHT, SHADOW, SNOWY_MORNING, Scene, disc, front, level, oval, sagging, side, slab
from scenery.things import BRASS, BRIGHT, CHINA, IRON, WOOD

SHUTTERS = ("#2F9E8F", "#E0506E", "#4F6FD0", "#F2A03A", "#7F5CD0")
FURS = ("#8C8299", "#FFA95B", "#F4E4D8", "#54486E", "#B98560")
HOUSE_LENGTH = 3.8


def lane_level(z):
    return -0.19 * z


def lane(hour, deserted=False):
    """A steep lane, seen from its top: gabled houses step down to the harbour.

    A deserted one has its shutters closed, and a cat on every lamp.
    """
    scene = Scene(hour, horizon=250, eye=1.7, visibility=150)
    distance.sky(scene, [(560, 130, 0.8), (830, 200, 0.55), (640, 228, 0.3)])
    if hour.starry:
        distance.moon(scene, 770, 92)
    distance.sea(scene, 520, 740, "#ffffff" if hour is DAY else "#d9ccff")
    distance.hill(scene, [(300, 205), (480, 222), (640, 252)], 254, "#EEF2FF" if hour.snowy else "#5FB58A", 130)
    distance.lighthouse(scene, 722, 290, 0.55)
    distance.boats(scene, (620, 305, 0.36), (680, 335, 0.5), (668, 278, 0.22))
    lamps = [((-1) ** (i + 1) * 3.3, lane_level(z), z) for i, z in enumerate((7.2, 8.6, 13, 16, 21, 25, 31, 35))]
    for x, y, z in lamps if hour.lamps_lit else ():
        scene.lamp((x, y + 2.2, z), 2.9 * hour.glow)
    harbour(scene)
    (snow_cover if hour.snowy else cobbles)(scene)
    for number in range(8, -1, -1):
        for hand in (-1, 1):
            lane_house(scene, hand, number, deserted)
    for z in (24, 15, 9.5):
        bunting(scene, (-4.2, lane_level(z) + 5.1, z), (4.2, lane_level(z) + 5, z + 1))
    for x, y, z in reversed(lamps):
        lamp_post(scene, (x, y, z))
        if deserted:
            scene.stand(things.cat(FURS[round(z) % len(FURS)]), (x, y + 3.25, z), 1.6, flip=x > 0)
    if hour.snowy:
        scene.stand(things.snowman(), (-2.5, lane_level(7.4), 7.4), 1.15, shadow=0.8)
    else:
        for seed, (x, z) in enumerate(((3.7, 13), (-3.6, 11), (3.6, 6.4), (-3.5, 5.8))):
            scene.stand(things.flower_pot(seed), (x, lane_level(z), z), 1.15, shadow=0.6)
    scene.stand(things.cat("#FFA95B"), (2.6, lane_level(8), 8), 1.2, shadow=0.5)
    if hour.snowy:
        distance.snowfall(scene)
    scene.vignette(0.12 if hour is DAY else 0.25 if hour.snowy else 0.5)
    return scene


def harbour(scene):
    """The roofs round the quay, at the foot of the lane."""
    chance = random.Random(6)
    for x, z in ((-19, 130), (13, 130), (-12, 120), (7, 112), (-14, 96), (-6, 98), (1, 92), (8, 88)):
        distance.cottage(scene, x, -27, z, chance)


def lamp_post(scene, foot, size=1):
    x, y, z = foot
    glow = scene.hour.glow
    if scene.hour.lamps_lit:
        scene.pool(foot, 3, strength=0.45 * glow)
        scene.halo((x, y + 2.85 * size, z), 2, strength=0.75 * glow)
    scene.stand(things.street_lamp(scene.hour.lamps_lit, glow), foot, size, shadow=0.5)
    if scene.hour.lamps_lit:
        scene.halo((x, y + 2.85 * size, z), 0.6, "#fff3c4", 0.8 * glow)


def cobbles(scene):
    def patch(x, z, width, length):
        return [
            (x, lane_level(z), z),
            (x + width, lane_level(z), z),
            (x + width, lane_level(z + length), z + length),
            (x, lane_level(z + length), z + length),
        ]

    chance = random.Random(5)
    scene.surface(patch(-5, 3, 10, 36), "#B9A2B0", (0, -4, 20), (0, -0.6, 3))
    for row in range(44):
        z = 3.7 + row * 0.42
        for column in range(-5, 5):
            stone = mix("#EBD6C8", "#C9B8CF", chance.random())
            scene.face(patch(column * 0.62 + row % 2 * 0.3 - 0.12, z, 0.57, 0.36), stone)
    for z in range(37, 2, -1):
        for x in (-4.8, 2.9):
            scene.face(patch(x, z, 1.9, 1), "#A892A8")
            scene.face(patch(x + 0.05, z, 1.8, 0.94), "#F4E4D8")
    if scene.hour is DAY:
        gables = [(-0.9 + step % 2 * 1.3, lane_level(3 + step * 1.9), 3 + step * 1.9) for step in range(19)]
        scene.veil([(-4.8, lane_level(3), 3), *gables, (-4.8, lane_level(37), 37)], "#3a2c94", 0.24)


def snow_cover(scene):
    """Nobody has swept the lane; somebody has walked down it, and somebody else has gone by sledge."""

    def strip(x, z, width, length, towards=1.0):
        return [
            (x * near + step, lane_level(at), at)
            for near, step, at in ((1, 0, z), (1, width, z), (towards, width, z + length), (towards, 0, z + length))
        ]

    scene.surface(strip(-5, 3, 10, 36), "#FFFFFF", (0, -4, 20), (0, -0.6, 3))
    for x in (-0.75, 0.35):
        scene.face(strip(x, 3, 0.09, 36), "#C6CDF0")
    for step in range(34):
        z = 3.6 + step * 0.85
        scene.face(strip(1.5 + step % 2 * 0.3 - step * 0.02, z, 0.16, 0.34), "#B4BDEA")
    for hand in (-1, 1):  # what the wind has left along the houses
        for z in range(36, 2, -2):
            drift = 0.35 + z * 7 % 5 * 0.06
            foot = [(hand * 4.4, lane_level(z), z), (hand * 4.4, lane_level(z + 2), z + 2)]
            top = [(x, y + drift, along) for x, y, along in foot]
            edge = [(hand * (3.3 - z % 4 * 0.1), lane_level(z + 2), z + 2), (hand * (3.5 - z % 4 * 0.1), lane_level(z), z)]
            scene.face([*top, *edge], "#F0F2FF" if hand < 0 else "#FFFFFF")


def lane_house(scene, hand, number, deserted):
    """The house `number` from the top, on the left (-1) or the right (1) hand."""
    chance = random.Random(number * 7 + hand + 40)
    z, x = 4.2 + number * HOUSE_LENGTH, hand * (4.3 - number % 2 * 0.22)
    foot, middle, end = lane_level(z + 0.6), z + HOUSE_LENGTH / 2, z + HOUSE_LENGTH
    eaves, tiles, shutter = foot + chance.uniform(4.9, 5.6), roofing(scene, chance), SHUTTERS[(number * 2 + hand) % 5]
    wall = shade(PLASTER[(number * 3 + hand * 2 + 2) % 7], 0.14 if hand < 0 else 0)
    gable = [(x, eaves, z), (x, eaves + 1.5, middle), (x, eaves, end)]
    pavement = [(x, lane_level(z), z), (x, lane_level(end), end)]
    scene.box(x + hand * 0.9 - 0.3, eaves, z + 0.6, 0.6, 2, 0.6, "#C9705E")
    scene.face([gable[0], gable[1], (x + hand * 6, eaves + 1.5, middle), (x + hand * 6, eaves, z)], tiles)
    scene.face(front(z, x, lane_level(z), hand * 6, eaves - lane_level(z)), shade(wall, 0.2))
    scene.surface([*gable, *pavement[::-1]], wall, (x, eaves + 1.5, middle), (x, foot, middle))
    scene.face([(x, foot + 0.4, end), (x, foot + 0.4, z), *pavement], shade(wall, 0.25))
    scene.strokes([[(x - hand * 0.1, y, along) for _, y, along in gable]], shade(tiles, 0.15), 130 / middle)
    scene.strokes([[(x, eaves, z + 0.06), (x, foot, z + 0.06)]], shade(wall, 0.45), 50 / z)
    scene.face(side(x, z + 0.45, foot, 1.1, 2.2), CHINA)
    scene.face(side(x, z + 0.55, foot, 0.9, 2.1), shutter)
    scene.hang(
        slab(-28, -190, 56, 50, "#ffd98a" if scene.hour.lamps_lit else "#6F8FD0", 8)
        + slab(-28, -110, 56, 80, shade(shutter, 0.2), 3)
        + disc(34, -120, 5, BRASS),
        (x, foot, z + 1),
    )
    for along, up in ((2.4, 1), (2.4, 3.2), (0.65, 3.2)):
        lane_window(scene, (x, foot + up, z + along), shutter, chance, deserted)
    if number in (1, 2, 4):
        scene.stand(shop_sign(number + hand), (x, foot + 3.1, z + 2), flip=hand > 0)


def lane_window(scene, corner, shutter, chance, closed):
    x, y, z = corner
    glowing = chance.random() < 0.7 * scene.hour.glow and scene.hour.lamps_lit
    scene.face(side(x, z - 0.38, y, 1.56, 1.25), shutter)
    scene.face(side(x, z - 0.06, y - 0.06, 0.92, 1.37), CHINA)
    scene.face(side(x, z, y, 0.8, 1.25), "#ffd27a" if glowing else "#5F86CC")
    if z < 20:
        scene.face([(x, y + 1.25, z), (x, y + 1.25, z + 0.4), (x, y + 0.3, z)], "#ff9f6b" if glowing else "#B5D4F5")
        scene.strokes([[(x, y, z + 0.4), (x, y + 1.25, z + 0.4)], [(x, y + 0.75, z), (x, y + 0.75, z + 0.8)]], CHINA, 24 / z)
        slats = [[(x, y + i * 0.15, z + start), (x, y + i * 0.15, z + start + 0.22)] for i in range(1, 8) for start in (-0.33, 0.91)]
        scene.strokes(slats, shade(shutter, 0.35), 14 / z)
    if closed:
        scene.face(side(x, z, y, 0.8, 1.25), shutter)
        gaps = [[(x, y, z + 0.4), (x, y + 1.25, z + 0.4)]]
        gaps += [[(x, y + i * 0.15, z + start), (x, y + i * 0.15, z + start + 0.28)] for i in range(1, 8) for start in (0.06, 0.46)]
        scene.strokes(gaps, shade(shutter, 0.5), 18 / z)
    if glowing:
        scene.halo((x, y + 0.6, z + 0.4), 1, strength=0.35)
    if z < 20 and chance.random() < 0.65:
        scene.box(x - 0.2 if x > 0 else x, y - 0.24, z - 0.05, 0.2, 0.2, 0.9, WOOD)
        if scene.hour.snowy:
            scene.box(x - 0.24 if x > 0 else x, y - 0.06, z - 0.08, 0.24, 0.13, 0.96, "#FFFFFF")
        for along in () if scene.hour.snowy else (0.7, 0.2):
            scene.stand(things.bush(chance.randrange(99), chance.choice(BRIGHT)), (x * 0.975, y - 0.08, z + along), 0.55)


def thaw():
    """The morning after the long night: seen from the hall's door, a ring of wet grass, and round it the whole town in its slippers."""
    scene = Scene(SNOWY_MORNING, horizon=300, eye=1.6, visibility=120)
    distance.sky(scene, [(230, 120, 1), (640, 200, 0.6), (1180, 150, 0.9)])
    scene.shine(980, 290, 460, 300, "#fff0c0", 0.9)
    scene.add(disc(980, 262, 38, "#fffbe6"))
    distance.hill(scene, [(0, 235), (260, 205), (560, 262), (820, 250), (1100, 215), (1334, 240)], 420, "#F6F4FF", 120)
    chance = random.Random(4)
    for z in (74, 58, 46):
        for x in range(-z + 4, z - 6, 8):
            distance.cottage(scene, x + chance.uniform(-1, 1), -1.5 + (z - 46) * 0.14, z, chance)
    scene.surface(level(0, -40, 2, 80, 44), "#FFFFFF", (0, 0, 40), (0, 0, 3))
    ring = [(4.9 * math.sin(turn / 10) * 1.75, 0, 1.4 + 4.9 * math.cos(turn / 10)) for turn in range(-13, 14)]
    scene.face([(x * 1.07, 0, z + 0.35) for x, _, z in ring], "#D9DFF8")
    scene.surface(ring, "#7CCB6A", (0, 0, 6), (0, 0, 2.6))
    blades = [(chance.uniform(-1, 1), chance.uniform(2.7, 5.8)) for _ in range(240)]
    tufts = [
        [(x * z * 0.9, 0, z), (x * z * 0.9 + 0.02, 0.1, z)]
        for x, z in blades
        if abs(x * z * 0.9) < 8.6 * (1 - ((z - 1.4) / 4.9) ** 2) ** 0.5 - 0.2
    ]
    scene.strokes(tufts, "#4FA85A", 2.2, 0.8)
    scene.strokes([[(x + 0.05, 0.06, z), (x + 0.06, 0.07, z)] for ((x, _, z), _) in tufts[::3]], "#FFFFFF", 4, 0.9)
    town = [(-8 + i * 0.97 + chance.uniform(-0.34, 0.34), 10.4 - i * 7 % 5 * 0.55 + chance.uniform(-0.2, 0.2)) for i in range(18)]
    town += [(-6.4, 7.6), (-5.5, 7.2), (-2.4, 7.4), (1.1, 7.7), (2, 7.3), (5.6, 7.4)]  # those who have dared to come nearer
    for i, (x, z) in enumerate(sorted(town, key=lambda place: -place[1])):
        scene.stand(things.neighbour(i), (x, 0, z), chance.uniform(0.92, 1.08), flip=i % 3 == 0, shadow=0.5)
    scene.vignette(0.15)
    return scene


def shop_sign(number):
    emblems = (
        line("M47 44V20l18-4v24", IRON, 3) + oval(42, 45, 6, 4.5, IRON) + oval(60, 41, 6, 4.5, IRON),
        oval(54, 35, 18, 10, "#D98A3A") + line("M44 29l3 7M53 27l3 8M62 29l3 7", CHINA, 2),
        path("M34 34q14-16 30-3l9-7v20l-9-7q-16 13-30-3Z", "#2F8FD0"),
    )
    return line("M0 0h84M0 22Q18 2 34 0M44 0v9M64 0v9", IRON, 3) + disc(54, 34, 27, BRASS) + disc(54, 34, 24, CHINA) + emblems[number % 3]


def bunting(scene, start, end):
    rope = sagging(start, end, 0.7, 20)
    scene.strokes([rope], IRON, 1.2)
    for i, (x, y, z) in enumerate(rope[1:-1]):
        scene.face([(x - 0.13, y, z), (x + 0.13, y, z), (x + 0.02, y - 0.32, z)], BRIGHT[i % 6])


def bus_stop(lamp_lit=True):
    """Where the road ends: the shelter, one lamp, and the sun going into the sea."""
    scene = Scene(DUSK if lamp_lit else DUSK._replace(ambient="#7F62A0", lamps_lit=False), horizon=340)
    distance.sky(scene, [(250, 150, 1.2), (1060, 190, 0.9), (700, 250, 0.55), (930, 300, 0.35)])
    scene.shine(830, 335, 420, 260, "#ffd98a", 0.9)
    scene.add(disc(830, 326, 40, "#fff3c4"))
    distance.sea(scene, 520, 830, "#ffe9b0")
    distance.hill(scene, [(0, 190), (150, 215), (380, 300), (600, 352)], 400, "#5A6AA8", 90)
    chance = random.Random(2)
    for z, rise in ((150, 0.25), (125, 0.17), (104, 0.1)):
        for x in range(-z + 14, -z // 6, 7):
            distance.cottage(scene, x, -16 - x * rise + chance.uniform(-1, 1), z, chance)
    distance.lighthouse(scene, 1090, 358, 0.75)
    distance.boats(scene, (700, 385, 0.45), (960, 372, 0.3))
    distance.flying(scene, "#4a2a7a", (760, 170, 1), (806, 196, 0.7), (610, 110, 0.8))
    if lamp_lit:
        scene.lamp((-0.2, 2, 6.6), 3.1)
    scene.surface(level(0, -12, 2.5, 24, 7.5), "#8F86B0", (2, 0, 10), (2, 0, 2.5))
    sea_wall(scene)
    scene.box(-10, 0, 5.6, 20, 0.12, 3.4, "#B5A2B8", "#DCC8CC")
    scene.strokes(
        [[(x, 0, 5.6), (x, 0.12, 5.6), (x, 0.12, 9)] for x in range(-8, 9)] + [[(-9, 0.12, z), (9, 0.12, z)] for z in (5.8, 6.8, 7.9)],
        SHADOW,
        1.2,
        0.2,
    )
    scene.strokes([[(x, 0, 4.3), (x + 0.7, 0, 4.3)] for x in range(-4, 4)] + [[(-6, 0, 5.3), (6, 0, 5.3)]], "#FFD95E", 6, 0.7)
    shelter(scene)
    lamp_post(scene, (-0.95, 0.12, 6.3), 1.02)
    bus = slab(-17, -246, 34, 22, CHINA, 5) + slab(-13, -242, 26, 9, "#E0506E", 2) + disc(-9, -223, 4, CHINA) + disc(9, -223, 4, CHINA)
    sign = line("M0 0v-230", "#8D88A8", 6) + disc(0, -234, 31, CHINA) + disc(0, -234, 27, "#E0506E") + bus
    scene.stand(
        sign + group(things.framed(line("M-10-40h20M-10-32h20M-10-24h14M-10-12h6", IRON, 2), 36, 52, CHINA, IRON), 0, -120),
        (3.6, 0.12, 6.6),
        1.1,
        shadow=0.5,
    )
    suitcase = (
        line("M-9-44v-7h18v7", IRON, 3)
        + slab(-31, -45, 62, 45, "#D9803A", 5)
        + line("M-18-44v43M18-44v43", "#7A4524", 4)
        + disc(2, -24, 7, CHINA)
    )
    scene.stand(suitcase, (2.9, 0.12, 6.1), shadow=0.8)
    scene.stand(things.gull(), (2.1, 1.1, 9), 1.3, flip=True)
    scene.stand(things.life_ring(), (5.4, 0.75, 8.9))
    scene.vignette(0.4)
    return scene


def sea_wall(scene):
    scene.box(-10, 0, 9, 20, 0.4, 0.5, "#A892B0", "#ffc9a0")
    rails = [[(-10, y, 9), (10, y, 9)] for y in (0.75, 1.1)]
    scene.strokes(rails + [[(x * 0.9, 0.4, 9), (x * 0.9, 1.18, 9)] for x in range(-9, 10)], IRON, 4)


def shelter(scene):
    left, right, near, far, green = -4.6, -1.7, 6.4, 8, "#3FB5A0"
    scene.pool((-3.1, 0.12, 6.9), 2.4, SHADOW, 0.5)
    scene.box(left, 0.12, far, right - left, 2.4, 0.1, "#FFE9CF")
    scene.face(front(far, left, 0.12, right - left, 0.9), green)
    scene.face(side(left, near, 0.12, far - near, 2.4), shade(green, 0.2))
    scene.veil(side(right, near, 1, far - near, 1.5), "#ffe9d0", 0.25)
    scene.face(side(right, near, 0.12, far - near, 0.9), green)
    for i, colour in enumerate(("#D81E4A", "#3DA35D", "#12AEDD", "#FF9A1F", "#8A4DF0")):
        scene.stand(things.poster(colour), (left + 0.4 + i * 0.53, 1.3 + i % 2 * 0.14, far), 1.05)
    for x in (left + 0.4, right - 0.5):
        scene.box(x, 0.12, 7.4, 0.08, 0.42, 0.4, IRON)
    scene.box(left + 0.2, 0.54, 7.35, 2.5, 0.07, 0.55, "#D9955A")
    for x in (left, right - 0.1):
        scene.box(x, 0.12, near, 0.11, 2.4, 0.11, green)
    scene.box(left - 0.2, 2.5, near - 0.2, 3.3, 0.1, 2, CHINA)
    scene.face([(left - 0.3, 2.6, 6.15), (right + 0.3, 2.6, 6.15), (right - 0.2, 3.35, 7.1), (left + 0.2, 3.35, 7.1)], "#E0685A")
    scene.strokes([[(left - 0.3 + i * 0.25, 2.6, 6.15), (left + 0.2 + i * 0.178, 3.35, 7.1)] for i in range(15)], SHADOW, 1.5, 0.25)
    scene.stand("".join(path(f"M{i * 22} 0v8q11 16 22 0v-8Z", CHINA) for i in range(15)), (left - 0.2, 2.52, 6.2))
    scene.stand(things.flower_pot(6), (-4.5, 0.12, 5.9), 1.2, shadow=0.6)


def roof(hour):
    """Corvanta's flat roof, with the lanes and the harbour below."""
    scene = Scene(hour, horizon=205, eye=2.25, visibility=330)
    clouds = [(440, 120, 1), (1030, 100, 0.8), (700, 180, 0.45), (110, 150, 0.5)]
    if hour.rainy:
        clouds += [(180, 70, 1.5), (760, 60, 1.7), (1240, 80, 1.4), (520, 30, 1.6), (980, 25, 1.5)]
    distance.sky(scene, clouds)
    if hour.starry:
        distance.moon(scene, 800, 90)
    distance.sea(scene, 520, 800, "#ffffff" if hour is DAY else "#d9ccff")
    distance.hill(scene, [(0, 140), (220, 162), (520, 211)], 217, "#5FB58A", 190)
    distance.lighthouse(scene, 850, 240, 0.6)
    distance.boats(scene, (560, 250, 0.35), (700, 235, 0.25))
    distance.town_below(scene, range(-90, 91, 30))
    distance.flying(scene, "#1e1638", (560, 120, 1.2), (610, 150, 0.8))
    if hour.lamps_lit:
        scene.lamp((2.6, 1.8, 5.6), 2.6)
        scene.lamp((-2.2, 1.8, 5.6), 2.4, "#ff9f8a")
    scene.surface(level(0, -9, 2.5, 18, 5), "#B5A8C4", (0, 0, 7.5), (0, 0, 2.5))
    scene.strokes(
        [[(x, 0, 2.5), (x, 0, 7.5)] for x in range(-6, 7)] + [[(-7, 0, z), (7, 0, z)] for z in (3.2, 4.4, 5.8)], SHADOW, 1.5, 0.16
    )
    brickwork(scene, -7, 0, 7.4, 14, 0.36)
    scene.box(-7, 0.36, 7.35, 14, 0.08, 0.35, "#E5D6D2")
    scene.face(level(0, -1.9, 4.3, 3.8, 2.5), "#A8244A")
    scene.strokes([level(0, -1.75, 4.42, 3.5, 2.25) + [(-1.75, 0, 4.42)]], BRASS, 2.5)
    chimney(scene)
    stair_head(scene)
    scene.stand(things.drum_kit("#D81E4A"), (1.25, 0, 6.5), shadow=1.6)
    for x, y, z in ((-2.3, 0, 6), (-2.27, 0.62, 6.03), (-1.55, 0, 6.3)):
        amplifier(scene, (x, y, z), "#FF8A9B")
    scene.strokes([[(-1.9 + t * 0.095, 0, 6 - t * 0.015 - t * (20 - t) * 0.009) for t in range(21)]], "#1E1638", 3)
    scene.stand(oval(0, -2, 16, 3, IRON) + line("M0 0v-135l14-10", IRON, 2.5) + disc(17, -148, 5.5, "#D6D0EE"), (0, 0, 5.7), shadow=0.4)
    scene.stand(things.chair("#4F6FD0"), (-3.5, 0, 5.2), shadow=0.6)
    for point, flip in (((-2, 1.24, 6.1), False), ((-0.6, 0.44, 7.4), False), ((2.5, 0.44, 7.4), True)):
        scene.stand(things.raven(), point, flip=flip)
    bulbs(scene, sagging((-2.9, 2.6, 6.4), (3, 2.4, 6), 0.3))
    if hour.rainy:
        distance.rain(scene)
    scene.vignette(0.12 if hour is DAY else 0.45)
    return scene


def amplifier(scene, corner, trim):
    x, y, z = corner
    scene.pool((x + 0.35, 0, z + 0.1), 0.6, SHADOW)
    scene.box(x, y, z, 0.68, 0.61, 0.35, "#43347E")
    scene.stand(things.amplifier_face(trim), (x + 0.34, y, z))


def brickwork(scene, x, y, z, width, height, colour="#C9705E"):
    """A wall that faces the viewer, every brick in its own light."""
    chance = random.Random(int(width * 10))
    scene.face(front(z, x, y, width, height), shade(colour, 0.3))
    for row in range(round(height / 0.18)):
        for column in range(int(width / 0.42) + 2):
            start = x + column * 0.42 - row % 2 * 0.21
            left, right = max(x, start), min(x + width, start + 0.4)
            if left < right:
                scene.face(
                    front(z, left, y + row * 0.18, right - left, 0.162), mix(shade(colour, 0.1), tint(colour, 0.14), chance.random())
                )


def chimney(scene):
    scene.veil([(-4.2, 0, 6.2), (-2.9, 0, 6.2), (-1.6, 0, 4.6), (-3, 0, 4.6)], opacity=0.18)
    for x in (-3.95, -3.55, -3.15):
        scene.stand(
            path("M-13 0l3-46h20l3 46Z", "#E0885A") + path("M4 0v-46h6l3 46Z", "#B8644A") + slab(-13, -51, 26, 7, "#F0A070", 2),
            (x, 2.6, 6.5),
        )
    scene.box(-4.2, 0, 6.2, 1.3, 2.52, 0.9, "#C9705E")
    brickwork(scene, -4.2, 0, 6.2, 1.3, 2.52)
    scene.box(-4.28, 2.5, 6.12, 1.46, 0.14, 1.06, "#E5D6D2")
    scene.stand(things.raven(), (-2.95, 2.64, 6.15))
    scene.stand(
        slab(-15, -16, 30, 16, "#4F6FD0", 2) + slab(-16, -19, 32, 5, BRASS, 2) + group(things.cup("#2F8FF6"), 30, 0, 1.4),
        (-3, 0, 5.7),
        shadow=0.5,
    )
    scene.strokes(
        [[(-5.2, 0, 7), (-5.2, 3.3, 7)]]
        + [[(-5.55 + i * 0.06, 3.2 - i * 0.2, 7), (-4.85 - i * 0.06, 3.2 - i * 0.2, 7)] for i in range(3)],
        IRON,
        2.5,
    )


def stair_head(scene):
    """The hut over the stairs, with Dario's weathervane and barometer."""
    scene.pool((3.7, 0, 5.9), 1.6, SHADOW)
    scene.box(3, 0, 6, 1.8, 2.3, 1.3, "#FFE3C8")
    scene.face([(2.8, 2.25, 5.9), (3.9, 3, 5.9), (3.9, 3, 7.4), (2.8, 2.25, 7.4)], "#4F4690")
    scene.face([(2.9, 2.25, 6), (3.96, 3, 6), (5.05, 2.25, 6)], "#FFE3C8")
    scene.strokes([[(2.8, 2.25, 5.9), (3.9, 3, 5.9), (5, 2.25, 5.9)]], "#6F6AB0", 13)
    panels = (
        slab(-30, -100, 60, 84, "#8E1F3C", 3)
        + disc(0, -148, 23, BRASS)
        + disc(0, -148, 19, "#ffd98a" if scene.hour.lamps_lit else "#6F8FD0")
    )
    scene.stand(slab(-48, -202, 96, 202, CHINA) + slab(-42, -196, 84, 196, "#C42A50") + panels + disc(-34, -108, 4, BRASS), (3.75, 0, 6))
    scene.hang(things.clock(10), (3, 1.6, 6.6))
    scene.stand(line("M0 0v-52M-28-34h56l-8-6m8 6-8 6", IRON, 2.5) + group(things.raven(), 0, -36, 0.6), (3.2, 2.55, 6.6))
    scene.stand(things.flower_pot(0), (2.75, 0, 5.6), shadow=0.5)


def bulbs(scene, wire):
    scene.strokes([wire], IRON, 1.6)
    for point in wire[1:-1]:
        if scene.hour.lamps_lit:
            scene.halo(point, 0.38, LAMPLIGHT, 0.7)
        scene.stand(slab(-2, 0, 4, 4, IRON) + oval(0, 8, 4, 5, "#fff3c4" if scene.hour.lamps_lit else "#F4F0FF"), point)


def harbour_wall(all_lit=False):
    """The end of the harbour wall, and across the water the hill with its rows of lamps: five lanes, and Wick Lane in the dark.

    What wanders across them all is somebody's way home. On the night of the whole song everything is lit, and so is the
    last house of the hill road.
    """
    scene = Scene(NIGHT if all_lit else DUSK, horizon=430, eye=1.8, visibility=420)
    distance.sky(scene, [(230, 130, 1.1), (1090, 90, 0.9), (640, 60, 0.55)])
    hill_of_lamps(scene, all_lit)
    distance.sea(scene, 640, 700, "#ffe0a0")
    distance.boats(scene, (300, 476, 0.42), (930, 466, 0.34), (1060, 500, 0.6))
    distance.flying(scene, "#4a2a7a", (470, 96, 0.9), (516, 118, 0.6))
    scene.lamp((3.5, 2.2, 7), 3)
    scene.surface(level(0, -12, 2.4, 24, 6.2), "#A89AB4", (1, 0, 8.6), (1, 0, 2.4))
    joints = [[(-10, 0, z), (10, 0, z)] for z in (3.1, 4, 5.1, 6.4, 7.6)]
    joints += [[(x + z * 0.37 % 1, 0, z), (x + z * 0.37 % 1, 0, z + 0.9)] for z in (3.1, 4, 5.2, 6.5) for x in range(-9, 9)]
    scene.strokes(joints, SHADOW, 1.4, 0.2)
    scene.box(-12, 0, 8.4, 24, 0.34, 0.5, "#9C8CAC", "#F0C4A8")
    bollard = slab(-13, -40, 26, 40, IRON, 5) + oval(0, -42, 19, 7, IRON) + oval(0, -44, 15, 4, "#6A6284")
    rope = "".join(oval(0, -10 - i * 8, 21, 7, "#E8C88A") + oval(0, -12 - i * 8, 17, 4, "#B98F5A") for i in range(2))
    for x in (-5.2, 2):
        scene.stand(bollard + rope, (x, 0, 7.6), 1.15, shadow=0.7)
    lamp_post(scene, (3.5, 0, 7.3), 1.02)
    scene.stand(things.gull(), (-3.3, 0.34, 8.6), 1.3)
    scene.stand(slab(-4, -96, 8, 96, IRON, 2) + group(things.life_ring(), 0, -70), (5, 0, 8.2), shadow=0.4)
    scene.vignette(0.4)
    return scene


def hill_of_lamps(scene, all_lit):
    quay, top, wick_lane = 100, 230, 69
    lanes = (-71, -43, -15, 13, 41, wick_lane)

    def ground(z):
        return 1.5 + (z - quay) * 0.46

    chance = random.Random(23)
    ridge = [(0, 214), (180, 186), (420, 160), (700, 150), (980, 168), (1180, 200), (1334, 232)]
    distance.hill(scene, ridge, 440, "#2FA56A", 120)
    if all_lit:
        scene.halo((33, 94, 285), 15)
        distance.cottage(scene, 30, 89, 285, chance, 1)
        for x, width, height in ((28, 8, 6), (39, 10, 7), (33, 14, 8)):
            scene.add(oval(*scene.project((x, 86, 285)), width, height, scene.tone(shade("#2FA56A", 0.2), (0, 0, 120))))
    for z in range(top, quay - 1, -13):
        houses = [lane + side + chance.uniform(-0.6, 0.6) for lane in (-99, *lanes) for side in (4, 11.5, 19)]
        for x in sorted(houses, key=abs, reverse=True):
            if abs(x) < z * 0.9 and abs(x) < 150 - z * 0.3:
                distance.cottage(scene, x, ground(z), z, chance, 0.55 if all_lit or x < wick_lane - 10 else 0)
    for lane in lanes if all_lit else lanes[:-1]:
        for z in range(top, quay - 4, -9):
            lamp = (lane, ground(z) + 5, z - 3)
            scene.halo(lamp, 5 if all_lit else 3.4)
            scene.add(disc(*scene.project(lamp), 330 / z, "#fff6dc"))
    wandering = [(x, ground(165 + 26 * math.sin(x / 17)) + 9, 165 + 26 * math.sin(x / 17)) for x in range(-80, 84, 3)]
    scene.strokes([wandering], "#ffe9c0", 5, 0.22)
    for lamp in wandering:
        if all_lit:
            scene.halo(lamp, 4)
        scene.add(disc(*scene.project(lamp), 2.4 if all_lit else 2, "#ffe9c0"))
    scene.box(-130, 0, quay - 6, 260, 1.8, 6, "#8A7AA0", "#E8B8A8")
