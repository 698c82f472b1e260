#include "modifications/menus/menu_style_change.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "elements/base/element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/appearance.h"
#include "templates/model/part_style.h"

bool CModifStyleMenu::Echange(CDocument& clDoc)
{
    const CTReference<IApparence> pclLooks = clGetApparence(m_clMenu);
    if (!pclLooks) return false;
    OnStack<CKXBuffer> clAvant;
    pclLooks->Ecrit(clAvant);
    try {
        OnStack<CKXBufferOwnerMemory> clVoulus(m_clLooks.pGetDonnees(), m_clLooks.nGetTaille());
        pclLooks->Lit(clVoulus);
    } catch (const CXError&) {
        return false;
    }
    m_clLooks.Copie(clAvant.pGetDonnees(), clAvant.nGetTailleActuelle());
    m_clMenu.ReappliqueStyle();
    CEFenetre* pclFenetre = m_clMenu.pGetFenetre();
    const CEBase* pclBarre = pclFenetre ? pclFenetre->pGetElementMenu() : nullptr;
    if (pclBarre && (&m_clMenu == pclBarre || m_clMenu.pGetParentBase() == pclBarre))
        pclFenetre->MajApresModifMenu(); // the bar may be higher now
    if (!static_cast<CDocEdite&>(clDoc).clGetContremaitre().bModificationEnCours())
        clDoc.UpdateAllViews(nullptr, m_clMenu.pCastCEOptionMenu() ? MAJ_MENU : 1);
    return true;
}

bool CModifStyleMenu::bExecute(CDocument* pclDoc, CView*)
{
    if (!Echange(*pclDoc)) return false;
    bAjouteTaille(pclDoc, m_clLooks.nGetTaille());
    return true;
}

void CModifStyleMenu::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TEXTE_STYLE_MODIFIE = 3123;
    DecritElement(TEXTE_STYLE_MODIFIE, m_clMenu, sTexte);
}
