"""The layers of the half-figures; assets/figures/half/rig.txt puts them together.

half/*.svg          head and hands, which all costumes of a person share
half/COSTUME/*.svg  body and sleeves
half/figure.txt     the person's measures and how they stand

The centre of each picture is the joint that it hangs on.
"""
from kit.colours import mix
from kit.svg import picture
from people import portrait_face as face
from people.cast import GUESTS, MEMBERS
from people.hair import draw_hair_back, hair_front, hair_side
from people.heads import EYES, blush, ear, skin_face
from people.headwear import headwear
from people.portrait_body import HANDS, Arm, chin_shadow, hand, neck, shoulder_width, trunk
from people.wardrobe import costumes, folder

OWNS = ["members/*/half/**/*"]

# The poses of the left and the right arm at rest; everybody else lets both hang.
STANCES = {
    ("down", "hip"): (2, 9, 12, 16, 17),
    ("hip", "down"): (3, 13, 15, 20),
    ("hip", "hip"): (5,),
    ("down", "chest"): (1, 21),
    ("clasp", "clasp"): (7, 8, 22, 23, 26),
}

# How much the hair behind the head swings, beside hair of shoulder length.
SWING = {"short": 0.3, "undercut": 0.2, "halves": 0.2, "spikes": 0.5, "puffs": 0.5, "knot": 0.15, "topbun": 0.4, "mop": 0.5, "locs": 0.7}


def pictures():
    for member in MEMBERS + GUESTS:
        home = f"{folder(member)}/half"
        yield f"{home}/figure.txt", measures(member)
        yield from files(home, head_layers(member) | {f"hand_{kind}": (hand(member, kind), 52, 110) for kind in HANDS})
        for wear, dressed in costumes(member, of_stories=True).items():
            yield from files(f"{home}/{wear}", costume_layers(dressed))


def files(home, layers):
    """A layer is its drawing, and how far it may reach from the joint to either side and up or down."""
    for name, (drawing, across, down) in layers.items():
        if drawing:
            yield f"{home}/{name}.svg", picture(drawing, -across, -down, 2 * across, 2 * down)


def measures(member):
    man, old = member["sex"] == "m", member in GUESTS
    width, height, turn = EYES[member["eyes"]]
    size = 0.78 if old else 0.86 if man else 0.95
    values = {
        "drop": 168 - member["height"],
        "shoulder": shoulder_width(member),
        "broad": int(man),
        "tilt": -1.5 if member["id"] % 2 else 1.5,
        "eye_width": width * size,
        "eye_height": height * size * (0.9 if man or old else 0.97),
        "eye_turn": turn * 0.6,
        "brow_height": 27 - 39 * size,
        "swing": SWING.get(member["back"], 1),
    }
    left, right = next((stance for stance, ids in STANCES.items() if member["id"] in ids), ("down", "down"))
    return "".join(f"{name} {value:.3g}\n" for name, value in values.items()) + f"stance {left} {right}\n"


def head_layers(member):
    fringe, locks = hair_front(member, True)
    worn_back, worn_face, worn_front = headwear(member, True)
    skin, hair_shadow = skin_face(member, True, locks)
    return {
        "hair_back": (draw_hair_back(member), 230, 330),
        "worn_back": (worn_back, 170, 100),
        "neck": (neck(member), 70, 90),
        "chin_shadow": (chin_shadow(member), 40, 70),
        "ear": (ear(member, 1), 110, 52),
        "face": (skin + blush(member, 0.45, True) + (face.wrinkles(member) if member in GUESTS else ""), 92, 116),
        "hair_shadow": (hair_shadow, 92, 116),
        "flush": (face.flush(member), 80, 20),
        "nose": (face.nose(member), 8, 12),
        "eye_rim": (face.flat(mix(member["skin"], face.skin_ink(member), 0.45)), 4, 4),
        "eyeball_L": (face.eyeball(member, -1), 48, 48),
        "eyeball_R": (face.eyeball(member, 1), 48, 48),
        "sparkle": (face.sparkle(), 30, 34),
        "lid": (face.lid(member), 28, 18),
        "lash": (face.upper_lash(member), 40, 18),
        "lower_lash": (face.lower_lash(member), 30, 6),
        "tear": (face.tear(), 30, 46),
        "lips": (face.flat(face.LIP if member["skin"] > "#C" else mix(face.LIP, "#1E0810", 0.68)), 4, 4),
        "mouth": (face.mouth_inside(), 30, 24),
        "lower_lip": (face.lower_lip(member), 8, 10),
        "sweat": (face.sweat(), 12, 18),
        "worn_face": (worn_face, 100, 84),
        "hair_side": (hair_side(member), 150, 240),
        "hair_front": (fringe, 140, 180),
        "brow": (face.brow(member), 28, 12),
        "worn_front": (worn_front, 170, 220),
    }


def costume_layers(member):
    arm = Arm(member)
    return {
        "body": (trunk(member), 150, 530),
        "upper_arm": (arm.upper(), 44, 206),
        "bare_shoulder": (arm.bare_shoulder(), 26, 40),
        "forearm": (arm.forearm(), 36, 160),
        "elbow": (arm.elbow_line(), 34, 34),
    }
