#include "modifications/tables/olap_parts.h"

#include "elements/containers/tables/olap_cube_description.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/selected_elements.h"
#include "module/services/text_ids.h"
#include "objects/window/edited_document.h"

#include <algorithm>

namespace {
// By the name that it has, or else after its type.
CEBase& clNomme(CEBase& clPartie)
{
    CXYString sNom = clPartie.sGetNom();
    clPartie.FixeNom({});
    if (CObjetFenetre* pclObjet = clPartie.pGetObjetFenetre()) pclObjet->NommeElementUnique(clPartie, sNom);
    return clPartie;
}

std::vector<int> tabAbsents(const std::vector<int>& tabIndices, int nNb)
{
    std::vector<int> tab;
    for (int i = 0; i < nNb; ++i)
        if (!std::ranges::count(tabIndices, i)) tab.push_back(i);
    return tab;
}
} // namespace

CFoncPartiesOlap::CFoncPartiesOlap(CEChampTableOLAP& clTable, const std::vector<int>& tabVoulus,
                                   const std::vector<int>& tabSupprimes)
    : CFoncPourSubElement(clTable, tabVoulus, tabSupprimes), m_clTable(clTable)
{
}

void CFoncPartiesOlap::sGetDescription(CXYString& sTexte) { DecritElement(TEXTE_MODIFICATIONDE, m_clTable, sTexte); }

bool CFoncPartiesOlap::bMontre(CDocument& clDoc) const
{
    m_clTable.RafraichitContenuInitial();
    CIndicationElements clIndication(&m_clTable);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    return true;
}

// ---- Measures -------------------------------------------------------------------------------------------------------

bool CFoncMesureOlap::bExecute(CDocument* pclDoc, CView*)
{
    AppliqueSousElements(static_cast<CDocEdite&>(*pclDoc));
    return bMontre(*pclDoc);
}

bool CFoncMesureOlap::bAnnule(CDocument* pclDoc, CView*)
{
    AnnuleSousElements(static_cast<CDocEdite&>(*pclDoc));
    return bMontre(*pclDoc);
}

int CFoncMesureOlap::nGetNbSousElements() const { return m_clTable.nGetNbMesures(); }

void CFoncMesureOlap::EchangeSousElements(int nPosition1, int nPosition2)
{
    m_clTable.EchangeMesures(nPosition1, nPosition2);
}

CEBase& CFoncMesureOlap::pCreeSousElement(int nPosition) { return clNomme(*m_clTable.pCreeMesure(nPosition)); }

// ---- Dimensions -----------------------------------------------------------------------------------------------------

CFoncDimensionOlap::CFoncDimensionOlap(CEChampTableOLAP& clTable, const CAxes& tabAxes)
    : CFoncDimensionOlap(clTable, stGetPlacement(tabAxes))
{
}

CFoncDimensionOlap::CFoncDimensionOlap(CEChampTableOLAP& clTable, stPLACEMENT stApres)
    : CFoncPartiesOlap(clTable, stApres.tabIndices, tabAbsents(stApres.tabIndices, clTable.nGetNbDimensions())),
      m_stApres(std::move(stApres))
{
}

auto CFoncDimensionOlap::stGetPlacement(const CAxes& tabAxes) -> stPLACEMENT
{
    stPLACEMENT st;
    for (int nAxe = 0; nAxe < NB_AXES; ++nAxe)
        for (const auto& clHierarchie : tabAxes[nAxe]->tabGetHierarchies()) {
            CNiveauxOlapEd tabNiveaux;
            clHierarchie->AjouteNiveauxAffiches(tabNiveaux);
            for (const CInfoDimensionOlapEd* pcl : tabNiveaux) {
                st.tabEntrees.push_back(
                    {nAxe, static_cast<int>(st.tabHierarchies.size()), clHierarchie->nGetNiveau(*pcl)});
                st.tabIndices.push_back(pcl->m_nElement);
                st.tabNoms.push_back(pcl->m_sNom);
            }
            if (!tabNiveaux.empty()) st.tabHierarchies.push_back(clHierarchie->clGetHierarchie());
        }
    return st;
}

// Unchanged, each edited hierarchy stands for one of the table's, and shows the same dimensions at the same place.
bool CFoncDimensionOlap::bAxesDifferents(const CEChampTableOLAP& clTable, const CAxes& tabAxes)
{
    const CHierarchiesOlap tabHierarchies = clTable.tabGetHierarchies();
    std::vector<const CInfoHierachyOlapEd*> tabEditees(tabHierarchies.size());
    int nDimension = 0;
    for (int nAxe = 0; nAxe < NB_AXES; ++nAxe)
        for (const auto& clEditee : tabAxes[nAxe]->tabGetHierarchies()) {
            CNiveauxOlapEd tabNiveaux;
            clEditee->AjouteNiveauxAffiches(tabNiveaux);
            if (tabNiveaux.empty()) continue;
            if (nDimension + std::ssize(tabNiveaux) > clTable.nGetNbDimensions()) return true;
            const int n = clTable.pGetDimension(nDimension)->stGetEntreeAxe().nHierarchie;
            if (n < 0 || n >= std::ssize(tabHierarchies) || std::exchange(tabEditees[n], clEditee.pclGet()) ||
                !clEditee->bMemeStructure(tabHierarchies[n]))
                return true;
            for (const CInfoDimensionOlapEd* pcl : tabNiveaux) {
                const stENTREEAXE st = clTable.pGetDimension(nDimension)->stGetEntreeAxe();
                if (pcl->m_nElement != nDimension++ || st.nAxe != nAxe || st.nHierarchie != n) return true;
            }
        }
    return nDimension != clTable.nGetNbDimensions();
}

bool CFoncDimensionOlap::bExecute(CDocument* pclDoc, CView* pclVue)
{
    const auto bIntrouvable = [this](int n) {
        return n != NOUVEAU && (!m_clTable.pGetDimension(n) || std::ranges::count(m_stApres.tabIndices, n) > 1);
    };
    if (std::ranges::count(m_stApres.tabEntrees, -1, &stENTREEAXE::nNiveau) ||
        std::ranges::any_of(m_stApres.tabIndices, bIntrouvable))
        return false;
    m_stAvant.tabHierarchies = m_clTable.tabGetHierarchies();
    for (int i = 0; i < m_clTable.nGetNbDimensions(); ++i)
        m_stAvant.tabEntrees.push_back(m_clTable.pGetDimension(i)->stGetEntreeAxe());
    return bRefait(pclDoc, pclVue);
}

bool CFoncDimensionOlap::bRefait(CDocument* pclDoc, CView*)
{
    AppliqueSousElements(static_cast<CDocEdite&>(*pclDoc));
    return bPlace(*pclDoc, m_stApres);
}

bool CFoncDimensionOlap::bAnnule(CDocument* pclDoc, CView*)
{
    AnnuleSousElements(static_cast<CDocEdite&>(*pclDoc));
    return bPlace(*pclDoc, m_stAvant);
}

bool CFoncDimensionOlap::bPlace(CDocument& clDoc, const stPLACEMENT& st) const
{
    m_clTable.FixeHierarchies(st.tabHierarchies);
    for (int i = 0; const stENTREEAXE& stEntree : st.tabEntrees) m_clTable.pGetDimension(i++)->FixeEntreeAxe(stEntree);
    return bMontre(clDoc);
}

int CFoncDimensionOlap::nGetNbSousElements() const { return m_clTable.nGetNbDimensions(); }

CEBase* CFoncDimensionOlap::pGetSousElement(int nPosition) const { return m_clTable.pGetDimension(nPosition); }

void CFoncDimensionOlap::EchangeSousElements(int nPosition1, int nPosition2)
{
    m_clTable.EchangeDimensions(nPosition1, nPosition2);
}

void CFoncDimensionOlap::SupprimeSousElement(CDocEdite& clDoc, int nPosition, CTReference<ICodeDetache>* pclCode)
{
    CFoncPourSubElement::SupprimeSousElement(clDoc, m_clTable.nGetNbMesures() + nPosition, pclCode);
}

void CFoncDimensionOlap::InsereSousElement(CDocEdite& clDoc, int nPosition, CEBase* pclElement, ICodeDetache* pclCode)
{
    CFoncPourSubElement::InsereSousElement(clDoc, (pclElement ? m_clTable.nGetNbMesures() : 0) + nPosition, pclElement,
                                           pclCode);
}

CEBase& CFoncDimensionOlap::pCreeSousElement(int nPosition)
{
    return clNomme(*m_clTable.pCreeDimension(nPosition, m_stApres.tabEntrees[nPosition], m_stApres.tabNoms[nPosition]));
}
