"""What the town's things gain with their levels, in the units of their own sheets in town/things.

Each function gives three parts for each level: what lies under the thing, what moves with it, and what stands before it.
"""
from kit.colours import INK, shade
from kit.svg import star_path
from town.decor import bunting, cone, cup, note
from town.flat import *
from town.plants import GREEN, PETALS, blooms
from town.solids import cylinder

RED, PINK, CYAN, BRASS = "#D8385E", "#FF5E91", "#5CE4F4", "#E6A52A"
LEAVES = ("#3F9B5B", "#4FB06A", "#8CD98A")


def mat(r, colour, trim=CREAM):
    return (
        oval(0, 0, r, r * 0.36, trim) + oval(0, 0, r - 3, r * 0.36 - 2, colour) + ring(0, 0, r - 10, r * 0.36 - 6, trim, 1.6, 0.9, "4 4")
    )


def plinth(r, colour):
    side = f"M{-r} 0v9a{r} {r * .36:.0f} 0 0 0 {2 * r} 0v-9Z"
    return fill(side, BRASS) + fill(side, ROUND) + mat(r, colour, GOLD)


def bulbs(points):
    return join([disc(x, y, 9, GLOW) for x, y in points], dots(points, 2.8, "#FFFBE0"))


def sparrow(x, y, flip=False):
    body = fill("M-14 -12L-4 -9Q0 -19 7 -16Q12 -12 9 -5Q4 3 -5 -2Z", "#B9784A") + oval(3, -4, 5, 3.5, CREAM)
    return moved(x, y, body, fill("M10 -13l5 2 -5 2Z", GOLD), disc(6, -12, 1.1, INK), flip=flip)


def sparkles():
    glint = lambda x, y, r: disc(x, y, r * 1.5, GLOW) + fill(star_path(x, y, r, 0.28, 4), "#FFFBE0")
    return glint(-58, -104, 9) + glint(60, -72, 7) + glint(44, -138, 10) + glint(-48, -40, 6)


def microphone():
    scarf = fill("M-6 -140q-22 6 -20 40l8 -5 5 7q-3 -26 7 -42q4 22 14 30l3 -8 7 1q-6 -20 -24 -23Z", RED) + disc(-6, -140, 5, PINK)
    golden = stroke("M-6 -6V-151", GOLD, 4.4) + stroke("M-7 -8V-148", "#FFF0B8", 1.2)
    post = lambda x: oval(x, 10, 7, 3, BRASS) + stroke(f"M{x} 9V-38", GOLD, 4) + disc(x, -42, 5, GOLD)
    return {
        2: (mat(46, IRON), scarf, sparrow(22, 4)),
        3: (
            plinth(58, RED),
            golden + scarf + sparrow(-12, -150, True),
            stroke("M-42 -34Q0 14 42 -34", "#FF7F9C", 5) + post(-42) + post(42),
        ),
    }


def beech():
    tuft = (
        lambda x, y, r: disc(x, y, r, LEAVES[0])
        + disc(x - r * 0.15, y - r * 0.2, r * 0.75, LEAVES[1])
        + disc(x - r * 0.3, y - r * 0.4, r * 0.35, LEAVES[2])
    )
    band = stroke("M-24 -30l8 -7 8 7 8 -7 8 7 8 -7 8 7", CREAM, 3)
    book = fill("M30 6L42 -22L54 6Z", CREAM) + stroke("M29 6L42 -23L55 6", "#5E96EC", 4)
    glazed = (
        fill("M-33 -48h66L27 -3q-1 4 -5 4h-44q-4 0 -5 -4Z", "#4FA8E8")
        + rect(-37, -55, 74, 13, GOLD, 5)
        + band
        + fill(star_path(0, -15, 8), GOLD)
    )
    crown = [tuft(x, y, r) for x, y, r in ((-48, -108, 19), (50, -110, 21), (-30, -142, 21), (30, -144, 20), (0, -156, 22))]
    blossom = blooms([(-48, -112), (-26, -146), (4, -162), (34, -142), (54, -108), (-30, -90), (32, -88)], "#FFD0DE", 3.6)
    return {
        2: (mat(50, "#8ED672"), tuft(50, -112, 17) + tuft(-26, -140, 14), band + book),
        3: (plinth(58, "#2A9462"), join(crown, blossom, sparrow(14, -174)), glazed + book),
    }


def amplifier():
    valves = join(
        disc(x, -124, 18, GLOW) + rect(x - 6, -136, 12, 26, "#FFE9B8", 6, 0.9) + stroke(f"M{x} -114v-14", "#FF8055", 3)
        for x in (-52, -36, 36, 52)
    )
    plaster = moved(-48, -16, [moved(0, 0, rect(-15, -4, 30, 8, "#FFDDB0", 2), turn=turn) for turn in (40, -40)]) + fill(
        star_path(44, -22, 10), PINK
    )
    tube = "M-55 -80h110v68h-110Z"
    cabinet = lambda x: rect(x - 17, -92, 34, 94, "#2FA6E6", 5) + rect(x - 17, -92, 34, 94, FALL, 5) + cone(x, -68, 12) + cone(x, -30, 13)
    return {
        2: (mat(82, "#2FA6E6"), valves + plaster, ""),
        3: (
            plinth(100, IRON) + cabinet(-80) + cabinet(80),
            valves + stroke(tube, CYAN, 10, 0.3) + stroke(tube, CYAN, 4) + stroke(tube, WHITE, 1.4) + plaster,
            "",
        ),
    }


def keyboard():
    flag = stroke("M-64 -52V-122", WALNUT, 2.6) + fill("M-63 -121l32 9 -32 10Z", "#FF9A1F")
    jar = rect(-68, -20, 22, 26, "#E6F8FF", 6) + rect(-66, -10, 18, 14, "#4FB4F0", 4) + rect(-66, -24, 18, 6, OAK, 2)
    cap = fill("M15 -84q11 -12 22 0Z", WHITE) + rect(14, -85, 24, 4, INK, 2)
    hat = fill("M6 -83Q26 -112 46 -83Q26 -89 6 -83Z", INK) + stroke("M6 -83Q26 -112 46 -83", GOLD, 1.8) + disc(26, -92, 2.8, GOLD)
    baby = (
        lambda x, y: oval(x, y - 4, 6.5, 4.5, "#FF8055")
        + dots([(x - 8, y - 9), (x + 8, y - 9)], 2.4, "#FF8055")
        + dots([(x - 2, y - 10), (x + 2, y - 10)], 2, WHITE)
        + dots([(x - 2, y - 10), (x + 2, y - 10)], 0.9, INK)
    )
    garland = stroke("M64 -52V-122", WALNUT, 2.6) + moved(-64, -121, bunting(0, 0, 320, 2), scale=0.4)
    castle = cylinder(58, 8, 11, 18, "#F6D49A", foot=14) + cylinder(58, -10, 6, 10, "#F6D49A", foot=8)
    return {
        2: (mat(76, "#FFE6B0") + flag, cap, jar),
        3: (
            plinth(82, "#FFE6B0") + stroke("M-64 -52V-122", WALNUT, 2.6) + garland,
            hat,
            join(jar, castle, [baby(x, y) for x, y in ((-48, -55), (-28, -55), (-8, -55), (-18, 14), (20, 18))]),
        ),
    }


def spotlight():
    brass = stroke("M0 -6V-84M-24 1L0 -10L24 1", GOLD, 6.5) + rect(-7, -50, 14, 7, BRASS, 3)
    gels = stroke("M2 -138L4 -112L17 -133M4 -112L28 -121", BRASS, 2.5) + join(
        disc(x, y, 8, WHITE) + disc(x, y, 6.4, colour) for x, y, colour in ((2, -138, PINK), (17, -133, GOLD), (28, -121, CYAN))
    )
    fan = [
        moved(0, -8, fill("M0 0L-20 -120Q0 -142 20 -120Z", ("#6A3CC8", "#8A5CE8")[i % 2]), bulbs([(0, -120)]), turn=turn)
        for i, turn in enumerate(range(-38, 39, 19))
    ]
    broom = stroke("M-42 -12L-24 -76", OAK, 3) + fill("M-46 -18l11 3 1 24 -24 -6Z", "#FFE08A")
    return {
        2: (mat(52, "#8A4DF0"), gels, brass),
        3: (plinth(62, RED) + join(fan), gels + fill(star_path(-12, -106, 8), GOLD), brass + broom),
    }


def poster():
    """The paper is lifted onto its easel by the skeleton."""
    easel = (
        lambda colour: stroke("M0 -170L14 -10", shade(colour), 5)
        + stroke("M-38 2L-4 -186M38 2L4 -186", colour, 6)
        + rect(-54, -46, 108, 8, colour, 3)
    )
    edge = "M-47 -133h94v130h-94Z"
    light = oval(0, -122, 44, 26, GLOW) + stroke("M0 -136v-9", BRASS, 3) + rect(-22, -151, 44, 8, GOLD, 4)
    marquee = bulbs([(x, y) for x in (-48, 48) for y in range(-134, 0, 22)] + [(x, y) for x in (-24, 0, 24) for y in (-134, -2)])
    crest = fill(star_path(0, -152, 17), BRASS) + fill(star_path(0, -152, 12), "#FFE76A")
    posy = lambda x: dots([(x - 8, 2), (x + 8, 2), (x, -6)], 9, GREEN[1]) + blooms([(x - 7, -2), (x + 7, 0), (x, -11)], PETALS[0], 3.6)
    return {
        1: (easel(OAK), "", ""),
        2: (mat(56, "#5E96EC") + easel(WALNUT), stroke(edge, WALNUT, 9) + stroke(edge, WOOD, 3) + light, ""),
        3: (plinth(62, RED) + easel(GOLD), stroke(edge, BRASS, 13) + stroke(edge, GOLD, 7) + marquee + crest, posy(-42) + posy(42)),
    }


def cat():
    cushion = lambda colour: oval(0, 5, 74, 22, shade(colour, 0.2)) + oval(0, -1, 74, 21, colour) + dots([(-74, 4), (74, 4)], 6, GOLD)
    bow = fill("M-22 -38l-13 -9v16Zl13 -11v16Z", "#2FB6F6") + disc(-22, -38, 3.6, WHITE)
    crown = fill("M-52 -33l-3 -22 9 8 6 -12 6 12 9 -8 -3 22Z", GOLD) + disc(-40, -40, 2.8, PINK)
    sardine = oval(44, 16, 22, 8, WHITE) + oval(41, 14, 12, 4, "#8CB4DC") + fill("M51 14l9 -5v10Z", "#8CB4DC")
    kitten = lambda x, y, coat: moved(
        x,
        y,
        oval(9, -5, 14, 10, shade(coat, 0.1)),
        fill("M-11 -6v-16l7 5h8l7 -5v16Q10 4 0 4T-11 -6Z", coat),
        stroke("M-7 -7q2 2 4 0m6 0q2 2 4 0", "#5E2A0C", 1.3),
        disc(0, -3, 1.3, PINK),
    )
    return {
        2: (cushion("#6CC4E8"), bow, sardine),
        3: (
            cushion(RED) + ring(0, -1, 71, 19, GOLD, 2.5),
            crown,
            kitten(16, -48, WHITE) + kitten(-30, 22, "#B4ACD8") + kitten(6, 24, "#FFD9A0") + kitten(42, 18, CREAM),
        ),
    }


def armchair():
    throw = fill("M8 -126Q40 -120 47 -70L18 -62Q20 -100 8 -126Z", "#4FC2B0") + stroke("M18 -116l14 -2M22 -98l18 -3M23 -80l21 -4", CREAM, 3)
    pile = join(
        rect(-88 + i % 2 * 3, -i * 8, 32, 8, colour, 2) + rect(-84 + i % 2 * 3, 2.5 - i * 8, 28, 3, CREAM)
        for i, colour in enumerate(BRIGHTS[2:5])
    ) + moved(-71, -17, cup(0, 0, steam=True), scale=0.6)
    piping = (
        stroke("M-47 -62C-50 -150 50 -150 47 -62", GOLD, 5)
        + fill(star_path(0, -136, 13), GOLD)
        + moved(-14, -66, rect(-16, -16, 32, 32, "#FFE27A", 8), note(0, 0, RED, 0.55), turn=-10)
    )
    standard = (
        disc(76, -136, 44, GLOW)
        + oval(76, -2, 13, 5, BRASS)
        + stroke("M76 -2V-128", GOLD, 3.5)
        + fill("M65 -156h22l11 30h-44Z", "#FFF0C8")
        + stroke("M55 -124h42", PINK, 4, 1, "1 5")
    )
    return {2: (mat(80, "#8A6CF0"), throw, pile), 3: (plinth(88, "#6A3CC8") + standard, piping + throw, pile)}


def lamp():
    iron = "#2F4A5E"
    arms = stroke("M-42 -84Q-20 -96 0 -76Q20 -96 42 -84", iron, 3)
    basket = (
        lambda x: stroke(f"M{x - 9} -64L{x} -84L{x + 9} -64", iron, 1)
        + dots([(x - 7, -66), (x + 7, -66), (x, -69)], 6, GREEN[1])
        + fill(f"M{x - 11} -64a11 11 0 0 0 22 0Z", OAK)
        + blooms([(x - 6, -69), (x + 6, -68)], PETALS[0], 2.6)
    )
    lantern = (
        lambda x: disc(x, -98, 30, GLOW)
        + fill(f"M{x - 8} -86l-3 -20h22l-3 20Z", "#FFF3C4")
        + stroke(f"M{x - 8} -86l-3 -20h22l-3 20Z", iron, 2.6)
        + fill(f"M{x - 14} -106l14 -10 14 10Z", GOLD)
    )
    bed = (
        dots([(x, 3 - abs(x) / 5) for x in range(-24, 25, 8)], 7, GREEN[1])
        + blooms([(-20, -3), (0, 2), (20, -3)], WHITE, 2.6)
        + blooms([(-10, -2), (10, -2)], PETALS[0], 2.6)
    )
    gilt = (
        fill("M-28 -142l28 -18 28 18Z", GOLD) + fill(star_path(0, -166, 7), GOLD) + stroke("M-4 -20l8 -8m-8 -6l8 -8m-8 -6l8 -8", GOLD, 2.4)
    )
    return {
        2: ("", "", arms + basket(-40) + basket(40) + bed),
        3: (plinth(44, "#8ED672"), gilt, arms + basket(-40) + basket(40) + lantern(-42) + lantern(42) + bed),
    }


BY_RESOURCE = (microphone, beech, amplifier, keyboard, spotlight, poster, poster, poster, poster, cat, armchair, lamp)
