#include "binding/model/binding_names.h"

#include "base/text/text_helpers.h"

CXYString sGetNomQualifieLiaison(const CXYString& sNom, const CXYString& sSource)
{
    if (sNom.bEstVide() || sSource.bEstVide() || sNom[0] == u':' || sNom.nCherche(u".") >= 0) return sNom;
    const CXYString sFichier = sSource[0] == u':' ? sSource.Milieu(1) : sSource;
    const int nLongueur = sFichier.nGetLongueur();
    const bool bCommence =
        nCompareChaine(sNom.Gauche(nLongueur), sFichier, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
    if (bCommence && (sNom[nLongueur] == u'\0' || sNom[nLongueur] == u':')) return sNom;
    return sChaineFormatee(u"%s.%s", sSource.sGetChaine(), sNom.sGetChaine()).sGetChaine();
}
