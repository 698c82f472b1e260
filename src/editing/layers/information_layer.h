#pragma once
// Shows what the drawing of a window doesn't tell: outlines, names, groups, what its target lacks.

#include "editing/layers/layers.h"
#include "elements/base/hit_test.h"
#include "platform/mfc/gdi.h"

#include <optional>
#include <span>

class CEBaseCommun;
class IContextePeinture;
class IFilterFoncEd;
struct stDescTrait;

constexpr DWORD ETAT_MARQUE = 0x1000000; // of an element: orange corners

// The kinds of information, one bit each. Those without a drawing here belong to derived layers.
constexpr DWORD INFO_CONTOURS = 0; // outlines and marks of states, whatever is switched on
constexpr DWORD INFO_SURFACES = 0x1;
constexpr DWORD INFO_CADRES = 0x2; // with the outlines: those of every element
constexpr DWORD INFO_NOMS = 0x4;
constexpr DWORD INFO_ORDRENAVIGATION = 0x8;
constexpr DWORD INFO_ANCRAGES = 0x10;
constexpr DWORD INFO_GROUPES = 0x20;
constexpr DWORD INFO_ANCRAGESZONES = 0x40;
constexpr DWORD INFO_GRILLE = 0x80;
constexpr DWORD INFO_MARQUESTAILLE = 0x100;
constexpr DWORD INFO_CADREEDITION = 0x400; // around the one element that is edited
constexpr DWORD INFO_FILTRE = 0x1000;      // what the targets lack
constexpr DWORD INFO_COINS = 0x2000;       // with the outlines: corner marks where there is none
constexpr DWORD INFO_MARQUESGABARIT = 0x4000;
constexpr DWORD INFO_DEBORDEMENTS = 0x8000;
constexpr DWORD INFO_PLAN = 0x10000;
constexpr DWORD INFO_MARQUESMODELES = 0x20000; // what templates brought
constexpr DWORD INFO_MARQUESETAT = 0x40000;

class CCalqueInfo : public CCalque
{
public:
    explicit CCalqueInfo(CWnd* pclVue);
    ~CCalqueInfo() override;

    // Shows what the container holds; of another element the container that holds it.
    void SetElement(CElementSelection* pclElement);
    // What the window's targets can do; without it nothing is marked as missing.
    void FixeFiltreFonc(const CTReference<IFilterFoncEd>& clFiltre);

    // While something is dragged nothing moves, unless the document changes or a pane opens: where the elements of the
    // container lie is found once, until that is forgotten.
    const CRechercheSousPoint& clRetientPlaces(const CElementSelection& clConteneur);
    void OubliePlaces() { m_clPlaces.reset(); }
    // Calls the function with each element of the container, its place, and whether it holds others.
    template <class F>
    void PourChaqueEnfant(const CElementSelection& clConteneur, const F& f) const
    {
        if (m_clPlaces && &m_clPlaces->clGetConteneur() == &clConteneur) {
            for (const auto& st : m_clPlaces->tabGetEnfants()) f(*st.pclElement, st.rc, st.bParent);
            return;
        }
        stPOSITIONPARCOURS stPosition;
        while (CElementSelection* pcl = clConteneur.pEnfantSuivant(stPosition))
            f(*pcl, pcl->GetRect(), pcl->nGetNbEnfants() > 0);
    }

    DWORD dwGetInfos() const { return m_dwInfos; }
    void AjouteInfo(DWORD dwInfos); // redraws the view, as RetireInfo does
    void RetireInfo(DWORD dwInfos);
    void FixeInfos(DWORD dwInfos); // only this information is shown

    void DessineCalque(CDC* pclDC, bool bMetAJour) override { Dessine(pclDC, bMetAJour); }
    void Dessine(CDC* pclDC, bool bMetAJour);

protected:
    virtual std::span<const DWORD> pGetListeInfos() const = 0; // what is drawn, in this order
    virtual void AjusteNom(CElementSelection* pclElement, CXYString& sNom) = 0;

    virtual void PrepareDessin(CDC*) {}
    virtual void DessineInfo(DWORD dwInfo, CDC* pclDC);                        // derived layers may know more kinds
    virtual bool bDessineBandeEtat(CDC*, CElementSelection*) { return false; } // true: done, as for bDessineContour
    virtual bool bDessineContour(CDC*, CElementSelection*) { return false; }
    virtual void DessineHachures(CDC* pclDC);
    virtual void DessineOrdreNavigation(CDC*) {}
    virtual void DessineAncrages(CDC*) {}
    virtual void DessineAncragesZones(CDC*) {}
    virtual void DessineGrille(CDC*) {}
    virtual void DessineMarquesTaille(CDC*) {}
    virtual void DessineMarquesGabarit(CDC*) {}
    virtual void DessineDebordements(CDC*) {}
    virtual void DessinePlan(CDC*) {}
    virtual void DessineMarquesModeles(CDC*) {}
    virtual RECT GetRectEnglobant(CElementSelection* pclElement) const;
    virtual void DessineMarqueContour(CDC* pclDC, CElementSelection* pclElement, const RECT& rc);
    virtual bool bAfficheElement(const CElementSelection* pclElement) const;
    virtual bool bParcourtEnfants(const CElementSelection* pclElement) const;

    // An element in the part of the view that is drawn: containers before what is inside, lower elements first.
    struct stVU
    {
        CElementSelection* pclElement;
        RECT rc;       // as it is drawn
        bool bAffiche; // elements that aren't shown can have marks too
    };
    // Calls the function with each that is shown, and its rectangle.
    template <class F>
    void PourChaqueVisible(const F& f) const
    {
        for (const stVU& st : m_tabVus)
            if (st.bAffiche) f(st.pclElement, st.rc);
    }
    RECT GetRectZoom(const CElementSelection& clElement, int nElargissement) const;
    // A text in a box, in the middle of the rectangle. Nothing for an empty one.
    static void DessineEtiquette(CDC* pclDC, const RECT& rc, const char16_t* pszTexte);
    void DessineCoins(CDC* pclDC, const RECT& rc, int nLongueur, const stDescTrait& stTrait);
    // The element as it would look, and that under a hatch of the colour. Scaled looks aren't drawn: they would hide
    // the real ones.
    void MarqueElement(CDC* pclDC, CElementSelection* pclElement, const RECT& rc) const;
    void DessineElementFiltre(CDC* pclDC, CElementSelection* pclElement, const RECT& rc, COLORREF cl);

    CElementSelection* m_pclRacine = nullptr;
    CElementSelection* m_pclElementSeul = nullptr; // when what was given is no container
    CBrush m_clHachures;

private:
    struct stINFO;
    static const stINFO s_tabInfos[];

    void DessineContours(CDC* pclDC);
    void RassembleVus(const CDC& clDC, const CElementSelection& clConteneur, std::vector<stVU>& tabVus) const;
    void DessineContourElement(CDC* pclDC, CElementSelection* pclElement, const RECT& rc);
    void DessineBandeEtat(CDC* pclDC, const RECT& rc);
    template <class F>
    void DessineTextes(CDC* pclDC, const F& sTexte);
    void DessineNoms(CDC* pclDC);
    void DessineGroupes(CDC* pclDC);
    void DessineCadreEdition(CDC* pclDC);
    void DessineFiltreFonc(CDC* pclDC);
    void DessineEnfantsFiltres(CDC* pclDC, CElementSelection* pclConteneur, COLORREF cl);
    void DessineMarquesEtat(CDC* pclDC);

    std::vector<stVU> m_tabVus; // below the root, while the layer is drawn: large windows are walked once for all kinds
    std::optional<CRechercheSousPoint> m_clPlaces;
    DWORD m_dwInfos = 0;
    CTReference<IFilterFoncEd> m_clFiltre;
    CTReference<IContextePeinture> m_clTraits; // on the device context being drawn on, once needed
};
