"""The members' cards, each from its line in cards/compositions.txt.

figures/  the member in the card's pose, down to the thighs, for the three others to show
people/   the same, upright and cut at the hips with the face always in one spot, for decks, cut-ins and banners
art/      the whole picture
grounds/  the place alone and out of focus, for the reveal of one and two stars
thumbs/   the face
"""
from cards.effects import likeness
from cards.painter import painting, surroundings, thumbnail
from cards.poses import posed
from cards.table import each_card
from kit.svg import group, picture

OWNS = ["cards/figures/*", "cards/people/*", "cards/art/*", "cards/grounds/*", "cards/thumbs/*/*"]

CARDS_IN_A_BUNDLE = 50


def pictures():
    return each_card(files)


def files(card):
    yield f"cards/figures/{card.name}.svg", picture(posed(card), -420, -340, 840, 1040)
    yield f"cards/people/{card.name}.svg", picture(group(likeness(card), 0, -502, 0.95), -380, -790, 760, 800)
    yield f"cards/art/{card.name}.svg", painting(card)
    if card.stars < 3:
        yield f"cards/grounds/{card.name}.svg", surroundings(card)
    yield f"cards/thumbs/{card.number // CARDS_IN_A_BUNDLE:05}/{card.name}.svg", thumbnail(card)
