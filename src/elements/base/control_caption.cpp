// The caption of a control.

#include "base/drawing/nested_rectangles.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "elements/base/element_types.h"
#include "elements/base/kept_records.h"
#include "elements/base/surroundings.h"
#include "elements/containers/growing_container.h"
#include "elements/containers/panels/layout_control_base.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/selector_base.h"
#include "elements/properties/following_values.h"
#include "elements/properties/property_pane.h"
#include "elements/window/edge_bands.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/sizes_elsewhere.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/gdi.h"
#include "styles/values/style_access.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_places.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <limits>
#include <map>
#include <ranges>
#include <set>
#include <tuple>

constexpr int SOUSOBJET_LIBELLE = 5;
constexpr int INTERIEUR_MIN = 40;

SIZE TailleTexteChamp(const LOGFONTW& stPolice, const CXYString& sTexte, int nLargeur)
{
    const HDC hdc = CreateCompatibleDC(nullptr);
    const HFONT hPolice = CreateFontIndirectW(&stPolice);
    const HGDIOBJ hAvant = SelectObject(hdc, hPolice);
    RECT rc{0, 0, nLargeur, 0};
    DrawTextW(hdc, sTexteBrut(sTexte), -1, &rc, DT_CALCRECT | (nLargeur > 0 ? DT_WORDBREAK : 0));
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

static LOGFONTW stGetPolice(const CEChamp& clChamp, int nPartie)
{
    LOGFONTW stPolice;
    CTReference<ITexteStyle>::Adopte(clChamp.pGetObjetChamp()->pGetTexte(nPartie))->GetPolice(stPolice);
    stPolice.lfHeight = nAppliqueEchellePlateforme(clChamp.pGetPlateformeElement(), stPolice.lfHeight);
    return stPolice;
}

std::vector<stTAILLETEXTE> tabGetTaillesDans(const CEChamp& clChamp, SIZE place)
{
    std::vector<stTAILLETEXTE> tab;
    clChamp.CalculeTaillesTexte(tab);
    const int nType = clChamp.nGetTypeElement();
    if ((nType != TYPE_LIBELLE && nType != TYPE_BOUTON) || !clChamp.pGetObjetChamp() || place.cx <= 0) return tab;
    const LOGFONTW st = stGetPolice(clChamp, PARTIE_LIBELLE);
    const bool bLignes = place.cy >= 2 * TailleTexteChamp(st, u"Ag").cy;
    for (stTAILLETEXTE& stTaille : tab) {
        CAny clTexte;
        if (!clChamp.LitPropAgencement(PROP_LIBELLE, stTaille.nLangue, clTexte))
            clTexte = clChamp.LitPropValeur(PROP_LIBELLE);
        const CXYString sTexte = clTexte.sVersTexte();
        if (sTexte.bEstVide())
            stTaille.taille = {}; // such as a coloured band
        else if (bLignes && stTaille.taille.cx > place.cx)
            stTaille.taille = TailleTexteChamp(st, sTexte, place.cx);
    }
    return tab;
}

static int nGetLargeur(const std::vector<stTAILLETEXTE>& tabTailles)
{
    LONG nLargeur = 0;
    for (const stTAILLETEXTE& st : tabTailles) nLargeur = std::max(nLargeur, st.taille.cx);
    return static_cast<int>(nLargeur);
}

// What isn't translated yet needs no room of its own.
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

// A toolbar that lies: fields make no columns there.
static bool bDansBarre(const CEBase& clElement)
{
    const auto* pclBarre = dynamic_cast<const CEBarreOutil*>(clElement.pGetParentBase());
    return pclBarre && pclBarre->bEstHorizontale();
}

void AjusteAuLibelleUsuel(CEChamp& clChamp)
{
    if (bDansBarre(clChamp)) return AjusteAuLibelle(clChamp, false);
    LOGFONTW stPolice;
    int nLargeur = nGetLargeurLibelle(clChamp);
    if (nLargeur <= 0 || !bGetPoliceLibelle(clChamp, stPolice)) return;
    const CTStringPL clNoms =
        CTStringPL::CTStringPLRessource(static_cast<unsigned>(stGetTypeElement(TYPE_SAISIE).nIdNomsMultilingues));
    for (int i = 0; i < clChamp.nGetNbAgencements(); ++i)
        if (const char16_t* psz = clNoms.pszGetTexteDisponible(nullptr, clChamp.nGetNumeroAgencement(i)))
            nLargeur = std::max<int>(nLargeur, TailleTexteChamp(stPolice, psz).cx);
    clChamp.AjusteLargeurLibelle(nLargeur, false);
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

void PrendPlaceLibelle(CEChamp& clChamp, const CEChamp& clModele)
{
    stGEOMETRIELIBELLE stAvant, stModele;
    if (!clChamp.bACadreInterne() || !clChamp.bSauveGeometrieLibelle(stAvant) ||
        !clModele.bSauveGeometrieLibelle(stModele))
        return;
    clChamp.RestaureGeometrieLibelle(stModele);
    const LONG nReste = std::min<LONG>(clModele.GetRectInterne().nLargeur(), INTERIEUR_MIN);
    if (clChamp.GetRectInterne().nLargeur() < nReste) clChamp.RestaureGeometrieLibelle(stAvant);
}

namespace {
bool bACote(const stGEOMETRIELIBELLE& st)
{
    return st.nPosition == LIBELLE_GAUCHE || st.nPosition == LIBELLE_GAUCHEDEHORS;
}

bool bLibelleEntier(const CEChamp& clChamp)
{
    RECT rc{};
    clChamp.bGetRectLibelle(rc);
    return nGetLargeurLibelle(clChamp) <= rc.nLargeur();
}

bool bAvecOptions(const CEBase& clElement)
{
    constexpr int TYPES[] = {TYPE_INTERRUPTEUR, TYPE_SELECTEUR, TYPE_BASCULE};
    return std::ranges::count(TYPES, clElement.nGetTypeElement());
}

bool bLibelle(const CEBase& clElement) { return clElement.nGetTypeElement() == TYPE_LIBELLE; }
bool bBouton(const CEBase& clElement) { return clElement.nGetTypeElement() == TYPE_BOUTON; }
bool bFenetre(const CEBase& clElement) { return clElement.nGetTypeElement() == TYPE_SUPPORTFENETRE; }

bool bAvecVolets(const CEBase& clElement)
{
    constexpr int TYPES[] = {TYPE_ONGLET, TYPE_BOITEAOUTILS, TYPE_RUBAN};
    return std::ranges::count(TYPES, clElement.nGetTypeElement());
}

// Of a control with an inner frame. A hidden caption stands nowhere.
bool bLitLibelle(const CEChamp& clChamp, stGEOMETRIELIBELLE& st)
{
    if (!clChamp.bACadreInterne() || !clChamp.bSauveGeometrieLibelle(st)) return false;
    if (!clChamp.pGetObjetLibelle()->bAffiche()) st.nPosition = LIBELLE_AUCUN;
    return true;
}

bool bAilleurs(const stGEOMETRIELIBELLE& st, const stGEOMETRIELIBELLE& stAvant)
{
    return bACote(st) != bACote(stAvant) || (st.nPosition == LIBELLE_AUCUN) != (stAvant.nPosition == LIBELLE_AUCUN);
}

bool bAvecSaisie(const CEBase& clElement)
{
    constexpr int TYPES[] = {TYPE_SAISIE, TYPE_COMBO, TYPE_COMBOTABLE};
    return std::ranges::count(TYPES, clElement.nGetTypeElement());
}

// The height that the caption leaves to the inner frame; negative when it takes more than there is.
LONG nGetReste(const CEChamp& clChamp)
{
    constexpr LONG PLUS_HAUT = 1000;
    RECT rc = clChamp.GetRect();
    rc.bottom += PLUS_HAUT;
    return clChamp.pGetObjetLibelle()->GetRectCorps(rc).nHauteur() - PLUS_HAUT;
}

bool bJauge(const CEBase& clElement)
{
    constexpr int TYPES[] = {TYPE_JAUGE, TYPE_JAUGEINFINIE, TYPE_POTAR};
    return std::ranges::count(TYPES, clElement.nGetTypeElement());
}

// What lies below the caption keeps its height.
bool bGardeCorps(const CEBase& clElement)
{
    stGEOMETRIELIBELLE st;
    return bFenetre(clElement) || (bJauge(clElement) && !(bLitLibelle(*clElement.pCastCEChamp(), st) && bACote(st)));
}

// By how much an upright bar is too narrow for the caption above it. It stays upright.
LONG nGetManqueDebout(const CEChamp& clBarre)
{
    RECT rc{};
    const SIZE taille = clBarre.GetTaille();
    const bool bLibelle = bJauge(clBarre) && clBarre.nLitProp(PROP_VERTICAL) && clBarre.bGetRectLibelle(rc);
    return bLibelle ? std::min(nGetLargeurLibelle(clBarre) - rc.nLargeur(), taille.cy - taille.cx - 1) : 0;
}

// In the size of another layout: gauges turn with their shape, and containers have others follow them.
bool bSEssaieAilleurs(const CEBase& clElement)
{
    const bool bContenant = bAvecVolets(clElement) || (clElement.bACadreInterne() && !clElement.pCastCEChampCadreInt());
    return !bFenetre(clElement) && !bJauge(clElement) && !bContenant;
}

LONG nGetHauteurCorps(CEChamp& clChamp)
{
    return bFenetre(clChamp) ? clChamp.pGetChampVivant()->GetRectClient().nHauteur() : nGetReste(clChamp);
}

LONG nGetHauteurLigne(const CEChamp& clChamp, int nPartie)
{
    return TailleTexteChamp(stGetPolice(clChamp, nPartie), u"Ag").cy;
}

constexpr LONG BORDS = 8;

SIZE GetTailleVolets(const CEBase& clElement)
{
    const CEBase* pclVolet = bAvecVolets(clElement) ? clElement.pGetEnfantBase(0) : nullptr;
    return pclVolet ? pclVolet->pGetObjetAssocie()->GetRectClient().GetTaille() : SIZE{};
}

// By how much panes, or the groups on them, are too small for their controls.
SIZE GetManqueVolets(const CEBase& clConteneur)
{
    constexpr LONG VIDE = -30000;
    SIZE manque{VIDE, VIDE};
    const SIZE place = clConteneur.pGetObjetAssocie()->GetRectClient().GetTaille();
    for (int i = 0; const CEBase* pcl = clConteneur.pGetEnfantBase(i); ++i) {
        SIZE ici;
        if (pcl->bEstChamp()) {
            const IObjetVivant& clVivant = *pcl->pGetObjetAssocie();
            const POINT pt = clVivant.GetPosition();
            const SIZE taille = clVivant.GetTaille();
            ici = {pt.x + taille.cx - place.cx, pt.y + taille.cy - place.cy};
        } else
            ici = GetManqueVolets(*pcl);
        manque = {std::max(manque.cx, ici.cx), std::max(manque.cy, ici.cy)};
    }
    return manque;
}

SIZE GetContenuVolets(const CEBase& clElement)
{
    const SIZE volets = GetTailleVolets(clElement);
    if (volets == SIZE{}) return {};
    const SIZE manque = GetManqueVolets(clElement);
    return {std::max<LONG>(volets.cx + manque.cx, 0), std::max<LONG>(volets.cy + manque.cy, 0)};
}

LONG nGetLigneEntetes(const CEChamp& clVolets)
{
    return std::max(nGetHauteurLigne(clVolets, PARTIE_VOLETACTIF), nGetHauteurLigne(clVolets, PARTIE_VOLETINACTIF));
}

// The words of a button, with its picture and its arrow.
SIZE GetContenuBouton(const CEChamp& clBouton)
{
    int cx, cy;
    clBouton.bGetTailleContenu(cx, cy);
    return {cx, cy};
}

// ---- Labels: their words go on in the next line where there is room for one

bool bSurUneLigne(const CEChamp& clChamp)
{
    RECT rc{};
    return clChamp.bGetRectLibelle(rc) && rc.nHauteur() < 2 * nGetHauteurLigne(clChamp, PARTIE_LIBELLE);
}

// Those that end with dots, move by themselves, show a value or stand around other controls do so in one line.
bool bPeutPlier(const CEChamp& clLibelle)
{
    constexpr int SUR_UNE_LIGNE[] = {PROP_ELLIPSE, PROP_ANIMATIONINITIAL, PROP_TYPESAISIE, PROP_RICHEDIT};
    RECT rc;
    return std::ranges::none_of(SUR_UNE_LIGNE, [&](int nId) { return clLibelle.nLitProp(nId); }) &&
           !clLibelle.bGetRectClient(rc);
}

// By how much it is too small for its text in as many lines as that needs, once it is so much wider.
SIZE GetManqueLignes(const CEChamp& clLibelle, LONG nPlus = 0)
{
    constexpr LONG SANS_FIN = 30000;
    RECT rc{};
    clLibelle.bGetRectLibelle(rc);
    rc.right += nPlus;
    SIZE taille{};
    for (const stTAILLETEXTE& st : tabGetTaillesDans(clLibelle, {rc.nLargeur(), SANS_FIN}))
        taille = {std::max(taille.cx, st.taille.cx), std::max(taille.cy, st.taille.cy)};
    return {taille.cx - rc.nLargeur(), taille.cy - rc.nHauteur()};
}

// ---- What controls lack

// By how much the control is too low for its options, its words or the caption beside it, or its inner frame for a line
// of what is typed there.
LONG nGetManqueTexte(const CEChamp& clChamp)
{
    if (bAvecOptions(clChamp) || bLibelle(clChamp)) {
        SIZE taille;
        RECT rc;
        return clChamp.bGetTailleAjustee(taille, rc, true) ? rc.bottom - clChamp.GetRect().bottom : 0;
    }
    if (!clChamp.pGetObjetChamp()) return 0;
    constexpr LONG BORDS_SAISIE = 4;
    stGEOMETRIELIBELLE st;
    RECT rc = clChamp.GetRectLocal();
    const bool bACote = clChamp.bSauveGeometrieLibelle(st) && ::bACote(st) && clChamp.bGetRectLibelle(rc);
    const LONG nManque = bACote || bBouton(clChamp) ? nGetHauteurLigne(clChamp, PARTIE_LIBELLE) - rc.nHauteur() : 0;
    if (!bAvecSaisie(clChamp)) return nManque;
    return std::max(nManque, nGetHauteurLigne(clChamp, PARTIE_TEXTESAISIE) + BORDS_SAISIE - nGetReste(clChamp));
}

// Of what is typed, as far as its type or its length tells; else 0.
LONG nGetLargeurSaisie(const CEChamp& clChamp)
{
    int cx = 0, cy;
    return clChamp.nGetTypeElement() == TYPE_SAISIE && clChamp.bGetTailleContenu(cx, cy) ? cx : 0;
}

bool bEnLignes(const CEChamp& clChamp)
{
    return clChamp.nGetTypeElement() == TYPE_SAISIE && clChamp.nLitProp(PROP_MULTILIGNE);
}

static bool bTexteSaisi(const CEChamp& clChamp)
{
    return clChamp.nGetTypeElement() == TYPE_SAISIE && clChamp.nLitProp(PROP_TYPESAISIE) == SAISIE_TEXTE;
}

// That it needs: a text in several lines fits any width.
LONG nGetLargeurContenu(const CEChamp& clChamp)
{
    return bEnLignes(clChamp) && bTexteSaisi(clChamp) ? 0 : nGetLargeurSaisie(clChamp);
}

// What is typed there got several lines, or one again.
void ChangeLignes(CEChamp& clSaisie)
{
    constexpr LONG LIGNES = 3, HAUTEUR_UNELIGNE = 40;
    RECT rc = clSaisie.GetRect();
    const LONG nHauteur = clSaisie.GetRectInterne().nHauteur();
    int cx, nUneLigne;
    if (!bEnLignes(clSaisie))
        rc.bottom -= clSaisie.bGetTailleContenu(cx, nUneLigne) ? std::max<LONG>(nHauteur - nUneLigne, 0) : 0;
    else if (nHauteur < HAUTEUR_UNELIGNE)
        rc.bottom += (LIGNES - 1) * nHauteur;
    clSaisie.ModifieRect(rc);
}

// By how much a button is too narrow for its words in the language that lacks most. What a picture leaves them depends
// on them: each language is laid out.
LONG nGetManqueBouton(const CEChamp& clBouton)
{
    IObjetVivant& clVivant = *clBouton.pGetObjetAssocie();
    CAny clMontre;
    CListeDepMulti tabTextes;
    clVivant.bLitPropriete(PROP_LIBELLE, clMontre);
    clBouton.nListeTextesAgencements(tabTextes, PROP_LIBELLE, 0);
    LONG nManque = -clBouton.GetTaille().cx;
    for (const stDEPMULTI& stTexte : tabTextes) {
        RECT rc{};
        clVivant.bEcritPropriete(PROP_LIBELLE, CAny(stTexte.sValeur));
        clVivant.bGetRectZone(ZONE_LIBELLE, -1, rc);
        for (const stTAILLETEXTE& st : tabGetTaillesDans(clBouton, rc.GetTaille()))
            if (st.nLangue == stTexte.nLangue) nManque = std::max(nManque, st.taille.cx - rc.nLargeur());
    }
    clVivant.bEcritPropriete(PROP_LIBELLE, clMontre);
    return nManque;
}

// By how much the control is too narrow for that, for its options or its line.
LONG nGetManqueLargeur(const CEChamp& clChamp)
{
    SIZE taille;
    RECT rc;
    if (bBouton(clChamp)) return clChamp.pGetObjetAssocie() ? nGetManqueBouton(clChamp) : 0;
    if (!bAvecOptions(clChamp) && !bLibelle(clChamp))
        return nGetLargeurContenu(clChamp) - clChamp.GetRectInterne().nLargeur();
    return clChamp.bGetTailleAjustee(taille, rc, true) ? rc.nLargeur() - clChamp.GetTaille().cx : 0;
}

// Where what comes after a control gives way to it: a toolbar that lies, or the pane of a ribbon; null elsewhere.
const CEBase* pGetBarreAutour(const CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    if (pclParent && pclParent->nGetTypeElement() == TYPE_REGROUPEMENT) return pclParent->pGetParentBase();
    return bDansBarre(clElement) ? pclParent : nullptr;
}

// In that layout, if one is given.
stCOTES stGetPlaceLibre(const CEChamp& clChamp, const CAgencementEd* pclLa = nullptr)
{
    constexpr LONG ECART = 4, SANS_FIN = 30000;
    CEBase* pclParent = clChamp.pGetParentBase();
    RECT rcDedans;
    if (!pclParent || !pclParent->bGetRectClient(rcDedans)) return {};
    const SIZE ecart = pclLa ? GetEcartLa(*pclParent, *pclLa) : SIZE{};
    const RECT rc = clChamp.GetRect();
    rcDedans.right += ecart.cx;
    rcDedans.bottom += ecart.cy;
    const bool bCellule = !pclLa && pclParent->nGetTypeElement() == TYPE_CELLULELAYOUT; // which follows what it holds
    if (bCellule) rcDedans.right += static_cast<CEChampLayoutCommun*>(pclParent->pGetParentBase())->nGetPlaceADroite();
    const std::vector<RECT> tabAutour = tabGetAutour(clChamp, pclLa);
    const LONG yDessous = nGetFinDessous(rc, tabAutour, rcDedans.bottom);
    LONG yFin = rc.bottom + ECART; // of what is below
    for (const RECT& rcAutre : tabAutour) {
        if (rcAutre.left < rc.left && bDedans(rc, rcAutre)) { // such as a frame, not a field that has grown over it
            rcDedans.left = std::max(rcDedans.left, rcAutre.left);
            rcDedans.right = std::min(rcDedans.right, rcAutre.right);
        }
        if (rcAutre.top < rc.bottom && rcAutre.bottom > rc.top) {
            if (rcAutre.left >= rc.right) rcDedans.right = std::min(rcDedans.right, rcAutre.left);
            if (rcAutre.right <= rc.left) rcDedans.left = std::max(rcDedans.left, rcAutre.right);
        }
        if (rcAutre.top >= rc.bottom) yFin = std::max(yFin, rcAutre.bottom);
    }
    if (const CEBase* pclBarre = pGetBarreAutour(clChamp)) {
        LONG xFin = rc.right;
        for (int i = 0; const CEBase* pcl = pclBarre->pGetEnfantBase(i); ++i)
            xFin = std::max(xFin, pcl->GetRect().right);
        rcDedans.right = rc.right + pclBarre->GetRect().right + ecart.cx - xFin;
    }
    const bool bFenetre = bEstFondFenetre(pclParent->nGetTypeElement());
    const LONG nBas = bFenetre || bCellule || pGetQuiGrandit(*pclParent)
                          ? SANS_FIN
                          : std::max(yDessous - ECART - rc.bottom, rcDedans.bottom - yFin);
    if (bFenetre && !pclLa && bAvecVolets(clChamp) && !bSuitBord(clChamp) && !clChamp.bPlateformeMobile())
        rcDedans.right = SANS_FIN;
    return {std::max(rc.left - ECART - rcDedans.left, LONG{0}), std::max(rcDedans.right - ECART - rc.right, LONG{0}),
            std::max(nBas, LONG{0})};
}

// Beside a button, once the window's own ones in its row have gone aside for one of a template.
LONG nGetPlaceDesPropres(const CEChamp& clBouton)
{
    constexpr LONG ECART = 8;
    const RECT rc = clBouton.GetRect();
    const CEBase& clParent = *clBouton.pGetParentBase();
    RECT rcDedans{};
    clParent.bGetRectClient(rcDedans);
    std::vector<RECT> tabPropres;
    for (int i = 0; const CEBase* pcl = clParent.pGetEnfantBase(i); ++i)
        if (const RECT rcAutre = pcl->GetRect();
            rcAutre.left < rc.right || rcAutre.top >= rc.bottom || rcAutre.bottom <= rc.top)
            continue;
        else if (pcl->bACalque() || !bBouton(*pcl))
            rcDedans.right = std::min(rcDedans.right, rcAutre.left);
        else
            tabPropres.push_back(rcAutre);
    LONG nPlace = rcDedans.right - ECART - rc.right;
    for (const RECT& rcPropre : tabPropres)
        if (rcPropre.left < rcDedans.right) nPlace -= rcPropre.nLargeur() + ECART;
    return nPlace;
}

int nGetCadrage(const CEChamp& clChamp)
{
    if (!bLibelle(clChamp)) return CADRAGE_GAUCHE;
    const int nCadrage = clChamp.nLitProp(PROP_CADRAGEH);
    return nCadrage ? nCadrage : nLitStyle(*clChamp.pGetObjetChamp(), {PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTH});
}

// Such as a total or a button with the table above it.
bool bAligneADroite(const CEChamp& clChamp)
{
    const RECT rc = clChamp.GetRect();
    const CEBase* pclParent = clChamp.pGetParentBase();
    for (int i = 0; const CEBase* pcl = pclParent ? pclParent->pGetEnfantBase(i) : nullptr; ++i)
        if (const RECT rcAutre = pcl->GetRect(); rcAutre.right == rc.right && rcAutre.left < rc.left) return true;
    return false;
}

// As far as there is room, if possible so that the text of a label ends where it ended, or keeps its middle, as it is
// aligned.
void Elargit(CEChamp& clChamp, LONG nManque, const CAgencementEd* pclLa, const stCOTES& stAcquis)
{
    stCOTES st = stGetPlaceLibre(clChamp, pclLa);
    st.nGauche = std::max(st.nGauche, stAcquis.nGauche);
    st.nDroite = std::max(st.nDroite, stAcquis.nDroite);
    int nCadrage = nGetCadrage(clChamp);
    if (bBouton(clChamp)) {
        nManque += BORDS;
        if (std::max(st.nGauche, st.nDroite) < nManque) return; // it stays as wide as others in its row
        if (st.nDroite < nManque) nCadrage = CADRAGE_DROITE;
    }
    if (!bLibelle(clChamp) && st.nGauche >= nManque && bAligneADroite(clChamp)) nCadrage = CADRAGE_DROITE;
    // Texts are seldom as long as they may be, unlike codes: one that can't be whole stays in line with others.
    const bool bTexteLong = bTexteSaisi(clChamp) && clChamp.GetRectInterne().nLargeur() >= INTERIEUR_LISIBLE;
    if (bTexteLong && nCadrage == CADRAGE_GAUCHE && st.nDroite < nManque) return;
    RECT rc = clChamp.GetRect();
    LONG nGauche = 0;
    if (nCadrage == CADRAGE_CENTRE) nManque += nManque % 2;
    if (nCadrage != CADRAGE_GAUCHE) nGauche = std::min(nCadrage == CADRAGE_CENTRE ? nManque / 2 : nManque, st.nGauche);
    const LONG nDroite = std::min(nManque - nGauche, st.nDroite);
    if (nCadrage != CADRAGE_GAUCHE) nGauche = std::min(nManque - nDroite, st.nGauche); // what one side lacks
    rc.left -= nGauche;
    rc.right += nDroite;
    if (rc != clChamp.GetRect()) clChamp.ModifieRect(rc);
}

// As high as there is room for: a label has no half lines.
LONG nDansPlace(const CEChamp& clChamp, LONG nBesoin, const CAgencementEd* pclLa, const stCOTES& stAcquis)
{
    const LONG nHauteur = clChamp.GetTaille().cy,
               nPlace = nHauteur + std::max(stGetPlaceLibre(clChamp, pclLa).nBas, stAcquis.nBas);
    if (nBesoin <= nPlace) return nBesoin;
    if (!bLibelle(clChamp)) return nPlace;
    const LONG nLigne = nGetHauteurLigne(clChamp, PARTIE_LIBELLE);
    return nBesoin - (nBesoin - nPlace + nLigne - 1) / nLigne * nLigne;
}

// A label whose letters shrink keeps its size.
CEChamp* pGetSuivi(CEBase& clElement)
{
    const bool bTexte = bLibelle(clElement) && !clElement.nLitProp(PROP_POLICETAILLEMIN);
    const bool bSuit = clElement.bACadreInterne() || bAvecOptions(clElement) || bTexte || bBouton(clElement) ||
                       bAvecVolets(clElement) || bGardeCorps(clElement);
    return bSuit ? clElement.pCastCEChamp() : nullptr;
}
} // namespace

bool bPasseALaLigne(const CEBase& clElement) { return bLibelle(clElement) || bAvecOptions(clElement); }
bool bPeutRetrecir(const CEBase& clElement) { return bPasseALaLigne(clElement) || bBouton(clElement); }

LONG nGetHauteurDans(const CEChamp& clChamp, LONG nLargeur)
{
    const SIZE taille = clChamp.GetTaille();
    if (bAvecOptions(clChamp)) {
        const auto nTitre = [&](LONG n) { return clChamp.pGetObjetLibelle()->GetRectCorps({0, 0, n, taille.cy}).top; };
        return taille.cy + std::max<LONG>(nTitre(nLargeur) - nTitre(taille.cx), 0);
    }
    return bLibelle(clChamp) && bPeutPlier(clChamp)
               ? taille.cy + std::max<LONG>(GetManqueLignes(clChamp, nLargeur - taille.cx).cy, 0)
               : taille.cy;
}

CSuitLibelle::CSuitLibelle(CEBase& clElement, bool bApparence) : m_pclChamp(pGetSuivi(clElement))
{
    if (!m_pclChamp) return;
    if (clElement.nGetTypeElement() == TYPE_BOITEAOUTILS) m_nLigneEntetes = nGetLigneEntetes(*m_pclChamp);
    m_stIci = stRegarde();
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    m_bIciSeul = bApparence && pclManager && pclManager->bEstDissociee(clElement, PROP_STYLE);
    if (bSEssaieAilleurs(*m_pclChamp))
        ParcourtAilleurs(*m_pclChamp, false, [this](const CAgencementEd& clLa) { m_tabAilleurs[&clLa] = stRegarde(); });
}

static bool bHauteurPropre(const CEBase& clElement) // not its template's
{
    const CHeritage* pclHeritage = clElement.pGetLienModele();
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    return (pclHeritage && pclHeritage->bEstSurcharge(PROP_HAUTEURINITIALE, 0)) ||
           (pclManager && pclManager->bEstDissociee(clElement, PROP_HAUTEURINITIALE));
}

CSuitLibelle CSuitLibelle::clIci(CEBase& clElement)
{
    CSuitLibelle cl;
    cl.m_pclChamp = bSEssaieAilleurs(clElement) || bJauge(clElement) ? pGetSuivi(clElement) : nullptr;
    if (!cl.m_pclChamp) return cl;
    cl.m_stIci = cl.stRegarde();
    if (const auto rcModele = rcDuModele(clElement)) {
        const auto [x, y, nLargeur, nHauteur] = tabGetPlace(clElement);
        cl.m_stAcquis = {.nGauche = rcModele->left - x, .nDroite = x + nLargeur - rcModele->right};
        if (bBouton(clElement) && !bHauteurPropre(clElement)) // the other one grows with its letters as this one did
            cl.m_stIci.nBesoin -= nHauteur - rcModele->nHauteur();
    }
    return cl;
}

void CSuitLibelle::AjusteSuivant(CEBase& clNouveau, bool bHauteurFaite) const
{
    if (!m_pclChamp || m_pclChamp->nGetTypeElement() != clNouveau.nGetTypeElement()) return;
    CSuitLibelle cl;
    cl.m_pclChamp = clNouveau.pCastCEChamp();
    cl.m_stAcquis = m_stAcquis;
    if (bBouton(clNouveau)) cl.m_stAcquis.nDroite = std::max(m_stAcquis.nDroite, nGetPlaceDesPropres(*cl.m_pclChamp));
    stVU stAvant = m_stIci;
    if (bHauteurFaite) stAvant.nCorps = cl.stRegarde().nCorps;
    cl.Suit(stAvant, nullptr);
}

bool CSuitLibelle::bMemePlace(const CEChamp& clAutre) const
{
    stGEOMETRIELIBELLE st;
    return m_pclChamp && clAutre.bSauveGeometrieLibelle(st) && st.rcMarges.left == m_stIci.stLibelle.rcMarges.left;
}

CSuitLibelle::stVU CSuitLibelle::stRegarde() const
{
    CEChamp& clChamp = *m_pclChamp;
    stVU st;
    st.nCorps = clChamp.GetTaille().cy;
    st.nTexte = nGetLargeurLibelle(clChamp);
    st.nCadrage = nGetCadrage(clChamp);
    st.volets = GetTailleVolets(clChamp);
    st.contenu = bBouton(clChamp) ? GetContenuBouton(clChamp) : GetContenuVolets(clChamp);
    if (bAvecVolets(clChamp)) return st;
    if (bGardeCorps(clChamp)) {
        st.nCorps = nGetHauteurCorps(clChamp);
        bLitLibelle(clChamp, st.stLibelle);
        return st;
    }
    const bool bHaut = bLibelle(clChamp) && !bSurUneLigne(clChamp), bPlie = bHaut && bPeutPlier(clChamp);
    st.bLignes = bPlie || bEnLignes(clChamp);
    st.nBesoin = clChamp.GetTaille().cy + (bPlie ? GetManqueLignes(clChamp).cy : nGetManqueTexte(clChamp));
    st.bHauteurEntiere = clChamp.GetTaille().cy >= st.nBesoin;
    st.bLargeurEntiere = !bHaut && nGetManqueLargeur(clChamp) <= 0 &&
                         nGetLargeurSaisie(clChamp) <= clChamp.GetRectInterne().nLargeur(); // also in one line
    if (!bLitLibelle(clChamp, st.stLibelle)) return st;
    st.bLibelleEntier = bACote(st.stLibelle) && bLibelleEntier(clChamp);
    st.nCorps =
        clChamp.pGetObjetLibelle()->GetRectCorps(clChamp.GetRect()).nHauteur(); // of a looper, not its first row
    return st;
}

void CSuitLibelle::PrendPlaceDe(const CEChamp& clOriginal) { m_stAcquis = stGetPlaceLibre(clOriginal); }

void CSuitLibelle::AttendAutreTexte()
{
    const auto Oublie = [](stVU& st) {
        if (!st.bLibelleEntier) st.nTexte = -1;
    };
    if (!m_pclChamp) return;
    Oublie(m_stIci);
    for (auto& [pclLa, st] : m_tabAilleurs) Oublie(st);
    for (stSUIVILIBELLE& st : m_pclChamp->m_tabSuivis) Oublie(st.stVuAvant);
}

void CSuitLibelle::Ajuste()
{
    if (!m_pclChamp) return;
    if (m_nLigneEntetes) { // of a side bar, whose headers have a height of their own
        const LONG nPlus = nGetLigneEntetes(*m_pclChamp) - m_nLigneEntetes,
                   nEntete = m_pclChamp->nLitProp(PROP_ATTHAUTEURVOLET);
        if (nPlus && nEntete >= m_nLigneEntetes)
            m_pclChamp->bEcritPropBase(PROP_ATTHAUTEURVOLET, CAny(static_cast<int>(nEntete + nPlus)));
    }
    const RECT rcAvant = m_pclChamp->GetRect();
    Suit(m_stIci, nullptr);
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(*m_pclChamp);
    const bool bTaillePropre = pclManager && pclManager->bEstDissociee(*m_pclChamp, PROP_LARGEURINITIALE),
               bEssaie = bSEssaieAilleurs(*m_pclChamp);
    if (bEssaie)
        ParcourtAilleurs(*m_pclChamp, true, [&](const CAgencementEd& clLa) {
            Suit(m_tabAilleurs[&clLa], bTaillePropre ? &clLa : nullptr);
        });
    if (m_bIciSeul || (bEssaie && bTaillePropre)) return;
    const RECT rc = m_pclChamp->GetRect();
    stGEOMETRIELIBELLE stLibelle;
    const bool bDeplace = bLitLibelle(*m_pclChamp, stLibelle) && bAilleurs(stLibelle, m_stIci.stLibelle);
    const LONG nLibelle = m_pclChamp->nLitProp(PROP_LARGEURLIBELLE);
    ChangeTaillesAilleurs(*m_pclChamp, [&](stTAILLEAILLEURS& st, const CAgencementEd&) {
        st.nX += rc.left - rcAvant.left;
        st.nHauteur += rc.nHauteur() - rcAvant.nHauteur();
        if (bDeplace) st.nLargeurLibelle = std::clamp<LONG>(st.nLargeur - INTERIEUR_MIN, 0, nLibelle);
    });
}

bool CSuitLibelle::stVU::bMemeBesoin(const stVU& st) const
{
    return nTexte == st.nTexte && nBesoin == st.nBesoin && bLignes == st.bLignes && nCadrage == st.nCadrage &&
           volets == st.volets && contenu == st.contenu && stLibelle.nPosition == st.stLibelle.nPosition;
}

static DWORD dwGetCle(const CAgencementEd* pclLa)
{
    return pclLa ? static_cast<DWORD>(std::hash<std::uint64_t>()(pclLa->qwGetIdentifiant())) : 0;
}

static stTAILLELIBELLE stGetTaille(const CEChamp& clChamp, int nCadrage, const CAgencementEd* pclLa)
{
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clChamp);
    if (!pclLa && pclManager && pclManager->bEstDissociee(clChamp, PROP_LARGEURINITIALE))
        pclLa = pclManager->pGetCourant();
    stTAILLELIBELLE st{dwGetCle(pclLa), nCadrage, clChamp.GetTaille(), GetContenuVolets(clChamp), {}};
    if (clChamp.bACadreInterne()) clChamp.bSauveGeometrieLibelle(st.stLibelle);
    st.stLibelle.nPosition = 0; // that is one of the looks
    return st;
}

stSUIVILIBELLE CSuitLibelle::stGetSuivi(const stVU& stVu, const CAgencementEd* pclLa) const
{
    const stTAILLELIBELLE stTaille = stGetTaille(*m_pclChamp, stVu.nCadrage, pclLa);
    const RECT rc = m_pclChamp->GetRect();
    stSUIVILIBELLE st{stTaille, m_pclChamp->GetRectLocal(), stTaille.stLibelle, stVu};
    stTAILLELIBELLE stAvant = stTaille; // the looks may have moved the caption already
    if (m_pclChamp->bACadreInterne()) stAvant.stLibelle = stVu.stLibelle;
    stAvant.stLibelle.nPosition = 0;
    for (const stSUIVILIBELLE& stSuivi : m_pclChamp->m_tabSuivis) {
        stTAILLELIBELLE stVenue = stSuivi.stTaille;
        if (m_pclChamp->bACadreInterne()) stVenue.taille = stTaille.taille; // or what the user made of it
        if (!stVenue.dwLa) stVenue.dwLa = stTaille.dwLa;                    // all shared it then
        if (stVenue != stAvant) continue;
        st = stSuivi;
        if (const LONG nPlus = rc.nLargeur() - st.stTaille.taille.cx) {
            const LONG nLibelle = stTaille.stLibelle.rcMarges.left - st.stLibelleAvant.rcMarges.left;
            const bool bMemeLibelle =
                st.stVuAvant.nTexte == stVu.nTexte && st.stVuAvant.stLibelle.nPosition == stVu.stLibelle.nPosition;
            st.rcAvant.right = bMemeLibelle // it made room for others: what is typed keeps its width
                                   ? std::max(st.rcAvant.right + nPlus, rc.nLargeur() - nLibelle)
                                   : rc.nLargeur();
            st.stVuAvant.bLargeurEntiere = stVu.bLargeurEntiere;
        }
        // Its height is that of what the caption leaves; one for several lines doesn't hold for a single one.
        if (st.stTaille.taille.cy != rc.nHauteur() &&
            !(stVu.bLignes && !st.stVuAvant.bLignes && !bEnLignes(*m_pclChamp))) {
            st.rcAvant.bottom += stVu.nCorps - st.stVuAvant.nCorps;
            st.stVuAvant.nCorps = stVu.nCorps;
            st.stVuAvant.bLignes = stVu.bLignes;
        }
        if (stSuivi.stTaille.dwLa == stTaille.dwLa) break;
    }
    OffsetRect(&st.rcAvant, rc.left, rc.top);
    return st;
}

void CSuitLibelle::Note(stSUIVILIBELLE st, const CAgencementEd* pclLa)
{
    std::vector<stSUIVILIBELLE>& tab = m_pclChamp->m_tabSuivis;
    const RECT rc = m_pclChamp->GetRect();
    st.stTaille = stGetTaille(*m_pclChamp, nGetCadrage(*m_pclChamp), pclLa);
    std::erase_if(tab, [&](const stSUIVILIBELLE& stAutre) { return stAutre.stTaille.dwLa == st.stTaille.dwLa; });
    if (rc == st.rcAvant && st.stTaille.stLibelle == st.stLibelleAvant && st.stVuAvant.bLignes == stRegarde().bLignes)
        return;
    OffsetRect(&st.rcAvant, -rc.left, -rc.top);
    tab.push_back(st);
}

constexpr DWORD LA_ROND = 1; // no layout

void DevientRond(CEChamp& clChamp, LONG nHauteur)
{
    const SIZE avant = clChamp.GetTaille(), taille{avant.cx, std::max(avant.cy, nHauteur)};
    clChamp.ModifieTaille(taille, false);
    const stGEOMETRIELIBELLE stAucune{.nPosition = -1, .rcMarges = {}};
    std::erase_if(clChamp.m_tabSuivis, [](const stSUIVILIBELLE& st) { return st.stTaille.dwLa == LA_ROND; });
    clChamp.m_tabSuivis.push_back({{LA_ROND, 0, taille, {}, stAucune}, {0, 0, avant.cx, avant.cy}, stAucune, {}});
}

LONG nGetHauteurPlate(const CEChamp& clRond)
{
    const auto it = std::ranges::find_if(clRond.m_tabSuivis, [&](const stSUIVILIBELLE& st) {
        return st.stTaille.dwLa == LA_ROND && st.stTaille.taille == clRond.GetTaille();
    });
    return it == clRond.m_tabSuivis.end() ? 0 : it->rcAvant.nHauteur();
}

static void Revient(CEChamp& clChamp, const RECT& rc, stGEOMETRIELIBELLE stLibelle)
{
    clChamp.ModifieRect(rc);
    if (!clChamp.bACadreInterne()) return;
    stLibelle.nPosition = clChamp.pGetObjetLibelle()->nGetModePosition();
    clChamp.RestaureGeometrieLibelle(stLibelle);
}

void CSuitLibelle::Suit(const stVU& stVu, const CAgencementEd* pclLa)
{
    CEChamp& clChamp = *m_pclChamp;
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clChamp);
    if (pclManager && pclManager->bEstDissociee(clChamp, PROP_STYLE) &&
        !pclManager->bEstDissociee(clChamp, PROP_LARGEURINITIALE))
        return AjusteSelon(stVu, pclLa); // one size for several letters
    const stSUIVILIBELLE st = stGetSuivi(stVu, pclLa);
    // Options in lines need no more than any width that they have.
    const bool bRepart = bAvecOptions(clChamp) || !stVu.bMemeBesoin(stRegarde());
    const auto Repart = [&](const RECT& rc, const stGEOMETRIELIBELLE& stLibelle, const stVU& stAvant) {
        Revient(clChamp, rc, stLibelle);
        AjusteSelon(stAvant, pclLa);
    };
    const RECT rcIci = clChamp.GetRect();
    const stGEOMETRIELIBELLE stIci = stGetTaille(clChamp, stVu.nCadrage, pclLa).stLibelle;
    if (bRepart) Repart(st.rcAvant, st.stLibelleAvant, st.stVuAvant);
    if (!bRepart)
        AjusteSelon(stVu, pclLa);
    else if (const stVU stApres = stRegarde();
             bBouton(clChamp)
                 ? !stApres.bLargeurEntiere
                 : bACote(stApres.stLibelle) && !stApres.bLibelleEntier && stApres.nTexte > st.stVuAvant.nTexte)
        Repart(rcIci, stIci, stVu); // with the room that it had just before
    if (const SIZE volets = GetTailleVolets(clChamp); volets != stVu.volets)
        for (int i = 0; CEBase* pclVolet = clChamp.pGetEnfantBase(i); ++i)
            pclVolet->AppliqueAncrage(volets.cx - stVu.volets.cx, volets.cy - stVu.volets.cy);
    Note(st, pclLa);
}

void CSuitLibelle::SuitAutres(CEChamp& clChamp, const RECT& rc, const RECT& rcInterne)
{
    CSuitLibelle cl;
    cl.m_pclChamp = &clChamp;
    const stSUIVILIBELLE st = cl.stGetSuivi(cl.stRegarde(), nullptr);
    clChamp.ModifieRectAvecInterieur(rc, rcInterne);
    cl.Note(st, nullptr);
}

void CSuitLibelle::Grandit(CEChamp& clChamp, SIZE taille)
{
    CSuitLibelle cl;
    cl.m_pclChamp = &clChamp;
    stVU stVu = cl.stRegarde();
    stVu.bHauteurEntiere = true; // as it will be for another caption
    const stSUIVILIBELLE st = cl.stGetSuivi(stVu, nullptr);
    clChamp.ModifieTaille(taille, true);
    cl.Note(st, nullptr);
}

void CSuitLibelle::QuitteAutres(CEChamp& clChamp)
{
    CSuitLibelle cl;
    cl.m_pclChamp = &clChamp;
    const stSUIVILIBELLE st = cl.stGetSuivi(cl.stRegarde(), nullptr);
    Revient(clChamp, st.rcAvant, st.stLibelleAvant);
    cl.AjusteSelon(st.stVuAvant, nullptr);
    cl.Note(st, nullptr);
}

void CSuitLibelle::AjusteSelon(const stVU& stAvant, const CAgencementEd* pclLa)
{
    CEChamp& clChamp = *m_pclChamp;
    const LONG nAvant = clChamp.GetTaille().cy;
    AjusteLibelle(stAvant, pclLa);
    if (bAvecVolets(clChamp)) return AjusteVolets(stAvant, pclLa);
    RECT rc = clChamp.GetRect();
    if (bGardeCorps(clChamp)) {
        if (const LONG nManque = nGetManqueDebout(clChamp); nManque > 0) Elargit(clChamp, nManque, pclLa, m_stAcquis);
        rc = clChamp.GetRect();
        rc.bottom += stAvant.nCorps - nGetHauteurCorps(clChamp);
        return clChamp.ModifieRect(rc);
    }
    // A new button of a toolbar is square, and grows with the first words that it gets.
    const bool bNouveauTexte = pGetBarreAutour(clChamp) && nGetLargeurLibelle(clChamp) != stAvant.nTexte;
    if (const LONG nManque = nGetManqueLargeur(clChamp); (stAvant.bLargeurEntiere || bNouveauTexte) && nManque > 0)
        Elargit(clChamp, nManque, pclLa, m_stAcquis);
    const bool bPlie =
        bLibelle(clChamp) &&
        (stAvant.bLignes || (stAvant.bLargeurEntiere && nGetManqueLargeur(clChamp) > 0 && bPeutPlier(clChamp)));
    if (bPlie) // a long word
        if (const LONG nManque = GetManqueLignes(clChamp).cx; nManque > 0) Elargit(clChamp, nManque, pclLa, m_stAcquis);

    rc = clChamp.GetRect();
    const LONG nHauteur = rc.nHauteur(), nBesoinAvant = stAvant.nBesoin + nHauteur - nAvant;
    LONG nBesoin = nHauteur + nGetManqueTexte(clChamp);
    if (bPlie)
        nBesoin = std::max(nBesoin, nDansPlace(clChamp, nHauteur + GetManqueLignes(clChamp).cy, pclLa, m_stAcquis));
    if (bBouton(clChamp)) // its text keeps clear of its border, as far as it did
        nBesoin += std::clamp(nHauteur - nBesoinAvant, LONG{0}, BORDS);
    // Options that come never lie on those that there were.
    const bool bSuit = stAvant.bHauteurEntiere || (bAvecOptions(clChamp) && nBesoin > nBesoinAvant);
    if (bSuit && nBesoin > nHauteur) {
        rc.bottom = rc.top + nBesoin;
        clChamp.ModifieRect(rc);
    }
    if (!bLibelle(clChamp) && stAvant.bLignes != bEnLignes(clChamp)) ChangeLignes(clChamp);
}

// Headers take their room from the panes. These stay large enough for what lies on them, clear of their border as far
// as it was, if there is room around the control.
void CSuitLibelle::AjusteVolets(const stVU& stAvant, const CAgencementEd* pclLa)
{
    if (!m_pclChamp->pGetEnfantBase(0)) return; // those of a dynamic one come in the run
    const auto nManque = [&](LONG SIZE::*pn) {
        return std::min(stAvant.volets.*pn, stAvant.contenu.*pn + BORDS) - GetTailleVolets(*m_pclChamp).*pn;
    };
    if (const LONG n = nManque(&SIZE::cx); n > 0) Elargit(*m_pclChamp, n, pclLa, m_stAcquis);
    for (LONG nAvant = 0; nManque(&SIZE::cy) > 0 && m_pclChamp->GetTaille().cy != nAvant;) {
        RECT rc = m_pclChamp->GetRect(); // headers that were hidden take their room first
        nAvant = rc.nHauteur();
        rc.bottom = rc.top + nDansPlace(*m_pclChamp, nAvant + nManque(&SIZE::cy), pclLa, m_stAcquis);
        m_pclChamp->ModifieRect(rc);
    }
}

static LONG nGetPlaceACote(const CEChamp& clChamp) // that its caption has beside it
{
    stGEOMETRIELIBELLE st;
    return bLitLibelle(clChamp, st) && bACote(st) ? clChamp.GetRectInterne().left - clChamp.GetRect().left : 0;
}

// All that may stand in line with it: in its container, or in any cell of its layout control.
static std::vector<CEBase*> tabGetAvec(const CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    if (!pclParent) return {};
    if (pclParent->nGetTypeElement() != TYPE_CELLULELAYOUT) return tabGetEnfants(*pclParent);
    std::vector<CEBase*> tab;
    for (const CEBase* pclCellule : tabGetEnfants(*pclParent->pGetParentBase()))
        std::ranges::copy(tabGetEnfants(*pclCellule), std::back_inserter(tab));
    return tab;
}

// The nearest field with a caption beside it in the column of some elements, if a layout is given, there; null where
// they are the first.
static const CEChamp* pGetVoisinColonne(std::span<CEBase* const> tabVenus, const CAgencementEd* pclLa = nullptr)
{
    const auto GetPlace = [=](const CEBase& cl) {
        const RECT rc = pclLa ? rcGetLa(cl, *pclLa, GetEcartLa(*cl.pGetParentBase(), *pclLa)) : cl.GetRect();
        return POINT{rc.left, rc.top};
    };
    const POINT pt = GetPlace(*tabVenus.front());
    const CEChamp* pclVoisin = nullptr;
    for (const CEBase* pcl : tabGetAvec(*tabVenus.front())) {
        if (!pcl->bACadreInterne() || GetPlace(*pcl).x != pt.x || std::ranges::count(tabVenus, pcl)) continue;
        const auto nLoin = [&](const CEBase& cl) { return std::abs(GetPlace(cl).y - pt.y); };
        if (nGetPlaceACote(*pcl->pCastCEChamp()) && (!pclVoisin || nLoin(*pcl) < nLoin(*pclVoisin)))
            pclVoisin = pcl->pCastCEChamp();
    }
    return pclVoisin;
}

void AligneSurColonne(CEChamp& clChamp)
{
    CEBase* const tab[] = {&clChamp};
    const CEChamp* pclVoisin = pGetVoisinColonne(tab);
    const LONG nPropre = nGetPlaceACote(clChamp), nPlace = pclVoisin ? nGetPlaceACote(*pclVoisin) : 0;
    RECT rcLibelle{};
    clChamp.bGetRectLibelle(rcLibelle);
    const LONG nBesoin = nPropre - rcLibelle.nLargeur() + nGetLargeurLibelle(clChamp);
    if (!nPropre || nPlace == nPropre || nPlace < std::min(nPropre, nBesoin)) return;
    RECT rc = clChamp.GetRect(), rcInterne = clChamp.GetRectInterne();
    rcInterne.left = rc.left + nPlace;
    const LONG nPlus = std::min({INTERIEUR_LISIBLE - rcInterne.nLargeur(), pclVoisin->GetRect().right - rc.right,
                                 stGetPlaceLibre(clChamp).nDroite});
    if (nPlus > 0) {
        rc.right += nPlus;
        rcInterne.right += nPlus;
    }
    if (rcInterne.nLargeur() >= INTERIEUR_MIN) clChamp.ModifieRectAvecInterieur(rc, rcInterne);
}

// What a caption leaves of the inner frame beside it, where there is room around the control: what is typed there, if
// it was seen whole, or a word.
static LONG nGetInterieurGarde(const CEChamp& clChamp)
{
    const LONG nInterne = clChamp.GetRectInterne().nLargeur(), nContenu = nGetLargeurSaisie(clChamp);
    return std::min(nInterne, std::max(INTERIEUR_LISIBLE, nContenu <= nInterne ? nContenu : 0));
}

// The caption takes its room from what is beside it. Where too little of that would be left, the control grows to the
// right; to the left by the whole caption, if it ends in line with a wider one, or has no room at the right.
static void FaitPlaceLibelle(CEChamp& clChamp, const CAgencementEd* pclLa)
{
    stGEOMETRIELIBELLE stAvant;
    const bool bEntier = bLibelleEntier(clChamp);
    if (bEntier && bDansBarre(clChamp)) AjusteAuLibelle(clChamp, false);
    if (bEntier || !clChamp.bSauveGeometrieLibelle(stAvant)) return;
    const RECT rc = clChamp.GetRect();
    const LONG nInterne = clChamp.GetRectInterne().nLargeur(), nTrop = nInterne - nGetInterieurGarde(clChamp);
    const stCOTES st = stGetPlaceLibre(clChamp, pclLa);
    const LONG nGauche = st.nGauche - BORDS, nDroite = std::max(st.nDroite - BORDS, LONG{0});
    const bool bADroite = bAligneADroite(clChamp);
    AjusteAuLibelle(clChamp, false);
    const LONG nPlus = clChamp.GetTaille().cx - rc.nLargeur();
    if (nPlus > nTrop && nGauche >= nPlus && (bADroite || nInterne + nDroite - nPlus < INTERIEUR_MIN))
        return clChamp.ModifieRect({rc.left - nPlus, rc.top, rc.right, rc.bottom});
    clChamp.ModifieRect({rc.left, rc.top, rc.right + std::clamp(nPlus - nTrop, LONG{0}, nDroite), rc.bottom});
    if (clChamp.GetRectInterne().nLargeur() >= std::min<LONG>(nInterne, INTERIEUR_MIN)) return;
    clChamp.RestaureGeometrieLibelle(stAvant);
    clChamp.ModifieRect({rc.left, rc.top, rc.right + nDroite, rc.bottom});
    RECT rcInterne = clChamp.GetRectInterne();
    rcInterne.left += nDroite + nTrop; // the end of the caption is cut
    clChamp.ModifieRectAvecInterieur(clChamp.GetRect(), rcInterne);
}

CEBase* pGetAvecOptions(CEBase& clElement)
{
    CEBase* pclParent = clElement.pGetParentBase();
    if (bAvecOptions(clElement)) return &clElement;
    return pclParent && bAvecOptions(*pclParent) ? pclParent : nullptr;
}

CEBase* pGetAutourTexte(CEBase& clElement, int nPropriete)
{
    constexpr int DES_TEXTES[] = {PROP_LIBELLE, PROP_CADRAGEH, PROP_MASQUESAISIE,
                                  PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE},
                  DES_OPTIONS[] = {PROP_SOUSLIBELLE, PROP_IMAGE, PROP_ATTHAUTEUROPTION},
                  DES_BOUTONS[] = {PROP_IMAGE, PROP_ATTMODEBOUTONFLECHE},
                  DES_SAISIES[] = {PROP_MULTILIGNE, PROP_MASQUEAFFICHAGE, PROP_BOUTONSUPPRESSION,
                                   PROP_BOUTONCALCULATRICE},
                  DES_ENTETES[] = {PROP_ATTPOSVOLET, PROP_ATTMODEBOUTONONGLET, PROP_ATTNBVOLETLIGNE,
                                   PROP_ATTHAUTEURVOLET};
    if (CEBase* pclParent = clElement.pGetParentBase(); pclParent && !clElement.bEstChamp() && bAvecVolets(*pclParent))
        return nPropriete == PROP_LIBELLE || nPropriete == PROP_IMAGE ? pclParent : nullptr; // of a pane
    if (bAvecVolets(clElement) && std::ranges::count(DES_ENTETES, nPropriete)) return &clElement;
    CEBase* const pclOptions = pGetAvecOptions(clElement);
    const bool bTexte = std::ranges::count(DES_TEXTES, nPropriete) ||
                        (clElement.nGetTypeElement() == TYPE_SAISIE && std::ranges::count(DES_SAISIES, nPropriete)) ||
                        (bBouton(clElement) && std::ranges::count(DES_BOUTONS, nPropriete)) ||
                        (pclOptions && (CEChampSelecteurInterrupteurBase::bDisposeOptions(nPropriete) ||
                                        std::ranges::count(DES_OPTIONS, nPropriete)));
    return !bTexte ? nullptr : pclOptions ? pclOptions : &clElement;
}

void PrendPlaceGagnee(CEBase& clElement)
{
    CEChamp* const pclChamp = clElement.bACadreInterne() ? clElement.pCastCEChamp() : nullptr;
    if (pclChamp && !bLibelleEntier(*pclChamp)) AjusteAuLibelleSurPlace(*pclChamp);
}

void CSuitLibelle::AjusteLibelle(const stVU& stAvant, const CAgencementEd* pclLa)
{
    stGEOMETRIELIBELLE st;
    if (!bLitLibelle(*m_pclChamp, st)) return;
    RECT rc = m_pclChamp->GetRect();
    const int nTexte = nGetLargeurLibelle(*m_pclChamp);
    const bool bAutre = nTexte != stAvant.nTexte;
    // One that was emptied has no room beside the inner frame, unless others line up there.
    if (bAutre && !nTexte && bACote(st) && !pGetVoisinColonne(std::array<CEBase*, 1>{m_pclChamp}, pclLa))
        st.nPosition = LIBELLE_AUCUN;
    if (!bAilleurs(st, stAvant.stLibelle)) {
        if (st.nPosition == LIBELLE_AUCUN) { // looks bring the room of one that is seen
            st = stAvant.stLibelle;
            st.nPosition = m_pclChamp->pGetObjetLibelle()->nGetModePosition();
            return m_pclChamp->RestaureGeometrieLibelle(st);
        }
        if ((stAvant.bLibelleEntier || bAutre) && bACote(st)) FaitPlaceLibelle(*m_pclChamp, pclLa);
        if (bACote(st)) return;
        rc.bottom += stAvant.nCorps - nGetReste(*m_pclChamp);
        return m_pclChamp->ModifieRect(rc);
    }
    IObjetLibelle& clLibelle = *m_pclChamp->pGetObjetLibelle();
    if (bACote(st)) {
        AjusteAuLibelle(*m_pclChamp, false);
        AligneSurColonne(*m_pclChamp);
    } else {
        clLibelle.FixeTailles(0, st.n2);
        clLibelle.FixeMarges({0, st.rcMarges.top, st.rcMarges.right, st.rcMarges.bottom});
    }
    const RECT rcInterne = clLibelle.GetRectCorps({rc.left, rc.top, rc.right, rc.top + 1000});
    rc.bottom = rcInterne.top + stAvant.nCorps + (rc.top + 1000 - rcInterne.bottom);
    m_pclChamp->ModifieRect(rc);
    const LONG nManque = INTERIEUR_MIN - m_pclChamp->GetRectInterne().nLargeur();
    if (!bACote(st) || nManque <= 0) return;
    RECT rcMarges;
    clLibelle.GetMarges(rcMarges);
    rcMarges.left = std::max<LONG>(rcMarges.left - nManque, 0);
    clLibelle.FixeMarges(rcMarges); // the end of a long caption is cut
    m_pclChamp->ModifieRect(rc);
}

// ---- Fields below each other ----------------------------------------------------------------------------------------

// Where it and its inner frame began, and where it ended, before it followed any looks or texts.
struct stLIGNES
{
    POINT debuts;
    LONG nFin;
};
static stLIGNES stGetLignesAvant(const CEChamp& clChamp)
{
    const RECT rc = clChamp.GetRect();
    const stLIGNES st{{rc.left, clChamp.GetRectInterne().left}, rc.right};
    const stTAILLELIBELLE stIci = stGetTaille(clChamp, nGetCadrage(clChamp), nullptr);
    const auto it = std::ranges::find(clChamp.m_tabSuivis, stIci.stLibelle,
                                      [](const stSUIVILIBELLE& st) { return st.stTaille.stLibelle; });
    if (it == clChamp.m_tabSuivis.end()) return st;
    const LONG nMarge = it->stLibelleAvant.rcMarges.left - stIci.stLibelle.rcMarges.left;
    return {{st.debuts.x + it->rcAvant.left, st.debuts.y + it->rcAvant.left + nMarge},
            rc.right + it->rcAvant.right - it->stTaille.taille.cx};
}

CChampsAlignes::CChampsAlignes(std::span<CEBase* const> tabElements)
{
    struct stPLACE
    {
        CEBase* pcl;
        POINT ici;
        stLIGNES avant;
    };
    std::set<const CEBase*> tabFaits;
    for (CEBase* pclElement : tabElements) {
        if (!pclElement->bACadreInterne() || tabFaits.contains(pclElement)) continue;
        std::vector<stPLACE> tab;
        for (CEBase* pcl : tabGetAvec(*pclElement))
            if (pcl->bACadreInterne())
                tab.push_back(
                    {pcl, {pcl->GetRect().left, pcl->GetRectInterne().left}, stGetLignesAvant(*pcl->pCastCEChamp())});
        // Each brings those that begin where it does, or did: a very long caption may stand out, or one be above.
        auto itFin = std::ranges::partition(tab, [=](const stPLACE& st) { return st.pcl == pclElement; }).begin();
        for (auto it = tab.begin(); it != itFin; ++it)
            itFin = std::partition(itFin, tab.end(), [&](const stPLACE& st) {
                return st.ici == it->ici || st.avant.debuts == it->avant.debuts;
            });
        std::vector<stCHAMP>& tabColonne = m_tabColonnes.emplace_back();
        std::map<LONG, LONG> tabFins; // of those that ended in one line: a new one is as wide as the others were
        for (const stPLACE& st : std::span(tab.begin(), itFin))
            tabFins[st.avant.nFin] = std::max(tabFins[st.avant.nFin], st.pcl->GetRect().right);
        for (const stPLACE& st : std::span(tab.begin(), itFin)) {
            tabColonne.push_back(
                {st.pcl->pCastCEChamp(), tabFins[st.avant.nFin], std::ranges::count(tabElements, st.pcl) > 0});
            tabFaits.insert(st.pcl);
        }
    }
}

CChampsAlignes CChampsAlignes::clRejoints(std::span<CEBase* const> tabVenus)
{
    CChampsAlignes cl({});
    cl.m_bPourDeBon = true;
    const CEChamp* pclVoisin = pGetVoisinColonne(tabVenus);
    const LONG nPlace = pclVoisin ? nGetPlaceACote(*pclVoisin) : 0, x = tabVenus.front()->GetPosition().x;
    std::vector<stCHAMP> tab;
    for (CEBase* pcl : nPlace ? tabGetAvec(*tabVenus.front()) : std::vector<CEBase*>()) {
        CEChamp* pclChamp = pcl->bACadreInterne() && pcl->GetPosition().x == x ? pcl->pCastCEChamp() : nullptr;
        const LONG nSienne = pclChamp ? nGetPlaceACote(*pclChamp) : 0;
        if (nSienne == nPlace || (nSienne && std::ranges::count(tabVenus, pcl)))
            tab.push_back({pclChamp, pcl->GetRect().right});
    }
    if (tab.size() > 1) cl.m_tabColonnes.push_back(std::move(tab));
    return cl;
}

std::vector<CEBase*> CChampsAlignes::tabGetElements() const
{
    std::vector<CEBase*> tab;
    for (const auto& tabChamps : m_tabColonnes)
        for (const stCHAMP& st : tabChamps) tab.push_back(st.pcl);
    return tab;
}

// How wide it has to stay for what was seen whole there, or else for a short word as far as it had room for one. Texts
// are seldom as long as they may be, codes always.
static LONG nGetInterieurMini(const CEChamp& clChamp)
{
    constexpr LONG MOT_COURT = 60;
    const LONG nInterne = clChamp.GetRectInterne().nLargeur(), nContenu = nGetLargeurContenu(clChamp);
    if (!nContenu || nContenu > nInterne) return std::min(nInterne, MOT_COURT);
    return bTexteSaisi(clChamp) ? std::max(std::min(nContenu, INTERIEUR_LISIBLE), nContenu * 2 / 3) : nContenu;
}

// Where they stand, with their inner frames, once these begin there; longer captions keep their room. What is typed and
// was seen whole stays so where there is room, for all that end in one line; else texts end there nevertheless.
// Empty where too little were left of one, or one that ends in line with a wider control, such as a total with its
// table, grew past that.
std::vector<std::pair<RECT, RECT>> CChampsAlignes::tabGetPlaces(std::span<const stCHAMP> tabChamps, LONG xInterne)
{
    struct stFIN
    {
        LONG nBesoin = 0, nLibre = std::numeric_limits<LONG>::max();
    };
    const LONG nBord = std::ranges::max(tabChamps, {}, &stCHAMP::nFin).nFin;
    const auto xDe = [=](const CEChamp& cl) {
        RECT rcLibelle{};
        cl.bGetRectLibelle(rcLibelle);
        const LONG x = cl.GetRectInterne().left, nTrop = rcLibelle.nLargeur() - nGetLargeurLibelle(cl);
        return x - std::max(nTrop, LONG{0}) <= xInterne ? xInterne : x;
    };
    std::map<LONG, stFIN> tabFins;
    for (const stCHAMP& st : tabChamps) {
        const RECT rc = st.pcl->GetRect(), rcInterne = st.pcl->GetRectInterne();
        stFIN& stFin = tabFins[st.nFin];
        stFin.nBesoin =
            std::max(stFin.nBesoin, xDe(*st.pcl) + nGetInterieurGarde(*st.pcl) + rc.right - rcInterne.right);
        stFin.nLibre = std::min(stFin.nLibre, rc.right + stGetPlaceLibre(*st.pcl).nDroite);
    }
    std::vector<std::pair<RECT, RECT>> tabPlaces;
    for (const stCHAMP& st : tabChamps) {
        const auto [nBesoin, nLibre] = tabFins[st.nFin];
        RECT rc = st.pcl->GetRect(), rcInterne = st.pcl->GetRectInterne();
        LONG nPlus = std::max<LONG>((nBesoin <= nLibre ? nBesoin : std::min(nLibre, nBord)) - rc.right, 0);
        if (nPlus && bAligneADroite(*st.pcl)) return {};
        if (rc.right > nLibre && bTexteSaisi(*st.pcl)) nPlus = std::min(st.nFin - rc.right, LONG{0});
        rc.right += nPlus;
        rcInterne.right += nPlus;
        const bool bReste = rcInterne.left >= xInterne;
        rcInterne.left = xDe(*st.pcl);
        if (!bReste && rcInterne.nLargeur() < nGetInterieurMini(*st.pcl)) return {};
        tabPlaces.emplace_back(rc, rcInterne);
    }
    return tabPlaces;
}

void CChampsAlignes::Aligne() const
{
    for (std::vector<stCHAMP> tabChamps : m_tabColonnes) {
        std::erase_if(tabChamps, [](const stCHAMP& st) { return !nGetPlaceACote(*st.pcl); });
        struct stICI
        {
            RECT rc;
            LONG xInterne;
            stGEOMETRIELIBELLE stLibelle;
            std::vector<stSUIVILIBELLE> tabSuivis;
        };
        std::vector<stICI> tabIci;
        std::set<LONG> tabFins; // of those that change
        for (const stCHAMP& st : tabChamps) {
            if (st.bChange) tabFins.insert(st.nFin);
            const CEChamp& cl = *st.pcl;
            tabIci.push_back({cl.GetRect(), cl.GetRectInterne().left, {}, cl.m_tabSuivis});
            cl.bSauveGeometrieLibelle(tabIci.back().stLibelle);
        }
        if (!m_bPourDeBon)
            for (const stCHAMP& st : tabChamps) CSuitLibelle::QuitteAutres(*st.pcl);
        std::set<LONG, std::greater<>> tabDebuts;
        for (const stCHAMP& st : tabChamps) tabDebuts.insert(st.pcl->GetRectInterne().left);
        std::vector<std::pair<RECT, RECT>> tabPlaces;
        for (auto it = tabDebuts.begin(); it != tabDebuts.end() && tabPlaces.empty(); ++it)
            tabPlaces = tabGetPlaces(tabChamps, *it);
        for (std::size_t i = 0; i < tabPlaces.size(); ++i) {
            const auto& [rc, rcInterne] = tabPlaces[i];
            CEChamp& clChamp = *tabChamps[i].pcl;
            // Those that don't end in line with one of these stay as they are, also as wide as somebody made them.
            if (!m_bPourDeBon && !tabFins.contains(tabChamps[i].nFin) && rcInterne.left == tabIci[i].xInterne) {
                Revient(clChamp, tabIci[i].rc, tabIci[i].stLibelle);
                clChamp.m_tabSuivis = tabIci[i].tabSuivis;
                continue;
            }
            if (rc == clChamp.GetRect() && rcInterne == clChamp.GetRectInterne()) continue;
            if (m_bPourDeBon)
                clChamp.ModifieRectAvecInterieur(rc, rcInterne);
            else
                CSuitLibelle::SuitAutres(clChamp, rc, rcInterne);
        }
    }
}

// ---- What is known of the caption -----------------------------------------------------------------------------------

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
