"""Small figures seen from behind: hair, hats, the backs of clothes and the heels of shoes."""
from kit.colours import mix, shade, tint
from kit.svg import clip, curve, gradient, group, line, outlined, shape, vertical
from people.arms import sleeve_colour
from people.clothes import cloth, flower
from people.figures import SHOES
from people.hair import CROWN, draw_hair_back, hair_colours, hair_front, lock_points, puff, ring, tress
from people.heads import ear
from people.headwear import headwear
from people.instruments import emblem

CLIPS = ("feather", "leaf", "flower", "sunclip", "mask", "stars", "spectacles")  # pinned on at the front: from behind they only peep out
COVERED_EARS = ("long", "wavy", "wavylong", "maneback", "bob", "shag", "mop", "drills", "tufts")
BACK_OF_HEAD = curve([(-92, 30), *CROWN, (92, 30), (56, 72), (0, 84), (-56, 72)], True)


def hair(member):
    """All of the hair in the head's space, the mirror image of what shows from the front."""
    pinned = headwear(member)[2] if member["extra"] in CLIPS else ""
    ears = "" if member["back"] in COVERED_EARS else ear(member, -1) + ear(member, 1)
    quiff = hair_front(member)[0] if member["front"] == "quiff" else ""
    dark_half = clip("M-8 -200H-200V200H4Z", crown(member | {"hair": member["tip"]})) if member["back"] == "halves" else ""
    tie = (
        line("M10 -112Q26 -96 46 -96", "#0F5E66", 18) + line("M10 -112Q26 -96 46 -96", "#2FB0C8", 12)
        if member["extra"] == "sunclip"
        else ""
    )
    return group(pinned + quiff + draw_hair_back(member) + ears + crown(member) + dark_half + tie, flip=True)


def crown(member):
    """What covers the back of the head: locks from the whorl to the nape, curls, or rows."""
    c, tip, ink = hair_colours(member)
    g, fill = vertical(-118, 110, [(0, tint(c, 0.1)), (0.45, c), (1, mix(shade(c, 0.2), tip, 0.25))])
    lit = tint(mix(c, tip, 0.25), 0.5) if c < "#B" else "#FFFFFF"
    if member["front"] == "curls":
        spots = [
            (-44, 54),
            (44, 54),
            (0, 62),
            (-72, 4),
            (72, 4),
            (-26, 10),
            (26, 8),
            (-70, -50),
            (70, -50),
            (0, -36),
            (-38, -84),
            (38, -84),
        ]
        lights = "".join(line(f"M{x - 9} {y - 6}Q{x - 4} {y - 15} {x + 7} {y - 12}", lit, 4.5, 0.55) for x, y in spots[3:])
        return g + outlined([BACK_OF_HEAD] + [puff(x, y, 30, 7, i * 0.3) for i, (x, y) in enumerate(spots)], fill, ink, 3.4, 0.5) + lights
    if member["front"] == "cropped":
        rows = [curve([(x * 0.72, 78 - abs(x) * 0.3), (x * 1.04, -6), (x * 0.86, -70), (x * 0.35, -114)]) for x in range(-84, 85, 28)]
        lights = "".join(line(curve([(x, -30), (x * 0.84, -72)]), lit, 4, 0.4) for x in (-70, -42, -14, 14))
        return g + outlined([BACK_OF_HEAD], fill, ink, 3.4) + "".join(line(row, ink, 2.6, 0.55) for row in rows) + lights
    reach = 128 if member["back"] in ("long", "wavy", "wavylong", "maneback") else 104
    tips = [(x, reach - abs(x) * 0.5 + i % 3 * 4, 46, x * 0.2) for i, x in enumerate((-84, 84, -62, 62, -36, 38, -12, 14))]
    locks = [(lock_points(0, tip), tip[2]) for tip in tips]
    shapes = [BACK_OF_HEAD] + [tress(points, width, hook=-0.05) for points, width in locks]
    return g + outlined(shapes, fill, ink, 3.4) + ring(locks, lit, 0.62 if c > "#B" else 0.42)


def hat(member):
    """What is worn over the hair, in the head's space."""
    kind = member["extra"]
    if kind in CLIPS or kind == "monocle":
        return ""
    if kind in ("visor", "goggles"):
        strap, colour = "M-100 -46Q0 -16 100 -46", "#FFD84A" if kind == "goggles" else "#12AEDD"
        return line(strap, "#22324F", 19) + line(strap, colour, 12)
    if kind in ("cap", "flatcap"):
        c = "#FFFFFF" if kind == "cap" else "#7C6A45"
        wide = 104 if kind == "cap" else 118
        g, fill = gradient([tint(c, 0.25), c, shade(c, 0.25)], 50)
        dome = curve([(-104, -28, 1), (-wide + 4, -84), (-58, -132), (0, -144), (58, -132), (wide - 4, -84), (104, -28, 1), (0, -8)], True)
        seams = line("M0 -143V-44M-34 -138C-60 -100 -64 -60 -60 -16M34 -138C60 -100 64 -60 60 -16", shade(c, 0.45), 2.4, 0.5)
        buckle = shape("M-24 -10Q-22 -44 0 -44T24 -10Z", shade(member["hair"], 0.1), shade(c, 0.6), 3) + line("M-24 -12H24", "#4BC8F2", 9)
        return g + shape(dome, fill, shade(c, 0.6), 3.6) + seams + (buckle if kind == "cap" else "")
    if kind == "headband":
        return (
            line("M-98 -26Q0 4 98 -26", "#14506B", 24)
            + line("M-98 -26Q0 4 98 -26", "#2FA7D8", 17)
            + line("M-94 -25Q0 3 94 -25", "#FFF3D2", 4)
        )
    front = headwear(member)[2]
    return front and group(front, flip=True)


def torso(b):
    """The back of whatever is worn on top, in the torso's space."""
    member, c, a = b.member, b.cloth, b.accent
    top = member["top"]
    belt = lambda v, colour: b.panel(
        [(-1.01, v, 1), (0, v + 0.02), (1.01, v, 1), (1.01, v + 0.08, 1), (0, v + 0.1), (-1.01, v + 0.08, 1)], colour
    )
    collar = lambda colour: b.panel([(-0.42, -0.08), (0, -0.06), (0.42, -0.08), (0.52, 0.05), (0, 0.1), (-0.52, 0.05)], colour)
    bow = lambda v: b.panel([(0, v), (0.5, v - 0.12), (0.56, v + 0.08)], a, True) + b.panel(
        [(0, v), (0.34, v + 0.3, 1), (0.14, v + 0.32, 1)], a, True
    )
    spine = b.seam([(0, 0.12), (0, 1.02)], shade(c, 0.6), 0.8, 0.6)
    if top in ("jacket", "gilet"):
        outer, sign = (c, a) if top == "jacket" else (a, c)
        return cloth(b, outer) + emblem(member["band"], *b.P(0, 0.42), 0.72, sign) + belt(0.74, sign) + collar(tint(outer, 0.12))
    if top == "hoodie":
        hood = b.panel([(-0.68, -0.06), (0, -0.08), (0.68, -0.06), (0.6, 0.22), (0, 0.44), (-0.6, 0.22)], tint(c, 0.04))
        return cloth(b, c) + belt(0.36, a) + belt(0.94, shade(c, 0.12)) + hood + b.seam([(0, 0.04), (0, 0.42)], b.ink, 0.8, 0.5)
    if top in ("cape", "lantern"):
        hem = [(1.22, 0.5), (0.86, 0.6), (0.6, 0.54), (0.3, 0.63), (0, 0.57), (-0.3, 0.63), (-0.6, 0.54), (-0.86, 0.6), (-1.22, 0.5)]
        cape = b.panel([(-0.36, -0.07), (0.36, -0.07), (0.84, 0), (1.14, 0.16)] + hem + [(-1.14, 0.16), (-0.84, 0)], c)
        return (
            cloth(b, sleeve_colour(member, "linen" if top == "lantern" else "under"))
            + belt(0.8, a)
            + cape
            + b.seam([(u * 0.98, v - 0.035) for u, v in hem], a, 1.1, 1)
        )
    if top == "sailor":
        flap = b.panel([(-0.4, -0.07), (0.4, -0.07), (0.86, 0.02), (0.78, 0.42, 1), (-0.78, 0.42, 1), (-0.86, 0.02)], a)
        return (
            cloth(b, c) + flap + b.seam([(-0.7, 0.06), (-0.64, 0.35, 1), (0.64, 0.35, 1), (0.7, 0.06)], "#FFFFFF", 1.1, 1) + belt(0.9, a)
        )
    if top in ("gown", "sundress"):
        neckline = b.panel(
            [(-0.42, -0.04, 1), (0.42, -0.04, 1), (0.3, 0.2), (0, 0.28), (-0.3, 0.2)], b.skin if top == "sundress" else tint(a, 0.8)
        )
        return cloth(b, c) + spine + neckline + belt(0.7, a) + bow(0.75) + b.dot(0, 0.76, 5, tint(a, 0.3))
    if top == "shirt":
        flowers = "".join(
            flower(*b.P(u, v), 7, a, "#FFFFFF")
            for u, v in ((-0.6, 0.26), (0.2, 0.34), (0.7, 0.56), (-0.3, 0.62), (0.3, 0.86), (-0.7, 0.9))
        )
        return cloth(b, c) + flowers + collar(tint(c, 0.12))
    buttons = b.dot(-0.36, 0.72, 2.8, a) + b.dot(0.36, 0.72, 2.8, a)
    return (
        cloth(b, c)
        + spine
        + belt(0.67, shade(c, 0.25))
        + buttons
        + collar(sleeve_colour(member, "shirt") if top == "vest" else tint(c, 0.1))
    )


def heel(member):
    """A shoe whose toe points away and to the right, around its ankle."""
    sole, trim, _ = SHOES[member["band"]]
    ink = shade(sole, 0.6)
    g, fill = gradient([tint(sole, 0.2), sole, shade(sole, 0.25)], 70)
    upper = shape(curve([(-15, -12), (14, -13), (27, -6), (28, 4), (10, 15), (-15, 15), (-18, 2)], True), fill, ink, 3.2)
    under = shape(
        "M-17 11H9L28 1Q30 6 27 8L10 18H-14Q-18 18 -17 11Z", trim if member["band"] in ("tbx", "solvin") else shade(sole, 0.45), ink, 2.4
    )
    return g + upper + under + line("M-4 -9V7", trim, 4)
