"""Tops. A Body maps (u, v) to a point: u from -1 to 1 across, v from 0 at the shoulders to 1 at the hips,
so that one top fits the small figures and the half-figures."""
import math

from kit.colours import mix, shade, tint
from kit.light import shaded_side
from kit.svg import clip, curve, gradient, group, line, num, outlined, path, ribbon, shape, star_path, uid
from people.arms import LINEN
from people.hair import puff


class Body:
    def __init__(self, member, portrait):
        self.member, self.portrait = member, portrait
        man = member["sex"] == "m"
        if portrait:
            self.T = 372
            self.w = [108, 122, 108, 95, 88, 96, 108] if man else [92, 102, 90, 76, 68, 84, 102]
            self.lw, self.neck = 3.4, 30 if man else 25
        else:
            self.T = 130
            self.w = [44, 52, 48, 45, 43, 46, 50] if man else [40, 47, 43, 40, 37, 44, 50]
            self.lw, self.neck = 3.2, 17
        self.inside = uid("t")  # the torso's clip, set by cloth()
        self.cloth, self.accent, self.skin = member["cloth"], member["accent"], member["skin"]
        self.ink = shade(self.cloth, 0.62)

    def P(self, u, v, *corner):
        f = min(max(v, 0), 0.999) * (len(self.w) - 1)
        i = int(f)
        w = self.w[i] + (self.w[i + 1] - self.w[i]) * (f - i)
        if v > 1:
            w *= 1 + (v - 1) * 0.5
        return (u * w, v * self.T, *corner)

    def d(self, pts, closed=True):
        return curve([self.P(*p) for p in pts], closed)

    def panel(self, pts, fill, both=False, edge=True, opacity=1):
        """A piece of cloth; both adds its mirror image."""
        out = ""
        for k in (1, -1) if both else (1,):
            if self.portrait and edge:  # what lies on top throws a little shadow
                out += (
                    f'<g clip-path="url(#{self.inside})">'
                    + path(self.d([(k * p[0], *p[1:]) for p in pts]), "#1C0F3E", 'opacity=".20" transform="translate(3 7)"')
                    + "</g>"
                )
            out += shape(
                self.d([(k * p[0], *p[1:]) for p in pts]),
                fill,
                shade(fill, 0.55) if edge and fill[0] == "#" else None,
                self.lw * 0.8,
                f'opacity="{opacity}"' if opacity < 1 else "",
            )
        return out

    def seam(self, pts, colour, width=1.0, opacity=0.6, both=False):
        return "".join(
            line(self.d([(k * p[0], *p[1:]) for p in pts], False), colour, round(self.lw * width, 1), opacity)
            for k in ((1, -1) if both else (1,))
        )

    def dot(self, u, v, r, fill, more=""):
        x, y = self.P(u, v)
        r = r * (2.1 if self.portrait else 1)
        return f'<circle cx="{num(x)}" cy="{num(y)}" r="{num(r)}" fill="{fill}" {more}/>'

    def star(self, u, v, r, fill, points=5, inner=0.5):
        x, y = self.P(u, v)
        return path(star_path(x, y, r * (2.1 if self.portrait else 1), inner, points), fill)


TORSO = [(0, -0.03), (0.42, -0.02), (0.80, 0.02), (1.0, 0.11), (0.99, 0.3), (1, 0.5), (1, 0.68), (1, 0.86), (1, 1.02, 1)]
OUTLINE = TORSO + [(0, 1.06)] + [(-u, *r) for u, *r in TORSO[:0:-1]]


def fold(b, pts, colour, w=2.4, opacity=0.5, both=False):
    """A crease: thin, thick, thin."""
    out = ""
    for k in (1, -1) if both else (1,):
        p = [b.P(k * u, v) for u, v in pts]
        out += path(ribbon(p, [0] + [w * (2 if b.portrait else 1)] * (len(p) - 2) + [0]), colour, f'opacity="{opacity}"')
    return out


def cloth(b, colour, pts=OUTLINE):
    """The garment's base: light from above on one side, a shaded flank on the other, the head's shadow, creases at the waist."""
    g, ref = gradient([tint(colour, 0.10), (0.55, colour, 1), (1, shade(colour, 0.16), 1)], 50)
    dark, far = shade(colour, 0.42), shaded_side()
    flank = [(0.74, 0.06), (0.66, 0.22), (0.80, 0.36), (0.66, 0.52), (0.76, 0.64), (0.60, 0.78), (0.70, 0.92), (0.62, 1.1, 1)]
    flank += [(1.4, 1.1, 1), (1.4, 0, 1)]
    inside = shape(b.d(pts), ref) + b.panel([(far * u, *rest) for u, *rest in flank], dark, edge=False, opacity=0.26)
    inside += b.panel([(-0.62, -0.1), (-0.5, 0.05), (-0.1, 0.13), (0.4, 0.12), (0.7, 0.03), (0.7, -0.1)], dark, edge=False, opacity=0.30)
    near = [(-1.1, 0.1), (-0.86, 0.2), (-0.9, 0.4), (-0.84, 0.62), (-0.94, 0.8), (-1.2, 0.9)]
    inside += b.panel([(far * u, v) for u, v in near], "#FFFFFF", edge=False, opacity=0.10)
    folds = [
        [(-1, 0.57), (-0.6, 0.635), (-0.2, 0.62)],
        [(1, 0.60), (0.6, 0.67), (0.16, 0.655)],
        [(-0.96, 0.30), (-0.66, 0.38), (-0.5, 0.5)],
        [(0.96, 0.30), (0.7, 0.38), (0.56, 0.5)],
    ]
    if b.portrait:
        folds += [
            [(-1, 0.65), (-0.62, 0.70), (-0.38, 0.69)],
            [(1, 0.71), (0.68, 0.745), (0.4, 0.73)],
            [(-0.84, 0.78), (-0.74, 0.9), (-0.76, 1.05)],
            [(0.72, 0.78), (0.62, 0.9), (0.66, 1.05)],
            [(-0.98, 0.26), (-0.8, 0.3), (-0.66, 0.38)],
            [(-0.4, 0.76), (-0.36, 0.9), (-0.42, 1.05)],
        ]
    inside += "".join(fold(b, f, shade(colour, 0.55), 2.2, 0.42) for f in folds)
    mask = f'<clipPath id="{b.inside}"><path d="{b.d(pts)}"/></clipPath>' if b.portrait else ""
    return mask + g + clip(b.d(pts), inside) + shape(b.d(pts), "none", shade(colour, 0.6), b.lw)


def lapels(b, colour, trim=None, deep=0.58, wide=0.52):
    p = [
        (0.26, -0.05),
        (wide, 0.03),
        (wide + 0.12, 0.16, 1),
        (wide - 0.06, 0.20, 1),
        (wide + 0.02, 0.24, 1),
        (0.10, deep, 1),
        (0.06, deep - 0.05),
        (0.16, 0.2),
    ]
    return b.panel(p, colour, True) + (
        b.seam([(wide + 0.09, 0.165), (wide - 0.08, 0.205, 1), (wide - 0.01, 0.245, 1), (0.13, deep - 0.01)], trim, 0.9, 1, True)
        if trim
        else ""
    )


def opening(b, colour, top=0.34, bottom=0.2, end=1.04):
    """What shows between the two halves of an open jacket."""
    return b.panel(
        [
            (-top, -0.04),
            (top, -0.04),
            (top * 0.9, 0.3),
            (bottom, 0.62),
            (bottom + 0.08, end, 1),
            (-bottom - 0.08, end, 1),
            (-bottom, 0.62),
            (-top * 0.9, 0.3),
        ],
        colour,
    )


def vneck(b, deep=0.16, wide=0.30):
    return b.panel([(-wide, -0.06, 1), (wide, -0.06, 1), (0.05, deep), (-0.05, deep)], b.skin, edge=False) + b.seam(
        [(-wide, -0.05), (0, deep + 0.02, 1), (wide, -0.05)], b.ink, 1, 0.8
    )


def raven(x, y, s, fill):
    """A raven on its perch, about 70 wide."""
    bird = "M-36 -12L-17 -19C-13 -31 5 -31 10 -19C21 -13 28 -1 31 12L41 27L23 22C13 27 0 25 -7 14C-12 6 -11 -2 -14 -8Z"
    return group(
        path(bird, fill)
        + line("M-4 24L-7 33M6 25L6 33M-16 34H18", fill, 3)
        + '<circle cx="-5" cy="-18" r="3" fill="#FF8A9B"/>'
        + line("M-2 -4C8 -4 18 4 23 14M0 5C7 7 12 12 15 18", "#8E7BA6", 2, 0.8),
        x,
        y,
        s,
    )


# each top returns what is drawn on the torso; SLEEVES tells the arms what they wear
def coat(b):
    a, c = b.accent, b.cloth
    out = cloth(b, c) + opening(b, shade(a, 0.55), 0.36, 0.2)
    out += b.panel([(-0.3, -0.05), (0.3, -0.05), (0.16, 0.10), (0.20, 0.28), (0, 0.38, 1), (-0.20, 0.28), (-0.16, 0.10)], a)
    out += b.seam([(-0.05, 0.08), (-0.08, 0.2), (-0.02, 0.32)], shade(a, 0.5), 0.9, 0.7) + b.seam(
        [(0.08, 0.1), (0.08, 0.2)], tint(a, 0.4), 0.9, 0.7
    )
    out += b.dot(0, 0.07, 4.4, "#E9C46A") + b.dot(0, 0.07, 2.2, a)
    out += b.panel(
        [(0.28, -0.10), (0.52, -0.03), (0.86, 0.10), (0.80, 0.22, 1), (0.60, 0.20), (0.30, 0.62, 1), (0.22, 0.3)], mix(c, a, 0.14), True
    )
    out += b.seam([(0.84, 0.12), (0.79, 0.21, 1), (0.60, 0.195, 1), (0.33, 0.56)], a, 0.9, 0.95, True)
    out += b.panel([(-1.01, 0.655, 1), (0, 0.672), (1.01, 0.655, 1), (1.01, 0.725, 1), (0, 0.745), (-1.01, 0.725, 1)], shade(c, 0.3))
    out += "".join(b.dot(u, 0.695, 2.2, "#C9C2D6") for u in (-0.8, -0.5, 0.5, 0.8)) + b.panel(
        [(-0.16, 0.645, 1), (0.16, 0.645, 1), (0.16, 0.745, 1), (-0.16, 0.745, 1)], "#D8D2E6"
    )
    return out


def jacket(b):
    a, c = b.accent, b.cloth
    tee = "#F4F0FA" if b.member["band"] == "tbx" else shade(a, 0.1)
    out = cloth(b, tee) + vneck(b, 0.08, 0.26)
    if b.member["band"] == "corv":  # a raven in flight on the shirt
        x, y = b.P(0, 0.42)
        out += f'<circle cx="{x}" cy="{y:.1f}" r="{40 if b.portrait else 15}" fill="{tint(a, .75)}"/>' + raven(
            x, y, 0.98 if b.portrait else 0.37, "#1B1222"
        )
    else:
        out += b.seam([(-0.22, 0.34), (-0.1, 0.34), (-0.04, 0.26), (0.04, 0.42), (0.1, 0.34), (0.22, 0.34)], a, 1.4, 1)
    half = [(0.30, -0.06), (0.8, 0.0), (1.03, 0.11), (1.03, 0.5), (1.05, 0.76), (0.5, 0.78), (0.36, 0.76, 1), (0.42, 0.4)]
    for k in (-1, 1):
        g, ref = gradient([tint(c, 0.14), c, shade(c, 0.35)], 30)
        out += g + shape(b.d([(k * u, *r) for u, *r in half]), ref, b.ink, b.lw)
    out += b.panel([(0.24, -0.09), (0.52, -0.02), (0.74, 0.12), (0.52, 0.22, 1), (0.36, 0.12)], tint(c, 0.1), True)
    out += b.seam([(0.37, 0.24), (0.43, 0.5), (0.37, 0.74)], "#D8D2E6", 0.9, 0.9, True)
    out += b.seam([(0.6, 0.5), (0.86, 0.44)], a, 1.2, 0.95, True) + b.seam([(0.44, 0.72), (1.02, 0.71)], a, 1, 0.8, True)
    return out


def vest(b):
    a, c = b.accent, b.cloth
    shirt = "#F6EEDD" if b.member["band"] == "ebbenhall" else "#3B3046"
    out = cloth(b, shirt)
    g, ref = gradient([tint(c, 0.14), c, shade(c, 0.3)], 35)
    out += g + shape(
        b.d(
            [
                (0.34, -0.04),
                (0.62, 0),
                (0.66, 0.16),
                (0.82, 0.34),
                (1.02, 0.5),
                (1.02, 0.82, 1),
                (0.56, 0.86),
                (0.24, 0.97, 1),
                (0, 0.87, 1),
                (-0.24, 0.97, 1),
                (-0.56, 0.86),
                (-1.02, 0.82, 1),
                (-1.02, 0.5),
                (-0.82, 0.34),
                (-0.66, 0.16),
                (-0.62, 0),
                (-0.34, -0.04),
                (0, 0.42, 1),
            ]
        ),
        ref,
        b.ink,
        b.lw,
    )
    out += b.panel([(-0.06, -0.02), (-0.34, -0.07), (-0.38, 0.08, 1)], tint(shirt, 0.2)) + b.panel(
        [(0.06, -0.02), (0.34, -0.07), (0.38, 0.08, 1)], tint(shirt, 0.2)
    )
    if b.member["band"] == "corv":
        out += b.seam([(0.33, 0.0), (0.02, 0.4)], a, 1.1, 1, True) + b.seam([(0, 0.43), (0, 0.86)], a, 0.9, 1)
        out += "".join(
            b.seam([(0.12, v), (0.34, v)], "#D8D2E6", 0.9, 1, True) + b.dot(0.12, v, 1.7, "#FFFFFF") + b.dot(-0.12, v, 1.7, "#FFFFFF")
            for v in (0.52, 0.62, 0.72)
        )
        out += b.panel([(0.50, 0.26, 1), (0.80, 0.30, 1), (0.78, 0.33, 1), (0.50, 0.29, 1)], a, edge=False) + b.seam(
            [(0.8, 0.62), (0.62, 0.78), (0.98, 0.80)], "#D8D2E6", 0.9, 0.9
        )
        out += b.seam([(-0.2, 0.0), (0, 0.17), (0.2, 0.0)], "#D8D2E6", 1, 0.9) + b.dot(0, 0.18, 3.4, a)
    else:
        out += b.panel([(0, 0.05), (0.2, 0), (0.24, 0.1), (0, 0.07)], a, True) + b.dot(0, 0.065, 3, shade(a, 0.2))
        out += "".join(b.dot(0, v, 2.2, "#F3D58A") for v in (0.52, 0.64, 0.76)) + b.seam(
            [(0.5, 0.64), (0.82, 0.62)], tint(c, 0.35), 1, 0.9, True
        )
        out += b.seam([(-0.5, 0.30), (-0.3, 0.55)], tint(c, 0.3), 0.7, 0.5)
    return out


def blazer(b):
    a, c = b.accent, b.cloth
    out = cloth(b, c) + b.panel([(-0.34, -0.05, 1), (0.34, -0.05, 1), (0.2, 0.3), (0, 0.57, 1), (-0.2, 0.3)], "#FBF6E9")
    tie = shade(a, 0.1)
    out += b.panel([(-0.08, 0.03), (0.08, 0.03), (0.13, 0.34), (0, 0.44, 1), (-0.13, 0.34)], tie) + b.panel(
        [(-0.11, -0.01), (0.11, -0.01), (0.07, 0.08), (-0.07, 0.08)], tint(tie, 0.12)
    )
    out += b.seam([(-0.1, 0.2), (0.1, 0.16)], "#FBF6E9", 0.9, 0.8) + b.seam([(-0.11, 0.29), (0.11, 0.25)], "#FBF6E9", 0.9, 0.8)
    out += b.panel([(0.08, -0.02), (0.32, -0.08), (0.36, 0.08, 1)], "#FFFFFF", True)
    out += lapels(b, tint(c, 0.08), "#F1D9A0", 0.54)
    out += "".join(b.dot(0.0, v, 2.6, "#F3D58A") for v in (0.62, 0.76))
    out += b.panel([(0.50, 0.30, 1), (0.74, 0.30, 1), (0.74, 0.39), (0.62, 0.44, 1), (0.50, 0.39)], "#F3D58A") + b.seam(
        [(0.62, 0.32), (0.62, 0.41)], c, 1, 0.9
    )
    out += b.seam([(0.42, 0.78), (0.84, 0.76)], shade(c, 0.5), 1, 0.8, True) + b.seam(
        [(0, 0.5), (0.02, 0.8), (0.08, 1.02)], shade(c, 0.6), 1, 0.8
    )
    return out


def cape(b):
    a, c = b.accent, b.cloth
    under = tint(c, 0.22) if b.member["band"] == "ebbenhall" else mix(c, a, 0.25)
    out = cloth(b, under)
    out += "".join(b.dot(0, v, 2.2, a) for v in (0.62, 0.74)) + b.panel(
        [(-1.02, 0.80, 1), (0, 0.82), (1.02, 0.80, 1), (1.02, 0.88, 1), (0, 0.90), (-1.02, 0.88, 1)], a
    )
    g, ref = gradient([tint(c, 0.16), c, shade(c, 0.34)], 40)
    hem = [(1.22, 0.50), (0.86, 0.58), (0.62, 0.50), (0.34, 0.57), (0, 0.50), (-0.34, 0.57), (-0.62, 0.50), (-0.86, 0.58), (-1.22, 0.50)]
    out += g + shape(
        b.d([(-0.36, -0.07), (0, -0.03), (0.36, -0.07), (0.84, 0), (1.14, 0.16)] + hem + [(-1.14, 0.16), (-0.84, 0)]), ref, b.ink, b.lw
    )
    out += b.seam([(u * 0.98, v - 0.035) for u, v in hem], a, 1.1, 1)
    out += b.seam([(0.5, 0.1), (0.64, 0.3), (0.62, 0.46)], shade(c, 0.5), 1, 0.5, True) + b.seam(
        [(0.86, 0.12), (1.0, 0.3)], shade(c, 0.5), 1, 0.4, True
    )
    out += b.panel([(0, 0.05), (0.18, -0.03), (0.42, -0.01), (0.40, 0.15), (0.18, 0.12)], a, True)
    out += b.panel([(0.02, 0.08), (0.10, 0.1), (0.24, 0.34, 1), (0.10, 0.32)], shade(a, 0.08), True) + b.dot(
        0, 0.065, 4, tint(a, 0.4), f'stroke="{shade(a, .5)}" stroke-width="{b.lw * .6:.1f}"'
    )
    if b.member["band"] == "nightvane":
        out += "".join(
            b.star(u, v, r, "#FFE9A8", 4, 0.35)
            for u, v, r in ((-0.7, 0.26, 4.4), (0.74, 0.32, 5), (-0.44, 0.42, 3), (0.42, 0.22, 3), (0.95, 0.17, 2.6))
        )
    return out


def hoodie(b):
    a, c = b.accent, b.cloth
    wide = [(u * 1.06 if v > 0.1 else u, v, *r) for u, v, *r in OUTLINE]
    out = cloth(b, c, wide) + (vneck(b, 0.09, 0.24) if b.portrait else "")
    out += b.panel([(-1.07, 0.32, 1), (0, 0.345), (1.07, 0.32, 1), (1.06, 0.47, 1), (0, 0.495), (-1.06, 0.47, 1)], a) + b.seam(
        [(-1.05, 0.50), (0, 0.525), (1.05, 0.50)], tint(a, 0.4), 0.9, 0.9
    )
    out += b.panel([(-0.46, 0.62, 1), (0.46, 0.62, 1), (0.62, 0.82), (0.6, 0.9), (-0.6, 0.9), (-0.62, 0.82)], tint(c, 0.05)) + b.seam(
        [(0.48, 0.66), (0.62, 0.82)], a, 1.1, 0.9, True
    )
    out += b.panel([(-1.06, 0.94, 1), (0, 0.955), (1.06, 0.94, 1), (1.04, 1.05, 1), (-1.04, 1.05, 1)], shade(c, 0.12))
    out += b.panel(
        [
            (0, 0.19),
            (0.3, 0.13),
            (0.68, -0.02),
            (0.56, -0.10),
            (0.28, -0.08),
            (0.14, 0.06),
            (0, 0.10),
            (-0.14, 0.06),
            (-0.28, -0.08),
            (-0.56, -0.10),
            (-0.68, -0.02),
            (-0.3, 0.13),
        ],
        tint(c, 0.02),
    )
    out += b.seam([(0.14, 0.15), (0.17, 0.28), (0.13, 0.38)], a if c > "#D" else "#FFFFFF", 1.3, 1, True)
    out += "".join(b.dot(u, 0.39, 2.6, "#FFD84A") for u in (-0.13, 0.13))
    x, y = b.P(0, 0.755)
    return out + group(
        path("M3 -13L-8 2H-1L-3 13L8 -3H1Z", "#FFD84A", f'stroke="{shade(c, .5)}" stroke-width="2"'), x, y, 1.8 if b.portrait else 0.8
    )


def gilet(b):
    a, c = b.accent, b.cloth
    out = cloth(b, c) + vneck(b, 0.07, 0.28)
    x, y = b.P(0, 0.32)
    out += group(line("M-18 0H-9L-4 -12L4 12L9 0H18", a, 4.6), x, y, 1.7 if b.portrait else 0.8)
    out += b.seam([(-0.4, 0.50), (0.4, 0.50)], a, 2.2, 1) + b.seam([(-0.4, 0.555), (0.4, 0.555)], a, 1, 0.7)
    half = [
        (0.32, -0.08),
        (0.62, -0.01),
        (0.80, 0.05),
        (0.74, 0.2),
        (1.02, 0.34),
        (1.04, 0.6),
        (1.07, 0.84, 1),
        (0.7, 0.865),
        (0.40, 0.85, 1),
        (0.42, 0.5),
        (0.40, 0.2),
    ]
    for k in (-1, 1):
        g, ref = gradient([tint(a, 0.25), a, shade(a, 0.22)], 40)
        out += g + shape(b.d([(k * u, *r) for u, *r in half]), ref, shade(a, 0.58), b.lw)
    out += b.panel([(0.24, -0.11), (0.50, -0.05), (0.52, 0.06), (0.40, 0.14, 1), (0.33, 0.04)], tint(a, 0.28), True)
    out += b.seam([(0.44, 0.16), (0.46, 0.5), (0.44, 0.83)], "#FFFFFF", 0.9, 0.9, True) + b.panel(
        [(0.56, 0.58, 1), (0.92, 0.56, 1), (0.94, 0.74, 1), (0.56, 0.76, 1)], tint(a, 0.12), True
    )
    out += b.seam([(0.56, 0.63), (0.93, 0.61)], "#FFFFFF", 0.8, 0.8, True) + b.seam(
        [(0.52, 0.36), (0.98, 0.40)], c if c < "#E" else "#4BC8F2", 1.7, 1, True
    )
    return out


def sundress(b):
    a, c = b.accent, b.cloth
    out = cloth(b, b.skin, OUTLINE)
    bodice = [
        (0.20, -0.06),
        (0.40, -0.05),
        (0.50, 0.10),
        (0.86, 0.22),
        (1.01, 0.34),
        (1.01, 0.68),
        (1.02, 1.04, 1),
        (-1.02, 1.04, 1),
        (-1.01, 0.68),
        (-1.01, 0.34),
        (-0.86, 0.22),
        (-0.50, 0.10),
        (-0.40, -0.05),
        (-0.20, -0.06),
        (-0.16, 0.08),
        (0, 0.13),
        (0.16, 0.08),
    ]
    g, ref = gradient([tint(c, 0.25), c, mix(c, a, 0.45)], 70)
    d = b.d(bodice)
    r = 22 if b.portrait else 8
    inside = shape(d, ref) + "".join(
        flower(*b.P(u, v), r * k, q, "#FFFFFF")
        for u, v, k, q in (
            (-0.55, 0.34, 1, a),
            (0.42, 0.27, 0.7, "#FFFFFF"),
            (0.66, 0.5, 1, a),
            (-0.12, 0.52, 0.8, "#FFFFFF"),
            (-0.8, 0.6, 0.7, a),
            (0.2, 0.92, 1, a),
            (-0.6, 0.92, 0.9, "#FFFFFF"),
            (0.85, 0.86, 0.7, "#FFFFFF"),
        )
    )
    inside += "".join(
        fold(b, f, shade(c, 0.5), 2.2, 0.35)
        for f in (
            [(-1, 0.58), (-0.6, 0.64), (-0.2, 0.62)],
            [(1, 0.62), (0.6, 0.68), (0.2, 0.66)],
            [(-0.6, 0.76), (-0.5, 0.9), (-0.54, 1.05)],
            [(0.6, 0.76), (0.5, 0.9), (0.56, 1.05)],
        )
    )
    out += g + clip(d, inside) + shape(d, "none", shade(c, 0.55), b.lw)
    out += b.panel([(-1.01, 0.70, 1), (0, 0.72), (1.01, 0.70, 1), (1.01, 0.78, 1), (0, 0.80), (-1.01, 0.78, 1)], a)
    out += (
        b.panel([(-0.3, 0.75), (-0.12, 0.70), (0.0, 0.75), (-0.12, 0.80)], tint(a, 0.2))
        + b.panel([(-0.32, 0.76), (-0.48, 0.70), (-0.62, 0.74), (-0.5, 0.81)], tint(a, 0.2))
        + b.panel([(-0.3, 0.78), (-0.24, 0.92), (-0.34, 1.02, 1), (-0.42, 0.9)], tint(a, 0.1))
    )
    beads = [(-0.44, 0.02), (-0.32, 0.10), (-0.17, 0.155), (0, 0.175), (0.17, 0.155), (0.32, 0.10), (0.44, 0.02)]
    return out + "".join(
        b.dot(u, v, 2.3, "#FFF6E0" if i % 2 else "#2FB0C8", f'stroke="#6B3A20" stroke-width="{b.lw * .35:.1f}"')
        for i, (u, v) in enumerate(beads)
    )


def flower(x, y, r, petal, heart):
    return (
        "".join(
            f'<ellipse cx="{x + math.sin(t) * r * .62:.1f}" cy="{y - math.cos(t) * r * .62:.1f}" rx="{r * .46:.1f}" ry="{r * .46:.1f}"'
            f' fill="{petal}"/>'
            for t in (i * math.tau / 5 for i in range(5))
        )
        + f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{r * .3:.1f}" fill="{heart}"/>'
    )


def sailor(b):
    a, c = b.accent, b.cloth
    out = cloth(b, c) + vneck(b, 0.24, 0.32)
    out += b.panel([(-0.2, 0.10, 1), (0.2, 0.10, 1), (0.05, 0.24), (-0.05, 0.24)], c if b.portrait else tint(a, 0.55))
    out += b.panel(
        [(0.28, -0.08), (0.66, -0.02), (0.98, 0.13), (0.86, 0.26, 1), (0.44, 0.24), (0.0, 0.36, 1), (0.04, 0.25), (0.24, 0.08)], a, True
    )
    out += b.seam([(0.90, 0.14), (0.78, 0.225), (0.42, 0.205), (0.09, 0.30)], "#FFFFFF", 1.1, 1, True)
    k = "#2F9FD8" if b.member["id"] == 16 else "#FF9A1F"
    out += b.panel([(0, 0.33), (0.20, 0.28), (0.34, 0.36), (0.2, 0.43)], k, True) + b.panel(
        [(0.02, 0.36), (0.12, 0.38), (0.24, 0.62, 1), (0.08, 0.56)], shade(k, 0.08), True
    )
    out += b.dot(0, 0.355, 4.4, tint(k, 0.25), f'stroke="{shade(k, .5)}" stroke-width="{b.lw * .6:.1f}"')
    return out + b.seam([(-0.96, 0.93), (0, 0.945), (0.96, 0.93)], a, 2, 1)


def shirt(b):
    a, c = b.accent, b.cloth
    tee = "#FFFFFF" if b.member["id"] == 17 else "#2FA7B8"
    out = cloth(b, tee) + vneck(b, 0.05, 0.28)
    x, y = b.P(0, 0.42)
    r = 34 if b.portrait else 13
    out += (
        f'<circle cx="0" cy="{y:.1f}" r="{r}" fill="#FFC23D"/>'
        + path(
            f"M{-r * 1.25} {y + r * .3:.1f}Q{-r * .6} {y:.1f} 0 {y + r * .3:.1f}T{r * 1.25} {y + r * .3:.1f}V{y + r:.1f}H{-r * 1.25}Z", tee
        )
        + path(
            f"M{-r * 1.1} {y + r * .45:.1f}Q{-r * .55} {y + r * .1:.1f} 0 {y + r * .45:.1f}T{r * 1.1} {y + r * .45:.1f}",
            "none",
            f'stroke="#2FA7D8" stroke-width="{r * .2:.1f}" stroke-linecap="round"',
        )
    )
    half = [(0.36, -0.07), (0.8, -0.01), (1.04, 0.11), (1.05, 0.5), (1.08, 1.08), (0.62, 1.10), (0.50, 1.08, 1), (0.46, 0.6), (0.5, 0.3)]
    for k in (-1, 1):
        g, ref = gradient([tint(c, 0.16), c, shade(c, 0.22)], 30)
        d = b.d([(k * u, *q) for u, *q in half])
        leaves = "".join(
            flower(*b.P(k * u, v), (17 if b.portrait else 7), a, "#FFFFFF")
            for u, v in ((0.8, 0.2), (0.66, 0.46), (0.94, 0.62), (0.7, 0.84), (0.98, 0.98))
        )
        out += g + clip(d, shape(d, ref) + leaves) + shape(d, "none", shade(c, 0.55), b.lw)
    return out + b.panel([(0.22, -0.10), (0.54, -0.03), (0.74, 0.1), (0.48, 0.24, 1), (0.36, 0.12)], tint(c, 0.12), True)


def tails(b):
    a, c = b.accent, b.cloth
    out = cloth(b, c) + opening(b, "#E9DDF8" if b.member["id"] == 21 else "#B88CFF", 0.34, 0.2, 1.04)
    for i, v in enumerate((0.06, 0.15, 0.24, 0.33)):  # the frilled front
        w = 0.27 - i * 0.035
        out += b.panel(
            [
                (-w, v - 0.04),
                (0, v - 0.06),
                (w, v - 0.04),
                (w + 0.05, v + 0.06),
                (w * 0.5, v + 0.10),
                (0, v + 0.06),
                (-w * 0.5, v + 0.10),
                (-w - 0.05, v + 0.06),
            ],
            "#FBF7FF",
        )
    out += b.panel([(-0.33, -0.085, 1), (0.33, -0.085, 1), (0.27, 0.02), (0, 0.05), (-0.27, 0.02)], "#FBF7FF")
    out += b.dot(0, 0.02, 5, "#B04DF0", f'stroke="{a}" stroke-width="{b.lw:.1f}"')
    out += lapels(b, shade(c, 0.25), a, 0.66, 0.60)
    out += "".join(b.dot(s * 0.28, v, 2.6, a) for s in (-1, 1) for v in (0.62, 0.72, 0.82)) + b.seam(
        [(-0.25, 0.72), (0, 0.76), (0.25, 0.72)], a, 0.9, 1
    )
    out += b.panel([(0.70, -0.01), (1.0, 0.05), (1.14, 0.13), (0.92, 0.15), (0.70, 0.06)], a, True)
    out += "".join(b.seam([(u, 0.13), (u + 0.02, 0.21)], a, 1.2, 1, True) for u in (0.84, 0.94, 1.04, 1.12))
    return out


def gown(b):
    a, c = b.accent, b.cloth
    out = cloth(b, c)
    lace = mix(a, "#FFFFFF", 0.82)
    hem = [
        (0.60, 0.20),
        (0.45, 0.235),
        (0.30, 0.215),
        (0.15, 0.25),
        (0, 0.225),
        (-0.15, 0.25),
        (-0.30, 0.215),
        (-0.45, 0.235),
        (-0.60, 0.20),
    ]
    out += b.panel([(-0.50, -0.03, 1), (0.50, -0.03, 1), (0.60, 0.08)] + hem + [(-0.60, 0.08)], lace)
    out += "".join(
        fold(b, [(u * 0.9, 0), (u, 0.1), (u * 1.04, 0.2)], mix(a, c, 0.4), 1.4, 0.5) for u in (-0.44, -0.3, -0.15, 0.15, 0.3, 0.44)
    )
    out += b.panel([(0, 0.32), (0.30, 0.36), (0.24, 0.7), (0, 0.98, 1), (-0.24, 0.7), (-0.30, 0.36)], shade(c, 0.35))
    out += "".join(
        b.seam([(-0.2, v), (0.2, v + 0.07)], a, 0.9, 1) + b.seam([(0.2, v), (-0.2, v + 0.07)], a, 0.9, 1) for v in (0.40, 0.52, 0.64)
    )
    out += b.seam([(u * 1.03, v + 0.022) for u, v in hem], a, 1.3, 1) + b.seam([(0.58, 0.3), (0.5, 0.6), (0.62, 1.0)], a, 0.8, 0.7, True)
    out += b.panel([(0, 0.02), (0.2, -0.05), (0.3, 0.06), (0.16, 0.1)], a, True) + b.star(0, 0.035, 7, "#FFF3C4")
    return out


def lantern(b):
    """For the festival: a wrapped tunic, a sash, and a short cape whose lining glows like a lantern."""
    a, c, glow = b.accent, b.cloth, mix(b.accent, "#FF9A3C", 0.35)
    out = cloth(b, LINEN)
    wrap = [(0.46, -0.07), (0.2, 0.14), (-0.2, 0.4), (-0.5, 0.62)]
    out += b.panel([(-0.5, -0.07), (-0.2, 0.12), (0.04, 0.26), (-0.06, 0.32), (-0.34, 0.18), (-0.62, -0.02)], a)
    out += b.panel([*wrap, (-0.34, 0.64), (-0.06, 0.44), (0.34, 0.18), (0.62, -0.02)], a)
    out += "".join(moon(*b.P(u, v), 15 if b.portrait else 6, a) for u, v in ((-0.6, 0.9), (0.02, 0.95), (0.62, 0.88)))
    out += b.panel([(-1.02, 0.6, 1), (0, 0.63), (1.02, 0.6, 1), (1.02, 0.77, 1), (0, 0.8), (-1.02, 0.77, 1)], c)
    out += b.seam([(-0.98, 0.655), (0, 0.685), (0.98, 0.655)], a, 1, 1) + b.seam([(-0.98, 0.72), (0, 0.75), (0.98, 0.72)], a, 1, 1)
    for end in (0.44, 0.68):
        out += b.panel([(0.5, 0.72), (end + 0.1, 0.72), (end + 0.14, 1.02, 1), (end - 0.08, 1.04, 1)], c)
        out += b.seam([(end - 0.06, 0.99), (end + 0.12, 0.97)], a, 1.5, 1)
    out += b.panel([(0.42, 0.64), (0.56, 0.61), (0.7, 0.64), (0.7, 0.76), (0.56, 0.79), (0.42, 0.76)], tint(c, 0.12))
    lining = [(0.34, -0.07), (0.44, 0.08), (0.4, 0.3), (0.44, 0.47, 1), (0.8, 0.5), (0.8, 0)]
    outside = [
        (0.36, -0.07),
        (0.84, -0.01),
        (1.16, 0.13),
        (1.3, 0.42),
        (1.12, 0.5),
        (0.9, 0.47),
        (0.68, 0.52, 1),
        (0.62, 0.3),
        (0.58, 0.1),
    ]
    for k in (-1, 1):
        g, fire = gradient([tint(glow, 0.6), glow], 90)
        out += g + shape(b.d([(k * u, *r) for u, *r in lining]), fire, shade(glow, 0.5), b.lw * 0.8)
        g, ref = gradient([tint(c, 0.16), c, shade(c, 0.3)], 40)
        out += g + shape(b.d([(k * u, *r) for u, *r in outside]), ref, b.ink, b.lw)
    out += b.seam([(0.61, 0.14), (0.66, 0.32), (0.72, 0.475, 1), (0.9, 0.435), (1.1, 0.46), (1.24, 0.405)], a, 1.2, 1, True)
    out += b.seam([(0.86, 0.08), (0.98, 0.24), (0.98, 0.4)], shade(c, 0.5), 1, 0.45, True)
    return (
        out
        + lantern_collar(b)
        + b.seam([(-0.42, 0.06), (0, 0.13), (0.42, 0.06)], a, 1.3, 1)
        + b.dot(0, 0.125, 6.5, tint(glow, 0.55), f'stroke="{shade(glow, 0.45)}" stroke-width="{b.lw * .8:.1f}"')
    )


def lantern_collar(b):
    """Emrys wears leaves, Lucian stands his collar up, the others wear it round."""
    a, c = b.accent, b.cloth
    if b.member["id"] == 6:
        leaf = [(0.12, 0.03), (0.34, -0.03), (0.66, 0.08), (0.78, 0.2, 1), (0.5, 0.19), (0.24, 0.12)]
        upper = [(0.28, -0.08), (0.5, -0.07), (0.86, 0), (1.02, 0.1, 1), (0.7, 0.1), (0.4, 0.04)]
        green = mix(c, "#8FCB5A", 0.5)
        return b.panel(upper, green, True) + b.panel(leaf, tint(green, 0.2), True) + b.seam([(0.3, 0.04), (0.7, 0.16)], c, 0.8, 0.8, True)
    if b.member["id"] == 21:
        high = [(0.3, 0.04), (0.34, -0.16), (0.66, -0.3, 1), (0.86, -0.02), (0.62, 0.12, 1)]
        return b.panel(high, c, True) + b.seam([(0.37, -0.15), (0.65, -0.26, 1), (0.8, -0.03)], a, 1.1, 1, True)
    return b.panel([(0.1, 0.05), (0.3, -0.08), (0.5, -0.07), (0.8, 0.03), (0.66, 0.13), (0.36, 0.13)], a, True)


def moon(x, y, radius, colour):
    """A crescent, as on the lanterns."""
    d = f"M{num(x + radius * .5)} {num(y - radius * .8)}A{num(radius)} {num(radius)} 0 1 0 {num(x + radius * .5)} {num(y + radius * .8)}"
    return path(d + f"A{num(radius * .85)} {num(radius * .85)} 0 0 1 {num(x + radius * .5)} {num(y - radius * .8)}Z", colour)


def winter(b):
    """A thick coat with toggles, a woollen scarf and a fluffy hem."""
    a, c, wool = b.accent, b.cloth, "#FFF8EE"
    wide = [(u * 1.07 if v > 0.1 else u, v, *r) for u, v, *r in OUTLINE]
    out = cloth(b, c, wide) + b.seam([(0.1, 0.14), (0.12, 0.6), (0.1, 1.02)], shade(c, 0.6), 1, 0.8)
    out += b.panel([(0.42, 0.68, 1), (0.9, 0.65, 1), (0.94, 0.71, 1), (0.42, 0.74, 1)], tint(c, 0.12), True)
    for v in (0.36, 0.52, 0.68):
        out += b.seam([(-0.2, v), (0.02, v + 0.012), (0.34, v)], shade(a, 0.25), 1.5, 1)
        out += b.panel([(-0.05, v - 0.012), (0.18, v - 0.012), (0.18, v + 0.03), (-0.05, v + 0.03)], "#E9C98C")
    hem = [b.P(i * 0.165, 0.99) for i in range(-6, 7)]
    out += outlined([puff(x, y, b.T * 0.048, 6) for x, y in hem], wool, shade(wool, 0.4), b.lw * 0.8, 0)
    end = [(0.16, 0.12), (0.5, 0.14), (0.58, 0.5, 1), (0.26, 0.52, 1)]
    out += b.panel(end, a) + "".join(b.seam([(0.2, v), (0.56, v - 0.015)], tint(a, 0.65), 1.8, 0.9) for v in (0.36, 0.42))
    out += (
        b.seam([(0.29, 0.53), (0.28, 0.57)], a, 1.6, 1)
        + b.seam([(0.42, 0.52), (0.43, 0.565)], a, 1.6, 1)
        + b.seam([(0.55, 0.51), (0.57, 0.55)], a, 1.6, 1)
    )
    loop = [
        (-0.62, -0.06),
        (-0.3, -0.14),
        (0.3, -0.14),
        (0.62, -0.06),
        (0.66, 0.08),
        (0.34, 0.19),
        (0, 0.21),
        (-0.34, 0.19),
        (-0.66, 0.08),
    ]
    out += b.panel(loop, a) + b.seam([(-0.6, 0.02), (0, 0.12), (0.6, 0.02)], shade(a, 0.35), 1, 0.6)
    return out + "".join(
        b.seam([(u, 0.165 - u * u * 0.12), (u * 0.94, 0.06 - u * u * 0.14)], tint(a, 0.65), 1.8, 0.9) for u in (-0.5, -0.26, 0.02, 0.3)
    )


TOPS = dict(
    coat=coat,
    jacket=jacket,
    vest=vest,
    blazer=blazer,
    cape=cape,
    hoodie=hoodie,
    gilet=gilet,
    sundress=sundress,
    sailor=sailor,
    shirt=shirt,
    tails=tails,
    gown=gown,
    lantern=lantern,
    winter=winter,
)
