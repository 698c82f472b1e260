#pragma once
// How a control takes a style.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "elements/looks/style_snapshot.h"
#include "platform/windows/types.h"

#include <memory>

class CAny;
class CEBase;
class CEChamp;
class CGabaritFile;
class CStyleSurchargeElem;
struct CGabaritChamp;

// Options; the control's reading of its looks (CEChamp::nLitDonneesChamp) is given them, too.
constexpr DWORD GABARIT_STYLESEUL = 0x1;          // not the type's own fields, and no file is brought into the project
constexpr DWORD GABARIT_GARDELIBELLE = 0x2;       // the caption keeps its room, and a place that was chosen
constexpr DWORD GABARIT_GARDETAILLE = 0x4;        // the control keeps its size
constexpr DWORD GABARIT_RENDCOULEURS = 0x8;       // colours for the whole control go unless it overrides them
constexpr DWORD GABARIT_TOUT = 0x10;              // also what styles otherwise leave to the control
constexpr DWORD GABARIT_SANSLIEN = 0x40;          // the control doesn't follow the style afterwards
constexpr DWORD GABARIT_GARDESURCHARGES = 0x80;   // what the control overrides stays as it is
constexpr DWORD GABARIT_PARNOM = 0x100;           // a style of the same name comes first (bReappliqueGabarit)
constexpr DWORD GABARIT_GARDEDISPOSITION = 0x800; // kind of gauge and side of headers stay, too
constexpr DWORD GABARIT_GARDEIMAGE = 0x1000;      // a button keeps a picture that no style gave it
constexpr DWORD GABARIT_USUEL = GABARIT_GARDELIBELLE | GABARIT_GARDETAILLE | GABARIT_GARDEIMAGE;
constexpr DWORD GABARIT_APERCU = GABARIT_TOUT | GABARIT_SANSLIEN;

// The element takes the looks of a style and follows it. A style of no sheet hands on the link and the overrides of the
// control that it was taken from. False for an element that can't take these looks.
bool bAppliqueGabaritChamp(CEBase& clElement, const CGabaritFile* pclFeuille, const CGabaritChamp& clStyle,
                           DWORD dwOptions = GABARIT_USUEL);

// What the control has otherwise than the style that it follows was chosen, and stays when that is updated.
void GardeCeQuiDiffere(CEChamp& clChamp);
void GardeImagePropre(CEChamp& clChamp);   // only the picture of a button is kept
void GardePlaceLibelle(CEChamp& clChamp);  // so is the place of a caption that stayed while others' looks came
bool bImagePropre(const CEChamp& clChamp); // a button has a picture that no style gave it
// A button has a photograph behind its words that no style gave it. A face, drawn in several states or in parts, is
// none.
bool bPhotoPropre(const CEChamp& clChamp);

// The style that an element follows, if it can be found: it may be deleted since, or its template missing here.
struct stSTYLESUIVI
{
    explicit stSTYLESUIVI(const CEBase& clElement);
    bool bChange(const CEBase& clElement) const; // since that element took it

    CTReference<CGabaritFile> clFeuille;
    CGabaritChamp* pclStyle = nullptr;
};

// Where there is no such sheet, what follows a style of it keeps its looks, and follows none. Whether it did.
bool bQuitteFeuille(CEBase& clElement, std::uint64_t qwFeuille);

// The style of the sheet that suits the element best; null without. Kind 0: the element's own.
const CGabaritChamp* pChercheChampGabarit(const CEBase& clElement, const CGabaritFile& clFeuille, int nGenre = 0);

// The element takes what another sheet has for it. False, and it stays as it is, when there is nothing.
bool bReappliqueGabarit(CEBase& clElement, const CGabaritFile& clFeuille, int nGenre, DWORD dwOptions);
// Kinds of a template that a window may have many controls of; the others are its decor.
bool bCodeOrdinaire(int nCode);

// The sheet of the template of the element's window, which the window holds from then on; null without.
CGabaritFile* pGetGabaritFenetre(const CEBase& clElement);

// What the project chose for all controls of the type goes before the template of the window. False without a choice.
bool bAppliqueDefautProjet(CEBase& clElement, int nGenre, DWORD dwOptions);
// A new control takes that, or the style that its window's template has for controls of its kind. Nothing happens
// without such a style. What it drops is dressed with it.
void AppliqueGabaritDefaut(CEBase& clElement, int nGenre = 0, DWORD dwOptions = GABARIT_USUEL);
// The style that it follows, where that has changed since it took it.
void ActualiseStyle(CEBase& clElement);
// The style of that name in the window's template; false when it has none for the element's type.
bool bAppliqueGabaritParNom(CEBase& clElement, const CXYString& sStyle);
void AppliqueGabaritOuStyle(CEBase& clElement, const CXYString& sStyle); // else the default one

// The ground of a toggle switch: the look that the template keeps for it, or the style "INT_Bascule_Fond", or what new
// controls take. The first alone answers whether there is one for the element's type.
bool bAppliqueGabaritFamille(CEBase& clElement);
void AppliqueFondBascule(CEBase& clElement);

// The files that the element names below the folder where a sheet was are now below the other. False: there is none.
bool bSuitRepertoireFeuille(CEBase& clElement, const CXYString& sAncien, const CXYString& sNouveau);

// A control like this one before anybody chose anything for it: in the style that it follows, or as new ones are. Null
// for what is no control, such as a column.
std::unique_ptr<CEChamp> pCreeSansChoix(const CEBase& clElement);

// What a property stands for in the style that the element follows, with its values: a colour is one look in each state
// of a button. None without a style.
CListeSurcharges tabLitDuStyle(const CEBase& clElement, int nPropriete);
bool bLitDuStyle(const CStyleSurchargeElem& cl, const CEBase& clElement, CAny& clValeur);
