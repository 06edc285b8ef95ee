#!/usr/bin/env python3
"""without.py IN.svg OUT.svg ID...: leaves out the parts with these ids, for things that lose a piece with every hit."""
import sys
import xml.etree.ElementTree as ElementTree

source, target, *ids = sys.argv[1:]
ElementTree.register_namespace('', 'http://www.w3.org/2000/svg')
drawing = ElementTree.parse(source)
parents = {child: parent for parent in drawing.iter() for child in parent}
parts = {part.get('id'): part for part in parents}
for name in ids:
    if name not in parts:
        sys.exit(f'{source} has no part "{name}"')
    parents[parts[name]].remove(parts[name])
drawing.write(target)
