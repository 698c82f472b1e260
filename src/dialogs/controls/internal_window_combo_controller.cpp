#include "dialogs/controls/internal_window_combo_controller.h"

CFDCComboAttFenetreInterne::CFDCComboAttFenetreInterne(const CXYString& sNom, int nPropriete, IKXDialChamp* pclParent,
                                                       FRAPPEL fSurAjout)
    : CKXDialChamp(sNom, pclParent), m_clCombo(nPropriete, sNom), m_fSurAjout(std::move(fSurAjout))
{
}

CFDCComboAttFenetreInterne::tACTIONS CFDCComboAttFenetreInterne::pGetTableActions()
{
    using C = CFDCComboAttFenetreInterne;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnChangeFenetreInterne", &C::OnChange, &C::bConcerneContexte},
                                {u"OnInitPopupListeBrowseFenetreInterne", &C::OnInitPopup, &C::bConcerneContexte},
                                {u"OnFermePopupListeBrowseFenetreInterne", &C::OnFermePopup, &C::bConcerneContexte},
                                {u"OnAffichePopupListeBrowseFenetreInterne", &C::OnAffiche, &C::bConcerneContexte},
                                {u"OnAfficheLigneBFI", &C::OnAfficheLigne, &C::bConcerneContexte},
                                {u"OnFiltreBFI", &C::OnFiltre, &C::bConcerneContexte}});
    return s_cl;
}

void CFDCComboAttFenetreInterne::OnChange()
{
    const bool bAjoutee = m_clCombo.bGereChangement();
    for (const FRAPPEL& f : std::vector(m_tabSurChangement)) f(*this); // a callback may add others
    if (bAjoutee) m_fSurAjout(*this);
}

void CFDCComboAttFenetreInterne::OnInitPopup()
{
    if (!m_clPopup) m_clPopup.emplace(m_clCombo.clGetFenetres()).Remplit();
}

void CFDCComboAttFenetreInterne::OnFiltre()
{
    if (m_clPopup) m_clPopup->Recherche();
}

void CFDCComboAttFenetreInterne::OnAfficheLigne()
{
    if (m_clPopup) m_clPopup->AfficheLigne();
}

void CFDCComboAttFenetreInterne::OnAffiche()
{
    if (m_clPopup) m_clPopup->CalculeImage();
}
