#include "features/templates/window_content.h"

#include "base/buffers/buffer_variants.h"
#include "base/host/host_services.h"
#include "editing/layers/control_information_layer.h"
#include "elements/selection/view_hints.h"
#include "elements/window/plane_names.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/group_service.h"
#include "templates/model/template_layers.h"
#include "view/editview/window_view.h"

#include <vector>

namespace {
constexpr int DONNEE_EXECUTION = 7, DONNEE_EDITION = 19;

// Menus have views of their own; the windows' views know what they show.
void ChangeContenuVues(CDocEdite& clDoc, bool bMontre)
{
    std::vector<CVueMenu*> tabVues;
    for (POSITION pos = clDoc.GetFirstViewPosition(); pos;)
        if (auto* pcl = DYNAMIC_DOWNCAST(CVueMenu, clDoc.GetNextView(pos))) tabVues.push_back(pcl);
    for (CVueMenu* pcl : tabVues) {
        auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, pcl);
        if (!pclVue)
            pcl->FermeMenu();
        else if (bMontre)
            pclVue->MontreContenu();
        else
            pclVue->QuitteContenu();
    }
}

// The package doesn't hold the languages of these elements.
std::vector<CEBase*> tabGetMenusEtBarre(const CDocEdite& clDoc)
{
    std::vector<CEBase*> tab;
    for (CEBase* pcl : clDoc.pGetElementRacine()->tabGetMenusEtBarre()) ListeArbre(*pcl, tab);
    return tab;
}

// What the user chose to see of the former content, he sees of the new one.
class CAffichages
{
public:
    explicit CAffichages(const CDocEdite& clDoc)
    {
        for (POSITION pos = clDoc.GetFirstViewPosition(); pos;)
            if (auto* pcl = DYNAMIC_DOWNCAST(CVueFenetre, clDoc.GetNextView(pos));
                pcl && pcl->pGetCalqueInfo() && !pcl->bModeGabarit())
                m_tabVues.push_back({pcl, pcl->pGetCalqueInfo()->dwGetInfos(), pcl->dwGetEtatGrille()});
    }
    void Rend() const
    {
        for (const stVUE& st : m_tabVues) {
            if (st.pclVue->bModeGabarit() || !st.pclVue->pGetCalqueInfo()) continue;
            st.pclVue->pGetCalqueInfo()->FixeInfos(st.dwInfos & ~INFO_CADREEDITION);
            st.pclVue->FixeEtatGrille(st.dwGrille);
        }
    }

private:
    struct stVUE
    {
        CVueFenetre* pclVue;
        DWORD dwInfos, dwGrille;
    };
    std::vector<stVUE> m_tabVues;
};
} // namespace

CContenuFenetre::CContenuFenetre(CDocEdite& clDoc)
{
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    if (pclGroupes) m_pclGroupe = pclGroupes->pCreeGroupe();
    if (m_pclGroupe) m_nEntree = clDoc.pGetObjetFenetre()->nEcritPaquet(*m_pclGroupe, nullptr);
    // The window comes back where its files are.
    for (int i = m_nEntree + 1; m_nEntree >= 0 && i < m_pclGroupe->nGetNbEntrees(); ++i)
        m_pclGroupe->FixeDonnee(i, DONNEEGROUPE_FICHIER, nullptr, 0);
    for (const int nDonnee : {DONNEE_EXECUTION, DONNEE_EDITION, DONNEEGROUPE_CODE})
        if (CSimpleBuffer cl; m_nEntree >= 0 && m_pclGroupe->bLitDonnee(m_nEntree, nDonnee, cl))
            m_nTaille += cl.nGetTaille();
    OnStack<CKXBuffer> clLangues;
    for (const CEBase* pcl : tabGetMenusEtBarre(clDoc)) {
        clLangues.EcritEntier(pcl->nGetNbAgencements());
        pcl->bEcritAgencements(clLangues);
    }
    m_clLangues.Copie(clLangues.pGetDonnees(), clLangues.nGetTailleActuelle());
    m_nTaille += m_clLangues.nGetTaille();
}

CContenuFenetre::~CContenuFenetre() = default;

bool CContenuFenetre::bRend(CDocEdite& clDoc) const
{
    if (bEstVide()) return false;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    const std::uint64_t qwIdentifiant = clObjet.pGetFenetre()->nGetIdentifiantObjet();
    const IFenetreVivante* pclAvant = clObjet.pGetFenetre()->pGetFenetreVivante();
    const CXYString sChemin = pclAvant ? pclAvant->sGetChemin() : CXYString();
    const bool bDejaAffiche = clObjet.pGetFenetre()->clGetAgencements().bDejaAffiche();
    const CAffichages clAffichages(clDoc);
    ChangeContenuVues(clDoc, false);

    clObjet.Vide();
    if (ICodeObjet* pclCode = clObjet.pGetObjetCode()) { // code of elements which are gone would stay
        OnStack<CKXBuffer> clAucun;
        pclCode->bLit(clAucun);
        pclCode->FixeModifie(true);
    }
    const bool bRendu = clObjet.nLitPaquet(*m_pclGroupe, m_nEntree, clDoc.clGetErreur()) >= 0;
    if (IFenetreVivante* pcl = clObjet.pGetFenetre()->pGetFenetreVivante()) {
        pcl->FixeIdentifiant(qwIdentifiant);
        pcl->FixeChemin(sChemin); // the paths of pictures begin there
    }
    OnStack<CKXBufferOwnerMemory> clLangues(m_clLangues.pGetDonnees(), m_clLangues.nGetTaille());
    for (CEBase* pcl : bRendu ? tabGetMenusEtBarre(clDoc) : std::vector<CEBase*>())
        pcl->bLitAgencements(clLangues, clLangues.LitEntier());
    clObjet.pGetFenetre()->clGetAgencements().FixeDejaAffiche(bDejaAffiche);
    SynchronisePlansHote(*clObjet.pGetFenetre());
    clObjet.LieChampsTableau();
    clObjet.SelectionneLangueTous(clDoc.nGetLangueCourante());

    ChangeContenuVues(clDoc, true);
    clAffichages.Rend();
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return bRendu;
}
