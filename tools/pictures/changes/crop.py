"""crop X Y WIDTH HEIGHT: leaves only what lies in that rectangle of the drawing."""
import re


def change(drawing, x, y, width, height):
    head = re.search(r'<svg[^>]*>', drawing)[0]
    kept = re.sub(r' (width|height|viewBox)="[^"]*"', '', head)[:-1]
    return drawing.replace(head, f'{kept} width="{width}" height="{height}" viewBox="{x} {y} {width} {height}">', 1)
