#pragma once

#include "features/layouts/layout_property_overrides.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "objects/layouts/layout.h"

class CDocEdite;

void RafraichitAgencements(CDocEdite& clDoc); // the document's frames show what the layouts have become

// Adds one layout, or two: a window never has a single one. The layouts are in the window, or else kept here.
class CFoncListeAgencements : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    CAgencementEd* pGetAgencement() const { return m_clAgencement.pclGet(); } // once it has run

protected:
    bool bRetire(CDocument* pclDoc, std::uint64_t qwAMontrer);
    bool bRemet(CDocument* pclDoc); // and shows it

    CTReference<CAgencementEd> m_clAgencement, m_clAutre;

private:
    int m_nIndice = -1, m_nIndiceAutre = -1;
};

// A new layout, like the window as it is. The first time, what the window was becomes one, too.
class CFoncAjouteAgencementEd : public CFoncListeAgencements
{
    DECLARE_CLASSE_RUNTIME(CFoncListeAgencements)

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView*) override { return bRemet(pclDoc); }
    unsigned nGetTexteDescription() override { return 24189; } // "Ajout d'un agencement"
    const char16_t* pszGetNomCommande() override { return u"AjouteConfigIHM"; }

private:
    std::uint64_t m_qwAvant = 0;
};

// All layouts share a group of properties again, with the values of the current one.
class CFoncAnnuleSurchargePropChampAgencement : public CTFoncSelection<CFoncUtil>, public CFoncSubHeritage
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    CFoncAnnuleSurchargePropChampAgencement(CListeElementsBase tabElements, int nId)
        : CTFoncSelection(std::move(tabElements)), m_nId(nId)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    unsigned nGetTexteDescription() override { return 24192; } // "Annulation de la dissociation de propriétés"
    const char16_t* pszGetNomCommande() override { return u"AnnuleSurchargePropChampAgencement"; }
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;

private:
    void Reassocie(CDocEdite& clDoc);

    CListeSubAgencement m_tab;
    int m_nId;
};
