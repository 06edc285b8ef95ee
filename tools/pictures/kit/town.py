"""What the cities share: plots, the locked look, vehicles, food, guests, parks, streets, sea."""
import math
import random

from kit.drawing import Drawing
from kit.light import mix, tones
from kit.shapes import dot, moved, rect, shape, smooth, tag
from kit.solids import STREET, UNIT, Wall, at, rounded

FLOOR = .03   # the height of a plot's paving


def plot(building, color='sand', lawn=None, joints=None):
    """The first part of each look: the paving on which everything stands."""
    part = building.part('plot', pivot=(0, 0, FLOOR))
    part.slab(rounded(1, 1, .1), 0, FLOOR, 'stone', top=color)
    part.flat(rounded(.93, .93, .07), color, FLOOR)
    if lawn:
        part.flat(rounded(.9, .9, .07), lawn, FLOOR)
    if joints:
        rows = [.155 * i for i in (-2, -1, 0, 1, 2)]
        part.lines([((row, -.46), (row, .46)) for row in rows], joints, 1.4, .4, FLOOR)
        part.lines([((-.46, row), (.46, row)) for row in rows], joints, 1.4, .4, FLOOR)
    return part


def settle(city, cells):
    """Puts the cells onto a map, from the back to the front; each is a building, or a place for an event's tile."""
    city.cut('ground', 2, 2)
    (left, front), = (cell for cell, draw in cells.items() if getattr(draw, '__name__', '') == 'headquarters')
    events = 0
    for (column, row), draw in sorted(cells.items(), key=lambda cell: -sum(cell[0])):
        events += draw == 'event'
        name = f'event_{events}' if draw == 'event' else draw.__name__
        city.stand(name, *at((column - left) * STREET, (row - front) * STREET), use=None if draw == 'event' else name)
    return city


def locked(name, paving='sand', lawn='grass', blades='#4fae55'):
    """The plot before anything is built: a lawn, a fence, and a sign for a picture of what will come."""
    building = Drawing(f'{name}_locked', waits=True)
    part = plot(building, paving, lawn)
    dice = random.Random(name)
    for _ in range(10):
        x, y = at(dice.uniform(-.4, .4), dice.uniform(-.4, .4), FLOOR)
        part.stroke(f'M{x - 4:.1f} {y - 5:.1f}L{x:.1f} {y:.1f}L{x + 4:.1f} {y - 6:.1f}M{x:.1f} {y:.1f}v-7', blades, 2)
    part.fence((.42, -.4), (.42, .42), .12)
    part.fence((.42, .42), (-.4, .42), .12)
    for x, y, color in (.31, -.33, 'pink'), (-.33, .31, 'yellow'):
        part.bush(x, y, FLOOR, .045, flowers=color, seed=len(name))

    part = building.part('crates', pivot=(0, .2, FLOOR))
    for x, y, size in (-.02, .28, .17), (.3, -.08, .14):
        part.shadow(x, y, size, size, FLOOR, .3, 3)
        for wall in part.box(x, y, FLOOR, size, size, size * .9, 'wood', round=.015, soft=1):
            wall.panel(0, 0, size * .96, .028, 'toast', .006)
            wall.panel(0, size * .9 - .03, size * .96, .028, 'toast', .006)

    part = building.part('sign', pivot=(.18, .18, FLOOR), sway=2, seconds=4)
    part.shadow(.18, .18, .24, .1, FLOOR, .3, 4)
    for x, y in (.13, .23), (.23, .13):
        part.bar((x, y, FLOOR), (x, y, FLOOR + .34), .035, 'wood')
    x, y = at(.18, .18, FLOOR)
    light, plain, shade = tones('wood')
    frame = part.gradient([(0, light), (.5, plain), (1, shade)], x - 45, y - 118, x + 45, y - 30)
    paper = part.gradient([(0, '#8f6be8'), (1, '#6a45c6')], x - 40, y - 110, x + 40, y - 30)
    part.add(rect(x - 47, y - 119, 94, 88, 15, frame, part.rim('wood')) + rect(x - 38, y - 110, 76, 70, 9, paper))
    building.part('emblem', pivot=(x, y - 75), on='sign').image('fork-and-knife-with-plate', x, y - 75, 60)
    return building


def signpost(building, look, color, picture):
    """Shows on a sign what will be built: a board, a disc, a stall or a shield."""
    part = building.part('sign', pivot=(.18, .18, FLOOR), sway=2, seconds=4)
    part.shadow(.18, .18, .28, .1, FLOOR, .3, 4)
    # Not so high that it would reach the price of the plot behind.
    with part.place(*at(.18, .18, FLOOR), .8):
        _sign(part, look, color, picture)


def _sign(part, look, color, picture):
    x = y = 0
    light, plain, shade = tones(color)
    fill = part.gradient([(0, light), (.45, plain), (1, shade)], x - 50, y - 140, x + 40, y - 30)
    for side in (-.05, .05) if look in ('board', 'stall') else (0,):
        part.bar((side, -side, 0), (side, -side, .34), .04, 'wood')
    if look == 'disc':
        part.add(dot(x, y - 88, 59, '#ffffff', part.rim('white')) + dot(x, y - 88, 50, fill))
    elif look == 'shield':
        outline = f'M{x - 54} {y - 138}Q{x} {y - 156} {x + 54} {y - 138}V{y - 82}Q{x + 48} {y - 44} {x} {y - 26}Q{x - 48} {y - 44} {x - 54} {y - 82}z'
        part.shape(outline, fill, 2, color, stroke='#ffffff', stroke_width=8, stroke_linejoin='round')
    else:
        part.add(rect(x - 58, y - 140, 116, 106, 18, '#ffffff', part.rim('white')) + rect(x - 49, y - 131, 98, 88, 11, fill))
    if look == 'stall':
        wide, cloth = 18, ''
        for k in range(7):
            tone = tones(color if k % 2 == 0 else 'white')[1]
            left = x - 63 + k * wide
            cloth += shape(f'M{left} {y - 148}h{wide}v22q{-wide / 2} 13 {-wide} 0z', tone)
        part.add(tag('g', cloth, filter=part.rim('white')))
    middle = y - (80 if look == 'stall' else 88)
    part.image(picture, x, middle, 76 if look == 'stall' else 84)


def garden(name, sign, scene, crop, guest, paving='sand', lawn='grass', plant=None, move=None):
    """The plot before its building: people use it while they wait.

    sign is the look, colour and picture of the sign that appears when the plot is for sale. The scene is one of beds,
    pond, meadow, grove and market, with something that grows or lies there, and a guest who is always on the move.
    plant draws a tree of that city at x, y with a size and a number that makes it differ.
    """
    building = Drawing(f'{name}_locked', waits=True)
    part = plot(building, paving, lawn)
    dice, green = random.Random(name), lawn == 'grass'
    plant = plant or (lambda part, x, y, size, seed: part.tree(x, y, size, FLOOR, ('leaf', 'green')[seed % 2], seed))
    draw = SCENES[scene]
    x, y = draw(part, crop, lambda *tree: plant(part, *tree), dice, green)
    signpost(building, *sign)
    part = building.part('guest', pivot=(x, y, FLOOR), on='plot', **(move or dict(hop=.07, seconds=2)))
    part.shadow(x, y, .1, .1, FLOOR, .3, 3)
    part.picture(guest, x, y, FLOOR, .23)
    return building


def _beds(part, crop, plant, dice, green):
    """Three vegetable beds; returns where there is room for a guest."""
    for width, depth in (.13, .9), (.9, .13):
        part.flat(rounded(width, depth, .03), 'sand', FLOOR)
    plant(.36, .38, .7, 1)
    plant(.2, .42, .55, 2)
    for x, y in (.27, -.26), (-.26, .27), (-.26, -.26):
        part.shadow(x, y, .34, .34, FLOOR, .3, 3)
        part.box(x, y, FLOOR, .34, .34, .045, 'wood', top='chocolate', round=.03, soft=1)
        for dx, dy in (.085, .085), (.085, -.085), (-.085, .085), (-.085, -.085):
            part.picture(crop, x + dx, y + dy, FLOOR + .03, .15)
    return .03, .04


def _pond(part, crop, plant, dice, green):
    bends = [math.tau * i / 12 for i in range(13)]
    outline = smooth([(math.cos(t) * (.33 + .05 * math.sin(3 * t)), math.sin(t) * (.33 + .04 * math.cos(2 * t))) for t in bends],
                     4)
    part.water(moved(outline, -.06, -.06), FLOOR, [(-.1, .14, 20), (.12, -.12, 16), (-.2, -.2, 18)],
               line='#fff3d0' if green else '#ffffff')
    plant(.38, .36, .8, 1)
    plant(.41, -.36, .6, 2)
    plant(-.36, .42, .6, 3)
    for x, y, size in (-.22, .06, .15), (.1, -.24, .12):
        part.picture(crop, x, y, FLOOR - .01, size)
    return -.04, -.1


def _meadow(part, crop, plant, dice, green):
    for start, end in ((.43, -.43), (.43, .43)), ((.43, .43), (-.43, .43)), ((-.43, .43), (-.43, -.2)), ((.43, -.43),
                                                                                                        (-.2, -.43)):
        part.fence(start, end, .1)
    plant(.33, .33, .85, 1)
    for _ in range(16):
        x, y = dice.uniform(-.36, .36), dice.uniform(-.36, .36)
        part.oval(*at(x, y, FLOOR), 4, 3.2, dice.choice(('#ffffff', '#ffd23e', '#ff82ad')) if green else '#b9ccf7')
    for x, y, size in (-.26, .28, .2), (.3, -.24, .17):
        part.shadow(x, y, size / 2, size / 2, FLOOR, .3, 3)
        part.picture(crop, x, y, FLOOR, size)
    return -.18, -.14


def _grove(part, crop, plant, dice, green):
    """Trees around a blanket with a picnic."""
    for k, (x, y) in enumerate([(.38, .38), (.1, .42), (.42, .08), (-.3, .42), (.42, -.3)]):
        plant(x, y, (.95, .75, .8, .8, .7)[k], k)
    blanket = moved(rounded(.4, .4, .03), -.12, -.1)
    part.flat(blanket, 'white', FLOOR)
    part.lines([((-.32, -.1 + k * .1), (.08, -.1 + k * .1)) for k in (-1.5, -.5, .5, 1.5)], '#f7434f', 7, .55, FLOOR)
    part.lines([((-.12 + k * .1, -.3), (-.12 + k * .1, .1)) for k in (-1.5, -.5, .5, 1.5)], '#f7434f', 7, .55, FLOOR)
    part.picture(crop, -.06, -.04, FLOOR, .17)
    person(part, -.34, .12, 'blue', FLOOR, 1.3)
    person(part, .1, -.34, 'yellow', FLOOR, 1.3)
    return -.22, -.2


def _market(part, crop, plant, dice, green):
    """Crates under parasols."""
    plant(.4, .4, .75, 1)
    for x, y, colors in (-.24, .26, ('red', 'white')), (.28, -.24, ('teal', 'white')):
        part.parasol(x, y, colors, 1.05, FLOOR)
    for x, y in (-.27, -.02), (0, -.28):
        part.shadow(x, y, .17, .17, FLOOR, .3, 3)
        part.box(x, y, FLOOR, .19, .19, .08, 'wood', top='toast', round=.02, soft=1)
        part.picture(crop, x, y, FLOOR + .05, .19)
    person(part, -.4, .1, 'purple', FLOOR, 1.3)
    person(part, .1, -.42, 'orange', FLOOR, 1.3)
    return -.27, -.3


SCENES = {'beds': _beds, 'pond': _pond, 'meadow': _meadow, 'grove': _grove, 'market': _market}


# People and vehicles

def person(part, x, y, color='red', z=0, size=1.0):
    """A guest, as small as a chessman."""
    part.shadow(x, y, .035 * size, .035 * size, z, .3, 2)
    part.revolve(x, y, z, [(.028 * size, 0), (.03 * size, .02 * size), (.017 * size, .075 * size)], color, 0, soft=.6)
    part.ball(x, y, z + .1 * size, .026 * size, ('#f2b48c', '#8a5540', '#ffd0ab')[int((x - y) * 97) % 3])


def truck(part, x, y, z, color, stripe, along='x'):
    """A food truck; its window opens towards the viewer."""
    def piece(offset, length, low, height, tone, top=None, width=.27):
        if along == 'x':
            return part.box(x + offset, y, z + low, length, width, height, tone, top, .045)
        return part.box(x, y + offset, z + low, width, length, height, tone, top, .045)

    part.shadow(x, y, *((.56, .27) if along == 'x' else (.27, .56)), z, .38, 4)
    piece(0, .53, .035, .05, 'navy', width=.24)
    body = piece(.07, .42, .07, .34, color, 'white')
    cab = piece(-.2, .16, .07, .17, stripe)
    piece(-.18, .13, .24, .1, 'glass', stripe)
    side, front = (body[1], cab[0]) if along == 'x' else (body[0], cab[1])
    side.panel(0, .02, .41, .05, stripe, .005)
    side.window(.02, .11, .27, .14, 'white', 'lamp', bars=0)
    side.awning(.02, .3, .33, .11, .05, (stripe, 'white'), 7)
    for u in -.085, .085:
        front.flat(dot(0, 0, 8, '#fff3a8'), u, .06)
    for offset in -.19, .17:
        place = (x + offset, y - .135, z + .055, 45) if along == 'x' else (x - .135, y + offset, z + .055, -45)
        wheel = Wall(part, *place, 1)
        wheel.flat(dot(0, 0, 17, '#352c60') + dot(0, 0, 15, '#4b4180') + dot(0, 0, 7.5, '#e4dcf4'))


def traffic(city, name, color, left, right, front, back, taxi=False, lane=.07):
    """A car that drives around some blocks; the lines of the streets are counted in blocks from the headquarters."""
    x, far, y, deep = ((line * STREET + aside) for line, aside in ((left, -lane), (right, lane), (front, -lane), (back, lane)))
    corners = [(x, y), (far, y), (far, deep), (x, deep), (x, y)]
    ways = [0]
    for (a, b), (c, d) in zip(corners, corners[1:]):
        ways.append(ways[-1] + abs(c - a) + abs(d - b))
    ways, seconds = [way / ways[-1] for way in ways], round(ways[-1] / .3)
    start = at(*corners[0])
    points = [(way, [(px - start[0]) / UNIT, (py - start[1]) / UNIT]) for way, (px, py) in
              zip(ways, (at(*corner) for corner in corners))]
    for along, seen in ('x', [(0, True), (ways[1], False), (ways[2], True), (ways[3], False), (1, True)]), \
            ('y', [(0, False), (ways[1], True), (ways[2], False), (ways[3], True), (1, False)]):
        part = city.part(f'{name}_{along}', pivot=(*corners[0], 0), round=points, seen=seen, seconds=seconds)
        car(part, *corners[0], color, along, taxi)


def car(part, x, y, color, along='x', taxi=False):
    long, wide = (.17, .085) if along == 'x' else (.085, .17)
    cabin = (long * .6, wide * .86) if along == 'x' else (long * .86, wide * .6)
    part.shadow(x, y, long, wide, 0, .35)
    part.box(x, y, .012, long, wide, .04, color, round=.025)
    part.box(x, y, .052, *cabin, .035, 'glass', color, round=.02)
    if taxi:
        part.box(x, y, .087, .025, .025, .014, 'white', round=.004)


def boat(part, x, y, size=1.0, color='red'):
    hull = smooth([(-.2, 0), (-.12, -.065), (.08, -.07), (.22, 0), (.08, .07), (-.12, .065), (-.2, 0)], 4)[:-1]
    part.flat([(x + px * size * 1.25 + .02, y + py * size * 1.3 - .03) for px, py in hull], '#2f8fe0', 0, .5)
    part.slab([(px * size, py * size) for px, py in hull], 0, .06 * size, color, top='white', x=x, y=y, flare=1.12)
    part.bar((x, y, .05 * size), (x, y, .52 * size), .012 * size, 'brown')
    for tip, color in (.2, 'white'), (-.17, 'yellow'):
        (ax, ay), (bx, by) = at(x + tip * .06, y, .5 * size), at(x + tip * .06, y, .1 * size)
        cx, cy = at(x + tip * size, y, .12 * size)
        light, plain, shade = tones(color)
        bend = f'{(ax + cx) / 2 + tip * 70 * size:.1f} {(ay + cy) / 2 - 8 * size:.1f}'
        sail = f'M{ax:.1f} {ay:.1f}Q{bend} {cx:.1f} {cy:.1f}L{bx:.1f} {by:.1f}z'
        part.shape(sail, part.gradient([(0, light), (1, mix(plain, shade, .4))], ax, ay, cx, cy))


# The ground

def streets(part, columns, rows, color='asphalt'):
    """Streets between the blocks of these columns and rows, counted from the headquarters, and pavements around the blocks."""
    left, right, front, back = ((line - .5) * STREET for line in (columns[0], columns[-1] + 1, rows[0], rows[-1] + 1))
    outline = rounded(right - left + .38, back - front + .38, .3, 8)
    part.flat(moved(outline, (left + right) / 2, (front + back) / 2), color)
    # Half a block at a time, so that the dashes begin anew at each crossing.
    marks = []
    for i in range(2 * len(columns)):
        a = left + i * STREET / 2
        marks += [((a, front + j * STREET), (a + STREET / 2, front + j * STREET)) for j in range(len(rows) + 1)]
    for j in range(2 * len(rows)):
        a = front + j * STREET / 2
        marks += [((left + i * STREET, a), (left + i * STREET, a + STREET / 2)) for i in range(len(columns) + 1)]
    part.lines(marks, '#fff3c4', 2.6, .85, dashes='13 13')
    for i in columns:
        for j in rows:
            part.flat(moved(rounded(1.13, 1.13, .15), i * STREET, j * STREET), 'stone')
    for i in columns[1:]:
        for j in rows[1:]:
            x, y = (i - .5) * STREET, (j - .5) * STREET
            stripes = [(stripe - 1.5) * .052 for stripe in range(4)]
            part.lines([((x + .14, y + u), (x + .24, y + u)) for u in stripes], '#ffffff', 4.5, .9)
            part.lines([((x + u, y + .14), (x + u, y + .24)) for u in stripes], '#ffffff', 4.5, .9)


def house(part, x, y, color, roof, height=.3):
    """A quiet neighbour, paler than what the players build."""
    part.shadow(x, y, .36, .36)
    for wall in part.box(x, y, 0, .34, .34, height, color, round=.02):
        wall.windows(2, max(1, int(height / .17)), .05, .075, .085, .05, .07, bars=0, sill=False)
    if roof == 'flat':
        part.box(x, y, height, .37, .37, .03, 'white', round=.02)
    else:
        part.hip(x, y, height, .4, .4, .17, roof, .4)


QUIET = [('#f7dfc9', '#e8a07e'), ('#dde3f6', 'flat'), ('#f6ecdf', '#8cc8bd'),
         ('#f3d3d0', 'flat'), ('#fbeccb', '#e59a8c'), ('#e7dff2', '#a3b3e4')]
CORNERS = (.24, .24), (.24, -.22), (-.22, .24), (-.22, -.22)


def neighbours(part, x, y, kind):
    """A block of quiet houses and trees; kind is a number that makes it differ from the next one."""
    for k, (dx, dy) in enumerate(CORNERS):
        if (kind + k) % 4 == 3:
            part.tree(x + dx, y + dy, .9, 0, 'green' if k % 2 else 'leaf', k)
            part.tree(x + dx - .17, y + dy - .02, .7, 0, 'leaf', k)
        else:
            house(part, x + dx, y + dy, *QUIET[(kind * 2 + k) % 6], (.3, .48, .36, .3)[(kind + k) % 4])


def park(part, x, y, kind):
    """A green block; low, so that it hides nothing behind it."""
    for width, depth in (.12, 1), (1, .12):
        part.flat(moved(rounded(width, depth, 0), x, y), 'sand')
    if kind % 3 == 0:
        for radius, color in (.3, 'sand'), (.25, 'stone'), (.21, 'water'):
            part.disc(x, y, 0, radius, color)
        part.cylinder(x, y, 0, .05, .09, 'stone', top='water')
        part.ball(x, y, .13, .03, 'white')
    elif kind % 3 == 1:
        bends = [math.tau * i / 12 for i in range(13)]
        pond = smooth([(math.cos(t) * (.3 + .07 * math.sin(3 * t)), math.sin(t) * (.27 + .05 * math.cos(2 * t)))
                       for t in bends], 4)
        part.water(moved(pond, x, y), line='#fff3d0')
        part.picture('duck', x + .08, y + .05, 0, .11)
        part.picture('duck', x - .1, y - .03, 0, .08)
    else:
        part.disc(x, y, 0, .26, 'sand')
        part.parasol(x, y, ('red', 'white'), .9)
    for k, (dx, dy) in enumerate([(.15, -.3), (.3, -.02), (-.28, -.12)]):
        person(part, x + dx, y + dy, ('red', 'blue', 'yellow', 'purple', 'teal')[(kind + k) % 5])
    for k, (dx, dy) in enumerate([(.36, .36), (.36, -.36), (-.36, .36)]):
        part.tree(x + dx, y + dy, (.95, .8, .8)[k], 0, ('leaf', 'green')[(k + kind) % 2], k)
    part.bush(x - .36, y - .36, 0, .055, flowers=('pink', 'yellow', 'red')[kind % 3], seed=kind)


def sea(part):
    """Water on the whole part, with small waves."""
    left, top, width, height = part.frame
    fill = part.gradient([(0, '#6fd6f7'), (.5, '#43b7f3'), (1, '#3a93e6')], left, top, left + width * .4, top + height)
    part.add(rect(left - 4, top - 4, width + 8, height + 8, 0, fill))
    dice = random.Random(4)
    for _ in range(95):
        part.wave(left + dice.random() * width, top + dice.random() * height, dice.uniform(14, 30), dice.uniform(.25, .6))


def island(part, x, y, outline, z=-.04, steps=((1.15, .16), (1.1, .22), (1.05, .4))):
    """Land with a beach and light water around it; steps are how far the shallows reach, and how light they are."""
    for grow, alpha in steps:
        part.flat([(x + px * grow, y + py * grow) for px, py in outline], '#a9f0fb', z * 2, alpha)
    part.slab([(px * 1.015, py * 1.015) for px, py in outline], z * 2.5, -z, 'sand', x=x, y=y)
    part.slab(outline, z, -z, 'stone', top='grass', x=x, y=y)


def cloud(part, x, y, size):
    """x and y on the screen, in units from the middle."""
    part.puffs([((x + dx * size) * UNIT, (y + dy * size) * UNIT, radius * size * UNIT) for dx, dy, radius in
                ((-.42, .05, .22), (.42, .06, .2), (-.17, -.08, .3), (.17, -.03, .28), (0, .08, .24))])
