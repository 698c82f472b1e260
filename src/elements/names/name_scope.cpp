/*
 * Builds the path names of elements, turns free text into a name, and tells why a text can't be
 * one. The refusal relies on the conversion: a name is accepted when converting it changes
 * nothing.
 */
#include "elements/names/name_scope.h"

#include "base/files/paths.h"
#include "module/services/text_ids.h"

namespace {
constexpr int TAILLE_NOM = 256; // with the final zero
}

CXYString sNomDistinct(const CElementSelection& clElement, const CElementSelection* pclAncetre)
{
    CXYString sNom = clElement.NomRelatif(pclAncetre);
    const CElementSelection* pclNomme = &clElement; // a part goes by its control
    while (pclNomme->bTesteEtat(ETAT_SOUSELEMENT) && pclNomme->pGetParent()) pclNomme = pclNomme->pGetParent();
    const CXYString sPropre = pclNomme->sGetNom(), sChemin = pclNomme->sGetNomChemin();
    // What the path name has beyond the own name is the index: "SAI_A" and "SAI_A[2]" add "[2]".
    // An ancestor's own index is left out.
    if (pclNomme != pclAncetre && sChemin.nGetLongueur() > sPropre.nGetLongueur())
        sNom += sChemin.Milieu(sPropre.nGetLongueur());
    return sNom;
}

CXYString sNomElementValide(const CXYString& sTexte)
{
    char16_t szNom[TAILLE_NOM] = {};
    if (!sTexte.bEstVide()) nVerifieNom(szNom, TAILLE_NOM, sTexte, sTexte.nGetLongueur(), false);
    return szNom;
}

UINT nRefusNomElement(const CXYString& sNom)
{
    constexpr UINT TEXTE_VIDE = 25665, TEXTE_TROPLONG = 92048;
    if (sNom.bEstVide()) return TEXTE_VIDE;
    // At most 255 characters fit, as the buffer of the conversion needs the last place for the
    // zero.
    if (sNom.nGetLongueur() >= TAILLE_NOM) return TEXTE_TROPLONG;
    return sNomElementValide(sNom) == sNom ? 0 : TEXTE_CARACTERESINTERDITS;
}
