#pragma once
// The texts of a project's elements go to translators and come back: the host's service 26, and what each element
// offers it.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class IEdObjet;

constexpr int SERVICE_TRADUCTION = 26;

// What a text is to its element.
enum eGENRETRADUCTION : int
{
    GENRETRADUCTION_AUCUN = -1,
    GENRETRADUCTION_LIBELLE = 0, // captions, titles, and whatever has no kind of its own
    GENRETRADUCTION_CONTENU = 1,
    GENRETRADUCTION_BULLE = 2,
    GENRETRADUCTION_MESSAGE = 3,
    GENRETRADUCTION_NOTE = 4,
    GENRETRADUCTION_TITRENOTE = 5,
    GENRETRADUCTION_HOTE = 6, // the host's own: editors pass it over
    GENRETRADUCTION_RTF = 7,
    GENRETRADUCTION_REFERENCE = 9, // names, images, masks
};

// Beside the numbers of properties.
enum ePROPRIETETRADUITE : int
{
    TRADUIT_DESCRIPTION = 0x10000, // of the window
    TRADUIT_GROUPES = 0x10001,     // all groups, with commas
    TRADUIT_PARTIE = 0x10002,
    TRADUIT_MODELE = 0x10003,
    TRADUIT_LIAISON = 0x10004, // names in a binding to a variable, and so up to 0x10008
    TRADUIT_FICHIERPARCOURU = 0x10005,
    TRADUIT_RUBRIQUEAFFICHEE = 0x10006,
    TRADUIT_RUBRIQUEMEMORISEE = 0x10007,
    TRADUIT_RUBRIQUEIMAGE = 0x10008,
    TRADUIT_PROCEDURE = 0x10009,
    TRADUIT_SERIES = 0x1000A,
    TRADUIT_CELLULE = 0x1000D,
    TRADUIT_PLAN = 0x1000E,
};

// Where a text stands. Whoever brings it back tells the same.
struct stInfoTraduction
{
    int nVersion = 4;
    CXYString sNomObjet{};
    int nTypeObjet = 0;
    CXYString sCle{}; // the element, by its names below the window; empty for the window itself
    int nGenre = GENRETRADUCTION_AUCUN;
    int nParam = 0; // series and text of a chart, column (high word) and row of a cell
    int nPropriete = 0;
    CXYString sTexte1{}, sTexte2{}; // the host's
    int nReserve1 = 0, nReserve2 = 1;
};

// Languages are the product's numbers.
class ITraductionHote
{
public:
    virtual void RecoitTexte(int nLangue, const CXYString& sTexte, const stInfoTraduction& stInfo) = 0;
    // The next two are false when there is no further text. The second also tells from which text it was translated;
    // source language 0: from none that must still be there.
    virtual bool bTexteSuivant(int nLangue, CXYString& sTexte, stInfoTraduction& stInfo) = 0;
    virtual bool bTexteTraduitSuivant(int nLangue, CXYString& sTexte, int& nLangueSource, CXYString& sSource,
                                      stInfoTraduction& stInfo) = 0;
    // The text that was just passed belongs to the template that the window follows: it is translated there.
    virtual void SignaleTexteModele(const stInfoTraduction&) {}

protected:
    virtual ~ITraductionHote() = default;
};

// One element whose texts are exchanged.
class IObjetForTraduction : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() { return 2; }
    virtual IEdObjet* pGetObjetEd() = 0; // with a reference; null without
    virtual bool bAjouteLangue(int nLangue) = 0;
    virtual bool bExporteTextes(const CXYString& sNomObjet, int nLangue, ITraductionHote& clHote) = 0;
    // What finds no place, or was translated from a text that has changed, is passed over.
    virtual bool bReintegreTextes(const CXYString& sNomObjet, int nLangue, ITraductionHote& clHote) = 0;
    virtual bool bRazModifie() = 0;
    virtual bool GetModifie() const = 0; // the last return of texts changed the element

    // Pictures for translators: where an element stands and what must be in front to see it, and the whole window so.
    virtual bool bGereGenerateurHC() { return false; }
    virtual bool bGenereHCElement(const stInfoTraduction&, CXYString& /*sPremierPlan*/, RECT& /*rc*/) { return false; }
    virtual bool bGenereHC(const CXYString& /*sPremierPlan*/, const CXYString& /*sFichier*/, POINT& /*ptOrigine*/)
    {
        return false;
    }
};

// Notices to the module around such an exchange; the parameter of the first two has these bits.
constexpr int NOTICE_TRADUCTIONSORTIE = 8, NOTICE_TRADUCTIONRETOUR = 9, NOTICE_TRADUCTIONFIN = 10;
constexpr int TRADUCTION_AVECREFERENCES = 1, TRADUCTION_REFERENCESSEULES = 2;
