#pragma once
// Test runs of windows.

#include "autres/commun_editeur/documents/test_run_launcher.h"
#include "objects/layouts/layout_manager.h"
#include "view/document/window_document_factory.h"

// The host runs it. False when it doesn't: the user knows why, unless there is no host for it.
bool bLanceTest(ILanceGo& clLance);

// Offers first to bring the window in line with its templates.
class CLanceGoKXFenPageEtat : public CLanceGoKXParamEtat
{
public:
    using CLanceGoKXParamEtat::CLanceGoKXParamEtat;

protected:
    bool bPrepare(const stRUN& st) override;
};

// Runs on the device of the layout that is shown, unless told another. What users change meanwhile is offered to the
// document afterwards.
class CLanceGoKXFen final : public CLanceGoKXFenPageEtat, private IAppareilTest
{
public:
    using CLanceGoKXFenPageEtat::CLanceGoKXFenPageEtat;
    void FixeEnvironnementApercu(IPlateforme& clAppareil, int nOrientation); // 1 portrait, 2 landscape

private:
    bool bPrepare(const stRUN& st) override;
    bool bVerifie(const stRUN& st) override;
    bool bApresLancement(const stRUN& st, int nReponse) override;
    void SuitAgencement(CDocumentObjetKX* pclDoc);

    void FixeAppareil(IPlateforme& clDescription) override { m_clInfo.FixeObjet(&clDescription); }
    void FixeOrientation(int nOrientation) override { m_clInfo.FixeValeur(static_cast<DWORD>(nOrientation)); }

    stRefDocument m_stDocument; // during the launch
    bool m_bSuitAgencement = true;
};
