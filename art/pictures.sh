#!/bin/bash
# Renders the pictures of items into content/pictures: those that are missing, and again those whose model contains one of the names.
#   art/pictures.sh                  what is missing
#   art/pictures.sh weapons/ taxi    also all weapons and the taxi
set -eo pipefail
blender -b -t "${JOBS:-3}" --python-exit-code 1 --python "$(dirname "$0")/pictures.py" -- "$@" | sed -n 's/^PICTURE //p'
