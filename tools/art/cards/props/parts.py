"""What props are made of: shaded shapes with an outline, as the people have.

Outlines name no width: they take it from where the prop is placed, so that a large prop doesn't get a fat line.
"""
from kit.colours import shade, tint
from kit.svg import glow, gradient, line, num
from scenery.scene import oval

WHITE, CREAM, STEEL, DARK = "#FFFDF8", "#FFF0D2", "#C9CFE6", "#2B2250"
GOLD, RED, BLUE, GREEN, ROSE, TIMBER = "#FFC43D", "#EE4560", "#3F9BF0", "#4DBB6A", "#FF8FB4", "#B9773F"


def solid(element, colour):
    definition, paint = gradient([tint(colour, 0.3), colour, shade(colour, 0.24)], 50)
    return f'{definition}<{element} fill="{paint}" stroke="{shade(colour, 0.58)}"/>'


def form(d, colour):
    return solid(f'path d="{d}"', colour)


def box(x, y, width, height, colour, radius=4):
    return solid(f'rect x="{num(x)}" y="{num(y)}" width="{num(width)}" height="{num(height)}" rx="{radius}"', colour)


def egg(x, y, across, down, colour):
    return solid(f'ellipse cx="{num(x)}" cy="{num(y)}" rx="{num(across)}" ry="{num(down)}"', colour)


def ball(x, y, radius, colour):
    return egg(x, y, radius, radius, colour)


def rod(d, colour, width=6):
    return line(d, shade(colour, 0.58), width + 3.5) + line(d, colour, width)


def gleam(d, width=4):
    return line(d, "#FFFFFF", width, 0.65)


def halo(x, y, radius, colour="#FFE9A8", strength=0.85):
    definition, paint = glow([(0, colour, strength), (0.35, colour, strength * 0.45), (1, colour, 0)])
    return definition + oval(x, y, radius, radius, paint)


def lettering(text, x, y, size, colour):
    font = f'font-family="M PLUS Rounded 1c" font-weight="800" font-size="{size}"'
    return f'<text x="{num(x)}" y="{num(y)}" {font} text-anchor="middle" fill="{colour}">{text}</text>'


def flame(x, y):
    return halo(x, y - 10, 34) + f'<path d="M{num(x)} {num(y)}q-12-8 0-26q12 18 0 26Z" fill="#FFB02E"/>' + oval(x, y - 7, 3, 6, "#FFFBE0")


def vapour(x, y):
    return line(f"M{x - 12} {y}c-14-16 12-26 0-44M{x + 12} {y - 4}c-14-18 14-32 0-54", "#FFFFFF", 7, 0.55)
