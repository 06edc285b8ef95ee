"""Pictures that exist already, by the names that they have in the lists of pictures.

'tomato' or 'set/tomato' is one of the picture set, 'drawings/tnt' one of our own, and steps change it, like
'blueberries | recolour 200 330 -50' or 'woman-cook-light | mood sad | bare'. Each step is a file in ../changes.
"""
import functools
import hashlib
import importlib
import pathlib
import re
import xml.etree.ElementTree as ElementTree

SVG = 'http://www.w3.org/2000/svg'
CONTENT = pathlib.Path(__file__).parents[3] / 'content'
SET = 'node_modules/fluentui-emoji/icons/modern'
ElementTree.register_namespace('', SVG)


def change(drawing, steps):
    """SVG after some steps, each with its settings behind its name."""
    for step in steps:
        name, *settings = step.split()
        drawing = importlib.import_module(f'changes.{name}').change(drawing, *settings)
    return drawing


@functools.lru_cache(None)
def picture(name):
    """Its width and its elements, whose ids are its own."""
    source, *steps = name.split('|')
    source = source.strip()
    file = CONTENT / (source if source.startswith('drawings/') else f"{SET}/{source.removeprefix('set/')}")
    drawing = change(file.with_name(file.name + '.svg').read_text(), steps)
    prefix = 'p' + hashlib.sha1(name.encode()).hexdigest()[:8]
    root = ElementTree.fromstring(re.sub(r'(\bid="|url\(#|href="#)', rf'\g<1>{prefix}_', drawing))
    return float(root.get('viewBox').split()[2]), list(root)


def furnish(root):
    """Puts in the pictures that a drawing only names: <image href="set/teapot" x="3" y="5" width="20"/>."""
    for image in list(root.iter(f'{{{SVG}}}image')):
        if image.get('href').endswith('.png'):
            continue
        size, content = picture(image.attrib.pop('href'))
        x, y, width = (float(image.attrib.pop(name, 0)) for name in ('x', 'y', 'width'))
        image.attrib.pop('height', None)
        inner = ElementTree.SubElement(image, f'{{{SVG}}}g', fill='none', transform=f'translate({x} {y}) scale({width / size})')
        inner.extend(content)
        image.tag = f'{{{SVG}}}g'
