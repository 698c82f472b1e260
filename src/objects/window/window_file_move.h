#pragma once
// A window goes to another folder: which files it needs there, and what its elements call them afterwards.

#include "elements/properties/property_languages.h"
#include "objects/project/dependency_lists.h"
#include "objects/project/move_context.h"

class CEBase;
class CObjetFenetre;
class IEdEditeurObjet;

// Adds the files of the other resolutions of each image that a list of dependencies names.
class CDependanceManipImpl_CDepMultiArray final : public IDependanceArrayManip
{
public:
    explicit CDependanceManipImpl_CDepMultiArray(CListeDepMulti& tab, int nDebut = 0)
        : m_tab(tab), m_nDebut(nDebut), m_nNombre(static_cast<int>(tab.size()) - nDebut)
    {
    }
    int nNombre() const override { return m_nNombre; }
    CXYString pszElement(int nIndice) const override { return m_tab[m_nDebut + nIndice].sValeur; }
    bool nAjoute(int nIndice, const CXYString& sNom) override;

private:
    CListeDepMulti& m_tab;
    const int m_nDebut, m_nNombre;
};

void AjouteVariantesDensite(DWORD dwOptions, CListeDepMulti& tabFichiers);

// Shared by windows and pages: the files, and their names in the elements.
class CContextPourDeplacementFenPageCommun : public CContextPourDeplacementObjetBase
{
public:
    explicit CContextPourDeplacementFenPageCommun(CObjetFenetre* pclObjet);
    ~CContextPourDeplacementFenPageCommun() override;

    bool EnumereFichiersExternes(const PFNRECOIT& pfnRecoit) override;
    bool PrepareReferences(const PFNFILTRE& pfnFiltre, std::vector<CXYString>& tabNouveaux) override;
    void FixeNom(const CXYString& sNom) override { m_sNom = sNom; }
    void SuitNom(const CXYString& sAncien, const CXYString& sNouveau, const CXYString& sFichier,
                 bool bMemeVersion) override
    {
        m_tabNoms.push_back({sAncien, sNouveau, sFichier, bMemeVersion});
    }
    bool AppliqueEtEnregistre(const CXYString& sChemin) override;
    bool Applique(const CXYString& sChemin) override;

    // The window; null when it isn't open, and can't be. To be changed, it is opened for writing.
    virtual CTReference<CObjetFenetre> pGetObjet(bool bEcriture) = 0;

protected:
    virtual bool Enregistre() = 0;
    virtual void LibereObjet() {}
    virtual bool bDoitDeplacer(const CXYString& /*sFichier*/, const CXYString& /*sDestination*/) { return true; }

    CTReference<CObjetFenetre> m_clObjet;
    const bool m_bDonne; // the window was open before, and stays the context's

private:
    // The files that one element names.
    struct CRefDepChamp
    {
        CXYString sElement;         // by its place in the window
        int nIndice = -1;           // of a part among those of that element
        CListeDepMulti tabFichiers; // the first ones are what the element holds, then come their variants
        std::size_t nPropres = 0;
        std::vector<CXYString> tabNouveaux;
    };
    void AjouteReference(CEBase& clElement, const CEBase& clRacine);
    void CalculeNouveauxNoms();
    void RemplitNouveauxNoms(const PFNFILTRE& pfnFiltre, std::vector<CXYString>& tabNouveaux) const;
    void AppliqueReferences(const CXYString& sChemin, CObjetFenetre& clObjet) const;
    bool bAppliqueNoms(CObjetFenetre& clObjet) const; // whether anything changed

    struct stNOM
    {
        CXYString sAncien, sNouveau, sFichier;
        bool bMemeVersion;
    };
    std::vector<CRefDepChamp> m_tabReferences;
    CXYString m_sNom;
    std::vector<stNOM> m_tabNoms;
};

class CContextPourDeplacementFenetre final : public CContextPourDeplacementFenPageCommun
{
public:
    explicit CContextPourDeplacementFenetre(IEdEditeurObjet& clEditeur, CObjetFenetre* pclObjet = nullptr)
        : CContextPourDeplacementFenPageCommun(pclObjet), m_clEditeur(clEditeur)
    {
    }

    CTReference<CObjetFenetre> pGetObjet(bool bEcriture) override;
    bool TermineDeplacement() override;

protected:
    bool Enregistre() override;
    void LibereObjet() override { m_clObjet = nullptr; }
    bool bDoitDeplacer(const CXYString& sFichier, const CXYString& sDestination) override;

private:
    IEdEditeurObjet& m_clEditeur;
};
