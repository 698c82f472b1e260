#!/bin/sh
# Opens a copy of the sample project for a person; without a screen it runs a script that draws it.
cd "$(dirname "$0")/.." || exit 1
programme=build/release/bin/atelier
if [ -n "$DISPLAY" ] || [ -n "$WAYLAND_DISPLAY" ]; then exec $programme "$@"; fi
rm -rf build/projet
cp -r data/projet build/projet
$programme --projet build/projet --script data/projet/visite.script FEN_Client || exit 1
echo "No screen here: what the program shows is in $PWD/build/atelier.png"
