"""What lies on the board, where a cell is 128 units wide."""
from kit.drawing import Drawing
from kit.shapes import place

CELL = 128
# A cell has as many pixels as the pieces: 160.
SCALE = 1.25


def thing(name, width=CELL, height=CELL, left=0, top=0, **more):
    """Something as small as a cell, which has to be told from others at a glance."""
    return Drawing(name, width, height, left, top, cell=CELL, scale=SCALE, bold=True, **more)


def icon(drawing, pose=None, without=()):
    """A drawing as a single picture, for the goals of a level."""
    d = thing(drawing.name + '_icon')
    d.part().put(drawing, 0, 0, pose=pose, without=without)
    return d


def debris(name, make, bold=False):
    """The pieces that fly off when something bursts: make(drawing) gives five shapes around their middle, at
    most 60 units wide."""
    d = Drawing(name + '_debris', 320, 64, cell=CELL, scale=SCALE, grid=(5, 1), bold=bold)
    for i, piece in enumerate(make(d)):
        d.part(str(i + 1), place(32 + 64 * i, 32, piece))
    return d
