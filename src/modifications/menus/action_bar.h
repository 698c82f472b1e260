#pragma once
// The action bar of a mobile window comes, goes, and gets other buttons.

#include "base/buffers/growable_buffer.h"
#include "base/values/variant_value.h"
#include "modifications/parts/internal_window_parts.h"

class CDocEdite;
class CDocFenetre;
class CEActionBar;
class CEFenetre;

void HabilleActionBar(CEActionBar& clBarre);    // as a new one of its window, in the looks of the window's template
void InitialiseActionBar(CEActionBar& clBarre); // the bar becomes a new one

// Each time that the action bar comes it is a new one.
class CFoncAjouteActionBar final : public CGroupeFoncUtil
{
public:
    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

private:
    struct stETAT
    {
        CSimpleBuffer clVivant, clElement;

        void Sauve(CEActionBar& clBarre);
        void Restaure(CEActionBar& clBarre) const;
    };
    stETAT m_stAvant, m_stApres;
    CTReference<ICodeDetache> m_clCode;
};

// The buttons and the zone of the action bar go with it.
class CFoncSupprimeActionBar final : public CGroupeFoncUtil
{
public:
    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

private:
    CTReference<ICodeDetache> m_clCode;
};

// The current button stays the current one, as long as it stays.
class CFoncBoutonActionBar final : public CFoncPartiesFenetre
{
public:
    // The window makes room for the bar below it, unless its whole frame changes.
    CFoncBoutonActionBar(CEActionBar& clBarre, CListeParties tabBoutons, bool bSuivent = true);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    const char16_t* pszGetNomCommande() override { return u"BoutonActionBar"; }

private:
    void Applique(CDocFenetre& clDoc);
    CEBase& pCreeSousElement(int nPosition) override;
    int nGetNbSousElements() const override;
    void EchangeSousElements(int nPosition1, int nPosition2) override;

    CEActionBar& m_clBarre;
    CAny m_clCourant; // before
    const bool m_bSuivent;
};

// Makes the bar come or go, as the window's properties now say; nothing when it is as they say.
void SynchroniseActionBar(CDocEdite& clDoc);

bool bPiloteBoutonActionBar(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue);
