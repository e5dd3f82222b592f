"""Pieces of SVG as text: smooth curves, tapered strokes, outlined shapes, gradients, clips and groups."""
import itertools
import math
import re

from kit.colours import PAPER
from kit.light import shaded_side

_ids = itertools.count(1)


def uid(prefix="i"):
    """An id that no other element has; `picture` numbers them anew, so that a file never depends on what was drawn before it."""
    return f"{prefix}{next(_ids)}"


def picture(inside, left, top, width, height):
    """A whole SVG file that shows the given rectangle of the drawing, one element a line, without unused definitions."""
    used = set(re.findall(r'(?:url\(|href=")#(\w+)', inside))
    inside = re.sub(r'<defs><(\w+) id="(\w+)".*?</\1></defs>', lambda found: found[0] if found[2] in used else "", inside)
    inside = re.sub(r'<(clipPath) id="(\w+)".*?</\1>', lambda found: found[0] if found[2] in used else "", inside)
    short = {old: f"i{index}" for index, old in enumerate(old for old in re.findall(r' id="(\w+)"', inside) if old in used)}
    inside = re.sub(r'( id="|url\(#|href="#)(\w+)', lambda found: found[1] + short.get(found[2], found[2]), inside)
    inside = re.sub(r"(\.\d{3})\d+", r"\1", inside).replace(' opacity="1"', "").replace(' stop-opacity="1"', "").replace(" />", "/>")
    head = f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="{left} {top} {width} {height}">'
    return (head + inside + "</svg>\n").replace("><", ">\n<")


def num(v):
    s = f"{v:.1f}".removesuffix(".0")
    return "0" if s == "-0" else s.replace("0.", ".", 1) if s.startswith(("0.", "-0.")) else s


def curve(pts, closed=False, pull=1 / 6):
    """A smooth line through points. A point (x, y, 1) is a corner."""
    count, out = len(pts), f"M{num(pts[0][0])} {num(pts[0][1])}"
    at = [round(pts[0][0], 1), round(pts[0][1], 1)]

    def tangent(i):
        if len(pts[i]) > 2 or (not closed and i in (0, count - 1)):
            return None
        a, b = pts[(i - 1) % count], pts[(i + 1) % count]
        return (b[0] - a[0]) * pull, (b[1] - a[1]) * pull

    for i in range(count if closed else count - 1):
        p, q = pts[i], pts[(i + 1) % count]
        t, u = tangent(i), tangent((i + 1) % count)
        c1 = (p[0] + t[0], p[1] + t[1]) if t else (p[0] + (q[0] - p[0]) * 0.2, p[1] + (q[1] - p[1]) * 0.2)
        c2 = (q[0] - u[0], q[1] - u[1]) if u else (q[0] - (q[0] - p[0]) * 0.2, q[1] - (q[1] - p[1]) * 0.2)
        step = " ".join(num(v - at[j % 2]) for j, v in enumerate((*c1, *c2, *q[:2])))  # relative steps keep files small
        out += "c" + step.replace(" -", "-")
        at = [round(at[j] + round(q[j] - at[j], 1), 1) for j in (0, 1)]
    return out + ("Z" if closed else "")


def ribbon(pts, widths):
    """A closed tapered stroke along points: hair, limbs, cables, scarves. Width 0 ends in a point."""
    left, right, count = [], [], len(pts)
    for i, (x, y) in enumerate(pts):
        a, b = pts[max(i - 1, 0)], pts[min(i + 1, count - 1)]
        d = math.hypot(b[0] - a[0], b[1] - a[1]) or 1
        nx, ny, w = -(b[1] - a[1]) / d, (b[0] - a[0]) / d, widths[i] / 2
        if w < 0.3 and i in (0, count - 1):
            left.append((x, y, 1))
        else:
            left.append((x + nx * w, y + ny * w))
            right.append((x - nx * w, y - ny * w))
    return curve(left + right[::-1], True)


def along(pts, t):
    """The point at t (0 to 1) on a polyline, by index."""
    f = t * (len(pts) - 1)
    i = min(int(f), len(pts) - 2)
    f -= i
    return pts[i][0] + (pts[i + 1][0] - pts[i][0]) * f, pts[i][1] + (pts[i + 1][1] - pts[i][1]) * f


def outlined(shapes, fill, line, width=4, inner=0.45):
    """One outline round the union of paths; inside it only faint edges."""
    d = "".join(shapes)
    return (
        f'<path d="{d}" fill="{line}" stroke="{line}" stroke-width="{width * 2}" stroke-linejoin="round"/>'
        f'<g fill="{fill}" stroke="{line}" stroke-opacity="{inner}" stroke-width="{width * .5:.1f}" stroke-linejoin="round">'
        + "".join(f'<path d="{s}"/>' for s in shapes)
        + "</g>"
    )


def shape(d, fill, line=None, width=4, more=""):
    s = f' stroke="{line}" stroke-width="{width}" stroke-linejoin="round" stroke-linecap="round"' if line else ""
    return f'<path d="{d}" fill="{fill}"{s} {more}/>'


def line(d, colour, width=3, opacity=1):
    return (
        f'<path d="{d}" fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round" '
        f'stroke-linejoin="round" opacity="{opacity}"/>'
    )


def clip(d, inside):
    i = uid("c")
    return f'<clipPath id="{i}"><path d="{d}"/></clipPath><g clip-path="url(#{i})">{inside}</g>'


def vertical(y0, y1, stops):
    """A gradient between two heights of the drawing's own space, so that all parts share one light."""
    i = uid("v")
    s = "".join(f'<stop offset="{o}" stop-color="{c}"/>' for o, c in stops)
    return (
        f'<defs><linearGradient id="{i}" gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="{y0}" y2="{y1}">{s}' "</linearGradient></defs>",
        f"url(#{i})",
    )


def group(inside, x=0, y=0, s=1, turn=0, name=None, flip=False):
    i = f' id="{name}"' if name else ""
    r = f" rotate({num(turn)})" if turn else ""
    sx = -s if flip else s
    k = f" scale({sx:.4g} {s:.4g})" if s != 1 or flip else ""
    return f'<g{i} transform="translate({num(x)} {num(y)}){r}{k}">{inside}</g>'


def gradient(stops, angle=90):
    """Returns (definition, reference). Stops are colours or (offset, colour, opacity); the last lie on the shaded side."""
    i, r = uid("g"), math.radians(angle if shaded_side() > 0 else 180 - angle)
    dx, dy = math.cos(r) / 2, math.sin(r) / 2
    out = []
    for n, s in enumerate(stops):
        o, c, a = s if isinstance(s, tuple) else (n / (len(stops) - 1), s, 1)
        out.append(f'<stop offset="{o}" stop-color="{c}" stop-opacity="{a}"/>')
    return (
        f'<defs><linearGradient id="{i}" x1="{.5-dx:.4f}" y1="{.5-dy:.4f}" x2="{.5+dx:.4f}" y2="{.5+dy:.4f}">'
        + "".join(out)
        + "</linearGradient></defs>",
        f"url(#{i})",
    )


def glow(stops):
    i = uid("r")
    out = "".join(f'<stop offset="{o}" stop-color="{c}" stop-opacity="{a}"/>' for o, c, a in stops)
    return f'<defs><radialGradient id="{i}">{out}</radialGradient></defs>', f"url(#{i})"


def rect(x, y, w, h, r=0, fill=PAPER, more=""):
    return f'<rect x="{x}" y="{y}" width="{w}" height="{h}" rx="{r}" fill="{fill}" {more}/>'


def path(d, fill="none", more=""):
    return f'<path d="{d}" fill="{fill}" {more}/>'


def rounded(pts, r):
    d, n = "", len(pts)
    for i, (px, py) in enumerate(pts):
        (ax, ay), (bx, by) = pts[i - 1], pts[(i + 1) % n]
        la, lb = math.hypot(ax - px, ay - py), math.hypot(bx - px, by - py)
        q = min(r, la / 2, lb / 2)
        a = (px + (ax - px) / la * q, py + (ay - py) / la * q)
        b = (px + (bx - px) / lb * q, py + (by - py) / lb * q)
        d += f'{"M" if i == 0 else "L"}{a[0]:.2f} {a[1]:.2f}Q{px:.2f} {py:.2f} {b[0]:.2f} {b[1]:.2f}'
    return d + "Z"


def star_path(x, y, r, inner=0.5, points=5, round_=0):
    p = [
        (
            x + math.sin(i * math.pi / points) * (r if i % 2 == 0 else r * inner),
            y - math.cos(i * math.pi / points) * (r if i % 2 == 0 else r * inner),
        )
        for i in range(points * 2)
    ]
    return rounded(p, round_ or r * 0.12)
