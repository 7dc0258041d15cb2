"""How long fights last: the game's own formulas for hits, with a player who misses like a person."""
from functools import lru_cache

from tables import by_key, curve, explosions, resistances, rows, weapons

WEAPONS = weapons()
PEOPLE = by_key("people")
PEOPLE_WEAPONS = by_key("people-weapons")
EXPLOSIONS = explosions()
STATS = {name: curve(r["valueCurve"]) for name, r in by_key("stats").items()}
RESISTS = resistances()
FORM_HEALTH = int(by_key("hero-forms")["Archetype/Default"]["maxHealth"])
WEAPON_STATS = by_key("weapon-families")
EXTRA = {}
for r in rows("weapon-details"):
    EXTRA.setdefault(r["record"], {})[r["field"]] = r["value"]

HEAT = curve(by_key("status-effects")["Heat"]["heatCurve"])
HEAT_TOUCHES = next(n for n in range(1, 101) if HEAT(n / 100) >= 0.9)

HEAD_SHARE = 0.12  # of the hits, for a player who tries
HERO_MOVES = 0.5  # share of bullets that still find a hero on the move
STAGGER = 0.21  # share of his health that shots must take within a second to make somebody reel
REELING = 0.107, 0.25  # by how much they hurt him more then for each point of balance, and the share of his health that a weak one takes at most
PROJECTILE_SPEED = 57  # metres a second of a rocket
COVER = 0.45  # share of the time a sensible player is exposed


class Hero:
    """A player of one level who spends three skill points in five on fighting."""

    ORDER = ["Stat/MaxHP", "{}/Damage", "Stat/Defence/Bullets", "Stat/HPRegen", "{}/ReloadSpeed", "{}/FireRate", "{}/Clip", "Stat/ArmorPower"]

    def __init__(self, level, health_skill=True):
        self.level = level
        prices = {r["statTypeName"]: [int(p) for p in r["prices"].split("|")] for r in rows("skills")}
        self.skills = {}
        budget = 0.6 * (2 + 5 * (level - 1))
        names = [n for n in self.ORDER if health_skill or n != "Stat/MaxHP"]
        while True:
            left = [n for n in names if self.skills.get(n, 0) < 5]
            if not left:
                break
            name = min(left, key=lambda n: (self.skills.get(n, 0), names.index(n)))
            price = prices[name.format("Stat/Rifle")][self.skills.get(name, 0)]
            if price > budget:
                break
            budget -= price
            self.skills[name] = self.skills.get(name, 0) + 1
        self.health = FORM_HEALTH + self.stat("Stat/MaxHP")

    def stat(self, name):
        generic = "{}/" + name.split("/")[2] if name.count("/") == 2 and not name.startswith("Stat/Defence") else name
        return STATS[name](self.skills.get(name, self.skills.get(generic, 0)))

    @property
    def difficulty(self):
        """People's health and the bullets that hit the hero are multiplied by this."""
        return 1 + min(1, (self.stat("Stat/MaxHP") + 1) * self.level / 2000)


def scatter(w, since_last):
    start, stability, recovery = (float(w[k]) for k in ("startScatter", "stability", "scatterRecoveryTime"))
    extra = 1 / stability + start if stability else 0
    return start + (extra * 0.1 ** (since_last / recovery) if recovery and since_last <= recovery else 0)


def hit_share(w, distance):
    """Share of the rays that meet a standing body."""
    spread = scatter(w, 1 / float(w["fireRate"])) * distance
    return 1 if spread == 0 else min(1, 0.26 / spread) * min(1, 0.8 / spread)


def falloff(w, distance):
    reach = float(w["maxRange"])
    return 1 if distance < reach else float(w["rangeModifier"]) ** (distance / reach)


def blast(kind, hero):
    """Damage of an explosion half way between its centre and its edge."""
    row = EXPLOSIONS.get(kind)
    return float(row["maxDamage"]) * 0.55 * (1 + hero.stat("Stat/Heavy/Damage")) if row else 0


def time_to_kill(weapon, person, hero, distance=12, warm=False):
    """Seconds from the first shot to the death of one person; infinity where the weapon cannot."""
    return duel(weapon, person, hero, distance, warm)[0]


def duel(weapon, person, hero, distance=12, warm=False):
    """(seconds, rounds) until one person is dead."""
    never = float("inf"), 0
    w, extra = WEAPONS[weapon], EXTRA.get(weapon, {})
    family = WEAPON_STATS[w["statFamily"]]
    plus = lambda field: 1 + hero.stat(family[field]) if family[field] != "Stat/None" else 1
    resist = RESISTS.get(person["resists"], {})
    health = float(person["maxHealth"]) * hero.difficulty
    kind, rate = w["weaponType"], float(w["fireRate"]) * plus("fireRateStat")
    damage = float(w["damage"]) * plus("damageStat") * (1 - resist.get(w["damageType"], 0))
    damage *= 1 + int(w["critChance"]) / 100 * (float(w["critRate"]) - 1)

    if kind == "Melee":
        if distance > 3:
            return never
        damage = damage * (1 + hero.stat("Stat/MeleeDamage"))
        rate *= 1 + hero.stat("Stat/MeleeAttackSpeed")
        share = 0.9
    elif kind in ("Projectile", "Grenade"):
        if distance < 5:
            return never
        share = 0.6 if kind == "Projectile" else 0
        area = blast(extra.get("explosion"), hero) * (1 - resist.get(EXPLOSIONS.get(extra.get("explosion"), {}).get("dmgType"), 0))
        damage = damage * share + area * max(0.4, 0.9 - distance / 100)
        share = 1
    else:
        reach = float(w["maxRange"])
        if kind == "Thrower" and distance > reach:
            return never
        steady = 0.92 - distance / (900 if reach > 150 else 170)
        share = hit_share(w, distance) * max(0.3, steady)
        damage *= falloff(w, distance) * (1 + (HEAD_SHARE if int(w["bulletsCount"]) == 1 and kind == "Range" else 0))
        if extra.get("explosiveBulletType"):
            damage += blast(extra["explosiveBulletType"], hero)
    if kind == "LaserVision":
        damage *= 2  # one ray from each eye
    burn = 12 * (1 - resist.get("Fire", 0)) if extra.get("statusType") == "Flame" else 0
    if damage * share <= 0:
        return never

    clip = max(1, round(int(w["cartridgeClipSize"]) * plus("cartridgeClipSizeStat"))) if int(w["cartridgeClipSize"]) > 0 else 10**6
    pause = 1 / (float(w["reloadSpeed"]) * plus("reloadSpeedStat"))
    time, loaded, rounds = 0 if warm else float(w["startDelay"]), clip, 0
    full, recent = health, []
    hard = max(damage, min(damage * (1 + REELING[0] * float(w["equilibriumDamage"])), REELING[1] * full)) if kind == "Range" else damage
    while health > 0 and time < 120:
        recent = [(when, taken) for when, taken in recent if time - when < 1]
        reels = sum(taken for _, taken in recent) > STAGGER * full
        recent.append((time, share * (hard if reels else damage)))
        health -= recent[-1][1] + burn / rate
        rounds, loaded = rounds + 1, loaded - 1
        if health > 0:
            time += pause if loaded == 0 else 1 / rate
            loaded = loaded or clip
    time = time if health <= 0 else float("inf")
    if kind == "Projectile":
        time += distance / PROJECTILE_SPEED
    if extra.get("statusType") == "Heat" and HEAT_TOUCHES / (rate * share) < time:
        return HEAT_TOUCHES / (rate * share), HEAT_TOUCHES / share
    return time, rounds


@lru_cache(maxsize=None)
def harm(person_name, distance):
    """Health a second that one person takes from a hero who moves, before armour and defence."""
    best = 0
    for name in filter(None, PEOPLE[person_name]["usedWeapons"].split("|")):
        w = PEOPLE_WEAPONS[name]
        if w["weaponType"] == "Melee":
            if distance <= 3:
                best = max(best, 0.6 * float(w["damage"]) * float(w["fireRate"]))
            continue
        if not float(w["minUsageDistance"]) <= distance <= float(w["maxUsageDistance"]) + 5:
            continue
        shots, rate = max(1, int(w["cartridgeClipSize"])), float(w["fireRate"])
        steady = rate * (shots / rate) / (shots / rate + 1 / float(w["reloadSpeed"]))
        area = float(EXPLOSIONS[w["explosion"]]["maxDamage"]) * 0.25 if w["explosion"] else 0
        per_shot = float(w["damage"]) * falloff(w, distance) * hit_share(w, distance) * HERO_MOVES + area
        best = max(best, per_shot * steady)
    return best


def group_harm(people, distance):
    """The same from several. They take turns, so that two thirds of them fire at a time (`FightTurns`)."""
    return sum(harm(p, distance) for p in people) * ((2 * len(people) + 1) // 3) / max(1, len(people))


def fight(hero, weapon, group, distance=14, exposed=1.0, kits=0):
    """One hero against a group that is all there at once. Returns (seconds, health left as a share)."""
    defence = 1 - hero.stat("Stat/Defence/Bullets")
    health, armour, share = hero.health, 100, 0.3 + hero.stat("Stat/ArmorPower")
    alive, clock = list(group), 0.0
    while alive:
        person = alive[0]
        seconds = time_to_kill(weapon, PEOPLE[person], hero, distance, warm=clock > 0) + 0.7  # 0.7 s to find the next one
        taken = group_harm(alive, distance) * hero.difficulty * defence * exposed * seconds
        to_armour = min(armour, taken * share / 3)
        armour -= to_armour
        health -= taken - to_armour * 3
        clock += seconds
        if health <= 0.2 * hero.health and kits:
            kits -= 1
            health += 0.5 * hero.health
        if health <= 0:
            return clock, 0
        alive.pop(0)
    return clock, min(1, health / hero.health)
