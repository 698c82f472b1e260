#include "dialogs/runtime/dialog_control_controllers.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/editor_options.h"
#include "templates/dialogs/template_list_holder.h"
#include "templates/model/template_manager.h"

namespace {
constexpr const char16_t* POPUP = u"PopupListeGabaritEx";

class CFEnumGabaritPopup final : public CKXDialChamp,
                                 public CImplAddRefRelease<IEnumGabaritCombo>,
                                 private IEnumGabaritFICallBack
{
public:
    void SetNomCombo(const CXYString& sCombo, IKXDialChamp& clParent) override
    {
        m_sCombo = sCombo;
        clParent.AjouteChampFils(*this);
        pGetListe()->ApercuFenetreExemple(); // unless the dialog chooses something else
    }
    IEnumGabaritFI* pGetListe() override { return m_clListe.pGetEnumFI(); }

protected:
    tACTIONS pGetTableActions() override;
    void OnFinDialogue(int) override { pGetListe()->ArreteApercus(); }

private:
    void OnClic(const CNomEdition& clGabarit, const CXYString&) override
    {
        if (pGetListe()->nGetModeVue() == 0) Choisit(clGabarit);
    }
    void OnDoubleClic(const CNomEdition& clGabarit, const CXYString&) override { Choisit(clGabarit); }
    void OnClicVue(const CNomEdition& clGabarit, const CXYString&) override { Choisit(clGabarit); }

    void OnOuvre();
    void OnFerme();
    std::vector<stLIGNEGABARIT> tabLitCombo() const;
    void Choisit(const CNomEdition& clGabarit);

    CXYString m_sCombo;
    CControleListeGabarits m_clListe{u"FIListeGabarit"};
};

const int s_nFabrique = (
    CGabaritManager::s_pfnCreeCombo =
        [] { return CTReference<IEnumGabaritCombo>(clCreeCompte<CFEnumGabaritPopup>().pclGet()); },
    0);

CKXDialChamp::tACTIONS CFEnumGabaritPopup::pGetTableActions()
{
    using C = CFEnumGabaritPopup;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(), {{u"OnOuvreComboPopupListeGabarit", &C::OnOuvre},
                                                                  {u"OnFermeComboPopupListeGabarit", &C::OnFerme}});
    return s_cl;
}

// A row without a template, such as "none", belongs to the group of the next row.
std::vector<stLIGNEGABARIT> CFEnumGabaritPopup::tabLitCombo() const
{
    std::vector<stLIGNEGABARIT> tab;
    for (int i = 1; i <= nListeNombre(m_sCombo); ++i) {
        const CNomEdition clNom = CNomEdition::clDepuisTexte(sLitPropChaineChampInd(m_sCombo, i, PROP_VALEUR));
        stLIGNEGABARIT st{
            pGetGabaritManager()->clGetListe().pChercheOuCreeElement(clNom, sLitValeurChampInd(m_sCombo, i))};
        st.clCouleur = static_cast<COLORREF>(nLitPropEntierChampInd(m_sCombo, i, PROP_COULEURFOND));
        st.nEtat = nLitPropEntierChampInd(m_sCombo, i, PROP_ETAT);
        st.sLigne = sLitPropChaineChampInd(m_sCombo, i, PROP_VALEUR);
        tab.push_back(std::move(st));
    }
    int nCategorie = CEnumGabaritItem::AUTRE;
    for (std::size_t i = tab.size(); i-- > 0;)
        if (tab[i].nCategorie == CEnumGabaritItem::SANS_FICHIER)
            tab[i].nCategorie = nCategorie;
        else
            nCategorie = tab[i].nCategorie;
    return tab;
}

void CFEnumGabaritPopup::OnOuvre()
{
    IEnumGabaritFI& clListe = *pGetListe();
    CXYString sChoisi;
    int nChoisi = 0; // the row for none has no value
    {
        const CGardeContexteChamp clGarde(*this); // the combo belongs to the dialog behind the popup
        clListe.SetListeGabarits(tabLitCombo());
        sChoisi = sListeSelectionEtIndice(m_sCombo, nChoisi);
    }
    clListe.SetCallBack(this);
    if (const int nMode = nGetPopupGabaritMode(); nMode >= 0) clListe.SetModeVue(nMode);
    m_clListe.OuvreFenetreInterne();
    if (nChoisi > 0) clListe.bSelectionneGabarit(CNomEdition::clDepuisTexte(sChoisi));
}

void CFEnumGabaritPopup::OnFerme()
{
    FixePopupGabaritMode(pGetListe()->nGetModeVue());
    pGetListe()->ArreteApercus();
}

void CFEnumGabaritPopup::Choisit(const CNomEdition& clGabarit)
{
    {
        const CGardeContexteChamp clGarde(*this);
        const CXYString sValeur = clGabarit.sNom.bEstVide() ? CXYString() : clGabarit.sAjouteSuffixeProduit();
        for (int i = 1; i <= nListeNombre(m_sCombo); ++i)
            if (sLitPropChaineChampInd(m_sCombo, i, PROP_VALEUR) == sValeur || (sValeur.bEstVide() && i == 1)) {
                nListeSelectionne(m_sCombo, i);
                if (!sValeur.bEstVide()) break;
            }
    }
    FermeFenetre(POPUP);
}
} // namespace
