// Elements of a window that follow an entry of a dictionary.

#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "features/templates/dictionary_updates.h"
#include "module/services/resource_strings.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/project/dictionary_service.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <array>

namespace {
// Gives null when the host has no group service, so callers must test the result. pEcrit does and
// returns null in turn.
std::unique_ptr<IKXGroup> pNouveauGroupe()
{
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    return pclGroupes ? pclGroupes->pCreeGroupe() : nullptr;
}

// The whole window, for its element; null when it can't be written.
std::unique_ptr<IKXGroup> pEcrit(CEBase& clElement, CObjetFenetre& clObjet)
{
    std::unique_ptr<IKXGroup> pclGroupe = pNouveauGroupe();
    if (!pclGroupe) return nullptr;
    // The window itself is compared by address and written as a whole packet. Other elements write
    // only their own declaration. Both calls report failure with a negative number, which the
    // return below turns into null so that a partly written group is not handed on.
    const int nEntree = &clElement == clObjet.pGetFenetre()
                            ? clObjet.nEcritPaquet(*pclGroupe, nullptr)
                            : clElement.nDeclareElement(*pclGroupe, true, true, nullptr, nullptr);
    return nEntree < 0 ? nullptr : std::move(pclGroupe);
}

// Ties one option byte to the properties it governs, so bFusionneDansDico can take or leave them
// together.
struct stGROUPEPROPRIETES
{
    eOPTIONDICO eOption;
    std::array<int, 2> tabIds;
};
// The array size is fixed at two, so DICO_LIAISON names its single property twice. The second copy
// just writes the same value again.
constexpr stGROUPEPROPRIETES s_tabGroupes[] = {{DICO_TAILLE, {PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE}},
                                               {DICO_POSITION, {PROP_XINITIAL, PROP_YINITIAL}},
                                               {DICO_LIAISON, {PROP_LIENOB, PROP_LIENOB}}};

void CopieProprietes(const CEBase& clSource, CEBase& clCible, const stGROUPEPROPRIETES& st)
{
    // A property that the source doesn't have is skipped, and the target keeps the value it had.
    for (const int nId : st.tabIds) {
        bool bTrouve;
        const CAny clValeur = clSource.LitPropValeur(nId, &bTrouve);
        if (bTrouve) clCible.bEcritProp(nId, clValeur);
    }
}
} // namespace

// Fills four parallel lists: entry i, identity i, name i and type i describe the same element, so
// the four pushes must stay together. The identities are pointers into the elements, valid only
// while those elements live.
bool CDocFenetre::bCollecteAbonnements(stABONNEMENTS& stAbonnements)
{
    if (!m_clObjetFenetre) return false;
    const auto Collecte = [&](CEBase& clElement, const CXYString& sNom) {
        if (!clElement.bAIdentifiantSuivi()) return;
        CXYString sType = sTexteRessource(static_cast<UINT>(clElement.nGetIdNomType()));
        stAbonnements.tabIdentites.push_back(&clElement.stGetIdentifiantSuivi());
        stAbonnements.tabEntrees.push_back({nullptr, &clElement});
        stAbonnements.tabNoms.push_back(sNom);
        stAbonnements.tabTypes.push_back(sType);
    };
    // The window comes first, under the name of its object, then its elements in index order.
    Collecte(*pGetElementRacine(), m_clObjetFenetre->sGetNom());
    for (int i = 0; i < m_clObjetFenetre->nGetNbElements(); ++i) {
        CEBase& clElement = *m_clObjetFenetre->pGetElement(i);
        Collecte(clElement, clElement.sGetNom());
    }
    return !stAbonnements.tabEntrees.empty();
}

bool CDocFenetre::bTraiteAbonnement(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite, int nAction,
                                    const CXYBuffer& clOptions)
{
    // The check comes first and && stops there, so the inherited treatment doesn't start on a
    // window that can't be modified.
    return clGetContremaitre().eVerifieModifiable() == eEXECUTION::FAIT &&
           CDocumentObjetKX::bTraiteAbonnement(stEntree, stIdentite, nAction, clOptions);
}

bool CDocFenetre::bStockeDansDico(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite)
{
    // Without dictionaries clDico is null, which makes pclGroupe null too. The test of pclGroupe
    // therefore also protects the use of clDico after it.
    const auto clDico = m_pclDictionnaires ? m_pclDictionnaires->pOuvre(pGetProjet()) : nullptr;
    const std::unique_ptr<IKXGroup> pclGroupe = clDico ? pEcrit(*stEntree.pclElement, *m_clObjetFenetre) : nullptr;
    if (!pclGroupe || !clDico->bStocke(*pclGroupe, stIdentite)) return false;
    // The element takes the identity only once the store has succeeded. A failure leaves both the
    // element and the modified flag as they were.
    stEntree.pclElement->stGetIdentifiantSuivi() = stIdentite;
    SetModifiedFlag(TRUE);
    return true;
}

// The window's entry becomes the window. That of another element becomes a mixture of both.
bool CDocFenetre::bFusionneDansDico(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite, const CXYBuffer& clOptions)
{
    CEBase& clElement = *stEntree.pclElement;
    if (&clElement == pGetElementRacine()) return bStockeDansDico(stEntree, stIdentite);
    const auto clDico = m_pclDictionnaires ? m_pclDictionnaires->pOuvre(pGetProjet()) : nullptr;
    const auto pLit = [&](const std::unique_ptr<IKXGroup>& pclGroupe) {
        return pclGroupe ? pCreeElementDepuisBuffer(*pclGroupe, 0, nullptr, &m_clListeLangue) : nullptr;
    };
    // The options are a plain run of bytes, one option each, in no required order. An empty buffer
    // keeps nothing.
    const auto bGarde = [&](eOPTIONDICO eOption) {
        const unsigned char* pDonnees = clOptions.pGetDonnees();
        return std::count(pDonnees, pDonnees + clOptions.nGetLongueur(), eOption) > 0;
    };
    const std::unique_ptr<CEBase> pclEntree = clDico ? pLit(clDico->pLit(stIdentite)) : nullptr;
    if (!pclEntree) return false;
    const bool bDeLElement = bGarde(DICO_TOUT);
    // The mixture needs an element it can change, so the open one is written to a group and read
    // back as a separate copy. The element in the window keeps its properties.
    const std::unique_ptr<CEBase> pclCopie = bDeLElement ? pLit(pEcrit(clElement, *m_clObjetFenetre)) : nullptr;
    if (bDeLElement && !pclCopie) return false;

    CEBase& clResultat = bDeLElement ? *pclCopie : *pclEntree;
    // DICO_TOUT reverses the meaning of the test. With {DICO_TOUT, DICO_TAILLE} the base is the
    // element's copy, and position and link, which aren't listed, come from the entry. With
    // {DICO_POSITION} alone the base is the entry, and only the position comes from the element.
    for (const stGROUPEPROPRIETES& st : s_tabGroupes)
        if (bGarde(st.eOption) != bDeLElement) CopieProprietes(bDeLElement ? *pclEntree : clElement, clResultat, st);
    const std::unique_ptr<IKXGroup> pclGroupe = pEcrit(clResultat, *m_clObjetFenetre);
    if (!pclGroupe || !clDico->bStocke(*pclGroupe, stIdentite)) return false;
    clElement.stGetIdentifiantSuivi() = stIdentite;
    SetModifiedFlag(TRUE);
    return true;
}

bool CDocFenetre::bMajDepuisDico(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite, const CXYBuffer& clOptions)
{
    // Reads the entry, then leaves the change of the element to a modifier run by
    // bExecuteFoncUtil. The group passes to the modifier with std::move, and the options are
    // copied into a vector.
    const auto clDico = m_pclDictionnaires ? m_pclDictionnaires->pOuvre(pGetProjet()) : nullptr;
    std::unique_ptr<IKXGroup> pclEntree = clDico ? clDico->pLit(stIdentite) : nullptr;
    if (!pclEntree) return false;
    CEBase& clElement = *stEntree.pclElement;
    const std::vector<unsigned char> tabOptions(clOptions.pGetDonnees(),
                                                clOptions.pGetDonnees() + clOptions.nGetLongueur());
    std::unique_ptr<CFoncUtil> pclMaj;
    if (&clElement == pGetElementRacine())
        pclMaj = std::make_unique<CFoncMajDico2Fenetre>(clElement, std::move(pclEntree), stIdentite, tabOptions);
    else
        pclMaj = std::make_unique<CFoncMajDico2Objet>(clElement, std::move(pclEntree), stIdentite, tabOptions);
    return bExecuteFoncUtil(std::move(pclMaj), nullptr) == eEXECUTION::FAIT;
}

bool CDocFenetre::bLieADico(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite)
{
    // The identity is normalised before it is copied, so the caller's stIdentite, passed by
    // reference, and the element end up with the same values.
    if (stIdentite.w3 == 0) { // not of any version: the element follows nothing
        stIdentite.wSequence = 0xFFFF;
        stIdentite.dwIdentifiant = 0;
    }
    stEntree.pclElement->stGetIdentifiantSuivi() = stIdentite;
    SetModifiedFlag(TRUE);
    return true;
}
