# Turns data/styles/marqueurs.tsv into the settings that a new template begins with. Variable: produit (the edition).
function octet(mot, i) { return 16 * index("123456789ABCDEF", substr(mot, i, 1)) + index("123456789ABCDEF", substr(mot, i + 1, 1)) }
BEGIN {
  print "<?xml version=\"1.0\" encoding=\"UTF-8\"?>"
  print "<Gabarit Nom=\"My Project\" ID=\"\" Version=\"1.3\">"
  print "  <Generation ProduitCible=\"" produit "\">"
  print "    <Cible>Produit</Cible>\n    <Prefixe>My Project</Prefixe>\n    <ModeGeneration>0</ModeGeneration>\n  </Generation>"
  print "  <Sources/>"
  print "  <TSL Appliquer=\"0\">\n    <Teinte>0</Teinte>\n    <Saturation>0</Saturation>\n    <Luminance>0</Luminance>\n  </TSL>"
  print "  <Couleurs Palette=\"\" PatchMenu=\"1\" JaugeInverseVideo=\"1\" AscenseurAvecFleche=\"1\" PatchStyleSurcharge=\"1\" ActionBarCouleurPoliceIcone=\"1\">"
}
NR > 1 { printf "    <%s>%d</%s>\n", $1, octet($3, 2) + 256 * octet($3, 4) + 65536 * octet($3, 6), $1 }
END {
  print "  </Couleurs>\n  <Police>"
  print "    <PoliceGenerale Charset=\"1\">Arial</PoliceGenerale>"
  print "    <PoliceAnnotation Charset=\"1\">Arial</PoliceAnnotation>"
  print "    <PoliceLight Charset=\"1\">Arial</PoliceLight>"
  print "  </Police>\n</Gabarit>"
}
