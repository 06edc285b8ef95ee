"""Writes the template whose picture is the tileset of the level maps, a tile for each kind of item:

    python3 tools/pictures/level_tiles.py > /tmp/tiles.json
    build/debug/tools/show /tmp/tiles.json content/levels/items.png 640 576
"""

import json

# By the tile's number: a picture, and perhaps the hits that it takes.
ITEMS = {
    1: "tomato", 2: "cheese", 3: "garlic", 4: "blueberries", 5: "broccoli", 7: "goal_donuts",
    21: "helibomb", 22: "rocket", 23: "dynamite", 24: "mirror_ball", 27: "goal_ice_box",
    31: "goal_box 1", 32: "goal_box 2", 33: "goal_box 3", 34: "goal_box 4",
    41: "goal_cookie_jar", 42: "goal_gnome", 43: "goal_bush", 44: "goal_chocolate 1", 45: "goal_chocolate 2",
    51: "goal_biscuit 1", 52: "goal_biscuit 2", 53: "goal_biscuit 3", 55: "goal_mushroom",
    61: "goal_candy_stick", 62: "goal_jam", 64: "goal_popsicle", 71: "goal_blender",
}
# A text on a ground of its own.
SIGNS = {
    11: ("group 1", "#3E7BD6"), 12: ("group 2", "#2C9C5A"), 13: ("group 3", "#C9862B"),
    14: ("group 4", "#B1458F"), 15: ("group 5", "#7A7F8C"), 16: ("queue\nabove", "#D64545"),
    25: ("empty", "#4C3283"), 26: ("bar", "#222222"), 28: ("covered", "#8A8A99"), 54: ("stick\nup", "#E7A9C4"),
}


def ground(color):
    return {"RectTransform": {"size": [62, 62]}, "Image": {"sprite": "white", "color": color}}


def label(text, size, at):
    return {
        "RectTransform": {"size": [60, 60], "anchored": at},
        "Label": {"text": text, "size": size, "smallestSize": 9, "font": "lilita_one", "outline": 0.15},
    }


def tile(number):
    if number in SIGNS:
        text, color = SIGNS[number]
        return {"ground": ground(color), "sign": label(text, 17, [0, 0])}
    if number in ITEMS:
        picture, _, hits = ITEMS[number].partition(" ")
        return {
            "ground": ground("#61449A"),
            "picture": {
                "RectTransform": {"size": [54, 54]},
                "Image": {"sprite": picture, "preserveAspect": True},
            },
            "hits": label(hits, 24, [16, -17]),
        }
    return {}


tiles = {f"tile{number:02}": {"RectTransform": {}, "children": tile(number)} for number in range(1, 91)}
grid = {
    "RectTransform": {"anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0]},
    "GridLayout": {"cell": [64, 64]},
    "children": tiles,
}
print(json.dumps({"Canvas": {"reference": [640, 576]}, "children": {"grid": grid}}))
