#!/usr/bin/env python3
"""parts.py IN.svg OUT.svg NUMBERS X Y WIDTH HEIGHT SCALE

Takes some of a drawing's outermost shapes, like 0,5-18, and what lies in that rectangle of it: so a person of the
picture set becomes a figure whose head and arms can move. The picture has SCALE pixels for each unit of the drawing.
"""
import sys
import xml.etree.ElementTree as ElementTree

source, target, numbers, *box = sys.argv[1:]
x, y, width, height, scale = map(float, box)
wanted = set()
for group in numbers.split(','):
    first, _, last = group.partition('-')
    wanted.update(range(int(first), int(last or first) + 1))

ElementTree.register_namespace('', 'http://www.w3.org/2000/svg')
drawing = ElementTree.parse(source)
root = drawing.getroot()
for number, shape in enumerate(list(root)):
    if number not in wanted and not shape.tag.endswith('}defs'):
        root.remove(shape)
root.set('viewBox', f'{x:g} {y:g} {width:g} {height:g}')
root.set('width', f'{width * scale:g}')
root.set('height', f'{height * scale:g}')
drawing.write(target)
