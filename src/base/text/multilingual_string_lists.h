// A text in several languages.
#pragma once

#include "base/containers/arrays.h"
#include "base/text/simple_heap_text.h"

class CKXBuffer;
class CListeLangue;

class CTStringML
{
public:
    explicit CTStringML(int nLangue) : m_nLangue(nLangue) {}
    CTStringML(const char16_t* pszTexte, int nLangue) : m_clTexte(pszTexte), m_nLangue(nLangue) {}
    virtual ~CTStringML() = default;

    bool bDifferent(const CTStringML& clAutre) const
    {
        return m_nLangue != clAutre.m_nLangue || !(m_clTexte == clAutre.m_clTexte);
    }

    CTString m_clTexte;
    int m_nLangue;
};

// One item for each language that has a text, possibly an empty one, in the order of the project's languages. A
// language without an item falls back on related ones, then on English.
//
// Packed form, in one line: "001Bonjour|004Hello". A text in it can't contain "|".
class CTStringPL
{
public:
    CTStringPL() = default;
    CTStringPL(const CTStringPL& clAutre) : CTStringPL() { Copie(clAutre); }
    explicit CTStringPL(const char16_t* pszCompose) { Analyse(pszCompose); }
    // One item without text for each language; the first one is current.
    explicit CTStringPL(const CListeLangue* pclLangues);
    // From a numbered text of the module, in packed form.
    static CTStringPL CTStringPLRessource(unsigned nId);
    virtual ~CTStringPL() = default;
    CTStringPL& operator=(const CTStringPL& clAutre);
    void Copie(const CTStringPL& clAutre) { *this = clAutre; }

    // Makers of items, for lists with items of their own kind.
    virtual CTStringML* pCreeElement(const CTStringML& clElement) const;
    virtual CTStringML* pCreeElementTexte(const char16_t* pszTexte, int nLangue) const;
    virtual CTStringML* pCreeElementValeur(int nLangue) const;
    virtual void Vide();

    int nGetNb() const { return m_tabElements.nGetNb(); }
    const CTStringML& clGetElement(int nIndice) const { return *m_tabElements[nIndice]; }
    CTStringML& clGetElement(int nIndice) { return *m_tabElements[nIndice]; }
    // The language last made current, 0 for none.
    int nGetLangueCourante() const { return m_nLangueCourante; }
    void FixeLangueCourante(int nLangue) { m_nLangueCourante = nLangue; }

    // --- Reading: indices are -1, texts empty, when there is nothing ---
    int nChercheLangue(int nLangue) const;
    const char16_t* sGetTexteLangue(int nLangue) const;
    // With the languages that replace a missing one.
    int nChercheLangueRepli(int nLangue) const;
    const char16_t* sGetTexteLangueRepli(int nLangue) const;
    // As nChercheLangueRepli, among items that have a text; failing that, the first item that has one.
    int nChercheTexteDisponible(int nLangue) const;
    const char16_t* pszGetTexteDisponible(int* pnLangue, int nLangue) const; // null without any
    bool bEstVide() const;
    bool bTextesIdentiques() const;
    // The order doesn't count.
    bool bEgal(const CTStringPL& clAutre) const;
    bool bDifferent(const CTStringPL& clAutre) const { return !bEgal(clAutre); }

    // --- Changing ---
    // Makes the language current. An item that is there keeps its text.
    void AjouteLangue(int nLangue, const char16_t* pszTexte = nullptr);
    void AjouteLangueSansActiver(int nLangue);
    void ModifieTexteLangue(const char16_t* pszTexte, int nLangue);
    void FixeTousTextes(const char16_t* pszTexte);
    void RemplaceDansTextes(const char16_t* pszDe, const char16_t* pszPar);
    int bSupprimeLangue(int nLangue); // 1, or -1 when absent
    int bSupprimeIndex(int nIndice);  // 1, or 0 when outside
    void SupprimeTextesVides();
    void TrieParLangue();
    // Makes the items those of the list, in its order. New ones get the default text, or the one that the language
    // fell back on.
    void Synchronise(const CListeLangue& clLangues, const char16_t* pszDefaut);
    void SynchroniseRepli(const CListeLangue& clLangues);

    // --- Packed and stored forms ---
    // Adds the items of a packed text.
    void Analyse(const char16_t* pszCompose);
    void Compose(CTString& clSortie) const;
    bool bEcrit(CKXBuffer& clBuffer) const;
    // False when the content ends too early; the items read so far stay.
    bool bLit(CKXBuffer& clBuffer);

private:
    template <class F>
    int nChercheRepli(int nLangue, F bAccepte) const;
    const char16_t* pszTexteIndice(int nIndice) const;
    void SupprimeHorsListe(const CListeLangue& clLangues);
    void OrdonneSelonListe(const CListeLangue& clLangues);

    int m_nLangueCourante = 0;
    CTTableauPtr_DeleteRCV<CTStringML> m_tabElements{20};
};
