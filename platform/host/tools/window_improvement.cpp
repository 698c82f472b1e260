/*
 * Lets the user tick windows of the current project and improvements in a modal dialog, then has
 * the editor's analysis object apply the ones to the others. AmelioreFenetres keeps a stDIALOGUE
 * on its stack and gives its address to the executor as a cookie. Recoit gets the dialog's events
 * with that cookie: it fills the table on creation and collects the ticks on RET. The names left
 * in tabNoms once the dialog is closed decide what is done, so empty lists mean that nothing is
 * applied.
 */
#include "platform/host/tools/window_improvement.h"

#include "base/errors/error_records.h"
#include "module/interface/window_editor.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/interface/tools/window_analysis.h"
#include "platform/host/project/files_return.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"

#include <memory>
#include <vector>

namespace {
constexpr const char16_t *TABLE = u"table_fenetres", *ANALYSE = u"fenint_analyserfenetre",
                         *ENREGISTRE = u"int_enregistre";
// The index in this table is also the index in tabNoms. Remplit and bPrend both walk it in this
// order, which is what lets them agree on the row numbers.
constexpr std::pair<int, UINT> s_tabNatures[] = {{TYPEELEMENT_FENETRE, TEXTESHELL_FENETRES},
                                                 {TYPEELEMENT_FENETREINTERNE, TEXTESHELL_FENETRESINTERNES}};

struct stDETRUIT
{
    // The object goes back through its own Detruit, not through delete.
    void operator()(IAnalyserFenetre* pcl) const { pcl->Detruit(); }
};

struct stDIALOGUE
{
    IProjetHote& clProjet;
    const std::u16string& sElement;
    std::unique_ptr<IAnalyserFenetre, stDETRUIT> pclAnalyse;
    std::vector<CXYString> tabNoms[std::size(s_tabNatures)]{};
    bool bEnregistre = false;
};

CChampDialogue& clGetChamp(const char16_t* pszNom)
{
    return dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().clGetFenetreCourante().pclChercheIci(pszNom));
}

void Remplit(stDIALOGUE& st)
{
    CMagasinLignes& clLignes = clGetChamp(TABLE).clGetLignes();
    for (const auto& [nType, nTexte] : s_tabNatures)
        for (const CXYString& sNom : st.clProjet.tabGetElements(nType)) {
            // Cell 0 is the tick that bPrend reads back: 1 for the element asked for, or for each
            // row when no element was given.
            const std::u16string s = sNom.sGetChaine();
            clLignes.nInsere({std::int64_t{st.sElement.empty() || s == st.sElement}, s, sTexteHote(nTexte)});
        }
    st.pclAnalyse->Attache();
    CExecuteur::clGet().ChargeInterne(clGetChamp(ANALYSE), u"ANALYSERFENETRE");
}

// False: nothing is ticked on one side or the other.
bool bPrend(stDIALOGUE& st)
{
    const CMagasinLignes& clLignes = clGetChamp(TABLE).clGetLignes();
    int nLigne = 0, nCochees = 0;
    for (std::size_t i = 0; i < std::size(s_tabNatures); ++i) {
        // RET may come again after a refusal, so what the last attempt collected goes first.
        st.tabNoms[i].clear();
        // A row doesn't lead back to its element, so the project is listed again and the rows are
        // counted along, across both kinds. With 3 elements of the first kind and 2 of the second,
        // rows 4 and 5 are the second kind's. The count is raised before the tick is tested, so
        // unticked rows count too.
        for (const CXYString& sNom : st.clProjet.tabGetElements(s_tabNatures[i].first))
            if (const stLIGNEMAGASIN* pst = clLignes.pstLigne(++nLigne); pst && nEntierDe(pst->clCellule(0))) {
                st.tabNoms[i].push_back(sNom);
                ++nCochees;
            }
    }
    st.bEnregistre = nEntierDe(clGetChamp(ENREGISTRE).clLit(VALEUR_CHAMP, 0)) != 0;
    // A refusal leaves the dialog open with tabNoms possibly filled. The unticked improvements are
    // removed only after this test, so that the next attempt still finds the whole list.
    if (!nCochees || !st.pclAnalyse->bAuMoinsUneCoche()) return false;
    st.pclAnalyse->RetireNonCoches();
    return true;
}

void Recoit(void* pCookie, const char16_t* pszEvenement)
{
    auto& st = *static_cast<stDIALOGUE*>(pCookie);
    const std::u16string_view sEvenement = pszEvenement;
    if (sEvenement == u"Creation") return Remplit(st);
    // Names may be left from a refused RET; without this they would be applied although the user
    // gave up.
    if (sEvenement == u"ESC") st.tabNoms[0].clear(), st.tabNoms[1].clear();
    if (sEvenement == u"ESC" || (sEvenement == u"RET" && bPrend(st)))
        CExecuteur::clGet().Ferme(CExecuteur::clGet().clGetFenetreCourante());
}
} // namespace

void AmelioreFenetres(CApplicationHote& clHote, const std::u16string& sElement)
{
    IProjetHote* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    IAnalyserFenetre* pclAnalyse = pclProjet && pclEditeur ? pclEditeur->pCreeAnalyseFenetre() : nullptr;
    if (!pclAnalyse) return;
    stDIALOGUE st{*pclProjet, sElement, std::unique_ptr<IAnalyserFenetre, stDETRUIT>(pclAnalyse)};
    CExecuteur& clExecuteur = CExecuteur::clGet();
    // Client and parent are set before clOuvre, which is modal: the events arrive, with the
    // address of st, before it returns.
    clExecuteur.FixeClient({Recoit, &st});
    clExecuteur.FixeParent(clHote.m_pMainWnd->m_hWnd);
    clExecuteur.clOuvre(eOUVERTURE::Modale, u"AmelioreFenetres");
    for (std::size_t i = 0; i < std::size(s_tabNatures); ++i) {
        _CXErrorModule355 clErreur;
        // An element whose file can't be taken is dropped, and the others of its kind still go on.
        // The errors of a kind gather in one record, shown before the rest is applied.
        std::erase_if(st.tabNoms[i], [&](const CXYString& sNom) {
            return !bPrendFichier(clHote, pclProjet->sGetCheminElement(sNom), clErreur);
        });
        if (clErreur.bErreur()) clHote.AfficheErreur(clErreur);
        if (!st.tabNoms[i].empty()) pclAnalyse->Applique(st.tabNoms[i], s_tabNatures[i].first, st.bEnregistre);
    }
}
