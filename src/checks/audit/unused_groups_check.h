#pragma once
// Groups of a window that no control belongs to.

#include "checks/audit/audit_item_base.h"

class CDocEdite;
class IReferencesCodeHote;

class CElemAuditStatiqueGroupe final : public CElemAuditStatiqueBase
{
public:
    explicit CElemAuditStatiqueGroupe(const CXYString& sGroupe) : m_sGroupe(sGroupe) {}

    const CXYString& sGetGroupe() const { return m_sGroupe; }
    int nGetNbReferences() const { return m_nReferences; } // in the code
    void FixeNbReferences(int nReferences) { m_nReferences = nReferences; }

    bool bEstValide() const override { return m_bInutilise; }
    bool bAppliqueAction(CDocEdite& clDoc, CEBase& clElement) override; // the group goes
    void ValideAction(CObjetFenetre&) override { m_bInutilise = false; }
    CTReference<CDesactivationBase> pCreeDesactivation() const override;

private:
    const CXYString m_sGroupe;
    int m_nReferences = 0;
    bool m_bInutilise = true;
};

class CIAS_GroupesChampsInutilises final : public CControleFenetres
{
public:
    explicit CIAS_GroupesChampsInutilises(CConcentrateurAuditStatique& clConcentrateur);

    CXYString GetResume() override;
    void EcritRapport() override;
    void CompteReferencesCode(CElemAuditStatiqueGroupe& clElement) const;

    const STTypeDesactivation* pstGetDesactivation() const override;
    void Reinitialise() override;
    void DebutDocument(CObjetFenetre& clObjet) override;
    void AuditeElement(CObjetFenetre& clObjet, CEBase& clElement, int nIndice) override;
    void FinDocument(CObjetFenetre& clObjet) override;
    void DebutComptage() override;
    void CompteElement(CElemAuditStatiqueBase& clElement) override;
    bool bFinComptage() override;

private:
    static constexpr stTEXTES TEXTES{18555, 19699, 19696, 19706};

    IReferencesCodeHote* const m_pclCode; // null: nobody searches the code
    std::vector<CXYString> m_tabGroupes;  // of the window that is looked at, without those found in use
    int m_nGroupes = 0, m_nGroupesAvant = 0, m_nReferences = 0, m_nReferencesAvant = 0;
};

bool bGroupeExiste(const CObjetFenetre& clObjet, const CXYString& sGroupe);
bool bGroupeUtilise(CObjetFenetre& clObjet, const CXYString& sGroupe); // by a control, or by the window itself
