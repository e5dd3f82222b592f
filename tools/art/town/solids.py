"""Bodies on the town's 2:1 ground: x runs to the lower right, y to the lower left, z up. A cell is 100 by 100.

A body shows its top, its front (towards +y, lit) and its side (towards +x, in shade). Flat drawings for a front or a side
stand on their line 0, so that up is negative.
"""
from kit.colours import shade, tint
from kit.svg import num
from town.flat import FALL, ROUND, SHADOW, SOFT, WHITE, fill, join, moved, oval, rect, stroke, through


def point(x, y, z=0):
    return x - y, (x + y) / 2 - z


def put(x, y, z, *parts, **how):
    """Upright drawings with their foot at a point."""
    return moved(*point(x, y, z), *parts, **how)


def face(corners, colour, alpha=1):
    return fill(through(point(*corner) for corner in corners) + "Z", colour, alpha)


def rod(corners, colour, width=4, alpha=1):
    return stroke(through(point(*corner) for corner in corners), colour, width, alpha)


def _laid(matrix, x, y, z, parts):
    inside, (a, b) = join(*parts), point(x, y, z)
    return f'<g transform="matrix({matrix} {num(a)} {num(b)})">{inside}</g>' if inside else ""


def on_front(x, y, z, *parts):
    """The drawing's right is +x."""
    return _laid("1 .5 0 1", x, y, z, parts)


def on_side(x, y, z, *parts):
    """The drawing's right is -y."""
    return _laid("1 -.5 0 1", x, y, z, parts)


def on_top(x, y, z, *parts):
    """The drawing's right is +x and its down is +y."""
    return _laid("1 .5 -1 .5", x, y, z, parts)


def box(x, y, z, w, d, h, colour, top=None, front="", side="", lid=""):
    """From its far corner, w along x and d along y. front, side and lid are drawn on its faces."""
    return join(
        on_front(x, y + d, z, rect(0, -h, w + 0.6, h, colour), rect(0, -h, w, h, FALL) if h > 30 else "", front),
        on_side(x + w, y + d, z, rect(0, -h, d, h, shade(colour, 0.2)), rect(0, -h, d, h, FALL) if h > 30 else "", side),
        on_top(x, y, z + h, rect(0, 0, w + 0.5, d + 0.5, top or tint(colour, 0.28)), lid),
        rod([(x + 1, y + d, z + h), (x + w, y + d, z + h), (x + w, y + 1, z + h)], WHITE, 2, 0.35),
    )


def cylinder(x, y, r, h, colour, top=None, foot=None):
    """Upright, in picture units, standing on x, y; r is the radius of its top and foot that of its base."""
    foot = foot or r
    base = f"a{num(foot)} {num(foot / 2)} 0 0 0 {num(2 * foot)} 0"
    body = f"M{num(x - r)} {num(y - h)}L{num(x - foot)} {num(y)}{base}L{num(x + r)} {num(y - h)}Z"
    return fill(body, colour) + fill(body, ROUND) + oval(x, y - h, r, r / 2, top or tint(colour, 0.35))


def shadow(r, x=6, y=3):
    return oval(x, y, r, r / 2, SOFT)


def footprint(x, y, w, d, z=0):
    """The soft shadow round a box."""
    return on_top(x, y, z, [rect(-grow, -grow, w + 2.6 * grow, d + 2 * grow, SHADOW, grow * 1.5, 0.06) for grow in (4, 9, 15)])


def legs(x, y, w, d, h, colour, width=7, z=0):
    return [rod([(a, b, z), (a, b, z + h)], colour, width) for a in (x, x + w) for b in (y, y + d)]
