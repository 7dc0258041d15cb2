"""Kills the game at random moments, again and again, and fails unless it still has whatever it had shown as given. At last it is told to end, and must
save before it does.

    killed.py LIVES COMMAND     the command starts the game in the quest yard
"""
import json
import random
import signal
import subprocess
import sys
import tempfile
import threading
import time
from pathlib import Path

LIVES_OF_A_PLAYER = 8

QUESTS = ["Yard/Errand", "Yard/Porter", "Yard/Zone", "Yard/Fires", "Yard/Film", "Yard/Race"]

PRIZE = ["cheat reward Item/SmallMedkit 1", "wait! 0.6", "state", "press Enter", "wait! 0.5"]
SKILL = ["press Escape", "wait! 0.5", 'click "Skills"', "wait! 0.5", 'click "Learn it"', "wait! 0.2", "state", "press Escape", "wait! 0.3", "press Escape", "wait! 0.3"]


def script(quests_finished, deed_count):
    """A purchase, then quests and prizes in turn. What follows is drawn, so that the next regular save is half a minute away."""
    deeds = [SKILL]
    for quest in QUESTS[quests_finished:]:
        deeds += [[f"cheat quest start {quest}", "wait! 0.3", "cheat quest complete", "wait! 0.6", "state", *["press Enter", "wait! 0.8"] * 2], PRIZE]
    return ["wait 0.5", "state", "cheat level 30", *(line for deed in deeds[:deed_count] for line in deed), "watch 600"]


def given(state):
    """What only grows: things, but no money, and finished quests."""
    return {key: count for key, count in state["items"].items() if not key.startswith("Currency/")} | {"quests": state["counts"]["questsFinished"]}


def look(command, folder):
    """What the save holds. A quest may be in it although the game was killed before it showed that."""
    (play := Path(folder, "look.play")).write_text("wait 0.5\nstate")
    return given(json.loads(subprocess.run([*command, "--save", f"{folder}/save", "--play", play], stdout=subprocess.PIPE, text=True, check=True).stdout))


def live(command, folder, quests_finished, deed_count, states):
    """One run of the game until it is killed, soon after it has shown so many states: all of them."""
    (play := Path(folder, "life.play")).write_text("\n".join(script(quests_finished, deed_count)))
    game = subprocess.Popen([*command, "--save", f"{folder}/save", "--play", play], stdout=subprocess.PIPE, text=True)
    shown = []
    reader = threading.Thread(target=lambda: shown.extend(given(json.loads(line)) for line in game.stdout if line.endswith("\n")))
    reader.start()
    while len(shown) < states and game.poll() is None:
        time.sleep(0.05)
    time.sleep(random.uniform(0, 1))
    game.kill()
    reader.join()
    if game.wait() > 0:
        sys.exit("The game has ended by itself.")
    return shown


def end_by_signals(command, folder):
    """Ends a game that waits for a player as a closing terminal does: by more than one signal."""
    save = Path(folder, "save", "preferences.json")
    game = subprocess.Popen([*command, "--save", save.parent], stdout=subprocess.DEVNULL, stderr=subprocess.PIPE, text=True)
    while "first frame" not in (line := game.stderr.readline()):
        if not line:
            sys.exit("The game has not started.")
    threading.Thread(target=game.stderr.read).start()
    # The time that was played is in the next regular save, half a minute from now, and in the one at the end.
    time.sleep(2)
    before = save.read_bytes()
    for told in signal.SIGTERM, signal.SIGHUP, signal.SIGHUP:
        game.send_signal(told)
    if game.wait() != 0 or save.read_bytes() == before:
        sys.exit(f"Told to end, the game did so with {game.returncode} and saved {'something' if save.read_bytes() != before else 'nothing'}.")


def main(lives, *command):
    random.seed(1)
    kept, tried = {}, 0
    with tempfile.TemporaryDirectory() as home:
        for life in range(1, int(lives) + 1):
            # A player who has lived so often has learned all that there is.
            folder = Path(home, str((life - 1) // LIVES_OF_A_PLAYER))
            if (life - 1) % LIVES_OF_A_PLAYER == 0:
                folder.mkdir()
                kept = {}
            # Every other life is cut off on the way.
            deeds = 1 + (life - 1) % 3
            now = look(command, folder)
            lost = {thing: count for thing, count in kept.items() if now.get(thing, 0) < count}
            if lost:
                sys.exit(f"Life {life} has lost of what the one before had shown: {lost}")
            shown = live(command, folder, now["quests"], deeds, 1 + deeds * (life % 2))
            kept = shown[-1]
            tried += kept != now
            print(f"Life {life} was killed with {kept}", flush=True)
        end_by_signals(command, folder)
    if not tried:
        sys.exit("No life was long enough to be given anything.")


main(*sys.argv[1:])
