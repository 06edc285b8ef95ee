#!/usr/bin/env python3
"""change.py CONTENT IN.svg OUT.svg STEP...: changes a drawing, like 'recolour 200 330 -50'.

The steps are the files in changes. Pictures that one of them adds come from the folder CONTENT.
"""
import pathlib
import sys

from kit import pictures

content, source, target, *steps = sys.argv[1:]
pictures.CONTENT = pathlib.Path(content)
pathlib.Path(target).write_text(pictures.change(pathlib.Path(source).read_text(), steps))
