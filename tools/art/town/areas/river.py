"""The riverside: a promenade under cherry trees, with the bandstand and the jetty."""
from random import Random

from kit.colours import INK
from town.decor import *
from town.flat import *
from town.plants import BLOSSOM, GREEN, LIME, PETALS, bush, scatter, tree
from town.room import planks
from town.solids import *
from town.street import *

FRAME = (-1300, -560, 3000, 2000)
LARGE = ("bandstand_back", "bandstand_roof", "old_tree", "cherry", "van")
BANK, FAR_BANK, CORAL, SAND = 190, -560, "#FF8055", "#FBE8CC"
POST = 420  # from the bandstand's floor to its roof


def ground():
    return join(
        meadow(*FRAME, 4),
        far_bank(),
        river(),
        bridge(),
        paths(),
        jetty(),
        railing(-300, 1100),
        railing(1300, 2400),
        grove(),
        bandstand_floor(),
        petals(),
    )


def far_bank():
    quay = on_top(0, 0, 0, paving(-900, FAR_BANK - 200, 2600, 200, SAND, 50))
    houses = [put(x, FAR_BANK - 170, 0, house(400, 380, (330, 520)[i % 2], i), scale=0.7) for i, x in enumerate(range(-300, 1400, 310))]
    behind = [put(x, FAR_BANK - 620, 0, tree((GREEN, LIME)[i % 2], i)) for i, x in enumerate(range(200, 900, 220))]
    trees = [put(x, FAR_BANK - 60, 0, tree(BLOSSOM, x), scale=0.52) for x in (-150, 330, 800, 1230)]
    return join(quay, behind, houses, trees, rect(*FRAME[:3], 600, HAZE))


def river():
    stones = stroke("M0 14H3400M30 42H3400", "#E4D0C4", 24, 1, "62 5", "butt")
    wall = on_front(
        -1400,
        FAR_BANK,
        0,
        rect(0, 0, 3400, 58, "#BFA8B4"),
        stones,
        rect(0, -6, 3400, 12, CREAM),
        rect(0, 58, 3400, 60, UNDER),
        stroke("M0 58H3400", WHITE, 5, 0.8, "90 24"),
    )
    pads = [
        oval(x, y, 26, 13, GREEN[2]) + (disc(x, y - 7, 8, "#FFD0DE") if i % 3 == 0 else "")
        for i, (x, y) in enumerate(scatter(Random(3), 9, *point(560, 10), 110, 36))
    ]
    ducks = [put(x, y, 0, duck(), scale=size) for x, y, size in ((800, -60, 1), (742, -70, 0.55), (700, -56, 0.55), (660, -72, 0.55))]
    boats = (
        put(330, -250, -20, boat(CORAL, "#FFE27A")),
        put(1230, -170, -20, boat("#22BFA0")),
        put(1620, -20, -20, boat("#8A6CF0", "#FF9DBC"), scale=0.9),
    )
    return join(on_top(0, 0, 0, water(-1400, FAR_BANK, 4000, BANK - FAR_BANK)), wall, pads, ducks, boats)


def duck():
    return join(
        ring(0, 0, 36, 13, WHITE, 3, 0.7),
        fill("M-30 -22Q-10 -14 6 -20Q28 -18 22 -2Q-20 14 -30 -22Z", "#FFE76A"),
        disc(14, -28, 12, "#FFE76A"),
        fill("M24 -31l12 5 -12 3Z", CORAL),
        disc(18, -31, 2, INK),
    )


def bridge():
    length = BANK - FAR_BANK + 80
    arches = "".join(f"h50v-30a90 70 0 0 1 180 0v30h46" for _ in range(3))
    wall = fill(f"M0 40{arches}V-70Q{length / 2} -210 0 -70Z", "#EBD4C4") + stroke(
        "".join(f"M{x} 10a100 80 0 0 1 200 0" for x in (40, 316, 592)), CREAM, 18, 1, "26 4", "butt"
    )
    parapet = stroke(f"M0 -70Q{length / 2} -210 {length} -70", CREAM, 18)
    deck = [on_side(x, BANK + 40, 0, stroke(f"M0 -40Q{length / 2} -180 {length} -40", "#D9D0EE", 30)) for x in range(-500, -300, 20)]
    setts = [
        on_side(x, BANK + 40, 0, stroke(f"M0 -55Q{length / 2} -195 {length} -55", "#EAE4F8", 16, 1, f"{38 + x % 7} 6", "butt"))
        for x in range(-490, -300, 24)
    ]
    lamps = [put(x, BANK + 40 - length / 2, 146, lamp(), scale=0.5) for x in (-510, -300)]
    shade_below = on_top(-480, FAR_BANK, -20, rect(0, 0, 260, BANK - FAR_BANK, "#1F5FB0", alpha=0.3))
    return join(
        shade_below,
        on_side(-510, BANK + 40, 0, stroke(f"M0 -52Q{length / 2} -192 {length} -52", "#D9BCB4", 40), parapet),
        deck,
        setts,
        on_side(-300, BANK + 40, 0, wall, parapet),
        lamps,
    )


def paths():
    ways = "M950 400V2400M2400 1000H950M950 750H520Q350 750 350 550"
    circles = [disc(950, 750, r, colour) for r, colour in ((300, CREAM), (286, "#F6D3C4"), (220, SAND))]
    setts = [ring(950, 750, r, r, colour, 26, 1, "40 5", "butt") for r, colour in ((268, "#FBE0D0"), (238, "#F7C4C4"), (130, "#A8D8F0"))]
    gravel = dots(
        [
            p
            for x, y in ((950, 1300), (950, 1700), (1500, 1000), (1900, 1000))
            for p in scatter(Random(x + y), 26, x, y, *((80, 220) if x == 950 else (220, 80)))
        ],
        4,
        "#E6C8A8",
    )
    promenade = paving(-600, BANK, 3200, 280, SAND, 70) + stroke(f"M-600 {BANK + 280}H2600M-600 {BANK + 6}H2600", CREAM, 18)
    return on_top(0, 0, 0, stroke(ways, CREAM, 216), stroke(ways, SAND, 192), gravel, promenade, circles, setts, blanket())


def blanket():
    checks = stroke("M730 1150h240M850 1030v240", "#F0506E", 240, 0.42, "22 22", "butt")
    return moved(-20, 20, rect(734, 1034, 240, 240, SHADOW, alpha=0.14), rect(730, 1030, 240, 240, WHITE), checks)


def jetty():
    post = lambda x, y, low=-50: put(x, y, low, cylinder(0, 0, 12, 40 - low, OAK))
    deck = box(1100, -10, -14, 200, 204, 14, OAK, lid=planks(WOOD, 0, 0, 200, 200, 2))
    return join(post(1096, -14), deck, post(1304, -14), post(1304, 110), put(1304, -14, 40, gull(0, 0, True)))


def railing(start, end):
    w = end - start
    bars = stroke(f"M0 -44H{w}", WHITE, 70, 1, "5 20", "butt") + stroke(f"M0 -80H{w}M0 -14H{w}", WHITE, 8)
    posts = [rect(x - 7, -96, 14, 96, WHITE, 4) + disc(x, -100, 11, WHITE) for x in range(0, w + 1, 200)]
    belt = ring(w - 100, -50, 26, 26, WHITE, 15) + ring(w - 100, -50, 26, 26, "#F0506E", 15, 1, "20.4 20.4", "butt")
    return on_top(start, BANK + 14, 0, rect(0, 0, w, 30, UNDER, alpha=0.5)) + on_front(start, BANK + 8, 0, bars, posts, belt)


def grove():
    trees = [(-560, 620, GREEN), (-250, 560, BLOSSOM), (-380, 900, BLOSSOM), (-60, 800, LIME), (-130, 1130, GREEN)]
    bushes = [
        (30, 960),
        (40, 1180),
        (100, 1400),
        (250, 1560),
        (420, 1640),
        (640, 1700),
        (560, 1900),
        (760, 1960),
        (1200, 1560),
        (1300, 1700),
        (1700, 1240),
        (1900, 1200),
        (2000, 760),
        (2080, 600),
    ]
    return join(
        [put(x, y, 0, tree(tones, i), scale=1.1) for i, (x, y, tones) in enumerate(trees)],
        [put(x, y, 0, bush(62 + i % 3 * 14, (GREEN, LIME)[i % 2], PETALS[i % 4], i)) for i, (x, y) in enumerate(bushes)],
        put(1420, 1380, 0, flower_bed(150)),
    )


def bandstand_floor():
    boards = (
        ring(0, 0, 220, 110, WHITE, 4, 0.7)
        + oval(0, 0, 130, 65, "#FFD9A8")
        + moved(0, 0, on_top(0, 0, 0, fill(star_path(0, 0, 70, points=8), CORAL, 0.7)))
    )
    return put(
        350,
        550,
        0,
        shadow(380, 40, 14),
        cylinder(0, 0, 300, 14, "#EFE0E8", CREAM),
        cylinder(0, -14, 270, 16, WHITE, "#F2C79A"),
        moved(0, -30, boards),
    )


def petals():
    chance = Random(5)
    fallen = [
        p
        for x, y in ((-850, 860), (-500, 700), (200, 1300), (1000, 1150), (400, 60), (0, 900))
        for p in scatter(chance, 34, x, y, 420, 190)
    ]
    return join(
        stroke("".join(f"M{x + chance.uniform(-30, 30):.0f} {y:.0f}l5 {chance.choice((-2, 2))}" for x, y in fallen[i::2]), colour, 7)
        for i, colour in enumerate(("#FFB8D0", "#FFE8F0"))
    )


def post(x=0, y=0):
    column = cylinder(0, 0, 15, 26, WHITE) + rect(-9, -POST, 18, POST - 24, WHITE) + rect(-9, -POST, 18, POST - 24, ROUND)
    return moved(x, y - 30, column)


def roof():
    """Stands with the bandstand's near corner, two cells before its middle."""
    bulbs = [(x, -100 - POST - 6 + 140 * (1 - (x / 296) ** 2) ** 0.5 + 14) for x in range(-280, 281, 40)]
    flag = stroke(f"M0 {-POST - 310}v-60", WALNUT, 5) + fill(f"M2 {-POST - 370}q28 -12 60 6q-26 4 -60 26Z", "#FF5E91")
    return join(
        flag,
        moved(0, -130, canopy(290, POST, 180, (CORAL, CREAM), 16)),
        [disc(x, y, 18, GLOW) for x, y in bulbs],
        dots(bulbs, 6, "#FFF0A0"),
    )


def picnic():
    basket = box(-40, -34, 0, 56, 40, 34, WOOD, front=stroke("M0 -11h56M0 -23h56M14 0v-34M28 0v-34M42 0v-34", OAK, 2)) + stroke(
        "M-22 -54q24 -50 48 6", OAK, 5
    )
    return join(basket, teapot(44, 10, "#2FB6F6"), cake(-30, 30), cup(22, 40))


def kiosk():
    tubs = dots([(24, 30)], 13, "#FF9DBC") + dots([(55, 30)], 13, "#9BEBD0") + dots([(86, 30)], 13, "#FFE76A")
    cart = box(
        -55,
        -32,
        20,
        110,
        64,
        70,
        "#8CE0D0",
        WHITE,
        board(12, -58, 86, 36, "ICES", "#FF5E91") + ring(26, 0, 17, 17, IRON, 7) + ring(88, 0, 17, 17, IRON, 7),
        lid=tubs,
    )
    return join(shadow(120), cart, stroke("M30 -100V-240", CREAM, 7), moved(30, 0, canopy(104, 224, 56, ("#FFC42E", WHITE))))


def pieces():
    swing = stroke("M-150 -330V-70M-96 -330V-56", CREAM, 4) + stroke("M-158 -72l70 18", OAK, 11)
    return {
        "bandstand_back": post(-90, -14) + post(90, -14),
        "post": post(),
        "bandstand_roof": roof(),
        "van": moved(0, 0, van(), scale=1.05),
        "bench_start": bench(start=True),
        "bench": bench(),
        "bench_end": bench(end=True),
        "bench_new": moved(0, 0, bench(True, True, "#6CC4E8"), flip=True),
        "old_tree": swing + moved(0, 0, tree(BLOSSOM, 11), scale=1.25),
        "cherry": tree(BLOSSOM, 2),
        "picnic": picnic(),
        "flowers": flower_bed(92),
        "kiosk": kiosk(),
        "lamp": lamp(),
        "bush": bush(58, GREEN, "#FF7FA8"),
    }
