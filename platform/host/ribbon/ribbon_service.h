#pragma once
// The host's ribbon service: editors hand over their panes, and are told that the selection changed.

#include "platform/host/interface/application/ribbon.h"
#include "platform/host/interface/tools/ready_controls.h"

class CBarreRuban;

class CRubanHote : public IRubanHote, public IChampsPretsHote
{
public:
    void FixeBarre(CBarreRuban* pclBarre) { m_pclBarre = pclBarre; }
    const CTReference<IVoletsRubanEditeur>& clGetVolets() const { return m_clVolets; }
    void Libere(); // before the modules go

    void Notifie(int nCode, int nParam1, int nParam2) override;
    void MontreVolet(int nIdentifiant, int nVolet) override;
    void DeclareVolets(IVoletsRubanEditeur& clVolets) override { m_clVolets = CTReference(&clVolets); }
    CTReference<IPopupListeRuban> clCreeListe() override;
    IKXDialChamp* pGetGalerieStyles() override;
    bool bAvecChampsPrets(bool bMobile) override;

private:
    CTReference<IVoletsRubanEditeur> m_clVolets;
    CBarreRuban* m_pclBarre = nullptr;
};
