/*
 * Implements a tab control with headers on one of four sides, and an additional pseudo-pane while
 * its tabs are dynamic. That pane is created directly in the live object's list, where it is
 * recognised by its name in last place. Property writes reach the base first, then refresh the
 * pseudo-pane, the style or the position, as the property requires. Two frames can be dragged, for
 * the height of the headers and for their indent: each is described, limited, then turned into a
 * modification. The storage methods read fields in exactly the order in which they are written.
 */
#include "elements/containers/panels/tab_control_element.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/buffer_variants.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_state.h"
#include "elements/base/part_frames.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/style_element_factory.h"
#include "elements/properties/anchoring_values.h"
#include "modifications/geometry/frame_sizes.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/window/dependency_folder.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/style_places.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr char16_t NOM_PSEUDOVOLET[] = u"(MDI)";
constexpr char16_t IMAGE_AUCUNE[] = u"*AUCUNE*"; // stored where none is wanted, instead of that of the theme

// True where the headers run from left to right. The indent is then measured along x, otherwise
// along y.
constexpr bool bCouche(int nCote) { return nCote == BORD_HAUT || nCote == BORD_BAS; }

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelleVoletActif", 69},     {u"CStyleElementLibelleVoletInactif", 70},
    {u"CStyleElementCadreInterneOnglet", 2},     {u"CStyleElementCouleurTexteAutoConteneur_Onglet", 158},
    {u"CStyleElementFondVoletActifLiseret", 71}, {u"CStyleElementFondVolet", 72},
    {u"CStyleElementImageVoletOnglet", 136},     {u"CStyleElementImageNewCloseOngletDyn", 155, true},
    {u"CStyleElementBoutonPMOnglet", 49, true},  {u"CStyleElementDivers", 9, true},
    {u"CStyleElementAnimation", 10, true},
};
const CTypeFabrique s_clType(CEChampOnglet::TYPE, pNouvelElement<CEChampOnglet>, PARTIES);

void AppliqueTexte(IObjetVivant& clVivant, const CXYString& sTexte)
{
    CAny clTexte;
    clTexte.AffecteChaine(sTexte);
    clVivant.bEcritPropriete(PROP_LIBELLE, clTexte);
}
} // namespace

CEChampOnglet::CEChampOnglet(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampAvecVolet(pclParent, pclVivant)
{
    Construit();
}

CEChampOnglet::~CEChampOnglet() = default;

void CEChampOnglet::InitialiseChamp(bool bNouveau)
{
    nSetEtat(dwGetEtat() | ETAT_CONTENEUR_SIGNALE);
    CEChampAvecVolet::InitialiseChamp(bNouveau);
    MajVoletDynamique();
}

void CEChampOnglet::RemplitEtatElement(stEtatElement& stEtat) const
{
    CEChampAvecVolet::RemplitEtatElement(stEtat);
    stEtat.tabValeurs.emplace_back(nGetPositionVolets());
}

// ---- Panes ----------------------------------------------------------------------------------------------------------

int CEChampOnglet::nGetPositionVolets() const
{
    // A stored value out of range becomes the nearest side. Callers rely on this, since they use
    // the result as an index into tables of four entries.
    return std::clamp<int>(nLitProp(PROP_ATTPOSVOLET), BORD_HAUT, BORD_DROITE);
}

// Only a dynamic control off the mobile platforms may be left without panes.
int CEChampOnglet::nNbVoletsMin() const { return bPlateformeMobile() || !nLitProp(PROP_ONGLETDYNAMIQUE) ? 1 : 0; }

void CEChampOnglet::SelectionneVolet(int nNumero)
{
    const int nPseudo = nIndicePseudoVolet();
    // Pane numbers start at 1 and live indices at 0. With three panes the pseudo-pane has index 3
    // and number 4, and asking for 4 selects pane 1. Without children the number is passed on as
    // it is.
    if (nPseudo >= 0 && nNumero == nPseudo + 1 && nGetNbFils() > 0) nNumero = 1;
    CEChampAvecVolet::SelectionneVolet(nNumero);
}

void CEChampOnglet::ReconstruitSousElements()
{
    CEChampAvecVolet::ReconstruitSousElements();
    // Has to follow the rebuilding of the panes, because the pseudo-pane is only recognised when
    // it is the last one.
    MajVoletDynamique();
}

int CEChampOnglet::nIndicePseudoVolet() const
{
    const IObjetVivant* pclVivant = pGetChampVivant();
    // Without a live object this is -1, which ends the test below before the pointer is used.
    const int nDernier = pclVivant ? pclVivant->nNb(eListeVivante::VOLETS) - 1 : -1;
    return nDernier >= 0 && pclVivant->pGet(eListeVivante::VOLETS, nDernier)->sGetNom() == NOM_PSEUDOVOLET ? nDernier
                                                                                                           : -1;
}

// Brings the live list in line with the property, whichever way they differ: a missing pseudo-pane
// is created, surplus ones are removed. Calling it again changes nothing in the list, so it can
// follow any event that may have disturbed the panes.
void CEChampOnglet::MajVoletDynamique()
{
    constexpr int BLEU = 0xFF0000;
    IObjetVivant* pclVivant = pGetChampVivant();
    if (!pclVivant) return;
    const bool bDynamique = nLitProp(PROP_ONGLETDYNAMIQUE);
    if (bDynamique && nIndicePseudoVolet() < 0) {
        // Read before the pane is created and written back afterwards, so that the addition
        // doesn't change the selection. A value of 0 becomes 1, which is the pseudo-pane itself if
        // there is no other.
        const int nCourant = nLitProp(PROP_VALEUR);
        IObjetVivant* pclPseudo = pclVivant->pCreeDans(eListeVivante::VOLETS, -1);
        pclPseudo->FixeNom(NOM_PSEUDOVOLET);
        pclPseudo->FixeIdentifiant(~pclVivant->nGetIdentifiant()); // always the same one: undo gives back what was
        pclPseudo->bEcritPropriete(PROP_COULEUR, CAny(BLEU));
        bEcritPropBase(PROP_VALEUR, CAny(nCourant ? nCourant : 1));
    }
    // When the tabs aren't dynamic this is -1, which matches no index, so the loop removes every
    // pane of that name.
    const int nGarde = bDynamique ? nIndicePseudoVolet() : -1;
    // Runs from the end, since a removal shifts only the panes behind it and the indices still to
    // come stay valid.
    for (int i = pclVivant->nNb(eListeVivante::VOLETS) - 1; i >= 0; --i) {
        IObjetVivant* pclVolet = pclVivant->pGet(eListeVivante::VOLETS, i);
        if (i != nGarde && pclVolet->sGetNom() == NOM_PSEUDOVOLET) pclVivant->Retire(eListeVivante::VOLETS, pclVolet);
    }
    MajLibelleVoletDynamique();
}

void CEChampOnglet::MajLibelleVoletDynamique()
{
    constexpr UINT DYNAMIQUE = 40246;
    const int nPseudo = nIndicePseudoVolet();
    if (nPseudo < 0) return;
    // The caption is the text for a new pane followed by a resource text in brackets. It is
    // composed here and not stored, so it has to be made again when either may have changed.
    const CXYString sDynamique = sTexteRessource(DYNAMIQUE);
    AppliqueTexte(*pGetChampVivant()->pGet(eListeVivante::VOLETS, nPseudo),
                  sChaineFormatee(u"%s (%s)", sLitProp(PROP_LIBELLESINOUVEAU).sGetChaine(), sDynamique.sGetChaine())
                      .sGetChaine());
}

void CEChampOnglet::NotifieAgencementCourant(int nLangue)
{
    CEChampAvecVolet::NotifieAgencementCourant(nLangue);
    // The text for a new pane is kept per layout, hence the new caption once the base has been
    // told of the change.
    MajLibelleVoletDynamique();
}

// ---- Headers --------------------------------------------------------------------------------------------------------

// Where the headers don't fit, two buttons show the pane before and the one behind.
bool CEChampOnglet::bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int nZoom, bool bGauche,
                                     std::unique_ptr<CFoncUtil>& pclModif)
{
    constexpr std::pair<int, int> BOUTONS[] = {{ZONE_VOLETPRECEDENT, -1}, {ZONE_VOLETSUIVANT, 1}};
    for (const auto& [nZone, nPas] : BOUTONS) {
        RECT rc;
        // A button that has no zone at the moment is passed over like one that wasn't hit.
        if (!bGetRectZone(nZone, -1, rc) || !PtInRect(&rc, pt)) continue;
        const int nNumero = nLitProp(PROP_VALEUR) + nPas;
        // At either end the click stops here and isn't offered to the base. With three panes and
        // the third current, the next would be 4, above the number of children, so the pseudo-pane
        // can't be reached this way.
        if (nNumero < 1 || nNumero > nGetNbFils()) return false;
        SelectionneVolet(nNumero);
        // The pane is already changed, so the caller gets no modification to carry out.
        pclModif = nullptr;
        return true;
    }
    return CEChampAvecVolet::bGereClicInterne(pclCalque, pt, nTouches, nZoom, bGauche, pclModif);
}

// ---- Values ---------------------------------------------------------------------------------------------------------

void CEChampOnglet::InitialiseNouvelElement()
{
    CEChampAvecVolet::InitialiseNouvelElement();
    if (bPlateformeMobile())
        bEcritPropBase(PROP_ATTAVECSWIPE, CAny(1));
    else
        for (const int nId : {PROP_AVECBOUTONNOUVEAU, PROP_AVECBOUTONFERMETURE, PROP_VOLETDETACHABLE})
            bEcritPropBase(nId, CAny(1));
    bEcritPropBase(PROP_TAUXANCRAGELARGEUR, CAny(TAUX_ENTIER));
    bEcritPropBase(PROP_TAUXANCRAGEHAUTEUR, CAny(TAUX_ENTIER));
    bEcritPropBase(PROP_AUTOEXTENSION, CAny(ANCRAGE_LARGEURETHAUTEUR));
}

void CEChampOnglet::InitialiseTextesNouvelElement()
{
    constexpr unsigned NOUVEL_ONGLET = 24746;
    const CTStringPL clTextes = CTStringPL::CTStringPLRessource(NOUVEL_ONGLET);
    for (int i = 0; i < nGetNbAgencements(); ++i) {
        const int nLangue = nGetNumeroAgencement(i);
        const char16_t* pszTexte = clTextes.sGetTexteLangueRepli(nLangue);
        // An empty text is not written, which leaves that layout with the value it has.
        if (*pszTexte) bEcritPropAgencement(PROP_LIBELLESINOUVEAU, {nLangue, CAny(pszTexte)});
    }
}

bool CEChampOnglet::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!CEChampAvecVolet::LitPropEtendue(nId, clValeur)) return false;
    CXYString sImage;
    // The marker stays internal: whoever reads the property sees an empty text.
    if (nId == PROP_ATTIMAGESTYLECADRE11 && clValeur.nLitChaineW(&sImage) == ANY_OK && sImage == IMAGE_AUCUNE)
        clValeur = u"";
    return true;
}

// No image stays no image.
bool CEChampOnglet::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId == PROP_ATTIMAGESTYLECADRE11) {
        CAny clAvant;
        CXYString sAvant, sImage;
        // Read from the base, because this class's own LitPropEtendue would turn the marker into
        // an empty text and the test below could never succeed.
        CEChampAvecVolet::LitPropEtendue(nId, clAvant);
        clAvant.nLitChaineW(&sAvant);
        // Writing back the empty text that was read would replace the marker, and the image of the
        // theme would return. The write is therefore skipped, but reported as done.
        if (sAvant == IMAGE_AUCUNE && clValeur.nLitChaineW(&sImage) == ANY_OK && sImage.bEstVide()) return true;
    }
    return CEChampAvecVolet::bEcritPropType(nId, clValeur);
}

bool CEChampOnglet::bEcritPropElement(int nId, const CAny& clValeur)
{
    // The base comes first: the refreshes below read the properties again and need the new value.
    if (!CEChampAvecVolet::bEcritPropElement(nId, clValeur)) return false;
    switch (nId) {
    case PROP_LIBELLESINOUVEAU:
        MajLibelleVoletDynamique();
        break;
    case PROP_ONGLETDYNAMIQUE:
        MajVoletDynamique();
        break;
    case PROP_ATTPOSVOLET:
    case PROP_ATTMODEBOUTONONGLET:
        // These two change where the headers lie as well as their looks, so the position is
        // applied too; for the next two the style is enough.
        ReappliqueStyle();
        AppliquePosition(true);
        break;
    case PROP_ATTVOLETPROPOR:
    case PROP_ATTNBVOLETLIGNE:
        ReappliqueStyle();
        break;
    default:
        break;
    }
    return true;
}

void CEChampOnglet::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    CEChampAvecVolet::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, {&PROP_IMAGE_ETAT, 1});
}

void CEChampOnglet::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChampAvecVolet::RestaureProprietesConservees(clBuffer);
    // Data may end with the base's part. The property then keeps its value instead of being read
    // past the end.
    if (clBuffer.nGetReste() > 0) RestaureProprietes(clBuffer, {&PROP_IMAGE_ETAT, 1});
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

CXYString CEChampOnglet::sGetImageEntetes() const
{
    constexpr int IMAGE_COTES = 2, IMAGE_BOUTONS = 6;
    if (!pGetObjetChamp()) return {};
    const int nCote = nGetPositionVolets();
    const bool bBoutons = nLitProp(PROP_ATTMODEBOUTONONGLET) == AFFICHAGE_BOUTONS;
    // Buttons use number 6 on top and 7 on the three other sides. Plain headers use 2 plus the
    // side, so 2 to 5.
    return pGetObjetChamp()->sGetImageStyle(bBoutons ? IMAGE_BOUTONS + (nCote != BORD_HAUT) : IMAGE_COTES + nCote);
}

RECT CEChampOnglet::GetRectInterne() const
{
    if (!pGetChampVivant()) return {};
    RECT rc = pGetChampVivant()->GetRectClient();
    const POINT pt = GetPosition();
    // The live object counts its client area from the control's own corner; the shift puts it in
    // the same coordinates as GetRect.
    OffsetRect(&rc, pt.x, pt.y);
    return rc;
}

// Turns the dragged inner rectangle into the height of one row of headers. For headers on top, an
// inner top 50 below the control's gives a band of 50 - 2 = 48. At 150 percent without an image
// that is 48 * 100 / 150 = 32, and over two rows 16. Without headers only the children are placed
// again.
void CEChampOnglet::ModifieRectInterne(const RECT& rc)
{
    constexpr LONG FILET = 2;
    RECT rcBandeau;
    if (nLitProp(PROP_ATTMODEBOUTONONGLET) != AFFICHAGE_SANSENTETES && bGetRectZone(ZONE_BANDEAU, -1, rcBandeau)) {
        int nRangees = 0;
        // Index -1 stands for the whole band, 0 and up for its rows; the first row refused ends
        // the count.
        for (RECT rcRangee; bGetRectZone(ZONE_BANDEAU, nRangees, rcRangee);) ++nRangees;
        const RECT rcChamp = GetRect();
        // In the order of the sides, like POIGNEE_ENTETES: the entry picked is the gap between the
        // control's edge and the inner rectangle where the headers are.
        const LONG tabEcarts[] = {rc.top - rcChamp.top, rcChamp.bottom - rc.bottom, rc.left - rcChamp.left,
                                  rcChamp.right - rc.right};
        LONG nBandeau = tabEcarts[nGetPositionVolets()] - FILET;
        // Plain headers are as dense as the device; an image has the size that it has.
        const int nPourcentage = pGetChampVivant()->nReglage(REGLAGE_POURCENTAGE);
        if (nPourcentage > 0 && sGetImageEntetes().bEstVide()) nBandeau = nBandeau * 100 / nPourcentage;
        // Both lower limits matter: no row counted would divide by zero, and a band dragged shut
        // would give a height of 0 or less.
        pGetChampVivant()->FixeReglage(REGLAGE_HAUTEURVOLET, std::max<int>(1, nBandeau / std::max(1, nRangees)));
    }
    RepositionneEnfants();
}

void CEChampOnglet::ReappliqueStyle()
{
    for (CEBase* pclVolet : m_tabFils) pclVolet->ReappliqueProprietes();
    CEChampAvecVolet::ReappliqueStyle();
}

// ---- Frames ---------------------------------------------------------------------------------------------------------

namespace {
constexpr DWORD ACTIF = 1, POIGNEE_HAUT = 0x100, POIGNEE_DROITE = 0x200, POIGNEE_BAS = 0x400, POIGNEE_GAUCHE = 0x800;
constexpr DWORD POIGNEE_ENTETES[] = {POIGNEE_HAUT, POIGNEE_BAS, POIGNEE_GAUCHE, POIGNEE_DROITE}; // by the side
} // namespace

// From the band's start to the first header.
RECT CEChampOnglet::GetRectRetrait() const
{
    RECT rc;
    // Without a band the control's own rectangle serves, so there is still a place to start from.
    if (!bGetRectZone(ZONE_BANDEAU, -1, rc)) rc = GetRect();
    const int nRetrait = nLitProp(PROP_ATTDECALAGEVOLET);
    // Only the far edge along the headers moves; it is the one that carries the handle in
    // stGetCadre.
    if (bCouche(nGetPositionVolets()))
        rc.right = rc.left + nRetrait;
    else
        rc.bottom = rc.top + nRetrait;
    return rc;
}

std::unique_ptr<CCadreTracker> CEChampOnglet::pCreeCadre(int nCadre)
{
    const UINT nStyle = nCadre == CADRE_VOLETS ? CRectTracker::resizeInside : CRectTracker::resizeOutside;
    return pCreeCadrePartie({}, CRectTracker::dottedLine | nStyle, 0);
}

// An empty result means that the frame isn't offered. The band has none if an image sets its size
// or there are no headers; otherwise its one active handle is on the side of the headers. The
// indent's frame needs a display mode of 0 off the mobile platforms, with its handle on the right
// for headers in a row and at the bottom for a column.
CEChamp::stCADRE CEChampOnglet::stGetCadre(int nCadre) const
{
    const int nCote = nGetPositionVolets(), nAffichage = nLitProp(PROP_ATTMODEBOUTONONGLET);
    if (nCadre == CADRE_VOLETS) {
        if (!sGetImageEntetes().bEstVide() || nAffichage == AFFICHAGE_SANSENTETES) return {};
        return {GetRectInterne(), TRACKER_COTES_ACTIFS | POIGNEE_ENTETES[nCote] | ACTIF};
    }
    if (bPlateformeMobile() || nAffichage != 0) return {};
    return {GetRectRetrait(), TRACKER_COTES_ACTIFS | (bCouche(nCote) ? POIGNEE_DROITE : POIGNEE_BAS) | ACTIF};
}

// The inner rectangle can't leave the control on any side. The indent is held only at the left
// here; a negative one becomes 0 in pCreeModifCadre.
void CEChampOnglet::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    const RECT rcChamp = GetRect();
    const int nCadre = nIndiceCadre(pclTracker);
    if (nCadre == CADRE_VOLETS)
        rc = {std::max(rc.left, rcChamp.left), std::max(rc.top, rcChamp.top), std::min(rc.right, rcChamp.right),
              std::min(rc.bottom, rcChamp.bottom)};
    else if (nCadre == CADRE_RETRAIT)
        rc.left = std::max(rc.left, rcChamp.left);
    else
        CEChampAvecVolet::ContraintRectTracker(pclTracker, rc, nPoignee);
}

std::unique_ptr<CFoncUtil> CEChampOnglet::pCreeModifCadre(int nCadre, const RECT& rc)
{
    if (nCadre == CADRE_VOLETS) return pCreeChangeTailleInterne(*this, rc);
    const POINT ptChamp = GetPosition();
    // Distance from the control's corner to the dragged edge: with the control at x = 100 and the
    // edge at 130, the indent is 30.
    const LONG nRetrait = bCouche(nGetPositionVolets()) ? rc.right - ptChamp.x : rc.bottom - ptChamp.y;
    // An indent that hasn't changed yields no modification at all.
    if (nRetrait == nLitProp(PROP_ATTDECALAGEVOLET)) return nullptr;
    return pCreeModifPropChamp(*this, PROP_ATTDECALAGEVOLET, CAny(std::max<int>(0, nRetrait)), 0);
}

// ---- Storage --------------------------------------------------------------------------------------------------------
// Behind the common buffer: the number of the current pane, and an empty block.

bool CEChampOnglet::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChampAvecVolet::bToBuffer(clBuffer, dwOptions)) return false;
    EcritVoletCourant(clBuffer);
    return true;
}

bool CEChampOnglet::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    // Kept locally because the caller may pass no pointer, while the version is needed here for
    // both the pane number and the block to skip. The caller's copy is set only once everything
    // has been read.
    WORD wVersion = 0;
    if (!CEChampAvecVolet::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    // A high byte of 0 means that no pane number was stored. Nothing is then taken from the
    // buffer, and the current value serves.
    FixeVoletLu(HIBYTE(wVersion) >= 1 ? clBuffer.LitEntier() : nLitProp(PROP_VALEUR));
    SauteBlocReserve(clBuffer, wVersion);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}

// Behind the looks: format, side of the headers, their proportions, their image, their indent. The height of the
// headers, in the high word of the proportions, and the indent are told, but not taken over.

namespace {
constexpr BYTE FORMAT_DONNEES = 1;
}

void CEChampOnglet::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    EcritBlocChamp(clBuffer);
    clBuffer.pEcritOctet(FORMAT_DONNEES);
    // Without a live object the height is written as 0, so the layout of the data stays the same.
    const int nHauteur = pGetChampVivant() ? pGetChampVivant()->nReglage(REGLAGE_HAUTEURVOLET) : 0;
    // The low word is 1 or 0 for the proportions, the high word the height: proportional headers
    // 24 high give 24 * 65536 + 1 = 1572865. The reader uses the low word alone.
    clBuffer.EcritEntier(nGetPositionVolets())
        .EcritEntier(MAKELONG(nLitProp(PROP_ATTVOLETPROPOR) != 0, nHauteur))
        .EcritXYString(sCheminPasse(sGetImageEntetes(), sRepertoire));
    clBuffer.EcritEntier(nLitProp(PROP_ATTDECALAGEVOLET));
}

CEChamp::eLECTURE CEChampOnglet::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString&, const CXYString&,
                                                  DWORD dwOptions)
{
    const eLECTURE eResultat = nLitBlocChamp(clBuffer, dwOptions);
    if (eResultat == LECTURE_AUTRETYPE || (dwOptions & LECTURE_BLOCSEUL)) return eResultat;
    const BYTE nFormat = clBuffer.nLitOctet();
    // Tested before anything else is read, as the layout of a later format isn't known here.
    if (nFormat > FORMAT_DONNEES) return LECTURE_PLUSRECENT;
    int nCote, nProportions;
    clBuffer.LitEntier(nCote).LitEntier(nProportions);
    // The path of the image isn't used, but it has to be passed over to reach what follows.
    if (!clBuffer.bSauteTexte()) throw CErreurLectureBuffer();
    // Format 0 ends before the indent. In format 1 it is read and dropped, which leaves the buffer
    // at the end of this block.
    if (nFormat == FORMAT_DONNEES) clBuffer.LitEntier<int>();
    // A side out of range is ignored and the present one kept, unlike in nGetPositionVolets, which
    // moves it to the nearest.
    if (nCote >= BORD_HAUT && nCote <= BORD_DROITE) bEcritProp(PROP_ATTPOSVOLET, nCote);
    if (!(dwOptions & LECTURE_GARDETAILLE)) bEcritProp(PROP_ATTVOLETPROPOR, LOWORD(nProportions) != 0);
    return eResultat;
}
