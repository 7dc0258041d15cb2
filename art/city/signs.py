"""The boards above shops, one below the other: the names of the plan's businesses in our own capitals."""
import ast
import json
import os
import re

import numpy as np

from city.paint import rgb

HERE = os.path.dirname(os.path.abspath(__file__))
ROW, WIDTH = 64, 1024


def glyphs():
    """The outlines of the display face, as its script draws them."""
    with open(os.path.join(HERE, "..", "fonts", "signal.py"), encoding="utf-8") as file: source = ast.parse(file.read())
    values = {}
    for statement in source.body:
        if not isinstance(statement, ast.Assign) or not isinstance(statement.targets[0], ast.Name): continue
        try: values[statement.targets[0].id] = eval(compile(ast.Expression(statement.value), "glyphs", "eval"), {}, dict(values))
        except Exception: continue
    return values["GLYPHS"]


def shops():
    with open(os.path.join(HERE, "..", "..", "content", "city", "city.json"), encoding="utf-8") as file: text = file.read()
    part = re.search(r'"shops": (\[\s*\{.*?\n  \]),', text, re.S).group(1)
    return json.loads(re.sub(r"//.*", "", part))


def inside(outline, x, y):
    """Even-odd rule for every pixel at once."""
    found = np.zeros(x.shape, bool)
    for (ax, ay), (bx, by) in zip(outline, outline[1:] + outline[:1]):
        if ay == by: continue
        crosses = ((ay > y) != (by > y)) & (x < (bx - ax) * (y - ay) / (by - ay) + ax)
        found ^= crosses
    return found


def write(text, letters, height):
    """The text as shares of covered pixels, four looks a pixel each way."""
    fine, pen, shapes = 4, 0.0, []
    for letter in text.upper():
        if letter == " ":
            pen += 26
            continue
        outlines = []
        for outline in letters.get(letter, letters["-"]):
            hole = outline.startswith("~")
            points = [tuple(float(v) for v in pair.split(",")) for pair in outline.lstrip("~").split()]
            outlines.append((hole, points))
        wide = max(x for _, points in outlines for x, _ in points)
        shapes.append((pen, outlines))
        pen += wide + 8
    scale = height * fine / 70
    picture = np.zeros((height * fine + 10 * fine, int(pen * scale) + fine), bool)
    y, x = np.meshgrid((np.arange(picture.shape[0]) + 0.5) / scale - 3, (np.arange(picture.shape[1]) + 0.5) / scale, indexing="ij")
    for start, outlines in shapes:
        for hole, points in outlines:
            covered = inside([(px + start, py) for px, py in points], x, y)
            picture = picture & ~covered if hole else picture | covered
    rows, columns = picture.shape[0] // fine, picture.shape[1] // fine
    return picture[:rows * fine, :columns * fine].reshape(rows, fine, columns, fine).mean(axis=(1, 3))


def boards():
    letters, names = glyphs(), shops()
    atlas = np.ones((len(names) * ROW, WIDTH, 3))
    for i, shop in enumerate(names):
        board, ink = rgb(shop["board"][1:]), rgb(shop["letters"][1:])
        area = atlas[i * ROW:(i + 1) * ROW]
        area[...] = board
        area[[4, 5, ROW - 6, ROW - 5], 8:WIDTH - 8] = ink * 0.6 + board * 0.4
        text = write(shop["name"], letters, 34)
        if text.shape[1] > WIDTH - 60: text = text[:, np.linspace(0, text.shape[1] - 1, WIDTH - 60).astype(int)]
        top, left = (ROW - text.shape[0]) // 2 + 2, (WIDTH - text.shape[1]) // 2
        where = area[top:top + text.shape[0], left:left + text.shape[1]]
        where[:] = where * (1 - text[..., None]) + ink * text[..., None]
    return atlas
