#pragma once
// Test runs: a window runs in a frame of its own, and its users may change it.

#include "platform/host/interface/tools/test_run.h"
#include "platform/live/interface/live_window.h"
#include "platform/mfc/doc.h"

#include <memory>

class CDocTest;

CXYString sGetCheminFenetre(const CXYString& sFenetre); // of the open project; empty without one

// The environment's part of it. The next run, and whatever closes the project, ends this one, with all its windows.
class CTestsHote : public IEnvironnementTest
{
public:
    bool bModeProjet() override;
    bool bTestEnCours() override { return m_pclDoc != nullptr; }
    int nLance(ILanceGo& clLance) override;
    int nLanceProjet(const IInfoGo& clInfo) override;
    int nLanceElement(const CXYString& sChemin, DWORD dwType, DWORD dwOptions) override;
    CTReference<IInterfaceAddRefRelease> pMontreInternes(IFenetreVivante& clFenetre, CObjetFenetre& clSource,
                                                         int nLangue) override;

    bool bPeutRelancer() const { return m_clLance && m_clLance->nGetResultat() != 0; }
    void Relance();
    void LanceProjet();                            // from its first window on
    bool bLanceFenetre(const CXYString& sFenetre); // beside those that run; false: the project has none of that name
    void TermineTest();                            // closes it; what was changed is offered to the editor
    void AbandonneTest();                          // only closes it
    void OublieTest() { m_clLance = nullptr; }     // with its project

protected:
    CTestsHote();
    ~CTestsHote();

private:
    friend class CDocTest;
    int nOuvre(const CXYString& sChemin);
    void Annonce(bool bDebut);
    void TestFerme(const CDocTest& clDoc); // the document's frame closes
    static void ApresFermeture(WPARAM);

    const std::unique_ptr<CMultiDocTemplate> m_pclModele; // nobody opens files with it
    CTReference<ILanceGo> m_clLance;
    CDocTest* m_pclDoc = nullptr;
    bool m_bAnnonce = false; // the modules know that something runs
};
