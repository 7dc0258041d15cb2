#!/bin/bash
# Makes the models in content/models again: all of them, or families and models by name.
#   art/build.sh                     everything
#   art/build.sh people sedan_a      a family and a single model
# JOBS=n runs n at once (3), OUT=folder writes elsewhere.
set -eo pipefail
cd "$(dirname "$0")"
out=$(realpath -m "${OUT:-../content/models}")
mkdir -p "$out"
list=$(blender -b --python-exit-code 1 --python make.py -- "$out" list "$@" 2>&1) || { echo "$list" >&2; exit 1; }
names=$(sed -n 's/^NAME //p' <<< "$list")
# One thread each: with more, the same script would not give the same bytes.
echo "$names" | xargs -P "${JOBS:-3}" -I{} sh -c '
  log=$(blender -b -t 1 --python-exit-code 1 --python make.py -- "$1" "$2" 2>&1) || { echo "$log" >&2; echo "FAILED $2" >&2; exit 1; }
  echo "$log" | grep -E "^(MODEL|CLIPS|  )" || true' sh "$out" {}
