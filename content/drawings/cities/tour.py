"""The tour through the landmarks of each city."""
from cities import ep01_ny, ep02_tokyo, ep03_arctic
from kit.drawing import Drawing
from kit.party import medal, ribbon
from kit.shapes import sparkle, star

# What stands for each city's tour: its colour, a landmark, and how large that is.
SIGNS = {'ep01_ny': ('blue', ep01_ny.cheesecake_tower, .44), 'ep02_tokyo': ('pink', ep02_tokyo.tempura_tower, .44),
         'ep03_arctic': ('teal', ep03_arctic.popsicle_lighthouse, .44)}


def buttons():
    """The round picture beside the map that leads to the tour."""
    for city, (color, landmark, size) in SIGNS.items():
        canvas = Drawing(f'{city}_episode_city_tour_button', 256, 256).part()
        canvas.shade(128, 148, 118, 104, .4)
        medal(canvas, color, 128, 132, 112)
        canvas.put(landmark(), 128, 206, size, without=('plot',))
        canvas.image('ticket', 186, 196, 92, -18)
        yield canvas


def city_tour_reward_logo():
    """Over what the tour brings."""
    canvas = Drawing('city_tour_reward_logo', 512, 448).part()
    medal(canvas, 'blue', 256, 204, 186)
    canvas.image('ticket', 250, 176, 270, -14)
    for x, y, size in (116, 92, 26), (398, 118, 20), (388, 262, 24), (134, 270, 18):
        canvas.add(sparkle(x, y, size, '#ffffff'))
    ribbon(canvas, 256, 366, 470, 'red')
    for dx, size in (-74, 13), (0, 20), (74, 13):
        canvas.add(star(256 + dx, 344 + abs(dx) * .05, size, '#ffe45c'))
    return canvas
