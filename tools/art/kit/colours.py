"""The palette, and mixing. Colours are texts like "#FF4C83"."""


INK, INK2 = "#241B4B", "#625A8C"  # text: main, second
PAPER, LINE = "#FFFFFF", "#DFDAF2"  # plates, hairlines
NIGHT, DUSK, VIOLET = "#100B2A", "#231853", "#4B2F9B"  # stage and covers
PINK, CORAL = "#FF4C83", "#FF8055"  # the one thing to press
SUN, SKY, MINT = "#FFC42E", "#2FB6F6", "#22CDA2"
BAND = {  # light, main, deep
    "corv": ("#FF8A9B", "#D81E4A", "#3A0A1E"),
    "ebbenhall": ("#BDEB9A", "#3DA35D", "#123A2A"),
    "tbx": ("#8CF0FF", "#12AEDD", "#0B2E5C"),
    "solvin": ("#FFE08A", "#FF9A1F", "#6B2A06"),
    "nightvane": ("#D6B8FF", "#8A4DF0", "#25104F"),
}


def mix(a, b, t):
    pa, pb = ([int(c[i : i + 2], 16) for i in (1, 3, 5)] for c in (a, b))
    return "#" + "".join(f"{round(p + (q - p) * t):02X}" for p, q in zip(pa, pb))


def shade(c, t=0.3):
    """Shadows turn towards violet instead of grey."""
    return mix(c, "#1C0F3E", t)


def tint(c, t=0.3):
    return mix(c, "#FFF6EC", t)
