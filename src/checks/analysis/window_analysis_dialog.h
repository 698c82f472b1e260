#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "platform/host/interface/tools/window_analysis.h"

#include <memory>
#include <vector>

class CCadresAnalyse;
class CDocFenetre;
class CEBase;
class CObjetFenetre;

// Examines one window, or offers what can be bettered in all windows of the project, and betters what the user keeps:
// one step for undo in each window.
class CFAnalyserFenetre final : public CKXDialogPilot, public IAnalyserFenetre
{
public:
    CFAnalyserFenetre(CDocFenetre* pclDoc, HWND hParent); // without a document: for the project, or for the host
    ~CFAnalyserFenetre() override;

    bool bAnalyseFenetre();                                      // false: there is nothing to better
    bool bAppliqueFenetre();                                     // applies what was ticked; true when something changed
    void AppliqueProjet();                                       // applies what was ticked to all windows
    bool bAResultats() const { return !m_tabResultats.empty(); } // opened again, the dialog shows them

    // ---- IAnalyserFenetre
    void Attache() override;
    bool bAuMoinsUneCoche() override;
    void RetireNonCoches() override;
    void Applique(std::span<const CXYString> tabFenetres, int nType, bool bSauve) override;
    void Detruit() override { delete this; }

    void Valide() override;
    void nFinDialogue() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    bool OnCreationFenetre() override;

private:
    struct stPROPOSITION
    {
        UINT nId; // of its text
        int nNb = 1;
        std::vector<const CEBase*> tabChamps{}; // in the order in which they are named
        std::vector<RECT> tabPlaces{};          // of what would come
    };
    struct stRESULTAT
    {
        bool bTitre;
        CXYString sTexte;
    };

    void InitFenetre();
    void InitProjet();
    void RemplitListeProjet(bool bIntegre);
    void RemplitResultats();
    void AjouteProposition(UINT nId, const CEBase& clChamp);
    const char16_t* pszGetTable() const;
    bool bPropose(UINT nId) const;
    void OnTous() { CocheTout(true); }
    void OnAucun() { CocheTout(false); }
    void CocheTout(bool bCoche);
    void OnSelection();

    bool bAppliqueDocument(CDocFenetre& clDoc);
    void AppliqueRegles(CDocFenetre& clDoc);
    void AppliqueFenetres(std::span<const CXYString> tabFenetres, int nType, bool bSauve);
    bool bAppliqueUneFenetre(const CXYString& sNom, int nType, bool bSauve);

    CDocFenetre* const m_pclDoc;
    std::vector<stPROPOSITION> m_tabPropositions; // row by row; once the dialog was accepted, those that were kept
    std::vector<stRESULTAT> m_tabResultats;
    std::unique_ptr<CCadresAnalyse> m_pclCadres;
    bool m_bAttache = false;
    bool m_bSauve = false;
};

// The commands.
void AnalyseFenetre(CDocFenetre& clDoc);
void AnalyseProjet();
