#!/usr/bin/env python3
"""surface.py IN.svg OUT.svg FILL RIM LINE

Draws a sheet of 11 by 2 tiles of a surface that grows over neighbouring cells. FILL is its colour, which darkens
towards its edge to RIM, where a LINE runs around it. IN is what lies in the middle of each cell, 160 units wide; what
comes nearer than 40 to the cell's edge may be cut off.

The first 16 tiles are for the sides on which the surface goes on: 1, 2, 4 and 8 in the number stand for above, right,
below and left. Then come the corners inside of a bend, clockwise from the upper right, and two bridges to what lies
across the upper right and the upper left corner, which is in the middle of those tiles.
"""
import re
import sys

CELL = 160
ROUND = 38
# How far from the edge the line and the darker rim reach.
LINE = 5
RIM = 20
STEPS = 8

source, target, fill, rim, line = sys.argv[1:]


def mix(a, b, part):
    channels = [(int(a[i:i + 2], 16), int(b[i:i + 2], 16)) for i in (1, 3, 5)]
    return '#' + ''.join(f'{round(x + (y - x) * part):02x}' for x, y in channels)


# From the widest to the narrowest, each a colour and how far it reaches.
BANDS = [(mix(fill, rim, (step + 1) / STEPS), RIM - (RIM - LINE) * step / STEPS) for step in range(STEPS)]
BANDS.append((line, LINE))

middle = re.sub(r'^.*?<svg[^>]*>|</svg>\s*$', '', open(source).read(), flags=re.S)
tiles = []


def shape(outline, number, edges=None):
    """What lies inside of the outline, with the bands along it or along other edges."""
    bands = ''.join(f'<path d="{edges or outline}" fill="none" stroke="{color}" stroke-width="{2 * reach:g}" '
                    f'stroke-linejoin="round"/>' for color, reach in BANDS)
    return (f'<clipPath id="shape{number}"><path d="{outline}"/></clipPath>'
            f'<g clip-path="url(#shape{number})"><path d="{outline}" fill="{fill}"/>{bands}</g>')


for sides in range(16):
    top, right = (-CELL if sides & 1 else 0), (2 * CELL if sides & 2 else CELL)
    bottom, left = (2 * CELL if sides & 4 else CELL), (-CELL if sides & 8 else 0)
    arc = f'a{ROUND} {ROUND} 0 0 1'
    outline = (f'M{left + ROUND} {top}H{right - ROUND}{arc} {ROUND} {ROUND}'
               f'V{bottom - ROUND}{arc} -{ROUND} {ROUND}'
               f'H{left + ROUND}{arc} -{ROUND} -{ROUND}'
               f'V{top + ROUND}{arc} {ROUND} -{ROUND}z')
    tiles.append(shape(outline, sides) + middle)

for x, y in (CELL, 0), (CELL, CELL), (0, CELL), (0, 0):
    tiles.append(''.join(f'<circle cx="{x}" cy="{y}" r="{reach:g}" fill="{color}"/>' for color, reach in BANDS))

# The edges on both sides of the bridge to the upper right; it covers the round corners that it joins.
near, far, half = CELL / 2 - ROUND, CELL / 2 + ROUND, CELL / 2
edges = (f'M-{CELL} {half}H{near}Q{half} {half} {half} {near}V-{CELL}'
         f'M{2 * CELL} {half}H{far}Q{half} {half} {half} {far}V{2 * CELL}')
outline = f'M{near} {half}Q{half} {half} {half} {near}H{far}V{half}Q{half} {half} {half} {far}H{near}z'
bridge = shape(outline, 16, edges)
tiles.append(bridge)
tiles.append(f'<g transform="matrix(-1 0 0 1 {CELL} 0)">{bridge.replace("shape16", "shape17")}</g>')

with open(target, 'w') as sheet:
    sheet.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{11 * CELL}" height="{2 * CELL}">')
    for number, tile in enumerate(tiles):
        x, y = number % 11 * CELL, number // 11 * CELL
        sheet.write(f'<svg x="{x}" y="{y}" width="{CELL}" height="{CELL}" viewBox="0 0 {CELL} {CELL}">{tile}</svg>')
    sheet.write('</svg>')
