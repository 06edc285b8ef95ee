"""A drawing and its parts, each of which becomes a picture that the game can move."""
import contextlib
import copy
import hashlib
import xml.etree.ElementTree as ElementTree

from kit import motion, shapes
from kit.light import SHADOW, Light, tones
from kit.motion import posed
from kit.reach import reach
from kit.render import MARGIN, pixels
from kit.shapes import group, pane, place, tag
from kit.solids import UNIT, Solids, at

# Buildings are rendered at this scale, because players look at them closely.
SHARPNESS = 1.25
# How much larger than a plot's unit they stand on the map. Their streets are as much narrower.
GROWN = 1.1


class Drawing(Light):
    """Parts from the back to the front, and the poses that show, turn and move them.

    Lengths are in pixels, y goes down. A drawing without a size is a building: 0, 0 is the middle of its plot.
    """

    def __init__(self, name, width=0, height=0, left=0, top=0, pivot=None, cell=None, scale=None, grid=None, bold=False,
                 waits=False):
        """All arguments but the name are optional.

        width, height, left, top: the frame.
        pivot: the point that stands at the object's position; the middle of the frame by default.
        cell: the width of a cell, in drawings for the board or the map. Without it a drawing belongs to the
            interface, unless it is a building.
        scale: the number of rendered pixels per unit. A building with a scale belongs to the interface, too.
        grid: the columns and rows of a sheet, whose frames are the parts named 1, 2 and so on.
        bold: gives things as small as a cell stronger edges, and light from straight above.
        waits: marks a plot on which something will be built.
        """
        super().__init__(name)
        self.name, self.frame = name, (left, top, width, height) if width else None
        self.pivot = pivot or (left + width / 2, top + height / 2)
        is_building = not (width or cell or scale)
        self.cell, self.scale = (UNIT / GROWN, SHARPNESS) if is_building else (cell, scale or 1.0)
        self.grid, self.bold, self.waits, self.is_building = grid, bold, waits, is_building
        self.parts, self.poses = {}, {}
        # Other drawings whose finished pictures are used in parts of this one, by file.
        self.finished = {}

    def soft(self, dark, size=4, light=None):
        return super().soft(dark, size, (.6 if self.bold else .55) if light is None else light, .7 if self.bold else .55)

    def fade(self, *colors, x=None, y=1):
        return super().fade(*colors, x=(0 if self.bold else .25) if x is None else x, y=y)

    def part(self, name='', *drawn, pivot=None, on=None, since=0, only=None, plain=False, density=1.0, **moves):
        """Begins a part; all arguments are optional. pivot: the point around which it turns and grows, in a
        building a point in space. on: the part that it sits on and moves with. since: the number of the
        step from which it is there. only: the one pose that shows it. plain: leaves out all filters, see
        kit.light. density: the number of pixels in its picture per pixel of its own; soft light needs few.
        moves: what it does all the time, see kit.motion."""
        self.parts[name] = Part(self, name, pivot, on, since, only, plain, density, moves)
        return self.parts[name].add(*drawn)

    def cut(self, name, columns, rows):
        """Makes several parts of one whose picture is larger than a texture may be."""
        whole = self.parts.pop(name)
        left, top, width, height = (round(length) for length in whole.bounds())
        xs, ys = ([start + size * i // count for i in range(count + 1)] for start, size, count in
                  ((left, width, columns), (top, height, rows)))
        pieces = {}
        for i in range(columns * rows):
            x, y = i % columns, i // columns
            piece = pieces[f'{name}_{i + 1}'] = copy.copy(whole)
            piece.name, piece.key = f'{name}_{i + 1}', f'{whole.key}_{i + 1}'
            piece.frame = piece._bounds = xs[x], ys[y], xs[x + 1] - xs[x], ys[y + 1] - ys[y]
        self.parts = pieces | self.parts

    def stand(self, name, x, y, size=1.0, use=None, pose=None):
        """Puts the drawing named use on this point. Without use the place stays empty."""
        self.parts[name] = Place(x, y, size, use, pose)

    def pose(self, name, hide='', show='', tint=None, **changes):
        """Hides some parts or shows only some. changes gives (turn, x, y, width, height) of parts, each as far as needed;
        tint gives colours to multiply with."""
        self.poses[name] = {'hide': hide.split(), 'show': show.split(), 'tint': tint or {}, 'parts': changes}

    def all_poses(self):
        """The poses made by pose(), and those that result from the arguments since and only of the parts."""
        drawn, poses = [part for part in self.parts.values() if isinstance(part, Part)], {}
        for name, pose in self.poses.items():
            show = pose['show'] or self.parts
            poses[name] = {'hide': pose['hide'] + [part for part in self.parts if part not in show], 'tint': pose['tint'],
                           'parts': pose['parts']}
        for step in range(1, max((part.since for part in drawn), default=0) + 1):
            poses[f'step_{step}'] = {'hide': [part.name for part in drawn if part.since > step]}
        only = sorted({part.only for part in drawn if part.only})
        for pose in ['rests'] * (len(only) == 1) + only:
            poses[pose] = {'hide': [part.name for part in drawn if part.only not in (None, pose)]}
        return poses

    def clips(self):
        """Clips for the moves of the parts and, for buildings, for how they appear, dance and disappear."""
        if self.is_building:
            return motion.covered(self) if self.waits else motion.built(self)
        lives = motion.living(self)
        return {'lives': lives} if lives else {}

    def table(self, clips=None):
        """All about it, in pixels of its pictures, with y down. Clips are as in the game; some may have been written by hand."""
        poses = self.all_poses()
        for pose in poses.values():
            pose['parts'] = {name: [*change[:1], *(length * self.scale for length in change[1:3]), *change[3:]]
                             for name, change in pose.get('parts', {}).items()}
        table = {'frame': self.frame and [length * self.scale for length in self.frame],
                 'pivot': [length * self.scale for length in self.pivot], 'cell': self.cell and self.cell * self.scale,
                 'grid': self.grid, 'parts': {name: part.table() for name, part in self.parts.items()},
                 'poses': {name: {key: value for key, value in pose.items() if value} for name, pose in poses.items()},
                 'clips': motion.scaled(self.clips() | (clips or {}), self.scale)}
        return {key: value for key, value in table.items() if value}

    def shapes(self, without=(), pose=None):
        """All parts as one shape, to be put into another drawing, without some of them or in a pose."""
        pose = {'hide': (), 'parts': {}} | (self.all_poses()[pose] if pose else {})
        parts = {name: {'pivot': part.middle()} | ({'on': part.on} if part.on else {}) for name, part in self.parts.items()
                 if pose['parts']}
        drawn = ''
        for name, part in self.parts.items():
            if name not in without and name not in pose['hide']:
                drawn += group(*part.body, transform=posed(parts, name, pose['parts']) or None if parts else None)
        return drawn


class Place:
    """Where another drawing stands."""

    def __init__(self, x, y, size, use, pose):
        self.spot, self.size, self.use, self.pose = (round(x, 1), round(y, 1)), size, use, pose

    def table(self):
        return {'pivot': self.spot, 'size': self.size, 'use': self.use, 'pose': self.pose}


class Part(Light, Solids):
    """A part becomes a picture of its own, which moves as one. All methods that draw return the part."""

    def __init__(self, drawing, name, pivot, on, since, only, plain, density, moves):
        super().__init__(drawing.name, drawing.defs, plain)
        self.drawing, self.name, self.on, self.since, self.only, self.moves = drawing, name, on, since, only, moves
        self.body, self.density = [], density
        self.pivot = at(*pivot) if pivot and len(pivot) == 3 else pivot
        self.key = f'{drawing.name}_{name}' if name else drawing.name
        self.frame, self._bounds = drawing.frame, None

    def within(self, left, top, width, height):
        """Gives it a frame, which it fills."""
        self.frame = self._bounds = left, top, width, height
        return self

    def crop(self, width, height):
        """Like within(), but the frame lies around 0, 0 and is measured in plots."""
        return self.within(-width / 2 * UNIT, -height / 2 * UNIT, width * UNIT, height * UNIT)

    def add(self, *drawn):
        """Adds SVG, from kit.shapes for instance."""
        self.body += drawn
        return self

    def put(self, other, x, y, size=1.0, turn=0, without=(), pose=None):
        """Another drawing, with its 0, 0 on this point."""
        for entry, name in other.defs.items():
            self.defs.setdefault((*entry[:2], name), name)
        return self.add(place(x, y, other.shapes(without, pose), turn=turn, size=size))

    def drawn(self, other):
        """The finished picture of another drawing, for what is cut out of it."""
        left, top, width, height = other.bounds()
        file = hashlib.sha256(other.svg().encode()).hexdigest()[:32] + '.png'
        self.drawing.finished[file] = other
        return self.add(tag('image', href=file, x=left - MARGIN, y=top - MARGIN, width=width + 2 * MARGIN,
                            height=height + 2 * MARGIN))

    @contextlib.contextmanager
    def group(self, **attributes):
        """Everything drawn within becomes one SVG group."""
        start = len(self.body)
        yield self
        self.body[start:] = [tag('g', ''.join(self.body[start:]), **attributes)]

    def place(self, x, y, size=1.0, turn=0.0):
        """Everything drawn within has its origin at this point and grows by size."""
        return self.group(transform=f'translate({x:.1f} {y:.1f}) rotate({turn:.1f}) scale({size:.3f})')

    def clip(self, outline):
        """Everything drawn within is cut off at this SVG path."""
        return self.group(clip_path=self.mask(tag('path', d=outline)))

    # Flat things, as in kit.shapes; soft is the width of their light edge, and rim its colour.

    def _edge(self, soft, rim, look):
        return {'soft': self.rim(rim or 'white', soft), **look} if soft else {'soft': look.pop('filter', None), **look}

    def shape(self, outline, fill, soft=0.0, rim=None, **look):
        return self.add(shapes.shape(outline, fill, **self._edge(soft, rim, look)))

    def block(self, x, y, width, height, radius, fill, soft=0.0, rim=None, **look):
        """A rectangle with round corners, by its upper left one."""
        return self.shape(pane(x, y, width, height, radius), fill, soft, rim, **look)

    def oval(self, x, y, wide, high, fill, **look):
        return self.add(shapes.oval(x, y, wide, high, fill, **self._edge(0, None, look)))

    def stroke(self, line, color, width, **look):
        return self.add(shapes.stroke(line, color, width, **self._edge(0, None, look)))

    def image(self, name, x, y, size, turn=0.0, flip=False, **look):
        """A picture of the set around its middle."""
        return self.add(shapes.image(name, x, y, size, turn, flip, **look))

    def food(self, name, x, y, size, turn=0.0, shadow=.42):
        """A picture of the set, standing with its lower middle on the point, in its own shadow."""
        if shadow:
            self.shade(x + size * .05, y - size * .045, size * .5, size * .14, shadow)
        return self.add(place(x, y, shapes.image(name, 0, -size * .47, size, turn)))

    def serve(self, table, shadow=.42):
        """Many of them, one to a line: name, x, y, size and, if it leans, by how many degrees."""
        for line in table.strip().splitlines():
            name, *numbers = line.split()
            self.food(name, *map(float, numbers), shadow=shadow)

    def shade(self, x, y, wide, high, strength=.4, color=SHADOW):
        """The soft shadow of something round."""
        alpha = f'{int(strength * 255):02x}'
        spot = self.radial([(0, color + alpha), (.55, color + alpha), (1, color + '00')], x, y, wide, high / wide)
        return self.oval(x, y, wide, high, spot)

    def glow_at(self, x, y, radius, color='#ffe58a', strength=.8):
        spot = self.radial([(0, color + f'{int(strength * 255):02x}'), (1, color + '00')], x, y, radius)
        return self.oval(x, y, radius, radius, spot)

    def bulbs(self, points, size=11, colors=('lamp',)):
        """Small round lamps with their light."""
        for i, (x, y) in enumerate(points):
            light, plain, _ = tones(colors[i % len(colors)])
            self.glow_at(x, y, size * 3.2, plain, .5)
            self.oval(x, y, size, size, self.radial([(0, '#ffffff'), (.45, light), (1, plain)], x - size * .3, y - size * .3,
                                                    size * 1.4))
        return self

    def puffs(self, places, tones=((0, '#ffffff'), (.6, '#f7f3ff'), (1, '#d6d0f4')), **look):
        """Soft white balls, like those of a cloud; each is x, y and a radius."""
        for x, y, radius in places:
            self.oval(x, y, radius, radius, self.radial(tones, x - radius * .3, y - radius * .4, radius * 1.5), **look)
        return self

    # What the game sees

    def svg(self):
        """Its elements, with all definitions of the drawing."""
        return f'<svg xmlns="http://www.w3.org/2000/svg"><defs>{super().svg()}</defs>{"".join(self.body)}</svg>'

    def bounds(self):
        """Left, top, width and height in whole pixels. A picture that is all of its drawing has the size of that."""
        frame, grid = self.frame, self.drawing.grid
        if self._bounds is None and grid:
            wide, high, i = frame[2] // grid[0], frame[3] // grid[1], int(self.name) - 1
            self._bounds = i % grid[0] * wide, i // grid[0] * high, wide, high
        elif self._bounds is None and frame and len(self.drawing.parts) == 1:
            self._bounds = frame
        elif self._bounds is None:
            root = ElementTree.fromstring(self.svg())
            defs = {entry.get('id'): entry for entry in root[0]}
            boxes = [box for box in (reach(element, defs) for element in root[1:]) if box]
            sides = [min, min, max, max]
            left, top, right, bottom = (int(side(box[i] for box in boxes)) + (-1, -1, 2, 2)[i] for i, side in enumerate(sides))
            if frame:
                left, top = max(left, frame[0]), max(top, frame[1])
                right, bottom = min(right, frame[0] + frame[2]), min(bottom, frame[1] + frame[3])
            self._bounds = left, top, right - left, bottom - top
        return self._bounds

    def middle(self):
        """The point around which it turns."""
        left, top, width, height = self.bounds()
        return self.pivot or (left + width / 2, top + height / 2)

    def table(self):
        (left, top, width, height), scale = self.bounds(), self.drawing.scale
        table = {'key': self.key, 'density': self.density, 'box': [left * scale, top * scale, *pixels(width, height, scale)],
                 'pivot': [round(length * scale, 2) for length in self.middle()]}
        return table | ({'on': self.on} if self.on else {})
