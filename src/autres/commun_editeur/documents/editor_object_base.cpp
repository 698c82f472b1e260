/*
 * Opens, compiles, reads, serialises and saves project elements for the host without needing a
 * window. Apart from the raw file read, the work goes through the editor's own pOuvreObjetParInfo,
 * and the one reference that it gives is held in a CReferenceObjet or handed on to the caller.
 * Compiling also looks for a document of the element, because unsaved changes live there. A
 * document that was opened just for the compilation is closed again at the end; one that was open
 * already stays.
 */
#include "autres/commun_editeur/documents/editor_object_base.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/files/memory_streams.h"
#include "base/host/host_services.h"
#include "objects/files/files_by_path.h"
#include "objects/project/editor_object.h"
#include "platform/host/interface/code/code_service.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/project/project.h"

#include <memory>

namespace {
constexpr int OPTION_CONTENU = 1; // of pOuvreObjetParInfo
constexpr int MODE_TOUJOURS = 1;  // of bEnregistreObjet
constexpr UINT ID_COMPILE = 28422;

// Gives the reference back.
struct stLIBEREINTERFACE
{
    // unique_ptr calls this only for a pointer that isn't null, so no test is needed.
    void operator()(IEdInterface* pcl) const { pcl->nRelease(); }
};
using CReferenceObjet = std::unique_ptr<IEdObjet, stLIBEREINTERFACE>;

// Marks an element while it is compiled.
struct stINDICATEUR
{
    // The destructor clears the mark on every way out of the block. The holder of the element must
    // be declared before this object, so that the element is still there then.
    explicit stINDICATEUR(IEdObjet& clObjet) : cl(clObjet) { cl.ActiveIndicateur(); }
    ~stINDICATEUR() { cl.DesactiveIndicateur(); }
    IEdObjet& cl;
};

// The document that shows an element, and whether it was opened for the caller.
struct stDOCUMENTCOMPILE
{
    CDocument* pclDoc = nullptr;
    bool bOuvertIci = false;
};
// A document that is open already wins, with bOuvertIci false so that the caller leaves it open.
// Otherwise one is opened, without being shown, only if bOuvre is set and there is a path.
stDOCUMENTCOMPILE stGetDocument(IEdDocTemplateObjet* pclModele, const IEdObjet& clObjet,
                                const STInfoExplorateur& stInfo, bool bOuvre)
{
    if (!pclModele) return {};
    if (IEdDocumentObjet* pcl = pclModele->pChercheDocumentParObjet(&clObjet)) return {pcl->pGetDocument(), false};
    if (!bOuvre || !stInfo.pszNomPhysique || !*stInfo.pszNomPhysique) return {};
    IEdDocumentObjet* pcl = pclModele->pOuvreDocumentParInfo(stInfo, false);
    return {pcl ? pcl->pGetDocument() : nullptr, pcl != nullptr};
}
} // namespace

IEdObjet* CEdEditeurObjetBase::pOuvreObjetParNom(const CXYString& sNom)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sNom) : CXYString();
    // Without a project the path is empty too, so this test also covers the uses of pclProjet
    // below.
    if (sChemin.bEstVide()) return nullptr;
    STInfoExplorateur stInfo;
    stInfo.pszNom = sNom;
    stInfo.dwType = static_cast<DWORD>(pclProjet->nGetTypeElement(sNom));
    stInfo.pclProjet = pclProjet;
    stInfo.pszNomPhysique = sChemin;
    return pOuvreObjetParInfo(stInfo, OPTION_CONTENU);
}

// An element that a document shows is compiled there, with what the user changed.
bool CEdEditeurObjetBase::bCompileObjet(const STInfoExplorateur& stInfo, DWORD dwOptions, ICodeObjet** ppclCode)
{
    const CReferenceObjet pclObjet(pOuvreObjetParInfo(stInfo, OPTION_CONTENU));
    if (!pclObjet) return false;
    // Nothing to compile counts as success; ppclCode is not written then.
    if (pclObjet->bRienACompiler()) return true;

    const bool bAvecDocument = dwOptions & COMPILE_AVECDOCUMENT;
    const stDOCUMENTCOMPILE st = stGetDocument(pGetDocTemplateObjet(), *pclObjet, stInfo, bAvecDocument);
    bool bFait = true;
    {
        const stINDICATEUR stIndicateur(*pclObjet);
        if (ppclCode) *ppclCode = pclObjet->Ouvre();
        auto* pclExplorateur = nAppelleApplicationHote<ICollecteurDeclaration>(SERVICE_NOTIFICATIONS);
        // With a document, the command goes to it as if it came from a menu; without one, the
        // element declares itself.
        if (st.pclDoc)
            st.pclDoc->OnCmdMsg(ID_COMPILE, CN_COMMAND, nullptr, nullptr);
        else
            pclObjet->Declare(pclExplorateur, 0, true);
        if (dwOptions & COMPILE_OPTIMISEE) pclObjet->Compile(nAppelleApplicationHote<IServiceCodeHote>(SERVICE_CODE));
        // A document that was open already is compiled but not saved unless COMPILE_AVECDOCUMENT
        // is given. The cast requires that the template's documents derive from CDocUndoRedo.
        if (!st.pclDoc) {
            if (ICodeObjet* pclCode = pclObjet->Ouvre()) pclCode->Rafraichit();
            pclObjet->bDeclareExplorateur(pclExplorateur);
        } else if (bAvecDocument && static_cast<CDocUndoRedo*>(st.pclDoc)->bPeutRejouer())
            bFait = st.pclDoc->DoFileSave();
    }
    if (st.bOuvertIci) {
        // SaveModified stands first so that it runs even when bFait is already false. The document
        // must not be used after OnCloseDocument, which normally deletes it.
        bFait = st.pclDoc->SaveModified() && bFait;
        st.pclDoc->OnCloseDocument();
    }
    return bFait;
}

bool CEdEditeurObjetBase::bLitContenuFichier(const STInfoExplorateur& stInfo, CSimpleBuffer& clContenu)
{
    const CTReference<CKXBuffer> clFichier = pChargeFichierObjet(stInfo.pszNomPhysique);
    if (!clFichier) return false;
    const DWORD nTaille = clFichier->nGetTaille(); // decodes it first
    clContenu.SetSize(nTaille);
    clContenu.Copie(clFichier->pGetDonnees(), nTaille);
    return true;
}

// The element is written through one stream and read back through a second one over the same
// clTampon. The second opens what the first created, and is put at the start for the caller.
CTReference<IXStream> CEdEditeurObjetBase::SerialiseEnMemoire(const STInfoExplorateur& stInfo)
{
    constexpr DWORD PAS = 32768;
    const CReferenceObjet pclObjet(pOuvreObjetParInfo(stInfo, 0));
    if (!pclObjet) return nullptr;
    const auto clTampon = clCreeCompte<CKXBuffer>(PAS, PAS);
    const auto pCree = [&](DWORD dwCreation) -> CTReference<IXStream> {
        auto clFlux = clCreeCompte<CMemoryStreamKXBuff>(clTampon.pclGet());
        return clFlux->nOuvre(stInfo.pszNomPhysique, GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ, dwCreation, 0)
                   ? clFlux
                   : nullptr;
    };
    const auto clEcriture = pCree(CREATE_ALWAYS);
    if (!clEcriture || !pclObjet->bSerialise(*clEcriture)) return nullptr;
    const auto clLecture = pCree(OPEN_EXISTING);
    if (clLecture) clLecture->nPositionne(0, nORIGINE_DEBUT);
    return clLecture;
}

bool CEdEditeurObjetBase::bEnregistreObjet(const STInfoExplorateur& stInfo, int nMode)
{
    // Mode 1 skips the editor's permission; any other mode needs it before the element is even
    // opened.
    if (nMode != MODE_TOUJOURS && !bEnregistrementAutorise()) return false;
    const CReferenceObjet pclObjet(pOuvreObjetParInfo(stInfo, OPTION_CONTENU));
    return pclObjet && pclObjet->bEnregistre(nMode);
}
