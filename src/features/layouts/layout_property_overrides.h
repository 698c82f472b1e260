#pragma once
// Dissociating a group of properties: from then on each layout of the window has its own values of them.

#include "base/values/variant_value.h"
#include "modifications/common/selected_elements.h"

class CEFenetre;

// A property of an element in one layout.
struct STSubAgencementPourUndo
{
    CEBase* pclElement = nullptr;
    int nId = -1;
    CAny clValeur; // empty until read
    std::uint64_t qwAgencement = 0;
    int nGroupe = -1; // the first property of its group
};
using CListeSubAgencement = std::vector<STSubAgencementPourUndo>;

class CFoncSurchargePropChampAgencement : public CTFoncSelection<CFoncUtil>
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    // Each layout begins with the value that it shows, unless one is given.
    CFoncSurchargePropChampAgencement(CListeElementsBase tabElements, int nId, CListeSubAgencement tabDonnees = {})
        : CTFoncSelection(std::move(tabElements)), m_tabDonnees(std::move(tabDonnees)), m_nId(nId)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    unsigned nGetTexteDescription() override { return 24191; } // "Dissociation de propriétés"
    const char16_t* pszGetNomCommande() override { return u"SurchargePropChampAgencement"; }
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;

    // Adds a record for each layout and each property of the group that an element still shares, and for the places and
    // sizes of what is anchored in one that gets its own size. False without layouts, and for a property that has no
    // group.
    static bool bPrepareSurcharges(CEFenetre& clFenetre, std::span<CEBase* const> tabElements, int nId,
                                   CListeSubAgencement& tab);
    // What the layouts keep of the group for the elements.
    static CListeSubAgencement tabLitSurcharges(CEFenetre& clFenetre, std::span<CEBase* const> tabElements, int nId);
    // The layouts take the values. An empty one is first read: with bSelection in its own layout, else in the current.
    static void AppliqueSurcharges(CEFenetre& clFenetre, CListeSubAgencement& tab, bool bSelection);
    static void AnnuleSurcharges(CEFenetre& clFenetre, const CListeSubAgencement& tab);
    // Groups of which every layout still has the recorded values are shared again, and leave the list for the one that
    // is answered; not those that follow what has a size of its own.
    static CListeSubAgencement ReassocieProprietesIdentiques(CEFenetre& clFenetre, CListeSubAgencement& tab);
    // At once, and not to be undone. False outside a window, and for a property that has no group.
    static bool bDissocieProprieteElement(CEBase* pclElement, int nId, bool bSelection);

    // Of the selected elements that could have the property for themselves: how many do.
    static constexpr int ETAT_SANSOBJET = -1, ETAT_AUCUN = 0, ETAT_TOUS = 1, ETAT_CERTAINS = 2;
    static int nEtatSurchargeSelection(CView* pclVue, int nId);
    // Elements that may have values of their own and, unless the property is -1, still share it.
    static CListeElementsBase FiltreElementsSurchargeables(std::span<CEBase* const> tabElements, int nId);

private:
    CListeSubAgencement m_tab, m_tabDonnees;
    int m_nId;
};
