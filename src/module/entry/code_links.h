/*
 * Declares the links through which a code editor reaches elements by name: opening, reading,
 * writing, saving and running commands on them. The base class implements the host's interface and
 * finds the object or document behind a name; derived classes supply how an element is reloaded
 * and shown, and may add a test and a check of the code. The window class is one of these and also
 * splits names into a window and an element inside it. Both work on a manipulator that they hold
 * by reference.
 */
#pragma once
// The editor's elements for the host's code editor.

#include "platform/host/interface/code/code_links.h"
#include "platform/host/interface/project/project.h"

class CDocFenTemplate;
class CDocFenetre;
class CDocKXTemplate;
class CDocumentObjetKX;
class CEBase;
class CManipObjetKX;
class CObjetKX;

// For elements of any kind.
class CCode2KXx : public ICode2KXx
{
public:
    // Keeps a reference and a bare pointer, so the manipulator and the template must outlive this
    // object.
    CCode2KXx(CManipObjetKX& clManip, CDocKXTemplate* pclModele) : m_clManip(clManip), m_pclModele(pclModele) {}

    int nGetVersion() override { return 20; }
    int nGetTypeElements() override;
    // The project stays held until another one is set or this object goes.
    void FixeProjet(IProjetHote* pclProjet) override { m_clProjet = CTReference<IProjetHote>(pclProjet); }
    // Lends the pointer without giving up the reference held in m_clProjet.
    IProjetHote* pGetProjet() override { return m_clProjet.pclGet(); }
    void GetDerniereErreur(CXError& clErreur) override;

    bool bOuvreObjet(const CXYString& sNom, const CXYString& sChemin, bool bEcriture) override;
    bool bOuvreObjetEx(const CXYString& sNom, const CXYString& sChemin, bool bEcriture,
                       const CXYString& sCopie) override;
    bool bFermeObjet(const CXYString& sNom) override;
    int nFermeObjetEtat(const CXYString& sNom) override;
    IEdObjet* pChercheObjetOuvert(const CXYString& sNom) override;
    IEdObjet* pGetObjetEd(const CXYString& sNom) override;
    IProjetHote* pGetInterfaceObjet(const CXYString& sNom) override;
    // Hands back a counted reference, unlike its neighbours that return bare pointers.
    CTReference<IElementRequetes> pGetObjetHote(const CXYString& sNom) override;
    bool bRemplitInfoExplorateur(const CXYString& sNom, STInfoExplorateur& stInfo) override;
    bool bLitObjet(const STInfoExplorateur& stInfo, bool bEcriture) override;

    bool bEcritObjet(const CXYString& sNom) override;
    bool bSauveObjet(const CXYString& sNom, bool bForce) override;
    bool bEnregistreObjet(const CXYString& sNom) override;
    bool bReecritObjet(const CXYString& sNom) override;
    bool bLibereFichier(const CXYString& sNom) override;
    bool bRecharge(const CXYString& sNom, bool bRelit, bool& bChange) override;
    bool bGetEtatLecture(const CXYString& sNom, bool& bModifiable, bool& bLectureSeule) override;
    bool bGetEtatAcces(const CXYString& sNom, WORD& wDroits, bool& bLectureSeule) override;

    int nGetTaillePartie(const CXYString& sNom) override;
    // Gives a bool in spite of its prefix, so don't read the result as a length.
    bool nEcritPartie(const CXYString& sNom, const CSimpleBuffer& clCode) override;
    bool bFixePartie(const CXYString& sNom, const CKXBuffer& clCode) override;
    // The span brings its own size, which is the limit for what may be written into it.
    int nLitTexte(const CXYString& sNom, std::span<char16_t> tabTexte) override;
    int nEcritTexte(const CXYString& sNom, const CXYString& sTexte) override;

    bool bDocumentOuvert(const CXYString& sNom) override;
    bool bSauveDocument(const CXYString& sNom) override;
    bool bSauveDocumentSous(const CXYString& sNom) override;

    bool bCommandePossible(int nCommande, const CXYString& sNom) override;
    bool bExecuteCommande(int nCommande, const CXYString& sNom, CXError* pclErreur) override;

protected:
    // The pointer is bare: it gives the caller no hold on the object.
    CObjetKX* pGetObjet(const CXYString& sNom) const; // null unless it is open
    CDocumentObjetKX* pGetDocument(const CXYString& sNom) const;
    IProjetHote* pGetProjetUtilise() const;

    // A derived class that has no test of its own answers false here.
    virtual bool bTeste(const CXYString&) { return false; }
    // Overloads the public one that takes a name: that one answers the host, this one is the part
    // that depends on the kind of element.
    virtual bool bRecharge(CObjetKX& clObjet, bool bAvecDocument) = 0;
    virtual bool bMontre(const CXYString& sNom, int nCommande) = 0;
    // Does nothing by default, so unlike bRecharge and bMontre a derived class may leave it out.
    virtual void VerifieCode(CObjetKX&) {}
    // What documents do by themselves.
    bool bExecuteCommandeDocument(int nCommande, const CXYString& sNom, CXError* pclErreur);

    CManipObjetKX& m_clManip;
    // Fixed at construction; code that looks for documents has to allow for null.
    CDocKXTemplate* const m_pclModele; // null for hosts that don't edit

private:
    CTReference<IProjetHote> m_clProjet;
};

// For windows.
class CCode2KXW final : public CCode2KXx
{
public:
    using CCode2KXx::CCode2KXx;

private:
    bool bTeste(const CXYString& sNom) override;
    // Hides the overload by name for calls made on a CCode2KXW itself; through the base or the
    // interface that one stays reachable.
    bool bRecharge(CObjetKX& clObjet, bool bAvecDocument) override;
    bool bMontre(const CXYString& sNom, int nCommande) override;
    void VerifieCode(CObjetKX& clObjet) override;

    CDocFenetre* pChercheDocumentElement(const CXYString& sNom) const; // of the window that the name begins with
    // Needs no state of the link, as the caller passes the document that it has found already.
    static CEBase* pChercheElementDocument(const CDocFenetre& clDoc, const CXYString& sNom);
    static void MontreElement(CDocFenetre& clDoc, CEBase& clElement, int nCommande);
    static void MontreElementAbsent(CDocFenetre& clDoc, const CXYString& sNom); // a group or a plane of that name
};
