#pragma once
// Controls of a sheet's document, each of which stands for a style, and what the sheet says of itself.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/windows/types.h"

#include <vector>

class CEBase;
class CGabaritFile;

// The element begins as a style that the sheet doesn't have, or takes the place of the one with that identifier.
void FixeIdentiteStyle(CEBase& clElement, std::uint64_t qwFeuille = 0, DWORD dwStyle = 0);

// A new style, with the usual content of its type and the looks that the sheet gives such controls.
class CGabaritAjouteChamp final : public CGroupeFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    CGabaritAjouteChamp();                                             // for the automation
    CGabaritAjouteChamp(CEBase* pclParent, int nType, const RECT& rc); // a parent of null is the window
    ~CGabaritAjouteChamp() override;

    CEBase* pGetElement() const { return m_pclElement; } // null before it is made

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void OublieRefaire() override;

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"GabaritAjouteChamp"; }
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    CEBase* m_pclParent = nullptr;
    int m_nType = -1;
    RECT m_rc{};
    CXYString m_sNom;
    CEBase* m_pclElement = nullptr;
    std::unique_ptr<CEBase> m_pclHors; // the element, while it isn't in the window
    CTReference<ICodeDetache> m_clCode;
    int m_nIndice = -1;
};

// Whether new templates begin as this one, and whether it is protected. Undo and redo are the same exchange.
class CFoncModifInfoGabaritFile final : public CFoncUtil
{
public:
    CFoncModifInfoGabaritFile(CGabaritFile& clFeuille, bool bCreation, bool bProtege);
    ~CFoncModifInfoGabaritFile() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }

    unsigned nGetTexteDescription() override { return 4669; } // "modification du gabarit"
    const char16_t* pszGetNomCommande() override { return u"ModifieInfoGabaritChamp"; }
    bool bGetParametres(CXYString& sTexte) override;

private:
    const CTReference<CGabaritFile> m_clFeuille;
    bool m_bCreation, m_bProtege; // to set next
};

// Changes the looks that a template gives to the windows that follow it. Undo and redo are the same exchange.
class CFoncLooksGabarit final : public CFoncUtil
{
public:
    using CLooks = std::vector<std::pair<int, CAny>>; // by property

    CFoncLooksGabarit(CGabaritFile& clFeuille, CLooks tabLooks);
    ~CFoncLooksGabarit() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }

    unsigned nGetTexteDescription() override { return 2506; } // "modification de la fenêtre"

private:
    const CTReference<CGabaritFile> m_clFeuille;
    CLooks m_tabLooks; // to set next
};
