/*
 * Finds free names for parts and controls, and renames them through modifications that the tab
 * executes. Whether a name is taken is asked of a callback, so names that so far exist only in a
 * dialog, or were just given out, can count too.
 */
#include "description/framework/part_names.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "description/framework/tab_interfaces.h"
#include "elements/base/element.h"
#include "modifications/properties/control_property_change.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_layers.h"
#include "view/document/element_renaming.h"

#include <algorithm>

CXYString sNomNumerote(const CXYString& sBase, const std::function<bool(const CXYString&)>& fPris)
{
    int nNumero = 1;
    std::u16string sRacine = sBase.sGetChaine();
    if (const int nChiffres = nExtraitNumeroFinal(sBase, &nNumero); nChiffres >= 0) sRacine.erase(nChiffres);
    // With the base COL3, and COL3 and COL4 taken, the root is COL and the count starts at 3, so
    // COL5 is returned.
    for (unsigned n = nNumero;; ++n)
        if (const CXYString sNom = sChaineFormatee(u"%s%u", sRacine.c_str(), n); !fPris(sNom)) return sNom;
}

bool bRenommeEnsemble(IFOngletBase& clOnglet, std::vector<std::pair<CEBase*, CXYString>> tabNoms)
{
    std::erase_if(tabNoms, [](const auto& st) { return st.first->sGetNom() == st.second; });
    if (tabNoms.empty()) return true;
    // The first element must have a parent, which is dereferenced here.
    CTraiteRenommageElementDependant clRenommage(*tabNoms.front().first->pGetParentBase());
    for (const auto& [pclElement, sNom] : tabNoms) clRenommage.AjouteRenommage(*pclElement, sNom);
    // A failure stops the series, but the modifications before it have been executed.
    while (std::unique_ptr<CFoncUtil> pclModif = clRenommage.pCreeModifSuivante())
        if (!clOnglet.bExecuteModification(std::move(pclModif))) return false;
    return true;
}

bool bRenommeEntrants(IFOngletBase& clOnglet, const std::vector<CEBase*>& tabChamps,
                      const std::function<bool(const CXYString&)>& fPris)
{
    // The callback can't know the names given out during this call. If two controls come in as
    // EDT1 and that name is free, the first keeps it and the second becomes EDT2.
    std::vector<CXYString> tabDonnes;
    const auto bPris = [&](const CXYString& s) {
        return fPris(s) || std::ranges::any_of(tabDonnes, [&](const CXYString& sDonne) { return bMemeNom(sDonne, s); });
    };
    for (CEBase* pclEntrant : tabChamps)
        for (CEBase* pcl : tabGetArbre(*pclEntrant)) {
            if (!pcl->bEstChamp()) continue;
            const CXYString sNom = bPris(pcl->sGetNom()) ? sNomNumerote(pcl->sGetNom(), bPris) : pcl->sGetNom();
            tabDonnes.push_back(sNom);
            if (!(sNom == pcl->sGetNom()) &&
                !clOnglet.bExecuteModification(pCreeModifPropChamp(*pcl, PROP_NOM, CAny(sNom.sGetChaine()), 0)))
                return false;
        }
    return true;
}

bool bNomPrisAilleurs(CEBase& clElement, int nTypePartie, const CXYString& sNom)
{
    CElementSelection* pclPortee = clElement.pElementRacine();
    if (CObjetFenetre* pclObjet = clElement.pGetInfoRacine(); pclObjet && !pclObjet->bNomAccepte(pclPortee, sNom))
        return true;
    const auto* pclAutre = static_cast<const CEBase*>(pclPortee->pChercheElementParNom(sNom, true, true));
    // A homonym is accepted only when it is a direct child of the element and has the given type,
    // since the tab edits those names itself.
    return pclAutre && (pclAutre->nGetTypeElement() != nTypePartie || pclAutre->pGetParent() != &clElement);
}
