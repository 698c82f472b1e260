/*
 * Answers whether an element is of a more specific class, and hands it over as that class, by one
 * virtual call without dynamic_cast.
 */
#pragma once
// A virtual cast for each class that callers look for: null by default, the object itself in that class and its
// descendants.

class ISafeCastEditeur
{
public:
// Writing the type as class CE##nom also declares it, so no element header is needed here. The
// const form casts const away only to reach the virtual one and gives const back, so a class
// overrides just the non-const form; that override hides the const one by name.
#define CAST_EDITEUR(nom)                                                                                              \
    virtual class CE##nom* pCastCE##nom() { return nullptr; }                                                          \
    const class CE##nom* pCastCE##nom() const { return const_cast<ISafeCastEditeur*>(this)->pCastCE##nom(); }
    CAST_EDITEUR(Champ)
    CAST_EDITEUR(Fenetre)
    CAST_EDITEUR(Conteneur)
    CAST_EDITEUR(ActionBar)
    CAST_EDITEUR(BarreMessage)
    CAST_EDITEUR(ColonneDeTable)
    CAST_EDITEUR(OptionMenu)
    CAST_EDITEUR(OptionSelecteur)
    CAST_EDITEUR(OptionInterrupteur)
    CAST_EDITEUR(RuptureZone)
    CAST_EDITEUR(LigneZoneMultiligne)
    CAST_EDITEUR(RegroupementRuban)
    CAST_EDITEUR(SuperChamp)
    CAST_EDITEUR(VoletBase)
    CAST_EDITEUR(VoletOnglet)
    CAST_EDITEUR(VoletRuban)
    CAST_EDITEUR(VoletSideBar)
    CAST_EDITEUR(SupportCalendrier)
    CAST_EDITEUR(SupportFenetreInterne)
    CAST_EDITEUR(SupportModeleChamps)
    CAST_EDITEUR(SupportTable)
    CAST_EDITEUR(ChampAgenda)
    CAST_EDITEUR(ChampAgendaBase)
    CAST_EDITEUR(ChampAvecVolet)
    CAST_EDITEUR(ChampBouton)
    CAST_EDITEUR(ChampCadreInt)
    CAST_EDITEUR(ChampCadreExt)
    CAST_EDITEUR(ChampCombo)
    CAST_EDITEUR(ChampImage)
    CAST_EDITEUR(ChampSelecteurInterrupteurBase)
    CAST_EDITEUR(ChampSaisie)
    CAST_EDITEUR(ChampTableBase)
#undef CAST_EDITEUR
    virtual class CGestionERuptureZone* pCastCGestionERuptureZone() { return nullptr; }

protected:
    // Protected and not virtual: no delete through this base from outside.
    ~ISafeCastEditeur() = default;
};
