// Elements of a window that follow an entry of a dictionary.

#include "elements/base/window_element.h"
#include "module/resource_strings.h"
#include "platform/host/interface/service_dictionnaire_hote.h"
#include "view/window_document.h"

// The four arrays grow together in Collecte, so one index gives the identity, entry, name and type
// of the same element. False means no window object, or no element that can follow an entry.
bool CDocFenetre::bCollecteAbonnements(stABONNEMENTS& stAbonnements)
{
    if (!m_clObjetFenetre) return false;
    const auto Collecte = [&](CEBase& clElement, const CXYString& sNom) {
        if (!clElement.bAIdentifiantSuivi()) return;
        CXYString sType;
        ChargeChaineDansXYString(static_cast<UINT>(clElement.nGetIdNomType()), sType);
        // The address of the element's own identifier is kept, not a copy, so the list holds only
        // as long as the elements do.
        stAbonnements.tabIdentites.push_back(&clElement.stGetIdentifiantSuivi());
        stAbonnements.tabEntrees.push_back({nullptr, &clElement});
        stAbonnements.tabNoms.push_back(sNom);
        stAbonnements.tabTypes.push_back(sType);
    };
    // The root element goes first and under the name of the window object, unlike the others,
    // which give their own.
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
    // The base class is not reached when the document cannot be changed.
    return clGetContremaitre().eVerifieModifiable() == eEXECUTION::FAIT &&
           CDocumentObjetKX::bTraiteAbonnement(stEntree, stIdentite, nAction, clOptions);
}

bool CDocFenetre::bLieADico(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite)
{
    if (stIdentite.w3 == 0) { // not of any version: the element follows nothing
        stIdentite.wSequence = 0xFFFF;
        stIdentite.dwIdentifiant = 0;
    }
    stEntree.pclElement->stGetIdentifiantSuivi() = stIdentite;
    SetModifiedFlag(TRUE);
    return true;
}
