"""without ID...: leaves out the parts with these ids, for things that lose a piece with every hit."""
import xml.etree.ElementTree as ElementTree


def change(drawing, *ids):
    root = ElementTree.fromstring(drawing)
    parents = {child: parent for parent in root.iter() for child in parent}
    parts = {part.get('id'): part for part in parents}
    for name in ids:
        if name not in parts:
            raise ValueError(f'it has no part "{name}"')
        parents[parts[name]].remove(parts[name])
    return ElementTree.tostring(root, 'unicode')
