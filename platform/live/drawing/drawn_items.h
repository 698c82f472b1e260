#pragma once
// Rows, branches, appointments and the like, of which users choose some while the window runs. They are hit where they
// are drawn.

#include "platform/live/interface/item_windows.h"
#include "platform/live/objects/appearance.h"

#include <QImage>

class CObjetVivant;
class CToile;
class IObjetVivant;
struct stDESSIN;

enum eCHOIX // how many of them can be chosen at a time
{
    UN_CHOIX,
    PLUSIEURS_CHOIX,
    SANS_CHOIX
};
eCHOIX eGetChoix(const CObjetVivant& cl);
// Whether those that are chosen are marked. Where there may be several, one always sees which; rows of a looper can
// show it by a tick of their own.
bool bMarqueChoisis(const CObjetVivant& cl);
// Asked as the item is drawn there; null for a sample. A style that is being edited shows the first one as chosen.
bool bItemChoisi(const CObjetVivant& cl, HDC hdc, const RECT& rc, const IObjetVivant* pclItem, bool bPremier = false);
// Items below the mouse have the looks that were chosen for that.
bool bAvecSurvol(const CObjetVivant& cl);
// While such a style is edited, the first item has those looks.
bool bItemSurvole(const CObjetVivant& cl, const IObjetVivant* pclItem, bool bPremier);
IObjetVivant* pGetItemSousPoint(const CObjetVivant& cl, POINT pt); // null beside all

// What its own picture, which stands before them, leaves to the texts of an item: all without one, or without room.
RECT rcApresImage(const stDESSIN& st, const RECT& rc, const CObjetVivant& clItem, bool bEnHaut = false);

// The internal window that was chosen to draw them; null without.
std::unique_ptr<IFenetreItems> pOuvreFenetreItems(const CObjetVivant& cl);
void DessineParFenetre(IFenetreItems& clFenetre, const CToile& clToile, const RECT& rc, bool bChoisi,
                       const IObjetVivant* pclItem, std::span<const CXYString> tabTextes);

// While the controls in a row of a looper or of a table are drawn: if that is chosen, their texts on its ground take
// the colour and the type that somebody chose for it. On other grounds than the first row's, they can be read. Nothing
// merges with it.
class CTextesRangee
{
public:
    CTextesRangee(const stDESSIN& st, POINT ptRangee);
    CTextesRangee(const stDESSIN& stTable, const RECT& rcCellule, COLORREF clFondPremiere, bool bChoisie);
    ~CTextesRangee();
    CTextesRangee(const CTextesRangee&) = delete;
    CTextesRangee& operator=(const CTextesRangee&) = delete;

    static stTEXTESTYLE stGetTexte(HDC hdc, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE st);
    static stCADRESTYLE stGetCadre(stCADRESTYLE st); // outlined where it has the colour of the chosen row
    // A bar in that colour would look empty: it has a lighter one there, and what it leaves empty a darker one.
    static void AccordeBarre(stCADRESTYLE& stPleine, stCADRESTYLE& stVide);

private:
    void Commence(const stDESSIN& st, const RECT& rc, COLORREF clFondPremiere, bool bChoisie);
    static bool bCache(COLORREF cl); // whether it is the colour of the chosen row, or nearly

    const CTextesRangee* const m_pclAvant;
    COLORREF m_clFond = COULEUR_AUCUNE, m_clFondPremiere = COULEUR_AUCUNE;
    bool m_bChoisie = false;
    stTEXTESTYLE m_stTexte; // without a colour if nobody chose one
};
