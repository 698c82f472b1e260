#pragma once
// What the interface corrector wants of a row or column of controls.

#include "checks/analysis/interface_corrector.h"

class CDocFenetre;

// Describing and applying go with the last test, which keeps what it found.
class CRegleIHM
{
public:
    explicit CRegleIHM(const CCorrecteurIHM& clCorrecteur) : m_clCorrecteur(clCorrecteur) {}
    CRegleIHM(const CRegleIHM&) = delete;
    CRegleIHM& operator=(const CRegleIHM&) = delete;
    virtual ~CRegleIHM() = default;

    virtual bool bRespecte() = 0; // also where the rule doesn't apply
    virtual void Decrit(stSUGGESTION& stSuggestion) const = 0;
    virtual void LitChoix(const stSUGGESTION& /*stChoix*/) {}
    virtual void Applique(CDocFenetre& clDoc) = 0;

protected:
    CHarmoNoeud& clElement() const { return m_clCorrecteur.clGetCourant(); }

    const CCorrecteurIHM& m_clCorrecteur;
};

// In the order in which they are tried.
std::vector<std::unique_ptr<CRegleIHM>> tabCreeReglesIHM(const CCorrecteurIHM& clCorrecteur);
