#include "editing/guides/caption_baselines.h"

#include "base/containers/reference_counting.h"
#include "elements/base/control_element.h"
#include "objects/platforms/length_scaling.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"

#include <algorithm>
#include <map>
#include <string>
#include <tuple>

namespace {
constexpr int PARTIE_LIBELLE = 5;
enum
{
    ALIGNE_HAUT,
    ALIGNE_MILIEU,
    ALIGNE_BAS
};

struct stMETRIQUE
{
    int nMontante, nDescendante, nHauteur;
};

// Most captions of a window share a few fonts.
stMETRIQUE stMesure(const LOGFONTW& st)
{
    static std::map<std::tuple<std::u16string, LONG, LONG, BYTE>, stMETRIQUE> s_tab;
    const auto [it, bNouvelle] = s_tab.try_emplace({st.lfFaceName, st.lfHeight, st.lfWeight, st.lfItalic});
    if (!bNouvelle) return it->second;
    CDC clDC;
    clDC.CreateCompatibleDC(nullptr);
    CFont clPolice;
    clPolice.CreateFontIndirect(&st);
    CFont* pclAvant = clDC.SelectObject(&clPolice);
    TEXTMETRICW stTexte;
    clDC.GetTextMetrics(&stTexte);
    clDC.SelectObject(pclAvant);
    return it->second = {static_cast<int>(stTexte.tmAscent), static_cast<int>(stTexte.tmDescent),
                         static_cast<int>(stTexte.tmHeight)};
}

// The text as it is drawn: static ones take several lines where two have room, and one line never stands at the top.
int nLigneBase(const CEBase& clElement, const stLIBELLEDESSIN& stPartie)
{
    const CEBase& clPorteur = *stPartie.pclElement;
    RECT rc = IsRectEmpty(&stPartie.rc) ? clPorteur.GetRect() : stPartie.rc;
    OffsetRect(&rc, 0, -clElement.GetRect().top);

    LOGFONTW stPolice;
    GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof stPolice, &stPolice);
    int nAlignement = ALIGNE_HAUT;
    const auto* pclChamp = clPorteur.pCastCEChamp();
    if (const auto clTexte =
            CTReference<ITexteStyle>::Adopte(pclChamp ? pclChamp->pGetPoliceSousObjet(PARTIE_LIBELLE, 0) : nullptr))
    {
        clTexte->GetPolice(stPolice);
        nAlignement = clTexte->nGetAlignementV();
    }
    stPolice.lfHeight = ContexteEchellePlateforme(&clElement).AppliqueEchelle(stPolice.lfHeight);
    const stMETRIQUE st = stMesure(stPolice);
    const bool bTexte = clPorteur.nGetTypeElement() == TYPE_LIBELLE;
    if (bTexte) nAlignement = clPorteur.nLitProp(PROP_CADRAGEV);
    const int nHauteur = rc.nHauteur();
    const bool bLignes = bTexte && nHauteur >= 2 * st.nHauteur;
    if (!bLignes && nAlignement == ALIGNE_HAUT) nAlignement = ALIGNE_MILIEU;
    switch (nAlignement) {
    case ALIGNE_HAUT:
        return rc.top + st.nMontante;
    case ALIGNE_MILIEU: {
        if (!bLignes) return rc.top + static_cast<int>((nHauteur - st.nHauteur) * 0.5 + st.nMontante);
        const int nTexte = TailleTexteChamp(stPolice, clPorteur.sLitProp(stPartie.nPropriete), rc.nLargeur()).cy;
        return rc.top + std::max(nHauteur - nTexte, 0) / 2 + st.nMontante;
    }
    case ALIGNE_BAS:
        return rc.bottom - st.nDescendante;
    default:
        return rc.top;
    }
}
} // namespace

std::vector<int> tabGetLignesBase(IElemGuide& clElement)
{
    std::vector<int> tab;
    const auto* pclElement = dynamic_cast<const CEBase*>(clElement.pGetElementSelection());
    if (!pclElement) return tab;
    std::vector<stLIBELLEDESSIN> tabParties;
    pclElement->DessineLibelle(tabParties);
    for (const stLIBELLEDESSIN& stPartie : tabParties) {
        const int n = stPartie.bRTF ? 0 : nLigneBase(*pclElement, stPartie); // rich text has no one line
        if (n && std::ranges::find(tab, n) == tab.end()) tab.push_back(n);
    }
    return tab;
}
