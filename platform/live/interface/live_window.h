#pragma once
// The live side of an edited window.

#include "platform/live/interface/live_object.h"

#include <vector>

class IAgencementsVivants;

struct stDESCENFANTVIVANT
{
    IObjetVivant* pclObjet = nullptr; // borrowed
    int nType = 0;
    int nRang = 0; // from 1
};

struct stPROCEDUREVIVANTE
{
    CXYString sNom;
    std::uint64_t qwIdentifiant = 0;
};

// Counted as every live object. What is read from outside throws CXError and then changes nothing.
class IFenetreVivante : public virtual IObjetVivant
{
public:
    // ---- Where it comes from
    virtual void FixeChemin(const CXYString& sChemin) = 0;
    virtual CXYString sGetChemin() const = 0;
    virtual void FixeCodePage(unsigned nCodePage) = 0;
    virtual void CopieVers(IFenetreVivante& clCible) const = 0;

    virtual void FixePlateforme(int nPlateforme) = 0; // platform code; 0 is the desktop
    virtual int nGetPlateforme() const = 0;

    // ---- Controls, as the editor builds its elements from them
    virtual int nGetNbEnfants() const = 0;
    virtual stDESCENFANTVIVANT stGetEnfant(int nIndice) const = 0;
    virtual void AttacheChamp(IObjetVivant* pclChamp, int nIndice) = 0;
    virtual void DetacheChamp(IObjetVivant* pclChamp) = 0;
    // Controls in the order of their initialisation, by identifier; empty for the order of the tree.
    virtual std::vector<std::uint64_t> tabGetOrdreInitialisation() const = 0;
    virtual void FixeOrdreInitialisation(const std::vector<std::uint64_t>& tabOrdre) = 0;

    // ---- Menus and bars; menus are live objects with lists of items
    virtual IObjetVivant* pGetMenu() const = 0; // borrowed, may be null
    virtual void FixeMenu(IObjetVivant* pclMenu) = 0;
    virtual int nGetNbMenusContextuels() const = 0;
    virtual IObjetVivant* pGetMenuContextuel(int nIndice) const = 0;
    virtual void AjouteMenuContextuel(IObjetVivant* pclMenu, int nIndice) = 0;
    virtual void RetireMenuContextuel(IObjetVivant* pclMenu) = 0;
    virtual bool bNumeroMenuLibre(int nNumero) const = 0;
    virtual void MajBarreMenu() = 0;
    // Borrowed; both always exist. The message bar is shown by the window's property 123, the action bar of a mobile
    // window by 10042 and 10428. Buttons and cells are their items.
    virtual IObjetVivant* pGetActionBar() const = 0;
    virtual IObjetVivant* pGetBarreMessage() const = 0;

    // ---- Geometry: the size of a live window is its outer one; the client area lies inside frame, caption and bars
    virtual SIZE GetTailleClient() const = 0;
    virtual RECT GetMargesCadre() const = 0; // left, top, right, bottom between outer and client rectangle
    virtual int nGetHauteurTitre() const = 0;
    virtual POINT GetPositionMenu() const = 0;
    // What lies under a point of the client area's coordinates: hit-test codes of the windowing system, HTERROR outside
    // the window.
    virtual int nTesteCadre(POINT pt) const = 0;

    // ---- Drawing: the whole window with its children, though it may be hidden. The point is where its corner goes;
    // the corner of the client area when there is no frame.
    virtual void DessineFenetre(HDC hdc, POINT pt, std::uint32_t dwOptions) const = 0;
    // For supports and previews: the window becomes a plain child without caption.
    virtual void FixeModeSupport(bool bSupport) = 0;
    virtual void FixeGrille(int nPasX, int nPasY, COLORREF clGrille, bool bAffichee) = 0;

    // Grows whenever something in the window, or the window itself, gets another name.
    virtual std::uint64_t nGetGenerationNoms() const = 0;

    // ---- Names kept with the window
    virtual int nGetNbProcedures() const = 0;
    virtual stPROCEDUREVIVANTE stGetProcedure(int nIndice) const = 0;
    virtual int nChercheProcedure(const CXYString& sNom) const = 0; // -1 when absent; case doesn't count
    virtual void AjouteProcedure(const stPROCEDUREVIVANTE& stProcedure) = 0;
    virtual bool bRenommeProcedure(const CXYString& sNom, const CXYString& sNouveau) = 0;
    virtual bool bRetireProcedure(const CXYString& sNom) = 0;
    virtual int nGetNbGroupes() const = 0;
    virtual CXYString sGetGroupe(int nIndice) const = 0;
    virtual void AjouteGroupe(const CXYString& sNom) = 0;
    virtual bool bRenommeGroupe(const CXYString& sNom, const CXYString& sNouveau) = 0;
    virtual bool bRetireGroupe(const CXYString& sNom) = 0;
    virtual CXYString sGetNomPlan(int nPlan) const = 0; // planes count from 1
    virtual void FixeNomPlan(int nPlan, const CXYString& sNom) = 0;
    virtual int nGetNbNomsPlan() const = 0;
    virtual CXYString sGetConfigurationDock() const = 0;
    virtual void FixeConfigurationDock(const CXYString& sTexte) = 0;

    virtual IAgencementsVivants* pGetAgencements() = 0; // borrowed
};

constexpr std::uint32_t DESSINEVIVANT_GRILLE = 1;
constexpr std::uint32_t DESSINEVIVANT_SANSCADRE = 2;
