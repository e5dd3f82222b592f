"""Flat drawings of what stands about in more than one place, or is too fiddly for boxes. Centimetres, foot at the origin."""
import math
import random

from kit.colours import mix, shade, tint
from kit.svg import group, line, path, ribbon, star_path
from scenery.scene import disc, faint, graded, oval, slab

IRON, BRASS, WOOD, CHINA = "#3A2C74", "#F2B544", "#A8683A", "#FFFDF6"
BRIGHT = ("#FF5E91", "#FFC42E", "#2FB6F6", "#22CDA2", "#9B7CFF", "#FF8055")


def street_lamp(lit, glow=1):
    post = path("M-13 0l3-34 5-12 2-214h6l2 214 5 12 3 34Z", IRON) + slab(-8, -150, 16, 6, IRON, 3) + line("M-22-244h44", IRON, 4)
    pane, flame = (mix("#8A4A3C", burning, glow).lower() for burning in ("#ffe29a", "#fffdf0")) if lit else ("#CFE0F4", "#A9B4D8")
    glass = path("M-12-264l-9-44h42l-9 44Z", pane) + oval(0, -284, 7, 11, flame)
    return (
        post + glass + line("M-12-264l-9-44h42l-9 44Z", IRON, 3) + path("M-27-307q20-8 23-22h8q3 14 23 22Z", IRON) + disc(0, -333, 4, IRON)
    )


def raven():
    body = path("M-30-4l16-14q6-14 18-16q2-11 11-10q6 1 7 6l11 4-11 3q1 22-20 24l-14-1Z", "#1E1638")
    return (
        line("M-1-8v8h4M6-9v9h4", "#1E1638", 1.6)
        + body
        + path("M-18-11q10-18 24-17q0 16-24 17Z", "#41377E")
        + disc(16, -38, 1.4, "#ffffff")
    )


def gull():
    body = path("M-26-20l18-2q10 0 12-12q8-9 14 1q2 24-18 24q-14 0-26-11Z", CHINA) + path("M-28-22q20-6 30 1q-10 12-30-1Z", "#A9B4D8")
    return line("M-2-10v10h4M4-10v10h4", "#FF9A1F", 1.5) + body + path("M17-35l10 3-10 2Z", "#FFC42E") + disc(13, -34, 1.2, IRON)


def cat(fur):
    body = path("M-13 0q-6-20 5-30l-3-18 8 6h7l8-6-2 18q9 12 4 30Z", fur) + line("M12-3q18 2 14-18", fur, 4.5)
    return body + oval(1, -14, 5, 10, tint(fur, 0.45)) + oval(-3, -35, 1.6, 2, "#eaff9a") + oval(5, -35, 1.6, 2, "#eaff9a")


def bush(seed, bloom, leaves="#2BAE7F"):
    chance = random.Random(seed)
    tones = (shade(leaves, 0.3), leaves, tint(leaves, 0.22))
    lumps = [
        disc(chance.uniform(-24, 24) - i * 0.4, -12 - i * 1.5 - chance.uniform(0, 10), 17 - i * 0.6, tones[i // 4]) for i in range(12)
    ]
    return "".join(lumps + [disc(chance.uniform(-28, 26), chance.uniform(-42, -10), 3.2, bloom) for _ in range(11 if bloom else 0)])


def pot(colour="#E0785A"):
    return (
        path("M-17-28h34l-5 28h-24Z", colour)
        + path("M7-28h10l-5 28h-7Z", shade(colour, 0.2))
        + slab(-20, -33, 40, 7, tint(colour, 0.2), 2)
    )


def flower_pot(seed):
    return group(bush(seed, BRIGHT[seed % 6]), 0, -28, 0.8) + pot()


def fern():
    fronds = ""
    for i in range(13):
        lean, green = (i * 5 % 13 - 6) / 6, ("#178A76", "#2BAE7F", "#5FDCA0")[i % 3]
        spine = [(lean * 62 * t, -30 - 125 * t + (55 + 50 * abs(lean)) * t * t) for t in (step / 9 for step in range(10))]
        leaflets = "".join(
            f"M{x - 6 + n / 2:.0f} {y - 5:.0f}L{x:.0f} {y:.0f}l{6 - n / 2} {-5 + abs(lean) * 11:.0f}" for n, (x, y) in enumerate(spine)
        )
        fronds += path(ribbon(spine[::3], [1, 5, 5, 0]), green) + line(leaflets, green, 3)
    return fronds + pot("#5B8FE0")


def tree(seed, leaves="#3DB56D"):
    trunk = path("M-22 0q12-90 0-200h40q-10 110 8 200Z", "#7A4524")
    return trunk + group(bush(seed, None, leaves), 0, -170, 5) + group(bush(seed + 1, None, leaves), -10, -300, 3.6)


def tuft(colour):
    return path("M-9 0q-2-14-10-22q12 6 14 16q-1-18 3-30q2 14 4 28q4-14 14-20q-8 12-8 28Z", colour)


def amplifier_face(trim):
    knobs = "".join(disc(-24 + i * 8, -52, 2.4, "#EEE9FF") for i in range(5)) + disc(24, -52, 2, "#ff4c83")
    cone = disc(0, -25, 17, "#120A33") + disc(0, -25, 13, "#3A2C74") + disc(0, -25, 5, "#6B5BB0")
    return slab(-30, -46, 60, 42, trim, 3) + slab(-29, -45, 58, 40, "#241850", 3) + cone + knobs


def drum_kit(colour, emblem=None):
    """Its big drum shows Corvanta's raven, unless another emblem is given."""

    def drum(x, y, width, height):
        shell = graded(f"M{x} {y}v{height}q{width / 2} 8 {width} 0v{-height}Z", [tint(colour, 0.3), colour, shade(colour, 0.4)], 0)
        return shell + oval(x + width / 2, y, width / 2 + 1, 4, CHINA)

    stands = line("M-62-118V-14l-12 14m12-14 12 14M60-128V-14l-12 14m12-14 12 14M-56-30V0M-32-30V0M48-50V0", "#8D88A8", 2.2)
    cymbals = group(oval(0, 0, 27, 4, BRASS), -62, -118, turn=-10) + group(oval(0, 0, 29, 4, BRASS), 60, -128, turn=9)
    bass = disc(0, -33, 33, shade(colour, 0.2)) + disc(0, -33, 28, "#FFF4E4") + (emblem or group(raven(), 2, -15, 0.85))
    return stands + cymbals + drum(-62, -52, 36, 28) + drum(-32, -86, 30, 18) + drum(3, -88, 31, 19) + drum(32, -60, 32, 12) + bass


def keys(width):
    count = int(width / 3.2)
    sharps = "".join(f"M{-width / 2 + i * 3.2:.1f} -7v4" for i in range(1, count) if i % 7 not in (0, 3))
    return slab(-width / 2, -8, width, 8, CHINA, 1) + line(sharps, "#241B4B", 1.7)


def cup(colour=CHINA):
    return (
        oval(0, 0, 8, 1.8, tint(colour, 0.4))
        + line("M4-7q6 0 3 4h-3", colour, 1.4)
        + path("M-5-8h10q0 8-5 8t-5-8Z", colour)
        + oval(0, -8, 5, 1.3, "#7A4524")
    )


def teapot(colour):
    body = line("M10-15q11-1 7 8l-6 3", colour, 2.4) + path("M-10-5q-7-2-11-13q7 1 11 6Z", colour) + oval(0, -10, 13, 10, colour)
    return body + oval(0, -19, 6, 2, shade(colour, 0.2)) + disc(0, -22, 2, BRASS) + faint(oval(-5, -13, 3, 4, "#ffffff"), 0.5)


def steam():
    return faint(
        path(
            ribbon([(0, 0), (-5, -14), (4, -30), (-3, -48)], [3, 8, 7, 0]) + ribbon([(11, 0), (15, -12), (9, -28)], [2, 6, 0]), "#ffffff"
        ),
        0.4,
    )


def plate(colour):
    return disc(0, -12, 12, colour) + disc(0, -12, 10, CHINA) + disc(0, -12, 6.5, tint(colour, 0.6)) + path(star_path(0, -12, 4), colour)


def jar(colour, height=18):
    return (
        slab(-6, -height, 12, height, colour, 3) + slab(-6.5, -height - 3, 13, 4, CHINA, 1) + slab(-4, -height * 0.6, 8, 6, "#FFF4E4", 1)
    )


def books(seed, count):
    chance, row = random.Random(seed), ""
    for i in range(count):
        height, colour = chance.uniform(17, 26), shade(chance.choice(BRIGHT), 0.25)
        row += slab(i * 5.4, -height, 5, height, colour, 0.6) + slab(i * 5.4 + 0.8, 3 - height, 3.4, 1.4, BRASS)
    return row


def chair(colour):
    frame = line("M-19 0V-92M19 0V-92M-19-20h38M-9-50v-36M0-50v-38M9-50v-36", shade(colour, 0.15), 3.6)
    return frame + path("M-23-84v-10q23-12 46 0v10q-23-9-46 0Z", colour) + slab(-23, -50, 46, 7, tint(colour, 0.15), 3)


def framed(inside, width, height, ground, frame=BRASS):
    shadow = faint(slab(2 - width / 2, 3 - height, width, height, "#1c0f3e", 2), 0.25)
    return (
        shadow
        + slab(-width / 2, -height, width, height, frame, 2)
        + slab(3 - width / 2, 3 - height, width - 6, height - 6, ground)
        + inside
    )


def poster(colour):
    lines = slab(-14, -18, 28, 4, CHINA, 1) + slab(-9, -11, 18, 2.4, CHINA, 1)
    return framed(path(star_path(0, -39, 14), CHINA) + lines, 44, 62, colour, CHINA)


def clock(hour):
    hand = math.radians(hour * 30)
    marks = "".join(disc(math.sin(i * math.pi / 6) * 12, -math.cos(i * math.pi / 6) * 12, 0.8, IRON) for i in range(12))
    return (
        disc(0, 0, 18, WOOD)
        + disc(0, 0, 15, CHINA)
        + marks
        + line(f"M0-11V0l{math.sin(hand) * 7:.1f} {-math.cos(hand) * 7:.1f}", IRON, 1.6)
    )


def lighthouse(lit):
    tower = path("M-16 0l6-92h20l6 92Z", CHINA) + path(
        "M-14.800-18l1.200-18h27.200l1.200 18ZM-12.400-55l1.200-18h22.400l1.200 18Z", "#F0506E"
    )
    top = slab(-7, -108, 14, 14, "#fff3c4" if lit else "#9CD8F4") + slab(-14, -96, 28, 4, IRON) + path("M-11-108l11-11 11 11Z", "#F0506E")
    return tower + faint(path("M6 0l-2-92h6l6 92Z", IRON), 0.2) + top + path("M-70 6q20-16 44-11q30-7 52 0q30-2 50 11Z", "#6F6A9E")


def sailing_boat(colour):
    return path("M-26-9h54l-10 9h-36Z", colour) + path("M0-12v-58q20 28 24 58Z", CHINA) + path("M-3-12v-48l-20 48Z", tint(colour, 0.55))


def cow(patch):
    legs = "".join(slab(x, -62, 15, 62, "#EFE8EE", 5) + slab(x, -9, 15, 9, IRON, 3) for x in (-78, -56, 14, 38))
    body = (
        line("M-82-116q-18 20-12 62", "#EFE8EE", 4)
        + oval(-36, -48, 15, 10, "#FFB0C0")
        + graded("M-52-132h84q32 0 32 36v14q0 34-34 34h-82q-32 0-32-34v-16q0-34 32-34Z", [CHINA, CHINA, "#D8CEE8"])
    )
    patches = path("M-58-132h48q6 30-20 38t-28-38ZM-8-48q-8-40 18-40t20 40ZM-84-100q24 4 18 24q-6 10-17 4Z", patch)
    ears = oval(20, -142, 15, 7, patch) + oval(88, -142, 15, 7, patch) + line("M40-156q-8-6-5-14M68-156q8-6 5-14", "#F3D9A8", 5)
    head = slab(30, -160, 48, 62, CHINA, 22) + path("M56-160q24 0 22 34q-22 4-22-34Z", patch) + oval(54, -102, 26, 17, "#FFB0C0")
    face = (
        disc(42, -134, 3.6, "#1E1638")
        + disc(66, -134, 5, CHINA)
        + disc(66, -134, 3.6, "#1E1638")
        + oval(45, -104, 3, 4, "#C9607E")
        + oval(63, -104, 3, 4, "#C9607E")
    )
    return legs + body + patches + path("M48-86h12l4 16h-20Z", BRASS) + ears + head + face


def crab():
    limbs = line("M-8-4l-8 4M-8-6l-10 1M8-4l8 4M8-6l10 1M-8-9l-6-7M8-9l6-7M-3-12v-5M3-12v-5", "#E8483F", 1.8)
    eyes = "".join(disc(x, -18, 2.2, CHINA) + disc(x, -18, 1, IRON) + disc(x * 5, -19, 4, "#FF6A55") for x in (-3, 3))
    return limbs + oval(0, -8, 11, 6.5, "#FF6A55") + eyes


def life_ring():
    quarters = '<circle r="22" fill="none" stroke="#F0506E" stroke-width="12" stroke-dasharray="17.300"/>'
    return f'<circle r="22" fill="none" stroke="{CHINA}" stroke-width="12"/>' + quarters


def mask(colour):
    return (
        path("M-20-8q10-8 20 0q10-8 20 0q0 18-12 16l-8-5-8 5q-12 2-12-16Z", colour)
        + oval(-9, -2, 4.5, 2.6, "#1E1638")
        + oval(9, -2, 4.5, 2.6, "#1E1638")
    )


def snowman():
    ball = lambda y, radius: disc(0, y, radius, "#D3DBF6") + disc(-radius * 0.08, y - radius * 0.06, radius * 0.92, "#FFFFFF")
    hat = slab(-17, -178, 34, 28, IRON, 3) + slab(-27, -153, 54, 7, IRON, 3) + slab(-17, -161, 34, 6, "#E0506E")
    scarf = path("M-23-104q23 14 46 0l3 11q-26 15-52 0Z", "#E0506E") + path("M10-96l15 2-3 34-14-2Z", "#E0506E")
    face = disc(-8, -132, 3, IRON) + disc(8, -132, 3, IRON) + path("M0-127l24 6-24 3Z", "#FF9A3C")
    arms = line("M-34-74l-34-26m10 8l-4-16M34-74l32-30m-9 9l14 0", WOOD, 4)
    return arms + ball(-36, 40) + ball(-86, 31) + ball(-126, 24) + scarf + face + hat + disc(0, -74, 3.5, IRON) + disc(0, -56, 3.5, IRON)


def neighbour(seed):
    """Somebody of the town, got up in the night: a coat over the nightshirt, a woollen hat, slippers, and often a dry spade."""
    chance = random.Random(seed)
    coat, hat, skin = (
        BRIGHT[seed % len(BRIGHT)],
        BRIGHT[(seed * 2 + 3) % len(BRIGHT)],
        ("#FBDDCB", "#8D5638", "#E9BE9C", "#6F432C", "#F3CDB0")[seed % 5],
    )
    tall = chance.choice((0, 6, 14, -18))
    legs = slab(-15, -34, 11, 30, "#CFE0FA") + slab(4, -34, 11, 30, "#CFE0FA")
    slippers = oval(-11, -3, 13, 7, "#FF9ADB") + oval(11, -3, 13, 7, "#FF9ADB") + disc(-15, -8, 4, "#FFFFFF") + disc(15, -8, 4, "#FFFFFF")
    body = path(f"M-19{-112 - tall}h38q9 40 12 86h-62q3-46 12-86Z", coat) + line(f"M0{-106 - tall}V-28", IRON, 2, 0.4)
    scarf = path(f"M-17{-118 - tall}q17 8 34 0v12q-17 9-34 0Z", hat)
    head = (
        disc(0, -136 - tall, 21, skin)
        + disc(-7, -134 - tall, 2.4, IRON)
        + disc(7, -134 - tall, 2.4, IRON)
        + line(f"M-5{-126 - tall}q5 5 10 0", IRON, 2)
    )
    wool = (
        path(f"M-22{-141 - tall}q0-27 22-27t22 27Z", hat)
        + slab(-24, -147 - tall, 48, 10, "#FFFFFF", 5)
        + disc(0, -170 - tall, 8, "#FFFFFF")
    )
    arms = line(f"M-20{-98 - tall}q-16 22-8 42M20{-98 - tall}q18 20 12 40", coat, 13)
    spade = line("M36 0V-112M28-112h16", WOOD, 5) + path("M25-36h22v26q-11 16-22 0Z", "#A9B4D0")
    return legs + slippers + (spade if seed % 3 != 1 else "") + body + arms + scarf + head + wool
