#pragma once
// The controls of a generated template take the sizes, fonts, colours and frames of the system that it is for.

#include "templates/generation/generation_settings.h"

class CEBase;
struct CGabaritChamp;
struct stPLATEFORMEGABARIT;

// What a style is for, by its type, its name and its size in the master. Each system says what becomes of it.
enum class ePatch
{
    AUCUN,
    BOUTON80X24,
    BOUTON20X24,
    BOUTON42X47,
    BOUTON60X32,
    BOUTON38X38,
    BOUTON80X20,
    BOUTON42X49,
    BOUTONMENU,
    BOUTONMENU2,
    BOUTONMENU3,
    BOUTONAUTRE,
    SAISIEGROUPE1, // with the caption beside it
    SAISIEGROUPE2,
    COMBOGROUPE1,
    COMBOGROUPE2,
    SAISIEMULTILIGNE,
    LISTE,
    INTERRUPTEURSELECTEUR,
    ZONEREPETEE,
    JAUGE,
    TREEVIEW,
    LISTVIEW,
    SIDEBAR,
    FORME,
    ONGLET,
    LIBELLE8, // by the size of the font, in points
    LIBELLE12,
    LIBELLE10,
    LIBELLE14,
    LIBELLE7,
    LIBELLEESTAMPE,
    LIBELLETITREESTAMPE,
    LIBELLEGRIS,
    IMAGEOVERFLOW,
    CALENDRIER,
    CALENDRIERNEGATIF,
    SPIN,
    BOUTONAPPRETOUR,
    BOUTONAPPMENU,
    RUBAN,
    ZONEMULTILIGNE,
    BOUTONFIXE,
    IMAGE,
    BOUTONANNULER,
    BOUTONSUPPRIMER,
    BOUTONOK,
    BOUTONANNULERSANSLIB,
    BOUTONSUPPRIMERSANSLIB,
    BOUTONOKSANSLIB,
    BOUTONMEDIACENTRE,
    BOUTONMEDIADROITE,
    BOUTONMEDIAGAUCHE,
    LIBELLEFONDHAUT,
    LIBELLEFONDBAS,
    TABLE,
    LIBELLEMEDIA,
    SAISIESIMPLE,
    SAISIEINTERNE,
    SAISIESANSLIBELLE,
    POTAR,
    LIBELLESOUSTITRE,
    LIBELLENOTE,
    LIBELLELIEN,
    LIBELLEINTERNEDEGRADE,
    LIBELLEFONDCOULEURSOMBRE,
    BOUTONSYSTEME,
    BOUTONSIMPLE,
    BOUTONMCU,
    BOUTONBOITEOUTIL
};
ePatch nGetTypePatch(const CGabaritChamp& stStyle, const CEBase& clElement);

class CGenerationGabaritPlateforme
{
public:
    // The colours are read whenever a control needs one: they may change after the mode was chosen.
    explicit CGenerationGabaritPlateforme(const CPALETTEGENERATION& tabPalette) : m_tabPalette(tabPalette) {}

    void FixeModeGeneration(int nMode); // eMODEGENERATION; those without a system of their own change no control
    // False for a control that the system doesn't adapt: it keeps the size of its style.
    bool bAppliquePatch(const CGabaritChamp& stStyle, CEBase& clElement) const;

private:
    const stPLATEFORMEGABARIT* m_pstPlateforme = nullptr;
    const CPALETTEGENERATION& m_tabPalette;
};
