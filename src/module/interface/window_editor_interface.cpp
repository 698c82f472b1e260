// Whole windows: made, opened, saved, copied and shown.

#include "module/interface/window_editor_interface.h"

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/files/file_system_operations.h"
#include "base/files/memory_streams.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/host/kept_paths.h"
#include "base/text/interface_language.h"
#include "base/values/plane_numbers.h"
#include "binding/dialogs/external_link_combo.h"
#include "checks/compare/window_comparison_manager.h"
#include "description/framework/document_environment.h"
#include "description/framework/neutral_tab.h"
#include "description/framework/tab_base.h"
#include "description/framework/tab_factory.h"
#include "dialogs/animation/project_animations_dialog.h"
#include "dialogs/animation/window_animation_dialog.h"
#include "dialogs/controls/application_features_dialogs.h"
#include "dialogs/window/run_time_edition.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/data_sources.h"
#include "elements/base/element_factory.h"
#include "elements/properties/property_manipulator.h"
#include "elements/selection/view_hints.h"
#include "elements/window/plane_names.h"
#include "elements/window/support_window.h"
#include "elements/window/window_element.h"
#include "features/templates/template_application.h"
#include "modifications/clipboard/pasted_files.h"
#include "modifications/controls/deleting_controls.h"
#include "module/entry/module_object.h"
#include "module/interface/elements_for_host.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "module/services/window_kinds.h"
#include "objects/files/files_by_path.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/name_of_file.h"
#include "objects/window/window_file_move.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/languages.h"
#include "platform/host/interface/code/code_editor.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/interface/tools/results.h"
#include "platform/host/interface/tools/window_tools.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"
#include "templates/model/template_manager.h"
#include "templates/model/window_rad_information.h"
#include "view/document/shown_windows.h"
#include "view/document/template_renaming.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/commands/groups.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <cstring>

namespace {
// Manipulator calls return the base object type. The cast is unchecked, so pass this only what a
// manipulator of windows gave back; a null reference stays null, and callers test it afterwards.
CTReference<CObjetFenetre> clFenetre(const CTReference<CObjetKX>& clObjet)
{
    return CTReference<CObjetFenetre>(static_cast<CObjetFenetre*>(clObjet.pclGet()));
}

// Callers take an empty path to mean that the window is not in the project, which is also the
// answer when no project is open.
CXYString sGetCheminProjet(const CXYString& sNom)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    return pclProjet ? pclProjet->sGetCheminElement(sNom) : CXYString();
}

ICollecteurDeclaration* pGetExplorateur()
{
    return nAppelleApplicationHote<ICollecteurDeclaration>(SERVICE_NOTIFICATIONS);
}

// The files that it names are told from its own folder.
CTReference<CObjetFenetre> pCharge(CTReference<CObjetFenetre> clObjet, const CXYString& sChemin)
{
    // A window already loaded comes back untouched: it is not read again and keeps its dependency
    // folder, even when sChemin names another. Null passes straight through, so an opening call
    // can be wrapped in this one.
    if (!clObjet || clObjet->bAElementFenetre()) return clObjet;
    _CXErrorModule355 clErreur;
    // A failed load gives null, so callers see one kind of failure for both opening and loading.
    if (clObjet->nCharge(0, clErreur) != CHARGE_OK) return nullptr;
    if (!sChemin.bEstVide()) clObjet->bChangeRepertoireDependances(sGetRepertoire(sChemin));
    return clObjet;
}

// The numbers are copied out, so a caller may add or remove layouts while it walks through the
// result, as AdapteLanguesObjet does.
std::vector<int> tabGetLangues(const CObjetFenetre& clObjet)
{
    const CEFenetre& clElement = *clObjet.pGetFenetre();
    std::vector<int> tabLangues(clElement.nGetNbAgencements());
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i) tabLangues[i] = clElement.nGetNumeroAgencement(i);
    return tabLangues;
}

// Every file that the window or one of its elements names, in every language.
template <class F>
void PourChaqueFichier(CObjetFenetre& clObjet, F fVisite)
{
    const std::vector<int> tabLangues = tabGetLangues(clObjet);
    // Index -1 stands for the window element and the rest for its controls: with 3 controls the
    // visits run -1, 0, 1, 2.
    for (int i = -1; i < clObjet.nGetNbElements(); ++i) {
        CEBase& clElement = i < 0 ? *clObjet.pGetFenetre() : *clObjet.pGetElement(i);
        CListeDepMulti tabFichiers;
        // A window without layouts is still asked once, under language 0. With layouts 1 and 3 the
        // same list collects both, so a visitor can meet one file twice and must cope with
        // repeats.
        if (tabLangues.empty()) clElement.nListeProprietesFichiers(0, tabFichiers);
        for (const int nLangue : tabLangues) clElement.nListeProprietesFichiers(nLangue, tabFichiers);
        // The entries live in a list that is rebuilt for the next element, so a visitor must copy
        // what it wants to keep.
        for (stDEPMULTI& stFichier : tabFichiers)
            if (!stFichier.sValeur.bEstVide()) fVisite(clElement, stFichier);
    }
}

// Files that the window misses come from the other folder into its own. What lies outside of that is left alone. The
// user sees which.
void RecupereFichiers(CObjetFenetre& clObjet, const CXYString& sRepertoireSource)
{
    std::vector<stRESULTAT> tabCopies;
    const CXYString sRepertoire = clObjet.sGetRepertoireDependance();
    PourChaqueFichier(clObjet, [&](const CEBase& clElement, const stDEPMULTI& stFichier) {
        CCheminLong clCible, clSource(sRepertoireSource);
        clCible.FixeCheminComplet(stFichier.sValeur);
        // A file already present is not overwritten. The folder test must also come before the
        // offset below, which makes sense only for a path that begins with sRepertoire.
        if (bFichierExiste(clCible) || !bCheminDansRepertoire(sRepertoire, clCible)) return;
        // Keeps the part below the folder and moves it under the source. With folder C:\P (4
        // characters) and target C:\P\img\a.png, the offset 4 + 1 also skips the separator and
        // leaves img\a.png.
        clSource.AjouteChemin(clCible.pszGetTexte() + sRepertoire.nGetLongueur() + 1);
        if (!bFichierExiste(clSource)) return;
        // The file may belong in a subfolder that the window's folder does not have yet.
        bCreeRepertoire(sGetRepertoire(clCible.pszGetTexte()), nullptr);
        // Only a copy that succeeded is listed; after a failure the loop goes on with the next
        // file.
        if (::bCopieFichier(clCible, clSource, nullptr))
            tabCopies.push_back({.sTexte = clCible.pszGetTexte(), .sElement = clElement.NomComplet().sGetChaine()});
    });
    auto* pclResultats = dynamic_cast<IResultatsHote*>(pGetApplicationHote());
    // The list is just a report: when the host cannot show it, the copies made above remain.
    if (!pclResultats || tabCopies.empty()) return;
    CXYString sTitre = sTexteRessource(TEXTE_DEPENDANCES);
    pclResultats->MontreResultats(sTitre.sGetChaine(), std::move(tabCopies));
}

CVueFenetre* pGetPremiereVue(const CDocFenetre* pclDoc)
{
    // Views of other classes are passed over. A null document gives null, so the result of a
    // failed document search can be handed in directly.
    for (POSITION pos = pclDoc ? pclDoc->GetFirstViewPosition() : nullptr; pos;)
        if (auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, pclDoc->GetNextView(pos))) return pclVue;
    return nullptr;
}

// "window.control"; the second is empty without a dot.
std::pair<CXYString, CXYString> stDecoupeNom(const CXYString& sNom)
{
    // The first dot splits: "FEN.GRP.CH" gives "FEN" and "GRP.CH".
    const int nPoint = sNom.nCherche(u".");
    return nPoint < 0 ? std::pair(sNom, CXYString()) : std::pair(sNom.Gauche(nPoint), sNom.Milieu(nPoint + 1));
}

// Of a window that may be closed: the code editor finds it by its name.
void OuvreCode(int nType, const CXYString& sFenetre, const CXYString& sChamp)
{
    auto* pclEditeur = nAppelleApplicationHote<IEditeurCodeHote>(SERVICE_CODE);
    if (!pclEditeur) return;
    const CXYString sChemin = sGetCheminProjet(sFenetre);
    STInfoExplorateur stFenetre;
    stFenetre.dwType = static_cast<DWORD>(nType);
    stFenetre.pszNom = sFenetre;
    stFenetre.pszNomPhysique = sChemin;
    stFenetre.pclProjet = pGetProjetCourant();
    pclEditeur->OuvreCode(stFenetre, sChamp, 0);
}

void GlisseTexte(const CXYString& sTexte)
{
    // Leaves room for the closing zero: "A.B" has 3 characters and takes (3 + 1) * 2 = 8 bytes.
    const SIZE_T nTaille = (sTexte.nGetLongueur() + 1) * sizeof(char16_t);
    const HGLOBAL hBloc = GlobalAlloc(GMEM_MOVEABLE, nTaille);
    std::memcpy(GlobalLock(hBloc), sTexte.sGetChaine(), nTaille);
    GlobalUnlock(hBloc);
    const CSourcePtr<COleDataSource> pclSource(new COleDataSource);
    // The data source takes over the block here, which is why nothing below frees it.
    pclSource->CacheGlobalData(CF_UNICODETEXT, hBloc);
    pclSource->DoDragDrop(DROPEFFECT_COPY);
}
} // namespace

// Null when the type has no document template or one of another class. Some callers then give up,
// while others, such as bGetImageObjet, go on without a view layer.
CDocFenTemplate* CEditeurFenetreInterf::pGetDocTemplateFenetre()
{
    return dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(m_clManip.nGetType()));
}

CDocFenetre* CEditeurFenetreInterf::pGetDocument(const CXYString& sNom)
{
    const CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    // The search returns a general document; the cast relies on a window template making
    // CDocFenetre documents.
    return pclModele ? static_cast<CDocFenetre*>(pclModele->pChercheDocumentParNomLogique(sNom)) : nullptr;
}

// A copy that belongs to nobody may bear the name of a window that is shown.
CDocFenetre* CEditeurFenetreInterf::pGetDocument(const CObjetFenetre& clObjet)
{
    CDocFenetre* pclDoc = pGetDocument(clObjet.sGetNom());
    // Found by name, then held against the object itself. A free copy called FEN gets null while
    // another FEN is on screen, so bSauveObjet does not save the shown window in its place.
    return pclDoc && pclDoc->pGetObjetFenetre() == &clObjet ? pclDoc : nullptr;
}

void CEditeurFenetreInterf::SignaleChangement(const CObjetFenetre& clObjet)
{
    auto* pclElements = nAppelleApplicationHote<IRegistreElementsHote>(SERVICE_CODE);
    // An object without a manipulator is not announced, and a missing code service is not an
    // error.
    if (pclElements && clObjet.pGetManip()) pclElements->Enregistre(m_clManip.nGetType(), clObjet.sGetNom());
}

// ---- Making and opening ----------------------------------------------------------------------------------------

CTReference<CObjetFenetre> CEditeurFenetreInterf::pCreeObjet(const CXYString& sNom)
{
    return pCreeObjetFormat(sNom, CGabaritInfo::AUCUN);
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pCreeObjetFormat(const CXYString& sNom, int nFormat)
{
    CTReference<CObjetFenetre> clObjet = clFenetre(m_clManip.pCreeObjetDepuisBuffer(sNom));
    if (!clObjet) return nullptr;
    CListeLangue clLangues;
    if (IProjetHote* pclProjet = clObjet->pGetProjet())
        for (const int nLangue : pclProjet->tabGetLangues()) clLangues.nAjouteLangue(nLangue);
    // The languages must be collected before this call, which lays out the new window with them.
    // Without a project the list is passed empty.
    if (!clObjet->InitialiseNouvelleFenetre(clLangues)) return nullptr;
    clObjet->pGetFenetre()->nFixeDrapeaux(1);
    bAssocieGabarit(*clObjet->pGetFenetre(), clGetGabaritProjet());
    // nFormat packs two numbers: 0x00020003 passes 3 from the low word and 2 from the high word.
    // The low word is signed, so 0xFFFF becomes -1. This runs after the project's template is
    // attached and before the window is finalised.
    clObjet->pGetGabaritInfo()->bChoisitGabarit(static_cast<short>(LOWORD(nFormat)), HIWORD(nFormat));
    clObjet->FinaliseNouvelleFenetre();
    return clObjet;
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pCreeObjetCharte(const CXYString& sNom,
                                                                   IInterfaceAddRefRelease* pclCharte)
{
    CTReference<CObjetFenetre> clObjet = pCreeObjet(sNom);
    // The object is held by the window's template information, where pGetInfoObjet finds it again.
    if (clObjet) clObjet->pGetGabaritInfo()->FixeObjetTenu(pclCharte);
    return clObjet;
}

CTReference<IInterfaceAddRefRelease> CEditeurFenetreInterf::pGetInfoObjet(CObjetFenetre& clObjet)
{
    const CGabaritInfo* pclInfo = clObjet.pGetGabaritInfo();
    // A window without template information and one that holds nothing give the same empty
    // reference.
    return CTReference<IInterfaceAddRefRelease>(pclInfo ? pclInfo->pGetObjetTenu() : nullptr);
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pOuvreObjet(const CXYString& sNom, const CXYString& sChemin,
                                                              bool bEcriture, IProjetHote* pclProjet)
{
    // With neither a name nor a path there is nothing to look for; either one alone is enough.
    if (sNom.bEstVide() && sChemin.bEstVide()) return nullptr;
    return pCharge(clFenetre(m_clManip.pOuvreObjetParNom(sNom, sChemin, bEcriture, 0, nullptr, nullptr, pclProjet)),
                   sChemin);
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pChargeObjetDepuisFichier(const CXYString& sChemin,
                                                                            IProjetHote* pclProjet)
{
    const bool bOuvert = m_clManip.pGetObjetOuvertParChemin(sChemin); // whose changes are still to be saved
    CTReference<CObjetFenetre> clObjet = pOuvreObjet({}, sChemin, true, pclProjet);
    // Clears whatever mark the load left on a freshly opened object. If the file was open before,
    // the mark may stand for real edits and must stay.
    if (clObjet && !bOuvert) clObjet->FixeModifie(false);
    return clObjet;
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pOuvreOuCreeObjet(const CXYString& sNom, IProjetHote* pclProjet)
{
    CTReference<CObjetFenetre> clObjet = pOuvreObjet(sNom, {}, true, pclProjet);
    // Being shown is part of the test: an object that loads but gets no document is dropped, and a
    // new window is made instead.
    if (clObjet && OuvreFenetreObjet(*clObjet)) {
        CDocFenTemplate::MajRepertoiresDependances(*clObjet);
        return clObjet;
    }
    clObjet = nullptr; // or its name would be taken
    return pCreeObjet(sNom);
}

// A new window, shown, that begins as the one in a file.
CDocFenetre* CEditeurFenetreInterf::pOuvreCopie(const CXYString& sChemin)
{
    CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    // pLitFichier serves as a trial read whose result is dropped; it keeps an unreadable file from
    // reaching pOuvreDocument.
    return pclModele && pLitFichier(sChemin) ? pclModele->pOuvreDocument(OUVERTURE_EXTERNE, sChemin) : nullptr;
}

// Events of a window for which a text that says nothing stood in its code.
static void RetireCodeVide(CObjetFenetre& clObjet)
{
    constexpr int EVENEMENTS[] = {11, 12, 13, 17};
    ICodeObjet* pclCode = clObjet.pGetObjetCode();
    // Only normal and model windows are treated, and only if they have a code object already; none
    // is made for this.
    if (!pclCode || (clObjet.nGetType() != FENETRE_NORMALE && clObjet.nGetType() != FENETRE_MODELE)) return;
    const CXYString sFenetre = clObjet.pGetFenetre()->NomComplet();
    for (const int nEvenement : EVENEMENTS) {
        CXYString sCode;
        if (!pclCode->bGetCode(sFenetre, nEvenement, sCode)) continue;
        const std::u16string_view sv(sCode.sGetChaine());
        // Characters up to the space count as blank, which takes in tabs and line ends. An empty
        // text passes too, as all_of is true over nothing, so its event is also removed.
        if (std::ranges::all_of(sv, [](char16_t c) { return c <= u' '; })) pclCode->bSupprimeCode(sFenetre, nEvenement);
    }
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pOuvreObjetChemin(const CXYString& sChemin, const CXYString& sNom,
                                                                    bool bEcriture)
{
    CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    // The type is compared before the trial read, so a file of another type is not read.
    const bool bLisible = pclModele && nTypeDeFichier(sChemin) == m_clManip.nGetType() && pLitFichier(sChemin);
    CDocFenetre* pclDoc =
        bLisible ? pclModele->pOuvreDocument(OUVERTURE_FICHIER, sChemin, 0, true, bEcriture) : nullptr;
    // A file that cannot be opened still yields a window, a new one under sNom. A result that is
    // not null therefore does not prove that the file was read.
    if (!pclDoc) return pCreeObjet(sNom);
    CTReference<CObjetFenetre> clObjet(pclDoc->pGetObjetFenetre());
    IProjetHote* pclProjet = pGetProjetCourant();
    const bool bDuProjet = pclProjet && !pclProjet->sGetElementDuFichier(sChemin).bEstVide();
    // A file that the project lists keeps its own name. One from elsewhere takes sNom, made unique
    // first, unless sNom is empty or already its name. The document does the renaming, not the
    // object alone.
    if (!bDuProjet && !sNom.bEstVide() && nCompareNomLogique(sNom, clObjet->sGetNom()) != 0) {
        CXYString sLibre = sNom;
        RendNomFenetreUnique(sLibre);
        pclDoc->RenommeElement(sLibre);
    }
    if (CXYString sRepertoire; clObjet->bGetRepertoireProjet(sRepertoire))
        clObjet->bChangeRepertoireDependances(sRepertoire);
    RetireCodeVide(*clObjet);
    return clObjet;
}

// ---- Saving and declaring --------------------------------------------------------------------------------------

bool CEditeurFenetreInterf::bSauveObjet(CObjetFenetre& clObjet, const CXYString& sChemin)
{
    // A shown window is saved by its document, and sChemin then plays no part. The rest is for
    // objects that no document shows.
    if (CDocFenetre* pclDoc = pGetDocument(clObjet)) return pclDoc->DoFileSave();
    if (!sChemin.bEstVide()) clObjet.bChangeRepertoireDependances(sGetRepertoire(sChemin), false);
    const CNomDuFichier clNom(clObjet);
    _CXErrorModule355 clErreur;
    // An empty sChemin is passed as null, not as an empty text. After a failure nothing is
    // announced, so the code service and the windows that show this one keep what they had.
    if (!clObjet.bEcritFichier(sChemin.bEstVide() ? nullptr : sChemin.sGetChaine(), nullptr, &clErreur)) return false;
    SignaleChangement(clObjet);
    RafraichitFenetresQuiMontrent(clObjet);
    return true;
}

void CEditeurFenetreInterf::SuitNomElement(const CXYString& sAncien, const CXYString& sNouveau)
{
    PropageNomElement(sAncien, sNouveau, enCITANTS::SaufTenus);
}

// Writes a window again under its own name, through its document if one shows it, since
// bSauveObjet makes that choice.
bool CEditeurFenetreInterf::bReenregistreObjetParNom(const CXYString& sNom)
{
    const CTReference<CObjetFenetre> clObjet = pOuvreObjet(sNom, {}, true);
    return clObjet && bSauveObjet(*clObjet);
}

// Taken by value: this reference ends with the call, so the change is announced while the object
// still exists.
void CEditeurFenetreInterf::LibereObjetNotifie(CTReference<CObjetFenetre> clObjet)
{
    if (clObjet) SignaleChangement(*clObjet);
}

void CEditeurFenetreInterf::DeclareObjet(CObjetFenetre& clObjet, ICollecteurDeclaration* pclCollecteur, int nOption)
{
    clObjet.Declare(pclCollecteur, nOption, true);
    // A shown window is declared but not announced here; the announcement is for objects without a
    // document.
    if (!pGetDocument(clObjet)) SignaleChangement(clObjet);
}

bool CEditeurFenetreInterf::DeclareObjetHote(ICollecteurDeclaration* pclCollecteur, CObjetFenetre& clObjet)
{
    return clObjet.bDeclareExplorateur(pclCollecteur);
}

// ---- What a window has -----------------------------------------------------------------------------------------

void CEditeurFenetreInterf::FixeTexteObjet(CObjetFenetre& clObjet, const CXYString& sTexte)
{
    clObjet.FixeTexte(sTexte);
}

bool CEditeurFenetreInterf::bTesteEtatObjet(CObjetFenetre& clObjet)
{
    // The argument is true when the object does not hold write access. One bit in common with the
    // mask is enough for the answer to be true.
    return clObjet.nGetDroitsAcces(!clObjet.bDetientEcriture()) & DROIT_PERDUS_EN_LECTURE;
}

CTReference<IPartieNommee> CEditeurFenetreInterf::pGetPartieIndice(int nIndice, CObjetFenetre& clObjet, bool& bTrouve)
{
    CXYString sNom;
    bTrouve = clObjet.bGetNomIndice(nIndice, sNom);
    // bTrouve says whether the index has a name; without one no part is looked up.
    return bTrouve ? clObjet.pGetPartieAvecReference(sNom) : nullptr;
}

IPlateforme* CEditeurFenetreInterf::pGetPlateforme(CObjetFenetre& clObjet) { return clObjet.pGetPlateforme(); }

void CEditeurFenetreInterf::AppliquePlateforme(CObjetFenetre& clObjet, IPlateforme* pclPlateforme)
{
    clObjet.FixePlateforme(CTReference<IPlateforme>(pclPlateforme));
}

CTReference<IFenetreVivante> CEditeurFenetreInterf::pGetFenetreVive(CObjetFenetre& clObjet)
{
    // The window element must be loaded, but its live window may be missing, which gives an empty
    // reference.
    return CTReference<IFenetreVivante>(clObjet.pGetFenetre()->pGetFenetreVivante());
}

bool CEditeurFenetreInterf::AjouteLangueObjet(CObjetFenetre& clObjet, int nLangue)
{
    return clObjet.bAjouteLangue(nLangue);
}

void CEditeurFenetreInterf::SelectionneTousAgencements(CObjetFenetre& clObjet, int nLangue)
{
    clObjet.SelectionneLangueTous(nLangue);
}

bool CEditeurFenetreInterf::bGetLanguesFenetre(const CXYString& sNom, std::vector<int>& tabLangues)
{
    const CTReference<CObjetFenetre> clObjet = pOuvreObjet(sNom, sGetCheminProjet(sNom));
    // When the window cannot be opened, tabLangues keeps its former content and the answer is
    // false.
    if (clObjet) tabLangues = tabGetLangues(*clObjet);
    return clObjet != nullptr;
}

// ---- Windows as bytes ------------------------------------------------------------------------------------------

CTReference<CKXBuffer> CEditeurFenetreInterf::pChargeBufferObjet(const CXYString& sChemin)
{
    return pChargeFichierObjet(sChemin);
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pCreeObjetLibre()
{
    return CTReference<CObjetFenetre>(
        CManipObjetFenetre::pCreeObjetFenetre(m_clManip.nGetType(), nullptr, nullptr).release());
}

// The window keeps bytes of its own, from which it reads the rest when it needs it.
bool CEditeurFenetreInterf::bLitOctets(CObjetFenetre& clObjet, CKXBuffer& clOctets)
{
    const DWORD nTaille = clOctets.nGetTaille();
    const auto clCopie = clCreeCompte<CKXBuffer>();
    // The stream works on this copy, so the caller may reuse or drop clOctets afterwards, as
    // pCreeObjetProjetDepuisSource does with a buffer that ends with the function.
    clCopie->Remplace(clOctets.pGetDonnees(), nTaille);
    const auto clFlux = clCreeCompte<CMemoryStreamKXBuff>(clCopie.pclGet());
    // The stream has to be opened before it can be read. False covers both a stream that does not
    // open and bytes that cannot be read as a window.
    return clFlux->nOuvre(u"", GENERIC_READ, 0, OPEN_EXISTING, 0) && m_clManip.bLitObjet(clObjet, *clFlux);
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pCreeObjetProjet(const CXYString& sNom, CKXBuffer& clOctets)
{
    CTReference<CObjetFenetre> clObjet = pCreeObjetLibre();
    // The object gets its name before the bytes are read into it. If the read fails, it goes away
    // with its reference and the caller gets null.
    clObjet->InitialiseNouvelObjet(sNom);
    return bLitOctets(*clObjet, clOctets) ? clObjet : nullptr;
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pLitFichier(const CXYString& sChemin)
{
    const CTReference<CKXBuffer> clOctets = pChargeFichierObjet(sChemin);
    CTReference<CObjetFenetre> clObjet = pCreeObjetLibre();
    // The header comes from the file by its path and goes in first, then the body from the bytes
    // in memory. A failure of either gives null, so no half-read window leaves here.
    if (!clOctets || !m_clManip.bLitEnteteFenetre(sChemin, *clObjet) || !bLitOctets(*clObjet, *clOctets))
        return nullptr;
    clObjet->bChangeRepertoireDependances(sGetRepertoire(sChemin));
    return clObjet;
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pCreeObjetProjetDepuisSource(const CXYString& sNom,
                                                                               const CXYString& sCle,
                                                                               ISourceObjets& clSource)
{
    CSimpleBuffer clLus;
    // A key that the source cannot read ends here, before a window is made.
    if (!clSource.bLit(sCle, clLus)) return nullptr;
    OnStack<CKXBuffer> clOctets;
    clOctets.Remplace(clLus.pGetDonnees(), clLus.nGetTaille());
    return pCreeObjetProjet(sNom, clOctets);
}

// The one in which the user works, or else that of the program's texts.
static int nLangueSansProjet()
{
    auto* pclEnvironnement = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    auto* pclLangue = dynamic_cast<ILangueCouranteHote*>(pclEnvironnement);
    // 0 stands for no known language, whether the environment is missing or cannot tell. The
    // number then comes from a resource string.
    const int nLangue = pclLangue ? pclLangue->nGetLangueCourante() : 0;
    return nLangue > 0 ? nLangue : nExtraitNombreHexaChaineRessource();
}

bool CEditeurFenetreInterf::bCreeFenetreDepuisBuffer(const CXYString& sNom, CKXBuffer& clOctets, int nMode)
{
    constexpr int MODE_ECRITURE = 0, MODE_JAMAISECRITE = 2;
    constexpr DWORD DRAPEAU_COMPOSANT = 0x80;
    // clObjet must stay held until CreeFenetre returns, since that call receives the name alone
    // and not the object.
    const CTReference<CObjetFenetre> clObjet = clFenetre(m_clManip.pCreeObjetDepuisBuffer(sNom));
    if (!clObjet || !bLitOctets(*clObjet, clOctets)) return false;
    // Mode 2 marks the window as not yet written; other modes count it as part of the project.
    // Only mode 0 opens it for writing at the end, so mode 2 opens it without write access.
    clObjet->FixeEtatStockage(nMode == MODE_JAMAISECRITE ? ETAT_JAMAIS_ECRIT : ETAT_PROJET);
    // Languages are added to those that the bytes brought; none is removed. Without a project, the
    // one from nLangueSansProjet is added.
    if (IProjetHote* pclProjet = clObjet->pGetProjet())
        for (const int nLangue : pclProjet->tabGetLangues()) clObjet->bAjouteLangue(nLangue);
    else
        clObjet->bAjouteLangue(nLangueSansProjet());
    clObjet->pGetFenetre()->nFixeDrapeaux(DRAPEAU_COMPOSANT);
    return CreeFenetre(sNom, 0, nMode == MODE_ECRITURE);
}

CTReference<CKXBuffer> CEditeurFenetreInterf::pGetImageFenetre(CKXBuffer& clOctets)
{
    CSimpleBuffer clImage;
    if (!bGetImageObjet(clOctets, clImage)) return nullptr;
    // The image is copied into a counted buffer, which the caller can keep after clImage is gone.
    auto clTampon = clCreeCompte<CKXBuffer>();
    clTampon->Remplace(clImage.pGetDonnees(), clImage.nGetTaille());
    return clTampon;
}

bool CEditeurFenetreInterf::bGetImageObjet(CKXBuffer& clOctets, CSimpleBuffer& clImage)
{
    const CTReference<CObjetFenetre> clObjet = pCreeObjetProjet({}, clOctets);
    if (!clObjet) return false;
    // Held to the end of the function, so that the support is still there while the thumbnail is
    // drawn.
    const auto pclSupport = pCreeSupportAuto(*clObjet);
    // The background colour comes from nGetValeurModele when there is a window template, and is
    // white otherwise.
    const HGLOBAL hImage = clObjet->hCreeVignette(pGetDocTemplateFenetre() ? static_cast<COLORREF>(nGetValeurModele())
                                                                           : RGB(255, 255, 255));
    if (!hImage) return false;
    // The bytes are copied while the block is locked; it is freed right after. GlobalSize may
    // exceed the size that was asked for, so the copy can be slightly longer than the image.
    clImage.Copie(GlobalLock(hImage), static_cast<DWORD>(GlobalSize(hImage)));
    GlobalUnlock(hImage);
    GlobalFree(hImage);
    return true;
}

bool CEditeurFenetreInterf::bListeDependancesFichier(const CXYString& sChemin, std::vector<CXYString>& tabFichiers)
{
    // In mobile mode the file is not read: the list comes back empty with true, so true does not
    // prove there that the file is readable. Otherwise an unreadable file gives false and leaves
    // tabFichiers alone.
    const CTReference<CObjetFenetre> clObjet = g_bModeMobile ? nullptr : pLitFichier(sChemin);
    if (!clObjet && !g_bModeMobile) return false;
    tabFichiers.clear();
    if (!clObjet) return true;
    PourChaqueFichier(*clObjet, [&](CEBase&, const stDEPMULTI& st) {
        const auto bMeme = [&](const CXYString& s) { return nCompareNomLogique(s, st.sValeur) == 0; };
        // A picture named in three languages is listed once, in the spelling met first.
        if (std::ranges::none_of(tabFichiers, bMeme)) tabFichiers.push_back(st.sValeur);
    });
    // Comes last, so that the variants are worked out from a list without repeats.
    AjouteVariantesDpiTableau(DPI_VARIANTES | DPI_EXISTANTES, tabFichiers);
    return true;
}

// ---- Copies ----------------------------------------------------------------------------------------------------

void CEditeurFenetreInterf::PrepareCopieObjet(CObjetFenetre& clObjet, const CXYString& sNom, bool bGardeSurcharges)
{
    // An empty sNom keeps the present name, and the object still gets a new identity.
    if (!sNom.bEstVide()) {
        clObjet.Renomme(sNom);
        clObjet.m_bRenommeSeul = false; // the name is its own, also where it was opened beside its original
    }
    clObjet.NouvelleIdentite(nullptr, bGardeSurcharges);
}

bool CEditeurFenetreInterf::bCopieFichier(const CXYString& sChemin, ICollecteurDeclaration* pclCollecteur,
                                          bool bGardeSurcharges)
{
    // The file at sChemin is itself opened for writing, given a new identity and saved; no second
    // path takes part.
    const CTReference<CObjetFenetre> clObjet = pOuvreObjet({}, sChemin, true);
    if (!clObjet) return false;
    clObjet->NouvelleIdentite(pclCollecteur, bGardeSurcharges);
    if (!bSauveObjet(*clObjet)) return false;
    // Declared only after the save, so the collector does not learn of an identity that was not
    // written.
    DeclareObjetHote(pclCollecteur, *clObjet);
    return true;
}

bool CEditeurFenetreInterf::ImporteFenetre(const CXYString& sRepertoireSource, const CXYString& sNom, int nEdition)
{
    constexpr int EDITION_BUREAU = 0, EDITION_MOBILE = 6;
    const CTReference<CObjetFenetre> clObjet = pOuvreObjet(sNom, sGetCheminProjet(sNom), true);
    if (!clObjet) return false;
    // An empty name means that the project has no template, and the window then keeps its look.
    if (const CNomEdition clGabarit = clGetGabaritProjet(); !clGabarit.sNom.bEstVide())
        AppliqueGabaritAnnulable(*clObjet, clGabarit.sAjouteSuffixeProduit(), 0, APPLIQUE_USUEL);
    CEFenetre& clElement = *clObjet->pGetFenetre();
    const CAny clVide(u"");
    // A mobile window brought to the desktop edition loses three values in its layouts, and a
    // desktop window brought to the mobile edition loses one. Where edition and platform agree,
    // nothing is cleared.
    if (nEdition == EDITION_BUREAU && clElement.bPlateformeMobile())
        for (const int nId : {PROP_IMAGE, PROP_ATTICONE, PROP_ATTIMAGEGRIP})
            clElement.bEcritPropTousAgencements(nId, clVide);
    if (nEdition == EDITION_MOBILE && !clElement.bPlateformeMobile())
        clElement.bEcritPropTousAgencements(PROP_ATTIMAGEPREVIEWWIDGET, clVide);
    // Comes after the clearing, because an emptied property names no file and so nothing is
    // fetched for it.
    RecupereFichiers(*clObjet, sRepertoireSource);
    return nSauveObjet(*clObjet);
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pImporteEntree(IKXGroup& clGroupe, int nEntree)
{
    // The window's name is that of the entry, without folder and extension: x\F1.ext gives F1. It
    // is then made unique, so an import does not clash with a window of that name.
    CCheminLong clNom(clGroupe.sGetNomEntree(nEntree));
    clNom.GardeNomSansExtension();
    CXYString sNom = clNom.pszGetTexte();
    RendNomFenetreUnique(sNom);
    CTReference<CObjetFenetre> clObjet = clFenetre(m_clManip.pCreeObjetDepuisBuffer(sNom));
    _CXErrorModule355 clErreur;
    // A result below zero is a failure; zero and above are accepted.
    if (!clObjet || clObjet->nLitPaquet(clGroupe, nEntree, clErreur) < 0) return nullptr;
    ColleDependancesFenetre(*clObjet, clGroupe, nEntree);
    clObjet->NouvelleIdentite(nullptr, true);
    clObjet->InitialiseApresCreation(ETAT_PROJET);
    clObjet->FixeModifie(true);
    // Opened last, once its files, identity and state are settled. A window that cannot be shown
    // counts as a failed import.
    return OuvreFenetreObjet(*clObjet) ? clObjet : nullptr;
}

bool CEditeurFenetreInterf::bImporteFenetres(IKXGroup& clGroupe)
{
    bool bImporte = false;
    for (int i = 0; i < clGroupe.nGetNbEntrees(); ++i) {
        // Other kinds of entries are skipped. The first window that fails ends the import with
        // false, while those before it stay open. A group without windows also gives false.
        if (clGroupe.nGetGenreEntree(i) != ENTREEGROUPE_FENETRE) continue;
        if (!pImporteEntree(clGroupe, i)) return false;
        bImporte = true;
    }
    return bImporte;
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::bDeposeDonneesOLE(COleDataObject& clDonnees)
{
    CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    // The data is read before a document is asked for, so data that holds no group gives null and
    // no window appears.
    const std::unique_ptr<IKXGroup> pclGroupe = pclModele ? pLitGroupe(clDonnees) : nullptr;
    auto* pclDoc = static_cast<CDocFenetre*>(pclGroupe ? pclModele->pCreeDocumentDepuisObjetHote(*pclGroupe) : nullptr);
    return CTReference<CObjetFenetre>(pclDoc ? pclDoc->pGetObjetFenetre() : nullptr);
}

// ---- Documents -------------------------------------------------------------------------------------------------

bool CEditeurFenetreInterf::CreeFenetre(const CXYString& sNom, int nOuverture, bool bEcriture)
{
    CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    if (!pclModele) return false;
    // A name forces OUVERTURE_NOM, so nOuverture counts only when sNom is empty.
    return sNom.bEstVide() ? pclModele->pOuvreDocument(nOuverture, nullptr, 0, true, bEcriture) != nullptr
                           : pclModele->pOuvreDocument(OUVERTURE_NOM, sNom, 0, true, bEcriture) != nullptr;
}

bool CEditeurFenetreInterf::OuvreFenetreObjet(CObjetFenetre& clObjet)
{
    // The opening goes by name, so an object of another manipulator is refused: here its name
    // could mean a different window.
    return clObjet.pGetManip() == &m_clManip && CreeFenetre(clObjet.sGetNom());
}

bool CEditeurFenetreInterf::CreeFenetreDepuisObjet(CObjetFenetre& clObjet, const CXYString& sChemin)
{
    // These are set before the opening, so the document meets an object that is already new,
    // modified and placed.
    clObjet.FixeChemin(sChemin);
    clObjet.FixeNouveau(true);
    clObjet.FixeModifie(true);
    if (!OuvreFenetreObjet(clObjet)) return false;
    // FALSE keeps the path out of the list of recent files.
    pGetDocument(clObjet)->SetPathName(sChemin, FALSE);
    return true;
}

bool CEditeurFenetreInterf::FermeDocumentObjet(CObjetFenetre& clObjet)
{
    CDocFenetre* pclDoc = pGetDocument(clObjet);
    if (!pclDoc) return false;
    // Without the flag, SaveModified would take an untouched new window as having nothing to save
    // and would not ask.
    if (clObjet.bEstNouveau()) pclDoc->SetModifiedFlag(TRUE);
    // False when the user cancels or the save fails; the window then stays open.
    if (!pclDoc->SaveModified()) return false;
    // The document may delete itself here, so pclDoc must not be used afterwards.
    pclDoc->OnCloseDocument();
    return true;
}

bool CEditeurFenetreInterf::bFenetreOuverte(const CXYString& sNom) { return pGetDocument(sNom) != nullptr; }

void CEditeurFenetreInterf::RendNomFenetreUnique(CXYString& sNom)
{
    // sNom is changed in place; without a window template it stays as given.
    if (const CDocFenTemplate* pclModele = pGetDocTemplateFenetre()) pclModele->sGetNomLogiqueUnique(sNom);
}

void CEditeurFenetreInterf::SauveEnvironnementCadre(IMagasinEnvironnement& clMagasin)
{
    // Frame settings do not depend on the window class, so the general template is enough and no
    // cast is made.
    if (CDocKXTemplate* pclModele = pGetDocTemplateParType(m_clManip.nGetType()))
        CEnvDoc(clMagasin, *pclModele).Sauve();
}

void CEditeurFenetreInterf::RestaureEnvironnementCadre(IMagasinEnvironnement& clMagasin)
{
    if (CDocKXTemplate* pclModele = pGetDocTemplateParType(m_clManip.nGetType()))
        CEnvDoc(clMagasin, *pclModele).Restaure();
}

// ---- Controls by their names -----------------------------------------------------------------------------------

void CEditeurFenetreInterf::SelectionneElementFenetreOuverte(const CXYString& sFenetre, CEBase* pclElement)
{
    // Acts on a shown window only; it does not open one for the sake of the selection.
    if (CVueFenetre* pclVue = pGetPremiereVue(pGetDocument(sFenetre)))
        pclVue->SelectionneElement(pclElement, SELECTION_REMPLACE);
}

// What else has a name in a window: a group of controls, which are selected, or a plane.
static bool bMontreGroupeOuPlan(CVueFenetre& clVue, const CXYString& sNom)
{
    if (sNom.bEstVide()) return false;
    // A group is tried first, so a plane of the same name is reached only when no group was
    // selected.
    if (bSelectionneGroupe(clVue, sNom)) return true;
    const CListePlansNommes clPlans = RemplitListePlansFenetre(*clVue.pGetObjetFenetre()->pGetFenetre());
    for (const stPLANNOMME& st : clPlans.tabGet())
        if (nCompareNomLogique(st.sNom, sNom) == 0) return clVue.FixePlan(st.nNumero, true), true;
    return false;
}

bool CEditeurFenetreInterf::bMontreChamp(const CXYString& sFenetre, const CXYString& sChemin, const CXYString& sChamp,
                                         bool bAjoute)
{
    const CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    if (!pclModele) return false;
    // The name is tried first, and the path only if that finds nothing. With both empty there is
    // no window and the answer is false.
    CDocumentObjetKX* pclOuvert = sFenetre.bEstVide() ? nullptr : pclModele->pActiveDocumentParNomLogique(sFenetre);
    if (!pclOuvert && !sChemin.bEstVide()) pclOuvert = pclModele->pActiveDocumentParChemin(sChemin);
    const auto* pclDoc = static_cast<CDocFenetre*>(pclOuvert);
    CVueFenetre* pclVue = pGetPremiereVue(pclDoc);
    if (!pclVue) return false;

    const CObjetFenetre& clObjet = *pclDoc->pGetObjetFenetre();
    // For the window FEN, "FEN.CH" sets bDansFenetre and leaves "CH" in sSuite; "GRP.CH" does not,
    // and is sought whole.
    const auto [sDebut, sSuite] = stDecoupeNom(sChamp);
    const bool bDansFenetre = nCompareNomLogique(sDebut, clObjet.sGetNom()) == 0;
    // The whole name is tried before the window's prefix is dropped, so a control that really
    // bears the dotted name wins.
    CEBase* pclElement = clObjet.pChercheElementParNom(sChamp);
    if (!pclElement && bDansFenetre && !sSuite.bEstVide()) pclElement = clObjet.pChercheElementParNom(sSuite);
    // Without a control, the name may be a group or a plane, which cannot be added to a selection.
    // The one case that goes on from here is the bare name of the window without bAjoute.
    if (!pclElement && (bAjoute || !bDansFenetre || !sSuite.bEstVide()))
        return !bAjoute && bMontreGroupeOuPlan(*pclVue, bDansFenetre ? sSuite : sChamp);
    // A control that the handle layer refuses to select gives false before selection and focus are
    // touched.
    if (pclElement && !pclVue->pGetCalquePoignee()->bSelectionnable(pclElement)) return false;
    if (pclElement) {
        // When adding to a selection the view is not moved, so what was already selected stays
        // where the user sees it.
        if (!bAjoute) pclVue->AssureVisible(pclElement);
        pclVue->SelectionneElement(pclElement, SELECTION_SEUL | (bAjoute ? SELECTION_AJOUTE : 0));
    } else if (!bAjoute) {
        pclVue->pGetCalquePoignee()->RafraichitEtatCommandes(); // the window alone
    }
    pclVue->SetFocus();
    return true;
}

bool CEditeurFenetreInterf::bMontreChampQualifie(const CXYString& sNomQualifie, bool bAjoute)
{
    // Without a dot the name serves twice: "FEN" asks for FEN in the window FEN, which
    // bMontreChamp takes as the window alone unless a control bears that name.
    const auto [sFenetre, sChamp] = stDecoupeNom(sNomQualifie);
    return bMontreChamp(sFenetre, {}, sChamp.bEstVide() ? sFenetre : sChamp, bAjoute);
}

// The control, or the window itself when it has no such control; null unless the project's window is loaded.
CEBase* CEditeurFenetreInterf::pChercheChampCharge(const CXYString& sFenetre, const CXYString& sChamp)
{
    // Looks among open objects and loads nothing. The result is a borrowed pointer into the
    // window, so a caller that runs a message loop must hold the object, as GlisseChampParNom
    // does.
    auto* pclObjet = static_cast<CObjetFenetre*>(m_clManip.pGetObjetOuvert(sFenetre));
    if (!pclObjet || !pclObjet->bAElementFenetre()) return nullptr;
    // A window of the same name that came from another file is not the project's, and is refused.
    if (!bMemeChemin(pclObjet->sGetNomElement(), sGetCheminProjet(sFenetre))) return nullptr;
    CEBase* pclChamp = pclObjet->pChercheElementParNom(sChamp);
    return pclChamp ? pclChamp : pclObjet->pGetFenetre();
}

void CEditeurFenetreInterf::GlisseChampParNom(const CXYString& sFenetre, const CXYString& sChamp)
{
    if (sGetCheminProjet(sFenetre).bEstVide()) return;
    CEBase* const pclChamp = pChercheChampCharge(sFenetre, sChamp);
    // A window that is not loaded offers no control to drag, so its qualified name, such as
    // "FEN.CH", is dragged as text.
    if (!pclChamp) return GlisseTexte(sChaineFormatee(u"%s.%s", sFenetre.sGetChaine(), sChamp.sGetChaine()));
    if (!pclChamp->bEstChamp()) return;

    const CTReference<CObjetFenetre> clObjet(pclChamp->pGetObjetFenetre()); // the control's document may close
    // The drag is anchored at the middle of the control: left 10 and right 50 give x = 30.
    const RECT rc = pclChamp->GetRect();
    const POINT ptMilieu = {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
    const CSourcePtr<COleChampDataSource> pclSource(
        new COleChampDataSource(clObjet.pclGet(), {&pclChamp, 1}, ptMilieu, true));
    CDocFenetre* pclDoc = pGetDocument(*clObjet);
    // A move deletes the original, so it is offered only if a document shows the window, the
    // object's rights pass the test and the document can be changed. Otherwise the drop can copy
    // or link.
    const bool bDeplace = pclDoc && bTesteEtatObjet(*clObjet) && pclDoc->bEstModifiable();
    if (pclDoc) pclDoc->FixeEtatGlisser(true, &ptMilieu, bDeplace);
    // Messages are handled during the drag, so the document may close and the control may be
    // deleted before this returns. The code below looks both up again before using them.
    const DROPEFFECT dwEffet =
        pclSource->DoDragDrop(DROPEFFECT_COPY | DROPEFFECT_LINK | (bDeplace ? DROPEFFECT_MOVE : 0));
    const bool bPresent = clObjet->bContientElement(pclChamp);
    if (bPresent) pclSource->TermineGlisser(!(dwEffet & DROPEFFECT_LINK));
    // The document is searched for anew; if it is still there, the drag state set before the drop
    // has to be taken back.
    if (!(pclDoc = pGetDocument(*clObjet))) return;
    pclDoc->FixeEtatGlisser(false, nullptr, true);
    if (dwEffet & DROPEFFECT_LINK) pclDoc->SetModifiedFlag();
    // Tests for a move exactly, and for a control that is still present. The deletion runs as a
    // command of the document, like a cut made by the user.
    if (dwEffet == DROPEFFECT_MOVE && bPresent)
        pclDoc->bExecuteFoncUtil(std::make_unique<CSuppChamp>(*pclChamp, SUPPRESSION_COUPE), pGetPremiereVue(pclDoc));
}

// In the window that the user works in, the menu is that of the view; else a short one.
void CEditeurFenetreInterf::MenuContextuelChamp(const CXYString& sFenetre, const CXYString& sChamp, POINT ptEcran)
{
    constexpr UINT MENU_VUE = 2599, ID_EDITE = 33599;
    constexpr int SOUSMENU_FERMEE = 7;
    if (sGetCheminProjet(sFenetre).bEstVide()) return;
    CEBase* pclChamp = pChercheChampCharge(sFenetre, sChamp);
    // pChercheChampCharge gives the window for an unknown control, and that gets no menu. Null,
    // for a window that is not loaded, goes on to the short menu.
    if (pclChamp && pclChamp->pCastCEFenetre()) return;
    CDocFenetre* pclDoc = pclChamp ? pGetDocument(sFenetre) : nullptr;
    // The view counts only if its document is the active one. A view found here also implies a
    // control, on which the block below relies.
    CVueFenetre* pclVue = pclDoc && pclDoc->bEstDocumentActif() ? pGetPremiereVue(pclDoc) : nullptr;
    CWnd* pclMaitre = pclVue ? pclVue->GetParentFrame() : AfxGetMainWnd();
    int nSousMenu = SOUSMENU_FERMEE;
    if (pclVue) {
        // The menu's commands go to the view, so the control under the menu must be its selection.
        if (pclChamp->bEstChamp()) pclVue->SelectionneElement(pclChamp, SELECTION_REMPLACE);
        const RECT rc = pclChamp->GetRect();
        nSousMenu = pclChamp->nGetMenuContextuel({rc.left, rc.top});
    }

    CMenu clMenus;
    CMenu* pclMenu = pclMaitre && clMenus.LoadMenu(MENU_VUE) ? clMenus.GetSubMenu(nSousMenu) : nullptr;
    if (!pclMenu) return;
    pclMenu->SetDefaultItem(ID_DESCRIPTION);
    // TPM_RETURNCMD returns the chosen command instead of sending it, and 0 when the menu is
    // dismissed. The submenu belongs to clMenus, which must live until then.
    const UINT nCommande = pclMenu->TrackPopupMenu(TPM_RETURNCMD | TPM_RIGHTBUTTON, ptEcran.x, ptEcran.y, pclMaitre);
    // With a view, the frame handles the command as if it came from its own menu. Without one,
    // just the two commands below have an effect.
    if (nCommande && pclVue)
        pclMaitre->SendMessage(WM_COMMAND, nCommande);
    else if (nCommande == ID_EDITE)
        CreeFenetre(sFenetre);
    else if (nCommande == ID_CODE)
        OuvreCode(m_clManip.nGetType(), sFenetre, sChamp);
}

std::vector<IEditeurFenetre::stOPTIONSELECTEUR>
CEditeurFenetreInterf::ListeOptionsSelecteur(const CXYString& sNomQualifie, bool bValeurs)
{
    // The control and its options belong to the window, so it is held until they have been read.
    const CTReference<CObjetFenetre> clObjet = pOuvreObjet(stDecoupeNom(sNomQualifie).first, {});
    const CEBase* pclChamp = pGetElementQualifie(clObjet.pclGet(), sNomQualifie);
    if (!pclChamp || pclChamp->nGetTypeElement() != TYPE_SELECTEUR) return {};
    // Values are read if the caller asks for them or the control's own property does; otherwise
    // the second text of each option stays empty.
    bValeurs = bValeurs || pclChamp->nLitProp(PROP_ATTVALEURPAROPTION);
    std::vector<stOPTIONSELECTEUR> tabOptions;
    // The loop ends at the first index that has no child.
    for (int i = 0; const CEBase* pclOption = pclChamp->pGetEnfantBase(i); ++i)
        tabOptions.push_back(
            {pclOption->sLitProp(PROP_LIBELLE), bValeurs ? pclOption->sLitProp(PROP_VALEURRENVOYEE) : CXYString()});
    return tabOptions;
}

// ---- As the host sees every editor -----------------------------------------------------------------------------

IEdModuleTarget* CEditeurFenetreInterf::pGetModuleTarget() { return g_pclEditFenetre; }
IEdDocTemplateObjet* CEditeurFenetreInterf::pGetDocTemplateObjet()
{
    return pGetDocTemplateParType(m_clManip.nGetType());
}

int CEditeurFenetreInterf::nGetTypeObjet(int nLequel)
{
    // 0 asks for the window type and 1 for the matching file type; other numbers get 0.
    return nLequel == 0 ? m_clManip.nGetType() : nLequel == 1 ? nTypeFichierDeType(m_clManip.nGetType()) : 0;
}

IEdObjet* CEditeurFenetreInterf::pOuvreObjetParInfo(const STInfoExplorateur& stInfo, int nOptions)
{
    constexpr int AVEC_CONTENU = 1;
    // Kinds are compared, not types, so another window type of the same kind is accepted.
    if (nGenreDeType(static_cast<int>(stInfo.dwType)) != nGenreDeType(m_clManip.nGetType())) return nullptr;
    CTReference<CObjetFenetre> clObjet = clFenetre(m_clManip.pOuvreObjetParNom(
        stInfo.pszNom, stInfo.pszNomPhysique, false, 0, nullptr, nullptr, stInfo.pclProjet));
    // Without this bit the object is returned as it was opened, and its window element may not be
    // loaded yet.
    if (nOptions & AVEC_CONTENU) clObjet = pCharge(std::move(clObjet), stInfo.pszNomPhysique);
    // The reference goes over to the caller, who has to release it. The same holds for the other
    // functions here that end in pclDetache.
    return clObjet.pclDetache();
}

IEdObjet* CEditeurFenetreInterf::pCreeObjetDepuisSerialisation(CKXBuffer& clOctets, CXError& clErreur)
{
    CTReference<CObjetFenetre> clObjet = pCreeObjetProjet({}, clOctets);
    // The bytes are read through m_clManip, so the reason for a failure is found there. On success
    // clErreur is left alone.
    if (!clObjet) clErreur.Copie(m_clManip.GetErreur());
    return clObjet.pclDetache();
}

void CEditeurFenetreInterf::MarqueObjet(IEdObjet& clObjet, IServiceCodeHote* pclService)
{
    // Objects that are not windows are ignored, and code is declared only once its object has
    // opened with this service.
    if (auto* pclFenetre = dynamic_cast<CObjetFenetre*>(&clObjet);
        pclFenetre && pclFenetre->pOuvreObjetCode(pclService))
        pclFenetre->DeclareCode();
}

int CEditeurFenetreInterf::nInfoTypeDefaut(int nType) { return nInfoTypeChamp(nType, INFOTYPE_CONNU); }

IEdObjet* CEditeurFenetreInterf::pChargeObjetFichier(const CXYString& sChemin)
{
    // Reads the bytes into a free object, unlike pOuvreObjetFichier, which opens the file through
    // the manipulator.
    return pLitFichier(sChemin).pclDetache();
}

IEdObjet* CEditeurFenetreInterf::pOuvreObjetFichier(const CXYString& sChemin, bool bLectureSeule)
{
    return pOuvreObjet({}, sChemin, !bLectureSeule).pclDetache();
}

IEdObjet* CEditeurFenetreInterf::pImporteFichierFenetre(const CXYString& sChemin)
{
    const CDocFenetre* pclDoc = pOuvreCopie(sChemin);
    if (!pclDoc) return nullptr;
    // The document goes on using the object; this reference gives the caller a hold of its own on
    // it.
    CTReference<CObjetFenetre> clObjet(pclDoc->pGetObjetFenetre());
    clObjet->bRechoisitPlateforme();
    return clObjet.pclDetache();
}

bool CEditeurFenetreInterf::nCopieFichierObjet(const CXYString& sChemin, const CXYString& sDestination,
                                               bool bPlateformeProjet)
{
    const CTReference<CObjetFenetre> clObjet = pLitFichier(sChemin);
    if (!clObjet) return false;
    clObjet->pGetFenetre()->nFixeDrapeaux(1);
    if (bPlateformeProjet) {
        // The project is set before the platform is chosen again, so that the choice can follow
        // it.
        clObjet->FixeProjet(pGetProjetCourant());
        clObjet->bRechoisitPlateforme();
    }
    return clObjet->bEcritCopie(sDestination);
}

bool CEditeurFenetreInterf::nSauveObjet(IEdObjet& clObjet)
{
    auto* pclFenetre = dynamic_cast<CObjetFenetre*>(&clObjet);
    if (!pclFenetre || !bSauveObjet(*pclFenetre)) return false;
    // The explorer is told only after a successful save. An object that is not a window has
    // already given false above.
    DeclareObjetHote(pGetExplorateur(), *pclFenetre);
    return true;
}

bool CEditeurFenetreInterf::ReenregistreObjetParNom(const STInfoExplorateur& stInfo)
{
    const CTReference<CObjetFenetre> clObjet = pOuvreObjet(stInfo.pszNom, stInfo.pszNomPhysique, true);
    if (!clObjet) return false;
    // Up to date means a conforming form and a low word of the version read that equals
    // VERSION_EDITION. Such a window is not written again, and the answer is still true.
    const bool bAJour = clObjet->bFormeConforme() && LOWORD(clObjet->dwGetVersionLue()) == VERSION_EDITION;
    return bAJour || bSauveObjet(*clObjet);
}

CTReference<IContextePourDeplacementObjet>
CEditeurFenetreInterf::pCreeContexteDeplacement(const CXYString& sSource, const CXYString& sDestination)
{
    CTReference<IContextePourDeplacementObjet> clContexte(new CContextPourDeplacementFenetre(*this));
    clContexte->FixeSource(sSource);
    clContexte->FixeDestination(sDestination);
    return clContexte;
}

CTReference<IContextePourDeplacementObjet>
CEditeurFenetreInterf::pCreeContexteDeplacementObjet(IEdObjet& clObjet, const CXYString& sDestination)
{
    auto* pclFenetre = dynamic_cast<CObjetFenetre*>(&clObjet);
    // One class serves several window types, so the type is compared as well as the class.
    if (!pclFenetre || pclFenetre->nGetType() != m_clManip.nGetType()) return nullptr;
    CTReference<IContextePourDeplacementObjet> clContexte(new CContextPourDeplacementFenetre(*this, pclFenetre));
    clContexte->FixeSource(pclFenetre->sGetCheminFichier());
    clContexte->FixeDestination(sDestination);
    return clContexte;
}

bool CEditeurFenetreInterf::AdapteLanguesObjet(const CXYString& sNom, std::span<const int> tabLangues)
{
    // An empty list would take away all languages, so it is refused, like a window outside the
    // project.
    const bool bPossible = !tabLangues.empty() && !sGetCheminProjet(sNom).bEstVide();
    const CTReference<CObjetFenetre> clObjet = bPossible ? pOuvreObjet(sNom, {}, true) : nullptr;
    if (!clObjet) return false;
    bool bChange = false;
    // Adds first, then leaves a layout that is to go, then removes. With layouts 1 and 2, 2 shown
    // and {1, 3} wanted: 3 is added, 1 is selected because 2 is not wanted, and 2 is removed.
    for (const int nLangue : tabLangues) bChange |= clObjet->bAjouteLangue(nLangue);
    if (!std::ranges::count(tabLangues, clObjet->pGetFenetre()->nGetAgencementCourant()))
        clObjet->SelectionneLangueTous(tabLangues.front());
    for (const int nLangue : tabGetLangues(*clObjet))
        if (!std::ranges::count(tabLangues, nLangue)) bChange |= clObjet->bSupprimeLangue(nLangue);
    // A window that needed no change is not saved and counts as a success.
    return !bChange || nSauveObjet(*clObjet);
}

bool CEditeurFenetreInterf::bMontreUtilisationsDependance(const CXYString& sNom, const CXYString& sFichier)
{
    if (sNom.bEstVide() || sFichier.bEstVide() || !CreeFenetre(sNom)) return false;
    CDocFenetre* pclDoc = pGetDocument(sNom);
    CVueFenetre* pclVue = pGetPremiereVue(pclDoc);
    // Without a view nothing can be selected, but an open document is still reported as success.
    if (!pclVue) return pclDoc != nullptr;
    CElementSelectionArrayEx tabElements;
    int nLangue = 0; // a language in which the file is used: the one shown, if possible
    bool bFenetre = false;
    PourChaqueFichier(*pclDoc->pGetObjetFenetre(), [&](CEBase& clElement, const stDEPMULTI& st) {
        // A file matches by the value as stored, or by the path that this value gives from the
        // document's folder.
        if (nCompareNomLogique(st.sValeur, sFichier) != 0 &&
            !bMemeChemin(sCheminDepuisGarde(st.sValeur, sGetRepertoire(pclDoc->GetPathName())), sFichier))
            return;
        // Keeps the first language met until the current one turns up. With 3 shown and uses in 5,
        // 3 and 7, nLangue goes 5, 3, 3.
        if (!nLangue || st.nLangue == pclDoc->nGetLangueCourante()) nLangue = st.nLangue;
        // An edit control has files of its own, and those of its calendar, which it writes by a function.
        CEBase* pclLie = st.pfnApplique ? pGetElementLieSaisie(clElement) : nullptr;
        // The window cannot be selected along with its controls, so its use is kept as a flag,
        // which matters only if no control uses the file.
        if (!clElement.pCastCEFenetre())
            tabElements.Add(pclLie ? pclLie : &clElement);
        else
            bFenetre = true;
    });
    // A control that uses the file in two languages has been added twice.
    tabElements.SupprimeDoublons();
    if (nLangue) pclDoc->FixeLangueCourante(nLangue);
    if (tabElements.GetSize() == 0) {
        if (bFenetre) pclVue->pGetCalquePoignee()->RafraichitEtatCommandes(); // the window alone
        return true;
    }
    // The plane shown is the first one of the first control; controls on other planes are selected
    // all the same.
    if (const auto tabPlans = tabLitPlans(static_cast<const CEBase*>(tabElements[0])->LitPropValeur(PROP_PLAN));
        !tabPlans.empty())
        pclVue->FixePlan(tabPlans.front(), true);
    if (tabElements.GetSize() == 1) pclVue->AssureVisible(tabElements[0]);
    pclVue->bModifieSelection(tabElements, SELECTION_LISTE | SELECTION_SEUL);
    return true;
}

IDiffObjetManager* CEditeurFenetreInterf::pCreeDiff(const CXYString& sNom, const CXYString& sChemin, DWORD dwOptions)
{
    // A given path wins over the project's. With neither, the name may belong to a window that has
    // no file yet, which is then taken from its document.
    const CXYString sFichier = sChemin.bEstVide() ? sGetCheminProjet(sNom) : sChemin;
    // A file is read through pOuvreSurDisque when DIFF_DISQUE is set. Otherwise it is opened the
    // usual way, for writing unless DIFF_LECTURESEULE is set.
    CTReference<CObjetFenetre> clObjet;
    if (const CDocFenetre* pclNouvelle = sFichier.bEstVide() ? pGetDocument(sNom) : nullptr)
        clObjet = CTReference(pclNouvelle->pGetObjetFenetre());
    else if (!sFichier.bEstVide())
        clObjet = dwOptions & DIFF_DISQUE ? pCharge(clFenetre(m_clManip.pOuvreSurDisque(sFichier)), sFichier)
                                          : pOuvreObjet({}, sFichier, !(dwOptions & DIFF_LECTURESEULE));
    if (!clObjet) return nullptr;
    return CTReference(new CDiffFenetreEx(*clObjet, pGetDocTemplateFenetre())).pclDetache();
}

IManipPropEd* CEditeurFenetreInterf::pGetManipPropriete() { return clCreeCompte<CManipPropEd>().pclDetache(); }

// Opening type and duration, then those of closing.
int CEditeurFenetreInterf::nOuvreParamAnimation(CEBase& clFenetre, std::span<int, 4> tabValeurs, HWND hParent,
                                                bool bOuverture, bool bDeLaFenetre)
{
    // In the order of tabValeurs: 0 and 1 for opening, 2 and 3 for closing. The loop below pairs
    // them by index.
    constexpr std::array PROPRIETES = {PROP_ATTANIMFENTYPEOPEN, PROP_ATTANIMFENDUREEOPEN, PROP_ATTANIMFENTYPECLOSE,
                                       PROP_ATTANIMFENDUREECLOSE};
    CEFenetre* pclFenetre = clFenetre.pCastCEFenetre();
    if (!pclFenetre || !pclFenetre->pGetObjet()) return DIALOGUE_ANNULE;
    std::array<int, 4> tab;
    for (std::size_t i = 0; i < tab.size(); ++i)
        tab[i] = bDeLaFenetre ? pclFenetre->nLitProp(PROPRIETES[i]) : tabValeurs[i];
    CFParamAnimationFenetre clDialogue(*pclFenetre->pGetObjet(), {{{tab[0], tab[1]}, {tab[2], tab[3]}}},
                                       hParent ? hParent : hGetDernierePopupActive(), bOuverture);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return DIALOGUE_ANNULE;
    const auto& [stOuverture, stFermeture] = clDialogue.tabGetAnimations();
    // The choice goes into tabValeurs even when the start values came from the window, whose
    // properties are not written here. A cancelled dialog leaves tabValeurs as it was.
    std::ranges::copy(std::array{stOuverture.nType, stOuverture.nDuree, stFermeture.nType, stFermeture.nDuree},
                      tabValeurs.begin());
    return DIALOGUE_VALIDE;
}

void CEditeurFenetreInterf::AppliqueParamAnimation(std::span<const int, 4> tabValeurs, CXYString& sOuverture,
                                                   CXYString& sFermeture)
{
    // {2, 300, 0, 0} describes an opening of type 2 lasting 300 and a closing of type 0 lasting 0.
    sOuverture = sDecritAnimationFenetre(tabValeurs[0], tabValeurs[1]);
    sFermeture = sDecritAnimationFenetre(tabValeurs[2], tabValeurs[3]);
}

std::unique_ptr<CIFOngletBaseDoNothing> CEditeurFenetreInterf::pCreeOngletSansAction()
{
    return std::make_unique<CIFOngletBaseDoNothing>();
}

namespace {
// The settings of a project as its host keeps them.
CAny clLitReglages(const CKXBuffer& clReglages)
{
    CAny clValeur;
    clValeur.FixeBuffer(clReglages.pGetDonnees(), static_cast<int>(clReglages.nGetTailleActuelle()));
    return clValeur;
}

void EcritReglages(CKXBuffer& clReglages, const CAny& clValeur)
{
    CXYBuffer clOctets;
    clValeur.nLitBinaire(&clOctets);
    // Replaces the whole content, so the value must hold the complete settings and not just what
    // changed.
    clReglages.Remplace(clOctets.pGetDonnees(), clOctets.nGetLongueur());
}
} // namespace

IFIComboPopupChainetteExterne* CEditeurFenetreInterf::pCreeComboPopupChainetteExterne(const CXYString& sFenetreInterne,
                                                                                      IKXDialChamp* pclParent)
{
    return new CFIComboPopupChainetteExterne(sFenetreInterne, pclParent);
}

std::unique_ptr<stANIMATIONSPROJET> CEditeurFenetreInterf::pCreeObjetAnimationsProjet(const CKXBuffer& clReglages)
{
    return std::make_unique<stANIMATIONSPROJET>(clLitReglages(clReglages));
}

// The animations of the events of controls.
bool CEditeurFenetreInterf::bOuvreAnimationsProjet(CKXBuffer& clReglages, HWND hParent)
{
    // Kept to compare with the result: a dialog validated without a change gives false and leaves
    // the bytes alone.
    const stANIMATIONSPROJET stAvant(clLitReglages(clReglages));
    auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, pGetVueActive());
    // Without a window in the active view, the dialog is opened for the desktop.
    const bool bMobile = pclVue && pclVue->pGetElementCourant()->bPlateformeMobile();
    CFAnimationChampPRJ clDialogue(stAvant, bMobile ? CIBLEANIM_MOBILE : CIBLEANIM_BUREAU,
                                   hParent ? hParent : hGetDernierePopupActive());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE || clDialogue.stGetReglages() == stAvant) return false;
    EcritReglages(clReglages, clDialogue.stGetReglages().clGetReglages());
    return true;
}

bool CEditeurFenetreInterf::NormaliseAnimationsProjet(CKXBuffer& clReglages, bool bActives)
{
    stANIMATIONSPROJET st(clLitReglages(clReglages));
    // The other settings survive because they are decoded first and written back together. The
    // bytes are rewritten even if bActives was already so.
    st.bActives = bActives;
    EcritReglages(clReglages, st.clGetReglages());
    return true;
}

bool CEditeurFenetreInterf::bOuvreFonctionnalitesProjet(CKXBuffer& clReglages, HWND hParent)
{
    const CReglagesFAA clAvant(clLitReglages(clReglages));
    CFFAAProjet clDialogue(clAvant, hParent ? hParent : hGetDernierePopupActive());
    // As with the animations, true means that clReglages now holds other settings.
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE || clDialogue.clGetReglages() == clAvant) return false;
    EcritReglages(clReglages, clDialogue.clGetReglages().clGetValeur());
    return true;
}

// True when the user changed them.
bool CEditeurFenetreInterf::OuvreOptionsEditionAExec(DWORD& dwOptions, HWND hParent)
{
    CFEditionAExec clDialogue(static_cast<int>(dwOptions), true, hParent ? hParent : hGetDernierePopupActive());
    // exchange stores the new rights and returns the old, so one expression saves and compares: 3
    // kept at 3 gives false, 3 changed to 5 gives true. When cancelled, dwOptions is not touched.
    return clDialogue.nOuvreModal() == DIALOGUE_VALIDE &&
           std::exchange(dwOptions, static_cast<DWORD>(clDialogue.nGetDroits())) !=
               static_cast<DWORD>(clDialogue.nGetDroits());
}

// A control that belongs to no window, as its live object writes itself. 0, and nothing changes, when the user gives up
// or the bytes are none.
int CEditeurFenetreInterf::nDecritChampSerialise(int& nType, CKXBuffer& clOctets, HWND hParent)
try {
    const auto clVivant = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(nType));
    if (!clVivant) return 0;
    // Empty bytes describe a control with its starting values. Otherwise the reading begins at
    // position 0, wherever the caller left the buffer.
    if (clOctets.nGetTaille() > 0) {
        clOctets.Deplace(0);
        clVivant->Lit(clOctets);
    }
    // The element works on the live object and the tab on the element. Declared in this order they
    // are destroyed in reverse, so neither outlives what it uses.
    const std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(nType, nullptr, clVivant.pclGet(), false));
    const std::unique_ptr<CFOngletBase> pclOnglet =
        pclElement ? pCreeOnglet({nullptr, *pclElement, hParent ? hParent : hGetDernierePopupActive()}) : nullptr;
    if (!pclOnglet || pclOnglet->nOuvreModal() != DIALOGUE_VALIDE || !pclOnglet->bAppliqueModifications()) return 0;
    // Emptied only now that the changes have been applied, so each earlier exit leaves the
    // caller's bytes whole.
    clOctets.Vide();
    clVivant->Ecrit(clOctets);
    // Taken from the element, as it may differ from the type that was passed in.
    nType = pclElement->nGetTypeElement();
    return DIALOGUE_VALIDE;
} catch (const CErreurLectureBuffer&) {
    return 0;
}
