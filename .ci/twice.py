"""Runs a command twice and fails unless every `state` that it prints is the same both times, but for the timings."""
import json
import subprocess
import sys
import tempfile


def flatten(value, path=""):
    if not isinstance(value, dict):
        return {path: value}
    return {name: leaf for key, inner in value.items() for name, leaf in flatten(inner, f"{path}.{key}" if path else key).items()}


def states():
    with tempfile.TemporaryDirectory() as save:
        run = subprocess.run(sys.argv[1:] + ["--save", save], stdout=subprocess.PIPE, text=True)
    if run.returncode:
        sys.exit(run.returncode)
    return [flatten(json.loads(line) | {"frame": None}) for line in run.stdout.splitlines()]


first, second = states(), states()
if not first:
    sys.exit("The script prints no state.")
for number, (one, other) in enumerate(zip(first, second, strict=True), 1):
    if one != other:
        sys.exit(f"State {number} differs: " + "; ".join(f"{name} {one.get(name)} and {other.get(name)}" for name in one | other if one.get(name) != other.get(name)))
print(f"All {len(first)} states are the same twice.")
