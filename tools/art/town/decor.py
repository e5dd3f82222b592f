"""Flat things for walls, shelves and tables. Up is negative; x, y is the upper left corner unless a foot is meant."""
import math
from random import Random

from kit.colours import INK, shade, tint
from kit.svg import star_path
from town.flat import *
from town.solids import cylinder


def record(x, y, r, label, vinyl="#231A45"):
    shine = f"M{x:.0f} {y:.0f}l{-r * .8:.0f} {-r * .5:.0f}a{r:.0f} {r:.0f} 0 0 1 {r * .45:.0f} {-r * .38:.0f}Z"
    grooves = ring(x, y, r * 0.72, r * 0.72, WHITE, 1.2, 0.22)
    return disc(x, y, r, vinyl) + grooves + fill(shine, WHITE, 0.25) + disc(x, y, r * 0.36, label) + disc(x, y, r * 0.07, WHITE)


def note(x, y, colour, scale=1):
    return moved(x, y, stroke("M-6 10V-14L14 -19V5", colour, 4), oval(-11, 11, 7, 5.5, colour), oval(9, 6, 7, 5.5, colour), scale=scale)


def emblem(kind, x, y, r, colour):
    """One of six simple pictures for sleeves and posters."""
    drawings = (
        lambda: fill(star_path(0, 1, 22), colour),
        lambda: record(0, 0, 20, colour),
        lambda: fill("M-20 4a20 20 0 0 1 40 0Z", colour) + stroke("M-18 10h36M-11 17h22", colour, 3.5),
        lambda: note(0, 1, colour),
        lambda: fill("M6 -22L-14 4H-2L-6 22L14 -5H2Z", colour),
        lambda: stroke("M-16 6v-12M-8 14v-28M0 8v-16M8 18v-36M16 5v-10", colour, 5),
    )
    return moved(x, y, drawings[kind % 6](), scale=r / 20)


def sleeve(x, y, size, chance):
    colour = chance.choice(BRIGHTS + (CREAM, IRON))
    ink = chance.choice(BRIGHTS) if colour in (CREAM, IRON) else chance.choice((WHITE, "#FFF0B8"))
    return (
        rect(x + 3, y + 2, size, size, SHADOW, 2, 0.2)
        + rect(x, y, size, size, colour, 2)
        + emblem(chance.randrange(6), x + size / 2, y + size / 2, size * 0.32, ink)
    )


def framed(x, y, w, h, colour, *inside, frame=WHITE, edge=6):
    return join(
        rect(x + 3, y + 5, w, h, SHADOW, 4, 0.18),
        rect(x, y, w, h, frame, 4),
        rect(x + edge, y + edge, w - 2 * edge, h - 2 * edge, colour, 2),
        inside,
    )


def poster(x, y, w, h, colour, kind):
    lines = stroke(f"M{x + w * .24:.0f} {y + h * .76:.0f}h{w * .52:.0f}m{-w * .1:.0f} {h * .09:.0f}h{-w * .32:.0f}", WHITE, h * 0.04)
    return framed(
        x,
        y,
        w,
        h,
        colour,
        rect(x + 4, y + 4, w - 8, h - 8, FALL),
        emblem(kind, x + w / 2, y + h * 0.38, w * 0.28, "#FFF6DC"),
        lines,
        edge=4,
    )


def board(x, y, w, h, text, colour, ink=WHITE, frame=WHITE):
    return framed(x, y, w, h, colour, words(x + w / 2, y + h * 0.7, text, round(h * 0.56), ink), frame=frame, edge=4)


def view(x, y, w, h, seed):
    """Sky, sea and roofs, for a window."""
    chance, foot = Random(seed), y + h
    cloud_x, cloud_y, count = x + w * chance.uniform(0.35, 0.65), y + h * 0.32, max(2, round(w / 36))
    out = [rect(x, y, w, h, SKY), rect(x, foot - h * 0.3, w, h * 0.3, "#56B8F0")]
    out += [stroke(f"M{cloud_x - 22:.0f} {cloud_y:.0f}h44M{cloud_x - 6:.0f} {cloud_y - 10:.0f}h10", WHITE, 18, 0.92)]
    for i in range(count):
        left, wide, high = x + i * w / count, w / count, chance.uniform(20, 44)
        roof = through([(left, foot - high), (left + wide / 2, foot - high - 16), (left + wide, foot - high)])
        out += [rect(left + 2, foot - high, wide - 4, high, CREAM), fill(roof, tint(chance.choice(BRIGHTS), 0.3))]
        out += [rect(left + wide / 2 - 4, foot - high + 7, 8, 10, "#8CC8F4")]
    return join(out, fill(through([(x, y + h * 0.6), (x + w * 0.55, y), (x + w * 0.8, y), (x, y + h * 0.88)]), WHITE, 0.22))


def window(x, y, w, h, frame=WHITE, arched=False, seed=1):
    top = f"M{x} {y}a{w / 2} {w / 2} 0 0 1 {w} 0" if arched else f"M{x} {y}h{w}"
    fan = (
        f"M{x + w / 2} {y}v{-w / 2}m0 {w / 2}l{w * .35:.0f} {-w * .35:.0f}M{x + w / 2} {y}l{-w * .35:.0f} {-w * .35:.0f}" if arched else ""
    )
    return join(
        fill(top, "#62BEFF") if arched else "",
        view(x, y, w, h, seed),
        stroke(f"M{x + w / 2} {y}v{h}M{x} {y + h * .42:.0f}h{w}M{x} {y}h{w}{fan}", frame, 5),
        stroke(f"{top}v{h}h{-w}Z", frame, 11),
        rect(x - 12, y + h + 12, w + 24, 22, UNDER),
        rect(x - 14, y + h, w + 28, 13, frame, 4),
    )


def drape(x, y, w, h, colour, flip=False):
    """A curtain that hangs from x to the right (flipped: left), gathered towards x."""
    cloth = f"M0 0H{w}Q{w * .9:.0f} {h * .45:.0f} {w * .4:.0f} {h * .64:.0f}Q{w * .62:.0f} {h * .8:.0f} {w * .62:.0f} {h}H0Z"
    folds = [
        f"M{w * t:.0f} 4Q{w * t:.0f} {h * .42:.0f} {w * t * .4:.0f} {h * .64:.0f}L{w * t * .62:.0f} {h - 4}"
        for t in (0.2, 0.36, 0.55, 0.72)
    ]
    pleats = stroke(folds[0] + folds[2], shade(colour, 0.2), w * 0.07) + stroke(folds[1] + folds[3], tint(colour, 0.25), w * 0.05)
    return moved(x, y, fill(cloth, colour), pleats, rect(-1, h * 0.62, w * 0.44, 11, GOLD, 5), flip=flip)


def backcloth(x, y, w, h, colour):
    folds = [rect(left, y, min(40, x + w - left), h, ROUND) for left in range(x, x + w, 40)]
    return join(rect(x, y, w, h, colour), folds, rect(x, y, w, h, FALL))


def valance(x, y, w, colour, count):
    swags = f"a{w / count / 2:.1f} 26 0 0 0 {w / count:.1f} 0" * count
    return (
        fill(f"M{x} {y + 8}v30{swags}v-30Z", SHADOW, 0.2)
        + fill(f"M{x} {y}v30{swags}v-30Z", colour)
        + stroke(f"M{x} {y + 30}{swags}", GOLD, 5)
    )


def _swags(x, y, w, count, each):
    span = w / count
    points = [(x + span * (i + t), y + 120 * t * (1 - t)) for i in range(count) for t in ((k + 0.5) / each for k in range(each))]
    return f"M{x} {y}" + f"q{span / 2:.0f} 60 {span:.1f} 0" * count, points


def fairy_lights(x, y, w, count):
    cord, points = _swags(x, y, w, count, 5)
    bulbs = [(a, b + 7) for a, b in points]
    colours = [dots(bulbs[i::3], 6.5, colour) for i, colour in enumerate(("#FFF0A0", "#FFB0CC", "#B0F4FF"))]
    return join(stroke(cord, IRON, 2.5), [disc(a, b, 22, GLOW) for a, b in bulbs], colours)


def bunting(x, y, w, count, colours=BRIGHTS):
    cord, points = _swags(x, y, w, count, 6)
    return join(
        stroke(cord, WHITE, 3), [fill(f"M{a - 13:.0f} {b:.0f}h26l-13 32Z", colours[i % len(colours)]) for i, (a, b) in enumerate(points)]
    )


def sconce(x, y, colour=CREAM):
    return moved(
        x,
        y,
        disc(0, 4, 76, GLOW),
        disc(0, 30, 8, GOLD),
        stroke("M0 30V8", GOLD, 5),
        fill("M-12 -20H12L22 12H-22Z", colour),
        rect(-22, 9, 44, 5, GOLD, 2),
    )


def clock(x, y, r, rim=WALNUT):
    hours = [(x + r * 0.68 * math.cos(i * math.tau / 12), y + r * 0.68 * math.sin(i * math.tau / 12)) for i in range(12)]
    hands = stroke(f"M{x} {y - r * .55:.0f}V{y}l{r * .36:.0f} {r * .2:.0f}", INK, 3.5)
    return disc(x + 3, y + 4, r, SHADOW, 0.2) + disc(x, y, r, rim) + disc(x, y, r * 0.84, WHITE) + dots(hours, 1.6, INK) + hands


def shelf(x, y, w, colour=WALNUT):
    return rect(x, y + 9, w, 20, UNDER) + rect(x, y, w, 10, colour, 3) + rect(x, y, w, 3, WHITE, 1, 0.35)


def jars(x, y, w, seed=1):
    """A row that stands on y."""
    chance, out = Random(seed), []
    for left in range(x, x + w - 22, 32):
        high, colour = chance.choice((28, 36, 46)), tint(chance.choice(BRIGHTS), 0.15)
        out += [rect(left, y - high, 24, high, "#F4FBFF", 6), rect(left + 2, y - high * 0.68, 20, high * 0.68 - 2, colour, 5)]
        out += [rect(left + 2, y - high - 5, 20, 7, OAK, 2), rect(left + 5, y - high + 8, 3, high - 14, WHITE, 2, 0.6)]
    return join(out)


def books(x, y, w, high=44, seed=1, thick=11):
    """Spines of books or records that stand on y."""
    chance, spines = Random(seed), {}
    for left in range(x, x + w - thick + 1, thick):
        colour = chance.choice(BRIGHTS + (CREAM, IRON))
        spines[colour] = spines.get(colour, "") + f"M{left + thick / 2} {y}v{-high * chance.uniform(0.82, 1):.0f}"
    return join(stroke(d, colour, thick - 1.5, cap="butt") for colour, d in spines.items())


def cup(x, y, colour=WHITE, steam=False):
    """Stands on x, y."""
    body = (
        oval(0, 0, 17, 7, "#E9E2F8")
        + ring(13, -11, 6, 5, colour, 3.5)
        + cylinder(0, -2, 12, 15, colour, WHITE, 8)
        + oval(0, -17, 9, 4, "#8A5230")
    )
    return moved(x, y, body, stroke("M-2 -26q-7 -8 0 -15t0 -15", WHITE, 3.5, 0.75) if steam else "")


def teapot(x, y, colour):
    spout = stroke("M-14 -12q-12 -2 -15 -17", colour, 7) + ring(20, -18, 8, 9, colour, 4.5)
    return moved(
        x, y, spout, oval(0, -16, 20, 17, colour), oval(0, -16, 20, 17, ROUND), oval(0, -31, 10, 4, WHITE), disc(0, -36, 4, WHITE)
    )


def cake(x, y, icing="#FFE76A"):
    berries = dots([(-15, -29), (0, -35), (15, -29), (0, -23)], 4.5, "#FF5E6E")
    return moved(x, y, oval(0, 0, 36, 17, WHITE), cylinder(0, -2, 27, 16, "#F4C582"), cylinder(0, -17, 28, 9, icing), berries)


def door(x, w, h, colour, frame=WHITE):
    """Stands on the line 0."""
    panels = rect(x + w * 0.18, -h * 0.88, w * 0.64, h * 0.4, SKY, 6) + rect(
        x + w * 0.18, -h * 0.34, w * 0.64, h * 0.25, shade(colour, 0.18), 4
    )
    return rect(x - 10, -h - 10, w + 20, h + 10, frame, 6) + rect(x, -h, w, h, colour, 3) + panels + disc(x + w * 0.86, -h * 0.41, 6, GOLD)


def panels(w, h, colour, count, inset=10):
    """Sunk panels over a face of this size."""
    each = w / count
    sunk = [(i * each + inset, -h + inset, each - 2 * inset, h - 2 * inset) for i in range(count)]
    return join(rect(a, b + 2, c, d, WHITE, 4, 0.25) + rect(a, b, c, d, shade(colour, 0.16), 4) for a, b, c, d in sunk)


def cone(x, y, r):
    """A loudspeaker's."""
    return disc(x, y, r, "#150E33") + disc(x, y, r * 0.82, "#4A3C8C") + disc(x, y, r * 0.62, "#2C2062") + disc(x, y, r * 0.3, "#8C7CD8")


def guitar(x, y, colour, turn=0, scale=1):
    """Stands on x, y; 190 high."""
    body = "M0 0C-44 0 -42 -36 -28 -50C-22 -58 -36 -70 -24 -88C-16 -92 -14 -76 0 -76"
    body += "C14 -76 16 -88 24 -84C34 -68 22 -58 28 -50C42 -36 44 0 0 0Z"
    neck = (
        rect(-5, -166, 10, 112, WALNUT)
        + rect(-8, -190, 16, 28, colour, 5)
        + dots([(a, b) for a in (-10, 10) for b in (-184, -176, -168)], 2.4, WHITE)
    )
    plate = fill("M4 -62Q22 -58 20 -22Q4 -14 -6 -34Z", WHITE, 0.85) + stroke("M-8 -48h16M-8 -34h16M-9 -19h18", INK, 5)
    return moved(
        x, y, fill(body, colour), fill(body, ROUND), neck, plate, stroke("M-2 -20V-168M2 -20V-168", CREAM, 0.9), turn=turn, scale=scale
    )


def raven(x, y, flip=False):
    body = "M-38 -6L-16 -24Q-10 -44 6 -48Q8 -66 22 -64Q34 -62 32 -48Q34 -14 6 -10Z"
    details = fill("M30 -58L48 -51L31 -46Z", "#FFC42E") + disc(24, -55, 3.2, WHITE) + disc(25, -55, 1.6, INK)
    return moved(
        x,
        y,
        stroke("M2 -12V0h6M12 -12V0h6", "#FFB020", 2.6),
        fill(body, "#231A45"),
        fill("M-26 -14Q-8 -46 12 -38Q14 -18 -26 -14Z", "#4A3C8C"),
        details,
        flip=flip,
    )


def gull(x, y, flip=False):
    shape = "M-36 -30L-10 -34Q4 -36 6 -48Q12 -62 24 -54Q30 -46 26 -34Q22 -10 0 -12Q-16 -14 -36 -30Z"
    body = stroke(shape, STEEL, 4) + fill(shape, WHITE)
    details = fill("M-34 -28Q-8 -42 10 -30Q2 -14 -34 -28Z", STEEL) + fill("M26 -52L40 -46L27 -44Z", "#FFB020") + disc(19, -50, 2, INK)
    return moved(x, y, stroke("M-2 -12V0h6M8 -12V0h6", "#FFB020", 2.6), body, details, flip=flip)
