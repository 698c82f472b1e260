#pragma once
// The files that a tree goes through, level by level, and the items that link each to the one before. Hierarchical
// tables, tree views and organisation charts keep them as the text of the file that they browse.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <string_view>
#include <vector>

class IDescriptionLiaisonTableHierarchique : public IInterfaceAddRefRelease
{
public:
    // Items are told with their file: "Client.Nom".
    class INiveau
    {
    public:
        virtual const char16_t* sGetFichier() const = 0;
        virtual const char16_t* sGetRubriqueLienPrecedent() const = 0;
        virtual const char16_t* sGetRubriqueLienSuivant() const = 0;
        virtual const char16_t* sGetRubriqueParcours() const = 0;
        virtual const char16_t* sGetRubriqueAffichee() const = 0;
        virtual int nGetNumero() const = 0;

    protected:
        virtual ~INiveau() = default;
    };
    virtual const INiveau* pGetNiveau(int nIndice) const = 0; // null out of range
    virtual bool bEstReflexive() const = 0;                   // a single file, linked to itself
};

class COTHNiveau final : public CKXUnknown, public IDescriptionLiaisonTableHierarchique::INiveau
{
public:
    explicit COTHNiveau(int nNumero);

    const char16_t* sGetFichier() const override { return m_sFichier; }
    const char16_t* sGetRubriqueLienPrecedent() const override { return m_sLienPrecedent; }
    const char16_t* sGetRubriqueLienSuivant() const override { return m_sLienSuivant; }
    const char16_t* sGetRubriqueParcours() const override { return m_sParcours; }
    const char16_t* sGetRubriqueAffichee() const override { return m_sAffichee; }
    int nGetNumero() const override { return m_nNumero; }

    const int m_nNumero;
    const CXYString m_sNumero;
    CXYString m_sFichier, m_sLienPrecedent, m_sLienSuivant, m_sParcours, m_sAffichee;
};

class COptionTHFichier final : public CImplAddRefRelease<IDescriptionLiaisonTableHierarchique>
{
public:
    // ---- "file;browsed;shown;previous link;next link" for each level, with tabs between; "@" in front: reflexive
    bool bDepuisTexte(const CXYString& sTexte); // false when it names no level
    bool bVersTexte(CXYString& sTexte) const;
    void Vide(); // numbers of levels aren't given again

    int nGetNbNiveaux() const { return static_cast<int>(m_tabNiveaux.size()); }
    const INiveau* pGetNiveau(int nIndice) const override { return pNiveauIndice(nIndice); }
    bool bEstReflexive() const override { return m_bReflexive; }
    void FixeReflexive(bool bReflexive) { m_bReflexive = bReflexive; }

    COTHNiveau* pNiveauIndice(int nIndice) const;
    COTHNiveau* pChercheNiveau(const CXYString& sNumero) const;
    int nIndiceNiveau(const COTHNiveau* pclNiveau) const; // -1 without
    COTHNiveau* pNiveauPrecedent(const COTHNiveau* pclNiveau) const
    {
        return pNiveauIndice(nIndiceNiveau(pclNiveau) - 1);
    }
    COTHNiveau* pNiveauSuivant(const COTHNiveau* pclNiveau) const;
    bool bEstPremierNiveau(const CXYString& sNumero) const;
    COTHNiveau* pAjouteNiveau();
    void SupprimeNiveau(const COTHNiveau* pclNiveau);

    void RemplitListeFichiers(std::vector<CXYString>& tabFichiers) const; // a file for each level
    int nRemplitListeNoms(std::vector<CXYString>& tabNoms) const;         // files and items, each once
    void Renomme(const CXYString& sAncien, const CXYString& sNouveau);
    void Supprime(const CXYString& sNom); // a file goes with the levels below it

private:
    bool bAjouteNiveau(std::u16string_view sTexte);

    std::vector<CTReference<COTHNiveau>> m_tabNiveaux;
    bool m_bReflexive = false;
    int m_nSuivant = 1;
};

// Controls that browse their files so. What the first level is browsed by and shows are its items, where lists have
// properties of their own; a lone file is a text of these, too.
bool bParcourtNiveaux(int nType);
CXYString sGetRubriqueNiveaux(const CXYString& sNiveaux, int nPropriete);
CXYString sAvecRubriqueNiveaux(const CXYString& sNiveaux, int nPropriete, const CXYString& sRubrique);
CXYString sNomsFichiers(const CXYString& sNiveaux); // "Client, Commande"
