#pragma once
// The platforms that a window of a project is made for.

#include "platform/host/interface/project/platform.h"

#include <functional>
#include <span>
#include <vector>

class CEFenetre;
class CFenPlateformeBase;
class CObjetFenetre;
class CObjetKX;
class IConfigurationProjet;

struct CListePlateformePourFenetreItem
{
    CTReference<IPlateforme> clPlateforme;
    bool bCourante = false;                           // of the project's current configuration
    IConfigurationProjet* pclConfiguration = nullptr; // lent; null for one that comes from none
    int nConfiguration = -1;                          // the configuration's index in the project
    int nPlateforme = -1;                             // the platform's index in the configuration
};

class CListePlateformePourFenetre
{
public:
    // With bToutes, also those that this edition can't edit, and those of configurations without windows.
    explicit CListePlateformePourFenetre(bool bToutes = false) : m_bToutes(bToutes) {}

    // The next three begin with an empty list.
    void Remplit(bool bDefautSiVide);                   // platforms of the current configuration, else the host's own
    int bRemplitSelonConfigurations(CObjetKX& clObjet); // those of all configurations that hold the object; how many
    void RemplitPourObjet(CObjetKX& clObjet, bool bDefautSiVide = false); // by configurations; without any, as Remplit
    void AjouteConfiguration(IConfigurationProjet& clConfiguration, int nConfiguration, bool bCourante);
    int AjouteDefaut(); // how many there are then
    void AjoutePlateforme(const CTReference<IPlateforme>& clPlateforme);
    void DedoublonneEtTrie(); // by name, from Z to A

    std::span<const CListePlateformePourFenetreItem> GetItems() const { return m_tabItems; }
    int nGetNb() const { return static_cast<int>(m_tabItems.size()); }
    IPlateforme* pGetPlateforme(int nIndice) const; // null outside; so are the two below
    CTReference<CFenPlateformeBase> pCreeRegles(int nIndice) const;
    CXYString sGetNom(int nIndice) const;

    DWORD eCibleFilterFoncPlateforme() const; // targets of generation
    DWORD eCibleFFMateriel() const;           // 1 phone, 2 tablet, 4 watch, 8 without a screen

    using PFNFILTRE = std::function<bool(IPlateforme&)>;
    int nChercheIdentifiant(ULONGLONG nIdentifiant) const;
    bool bContientType(int nCode, const PFNFILTRE& pfnFiltre = {}) const;
    bool bContientMateriel(int nAppareil, const PFNFILTRE& pfnFiltre = {}) const; // no screen counts as such a device
    int nChercheEquivalent(IPlateforme& clPlateforme) const;
    // The one of the same kind of device on which the window would be smallest; null when that is its own.
    CTReference<IPlateforme> pGetPlateformePlusPetite(const CEFenetre& clFenetre) const;

private:
    std::vector<CListePlateformePourFenetreItem> m_tabItems;
    const bool m_bToutes;
};

// All the Android configurations that hold the object, or else the current one. True without any.
bool bConfigurationsEnMaterialDesign(CObjetKX& clObjet);

// The host's; null without a project environment.
CTReference<IPlateforme> pGetPlateformeDefaut();

SIZE GetTailleCadre(const CEFenetre& clFenetre);          // what the window is larger than the room for its controls
void FixeTailleDedans(CEFenetre& clFenetre, SIZE taille); // the size of this room
// Each system puts its own frame and bars around the room for the controls, not over them. The window's limits of size
// stay as they were chosen. On a device of another density, all of it keeps its proportions.
void ChangePlateforme(CObjetFenetre& clObjet, const CTReference<IPlateforme>& clPlateforme);

// The frame that sizes of the window include which are kept for later: it may have another one by then.
class CCadreGarde
{
public:
    void Memorise(const CEFenetre& clFenetre);
    SIZE GetEcart(const CEFenetre& clFenetre) const; // to add to them

private:
    int m_nPlateforme = 0;
    SIZE m_taille{};
};
