"""Jigsaw puzzles: cuts a picture into pieces that fit, and draws the empty board."""
import random

from games import dishes
from kit.drawing import Drawing
from kit.shapes import path, rect, smooth

WIDTH, HEIGHT = 1200, 1500
MARGIN = 24           # the board's rim
REACH = 1.56          # how large a piece with its tongues may be
# A tongue, along an edge from 0 to 1 and out from it.
TONGUE = [(0, 0), (.2, -.012), (.36, -.02), (.425, .03), (.405, .1), (.365, .165), (.4, .24), (.5, .272),
          (.6, .24), (.635, .165), (.595, .1), (.575, .03), (.64, -.02), (.8, -.012), (1, 0)]


def place(columns, rows):
    """The side of a piece, which is square, and the upper left corner of the first one in the picture."""
    side = min(WIDTH / columns, HEIGHT / rows)
    return side, (WIDTH - side * columns) / 2, (HEIGHT - side * rows) / 2


def outlines(columns, rows):
    """The outline of each piece. Two neighbours share the very same line, so they fit without a gap."""
    dice = random.Random(f'{columns} {rows} 1')
    size, left, top = place(columns, rows)

    def line(x, y, dx, dy):
        """A cut from a corner to the right or down, with a tongue to one side."""
        side, shift = dice.choice((-1, 1)), dice.uniform(-.05, .05)
        points = [((t + shift) * size, side * out * size) for t, out in TONGUE]
        points[0], points[-1] = (0, 0), (size, 0)
        return [(x + along, y + out) if dx else (x + out, y + along) for along, out in smooth(points, 6)]

    corner = {(i, j): (left + i * size, top + j * size) for j in range(rows + 1) for i in range(columns + 1)}
    across = {(i, j): line(*corner[i, j], 1, 0) if 0 < j < rows else [corner[i, j], corner[i + 1, j]]
              for j in range(rows + 1) for i in range(columns)}
    down = {(i, j): line(*corner[i, j], 0, 1) if 0 < i < columns else [corner[i, j], corner[i, j + 1]]
            for j in range(rows) for i in range(columns + 1)}
    return {(i, j): across[i, j][:-1] + down[i + 1, j][:-1] + across[i, j + 1][:0:-1] + down[i, j][:0:-1]
            for j in range(rows) for i in range(columns)}


def board(columns, rows):
    """The empty board with its outlines, and a rim around it."""
    size, left, top = place(columns, rows)
    across, down = size * columns, size * rows
    wide, high = across + 2 * MARGIN, down + 2 * MARGIN
    part = Drawing(f'jigsaw_board_{columns}x{rows}', wide, high).part(density=.6)
    part.add(rect(3, 3, wide - 6, high - 6, 34, part.fill('wood', 0, 0, wide, high), part.rim('wood', 3)))
    with part.place(MARGIN, MARGIN):
        part.add(rect(0, 0, across, down, 8, part.gradient([(0, '#7d5bd0'), (1, '#5f3fae')], 0, 0, 0, down)))
        lines = ''.join(path([(x - left, y - top) for x, y in outline]) for outline in outlines(columns, rows).values())
        with part.clip(f'M0 0H{across}V{down}H0z'):
            part.stroke(lines, '#a98bee', 5, transform='translate(1.5 2)', stroke_linecap='butt')
            part.stroke(lines, '#43287f', 4)
            part.add(rect(-8, -8, across + 30, down + 30, 8, 'none', part.blur(6), stroke='#2b1a5c', stroke_width=22,
                          opacity=.5))
    return part


def kitchen():
    """The wall on which the board hangs, and the table for the basket, as wide as on tablets. Its mirror images go on where
    it ends, so the shadows of board and basket are a part of their own."""
    wide, high, table = 2100, 2800, 2290
    game = Drawing('jigsaw_kitchen', wide, high)
    part = game.part('room', density=.4)
    part.add(rect(0, 0, wide, table, 0, part.gradient([(0, '#3f9fd0'), (.6, '#74cde0'), (1, '#a6ead9')], 0, 0, 0, table)))
    part.stroke(''.join(f'M{x} 0V{table}' for x in range(0, wide, 200)) + ''.join(f'M0 {y}H{wide}' for y in range(90, table, 200)),
                '#ffffff', 12, opacity=.22)
    for i in range(11 * 11):
        x, y = i % 11 * 200, 90 + i // 11 * 200
        part.shape(f'M{x} {y - 30}l30 30l-30 30l-30 -30z', '#ffffff', opacity=.4)
    part.add(rect(0, table - 26, wide, 60, 0, '#12446e', part.blur(20), opacity=.35))
    part.add(rect(0, table, wide, high - table, 0, part.fill('wood', 0, table, 0, high)))
    part.add(rect(0, table, wide, 22, 0, '#fff1cf', opacity=.8))
    part.stroke(''.join(f'M0 {y}H{wide}' for y in range(table + 130, high, 130)), '#a8643c', 9, opacity=.4)
    part = game.part('shadows', density=.2)
    part.within(0, 0, wide, high)
    part.add(rect(440, 530, 1240, 1550, 60, '#12446e', part.blur(44), opacity=.45))
    part.shade(1070, 2640, 330, 62, .5)
    return game


# How many columns and rows of pieces each picture has, by its name in the game.
PUZZLES = {'pizza': (dishes.pizza_by_the_sea, 3, 4), 'sushi': (dishes.sushi_under_cherry_trees, 4, 5),
           'breakfast': (dishes.breakfast_in_the_hut, 4, 5), 'tacos': (dishes.taco_party, 5, 6),
           'cakes': (dishes.cakes_in_the_palace, 5, 6)}


def boards():
    for size in sorted({(columns, rows) for _, columns, rows in PUZZLES.values()}):
        yield board(*size)


def pieces():
    """A sheet for each picture, from the lower left piece on. Each lies in the middle of its own, REACH times as wide."""
    for name, (draw, columns, rows) in PUZZLES.items():
        picture, (side, left, top) = draw(), place(columns, rows)
        sheet, edge = Drawing(f'iconic_tastes_{name}', WIDTH, HEIGHT, grid=(columns, rows)), side * (REACH - 1) / 2
        shapes = outlines(columns, rows)
        for i in range(columns * rows):
            column, row = i % columns, rows - 1 - i // columns
            part = sheet.part(str(i))
            with part.group(filter=part.rim('edge', 2.2)), part.clip(path(shapes[column, row])):
                part.drawn(picture)
            part.within(left + column * side - edge, top + row * side - edge, side * REACH, side * REACH)
        yield sheet
