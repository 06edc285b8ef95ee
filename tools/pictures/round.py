#!/usr/bin/env python3
"""round.py IN.svg OUT.svg X Y RADIUS: leaves only what lies in that circle of the drawing."""
import sys
import xml.etree.ElementTree as ElementTree

SVG = 'http://www.w3.org/2000/svg'
source, target, x, y, radius = sys.argv[1:]
ElementTree.register_namespace('', SVG)
drawing = ElementTree.parse(source)
root = drawing.getroot()
shapes = list(root)
clip = ElementTree.SubElement(root, f'{{{SVG}}}clipPath', id='round')
ElementTree.SubElement(clip, f'{{{SVG}}}circle', cx=x, cy=y, r=radius)
group = ElementTree.SubElement(root, f'{{{SVG}}}g', {'clip-path': 'url(#round)'})
for shape in shapes:
    root.remove(shape)
    group.append(shape)
drawing.write(target)
