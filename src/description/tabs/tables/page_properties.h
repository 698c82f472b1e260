#pragma once
// The controls that describe a table and its columns. One page shows either of them: which controls it has, and how
// they look, depends on its kind. Each control has a place of its own in the buffers that hold the values meanwhile.

#include "elements/properties/property_records.h"

class CInfoColonne;

// Columns have the kinds from 2 on, which their type tells (tabGetTypesColonne).
enum eGENREPAGE : int
{
    PAGE_TABLE = 0,
    PAGE_HIERARCHIQUE = 1,
    PAGE_TEXTE = 2,
    PAGE_NUMERIQUE = 3,
    PAGE_MONETAIRE = 4,
    PAGE_DATE = 5,
    PAGE_HEURE = 6,
    PAGE_DUREE = 7,
    PAGE_LIBELLE = 8,
    PAGE_COMBO = 9,
    PAGE_INTERRUPTEUR = 10,
    PAGE_IMAGE = 11,
    PAGE_JAUGE = 12,
    PAGE_CONTENEUR = 13,
    PAGE_NOTATION = 14,
    PAGE_GANTT = 15,
    PAGE_HTML = 16,
    NB_GENRESPAGE
};

enum eETATPAGE : int
{
    ETATPAGE_ACTIF = 0,
    ETATPAGE_INACTIF = 1, // shown, and can't be changed
    ETATPAGE_ABSENT = 2,  // hidden, and no value is exchanged
    ETATPAGE_GRISE = 3,
    ETATPAGE_MONTRE = 4,    // enabled or not by somebody else
    ETATPAGE_CONSERVE = 5,  // hidden, and only read back
    ETATPAGE_SANSPLACE = 6, // hidden: another control stands for it
    ETATPAGE_CACHE = 7      // hidden, with its value
};
constexpr bool bEtatVisible(eETATPAGE e) { return e <= ETATPAGE_MONTRE && e != ETATPAGE_ABSENT; }

struct stCHAMPPAGE
{
    std::u16string_view sNom;
    bool bListeCombo;     // also for the list of a combo; else greyed there
    const char* pszEtats; // by kind of page
    eETATPAGE eGetEtat(int nGenre) const { return static_cast<eETATPAGE>(pszEtats[nGenre] - '0'); }
};

std::span<const stCHAMPPAGE> tabGetChampsPage();
// -1 for a control or a property that the page doesn't have. Names don't depend on case.
int nRangPropriete(int nId);
const stPROPCONNUE* pGetProprieteRang(int nRang); // the control's property; null for a group, a label, or a choice

int nGetGenreColonne(const CInfoColonne& stColonne); // the kind of the column's page
