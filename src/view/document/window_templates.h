#pragma once
// Documents of the four kinds of windows: how they are made, opened and found again.

#include "autres/commun_editeur/document_template.h"
#include "base/containers/reference_counting.h"
#include "platform/host/interface/plateforme.h"

class CDocFenetre;
struct stGENREFENETRE;

// What pOuvreDocument is to do.
enum eOUVERTUREFENETRE
{
    OUVERTURE_CHOIX = 0, // a new window that the user chooses
    OUVERTURE_VIERGE = 1,
    OUVERTURE_NOMMEE = 2,  // a new window of that name
    OUVERTURE_NOM = 5,     // the window that the project has under the name
    OUVERTURE_EXTERNE = 8, // a new window that begins as the one in a file outside the project
    OUVERTURE_POPUP = 10,
    OUVERTURE_SANSBARRES = 11, // a new low window, without title bar and action bar
    OUVERTURE_WIDGET = 12,
    OUVERTURE_POPOVER = 13,
    OUVERTURE_FICHIER = 16,
    OUVERTURE_INTERNE = 20, // a new internal window
    OUVERTURE_INTERNECHOIX = 21,
};

// What a new window is made from.
struct stNOUVELLEFENETRE
{
    int nOuverture = OUVERTURE_VIERGE;
    CXYString sNom;
    CTReference<IPlateforme> clPlateforme; // null: the desktop
};

class CDocFenTemplate : public CDocKXTemplate
{
    DECLARE_DYNAMIC(CDocFenTemplate)
public:
    explicit CDocFenTemplate(const stGENREFENETRE& stGenre);

    // Every window document comes from here. The name is a path where the opening says so. Null when it failed or the
    // user gave up, and for internal windows that another kind of window was asked for.
    CDocFenetre* pOuvreDocument(int nOuverture, const char16_t* pszNom = nullptr, int nVersion = 0,
                                bool bVisible = true, bool bEcriture = true);
    bool bOuvreNouveauCadre(CDocument& clDoc); // one more frame on an open document

    CDocumentObjetKX* pOuvreOuCreeDocument(const char16_t* pszChemin, int nVersion, bool bVisible,
                                           bool bEcriture) override;
    bool bGetFiltreFichier(int nGenre, CString& sFiltre, CString& sExtension) override;
    void InitialUpdateFrame(CFrameWnd* pclCadre, CDocument* pclDoc, BOOL bVisible = TRUE) override;
    CDocument* OpenDocumentFile(LPCWSTR pszChemin, BOOL bVisible = TRUE) override;
    Confidence MatchDocType(LPCWSTR pszChemin, CDocument*& pclOuvert) override;

private:
    struct stDEMANDE;

    CDocFenetre* pOuvreEnPlace(const stDEMANDE& st, bool& bFait);
    CDocFenetre* pCreeEtRemplit(const stDEMANDE& st);
    CFrameWnd* pCreeCadre(CDocument& clDoc);
    bool bRemplit(CDocFenetre& clDoc, const stDEMANDE& st);
    bool bNouvelleFenetre(CDocFenetre& clDoc, const stDEMANDE& st);
    bool bOuvreFenetre(CDocFenetre& clDoc, const stDEMANDE& st);
    void NommeCopie(CDocFenetre& clDoc);
};

// Lets the user choose what a new window is made from; false when he gives up. Set by the dialogs; without them a new
// window is blank.
using PFNCHOIXFENETRE = bool (*)(CDocFenTemplate& clModele, stNOUVELLEFENETRE& stNouvelle);
extern PFNCHOIXFENETRE g_pfnChoixFenetre;

// Remembers a document, and knows later whether it is still open.
struct stRefDocument
{
    void FixeDocument(const CDocFenetre* pclDoc); // null forgets it
    bool bDocumentOuvert() const;

    ULONGLONG nIdentifiant = 0;
    const CDocKXTemplate* pclModele = nullptr;
    const CDocFenetre* pclDoc = nullptr; // not to be followed once it is closed
};
