"""round X Y RADIUS: leaves only what lies in that circle of the drawing."""
import xml.etree.ElementTree as ElementTree

from kit.pictures import SVG


def change(drawing, x, y, radius):
    root = ElementTree.fromstring(drawing)
    shapes = list(root)
    clip = ElementTree.SubElement(root, f'{{{SVG}}}clipPath', id='round')
    ElementTree.SubElement(clip, f'{{{SVG}}}circle', cx=x, cy=y, r=radius)
    group = ElementTree.SubElement(root, f'{{{SVG}}}g', {'clip-path': 'url(#round)'})
    for shape in shapes:
        root.remove(shape)
        group.append(shape)
    return ElementTree.tostring(root, 'unicode')
