#pragma once
// The controls of the editor's dialogs, by their names. Rows, options and panes count from 1, and -1 is none.
//
// Writing answers the executor's code, 0 for success. Reading answers what there is, and 0 or an empty text for a
// control that doesn't exist; the executor then stays in error until nAppelHoteReprise.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "dialogs/runtime/executor_client.h"
#include "platform/live/interface/property_ids.h"

#include <span>
#include <string_view>

constexpr const char16_t* MOIMEME = u"MoiMeme";     // what the running event is about; at "Creation" the window
constexpr const char16_t* MAFENETRE = u"MaFenetre"; // the current window

// ---- The executor's functions, by family and number ----------------------------------------------------------------

struct stOCTETSKSE // the bytes of an image, for instance
{
    const void* pOctets;
    int nOctets;
};
void EmpileKSE(bool bValeur);
void EmpileKSE(int nValeur);
void EmpileKSE(std::int64_t nValeur);
void EmpileKSE(double dValeur);
void EmpileKSE(const char16_t* pszValeur); // null: an empty text
inline void EmpileKSE(const CXYString& sValeur) { EmpileKSE(sValeur.sGetChaine()); }
void EmpileKSE(const CAny& clValeur);
void EmpileKSE(const stOCTETSKSE& stValeur);

// The syntax selects one of the function's argument lists.
template <class... A>
int nAppelleKSE(int nFamille, int nFonction, int nSyntaxe, const A&... arg)
{
    (EmpileKSE(arg), ...);
    return nAppelHoteAppelle(nFamille, nFonction, nSyntaxe, sizeof...(A));
}
template <class... A>
int nAppelleEntierKSE(int nFamille, int nFonction, int nSyntaxe, const A&... arg)
{
    return nAppelleKSE(nFamille, nFonction, nSyntaxe, arg...) == 0 ? nResultatEntierKSE() : 0;
}
template <class... A>
CXYString sAppelleTexteKSE(int nFamille, int nFonction, int nSyntaxe, const A&... arg)
{
    return nAppelleKSE(nFamille, nFonction, nSyntaxe, arg...) == 0 ? pszResultatTexte() : nullptr;
}

// A procedure of the window's own code.
template <class... A>
int nExecuteProcedure(const char16_t* pszProcedure, const A&... arg)
{
    return nAppelleKSE(0, 0, 0, pszProcedure, 10, arg...);
}
int nExecuteProcedureEx(const char16_t* pszProcedure, int nCode); // -1: the usual one

// ---- Any property --------------------------------------------------------------------------------------------------

template <class T>
int EcritPropChamp(const char16_t* pszChamp, int nPropriete, const T& valeur)
{
    EmpileKSE(valeur);
    return nAppelHoteEcritPropElem(pszChamp, nPropriete);
}
template <class T>
int EcritPropChampInd(const char16_t* pszChamp, int nIndice, int nPropriete, const T& valeur)
{
    EmpileKSE(valeur);
    return nAppelHoteEcritPropElemInd(pszChamp, nIndice, nPropriete);
}
int nLitPropEntierChamp(const char16_t* pszChamp, int nPropriete);
int nLitPropEntierChampInd(const char16_t* pszChamp, int nIndice, int nPropriete);
CXYString sLitPropChaineChamp(const char16_t* pszChamp, int nPropriete);
CXYString sLitPropChaineChampInd(const char16_t* pszChamp, int nIndice, int nPropriete);

// EcritProp5Champ(control, text), nLitProp21Champ(control)...: the same by number. New code names the property instead.
#define PROPRIETE(numero, T, prefixe, genre)                                                                           \
    inline int EcritProp##numero##Champ(const char16_t* pszChamp, T valeur)                                            \
    {                                                                                                                  \
        return EcritPropChamp(pszChamp, numero, valeur);                                                               \
    }                                                                                                                  \
    inline int EcritProp##numero##ChampInd(const char16_t* pszChamp, int nIndice, T valeur)                            \
    {                                                                                                                  \
        return EcritPropChampInd(pszChamp, nIndice, numero, valeur);                                                   \
    }                                                                                                                  \
    inline auto prefixe##LitProp##numero##Champ(const char16_t* pszChamp) { return genre##Champ(pszChamp, numero); }   \
    inline auto prefixe##LitProp##numero##ChampInd(const char16_t* pszChamp, int nIndice)                              \
    {                                                                                                                  \
        return genre##ChampInd(pszChamp, nIndice, numero);                                                             \
    }
#define PROPRIETE_TEXTE(numero)   PROPRIETE(numero, const char16_t*, s, sLitPropChaine)
#define PROPRIETE_ENTIER(numero)  PROPRIETE(numero, int, n, nLitPropEntier)
#define PROPRIETE_BOOLEEN(numero) PROPRIETE(numero, bool, b, nLitPropEntier)
PROPRIETE_TEXTE(1)  // of a row: its hidden value, else its text
PROPRIETE_TEXTE(4)  // tip
PROPRIETE_TEXTE(5)  // caption
PROPRIETE_TEXTE(7)  // the module's own note
PROPRIETE_TEXTE(35) // title
PROPRIETE_TEXTE(45) // what a popup gives back
PROPRIETE_TEXTE(46) // displayed text
PROPRIETE_TEXTE(52) // image
PROPRIETE_TEXTE(54) // background image
PROPRIETE_TEXTE(67)
PROPRIETE_TEXTE(145) // image of a folded row
PROPRIETE_TEXTE(146) // and of an unfolded one
PROPRIETE_TEXTE(153) // hint
PROPRIETE_TEXTE(164) // lines of a list
PROPRIETE_ENTIER(2)  // type
PROPRIETE_ENTIER(8)  // x
PROPRIETE_ENTIER(9)  // y
PROPRIETE_ENTIER(10) // height
PROPRIETE_ENTIER(11) // width
PROPRIETE_ENTIER(15) // thumb size
PROPRIETE_ENTIER(20) // text colour
PROPRIETE_ENTIER(21) // background colour
PROPRIETE_ENTIER(22) // state: 0 enabled, 1 inactive, 4 greyed
PROPRIETE_ENTIER(26) // number of rows, options or panes
PROPRIETE_ENTIER(28) // place of the caret
PROPRIETE_ENTIER(36) // plane
PROPRIETE_ENTIER(39) // several lines
PROPRIETE_ENTIER(40) // alignment
PROPRIETE_ENTIER(57) // greatest value
PROPRIETE_ENTIER(60)
PROPRIETE_ENTIER(69) // least width
PROPRIETE_ENTIER(71) // greatest width
PROPRIETE_ENTIER(77) // depth
PROPRIETE_ENTIER(78) // animation
PROPRIETE_ENTIER(81) // row height
PROPRIETE_ENTIER(108)
PROPRIETE_ENTIER(120) // font size
PROPRIETE_ENTIER(121) // character set
PROPRIETE_ENTIER(137) // reading order
PROPRIETE_ENTIER(140)
PROPRIETE_ENTIER(141) // a width
PROPRIETE_ENTIER(185)
PROPRIETE_BOOLEEN(73)  // visible
PROPRIETE_BOOLEEN(90)  // three states
PROPRIETE_BOOLEEN(112) // of a row
PROPRIETE_BOOLEEN(115) // of a row
PROPRIETE_BOOLEEN(116)
PROPRIETE_BOOLEEN(131) // drawn again after each change
PROPRIETE_BOOLEEN(132) // pressed
PROPRIETE_BOOLEEN(133) // ticked
PROPRIETE_BOOLEEN(147) // drawer open
PROPRIETE_BOOLEEN(150)
PROPRIETE_BOOLEEN(156) // several rows can be selected
#undef PROPRIETE_BOOLEEN
#undef PROPRIETE_ENTIER
#undef PROPRIETE_TEXTE
#undef PROPRIETE

// ---- Values --------------------------------------------------------------------------------------------------------

inline int EcritValeurChamp(const char16_t* pszChamp, const char16_t* pszValeur)
{
    return EcritPropChamp(pszChamp, VALEUR_CHAMP, pszValeur);
}
inline int EcritValeurChampEntier(const char16_t* pszChamp, int n) { return EcritPropChamp(pszChamp, VALEUR_CHAMP, n); }
inline int EcritValeurChampReel(const char16_t* pszChamp, double d)
{
    return EcritPropChamp(pszChamp, VALEUR_CHAMP, d);
}
inline int EcritValeurChampType7(const char16_t* pszChamp, const CAny& cl)
{
    return EcritPropChamp(pszChamp, VALEUR_CHAMP, cl);
}
inline int EcritValeurChampTypee(const char16_t* pszChamp, const void* pOctets, int nOctets)
{
    return EcritPropChamp(pszChamp, VALEUR_CHAMP, stOCTETSKSE{pOctets, nOctets});
}
// The state as a box with three states takes it: 0 unchecked, 1 checked, 2 undetermined.
inline const char16_t* sValeurCaseTroisEtats(int nEtat) { return nEtat == 0 ? u"0" : nEtat == 2 ? u"-1" : u"1"; }
inline int EcritValeurChampInd(const char16_t* pszChamp, int nIndice, const char16_t* pszValeur)
{
    return EcritPropChampInd(pszChamp, nIndice, VALEUR_CHAMP, pszValeur);
}
inline int EcritValeurChampIndEntier(const char16_t* pszChamp, int nIndice, int n)
{
    return EcritPropChampInd(pszChamp, nIndice, VALEUR_CHAMP, n);
}
inline int EcritValeurChampIndType7(const char16_t* pszChamp, int nIndice, const CAny& cl)
{
    return EcritPropChampInd(pszChamp, nIndice, VALEUR_CHAMP, cl);
}
inline int EcritValeurChampIndTypee(const char16_t* pszChamp, int nIndice, const void* pOctets, int nOctets)
{
    return EcritPropChampInd(pszChamp, nIndice, VALEUR_CHAMP, stOCTETSKSE{pOctets, nOctets});
}
inline int EcritBooleenChampLigne1(const char16_t* pszChamp, bool b)
{
    return EcritPropChampInd(pszChamp, 1, VALEUR_CHAMP, b);
}
int EcritValeurSousElement(const char16_t* pszChamp, const char16_t* pszSousElement, int nMot,
                           const char16_t* pszValeur);

inline int nLitValeurChamp(const char16_t* pszChamp) { return nLitPropEntierChamp(pszChamp, VALEUR_CHAMP); }
inline int nLitValeurChampInd(const char16_t* pszChamp, int nIndice)
{
    return nLitPropEntierChampInd(pszChamp, nIndice, VALEUR_CHAMP);
}
double pLitValeurChampReel(const char16_t* pszChamp);
inline CXYString sLitValeurChamp(const char16_t* pszChamp) { return sLitPropChaineChamp(pszChamp, VALEUR_CHAMP); }
inline CXYString sLitValeurChampInd(const char16_t* pszChamp, int nIndice)
{
    return sLitPropChaineChampInd(pszChamp, nIndice, VALEUR_CHAMP);
}
int nLitValeurChampInd2(const char16_t* pszChamp, int nIndice); // in the second column
CXYString sLitValeurChampInd2(const char16_t* pszChamp, int nIndice, int nIndice2);
void CopieValeurChamp(const char16_t* pszChamp, char16_t* pszTampon, int nTaille); // cut to fit
void LitValeurChampAny(const char16_t* pszChamp, CAny& clValeur);
void LitValeurChampIndAny(const char16_t* pszChamp, int nIndice, CAny& clValeur);
void LitValeurChampInd2Any(const char16_t* pszChamp, int nIndice, int nIndice2, CAny& clValeur);

// The object behind a row stands in a hidden column, as a text that only this program writes.
CXYString sFormatePointeur(const void* p);
void* pDepuisTextePointeur(const char16_t* pszTexte); // null for any other text
inline int EcritPointeurChampInd(const char16_t* pszChamp, int nIndice, const void* p)
{
    return EcritValeurChampInd(pszChamp, nIndice, sFormatePointeur(p).sGetChaine());
}
void* pLitPointeurChamp(const char16_t* pszChamp);
void* pLitPointeurChampInd(const char16_t* pszChamp, int nIndice);

// ---- Names, existence, state ---------------------------------------------------------------------------------------

CXYString sLitNomChamp(const char16_t* pszChamp, bool bComplet);
inline CXYString sNomChampEnCours() { return sLitNomChamp(MOIMEME, false); }
inline CXYString sNomFenetreEnCours() { return sLitNomChamp(MAFENETRE, false); }
bool bChampExiste(const char16_t* pszChamp);
bool bElementExiste(const char16_t* pszNom);  // a control, or anything else with a name
bool bLitPlateformeEnCours(int& nPlateforme); // as the window's code knows it
// The tip, and whether the control, or its row, has one.
CXYString sLitProp4Champ(const char16_t* pszChamp, bool& bLisible);
CXYString sLitProp4ChampInd(const char16_t* pszChamp, int nIndice, bool& bLisible);
inline bool bProp4Lisible(const char16_t* pszChamp)
{
    bool bLisible = false;
    return sLitProp4Champ(pszChamp, bLisible), bLisible;
}
inline bool bProp4LisibleInd(const char16_t* pszChamp, int nIndice)
{
    bool bLisible = false;
    return sLitProp4ChampInd(pszChamp, nIndice, bLisible), bLisible;
}
HWND pHandleFenetreEnCours();
HWND pHandleChamp(const char16_t* pszChamp); // null for none

constexpr int ETATCHAMP_ACTIF = 0, ETATCHAMP_INACTIF = 1, ETATCHAMP_GRISE = 4;
inline int ActiveChamp(const char16_t* psz) { return EcritProp22Champ(psz, ETATCHAMP_ACTIF); }
inline int DesactiveChamp(const char16_t* psz) { return EcritProp22Champ(psz, ETATCHAMP_GRISE); }
inline int ActiveChampInd(const char16_t* psz, int n) { return EcritProp22ChampInd(psz, n, ETATCHAMP_ACTIF); }
inline int DesactiveChampInd(const char16_t* psz, int n) { return EcritProp22ChampInd(psz, n, ETATCHAMP_GRISE); }
inline int ActiveDesactiveChamp(const char16_t* psz, bool b) { return b ? ActiveChamp(psz) : DesactiveChamp(psz); }
inline int ActiveDesactiveChampInd(const char16_t* psz, int n, bool b)
{
    return b ? ActiveChampInd(psz, n) : DesactiveChampInd(psz, n);
}
inline int FixeEtatChamp1(const char16_t* psz) { return EcritProp22Champ(psz, ETATCHAMP_INACTIF); }
inline int FixeEtatChamp1Ind(const char16_t* psz, int n) { return EcritProp22ChampInd(psz, n, ETATCHAMP_INACTIF); }
inline int ActiveInactiveChamp(const char16_t* psz, bool b) { return b ? ActiveChamp(psz) : FixeEtatChamp1(psz); }
inline bool bChampActif(const char16_t* psz) { return nLitProp22Champ(psz) == ETATCHAMP_ACTIF; }
inline bool bChampActifInd(const char16_t* psz, int n) { return nLitProp22ChampInd(psz, n) == ETATCHAMP_ACTIF; }
inline int AfficheMasqueChamp(const char16_t* psz, bool b) { return EcritProp73Champ(psz, b); }
inline int AfficheMasqueChampInd(const char16_t* psz, int n, bool b) { return EcritProp73ChampInd(psz, n, b); }
inline int AfficheChamp(const char16_t* psz) { return AfficheMasqueChamp(psz, true); }
inline int MasqueChamp(const char16_t* psz) { return AfficheMasqueChamp(psz, false); }
inline int AfficheChampInd(const char16_t* psz, int n) { return AfficheMasqueChampInd(psz, n, true); }
inline int MasqueChampInd(const char16_t* psz, int n) { return AfficheMasqueChampInd(psz, n, false); }
inline bool bChampVisible(const char16_t* psz) { return bLitProp73Champ(psz) != 0; }
inline bool bChampVisibleInd(const char16_t* psz, int n) { return bLitProp73ChampInd(psz, n) != 0; }
inline int EcritPlanChamp(const char16_t* psz, int nPlan) { return EcritProp36Champ(psz, nPlan); }
inline int ChangePlanFenetre(int nPlan) { return EcritPlanChamp(MAFENETRE, nPlan); }
inline int nPlanChamp(const char16_t* psz) { return nLitProp36Champ(psz); }
// For controls that only some of the windows have.
inline int ActiveDesactiveChampSiExiste(const char16_t* psz, bool b)
{
    return bChampExiste(psz) ? ActiveDesactiveChamp(psz, b) : 0;
}
inline int FixeEtatChamp1SiExiste(const char16_t* psz) { return bChampExiste(psz) ? FixeEtatChamp1(psz) : 0; }
inline int AfficheMasqueChampSiExiste(const char16_t* psz, bool b)
{
    return bChampExiste(psz) ? AfficheMasqueChamp(psz, b) : 0;
}

// ---- Windows -------------------------------------------------------------------------------------------------------

// The parent is set before, with nAppelHoteSetParent.
inline int nOuvreFenetreKSE(const char16_t* pszFenetre)
{
    return nAppelleKSE(1, 1, 0, pszFenetre);
} // waits for its end
inline int nOuvreFenetreSoeurKSE(const char16_t* pszFenetre) { return nAppelleKSE(1, 11, 0, pszFenetre); }
inline int nOuvrePopupKSE(const char16_t* pszFenetre) { return nAppelleKSE(1, 237, 0, pszFenetre); }
inline int nOuvrePopupRelatifKSE(const char16_t* pszFenetre, int nPlace, const char16_t* pszChamp)
{
    return nAppelleKSE(1, 238, 0, pszFenetre, nPlace, pszChamp);
}
inline int FermeFenetreEnCours() { return nAppelleKSE(1, 2, 0); }
inline int FermeFenetre(const char16_t* pszFenetre) { return nAppelleKSE(1, 2, 1, pszFenetre); }
// Shows a window in it. Also known as nFenetreInterneFonction261.
inline int nFenetreInterneChange(const char16_t* pszChamp, const char16_t* pszFenetre)
{
    return nAppelleKSE(1, 261, 0, pszChamp, pszFenetre);
}
// Gets the focus. Also known as nChampFonction41.
inline int nChampDonneFocus(const char16_t* pszChamp) { return nAppelleKSE(1, 41, 1, pszChamp); }
// Gets the focus, too. Also known as nChampFonction127.
inline int nChampReprendSaisie(const char16_t* pszChamp) { return nAppelleKSE(1, 127, 0, pszChamp); }
// Leaves a cell. Also known as nChampFonction263.
inline int nChampQuitteCellule(const char16_t* pszChamp) { return nAppelleKSE(1, 263, 1, pszChamp); }
// Lays the control out again. Also known as nChampFonction284.
inline int nChampRedispose(const char16_t* pszChamp) { return nAppelleKSE(1, 284, 0, pszChamp); }
// Draws the control at once, with its window, after what it holds has changed.
inline int nChampRedessine(const char16_t* pszChamp) { return nAppelleKSE(1, 207, 0, pszChamp); }
inline int nFenetreRedessine() { return nAppelleKSE(1, 207, 0); }

// ---- Lists and combos ----------------------------------------------------------------------------------------------

// A message that goes by itself, over a window or else over the current one.
// Also known as nChampFonction452.
int nMessageEphemere(const char16_t* pszTexte, int nOption1, int nOption2, HWND hFenetre = nullptr);
inline int nFonctionFamille8No61(const char16_t* pszChamp, const char16_t* pszTexte) // the width of a text in it
{
    return nAppelleEntierKSE(8, 61, 0, pszChamp, pszTexte);
}
// Declares a strip of images that rows name by its number. Also known as nImageFonction116.
inline int nImageDeclareBande(int nListe, const char16_t* pszImage, int nNombre)
{
    return nAppelleKSE(1, 116, 2, nListe, pszImage, 1, nNombre);
}
// Declares such a strip by the size of its images. Also known as nImageFonction395.
inline int nImageDeclarePlanche(int nListe, const char16_t* pszImage, int nValeur1, int nValeur2)
{
    return nAppelleKSE(1, 395, 0, nListe, pszImage, nValeur1, nValeur2);
}

// Adds a row. Also known as nListeFonction8.
inline int nListeAjoute(const char16_t* pszListe, const char16_t* pszElement)
{
    return nAppelleKSE(1, 8, 1, pszListe, pszElement);
}
inline int nListeAjoute(const char16_t* pszListe, const char16_t* pszElement, const char16_t* pszSuite)
{
    return nAppelleKSE(1, 8, 2, pszListe, pszElement, pszSuite);
}
// Inserts one. Also known as nListeFonction132.
inline int nListeInsere(const char16_t* pszListe, const char16_t* pszElement, int nPosition)
{
    return nAppelleKSE(1, 132, 1, pszListe, pszElement, nPosition);
}
// Deletes one, or all. Also known as nListeFonction10.
int nListeSupprime(const char16_t* pszListe, int nIndice = -1);
// Empties it. Also known as nListeFonction15.
inline int nListeVide(const char16_t* pszListe) { return nAppelleKSE(1, 15, 0, pszListe); }
// Selects. Also known as nListeFonction16.
inline int nListeSelectionne(const char16_t* pszListe, int n) { return nAppelleKSE(1, 16, 0, pszListe, n); }
// Unselects. Also known as nListeFonction17.
inline int nListeDeselectionne(const char16_t* pszListe) { return nAppelleKSE(1, 17, 0, pszListe); }
// How many. Also known as nListeFonction18.
inline int nListeNombre(const char16_t* pszListe) { return nAppelleEntierKSE(1, 18, 0, pszListe); }
inline int nListeSelectionN(const char16_t* pszListe, int n) { return nAppelleEntierKSE(1, 9, 1, pszListe, n); }
// The row with a hidden value, or with a text.
// Also known as nListeFonction93.
inline int nListeCherche(const char16_t* pszListe, int nValeur)
{
    return nAppelleEntierKSE(1, 93, 0, pszListe, nValeur);
}
inline int nListeCherche(const char16_t* pszListe, const char16_t* pszTexte, bool bExact = true)
{
    return nAppelleEntierKSE(1, 93, 1, pszListe, pszTexte, bExact);
}
// What the selected row stands for; empty without one.
CXYString sListeSelectionEtIndice(const char16_t* pszListe, int& nIndice);
void CopieSelectionListe(const char16_t* pszListe, CXYString* psValeur, int* pnIndice); // value and index may be null
inline CXYString sListeValeurSelectionnee(const char16_t* pszListe)
{
    int nIndice;
    return sListeSelectionEtIndice(pszListe, nIndice);
}

// ---- Tables --------------------------------------------------------------------------------------------------------

// Adds a row; tabs between columns. Also known as nTableFonction20.
inline int nTableAjoute(const char16_t* pszTable, const char16_t* pszColonnes)
{
    return nAppelleKSE(1, 20, 1, pszTable, pszColonnes);
}
// Adds a row: its number. Also known as nTableFonction38.
int nTableAjouteLigne(const char16_t* pszTable, std::span<const CXYString> tabColonnes);
// Inserts a row. Also known as nTableFonction144.
inline int nTableInsere(const char16_t* pszTable, const char16_t* pszColonnes, int nPosition)
{
    return nAppelleKSE(1, 144, 2, pszTable, pszColonnes, nPosition);
}
// Deletes a row. Also known as nTableFonction7.
int nTableSupprime(const char16_t* pszTable, int nIndice = -1);
// Empties it. Also known as nTableFonction21.
inline int nTableVide(const char16_t* pszTable) { return nAppelleKSE(1, 21, 0, pszTable); }
// The number of rows. Also known as nTableFonction23.
inline int nTableNombre(const char16_t* pszTable) { return nAppelleEntierKSE(1, 23, 0, pszTable); }
// The n-th selected row. Also known as nTableFonction24.
inline int nTableSelection(const char16_t* pszTable, int n) { return nAppelleEntierKSE(1, 24, 1, pszTable, n); }
// Selects a row. Also known as nTableFonction25.
int nTableSelectionne(const char16_t* pszTable, int nIndice = 0);
// Unselects a row, or all. Also known as nTableFonction26.
int nTableDeselectionne(const char16_t* pszTable, int nIndice = 0);
// The row whose column holds a value. Also known as nTableFonction72.
template <class T>
int nTableCherche(const char16_t* pszColonne, const T& valeur)
{
    return nAppelleEntierKSE(1, 72, 0, pszColonne, valeur);
}
inline int nTableCherche(const char16_t* pszColonne, const char16_t* pszValeur, int nPremiere) // from a row on
{
    return nAppelleEntierKSE(1, 72, 2, pszColonne, pszValeur, true, nPremiere);
}
// A row below another of a tree table, last or at a place among the children: its number.
// Also known as nTableFonction306.
int nTableAjouteFils(const char16_t* pszTable, int nParent, std::span<const CXYString> tabColonnes);
int nTableAjouteFils(const char16_t* pszTable, int nParent, const char16_t* pszColonnes); // tabs between columns
// First child, or next sibling. Also known as nTableFonction321.
inline int nTableFilsOuFrere(const char16_t* pszTable, int nLigne, bool bPremierFils)
{
    return nAppelleEntierKSE(1, 321, 2, pszTable, nLigne, bPremierFils ? u"Premier" : u"+");
}
// The row under a point. Also known as nChampFonction95.
inline int nTableLigneSousPoint(const char16_t* pszTable, int x, int y)
{
    return nAppelleEntierKSE(1, 95, 0, pszTable, 1, x, y);
}

// ---- Trees: paths are captions joined by tabs ----------------------------------------------------------------------

// Adds a leaf. Images and identifier may be null, and so may the text that is shown in place of the path's end.
// Also known as nArbreFonction42.
int nArbreAjoute(const char16_t* pszArbre, const char16_t* pszChemin, const char16_t* pszImage1,
                 const char16_t* pszImage2, const char16_t* pszIdentifiant, int nEntier);
int nArbreAjoute(const char16_t* pszArbre, const char16_t* pszChemin, const char16_t* pszImage1,
                 const char16_t* pszImage2, const char16_t* pszIdentifiant, int nEntier, const char16_t* pszTexte);
// Unfolds. Also known as nArbreFonction46.
inline int nArbreDeroule(const char16_t* pszArbre, const char16_t* pszChemin)
{
    return nAppelleKSE(1, 46, 0, pszArbre, pszChemin);
}
// Selects. Also known as nArbreFonction55.
inline int nArbreSelectionne(const char16_t* pszArbre, const char16_t* pszChemin)
{
    return nAppelleKSE(1, 55, 0, pszArbre, pszChemin);
}
// The selected path. Also known as sArbreFonction54.
CXYString sArbreSelection(const char16_t* pszArbre, bool bOption = false);
// Identifier of a leaf. Also known as sArbreFonction86.
inline CXYString sArbreIdentifiant(const char16_t* pszArbre, const char16_t* pszChemin)
{
    return sAppelleTexteKSE(1, 86, 0, pszArbre, pszChemin);
}

// ---- Loopers -------------------------------------------------------------------------------------------------------

// Adds a row: its number. Also known as nZoneRepeteeFonction265.
int nZoneRepeteeAjouteLigne(const char16_t* pszZone, std::span<const CXYString> tabAttributs);
// Adds a row; tabs between attributes. Also known as nZoneRepeteeFonction266.
inline int nZoneRepeteeAjoute(const char16_t* pszZone, const char16_t* pszAttributs)
{
    return nAppelleKSE(1, 266, 1, pszZone, pszAttributs);
}
// Inserts. Also known as nZoneRepeteeFonction268.
inline int nZoneRepeteeInsere(const char16_t* pszZone, const char16_t* pszAttributs, int nPosition)
{
    return nAppelleKSE(1, 268, 2, pszZone, pszAttributs, nPosition);
}
// Deletes a row. Also known as nZoneRepeteeFonction269.
int nZoneRepeteeSupprime(const char16_t* pszZone, int nIndice = -1);
// Empties the looper. Also known as nZoneRepeteeFonction272.
inline int nZoneRepeteeVide(const char16_t* pszZone) { return nAppelleKSE(1, 272, 0, pszZone); }
// The number of rows. Also known as nZoneRepeteeFonction273.
inline int nZoneRepeteeNombre(const char16_t* pszZone) { return nAppelleEntierKSE(1, 273, 0, pszZone); }
// The n-th selected row. Also known as nZoneRepeteeFonction274.
inline int nZoneRepeteeSelection(const char16_t* pszZone, int n) { return nAppelleEntierKSE(1, 274, 1, pszZone, n); }
// Selects a row. Also known as nZoneRepeteeFonction275.
inline int nZoneRepeteeSelectionne(const char16_t* pszZone, int n) { return nAppelleKSE(1, 275, 1, pszZone, n); }
// Unselects a row, or all. Also known as nZoneRepeteeFonction276.
int nZoneRepeteeDeselectionne(const char16_t* pszZone, int nIndice = -1);
// The row whose attribute holds a value. Also known as nZoneRepeteeFonction278.
template <class T>
int nZoneRepeteeCherche(const char16_t* pszAttribut, const T& valeur)
{
    return nAppelleEntierKSE(1, 278, std::is_convertible_v<T, int> ? 2 : 0, pszAttribut, valeur, true, 1);
}
