/*
 * Takes a text document through creation, opening, saving and closing inside a host with one
 * project. Documents are created by the template without arguments, so they find the object that
 * creates and opens elements through a static pointer, which the fixture sets before the first
 * document. The fixture also builds the folder, the settings and the main window, and closes the
 * documents before those go. Elements are written to real files, which a test can read back
 * independently of the open documents.
 */
#pragma once
// A document on a text, with a frame and a view.

#include "autres/commun_editeur/documents/document_base.h"
#include "base/text/language_catalogue_numbers.h"
#include "platform/windows/desk.h"
#include "tests/autres/documents/hote_documents.h"
#include "tests/base/files/lecteur.h"
#include "tests/objects/element_texte.h"

class CManipDocuments : public CManipTexte
{
public:
    UINT nGetIdMessageEnregistrement(bool bCode, bool bModifie) override
    {
        // For code the number depends on the modification: 2526 if modified, 2528 if not. Without
        // code it is 2527 either way.
        return bCode ? (bModifie ? 2526 : 2528) : 2527;
    }
};

class CDocTexte : public CDocumentObjetKX
{
    DECLARE_DYNCREATE(CDocTexte)
public:
    CObjetKX* pGetObjet() override { return m_cl.pclGet(); }
    CManipObjetKX* pGetManipObjet() override { return s_pclManip; }
    CListeLangue* pGetListeLangues() override { return &m_clLangues; }
    int nGetLangueCourante() override { return m_nLangue; }
    void FixeLangueCourante(int nLangue) override { m_nLangue = nLangue; }

    BOOL OnNewDocument() override
    {
        // The element takes its name from the title, so the title has to be set before this call.
        m_cl = clTexte(s_pclManip->pCreeObjetDepuisBuffer(GetTitle()));
        return m_cl && CDocumentObjetKX::OnNewDocument();
    }
    BOOL OnOpenDocument(LPCWSTR pszChemin) override { return bOuvre(pszChemin); }
    bool bOuvre(const char16_t* pszChemin)
    {
        bool bRepare = false;
        WORD wDroits = 0;
        CXYString sAutre;
        // Settles the rights first and may name another file to read in place of the requested
        // one. The element is then opened for writing only if the right to modify was granted.
        if (!bVerifieAccesOuverture(pszChemin, 0, s_pclManip, bRepare, wDroits, sAutre)) return false;
        const bool bEcriture = wDroits & DROIT_MODIFIER;
        CRefTexte cl = clTexte(
            s_pclManip->pOuvreObjetParNom(nullptr, sAutre.bEstVide() ? pszChemin : sAutre.sGetChaine(), bEcriture));
        _CXErrorModule355 clErreur;
        if (!cl || !bVerifieDroitLectureEtVersion(*cl) || !cl->bChargeSiNecessaire(clErreur)) return false;
        // Assigned after the checks, so a failed opening leaves the previous element in place, and
        // before the calls below, which reach the element through pGetObjet.
        m_cl = cl;
        if (!bFinOuverture(pszChemin, false, bEcriture)) return false;
        // The repaired content differs from the file, so it counts as a change, unless the
        // document can't be modified.
        if (bRepare && bEstModifiable()) SetModifiedFlag(TRUE);
        MarqueOuvertureProjet();
        return bRattacheAuProjet();
    }
    bool bEcritDocument(const char16_t* pszChemin, bool bCopie) override
    {
        _CXErrorModule355 clErreur;
        if (!CDocumentObjetKX::bEcritDocument(pszChemin, bCopie)) return false;
        if (bEcritObjet(pszChemin, bCopie, clErreur)) return true;
        // The write can fail without recording a reason. An error is then set, because the host's
        // AfficheErreur expects one.
        if (!clErreur.bErreur()) clErreur.nFixeErreur(ERREUR_NON_FATALE);
        pGetApplicationHote()->AfficheErreur(clErreur);
        return false;
    }
    BOOL SaveModified() override { return bTraiteFermetureModifiee(); }
    void OnCloseDocument() override
    {
        AnnonceFermeture();
        // Keeps the base class from deleting the document, which is still needed to release the
        // element after the closing. The flag is then restored, and the document deletes itself if
        // it was set.
        const BOOL bAutoDelete = std::exchange(m_bAutoDelete, FALSE);
        CDocumentObjetKX::OnCloseDocument();
        m_cl = nullptr;
        if ((m_bAutoDelete = bAutoDelete)) delete this;
    }

    // The user types.
    void Ecrit(const char16_t* pszTexte)
    {
        // Changes the element directly, without a command, so the history gets no entry.
        m_cl->Change(pszTexte);
        SetModifiedFlag(TRUE);
    }

    // Not owned. It points to the fixture's member and has to be set before the template creates a
    // document.
    inline static CManipObjetKX* s_pclManip = nullptr;
    CRefTexte m_cl;
    CListeLangue m_clLangues;
    int m_nLangue = 1;
};

class CVueTexte : public CView
{
    DECLARE_DYNCREATE(CVueTexte)
public:
    void OnDraw(CDC*) override {}
};

class CModeleTexte : public CMultiDocTemplate
{
public:
    CModeleTexte()
        : CMultiDocTemplate(0, RUNTIME_CLASS(CDocTexte), RUNTIME_CLASS(CMDIChildWnd), RUNTIME_CLASS(CVueTexte))
    {
        // Resource number 0 supplies no strings, so they are set here in the template's usual
        // order. The second field is the base of new titles, such as "Texte1", and thus of the
        // element's name.
        m_strDocStrings = u"\nTexte\nTexte\nTextes (*.txk)\n.txk\n\n";
    }
};

// A drive with a project's folder, the host's main window, and nobody to answer but the script.
class CAvecProjet : public Lecteur
{
protected:
    CAvecProjet()
    {
        std::filesystem::create_directory(m_clDossier / "projet");
        bureau::Commence();
        CreeTableContextesThread();
        // Static, so it could still hold what an earlier test set.
        CReglagesDocuments::s_bLecteurSeulement = false;
        CDocTexte::s_pclManip = &m_clManip;
        m_clHote.AddDocTemplate(m_pclModele = new CModeleTexte);
        auto* pclCadre = new CMDIFrameWnd;
        m_clHote.m_pMainWnd = pclCadre;
        EXPECT_TRUE(pclCadre->Create(nullptr, u"Atelier", WS_OVERLAPPEDWINDOW, RECT{0, 0, 600, 400}));
    }
    ~CAvecProjet() override
    {
        // The documents use the manipulator and the host, which are members of the fixture and go
        // after this body.
        m_pclModele->CloseAllDocuments();
        EXPECT_EQ(bureau::sBilan(), "");
        // Each batch of project changes that was begun must also have been ended.
        EXPECT_EQ(clProjet().m_nLots, 0);
        LibereTableContextesThread();
    }

    CProjetEssai& clProjet() { return *m_clHote.m_clEnvironnement.m_clProjet; }
    CDocTexte* pNouveau() { return static_cast<CDocTexte*>(m_pclModele->OpenDocumentFile(nullptr)); }
    CDocTexte* pOuvre(const char16_t* pszChemin, bool bVisible = true)
    {
        return static_cast<CDocTexte*>(m_pclModele->OpenDocumentFile(pszChemin, bVisible));
    }
    // An element of the project with a text, in its own file.
    void Cree(const char16_t* pszNom, const char16_t* pszContenu)
    {
        const CRefTexte cl = clTexte(m_clManip.pCreeObjetDepuisBuffer(pszNom));
        const std::u16string sChemin = std::u16string(u"C:\\projet\\") + pszNom + u".txk";
        cl->Change(pszContenu);
        // The file is written first, so the project doesn't list an element without a file.
        ASSERT_TRUE(cl->bEcritFichier(sChemin.c_str()));
        clProjet().bAjouteElement(pszNom, sChemin.c_str(), TYPE_TEXTE);
    }
    CXYString sContenu(const char16_t* pszChemin)
    {
        // A separate manipulator reads the file itself rather than the element that may be open in
        // m_clManip. "?" stands for a file that couldn't be read.
        CManipTexte clAutre;
        const CRefTexte cl = clTexte(clAutre.pOuvreObjetParNom(nullptr, pszChemin, false));
        CXError clErreur;
        return cl && cl->bChargeSiNecessaire(clErreur) ? cl->m_sContenu : u"?";
    }
    CDocTexte* pSeul()
    {
        POSITION pos = m_pclModele->GetFirstDocPosition();
        return pos ? static_cast<CDocTexte*>(m_pclModele->GetNextDoc(pos)) : nullptr;
    }

    CHoteDocuments m_clHote;
    CManipDocuments m_clManip;
    CModeleTexte* m_pclModele;
};
