"""Checks the balance tables and draws their main curves.

    python3 balance/balance.py            the checks, one line each
    python3 balance/balance.py --draw     also results/*.png and results/time-to-kill.csv (needs matplotlib)
"""
import csv
import sys

import casino
from economy import ADVERTS, MOST_ADVERTS, Player, price
from fights import EXPLOSIONS, COVER, EXTRA, PEOPLE, WEAPONS, Hero, duel, fight, time_to_kill
from players import RICHEST, everybody, furthest
from police import stand_and_fight
from quests import quests
from tables import FOLDER, by_key, mean_loot, resistances, rows, setting, twins

TIER_LEVEL = {"T1": 2, "T2": 5, "T3": 9, "T4": 14, "T5": 19, "T6": 24}
FOE = {
    "T1": "NPC/StreetGangster1",
    "T2": "NPC/StreetGangster2",
    "T3": "NPC/StreetGangster3",
    "T4": "NPC/Mafia2",
    "T5": "NPC/Soldier1",
    "T6": "NPC/Soldier3",
}
BEST = [
    (1, "Weapon/Pistol/Pistol9mm"),
    (3, "Weapon/SMG/Chick"),
    (5, "Weapon/Rifle/AssaultRifle"),
    (9, "Weapon/Rifle/TF9"),
    (14, "Weapon/Rifle/G4"),
    (19, "Weapon/SMG/Edon"),
    (24, "Weapon/Rifle/LaserRifle"),
    (30, "Weapon/Rifle/LaserRifle"),
]
BETWEEN_GAMES = 0.5  # minutes from one to the next: the talk, the reward and the way back
BETWEEN_DATES = float(setting("dates", "rest after a regular one"))
PAY = {1: (1500, 2200), 2: (2000, 3000), 3: (3000, 4000), 4: (4000, 5500), 5: (12000, 20000)}  # money for a quest's first time, by its difficulty
OTHERS = {
    "who is as quick as a script": {"slower": 1},
    "who takes four times as long": {"slower": 4},
    "who watches no advert": {"adverts": 0},
    "who watches every advert": {"adverts": MOST_ADVERTS / sum(ADVERTS.values())},
}
SHELVES = {r["record"]: r["shopCategory"] for r in rows("prices")}
DEAR = 100_000
failures = []


def check(name, ok, text):
    print(f"{'ok  ' if ok else 'LOOK'}  {name}: {text}")
    if not ok:
        failures.append(name)


def one_table_each():
    check(
        "one table for each thing",
        not twins(),
        "; ".join(f"{name} is in content/records and in balance/tables" for name in twins()) or "none lies in both places",
    )


def references():
    """Every name that one table takes from another exists there."""
    known = {
        name: set(by_key(name))
        for name in (
            "weapons",
            "people-weapons",
            "people",
            "stats",
            "ammo",
            "ammo-boxes",
            "status-effects",
            "hazard-zones",
            "vehicles",
            "abilities",
            "clothes",
            "prices",
        )
    }
    known["explosions"] = set(EXPLOSIONS)
    known["resists"], known["loot"] = set(resistances()), set(by_key("loot"))
    known["anything"] = known["prices"] | known["ammo"] | {"Currency/Money", "Currency/Gems", "Currency/SkillPoints", "Currency/Relationship/Girl1"}
    wrong = []

    def need(table, where, text, among):
        for name in text.split("|"):
            name = name.split("*")[0]
            if name and name not in known[among] and name not in ("None", "Ammo/None", "NoExplosion"):
                wrong.append(f"{table} {where}: {name}")

    for r in WEAPONS.values():
        need("weapons", r["weaponName"], r["ammoType"], "ammo")
    for r in rows("weapon-details"):
        among = {
            "explosion": "explosions",
            "explosiveBulletType": "explosions",
            "statusType": "status-effects",
            "voidZoneType": "hazard-zones",
            "clothesName": "clothes",
        }.get(r["field"])
        if among:
            need("weapon-details", r["record"], r["value"], among)
    for r in rows("people"):
        for column, among in (("usedWeapons", "people-weapons"), ("resists", "resists"), ("lootInfo", "loot")):
            need("people", r["npcName"], r[column], among)
    for r in rows("vehicles"):
        need("vehicles", r["vehicleName"], f'{r["mainGunWeaponName"]}|{r["secondGunWeaponName"]}', "weapons")
        need("vehicles", r["vehicleName"], r["vehicleResist"], "resists")
    for r in rows("hero-forms"):
        need("hero-forms", r["archetypeName"], r["weapons"], "weapons")
        need("hero-forms", r["archetypeName"], r["abilities"], "abilities")
    for r in rows("clothes"):
        need("clothes", r["clothesName"], r["statsUpgrade"], "stats")
    for r in rows("skills"):
        need("skills", r["statTypeName"], r["statTypeName"], "stats")
    for r in rows("recipes"):
        need("recipes", r["craftRecipeName"], f'{r["craftResultInfoName"]}|{r["recipeResource"]}', "anything")
    for r in rows("arena-ranks"):
        need("arena-ranks", r["rankName"], r["rewardList"], "anything")
    check("references", not wrong, "; ".join(wrong) or "every name is known")


def strengths(name):
    """What a weapon is good for: higher is better on every axis."""
    w, extra = WEAPONS[name], EXTRA.get(name, {})
    hero = Hero(TIER_LEVEL[w["weaponTier"]])
    speed = lambda foe, d: 1 / max(0.05, time_to_kill(name, PEOPLE[foe], hero, d))
    spread = (
        extra.get("explosion") in EXPLOSIONS
        or "Zone" in str(extra)
        or extra.get("explosiveBulletType")
        or w["weaponType"] == "Thrower"
        or w["damageType"] == "Slice"
        or "chainShotCount" in extra
    )
    return {
        "at arm's length": speed("NPC/Mafia1", 2),
        "6 m": speed("NPC/Mafia1", 6),
        "12 m": speed("NPC/Mafia1", 12),
        "30 m": speed("NPC/Mafia1", 30),
        "80 m": speed("NPC/Mafia1", 80),
        "robots": speed("Transformer/TransformerPolice Npc", 20),
        "robots far off": speed("Transformer/TransformerPolice Npc", 60),
        "groups": spread and speed("NPC/Mafia1", 30),
        "knocks down": float(w["equilibriumDamage"]) * int(w["bulletsCount"]),
        "from a car": w["canShootFromCar"] == "true" and speed("NPC/Mafia1", 6),
        "under water": w["canShootUnderwater"] == "true",
        "quiet": -float(w["alarmRange"]),
        "size of the effect": float(extra.get("voidZoneRadius", 0)),
        "clip": int(w["cartridgeClipSize"]) * float(w["damage"]),
        "cheap": -price(by_key("prices")[name]),
    }


def special(name):
    """An effect that no amount of damage replaces."""
    w, extra = WEAPONS[name], EXTRA.get(name, {})
    effects = [
        extra.get("statusType"),
        extra.get("voidZoneType"),
        extra.get("weaponAbility"),
        extra.get("abilityInfo"),
        w["weaponType"] if w["weaponType"] == "Kinetic" else None,
        extra.get("explosion") if extra.get("explosion") in ("Aerostat", "VacuumBullet") else None,
    ]
    return {e for e in effects if e and e != "Flame"}


def weapon_roles():
    mine = {n: strengths(n) for n, w in WEAPONS.items() if w["weaponTier"] != "NoneTier" and "RobotCar" not in n}
    useless = []
    for name, axes in mine.items():
        tier = WEAPONS[name]["weaponTier"]
        for other, theirs in mine.items():
            if (
                other != name
                and WEAPONS[other]["weaponTier"] <= tier
                and special(name) <= special(other)
                and all(theirs[a] >= axes[a] for a in axes)
                and any(theirs[a] > axes[a] for a in axes)
            ):
                useless.append(f"{name} beside {other}")
                break
    check(
        "every weapon has a role", not useless, "; ".join(useless) or f"none of {len(mine)} is beaten at everything by another of its tier or below"
    )


def dear_things():
    """Whatever costs more than that does something that nothing cheaper does: it leads at something, or is of a kind of its own."""
    on_sale = {name: row for name, row in by_key("prices").items() if row["displayType"] == "ShowAlways"}
    useless, dear = [], 0
    for shelf in (vehicle_strengths(), form_strengths(), {name: (strengths(name), special(name)) for name in WEAPONS if name in on_sale}):
        offers = [(name, on_sale[name]["currencyName"], price(on_sale[name]), *shelf[name]) for name in shelf if name in on_sale]
        for name, currency, cost, axes, kinds in offers:
            if cost <= DEAR:
                continue
            dear += 1
            cheaper = [(theirs, effects) for _, paid_in, less, theirs, effects in offers if paid_in == currency and less < cost]
            leads = any(all(axes[a] > theirs[a] for theirs, _ in cheaper) for a in axes)
            if not leads and kinds <= set().union(*(effects for _, effects in cheaper)):
                useless.append(name)
    check(f"what costs more than {DEAR:,} is worth it", not useless, "; ".join(useless) or f"each of {dear} leads everything cheaper at something")


def vehicle_strengths():
    """Speed, what it takes in bullets, and whether it flies, rolls or crushes."""
    resists, found = resistances(), {}
    for name, v in by_key("vehicles").items():
        takes = float(v["defaultHealth"]) / (1 - resists[v["vehicleResist"]].get("Bullet", 0))
        found[name] = {"speed": float(v["MaxSpeedLimit"]), "toughness": takes}, {v["prototype"]}
    return found


def form_strengths():
    """A form is the sum of its body, its vehicle and its weapons."""
    vehicles, found = vehicle_strengths(), {}
    for form in rows("hero-forms"):
        axes, kinds = vehicles.get(form["vehicleName"], ({"speed": 0}, set()))
        kinds = kinds | set(form["weapons"].split("|")) | set(form["abilities"].split("|"))
        found[form["pack"]] = {"speed": axes["speed"], "health": float(form["maxHealth"])}, kinds
    return found


def fights():
    times = {}
    for tier, foe in FOE.items():
        hero = Hero(TIER_LEVEL[tier])
        guns = [n for n, w in WEAPONS.items() if w["weaponTier"] == tier and SHELVES[n] in ("Pistols", "SubMachineGun", "Rifle", "MachineGun")]
        times[tier] = [time_to_kill(g, PEOPLE[foe], hero, 12) for g in guns]
    check(
        "seconds to kill one equal enemy",
        all(0.3 <= t <= 4.5 for ts in times.values() for t in ts),
        "  ".join(f"{k} {min(v):.1f} to {max(v):.1f}" for k, v in times.items()),
    )

    groups = {
        3: ["NPC/StreetGangster1"] * 4,
        5: ["NPC/StreetGangster2"] * 5,
        9: ["NPC/StreetGangster3"] * 5,
        14: ["NPC/Mafia1", "NPC/Mafia2"] * 2 + ["NPC/Mafia1"],
        19: ["NPC/Soldier1"] * 4,
        24: ["NPC/Soldier1"] * 3 + ["NPC/Soldier3"] * 2 + ["NPC/SoldierWithLauncher"],
    }
    left = {
        level: (fight(Hero(level), dict(BEST)[level], group)[1], fight(Hero(level), dict(BEST)[level], group, exposed=COVER)[1])
        for level, group in groups.items()
    }
    check(
        "health left after a group of the time",
        all(cover >= 0.4 and cover - bare > 0.05 for bare, cover in left.values()),
        "  ".join(f"level {k}: {a:.0%} in the open, {b:.0%} with cover" for k, (a, b) in left.items()),
    )

    rounds = by_key("ammo")
    cost = {}
    for tier, foe in FOE.items():
        guns = [
            n for n, w in WEAPONS.items() if w["weaponTier"] == tier and SHELVES[n] in ("Pistols", "SubMachineGun", "Rifle", "MachineGun", "ShotGun")
        ]
        cost[tier] = [
            duel(g, PEOPLE[foe], Hero(TIER_LEVEL[tier]), 10)[1]
            * float(rounds[WEAPONS[g]["ammoType"]]["currencyPrice"])
            / mean_loot(PEOPLE[foe]["lootInfo"])
            for g in guns
        ]
    check(
        "rounds for a kill, as a share of what the dead man carried",
        all(c < 0.8 for cs in cost.values() for c in cs),
        "  ".join(f"{k} {min(v):.0%} to {max(v):.0%}" for k, v in cost.items()),
    )

    worst = min(
        fight(Hero(level), gun, groups[min(groups, key=lambda g: abs(g - level))], exposed=COVER)[1]
        - fight(Hero(level, health_skill=False), gun, groups[min(groups, key=lambda g: abs(g - level))], exposed=COVER)[1]
        for level, gun in BEST
    )
    check("buying health is never a mistake", worst > -0.08, f"at worst {worst:+.0%} of health after a fight, though it also makes enemies stronger")


def police():
    text, fine = [], True
    for level, gun in BEST[::2] + BEST[-1:]:
        history, death, killed = stand_and_fight(level, gun)
        first = {}
        for second, stars in history:
            first.setdefault(stars, second)
        text.append(
            f"level {level}: "
            + " ".join(f"{s}* {first[s]:.0f} s" for s in sorted(first))
            + (f", dead {death:.0f} s" if death else ", lives")
            + f" ({killed})"
        )
        fine &= death is not None and death > 60
    check("who fights the police and stays", fine, "; ".join(text))


def economy():
    player = Player().play(25)
    at = {h: next(r for r in player.log if r["hour"] >= h) for h in (1, 2, 5, 10, 15, 20, 25)}
    check("level by hour", 28 <= at[25]["level"] <= 32, "  ".join(f"{h} h: {r['level']}" for h, r in at.items()))
    check("money earned by hour", True, "  ".join(f"{h} h: {r['earned'] / 1000:.0f}K" for h, r in at.items()))
    check("gems earned", 70 <= at[25]["earned gems"] / 25 <= 140, f"{at[25]['earned gems'] / 25:.0f} an hour")
    check("something new to own", longest_wait(player) <= 2, f"{len(player.owned)} things in 25 hours, longest wait {longest_wait(player):.1f} hours")
    total = {
        c: sum(float(r["currencyPrice"]) for r in rows("prices") if r["displayType"] == "ShowAlways" and r["currencyName"].endswith(c))
        for c in ("Money", "Gems")
    }
    check(
        "more to want than to pay",
        True,
        f"25 hours pay for {at[25]['earned'] / total['Money']:.0%} of all that money buys and {at[25]['earned gems'] / total['Gems']:.0%} of what gems buy",
    )

    for what, (best, share) in best_games().items():
        check(f"no game beats playing on for {what}", share <= 1.05, f"the best one to repeat, {best}, pays {share:.0%} of a normal hour")

    for who, habits in OTHERS.items():
        other, games = Player(**habits).play(25), best_games(**habits)
        level, wait, share = other.level, longest_wait(other), max(share for _, share in games.values())
        check(
            f"the same for {who}",
            27 <= level <= 33 and wait <= 2 and share <= 1.05,
            f"level {level}, longest wait {wait:.1f} hours, the best game to repeat pays {share:.0%} of a normal hour",
        )


def longest_wait(player):
    bought = [0] + [hour for _, hour in player.owned] + [25]
    return max(b - a for a, b in zip(bought, bought[1:]))


def best_games(**habits):
    """Which one to repeat pays most money and most experience, and that pay as a share of a normal hour."""
    log = {r["hour"]: r for r in Player(spends=False, **habits).play(27).log}
    best = {}
    games = [quest for quest in quests().values() if quest.repeats]
    for what, earned in (("money", "earned"), ("experience", "exp")):
        usual = {hour: r[earned] for hour, r in log.items()}
        best[what] = max(((quest.key, grind(quest, getattr(quest.again, what), usual)) for quest in games), key=lambda game: game[1])
    return best


def grind(quest, pay, usual):
    """Pay of playing one game again and again, as a share of a normal hour at the time it opens. Whoever does so is as quick as the scripts are."""
    hour = max(1.25, quest.hour // 0.25 * 0.25)
    minutes = quest.script_minutes + BETWEEN_GAMES if quest.script_minutes else quest.minutes + 1.5
    if quest.is_date:
        minutes = BETWEEN_DATES
    return pay * 60 / minutes / ((usual[hour + 1] - usual[hour - 1]) / 2)


def paid_quests():
    """Quests are paid by difficulty, since nobody knows in which order somebody takes them, and in no order does he get far ahead or fall far behind."""
    new = [quest for quest in quests().values() if quest.first.money and not (quest.form or quest.is_date or quest.comes_by_itself or quest.key.startswith("Tutorial"))]
    odd = [f"{quest.key} {quest.first.money}" for quest in new if not PAY[quest.difficulty][0] <= quest.first.money <= PAY[quest.difficulty][1]]
    check("pay follows difficulty", not odd, ", ".join(odd) or f"{len(new)} quests")

    (rich, most, late), (poor, least, later) = furthest(everybody())
    check(
        "quests in any order",
        most <= RICHEST and least >= 1 / RICHEST,
        f"{rich} owns {most:.2f} times what the normal player owns at {late} h, {poor} {least:.2f} times at {later} h",
    )


def gambling():
    back, hits = casino.slot_machine()
    returns = {"slots": back, "poker": casino.poker(40_000), "blackjack": casino.evening("BlackJack")}
    check(
        "the casino keeps a little",
        all(0.9 < r < 1 for r in returns.values()),
        "  ".join(f"{k} {v:.1%}" for k, v in returns.items()) + f"; one spin in {1 / hits:.0f} pays",
    )
    dice = casino.evening("DicesPoker", stake=300)
    hourly = (dice - 1) * 300 * 160
    check("dice poker cannot make you rich", hourly < 12_000, f"returns {dice:.0%}; at most {hourly:.0f} an hour at the highest stake")


def write_times():
    """Seconds to kill every armed person with every weapon at seven levels; at 12 m, melee at arm's length."""
    people = [n for n, p in PEOPLE.items() if p["usedWeapons"] and "QuestNPC" not in n]
    with open(FOLDER / "results" / "time-to-kill.csv", "w", newline="") as f:
        table = csv.writer(f, lineterminator="\n")
        table.writerow(["weapon", "player level"] + people)
        for level in (1, 5, 10, 15, 20, 25, 30):
            hero = Hero(level)
            for name, w in WEAPONS.items():
                if w["weaponTier"] != "NoneTier" and TIER_LEVEL[w["weaponTier"]] <= level + 1:
                    times = [time_to_kill(name, PEOPLE[p], hero, 2 if w["weaponType"] == "Melee" else 12) for p in people]
                    table.writerow([name, level] + [f"{t:.1f}" if t < 120 else "" for t in times])


if __name__ == "__main__":
    for part in (one_table_each, references, weapon_roles, dear_things, fights, police, economy, paid_quests, gambling):
        part()
    if "--draw" in sys.argv:
        import pictures

        pictures.draw()
        write_times()
    sys.exit(1 if failures else 0)
