#pragma once
// A control in a break can show a calculation over the rows of its table or looper: this is the value of that property.

#include "base/text/shared_text.h"

class CAny;
class CEBase;
class CKXBuffer;

struct stAttBinCalculeAuto
{
    enum eCALCUL
    {
        CALCUL_AUCUN,
        CALCUL_SOMME,
        CALCUL_MOYENNE,
        CALCUL_NOMBRE
    };
    enum eSOURCE
    {
        SOURCE_AUCUNE,
        SOURCE_COLONNE, // a column of the table, an attribute of the looper
        SOURCE_CHAMP,   // another control of the table or looper
        SOURCE_RUBRIQUE // an item of the project's data
    };

    int nCalcul = CALCUL_AUCUN;
    int nSource = SOURCE_AUCUNE;
    CXYString sColonne{}; // within the table or looper

    void Fixe(int nNouveau, int nSourceNouvelle, const CXYString& sNouvelle); // without one of them: no calculation
    bool bEstValide() const { return nCalcul && nSource && !sColonne.bEstVide(); }
    bool operator==(const stAttBinCalculeAuto& st) const; // names as people compare them

    void Ecrit(CKXBuffer& clBuffer) const;
    void Lit(CKXBuffer& clBuffer); // throws CErreurLectureBuffer when it is cut short
    void VersAny(CAny& clValeur) const;
    bool bDepuisAny(const CAny& clValeur); // false, and none, for a value that can't be read

    CXYString sGetDescription() const;                     // "La somme de COL_Prix"
    const CEBase* pGetSource(const CEBase& clChamp) const; // the source's column or control; null when it is gone
    // The full name of the source, a column of the control's table or looper. False for other sources, and without such
    // a container.
    bool bGetNomCompletColonne(const CEBase& clChamp, CXYString& sNom, CXYString* psConteneur = nullptr) const;
};

// The nearest table or looper around an element, itself included; null without.
const CEBase* pGetConteneurCalcul(const CEBase& clElement);
