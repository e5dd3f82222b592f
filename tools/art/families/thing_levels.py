"""A second sheet of parts for each of the town's things: what its skeleton shows at each level."""
from town import things
from town.flat import sheet

OWNS = ["town/things/levels/*"]
SLOTS = ("under", "trim", "before")


def pictures():
    for resource, levels in enumerate(things.BY_RESOURCE, 1):
        parts = {f"{slot}_level{level}": drawing for level, drawings in levels().items() for slot, drawing in zip(SLOTS, drawings)}
        groups = "".join(f'<g id="{name}">{drawing}</g>' for name, drawing in (parts | {"sparkles": things.sparkles()}).items() if drawing)
        yield f"town/things/levels/AreaItem{resource:05}.svg", sheet(groups, -120, -210, 240, 270)
