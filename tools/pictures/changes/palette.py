"""palette NAME: gives a part of the user interface, which is drawn in the greens, other colours."""

# From the light on top to the rim.
PALETTES = {
    'green': ['#a6ee4e', '#5fd02f', '#37ab28', '#1f7a25'],
    'blue': ['#7fd4ff', '#359df4', '#2273d8', '#184c9e'],
    'gold': ['#ffe676', '#ffc02e', '#f39a14', '#a85a0a'],
    'red': ['#ff9a8f', '#f44a5a', '#cf2450', '#8d1440'],
    'pink': ['#ff9ac0', '#f0508a', '#cf2261', '#8d1048'],
    'purple': ['#d3a6ff', '#9b62ea', '#7440c4', '#4a2488'],
    'grey': ['#e4dcec', '#b9adc6', '#9488a6', '#655a78'],
}


def change(drawing, name):
    for old, new in zip(PALETTES['green'], PALETTES[name]):
        drawing = drawing.replace(old, new)
    return drawing
