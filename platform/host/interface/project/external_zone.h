#pragma once
// Lists with their rows, for a host that has a window made without anybody's help.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CEBase;
class CObjetFenetre;

class IZoneContenuGenerationExterne
{
public:
    virtual ~IZoneContenuGenerationExterne() = default;

    enum eMODELE
    {
        MODELE_LISTE = 1, // any other number, too
        MODELE_LIGNES = 2,
        MODELE_VIGNETTES = 3,
    };
    virtual void FixeModele(int nModele) = 0; // what the rows show is that of the model, without accessory
    virtual int nGetModele() const = 0;
    virtual void FixeModeSousTexte(int nMode) = 0; // eSOUSTEXTE
    virtual int nGetModeSousTexte() const = 0;
    virtual void FixeVignette(int nVignette) = 0;
    virtual int nGetVignette() const = 0;
    virtual void FixeModePuce(int nMode) = 0; // ePUCE
    virtual int nGetModePuce() const = 0;
    virtual void FixeModeLibelleGrille(int nMode) = 0;
    virtual int nGetModeLibelleGrille() const = 0;
    virtual void FixeNbLignes(int nNb) = 0; // of a multi-line zone; at least one
    virtual int nGetNbLignes() const = 0;
    virtual void FixeCode(const CXYString& sCode) = 0; // behind that of the selection of a row
    virtual const CXYString& sGetCode() const = 0;

    // Where the rows of a looper come from: 0 nowhere, 2 a file or query, 3 an array; then its name and the items.
    enum eTEXTE
    {
        TEXTE_SOURCE = 1,
        TEXTE_PARCOURUE = 2, // the order of the rows
        TEXTE_MEMORISEE = 3, // what the looper gives back
        TEXTE_LIBELLE = 4,
        TEXTE_SOUSLIBELLE = 5,
        TEXTE_IMAGE = 6,
    };
    virtual void FixeTexte(int nTexte, const CXYString& sTexte) = 0;
    virtual CXYString sGetTexte(int nTexte) const = 0; // empty outside
    virtual void FixeValeur(int nSource) = 0;
    virtual int nGetValeur() const = 0;

    // Null when nothing was made.
    virtual CEBase* pGenere(CObjetFenetre& clObjet, const RECT& rc) = 0;
    virtual void PlaceExemple(const CXYString& sZone) = 0; // of an example in the dialog that is open
};
