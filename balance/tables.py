"""Reads the game's own tables, and those of the simulation. Everything else here works on what this returns."""
import csv
from functools import cache
from pathlib import Path

FOLDER = Path(__file__).resolve().parent
PLACES = FOLDER.parent / "content" / "records", FOLDER / "tables"


def twins():
    """Tables that lie in both places: the game and the simulation would go by different numbers."""
    return sorted(path.stem for path in PLACES[1].glob("*.csv") if (PLACES[0] / path.name).exists())


@cache
def rows(name):
    path = next(place / f"{name}.csv" for place in PLACES if (place / f"{name}.csv").exists())
    with open(path, newline="", encoding="utf-8") as f:
        return list(csv.DictReader(f))


def by_key(name):
    table = rows(name)
    first = next(iter(table[0]))
    return {row[first]: row for row in table}


def weapons():
    """Melee weapons leave the columns of guns empty."""
    unarmed = dict(
        bulletsCount="1", startDelay="0", cartridgeClipSize="0", reloadSpeed="1", maxAmmo="0", ammoType="Ammo/None", maxRange="2", alarmRange="0"
    )
    return {name: {**w, **unarmed} if w["weaponType"] == "Melee" else w for name, w in by_key("weapons").items()}


def explosions():
    """By the name of their type, as weapons give it."""
    return {name.split("/")[1]: row for name, row in by_key("explosions").items()}


def curve(text):
    """'0:1 10:5' -> a function with straight lines between the keys and flat ends."""
    keys = [tuple(map(float, key.split(":"))) for key in text.split()]

    def value(x):
        if x <= keys[0][0]:
            return keys[0][1]
        for (x0, y0), (x1, y1) in zip(keys, keys[1:]):
            if x <= x1:
                return y0 + (y1 - y0) * (x - x0) / (x1 - x0)
        return keys[-1][1]

    return value


def setting(group, field):
    return next(r["value"] for r in rows("settings") if r["group"] == group and r["field"] == field)


def resistances():
    return {
        r["resistsName"]: {kind: float(share) for kind, share in (entry.split("*") for entry in r["damageResists"].split("|"))}
        for r in rows("resists")
    }


def rewards(text):
    return [(name, float(count)) for name, count in (part.split("*") for part in text.split("|") if part)]


def mean_loot(table):
    total = 0
    for drop in by_key("loot")[table]["drops"].split("|"):
        kind, amount, chance = drop.split("*")
        if kind.endswith("Money"):
            low, high = map(float, (amount.split("-") * 2)[:2])
            a, b = map(float, chance.split("-"))
            total += (low + high) / 2 * (b - a)
    return total
