#pragma once
// Combos that show one binding, and open a popup with the tree to choose another.

#include "binding/dialogs/binding_tree.h"
#include "binding/dialogs/link_chain_editor.h"
#include "dialogs/runtime/dialog_control_controllers.h"

class CComboPopupElementLiaison : public CKXDialChamp
{
public:
    using FREMPLIT = std::function<void(CArbreElementLiaison&)>;
    using FRAPPEL = std::function<void(CComboPopupElementLiaison&)>;

    CComboPopupElementLiaison(const CXYString& sCombo, CGestionElementLiaison& clGestion, IKXDialChamp* pclParent);

    // ---- Before the popup is first opened
    void SetContexte(FREMPLIT fRemplit) { m_fRemplit = std::move(fRemplit); } // fills the tree at each opening
    void FixePrefixeEnumerateur(const CXYString& sPrefixe)
    {
        m_sEnumerateur = sPrefixe;
    } // an array that is gone through
    void AjouteSurValidation(FRAPPEL f)
    {
        m_tabSurValidation.push_back(std::move(f));
    } // something that exists, or none
    void AjouteSurFermeture(FRAPPEL f) { m_tabSurFermeture.push_back(std::move(f)); }
    CArbreElementLiaison& clGetArbre() { return m_clArbre; }

    // ---- Value
    virtual bool bAfficheValeur(const CXYString& sValeur); // false: the value names something that doesn't exist
    bool MajAffichage();                                   // shows that there is no value; true
    CXYString sGetValeur() const;
    bool bGetTexteValeur(CXYString& sValeur); // from anywhere, the popup too; false for none
    CPtrElementLiaison pGetElementSelection();
    bool bASelection() const;
    void Vide();

protected:
    tACTIONS pGetTableActions() override;
    virtual void SelectionneValeur(const CXYString& sValeur) { m_clArbre.bSelectionneLiaison(sValeur); }
    virtual void MajBoutons();
    // Shows a text for a value; what is looked up is the path, or else the value.
    bool bAffiche(const CXYString& sTexte, const CXYString& sValeur, const CXYString& sChemin = {});
    void DonneValeur(const CXYString& sValeur); // to be taken when the popup is accepted

    const CXYString m_sCombo;
    CGestionElementLiaison& m_clGestion;
    CArbreElementLiaison m_clArbre;

private:
    void OnSelection();
    void OnDeroulement() { m_clArbre.OnDeroulement(); }
    void OnModifIndice();
    void OnOuvre();
    void OnFerme();
    void Appelle(const std::vector<FRAPPEL>& tab);

    FREMPLIT m_fRemplit;
    CXYString m_sEnumerateur, m_sAvant, m_sChoix;
    std::vector<FRAPPEL> m_tabSurValidation, m_tabSurFermeture;
};

// Only for what the code declares.
class CComboPopupVariable : public CComboPopupElementLiaison
{
public:
    using CComboPopupElementLiaison::CComboPopupElementLiaison;
    bool bAfficheValeur(const CXYString& sValeur) override;
};

// A combo that also offers items which links of the database lead to.
class CComboPopupChainette : public CComboPopupElementLiaison, public IGestionChainette
{
public:
    CComboPopupChainette(const CXYString& sCombo, CGestionElementLiaison& clGestion, IKXDialChamp* pclParent)
        : CComboPopupElementLiaison(sCombo, clGestion, pclParent), m_clChainette(*this, clGestion)
    {
    }
    void FixeChainetteAutorisee(bool bAutorisee) { m_bAutorisee = bAutorisee; }
    bool bValeurEstChainette() const;
    bool bAfficheValeur(const CXYString& sValeur) override;

protected:
    tACTIONS pGetTableActions() override;
    void SelectionneValeur(const CXYString& sValeur) override;
    void MajBoutons() override;

    void ActiveChampHote(const char16_t* pszChamp) override;
    void ActiveBase() override {}
    void NotifieRubriqueBase() override {}
    void NotifieRubrique(CComboElementLiaison&, CComboElementLiaison&) override {}
    bool bGetRubriqueBase(CXYString& sRubrique) override;
    bool bGetFichierBase(CXYString& sFichier) override;
    void AfficheErreurCleComposee(const CXYString&, const CXYString&) override {}

private:
    template <void (CEditeurChainette::*pfn)()>
    void Lien();
    void OnCle() { MajBoutons(); }
    void MontreLiens(bool bMontre);
    bool bGetBase(CXYString* psFichier, CXYString* psRubrique);

    bool m_bAutorisee = false;
    CEditeurChainette m_clChainette;
};

// "Commande.NumClient -> Client.Nom (NumClient)"; the last item by itself, too.
CXYString sConstruitTexteChainette(const CXYString& sLien, CXYString* psDernier = nullptr);

// ---- What popups offer, below "none" -------------------------------------------------------------------------------

void InstalleRemplissageRacinesRequetes(CComboPopupElementLiaison& clPopup); // the analysis and queries
void InstalleRemplissageToutesRacines(CComboPopupElementLiaison& clPopup);   // and variables
void InstalleRemplissageVariables(CComboPopupElementLiaison& clPopup);
// Only the present binding: the value of a control of the dialog (the second one, if it is named), or a text.
void InstalleRemplissageElementCourant(CComboPopupElementLiaison& clPopup, const CXYString& sChamp,
                                       const CXYString& sSecondChamp = {});
void RemplitElementCourant(CArbreElementLiaison& clArbre, const CXYString& sTexte);
void InstalleRemplissageTexteCourant(CComboPopupElementLiaison& clPopup, const CXYString& sTexte);
