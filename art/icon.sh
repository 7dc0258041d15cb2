#!/usr/bin/env bash
# Paints the program's icon, the amber flag of the loading screen at the top of its mast. Needs ImageMagick.
set -euo pipefail
cd "$(dirname "$0")/.."

ink='#151C3B' cloth='#FFF4DF' amber='#FFB31F'
convert -size 1024x1024 xc:none \
    -fill "$ink" -draw 'polygon 176,32 848,32 992,176 992,848 848,992 176,992 32,848 32,176' \
    -fill "$cloth" -draw 'rectangle 192,160 255,895' \
    -fill "$amber" -draw 'polygon 288,192 912,192 768,448 912,704 288,704' \
    -fill "$ink" -draw 'rectangle 384,288 479,607 rectangle 576,288 671,607 rectangle 480,416 575,479' \
    -filter Box -resize 256x256 -strip -define icon:auto-resize=256,48,32,16 src/Desktop/Halyard.ico
