# Of two scripts that build windows of styles, prints the second without the styles that the first has, too.
function finit() {
  if (fichier == 1) connus[bloc]
  else if (bloc !~ /^AjouteChamp/ || !(bloc in connus)) printf "%s", bloc
  bloc = ""
}
FNR == 1 { finit(); fichier++ }
/^(AjouteChamp|ProprieteFenetre|Menu|CreeFenetre)/ { finit() }
{ bloc = bloc $0 "\n" }
END { finit() }
