#pragma once
// The host's small services: components by name, help, uses of elements, colours, scaling, messages.

#include "platform/host/interface/application/colours.h"
#include "platform/host/interface/application/component_manager.h"
#include "platform/host/interface/application/dialog_observer.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/host/interface/application/help.h"
#include "platform/host/interface/application/messages.h"
#include "platform/host/interface/application/options.h"
#include "platform/host/interface/application/selection.h"
#include "platform/host/interface/project/element_uses.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/host/interface/tools/element_references.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

class CEnvironnementHote;
class CReglagesHote;
class CServiceCode;

class CComposantes : public IGestionnaireComposantes
{
public:
    explicit CComposantes(LPCWSTR pszModule = nullptr) : m_sModule(pszModule ? pszModule : u"") {}

    // The oldest version asked for that the component still serves is the one given.
    void Declare(const std::u16string& sNom, int nVersion, std::function<void*()> pfn)
    {
        m_tab[sNom] = {nVersion, std::move(pfn)};
    }
    using IGestionnaireComposantes::pInterroge;
    HMODULE hGetModule() override;
    void* pInterroge(LPCWSTR pszNom, int nVersion, CXError* pclErreur) override;

private:
    struct stCOMPOSANTENOMMEE
    {
        int nVersion = 0;
        std::function<void*()> pfn;
    };
    const std::u16string m_sModule;
    std::map<std::u16string, stCOMPOSANTENOMMEE> m_tab;
};

// The project's help pages have a number and a title; their text is somebody else's.
class CAideHote : public IAideHote, public INumeroAideHote
{
public:
    explicit CAideHote(CEnvironnementHote& clEnvironnement) : m_clEnvironnement(clEnvironnement) {}
    bool bAffiche(LPCWSTR) override { return false; }
    bool bChoisitNumero(int& nNumero) override;

private:
    CEnvironnementHote& m_clEnvironnement;
};

// Elements whose files name an element.
class CUtilisationsHote : public IUtilisationsHote,
                          public IImpactsHote,
                          public IReferencesElementHote,
                          public IReferencesCodeHote,
                          public IModeInterne
{
public:
    CUtilisationsHote(CEnvironnementHote& clEnvironnement, const CServiceCode& clCode)
        : m_clEnvironnement(clEnvironnement), m_clCode(clCode)
    {
    }
    int nGetVersion() override { return 100; }
    int nGetEtat() override { return 0; }
    std::vector<CXYString> tabGetUtilisateurs(const CXYString& sElement) override;
    int nGetNbReferences(const CXYString& sNomComplet, int nType) override;

    // Closed windows would have to be opened, so only the whole list, which the user asks for, has theirs.
    std::vector<CXYString> tabGetChampsLies(const CXYString& sRubrique) override;
    void OuvreAnalyseImpact(const CXYString& sRubrique) override; // in the pane of results
    bool bModeInterne() override;

    // Where the code of its window names an element.
    CXYString sGetFenetreReferences(const STInfoExplorateur& stFenetre, const CXYString& sElement) override;
    void MontreReferences(const STInfoExplorateur& stFenetre, const CXYString& sElement) override;

private:
    CEnvironnementHote& m_clEnvironnement;
    const CServiceCode& m_clCode;
};

class CCouleursHote : public IServiceCouleurHote
{
public:
    COLORREF nGetCouleur(int nRole) override;
    COLORREF nGetCouleurType(int nCouleur, int nType) override;
};

// Everything is drawn at 96 dots per inch; the windowing system scales whole windows.
class CEchelleHote : public IInterfaceApplication
{
public:
    int nGetValeurAffichage(HWND) override { return 0; }
    int nGetAffichageCourant() override { return 0; }
    int nMetAEchelle(int, int nValeur) override { return nValeur; }
    int nRetireEchelle(int, int nValeur) override { return nValeur; }
    int nConvertitHauteur(int, int nHauteur) override { return nHauteur; }
    int nGetPointsParPouce(HWND) override { return 96; }
};

class COptionsHote : public IOptionsHote
{
public:
    COptionsHote(const CReglagesHote& clReglages, bool bAutomate) : m_clReglages(clReglages), m_bAutomate(bAutomate) {}
    bool bModeAutomatique() override { return m_bAutomate; }
    bool bCopieSecours() override;
    bool bNouveauxFichiersProjet() override { return true; }
    bool bCadresOuvertsMaximises() override;

private:
    const CReglagesHote& m_clReglages;
    const bool m_bAutomate;
};

class CObservateurDialogues : public IObservateurDialogues
{
public:
    void DialogueOuvert(HWND hDialogue) override { m_tabOuverts.push_back(hDialogue); }
    void DialogueFerme(HWND hDialogue) override { std::erase(m_tabOuverts, hDialogue); }
    void EvenementDebut(HWND) override {} // only dialogs themselves matter here
    void EvenementFin(HWND) override {}

    HWND hGetDialogue() const { return m_tabOuverts.empty() ? nullptr : m_tabOuverts.back(); } // the one in front

private:
    std::vector<HWND> m_tabOuverts;
};

// What is selected in the active view, for scripts.
class CSelectionHote : public IServiceSelectionHote
{
public:
    CSelectionHote(std::function<const void*()> pfnVueActive, std::function<void()> pfnChange)
        : m_pfnVueActive(std::move(pfnVueActive)), m_pfnChange(std::move(pfnChange))
    {
    }

    void SelectionneObjet(const stDESCRIPTEURSELECTION& stObjet) override;
    void DeselectionneObjet(const CXYString& sNomComplet) override;
    void RenommeObjet(const CXYString& sAncienComplet, const CXYString& sNouveauComplet) override;
    void VideSelection() override;
    void DebutLot() override {}
    void AjouteObjetLot(const stDESCRIPTEURSELECTION& stObjet) override { SelectionneObjet(stObjet); }
    void FinLot() override {}

    std::vector<std::u16string> tabGetNoms() const; // full ones, in the order in which they were selected
    // Names of what is selected, parted by commas. False when nothing changed since.
    bool bPrendChangement(std::u16string& sNoms);

private:
    void SuitVue();

    const std::function<const void*()> m_pfnVueActive;
    const std::function<void()> m_pfnChange;
    const void* m_pVue = nullptr;
    std::map<std::u16string, int> m_tabObjets; // and their order
    int m_nSuivant = 0;
    bool m_bChange = false;
};

class CMessagesHote : public IServiceMessageHote
{
public:
    void Prepare(int) override {}
    int nAffiche(HWND hParent, LPCWSTR pszModule, UINT nOptions, UINT nIdMessage, CListeArguments clArguments) override;
};
