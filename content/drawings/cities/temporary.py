"""What stands for a building that is still to be drawn."""
from kit.drawing import Drawing
from kit.town import FLOOR, plot


def temporary_building():
    building = Drawing('temporary_building')
    plot(building, 'white')
    part = building.part('house', pivot=(0, 0, FLOOR))
    part.shadow(0, 0, .6, .6, FLOOR)
    for wall in part.box(0, 0, FLOOR, .56, .56, .34, 'white', round=.03):
        wall.door(0, .17, .24, 'white')
    part.hip(0, 0, FLOOR + .34, .68, .68, .26, 'white', .3)
    return building
