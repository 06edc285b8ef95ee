"""Draws the tileset of the level maps, a tile for each kind of item, from the content that was packed last:

    python3 tools/pictures/level_tiles.py
"""

import json
import pathlib
import re
import subprocess
import tempfile

ROOT = pathlib.Path(__file__).parents[2]


def read(path):
    return re.sub(r"^\s*//.*", "", (ROOT / path).read_text(), flags=re.MULTILINE)


CONSTANTS = dict(re.findall(r"int (\w+) = (\d+);", read("game/board/data/ItemId.h")))
ICONS = json.loads(read("content/bundles/common/goal_icons.goals.json")) | {
    "special_helibomb": "helibomb", "special_rocket": "rocket", "special_tnt": "dynamite",
    "special_discoball": "mirror_ball",
}

# By the tile's number: a picture, and perhaps the hits that it takes. Obstacles with several layers have a tile for
# each number of them.
ITEMS = {}
for name, number, rest in re.findall(r'\{\.Name = "(\w+)",\s*\.Id = (\w+)([^}]*)', read("game/board/data/ItemId.cpp")):
    first = int(CONSTANTS.get(number, number))
    layers = re.search(r"\.Layers = (\d+)", rest)
    if name in ICONS:
        ITEMS[first] = (ICONS[name], "")
    elif (ROOT / f"content/bundles/item_{name}").exists():
        count = int(layers[1]) if layers else 1
        ITEMS |= {first + i: ("goal_" + name, str(i + 1) if layers else "") for i in range(count)}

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
        picture, hits = ITEMS[number]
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
with tempfile.TemporaryDirectory() as folder:
    template = pathlib.Path(folder) / "tiles.json"
    template.write_text(json.dumps({"Canvas": {"reference": [640, 576]}, "children": {"grid": grid}}))
    subprocess.run(
        [ROOT / "build/debug/tools/show", template, ROOT / "content/levels/items.png", "640", "576"], check=True
    )
