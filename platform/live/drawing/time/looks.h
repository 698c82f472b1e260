#pragma once
// The looks of calendars, agendas and time scales, part by part.

#include "platform/live/drawing/canvas.h"
#include "platform/live/drawing/drawn_items.h"

#include <algorithm>
#include <memory>
#include <optional>

namespace temps {
// The looks of the control; a table has those of its Gantt column.
class CLooksTemps
{
public:
    explicit CLooksTemps(const CObjetVivant& cl, COLORREF clFondLigne = COULEUR_AUCUNE);

    const CApparence& clGet() const { return *m_cl; }
    const CObjetVivant* pGetTable() const { return m_pclTable; } // null outside
    // The window that draws the appointments; null without.
    IFenetreItems* pGetFenetre() const;
    bool bMontreChoisi() const { return m_nMontre == 2; } // a style that is being edited asks for it
    // The control's own colour is also behind titles that have none, or one on which its texts would be lost.
    stCADRESTYLE stGetCadre(int nPartie) const;

    // ---- Lines and grounds
    LONG nGetSeparateurJours() const { return std::clamp(m_cl->nLit(PARTIE_DEFAUT, ATTRIBUT_EPAISSEURTRAIT), 0, 20); }
    COLORREF clGetTrait() const { return clGetTraitChoisi({PARTIE_DEFAUT}, clGetTraitOrdinaire()); }
    COLORREF clGetTraitOrdinaire() const; // where none was chosen
    // Of the band above a day: that of lines, as it is seen through a pale ground.
    COLORREF clGetBande() const;
    // The first part for which a colour was chosen gives it.
    COLORREF clGetTraitChoisi(std::initializer_list<int> tabParties, COLORREF clSinon = COULEUR_AUCUNE) const;
    // Of the lines around a cell. Hours, and the days of a Gantt chart, have no frame that would show the colour.
    COLORREF clGetTraitCellule(int nPartie) const;
    COLORREF clGetTraitHeures(COLORREF clFond) const; // across a day with that ground
    bool bHeuresSurTrait() const { return m_cl->nLit(PARTIE_PLAGEHORAIRE, ATTRIBUT_TEXTESURTRAIT) != 0; }
    bool bFondPropre(int nPartie) const; // the part's looks hold a colour or a gradient
    // The first part that has a background gives it; none where that of the whole control is to be seen.
    COLORREF nGetFond(std::initializer_list<int> tabParties) const { return stGetFond(tabParties).clFond; }
    stCADRESTYLE stGetFond(std::initializer_list<int> tabParties) const; // without a line around it
    COLORREF clGetFondVu(std::initializer_list<int> tabParties) const;

    // ---- Texts
    // The default part gives what this one doesn't change; the control's own colour counts as that of its texts. A part
    // without a background shows that of the one behind it.
    stTEXTESTYLE stGetTexte(int nPartie, int nDerriere = 0) const;
    // The text of a day's title: a sort of days may have letters of its own; 0 for none.
    stTEXTESTYLE stGetTitreJour(int nPartieJour, stTEXTESTYLE st) const;
    // A text of the table, with what was chosen for all parts of its Gantt column: letters unlike those of its rows.
    stTEXTESTYLE stAvecDefaut(stTEXTESTYLE st) const;
    // The text of a line of the scale. In a table, what it doesn't have of its own is that of the titles of columns.
    stTEXTESTYLE stGetTexteEchelle(int nPartie, const stTEXTESTYLE& stColonne) const;
    // In that rectangle, and on a picture around all parts, the text is read on whatever is painted behind it.
    stTEXTESTYLE stLisible(stTEXTESTYLE st, const CToile& clToile, const RECT& rc) const;
    bool bLibelle(int nPartie) const { return m_cl->nLit(nGetPartie(nPartie), ATTRIBUT_LIBELLEAFFICHE) != 0; }

private:
    static constexpr int SURCHARGES_POLICE[] = {SURCHARGE_NOMPOLICE, SURCHARGE_GRAS,  SURCHARGE_ITALIQUE,
                                                SURCHARGE_SOULIGNE,  SURCHARGE_BARRE, SURCHARGE_TAILLEPOLICE};
    static void PrendPolice(LOGFONTW& st, const LOGFONTW& stSource, int nSurcharges);

    bool bTextePropre() const { return m_clTextePropre <= 0xFFFFFF; }
    bool bCouleurPropre() const { return m_clFondPropre <= 0xFFFFFF; }
    // Behind all parts.
    COLORREF clGetFondEntier() const;
    COLORREF clGetFondDesParties() const;

    static bool bSigne(int nPartie);
    static bool bTitre(int nPartie);
    int nGetPartie(int nPartie) const;

    const CObjetVivant& m_clControle;
    mutable std::optional<std::unique_ptr<IFenetreItems>> m_pclFenetre; // once it was asked for
    CTReference<CApparence> m_cl;
    const CObjetVivant* m_pclTable;
    bool m_bFondExterne, m_bTransparent;
    COLORREF m_clFondPropre, m_clTextePropre, m_clFondLigne; // the last one is that of a row in a table
    int m_nMontre;
};
} // namespace temps
