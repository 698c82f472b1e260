/*
 * Ties a colour list to a dialog field: popup actions go to the list, and a selection calls the
 * subscribers back, then propagates added colours.
 */
#include "dialogs/fields/colour_combo.h"

CKXDialComboCouleur::CKXDialComboCouleur(const CXYString& sNom, IKXDialChamp* pclParent, DWORD dwOptions)
    : CKXDialChamp(sNom, pclParent), m_clOption(sNom, dwOptions)
{
}

CKXDialChamp::tACTIONS CKXDialComboCouleur::pGetTableActions()
{
    static const CActions s_cl(
        CKXDialChamp::pGetTableActions(),
        {{u"OnSelectCouleur", &CKXDialComboCouleur::OnSelectCouleur, &CKXDialChamp::bConcerneContexte}});
    return s_cl;
}

bool CKXDialComboCouleur::bTraiteActionSpecifique(const char16_t* pszAction, IKXDialChamp_ValidContext* pclContexte)
{
    // Without a context the action is taken up; with one, it must come from the popup and concern
    // this field.
    if (pclContexte && !(pclContexte->bDansPopup() && bConcerneContexte(*pclContexte))) return false;
    return bTraiteActionPopupCouleur(pGetFenetre(), pszAction);
}

void CKXDialComboCouleur::OnSelectCouleur()
{
    nAppelleCallBacks(m_tabSurChoix, this);
    m_clOption.PropageCouleursAjoutees();
}
