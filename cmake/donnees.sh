#!/bin/sh
# donnees.sh PROGRAM [FOLDER]: makes the shipped pictures and style sheets, in data/ or in another folder, and opens each
# sheet.
set -e
programme=$(realpath "$1")
racine=$(cd "$(dirname "$0")/.." && pwd)
mkdir -p "${2:-$racine/data}"
sortie=$(cd "${2:-$racine/data}" && pwd)
travail=$(mktemp -d)
export QT_QPA_PLATFORM=offscreen

# New controls take their looks from the sheets that are there: these wait aside, and come back after a failure.
fin() {
  for ancienne in "$travail"/*.sty; do
    [ -f "$ancienne" ] && [ ! -f "$sortie/${ancienne##*/}" ] && mv "$ancienne" "$sortie"
  done
  rm -rf "$travail"
}
trap fin EXIT
for ancienne in "$sortie"/Standard*.sty; do [ ! -f "$ancienne" ] || mv "$ancienne" "$travail"; done

cd "$travail"
attendus=$(grep -c '^style ' "$racine/data/styles/standard.styles")
for paire in desktop:Standard mobile:StandardCE; do
  feuille=${paire#*:}
  mkdir "$feuille"
  awk -v edition="${paire%:*}" -v feuille="$feuille" -f "$racine/cmake/styles.awk" \
    "$racine/data/types.tsv" "$racine/data/styles/standard.styles" > "$feuille.script"
  "$programme" --projet "$feuille" --script "$feuille.script"

  # Read back, it has all the styles of the table, and those of the buttons that some controls bring.
  printf 'ListeGabarit(0)\nAffiche(Resultat)\n' | "$programme" --projet "$feuille" --script - > liste
  if ! awk -F '\t' -v nom="$feuille" -v n="$attendus" '$1 == nom && $4 >= n { vue = 1 } END { exit !vue }' liste; then
    echo "$feuille.sty doesn't have its $attendus styles:" >&2
    cat liste >&2
    exit 1
  fi
done
cp Standard*/Gabarits/KX/*/*.sty "$sortie"

c++ -std=c++20 -fPIC "$racine/cmake/peintre.cpp" -o "$travail/peintre" $(pkg-config --cflags --libs Qt6Widgets)
"$travail/peintre" "$sortie"
