"""The light of a place, and everything that stands in it.

Drawings of people are shaded on one side: `shaded` says on which while they are drawn. `lit` marks a figure that stands in a place;
as the game is built, Studio gives it the place's colours, a soft shade on the far side, warmth on the near one and an edge of light.
"""
import contextlib
from typing import NamedTuple

LEFT, RIGHT = -1, 1

_shade = [RIGHT]


class Light(NamedTuple):
    """`shade` is the colour of the place's darkest corner, `side` where the lamp is, `tone` how much of both lies on everything."""

    lamp: str
    shade: str
    side: int
    tone: float

    def __str__(self):
        return f'{self.lamp} {self.shade} {"right" if self.side == RIGHT else "left"} {self.tone:.2g}'


def lit(drawing, light, depth=0.55, edge=0.9, size=1):
    """A figure in a light; `size` is its scale, `depth` how dark its far side is, `edge` how bright its outline towards the lamp."""
    return f'<g light="{light} {depth:.2g} {edge:.2g} {size:.2g}">{drawing}</g>'


@contextlib.contextmanager
def shaded(side):
    """What is drawn meanwhile has its shade on that side."""
    _shade.append(side)
    try:
        yield
    finally:
        _shade.pop()


def shaded_side():
    return _shade[-1]
