#!/bin/sh
# joue.sh PROGRAM SCRIPT FOLDER: runs a script in a fresh folder, on a copy of the sample project; one whose name begins
# with "mobile" in the edition for mobile devices, on its sample.
set -e
donnees=$(cd "$(dirname "$0")/../data" && pwd)
rm -rf "$3"
mkdir -p "$3"
case $(basename "$2") in
  mobile*) exemple=projet_mobile edition=mobile ;;
  *) exemple=projet edition=bureau ;;
esac
cp -r "$donnees/$exemple" "$3/projet"
case $(basename "$2") in # windows are made for another device there
  conversion*) printf 'configuration\tBureau\twindows\t\nconfiguration\tTéléphone\tandroid\t2029\n' >> "$3/projet/projet.tsv" ;;
esac
case $(basename "$2") in # windows show files there
  mobile_fichier*)
    cp "$donnees/projet/exemple.sql" "$3/projet"
    printf 'analyse\texemple.db\n' >> "$3/projet/projet.tsv" ;;
esac
rm -f "$3"/projet/*.db # made again from its script
cd "$3"
export XDG_DATA_HOME="$PWD/local" # the program keeps lists there
exec "$1" --edition $edition --projet projet --script "$2"
