#include "features/templates/style_replacement.h"

#include "base/drawing/gradient_records.h"
#include "base/files/file_system_operations.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_element_base.h"
#include "elements/selection/view_hints.h"
#include "platform/live/interface/appearance.h"
#include "platform/mfc/doc.h"
#include "styles/parts/described_parts.h"

#include <algorithm>
#include <tuple>

namespace {
constexpr COLORREF TRANSPARENT_TOUT = 0xFF000000, COULEUR_DUSYSTEME = 0xFFFFFFFF;
constexpr DWORD SANS_COULEUR_PERMIS = 0x10000; // option of a part

template <class F>
void PourChaquePartie(CEBase& clElement, const F& fn)
{
    IApparence* pclLooks = clElement.pCastCEChamp() ? clElement.pGetObjetChamp() : nullptr;
    for (int i = 0; pclLooks; ++i) {
        const CTReference<CStyleElement> clPartie(clElement.pCreeElementStyle(i));
        if (!clPartie) return;
        fn(*clPartie, *pclLooks);
    }
}

// The function is given each colour of the part, and whether a special one may stand there; what it answers is written
// in its place.
template <class F>
bool bTraiteCouleurs(CStyleElement& clPartie, IApparence& clLooks, const F& fn)
{
    bool bChange = false;
    const auto Passe = [&](auto& valeur, bool bSpeciale = false) {
        const COLORREF clAvant = static_cast<COLORREF>(valeur), clApres = fn(clAvant, bSpeciale);
        if (clApres == clAvant) return false;
        valeur = static_cast<std::remove_reference_t<decltype(valeur)>>(clApres);
        return bChange = true;
    };
    if (stVALEURDEGRADEE st;
        (clPartie.dwGetOptions() & ELTSTYLE_DEGRADE) && clPartie.bLitDegradeCouleur(clLooks, st) && st.bPresent)
    {
        bool b = Passe(st.cl1);
        b |= Passe(st.cl2);
        b |= st.nGenre > 2 && Passe(st.clEtape1);
        b |= st.nGenre > 3 && Passe(st.clEtape2);
        if (b) clPartie.EcritDegradeCouleur(clLooks, st);
    } else if (COLORREF cl; clPartie.bLitPremiereCouleur(clLooks, cl) && Passe(cl))
        clPartie.EcritPremiereCouleur(clLooks, cl);
    if (COLORREF cl1, cl2; clPartie.bLitSecondeCouleur(clLooks, cl1, cl2)) {
        bool b = Passe(cl1, (clPartie.dwGetOptions() & SANS_COULEUR_PERMIS) != 0);
        b |= Passe(cl2);
        if (b) clPartie.EcritSecondeCouleur(clLooks, cl1, cl2);
    }
    if (const auto* pclDecrit = dynamic_cast<CStyleElementDecrit*>(&clPartie))
        for (const stPLACESTYLE& stPlace : pclDecrit->tabGetPlaces(eGenreAttribut::COULEUR))
            if (COLORREF cl = clLitCouleurStyle(clLooks, stPlace); Passe(cl)) EcritCouleurStyle(clLooks, stPlace, cl);
    return bChange;
}

bool bMontre(CDocument& clDoc)
{
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}
} // namespace

bool bCouleurSpeciale(COLORREF cl) { return cl == TRANSPARENT_TOUT || cl == COULEUR_DUSYSTEME; }

bool bMemePolice(const LOGFONTW& stA, const LOGFONTW& stB)
{
    const auto Valeurs = [](const LOGFONTW& st) {
        return std::tuple(st.lfHeight, st.lfWidth, st.lfEscapement, st.lfOrientation, st.lfWeight, st.lfItalic,
                          st.lfUnderline, st.lfStrikeOut, st.lfCharSet, st.lfOutPrecision, st.lfClipPrecision,
                          st.lfQuality, st.lfPitchAndFamily, std::u16string_view(st.lfFaceName));
    };
    return Valeurs(stA) == Valeurs(stB);
}

// ---- What is used ---------------------------------------------------------------------------------------------------

std::vector<COLORREF> tabGetCouleursUtilisees(std::span<CEBase* const> tabElements)
{
    std::vector<COLORREF> tab;
    for (CEBase* pcl : tabElements)
        PourChaquePartie(*pcl, [&](CStyleElement& clPartie, IApparence& clLooks) {
            bTraiteCouleurs(clPartie, clLooks, [&](COLORREF cl, bool) {
                if (std::ranges::count(tab, cl) == 0) tab.push_back(cl);
                return cl;
            });
        });
    return tab;
}

std::vector<LOGFONTW> tabGetPolicesUtilisees(std::span<CEBase* const> tabElements)
{
    std::vector<LOGFONTW> tab;
    for (CEBase* pcl : tabElements)
        PourChaquePartie(*pcl, [&](CStyleElement& clPartie, IApparence& clLooks) {
            LOGFONTW st{};
            if (clPartie.bLitPolice(clLooks, st) && *st.lfFaceName &&
                std::ranges::none_of(tab, [&](const LOGFONTW& stVue) { return bMemePolice(stVue, st); }))
                tab.push_back(st);
        });
    return tab;
}

std::vector<STUsageAspect> tabGetUsages(std::span<CEBase* const> tabElements, const PFNREMPLACEASPECT& fnRemplace)
{
    std::vector<STUsageAspect> tab;
    for (CEBase* pcl : tabElements)
        PourChaquePartie(*pcl, [&](CStyleElement& clPartie, IApparence& clLooks) {
            if (!fnRemplace(clPartie, clLooks, true)) return;
            STUsageAspect st{pcl->sGetNom(), clPartie.sGetNom()}; // a part has one for each of its states
            if (tab.empty() || !(tab.back().sElement == st.sElement && tab.back().sPartie == st.sPartie))
                tab.push_back(std::move(st));
        });
    return tab;
}

// ---- Replacing ------------------------------------------------------------------------------------------------------

PFNREMPLACEASPECT fnRemplaceCouleur(COLORREF clAvant, COLORREF clApres)
{
    return [=](CStyleElement& clPartie, IApparence& clLooks, bool bEssai) {
        bool bTrouvee = false;
        bTraiteCouleurs(clPartie, clLooks, [&](COLORREF cl, bool bSpeciale) {
            if (cl != clAvant || (bCouleurSpeciale(clApres) && !bSpeciale)) return cl;
            bTrouvee = true;
            return bEssai ? cl : clApres;
        });
        return bTrouvee;
    };
}

PFNREMPLACEASPECT fnRemplacePolice(const LOGFONTW& stAvant, const LOGFONTW& stApres)
{
    return [=](CStyleElement& clPartie, IApparence& clLooks, bool bEssai) {
        LOGFONTW st{};
        if (!clPartie.bLitPolice(clLooks, st) || !bMemePolice(st, stAvant)) return false;
        if (!bEssai) clPartie.EcritPolice(clLooks, stApres);
        return true;
    };
}

bool CFoncRemplaceAspect::bExecute(CDocument* pclDoc, CView*)
{
    for (CEBase* pcl : m_tabElements) {
        if (tabGetUsages({&pcl, 1}, m_fnRemplace).empty()) continue;
        m_clAspects.Memorise(*pcl->pCastCEChamp());
        PourChaquePartie(*pcl,
                         [&](CStyleElement& clPartie, IApparence& clLooks) { m_fnRemplace(clPartie, clLooks, false); });
        pcl->pCastCEChamp()->ReappliqueStyle();
    }
    bAjouteTaille(pclDoc, m_clAspects.nGetPoids());
    return bMontre(*pclDoc);
}

bool CFoncRemplaceAspect::bAnnule(CDocument* pclDoc, CView*)
{
    m_clAspects.Echange();
    return bMontre(*pclDoc);
}

// A file that is missing already has no name to change.
bool CFoncRenommeFichier::bRenomme(const CXYString& sDe, const CXYString& sVers)
{
    if (!bFichierExiste(sDe)) return true;
    const bool bCasse = bMemeChemin(sDe, sVers); // only the case changes
    return (bCasse || !bFichierExiste(sVers)) && bRenommeFichier(sVers, sDe, nullptr);
}
