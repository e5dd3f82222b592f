"""The world map: Murvette from above, with its seven lanes from the hill to the harbour."""
import math
from random import Random

from kit.colours import BAND, INK, shade, tint
from town.decor import bunting
from town.flat import *
from town.plants import BLOSSOM, GREEN, LIME, tree
from town.solids import *
from town.street import GRASS, boat, canopy, house, lamp, van

FRAME = (0, 0, 1920, 1440)
HILL, QUAY, RIVER = 470, 1560, 850  # x of the hill road and of the water's edge, y of the river
SAND, STONE, COBBLES = "#FBE8CC", "#D9C0B8", "#E6DFF6"

# Name, y, colour of its bunting. Wick Lane runs behind Crow Lane's houses.
LANES = (
    ("Wick Lane", -560, "#C98450"),
    ("Crow Lane", -350, BAND["corv"][1]),
    ("Meter Lane", -110, BAND["tbx"][1]),
    ("School Lane", 100, BAND["ebbenhall"][1]),
    ("Pier Lane", 300, BAND["solvin"][1]),
    ("Mask Lane", 470, BAND["nightvane"][1]),
)
CROSS_STREET = 1040
RIVER_PATH = 690  # y of a footpath without houses or lamps
ISLET = (QUAY + 300, 62)  # the lighthouse can only be rowed to

# The middles of the areas' icons in the picture; the game has the same places. Each gets a square to stand on.
ICONS = ((1030, 730), (560, 400), (1330, 570), (1130, 290), (450, 880))
SQUARES = [(x / 2 + y + 64, y + 64 - x / 2) for x, y in ICONS]


def picture():
    chance = Random(7)
    standing = sorted(houses(chance) + woods(chance) + lamps() + landmarks(), key=lambda thing: thing[0] + thing[1])
    upright = [put(x, y, 0, drawing) for x, y, drawing in standing if in_sight(x, y)]
    return join(
        symbols(), land(chance), sea(chance), streets(), harbour(), upright, signs(), rect(0, 0, 1920, 420, HAZE), gulls(), compass()
    )


def symbols():
    drawings = {f"low{i}": moved(0, 0, house(400, 360, 320, i), scale=0.135) for i in range(6)}
    drawings |= {f"tall{i}": moved(0, 0, house(380, 360, 520, i), scale=0.135) for i in range(6)}
    drawings |= {f"tree{i}": moved(0, 0, tree(tones, i), scale=0.15) for i, tones in enumerate((GREEN, LIME, BLOSSOM))}
    return join(
        f'<defs><g id="{name}">{drawing}</g></defs>' for name, drawing in (drawings | {"lamp": moved(0, 0, lamp(), scale=0.1)}).items()
    )


def use(name, **how):
    return moved(0, 0, f'<use href="#{name}"/>', **how) if how else f'<use href="#{name}"/>'


def in_sight(x, y):
    a, b = point(x, y)
    return -70 < a < 1990 and -20 < b < 1560


def is_clear(x, y):
    """Away from the squares, and from the strips before them that would hide their names."""
    return all(math.hypot(x - a - 40, y - b - 40) > 150 and math.hypot(x - a, y - b) > 128 for a, b in SQUARES)


def houses(chance):
    """A row along the far side of each lane, which shows its doors, and gardens behind."""
    out = []
    for y in [lane[1] for lane in LANES] + [-760]:
        for x in range(HILL + 96, QUAY - 80, 61):
            if abs(x - 26 - CROSS_STREET) < 50:
                continue
            if is_clear(x - 26, y - 54):
                out += [(x, y - 32, use(f"{chance.choice(('low', 'low', 'tall'))}{chance.randrange(6)}"))]
            if is_clear(x, y - 120) and chance.random() < 0.55:
                out += [(x - 20, y - chance.uniform(104, 118), use(f"tree{chance.randrange(3)}", scale=chance.uniform(0.6, 0.85)))]
    return out + [
        (x, y, use(f"low{i % 6}", flip=True))
        for i, (x, y) in enumerate(((420, -180), (420, -110), (420, 330), (420, 400), (170, 90), (1250, 1060), (1400, 1040), (1330, 1150)))
    ]


def woods(chance):
    spots = [(chance.uniform(-20, HILL - 90), chance.uniform(-460, 460)) for _ in range(150)]
    hill = [(x, y) for x, y in spots if abs(y - hill_road(x)) > 46 and not (90 < x < 330 and 20 < y < 260)]
    beyond = [(chance.uniform(900, QUAY - 110), chance.uniform(RIVER + 90, 1460)) for _ in range(46)]
    banks = [(x + chance.uniform(-12, 12), RIVER + side) for x in range(700, QUAY - 90, 74) for side in (-76, 84)]
    orchard = [
        (x + chance.uniform(-9, 9), y, use("tree1", scale=chance.uniform(0.6, 0.8)))
        for x in range(HILL + 90, QUAY - 130, 82)
        for y in (575, 640)
        if is_clear(x, y) and abs(x - CROSS_STREET) > 60
    ]
    mixed = [(x, y, use(f"tree{chance.choice((0, 0, 1, 1, 2))}", scale=chance.uniform(0.85, 1.25))) for x, y in hill + beyond]
    return mixed + orchard + [(x, y, use("tree2")) for x, y in banks if is_clear(x, y) and abs(x - CROSS_STREET) > 40]


def hill_road(x):
    return -30 + 60 * math.sin(x / 75)


def lamps():
    along = [(x, y + 24) for _, y, _ in LANES for x in range(HILL + 70, QUAY - 60, 122)] + [(QUAY - 10, y) for y in range(-480, 760, 105)]
    return [(x, y, use("lamp")) for x, y in along if is_clear(x, y)]


def landmarks():
    cow = (
        stroke("M-9 0v-8M8 0v-8", INK, 3)
        + rect(-13, -20, 26, 14, WHITE, 6)
        + dots([(-5, -15), (5, -11)], 3.6, INK)
        + disc(15, -19, 6, WHITE)
        + disc(18, -17, 3.4, "#FFB0CC")
    )
    stalls = [
        (QUAY - 42, y, stroke("M0 0v-30", WHITE, 2) + cylinder(0, 0, 11, 9, WOOD) + canopy(22, 28, 13, (colour, WHITE)))
        for y, colour in zip((-270, -220, -60, 25, 190, 385), BRIGHTS)
    ]
    return stalls + [(230, 170, cow), (HILL + 8, -260, moved(0, 0, van(), scale=0.14, flip=True))]


def land(chance):
    terraces = [
        fill(f"M-200 -1000H{x}Q{x + 90} -300 {x - 20} 0T{x} 1000H-200Z", colour)
        for x, colour in ((400, "#9EDF9C"), (270, "#AFE6A0"), (130, "#C0ECA8"))
    ]
    field = (
        rect(110, 110, 190, 130, "#F4E49A", 10)
        + stroke("M116 175H296", "#E6CC78", 120, 1, "5 9", "butt")
        + stroke("M104 104h202v142h-202Z", WHITE, 3)
    )
    patches = [
        disc(chance.uniform(500, 1500), chance.uniform(-900, 1400), chance.uniform(30, 80), chance.choice(("#B4EA9C", "#6CC890")), 0.3)
        for _ in range(90)
    ]
    return rect(*FRAME, GRASS) + on_top(0, 0, 0, terraces, field, patches)


def sea(chance):
    depths = [rect(QUAY + x, -700, 1200, 2400, "#2F8FE8", alpha=0.13) for x in (50, 110, 190, 290, 410, 560)]
    beach = fill(
        f"M{QUAY - 90} {RIVER + 60}H{QUAY}Q{QUAY + 130} 1100 {QUAY + 60} 1500H{QUAY - 150}Q{QUAY - 70} 1200 {QUAY - 90} {RIVER + 60}Z",
        "#FFEFC4",
    )
    surf = stroke(f"M{QUAY} {RIVER + 56}Q{QUAY + 140} 1100 {QUAY + 70} 1500", WHITE, 10, 0.8)
    course = f"M300 {RIVER}H{QUAY + 4}"
    flow = stroke(
        "".join(f"M{chance.uniform(600, QUAY):.0f} {RIVER + chance.uniform(-34, 34):.0f}h{chance.uniform(10, 40):.0f}" for _ in range(50)),
        WHITE,
        2,
        0.7,
    )
    river = (
        stroke(course, CREAM, 112, cap="butt")
        + stroke(course, "#74D4F8", 96, cap="butt")
        + stroke(course, "#58C0F4", 56, cap="butt")
        + flow
    )
    crests = [point(chance.uniform(QUAY + 90, 2400), chance.uniform(-500, 1300)) for _ in range(420)]
    waves = stroke("".join(f"M{a:.0f} {b:.0f}q6 5 12 0q6 5 12 0" for a, b in crests if a < 1920 and b < 1440), WHITE, 2, 0.55)
    return on_top(0, 0, 0, rect(QUAY, -700, 1200, 2400, "#74D4F8"), depths, surf, beach, river) + waves


def streets():
    lanes = "".join(f"M{HILL} {y}H{QUAY - 30}" for _, y, _ in LANES) + f"M{HILL} -800V{LANES[-1][1]}M{CROSS_STREET} -900V1500"
    lanes += through((x, hill_road(x)) for x in range(-40, HILL + 1, 15))
    path = stroke(f"M{HILL} {RIVER_PATH}H{QUAY - 70}", CREAM, 18)
    trails = [stroke(f"M{HILL + 24} {y}H{QUAY - 70}", tint(colour, 0.25), 7, 0.75, "16 12") for _, y, colour in LANES]
    squares = [disc(x, y, r, colour) for x, y in SQUARES for r, colour in ((112, CREAM), (105, "#F6D3C4"), (88, SAND))]
    setts = [ring(x, y, 96, 96, WHITE, 3, 0.8, "8 8") for x, y in SQUARES]
    promenade = rect(QUAY - 76, -700, 76, 700 + RIVER - 48, SAND) + stroke(
        f"M{QUAY - 38} -700V{RIVER - 50}", "#F2D4B8", 70, 1, "2 16", "butt"
    )
    parapets = [
        on_side(CROSS_STREET + side, RIVER + 62, 0, fill("M0 0V-10Q62 -34 124 -10V0H104Q62 -22 20 0Z", colour))
        for side, colour in ((-25, STONE), (25, CREAM))
    ]
    return join(
        on_top(0, 0, 0, stroke(lanes, "#FFF8EA", 56), stroke(lanes, COBBLES, 40), path, trails, promenade, squares, setts), parapets
    )


def harbour():
    wall = on_side(QUAY, RIVER - 48, 0, rect(0, 0, 1500, 14, STONE), stroke("M0 15H1500", WHITE, 3, 0.8, "30 8"))
    pier_y = LANES[4][1]
    piles = [rod([(x, pier_y + 20, -2), (x, pier_y + 20, -22)], WALNUT, 5) for x in range(QUAY + 20, QUAY + 330, 38)]
    planks = stroke("M0 22H330", OAK, 44, 0.6, "1.5 9", "butt")
    pavilion = put(
        QUAY + 330,
        pier_y,
        0,
        cylinder(0, 8, 62, 8, OAK, WOOD),
        cylinder(0, 0, 30, 34, CREAM),
        stroke("M-18 -4v-12M0 2v-12M18 -4v-12", "#62BEFF", 8),
        canopy(42, 38, 28, ("#FF9A1F", WHITE)),
    )
    pier = join(
        piles,
        box(QUAY, pier_y - 22, -6, 330, 44, 6, OAK, WOOD, lid=planks),
        on_front(QUAY + 10, pier_y - 20, 34, moved(0, 0, bunting(0, 0, 720, 3), scale=0.38)),
    )
    masts = [rod([(x, pier_y - 20, 0), (x, pier_y - 20, 36)], WHITE, 2.5) for x in range(QUAY + 10, QUAY + 290, 91)]
    mole = box(QUAY, -150, -14, 150, 34, 18, STONE, CREAM)
    jetties = [box(QUAY, y, -8, 110, 14, 4, OAK, WOOD) for y in (-20, 110, 520)]
    moored = [(66, -54), (70, 20), (66, 80), (64, 152), (70, -200), (170, 220), (120, 370), (64, 490), (66, 562)]
    sailing = [(480, 230), (270, 620), (520, 520), (190, 900), (-290, RIVER + 10)]
    boats = [
        put(QUAY + x, y, -10, boat(BRIGHTS[i % 6], tint(BRIGHTS[(i + 1) % 6], 0.4) if i % 3 == 1 else None), scale=0.17)
        for i, (x, y) in enumerate(moored)
    ]
    boats += [
        put(QUAY + x, y, -10, boat(BRIGHTS[i], tint(BRIGHTS[(i + 1) % 6], 0.3)), scale=0.22, flip=0 < x < 300)
        for i, (x, y) in enumerate(sailing)
    ]
    shades = [
        put(QUAY + x, y, 0, stroke("M0 0v-26", WHITE, 2), canopy(20, 24, 12, (colour, WHITE)))
        for x, y, colour in zip((-20, 20, -40, 10), (990, 1080, 1150, 1230), BRIGHTS)
    ]
    return join(wall, mole, jetties, pier, masts, pavilion, boats, put(*ISLET, 0, lighthouse()), shades)


def lighthouse():
    bands = [cylinder(0, -i * 26, 22 - i * 2, 26, ("#F0506E", WHITE)[i % 2], foot=24 - i * 2) for i in range(4)]
    top = (
        cylinder(0, -104, 22, 5, IRON)
        + disc(0, -120, 54, GLOW)
        + cylinder(0, -108, 12, 20, "#FFE76A")
        + fill("M-17 -127L0 -148L17 -127Q0 -118 -17 -127Z", "#F0506E")
    )
    surf = ring(0, 26, 62, 30, WHITE, 4, 0.7) + ring(0, 28, 78, 39, WHITE, 2, 0.4, "14 9")
    return join(surf, cylinder(0, 18, 46, 18, STONE, CREAM), bands, rect(-5, -6, 10, 17, IRON, 4), top)


def signs():
    """Where each lane meets the quay."""
    plate = (
        lambda name, colour: rect(-52, -9, 104, 24, SHADOW, 12, 0.2)
        + rect(-52, -12, 104, 24, WHITE, 12)
        + words(0, 5, name, 14, shade(colour, 0.15))
    )
    return join(put(QUAY - 100 - (200 if y < -500 else 0), y, 0, plate(name, colour)) for name, y, colour in LANES if name)


def gulls():
    return stroke(
        "".join(
            f"M{x} {y}q8 -10 15 0q7 -10 15 0"
            for x, y in ((1460, 1180), (1505, 1158), (1330, 1280), (1372, 1300), (1300, 1315), (990, 1380))
        ),
        WHITE,
        3.5,
    )


def compass():
    needles = [
        moved(0, 0, fill(f"M0 0L-9 -9L0 {-length}Z", WHITE), fill(f"M0 0L9 -9L0 {-length}Z", "#BFE8FF"), turn=turn)
        for turn in range(315, -1, -45)
        for length in [34 if turn % 90 else 56]
    ]
    return moved(1770, 1280, ring(0, 0, 44, 44, WHITE, 2, 0.7), needles, words(0, 98, "MURVETTE", 28, WHITE))
