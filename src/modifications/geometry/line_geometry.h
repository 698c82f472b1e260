#pragma once

#include "autres/commun_editeur/undo/command_objects.h"
#include "editing/trackers/shape_tracker.h"

class CEForme;

// Gives a line other ends, or another band. Undo and redo are the same exchange.
class CChangePosTailleLigne : public CFoncUtil
{
public:
    CChangePosTailleLigne(CEForme& clForme, const CQuadrilatere& tabCoins) : m_pclForme(&clForme), m_tabCoins(tabCoins)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void SurRefus(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"ChangeTailleLigne"; }
    bool bGetParametres(CXYString& sTexte) override;

private:
    CEForme* m_pclForme;
    CQuadrilatere m_tabCoins; // to set next
};
