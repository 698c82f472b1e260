/*
 * Handles the upper and lower bands of the breaks in a table or zone, which come in pairs with one
 * index for both. A band is an element over a live part that keeps its size and look, while the
 * item and attribute of the break are kept by the owner's break manager and found by the band's
 * index. That index exists only once the owner lists the band. pCreeRupturesZone makes a pair,
 * ReprendRuptures brings bands and manager in line again, and the last two functions find the
 * bands whose frame picture differs from the owner's and copy the owner's picture attributes to
 * given bands.
 */
#include "elements/containers/tables/break_element.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "elements/base/part_frames.h"
#include "elements/containers/tables/live_data_service.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/style_element_factory.h"
#include "modifications/parts/multi_line_zone.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr int PARTIE_RUPTURE = 59; // of the looks, its own and its owner's

// Takes over the reference that pGetCadre returns instead of adding one.
CTReference<ICadre> clGetCadre(const CEBase& clElement)
{
    return CTReference<ICadre>::Adopte(clElement.pGetObjetChamp()->pGetCadre(PARTIE_RUPTURE));
}
} // namespace

CERuptureZone::CERuptureZone(CEBase* pclProprietaire, IObjetVivant* pclPartie, bool bEnfants)
    : CTElementConteneur(pclProprietaire, pclPartie, TYPE),
      m_clApparence(CTReference<IApparence>::Adopte(pGetObjetAssocie()->pGetApparence()))
{
    nSetEtat(dwGetEtat() | ETAT_INTERNE | ETAT_CACHE | ETAT_CONTENEUR_SIGNALE | ETAT_GROUPANT);
    if (bEnfants) ConstruitEnfants(*this);
}

CGestionERuptureZone* CERuptureZone::pGetZone() const
{
    return pGetParentBase() ? pGetParentBase()->pCastCGestionERuptureZone() : nullptr;
}

bool CERuptureZone::bEstHaut() const { return pGetObjetAssocie()->nReglage(PROP_ATTRUPTUREHAUTE); }

// Counts only the bands on its own side, up to the first index without one. For a pair made by
// pCreeRupturesZone and not inserted yet the result is -1.
int CERuptureZone::nGetIndiceRupture() const
{
    const CGestionERuptureZone* pclZone = pGetZone();
    const bool bHaut = bEstHaut();
    for (int i = 0; pclZone && pclZone->pGetRupture(i, bHaut); ++i)
        if (pclZone->pGetRupture(i, bHaut) == this) return i;
    return -1;
}

void CERuptureZone::RattachePartieRupture(IObjetVivant& clPartie)
{
    // Runs while the element is still tied to its former part. The look is fetched again after the
    // change, since the old one came from that part, and the children are built last, on the new
    // part.
    RemetChampsDans(*this, clPartie);
    AdopteVivant(&clPartie);
    m_clApparence = CTReference<IApparence>::Adopte(clPartie.pGetApparence());
    ConstruitEnfants(*this);
}

bool CERuptureZone::bAccepteEnfantType(int nType) const { return bAccepteChampDansTable(pGetParentBase(), nType); }

// ---- Values and looks -----------------------------------------------------------------------------------------------

bool CERuptureZone::LitPropBase(int nId, CAny& clValeur) const
{
    // The plain extent of a band is its PROP_ATTHAUTEURRUPTURE: in a table that isn't vertical the
    // initial width stands for it, otherwise the initial height. bEcritPropBase maps it the same
    // way.
    return nId == nGetProprieteEtendue() ? LitPropEtendue(PROP_ATTHAUTEURRUPTURE, clValeur)
                                         : CTElementConteneur::LitPropBase(nId, clValeur);
}

bool CERuptureZone::bEcritPropBase(int nId, const CAny& clValeur)
{
    return CTElementConteneur::bEcritPropBase(nId == nGetProprieteEtendue() ? PROP_ATTHAUTEURRUPTURE : nId, clValeur);
}

bool CERuptureZone::LitPropEtendue(int nId, CAny& clValeur) const
{
    const bool bDeRupture = nId == PROP_ATTRUBRIQUERUPTURE || nId == PROP_ATTATTRIBUTRUPTURE;
    // The index is looked up only for the two values the manager keeps; -1 sends the others, and
    // those of a band that isn't listed, to the base class. So the last branch can only be the
    // attribute.
    const int nIndice = bDeRupture ? nGetIndiceRupture() : -1;
    if (nId == PROP_ATTIMAGESTYLECADRE)
        clValeur.AffecteChaine(clGetCadre(*this)->sGetImage());
    else if (nIndice < 0)
        return CTElementConteneur::LitPropEtendue(nId, clValeur);
    else if (nId == PROP_ATTRUBRIQUERUPTURE)
        clValeur.AffecteChaine(pGetZone()->clGetGestionRupture().sGetRubrique(nIndice));
    else
        clValeur.AffecteEntier(pGetZone()->clGetGestionRupture().nGetAttribut(nIndice));
    return true;
}

bool CERuptureZone::bEcritPropType(int nId, const CAny& clValeur)
{
    CXYString sTexte = clValeur.sVersTexte();
    const int nIndice = nGetIndiceRupture();
    switch (nId) {
    case PROP_ATTRUPTUREHAUTE:
        // The side of a band comes from its part and can't be written here.
        return false;
    case PROP_ATTRUBRIQUERUPTURE:
    case PROP_ATTATTRIBUTRUPTURE:
        if (nIndice < 0) return false;
        if (nId == PROP_ATTRUBRIQUERUPTURE)
            pGetZone()->clGetGestionRupture().FixeRubrique(nIndice, sTexte);
        else
            pGetZone()->clGetGestionRupture().FixeAttribut(nIndice, clValeur.nVersEntier());
        pGetParentBase()->RafraichitContenuInitial(); // the rows fall into other groups
        RafraichitRuptures(pGetParentBase());
        return true;
    case PROP_ATTIMAGESTYLECADRE:
        clGetCadre(*this)->FixeImage(sTexte);
        return true;
    case PROP_ATTHAUTEURRUPTURE:
        // Negative sizes become 0.
        pGetObjetAssocie()->FixeReglage(nId, std::max(0, clValeur.nVersEntier()));
        RedisposeZone();
        return true;
    default:
        return CTElementConteneur::bEcritPropType(nId, clValeur);
    }
}

void CERuptureZone::ReappliqueProprietes()
{
    // The initial visibility becomes the current one before the zone is laid out again.
    bEcritPropBase(PROP_VISIBLE, LitPropValeur(PROP_VISIBLEINITIAL));
    RedisposeZone();
}

int CERuptureZone::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    return nListeTextesAgencements(tabFichiers, PROP_ATTIMAGESTYLECADRE, nLangue);
}

bool CERuptureZone::bAppliqueDonneesChamp(const CSimpleBuffer* pclDonnees, bool, CSimpleBuffer* pclAvant)
{
    // The old look is saved before anything is read over it; without new data the call does no
    // more than that and succeeds.
    if (pclAvant) {
        OnStack<CKXBuffer> clAvant;
        m_clApparence->Ecrit(clAvant);
        pclAvant->Copie(clAvant.pGetDonnees(), clAvant.nGetTailleActuelle());
    }
    if (!pclDonnees) return true;
    const CGardeElement clGarde(pGetParentBase());
    OnStack<CKXBufferOwnerMemory> clDonnees(pclDonnees->pGetDonnees(), pclDonnees->nGetTaille());
    try {
        m_clApparence->Lit(clDonnees);
    } catch (const CXError&) {
        return false;
    }
    return true;
}

CStyleElement* CERuptureZone::pCreeElementStyle(int nIndice)
{
    static constexpr stPARTIESTYLE PARTIES[] = {{u"CStyleElementFondRupture"}};
    return pCreePartieStyle(*this, PARTIES, nIndice);
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

bool CERuptureZone::bEnLargeur() const
{
    const CEChampTableBase* pclTable = pGetParentBase() ? pGetParentBase()->pCastCEChampTableBase() : nullptr;
    return pclTable && !pclTable->bSensVertical();
}

int CERuptureZone::nGetProprieteEtendue() const { return bEnLargeur() ? PROP_LARGEURINITIALE : PROP_HAUTEURINITIALE; }

// A listed band shares the space with the rest of its owner, so the whole owner is laid out; one
// that isn't listed only applies its own position.
void CERuptureZone::RedisposeZone() { (nGetIndiceRupture() >= 0 ? pGetParentBase() : this)->AppliquePosition(false); }

void CERuptureZone::ModifieRect(const RECT& rc)
{
    // Only one extent of the rectangle is kept, and its position not at all: 300 by 40 stores 40
    // in a vertical table and 300 in one that isn't.
    bEcritPropBase(PROP_ATTHAUTEURRUPTURE, CAny(bEnLargeur() ? rc.nLargeur() : rc.nHauteur()));
}

bool CERuptureZone::bGetRectClient(RECT& rc, int) const
{
    rc = GetRect();
    return true;
}

std::unique_ptr<CCadreTracker> CERuptureZone::pCreeTrackerCadre()
{
    return pCreeCadrePartie(GetRect(), CRectTracker::hatchedBorder | CRectTracker::resizeOutside, 0);
}

// The handle of the far edge.
DWORD CERuptureZone::dwGetEtatTracker() const { return TRACKER_BORD_DEPLACE | (bEnLargeur() ? 0x201 : 0x401); }

void CERuptureZone::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    constexpr LONG MINIMUM = 4;
    // The rectangles of other trackers stay as they are. For its own, a top of 100 and a bottom of
    // 101 give a bottom of 104.
    if (pclTracker != pGetTracker()) return;
    if (nPoignee == CRectTracker::hitBottom) rc.bottom = std::max(rc.bottom, rc.top + MINIMUM);
    if (nPoignee == CRectTracker::hitRight) rc.right = std::max(rc.right, rc.left + MINIMUM);
}

std::unique_ptr<CFoncUtil> CERuptureZone::pCreeModifPosTaille(const RECT& rc, bool)
{
    return std::make_unique<CChangeTailleRupture>(*this, rc);
}

HWND CERuptureZone::pGetHwnd(const CEBase*) const
{
    return pGetZone() ? pGetZone()->clGetGestionRupture().hGetFenetre() : nullptr;
}

// ---- Code -----------------------------------------------------------------------------------------------------------

void CERuptureZone::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int ENROULE_DEROULE = 250;
    // Only the upper band can offer this event, and only while the owner's setting is on; without
    // an owner the state isn't touched.
    if (const CEBase* pclProprietaire = pGetParentBase())
        clContexte.FixeEtat(*this, ENROULE_DEROULE,
                            bEstHaut() && pclProprietaire->nLitProp(PROP_ATTENROULEAUTORUPTURE));
}

void CERuptureZone::CompleteDeclaration(stDECLARATIONELEMENT& stElement) const
{
    stElement.nTypeObjetHote = TYPE;
    stElement.wDrapeaux = DECLARATION_PARTIETABLE;
}

// ---- Pairs ----------------------------------------------------------------------------------------------------------

stELEMENTSRUPTURE pCreeRupturesZone(CEBase& clProprietaire, const CXYString& sNomHaut, const CXYString& sNomBas,
                                    IGestionRuptureExec& clGestion, int nIndice, bool bEnfants)
{
    // Two names ask for a new break. If either is empty, the break at nIndice has to exist in the
    // manager already, and the bands get no name here.
    const bool bNouvelle = !sNomHaut.bEstVide() && !sNomBas.bEstVide();
    // The index returned counts from here on, since the parts are fetched by it.
    if (bNouvelle) nIndice = clGestion.nAjouteRupture(nIndice);
    const auto pCree = [&](bool bHaut, const CXYString& sNom) {
        auto pcl =
            std::make_unique<CERuptureZone>(&clProprietaire, clGestion.clGetPartie(nIndice, bHaut).pclGet(), bEnfants);
        if (bNouvelle) pcl->FixeNom(sNom);
        pcl->CopieAgencementsDe(clProprietaire);
        pcl->InitialiseValeursAgencement(true, true);
        return pcl;
    };
    // The upper band is made first; the caller owns both.
    return {pCree(true, sNomHaut), pCree(false, sNomBas)};
}

void ReprendRuptures(CGestionERuptureZone& clZone)
{
    IGestionRuptureExec& clGestion = clZone.clGetGestionRupture();
    int i = 0;
    // Goes by the bands first: where the manager has the same break they move to its parts, and
    // where it has too few it gets theirs back. The second loop makes bands for breaks that have
    // none: one pair against three breaks attaches index 0 and makes pairs 1 and 2.
    for (; CERuptureZone* pclHaut = clZone.pGetRupture(i, true); ++i) {
        // Each upper band must have its lower one, as the pointer is used without a test.
        CERuptureZone& clBas = *clZone.pGetRupture(i, false);
        if (i < clGestion.nGetNbRuptures()) {
            pclHaut->RattachePartieRupture(*clGestion.clGetPartie(i, true));
            clBas.RattachePartieRupture(*clGestion.clGetPartie(i, false));
        } else
            clGestion.RemetRupture(i, {CTReference<IObjetVivant>(pclHaut->pGetObjetAssocie()),
                                       CTReference<IObjetVivant>(clBas.pGetObjetAssocie())});
    }
    for (; i < clGestion.nGetNbRuptures(); ++i) {
        stELEMENTSRUPTURE st = pCreeRupturesZone(clZone.clGetElementZone(), {}, {}, clGestion, i);
        // The zone takes over both bands, so the smart pointers have to let go of them.
        clZone.InsereRupture(*st.pclHaut.release(), *st.pclBas.release(), i);
    }
}

std::vector<CERuptureZone*> ListeRupturesStyleSpecifique(CGestionERuptureZone& clZone, DWORD dwOptions)
{
    std::vector<CERuptureZone*> tabRuptures;
    if ((dwOptions & LECTURE_SANSRUPTURES) || !clZone.pGetRupture(0, true)) return tabRuptures;
    const CXYString sImage = clGetCadre(clZone.clGetElementZone())->sGetImage();
    // With no picture on the owner the loop doesn't start, and the list is empty.
    for (int i = 0; !sImage.bEstVide(); ++i) {
        // Walks the pairs from upper to lower: i = 3 is the lower band of pair 1.
        CERuptureZone* pclRupture = clZone.pGetRupture(i / 2, i % 2 == 0);
        if (!pclRupture) break;
        if (!(clGetCadre(*pclRupture)->sGetImage() == sImage)) tabRuptures.push_back(pclRupture);
    }
    return tabRuptures;
}

void ReappliqueStyleRuptures(const CEBase& clProprietaire, std::span<CERuptureZone* const> tabRuptures,
                             const CXYString& sRepertoire)
{
    constexpr int ATTRIBUTS_IMAGE[] = {24, 25, 26, 29}; // the file, how it is cut, its states, its overflow
    for (CERuptureZone* pclRupture : tabRuptures) {
        for (const int nAttribut : ATTRIBUTS_IMAGE) {
            CAny clValeur;
            clProprietaire.pGetObjetChamp()->bLitAttribut(PARTIE_RUPTURE, nAttribut, 0, clValeur);
            pclRupture->pGetObjetChamp()->EcritAttribut(PARTIE_RUPTURE, nAttribut, 0, clValeur);
        }
        // The path is read after the copy, so the one that goes through sCheminPasse is the one
        // the band has by then.
        pclRupture->bEcritProp(PROP_ATTIMAGESTYLECADRE,
                               sCheminPasse(pclRupture->sLitProp(PROP_ATTIMAGESTYLECADRE), sRepertoire).sGetChaine());
    }
}
