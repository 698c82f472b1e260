#pragma once
// What Windows and Windows CE offer to the windows of a project: the filters of the window editor.

#include "base/text/shared_text.h"
#include "features/filters/feature_filter_base.h"

#include <memory>

class CEBaseCommun;
class CObjetFenetre;

// Makes its filters when they are first wanted, for the windows that this module edits.
class CFilterFoncFactoryKXFen : public IFilterFoncFactory
{
public:
    std::vector<CTReference<IFilterFoncGen>> pGetFiltres(IFFFactoryParam& clParam) override;
    CTReference<IFilterFoncGen> pGetFiltreDefaut(IFFFactoryParam& clParam) override; // of the edition

private:
    CTReference<IFilterFoncGen> m_clWindows, m_clWindowsCE, m_clStatique;
};

// The filters' answers that no table holds.
std::unique_ptr<IPltFilterFoncGen> pCreePltFilterWin32();
std::unique_ptr<IPltFilterFoncGen> pCreePltFilterMobile();

// Whether the filter's targets have the control. Those of which no filter knows anything have all.
stFFReponse stChampDispoCibles(IFilterFoncEd& clFiltre, int nType, IFFContextGen* pclContexte);

// What is wrong with the type of control on the targets of the window, below the text.
CXYString sAjouteDisponibilite(const CXYString& sTexte, int nType, CObjetFenetre* pclObjet,
                               CEBaseCommun* pclElement = nullptr);
