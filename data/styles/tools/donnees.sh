#!/bin/sh
# donnees.sh PROGRAM [FOLDER]: makes the shipped pictures, style sheets and templates, in data/ or in another folder, and
# opens each sheet.
set -e
programme=$(realpath "$1")
outils=$(cd "$(dirname "$0")" && pwd)
racine=$(cd "$outils/../../.." && pwd)
mkdir -p "${2:-$racine/data}"
sortie=$(cd "${2:-$racine/data}" && pwd)
export QT_QPA_PLATFORM=offscreen

# The same input gives the same files. They name the folder in which they were made, so all runs take turns in one.
travail=/tmp/donnees
exec 9> "$travail.lock"
flock 9
rm -rf "$travail"
trap 'rm -rf "$travail"' EXIT
mkdir -p "$travail/bin"
c++ -std=c++20 -shared -fPIC "$outils/horloge.cpp" -o "$travail/horloge.so"
export LD_PRELOAD="$travail/horloge.so" ASAN_OPTIONS="$ASAN_OPTIONS:verify_asan_link_order=0"

# New controls take their looks from the sheets that ship, and a template isn't made where one of its name is. So the
# program runs beside data of its own, which begins without them.
cp "$programme" "$travail/bin"
ln -s "$(dirname "$programme")"/lib*.so "$travail/bin"
cp -r "$racine/data" "$travail"
rm -rf "$travail"/data/Standard*.sty "$travail/data/Templates" "$travail"/data/K?_Gabarit.k?w
programme="$travail/bin/$(basename "$programme")"

cd "$travail"
attendus=$(grep -c '^style ' "$racine/data/styles/standard.styles")
for paire in desktop:Standard mobile:StandardCE; do
  feuille=${paire#*:}
  # Windows know the sheet by the identifier that it has: the new one takes its place.
  mkdir -p "$feuille/Gabarits/KX/$feuille"
  cp "$racine/data/$feuille.sty" "$feuille/Gabarits/KX/$feuille"
  { echo 'Repond(1, "existe")'
    awk -v edition="${paire%:*}" -v feuille="$feuille" -f "$outils/styles.awk" \
      "$racine/data/types.tsv" "$racine/data/styles/standard.styles"; } > "$feuille.script"
  "$programme" --projet "$feuille" --script "$feuille.script"

  # Read back, it has all the styles of the table.
  printf 'ListeGabarit(0)\nAffiche(Resultat)\n' | "$programme" --projet "$feuille" --script - > liste
  if ! awk -F '\t' -v nom="$feuille" -v n="$attendus" '$1 == nom && $4 == n { vue = 1 } END { exit !vue }' liste; then
    echo "$feuille.sty doesn't have its $attendus styles:" >&2
    cat liste >&2
    exit 1
  fi
done
cp Standard*/Gabarits/KX/*/*.sty "$sortie"
cp Standard*/Gabarits/KX/*/*.sty data

# The form on which lists show templates.
for edition in KX:bureau:kxw:450,350 ZT:mobile:kmw:450,400; do
  IFS=: read -r code genre extension taille <<FIN
$edition
FIN
  exemple=$([ "$code" = KX ] && echo KX_Gabarit || echo KM_Gabarit)
  mkdir "$exemple"
  { printf 'CreeFenetre("%s")\nChangeTailleFenetre(Size(%s), 0)\n' "$exemple" "$taille"
    cat "$racine/data/styles/exemple.script"
    echo 'SauveFenetre()'; } > "$exemple.script"
  "$programme" --edition "$genre" --projet "$exemple" --script "$exemple.script"
  cp "$exemple/$exemple.kxw" "$sortie/$exemple.$extension"
done

# The windows from which ready-made controls are chosen.
for edition in KX:bureau:kxw KM:mobile:kmw; do
  IFS=: read -r dossier genre extension <<FIN
$edition
FIN
  mkdir -p "$sortie/$dossier"
  cp "$racine/data/styles/galeries.script" "${dossier}SCGalerie.script"
  for nom in SCGalerie $(awk -F '\t' 'NR > 1 && !vu[$1]++ { print $1 }' "$racine/data/styles/catalogues.tsv"); do
    mkdir "$dossier$nom"
    [ "$nom" = SCGalerie ] ||
      awk -v nom="$nom" -f "$outils/catalogues.awk" "$racine/data/styles/catalogues.tsv" > "$dossier$nom.script"
    "$programme" --edition "$genre" --projet "$dossier$nom" --script "$dossier$nom.script"
    cp "$dossier$nom/$nom.kxw" "$sortie/$dossier/$nom.$extension"
  done
done

# Those that ship ready-made speak French and English.
printf 'langue\tfr-FR\nlangue\ten-GB\n' > langues

# Ready-made controls: each a window, its description, and what belongs to them.
for edition in KX:bureau ZT:mobile; do
  for description in "$racine"/data/styles/metier/*.json; do
    nom=$(basename "$description" .json)
    dossier="metier${edition%:*}$nom" cible="$sortie/Metier/${edition%:*}/$nom"
    mkdir -p "$dossier" "$cible"
    cp langues "$dossier/projet.tsv"
    [ "$edition" = ZT:mobile ] && script="$racine/data/styles/metier/${nom}_mobile.script" ||
      script="$racine/data/styles/metier/$nom.script"
    (cd "$dossier" && "$programme" --edition "${edition#*:}" --projet . --script "$script")
    rm -f "$dossier/projet.tsv"
    cp "$description" "$cible/description.json"
    find "$dossier" -maxdepth 1 -type f -exec cp {} "$cible" \;
  done
done

# Ready-made windows for mobile devices, each with its description and a picture; 228 stands for all mobile targets.
awk -F '\t' 'NR > 1' "$racine/data/styles/predefinies.tsv" | tr '\t' '|' |
  while IFS='|' read -r nom fenetre id dependances ordre titre; do
    mkdir "predefinie$nom"
    cp langues "predefinie$nom/projet.tsv"
    { cat "$racine/data/styles/predefinies/$nom.script"
      printf 'FenHardCopy("%s.png")\n' "$travail/$fenetre"; } > "$nom.script"
    "$programme" --edition mobile --projet "predefinie$nom" --script "$nom.script"
    dossier="$sortie/PredefinedWindow/Nouveau/ZT/$nom"
    mkdir -p "$dossier"
    cp "predefinie$nom/$fenetre.kxw" "$dossier/$fenetre.kmw"
    cp "$fenetre.png" "$dossier"
    cat > "$dossier/exuinfos.ex" <<FIN
[INFOS]
title=$titre
order=$ordre
ID=$id
dependsID=$dependances
[OBJECT]
$fenetre.kmw=228
[$fenetre.kmw]
materiel=3
image=$fenetre.png
FIN
  done

# The windows of the patterns, as they become for the first file of the sample project.
cp -r "$racine/data/projet" patterns
rm -f patterns/*.db
awk -F '\t' '$1 == "pattern" { p = $2; volet = $3 + 1; bureau = $4 == 1; n = 1 }
  $1 == "fenetre" && bureau { print volet "|" ++n "|" p "|" $2 }' "$racine/data/modeles.tsv" |
  while IFS='|' read -r volet ligne pattern titre; do
    liste=$([ "$volet" = 1 ] && echo RAD || echo RID)
    mkdir -p "$sortie/Patterns/$pattern"
    printf 'Menu(57600)\nEcritChamp("ONGLETSEL", %s)\nEcritChamp("CFI_Liste%s.ZRListe", %s)\nCliqueChamp("BTN_OK")\n' \
      "$volet" "$liste" "$ligne" > pattern.script
    printf 'CliqueChamp("BTN_OK")\nFenHardCopy("%s")\n' "$sortie/Patterns/$pattern/$titre.png" >> pattern.script
    "$programme" --projet patterns --script pattern.script
  done

# Those for phones stand behind the ready-made windows, by their names.
cp -r "$racine/data/projet_mobile" patterns_mobile
cp "$racine/data/projet/exemple.sql" patterns_mobile
printf 'analyse\texemple.db\n' >> patterns_mobile/projet.tsv
ligne=$(awk 'END { print NR - 1 }' "$racine/data/styles/predefinies.tsv")
awk -F '\t' '$1 == "pattern" { p = $2; mobile = $4 == 2 } $1 == "fenetre" && mobile { print $2 "|" p }' "$racine/data/modeles.tsv" |
  sort | while IFS='|' read -r titre pattern; do
    ligne=$((ligne + 1))
    mkdir -p "$sortie/Patterns/$pattern"
    printf 'Menu(57600)\nEcritChamp("ZRListeSTD", %s)\nCliqueChamp("BTN_OK")\nCliqueChamp("BTN_OK")\nFenHardCopy("%s")\n' \
      "$ligne" "$sortie/Patterns/$pattern/$titre.png" > pattern.script
    "$programme" --edition mobile --projet patterns_mobile --script pattern.script
  done

c++ -std=c++20 -fPIC "$outils/peintre.cpp" -o "$travail/peintre" $(pkg-config --cflags --libs Qt6Widgets)
"$travail/peintre" "$sortie" "$racine/data/appareils.tsv"
c++ -std=c++20 -fPIC "$outils/peintre_assistants.cpp" -o "$travail/peintre_assistants" $(pkg-config --cflags --libs Qt6Widgets)
"$travail/peintre_assistants" "$sortie/dialogues/pictures"

# The templates, and what they are generated from.
"$outils/maitre.sh" "$programme" "$sortie"

# Those that move, with their pictures.
for edition in KX:bureau KM:mobile; do
  animees="$sortie/${edition%:*}/Animated"
  mkdir "animees${edition%:*}"
  cp "$animees"/*.png "animees${edition%:*}"
  (cd "animees${edition%:*}" && "$programme" --edition "${edition#*:}" --projet . --script "$racine/data/styles/animees.script")
  cp "animees${edition%:*}/SCAnimated.kxw" "$animees/SCAnimated.kmw"
done
