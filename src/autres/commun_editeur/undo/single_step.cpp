#include "autres/commun_editeur/undo/single_step.h"

eEXECUTION eExecuteEnUnPas(CDocUndoRedo& clDoc, CView* pclVue, CListeFoncs tabFoncs, const CXYString& sDescription)
{
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    const bool bGroupe = tabFoncs.size() > 1 && !clContremaitre.bModificationEnCours();
    eEXECUTION eFait = bGroupe ? clContremaitre.DebutModification(sDescription) : eEXECUTION::FAIT;
    if (eFait != eEXECUTION::FAIT) return eFait;
    for (std::unique_ptr<CFoncUtil>& pclFonc : tabFoncs)
        if (eFait = clDoc.bExecuteFoncUtil(std::move(pclFonc), pclVue); eFait != eEXECUTION::FAIT) break;
    if (bGroupe && eFait != eEXECUTION::PERDU) clContremaitre.bFinModification();
    return eFait;
}
