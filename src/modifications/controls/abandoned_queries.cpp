#include "modifications/controls/abandoned_queries.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/binding_paths.h"
#include "elements/base/element.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
CXYString sRequete(std::u16string_view sLiaison)
{
    return bEstLiaisonRequete(sLiaison) ? CXYString(std::u16string(SepareCheminLiaison(sLiaison).sTete).c_str())
                                        : CXYString();
}

bool bUtilise(CEBase& clElement, const CXYString& sNom)
{
    return std::ranges::any_of(tabGetLiaisonsElement(clElement), [&](const auto& st) {
        return std::ranges::any_of(st.tabNoms, [&](const std::u16string& s) { return bMemeNom(sRequete(s), sNom); });
    });
}

bool bUtiliseeDans(const CObjetFenetre& clObjet, const CXYString& sNom)
{
    for (int i = 0; CEBase* pclElement = clObjet.pGetElement(i); ++i)
        if (!pclElement->bTesteEtat(ETAT_INTERNE) && bUtilise(*pclElement, sNom)) return true;
    return false;
}
} // namespace

void ProposeSupprimerRequetes(CDocEdite& clDoc, std::span<CEBase* const> tabPartis)
{
    constexpr UINT QUESTION = 11840;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CXYString sPremiere;
    if (!clObjet.bGetNomIndice(0, sPremiere)) return; // the window keeps no queries
    CHashNomLogique clVues(true);
    for (CEBase* pclElement : tabPartis) {
        const CXYString sNom = sRequete(pclElement->sLitProp(PROP_FICHIERPARCOURU).sGetChaine());
        if (sNom.bEstVide() || !clVues.bAjouteNom(sNom, 1) || !clObjet.pGetPartieAvecReference(sNom) ||
            bUtiliseeDans(clObjet, sNom) ||
            nMessageHote(hGetDernierePopupActive(), QUESTION, MB_YESNO | MB_ICONQUESTION, sNom.sGetChaine()) != IDYES)
            continue;
        clObjet.SupprimePartie(sNom);
        clDoc.clGetContremaitre().OublieEtatSauve(); // what was saved had it
    }
}
