#!/bin/sh
# Starts the program for a person; without a screen it draws a picture instead.
cd "$(dirname "$0")/.." || exit 1
programme=build/release/bin/atelier
if [ -n "$DISPLAY" ] || [ -n "$WAYLAND_DISPLAY" ]; then exec $programme "$@"; fi
QT_QPA_PLATFORM=offscreen $programme --script platform/atelier/exemple.script || exit 1
echo "No screen here: what the program shows is in $PWD/build/exemple.png"
