"""The special tiles that all cities share: a chest, and a place for each of the six live events.

Each function draws a tile while its event runs, or with over=True once it has ended.
"""
import math
import random

from events.tokens import BOLT, TOKENS, candle, helibomb, put, puzzle_piece, rotor, spatula, stand
from kit.drawing import Drawing
from kit.food import burger, glaze
from kit.light import SHADOW, mix, tones
from kit.party import PARTY, balloon, blast, bunting, hat, lightning, rays
from kit.shapes import dot, group, image, path, rect, shape, smooth, star, stroke, tag
from kit.solids import UNIT, Wall, around, at, rounded
from kit.town import FLOOR, person, plot

# What leads the colours of an event, from its tile to its banner.
COLORS = {'chest': 'purple', 'birthday_cake': 'pink', 'electro_chef': 'purple', 'rocket_collect': 'blue',
          'helibomb_collect': 'teal', 'dice_and_cook': 'red', 'iconic_tastes': 'navy'}


def party_plot(building, color, top='cream', lit=True):
    """Pale paving with a coloured border and lamps, which stands out on grass and on snow."""
    part = plot(building, 'stone')
    part.flat(rounded(.93, .93, .07), color, FLOOR)
    part.flat(rounded(.83, .83, .05), top, FLOOR)
    for i in range(24):
        side, along = i // 6, (i % 6 - 2.5) * .155
        x, y = ((along, .44), (.44, along), (-.44, along), (along, -.44))[side]
        px, py = at(x, y, FLOOR)
        part.oval(px, py, 4.5, 3, '#fff8d8' if lit else tones(color)[0])
    return part


def gift(part, x, y, size):
    part.shadow(x + size * .15, y + size * .25, size * .6, size * .5, FLOOR, .35, 3)
    part.picture('wrapped-gift', x, y, FLOOR - .02, size)


def waiting(name):
    """The tile before its event: a festive sign on which one sees what will come."""
    color = COLORS[name]
    light, plain, _ = tones(color)
    building = Drawing(f'{name}_locked', waits=True)
    part = party_plot(building, color)
    dice = random.Random(name)
    for i in range(26):
        x, y = at(dice.uniform(-.38, .38), dice.uniform(-.38, .38), FLOOR)
        part.oval(x, y, 4.5, 2.6, tones(PARTY[i % 6])[1], transform=f'rotate({i * 50} {x:.1f} {y:.1f})')

    x, y = at(0, 0, FLOOR)
    part = building.part('bunting', pivot=(0, 0, FLOOR))
    for side in -1, 1:
        px, py = .37 * -side, .37 * side
        part.shadow(px, py, .05, .05, FLOOR, .3, 3)
        part.bar((px, py, FLOOR), (px, py, .36), .026, 'white')
        part.ball(px, py, .36, .026, 'gold')
        bunting(part, at(px, py, .35), (x - side * 40, y - 128), 12, 4)

    part = building.part('balloons', pivot=(.3, -.02, FLOOR), sway=4, seconds=4)
    foot = at(.3, -.02, FLOOR + .1)
    for dx, dy, size, tone in (2, -122, 17, 'sky'), (33, -104, 17, 'yellow'), (16, -76, 17, 'red'):
        balloon(part, foot, foot[0] + dx, foot[1] + dy, size, tone)
    gift(building.part('weight', pivot=(.3, -.02, FLOOR)), .3, -.02, .17)

    part = building.part('sign', pivot=(0, 0, FLOOR), sway=2, seconds=4)
    part.shadow(0, 0, .3, .12, FLOOR, .35, 4)
    for foot in -.09, .09:
        part.bar((foot, -foot, FLOOR), (foot, -foot, FLOOR + .3), .04, 'white')
    gold = part.gradient([(0, '#fff0a0'), (.5, '#ffc63a'), (1, '#e07f2a')], x - 56, y - 150, x + 56, y - 40)
    paper = part.radial([(0, '#ffffff'), (.5, mix(light, '#ffffff', .45)), (1, mix(light, plain, .25))], x, y - 99, 72)
    part.add(rect(x - 59, y - 157, 118, 116, 24, gold, part.rim('gold', 2)) + rect(x - 48, y - 146, 96, 94, 15, paper))
    for i in range(16):
        side, along = i // 4, (i % 4 - 1.5) * 26
        px, py = ((along, -52.5), (along, 52.5), (-53.5, along), (53.5, along))[side]
        part.oval(x + px, y - 99 + py, 3.6, 3.6, '#fffbe0')
    emblem(part, name, x, y - 97, 92)
    part.image('ribbon', x, y - 164, 48)
    gift(building.part('gift', pivot=(-.32, -.1, FLOOR), sway=3, seconds=3), -.32, -.1, .2)
    return building


def emblem(part, name, x, y, size):
    """What stands for the event, in a square around a point on the screen."""
    if name == 'chest':
        part.put(chest(), x, y + size * .17, size * .005, without=('plot',), pose='closed')
    elif name == 'birthday_cake':
        part.put(birthday_cake(), x, y + size * .32, size * .0049, without=('plot',))
    else:
        put(part, TOKENS[name](part), x, y, size * .96, 30 if name == 'electro_chef' else 0)


# The tiles

LONG, DEEP, HIGH = .78, .5, .3      # the chest along y, along x, and up to its lid
BRIM = FLOOR + .05 + HIGH
# What rises out of it: picture, place along the chest, height, size.
REWARDS = ('coin', .25, .16, .18), ('croissant', .01, .5, .2), ('gem-stone', -.22, .3, .18), ('cupcake', .03, -.02, .25)


def barrel(part, y, long, angle, color, grow=0.0):
    """A piece of the chest's lid, which turns around its upper back edge."""
    turn, ring, ends = math.radians(angle), [], (y - long / 2, y + long / 2)
    for i in range(15):
        u = DEEP / 2 - (DEEP / 2 + grow) * math.cos(math.pi * i / 14)
        v = (.23 + grow) * math.sin(math.pi * i / 14)
        ring.append((DEEP / 2 - u * math.cos(turn) + v * math.sin(turn), BRIM + u * math.sin(turn) + v * math.cos(turn)))
    front, back = ([(px, end, pz) for px, pz in ring] for end in ends)
    sides = [[front[i - 1], back[i - 1], back[i], front[i]] for i in range(15)]
    part.solid([front, back[::-1], *sides], color, edge=1, lines=False)


def lid(part, angle):
    """The chest's lid, from its far end to the near one."""
    for y, long, color, grow in ((.36, .06, 'red', 0), (.29, .08, 'gold', .012), (0, .5, 'red', 0), (-.29, .08, 'gold', .012),
                                 (-.36, .06, 'red', 0)):
        barrel(part, y, long, angle, color, grow)
    if angle < 90:
        return
    turn, inside = math.radians(angle), []
    for u, y in (.05, .05 - LONG / 2), (.05, LONG / 2 - .05), (DEEP - .05, LONG / 2 - .05), (DEEP - .05, .05 - LONG / 2):
        inside.append(at(DEEP / 2 - u * math.cos(turn), y, BRIM + u * math.sin(turn)))
    ys = [point[1] for point in inside]
    part.shape(inside, part.gradient([(0, '#6d36b4'), (1, '#b67af5')], 0, min(ys), 0, max(ys)), stroke='#ffd75e',
               stroke_width=6, stroke_linejoin='round')


def hollow(part):
    """The inside of the chest, lined with velvet."""
    x, y, deep = DEEP / 2 - .045, LONG / 2 - .045, .2
    brim = [at(*corner, BRIM) for corner in ((-x, y), (x, y), (x, -y), (-x, -y))]
    drawing = shape(brim, '#4b2390')
    for color, a, b in ('#9a5be6', (x, y), (x, -y)), ('#6d36b4', (-x, y), (x, y)):
        drawing += shape([at(*a, BRIM), at(*b, BRIM), at(*b, BRIM - deep), at(*a, BRIM - deep)], color)
    part.add(group(drawing, clip_path=part.define('clipPath', tag('path', d=path(brim)))))


def treasure(part):
    """Coins up to its brim."""
    x, y, dice = DEEP / 2 - .045, LONG / 2 - .045, random.Random(5)
    spots = [(dice.uniform(-x + .05, x - .05), dice.uniform(-y + .05, y - .05)) for _ in range(46)]
    for cx, cy in sorted(spots, key=lambda spot: -sum(spot)):
        high = .07 * (1 - (cx / x) ** 2) * (1 - (cy / y) ** 2)
        part.disc(cx, cy, BRIM - .03 + high, .06, '#d9801f')
        part.disc(cx, cy, BRIM - .01 + high, .06, '#ffc21a', '#f0a01e')


def chest():
    """It is closed, then open, and empty in the end."""
    building, rewards = Drawing('chest'), ' '.join(f'reward_{i}' for i in range(len(REWARDS)))
    full = f'light treasure {rewards}'
    building.pose('closed', hide=f'{full} open_lid inside fallen_hat')
    building.pose('open', hide='lid lock hat fallen_hat')
    building.pose('over', hide=f'{full} lid lock hat')
    party_plot(building, 'purple')
    rays(building.part('light', pivot=(0, 0, BRIM), flicker=.06, seconds=1), *at(.1, 0, BRIM), 165)
    lid(building.part('open_lid', pivot=(DEEP / 2, 0, BRIM)), 105)

    part = building.part('box', pivot=(0, 0, FLOOR))
    part.shadow(0, 0, DEEP + .04, LONG + .04, FLOOR, .42)
    for x, y in (-.2, .34), (.2, -.34), (-.2, -.34):
        part.ball(x, y, FLOOR + .035, .045, 'gold')
    for wall in part.box(0, 0, FLOOR + .05, DEEP, LONG, HIGH, 'red', top='gold', round=.03):
        for u in -wall.width / 2 + .04, wall.width / 2 - .04:
            wall.panel(u, 0, .08, HIGH, 'gold', .01)
        wall.panel(0, 0, wall.width, .045, 'gold', .01)
        wall.panel(0, HIGH - .045, wall.width, .045, 'gold', .01)
    hollow(building.part('inside', pivot=(0, 0, FLOOR)))
    treasure(building.part('treasure', pivot=(0, 0, FLOOR)))
    for i, (name, y, z, size) in enumerate(REWARDS):
        building.part(f'reward_{i}', pivot=(0, y, BRIM + z), bob=.03, seconds=2 + i * .3).picture(name, 0, y, BRIM + z, size)
    lid(building.part('lid', pivot=(DEEP / 2, 0, BRIM)), 0)
    plate = Wall(building.part('lock', pivot=(-DEEP / 2, 0, BRIM)), -DEEP / 2, 0, BRIM, -45, .2)
    plate.porthole(.1, 0, -.02, color='cream')
    plate.flat(image('fork-and-knife', 0, -1, 36, filter=plate.part.tint('#a01c4c', '#f4575f')), 0, -.02)
    plate.part.add('')
    hat(building.part('hat', pivot=(0, 0, BRIM + .2), sway=5, seconds=3), 0, 0, BRIM + .2, 1.2)
    part = building.part('fallen_hat', pivot=(-.36, -.36, FLOOR))
    part.shadow(-.36, -.36, .16, .16, FLOOR, .3, 3)
    hat(part, -.36, -.36, FLOOR, .8)
    return building


def birthday_cake(over=False):
    """A candle for each step of the event; after it half of the cake is left."""
    building = Drawing('birthday_cake' + '_over' * over)
    party_plot(building, 'pink', lit=not over)
    z = FLOOR + .07
    part = building.part('stand', pivot=(0, 0, FLOOR))
    part.shadow(0, 0, .7, .7, FLOOR, .4)
    part.revolve(0, 0, FLOOR, [(.2, 0), (.12, .04), (.3, .07)], 'gold', .3)
    part.cylinder(0, 0, z, .47, .025, 'white')
    if over:
        half_cake(building, z + .025)
        return building

    part = building.part('base', pivot=(0, 0, z))
    part.shadow(0, 0, .6, .6, z + .025, .3, 4)
    part.cylinder(0, 0, z + .025, .41, .25, 'cream')
    part.cylinder(0, 0, z + .11, .413, .05, 'red', soft=0)
    for turn in range(-80, 81, 20):
        part.ball(*around(0, 0, .415, turn), z + .05, .035, 'pink', soft=.8)
    glaze(part, 0, 0, z + .285, .41, 'pink')

    part = building.part('top', pivot=(0, 0, z + .3))
    part.shadow(0, 0, .4, .4, z + .29, .35, 4)
    part.cylinder(0, 0, z + .28, .28, .2, 'pink')
    glaze(part, 0, 0, z + .49, .28, 'white')
    for turn in range(-100, 101, 25):
        x, y = around(0, 0, .35, turn)
        part.ball(x, y, z + .32, .036, 'white', soft=.8)
    spots = [(0, 0)] + [around(0, 0, .215, 60 * i + 30) for i in range(6)]
    for step, (x, y) in sorted(enumerate(spots, 1), key=lambda spot: -sum(spot[1])):
        part = building.part(f'candle_{step}', pivot=(x, y, z + .5), since=step, sway=2, seconds=2 + step * .1)
        stand(part, candle(part, PARTY[step % 6]), x, y, z + .49, .28)
    return building


def half_cake(building, z):
    """What the guests have left, with its layers."""
    part = building.part('half', pivot=(0, 0, z))
    outline = [around(0, 0, .4, turn) for turn in range(90, 271, 6)]
    part.shadow(.06, .06, .4, .4, z, .3, 4)
    for low, height, color in (0, .11, 'lamp'), (.11, .04, 'white'), (.15, .11, 'lamp'), (.26, .06, 'pink'):
        part.slab(outline, z + low, height, color, soft=.8)
    Wall(part, 0, 0, z + .262, 0, .8).hanging('pink', (9, 16, 5, 20, 11, 3, 15, 7))
    for turn in range(100, 261, 32):
        x, y = around(0, 0, .3, turn)
        part.ball(x, y, z + .34, .045, 'white', soft=.8)
    part.picture('strawberry', .1, .1, z + .3, .23)
    part = building.part('slice', pivot=(-.2, -.2, z))
    part.shadow(-.17, -.13, .18, .14, z, .25, 4)
    part.picture('shortcake', -.2, -.2, z - .04, .3)


def electro_chef(over=False):
    """A workshop with coils on its roof, between which the sparks fly."""
    building = Drawing('electro_chef' + '_over' * over)
    party_plot(building, 'purple', 'stone', lit=not over)
    part = building.part('walls', pivot=(0, .03, FLOOR))
    part.shadow(0, .03, .76, .7, FLOOR)
    part.box(0, .03, FLOOR, .76, .7, .05, 'navy', round=.06)
    for wall in part.box(0, .03, FLOOR + .05, .72, .66, .42, 'yellow', round=.06):
        for u in -.2, .2:
            wall.window(u, .07, .18, .2, 'white', 'glass' if over else 'purple', arch=True, bars=0)
            if not over:
                wall.flat(shape(BOLT, '#ffe45c', transform='translate(0 -6) scale(.85)'), u, .08)
        wall.door(0, .16, .25, 'purple', 'white')
        wall.awning(0, .385, .62, .09, .045, ('purple', 'white'), 9)
    z = FLOOR + .5
    part.box(0, .03, z - .04, .77, .71, .04, 'white', top='purple', round=.07)

    part = building.part('coils', pivot=(0, .03, z))
    for x, y in (-.25, .29), (.25, -.23):
        part.shadow(x - .03, y + .03, .11, .11, z, .35, 2)
        part.cylinder(x, y, z, .075, .04, 'navy')
        for ring in range(4):
            part.cylinder(x, y, z + .04 + ring * .035, .05, .025, 'orange', soft=.8)
        part.ball(x, y, z + .22, .062, 'steel' if over else 'sky')
    part.shadow(0, .03, .3, .3, z, .35, 4)
    part.cylinder(0, .03, z, .16, .04, 'navy')
    part.cylinder(0, .03, z + .04, .1, .03, 'gold')
    if over:
        hat(building.part('hat', pivot=(0, .03, z + .07)), 0, .03, z + .07, 1.3)
        return building
    x, y = at(0, .03, z + .41)
    sparks = building.part('sparks', pivot=(0, .03, z + .3))
    for seed, (px, py) in enumerate([at(-.25, .29, z + .25), at(.25, -.23, z + .25)]):
        lightning(sparks, (px, py - 8), (x + (px - x) * .42, y - 4), seed + 3)
    part = building.part('spatula', pivot=(0, .03, z + .07))
    stand(part, spatula(part, 'red'), 0, .03, z + .06, .38)
    return building


def firework(part, x, y, z, color, size=1.0):
    """A rocket on a stick."""
    part.bar((x, y, z), (x, y, z + .3 * size), .024 * size, 'wood')
    part.cylinder(x, y, z + .2 * size, .05 * size, .2 * size, color, soft=1.2)
    part.cylinder(x, y, z + .27 * size, .052 * size, .05 * size, 'white', soft=0)
    part.cone(x, y, z + .4 * size, .068 * size, .13 * size, color)


def big_rocket(part, x, y, z):
    """White with a red nose, like the one on the board."""
    for turn in -90, 90:
        fin = [(.1, .26), (.2, .14), (.24, -.02), (.1, .06)]
        points = [at(*around(x, y, radius, turn), z + height) for radius, height in fin]
        fill = part.gradient(list(zip((0, .5, 1), tones('red'))), *points[0], *points[2])
        part.shape(points, fill, 1.7, 'red', stroke=fill, stroke_width=8, stroke_linejoin='round')
    part.revolve(x, y, z, [(.07, 0), (.1, .05)], 'navy', 0)
    part.revolve(x, y, z + .05, smooth([(.11, 0), (.155, .12), (.165, .26), (.14, .42), (.115, .5)]), 'white', .5, soft=2)
    part.revolve(x, y, z + .05, [(.128, .47), (.119, .51)], 'gold', 0, soft=.8)
    part.revolve(x, y, z + .05, smooth([(.119, .5), (.085, .6), (.04, .68), (.005, .71)]), 'red', .6)
    part.curved(x, y, z + .36, .155, 0).porthole(.07)


def rocket_collect(over=False):
    """A launch pad: after the event all rockets have flown."""
    building = Drawing('rocket_collect' + '_over' * over)
    part = party_plot(building, 'blue', lit=not over)
    for radius, color in (.38, 'white'), (.34, 'red'), (.3, 'white'), (.26, 'navy'):
        part.disc(0, 0, FLOOR, radius, color)

    part = building.part('tower', pivot=(.2, .2, FLOOR))
    part.shadow(.22, .22, .2, .2, FLOOR, .35)
    for x, y in (.3, .3), (.14, .3), (.3, .14), (.14, .14):
        part.bar((x, y, FLOOR), (x, y, .95), .03, 'red')
    for level in range(4):
        low = FLOOR + .06 + level * .21
        for a, b in ((.14, .3), (.14, .14)), ((.14, .14), (.3, .14)):
            part.bar((*a, low), (*b, low + .19), .018, 'white')
            part.bar((*a, low + .2), (*b, low + .2), .022, 'red')
    part.box(.22, .22, .93, .25, .25, .04, 'yellow', round=.02)
    part.ball(.22, .22, 1.01, .035, 'lamp')

    part = building.part('table', pivot=(0, 0, FLOOR))
    part.shadow(-.02, -.02, .3, .3, FLOOR, .4)
    part.cylinder(-.02, -.02, FLOOR, .2, .06, 'steel', top='navy')
    if over:
        for x, y, color in (.07, .05, 'pink'), (-.12, .05, 'white'), (.05, -.12, 'yellow'), (-.08, -.08, 'pink'):
            part.bush(x, y, FLOOR + .06, .065, flowers=color, seed=3)
        bunting(part, at(.22, .22, .93), at(-.4, .4, .4), 12, 6, 14)
        bunting(part, at(.22, .22, .93), at(.4, -.4, .4), 12, 6, 14)
        for x, y in (-.4, .4), (.4, -.4):
            part.bar((x, y, FLOOR), (x, y, .4), .024, 'white')
            part.ball(x, y, .4, .024, 'gold')
        return building
    building.part('smoke', pivot=(-.02, -.02, FLOOR + .08), puff=.04, seconds=2).bush(-.02, -.02, FLOOR + .06, .1, 'white')
    big_rocket(building.part('rocket', pivot=(-.02, -.02, FLOOR + .1), bob=.012, seconds=.8), -.02, -.02, FLOOR + .1)
    part = building.part('fireworks', pivot=(0, 0, FLOOR))
    for x, y, color in (-.33, .33, 'green'), (-.36, .1, 'purple'), (.1, -.36, 'sky'), (.33, -.33, 'pink'):
        part.shadow(x, y, .1, .1, FLOOR, .3, 3)
        firework(part, x, y, FLOOR + .03, color, .95)
        part.cylinder(x, y, FLOOR, .055, .07, 'navy', soft=1)
    for i, (x, y, size, color) in enumerate([(-80, -146, 34, 'pink'), (82, -156, 31, 'yellow')]):
        blast(building.part(f'burst_{i}', pivot=(0, 0, 1), flicker=.2, seconds=1.2 + i * .4), x, y, size, color)
    return building


def helibomb_collect(over=False):
    """A helipad with a star; after the event the bomb has landed."""
    building = Drawing('helibomb_collect' + '_over' * over)
    party_plot(building, 'teal', lit=not over)
    part = building.part('tower', pivot=(-.1, .4, FLOOR))
    part.shadow(-.08, .4, .16, .16, FLOOR, .35)
    part.cylinder(-.1, .4, FLOOR, .07, .42, 'white')
    part.cylinder(-.1, .4, FLOOR + .16, .072, .09, 'orange', soft=0)
    part.cylinder(-.1, .4, FLOOR + .42, .09, .11, 'glass', flare=1.25)
    part.cylinder(-.1, .4, FLOOR + .53, .13, .025, 'white')
    part.dome(-.1, .4, FLOOR + .555, .1, .06, 'orange')
    part = building.part('windsock', pivot=(.4, -.1, FLOOR + .5), sway=5, seconds=2)
    part.bar((.4, -.1, FLOOR), (.4, -.1, FLOOR + .5), .02, 'white')
    px, py = at(.4, -.1, FLOOR + .48)
    for i in range(4):
        left, low, wide = px + i * 13, py + i * 2, 13 - i * 2
        sock = [(left, low - wide), (left + 13, low - wide + 4), (left + 13, low + wide), (left, low + wide)]
        fill = part.gradient(list(zip((0, .5, 1), tones(('orange', 'white')[i % 2]))), 0, py - 13, 0, py + 16)
        part.shape(sock, fill)

    part = building.part('deck', pivot=(0, 0, FLOOR))
    z = FLOOR + .1
    part.shadow(-.04, -.04, .66, .66, FLOOR, .4)
    part.cylinder(-.04, -.04, FLOOR, .36, .1, 'teal', top='navy')
    for radius, color in (.335, 'yellow'), (.3, 'navy'):
        part.disc(-.04, -.04, z, radius, color)
    px, py = at(-.04, -.04, z)
    part.add(group(star(0, 0, 38, '#ffd23e'), transform=f'translate({px:.1f} {py:.1f}) scale(1 .6)'))
    for turn in range(0, 360, 36):
        part.ball(*around(-.04, -.04, .352, turn), z + .01, .02, 'lamp' if not over else 'white')

    height = .08 if over else .34
    part = building.part('bomb_shadow', pivot=(-.04, -.04, z))
    part.oval(px, py, 30, 17, SHADOW, opacity=.22, filter=part.blur(5))
    motion = {} if over else {'bob': .03, 'seconds': 1.6}
    x, y, size = px, py - 46 - height * UNIT * .565, .46 * UNIT
    part = building.part('bomb', pivot=(-.04, -.04, z + height), **motion)
    put(part, helibomb(part), x, y, size)
    part = building.part('rotor', pivot=(-.04, -.04, z + height), **{} if over else {'spin': 1})
    put(part, rotor(part), x, y, size)
    return building


def pawn(part, x, y, z, color, size=1.0):
    part.shadow(x, y, .07 * size, .07 * size, z, .3, 2)
    part.revolve(x, y, z, [(.05 * size, 0), (.05 * size, .02 * size), (.02 * size, .1 * size)], color, .2, soft=1)
    part.ball(x, y, z + .13 * size, .036 * size, color)


def big_die(part, x, y, z, size):
    """A die with five, three and one."""
    def pips(wall, spots, color):
        for u, v in spots:
            wall.flat(dot(0, 0, size * 24, color), u * size * .27, size / 2 + v * size * .27)

    lit, dark = part.box(x, y, z, size, size, size, 'white', round=size * .18, soft=2.4)
    pips(lit, [(-1, -1), (-1, 1), (0, 0), (1, -1), (1, 1)], '#4a43a8')
    pips(dark, [(-1, 1), (0, 0), (1, -1)], '#3a348c')
    part.disc(x, y, z + size, size * .15, 'red')


def dice_and_cook(over=False):
    """A pavilion on a board game."""
    building = Drawing('dice_and_cook' + '_over' * over)
    part = plot(building, 'stone')
    part.flat(rounded(.93, .93, .07), 'white', FLOOR)
    for i in range(20):
        side, along = i // 5, (i % 5 - 2.5) * .158
        x, y = ((along, .395), (.395, -along), (-along, -.395), (-.395, along))[side]
        part.flat([(x + px, y + py) for px, py in rounded(.14, .14, .03)], PARTY[i % 6], FLOOR)
    part.flat(rounded(.62, .62, .05), 'grass', FLOOR)

    x, y, z = .06, .06, FLOOR + .05
    part = building.part('floor', pivot=(x, y, FLOOR))
    part.shadow(x, y, .56, .56, FLOOR, .38)
    part.cylinder(x, y, FLOOR, .34, .05, 'orange', top='cream')
    for turn in 180, 120, -120:
        px, py = around(x, y, .29, turn)
        part.bar((px, py, z), (px, py, z + .5), .045, 'white')
    part = building.part('burger', pivot=(x, y, z))
    if over:
        part.shadow(x, y, .4, .4, z, .35)
        part.cylinder(x, y, z, .24, .02, 'gold')
        part.dome(x, y, z + .02, .2, .17, 'steel', .9)
        part.ball(x, y, z + .21, .03, 'gold')
    else:
        burger(part, x, y, z, .8)
    part = building.part('roof', pivot=(x, y, z + .58))
    for turn in -72, 72:
        px, py = around(x, y, .3, turn)
        part.bar((px, py, z), (px, py, z + .5), .045, 'white')
    part.cylinder(x, y, z + .5, .35, .04, 'gold')
    part.skirt(x, y, z + .55, .34, .06, .07, ('red', 'white'), 18)
    part.cylinder(x, y, z + .54, .34, .03, 'white', top='red')
    if over:
        part.cylinder(x, y, z + .57, .13, .04, 'white', top='yellow')
        building.part('flag', pivot=(x, y, z + .61), sway=2, seconds=3).flag(x, y, z + .61, .3, 'sky')
    else:
        part = building.part('die', pivot=(x, y, z + .58), bob=.03, seconds=1.4)
        part.shadow(x, y, .3, .3, z + .57, .4)
        big_die(part, x, y, z + .58, .34)
    part = building.part('pawns', pivot=(-.3, -.3, FLOOR))
    if over:
        part.shadow(-.32, -.32, .16, .16, FLOOR, .35, 3)
        big_die(part, -.32, -.32, FLOOR, .17)
    for px, py, color in (-.395, .24, 'sky'), (-.395, -.08, 'yellow'), (.08, -.395, 'red'):
        pawn(part, px, py, FLOOR, color, 1.25)
    return building


def dish_picture(part, x, y, size, frame='gold'):
    """A puzzle of four pieces in its frame; x and y are its middle on the screen."""
    half, knob = size / 2, size * .09
    light, plain, shade = tones(frame)
    wood = part.gradient([(0, light), (.5, plain), (1, shade)], x - half, y - half, x + half, y + half)
    paper = part.gradient([(0, '#c4f1ff'), (1, '#66c9fc')], x, y - half, x, y + half)
    seams = ''
    for dx, dy in (0, -1), (0, 1), (-1, 0), (1, 0):
        ax, ay = x + dx * half * .45, y + dy * half * .45
        seams += f'M{x} {y}L{ax - dx * knob} {ay - dy * knob}A{knob} {knob} 0 1 {int(dx + dy > 0)}'
        seams += f' {ax + dx * knob} {ay + dy * knob}L{x + dx * half * .84} {y + dy * half * .84}'
    part.add(rect(x - half, y - half, size, size, size * .16, wood, part.rim(frame, 2))
             + rect(x - half * .82, y - half * .82, size * .82, size * .82, size * .08, paper)
             + image('steaming-bowl', x - half * .74 + size * .74 / 2, y - half * .78 + size * .74 / 2, size * .74)
             + stroke(seams, '#fff', 2, opacity=.6))


def iconic_tastes():
    """A museum with rolling pins for columns. This event never ends."""
    building = Drawing('iconic_tastes')
    party_plot(building, 'navy')
    part = building.part('steps', pivot=(0, 0, FLOOR))
    part.shadow(-.02, .03, .8, .74, FLOOR, .38)
    for i in range(3):
        part.box(.02 + i * .02, 0, FLOOR + i * .03, .84 - i * .06, .78 - i * .03, .03, 'stone', round=.02, soft=1)
    z, high = FLOOR + .09, .36
    part = building.part('hall', pivot=(.1, 0, z))
    part.shadow(.1, 0, .54, .64, z)
    lit, dark = part.box(.1, 0, z, .52, .62, high, 'cream', round=.02)
    lit.door(0, .17, .28, 'red', 'gold')
    for u, name in (-.12, 'sushi'), (.13, 'pizza'):
        dark.sign(u, .08, .21, .23, 'white', 'gold', name)
    for i in range(4):
        y = .27 - i * .18
        part.shadow(-.27, y, .07, .07, z, .3, 3)
        part.cylinder(-.27, y, z, .028, high, 'red', soft=.8)
        part.cylinder(-.27, y, z + .045, .048, high - .09, 'toast')
    part = building.part('roof', pivot=(.05, 0, z + high))
    part.box(.045, 0, z + high, .75, .72, .045, 'white', round=.02)
    top = z + high + .045
    part.gable(.045, 0, top, .77, .76, .17, 'red')
    for i in range(6):
        x = .33 - i * .12
        seam = path([at(x, -.02, top + .16), at(x, -.37, top + .005)], False)
        part.stroke(seam, '#a01c4c', 2.5, opacity=.28)
    front = Wall(part, .045 - .385, 0, top, -45, .7)
    fill = part.gradient([(0, '#ffffff'), (1, '#ffe8c2')], 0, -40, 0, 0)
    front.flat(shape('M-72 -5L0 -35L72 -5z', fill, stroke=fill, stroke_width=5, stroke_linejoin='round'))
    front.porthole(.035, 0, .065, color='yellow')
    part = building.part('piece', pivot=(0, 0, top + .16), sway=6, seconds=3)
    part.cylinder(0, 0, top + .15, .07, .05, 'gold')
    stand(part, puzzle_piece(part), 0, 0, top + .12, .37)
    part = building.part('guests', pivot=(-.4, -.2, FLOOR))
    for x, y, color in (-.43, .1, 'blue'), (-.42, -.04, 'red'), (.2, -.43, 'purple'):
        person(part, x, y, color, FLOOR, 1.3)
    return building


def tiles():
    yield from map(waiting, ('chest', 'iconic_tastes'))
    for draw in birthday_cake, electro_chef, rocket_collect, helibomb_collect, dice_and_cook:
        yield from (waiting(draw.__name__), draw(), draw(over=True))
