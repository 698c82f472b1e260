#!/bin/sh
# joue.sh PROGRAM SCRIPT FOLDER: runs a script in a fresh folder, on a copy of the sample project.
set -e
donnees=$(cd "$(dirname "$0")/../data" && pwd)
rm -rf "$3"
mkdir -p "$3"
cp -r "$donnees/projet" "$3/projet"
rm -f "$3"/projet/*.db # made again from its script
cd "$3"
exec "$1" --projet projet --script "$2"
