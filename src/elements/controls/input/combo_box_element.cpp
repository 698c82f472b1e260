#include "elements/controls/input/combo_box_element.h"

#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "editing/layers/layers.h"
#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "elements/base/part_frames.h"
#include "elements/controls/embedded/internal_window_painter.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/row_sorting.h"
#include "elements/controls/input/selector_base.h"
#include "elements/looks/style_element_factory.h"
#include "elements/window/window_element.h"
#include "modifications/common/stack_group.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/editor_options.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"
#include "styles/values/style_access.h"

#include <algorithm>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelleCombo", 1},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementTexteInterneCombo", 3},
    {u"CStyleElementCadreCombo", 4},
    {u"CStyleElementLigneCombo", 5},
    {u"CStyleElementLigneComboSelect", 6},
    {u"CStyleElementCadreBoutonDD", 7, false, 0, 54},
    {u"CStyleElementTexteConseilCombo", 8},
    {u"CStyleElementAscenseurCombo", 9, true},
    {u"CStyleElementDivers", 10, true},
};
const CTypeFabrique s_clType(CEChampCombo::TYPE, pNouvelElement<CEChampCombo>, PARTIES);

constexpr DWORD POIGNEE_BAS = 0x400, POIGNEE_DROITE = 0x200, POIGNEE_COIN = 0x40;
} // namespace

bool bReglageSaisieCombo(int nPropriete)
{
    return nPropriete == PROP_ATTDEFILEMENTH || nPropriete == PROP_ATTSAISIEOBLIGAT ||
           nPropriete == PROP_ATTEFFACEMENTAUTO || nPropriete == PROP_ATTFINSAISIEAUTO ||
           nPropriete == PROP_ATTACTIVECLAVIER;
}

CEChampCombo::CEChampCombo(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampComboBase(pclParent, pclVivant)
{
    Construit();
}

CEChampCombo::~CEChampCombo() = default;

void CEChampComboBase::InitialiseChamp(bool bNouveau)
{
    CEChampCadreInt::InitialiseChamp(bNouveau);
    if (!nLitProp(PROP_ATTSOURCEREMPLISSAGE)) bEcritPropBase(PROP_FICHIERPARCOURU, CAny(u""));
}

void CEChampCombo::InitialiseChamp(bool bNouveau)
{
    CEChampComboBase::InitialiseChamp(bNouveau);
    if (bNouveau && pGetObjetChamp())
        pGetObjetChamp()->EcritAttribut(PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE, 0, CAny(nGetHauteurLigneCombo()));
}

void CEChampCombo::InitialiseNouvelElement()
{
    bEcritPropBase(PROP_ATTAVECSAISIE, CAny(0));
    bEcritPropBase(PROP_ATTTABLEREDIM, CAny(1));
    bEcritPropBase(PROP_ATTDDMEMORISEREDIM, CAny(1));
    bEcritPropBase(PROP_ATTHAUTEURDEROULE, CAny(0)); // as high as its lines need
    if (bPlateformeMobile()) bEcritPropBase(PROP_ATTSAISIESMARTPHONE, CAny(1));
}

bool CEChampCombo::bModeListView() const { return nLitProp(PROP_ATTCOMBOLISTEIMAGE); }

CESupportListView* CEChampCombo::pGetSupportListView()
{
    if (!m_pclListView && bModeListView())
        m_pclListView = std::make_unique<CESupportListView>(*this, clGetPartieDeroulee(CESupportListView::TYPE));
    return m_pclListView.get();
}

IObjetVivant& CEChampComboBase::clGetPartieDeroulee(int nType)
{
    IObjetVivant& clVivant = *pGetChampVivant();
    if (!clVivant.nNb(eListeVivante::CONTENU))
        clVivant.Insere(eListeVivante::CONTENU, 0,
                        CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(nType)).pclGet());
    return *clVivant.pGet(eListeVivante::CONTENU, 0);
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CEChampComboBase::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!bReglageSaisieCombo(nId) || nLitProp(PROP_ATTAVECSAISIE))
        return CEChampCadreInt::LitPropEtendue(nId, clValeur);
    clValeur.AffecteBooleen(nId == PROP_ATTACTIVECLAVIER);
    return true;
}

bool CEChampCombo::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId != PROP_ATTLARGEURDEROULE || nLitProp(PROP_ATTLARGDEROULEPERSO))
        return CEChampComboBase::LitPropEtendue(nId, clValeur);
    const RECT rcInterne = GetRectInterne();
    clValeur.AffecteEntier(rcInterne.nLargeur());
    return true;
}

bool CEChampComboBase::bEcritPropType(int nId, const CAny& clValeur)
{
    return (bReglageSaisieCombo(nId) && !nLitProp(PROP_ATTAVECSAISIE)) ||
           CEChampCadreInt::bEcritPropType(nId, clValeur);
}

bool CEChampCombo::bEcritPropType(int nId, const CAny& clValeur)
{
    const bool bSuitCombo = nId == PROP_ATTLARGEURDEROULE && !nLitProp(PROP_ATTLARGDEROULEPERSO);
    return (bSuitCombo && clValeur.nVersEntier()) ||
           (nId != PROP_ATTCOMBOLISTEIMAGE && CEChampComboBase::bEcritPropType(nId, clValeur));
}

bool CEChampComboBase::bEcritPropElement(int nId, const CAny& clValeur)
{
    const CAny clLargeur = LitPropValeur(PROP_ATTLARGEURDEROULE);
    const bool bSaisieAvant = nLitProp(PROP_ATTAVECSAISIE), bChangeSaisie = nId == PROP_ATTAVECSAISIE;
    if (bChangeSaisie && bSaisieAvant && !clValeur.nVersEntier()) bEcritPropBase(PROP_ATTACTIVECLAVIER, CAny(0));
    if (!CEChampCadreInt::bEcritPropElement(nId, clValeur)) return false;
    if (bChangeSaisie && !bSaisieAvant && clValeur.nVersEntier())
        bEcritPropBase(PROP_ATTACTIVECLAVIER, CAny(1)); // as it was read without
    switch (nId) {
    case PROP_ATTLARGDEROULEPERSO: // a width of its own begins with the one that the list has now
        bEcritPropElement(PROP_ATTLARGEURDEROULE, clValeur.nVersEntier() ? clLargeur : CAny(0));
        break;
    case PROP_CADRAGEH:
    case PROP_ATTAVECSAISIE:
        RecreeFenetre();
        MajEtatCommandesElement();
        break;
    case PROP_PARCOURTAUTO:
    case PROP_ATTSOURCEREMPLISSAGE:
        MajEtatCommandesElement();
        break;
    case PROP_ATT1LIGNEPERSO:
    case PROP_ATT1LIGNEAFF:
    case PROP_TEXTECONSEIL:
        RafraichitContenuInitial();
        break;
    case PROP_ATTHAUTEURDEROULE:
    case PROP_ATTLARGEURDEROULE:
        PlaceListe();
        break;
    default:
        break;
    }
    return true;
}

void CEChampCombo::CopieProprietesDe(CEBaseCommun& clSource)
{
    CEChampCadreInt::CopieProprietesDe(clSource);
    CTStringPL clOptions;
    if (clSource.pGetElementBase()->pCastCEChampSelecteurInterrupteurBase() &&
        clSource.bLitTexteTousAgencements(CODETEXTE_CONTENU, clOptions))
        bEcritPropTousAgencementsTexte(PROP_CONTENUINITIAL, clOptions);
}

void CEChampComboBase::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int MODIFICATION = 17, LECTURE = 35;
    clContexte.FixeEtat(*this, MODIFICATION, nLitProp(PROP_ATTAVECSAISIE));
    clContexte.FixeEtat(*this, LECTURE, nLitProp(PROP_ATTSOURCEREMPLISSAGE));
}

// The file that fills the list, then the window that is dropped in its place.
bool CEChampCombo::bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int nPropriete) const
{
    constexpr int FENETRE = 14;
    if (nPropriete != PROP_ATTFENETREPOPUP && bGetFichierParcouru(*this, stSousElement) && nIndice-- == 0) return true;
    if (nIndice != 0 || (nPropriete != -1 && nPropriete != PROP_ATTFENETREPOPUP)) return false;
    stSousElement = {FENETRE, nGetTypeObjetHote(), sLitProp(PROP_ATTFENETREPOPUP)};
    return !stSousElement.sNom.bEstVide();
}

// ---- Sample content -------------------------------------------------------------------------------------------------

void CEChampCombo::RemplitContenuExemple(const CAny& clContenu)
{
    IObjetVivant* pclVivant = pGetChampVivant();
    if (!pclVivant) return;
    CXYString sContenu;
    if (!nLitProp(PROP_ATTSOURCEREMPLISSAGE)) clContenu.nLitChaineW(&sContenu);
    std::vector<CXYString> tabLignes = tabLignesContenu(sContenu.bEstVide() ? sItemExemple(1) : sContenu);
    TrieLignes(*this, tabLignes);
    if (nLitProp(PROP_ATT1LIGNEPERSO)) tabLignes.insert(tabLignes.begin(), sLitProp(PROP_ATT1LIGNEAFF));

    pclVivant->Vide(eListeVivante::ITEMS);
    for (const CXYString& sLigne : tabLignes) clAjouteItem(*pclVivant, sLigne);
    FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE));
}

// Without input the value is the number of a line. None is chosen where a hint is to be seen.
void CEChampCombo::FixeValeurApercu(const CAny& clValeur)
{
    if (!pGetChampVivant() || !sLitProp(PROP_LIENOB).bEstVide()) return; // shows the data that it is bound to
    const int n = clValeur.bEstVide() ? 0 : clValeur.nVersEntier();
    const bool bConnues = !nLitProp(PROP_ATTSOURCEREMPLISSAGE); // records come later
    if (!nLitProp(PROP_ATTAVECSAISIE) && (n < 1 || (bConnues && n > pGetChampVivant()->nNb(eListeVivante::ITEMS))))
        bEcritPropBase(PROP_VALEUR, sLitProp(PROP_TEXTECONSEIL).bEstVide() ? CAny(1) : CAny(u""));
    else
        CEChampCadreInt::FixeValeurApercu(clValeur);
}

bool CEChampComboBase::bGetTailleContenu(int& cx, int& cy) const
{
    if (!pGetObjetChamp()) return false;
    const int nType = nLitProp(PROP_TYPESAISIE);
    const bool bMasque = nType != SAISIE_TEXTE && nLitProp(PROP_ATTAVECSAISIE);
    const int n = bMasque ? sLitProp(PROP_MASQUESAISIE).nGetLongueur() : nLitProp(PROP_TAILLE);
    const SIZE taille = TailleCaracteres(n, bSaisieNumerique(nType));
    cx = n > 0 ? taille.cx + nGetBordsInternes() : 0;
    cy = taille.cy + nGetBordsInternes();
    return true;
}

bool CEChampCombo::bGetTailleContenu(int& cx, int& cy) const
{
    if (!CEChampComboBase::bGetTailleContenu(cx, cy)) return false;
    if (RECT rcBouton; cx && bGetRectZone(ZONE_BOUTON, -1, rcBouton)) cx += rcBouton.nLargeur();
    return true;
}

// ---- Open list ------------------------------------------------------------------------------------------------------

std::pair<int, int> CEChampCombo::GetPasListe() const
{
    constexpr int AUTOUR = 1; // of letters that need more than the height that new combos have
    LOGFONTW stPolice;
    clTexteStyle(*pGetObjetChamp(), PARTIE_ELEMENT)->GetPolice(stPolice);
    return {std::max<int>(nLitStyle(*pGetObjetChamp(), {PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE}),
                          TailleTexteChamp(stPolice, u"Ag").cy + AUTOUR),
            clGetCadreInterne()->nGetEpaisseur() + 1};
}

// The lines of the combo are in its list of images while that is seen. Otherwise a list that is made for the occasion
// shows them, as they look.
void CEChampCombo::DessineListe(CDC& clDC, const RECT& rc)
{
    if (const auto clFenetre = pCreeFenetrePopup(sLitProp(PROP_ATTFENETREPOPUP), nGetAgencementCourant()))
        return clFenetre->DessineFenetre(clDC, {rc.left, rc.top}, DESSINEVIVANT_SANSCADRE);
    const CESupportListView* pclImages = pGetSupportListView();
    const CTReference<IObjetVivant> clListe =
        pclImages ? CTReference<IObjetVivant>(pclImages->pGetChampVivant())
                  : CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(CEChampListe::TYPE));
    if (!pclImages) {
        const auto clApparence = CTReference<IApparence>::Adopte(clListe->pGetApparence());
        CopieLooks(*pGetObjetChamp(), *clApparence);
        EcritStyle(*clApparence, {PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE}, GetPasListe().first);
        OteLibelle(*clApparence);
        CTReference<ILibelle>::Adopte(clApparence->pGetCadreLibelle())->FixeTypeCadre(TYPECADRE_AUCUN);
    }
    for (int i = 0; const IObjetVivant* pclItem = pGetChampVivant()->pGet(eListeVivante::ITEMS, i); ++i) {
        CAny clTexte, clImage;
        pclItem->bLitPropriete(PROP_TEXTEAFFICHE, clTexte);
        pclItem->LitReglage(REGLAGE_ITEMIMAGE, clImage);
        IObjetVivant& clVu = *clListe->pCreeDans(eListeVivante::ITEMS, -1);
        clVu.bEcritPropriete(PROP_LIBELLE, clTexte);
        clVu.FixeReglage(REGLAGE_ITEMIMAGE, clImage);
    }
    clListe->bEcritPropriete(PROP_VALEUR, LitPropValeur(PROP_VALEUR));
    clListe->Dessine(clDC, rc);
    clListe->Vide(eListeVivante::ITEMS);
}

RECT CEChampCombo::GetRectListe() const
{
    RECT rc = CEChampComboBase::GetRectListe();
    if (const auto clFenetre = pCreeFenetrePopup(sLitProp(PROP_ATTFENETREPOPUP), nGetAgencementCourant())) {
        const SIZE taille = clFenetre->GetTailleClient();
        rc = {rc.left, rc.top, rc.left + taille.cx, rc.top + taille.cy};
    }
    return rc;
}

bool CEChampComboBase::bSurBouton(POINT pt) const
{
    RECT rc;
    return bGetRectZone(ZONE_BOUTON, -1, rc) && PtInRect(&rc, pt);
}

RECT CEChampComboBase::GetRectListe() const
{
    const int nHauteurDefaut = bPlateformeMobile() ? 150 : 300;
    const RECT rcInterne = GetRectInterne();
    const int nHauteur = nLitProp(PROP_ATTHAUTEURDEROULE);
    LONG nDroite =
        nLitProp(PROP_ATTLARGDEROULEPERSO) ? rcInterne.left + nLitProp(PROP_ATTLARGEURDEROULE) : rcInterne.right;
    if (RECT rcEcran; bPlateformeMobile() && pGetFenetre()->bGetRectClient(rcEcran))
        nDroite = std::min(nDroite, std::max(rcEcran.right, rcInterne.right)); // beyond it nobody sees anything
    return {rcInterne.left, rcInterne.bottom, nDroite, rcInterne.bottom + (nHauteur ? nHauteur : nHauteurDefaut)};
}

void CEChampComboBase::PlaceListe()
{
    if (!m_bOuverte || !m_pclTrackerListe) return;
    m_pclTrackerListe->FixeRect(GetRectListe());
    for (int i = 0; i < nGetNbEnfants(); ++i) pGetEnfantBase(i)->AppliquePosition(false); // columns are seen now
}

bool CEChampComboBase::bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int, bool bGauche,
                                        std::unique_ptr<CFoncUtil>&)
{
    auto* pclPoignees = dynamic_cast<CCalquePoignee*>(pclCalque);
    const bool bMontre = pclPoignees && pclPoignees->bContientElement(this);
    if (!bGauche || !bSurBouton(pt)) return bFermeListe() && bMontre;

    if (!bFermeListe() || !bMontre) OuvreListe();
    if (!bMontre && pclPoignees)
        pclPoignees->SelectionneElement(this, nTouches & (MK_SHIFT | MK_CONTROL) ? SELECTION_AJOUTE : SELECTION_SEUL);
    return true;
}

void CEChampComboBase::OuvreListe()
{
    m_bOuverte = true;
    if (!m_pclTrackerListe) return;
    // A height that follows the lines, and a width that follows the control, aren't dragged.
    const bool bHauteur = nLitProp(PROP_ATTHAUTEURDEROULE) > 0, bLargeur = nLitProp(PROP_ATTLARGDEROULEPERSO);
    m_pclTrackerListe->nModifieDrapeauxEtat((bHauteur ? POIGNEE_BAS : 0) | (bLargeur ? POIGNEE_DROITE : 0) |
                                                (bHauteur && bLargeur ? POIGNEE_COIN : 0),
                                            POIGNEE_BAS | POIGNEE_DROITE | POIGNEE_COIN);
    PlaceListe();
}

bool CEChampComboBase::bSelectionneSeul(CWnd* pclCalque, CEBase& clElement)
{
    auto* pclPoignees = dynamic_cast<CCalquePoignee*>(pclCalque);
    if (pclPoignees) pclPoignees->SelectionneElement(&clElement, SELECTION_SEUL);
    return pclPoignees;
}

int CEChampComboBase::nGetCurseur(POINT pt) const
{
    constexpr int CURSEUR_ITEM = 17011;
    return m_bOuverte || bSurBouton(pt) ? CURSEUR_ITEM : 0;
}

void CEChampComboBase::ModifieRect(const RECT& rc)
{
    CEChampCadreInt::ModifieRect(rc);
    PlaceListe();
}

void CEChampComboBase::CreeTracker()
{
    constexpr DWORD POIGNEES_HAUTEUR = 0x5F0;
    CEChampCadreInt::CreeTracker();
    const CFenPlateformeBase* pclPlateforme = pGetPlateformeElement();
    if (pGetTracker() && pclPlateforme && !pclPlateforme->bRegleSaufWindowsMobile())
        pGetTracker()->nModifieDrapeauxEtat(0, POIGNEES_HAUTEUR);
    m_pclTrackerListe =
        pCreeCadrePartie({}, CRectTracker::resizeOutside | CRectTracker::hatchedBorder, POIGNEE_BAS | 1);
    PlaceListe();
}

void CEChampComboBase::DetruitTracker()
{
    CEChampCadreInt::DetruitTracker();
    m_pclTrackerListe.reset();
}

void CEChampComboBase::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    if (!m_bOuverte) return CEChampCadreInt::DessineTracker(pclDC, nAspect, nZoom, nDPI);
    if (pclDC) {
        const int nSauve = pclDC->SaveDC();
        const POINT ptOrigine = pclDC->GetWindowOrg();
        pclDC->SetMapMode(MM_ISOTROPIC);
        pclDC->SetWindowExt(100, 100);
        pclDC->SetViewportExt(nZoom, nZoom);
        pclDC->SetWindowOrg(0, 0);
        pclDC->OffsetViewportOrg(-ptOrigine.x, -ptOrigine.y);
        DessineListe(*pclDC, GetRectListe());
        pclDC->RestoreDC(nSauve);
    }
    DessineCadrePartie(m_pclTrackerListe.get(), pclDC, nAspect, nZoom, nDPI);
}

void CEChampComboBase::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    if (!m_bOuverte) return CEChampCadreInt::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
    AjouteRegionCadrePartie(m_pclTrackerListe.get(), clRegion, pclSource, pclCible, nZoom);
}

bool CEChampComboBase::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptDecalage, int nZoom)
{
    if (!m_bOuverte) return CEChampCadreInt::bPositionneCurseur(pclCalque, nZoneTouchee, ptDecalage, nZoom);
    return bCurseurCadrePartie(m_pclTrackerListe.get(), pclCalque, nZoneTouchee, ptDecalage, nZoom);
}

int CEChampComboBase::nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom)
{
    if (!m_bOuverte) return CEChampCadreInt::nTestePoigneeElement(pclCalque, pt, nOption, nZoom);
    return bSurCadrePartie(m_pclTrackerListe.get(), pt, nZoom);
}

// The list never turns over.
void CEChampComboBase::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    if (!pclTracker || pclTracker != m_pclTrackerListe.get())
        return CEChampCadreInt::ContraintRectTracker(pclTracker, rc, nPoignee);
    const RECT rcInterne = GetRectInterne();
    rc.bottom = std::max(rc.bottom, rcInterne.bottom);
    rc.right = std::max(rc.right, rcInterne.left);
}

bool CEChampComboBase::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                    std::unique_ptr<CFoncUtil>& pclModif)
{
    if (!m_bOuverte || !m_pclTrackerListe)
        return CEChampCadreInt::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
    const auto [nLigne, nReste] = GetPasListe();
    m_pclTrackerListe->FixePas({1, nLigne}, {0, nReste}); // whole lines
    const eSUIVICADRE eSuivi = eSuitCadrePartie(m_pclTrackerListe.get(), pclCalque, pt, nOptions, nZoom, *this);
    if (eSuivi != SUIVI_CHANGE) return eSuivi != SUIVI_AILLEURS;

    const RECT rc = m_pclTrackerListe->GetRect(), rcInterne = GetRectInterne();
    const int nHauteur = rc.bottom - rcInterne.bottom, nLargeur = rc.right - rcInterne.left;
    const int nHauteurAvant = nLitProp(PROP_ATTHAUTEURDEROULE);
    if (nHauteurAvant > 0 && nHauteur != nHauteurAvant)
        pclModif = pCreeModifPropChamp(*this, PROP_ATTHAUTEURDEROULE, CAny(nHauteur), 0);
    if (rc.right == GetRectListe().right) return true;
    auto pclLargeur = pCreeModifPropChamp(*this, PROP_ATTLARGEURDEROULE, CAny(nLargeur), 0);
    if (pclModif && pclLargeur) {
        auto pclPile = std::make_unique<CPileMacro>(u"");
        pclPile->Empile(std::move(pclModif));
        pclPile->Empile(std::move(pclLargeur));
        pclModif = std::move(pclPile);
    } else if (pclLargeur)
        pclModif = std::move(pclLargeur);
    return true;
}
