"""Props from kitchen, parlour and desk."""
from cards.props.parts import BLUE, CREAM, DARK, GOLD, GREEN, RED, ROSE, STEEL, TIMBER, WHITE
from cards.props.parts import ball, box, egg, flame, form, gleam, halo, lettering, rod, vapour
from kit.colours import shade, tint
from kit.svg import group, line, path
from scenery import things
from scenery.scene import disc, oval, slab
from scenery.things import BRIGHT


def clock(hands="M0-108V-70l-23 13"):
    yield rod("M-34-22l-12 20M34-22l12 20M-26-140q26-22 52 0", STEEL)
    yield form("M-66-104a28 28 0 0 1 44-32ZM66-104a28 28 0 0 0-44-32Z", GOLD) + ball(0, -70, 60, RED) + ball(0, -70, 49, WHITE)
    yield group("".join(group(line("M0-44v5", DARK, 2.5), turn=hour * 30) for hour in range(12)), 0, -70)
    yield line(hands, DARK, 4.5) + disc(0, -70, 5, RED)


def clock_at_five():
    yield from clock("M0-108V-70l13 23")


def clock_at_midnight():
    yield from clock("M0-108V-70l-2-26")


def late_clock():
    yield from clock("M33-89L0-70l25 3")


def cake(candles=7):
    yield egg(0, -6, 92, 13, WHITE) + form("M-74-74v58q74 22 148 0v-58Z", "#F7C58E") + line("M-72-34q72 20 144 0", RED, 6)
    yield form("M-76-74q76-34 152 0v14q-8 20-19 4q-10 24-22 6q-12 20-24 3q-12 22-24 0q-12 16-22-4q-12 16-22-5q-12 14-19-4Z", "#FFE3EC")
    for i in range(candles):
        x, y = -52 + 104 * i / (candles - 1), -72 - i % 2 * 7
        yield box(x - 4, y - 34, 8, 34, BRIGHT[i % 6], 2) + flame(x, y - 35)


def cake_of_four():
    yield from cake(4)


def candle():
    yield egg(0, -5, 30, 7, GOLD) + box(-11, -92, 22, 86, CREAM) + form("M-12-92h24v14q-4 14-8 0q-6 26-10 2q-4 6-6-2Z", WHITE)
    yield group(flame(0, 0), 0, -94, 1.5)


def cup(colour=BLUE):
    yield egg(0, -6, 66, 11, WHITE) + rod("M44-68q38-4 28 24q-8 16-38 18", colour, 8)
    yield form("M-52-80h104q0 58-32 70h-40q-32-12-32-70Z", colour) + egg(0, -80, 52, 10, WHITE) + oval(0, -78, 43, 6, "#8A4A2A")
    yield gleam("M-40-62q2 22 14 36")


def tea():
    yield "".join(cup(WHITE)) + line("M-46-52q46 14 92 0", BLUE, 5) + vapour(0, -92)


def cracked_cup():
    yield "".join(cup()) + path("M4-72l12 18 8-8 8-11Z", DARK) + line("M16-54l-12 14 10 10-8 18M4-40l-16-2", DARK, 3)


def mended_cup():
    seams = "M10-70l8 16-14 14 10 10-8 18M4-40l-22-4-10-26M-18-44l-8 24M18-54l26 2"
    yield halo(0, -50, 150) + "".join(cup()) + line(seams, GOLD, 5.5) + line(seams, "#FFF8D0", 2) + vapour(0, -92)


def shard():
    yield form("M-24-4l-6-34 34-16 26 30-22 4-8 20Z", BLUE) + line("M30-24L8-20 0 0l-24-4", GOLD, 5) + gleam("M-20-34l20-10", 3)


def soup():
    yield rod("M22-60l50-52", STEEL, 7) + form("M-76-62h152q-4 48-46 56v6h-60v-6q-42-8-46-56Z", CREAM) + egg(0, -62, 76, 15, WHITE)
    yield oval(0, -60, 66, 10, "#F2A23A") + line("M-34-62h8M-4-57h8M26-63h8", GREEN, 5) + line("M-62-34q62 22 124 0", GREEN, 6)
    yield vapour(-8, -76)


def pot(colour="#E8864A"):
    yield rod("M-62-70h-18v20h18M62-70h18v20h-18", DARK) + box(-64, -88, 128, 88, colour, 14) + gleam("M-48-70v48", 6)
    yield group(ball(0, -26, 8, DARK) + form("M-68 0q68-44 136 0Z", tint(colour, 0.2)), 4, -98, turn=-9) + vapour(60, -112)


def ladle():
    yield rod("M0 10v-130", GOLD, 9) + form("M-36-150h72q-2 40-36 40t-36-40Z", GOLD) + egg(0, -150, 36, 8, "#FFF3C4") + halo(0, -160, 90)


def kettle(colour="#3FC8E0"):
    yield rod("M-36-88q0-48 36-48t36 48", DARK, 9) + form("M44-30q34-10 44-62l-14-6q-10 28-34 30Z", colour)
    yield form("M-60 0q-8-92 60-96q68 4 60 96Z", colour) + box(-62, -10, 124, 12, STEEL) + ball(0, -102, 9, RED)
    yield gleam("M-42-30q0-34 22-48", 6) + vapour(88, -106)


def bun():
    yield egg(0, -28, 46, 29, "#E39A4A") + line("M0-32q12-8 14 3t-18 9t-20-18t34-11t24 24", "#8A4A22", 4.5)
    yield gleam("M-30-36l14-10M-6-50l16 1M20-22l10-6", 5)


def buns():
    for x, y in ((-34, -42), (36, -42), (-66, -10), (66, -10), (0, -8)):
        yield group("".join(bun()), x, y, 0.85)
    yield box(-116, -14, 232, 14, STEEL, 6) + vapour(-60, -84) + vapour(64, -84)


def sandwich():
    yield form("M-62-8L6-96 66-8Z", "#D9A05A") + rod("M-62-8q10 10 20 0t22 0t22 0t22 0t22 0t20 0", GREEN, 8) + rod("M-54-14H60", RED)
    yield form("M-64-20L0-104 64-20Z", "#D9A05A") + path("M-49-27L0-92 49-27Z", CREAM)


def basket():
    yield rod("M-56-66q0-76 56-76t56 76", TIMBER, 8) + group("".join(sandwich()), -20, -48, 0.6) + ball(34, -76, 20, RED)
    yield form("M-80-68h160l-14 68h-132Z", "#DDA45C") + line("M-74-46h148M-70-24h140M-44-66l4 64M0-66v64M44-66l-4 64", TIMBER, 3)
    yield form("M-82-70h84l-44 48Z", ROSE)


def table():
    yield form("M-300-60h600l40 60v120h-680V0Z", WHITE) + line("M-338 0h676", STEEL, 3) + line("M-336 26h672", RED, 10, 0.7)
    for x, dish in ((-230, soup), (-110, buns), (20, cake), (140, tea), (240, pot)):
        yield group("".join(dish()), x, -18, 0.56)


def chair():
    yield rod("M-44 0v-220M44 0v-220M-44-44h88M-20-112v-90M0-112v-94M20-112v-90", TIMBER, 9)
    yield form("M-54-196v-26q54-26 108 0v26q-54-20-108 0Z", TIMBER) + box(-56, -112, 112, 14, TIMBER) + box(-50, -128, 100, 20, RED, 10)


def pillow(colour="#BFD8FF"):
    yield form("M-80-100q80 16 160 0q-14 50 0 100q-80-14-160 0q14-50 0-100Z", tint(colour, 0.45))
    yield line("M-40-90v80M0-88v76M40-90v80", "#FFFFFF", 11, 0.6) + line("M-72-92l16 14M72-8l-16-14", shade(colour, 0.3), 2.5)


def snore():
    yield rod("M-40-24h22l-22 24h22M-4-68h30l-30 34h30M40-128h42l-42 46h42", WHITE, 7)


def letter():
    yield box(-60, -92, 120, 80, CREAM) + line("M-58-14l42-40M58-14l-42-40", "#C9A878", 2) + form("M-60-92h120L0-44Z", WHITE)
    yield ball(0, -48, 12, RED)


def page():
    yield form("M-42-116q46 8 88-4q-10 60 0 112q-44 12-88 4q8-56 0-112Z", WHITE)
    yield line("M-26-94h54M-25-78h50M-24-62h52M-24-46h46M-25-30h30", "#9A8FC0", 3)


def score():
    yield form("M-42-116q46 8 88-4q-10 60 0 112q-44 12-88 4q8-56 0-112Z", CREAM)
    for y in (-94, -50):
        yield line("".join(f"M-30 {y + i * 7}h62" for i in range(4)), "#9A8FC0", 1.2)
        yield "".join(disc(x, y + 8 + x % 13, 4.5, DARK) + line(f"M{x + 4} {y + 8 + x % 13}v-18", DARK, 1.8) for x in (-20, 2, 20))


def book(colour="#C9453D"):
    yield form("M0 0l-104-14v-100L0-100l104-14v100Z", colour)
    half = form("M0-8q-40-24-96-14v-102q60-12 96 18Z", WHITE) + line(
        "".join(f"M-82 {y}q38-6 68 10" for y in range(-104, -30, 16)), "#9A8FC0"
    )
    yield half + group(half, flip=True) + form("M-4-8h12v30l-6-7-6 7Z", GOLD)


def blank_book():
    half = form("M0-8q-40-24-96-14v-102q60-12 96 18Z", "#FFFBE8")
    yield form("M0 0l-104-14v-100L0-100l104-14v100Z", "#2F8F6B") + half + group(half, flip=True) + halo(0, -84, 150, "#FFF6C8", 0.9)


def books():
    for i in range(9):
        x = -66 + i * 7 % 5 * 6
        yield box(x, -26 - i * 26, 112, 26, shade(BRIGHT[i % 6], 0.15)) + slab(x + 12, -20 - i * 26, 98, 14, CREAM)
    yield group(box(-46, -17, 92, 30, WHITE) + lettering("LATE", 0, 7, 24, RED), 4, -140, turn=-14)


def wardrobe(colour=TIMBER):
    wood = colour if colour == TIMBER else shade(tint(colour, 0.1), 0.2)
    yield "".join(box(x - 8, -300 + abs(x), 16, 90, GOLD) + oval(x, -276 + abs(x), 4, 6, DARK) for x in range(-40, 41, 20))
    yield box(-66, -216, 132, 208, wood) + form("M-74-212v-14q74-30 148 0v14Z", wood) + box(-72, -14, 144, 14, wood)
    yield slab(0, -202, 58, 140, "#FFE29A") + halo(28, -130, 70) + group("".join(coat(BLUE)), 28, -84, 0.5)
    yield box(-58, -202, 56, 140, tint(wood, 0.15)) + form("M58-202l32-12v164l-32-12Z", tint(wood, 0.15)) + ball(-12, -128, 4, GOLD)
    yield group(things.keys(60), 0, -36, 2)


def coat(colour="#8A4DF0"):
    yield form("M-18-190l-34 12-26 104 20 6 18-66-14 134h108l-14-134 18 66 20-6-26-104-34-12Z", colour)
    yield path("M-18-188L0-120l18-68Z", WHITE) + form("M-18-190l-14 28L0-112l32-50-14-28L0-124Z", GOLD)
    yield line("M0-112V-2", shade(colour, 0.5)) + "".join(disc(9, y, 4, GOLD) for y in (-98, -76, -54)) + rod(
        "M0-190v-12q14-8 0-16", STEEL, 3
    )


def door():
    yield box(-66, -236, 132, 236, CREAM) + slab(-54, -224, 108, 224, "#FFE9A8") + halo(0, -110, 170)
    yield form("M54-224l46-16V16L54 0Z", "#7A3FD0") + line("M64-206l26-8v80l-26 3ZM64-110h26v96l-26-8Z", "#4B2799") + ball(
        92, -120, 5, GOLD
    )


def trapdoor():
    yield form("M-80-40l-14-120h188L80-40Z", TIMBER) + line("M-46-158l6 116M0-158v116M46-158l-6 116", shade(TIMBER, 0.4))
    yield form("M-80-40H80l30 44h-220Z", "#FFD98A") + halo(0, -20, 130) + rod("M-24 2l2-76M24 2l-2-76M-23-22h46M-22-52h44", CREAM, 5)


def lantern():
    yield halo(0, 76, 130) + rod("M-16 34q-6-56 16-56t16 56", DARK, 4) + form("M-30 44h60l-8 70h-44Z", "#FFE9A8")
    yield form("M-38 46l24-22h28l24 22Z", DARK) + box(-28, 112, 56, 10, DARK) + group(flame(0, 0), 0, 102, 1.6)


def paper_lantern(colour="#FF8055"):
    yield halo(0, -44, 110) + egg(0, -44, 42, 38, tint(colour, 0.25)) + halo(0, -44, 40, "#FFFBE0")
    yield line("M0-82q-38 38 0 76q38-38 0-76", colour, 2, 0.6) + box(-14, -88, 28, 8, DARK) + box(-14, -8, 28, 8, DARK)


def umbrella():
    yield rod("M0-300V14q0 18-18 14", DARK, 5) + form(
        "M-150-190q10-104 150-110q140 6 150 110q-38-24-75 0q-38-24-75 0q-38-24-75 0q-38-24-75 0Z", "#9C2244"
    )
    yield line("M0-300q-66 30-75 110M0-300q66 30 75 110", "#5A1230", 2.5) + gleam("M-122-222q16-42 60-58")


def balloon(colour=RED):
    yield line("M0-50q-12 30 0 56t-4 50", "#FFFFFF", 1.6, 0.8) + form("M0-56l-7 10h14Z", colour) + egg(0, -104, 42, 50, colour)
    yield gleam("M-26-112q2-20 16-28", 6)


def button(colour=GOLD):
    yield ball(0, -20, 20, colour) + ball(0, -20, 14, colour) + "".join(disc(x, y, 2.4, DARK) for x in (-5, 5) for y in (-25, -15))


def key():
    yield rod("M0 6v-112M0-100h24M0-80h18", GOLD, 9) + rod("M0 6a19 19 0 1 0 .1 0", GOLD, 8)


def padlock(colour=GOLD):
    yield rod("M-26-70v-18a26 26 0 0 1 52 0v18", STEEL, 10) + form("M0 0q-56-30-50-62q14-26 50-10q36-16 50 10q6 32-50 62Z", colour)
    yield disc(0, -46, 8, DARK) + path("M0-46l7 24h-14Z", DARK) + gleam("M-38-54q4-12 16-12")


def jar():
    yield halo(0, -56, 110, "#CFF4FF", 0.5) + path(
        "M-34-104q-14 10-14 26v66q0 12 12 12h72q12 0 12-12v-66q0-16-14-26Z", "#3FA8F0", 'opacity=".8"'
    )
    yield rod("M-34-104q-14 10-14 26v66q0 12 12 12h72q12 0 12-12v-66q0-16-14-26", "#E6FAFF", 2) + box(-40, -120, 80, 18, GOLD)
    yield line("M0-54q10-6 10 4t-16 10t-14-22t32-12t18 34", "#FFFFFF", 4) + gleam("M-36-76v52", 5)


def brick():
    yield box(-46, -40, 92, 40, "#D0705A") + line("M-30-28h14M8-14h20", "#8A3A34", 2.5)


def five_slices():
    yield rod("M0 0v-80M-36 0h72", TIMBER, 9) + egg(0, -86, 96, 20, TIMBER) + egg(0, -94, 80, 16, WHITE)
    slice_ = (
        form("M-13 0v-30h26V0Z", "#F7C58E") + line("M-11-14h22", RED, 4) + form("M-13-30L0-44l13 14Z", "#FFE3EC") + ball(0, -38, 4, RED)
    )
    yield "".join(group(slice_, x, -92) for x in (-58, -31, -4, 23)) + group(slice_, 60, -90, turn=10)
