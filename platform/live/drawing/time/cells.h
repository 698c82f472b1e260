#pragma once
// What calendars, agendas and time scales are made of: cells with their texts, the buttons that lead to other periods,
// and the bars that lead to other resources or hours.

#include "platform/live/drawing/time/looks.h"
#include "platform/live/drawing/type_routines.h"

#include <functional>
#include <optional>

namespace temps {
constexpr COLORREF CL_GRIS = RGB(96, 96, 96);
constexpr int TAILLEMAX = 10000;

// ---- Places
// The usual heights of a line and of a title.
inline LONG nGetLigne(const CObjetVivant& cl) { return CApparence::nDense(cl, 18); }
inline LONG nGetEntete(const CObjetVivant& cl) { return CApparence::nDense(cl, 26); }
// A column or row of so many equal ones.
RECT rcColonne(const RECT& rc, int i, int n);
RECT rcRangee(const RECT& rc, int i, int n);
RECT rcPrendHaut(RECT& rc, LONG nHaut); // takes a band off the top

// Draw a cell with a line at its right and below it; the second one has the frame of a part.
void Cellule(const CToile& clToile, const RECT& rc, COLORREF clFond);
void Cellule(const CToile& clToile, const RECT& rc, const CLooksTemps& clLooks, int nPartie);
// Draws the ground of a part of a day, over which a gradient goes as a whole.
void FondJour(const CToile& clToile, const RECT& rc, const stCADRESTYLE& stFond, const RECT& rcJour);
void CadreAujourdhui(const CToile& clToile, const CLooksTemps& clLooks, const RECT& rcJour);

// Draws the frame, and keeps what follows inside it.
class CInterieur
{
public:
    explicit CInterieur(const stDESSIN& st) : m_clDecoupe(st.clToile.hGet(), rcCadre(st)) {}

private:
    static RECT rcCadre(const stDESSIN& st);

    CDecoupe m_clDecoupe;
};

// ---- Texts
bool bRapetisse(LOGFONTW& stPolice); // by a point; false for letters that could hardly be read then
void Rapetisse(LOGFONTW& stPolice, const CXYString& sTexte, LONG nPlace); // until it has room
// A text that doesn't fit is left out rather than cut.
void TexteEntete(const CToile& clToile, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE stTexte);
void TexteCentre(const CToile& clToile, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE stTexte,
                 COLORREF clTexte = COULEUR_AUCUNE);
LONG nHauteurChiffres(const CLooksTemps& clLooks, int nPartie);

// Hours may stand on their lines, which then end in a dash beside them.
constexpr LONG TIRET = 3;
// How far the name of an hour begins after its line. The first one has no room before it, and gives way where the next
// one needs that after it.
std::optional<LONG> nDecalageHeure(bool bSurTrait, bool bPremiere, LONG nPas, LONG nNom);

// ---- Other periods
void DisposeBoutonsPeriode(const stMESURE& st, const RECT& rc); // at both ends of that place
void BoutonsPeriode(const stDESSIN& st, const CLooksTemps& clLooks);
void BandeauPeriode(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, const CXYString& sTitre);

// ---- Resources, hours or days that don't fit: a bar at the far edge, beside them
// Takes the bar's place off the days. The total may depend on what is left of them.
void DisposeDefilement(const stMESURE& st, RECT& rc, const std::function<LONG(const RECT&)>& nGetTotal);
LONG nGetDefilement(const stDESSIN& st); // of the resources or hours
} // namespace temps
