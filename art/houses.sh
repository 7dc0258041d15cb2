#!/usr/bin/env bash
# Takes the pictures of the houses that can be bought, in the city itself, for content/pictures/houses. Needs ImageMagick and a built game.
set -euo pipefail
cd "$(dirname "$0")/.."
dotnet src/Desktop/bin/Release/net10.0/Halyard.dll --offscreen --dev --mode City --size 1440x960 --play art/houses.play
mkdir -p content/pictures/houses
for picture in artifacts/houses/*.png; do
    convert "$picture" -resize 672x448 -strip -colors 256 "PNG8:content/pictures/houses/$(basename "$picture")"
done
