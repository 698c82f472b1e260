#pragma once
// The fonts of the machine, as the editor's dialogs list them, and those of the phones that the project is made for.

#include "base/containers/reference_counting.h"
#include "platform/host/interface/tools/font_list.h"

#include <vector>

class CListePolicesHote : public IListePolicesHote
{
public:
    void Actualise() override;
    int nGetNbTotal(bool) override { return static_cast<int>(m_tabPolices.size()); }
    int nGetNbPremiers(bool bParPlateforme) override { return nGetNbTotal(bParPlateforme); }
    iDescFont* pGetPolice(bool bParPlateforme, int nIndice) override;

private:
    std::vector<CTReference<iDescFont>> m_tabPolices;
};

class CConvertisseurPoliceHote : public IConvertisseurPoliceHote
{
public:
    bool bConvertit(const LOGFONTW& stPolice, DWORD dwPlateformes, LOGFONTW& stConvertie) override;
};
