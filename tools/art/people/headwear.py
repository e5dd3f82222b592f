"""What members wear on their heads: three layers, behind the head, on the face, over the hair."""

from collections import namedtuple

from kit.colours import shade, tint
from kit.svg import clip, curve, gradient, group, line, num, path, ribbon, shape, star_path


GOLD, GOLD_INK = "#FFD36B", "#8A5A14"
Worn = namedtuple("Worn", "back face front", defaults=("", "", ""))


def feather(x, y, length, turn, c, tip):
    """A quill with a split vane."""
    L = length
    g, ref = gradient([tip, c], 90)
    vane = curve(
        [
            (0, 0, 1),
            (-L * 0.17, -L * 0.3),
            (-L * 0.20, -L * 0.62),
            (-L * 0.06, -L * 0.92),
            (L * 0.05, -L, 1),
            (L * 0.17, -L * 0.72),
            (L * 0.19, -L * 0.44),
            (L * 0.10, -L * 0.36, 1),
            (L * 0.17, -L * 0.28),
            (L * 0.06, -L * 0.08),
        ],
        True,
    )
    ribs = "".join(
        line(f"M{num(L * .02)} {num(-L * t)}L{num(s * L * .12)} {num(-L * (t + .09))}", tint(c, 0.35), 1.6, 0.5)
        for t in (0.22, 0.36, 0.50, 0.64)
        for s in (-1, 1)
    )
    return g + group(
        shape(vane, ref, shade(c, 0.5), 3)
        + ribs
        + line(f"M0 8Q{num(L * .05)} {num(-L * .5)} {num(L * .04)} {num(-L * .94)}", tint(c, 0.55), 2.4),
        x,
        y,
        turn=turn,
    )


def petals(x, y, r, c, heart, count=5, turn=0):
    ink = shade(c, 0.4)
    out = ""
    for i in range(count):
        a = i * 360 / count + turn
        d = curve(
            [(0, 0, 1), (-r * 0.46, -r * 0.5), (-r * 0.34, -r * 0.94), (0, -r * 0.86, 1), (r * 0.34, -r * 0.94), (r * 0.46, -r * 0.5)],
            True,
        )
        out += group(shape(d, c, ink, 2.4) + line(f"M0 {num(-r * .2)}V{num(-r * .6)}", shade(c, 0.25), 2, 0.5), turn=a)
    return group(out + f'<circle r="{num(r * .24)}" fill="{heart}" stroke="{shade(heart, .4)}" stroke-width="2"/>', x, y)


def leaf(x, y, length, turn, c="#6DBB5E"):
    L = length
    d = curve([(0, 0, 1), (-L * 0.24, -L * 0.4), (0, -L, 1), (L * 0.24, -L * 0.4)], True)
    return group(
        shape(d, c, shade(c, 0.5), 2.6)
        + line(
            f"M0 0V{num(-L * .8)}M0 {num(-L * .35)}L{num(L * .13)} {num(-L * .52)}M0 {num(-L * .3)}L{num(-L * .13)} {num(-L * .46)}",
            tint(c, 0.45),
            1.8,
            0.8,
        ),
        x,
        y,
        turn=turn,
    )


def round_glasses(member, portrait):
    x, y, r = (39, 29, 30) if portrait else (43, 30, 35)
    c = "#3A2C3F" if member["band"] == "corv" else "#8A5A2B"
    out = ""
    for s in (-1, 1):
        out += f'<circle cx="{s * x}" cy="{y}" r="{r}" fill="#FFFFFF" fill-opacity=".10" stroke="{c}" stroke-width="4"/>'
        out += path(
            f"M{s * x - r * .62:.1f} {y - r * .3:.1f}L{s * x - r * .2:.1f} {y - r * .78:.1f}"
            f"L{s * x + r * .06:.1f} {y - r * .82:.1f}L{s * x - r * .56:.1f} {y + .02 * r:.1f}Z",
            "#FFFFFF",
            'opacity=".55"',
        )
        out += line(f"M{s * (x + r)} {y - 5}L{s * 88} {y - 9}", c, 4)
    return out + line(f"M{-x + r} {y - 4}Q0 {y - 12} {x - r} {y - 4}", c, 4)


def headphones(c, a):
    arch = (
        line("M-104 6C-112 -86 -62 -136 0 -136S112 -86 104 6", shade(c, 0.62), 23)
        + line("M-104 6C-112 -86 -62 -136 0 -136S112 -86 104 6", c, 16)
        + line("M-86 -74C-66 -112 -34 -131 2 -131", "#FFFFFF", 5, 0.8)
    )
    cups = ""
    for s in (-1, 1):
        g, ref = gradient([tint(a, 0.45), a, shade(a, 0.3)], 60)
        cups += g + group(
            shape("M-14 -32H8Q22 -30 22 0T8 32H-14Q-20 0 -14 -32Z", c, shade(c, 0.62), 3.6)
            + f'<ellipse cx="10" rx="15" ry="24" fill="{ref}" stroke="{shade(a, .55)}" stroke-width="3"/>'
            + f'<ellipse cx="11" rx="8" ry="15" fill="none" stroke="#FFFFFF" stroke-width="3" opacity=".85"/>',
            s * 106,
            16,
            flip=s < 0,
        )
        cups += group(
            shape("M-9 12L-3 -44Q0 -54 8 -48L16 -38L12 14Z", c, shade(c, 0.62), 3.6) + shape("M0 4L3 -32L9 -28L7 6Z", a),
            s * 66,
            -116,
            1,
            18 * s,
            flip=s < 0,
        )
    return arch + cups


def cap(c, a, back=False):
    g, ref = gradient([tint(c, 0.25), c, shade(c, 0.25)], 50)
    dome = curve(
        [(-103, -34), (-98, -84), (-56, -132), (4, -143), (62, -130), (100, -80), (103, -34), (56, -58), (0, -64), (-56, -58)], True
    )
    peak = curve(
        [(-108, -36, 1), (-60, -66), (0, -74), (62, -66), (106, -38), (120, -16), (66, -38), (0, -46), (-70, -38), (-122, -14)], True
    )
    return (
        g
        + shape(dome, ref, shade(c, 0.6), 3.6)
        + line("M0 -143C-6 -116 -6 -94 0 -68M-60 -128C-58 -100 -54 -82 -50 -62M62 -130C60 -104 56 -82 52 -62", shade(c, 0.45), 2.4, 0.5)
        + shape(peak, a, shade(a, 0.6), 3.6)
        + line("M-88 -42C-50 -60 50 -62 88 -44", tint(a, 0.6), 3, 0.8)
        + f'<circle cy="-144" r="6" fill="{a}" stroke="{shade(a, .6)}" stroke-width="2.6"/>'
    )


def wear_feather(member, portrait):
    return Worn(
        front=(
            feather(74, -52, 78, 58, "#1D1522", "#C2183F")
            + feather(76, -56, 66, 26, "#2B1B2A", "#D81E4A")
            + f'<circle cx="74" cy="-52" r="10" fill="#D8D2E6" stroke="#3A3350" stroke-width="3"/>'
            f'<circle cx="74" cy="-52" r="5" fill="#D81E4A"/>'
        )
    )


def wear_rings(member, portrait):
    front = ""
    for s in (-1, 1):
        front += (
            f'<circle cx="{s * 99}" cy="58" r="12" fill="none" stroke="{GOLD_INK}" stroke-width="7"/>'
            f'<circle cx="{s * 99}" cy="58" r="12" fill="none" stroke="{GOLD}" stroke-width="3.6"/>'
        )
    if member["back"] == "puffs":
        front += "".join(
            line(f"M{s * 42} -100Q{s * 58} -84 {s * 78} -62", "#6E1024", 13)
            + line(f"M{s * 42} -100Q{s * 58} -84 {s * 78} -62", "#D81E4A", 8)
            for s in (-1, 1)
        )
    else:
        front += line("M16 -118Q34 -104 56 -104", "#0B2E5C", 17) + line("M16 -118Q34 -104 56 -104", "#22D3F0", 11)
    return Worn(front=front)


def wear_glasses(member, portrait):
    face = round_glasses(member, portrait)
    front = ""
    if member["band"] == "ebbenhall":
        front = "".join(
            group(
                shape("M0 0L-18 -11V11ZM0 0L18 -11V11Z", "#C9553D", "#6B2418", 3)
                + '<circle r="5.5" fill="#E07A5C" stroke="#6B2418" stroke-width="2.4"/>',
                s * 88,
                66,
            )
            for s in (-1, 1)
        )
    return Worn(face=face, front=front)


def wear_spectacles(member, portrait):
    lenses = "".join(shape(f"M{s * 12} 32H{s * 66}Q{s * 66} 58 {s * 39} 58T{s * 12} 32Z", "#FFFFFF", more='opacity=".2"') for s in (-1, 1))
    rims = "".join(f"M{s * 12} 38H{s * 66}Q{s * 66} 60 {s * 39} 60T{s * 12} 38M{s * 66} 38L{s * 84} 22" for s in (-1, 1))
    face = lenses + line(rims + "M-12 39Q0 31 12 39", GOLD_INK, 3.4) + line(rims, GOLD, 1.4)
    front = "".join(f'<circle cx="{s * 91}" cy="50" r="6.5" fill="#FFFDF8" stroke="#9A90AE" stroke-width="2"/>' for s in (-1, 1))
    front += line("M36 -128L84 -160", "#3A2C3F", 8) + line("M36 -128L84 -160", "#4C63B0", 4.4) + line("M74 -153L84 -160", GOLD, 4.4)
    return Worn(face=face, front=front)


def wear_leaf(member, portrait):
    return Worn(
        front=(
            leaf(-80, -52, 40, -62)
            + leaf(-80, -50, 34, -108, "#4FA05A")
            + leaf(-78, -54, 32, -20, "#8FCB6A")
            + '<circle cx="-79" cy="-51" r="6" fill="#E3C27A" stroke="#7A5A20" stroke-width="2.4"/>'
        )
    )


def wear_crown(member, portrait):
    pts = [(-94, -54), (-72, -86), (-40, -107), (0, -114), (40, -107), (72, -86), (94, -54)]
    front = line(curve(pts), "#4E7A3A", 8) + "".join(
        leaf(x, y, 24, t, "#7FC06A") for (x, y), t in zip(pts, (-120, -80, -30, 40, 50, 95, 130))
    )
    front += "".join(
        petals(x, y, r, c, "#FFC93C", 5, i * 20)
        for i, ((x, y), r, c) in enumerate(
            zip(pts, (20, 23, 24, 27, 24, 23, 20), ("#FFFFFF", "#F7B7C5", "#FFFFFF", "#FFE08A", "#FFFFFF", "#F7B7C5", "#FFFFFF"))
        )
    )
    return Worn(front=front)


def wear_flatcap(member, portrait):
    c = "#7C6A45"
    g, ref = gradient([tint(c, 0.25), c, shade(c, 0.3)], 50)
    dome = curve(
        [(-112, -44), (-120, -84), (-72, -134), (12, -144), (92, -122), (124, -76), (112, -44), (56, -66), (0, -70), (-56, -64)], True
    )
    inside = (
        shape(dome, ref)
        + "".join(line(f"M{x} -150L{x + 26} -40", "#4A3E26", 2.2, 0.3) for x in range(-130, 130, 20))
        + "".join(line(f"M-130 {y}Q0 {y - 24} 130 {y}", "#EBD9A4", 2.2, 0.3) for y in range(-130, -40, 18))
    )
    return Worn(
        front=(
            g
            + clip(dome, inside)
            + shape(dome, "none", shade(c, 0.6), 3.6)
            + shape(
                curve(
                    [
                        (-112, -46, 1),
                        (-56, -72),
                        (0, -78),
                        (62, -72),
                        (114, -46, 1),
                        (112, -28),
                        (50, -52),
                        (0, -57),
                        (-50, -52),
                        (-112, -28),
                    ],
                    True,
                ),
                shade(c, 0.18),
                shade(c, 0.6),
                3.6,
            )
            + f'<circle cx="4" cy="-144" r="7" fill="{c}" stroke="{shade(c, .6)}" stroke-width="3"/>'
        )
    )


def wear_headphones(member, portrait):
    return Worn(front=headphones("#FFFFFF", "#12AEDD"))


def wear_visor(member, portrait):
    g, ref = gradient([(0, "#8CF0FF", 0.95), (0.5, "#12AEDD", 0.9), (1, "#7F5CFF", 0.9)], 12)
    return Worn(
        front=(
            g
            + shape("M-98 -60Q0 -96 98 -60L94 -30Q52 -44 22 -46L0 -36L-22 -46Q-52 -44 -94 -30Z", ref, "#0B2E5C", 3.8)
            + path("M-84 -60Q-40 -76 -8 -78L-30 -54Q-56 -52 -80 -44Z", "#fff", 'opacity=".55"')
            + line("M-98 -46L-104 -28M98 -46L104 -28", "#0B2E5C", 7)
        )
    )


def wear_goggles(member, portrait):
    strap = line("M-100 -58Q0 -106 100 -58", "#22324F", 20) + line("M-100 -58Q0 -106 100 -58", "#FFD84A", 13)
    g, ref = gradient(["#FFF1B0", "#FF9A3C", "#E8483F"], 60)
    return Worn(
        front=(
            strap
            + g
            + "".join(
                f'<circle cx="{x}" cy="-82" r="31" fill="#3A4A6B" stroke="#1A2440" stroke-width="3.6"/>'
                f'<circle cx="{x}" cy="-82" r="22" fill="{ref}" stroke="#D7E2F2" stroke-width="3"/>'
                + path(f"M{x - 15} -86Q{x - 10} -98 {x + 4} -98L{x - 9} -76Z", "#fff", 'opacity=".75"')
                for x in (-36, 36)
            )
            + line("M-8 -84H8", "#1A2440", 8)
        )
    )


def wear_cap(member, portrait):
    return Worn(
        front=cap("#FFFFFF", "#4BC8F2") + path("M6 -126L-12 -100H-2L-6 -82L14 -108H3Z", "#F06AA8", 'stroke="#8A2F66" stroke-width="2.4"')
    )


def wear_sunclip(member, portrait):
    rays = "".join(
        group(path("M-5 -17L0 -30L5 -17Z", "#FFC42E", 'stroke="#B56A08" stroke-width="2.4" stroke-linejoin="round"'), turn=i * 36)
        for i in range(10)
    )
    front = group(
        rays + '<circle r="16" fill="#FFE08A" stroke="#B56A08" stroke-width="3"/><circle r="9" cx="-3" cy="-3" fill="#FFF6D8"/>',
        -74,
        -50,
        0.95,
    )
    front += line("M10 -112Q26 -96 46 -96", "#0F5E66", 18) + line("M10 -112Q26 -96 46 -96", "#2FB0C8", 12)
    return Worn(front=front)


def wear_headband(member, portrait):
    d = "M-99 -34Q0 -78 99 -34L97 -14Q0 -56 -97 -14Z"
    front = clip(
        d, shape(d, "#2FA7D8") + "".join(path(f"M{x} -90L{x + 12} -20H{x + 24}L{x + 12} -90Z", "#FFF3D2") for x in range(-104, 104, 34))
    ) + shape(d, "none", "#14506B", 3.4)
    front += shape(ribbon([(96, -24), (120, -16), (142, 8)], [12, 15, 9]), "#2FA7D8", "#14506B", 3) + shape(
        ribbon([(96, -24), (122, -32), (148, -24)], [12, 15, 9]), "#2FA7D8", "#14506B", 3
    )
    return Worn(front=front)


def wear_flower(member, portrait):
    front = leaf(-72, -46, 42, -96) + leaf(-72, -46, 38, -150, "#4FA05A") + petals(-76, -52, 35, "#FF5A6E", "#FFD25C", 5, 12)
    front += line("M-76 -52L-60 -70", "#FFD25C", 4)
    return Worn(front=front)


def wear_strawhat(member, portrait):
    g, ref = gradient(["#FFF0BE", "#F2C766", "#C98F34"], 60)
    brim = curve([(-160, -34), (-120, -74), (0, -92), (120, -74), (160, -34), (110, -40), (0, -54), (-110, -40)], True)
    dome = curve([(-84, -66, 1), (-78, -128), (-40, -154), (0, -158), (40, -154), (78, -128), (84, -66, 1), (0, -82)], True)
    weave = "".join(line(f"M{-170} {y}Q0 {y - 48} 170 {y}", "#B57F2A", 1.8, 0.45) for y in range(-120, -10, 9))
    weave_b = "".join(line(f"M-100 {y}Q0 {y - 14} 100 {y}", "#B57F2A", 1.8, 0.45) for y in range(-150, -60, 9))
    back = shape(curve([(-160, -36), (-110, -16), (0, -8), (110, -16), (160, -36), (0, -90)], True), "#B57F2A", "#6B4410", 3.6)
    front = (
        g
        + clip(brim, shape(brim, ref) + weave)
        + shape(brim, "none", "#6B4410", 3.6)
        + clip(
            dome,
            shape(dome, ref)
            + weave_b
            + shape("M-90 -84Q0 -102 90 -84V-62Q0 -80 -90 -62Z", "#2F9FD8")
            + line("M-90 -85Q0 -103 90 -85", "#FFFFFF", 3, 0.8),
        )
        + shape(dome, "none", "#6B4410", 3.6)
    )
    return Worn(back=back, front=front)


def wear_tophat(member, portrait):
    c = "#2D1A5E"
    g, ref = gradient([tint(c, 0.3), c, shade(c, 0.4)], 10)
    return Worn(
        front=g
        + group(
            shape("M-34 -8L-40 -74Q0 -88 40 -74L34 -8Q0 4 -34 -8Z", ref, shade(c, 0.6), 3.6)
            + shape("M-35 -26Q0 -14 35 -26L34 -8Q0 4 -34 -8Z", "#FFD36B", GOLD_INK, 2.6)
            + f'<ellipse cy="-4" rx="62" ry="15" fill="{c}" stroke="{shade(c, .6)}" stroke-width="3.6"/>'
            + shape("M-34 -9Q0 5 34 -9L33 -14Q0 0 -33 -14Z", shade(c, 0.5))
            + line("M-52 -8Q-20 6 20 6", tint(c, 0.5), 3, 0.7)
            + path(star_path(20, -34, 15, 0.46), "#FFF3C4", f'stroke="{GOLD_INK}" stroke-width="2.4"')
            + '<ellipse cy="-76" rx="38" ry="7" fill="#4B2F8F"/>',
            46,
            -98,
            0.98,
            20,
        )
    )


def wear_mask(member, portrait):
    g, ref = gradient(["#FFFFFF", "#E4D4FF", "#B48AF2"], 50)
    d = curve([(-50, -8), (-28, -22), (0, -14), (28, -22), (50, -8), (44, 16), (22, 22), (0, 8), (-22, 22), (-44, 16)], True)
    eyes = "".join(shape(curve([(s * 11, 2), (s * 24, -9), (s * 38, -3), (s * 24, 9)], True), "#2D1A5E", GOLD, 2.6) for s in (-1, 1))
    return Worn(
        front=g
        + group(
            feather(42, -14, 50, 34, "#8A4DF0", "#F3B8EC")
            + feather(38, -16, 44, 8, "#6A35C9", "#D6B8FF")
            + shape(d, ref, "#4B2799", 3.4)
            + eyes
            + path(star_path(0, -14, 8, 0.45), GOLD),
            58,
            -72,
            0.92,
            28,
        )
    )


def wear_stars(member, portrait):
    front = "".join(
        path(star_path(x, y, r, 0.48), GOLD, f'stroke="{GOLD_INK}" stroke-width="2.4" stroke-linejoin="round"')
        for x, y, r in ((-76, -50, 17), (-92, -20, 10), (-52, -76, 9))
    )
    front += "".join(
        line(f"M{s * 54} -90Q{s * 68} -74 {s * 88} -78", GOLD_INK, 12) + line(f"M{s * 54} -90Q{s * 68} -74 {s * 88} -78", GOLD, 7)
        for s in (-1, 1)
    )
    front += path("M84 44A12 12 0 1 0 98 60A15 15 0 0 1 84 44Z", GOLD, f'stroke="{GOLD_INK}" stroke-width="2"')
    return Worn(front=front)


def wear_monocle(member, portrait):
    x, y, r = (39, 29, 30) if portrait else (43, 30, 35)
    face = (
        f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff" fill-opacity=".12" stroke="{GOLD_INK}" stroke-width="6.5"/>'
        f'<circle cx="{x}" cy="{y}" r="{r}" fill="none" stroke="{GOLD}" stroke-width="3.4"/>'
    )
    face += path(f"M{x - 17} {y - 10}L{x - 5} {y - 24}L{x + 3} {y - 25}L{x - 15} {y}Z", "#fff", 'opacity=".6"') + line(
        f"M{x + r - 4} {y + 12}Q{x + r + 14} {y + 40} 86 74", GOLD, 2.6
    )
    return Worn(face=face)


def wear_jester(member, portrait):
    front = ""
    for s, c in ((-1, "#FF8AD0"), (1, "#3FC0B0")):
        front += line(f"M{s * 64} -96Q{s * 76} -84 {s * 92} -72", shade(c, 0.5), 19) + line(
            f"M{s * 64} -96Q{s * 76} -84 {s * 92} -72", c, 13
        )
        front += f'<circle cx="{s * 86}" cy="-58" r="11" fill="{GOLD}" stroke="{GOLD_INK}" stroke-width="3"/>' + line(
            f"M{s * 86 - 8} -56H{s * 86 + 8}M{s * 86} -54V-48", GOLD_INK, 2.6
        )
    front += path(
        "M-34 -118L-20 -150L-4 -126L10 -158L22 -124L42 -144L40 -112Q2 -128 -34 -118Z",
        GOLD,
        f'stroke="{GOLD_INK}" stroke-width="3.4" stroke-linejoin="round"',
    ) + "".join(
        f'<circle cx="{x}" cy="{y}" r="6" fill="{c}" stroke="{GOLD_INK}" stroke-width="2.4"/>'
        for x, y, c in ((-20, -152, "#FF8AD0"), (10, -160, "#FFFFFF"), (43, -146, "#3FC0B0"))
    )
    return Worn(front=front)


HEADWEAR = {
    "feather": wear_feather,
    "rings": wear_rings,
    "glasses": wear_glasses,
    "spectacles": wear_spectacles,
    "leaf": wear_leaf,
    "crown": wear_crown,
    "flatcap": wear_flatcap,
    "headphones": wear_headphones,
    "visor": wear_visor,
    "goggles": wear_goggles,
    "cap": wear_cap,
    "sunclip": wear_sunclip,
    "headband": wear_headband,
    "flower": wear_flower,
    "strawhat": wear_strawhat,
    "tophat": wear_tophat,
    "mask": wear_mask,
    "stars": wear_stars,
    "monocle": wear_monocle,
    "jester": wear_jester,
}


def headwear(member, portrait=False):
    wear = HEADWEAR.get(member["extra"])
    return wear(member, portrait) if wear else Worn()
