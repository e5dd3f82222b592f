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
    1:  {"lantern": dict(top="cape", bottom="long", cloth="#7A1F3A", accent="#FFC46B"),
         "winter":  dict(top="blazer", cloth="#5A4A66", accent="#F4DDE4")},
    6:  {"lantern": dict(top="shirt", cloth="#2F5E52", accent="#FFD98A")},
    11: {"lantern": dict(top="cape", bottom="long", cloth="#1F4E8C", accent="#FFB35C")},
    16: {"lantern": dict(top="cape", bottom="long", cloth="#D8562D", accent="#FFE9A8")},
    21: {"lantern": dict(top="shirt", cloth="#4A2E9B", accent="#FFC46B")},
}
# fmt: on


def costumes(member):
    """The member in each costume, by the costume's name: "casual", "stage" and any special ones."""
    if member not in MEMBERS:
        return {"casual": member}
    cloth, accent, tops = STAGE[member["band"]]
    changes = {"casual": {}, "stage": dict(top=tops[(member["id"] - 1) % 5], cloth=cloth, accent=accent), **SPECIAL.get(member["id"], {})}
    return {wear: member | change for wear, change in changes.items()}


def folder(member):
    """The member's folder below assets/pictures."""
    return f'members/{member["id"]:03}_{member["first"].lower()}'
