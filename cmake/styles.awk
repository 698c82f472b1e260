# Turns data/styles/standard.styles into the script that builds a window of all those styles and exports it.
# The table of types, read first, gives each control its usual size.
# Variables: edition (desktop or mobile), feuille (the sheet's name).
function valeur(mot) {
  if (mot in noms) return valeur(noms[mot])
  if (mot !~ /^#/) return mot
  return octet(mot, 2) + 256 * octet(mot, 4) + 65536 * octet(mot, 6)
}
function octet(mot, i) { return 16 * index("123456789ABCDEF", substr(mot, i, 1)) + index("123456789ABCDEF", substr(mot, i + 1, 1)) }
function ecrit(aspects,    mots, n, i, membres) {
  n = split(aspects, mots, " ")
  for (i = 1; i <= n; i++)
    if (split(mots[i], membres, /[.=]/) == 3)
      printf "ModifAttStyle(%s, %s, %s)\n", valeur(membres[1]), valeur(membres[2]), valeur(membres[3])
    else if (mots[i] in noms)
      ecrit(noms[mots[i]])
    else {
      print FILENAME ":" FNR ": unknown name " mots[i] > "/dev/stderr"
      exit 1
    }
}
function suite(premier,    texte, i) {
  for (i = premier; i <= NF; i++) texte = texte (i > premier ? " " : "") $i
  return texte
}

BEGIN { printf "CreeFenetre(\"FEN_%s\")\nChangeTailleFenetre(Size(4200,4200), 0)\n", feuille }
NR == FNR {
  split($0, colonnes, "\t")
  largeurs[colonnes[1]] = colonnes[6]
  hauteurs[colonnes[1]] = colonnes[7]
  next
}
$1 == edition { $0 = suite(2) }
$1 == "let" { noms[$2] = suite(3) }
$1 == "style" {
  x = 16 + 416 * (rang % 10)
  y = 16 + 416 * int(rang / 10)
  rang++
  printf "AjouteChamp(%d, Rect(%d,%d,%d,%d), \"%s\")\n", $3, x, y, x + largeurs[$3], y + hauteurs[$3], $2
  ecrit(suite(4))
}
END { printf "Menu(33217)\nEcritChamp(\"NOUVEAU_THEME\", \"%s\")\nCliqueChamp(\"BTN_OK\")\n", feuille }
