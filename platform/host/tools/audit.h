#pragma once
// Runs the audit of the project, or of one window, and lists what the checks say in the pane of results.

#include "platform/host/interface/tools/audit_collector.h"
#include "platform/host/tools/html_report.h"
#include "platform/host/tools/tool_texts.h"

#include <map>
#include <string>
#include <vector>

class CApplicationHote;

class CAuditHote : public ICollecteurAudit
{
public:
    explicit CAuditHote(CApplicationHote& clApplication) : m_clApplication(clApplication) {}

    void AuditeProjet();
    void AuditeFenetre();     // the one in front
    void EnregistreRapport(); // of the last audit; asks where
    bool bFait() const { return !m_sTitre.empty(); }
    void Vide(); // before the project or the modules go

    const std::vector<CTReference<IInfoAuditStatique>>& tabGetControles() const { return m_tabControles; }
    CRapportHtml& clGetRapport() { return m_clRapport; }

    // ---- ICollecteurAudit
    int nGetVersion() override { return 2; }
    void AjouteControle(const CTReference<IInfoAuditStatique>& cl) override { m_tabControles.push_back(cl); }
    void ResultatsChanges(IInfoAuditStatique& clControle) override;
    void SignaleNiveau(IInfoAuditStatique& clControle, eNIVEAU eNiveau) override;
    bool bSuitNiveau(IInfoAuditStatique&) override { return true; }
    bool bElementsChoisis() override { return !m_sFenetre.empty(); }
    void AjouteElements(std::vector<CXYString>& tabNoms, int nType) override;
    void SignaleIllisible(const CXYString& sNom) override { m_tabManquent.push_back(stManque(sNom.sGetChaine())); }

private:
    void Audite();
    void Montre();
    std::u16string sGetTexte(UINT nId) const;

    CApplicationHote& m_clApplication;
    CRapportHtml m_clRapport;
    std::vector<CTReference<IInfoAuditStatique>> m_tabControles;
    std::map<const IInfoAuditStatique*, eNIVEAU> m_tabNiveaux; // of those that found something
    std::u16string m_sTitre;
    std::u16string m_sFenetre; // empty: the whole project
    int m_nTypeFenetre = 0;
    int m_nTampon = 0;
    std::vector<std::u16string> m_tabSansDictionnaire;
    std::vector<stRESULTAT> m_tabManquent;
};
