#pragma once
// Toggle switches have each part once for every position and state. People change those together that they choose.

#include "styles/parts/frame_caption_parts.h"

#include <array>

// The position of a toggle that a part dresses, and for frames the state.
struct stPOSITIONBASCULE
{
    bool bActive = false;
    int nEtat = -1; // an eETATSTYLE; -1 for texts, which have none
};

// The pictures in place of a slide or a knob, off and on. Those of a position that isn't meant are left alone.
struct stIMAGESBASCULE
{
    std::array<CXYString, 2> tabImages;
    std::array<stDECOR9IMAGE, 2> tabDecors;
    std::array<bool, 2> tabVoulues{true, true};
    bool bCurseur = false;
};

// Stands in the list of parts for several of one kind. What it reads, the chosen ones agree on; what it writes, all of
// them get.
class CStyleElementMulti final : public CStyleElement
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementMulti(const CTReference<CStyleElement>& clPremier);
    void Ajoute(const CTReference<CStyleElement>& clMembre);
    // People choose a position or both, and states, in lists of the style pane.
    void LitSelectionMembres();
    bool bAutreSelection() const;
    void ChangeSelection(); // what was read last stays modified

    bool bEstCadre() const;
    stIMAGESBASCULE stGetImages() const; // of a frame
    void FixeImages(const stIMAGESBASCULE& stImages, IApparence& clCible);

    void DevientCourant() override;
    void RazValeurs() override;
    void MemoriseValeurs() override;
    void Notifie() override;
    void PrepareControles(const stCONTEXTEPALETTE* pstContexte) override;
    void DeclareSections() override;
    void AfficheVolet(const CXYString& sControle) override;
    void MasqueVolet(const CXYString& sControle) override;
    void EcritEtatVolet() override;
    bool bRelitEtat() override;
    void MemoriseEtat() override;
    void LitEtatSource(IApparence& clSource, bool bAjouteLigne) override;
    void EcritEtatSource(IApparence& clCible) override;
    COptionCouleurEx* pGetOptionCouleur(const char16_t* psz) override { return clReference().pGetOptionCouleur(psz); }
    std::span<const stENTREEVALEUR> pGetTableValeurs() const override { return clReference().pGetTableValeurs(); }
    UINT nGetIdLibellePremiereCouleur() const override;
    UINT nGetIdLibelleSecondeCouleur() const override;
    stPOSITIONBASCULE stGetPosition() const; // of the first chosen one

    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override;
    COLORREF RetireSurbrillance(IApparence& clSource) override;
    void EcritPolice(IApparence& clCible, const LOGFONTW& stPolice) override;
    bool bLitPolice(IApparence& clSource, LOGFONTW& stPolice) override;
    void EcritPremiereCouleur(IApparence& clCible, COLORREF cl) override;
    bool bLitPremiereCouleur(IApparence& clSource, COLORREF& cl) override;
    void EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF cl2) override;
    bool bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2) override;
    void EcritTypeCadre(IApparence& clCible, int nType) override;
    bool bLitTypeCadre(IApparence& clSource, int& nType) override;
    void EcritArrondi(IApparence& clCible, double dHauteur, double dLargeur) override;
    bool bLitArrondi(IApparence& clSource, double& dHauteur, double& dLargeur) override;
    void EcritDegradeCouleur(IApparence& clCible, const stVALEURDEGRADEE& stDegrade) override;
    bool bLitDegradeCouleur(IApparence& clSource, stVALEURDEGRADEE& stDegrade) override;

private:
    using CMembres = std::vector<CTReference<CStyleElement>>;
    bool bMemeCouleurSeule() const; // of the positions that are chosen
    CStyleElement& clReference() const { return *m_clReference; }
    bool bChoisi(const CStyleElement& clMembre) const;
    // The value of the first chosen one; false when another one has a different value.
    template <class T, class F>
    bool bLitCommun(T& valeur, F&& fLit) const;

    CMembres m_tabMembres, m_tabChoisis;
    CTReference<CStyleElement> m_clReference; // answers for what the chosen ones have in common
    static constexpr int TOUS_LES_ETATS = 0x1F, POSITION_INACTIVE = 0, POSITION_ACTIVE = 1, LES_DEUX = 2;
    int nGetEtatsChoisis() const;
    int nGetPositionChoisie() const;
    int m_nEtats = TOUS_LES_ETATS, m_nPosition = POSITION_INACTIVE;
    bool m_bAutresModifies = false, m_bNouvelleSelection = false;
};

// Puts one element in the place of the first part of each kind, and drops the others.
void RegroupeElementsStyleIAB(std::vector<CTReference<CStyleElement>>& tabParties);

// What a frame or text of a toggle switch stands for; nothing special for any other part.
stPOSITIONBASCULE stGetPositionBascule(const CStyleElement& clPartie);
