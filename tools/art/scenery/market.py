"""Midnight Market: twelve stalls on the quay, and whoever is still up."""
import random
import re

from kit.colours import mix, shade, tint
from kit.svg import group, line, path
from scenery import distance, things
from scenery.scene import NIGHT, SHADOW, Scene, disc, level, oval, sagging, side, slab
from scenery.things import BRASS, BRIGHT, CHINA, IRON, WOOD
from scenery.town import bulbs

INNER, OUTER, LENGTH = 2.75, 4.5, 2.4
ROWS = (5.1, 8.7, 12.5, 16.6, 21, 25.8)
WET = "#ffcf8a"


def market():
    scene = Scene(NIGHT, horizon=290, eye=1.7, visibility=95)
    distance.sky(scene, [(420, 150, 0.9), (930, 210, 0.6), (640, 235, 0.35)])
    distance.moon(scene, 770, 90)
    distance.sea(scene, 420, 770, "#d9ccff")
    distance.hill(scene, [(250, 262), (420, 250), (610, 292)], 300, "#5FB58A", 130)
    distance.lighthouse(scene, 560, 292, 0.5)
    distance.boats(scene, (640, 312, 0.5), (735, 318, 0.7), (690, 304, 0.3))
    for z in ROWS:
        for hand in (-1, 1):
            scene.lamp((hand * 3.1, 1.8, z + 1.2), 2.2)
    chance = random.Random(14)
    for z in range(44, 8, -6):
        for hand in (-1, 1):
            distance.cottage(scene, hand * 8.6 - (5 if hand < 0 else 0), 0, z, chance)
    pavement(scene)
    walkers = {4: ((-0.9, 1), (0.8, 4)), 3: ((0.1, 2),), 2: ((-1.5, 5), (1.3, 3)), 1: ((-0.45, 0),), 0: ((1.6, 6),)}
    for row in range(len(ROWS) - 1, -1, -1):
        z = ROWS[row]
        for hand in (-1, 1):
            stall(scene, hand, z, row * 2 + (hand > 0))
        bulbs(scene, sagging((-OUTER, 3.7, z + 1), (OUTER, 3.7, z + 1.6), 0.75, 18))
        for x, seed in walkers.get(row, ()):
            passer_by(scene, x, z + 1.9, seed)
    scene.stand(things.cat("#FFA95B"), (-2.2, 0, 4.9), 1.1, shadow=0.5)
    scene.vignette(0.45)
    return scene


def pavement(scene):
    """Wet cobbles, in which the stalls shine once more."""
    scene.surface(level(0, -16, 2.4, 32, 44), "#8A7FB8", (0, 0, 40), (0, 0, 2.6))
    chance = random.Random(5)
    for row in range(34):
        z = 3 + row * 0.36 * (1 + row * 0.012)
        for column in range(-8, 8):
            stone = mix("#A89AC8", "#7A70B4", chance.random())
            scene.face(level(0, column * 0.62 + row % 2 * 0.3 - 0.12, z, 0.56, 0.3 * (1 + row * 0.012)), stone)
    for z in reversed(ROWS):
        for hand in (-1, 1):
            scene.pool((hand * 2.1, 0, z + 1.2), 1.9, strength=0.5)
            x, y = scene.project((hand * 2.2, 0, z + 1.2))
            scene.shine(x, y + 160 / z, 130 / z, 700 / z, WET, 0.5)
    gleams = [(chance.uniform(-2.5, 2.5), chance.uniform(3, 15)) for _ in range(110)]
    scene.strokes([[(x, 0, z), (x + 0.22, 0, z)] for x, z in gleams], "#ffe6b8", 1.8, 0.45)


def stall(scene, hand, z, number):
    """A counter along the quay with its goods, under a striped awning that falls towards the customers."""
    cloth, end = BRIGHT[number * 5 % 6], z + LENGTH
    inner, outer = hand * INNER, hand * OUTER
    scene.pool((hand * 3.4, 0, z + 1), 2.2, SHADOW, 0.5)
    scene.face(side(outer, z, 0, LENGTH, 3), shade(cloth, 0.45))
    for i in range(6):
        scene.hang(wares(number + i, hung=True), (outer, 1.75, z + 0.3 + i * 0.36))
    for x in (inner, outer):
        scene.box(x - 0.04, 0, end - 0.08, 0.08, 2.25 if x == inner else 3, 0.08, WOOD)
    left = min(inner, inner + hand * 0.8)
    scene.box(left, 0, z, 0.8, 0.86, LENGTH, "#B9835F", "#E0B080")
    scene.strokes([[(inner, 0, z + i * 0.3), (inner, 0.86, z + i * 0.3)] for i in range(1, 8)], SHADOW, 14 / z, 0.3)
    for i in range(8):
        scene.face(side(inner - hand * 0.02, z + i * 0.3, 0.62, 0.3, 0.26), cloth if i % 2 else CHINA)
    for i in range(6, -1, -1):
        for across in (0.55, 0.2):
            scene.stand(wares(number * 3 + i + (across > 0.3)), (inner + hand * across, 0.87, z + 0.15 + i * 0.33), 1.25)
    scene.halo((hand * 3.2, 1.95, z + 1.2), 1.7, strength=0.75)
    for x in (inner, outer):
        scene.box(x - 0.04, 0, z, 0.08, 2.2 if x == inner else 3, 0.08, WOOD)
    eaves = inner - hand * 0.3
    for i in range(8):
        start, stop = z - 0.1 + i * 0.325, z + 0.225 + i * 0.325
        colour = cloth if i % 2 else CHINA
        scene.face([(eaves, 2.15, start), (eaves, 2.15, stop), (outer, 3.1, stop), (outer, 3.1, start)], colour)
        scene.face(
            [(eaves, 2.15, start), (eaves, 2.15, stop), (eaves, 1.98, stop - 0.06), (eaves, 1.98, start + 0.06)], shade(colour, 0.12)
        )
    scene.face([(eaves, 2.15, z - 0.1), (outer, 3.1, z - 0.1), (outer, 2.9, z - 0.1), (eaves, 1.98, z - 0.1)], shade(cloth, 0.25))
    scene.stand(lantern(), (hand * 2.6, 1.62, z + 0.1), 1.1)
    scene.halo((hand * 2.6, 1.75, z + 0.1), 0.75, strength=0.8)


def wares(number, hung=False):
    """What the stalls sell, by the way in which it is shown."""
    colour = BRIGHT[number % 6]
    if hung:
        return (things.mask(colour), things.plate(colour), things.poster(colour))[number % 3]
    fruit = "".join(disc(x, y, 5, tint(colour, 0.15)) for x, y in ((-9, -9), (0, -9), (9, -9), (-4, -16), (5, -16))) + path(
        "M-17-8h34l-4 8h-26Z", WOOD
    )
    return (
        things.jar(colour, 20),
        fruit,
        things.teapot(colour),
        group(things.books(number, 5), -13),
        things.flower_pot(number).join(('<g transform="scale(.5)">', "</g>")),
        things.plate(colour),
        fruit,
    )[number % 7]


def lantern():
    return (
        line("M0-26v-16", IRON, 1.5)
        + oval(0, -13, 11, 13, "#ffd27a")
        + oval(-2, -13, 5, 11, "#fff3c4")
        + slab(-6, -28, 12, 4, IRON, 1)
        + slab(-5, -2, 10, 3, IRON, 1)
    )


def passer_by(scene, x, z, seed):
    """Somebody in a long coat; the nearer row of stalls draws an edge of light round them."""
    figure, lamps = stroller(seed), 1 if x > 0 else -1
    scene.stand(re.sub(r"#[0-9A-Fa-f]{6}\b", "#ffd596", figure), (x + lamps * 0.016, 0.006, z), 1.006, shadow=0.7)
    scene.stand(figure, (x, 0, z))
    if seed % 2:
        scene.halo((x - lamps * 0.3, 0.62, z), 0.8, strength=0.7)
        scene.stand(lantern(), (x - lamps * 0.3, 0.5, z))


def stroller(seed):
    """Seen from behind, with a hat."""
    coat = ("#4A3A8E", "#8A2F5E", "#2F5E8E", "#5E3A7A", "#2F6E6A", "#7A4A3A", "#3A3A7E")[seed % 7]
    tall = (0, 10, -14, 6, -6, 14, 2)[seed % 7]
    legs = slab(-13, -30, 10, 29, IRON) + slab(3, -30, 10, 29, IRON) + oval(-9, -2, 9, 4, IRON) + oval(9, -2, 9, 4, IRON)
    body = path(f"M-17{-118 - tall}q17-8 34 0q13 44 15 94q-32 10-64 0q2-50 15-94Z", coat)
    body += line(f"M0{-80 - tall}V-22", shade(coat, 0.4), 2.5) + line("M-24-62q24 7 48 0", shade(coat, 0.35), 4)
    arms = path(f"M-17{-114 - tall}q-18 20-17 58l11 2q2-30 12-46ZM17{-114 - tall}q18 20 17 58l-11 2q-2-30-12-46Z", shade(coat, 0.15))
    scarf = path(f"M-15{-122 - tall}q15 8 30 0v11q-15 8-30 0Z", BRIGHT[seed % 6])
    hair = disc(0, -138 - tall, 18, ("#5A3428", "#E8C070", "#2A1C4E", "#C9623A")[seed % 4])
    hat = (
        oval(0, -146 - tall, 27, 6, IRON) + path(f"M-16{-147 - tall}q0-24 16-24t16 24Z", IRON) + slab(-16, -153 - tall, 32, 5, BRASS)
        if seed % 3
        else path(f"M-20{-143 - tall}q0-25 20-25t20 25Z", BRIGHT[(seed + 2) % 6]) + disc(0, -170 - tall, 6, CHINA)
    )
    return legs + arms + body + scarf + hair + hat
