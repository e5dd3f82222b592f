"""Fringes, side locks and the hair behind the head, in the head's space."""
import math

from kit.colours import mix, shade, tint
from kit.svg import along, clip, curve, line, num, outlined, path, ribbon, shape, vertical

# crown x, then locks: tip x, tip y, width, bend, width at the tip
FRINGES = {
    "swept": (
        -34,
        [
            (-95, 66, 30, -8),
            (-82, 26, 40, -8),
            (96, 70, 34, 10),
            (88, 30, 46, 14),
            (64, 2, 50, 18),
            (36, 12, 46, 18),
            (4, -2, 46, 14),
            (-22, 10, 34, 6),
            (-54, 2, 40, -6),
        ],
    ),
    "parted": (
        0,
        [
            (-98, 84, 32, -10),
            (98, 84, 32, 10),
            (-90, 36, 42, -12),
            (90, 36, 42, 12),
            (-70, 4, 46, -16),
            (70, 4, 46, 16),
            (-46, -22, 40, -16),
            (46, -22, 40, 16),
            (-12, -26, 12, -6),
        ],
    ),
    "spiky": (
        14,
        [
            (-102, 34, 32, -8),
            (102, 40, 32, 8),
            (-82, 18, 40, -10),
            (84, 14, 40, 10),
            (-60, -4, 40, -8),
            (58, -2, 40, 8),
            (-34, 12, 38, -8),
            (32, 8, 34, 6),
            (-2, 20, 36, -6),
        ],
    ),
    "choppy": (
        -10,
        [
            (-97, 58, 30, -6),
            (97, 54, 30, 6),
            (-78, 16, 40, -6),
            (80, 12, 42, 8),
            (-52, -2, 38, -6),
            (54, -6, 42, 8),
            (26, 6, 38, 6),
            (-24, 14, 34, -4),
            (2, 0, 30, 4),
        ],
    ),
    "blunt": (
        0,
        [
            (-92, 60, 34, -6, 18),
            (92, 60, 34, 6, 18),
            (-68, 4, 40, -6, 24),
            (68, 4, 40, 6, 24),
            (-42, 1, 40, -4, 26),
            (42, 1, 40, 4, 26),
            (-14, 0, 38, -2, 26),
            (14, 0, 38, 2, 26),
        ],
    ),
    "overeye": (
        -40,
        [
            (-94, 40, 34, -6),
            (-78, 10, 40, -8),
            (98, 78, 34, 12),
            (-52, -4, 38, -6),
            (-18, -2, 40, 8),
            (10, 14, 40, 14),
            (84, 64, 46, 18),
            (34, 46, 40, 18),
            (58, 62, 46, 20),
        ],
    ),
    "quiff": (0, []),
    "curls": (0, []),
    "cropped": (0, []),
}


def lock_points(cx, tip):
    x, y, w, bend = tip[:4]
    cy = -110 + abs(cx) * 0.08
    return [
        (cx + (x - cx) * 0.06, cy),
        (cx + (x - cx) * 0.5 + bend * 0.8, cy + (y - cy) * 0.22),
        (cx + (x - cx) * 0.88 + bend * 0.9, cy + (y - cy) * 0.62),
        (x, y),
    ]


def tress(pts, w, end=0, root=0.3, hook=0.07):
    """A lock of hair: full until late, then a curved tip."""
    (ax, ay), (bx, by) = pts[-2:]
    side = hook if bx >= pts[0][0] else -hook
    near = (ax + (bx - ax) * 0.5 + (by - ay) * side, ay + (by - ay) * 0.5 - (bx - ax) * side)
    p = pts[:-1] + [near, pts[-1]]
    return ribbon(p, [w * root] + [w * (0.86 if i == 1 else 1) for i in range(1, len(p) - 2)] + [w * (0.6 if not end else 0.8), end])


def puff(x, y, r, bumps=9, turn=0):
    """A cloud of curls."""
    pts = []
    for i in range(bumps):
        a = 2 * math.pi * (i + turn) / bumps
        pts.append((x + math.cos(a) * r, y + math.sin(a) * r))
    d = f"M{num(pts[0][0])} {num(pts[0][1])}"
    q = r * math.sin(math.pi / bumps) * 1.12
    return d + "".join(f"A{num(q)} {num(q)} 0 0 1 {num(px)} {num(py)}" for px, py in pts[1:] + pts[:1]) + "Z"


# The top of every head of hair, from the left temple to the right.
CROWN = [(-101, -22), (-84, -80), (-44, -112), (0, -120), (44, -112), (84, -80), (101, -22)]
CAP = curve([(-96, 22), *CROWN, (96, 22), (84, -14), (56, -46), (0, -58), (-56, -46), (-84, -14)], True)


def hair_colours(member, back=False):
    c, t = member["hair"], member["tip"]
    if back:
        c, t = shade(c, 0.26), mix(shade(c, 0.2), t, 0.7)
    return c, t, shade(c, 0.55 if not back else 0.45)


def sheen(points, w, colour, a=0.36, b=0.6, opacity=0.75):
    """A light on one lock, where the skull turns to the lamp."""
    return shape(glint(points, w, a, b), colour, more=f'opacity="{opacity}"')


def glint(points, w, a, b):
    q = b - a
    return ribbon([along(points, t) for t in (a, a + q * 0.3, a + q * 0.6, b)], [0, w, w * 0.8, 0])


def ring(locks, colour, opacity=0.7):
    """The band of light round the skull, smooth above, frayed along the locks below."""
    at = sorted(((p, w) for p, w in locks if abs(p[-1][0]) < 96), key=lambda q: along(q[0], 0.36)[0])
    top, low = [], []
    for i, (p, w) in enumerate(at):
        x, y = along(p, 0.33)
        top.append((x, y))
        dx = (along(at[min(i + 1, len(at) - 1)][0], 0.36)[0] - along(at[max(i - 1, 0)][0], 0.36)[0]) * 0.16
        a, b = along(p, 0.385), along(p, 0.43 + (i * 3 % 4) * 0.03)
        low += [(a[0] - dx, a[1], 1), (b[0], b[1], 1)]
    (x0, y0), (x1, y1) = top[0], top[-1]
    d = curve([(x0 - 7, y0 + 15, 1)] + top + [(x1 + 7, y1 + 15, 1)] + low[::-1], True)
    thin = "".join(glint(p, w * 0.13, 0.50, 0.76) for p, w in locks[::2])
    return f'<g fill="{colour}"><path d="{d}" opacity="{opacity}"/><path d="{thin}" opacity="{opacity * .6:.2f}"/></g>'


def curls(member, ref, lit):
    _, _, ink = hair_colours(member)
    balls = [
        puff(x, y, r, 7, i * 0.3)
        for i, (x, y, r) in enumerate(
            [
                (-88, -8, 22),
                (88, -8, 22),
                (-74, -46, 28),
                (74, -46, 28),
                (-48, -78, 30),
                (48, -78, 30),
                (0, -92, 34),
                (-52, -34, 24),
                (50, -36, 24),
                (-22, -50, 26),
                (18, -46, 26),
            ]
        )
    ]
    shapes = [CAP] + balls
    lights = "".join(
        line(f"M{x - 9} {y - 6}Q{x - 4} {y - 15} {x + 7} {y - 12}", lit, 4.5, 0.6)
        for x, y in ((-74, -50), (-46, -84), (2, -100), (50, -82), (-20, -54), (20, -50), (74, -50))
    )
    return outlined(shapes, ref, ink, 3.4, 0.5) + lights, shapes


def cropped(member, ref, lit):
    _, _, ink = hair_colours(member)
    d = curve([(-95, 16), *CROWN, (95, 16), (86, -8), (80, -34, 1), (40, -52), (0, -56), (-40, -52), (-80, -34, 1), (-86, -8)], True)
    rows = "".join(
        line(
            curve([(x * 0.86, -50 - (46 - abs(x) * 0.4) * 0.1), (x * 0.8, -84 + abs(x) * 0.25), (x * 0.35, -114 + abs(x) * 0.06)]),
            ink,
            2.6,
            0.55,
        )
        for x in (-84, -56, -28, 0, 28, 56, 84)
    )
    rows += "".join(line(curve([(x * 0.82, -66 + abs(x) * 0.2), (x * 0.7, -88 + abs(x) * 0.22)]), lit, 4, 0.4) for x in (-56, -28, 0, 28))
    return outlined([d], ref, ink, 3.4) + rows, [d]


def quiff(member, ref, lit):
    _, t, ink = hair_colours(member)
    base = curve(
        [
            (-95, 14),
            (-100, -24),
            (-86, -76),
            (-40, -108),
            (30, -112),
            (84, -80),
            (100, -24),
            (95, 14),
            (84, -10),
            (78, -42, 1),
            (30, -56),
            (-30, -58),
            (-78, -40, 1),
            (-84, -10),
        ],
        True,
    )
    locks = [
        [(-70, -44), (-92, -84), (-62, -126), (-8, -140)],
        [(-44, -54), (-62, -100), (-22, -142), (40, -150)],
        [(-14, -58), (-20, -104), (26, -140), (78, -136)],
        [(20, -58), (24, -96), (62, -122), (100, -110)],
        [(50, -54), (58, -84), (86, -96), (112, -78)],
    ]
    if member["back"] == "halves":
        locks = [[(-x, y) for x, y in p] for p in locks]
    sh = [base] + [ribbon(p, [30, 44, 40, 0]) for p in locks]
    lights = "".join(sheen(p, 9, lit, 0.34, 0.66) for p in locks)
    out = outlined(sh, ref, ink, 3.4)
    if member["back"] == "halves":  # white and black, parted like a piano's keys
        half = "M-8 -200H-200V80H-70L-16 -50Z"
        out += clip(half, outlined(sh, t, shade(t, 0.4), 3.4, 0.8) + "".join(sheen(p, 7, "#8A6CC8", 0.34, 0.66) for p in locks))
    elif member["first"] == "Jun":
        out += shape(sh[4], t, ink, 2)
    return out + lights, sh


def fringe(member, ref, lit, portrait):
    c, t, ink = hair_colours(member)
    cx, tips = FRINGES[member["front"]]
    if portrait and member["front"] == "blunt":  # closes the gap between the two middle locks, which shows at this size
        tips = [(0, -6, 30, 0, 20)] + tips
    sh, locks = [CAP], []
    for tip in tips:
        p = lock_points(cx, tip)
        sh.append(tress(p, tip[2], tip[4] if len(tip) > 4 else 0))
        locks.append((p, tip[2]))
    streak = shape(sh[-1], t, ink, 2) + sheen(locks[-1][0], 7, "#FFFFFF", 0.3, 0.6, 0.8) if member["first"] == "Dario" else ""
    threads = ""
    if portrait:  # thin strands within each lock
        for i, (p, w) in enumerate(locks):
            for k, a, b in ((-0.2, 0.52, 0.9), (0.17, 0.2, 0.62), (0.26, 0.58, 0.92)):
                q = [(x + w * k * (1 - j * 0.12), y) for j, (x, y) in enumerate(p)]
                threads += glint(q, w * 0.045 + 0.5, a, b - (i % 3) * 0.05)
        threads = path(threads, ink, 'opacity=".34"')
    return outlined(sh, ref, ink, 3.4) + threads + ring(locks, lit, 0.62 if c > "#B" else 0.42) + streak, sh


def hair_front(member, portrait=False):
    """The hair over the forehead: its drawing, and its outline shapes."""
    c, t, _ = hair_colours(member)
    g, ref = vertical(-118, 70, [(0, tint(c, 0.10)), (0.45, c), (0.78, mix(c, t, 0.25)), (1, mix(c, t, 0.8))])
    lit = tint(mix(c, t, 0.25), 0.5) if c < "#B" else "#FFFFFF"
    cut = {"curls": curls, "cropped": cropped, "quiff": quiff}.get(member["front"])
    drawing, shapes = cut(member, ref, lit) if cut else fringe(member, ref, lit, portrait)
    return g + drawing, shapes


def strands(paths, widths):
    return [ribbon(p, w) for p, w in zip(paths, widths)]


def mirror(locks):
    return [q for p in locks for q in (p, [(-x, y) for x, y in p])]


def braid(pts, w=34, count=7):
    """Plaits as overlapping drops along a line."""
    out = []
    for i in range(count):
        t = i / count
        x, y = along(pts, t)
        x2, y2 = along(pts, min(t + 1.5 / count, 1))
        k = w * (1 - t * 0.4)
        for s in (-1, 1):
            out.append(
                ribbon(
                    [(x + s * k * 0.42, y - 4), (x + s * k * 0.36, (y + y2) / 2), (x2 - s * k * 0.08, y2 + 4)],
                    [k * 0.3, k * 0.72, k * 0.2],
                )
            )
    x, y = pts[-1]
    return out + [ribbon([(x, y - 2), (x - 4, y + 16), (x + 2, y + 34)], [w * 0.3, w * 0.5, 0])]


SKULL = curve([(-98, 10), (-100, -30), (-80, -84), (0, -116), (80, -84), (100, -30), (98, 10), (84, 64), (0, 84), (-84, 64)], True)


def fall(xs, y, wave=0, wide=1.12, w=60, uneven=0.5):
    """Hair that hugs the skull and falls to y; wave swings it from side to side."""
    out = []
    for i, x in enumerate(xs):
        low = y - abs(x) * uneven + (i % 3) * 9
        k = 1 if x >= 0 else -1
        pts = [(x * 0.4, -102), (x * 0.99, -44), (x * 1.03 + k * wave * 0.5, 30)]
        steps = 4 if wave else 2
        for j in range(1, steps):
            t = j / steps
            pts.append((x * (1.03 + (wide - 1.03) * t) + k * wave * (-1 if j % 2 else 1), 30 + (low - 30) * t))
        out.append([pts + [(x * wide + (4 if not wave else -k * wave * 0.5), low + wave)], [w * 0.5] + [w] * (len(pts) - 1) + [0]])
    return out


# ---- behind the neck: a loose cut gives its locks, a tied one its outline shapes and locks ------
ROW = (-100, 100, -72, 72, -40, 40, 4)


def loose_long():
    return fall(ROW, 262, 0, 1.16, 58)


def loose_wavy():
    return fall(ROW, 214, 10, 1.22, 62)


def loose_wavylong():
    return [
        [[(x + max(y - 20, 0) * 0.24, y + max(y - 60, 0) * (0.13 if x > 0 else -0.12)) for x, y in p], w]
        for p, w in fall(ROW, 262, 14, 1.2, 66)
    ]


def loose_maneback():
    return fall(ROW, 176, 0, 1.3, 58, 0.3) + [[[(40, 40), (112, 96), (126, 160), (112, 216), (150, 262)], [40, 50, 46, 36, 0]]]


def loose_bob():
    return [
        [[(x * 0.5, -90), (x * 1.0, -30), (x * 1.12, 34), (x * 1.04, 74), (x * 0.84, 106)], [30, 52, 54, 46, 8]]
        for x in (-100, 100, -76, 76, -36, 36, 0)
    ]


def loose_shag():
    return [
        [[(x * 0.5, -80), (x * 1.02, -6), (x * 1.12, 44), (x * 1.36, y)], [50, 54, 48, 0]]
        for x, y in ((-100, 64), (100, 72), (-84, 100), (84, 104), (-50, 108), (46, 110))
    ]


def loose_tufts():
    locks = [
        [[(x * 0.5, -60), (x * 0.9, y * 0.6 - 8), (x, y)], [60, 54, 0]]
        for x, y in ((-130, 44), (130, 40), (-112, 82), (112, 80), (-64, 100), (64, 100))
    ]
    locks += [[[(s * 40, -84), (s * 70, -130), (s * 84, -190)], [54, 48, 0]] for s in (-1, 1)]
    locks += [[[(s * 56, -76), (s * 100, -112), (s * 140, -150)], [44, 38, 0]] for s in (-1, 1)]
    return locks


def loose_spikes():
    locks = []
    for i, (a, r) in enumerate(
        ((196, 138), (218, 158), (238, 176), (258, 170), (277, 190), (297, 182), (317, 188), (338, 160), (-2, 140), (22, 128), (158, 128))
    ):
        t, q = math.radians(a), math.radians(a + 9)
        locks.append(
            [
                [(math.cos(t) * 56, math.sin(t) * 56), (math.cos(t) * 112, math.sin(t) * 112), (math.cos(q) * r, math.sin(q) * r)],
                [86, 62, 0],
            ]
        )
    locks += [[[(x * 0.8, 10), (x, 56), (x * 1.1, 96)], [44, 34, 0]] for x in (-78, 78, -46, 46)]
    return locks


def tied_puffs():
    shapes = [puff(s * 84, -98, 58, 11) for s in (-1, 1)]
    return shapes, []


def tied_tail_low():
    locks = [
        [[(30, 50), (84, 96), (112, 150), (96, 214)], [40, 44, 38, 0]],
        [[(30, 50), (70, 110), (84, 170), (66, 226)], [40, 40, 32, 0]],
    ]
    return [], locks


def tied_braids():
    shapes = []
    for s in (-1, 1):
        shapes += braid([(s * 84, 50), (s * 112, 100), (s * 108, 160), (s * 100, 214)], 46, 6)
    return shapes, []


def tied_topbun():
    shapes = [puff(0, -142, 46, 9), puff(-26, -120, 24, 7), puff(26, -120, 24, 7), puff(-88, 34, 24, 7), puff(88, 34, 24, 7)]
    return shapes, []


def tied_knot():
    shapes = [curve([(-52, -104), (-50, -148), (0, -172), (50, -148), (52, -104), (0, -90)], True)]
    locks = [[[(x * 0.9, -104), (x, -138), (x * 0.3, -166)], [20, 26, 8]] for x in (-36, 36, -12, 14)]
    return shapes, locks


def tied_mop():
    shapes = [
        puff(x, y, r, 8)
        for x, y, r in (
            (-88, 8, 36),
            (88, 8, 36),
            (-96, -40, 38),
            (96, -40, 38),
            (-62, -92, 44),
            (62, -92, 44),
            (0, -110, 46),
            (-64, 50, 32),
            (64, 50, 32),
        )
    ]
    return shapes, []


def tied_cords():
    locks = [
        [
            [
                (0, -104),
                (50 + i * 9, -176 + i * 12),
                (112 + i * 10, -130 + i * 10),
                (118 + i * 14 - 16, 0),
                (96 + i * 17 - 20, 120 + (i % 3) * 22),
            ],
            [22, 24, 22, 19, 10],
        ]
        for i in range(6)
    ]
    return [], locks


def tied_sidetail():
    locks = [
        [[(84, -60), (148, -84), (178, -10), (160, 70), (184, 150)], [30, 60, 64, 46, 0]],
        [[(84, -60), (128, -60), (146, 10), (128, 70), (136, 124)], [30, 50, 50, 36, 0]],
        [[(84, -60), (150, -50), (166, 20), (150, 90), (158, 168)], [30, 40, 44, 34, 0]],
    ]
    return [], locks


def tied_ponytail():
    locks = [
        [[(10, -104), (70, -176), (146, -150), (172, -50), (150, 40), (190, 116)], [30, 60, 76, 70, 50, 0]],
        [[(10, -104), (60, -150), (118, -110), (128, -20), (104, 60), (122, 132)], [30, 50, 64, 60, 40, 0]],
        [[(10, -104), (64, -164), (134, -130), (150, -30), (128, 60), (158, 150)], [30, 50, 64, 60, 44, 0]],
    ]
    return [], locks


def tied_locs():
    locks = [
        [[(x * 0.3, -100), (x * 0.7, -152 + abs(x) * 0.1), (x, -128 + abs(x) * 0.35), (x * 1.16, -62 + abs(x) * 0.5)], [22, 26, 26, 15]]
        for x in (-118, 118, -88, 88, -54, 54, -18, 22)
    ]
    return [], locks


def tied_drills():
    shapes = []
    for s in (-1, 1):
        for i in range(6):
            y = 10 + i * 40
            shapes.append(
                curve(
                    [
                        (s * (70 + i * 5), y - 8),
                        (s * (112 + i), y - 26),
                        (s * (150 - i * 3), y - 4),
                        (s * (146 - i * 5), y + 26),
                        (s * (108 + i), y + 34),
                        (s * (80 + i * 5), y + 20),
                    ],
                    True,
                )
            )
        shapes.append(ribbon([(s * 114, 236), (s * 118, 262), (s * 128, 292)], [44, 30, 0]))
    return shapes, []


def tied_buns():
    shapes = [
        curve([(s * 40, -104), (s * 58, -152), (s * 104, -156), (s * 124, -116), (s * 104, -78), (s * 62, -76)], True) for s in (-1, 1)
    ]
    locks = [[[(s * 86, -90), (s * 134, -40), (s * 130, 40), (s * 146, 124)], [18, 24, 20, 0]] for s in (-1, 1)]
    return shapes, locks


def tied_twintails():
    locks = []
    for s in (-1, 1):
        locks += [
            [[(s * 76, -84), (s * 150, -122), (s * 186, -40), (s * 158, 44), (s * 200, 124)], [26, 54, 66, 54, 0]],
            [[(s * 76, -84), (s * 126, -84), (s * 146, -20), (s * 122, 54), (s * 142, 116)], [26, 44, 52, 42, 0]],
            [[(s * 76, -84), (s * 140, -100), (s * 166, -30), (s * 140, 54), (s * 168, 146)], [26, 44, 52, 42, 0]],
        ]
    return [], locks


def nape():
    """Short hair, below whatever is tied up."""
    locks = [[[(x * 0.9, 0), (x, 44), (x * 0.92, 80 - abs(x) * 0.2)], [40, 32, 0]] for x in (-84, 84, -56, 56)]
    shapes = [curve([(-95, 4), (-99, -30), (-80, -84), (0, -116), (80, -84), (99, -30), (95, 4), (80, 50), (0, 70), (-80, 50)], True)]
    return shapes, locks


LOOSE = {
    "long": loose_long,
    "wavy": loose_wavy,
    "wavylong": loose_wavylong,
    "maneback": loose_maneback,
    "bob": loose_bob,
    "shag": loose_shag,
    "tufts": loose_tufts,
    "spikes": loose_spikes,
}
TIED = {
    "puffs": tied_puffs,
    "tail_low": tied_tail_low,
    "braids": tied_braids,
    "topbun": tied_topbun,
    "knot": tied_knot,
    "mop": tied_mop,
    "cords": tied_cords,
    "sidetail": tied_sidetail,
    "ponytail": tied_ponytail,
    "locs": tied_locs,
    "drills": tied_drills,
    "buns": tied_buns,
    "twintails": tied_twintails,
}


def hair_back(member):
    """Everything behind the neck: outline shapes, and the locks (points, widths) that carry lights."""
    cut = member["back"]
    shapes, locks = ([SKULL], LOOSE[cut]()) if cut in LOOSE else nape()
    if cut in TIED:
        tied_shapes, tied_locks = TIED[cut]()
        shapes, locks = shapes + tied_shapes, locks + tied_locks
    return shapes + [ribbon(p, w) if len(p) < 3 or w[-1] else tress(p, max(w), 0, w[0] / max(w)) for p, w in locks], locks


def draw_hair_back(member):
    c, t, ink = hair_colours(member, True)
    sh, L = hair_back(member)
    low = max([p[-1][1] for p, _ in L] + [110, 290 if member["back"] == "drills" else 0])
    g, ref = vertical(-150, low, [(0, member["hair"]), (0.42, c), (0.66, mix(c, t, 0.35)), (1, mix(member["tip"], t, 0.3))])
    lit = tint(member["hair"], 0.45)
    lights = "".join(
        shape(glint([(x + w[1] * d, y) for x, y in p], w[1] * 0.1, a, a + 0.42), lit if d < 0 else ink, more='opacity=".38"')
        for i, (p, w) in enumerate(L)
        for d, a in ((-0.14, 0.34 + i % 3 * 0.05), (0.16, 0.42 + i % 2 * 0.06))
    )
    if member["back"] == "drills":
        lights += "".join(
            line(f"M{s * (96 + i * 2)} {y + 14}Q{s * 124} {y + 18} {s * (142 - i * 4)} {y - 2}", lit, 5, 0.55)
            for s in (-1, 1)
            for i, y in enumerate(range(10, 240, 40))
        )
    if member["back"] in ("puffs", "topbun", "mop"):
        spots = {
            "puffs": [(s * 84 + x, -98 + y) for s in (-1, 1) for x, y in ((-26, -20), (4, -32), (24, 0), (-10, 10))],
            "topbun": [(-20, -150), (8, -164), (20, -138)],
            "mop": [(-94, -46), (90, -50), (-60, -108), (50, -112), (-92, 6), (88, 8)],
        }[member["back"]]
        lights += "".join(line(f"M{x - 9} {y + 4}Q{x - 4} {y - 7} {x + 8} {y - 4}", lit, 4.5, 0.5) for x, y in spots)
    return g + outlined(sh, ref, ink, 3.4, 0.5) + lights


# locks before the ears that fall over the shoulders: points for the side +x, width
SIDES = {
    "long": [([(84, -34), (100, 30), (98, 110), (108, 206)], 30), ([(78, -30), (90, 40), (84, 120), (86, 170)], 18)],
    "wavy": [([(84, -34), (102, 26), (90, 84), (112, 140), (94, 190)], 32), ([(78, -20), (92, 50), (80, 106), (92, 150)], 18)],
    "wavylong": [([(84, -34), (104, 30), (90, 96), (114, 164), (92, 226)], 36)],
    "maneback": [([(84, -34), (100, 30), (98, 96), (118, 150)], 26)],
    "ponytail": [([(84, -30), (98, 30), (94, 80), (104, 128)], 20)],
    "twintails": [([(86, -30), (98, 24), (92, 66), (100, 104)], 18)],
    "buns": [([(84, -30), (98, 30), (92, 84), (98, 132)], 20)],
    "drills": [([(84, -30), (98, 20), (94, 60), (100, 96)], 20)],
    "tail_low": [([(84, -30), (98, 24), (92, 66), (98, 104)], 18)],
}


def hair_side(member):
    locks = SIDES.get(member["back"], [])
    if not locks:
        return ""
    c, t, ink = hair_colours(member)
    g, ref = vertical(-40, max(p[-1][1] for p, _ in locks), [(0, c), (0.45, mix(c, t, 0.2)), (1, t)])
    lit = tint(mix(c, t, 0.3), 0.5)
    out = ""
    for s in (-1, 1):
        pts = [([(s * x, y) for x, y in p], w) for p, w in locks]
        out += outlined([tress(p, w, 0, 0.6) for p, w in pts[::-1]], ref, ink, 3.2, 0.5) + "".join(
            sheen([(x - w * 0.14, y) for x, y in p], w * 0.2, lit, 0.3, 0.72, 0.5) for p, w in pts
        )
    return g + out
