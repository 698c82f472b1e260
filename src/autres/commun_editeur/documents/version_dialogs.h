#pragma once

#include "dialogs/runtime/dialog_window_base.h"

class CDocumentObjetKX;
struct stENTETEVERSION;

// The earlier states of a document's element, the newest first: one is opened or deleted, or the present one is kept.
class CFGestionversion : public CKXDialog
{
public:
    CFGestionversion(CDocumentObjetKX& clDoc, HWND hParent) : CKXDialog(u"GestionVersion", hParent), m_clDoc(clDoc) {}

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    int nGetVersionChoisie() const;                                   // 0 without any
    bool bConfirme(const stENTETEVERSION& stVersion, bool bDerniere); // the user lets the version go
    void OuvreVersion();
    void SupprimeVersion();
    void NouvelleVersion();
    void Ferme() { nFermeAvecResultat(DIALOGUE_SANSRESULTAT); }

    CDocumentObjetKX& m_clDoc;
};

// Asks for the comment of a version.
class CFCommentaireVersion : public CKXDialog
{
public:
    CFCommentaireVersion(LONGLONG llDate, HWND hParent) : CKXDialog(u"AjoutVersion", hParent), m_llDate(llDate) {}

    const CXYString& sGetCommentaire() const { return m_sCommentaire; }
    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    const LONGLONG m_llDate; // seconds since 1970
    CXYString m_sCommentaire;
};
