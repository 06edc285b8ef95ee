"""bare: a cook of the picture set without the arm that holds a spoon, at the right edge."""
import re
import xml.etree.ElementTree as ElementTree


def change(drawing):
    root = ElementTree.fromstring(drawing)
    for part in list(root):
        place = re.search(r' (?:d="[Mm]|cx=")([\d.]+)', ElementTree.tostring(part, 'unicode'))
        if not part.tag.endswith('defs') and place and float(place[1]) >= 23.7:
            root.remove(part)
    return ElementTree.tostring(root, 'unicode')
