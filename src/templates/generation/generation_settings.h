#pragma once
// What a template is generated from: the wizard fills it in, the parameter file keeps it, the run reads it.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/windows/types.h"
#include "styles/values/effect_categories.h"

#include <array>
#include <vector>

// The family of looks that the template follows, as parameter files number it.
enum eMODEGENERATION : int
{
    GENERATION_STANDARD = 0,
    GENERATION_ANDROID = 1,
    GENERATION_WINDOWSPHONE = 2,
    GENERATION_SYSTEME = 3, // the colours of the system
    GENERATION_IOS = 4,
    GENERATION_ANDROIDHOLO = 5,
    GENERATION_WINDOWSRT = 6,
    GENERATION_IOS7 = 7,
    GENERATION_ANDROIDMATERIAL = 8,
    GENERATION_ANDROIDMATERIALBUREAU = 9, // the Material design for computers
};

// A colour that the master template is painted with wherever the generated one may have another.
struct stMarqueurCouleur
{
    const char16_t* pszChamp; // of the wizard
    COLORREF clMarqueur;
    const char* pszCle; // in parameter files
};
constexpr int NB_MARQUEURSCOULEUR = 60;
extern const std::array<stMarqueurCouleur, NB_MARQUEURSCOULEUR> TabMarqueursCouleur;
using CPALETTEGENERATION = std::array<COLORREF, NB_MARQUEURSCOULEUR>; // the chosen colours, in the same order

constexpr int NB_CATEGORIESEFFET = CATEGORIE_MEDIA + 1;
extern const std::array<const char*, NB_CATEGORIESEFFET> TabCategoriesEffet; // the names in parameter files
using CEFFETSGENERATION = std::array<CTReference<CCategorieEffet>, NB_CATEGORIESEFFET>;
CEFFETSGENERATION tabCreeEffets(); // the built-in ones

struct stPOLICEGENERATION
{
    CXYString sNom{u"Arial"};
    int nJeu = 1; // of characters
};

struct stPARAMETRESGENERATION
{
    // ---- Which template, from what
    CXYString sNom, sIdentifiant, sVersion; // the identifier in hexadecimal digits; the version of the parameter file
    CXYString sMaitre;                      // style sheet; empty: the one that ships
    CXYString sSource;                      // folder of the pictures and of the parameter file
    CXYString sDestinationSaisie;           // as entered, and
    CXYString sDestination;                 // the folder that it means: everything is generated there
    CXYString sFusion;                      // parameter file of the template to merge into
    bool bFusion = false;

    // ---- For whom
    int nMode = GENERATION_STANDARD; // eMODEGENERATION
    CXYString sCible, sVersionProduit;
    CXYString sPrefixe; // of the names of pictures

    // ---- Looks
    CPALETTEGENERATION tabCouleurs{};
    CXYString sPalette;
    std::vector<COLORREF> tabCouleursSerie;
    bool bAppliqueTSL = false; // the three shifts of pictures
    int nTeinte = 0, nSaturation = 0, nLuminance = 0;
    CEFFETSGENERATION tabEffets = tabCreeEffets(); // never null; copies of the settings share them
    stPOLICEGENERATION stGenerale, stAnnotation, stLegere;
    CAny clActionBarIOS7;
    bool bPatchMenu = false, bJaugeInverseVideo = true, bAscenseurAvecFleche = true, bPatchStyleSurcharge = true,
         bActionBarCouleurPoliceIcone = false;

    void ReinitialiseParametres(); // all but the chosen colours

    // ---- Tests of the target
    bool bCibleAndroid() const;
    bool bCibleIOS() const;
    bool bCibleWindowsRT() const { return nMode == GENERATION_WINDOWSRT; }
    bool bCibleProduit() const; // a template that ships with the product
};
