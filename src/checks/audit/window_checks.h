#pragma once
// Checks of the windows' own: what could be better for the user, fonts that differ, styles that nobody needs.

#include "checks/audit/spelling_check.h"

#include <unordered_set>

// ---- Improvements ---------------------------------------------------------------------------------------------------

// 1 automatic height of dropped combos, 2 dropped part resizable, 3 size and position of the window saved, 4 file paths
// completed while they are typed.
constexpr int NB_AMELIORATIONS = 4;
bool bAmeliorationApplicable(int nAmelioration, const CObjetFenetre& clObjet, const CEBase& clElement);

class CElemAuditStatiqueAmeliorationIHM final : public CElemAuditStatiqueBase
{
public:
    explicit CElemAuditStatiqueAmeliorationIHM(int nAmelioration) : m_nAmelioration(nAmelioration) {}

    bool bEstValide() const override { return m_bACorriger; }
    bool bAppliqueAction(CDocEdite& clDoc, CEBase& clElement) override;
    void ValideAction(CObjetFenetre&) override { m_bACorriger = false; }
    CTReference<CDesactivationBase> pCreeDesactivation() const override;

private:
    const int m_nAmelioration;
    bool m_bACorriger = true;
};

struct stAMELIORATION;

class CIAS_AmeliorationIHM final : public CControleFenetres
{
public:
    CIAS_AmeliorationIHM(CConcentrateurAuditStatique& clConcentrateur, int nAmelioration);

    CXYString GetResume() override;
    const STTypeDesactivation* pstGetDesactivation() const override;
    void AuditeElement(CObjetFenetre& clObjet, CEBase& clElement, int nIndice) override;
    void DebutComptage() override { m_nElementsAvant = std::exchange(m_nElements, 0); }
    void CompteElement(CElemAuditStatiqueBase&) override { ++m_nElements; }
    bool bFinComptage() override;

private:
    const int m_nAmelioration;
    const stAMELIORATION& m_stAmelioration;
    int m_nElements = 0, m_nElementsAvant = 0;
};

// ---- Large fonts ----------------------------------------------------------------------------------------------------

// A finding for each window: the dialog shows all windows.
class CElemAuditStatiqueIncoherenceGrandePolice final : public CElemAuditStatiqueBase
{
public:
    explicit CElemAuditStatiqueIncoherenceGrandePolice(bool bActive) : m_bActive(bActive), m_bVoulue(bActive) {}

    bool bGetActive() const { return m_bActive; }
    bool bGetVoulue() const { return m_bVoulue; }
    void FixeVoulue(bool bVoulue); // asks for it, unless the window is like that

    bool bEstValide() const override { return true; }
    bool bAppliqueAction(CDocEdite& clDoc, CEBase& clElement) override;
    void ValideAction(CObjetFenetre& clObjet) override;
    void AnnuleAction() override { m_bVoulue = m_bActive; }
    CTReference<CDesactivationBase> pCreeDesactivation() const override;

private:
    bool m_bActive, m_bVoulue;
};

class CDocEdite;
class IConfigurationProjet;

class CIAS_IncoherenceGrandePolice final : public CControleFenetres
{
public:
    explicit CIAS_IncoherenceGrandePolice(CConcentrateurAuditStatique& clConcentrateur);

    CXYString GetResume() override;
    const STTypeDesactivation* pstGetDesactivation() const override;
    void DebutAudit() override;
    void DebutDocument(CObjetFenetre& clObjet) override;
    void FinAudit() override { m_tabConfigurations.clear(); }
    void DebutComptage() override { m_nActivesAvant = std::exchange(m_nActives, 0); }
    void CompteElement(CElemAuditStatiqueBase& clElement) override;
    bool bFinComptage() override;

private:
    std::vector<IConfigurationProjet*> m_tabConfigurations; // desktop ones, during an audit
    int m_nActives = 0, m_nActivesAvant = 0;
};

// ---- Styles ---------------------------------------------------------------------------------------------------------

class CIAS_StylesInutlises final : public CControleFenetres
{
public:
    struct stIAS_InfoStyle
    {
        CXYString sNom;
        DWORD dwIdentifiant;
        int nType; // of its controls
        bool bIgnore = false;
    };

    explicit CIAS_StylesInutlises(CConcentrateurAuditStatique& clConcentrateur);

    std::vector<stIAS_InfoStyle>& tabGetStyles() { return m_tabStyles; }
    CXYString GetResume() override;
    void EcritRapport() override;
    void Reinitialise() override;
    void DebutAudit() override;
    void AuditeElement(CObjetFenetre& clObjet, CEBase& clElement, int nIndice) override;
    void FinAudit() override;
    bool bFinComptage() override;

private:
    std::vector<stIAS_InfoStyle> m_tabStyles; // of the project's sheet; after an audit only those without use
    std::unordered_set<DWORD> m_tabUtilises;
    std::uint64_t m_qwFeuille = 0;
    int m_nInutilises = 0;
};

// ---- Spelling -------------------------------------------------------------------------------------------------------

class CIAS_FautesOrthographeFen final : public CIAS_FautesOrthographe
{
public:
    using CIAS_FautesOrthographe::CIAS_FautesOrthographe;
    void AuditeElement(CObjetFenetre& clObjet, CEBase& clElement, int nIndice) override;
};
