#pragma once
// What each row of a list shows on a phone.

#include "platform/windows/types.h"

constexpr int OPTIONZONE_TEXTE = 2, OPTIONZONE_COCHE = 4, OPTIONZONE_MULTISELECTION = 8;

enum eSOUSTEXTE
{
    SOUSTEXTE_AUCUN,
    SOUSTEXTE_DESSOUS,
    SOUSTEXTE_LIGNES, // below, and takes the rest of the row
    SOUSTEXTE_DROITE,
};
enum ePUCE // at the right end
{
    PUCE_AUCUNE,
    PUCE_FLECHE,
    PUCE_DETAIL,
    PUCE_INTERRUPTEUR,
};

// As files keep it.
struct STDescriptionZoneContenu
{
    int nTypeChamp = 0; // looper or multi-line zone; others make nothing
    int nOptions = 0;
    int nVignette = 0;
    int nModeSousTexte = SOUSTEXTE_AUCUN;
    int nModePuce = PUCE_AUCUNE;
    int nModeLibelleGrille = 0; // 1: a caption under each picture of a grid

    bool operator==(const STDescriptionZoneContenu&) const = default;
    bool bAvecOption(int nOption) const { return (nOptions & nOption) != 0; }
    bool bDescriptionGrille() const; // nothing but pictures, side by side
};

// The usual ones. Names and groups are texts of the module.
struct STModeleZoneContenu
{
    UINT nIdNom;
    int nRang;
    UINT nIdGroupe;
    bool bContenu;   // what the rows show is asked for
    bool bLiaison;   // the rows may come from a file
    bool bRestreint; // also offered where the choice is short
    STDescriptionZoneContenu stDescription;
};
constexpr UINT CONTENU_ACTION = 22024, CONTENU_MONOSELECTION = 22025, CONTENU_MULTISELECTION = 22026,
               CONTENU_VIGNETTE = 22027, CONTENU_VIERGE = 22060, CONTENU_LIGNES = 22029, CONTENU_LIGNES_MONO = 22030,
               CONTENU_LIGNES_MULTI = 22031, CONTENU_LIGNES_VIERGE = 22187;

const STModeleZoneContenu* pGetModeleZoneContenu(int nIndice);     // null outside
const STModeleZoneContenu* pChercheModeleZoneContenu(UINT nIdNom); // null for another text
