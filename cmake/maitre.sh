#!/bin/sh
# maitre.sh PROGRAM FOLDER: makes what templates are generated from, for both editions: the master with its windows, and
# the pictures and settings that a new template begins with.
set -e
programme=$(realpath "$1")
racine=$(cd "$(dirname "$0")/.." && pwd)
sortie=$(cd "$2" && pwd)
travail=$(mktemp -d)
trap '[ "$GARDE" ] || rm -rf "$travail"' EXIT
export QT_QPA_PLATFORM=offscreen

cd "$travail"
c++ -std=c++20 -fPIC "$racine/cmake/peintre_maitre.cpp" -o peintre $(pkg-config --cflags --libs Qt6Gui)
./peintre "$travail/images"
cat > images/Btn_Decoupe.ini <<FIN
[IMAGE]
NBETATS=5
MODEETIREMENT=9images
MODETRANSPARENCE=SelonImage
[COULEURS]
LIBELLE_REPOS=#FFFFFF
LIBELLE_SURVOL=#FFFFFF
LIBELLE_ENFONCE=#FFFFFF
LIBELLE_FOCUS=#FFFFFF
[9IMAGES]
MARGE_GAUCHE=8
MARGE_HAUT=8
MARGE_DROITE=8
MARGE_BAS=8
FIN
{ awk -F '\t' 'NR > 1 { print "let", $1, $2 }' "$racine/data/styles/marqueurs.tsv"
  cat "$racine/data/styles/maitre.styles"; } > maitre.styles

# The form that shows a template, in two languages; phones have one of their own.
exemple() { # EDITION SCRIPT WIDTH,HEIGHT
  langue=33769 # the command that goes to the next one
  mkdir "$2"
  printf 'langue\tfr-FR\nlangue\ten-US\n' > "$2/projet.tsv"
  { printf 'CreeFenetre("%s")\nChangeTailleFenetre(Size(%s), 0)\n' "$2" "$3"
    cat "$racine/data/styles/$2.script"
    echo "Menu($langue)"
    cat "$racine/data/styles/$2_us.script"
    echo "Menu($langue)"
    echo 'SauveFenetre()'; } > "$2.script"
  "$programme" --edition "$1" --projet "$2" --script "$2.script"
}
exemple bureau exemple 450,350
exemple mobile exemple_mobile 320,480

maitre() { # EDITION VARIANT CODE EXTENSION EXAMPLE NUMBER
  projet="$travail/$3" cible="$sortie/Patterns/Gabarits/$3"
  mkdir "$projet"
  cp images/*.png images/*/*.png "$projet"
  awk -v edition="$2" -v feuille=Projet_Maitre -v vierge=Projet_Maitre_0 -f "$racine/cmake/styles.awk" \
    "$racine/data/types.tsv" maitre.styles "$racine/data/styles/standard.styles" | sed "s|\"\([A-Za-z_]*\.png\)\"|\"$projet/\1\"|" > "$3.script"
  "$programme" --edition "$1" --projet "$projet" --script "$3.script"
  rm -rf "$cible"
  mkdir -p "$cible/Maitre/Fenetre" "$cible/Maitre/PourVisu" "$cible/Source/Fenetre"
  cp "$projet/Gabarits/$3/Projet_Maitre"/*.sty "$projet/Gabarits/$3/Projet_Maitre"/*.png "$cible/Maitre"
  cp "$projet/Projet_Maitre_0.kxw" "$cible/Maitre/Fenetre/_0.$4"
  cp "$projet/Projet_Maitre_0.kxw" "$cible/Maitre/Fenetre/FenPourExec.kxw"
  cp "$projet/Projet_Maitre_0.kxw" "$cible/Source/Fenetre/FenPourExec.kxw"
  cp "$5/$5.kxw" "$cible/Maitre/PourVisu/FEN_ExempleGabarit.$4"
  mkdir "$cible/Maitre/Etat"
  cp "$racine/data/styles/Liste.kxe" "$cible/Maitre/Etat"
  cp "$racine/data/styles/Liste.kxe" "$cible/Maitre/PourVisu"
  cp -r images/. "$cible/Source"
  awk -F '\t' -v produit="$6" -f "$racine/cmake/parametres.awk" "$racine/data/styles/marqueurs.tsv" \
    > "$cible/Source/My Project.kmg"
}
maitre bureau desktop KX kxw exemple 0
maitre mobile mobile ZT kmw exemple_mobile 6
