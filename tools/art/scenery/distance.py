"""What lies behind every place out of doors: sky, sea, headlands, and the roofs of Murvette."""
import random

from kit.colours import shade, tint
from kit.svg import curve, group, line, path, vertical
from scenery import things
from scenery.scene import WIDTH, disc, front, graded, level

PLASTER = ("#FFB9A8", "#FFE3A6", "#A8DDF0", "#FFF1E2", "#C9B8F5", "#A9E6C8", "#FFC4D8")
TILES = ("#E0685A", "#6F6AB0", "#D9805A", "#4F8FB0")
SNOW = ("#FFFFFF", "#F4F7FF", "#FAFBFF", "#EEF2FF")


def roofing(scene, chance):
    return chance.choice(SNOW if scene.hour.snowy else TILES)


def sky(scene, clouds):
    """Clouds are (x, y, size) in the picture."""
    chance = random.Random(7)
    scene.add(graded(f"M0 0H{WIDTH}V{scene.horizon + 2}H0Z", scene.hour.sky))
    for _ in range(130 if scene.hour.starry else 0):
        height = chance.random() ** 1.5 * 0.8
        star = disc(chance.uniform(0, WIDTH), height * scene.horizon, chance.choice((0.7, 1, 1.5)), "#fff")
        scene.add(star.replace("/>", f' opacity="{0.9 - height:.1f}"/>'))
    for x, y, size in clouds:
        definition, paint = vertical(-70, 8, list(enumerate(scene.hour.clouds)))
        radii = [radius * chance.uniform(0.8, 1.15) for radius in (13, 22, 34, 42, 30, 22, 12)]
        lumps = "".join(disc(i * 32 - 96, 2 - radius * 0.92, radius, paint) for i, radius in enumerate(radii))
        scene.add(definition, group(lumps + path("M-170 2q170-44 340 0q-170 14-340 0Z", paint), x, y, size))


def rain(scene):
    """In front of all that has been drawn: far drops short and faint, near ones long."""
    chance = random.Random(5)
    for count, length, width, opacity in ((260, 16, 1, 0.28), (110, 34, 1.4, 0.34), (30, 64, 2, 0.3)):
        drops = (f"M{chance.uniform(0, WIDTH + 60):.0f} {chance.uniform(-20, 750):.0f}l{-length * 0.22:.0f} {length}" for _ in range(count))
        scene.add(line("".join(drops), "#DCE4FF", width, opacity))


def mist(scene):
    """Banks of fog that drift in front of all that has been drawn, thinner towards the viewer."""
    chance = random.Random(8)
    for y, across, strength in ((300, 620, 0.8), (350, 560, 0.7), (395, 520, 0.55), (440, 460, 0.4), (500, 420, 0.22)):
        for x in range(-100, WIDTH + 200, 330):
            scene.shine(x + chance.uniform(-90, 90), y + chance.uniform(-12, 12), across, across * 0.24, "#f3f6f9", strength)


def moon(scene, x, y):
    scene.shine(x, y, 150, 150, "#c9c4ff", 0.5)
    scene.add(group(path("M6-26a27 27 0 1 0 20 36a23 23 0 0 1-20-36Z", "#fff6dc"), x, y))


def sea(scene, bottom, glitter_at, glitter="#ffffff"):
    """The sea from the horizon down, with a path of light under the sun or the moon."""
    chance, top = random.Random(3), scene.horizon
    scene.add(graded(f"M0 {top}H{WIDTH}V{bottom}H0Z", scene.hour.sea))
    scene.shine(glitter_at, top + 30, 120, 60, glitter, 0.3)
    ripples, sparks = "", ""
    for _ in range(90):
        near = chance.random() ** 1.7
        y, length = top + 3 + near * (bottom - top), 6 + near * chance.uniform(15, 60)
        ripples += f"M{chance.uniform(0, WIDTH):.0f} {y:.0f}h{length:.0f}"
        sparks += f"M{glitter_at - length / 3 + chance.gauss(0, 16 + near * 60):.0f} {y:.0f}h{length * 0.6:.0f}"
    scene.add(line(ripples, glitter, 1.4, 0.22), line(sparks, glitter, 1.7, 0.6))


def hill(scene, ridge, foot, colour, distance):
    outline = curve([(ridge[0][0], foot, 1), (*ridge[0], 1), *ridge[1:-1], (*ridge[-1], 1), (ridge[-1][0], foot, 1)], True)
    scene.add(graded(outline, [scene.tone(tone, (0, 0, distance)) for tone in (tint(colour, 0.15), shade(colour, 0.1))]))


def lighthouse(scene, x, y, size):
    lit = scene.hour.lamps_lit
    scene.add(group(scene.lit(things.lighthouse(lit), (0, 0, 50)), x, y, size))
    if lit:
        scene.add(group(graded("M0-2l-520-44v74Z", [(0, "#fff3c4", 0), (1, "#fff3c4", 0.5)], 0), x, y - 101 * size, size))
        scene.shine(x, y - 101 * size, 60 * size, 60 * size, "#fff3c4")


def boats(scene, *places):
    for i, (x, y, size) in enumerate(places):
        scene.add(group(scene.lit(things.sailing_boat(things.BRIGHT[i]), (0, 0, 40)), x, y, size))


def flying(scene, colour, *places):
    scene.add(*(group(path("M-16-3q9-8 16 1q7-10 17-5q-11 1-17 10q-6-8-16-6Z", colour), x, y, size) for x, y, size in places))


def cottage(scene, x, y, z, chance, awake=0.55):
    """A distant house with its gable towards the viewer; at night, so large a share of its windows is lit."""
    width, height, length = chance.uniform(4.5, 6.5), chance.uniform(4.5, 7.5), 7
    wall, tiles, eaves, middle = chance.choice(PLASTER), roofing(scene, chance), y + height, x + width / 2
    scene.box(x, y - 5, z, width, height + 5, length, wall)
    slopes = [(x - 0.4, tint(tiles, 0.15)), (x + width + 0.4, shade(tiles, 0.18))]
    for edge, colour in slopes if x < 0 else slopes[::-1]:
        scene.face(
            [(edge, eaves - 0.2, z), (middle, eaves + 2.6, z), (middle, eaves + 2.6, z + length), (edge, eaves - 0.2, z + length)], colour
        )
    scene.face([(x, eaves - 0.1, z), (middle, eaves + 2.1, z), (x + width, eaves - 0.1, z)], wall)
    for across, down in ((0.18, 1.8), (0.62, 1.8), (0.18, 4.2), (0.62, 4.2)):
        glowing = chance.random() < awake and scene.hour.lamps_lit
        scene.face(front(z, x + width * across, eaves - down, 1, 1.4), "#ffd98a" if glowing else "#5F6FB0")


def town_below(scene, lanes):
    """Rows of houses stepping down to the harbour, parted by lanes at the given x."""
    chance = random.Random(11)
    scene.face(level(-22, -170, 40, 340, 125), "#C9B2B8")
    for z in range(160, 54, -13):
        ground = -19.5 + z * 0.005
        for lane in sorted(lanes, key=abs, reverse=True):
            for x in sorted((lane - 15, lane - 8.5, lane + 2.5, lane + 9), key=abs, reverse=True):
                if abs(x) < z * 0.92:
                    cottage(scene, x, ground, z + chance.uniform(-2, 2), chance)
            for step in (5, 0) if scene.hour.lamps_lit else ():
                lamp = (lane, ground + 8, z + step - 4)
                scene.halo(lamp, 4)
                scene.add(disc(*scene.project(lamp), 260 / z, "#fff6dc"))


def snowfall(scene, count=150):
    """Flakes in the air, from far to near."""
    chance = random.Random(9)
    for i in range(count):
        near = (i / count) ** 3
        flake = disc(chance.uniform(0, WIDTH), chance.uniform(0, 750), 1.6 + near * 6 + chance.random(), "#ffffff")
        scene.add(flake.replace("/>", f' opacity="{0.85 - near * 0.45:.2f}"/>'))
