#pragma once
// Caption and frame of a button: once for each of its states, and once for all of them together. That one reads a value
// only where the states agree.

#include "base/containers/callbacks.h"
#include "styles/parts/frame_caption_parts.h"
#include "styles/values/button_free_positions.h"

constexpr int ETATSBOUTON_TOUS = 4; // after rest, hovered, pressed and focus

class CStyleElementCadreBouton : public CStyleElementCadre
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    CStyleElementCadreBouton(const stCREATIONELEMENTSTYLE& st, int nEtat);
    explicit CStyleElementCadreBouton(const stCREATIONELEMENTSTYLE& st)
        : CStyleElementCadreBouton(st, st.stPartie.nEtat)
    {
    }
    int nGetEtatBouton() const { return m_nEtat; }

    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override;
    void EcritTypeCadre(IApparence& clCible, int nType) override; // 0 leaves each state its own
    bool bLitTypeCadre(IApparence& clSource, int& nType) override;
    // Only states with a rounded frame have the first pair, and only those with a round one the second.
    void EcritArrondi(IApparence& clCible, double dHauteur, double dLargeur) override;
    bool bLitArrondi(IApparence& clSource, double& dHauteur, double& dLargeur) override;
    void EcritCadreRond(IApparence& clCible, int nEpaisseur, int nTypeTrait) override;
    bool bLitCadreRond(IApparence& clSource, int& nEpaisseur, int& nTypeTrait) override;

private:
    const int m_nEtat;
};

class CStyleElementLibelleBouton final : public CStyleElementLibelle
{
    DECLARE_CLASSE_RUNTIME(CStyleElementLibelle)

    explicit CStyleElementLibelleBouton(const stCREATIONELEMENTSTYLE& st);
    int nGetEtatBouton() const { return m_nEtat; }

    // Called when the caption's style has changed.
    void AjouteCallback(ISimpleCallBackVOID& clCallback) { m_tabCallbacks.emplace_back(&clCallback); }
    bool bAvecCallback() const { return !m_tabCallbacks.empty(); }
    void Notifie() override;

    // Fields in which the states differ are marked: no face, 0 for height and weight, 2 for the others. Where a font is
    // written with such marks, each state keeps its own.
    void EcritPolice(IApparence& clCible, const LOGFONTW& stPolice) override;
    bool bLitPolice(IApparence& clSource, LOGFONTW& stPolice) override;
    void EcritValeur(IApparence& clCible, const stENTREEVALEUR& stPosition) override;
    bool bLitValeur(IApparence& clSource, stENTREEVALEUR& stPosition) override;

    void LitEtatSource(IApparence& clSource, bool bAjouteLigne) override;
    void EcritEtatSource(IApparence& clCible) override;
    void MemoriseEtat() override;
    void EcritEtatVolet() override;
    bool bRelitEtat() override;
    void AfficheVolet(const CXYString& sControle) override;
    void MasqueVolet(const CXYString& sControle) override;

private:
    using CPositions = std::array<stPairePositionLibre, std::size(PARTIES_BOUTON)>;

    const int m_nEtat;
    const bool m_bPositionLibre; // not on mobile platforms
    bool m_bLibreChoisie = false;
    CPositions m_tabLibres, m_tabLibresMemorisees;
    std::vector<CTReference<ISimpleCallBackVOID>> m_tabCallbacks;
};
