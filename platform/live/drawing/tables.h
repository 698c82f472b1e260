#pragma once
// What tables share with the other controls that scroll, or have breaks.

#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/lists.h"

// Rows, and how many records stand side by side in each. Every group begins a new one.
struct stRANGEES
{
    LONG nHauteur, nParRangee = 1;
};
// Headers from the outermost break on, one row, then footers from the innermost one on; in a window that runs, so for
// each group, with all its rows. They begin that far down, less what is scrolled. Answers where the first row begins.
LONG nDisposeRuptures(const stMESURE& st, const CCote& clCote, LONG yHaut, LONG nDefile, stRANGEES stRangees);
// Of all rows, with the breaks of their groups, long texts and what is unfolded, and without those that are folded.
LONG nGetHauteurRangees(const stMESURE& st, LONG nEnregistrements, stRANGEES stRangees);
// Its controls stay where they are put, whatever their texts.
inline bool bRangeeEditee(const CObjetVivant& clZone, int nLigne)
{
    return !nLigne && !clZone.nReglage(REGLAGE_ENCOURS);
}
// By how much, up to that limit, the texts of the controls inside make a row higher.
LONG nMesureAjout(const CObjetVivant& clConteneur, int nLigne, LONG nPlus);
// The header of the group whose sign lies there; null beside all.
const stPLACEDISPOSEE* pstGetSigneRupture(const CObjetVivant& cl, POINT pt);

// What rows of tables and loopers have below them in a window that runs, once they are unfolded.
struct stDETAILS
{
    bool bPossibles;
    LONG nHauteur;
    std::u16string sNiveaux;

    explicit stDETAILS(const CObjetVivant& cl);
    LONG n(std::size_t nLigne) const; // 0 below those that aren't
    LONG nTous() const;
};
void EcarteRangees(const stMESURE& st, LONG nRangee, LONG nPlace); // the others move down, where there are no breaks
void DessineDetails(const stDESSIN& st, const RECT& rcPremiere);   // an internal window with the values of its row
// What is clicked in a window that runs to fold and unfold: signs in a column, or else whole rows.
void DisposeNoeuds(const stMESURE& st, const RECT& rcPremiere, const RECT& rcColonne);
void DessineSigneNoeud(const stDESSIN& st, const RECT& rcPlace, bool bOuvert);
// The item of a looper or of a column that stands for the whole row, as one that is chosen does; null for samples.
const CObjetVivant* pGetItemLigne(const CObjetVivant& cl, int nLigne);
// The item of a column whose cell lies there, or the column whose title does; null beside all.
IObjetVivant* pGetCelluleSousPoint(const CObjetVivant& clTable, POINT pt);
// A character for each row, as in REGLAGE_NIVEAUXLIGNES, also where nobody unfolded any details yet.
std::u16string sGetNiveauxLignes(const CObjetVivant& clTable);
// Takes the room of the bars from the rectangle, and answers what adds their zones: they lie above all others.
std::function<void()> fPlaceAscenseurs(const stMESURE& st, RECT& rc, bool bH, bool bV);
// Answers where a content of that size begins, with the bars that it needs taken off the view.
POINT ptPlaceContenu(const stMESURE& st, RECT& rcVue, SIZE taille);
void DessineAscenseurs(const stDESSIN& st);
void DessineTraitLignes(const stDESSIN& st, const RECT& rc); // between two rows: a line, or dots
void DessineRuptures(const stDESSIN& st, bool bEnfants);

inline RECT rcDansCadre(const CApparence& clApparence, const RECT& rcCorps)
{
    const int nCadre = nGetEpaisseurCadre(clApparence.stGetCadre(PARTIE_CADREINTERNE));
    return rcGonfle(rcCorps, -nCadre, -nCadre);
}
