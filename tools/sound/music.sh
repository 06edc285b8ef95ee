#!/bin/sh
# music.sh TUNE.abc OUT.ogg: plays a tune, once or as one that runs round.
# One that runs round has a line "%%loop SECONDS", which says how long one pass is, and plays all its
# parts twice (P:ABAB). Its second pass is kept, so that the loop begins with the ring of its own end.
set -e
seconds=$(sed -n 's/^%%loop *//p' "$1")
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT
abc2midi "$1" -o "$folder/tune.mid" >"$folder/messages"
fluidsynth -ni -q -g 0.7 -r 44100 -F "$folder/whole.wav" /usr/share/sounds/sf3/FluidR3Mono_GM.sf3 "$folder/tune.mid"
if [ -n "$seconds" ]; then
    sox "$folder/whole.wav" "$folder/tune.wav" trim "$seconds" "$seconds"
else
    sox "$folder/whole.wav" "$folder/tune.wav" silence 1 0 0.1% reverse silence 1 0 0.3% fade 0.1 reverse
fi
# All tunes are made equally loud: their mean level is -23 dB, measured with less bass and more treble, as an
# ear hears them.
gain=$(sox "$folder/tune.wav" -n highpass 38 treble 4 1500 stats 2>&1 | awk '/^RMS lev dB/ { print -23 - $4 }')
sox "$folder/tune.wav" -t ogg -C 4 "$2" gain "$gain"
