#pragma once

#include "base/containers/arrays.h"
#include "objects/project/editor_object.h"
#include "objects/project/project_object.h"

class CElementSelection;

// How names are looked for and made; the bits add up.
enum eMODENOM : int
{
    NOM_RECHERCHE = 1,         // handed to the search of the tree
    NOM_ENFANTS_DIRECTS = 2,   // only the children of the start
    NOM_DEPUIS_MARQUE = 4,     // from the first ancestor that names are unique in
    NOM_DEPUIS_RACINE = 8,     // from the top
    NOM_TOUJOURS_NOUVEAU = 16, // the name as it is doesn't do
    NOM_SANS_OPTION = 32,
};

// An element with a tree of elements of its own.
class CObjetKXElt : public CObjetKX, public IEdObjet
{
public:
    explicit CObjetKXElt(CManipObjetKX* pclManip = nullptr, IProjetHote* pclProjet = nullptr);
    ~CObjetKXElt() override;

    // ---- Names ---------------------------------------------------------------------------------------------------

    // Derives a name that is free and accepted: the number at its end goes up and keeps its width.
    void CalculeNomUnique(CElementSelection* pclElement, CXYString& sNom, int nMode);
    // True when the name can't be given: it is refused, or taken.
    bool bAppliqueNomElement(CElementSelection* pclElement, const CXYString& sNom, int nMode);
    virtual bool bNomAccepte(CElementSelection* pclElement, const CXYString& sNom);

    // ---- Overlap levels: an element stands above those before it that it covers ----------------------------------

    void CalculeNiveaux();

    // ---- Elements that the object owns ---------------------------------------------------------------------------

    void InsereElement(CElementSelection* pclElement, int nIndice);              // takes it over; -1 appends
    void RetireElement(CElementSelection* pclElement);                           // the caller's from then on
    void OublieElements() { m_tabElements.SupprimeFin(m_tabElements.nGetNb()); } // the elements belong to others now

    // ---- As the host sees it -------------------------------------------------------------------------------------

    IEdObjet* pGetIEdObjet() override { return this; }
    int nRelease() override { return CObjetKX::nRelease(); }
    IEdEditeurObjet* pGetEditeurType() override { return nullptr; }
    int nGetType() override { return CObjetKX::nGetType(); }
    ULONGLONG nGetIdentifiant() override { return ~0ull; }
    const CXYString& sGetNom() const override { return CObjetKX::sGetNom(); }
    IProjetHote* pGetProjet() const override { return CObjetKX::pGetProjet(); }
    CXYString sGetNomFichier() override { return sGetCheminFichier(); }
    bool bFermeFichier() override { return CObjetKX::bFermeFichier(); }
    bool Sauve() override { return bReouvreFichier(); }
    void ActiveIndicateur() override { m_bIndicateur = true; }
    void DesactiveIndicateur() override { m_bIndicateur = false; }
    void Declare(ICollecteurDeclaration* pclCollecteur, int nOption, bool bComplet) override
    {
        CObjetKX::Declare(pclCollecteur, nOption, bComplet);
    }
    void Compile(IServiceCodeHote* pclService) override { s_CompileOptimisee(pclService); }
    bool bDeclareExplorateur(ICollecteurDeclaration* pclCollecteur) override;
    bool bEstSelectionne() override; // the editor of its kind has it open
    bool bSerialise(IXStream& clFlux) override { return bEcritDansFlux(clFlux); }
    bool bEnregistre(int nMode) override;
    ICodeObjet* Ouvre() override { return pOuvreObjetCode(nullptr); }
    ICodeObjet* OuvreAvec(IServiceCodeHote* pclService) override { return pOuvreObjetCode(pclService); }
    ICodeObjet* pOuvreObjetCode(IServiceCodeHote* pclService) override;
    void RemplitInfoExplorateur(STInfoExplorateur& stInfo) override { CObjetKX::RemplitInfoExplorateur(stInfo); }

protected:
    // Whether something below the start bears the name.
    virtual bool bNomPris(CElementSelection* pclDepart, const CXYString& sNom, int nMode);
    // Numbers of a series of names that were found taken one after the other needn't be tried again.
    virtual int nSauteNumeros(const CXYString& /*sSerie*/, int nDepuis) { return nDepuis; } // the last one taken
    virtual void NoteNumeros(const CXYString& /*sSerie*/, int /*nDepuis*/, int /*nDernier*/) {}

private:
    CTTableauPtr_DeleteRCV<CElementSelection> m_tabElements;
};

// The element at a path of names joined by "."; null when a part of it is missing.
CElementSelection* pChercheParChemin(CElementSelection* pclDepart, const char16_t* pszChemin, int nOptions);
// The element itself, or its first ancestor in which names are unique; without one, the top of its tree.
CElementSelection* pPremierAncetreMarque(CElementSelection* pclElement);
void CalculeNiveauxElement(CElementSelection* pclConteneur);
