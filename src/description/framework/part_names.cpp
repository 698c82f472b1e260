#include "description/framework/part_names.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "description/framework/tab_interfaces.h"
#include "elements/base/element.h"
#include "elements/properties/property_ids.h"
#include "objects/window/window_object.h"
#include "view/document/element_renaming.h"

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
    std::erase_if(tabNoms, [](const auto& st) { return st.first->sGetNom() == st.second; });
    if (tabNoms.empty()) return true;
    CTraiteRenommageElementDependant clRenommage(*tabNoms.front().first->pGetParentBase());
    for (const auto& [pclElement, sNom] : tabNoms) clRenommage.AjouteRenommage(*pclElement, sNom);
    while (std::unique_ptr<CFoncUtil> pclModif = clRenommage.pCreeModifSuivante())
        if (!clOnglet.bExecuteModification(std::move(pclModif))) return false;
    return true;
}

bool bNomPrisAilleurs(CEBase& clElement, int nTypePartie, const CXYString& sNom)
{
    CElementSelection* pclPortee = clElement.pElementRacine();
    if (CObjetFenetre* pclObjet = clElement.pGetInfoRacine(); pclObjet && !pclObjet->bNomAccepte(pclPortee, sNom))
        return true;
    const auto* pclAutre = static_cast<const CEBase*>(pclPortee->pChercheElementParNom(sNom, true, true));
    return pclAutre && (pclAutre->nGetTypeElement() != nTypePartie || pclAutre->pGetParent() != &clElement);
}
