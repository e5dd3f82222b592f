"""The members. Everything that the drawings know about a person stands here."""


# fmt: off
# hair: front (fringe), back, colour, tip colour; eyes: colour, shape; extra: things worn on the head
_ROWS = [
    # Corv: dark rock, crimson and black, ravens
    (1, "corv", "Isolde", "Varga", "vocals", "f", 168, "Says little all day, then sings as if the roof had to come off.",
     "swept", "long", "#2B2233", "#C2183F", "#E0304E", "sharp", "#F8DCCB", "feather", "coat", "skirt", "#2F2539", "#E0284F"),
    (2, "corv", "Dario", "Krell", "guitar", "m", 179, "Tunes his guitar to thunderstorms and is afraid of moths.",
     "spiky", "spikes", "#3A3242", "#F1EDF2", "#E89A2B", "sharp", "#EFC9AE", "", "jacket", "trousers", "#2D2536", "#C41C45"),
    (3, "corv", "Wren", "Okafor", "bass", "f", 171, "Keeps the beat, the keys to the van and everyone's secrets.",
     "cropped", "puffs", "#2C1B22", "#A31C3A", "#D9653B", "soft", "#8D5638", "rings", "vest", "trousers", "#352A3E", "#E0284F"),
    (4, "corv", "Silas", "Munk", "keys", "m", 174, "Writes requiems for broken coffee cups, each in a minor key.",
     "overeye", "bob", "#9C96AB", "#6E6682", "#8A4258", "sleepy", "#F6E1D6", "glasses", "coat", "trousers", "#352C40", "#9C2244"),
    (5, "corv", "Petra", "Lusk", "drums", "f", 152, "The smallest of the five, and the reason for the neighbours' letters.",
     "choppy", "tufts", "#D4294B", "#5A0E28", "#F0B43C", "round", "#FBDDCB", "", "jacket", "shorts", "#30263A", "#F0506C"),
    # Ebbenhall: folk rock, forest green, the old music school
    (6, "ebbenhall", "Emrys", "Ashby", "vocals", "m", 177, "Collects old songs from people's kitchens and pays with soup.",
     "parted", "tail_low", "#7A4A2E", "#A96E3F", "#3E9B5B", "soft", "#F5D3B8", "leaf", "blazer", "trousers", "#28573F", "#E3C27A"),
    (7, "ebbenhall", "Linnea", "Fenn", "guitar", "f", 163, "Knows every tree in the school park by name. She named them.",
     "parted", "wavy", "#D9A55B", "#F1CF8D", "#4AA86A", "round", "#FCE2CF", "crown", "cape", "long", "#2F6B4A", "#F2E3C0"),
    (8, "ebbenhall", "Oona", "Merrick", "bass", "f", 160, "Reads during rests. Has never missed an entry, nor a chapter.",
     "blunt", "braids", "#4B3029", "#6B463A", "#7A9B3A", "soft", "#F3CDB0", "glasses", "blazer", "skirt", "#37664A", "#C9553D"),
    (9, "ebbenhall", "Hugo", "Lindqvist", "keys", "m", 185, "Built his organ from a wardrobe and still keeps his shirts in it.",
     "swept", "short", "#E6CE9A", "#CDA869", "#4B7FA3", "sleepy", "#F9DDC8", "flatcap", "vest", "trousers", "#4A5D3A", "#D9B45E"),
    (10, "ebbenhall", "Saffi", "Dunmore", "drums", "f", 155, "Drums on tables, fences and, once, a very patient cow.",
     "curls", "topbun", "#C9572A", "#EE8A4A", "#2F8F6B", "round", "#FBDCC6", "freckles", "vest", "shorts", "#2E6A45", "#F0C060"),
    # TBX: electro pop, cyan, trainers and cables
    (11, "tbx", "Kiko", "Arai", "vocals", "f", 158, "Samples the world: kettles, lifts, and your laugh if you're not quick.",
     "blunt", "bob", "#F0F4FA", "#33C9EE", "#12AEDD", "round", "#FCE4D6", "headphones", "hoodie", "shorts", "#F3F8FC", "#12AEDD"),
    (12, "tbx", "Jun", "Vance", "guitar", "m", 176, "Has forty pedals and a spreadsheet that says why that isn't enough.",
     "quiff", "undercut", "#20283F", "#22C3EA", "#2FA8D8", "sharp", "#EBC3A0", "visor", "jacket", "trousers", "#16305A", "#22D3F0"),
    (13, "tbx", "Zadie", "Moss", "bass", "f", 173, "Runs before sunrise, so that the bass lines have somewhere to go.",
     "cropped", "cords", "#2A1E2C", "#28D0EE", "#39B38A", "sharp", "#7A4A33", "rings", "gilet", "trousers", "#0F3A66", "#8CF0FF"),
    (14, "tbx", "Milo", "Petrak", "keys", "m", 156, "Repairs everything, most of it twice, some of it on purpose.",
     "curls", "mop", "#5FD3BE", "#A7F0DC", "#D9822B", "round", "#FADCC8", "goggles", "hoodie", "shorts", "#1E6FA8", "#FFD84A"),
    (15, "tbx", "Tess", "Oberlin", "drums", "f", 164, "Counts everything in fours, stairs and birthdays included.",
     "swept", "sidetail", "#F06AA8", "#4BC8F2", "#7A5BE8", "sharp", "#F9D8C4", "cap", "gilet", "skirt", "#F3F8FC", "#F06AA8"),
    # Solvin: sunny pop rock, orange, the seaside
    (16, "solvin", "Marisol", "Quint", "vocals", "f", 165, "Greets the sea every morning, and it usually answers.",
     "swept", "ponytail", "#F58A2A", "#FFD25C", "#1FA59A", "round", "#F2C39B", "sunclip", "sailor", "skirt", "#FFFFFF", "#FF8A1F"),
    (17, "solvin", "Kai", "Lorne", "guitar", "m", 180, "Late for everything but the waves and the second chorus.",
     "spiky", "shag", "#C98F4A", "#FBE3A6", "#2F8FD0", "soft", "#DDA273", "headband", "shirt", "shorts", "#FF9A3C", "#FFF1CF"),
    (18, "solvin", "Nalani", "Reyes", "bass", "f", 169, "Laughs first, asks later, and always brings enough mangoes.",
     "parted", "wavylong", "#2E2029", "#5C3440", "#B5652B", "soft", "#B97A50", "flower", "sundress", "long", "#FFC23D", "#E8483F"),
    (19, "solvin", "Pip", "Harrow", "keys", "m", 150, "Found his first keyboard on the beach. It still smells of seaweed.",
     "choppy", "short", "#FFE39A", "#FFF3CC", "#3E9BD8", "round", "#FBD9BE", "strawhat", "sailor", "shorts", "#FFFFFF", "#2F9FD8"),
    (20, "solvin", "Bastian", "Cole", "drums", "m", 190, "Teaches little ones to swim and big ones to keep time.",
     "cropped", "locs", "#33222A", "#D9862F", "#8A5A2B", "soft", "#6F432C", "", "shirt", "shorts", "#FFE9B8", "#F06A2A"),
    # Nightvane: theatrical synth rock, violet, masks and stars
    (21, "nightvane", "Lucian", "Wray", "vocals", "m", 182, "Never enters a room: he has an entrance.",
     "overeye", "maneback", "#D9D2F0", "#9A7BEA", "#A04DF0", "sharp", "#F8E2DA", "tophat", "tails", "trousers", "#3A1F78", "#FFD36B"),
    (22, "nightvane", "Celestine", "Noor", "guitar", "f", 167, "Maps the night sky and names each solo after a star.",
     "blunt", "drills", "#B79AF5", "#F3B8EC", "#E0A93B", "sharp", "#E9BE9C", "mask", "gown", "skirt", "#4B2799", "#FFD98A"),
    (23, "nightvane", "Odette", "Marlowe", "bass", "f", 162, "Sews all the costumes, and hides a joke in every lining.",
     "parted", "buns", "#2C2A5E", "#5C58B8", "#5C8DF0", "sleepy", "#FBE3DA", "stars", "cape", "skirt", "#2D2568", "#C8B6FF"),
    (24, "nightvane", "Ambrose", "Kite", "keys", "m", 178, "Plays two organs at once and loses to both of them at chess.",
     "quiff", "halves", "#F4F0FA", "#2A1B4A", "#D04D8F", "sleepy", "#F4D8C8", "monocle", "tails", "trousers", "#241545", "#B88CFF"),
    (25, "nightvane", "Vesper", "Quill", "drums", "f", 148, "Vanishes between songs. Nobody has found out where to.",
     "choppy", "twintails", "#8B3FD1", "#FF8AD0", "#3FC0B0", "round", "#FCE0D4", "jester", "gown", "shorts", "#5A2BB0", "#FF9ADB"),
]
# People of the town who appear in stories. The band only chooses details such as a shirt's colour.
_GUEST_ROWS = [
    (26, "ebbenhall", "Abernathy", "", "", "f", 156, "Writes to the council about the noise, in a very fine hand.",
     "parted", "knot", "#CFCBDA", "#EEEBF4", "#6F86A8", "sleepy", "#F3D6C4", "spectacles", "cape", "long", "#7A5578", "#EADFCB"),
]
# fmt: on
_KEYS = ("id band first last role sex height about front back hair tip eye eyes skin extra top bottom cloth accent").split()
MEMBERS = [dict(zip(_KEYS, row)) for row in _ROWS]
GUESTS = [dict(zip(_KEYS, row)) for row in _GUEST_ROWS]
for _m in MEMBERS:
    _m["name"] = f'{_m["first"]} {_m["last"]}'
    _m["leader"] = _m["id"] % 5 == 1


def find_member(who):
    """Takes a member, an id from 1 to 25, or a first name."""
    if isinstance(who, dict):
        return who
    return next(x for x in MEMBERS if who in (x["id"], x["first"], x["first"].lower()))
