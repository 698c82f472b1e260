/*
 * Splits a link at its tabs, then each field at its dots, and finds the displayed item by trying
 * fields from the last.
 */
#include "binding/model/link_texts.h"

bool bContientTabulation(const CXYString& sLien) { return sLien[0] != u':' && sLien.nCherche(u"\t") >= 0; }

bool bExtraitPartieLien(const CXYString& sLien, int nIndice, CXYString* psFichier, CXYString* psRubrique,
                        CXYString* psCle)
{
    CXYString sChamp;
    if (!sLien.bChamp(nIndice, u"\t", sChamp)) return false;
    const auto Prend = [&](CXYString* ps, int nComposante) {
        if (!ps) return;
        ps->Vide();
        if (nComposante >= 0) sChamp.bChamp(nComposante, u".", *ps);
    };
    Prend(psFichier, 0);
    // After the base the key comes second, so "Client.IDClient.Nom" has its item at 2.
    Prend(psRubrique, nIndice == 0 ? 1 : 2);
    Prend(psCle, nIndice == 0 ? -1 : 1);
    return true;
}

bool bGetRubriqueAffichee(const CXYString& sLien, CXYString& sRubrique)
{
    for (int i = 2; i >= 0; --i)
        if (bExtraitPartieLien(sLien, i, nullptr, &sRubrique, nullptr)) return true;
    return false;
}
