#pragma once
// Changes of a dashboard: its list of widgets, and where they stand.

#include "base/values/variant_value.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/parts/internal_window_parts.h"

class CDocEdite;
class CEChampTableauDeBord;

class CFoncTableauDeBord final : public CFoncPartiesFenetre
{
public:
    CFoncTableauDeBord(CEChampTableauDeBord& clTableau, CListeParties tabWidgets);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    const char16_t* pszGetNomCommande() override { return u"TableauDeBord"; }

private:
    CEBase& pCreeSousElement(int nPosition) override;
    void EchangeSousElements(int nPosition1, int nPosition2) override;

    CEChampTableauDeBord& m_clTableau;
};

// Records what happened to the widgets between its two readings.
class CFoncModifConfigTDB final : public CFoncUtil, public CFoncSubHeritage
{
public:
    explicit CFoncModifConfigTDB(CEBase& clTableau) : m_clTableau(clTableau) {}

    void MemoriseAvant();
    bool bMemoriseApres(); // false when nothing changed
    void RendAvant() { Ecrit(&stConfigWidget::clAvant); }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"ModifConfigTDB"; }

private:
    struct stConfigWidget
    {
        CEBase* pclWidget;
        int nPropriete;
        CAny clAvant, clApres;
    };
    void Ecrit(CAny stConfigWidget::*pclValeur) const;
    void EcritAuRepos(CAny stConfigWidget::*pclValeur) const;
    void Montre(CDocument& clDoc) const;

    CEBase& m_clTableau;
    std::vector<stConfigWidget> m_tabConfig;
};

// For the selected dashboard.
bool bPiloteTableauDeBord(CDocEdite& clDoc, IPiloteCommande& clCommande, CView* pclVue);
