"""Members in an event's own clothes, framed like those in cards/people, for the event's pictures."""
from cards.poses import posed
from families.covers import PEOPLE, Person
from kit.light import LEFT, RIGHT
from kit.svg import group, picture
from people.wardrobe import costumes

OWNS = ["events/*/figure_*.svg"]

# Who it is, what they wear, the face and the arms, where they turn, and where the lamp is.
FIGURES = {
    "lantern_tide/figure_marisol": ("Marisol", "lantern", "joy 6", "offer:paper_lantern wave", RIGHT, LEFT),
    "snowed_in/figure_linnea": ("Linnea", "winter", "joy 7", "wave chest", RIGHT, LEFT),
    "snowed_in/figure_hugo": ("Hugo", "winter", "smile 4", "hold hold buns", LEFT, LEFT),
}


def pictures():
    for file, (name, wear, face, arms, turned, lamp) in FIGURES.items():
        dressed = costumes(PEOPLE[name], of_stories=True)[wear]
        figure = posed(Person(file, dressed, 0, 0, 1, 0, face.split(), arms.split(), turned, lamp))
        yield f"events/{file}.svg", picture(group(figure, 0, -502, 0.95), -380, -790, 760, 800)
