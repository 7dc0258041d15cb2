"""The emblems on the posters of content/records/posters.csv, as the city's own signs draw them. It needs no Blender: python3 art/adverts.py"""
import csv
import os

from PIL import Image

from city.canvas import Canvas
from city.signs import emblem, shops

CONTENT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "content")
PIXELS = 640


def paint(shop):
    canvas = Canvas(1, 1, PIXELS)
    canvas.disc(0.5, 0.5, 0.49, shop["letters"])
    canvas.arc(0.5, 0.5, 0.455, 0.012, shop["board"])
    emblem(canvas.at(0.5, 0.5, 0.33), shop, shop["board"], shop["letters"])
    return canvas.image.resize(canvas.size, Image.LANCZOS)


if __name__ == "__main__":
    makers = {shop["name"]: shop for shop in shops()}
    with open(os.path.join(CONTENT, "records", "posters.csv"), encoding="utf-8") as table:
        for poster in csv.DictReader(table):
            file = os.path.join(CONTENT, "pictures", poster["emblem"] + ".png")
            os.makedirs(os.path.dirname(file), exist_ok=True)
            paint(makers[poster["maker"]]).save(file, optimize=True)
