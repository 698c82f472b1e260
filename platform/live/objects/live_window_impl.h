/*
 * Joins three roles in one class: a live object with lists of children, the window behind
 * IFenetreVivante, and the receiver of simulation values. Controls belong to the base class's
 * lists, and the overrides of Insere, Retire, Vide and Reprend keep the separate list of panels in
 * step with them. Menus, bars, names and layouts are members here, written by EcritSupplement and
 * read by bLitSupplement. Some state is mutable because drawing and the signalling of names go
 * through const methods.
 */
#pragma once
// The live side of an edited window: a live object with menus, bars, names and layouts.

#include "platform/live/interface/live_window.h"
#include "platform/live/interface/simulation_information.h"
#include "platform/live/objects/live_object_impl.h"

// Only declared here, so the destructor has to be defined where the type is complete: the
// unique_ptr below must be able to delete it.
class CAgencementsVivants;
class CPanneauVivant;

class CFenetreVivante : public CObjetVivant, public IFenetreVivante, public IFenetreSimulee
{
public:
    CFenetreVivante();

    // Gives the window to code that holds a base pointer, without a dynamic_cast.
    IFenetreVivante* pCastFenetre() override { return this; }
    const CFenetreVivante* pCommeFenetre() const override { return this; }

    // ---- For drawing
    void OublieDisposition() const override;         // with that of its bars
    bool bModeSupport() const { return m_bSupport; } // a plain child: neither caption nor border
    struct stGRILLE
    {
        int nPasX = 0, nPasY = 0;
        COLORREF cl = 0;
        bool bAffichee = false; // in the drawing under way
    };
    // bAffichee in it is true only while DessineFenetre draws the content.
    const stGRILLE& stGetGrille() const { return m_stGrille; }
    bool bAvecBarreMessage() const { return nProp(123); }
    bool bAvecActionBar() const { return m_nPlateforme && nReglage(10042) && nReglage(10428); } // as title bar
    int nGetPlan() const { return nProp(36); }

    // ---- The dockable panels among its controls
    const std::vector<CPanneauVivant*>& tabGetPanneaux() const { return m_tabPanneaux; }
    void Insere(eListeVivante eListe, int nIndice, IObjetVivant* pclObjet) override;
    void Retire(eListeVivante eListe, IObjetVivant* pclObjet) override;
    void Vide(eListeVivante eListe) override;

    // With the options of Ecrit.
    void CopieVers(IFenetreVivante& clCible, std::uint32_t dwOptions) const;

    using CObjetVivant::FixeReglage;
    // Also watches the plane: when it changes, the layout of the window and of what is in its
    // lists is forgotten.
    void FixeReglage(int nId, const CAny& clValeur) override;

    // ---- IFenetreVivante
    void FixeChemin(const CXYString& sChemin) override { m_sChemin = sChemin; }
    CXYString sGetChemin() const override { return m_sChemin; }
    // Neither this nor the path is in the stored blocks; CopieVers passes them on itself.
    void FixeCodePage(unsigned nCodePage) override { m_nCodePage = nCodePage; }
    void CopieVers(IFenetreVivante& clCible) const override; // with what they show now
    void FixePlateforme(int nPlateforme) override;
    int nGetPlateforme() const override { return m_nPlateforme; }

    // Counts the controls only; menus and bars have their own accessors.
    int nGetNbEnfants() const override { return nNb(eListeVivante::CHAMPS); }
    stDESCENFANTVIVANT stGetEnfant(int nIndice) const override;
    void AttacheChamp(IObjetVivant* pclChamp, int nIndice) override;
    void DetacheChamp(IObjetVivant* pclChamp) override;
    std::vector<std::uint64_t> tabGetOrdreInitialisation() const override { return m_tabOrdre; }
    // Replaces the whole order, without checking it against the controls.
    void FixeOrdreInitialisation(const std::vector<std::uint64_t>& tabOrdre) override { m_tabOrdre = tabOrdre; }

    IObjetVivant* pGetMenu() const override { return m_clMenu.pclGet(); }
    void FixeMenu(IObjetVivant* pclMenu) override;
    int nGetNbMenusContextuels() const override { return static_cast<int>(m_tabMenus.size()); }
    IObjetVivant* pGetMenuContextuel(int nIndice) const override;
    void AjouteMenuContextuel(IObjetVivant* pclMenu, int nIndice) override;
    void RetireMenuContextuel(IObjetVivant* pclMenu) override;
    bool bNumeroMenuLibre(int nNumero) const override;
    void MajBarreMenu() override;
    IObjetVivant* pGetActionBar() const override { return m_clActionBar.pclGet(); }
    IObjetVivant* pGetBarreMessage() const override { return m_clBarreMessage.pclGet(); }

    SIZE GetTailleClient() const override;
    RECT GetMargesCadre() const override;
    int nGetHauteurTitre() const override;
    POINT GetPositionMenu() const override;
    int nTesteCadre(POINT pt) const override;

    void DessineFenetre(HDC hdc, POINT pt, std::uint32_t dwOptions) const override;
    void FixeModeSupport(bool bSupport) override;
    void FixeGrille(int nPasX, int nPasY, COLORREF clGrille, bool bAffichee) override;

    // A caller that keeps this number can tell later, by comparing, whether SignaleNom was called
    // since.
    std::uint64_t nGetGenerationNoms() const override { return m_nGenerationNoms; }
    void SignaleNom() const { ++m_nGenerationNoms; }

    int nGetNbProcedures() const override { return static_cast<int>(m_tabProcedures.size()); }
    stPROCEDUREVIVANTE stGetProcedure(int nIndice) const override;
    int nChercheProcedure(const CXYString& sNom) const override;
    void AjouteProcedure(const stPROCEDUREVIVANTE& stProcedure) override;
    bool bRenommeProcedure(const CXYString& sNom, const CXYString& sNouveau) override;
    bool bRetireProcedure(const CXYString& sNom) override;
    int nGetNbGroupes() const override { return static_cast<int>(m_tabGroupes.size()); }
    CXYString sGetGroupe(int nIndice) const override;
    void AjouteGroupe(const CXYString& sNom) override;
    bool bRenommeGroupe(const CXYString& sNom, const CXYString& sNouveau) override;
    bool bRetireGroupe(const CXYString& sNom) override;
    CXYString sGetNomPlan(int nPlan) const override;
    void FixeNomPlan(int nPlan, const CXYString& sNom) override;
    // Counts names, not planes: with names for planes 1 and 4 it is 2.
    int nGetNbNomsPlan() const override { return static_cast<int>(m_tabPlans.size()); }
    CXYString sGetConfigurationDock() const override;
    void FixeConfigurationDock(const CXYString& sTexte) override;

    IAgencementsVivants* pGetAgencements() override;

    // ---- IFenetreSimulee
    void FixeInfoSimulation(IInfoSimulation* pclInfo) override
    {
        // Holds a reference to the new source and drops the one before; with null, nGetSimulation
        // gives 0.
        m_clSimulation = CTReference<IInfoSimulation>(pclInfo);
    }
    int nGetSimulation() const override
    {
        return m_clSimulation && m_clSimulation->bDisponible() ? m_clSimulation->nGetValeur() : 0;
    }
    COLORREF clGetFondBarreMenu() const; // the menu's own, when it was given looks; phones have that of their system
    // The pointer can be followed untested: the constructor makes the object, and Reprend changes
    // its content but not the pointer.
    const CAgencementsVivants& clGetAgencements() const { return *m_pclAgencements; }

protected:
    // Protected, so outside code can't delete the window directly or put it on the stack; it is
    // held through references.
    ~CFenetreVivante() override;

    void EcritSupplement(CKXBuffer& clBuffer, std::uint32_t dwOptions) const override;
    bool bLitSupplement(int nBloc, CLecteurVivant& clLecteur) override;
    void Reprend(CObjetVivant& clLu, unsigned dwContenu) override;
    DWORD dwGetStyleFenetre() const override;

private:
    int nChercheGroupe(const CXYString& sNom) const;
    void RattacheTout(CObjetVivant* pclParent) const;

    // Raw pointers to panels that the list of controls holds; they must go before the controls are
    // released.
    std::vector<CPanneauVivant*> m_tabPanneaux;
    CXYString m_sChemin;
    // 1252 is the Windows code page for Western European languages.
    unsigned m_nCodePage = 1252;
    int m_nPlateforme = 0;
    bool m_bSupport = false;
    CTReference<IInfoSimulation> m_clSimulation;
    mutable stGRILLE m_stGrille;
    // The lasting choice made with FixeGrille, where the flag in m_stGrille lasts for one drawing.
    bool m_bGrille = false;
    mutable std::uint64_t m_nGenerationNoms = 0;

    // Stored with the window
    std::vector<std::uint64_t> m_tabOrdre;
    // Empty when the window has no menu, so it is tested before use, unlike the bars.
    CTReference<CObjetVivant> m_clMenu;
    TabVivants m_tabMenus;
    CTReference<CObjetVivant> m_clActionBar, m_clBarreMessage;
    std::vector<stPROCEDUREVIVANTE> m_tabProcedures;
    std::vector<CXYString> m_tabGroupes;
    std::map<int, CXYString> m_tabPlans; // by number, named ones only
    // Declared last, so it is built after the other members and destroyed before them.
    std::unique_ptr<CAgencementsVivants> m_pclAgencements;
};
