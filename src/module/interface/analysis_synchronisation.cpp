#include "module/interface/analysis_synchronisation.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor.h"
#include "module/services/module_state.h"
#include "platform/host/interface/project/project.h"
#include "view/document/propagation_records.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

namespace {
constexpr UINT TEXTE_SYNCHRONISATION = 4601;
// Kinds of elements, and the codes of the editors that have them.
constexpr std::pair<int, int> EDITEURS[] = {{2, 1}, {8, 53}, {18, 67}, {20, 68}};

bool bApplique(CDocFenetre& clDoc, CListeSynModification& clListe)
{
    if (!bSynchroniseModificationsAnalyse(clDoc, clListe)) return false;
    CContremaitre& clUndo = clDoc.clGetContremaitre();
    const bool bGroupe = clUndo.DebutModificationId(TEXTE_SYNCHRONISATION) == eEXECUTION::FAIT;
    clDoc.AppliqueModificationsPropagees(clListe);
    if (bGroupe) clUndo.bFinModification();
    return true;
}
} // namespace

stSYNCHRONISATION SynchroniseFenetresProjet(IProjetHote& clProjet, CListeSynModification& clListe)
{
    stSYNCHRONISATION st;
    for (const auto& [nType, nCode] : EDITEURS) {
        auto* pclEditeur = static_cast<IEditeurFenetre*>(g_pclEditFenetre->GetInterfaceParCode(nCode));
        CDocFenTemplate* pclModele = pclEditeur ? pclEditeur->pGetDocTemplateFenetre() : nullptr;
        if (!pclModele) continue;
        for (const CXYString& sNom : clProjet.tabGetElements(nType)) {
            auto* pclDoc = static_cast<CDocFenetre*>(pclModele->pChercheDocumentParNomLogique(sNom));
            const bool bOuvertIci = !pclDoc;
            if (!pclDoc)
                pclDoc =
                    static_cast<CDocFenetre*>(pclModele->OpenDocumentFile(clProjet.sGetCheminElement(sNom), FALSE));
            if (!pclDoc) continue;
            const bool bChange = bApplique(*pclDoc, clListe);
            st.nFenetres += bChange;
            if (!bOuvertIci) continue;
            if (bChange && !pclDoc->DoFileSave()) st.nNonEnregistrees++;
            pclDoc->SetModifiedFlag(FALSE);
            pclDoc->OnCloseDocument();
        }
    }
    return st;
}
