#include "templates/dialogs/template_list_holder.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "templates/model/template_manager.h"

IEnumGabaritFI* CControleListeGabarits::pGetEnumFI()
{
    if (!m_clListe) m_clListe = pGetGabaritManager()->pCreeEnumGabaritFI();
    return m_clListe.pclGet();
}

void CControleListeGabarits::OuvreFenetreInterne()
{
    IEnumGabaritFI* pclListe = pGetEnumFI();
    if (!pclListe) return;
    pclListe->PrepareFenetreInterne();
    nFenetreInterneChange(m_sChamp, pclListe->pszGetNomFenetre());
}

void CControleListeGabarits::AttacheCombo(IKXDialChamp& clParent)
{
    if (!m_clCombo) m_clCombo = pGetGabaritManager()->pCreeEnumGabaritCombo();
    if (m_clCombo) m_clCombo->SetNomCombo(m_sChamp, clParent);
}

void CControleListeGabarits::RemplitCombo(const CListeGabarits& tabGabarits) const
{
    for (const auto& clItem : tabGabarits)
        AjouteElementListeTexteValeurChaine(m_sChamp, clItem->sGetNomAffiche(), nullptr,
                                            clItem->GetNomGabarit().sAjouteSuffixeProduit());
}

void CControleListeGabarits::AjouteElement(const CXYString& sTexte) const
{
    AjouteElementListeTexteValeurChaine(m_sChamp, sTexte, nullptr, u"");
}

CNomEdition CControleListeGabarits::GetGabaritChoisi() const
{
    return CNomEdition::clDepuisTexte(sListeValeurSelectionnee(m_sChamp));
}
