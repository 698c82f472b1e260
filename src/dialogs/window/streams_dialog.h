#pragma once
// The audio and video streams of a window: their settings, and the conference controls that show them. What is chosen
// becomes one change of the document.

#include "dialogs/runtime/dialog_pilot.h"
#include "elements/properties/property_modifier.h"

#include <array>

class CDocFenetre;
class CEBase;
class CFoncUtil;

class CFOptionStream : public CKXDialogPilot
{
public:
    CFOptionStream(CDocFenetre& clDoc, const CEBase* pclOuvreur, HWND hParent); // a conference, or null

    const CXYString& sGetCode() const { return m_sCode; } // the stream whose code is wanted; empty for none
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    static constexpr int NB_REGLAGES = 5;
    using CReglages = std::array<CAny, NB_REGLAGES>;

    struct stFLUXCHAMP
    {
        CEBase* pclChamp;
        int nAffichage;
        CXYString sFlux; // empty for none; several are joined
    };
    struct stFLUXOPTION
    {
        CXYString sNom{}, sNomInitial{};
        bool bExistant = false, bRegle = false; // a stream without controls has no settings yet
        CReglages tabReglages{}, tabInitiaux{};
    };

    void ChargeFlux(const CEBase* pclOuvreur);
    void RemplitListe();
    void SauveFluxCourant();
    void RemplitChamps();
    bool bEnregistre(); // false: a control has no stream
    std::vector<std::unique_ptr<CFoncUtil>> tabGetChangements() const;
    bool bNomPris(const CXYString& sNom) const;

    void OnFlux();
    void OnAjoute();
    void OnRenomme();
    void OnSensEnvoi();
    void OnSensReception();
    void OnAssociation();
    void OnAffichage();
    void OnCode();

    CDocFenetre& m_clDoc;
    CProprieteModifieur m_clModifieur;
    std::vector<stFLUXCHAMP> m_tabChamps;
    std::vector<stFLUXOPTION> m_tabFlux;
    int m_nCourant = -1;
    CXYString m_sCode;
};
