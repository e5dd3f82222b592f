"""Murvette from above."""
from town import murvette
from town.flat import sheet

OWNS = ["grounds/worldMap.svg"]


def pictures():
    yield "grounds/worldMap.svg", sheet(murvette.picture(), *murvette.FRAME)
