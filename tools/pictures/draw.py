#!/usr/bin/env python3
"""draw.py CONTENT FOLDER LIST: writes what the code in CONTENT/drawings draws as SVG files into FOLDER.

For each drawing there is also a file that says how its pictures make up a template, and LIST tells which. All files are
named after what is in them, so only what is new has to be written. Only the packer needs to call it.
"""
import hashlib
import importlib
import inspect
import json
import os
import pathlib
import subprocess
import sys
import traceback
from concurrent.futures import ProcessPoolExecutor

from kit import game, render
from kit.drawing import Drawing, Part
from kit.whole import whole

# In pixels.
LARGE = 300_000


def makers(folder):
    """All functions without parameters in the modules of each area, as module and name."""
    for file in sorted(folder.glob('*/*.py')):
        module = f'{file.parent.name}.{file.stem}'
        for name, make in inspect.getmembers(importlib.import_module(module), inspect.isfunction):
            if make.__module__ == module and not inspect.signature(make).parameters:
                yield module, name


def drawings(module, name):
    """What a function returns or yields, whole drawings or a part of each."""
    made = getattr(importlib.import_module(module), name)()
    for one in made if inspect.isgenerator(made) else [made]:
        if isinstance(one, (Drawing, Part)):
            yield one.drawing if isinstance(one, Part) else one


def keep(folder, content, ending):
    """Writes a file named after its content."""
    name = hashlib.sha256(content.encode()).hexdigest()[:32] + ending
    if not (folder / name).exists():
        unfinished = folder / f'{name}.{os.getpid()}'
        unfinished.write_text(content)
        unfinished.rename(folder / name)
    return name


def draw(job):
    """The tables of all that a function draws, by its name; and the finished pictures that others are cut out of."""
    source, module, name, folder = job
    tables, finished = {}, {}
    try:
        written = source / module.split('.')[0] / 'clips.json'
        clips = json.loads(written.read_text()) if written.exists() else {}
        for drawing in drawings(module, name):
            table = tables[drawing.name] = drawing.table(clips.get(drawing.name))
            pictures = []
            for part in drawing.parts.values():
                if isinstance(part, Part):
                    about, scale = table['parts'][part.name], drawing.scale * part.density
                    about['file'] = keep(folder, render.prepare(part.svg(), part.bounds(), scale), '.svg')
                    pictures.append((about, (about['file'], *render.pixels(*part.bounds()[2:], scale))))
            # Large ones are drawn side by side on several cores. And what lies in a sheet can't name other files.
            alone = [[picture] for picture in pictures if drawing.finished or picture[1][1] * picture[1][2] > LARGE]
            for some in [*alone, [picture for picture in pictures if [picture] not in alone]]:
                svg, places = render.sheet([file for _, file in some])
                name = some[0][1][0] if len(some) == 1 else keep(folder, svg, '.svg')
                for (about, _), place in zip(some, places):
                    about['sheet'], about['cut'] = name, place
            for file, other in drawing.finished.items():
                if not (folder / file).exists():
                    finished[file] = keep(folder, render.prepare(other.svg(), other.bounds()), '.svg')
    except Exception as error:
        lines = [line for line in traceback.extract_tb(error.__traceback__) if '/drawings/' in line.filename]
        place = f'{lines[-1].filename}:{lines[-1].lineno}' if lines else f'{module}.{name}'
        raise SystemExit(f'{place}: {error!r}')
    return tables, finished


def finish(job):
    folder, target, source = job
    unfinished = f'{target}.{os.getpid()}'
    subprocess.run(['rsvg-convert', '--unlimited', '--output', unfinished, source], check=True, cwd=folder)
    os.rename(folder / unfinished, folder / target)


def main(content, folder, result):
    folder, source = pathlib.Path(folder).resolve(), pathlib.Path(content, 'drawings').resolve()
    sys.path.append(str(source))
    with ProcessPoolExecutor() as pool:
        found = list(pool.map(draw, [(source, *maker, folder) for maker in makers(source)]))
        list(pool.map(finish, {(folder, *pair) for _, finished in found for pair in finished.items()}))
    tables, files = {}, {}
    for drawn, _ in found:
        for name in drawn:
            if name in tables:
                sys.exit(f'{source}: "{name}" is drawn twice')
        tables |= drawn
    for name, table in tables.items():
        about = game.describe(name, table)
        about['whole'] = {pose: keep(folder, whole(tables, name, pose), '.svg') for pose in ['', *table.get('poses', ())]}
        files[name] = keep(folder, json.dumps(about), '.json')
    pathlib.Path(result).write_text(json.dumps(files, indent=0))


if __name__ == '__main__':
    if len(sys.argv) != 4:
        sys.exit(__doc__)
    main(*sys.argv[1:])
