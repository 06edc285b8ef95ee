"""furnish: puts other pictures into a drawing, wherever it has <image href="set/teapot" x="3" y="5" width="20"/>."""
import xml.etree.ElementTree as ElementTree

from kit import pictures


def change(drawing):
    root = ElementTree.fromstring(drawing)
    pictures.furnish(root)
    return ElementTree.tostring(root, 'unicode')
