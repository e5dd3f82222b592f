"""Ebbenhall's old hall: oak and green velvet, and the school yard."""
from kit.colours import INK, shade, tint
from town.decor import *
from town.flat import *
from town.furniture import *
from town.plants import LIME, bush, pot_plant, tree
from town.room import *
from town.solids import *
from town.street import bicycle, hedge, lamp

VELVET, LEAF, BUTTER = "#2A9462", "#4CBB7E", "#FFF0CC"
LARGE = ("tree",)


def ground():
    squares = [
        rect(x, y, 74, 74, WHITE, 6, 0.9)
        + rect(x + 5, y + 5, 64, 64, tint(BRIGHTS[i % 6], 0.45), 4)
        + words(x + 37, y + 52, i + 1, 42, WHITE)
        for i, (x, y) in enumerate(_HOPSCOTCH)
    ]
    yard = [
        lanes("#F4E8CE", "#E4D8C8", 3),
        neighbours(1, 0, 0),
        on_top(0, 0, 0, squares),
        corner_bed(),
        crossing(),
        [put(1480, y, 0, bicycle(colour), flip=True) for y, colour in ((440, "#FF5E91"), (700, "#22CDA2"))],
    ]
    return join(
        yard, shell(floor(), left_wall(), right_wall(), "#E9C9A0"), mats(VELVET), wall_gulls(), stage(), along_the_wall(), gallery()
    )


_HOPSCOTCH = [(330, 1400), (408, 1400), (486, 1361), (486, 1439), (564, 1400), (642, 1361), (642, 1439), (720, 1400)]


def floor():
    blocks = [
        stroke(
            "".join(
                f"M{x} {y + k}h100" if across else f"M{x + k} {y}v100"
                for x in range(0, SIZE, 100)
                for y in range(0, SIZE, 100)
                if (x + y) // 100 % 2 == across
                for k in (17, 50, 83)
            ),
            tone,
            30.5,
            cap="butt",
        )
        for across, tone in ((0, "#E6AE74"), (1, "#D99C62"))
    ]
    runner = (
        rect(812, 0, 146, 1100, "#B83A5A")
        + rect(826, 0, 118, 1100, "#D8506E")
        + stroke("M838 0V1100M932 0V1100", GOLD, 4)
        + stroke("M885 30V1090", GOLD, 16, 0.6, "1 70")
    )
    crest = (
        disc(560, 960, 108, CREAM, 0.85) + disc(560, 960, 96, LEAF) + ring(560, 960, 82, 82, GOLD, 5) + fill(star_path(560, 962, 60), GOLD)
    )
    return join(rect(0, 0, SIZE, SIZE, "#B87848"), blocks, runner, crest, sunlight(620, 140, 440), sunlight(900, 140, 440))


def left_wall():
    windows = [window(x, -310, 130, 160, WHITE, True, x) for x in (70, 350)]
    names = [stroke(f"M{x} -318v110", GOLD, 22, 0.85, "4 12", "butt") for x in (260, 292)]
    honours = framed(232, -362, 88, 172, WALNUT, fill(star_path(276, -338, 12), GOLD), names, frame=GOLD, edge=4)
    pennants = [
        fill(f"M{x} -400h56v104l-28 26 -28 -26Z", colour) + emblem(i * 3, x + 28, -344, 16, GOLD)
        for i, (x, colour) in enumerate(((730, VELVET), (810, "#D8506E")))
    ]
    pipes = [
        rect(900 + i * 24, -250 - 26 * (4 - abs(i - 3.5)), 20, 130 + 26 * (4 - abs(i - 3.5)), tone, 9)
        for i in range(8)
        for tone in (GOLD, ROUND)
    ]
    mouths = dots([(910 + i * 24, -170) for i in range(8)], 5, WALNUT)
    return join(
        wall(BUTTER, OAK, stripes("#FBE6B8")),
        windows,
        honours,
        pennants,
        pipes,
        mouths,
        rect(890, -146, 208, 32, WALNUT, 4),
        bunting(0, -410, 700, 3, (LEAF, GOLD, WHITE)),
    )


def right_wall():
    stars = [
        fill(star_path(x, y, r), GOLD) for x, y, r in ((450, -270, 52), (330, -310, 15), (570, -320, 17), (610, -230, 11), (290, -220, 11))
    ]
    scene = rect(100, -414, 700, 414, "#175440") + disc(450, -250, 220, GLOW, 0.55) + join(stars)
    curtains = drape(100, -414, 190, 354, VELVET) + drape(800, -414, 190, 354, VELVET, True) + valance(92, -424, 716, LEAF, 7)
    doors = rect(812, -284, 176, 284, WHITE, 8) + door(824, 74, 270, VELVET) + moved(1800, 0, door(824, 74, 270, VELVET), flip=True)
    notices = [
        rect(1016 + i % 2 * 36, -290 + i // 2 * 50, 28, 40, tint(colour, 0.6)) + disc(1030 + i % 2 * 36, -286 + i // 2 * 50, 3, "#F0506E")
        for i, colour in enumerate(BRIGHTS[:4])
    ]
    return join(
        wall(BUTTER, OAK, stripes("#FBE6B8")),
        scene,
        curtains,
        doors,
        clock(900, -352, 42),
        framed(1004, -302, 88, 116, "#D9A878", notices, frame=WALNUT),
        sconce(50, -290),
    )


def stage():
    lights = join(disc(x, -60, 30, GLOW) + fill(f"M{x - 12} -58a12 12 0 0 1 24 0Z", GOLD) for x in range(130, 500, 80))
    boards = planks("#C98450", 0, 0, 700, 300, 5) + disc(260, 190, 170, GLOW, 0.7)
    steps = [
        box(x, 300, 0, w, 100, 30, OAK, lid=rect(14, 0, w - 28, 100, "#D8506E"), front=rect(14, -30, w - 28, 30, "#B83A5A"))
        for x, w in ((100, 100), (600, 200))
    ]
    platform = box(
        100, 0, 0, 700, 300, 60, WALNUT, front=panels(700, 60, WALNUT, 7) + lights, side=panels(300, 60, shade(WALNUT, 0.2), 3), lid=boards
    )
    return join(
        footprint(100, 0, 700, 300),
        put(50, 150, 0, pot_plant(GOLD)),
        platform,
        put(50, 350, 0, guitar(0, 0, "#C9703E", -5, 1.15)),
        steps,
        put(750, 50, 60, pot_plant(GOLD), scale=0.7),
        put(400, 50, 60, music_stand()),
    )


def along_the_wall():
    doors = panels(170, 270, shade(OAK, 0.2), 2, 13) + dots([(76, -140), (94, -140)], 5, GOLD) + oval(42, -180, 19, 50, SKY)
    wardrobe = (
        box(2, 410, 10, 74, 170, 270, OAK, side=doors)
        + box(0, 402, 280, 84, 186, 16, WALNUT)
        + put(40, 470, 296, cylinder(0, 0, 34, 30, "#FF9DBC"))
    )
    return join(footprint(2, 410, 74, 170), wardrobe, moved(0, 0, sofa(592, 2, 212, LEAF, (GOLD,)), flip=True))


def gallery():
    rail = (
        stroke("M10 -4v-66", WHITE, 9)
        + join(stroke(f"M{x} -2v-66", WHITE, 6) + oval(x, -22, 8, 14, WHITE) for x in range(34, 200, 26))
        + rect(0, -78, 204, 12, OAK, 5)
    )
    carpet = rect(16, 16, 168, 268, "#D8506E", 6) + stroke("M30 30h140v240h-140Z", GOLD, 4)
    platform = box(0, 810, 0, 200, 290, 30, WALNUT, "#E6AE74", lid=moved(0, -5, carpet))
    return join(platform, on_front(0, 1096, 30, rail))


def piano():
    """A grand on the stage, two cells long, its keys to the front."""
    outline = "M-80 30V-70Q-80 -104 -40 -104Q0 -104 8 -66Q14 -34 56 -30Q84 -26 84 4V30Z"
    case = [on_top(0, 0, z, fill(outline, "#271C58")) for z in range(66, 104, 4)]
    inside = on_top(
        0,
        0,
        104,
        fill(outline, "#4A3C8C"),
        moved(0, -4, fill(outline, GOLD), scale=0.86),
        stroke("M-56 14V-80M-36 14V-86M-16 14V-70M4 14V-30M24 14V-24M44 14V-20", OAK, 3),
    )
    lid = face([(-80, 30, 104), (-80, -84, 104), (-30, -104, 140), (8, -60, 170), (70, -26, 214), (70, 30, 214)], "#33266E") + rod(
        [(-80, 30, 104), (70, 30, 214), (70, -26, 214)], "#8C7CD8", 4
    )
    feet = [rod([(x, y, 0), (x, y, 68)], "#271C58", 12) for x, y in ((-40, -86), (-68, 44), (72, 44))]
    keyboard = box(-80, 30, 64, 164, 30, 16, "#33266E", lid=moved(5, 2, keys(154)))
    music = on_front(-30, 26, 104, rect(0, -40, 64, 40, WHITE, 2), stroke("M6 -30h22m8 0h22M6 -20h22m8 0h22M6 -10h22m8 0h22", STEEL, 2))
    return moved(0, -60, shadow(130), feet, case, inside, rod([(70, 0, 104), (56, 0, 202)], GOLD, 4), lid, keyboard, music)


def ladder():
    """With the bucket for the draught in the roof."""
    rails = lambda foot, colour: [rod([(x, foot, 0), (x * 0.7, -10, 190)], colour, 8) for x in (-30, 30)]
    rungs = [rod([(-30 + t * 9, 30 - t * 40, t * 190), (30 - t * 9, 30 - t * 40, t * 190)], WOOD, 8) for t in (0.2, 0.42, 0.64)]
    bucket = put(62, 10, 0, cylinder(0, 0, 25, 40, STEEL, foot=19), oval(0, -39, 20, 9, "#6CCDF6"))
    return join(shadow(80), rails(-50, WALNUT), rails(30, OAK), rungs, box(-26, -24, 186, 52, 30, 8, WOOD), bucket)


def music_stand():
    desk = rect(0, -50, 70, 50, IRON, 4) + rect(6, -52, 58, 44, WHITE, 2) + note(22, -30, INK, 0.55) + note(48, -28, INK, 0.55)
    return join(shadow(44), stroke("M0 -110V-20l-24 24m24 -24l24 24m-24 -24v32", IRON, 5), on_front(-35, 0, 100, desk))


def pieces():
    return {
        "piano": piano(),
        "chair": chair(LEAF, facing="up"),
        "chair_down": chair(LEAF),
        "chair_stack": join(moved(0, -20 * i - 12, chair((LEAF, "#8ED672")[i % 2])) for i in range(3)),
        "bass_drum": join(shadow(84), bass_drum(62, "#E8476A")),
        "ladder": ladder(),
        "stand": music_stand(),
        "hedge_across": hedge(),
        "hedge_along": hedge(True),
        "urn": join(
            shadow(56),
            box(-26, -26, 0, 52, 52, 34, "#EFE0E8"),
            cylinder(0, -34, 32, 34, CREAM, foot=14),
            moved(0, -62, bush(36, LIME, "#FF7FA8", 1, False)),
        ),
        "lamp": lamp(),
        "tree": moved(0, 0, tree(LIME, 4), scale=0.9),
    }
