"""Whole people as still pictures: `figure` is a small figure, `bust` a half-figure, `face_icon` a round portrait."""
import math

from kit.colours import BAND, INK, mix, shade, tint
from kit.svg import along, clip, curve, glow, gradient, group, line, num, path, ribbon, shape, star_path, uid
from people.arms import arm, bent_arm, hand, portrait_hand
from people.cast import find_member
from people.clothes import Body, TOPS, flower
from people.heads import head
from people.headwear import leaf, petals
from people.instruments import drums, guitar, keys, microphone, stick


K = 0.5  # drawing units to pixels at s = 1


def legs_of(member, pose, hip):
    """Hip, knee, ankle for both legs; y grows downwards, the floor is 0."""
    if pose == "jump":
        return [[(-22, hip), (-50, hip + 50), (-34, hip + 96)], [(22, hip), (44, hip + 62), (74, hip + 104)]]
    if pose == "play" and member["role"] in ("guitar", "bass"):
        return [[(-22, hip), (-34, hip * 0.5), (-46, -16)], [(22, hip), (36, hip * 0.52), (50, -16)]]
    if pose == "wave":
        return [[(-20, hip), (-22, hip * 0.5), (-22, -16)], [(20, hip), (30, hip * 0.5), (28, -16)]]
    return [[(-21, hip), (-25, hip * 0.5), (-27, -16)], [(21, hip), (26, hip * 0.5), (30, -16)]]


SHOES = {
    "corv": ("#1E1722", "#D81E4A", 0.50),
    "ebbenhall": ("#7A4A2E", "#E9C98C", 0.22),
    "tbx": ("#F7FBFF", "#12AEDD", 0.10),
    "solvin": ("#FFFFFF", "#FF8A1F", 0.0),
    "nightvane": ("#2D1A5E", "#FFD36B", 0.62),
}
SOCKS = {
    "corv": ("#3A2D42", 0),
    "ebbenhall": ("#F4EAD2", 0.55),
    "tbx": ("#DFF6FF", 0.62),
    "solvin": ("#FFFFFF", 0.86),
    "nightvane": ("#C9B2F2", 0.2),
}


def leg(member, pts, side, with_shoe=True):
    (sole, trim, high), (sock, sock_top) = SHOES[member["band"]], SOCKS[member["band"]]
    skin, c, lw = member["skin"], trouser_colour(member), 3.2

    def tube(t0, t1, w0, w1, fill):
        p = [along(pts, t0 + (t1 - t0) * i / 3) for i in range(4)]
        g, ref = gradient([tint(fill, 0.06), fill, shade(fill, 0.24)], 10)
        return g + shape(ribbon(p, [w0 + (w1 - w0) * i / 3 for i in range(4)]), ref, shade(fill, 0.55), lw)

    bottom = member["bottom"]
    out = ""
    if bottom == "trousers":
        wide = {"solvin": 1.1, "tbx": 1.12, "corv": 0.92}.get(member["band"], 1)
        out += tube(0, 1.02, 45, 33 * wide, c)
        x, y = along(pts, 0.5)
        out += line(
            f"M{num(x - 13)} {num(y - 3)}Q{num(x)} {num(y + 3)} {num(x + 9)} {num(y - 2)}"
            f"M{num(x - 11)} {num(y + 6)}Q{num(x)} {num(y + 10)} {num(x + 8)} {num(y + 5)}",
            shade(c, 0.6),
            2.2,
            0.5,
        )
        if member["band"] == "tbx":
            p = [along(pts, t) for t in (0.05, 0.5, 0.96)]
            out += line(curve([(x + side * 17, y) for x, y in p]), member["accent"], 4.4)
    else:
        out += tube(0, 1, 36, 25, skin)
        if sock_top < 0.86:
            out += tube(sock_top, 1, 35 - sock_top * 8, 27, sock)
            if member["band"] == "nightvane":
                out += "".join(
                    line(f"M{num(along(pts, t)[0] - 13)} {num(along(pts, t)[1])}H{num(along(pts, t)[0] + 13)}", "#7A4BD0", 5, 0.7)
                    for t in (0.3, 0.42, 0.54)
                )
            if member["band"] in ("tbx", "ebbenhall"):
                x, y = along(pts, sock_top + 0.05)
                out += line(f"M{num(x - 14)} {num(y)}H{num(x + 14)}", trim if member["band"] == "tbx" else "#3DA35D", 4)
        if bottom == "shorts":
            out += tube(0, 0.42, 48, 47, c) + tube(0.37, 0.44, 49, 49, tint(c, 0.2))
    if high > 0.15:
        out += tube(1 - high * 0.9, 1, 34, 31, sole)
        x, y = along(pts, 1 - high * 0.86)
        out += line(f"M{num(x - 15)} {num(y)}Q{num(x)} {num(y + 4)} {num(x + 15)} {num(y)}", trim, 4.4)
    return out + shoe(member, pts, side, sole, trim) if with_shoe else out


def sitting_leg(member, side):
    """Stretched out towards the viewer: a short thigh, a knee, and the sole of the shoe."""
    (sole, trim, high), (sock, top) = SHOES[member["band"]], SOCKS[member["band"]]
    c = trouser_colour(member) if member["bottom"] in ("trousers", "shorts") else member["skin"]
    pts = [(side * 18, -34), (side * 36, -40), (side * 54, -34), (side * 64, -26)]
    lower = {"trousers": c}.get(member["bottom"], sole if high > 0.3 else sock if top < 0.8 else member["skin"])
    out = ""
    for p, w, fill in ((pts, [44, 42, 36, 32], c), (pts[2:], [37, 33], lower)):
        g, ref = gradient([tint(fill, 0.1), fill, shade(fill, 0.26)], 80)
        out += g + shape(ribbon(p, w), ref, shade(fill, 0.55), 3.2)
    ink = shade(sole, 0.6)
    s = shape("M-16 -20Q-15 -29 0 -29T16 -20L18 12Q17 26 0 26T-18 12Z", sole, ink, 3.2)
    s += shape("M-12 -18Q-11 -24 0 -24T12 -18L13 10Q12 20 0 20T-13 10Z", trim, shade(trim, 0.4), 2) + line(
        "M-8 -12H8M-9 -4H9M-9 8H9M-6 14H6", shade(trim, 0.4), 2.6, 0.7
    )
    return out + group(s, side * 70, -24, turn=side * 16)


def shoe(member, pts, side, sole, trim):
    (x0, y0), (x, y) = pts[-2:]
    turn = math.degrees(math.atan2(x0 - x, y - y0)) * 0.8
    ink, band = shade(sole, 0.6), member["band"]
    g, ref = gradient([tint(sole, 0.2), sole, shade(sole, 0.25)], 70)
    s = shape(curve([(-15, -12), (15, -12), (20, -1), (29, 6), (30, 15), (-17, 15), (-19, 4)], True), ref, ink, 3.2)
    s += shape("M-18 11H31Q32 18 27 18H-15Q-19 18 -18 11Z", trim if band in ("tbx", "solvin") else shade(sole, 0.45), ink, 2.4)
    if band in ("tbx", "solvin"):
        s += line("M6 -6L14 -8M10 0L19 -3M16 5L24 2", trim if band == "solvin" else "#1A4B8E", 2.8) + (
            path("M-14 6Q-2 6 6 -6L10 6Z", trim) if band == "tbx" else ""
        )
    elif band == "nightvane":
        s += path(star_path(8, 2, 7, 0.45), trim)
    elif band == "corv":
        s += line("M-15 -4L16 -4M-16 4H20", trim, 2.4)
    else:
        s += line("M8 -4Q14 0 12 8", trim, 2.6) + line("M12 -4H20", trim, 2.4)
    return g + group(s, x, y, turn=turn, flip=side < 0)


def trouser_colour(member):
    return (
        {"corv": "#2E2536", "ebbenhall": "#6B5138", "tbx": "#1C3F78", "solvin": "#3FA3C9", "nightvane": "#2A1A52"}[member["band"]]
        if member["id"] not in (17, 19, 14, 9)
        else {17: "#2F8FB8", 19: "#3A6FB8", 14: "#FFD84A", 9: "#8A6E48"}[member["id"]]
    )


def skirt(member, hip, waist, pose):
    """Pleats from waist to knee, or a long swinging skirt."""
    c, a = member["cloth"], member["accent"]
    if member["band"] in ("solvin", "tbx") and member["cloth"] > "#E":
        c = a
    if member["bottom"] == "long":
        c = {"ebbenhall": "#E9DDBE", "solvin": "#E8483F"}.get(member["band"], c)
    length, flare = (118, 94) if member["bottom"] == "long" else (62, 82)
    if pose == "sit":
        length, flare = 62, 82 if member["bottom"] == "skirt" else 104
    if pose == "jump":
        length, flare = length * 0.9, flare * 1.16
    k, g = 8, gradient([tint(c, 0.14), c, shade(c, 0.3)], 25)
    y1 = waist + length
    hem = []
    for i in range(k + 1):
        u = 1 - 2 * i / k
        hem += [(u * flare, y1 - abs(u) ** 2 * 14, 1)]
        if i < k:
            v = u - 1 / k
            hem += [(v * flare, y1 + 5 - abs(v) ** 2 * 14)]
    d = curve([(-44, waist, 1), (0, waist - 3), (44, waist, 1), (58, waist + 20)] + hem + [(-58, waist + 20)], True)
    inside = shape(d, g[1])
    for i in range(1, k):
        u = 1 - 2 * i / k
        inside += path(
            f"M{num(u * 40)} {num(waist)}L{num(u * flare)} {num(y1 + 8)}L{num((u + .13) * flare)} {num(y1 + 8)}Z",
            shade(c, 0.5),
            'opacity=".32"',
        )
    inside += line(curve([(x, y - 9) for x, y, *_ in hem]), a if c != a else "#FFFFFF", 4.6, 0.95)
    if member["band"] == "ebbenhall" and member["bottom"] == "skirt":
        inside += "".join(
            line(f"M-90 {num(waist + q)}Q0 {num(waist + q + 10)} 90 {num(waist + q)}", "#F3D58A", 2.4, 0.6) for q in (16, 34)
        )
    if member["band"] == "solvin" and member["bottom"] == "long":
        inside += "".join(
            flower(x, waist + y, 12, "#FFD25C", "#FFFFFF") for x, y in ((-42, 50), (6, 32), (46, 66), (-12, 86), (60, 98), (-68, 92))
        )
    return g[0] + clip(d, inside) + shape(d, "none", shade(c, 0.6), 3.2)


def behind(member, top, hip, pose, lining=None):
    """Coat tails and capes that hang behind the legs."""
    c, a = member["cloth"], member["accent"]
    swing = 20 if pose == "jump" else 0
    if member["top"] == "coat":
        tips = [(-78, hip + 104), (-42, hip + 78), (-16, hip + 110), (0, hip + 84), (16, hip + 110), (42, hip + 78), (78, hip + 104)]
    elif member["top"] == "tails":
        tips = [(-64, hip + 112), (-34, hip + 92), (0, hip + 20), (34, hip + 92), (64, hip + 112)]
    else:
        return ""
    pts = [(-42, top + 60)] + [(x * (1 + swing / 60), y - swing, 1) for x, y in tips] + [(42, top + 60)]
    d = curve(pts, True)
    lining = lining or (shade(a, 0.3) if member["band"] == "corv" else mix(c, "#8A4DF0", 0.5))
    return shape(d, lining, shade(c, 0.6), 3.4) + "".join(
        line(f"M{num(x * .5)} {num(hip)}L{num(x * .96)} {num(y - 12 - swing)}", shade(lining, 0.5), 2.6, 0.5) for x, y in tips
    )


# arms in the torso's space: shoulder, elbow, wrist; left as seen, then right; and each hand's turn and kind
ARMS = {
    "stand": (([(-41, 18), (-60, 56), (-60, 94)], 6, "relaxed"), ([(41, 18), (74, 54), (54, 90)], 60, "fist")),
    "wave": (([(-41, 18), (-62, 54), (-66, 92)], 10, "relaxed"), ([(41, 18), (92, 14), (118, -36)], 192, "open")),
    "jump": (([(-41, 18), (-94, 6), (-128, -46)], 160, "open"), ([(41, 18), (94, 6), (130, -46)], 200, "open")),
    "sit": (([(-41, 18), (-66, 58), (-50, 94)], -20, "relaxed"), ([(41, 18), (66, 58), (50, 94)], 20, "relaxed")),
    "vocals": (([(-41, 18), (-84, 28), (-108, -8)], 150, "open"), ([(41, 18), (72, 46), (46, 20)], 190, "fist")),
    "guitar": (([(-41, 18), (-76, 62), (-28, 90)], -60, "fist"), ([(41, 18), (78, 70), (74, 52)], 168, "fist")),
    "bass": (([(-41, 18), (-76, 62), (-28, 94)], -60, "fist"), ([(41, 18), (82, 72), (92, 46)], 160, "fist")),
    "keys": (([(-41, 18), (-70, 56), (-52, 92)], 0, "relaxed"), ([(41, 18), (70, 56), (52, 92)], 0, "relaxed")),
    "drums": (([(-41, 18), (-84, 38), (-88, -4)], 180, "fist"), ([(41, 18), (80, 56), (72, 74)], 130, "fist")),
}


def posed_arm(member, pose, k):
    """The arm on side k (-1 or 1), and where its hand is."""
    man = member["sex"] == "m"
    pts, turn, kind = ARMS[member["role"] if pose == "play" else pose][k > 0]
    pts = [(px + (k * 4 if man and j == 0 else 0), py) for j, (px, py) in enumerate(pts)]
    wx, wy = pts[-1]
    ex, ey = pts[1]
    d = math.hypot(wx - ex, wy - ey) or 1
    hx, hy = wx + (wx - ex) / d * 8, wy + (wy - ey) / d * 8
    mid = [(pts[0][0] * 0.5 + ex * 0.5 + k * 3, pts[0][1] * 0.5 + ey * 0.5 - 2), (ex, ey), (wx * 0.5 + ex * 0.5, wy * 0.5 + ey * 0.5)]
    return hand(member, hx, hy, 12.5, turn, kind) + arm(member, [pts[0]] + mid + [pts[-1]], 28 if man else 25, 3.2), (hx, hy)


def instrument(member, left_hand, right_hand):
    """What the member plays, in three layers: standing before them, held under the arms, held before the face."""
    band, role = member["band"], member["role"]
    if role in ("guitar", "bass"):
        way = curve([(-38, 4), (6, 44), (34, 92)])
        strap = line(way, shade(member["accent"], 0.2), 9) + line(way, tint(member["accent"], 0.2), 2)
        return "", strap + group(guitar(band, role == "bass"), -18, 92, 0.76, -24), ""
    if role == "vocals":
        return "", "", group(microphone(band), 28, -18, 0.95, -32)
    if role == "keys":
        return group(keys(band), 0, -118), "", ""
    return group(drums(band), 0, -118, 1.0), group(stick(-24), *left_hand) + group(stick(-62), *right_hand), ""


def lower_body(member, pose, hip):
    lower = "" if pose == "sit" else "".join(leg(member, p, k) for p, k in zip(legs_of(member, pose, hip), (-1, 1)))
    lower += shape(
        curve([(-44, hip - 26), (44, hip - 26), (46, hip + 8), (16, hip + 20), (0, hip + 14), (-16, hip + 20), (-46, hip + 8)], True),
        trouser_colour(member),
        shade(trouser_colour(member), 0.55),
        3,
    )
    if member["bottom"] in ("skirt", "long"):
        lower += skirt(member, hip, hip - 24, pose)
    if pose == "sit":
        lower += sitting_leg(member, -1) + sitting_leg(member, 1)
    return lower


def floor_shadow(pose):
    g, ref = glow([(0, INK, 0.34), (0.6, INK, 0.2), (1, INK, 0)])
    w = 70 if pose == "jump" else 92
    return g + f'<ellipse cx="0" cy="2" rx="{w}" ry="{w * .17:.0f}" fill="{ref}"/>'


def figure(member, pose="stand", face="smile", x=0, y=0, s=1, eyes=None, mouth=None, shadow=True, flip=False):
    member = find_member(member)
    role, tall = member["role"], member["height"] - 148
    b = Body(member, False)
    b.T = 118 + tall * 0.36
    hip = -42 if pose == "sit" else -(146 + tall * 0.9)
    lean = {"wave": -2, "jump": 3}.get(pose, 0) + (-3 if pose == "play" and role in ("guitar", "bass") else 0)
    tilt = {"wave": 7, "jump": -5, "sit": 4, "stand": 0}.get(pose, -5 if role != "drums" else 6)
    upper = lambda inside: group(inside, 0, hip - b.T + 12, turn=lean)
    skull = lambda inside: group(inside, 0, -100, turn=tilt)

    (left, left_hand), (right, right_hand) = posed_arm(member, pose, -1), posed_arm(member, pose, 1)
    layers = dict(head(member, face, eyes, mouth))
    back, fore = skull(layers.pop("hair_back")), skull("".join(layers.values()))
    neck = shape("M-16 -22L-17 6Q0 18 17 6L16 -22Z", shade(mix(member["skin"], "#D9566A", 0.25), 0.2), shade(member["skin"], 0.5), 3)
    torso = neck + TOPS[member["top"]](b)
    front, hold, over = instrument(member, left_hand, right_hand) if pose == "play" else ("", "", "")
    inner = upper(back + behind(member, 0, b.T - 12, pose)) + lower_body(member, pose, hip)
    if pose == "play" and role == "vocals":
        inner += upper(left + torso + fore + over + right)
    elif pose == "play" and role == "keys":
        inner += upper(torso) + front + upper(left + right + fore)
    elif pose in ("jump", "wave"):
        inner += upper(left + right + torso + fore)
    else:
        inner += upper(torso + hold + left + right + fore) + front
    if pose == "jump":
        inner = group(inner, 0, -64)
    return group((floor_shadow(pose) if shadow else "") + inner, x, y, s * K, flip=flip)


# how members hold themselves in a portrait: what the arm on the right does
GESTURES = {
    1: "chest",
    2: "hip",
    3: "hip",
    4: "hold",
    5: "peace",
    6: "mic",
    7: "hold",
    8: "chest",
    9: "hip",
    10: "wave",
    11: "peace",
    12: "hip",
    13: "hip",
    14: "wave",
    15: "peace",
    16: "wave",
    17: "hip",
    18: "chest",
    19: "wave",
    20: "hip",
    21: "mic",
    22: "chest",
    23: "hold",
    24: "hip",
    25: "peace",
}


def bust_arm(member, gesture, side, sh, w):
    """Returns the arm behind the body and what lies in front of it."""
    k = lambda pts: [(side * x, y) for x, y in pts]
    if gesture in ("rest", "hip"):
        pts = (
            [(sh * 0.74, 30), (sh + 4, 92), (sh + 16, 170), (sh + 20, 250), (sh + 14, 330), (sh + 8, 410)]
            if gesture == "rest"
            else [(sh * 0.74, 30), (sh + 8, 96), (sh + 34, 168), (sh + 52, 232), (sh + 22, 290), (sh - 26, 338)]
        )
        return arm(member, k(pts), w, 3.4), ""
    upper = [(sh * 0.74, 30), (sh + 4, 92), (sh + 14, 158), (sh + 18, 222)]
    if gesture == "chest":
        fore, turn, kind = [(sh + 14, 228), (sh - 22, 218), (38, 186)], -58, "chest"
    elif gesture == "mic":
        fore, turn, kind = [(sh + 14, 226), (sh - 4, 172), (58, 112)], -20, "grip"
    else:
        fore, turn, kind = [(sh + 16, 226), (sh + 34, 160), (sh + 42, 88)], 6, "peace" if gesture == "peace" else "open"
    hand_ = portrait_hand(member, kind)
    if kind == "grip":
        hand_ = group(microphone(member["band"]), 2, -92, 1.55) + hand_
    x, y = fore[-1]
    behind, front = bent_arm(member, k(upper), k(fore), w, 3.4)
    return behind, group(hand_, side * x, y, 1.0, turn * side, flip=side < 0) + front


def bust_playing(member, sh, w):
    """Both arms at the member's instrument: (left behind, right behind, front)."""
    L = lambda pts: [(-x, y) for x, y in pts]
    band, role = member["band"], member["role"]
    upper = [(sh * 0.74, 30), (sh + 4, 92), (sh + 18, 158), (sh + 30, 222)]
    if role in ("guitar", "bass"):
        back_l, fore_l = bent_arm(member, L(upper), L([(sh + 24, 230), (sh - 16, 258), (58, 270)]), w, 3.4)
        back_r, fore_r = bent_arm(member, upper, [(sh + 38, 262), (sh + 50, 256), (sh + 54, 234)], w, 3.4)
        strap = curve([(-64, 8), (0, 104), (56, 214)])
        strap = (
            line(strap, shade(member["accent"], 0.45), 25)
            + line(strap, member["accent"], 18)
            + line(strap, tint(member["accent"], 0.45), 2.4)
        )
        hand_l = group(portrait_hand(member, "chest"), -60, 270, 0.95, 104)
        hand_r = group(portrait_hand(member, "fret"), sh + 54, 236, 0.95, -14)
        return back_l, back_r, strap + group(guitar(band, role == "bass"), -28, 290, 1.75, -33) + hand_l + fore_l + hand_r + fore_r
    if role == "keys":
        back_l, fore_l = bent_arm(member, L(upper), L([(sh + 24, 228), (sh + 2, 262), (70, 292)]), w, 3.4)
        back_r, fore_r = bent_arm(member, upper, [(sh + 24, 228), (sh + 2, 262), (70, 292)], w, 3.4)
        hands = group(portrait_hand(member, "chest"), -68, 290, 0.84, 160) + group(
            portrait_hand(member, "chest"), 68, 290, 0.84, 200, flip=True
        )
        return back_l, back_r, group(keys(band), 0, 362, 1.9) + hands + fore_l + fore_r
    back_l, fore_l = bent_arm(member, L(upper), L([(sh + 16, 226), (sh + 34, 160), (sh + 40, 92)]), w, 3.4)
    back_r, fore_r = bent_arm(member, upper, [(sh + 14, 228), (sh - 22, 214), (30, 172)], w, 3.4)
    grip = portrait_hand(member, "grip")
    hand_l = group(group(stick(), 2, -34, 2) + grip, -sh - 40, 90, 1, -10, flip=True)
    hand_r = group(group(stick(), 2, -34, 2) + grip, 28, 172, 1, -52)
    return back_l, back_r, hand_r + fore_r + hand_l + fore_l


def keepsake(member):
    """What a member holds with both hands, around 0, 0: flowers, a cup, or a cloth star."""
    if member["band"] == "ebbenhall":
        stalks = "".join(line(f"M0 40L{x} {y}", "#3F7D4A", 6) for x, y in ((-52, -44), (-20, -74), (20, -72), (52, -40), (0, -40)))
        wrap = shape(
            curve([(-66, -34, 1), (-30, -12), (0, -22), (30, -12), (66, -34, 1), (24, 56), (0, 66), (-24, 56)], True),
            "#FFF6DF",
            "#A98A5A",
            3.2,
        ) + line("M-30 -10L-8 54M30 -10L8 54", "#D9C08F", 3, 0.8)
        blooms = "".join(leaf(x, y, 42, t) for x, y, t in ((-62, -46, -70), (62, -42, 70), (-36, -86, -30), (38, -86, 34))) + "".join(
            petals(x, y, r, c, "#FFC93C", 5, x)
            for x, y, r, c in (
                (-50, -56, 27, "#FFFFFF"),
                (50, -54, 27, "#F7B7C5"),
                (-18, -86, 27, "#F7B7C5"),
                (22, -88, 26, "#FFFFFF"),
                (0, -50, 31, "#FFE08A"),
            )
        )
        return (
            stalks
            + blooms
            + wrap
            + shape(curve([(-20, 40), (0, 34), (20, 40), (20, 52), (0, 48), (-20, 52)], True), "#E07A5C", "#8A3A28", 3)
        )
    if member["band"] == "corv":
        steam = "".join(line(f"M{x} -66C{x - 14} -84 {x + 14} -98 {x} -118", "#FFFFFF", 7, 0.4) for x in (-16, 12))
        g, cup = gradient(["#FFFFFF", "#E4DDEE", "#A79CBC"], 10)
        return (
            steam
            + g
            + shape("M-46 -44H46Q46 26 18 42H-18Q-46 26 -46 -44Z", cup, "#4A3F5E", 3.4)
            + '<ellipse cy="-44" rx="46" ry="11" fill="#5A2E22" stroke="#4A3F5E" stroke-width="3.4"/>'
            + path(star_path(0, 0, 15, 0.42, 4), "#D81E4A")
        )
    g, cloth_ = gradient(["#FFF3C4", "#FFD36B", "#E8A23C"], 60)
    face = (
        line("M-20 -4Q-14 -12 -8 -4M8 -4Q14 -12 20 -4M-7 9Q0 15 7 9", "#8A5A14", 4)
        + '<ellipse cx="-26" cy="7" rx="7" ry="4" fill="#FF9A8A"/><ellipse cx="26" cy="7" rx="7" ry="4" fill="#FF9A8A"/>'
    )
    return g + group(
        shape(star_path(0, 0, 76, 0.56, 5, 22), cloth_, "#8A5A14", 3.6)
        + path(star_path(0, 0, 60, 0.56, 5, 16), "none", 'stroke="#B97A1E" stroke-width="2.6" stroke-dasharray="7 6"')
        + face,
        0,
        -30,
    )


def bust_layers(member, face="smile", eyes=None, mouth=None, gesture=None):
    """The half-figure from back to front as (name, svg); the lower edge is y = 0."""
    member = find_member(member)
    b = Body(member, True)
    man = member["sex"] == "m"
    top, head_y = -372, -372 - 128
    tilt = -3 if member["id"] % 2 else 3
    parts = dict(head(member, face, eyes, mouth, True))
    at_head = lambda t: group(t, 0, head_y, 0.98, tilt)
    w, sh = (56, 108) if man else (46, 92)
    gesture = gesture or GESTURES[member["id"]]
    if gesture == "hold":
        upper = [(sh * 0.74, 30), (sh + 4, 92), (sh + 14, 158), (sh + 18, 222)]
        fore = [(sh + 14, 228), (sh - 18, 224), (48, 206)]
        flip_ = lambda pts: [(-x, y) for x, y in pts]
        right, front_r = bent_arm(member, upper, fore, w, 3.4)
        left, front_l = bent_arm(member, flip_(upper), flip_(fore), w, 3.4)
        over = (
            group(keepsake(member), 0, 158, 1.05)
            + group(portrait_hand(member, "chest"), 48, 207, 0.86, -50)
            + group(portrait_hand(member, "chest"), -48, 207, 0.86, 50, flip=True)
            + front_r
            + front_l
        )
    elif gesture == "play" and member["role"] != "vocals":
        left, right, over = bust_playing(member, sh, w)
    else:
        right, over = bust_arm(member, "mic" if gesture == "play" else gesture, 1, sh, w)
        left, _ = bust_arm(member, "rest", -1, sh, w)
    k = b.neck
    skin, dark = member["skin"], shade(mix(member["skin"], "#D9566A", 0.3), 0.22)
    neck_d = curve([(-k, -62), (-k, -14), (-k - 34, 8), (0, 44), (k + 34, 8), (k, -14), (k, -62)], True)
    neck = clip(
        neck_d,
        shape(neck_d, skin) + shape(curve([(-70, -70), (70, -70), (k + 4, -16), (4, 8), (-k, -22)], True), dark, more='opacity=".75"'),
    ) + shape(neck_d, "none", shade(skin, 0.48), 3)
    out = [
        ("hair_back", at_head(parts.pop("hair_back"))),
        ("neck", group(neck, 0, top)),
        ("arm_r", group(right, 0, top)),
        ("arm_l", group(left, 0, top)),
        ("body", group(TOPS[member["top"]](b), 0, top)),
    ]
    front = [("arm_front", group(over, 0, top))]
    head_ = [(name, at_head(svg)) for name, svg in parts.items()]
    return out + front + head_


def bust(member, face="smile", x=0, y=0, s=1, eyes=None, mouth=None, flip=False, gesture=None):
    """gesture: rest, hip, chest, hold, mic, peace, wave or play; none takes the member's own."""
    i = uid("b")
    inner = "".join(svg for _, svg in bust_layers(member, face, eyes, mouth, gesture=gesture))
    return f'<clipPath id="{i}"><rect x="-400" y="-900" width="800" height="900"/></clipPath>' + group(
        f'<g clip-path="url(#{i})">{inner}</g>', x, y, s, flip=flip
    )


def face_icon(member, x=0, y=0, r=40, face="smile"):
    """A round portrait for lists, talk and rooms: the small figure's head on the band's colour, with a ring."""
    member = find_member(member)
    a, b, c = BAND[member["band"]]
    g, wall = gradient([mix(a, "#FFFFFF", 0.3), mix(a, b, 0.6)], 80)
    i, k = uid("f"), r / 118
    parts = head(member, face)
    neck = shape("M-60 190Q-56 112 -18 104V80H18V104Q56 112 60 190Z", member["cloth"], shade(member["cloth"], 0.5), 3) + shape(
        "M-17 70V104Q0 116 17 104V70Z", member["skin"]
    )
    inner = parts[0][1] + neck + "".join(svg for _, svg in parts[1:])
    return group(
        f'{g}<circle r="{r}" cy="{r * .06:.1f}" fill="{c}" opacity=".25"/>'
        f'<circle r="{r}" fill="{wall}"/><clipPath id="{i}"><circle r="{r * .93:.1f}"/></clipPath>'
        f'<g clip-path="url(#{i})">{group(inner, 0, r * .10, k * .84)}</g>'
        f'<circle r="{r * .955:.1f}" fill="none" stroke="#fff" stroke-width="{r * .09:.1f}"/>'
        f'<circle r="{r:.1f}" fill="none" stroke="{b}" stroke-width="{r * .045:.1f}"/>',
        x,
        y,
    )
