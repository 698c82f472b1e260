/*
 * Carries a change to the analysis, such as a new name, another type or a deletion, through the
 * database, the queries and the windows that use it. Changes to the database go through
 * bChangeBase, which tries them first to learn what else they alter, and then through bRepercute,
 * which asks the user, checks the files, makes the change and updates the windows. Changes to a
 * query go straight to bRepercute. SuitRenommagesAnalyse is the other way in: there the database
 * already has the new names, and only what refers to them has to follow, without a question.
 */
#include "platform/host/analysis/analysis_changes.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/open_documents.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/ui/progress_gauge.h"
#include "binding/model/analysis_modification.h"
#include "binding/model/item_control_types.h"
#include "binding/model/item_defaults.h"
#include "elements/base/shared_element_base.h"
#include "elements/properties/mask_catalogue.h"
#include "module/interface/analysis_synchronisation.h"
#include "module/interface/window_editor.h"
#include "module/services/resource_strings.h"
#include "objects/window/kept_queries.h"
#include "objects/window/pending_input.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/analysis_texts.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/analysis/queries_service.h"
#include "platform/host/analysis/query_renaming.h"
#include "platform/host/analysis/query_texts.h"
#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/interface/project/element_uses.h"
#include "platform/host/interface/project/queries.h"
#include "platform/host/interface/tools/element_references.h"
#include "platform/host/project/files_return.h"
#include "platform/host/project/source_repository.h"
#include "platform/mfc/frame.h"
#include "view/document/template_renaming.h"

#include <algorithm>
#include <map>
#include <tuple>
#include <utility>

namespace {
using CPtrModif = CTReference<CModificationAnalyse>;
using FCHANGE = std::function<bool(CAnalyseSqlite&, CXYString& sErreur, const CAnalyseSqlite::CEssai& fEssai)>;

CProjetHote* pGetProjet(CApplicationHote& clHote) { return clHote.clGetEnvironnement().pGetProjetCourant(); }

CAnalyseSqlite* pGetAnalyse(CApplicationHote& clHote)
{
    CProjetHote* pclProjet = pGetProjet(clHote);
    return pclProjet ? pclProjet->pGetAnalyseSqlite() : nullptr;
}

void Signale(CApplicationHote& clHote, const CXYString& sErreur)
{
    _CXErrorModule355 clErreur;
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sErreur);
    clHote.AfficheErreur(clErreur);
}

// "No" is the default button, so a hasty Enter changes nothing.
bool bConfirme(const std::u16string& sQuestion)
{
    return AfxMessageBox(sQuestion.c_str(), MB_YESNO | MB_DEFBUTTON2 | MB_ICONQUESTION) == IDYES;
}

// The windows that are to follow a change.
void CollecteFichiers(CSynModification& clModif, std::vector<CXYString>& tabChemins)
{
    // A node without an action isn't collected, but those below it are still visited. Each path is
    // taken once.
    if (clModif.nGetAction() != ACTIONSYN_AUCUNE && !clModif.pszGetChemin().bEstVide() &&
        std::ranges::count(tabChemins, clModif.pszGetChemin()) == 0)
        tabChemins.push_back(clModif.pszGetChemin());
    for (int i = 0; auto* pcl = static_cast<CSynModification*>(clModif.pGetModification(i)); ++i)
        CollecteFichiers(*pcl, tabChemins);
}

// A file that nobody may write, or a window that somebody else has open.
bool bFige(const CXYString& sChemin)
{
    DWORD dwAttributs = 0;
    // A file whose attributes can't be read, say because it doesn't exist, doesn't count as
    // frozen.
    return (nLitAttributsFichier(&dwAttributs, sChemin, nullptr) && (dwAttributs & FILE_ATTRIBUTE_READONLY)) ||
           std::ranges::any_of(tabGetDocumentsOuverts(), [&](CDocument* pcl) {
               auto* pclDoc = dynamic_cast<CDocumentObjetKX*>(pcl);
               return pclDoc && bMemeChemin(pclDoc->GetPathName(), sChemin) && pclDoc->bOuvertEnLectureSeule();
           });
}

// Asks, changes, then takes the change to the windows. While one of them, or one of these files, can't follow, nothing
// changes: it would go on naming what is gone.
bool bRepercute(CApplicationHote& clHote, const std::vector<CPtrModif>& tabModifs, const std::function<bool()>& fChange,
                std::vector<CXYString> tabFichiers = {})
{
    // The first modification decides for the whole list, which therefore must not be empty and
    // must begin with the change that was asked for.
    const bool bInfos = tabModifs.front()->eGetGenre() == CModificationAnalyse::INFOSPARTAGEES;
    // Shared descriptions are the exception, since the change comes from them; bDecritAnalyse
    // closes them itself beforehand.
    if (!bInfos && !bFermeToutesDescriptions()) return false;
    const auto clListe = clCreeCompte<CListeSynModification>();
    for (const CPtrModif& cl : tabModifs) clListe->Ajoute(cl);
    const CDepotSources* pclDepot = clHote.clGetEnvironnement().pGetDepot();
    // Noted before anything is taken from the repository or opened, so that RendSuivis can tell at
    // the end what was in use already.
    std::vector<CXYString> tabAvant = pclDepot ? pclDepot->tabGetExtraits() : std::vector<CXYString>();
    for (const CDocument* pcl : tabGetDocumentsOuverts()) // in open documents the user can still undo what followed
        tabAvant.emplace_back(pcl->GetPathName().GetString());
    int nNonEnregistrees = 0;
    {
        // Lives only in this block: it is gone before the names in the code are followed up below.
        CSynchronisationAnalyse clSynchronisation(*clListe);
        const HWND hParent = clHote.m_pMainWnd ? clHote.m_pMainWnd->m_hWnd : nullptr;
        // Who shares the description of a control sees that control already.
        const bool bEvident = bInfos && !tabModifs.front()->pGetModification(1);
        if (clSynchronisation.bConcerne() && !bEvident && !clSynchronisation.bDemande(hParent)) return false;
        if (!bInfos)
            for (int i = 0; CSynModification* pcl = clListe->pGetModification(i); ++i)
                CollecteFichiers(*pcl, tabFichiers);
        if (bool bRecharge = false;
            !tabFichiers.empty() && !clHote.clGetEnvironnement().bAutoriseModification(tabFichiers, 0, bRecharge))
            return false;
        // Comes after the authorisation and before the change, so a file that still can't be
        // written stops everything while the database is untouched.
        if (const auto it = std::ranges::find_if(tabFichiers, bFige); it != tabFichiers.end()) {
            Signale(clHote, sTexteHote(TEXTEANALYSE_FIGE, pGetNomFichier(*it)).c_str());
            return false;
        }
        // The turning point: each refusal comes before this or from it. What fails afterwards is
        // only counted and reported, as the change has been made.
        if (!fChange()) return false;
        nNonEnregistrees = clSynchronisation.nApplique();
    }
    // Takes a new name into the code. The files that come back weren't saved; those known already
    // aren't counted again, and new ones join the list, so that a second renaming doesn't count
    // them twice.
    const auto SuitCode = [&](const CModificationAnalyse& cl) {
        if (pclDepot) pclDepot->NoteRenommageAnalyse(cl.sGetAncien(), cl.sGetNouveau());
        for (const CXYString& s : PropageNomAnalyse(cl.sGetAncien(), cl.sGetNouveau())) {
            if (std::ranges::any_of(tabFichiers, [&](const CXYString& sVu) { return bMemeChemin(sVu, s); })) continue;
            tabFichiers.push_back(s);
            ++nNonEnregistrees;
        }
    };
    // Only a renaming gives the code another name to use.
    for (const CPtrModif& cl : tabModifs)
        if (cl->eGetGenre() == CModificationAnalyse::RENOMMAGE) SuitCode(*cl);
    if (nNonEnregistrees) Signale(clHote, sTexteHote(TEXTEANALYSE_NONENREGISTREES, nNonEnregistrees).c_str());
    if (pclDepot) RendSuivis(*pclDepot, tabAvant);
    MontreDonneesChangees(clHote);
    return true;
}

// A query of the project, in a file of its own, or one that a window keeps.
struct stREQUETE
{
    // The path is empty for a query that a window keeps.
    CXYString sNom, sChemin;
    std::string sSql, sNouveau{}; // empty: it reads as before
    // What the function of this name gave before the change, 1 or 2.
    int nLisible = 0;
};

// 0: it can't be read; 1: but for a name in double quotes, which is taken for a text.
int nLisible(CBaseSqlite& clBase, const std::string& sSql)
{
    int n = 0;
    // Strict first, then with such texts accepted, and the base is left that way. Where client has
    // no item nmo, SELECT "nmo" FROM client fails the first time and passes the second, which
    // gives 1. So a query that drops from 2 to 1 has lost an item, although it still runs.
    for (const bool bTextes : {false, true}) {
        bool bEcrit;
        clBase.AccepteTextesCites(bTextes);
        n += clBase.clPrepareLecture(sSql, bEcrit).bPrete();
    }
    return n;
}

// Queries that can be read.
std::vector<stREQUETE> tabGetRequetes(CApplicationHote& clHote, CProjetHote& clProjet)
{
    std::vector<stREQUETE> tab;
    // The first query of a name wins. Open documents are gone through before the project's files,
    // so what is on the screen counts rather than what was last saved.
    const auto Collecte = [&](CObjetFenetre& clObjet) {
        TransmetAuxRequetesIntegrees(clObjet, [&](IPartieNommee& cl) {
            if (!std::ranges::count(tab, cl.sGetNom(), &stREQUETE::sNom))
                tab.push_back({cl.sGetNom(), {}, s8Bits(sGetSqlRequete(cl).sGetChaine())});
        });
    };
    for (CDocument* pcl : tabGetDocumentsOuverts()) // also those that were never saved
        if (auto* pclDoc = dynamic_cast<CDocumentObjetKX*>(pcl))
            if (auto* pclObjet = dynamic_cast<CObjetFenetre*>(pclDoc->pGetObjet())) Collecte(*pclObjet);
    const auto tabElements = clProjet.tabGetElements(0);
    CJaugeTardive clJauge(clProjet.sGetNom(), tabElements.size());
    for (const CXYString& sNom : tabElements) {
        clJauge.Avance(sNom);
        const int nType = clProjet.nGetTypeElement(sNom);
        stREQUETE st{sNom, clProjet.sGetCheminElement(sNom), {}};
        if (nType == TYPEELEMENT_REQUETE && bLitFichierEntier(st.sChemin, st.sSql)) tab.push_back(std::move(st));
        // Elements of a type that has no window editor have no queries to collect.
        IEditeurFenetre* pclEditeur = clHote.clGetModules().pGetEditeurFenetre(nType);
        if (const auto clObjet = pclEditeur ? pclEditeur->pOuvreObjet(sNom, {}) : nullptr) Collecte(*clObjet);
    }
    const auto pclBase = clProjet.pGetAnalyseSqlite()->pGetBase();
    // Queries that were broken before are dropped here, so the change isn't blamed for them. For
    // the others the degree is kept, to be compared after the trial.
    std::erase_if(tab, [&](stREQUETE& st) { return (st.nLisible = nLisible(*pclBase, st.sSql)) == 0; });
    return tab;
}

// What views and queries give, by their paths.
using CDescriptions = std::map<std::u16string, stDescriptionRubrique>;
// The keys have the form "source.item". Should a view and a query give the same path, the query,
// which comes later, replaces the view.
CDescriptions tabDecrit(CAnalyseSqlite& clAnalyse, const std::vector<stREQUETE>& tabRequetes)
{
    CDescriptions tab;
    const auto Decrit = [&](const CXYString& sNom, IFichierGenerique& clSource) {
        for (WORD i = 0; i < clSource.nGetNbRubriques(); ++i) {
            const auto cl = clSource.pGetRubrique(i);
            tab[sChaineFormatee(u"%s.%s", sNom, cl->sGetNom()).sGetChaine()] = RemplitDepuisRubrique(*cl);
        }
    };
    for (WORD i = 0; i < clAnalyse.nGetNbVues(); ++i) Decrit(clAnalyse.pGetVue(i)->sGetNom(), *clAnalyse.pGetVue(i));
    for (const stREQUETE& st : tabRequetes)
        Decrit(st.sNom, *clCreeCompte<CRequeteDonnees>(clAnalyse.pGetBase(), CTReference<IAnalyseGenerique>(&clAnalyse),
                                                       s8Bits(st.sNom.sGetChaine()), st.sSql));
    return tab;
}

// Items of queries have another type when an item that they read gets one.
void AjouteTypesChanges(const CDescriptions& tabAvant, const CDescriptions& tabApres, std::vector<CPtrModif>& tab)
{
    // Only these five count as the type; another caption or mask makes no difference.
    const auto stType = [](const stDescriptionRubrique& st) {
        return std::tie(st.nType, st.nGenreMemo, st.nTaille, st.nEntiers, st.nDecimales);
    };
    // An item that is on one side only has been added or removed, which isn't a change of type.
    for (const auto& [sChemin, st] : tabApres)
        if (const auto it = tabAvant.find(sChemin); it != tabAvant.end() && stType(it->second) != stType(st))
            tab.push_back(clCreeCompte<CModificationAnalyse>(CModificationAnalyse::MODIFICATION, sChemin.c_str(),
                                                             sChemin.c_str(), it->second, st));
}

// A key on several items that has no name of its own is called after them.
void AjouteClesRenommees(CAnalyseSqlite& clAnalyse, const CModificationAnalyse& clModif, std::vector<CPtrModif>& tab)
{
    CXYString sFichier, sAncien, sNouveau;
    // "client.nom" gives the file client and the item nom. A path without a point is the file
    // itself, and its new name changes no key.
    if (!clModif.sGetAncien().bChamp(0, u".", sFichier) || !clModif.sGetAncien().bChamp(1, u".", sAncien)) return;
    const auto clFichier = clAnalyse.pGetFichier(sFichier);
    if (!clFichier || !clModif.sGetNouveau().bChamp(1, u".", sNouveau)) return;
    for (WORD i = 0; i < clFichier->nGetNbRubriques(); ++i) {
        const auto clCle = clFichier->pGetRubrique(i);
        // Puts together the name that the key would have before and after. A key on nom and ville
        // that is called nom_ville becomes nom2_ville when nom becomes nom2; one with any other
        // name keeps it. Where nothing is renamed both are equal, as they are, being empty, for an
        // item without components.
        std::u16string sAvant, sApres;
        for (const WORD n : clCle->tabGetComposantes()) {
            const CXYString sNom = clFichier->pGetRubrique(n)->sGetNom();
            const char16_t* pszLien = sAvant.empty() ? u"" : u"_";
            sAvant.append(pszLien).append(sNom.sGetChaine());
            sApres.append(pszLien).append((bMemeNom(sNom, sAncien) ? sNouveau : sNom).sGetChaine());
        }
        if (sAvant != sApres && clCle->sGetNom() == sAvant.c_str())
            tab.push_back(pCreeRenommageColonne(sFichier, sAvant.c_str(), sApres.c_str()));
    }
}

// Calls fChange twice: first with Essaie, which looks at the database as changed, then with an
// empty function to make the change for good. In between lie the questions to the user, so a "no"
// leaves everything as it was.
bool bChangeBase(CApplicationHote& clHote, const CXYString& sChemin, const CPtrModif& clModif, const FCHANGE& fChange)
{
    CAnalyseSqlite* pclAnalyse = pGetAnalyse(clHote);
    CXYString sErreur;
    // No text means that the user himself said no, and he needs no message.
    const auto Echoue = [&] {
        if (!sErreur.bEstVide()) Signale(clHote, sErreur);
        return false;
    };
    sErreur = pclAnalyse ? pclAnalyse->sGetErreur() : CXYString(sTexteHote(TEXTEANALYSE_INCONNU, sChemin).c_str());
    if (!sErreur.bEstVide()) return Echoue(); // another program may have locked the database, too
    const bool bRenomme = clModif->eGetGenre() == CModificationAnalyse::RENOMMAGE,
               bType = clModif->eGetGenre() == CModificationAnalyse::MODIFICATION;
    std::vector<stREQUETE> tabRequetes;
    // Shared descriptions can't break a query, which saves opening every window of the project.
    if (clModif->eGetGenre() != CModificationAnalyse::INFOSPARTAGEES)
        tabRequetes = tabGetRequetes(clHote, *pGetProjet(clHote));
    // Has to be taken before the trial, with which it is compared.
    const CDescriptions tabAvant = bType ? tabDecrit(*pclAnalyse, tabRequetes) : CDescriptions();
    // The change that was asked for stays first, as bRepercute goes by it.
    std::vector<CPtrModif> tabModifs{clModif};
    if (bRenomme) AjouteClesRenommees(*pclAnalyse, *clModif, tabModifs);
    // Gives the new text of a query, empty when it has nothing to change. With bSuites, columns
    // whose names change along with it are added as renamings of their own, so that windows bound
    // to the query follow as well.
    const auto sRenomme = [&](const CXYString& sSource, const std::string& sSql, bool bSuites) {
        const stREQUETERENOMMEE st =
            stRenommeDansRequete(*pclAnalyse, sSql, clModif->sGetAncien(), clModif->sGetNouveau());
        for (const auto& [sAncien, sNouveau] : st.tabColonnes)
            if (bSuites) tabModifs.push_back(pCreeRenommageColonne(sSource, sAncien, sNouveau));
        return st.sSql;
    };
    std::vector<CXYString> tabRecrites;
    for (stREQUETE& st : tabRequetes) {
        const bool bFichier = !st.sChemin.bEstVide(); // windows see to their own
        if (bRenomme) st.sNouveau = sRenomme(st.sNom, st.sSql, bFichier);
        // Only files that will be written are handed to bRepercute, which needs permission for
        // them.
        if (bFichier && !st.sNouveau.empty()) tabRecrites.push_back(st.sChemin);
    }
    for (int i = 0; bRenomme && i < pclAnalyse->nGetNbVues(); ++i) { // the database itself rewrites these
        const CXYString sVue = pclAnalyse->pGetVue(i)->sGetNom();
        // The text that comes back isn't used; the call is for the columns. If a view v shows
        // client.nom under its own name, "v.nom" gets the new name as well.
        sRenomme(sVue, "SELECT * FROM " + sNomCite(s8Bits(sVue.sGetChaine())), true);
    }

    std::u16string sPerdues;
    const auto Essaie = [&](CBaseSqlite& clBase) {
        // Each query is read in its new text if it has one. Fewer ways of reading it than before
        // means that it is lost.
        for (const stREQUETE& st : tabRequetes)
            if (nLisible(clBase, st.sNouveau.empty() ? st.sSql : st.sNouveau) < st.nLisible)
                sPerdues.append(sPerdues.empty() ? u"" : u", ").append(st.sNom.sGetChaine());
        const std::shared_ptr<CBaseSqlite> pclBase(std::shared_ptr<void>(), &clBase); // which goes on without us
        // Reads the database in its changed state through an analysis of its own. Items of views
        // and queries whose type is now another one join tabModifs, after the change itself.
        if (bType)
            AjouteTypesChanges(tabAvant, tabDecrit(*clCreeCompte<CAnalyseSqlite>(pclBase), tabRequetes), tabModifs);
    };
    if (!fChange(*pclAnalyse, sErreur, Essaie)) return Echoue();
    // Asked once the trial is over, so no trial is pending while the user thinks.
    if (!sPerdues.empty() && !bConfirme(sTexteHote(TEXTEANALYSE_REQUETESPERDUES, sChemin, sPerdues.c_str())))
        return false;
    return bRepercute(
        clHote, tabModifs,
        [&] {
            if (!fChange(*pclAnalyse, sErreur, {})) return Echoue();
            // The database comes first: if it refuses, no query has been rewritten. A file that
            // can't be written is reported and the others go on, since the database has changed by
            // then.
            for (const stREQUETE& st : tabRequetes) {
                OnStack<CXError> clErreur;
                if (!st.sChemin.bEstVide() && !st.sNouveau.empty() &&
                    !bEcritFichierEntier(st.sChemin, st.sNouveau, &clErreur))
                    clHote.AfficheErreur(clErreur);
            }
            return true;
        },
        std::move(tabRecrites));
}

// "file.item" with another last name
CXYString sAvecNom(const CXYString& sChemin, const CXYString& sNom)
{
    const std::u16string s = sChemin.sGetChaine();
    // "client.nom" with prenom gives "client.prenom"; a path without a point is replaced as a
    // whole.
    const std::size_t n = s.find(u'.');
    return CXYString(((n == s.npos ? std::u16string() : s.substr(0, n + 1)) + sNom.sGetChaine()).c_str());
}
} // namespace

bool bEstRequete(CApplicationHote& clHote, const CXYString& sChemin)
{
    CProjetHote* pclProjet = pGetProjet(clHote);
    return pclProjet && pclProjet->nGetTypeElement(sChemin) == TYPEELEMENT_REQUETE;
}

// Compares the columns that the two texts give, and takes what became of them to the windows.
// fEcrit saves the query, and is called only when nothing depends on the difference or the user
// has agreed.
bool bChangeRequete(CApplicationHote& clHote, const CXYString& sRequete, const std::string& sAvant,
                    const std::string& sApres, const std::function<bool()>& fEcrit)
{
    // The columns of the answer, with what they are made of.
    using CColonnes = std::vector<std::pair<CXYString, std::string>>;
    // A text that can't be read gives no columns.
    const auto tabLit = [&](const std::string& sSql) {
        CXYString sErreur;
        const auto cl = pCreeRequeteDonnees(*pGetProjet(clHote), sRequete, sXYStringDepuisUTF8(sSql.c_str()), sErreur);
        CColonnes tab(cl ? cl->nGetNbRubriques() : 0);
        const auto tabListes = tabGetColonnes(sSql);
        // With a star the text lists fewer columns than the answer has: SELECT * has one entry,
        // but the answer may have five columns. What each is made of then stays empty.
        const bool bEtoile = tabListes.empty() || tabListes.back().size() != tab.size();
        for (std::size_t i = 0; i < tab.size(); ++i) {
            tab[i].first = cl->pGetRubrique(static_cast<WORD>(i))->sGetNom();
            for (const stMOT& st : bEtoile ? std::vector<stMOT>() : tabListes.back()[i].tabMots)
                tab[i].second += st.sTexte + ' ';
        }
        return tab;
    };
    const auto bDans = [](const CColonnes& tab, const CXYString& sNom) {
        return std::ranges::any_of(tab, [&](const auto& colonne) { return bMemeNom(colonne.first, sNom); });
    };
    const CColonnes tabAvant = tabLit(sAvant), tabApres = tabLit(sApres);
    std::vector<CPtrModif> tabModifs;
    for (const auto& [sNom, sCalcul] : tabAvant) {
        if (bDans(tabApres, sNom)) continue;
        // A column that is gone counts as renamed if a new one is made of the same words: prix *
        // qte AS total, then AS montant. The other name must not have been there before, and a
        // column whose words aren't known is never matched; it counts as deleted.
        const auto it = std::ranges::find_if(tabApres, [&](const auto& colonne) {
            return !sCalcul.empty() && colonne.second == sCalcul && !bDans(tabAvant, colonne.first);
        });
        tabModifs.push_back(it != tabApres.end()
                                ? pCreeRenommageColonne(sRequete, sNom, it->first)
                                : clCreeCompte<CModificationAnalyse>(
                                      CModificationAnalyse::SUPPRESSION,
                                      sChaineFormatee(u"%s.%s", sRequete.sGetChaine(), sNom.sGetChaine()),
                                      CXYString()));
    }
    CAnalyseSqlite& clAnalyse = *pGetProjet(clHote)->pGetAnalyseSqlite();
    // Columns that kept their names may still have another type.
    AjouteTypesChanges(tabDecrit(clAnalyse, {{sRequete, {}, sAvant}}), tabDecrit(clAnalyse, {{sRequete, {}, sApres}}),
                       tabModifs);
    if (tabModifs.empty()) return fEcrit();
    ActualiseElements(clHote);
    return bRepercute(clHote, tabModifs, fEcrit);
}

void MontreDonneesChangees(CApplicationHote& clHote)
{
    constexpr int DONNEES_CHANGEES = 7;
    // Modules that aren't loaded have nothing to show and are passed over.
    for (const auto& pclModule : clHote.clGetModules().tabGetModules())
        if (pclModule->pGetModule()) pclModule->pGetModule()->NotifieModule(DONNEES_CHANGEES, 1, nullptr);
}

namespace {
// The query's file has the new name, too, by which others know it. A query that was taken out of the project, and whose
// file stayed there, gives way.
bool bRenommeRequete(CApplicationHote& clHote, const CXYString& sNom, const CXYString& sNouveau)
{
    CEnvironnementHote& clEnvironnement = clHote.clGetEnvironnement();
    CProjetHote& clProjet = *pGetProjet(clHote);
    const CXYString sAvant = clProjet.sGetCheminElement(sNom);
    CCheminLong clCible(sAvant);
    // Same folder and same extension as before, only another name.
    clCible.ChangeNomFichier(sChaineFormatee(u"%s%s", sNouveau.sGetChaine(), pGetExtension(sAvant)));
    const CXYString sCible = clCible.pszGetTexte();
    // If the file has the wanted name already, its being there is no obstacle.
    const bool bAutre = !bMemeChemin(sCible, sAvant), bOccupe = bAutre && bFichierExiste(sCible);
    CAnalyseSqlite* pclAnalyse = clProjet.pGetAnalyseSqlite();
    std::string sSql;
    // Tells whether the file in the way is a query that was left behind: it belongs to no element
    // of the project, and the database can read it. Any other file is kept, and the renaming
    // refused.
    const auto bLaissee = [&] {
        return clProjet.sGetElementDuFichier(sCible).bEstVide() && pclAnalyse && pclAnalyse->bValide() &&
               bLitFichierEntier(sCible, sSql) && nLisible(*pclAnalyse->pGetBase(), sSql);
    };
    if (bOccupe && !bLaissee()) {
        Signale(clHote, sTexteHote(TEXTEANALYSE_PRIS, pGetNomFichier(sCible)).c_str());
        return false;
    }
    bool bRecharge = false;
    if (!clEnvironnement.bAutoriseModification({&sAvant, 1}, 0, bRecharge)) return false; // the user knows why
    // Deleted only once it has been put aside.
    if (bOccupe && bMetDeCote(clProjet.sGetRepertoire(), sCible)) bSupprimeFichierForce(sCible, nullptr);
    OnStack<CXError> clErreur;
    if (!bRenommeFichier(sCible, sAvant, &clErreur)) {
        clHote.AfficheErreur(clErreur);
        return false;
    }
    // The project follows after the file, so a failure above leaves its entry right. The name goes
    // first, because the path is then set under the new one.
    clProjet.bRenommeElement(sNom, sNouveau);
    clProjet.bFixeCheminElement(sNouveau, sCible);
    if (bAutre) {
        clEnvironnement.Ajoute(sCible);
        clEnvironnement.FichierRenomme(sAvant, sCible);
    }
    return true;
}
} // namespace

bool bRenommeAnalyse(CApplicationHote& clHote, const CXYString& sChemin, const CXYString& sNouveau)
{
    ActualiseElements(clHote);
    const auto clModif =
        clCreeCompte<CModificationAnalyse>(CModificationAnalyse::RENOMMAGE, sChemin, sAvecNom(sChemin, sNouveau));
    const bool bRequete = bEstRequete(clHote, sChemin);
    // Bindings don't tell a file from a query.
    const auto bPris = [&] {
        if (!bRequete) return sNomLiaison(sChemin) == sChemin && bEstRequete(clHote, sNouveau);
        CProjetHote& clProjet = *pGetProjet(clHote);
        CAnalyseSqlite* pclAnalyse = clProjet.pGetAnalyseSqlite();
        // A query must not be called like a file of the analysis or another element. Its own name,
        // as bMemeNom compares them, is no clash.
        return (pclAnalyse && pclAnalyse->bFichierExiste(sNouveau)) ||
               (clProjet.nGetTypeElement(sNouveau) && !bMemeNom(sChemin, sNouveau));
    };
    // The form of the name is checked here for queries alone; for files and items it is left to
    // bRenomme, whose text bChangeBase shows.
    const UINT nRefus = bRequete && !bNomAnalysePossible(sNouveau.sGetChaine()) ? UINT{TEXTEANALYSE_NOM}
                        : bPris()                                               ? UINT{TEXTEANALYSE_PRIS}
                                                                                : 0;
    if (nRefus) {
        Signale(clHote, sTexteHote(nRefus, sNouveau).c_str());
        return false;
    }
    // The database doesn't know the project's queries, so there is nothing to try out there.
    if (bRequete) return bRepercute(clHote, {clModif}, [&] { return bRenommeRequete(clHote, sChemin, sNouveau); });
    return bChangeBase(clHote, sChemin, clModif,
                       [&](CAnalyseSqlite& cl, CXYString& sErreur, const CAnalyseSqlite::CEssai& fEssai) {
                           return cl.bRenomme(sChemin, sNouveau, sErreur, fEssai);
                       });
}

namespace {
// Takes a renaming that the database already has to windows, code and queries. It asks nothing,
// and what can't be changed is passed over.
void SuitRenommage(CApplicationHote& clHote, const CXYString& sAncien, const CXYString& sNouveau)
{
    const auto clListe = clCreeCompte<CListeSynModification>();
    const auto clModif = clCreeCompte<CModificationAnalyse>(CModificationAnalyse::RENOMMAGE, sAncien, sNouveau);
    clListe->Ajoute(clModif);
    const std::u16string sChemin = sAncien.sGetChaine();
    // Without a point, find gives npos, and adding 1 makes that 0: the whole name is kept.
    const CXYString sNom = sChemin.substr(sChemin.find(u'.') + 1).c_str();
    auto* pclUtilisations = nAppelleApplicationHote<IUtilisationsHote>(SERVICE_UTILISATIONS);
    // Without the service that knows the uses, the name has to be taken as used somewhere.
    const bool bNomme = !pclUtilisations || pGetProjet(clHote)->nGetTypeElement(sNom) ||
                        !pclUtilisations->tabGetUtilisateurs(sNom).empty();
    {
        CSynchronisationAnalyse clSynchronisation(*clListe, !bNomme); // a project may have thousands
        CEnvironnementHote& clEnvironnement = clHote.clGetEnvironnement();
        // Has to come before the files are collected: without an action they aren't in the list
        // for which permission is asked.
        for (int i = 0; auto* pcl = static_cast<CSynModification*>(clModif->pGetModification(i)); ++i)
            if (const CXYString& s = pcl->pszGetChemin(); !s.bEstVide() && !clEnvironnement.bPeutExtraire(s))
                pcl->ChoisitAction(ACTIONSYN_AUCUNE); // the file is left to whoever has it
        std::vector<CXYString> tabFichiers;
        CollecteFichiers(*clModif, tabFichiers);
        bool bRecharge = false;
        // A refusal leaves the windows alone; the code and the queries below still follow.
        if (tabFichiers.empty() || clEnvironnement.bAutoriseModification(tabFichiers, 0, bRecharge))
            clSynchronisation.nApplique();
    }
    PropageNomAnalyse(sAncien, sNouveau, false);
    CProjetHote& clProjet = *pGetProjet(clHote);
    for (const CXYString& sRequete : clProjet.tabGetElements(TYPEELEMENT_REQUETE)) {
        const CXYString sFichier = clProjet.sGetCheminElement(sRequete);
        std::string sSql;
        if (!bLitFichierEntier(sFichier, sSql) || !clHote.clGetEnvironnement().bPeutExtraire(sFichier)) continue;
        const stREQUETERENOMMEE st = stRenommeDansRequete(*clProjet.pGetAnalyseSqlite(), sSql, sAncien, sNouveau);
        // An empty text means that the query doesn't use the name. If the file can't be written,
        // its columns keep their names too, so nothing that depends on them may be followed.
        if (bool bRecharge = false; st.sSql.empty() ||
                                    !clHote.clGetEnvironnement().bAutoriseModification({&sFichier, 1}, 0, bRecharge) ||
                                    !bEcritFichierEntier(sFichier, st.sSql, nullptr))
            continue;
        // The calls below look at this query and have to find its new text.
        clProjet.pGetAnalyseSqlite()->RelitRequetes();
        // A column that takes its name from the item is renamed with it, and so concerns others in
        // turn: when client.nom becomes client.nom2, "q.nom" may become "q.nom2" for the windows
        // and queries that read q.
        for (const auto& [sAvant, sApres] : st.tabColonnes) {
            const auto clColonne = pCreeRenommageColonne(sRequete, sAvant, sApres);
            SuitRenommage(clHote, clColonne->sGetAncien(), clColonne->sGetNouveau());
        }
    }
}
} // namespace

void SuitRenommagesAnalyse(CApplicationHote& clHote, std::span<const std::pair<CXYString, CXYString>> tab)
{
    CProjetHote* pclProjet = pGetProjet(clHote);
    CAnalyseSqlite* pclAnalyse = tab.empty() || !pclProjet ? nullptr : pclProjet->pGetAnalyseSqlite();
    if (!pclAnalyse || !pclAnalyse->bValide()) return;
    auto* pclRequetes = nAppelleApplicationHote<IServiceRequetesHote>(SERVICE_REQUETES);
    // Tells whether a path leads somewhere now: to a file, a view or an item of the database, or
    // else to a query of the project or one of its columns.
    const auto bLa = [&](const std::u16string& sChemin) {
        // Without a point this is the length, so that the part before it is the whole path.
        const std::size_t nPoint = std::min(sChemin.find(u'.'), sChemin.size());
        std::string sFichier, sRubrique;
        bool bVue;
        if (pclAnalyse->bSepare(sChemin.c_str(), sFichier, sRubrique, bVue)) return true;
        const auto cl = pclRequetes ? pclRequetes->pGetRequete(sChemin.substr(0, nPoint).c_str()) : nullptr;
        return cl && (nPoint == sChemin.size() || cl->pGetRubrique(sChemin.substr(nPoint + 1).c_str()));
    };
    for (std::size_t i = 0; i < tab.size(); ++i) {
        std::u16string sPlace = tab[i].second.sGetChaine(); // today
        // Takes the place through the later renamings of the list. If client.nom became
        // client.nom2 and then client became acheteur, it is now acheteur.nom2. The points added
        // at the end keep client from matching clients.nom.
        for (const auto& [sAncien, sNouveau] : tab.subspan(i + 1))
            if (const std::u16string s = sAncien.sGetChaine(); (sPlace + u".").starts_with(s + u"."))
                sPlace.replace(0, s.size(), sNouveau.sGetChaine());
        // Another item may have the former name by now, and who has a database of his own renames there himself.
        if (bLa(tab[i].first.sGetChaine()) || !bLa(sPlace)) continue;
        // Only the last name is taken from today's place: client.nom becomes client.nom2 here,
        // although the file is called acheteur by now. The file's own renaming has its entry
        // further on and is followed in its turn.
        SuitRenommage(clHote, tab[i].first, sAvecNom(tab[i].first, sPlace.substr(sPlace.find(u'.') + 1).c_str()));
    }
}

bool bSupprimeAnalyse(CApplicationHote& clHote, const CXYString& sChemin)
{
    ActualiseElements(clHote);
    const auto clModif = clCreeCompte<CModificationAnalyse>(CModificationAnalyse::SUPPRESSION, sChemin, CXYString());
    if (bEstRequete(clHote, sChemin)) // the query's file stays
        return bRepercute(clHote, {clModif}, [&] {
            OnStack<CXError> clErreur;
            // A refusal is shown here, as bRepercute just stops when the change fails.
            const bool bRetire = clHote.clGetEnvironnement().bRetireElement(sChemin, clErreur);
            if (!bRetire) clHote.AfficheErreur(clErreur);
            return bRetire;
        });
    return bChangeBase(clHote, sChemin, clModif,
                       [&](CAnalyseSqlite& cl, CXYString& sErreur, const CAnalyseSqlite::CEssai& fEssai) {
                           return cl.bSupprime(sChemin, sErreur, fEssai);
                       });
}

namespace {
// Gives an empty description when there is no analysis, when the path has no item, or when the
// item isn't found.
stDescriptionRubrique stDecrit(CApplicationHote& clHote, const CXYString& sRubrique)
{
    CXYString sFichier, sItem;
    CProjetHote* pclProjet = pGetProjet(clHote);
    CAnalyseSqlite* pclAnalyse = pclProjet ? pclProjet->pGetAnalyseSqlite() : nullptr;
    if (!pclAnalyse || !sRubrique.bChamp(0, u".", sFichier) || !sRubrique.bChamp(1, u".", sItem)) return {};
    const auto clFichier = pclAnalyse->pGetFichier(sFichier);
    const auto cl = clFichier ? clFichier->pGetRubrique(sItem) : nullptr;
    return cl ? RemplitDepuisRubrique(*cl) : stDescriptionRubrique();
}
} // namespace

bool bChangeTypeAnalyse(CApplicationHote& clHote, const CXYString& sRubrique, const CXYString& sType)
{
    ActualiseElements(clHote);
    const stDescriptionRubrique stAvant = stDecrit(clHote, sRubrique);
    const stRUBRIQUESOURCE stType = stRubriqueColonne({}, s8Bits(sType.sGetChaine()));
    // Everything else about the item stays; the five parts replaced are those by which
    // AjouteTypesChanges compares types.
    stDescriptionRubrique stApres = stAvant;
    stApres.nType = stType.nType;
    stApres.nGenreMemo = stType.nGenreMemo;
    stApres.nTaille = stType.nTaille;
    stApres.nEntiers = stType.nEntiers;
    stApres.nDecimales = stType.nDecimales;
    return bChangeBase(
        clHote, sRubrique,
        clCreeCompte<CModificationAnalyse>(CModificationAnalyse::MODIFICATION, sRubrique, sRubrique, stAvant, stApres),
        [&](CAnalyseSqlite& cl, CXYString& sErreur, const CAnalyseSqlite::CEssai& fEssai) {
            CXYString sAbime;
            // Asks about values that would be spoilt during the trial alone; the second call,
            // without fEssai, doesn't ask again. A "no" leaves sErreur empty, so bChangeBase ends
            // without a message.
            return cl.bChangeType(sRubrique, sType, sErreur, fEssai, &sAbime) &&
                   (!fEssai || sAbime.bEstVide() ||
                    bConfirme(sTexteHote(TEXTEANALYSE_ABIME, sRubrique, sAbime.sGetChaine())));
        });
}

// Gives 0 when the mask suits the type of the item, else the number of the text that says why not.
UINT nRefusMasqueAnalyse(CApplicationHote& clHote, const CXYString& sRubrique, const CXYString& sMasque)
{
    int nTaille;
    return nRefusMasque(nGetCategorieType(stDecrit(clHote, sRubrique).nType, nTaille), sMasque.sGetChaine());
}

bool bDecritAnalyse(CApplicationHote& clHote, const CXYString& sChemin, CAnalyseSqlite::eTEXTE eTexte,
                    const CXYString& sTexte)
{
    if (const UINT nRefus = eTexte == CAnalyseSqlite::eTEXTE::MASQUE ? nRefusMasqueAnalyse(clHote, sChemin, sTexte) : 0)
        return Signale(clHote, sTexteRessource(nRefus)), false;
    // Before clAvant is read, as an open description may still hold changes.
    if (!bFermeToutesDescriptions()) return false;
    ActualiseElements(clHote);
    const CDescriptionPartagee clAvant(pGetAnalyse(clHote), sChemin);
    return bChangeBase(clHote, sChemin, clCreeCompte<CModificationAnalyse>(sChemin, clAvant),
                       [&](CAnalyseSqlite& cl, CXYString& sErreur, const CAnalyseSqlite::CEssai& fEssai) {
                           return cl.bDecrit(sChemin, eTexte, sTexte, sErreur, fEssai);
                       });
}

// Lets the user edit the control that the analysis proposes for an item. A project with an
// analysis has to be open, and it needs at least one language.
void DecritChampAnalyse(CApplicationHote& clHote, IRubriqueGenerique& clRubrique)
{
    CProjetHote& clProjet = *pGetProjet(clHote);
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    const auto pclFiche = clHote.clGetEnvironnement().pOuvreFiche(*clProjet.pGetAnalyseSqlite(), clRubrique);
    if (!pclEditeur || !pclFiche) return;
    CListeLangue clLangues;
    for (const int nLangue : clProjet.tabGetLangues()) clLangues.nAjouteLangue(nLangue);
    // An item without a stored control starts from the default one for its type.
    if (!pclFiche->bLit())
        pclEditeur->bCreeChampMultilingueSource(*pclFiche, nTypeChampDefaut(clRubrique),
                                                RemplitDepuisRubrique(clRubrique), {}, clLangues);
    // The caption can be changed in the analysis alone.
    const CXYString sLibelle = clRubrique.sGetLibelle();
    // Stays empty if the control has no caption yet; the loop below replaces it by the one found.
    IDescriptionChamp::stTEXTE stLibelle{.nCode = CODETEXTE_LIBELLE, .clTextes = {}};
    for (const auto& st : pclFiche->tabGetTextes())
        if (st.nCode == CODETEXTE_LIBELLE) stLibelle = st;
    // Compared in the first language only. If the analysis has another caption there, it replaces
    // those of all languages, translations included; an empty one changes nothing.
    if (const int nLangue = clProjet.tabGetLangues().front();
        !sLibelle.bEstVide() && !(sLibelle == CXYString(stLibelle.clTextes.sGetTexteLangueRepli(nLangue))))
    {
        for (const int n : clProjet.tabGetLangues()) stLibelle.clTextes.AjouteLangue(n, sLibelle);
        pclFiche->FixeTextes(stLibelle);
    }
    // Nothing above is kept unless the user confirms.
    if (pclEditeur->bEditeChampSource(*pclFiche, {.bInfosPartagees = true}, {}, clLangues)) pclFiche->bEnregistre();
}

void RepercuteInfosPartagees(CApplicationHote& clHote)
{
    // These changes have been saved already, so the function that should make them only agrees.
    // Each goes by itself: refusing one doesn't keep the next from the windows.
    for (const auto& [sRubrique, clAvant] : clHote.clGetEnvironnement().tabPrendChangees())
        bRepercute(clHote, {clCreeCompte<CModificationAnalyse>(sRubrique, clAvant)}, [] { return true; });
}
