# catalogues.awk -v nom=NAME: the script that makes one of the windows from which ready-made controls are chosen.
BEGIN { FS = "\t" }
$1 == nom {
  if (!vu++) printf "CreeFenetre(\"%s\")\nChangeTailleFenetre(Size(600,700), 0)\n", nom
  if ($2 != type) {
    printf "AjouteChamp(%s, Rect(10,%d,110,%d), \"TYPE_%s\")\n", $2, y + 4, y + 28, $2
    printf "AjouteChamp(3, Rect(10,%d,210,%d), \"CATEGORIE_%s\")\nPropriete(\"LIBELLE\", \"Styles\")\n", y + 32, y + 50, $2
    y += 60; type = $2
  }
  haut = $6 ? $6 : $2 == 40 ? 60 : $2 == 2 || $2 == 14 ? 24 : 28
  large = $5 ? $5 : $2 == 2 || $2 == 14 ? 220 : 140
  printf "AjouteChamp(%s, Rect(10,%d,%d,%d), \"%s\")\n", $2, y, 10 + large, y + haut, $3
  if ($2 != 40 && $2 != 10 && $2 != 113 && $2 != 85 && $2 != 93) printf "Propriete(\"LIBELLE\", \"%s\")\n", $4
  printf "AjouteChamp(3, Rect(400,%d,580,%d), \"OPTION_%s\")\nPropriete(\"LIBELLE\", \"GABOUDEFAUT=%s\")\n", y, y + 20, $3, $3
  y += haut + 16
}
END { if (vu) print "SauveFenetre()" }
