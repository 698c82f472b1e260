#include "objects/window/window_streams.h"

#include "base/text/text_helpers.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"

#include <algorithm>

namespace {
constexpr int REGLAGE_FLUX = 20700;
constexpr char16_t SEPARATEUR[] = u";";

IObjetVivant* pGetVivante(const CObjetFenetre& clObjet)
{
    return clObjet.pGetFenetre() ? clObjet.pGetFenetre()->pGetObjetAssocie() : nullptr;
}
} // namespace

CListeFlux tabDecoupeFlux(const CXYString& sNoms)
{
    CListeFlux tabFlux;
    CXYString sNom;
    for (int i = 0; sNoms.bChamp(i, SEPARATEUR, sNom); ++i)
        if (!sNom.bEstVide()) tabFlux.push_back(sNom);
    return tabFlux;
}

CXYString sJointFlux(const CListeFlux& tabFlux)
{
    CXYString sNoms;
    for (const CXYString& sNom : tabFlux) {
        if (!sNoms.bEstVide()) sNoms.nAjoute(SEPARATEUR);
        sNoms += sNom;
    }
    return sNoms;
}

CListeFlux tabGetFlux(const CObjetFenetre& clObjet)
{
    const IObjetVivant* pclVivante = pGetVivante(clObjet);
    return pclVivante ? tabDecoupeFlux(pclVivante->sReglage(REGLAGE_FLUX)) : CListeFlux();
}

void FixeFlux(CObjetFenetre& clObjet, const CListeFlux& tabFlux)
{
    if (IObjetVivant* pclVivante = pGetVivante(clObjet))
        pclVivante->FixeReglage(REGLAGE_FLUX, tabFlux.empty() ? CAny() : CAny(sJointFlux(tabFlux).sGetChaine()));
}

int nChercheFlux(const CListeFlux& tabFlux, const CXYString& sNom)
{
    const auto it = std::ranges::find_if(tabFlux, [&](const CXYString& s) {
        return nCompareChaine(s, sNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
    });
    return it == tabFlux.end() ? -1 : static_cast<int>(it - tabFlux.begin());
}

CXYString sNomCompletFlux(const CObjetFenetre& clObjet, const CXYString& sNom)
{
    return sChaineFormatee(u"%s.%s", clObjet.pGetFenetre()->sGetNom().sGetChaine(), sNom.sGetChaine());
}
