"""The chapters' covers: the members whom a chapter is about, in front of the place that its table names as `backgroundImage`."""
import csv
import pathlib

from kit.colours import BAND
from kit.svg import glow, group, picture
from people.cast import GUESTS, MEMBERS
from people.figures import bust
from people.wardrobe import costumes
from scenery import things
from scenery.scene import HEIGHT, WIDTH, graded, oval

OWNS = ["covers/*.svg"]

WORLD = pathlib.Path(__file__).resolve().parents[3] / "assets" / "world"
COVER_WIDTH, COVER_HEIGHT = 960, 540
LEFT, MIDDLE, RIGHT = 0, 0.5, 1
PEOPLE = {person["first"]: person for person in MEMBERS + GUESTS}
ON_STAGE = ("main011", "band106", "band206", "band306", "band406", "band506")

# Who is shown with which face and gesture, the foremost first; where they stand; which part of the place is shown, and how close.
COVERS = {
    "main001": ("Marisol laugh wave, Wren serious hip", RIGHT, LEFT, 1.1),
    "main002": ("Emrys serious hip, Petra angry wave, Jun serious chest, Marisol laugh wave, Lucian smile chest", MIDDLE, MIDDLE, 1),
    "main003": ("Kiko surprised chest, Saffi laugh wave", LEFT, RIGHT, 1.3),
    "main004": ("Jun serious chest, Petra angry hip", RIGHT, LEFT, 1.2),
    "main005": ("Tess surprised chest, Celestine serious rest, Linnea smile chest", LEFT, LEFT, 1.15),
    "main006": ("Emrys smile hip, Isolde serious hold, Lucian surprised chest, Zadie smile hip, Jun smile rest", MIDDLE, MIDDLE, 1.1),
    "main007": ("Isolde sad chest, Wren sad rest", RIGHT, MIDDLE, 1.2),
    "main008": ("Abernathy sad chest", RIGHT, LEFT, 1.3),
    "main009": ("Abernathy serious hip, Lucian laugh chest, Emrys surprised rest", RIGHT, LEFT, 1.1),
    "main010": ("Abernathy smile chest, Kiko laugh peace", LEFT, LEFT, 1.25),
    "main011": ("Marisol laugh mic, Isolde smile mic, Kiko wink peace, Emrys laugh mic, Lucian laugh wave", MIDDLE, MIDDLE, 1),
    "main012": ("Marisol surprised wave", LEFT, RIGHT, 1.1),
    "band101": ("Wren smile play, Petra laugh play, Dario smile wave", RIGHT, LEFT, 1.1),
    "band102": ("Petra laugh peace, Isolde serious chest", LEFT, RIGHT, 1.15),
    "band103": ("Silas sad chest, Dario sad rest", LEFT, RIGHT, 1.1),
    "band104": ("Dario surprised play", LEFT, MIDDLE, 1.5),
    "band105": ("Wren smile hold, Isolde shy rest", RIGHT, LEFT, 1.1),
    "band106": ("Isolde smile mic, Wren smile play, Petra laugh play, Dario wink play, Silas smile chest", MIDDLE, MIDDLE, 1.3),
    "band201": ("Emrys smile hip, Oona shy chest", LEFT, LEFT, 1.25),
    "band202": ("Hugo shy chest, Linnea laugh wave", RIGHT, LEFT, 1.2),
    "band203": ("Linnea serious hold, Saffi angry hip", LEFT, RIGHT, 1.1),
    "band204": ("Saffi surprised play, Emrys smile hip", RIGHT, LEFT, 1.15),
    "band205": ("Oona surprised chest, Emrys shy rest", LEFT, RIGHT, 1.2),
    "band206": ("Emrys laugh mic, Saffi laugh play, Oona smile play, Hugo smile play, Linnea laugh wave", MIDDLE, MIDDLE, 1.2),
    "band301": ("Kiko surprised chest, Milo laugh wave", RIGHT, LEFT, 1.45),
    "band302": ("Jun shy chest", LEFT, RIGHT, 1.5),
    "band303": ("Tess shy rest, Zadie smile hip", LEFT, RIGHT, 1.25),
    "band304": ("Kiko sad mic, Jun serious rest, Tess sad chest", LEFT, MIDDLE, 1.05),
    "band305": ("Jun surprised rest, Zadie serious hip, Milo shy wave", RIGHT, LEFT, 1.2),
    "band306": ("Kiko laugh mic, Jun smile play, Milo laugh play, Zadie wink play, Tess smile play", MIDDLE, MIDDLE, 1.1),
    "band401": ("Marisol laugh wave, Nalani smile play", RIGHT, LEFT, 1.3),
    "band402": ("Pip surprised chest", LEFT, RIGHT, 1.5),
    "band403": ("Kai laugh peace, Bastian serious hip, Nalani surprised rest", RIGHT, LEFT, 1.15),
    "band404": ("Bastian shy chest, Pip wink hip", LEFT, RIGHT, 1.25),
    "band405": ("Marisol sad rest, Nalani smile chest", RIGHT, LEFT, 1.5),
    "band406": ("Marisol laugh mic, Kai smile play, Nalani laugh play, Pip wink wave, Bastian smile play", MIDDLE, RIGHT, 1.15),
    "band501": ("Lucian laugh wave, Odette serious hip, Vesper wink peace", RIGHT, LEFT, 1.15),
    "band502": ("Lucian shy chest, Odette smile hip", LEFT, RIGHT, 1.1),
    "band503": ("Ambrose smile chest, Celestine shy rest", MIDDLE, MIDDLE, 1.25),
    "band504": ("Vesper shy chest", RIGHT, RIGHT, 1.3),
    "band505": ("Odette serious hip, Lucian laugh chest, Celestine surprised rest", LEFT, RIGHT, 1.1),
    "band506": ("Lucian laugh mic, Celestine smile play, Odette smile play, Ambrose smile chest, Vesper laugh play", MIDDLE, MIDDLE, 1),
    "lantern01": ("Marisol surprised chest, Odette serious hip", RIGHT, LEFT, 1.2),
    "lantern02": ("Odette smile chest, Isolde shy rest", RIGHT, LEFT, 1.4),
    "lantern03": ("Marisol laugh wave, Kiko smile peace, Pip smile hip", LEFT, RIGHT, 1.05),
    "lantern04": ("Emrys smile chest, Lucian surprised rest, Isolde smile mic", LEFT, LEFT, 1.25),
    "lantern05": ("Marisol laugh mic, Lucian smile chest, Kiko laugh wave, Emrys smile hip, Isolde smile chest", MIDDLE, MIDDLE, 1),
    "market01": ("Ambrose surprised chest, Celestine serious hip", RIGHT, LEFT, 1.15),
    "market02": ("Silas smile chest, Jun serious hip", LEFT, RIGHT, 1.3),
    "snow01": ("Hugo surprised chest, Wren serious hold, Nalani laugh hip", RIGHT, RIGHT, 1.2),
    "snow02": ("Wren smile hold, Linnea laugh wave, Hugo smile rest, Bastian smile hip, Nalani laugh peace", MIDDLE, MIDDLE, 1),
}

# What a chapter turns on, shown large in the corner that the members leave free, and its scale.
KEEPSAKES = {"band102": (things.raven(), 4.6), "band103": (things.cup("#2F8FF6"), 13), "band104": (things.raven(), 3)}

# By the number of people: the scale of the foremost, and the distance between neighbours.
GROUPS = {1: (0.78, 0), 2: (0.76, 235), 3: (0.68, 175), 5: (0.58, 178)}


def pictures():
    for kind in ("main", "band", "event"):
        with open(WORLD / f"{kind}_stories.csv", encoding="utf-8", newline="") as table:
            for chapter in csv.DictReader(table):
                yield f"covers/{kind}_{chapter['coverImage']}.svg", cover(chapter["scenarioId"], chapter["backgroundImage"])


def cover(scene, place):
    cast, stand, look, zoom = COVERS[scene]
    people = [person.split() for person in cast.split(",")]
    size, gap = GROUPS[len(people)]
    margin = 175 + gap * (len(people) - 1) / 2 + (50 if len(people) == 1 else 0)
    centre = margin + stand * (COVER_WIDTH - 2 * margin)
    light, _, deep = BAND[PEOPLE[people[0][0]]["band"]]
    definition, aura = glow([(0, light, 0.5), (0.5, light, 0.2), (1, light, 0)])
    drawing = backdrop(place, look, zoom) + definition + oval(centre, 290, margin + 90, 330, aura)
    places = sorted((i - (len(people) - 1) / 2 for i in range(len(people))), key=abs)
    for person, offset in reversed(list(zip(people, places))):
        drawing += group(portrait(person, scene), centre + offset * gap, COVER_HEIGHT + 52 * size, size * (1 - 0.05 * abs(offset)))
    if scene in KEEPSAKES:
        keepsake, scale = KEEPSAKES[scene]
        drawing += group(keepsake, COVER_WIDTH - 150, COVER_HEIGHT - 14, scale, flip=True)
    foot = graded(f"M0 380H{COVER_WIDTH}V{COVER_HEIGHT}H0Z", [(0, deep, 0), (1, deep, 0.45)])
    return picture(drawing + foot, 0, 0, COVER_WIDTH, COVER_HEIGHT)


def backdrop(place, look, zoom):
    width = round(COVER_WIDTH * zoom) + 2
    height = round(width * HEIGHT / WIDTH)
    left, top = round((COVER_WIDTH - width) * look), round((COVER_HEIGHT - height) * 0.4)
    return f'<image href="../places/{place}.svg" x="{left}" y="{top}" width="{width}" height="{height}"/>'


def portrait(person, scene):
    """A figure down to the hips, the middle of its lower edge at the origin."""
    name, face, gesture = person
    wardrobe = costumes(PEOPLE[name])
    wear = "stage" if scene in ON_STAGE else "lantern" if scene.startswith("lantern") else "casual"
    return bust(wardrobe.get(wear, PEOPLE[name]), face, gesture=gesture)
