#pragma once

#include "platform/host/interface/project/patterns.h"
#include "wizards/new_window/new_window_dialog.h"
#include "wizards/new_window/predefined_window_catalogue.h"

// A row of the list, and what it leads to.
struct CFNouvFenetreMobile_Item
{
    static constexpr int SANS_APPAREIL = 4;

    int nGenre = -1;
    int nAppareil = SANS_APPAREIL;
    CXYString sLibelle{}, sImage{};
    CXYString sNomTri{}; // empty: its caption
    int nPlateforme = -1;
    CTReference<IInfoPattern> clPattern{};
    CTReference<IInfoPatternElt> clFenetre{};
    CTReference<CFenetrePredefiniItem> clPredefinie{};
};

// What a new window for mobile devices is made from. All there is stands in one list, grouped by kind of device.
class CFNouvFenetreMobile final : public CFNouvFenetreBase
{
public:
    explicit CFNouvFenetreMobile(HWND hParent) : CFNouvFenetreBase(u"FNouvelleFenetreMobile", hParent) {}

    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void CompleteChoix(stNOUVELLEFENETRE& stChoix) const override;
    void ActualiseOngletApresGabarit(int nVolet) override
    {
        if (nVolet == VOLET_STANDARD) OnSelectionListeStandard();
    }
    void OnChangeOngletCourant(int nVolet) override { ActualiseOngletApresGabarit(nVolet); }
    void AfficheChoixInterne(int) override {}
    void AfficheChoixModele(const stLIEN&) override {}

private:
    void AjouteVierges();
    void AjoutePatterns();
    void AjoutePredefinies();
    int nPremierePlateforme(int nAppareil) const; // of that kind of device; -1 without any
    void TrieEtAffiche();
    void AfficheImage(int nLigne, const CFNouvFenetreMobile_Item& st);
    void OnSelectionListeStandard();
    const CFNouvFenetreMobile_Item* pstGetSelection() const;
    void PrendChoix();
    void PrendPredefinie();

    std::vector<CFNouvFenetreMobile_Item> m_tabItems; // as they are shown
    CFNouvFenetreMobile_Item m_stChoisi;
    CListeFenetrePredefini m_clPredefinies;
    CXYString m_sFichier;                 // of a ready-made window
    std::vector<CXYString> m_tabFichiers; // and of those that it uses
};
