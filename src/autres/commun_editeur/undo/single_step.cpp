/*
 * Runs a list of changes on a document as one step: two or more get a group of their own, opened
 * before the first and closed after the last, unless a modification is in progress already.
 */
#include "autres/commun_editeur/undo/single_step.h"

#include "autres/commun_editeur/undo/macro_group.h"
#include "autres/commun_editeur/undo/macro_pause.h"

#include <optional>

eEXECUTION eExecuteEnUnPas(CDocUndoRedo& clDoc, CView* pclVue, CListeFoncs tabFoncs, const CXYString& sDescription)
{
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    const bool bGroupe = tabFoncs.size() > 1 && !clContremaitre.bModificationEnCours();
    eEXECUTION eFait = bGroupe ? clContremaitre.DebutModification(sDescription) : eEXECUTION::FAIT;
    if (eFait != eEXECUTION::FAIT) return eFait;
    for (std::unique_ptr<CFoncUtil>& pclFonc : tabFoncs) {
        std::optional<CMembreMacro> clMembre;
        if (bGroupe && CGroupeDeMacro::bOuvert()) clMembre.emplace();
        if (eFait = clDoc.bExecuteFoncUtil(std::move(pclFonc), pclVue); eFait != eEXECUTION::FAIT) break;
    }
    // After PERDU the manager may be gone, so it isn't called.
    if (bGroupe && eFait != eEXECUTION::PERDU) clContremaitre.bFinModification();
    return eFait;
}
