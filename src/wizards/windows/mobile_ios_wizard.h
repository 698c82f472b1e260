#pragma once
// A new window of an iOS phone: a bar for navigation, one at the bottom, and a list between them.

#include "wizards/windows/mobile_content_pages.h"
#include "wizards/windows/mobile_page_history.h"
#include "wizards/windows/mobile_wizard_base.h"

class CDocFenetre;

// What the pictures and choices of the page of bars depend on.
class CFAssFenetrePocketIOSCmdUI : public CKXDialUICmd
{
public:
    CFAssFenetrePocketIOSCmdUI();

    const int m_nBarreBas; // eBARREBAS
    const bool m_bNavigation, m_bContenu;
};

enum eBARREBAS
{
    BARREBAS_AUCUNE = 1,
    BARREBAS_ONGLETS = 2,
    BARREBAS_OUTILS = 3,
};

// The pages of a phone and those of each side of a tablet.
class CFAssFenetreIOSBase : public CFAssFenetrePocketBase
{
protected:
    CFAssFenetreIOSBase(CDocKXTemplate& clModele, CObjetFenetre& clObjet, CEFenetre& clFenetre, HWND hParent,
                        const char16_t* pszFenetre, CDocFenetre* pclDoc);

    struct stCHOIX
    {
        bool bNavigation = false;
        int nBarreBas = BARREBAS_AUCUNE;
        bool bContenu = false;

        bool bSousBarres() const { return bNavigation || nBarreBas != BARREBAS_AUCUNE; }
    };
    static constexpr int PAGE_BARRES = 2;
    static constexpr stPAGESCONTENU PAGES{4, 5, 7, 6};

    std::unique_ptr<CKXDialUICmd> pCreeUICmd() override { return std::make_unique<CFAssFenetrePocketIOSCmdUI>(); }
    void InitPageLiaison(int nPage, bool bAvant) override;
    int MajNavigationPage(int nPage, bool bAvant) override;
    void OnRemplissage() override { m_clContenu.OnRemplissage(); }
    virtual int nPageSuivanteAvant(int nPage) = 0;

    void AjouteMajImages();
    int nPageDansZone(int nPage, int nFin); // from the page of bars on; 0 for another
    void LitChoix();
    void CreeBarreBas(int nBarreBas);

    static const CFAssFenetrePocketIOSCmdUI& st(const CKXDialUICmd& cl)
    {
        return static_cast<const CFAssFenetrePocketIOSCmdUI&>(cl);
    }
    static void Montre(CKXDialUICmd& cl, bool bVisible)
    {
        cl.m_eVisible = bVisible ? CKXDialUICmd::eCHOIX::OUI : CKXDialUICmd::eCHOIX::NON;
    }
    static void Allume(const char16_t* pszImage, bool bAllume); // pale otherwise
    virtual void MajImageOutils(CKXDialUICmd& cl) { Montre(cl, st(cl).m_nBarreBas == BARREBAS_OUTILS); }
    virtual void MajImageOnglets(CKXDialUICmd& cl);
    virtual void MajInfoOnglets(CKXDialUICmd& cl) { Montre(cl, st(cl).m_nBarreBas == BARREBAS_ONGLETS); }

    CPagesContenuMobile m_clContenu;
    stCHOIX m_stChoix; // as read last

private:
    void MajBarreBas(CKXDialUICmd& cl) { DefinitEtatActivation(cl, st(cl).m_bNavigation); }
    void MajImageNavigation(CKXDialUICmd& cl) { Allume(u"Elt_ImgNavBarre", st(cl).m_bNavigation); }
    void MajImageContenu(CKXDialUICmd& cl) { Allume(u"Elt_ImgZoneContenu", st(cl).m_bContenu); }

    CHistoriquePages m_clHistorique;
};

class CFAssFenetrePocketIOS : public CFAssFenetreIOSBase
{
public:
    CFAssFenetrePocketIOS(CDocKXTemplate& clModele, CObjetFenetre& clObjet, CEFenetre& clFenetre, HWND hParent,
                          CDocFenetre* pclDoc = nullptr)
        : CFAssFenetreIOSBase(clModele, clObjet, clFenetre, hParent, u"AssFenVierge_Ios_06", pclDoc)
    {
    }

protected:
    void nInitDialogue() override;
    int nPageSuivanteAvant(int nPage) override;
    bool bLitChoixComplementaires() override;
    bool bCreationComplementaire() override;

    virtual void PrepareFenetre() { FixeOuverture(OUVERTURE_MAXIMISEE, false); }
    virtual RECT CalculeZoneContenu() { return AjusteEcran(); } // sizes the window; what the list may fill
    virtual bool bAvecBarres() const { return true; }
};

// Only the list: for an internal window that is shown at the right side of a split window on a tablet.
class CFAssFenetrePocketIOS_FIZoneContenuIPad final : public CFAssFenetrePocketIOS
{
public:
    CFAssFenetrePocketIOS_FIZoneContenuIPad(CDocKXTemplate& clModele, CDocFenetre& clDoc, HWND hParent);

protected:
    void nInitDialogue() override;
    void PrepareFenetre() override {}
    RECT CalculeZoneContenu() override;
    bool bAvecBarres() const override { return false; }
};
