"""The walls of the bands' halls: what stands beside the big screen, dark before its own light.

Everything is drawn for the left side, 360 wide from the edge to the screen, and mirrored. It stands on y = 372, where the boards
begin; the lowest third lies behind the band.
"""
import math
import random

from kit.colours import BAND, mix
from kit.svg import curve, glow, group, path, rect
from scenery.scene import disc, oval

WIDTH, FOOT, SCREEN = 1334, 372, 359


def wall(band):
    light, main, deep = BAND[band]
    definition, aura = glow([(0, light, 0.62), (0.35, main, 0.5), (1, main, 0)])
    near, far = mix(deep, "#0A0424", 0.6), mix(deep, main, 0.3)
    side = SIDES[band](near, far, light)
    return definition + "".join(group(oval(250, 250, 330, 250, aura) + side, x, 0, flip=x > 0) for x in (0, WIDTH))


def roofs(near, far, light):
    """Steep gables and chimneys with ravens on them."""
    out = ""
    for colour, gables in (
        (far, [(-10, 90, 150), (96, 110, 96), (216, 80, 138), (300, 80, 84)]),
        (near, [(-30, 110, 214), (70, 76, 178), (140, 120, 148), (262, 110, 198)]),
    ):
        for x, width, top in gables:
            out += path(f"M{x} {FOOT}V{top + 78}l-8 0L{x + width / 2} {top}L{x + width + 8} {top + 78}h-8V{FOOT}Z", colour)
            out += rect(x + width * 0.68, top + 4, 15, 60, 0, colour) + rect(x + width * 0.68 - 4, top, 23, 8, 0, colour)
    for x, y in ((200, 222), (108, 268), (20, 292), (318, 282), (200, 290)):
        out += path(f"M{x - 7} {y + 22}v-15q7-12 14 0v15Z", light, 'fill-opacity=".8"')
    for x, y, size in ((231, 148, 1.5), (121, 179, 1), (336, 84, 1.15)):
        out += group(path(RAVEN, near), x, y, size)
    return out + group(path(FLYING, near), 44, 128, 1.7, -8) + group(path(FLYING, near), 168, 104, 1.1, 10)


RAVEN = "M-22 6Q-10-2-6-14Q-2-26 8-25Q14-24 15-20L24-17L14-14Q14 0 2 4L-10 4L-25 11ZM0 3v6h3v-6Z"
FLYING = "M0 4Q-9-14-34-18Q-30-10-36-6Q-26-6-26 0Q-14-2-6 9Q0 14 6 9Q14-2 26 0Q26-6 36-6Q30-10 34-18Q9-14 0 4Z"


def trees(near, far, light):
    """Old trees whose boughs meet above the screen, with leaves against the light."""
    chance, out = random.Random(4), ""
    for colour, trunk, lean, width in ((far, 170, 26, 22), (near, 54, 60, 40), (near, 318, 22, 24)):
        out += path(
            f"M{trunk - width} {FOOT}Q{trunk - width * 0.3} 300 {trunk + lean * 0.2 - width * 0.3} 190L{trunk + lean - 8} 60h16"
            f"L{trunk + lean * 0.5 + width * 0.3} 200Q{trunk + width * 0.4} 300 {trunk + width} {FOOT}Z",
            colour,
        )
        for height, reach in ((170, 84), (136, -70), (118, 96)):
            x = trunk + lean * 0.5
            out += path(
                f"M{x} {height + 44}Q{x + reach * 0.4} {height + 10} {x + reach} {height - 26}",
                "none",
                f'stroke="{colour}" stroke-width="{width * 0.3:.0f}" stroke-linecap="round"',
            )
    for x, y, size in ((20, 96, 62), (96, 78, 56), (176, 92, 46), (252, 74, 50), (330, 92, 44), (60, 140, 34), (298, 128, 30)):
        out += foliage(x, y, size, near, chance)
    for _ in range(26):
        x, y = chance.uniform(10, 350), chance.uniform(96, 250)
        out += group(
            path("M0 0Q7-8 16 0Q7 8 0 0Z", light, f'fill-opacity="{chance.uniform(0.3, 0.8):.1f}"'), x, y, 1, chance.uniform(0, 360)
        )
    return out


def foliage(x, y, size, colour, chance):
    rim = [
        (x + size * 1.25 * math.cos(a) * r, y + size * 0.72 * math.sin(a) * r)
        for a, r in ((n * math.tau / 22, 1 if n % 2 else chance.uniform(0.78, 0.86)) for n in range(22))
    ]
    return path(curve(rim, True), colour)


def machines(near, far, light):
    """Towers of cabinets between two pylons, with their cables."""
    out = ""
    for x, top, width in ((206, 76, 56), (10, 100, 62)):
        foot = width * 0.8
        frame = f"M{x - foot / 2} {FOOT}L{x - 5} {top}h10L{x + foot / 2} {FOOT}"
        for n in range(8):
            y, low = top + n * 36, top + n * 36 + 36
            half, wide = (5 + (foot / 2 - 5) * (v - top) / (FOOT - top) for v in (y, low))
            frame += f"M{x - half:.0f} {y}L{x + wide:.0f} {low}M{x + half:.0f} {y}L{x - wide:.0f} {low}"
        for y, arm in ((top + 16, width * 0.8), (top + 44, width)):
            frame += f"M{x - arm:.0f} {y}h{2 * arm:.0f}"
        out += path(frame, "none", f'stroke="{far}" stroke-width="5" stroke-linejoin="round"')
    for y in (92, 120):
        out += path(f"M-20 {y - 6}Q100 {y + 54} 206 {y}Q290 {y + 40} 372 {y - 14}", "none", f'stroke="{near}" stroke-width="3"')
    for x, y, width, height in ((-14, 226, 76, 146), (66, 170, 88, 202), (158, 214, 66, 158), (228, 138, 62, 234), (294, 186, 62, 186)):
        out += rect(x, y, width, height, 6, near)
        radius = width * 0.34
        for n in range(int(height // (radius * 2 + 14))):
            centre = (x + width / 2, y + 12 + radius + n * (radius * 2 + 12))
            out += disc(*centre, radius, far).replace("/>", f' stroke="{light}" stroke-width="2.5" stroke-opacity=".75"/>')
            out += disc(*centre, radius * 0.42, near)
    return out


def palms(near, far, light):
    """Palms that lean towards the screen, boards in the sand, and a wave."""
    out = path(f"M-10 {FOOT}V310Q60 268 130 300Q200 330 262 306Q330 286 372 310V{FOOT}Z", far)
    for x, top, lean, size, colour in ((150, 134, 56, 0.86, far), (40, 108, 70, 1.25, near), (272, 122, 44, 1, near)):
        crown = (x + lean, top)
        out += path(
            f"M{x - 13 * size} {FOOT}Q{x} {top + 120} {crown[0] - 4 * size} {top}h{9 * size}"
            f"Q{x + 20 * size} {top + 130} {x + 12 * size} {FOOT}Z",
            colour,
        )
        for turn in (-172, -148, -118, -84, -52, -22, 6, 34, 150, 186):
            drooping = 1 if abs(turn) < 90 else -1
            out += group(path(FROND, colour), *crown, size * (0.94 if turn % 4 else 1.08), turn + 12 * drooping)
        out += "".join(disc(crown[0] + dx * size, top + 7 * size, 6.5 * size, colour) for dx in (-7, 5))
    for x, lean in ((206, -7), (236, 5)):
        board = "M0 0Q-17-58 0-128Q17-58 0 0Z"
        out += group(
            path(board, near) + path("M0-12V-114", "none", f'stroke="{light}" stroke-width="2.5" stroke-opacity=".8"'), x, FOOT, 1.1, lean
        )
    return out


FROND = "M0-4Q34-26 70-16Q92-9 106 14Q96 8 90 9L88 18L78 6L72 16L63 3L55 13L47 1L39 11L31 0L22 9L14 1L0 5Z"


def drapes(near, far, light):
    """A theatre's curtain, gathered in folds, with masks and a chandelier before it."""
    out = ""
    for n in range(5):
        x = n * 46 - 20
        out += path(
            f"M{x} 40h50Q{x + 44} 200 {x * 0.45 + 8} 262Q{x * 0.5} 320 {x * 0.62 + 30} {FOOT}h-40Q{x * 0.36 - 14} 320 {x * 0.4 - 16} 262"
            f"Q{x + 6} 190 {x} 40Z",
            near if n % 2 else mix(near, far, 0.55),
        )
    out += path("M-10 254Q50 282 112 250L108 268Q50 300-10 272Z", light, 'fill-opacity=".75"')
    for x in range(-60, 360, 84):
        out += path(f"M{x} 36H{x + 96}Q{x + 88} 112 {x + 48} 118Q{x + 8} 112 {x} 36Z", near)
        out += path(f"M{x + 2} 92Q{x + 48} 146 {x + 94} 92", "none", f'stroke="{light}" stroke-width="2.5" stroke-opacity=".55"')
    for x, y, size, turn, smile in ((232, 168, 1.15, -10, 1), (318, 186, 0.9, 12, -1)):
        face = path("M-32-30Q0-42 32-30Q38 12 0 40Q-38 12-32-30Z", near, f'stroke="{light}" stroke-width="2" stroke-opacity=".7"')
        eyes = "".join(path(f"M{e - 9}-8Q{e} {-8 - 10 * smile} {e + 9}-8Q{e}-4 {e - 9}-8Z", light) for e in (-14, 14))
        out += group(
            face
            + eyes
            + path(
                f"M-15 {12 if smile > 0 else 20}Q0 {12 + 16 * smile} 15 {12 if smile > 0 else 20}",
                "none",
                f'stroke="{light}" stroke-width="4" stroke-linecap="round"',
            ),
            x,
            y,
            size,
            turn,
        )
    return out


SIDES = {"corv": roofs, "ebbenhall": trees, "tbx": machines, "solvin": palms, "nightvane": drapes}
