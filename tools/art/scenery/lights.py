"""The light of every place in assets/pictures/places, whoever drew it, for the people who stand there."""
from kit.light import LEFT, RIGHT, Light
from scenery.scene import BLACKOUT, DAY, DIM, DUSK, FOG, LAMPLIT, NIGHT, SNOWFALL, SNOWY_MORNING, STORM

STAGE = Light("#F4DCFF", "#1E0A5A", RIGHT, 0.3)
MATCH = Light("#FFB870", "#12082E", LEFT, 0.5)
GRATING = Light("#FFC65C", "#1C1048", LEFT, 0.45)

_BY_LIGHT = {
    DAY.light: "bay_floor bay_piano beach beach_early field record_shop riverside roof staircase street",
    DAY.light._replace(side=LEFT): "cafe_day practice_room school_hall school_hall_bare",
    DUSK.light: "bay_dry bay_dry_lanterns bus_stop bus_stop_unlit cafe cafe_late pier_night school_hall_evening",
    DUSK.light._replace(side=RIGHT): "bay harbour_wall record_shop_evening riverside_autumn riverside_evening",
    NIGHT.light: "harbour_wall_lit lane roof_night",
    DIM.light: "lane_dim",
    NIGHT.light._replace(side=RIGHT): "field_night market_night",
    BLACKOUT.light: "cafe_dark cellar_dark lane_dark lane_wick roof_dark",
    STORM.light: "cafe_rain roof_rain",
    FOG.light: "beach_boat beach_fog",
    SNOWFALL.light: "lane_snow school_hall_snowed snow",
    SNOWY_MORNING.light: "thaw",
    LAMPLIT.light: "cellar cellar_boots kitchen lift lift_open parlour understage",
    STAGE: "studio theatre theatre_organs",
    MATCH: "theatre_match",
    GRATING: "cellar_gold",
}
LIGHTS = {place: light for light, places in _BY_LIGHT.items() for place in places.split()}
