#!/usr/bin/env python3
"""change.py IN.svg OUT.svg STEP...: changes a drawing, like 'recolour 200 330 -50'. The steps are the files in changes."""
import pathlib
import sys

from kit import pictures

source, target, *steps = sys.argv[1:]
pathlib.Path(target).write_text(pictures.change(pathlib.Path(source).read_text(), steps))
