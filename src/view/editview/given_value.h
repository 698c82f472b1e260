#pragma once

#include "autres/commun_editeur/undo/single_step.h"
#include "base/values/variant_value.h"
#include "modifications/common/selected_elements.h"
#include "modifications/common/stack_group.h"

// What gives the value to the elements, with all that goes with it. The paths of pictures are kept as seen from there.
CListeFoncs tabDonneValeur(const CListeElementsBase& tabElements, int nPropriete, const CAny& clValeur, int nLangue,
                           const CXYString& sDossierImages);

// Several changes that give one value. Elsewhere they are worked out anew, so that what is translated there stays.
class CDonneValeur : public CPileMacro
{
public:
    CDonneValeur(CListeElementsBase tabElements, int nPropriete, const CAny& clValeur, const CXYString& sDossierImages,
                 CListeFoncs tabFoncs);

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    eREJEU nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil& clRejoueur) override;
    eREJEU nAjusteRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    bool bRattacheRejeu(CReplayFoncUtilSelection& clSelection) override;

protected:
    const CListeElementsBase& tabGetElements() const { return m_tabElements; }

private:
    void Remplit(CListeFoncs tabFoncs);

    CListeElementsBase m_tabElements;
    const int m_nPropriete;
    const CAny m_clValeur;
    const CXYString m_sDossierImages;
};
