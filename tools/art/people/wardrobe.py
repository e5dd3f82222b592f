"""Who wears what. A costume is the member's row of the cast with other clothes; assets/world/costumes.csv lists the same ones."""
from people.cast import MEMBERS

# fmt: off
# A band's colours on stage, cloth and accent, and the tops of its five members.
STAGE = {
    "corv":      ("#241A2E", "#FF4A68", ["gown", "tails", "gown", "tails", "gown"]),
    "ebbenhall": ("#F3E7C4", "#3F8F5E", ["vest", "gown", "gown", "blazer", "gown"]),
    "tbx":       ("#F3F8FC", "#FF5FB0", ["gilet", "hoodie", "hoodie", "jacket", "hoodie"]),
    "solvin":    ("#FF7A5C", "#FFE08A", ["sundress", "jacket", "sailor", "jacket", "jacket"]),
    "nightvane": ("#F0E9FF", "#8A4DF0", ["coat", "coat", "coat", "coat", "coat"]),
}
SPECIAL = {
    1:  {"lantern": dict(top="lantern", bottom="long", cloth="#7A1F3A", accent="#FFC46B"),
         "winter":  dict(top="winter", cloth="#5A4A66", accent="#E8879C")},
    6:  {"lantern": dict(top="lantern", cloth="#2F5E52", accent="#FFD98A")},
    11: {"lantern": dict(top="lantern", bottom="long", cloth="#1F4E8C", accent="#FFB35C")},
    16: {"lantern": dict(top="lantern", bottom="long", cloth="#D8562D", accent="#FFE9A8")},
    21: {"lantern": dict(top="lantern", cloth="#4A2E9B", accent="#FFC46B")},
}
# What only stories show. Nobody owns it, so it needs no small figure.
STORIES = {
    3:  {"winter": dict(top="winter", cloth="#7A2440", accent="#F0B45A")},
    7:  {"winter": dict(top="winter", cloth="#3F7A5A", accent="#F4C6D0")},
    9:  {"winter": dict(top="winter", cloth="#8A6238", accent="#6FA8C8")},
    18: {"winter": dict(top="winter", cloth="#E8784A", accent="#4FB8B0")},
    20: {"winter": dict(top="winter", cloth="#2F6A9E", accent="#FFC45C")},
    21: {"bareheaded": {}, "bareheaded_stage": dict(top="coat", cloth="#F0E9FF", accent="#8A4DF0")},
}
# fmt: on


def costumes(member, of_stories=False):
    """The member in each costume, by the costume's name: "casual", "stage" and any special ones."""
    if member not in MEMBERS:
        return {"casual": member}
    cloth, accent, tops = STAGE[member["band"]]
    changes = {"casual": {}, "stage": dict(top=tops[(member["id"] - 1) % 5], cloth=cloth, accent=accent), **SPECIAL.get(member["id"], {})}
    if of_stories:
        changes |= STORIES.get(member["id"], {})
    return {wear: member | change for wear, change in changes.items()}


def folder(member):
    """The member's folder below assets/pictures."""
    return f'members/{member["id"]:03}_{member["first"].lower()}'
