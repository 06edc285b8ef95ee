"""Jigsaw puzzles: cuts a picture into pieces that fit, and draws the empty board."""
import random

from games import dishes
from kit.drawing import Drawing
from kit.shapes import path, rect, smooth

WIDTH, HEIGHT = 1200, 1500
MARGIN = 24           # the board's rim
# A tongue, along an edge from 0 to 1 and out from it.
TONGUE = [(0, 0), (.2, -.012), (.36, -.02), (.425, .03), (.405, .1), (.365, .165), (.4, .24), (.5, .272),
          (.6, .24), (.635, .165), (.595, .1), (.575, .03), (.64, -.02), (.8, -.012), (1, 0)]


def outlines(columns, rows, seed=1):
    """The outline of each piece. Two neighbours share the very same line, so they fit without a gap."""
    dice = random.Random(f'{columns} {rows} {seed}')
    wide, high = WIDTH / columns, HEIGHT / rows
    size = min(wide, high)

    def line(x, y, dx, dy):
        """A cut from a corner, dx or dy long, with a tongue to one side."""
        side, shift, long = dice.choice((-1, 1)), dice.uniform(-.05, .05), dx + dy
        points = [(long / 2 + (t - .5 + shift) * size, side * out * size) for t, out in TONGUE]
        points[0], points[-1] = (0, 0), (long, 0)
        return [(x + along, y + out) if dx else (x + out, y + along) for along, out in smooth(points, 6)]

    across = {(i, j): line(i * wide, j * high, wide, 0) if 0 < j < rows else [(i * wide, j * high), ((i + 1) * wide, j * high)]
              for j in range(rows + 1) for i in range(columns)}
    down = {(i, j): line(i * wide, j * high, 0, high) if 0 < i < columns else [(i * wide, j * high), (i * wide, (j + 1) * high)]
            for j in range(rows) for i in range(columns + 1)}
    return {(i, j): across[i, j][:-1] + down[i + 1, j][:-1] + across[i, j + 1][:0:-1] + down[i, j][:0:-1]
            for j in range(rows) for i in range(columns)}


def board(columns, rows):
    """The empty board with its outlines; the picture's upper left corner lies at MARGIN, MARGIN."""
    part = Drawing(f'jigsaw_board_{columns}x{rows}', WIDTH + 2 * MARGIN, HEIGHT + 2 * MARGIN).part()
    wide, high = WIDTH + 2 * MARGIN, HEIGHT + 2 * MARGIN
    part.add(rect(3, 3, wide - 6, high - 6, 34, part.fill('wood', 0, 0, wide, high), part.rim('wood', 3)))
    with part.place(MARGIN, MARGIN):
        part.add(rect(0, 0, WIDTH, HEIGHT, 8, part.gradient([(0, '#7d5bd0'), (1, '#5f3fae')], 0, 0, 0, HEIGHT)))
        lines = ''.join(path(outline) for outline in outlines(columns, rows).values())
        with part.clip(f'M0 0H{WIDTH}V{HEIGHT}H0z'):
            part.stroke(lines, '#a98bee', 5, transform='translate(1.5 2)', stroke_linecap='butt')
            part.stroke(lines, '#43287f', 4)
            part.add(rect(-8, -8, WIDTH + 30, HEIGHT + 30, 8, 'none', part.blur(6), stroke='#2b1a5c', stroke_width=22,
                          opacity=.5))
    return part


# How many columns and rows of pieces each picture has.
PUZZLES = {dishes.pizza_by_the_sea: (3, 4), dishes.sushi_under_cherry_trees: (4, 5), dishes.breakfast_in_the_hut: (4, 5),
           dishes.taco_party: (5, 6), dishes.cakes_in_the_palace: (5, 6)}


def boards():
    for size in sorted(set(PUZZLES.values())):
        yield board(*size)


def pieces():
    for draw, size in PUZZLES.items():
        picture = draw()
        drawing = Drawing(picture.key + '_pieces', WIDTH, HEIGHT)
        for (column, row), outline in outlines(*size).items():
            part = drawing.part(f'{column}_{row}')
            with part.group(filter=part.rim('edge', 2.2)), part.clip(path(outline)):
                part.drawn(picture)
        yield drawing
