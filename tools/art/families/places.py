"""The places of the plot; assets/stories/places.txt gives them their names in plays.

The scenario screen shows the middle 1214 by 682 of a place at 16:9 and the middle 910 at 4:3; the talk window hides the lowest quarter.
"""
import pathlib

from scenery import country, market, music_rooms, relit, rooms, town, upstairs
from scenery.lights import LIGHTS
from scenery.scene import BLACKOUT, DAY, DIM, DUSK, FOG, NIGHT, SNOWFALL, STORM

PLACES = {
    "lane": lambda: town.lane(NIGHT),
    "lane_dim": lambda: town.lane(DIM),
    "lane_dark": lambda: town.lane(BLACKOUT),
    "lane_wick": lambda: town.lane(BLACKOUT, deserted=True),
    "lane_snow": lambda: town.lane(SNOWFALL),
    "thaw": town.thaw,
    "street": lambda: town.lane(DAY),
    "harbour_wall": town.harbour_wall,
    "harbour_wall_lit": lambda: town.harbour_wall(all_lit=True),
    "bus_stop": town.bus_stop,
    "bus_stop_unlit": lambda: town.bus_stop(lamp_lit=False),
    "market_night": market.market,
    "roof": lambda: town.roof(DAY),
    "roof_night": lambda: town.roof(NIGHT),
    "roof_dark": lambda: town.roof(BLACKOUT),
    "roof_rain": lambda: town.roof(STORM),
    "cellar": rooms.cellar,
    "cellar_boots": lambda: rooms.cellar(has_boots=True),
    "cellar_dark": lambda: rooms.cellar(has_power=False),
    "cellar_gold": lambda: rooms.cellar(has_power=False, lamp_outside=True),
    "parlour": rooms.parlour,
    "beach": country.beach,
    "beach_early": lambda: country.beach(come_ashore=False),
    "beach_fog": lambda: country.beach(FOG, come_ashore=False),
    "beach_boat": lambda: country.beach(FOG),
    "bay_dry": lambda: country.bay_floor(DUSK, lanterns=False, beside_pier=True),
    "bay_dry_lanterns": lambda: country.bay_floor(DUSK, beside_pier=True),
    "bay_floor": lambda: country.bay_floor(DAY),
    "bay_piano": lambda: country.bay_floor(DAY, far_out=True),
    "field": lambda: country.field(DAY),
    "field_night": lambda: country.field(NIGHT),
    "cafe_dark": relit.cafe_without_power,
    "cafe_rain": relit.cafe_in_rain,
    "theatre_match": relit.theatre_by_match,
    "theatre_organs": relit.theatre_with_organs,
    "riverside_autumn": relit.river_in_autumn,
    "kitchen": rooms.kitchen,
    "understage": rooms.understage,
    "lift": upstairs.lift,
    "lift_open": lambda: upstairs.lift(is_open=True),
    "staircase": upstairs.staircase,
    "record_shop": music_rooms.record_shop,
    "record_shop_evening": lambda: music_rooms.record_shop(evening=True),
    "school_hall": music_rooms.school_hall,
    "school_hall_bare": lambda: music_rooms.school_hall(has_organ=False),
    "school_hall_evening": lambda: music_rooms.school_hall(evening=True),
    "school_hall_snowed": lambda: music_rooms.school_hall(snowed_in=True),
    "practice_room": music_rooms.practice_room,
}

BUNDLES = pathlib.Path(__file__).parents[3] / "assets/pictures/bundles.txt"

OWNS = [f"places/{name}.svg" for name in PLACES] + ["places/lights.txt"]


def pictures():
    for name, paint in PLACES.items():
        yield f"places/{name}.svg", paint().svg()
    yield "places/lights.txt", lights()


def lights():
    """The light of every place, for those who stand there without being painted into it."""
    rows = [line.split() for line in BUNDLES.read_text().splitlines()]
    names = {row[0]: row[2] for row in rows if len(row) > 2 and row[1].startswith("bg/")}
    head = (
        "# Written by tools/art: a place, its picture's name in the game, its lamp's colour, its darkest corner's, the lamp's side,\n"
        "# how much of both lies on people.\n\n"
    )
    return head + "".join(
        f"{place:20} {names[f'places/{place}.svg']:8} {light}\n"
        for place, light in sorted(LIGHTS.items())
        if f"places/{place}.svg" in names
    )
