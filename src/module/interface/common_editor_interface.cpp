/*
 * Answers what windows, pages and reports have in common: the object the host sees for a window,
 * and the names an element is bound to.
 */
#include "module/interface/common_editor_interface.h"

#include "base/containers/name_tables.h"
#include "binding/model/binding_accessors.h"
#include "objects/window/window_object.h"

#include <algorithm>
#include <string>

IEdObjet* CEditeurFenPageEtatCommun::pGetPartieCommune(CObjetFenetre* pclObjet)
{
    return pclObjet ? pclObjet->pGetIEdObjet() : nullptr;
}

int CEditeurFenPageEtatCommun::TraiteNomsLogiquesLiaisons(CEBase* pclElement, std::vector<stINFOLISTEDETAIL>& tabNoms)
{
    const std::size_t nAvant = tabNoms.size();
    int nCurseur = 0;
    while (const auto cl = pclElement ? nAttributLiaisonSuivant(nCurseur, pclElement) : nullptr) {
        // Duplicates are sought only from here on, among the names of this one property. A file
        // named twice by one property is added once; named by two properties, it is added twice.
        const std::size_t nDebut = tabNoms.size();
        int nCurseurNom = 0;
        for (std::u16string sNom; cl->bGetIdentifiantSuivant(nCurseurNom, sNom, true);) {
            const auto bMeme = [&](const stINFOLISTEDETAIL& st) {
                return nCompareNomLogique(st.sNom, sNom.c_str()) == 0;
            };
            if (!sNom.empty() &&
                std::none_of(tabNoms.begin() + static_cast<std::ptrdiff_t>(nDebut), tabNoms.end(), bMeme))
                tabNoms.push_back({pclElement, cl->nGetPropriete(), CXYString(sNom.c_str())});
        }
    }
    // The list may come with entries in it: 4 before and 6 after gives 2.
    return static_cast<int>(tabNoms.size() - nAvant);
}
