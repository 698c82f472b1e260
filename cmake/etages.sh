#!/bin/sh
# A source includes its own floor and those below. Refuses every other include but for the ways up that are named here
# and the debts in dettes.tsv, each with its reason: a list that only gets shorter.
cd "$(dirname "$0")/../src" || exit 1
{ grep -rHo '^#include "[^"]*"' . | sed 's|^\./||'
  cd .. && grep -rHo '^#include "[^"]*"' platform
} | sed 's|:#include "|\t|; s|"$||' | awk -F'\t' '
function etage(f) {
    if (f ~ /^base\//) return 1
    if (f ~ /^(autres|module\/services|dialogs\/(runtime|fields)|objects\/(files|yaml|project)|features\/filters|styles\/values)\//) return 2
    if (f ~ /^(elements|objects|binding\/model|templates\/model)\//) return 3
    if (f ~ /^view\/document\//) return 5
    if (f ~ /^(dialogs|description|wizards|[a-z]+\/dialogs|templates\/generation|checks\/analysis)\//) return 6
    if (f ~ /^(view|module)\//) return 7
    return 4
}
# The stand-ins: the windowing system lies below all, the host above. What no module knows of the editor stays in src/;
# the host also reads the model of a window, as any module may, and calls the editor through src/module.
function voisin(chemin) {
    if (chemin ~ /^platform\/[a-z]+\/interface\//) return 0
    if (chemin ~ /^platform\/windows\//) return 1
    if (chemin ~ /^platform\/mfc\//) return 2
    if (chemin ~ /^platform\/(live|language)\//) return 3
    return 4
}
function permis_autour(de, vers) {
    if (vers ~ /^platform\//) return voisin(vers) <= voisin(de) || !voisin(de)
    return vers ~ /^base\// || (de ~ /^platform\/host\// && (etage(vers) <= 3 || vers ~ /^module\//))
}
function permis(de, vers) {
    if (de ~ /^platform\//) return permis_autour(de, vers)
    if (vers ~ /^platform\//) return vers ~ /^platform\/(windows|mfc|[a-z]+\/interface)\//
    if (etage(vers) <= etage(de)) return 1
    if (de !~ /\.cpp$/) return 0
    # Changes work on the document, which hands its own to those who do them; the mouse and dialogs ask the view and its
    # frame; an element makes its tracker and its changes.
    if (etage(de) == 4 && vers ~ /\/window_document(_factory)?\.h$/) return 1
    if (etage(de) == 5 && vers ~ /\/window_document_(commands|models)\.h$/) return 1
    if ((etage(de) >= 5 || de ~ /^editing\//) && vers ~ /\/(window_view(_commands)?|(editor|multi_view|ruler)_frame)\.h$/)
        return 1
    # A window that no view shows is built through the interface that other modules use for it.
    if (de ~ /^(conversion\/copies|wizards\/generation)\// && vers == "module/interface/window_editor.h") return 1
    return de ~ /^elements\// && vers ~ /^(editing\/trackers|modifications)\//
}
NR == FNR { dettes[$1 FS $2] = 1; next }
permis($1, $2) { next }
($1 FS $2) in dettes { dues[$1 FS $2] = 1; next }
{ print $1 " may not include " $2; fautes++ }
END {
    for (dette in dettes) if (!(dette in dues)) { print "paid, take it out of cmake/dettes.tsv: " dette; fautes++ }
    exit fautes > 0
}' ../cmake/dettes.tsv -
