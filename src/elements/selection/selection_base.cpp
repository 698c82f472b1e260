/*
 * Gives elements what they share as members of a window's tree: states, names, searches,
 * rectangles, hit tests, groups and tracking identifiers. Most methods climb the parent pointers
 * or go down through pGetEnfant, one level per call. Children run from the lowest to the
 * uppermost, so in hit tests the later ones win. A group is a ring of pointers beside the tree, in
 * which a lone element points to itself.
 */
#include "elements/selection/selection_base.h"

#include "base/text/text_helpers.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/hit_test.h"
#include "elements/window/layer_element.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"

#include <cstring>

CElementSelection::CElementSelection(CElementSelection* pclParent) : m_pclParent(pclParent) {}

CElementSelection::~CElementSelection()
{
    // The neighbours in the ring would otherwise keep a pointer to freed memory.
    if (bEstGroupe()) QuitteGroupe();
    LibereCopieSuivi(true);
}

// ---- State ----------------------------------------------------------------------------------------------------------

bool CElementSelection::bTesteEtat(DWORD dwMasque) const
{
    constexpr DWORD DU_CALQUE = 0xBE;
    constexpr DWORD DU_MODELE = ETAT_FIXE_PAR_MODELE | ETAT_SAUTE; // a template decides these states, not the layer

    // An element bound to a template skips its layer altogether as soon as one of the template's
    // states is in the mask.
    if (m_pclCalque && !((m_dwEtat & ETAT_LIE_MODELE) && (dwMasque & DU_MODELE))) {
        const DWORD dwCalque = m_pclCalque->dwGetEtat();
        const DWORD dwHerites = dwMasque & DU_CALQUE;
        if (dwHerites && (dwCalque & dwHerites) == dwHerites) return true;
        if ((dwMasque & ETAT_VISIBLE) && !(dwCalque & ETAT_VISIBLE)) return false;
    }

    DWORD dwEtat = m_dwEtat;
    const bool bVerrouDuParent = (dwEtat & ETAT_SOUSELEMENT) && !(dwEtat & ETAT_VERROU_PROPRE);
    if (bVerrouDuParent && (dwMasque & ETAT_VERROUILLE) && m_pclParent) {
        // The lock is replaced in a local copy, so m_dwEtat keeps its own bit. If the parent is
        // such a sub-element too, the question climbs on.
        dwEtat &= ~ETAT_VERROUILLE;
        if (m_pclParent->bTesteEtat(ETAT_VERROUILLE)) dwEtat |= ETAT_VERROUILLE;
    }
    return (dwEtat & dwMasque) == dwMasque;
}

bool CElementSelection::bModifieEtat(DWORD dwMasque, bool bActive)
{
    const bool bAvant = (m_dwEtat & dwMasque) != 0;
    if (bAvant == bActive) return bAvant;
    const DWORD dwNouveau = bActive ? m_dwEtat | dwMasque : m_dwEtat & ~dwMasque;
    if (!bActive) m_dwEtat &= ~(dwMasque & ~ETAT_MASQUE_SETETAT); // nSetEtat only adds these
    nSetEtat(dwNouveau);
    return bAvant;
}

// Bits inside ETAT_MASQUE_SETETAT are replaced, others can only be added. If that mask were 0x0F,
// state 0x35 and value 0x02 would give 0x32.
DWORD CElementSelection::nSetEtat(DWORD dwValeur) { return m_dwEtat = (m_dwEtat & ~ETAT_MASQUE_SETETAT) | dwValeur; }

// ---- Tree -----------------------------------------------------------------------------------------------------------

CElementSelection* CElementSelection::pGetParentReel() const
{
    CElementSelection* pcl = m_pclParent;
    while (pcl && pcl->bTesteEtat(ETAT_SOUSELEMENT)) pcl = pcl->m_pclParent;
    return pcl;
}

CElementSelection* CElementSelection::pElementRacine()
{
    // Begins with the element itself and stops at the first marked root, or at the top if there is
    // none; the result is never null.
    CElementSelection* pcl = this;
    while (pcl->m_pclParent && !(pcl->m_dwEtat & ETAT_RACINE)) pcl = pcl->m_pclParent;
    return pcl;
}

CElementSelection* CElementSelection::pGetElementRacine()
{
    // Goes past marked roots up to the top. If that isn't a container, as with a lone control, the
    // result is null.
    CElementSelection* pcl = this;
    while (pcl->m_pclParent) pcl = pcl->m_pclParent;
    return pcl->bEstConteneur() ? pcl : nullptr;
}

bool CElementSelection::bEstDescendantDe(const CElementSelection* pclAncetre) const
{
    // Begins at the parent, so an element isn't its own descendant. With a null ancestor the loop
    // runs out at the top and the answer is false.
    const CElementSelection* pcl = m_pclParent;
    while (pcl && pcl != pclAncetre) pcl = pcl->m_pclParent;
    return pcl != nullptr;
}

void CElementSelection::InitParcours(int* pnPremier, int* pnDernier) const
{
    if (pnPremier) *pnPremier = 0;
    if (pnDernier) *pnDernier = nGetNbEnfants() - 1;
}

CElementSelection* CElementSelection::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    // The position is a mere index, and the loops stop at null, so pGetEnfant has to give null
    // past the last child. If a child is removed during the walk, the one behind it is missed.
    return pGetEnfant(stPosition.nIndice++);
}

void CElementSelection::VisiteEnfants(IVisiteurElement& clVisiteur)
{
    stPOSITIONPARCOURS stPosition;
    while (CElementSelection* pclEnfant = pEnfantSuivant(stPosition)) clVisiteur.Visite(pclEnfant);
}

CObjetFenetre* CElementSelection::pGetInfoRacine() const
{
    return m_pclParent ? m_pclParent->pGetInfoRacine() : nullptr;
}

int CElementSelection::nGetNiveau() const
{
    int nNiveau = 0;
    // The top isn't counted: directly inside a container that stands in the window itself, the
    // level is 1.
    for (const CElementSelection* pcl = m_pclParent; pcl && pcl->m_pclParent; pcl = pcl->m_pclParent)
        if (pcl->bEstConteneur() && !(pcl->m_dwEtat & ETAT_INTERNE)) ++nNiveau;
    return nNiveau;
}

// ---- Names ----------------------------------------------------------------------------------------------------------

CXYString CElementSelection::NomComplet(const char16_t* pszSeparateur) const
{
    if (!m_pclParent) return sGetNom();
    CXYString sNom = m_pclParent->NomComplet(pszSeparateur);
    // A sub-element goes by its parent's name; the others add theirs, as in A.B.C with a point as
    // separator.
    if (bTesteEtat(ETAT_SOUSELEMENT)) return sNom;
    sNom.nAjoute(pszSeparateur);
    sNom += sGetNom();
    return sNom;
}

namespace {
void AjouteNom(CXYString& sChemin, const CXYString& sNom, const char16_t* pszSeparateur)
{
    if (!sChemin.bEstVide()) sChemin.nAjoute(pszSeparateur);
    sChemin += sNom;
}
} // namespace

CXYString CElementSelection::NomRelatif(const CElementSelection* pclAncetre, const char16_t* pszSeparateur) const
{
    CXYString sNom;
    // The ancestor's own name is left out: for C in B in A, the name relative to A is B.C. If the
    // ancestor isn't above the element, the name begins at the top.
    if (m_pclParent && m_pclParent != pclAncetre) sNom = m_pclParent->NomRelatif(pclAncetre, pszSeparateur);
    if (!bTesteEtat(ETAT_SOUSELEMENT)) AjouteNom(sNom, sGetNom(), pszSeparateur);
    return sNom;
}

CXYString CElementSelection::NomCheminComplet(const char16_t* pszSeparateur) const
{
    return NomCheminRelatif(nullptr, pszSeparateur);
}

CXYString CElementSelection::NomCheminRelatif(const CElementSelection* pclAncetre, const char16_t* pszSeparateur) const
{
    CXYString sNom;
    if (pclAncetre == this) return sNom;
    if (m_pclParent && m_pclParent != pclAncetre) sNom = m_pclParent->NomCheminRelatif(pclAncetre, pszSeparateur);
    if (bTesteEtat(ETAT_SOUSELEMENT)) return sNom;
    const CXYString sPropre = sGetNomChemin();
    // An element with an empty path name leaves no trace in the path; pChercheElementParChemin
    // looks through such elements in turn.
    if (!sPropre.bEstVide()) AjouteNom(sNom, sPropre, pszSeparateur);
    return sNom;
}

CElementSelection* CElementSelection::pChercheElementParNom(const char16_t* pszNom, bool bRecursif, bool bSauteRacines,
                                                            bool bNomChemin) const
{
    if (!bEstConteneur()) return nullptr;
    const int nNb = nGetNbEnfants();
    // The first pass compares the children, and searches transparent ones on the spot, as though
    // their contents stood on this level. So a later child comes before what lies deeper in
    // ordinary containers.
    for (int i = 0; i < nNb; ++i) {
        CElementSelection* pclEnfant = pGetEnfant(i);
        const CXYString sNom = bNomChemin ? pclEnfant->sGetNomChemin() : pclEnfant->sGetNom();
        if (nCompareChaine(sNom, pszNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0) return pclEnfant;
        if (!pclEnfant->bEstTransparent()) continue;
        if (auto* pclTrouve = pclEnfant->pChercheElementParNom(pszNom, bRecursif, bSauteRacines, bNomChemin))
            return pclTrouve;
    }
    if (!bRecursif) return nullptr;
    // Only reached when the first pass found nothing. Marked roots aren't entered here, though
    // their own names were compared above.
    for (int i = 0; i < nNb; ++i) {
        const CElementSelection* pclEnfant = pGetEnfant(i);
        if (bSauteRacines && pclEnfant->bTesteEtat(ETAT_RACINE)) continue;
        if (auto* pclTrouve = pclEnfant->pChercheElementParNom(pszNom, true, bSauteRacines, bNomChemin))
            return pclTrouve;
    }
    return nullptr;
}

CElementSelection* CElementSelection::pChercheElementParChemin(const char16_t* pszChemin, char16_t cSeparateur) const
{
    for (int i = 0; i < nGetNbEnfants(); ++i) {
        CElementSelection* pclEnfant = pGetEnfant(i);
        // An empty name uses up nothing of the path, and the search goes on among the children
        // with the whole of it.
        const CXYString sNom = pclEnfant->bTesteEtat(ETAT_SOUSELEMENT) ? CXYString() : pclEnfant->sGetNomChemin();
        const int nNom = sNom.nGetLongueur();
        if (nNom && nCompareChaineN(pszChemin, sNom, nNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) != 0) continue;

        const char16_t* pszSuite = pszChemin + nNom;
        if (nNom && *pszSuite == 0) return pclEnfant;
        // Only the beginning was compared: BTN also fits BTN2.X, where the 2 shows that another
        // name is meant. A separator is stepped over.
        if (nNom && *pszSuite++ != cSeparateur) continue;
        // A failed branch doesn't end the search, since a sibling may have the same name or none.
        if (auto* pclTrouve = pclEnfant->pChercheElementParChemin(pszSuite, cSeparateur)) return pclTrouve;
    }
    return nullptr;
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

RECT CElementSelection::GetRectLocal() const
{
    const RECT rc = GetRect();
    return {0, 0, rc.nLargeur(), rc.nHauteur()};
}

RECT CElementSelection::GetRectEnfants() const
{
    RECT rcUnion;
    stPOSITIONPARCOURS stPosition;
    while (const CElementSelection* pclEnfant = pEnfantSuivant(stPosition)) {
        if (pclEnfant->bTesteEtat(ETAT_INTERNE)) continue;
        // Works with GetRectEnglobant in turn, so what hangs out of a nested container counts as
        // well.
        const RECT rc = pclEnfant->GetRectEnglobant();
        UnionRect(&rcUnion, &rcUnion, &rc);
    }
    return rcUnion;
}

RECT CElementSelection::GetRectEnglobant() const
{
    RECT rc = GetRect();
    if (!bEstConteneur()) return rc;
    const RECT rcEnfants = GetRectEnfants();
    UnionRect(&rc, &rc, &rcEnfants);
    return rc;
}

bool CElementSelection::bPointDans(POINT pt) const
{
    const RECT rc = GetRect();
    // The right and bottom edges are outside: from 0 to 10, 9 is in and 10 is not.
    return PtInRect(&rc, pt);
}

// ---- Hit tests ------------------------------------------------------------------------------------------------------

namespace {
// What both hit tests ask of an element under the point.
bool bTouchable(const CElementSelection& cl, DWORD dwOptions)
{
    const bool bSaute = (dwOptions & (TOUCHE_SANSVERROU | TOUCHE_SANSSAUTE)) && cl.bTesteEtat(ETAT_SAUTE);
    if (bSaute || ((dwOptions & TOUCHE_SANSVERROU) && cl.bTesteEtat(ETAT_VERROUILLE))) return false;
    return (dwOptions & TOUCHE_INTOUCHABLES) || !cl.bTesteEtat(ETAT_INTOUCHABLE);
}

bool bDansZoneClient(const CElementSelection& cl, POINT pt)
{
    RECT rc;
    return cl.bGetRectClient(rc) && PtInRect(&rc, pt);
}

// The uppermost of the elements that fSuivant gives, one after the other until a null one, and of what they hold.
template <class F>
CElementSelection* pElementSousPointParmi(const F& fSuivant, POINT pt, DWORD dwOptions,
                                          const CElementSelection* pclExclu, CElementSelection** ppclConteneur)
{
    CElementSelection* pclResultat = nullptr;
    CElementSelection* pclConteneur = nullptr;
    const bool bSignales = dwOptions & TOUCHE_SIGNALES, bDansOpaques = dwOptions & TOUCHE_DANSOPAQUES;

    while (CElementSelection* pcl = fSuivant()) {
        if (pcl == pclExclu) continue;
        const bool bDedans = pcl->bPointDans(pt);
        // A parent is looked at even if the point is beside it, because its children may hang out.
        if (!bDedans && !pcl->nGetNbEnfants()) continue; // nearly all, in a large window
        const bool bConteneur = pcl->bEstConteneur();
        const bool bSignale = bConteneur && (!bSignales || pcl->bTesteEtat(ETAT_CONTENEUR_SIGNALE));

        bool bCandidat = bDedans && (!(dwOptions & TOUCHE_ZONECLIENT) || bDansZoneClient(*pcl, pt)) &&
                         bTouchable(*pcl, dwOptions) &&
                         (!(dwOptions & TOUCHE_VISIBLES) || pcl->bTesteEtat(ETAT_VISIBLE));
        // Noted before the test for targets: a container that can't be a target can still be given
        // as the container under the point.
        if (bCandidat && bSignale) pclConteneur = pcl;
        if ((dwOptions & TOUCHE_CIBLES) && pcl->bTesteEtat(ETAT_PASCIBLE)) bCandidat = false;
        CElementSelection* pclTouche = bCandidat ? pcl : nullptr;

        const bool bComposite = pcl->bTesteEtat(ETAT_COMPOSITE);
        // An opaque container takes the hit for itself, and its contents aren't searched.
        const bool bOpaque =
            bCandidat && bSignale && !bDansOpaques && !bComposite && pcl->bTesteEtat(ETAT_CONTENEUR_OPAQUE);
        if (bConteneur && !bOpaque && (bDedans || !pcl->bTesteEtat(ETAT_CONTENEUR_DECOUPE))) {
            CElementSelection* pclConteneurDedans = nullptr;
            CElementSelection* pclDedans = pcl->pElementSousPoint(pt, dwOptions, pclExclu, &pclConteneurDedans);
            // When looking into opaque containers, a miss or an internal element inside doesn't
            // replace the container, unless it is a signalled one and those were asked for.
            const bool bEcarte =
                bDansOpaques && (!pclDedans || (pclDedans->bTesteEtat(ETAT_INTERNE) &&
                                                !(bSignales && pclDedans->bTesteEtat(ETAT_CONTENEUR_SIGNALE))));
            if (!bEcarte) {
                // A hit on a direct child of a composite is left to the composite; one that lies
                // deeper is kept.
                if (pclDedans && !(bComposite && pclDedans->pGetParent() == pcl)) pclTouche = pclDedans;
                if (pclConteneurDedans) pclConteneur = pclConteneurDedans;
            }
        }
        // Overwrites hits among earlier siblings, which lie below. A child without a hit leaves
        // the earlier result alone.
        if (pclTouche && (!(dwOptions & TOUCHE_CONTENEURS) || pclTouche->bEstConteneur())) pclResultat = pclTouche;
    }
    if (ppclConteneur) *ppclConteneur = pclConteneur;
    return pclResultat;
}
} // namespace

CElementSelection* CElementSelection::pElementSousPoint(POINT pt, DWORD dwOptions, const CElementSelection* pclExclu,
                                                        CElementSelection** ppclConteneur) const
{
    stPOSITIONPARCOURS stPosition;
    return pElementSousPointParmi([&] { return pEnfantSuivant(stPosition); }, pt, dwOptions, pclExclu, ppclConteneur);
}

CRechercheSousPoint::CRechercheSousPoint(const CElementSelection& clConteneur) : m_clConteneur(clConteneur)
{
    stPOSITIONPARCOURS stPosition;
    while (CElementSelection* pcl = clConteneur.pEnfantSuivant(stPosition)) {
        const bool bParent = pcl->nGetNbEnfants() > 0, bDeborde = bParent && !pcl->bTesteEtat(ETAT_CONTENEUR_DECOUPE);
        // The rectangles are those of this moment: after a child is moved, added or removed, a new
        // object is needed. Children whose contents can hang out, and graphic links, are marked so
        // that the rectangle doesn't rule them out.
        m_tabEnfants.push_back({pcl, pcl->GetRect(), bParent, bDeborde || pcl->nGetType() == TYPE_LIENGRAPHIQUE});
    }
}

CElementSelection* CRechercheSousPoint::pElementSousPoint(POINT pt, DWORD dwOptions, const CElementSelection* pclExclu,
                                                          CElementSelection** ppclConteneur) const
{
    auto it = m_tabEnfants.begin();
    // Skips children by their stored rectangles but keeps the order, so the shared search still
    // ends with the uppermost.
    const auto pSuivant = [&]() -> CElementSelection* {
        while (it != m_tabEnfants.end() && !it->bAilleurs && !PtInRect(&it->rc, pt)) ++it;
        return it == m_tabEnfants.end() ? nullptr : (it++)->pclElement;
    };
    return pElementSousPointParmi(pSuivant, pt, dwOptions, pclExclu, ppclConteneur);
}

namespace {
// A composite container stands beside its children: after the first of them when something inside that child is above
// it, else before.
int nPlaceComposite(const CElementSelection& clComposite, const CElementSelection::CListeElements& tabElements)
{
    for (int i = 0; i < tabElements.GetSize(); ++i) {
        if (tabElements[i]->pGetParent() != &clComposite) continue;
        // The list begins with the uppermost. If it is X, C, with C a child of the composite and X
        // inside C, the place is 2; for C, X it is 0.
        for (int j = i - 1; j >= 0; --j)
            if (tabElements[j]->bEstDescendantDe(tabElements[i])) return i + 1;
        return i;
    }
    return 0;
}
} // namespace

void CElementSelection::pElementsSousPoint(POINT pt, CListeElements& tabElements, DWORD dwOptions) const
{
    const bool bTousConteneurs = dwOptions & TOUCHE_TOUSCONTENEURS;
    stPOSITIONPARCOURS stPosition;
    while (CElementSelection* pcl = pEnfantSuivant(stPosition)) {
        const bool bDedans = pcl->bPointDans(pt);
        if (!bDedans && !pcl->nGetNbEnfants()) continue;
        bool bPrend =
            bDedans && bTouchable(*pcl, dwOptions) && !((dwOptions & TOUCHE_CIBLES) && pcl->bTesteEtat(ETAT_PASCIBLE));
        if (pcl->bEstConteneur() && (bDedans || !pcl->bTesteEtat(ETAT_CONTENEUR_DECOUPE))) {
            // Inserted ahead of the search below, so that its contents come in front of it: child
            // B of P gives B, P.
            if (bPrend && (bTousConteneurs || !pcl->bTesteEtat(ETAT_CONTENEUR_OPAQUE))) {
                tabElements.InsertAt(0, pcl);
                bPrend = false;
            }
            pcl->pElementsSousPoint(pt, tabElements, dwOptions);
        }
        if (!bPrend) continue;
        const bool bComposite = !bTousConteneurs && pcl->bTesteEtat(ETAT_COMPOSITE);
        // An opaque container gets here after its contents and so lands in front of them: P, B. A
        // composite goes beside its children instead.
        tabElements.InsertAt(bComposite ? nPlaceComposite(*pcl, tabElements) : 0, pcl);
    }
}

// ---- Group ring -----------------------------------------------------------------------------------------------------

void CElementSelection::ListeGroupe(CListeElements& tabElements)
{
    tabElements.RemoveAll();
    CElementSelection* pcl = this;
    do {
        tabElements.Add(pcl);
        pcl = pcl->m_pclGroupe;
    } while (pcl != this);
}

void CElementSelection::FusionneGroupe(CElementSelection* pclAutre)
{
    // Swapping the successors joins two rings: A, B and C, D become A, D, C, B. Inside one ring
    // the same swap would split it, hence the test.
    if (!bDansGroupe(pclAutre)) std::swap(m_pclGroupe, pclAutre->m_pclGroupe);
}

CElementSelection* CElementSelection::QuitteGroupe()
{
    // The ring has one direction, so the predecessor is found by going all the way round.
    // Returning it gives the caller a member of the remaining group; a lone element returns
    // itself.
    CElementSelection* pclAvant = this;
    while (pclAvant->m_pclGroupe != this) pclAvant = pclAvant->m_pclGroupe;
    pclAvant->m_pclGroupe = m_pclGroupe;
    m_pclGroupe = this;
    return pclAvant;
}

void CElementSelection::DissoutGroupe()
{
    // Each successor is read while the element is closed on itself. The loop ends on coming back
    // to the first, which is closed by then.
    for (CElementSelection* pcl = this; pcl->m_pclGroupe != pcl;) pcl = std::exchange(pcl->m_pclGroupe, pcl);
}

bool CElementSelection::bDansGroupe(const CElementSelection* pclAutre) const
{
    const CElementSelection* pcl = this;
    do {
        if (pcl == pclAutre) return true;
        pcl = pcl->m_pclGroupe;
    } while (pcl != this);
    return false;
}

// ---- Tracking identifier --------------------------------------------------------------------------------------------

void CElementSelection::InitialiseIdentifiantSuivi(WORD wValeur)
{
    // Only an identifier with number 0 and sequence 0xFFFF is filled. The sequence becomes 0
    // below, so later calls change nothing.
    if (m_stSuivi.dwIdentifiant != 0 || m_stSuivi.wSequence != 0xFFFF) return;
    SYSTEMTIME stMaintenant;
    GetSystemTime(&stMaintenant);
    m_stSuivi.stDate = stMaintenant;
    m_stSuivi.w1 = 0;
    m_stSuivi.w2 = wValeur;
    m_stSuivi.wSequence = 0;
}

HGLOBAL CElementSelection::hCopieIdentifiantSuivi()
{
    // The element keeps the block: the next call or the destructor frees it, so callers mustn't
    // free the handle or use it after that.
    LibereCopieSuivi(true);
    m_hCopieSuivi = GlobalAlloc(GMEM_MOVEABLE, sizeof m_stSuivi);
    if (void* pBloc = GlobalLock(m_hCopieSuivi)) {
        std::memcpy(pBloc, &m_stSuivi, sizeof m_stSuivi);
        GlobalUnlock(m_hCopieSuivi);
    }
    return m_hCopieSuivi;
}

void CElementSelection::LibereCopieSuivi(bool bSansRestauration)
{
    if (!m_hCopieSuivi) return;
    if (!bSansRestauration) {
        // Changes made in the block through the handle come back into the identifier here, before
        // it is freed.
        if (const void* pBloc = GlobalLock(m_hCopieSuivi)) {
            RestaureIdentifiantSuivi(pBloc);
            GlobalUnlock(m_hCopieSuivi);
        }
    }
    GlobalFree(m_hCopieSuivi);
    m_hCopieSuivi = nullptr;
}

void CElementSelection::RestaureIdentifiantSuivi(const void* pBloc)
{
    std::memcpy(&m_stSuivi, pBloc, sizeof m_stSuivi);
}

bool CElementSelection::bGetIdentifiantSuivi(stIDENTIFIANTSUIVI** ppstSuivi)
{
    if (ppstSuivi) *ppstSuivi = &m_stSuivi;
    return bAIdentifiantSuivi();
}

// The next element that follows its parts: the parent, else the root, else the top.
CElementSelection* CElementSelection::pSuiviSuivant()
{
    // The root can be the element itself, which would make the climb in RapporteIdentifiantsSuivi
    // endless without the test.
    for (CElementSelection* pcl : {m_pclParent, pElementRacine(), pGetElementRacine()})
        if (pcl && pcl != this && pcl->bTesteEtat(ETAT_SUIVI_PARENT)) return pcl;
    return nullptr;
}

void CElementSelection::RapporteIdentifiantsSuivi(ISuiviModifications& clSuivi, int nPhase)
{
    // Only the element itself reports the phase; those above report 0. One without an identifier
    // is passed over, and the climb goes on.
    for (CElementSelection* pcl = this; pcl; pcl = pcl->pSuiviSuivant())
        if (pcl->bAIdentifiantSuivi()) clSuivi.Signale(pcl->m_stSuivi, pcl == this ? nPhase : 0);
}
