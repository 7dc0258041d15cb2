"""The quests as the game's own files have them: when they open, what they pay, and whom one beats there. How long they take stands in tables/quest-times.csv."""
import json
import re
from functools import cache

from tables import FOLDER, by_key, mean_loot, rows

CONTENT = FOLDER.parent / "content"
STORY = "The Missing Hill"


def read(path):
    """The game's JSON, which has remarks."""
    text = re.sub(r'("(?:\\.|[^"\\])*")|//[^\n]*', lambda match: match[1] or "", path.read_text(encoding="utf-8"))
    return json.loads(re.sub(r",(\s*[\]}])", r"\1", text))


class Pay:
    """What one completion brings; of a rated game, with all its stars."""

    def __init__(self, parts):
        self.experience, self.things = 0, {}
        for part in parts:
            self.experience += part.get("experience", 0)
            for name, count in part.get("items", {}).items():
                self.things[name] = self.things.get(name, 0) + count
        self.money, self.gems = (self.things.pop(f"Currency/{name}", 0) for name in ("Money", "Gems"))


class Quest:
    def __init__(self, row):
        self.key, self.difficulty = row["questId"], int(row["difficulty"])
        self.hour, self.minutes = float(row["typical hour"]), float(row["minutes"])
        self.script_minutes = float(row["script seconds"]) / 60 if row["script seconds"] else None
        data, (line, before) = read(CONTENT / "quests" / f"{self.key}.json"), lines().get(self.key, ("", None))
        stars, pays = data.get("stars"), data.get("rewards", [{}])
        self.first = Pay([star["first"] for star in stars] if stars else pays[:1])
        self.again = Pay([star["again"] for star in stars] if stars else pays[1:2])
        self.tries = 2 if stars else 1
        self.is_story, self.repeats = line == STORY, data.get("isRepeatable", False)
        self.is_date = any(self.key == date for stage in stages() for date, _ in stage["dates"])
        self.comes_by_itself = data.get("manualActivation", False) and not line
        self.is_game = self.repeats and not (self.is_date or self.comes_by_itself)  # whoever likes it plays it all day
        self.after = {*data.get("questDependency", []), *([before] if before and not data.get("manualActivation") else [])}
        forms = data.get("availableArchetypes", ["Archetype/Default"])
        self.form = None if "Archetype/Default" in forms else next(r["packName"] for r in rows("hero-form-packs") if forms[0] in r["archetypes"].split("|"))
        self.place = where(data.get("start"))
        self.waves = [
            [who["npcName"] for who in task["spawnsNPC"] for _ in range(who.get("count", 1))]
            for task in data["tasks"]
            if task["task"] == "SpawnQuestNPCTask" and "spawnNpcsRelation" not in task
        ]
        beaten = [loot for wave in self.waves for name in wave if (loot := by_key("people").get(name, {}).get("lootInfo"))]
        self.beaten, self.loot = len(beaten), sum(map(mean_loot, beaten))
        kinds = {task["task"] for task in data["tasks"]}
        is_beaten = "KillBossTask" in kinds or "WaitBossHealthTask" not in kinds  # whoever resigns leaves nothing
        bosses = [boss["bossName"] for task in data["tasks"] if is_beaten for boss in task.get("spawnBosses", [])]
        self.boss_loot = sum(mean_loot(by_key("bosses")[name]["lootInfo"]) for name in bosses)


@cache
def quests():
    return {row["questId"]: Quest(row) for row in rows("quest-times")}


@cache
def lines():
    """For each quest its line, and whatever must be done before it there."""
    before = {}
    for line in read(CONTENT / "quests" / "lines.json")["lines"]:
        one_by_one = not line.get("isQuestsRepeatable") and line.get("isListed", True)
        for last, key in zip([None, *line["questList"]], line["questList"]):
            before[key] = line["questLineName"], last if one_by_one else None
    return before


@cache
def stages():
    """Zinnia's: the stories that open each, its first quest, and its dates with their kinds."""
    return [
        {"stories": float(r["relationshipToUnlockThreshold"]), "first": r["questToUnlockId"], "dates": [date.split("*") for date in r["dateList"].split("|")]}
        for r in rows("relationship-stages")
    ]


@cache
def places():
    return {place["name"]: place["at"] for place in read(CONTENT / "city" / "city.json")["places"]}


def where(start):
    """The flag of a quest, seen from above."""
    if isinstance(start, list):
        return start[0], start[2]
    if not start or "source" in start:
        return None
    name, offset = (start, (0, 0, 0)) if isinstance(start, str) else (start["place"], start.get("offset", (0, 0, 0)))
    x, z = places()[name]
    return x + offset[0], z + offset[2]
