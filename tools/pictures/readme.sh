#!/usr/bin/env bash
# Makes the picture at the top of the main README: a level, the city and a live event side by side.
#     tools/pictures/readme.sh              with what ./play has built
#     tools/pictures/readme.sh build/debug  with another build
set -euo pipefail

build=$(realpath "${1:-$(dirname "$0")/../../build/release}")
result=$(dirname "$(realpath "$0")")/readme.png
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT

take() {
    "$build/game/simmer" --headless --size 270x480 --picture "$folder/$1.png" "${@:2}"
}
take 0 --level 34 --frames 300
take 1 --map 30 --frames 600
# On the event's button.
echo "400 tap 91%,77%" > "$folder/touches"
take 2 --map 30 --liveops birthday_cake --touches "$folder/touches" --frames 640

{
    echo '<svg xmlns="http://www.w3.org/2000/svg" width="834" height="480">'
    for i in 0 1 2; do
        echo "<image x='$((i * 282))' width='270' height='480' href='data:image/png;base64,$(base64 -w0 "$folder/$i.png")'/>"
    done
    echo '</svg>'
} | rsvg-convert --unlimited -o "$result"
