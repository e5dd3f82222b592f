"""Round portraits of the townspeople who speak in stories, for the back-log."""
from kit.svg import picture
from people.cast import GUESTS
from people.figures import face_icon

OWNS = [f"menu/icons/icon_character{guest['id']:03}.svg" for guest in GUESTS]


def pictures():
    for file, guest in zip(OWNS, GUESTS):
        yield file, picture(face_icon(guest), -44, -44, 88, 88)
