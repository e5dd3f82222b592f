"""What the stage of a play shows beyond its halls: the walls beside their screens, their fever pictures, the spotlight, the cut-ins' bands, the shares of the score."""

import math

from kit.colours import BAND, tint
from kit.svg import clip, gradient, num, path, picture, rect, star_path
from scenery import halls

OWNS = [
    "play/backdrops/*_fever.svg",
    "play/backdrops/walls/*",
    "play/stage/spotlight.svg",
    "play/cutin/combo_*.svg",
    "play/cutin/skill_cutin.svg",
    "play/hud/score_share_*.svg",
]

LANE_SLOPE = 525 / 572  # how far the lanes' edge moves outwards for each unit down the screen

RAINBOW = ["#FF4C83", "#FF9A3D", "#FFE14A", "#3FE0A0", "#3DB4FF", "#A97BFF"]
PLAYERS = ["#FF395A", "#0090FF", "#FF7800", "#00A669", "#B431FF"]


def pictures():
    for band in BAND:
        yield f"play/backdrops/{band}_fever.svg", picture(fever_hall(band), 0, 0, 1334, 750)
        yield f"play/backdrops/walls/{band}.svg", picture(halls.wall(band), 0, 0, halls.WIDTH, halls.FOOT)
    yield "play/stage/spotlight.svg", picture(spotlight(), -130, -480, 260, 490)
    yield "play/cutin/combo_left.svg", picture(band_beside_lanes(276, 132, ["#FF4C83", "#FF8A4C", "#FFC42E"], False), 0, 0, 276, 132)
    yield "play/cutin/combo_right.svg", picture(band_beside_lanes(276, 132, ["#7F5CFF", "#3D8BFF", "#22CDDD"], True), 0, 0, 276, 132)
    yield "play/cutin/skill_cutin.svg", picture(band_beside_lanes(544, 335, ["#FFC42E", "#FF7A5C", "#C22B8A"], True), 0, 0, 544, 335)
    for number, colour in enumerate(PLAYERS, 1):
        yield f"play/hud/score_share_{number}.svg", picture(share(colour), 0, 0, 64, 14)


def fever_hall(band):
    """The hall under rays of all colours that spread from the big screen. They end at the top, whose last row fills higher windows."""
    out, rays = "", 24
    for n in range(rays):
        colour = RAINBOW[n % len(RAINBOW)]
        out += f'<defs><radialGradient id="ray{n}" gradientUnits="userSpaceOnUse" cx="667" cy="196" r="820">'
        for offset, opacity in ((0.1, 0), (0.4, 0.6), (1, 0.25)):
            out += f'<stop offset="{offset}" stop-color="{colour}" stop-opacity="{opacity}"/>'
        ends = [(n + part) * math.tau / rays for part in (0.2, 0.8)]
        corners = "".join(f"L{num(667 + 1000 * math.cos(angle))} {num(196 + 1000 * math.sin(angle))}" for angle in ends)
        out += "</radialGradient></defs>" + path(f"M667 196{corners}Z", f"url(#ray{n})")
    definition, fade = gradient([(0, "#fff", 0), (0.2, "#fff", 1)])
    mask = definition + f'<mask id="fade">{rect(0, 0, 1334, 750, 0, fade)}</mask>'
    definition, night = gradient([(0.45, "#0D0730", 0), (0.7, "#0D0730", 1)])
    hall = f'<image href="{band}.svg" width="1334" height="750"/>'
    return f'{hall}{mask}<g mask="url(#fade)">{out}</g>' + definition + rect(0, 0, 1334, 750, 0, night)


def spotlight():
    """A cone of warm light, from a lamp far above down to the feet of whom it picks out."""
    out = ""
    for width, opacity in ((128, 0.1), (108, 0.12), (80, 0.12)):
        definition, light = gradient([(0, "#FFE3D6", 0), (0.25, "#FFE3D6", opacity * 1.6), (1, "#FFC9A8", opacity)])
        out += definition + path(f"M{-width / 8} -480H{width / 8}L{width} -8Q0 24 {-width} -8Z", light)
    return out


def band_beside_lanes(width, height, colours, on_the_right):
    """A band from the screen's edge to the lanes, which ends along their slant, with stripes and stars."""
    outline = f"M0 0H{width}L{num(width - height * LANE_SLOPE)} {height}H0Z"
    definition, fill = gradient(colours, 0)
    inside = ""
    for n, x in enumerate(range(0, width + height, 46)):
        inside += path(f"M{x} 0h{10 + n % 3 * 7}l{num(-height * LANE_SLOPE)} {height}h{-10 - n % 3 * 7}Z", "#fff", 'fill-opacity=".14"')
    for n in range(width // 36):
        star = star_path(18 + n * 137 % (width - 30), 18 + n * 59 % (height - 36), 6 + n * 5 % 9, 0.4, 4, 0.5)
        inside += path(star, "#fff", 'fill-opacity=".6"')
    inside += rect(0, 0, width, 5, 0, "#fff") + rect(0, height - 5, width, 5, 0, "#fff")
    band = definition + path(outline, fill) + clip(outline, inside)
    return f'<g transform="matrix(-1 0 0 1 {width} 0)">{band}</g>' if on_the_right else band


def share(colour):
    definition, fill = gradient([tint(colour), colour])
    return definition + rect(0, 0, 64, 14, 7, fill) + rect(5, 2.5, 54, 4, 2, "#fff", 'fill-opacity=".5"')
