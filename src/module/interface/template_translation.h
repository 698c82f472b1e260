#pragma once
// The names of a sheet's styles, handed out to the host's translators and taken back.

#include "platform/host/interface/tools/text_translation.h"

class CEdObjetGabarit;
class CGabaritFile;

bool bTraductionGabaritsActive(); // the user's settings "XTRADOC" and "XTRADOC2"

class CObjetForTraductionGabarit final : public CImplInterfaceAddRefRelease<IObjetForTraduction>
{
public:
    // For the host's object of the sheet, or for the sheet alone, which makes one when it is asked for.
    explicit CObjetForTraductionGabarit(CEdObjetGabarit& clObjet);
    explicit CObjetForTraductionGabarit(const CTReference<CGabaritFile>& clFeuille);
    ~CObjetForTraductionGabarit() override;

    IEdObjet* pGetObjetEd() override;
    bool bAjouteLangue(int nLangue) override { return nLangue == 1 || nLangue == 2; } // a style has two names
    bool bExporteTextes(const CXYString& sNomObjet, int nLangue, ITraductionHote& clHote) override;
    bool bReintegreTextes(const CXYString& sNomObjet, int nLangue, ITraductionHote& clHote) override;
    bool bRazModifie() override { return m_bModifie = false, true; }
    bool GetModifie() const override { return m_bModifie; }

private:
    CEdObjetGabarit* m_pclObjet = nullptr; // with a reference
    const CTReference<CGabaritFile> m_clFeuille;
    bool m_bModifie = false;
};
