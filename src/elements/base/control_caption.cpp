// The caption of a control, and the room that it has beside the inner frame.
#include "base/text/text_helpers.h"
#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "elements/properties/following_values.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/drawn_texts.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/gdi.h"

#include <algorithm>

constexpr int SOUSOBJET_LIBELLE = 5, INTERIEUR_MIN = 40;

SIZE TailleTexteChamp(const LOGFONTW& stPolice, const CXYString& sTexte, int nLargeur)
{
    if (const auto* pcl = dynamic_cast<const ITextesDessines*>(g_pclPasserelle); pcl && bEstTexteRTF(sTexte))
        return pcl->GetTailleRTF(stPolice, sTexte, nLargeur);
    const HDC hdc = CreateCompatibleDC(nullptr);
    const HFONT hPolice = CreateFontIndirectW(&stPolice);
    const HGDIOBJ hAvant = SelectObject(hdc, hPolice);
    RECT rc{0, 0, nLargeur, 0};
    DrawTextW(hdc, sTexte, -1, &rc, DT_CALCRECT | (nLargeur > 0 ? DT_WORDBREAK : 0));
    SelectObject(hdc, hAvant);
    DeleteObject(hPolice);
    DeleteDC(hdc);
    return {rc.right, rc.bottom};
}

// An empty caption has the room that the body leaves at its left.
bool CEChamp::bGetRectLibelle(RECT& rc) const
{
    if (bGetRectZone(ZONE_LIBELLE, -1, rc)) return true;
    if (!m_clLibelle || !m_clLibelle->bAffiche()) return false;
    rc = GetRect();
    rc.right = m_clLibelle->GetRectCorps(rc).left;
    return rc.right > rc.left;
}

void CEChamp::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    stLIBELLEDESSIN stLibelle;
    stLibelle.pclElement = this;
    if (bGetRectLibelle(stLibelle.rc)) tabLibelles.push_back(stLibelle);
}

ITexteStyle* CEChamp::pGetPoliceSousObjet(int nPartie, int nIndice) const
{
    if (nPartie != SOUSOBJET_LIBELLE || nIndice != 0 || !m_clApparence) return nullptr;
    return CTReference<ILibelle>::Adopte(m_clApparence->pGetCadreLibelle())->pGetTexte();
}

static bool bGetPoliceLibelle(const CEChamp& clChamp, LOGFONTW& stPolice)
{
    const auto clTexte = CTReference<ITexteStyle>::Adopte(clChamp.pGetPoliceSousObjet(SOUSOBJET_LIBELLE, 0));
    if (!clTexte) return false;
    clTexte->GetPolice(stPolice);
    stPolice.lfHeight = nAppliqueEchellePlateforme(clChamp.pGetPlateformeElement(), stPolice.lfHeight);
    return true;
}

void CEChamp::CalculeTaillesTexte(std::vector<stTAILLETEXTE>& tabTailles) const
{
    LOGFONTW stPolice;
    if (!bGetPoliceLibelle(*this, stPolice)) return;
    CListeDepMulti tabTextes;
    nListeTextesAgencements(tabTextes, PROP_LIBELLE, 0);
    for (const stDEPMULTI& stTexte : tabTextes)
        tabTailles.push_back({stTexte.nLangue, TailleTexteChamp(stPolice, stTexte.sValeur)});
}

static int nGetLargeur(const std::vector<stTAILLETEXTE>& tabTailles)
{
    LONG nLargeur = 0;
    for (const stTAILLETEXTE& st : tabTailles) nLargeur = std::max(nLargeur, st.taille.cx);
    return static_cast<int>(nLargeur);
}

static int nGetLargeurLibelle(const CEChamp& clChamp)
{
    std::vector<stTAILLETEXTE> tabTailles;
    clChamp.CalculeTaillesTexte(tabTailles);
    const std::vector<stANYMULTI> tabTextes = clChamp.tabGetCopies(PROP_LIBELLE);
    std::erase_if(tabTailles, [&](const stTAILLETEXTE& st) {
        const auto it = std::ranges::find(tabTextes, st.nLangue, &stANYMULTI::nLangue);
        return it != tabTextes.begin() && it != tabTextes.end() && st.nLangue != clChamp.nGetAgencementCourant() &&
               bNonTraduit(clChamp.nGetTypeElement(), PROP_LIBELLE, tabTextes.front().clValeur, it->clValeur);
    });
    return nGetLargeur(tabTailles);
}

void AjusteAuLibelle(CEChamp& clChamp, bool bForce)
{
    if (const int nLargeur = nGetLargeurLibelle(clChamp); nLargeur > 0) clChamp.AjusteLargeurLibelle(nLargeur, bForce);
}

void AjusteAuLibelleSurPlace(CEChamp& clChamp, bool bAgrandit)
{
    const int nLargeur = nGetLargeurLibelle(clChamp);
    stGEOMETRIELIBELLE stAvant;
    if (nLargeur <= 0 || !clChamp.bSauveGeometrieLibelle(stAvant)) return;
    const RECT rc = clChamp.GetRect(), rcInterneAvant = clChamp.GetRectInterne();
    clChamp.AjusteLargeurLibelle(nLargeur, false);
    const bool bManquait = clChamp.GetTaille().cx > rc.nLargeur();
    if (bManquait && bAgrandit) return;
    if (bManquait) clChamp.ModifieRect(rc);
    const RECT rcInterne = clChamp.GetRectInterne();
    if (bManquait && rcInterne.nLargeur() >= INTERIEUR_MIN && rcInterne.right <= rc.right) return;
    clChamp.RestaureGeometrieLibelle(stAvant);
    clChamp.ModifieRect(rc);
    if (clChamp.bACadreInterne()) clChamp.ModifieRectInterne(rcInterneAvant);
}

bool bLibelleACote(const CEBase& clElement)
{
    const CEChamp* pclChamp = clElement.bACadreInterne() ? clElement.pCastCEChamp() : nullptr;
    const IObjetLibelle* pclLibelle = pclChamp ? pclChamp->pGetObjetLibelle() : nullptr;
    const int nPosition = pclLibelle ? pclLibelle->nGetModePosition() : int{LIBELLE_DESSUS};
    return nPosition == LIBELLE_GAUCHE || nPosition == LIBELLE_GAUCHEDEHORS;
}

void SuitCoteLibelle(CEBase& clElement, bool bEtaitACote)
{
    const bool bACote = bLibelleACote(clElement);
    if (bACote == bEtaitACote) return;
    CEChamp& clChamp = *clElement.pCastCEChamp();
    IObjetLibelle& clLibelle = *clChamp.pGetObjetLibelle();
    RECT rcMarges;
    int nPlace, nAutre;
    clLibelle.GetMarges(rcMarges);
    clLibelle.GetTailles(nPlace, nAutre);
    nPlace += rcMarges.left;
    clLibelle.FixeAjoutGauche(bACote ? 0 : -nPlace);
    clChamp.ReappliqueStyle();
    if (bACote && !nPlace) AjusteAuLibelleSurPlace(clChamp);
}

std::vector<stTAILLETEXTE> tabGetTaillesDans(const CEChamp& clChamp, SIZE place)
{
    std::vector<stTAILLETEXTE> tab;
    clChamp.CalculeTaillesTexte(tab);
    const int nType = clChamp.nGetTypeElement();
    LOGFONTW stPolice;
    if ((nType != TYPE_LIBELLE && nType != TYPE_BOUTON) || place.cx <= 0 || !bGetPoliceLibelle(clChamp, stPolice))
        return tab;
    const bool bLignes = place.cy >= 2 * TailleTexteChamp(stPolice, u"Ag").cy;
    for (stTAILLETEXTE& stTaille : tab) {
        CAny clTexte;
        if (!clChamp.LitPropAgencement(PROP_LIBELLE, stTaille.nLangue, clTexte))
            clTexte = clChamp.LitPropValeur(PROP_LIBELLE);
        const CXYString sTexte = clTexte.sVersTexte();
        if (sTexte.bEstVide())
            stTaille.taille = {}; // without a text, such as a coloured band
        else if (bLignes && stTaille.taille.cx > place.cx)
            stTaille.taille = TailleTexteChamp(stPolice, sTexte, place.cx);
    }
    return tab;
}

static bool bAvecOptions(const CEBase& clElement)
{
    constexpr int TYPES[] = {TYPE_INTERRUPTEUR, TYPE_SELECTEUR, TYPE_BASCULE};
    return std::ranges::count(TYPES, clElement.nGetTypeElement());
}

bool bPasseALaLigne(const CEBase& clElement)
{
    return clElement.nGetTypeElement() == TYPE_LIBELLE || bAvecOptions(clElement);
}

LONG nGetHauteurDans(const CEChamp& clChamp, LONG nLargeur)
{
    constexpr LONG SANS_FIN = 30000;
    const SIZE taille = clChamp.GetTaille();
    if (bAvecOptions(clChamp)) {
        const auto nTitre = [&](LONG n) { return clChamp.pGetObjetLibelle()->GetRectCorps({0, 0, n, taille.cy}).top; };
        return taille.cy + std::max<LONG>(nTitre(nLargeur) - nTitre(taille.cx), 0);
    }
    RECT rc{};
    if (clChamp.nGetTypeElement() != TYPE_LIBELLE || !clChamp.bGetRectLibelle(rc)) return taille.cy;
    LONG nManque = 0;
    for (const stTAILLETEXTE& st : tabGetTaillesDans(clChamp, {rc.nLargeur() + nLargeur - taille.cx, SANS_FIN}))
        nManque = std::max(nManque, st.taille.cy - rc.nHauteur());
    return taille.cy + nManque;
}

bool CEChamp::bGetPositionMaxLettreAppel(POINT& pt) const
{
    std::vector<stPOSITIONLETTRE> tabPositions;
    bListePositionsLettreAppel(tabPositions);
    if (tabPositions.empty()) return false;
    pt = tabPositions.front().pt;
    for (const stPOSITIONLETTRE& stPosition : tabPositions)
        pt = {std::max(pt.x, stPosition.pt.x), std::max(pt.y, stPosition.pt.y)};
    return true;
}

bool CEChamp::bSauveGeometrieLibelle(stGEOMETRIELIBELLE& stGeometrie) const
{
    if (!m_clLibelle) return false;
    stGeometrie.nPosition = m_clLibelle->nGetModePosition();
    m_clLibelle->GetTailles(stGeometrie.n1, stGeometrie.n2);
    stGeometrie.nAjoutGauche = m_clLibelle->nGetAjoutGauche();
    m_clLibelle->GetMarges(stGeometrie.rcMarges);
    return true;
}

void CEChamp::RestaureGeometrieLibelle(const stGEOMETRIELIBELLE& stGeometrie)
{
    if (!m_clLibelle) return;
    m_clLibelle->FixeModePosition(stGeometrie.nPosition);
    m_clLibelle->FixeTailles(stGeometrie.n1, stGeometrie.n2);
    m_clLibelle->FixeAjoutGauche(stGeometrie.nAjoutGauche);
    m_clLibelle->FixeMarges(stGeometrie.rcMarges);
    ReappliqueStyle();
}
