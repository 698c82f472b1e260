#pragma once
// A text in several languages, shown in a table of a dialog with the columns COLLANGUE, COLCHAINE and COLMARQUES.

#include "dialogs/runtime/dialog_pilot.h"

#include <functional>
#include <memory>
#include <vector>

class CListeLangue;
class CTStringML;
class CTStringPL;

constexpr int IMAGES_DRAPEAUX = 11, SANS_DRAPEAUX = -1; // the runtime's list of flags

// Holds the texts on their way to the table and back.
class CTableMulti
{
public:
    enum eDISPOSITION
    {
        COLONNE_LANGUE = 0, // a row for each language
        LIGNE_LANGUE = 1,   // a label row above the text, which has a row for each line where the table has marks
    };
    CTableMulti(const CListeLangue* pclLangues, int nImagesDrapeaux, eDISPOSITION eDisposition);
    ~CTableMulti();

    void RemplitTable(const char16_t* pszTable);
    void AfficheTable(const char16_t* pszTable); // into the rows that are there, when they fit
    void LitTable(const char16_t* pszTable);
    const char16_t* pszLitTexteLangue(const char16_t* pszTable, int nLangue); // null for a language that it lacks
    int nGetNbLanguesTable(const char16_t* pszTable) const;
    bool bTableMultiligne(const char16_t* pszTable) const;

    const char16_t* pszGetTexte(int nLangue) const;
    CTStringML* pGetTexteML(int nLangue) const; // null without
    void FixeTexte(int nLangue, const char16_t* pszTexte);
    void VersListe(CTStringPL& clListe) const;
    void DepuisListe(const CTStringPL& clListe); // with its languages

    UINT m_nIdTexteDefaut = 0; // shown for the first language while it has no text
    HKL m_hClavierObjet = nullptr;
    bool m_bRestaureClavier = false; // the keyboard m_hClavierObjet comes back when the object goes

private:
    int nNombre() const { return static_cast<int>(m_tabTextes.size()); }
    int nLigneTexte(int nIndice) const { return m_nDisposition == COLONNE_LANGUE ? nIndice + 1 : 2 * nIndice + 2; }
    CXYString sTexteDefaut() const;
    CXYString sTexteAffiche(int nIndice) const;
    CXYString sLibelle(int nIndice, int nLargeur) const;
    void AjouteLignesMultiples(const char16_t* pszTable, int nIndice, const CXYString& sLibelleLangue) const;
    void AjusteHauteur(const char16_t* pszTable, int nLigne) const;
    bool bAfficheLignesMultiples(const char16_t* pszTable) const;
    void LitTexte(const char16_t* pszTable, int nIndice);

    const CListeLangue* m_pListeLangues;
    std::unique_ptr<CListeLangue> m_pListeLanguesPropre;
    std::vector<std::unique_ptr<CTStringML>> m_tabTextes; // in the order of the languages
    int m_nImagesDrapeaux;
    eDISPOSITION m_nDisposition;
};

// 0 for a row that shows none.
int nGetLangueLigneTable(const char16_t* pszTable, int nLigne, const CListeLangue& clLangues);
int nGetLangueLigneCourante(const char16_t* pszTable, const CListeLangue& clLangues);

// The alphabet and keyboard of the current row's language. Answers the keyboard to come back to, null when it stays.
HKL hActiveClavierLangue(const char16_t* pszTable, const CListeLangue& clLangues);
void RestaureClavierLangue(const char16_t* pszTable, HKL hClavier); // the table may be null

CXYString sTexteSimple(const char16_t* pszTexteOuChamp); // without the marks of a rich text

// Translates with the host's tool. False when nothing was translated.
bool bTraduitListe(CTStringPL& clListe, HWND hParent);
// Translates one text, from the language that the user chooses in a menu of those that have it. False when nothing was
// translated; the user is told of a failure.
using FTEXTELANGUE = std::function<CXYString(int nLangue)>;
bool bTraductionInstantanee(); // the host's tool offers it
bool bTraduitInstantanement(const CListeLangue& clLangues, int nCible, const FTEXTELANGUE& fTexte, CXYString& sTexte);

// A dialog with such tables: keyboards follow the language that is typed in, and texts can be translated.
class CTableMultiDialog : public CKXDialogPilot
{
public:
    using CKXDialogPilot::CKXDialogPilot;
    ~CTableMultiDialog() override;

    void Annule() override;
    virtual void Traduit();
    virtual void OnTexteTraduit(const char16_t* /*pszTable*/, int /*nLangue*/, const char16_t* /*pszTexte*/) {}
    virtual const CListeLangue* pGetListeLangues() = 0; // may be null
    virtual int nGetImagesDrapeaux() = 0;
    virtual CXYString sGetNomTableMulti() = 0; // empty for none

protected:
    tACTIONS pGetTableActions() override;

    void OnEntreeColChaine();
    void OnSortieColChaine();
    void OnDerouleMenuTraduction();
    void AfficheMenuTraduction(const char16_t* pszTable, const CListeLangue& clLangues, int nImagesDrapeaux);

private:
    CXYString sTableSaisie();

    HKL m_hClavierSauve = nullptr;
    int m_nEtatEntreeChaine = 0; // entering a cell is told twice: by the table, then by its column
};
