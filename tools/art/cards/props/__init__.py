"""The things that cards and comics show. A prop is a function that yields its parts; its name is its word in the table.

A head is 200 wide. A prop stands on its origin; what is gripped has its handle just above it, and what hangs begins there.
A prop with a `colour` comes in several when there are many of it.
"""
import inspect

from cards.props import home, outdoors, stage, workshop

PROPS = {
    name: function
    for module in (home, outdoors, stage, workshop)
    for name, function in inspect.getmembers(module, inspect.isgeneratorfunction)
}


def prop(name, colour=None):
    if name not in PROPS:
        raise ValueError(f"there is no prop '{name}'")
    return "".join(PROPS[name](colour) if colour and has_colours(name) else PROPS[name]())


def has_colours(name):
    return name in PROPS and "colour" in inspect.signature(PROPS[name]).parameters


def inked(drawing, size=1):
    """Gives the outlines their width, for props that are shown `size` times as large as they are drawn."""
    return f'<g stroke-width="{3 / size**0.6:.2g}" stroke-linejoin="round">{drawing}</g>'
