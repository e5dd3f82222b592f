"""Instruments by role and band, each in its own space. A guitar's body centre is 0, 0 and its neck points to +x."""
import math

from kit.colours import BAND, shade, tint
from kit.svg import clip, curve, gradient, group, line, num, path, shape, star_path
from people.clothes import raven


WOOD = {
    "corv": ("#2A1E28", "#D81E4A", "#E6DDF0"),
    "ebbenhall": ("#C98545", "#6B3F22", "#F6E3B8"),
    "tbx": ("#F4FAFF", "#12AEDD", "#22D3F0"),
    "solvin": ("#FF9A2E", "#FFF3D2", "#2FB0C8"),
    "nightvane": ("#6A35C9", "#FFD36B", "#FFE9A8"),
}
BODIES = {  # outline of the guitar's body, centre 0, 0
    "corv": [
        (58, -16),
        (34, -26),
        (-22, -66),
        (-86, -74, 1),
        (-44, -22),
        (-38, 2),
        (-46, 26),
        (-78, 74, 1),
        (-14, 58),
        (32, 28),
        (58, 16),
    ],
    "ebbenhall": [
        (66, -20),
        (44, -36),
        (18, -30),
        (-8, -32),
        (-42, -50),
        (-76, -32),
        (-84, 0),
        (-76, 32),
        (-42, 50),
        (-8, 32),
        (18, 30),
        (44, 36),
        (66, 20),
    ],
    "tbx": [
        (60, -22, 1),
        (30, -30, 1),
        (14, -46, 1),
        (-58, -46, 1),
        (-80, -24, 1),
        (-70, 0, 1),
        (-80, 24, 1),
        (-58, 46, 1),
        (0, 46, 1),
        (20, 28, 1),
        (60, 20, 1),
    ],
    "solvin": [
        (46, -14),
        (66, -34),
        (46, -50),
        (14, -34),
        (-18, -40),
        (-62, -48),
        (-84, -14),
        (-74, 26),
        (-40, 48),
        (-6, 34),
        (26, 38),
        (50, 48),
        (58, 34),
        (44, 14),
    ],
    "nightvane": [
        (50, -14),
        (34, -34),
        (52, -62, 1),
        (4, -48),
        (-34, -52),
        (-86, -40, 1),
        (-62, -8),
        (-64, 14),
        (-82, 48, 1),
        (-30, 46),
        (6, 44),
        (46, 60, 1),
        (34, 30),
        (50, 14),
    ],
}


def guitar(band, bass=False):
    c = WOOD[band][0]
    ink, reach = shade(c, 0.65), 196 if bass else 158
    g, ref = gradient([tint(c, 0.25), (0.45, c, 1), (1, shade(c, 0.35), 1)], 60)
    body = curve(BODIES[band], True)
    out = g + guitar_neck(band, bass, reach, ink) + shape(body, shade(c, 0.5), ink, 7) + shape(body, ref, ink, 2.4)
    gloss = shape(curve([(-90, -60), (-20, -60), (30, -40), (20, -24), (-30, -30), (-74, -18)], True), "#FFFFFF", more='opacity=".22"')
    out += acoustic_top(band, body, gloss) if band == "ebbenhall" else electric_top(band, bass, body, gloss, ink)
    return out + fingerboard(band, bass, reach)


def guitar_neck(band, bass, reach, ink):
    c, a, _ = WOOD[band]
    wood = "#6B4630" if band in ("corv", "nightvane") else "#E2B87A"
    neck = shape(f"M40 -9L{reach} -7V7L40 9Z", wood, ink, 3.4)
    head = {
        "corv": [
            (reach - 2, -9),
            (reach + 20, -16),
            (reach + 56, -18, 1),
            (reach + 40, 0),
            (reach + 56, 18, 1),
            (reach + 20, 16),
            (reach - 2, 9),
        ],
        "nightvane": [
            (reach - 2, -8),
            (reach + 16, -18),
            (reach + 50, -20, 1),
            (reach + 38, -2),
            (reach + 44, 12),
            (reach + 14, 14),
            (reach - 2, 8),
        ],
    }.get(
        band, [(reach - 2, -8), (reach + 14, -15), (reach + 44, -17), (reach + 52, -6), (reach + 42, 4), (reach + 12, 10), (reach - 2, 8)]
    )
    pegs = "".join(
        f'<circle cx="{reach + 14 + i * (12 if bass else 9)}" cy="{-19 if i % 2 == 0 else 15}" r="4"'
        f' fill="#EDE8F6" stroke="{ink}" stroke-width="2"/>'
        for i in range(4)
    )
    return neck + pegs + shape(curve(head, True), c if band != "ebbenhall" else a, ink, 3.4)


def acoustic_top(band, body, inside):
    c, a, t = WOOD[band]
    inside += "".join(line(f"M-90 {y}Q-20 {y - 6} 70 {y + 3}", shade(c, 0.3), 1.4, 0.35) for y in range(-44, 50, 11))
    out = (
        clip(body, inside) + f'<circle r="21" cx="12" fill="{a}"/><circle r="16" cx="12" fill="#2E1A12"/>'
        f'<circle r="24" cx="12" fill="none" stroke="{t}" stroke-width="2.4" stroke-dasharray="4 3"/>'
    )
    out += shape(curve([(4, 20), (26, 22), (36, 34), (8, 36), (-14, 30)], True), shade(a, 0.2)) + path("M-66 -8H-54V8H-66Z", a)
    out += "".join(
        shape(curve([(x, y, 1), (x + 9, y - 6), (x + 18, y, 1), (x + 9, y + 5)], True), "#5FA05A")
        for x, y in ((-40, 30), (-56, 22), (-28, 34))
    )
    return out


def electric_top(band, bass, body, inside, ink):
    c, a, t = WOOD[band]
    guard = {
        "corv": [(40, 12), (8, 14), (-20, 28), (-54, 54, 1), (-10, 46), (28, 24)],
        "tbx": [(48, 10, 1), (-40, 14, 1), (-56, 36, 1), (-4, 36, 1), (16, 18, 1)],
        "solvin": [(44, 8), (0, 14), (-40, 12), (-58, 24), (-40, 40), (-8, 26), (26, 30), (46, 38)],
        "nightvane": [(36, 10), (0, 14), (-40, 18), (-62, 36, 1), (-20, 36), (8, 34), (34, 46, 1)],
    }[band]
    inside += shape(curve(guard, True), a, more='opacity=".95"')
    out = clip(body, inside)
    pickup, width = "#1A2E52" if band == "tbx" else shade(c, 0.8), 16 if bass else 11
    for x in (-2, 20) if not bass else (4,):
        out += f'<rect x="{x - 5}" y="-14" width="{width}" height="28" rx="3" fill="{pickup}" stroke="#EDE8F6" stroke-width="1.6"/>'
    out += f'<rect x="-40" y="-12" width="10" height="24" rx="3" fill="#EDE8F6" stroke="{ink}" stroke-width="2"/>'
    out += "".join(f'<circle cx="{x}" cy="{y}" r="4.4" fill="{t}" stroke="{ink}" stroke-width="1.8"/>' for x, y in ((-52, 27), (-38, 31)))
    if band == "nightvane":
        out += path(star_path(-58, -24, 11, 0.45), t) + path(star_path(-36, -36, 5, 0.4, 4), t)
    if band == "corv":
        out += path("M-62 -60C-48 -54 -36 -44 -30 -32C-40 -38 -52 -44 -62 -60Z", a)
    if band == "tbx":
        out += line("M-70 -24L-54 -38H8", t, 3.4)
    if band == "solvin":
        out += path("M-72 -18Q-62 -30 -52 -20T-32 -20T-12 -22", "none", f'stroke="{a}" stroke-width="4" stroke-linecap="round"')
    return out


def fingerboard(band, bass, reach):
    """With its frets, dots and strings."""
    t = WOOD[band][2]
    out = shape(f"M34 -8L{reach} -6V6L34 8Z", "#3A2530" if band != "tbx" else "#17325E")
    x, step = 46, 17
    while x < reach - 4:
        out += line(f"M{num(x)} -7V7", "#D9D2E4", 1.4, 0.9)
        x, step = x + step, step * (1.04 if bass else 1.03)
    out += "".join(f'<circle cx="{q}" r="2" fill="{t}"/>' for q in range(72, reach - 8, 35))
    rows = (-4.5, -1.5, 1.5, 4.5) if bass else (-5, -3, -1, 1, 3, 5)
    strings = "".join(f"M-36 {y * 1.5}L{reach + 4} {y}" for y in rows)
    return out + f'<path d="{strings}" stroke="#FFFFFF" stroke-width="{1.5 if bass else 1}" opacity=".85"/>'


def microphone(band):
    """Head up at 0, 0, the grip below."""
    c, a, t = WOOD[band]
    g, ref = gradient(["#F4F1FA", "#A9A3BC", "#5E5874"], 30)
    grip = {"ebbenhall": "#6B3F22", "solvin": "#FF8A1F", "tbx": "#12AEDD", "nightvane": "#4B2799", "corv": "#241B28"}[band]
    return (
        g
        + shape("M-7 12L-5 58Q0 62 5 58L7 12Z", grip, shade(grip, 0.6), 3)
        + shape("M-10 6H10L8 16H-8Z", t if band != "corv" else "#D81E4A", shade(grip, 0.6), 2.6)
        + f'<circle r="14" cy="-4" fill="{ref}" stroke="#3A3350" stroke-width="3"/>'
        + clip(
            "M-13 -4A13 13 0 1 0 13 -4A13 13 0 1 0 -13 -4Z",
            "".join(line(f"M{x} -20L{x + 14} 12M{x + 14} -20L{x} 12", "#5E5874", 1.2, 0.6) for x in range(-24, 20, 6)),
        )
        + shape("M-8 -11Q-3 -16 4 -14Q-4 -12 -7 -5Z", "#FFFFFF", more='opacity=".9"')
    )


def keys(band, floor=118):
    """A keyboard on its stand: the keys' front edge is at y = 0, the floor below it; 212 wide."""
    c, a, t = WOOD[band]
    ink = shade(c, 0.62)
    g, ref = gradient([tint(c, 0.2), c, shade(c, 0.3)], 80)
    leg = {"ebbenhall": "#6B3F22", "solvin": "#FFF3D2"}.get(band, "#3A3350")
    out = "".join(line(d, shade(leg, 0.5), 13) + line(d, leg, 8) for d in (f"M{-s * 74} 30L{s * 66} {floor - 2}" for s in (-1, 1)))
    out += f'<circle cx="0" cy="{floor // 2 + 14}" r="6" fill="{a}" stroke="{ink}" stroke-width="2.4"/>'
    out += g + shape("M-98 -22Q0 -28 98 -22L108 6V28Q108 36 100 36H-100Q-108 36 -108 28V6Z", ref, ink, 4)
    out += shape("M-92 -16H92L99 5H-99Z", "#FFFDF8", ink, 2)
    xs = [-92 + i * 184 / 15 for i in range(16)]
    out += "".join(line(f"M{num(x)} -16L{num(x * 1.075)} 5", "#8E86A6", 1.4, 0.9) for x in xs[1:-1])
    out += "".join(
        path(f"M{num(x - 3.6)} -16H{num(x + 3.6)}L{num(x * 1.04 + 3.8)} -4H{num(x * 1.04 - 3.8)}Z", "#2A2038")
        for i, x in enumerate(xs[1:-1])
        if i % 7 not in (2, 6)
    )
    if band == "ebbenhall":
        out += "".join(
            f'<circle cx="{x}" cy="20" r="6" fill="{t}" stroke="{a}" stroke-width="2.4"/>' for x in (-84, -66, -48, 48, 66, 84)
        ) + path("M-26 14H26V26H-26Z", a)
    else:
        out += "".join(f'<circle cx="{x}" cy="21" r="5" fill="{t}" stroke="{ink}" stroke-width="2"/>' for x in (-86, -70, -54))
        out += f'<rect x="-34" y="13" width="68" height="15" rx="5" fill="#17102E"/>' + path(
            "M-28 21L-20 21L-15 16L-8 26L-2 17L4 24L10 20H28",
            "none",
            f'stroke="{BAND[band][0]}" stroke-width="2.4" stroke-linejoin="round"',
        )
        out += "".join(f'<rect x="{x}" y="14" width="8" height="13" rx="3" fill="{q}"/>' for x, q in ((52, a), (64, t), (76, a), (88, t)))
    return out


def emblem(band, x, y, s=1, fill="#fff"):
    """The bands' signs: raven, leaf, plug, sun, star mask."""
    if band == "corv":
        return raven(x, y, s * 0.92, fill)
    d = {
        "ebbenhall": "M-2 28C-4 16 -3 10 0 2C-16 6 -26 -4 -24 -24C-8 -24 2 -16 2 -4C6 -18 16 -24 28 -22C28 -8 18 2 4 2C2 10 1 18 3 28Z",
        "tbx": "M8 -28L-20 4H-3L-9 28L20 -6H3Z",
        "nightvane": star_path(0, 0, 28, 0.42),
    }.get(band)
    if band == "solvin":
        rays = "".join(
            f"M{num(math.cos(a) * 19)} {num(math.sin(a) * 19)}L{num(math.cos(a) * 27)} {num(math.sin(a) * 27)}"
            for a in (i * math.tau / 10 for i in range(10))
        )
        return group(f'<circle r="14" fill="{fill}"/><path d="{rays}" stroke="{fill}" stroke-width="5" stroke-linecap="round"/>', x, y, s)
    return group(path(d, fill), x, y, s)


CYMBALS = (-122, -56, 40, -10), (122, -60, 42, 10)  # of a kit: x, y, radius, tilt


def cymbal(x, y, w, tilt=0):
    g, ref = gradient(["#FFF0B8", "#F0B33C", "#A86A14", "#FFDE82"], 10)
    return g + group(
        f'<ellipse rx="{w}" ry="{w * .2:.1f}" cy="2.5" fill="#7A4A10"/>'
        f'<ellipse rx="{w}" ry="{w * .2:.1f}" fill="{ref}" stroke="#7A4A10" stroke-width="2.4"/>'
        f'<ellipse rx="{w * .6:.1f}" ry="{w * .11:.1f}" fill="none" stroke="#8A5A14" stroke-width="1.2" opacity=".6"/>'
        f'<ellipse rx="{w * .2:.1f}" ry="{w * .08:.1f}" cy="-3" fill="#FFE9A0" stroke="#7A4A10" stroke-width="1.6"/>',
        x,
        y,
        turn=tilt,
    )


def drum(x, y, w, h, band, tilt=0):
    """A drum seen a little from above: the skin's middle is at x, y."""
    c, a, t = WOOD[band]
    g, ref = gradient([shade(c, 0.3), tint(c, 0.25), c, shade(c, 0.45)], 0)
    e, ink = w * 0.26, shade(c, 0.65)
    rods = "".join(
        line(f"M{num(w * k)} {num(e * (1 - k * k) ** .5 + 3)}V{num(h + e * (1 - k * k) ** .5 - 3)}", "#EDE8F6", 3.2)
        for k in (-0.72, -0.26, 0.26, 0.72)
    )
    return g + group(
        shape(f"M{-w} 0V{h}A{w} {num(e)} 0 0 0 {w} {h}V0Z", ref, ink, 3.6)
        + rods
        + f'<ellipse rx="{w}" ry="{num(e)}" fill="#FFFDF8" stroke="#B9B2CC" stroke-width="5"/>'
        f'<ellipse rx="{w + 2}" ry="{num(e + 2)}" fill="none" stroke="{ink}" stroke-width="2"/>',
        x,
        y,
        turn=tilt,
    )


def drums(band, with_cymbals=True):
    """A kit in front of its player: floor at y = 118, about 300 wide."""
    c, a, t = WOOD[band]
    ink = shade(c, 0.65)
    rod = lambda d: line(d, "#3A3350", 6) + line(d, "#B9B2CC", 3)
    out = rod("M-128 112L-122 -52M-146 116L-126 70L-108 116") + rod("M128 112L122 -56M146 116L126 70L108 116")
    if with_cymbals:
        out += cymbal(*CYMBALS[0]) + cymbal(*CYMBALS[1])
    out += drum(-92, 30, 34, 54, band) + drum(94, 34, 36, 60, band)
    out += drum(-38, 0, 30, 30, band, 8) + drum(38, 0, 30, 30, band, -8)
    g, ref = gradient([tint(c, 0.2), c, shade(c, 0.4)], 60)
    face = {"corv": "#17101C", "ebbenhall": "#F6E9C8", "tbx": "#12305E", "solvin": "#FFF6DD", "nightvane": "#25104F"}[band]
    sign = {"corv": "#D81E4A", "ebbenhall": "#3DA35D", "tbx": "#22D3F0", "solvin": "#FF8A1F", "nightvane": "#FFD36B"}[band]
    out += line("M-50 112L-34 92M50 112L34 92", "#3A3350", 6)
    out += (
        g + f'<circle cy="64" r="54" fill="{ref}" stroke="{ink}" stroke-width="4"/>'
        f'<circle cy="64" r="44" fill="{face}" stroke="#EDE8F6" stroke-width="3"/>'
    )
    out += emblem(band, 0, 64, 1.02, sign) + shape("M-34 42Q-20 24 4 24Q-18 32 -30 48Z", "#FFFFFF", more='opacity=".35"')
    return out


def stick(turn=0):
    """A drumstick, held at 0, 0, pointing up."""
    return (
        f'<g transform="rotate({turn})">'
        + line("M0 16L0 -56", "#7A4A20", 8)
        + line("M0 16L0 -56", "#F0C88A", 5)
        + '<ellipse cy="-58" rx="4.4" ry="6" fill="#F0C88A" stroke="#7A4A20" stroke-width="1.6"/></g>'
    )
