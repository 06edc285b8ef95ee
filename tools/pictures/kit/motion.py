"""What parts do all the time, in words: drawing.part('sail', sway=4, seconds=3).

seconds is how long a round takes. For all else write a clip as the game knows them, into the file clips.json of an area.
"""
from kit.solids import UNIT

# The property that moves, and its keys over one round: time from 0 to 1, value, and how it gets there.
WORDS = {
    # Degrees: to and fro; once up and back; all the way round.
    'sway': ('rotation', lambda size: [(0, -size), (.5, size), (1, -size)]),
    'tip': ('rotation', lambda size: [(0, 0), (.5, size), (1, 0)]),
    'turn': ('rotation', lambda size: [(0, 0), (1, -size, 'Linear')]),
    # Pixels, in a building plots: up and down softly; in a short jump; up and away; up while it fades; sideways; with a jerk.
    'bob': ('position.y+', lambda size: [(0, 0), (.5, size), (1, 0)]),
    'hop': ('position.y+', lambda size: [(0, 0), (.2, size, 'OutQuad'), (.4, 0, 'InQuad'), (1, 0)]),
    'rise': ('position.y+', lambda size: [(0, 0), (1, size, 'Linear')]),
    'puff': ('position.y+', lambda size: [(0, 0), (1, size, 'Linear')]),
    'drift': ('position.x+', lambda size: [(0, -size), (.5, size), (1, -size)]),
    'pull': ('position.x+', lambda size: [(0, 0), (.12, size, 'OutQuad'), (.4, 0), (1, 0)]),
    # From one point to another, each as x and y from where it is drawn.
    'drive': ('position+', lambda ways: [(0, ways[0]), (1, ways[1], 'Linear')]),
    # Along a way, with points as in drive and their times.
    'round': ('position+', lambda points: [(time, point, 'Linear') for time, point in points]),
    # Shares: lower and wider, and back; fire that changes its height; fainter, and back; how long it is away in each round.
    'squash': ('scale', lambda size: [(0, [1, 1]), (.5, [1 + size, 1 - size]), (1, [1, 1])]),
    'flicker': ('scale.y', lambda size: [(0, 1), (.5, 1 + size), (1, 1)]),
    'fade': ('alpha', lambda size: [(0, 1), (.5, 1 - size), (1, 1)]),
    'vanish': ('alpha', lambda _: [(0, 0), (.15, 1), (1, 0)]),
    'blink': ('active', lambda size: [(0, True), (1 - size, False), (1, True)]),
    # Comes out of nothing and goes again, each within that share of the round: for what drives to the end of its way.
    'fleeting': ('alpha', lambda share: [(0, 0), (share, 1), (1 - share, 1), (1, 0)]),
    # When it is there.
    'seen': ('active', lambda times: times),
    # Around its upright axis, or its level one.
    'spin': ('scale.x', lambda _: [(0, 1), (.5, -1), (1, 1)]),
    'flip': ('scale.y', lambda _: [(0, 1), (.5, -1), (1, 1)]),
}
LENGTHS = 'bob', 'hop', 'rise', 'puff', 'drift', 'pull'


def posed(parts, name, changes):
    """The transformation of a part in a pose, which also moves what it sits on."""
    outer = posed(parts, parts[name]['on'], changes) if 'on' in parts[name] else ''
    if name not in changes:
        return outer
    turn, x, y, wide, high = [*changes[name], *(0, 0, 0, 1, 1)[len(changes[name]):]]
    px, py = parts[name]['pivot']
    return f'{outer}translate({px + x:g} {py + y:g})rotate({turn:g})scale({wide:g} {high:g})translate({-px:g} {-py:g})'


def repeated(keys, count, length):
    """The keys of one round, so many times within a length of time."""
    again = keys[1:] if keys[0][1] == keys[-1][1] else keys
    return [[round((turn + time) * length / count, 2), *rest]
            for turn in range(count) for time, *rest in (again if turn else keys)]


def living(drawing):
    """The clip in which all parts do what their words say; it runs long enough for whole rounds of each."""
    moves = {part.name: dict(part.moves) for part in drawing.parts.values() if getattr(part, 'moves', None)}
    seconds = {name: words.pop('seconds', 1) for name, words in moves.items()}
    length, unit, tracks = 2 * max(seconds.values(), default=1), 1 if drawing.frame else UNIT, {}
    for name, words in moves.items():
        if 'puff' in words:
            words['vanish'] = 1
        for word, size in words.items():
            if word in LENGTHS:
                size = round(size * unit, 2)
            elif word == 'drive':
                size = [[round(x * unit), -round(y * unit)] for x, y in size]
            elif word == 'round':
                size = [(time, [round(x * unit, 1), round(-y * unit, 1)]) for time, (x, y) in size]
            what, keys = WORDS[word]
            tracks[f'{name}:{what}'] = repeated(keys(size), max(1, round(length / seconds[name])), length)
    return {'loop': True, 'length': length, 'tracks': tracks} if tracks else None


def standing(drawing):
    """All parts that don't sit on others."""
    return [name for name, part in drawing.parts.items() if not part.on]


def grown(parts, start=0.0, gap=.12):
    """Tracks in which parts come out of the ground one after another, and when the last one stands."""
    tracks = {}
    for i, part in enumerate(parts):
        times = [round(start + i * gap + time, 2) for time in (0, .16, .27, .36)]
        tracks[f'{part}:scale'] = [[times[0], 0], [times[1], [.96, 1.14], 'OutQuad'], [times[2], [1.05, .94]], [times[3], 1]]
    return tracks, round(start + (len(parts) - 1) * gap + .36, 2)


def dancing(parts):
    """Tracks in which parts hop one after another."""
    tracks = {}
    for i, part in enumerate(parts):
        times = [round(i * .07 + time, 2) for time in (0, .1, .24, .38, .5)]
        tracks[f'{part}:scale'] = [[time, size] for time, size in zip(times, (1, [1.05, .93], [.96, 1.08], [1.02, .98], 1))]
    return tracks


def built(drawing):
    """The clips of a building: it goes up part by part from what lies flat, lives, and dances now and then."""
    ground, *parts = standing(drawing)
    tracks, end = grown(parts, .1, min(.12, .7 / max(1, len(parts))))
    tracks[f'{ground}:scale'] = [[0, 0], [.16, 1, 'OutBack']]
    solid = [part for part in parts if 'puff' not in drawing.parts[part].moves]
    lives = living(drawing)
    return {'unlock': {'length': round(end + .2, 2), 'tracks': tracks,
                       'events': [[round(end - .2, 2), 'unlock_effect'], [end, 'unlock_end']]},
            'exit': {'length': .3, 'tracks': {f'{part}:scale': [[0, 1], [.3, 0, 'InBack']] for part in (ground, *parts)}},
            'special': {'tracks': dancing(solid)}} | ({'lives': lives} if lives else {})


def covered(drawing):
    """The clips of a plot on which something waits to be built: that comes and goes. The plot stays, and what sits on it."""
    _, *parts = standing(drawing)
    tracks, _ = grown(parts)
    lives = living(drawing)
    return {'lock': {'tracks': tracks},
            'exit': {'tracks': {f'{part}:scale': [[0, 1], [.1, [1.1, .9]], [.3, 0, 'InBack']] for part in parts}}
            } | ({'lives': lives} if lives else {})


def scaled(clips, scale):
    """Copies of the clips with all positions multiplied by scale."""
    def longer(track, keys):
        if ':position' not in track:
            return keys
        return [[time, [way * scale for way in to] if isinstance(to, list) else to * scale, *ease] for time, to, *ease in keys]

    return {name: clip | {'tracks': {track: longer(track, keys) for track, keys in clip['tracks'].items()}}
            for name, clip in clips.items()}
