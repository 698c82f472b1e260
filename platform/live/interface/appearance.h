#pragma once
// Looks of a live control: what it hands out to be read and written part by part.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CAny;
class CKXBuffer;
class CSimpleBuffer;

// Colours that stand for no colour and for one that was never set.
constexpr COLORREF COULEUR_AUCUNE = 0xFF000000;
constexpr COLORREF COULEUR_NON_FIXEE = 0xFBADC0DE;

// A record that a description keeps as bytes of a fixed layout: gradient (36), nine-image decor (64),
// image options (40), custom frame, animation, blur, series colours.
class IBlocStyle : public IInterfaceAddRefRelease
{
public:
    virtual void Lit(CSimpleBuffer& clSortie) const = 0;
    virtual void Ecrit(const CSimpleBuffer& clDonnees) = 0;
};

// A frame. Every object handed out by a description carries one reference for the caller.
class ICadre : public IInterfaceAddRefRelease
{
public:
    virtual int nGetTypeCadre() const = 0;
    virtual void FixeTypeCadre(int nType) = 0;
    // Of an image frame (kind 24) this is the overflow.
    virtual int nGetEpaisseur() const = 0;
    virtual void FixeEpaisseur(int nEpaisseur) = 0;
    virtual void FixeCouleurFond(COLORREF clFond) = 0;
    virtual void FixeCouleursCadre(COLORREF cl1, COLORREF cl2) = 0;
    virtual void GetCouleurs(COLORREF& cl1, COLORREF& cl2, COLORREF& clFond) const = 0;
    virtual CXYString sGetImage() const = 0;
    virtual void FixeImage(const CXYString& sImage) = 0;
    virtual int nGetNbEtatsImage() const = 0;
    virtual void FixeNbEtatsImage(int n) = 0;
    virtual bool bADegrade() const = 0;
    virtual void FixeAvecDegrade(bool bDegrade) = 0;
    virtual int nGetTypeTrait() const = 0;
    virtual void FixeTypeTrait(int nType) = 0;
    virtual double dGetArrondiHauteur() const = 0;
    virtual double dGetArrondiLargeur() const = 0;
    virtual void FixeArrondi(double dHauteur, double dLargeur) = 0;
    virtual IBlocStyle* pGetDecor9Image() = 0;
    virtual IBlocStyle* pGetDegrade() = 0;
    virtual IBlocStyle* pGetCadrePerso() = 0;
    virtual void CopieCadre(const ICadre& clSource) = 0;
};

// A text without a frame of its own.
class ITexteStyle : public IInterfaceAddRefRelease
{
public:
    virtual COLORREF nGetCouleurTexte() const = 0;
    virtual void FixeCouleurTexte(COLORREF cl) = 0;
    virtual COLORREF nGetCouleurFondTexte() const = 0;
    virtual void FixeCouleurFondTexte(COLORREF cl) = 0;
    virtual int nGetAlignementH() const = 0;
    virtual int nGetAlignementV() const = 0;
    virtual void FixeAlignement(int nVertical, int nHorizontal) = 0;
    virtual void GetPolice(LOGFONTW& stPolice) const = 0;
    virtual void FixePolice(const LOGFONTW& stPolice) = 0;
    virtual int nGetTypeOmbre() const = 0;
    virtual void FixeTypeOmbre(int nType) = 0;
    virtual COLORREF nGetCouleurOmbre() const = 0;
    virtual void FixeCouleurOmbre(COLORREF cl) = 0;
};

// A caption with the frame around it.
class ILibelle : public ICadre
{
public:
    virtual bool bLibelleAffiche() const = 0;
    virtual void FixeLibelleAffiche(bool bAffiche) = 0;
    // 0 and 1 outside the frame, 2 across it, 3 and 4 inside.
    virtual int nGetPositionLibelle() const = 0;
    virtual void FixePositionLibelle(int nPosition) = 0;
    virtual void GetMarges(RECT& rcMarges) const = 0;
    virtual void FixeMarges(const RECT& rcMarges) = 0;
    // Colours, alignment, font and shadow of the caption.
    virtual ITexteStyle* pGetTexte() = 0;
};

class IStyleAscenseur : public IInterfaceAddRefRelease
{
public:
    virtual ICadre* pGetCadreFond() = 0;
    virtual ICadre* pGetCadre(int nIndice) = 0;         // 0 to 2, null past them
    virtual CXYString sGetImage(int nIndice) const = 0; // 0 or 1
    virtual void FixeImage(int nIndice, const CXYString& sImage) = 0;
    virtual bool bAvecFleches() const = 0;
    virtual void FixeAvecFleches(bool bAvec) = 0;
};

// Place of the caption beside the body of a control.
class IObjetLibelle : public IInterfaceAddRefRelease
{
public:
    virtual bool bAffiche() const = 0;
    virtual void FixeAffiche(bool bAffiche) = 0;
    virtual int nGetModePosition() const = 0;
    virtual void FixeModePosition(int nMode) = 0;
    // Sizes of the caption; the first one counts in the left margin.
    virtual void GetTailles(int& n1, int& n2) const = 0;
    virtual void FixeTailles(int n1, int n2) = 0;
    virtual void GetMarges(RECT& rcMarges) const = 0;
    virtual void FixeMarges(const RECT& rcMarges) = 0;
    virtual int nGetAjoutGauche() const = 0;
    virtual void FixeAjoutGauche(int n) = 0;
    // What a control's rectangle leaves to the body.
    virtual RECT GetRectCorps(const RECT& rcChamp) const = 0;
};

// All looks of one live control. Parts and properties are numbered by the style identifiers; a part
// and state that was never asked for is made with the looks of the theme, so descriptions are never null.
class IApparence : public IInterfaceAddRefRelease
{
public:
    virtual ILibelle* pGetCadreLibelle() = 0; // the main caption with the outer frame
    virtual ICadre* pGetCadre(int nPartie, int nEtat = 0) = 0;
    virtual ILibelle* pGetLibelle(int nPartie, int nEtat = 0) = 0;
    virtual ITexteStyle* pGetTexte(int nPartie, int nEtat = 0) = 0;
    virtual IStyleAscenseur* pGetAscenseur() = 0;
    virtual ICadre* pGetCadreFocus() = 0;
    virtual IObjetLibelle* pGetObjetLibelle() = 0;
    virtual ICadre* pGetCadreInterne() = 0;

    virtual bool bModifiee(int nPartie) const = 0; // anything of the part was written
    virtual bool bSuitTheme() const = 0;
    virtual void FixeSuitTheme(bool bTheme) = 0;
    virtual bool bFocusPersonnalise() const = 0;
    virtual void FixeFocusPersonnalise(bool bPerso) = 0;

    virtual CXYString sGetImageStyle(int n) const = 0; // 1 to 12
    virtual void FixeImageStyle(int n, const CXYString& sImage) = 0;
    virtual IBlocStyle* pGetBloc(int nPartie, int nPropriete, int nEtat = 0) = 0;

    // Any single look that has no call above: sizes, images, flags of one type. The theme's value until written; false
    // for looks that the theme doesn't speak of.
    virtual bool bLitAttribut(int nPartie, int nPropriete, int nEtat, CAny& clValeur) const = 0;
    virtual void EcritAttribut(int nPartie, int nPropriete, int nEtat, const CAny& clValeur) = 0;

    // The whole look, as templates and style copies keep it. Reading throws CXError on bad data and then changes
    // nothing.
    virtual void Ecrit(CKXBuffer& clBuffer) const = 0;
    virtual void Lit(CKXBuffer& clBuffer) = 0;
};
