#pragma once
// The kinds of findings that can be switched off.

#include "checks/audit/disabled_findings.h"

// A text of a control, in one language, that has faults; for as long as the text stays as it is.
class CDesactivationOrtho final : public CDesactivationBase
{
public:
    static const STTypeDesactivation TYPE;
    void Initialise(int nPropriete, int nLangue, const CXYString& sTexte);

    int nGetType() const override { return TYPE.nGenre; }
    bool bEstObsolete(CObjetFenetre& clObjet, CEBase& clElement) const override;

private:
    bool bEgal(const CDesactivationBase& clAutre) const override;
    void EcritChamps(CKXBuffer& clBuffer) const override;
    void LitChamps(CKXBuffer& clBuffer) override;

    int m_nPropriete = -1;
    int m_nLangue = 0;
    DWORD m_dwEmpreinte = 0;
};

// A group of the window that no control belongs to.
class CDesactivationGroupeInnutilise final : public CDesactivationBase
{
public:
    static const STTypeDesactivation TYPE;
    explicit CDesactivationGroupeInnutilise(const CXYString& sGroupe = {}) : m_sGroupe(sGroupe) {}

    int nGetType() const override { return TYPE.nGenre; }
    bool bEstObsolete(CObjetFenetre& clObjet, CEBase& clElement) const override;

private:
    bool bEgal(const CDesactivationBase& clAutre) const override;
    void EcritChamps(CKXBuffer& clBuffer) const override;
    void LitChamps(CKXBuffer& clBuffer) override;

    CXYString m_sGroupe;
};

// A control that doesn't follow a style.
class CDesactivationStyleDissocie final : public CDesactivationBase
{
public:
    static const STTypeDesactivation TYPE;
    int nGetType() const override { return TYPE.nGenre; }
    bool bEstObsolete(CObjetFenetre& clObjet, CEBase& clElement) const override;

private:
    bool bEgal(const CDesactivationBase&) const override { return true; }
};

// One improvement that a control, or the window, could have.
class CDesactivationAmeliorationIHM final : public CDesactivationBase
{
public:
    static const STTypeDesactivation TYPE;
    explicit CDesactivationAmeliorationIHM(int nAmelioration) : m_nAmelioration(nAmelioration) {}

    int nGetType() const override { return TYPE.nGenre; }
    bool bEstObsolete(CObjetFenetre& clObjet, CEBase& clElement) const override;

private:
    bool bEgal(const CDesactivationBase& clAutre) const override;
    void EcritChamps(CKXBuffer& clBuffer) const override;
    void LitChamps(CKXBuffer& clBuffer) override;

    int m_nAmelioration;
};

// The window may handle large fonts in its own way.
class CDesactivationGrandePolice final : public CDesactivationBase
{
public:
    static const STTypeDesactivation TYPE;
    int nGetType() const override { return TYPE.nGenre; }
    bool bEstObsolete(CObjetFenetre&, CEBase&) const override { return false; }

private:
    bool bEgal(const CDesactivationBase&) const override { return true; }
};

// The text of a property; false when the element has none in that language.
bool bLitTexteLangue(const CEBase& clElement, int nPropriete, int nLangue, CXYString& sTexte);
