#pragma once
// What the wizards of new mobile windows share: the name that follows the title, the size that the device leaves, bars.

#include "objects/platforms/mobile_platform_rules.h"
#include "templates/model/template_name.h"
#include "wizards/base/creation_wizard.h"

class CDocFenetre;

class CFAssFenetrePocketBase : public CFAssCreation, public IAssistantFenetre
{
public:
    // With a document, what is made can be undone there.
    CFAssFenetrePocketBase(CDocKXTemplate& clModele, CObjetFenetre& clObjet, CEFenetre& clFenetre, HWND hParent,
                           const char16_t* pszFenetre, CDocFenetre* pclDoc = nullptr);

    bool bOuvre() override { return nOuvreModal() == DIALOGUE_VALIDE; }
    bool bApplique() override { return bAppliqueModifications(); }
    CXYString sGetNom() override { return sGetNouveauNom(); } // of the window, not of this one
    void FixeGabarit(const CNomEdition& clGabarit, int nMiseEnPage) override
    {
        m_clGabarit = clGabarit;
        m_nMiseEnPage = nMiseEnPage;
    }

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    int nVerifieNomElement(CEBase& clElement, CXYString* psNom = nullptr) override;
    int MajNavigationPage(int nPage,
                          bool bAvant) override; // the last page: a name that can't be taken is proposed anew
    void InitPageLiaison(int nPage, bool bAvant) override;
    bool bTerminerAutorise(int nPage) override { return nPage != 1; }

    virtual void OnRemplissage() {} // where the rows of a list come from has changed

    // ---- For the wizards of each system
    CEFenetre& clGetFenetre() const { return m_clFenetre; }
    CObjetFenetre& clGetObjet() const { return m_clObjet; }
    const CFenPlateformeMobile& clGetRegles() const;
    IPlateforme& clGetAppareil() const { return clGetRegles().clGetDescription(); }
    // The window fills the screen of the device, between its bars: what is free inside.
    RECT AjusteEcran();
    RECT ActiveBarreAction(); // what is free with a bar of actions for a title
    void FixeOuverture(int nMode, bool bBarreTitre);
    CEBase& clAjouteOnglets(const RECT& rc);                                // a tab control that fills it
    CEBase* pAjouteOptionMenu(const CXYString& sLibelle, int nIndice = -1); // at the end; null when the menu is full
    CXYString sTexteLangueFenetre(UINT nIdTexte) const;                     // of a text that is there in each language

    CDocKXTemplate& m_clModele;
    CNomEdition m_clGabarit; // chosen before; may be empty
    int m_nMiseEnPage = 0;
    CXYString m_sNomPrecedent; // without the prefix of windows

private:
    void OnNom();
    void OnTitre() {} // the name follows when the last page shows it
    CXYString sGetTitre();
    CXYString sNomDepuisTitre();
    CXYString sNomUnique(const CXYString& sNom) const; // the name itself when it can be taken
    CXYString sSansPrefixe(const CXYString& sNom) const;

    CObjetFenetre& m_clObjet;
    CEFenetre& m_clFenetre;
    bool m_bNomSaisi = false;
};

// Opening modes of a mobile window.
constexpr int OUVERTURE_AVECMENU = 1, OUVERTURE_MAXIMISEE = 2, OUVERTURE_CENTREE = 5;
constexpr int LARGEUR_ZONEGAUCHE = 300; // of a split window on a tablet; the other side begins one pixel further

// A wizard joins the rules of its platform from its own source.
template <class C>
std::unique_ptr<IAssistantFenetre> pNouvelAssistantFenetre(CDocKXTemplate& clModele, CObjetFenetre& clObjet,
                                                           CEFenetre& clFenetre, HWND hPrincipale)
{
    return std::make_unique<C>(clModele, clObjet, clFenetre, hPrincipale);
}
