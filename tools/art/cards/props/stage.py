"""Props of music, theatre and games."""
from cards.props.parts import CREAM, DARK, GOLD, RED, ROSE, STEEL, TIMBER, WHITE
from cards.props.parts import ball, box, egg, form, gleam, halo, lettering, rod
from kit.colours import shade, tint
from kit.svg import group, line, path, star_path
from people import instruments
from scenery import things
from scenery.scene import disc, oval, slab
from scenery.things import BRIGHT


def note(colour=GOLD):
    yield form("M-12-20v-58l52-14v62a15 12 0 1 1-8-10v-32l-36 10v46a15 12 0 1 1-8-10Z", tint(colour, 0.25))


def stick():
    yield group(instruments.stick(), 0, -14, 2)


def big_drum():
    yield rod("M-70-30l-26 30M70-30l26 30", STEEL) + ball(22, -112, 108, "#9C2244") + ball(0, -112, 108, RED) + ball(0, -112, 94, CREAM)
    yield group("".join(group(box(-5, -112, 10, 20, STEEL, 2), turn=i * 36) for i in range(10)), 0, -112)
    yield path(star_path(0, -108, 54), RED) + gleam("M-74-134q12-42 52-54", 5)


def snare(colour=RED):
    yield form("M-70-64v50q70 30 140 0v-50Z", colour) + line("M-68-56l22 48 24-40 22 46 22-46 24 40 22-48", CREAM, 3) + egg(
        0, -64, 70, 17, WHITE
    )


def cymbal():
    yield rod("M0 120v-230", STEEL, 5) + group(
        egg(0, 0, 90, 16, GOLD) + egg(0, -5, 22, 9, GOLD) + gleam("M-70 0q30 10 70 9", 2), 0, -100, turn=-12
    )


def piano():
    yield box(-110, -180, 220, 172, "#7A3E34") + box(-118, -190, 236, 14, "#8A4E40") + box(-90, -164, 180, 50, "#5F2E2C")
    yield box(-120, -100, 240, 30, "#8A4E40") + group(things.keys(90), 0, -78, 2.4) + ball(-90, -6, 8, GOLD) + ball(90, -6, 8, GOLD)
    yield rod("M-60-190v120M60-190v120", "#E0C096", 5)


def pipes():
    for x in range(-120, 121, 24):
        top = -330 + abs(x) * 1.3
        yield box(x - 11, top, 22, -top, GOLD, 6) + path(f"M{x - 6} -70l6-20 6 20Z", DARK) + gleam(f"M{x - 4} {top + 12:.0f}V-104", 2.5)
    yield box(-140, -44, 280, 60, "#4B2799") + group(things.keys(100), 0, -12, 2.6)


def amp():
    yield box(-76, -136, 152, 136, "#43347E", 10) + group(things.amplifier_face("#8CF0FF"), 0, -2, 2.2)


def trumpet():
    yield rod("M0 14v-100M0-20q30 0 30-26t-30-26M-18-34h18M-18-50h18", GOLD, 8) + form("M-6-84q0 -40-36-62h84q-36 22-36 62Z", GOLD)
    yield egg(0, -146, 42, 10, "#C98A22") + rod("M20-142q16 20 4 44", "#4DBB6A", 5)


def bell(colour=GOLD):
    yield ball(0, -6, 10, DARK) + form("M-50-12q18-16 18-48q0-34 32-34t32 34q0 32 18 48Z", GOLD) + ball(0, -98, 8, colour) + gleam(
        "M-20-44q-2-30 12-38"
    )


def speech():
    yield form("M-70-130h140q20 0 20 20v60q0 20-20 20h-90l-40 30 8-30h-18q-20 0-20-20v-60q0-20 20-20Z", WHITE)
    yield line("".join(f"M{x} {-80 - (h := 6 + x * x % 29)}v{2 * h}" for x in range(-66, 67, 12)), "#12AEDD", 6)


def laughter(colour=GOLD):
    yield form(star_path(0, -40, 62, 0.74, 10), tint(colour, 0.45)) + lettering("Ha!", 0, -27, 38, shade(colour, 0.55))


def question(colour=GOLD):
    yield rod("M-22-76q2-24 24-24q26 4 20 28q-4 10-20 20v16M2-8v.1", tint(colour, 0.2), 12)


def repeat_sign():
    yield box(-90, -130, 180, 130, CREAM, 12) + line("M-74-100h140M-74-82h140M-74-64h140M-74-46h140M-74-28h140M44-100v72", DARK, 2)
    yield slab(54, -101, 13, 74, DARK) + disc(30, -73, 5, DARK) + disc(30, -55, 5, DARK) + lettering("2.", -26, -36, 76, RED)


def four_beats():
    yield "".join(
        ball(i * 76 - 114, -34 - i % 2 * 20, 34, BRIGHT[i]) + lettering(i + 1, i * 76 - 114, -18 - i % 2 * 20, 46, WHITE) for i in range(4)
    )


def seven_beats():
    for i in range(8):
        x, y = i % 4 * 76 - 114, i // 4 * 80 - 114
        gap = f'<circle cx="{x}" cy="{y}" r="32" fill="none" stroke="#FFFFFF" stroke-width="4" stroke-dasharray="9 8"/>'
        yield halo(x, y, 60, BRIGHT[i % 6]) + ball(x, y, 33, BRIGHT[i % 6]) + lettering(i + 1, x, y + 16, 44, WHITE) if i < 7 else gap


def lens():
    yield rod("M0 10v-76", DARK, 12) + '<circle cy="-112" r="44" fill="#CFF4FF" opacity=".5"/>' + rod("M0-156a44 44 0 1 0 .1 0", GOLD, 8)
    yield gleam("M-28-118q4-18 20-24", 6)


def confetti(colour=ROSE):
    yield path("M-14-30q14 6 26-4l4 26q-14 10-26 4Z", colour)


def streamer(colour=ROSE):
    yield line("M0 0c50-10 40-56 10-44s10-44 30-52s-24-30-6-56", colour, 7)


def mask(colour=GOLD):
    yield form("M-44-104q44 16 88 0q10 90-44 104q-54-14-44-104Z", tint(colour, 0.5))
    yield path("M-32-66q12-20 24 0q-12-6-24 0ZM8-66q12-20 24 0q-12-6-24 0ZM-24-42q24 12 48 0q-6 28-24 28t-24-28Z", DARK)


def top_hat():
    yield egg(0, -14, 84, 17, "#3A1F78") + form("M-50-18l-8-96q58-18 116 0l-8 96q-50 16-100 0Z", "#3A1F78")
    yield form("M-52-44q52 14 104 0l-2 26q-50 16-100 0Z", "#8A4DF0") + form(star_path(26, -28, 14), GOLD) + gleam("M-42-100l4 46")


def rose():
    yield rod("M0 10q8-50 0-90", "#3F8F5E", 4) + form("M3-40q20-26 38-14q-14 22-38 14Z", "#3F8F5E") + form(
        "M-24-116q24-16 48 0q4 38-24 40q-28-2-24-40Z", RED
    )
    yield line("M-22-110q26 8 30 32M22-110q-14 4-20 14M-10-116q10-6 20 0", "#9C2244", 2.5)


def petal():
    yield form("M0 0q-30-20-14-42q10-6 14 2q6-8 16 0q12 22-16 40Z", RED)


def wand():
    yield rod("M0 14v-130", DARK, 9) + rod("M0-98v-20", WHITE, 9) + halo(0, -138, 80) + path(star_path(0, -140, 34, 0.3, 4), "#FFFFFF")


def playing_card(colour=RED):
    yield box(-32, -92, 64, 92, WHITE, 7) + path("M0-70l17 24L0-22l-17-24Z", colour) + disc(-22, -80, 4, colour) + disc(22, -12, 4, colour)


def pawn(wood=CREAM):
    yield form("M-34 0q0-16 14-22q12-20 10-44h20q-2 24 10 44q14 6 14 22Z", wood) + egg(0, -66, 22, 6, wood) + ball(0, -86, 18, wood)


def king(wood=CREAM):
    yield rod("M0-138v-30M-11-157h22", GOLD) + form("M-38 0q0-18 16-24q14-34 10-76l-14-36q26-12 52 0l-14 36q-4 42 10 76q16 6 16 24Z", wood)
    yield egg(0, -100, 25, 6, GOLD) + gleam("M-12-30q8-28 7-56", 3)


def black_king():
    yield from king("#4B3A8E")


def knight():
    yield form("M-36 0q0-16 14-22q-4-30 22-56l-30 10-14-16 34-38 6-16 10 12q44 18 20 104q12 6 12 22Z", "#5A48A8")
    yield disc(-12, -104, 3.5, WHITE) + line("M10-118q28 22 12 84", GOLD, 4)


def rook():
    yield form("M-36 0q0-16 14-22l4-58-10-10v-26h13v11h9v-11h12v11h9v-11h13v26l-10 10 4 58q14 6 14 22Z", CREAM) + line(
        "M-18-80h36M-22-22h44", TIMBER, 2
    )


def star_chart():
    yield box(-92, -134, 184, 124, "#2F2F8E") + box(-104, -142, 16, 140, CREAM, 8) + box(88, -142, 16, 140, CREAM, 8)
    yield line("M-44-34l-8-50 32-26 34 24 44-20-22 40-14 32Z", "#C8D6FF", 2)
    for x, y in ((-44, -34), (-52, -84), (-20, -110), (14, -86), (58, -106), (36, -66), (22, -34)):
        yield path(star_path(x, y, 9), GOLD)


def telescope():
    tube = box(-100, -11, 50, 22, DARK) + box(-60, -19, 110, 38, "#5A48C8") + box(44, -25, 56, 50, GOLD) + oval(100, 0, 7, 23, "#CFF4FF")
    yield rod("M0-150l-56 150M0-150l56 150M0-150V0", TIMBER) + group(tube, 0, -166, turn=-52) + ball(0, -156, 10, GOLD)


def sunglasses():
    yield rod("M0 10l4-70", GOLD, 4) + form("M-66-104h62q0 44-30 44t-32-44ZM8-104h62q-2 44-32 44t-30-44Z", DARK) + rod(
        "M-70-104H74", GOLD, 5
    )
    yield gleam("M-50-78l16-18M24-78l16-18")


def medal():
    yield line("M0-30l-24 96h48Z", RED, 10) + halo(0, 92, 90) + ball(0, 92, 36, GOLD) + path(star_path(0, 94, 23), CREAM)
