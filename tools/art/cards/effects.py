"""Weather, water and light that fill a whole card. An effect takes the card and its light; its name is its word in the table."""
import cmath
import math
import random

from cards.poses import wrists
from cards.props import inked, prop
from cards.props.parts import GOLD, RED, WHITE, halo, lettering, rod
from kit.colours import mix, shade, tint
from kit.svg import curve, group, line, outlined, path, ribbon, star_path
from people.hair import puff
from scenery.scene import disc, faint, graded, oval, slab
from scenery.things import BRIGHT

WIDTH, HEIGHT = 1334, 1002
EFFECTS = {}


def effect(function):
    EFFECTS[function.__name__] = lambda card, light: "".join(function(card, light, random.Random(card.name + function.__name__)))
    return function


def anywhere(chance, count):
    return [(round(chance.uniform(0, WIDTH)), round(chance.uniform(0, HEIGHT))) for _ in range(count)]


def covers_member(card, x, y, reach=0):
    """Whether something there would hide the face or a hand."""
    spots = [(0, 20, 150), *((*wrist, 85) for wrist in wrists(card))]
    seen = complex(x - card.x, y - card.y) / cmath.rect(card.size, math.radians(card.slant))
    return any(abs(seen - complex(across, down)) < radius + reach / card.size for across, down, radius in spots)


def polar(x, y, radius, degrees):
    return x + radius * math.cos(math.radians(degrees)), y + radius * math.sin(math.radians(degrees))


def swell(level, height, length, phase):
    return curve([(x, level + height * math.sin(x / length + phase)) for x in range(-100, 1500, 50)])


def spread(card):
    """The middle of the room that the member leaves."""
    return WIDTH / 2 + card.open_side * 340


@effect
def rays(card, light, chance):
    for i in range(18):
        wide, strength = chance.uniform(14, 130), round(chance.uniform(0.35, 0.8), 2)
        ray = graded(f"M0 0l1050 {-wide:.0f}v{2 * wide:.0f}Z", [(0, light.glow, strength), (1, light.glow, 0)], 0)
        yield group(ray, card.x + card.open_side * 110, card.y - 40, turn=i * 20 + chance.uniform(-7, 7))
    yield halo(card.x - card.open_side * 420, HEIGHT, 620, light.accent, 0.6)


@effect
def spotlights(card, light, chance):
    for i, x in enumerate((60, 420, 900, 1270)):
        colour = (light.glow, tint(light.accent, 0.3))[i % 2]
        beam = graded("M-14 0h28l170 1150h-368Z", [(0, colour, 0.7), (1, colour, 0)]) + halo(0, 30, 130, "#FFFFFF")
        yield group(beam, x, -20, turn=(x - card.x) / 22 + chance.uniform(-8, 8))


@effect
def shaft(card, light, chance):
    beam = graded("M-50 0h100l300 1300h-700Z", [(0, light.glow, 0.85), (1, light.glow, 0)])
    yield group(beam, card.x + card.open_side * 420, -160, turn=card.open_side * 30)


@effect
def bokeh(card, light, chance):
    for i, (x, y) in enumerate(anywhere(chance, 22)):
        yield faint(disc(x, y, chance.uniform(14, 56), (light.glow, light.accent)[i % 2]), chance.uniform(0.1, 0.28))


@effect
def glitter(card, light, chance):
    for i, (x, y) in enumerate(anywhere(chance, 120)):
        if covers_member(card, x, y, 30):
            continue
        size = chance.uniform(16, 36) + 44 * abs(x - card.x) / WIDTH
        yield halo(x, y, size * 1.5, light.glow) + path(star_path(x, y, size, 0.16, 4), "#FFFFFF") if i % 6 == 0 else disc(
            x, y, size / 10, light.glow
        )


@effect
def prism(card, light, chance):
    """A ring in the colours of the rainbow, behind the head."""
    radius = 235 * card.size
    for i, colour in enumerate(("#FF7AB8", "#FFB85C", "#FFF07A", "#7AF0B8", "#6CC8FF", "#B08CFF")):
        yield disc(card.x, card.y + 30, radius - i * 11, "none").replace("/>", f' stroke="{colour}" stroke-width="11.5" opacity=".62"/>')


def orbit(card, light, start, end):
    """An arc of the bands of light that circle the member, low enough to leave the hands free."""
    for lag, width, colour in ((0, 30, light.glow), (34, 12, light.accent), (-22, 4, "#FFFFFF")):
        circle = [polar(0, 0, 1, start + (end - start) * step / 12) for step in range(13)]
        widths = [width * max(0.15, y * 0.6 + 0.5) for _, y in circle]
        band = ribbon([(x * (700 + lag), y * (150 + lag) + x * lag) for x, y in circle], [0, *widths[1:-1], 0])
        shine = line(band, colour, 16, 0.16) + path(band, colour, 'opacity=".8"')
        yield group(shine, card.x + card.open_side * 130, 800, turn=-card.open_side * 10)


@effect
def far_orbit(card, light, chance):
    yield from orbit(card, light, 160, 380)


@effect
def near_orbit(card, light, chance):
    yield from orbit(card, light, -20, 200)


@effect
def stars(card, light, chance):
    yield from (disc(x, y * 0.85, chance.choice((1.2, 1.6, 2.8)), "#FFFFFF") for x, y in anywhere(chance, 170))


@effect
def startrails(card, light, chance):
    x, y = card.x + card.open_side * 400, 110
    for i in range(110):
        radius, start = 50 + i * 11, chance.uniform(-20, 170)
        yield line(
            curve([polar(x, y, radius, start + step * 11) for step in range(4)]),
            ("#FFFFFF", light.accent, light.glow)[i % 3],
            2 + i % 3,
            0.65,
        )
    yield halo(x, y, 240, "#FFFFFF") + path(star_path(x, y, 130, 0.12, 4), "#FFFFFF")


@effect
def clouds(card, light, chance):
    for row, tone in enumerate((mix(light.main, light.glow, 0.45), mix(light.main, light.glow, 0.15), mix(light.main, light.deep, 0.45))):
        lumps = [
            puff(x + chance.uniform(-40, 40), 860 + row * 100 - abs(x - card.x) * 0.22, chance.uniform(90, 140), 8)
            for x in range(-40, 1500, 150)
        ]
        yield outlined(lumps, tone, tint(tone, 0.35), 2, 0)


@effect
def vortex(card, light, chance):
    for i in range(54):
        radius, start = 1050 - i * 14, chance.uniform(0, 360)
        arc = [polar(card.x, card.y, radius - step * 16, start + step * 20) for step in range(7)]
        tone = mix(light.deep, light.main, i / 54) if i % 3 else mix(light.main, light.glow, i / 60)
        yield path(ribbon(arc, [0, 50, 90, 110, 80, 40, 0]), tone, 'opacity=".75"')


@effect
def rain(card, light, chance):
    yield line("".join(f"M{x} {y}l-16 62" for x, y in anywhere(chance, 130) if not covers_member(card, x, y)), "#E6F0FF", 2.4, 0.5)


@effect
def lightning(card, light, chance):
    for x in (spread(card) - 130, spread(card) + 170, card.x - card.open_side * 330):
        points, lean = [(x, -20)], chance.uniform(-22, 22)
        for step in range(chance.randint(11, 17)):
            points.append((points[-1][0] + lean + chance.uniform(4, 60) * (-1) ** step, points[-1][1] + chance.randint(20, 95)))
        d = "M" + " ".join(f"{x:.0f} {y}" for x, y in points)
        d += "".join(
            f"M{x:.0f} {y}l{way * 50} 24 {way * 10} 60 {way * 46} 30 {way * -6} 50" for (x, y), way in zip(points[3::4], (1, -1, 1))
        )
        yield line(d, light.accent, 44, 0.18) + line(d, light.glow, 14, 0.4) + line(d, "#FFFFFF", 5)


@effect
def speed(card, light, chance):
    for x, y in anywhere(chance, 60):
        yield path(ribbon([(x - 300, y + 40), (x, y), (x + 300, y - 40)], [0, chance.uniform(3, 16), 0]), light.glow, 'opacity=".5"')


@effect
def town(card, light, chance):
    """The lanes up the hill, with every window lit."""
    for row, size in enumerate((0.8, 1.05, 1.35)):
        houses = ""
        for x in range(-20, WIDTH + 80, round(118 * size)):
            rise = (x - card.x) * card.open_side * (0.3 - row * 0.06)
            houses += group(
                house(chance.choice(BRIGHT), mix(light.main, light.deep, 0.3 + row * 0.3)),
                x,
                730 + row * 160 - rise + chance.uniform(-30, 30),
                size,
            )
        yield houses


def house(colour, haze):
    wall = mix(tint(colour, 0.3), haze, 0.6)
    front = (
        slab(22, -168, 14, 50, shade(wall, 0.3))
        + path("M-52 260v-370l52-44 52 44V260Z", wall)
        + slab(34, -110, 18, 370, shade(wall, 0.14))
    )
    panes = "".join(f"M{x} {y}h20v28h-20Z" for x in (-32, 6) for y in (-98, -48, 2))
    return front + line("M-58-104L0-156l58 52", shade(wall, 0.4), 10) + line(panes, "#FFD27A", 12, 0.3) + path(panes, "#FFF3B8")


@effect
def wall(card, light, chance):
    """Old bricks on the open side, with light in their joints."""
    bricks = [(x + row % 2 * 75, row * 68) for row in range(16) for x in range(-150, 520 + row * 7 % 4 * 50, 150)]
    face = "".join(slab(x, y, 142, 60, mix("#D9805A", "#8A3A44", chance.random()), 5) for x, y in bricks)
    joints = "".join(slab(x - 4, y - 4, 150, 68, light.glow) for x, y in bricks)
    yield group(joints + face + halo(480, 440, 460, light.glow, 0.7), 0 if card.open_side < 0 else WIDTH, -20, flip=card.open_side > 0)


@effect
def roofs(card, light, chance):
    """The two halves of a roof, blown apart."""
    slates = "".join(
        group(prop("slate"), column * 66 + row % 2 * 33, 250 - row * 52) for row in range(5) for column in range(7 - row * 7 % 3)
    )
    half = inked(rod("M-30 190h540M-30 90h580M-30 0h520", "#A8683A", 16) + slates)
    yield group(half, card.x - 640, 830, turn=-38) + group(half, card.x + 900, 800, 1.1, 30, flip=True)


@effect
def crowd(card, light, chance):
    for x in range(-20, WIDTH + 60, 74):
        y, colour = 1010 - abs(x - card.x) * 0.12 + chance.uniform(-16, 16), chance.choice((light.glow, light.accent))
        stick = line("M0 60V-70", light.deep, 22) + halo(0, -120, 70, colour) + line("M0-84v-70", tint(colour, 0.5), 12)
        yield group(stick, x + 36, y, turn=chance.uniform(-22, 22)) + disc(x, y, 40, light.deep) + oval(x, y + 90, 70, 64, light.deep)


@effect
def equaliser(card, light, chance):
    for i, x in enumerate(range(8, WIDTH, 58)):
        bars = round(9 + 5 * math.sin(i * 0.7) + chance.uniform(0, 6))
        yield faint("".join(slab(x, 960 - bar * 38, 46, 28, mix(light.accent, light.glow, bar / 20), 6) for bar in range(bars)), 0.55)


@effect
def staff(card, light, chance):
    def height(x):
        return 520 - (x - 667) * 0.34 * card.open_side + 90 * math.sin(x / 190)

    yield line("".join(curve([(x, height(x) + row * 24) for x in range(-50, 1450, 100)]) for row in range(5)), light.glow, 3.5, 0.8)
    yield inked(
        "".join(
            group(prop("note", chance.choice(BRIGHT)), x, height(x) + chance.uniform(50, 110), 1.1, -10) for x in range(70, WIDTH, 150)
        )
    )


@effect
def bunting(card, light, chance):
    for top, fall in ((40, 0.12), (230, -0.15)):
        points = [(x, top + x * fall + 110 * math.sin(x / 425)) for x in range(-30, 1400, 84)]
        yield line(curve(points), WHITE, 3)
        yield from (path(f"M{x} {y:.0f}L{x2 - 8} {y2:.0f}l-36 78Z", BRIGHT[x % 5]) for (x, y), (x2, y2) in zip(points, points[1:]))


@effect
def sea(card, light, chance):
    yield graded(f"M0 640H{WIDTH}V{HEIGHT}H0Z", [mix(light.main, light.glow, 0.4), shade(mix(light.main, "#2060C0", 0.6), 0.3)])
    yield line("".join(f"M{x} {650 + y * 0.35:.0f}h{20 + y // 9}" for x, y in anywhere(chance, 80)), light.glow, 3, 0.5)


@effect
def water(card, light, chance):
    """The member stands in it."""
    for level, colour, phase in ((800, "#7FE6F0", 0), (860, "#35B8EC", 2), (935, "#2A8FE0", 4)):
        crest = swell(level, 20, 70, phase + card.number)
        yield graded(f"{crest}V{HEIGHT}H-100Z", [(0, colour, 0.7), (1, shade(colour, 0.2), 0.95)]) + line(crest, "#FFFFFF", 7, 0.85)


@effect
def splash(card, light, chance):
    for i in range(30):
        lean, tall = (i * 7 % 30 - 14.5) / 14.5, chance.uniform(480, 860)
        spine = [
            (card.x + lean * (170 * t + 620 * t * t) + lean * 120, 1020 - tall * t * (1.3 - 0.45 * abs(lean) * t))
            for t in (0, 0.3, 0.6, 0.85, 0.96, 1)
        ]
        yield path(ribbon(spine, [110, 60, 34, 46, 36, 0]), ("#FFFFFF", "#A8E8FF", "#5FC8F6")[i % 3], 'opacity=".85"')


@effect
def barrel(card, light, chance):
    """A wave that curls right over the member."""
    wave = ""
    for i, colour in enumerate(("#0F4FA8", "#1778CC", "#22A2E0", "#4CCBEA", "#9FF0EE")):
        arc = [polar(0, 0, 800 - i * 85 - step * 15, 50 + step * 27) for step in range(11)]
        wave += path(ribbon(arc, [300] * 6 + [280, 240, 190, 130, 60]), colour) + line(curve(arc[1:]), "#FFFFFF", 4, 0.5)
    lip = [(*polar(0, 0, 700 - step * 8, 312 + step * 0.3 + chance.uniform(-12, 12)), 62 - step * 0.7) for step in range(54)]
    foam = [puff(x, y, radius * chance.uniform(0.5, 1), 7) for x, y, radius in lip]
    yield group(wave + outlined(foam, "#F4FDFF", "#5FC8F6", 4, 0.7), card.x + card.open_side * 130, card.y + 130, flip=card.open_side < 0)


@effect
def beacon(card, light, chance):
    x, y = spread(card) + card.open_side * 80, 250
    for way in (-1, 1):
        yield group(graded("M0-14l1400-240v520L0 14Z", [(0, "#FFF8D8", 0.95), (1, "#FFF8D8", 0.1)], 0), x, y, turn=-4, flip=way < 0)
    yield group(prop("lighthouse"), x, y + 262 * 2.3, 2.3)


@effect
def seams(card, light, chance):
    """Cracks through the whole sky, mended with gold."""
    for i in range(11):
        points = [polar(card.x, card.y, 200 + step * 130, i * 33 + chance.uniform(-9, 9)) for step in range(8)]
        d = "M" + " ".join(f"{x:.0f} {y:.0f}" for x, y in points + points[:2:-1] + [polar(card.x, card.y, 640, i * 33 + 33)])
        yield line(d, GOLD, 26, 0.2) + line(d, GOLD, 9) + line(d, "#FFF8D0", 3)


@effect
def chessboard(card, light, chance):
    def corner(column, row):
        return f"{667 + column * 900 / (row + 3):.0f} {440 + 1750 / (row + 3):.0f}"

    for row in range(7):
        for column in range(-8, 8):
            d = f"M{corner(column, row)} {corner(column + 1, row)} {corner(column + 1, row + 1)} {corner(column, row + 1)}Z"
            yield path(d, (light.glow, light.deep)[(row + column) % 2], f'opacity="{0.9 - row * 0.11:.2f}"')


@effect
def thread(card, light, chance):
    loops = [
        (i * 34 - 60 + 74 * math.cos(i * 0.9), 820 - i * 4 * card.open_side + 80 * card.open_side + 66 * math.sin(i * 0.9))
        for i in range(46)
    ]
    yield line(curve(loops), GOLD, 18, 0.25) + line(curve(loops), "#FFE9A0", 6)


@effect
def rope(card, light, chance):
    """Runs through the fist of the far arm in the pose `raise`."""
    d = "M-190-520L-214-56q-20 200-90 300t-60 420"
    yield group(
        rod(d, "#E0B878", 11) + path(d, more='stroke="#9A6A38" stroke-width="11" stroke-dasharray="3 9"'),
        card.x,
        card.y,
        card.size,
        card.slant,
        flip=card.open_side < 0,
    )


@effect
def tape(card, light, chance):
    band = path(ribbon([(-900, -70), (-450, 20), (0, 30), (450, -30), (900, 60)], [70] * 5), RED)
    yield group(band + lettering("FINISH", 0, 48, 52, WHITE), card.x, card.y + 290 * card.size, turn=card.slant)


@effect
def mirrors(card, light, chance):
    """The member twice more, in a looking glass to either side."""
    for way in (-1, 1):
        glass = oval(0, 130, 222, 392, GOLD) + oval(0, 130, 206, 376, mix(light.main, light.glow, 0.5))
        inside = f'<clipPath id="glass{way + 1}"><ellipse cy="130" rx="206" ry="376"/></clipPath>'
        inside += f'<g clip-path="url(#glass{way + 1})" opacity=".85">{group(likeness(card), s=1.2, flip=way > 0)}</g>'
        yield group(glass + inside + line("M-150-40L-20-190M-160 30L30-190", "#FFFFFF", 12, 0.3), card.x + way * 440, 380, turn=way * 9)


def likeness(card):
    return f'<image href="../figures/{card.name}.svg" x="-420" y="-340" width="840" height="1040"/>'
