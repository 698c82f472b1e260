# Turns data/styles/marqueurs.tsv and series.tsv, behind it, into the parameter file of a template. Variables: nom,
# colonne (of its colours), produit (the edition); for one that ships also identifiant, destination and maitre.
function octet(mot, i) { return 16 * index("123456789ABCDEF", substr(mot, i, 1)) + index("123456789ABCDEF", substr(mot, i + 1, 1)) }
# Pressed pictures are darker, hovered ones lighter, greyed ones pale.
function effets(categorie) {
  print "    <" categorie ">"
  effet("EtatEnfonce", 0, 0.2)
  effet("EtatGrise", 13419704, 0.85)
  effet("EtatSurvol", 16777215, 0.15)
  print "    </" categorie ">"
}
function effet(etat, couleur, opacite) {
  printf "      <%s>\n        <Incrustation Couleur=\"%d\" Opacite=\"%f\"/>\n      </%s>\n", etat, couleur, opacite, etat
}
BEGIN {
  print "<?xml version=\"1.0\" encoding=\"UTF-8\"?>"
  print "<Gabarit Nom=\"" nom "\" ID=\"" identifiant "\" Version=\"1.3\">"
  print "  <Generation ProduitCible=\"" produit "\">"
  print "    <Cible>Produit</Cible>"
  if (destination) print "    <VersionProduit>250</VersionProduit>\n    <Destination>" destination "</Destination>"
  print "    <Prefixe>" nom "</Prefixe>\n    <ModeGeneration>0</ModeGeneration>\n  </Generation>"
  print maitre ? "  <Sources>\n    <Maitre>" maitre "</Maitre>\n  </Sources>" : "  <Sources/>"
  print "  <TSL Appliquer=\"0\">\n    <Teinte>0</Teinte>\n    <Saturation>0</Saturation>\n    <Luminance>0</Luminance>\n  </TSL>"
  print "  <Couleurs Palette=\"\" PatchMenu=\"1\" JaugeInverseVideo=\"1\" AscenseurAvecFleche=\"1\" PatchStyleSurcharge=\"1\" ActionBarCouleurPoliceIcone=\"1\">"
}
FNR == 1 { for (i = 1; i <= NF; i++) if ($i == colonne) c = i }
FNR == 1 && NR > 1 { print "  </Couleurs>\n  <CouleursSerie>" }
FNR > 1 { printf "    <%s>%d</%s>\n", $1, octet($c, 2) + 256 * octet($c, 4) + 65536 * octet($c, 6), $1 }
END {
  print "  </CouleursSerie>\n  <Effets>"
  effets("Btn")
  effets("Picto")
  print "  </Effets>\n  <Police>"
  print "    <PoliceGenerale Charset=\"1\">Arial</PoliceGenerale>"
  print "    <PoliceAnnotation Charset=\"1\">Arial</PoliceAnnotation>"
  print "    <PoliceLight Charset=\"1\">Arial</PoliceLight>"
  print "  </Police>\n</Gabarit>"
}
