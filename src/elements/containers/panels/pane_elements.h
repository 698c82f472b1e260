#pragma once
// The panes of tabs, ribbons and side bars. Each is a part of its control, around its live pane, and holds what is
// shown on it.

#include "elements/base/container_element.h"
#include "elements/base/live_part_element.h"
#include "elements/base/reserved_block.h"

constexpr int IDS_MOT_VOLET = 3885;

// The next child that the plane of the window shows.
CEBase* pEnfantSuivantSurPlan(const CEBase& clParent, stPOSITIONPARCOURS& stPosition);

class CEVoletBase : public CTAvecBlocReserve<CTElementConteneur<CEPartieVivante>>
{
public:
    using CTElementConteneur::pCastCEVoletBase;
    CEVoletBase* pCastCEVoletBase() override { return this; }

    // A pane goes by the name of its control, and has no place in dotted names.
    CXYString sGetNom() const override;
    CXYString sGetNomChemin() const override { return {}; }
    void FixeNom(const CXYString&) override {}
    int nGetIdNomCourtType() const override { return IDS_MOT_VOLET; }
    void DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override;
    void DeclareElementSeul(ICollecteurDeclaration&, const CXYString&) override {}

    bool bEnfantsAvecElement() const override { return false; }
    // Only what the shown plane shows.
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override;

    // ---- Geometry: that of its control
    RECT GetRect() const override;
    void ModifieRect(const RECT& rc) override; // what lies on it
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;

    // ---- Window and looks
    HWND pGetHwnd(const CEBase* pclEnfant = nullptr) const override; // where its controls live
    bool bCreeFenetre(HWND hwndParent) override;
    bool bCreeFenetreApercu(HWND hwndParent) override;
    void DetruitFenetre() override;
    void ReappliqueProprietes() override;
    DWORD dwGetEtatTracker() const override;
    bool bSuitTracker(CWnd*, POINT, UINT, int, std::unique_ptr<CFoncUtil>&) override { return false; }
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;

protected:
    CEVoletBase(CElementSelection* pclParent, IObjetVivant* pclVivant, int nType);
};

class CEVoletOnglet : public CEVoletBase
{
public:
    static constexpr int TYPE = 57;

    explicit CEVoletOnglet(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr)
        : CEVoletBase(pclParent, pclVivant, TYPE)
    {
    }
    int nGetTypeElement() const override { return TYPE; }
    using CEVoletBase::pCastCEVoletOnglet;
    CEVoletOnglet* pCastCEVoletOnglet() override { return this; }
    // Then the controls of the other panes that are shown on this one, too.
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override;
};

class CEVoletSideBar : public CEVoletBase
{
public:
    static constexpr int TYPE = 63;

    explicit CEVoletSideBar(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr)
        : CEVoletBase(pclParent, pclVivant, TYPE)
    {
    }
    int nGetTypeElement() const override { return TYPE; }
    using CEVoletBase::pCastCEVoletSideBar;
    CEVoletSideBar* pCastCEVoletSideBar() override { return this; }
    bool bGetRectClient(RECT& rc, int nOption = 0) const override; // where it opens, whichever is open
};

// Holds groups, and these hold the controls.
class CEVoletRuban : public CEVoletBase
{
public:
    static constexpr int TYPE = 89;

    explicit CEVoletRuban(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    using CEVoletBase::pCastCEVoletRuban;
    CEVoletRuban* pCastCEVoletRuban() override { return this; }

    bool bEnfantsAvecElement() const override { return true; }
    bool bAccepteEnfant(const CEBaseCommun& clElement) const override; // only groups
    CEBase* pInsereRegroupement(int nIndice, const CXYString& sNom);   // past the end it is appended
    void InsereRegroupementExistant(int nIndice, CEBase* pclRegroupement);
    void EchangeRegroupements(int i, int j);
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;
    void RepositionneFilsApres(CEBase* pclRegroupement) override; // the changed group, and those behind it
    void RepositionneRegroupements();

protected:
    eListeVivante eGetListeEnfants() const override { return eListeVivante::REGROUPEMENTS; }

private:
    CEBase* pAjouteRegroupementVivant(IObjetVivant* pclVivant, int nIndice);
    void Repositionne(int nDepuis);
};
