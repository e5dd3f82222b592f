"""The pages that explain the game: a photograph of the real screen, a ring or a gesture on it, and a few words beside it.

Places are in the 1334 by 750 units of the screen, from its upper left corner. `photograph.py` takes the photographs again.
"""
import textwrap
from typing import NamedTuple
from xml.sax.saxutils import escape

from kit.colours import INK, INK2, LINE, MINT, PAPER, PINK, SUN
from kit.svg import group, line, num, path, picture, rect

OWNS = ["tutorial/*.svg"]

WIDTH, HEIGHT = 900, 420
LEFT, TOP, SCALE = 18, 42, 0.448  # of the photograph
WORDS, LETTERS = 636, 25  # where the words begin, and how many letters a line has
KEYS = ["S", "D", "F", "Space", "J", "K", "L"]
LINE_Y, FAR_Y, LANE = 612, 20, 148  # the play's line, where its lanes meet, and a lane's width at the line


class Page(NamedTuple):
    screen: str  # the journey and the name of its picture
    title: str
    words: str  # a line feed begins a paragraph, and a word before a colon at its start is its heading
    over: str = ""  # drawn on the photograph


def text(words, x, y, size, colour=INK2, weight=500, anchor="start"):
    font = f'font-family="M PLUS Rounded 1c" font-size="{size}" font-weight="{weight}"'
    return f'<text x="{num(x)}" y="{num(y)}" {font} text-anchor="{anchor}" fill="{colour}">{escape(words)}</text>'


def hand(x, y):
    """Its fingertip is at the place."""
    fingers = "M-10 52V0A10 10 0 0 1 10 0V36Q14 30 22 34Q28 30 34 36Q42 34 44 44"
    outline = fingers + "V70Q44 100 14 100H2Q-14 100 -22 82L-34 58Q-34 46 -22 48L-10 60Z"
    return group(path(outline, PAPER, f'stroke="{INK}" stroke-width="4" stroke-linejoin="round"'), x, y, 1.25, -12)


def ring(left, top, right, bottom, tap=False):
    box = left, top, right - left, bottom - top, 26, "none"
    edges = (rect(*box, f'stroke="{colour}" stroke-width="{width}"') for colour, width in ((INK, 18), (SUN, 10)))
    return "".join(edges) + (hand(right - 50, bottom - 30) if tap else "")


def arrow(x0, y0, x1, y1):
    length = ((x1 - x0) ** 2 + (y1 - y0) ** 2) ** 0.5
    dx, dy = 30 * (x1 - x0) / length, 30 * (y1 - y0) / length
    d = f"M{x0} {y0}L{x1} {y1}M{num(x1 - dx + dy)} {num(y1 - dy - dx)}L{x1} {y1}L{num(x1 - dx - dy)} {num(y1 - dy + dx)}"
    return line(d, INK, 24) + line(d, SUN, 13)


def on_lane(lane, near=1):
    """Lane 0 is the leftmost; near is 1 at the line and less further up."""
    return 667 + (lane - 3) * LANE * near, FAR_Y + (LINE_Y - FAR_Y) * near


def note(name, lane, near=1):
    (x, y), width = on_lane(lane, near), 220 * near
    box = f'x="{num(x - width / 2)}" y="{num(y - width * 0.218)}" width="{num(width)}" height="{num(width * 0.436)}"'
    return f'<image href="../play/skin00/{name}_{lane}.svg" {box}/>'


def band(*stops):
    """The body of a long note through (lane, near) stops."""
    sides = [[f"{num(x + side * 62 * near)} {num(y)}" for lane, near in stops for x, y in [on_lane(lane, near)]] for side in (-1, 1)]
    return path("M" + "L".join(sides[0] + sides[1][::-1]) + "Z", MINT, 'opacity=".6"')


def keys(*pressed):
    """The seven keys below their lanes."""
    caps = ""
    for lane, name in enumerate(KEYS):
        x, down = on_lane(lane)[0], name in pressed
        caps += rect(x - 64, 666, 128, 72, 16, PINK if down else PAPER, f'stroke="{INK}" stroke-width="5"')
        caps += text(name, x, 718, 44 if len(name) == 1 else 36, PAPER if down else INK, 800, "middle")
    return caps


def touch(lane):
    x, y = on_lane(lane)
    return hand(x + 56, y - 8)


STAGE = "stage-skills-and-cutins/stage"
FLICK_TOP = '<image href="../play/skin00/note_flick_top.svg" x="755" y="506" width="120" height="96"/>'

PAGES = {
    "A1": Page(
        "songs-tutorial/tutorial-songs",
        "Choose a song",
        "Begin with Easy, then press Choose band.\nYour first play is short.\nLater, drag the list or use the mouse wheel for other songs.",
        ring(682, 498, 846, 616, True),
    ),
    "B1": Page(
        STAGE,
        "Tap",
        "Hit a note when it reaches the line.\nKeys: S D F Space J K L, one for each lane.\nMouse or finger: Tap the lane's ring.",
        note("note_normal", 4, 0.55) + note("note_normal", 2) + touch(2) + keys("F"),
    ),
    "B2": Page(
        STAGE,
        "Hold",
        "Green notes are long.\nKeys: Keep the key down, and let go at the end.\nMouse or finger: Press the ring and hold it as long.",
        band((4, 1), (4, 0.5)) + note("note_long", 4, 0.5) + note("note_long", 4) + touch(4) + keys("J"),
    ),
    "B3": Page(
        STAGE,
        "Flick",
        "Pink notes want a flick.\nKeys: A plain tap of the key is enough.\nMouse or finger: Press and swipe at once, in any direction.",
        FLICK_TOP + note("note_flick", 4) + arrow(940, 570, 1020, 420) + touch(4) + keys("J"),
    ),
    "B4": Page(
        STAGE,
        "Slide",
        "Some long notes wander.\n"
        "Keys: Press the key of each lane that it comes to.\n"
        "Mouse or finger: Stay down and follow it along the line.",
        band((1, 1), (2, 0.72), (4, 0.5))
        + note("note_long", 4, 0.5)
        + note("note_long", 2, 0.72)
        + note("note_long", 1)
        + arrow(520, 612, 810, 612)
        + touch(1)
        + keys("D", "F", "J"),
    ),
    "C1": Page(
        "live-result/reward",
        "Rewards",
        "Every live brings experience for you, your cards and their bands.\nFrom now on misses cost life, and a live without life is over.\nOnly Perfect and Great keep a combo.",
    ),
    "C2": Page(
        "live-boost/setting",
        "Live boosts",
        "A live spends boosts. The more it spends, the more it brings.\n"
        "Boosts come back by themselves. Tap their gauge to choose how many.",
        ring(378, 250, 956, 496),
    ),
    "D1": Page(
        "town-world/world",
        "The town",
        "The Map button at home shows all of Murvette. Tap a place to go there.\nDrag to look around; the wheel or two fingers zoom.",
    ),
    "D2": Page(
        "town-talk/cafe",
        "Talks",
        "NEW over somebody means a talk that you haven't heard. Tap them to listen.\nThe first time brings experience.",
        ring(380, 300, 524, 500, True),
    ),
    "E1": Page(
        "town-talk/cafe",
        "Play",
        "LIVE leads to the songs, alone or together with others.\nNew songs wait in the record shop.",
        ring(970, 560, 1324, 740),
    ),
    "E2": Page(
        "town-talk/cafe",
        "Members",
        "Gacha draws new cards.\nIn Band you choose your five and let them practise. Stronger cards score higher.",
        ring(672, 570, 968, 740),
    ),
    "E3": Page(
        "town-talk/cafe",
        "Stories",
        "Read how five bands and a town full of lamps got along.\nEscape leads back from everywhere.",
        ring(528, 590, 684, 740),
    ),
    "band_story1": Page("story-bands/story-bands", "Band stories", "Each of the five bands has a story of its own, in six chapters."),
    "band_story2": Page(
        "story-bands/story-band-list",
        "Chapters",
        "Chapters open with the band's rank. It grows when the band's cards play a live. Some bands were further on than others when you came.",
        ring(700, 654, 1020, 732),
    ),
    "band_story3": Page("story-bands/band-reward", "Readers are paid", "There are stars for each chapter, and a title for a whole story."),
    "costume": Page(
        "cards-costumes/costumes",
        "Costumes",
        "Choose what a member wears on the stage and in the menus.\nCards and events bring new costumes.",
        ring(1070, 420, 1270, 506, True),
    ),
    "exchange1": Page(
        "exchanges/seals",
        "Seals",
        "Spare cards become seals in the waiting room.\nSeals buy tickets, books, stamps, lamp glass and coins.",
        ring(1076, 92, 1306, 166, True),
    ),
    "exchange2": Page(
        "exchanges/badges",
        "Badges",
        "An event's points come with its badges.\nSpend them before its exchange closes.",
        ring(26, 90, 290, 168) + ring(1090, 90, 1308, 168),
    ),
    "multi_play1": Page(
        "coop-into-the-play/votes",
        "Together",
        "Up to five players share a stage and one score.\nEverybody names a song, and one of them is drawn.",
    ),
    "multi_play2": Page(
        "stage-fever/fever",
        "Fever",
        "Hit the fever notes together, and the score doubles.\nSay thanks with a stamp.",
        ring(1024, 74, 1318, 144),
    ),
    "practice1": Page(
        "card-training/training",
        "Practice",
        "Books give a card experience, and each level makes it stronger.\nEvery book suits every card. Auto picks them for you.",
        ring(644, 330, 1310, 636),
    ),
    "shop1": Page("town-shop/shop", "Things for the town", "Buy things and put them up. While they stand, they make your cards stronger."),
    "shop2": Page("town-shop/owned", "Levels", "Things have three levels. A higher one helps more, and looks the part."),
    "shop3": Page(
        "town-shop/placing",
        "Somebody noticed",
        "New things are talked about. Look around in town.\nThe storeroom keeps what you take down.",
    ),
    "shop_music1": Page(
        "town-world/songs",
        "New releases",
        "The record shop trades songs for what you find by playing. Levels tell how hard a song is.",
    ),
    "shop_music2": Page("songs-choose/songs-locked", "Listen first", "Your song list plays a piece of each song on offer."),
    "situation_detail1": Page(
        "cards-album/detail-other",
        "Cards",
        "A card has three values, an attribute and a skill.\nIts two episodes make it stronger when you read them.",
        ring(790, 556, 1314, 644),
    ),
    "skill_practice1": Page(
        "card-training/skill-practice-tickets",
        "Skills",
        "Lesson tickets raise a card's skill, so that it lasts longer or helps more.",
        ring(644, 156, 1310, 470),
    ),
    "skill_practice2": Page(
        "card-training/skill-practice",
        "From card to card",
        "Spare cards from the waiting room teach too.\nA copy of the same card teaches best.",
        ring(644, 236, 1310, 636),
    ),
    "training1": Page(
        "card-training/special-training-done",
        "Special training",
        "Cards of three and four stars can bloom once their level is as high as it goes.",
    ),
    "training2": Page(
        "card-training/special-training",
        "What it takes",
        "Playing brings picks and forks; seals buy lamp glass.\nThe card gets a new picture and ten more levels.",
        ring(672, 124, 1056, 258),
    ),
}


def photograph_of(page):
    return f"screens/{page.screen.replace('/', '_')}.jpg"


def words_of(page):
    """The column beside the photograph, around the middle of the page."""
    drawn, y = text(page.title, 0, 0, 30 if len(page.title) < 16 else 25, INK, 800) + rect(0, 14, 56, 6, 3, PINK), 24
    for paragraph in page.words.split("\n"):
        heading, colon, rest = paragraph.partition(": ")
        y += 10
        if colon:
            y += 25
            drawn += text(heading, 0, y, 17, PINK, 800)
        for row in textwrap.wrap(rest if colon else paragraph, LETTERS):
            y += 25
            drawn += text(row, 0, y, 19)
    return group(drawn, WORDS, (HEIGHT - y) / 2 + 10)


def pictures():
    for name, page in PAGES.items():
        frame = rect(0, 0, 1334, 750, 36, "none", f'stroke="{LINE}" stroke-width="6"')
        shown = f'<image href="{photograph_of(page)}" width="1334" height="750"/>{page.over}'
        screen = f'<clipPath id="screen">{rect(0, 0, 1334, 750, 36)}</clipPath><g clip-path="url(#screen)">{shown}</g>{frame}'
        inside = rect(0, 0, WIDTH, HEIGHT, 26, "#F7F4FF") + group(screen, LEFT, TOP, SCALE) + words_of(page)
        yield f"tutorial/tutorial_{name}.svg", picture(inside, 0, 0, WIDTH, HEIGHT)
