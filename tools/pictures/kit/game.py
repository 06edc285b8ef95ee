"""What the game has to know of a drawing: the settings of its pictures, the template that they make up, and its clips.

Each pose becomes a clip into which the others lead. What lies on the board or on the map is measured in cells, all else is
part of the interface and measured in pixels.
"""

# Larger ones get a texture for themselves.
SHARED = 1100


class Description:
    """table is the drawing's own, see kit/drawing.py."""

    def __init__(self, name, table):
        self.name, self.parts, self.cell = name, table['parts'], table.get('cell')
        self.pivot, self.frame = table['pivot'], table.get('frame')
        self.order, self.poses = list(self.parts), table.get('poses', {})
        self.clips = ({name: self.pose(pose) for name, pose in self.poses.items()}
                      | {name: self.clip(clip) for name, clip in table.get('clips', {}).items()})
        self.levels = {}
        for part in self.order:
            self.levels[part] = max((level for other, level in self.levels.items() if self.meet(part, other)), default=-1) + 1

    def meet(self, part, other):
        """Whether the pictures of two parts can overlap. Only these need different sorting orders, of which a
        cell has few."""
        if 'box' not in self.parts[part] or 'box' not in self.parts[other]:
            return False
        (x, y, wide, high), (left, top, width, height) = self.parts[part]['box'], self.parts[other]['box']
        seen_together = not self.poses or any(not {part, other} & set(pose.get('hide', ())) for pose in self.poses.values())
        return seen_together and x < left + width and left < x + wide and y < top + height and top < y + high

    def pictures(self):
        """Their settings, as in the lists of pictures."""
        pictures = {}
        for part, about in self.parts.items():
            if 'box' not in about:
                continue
            settings = pictures[about['key']] = {'drawing': about['sheet'], 'cut': about['cut']}
            (left, top, width, height), (x, y) = about['box'], about['pivot']
            if self.cell:
                settings['pixelsPerUnit'] = round(self.cell * about['density'], 3)
                settings['pivot'] = [round((x - left) / width, 5), round(1 - (y - top) / height, 5)]
            if max(width, height) * about['density'] > SHARED:
                settings['alone'] = True
        return pictures

    # The template

    def path(self, part):
        outer = self.parts[part].get('on')
        return f'{self.path(outer)}/{part}' if outer else part or 'whole'

    def node(self, part):
        """A part turns around its pivot, and what sits on it goes with it."""
        about = self.parts[part]
        x, y = about['pivot']
        px, py = self.parts[about['on']]['pivot'] if 'on' in about else self.pivot
        inner = [other for other in self.order if self.parts[other].get('on') == part]
        if self.cell:
            result = {'Transform': {'position': [(x - px) / self.cell, (py - y) / self.cell]}}
            if 'box' in about:
                result['SpriteRenderer'] = {'sprite': about['key'], 'order': self.levels[part]}
            children = {other: self.node(other) for other in inner}
        else:
            if 'on' not in about and self.frame:
                # The template's rectangle is the drawing's frame.
                left, top, width, height = self.frame
                px, py = left + width / 2, top + height / 2
            result = {'RectTransform': {'size': [0, 0], 'anchored': [x - px, py - y]}}
            children = {other: self.node(other) for other in inner if self.order.index(other) < self.order.index(part)}
            if 'box' in about:
                left, top, width, height = about['box']
                children['picture'] = {'RectTransform': {'size': [width, height],
                                                         'anchored': [left + width / 2 - x, y - top - height / 2]},
                                       'Image': {'sprite': about['key']}}
            children |= {other: self.node(other) for other in inner if other not in children}
        if 'box' not in about and about['size'] != 1:
            result['Transform' if self.cell else 'RectTransform']['scale'] = [about['size']] * 2
        if part in next(iter(self.poses.values()), {}).get('hide', ()):
            result['active'] = False
        return result | ({'children': children} if children else {})

    def template(self):
        root = {}
        if not self.cell:
            root['RectTransform'] = {'size': [0, 0]}
            if self.frame:
                (left, top, width, height), (x, y) = self.frame, self.pivot
                root['RectTransform'] = {'size': [width, height], 'pivot': [(x - left) / width, 1 - (y - top) / height]}
        if self.clips:
            # Buildings wait until the map says what they do.
            first = None if 'unlock' in self.clips else next(iter(self.poses), 'lives' if 'lives' in self.clips else None)
            root['Skeleton'] = {'animation': f'{self.name}_clips'} | ({'idle': first} if first else {})
        if 'unlock' in self.clips:
            root['TileVisual'] = {'skeleton': ''}
        if 'lock' in self.clips:
            root['LockTileVisual'] = {'skeleton': ''} | ({'emblem': self.path('emblem')} if 'emblem' in self.parts else {})
        if any(':alpha' in clip['tracks'] for clip in self.clips.values()):
            root['CanvasGroup'] = {}
        return root | {'children': {self.path(part): self.node(part) for part in self.order if 'on' not in self.parts[part]}}

    # The clips

    def picture_of(self, part):
        """The path of the object that has the part's colour."""
        return self.path(part) if self.cell else f'{self.path(part)}/picture'

    def pose(self, pose):
        """Turns a pose into a clip. The clip sets every part that any pose changes, so that poses can follow
        each other in any order."""
        tracks, poses = {}, self.poses.values()
        for part in self.order:
            path, change = self.path(part), list(pose.get('parts', {}).get(part, ()))
            turn, x, y, wide, high = change + [0, 0, 0, 1, 1][len(change):]
            if any(part in other.get('parts', ()) for other in poses):
                tracks |= {f'{path}:rotation': [[0, -turn]],
                           f'{path}:position+': [[0, [x / (self.cell or 1), -y / (self.cell or 1)]]],
                           f'{path}:scale': [[0, [wide, high]]]}
            if any(part in other.get('tint', ()) for other in poses):
                tracks[f'{self.picture_of(part)}:tint'] = [[0, pose.get('tint', {}).get(part, '#ffffff')]]
            if any(part in other.get('hide', ()) for other in poses):
                tracks[f'{path}:active'] = [[0, part not in pose.get('hide', ())]]
        return {'length': .3, 'mix': .12, 'tracks': tracks}

    def clip(self, clip):
        """Names parts by their paths in the template and, on the board, measures lengths in cells."""
        tracks = {}
        for track, keys in clip['tracks'].items():
            part, what = track.split(':')
            if self.cell and what.startswith('position'):
                keys = [[time, [length / self.cell for length in to] if isinstance(to, list) else to / self.cell, *ease]
                        for time, to, *ease in keys]
            path = self.picture_of(part) if what == 'alpha' and part else self.path(part) if part else ''
            tracks[f'{path}:{what}'] = keys
        return clip | {'tracks': tracks}


def describe(name, table):
    """Returns pictures, template and clips of a drawing. Sheets and single pictures without motion get no
    template."""
    it = Description(name, table)
    about = {'pictures': it.pictures()}
    if 'grid' in table:
        return about | {'sheet': list(about['pictures'])}
    if len(it.parts) > 1 or it.clips or not it.frame:
        about['template'] = it.template()
    return about | ({'clips': it.clips} if it.clips else {})
