#include "elements/controls/combo_box_element.h"

#include "autres/commun_editeur/feature_sequences.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "editing/layers.h"
#include "elements/base/property_ids.h"
#include "elements/controls/edit_control_element.h"
#include "elements/controls/part_frames.h"
#include "elements/controls/selector_base.h"
#include "modifications/control_property_change.h"
#include "module/editor_options.h"
#include "module/resource_strings.h"
#include "objects/element_factory.h"
#include "platform/host/interface/collecteur_declaration.h"
#include "platform/live/interface/zones_vivantes.h"
#include "platform/windows/user.h"
#include "styles/elements/style_element_factory.h"
#include "wizards/platform/platform_rules.h"
#include "wizards/support/command_state_context.h"

#include <algorithm>

namespace {
const CTypeFabrique s_clType(CEChampCombo::TYPE, pNouvelElement<CEChampCombo>);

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

// The line height is a look of the list's lines.
constexpr int PARTIE_LIGNE = 10, ATTRIBUT_HAUTEURLIGNE = 57;

// Settings of the input area, which only a combo with input has.
constexpr bool bReglageSaisie(int nId)
{
    return nId == PROP_ATTDEFILEMENTH || nId == PROP_ATTSAISIEOBLIGAT || nId == PROP_ATTEFFACEMENTAUTO ||
           nId == PROP_ATTFINSAISIEAUTO || nId == PROP_ATTACTIVECLAVIER;
}

constexpr DWORD POIGNEE_BAS = 0x400, POIGNEE_DROITE = 0x200, POIGNEE_COIN = 0x40;
} // namespace

CEChampCombo::CEChampCombo(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampCadreInt(pclParent, pclVivant)
{
    Construit();
}

void CEChampCombo::InitialiseChamp(bool bNouveau)
{
    CEChampCadreInt::InitialiseChamp(bNouveau);
    if (bNouveau && pGetObjetChamp())
        pGetObjetChamp()->EcritAttribut(PARTIE_LIGNE, ATTRIBUT_HAUTEURLIGNE, 0, CAny(nGetHauteurLigneCombo()));
    bEcritPropBase(PROP_PARCOURTAUTO, CAny(1));
    if (!nLitProp(PROP_ATTSOURCEREMPLISSAGE)) bEcritPropBase(PROP_FICHIERPARCOURU, CAny(u""));
}

void CEChampCombo::InitialiseNouvelElement()
{
    bEcritPropBase(PROP_ATTAVECSAISIE, CAny(0));
    bEcritPropBase(PROP_ATTTABLEREDIM, CAny(1));
    bEcritPropBase(PROP_ATTDDMEMORISEREDIM, CAny(1));
    bEcritPropBase(PROP_ATTHAUTEURDEROULE, CAny(0)); // as high as its lines need
    if (bPlateformeMobile()) bEcritPropBase(PROP_ATTSAISIESMARTPHONE, CAny(1));
}

CStyleElement* CEChampCombo::pCreeElementStyle(int nIndice) { return pCreePartieStyle(*this, PARTIES, nIndice); }

bool CEChampCombo::bModeListView() const { return nLitProp(PROP_ATTCOMBOLISTEIMAGE); }

int CEChampCombo::nGetHauteurLigne() const
{
    CAny clHauteur;
    return pGetObjetChamp()->bLitAttribut(PARTIE_LIGNE, ATTRIBUT_HAUTEURLIGNE, 0, clHauteur) ? clHauteur.nVersEntier()
                                                                                             : 1;
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CEChampCombo::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (bReglageSaisie(nId) && !nLitProp(PROP_ATTAVECSAISIE))
        clValeur.AffecteBooleen(nId == PROP_ATTACTIVECLAVIER);
    else if (nId == PROP_ATTLARGEURDEROULE && !nLitProp(PROP_ATTLARGDEROULEPERSO)) {
        const RECT rcInterne = GetRectInterne();
        clValeur.AffecteEntier(rcInterne.right - rcInterne.left);
    } else
        return CEChampCadreInt::LitPropEtendue(nId, clValeur);
    return true;
}

bool CEChampCombo::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId == PROP_ATTCOMBOLISTEIMAGE) return false;
    if (bReglageSaisie(nId) && !nLitProp(PROP_ATTAVECSAISIE)) return true;
    return CEChampCadreInt::bEcritPropType(nId, clValeur);
}

bool CEChampCombo::bEcritPropElement(int nId, const CAny& clValeur)
{
    // A width of its own begins with the one that the list has now.
    if (nId == PROP_ATTLARGDEROULEPERSO)
        bEcritPropElement(PROP_ATTLARGEURDEROULE, LitPropValeur(PROP_ATTLARGEURDEROULE));
    if (!CEChampCadreInt::bEcritPropElement(nId, clValeur)) return false;
    switch (nId) {
    case PROP_CADRAGEH:
    case PROP_ATTAVECSAISIE:
        RecreeFenetre();
        MajEtatCommandesElement();
        break;
    case PROP_PARCOURTAUTO:
    case PROP_ATTSOURCEREMPLISSAGE:
        RafraichitContenuInitial();
        MajEtatCommandesElement();
        break;
    case PROP_FICHIERPARCOURU:
    case PROP_RUBRIQUEPARCOURUE:
    case PROP_RUBRIQUEAFFICHEE:
    case PROP_FILTRE:
    case PROP_ATT1LIGNEPERSO:
    case PROP_ATT1LIGNEAFF:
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

void CEChampCombo::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int MODIFICATION = 17, LECTURE = 35;
    clContexte.FixeEtat(*this, MODIFICATION, nLitProp(PROP_ATTAVECSAISIE));
    clContexte.FixeEtat(*this, LECTURE, nLitProp(PROP_ATTSOURCEREMPLISSAGE));
}

// The file that fills the list, then the window that is dropped in its place.
bool CEChampCombo::bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int nPropriete) const
{
    constexpr int FICHIER = 11, PARCOURU = 0x70004, FENETRE = 14;
    if (nPropriete != PROP_ATTFENETREPOPUP && nLitProp(PROP_ATTSOURCEREMPLISSAGE) && nIndice-- == 0) {
        stSousElement = {FICHIER, PARCOURU, sLitProp(PROP_FICHIERPARCOURU)};
        return true;
    }
    if (nIndice != 0 || (nPropriete != -1 && nPropriete != PROP_ATTFENETREPOPUP)) return false;
    stSousElement = {FENETRE, nGetTypeObjetHote(), sLitProp(PROP_ATTFENETREPOPUP)};
    return !stSousElement.sNom.bEstVide();
}

// ---- Sample content -------------------------------------------------------------------------------------------------

void CEChampCombo::RemplitContenuExemple(const CAny& clContenu)
{
    constexpr UINT ELEMENT_NUMERO = 2600;
    IObjetVivant* pclVivant = pGetChampVivant();
    if (!pclVivant) return;
    CXYString sContenu;
    if (!nLitProp(PROP_ATTSOURCEREMPLISSAGE)) clContenu.nLitChaineW(&sContenu);
    if (sContenu.bEstVide()) {
        CXYString sModele;
        ChargeChaineDansXYString(ELEMENT_NUMERO, sModele);
        sContenu.nFormate(sModele, 1);
    }
    sContenu.Remplace(u"\r\n", u"\n");

    std::vector<CXYString> tabLignes;
    const std::u16string_view s = sContenu.sGetChaine();
    for (std::size_t nDebut = 0, nFin; nDebut <= s.size(); nDebut = nFin + 1) {
        nFin = std::min(s.find(u'\n', nDebut), s.size());
        tabLignes.emplace_back(s.data() + nDebut, static_cast<int>(nFin - nDebut));
    }
    if (nLitProp(PROP_TRIEE))
        std::ranges::stable_sort(tabLignes, [](const auto& a, const auto& b) {
            return nCompareChaine(a, b, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) < 0;
        });
    if (nLitProp(PROP_ATTSOURCEREMPLISSAGE) && nLitProp(PROP_ATT1LIGNEPERSO))
        tabLignes.insert(tabLignes.begin(), sLitProp(PROP_ATT1LIGNEAFF));

    pclVivant->Vide(eListeVivante::ITEMS);
    for (const CXYString& sLigne : tabLignes) {
        CAny clLigne;
        clLigne.AffecteChaine(sLigne);
        pclVivant->pCreeDans(eListeVivante::ITEMS, -1)->bEcritPropriete(PROP_LIBELLE, clLigne);
    }
    FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE));
}

// Without input the value is the number of a line.
void CEChampCombo::FixeValeurApercu(const CAny& clValeur)
{
    if (!pGetChampVivant() || !sLitProp(PROP_LIENOB).bEstVide()) return; // shows the data that it is bound to
    const int n = clValeur.bEstVide() ? 0 : clValeur.nVersEntier();
    if (!nLitProp(PROP_ATTAVECSAISIE) && (n < 1 || n > pGetChampVivant()->nNb(eListeVivante::ITEMS)))
        bEcritPropBase(PROP_VALEUR, CAny(1));
    else
        CEChampCadreInt::FixeValeurApercu(clValeur);
}

bool CEChampCombo::bGetTailleContenu(int& cx, int& cy) const
{
    if (!pGetObjetChamp()) return false;
    const int nType = nLitProp(PROP_TYPESAISIE);
    const bool bMasque = nType != SAISIE_TEXTE && nLitProp(PROP_ATTAVECSAISIE);
    const int n = bMasque ? sLitProp(PROP_MASQUESAISIE).nGetLongueur() : nLitProp(PROP_TAILLE);
    const SIZE taille = TailleCaracteres(n, bSaisieNumerique(nType));
    RECT rcBouton{};
    bGetRectZone(ZONE_BOUTON, -1, rcBouton);
    cx = n > 0 ? taille.cx + rcBouton.right - rcBouton.left + nGetBordsInternes() : 0;
    cy = taille.cy + nGetBordsInternes();
    return true;
}

// ---- Open list ------------------------------------------------------------------------------------------------------

bool CEChampCombo::bSurBouton(POINT pt) const
{
    RECT rc;
    return bGetRectZone(ZONE_BOUTON, -1, rc) && PtInRect(&rc, pt);
}

RECT CEChampCombo::GetRectListe() const
{
    const int nHauteurDefaut = bPlateformeMobile() ? 150 : 300;
    const RECT rcInterne = GetRectInterne();
    const int nHauteur = nLitProp(PROP_ATTHAUTEURDEROULE);
    return {rcInterne.left, rcInterne.bottom, rcInterne.left + nLitProp(PROP_ATTLARGEURDEROULE),
            rcInterne.bottom + (nHauteur ? nHauteur : nHauteurDefaut)};
}

void CEChampCombo::PlaceListe()
{
    if (m_bOuverte && m_pclTrackerListe) m_pclTrackerListe->FixeRect(GetRectListe());
}

bool CEChampCombo::bGereClicInterne(CWnd* pclCalque, POINT pt, UINT, int, bool bGauche, std::unique_ptr<CFoncUtil>&)
{
    auto* pclPoignees = dynamic_cast<CCalquePoignee*>(pclCalque);
    const bool bMontre = pclPoignees && pclPoignees->bContientElement(this);
    if (!bGauche || !bSurBouton(pt)) return std::exchange(m_bOuverte, false) && bMontre;

    m_bOuverte = !bMontre || !m_bOuverte;
    if (!bMontre && pclPoignees) pclPoignees->bAjouteElement(this, true);
    if (m_bOuverte && m_pclTrackerListe) {
        // A height that follows the lines, and a width that follows the control, aren't dragged.
        const bool bHauteur = nLitProp(PROP_ATTHAUTEURDEROULE) > 0, bLargeur = nLitProp(PROP_ATTLARGDEROULEPERSO);
        m_pclTrackerListe->nModifieDrapeauxEtat((bHauteur ? POIGNEE_BAS : 0) | (bLargeur ? POIGNEE_DROITE : 0) |
                                                    (bHauteur && bLargeur ? POIGNEE_COIN : 0),
                                                POIGNEE_BAS | POIGNEE_DROITE | POIGNEE_COIN);
        PlaceListe();
    }
    return true;
}

int CEChampCombo::nGetCurseur(POINT pt) const
{
    constexpr int CURSEUR_ITEM = 17011;
    return m_bOuverte || bSurBouton(pt) ? CURSEUR_ITEM : 0;
}

void CEChampCombo::ModifieRect(const RECT& rc)
{
    CEChampCadreInt::ModifieRect(rc);
    PlaceListe();
}

void CEChampCombo::CreeTracker()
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

void CEChampCombo::DetruitTracker()
{
    CEChampCadreInt::DetruitTracker();
    m_pclTrackerListe.reset();
}

void CEChampCombo::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    if (!m_bOuverte) return CEChampCadreInt::DessineTracker(pclDC, nAspect, nZoom, nDPI);
    DessineCadrePartie(m_pclTrackerListe.get(), pclDC, nAspect, nZoom, nDPI);
}

void CEChampCombo::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    if (!m_bOuverte) return CEChampCadreInt::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
    AjouteRegionCadrePartie(m_pclTrackerListe.get(), clRegion, pclSource, pclCible, nZoom);
}

bool CEChampCombo::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptDecalage, int nZoom)
{
    if (!m_bOuverte) return CEChampCadreInt::bPositionneCurseur(pclCalque, nZoneTouchee, ptDecalage, nZoom);
    return bCurseurCadrePartie(m_pclTrackerListe.get(), pclCalque, nZoneTouchee, ptDecalage, nZoom);
}

int CEChampCombo::nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom)
{
    if (!m_bOuverte) return CEChampCadreInt::nTestePoigneeElement(pclCalque, pt, nOption, nZoom);
    return bSurCadrePartie(m_pclTrackerListe.get(), pt, nZoom);
}

// The list never turns over.
void CEChampCombo::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    if (!pclTracker || pclTracker != m_pclTrackerListe.get())
        return CEChampCadreInt::ContraintRectTracker(pclTracker, rc, nPoignee);
    const RECT rcInterne = GetRectInterne();
    rc.bottom = std::max(rc.bottom, rcInterne.bottom);
    rc.right = std::max(rc.right, rcInterne.left);
}

bool CEChampCombo::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                std::unique_ptr<CFoncUtil>& pclModif)
{
    if (!m_bOuverte || !m_pclTrackerListe)
        return CEChampCadreInt::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
    m_pclTrackerListe->FixePas({1, nGetHauteurLigne()}, {0, clGetCadreInterne()->nGetEpaisseur() + 1}); // whole lines
    const eSUIVICADRE eSuivi = eSuitCadrePartie(m_pclTrackerListe.get(), pclCalque, pt, nOptions, nZoom, *this);
    if (eSuivi != SUIVI_CHANGE) return eSuivi != SUIVI_AILLEURS;

    const RECT rc = m_pclTrackerListe->GetRect(), rcInterne = GetRectInterne();
    const int nHauteur = rc.bottom - rcInterne.bottom, nLargeur = rc.right - rcInterne.left;
    const int nHauteurAvant = nLitProp(PROP_ATTHAUTEURDEROULE);
    if (nHauteurAvant > 0 && nHauteur != nHauteurAvant)
        pclModif = pCreeModifPropChamp(*this, PROP_ATTHAUTEURDEROULE, CAny(nHauteur), 0);
    if (nLargeur == nLitProp(PROP_ATTLARGEURDEROULE)) return true;
    auto pclLargeur = pCreeModifPropChamp(*this, PROP_ATTLARGEURDEROULE, CAny(nLargeur), 0);
    if (pclModif && pclLargeur) {
        auto pclPile = std::make_unique<CPileFoncUtil>(u"");
        pclPile->Empile(std::move(pclModif));
        pclPile->Empile(std::move(pclLargeur));
        pclModif = std::move(pclPile);
    } else if (pclLargeur)
        pclModif = std::move(pclLargeur);
    return true;
}
