#pragma once
// The tests of an element are a script beside its file: "FEN_Client.script" for "FEN_Client.kxw".

#include "platform/host/interface/automation/test_service.h"

#include <string>
#include <vector>

class CApplicationHote;
class CEnregistreurHote;

CXYString sTestsACoteDe(const CXYString& sElement); // where they are, or would be

class CTestsElements : public IServiceTestsHote
{
public:
    explicit CTestsElements(CApplicationHote& clApplication) : m_clApplication(clApplication) {}

    void Declare(IManipFichierTest& clManip) override { m_tabManip.push_back(&clManip); }
    void ElementEnregistre(int, const CXYString&) override {} // users start the tests by themselves
    void FixeCheminTest(const CXYString&) override {}         // the path is asked for when it is needed
    CXYString sGetCheminTest(const CXYString& sElement) override;
    void FichierRenomme(const CXYString& sAncien, const CXYString& sNouveau) override;
    void PartiesRenommees(std::span<const stPARTIERENOMMEE> tab) override;
    bool bLance(const CXYString& sNom, UINT nCommande) override;
    bool bMetAJour(const CXYString& sNom, CCmdUI& clCommande) override;
    void Vide() { m_tabManip.clear(); } // the modules go

    bool bScenario() const { return !m_sScenario.empty(); } // a test is being recorded
    bool bTermineScenario(); // the recording joins the tests; else it goes on, and the user knows why

private:
    CXYString sGetChemin(const CXYString& sNom) const; // empty for an element without a file
    void EnregistreSelection(CEnregistreurHote& clEnregistreur) const;
    bool bEdite(const CXYString& sNom, const CXYString& sChemin, std::u16string sTexte);
    bool bEnregistre(const CXYString& sNom, const CXYString& sChemin, const std::u16string& sTexte);

    CApplicationHote& m_clApplication;
    std::vector<IManipFichierTest*> m_tabManip;
    std::u16string m_sScenario; // the element whose scenario is being recorded
};
