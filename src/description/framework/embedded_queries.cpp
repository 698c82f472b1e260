#include "description/framework/embedded_queries.h"

#include "base/host/host_services.h"
#include "dialogs/fields/query_editing_context.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/tools/element_references.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
struct stINFOREQUETEINTEGRE
{
    const CDocFenetre* pclDoc;
    CTReference<IPartieNommee> pPartie;
    int nIdEditeur;
    UINT_PTR nContexte; // by which its notifications name it
};

std::vector<stINFOREQUETEINTEGRE>& tabEditeurs()
{
    static std::vector<stINFOREQUETEINTEGRE> s_tab;
    return s_tab;
}

IEditeurRequetesHote* pGetEditeur() { return nAppelleApplicationHote<IEditeurRequetesHote>(SERVICE_REQUETES); }
} // namespace

void OuvreRequeteIntegree(CDocFenetre& clDoc, const CXYString& sNom)
{
    CTReference<IPartieNommee> pclRequete = clDoc.pGetObjetFenetre()->pGetPartieAvecReference(sNom);
    if (!pclRequete || !pGetEditeur()) return;
    const auto pclContexte = clCreeCompte<CContexteEditionRequeteIntegre>(clDoc);
    const int nEditeur = pGetEditeur()->nOuvreEditeur(*pclRequete, *pclContexte);
    if (nEditeur && !std::ranges::count(tabEditeurs(), nEditeur, &stINFOREQUETEINTEGRE::nIdEditeur))
        tabEditeurs().push_back(
            {&clDoc, std::move(pclRequete), nEditeur, reinterpret_cast<UINT_PTR>(pclContexte.pclGet())});
}

void EditeRequeteIntegree(CDocFenetre& clDoc, const CXYString& sNom)
{
    const CTReference<IPartieNommee> pclRequete = clDoc.pGetObjetFenetre()->pGetPartieAvecReference(sNom);
    if (!pclRequete || clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;
    if (pGetEditeur() && pGetEditeur()->bEditeModal(*pclRequete, hGetFenetrePrincipale())) clDoc.SetModifiedFlag();
}

void OublieRequeteIntegree(CDocFenetre& clDoc, UINT_PTR nContexte, bool bModifiee)
{
    if (bModifiee) clDoc.SetModifiedFlag();
    std::erase_if(tabEditeurs(), [&](const auto& st) { return st.pclDoc == &clDoc && st.nContexte == nContexte; });
}

// An editor that closes may notify the document: its record is gone by then.
void FermeRequetesIntegrees(CDocFenetre& clDoc)
{
    std::vector<int> tabIds;
    for (const stINFOREQUETEINTEGRE& st : tabEditeurs())
        if (st.pclDoc == &clDoc) tabIds.push_back(st.nIdEditeur);
    std::erase_if(tabEditeurs(), [&](const auto& st) { return st.pclDoc == &clDoc; });
    for (const int nEditeur : tabIds)
        if (pGetEditeur()) pGetEditeur()->FermeEditeur(nEditeur);
}
