#pragma once
// The internal windows that a control may use, behind the special entries that its user adds.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <vector>

class IImagePeinture;
class IProjetHote;

// Special entries first and components last, each by their texts, whatever case and accents.
class CBrowseFenetreInterne
{
public:
    struct stENTREE
    {
        CXYString sNom, sLibelle;
        CXYString sValeur; // what a property holds when this window is chosen
        CXYString sImage{};
        bool bSpecial = false;
        CXYString sComposant{}; // the component whose window it is; empty for the project's own
    };

    void Vide() { m_tabEntrees.clear(); }
    void AjouteFenetresProjet(IProjetHote* pclProjet); // null: the current project
    void AjouteFenetresComposants();                   // windows of the current project's components, after its own
    void AjouteInconnue(const CXYString& sNom);        // a window that is used, though it isn't there
    void AjouteSpecial(const CXYString& sNom, const CXYString& sLibelle, const CXYString& sValeur,
                       const CXYString& sImage);
    void RetireLibelle(const CXYString& sLibelle);

    const std::vector<stENTREE>& tabGetEntrees() const { return m_tabEntrees; }
    int nChercheLibelle(const CXYString& sLibelle) const; // -1 when absent
    int nChercheValeur(const CXYString& sValeur) const;   // here accents count
    // Null for a special entry, and for a window that can't be read.
    CTReference<IImagePeinture> pCreeApercu(int nIndice) const;

private:
    void Trie();

    std::vector<stENTREE> m_tabEntrees;
};

// Shows them in the looper of the running dialog. What is selected stays so, and stays in sight.
class CListeBrowseFI
{
public:
    explicit CListeBrowseFI(const CBrowseFenetreInterne& clFenetres) : m_clFenetres(clFenetres) {}

    void Remplit(const CXYString& sFiltre = {}) const;
    void Recherche() const;    // what the user has typed, or chosen among the names
    void AfficheLigne() const; // a row comes into sight: its picture is made now
    void CalculeImage() const; // of the first selected window

private:
    const CBrowseFenetreInterne& m_clFenetres;
};

std::vector<CXYString> LitSelectionBrowseFI(); // the values of the selected windows
void EcritProp156BrowseFI(bool bPlusieurs);
