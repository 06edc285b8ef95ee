#!/usr/bin/env python3
"""furnish.py IN.svg OUT.svg: puts other pictures into a drawing.

They stand wherever it has <image href="set/teapot" x="3" y="5" width="20"/>, with whatever other attributes. All are
square. Their names are those of the lists of pictures.
"""
import pathlib
import re
import sys

CONTENT = pathlib.Path(__file__).parents[2] / 'content'
FOLDERS = {'set': CONTENT / 'node_modules/fluentui-emoji/icons/modern', 'drawings': CONTENT / 'drawings'}

source, target = sys.argv[1:]
count = 0


def furnish(match):
    global count
    count += 1
    attributes = dict(re.findall(r'([\w-]+)="([^"]*)"', match[0]))
    folder, name = attributes.pop('href').split('/')
    picture = (FOLDERS[folder] / (name + '.svg')).read_text()
    view = re.search(r'viewBox="([^"]*)"', picture)[1]
    content = picture[picture.index('>', picture.index('<svg')) + 1:picture.rindex('</svg>')]
    # Each drawing names its gradients as it likes.
    content = re.sub(r'(\bid="|url\(#|href="#)', rf'\g<1>p{count}_', content)
    place = {key: attributes.pop(key) for key in ('x', 'y', 'width') if key in attributes}
    place['height'] = place['width']
    others = ''.join(f' {key}="{value}"' for key, value in attributes.items())
    placed = ''.join(f' {key}="{value}"' for key, value in place.items())
    return f'<g{others}><svg{placed} viewBox="{view}" fill="none">{content}</svg></g>'


drawing = open(source).read()
open(target, 'w').write(re.sub(r'<image href="(set|drawings)/[^>]*/>', furnish, drawing))
