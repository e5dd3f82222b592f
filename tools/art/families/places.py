"""The places of the plot; assets/stories/places.txt gives them their names in plays.

The scenario screen shows the middle 1214 by 682 of a place at 16:9 and the middle 910 at 4:3; the talk window hides the lowest quarter.
"""
from scenery import country, rooms, town
from scenery.lights import LIGHTS
from scenery.scene import BLACKOUT, DAY, NIGHT, SNOWFALL

PLACES = {
    "lane": lambda: town.lane(NIGHT),
    "lane_dark": lambda: town.lane(BLACKOUT),
    "lane_snow": lambda: town.lane(SNOWFALL),
    "thaw": town.thaw,
    "street": lambda: town.lane(DAY),
    "bus_stop": town.bus_stop,
    "roof": lambda: town.roof(DAY),
    "roof_night": lambda: town.roof(NIGHT),
    "roof_dark": lambda: town.roof(BLACKOUT),
    "cellar": rooms.cellar,
    "parlour": rooms.parlour,
    "beach": country.beach,
    "field": lambda: country.field(DAY),
    "field_night": lambda: country.field(NIGHT),
    "kitchen": rooms.kitchen,
    "understage": rooms.understage,
}

OWNS = [f"places/{name}.svg" for name in PLACES] + ["places/lights.txt"]


def pictures():
    for name, paint in PLACES.items():
        yield f"places/{name}.svg", paint().svg()
    yield "places/lights.txt", lights()


def lights():
    """The light of every place, for those who stand there without being painted into it."""
    head = (
        "# Written by tools/art: a place, its lamp's colour, its darkest corner's, the lamp's side, how much of both lies on people.\n\n"
    )
    return head + "".join(f"{place:20} {light}\n" for place, light in sorted(LIGHTS.items()))
