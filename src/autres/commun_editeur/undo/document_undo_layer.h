#pragma once

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/errors/error_records.h"
#include "platform/mfc/doc.h"

#include <span>

class CDocUndoRedo;
class IPositionProjet;

// A command that automation scripts can run on a document, with the active view. False means that it failed.
struct stCOMMANDEDOCUMENT
{
    const char16_t* pszNom;
    bool (*pfnCommande)(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
};

template <class D>
bool bAppelleCommandeDocument(CDocUndoRedo& clDoc, bool (D::*pfn)(IPiloteCommande&, CView*),
                              IPiloteCommande& clCommande, CView* pclVue)
{
    return (static_cast<D&>(clDoc).*pfn)(clCommande, pclVue);
}
// A member of the document's class as the handler: {u"Undo", bCommandeDocument<&CDocUndoRedo::PiloteUndo>}.
template <auto pfn>
bool bCommandeDocument(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    return bAppelleCommandeDocument(clDoc, pfn, clCommande, pclVue);
}

// What the editing view answers to the messages "DescUndo" and "DescRedo".
struct stDESCANNULATION
{
    char16_t szDescription[256];
    int bBarriere; // undo stops here
};
static_assert(sizeof(stDESCANNULATION) == 516);

// A document whose changes can be undone.
class CDocUndoRedo : public CDocument
{
    DECLARE_DYNAMIC(CDocUndoRedo)
public:
    CDocUndoRedo();
    ~CDocUndoRedo() override;

    // The one way to change a document: reports the change to the host's macro recorder, runs it, records it for undo,
    // and shows the error when it failed. Takes the change over. Callers stop unless the answer is FAIT.
    eEXECUTION bExecuteFoncUtil(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue);
    // For the automation, and for changes that consist of others; true when done.
    bool bExecuteFoncUtilSansContexte(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue);

    CContremaitre& clGetContremaitre() const { return *m_pclContremaitre; }
    // Installs another undo manager, a temporary one or the document's own again, and hands over the one before.
    std::unique_ptr<CContremaitre> pFixeContremaitre(std::unique_ptr<CContremaitre> pclContremaitre);

    void Annule(int nNombre);
    void Refait(int nNombre);

    // Why the last change failed. Changes fill it.
    CXError& clGetErreur() { return m_clErreur; }
    bool bFixeAffichageErreurs(bool bAffiche) { return std::exchange(m_bAfficheErreurs, bAffiche); }

    // Tells this document from one that was opened later at the same address.
    unsigned nGetNumero() const { return m_nNumero; }
    bool bHoteControleModifications() const { return m_bHoteControle; }

    // Records a save in the macro; the path is that of a save under a name.
    void NotifieSauvegarde(const char16_t* pszChemin);

    // Answers to "DescUndo" and "DescRedo": the entry's index in the low word, the maximum length in the high one.
    bool bDescriptionAnnuler(DWORD dwDemande, stDESCANNULATION& stDescription);
    bool bDescriptionRefaire(DWORD dwDemande, stDESCANNULATION& stDescription);

    virtual std::size_t nGetTailleMaxAnnulation() { return 0; } // bytes of undo history
    // The text of the undo and redo commands; false for any other.
    virtual bool bGetTexteCommande(UINT nCommande, CXYString& sTexte);
    // Commands of the automation, a level for each class, the most derived first. Past the last one there are none:
    //   return nNiveau == 0 ? s_tabCommandes : CBase::pGetTableCommandesPilote(nNiveau - 1);
    virtual std::span<const stCOMMANDEDOCUMENT> pGetTableCommandesPilote(int nNiveau);
    virtual bool bPeutRejouer() { return true; }
    virtual bool nFixeExecutionImbriquee(bool bImbrique)
    {
        return m_pclContremaitre->bFixeExecutionImbriquee(bImbrique);
    }
    virtual std::unique_ptr<IPositionProjet> pCreePositionProjet(); // where the document stands in the project, or null
    // The undo manager's entries, for documents that do something around every change.
    virtual bool bExecuteFoncUtilManager(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue);
    virtual eEXECUTION nExecuteFoncUtilManager(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue);

    void SetModifiedFlag(BOOL bModified = TRUE) override;

    void OnEditUndo() { Annule(1); }
    void OnEditRedo() { Refait(1); }
    BOOL OnListeAnnulerRefaire(UINT nCommande); // as many as the user chooses in the list of the last changes
    void OnUpdateEditUndo(CCmdUI* pCmdUI);
    void OnUpdateEditRedo(CCmdUI* pCmdUI);
    void OnRejoueDerniere();
    void OnRejoueDernieres();
    void OnUpdateRejoue(CCmdUI* pCmdUI);
    DECLARE_MESSAGE_MAP()

    bool PiloteUndo(IPiloteCommande& clCommande, CView* pclVue);
    bool PiloteRedo(IPiloteCommande& clCommande, CView* pclVue);
    bool PiloteDebutGroupe(IPiloteCommande& clCommande, CView* pclVue);
    bool PiloteFinGroupe(IPiloteCommande& clCommande, CView* pclVue);
    bool PiloteSauveDocument(IPiloteCommande& clCommande, CView* pclVue);

private:
    void EnregistreMacro(CFoncUtil& clFonc);
    void AfficheErreur();

    unsigned m_nNumero;
    bool m_bHoteControle = true;
    bool m_bAfficheErreurs = true;
    _CXErrorModule355 m_clErreur;
    std::unique_ptr<CContremaitre> m_pclContremaitre;
};

// While it lives, what runs on the document is part of another change: nothing is recorded in macros, and errors stay
// in the document's record. Does nothing without a document.
class CExecutionImbriquee
{
public:
    explicit CExecutionImbriquee(CDocument* pclDoc) : m_pclDoc(static_cast<CDocUndoRedo*>(pclDoc))
    {
        if (m_pclDoc) m_bAvant = m_pclDoc->nFixeExecutionImbriquee(true);
    }
    ~CExecutionImbriquee()
    {
        if (m_pclDoc) m_pclDoc->nFixeExecutionImbriquee(m_bAvant);
    }
    CExecutionImbriquee(const CExecutionImbriquee&) = delete;
    CExecutionImbriquee& operator=(const CExecutionImbriquee&) = delete;

private:
    CDocUndoRedo* m_pclDoc;
    bool m_bAvant = false;
};

// The view in which the user works, or null.
CView* pGetVueActive();
// The view in which the user works when it shows this document, or null.
CView* pGetVueActive(const CDocument& clDoc);
