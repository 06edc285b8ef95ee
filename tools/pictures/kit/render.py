"""From a drawing to one SVG file for each picture, which becomes pixels quickly.

rsvg-convert draws whatever has a filter on a layer as large as the whole picture, many times over. So each such thing, and
each picture of the set, becomes a small drawing of its own, which lies exactly on the pixels of the large one.
"""
import base64
import math
import re
import xml.etree.ElementTree as ElementTree

from kit.pictures import SVG, furnish
from kit.reach import IDENTITY, matrix, multiply, reach

# What belongs to a group as a whole, and isn't inherited.
GROUP = 'clip-path', 'opacity', 'filter', 'mask', 'style'
# Files are drawn at twice the size of the picture, with so many of the picture's pixels more on each side, which are cut off:
# else the light on edges would also follow the picture's frame.
MARGIN = 12
# The greatest width of a sheet, unless a single picture is wider.
SHEET = 1600
REFERENCE = re.compile(r'(url\(#|href="#|\bid=")([^)"]+)')


def written(m):
    return 'matrix(' + ' '.join(f'{value:.6g}' for value in m) + ')'


def inverse(m):
    a, b, c, d, e, f = m
    size = a * d - b * c
    return d / size, -b / size, -c / size, a / size, (c * f - d * e) / size, (b * e - a * f) / size


class Canvas:
    """A picture of so many pixels, and the definitions to which its shapes refer."""

    def __init__(self, defs, width, height):
        self.defs, self.width, self.height = defs, width, height

    def document(self, body):
        """A whole SVG file of these shapes, with the definitions to which they refer, also through others."""
        found, waiting = {}, re.findall(r'url\(#([^)]+)\)|href="#([^"]+)"', body)
        while waiting:
            name = max(waiting.pop())
            if name not in found and name in self.defs:
                found[name] = ElementTree.tostring(self.defs[name], 'unicode')
                waiting += re.findall(r'url\(#([^)]+)\)|href="#([^"]+)"', found[name])
        # Numbered by their place, so that the same picture gives the same file whatever else its drawing defines.
        names = {}
        drawn = REFERENCE.sub(lambda match: f'{match[1]}{names.setdefault(match[2], len(names))}',
                              f'<defs>{"".join(found.values())}</defs>{body}')
        return f'<svg xmlns="{SVG}" width="{self.width}" height="{self.height}">{drawn}</svg>'

    def drawn(self, element, m=IDENTITY, look=''):
        """An element as SVG in pixels; look is what it inherits."""
        # A drawing within a drawing can't name other files.
        names_file = any(image.get('href', '').endswith('.png') for image in element.iter(f'{{{SVG}}}image'))
        if not element.get('filter') or names_file:
            return self.whole(element, m, look)
        box = reach(element, self.defs, m)
        if not box:
            return ''
        left, top = max(0, math.floor(box[0]) - 1), max(0, math.floor(box[1]) - 1)
        wide, high = min(self.width, math.ceil(box[2]) + 1) - left, min(self.height, math.ceil(box[3]) + 1) - top
        if wide * high > .6 * self.width * self.height:
            return self.whole(element, m, look)
        if wide <= 0 or high <= 0:
            return ''
        small = Canvas(self.defs, wide, high)
        text = small.document(small.whole(element, multiply((1, 0, 0, 1, -left, -top), m), look))
        data = base64.b64encode(text.encode()).decode()
        return f'<image x="{left}" y="{top}" width="{wide}" height="{high}" href="data:image/svg+xml;base64,{data}"/>'

    def whole(self, element, m, look):
        """Like drawn(), but doesn't put the element itself into a smaller drawing."""
        if not any(inner.get('filter') for inner in element.iter() if inner is not element):
            return f'<g transform="{written(m)}"{look}>{ElementTree.tostring(element, "unicode")}</g>'
        m = multiply(m, matrix(element.get('transform')))
        own = [(name, value) for name, value in element.items() if name not in ('transform', 'id')]
        look += ''.join(f' {name}="{value}"' for name, value in own if name not in GROUP)
        drawn = ''.join(self.drawn(child, m, look) for child in element)
        group = ''.join(f' {name}="{value}"' for name, value in own if name in GROUP)
        return f'<g{group} transform="{written(m)}"><g transform="{written(inverse(m))}">{drawn}</g></g>' if group else drawn


def pixels(width, height, scale):
    return math.ceil(width * scale - .01), math.ceil(height * scale - .01)


def sheet(pictures):
    """Many pictures side by side in one SVG file, which saves time, and where each lies: in a grid of so many pixels, the
    left and upper edge, width and height. They are given as files that come from prepare, with their widths and heights."""
    x = y = row = across = 0
    shapes, places = '', []
    for file, width, height in pictures:
        wide, high = width + 2 * MARGIN, height + 2 * MARGIN
        if x and x + wide > SHEET:
            x, y, row = 0, y + row, 0
        shapes += f'<image href="{file}" x="{2 * x}" y="{2 * y}" width="{2 * wide}" height="{2 * high}"/>'
        places.append([x + MARGIN, y + MARGIN, width, height])
        x, row = x + wide, max(row, high)
        across = max(across, x)
    drawing = f'<svg xmlns="{SVG}" width="{2 * across}" height="{2 * (y + row)}">{shapes}</svg>'
    return drawing, [[across, y + row, *place] for place in places]


def prepare(svg, box, scale=1.0):
    """What of a drawing lies in a box, as an SVG file."""
    left, top, width, height = box
    wide, high = pixels(width, height, scale)
    root = ElementTree.fromstring(svg)
    furnish(root)
    defs = {entry.get('id'): entry for entry in root.iter() if entry.get('id')}
    canvas = Canvas(defs, 2 * (wide + 2 * MARGIN), 2 * (high + 2 * MARGIN))
    m = 2 * scale, 0, 0, 2 * scale, 2 * (MARGIN - left * scale), 2 * (MARGIN - top * scale)
    return canvas.document(''.join(canvas.drawn(element, m) for element in root if element.tag != f'{{{SVG}}}defs'))
