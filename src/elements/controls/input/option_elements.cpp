/*
 * Makes each option of a check box or radio button an element of its own, drawn and dragged inside
 * its parent control. An option takes its place from its live object and keeps clear of the box
 * beside it. Writing a value that changes its size or caption reaches up to the parent, which lays
 * out or refreshes its content. Dragging gives back a modification of the height and leaves the
 * property itself alone. The last part remembers which language an option was recovered from, and
 * copies the values that don't depend on a language.
 */
#include "elements/controls/input/option_elements.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/buffer_variants.h"
#include "elements/base/element_factory.h"
#include "elements/base/part_frames.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
const CTypeFabrique s_clInterrupteur(CEOptionInterrupteur::TYPE, pNouvelElement<CEOptionInterrupteur>);
const CTypeFabrique s_clSelecteur(CEOptionSelecteur::TYPE, pNouvelElement<CEOptionSelecteur>);
const CTypeFabrique s_clBascule(CEOptionInterrupteurABascule::TYPE, pNouvelElement<CEOptionInterrupteurABascule>);

constexpr UINT STYLE_CADRE = CRectTracker::dottedLine | CRectTracker::resizeOutside;
} // namespace

CEOptionSelecteurInterrupteurBase::CEOptionSelecteurInterrupteurBase(CElementSelection* pclParent,
                                                                     IObjetVivant* pclVivant, int nType)
    : CTAvecBlocReserve(pclParent, pclVivant, nType)
{
    // Added to the state that the base constructors have set, which must not be lost.
    nSetEtat(dwGetEtat() | ETAT_SOUSELEMENT | ETAT_CACHE | ETAT_INTERNE);
}

RECT CEOptionSelecteurInterrupteurBase::GetRect() const
{
    RECT rc = CEPartieVivante::GetRect();
    const CEBase* pclChamp = pGetParentBase();
    // The box takes its width from the left, held between zero and the option's own width. From 10
    // to 110 with a box of 64, the option begins at 74; with a box of 300 it begins at 110 and is
    // empty, not inverted.
    if (pclChamp && pclChamp->nLitProp(PROP_ATTLOOKVISTA))
        rc.left += std::min<LONG>(rc.nLargeur(), std::max(0, pclChamp->nLitProp(PROP_ATTLARGEURIMAGE)));
    return rc;
}

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CEOptionSelecteurInterrupteurBase::bEcritPropType(int nId, const CAny& clValeur)
{
    // The height is stored as an integer whatever type the caller passes; other values go through
    // as they are.
    return CEPartieVivante::bEcritPropType(nId, nId == PROP_ATTHAUTEUROPTION ? CAny(clValeur.nVersEntier()) : clValeur);
}

bool CEOptionSelecteurInterrupteurBase::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEPartieVivante::bEcritPropElement(nId, clValeur)) return false;
    constexpr int DISPOSENT[] = {PROP_ATTHAUTEUROPTION, PROP_LIBELLE, PROP_SOUSLIBELLE, PROP_IMAGE};
    const bool bTaille = std::ranges::count(DISPOSENT, nId) != 0;
    // The guard lives until the function returns, so the refresh below still runs under it. For a
    // property that doesn't change the layout it holds null.
    CGardeElement clGarde(bTaille ? pGetParentBase() : nullptr); // lays its options out again
    if (CEBase* pclChamp = nId == PROP_LIBELLE ? pGetParentBase() : nullptr)
        pclChamp->RafraichitContenuInitial(); // the record chooses the option that reads like it
    return true;
}

int CEOptionSelecteurInterrupteurBase::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    return nListeTextesAgencements(tabFichiers, PROP_IMAGE, nLangue);
}

void CEOptionSelecteurInterrupteurBase::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    const CEBase* pclChamp = pGetParentBase();
    stLIBELLEDESSIN stLibelle;
    stLibelle.pclElement = this;
    stLibelle.rc = GetRect();
    // Rich text is a setting of the whole control, so an option without a parent counts as plain.
    stLibelle.bRTF = pclChamp && pclChamp->nLitProp(PROP_ATTOPTIONRTF);
    tabLibelles.push_back(stLibelle);
}

// ---- Frame ----------------------------------------------------------------------------------------------------------

std::unique_ptr<CCadreTracker> CEOptionSelecteurInterrupteurBase::pCreeTrackerCadre()
{
    return pCreeCadrePartie(GetRect(), STYLE_CADRE, 0);
}

// Only its height is the user's.
DWORD CEOptionSelecteurInterrupteurBase::dwGetEtatTracker() const
{
    constexpr DWORD POIGNEE_BAS = 0x400;
    return TRACKER_COTES_ACTIFS | POIGNEE_BAS | 1;
}

int CEOptionSelecteurInterrupteurBase::nTestePoigneeElement(CWnd*, POINT pt, int, int nZoom)
{
    // Nonzero on the frame; the control asks its options in turn and stops at the first that
    // answers so.
    return bSurCadrePartie(pGetTracker(), pt, nZoom);
}

bool CEOptionSelecteurInterrupteurBase::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                                     std::unique_ptr<CFoncUtil>& pclModif)
{
    constexpr int HAUTEUR_RETOURNEE = 20; // of an option whose bottom was dragged above its top
    const eSUIVICADRE eSuivi = eSuitCadrePartie(pGetTracker(), pclCalque, pt, nOptions, nZoom, *this);
    // False only when the mouse was elsewhere, which lets the control try its next option. A drag
    // that changed nothing is still handled, and pclModif stays as it was.
    if (eSuivi != SUIVI_CHANGE) return eSuivi != SUIVI_AILLEURS;
    const RECT rc = pGetTracker()->GetRect();
    // From a top of 40, a bottom at 70 gives 30, while a bottom at 25 gives the fixed 20 and not
    // -15.
    const int nHauteur = rc.bottom < rc.top ? HAUTEUR_RETOURNEE : rc.nHauteur();
    // The caller owns the modification and decides when it is applied; the height isn't written
    // here.
    pclModif = pCreeModifPropChamp(*this, PROP_ATTHAUTEUROPTION, CAny(nHauteur), 0);
    return true;
}

// ---- Languages ------------------------------------------------------------------------------------------------------

CXYString CEOptionSelecteurInterrupteurBase::sGetTexteOptionRecuperee(bool bAnglais)
{
    constexpr UINT TEXTE_FRANCAIS = 61701, TEXTE_ANGLAIS = 61702;
    return sTexteRessource(bAnglais ? TEXTE_ANGLAIS : TEXTE_FRANCAIS);
}

void CEOptionSelecteurInterrupteurBase::MemoriseLangueMigration(int nLangue, int nLangueOrigine)
{
    // The old pair goes first, so a language has one origin at most, and an origin of 0 simply
    // leaves none.
    std::erase_if(m_tabMigrations, [=](const auto& st) { return st.nLangue == nLangue; });
    if (nLangueOrigine) m_tabMigrations.push_back({nLangue, nLangueOrigine});
}

int CEOptionSelecteurInterrupteurBase::nGetLangueMigration(int nLangue) const
{
    const auto it = std::ranges::find(m_tabMigrations, nLangue, &stCOUPLELANGUEMIGRATION::nLangue);
    return it == m_tabMigrations.end() ? 0 : it->nLangueOrigine;
}

void CEOptionSelecteurInterrupteurBase::CopieProprietesHorsAgencement(CEBase& clSource)
{
    // The search below is a binary one, so these ids must stay in ascending order; a new one goes
    // in at its sorted place.
    constexpr int NON_COPIEES[] = {PROP_NOM,    PROP_COULEUR, PROP_COULEURFOND, 65, PROP_ORDRE,
                                   PROP_ZORDER, 80,           PROP_NOMHOTE};
    // Values of the host and of the type are both gone through. Those with a layout index differ
    // between languages and are left out.
    for (const std::span<const int> tabIds : {clSource.pGetListePropHote(), clSource.pGetListePropType()})
        for (const int nId : tabIds)
            if (nIndicePropAgencement(nId) < 0 && !std::ranges::binary_search(NON_COPIEES, nId))
                CopiePropAgencementDe(clSource, nId, nId);
}
