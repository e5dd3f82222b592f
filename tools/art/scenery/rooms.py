"""Places indoors: Tamberlux's cellar, Mrs Abernathy's parlour, a kitchen, the room under the theatre's stage."""
import random
import re

from kit.colours import mix, shade, tint
from kit.svg import group, line, path, star_path
from scenery import things
from scenery.scene import LAMPLIT, SHADOW, Scene, disc, faint, front, graded, level, oval, sagging, side, slab
from scenery.things import BRASS, BRIGHT, CHINA, IRON, WOOD
from scenery.town import amplifier, brickwork, bulbs

HALF, BACK, CEILING, NEAR = 3, 5.4, 3, 2.2


def room(ambient, lamps, wall, floor, ceiling):
    """An empty room with a floor of boards; lamps are (point, reach, colour)."""
    scene = Scene(LAMPLIT._replace(ambient=ambient, haze=ambient), horizon=320)
    for lamp in lamps:
        scene.lamp(*lamp)
    scene.surface(level(CEILING, -HALF, NEAR, 2 * HALF, BACK - NEAR), ceiling, (0, CEILING, NEAR), (0, CEILING, BACK))
    scene.surface(front(BACK, -HALF, 0, 2 * HALF, CEILING), wall, (-HALF, 1.6, BACK), (HALF, 1.6, BACK), 0)
    for x, angle in ((-HALF, 0), (HALF, 180)):
        scene.surface(side(x, NEAR, 0, BACK - NEAR, CEILING), shade(wall, 0.16), (x, 1.6, NEAR), (x, 1.6, BACK), angle)
    scene.face(level(0, -HALF, NEAR, 2 * HALF, BACK - NEAR), shade(floor, 0.45))
    chance = random.Random(1)
    for board in range(20):
        x, colour = -HALF + board * 0.3, mix(floor, shade(floor, 0.16), chance.random())
        scene.surface(level(0, x, NEAR, 0.29, BACK - NEAR), colour, (x, 0.4, BACK), (x, 0, NEAR))
    return scene


def band(scene, y, height, colour):
    """A strip round the three walls: skirting, panelling, a cornice."""
    scene.face(front(BACK, -HALF, y, 2 * HALF, height), colour)
    for x in (-HALF, HALF):
        scene.face(side(x, NEAR, y, BACK - NEAR, height), shade(colour, 0.16))


def uprights(scene, y, height, step, colour, width, opacity):
    """Upright lines on the three walls."""
    feet = [(-HALF + i * step, BACK) for i in range(round(2 * HALF / step) + 1)]
    feet += [(x, BACK - i * step) for x in (-HALF, HALF) for i in range(1, int(2 / step))]
    scene.strokes([[(x, y, z), (x, y + height, z)] for x, z in feet], colour, width, opacity)


def joists(scene, colour):
    for z in (5.1, 4.5, 3.9):
        scene.box(-HALF, CEILING - 0.16, z, 2 * HALF, 0.16, 0.16, colour)


def rug(scene, colour, border):
    for inset, tone in ((0, border), (0.08, colour), (0.25, border), (0.29, shade(colour, 0.12))):
        scene.face(level(0, -1.8 + inset, 2.9 + inset, 3.6 - 2 * inset, 1.7 - 2 * inset), tone)


def table(scene, x, z, width, length, colour, height=0.76):
    scene.pool((x + width / 2, 0, z + length / 2), width * 0.75, SHADOW, 0.6)
    for along in (z + length - 0.1, z + 0.03):
        for across in (x + 0.04, x + width - 0.11):
            scene.box(across, 0, along, 0.07, height - 0.05, 0.07, shade(colour, 0.2))
    scene.box(x, height - 0.07, z, width, 0.07, length, colour)


def shelf(scene, x, y, width, items):
    scene.veil(front(BACK, x, y - 0.12, width, 0.12), opacity=0.18)
    scene.box(x, y - 0.04, BACK - 0.22, width, 0.04, 0.22, WOOD)
    for i, item in enumerate(items):
        scene.stand(item, (x + width * (i + 0.5) / len(items), y, BACK - 0.15))


def pendant(scene, point, colour):
    x, y, z = point
    scene.beam([(x - 0.2, y, z), (x + 0.2, y, z), (x + 1.5, 0.2, z), (x - 1.5, 0.2, z)], "#ffe9b0", 0.26)
    scene.halo(point, 1.2, strength=0.6)
    scene.stand(
        line("M0-20v-120", IRON, 1.5)
        + disc(0, 2, 6, "#fffdf0")
        + path("M-24 0q2-18 19-21h10q17 3 19 21Z", colour)
        + oval(0, 0, 24, 2.5, "#fff3c4"),
        point,
    )


def window(outside, curtain):
    """A window 110 by 130 with the lane's houses and a lamp beyond; `outside` is the sky's two colours and the houses'."""
    *sky, houses = outside
    view = graded("M-55 0v-130h110V0Z", sky) + path("M-55 0v-52l16-14 16 14v14l15-12 15 12v-26h6v-10h6v10l16-12 20 16V0Z", houses)
    panes = "".join(slab(x, y, 7, 10, "#ffe29a") for x, y in ((-44, -44), (-12, -28), (22, -52), (38, -30)))
    drape = graded("M-76-144h42q0 56-28 88q8 30 6 66h-20Z", [shade(curtain, 0.25), tint(curtain, 0.15), shade(curtain, 0.1)], 0)
    drape += line("M-64-142q0 50-6 84M-50-142q-2 50-16 84", shade(curtain, 0.35), 1.4) + slab(-77, -58, 18, 4, BRASS, 2)
    frame = line("M-55 0v-130h110V0ZM0 0v-130M-55-82h110", CHINA, 4.5) + slab(-64, 0, 128, 6, CHINA, 2)
    return view + panes + frame + drape + group(drape, flip=True) + line("M-82-144h164", BRASS, 3.5)


def cellar(has_power=True, lamp_outside=False, has_boots=False):
    """Without power, only the grating above the steps lets in a little of the street, or the gold of its lamp."""
    lamps = [((0.1, 2.1, 4.4), 1.9, "#ffdca8"), ((1.9, 1.2, 4.9), 1.3, "#9fe0ff"), ((-2, 1.2, 4.6), 1.4, "#e6d8ff")]
    if not has_power:
        lamps = [((-2.3, 2.6, 4.2), 1.1, "#8fa8ff")]
    if lamp_outside:
        lamps = [((-1.6, 2.5, 4), 2.3, "#ffc65c"), ((1.6, 2.2, 4.6), 0.7, "#ffb84a")]
    scene = room("#6468B8" if has_power else "#343878", lamps, "#A9B0DC", "#9A96C0", "#7F7AB0")
    brickwork(scene, -HALF, 0, BACK, 2 * HALF, 3.06, "#A9A6D4")
    scene.strokes([[(x, i * 0.18, NEAR), (x, i * 0.18, BACK)] for x in (-HALF, HALF) for i in range(17)], SHADOW, 2, 0.22)
    joists(scene, "#7F6AA0")
    for y, colour in ((2.68, "#E0885A"), (2.55, "#8D98C8")):
        pipe = [[(-2.9, y, 3), (-2.9, y, 5.3), (y - 0.05, y, 5.3), (y - 0.05, 0, 5.3)]]
        scene.strokes(pipe, shade(colour, 0.25), 12)
        scene.strokes(pipe, tint(colour, 0.2), 5)
    for i, target in enumerate(((-3, 2.3, 3.6), (-1.9, 0.95, 5.1), (1.3, 1.1, 5.3), (3, 2.4, 3.7), (2, 2.5, 5.3), (-2.4, 2.5, 5.3))):
        scene.strokes([sagging((-1 + i * 0.05, 1.55, 5.3), target, 0.35 + i % 3 * 0.14, 24)], BRIGHT[i], 3.5)
    scene.box(-1.45, 1.5, 5.25, 0.9, 0.85, 0.15, "#5F6A9E")
    powered = (lambda drawing: drawing) if has_power else unpowered
    scene.stand(powered(fuses()), (-1, 1.5, 5.25))
    scene.stand(things.poster("#12AEDD"), (0.75, 1.7, BACK))
    scene.hang(things.poster("#FF5E91"), (HALF, 1.5, 4.5))
    shelf(scene, 1.2, 2, 1.2, [things.jar(colour, 14 + i % 2 * 7) for i, colour in enumerate(BRIGHT)])
    for step in range(9):
        scene.box(-HALF, 0, 3.5 + (8 - step) * 0.2, 0.45, (9 - step) * 0.2, 0.2, "#B9A0B8")
    scene.strokes([[(-2.55, 0.2, 3.5), (-2.55, 1.1, 3.5), (-2.55, 2.7, 5.1), (-2.55, 1.8, 5.1)]], "#FFC42E", 5)
    rug(scene, "#2F6AB0", "#8CF0FF")
    amplifier(scene, (-1.9, 0, 4.95), "#8CF0FF")
    scene.pool((-0.05, 0, 4.7), 0.9, SHADOW, 0.7)
    scene.box(-0.5, 0, 4.6, 0.86, 1.06, 0.65, "#F4F0FF")
    scene.stand(powered(washing_machine(has_boots)), (-0.07, 0, 4.6))
    workbench(scene, has_power)
    for i in range(3):
        scene.strokes([[(-1.5 + t * 0.1, 0, 4.4 - i * 0.25 - 0.035 * t * (30 - t) / (8 + i * 3)) for t in range(31)]], BRIGHT[i], 3.5)
    if has_power:
        pendant(scene, (0.1, 2.45, 4.4), "#12AEDD")
    scene.vignette(0.55)
    return scene


def unpowered(drawing):
    """What shines by itself is written in small letters; in capitals it needs light like all else."""
    return re.sub("#[0-9a-f]{6}", lambda colour: colour[0].upper(), drawing)


def fuses():
    rows = "".join(
        slab(-36 + i % 6 * 12.5, -44 + i // 6 * 20, 9, 15, CHINA, 2)
        + disc(-31.5 + i % 6 * 12.5, -40 + i // 6 * 20, 2, "#22cda2" if i != 8 else "#ff4c83")
        for i in range(12)
    )
    meter = disc(-20, -64, 13, CHINA) + line("M-20-60l7-11", "#E0506E", 1.6)
    return (
        slab(-41, -81, 82, 77, "#2A2660", 3) + rows + meter + path("M18-78l15 26h-30Z", "#FFC42E") + line("M19-69l-4 7h6l-4 7", IRON, 1.8)
    )


def washing_machine(has_boots):
    """Doris, who has been repaired so often that she has an aerial. Whoever repairs her is in there up to his boots."""
    water = path("M-24-42q12-10 24 0t24 0a24 24 0 0 1-48 0Z", "#5fd8f6")
    door = (
        disc(0, -46, 31, "#A39DC4")
        + disc(0, -46, 25, "#241A4E" if has_boots else "#1f5aa8")
        + (boot(-9, 8) + boot(9, -6) if has_boots else water)
        + line("M-16-56q4-9 14-10", "#ffffff", 3, 0.6)
    )
    dials = (
        line("M-43-86h86", "#A39DC4", 1.5) + slab(-36, -100, 28, 9, "#22cda2", 2) + disc(12, -96, 5, "#FF5E91") + disc(28, -96, 5, IRON)
    )
    return (
        door
        + dials
        + line("M20-108l-14-46M20-108l24-38", "#D6D0EE", 1.6)
        + disc(6, -154, 3, "#ff4c83")
        + line("M24-16l14 8M38-18l-13 11", BRASS, 4)
    )


def boot(x, turn):
    """One sole."""
    sole = slab(-7, -17, 14, 20, "#E0885A", 6) + slab(-6, 5, 12, 10, "#E0885A", 3) + line("M-5-11h10M-5-6h10M-5-1h10M-4 10h8", "#7A3F2E", 2)
    return group(sole, x, -45, turn=turn)


def workbench(scene, has_power):
    table(scene, 0.7, 4.6, 1.9, 0.7, "#C9955F", 0.82)
    traces = ("M-22-24q5-24 11 0t11 0t11 0t11 0", "M-20-12v-10M-12-12v-22M-4-12v-14M4-12v-26M12-12v-18M20-12v-8")
    for x, trace, colour in zip((1.2, 2), traces, ("#7dffc8", "#8cf0ff")):
        if has_power:
            scene.halo((x, 1.15, 5), 0.9, "#4fd8ff", 0.5)
        scene.box(x - 0.33, 0.82, 5, 0.66, 0.54, 0.3, "#D6D0EE")
        scene.stand(slab(-28, -45, 56, 42, "#0b2e5c", 5) + (line(trace, colour, 2.5) if has_power else ""), (x, 0.86, 5))
    scene.stand(slab(-52, -15, 104, 15, "#12AEDD", 2) + things.keys(98), (1.5, 0.82, 4.65))
    scene.stand(things.cup("#FFC42E"), (2.35, 0.82, 4.7), 1.4)
    for x, colour in ((1.1, "#FF5E91"), (1.45, "#FFC42E"), (2.1, "#22CDA2")):
        scene.stand(
            slab(-13, -30, 26, 30, "#D6D0EE", 2) + slab(-13, -22, 26, 14, colour) + oval(0, -30, 13, 3, "#F4F0FF"), (x, 0, 4.7), shadow=0.4
        )


def parlour():
    scene = room("#A890C8", [((-0.6, 1.5, 4.7), 2.3, "#ffdca8"), ((2.2, 1.2, 4.7), 1.4, "#ffdca8")], "#8FCCC4", "#C98A5A", "#F0DCD0")
    uprights(scene, 0.9, 2, 0.3, "#F4F0D8", 9, 0.22)
    for i in range(100):
        scene.stand(path(star_path(0, 0, 3.5, 0.5, 4), "#FFD8D0"), (-2.85 + i % 20 * 0.3, 1.15 + i // 20 * 0.36 + i % 2 * 0.18, BACK))
    for y, height, colour in ((0, 0.9, "#E8D8C8"), (0.88, 0.06, CHINA), (0, 0.12, "#B9A090"), (2.86, 0.14, CHINA)):
        band(scene, y, height, colour)
    uprights(scene, 0.14, 0.72, 0.5, SHADOW, 2, 0.25)
    scene.stand(window(("#1e1660", "#8a4e9e", "#2c2068"), "#C4466A"), (0.85, 1.1, BACK))
    five = "".join(disc(x, -25, 4, "#8A5A44") + slab(x - 4.5, -20, 9, 14, "#8A5A44", 3) for x in range(-22, 23, 11))
    scene.stand(things.framed(five + oval(24, -35, 7, 6, "#F0B8A0"), 68, 46, "#F3DDB8"), (-1.7, 1.95, BACK))
    scene.stand(things.clock(9), (-0.75, 2.4, BACK))
    for x, z in ((-HALF, 4.7), (-HALF, 4.1), (HALF, 4.3)):
        scene.hang(things.framed(group(things.lighthouse(False), 0, -10, 0.22), 44, 54, "#A8DDF0"), (x, 1.55, z))
    shelf(scene, 1.85, 2.05, 1, [group(things.books(2, 16), -43)])
    rug(scene, "#A8345A", "#F2C488")
    piano(scene)
    writing_desk(scene)
    scene.stand(things.fern(), (-2.25, 0, 4), 1.05, shadow=0.7)
    scene.halo((-0.35, 1.75, 5), 1.5, strength=0.7)
    fringe = line("".join(f"M{x} -160v6" for x in range(-28, 29, 4)), BRASS, 1.4)
    scene.stand(
        oval(0, -2, 17, 4, WOOD) + line("M0 0v-165", WOOD, 4) + graded("M-29-160l13-38h32l13 38Z", ["#ffc98a", "#fff3c4"]) + fringe,
        (-0.35, 0, 5),
        shadow=0.5,
    )
    scene.vignette(0.5)
    return scene


def piano(scene):
    """An upright with its lid shut, and the pale stripe that thirty years of playing have worn into it."""
    x, z, walnut = -2.55, 4.9, "#7A3E34"
    scene.pool((x + 0.85, 0, 4.7), 1.4, SHADOW, 0.7)
    scene.box(x, 0, z, 1.7, 1.36, 0.45, walnut)
    scene.box(x - 0.04, 1.36, z - 0.04, 1.78, 0.05, 0.5, tint(walnut, 0.1))
    panels = "".join(slab(left, -128, width, 34, shade(walnut, 0.25), 3) for left, width in ((-77, 34), (-37, 74), (43, 34))) + slab(
        -70, -58, 140, 46, shade(walnut, 0.3), 3
    )
    scene.stand(
        panels
        + line("M-24-111q12-14 24 0t24 0M-24-111q12 14 24 0t24 0", BRASS, 1.2)
        + oval(-9, -4, 4, 2, BRASS)
        + oval(9, -4, 4, 2, BRASS),
        (x + 0.85, 0, z),
    )
    for leg in (x + 0.02, x + 1.59):
        scene.box(leg, 0, z - 0.28, 0.09, 0.7, 0.09, walnut)
    scene.box(x, 0.68, z - 0.32, 1.7, 0.16, 0.32, walnut)
    scene.face(level(0.84, x + 0.15, z - 0.28, 1.4, 0.17), "#F0C898")
    scene.stand(disc(0, 0, 2.4, BRASS) + slab(-0.6, -1, 1.2, 3, IRON), (x + 0.85, 0.76, z - 0.32))
    scene.stand(path("M-10 0l7-26h6l7 26Z", "#D9955A") + line("M0-4l6-22", BRASS, 1.2), (x + 1.4, 1.41, z + 0.1))
    scene.stand(things.books(5, 6), (x + 0.15, 1.41, z + 0.1))
    table(scene, x + 0.55, 4.15, 0.7, 0.32, walnut, 0.48)
    scene.box(x + 0.55, 0.48, 4.15, 0.7, 0.06, 0.32, "#C4466A")


def writing_desk(scene):
    table(scene, 1.5, 4.6, 1.35, 0.7, "#A8683A")
    scene.box(1.75, 0.76, 5.1, 1.1, 0.62, 0.25, "#8A5230")
    holes = "".join(
        slab(-51 + i % 4 * 26, -57 + i // 4 * 27, 23, 23, "#43242E")
        + slab(-48 + i % 4 * 26, -48 + i // 4 * 27 + i % 3 * 3, 17, 14 - i % 3 * 3, "#FFF4E4")
        for i in range(8)
    )
    scene.stand(holes, (2.3, 0.76, 5.1))
    for sheet in range(7):
        scene.box(1.58 + sheet % 3 * 0.012, 0.76 + sheet * 0.03, 4.7, 0.26, 0.022, 0.25, CHINA)
    scene.face(level(0.765, 2, 4.65, 0.32, 0.3), CHINA)
    scene.stand(slab(-4, -7, 8, 7, IRON, 2) + path("M0-6q0-20 14-30q0 18-14 30Z", CHINA), (2.42, 0.76, 4.8))
    scene.stand(things.cup(), (2.65, 0.76, 4.7), 1.3)
    scene.halo((2.6, 1.55, 5.1), 0.7)
    scene.stand(oval(0, -2, 8, 2, BRASS) + slab(-2, -16, 4, 14, CHINA) + oval(0, -21, 2.4, 5, "#fff3c4"), (2.6, 1.38, 5.15))
    scene.stand(things.chair("#8A5230"), (1.95, 0, 4.25), shadow=0.6)


def kitchen():
    scene = room("#E6D2DC", [((0, 1.8, 4.4), 2.8, "#fff3d8")], "#FFE6B0", "#E0A070", "#FFF4E4")
    for i in range(12 * 7):
        scene.face(level(0, -HALF + i % 12 * 0.5, BACK - 0.45 - i // 12 * 0.45, 0.5, 0.45), "#FFF0DC" if (i + i // 12) % 2 else "#D9805F")
    band(scene, 0, 1.45, "#D4F0EC")
    uprights(scene, 0, 1.45, 0.2, "#5FA8A8", 1.2, 0.4)
    scene.strokes(
        [[(-HALF, y / 5, NEAR), (-HALF, y / 5, BACK), (HALF, y / 5, BACK), (HALF, y / 5, NEAR)] for y in range(1, 8)], "#5FA8A8", 1.2, 0.4
    )
    band(scene, 1.42, 0.06, "#3DA38D")
    joists(scene, "#B9834F")
    scene.stand(window(("#56b4f8", "#e6f7ff", "#f0a898"), "#F0705E"), (0, 1.2, BACK))
    cupboards(scene, -0.85, 1.85, "#FFF4E4")
    scene.stand(line("M0 0v-20q0-8 9-8t9 8", BRASS, 3), (-0.1, 0.9, 5.2))
    scene.stand(things.flower_pot(1), (0.4, 1.2, 5.3), 0.45)
    scene.stand(path("M-22 0v-14q0-12 14-12h30V0Z", "#E0506E") + slab(-8, -14, 16, 3, CHINA, 1), (0.7, 0.9, 5.1))
    dresser(scene)
    stove(scene)
    scene.hang(things.clock(1), (HALF, 2.1, 4.5))
    for i, z in enumerate((4.8, 4.5, 4.2)):
        onions = "".join(oval((-1) ** n * 5, 14 + n * 9, 7, 6, ("#E8A050", "#F4E6E0", "#B9507A")[i]) for n in range(6))
        scene.stand(line("M0 0v50", WOOD, 1.5) + onions, (-2.93, 2.4, z))
    scene.beam([(-0.55, 2.5, BACK), (0.55, 2.5, BACK), (0.2, 0, 3), (-1.6, 0, 3)], "#fffbe0", 0.35)
    table(scene, -2.6, 3.3, 1.4, 0.7, "#E0B080")
    scene.stand(oval(0, -7, 17, 9, "#D98A3A") + line("M-9-13l3 6M0-15l3 7M8-13l3 6", "#FFE9C0", 1.6), (-1.6, 0.76, 3.6), shadow=0.35)
    scene.stand(things.teapot("#3DA35D"), (-2.05, 0.76, 3.75), shadow=0.3)
    scene.stand(things.cat("#8D88A8"), (1.1, 0, 4.4), shadow=0.4)
    scene.vignette(0.25)
    return scene


def cupboards(scene, x, width, colour):
    scene.pool((x + width / 2, 0, 4.85), width * 0.7, SHADOW, 0.5)
    scene.box(x, 0, 4.85, width, 0.85, 0.55, colour)
    scene.box(x - 0.03, 0.85, 4.8, width + 0.06, 0.05, 0.6, "#D9A06A")
    door = (
        slab(-23, -60, 46, 52, shade(colour, 0.14), 3)
        + slab(-23, -80, 46, 15, shade(colour, 0.1), 2)
        + disc(0, -72, 2.4, BRASS)
        + disc(16, -38, 2.4, BRASS)
    )
    for i in range(3):
        scene.stand(door, (x + width * (i + 0.5) / 3, 0, 4.85))


def dresser(scene):
    green = "#5FB58F"
    scene.box(-2.7, 0.9, 5.25, 1.6, 1.55, 0.15, green)
    scene.face(front(5.25, -2.63, 0.9, 1.46, 1.48), shade(green, 0.35))
    scene.box(-2.77, 2.42, 5.12, 1.74, 0.09, 0.28, green)
    shelf(scene, -2.63, 2.05, 1.46, [things.plate(colour) for colour in ("#4F6FD0", "#F0705E") * 2 + ("#4F6FD0",)])
    shelf(
        scene,
        -2.63,
        1.65,
        1.46,
        [things.jar(colour, 16 + i % 3 * 4) for i, colour in enumerate(("#C4264A", "#FF9A1F", "#8ED04A", "#8A4DA0") * 2)],
    )
    shelf(scene, -2.63, 1.28, 1.46, [group(things.books(3, 6), -16)] + [group(things.cup(colour), s=1.4) for colour in BRIGHT[:3]])
    cupboards(scene, -2.72, 1.64, green)


def stove(scene):
    scene.pool((1.95, 0, 4.7), 1.2, SHADOW, 0.6)
    scene.box(2.3, 0.9, 5.15, 0.2, 2.1, 0.2, "#4F4680")
    scene.box(1.25, 0, 4.7, 1.4, 0.92, 0.7, "#C4405A", "#43347E")
    oven = (
        slab(-62, -70, 64, 58, "#9A2A48", 5)
        + slab(10, -70, 52, 58, "#9A2A48", 5)
        + slab(18, -52, 36, 24, "#ffb04a", 4)
        + line("M27-52v24M36-52v24M45-52v24", IRON, 2.5)
    )
    scene.stand(
        oven + line("M-64-80h128", BRASS, 3) + slab(-46, -82, 26, 42, CHINA, 2) + line("M-45-48h24M-45-53h24", "#4F6FD0", 1.6),
        (1.95, 0, 4.7),
    )
    scene.halo((2.31, 0.4, 4.7), 0.5, strength=0.5)
    pot = (
        line("M10-44l18-30", WOOD, 3.5)
        + line("M-30-36h-8v9h8M30-36h8v9h-8", IRON, 2.5)
        + graded("M-30-46h60v38q0 8-8 8h-44q-8 0-8-8Z", ["#FFC498", "#E0804A", "#A8502E"], 0)
    )
    scene.stand(pot + slab(-33, -48, 66, 5, "#FFC498", 2) + group(things.steam(), -8, -50, 1.4), (1.8, 0.92, 4.95))
    pans = "".join(
        line(f"M{x} 0v18", IRON, 2.5) + disc(x, 18 + r, r, "#D9784A") + disc(x, 18 + r, r - 3, "#F0A070")
        for x, r in ((10, 13), (42, 10), (68, 8))
    )
    scene.stand(line("M-8 0h92", WOOD, 4) + pans, (1.25, 2.5, BACK))


def understage():
    scene = room("#7660B8", [((0, 1.3, 4.2), 2.4, "#ffd596"), ((-1.7, 2.2, 4.4), 1.2, "#e6c4ff")], "#B98AA0", "#B9835F", "#9A6A6A")
    brickwork(scene, -HALF, 0, BACK, 2 * HALF, 3.06, "#A8789A")
    uprights(scene, 0, CEILING, 0.4, SHADOW, 2, 0.12)
    scene.strokes([[(x / 3, CEILING, NEAR), (x / 3, CEILING, BACK)] for x in range(-8, 9)], "#ffd9a0", 1.3, 0.5)
    joists(scene, "#9A6448")
    scene.stand(line("M0-40v-90", BRASS, 1.2) + path("M10-44a45 45 0 1 0 34 60a38 38 0 0 1-34-60Z", "#FFF0B8"), (1.3, 1.95, 5.3))
    for x, y in ((0.45, 2.3), (-0.5, 2.15), (2.05, 2.35)):
        scene.stand(line("M0 0v-70", BRASS, 1) + path(star_path(0, 0, 13), "#FFD95E"), (x, y, 5.2))
    costume_rail(scene)
    scene.face(level(2.83, -2.05, 3.9, 0.8, 0.75), "#f0dcff")
    rungs = [[(-2.3 + i * 0.03, i * 0.28, 4.6), (-1.85 + i * 0.03, i * 0.28, 4.6)] for i in range(1, 10)]
    scene.strokes(rungs + [[(x, 0, 4.6), (x + 0.3, 2.83, 4.6)] for x in (-2.3, -1.85)], "#D9A06A", 7)
    scene.beam([(-2.05, 2.83, 3.9), (-1.25, 2.83, 3.9), (-0.7, 0, 3.9), (-2.4, 0, 3.9)], "#e6ccff", 0.4)
    for x, colour in ((-2.65, "#FFF4E4"), (2.47, "#FFC42E")):
        scene.box(x, 0, 4.3, 0.18, 2.85, 0.18, "#9A6448")
        scene.strokes([[(x + 0.09, 2.1, 4.35), (x * 0.76, 2.85, 4.35)]], "#8A5840", 17)
        scene.stand(things.mask(colour), (x + 0.09, 1.75, 4.28))
    for z in (3.7, 3.9):
        scene.stand(
            line("M0-44v-220", "#E0C096", 1.6) + path("M-5-46h10l-2 7q13 12 11 32q-14 8-28 0q-2-20 11-32Z", "#C9A878"), (2.75, z - 2.7, z)
        )
    rug(scene, "#6A34B0", BRASS)
    table_for_six(scene)
    bulbs(scene, sagging((-2.5, 2.75, 4.3), (2.5, 2.75, 4.3), 0.25, 12))
    scene.vignette(0.5)
    return scene


def costume_rail(scene):
    scene.strokes([[(1.7, 0, 5.1), (1.7, 1.6, 5.1), (2.9, 1.6, 5.1)]], BRASS, 4)
    for i, colour in enumerate(("#D81E4A", "#8A4DF0", "#22A892", "#F2B544")):
        gown = graded("M0 4l18 8-6 32 16 86h-56l16-86-6-32Z", [tint(colour, 0.15), shade(colour, 0.3)], 0)
        scene.stand(gown + line("M-12 44h24", CHINA, 3), (1.95 + i * 0.26, 1.6, 5.1))
    scene.box(-1.6, 0, 4.95, 0.8, 0.55, 0.4, "#3F6AB0")
    scene.stand(slab(-14, -26, 28, 26, "#25104F", 3) + slab(-14, -9, 28, 5, "#8A4DF0") + oval(0, -1, 23, 3, "#25104F"), (-1.3, 0.55, 5.1))
    scene.stand(things.poster("#8A4DF0"), (-1.1, 1.3, BACK), 1.2)


def table_for_six(scene):
    for x, z in ((-0.8, 4.85), (-0.27, 4.85), (0.27, 4.85), (0.8, 4.85), (-1.4, 4.2), (1.4, 4.2)):
        scene.stand(things.chair("#E0506E" if x > 1 else "#A8683A"), (x, 0, z), 1.15, shadow=0.5)
    table(scene, -1.15, 3.7, 2.3, 0.95, WOOD)
    scene.box(-1.18, 0.52, 3.68, 2.36, 0.25, 1, "#EBDDF4", CHINA)
    scene.stand(
        "".join(
            path(f"M{x} -1q9.800 15 19.600 0Z", "#EBDDF4") + disc(x + 9.8, -4, 2, "#8A4DF0") for x in (i * 19.6 - 118 for i in range(12))
        ),
        (0, 0.52, 3.68),
    )
    for colour, (x, z) in zip(BRIGHT, ((-0.8, 4.5), (-0.3, 4.5), (0.3, 4.5), (0.8, 4.5), (-0.95, 3.95), (0.95, 3.95))):
        scene.stand(oval(0, 0, 14, 3, "#D6B8FF") + things.cup(colour), (x, 0.77, z), 1.15)
    scene.stand(things.teapot("#8A4DF0") + group(things.steam(), -21, -19, 0.5), (-0.42, 0.77, 4), shadow=0.3)
    scene.stand(
        path("M-9 0l2-11h16l-2 11Z", "#F3DDB8") + line("M-4-8l1 3 2-3m-2 3v2M1-7v3h2v-3ZM5-8v4h2v-4", "#E0506E", 0.8),
        (0.7, 0.77, 3.8),
        1.2,
    )
    scene.halo((0, 1.1, 4.15), 1.5, strength=0.7)
    lamp = (
        path("M-9 0l6-8q-9-8 0-14h6q9 6 0 14l6 8Z", BRASS)
        + faint(path("M-5-22q-10-10 1-24v-8h8v8q11 14 1 24Z", "#fff3c4"), 0.85)
        + oval(0, -30, 3, 6, "#ffffff")
    )
    scene.stand(lamp, (0, 0.77, 4.15))
