/*
 * Opens the host's query editors on queries kept in a window and turns what they changed into an
 * entry of the document's modifications. The modeless editors are tracked in one list shared by
 * all documents, where a record is added before its editor opens and goes when the editor closes
 * or its document does. The modal editor needs no record, as its result comes back from the call
 * itself.
 */
#include "description/framework/embedded_queries.h"

#include "base/host/host_services.h"
#include "dialogs/fields/query_editing_context.h"
#include "modifications/binding/query_changes.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/tools/element_references.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
// The query is edited in place, so clAvant is a copy taken before the editor opens; the
// modification is built from it.
struct stINFOREQUETEINTEGRE
{
    const CDocFenetre* pclDoc;
    CTReference<IPartieNommee> pPartie, clAvant;
    int nIdEditeur;     // 0 while it opens
    UINT_PTR nContexte; // by which its notifications name it
};

std::vector<stINFOREQUETEINTEGRE>& tabEditeurs()
{
    static std::vector<stINFOREQUETEINTEGRE> s_tab;
    return s_tab;
}

IEditeurRequetesHote* pGetEditeur() { return nAppelleApplicationHote<IEditeurRequetesHote>(SERVICE_REQUETES); }

// The query was edited in place.
void EnregistreModification(CDocFenetre& clDoc, const CTReference<IPartieNommee>& clAvant)
{
    // Without a modification to execute, the document is only marked as modified.
    if (auto pclModif = pCreeModifRequete(*clDoc.pGetObjetFenetre(), clAvant))
        clDoc.bExecuteFoncUtil(std::move(pclModif), nullptr);
    else
        clDoc.SetModifiedFlag();
}
} // namespace

void OuvreRequeteIntegree(CDocFenetre& clDoc, const CXYString& sNom)
{
    const CTReference<IPartieNommee> pclRequete = clDoc.pGetObjetFenetre()->pGetPartieAvecReference(sNom);
    if (!pclRequete || !pGetEditeur()) return;
    const auto pclContexte = clCreeCompte<CContexteEditionRequeteIntegre>(clDoc);
    const auto nContexte = reinterpret_cast<UINT_PTR>(pclContexte.pclGet());
    // An editor that closes at once tells so before its number is known here.
    tabEditeurs().push_back({&clDoc, pclRequete, pCopieRequete(*pclRequete), 0, nContexte});
    const int nEditeur = pGetEditeur()->nOuvreEditeur(*pclRequete, *pclContexte);
    // Counted before the new record gets its number. If the host answers 7 and a record already
    // has 7, the new record is dropped and the first one stays; 0 drops it too.
    const bool bConnu = !nEditeur || std::ranges::count(tabEditeurs(), nEditeur, &stINFOREQUETEINTEGRE::nIdEditeur);
    // Searched again by context, because the call may have changed the list; a missing record
    // means that the editor or the document closed meanwhile.
    const auto it = std::ranges::find(tabEditeurs(), nContexte, &stINFOREQUETEINTEGRE::nContexte);
    if (it == tabEditeurs().end()) return;
    it->nIdEditeur = nEditeur;
    if (bConnu) tabEditeurs().erase(it);
}

void EditeRequeteIntegree(CDocFenetre& clDoc, const CXYString& sNom)
{
    const CTReference<IPartieNommee> pclRequete = clDoc.pGetObjetFenetre()->pGetPartieAvecReference(sNom);
    if (!pclRequete || clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;
    const auto clAvant = pCopieRequete(*pclRequete);
    if (pGetEditeur() && pGetEditeur()->eEditeModal(*pclRequete, hGetFenetrePrincipale()) == eEDITIONREQUETE::MODIFIEE)
        EnregistreModification(clDoc, clAvant);
}

void OublieRequeteIntegree(CDocFenetre& clDoc, UINT_PTR nContexte, bool bModifiee)
{
    const auto it = std::ranges::find_if(
        tabEditeurs(), [&](const auto& st) { return st.pclDoc == &clDoc && st.nContexte == nContexte; });
    // Stays null when no record matches, for instance after FermeRequetesIntegrees; a modified
    // query is still reported.
    CTReference<IPartieNommee> clAvant;
    if (it != tabEditeurs().end()) {
        clAvant = it->clAvant;
        tabEditeurs().erase(it);
    }
    if (bModifiee) EnregistreModification(clDoc, clAvant);
}

// An editor that closes may notify the document: its record is gone by then.
void FermeRequetesIntegrees(CDocFenetre& clDoc)
{
    // The numbers are gathered first, since an editor that closes may come back into this list. An
    // editor still at 0 only loses its record, which OuvreRequeteIntegree then notices.
    std::vector<int> tabIds;
    for (const stINFOREQUETEINTEGRE& st : tabEditeurs())
        if (st.pclDoc == &clDoc && st.nIdEditeur) tabIds.push_back(st.nIdEditeur);
    std::erase_if(tabEditeurs(), [&](const auto& st) { return st.pclDoc == &clDoc; });
    for (const int nEditeur : tabIds)
        if (pGetEditeur()) pGetEditeur()->FermeEditeur(nEditeur);
}
