#pragma once
// What a text file beside an image says of it as the look of a button: how many states lie side by side in it, how it
// is stretched and cut into nine parts, and which colours the label takes.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <array>

class CEBase;

struct stDescriptionImageBouton
{
    static constexpr DWORD COULEUR_ABSENTE = 0xFBADC0DE;
    enum eTRANSPARENCE
    {
        TRANSPARENCE_SELONIMAGE = 1,
        TRANSPARENCE_MAGENTA,
        TRANSPARENCE_PIXELHAUTGAUCHE,
    };

    int nNbEtats = -1;
    int nNbEtapesAnim = -1;
    DWORD dwLibelleRepos = COULEUR_ABSENTE, dwLibelleSurvol = COULEUR_ABSENTE, dwLibelleEnfonce = COULEUR_ABSENTE,
          dwLibelleFocus = COULEUR_ABSENTE;
    int nEtirement = -1, nTransparence = -1;

    struct st9IMAGES // as controls keep it
    {
        std::array<int, 9> tabVisibles{};
        int nGauche = 0, nHaut = 0, nDroite = 0, nBas = 0;
        int nModeLargeur = 0, nModeCentre = 0, nModeHauteur = 0;
    } st9Images{};

    void LitFichier(const CXYString& sFichier);
    // Into the control: of its image, or of its background image (PROP_IMAGE, PROP_IMAGEFOND).
    void AppliqueAElement(CEBase& clElement, int nPropriete) const;
};
static_assert(sizeof(stDescriptionImageBouton::st9IMAGES) == 64);

// False, with the record as it was, for an image without such a file. Without a record it only tells that.
bool bLitDescriptionImage(const CXYString& sImage, stDescriptionImageBouton* pstDescription);
