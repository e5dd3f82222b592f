"""Trees, bushes, flowers and pot plants, upright on their foot."""
import math
from random import Random

from kit.colours import shade
from town.flat import CREAM, WHITE, disc, dots, fill, join, moved, oval, stroke
from town.solids import cylinder, shadow

GREEN = ("#23886C", "#35AC80", "#5CCB95", "#A2EDB8")
LIME = ("#3A9658", "#62B960", "#8ED672", "#D2F4A0")
BLOSSOM = ("#DE6C9A", "#F591B6", "#FFB8D0", "#FFE8F0")
PETALS = ("#FF7FA8", "#FFE27A", WHITE, "#B89CFF")


def scatter(chance, count, x, y, rx, ry):
    """Points spread evenly over an ellipse."""
    turn = chance.uniform(0, math.tau)
    polar = [(math.sqrt((i + 0.5) / count), turn + i * 2.4 + chance.uniform(-0.3, 0.3)) for i in range(count)]
    return [(x + rx * far * math.cos(angle), y + ry * far * math.sin(angle)) for far, angle in polar]


def foliage(x, y, r, tones, chance):
    """One cloud of leaves, lit from the upper left."""
    deep, dark, mid, light = tones
    return join(
        dots(scatter(chance, 20, x, y, r * 0.82, r * 0.66), r * 0.3, deep),
        dots(scatter(chance, 18, x - r * 0.05, y - r * 0.14, r * 0.78, r * 0.58), r * 0.27, dark),
        dots(scatter(chance, 13, x - r * 0.18, y - r * 0.34, r * 0.58, r * 0.38), r * 0.21, mid),
        dots(scatter(chance, 7, x + r * 0.1, y + r * 0.1, r * 0.7, r * 0.4), r * 0.06, mid),
        dots(scatter(chance, 8, x - r * 0.28, y - r * 0.44, r * 0.48, r * 0.3), r * 0.07, light),
    )


def tree(tones=GREEN, seed=1):
    """Some 480 high."""
    chance = Random(seed)
    trunk = (
        "M-34 6Q-16 -14 -16 -90Q-18 -150 -74 -220L-56 -232Q-14 -190 -2 -160Q14 -200 58 -240L74 -226Q18 -160 18 -90Q18 -14 38 6Q0 20 -34 6Z"
    )
    clouds = ((10, -385, 100), (-92, -300, 96), (96, -296, 92), (-4, -278, 92))
    return join(
        shadow(170, 30, 6),
        fill(trunk, "#96603F"),
        fill("M4 13Q10 -80 2 -150Q20 -200 66 -233L74 -226Q18 -160 18 -90Q18 -14 38 6Z", "#6F4238"),
        stroke("M-8 -30v-30M-5 -84v-24", "#B98056", 4),
        [foliage(x + chance.uniform(-10, 10), y, r, tones, chance) for x, y, r in clouds],
    )


def blooms(points, colour, r=6):
    petals = [(x + r * math.cos(i * 1.257), y + r * math.sin(i * 1.257)) for x, y in points for i in range(5)]
    return dots(petals, r * 0.72, colour) + dots(points, r * 0.55, "#FFB020")


def bush(r=70, tones=GREEN, flowers=None, seed=1, grounded=True):
    chance = Random(seed)
    leaves = foliage(0, -r * 0.6, r, tones, chance)
    heads = blooms(scatter(chance, 7, 0, -r * 0.75, r * 0.8, r * 0.55), flowers, max(4, r * 0.085)) if flowers else ""
    return join(shadow(r * 1.35) if grounded else "", leaves, heads)


def tulips(points, colours):
    stems = "".join(f"M{x:.0f} {y:.0f}v-30m0 28l-9 -14m9 14l9 -14" for x, y in points)
    heads = [
        "".join(f"M{x - 8:.0f} {y - 44:.0f}l5 4 3 -6 3 6 5 -4q2 18 -8 18t-8 -18Z" for x, y in points[i :: len(colours)])
        for i in range(len(colours))
    ]
    return stroke(stems, GREEN[1], 4) + join(fill(d, colour) for d, colour in zip(heads, colours))


def leaf(turn, length, colour):
    blade = f"M0 0Q{-length * .3:.0f} {-length * .6:.0f} 0 {-length}Q{length * .3:.0f} {-length * .6:.0f} 0 0Z"
    return moved(0, 0, fill(blade, colour), stroke(f"M0 0V{-length * .85:.0f}", GREEN[3], 2, 0.6), turn=turn)


def pot_plant(pot=CREAM):
    """Some 210 high."""
    fan = ((-64, 110, 0), (66, 108, 0), (-20, 150, 0), (24, 146, 0), (-44, 132, 1), (46, 128, 1), (2, 156, 1), (-24, 104, 2), (22, 100, 2))
    return join(
        shadow(58),
        cylinder(0, 0, 36, 52, pot, foot=27),
        cylinder(0, -48, 40, 10, pot),
        oval(0, -58, 32, 15, shade("#8A5238")),
        moved(0, -56, [leaf(turn, length, GREEN[tone]) for turn, length, tone in fan]),
    )


def ivy(x, y, length, seed=1):
    """Trails that hang from a point."""
    chance = Random(seed)
    trails = [
        (x + dx + chance.uniform(-6, 6), y + down)
        for dx, part in ((-20, 0.7), (0, 1), (20, 0.5))
        for down in range(0, int(length * part), 11)
    ]
    return dots(trails, 8, GREEN[1]) + dots(trails[::2], 5.5, GREEN[2]) + disc(x, y - 6, 17, GREEN[1]) + disc(x - 5, y - 10, 9, GREEN[2])
