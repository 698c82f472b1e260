#pragma once
// Controls go into a container, or back onto the window, and stay where they are seen.

#include "features/arrange/tab_order_commands.h"
#include "features/layouts/layout_property_overrides.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/selected_elements.h"
#include "modifications/parts/layout_cell_commands.h"

#include "base/values/variant_value.h"

class CDocFenetre;

bool bCacheDehors(const CEBase& clConteneur); // nobody would find again what lies beside it

// How far all that lies beside such a container goes to come in together: below those that lie there already, else to
// the upper left corner, or the nearest place where it covers nothing.
POINT ptRetourDans(const CEBase& clConteneur, CListeElementsBase tabElements);
void RameneDans(const CEBase& clConteneur, POINT ptRetour, CEBase& clElement); // only one that lies beside it

// The controls of an array stay together, but for those in other panes of the control that they go into.
void AjouteMembresIndices(CListeElementsBase& tabElements, const CEBase* pclCible);

class CFoncAssoParent final : public CFoncUtil
{
public:
    CFoncAssoParent() = default; // for the automation
    // A target of null is the window. What the user asked for is described by the target's kind; what is only a step of
    // another change isn't.
    CFoncAssoParent(CListeElementsBase tabSelection, CEBase* pclCible, bool bExplicite = true);
    CFoncAssoParent(CEBase& clElement, CEBase* pclCible);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    struct stDEPLACE
    {
        CEBase* pclElement;
        CEBase* pclParent;                 // before
        int nIndice;                       // in the parent that it has left last
        CAny clVoletsAvant, clVoletsApres; // the panes that show it, if it is shown in several
    };

    bool bResoutCible();
    bool bAccepte(const CEBase& clElement) const;
    CListeElementsBase tabChoisitElements() const;
    void Associe(CDocFenetre& clDoc, stDEPLACE& st);

    // Where a layout that isn't shown has an element, and the container that it leaves.
    struct stPLACEVUE
    {
        CEBase* pclElement;
        std::uint64_t qwAgencement;
        const CEBase* pclQuitte;
        bool bPartagee; // the element has no place of its own there
        RECT rc, rcDansQuitte, rcQuitte;
        RECT rcIci; // in its new container, in the layout that is shown
    };
    // With what is anchored in them.
    static CListeSubAgencement tabLitPlaces(CEFenetre& clFenetre, CListeElementsBase tabElements);
    std::vector<stPLACEVUE> tabLitPlacesVues(CEFenetre& clFenetre, const CListeElementsBase& tabElements) const;
    CListeSubAgencement tabDissociePartagees(CEFenetre& clFenetre, std::vector<stPLACEVUE>& tab) const;
    void AjouteRevenus(CEFenetre& clFenetre, std::vector<stPLACEVUE>& tab) const;
    void GardePlacesVues(CEFenetre& clFenetre, std::vector<stPLACEVUE> tab) const;
    static void RetientPlace(CEFenetre& clFenetre, const stPLACEVUE& st);
    static bool bRendPlace(CEFenetre& clFenetre, CEBase& clElement);
    RECT rcQuitte(const CEBase& clConteneur) const; // the room of its control; none for one that the target lies in

    void MontreSelection(CDocFenetre& clDoc);

    CListeElementsBase m_tabSelection;
    CEBase* m_pclCible = nullptr;
    CCelluleAccueil m_clAccueil; // a new group, for an empty pane of a ribbon
    bool m_bExplicite = false;
    POINT m_ptRetour{}; // by so much, what lies outside the target comes into it
    std::vector<stDEPLACE> m_tabDeplaces;
    CListeSubAgencement m_tabPlaces, m_tabPlacesApres; // kept by the layouts; in a toolbar none are
    CGeometrieSauvee m_clGeometrie;
    COrdreDeplaces m_clOrdre;
};
