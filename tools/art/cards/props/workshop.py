"""Props that are plugged in, wound up or sewn."""
from cards.props.parts import BLUE, CREAM, DARK, GOLD, GREEN, RED, ROSE, STEEL, TIMBER, WHITE
from cards.props.parts import ball, box, egg, form, gleam, halo, lettering, rod
from kit.colours import mix, shade, tint
from kit.svg import group, line, path, star_path
from scenery.scene import disc, slab
from scenery.things import BRIGHT


def gear(colour=STEEL):
    metal = mix("#E0B060", colour, 0.25)
    teeth = "".join(group(box(-9, -62, 18, 24, metal, 3), turn=i * 36) for i in range(10))
    yield group(
        teeth + ball(0, 0, 48, metal) + ball(0, 0, 33, shade(metal, 0.25)) + rod("M-32 0h64M0-32v64", metal, 8) + ball(0, 0, 12, STEEL),
        0,
        -60,
    )


def screw():
    yield form("M-8-52h16v38L0 0l-8-14Z", STEEL) + line("M-10-40l20-5M-10-30l20-5M-10-20l20-5", "#6A6A98", 2.5)
    yield form("M-20-52q2-18 17-18v8h6v-8q15 0 17 18Z", STEEL)


def three_screws():
    yield "".join(group("".join(screw()), x, 0, 1.1, x / 2) for x in (-40, 0, 40))


def spanner():
    yield form("M-9 16v-116q-30-20-14-52l10-8v34h26v-34l10 8q16 32-14 52V16Z", STEEL) + gleam("M-2-60v-36", 3)


def spark(colour=GOLD):
    yield halo(0, -24, 50, tint(colour, 0.4)) + path(star_path(0, -24, 30, 0.28, 6), "#FFF8D0")


def radio():
    yield rod("M40-100l40-70", STEEL, 3) + box(-84, -104, 168, 104, "#F0705E", 18) + ball(-36, -52, 36, CREAM)
    yield line("M-62-66h52M-66-52h60M-62-38h52", TIMBER) + box(14, -86, 56, 26, "#FFF3B0") + line("M48-84v22", RED)
    yield ball(26, -32, 11, CREAM) + ball(58, -32, 11, CREAM)


def toaster():
    toast = form("M-28 0v-36q-12-22 28-22t28 22V0Z", "#E8B068")
    yield group(toast, -26, -112, turn=-14) + group(toast, 34, -132, turn=16) + box(-70, -90, 140, 86, STEEL, 24) + box(
        -74, -12, 148, 12, DARK
    )
    yield box(68, -62, 18, 10, RED) + ball(0, -40, 11, RED) + gleam("M-54-30v-30q0-14 14-16", 6)


def machine():
    yield halo(0, -150, 260, "#9FFFE8", 0.6) + rod("M-70-190v-70h-36M70-190q50-10 40-80", "#E0885A", 14)
    yield form("M110-266l-40-60h88Z", GOLD) + group("".join(gear()), -104, -70, 0.9) + group("".join(gear(RED)), 108, -20, 0.7)
    yield form("M-44-196v-40a44 44 0 0 1 88 0v40Z", "#BFFFF0") + line("M-28-228q7-34 14 0t14 0t14 0t14 0", "#12AEDD", 4)
    yield box(-92, -200, 184, 200, "#3FA8B8", 20) + ball(0, -112, 58, GOLD) + ball(0, -112, 46, "#E6FFF8") + halo(0, -112, 90, "#FFFFFF")
    yield path("M0-84q-40-26-28-46q14-14 28 4q14-18 28-4q12 20-28 46Z", ROSE) + "".join(
        ball(i * 28 - 56, -28, 8, BRIGHT[i]) for i in range(5)
    )
    yield "".join(ball(x, y, 4, STEEL) for x in (-78, 78) for y in range(-180, -10, 32))


def pedal(colour="#FF5FB0"):
    yield box(-48, -84, 96, 14, STEEL) + box(-40, -124, 80, 124, colour, 10) + box(-30, -56, 60, 46, shade(colour, 0.45)) + ball(
        0, -33, 11, STEEL
    )
    yield "".join(ball(x, -100, 10, DARK) + line(f"M{x} -100l4-7", WHITE, 2) for x in (-23, 0, 23)) + halo(0, -72, 22) + disc(
        0, -72, 4, WHITE
    )


def plug():
    yield rod("M0 0q-4 70 40 96t20 110", DARK, 7) + rod("M0-76v-46", GOLD, 8) + ball(0, -126, 6, GOLD) + box(-13, -82, 26, 86, STEEL, 8)
    yield halo(0, -132, 70, "#BFF6FF")


def bulb(colour=GOLD):
    yield halo(0, -62, 100, tint(colour, 0.4)) + form("M-13-22q-2-12-14-26a33 33 0 1 1 54 0q-12 14-14 26Z", tint(colour, 0.65))
    yield box(-13, -22, 26, 22, STEEL) + line("M-6-26l-6-36 12 8 12-8-6 36", "#FF9A1F", 2.5)


def meter():
    yield box(-84, -130, 168, 130, "#43347E", 12) + form("M-68-40a68 74 0 0 1 136 0Z", CREAM)
    yield line("M-54-46q4-32 26-46", GREEN, 9) + line("M-20-96q20-8 40 0", GOLD, 9) + line("M28-92q22 14 26 46", RED, 9)
    yield line("M0-42l62-20", DARK, 4) + ball(0, -42, 8, DARK) + lettering("9 V", 0, -10, 24, WHITE)


def spreadsheet():
    yield box(-100, -140, 200, 140, DARK, 10) + slab(-91, -131, 182, 122, WHITE) + slab(59, -131, 32, 122, "#FFE9A0")
    yield line("".join(f"M{x} -131v122" for x in range(-61, 60, 30)) + "".join(f"M-91 {y}h182" for y in range(-109, -10, 20)), STEEL, 1.5)
    for i, column in enumerate("ABCDEF"):
        yield lettering(column, i * 30 - 76, -114, 16, DARK) + slab(i * 30 - 84, -24 - i * 15, 17, 14 + i * 15, RED if i == 5 else BLUE)


def lift():
    yield box(-104, -300, 208, 300, GOLD, 8) + slab(-88, -236, 176, 236, "#FFF3C4") + halo(0, -120, 160)
    yield box(-88, -236, 62, 236, STEEL, 1) + box(26, -236, 62, 236, STEEL, 1) + gleam("M-76-150l36-60M38-120l36-60")
    yield box(-54, -288, 108, 42, DARK) + lettering("4", 18, -254, 36, "#FFB04A") + path("M-36-278h30l-15 24Z", "#FFB04A")


def stopwatch():
    yield box(-9, -128, 18, 20, RED) + ball(0, -62, 50, STEEL) + ball(0, -62, 40, WHITE) + path("M0-62v-36a36 36 0 0 1 34 48Z", "#8CF0FF")
    yield line("M0-62l32 12", RED, 4) + disc(0, -62, 4, DARK)


def plan():
    yield box(-62, -160, 124, 160, TIMBER, 8) + slab(-52, -146, 104, 136, WHITE) + box(-22, -168, 44, 24, STEEL)
    yield lettering("REST", 0, -102, 32, DARK) + line("M-26-58l18 22 38-46", GREEN, 10)


def needle():
    yield line("M0-140q60-30 56 30t40 70", RED, 3) + form("M0 10l-5-150q5-22 10 0Z", STEEL) + line("M0-144v14", DARK, 2)


def pin(colour=RED):
    yield rod("M0 0v-70", STEEL, 2) + ball(0, -76, 9, colour)


def pincushion():
    yield "".join(group("".join(pin(BRIGHT[i % 6])), 0, -40, 1, i * 20 - 60) for i in range(7))
    yield egg(0, -38, 54, 38, RED) + line("M0-74q-40 34 0 72q40-38 0-72", "#9C2244", 2) + form(star_path(0, -70, 18), GREEN)


def spool(colour=RED):
    yield box(-24, -66, 48, 60, colour) + line("M-22-54l44 5M-22-40l44 5M-22-26l44 5", tint(colour, 0.5), 2)
    yield box(-32, -74, 64, 11, "#E0B080") + box(-32, -10, 64, 11, "#E0B080")


def scissors():
    half = form("M-8-40l34-116q8 60-20 122Z", STEEL) + rod("M-4-40l-8 18a16 19 0 1 0 .1 0", GOLD, 7)
    yield half + group(half, flip=True) + ball(0, -52, 5, GOLD)


def dummy():
    yield rod("M0 0v-120M-40 0h80", TIMBER, 8) + ball(0, -296, 12, TIMBER) + box(-12, -290, 24, 26, CREAM)
    yield form("M-50-262q50-20 100 0q4 40-20 80q44 60 52 130q-82 24-164 0q8-70 52-130q-24-40-20-80Z", "#6A4AD0")
    yield line("M-30-182q30 10 60 0", GOLD, 8) + line("M-18-272q-20 60-14 130M18-272q14 50 24 84", "#FFE9A0", 8)
    yield "".join(path(star_path(x, y, 8), GOLD) for x, y in ((-48, -80), (0, -120), (40, -76), (-6, -66), (30, -134)))


def joke_label():
    yield box(-92, -130, 184, 130, "#5A48B8", 8) + path("M-82-120h164v110h-164Z", more=f'stroke="{GOLD}" stroke-dasharray="8 6"')
    yield box(-50, -102, 100, 72, CREAM) + line("M-18-84v8M18-84v8M-26-62q26 30 52 0", RED, 5)


def sign_up():
    """The café's list for tonight, on which five names stand in one line."""
    yield form("M-120-300l236 6 8 290-250 4Z", WHITE) + lettering("TONIGHT", 0, -248, 40, DARK) + line(
        "M-96-224h192M-96-60h192M-96-24h192", STEEL
    )
    names = ("M-92-150q26-44 44 0t44-6 44 4 44-10", "M-88-120l34-40 22 44 40-50 26 46 50-44", "M-94-176q60 60 100 10t86 30")
    yield "".join(line(d, colour, 8) for d, colour in zip(names, ("#D81E4A", "#12AEDD", "#8A4DF0")))
    yield line("M-86-96q90-90 172-60", "#3DA35D", 8) + line("M-80-190l160 96", "#FF9A1F", 8)


def washer():
    """Somebody may look out of its door: `washer_door` goes before them."""
    yield box(-190, -420, 380, 420, WHITE, 24) + box(-166, -400, 332, 56, STEEL, 10) + ball(120, -372, 18, CREAM)
    yield slab(-184, -338, 368, 330, WHITE, 16) + box(-146, -388, 110, 32, "#2B2250", 6) + lettering(
        "40 °C", -91, -363, 24, "#7FE6F0"
    ) + ball(0, -176, 150, STEEL) + disc(0, -176, 126, DARK)


def washer_door():
    yield path("M-190-176V-10Q-190 0-180 0H180Q190 0 190-10V-176H126A126 126 0 0 1-126-176Z", WHITE)
    yield path("M-150-176A150 150 0 0 0 150-176H126A126 126 0 0 1-126-176Z", STEEL) + line("M-140-130q26 84 106 106", "#FFFFFF", 7, 0.8)


def bicycle():
    for x in (-150, 150):
        yield line(wheel(x, -90, 86), DARK, 13)
        yield line(
            wheel(x, -90, 76) + "".join(f"M{x} -90l{a} {b}" for a, b in ((0, 76), (0, -76), (66, 38), (-66, -38), (66, -38), (-66, 38))),
            STEEL,
            2.5,
        )
    yield rod("M-150-90L-70-210H92L150-90M92-210L0-90-70-210M0-90h-150M92-210l-10-50h50M-70-210l-10-26", "#FF5FB0", 10)
    yield box(-116, -250, 70, 18, DARK, 9) + ball(0, -90, 17, STEEL) + halo(156, -250, 90) + ball(150, -244, 16, "#FFF3B8")


def wheel(x, y, radius):
    return f"M{x - radius} {y}a{radius} {radius} 0 1 1 {2 * radius} 0a{radius} {radius} 0 1 1 {-2 * radius} 0"
