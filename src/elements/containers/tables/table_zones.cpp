// The mouse on the parts of a table: titles with their markers, separators, the scroll bar.
#include "autres/commun_editeur/undo/command_sequences.h"
#include "autres/commun_editeur/undo/null_command.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/trackers/scroll_bar_tracker.h"
#include "editing/trackers/separator_trackers.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/common/stack_group.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/tables/column_widths.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/table_cells.h"
#include "platform/windows/gdi.h"

#include <algorithm>

namespace {
// Scrolls the table: the thumb of its bar follows the mouse.
class CSuiviCurseurTable final : public CAscenceurTracker
{
public:
    CSuiviCurseurTable(const CAscenseurVivant& clAscenseur, const CEChampTableBase& clTable)
        : CAscenceurTracker(clAscenseur), m_clTable(clTable)
    {
    }

protected:
    RECT GetRectElement() const override { return m_clTable.GetRect(); }
    RECT GetRectContenu() const override { return m_clTable.GetRect(); }

private:
    const CEChampTableBase& m_clTable;
};
} // namespace

int CEChampTableBase::nZoneSousPoint(POINT pt, int& nColonne) const
{
    const POINT ptCoin = GetPosition();
    const stZONEVIVANTE stZone = pGetChampVivant()->stZoneSousPoint({pt.x - ptCoin.x, pt.y - ptCoin.y});
    nColonne = stZone.nIndice;
    return stZone.nZone;
}

int CEChampTableBase::nColonneTitreSousPoint(POINT pt) const
{
    int nColonne;
    const int nZone = nZoneSousPoint(pt, nColonne);
    return nZone == ZONE_TITRECOLONNE || nZone == ZONE_LOUPE || nZone == ZONE_FIXATION ? nColonne : -1;
}

CEBase* CEChampTableBase::pGetSousElementSousPoint(POINT pt) { return pGetColonneDeTable(nColonneTitreSousPoint(pt)); }

int CEChampTableBase::nGetCurseur(POINT pt) const
{
    constexpr int MAIN = 17034, HORIZONTAL = 17035, LOUPE = 17040, FIXE = 17041, LIBERE = 17042, VERTICAL = 17080;
    int nColonne;
    switch (nZoneSousPoint(pt, nColonne)) {
    case ZONE_ASCENSEURV:
    case ZONE_ASCENSEURH:
        return bPointSurPartieInterne(pt) ? MAIN : 0;
    case ZONE_SEPARATEURCOLONNE:
        return bSensVertical() ? HORIZONTAL : VERTICAL;
    case ZONE_LOUPE:
        return LOUPE;
    case ZONE_FIXATION:
        return pGetColonneDeTable(nColonne)->nLitProp(PROP_ATTFIXEAGAUCHE) ? LIBERE : FIXE;
    case ZONE_SEPARATEURLIGNE:
    case ZONE_SEPARATEURTITRE:
        return bSensVertical() ? VERTICAL : HORIZONTAL;
    case ZONE_SEPARATEURJOUR:
        return HORIZONTAL;
    default:
        return 0;
    }
}

int CEChampTableBase::nGetMenuContextuel(POINT pt) const
{
    constexpr int MENU_TITRE = 4, MENU_CHAMP = 1;
    return nColonneTitreSousPoint(pt) >= 0 ? MENU_TITRE : MENU_CHAMP;
}

// ---- The scroll bar of the columns ----------------------------------------------------------------------------------

CAscenseurVivant CEChampTableBase::clGetAscenseurPrincipal() const { return {*pGetChampVivant(), !bSensVertical()}; }

int CEChampTableBase::nGetPositionAscenseur() const { return clGetAscenseurPrincipal().nGetPosition(); }

bool CEChampTableBase::bPointSurPartieInterne(POINT pt) const
{
    int nPartie;
    return nZoneSousPoint(pt, nPartie) == (bSensVertical() ? ZONE_ASCENSEURH : ZONE_ASCENSEURV);
}

void CEChampTableBase::SimuleClicAscenseur(POINT pt)
{
    const POINT ptCoin = GetPosition();
    clGetAscenseurPrincipal().Clique({pt.x - ptCoin.x, pt.y - ptCoin.y});
    RepositionneEnfants();
}

// ---- Clicks ---------------------------------------------------------------------------------------------------------

// Fixing a column fixes those before it; releasing it releases those behind.
std::unique_ptr<CFoncUtil> CEChampTableBase::pCreeFoncFixeAGauche(int nIndice, bool bFixe) const
{
    auto pclPile = std::make_unique<CPileMacro>(u"");
    const int nNb = bFixe ? nIndice + 1 : nGetNbColonnes() - nIndice;
    for (int i = 0; i < nNb; ++i) {
        CEColonneDeTable* pclColonne = pGetColonneDeTable(bFixe ? i : nGetNbColonnes() - 1 - i);
        if (pclColonne && (pclColonne->nLitProp(PROP_ATTFIXEAGAUCHE) != 0) != bFixe)
            pclPile->Empile(pCreeModifPropChamp(*pclColonne, PROP_ATTFIXEAGAUCHE, CAny(bFixe ? 1 : 0), 0));
    }
    return pclPile;
}

// Null when the drag came to nothing.
std::unique_ptr<CFoncUtil> CEChampTableBase::pSuitSeparateur(CWnd* pclCalque, POINT pt, int nZone,
                                                             CEColonneDeTable* pclColonne)
{
    if (nZone == ZONE_SEPARATEURCOLONNE) {
        CSepColTracker clTracker(*pclColonne);
        if (!clTracker.bSuit(pclCalque, pt)) return nullptr;
        return std::make_unique<CDeplaceSeparateurColonne>(*pclColonne, clTracker.nGetTaille(), clTracker.bCompense());
    }
    if (nZone == ZONE_SEPARATEURLIGNE) {
        CSepLigneTracker clTracker(*this);
        if (!clTracker.bSuit(pclCalque, pt)) return nullptr;
        const CAny clHauteur(nGetHauteurLigneSansMarges(clTracker.nGetTaille(), false));
        return pCreeModifPropChamp(*this, PROP_ATTHAUTEURLIGNESANSMARGE, clHauteur, 0);
    }
    if (nZone == ZONE_SEPARATEURTITRE) {
        CSepTitreTableTracker clTracker(*this);
        if (!clTracker.bSuit(pclCalque, pt)) return nullptr;
        const CAny clHauteur(nHauteurTitreDepuisBandeau(clTracker.nGetTaille()));
        return std::make_unique<CModifAttStyle>(*this, STYLE_HAUTEURTITRE, clHauteur);
    }
    CSepJourGanttTableTracker clTracker(*pclColonne);
    if (!clTracker.bSuit(pclCalque, pt)) return nullptr;
    return pCreeModifPropChamp(*pclColonne, PROP_ATTDIMZONEJOURSMIN, CAny(clTracker.nGetTaille()), 0);
}

bool CEChampTableBase::bGereClicInterne(CWnd* pclCalque, POINT pt, UINT, int, bool bGauche,
                                        std::unique_ptr<CFoncUtil>& pclModif)
{
    if (!bGauche) return false;
    if (bPointSurPartieInterne(pt)) {
        pclModif = nullptr;
        SimuleClicAscenseur(pt);
        const POINT ptCoin = GetPosition();
        const CAscenseurVivant clAscenseur = clGetAscenseurPrincipal();
        if (clAscenseur.nPartieSousPoint({pt.x - ptCoin.x, pt.y - ptCoin.y}) == ASCENSEUR_CURSEUR &&
            CSuiviCurseurTable(clAscenseur, *this).Suit(pclCalque, pt))
            RepositionneEnfants();
        return true;
    }
    if (bTesteEtat(ETAT_FIXE_PAR_MODELE)) return false;
    int nColonne;
    const int nZone = nZoneSousPoint(pt, nColonne);
    CEColonneDeTable* pclColonne = pGetColonneDeTable(nColonne);
    switch (nZone) {
    case ZONE_FIXATION:
        pclModif = pCreeFoncFixeAGauche(nColonne, !pclColonne->nLitProp(PROP_ATTFIXEAGAUCHE));
        return true;
    case ZONE_LOUPE:
        pclModif = pCreeModifPropChamp(*pclColonne, PROP_ATTCOLRECHERCHE,
                                       CAny(pclColonne->nLitProp(PROP_ATTCOLRECHERCHE) ? 0 : 1), 0);
        return true;
    case ZONE_SEPARATEURCOLONNE:
    case ZONE_SEPARATEURLIGNE:
    case ZONE_SEPARATEURTITRE:
    case ZONE_SEPARATEURJOUR:
        pclModif = pSuitSeparateur(pclCalque, pt, nZone, pclColonne);
        return true;
    default:
        return false;
    }
}

LOGFONTW CEChampTableBase::stGetPoliceTitre() const
{
    LOGFONTW stPolice;
    CTReference<ITexteStyle>::Adopte(pGetObjetChamp()->pGetTexte(STYLE_HAUTEURTITRE >> 12))->GetPolice(stPolice);
    return stPolice;
}

// Of the tallest title in any language, cut into lines as wide as its column, with the room around it that one line has
// in a new table.
int CEChampTableBase::nGetHauteurTitreAjustee() const
{
    constexpr int MINIMUM = 10, MARGE_COTE = 5, MARGE_BOUTS = 40, PLACE_IMAGE = 20;
    LOGFONTW stPolice;
    GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof(stPolice), &stPolice);
    const int nPlace = HAUTEURTITRE_NOUVELLE - static_cast<int>(TailleTexteChamp(stPolice, u"Ag").cy);
    stPolice = stGetPoliceTitre();
    const HDC hdc = CreateCompatibleDC(nullptr);
    const HFONT hPolice = CreateFontIndirectW(&stPolice);
    const HGDIOBJ hAvant = SelectObject(hdc, hPolice);
    int nHauteur = MINIMUM;
    for (int i = 0; i < nGetNbColonnes(); ++i) {
        const CEColonneDeTable& clColonne = *pGetColonneDeTable(i);
        if (!clColonne.nLitProp(PROP_VISIBLEINITIAL)) continue;
        RECT rcLoupe;
        const RECT rcColonne = clColonne.GetRect();
        const LONG xFin = bGetRectZone(ZONE_LOUPE, i, rcLoupe) ? rcLoupe.left : rcColonne.right - MARGE_COTE;
        const LONG x = rcColonne.left + MARGE_COTE + (clColonne.sLitProp(PROP_IMAGETITRE).bEstVide() ? 0 : PLACE_IMAGE);
        CListeDepMulti tabTitres;
        clColonne.nListeTextesAgencements(tabTitres, PROP_TITRE, 0);
        for (const stDEPMULTI& stTitre : tabTitres) {
            if (stTitre.sValeur.bEstVide()) continue;
            RECT rc{0, 0, std::max<LONG>(1, xFin - x), 0};
            DrawTextW(hdc, stTitre.sValeur, -1, &rc, DT_CALCRECT | DT_NOPREFIX | (bSensVertical() ? DT_WORDBREAK : 0));
            nHauteur = std::max<int>(nHauteur, bSensVertical() ? rc.bottom + nPlace : rc.right + MARGE_BOUTS);
        }
    }
    SelectObject(hdc, hAvant);
    DeleteObject(hPolice);
    DeleteDC(hdc);
    return nHauteur;
}

std::unique_ptr<CFoncUtil> CEChampTableBase::pCreeFoncDoubleClic(POINT pt)
{
    int nColonne;
    if (nZoneSousPoint(pt, nColonne) != ZONE_SEPARATEURTITRE || bTitresDessinesParLive() ||
        bTesteEtat(ETAT_FIXE_PAR_MODELE))
        return CEChamp::pCreeFoncDoubleClic(pt);
    const int nHauteur = nGetHauteurTitreAjustee();
    if (nHauteur == nGetHauteurTitre()) return std::make_unique<CFoncUtilNull>();
    return std::make_unique<CModifAttStyle>(*this, STYLE_HAUTEURTITRE, CAny(nHauteur));
}

// ---- The frame ------------------------------------------------------------------------------------------------------

// The end of the columns attracts it one way, and the other way it goes by whole rows.
bool CEChampTableBase::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                    std::unique_ptr<CFoncUtil>& pclModif)
{
    constexpr DWORD COTES = TRACKER_AIMANT_DROITE | TRACKER_AIMANT_GAUCHE,
                    BOUTS = TRACKER_AIMANT_HAUT | TRACKER_AIMANT_BAS;
    if (CCadreTracker* pclTracker = pGetTracker()) {
        const bool bCouchees = bSensVertical();
        const auto Taille = [&](LONG nColonnes, LONG nLignes) {
            return bCouchees ? SIZE{nColonnes, nLignes} : SIZE{nLignes, nColonnes};
        };
        SIZE taille{INT_MAX, INT_MAX};
        RECT rc;
        bGetTailleAjustee(taille, rc, true);
        pclTracker->nModifieDrapeauxEtat(bCouchees ? COTES : BOUTS, COTES | BOUTS);
        pclTracker->FixeTailleMax(Taille(bCouchees ? taille.cx : taille.cy, INT_MAX));
        pclTracker->FixePas(Taille(1, nGetHauteurLigneTotale(true)), Taille(0, nGetHauteurHorsLignes()));
    }
    return CEChamp::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}

// ---- Pasting: controls become columns -------------------------------------------------------------------------------

bool CEChampTableBase::bAccepteColleDataObjet(std::span<const UINT> tabFormats) const
{
    return CEChamp::bAccepteColleDataObjet(tabFormats) || std::ranges::count(tabFormats, g_cfKXGroup);
}

std::unique_ptr<CFoncUtil> CEChampTableBase::pCreeFoncColleDataObjet(COleDataObject* pclDonnees, POINT pt, UINT)
{
    if (!pclDonnees) return nullptr;
    return std::make_unique<CFoncColleDataObjetCreation>(this, *pclDonnees, nullptr, g_cfKXGroup, pt);
}
