# Turns data/styles/standard.styles into the script that builds a window of all those styles and exports it. With the
# file of a template before it, that one's lines come in place of those of the same names, its other styles behind them,
# and the script also saves the blank window of the template.
# The table of types, read first, gives each control its usual size.
# Variables: edition (desktop or mobile), feuille (the sheet's name), vierge (the name of the blank window, if any).
function valeur(mot) {
  if (mot in noms) return valeur(noms[mot])
  if (mot ~ /^"/) gsub("~", " ", mot)
  if (mot !~ /^#/) return mot
  return octet(mot, 2) + 256 * octet(mot, 4) + 65536 * octet(mot, 6)
}
function octet(mot, i) { return 16 * index("123456789ABCDEF", substr(mot, i, 1)) + index("123456789ABCDEF", substr(mot, i + 1, 1)) }
function ecrit(aspects,    mots, n, i, membres) {
  n = split(aspects, mots, " ")
  for (i = 1; i <= n; i++)
    if (mots[i] ~ /^[A-Z_]+=/)
      printf "Propriete(\"%s\", %s)\n", substr(mots[i], 1, index(mots[i], "=") - 1), valeur(substr(mots[i], index(mots[i], "=") + 1))
    else if (split(mots[i], membres, /[.=]/) == 3)
      printf "ModifAttStyle(%s, %s, %s)\n", valeur(membres[1]), valeur(membres[2]), valeur(membres[3])
    else if (mots[i] in noms)
      ecrit(noms[mots[i]])
    else if (mots[i] !~ TAILLE) {
      print FILENAME ":" FNR ": unknown name " mots[i] > "/dev/stderr"
      exit 1
    }
}
function suite(premier,    texte, i) {
  for (i = premier; i <= NF; i++) texte = texte (i > premier ? " " : "") $i
  return texte
}
function style(nom, type, aspects,    x, y, taille) {
  x = 16 + 416 * (rang % 10)
  y = 16 + 416 * int(rang / 10)
  rang++
  taille[1] = largeurs[type]
  taille[2] = hauteurs[type]
  if (match(aspects, TAILLE)) split(substr(aspects, RSTART, RLENGTH), taille, "x")
  printf "AjouteChamp(%d, Rect(%d,%d,%d,%d), \"%s\")\n", type, x, y, x + taille[1], y + taille[2], nom
  # A button that comes with the control would be a style, too.
  if (type in boutons) printf "Selection(\"%s\")\nSupprimeSelection()\nSelection(\"%s\")\n", (type == 34 ? nom "." : "") boutons[type], nom
  ecrit(bases[type])
  ecrit(aspects)
  # The room of a caption, and what the control grew by for it, are no looks.
  if (type in places) printf "Propriete(257, %d)\nPropriete(\"LARGEUR\", %d)\n", places[type], taille[1]
  if (vierge && !(type in defauts)) printf "Propriete(10113, 1)\n" # the default one of its type
  defauts[type]
  if (type == 4 && match(aspects, / IMAGE="[^"]*"/)) images[nom] = substr(aspects, RSTART + 7, RLENGTH - 7)
}
function ajoute_base(liste, aspects,    codes, i) {
  for (i = split(liste, codes, ","); i; i--) bases[codes[i]] = bases[codes[i]] " " aspects
}
function fond() { if ("fenetre" in noms) printf "ProprieteFenetre(\"COULEURFOND\", %s)\n", valeur("fenetre") }
# An edge that follows the size inside the frame of the window. The generation paints it in the style of its name.
function bande(texte,    mots, haut, largeur, hauteur) {
  split(texte, mots, " ")
  haut = mots[1] == "haut"
  largeur = haut ? (edition == "mobile" ? 360 : 638) : mots[2]
  hauteur = haut ? mots[2] : 448
  printf "AjouteChamp(3, Rect(0,0,%d,%d), \"LIB_Bande\")\nPropriete(\"LIBELLE\", \"\")\n", largeur, hauteur
  printf "Propriete(\"LARGEUR\", %d)\nPropriete(\"HAUTEUR\", %d)\n", largeur, hauteur
  printf "Propriete(\"AUTOEXTENSION\", %d)\nPropriete(\"%s\", 1000)\n", haut ? 8 : 2, haut ? "TAUXANCRAGELARGEUR" : "TAUXANCRAGEHAUTEUR"
}

BEGIN { TAILLE = "[0-9]+x[0-9]+"; boutons[34] = "BTN_1"; boutons[102] = "BTN_Calculer"; places[2] = places[14] = places[70] = 62; places[10] = 0; printf "CreeFenetre(\"FEN_%s\")\nChangeTailleFenetre(Size(4200,4200), 0)\n", feuille }
FNR == 1 { fichier++ }
fichier == 1 {
  split($0, colonnes, "\t")
  largeurs[colonnes[1]] = colonnes[6]
  hauteurs[colonnes[1]] = colonnes[7]
  next
}
FILENAME !~ /standard\.styles$/ {
  if ($1 == "let") propres[$2] = noms[$2] = suite(3)
  if ($1 == "base") ajoute_base($2, suite(3))
  if ($1 == "style") {
    if (!($2 in types)) ordre[++nombre] = $2
    styles[$2] = suite(4)
    types[$2] = $3
  }
  next
}
$1 == edition { $0 = suite(2) }
$1 == "let" && !($2 in propres) { noms[$2] = suite(3) }
$1 == "style" {
  style($2, $3, $2 in styles ? styles[$2] : suite(4))
  delete types[$2]
}
END {
  for (i = 1; i <= nombre; i++)
    if (ordre[i] in types) style(ordre[i], types[ordre[i]], styles[ordre[i]])
  fond()
  if ("menu" in noms) {
    print "Menu(33198)\nSelection(\"_Menu\")"
    ecrit(noms["menu"])
    if (edition == "mobile") print "ProprieteFenetre(\"ATTACTIONBAR\", 1)"
  }
  printf "Menu(33217)\nEcritChamp(\"NOUVEAU_THEME\", \"%s\")\nCliqueChamp(\"BTN_OK\")\n", feuille
  # The picture of a button is no look of it: a style that has one gets it by itself.
  for (nom in images) {
    printf "#if ChampExiste(\"%s\")\nSelection(\"%s\")\nMenu(33583)\n", nom, nom
    printf "EcritChamp(\"ASPSEL4\", 1)\nEcritChamp(\"THEME\", \"%s\")\n", feuille
    printf "EcritChamp(\"LISTEIMAGESTYLE\", \"%s\")\nCliqueChamp(\"BTN_ASPEDITER\")\n", nom
    printf "EcritChamp(\"IMAGE_\", %s)\nCliqueChamp(\"BTN_OK\")\nCliqueChamp(\"BTN_ANNULE\")\n#endif\n", images[nom]
  }
  if (!vierge) exit
  printf "CreeFenetre(\"%s\")\n", vierge
  fond()
  if ("bande" in noms) bande(noms["bande"])
  print "SauveFenetre()"
}
