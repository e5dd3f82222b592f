"""A half-figure below the head: neck and trunk around the point between the shoulders, and the pieces of an arm.

The arm is the one on the side +x; each piece hangs straight down from its joint at 0, 0.
A piece ends in a half circle around the next joint, and the next begins with the same half circle without an outline:
however they are turned, no gap opens. The lengths are those of assets/figures/half/rig.txt.
"""
from kit.colours import mix, shade, tint
from kit.light import shaded_side
from kit.svg import clip, curve, gradient, group, line, num, path, ribbon, shape
from people.arms import SLEEVES, sleeve_colour
from people.cast import MEMBERS
from people.clothes import TOPS, Body
from people.figures import trouser_colour
from people.portrait_face import skin_ink, skin_shadow

UPPER_ARM, FOREARM = 160, 140
LINE = 3.2


class Torso(Body):
    """Slimmer than on the covers, so that the arms stand clear of it, and with lower collars, so that the head can turn."""

    def __init__(self, member):
        super().__init__(member, True)
        self.w = [101, 109, 101, 91, 86, 91, 99] if member["sex"] == "m" else [88, 93, 86, 73, 67, 82, 98]

    def P(self, u, v, *corner):
        return super().P(u, v * 0.66 if v < 0 else v, *corner)


def trunk(member):
    top = TOPS[member["top"]](Torso(member))
    if member["top"] == "sundress":
        top = clip("M-150 -60H-14V-2H14V-60H150V530H-150Z", top)  # the body's outline must not cross the throat
    return legs(member) + top


def shoulder_width(member):
    return 91 if member["sex"] == "m" else 78


def neck_width(member):
    return 27 if member["sex"] == "m" else 22


def neck(member):
    half = neck_width(member)
    side = [(half + 1, -84, 1), (half, -40), (half + 3, -16), (half + 30, 2, 1)]
    return shape(curve(side + [(0, 40)] + [(-x, *rest) for x, *rest in side[::-1]], True), member["skin"], skin_ink(member), 3)


def chin_shadow(member):
    """Lies over neck and collar alike."""
    half = neck_width(member)
    shadow = curve([(-half, -66, 1), (half, -66, 1), (half, -24, 1), (3, -9), (-half, -28, 1)], True)
    return path(shadow, shade(mix(member["skin"], "#B0386A", 0.7), 0.3), 'opacity=".3"')


def legs(member):
    """What is worn below the waist, to well below the screen's edge."""
    if member["bottom"] in ("skirt", "long"):
        return skirt(member)
    colour = trouser_colour(member)
    side = [(84, 330, 1), (98, 390), (102, 450), (100, 526, 1), (8, 526, 1), (0, 462, 1)]
    outline = curve(side + [(-x, *rest) for x, *rest in side[-2::-1]], True)
    return shape(outline, colour, shade(colour, 0.55), 3.4) + line(
        "M0 390V462M50 390Q58 420 94 426M-50 390Q-58 420 -94 426", shade(colour, 0.5), 2.6, 0.7
    )


def skirt(member):
    colour = member["accent"] if member["band"] in ("solvin", "tbx") and member["cloth"] > "#E" else member["cloth"]
    if member["bottom"] == "long" and member in MEMBERS:
        colour = {"ebbenhall": "#E9DDBE", "solvin": "#E8483F"}.get(member["band"], colour)
    paint, cloth = gradient([tint(colour, 0.12), colour, shade(colour, 0.25)], 10)
    outline = curve([(80, 330, 1), (106, 400), (140, 526, 1), (-140, 526, 1), (-106, 400), (-80, 330, 1)], True)
    pleats = "".join(ribbon([(u * 84, 370), (u * 106, 450), (u * 130, 540)], [0, 8, 16]) for u in (-0.75, -0.38, 0, 0.38, 0.75))
    return (
        paint
        + clip(outline, path(outline, cloth) + path(pleats, shade(colour, 0.5), 'opacity=".3"'))
        + line(outline, shade(colour, 0.6), 3.4)
    )


class Arm:
    def __init__(self, member):
        self.member = member
        self.kind, colour, _ = SLEEVES[member["top"]]
        self.cloth, self.accent, self.skin = sleeve_colour(member, colour), member["accent"], member["skin"]
        self.size = 1.15 if member["sex"] == "m" else 1
        self.covered = self.kind in ("long", "wide")
        self.elbow = {"long": 21.5, "wide": 25}.get(self.kind, 17.6)
        self.colour = self.cloth if self.covered else self.skin

    def ink(self, colour):
        return skin_ink(self.member) if colour == self.skin else shade(colour, 0.58)

    def tube(self, profile, colour, round_top=False, round_end=False, open_top=False):
        """A piece with a half width for each height; one flank lies in shadow."""
        right = [(half * self.size, y) for y, half in profile]
        (top, y0), (end, y1) = right[0], right[-1]
        down, up = curve(right), curve([(-x, y) for x, y in right[::-1]])
        cap = f"A{num(end)} {num(end if round_end else 4)} 0 0 1 {num(-end)} {y1}"
        sides = down + cap + up[up.index("c") :]
        inner = top - LINE / 2 if open_top else top  # it must not cover the outline of the piece above
        whole = sides + f"H{num(-inner)}A{num(inner)} {num(inner if round_top else 2)} 0 0 1 {num(inner)} {y0}Z"
        dark = skin_shadow(self.member) if colour == self.skin else shade(colour, 0.42)
        flank = [(top + 1, y0 + 2)] + [(x, y) for x, y in right[1:-1] or [((top + end) / 2, (y0 + y1) / 2)]] + [(end + 1, y1)]
        widths = [0 if round_top else 16] + [20] * (len(flank) - 2) + [0 if round_end else 14]
        far = shaded_side()
        light = path(ribbon([(-far * x * 0.62, y) for x, y in flank], [0] + [7] * (len(flank) - 2) + [0]), "#fff", 'opacity=".12"')
        inside = path(whole, colour) + path(ribbon([(far * x, y) for x, y in flank], widths), dark, 'opacity=".32"') + light
        return clip(whole, inside) + line(sides if open_top else whole, self.ink(colour), LINE)

    def creases(self, heights):
        folds = "".join(ribbon([(-20 * self.size, y), (-8, y + 6 * way), (7, y + 8 * way)], [0, 3.4, 0]) for y, way in heights)
        return path(folds, shade(self.cloth, 0.55), 'opacity=".4"')

    def upper(self):
        if self.covered:
            width = 23 if self.kind == "long" else 25
            profile = [(0, width), (60, width + 0.5), (115, self.elbow + 0.8), (UPPER_ARM, self.elbow)]
            return self.tube(profile, self.cloth, True, True) + self.creases([(70, -1), (130, -1), (142, -0.4)])
        out = self.tube([(0, 21), (50, 20.5), (115, 18.4), (UPPER_ARM, self.elbow)], self.skin, True, True)
        if self.kind == "short":
            out += self.tube([(0, 24), (45, 26), (92, 28)], self.cloth, True) + self.tube([(82, 28.4), (96, 29)], self.accent)
        elif self.kind == "rolled":
            out += self.tube([(0, 23), (60, 24), (120, 23)], self.cloth, True) + self.creases([(70, -1), (98, -0.6)])
            out += self.tube([(114, 24), (125, 25.4), (136, 23.6)], tint(self.cloth, 0.15))
        elif self.kind == "puff":
            out += self.tube([(0, 26), (30, 32), (56, 29), (72, 22)], self.cloth, True) + self.tube([(68, 22.4), (80, 22)], self.accent)
        return out

    def bare_shoulder(self):
        """Lies over the body's outline where it crosses the arm, so that skin runs into skin without a seam."""
        if self.member["top"] != "sundress":
            return ""
        half = num(19.2 * self.size)
        return path(f"M0 -{half}A{half} {half} 0 0 1 {half} 0V22Q{half} 32 10 28Q-14 0 0 -{half}Z", self.skin)

    def bare_armpit(self):
        """The same for an arm that is raised."""
        return line("M0 8V34", self.skin, 37 * self.size) if self.member["top"] == "sundress" else ""

    def forearm(self):
        band = self.member["band"]
        if self.covered:
            wrist = 18.5 if self.kind == "long" else 19
            profile = [(0, self.elbow), (40, self.elbow + 0.6), (90, self.elbow - 1.5), (FOREARM - 14, wrist)]
            cuff = self.accent if band != "ebbenhall" else tint(self.cloth, 0.18)
            sleeve = self.tube(profile, self.cloth, True, open_top=True) + self.creases([(18, 0.6), (32, 1)])
            return sleeve + self.tube([(FOREARM - 24, wrist + 1.2), (FOREARM, wrist + 0.4)], cuff)
        out = self.tube([(0, self.elbow), (36, 18.4), (96, 14.6), (FOREARM - 2, 12)], self.skin, True, open_top=True)
        if self.kind == "puff":
            return out + self.tube([(54, 19.4), (100, 15.6), (FOREARM, 14)], shade(self.cloth, 0.2))
        if self.kind == "none" and band == "tbx":
            return out + self.tube([(98, 16.2), (FOREARM, 14)], self.accent)
        bracelet = {"solvin": "#2FB0C8", "ebbenhall": "#8A5A2B"}.get(band, self.accent)
        return out + self.tube([(FOREARM - 11, 14), (FOREARM, 13.8)], bracelet)

    def elbow_line(self):
        """The outline round the forearm's upper end, which shows only while the arm is folded."""
        radius = num(self.elbow * self.size)
        return line(f"M-{radius} 0A{radius} {radius} 0 0 1 {radius} 0", self.ink(self.colour), LINE)


# Hands point up from the wrist, as they are seen on a raised arm on the side +x. Each has the fingers that grow out of the palm
# (drawn in this order), those that lie folded in front of it, and creases. A finger is its width and its points.
# fmt: off
PALM = [(-11, 6), (-12, -6), (-18, -24), (-19, -44), (-4, -50), (10, -48), (19, -41), (18, -22), (12, -6), (11, 6)]
NARROW_PALM = [(-11, 6), (-11, -6), (-15, -26), (-15, -44), (0, -49), (14, -43), (15, -24), (11, -6), (11, 6)]
FOLDED = [(9.5, [(14, -44), (14, -36), (12, -29)]), (10, [(5, -48), (5, -38), (4, -28)])]
HANDS = {
    "relaxed": (NARROW_PALM, [(8.4, [(-11, -40), (-11, -58), (-6, -70)]), (9, [(-4, -42), (-4, -64), (2, -78)]),
                              (9.4, [(3, -44), (4, -66), (10, -81)]), (9.4, [(10, -42), (13, -60), (18, -73)]),
                              (10.4, [(9, -16), (20, -32), (24, -48)])], [], ""),
    "open":    (PALM, [(8.4, [(14, -38), (22, -55), (28, -69)]), (9.2, [(6, -42), (11, -64), (14, -83)]),
                       (9.6, [(-4, -44), (-4, -68), (-4, -88)]), (9.4, [(-14, -42), (-18, -62), (-21, -81)]),
                       (11, [(-9, -14), (-25, -27), (-35, -42)])], [], "M-11 -32Q-1 -25 -2 -12M-6 -38Q5 -35 12 -36"),
    "fist":    (PALM, [], FOLDED + [(10, [(-5, -50), (-5, -40), (-5, -29)]), (10, [(-14, -48), (-15, -40), (-14, -32)]),
                                    (11, [(-16, -16), (-18, -29), (-3, -31)])], ""),
    "point":   (PALM, [(9.8, [(-14, -42), (-15, -66), (-15, -88)])],
                FOLDED + [(10, [(-4, -50), (-4, -40), (-4, -29)]), (11, [(-16, -16), (-17, -29), (-3, -33)])], ""),
    "peace":   (PALM, [(9.6, [(-3, -44), (1, -68), (4, -89)]), (9.6, [(-14, -42), (-21, -63), (-27, -82)])],
                FOLDED + [(11, [(-16, -16), (-13, -29), (2, -32)])], ""),
    "flat":    (NARROW_PALM, [(8.2, [(-12, -38), (-15, -56), (-16, -70)]), (9, [(-5, -42), (-6, -64), (-7, -82)]),
                              (9.4, [(3, -44), (3, -66), (2, -86)]), (9.2, [(10, -42), (12, -62), (12, -80)]),
                              (10.4, [(8, -14), (21, -29), (27, -45)])], [], ""),
}
# fmt: on


def hand(member, kind):
    palm, fingers, folded, creases = HANDS[kind]
    skin, ink = member["skin"], skin_ink(member)
    parting = mix(skin, ink, 0.7)
    out = shape(curve(palm, True), ink, ink, 5.4) + "".join(line(curve(pts), ink, width + 5.4) for width, pts in fingers + folded)
    out += "".join(line(curve(pts), parting, width + 2.6) + line(curve(pts), skin, width) for width, pts in fingers)
    out += path(curve(palm, True), skin)
    out += "".join(line(curve(pts), parting, width + 3.2) + line(curve(pts), skin, width) for width, pts in folded)
    return group(out + (line(creases, parting, 1.5, 0.55) if creases else ""), s=1.12 if member["sex"] == "m" else 1, turn=180)
