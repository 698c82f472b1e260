#pragma once
// The layouts of a window: other arrangements of the same elements, for other screens. One of them is current, and the
// window is as that one has it.

#include "objects/layouts/layout.h"

#include <span>
#include <vector>

class CElementSelection;
class IAgencementsVivants;

// What the launcher of a test run is told of the device to imitate.
class IAppareilTest
{
public:
    virtual void FixeAppareil(IPlateforme& clDescription) = 0;
    virtual void FixeOrientation(int nOrientation) = 0; // 1 portrait, 2 landscape

protected:
    ~IAppareilTest() = default;
};

class IAgencementEdManager
{
public:
    virtual bool bDisponible() const = 0;
    virtual bool bAAgencements() const = 0;
    virtual IAgencementEd* pGetAgencementCourant() const = 0;     // null without any
    virtual IAgencementEd* pGetAgencement(int nIndice) const = 0; // null outside the list
    virtual bool bSelectionneAgencementIndice(int nIndice) = 0;
    // At once, and not to be undone.
    virtual void DissocieTaille(CEBase& clElement) = 0;
    virtual void DissociePosition(CEBase& clElement) = 0;
    virtual void DissocieAncrage(CEBase& clElement) = 0;
    virtual void DissocieGroupe(CEBase& clElement, int nId) = 0;

protected:
    ~IAgencementEdManager() = default;
};

// Layouts are named by their identifiers; 0 is none.
class CAgencementEdManager final : public IAgencementEdManager
{
public:
    explicit CAgencementEdManager(CEFenetre& clFenetre) : m_clFenetre(clFenetre) {}
    static CAgencementEdManager* pGetManager(const CEBase& clElement); // null outside a window
    CEFenetre& clGetFenetre() const { return m_clFenetre; }

    bool bDisponible() const override { return true; }
    bool bAAgencements() const override { return !m_tab.empty(); }
    IAgencementEd* pGetAgencementCourant() const override { return m_pclCourant; }
    CAgencementEd* pGetAgencement(int nIndice) const override;
    bool bSelectionneAgencementIndice(int nIndice) override;
    void DissocieTaille(CEBase& clElement) override;
    void DissociePosition(CEBase& clElement) override;
    void DissocieAncrage(CEBase& clElement) override;
    void DissocieGroupe(CEBase& clElement, int nId) override;

    // ---- The list
    int nGetNb() const { return static_cast<int>(m_tab.size()); }
    std::span<const CTReference<CAgencementEd>> tabGetAgencements() const { return m_tab; }
    CAgencementEd* pChercheAgencement(std::uint64_t qwIdentifiant, int* pnIndice = nullptr) const;
    // A new last one, like the window as it is. A window without any gets its initial one first, which is current.
    // Null without a live window.
    CTReference<CAgencementEd> pCreeAgencement(bool* pbInitialCree = nullptr);
    void InsereAgencement(CAgencementEd& clAgencement, int nIndice); // at the end for an index outside
    void SupprimeAgencement(int nIndice);                            // another layout becomes current in its place
    void SupprimeTout();
    int nRetireAgencement(const CAgencementEd& clAgencement); // the layout's former index, -1 for a stranger
    // Takes out, or puts back, one layout or two, for undo and redo.
    bool bRetireAgencements(const CAgencementEd& cl1, int& nIndice1, const CAgencementEd* pcl2, int& nIndice2);
    bool bRemetAgencements(CAgencementEd* pcl1, int nIndice1, CAgencementEd* pcl2, int nIndice2);

    // ---- The current one
    CAgencementEd* pGetCourant() const { return m_pclCourant; }
    std::uint64_t qwGetCourant() const { return m_pclCourant ? m_pclCourant->qwGetIdentifiant() : 0; }
    int nGetIndiceCourant() const { return m_pclCourant ? m_pclCourant->nGetIndice() : -1; }
    // No view is told: CMultiViewFrame::AfficheVue does both.
    bool bSelectionneAgencement(std::uint64_t qwIdentifiant, bool bSansMemoriser = false);
    static bool bSelectionneDansFenetre(CEFenetre& clFenetre, std::uint64_t qwIdentifiant);
    void MemoriseAgencementCourant();
    void ReappliqueAgencementCourant();
    void VerifieAgencementCourant(bool bSansMemoriser); // a layout that this edition can't use gives way
    void PremierAffichage();
    bool bDejaAffiche() const { return m_bAffiche; }
    void FixeDejaAffiche(bool b) { m_bAffiche = b; }

    // ---- Values that differ between layouts
    struct stDISSOCIEE
    {
        CEBase* pclElement;
        int nId;
    };
    bool bEstDissociee(const CEBase& clElement, int nId) const;
    std::vector<stDISSOCIEE> tabGetDissociees(CEBase& clRacine) const; // of the root and all below, in tree order
    int GetNbObjetsDissocies() const;
    void AnnuleDissociation(CEBase& clElement, int nId); // the element keeps the value that it has now
    // The current layout keeps what was written. False when all layouts share the property.
    bool bMemoriseValeurDissociee(CEBase& clElement, int nId, const CAny& clValeur);
    bool bMemoriseProprieteDissociee(CEBase& clElement, int nId);
    void MemoriseValeurs(CEBase& clRacine); // all that differ from what it keeps
    void CompleteGroupesDissocies();
    // Whether moving or resizing a control concerns the current layout only.
    bool bModeAuto() const { return m_bModeAuto; }
    void FixeModeAuto(bool bAuto) { m_bModeAuto = bAuto; }

    // ---- Platforms
    bool bTousValides() const;
    // The one that a running program would choose.
    std::uint64_t nChercheAgencementAppareil(IPlateforme& clDescription, int nValeur, int* pnIndice = nullptr) const;
    // Generic layouts take the project's platform; both answer whether any did.
    int nAjustePlateformesGeneriques();
    bool bAjusteAgencementsGeneriques();
    bool bPrepareTest(IAppareilTest& clLanceur) const;

    // ---- What the split frame shows
    void SetAgencementsVues(std::uint64_t qwVue1, std::uint64_t qwVue2);
    void GetAgencementsVues(bool bValides, std::uint64_t& qwVue1, std::uint64_t& qwVue2);
    int nGetLargeurVignettes() const { return m_nLargeurVignettes; }
    void FixeLargeurVignettes(int nLargeur) { m_nLargeurVignettes = nLargeur; }

    // ---- Storage. A live window that was read gives the layouts; their block comes after, and throws when cut short.
    void MemoriseEtSynchronise(); // before anything is written
    bool bReconstruit();
    bool bToBuffer(CKXBuffer& clBuffer) const;
    bool bFromBuffer(CKXBuffer& clBuffer);

private:
    IAgencementsVivants* pGetAgencementsExec() const;
    CTReference<CAgencementEd> pCreeHorsListe();
    void ChangeCourant(CAgencementEd* pclAgencement);

    CEFenetre& m_clFenetre;
    std::vector<CTReference<CAgencementEd>> m_tab; // in the order of the live window's
    CAgencementEd* m_pclCourant = nullptr;
    bool m_bAffiche = false;
    bool m_bModeAuto = true;
    int m_nLargeurVignettes = TAILLE_VIGNETTE;
    std::uint64_t m_qwVue1 = 0, m_qwVue2 = 0;
};

bool bFenetreAvecAgencements(const CEFenetre& clFenetre); // whether it may have any
