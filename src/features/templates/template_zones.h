#pragma once
// The pattern that a window follows: its zones, its size, and what its controls are in it.

#include "autres/commun_editeur/undo/command_objects.h"
#include "templates/model/rad_pattern_zones.h"

#include <array>
#include <span>

class CDocEdite;
class CEBase;

// Controls with the numbers of the zones that they join or leave.
using CZonesChamps = std::vector<std::pair<CEBase*, int>>;

// The views edit the zones of the pattern, or the controls again. With a new pattern, controls join its zones.
class CChangeModeEditionGabarit final : public CFoncUtil
{
public:
    CChangeModeEditionGabarit() = default; // for the automation
    // Pattern -1: the window keeps what it has.
    CChangeModeEditionGabarit(bool bZones, int nModele, int nVariante)
        : m_bZones(bZones), m_nModele(nModele), m_nVariante(nVariante)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    unsigned nGetTexteDescription() override { return 4497; } // "édition mode gabarit"
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    void Applique(CDocument* pclDoc, bool bZones);

    bool m_bZones = false, m_bZonesAvant = false;
    int m_nModele = -1, m_nVariante = -1;
    CGabarit m_clAutre; // the template that the window had, or will have again
    CZonesChamps m_tabZones;
};

// The window takes another size while its zones are edited.
class CChangeTailleGabarit final : public CGroupeFoncUtil
{
public:
    CChangeTailleGabarit(SIZE taille, DWORD dwOptions) : m_taille(taille), m_dwOptions(dwOptions) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    unsigned nGetTexteDescription() override { return 2604; } // "changement de taille de la fenêtre"
    const char16_t* pszGetNomCommande() override { return u"ChangeTailleFenetreGabarit"; }
    bool bGetParametres(CXYString& sTexte) override;

private:
    SIZE m_taille;
    DWORD m_dwOptions; // TAILLEFENETRE_ values
};

// Adds, changes or deletes a zone.
class CFoncModifZoneGabarit final : public CFoncUtil
{
public:
    enum eOPERATION
    {
        INCHANGEE = 0,
        MODIFIEE = 1,
        AJOUTEE = 2,
        SUPPRIMEE = 4,
    };
    // The numbers tell whose zone it is; only a new zone takes its own, if that is free.
    struct stDESCZONE : stATTRIBUTSZONE
    {
        int nNumero = -1, nNumeroLie = -1;
        eOPERATION eOperation = INCHANGEE;
    };

    // The place in the pattern doesn't matter for a new zone.
    CFoncModifZoneGabarit(int nIndice, const stDESCZONE& stZone) : m_nIndice(nIndice), m_stZone(stZone) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"ModifieZoneGabarit"; }

private:
    void Echange(CDocument* pclDoc, bool bPresente);

    int m_nIndice;
    stDESCZONE m_stZone;
    CZoneGabarit m_clZone; // the zone while it isn't in the pattern; of a change, the attributes to set next
};

// Controls join the zone in which their middle lies, with all that they hold, and leave their former one. In a window
// without zones only those leave it that come from another window.
void AffecteZonesGabarit(CDocEdite& clDoc, std::span<CEBase* const> tabElements, bool bDAilleurs = false);

// What a control is in the pattern: its kind, its anchoring and its zone.
class CFoncModifInfoBaseGabarit final : public CFoncUtil
{
public:
    CFoncModifInfoBaseGabarit(CEBase& clElement, int nType, int nAncrage, int nZone)
        : m_pclElement(&clElement), m_tabSuivant{nType, nAncrage, nZone}, m_tabVoulu(m_tabSuivant)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }

    unsigned nGetTexteDescription() override { return 4669; } // "modification du gabarit"
    const char16_t* pszGetNomCommande() override { return u"ModifieInfoBaseGabarit"; }
    bool bGetParametres(CXYString& sTexte) override;

private:
    CEBase* m_pclElement;
    std::array<int, 3> m_tabSuivant, m_tabVoulu; // to write next; asked for
};
