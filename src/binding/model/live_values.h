#pragma once
// Values of the database, as controls show them while their window is designed.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <string_view>
#include <utility>
#include <vector>

class CAny;
class CEBase;
class IAnalyseGenerique;
class IFichierGenerique;
class IObjetVivant;
class IRubriqueGenerique;

// What a binding names: the source and the item, with the links that lead on from it, behind a tab each.
struct stLIE
{
    CXYString sSource, sRubrique;
};
stLIE stGetLie(const CXYString& sLiaison);

// What a condition of SQL names: ":File.Item", or an item of the file that is browsed, with double quotes or without.
// The file's own name before such an item comes alone. Views of the condition; without a file they are all the same.
struct stNOMCONDITION
{
    std::u16string_view sTout, sFichier, sRubrique;
};
std::vector<stNOMCONDITION> tabGetNomsCondition(std::u16string_view sCondition);
bool bMotSQL(std::u16string_view s); // which is only a name between quotes

CXYString sAffichable(const CXYString& sValeur);    // "31/03/2025"; nothing for bytes
CXYString sFichierValeur(const CXYString& sValeur); // the file that holds them, or that is named
CXYString sDateHeure(const CXYString& sValeur);     // "20250331143000000"; empty for no date

// What a control, or a column, gets of an item's values. One that shows texts has them in its own mask, or else in that
// of the item.
class CTexteRubrique
{
public:
    // The item may be unknown. Several texts in one can't have the control's mask. With one in place of the item's,
    // numbers are left to whoever draws them, unless they are asked for, too.
    CTexteRubrique(const CEBase& clChamp, IRubriqueGenerique* pclRubrique, bool bMasquePropre = true,
                   const CXYString& sAutreMasque = {}, bool bNombresAussi = false);
    // Any value of that type.
    CTexteRubrique(const CEBase& clChamp, int nTypeSaisie, const char16_t* pszMasque);
    CXYString operator()(const CXYString& sValeur) const;
    CXYString sNom(const CXYString& sValeur) const; // of a category: years have no space, unless their mask has one
    CXYString sSansTraduction(const CXYString& sValeur) const; // yes or no, as options read that nobody translated

private:
    void MontreDans(const CEBase& clChamp, const CAny& clMasque); // in the language of the control

    bool m_bImage = false, m_bBooleen = false, m_bSansMiseEnForme = false, m_bUsuel = false;
    CXYString m_tabNonOui[2], m_tabSansTraduction[2];
    int m_nTypeSaisie = 0;
    CTReference<IObjetVivant> m_clLibelle; // has the mask of the item
};

// The file, or the files, that a control browses; none where the project's code fills it.
CXYString sGetFichierParcouru(const CEBase& clChamp);
// Records among which those are that others name, and that are added up.
constexpr int NB_COMPTEES = 1'000'000;
// How many records a control reads: no more than it says itself.
int nGetMaximum(const CEBase& clChamp, int nNombre);
// Rows are sorted by what this column, or tree, shows. In a column of combos, it's their lines that are.
bool bTrieLignes(const CEBase& clChamp);
// By its name, as "#RRGGBB", or as the number of a colour.
bool bLitCouleurValeur(const CXYString& s, int& nCouleur);
bool bLitQuantite(const CXYString& s, double& d); // a number, or a duration in seconds
// What values come to has as many decimals as they have, at least 2, and all where a mask rounds it.
constexpr int DECIMALES_MIN = 2, DECIMALES_TOUTES = 9;
int nGetDecimales(const CXYString& sValeur);
CXYString sResultatCalcul(double d, int nDecimales);
// Quantities by their value, then other texts by their letters; nothing comes last.
bool bAvant(const CXYString& a, const CXYString& b);
// The item by which one file leads to another, and that of the other; empty without a link. Only this one, if it is
// given.
std::pair<CXYString, CXYString> GetLien(IAnalyseGenerique* pclAnalyse, const CXYString& sDe, const CXYString& sVers,
                                        const CXYString& sRubrique = {});
// Who is bound to a key of the file that it lists returns that key: a line's number is another record's as soon as one
// is deleted. Empty without a link.
CXYString sGetCleRenvoyee(IAnalyseGenerique* pclAnalyse, const CXYString& sLiaison, const CXYString& sFichier);
// A file, a view, or a query of the project; null for another name.
CTReference<IFichierGenerique> pGetSource(IAnalyseGenerique* pclAnalyse, const CXYString& sNom);
