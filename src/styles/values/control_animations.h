#pragma once
// How a control shows its changes: for each of its events an animation, and how long that takes. data/animations.tsv
// lists events and animations, with the types that have them.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <vector>

constexpr int ANIMEVE_AUCUNE = -1, ANIMEVE_PROJET = 0; // the project's settings decide
constexpr int CIBLEANIM_BUREAU = 1, CIBLEANIM_MOBILE = 8;

struct stANIMATIONEVENEMENT
{
    static constexpr int DUREE_USUELLE = 300; // milliseconds

    int nEvenement;
    int nAnimation = ANIMEVE_PROJET;
    int nDuree = 0; // 0 for the usual one
    bool operator==(const stANIMATIONEVENEMENT&) const = default;
    bool bADuree() const { return nAnimation > ANIMEVE_PROJET; }
    int nGetDuree() const { return nDuree > 0 ? nDuree : DUREE_USUELLE; }
};
using CAnimationsChamp = std::vector<stANIMATIONEVENEMENT>;

// The value of a control's "Animation de champ". Every event of the type is there; those that the value doesn't hold,
// or that it holds damaged, follow the project. One in which all do is empty.
CAnimationsChamp tabLitAnimationsChamp(int nType, const CAny& clValeur);
CAny clEcritAnimationsChamp(const CAnimationsChamp& tabAnimations);

// What a project chose for all of its controls: every event is there, with the animation that plays where a control
// follows the project.
struct stANIMATIONSPROJET
{
    bool bActives = true;
    CAnimationsChamp tabAnimations;

    stANIMATIONSPROJET();                                // what a new project has
    explicit stANIMATIONSPROJET(const CAny& clReglages); // a new project's when empty or damaged
    CAny clGetReglages() const;
    bool operator==(const stANIMATIONSPROJET&) const = default;
};

const std::vector<int>& tabGetCategoriesAnimation();
const std::vector<int>& tabGetEvenementsCategorie(int nCategorie);

int nGetCategorieEvenement(int nEvenement); // of a change of panes; -1 for the others
const std::vector<int>& tabGetAnimationsAcceptees(int nEvenement);

// For a code that isn't known the label says so, and it counts as available.
CXYString sLibelleCategorieAnimation(int nCode);
CXYString sLibelleEvenementAnimation(int nCode);
CXYString sLibelleAnimation(int nCode, bool bPremiereImage); // with its image
bool bCategorieAnimationDisponible(int nCode, int nCibles);
bool bEvenementAnimationDisponible(int nCode, int nCibles);
bool bAnimationDisponible(int nCode, int nCibles);
