"""Small figures standing still, for drawings that show a member: costume thumbnails, tutorial pages, banners.

Only the poses that some drawing shows are written. To get another, name it in a drawing,
as in href="../members/001_isolde/stage/anim003.svg", and draw this family again.
"""
import pathlib
import re

from kit.svg import picture
from people.cast import find_member
from people.figures import figure
from people.wardrobe import costumes

OWNS = ["members/*/*/anim*.svg"]

PICTURES = pathlib.Path(__file__).resolve().parents[3] / "assets" / "pictures"
SHOWN = re.compile(r'href="[./]*(members/(\d+)_\w+/(\w+)/anim(\d+)\.svg)"')

# Pose, face and eyes by the number in the file's name.
STILLS = {
    1: ("stand", "smile", None),
    2: ("stand", "smile", "closed"),
    3: ("jump", "laugh", None),
    4: ("wave", "smile", None),
    5: ("wave", "wink", None),
    6: ("stand", "sad", None),
    7: ("play", "smile", None),
    8: ("play", "laugh", None),
}


def pictures():
    shown = {found for drawing in PICTURES.rglob("*.svg") for found in SHOWN.findall(drawing.read_text(encoding="utf-8"))}
    for file, member, wear, number in sorted(shown):
        pose, face, eyes = STILLS[int(number)]
        dressed = costumes(find_member(int(member)))[wear]
        yield file, picture(figure(dressed, pose, face, eyes=eyes, shadow=False), -160, -350, 320, 380)
