"""A whole drawing as one picture, put together from the files of its parts."""
from kit.light import Light
from kit.motion import posed
from kit.pictures import SVG
from kit.render import MARGIN
from kit.shapes import tag


def look(tables, name, pose, light):
    """A drawing in a pose, or in its first one, as SVG, and the boxes of what is seen. Each part's table names its file."""
    table, shapes, boxes = tables[name], '', []
    poses = table.get('poses', {})
    pose = poses[pose] if pose else next(iter(poses.values()), {})
    for part, about in table['parts'].items():
        if part in pose.get('hide', ()):
            continue
        if 'box' in about:
            left, top, width, height = about['box']
            margin, tint = MARGIN / about['density'], pose.get('tint', {}).get(part)
            shapes += tag('image', href=about['file'], x=left - margin, y=top - margin, width=width + 2 * margin,
                          height=height + 2 * margin, filter=light.multiply(tint) if tint else None,
                          transform=posed(table['parts'], part, pose.get('parts', {})) or None)
            boxes.append((left, top, left + width, top + height))
        elif about['use'] in tables:
            other = tables[about['use']]
            (x, y), (px, py), size = about['pivot'], other['pivot'], about['size']
            if 'cell' in table:
                size *= table['cell'] / other['cell']
            shapes += tag('g', look(tables, about['use'], about['pose'], light)[0],
                          transform=f'translate({x} {y}) scale({size:g}) translate({-px} {-py})')
    return shapes, boxes


def whole(tables, name, pose=None):
    """The drawing as one SVG, as large as its frame or, without one, as its visible parts."""
    light = Light('whole')
    shapes, boxes = look(tables, name, pose, light)
    left, top, right, bottom = (side(box[i] for box in boxes) for i, side in enumerate((min, min, max, max)))
    if 'frame' in tables[name]:
        left, top, wide, high = tables[name]['frame']
        right, bottom = left + wide, top + high
    return (f'<svg xmlns="{SVG}" width="{right - left:g}" height="{bottom - top:g}" '
            f'viewBox="{left:g} {top:g} {right - left:g} {bottom - top:g}">{light.svg()}{shapes}</svg>')
