#pragma once
// Pictures of styles: a control made for that wears one after the other. Lists have theirs made on a worker thread.

#include "dialogs/fields/worker_thread_cells.h"
#include "platform/live/interface/image_component.h"
#include "templates/model/style_sheet_file.h"

#include <climits>
#include <memory>

class CEChamp;

// The looks of a style, with what they need of their sheet. Later changes of either don't reach it.
struct stSTYLEFIGE
{
    stSTYLEFIGE(const CGabaritFile* pclFeuille, const CGabaritChamp& clStyleFige);
    bool bDonneAChamp(CEChamp& clChamp) const;

    CGabaritChamp clStyle;
    bool bFeuille;
    CXYString sRepertoire, sRepertoireEnregistre;
    std::vector<COLORREF> tabCouleursSerie;
};

CXYString sGetNomAffichageStyle(const CGabaritFile* pclFeuille, const CGabaritChamp& clStyle);

// A control made for previews shows the style, with the name of its type, and is large enough for that.
void AppliqueStyleAElement(CEChamp& clApercu, const CGabaritFile* pclFeuille, const CGabaritChamp& clStyle,
                           SIZE tailleMax = {INT_MAX, INT_MAX});
// In the middle of that room; shrunk when it is larger.
void DessineApercuStyle(CEChamp& clApercu, HDC hDC, SIZE taille, COLORREF clFond);

// Made on the interface thread; afterwards one thread at a time may have it draw.
class CApercuStyle
{
public:
    explicit CApercuStyle(int nType, const CEBase* pclModele = nullptr); // of the same sort as the model
    ~CApercuStyle();

    std::unique_ptr<CApercuStyle> pCreeSemblable() const; // for another thread, while this one doesn't draw
    CTReference<IImagePeinture> pDessine(const stSTYLEFIGE& st, SIZE taille); // on nothing; null when that fails

private:
    const int m_nType;
    const std::unique_ptr<CEChamp> m_pclChamp; // null for a type that can't be made
    const CXYString m_sLibelle;
};

// A row that shows a style. What the worker made is an image (CTReference<IImagePeinture>).
class CCelluleApercuStyle : public CChampThreadCell
{
public:
    CCelluleApercuStyle(CApercuStyle& clApercu, stSTYLEFIGE st, SIZE taille);
    IImagePeinture* pGetImage() const; // null as long as there is none

private:
    CApercuStyle& m_clApercu;
    const stSTYLEFIGE m_stStyle;
    const SIZE m_taille;
};
