"""Heads in their own space: skull centre at 0, 0, about 200 wide, chin near y = 100.

`portrait` chooses the finer proportions of half-figures over the round ones of small figures.
"""

from kit.colours import mix, shade, tint
from kit.svg import clip, curve, glow, gradient, group, line, path, ribbon, shape, uid, vertical
from people.hair import draw_hair_back, hair_front, hair_side
from people.headwear import headwear


# face -> left eye, right eye (as seen), brow drop, brow turn (inner ends down), mouth, blush
FACES = {
    "smile": ("open", "open", -1, -6, "smile", 0.5),
    "laugh": ("happy", "happy", -5, -5, "laugh", 0.8),
    "wink": ("open", "happy", -3, -4, "grin", 0.7),
    "serious": ("open", "open", 4, 9, "flat", 0.2),
    "sad": ("half", "half", -1, -16, "sad", 0.3),
    "surprised": ("wide", "wide", -12, -3, "round", 0.4),
    "angry": ("glare", "glare", 7, 19, "shout", 0.4),
    "shy": ("half", "half", -3, -10, "wavy", 1),
    "calm": ("closed", "closed", -3, -7, "smile", 0.6),
    "sing": ("closed", "closed", -4, -11, "laugh", 0.6),
    "joy": ("open", "open", -6, -6, "laugh", 0.8),
    "bold": ("open", "open", 3, 12, "grin", 0.4),
    "fierce": ("glare", "glare", 5, 15, "laugh", 0.4),
    "sly": ("half", "half", -2, 3, "smile", 0.4),
}
# each mouth: how it stands closed, half open and open
MOUTHS = {
    "smile": (15, 6),
    "laugh": (19, 8),
    "grin": (16, 7),
    "flat": (11, 0),
    "sad": (12, -6),
    "round": (8, 0),
    "shout": (15, -5),
    "wavy": (12, 1),
}
RESTING = {"laugh": "open", "round": "open", "shout": "half", "grin": "half"}


def face_shape(portrait, sex="f"):
    if portrait:
        j = 3 if sex == "m" else 0
        half = [(0, 107 + j), (20 + j, 102 + j), (48 + j, 82), (70 + j * 0.6, 50), (82, 14), (85, -16), (68, -76)]
    else:
        half = [(0, 97), (26, 94), (54, 81), (78, 55), (90, 20), (91, -14), (70, -76)]
    return curve(half + [(0, -106)] + [(-x, y) for x, y in half[:0:-1]], True)


# ---- eyes: drawn for the side +x, mirrored for the other --------------------------------------
EYES = {"round": (1.0, 1.06, -2), "sharp": (1.06, 0.9, -9), "soft": (1.02, 0.96, 3), "sleepy": (1.06, 0.84, 4)}


def shut_lids(state, lash, girl):
    up = -1 if state == "happy" else 1
    y = 8 if state == "happy" else 10
    d = ribbon([(-25, y), (-13, y + up * 9), (2, y + up * 12.5), (16, y + up * 8), (28, y - up * 1)], [0, 6, 7.5, 7, 0])
    lids = shape(d, lash)
    if state == "closed":
        lids += "".join(line(f"M{x} {y0}L{x + 6} {y0 + 7}", lash, 3.4) for x, y0 in ((14, 18), (22, 12)))
    elif girl:
        lids += line("M22 3L32 -2", lash, 3.4)
    return lids


def eyeball(member, state, side, low):
    """The iris's gradient, and the iris with its pupil and lights."""
    ix = 15 if state == "wide" else 19.5
    iy = 19 if state == "wide" else 26
    g1, iris = gradient(
        [(0, shade(member["eye"], 0.66), 1), (0.42, member["eye"], 1), (1, tint(mix(member["eye"], "#FFE9A0", 0.2), 0.5), 1)]
    )
    e, cy = member["eye"], 0 if state == "wide" else 1.6
    deep = shade(e, 0.7)
    ball = (
        f'<ellipse cy="{cy}" rx="{ix + .8}" ry="{iy + .8}" fill="{deep}"/>'
        f'<ellipse cy="{cy + .6}" rx="{ix - 1.8}" ry="{iy - 2}" fill="{iris}"/>'
        + path(
            f"M{-ix + 3} {cy - 2}A{ix - 3} {iy - 4} 0 0 1 {ix - 3} {cy - 2}"
            f"Q{ix * .5:.1f} {cy - iy * .5:.1f} 0 {cy - iy * .42:.1f}T{-ix + 3} {cy - 2}Z",
            deep,
            'opacity=".45"',
        )
        + f'<ellipse cy="{cy - 1}" rx="{ix * .40:.1f}" ry="{iy * .42:.1f}" fill="{shade(e, .84)}"/>'
        + shape(
            curve([(-12, cy + 9), (-6, cy + 17), (0, cy + 19.5), (6, cy + 17), (12, cy + 9), (0, cy + 14)], True),
            tint(mix(e, "#FFF3B0", 0.3), 0.7),
            more='opacity=".8"',
        )
        + "".join(f'<circle cx="{x}" cy="{cy + y:.1f}" r="1.5" fill="#fff" opacity=".8"/>' for x, y in ((-9.5, 6), (9.5, 2.5)))
    )
    # the light comes from the upper left on both eyes
    ball += (
        f'<ellipse cx="{-7 * side}" cy="{-9 + low * .5}" rx="6.6" ry="7.6" fill="#fff"/>'
        f'<ellipse cx="{7.5 * side}" cy="9.5" rx="3.4" ry="4" fill="#fff" opacity=".92"/>'
    )
    return g1, ball


def eye(member, state="open", side=1, gaze=(0, 0)):
    """One eye around 0, 0, about 52 wide; the iris may move by up to 6."""
    sx, sy, turn = EYES[member["eyes"]]
    lash = shade(mix(member["hair"], "#3A2038", 0.55), 0.45)
    if member["hair"] > "#C" and member["band"] != "corv":
        lash = shade(mix(member["hair"], "#5A3050", 0.75), 0.3)
    girl = member["sex"] == "f"
    flick = (
        curve([(22, -8), (31, -13), (36, -21, 1), (33, -7), (25, 3)], True)
        if girl
        else curve([(22, -9), (29, -9), (33, -13, 1), (30, -3), (25, 2)], True)
    )
    if state in ("happy", "closed"):
        return f'<g transform="scale({side} 1) rotate({turn / 2})"><g>{shut_lids(state, lash, girl)}</g></g>'
    low = {"half": 12, "glare": 9, "wide": -3}.get(state, 0)
    top = -25 + low
    white = curve(
        [(-23, 4), (-19, top + 9), (-3, top), (14, top + 3), (25, -6 + low * 0.35), (23, 12), (12, 26), (-7, 26), (-19, 17)], True
    )
    if state == "glare":
        white = curve([(-23, 7), (-12, -2), (3, -10), (17, -13), (26, -6), (23, 12), (12, 26), (-7, 26), (-19, 19)], True)
    g1, ball = eyeball(member, state, side, low)
    if any(gaze):
        ball = group(ball, gaze[0] * side, gaze[1])
    shadow = shape(
        curve([(-28, top - 8), (28, top - 8), (28, 2 + low * 0.3), (14, top + 12), (-3, top + 9), (-17, top + 15), (-28, 8)], True),
        "#4A3A78",
        more='opacity=".30"',
    )
    if state == "glare":
        lid = ribbon([(-27, 9), (-13, -3), (3, -11), (17, -14), (30, -11)], [0, 8, 10, 11, 6])
    else:
        lid = ribbon([(-26, -1 + low * 0.6), (-18, top + 6), (-3, top - 1), (14, top + 2), (28, -5 + low * 0.4)], [0, 6, 9, 10.5, 7])
    i = uid("e")
    fold = line(curve([(-17, top - 6), (0, top - 12), (17, top - 8)]), shade(member["skin"], 0.42), 2, 0.7)
    return (
        f'<g transform="scale({side} 1) rotate({turn}) scale({sx} {sy})">{g1}'
        f'<clipPath id="{i}"><path d="{white}"/></clipPath>'
        f'<g>{shape(white, "#FFFDFB")}</g>'
        f'<g clip-path="url(#{i})"><g>{ball}</g>{shadow}</g>'
        f"<g>{fold}{shape(lid, lash)}{shape(flick, lash)}"
        f'{line("M9 27.5Q18 25 22 17", lash, 2.4, .6)}</g></g>'
    )


def brow(member, lift=0, turn=0, side=1):
    w = 8.5 if member["sex"] == "m" else 6
    d = ribbon([(-20, 3), (-6, -3), (10, -4), (24, 4)], [w * 0.7, w, w * 0.85, 0])
    return f'<g transform="translate(0 {lift}) scale({side} 1) rotate({-turn})">{shape(d, shade(member["hair"], .42))}</g>'


def mouth(kind="smile", state=None):
    """Around 0, 0. state: closed, half or open; none takes the face's own."""
    w, c = MOUTHS[kind]
    state = state or RESTING.get(kind, "closed")
    ink = "#8A2F3F"
    if state == "closed":
        if kind == "wavy":
            return line("M-13 1Q-8 -5 -3 0T5 0T13 -1", ink, 3.4)
        return line(f"M{-w} {-c * .5:.1f}Q0 {c * 1.5:.1f} {w} {-c * .5:.1f}", ink, 3.6) + line(
            f"M-5 {c * .6 + 6:.1f}Q0 {c * .6 + 8:.1f} 5 {c * .6 + 6:.1f}", "#C9695F", 2, 0.35
        )
    h = {"half": 9, "open": 21}[state] + (4 if kind in ("laugh", "shout") and state == "open" else 0)
    if kind in ("round", "flat", "wavy"):
        d = curve([(-w, h * 0.4), (0, -h * 0.35), (w, h * 0.4), (0, h * 1.05)], True)
    elif c < 0:
        d = curve([(-w, h * 0.75), (-w * 0.6, -1), (0, -4), (w * 0.6, -1), (w, h * 0.75), (0, h * 0.8)], True)
    else:
        d = curve([(-w, -c * 0.5, 1), (0, -c * 0.5 + 3), (w, -c * 0.5, 1), (w * 0.62, h * 0.7), (0, h), (-w * 0.62, h * 0.7)], True)
    teeth = f'<rect x="{-w}" y="-9" width="{2 * w}" height="{8 + h * .12:.1f}" fill="#fff"/>' if c > 0 else ""
    tongue = f'<ellipse cx="0" cy="{h + 1}" rx="{w * .72:.1f}" ry="{h * .46:.1f}" fill="#FF8A8F"/>'
    return clip(d, shape(d, "#8E2442") + tongue + teeth) + shape(d, "none", ink, 3)


# ---- the whole head -----------------------------------------------------------------------------
def ear(member, side=1):
    c = member["skin"]
    return group(
        shape(curve([(0, -14), (14, -20), (20, -6), (14, 14), (2, 20)], True), c, shade(c, 0.5), 3)
        + line("M5 -7Q13 -10 12 2", shade(c, 0.4), 2.4, 0.7),
        side * 84,
        26,
        flip=side < 0,
    )


def skin_face(member, portrait, hair):
    c = member["skin"]
    d = face_shape(portrait, member["sex"])
    g1, ref = vertical(-60, 110, [(0, tint(c, 0.1)), (0.7, c), (1, mix(c, "#E88A78", 0.16))])
    shadow = shade(mix(c, "#D9566A", 0.32), 0.16)
    under = "".join(f'<path d="{s}"/>' for s in hair)
    inside = shape(d, ref) + shape(
        curve([(-110, 20), (-84, 30), (-62, 72), (-20, 104), (-30, 130), (-120, 120)], True), shadow, more='opacity=".20"'
    )
    cast_ = clip(d, f'<g transform="translate(2 11)" fill="{shadow}" opacity=".62">{under}</g>')
    return g1 + clip(d, inside) + shape(d, "none", shade(mix(c, "#B0485A", 0.3), 0.42), 3.2), cast_


def blush(member, amount, portrait):
    c = mix(member["skin"], "#FF4F6E", 0.62 if member["skin"] > "#C" else 0.36)
    g, ref = glow([(0, c, 0.75), (0.6, c, 0.35), (1, c, 0)])
    y, bx, rx = (60, 50, 18) if portrait else (58, 60, 21)
    out = g + "".join(f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{rx * .58:.1f}" fill="{ref}" opacity="{amount}"/>' for x in (-bx, bx))
    if amount > 0.75:
        out += "".join(
            line(f"M{x - 7} {y + 4}L{x - 3} {y - 5}M{x + 2} {y + 4}L{x + 6} {y - 5}", shade(c, 0.1), 2.4, 0.6) for x in (-bx, bx)
        )
    if member["extra"] == "freckles" or member["first"] in ("Kai", "Pip"):
        out += "".join(
            f'<circle cx="{sx * x}" cy="{y + dy - 8}" r="1.9" fill="{shade(member["skin"], .4)}" opacity=".6"/>'
            for sx in (-1, 1)
            for x, dy in ((44, 0), (54, 4), (64, -1), (50, 9), (60, 11))
        )
    return out


def head(member, face="smile", eyes=None, mouth_=None, portrait=False, gaze=(0, 0)):
    """Layers from back to front: a list of (name, svg). eyes and mouth_ override the face for blinking and speech."""
    le, re, lift, turn, mo, red = FACES[face]
    if eyes:
        le = re = eyes
    ex, ey, es = (39, 27, 0.94) if portrait else (43, 28, 1.06)
    my, ny = (78, 58) if portrait else (72, 54)
    front, hair = hair_front(member, portrait)
    worn_back, worn_face, worn_front = headwear(member, portrait)
    if member["sex"] == "m" and portrait:
        es = 0.86
    parts = [("hair_back", worn_back + draw_hair_back(member))]
    parts.append(("ear", ear(member, -1) + ear(member, 1)))
    skin, shadow = skin_face(member, portrait, hair)
    parts.append(
        (
            "face",
            skin
            + blush(member, red, portrait)
            + line(f"M-1 {ny - 3}Q3 {ny + 1} -1 {ny + 2}", shade(mix(member["skin"], "#B0485A", 0.4), 0.3), 2.8, 0.8)
            + f'<ellipse cx="-3" cy="{ny - 7}" rx="2.6" ry="3.6" fill="#fff" opacity=".45"/>',
        )
    )
    parts.append(("hair_shadow", shadow))
    for side, st, nm in ((-1, le, "eye_l"), (1, re, "eye_r")):
        parts.append((nm, group(eye(member, st, side, gaze), side * ex, ey, es)))
    parts.append(("mouth", group(mouth(mo, mouth_), 0, my, 0.86 if portrait else 1)))
    parts.append(("worn_face", worn_face))
    parts.append(("hair_side", hair_side(member)))
    parts.append(("hair_front", front))
    by = ey - 41 * es
    for side, nm in ((-1, "brow_l"), (1, "brow_r")):
        parts.append((nm, f'<g opacity=".88">{group(brow(member, lift, turn, side), side * (ex + 1), by, es)}</g>'))
    parts.append(("worn_front", worn_front))
    return parts
