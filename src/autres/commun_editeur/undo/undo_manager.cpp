/*
 * Runs the changes of a document and keeps them in two histories, m_tabAnnuler and m_tabRefaire,
 * with the next entry to go at the back. A change is first allowed by the host, then run by bLance
 * on the stack m_tabPile, then merged into its target or pushed by Enregistre. bParcourt undoes or
 * redoes by moving entries from one history to the other. m_pclEtatSauve, m_pclBarriere and the
 * replay object point at entries, so code that drops entries has to adjust them. After PERDU this
 * manager may be gone, and callers must not touch it.
 */
#include "autres/commun_editeur/undo/undo_manager.h"

#include "autres/commun_editeur/undo/change_counter.h"
#include "autres/commun_editeur/undo/command_sequences.h"
#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "autres/commun_editeur/undo/played_macro.h"
#include "autres/commun_editeur/undo/replay.h"
#include "base/host/host_services.h"
#include "base/host/message_pump.h"
#include "platform/host/interface/project/modification_control.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <ranges>
#include <typeinfo>

namespace {
// Goes up with each run, undo or redo, also with one that then fails.
unsigned s_nChangements = 0;
std::vector<const CDocUndoRedo*> s_tabEnCours; // the documents that changes run on, innermost last

// While it lives, whatever marks the document as modified goes away again with the change that runs.
struct stCHANGE
{
    explicit stCHANGE(const CDocUndoRedo& clDoc) { s_tabEnCours.push_back(&clDoc); }
    ~stCHANGE() { s_tabEnCours.pop_back(); }
    stCHANGE(const stCHANGE&) = delete;
    stCHANGE& operator=(const stCHANGE&) = delete;
};

void MarqueParHistorique(CDocUndoRedo& clDoc, bool bModifie)
{
    const stCHANGE stChange(clDoc);
    clDoc.SetModifiedFlag(bModifie);
}
constexpr int SERVICE_ENVIRONNEMENT = 2;

IControleModification* pGetControle() { return nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT); }

// Is this document still open? Another one may stand at its address by now.
bool bEncoreOuvert(CDocTemplate* pclModele, const CDocument* pclDoc, unsigned nNumero)
{
    // Without a template there is no list to search, and the document counts as open.
    if (!pclModele) return true;
    for (POSITION pos = pclModele->GetFirstDocPosition(); pos;) {
        const auto* pclOuvert = dynamic_cast<CDocUndoRedo*>(pclModele->GetNextDoc(pos));
        // pclDoc may point at a destroyed document, so it is only compared; the number is read
        // from one that is open.
        if (pclOuvert == pclDoc && pclOuvert->nGetNumero() == nNumero) return true;
    }
    return false;
}

// What a change throws is its failure, which the error record tells: whoever runs it goes on as after any other.
template <class F>
bool bSansException(CXError& clErreur, const F& fChange)
try {
    return fChange();
} catch (const CXError& cl) {
    clErreur.Copie(cl);
    return false;
} catch (const std::exception& e) {
    // A foreign exception carries no error record, so one is made from its text. Anything that is
    // neither kind passes through.
    clErreur.Reinitialise();
    clErreur.AjouteLigneMessage(sXYStringDepuisUTF8(e.what()).sGetChaine());
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    return false;
}

// What a group has run before it breaks off.
void DefaitMembres(CFoncUtil& clFonc, CDocUndoRedo& clDoc, CView* pclVue)
{
    // The group may sit behind prerequisites, hence the recursion. The qualified call runs the
    // group's own undo, past any override.
    if (auto* pclPrerequis = dynamic_cast<CFoncUtilPrerequis*>(&clFonc))
        return DefaitMembres(pclPrerequis->clGetFonc(), clDoc, pclVue);
    auto* pclGroupe = dynamic_cast<CGroupeFoncUtil*>(&clFonc);
    if (pclGroupe && pclGroupe->bEstOuvert()) pclGroupe->CGroupeFoncUtil::bAnnule(&clDoc, pclVue);
}

// Changes that merge follow each other closely, such as moves by the keyboard.
bool bFusionnable(CFoncUtil& clFonc)
{
    const int nCle = clFonc.nGetCleFusion();
    return nCle != FUSION_AUCUNE && nCle != FUSION_GROUPE;
}

// Members of a group don't show what they change, and these groups don't either. Behind a prerequisite may be one.
bool bMembresMuets(const CFoncUtil& clEntree)
{
    return dynamic_cast<const CFoncGroupement*>(&clEntree) || dynamic_cast<const CPileFoncUtil*>(&clEntree) ||
           dynamic_cast<const CFoncUtilPrerequis*>(&clEntree) || typeid(clEntree) == typeid(CPileFoncUtilGrp);
}
} // namespace

void TronqueTexte(CXYString& sTexte, int nMaximum)
{
    // 0 stands for 40. Up to 42 characters stay as they are, since 43 is the first length that the
    // cut to 40 plus three dots doesn't exceed.
    if (nMaximum == 0) nMaximum = 40;
    if (sTexte.nGetLongueur() <= nMaximum + 2) return;
    sTexte.Tronque(nMaximum);
    sTexte.nAjoute(u"...");
}

CContremaitre::CContremaitre(CDocUndoRedo& clDoc, bool bTemporaire) : m_clDoc(clDoc), m_bTemporaire(bTemporaire) {}

CContremaitre::~CContremaitre()
{
    // With a group still open VideHistorique would keep the last entry.
    m_bGroupeOuvert = false;
    VideHistorique();
}

std::size_t CContremaitre::nGetTailleMax() const { return m_clDoc.nGetTailleMaxAnnulation(); }

// ---- May the document change? ---------------------------------------------------------------------------------------

// True when there is nobody to ask, or when the user has the files already.
bool CContremaitre::bModificationLibre(CFoncUtil* pclFonc)
{
    const CXYString sChemin(m_clDoc.GetPathName());
    if (m_bTemporaire || sChemin.bEstVide()) return true;
    IControleModification* pclControle = pGetControle();
    if (!pclControle || !pclControle->bSourceActif()) return true;

    const auto bLibre = [&](const CXYString& s) {
        const DWORD dwEtat = pclControle->dwGetEtatSource(s);
        return dwEtat == ETATSOURCE_NONGERE || (dwEtat & ETATSOURCE_MODIFIABLE);
    };
    CXYString sLie;
    const bool bLie = pclFonc && pclFonc->bConcerneElementLie() && pclControle->bGetElementLie(sChemin, sLie);
    return bLibre(sChemin) && (!bLie || bLibre(sLie));
}

// Asks the host. With bPerdu the document was closed or reloaded meanwhile, and this manager may be gone with it.
bool CContremaitre::bAutoriseModification(CFoncUtil& clFonc, bool& bPerdu)
{
    bPerdu = false;
    if (!m_clDoc.bHoteControleModifications() || bModificationLibre(&clFonc)) return true;

    // Taken before the host is asked, because m_clDoc may be gone when it answers.
    CDocument* const pclDoc = &m_clDoc;
    CDocTemplate* const pclModele = m_clDoc.GetDocTemplate();
    const unsigned nNumero = m_clDoc.nGetNumero();
    IControleModification& clControle = *pGetControle();

    std::vector<CXYString> tabChemins;
    const CXYString sChemin(m_clDoc.GetPathName());
    CXYString sLie;
    if (clFonc.bConcerneElementLie() && clControle.bGetElementLie(sChemin, sLie)) tabChemins.push_back(sLie);
    tabChemins.push_back(sChemin);
    const bool bAutorise = clControle.bAutoriseModification(tabChemins, MODIFICATION_DOCUMENT, bPerdu);
    if (!bEncoreOuvert(pclModele, pclDoc, nNumero)) bPerdu = true;
    if (!bAutorise || bPerdu) return false;

    // Messages that waited are handled now and may close the document as well, so it is looked up
    // once more.
    const bool bContinue = PompeMessages();
    bPerdu = !bEncoreOuvert(pclModele, pclDoc, nNumero);
    return bContinue && !bPerdu;
}

eEXECUTION CContremaitre::eVerifieModifiable(IControleModification* pclHote)
{
    if (bModificationLibre(nullptr)) return eEXECUTION::FAIT;
    if (!m_clDoc.bHoteControleModifications()) return eEXECUTION::REFUS;
    if (!pclHote) pclHote = pGetControle();
    bool bArret = false;
    if (!pclHote->bPeutModifier(CXYString(m_clDoc.GetPathName()), bArret)) return eEXECUTION::REFUS;
    return bArret ? eEXECUTION::PERDU : eEXECUTION::FAIT;
}

// ---- Executing ------------------------------------------------------------------------------------------------------

bool CContremaitre::bExecuteFoncUtil(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue)
{
    return nExecuteFoncUtil(std::move(pclFonc), pclVue) == eEXECUTION::FAIT;
}

eEXECUTION CContremaitre::nExecuteFoncUtil(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue)
{
    // What runs as part of a change was allowed with it; asking again would let other commands in half-way.
    const bool bDejaAutorise = std::ranges::any_of(m_tabPile, [](CFoncUtil* pcl) { return pcl->bModifieDocument(); });
    if (!bDejaAutorise && (pclFonc->bModifieDocument() || pclFonc->bConcerneElementLie())) {
        bool bPerdu = false;
        const bool bAutorise = bAutoriseModification(*pclFonc, bPerdu);
        if (bPerdu) return eEXECUTION::PERDU;
        if (!bAutorise) {
            pclFonc->SurRefus(&m_clDoc, pclVue);
            return eEXECUTION::REFUS;
        }
    }
    // From here on both calls come in pairs, also when the change fails; a refused or lost one
    // returned before.
    CMacroJouee::Avant(m_clDoc);
    const eEXECUTION eResultat = nExecuteEtEnregistre(std::move(pclFonc), pclVue);
    CMacroJouee::Apres(m_clDoc);
    return eResultat;
}

unsigned nGetNbChangements() { return s_nChangements; }
bool bChangeEnCours(const CDocUndoRedo& clDoc) { return std::ranges::count(s_tabEnCours, &clDoc) > 0; }

eEXECUTION CContremaitre::nExecuteEtEnregistre(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue)
{
    std::optional<CWaitCursor> clAttente;
    if (!bFusionnable(*pclFonc)) clAttente.emplace();

    CHistorique tabEntieres; // out of the history meanwhile: the change empties that
    // Only for the outermost change: inner ones must neither wipe the error record nor rebuild the
    // history under it.
    if (m_tabPile.empty() && !m_bImbrique) {
        if (pclFonc->bToutANouveau()) {
            if (m_bGroupeOuvert) bFinModification(); // an empty one is no entry to replace
            RemplaceParEntieres(true, *pclFonc);
            tabEntieres.swap(m_tabAnnuler);
        }
        m_clDoc.clGetErreur().Reinitialise();
    }
    const bool bFait = bLance(*pclFonc, pclVue);
    // Back at the front, before Enregistre adds the new entry, so the order in time holds; also
    // after a failure.
    std::ranges::move(tabEntieres, std::inserter(m_tabAnnuler, m_tabAnnuler.begin()));
    if (!bFait) return eEXECUTION::ECHEC;
    // A change that isn't recorded dies with this method; the replay object can only copy it
    // before that.
    if (pclFonc->bEnregistrable())
        Enregistre(std::move(pclFonc), pclVue);
    else
        NotifieRejoueur(eFUSION::AUCUNE, pclFonc.get(), pclVue);
    return eEXECUTION::FAIT;
}

bool CContremaitre::bLance(CFoncUtil& clFonc, CView* pclVue)
{
    struct stEMPILE // takes the change off again, also when it throws
    {
        // While it is on the stack, changes it runs find it as their merge target in Enregistre.
        stEMPILE(std::vector<CFoncUtil*>& tabPile, CFoncUtil* pclFonc) : tab(tabPile) { tab.push_back(pclFonc); }
        ~stEMPILE() { tab.pop_back(); }
        std::vector<CFoncUtil*>& tab;
    } const stEmpile(m_tabPile, &clFonc);
    const stCHANGE stChange(m_clDoc);

    ++s_nChangements;
    clFonc.bAjouteTaille(&m_clDoc, clFonc.nGetTailleObjet());
    if (!bFusionnable(clFonc)) clFonc.FixeHeureCourante();
    // A change that makes all anew brings the whole content back when something breaks off inside: nothing goes on
    // there.
    if (m_tabPile.size() > 1 && m_tabPile.front()->bToutANouveau()) return clFonc.bExecute(&m_clDoc, pclVue);
    return bSansException(m_clDoc.clGetErreur(), [&] {
        try {
            return clFonc.bExecute(&m_clDoc, pclVue);
        } catch (...) {
            // What the group had done is undone before bSansException turns the exception into a
            // failure.
            DefaitMembres(clFonc, m_clDoc, pclVue);
            throw;
        }
    });
}

void CContremaitre::Enregistre(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue)
{
    if (!m_bGroupeOuvert && !m_bTemporaire && pclFonc->bModifieDocument()) MarqueParHistorique(m_clDoc, true);

    // Weighed before nFusionne, which may take pclFonc over.
    const bool bTientEnMemoire = pclFonc->nGetPoids() <= nGetTailleMax();
    // bLance has taken the change off the stack again, so the back is the change that runs it;
    // without one the last entry is the target.
    const eFUSION eFusion = nFusionne(pclFonc, m_tabPile.empty() ? pGetDerniereEntree() : m_tabPile.back());
    if (eFusion == eFUSION::AUCUNE) {
        // A change heavier than the whole limit can't share the history: the others go, and it
        // stays alone, save for the entry of an open group.
        if (bTientEnMemoire)
            VideRefaire();
        else
            VideHistorique();
        m_tabAnnuler.push_back(std::move(pclFonc));
        if (bTientEnMemoire) LimiteHistorique();
    } else if (m_tabPile.empty())
        VideRefaire(); // what could be redone is no longer what follows
    NotifieRejoueur(eFusion, pGetDerniereEntree(), pclVue);
}

CContremaitre::eFUSION CContremaitre::nFusionne(std::unique_ptr<CFoncUtil>& pclFonc, CFoncUtil* pclCible)
{
    const int nCle = pclCible ? pclCible->nGetCleFusion() : FUSION_AUCUNE;
    // A target with the group key takes anything; else both keys must match. A null target counts
    // as one that never merges.
    if (nCle == FUSION_AUCUNE || (nCle != FUSION_GROUPE && nCle != pclFonc->nGetCleFusion())) return eFUSION::AUCUNE;
    // When the target refuses, Enregistre still needs pclFonc and pushes it as an entry of its
    // own.
    if (!pclCible->bAbsorbe(pclFonc, &m_clDoc)) return eFUSION::AUCUNE;
    if (pclCible == m_pclEtatSauve) m_bEtatSauveValide = false; // the entry does more now than what was saved
    return nCle == FUSION_GROUPE ? eFUSION::ABSORBEE : eFUSION::FUSIONNEE;
}

// ---- Undo and redo --------------------------------------------------------------------------------------------------

bool CContremaitre::bAnnuleDernier(CView* pclVue, int nNombre)
{
    // The group has to be complete before it can move to the other history.
    if (m_bGroupeOuvert) bFinModification();
    return bParcourt(m_tabAnnuler, m_tabRefaire, &CFoncUtil::bAnnule, pclVue, nNombre);
}

bool CContremaitre::bRefaitDernier(CView* pclVue, int nNombre)
{
    return bParcourt(m_tabRefaire, m_tabAnnuler, &CFoncUtil::bRefait, pclVue, nNombre);
}

bool CContremaitre::bParcourt(CHistorique& tabDe, CHistorique& tabVers, bool (CFoncUtil::*pfnSens)(CDocument*, CView*),
                              CView* pclVue, int nNombre)
{
    const CWaitCursor clAttente;
    // -1 goes on to the end. Running out of entries or meeting the barrier is a success: asked for
    // 5 with 2 there, it undoes 2 and answers true.
    for (int i = 0; nNombre == -1 || i < nNombre; ++i) {
        CFoncUtil* const pclSuivante = tabDe.empty() ? nullptr : tabDe.back().get();
        if (!pclSuivante || pclSuivante == m_pclBarriere) return true;

        const bool bModifie = pclSuivante->bModifieDocument();
        bool bPerdu = false;
        // With bPerdu set this object may be gone; returning at once touches no member.
        if (bModifie && (!m_clDoc.bPeutRejouer() || !bAutoriseModification(*pclSuivante, bPerdu))) return false;
        // While the host was asked, another command may have done it already.
        if (tabDe.empty() || tabDe.back().get() != pclSuivante) return false;

        // The entries on the other side would have to work on content made anew, so they are
        // replaced by whole ones first: the older ones before a redo, the later ones before an
        // undo.
        if (pclSuivante->bToutANouveau()) RemplaceParEntieres(&tabVers == &m_tabAnnuler, *pclSuivante);
        // Out of the history meanwhile: it may empty that.
        std::unique_ptr<CFoncUtil> pclEntree = std::move(tabDe.back());
        tabDe.pop_back();
        ++s_nChangements;
        const bool bFait = bSansException(m_clDoc.clGetErreur(), [&] {
            const stCHANGE stChange(m_clDoc);
            return (pclSuivante->*pfnSens)(&m_clDoc, pclVue);
        });
        (bFait ? tabVers : tabDe).push_back(std::move(pclEntree));
        if (!bFait) return false;
        if (bModifie) MetAJourModifie();
        if (bMembresMuets(*pclSuivante)) m_clDoc.UpdateAllViews(nullptr);
    }
    return true;
}

void CContremaitre::MetAJourModifie()
{
    // Unmodified only at the entry that was last when saving: saved after A, undoing A marks the
    // document and redoing A clears it.
    if (!m_bTemporaire) MarqueParHistorique(m_clDoc, !m_bEtatSauveValide || m_pclEtatSauve != pGetDerniereEntree());
}

void CContremaitre::MemoriseEtatSauve()
{
    // Null when the history is empty: then the state before the first entry is the saved one.
    m_pclEtatSauve = pGetDerniereEntree();
    m_bEtatSauveValide = true;
}

CFoncUtil* CContremaitre::pFixeBarriere(CFoncUtil* pclEntree)
{
    const bool bConnue = std::ranges::any_of(m_tabAnnuler, [&](const auto& pcl) { return pcl.get() == pclEntree; });
    // The former barrier is returned, so the caller can set it back. An entry that isn't in the
    // undo history, or null, removes it.
    return std::exchange(m_pclBarriere, bConnue ? pclEntree : nullptr);
}

// ---- Groups ---------------------------------------------------------------------------------------------------------

eEXECUTION CContremaitre::DebutModification(const CXYString& sDescription)
{
    // Set before the run, so that Enregistre neither marks the document nor tells the replay
    // object yet; bFinModification makes up for both.
    const bool bDejaOuvert = std::exchange(m_bGroupeOuvert, true);
    const eEXECUTION eResultat = nExecuteFoncUtil(std::make_unique<CFoncGroupement>(sDescription), nullptr);
    // Not after PERDU, when this object may be gone.
    if (eResultat == eEXECUTION::ECHEC || eResultat == eEXECUTION::REFUS) m_bGroupeOuvert = bDejaOuvert;
    return eResultat;
}

eEXECUTION CContremaitre::DebutModificationId(unsigned nIdDescription)
{
    CTString sDescription;
    sDescription.bChargeRessource(nIdDescription);
    return DebutModification(CXYString(sDescription));
}

bool CContremaitre::bFinModification()
{
    // Cleared first, since NotifieRejoueur below does nothing while a group is open.
    m_bGroupeOuvert = false;
    // Some callers close without looking whether the group was opened: the last entry is another one then.
    CFoncUtil* const pclDerniere = pGetDerniereEntree();
    if (!pclDerniere || !pclDerniere->bIsKindOf(&CFoncGroupement::s_stClasseRuntime)) return false;
    auto& clGroupe = static_cast<CFoncGroupement&>(*pclDerniere);
    if (!clGroupe.bEstOuvert()) return false;

    clGroupe.Termine();
    if (clGroupe.bEstVide()) {
        if (m_pclEtatSauve == pclDerniere) m_bEtatSauveValide = false;
        if (m_pclBarriere == pclDerniere) m_pclBarriere = nullptr;
        m_tabAnnuler.pop_back();
        return false;
    }
    if (!m_bTemporaire) MarqueParHistorique(m_clDoc, true);
    LimiteHistorique();
    NotifieRejoueur(eFUSION::AUCUNE, pclDerniere, nullptr);
    m_clDoc.UpdateAllViews(nullptr);
    return true;
}

// ---- History --------------------------------------------------------------------------------------------------------

// Keeps the newest entries that fit in the document's limit together, and the last one in any case.
void CContremaitre::LimiteHistorique()
{
    // With a limit of 100 and weights 40, 50, 30 from old to new, 30 and 50 make 80 and 40 more
    // would be 120: two entries stay.
    const std::size_t nMaximum = nGetTailleMax();
    std::size_t nPoids = 0, nGardees = 0;
    for (const auto& pclEntree : m_tabAnnuler | std::views::reverse) {
        nPoids += pclEntree->nGetPoids();
        if (nPoids > nMaximum) break;
        ++nGardees;
    }
    // Even an entry over the limit stays; with an empty history nothing happens.
    nGardees = std::max<std::size_t>(nGardees, 1);
    if (nGardees < m_tabAnnuler.size()) OublieAnciennes(m_tabAnnuler.size() - nGardees);
}

void CContremaitre::OublieAnciennes(std::size_t nNombre)
{
    if (nNombre == 0) return;
    // Taken out of the history first, so it is already consistent while each entry is told, newest
    // first.
    const auto itFin = m_tabAnnuler.begin() + static_cast<std::ptrdiff_t>(nNombre);
    CHistorique tabOubliees(std::make_move_iterator(m_tabAnnuler.begin()), std::make_move_iterator(itFin));
    m_tabAnnuler.erase(m_tabAnnuler.begin(), itFin);

    if (!m_pclEtatSauve) m_bEtatSauveValide = false; // saved before the first of them
    for (; !tabOubliees.empty(); tabOubliees.pop_back()) {
        CFoncUtil* const pclEntree = tabOubliees.back().get();
        if (m_pclEtatSauve == pclEntree) m_bEtatSauveValide = false;
        if (m_pclBarriere == pclEntree) m_pclBarriere = nullptr;
        // The change stays done, so its copy may still be replayed; only the pointer goes.
        if (m_clRejoueur) m_clRejoueur->DetacheFonc(*pclEntree);
        pclEntree->OublieAnnulation();
    }
}

void CContremaitre::VideRefaire()
{
    CHistorique tabOubliees = std::exchange(m_tabRefaire, {});
    for (; !tabOubliees.empty(); tabOubliees.pop_back()) {
        if (m_pclEtatSauve == tabOubliees.back().get()) m_bEtatSauveValide = false;
        // These changes are undone, so their copies go too, unlike in OublieAnciennes.
        if (m_clRejoueur) m_clRejoueur->OublieFonc(*tabOubliees.back());
        tabOubliees.back()->OublieRefaire();
    }
}

void CContremaitre::VideHistorique()
{
    // The last entry is the open group, which still takes in members.
    const std::size_t nGardees = m_bGroupeOuvert && !m_tabAnnuler.empty() ? 1 : 0;
    OublieAnciennes(m_tabAnnuler.size() - nGardees);
    VideRefaire();
}

// Replaces entries by whole ones. Say the undo history holds A, B, C: C is undone, then B, then A,
// and for each a whole entry is created before the step and run after it. Redoing all three brings
// the document back; then A, B, C are forgotten and the whole ones take their places. For the redo
// history the directions are swapped. An entry that makes all anew ends the walk and is kept with
// those behind it.
void CContremaitre::RemplaceParEntieres(bool bAnnuler, CFoncUtil& clFonc)
{
    CHistorique& tab = bAnnuler ? m_tabAnnuler : m_tabRefaire;
    const auto bPasse = [&](bool bArriere) {
        // bParcourt also answers true when it stopped at the barrier or an empty history, so the
        // size tells whether a step was made.
        const std::size_t nAvant = tab.size();
        return (bArriere ? bAnnuleDernier(nullptr, 1) : bRefaitDernier(nullptr, 1)) && tab.size() != nAvant;
    };
    const auto bReste = [&] { return !tab.empty() && !tab.back()->bToutANouveau(); };
    CHistorique tabEntieres, tabGardees;
    // The weight is checked before each step, so the last one may go past the limit.
    for (std::size_t nPoids = 0; bReste() && nPoids <= nGetTailleMax(); nPoids += tabEntieres.back()->nGetPoids()) {
        CXYString sTexte;
        tab.back()->sGetDescription(sTexte);
        auto pclEntiere = clFonc.pCreeEntiere(m_clDoc, sTexte);
        if (!bPasse(bAnnuler)) break;
        pclEntiere->bExecute(&m_clDoc, nullptr);
        tabEntieres.push_back(std::move(pclEntiere));
    }
    if (!bReste()) tabGardees.swap(tab); // else one can't be run, and is forgotten with those beyond it
    for (std::size_t i = 0; i < tabEntieres.size(); ++i) bPasse(!bAnnuler);
    if (bAnnuler)
        OublieAnciennes(tab.size());
    else
        VideRefaire();
    tab = std::move(tabGardees);
    // Collected from the nearest entry outward, while a history has its nearest one at the back.
    std::ranges::move(tabEntieres | std::views::reverse, std::back_inserter(tab));
}

// ---- Descriptions ---------------------------------------------------------------------------------------------------

CFoncUtil* CContremaitre::pGetEntree(const CHistorique& tabHistorique, int nIndice)
{
    // 0 is the entry that goes next: with 5 entries, index 1 is element 3.
    const int nNombre = static_cast<int>(tabHistorique.size());
    return nIndice >= 0 && nIndice < nNombre ? tabHistorique[nNombre - 1 - nIndice].get() : nullptr;
}

void CContremaitre::sGetTexteAnnuler(CXYString& sTexte) { bGetTexteAnnuler(0, sTexte); }

void CContremaitre::sGetTexteRefaire(CXYString& sTexte)
{
    if (CFoncUtil* pclEntree = pGetEntree(m_tabRefaire, 0)) pclEntree->sGetDescription(sTexte);
    TronqueTexte(sTexte, 0);
}

bool CContremaitre::bGetTexteAnnuler(int nIndice, CXYString& sTexte, int nMaximum, CFoncUtil** ppclEntree)
{
    CFoncUtil* const pclEntree = pGetEntree(m_tabAnnuler, nIndice);
    if (!pclEntree) return false;
    pclEntree->sGetDescription(sTexte);
    TronqueTexte(sTexte, nMaximum);
    if (ppclEntree) *ppclEntree = pclEntree;
    return true;
}

bool CContremaitre::bGetTexteRefaire(int nIndice, CXYString& sTexte, int nMaximum)
{
    CFoncUtil* const pclEntree = pGetEntree(m_tabRefaire, nIndice);
    if (!pclEntree) return false;
    pclEntree->sGetDescriptionRefaire(sTexte);
    TronqueTexte(sTexte, nMaximum);
    return true;
}

// ---- The last actions again -----------------------------------------------------------------------------------------

// Without a view a document may still get its replay object later.
bool CContremaitre::bGetRejoueur(CView* pclVue)
{
    if (m_clRejoueur) return true;
    if (m_bSansRejoueur) return false;
    m_clRejoueur = pGetRejoueurDocument(&m_clDoc, pclVue);
    m_bSansRejoueur = !m_clRejoueur && pclVue;
    return static_cast<bool>(m_clRejoueur);
}

void CContremaitre::NotifieRejoueur(eFUSION eFusion, CFoncUtil* pclFonc, CView* pclVue)
{
    // What a group takes in isn't told one by one: bFinModification tells the whole group once.
    if (m_bGroupeOuvert || eFusion == eFUSION::ABSORBEE || !bGetRejoueur(pclVue)) return;
    m_clRejoueur->EmpileFonc(*pclFonc, &m_clDoc, pclVue, eFusion == eFUSION::FUSIONNEE);
}

void CContremaitre::RejoueDerniere()
{
    if (bGetRejoueur(nullptr)) m_clRejoueur->RejoueDernier(&m_clDoc);
}

void CContremaitre::RejoueDernieres()
{
    if (bGetRejoueur(nullptr)) m_clRejoueur->RejoueTout(&m_clDoc);
}

bool CContremaitre::bPeutRejouer()
{
    // bGetRejoueur has to come before the calls on m_clRejoueur, which it fills. After an undo the
    // answer is false until nothing is left to redo.
    return m_clDoc.bPeutRejouer() && m_tabRefaire.empty() && bGetRejoueur(nullptr) && m_clRejoueur->bPeutRejouer() &&
           m_clRejoueur->bAccepte(&m_clDoc, nullptr);
}
