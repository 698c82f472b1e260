/*
 * Leads from something that the host holds, such as a type number, a frame, a document, a view or
 * an element's description, to the editor interface that a caller wants by number.
 * pGetInterfaceObjet finds a first interface for the thing, and pVerifieInterface walks on from it
 * with pSuivante until the number fits. The walk owns the interface that it stands on and releases
 * it when it moves on. A failure gives null, with an error code if the caller passed a place for
 * it.
 */
#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "autres/commun_editeur/documents/editor_object_base.h"
#include "module/entry/module_object.h"
#include "module/interface/template_editor_object.h"
#include "module/interface/window_editor_interface.h"
#include "objects/project/editor_object.h"
#include "objects/window/window_object_manipulator.h"
#include "view/editview/template_document_factory.h"
#include "view/frame/document_frame.h"

namespace {
// Writes the code and gives null in one expression, so that callers can return it directly. These
// functions don't clear the code on success.
IEdInterface* pErreur(int nErreur, int* pnErreur)
{
    if (pnErreur) *pnErreur = nErreur;
    return nullptr;
}

// The interface of a frame, a document or a view of the framework.
IEdInterface* pGetInterfaceObjetMFC(CObject* pclChose, int nGenre, int* pnErreur)
{
    if (nGenre == CHOSE_CADRE) {
        auto* pclCadre = DYNAMIC_DOWNCAST(CFrameObjetKX, pclChose);
        if (!pclCadre) return pErreur(INTERFACE_INCONNUE, pnErreur);
        // A frame without a document of the editor gets an error of its own, to tell it from
        // something that isn't a frame.
        if (!DYNAMIC_DOWNCAST(CDocumentObjetKX, pclCadre->GetActiveDocument()))
            return pErreur(INTERFACE_SANSDOCUMENT, pnErreur);
        return pclCadre->pGetInterface(pnErreur);
    }
    // A view stands for its document and goes on as one. If it has none, pclChose becomes null and
    // the cast below fails into INTERFACE_INCONNUE.
    if (nGenre == CHOSE_VUE) {
        const auto* pclVue = DYNAMIC_DOWNCAST(CView, pclChose);
        pclChose = pclVue ? pclVue->GetDocument() : nullptr;
    }
    auto* pclDocument = DYNAMIC_DOWNCAST(CDocumentObjetKX, pclChose);
    return pclDocument ? pclDocument->pGetInterfaceDocument(pnErreur) : pErreur(INTERFACE_INCONNUE, pnErreur);
}

// The next interface on the way from a frame to the document template, over document, element and editor.
IEdInterface* pSuivante(IEdInterface& clInterface, int nIdentifiantVoulu)
{
    // From a frame to an element the walk goes 4, 3, 2; to the template it goes 4, 3, 2, 1, 5. The
    // casts below rely on these numbers telling the real class.
    constexpr int EDITEUR = 1, ELEMENT = 2, DOCUMENT = 3, CADRE = 4, MODELE = 5;
    switch (clInterface.nGetIdentifiantInterface()) {
    case CADRE:
        return static_cast<IEdFrameObjet&>(clInterface).pGetDocument();
    case DOCUMENT:
        return static_cast<IEdDocumentObjet&>(clInterface).pGetObjetEdite();
    case ELEMENT:
        return static_cast<IEdObjet&>(clInterface).pGetEditeurType();
    case EDITEUR: {
        auto& clEditeur = static_cast<IEdEditeurObjet&>(clInterface);
        // The way forks at the editor: the template is taken only when it is what the caller
        // wants, otherwise the walk goes on to the module's target.
        if (nIdentifiantVoulu == MODELE) return clEditeur.pGetDocTemplateObjet();
        return clEditeur.pGetModuleTarget();
    }
    default:
        return nullptr;
    }
}
} // namespace

IEdInterface* CEditFenetre::pGetInterfaceObjet(void* pChose, int nGenre, int nIdentifiant, int* pnErreur)
{
    IEdInterface* pclInterface = nullptr;
    switch (nGenre) {
    case CHOSE_TYPE:
        // For this kind the pointer carries a type number, not an address, and must not be
        // dereferenced.
        pclInterface = pGetEditeurParType(static_cast<int>(reinterpret_cast<INT_PTR>(pChose)));
        // Style sheets are served by the template editor when the search by type finds none.
        if (!pclInterface && reinterpret_cast<INT_PTR>(pChose) == INT_PTR{TYPE_FEUILLESTYLE})
            pclInterface = &clGetEditeurGabarit();
        if (!pclInterface) pErreur(INTERFACE_INCONNUE, pnErreur);
        break;
    case CHOSE_CADRE:
    case CHOSE_DOCUMENT:
    case CHOSE_VUE:
        // The caller must have turned a CObject pointer into the void pointer: the cast back can't
        // correct an address taken from another base.
        pclInterface = pGetInterfaceObjetMFC(static_cast<CObject*>(pChose), nGenre, pnErreur);
        break;
    case CHOSE_ELEMENT:
        pclInterface = pGetInterfaceParInfo(*static_cast<const STInfoExplorateur*>(pChose), pnErreur);
        break;
    default:
        pErreur(INTERFACE_INCONNUE, pnErreur);
    }
    // A null interface has been reported already; walking on from it would replace that error with
    // INTERFACE_INACCESSIBLE.
    return pclInterface ? pVerifieInterface(pclInterface, nIdentifiant, pnErreur) : nullptr;
}

// The element itself, opened for reading. Its name may carry the ending of its file.
IEdInterface* CEditFenetre::pGetInterfaceParInfo(const STInfoExplorateur& stInfo, int* pnErreur)
{
    if (stInfo.dwType == TYPE_FEUILLESTYLE) {
        IEdObjet* pclFeuille = clGetEditeurGabarit().pOuvreObjetParInfo(stInfo, 0);
        return pclFeuille ? pclFeuille : pErreur(INTERFACE_INCONNUE, pnErreur);
    }
    CManipObjetFenetre* pclManip = pGetManipParType(static_cast<int>(stInfo.dwType));
    if (!pclManip) return pErreur(INTERFACE_INCONNUE, pnErreur);
    CXYString sNom(stInfo.pszNom);
    // A name such as "ABC.x" has its point at 3 and is cut to "ABC"; a name without a point stays
    // whole.
    if (const int nPoint = sNom.nCherche(u"."); nPoint >= 0) sNom.Tronque(nPoint);
    CTReference<CObjetKX> clObjet =
        pclManip->pOuvreObjetParNom(sNom, stInfo.pszNomPhysique, false, 0, nullptr, nullptr, stInfo.pclProjet);
    IEdObjet* pclInterface = clObjet ? clObjet->pGetIEdObjet() : nullptr;
    if (!pclInterface) return pErreur(INTERFACE_INCONNUE, pnErreur);
    // Without this the local reference would release the object on return. The failing return
    // above leaves the release to it.
    clObjet.pclDetache(); // the caller's
    return pclInterface;
}

// Each step leaves one interface behind, so that the caller owns only the last.
IEdInterface* CEditFenetre::pVerifieInterface(IEdInterface* pclInterface, int nIdentifiant, int* pnErreur)
{
    while (pclInterface && pclInterface->nGetIdentifiantInterface() != nIdentifiant) {
        // The next interface is fetched while the present one is still held, since pSuivante calls
        // it. If there is no next one, the present one is released all the same and the loop ends.
        IEdInterface* pclSuivante = pSuivante(*pclInterface, nIdentifiant);
        pclInterface->nRelease();
        pclInterface = pclSuivante;
    }
    return pclInterface ? pclInterface : pErreur(INTERFACE_INACCESSIBLE, pnErreur);
}
