/*
 * Finds the interface of a frame, document or view and follows its chain to the identifier that
 * the host asks for. The registered classes of CInterfaceClasse give the first interface, and
 * pVerifieInterface moves on from there. On failure the answer is null, with an error number if
 * the caller passed a place for it.
 */
#include "module/module_object.h"
#include "module/module_steps.h"
#include "platform/mfc/doc.h"

namespace {
IEdInterface* pErreur(int nErreur, int* pnErreur)
{
    if (pnErreur) *pnErreur = nErreur;
    return nullptr;
}

// The first interface of a frame, a document or a view.
IEdInterface* pGetInterfaceObjetMFC(CObject* pclChose, int nGenre, int* pnErreur)
{
    if (nGenre == CHOSE_VUE && pclChose) {
        // The view's class must be registered itself; after that its document stands in for it.
        if (!CInterfaceClasse::pCherche(CHOSE_VUE, *pclChose)) return pErreur(INTERFACE_INCONNUE, pnErreur);
        pclChose = static_cast<CView*>(pclChose)->GetDocument();
        nGenre = CHOSE_DOCUMENT;
    }
    const CInterfaceClasse* pclClasse = pclChose ? CInterfaceClasse::pCherche(nGenre, *pclChose) : nullptr;
    if (!pclClasse) return pErreur(INTERFACE_INCONNUE, pnErreur);

    // The cast below holds for frames alone, so no other kind may be registered with a document
    // class.
    if (const CRuntimeClass* pclAttendu = pclClasse->pclGetDocument()) {
        const CDocument* pclDocument = static_cast<CFrameWnd*>(pclChose)->GetActiveDocument();
        if (!pclDocument || !pclDocument->IsKindOf(pclAttendu)) return pErreur(INTERFACE_SANSDOCUMENT, pnErreur);
    }
    IEdInterface* pclInterface = pclClasse->pGetInterface(*pclChose, pnErreur);
    return pclInterface ? pclInterface : pErreur(INTERFACE_INCONNUE, pnErreur);
}
} // namespace

IEdInterface* CEditFenetre::pGetInterfaceObjet(void* pChose, int nGenre, int nIdentifiant, int* pnErreur)
{
    IEdInterface* pclInterface = nullptr;
    switch (nGenre) {
    case CHOSE_CADRE:
    case CHOSE_DOCUMENT:
    case CHOSE_VUE:
        pclInterface = pGetInterfaceObjetMFC(static_cast<CObject*>(pChose), nGenre, pnErreur);
        break;
    default:
        pErreur(INTERFACE_INCONNUE, pnErreur);
    }
    return pclInterface ? pVerifieInterface(pclInterface, nIdentifiant, pnErreur) : nullptr;
}

// Each step leaves one interface behind, so that the caller owns only the last.
IEdInterface* CEditFenetre::pVerifieInterface(IEdInterface* pclInterface, int nIdentifiant, int* pnErreur)
{
    while (pclInterface && pclInterface->nGetIdentifiantInterface() != nIdentifiant) {
        // The next interface must be fetched before the current one is released, which may destroy
        // it.
        IEdInterface* pclSuivante = pclInterface->pGetInterfaceSuivante(nIdentifiant);
        pclInterface->nRelease();
        pclInterface = pclSuivante;
    }
    return pclInterface ? pclInterface : pErreur(INTERFACE_INACCESSIBLE, pnErreur);
}
