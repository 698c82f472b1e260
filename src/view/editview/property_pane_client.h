#pragma once
// What the host's property pane knows of a window's view, and of one element in it.

#include "base/containers/reference_counting.h"
#include "platform/host/interface/tools/property_pane.h"

class CEBaseCommun;
class CVueFenetre;
class CVueMenu;

class CModifieurClient_InfoChampEBase : public CImplAddRefRelease<IModifieurClient_InfoChamp>
{
public:
    explicit CModifieurClient_InfoChampEBase(CEBaseCommun& clElement, const CEBaseCommun* pclContexte = nullptr)
        : m_clElement(clElement), m_pclContexte(pclContexte)
    {
    }

    int nGetVersion() override { return 1; }
    CXYString sGetNomQualifie() override;
    void* pGetElement() override { return &m_clElement; }
    int nGetIcone() override;
    CXYString sGetLibelle() override;

private:
    CEBaseCommun& m_clElement;
    const CEBaseCommun* const m_pclContexte; // names are told from there
    CXYString m_sNom;
};

class CModifieurClient_ObjetFenPageCommun : public CImplAddRefRelease<IModifieurClient_Objet>
{
public:
    // Of what is selected in a view of the window; or of the menu that a view shows by itself, beside that one.
    explicit CModifieurClient_ObjetFenPageCommun(CVueFenetre& clVue, CVueMenu* pclMenu = nullptr);

    int nGetVersion() override { return 3; }
    bool bValide() override;
    HWND hGetVue() override { return m_hMenu; }
    CTReference<IModifieurClient_InfoChamp> pGetInfoChamp() override;
    int nGetNbElements() override { return bValide() ? static_cast<int>(tabGetElements().size()) : 0; }
    int nSelectionne(const std::vector<CXYString>& tabNoms) override;
    int nEcritPropriete(const stREQUETEDISTANTE& stRequete) override;
    bool bChoisitCouleur(const stREQUETEDISTANTE& stRequete, CAny& clValeur) override;
    bool bChoisitImage(const stREQUETEDISTANTE& stRequete, CAny& clValeur) override;
    void ListeProprietes(IPanneauProprietes& clPanneau) override;
    bool bPrendElement(IElementPanneau& clElement) override;

private:
    std::vector<CEBaseCommun*> tabGetElements();

    CVueFenetre* const m_pclVue; // while the view's window is there
    CVueMenu* const m_pclMenu;   // set instead of m_pclVue for a menu by itself
    const HWND m_hVue, m_hMenu;
};

// The pane, when the host has one, lists the properties anew.
void SignaleProprietesChangees();
