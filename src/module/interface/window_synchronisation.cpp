/*
 * Carries changes made elsewhere in the project into the windows of one document template.
 * SynchroniseFenetresProjet attaches the records to the windows concerned and leaves those it had
 * to open without a view; SynchroniseFenetresAnalyse then applies the records, saves and closes,
 * while FermeFenetresElements closes without applying. No list of opened windows passes between
 * the steps: the later ones find them again through the names in the records and tell them by
 * their lack of a view.
 */
#include "module/interface/window_synchronisation.h"

#include "autres/commun_editeur/documents/synchronisation_records.h"
#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/ui/progress_gauge.h"
#include "objects/window/window_object.h"
#include "templates/model/template_source.h"
#include "view/document/propagation_records.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_SYNCHRONISATION = 4601;

// Having no view is the one mark of a window opened unseen. Once Montre has given it a frame, it
// counts as one of the user's.
bool bCachee(const CDocFenetre& clDoc) { return !clDoc.GetFirstViewPosition(); }

void FermeSansEnregistrer(CDocFenetre& clDoc)
{
    // By default MFC's OnCloseDocument deletes the document, so the reference is dead after this
    // call.
    clDoc.SetModifiedFlag(FALSE);
    clDoc.OnCloseDocument();
}

// What couldn't be saved stays open, to be saved later.
void Montre(CDocFenTemplate& clModele, CDocFenetre& clDoc)
{
    if (CFrameWnd* pclCadre = clModele.CreateNewFrame(&clDoc, nullptr))
        clModele.InitialUpdateFrame(pclCadre, &clDoc, TRUE);
}

// Open windows that a record is about, at any depth, each once; or only those that it changes.
void Collecte(const CDocFenTemplate& clModele, CSynModification& clModif, bool bChangees,
              std::vector<CDocFenetre*>& tab)
{
    // With bChangees, a record without action adds no window of its own, but the records nested in
    // it are still walked below.
    if (clModif.nGetTypeCible() == clModele.nGetTypeDocument() &&
        !(bChangees && clModif.nGetAction() == ACTIONSYN_AUCUNE))
        if (auto* pclDoc = static_cast<CDocFenetre*>(clModele.pChercheDocumentParNomLogique(clModif.sGetNomPorteur()));
            pclDoc && std::ranges::count(tab, pclDoc) == 0)
            tab.push_back(pclDoc);
    for (int nCategorie = 0; nCategorie < NB_CATEGORIESSYN; ++nCategorie)
        for (const CTReference<CSynModification>& cl : clModif.tabGetModifications(nCategorie))
            Collecte(clModele, *cl, bChangees, tab);
}

std::vector<CDocFenetre*> tabGetConcernees(const CDocFenTemplate& clModele, CListeSynModification& clListe,
                                           bool bChangees)
{
    std::vector<CDocFenetre*> tab;
    // The first null record ends the walk, so an empty list gives no windows.
    for (int i = 0; CSynModification* pcl = clListe.pGetModification(i); ++i) Collecte(clModele, *pcl, bChangees, tab);
    return tab;
}
} // namespace

bool SynchroniseFenetresProjet(CDocFenTemplate& clModele, CListeSynModification& clListe, bool bOuvertesSeules)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet || clListe.bToutesCategorie6()) return false; // an empty one, too
    // When one element is designated, a template of another type has nothing to do and stops
    // before any file is opened.
    const CListeSynModification::stELEMENT* pstSeul = clListe.pGetDesigne();
    if (pstSeul && pstSeul->dwType != clModele.nGetTypeDocument()) return false;
    const auto bVisee = [&](const CXYString& sNom) { return !pstSeul || bMemeNom(sNom, pstSeul->sNom); };
    // The |= used for the open windows runs the analysis on each of them, even after one was
    // concerned. A short-circuiting || would leave the later ones without their records.
    bool bConcernee = false;
    // Open windows are asked first: they may never have been saved.
    for (POSITION pos = clModele.GetFirstDocPosition(); pos;)
        if (auto* pclDoc = static_cast<CDocFenetre*>(clModele.GetNextDoc(pos));
            pclDoc->pGetProjet() == pclProjet && bVisee(pclDoc->pGetObjetFenetre()->sGetNom()))
            bConcernee |= bSynchroniseModificationsAnalyse(*pclDoc, clListe);
    if (bOuvertesSeules) return bConcernee;
    const auto tabElements = pclProjet->tabGetElements(static_cast<int>(clModele.nGetTypeDocument()));
    CJaugeTardive clJauge(pclProjet->sGetNom(), tabElements.size());
    for (const CXYString& sNom : tabElements) {
        clJauge.Avance(sNom);
        // A window that is already open was dealt with by the first loop and must not be analysed
        // a second time.
        if (!bVisee(sNom) || clModele.pChercheDocumentParNomLogique(sNom)) continue;
        auto* pclDoc = static_cast<CDocFenetre*>(clModele.OpenDocumentFile(pclProjet->sGetCheminElement(sNom), FALSE));
        if (pclDoc && bSynchroniseModificationsAnalyse(*pclDoc, clListe))
            bConcernee = true;
        else if (pclDoc)
            FermeSansEnregistrer(*pclDoc);
    }
    return bConcernee;
}

int SynchroniseFenetresAnalyse(CDocFenTemplate& clModele, CListeSynModification& clListe)
{
    int nNonEnregistrees = 0;
    const CSynModification* pclPremiere = clListe.pGetModification(0);
    // The first record decides for the whole list whether this is a renaming.
    const bool bRenomme = pclPremiere && pclPremiere->nGetCategorie() == CModificationAnalyse::RENOMMAGE;
    // Each window is listed once, which matters because a document may be closed, and so deleted,
    // at the end of its turn.
    const auto tabConcernees = tabGetConcernees(clModele, clListe, true);
    CJaugeTardive clJauge(pGetProjetCourant() ? pGetProjetCourant()->sGetNom() : CXYString(), tabConcernees.size());
    for (CDocFenetre* pclDoc : tabConcernees) {
        clJauge.Avance(pclDoc->pGetObjetFenetre()->sGetNom());
        const bool bNouvelle = pclDoc->GetPathName().IsEmpty();
        // Read before the records are applied, because applying them can set the modified flag. An
        // open window with changes of its own, or without a file yet, is not saved here.
        const bool bEnregistre = bCachee(*pclDoc) || (!pclDoc->IsModified() && !bNouvelle);
        CContremaitre& clUndo = pclDoc->clGetContremaitre();
        if (clUndo.DebutModificationId(TEXTE_SYNCHRONISATION) == eEXECUTION::FAIT) {
            pclDoc->AppliqueModificationsPropagees(clListe);
            clUndo.bFinModification();
        }
        // Unsaved changes stay the user's; but if he drops them, the file goes on naming what is gone.
        const bool bReste = pclDoc->IsModified() && (bEnregistre ? !pclDoc->DoFileSave() : bRenomme && !bNouvelle);
        // Counted when a save failed, or when a renaming reached a window that has a file but
        // holds the user's unsaved changes.
        if (bReste) ++nNonEnregistrees;
        // An unseen window whose save failed gets a frame, so that its changes aren't lost. pclDoc
        // may be deleted here and must not be used afterwards.
        if (bCachee(*pclDoc)) bReste ? Montre(clModele, *pclDoc) : FermeSansEnregistrer(*pclDoc);
    }
    return nNonEnregistrees;
}

void FermeFenetresElements(CDocFenTemplate& clModele, CListeSynModification& clListe)
{
    // Asks for all windows named by the records, even by those without action. Windows with a view
    // are the user's and stay open.
    for (CDocFenetre* pclDoc : tabGetConcernees(clModele, clListe, false))
        if (bCachee(*pclDoc)) FermeSansEnregistrer(*pclDoc);
}
