"""The town's areas: for each a ground, and the pieces that its text in assets/areas puts on it. And all of Murvette from above."""
from town import murvette
from town.areas import cafe, hall, river, shop, studio
from town.flat import sheet

AREAS = {"cafe": cafe, "hall": hall, "shop": shop, "studio": studio, "river": river}
OWNS = [f"town/{name}/**/*" for name in AREAS] + ["grounds/worldMap.svg"]


def pictures():
    yield "grounds/worldMap.svg", sheet(murvette.picture(), *murvette.FRAME)
    for name, area in AREAS.items():
        yield f"town/{name}/ground.svg", sheet(area.ground(), *area.FRAME)
        for piece, drawing in area.pieces().items():
            half_width, half_height = (420, 860) if piece in getattr(area, "LARGE", ()) else (240, 500)
            yield f"town/{name}/pieces/{piece}.svg", sheet(drawing, -half_width, -half_height, 2 * half_width, 2 * half_height)
