"""parts NUMBERS X Y WIDTH HEIGHT SCALE

Takes some of a drawing's outermost shapes, like 0,5-18, and what lies in that rectangle of it: so a person of the
picture set becomes a figure whose head and arms can move. The picture has SCALE pixels for each unit of the drawing.
"""
import xml.etree.ElementTree as ElementTree


def change(drawing, numbers, *box):
    x, y, width, height, scale = map(float, box)
    wanted = set()
    for group in numbers.split(','):
        first, _, last = group.partition('-')
        wanted.update(range(int(first), int(last or first) + 1))
    root = ElementTree.fromstring(drawing)
    for number, shape in enumerate(list(root)):
        if number not in wanted and not shape.tag.endswith('}defs'):
            root.remove(shape)
    root.set('viewBox', f'{x:g} {y:g} {width:g} {height:g}')
    root.set('width', f'{width * scale:g}')
    root.set('height', f'{height * scale:g}')
    return ElementTree.tostring(root, 'unicode')
