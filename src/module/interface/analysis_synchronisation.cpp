#include "module/interface/analysis_synchronisation.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "dialogs/window/analysis_changes_dialog.h"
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
} // namespace

CSynchronisationAnalyse::CSynchronisationAnalyse(IProjetHote& clProjet, CListeSynModification& clListe,
                                                 bool bOuvertesSeules)
    : m_clListe(clListe)
{
    for (const auto& [nType, nCode] : EDITEURS) {
        auto* pclEditeur = static_cast<IEditeurFenetre*>(g_pclEditFenetre->GetInterfaceParCode(nCode));
        CDocFenTemplate* pclModele = pclEditeur ? pclEditeur->pGetDocTemplateFenetre() : nullptr;
        if (!pclModele) continue;
        // Those that are open may never have been saved.
        for (POSITION pos = pclModele->GetFirstDocPosition(); pos;)
            if (auto* pclDoc = static_cast<CDocFenetre*>(pclModele->GetNextDoc(pos));
                pclDoc->pGetProjet() == &clProjet && bSynchroniseModificationsAnalyse(*pclDoc, clListe))
                m_tabFenetres.push_back({pclDoc, false});
        if (bOuvertesSeules) continue;
        for (const CXYString& sNom : clProjet.tabGetElements(nType)) {
            if (pclModele->pChercheDocumentParNomLogique(sNom)) continue;
            const stFENETRE st{
                static_cast<CDocFenetre*>(pclModele->OpenDocumentFile(clProjet.sGetCheminElement(sNom), FALSE)), true};
            if (st.pclDoc && bSynchroniseModificationsAnalyse(*st.pclDoc, clListe))
                m_tabFenetres.push_back(st);
            else if (st.pclDoc)
                Ferme(st);
        }
    }
}

CSynchronisationAnalyse::~CSynchronisationAnalyse()
{
    for (const stFENETRE& st : m_tabFenetres) Ferme(st);
}

void CSynchronisationAnalyse::Ferme(const stFENETRE& st)
{
    if (!st.bOuverteIci) return;
    st.pclDoc->SetModifiedFlag(FALSE);
    st.pclDoc->OnCloseDocument();
}

bool CSynchronisationAnalyse::bDemande(HWND hParent) { return CFSynchroAnalyse(m_clListe, hParent).nOuvreModal() == 1; }

int CSynchronisationAnalyse::nApplique()
{
    int nNonEnregistrees = 0;
    for (const stFENETRE& st : m_tabFenetres) {
        CContremaitre& clUndo = st.pclDoc->clGetContremaitre();
        const bool bGroupe = clUndo.DebutModificationId(TEXTE_SYNCHRONISATION) == eEXECUTION::FAIT;
        st.pclDoc->AppliqueModificationsPropagees(m_clListe);
        if (bGroupe) clUndo.bFinModification();
        if (st.bOuverteIci && st.pclDoc->IsModified() && !st.pclDoc->DoFileSave()) ++nNonEnregistrees;
    }
    return nNonEnregistrees;
}

std::vector<stCHAMPLIE> tabGetChampsLies(IProjetHote& clProjet, const CXYString& sChemin, bool bOuvertesSeules)
{
    // Whatever would have to change if it went.
    const auto clModif = clCreeCompte<CModificationAnalyse>(CModificationAnalyse::SUPPRESSION, sChemin, CXYString());
    const auto clListe = clCreeCompte<CListeSynModification>();
    clListe->Ajoute(clModif);
    const CSynchronisationAnalyse clSynchronisation(clProjet, *clListe, bOuvertesSeules);
    std::vector<stCHAMPLIE> tab;
    for (int i = 0; const auto* pcl = dynamic_cast<CSynFenetre*>(clModif->pGetModification(i)); ++i)
        tab.push_back({pcl->sGetNomPorteur(), pcl->sGetNomElement(), pcl->sDescription()});
    return tab;
}

void MontreChampLie(IProjetHote& clProjet, const stCHAMPLIE& st)
{
    const int nTypeFenetre = clProjet.nGetTypeElement(st.sFenetre); // 0 for one that was never saved
    for (const auto& [nType, nCode] : EDITEURS) {
        if (nTypeFenetre && nTypeFenetre != nType) continue;
        auto* pclEditeur = static_cast<IEditeurFenetre*>(g_pclEditFenetre->GetInterfaceParCode(nCode));
        if (!pclEditeur || !pclEditeur->CreeFenetre(st.sFenetre)) continue;
        pclEditeur->bMontreChamp(st.sFenetre, {}, st.sChamp);
        return;
    }
}
