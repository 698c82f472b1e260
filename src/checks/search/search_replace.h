#pragma once
// The texts of windows, for the host's search: names, captions, other texts in all languages, files, bindings, groups
// and templates.

#include "elements/properties/property_languages.h"
#include "platform/host/interface/tools/project_search.h"

class CDocEdite;
class CEBase;
class CObjetFenetre;

// How the search reaches windows; the module's editors know.
class IAccesFenetres
{
public:
    virtual CTReference<CObjetFenetre> pOuvre(const CXYString& sNom) = 0;           // loaded; null when it can't be
    virtual CDocEdite* pGetDocument(const CObjetFenetre& clObjet, bool bOuvre) = 0; // null: nobody edits it
    // By its full name: opened, and selected; in that language, if there is one.
    virtual bool bMontre(const CXYString& sElement, int nPropriete, int nLangue) = 0;
    virtual bool bSauve(CObjetFenetre& clObjet) = 0;

protected:
    virtual ~IAccesFenetres() = default;
};

// Where a text stands. Elements are found again by name, as they may have been made anew since.
struct stPLACETEXTE
{
    CXYString sElement;         // full name
    int nIndiceDansParent = -1; // of a part that has no name of its own
    int nLangue = 0, nPropriete = 0;
    stDEPMULTI stFichier; // for those
    bool bFichier = false;
};

constexpr int PROPTEXTE_GROUPE = 9999; // names of groups and templates

class CElementRechercheCommon final : public IElementRecherche
{
public:
    CElementRechercheCommon(IAccesFenetres& clAcces, CObjetFenetre& clObjet) : m_clAcces(clAcces), m_clObjet(clObjet) {}
    void FixeElement(const CEBase& clElement);
    void FixeTexte(const CXYString& sTexte, int nGenre, int nPropriete, int nLangue);
    void FixeFichier(const stDEPMULTI& stFichier);

    CXYString sGetTexte() override { return m_sTexte; }
    int nGetGenre() override { return m_nGenre; }
    int nGetLangue() override { return m_stPlace.nLangue; }
    int nGetPropriete() override { return m_stPlace.nPropriete; }
    CXYString sGetNomElement() override { return m_stPlace.sElement; }
    CXYString sGetEmplacement() override;
    void RemplitInfo(STInfoExplorateur& stInfo) override;
    CTReference<IActionOnClicRecherche> pCreeActionClic() override;
    CTReference<IActionOnRemplacer> pCreeActionRemplacer() override;

private:
    IAccesFenetres& m_clAcces;
    CObjetFenetre& m_clObjet;
    CXYString m_sTexte, m_sNomCourt;
    int m_nGenre = 0;
    bool m_bDuModele = false; // where its text is replaced: here it would come back with the next update
    stPLACETEXTE m_stPlace;
};

class CIEdObjetRechercheConveyor final : public CImplAddRefRelease<IEdObjetClientRecherche>
{
public:
    explicit CIEdObjetRechercheConveyor(const CTReference<CObjetFenetre>& clObjet);
    ~CIEdObjetRechercheConveyor() override;
    CObjetFenetre& clGetObjet() const { return *m_clObjet; }

private:
    const CTReference<CObjetFenetre> m_clObjet;
};

class CClientRechercheFenPageCommun final : public CImplAddRefRelease<IClientRechercheTexte>
{
public:
    explicit CClientRechercheFenPageCommun(IAccesFenetres& clAcces) : m_clAcces(clAcces) {}
    CTReference<IEdObjetClientRecherche> pOuvreObjet(const STInfoExplorateur& stInfo) override;
    void RechercheObjet(IEdObjetClientRecherche& clObjet, const stDEMANDERECHERCHE& stDemande) override;

private:
    struct stCONTEXTE
    {
        IReceveurRecherche& clReceveur;
        CElementRechercheCommon& clCandidat;
        const stDEMANDERECHERCHE& stDemande;
    };
    static void RechercheElement(const stCONTEXTE& st, const CEBase& clElement);
    static void SoumetTexte(const stCONTEXTE& st, const CEBase& clElement, const CXYString& sTexte, int nGenre,
                            int nPropriete, int nLangue = 0);
    static void SoumetTextesLangues(const stCONTEXTE& st, const CEBase& clElement, int nPropriete);
    static void SoumetTextesElement(const stCONTEXTE& st, const CEBase& clElement); // the files that it uses

    IAccesFenetres& m_clAcces;
};

class CActionOnClicRechercheObjetEltCommun final : public CImplAddRefRelease<IActionOnClicRecherche>
{
public:
    CActionOnClicRechercheObjetEltCommun(IAccesFenetres& clAcces, const CXYString& sElement, int nPropriete,
                                         int nLangue)
        : m_clAcces(clAcces), m_sElement(sElement), m_nPropriete(nPropriete), m_nLangue(nLangue)
    {
    }
    bool bClique(bool bOuvre) override { return bOuvre && m_clAcces.bMontre(m_sElement, m_nPropriete, m_nLangue); }

private:
    IAccesFenetres& m_clAcces;
    const CXYString m_sElement;
    const int m_nPropriete; // -1: the text isn't one
    const int m_nLangue;
};

class CActionOnRemplacerObjetEltCommun final : public CImplAddRefRelease<IActionOnRemplacer>
{
public:
    CActionOnRemplacerObjetEltCommun(IAccesFenetres& clAcces, const stPLACETEXTE& stPlace);
    ~CActionOnRemplacerObjetEltCommun() override;
    bool bRemplacePlage(stPLAGETEXTE stPlage, const CXYString& sPar) override;
    bool bRemplaceTout(const CXYString& sTexte) override;
    void Ouvre(bool bDocument) override;
    bool Ferme() override;

private:
    bool bLocalise(bool bOuvre);
    CEBase* pChercheElement() const;
    bool bLitTexte(const CEBase& clElement, CXYString& sTexte) const;
    void Applique(CEBase& clElement, const CXYString& sTexte);

    IAccesFenetres& m_clAcces;
    const stPLACETEXTE m_stPlace;
    CTReference<CObjetFenetre> m_clObjet; // the window that the replacement works on
    CDocEdite* m_pclDoc = nullptr;        // the document that shows the window
    bool m_bTenu = false;
};
