"""The moving pieces of a half-figure's face, each around its own 0, 0.

Lashes are drawn straight, along y = 0: the game bends them onto the edge of the eye, which it opens and closes itself.
Eyes are drawn for the side +x and mirrored for the other.
"""
from kit.colours import mix, shade, tint
from kit.svg import clip, curve, glow, gradient, line, path, rect, ribbon, shape, star_path, vertical
from people.heads import face_shape

LIP = "#8A2F3F"


def skin_ink(member):
    if member["skin"] < "#9":  # the usual rosy line would be no darker than deep skin itself
        return mix(member["skin"], "#260C18", 0.62)
    return shade(mix(member["skin"], "#B0485A", 0.3), 0.42)


def skin_shadow(member):
    return shade(mix(member["skin"], "#D9566A", 0.32), 0.16)


def lash_colour(member):
    if member["hair"] > "#C" and member["band"] != "corv":
        return shade(mix(member["hair"], "#4A2844", 0.84), 0.36)
    return shade(mix(member["hair"], "#3A2038", 0.6), 0.52)


def ellipse(x, y, rx, ry, fill, opacity=1):
    return f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="{fill}" opacity="{opacity}"/>'


def eyeball(member, side):
    """White all over, so that the iris can wander; the light comes from the upper left on both eyes."""
    colour = member["eye"]
    deep = shade(colour, 0.7)
    paint, iris = gradient([(0, shade(colour, 0.7), 1), (0.48, colour, 1), (1, tint(mix(colour, "#FFE9A0", 0.2), 0.5), 1)])
    glimmer = curve([(-12, 10), (-6, 17.5), (0, 20), (6, 17.5), (12, 10), (0, 14.5)], True)
    return (
        paint
        + rect(-48, -48, 96, 96, 0, "#FFFDFB")
        + ellipse(0, 1, 19.4, 26.4, deep)
        + ellipse(0, 1.2, 17.2, 23.6, iris)
        + ellipse(0, 0, 7.4, 10.6, shade(colour, 0.84))
        + path(glimmer, tint(mix(colour, "#FFF3B0", 0.3), 0.7), 'opacity=".8"')
        + "".join(ellipse(x, y, 1.4, 1.4, "#fff", 0.8) for x, y in ((-9.5 * side, 8), (10.5 * side, 1)))
        + ellipse(-7 * side, -6, 5.8, 6.8, "#fff")
        + ellipse(7.5 * side, 10, 3, 3.5, "#fff", 0.92)
    )


def sparkle():
    stars = path(star_path(0, 2, 15, 0.3, 4), "#FFF8D8") + path(star_path(9, -11, 5, 0.3, 4), "#fff")
    return rect(-30, -34, 60, 68, 0, "#fff", 'opacity=".01"') + stars


def upper_lash(member):
    edge = [(-26.5, 1, 1), (-18, 1.6), (0, 1.6), (20, 1.8), (27, 4)]
    if member["sex"] == "f":
        ridge = [(31, -1), (36.5, -11, 1), (29, -7.6, 1), (29, -14, 1), (22, -10.4), (10, -7.6), (-4, -6.4), (-17, -5.2)]
    else:
        ridge = [(30, 1), (33, -4, 1), (24, -7.4), (10, -6), (-4, -5.2), (-17, -4.6)]
    return path(curve(edge + ridge, True), lash_colour(member))


def lower_lash(member):
    return path(ribbon([(-12, 0.4), (2, 0.4), (16, 0.4), (26.5, 0)], [0, 1.6, 2.6, 5]), lash_colour(member), 'opacity=".7"')


def lid(member):
    """The fold above the lashes, and the shadow that they throw into the eye."""
    paint, shadow = vertical(0, 11, [(0, "#4A3A78"), (1, "#6A5A98")])
    fold = path(ribbon([(-17, -11), (-6, -11.4), (6, -12.4), (18, -15)], [0, 1.8, 1.8, 0]), skin_ink(member), 'opacity=".6"')
    return paint + fold + path(curve([(-23, 0, 1), (25, 0, 1), (22, 8), (0, 9), (-19, 8)], True), shadow, 'opacity=".28"')


def brow(member):
    width = 7.6 if member["sex"] == "m" else 5.4
    stroke = ribbon([(-20, 2), (-6, -2.4), (10, -3), (24, 3)], [width * 0.6, width, width * 0.8, 0])
    return path(stroke, mix(shade(member["hair"], 0.4), lash_colour(member), 0.55), 'opacity=".9"')


def flat(colour):
    """One colour, for the outline of an opening."""
    return rect(-4, -4, 8, 8, 0, colour)


def mouth_inside():
    teeth = path("M-9 -24H9V-2Q9 0.8 0 1.4Q-9 0.8 -9 -2Z", "#FFFDFB")
    return rect(-30, -24, 60, 64, 0, "#8E2442") + ellipse(0, 22, 14, 12.5, "#FF8A8F") + teeth


def lower_lip(member):
    return path(ribbon([(-6, 6), (0, 6.4), (6, 6)], [0, 2.6, 0]), mix(skin_ink(member), "#E0606A", 0.5), 'opacity=".4"')


def nose(member):
    return line("M0 -3Q3 0.6 -0.6 2", skin_ink(member), 2.4, 0.75) + ellipse(-2.6, -6, 2.2, 3.2, "#fff", 0.4)


def flush(member):
    """A deep blush across cheeks and nose."""
    colour = mix(member["skin"], "#FF3F66", 0.75 if member["skin"] > "#C" else 0.5)
    paint, red = glow([(0, colour, 0.7), (0.55, colour, 0.4), (1, colour, 0)])
    strokes = "".join(f"M{side * 45 + x} 4l4 -9" for side in (-1, 1) for x in (-11, -2, 7))
    cheeks = ellipse(-44, -1, 23, 14, red) + ellipse(44, -1, 23, 14, red) + ellipse(0, -3, 52, 13, red, 0.45)
    return paint + cheeks + line(strokes, shade(colour, 0.15), 2, 0.6)


def tear():
    """A drop in the outer corner of the eye, and its track."""
    track = ribbon([(17, 0), (19, 14), (17, 30), (13, 42)], [8, 6, 6, 0])
    drop = shape(curve([(4, 1), (14, -3), (25, 0), (25, 9), (15, 8)], True), "#DDF4FF", "#79B8E8", 1.6)
    return path(track, "#D5F0FF", 'opacity=".75"') + drop + ellipse(19, 2, 2.6, 1.8, "#fff")


def sweat():
    return shape("M0 -13Q9 1 8 6A8 8 0 0 1 -8 6Q-9 1 0 -13Z", "#DDF4FF", "#6FAEE0", 2) + ellipse(-2.6, 5, 1.8, 3, "#fff")


def wrinkles(member):
    lines = "".join(
        f"M{s * 17} 66Q{s * 27} 73 {s * 27} 86M{s * 69} 24l{s * 7} -3M{s * 69} 30l{s * 7} 2M{s * 28} 52Q{s * 41} 57 {s * 54} 51"
        for s in (-1, 1)
    )
    return clip(face_shape(True), line(lines + "M-7 97Q0 95 7 97", skin_ink(member), 1.8, 0.42))
