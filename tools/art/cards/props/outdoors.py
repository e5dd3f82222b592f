"""Props from sky, field, street and sea."""
from cards.props.home import buns
from cards.props.parts import BLUE, CREAM, DARK, GOLD, GREEN, RED, ROSE, STEEL, TIMBER, WHITE
from cards.props.parts import ball, box, egg, form, gleam, halo, lettering, rod
from kit.colours import mix, shade, tint
from kit.svg import group, line, outlined, path, star_path
from people.hair import puff
from people.headwear import petals
from scenery import things
from scenery.scene import disc, graded, oval, slab

PLUMAGE = "#352B62"


def raven():
    yield rod("M-4-22v22h10M14-24v24h10", "#6A6090", 3) + form("M48-112l36 12-36 10Z", "#8D88A8")
    yield form("M-84-6l42-42q14-40 46-50q4-30 28-28q22 4 20 34q6 66-56 70l-30-2Z", PLUMAGE)
    yield form("M-58-26q24-62 70-56q10 46-70 56Z", "#4A3F8E") + line("M-34-36l30-24M-18-36l22-16", PLUMAGE, 2)
    yield disc(35, -108, 5.5, "#FFFFFF") + disc(36, -108, 3, DARK)


def flier(plumage=PLUMAGE, beak="#8D88A8"):
    yield form("M6-44q4-50 50-76l-4 20 12-6-10 22 10-2q-14 34-40 46Z", shade(plumage, 0.15)) + form("M58-52l24 8-24 6Z", beak)
    yield form("M-80-22l14-8-14-8 44-4q40-6 66-12q20-14 30 2q4 14-16 22q-30 24-78 8l-36 14Z", plumage)
    yield form("M18-40q-4-66-84-92l12 22-22-6 20 24-20-2 24 22-14 2q24 26 48 32Z", tint(plumage, 0.1))
    yield disc(49, -49, 3.4, "#FFFFFF") + disc(50, -49, 2, DARK)


def dove():
    yield from flier(WHITE, GOLD)


def songbird(colour=BLUE):
    yield from flier(tint(colour, 0.2), GOLD)


def feather():
    yield form("M0 0q-30-44 12-96q22 56-12 96Z", WHITE) + line("M-2 10q4-50 12-90M3-36l-12-14M5-48l12-12", STEEL, 1.6)


def moth():
    wing = form("M2-30q34 0 36 22q-16 22-36-10Z", "#D9BE8E") + form("M2-40q26-36 60-26q4 34-60 42Z", "#F3DFB4")
    wing += ball(36, -48, 7, TIMBER) + line("M2-52q4-16 16-20", DARK, 2)
    yield halo(0, -36, 90, strength=0.5) + wing + group(wing, flip=True) + egg(0, -32, 7, 22, "#B99868")


def cow():
    yield group(things.cow(DARK), s=1.3)


def brown_cow():
    yield group(things.cow(TIMBER), s=1.3, flip=True)


def crab():
    yield group(things.crab(), s=4)


def duck(colour=GOLD):
    yield rod("M-54-6q54 18 108 0", colour, 20) + form("M34-68l26 6-24 10Z", "#FF8A2E")
    yield form("M-48-48q16 12 40 6q-10-44 22-44q30 4 20 40q16 34-30 38q-52 0-52-40Z", "#FFDD55") + disc(22, -68, 3.5, DARK)
    yield form("M-8-70q2-24 26-20q14 4 17 14Z", colour) + rod("M-54-6q54 22 108 0", colour, 16) + gleam("M-36-4q20 6 40 6")


def fish(colour="#FF8055"):
    yield form("M-28-24l-28-20q6 20 0 40Z", colour) + form("M-36-24q40-44 84 0q-44 42-84 0Z", colour)
    yield gleam("M-6-38q-6 14 0 28M10-40q-6 16 0 32", 5) + disc(30, -28, 3.5, DARK)


def tree(colour=None):
    leaves = mix("#3DB56D", colour or GREEN, 0.2)
    yield form("M-34 0q22-50 14-150h40q-6 100 16 150Z", "#8A5A38") + line("M-8-20q6-40 2-80M10-50v-50", "#5A3420", 2.5)
    for tone, crowns in ((shade(leaves, 0.2), ((-66, -170), (66, -170), (0, -166))), (leaves, ((-44, -222), (46, -224), (0, -256)))):
        yield "".join(form(puff(x, y, 52), tone) for x, y in crowns)


def gerald():
    yield "".join(tree()) + box(-40, -96, 80, 26, CREAM) + lettering("Gerald", 0, -77, 19, DARK)


def leaf(colour=GREEN):
    yield form("M0 0q-42-34 0-84q42 50 0 84Z", mix(GREEN, colour, 0.25)) + line("M0 10v-76M0-22l-13-14M0-36l13-14", "#2A7A48", 2)


def autumn_leaf(colour=GOLD):
    yield form("M0 0l-34-12 10-10-16-26 22 4L0-78l18 34 22-4-16 26 10 10Z", mix("#FF8A1F", colour, 0.15)) + line("M0 14v-66", "#9A4A1A", 2)


def daisy():
    yield petals(0, -30, 32, "#FFFFFF", "#FFC93C", 9)


def daisy_crown():
    yield rod("M0-130a62 58 0 1 0 .1 0", GREEN, 5)
    yield group("".join(group(petals(0, -60, 21, "#FFFFFF", "#FFC93C", 8), turn=i * 36) for i in range(10)), 0, -72)


def fence():
    yield box(-190, -96, 380, 14, TIMBER) + box(-190, -42, 380, 14, TIMBER)
    yield "".join(form(f"M{x} 10v-130l16-20 16 20V10Z", CREAM) for x in range(-176, 170, 46))


def hay():
    yield box(-80, -84, 160, 84, "#F2C455", 12) + line("M-66-66h26M-20-50h36M-70-28h22M44-64h24M-14-20h30M48-34h22", "#C9922C")
    yield line("M-36-84V0M34-84V0", RED, 4) + line("M-70-84l-10-14M60-84l12-14M0-84l4-14", "#F2C455")


def mango(colour=GOLD):
    yield form("M4-70q42 4 36 42q-10 34-56 28q-20-6-12-22q-4-46 32-48Z", mix("#FFA51F", colour, 0.14))
    yield oval(16, -44, 14, 16, "#FF7040") + form("M4-70q-16-22-40-10q16 18 40 10Z", GREEN) + gleam("M-14-38q2-14 10-20")


def mangoes():
    for x, y in ((0, -104), (-34, -76), (34, -76), (-62, -44), (0, -46), (62, -44)):
        yield group("".join(mango()), x, y, 0.85, x / 2)
    yield box(-100, -56, 200, 26, "#DDA45C") + box(-100, -26, 200, 26, "#DDA45C")


def cloud(tone="#6F6AA0"):
    yield outlined(
        [puff(x, y, r, 7) for x, y, r in ((-70, -34, 30), (70, -34, 30), (-26, -56, 46), (28, -48, 40))], tone, shade(tone, 0.3), 1.5
    )


def smoke():
    yield from cloud("#F4E6FA")


def dust():
    yield from cloud("#F7DFAE")


def bolt():
    yield halo(0, 90, 130, "#FFF3A8", 0.6) + form("M-6 0h44L12 62h30L-28 190-6 92h-30Z", "#FFE95A")


def vane():
    yield rod("M0 20v-190M-44-110h88", GOLD, 5) + form("M44-122l26 12-26 12ZM-40-110l-18-16h-16l14 16-14 16h16Z", GOLD)
    yield group("".join(raven()), 0, -150, 0.55) + ball(0, -80, 9, GOLD)


def sun():
    yield halo(0, 0, 260) + path(star_path(0, 0, 112, 0.72, 14), "#FFB83D", 'opacity=".8"') + disc(0, 0, 72, "#FFE27A") + disc(
        0, 0, 60, "#FFF8D8"
    )


def moon():
    yield halo(0, 0, 210, "#FFE9F0", 0.7) + disc(0, 0, 90, "#FFF3E6")
    yield "".join(disc(x, y, r, "#F7DCD4") for x, y, r in ((-36, -30, 18), (30, 20, 24), (-20, 46, 10), (34, -46, 9)))


def star(colour=GOLD):
    yield halo(0, -30, 70, strength=0.6) + form(star_path(0, -30, 32), tint(mix(GOLD, colour, 0.25), 0.25))


def meteor():
    yield graded("M0-6l-260-110L-4 6Z", [(0, "#C8FFE0", 0), (1, "#E8FFF4", 1)], 0) + halo(0, 0, 40, "#E8FFF4") + disc(0, 0, 7, "#FFFFFF")


def slate():
    yield form("M-34-80h68v60q-34 36-68 0Z", "#6F6AB0") + disc(0, -68, 3, DARK) + gleam("M-24-66v38", 3)


def van():
    yield form("M-170-30v-130q0-20 20-20H80q24 0 36 22l30 52q26 8 26 36v40Z", "#C42A50") + slab(-168, -84, 336, 12, CREAM)
    yield form("M52-162h30q12 0 20 14l24 44H52Z", "#BFE6FF") + box(-20, -162, 58, 58, "#BFE6FF") + group("".join(raven()), -94, -96, 0.55)
    yield box(-178, -42, 358, 14, STEEL, 6) + halo(166, -62, 60) + egg(164, -62, 8, 11, "#FFF3B0") + line("M44-98v54M56-64h16", DARK, 2.5)
    yield "".join(ball(x, -30, 32, DARK) + ball(x, -30, 15, STEEL) for x in (-100, 100))


def cone():
    yield form("M-8-104h16l26 96h-68Z", "#FF7A2E") + path("M-17-70h34l7 26h-48Z", WHITE) + box(-46, -10, 92, 10, "#FF7A2E")


def no_parking():
    yield rod("M0 0v-200", STEEL) + ball(0, -230, 44, RED) + disc(0, -230, 33, BLUE) + lettering("P", 0, -212, 52, WHITE)
    yield line("M-26-256l52 52", RED, 8)


def steps():
    yield "".join(box(-220 + i * 44, -32 - i * 32, 460 - i * 44, 34, "#E5D0C8", 2) for i in range(9))
    yield rod("M-200-32v-70l352-256v70M-24-160v-70M-112-96v-70M64-224v-70", "#3F6AB0", 5)


def lighthouse():
    yield group(things.lighthouse(True), s=2.6) + halo(0, -262, 90)


def shell():
    yield form("M-6 6q-50-40-36-84q10-26 34-30l14-32 14 34q36 22 22 62q-12 30-48 50Z", "#FFD9C0") + egg(-14, -52, 15, 32, ROSE)
    yield line("M-6-106q22 2 28 12M6-84q22 0 34 14M10-58q18 2 28 14", "#D9906A", 2.5)


def scallop(colour=ROSE):
    yield form("M-12 0l4-10q-40-20-32-40q40-40 80 0q8 20-32 40l4 10Z", tint(colour, 0.5))
    yield line("M0-10v-56M-4-10l-20-48M4-10l20-48", colour, 2)


def starfish():
    yield form(star_path(0, -36, 42, 0.42), "#FF7A5C") + "".join(
        disc(x, y, 2.4, CREAM) for x, y in ((0, -56), (-17, -41), (17, -41), (0, -36))
    )


def bubble():
    yield '<circle cy="-24" r="24" fill="#DFF8FF" fill-opacity=".25" stroke="#FFFFFF" stroke-opacity=".8"/>' + gleam("M-15-28q3-10 12-12")


def drop():
    yield form("M0-56q26 34 18 46q-18 20-36 0q-8-12 18-46Z", "#A8E8FF") + gleam("M-10-20q-2 8 4 12", 3)


def bottle():
    yield box(-9, -156, 18, 20, TIMBER) + form("M-11-140h22v34q20 12 20 34v72h-62v-72q0-22 20-34Z", "#8FE0C8")
    yield group(box(-11, -36, 22, 72, CREAM) + slab(-11, -4, 22, 7, RED), 0, -46, turn=12) + gleam("M-22-70v54")


def ring():
    yield group(things.life_ring(), 0, -70, 2.6)


def surfboard():
    yield form("M-22 0q-50-170 22-320q72 150 22 320Z", GOLD) + line("M0-310V-2", RED, 12) + line("M0-310V-2", WHITE, 3)


def helm():
    yield group("".join(group(rod("M0 0v-112", TIMBER, 9) + egg(0, -116, 8, 14, TIMBER), turn=i * 45) for i in range(8)), 0, -50)
    yield rod("M0-132a82 82 0 1 0 .1 0", TIMBER, 16) + line("M0-132a82 82 0 1 0 .1 0", GOLD, 3) + ball(0, -50, 20, GOLD)


def captains_cap():
    yield form("M-54-34q-34-34-10-46q64-22 128 0q24 12-10 46Z", WHITE) + box(-56, -40, 112, 20, DARK) + form("M-58-22q58 44 116 0Z", DARK)
    yield line("M-52-26h104", GOLD, 4) + ball(0, -58, 12, GOLD)


def boat():
    yield group(things.sailing_boat(RED), s=3)


def chest():
    yield form("M-84-76l-8-56q92-44 184 0l-8 56Z", shade(TIMBER, 0.25)) + halo(0, -84, 140)
    yield "".join(ball(x, -78 - x * 7 % 17, 15, (GOLD, STEEL, RED)[x % 3]) for x in range(-64, 70, 16))
    yield box(-88, -76, 176, 76, TIMBER) + box(-66, -76, 14, 76, GOLD, 1) + box(52, -76, 14, 76, GOLD, 1) + box(-13, -70, 26, 30, GOLD)


def coin(colour=GOLD):
    yield form(star_path(0, -22, 23, 0.84, 14), mix(GOLD, colour, 0.3)) + ball(0, -22, 14, GOLD)


def hammock():
    yield form("M-330-230q330 300 660 0q-60 290-330 290t-330-290Z", "#FFE9B8")
    yield "".join(line(f"M-326-222q326 {sag} 652 0", tone, 11) for sag, tone in ((350, RED), (420, "#2FB0C8"), (490, "#FF9A1F")))
    yield rod("M-330-230l-120-150M330-230l120-150", CREAM)


def bakery():
    yield box(-80, -300, 160, 300, "#FFD9A8", 1) + box(-64, -150, 128, 100, "#FFF3C4") + group("".join(buns()), 0, -54, 0.5)
    yield box(-70, -246, 140, 40, "#8A4A2A") + lettering("BAKERY", 0, -216, 27, CREAM)
    yield "".join(form(f"M{x} -192h28v36q-14 16-28 0Z", (RED, WHITE)[i % 2]) for i, x in enumerate(range(-84, 84, 28)))


def van_from_behind():
    yield box(-72, -30, 30, 30, DARK, 6) + box(42, -30, 30, 30, DARK, 6) + box(-84, -200, 168, 178, "#C42A50", 20) + slab(
        -82, -96, 164, 12, CREAM
    )
    yield box(-68, -180, 62, 60, "#BFE6FF") + box(6, -180, 62, 60, "#BFE6FF") + line("M0-198v160", DARK, 2) + box(
        -88, -40, 176, 14, STEEL, 6
    )
    yield box(-76, -76, 16, 26, GOLD) + box(60, -76, 16, 26, GOLD) + box(-26, -66, 52, 18, WHITE)


def fish_crate():
    yield "".join(box(-100, y, 200, 34, TIMBER) for y in (-102, -68, -34)) + lettering("FISH", 0, -37, 40, CREAM)


def dustbin():
    yield form("M-56-116h112l-10 116h-92Z", STEEL) + line("M-30-100l4 84M0-100v84M30-100l-4 84", "#8D88A8") + box(
        -62, -124, 124, 14, STEEL, 6
    )


def rowing_boat():
    """Its near side, which goes before whoever sits in it."""
    yield form("M-320-130Q0-70 320-130Q270 10 190 14H-190Q-270 10-320-130Z", "#3F9BF0")
    yield line("M-306-104Q0-44 306-104", WHITE, 12) + line("M-262-40Q0 6 262-40", shade("#3F9BF0", 0.4), 5, 0.6)


def broom():
    yield rod("M0-80V-400", TIMBER, 11) + form("M-22-110h44l34 104q-56 16-112 0Z", "#E8B84A")
    yield line("M-16-90l-16 76M0-92v82M16-90l16 76", shade("#E8B84A", 0.4), 3) + box(-25, -118, 50, 14, RED, 4)
