"""Short flat shapes, and the few gradients that every picture of the town shares."""
from kit.svg import num, picture

SHADOW, WHITE, CREAM, GOLD, STEEL = "#2A1458", "#FFFFFF", "#FFF6E6", "#FFC94A", "#B9B2D6"
WOOD, OAK, WALNUT, IRON = "#E3A468", "#C98450", "#8A5238", "#3A2C74"
BRIGHTS = ("#FF5E91", "#FFC42E", "#2FB6F6", "#22CDA2", "#8A6CF0", "#FF8055")


def _gradient(kind, name, direction, *stops):
    inside = "".join(f'<stop offset="{at}" stop-color="{colour}" stop-opacity="{alpha}"/>' for at, colour, alpha in stops)
    return f'<defs><{kind}Gradient id="{name}"{direction}>{inside}</{kind}Gradient></defs>'


_DOWN = ' x2="0" y2="1"'
_GRADIENTS = (
    _gradient("radial", "soft", "", (0, SHADOW, 0.3), (0.6, SHADOW, 0.2), (1, SHADOW, 0))
    + _gradient("radial", "glow", "", (0, "#FFF3C0", 0.85), (0.4, "#FFE08A", 0.36), (1, "#FFD070", 0))
    + _gradient("linear", "fall", _DOWN, (0, SHADOW, 0), (1, SHADOW, 0.2))
    + _gradient("linear", "under", _DOWN, (0, SHADOW, 0.26), (1, SHADOW, 0))
    + _gradient("linear", "beside", "", (0, SHADOW, 0.26), (1, SHADOW, 0))
    + _gradient("linear", "round", "", (0, WHITE, 0.05), (0.25, WHITE, 0.3), (0.5, WHITE, 0), (0.51, SHADOW, 0), (1, SHADOW, 0.3))
    + _gradient("linear", "sun", "", (0, "#FFF8D0", 0.62), (1, "#FFF8D0", 0.08))
    + _gradient("linear", "sky", _DOWN, (0, "#62BEFF", 1), (1, "#DDF5FF", 1))
    + _gradient("linear", "haze", _DOWN, (0, "#F4F8FF", 0.5), (1, "#F4F8FF", 0))
)
SOFT, GLOW, FALL, UNDER, BESIDE, ROUND, SUNLIGHT, SKY, HAZE = (
    f"url(#{name})" for name in ("soft", "glow", "fall", "under", "beside", "round", "sun", "sky", "haze")
)


def sheet(inside, left, top, width, height):
    """A whole file, with those of the shared gradients that it uses."""
    return picture(_GRADIENTS + inside, left, top, width, height)


def join(*parts):
    """Drawings, and any nesting of lists of drawings, from back to front."""
    return "".join(part if isinstance(part, str) else join(*part) for part in parts)


def _paint(fill, alpha):
    return f'fill="{fill}"' + (f' fill-opacity="{alpha:.2g}"' if alpha < 1 else "")


def rect(x, y, w, h, fill, r=0, alpha=1):
    corner = f' rx="{num(r)}"' if r else ""
    return f'<rect x="{num(x)}" y="{num(y)}" width="{num(w)}" height="{num(h)}"{corner} {_paint(fill, alpha)}/>'


def oval(x, y, rx, ry, fill, alpha=1):
    return f'<ellipse cx="{num(x)}" cy="{num(y)}" rx="{num(rx)}" ry="{num(ry)}" {_paint(fill, alpha)}/>'


def disc(x, y, r, fill, alpha=1):
    return f'<circle cx="{num(x)}" cy="{num(y)}" r="{num(r)}" {_paint(fill, alpha)}/>'


def fill(d, colour, alpha=1):
    return f'<path d="{d}" {_paint(colour, alpha)}/>'


def stroke(d, colour, width=3, alpha=1, dashes="", cap="round"):
    more = (f' stroke-opacity="{alpha:.2g}"' if alpha < 1 else "") + (f' stroke-dasharray="{dashes}"' if dashes else "")
    return (
        f'<path d="{d}" fill="none" stroke="{colour}" stroke-width="{num(width)}" stroke-linecap="{cap}" stroke-linejoin="round"{more}/>'
    )


def ring(x, y, rx, ry, colour, width=3, alpha=1, dashes="", cap="round"):
    arc = f"a{num(rx)} {num(ry)} 0 1 0"
    return stroke(f"M{num(x - rx)} {num(y)}{arc} {num(2 * rx)} 0{arc} {num(-2 * rx)} 0Z", colour, width, alpha, dashes, cap)


def dots(points, r, colour, alpha=1):
    """Many discs of one size in one element."""
    return stroke("".join(f"M{x:.0f} {y:.0f}h.1" for x, y in points), colour, 2 * r, alpha) if points else ""


def through(points):
    return "M" + " ".join(f"{num(x)} {num(y)}" for x, y in points)


def words(x, y, text, size, colour):
    """Centred on x, standing on y."""
    font = f'font-family="M PLUS Rounded 1c" font-weight="800" font-size="{size}"'
    return f'<text x="{num(x)}" y="{num(y)}" {font} text-anchor="middle" fill="{colour}">{text}</text>'


def moved(x, y, *parts, scale=1, turn=0, flip=False):
    turned = f" rotate({num(turn)})" if turn else ""
    scaled = f" scale({-scale if flip else scale:.3g} {scale:.3g})" if scale != 1 or flip else ""
    return f'<g transform="translate({num(x)} {num(y)}){turned}{scaled}">{join(*parts)}</g>'
