#pragma once
// The options of check boxes, radio buttons and toggle switches. Each is a part of its control, around its live option.

#include "elements/base/live_part_element.h"
#include "elements/base/reserved_block.h"
#include "elements/controls/input/toggle_switch_base.h"

#include <vector>

constexpr int IDS_MOT_OPTION = 15995;

// In one language of the window, the option came from another one.
struct stCOUPLELANGUEMIGRATION
{
    int nLangue = 0;
    int nLangueOrigine = 0;
};

class CEOptionSelecteurInterrupteurBase : public CTAvecBlocReserve<CEPartieVivante>
{
public:
    // An option has no name of its own, no window, and isn't declared.
    CXYString sGetNom() const override { return pGetParent() ? pGetParent()->sGetNom() : CXYString(); }
    CXYString sGetNomChemin() const override { return {}; }
    void FixeNom(const CXYString&) override {}
    int nGetIdNomCourtType() const override { return IDS_MOT_OPTION; }
    void DeclareElement(ICollecteurDeclaration&, const CXYString&) override {}
    void DeclareElementSeul(ICollecteurDeclaration&, const CXYString&) override {}

    RECT GetRect() const override; // where its control lays it out, beside the box
    void ModifieRect(const RECT&) override {}
    void AdopteObjetOption(IObjetVivant* pclOption) { AdopteVivant(pclOption); }

    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override;

    // ---- Frame, by which people drag the height
    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override;
    DWORD dwGetEtatTracker() const override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

    // ---- Options that a window lacks in one of its languages
    static CXYString sGetTexteOptionRecuperee(bool bAnglais);      // begins their captions
    void MemoriseLangueMigration(int nLangue, int nLangueOrigine); // 0 forgets it
    int nGetLangueMigration(int nLangue) const;                    // 0 without
    void CopieProprietesHorsAgencement(CEBase& clSource);          // all that doesn't differ between languages

protected:
    CEOptionSelecteurInterrupteurBase(CElementSelection* pclParent, IObjetVivant* pclVivant, int nType);

private:
    std::vector<stCOUPLELANGUEMIGRATION> m_tabMigrations;
};

class CEOptionInterrupteur : public CEOptionSelecteurInterrupteurBase
{
public:
    static constexpr int TYPE = 50;

    explicit CEOptionInterrupteur(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr)
        : CEOptionSelecteurInterrupteurBase(pclParent, pclVivant, TYPE)
    {
    }
    int nGetTypeElement() const override { return TYPE; }
    using CEOptionSelecteurInterrupteurBase::pCastCEOptionInterrupteur;
    CEOptionInterrupteur* pCastCEOptionInterrupteur() override { return this; }
};

class CEOptionSelecteur : public CEOptionSelecteurInterrupteurBase
{
public:
    static constexpr int TYPE = 51;

    explicit CEOptionSelecteur(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr)
        : CEOptionSelecteurInterrupteurBase(pclParent, pclVivant, TYPE)
    {
    }
    int nGetTypeElement() const override { return TYPE; }
    using CEOptionSelecteurInterrupteurBase::pCastCEOptionSelecteur;
    CEOptionSelecteur* pCastCEOptionSelecteur() override { return this; }
};

class CEOptionInterrupteurABascule : public CEOptionInterrupteurABasculeCommun
{
public:
    explicit CEOptionInterrupteurABascule(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr)
        : CEOptionInterrupteurABasculeCommun(pclParent, pclVivant)
    {
    }
    int nGetTypeElement() const override { return TYPE; }
    int nGetIdNomCourtType() const override { return IDS_MOT_OPTION; }
    RECT GetRect() const override { return {}; } // the switch draws both, wherever its knob is
};
