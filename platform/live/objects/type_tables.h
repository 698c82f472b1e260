#pragma once
// What the types of live objects have in common with nobody else: plain data, read once from data/types.tsv and
// data/proprietes.tsv.

#include "base/values/variant_value.h"
#include "platform/live/interface/live_object.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

// What one list of a type holds: nothing, controls of any type, or objects of one type.
constexpr int LISTE_ABSENTE = -1, LISTE_CHAMPS = 0;

struct stTYPEVIVANT
{
    int nType = 0;
    int nTypeExecution = 0;  // number of the type in the objects runtime
    std::u16string sClasse;  // "CEChampBouton"
    std::u16string sLibelle; // "Bouton"
    std::u16string sPrefixe; // of default names: "BTN_"
    SIZE taille;             // default size
    bool bPlace = false;     // laid out by its parent, without a place of its own
    std::array<int, static_cast<int>(eListeVivante::NB)> tabListes;

    int nGetContenu(eListeVivante eListe) const { return tabListes[static_cast<int>(eListe)]; }
    bool bListeExiste(eListeVivante eListe) const { return nGetContenu(eListe) != LISTE_ABSENTE; }
};

enum class eGENREVALEUR
{
    LIBRE,
    TEXTE,
    BOOLEEN,
    ENTIER,
    COULEUR,
    REEL,
    OCTETS
};

struct stPROPRIETEVIVANTE
{
    int nId = 0;
    eGENREVALEUR eGenre = eGENREVALEUR::LIBRE;
    bool bTousTypes = false;
    bool bLongueur = false;         // in pixels of the edited window
    std::vector<int> tabTypes;      // sorted
    std::map<int, CAny> tabDefauts; // by type, -1 for all others
    CAny clDefaut;                  // of the types without one of their own

    bool bExistePour(int nType) const;
    const CAny& GetDefaut(int nType) const;
    // Numbers and texts in the form that is kept: equal values give equal bytes. Others stay as they are.
    CAny clNormalise(const CAny& clValeur) const;
};

const stTYPEVIVANT* pstGetTypeVivant(int nType); // null for a type that doesn't exist
const std::map<int, stTYPEVIVANT>& tabGetTypesVivants();
const std::map<int, stPROPRIETEVIVANTE>& tabGetProprietesVivantes();
const stPROPRIETEVIVANTE* pstGetProprieteVivante(int nId); // null for a number without property
