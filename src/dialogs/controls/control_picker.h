#pragma once
// Choosing a control of the edited window: in a tree that a dialog holds, or in a dialog of its own.

#include "dialogs/runtime/dialog_pilot.h"

#include <functional>
#include <span>
#include <vector>

class CEBase;
class CObjetFenetre;

// A tree over what a container holds, and above it a branch of controls that lie elsewhere or are about to.
class CArbreSelecteurChamp
{
public:
    using CListeChamps = std::vector<CEBase*>;
    using FFILTRE = std::function<bool(const CEBase&)>;

    explicit CArbreSelecteurChamp(const CXYString& sArbre) : m_sArbre(sArbre) {}

    // The filter only looks at the first level. Its order can be changed.
    void Initialise(CEBase& clConteneur, FFILTRE fFiltre = {});
    const CListeChamps& tabGetCandidats() const { return m_tabCandidats; }
    void InsereCandidat(CEBase& clElement, int nIndice); // outside the list: at its end
    bool bRetireCandidat(const CEBase& clElement) { return std::erase(m_tabCandidats, &clElement) != 0; }
    void FixeListeChoisie(const CListeChamps& tabChoisis, UINT nIdLibelle = 0); // 0: below the container
    void FixeChampsEnleves(const CListeChamps& tabEnleves) { m_tabEnleves = tabEnleves; }

    void Remplit(); // what is selected stays so
    CEBase* pGetElementSelectionne() const;

    void MonteEnPremier()
    {
        DeplaceSelection([](int, int) { return 0; });
    }
    void Monte()
    {
        DeplaceSelection([](int n, int) { return n - 1; });
    }
    void Descend()
    {
        DeplaceSelection([](int n, int) { return n + 1; });
    }
    void DescendEnDernier()
    {
        DeplaceSelection([](int, int nNb) { return nNb - 1; });
    }

private:
    void AjouteElement(const CEBase& clElement, const std::u16string& sParent, bool bChoisi);
    void AjouteBranche(const CXYString& sChemin, const CEBase* pclElement) const;
    void AjouteChoisis();
    void DeplaceSelection(int (*pfnVers)(int nIndice, int nNb));

    const CXYString m_sArbre;
    CEBase* m_pclConteneur = nullptr;
    CListeChamps m_tabCandidats, m_tabChoisis, m_tabEnleves;
    CXYString m_sLibelleChoisis;
};

// DIALOGUE_VALIDE: a control was chosen.
class CFSelecteurChamp final : public CKXDialogPilot
{
public:
    CFSelecteurChamp(CObjetFenetre& clObjet, bool bArbre, HWND hParent);

    // In the list only controls of these types are offered; without any, all of them.
    void AjouteTypeAccepte(int nType);
    void FixeExclusions(const CArbreSelecteurChamp::CListeChamps& tabExclus,
                        const CArbreSelecteurChamp::CListeChamps& tabEnleves = {}, UINT nIdLibelleEnleves = 0);
    CEBase* pGetChoisi() const { return m_pclChoisi; }
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void RemplitListe();
    bool bTypeAccepte(int nType) const;

    CObjetFenetre& m_clObjet;
    const bool m_bArbre;
    CArbreSelecteurChamp m_clArbre{u"ArbreChamp"};
    std::vector<int> m_tabTypes;
    CArbreSelecteurChamp::CListeChamps m_tabExclus;
    CEBase* m_pclChoisi = nullptr;
};
