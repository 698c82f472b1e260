#pragma once
// The measures and the dimensions of a pivot table come, go and move.

#include "autres/commun_editeur/undo/command_objects.h"
#include "elements/containers/tables/olap_dimension_element.h"
#include "modifications/parts/sub_elements.h"
#include "platform/live/interface/olap_cube.h"

#include <array>

class CDocEdite;
class CInfoAxeOlapEd;

class CFoncPartiesOlap : public CFoncUtil, protected CFoncPourSubElement
{
public:
    void sGetDescription(CXYString& sTexte) override;

protected:
    CFoncPartiesOlap(CEChampTableOLAP& clTable, const std::vector<int>& tabVoulus,
                     const std::vector<int>& tabSupprimes);
    bool bMontre(CDocument& clDoc) const;

    CEChampTableOLAP& m_clTable;
};

class CFoncMesureOlap final : public CFoncPartiesOlap
{
public:
    // The measures as they are to be, each by its present index or NOUVEAU, and those that go.
    CFoncMesureOlap(CEChampTableOLAP& clTable, const std::vector<int>& tabVoulues,
                    const std::vector<int>& tabSupprimees)
        : CFoncPartiesOlap(clTable, tabVoulues, tabSupprimees)
    {
    }
    using CFoncPourSubElement::NOUVEAU;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    const char16_t* pszGetNomCommande() override { return u"MesureOlap"; }

private:
    int nGetNbSousElements() const override;
    void EchangeSousElements(int nPosition1, int nPosition2) override;
    CEBase& pCreeSousElement(int nPosition) override;
};

// The levels that the edited axes show become the dimensions; the others go. It fails, and changes nothing, for a level
// that its hierarchy lacks, and for one that stands for a dimension which the table lacks or another level took.
class CFoncDimensionOlap final : public CFoncPartiesOlap
{
public:
    using CAxes = std::array<const CInfoAxeOlapEd*, NB_AXES>;
    CFoncDimensionOlap(CEChampTableOLAP& clTable, const CAxes& tabAxes);
    static bool bAxesDifferents(const CEChampTableOLAP& clTable, const CAxes& tabAxes);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    const char16_t* pszGetNomCommande() override { return u"DimensionOlap"; }

private:
    struct stPLACEMENT
    {
        CHierarchiesOlap tabHierarchies;
        std::vector<stENTREEAXE> tabEntrees; // of each dimension, as the next two
        std::vector<int> tabIndices;         // before the change
        std::vector<CXYString> tabNoms;
    };
    CFoncDimensionOlap(CEChampTableOLAP& clTable, stPLACEMENT stApres);
    static stPLACEMENT stGetPlacement(const CAxes& tabAxes);
    bool bPlace(CDocument& clDoc, const stPLACEMENT& st) const;

    int nGetNbSousElements() const override;
    CEBase* pGetSousElement(int nPosition) const override;
    void EchangeSousElements(int nPosition1, int nPosition2) override;
    void SupprimeSousElement(CDocEdite& clDoc, int nPosition, CTReference<ICodeDetache>* pclCode) override;
    void InsereSousElement(CDocEdite& clDoc, int nPosition, CEBase* pclElement, ICodeDetache* pclCode) override;
    CEBase& pCreeSousElement(int nPosition) override;

    stPLACEMENT m_stAvant, m_stApres;
};
