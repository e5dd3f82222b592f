"""The studio: violet foam, a booth behind glass, and a raven at the window."""
import math
from random import Random

from kit.colours import INK, shade
from town.decor import *
from town.flat import *
from town.furniture import *
from town.plants import GREEN, pot_plant, tree
from town.room import *
from town.solids import *
from town.street import lamp, planter, van

VIOLET, DEEP, CYAN, PINK = "#8468DC", "#4B3A9C", "#5CE4F4", "#FF6F9C"
LARGE = ("tree",)


def ground():
    leads = stroke("M1040 680q-70 90 -20 170t20 170M560 1030q-130 -60 -150 -190t-30 -150", IRON, 6) + stroke(
        "M1020 640q-120 -150 -300 -120T470 470", PINK, 5
    )
    floor = [
        planks("#D9A078", seed=8),
        chequer(0, 0, 450, 450, 50, "#6F58C4", "#7A62D0"),
        rug(620, 540, 380, 330, "#E0527A", "#FFE0A8"),
        round_rug(800, 240, 170, "#4FC2D0"),
    ]
    floor += [rect(40, 580, 400, 270, "#9C88E0", 30), stroke("M62 602h356v226h-356Z", WHITE, 4, 0.5, "12 12"), leads, sunlight(770, 190)]
    outside = [lanes("#F0E4F4", "#C9C0E6", 7), neighbours(4, 540, 0), corner_bed(), crossing(), put(700, 1760, 0, van(), scale=1.25)]
    return join(outside, shell(floor, left_wall(), right_wall(), "#B6A0EE"), mats(DEEP), wall_gulls(), along_the_walls())


def foam(x, w):
    tiles = [(a, b, (a - x + b + 410) // 56 % 2) for a in range(x, x + w - 50, 56) for b in range(-410, -130, 56)]
    ribs = "".join(f"M{a + k} {b + 5}v44" if upright else f"M{a + 5} {b + k}h44" for a, b, upright in tiles for k in (9, 21, 33, 45))
    return rect(x, -414, w, 296, shade(DEEP, 0.2)) + stroke(ribs, "#6A55C0", 8, cap="butt")


def hexagons(x, y, columns, seed):
    chance = Random(seed)
    corners = lambda a, b: [(a + 30 * math.cos(i * math.tau / 6), b + 30 * math.sin(i * math.tau / 6)) for i in range(6)]
    centres = [(x + i * 50, y + k * 58 + i % 2 * 29) for i in range(columns) for k in range(2)]
    return join(fill(through(corners(*centre)) + "Z", chance.choice((DEEP, "#A890F4", "#A890F4", PINK, CYAN))) for centre in centres)


def neon(d, colour):
    return stroke(d, colour, 22, 0.18) + stroke(d, colour, 9) + stroke(d, WHITE, 3, 0.9)


def left_wall():
    blind = rect(146, -372, 208, 44, "#FFE0A8", 4) + stroke("M148 -360h204M148 -348h204M148 -336h204", "#E6B878", 2)
    outlook = window(150, -360, 200, 200, seed=5) + blind + moved(300, -160, raven(0, 0, True), scale=1.15)
    golden = [framed(34, y, 76, 96, IRON, record(72, y + 42, 26, PINK, "#F2B030"), frame=GOLD, edge=4) for y in (-370, -256)]
    return join(
        wall(VIOLET, DEEP),
        foam(650, 450),
        outlook,
        golden,
        hexagons(430, -366, 4, 2),
        neon("M670 -404H1096", CYAN),
        neon("M400 -190h30l14 -30 20 56 20 -76 22 84 18 -50 10 16h70", PINK),
    )


def right_wall():
    on_air = disc(545, -350, 110, GLOW, 0.5) + board(470, -382, 150, 58, "ON AIR", "#FF3D66")
    guitars = [guitar(x, -176, colour, 0, 1.05) for x, colour in ((700, "#FFB020"), (800, "#22CDA2"), (900, "#FF5E6E"))]
    return join(
        wall(VIOLET, DEEP),
        foam(0, 450),
        neon("M4 -404H430", CYAN),
        on_air,
        rect(644, -392, 312, 232, "#E3A468", 12),
        stroke("M662 -276h276", OAK, 216, 0.5, "4 18", "butt"),
        guitars,
        poster(984, -370, 92, 128, PINK, 4),
        clock(1030, -186, 28, IRON),
    )


def rack(w, h, seed):
    chance, units = Random(seed), range(-h + 8, -24, 26)
    lamps = [
        dots([(x, y + 11) for y in units for x in range(16, w - 10, 12) if chance.random() < 0.25], 3, colour)
        for colour in (CYAN, PINK, "#FFE76A")
    ]
    return join([rect(6, y, w - 12, 22, "#1F1648", 3) for y in units], lamps)


def along_the_walls():
    reel = (
        lambda x: disc(x, -176, 27, "#E9E2F8")
        + disc(x, -176, 20, WALNUT)
        + ring(x, -176, 13, 13, "#E9E2F8", 16, 1, "14 13", "butt")
        + disc(x, -176, 6, WHITE)
    )
    meters = join(rect(x, -136, 40, 22, "#FFE9A8", 3) + stroke(f"M{x + 20} -116l8 -15", INK, 2) for x in (16, 74))
    tape = box(
        490,
        2,
        0,
        130,
        60,
        216,
        "#B4ACD8",
        front=reel(34) + reel(96) + stroke("M34 -149l16 8h30l16 -8", WALNUT, 2.5) + meters + rack(130, 108, 1),
    )
    racks = box(2, 500, 0, 60, 90, 140, IRON, side=rack(90, 140, 2)) + box(2, 594, 0, 60, 90, 110, IRON, side=rack(90, 110, 3))
    standard = put(
        970,
        40,
        0,
        disc(0, -200, 90, GLOW),
        oval(0, 0, 24, 11, IRON),
        stroke("M0 0V-190", IRON, 5),
        cylinder(0, -176, 24, 46, "#FFE0A8", foot=38),
    )
    booth = amplifier(340, 8, 0, 84, 90, "#E0527A"), put(40, 340, 0, guitar(0, 0, CYAN, -4, 0.9))
    return join(
        booth,
        footprint(490, 0, 130, 60),
        tape,
        sofa(676, 2, 248, "#FFB84A", (PINK, CYAN)),
        standard,
        racks,
        put(44, 1040, 0, pot_plant(PINK)),
    )


def glass(w, start=-50):
    """A pane of the booth on its low wall, for a front or a side."""
    pane = rect(start, -250, w, 190, "#C8F4FF", alpha=0.16) + fill(f"M{start} -130l{w} -90v26l{-w} 90Z", WHITE, 0.16)
    return (
        pane
        + rect(start, -62, w + 0.6, 62, DEEP)
        + rect(start, -40, w + 0.6, 5, CYAN)
        + rect(start, -68, w + 0.6, 9, "#D9D2F0")
        + rect(start, -254, w + 0.6, 7, "#D9D2F0")
    )


def mullion(x, y):
    return rod([(x, y, 2), (x, y, 250)], "#D9D2F0", 8)


def desk(seed, *on_it):
    """One cell of the mixing desk."""
    chance, strips = Random(seed), range(10, 100, 16)
    faders = [rect(x - 5, chance.randrange(44, 68), 10, 7, chance.choice((WHITE, WHITE, PINK, CYAN)), 2) for x in strips]
    knobs = [dots([(x, y) for x in strips], 3.6, colour) for y, colour in ((10, PINK), (21, "#FFE76A"), (32, CYAN))]
    lid = join(stroke("".join(f"M{x} 44v30" for x in strips), INK, 2.5), faders, knobs)
    levels = stroke("".join(f"M{x} -4v{-chance.randrange(6, 20)}" for x in strips), "#6CF0A8", 8, 1, "3 1.5", "butt")
    body = (
        box(-50, -40, 0, 100, 56, 60, "#2C2062"),
        box(-50, -44, 60, 100, 22, 44, IRON, front=moved(0, -18, levels)),
        box(-50, -24, 60, 100, 80, 18, OAK, "#5B4F92", lid=lid),
    )
    return join(on_top(-50, 10, 0, rect(0, 0, 100, 60, UNDER)), body, on_it)


def swivel_chair():
    back = [on_front(-28, y, 60, rect(0, -64, 56, 64, tone, 20)) for y, tone in ((22, shade(PINK)), (28, PINK))]
    return join(shadow(56), stroke("M-30 8L0 -6L30 8M0 -44V-6V16M-22 -16L0 -6L22 -16", IRON, 6), cylinder(0, -40, 38, 12, PINK), back)


def keyboard():
    stand = on_front(-50, 0, 0, stroke("M6 0L94 -76M94 0L6 -76", "#6F6A8E", 7))
    lid = moved(6, 20, keys(138, 24)) + rect(96, 5, 44, 10, CYAN, 3) + dots([(x, 10) for x in (14, 28, 42, 56)], 3.5, "#FFE76A")
    return join(shadow(96), stand, box(-75, -24, 76, 150, 46, 14, "#F0506E", "#FF6F8C", lid=lid))


def flight_case(x, y, z, w, d, h, colour):
    edge = lambda wide: stroke(f"M2 -2V{2 - h}H{wide - 2}V-2ZM2 {-h * .68:.0f}H{wide - 2}", "#D9D2F0", 4) + rect(
        wide / 2 - 7, -h * 0.68 - 6, 14, 13, WHITE, 2
    )
    return box(x, y, z, w, d, h, colour, front=edge(w) + fill(star_path(w * 0.28, -h * 0.3, 9), GOLD), side=edge(d))


def pieces():
    monitor = lambda x: box(
        x, -46, 104, 40, 30, 58, "#271C58", front=disc(20, -20, 15, GOLD) + disc(20, -20, 6, INK) + disc(20, -46, 6, STEEL)
    )
    screen = on_front(
        -44,
        -32,
        108,
        rect(0, -58, 88, 58, INK, 5),
        rect(4, -54, 80, 50, "#2C2878", 3),
        emblem(5, 25, -29, 17, CYAN),
        emblem(5, 62, -29, 17, PINK),
    )
    pizza = box(-10, -22, 44, 44, 44, 6, CREAM, lid=disc(22, 22, 18, "#FFB84A") + dots([(15, 16), (29, 20), (20, 30)], 4, "#F0506E"))
    return {
        "glass_across": on_front(0, 0, 0, glass(100)),
        "glass_along": on_side(0, 0, 0, glass(100)),
        "glass_end": on_side(0, 0, 0, glass(100)) + mullion(0, 50),
        "glass_corner": on_front(0, 0, 0, glass(50)) + mullion(0, 0),
        "booth_drums": moved(0, 0, drum_kit("#2FB6F6"), scale=1.05),
        "desk_left": desk(1, monitor(-40)),
        "desk": desk(2, screen),
        "desk_right": desk(3, monitor(0)),
        "swivel": swivel_chair(),
        "drums": moved(0, 0, drum_kit("#FFB020"), scale=1.15),
        "amplifier": join(shadow(84), amplifier(-44, -26, 0, 88, 92), amplifier(-38, -26, 92, 76, 62, "#FF8055")),
        "guitars": join(
            shadow(70),
            stroke("M-44 6L-26 -40L-8 6M8 22L26 -24L44 22", IRON, 5),
            guitar(-26, -4, "#FFC42E", -7, 0.85),
            guitar(26, 14, "#8A6CF0", 7, 0.9),
        ),
        "keyboard": keyboard(),
        "cables": cables(),
        "low_table": join(
            shadow(90),
            legs(-42, -26, 84, 52, 36, WALNUT),
            box(-52, -34, 36, 104, 68, 8, WOOD),
            put(-32, 0, 44, cup(0, 0, CYAN, True)),
            pizza,
        ),
        "cases": join(shadow(96), flight_case(-52, -36, 0, 104, 72, 60, IRON), flight_case(-40, -30, 60, 70, 54, 42, "#D8487C")),
        "planter_across": planter(VIOLET, flowers=("#B89CFF", WHITE)),
        "planter_along": planter(VIOLET, True, ("#B89CFF", WHITE)),
        "lamp": lamp(),
        "tree": moved(0, 0, tree(GREEN, 8), scale=0.9),
    }
