"""
Plays a script in a program of its own, then two times in another one, and fails unless every `state` that it prints is the same each time, but for the
timings: neither the run of the program nor what it has played before may count.

    twice.py COMMAND     the command starts the program with the script's options
"""
import json
import subprocess
import sys
import tempfile

# What the program prints when one of several scripts has played to its end.
END_OF_SCRIPT = "The script has ended.\n"


def flatten(value, path=""):
    if not isinstance(value, dict):
        return {path: value}
    return {name: leaf for key, inner in value.items() for name, leaf in flatten(inner, f"{path}.{key}" if path else key).items()}


def play(times):
    """The states of each time."""
    script = sys.argv[sys.argv.index("--play") + 1]
    with tempfile.TemporaryDirectory() as saves:
        takes = "".join(f"--save\t{saves}/{take}\t--play\t{script}\n" for take in range(times))
        run = subprocess.run([*sys.argv[1:], "--play", "-"], input=takes, stdout=subprocess.PIPE, text=True)
    if run.returncode:
        sys.exit(run.returncode)
    return [[flatten(json.loads(line) | {"frame": None}) for line in take.splitlines()] for take in run.stdout.split(END_OF_SCRIPT)[:times]]


first, *others = play(1) + play(2)
if not first:
    sys.exit("The script prints no state.")
for take, other in enumerate(others, 2):
    for number, (one, two) in enumerate(zip(first, other, strict=True), 1):
        if one != two:
            sys.exit(f"State {number} differs in take {take}: "
                     + "; ".join(f"{name} {one.get(name)} and {two.get(name)}" for name in one | two if one.get(name) != two.get(name)))
print(f"All {len(first)} states are the same three times.")
