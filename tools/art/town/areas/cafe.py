"""The music café: peach walls, a pink stage, and a terrace."""
from kit.colours import INK, shade
from town.decor import *
from town.flat import *
from town.furniture import *
from town.plants import ivy, pot_plant, tulips
from town.room import *
from town.solids import *
from town.street import bicycle, boat, canopy, lamp, planter, sandwich_board, water

PINK, PLUM, TEAL, PEACH = "#FF6F9C", "#A8476A", "#4FC2B0", "#FFDDC0"


def ground():
    floor = [
        planks("#E09E62"),
        chequer(450, 0, 650, 200, 50, CREAM, "#9FDCD0"),
        round_rug(800, 660, 200, "#FF9DB8"),
        rug(470, 810, 300, 240, "#6CC4E8"),
    ]
    floor += [round_rug(410, 620, 160, "#FFC860"), sunlight(520, 190), sunlight(790, 190)]
    outside = [lanes("#FBE6D2"), neighbours(0), put(-260, 1190, 0, bicycle("#2FB6F6")), harbour(), corner_bed()]
    return join(outside, shell(floor, left_wall(), right_wall(), "#FFC4B0"), mats(PLUM), wall_gulls(), stage(), window_seat(), back_bar())


def harbour():
    """In place of the right lane."""
    stones = stroke("M0 16H3000M30 46H3000", "#E4D0C4", 26, 1, "62 5", "butt")
    quay = on_side(
        1572, 2200, 0, rect(0, 0, 3000, 62, "#BFA8B4"), stones, rect(0, 62, 3000, 60, UNDER), stroke("M0 62H3000", WHITE, 5, 0.8, "90 24")
    )
    bollards = [put(1548, y, 0, shadow(30), cylinder(0, 0, 13, 30, IRON), cylinder(0, -28, 19, 8, IRON)) for y in (40, 500, 1180)]
    boats = put(1760, 860, -60, boat("#FF8055"), flip=True), put(1950, 470, -60, boat("#22BFA0", "#FFE27A"), flip=True)
    return join(
        moved(0, 0, on_top(0, 0, 0, water(-400, 1572, 2400, 900, ripples=110)), flip=True),
        quay,
        bollards,
        put(1548, 1180, 38, gull(0, 0)),
        boats,
    )


def left_wall():
    windows = [window(x, -350, 190, 200, WHITE, seed=x) for x in (110, 380)]
    drapes = [drape(x, -372, 62, 250, "#FFB84A", flip) for x, flip in ((84, False), (326, True), (354, False), (596, True))]
    photos = poster(616, -340, 62, 84, "#2FB6F6", 2) + poster(616, -240, 62, 84, "#22CDA2", 3)
    curtain = backcloth(700, -414, 400, 414, "#D8487C") + drape(696, -414, 110, 384, PINK) + valance(696, -416, 404, PINK, 4)
    rail = stroke("M72 -374H608", WALNUT, 8)
    return join(
        wall(PEACH, TEAL, bricks("#FBC9A8")), windows, drapes, rail, photos, sconce(42, -270), curtain, fairy_lights(710, -340, 390, 2)
    )


def right_wall():
    curtain = backcloth(0, -414, 400, 414, "#D8487C") + drape(404, -414, 110, 384, PINK, True) + valance(0, -416, 404, PINK, 4)
    sign = disc(170, -235, 150, GLOW, 0.6) + board(50, -280, 240, 52, "OPEN STAGE", IRON, "#FFE76A", GOLD)
    dishes = [
        words(560, -322 + i * 27, text, 19, colour)
        for i, (text, colour) in enumerate((("Lemon cake", WHITE), ("Leek soup", "#A2EDB8"), ("Hot cocoa", "#FFB0CC")))
    ]
    menu = framed(470, -388, 180, 140, "#2F4858", words(560, -351, "Today", 25, "#FFE76A"), dishes, frame=OAK, edge=8)
    shelves = shelf(680, -300, 290) + jars(690, -300, 230, 3) + ivy(945, -312, 90) + shelf(680, -215, 290) + jars(790, -215, 170, 8)
    tiles = chequer(440, -200, 560, 100, 20, WHITE, "#DDF3EE")
    cups = [cup(x, -216, colour) for x, colour in ((705, "#FFC42E"), (750, "#FF9DBC"))]
    return join(
        wall(PEACH, TEAL, bricks("#FBC9A8", 2)),
        tiles,
        curtain,
        fairy_lights(0, -340, 390, 2),
        sign,
        menu,
        shelves,
        cups,
        clock(1048, -366, 34),
        bunting(670, -408, 330, 2),
    )


def stage():
    bulbs = join(disc(x, -15, 17, GLOW) + disc(x, -15, 5, "#FFF6C8") for x in range(25, 400, 50))
    boards = planks("#B8704A", 0, 0, 400, 400, 4) + round_rug(240, 240, 120, "#8A6CF0") + disc(240, 240, 170, GLOW, 0.55)
    platform = box(0, 0, 0, 400, 400, 30, PLUM, front=bulbs, side=bulbs, lid=boards)
    piano = box(
        4, 90, 30, 46, 190, 150, WALNUT, side=moved(0, -76, panels(190, 70, shade(WALNUT, 0.2), 3)) + rect(68, -124, 54, 40, WHITE, 2)
    )
    keyboard = box(50, 90, 92, 34, 190, 14, WALNUT) + put(0, 0, 0, moved(0, 0, on_top(98, 54, 107, keys(174, 28)), flip=True))
    feet = [rod([(78, y, 30), (78, y, 92)], shade(WALNUT), 9) for y in (98, 272)]
    ornaments = put(26, 130, 180, pot_plant("#FFC42E"), scale=0.4) + put(26, 235, 180, cup(0, 0, "#2FB6F6"))
    return join(
        footprint(0, 0, 400, 400),
        platform,
        piano,
        feet,
        keyboard,
        ornaments,
        put(130, 30, 30, guitar(0, 0, "#FFB020", 6, 0.9)),
        amplifier(310, 14, 30, 80, 84),
    )


def window_seat():
    seat = moved(0, 0, sofa(690, 2, 244, "#FF9D7E", ("#FFE27A", "#8CE0D0")), flip=True)
    shelves = moved(
        0, -8, rect(8, -104, 104, 100, shade(OAK, 0.5)), books(10, -56, 100, 42), books(10, -4, 100, 42, 5), rect(4, -57, 112, 6, OAK)
    )
    case = (
        footprint(2, 960, 56, 120) + box(2, 960, 0, 56, 120, 120, WOOD, side=shelves) + put(30, 1020, 120, pot_plant("#FF9DBC"), scale=0.5)
    )
    return join(put(44, 450, 0, pot_plant("#FFC42E"), scale=0.85), seat, case)


def back_bar():
    spouts = [rect(x - 13, -48, 26, 10, INK, 3) + stroke(f"M{x} -40v8", STEEL, 5) + rect(x - 9, -22, 18, 15, WHITE, 4) for x in (36, 84)]
    face = (
        rect(8, -52, 104, 46, "#5B4F92", 4)
        + join(spouts)
        + disc(60, -70, 11, WHITE)
        + stroke("M60 -70l5 -6", INK, 2)
        + dots([(20, -70), (36, -70), (86, -70), (102, -70)], 4, "#FFE76A")
    )
    machine = (
        box(490, 8, 100, 120, 56, 90, "#F0506E", "#E9E2F8", face)
        + put(520, 34, 190, cup(0, 0))
        + put(570, 34, 190, cup(0, 0, "#FFC42E", True))
    )
    grinder = put(650, 36, 100, cylinder(0, 0, 18, 40, IRON), cylinder(0, -40, 22, 30, "#B98056", "#6F4238", 12))
    rows = [
        rect(8, y - 52, 84, 52, shade(TEAL, 0.45), 3) + cup(28, y - 4, a) + cup(68, y - 4, b)
        for y, a, b in ((-4, WHITE, "#FF9DBC"), (-62, "#2FB6F6", "#FFE27A"), (-120, "#B89CFF", WHITE))
    ]
    dresser = box(998, 2, 0, 100, 72, 100, TEAL, CREAM, panels(100, 100, TEAL, 2)) + box(998, 2, 100, 100, 36, 184, TEAL, front=join(rows))
    laid = put(740, 40, 100, teapot(0, 0, "#FFC42E")), put(830, 40, 100, cake(0, 0, "#FFB0CC")), put(930, 40, 100, teapot(0, 0, "#8A6CF0"))
    return join(
        footprint(440, 0, 660, 76), box(440, 2, 0, 556, 74, 100, TEAL, CREAM, panels(556, 100, TEAL, 7)), machine, grinder, laid, dresser
    )


def bits():
    """The barrow of things that guests left behind."""
    wheel = ring(34, 22, 27, 27, WALNUT, 7) + stroke("M7 22h54M34 -5v54M15 3l38 38M53 3l-38 38", WALNUT, 3)
    body = box(-64, -38, 48, 128, 76, 48, "#8A6CF0", shade(OAK), words(64, -26, "Bits &amp; Bobs", 19, WHITE) + moved(0, 6, wheel))
    umbrella = stroke("M-52 -110L-72 -196q-4 -16 10 -16", WALNUT, 5) + fill("M-66 -178L-62 -106L-38 -114Z", "#22CDA2")
    shade_lamp = stroke("M8 -112V-160", GOLD, 5) + fill("M-6 -192H22L34 -156H-18Z", "#FF9DBC")
    bear = (
        dots([(38, -128), (62, -128)], 8, OAK)
        + disc(50, -114, 17, WOOD)
        + oval(50, -90, 19, 15, WOOD)
        + dots([(44, -116), (56, -116), (50, -109)], 2, INK)
    )
    hat = oval(-12, -94, 28, 11, INK) + cylinder(-12, -96, 17, 28, INK) + stroke("M-28 -100q16 12 32 0", PINK, 5)
    return join(shadow(110), legs(-56, -30, 112, 60, 50, WALNUT), body, umbrella, shade_lamp, record(-30, -132, 24, GOLD), bear, hat)


def terrace_table(colour):
    seats = put(-86, 0, 0, chair(WHITE, IRON, "right")), put(0, -86, 0, chair(WHITE, IRON))
    return join(
        shadow(170, 24, 10),
        seats,
        round_table(cup(-30, 4), cup(30, 8, colour)),
        rect(-4, -260, 8, 180, CREAM),
        canopy(140, 236, 76, (colour, WHITE)),
    )


def pieces():
    vase = moved(0, -18, tulips([(-13, 0), (13, 2), (0, -8)], ("#FF5E91", "#FFE27A", WHITE))) + cylinder(0, 4, 13, 28, "#6CC4E8", foot=16)
    dome = (
        fill("M-38 -12v-22a38 36 0 0 1 76 0v22a38 17 0 0 1 -76 0Z", "#E6F8FF", 0.35)
        + stroke("M-28 -38q2 -20 20 -24", WHITE, 4, 0.9)
        + disc(0, -73, 6, WHITE)
    )
    return {
        "counter": counter(PLUM),
        "counter_cups": counter(PLUM, cup(-22, -6, steam=True), cup(24, 12, "#8CE0D0")),
        "counter_till": counter(PLUM, till(TEAL)),
        "counter_cake": counter(PLUM, cylinder(0, 4, 9, 14, WHITE, foot=20), cake(0, -12), dome),
        "stool": join(
            shadow(44, 14, -6), moved(14, -8, oval(0, 0, 22, 10, STEEL), rect(-4, -56, 8, 56, STEEL), cylinder(0, -54, 30, 13, "#FFC42E"))
        ),
        "table_tea": round_table(teapot(4, -2, PINK), cup(-38, 4, steam=True), cup(38, 12)),
        "table_cake": round_table(cake(6, 6), cup(-44, -2, "#8CE0D0", True), cloth="#FFF0F4"),
        "table_flowers": round_table(vase, cup(-38, 6), cup(36, 10, "#FFC42E")),
        "chair_right": chair("#4FB4F0", facing="right"),
        "chair_down": chair(PINK),
        "bits": bits(),
        "palm": moved(0, 0, pot_plant(), scale=0.62),
        "planter_across": planter(WHITE),
        "planter_along": planter(WHITE, True),
        "menu_board": sandwich_board("Lemon", "cake!", "#2F4858"),
        "lamp": lamp(),
        "parasol": terrace_table(PINK),
        "parasol_gold": terrace_table("#FFC42E"),
    }
