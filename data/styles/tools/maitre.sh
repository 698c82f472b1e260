#!/bin/sh
# maitre.sh PROGRAM FOLDER: a step of donnees.sh, in whose folder it works. Makes what templates are generated from, for
# both editions: the master with its windows, and the pictures and settings that a new template begins with. Then
# generates the templates that ship, as users do.
set -e
programme=$(realpath "$1")
outils=$(cd "$(dirname "$0")" && pwd)
racine=$(cd "$outils/../../.." && pwd)
sortie=$(cd "$2" && pwd)
travail=$PWD/maitre
export XDG_DATA_HOME="$travail/local" # the program remembers there what it generated

mkdir "$travail"
cd "$travail"
c++ -std=c++20 -fPIC "$outils/peintre_maitre.cpp" -o peintre $(pkg-config --cflags --libs Qt6Gui)

images() { # FOLDER [COLOUR RADIUS]
  ./peintre "$@"
  cat > "$1/Btn_Decoupe.ini" <<FIN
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
}
images images
# Menus without colours of their own keep the master's: these are no markers.
{ awk -F '\t' 'NR > 1 { print "let", $1, $1 ~ /Menu/ ? $3 : $2 }' "$racine/data/styles/marqueurs.tsv"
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

# Those that ship, in one edition: a line each, with "|" between its values.
livres() { # CODE
  awk -F '\t' -v code="$1" 'NR > 1 && $2 == code' "$racine/data/styles/gabarits.tsv" | tr '\t' '|'
}

# The script that makes a sheet and a blank window.
feuille() { # VARIANT SHEET BLANK STYLES
  awk -v edition="$1" -v feuille="$2" -v vierge="$3" -f "$outils/styles.awk" \
    "$racine/data/types.tsv" "$4" "$racine/data/styles/standard.styles" | sed "s|\"\([A-Za-z_]*\.png\)\"|\"$projet/\1\"|"
}

maitre() { # EDITION VARIANT CODE EXTENSION EXAMPLE NUMBER
  projet="$travail/$3" cible="$sortie/Patterns/Gabarits/$3"
  mkdir "$projet"
  cp images/*.png images/*/*.png "$projet"
  feuille "$2" Projet_Maitre Projet_Maitre_0 maitre.styles > "$3.script"
  # A template that ships overrides the styles whose shapes are its own, and has a window of its own.
  livres "$3" | while IFS='|' read -r nom reste; do
    cat maitre.styles "$racine/data/styles/$(echo "$nom" | tr A-Z a-z).styles" > "$nom.styles"
    feuille "$2" "${nom}_Surcharge" "${nom}_0" "$nom.styles" | awk -f "$outils/surcharges.awk" "$3.script" - > "$nom.script"
  done
  livres "$3" | while IFS='|' read -r nom reste; do cat "$nom.script" >> "$3.script"; done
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
  awk -F '\t' -v produit="$6" -v nom="My Project" -v colonne=couleur -f "$outils/parametres.awk" \
    "$racine/data/styles/marqueurs.tsv" "$racine/data/styles/series.tsv" > "$cible/Source/My Project.kmg"
}

# Through the wizard, one after the other.
gabarits() { # EDITION CODE EXTENSION NUMBER
  projet="$travail/$2" cible="$sortie/Patterns/Gabarits/$2"
  : > "$2_livres.script"
  livres "$2" | while IFS='|' read -r nom code identifiant rayon; do
    source="$travail/sources/$nom"
    mkdir -p "$source/Fenetre"
    images "$source" "$(awk -F '\t' -v nom="$nom" 'NR == 1 { for (i = 1; i <= NF; i++) if ($i == nom) c = i }
      $1 == "JaugeProgress" { print $c }' "$racine/data/styles/marqueurs.tsv")" "$rayon"
    cp "$projet/Gabarits/$2/${nom}_Surcharge/${nom}_Surcharge.sty" "$source"
    cp "$projet/${nom}_0.kxw" "$source/Fenetre/_0.$3"
    awk -F '\t' -v produit="$4" -v nom="$nom" -v colonne="$nom" -v identifiant="$identifiant" \
      -v destination="C:$travail/gabarits" -v maitre="C:$cible/Maitre/Projet_Maitre.sty" -f "$outils/parametres.awk" \
      "$racine/data/styles/marqueurs.tsv" "$racine/data/styles/series.tsv" > "$source/$nom.kmg"
    # "Terminer" first shows the folder that the file names.
    cat >> "$2_livres.script" <<FIN
Repond(1, "quand un projet est ouvert")
Menu(40486)
EcritChamp("SEL_ChoixDepart", 2)
CliqueChamp("SUIVANT")
EcritChamp("SAI_CheminGabaritChargement", "$source/$nom.kmg")
CliqueChamp("SUIVANT")
CliqueChamp("TERMINER")
Repond(6, "n'existe pas")
CliqueChamp("TERMINER")
FIN
  done
  "$programme" --edition "$1" --projet "$projet" --script "$2_livres.script"

  livres "$2" | while IFS='|' read -r nom reste; do
    # What users make of it is a template of their own, in a place of its own.
    sed -i -e 's| ID="[^"]*"| ID=""|' -e 's|<Destination>.*</Destination>|<Destination></Destination>|' "sources/$nom/$nom.kmg"
    rm -f "sources/$nom"/*.txt
    cp "gabarits/$nom/${nom}_0.$3" "sources/$nom/Fenetre/_0.$3" # the same window, without its picture
    cp -r "sources/$nom" "$cible"
    # That mark is for templates of users; the window that shows all styles is written again with each sheet.
    rm "gabarits/$nom/$nom.ini" "gabarits/$nom/$nom.kxy"
    iconv -f UTF-16LE -t UTF-8 "gabarits/$nom/$nom.KXU" | grep -v '\.ini$' | iconv -f UTF-8 -t UTF-16LE > liste
    mv liste "gabarits/$nom/$nom.KXU"
    rm -rf "$sortie/Templates/$2/250 $nom"
    mkdir -p "$sortie/Templates/$2"
    cp -r "gabarits/$nom" "$sortie/Templates/$2/250 $nom"
  done
}
maitre bureau desktop KX kxw exemple 0
gabarits bureau KX kxw 0
maitre mobile mobile ZT kmw exemple_mobile 6
gabarits mobile ZT kmw 6
