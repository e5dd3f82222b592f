"""Ways up: the lift of a shop with carpets on its fourth floor, and the stairs on which Hugo's piano has come to stay."""
import math

from kit.colours import shade, tint
from kit.svg import clip, group, line, path
from scenery import things
from scenery.music_rooms import DAYLIGHT
from scenery.scene import LAMPLIT, SHADOW, Scene, disc, faint, front, graded, level, oval, side, slab
from scenery.things import BRASS, BRIGHT, CHINA, IRON, WOOD

WALL, DOOR, NEAR, HIGH = 1.85, 3.2, 1.5, 2.5  # the cabin: half its width, how far its door's wall is, where it begins, its height
LEFT, WIDTH, LINTEL = -1.7, 1.1, 1.95  # the doorway, beside whoever stands in the middle
DIGITS = (  # as strokes, from the ground floor's G to the fifth's 5
    "M3-2q-6-4-6 2t6 2v-2h-3",
    "M-2-2l2-2v8",
    "M-2-2q2-4 4 0q0 2-4 6h5",
    "M-2-4h4l-3 3q4 0 3 3t-5 1",
    "M1 4v-8l-4 5h6",
    "M2-4h-4v3q5-1 4 3t-5 1",
)


def lift(is_open=False):
    """From inside: shut on the ground floor, or open on the fourth."""
    scene = Scene(LAMPLIT._replace(ambient="#C0A0C0", haze="#C0A0C0"), horizon=330)
    scene.lamp((0, 2.3, 2.5), 1.7, "#ffe6b4")
    wood = "#C4744C"
    scene.surface(level(HIGH, -WALL, NEAR, 2 * WALL, DOOR - NEAR), "#FFF0DC", (0, HIGH, NEAR), (0, HIGH, DOOR))
    scene.surface(front(DOOR, -WALL, 0, 2 * WALL, HIGH), wood, (-WALL, 1.6, DOOR), (WALL, 1.6, DOOR), 0)
    scene.surface(level(0, -WALL, NEAR, 2 * WALL, DOOR - NEAR), "#B03A5A", (0, 0, DOOR), (0, 0, NEAR))
    for x, angle in ((-WALL, 0), (WALL, 180)):
        scene.surface(side(x, NEAR, 0, DOOR - NEAR, HIGH), shade(wood, 0.14), (x, 1.6, NEAR), (x, 1.6, DOOR), angle)
        for z in (2.68, 2.18, 1.68):
            for y, height in ((0.12, 0.72), (1.06, 1.22)):
                scene.face(side(x, z, y, 0.42, height), shade(wood, 0.34))
                scene.face(side(x, z + 0.03, y + 0.03, 0.36, height - 0.06), shade(wood, 0.08))
    scene.strokes([[(x, 0, DOOR), (x, HIGH, DOOR)] for x in (-WALL, WALL)], shade(wood, 0.3), 3)
    for x, width in ((-0.42, 0.86), (0.56, 1.17)):
        for y, height in ((0.12, 0.72), (1.06, 1.22)):
            scene.face(front(DOOR, x, y, width, height), shade(wood, 0.24))
            scene.face(front(DOOR, x + 0.03, y + 0.03, width - 0.06, height - 0.06), tint(wood, 0.08))
    for y in (0.9, 0.98):
        scene.strokes([[(WALL, y, NEAR), (WALL, y, DOOR), (-0.45, y, DOOR)], [(-WALL, y, NEAR), (-WALL, y, DOOR)]], BRASS, 5)
    scene.strokes(
        [[(-WALL, HIGH - 0.04, NEAR), (-WALL, HIGH - 0.04, DOOR), (WALL, HIGH - 0.04, DOOR), (WALL, HIGH - 0.04, NEAR)]], BRASS, 10
    )
    scene.face(front(DOOR, LEFT - 0.08, 0, WIDTH + 0.16, LINTEL + 0.08), BRASS)
    scene.face(front(DOOR, LEFT - 0.04, 0, WIDTH + 0.08, LINTEL + 0.04), shade(wood, 0.6))
    if is_open:
        fourth_floor(scene)
    else:
        doors(scene)
    scene.stand(dial(4 if is_open else 0), (LEFT + WIDTH / 2, LINTEL + 0.08, DOOR))
    scene.stand(floors(), (1.15, 1.68, DOOR))
    scene.stand(lever(), (1.15, 1.06, DOOR))
    x, y = scene.project((0, HIGH, 2.6))
    scene.shine(x, y, 330, 110, "#ffe6b4", 0.9)
    scene.add(oval(x, y, 108, 17, "#f2b544"), oval(x, y + 3, 92, 13, "#fffbe8"))
    scene.vignette(0.4)
    return scene


def doors(scene):
    leaf = WIDTH / 2
    for x in (LEFT, LEFT + leaf):
        scene.face(front(DOOR, x + 0.006, 0, leaf - 0.012, LINTEL), "#3F8A94")
        for y, height, colour in ((0.15, 0.62, "#2F6A7C"), (0.9, 0.92, BRASS)):
            scene.face(front(DOOR, x + 0.1, y, leaf - 0.2, height), colour)
        scene.face(front(DOOR, x + 0.12, 0.92, leaf - 0.24, 0.88), "#F4E8C8")
        scene.strokes([[(x + 0.12, y, DOOR), (x + leaf - 0.12, y + 0.2, DOOR)] for y in (1.05, 1.3, 1.55)], CHINA, 7, 0.6)
        scene.strokes([[(x + leaf / 2, 0.92, DOOR), (x + leaf / 2, 1.8, DOOR)]], BRASS, 3)
    for x in (-0.05, 0.05):
        scene.strokes([[(LEFT + leaf + x, 0.95, DOOR), (LEFT + leaf + x, 1.2, DOOR)]], BRASS, 6)


def fourth_floor(scene):
    """Carpets, and what people have left in the other departments."""
    before = len(scene.parts)
    scene.lamp((-2, 2.4, 4.4), 1.8, "#fff3d8")
    far = 5.4
    scene.face(front(far, -6, 0, 8, 3.2), "#A8D4D0")
    scene.face(level(0, -6, DOOR, 8, far - DOOR), "#D9A878")
    for x, colour, trim in ((-3, "#C4405A", "#FFD98A"), (-1.75, "#3F6AB0", "#FFC9A0")):
        for inset, tone in ((0, trim), (0.05, colour), (0.16, trim), (0.2, shade(colour, 0.15))):
            scene.face(front(far - 0.02, x + inset, 0.75 + inset, 1.1 - 2 * inset, 1.6 - 2 * inset), tone)
        diamond = path("M0-30l24 30-24 30-24-30Z", trim) + path("M0-18l14 18-14 18-14-18Z", colour)
        scene.stand(diamond, (x + 0.55, 1.55, far - 0.02))
    scene.strokes([[(-6, 2.37, far), (2, 2.37, far)]], WOOD, 6)
    for i, x in enumerate((-2.2, -1.96)):
        scene.stand(roll(BRIGHT[4 - i], 128 - i * 30), (x, 0, 4.5), shadow=0.3)
    scene.box(-1.72, 0, 4.1, 1.3, 0.95, 0.4, "#3DA38D", "#F4E0B8")
    scene.stand(
        slab(-19, -72, 38, 44, CHINA, 3) + line("M-7-56q0-8 7-8t7 8q0 4-7 8v3", "#E0506E", 4) + disc(0, -36, 2.8, "#E0506E"),
        (-1.3, 0, 4.1),
    )
    lost = line("M-27 0v-62q0-8 7-8t7 7", WOOD, 3) + path("M-35-46q8-6 16 0l-6 42h-4Z", "#8A4DF0") + line("M-27-46v40", "#5A2CB0", 1.5)
    hat = oval(4, -2, 19, 4, IRON) + slab(-7, -19, 22, 17, IRON, 3) + slab(-7, -9, 22, 5, "#E0506E")
    scene.stand(lost + hat, (-1.24, 0.95, 4.2))
    inside = "".join(scene.parts[before:])
    del scene.parts[before:]
    scene.add(clip(scene.trace(front(DOOR, LEFT, 0, WIDTH, LINTEL)) + "Z", inside))
    scene.lamps.pop()
    for x in (LEFT, LEFT + WIDTH - 0.06):
        scene.face(front(DOOR, x, 0, 0.06, LINTEL), "#3F8A94")


def roll(colour, height):
    """A carpet on end."""
    wool = graded(f"M-12 0v{-height}h24V0Z", [tint(colour, 0.3), colour, shade(colour, 0.3)], 0)
    return wool + oval(0, -height, 12, 4, tint(colour, 0.5)) + line(f"M-7 {-height}q7-4 12 0q-4 3-8 1", shade(colour, 0.3), 1.4)


def dial(floor):
    """The hand above the doors; it counts from the ground floor to the fifth."""

    def spot(number, radius):
        turn = math.radians(165 - number * 30)
        return math.cos(turn) * radius, -3 - math.sin(turn) * radius

    numbers = "".join(group(line(digit, IRON, 1.5), *spot(i, 27)) for i, digit in enumerate(DIGITS))
    x, y = spot(floor, 20)
    half = lambda radius: f"M{-radius} 0a{radius} {radius} 0 0 1 {2 * radius} 0Z"
    return path(half(39), BRASS) + path(half(35), CHINA) + numbers + line(f"M0-3L{x:.1f} {y:.1f}", "#D81E4A", 2.4) + disc(0, -3, 4, BRASS)


def floors():
    """The board that says what is where."""
    colours = ("#3DA35D", "#FF8055", "#2FB6F6", "#9B7CFF", "#E0506E", "#F2B544")
    rows = "".join(
        group(line(digit, CHINA, 1.5), -23, -9 - i * 8.4, 0.75) + slab(-14, -10.5 - i * 8.4, 22 + i * 7 % 17, 3, colours[i], 1)
        for i, digit in enumerate(DIGITS)
    )
    return things.framed(rows, 66, 60, "#2A2660")


def lever():
    """What the lift man has his hand on."""
    plate = slab(-25, -52, 50, 54, shade(BRASS, 0.3), 4) + slab(-23, -50, 46, 50, BRASS, 3)
    arc = path("M-19-14a19 19 0 0 1 38 0Z", IRON) + "".join(
        disc(math.cos(turn) * 15, -15 - math.sin(turn) * 15, 1.3, CHINA) for turn in (0.3, 0.93, 1.57, 2.2, 2.84)
    )
    handle = line("M0-14L15-38", "#8D98C8", 4.5) + disc(15, -39, 6, "#D81E4A") + faint(disc(13, -41, 2, "#ffffff"), 0.7)
    return plate + arc + disc(0, -14, 6, CHINA) + handle


BACK, STEP, TREAD, FOOT = 4.8, 0.18, 0.27, 0.75  # the stairs: their wall, a step's height and depth, where they begin


def staircase():
    """The second landing, where the stairs turn left and the piano didn't."""
    scene = Scene(LAMPLIT._replace(ambient="#E8DCEC", haze="#E8DCEC"), horizon=320)
    scene.lamp((1.4, 2.4, 4.2), 2.4, "#fff6dc")
    wall, edge = "#F6D8A8", 2.55
    scene.surface(front(BACK, -5, 0, 5 + edge, 4.4), wall, (-4, 1.6, BACK), (edge, 1.6, BACK), 0)
    scene.strokes([[(x * 0.3, 0, BACK), (x * 0.3, 4, BACK)] for x in range(-15, 9)], CHINA, 12, 0.35)
    scene.surface(side(edge, 1.5, 0, BACK - 1.5, 4.4), shade(wall, 0.14), (edge, 1.6, 1.5), (edge, 1.6, BACK), 180)
    scene.face(front(BACK, FOOT + 0.2, 0, edge - FOOT - 0.2, 1.1), "#5FA89A")
    scene.face(side(edge, 1.5, 0, BACK - 1.5, 1.1), shade("#5FA89A", 0.16))
    scene.strokes([[(FOOT + 0.2, 1.1, BACK), (edge, 1.1, BACK), (edge, 1.1, 1.5)]], CHINA, 7)
    scene.surface(level(0, -5, 1.8, 5 + edge, BACK - 1.8), "#C98A5A", (0, 0, BACK), (0, 0, 1.8))
    scene.strokes([[(-5, 0, z / 4), (edge, 0, z / 4)] for z in range(8, 19)], SHADOW, 2, 0.2)
    for i, x in enumerate((-0.75, -1.32)):
        boat = group(things.sailing_boat(BRIGHT[i]), 0, -10, 0.4)
        scene.stand(things.framed(boat, 44, 52, "#A8DDF0"), (x, 2.2 + i * 0.32, BACK))
    landing_window(scene, 1.6, 1.72)
    flight(scene)
    stuck_piano(scene, edge)
    scene.vignette(0.22)
    return scene


def landing_window(scene, x, sill):
    sky = graded("M-52 0v-100a52 52 0 0 1 104 0V0Z", DAYLIGHT[:2])
    roofs = path("M-52 0v-40l18-16 18 16v12l16-13 16 13v-24h6v-9h7v9l23-12V0Z", DAYLIGHT[2])
    frame = line("M-52 0v-100a52 52 0 0 1 104 0V0ZM0 0v-152M-52-100h104M-52-50h104", CHINA, 5)
    scene.stand(sky + roofs + frame + slab(-66, 0, 132, 8, CHINA, 2), (x, sill, BACK))
    scene.stand(geranium(), (x - 0.1, sill, BACK - 0.1), 1.1)


def geranium():
    leaves = things.bush(4, None, "#3DA35D")
    blooms = "".join(
        line(f"M{x * 0.5}-30L{x} {y}", "#3DA35D", 2)
        + "".join(disc(x + math.cos(turn) * 6, y + math.sin(turn) * 5, 4.5, "#F0384A") for turn in range(6))
        + disc(x, y - 2, 4, "#FF7A80")
        for x, y in ((-20, -58), (2, -72), (22, -56))
    )
    return group(leaves, 0, -28, 0.8) + blooms + things.pot()


def flight(scene):
    """The next stairs, up to the left along the wall."""
    near, width, count = 3.95, BACK - 3.95, 17
    outline = [(FOOT, 0, near)]
    for step in range(count):
        x, y = FOOT - step * TREAD, (step + 1) * STEP
        outline += [(x, y, near), (x - TREAD, y, near)]
    for step in range(count - 1, -1, -1):
        x, y = FOOT - step * TREAD, (step + 1) * STEP
        if y < scene.eye:
            scene.face(level(y, x - TREAD, near, TREAD, width), "#E8B48C")
            scene.face(level(y, x - TREAD, near + 0.15, TREAD, width - 0.3), "#C4466A")
        if x < 0:
            scene.face(side(x, near, y - STEP, width, STEP), "#B9804E")
            scene.face(side(x, near + 0.15, y - STEP, width - 0.3, STEP), "#A8345A")
    scene.face([*outline, (outline[-1][0], 0, near)], "#FFF4E4")
    end = FOOT - count * TREAD
    scene.face([(FOOT - 0.2, 0, near), (end, count * STEP - 0.13, near), (end, 0, near)], "#5FA89A")
    scene.strokes(
        [[(x, 0, near), (x, (FOOT - x) / TREAD * STEP - 0.14, near)] for x in (FOOT - 0.6 * i for i in range(2, 8))], SHADOW, 3, 0.25
    )
    bars = [
        (FOOT - (step + part) * TREAD, (step + 1) * STEP, (step + part) * STEP + 1.02) for step in range(count) for part in (0.25, 0.75)
    ]
    scene.strokes([[(x, foot, near), (x, top, near)] for x, foot, top in bars], CHINA, 6)
    scene.face(front(near, -2.3, 0, 0.62, 1.25), "#3F8A80")
    scene.face(front(near, -2.26, 0, 0.54, 1.21), "#6FB8A8")
    scene.stand(disc(0, 0, 3, BRASS), (-1.82, 0.7, near))
    rail = [(FOOT, 1, near), (end, 1 + count * STEP, near)]
    scene.strokes([rail], shade(WOOD, 0.3), 17)
    scene.strokes([[(x, y + 0.02, z) for x, y, z in rail]], WOOD, 10)
    scene.box(FOOT - 0.15, 0, near - 0.5, 0.55, STEP, 0.75, "#FFF4E4", "#C4466A")
    scene.box(FOOT - 0.03, STEP, near - 0.08, 0.15, 1, 0.15, WOOD)
    scene.stand(disc(0, -9, 11, WOOD) + faint(disc(-3, -12, 3, "#ffffff"), 0.4), (FOOT + 0.045, 1.18, near - 0.08))


def stuck_piano(scene, edge):
    """One end on the first step, the other against the wall."""
    walnut = "#8A4A3A"
    scene.pool(((FOOT + edge) / 2, 0, 3.6), 1.3, SHADOW, 0.5)
    lid = slab(-80, -134, 160, 7, tint(walnut, 0.2), 2)
    body = graded("M-76 0v-128h152V0Z", [tint(walnut, 0.1), walnut, shade(walnut, 0.2)], 0)
    panels = "".join(slab(x, -120, width, 38, shade(walnut, 0.3), 3) for x, width in ((-68, 40), (-22, 44), (28, 40)))
    board = (
        slab(-80, -72, 160, 14, tint(walnut, 0.1), 2)
        + group(things.keys(108), 0, -66, 1.4)
        + slab(-66, -50, 132, 42, shade(walnut, 0.3), 3)
    )
    legs = slab(-76, -58, 9, 58, tint(walnut, 0.1), 2) + slab(67, -58, 9, 58, walnut, 2)
    candles = "".join(line(f"M{x}-100h8v-8", BRASS, 2.4) + slab(x + 6, -120, 4, 12, CHINA) for x in (-26, 18))
    scene.stand(group(body + panels + board + legs + candles + lid, turn=8), (1.68, 0.12, 3.6), 0.94)
