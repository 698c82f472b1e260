#pragma once
// Spelling mistakes in the texts of windows, in each language of the project.

#include "checks/audit/audit_item_base.h"
#include "checks/audit/simple_spell_checker.h"

#include <map>

class CDocEdite;
class CTStringPL;

// A text with its faults between marks.
struct CCorrectionOrtho
{
    int nFautes = 0;
    CXYString sTexte, sMarque;
    bool bMultiligne = false, bRTF = false;
};

class CElemAuditStatiqueOrtho final : public CElemAuditStatiqueBase
{
public:
    CElemAuditStatiqueOrtho(int nPropriete, int nLangue, const CCorrectionOrtho& stInitiale)
        : m_nPropriete(nPropriete), m_nLangue(nLangue), m_stInitiale(stInitiale)
    {
    }

    int nGetPropriete() const { return m_nPropriete; }
    int nGetLangue() const { return m_nLangue; }
    const CCorrectionOrtho& stGetInitiale() const { return m_stInitiale; }
    const CCorrectionOrtho& pGetCorrectionCourante() const { return bActionDemandee() ? m_stCorrigee : m_stInitiale; }
    void FixeCorrection(const CCorrectionOrtho& stCorrigee);                             // and asks for it
    void FixeInitiale(const CCorrectionOrtho& stInitiale) { m_stInitiale = stInitiale; } // checked again

    bool bEstValide() const override { return m_stInitiale.nFautes > 0; }
    bool bAppliqueAction(CDocEdite& clDoc, CEBase& clElement) override;
    void ValideAction(CObjetFenetre&) override { m_stInitiale = m_stCorrigee; }
    void AnnuleAction() override { m_stCorrigee = {}; }
    CTReference<CDesactivationBase> pCreeDesactivation() const override;

private:
    const int m_nPropriete, m_nLangue;
    CCorrectionOrtho m_stInitiale, m_stCorrigee;
};

class CIAS_FautesOrthographe : public CControleFenetres
{
public:
    explicit CIAS_FautesOrthographe(CConcentrateurAuditStatique& clConcentrateur);

    CXYString GetResume() override;
    void EcritRapport() override;

    const STTypeDesactivation* pstGetDesactivation() const override;
    void Reinitialise() override;
    void DebutAudit() override { VideCorrecteurs(); }
    void AuditeElement(CObjetFenetre& clObjet, CEBase& clElement, int nIndice) override;
    void DebutComptage() override;
    void CompteElement(CElemAuditStatiqueBase& clElement) override;
    bool bFinComptage() override;

    // For the dialog, too, which checks what the user types. The record is filled; its faults are the answer.
    int nVerifieOrthographe(const CXYString& sTexte, int nLangue, CCorrectionOrtho& st);
    void VideCorrecteurs() { m_tabCorrecteurs.clear(); }

protected:
    void VerifieProprieteOrtho(CObjetFenetre& clObjet, CEBase& clElement, int nPropriete);

private:
    static constexpr stTEXTES TEXTES{18545, 19513, 19519, 19515};

    std::map<int, CTReference<CCorrecteurOrthoSimple>> m_tabCorrecteurs; // by language
    int m_nFautes = 0, m_nFautesAvant = 0;
};

// The caption of a menu's option ends before the tab; its shortcut follows.
void TronqueLibelleAvantTabulation(const CEBase& clElement, int nPropriete, CTStringPL& clTextes);
CXYString sAvecSuffixeTabulation(const CEBase& clElement, int nPropriete, int nLangue, const CXYString& sTexte);
