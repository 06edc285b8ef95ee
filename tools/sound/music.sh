#!/bin/sh
# music.sh TUNE.abc OUT.ogg: plays a tune that is meant to run round.
# The tune is written twice over (|: :|) and its second pass is kept, so that the loop begins with the ring of its
# own end. The line "%%loop SECONDS" says how long one pass is.
set -e
seconds=$(sed -n 's/^%%loop *//p' "$1")
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT
abc2midi "$1" -o "$folder/tune.mid" >"$folder/messages"
fluidsynth -ni -q -g 0.7 -r 44100 -F "$folder/whole.wav" /usr/share/sounds/sf3/FluidR3Mono_GM.sf3 "$folder/tune.mid"
sox "$folder/whole.wav" -t ogg -C 4 "$2" trim "$seconds" "$seconds" norm -3
