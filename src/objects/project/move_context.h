#pragma once
// What an editor does when an element of the project moves or is copied: it lists the files that the element depends
// on, and has it name them by their new places.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <functional>
#include <vector>

class ITraductionChemins;

// Kinds of files that an element tells of.
constexpr int FICHIERLIE_CHAMP = 1;     // named by a control, or one of the window's templates
constexpr int FICHIERLIE_COMPAGNON = 2; // the element's tests, beside its file

class IContextePourDeplacementObjet : public CKXUnknown
{
public:
    using PFNRECOIT = std::function<void(const CXYString& sFichier, int nGenre)>;
    using PFNFILTRE = std::function<bool(const CXYString& sFichier)>;

    virtual int nGetVersion() const = 0;
    // Other elements and files; false when the element can't be opened.
    virtual bool EnumereFichiersExternes(const PFNRECOIT&) { return false; }
    // Reads which files the element names, and works out their new names. Those that the filter accepts are given back.
    virtual bool PrepareReferences(const PFNFILTRE&, std::vector<CXYString>& /*tabNouveaux*/) { return false; }
    // At the new place their names are taken: the element's own, and that of another one that it uses.
    virtual void FixeNom(const CXYString& /*sNom*/) {}
    // Of a model that is the same there as here, the element stays up to date.
    virtual void SuitNom(const CXYString& /*sAncien*/, const CXYString& /*sNouveau*/, const CXYString& /*sFichier*/,
                         bool /*bMemeVersion*/)
    {
    }
    virtual bool TermineDeplacement() { return false; } // the documents and the host follow
    // The element at its new place names the files anew; the second leaves it unsaved.
    virtual bool AppliqueEtEnregistre(const CXYString& sChemin) = 0;
    virtual bool Applique(const CXYString& sChemin) = 0;
    virtual void FixeSource(const CXYString& sChemin) = 0;
    virtual void FixeDestination(const CXYString& sChemin) = 0;
};

class CContextPourDeplacementObjetBase : public IContextePourDeplacementObjet
{
public:
    int nGetVersion() const override { return 2; }
    void FixeSource(const CXYString& sChemin) override { m_sSource = sChemin; }
    void FixeDestination(const CXYString& sChemin) override { m_sDestination = sChemin; }

protected:
    // The file gets its place at the destination; without a translator, the host's. False when there is none.
    static bool bTraduitChemin(CXYString& sFichier, const CXYString& sRepertoire, const CXYString& sDestination,
                               ITraductionChemins* pclTraduction = nullptr);

    CXYString m_sSource, m_sDestination; // files
};
