#pragma once

#include "autres/commun_editeur/undo/command_sequences.h"
#include "features/layouts/layout_dissociation.h"
#include "features/layouts/room_in_other_layouts.h"
#include "objects/layouts/layout.h"

#include <cstdint>
#include <utility>
#include <vector>

// A step behind those that make and size controls: only then is known what the other layouts have to make room for.
class CFoncVenus final : public CFoncUtil
{
public:
    explicit CFoncVenus(std::vector<CEBase*> tabNouveaux, CGrandis tabGrandis = {})
        : m_tabNouveaux(std::move(tabNouveaux)), m_tabGrandis(std::move(tabGrandis))
    {
    }
    const std::vector<CEBase*>& tabGetNouveaux() const { return m_tabNouveaux; }
    const CGrandis& tabGetGrandis() const { return m_tabGrandis; }
    bool bExecute(CDocument*, CView*) override { return true; }
    bool bAnnule(CDocument*, CView*) override { return true; }
    void sGetDescription(CXYString& sTexte) override { sTexte.Vide(); }

private:
    const std::vector<CEBase*> m_tabNouveaux;
    const CGrandis m_tabGrandis;
};

// A change that may bring what has its place in the other layouts already, such as what was cut there, or is made of
// controls.
class IFoncPlaces
{
public:
    virtual bool bAPlace(const CEBase& clElement) const = 0;
    virtual bool bCopieIci() const { return false; } // it pastes, and the originals are in the same container
    // The layout in which what came has the place that was meant for it; 0 for the shown one.
    virtual std::uint64_t qwGetReference(const CDocFenetre&) const { return 0; }
    // What it moved in all layouts: that stays in sight in each.
    virtual std::vector<CEBase*> tabGetDeplaces(const CDocFenetre&) const { return {}; }
    virtual bool bGardeRangs() const { return false; }                    // and so does what lies below that
    virtual bool bToutEnPlace(const CDocFenetre&) const { return false; } // it has seen to all layouts itself
    virtual void Placees(const CDocFenetre&) const {}                     // now all has its place in each layout

protected:
    ~IFoncPlaces() = default;
};

// A change of the looks of one control. Where layouts have letters of their own for it, it makes room in the shown one
// alone.
class IFoncApparence
{
public:
    virtual CEBase* pGetHabille() const = 0;

protected:
    ~IFoncApparence() = default;
};

// A change belongs to the layout in which it was made: it is undone and redone there. What it puts into a container
// lies inside it in the other layouts, too. Cells of layout controls follow what they hold.
class CFoncUtilPrerequisAgencement : public CFoncUtilPrerequis, private CFoncSubAgencement
{
    DECLARE_CLASSE_RUNTIME(CFoncUtilPrerequis)

    CFoncUtilPrerequisAgencement(std::unique_ptr<CFoncUtil> pclFonc, const IFoncPlaces* pclPlaces,
                                 const CFoncVenus* pclVenus, std::uint64_t qwAgencement, bool bEtape);
    // For the current layout; the change itself when there is none, nor a layout control.
    static std::unique_ptr<CFoncUtil> pEnveloppe(std::unique_ptr<CFoncUtil> pclFonc, const CDocFenetre& clDoc);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    int nGetCleFusion() override;
    bool bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc) override;

    int nGetClePrerequis() override { return 4; }
    bool bPrerequisCompatible(CFoncUtilPrerequis& clAutre, CDocument* pclDoc) override;
    void FusionnePrerequis(CFoncUtilPrerequis& clAutre, CDocument* pclDoc) override;
    bool bEtablitAvantExecution(CDocument* pclDoc, CView*) override { return bEtablit(pclDoc); }
    bool bEtablitAvantAnnulation(CDocument* pclDoc, CView*) override;
    bool bEtablitAvantRetablissement(CDocument* pclDoc, CView*) override;

private:
    bool bExecutePartout(CDocument* pclDoc, CView* pclVue);
    bool bExecuteDedans(CDocument* pclDoc, CView* pclVue);
    void GardeApparenceIci(CDocFenetre& clDoc);
    void EchangeIntacts(const CDocFenetre& clDoc);
    bool bEtablit(CDocument* pclDoc) const;
    template <class... T>
    void Ramene(CEFenetre& clFenetre, T&&... reste);

    // The change, if it is one.
    const IFoncPlaces* const m_pclPlaces;
    const CFoncVenus* const m_pclVenus;
    const std::uint64_t m_qwAgencement;
    const bool m_bEtape; // of another change, which sees to it, or of a group, whose next step may size what is new
    bool m_bFait = false;
    std::unique_ptr<CFoncGroupement> m_pclCellules; // how they followed; null when they didn't
    std::vector<CPlaceAilleurs> m_tabAilleurs;      // one after the other
    std::size_t m_nAvantCellules = 0;               // so many of them came before the cells followed
    std::vector<std::pair<std::uint64_t, CAgencementEd::stINTACT>> m_tabIntacts; // other layouts, to set next
};
