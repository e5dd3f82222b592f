"""A room of eleven cells by eleven with its two near walls cut away, on a corner between its neighbours."""
from random import Random

from kit.colours import shade, tint
from town.decor import gull, note, panels
from town.flat import *
from town.plants import BLOSSOM, GREEN, LIME, PETALS, bush, tree
from town.solids import *
from town.street import flower_bed, house, meadow, paving

SIZE, HEIGHT, THICK = 1100, 430, 26
FRAME = (-1500, -500, 3000, 2000)  # the ground's picture, from the room's far corner


def planks(colour, x=0, y=0, w=SIZE, d=SIZE, seed=1):
    chance, boards, joints = Random(seed), {}, ""
    for top in range(y, y + d, 50):
        left = x
        while left < x + w:
            right, tone = min(x + w, left + chance.randrange(140, 380)), chance.choice((0.05, 0.1, 0.16, 0.22))
            boards[tone] = boards.get(tone, "") + f"M{left} {top + 25}H{right}"
            joints, left = joints + f"M{left} {top}v50", right
        joints += f"M{x} {top}h{w}"
    grain = "".join(f"M{x + chance.randrange(w - 90)} {y + chance.randrange(d)}h{chance.randrange(30, 90)}" for _ in range(w * d // 9000))
    tones = [stroke(marks, tint(colour, tone), 50, cap="butt") for tone, marks in boards.items()]
    return join(
        rect(x, y, w, d, colour), tones, stroke(grain, shade(colour), 2, 0.14), stroke(joints, shade(colour), 2.4, 0.36, cap="butt")
    )


def chequer(x, y, w, d, size, light, dark):
    squares = "".join(
        f"M{a} {b}h{size}v{size}h{-size}Z" for a in range(x, x + w, size) for b in range(y, y + d, size) if (a + b) // size % 2
    )
    return rect(x, y, w, d, light) + fill(squares, dark)


def sunlight(y, d, reach=400):
    """What a window of the left wall, from y on, throws on the floor."""
    panes = [(x, y + b, reach / 2 - 10, d / 2 - 10) for x in (90, 90 + reach / 2) for b in (0, d / 2)]
    return fill("".join(f"M{x} {b + x * .2:.0f}l{w} {w * .2:.0f}v{h}l{-w} {-w * .2:.0f}Z" for x, b, w, h in panes), SUNLIGHT)


def wall(colour, dado, pattern=""):
    """A wall's own drawing, before anything hangs on it."""
    return join(
        rect(0, -HEIGHT, SIZE, HEIGHT, colour),
        pattern,
        rect(0, -110, SIZE, 110, dado),
        moved(0, -12, panels(SIZE, 96, dado, 11, 13)),
        rect(0, -118, SIZE, 12, tint(dado, 0.45)),
        rect(0, -14, SIZE, 14, shade(dado, 0.25)),
        rect(0, -HEIGHT + 14, SIZE, 50, UNDER, alpha=0.5),
        rect(0, -HEIGHT, SIZE, 16, tint(dado, 0.55)),
    )


def stripes(colour, width=22):
    return stroke(f"M0 {-HEIGHT / 2}H{SIZE}", colour, HEIGHT, 1, f"{width} {width}", "butt")


def bricks(colour, seed=1):
    chance = Random(seed)
    places = [(chance.randrange(17) * 62 + row % 2 * 31, -140 - row * 26) for row in (chance.randrange(11) for _ in range(80))]
    return stroke("".join(f"M{x} {y}h56" for x, y in places), colour, 20, cap="butt")


def shell(floor, left, right, outside):
    """Floor and walls. The left wall's drawing starts at its near end, the right one's in the corner."""
    sill = lambda *place: box(*place, 10, outside, WHITE)
    return join(
        footprint(0, 0, SIZE + 16, SIZE + 16),
        on_top(0, 0, 0, floor, rect(0, 0, SIZE, 110, UNDER), rect(0, 0, 110, SIZE, BESIDE)),
        on_side(0, SIZE, 0, left, rect(0, -HEIGHT, SIZE, HEIGHT, "#5A3C9C", alpha=0.08)),
        on_front(0, 0, 0, right, rect(0, -HEIGHT, 70, HEIGHT, BESIDE, alpha=0.5)),
        on_top(0, 0, HEIGHT, fill(f"M{-THICK} {-THICK}H{SIZE}V0H0V{SIZE}H{-THICK}Z", WHITE)),
        on_front(-THICK, SIZE, 0, rect(0, -HEIGHT, THICK, HEIGHT, outside)),
        on_side(SIZE, 0, 0, rect(0, -HEIGHT, THICK, HEIGHT, shade(outside, 0.2))),
        sill(SIZE, -THICK, 0, 16, 400 + THICK),
        sill(-THICK, SIZE, 0, 700 + THICK, 16),
        sill(SIZE, 600, 0, 16, 500),
        sill(1000, SIZE, 0, 116, 16),
    )


def mats(colour):
    """In the two doorways."""
    mat = lambda x, y, w, d: rect(x, y, w, d, shade(colour, 0.15), 12) + rect(x + 9, y + 9, w - 18, d - 18, colour, 8)
    return on_top(0, 0, 0, mat(790, 1116, 190, 84), mat(1116, 410, 84, 180), moved(0, 0, words(885, 1170, "HELLO", 36, CREAM)))


def lanes(pavement, road="#D9D0EE", seed=1):
    """All the level ground: gardens behind, pavement round the room, and the two lanes that meet before it."""
    corners = [
        put(x, y, 0, bush(r, tones, PETALS[i % 4], i))
        for i, (x, y, r, tones) in enumerate(_VERGE + [(y, x, r, t) for x, y, r, t in _VERGE])
    ]
    return join(
        meadow(*FRAME, seed),
        on_top(0, 0, 0, paving(-400, 1520, 2400, 440, road, 44, seed), paving(1520, -400, 440, 1936, road, 44, seed + 1)),
        on_top(0, 0, 0, paving(-700, 1020, 2260, 540, pavement, 90, seed), paving(1020, -690, 540, 1710, pavement, 90, seed + 1)),
        on_top(0, 0, -10, stroke("M-900 1560H1560V-900", shade(pavement, 0.25), 22), stroke("M0 1960H1960V0", shade(pavement, 0.2), 18)),
        on_top(0, 0, 0, stroke("M-900 1560H1560V-900M0 1960H1960V0", "#FFFBF2", 22, 1, "118 4", "butt")),
        corners,
    )


_VERGE = [(560, 2060, 84, GREEN), (700, 2070, 66, LIME), (830, 2060, 80, GREEN), (680, 2200, 90, BLOSSOM), (960, 2080, 70, LIME)]


def neighbours(paint, left=340, right=340):
    """The houses and trees that look over the walls; left and right are the heights of the houses next door, 0 for a garden."""
    tones = (GREEN, BLOSSOM, LIME)
    grown = lambda x, y, i, scale=1.15: put(x, y, 0, tree(tones[(paint + i) % 3], paint + i), scale=scale)
    built = lambda x, y, w, d, h, i, flip=False: put(x, y, 0, house(w, d, h, paint + i), flip=flip, scale=0.86)
    return join(
        built(-760, 180, 540, 400, 320, 0),
        built(140, -800, 540, 400, 320, 3, True),
        grown(-330, 40, 0),
        grown(30, -340, 1),
        grown(-860, 560, 2),
        grown(520, -900, 0),
        built(-300, 560, 400, 420, 320, 1),
        built(600, -320, 400, 420, 320, 5, True),
        grown(-130, 330, 1, 1.05),
        grown(330, -130, 2, 1.05),
        grown(-140, 700, 2, 1.1),
        grown(720, -140, 0, 1.1),
        rect(*FRAME[:3], 700, HAZE),
        built(-70, 1090, 560, 380, left, 2) if left else garden(),
        built(1090, -70, 560, 380, right, 4, True) if right else moved(0, 0, garden(), flip=True),
    )


def garden():
    """Behind a white fence on the left lane, with washing on the line."""
    shirt = "M-16 0h32l16 14 -10 10 -6 -5v42h-32v-42l-6 5 -10 -10Z"
    washing = [moved(60 + i * 76, -206 + 9 * min(i, 4 - i), fill(shirt, colour)) for i, colour in enumerate((WHITE, *BRIGHTS[:4]))]
    line = on_front(-520, 800, 0, stroke("M0 0V-220M424 0V-220", OAK, 9), stroke("M0 -214q212 50 424 0", WHITE, 3), washing)
    fence = stroke("M0 -30H680M0 -70H680", "#D9D2F0", 10) + stroke("".join(f"M{x} -8v-82" for x in range(0, 680, 30)), WHITE, 18)
    beds = [put(x, 960, 0, bush(56, (GREEN, LIME)[i % 2], PETALS[i % 4], i)) for i, x in enumerate(range(-560, -60, 110))]
    return join(line, beds, on_front(-700, 1020, 0, fence))


def wall_gulls():
    return put(-13, 930, HEIGHT, gull(0, 0)) + put(760, -13, HEIGHT, gull(0, 0, True))


def corner_bed():
    """On the pavement where the two lanes meet, in a ring of coloured stones."""
    stones = [ring(0, 0, r, r, colour, 24, 1, "34 5", "butt") for r, colour in ((150, "#F7B4C4"), (178, CREAM), (206, "#A8D8F0"))]
    return on_top(1340, 1340, 0, stones) + put(1340, 1340, 0, flower_bed(170))


def crossing():
    """Stripes over the right lane, and a manhole."""
    cover = disc(1760, 420, 48, "#9A90C0") + ring(1760, 420, 38, 38, "#C9C0E6", 4) + note(1758, 422, "#C9C0E6", 1.3)
    return on_top(0, 0, 0, stroke("M1600 900H1940", WHITE, 220, 0.85, "44 30", "butt"), cover)
