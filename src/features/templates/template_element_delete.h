#pragma once
// Styles leave the document of a sheet, or are copied from it.

#include "modifications/controls/deleting_controls.h"

class CGabaritFile;

class CSuppGabarit final : public CSuppChamp
{
public:
    explicit CSuppGabarit(CListeElementsBase tabElements, bool bCoupe = false)
        : CSuppChamp(std::move(tabElements), bCoupe ? SUPPRESSION_COUPE : 0)
    {
    }
    const char16_t* pszGetNomCommande() override { return u"SupprimeSelectionGabarit"; }
};

// Nothing changes, and nothing is recorded for undo; macros tell it.
class CFenCopieGabDansPressePapier final : public CFoncUtil
{
public:
    CFenCopieGabDansPressePapier(CListeElementsBase tabElements, const CGabaritFile& clFeuille)
        : m_tabElements(std::move(tabElements)), m_clFeuille(clFeuille)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument*, CView*) override { return false; }
    bool bEnregistrable() override { return false; }
    bool bModifieDocument() override { return false; }

    void sGetDescription(CXYString& sTexte) override { sTexte.Vide(); }
    const char16_t* pszGetNomCommande() override { return u"CopieGabaritDansPressePapier"; }
    bool bGetParametres(CXYString& sTexte) override;

private:
    const CListeElementsBase m_tabElements;
    const CGabaritFile& m_clFeuille;
};
