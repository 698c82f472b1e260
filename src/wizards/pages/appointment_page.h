#pragma once
// What a wizard asks of agendas, plannings, time lines and Gantt charts: what each piece of an appointment is bound to.
// Those without which nothing is shown stand on a page of their own.

#include "binding/dialogs/complex_binding_rows.h"
#include "wizards/pages/source_page.h"

class CFImpOngletContenuAssistantAgenda : public CFImpOngletContenuAssSourceBase
{
public:
    using CFImpOngletContenuAssSourceBase::CFImpOngletContenuAssSourceBase;

    void RemplitVolet(bool bInfosPartagees) override;
    bool bChoixRubriqueParcourue() override { return true; }
    void ValideContenu() override;

    // ---- For the wizard
    bool bPeutContinuer();       // every obligatory piece is bound
    void ChargeSourceCourante(); // the page of the source changes

protected:
    void CreeChamps(CGestionElementLiaison& clGestion) override;
    void OnSourceChoisie(const CXYString& sChemin) override { ChangeSourceAgenda(sChemin, nullptr); }
    void bChoixValide(CArbreElementLiaison& clArbre, bool& bOk) override;
    void ApresChoixVariable(CGIElementLiaison& clVariable, const CXYString& sChemin, bool& bSimple) override;
    void VerifieFichier(const CXYString& sChemin, bool& bOk) override;
    void VerifieVariable(const CXYString& sChemin, bool& bOk) override { VerifieFichier(sChemin, bOk); }

private:
    struct stPIECES
    {
        stPIECES(CGestionElementLiaison& clGestion, CFOngletDataMgr& clOnglet);
        CFSuperChampContenuAgenda clObligatoires, clFacultatives;
    };
    bool bChoixLigneValide();
    void MajSuivantLigne();
    void ChangeSourceAgenda(const CXYString& sChemin, CGIElementLiaison* pclSource);

    std::optional<stPIECES> m_stPieces;
    CXYString m_sSource;
    bool m_bLignes = false; // the rows of the pieces exist
};
