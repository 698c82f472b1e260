#pragma once

#include "objects/project/project_object.h"

#include <mutex>

struct stENTETEVERSION;

// Answers of the question before an element is closed.
constexpr int FERMETURE_ANNULEE = 2, FERMETURE_ENREGISTRE = 6, FERMETURE_ABANDONNE = 7;

// Makes, opens and finds the elements of one kind. It knows those that are open; it doesn't count them. Answers that
// are references are the caller's.
class CManipObjetKX
{
public:
    explicit CManipObjetKX(int nType = 0) : m_nType(nType) {}
    virtual ~CManipObjetKX();
    CManipObjetKX(const CManipObjetKX&) = delete;
    CManipObjetKX& operator=(const CManipObjetKX&) = delete;

    virtual int nGetType() { return 0; }
    virtual CXError& GetErreur() { return m_clErreur; }
    virtual std::unique_ptr<CObjetKX> pCreeObjet(IProjetHote*) { return nullptr; }
    // The question before a changed element is closed; %1 is its name, %2 its file.
    virtual UINT nGetIdMessageEnregistrement(bool /*bCodeModifie*/, bool /*bModifie*/) { return 0; }

    void FixeType(int nType) { m_nType = nType; }
    void FixeProjet(IProjetHote* pclProjet) { m_clProjet = CTReference<IProjetHote>(pclProjet); }

    // ---- Open elements, without a reference; null when there is none. Type 0 is any. -----------------------------

    CObjetKX* pGetObjetOuvert(const char16_t* pszNom, int nType = 0);
    CObjetKX* pGetObjetOuvertParChemin(const char16_t* pszChemin, int nType = 0);

    void Oublie(CObjetKX& clObjet); // who holds it keeps it, and nobody finds it any more

    // ---- Opening and making. Null: the last error says why. ------------------------------------------------------

    // An element that is open already is the answer, unless an older version is asked for. Name or path may be null; a
    // path given as name counts as path. An origin path makes a working copy of the element. The content isn't read.
    CTReference<CObjetKX> pOuvreObjetParNom(const char16_t* pszNom, const char16_t* pszChemin, bool bEcriture,
                                            int nVersion = 0, const char16_t* pszCheminOrigine = nullptr,
                                            IServiceCodeHote* pclService = nullptr, IProjetHote* pclProjet = nullptr);
    // A second one beside the element that is open: as it was saved.
    CTReference<CObjetKX> pOuvreSurDisque(const char16_t* pszChemin);
    CTReference<CObjetKX> pOuvreObjetChemin(const char16_t* pszChemin, const char16_t* pszNom, bool bEcriture);
    CTReference<CObjetKX> pOuvreObjetLectureEcriture(const char16_t* pszNom, IProjetHote* pclProjet = nullptr);
    // A new, empty element; null for a name that an open one has.
    CTReference<CObjetKX> pCreeObjetDepuisBuffer(const char16_t* pszNom, IProjetHote* pclProjet = nullptr);
    // A new element of that name with the content of another.
    CTReference<CObjetKX> pCopieObjet(const char16_t* pszNom, CObjetKX& clSource);
    // Loads a new element from a stream that holds an element's file. It keeps its name, and the stream.
    bool bLitObjet(CObjetKX& clObjet, IXStream& clFlux);

    // ---- Saving and closing --------------------------------------------------------------------------------------

    int nFermeObjet(CObjetKX& clObjet, bool bCodeModifie); // asks what becomes of the changes; closes nothing
    bool bSauveAvecControle(CObjetKX& clObjet, int nOption = 0);
    void NotifieActivation(CObjetKX& clObjet, bool bActif); // the element used last is the first found
    // Gives the object the name that a file bears.
    bool bLitEnteteFenetre(const char16_t* pszChemin, CObjetKX& clObjet);

protected:
    int m_nType;

private:
    friend class CObjetKX;

    bool bErreur(UINT nIdMessage, const char16_t* pszDetail);
    bool bNomPartageable(const CXYString& sNom) const;
    template <class F>
    CObjetKX* pCherche(int nType, F fAccepte);
    void DonneNomLibre(CObjetKX& clObjet);
    void Inscrit(CObjetKX& clObjet);
    IProjetHote* pGetProjet(IProjetHote* pclProjet) const;

    CTReference<IProjetHote> m_clProjet;
    std::vector<CObjetKX*> m_tabObjets;
    std::recursive_mutex m_clVerrou; // guards the list and the counts
    _CXErrorModule355 m_clErreur;
};
