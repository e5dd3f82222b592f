"""How many props of one kind lie in a picture. A pattern yields x, y, size and turn for each."""
import math

from cards.effects import HEIGHT, WIDTH, polar


def fall(card, count, chance):
    """All over the picture, evenly but not in rows."""
    for i in range(count):
        yield (i * 0.618 + card.number * 0.37) % 1 * WIDTH, (i + 0.7) / count * HEIGHT, chance.uniform(0.6, 1.25), chance.uniform(-40, 40)


def burst(card, count, chance):
    """Flying outwards from the member, and nearer the further they have come."""
    for i in range(count):
        far = (i + 1) / count
        x, y = polar(0, 0, 300 + 520 * far, i * 137.5)
        yield card.x + card.open_side * 120 + x * 1.1, card.y + 130 + y * 0.72, 0.45 + far * 1.05, chance.uniform(-55, 55)


def swirl(card, count, chance):
    """A stream that rises from the bottom round the open side and over the head."""
    for i in range(count):
        along = i / count
        x, y = polar(0, 0, 1 + (i * 0.618 % 1 - 0.5) * 0.56, 70 - along * 235)
        yield card.x + card.open_side * (x * 560 + 90), 540 + y * 400, (1.5 - along * 0.8) * chance.uniform(0.7, 1.1), card.open_side * (
            chance.uniform(-20, 20) - along * 40
        )


def arch(card, count, chance):
    """Fanned out round the head."""
    for i in range(count):
        angle = -195 + 210 * i / (count - 1)
        x, y = polar(0, 0, 1, angle)
        yield card.x + x * 290 * card.size, card.y + 130 + y * 230 * card.size, 1, (angle + 90) * 0.6


def row(card, count, chance):
    """Standing along the lower edge."""
    for i in range(count):
        x = (i * 3 % count + 0.5) / count * WIDTH if count % 3 else (i + 0.5) / count * WIDTH
        yield x, HEIGHT + 10 - chance.uniform(0, 70), chance.uniform(0.85, 1.15), chance.uniform(-12, 12)


def ranks(card, count, chance):
    """Standing to both sides of the member, from far to near."""
    for i in range(count):
        near = (i // 2 + 1) / math.ceil(count / 2)
        yield card.x + (-1) ** i * (170 + near * (430 + (-1) ** i * card.open_side * 170)), 660 + near * 290, 0.4 + near * 0.75, 0


PATTERNS = {pattern.__name__: pattern for pattern in (fall, burst, swirl, arch, row, ranks)}
