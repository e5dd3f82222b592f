"""The record shop: blue walls full of sleeves, crates, and a corner for listening."""
from random import Random

from kit.colours import INK, shade, tint
from town.decor import *
from town.flat import *
from town.furniture import *
from town.plants import BLOSSOM, ivy, pot_plant, tree
from town.room import *
from town.solids import *
from town.street import bench, bicycle, lamp, planter, post_box, sandwich_board

BLUE, NAVY, PINK = "#A8D8FA", "#3F78CC", "#FF6F9C"
LARGE = ("tree",)


def ground():
    mat = (
        disc(4, 4, 130, SHADOW, 0.15)
        + record(0, 0, 130, PINK, "#3A2C74")
        + ring(0, 0, 112, 112, WHITE, 2, 0.2)
        + ring(0, 0, 70, 70, WHITE, 2, 0.2)
    )
    floor = [
        chequer(0, 0, SIZE, SIZE, 100, "#FFF6EC", "#CDE4F8"),
        planks("#E09E62", 0, 0, 450, 500, 7),
        round_rug(220, 270, 180, "#FF9D7E"),
        moved(640, 440, mat),
    ]
    floor += [rug(90, 560, 220, 230, "#B89CFF"), rug(520, 960, 250, 126, "#FFC860")]
    seat = [put(x, 1480, 0, bench(x == 350, x == 450, "#6CB4F0")) for x in (350, 450)]
    outside = [
        lanes("#E9E6F8", "#CBC4E8", 5),
        neighbours(3, 540, 540),
        corner_bed(),
        put(1480, 680, 0, bicycle("#FFB020"), flip=True),
        seat,
        put(1490, 380, 0, post_box()),
        crossing(),
    ]
    return join(outside, shell(floor, left_wall(), right_wall(), "#8CC0F0"), mats(NAVY), wall_gulls(), shelves())


def display(x, y, count, chance):
    return join(shelf(x - 8, y, count * 74 + 6, WHITE), [sleeve(x + i * 74, y - 64, 64, chance) for i in range(count)])


def left_wall():
    chance = Random(4)
    golden = [
        framed(x, -310, 76, 96, IRON, record(x + 38, -270, 26, PINK, "#F2B030"), rect(x + 22, -236, 32, 8, WHITE, 2), frame=GOLD, edge=4)
        for x in (322, 412, 502)
    ]
    snaps = [
        framed(
            x, -196, 48, 56, tint(colour, 0.3), disc(x + 24, -174, 9, "#FFDDC0"), fill(f"M{x + 10} -145a14 18 0 0 1 28 0Z", IRON), edge=4
        )
        for x, colour in zip(range(326, 560, 66), BRIGHTS)
    ]
    fame = board(326, -388, 248, 48, "WALL OF FAME", NAVY, "#FFE76A")
    posters = (
        poster(640, -380, 110, 150, "#8A6CF0", 0) + poster(770, -350, 100, 136, "#FF8055", 2) + poster(890, -384, 110, 150, "#22CDA2", 5)
    )
    return join(wall(BLUE, NAVY, stripes("#B8E0FC", 36)), display(40, -320, 3, chance), golden, snaps, fame, posters, sconce(1050, -290))


def right_wall():
    chance = Random(9)
    letters = [words(850 + dx, -338 + dx, "RECORDS", 72, colour) for dx, colour in ((4, "#B83A66"), (0, WHITE))]
    sign = rect(650, -408, 400, 92, PINK, 22) + join(letters) + stroke("M672 -402h356M672 -322h356", "#FFF0A0", 6, 1, "1 21")
    outlook = window(70, -370, 230, 190, seed=3) + ivy(330, -380, 130) + display(390, -330, 3, chance)
    return join(wall(BLUE, NAVY, stripes("#B8E0FC", 36)), outlook, display(390, -236, 3, chance), sign, display(664, -236, 5, chance))


def cubbies(w, rows, seed):
    holes = [(x, -10 - row * 66) for x in range(8, w - 60, 96) for row in range(rows)]
    return join(rect(x, y - 58, 88, 58, shade(NAVY, 0.5)) + books(x + 2, y, 84, 54, seed + x + y, 7) for x, y in holes)


def shelves():
    speaker = lambda x, y: box(
        x, y, 0, 64, 60, 150, WALNUT, front=rect(5, -145, 54, 140, "#271C58", 3) + cone(32, -44, 24) + cone(32, -106, 15)
    )
    along_right = box(420, 2, 0, 680, 66, 144, WHITE, front=cubbies(680, 2, 1))
    on_it = put(470, 36, 144, pot_plant(PINK), scale=0.42), put(1060, 36, 144, pot_plant("#FFC42E"), scale=0.45)
    along_left = box(2, 800, 0, 66, 296, 210, WHITE, side=cubbies(296, 3, 2)) + box(2, 110, 0, 60, 392, 78, WHITE, side=cubbies(392, 1, 3))
    headphones = put(30, 440, 78, stroke("M-18 -10a18 26 0 1 1 36 0", INK, 5), dots([(-18, -9), (18, -9)], 9, PINK))
    return join(
        footprint(420, 0, 680, 66),
        footprint(0, 800, 66, 296),
        speaker(6, 6),
        speaker(340, 6),
        along_right,
        on_it,
        along_left,
        headphones,
        put(30, 330, 78, cup(0, 0, "#2FB6F6")),
    )


def crate(label, colour, seed):
    chance = Random(seed)
    stock = [
        on_front(
            -36,
            y,
            58 + chance.randrange(7),
            sleeve(0, -60, 66, chance) if y > 20 else rect(0, -60, 66, 60, chance.choice(BRIGHTS + (CREAM,)), 2),
        )
        for y in range(-30, 30, 7)
    ]
    near = on_front(-46, 40, 36, rect(0, -40, 92, 40, WOOD), board(12, -34, 68, 28, label, colour)) + on_side(
        46, 40, 36, fill("M0 0V-40L80 -62V0Z", shade(WOOD, 0.2)), rect(28, -36, 26, 9, WALNUT, 4)
    )
    return join(shadow(84), legs(-38, -32, 76, 64, 38, WALNUT, 9), box(-46, -40, 36, 92, 80, 40, OAK, WALNUT), stock, near)


def gramophone():
    horn = stroke("M14 -112q26 -14 8 -50", "#D9961E", 11) + fill("M28 -152Q-4 -150 -44 -140L-14 -226Q4 -180 28 -166Z", "#F2B030")
    bell = moved(-32, -184, oval(0, 0, 34, 50, GOLD), oval(2, 1, 25, 39, "#F2A828"), oval(7, 4, 10, 16, WALNUT), turn=18)
    player = box(-30, -30, 70, 60, 60, 26, WALNUT, lid=record(30, 30, 26, PINK))
    return join(
        shadow(74),
        box(-38, -38, 0, 76, 76, 70, OAK, front=panels(76, 70, OAK, 1), side=panels(76, 70, shade(OAK, 0.2), 1)),
        player,
        horn,
        bell,
    )


def chess():
    men = [
        put(x, y, 0, cylinder(0, 0, 3, 13, colour, foot=6), disc(0, -16, 5, colour))
        for x, y, colour in ((-24, -14, INK), (-14, 14, INK), (4, -24, INK), (24, -4, WHITE), (14, 24, WHITE))
    ]
    return round_table(on_top(-30, -30, 0, chequer(0, 0, 60, 60, 10, CREAM, WALNUT)), men)


def other_box():
    """Second-hand wonders, from behind the counter."""
    card = "#E0AE78"
    upper = box(-34, -34, 62, 66, 66, 44, card, shade(card, 0.5), fill(star_path(33, -21, 14), PINK))
    wonders = (
        stroke("M-10 -112l-14 -46", GOLD, 7)
        + moved(-27, -166, oval(0, 0, 17, 8, GOLD), oval(0, 0, 10, 4, WALNUT), turn=-18)
        + record(16, -128, 21, "#22CDA2")
    )
    return join(
        shadow(86),
        box(-44, -44, 0, 88, 88, 62, card, front=words(44, -34, "THE OTHER", 13, WALNUT) + words(44, -14, "BOX", 20, WALNUT)),
        upper,
        wonders,
    )


def releases():
    chance = Random(12)
    tiers = [
        box(-62, y, 0, 124, 26, h, WHITE) + on_front(-58, y + 10, h, [sleeve(i * 40, -37, 37, chance) for i in range(3)])
        for y, h in ((-36, 112), (-10, 70), (16, 28))
    ]
    return join(shadow(110), on_front(-62, -38, 112, rect(0, -50, 124, 50, NAVY), board(0, -88, 124, 44, "NEW!", PINK)), tiers)


def pieces():
    deck = box(-36, -28, 0, 72, 56, 12, IRON, "#D9D2F0", lid=record(30, 28, 24, "#FFC42E") + stroke("M63 8V30l-14 12", WHITE, 3))
    pile = [box(-24 + i % 2 * 4, -24 - i % 3 * 2, i * 5, 48, 48, 4, colour) for i, colour in enumerate(BRIGHTS[:5])]
    return {
        "gramophone": gramophone(),
        "armchair": moved(0, 0, sofa(-46, -36, 116, "#22BFA0"), flip=True),
        "chess": chess(),
        "counter_till": counter(PINK, till("#F4EEFF")),
        "counter": counter(PINK, pile),
        "counter_deck": counter(PINK, deck),
        "box": other_box(),
        "crate_rock": crate("ROCK", "#E8476A", 1),
        "crate_pop": crate("POP", "#2FA6E6", 2),
        "crate_folk": crate("FOLK", "#2FAE78", 5),
        "releases": releases(),
        "cables": cables(),
        "planter_across": planter(NAVY, flowers=(WHITE, "#FFE27A")),
        "planter_along": planter(NAVY, True, (WHITE, "#FFE27A")),
        "sale_board": sandwich_board("Old &amp;", "new", NAVY),
        "lamp": lamp(),
        "tree": moved(0, 0, tree(BLOSSOM, 6), scale=0.9),
    }
