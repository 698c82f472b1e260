#include "description/framework/part_names.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "description/framework/tab_interfaces.h"
#include "elements/base/element.h"
#include "elements/properties/property_ids.h"
#include "objects/window/window_object.h"
#include "view/editview/window_view_commands.h"

#include <algorithm>

CXYString sNomNumerote(const CXYString& sBase, const std::function<bool(const CXYString&)>& fPris)
{
    int nNumero = 1;
    std::u16string sRacine = sBase.sGetChaine();
    if (const int nChiffres = nExtraitNumeroFinal(sBase, &nNumero); nChiffres >= 0) sRacine.erase(nChiffres);
    for (unsigned n = nNumero;; ++n)
        if (const CXYString sNom = sChaineFormatee(u"%s%u", sRacine.c_str(), n); !fPris(sNom)) return sNom;
}

bool bRenommeEnsemble(IFOngletBase& clOnglet, std::vector<std::pair<CEBase*, CXYString>> tabNoms)
{
    const auto bRenomme = [&](CEBase& cl, const CXYString& sNom) {
        return cl.sGetNom() == sNom ||
               clOnglet.bExecuteModification(pCreeModifProp(cl, PROP_NOM, CAny(sNom.sGetChaine()), 0));
    };
    // Whoever holds a name that another one wants steps aside first.
    for (const auto& [pclElement, sNom] : tabNoms) {
        const CXYString sActuel = pclElement->sGetNom();
        if (bMemeNom(sActuel, sNom) ||
            std::ranges::none_of(tabNoms, [&](const auto& st) { return bMemeNom(st.second, sActuel); }))
            continue;
        const auto bPris = [&](const CXYString& s) {
            return pclElement->pGetParent()->pChercheElementParNom(s, true) != nullptr;
        };
        if (!bRenomme(*pclElement, sNomNumerote(u"_TEMP", bPris))) return false;
    }
    return std::ranges::all_of(tabNoms, [&](const auto& st) { return bRenomme(*st.first, st.second); });
}

bool bNomPrisAilleurs(CEBase& clElement, int nTypePartie, const CXYString& sNom)
{
    CElementSelection* pclPortee = clElement.pElementRacine();
    if (CObjetFenetre* pclObjet = clElement.pGetInfoRacine(); pclObjet && !pclObjet->bNomAccepte(pclPortee, sNom))
        return true;
    const auto* pclAutre = static_cast<const CEBase*>(pclPortee->pChercheElementParNom(sNom, true, true));
    return pclAutre && (pclAutre->nGetTypeElement() != nTypePartie || pclAutre->pGetParent() != &clElement);
}
