"""Sleeves, arms and hands."""
import math

from kit.colours import mix, shade, tint
from kit.svg import along, curve, gradient, group, line, num, outlined, path, ribbon, shape, vertical

LINEN = "#FFF1D6"

# sleeve: kind, colour (None = the cloth), how far down the arm
SLEEVES = dict(
    coat=("long", None, 1),
    jacket=("long", None, 1),
    vest=("rolled", "shirt", 0.62),
    blazer=("long", None, 1),
    cape=("long", "under", 1),
    hoodie=("wide", None, 1),
    gilet=("none", None, 0),
    sundress=("none", None, 0),
    sailor=("short", None, 0.42),
    shirt=("short", None, 0.46),
    tails=("long", None, 1),
    gown=("puff", None, 0.34),
    lantern=("wide", "linen", 1),
    winter=("wide", None, 1),
)


def sleeve_colour(member, kind):
    if kind == "linen":
        return LINEN
    if kind == "shirt":
        return "#F6EEDD" if member["band"] == "ebbenhall" else "#3B3046"
    if kind == "under":
        return tint(member["cloth"], 0.22) if member["band"] == "ebbenhall" else mix(member["cloth"], member["accent"], 0.25)
    return member["cloth"]


def part_of(pts, t0, t1, steps=4):
    return [along(pts, t0 + (t1 - t0) * i / steps) for i in range(steps + 1)]


def tube(p, ws, fill, lw):
    g, ref = gradient([tint(fill, 0.14), (0.4, fill, 1), (1, shade(fill, 0.26), 1)], 20)
    return g + shape(ribbon(p, ws), ref, shade(fill, 0.55), lw)


def taper(w, k0, k1, count):
    return [w * (k0 + (k1 - k0) * i / (count - 1)) for i in range(count)]


def arm(member, pts, w, lw):
    """A whole arm along shoulder, elbow, wrist (more points bend it softer), without the hand."""
    kind, colour, end = SLEEVES[member["top"]]
    c, a, skin, portrait = sleeve_colour(member, colour), member["accent"], member["skin"], w > 40
    out = ""
    if end < 1:
        out += tube(part_of(pts, 0, 1, 5), taper(w, 0.84, 0.60, 6), skin, lw)
    if kind == "none":
        return out + (
            tube(part_of(pts, 0.70 if portrait else 0.62, 0.97, 2), taper(w, 0.74, 0.68, 3), a, lw) if member["band"] == "tbx" else ""
        )
    if kind == "puff":
        out += tube(part_of(pts, 0, end, 3), [w * k for k in (1, 1.5, 1.45, 0.85)], c, lw)
        p = part_of(pts, end - 0.05, end + 0.01, 1)
        out += tube(p, [w * 0.95] * 2, a, lw)
        return out + tube(part_of(pts, 0.66, 0.98, 2), taper(w, 0.72, 0.80, 3), shade(c, 0.2), lw)
    if kind in ("short", "rolled"):
        wide = 1.14 if kind == "short" else 1.0
        out += tube(part_of(pts, 0, end, 3), taper(w, 1.02, wide - 0.02, 4), c, lw) + creases(pts, w, c, ((0.2, 0.5), (0.3, 0.4)))
        return out + tube(part_of(pts, end - 0.06, end + 0.01, 1), [w * wide] * 2, a if kind == "short" else tint(c, 0.15), lw)
    last = (0.80 if portrait else 0.92) if kind == "long" else (1.05 if portrait else 1.2)
    out += tube(part_of(pts, 0, 1, 6), taper(w, 1.02, last, 7), c, lw) + creases(
        pts, w, c, ((0.42, 0.5), (0.5, 0.62), (0.57, 0.4), (0.74, 0.34))
    )
    return out + cuff(member, pts, w * last, lw, 0.9 if portrait else 0.86)


def cuff(member, pts, w, lw, start):
    c = member["accent"] if member["band"] != "ebbenhall" else tint(member["cloth"], 0.18)
    return tube(part_of(pts, start, 1, 1), [w * 1.06, w * 1.1], c, lw)


def creases(pts, w, c, at):
    """Folds from the inner side of the elbow."""
    out, s = "", 1 if pts[0][0] > 0 else -1
    for t, k in at:
        (x, y), (x2, y2) = along(pts, t), along(pts, min(t + 0.06, 1))
        d = math.hypot(x2 - x, y2 - y) or 1
        nx, ny = -(y2 - y) / d * w * 0.5 * s, (x2 - x) / d * w * 0.5 * s
        out += path(
            ribbon(
                [(x + nx, y + ny), (x + nx * (1 - k), y + ny * (1 - k) + w * 0.05), (x2 + nx * (1 - 2 * k), y2 + ny * (1 - 2 * k))],
                [0, w * 0.09, 0],
            ),
            shade(c, 0.6),
            'opacity=".5"',
        )
    return out


def bent_arm(member, upper, fore, w, lw):
    """An arm folded at the elbow for the portraits: the upper arm, which goes behind the body, and the forearm."""
    kind, colour, end = SLEEVES[member["top"]]
    c, a, skin = sleeve_colour(member, colour), member["accent"], member["skin"]

    def past(end, before, k):  # a point beyond an end, for a round elbow
        d = math.hypot(end[0] - before[0], end[1] - before[1]) or 1
        return end[0] + (end[0] - before[0]) / d * w * k, end[1] + (end[1] - before[1]) / d * w * k

    covered = kind in ("long", "wide")
    u = upper + [past(*upper[:-3:-1], 0.24), past(*upper[:-3:-1], 0.42)]
    f = [past(*fore[:2], 0.42), past(*fore[:2], 0.24)] + fore
    uc, fc = (c, c) if covered else (skin, skin)
    k = w * (1 if covered else 0.84)
    u_w = [k] * (len(upper) - 1) + [k * 0.98, k * 0.82, k * 0.42]
    f_w = [k * 0.42, k * 0.82] + [k * (0.98 - 0.18 * i / (len(fore) - 1)) for i in range(len(fore))]
    out = tube(u, u_w, uc, lw)
    if kind in ("short", "rolled", "puff"):
        wide = {"short": 1.14, "rolled": 1.04, "puff": 1.4}[kind]
        stop = {"short": 0.72, "rolled": 0.95, "puff": 0.6}[kind]
        out += tube(part_of(upper, 0, stop, 3), [w * 1.0, w * wide, w * wide, w * (wide if kind != "puff" else 0.92)], c, lw) + creases(
            upper, w, c, ((0.4, 0.5), (0.55, 0.4))
        )
        out += tube(
            part_of(upper, stop - 0.1, stop + 0.02, 1),
            [w * (wide + 0.02 if kind != "puff" else 0.98)] * 2,
            a if kind != "rolled" else tint(c, 0.15),
            lw,
        )
    behind, out = out, tube(f, f_w, fc, lw)
    if covered:
        out += creases(f, w, c, ((0.2, 0.5), (0.34, 0.6), (0.5, 0.36))) + cuff(member, f, f_w[-1], lw, 0.82)
    elif kind == "puff":
        out += tube(part_of(f, 0.55, 1, 2), taper(w, 0.74, 0.80, 3), shade(c, 0.2), lw)
    elif kind == "none" and member["band"] == "tbx":
        out += tube(part_of(f, 0.62, 0.95, 2), taper(w, 0.74, 0.68, 3), a, lw)
    if kind in ("short", "rolled") or (kind == "none" and member["band"] != "tbx"):  # a band round the bare wrist
        c = {"solvin": "#2FB0C8", "ebbenhall": "#8A5A2B"}.get(member["band"], a)
        out += tube(part_of(f, 0.93, 1.02, 1), [w * 0.70] * 2, c, lw * 0.8) + line(curve(part_of(f, 0.94, 1, 1)), tint(c, 0.6), 3)
    return behind, out


def portrait_hand(member, kind, lw=3):
    """A hand with fingers for the large portraits, wrist at 0, 0, pointing up, thumb on the left. About 95 high."""
    c = member["skin"]
    ink = shade(mix(c, "#B0485A", 0.25), 0.45)
    g, ref = vertical(-100, 10, [(0, tint(c, 0.14)), (0.7, c), (1, mix(c, "#D9766A", 0.2))])
    palm = curve([(-17, 8), (-20, -18), (-23, -42), (-8, -50), (12, -49), (23, -42), (22, -18), (16, 8)], True)
    finger = lambda pts, w=12.5: ribbon(
        pts + [(pts[-1][0] + (pts[-1][0] - pts[-2][0]) * 0.12, pts[-1][1] + (pts[-1][1] - pts[-2][1]) * 0.12)],
        [w, w, w * 0.92, w * 0.5][-len(pts) - 1 :],
    )
    up = [
        [(-17, -40), (-21, -66), (-24, -90)],
        [(-5, -44), (-6, -74), (-7, -100)],
        [(7, -44), (10, -72), (12, -95)],
        [(18, -38), (24, -60), (28, -78)],
    ]
    curled = [
        [(-16, -40), (-19, -60), (-14, -72)],
        [(-5, -44), (-7, -66), (-2, -78)],
        [(7, -43), (7, -64), (11, -74)],
        [(18, -38), (20, -54), (22, -64)],
    ]
    if kind == "open":
        fingers, thumb = [finger(p) for p in up], [(-14, -8), (-32, -26), (-42, -46)]
    elif kind == "peace":
        fingers = [finger([(-14, -42), (-22, -68), (-30, -94)]), finger([(-2, -45), (2, -74), (6, -102)])]
        tucked = [ribbon([(9, -50), (10, -36), (5, -24)], [13, 14, 10]), ribbon([(20, -44), (20, -32), (14, -22)], [12, 13, 9])]
        return g + outlined([palm] + fingers + tucked + [ribbon([(-20, -18), (-12, -30), (6, -30)], [13, 13, 11])], ref, ink, lw, 0.75)
    elif kind == "grip":  # round something upright at x = 0
        rows = [ribbon([(24, -46 + i * 12), (4, -49 + i * 12), (-17, -45 + i * 12)], [11, 13.5, 10]) for i in range(4)]
        return g + outlined(
            [curve([(-15, 10), (-18, -20), (-10, -50), (14, -52), (25, -36), (22, -10), (15, 10)], True)]
            + rows[::-1]
            + [ribbon([(-17, -16), (-22, -36), (-12, -54)], [15, 14, 9])],
            ref,
            ink,
            lw,
            0.75,
        )
    else:  # chest: fingers together, seen from the back
        fingers, thumb = [
            finger(p)
            for p in (
                [(-15, -42), (-15, -64), (-12, -84)],
                [(-4, -46), (-3, -72), (-1, -92)],
                [(7, -46), (8, -68), (9, -87)],
                [(17, -40), (18, -58), (18, -74)],
            )
        ], [(-14, -10), (-28, -30), (-30, -50)]
    return (
        g
        + outlined([palm] + fingers + [ribbon(thumb, [17, 14, 8])], ref, ink, lw, 0.7)
        + line("M-12 -12Q-2 -22 -6 -36" if kind == "open" else "M0 0", ink, 2, 0.4)
    )


def hand(member, x, y, r, turn=0, kind="relaxed", lw=3):
    """A small mitten with a thumb; fist, open or relaxed. It points down at turn 0."""
    c = member["skin"]
    ink = shade(c, 0.5)
    if kind == "fist":
        d = curve(
            [(-r * 0.86, -r * 0.5), (0, -r * 0.9), (r * 0.86, -r * 0.5), (r * 0.92, r * 0.45), (0, r * 0.85), (-r * 0.92, r * 0.45)], True
        )
        more = "".join(line(f"M{num(r * k)} {num(r * .1)}V{num(r * .62)}", ink, lw * 0.7, 0.6) for k in (-0.4, 0, 0.4))
    elif kind == "open":
        d = curve(
            [
                (-r * 0.6, -r * 0.7),
                (r * 0.6, -r * 0.7),
                (r * 0.75, 0),
                (r * 1.35, r * 0.2),
                (r * 1.2, r * 0.62),
                (r * 0.66, r * 0.62),
                (r * 0.62, r * 1.5),
                (r * 0.3, r * 1.66),
                (0, r * 1.75),
                (-r * 0.4, r * 1.62),
                (-r * 0.74, r * 1.3),
                (-r * 0.8, 0),
            ],
            True,
        )
        more = "".join(line(f"M{num(r * k)} {num(r * .8)}V{num(r * 1.45)}", ink, lw * 0.7, 0.55) for k in (-0.34, -0.02, 0.3))
    else:
        d = curve(
            [
                (-r * 0.6, -r * 0.7),
                (r * 0.6, -r * 0.7),
                (r * 0.78, r * 0.2),
                (r * 0.5, r * 1.15),
                (-0.1 * r, r * 1.3),
                (-r * 0.62, r * 1.0),
                (-r * 0.8, r * 0.1),
            ],
            True,
        )
        more = line(f"M{num(r * .62)} {num(-r * .1)}Q{num(r * .2)} {num(r * .3)} {num(r * .3)} {num(r * .75)}", ink, lw * 0.8, 0.7)
    return group(shape(d, c, ink, lw) + more, x, y, turn=turn)
