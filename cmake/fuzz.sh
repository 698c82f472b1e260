#!/bin/sh
# fuzz.sh PROGRAM SECONDS: every reader for that long, side by side. What breaks one is left in build/fuzz/trouve.
dossier=$(dirname "$1")/..
mkdir -p "$dossier/trouve"
"$1" | xargs -P "$(nproc)" -I LECTEUR sh -c '
  "$0" LECTEUR "$2/corpus/LECTEUR" -max_total_time="$1" -timeout=30 -artifact_prefix="$2/trouve/LECTEUR-" \
    > "$2/LECTEUR.log" 2>&1 && echo "LECTEUR: $(grep ^Done "$2/LECTEUR.log")" || { tail -60 "$2/LECTEUR.log"; exit 1; }
' "$1" "$2" "$dossier"
