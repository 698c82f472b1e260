/*
 * Moves files between a project and its shared repository, and keeps the open documents in step.
 * Handing in collects what is checked out or was never shared, asks the user, gives the files back
 * one by one or all at once, and lists the results. Taking in closes documents whose files have
 * gone, lets the project fetch the news, and then opens, reloads and reports. Both ways end in
 * bRelitDocuments, since a document has to learn that its file or its right to write has changed.
 * The repository's state of a file steers most decisions: 0 means shared and not checked out here.
 */
#include "platform/host/project/files_return.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/editor_object_base.h"
#include "autres/commun_editeur/documents/open_documents.h"
#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "module/interface/window_editor.h"
#include "platform/host/analysis/analysis_changes.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/application/texts.h"
#include "platform/host/automation/element_tests.h"
#include "platform/host/project/source_repository.h"
#include "platform/mfc/core.h"
#include "platform/mfc/doc.h"
#include "platform/windows/desk.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <functional>
#include <map>
#include <utility>
#include <vector>

namespace {
constexpr UINT TEXTE_TITRE = 430, TEXTE_CONFIRME = 431, TEXTE_AUCUN = 432, TEXTE_RENDU = 433, TEXTE_CHANGE = 434,
               TEXTE_ECHEC = 435, TEXTE_NOMPARTAGE = 445, TEXTE_DEHORS = 535, TEXTE_NOUVEAUTES = 536,
               TEXTE_NOUVEAU = 537, TEXTE_NOUVELLE = 538, TEXTE_ABANDON = 539, TEXTE_ECHECREPRISE = 540,
               TEXTE_ABSENT = 541, TEXTE_AUTREVERSION = 549, TEXTE_COMPOSANTABSENT = 650, TEXTE_REGLAGE = 651;
// So many names at most are quoted in the question before files are handed in.
constexpr std::size_t NB_CITES = 12;

// The result is a snapshot in the order of the open documents. Closing one of them leaves its
// pointer in the list, so callers must not touch a document again after that.
std::vector<CDocument*> tabGetDocuments(std::span<const CXYString> tabChemins)
{
    std::vector<CDocument*> tabDocuments = tabGetDocumentsOuverts();
    std::erase_if(tabDocuments, [&](const CDocument* pclDoc) {
        return std::ranges::none_of(tabChemins,
                                    [&](const CXYString& s) { return bMemeChemin(s, pclDoc->GetPathName()); });
    });
    return tabDocuments;
}

// Elements, the project's styles and its templates, from before it had a repository, and tests that somebody wrote
// without changing their window.
void AjouteJamaisPartages(CEnvironnementHote& clEnvironnement, std::vector<CXYString>& tabChemins)
{
    IProjetHote& clProjet = *clEnvironnement.pGetProjetCourant();
    std::vector<CXYString> tab;
    for (const CXYString& sNom : clProjet.tabGetElements(0)) {
        tab.push_back(clProjet.sGetCheminElement(sNom));
        // The tests of an element lie in a file of their own, which may be new or changed while
        // the element isn't.
        tab.push_back(sTestsACoteDe(tab.back()));
    }
    for (const CXYString& s : tabGetFichiersStyles(clEnvironnement)) tab.push_back(s);
    for (const char16_t* psz : {u"Gabarits", u"Templates"}) {
        const CXYString sGabarits = sChaineFormatee(u"%s\\%s", clProjet.sGetRepertoire().sGetChaine(), psz);
        CParseDir clParcours;
        char16_t szChemin[nTAILLE_CHEMIN];
        for (int n = clParcours.nPremier(sGabarits, u"*.*", true, szChemin, nTAILLE_CHEMIN, false); n;
             n = clParcours.nSuivant(szChemin, nTAILLE_CHEMIN))
            tab.emplace_back(szChemin);
    }
    for (const CXYString& s : tab) {
        // Paths were only put together so far: tests may not exist, and a file outside the
        // project's directory isn't shared with it.
        if (!bFichierExiste(s) || !bCheminDansRepertoire(clProjet.sGetRepertoire(), s)) continue;
        const DWORD dwEtat = clEnvironnement.dwGetEtatSource(s);
        // State 0 needs nothing. A file that the repository doesn't manage is added, and one in
        // another state only if the list hasn't got it yet, as callers start with the files that
        // are checked out.
        if (dwEtat == ETATSOURCE_NONGERE || (dwEtat && !std::ranges::count(tabChemins, s))) tabChemins.push_back(s);
    }
}

// Marks that the program leaves beside templates, and the sample that it makes of a style sheet. They are shared, too,
// and tell users nothing.
bool bMarque(const CXYString& sChemin)
{
    // Either the name starts with a dot, or the extension is that of a sample.
    return *pGetNomFichier(sChemin) == u'.' || !sGetFeuilleDeExemple(sChemin).bEstVide();
}

std::vector<stRESULTAT> tabSansMarques(std::vector<stRESULTAT> tab)
{
    // Works on sElement, so a result has to carry its file's name there to be left out.
    std::erase_if(tab, [](const stRESULTAT& st) { return bMarque(st.sElement.c_str()); });
    return tab;
}

// Files that can't be handed in without a question: others have shared some of these names, or have taken over what was
// checked out here. So may those who began with a copy of the same project.
std::vector<stRESULTAT> tabGetVersionsDesAutres(CEnvironnementHote& clEnvironnement)
{
    const CDepotSources& clDepot = *clEnvironnement.pGetDepot();
    std::vector<CXYString> tabChemins = clDepot.tabGetExtraits();
    // Positions below this number are files that are checked out; what AjouteJamaisPartages
    // appends comes after them. The loop tells the two kinds apart by position alone.
    const std::size_t nExtraits = tabChemins.size();
    AjouteJamaisPartages(clEnvironnement, tabChemins);
    std::vector<stRESULTAT> tab;
    for (std::size_t i = 0; i < tabChemins.size(); ++i) {
        const CXYString& s = tabChemins[i];
        const char16_t* pszNom = pGetNomFichier(s);
        // For a file that isn't checked out, a taken name counts only if the repository contains
        // the file. Being outdated matters only for one that is checked out. So a checked out file
        // whose name is free but which is outdated gets TEXTE_AUTREVERSION, and TEXTE_NOMPARTAGE
        // is kept for a checked out file whose name is taken.
        const bool bExtrait = i < nExtraits, bPris = (bExtrait || clDepot.bContient(s)) && clDepot.bNomPris(s);
        if (bPris || (bExtrait && clDepot.bPerime(s)))
            tab.push_back({enRESULTAT::Avertissement,
                           sTexteHote(bExtrait && bPris ? TEXTE_NOMPARTAGE : TEXTE_AUTREVERSION, pszNom), pszNom});
    }
    return tab;
}

std::function<void()> fOuvre(CApplicationHote& clHote, const CXYString& sChemin)
{
    // An empty function marks a result that can't be opened, such as a file that is no element.
    if (!nTypeElementFichier(sChemin)) return {};
    // The path is captured by value, because the function is called later from the list of
    // results. The application is captured by reference and has to outlive that list.
    return [&clHote, sChemin] { clHote.bOuvreElement(sChemin.sGetChaine()); };
}

// What the others did, and what they can't get from here.
std::vector<stRESULTAT> tabGetNouveautes(CApplicationHote& clHote)
{
    CEnvironnementHote& clEnvironnement = clHote.clGetEnvironnement();
    const auto& st = clEnvironnement.pGetProjetCourant()->stGetNouveautes();
    // Warnings come first in the list, then what has gone, what is new and what has changed.
    std::vector<stRESULTAT> tab = tabGetVersionsDesAutres(clEnvironnement);
    const auto Ajoute = [&](const std::u16string& sTexte, const CXYString& sChemin) {
        tab.push_back({enRESULTAT::Information, sTexte, pGetNomFichier(sChemin), 0, fOuvre(clHote, sChemin)});
    };
    for (const auto& [sChemin, sNouveau] : st.tabPartis) Ajoute(clEnvironnement.sTexteDepart(sChemin), sChemin);
    for (const CXYString& s : st.tabNouveaux) Ajoute(sTexteHote(TEXTE_NOUVEAU), s);
    for (const CXYString& s : st.tabChanges) Ajoute(sTexteHote(TEXTE_NOUVELLE), s);
    return tabSansMarques(std::move(tab));
}

// Whatever shows the file is selected.
std::function<void()> fMontreFichier(CApplicationHote& clHote, const CXYString& sElement, const CXYString& sFichier)
{
    // Both paths are copied, as this runs when the user picks the result. Editor and project are
    // looked up only then, too.
    return [&clHote, sElement, sFichier] {
        IEditeurFenetre* pclEditeur = clHote.clGetModules().pGetEditeurFenetre(nTypeElementFichier(sElement));
        const CXYString sNom = pGetProjetCourant()->sGetElementDuFichier(sElement);
        if (pclEditeur) pclEditeur->pGetEditeurObjet()->bMontreUtilisationsDependance(sNom, sFichier);
    };
}
} // namespace

// The style sheet is read again first, then each document gets the reload command and decides
// itself what to do. Whether it was replaced is found out afterwards, by looking for it among the
// open documents.
bool bRelitDocuments(std::span<const CXYString> tabChemins)
{
    constexpr UINT ID_RECHARGER = 34596;
    const auto nNumero = [](const CDocument* pclDoc) { // the next document may take the former one's place in memory
        const auto* pcl = dynamic_cast<const CDocUndoRedo*>(pclDoc);
        // Documents without an undo layer all have 0, so for them only the address counts.
        return pcl ? pcl->nGetNumero() : 0;
    };
    auto* pclProjet = static_cast<CProjetHote*>(pGetProjetCourant());
    const CXYString sFeuille = pclProjet ? pclProjet->sGetFeuilleStyle() : CXYString();
    if (std::ranges::any_of(tabChemins, [&](const CXYString& s) { return bMemeChemin(s, sFeuille); }))
        pGetGabaritManager()->bRechargeFeuilleStyleProjet();
    bool bRecharge = false;
    for (CDocument* pclDoc : tabGetDocuments(tabChemins)) {
        // Read before the command, since the document may no longer exist after it.
        const unsigned nAvant = nNumero(pclDoc);
        pclDoc->OnCmdMsg(ID_RECHARGER, CN_COMMAND, nullptr, nullptr);
        // From here on pclDoc is only compared, not followed. If document 7 was closed and
        // document 9 now lies at the same address, the address matches but the number doesn't, and
        // the result is true.
        bRecharge |= std::ranges::none_of(
            tabGetDocumentsOuverts(), [&](const CDocument* pcl) { return pcl == pclDoc && nNumero(pcl) == nAvant; });
    }
    return bRecharge;
}

bool bLibereDocuments(const CXYString& sChemin)
{
    constexpr UINT ID_LECTURE_SEULE = 33722;
    // Stops at the first document that still has changes; those after it are neither saved nor
    // switched.
    return std::ranges::all_of(tabGetDocuments({&sChemin, 1}), [](CDocument* pclDoc) {
        if (pclDoc->IsModified()) pclDoc->DoFileSave(); // who agreed isn't asked about this, too
        pclDoc->OnCmdMsg(ID_LECTURE_SEULE, CN_COMMAND, nullptr, nullptr);
        // The outcome of saving is read here, from the document itself: if it is still modified,
        // its changes didn't reach the file.
        return !pclDoc->IsModified();
    });
}

bool bNonEnregistre(const CXYString& sChemin)
{
    return std::ranges::any_of(tabGetDocuments({&sChemin, 1}), [](CDocument* pclDoc) { return pclDoc->IsModified(); });
}

bool bFermeDocumentsDe(const CXYString& sChemin)
{
    // Stops at the first document whose user cancels. Those before it are closed by then and stay
    // so.
    return std::ranges::all_of(tabGetDocuments({&sChemin, 1}), [](CDocument* pclDoc) {
        // SaveModified asks about changes and returns false on cancel. OnCloseDocument destroys
        // the document, so nothing may use pclDoc after it; the comma only turns its void into
        // true.
        return pclDoc->SaveModified() && (pclDoc->OnCloseDocument(), true);
    });
}

bool bPrendFichier(CApplicationHote& clHote, const CXYString& sChemin, CXError& clErreur)
{
    CEnvironnementHote& clEnvironnement = clHote.clGetEnvironnement();
    CXYString sCopie;
    if (clEnvironnement.dwGetEtatSource(sChemin) != 0) return true; // his already, or not the repository's
    if (!clEnvironnement.bExtrait(sChemin, sCopie, clErreur)) return false;
    // Documents that were opened on the file get the right to write it, and show the version that
    // came with the checkout.
    bRelitDocuments({&sChemin, 1});
    return true;
}

namespace {
constexpr const char16_t* EXEMPLE = u".kxy";
}

std::vector<CXYString> tabGetFichiersStyles(CEnvironnementHote& clEnvironnement)
{
    // Without a style sheet there is no sample either, and the list is empty.
    const CXYString sFeuille = clEnvironnement.sGetFeuilleStyle();
    if (sFeuille.bEstVide()) return {};
    CCheminLong clExemple(sFeuille);
    clExemple.ChangeExtension(EXEMPLE);
    // The sample lies beside its sheet under the same name: Blue.sty gives Blue.sty and Blue.kxy.
    return {sFeuille, clExemple.pszGetTexte()};
}

CXYString sGetFeuilleDeExemple(const CXYString& sChemin)
{
    // The inverse of tabGetFichiersStyles: Blue.kxy gives Blue.sty. The extension is compared
    // exactly, case included.
    if (!std::u16string_view(sChemin.sGetChaine()).ends_with(EXEMPLE)) return {};
    CCheminLong clFeuille(sChemin);
    clFeuille.ChangeExtension(u".sty");
    return clFeuille.pszGetTexte();
}

namespace {
// While nobody else has anything yet, all go at once, however many they are.
bool bJamaisPartages(CEnvironnementHote& clEnvironnement, const std::vector<CXYString>& tabFichiers)
{
    // A single element that the repository already manages is enough for false, even if it isn't
    // among the files to hand in. The files then go one by one, and each can be refused for
    // itself.
    IProjetHote& clProjet = *clEnvironnement.pGetProjetCourant();
    const auto bJamais = [&](const CXYString& s) { return clEnvironnement.dwGetEtatSource(s) == ETATSOURCE_NONGERE; };
    return std::ranges::all_of(tabFichiers, bJamais) &&
           std::ranges::all_of(clProjet.tabGetElements(0),
                               [&](const CXYString& sNom) { return bJamais(clProjet.sGetCheminElement(sNom)); });
}

// Adds one result for the file itself, and after a success a warning for each file outside that it
// uses.
void AnnonceRetour(CApplicationHote& clHote, const CXYString& s, CDepotSources::enRETOUR eRetour,
                   std::vector<stRESULTAT>& tabResultats)
{
    using enum CDepotSources::enRETOUR;
    CEnvironnementHote& clEnvironnement = clHote.clGetEnvironnement();
    if (eRetour != Rendu) {
        // A taken name explains more than the return code, so it is asked first. What is left is
        // either a failure or a file that has changed.
        const UINT nRefus = clEnvironnement.pGetDepot()->bNomPris(s) ? TEXTE_NOMPARTAGE
                            : eRetour == Echec                       ? TEXTE_ECHEC
                                                                     : TEXTE_CHANGE;
        tabResultats.push_back(
            {enRESULTAT::Erreur, clEnvironnement.sRefusDepot(s, nRefus), pGetNomFichier(s), 0, fOuvre(clHote, s)});
        return;
    }
    tabResultats.push_back({enRESULTAT::Information,
                            sTexteHote(clEnvironnement.bRepris(s) ? TEXTE_NOUVELLE : TEXTE_RENDU), pGetNomFichier(s), 0,
                            fOuvre(clHote, s)});
    for (const CXYString& sDehors : clEnvironnement.tabGetFichiersDehors(s))
        tabResultats.push_back({enRESULTAT::Avertissement, sTexteHote(TEXTE_DEHORS, sDehors.sGetChaine()),
                                pGetNomFichier(s), 0, fMontreFichier(clHote, s, sDehors)});
}

bool bConfirme(const std::vector<CXYString>& tabExtraits)
{
    std::u16string sNoms;
    std::size_t nCites = 0;
    // Marks are handed in without being named. With 20 other files the text has 12 names and a
    // single line of dots: the thirteenth adds the dots, and the rest only raise the counter.
    for (const CXYString& s : tabExtraits)
        if (!bMarque(s) && ++nCites <= NB_CITES + 1)
            sNoms += nCites <= NB_CITES ? u"\n" + std::u16string(pGetNomFichier(s)) : u"\n...";
    return AfxMessageBox(sTexteHote(TEXTE_CONFIRME, sNoms.c_str()).c_str(), MB_YESNO | MB_ICONQUESTION) == IDYES;
}
} // namespace

// The steps narrow the list down before the question and widen it after: first out go files with
// unsaved changes, then, once the user agrees, the files that the elements name come in.
void RendFichiersExtraits(CApplicationHote& clHote)
{
    CEnvironnementHote& clEnvironnement = clHote.clGetEnvironnement();
    const CDepotSources* pclDepot = clEnvironnement.pGetDepot();
    // The user can cancel while his documents are saved, and then nothing has been handed in.
    if (!pclDepot || !clHote.SaveAllModified()) return;
    if (!pclDepot->bJoignable()) return SignaleDepotAbsent(clHote);
    // The settings that this returns aren't shown here; PrendNouveautesDepot lists them.
    clEnvironnement.pGetProjetCourant()->tabReunitReglages();
    pclDepot->AnnonceDeparts();
    std::vector<CXYString> tabExtraits = pclDepot->tabGetExtraits();
    AjouteJamaisPartages(clEnvironnement, tabExtraits);
    // Also true for an empty list. Marks alone aren't worth a question: they go back quietly, and
    // the user reads that there was nothing.
    if (std::ranges::all_of(tabExtraits, bMarque)) {
        for (const CXYString& s : tabExtraits) clEnvironnement.eRend(s, {});
        AfxMessageBox(sTexteHote(TEXTE_AUCUN).c_str(), MB_OK | MB_ICONINFORMATION);
        return;
    }
    // Who didn't want to save his changes goes on with them, and with the files of those elements.
    const auto itGardes = std::stable_partition(tabExtraits.begin(), tabExtraits.end(), std::not_fn(bNonEnregistre));
    // Copied before the next line erases them, as their files are still to be looked up.
    const std::vector<CXYString> tabGardes(itGardes, tabExtraits.end());
    tabExtraits.erase(itGardes, tabExtraits.end());
    // A window that stays behind keeps the picture it names, even if that picture is checked out
    // itself. Otherwise others would get the picture without the window that goes with it.
    for (const CXYString& sElement : tabGardes)
        for (const CXYString& s : clHote.clGetEnvironnement().tabGetFichiersDe(sElement)) std::erase(tabExtraits, s);
    // Everything may have been kept back, and then there is nothing to ask.
    if (tabExtraits.empty()) return;
    if (!bConfirme(tabExtraits)) return;

    const CXYString sCommentaire = sTexteHote(TEXTE_TITRE).c_str();
    // Fixed before the list grows. The loop below appends to the vector that it walks, so it goes
    // by index and stops here; files that were appended aren't searched for further files.
    const std::size_t nElements = tabExtraits.size();
    // The order matters: bValide hands in everything at once, and is called only when nothing has
    // been shared yet.
    const bool bTous =
        bJamaisPartages(clEnvironnement, tabExtraits) && pclDepot->bValide(tabExtraits, {}, {}, sCommentaire);
    // Files at positions below nDonnes count as handed in. That ties them to their places, so the
    // list may be reordered only while this is 0.
    const std::size_t nDonnes = bTous ? nElements : 0;
    // What the elements name goes with them, new files too.
    for (std::size_t i = 0; i < nElements; ++i)
        for (const CXYString& s : clEnvironnement.tabDonneFichiersDe(tabExtraits[i]))
            if (std::ranges::find(tabExtraits, s) == tabExtraits.end()) tabExtraits.push_back(s);

    // Samples do as their sheet did.
    if (!nDonnes)
        std::ranges::stable_partition(tabExtraits,
                                      [](const CXYString& s) { return sGetFeuilleDeExemple(s).bEstVide(); });
    std::vector<stRESULTAT> tabResultats;
    std::vector<CXYString> tabRendus;
    for (std::size_t i = 0; i < tabExtraits.size(); ++i) {
        const CXYString& s = tabExtraits[i];
        // With 5 elements given at once and 3 files appended, positions 0 to 4 are reported as
        // done, and 5 to 7 still go through eRend.
        const auto eRetour = i < nDonnes ? CDepotSources::enRETOUR::Rendu : clEnvironnement.eRend(s, sCommentaire);
        if (eRetour == CDepotSources::enRETOUR::Rendu) tabRendus.push_back(s);
        AnnonceRetour(clHote, s, eRetour, tabResultats);
    }
    // Only files that went back: their documents lose the right to write, while those of refused
    // files keep it.
    bRelitDocuments(tabRendus);
    clHote.MontreResultats(sTexteHote(TEXTE_TITRE), tabSansMarques(std::move(tabResultats)));
}

// A window that somebody renamed or moved is shown again from its new place.
void PrendNouveautesDepot(CApplicationHote& clHote, bool bDemande)
{
    auto* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    const CDepotSources* pclDepot = pclProjet ? pclProjet->pGetDepot() : nullptr;
    if (!pclDepot) return;
    if (!pclDepot->bJoignable()) return SignaleDepotAbsent(clHote);
    // Documents hold their files. What the user works on stays in front.
    const CMDIChildWnd* pclDevant = clHote.pGetCadreActif();
    // A handle, not the pointer, because the loop below may close this window, and a handle can be
    // tested afterwards.
    const HWND hDevant = pclDevant ? pclDevant->m_hWnd : nullptr;
    // New paths are grouped by document template, as the old document is gone when its successor
    // is opened.
    std::map<CDocTemplate*, std::vector<CXYString>> tabARouvrir;
    for (CDocument* pclDoc : tabGetDocumentsOuverts()) {
        const CXYString sChemin(pclDoc->GetPathName().GetString());
        const CDepotSources::stDERNIER stDernier = pclDepot->stGetDernier(sChemin);
        // What is checked out here, or isn't the repository's, is left alone, whatever the others
        // did.
        if (pclDepot->dwGetEtat(sChemin) != 0) continue;
        if (!stDernier.bParti) {
            if (pclDepot->bPerime(sChemin)) bLibereDocuments(sChemin); // opened before it was shared
            continue;
        }
        // The template has to be asked for before the document is closed. Without a new path the
        // file was removed, and its document just closes.
        if (!stDernier.sNouveau.bEstVide()) tabARouvrir[pclDoc->GetDocTemplate()].push_back(stDernier.sNouveau);
        pclDoc->OnCloseDocument();
    }
    // Kept from before the update, to see afterwards whether the languages have changed.
    const std::vector<int> tabLangues = pclProjet->tabGetLangues();
    const std::set<std::u16string> tabReglages = pclProjet->tabReunitReglages();
    pclProjet->PrendNouveautes();
    // Built after PrendNouveautes, which determines what there is to tell.
    std::vector<stRESULTAT> tabResultats = tabGetNouveautes(clHote);
    // Added after the marks were filtered out: these results name no file.
    for (const std::u16string& s : tabReglages)
        tabResultats.push_back({.eGenre = enRESULTAT::Information, .sTexte = sTexteHote(TEXTE_REGLAGE, s.c_str())});
    // Only now, when the update has been taken in, can the files be opened at their new places.
    for (const auto& [pclModele, tabChemins] : tabARouvrir)
        for (const CXYString& s : tabChemins) pclModele->OpenDocumentFile(s);
    // The window may have been closed with its document. If it still exists, it comes to the front
    // again, before those that were just reopened.
    if (::IsWindow(hDevant)) clHote.ActiveCadre(static_cast<CFrameWnd*>(CWnd::FromHandlePermanent(hDevant)));
    // A copy, so the list stays the same for all the steps below.
    const std::vector<CXYString> tabChanges = pclProjet->stGetNouveautes().tabChanges;
    bRelitDocuments(tabChanges);
    if (pclProjet->tabGetLangues() != tabLangues)
        clHote.clGetNotifications().DiffuseEvenement(
            {.dwSousCode = EVENEMENTPROJET_CONFIGURATIONS, .nClasse = CLASSE_PROJET});
    // Queries are read again only if files have changed and the project has an analysis.
    if (CAnalyseSqlite* pclAnalyse = pclProjet->pGetAnalyseSqlite(); pclAnalyse && !tabChanges.empty())
        pclAnalyse->RelitRequetes();
    clHote.clGetRegles().Actualise();
    // Comes after the documents were reloaded, as following a rename may check out and change
    // windows itself.
    SuitRenommes(clHote);
    // Who asked gets the list even if it is empty; an automatic update shows itself only when
    // there is news.
    if (bDemande || !tabResultats.empty())
        clHote.MontreResultats(sTexteHote(TEXTE_NOUVEAUTES), std::move(tabResultats));
}

void ActualiseElements(CApplicationHote& clHote)
{
    const CDepotSources* pclDepot = clHote.clGetEnvironnement().pGetDepot();
    // Passing false keeps an update without news silent.
    if (pclDepot && pclDepot->bAChange()) PrendNouveautesDepot(clHote, false);
}

bool bEncoreLaPourTous(CApplicationHote& clHote, const CXYString& sElement)
{
    CEnvironnementHote& clEnvironnement = clHote.clGetEnvironnement();
    IProjetHote& clProjet = *clEnvironnement.pGetProjetCourant();
    // The path is looked up before the update, which may remove the element. An element that isn't
    // shared can't have been removed by others, so it costs no update.
    if (clEnvironnement.bEstPartage(clProjet.sGetCheminElement(sElement))) ActualiseElements(clHote);
    // Type 0 means that the project no longer knows the element.
    return clProjet.nGetTypeElement(sElement) != 0;
}

void RendSuivis(const CDepotSources& clDepot, std::span<const CXYString> tabAvant)
{
    std::vector<CXYString> tabSuivis = clDepot.tabGetExtraits();
    // The test does the work: eRend is called inside it, once for each file that gets that far.
    // With A checked out before and A, B and C now, C being unsaved, only B is handed in. What
    // stays in the list is what went back.
    std::erase_if(tabSuivis, [&](const CXYString& s) {
        return std::ranges::any_of(tabAvant, [&](const CXYString& sVu) { return bMemeChemin(sVu, s); }) ||
               bNonEnregistre(s) || clDepot.eRend(s, {}) != CDepotSources::enRETOUR::Rendu;
    });
    bRelitDocuments(tabSuivis);
}

void SuitRenommes(CApplicationHote& clHote)
{
    auto* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    const CDepotSources* pclDepot = pclProjet->pGetDepot();
    const auto tabElements = pclProjet->tabPrendRenommes(), tabAnalyse = pclProjet->tabPrendRenommesAnalyse();
    if (!pclDepot || (tabElements.empty() && tabAnalyse.empty())) return;
    // Noted before windows and analysis follow the new names, so that RendSuivis can tell what was
    // checked out just for that from what the user was already working on.
    const std::vector<CXYString> tabAvant = pclDepot->tabGetExtraits();
    for (const auto& [sAncien, sNouveau] : tabElements)
        if (IEditeurFenetre* pclEditeur = pGetEditeurFenetres()) pclEditeur->SuitNomElement(sAncien, sNouveau);
    SuitRenommagesAnalyse(clHote, tabAnalyse);
    RendSuivis(*pclDepot, tabAvant);
}

namespace {
void SignaleAbsent(CApplicationHote& clHote, UINT nTexte, const std::u16string& sDossier)
{
    const std::u16string sTexte = sTexteHote(nTexte, sLarge(sCheminReel(sDossier)).c_str());
    // With a desk running and no answer ready for a message, a message box would wait for one, so
    // the text goes to the pilot instead.
    if (bureau::bEnCours() && !bureau::bReponsePrete(bureau::enQUESTION::Message))
        clHote.clGetPilotage().Dit(sTexte);
    else
        AfxMessageBox(sTexte.c_str(), MB_OK | MB_ICONEXCLAMATION);
}
} // namespace

void SignaleDepotAbsent(CApplicationHote& clHote)
{
    const CDepotSources* pclDepot = clHote.clGetEnvironnement().pGetDepot();
    // Callers needn't check first: without a repository, or with one that can be reached, nothing
    // is said.
    if (pclDepot && !pclDepot->bJoignable()) SignaleAbsent(clHote, TEXTE_ABSENT, pclDepot->sGetRepertoire());
}

void SignaleComposantsAbsents(CApplicationHote& clHote)
{
    const auto* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    for (const CXYString& sDossier : pclProjet->tabGetComposantsAbsents())
        SignaleAbsent(clHote, TEXTE_COMPOSANTABSENT, sDossier.sGetChaine());
}

void SignaleNouveautes(CApplicationHote& clHote)
{
    if (!clHote.clGetEnvironnement().pGetDepot()) return;
    // Only reports what the project already knows; unlike PrendNouveautesDepot, it fetches nothing
    // and closes no documents.
    std::vector<stRESULTAT> tab = tabGetNouveautes(clHote);
    if (!tab.empty()) clHote.MontreResultats(sTexteHote(TEXTE_NOUVEAUTES), std::move(tab));
}

// What isn't saved yet is given up, too: it is kept with the rest. The document lets go of its file first.
void ReprendDuDepot(CApplicationHote& clHote, CDocument& clDoc)
{
    CEnvironnementHote& clEnvironnement = clHote.clGetEnvironnement();
    const CXYString sChemin(clDoc.GetPathName().GetString());
    const std::u16string sQuestion = sTexteHote(TEXTE_ABANDON, pGetNomFichier(sChemin));
    if (AfxMessageBox(sQuestion.c_str(), MB_YESNO | MB_ICONQUESTION) != IDYES) return;
    // Saving first leaves no document with changes that could later overwrite the version from the
    // repository.
    if (!bLibereDocuments(sChemin)) return; // a document couldn't be saved
    if (!clEnvironnement.bReprendElement(sChemin)) {
        AfxMessageBox(clEnvironnement.sRefusDepot(sChemin, TEXTE_ECHECREPRISE).c_str(), MB_OK | MB_ICONEXCLAMATION);
        return;
    }
    // Until here the documents still show the content that was given up.
    bRelitDocuments({&sChemin, 1});
    // Windows have followed its styles as they were changed.
    const auto& clProjet = *clEnvironnement.pGetProjetCourant();
    IEditeurFenetre* pclEditeur = clHote.clGetModules().pGetEditeurFenetre(TYPEELEMENT_FENETRE);
    // Has to follow bRelitDocuments, which has read the sheet again by now; windows would
    // otherwise be updated from the styles that were given up.
    if (pclEditeur && bMemeChemin(sChemin, clProjet.sGetFeuilleStyle())) pclEditeur->ReactualiseModeles();
}
