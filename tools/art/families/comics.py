"""One-picture comics for the time of waiting; assets/world/comics.csv has their titles.

The words hang in the top of the panel and the people stand below, so that no balloon covers a head.
"""
from cards.props import inked, prop
from cards.props.parts import lettering
from kit.colours import INK, PAPER
from kit.svg import clip, group, path, picture, rect, rounded, shape
from people.figures import figure

OWNS = ["comics/*.svg"]

WIDTH, HEIGHT, FLOOR = 660, 440, 418
LETTER, LEADING = 11.2, 25


def person(name, pose, face, x, y=FLOOR, size=0.98):
    return figure(name, pose, face, x, y, size, shadow=y == FLOOR)


def thing(name, x, y=FLOOR, size=1, turn=0):
    return inked(group(prop(name), x, y, size, turn), size)


def balloon(words, x, tip_x, tip_y=128):
    """Centred on `x`; its tail ends over the speaker's head."""
    lines = words.split("\n")
    width, height = max(map(len, lines)) * LETTER + 36, len(lines) * LEADING + 22
    left, top = x - width / 2, 58 - height / 2
    root = min(max(tip_x, left + 36), left + width - 36)
    tail = f"M{root - 10:.0f} {top + height - 4:.0f}L{tip_x} {tip_y}L{root + 10:.0f} {top + height - 4:.0f}Z"
    outline = rounded([(left, top), (left + width, top), (left + width, top + height), (left, top + height)], 26)
    text = "".join(lettering(line, x, top + 30 + i * LEADING, 20, INK) for i, line in enumerate(lines))
    return shape(outline + tail, INK, INK, 6) + path(outline, PAPER) + path(tail, PAPER) + text


def comics():
    """Each is its place, and what is drawn over it from back to front."""
    yield "practice_room", [
        person("Dario", "jump", "surprised", 150, FLOOR + 14, 0.9),
        person("Wren", "stand", "serious", 500),
        thing("moth", 330, 270, 0.6, -14),
        balloon("It LOOKED at me!", 160, 152, 112),
        balloon("That's a moth, Dario.", 480, 496),
    ]
    yield "beach", [
        person("Kai", "wave", "laugh", 130),
        person("Marisol", "stand", "surprised", 350),
        person("Bastian", "stand", "surprised", 550),
        balloon("I'm on time!", 140, 132),
        balloon("Who are you and\nwhere is Kai?", 420, 352),
    ]
    yield "cellar", [
        person("Milo", "wave", "laugh", 150),
        person("Jun", "stand", "serious", 520),
        thing("radio", 310, size=0.7),
        thing("three_screws", 412, size=0.5),
        balloon("Fixed! And three\nscrews left over!", 170, 152, 122),
        balloon("Is that... good?", 500, 518, 122),
    ]
    yield "riverside_evening", [
        person("Zadie", "sit", "serious", 190),
        person("Tess", "stand", "smile", 470),
        thing("stopwatch", 340, size=0.6),
        balloon("Rest day. Been resting\nfor an hour.", 170, 184, 160),
        balloon("It was four minutes.", 480, 472),
    ]
    yield "theatre", [
        thing("pipes", 490, FLOOR - 12, 0.8),
        thing("rook", 580, size=0.9),
        thing("king", 400, size=0.8),
        person("Ambrose", "play", "surprised", 180),
        balloon("The left organ\nhas castled.", 170, 178, 120),
        balloon("Check.", 490, 490),
    ]
    yield "field", [
        thing("fence", 150, FLOOR - 20, 0.8),
        thing("note", 70, 260, 0.6, -12),
        thing("note", 140, 220, 0.5, 10),
        person("Saffi", "jump", "laugh", 300, FLOOR + 22, 0.9),
        person("Oona", "stand", "serious", 530),
        thing("book", 530, 356, 0.42),
        balloon("Forty planks!\nIn tune!", 170, 244, 132),
        balloon("Page ninety.", 520, 528),
    ]
    yield "lane", [
        thing("door", 480, FLOOR - 4, 1.25),
        person("Lucian", "wave", "smile", 480, size=0.9),
        person("Vesper", "wave", "laugh", 170, FLOOR - 30),
        thing("dustbin", 170, FLOOR + 4, 0.85),
        balloon("The bin was quicker!", 160, 168, 112),
        balloon("An entrance.\nFrom behind.", 490, 482, 114),
    ]
    yield "cafe_day", [
        person("Tess", "stand", "serious", 140),
        person("Kiko", "wave", "smile", 530),
        thing("five_slices", 345),
        balloon("Cakes have\nFOUR slices.", 150, 142),
        balloon("Then nobody misses\nthis one.", 490, 526),
    ]
    yield "street", [
        thing("van_from_behind", 330, FLOOR - 26, 1.2),
        thing("bakery", 150, FLOOR - 26, 1.05),
        thing("bakery", 510, FLOOR - 26, 1.05),
        person("Wren", "stand", "smile", 84, size=0.8),
        person("Petra", "stand", "surprised", 580, size=0.8),
        balloon("It fits.", 80, 70, 176),
        balloon("There's a bakery on\nBOTH sides of the van!", 500, 592, 184),
    ]
    yield "market_night", [
        person("Odette", "stand", "surprised", 100),
        person("Celestine", "stand", "serious", 280),
        person("Vesper", "wave", "wink", 520, FLOOR - 4),
        thing("fish_crate", 520, FLOOR + 4, 0.95),
        balloon("Where did Vesper go?", 160, 104, 122),
        balloon("Where indeed.", 510, 518),
    ]


def pictures():
    panel = rounded([(6, 6), (WIDTH - 6, 6), (WIDTH - 6, HEIGHT - 6), (6, HEIGHT - 6)], 14)
    for number, (place, parts) in enumerate(comics(), 1):
        ground = f'<image href="../places/{place}.svg" x="-70" y="-5" width="800" height="450"/>'
        veil = rect(0, 0, WIDTH, HEIGHT, 0, PAPER, 'opacity=".2"')
        drawing = rect(0, 0, WIDTH, HEIGHT, 18) + clip(panel, ground + veil + "".join(parts)) + shape(panel, "none", INK, 6)
        yield f"comics/comic{number:02}.svg", picture(drawing, 0, 0, WIDTH, HEIGHT)
