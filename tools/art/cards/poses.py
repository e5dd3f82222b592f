"""A member as a card shows them: the half-figure's pieces in a pose, with what the hands hold. The face is at 0, 0."""
import math
from typing import NamedTuple

from cards.props import inked, prop
from kit.colours import shade, tint
from kit.light import shaded, shaded_side
from kit.svg import curve, group, line
from people.heads import head
from people.instruments import guitar, keys, microphone
from people.portrait_body import FOREARM, UPPER_ARM, Arm, chin_shadow, hand, neck, shoulder_width, trunk

SHOULDERS, HEM = 137, 660  # below the face


class Pose(NamedTuple):
    """An arm on the side +x, measured from between the shoulders. The hand points `aim` degrees outwards from straight up."""

    elbow: tuple
    wrist: tuple
    hand: str
    aim: float
    grip: tuple = (0, 0, 0)  # where a held prop stands, seen from the wrist, and its turn


# fmt: off
POSES = {
    "down":  Pose((106, 207), (108, 345), "relaxed", 182),
    "hip":   Pose((172, 178), (100, 296), "fist", 222),
    "chest": Pose((132, 200), (38, 146), "flat", -52),
    "hold":  Pose((138, 198), (104, 232), "flat", -72),
    "wave":  Pose((152, 190), (204, 62), "open", 14),
    "peace": Pose((156, 172), (142, 36), "peace", 6),
    "point": Pose((150, 190), (226, 80), "point", 38),
    "cheer": Pose((212, 66), (232, -70), "fist", 4, (2, -14, 10)),
    "raise": Pose((204, -24), (212, -160), "fist", -4, (-2, -16, -42)),
    "sky":   Pose((186, -82), (226, -214), "point", 12),
    "reach": Pose((218, -22), (286, -140), "open", 26),
    "fling": Pose((186, 160), (284, 130), "open", 62),
    "offer": Pose((140, 190), (204, 92), "flat", 84, (50, -16, 0)),
    "show":  Pose((142, 196), (200, 76), "fist", 12, (6, -22, 10)),
    "carry": Pose((186, 142), (250, 26), "fist", 30, (20, -22, 0)),
    "sing":  Pose((132, 196), (74, 76), "fist", -24, (-15, -34, -26)),
    "hush":  Pose((96, 180), (22, 44), "point", -4),
    "ear":   Pose((176, 136), (132, 4), "open", -8),
    "listen": Pose((186, 150), (150, 24), "fist", -8, (-14, -52, -14)),
    "cheek": Pose((116, 184), (76, 44), "flat", 14),
    "brow":  Pose((230, -6), (160, -126), "flat", -58),
    "run":   Pose((178, 160), (88, 110), "fist", -50, (-22, -20, -40)),
    "strum": Pose((176, 150), (84, 196), "relaxed", -116),
    "fret":  Pose((132, 200), (190, 126), "fist", 2),
    "press": Pose((162, 160), (96, 196), "flat", 204),
}
GAZES = {"ahead": (0, 0), "aside": (6, 0), "up": (4, -5), "down": (2, 5)}
# fmt: on


def posed(card):
    """Turned towards the open side; all of it has its shade on the side away from the lamp."""
    with shaded(-card.lamp_side):
        return drawn(card)


def drawn(card):
    member, side = card.member, card.open_side
    far, near, *carried = card.arms
    tilt = float(card.face[1]) * side
    hair, face = turned_head(card, member | {"extra": ""} if "bareheaded" in card.face else member)
    (upper_far, lower_far), (upper_near, lower_near) = arm(member, far, -side), arm(member, near, side)

    def body(drawing):
        return group(drawing, 0, SHOULDERS, turn=-tilt * 0.45)

    def on_neck(drawing):
        return group(group(drawing, 0, -88, 1.04), 0, 88, turn=tilt)

    torso = neck(member) + upper_far + upper_near + trunk(member) + chin_shadow(member)
    with shaded(side * shaded_side()):  # it is mirrored with the arms
        held = "".join(before_body(member, name, side) for name in carried)
    return inked(on_neck(hair) + body(torso) + on_neck(face) + body(held + lower_far + lower_near))


def turned_head(card, member):
    """Returns the hair behind the head, and the rest. The rarer the card, the further the head turns and the hair blows."""
    turn = card.open_side * (0.3, 0.5, 0.85, 1)[card.stars - 1]
    wind = -card.open_side * (0, 0, 6, 15)[card.stars - 1]
    across, down = GAZES[next((word for word in card.face[2:] if word != "bareheaded"), "ahead")]
    layers = dict(head(member, card.face[0], portrait=True, gaze=(across * card.open_side - turn * 2, down)))
    depths = {"hair_back": -5, "ear": -3, "face": 0, "hair_shadow": 0, "hair_side": 2, "hair_front": 4, "worn_front": 4}
    for name, lean in (("hair_back", wind), ("hair_side", wind * 0.4)):
        layers[name] = f'<g transform="skewX({lean:g})">{layers[name]}</g>'
    hair, *rest = (group(drawing, depths.get(name, 7) * turn) for name, drawing in layers.items() if drawing)
    return hair, "".join(rest)


def arm(member, word, side):
    """Returns the upper arm, which goes behind the body, and the forearm with the hand and what it holds."""
    name, _, held = word.partition(":")
    pose, pieces = POSES[name], Arm(member)
    broader = shoulder_width(member) - 78
    elbow = (pose.elbow[0] + broader, pose.elbow[1])
    shoulder = (shoulder_width(member) - 16, 30) if is_raised(pose) else (shoulder_width(member), 49)
    with hanging(shoulder, elbow, side):
        upper = group(stretched(pieces.upper(), shoulder, elbow, UPPER_ARM), flip=side < 0)
    with hanging(elbow, pose.wrist, side):
        forearm = stretched(pieces.forearm(), elbow, pose.wrist, FOREARM)
    lower = group(hand(member, pose.hand), *pose.wrist, 1.08, pose.aim + 180) + forearm
    seam = stretched(pieces.bare_armpit(), shoulder, elbow, UPPER_ARM) if is_raised(pose) else group(pieces.bare_shoulder(), *shoulder)
    lower = group(seam + lower, flip=side < 0)
    if not held:
        return upper, lower
    x, y, turn = pose.grip
    thing = group(microphone(member["band"]), 0, -48, 1.4) if held == "mic" else prop(held)
    return upper, group(thing, side * (pose.wrist[0] + x), pose.wrist[1] + y, 1.12, side * turn) + lower


def is_raised(pose):
    return pose.elbow[1] < 100


def wrists(card):
    """Where the hands are, and what they hold, seen from the face."""
    for word, side in zip(card.arms, (-card.open_side, card.open_side)):
        x, y = POSES[word.partition(":")[0]].wrist
        yield side * x, y + SHOULDERS - 50


def hanging(start, end, side):
    """For a piece that is drawn as if it hung down, and then laid between two joints: its flank away from the lamp gets the shade."""
    length = math.dist(start, end)
    across, down = side * (end[1] - start[1]) / length, (start[0] - end[0]) / length  # where its own +x points in the end
    return shaded(1 if across * 0.87 * shaded_side() + down * 0.5 > 0 else -1)


def stretched(piece, start, end, length):
    """Lays a piece that hangs from the origin between two joints; one that points at the viewer looks shorter."""
    turn = math.degrees(math.atan2(start[0] - end[0], end[1] - start[1]))
    return group(f'<g transform="scale(1 {math.dist(start, end) / length:.2f})">{piece}</g>', *start, turn=turn)


def before_body(member, name, side):
    if name == "guitar":
        strap = curve([(-60, 10), (0, 104), (56, 200)])
        strap = (
            line(strap, shade(member["accent"], 0.45), 23) + line(strap, member["accent"], 17) + line(strap, tint(member["accent"], 0.45))
        )
        return group(strap + group(guitar(member["band"], member["role"] == "bass"), -28, 228, 1.75, -33), flip=side < 0)
    if name == "keys":
        return group(keys(member["band"], 130), 0, 272, 2.1)
    return group(prop(name), 0, 208, 1.25)
