/*
 * Implements the generic file and item interfaces over fixed in-memory data. Constructing the file
 * also creates its reference-counted items, which callers then reach by name or by index. Each
 * item answers from the name, type and dimension it was built with, and all fields are const, so
 * the answers stay the same afterwards.
 */
#pragma once
// A data file of three items, one of them an array.

#include "platform/host/interface/project/database.h"

class CRubriqueEssai : public CImplAddRefRelease<IRubriqueGenerique>
{
public:
    CRubriqueEssai(const char16_t* pszNom, WORD wType, short nDimension)
        : m_sNom(pszNom), m_wType(wType), m_nDimension(nDimension)
    {
    }
    int nGetGenreFichier() override { return GENREFICHIER_DONNEES; }
    CXYString sGetNom() override { return m_sNom; }
    CXYString sGetLibelle() override { return u"Un libellé assez long"; }
    WORD nGetType() override { return m_wType; }
    WORD nGetGenreCle() override { return 0; }
    short nGetDimension() override { return m_nDimension; }
    bool bCleComposee() override { return false; }
    CXYString sGetDescriptionType() override { return {}; }
    // An item keeps no link to its file, so references run only from file to item and form no
    // cycle.
    CTReference<IFichierGenerique> pGetFichier() override { return nullptr; }
    void GetObsolete(stOBSOLETE&) override {}
    std::vector<WORD> tabGetComposantes() override { return {}; }

private:
    const CXYString m_sNom;
    const WORD m_wType;
    const short m_nDimension;
};

class CFichierEssai : public CImplAddRefRelease<IFichierGenerique>
{
public:
    int nGetGenre() override { return GENREFICHIER_DONNEES; }
    CXYString sGetNom() override { return u"Client"; }
    CXYString sGetLibelle() override { return {}; }
    WORD nGetNbRubriques() override { return static_cast<WORD>(m_tab.size()); }
    // Scans in declaration order and returns the first match, or null if no name is equal; "Notes"
    // is found on the third comparison.
    CTReference<IRubriqueGenerique> pGetRubrique(const CXYString& sNom) override
    {
        for (const auto& cl : m_tab)
            if (cl->sGetNom() == sNom) return cl;
        return nullptr;
    }
    // Zero-based and unchecked: nIndice must be below nGetNbRubriques(), so 0 to 2 here.
    CTReference<IRubriqueGenerique> pGetRubrique(WORD nIndice) override { return m_tab[nIndice]; }
    CTReference<IRubriqueGenerique> pGetRubriqueNumero(WORD) override { return nullptr; }
    bool bProposable() override { return true; }
    bool bRequeteProposable() override { return true; }
    void GetObsolete(stOBSOLETE&) override {}
    // Agrees with pGetCle returning null and with each item reporting 0 from nGetGenreCle.
    WORD nGetNbCles() override { return 0; }
    CTReference<IRubriqueGenerique> pGetCle(WORD) override { return nullptr; }
    WORD nGetNbParametres() override { return 0; }

private:
    // Position here is the index pGetRubrique(WORD) takes, so reordering changes what index
    // callers get; the count follows the vector's size.
    const std::vector<CTReference<IRubriqueGenerique>> m_tab{clCreeCompte<CRubriqueEssai>(u"Nom", WORD{2}, short{1}),
                                                             clCreeCompte<CRubriqueEssai>(u"Actif", WORD{37}, short{1}),
                                                             clCreeCompte<CRubriqueEssai>(u"Notes", WORD{5}, short{3})};
};
