#include "modifications/parts/selector_options.h"

#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/selector_base.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/selected_elements.h"
#include "module/services/text_ids.h"
#include "objects/window/edited_document.h"

CFoncOptionSelInt::CFoncOptionSelInt(CEChampSelecteurInterrupteurBase& clChamp, const std::vector<int>& tabVoulues,
                                     const std::vector<int>& tabSupprimees)
    : CFoncPourSubElement(clChamp, tabVoulues, tabSupprimees), m_clChamp(clChamp)
{
}

bool CFoncOptionSelInt::bExecute(CDocument* pclDoc, CView* pclVue)
{
    m_clGeometrie.Memorise(m_clChamp);
    pclDoc ? AppliqueSousElements(static_cast<CDocEdite&>(*pclDoc)) : AppliqueSansDocument();
    bAjouteTaille(pclDoc, 2 * sizeof(int) * m_clChamp.nGetNbEnfants() + m_clGeometrie.nGetPoids());
    Montre(pclDoc);
    return CFoncInfoRad::bExecute(pclDoc, pclVue);
}

// What was done without a document stays.
bool CFoncOptionSelInt::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!pclDoc || !CFoncInfoRad::bAnnule(pclDoc, pclVue)) return false;
    m_clGeometrie.EchangeAutour([&] { AnnuleSousElements(static_cast<CDocEdite&>(*pclDoc)); });
    Montre(pclDoc);
    return true;
}

bool CFoncOptionSelInt::bRefait(CDocument* pclDoc, CView* pclVue)
{
    m_clGeometrie.EchangeAutour([&] { AppliqueSousElements(static_cast<CDocEdite&>(*pclDoc)); });
    Montre(pclDoc);
    return CFoncInfoRad::bRefait(pclDoc, pclVue);
}

CEBase& CFoncOptionSelInt::pCreeSousElement(int nPosition) { return *m_clChamp.pInsereOption(nPosition); }

void CFoncOptionSelInt::Montre(CDocument* pclDoc) const
{
    m_clChamp.ReappliqueStyle();
    m_clChamp.RafraichitContenuInitial(); // the ticks of the sample stay where they are
    m_clChamp.AppliquePosition(true);
    CIndicationElements clIndication(&m_clChamp);
    if (pclDoc) pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
}

void CFoncOptionSelInt::sGetDescription(CXYString& sTexte) { DecritElement(TEXTE_MODIFICATIONDE, m_clChamp, sTexte); }
