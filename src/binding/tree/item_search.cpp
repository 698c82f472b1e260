/*
 * Follows a binding through the window's controls until it reaches a field of the project's data.
 * Each control on the way starts a new search with its own binding, so bChercheParNom() and
 * bResoutLiaisonImbriquee() call each other up to a fixed depth. The results lie in two members
 * that belong together and are overwritten by each search.
 */
#include "binding/tree/item_search.h"

#include "binding/model/binding_paths.h"
#include "binding/model/generic_items.h"
#include "binding/model/link_texts.h"
#include "elements/base/element.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"

CRechercheRubriqueFen::CRechercheRubriqueFen(CObjetFenetre& clObjet, CEBase& clElement)
    : m_clObjet(clObjet), m_sLiaison(clElement.sLitProp(PROP_LIENOB))
{
    Initialise(stSourceLiaison(clObjet, clElement), clObjet.pGetProjet(), &clObjet);
    PlaceTypeApresVariables(CGIElementLiaison::RACINE_CHAMPS);
}

bool CRechercheRubriqueFen::bChercheParNom(const CXYString& sLiaison)
{
    // Cleared first, so a search that fails does not leave the previous result behind.
    m_clRubrique = nullptr;
    m_clFichier = nullptr;
    CXYString sNom = sLiaison, sFichier, sRubrique;
    // Each part overwrites the one before, so the last decides: parts A.x and B.y lead to a search
    // for B.y.
    if (bContientTabulation(sLiaison)) // links lead on to another file's
        for (int i = 0; bExtraitPartieLien(sLiaison, i, &sFichier, &sRubrique, nullptr); ++i)
            sNom = sChaineFormatee(u"%s.%s", sFichier, sRubrique);
    const CPtrElementLiaison clElement = sNom.bEstVide() ? nullptr : pChercheElement(sNom);
    return clElement && bResout(*clElement);
}

bool CRechercheRubriqueFen::bResout(CGIElementLiaison& clElement)
{
    if (bResoutLiaisonImbriquee(clElement)) return true;
    return bPrendRubrique(clElement.pGetInfo()->pGetIRubrique());
}

// What a control of the window is bound to.
bool CRechercheRubriqueFen::bResoutLiaisonImbriquee(CGIElementLiaison& clElement)
{
    // A negative type means that the item is no control. In a ring of bindings the counter reaches
    // 16, and the search then falls back on the item's own field.
    if (clElement.pGetInfo()->nGetTypeChamp() < 0 || m_nImbrications >= IMBRICATIONS_MAX) return false;
    const std::u16string sNom(DecoupeDernier(pszSansDeuxPoints(clElement.pszGetNom().sGetChaine())).sReste);
    const CEBase* pclChamp = m_clObjet.pChercheElementParNom(CXYString(sNom.c_str()));
    if (!pclChamp) return false;
    ++m_nImbrications;
    const bool bTrouve = bChercheParNom(pclChamp->sLitProp(PROP_LIENOB));
    --m_nImbrications;
    if (!bTrouve) return false;
    // The name is set on a new object, leaving the field that was found unchanged. When A is bound
    // to B and B to a field, B's name is set first and then A's, so the control nearest the start
    // wins.
    const auto clNomme = clCreeCompte<CRubriqueGeneriqueFen>(*m_clRubrique);
    clNomme->FixeNom(pclChamp->sGetNom(), m_clRubrique->sGetLibelle());
    m_clRubrique = clNomme;
    return true;
}

bool CRechercheRubriqueFen::bPrendRubrique(CTReference<IRubriqueGenerique> clRubrique)
{
    if (!clRubrique) return false;
    // Read before the move below, which gives the reference away.
    m_clFichier = clRubrique->pGetFichier();
    m_clRubrique = std::move(clRubrique);
    return true;
}
