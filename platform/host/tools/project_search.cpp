/*
 * Looks for a text in the elements of the current project, in what their search clients submit, in
 * code and in the SQL of queries, and replaces it on request. Demande runs the dialogue, then
 * Cherche fills m_tabTrouves, where a find holds an action that opens it and, if it can be
 * changed, one that replaces it. MontreTextes lists the finds, with actions that lead back to
 * nRemplace. That method takes the files, searches again, writes, closes and searches once more,
 * so ranges from an old list are not applied. Between two searches a find is recognised by its
 * sCle.
 */
#include "platform/host/tools/project_search.h"

#include "base/errors/error_records.h"
#include "base/host/editor_interface.h"
#include "base/text/text_helpers.h"
#include "base/ui/progress_gauge.h"
#include "module/interface/templates_for_host.h"
#include "module/interface/window_editor.h"
#include "objects/window/edited_document.h"
#include "objects/window/kept_queries.h"
#include "objects/window/pending_input.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/analysis/query_renaming.h"
#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/project/files_return.h"
#include "platform/host/project/project.h"
#include "platform/host/tools/code_change.h"
#include "platform/host/tools/tool_texts.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <set>

namespace {
// Decides both where a whole word ends and whether the character after an & is a letter to
// underline.
bool bDansMot(char16_t c) { return iswalnum(c) || c == u'_'; }

// Null when no open document has that name; COuvertes relies on this to tell open windows from
// those changed through their files.
CDocumentObjetKX* pGetDocumentOuvert(const std::u16string& sNom)
{
    return pChercheDocument([&](CObjetKX& cl) { return cl.sGetNom() == CXYString(sNom.c_str()); });
}

// Replaces the code of one event of one part. ChercheCode gives the same window object to all the
// finds of a window, so all changes must be made before the first Ferme, which may save the
// object.
class CRemplaceCode final : public CImplAddRefRelease<IActionOnRemplacer>
{
public:
    CRemplaceCode(const CTReference<CObjetFenetre>& clObjet, const CXYString& sPartie, int nEvenement)
        : m_clObjet(clObjet), m_sPartie(sPartie), m_nEvenement(nEvenement)
    {
    }
    // The range is cut out of the code as it is now, not as it was when found, so st must still
    // fit that code. nFin is the place after the last character replaced.
    bool bRemplacePlage(stPLAGETEXTE st, const CXYString& sPar) override
    {
        CXYString s;
        if (!m_clObjet->pGetObjetCode()->bGetCode(m_sPartie, m_nEvenement, s)) return false;
        std::u16string sTexte = s.sGetChaine();
        sTexte.replace(st.nDebut, st.nFin - st.nDebut, sPar.sGetChaine());
        return bRemplaceTout(sTexte.c_str());
    }
    bool bRemplaceTout(const CXYString& sTexte) override
    {
        ICodeObjet& clCode = *m_clObjet->pGetObjetCode();
        // Without an open document nobody else will save the change: the mark is what makes Ferme
        // write the object.
        if (!pGetDocumentDuCode(clCode)) m_clObjet->FixeModifie(true);
        return bChangeCode(clCode, m_sPartie, m_nEvenement, sTexte);
    }
    void Ouvre(bool) override {}
    bool Ferme() override
    {
        // An open document is left for the user to save, and an unmodified object needs no
        // writing; both count as success. Otherwise the result is that of the save, and false when
        // there is no window editor.
        IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
        return pGetDocumentDuCode(*m_clObjet->pGetObjetCode()) || !m_clObjet->bGetModifie() ||
               (pclEditeur && pclEditeur->bSauveObjet(*m_clObjet));
    }

private:
    // The counted reference keeps the window object alive after ChercheCode has returned, for as
    // long as the find is in a list.
    const CTReference<CObjetFenetre> m_clObjet;
    const CXYString m_sPartie;
    const int m_nEvenement;
};

struct stDIALOGUE
{
    // This refers to the m_stOptions of the search, so what Recoit reads from the fields is kept
    // for the next time the dialogue opens.
    CRechercheProjet::stOPTIONS& st;
    enum
    {
        Annule,
        Cherche,
        Remplace
    } eAction = Annule;
};

// The name must be that of a field in the window being run: the cast to a reference throws
// std::bad_cast for anything of another kind.
CChampDialogue& clChamp(const char16_t* pszNom)
{
    return dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().clGetFenetreCourante().pclChercheIci(pszNom));
}
bool bCoche(const char16_t* pszNom) { return nEntier32De(clChamp(pszNom).clLit(VALEUR_CHAMP, 0)) != 0; }

// The executor calls this for the events of the dialogue, with the stDIALOGUE of Demande as
// cookie. Creation fills the fields from the options, RET and TOUT read them back, and ESC closes
// without reading.
void Recoit(void* pCookie, const char16_t* pszEvenement)
{
    auto& stDialogue = *static_cast<stDIALOGUE*>(pCookie);
    CRechercheProjet::stOPTIONS& st = stDialogue.st;
    const std::u16string_view sEvenement = pszEvenement;
    if (sEvenement == u"Creation") {
        clChamp(u"sai_texte").Ecrit(VALEUR_CHAMP, 0, st.sTexte);
        clChamp(u"sai_par").Ecrit(VALEUR_CHAMP, 0, st.sPar);
        clChamp(u"combo_ou").SelectionneLigne(st.bFenetreActive ? 2 : 1);
        clChamp(u"int_casse").Ecrit(VALEUR_CHAMP, 0, st.bCasse);
        clChamp(u"int_mot").Ecrit(VALEUR_CHAMP, 0, st.bMotEntier);
        clChamp(u"int_code").Ecrit(VALEUR_CHAMP, 0, st.bCode);
        return;
    }
    if (sEvenement != u"RET" && sEvenement != u"TOUT" && sEvenement != u"ESC") return;
    if (sEvenement != u"ESC") {
        st.sTexte = sTexteDe(clChamp(u"sai_texte").clLit(VALEUR_CHAMP, 0));
        st.sPar = sTexteDe(clChamp(u"sai_par").clLit(VALEUR_CHAMP, 0));
        st.bFenetreActive = clChamp(u"combo_ou").clGetLignes().nCourante() == 2;
        st.bCasse = bCoche(u"int_casse");
        st.bMotEntier = bCoche(u"int_mot");
        st.bCode = bCoche(u"int_code");
        // An empty text leaves the window open with eAction still at Annule, so closing it with
        // ESC afterwards starts no search.
        if (st.sTexte.empty()) {
            AfxMessageBox(sTexteHote(TEXTEOUTILS_SANSTEXTE).c_str(), MB_OK | MB_ICONEXCLAMATION);
            return;
        }
        stDialogue.eAction = sEvenement == u"RET" ? stDIALOGUE::Cherche : stDIALOGUE::Remplace;
    }
    CExecuteur::clGet().Ferme(CExecuteur::clGet().clGetFenetreCourante());
}
} // namespace

std::vector<stPLAGETEXTE> tabCherche(const std::u16string& sTexte, const std::u16string& sCherche, bool bCasse,
                                     bool bMotEntier, bool bLibelle)
{
    // In a label, the & that underlines a letter must not hide a match: "file" has to be found in
    // "&File". The text is searched without these marks, unless the text looked for has an &
    // itself.
    if (const std::size_t n = bLibelle ? sTexte.find(u'&') : sTexte.npos;
        n != sTexte.npos && sCherche.find(u'&') == sCherche.npos)
    {
        std::u16string sLu;
        std::vector<int> tabPlaces; // of the letters that are read
        // An & that follows another one is kept, since && stands for a visible &. For "&File", sLu
        // is "File" and tabPlaces is 1, 2, 3, 4.
        for (int i = 0; i < std::ssize(sTexte); ++i)
            if (sTexte[i] != u'&' || (i > 0 && sTexte[i - 1] == u'&')) {
                sLu += sTexte[i];
                tabPlaces.push_back(i);
            }
        std::vector<stPLAGETEXTE> tab = tabCherche(sLu, sCherche, bCasse, bMotEntier);
        for (stPLAGETEXTE& st : tab) {
            // The end is taken from the last letter matched, plus one: tabPlaces has no entry for
            // an end at the end of sLu. In "&File", the match 0 to 4 becomes 1 to 5.
            st = {tabPlaces[st.nDebut], tabPlaces[st.nFin - 1] + 1};
            // The mark before the first letter goes with the match, giving 0 to 5 in the same
            // example. Otherwise a replacement would leave it behind, and sRemplace couldn't move
            // it to another letter.
            if (st.nDebut > 0 && sTexte[st.nDebut - 1] == u'&') --st.nDebut;
        }
        return tab;
    }
    std::vector<stPLAGETEXTE> tab;
    const std::size_t nLongueur = sCherche.size();
    // An empty search text gives no matches and never enters the loop, where it would be found
    // everywhere without moving forward.
    for (const char16_t* psz = nLongueur ? sTexte.c_str() : nullptr;
         psz && (psz = pChercheSousChaineSansCasse(psz, sCherche.c_str()));)
    {
        const std::size_t n = psz - sTexte.c_str();
        // At the end of the text, the character read after the match is the terminating null,
        // which is not part of a word.
        const bool bMot = (n == 0 || !bDansMot(sTexte[n - 1])) && !bDansMot(sTexte.c_str()[n + nLongueur]);
        // The search above ignores case, so an exact comparison is made here when case counts.
        const bool bPris = (!bCasse || sTexte.compare(n, nLongueur, sCherche) == 0) && (!bMotEntier || bMot);
        if (bPris) tab.push_back({static_cast<int>(n), static_cast<int>(n + nLongueur)});
        // Matches never overlap: "aa" in "aaa" gives only 0 to 2. After a rejected one the search
        // moves by a single character, as a good match may begin inside it.
        psz += bPris ? nLongueur : 1;
    }
    return tab;
}

// ---- Searching ------------------------------------------------------------------------------------------------------

void CRechercheProjet::Demande()
{
    // The window is modal, so this local variable outlives it and holds the answer when clOuvre
    // returns.
    stDIALOGUE stDialogue{m_stOptions};
    CExecuteur& clExecuteur = CExecuteur::clGet();
    clExecuteur.FixeClient({Recoit, &stDialogue});
    clExecuteur.FixeParent(m_clHote.m_pMainWnd->m_hWnd);
    clExecuteur.clOuvre(eOUVERTURE::Modale, u"RechercheProjet");
    if (stDialogue.eAction == stDIALOGUE::Annule) return;
    Cherche(stOPTIONS(m_stOptions));
    if (stDialogue.eAction == stDIALOGUE::Remplace) {
        // This counts texts, not occurrences: a caption with two matches counts once. Finds
        // without clRemplace, such as queries, are listed but can't be changed.
        const int nPossibles = static_cast<int>(
            std::ranges::count_if(m_tabTrouves, [](const stTROUVE& st) { return st.clRemplace != nullptr; }));
        if (!nPossibles && !m_tabTrouves.empty())
            AfxMessageBox(sTexteHote(TEXTEOUTILS_RIENAREMPLACER, m_stOptions.sPar.c_str()).c_str(), MB_OK);
        else if (nPossibles && AfxMessageBox(sTexteHote(TEXTEOUTILS_CONFIRME, nPossibles).c_str(), MB_YESNO) == IDYES)
            return RemplaceToutEtMontre();
    }
    Montre();
}

// Rebuilds m_tabTrouves and m_tabManquent from nothing, and leaves both empty without a project.
// m_tabRemplaces is left alone, because nRemplace searches again after filling it and its caller
// still has to show it.
void CRechercheProjet::Cherche(const stOPTIONS& stOptions)
{
    m_stOptions = stOptions;
    m_tabTrouves.clear();
    m_tabManquent.clear();
    IProjetHote* pclProjet = m_clHote.clGetEnvironnement().pGetProjetCourant();
    if (!pclProjet) return;
    const stDEMANDERECHERCHE stDemande{stOptions.sTexte.c_str(), stOptions.bCasse, stOptions.bMotEntier};
    const CView* pclVue = m_clHote.pGetVueActive();
    const auto* pclActif = pclVue ? dynamic_cast<const CDocEdite*>(pclVue->GetDocument()) : nullptr;
    // The name stays empty when the active view doesn't belong to a window document.
    const CXYString sActive =
        pclActif && pclActif->pGetObjetFenetre() ? pclActif->pGetObjetFenetre()->sGetNom() : CXYString();
    std::vector<std::pair<CXYString, int>> tabElements;
    for (const CXYString& sNom : pclProjet->tabGetElements(0))
        tabElements.emplace_back(sNom, pclProjet->nGetTypeElement(sNom));
    pChercheDocument([&](CObjetKX& cl) { // an open element may never have been saved: the project doesn't know it yet
        if (!std::ranges::count(tabElements, cl.sGetNom(), &std::pair<CXYString, int>::first))
            tabElements.emplace_back(cl.sGetNom(), cl.nGetType());
        // Never accepting a document makes the walk go through all those that are open.
        return false;
    });
    // While this is set, what the clients find comes to Soumet. It is taken away after the loop,
    // so that other searches don't add to this list.
    m_clHote.clGetRecherche().FixeReceveur(this);
    if (stOptions.bFenetreActive) std::erase_if(tabElements, [&](const auto& st) { return !(st.first == sActive); });
    CJaugeTardive clJauge(sTexteHote(TEXTEOUTILS_RECHERCHE, stOptions.sTexte.c_str()).c_str(), tabElements.size());
    for (const auto& [sNom, nType] : tabElements) {
        clJauge.Avance(sNom);
        ChercheFenetre(sNom, nType, stDemande);
    }
    m_clHote.clGetRecherche().FixeReceveur(nullptr);
}

void CRechercheProjet::ChercheFenetre(const CXYString& sNom, int nType, const stDEMANDERECHERCHE& stDemande)
{
    // Soumet and ChercheRequete stamp their finds with this name, so it must be set before
    // anything is searched.
    m_sFenetre = sNom.sGetChaine();
    if (std::string sSql; nType == TYPEELEMENT_REQUETE) {
        const CXYString sChemin = m_clHote.clGetEnvironnement().pGetProjetCourant()->sGetCheminElement(sNom);
        if (bLitFichierEntier(sChemin, sSql))
            ChercheRequete(sNom, sXYStringDepuisUTF8(sSql.c_str()),
                           [this, s = m_sFenetre] { m_clHote.bOuvreElement(s); });
    }
    // A type without a client is passed over silently, whereas an element that its client can't
    // open goes to m_tabManquent, and so to the end of the results.
    IClientRechercheTexte* pclClient = m_clHote.clGetRecherche().pGetClient(nType);
    STInfoExplorateur stInfo;
    stInfo.pszNom = sNom;
    stInfo.dwType = static_cast<DWORD>(nType);
    const auto clObjet = pclClient ? pclClient->pOuvreObjet(stInfo) : nullptr;
    if (pclClient && !clObjet) m_tabManquent.push_back(stManque(sNom.sGetChaine()));
    if (!clObjet) return;
    pclClient->RechercheObjet(*clObjet, stDemande);
    if (m_stOptions.bCode) ChercheCode(sNom);
}

// Called for each text that a client submits. It keeps one find per text, with all its ranges, and
// drops the texts that don't match.
void CRechercheProjet::Soumet(IElementRecherche& clElement, const stDEMANDERECHERCHE& stDemande)
{
    const std::u16string sTexte = clElement.sGetTexte().sGetChaine();
    const bool bLibelle = clElement.nGetGenre() == GENRETEXTE_LANGUE;
    const auto tab =
        tabCherche(sTexte, stDemande.sTexte.sGetChaine(), stDemande.bCasse, stDemande.bMotEntier, bLibelle);
    if (tab.empty()) return;
    const CTReference<IActionOnClicRecherche> clClic = clElement.pCreeActionClic();
    // The key is made of name, property, language and genre, without the text or its ranges, so
    // that Remplace can recognise the same place after a new search. The click action is held by
    // the lambda until the find is dropped.
    m_tabTrouves.push_back({.sFenetre = m_sFenetre,
                            .sEmplacement = clElement.sGetEmplacement().sGetChaine(),
                            .sTexte = sTexte,
                            .sCle = sFormate(u"%s|%d|%d|%d", clElement.sGetNomElement().sGetChaine(),
                                             clElement.nGetPropriete(), clElement.nGetLangue(), clElement.nGetGenre()),
                            .bLibelle = bLibelle,
                            .tabPlages = tab,
                            .pfnOuvre = [clClic] { clClic->bClique(true); },
                            .clRemplace = clElement.pCreeActionRemplacer()});
}

namespace {
// Code keeps the names of what keeps its own.
std::vector<stPLAGETEXTE> tabHorsNoms(std::vector<stPLAGETEXTE> tab, const std::u16string& sTexte,
                                      const CCodeObjet& clCode, IProjetHote& clProjet)
{
    IAnalyseGenerique* pclAnalyse = clProjet.pGetAnalyse();
    // Only the last part of a path is tested: for CLIENT.NOM, the ranges that touch NOM. CLIENT,
    // the part before it, tells whether NOM belongs to a file of the analysis.
    ParcourtNoms(sTexte, [&](const CCheminNom& tabNom, std::size_t nPlace) {
        const std::u16string& sNom = tabNom.back();
        const int nDebut = static_cast<int>(nPlace), nFin = nDebut + static_cast<int>(sNom.size());
        // Ends are exclusive: for a name from 10 to 15, a range from 12 to 14 touches it and one
        // from 15 to 17 doesn't. A partial overlap is enough to protect the name.
        const auto bTouche = [&](const stPLAGETEXTE& st) { return st.nDebut < nFin && st.nFin > nDebut; };
        // Names without a match are left at once, which spares the lookups in the project and the
        // analysis.
        if (std::ranges::none_of(tab, bTouche)) return;
        const bool bRubrique = tabNom.size() > 1 && pclAnalyse && pclAnalyse->bFichierExiste(tabNom.end()[-2].c_str());
        if (bRubrique || clCode.bNommeUnChamp(sNom) || clProjet.nGetTypeElement(sNom.c_str()) ||
            (pclAnalyse && pclAnalyse->bFichierExiste(sNom.c_str())))
            std::erase_if(tab, bTouche);
    });
    return tab;
}

std::u16string sLigne(const std::u16string& sTexte, const stPLAGETEXTE& st) // where that begins
{
    // On the first line find_last_of gives npos, and adding 1 makes it 0. On the last line the
    // length is too large, and substr stops at the end of the text.
    const std::size_t nDebut = sTexte.find_last_of(u"\r\n", st.nDebut) + 1;
    return sTexte.substr(nDebut, sTexte.find_first_of(u"\r\n", st.nDebut) - nDebut);
}
} // namespace

// Names in a query are those of the database, which has its own way to change them.
void CRechercheProjet::ChercheRequete(const CXYString& sNom, const CXYString& sSql, std::function<void()> fOuvre)
{
    const std::u16string sTexte = sSql.sGetChaine();
    const auto tab = tabCherche(sTexte, m_stOptions.sTexte, m_stOptions.bCasse, m_stOptions.bMotEntier);
    // The find gets neither sCle nor clRemplace, so it can be opened but is never offered for
    // replacement.
    if (m_stOptions.bCode && !tab.empty())
        m_tabTrouves.push_back({.sFenetre = m_sFenetre,
                                .sEmplacement = sNom.sGetChaine(),
                                .sTexte = sTexte,
                                .sApercu = sLigne(sTexte, tab[0]),
                                .pfnOuvre = std::move(fOuvre)});
}

void CRechercheProjet::ChercheCode(const CXYString& sNom)
{
    IProjetHote& clProjet = *m_clHote.clGetEnvironnement().pGetProjetCourant();
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    const CXYString sChemin = clProjet.sGetCheminElement(sNom);
    // An element without a path, not saved yet, is opened by its name; the others are opened by
    // their path alone.
    const auto clObjet =
        pclEditeur ? pclEditeur->pOuvreObjet(sChemin.bEstVide() ? sNom : CXYString(), sChemin) : nullptr;
    if (!clObjet) return;
    // Makes the action that shows an element: the window is the part before the first dot, opened
    // if it isn't already. The editor is asked for at the time of the click, not kept from the
    // search.
    const auto fMontre = [](const std::u16string& sElement) {
        return [sElement] {
            IEditeurFenetre* pcl = pGetEditeurFenetres();
            const std::u16string sFenetre = sElement.substr(0, sElement.find(u'.'));
            if (pcl && (pcl->bFenetreOuverte(sFenetre.c_str()) || pcl->CreeFenetre(sFenetre.c_str())))
                pcl->bMontreChampQualifie(sElement.c_str());
        };
    };
    TransmetAuxRequetesIntegrees(
        *clObjet, [&](IPartieNommee& cl) { ChercheRequete(cl.sGetNom(), sGetSqlRequete(cl), fMontre(m_sFenetre)); });
    const auto* pclCode = dynamic_cast<const CCodeObjet*>(clObjet->pGetObjetCode());
    if (!pclCode) return;
    for (const auto& [sNoeud, stNoeud] : pclCode->tabExtrait(sNom.sGetChaine(), true))
        for (const auto& [nEvenement, sCode] : stNoeud.tabCode) {
            const std::u16string sTexte = sCode.sGetChaine(), sElement = sNom.sGetChaine() + sNoeud;
            const auto tab = tabCherche(sTexte, m_stOptions.sTexte, m_stOptions.bCasse, m_stOptions.bMotEntier);
            if (tab.empty()) continue;
            // A find whose ranges are all names is still listed, but without a replacement. That
            // is why the preview uses tab, which isn't empty, and not tabPlages, which can be.
            const auto tabPlages = tabHorsNoms(tab, sTexte, *pclCode, clProjet);
            m_tabTrouves.push_back(
                {.sFenetre = m_sFenetre,
                 .sEmplacement = sTexteHote(TEXTEOUTILS_CODE, sElement.c_str()),
                 .sTexte = sTexte,
                 .sApercu = sLigne(sTexte, tab[0]),
                 .sCle = sFormate(u"%s|code|%d", sElement.c_str(), nEvenement),
                 .tabPlages = tabPlages,
                 .pfnOuvre = fMontre(sElement),
                 .clRemplace = tabPlages.empty()
                                   ? nullptr
                                   : clCreeCompte<CRemplaceCode>(clObjet, CXYString(sElement.c_str()), nEvenement)});
        }
}

// ---- Results --------------------------------------------------------------------------------------------------------

void CRechercheProjet::Montre()
{
    MontreTextes(m_tabTrouves, sTexteHote(TEXTEOUTILS_RECHERCHE, m_stOptions.sTexte.c_str()), true);
}

// Finds of one window must follow each other, as Cherche leaves them, because a title is added
// each time the name changes.
void CRechercheProjet::MontreTextes(const std::vector<stTROUVE>& tabTextes, const std::u16string& sTitre, bool bActions)
{
    std::vector<stRESULTAT> tab;
    std::u16string sFenetre;
    for (const stTROUVE& st : tabTextes) {
        // The test for an empty list gives the first find its title even if its window has no
        // name.
        if (std::exchange(sFenetre, st.sFenetre) != st.sFenetre || tab.empty())
            tab.push_back({.eGenre = enRESULTAT::Titre, .sTexte = st.sFenetre});
        std::u16string sLieu = st.sEmplacement; // below the window, whose name it begins with
        // The 2 is for the comma and the space: "Main, Title" loses 6 characters and becomes
        // "Title".
        if (sLieu.starts_with(st.sFenetre + u", ")) sLieu.erase(0, st.sFenetre.size() + 2);
        stRESULTAT stResultat{.sTexte = sLieu + u" : " + (st.sApercu.empty() ? st.sTexte : st.sApercu),
                              .nProfondeur = 1,
                              .pfnOuvre = st.pfnOuvre};
        // A result takes one line, so line breaks become spaces; this only touches the copy that
        // is shown.
        std::ranges::replace(stResultat.sTexte, u'\n', u' ');
        std::ranges::replace(stResultat.sTexte, u'\r', u' ');
        // The action keeps the key and not the find, since a new search empties m_tabTrouves. It
        // also keeps this, so the search object must live as long as the results.
        if (st.clRemplace && bActions)
            stResultat.tabActions = {
                {sTexteHote(TEXTEOUTILS_REMPLACER, m_stOptions.sPar.c_str()),
                 [this, sCle = st.sCle] { Remplace(sCle); }},
                {sTexteHote(TEXTEOUTILS_TOUTREMPLACER, m_stOptions.sPar.c_str()), [this] { RemplaceToutEtMontre(); }}};
        tab.push_back(std::move(stResultat));
    }
    std::ranges::copy(m_tabManquent, std::back_inserter(tab));
    m_clHote.MontreResultats(sTitre, std::move(tab));
}

// ---- Replacing ------------------------------------------------------------------------------------------------------

namespace {
// What is replaced in an open window is undone as one change. Windows that are only read stay as they are.
class COuvertes
{
public:
    COuvertes(const std::u16string& sDescription) : m_sDescription(sDescription.c_str()) {}
    ~COuvertes()
    {
        // The condition must match the one in bModifiable, so that each DebutModification gets its
        // bFinModification. The documents have to stay open until then, as only plain pointers are
        // kept.
        for (const auto& [sNom, pclDoc] : m_tab)
            if (pclDoc && pclDoc->bEstModifiable()) pclDoc->clGetContremaitre().bFinModification();
    }
    COuvertes(const COuvertes&) = delete;
    COuvertes& operator=(const COuvertes&) = delete;
    bool bModifiable(const std::u16string& sNom)
    {
        // Only the first request for a window opens a modification; the later ones find it in the
        // map and join it.
        const auto [it, bNouvelle] = m_tab.try_emplace(sNom, nullptr);
        if (bNouvelle) {
            it->second = pGetDocumentOuvert(sNom);
            if (it->second && it->second->bEstModifiable())
                it->second->clGetContremaitre().DebutModification(m_sDescription);
        }
        // A window that isn't open counts as modifiable, since its change goes through its file.
        return !it->second || it->second->bEstModifiable();
    }

private:
    const CXYString m_sDescription;
    std::map<std::u16string, CDocumentObjetKX*> m_tab; // null: it isn't open
};
} // namespace

std::u16string CRechercheProjet::sRemplace(const stTROUVE& st) const
{
    std::u16string s = st.sTexte;
    // Going from the last range to the first keeps the places of those still to be replaced valid
    // when the new text has another length.
    for (auto it = st.tabPlages.rbegin(); it != st.tabPlages.rend(); ++it) {
        const std::size_t nDebut = it->nDebut, nLongueur = it->nFin - it->nDebut;
        std::u16string sPar = m_stOptions.sPar;
        // The new text keeps the underlined letter, or its first one if it doesn't have it.
        const std::size_t nLettre = st.bLibelle ? s.find(u'&', nDebut) + 1 : 0;
        // The letter must be inside the range, and a new text with its own & is left as it is.
        // Replacing "&File" by "Profil" gives "Pro&fil", and by "Dossier", which has no f,
        // "&Dossier".
        if (nLettre && nLettre < nDebut + nLongueur && bDansMot(s[nLettre]) && !sPar.empty() &&
            sPar.find(u'&') == sPar.npos) {
            const auto itPar = std::ranges::find(sPar, towupper(s[nLettre]), [](char16_t c) { return towupper(c); });
            sPar.insert(itPar == sPar.end() ? sPar.begin() : itPar, u'&');
        }
        s.replace(nDebut, nLongueur, sPar);
    }
    return s;
}

// Everything is looked for again first: it may have changed since the list was made.
int CRechercheProjet::nRemplace(const std::function<bool(const stTROUVE&)>& fVoulu)
{
    std::map<std::u16string, bool> tabPrises;
    _CXErrorModule355 clRefus;
    // Takes the file of a window once and remembers the answer. A new entry is false, so a window
    // whose descriptions can't be closed stays refused for the rest of the operation.
    const auto bPrise = [&](const std::u16string& sFenetre) {
        const auto [it, bNouvelle] = tabPrises.try_emplace(sFenetre);
        if (!bNouvelle) return it->second;
        auto* pclDoc = dynamic_cast<CDocEdite*>(pGetDocumentOuvert(sFenetre));
        if (pclDoc && !bFermeDescriptions(*pclDoc)) return false;
        const CXYString sChemin =
            m_clHote.clGetEnvironnement().pGetProjetCourant()->sGetCheminElement(sFenetre.c_str());
        return it->second = bPrendFichier(m_clHote, sChemin, clRefus);
    };
    // Files are taken before the new search, so that it reads them as they are once taken. The
    // refusals are gathered in clRefus and shown together.
    for (const stTROUVE& st : m_tabTrouves)
        if (st.clRemplace && fVoulu(st)) bPrise(st.sFenetre);
    if (clRefus.bErreur()) m_clHote.AfficheErreur(clRefus);
    Cherche(stOPTIONS(m_stOptions));
    std::vector<stTROUVE> tab;
    std::set<std::u16string> tabLecture, tabNonEcrites;
    m_tabRemplaces.clear();
    {
        // This block sets how long the modifications last: they end after the last Ferme, and
        // before the models are updated and the project is searched again.
        COuvertes clOuvertes(sTexteHote(TEXTEOUTILS_REMPLACER, m_stOptions.sPar.c_str()));
        for (const stTROUVE& st : m_tabTrouves) {
            if (!st.clRemplace || !fVoulu(st) || !bPrise(st.sFenetre)) continue;
            // Read-only windows go into a set, so the user gets one message for each window and
            // not for each find.
            clOuvertes.bModifiable(st.sFenetre) ? tab.push_back(st) : void(tabLecture.insert(st.sFenetre));
        }
        // Each text moves the gauge twice, once when it is replaced and once when it is closed.
        CJaugeTardive clJauge(sTexteHote(TEXTEOUTILS_REMPLACER, m_stOptions.sPar.c_str()).c_str(), 2 * tab.size());
        // All are opened, then all changed, then all closed: several finds can share one window,
        // which must not be saved halfway.
        for (const stTROUVE& st : tab) st.clRemplace->Ouvre(false);
        for (stTROUVE& st : tab) {
            clJauge.Avance(st.sFenetre.c_str());
            const std::u16string sNouveau = sRemplace(st);
            if (!st.clRemplace->bRemplaceTout(sNouveau.c_str())) continue;
            stTROUVE& stFait = m_tabRemplaces.emplace_back(st);
            stFait.sTexte = sNouveau;
            // Replacing doesn't move the start of the first range, so it still points to the right
            // line in the new text.
            if (!st.sApercu.empty()) stFait.sApercu = sLigne(sNouveau, st.tabPlages[0]);
        }
        for (const stTROUVE& st : tab) {
            clJauge.Avance(st.sFenetre.c_str());
            if (!st.clRemplace->Ferme()) tabNonEcrites.insert(st.sFenetre);
        }
    }
    // If one text of a window couldn't be written, none of that window counts as replaced. This
    // comes before MajModeles, which works from the same list.
    std::erase_if(m_tabRemplaces, [&](const stTROUVE& st) { return tabNonEcrites.contains(st.sFenetre); });
    MajModeles();
    // m_tabTrouves now holds what is still found after the replacement, for Montre to show.
    Cherche(stOPTIONS(m_stOptions));
    if (!tabNonEcrites.empty())
        AfxMessageBox(sTexteHote(TEXTEOUTILS_SANSREMPLACEMENT).c_str(), MB_OK | MB_ICONEXCLAMATION);
    for (const std::u16string& s : tabLecture)
        AfxMessageBox(sTexteHote(TEXTEOUTILS_LECTURESEULE, s.c_str()).c_str(), MB_OK | MB_ICONEXCLAMATION);
    // The number of texts changed and written, not of occurrences.
    return static_cast<int>(m_tabRemplaces.size());
}

// Passes on the windows that were changed, if the project updates its models automatically.
// Comparing with the last name is enough to avoid duplicates, as the finds of a window follow each
// other.
void CRechercheProjet::MajModeles() const
{
    auto* pclProjet = dynamic_cast<IMajModelesProjet*>(m_clHote.clGetEnvironnement().pGetProjetCourant());
    if (!pclProjet || !pclProjet->bMajAutomatique()) return;
    std::vector<CXYString> tabModeles;
    for (const stTROUVE& st : m_tabRemplaces)
        if (tabModeles.empty() || !(tabModeles.back() == CXYString(st.sFenetre.c_str())))
            tabModeles.emplace_back(st.sFenetre.c_str());
    MajQuiSuivent(tabModeles);
}

int CRechercheProjet::nRemplaceTout()
{
    return nRemplace([](const stTROUVE&) { return true; });
}

// What was replaced stands in the place of what was found.
void CRechercheProjet::RemplaceToutEtMontre()
{
    // When nothing was replaced, the fresh list of finds is shown instead. Replaced texts get no
    // actions, as their ranges belong to the old text.
    if (const int n = nRemplaceTout())
        MontreTextes(m_tabRemplaces,
                     sTexteHote(TEXTEOUTILS_REMPLACES, m_stOptions.sTexte.c_str(), m_stOptions.sPar.c_str(), n), false);
    else
        Montre();
}

void CRechercheProjet::Remplace(const std::u16string& sCle)
{
    // If the place no longer matches after the new search, nothing is replaced and the list is
    // simply brought up to date.
    nRemplace([&](const stTROUVE& st) { return st.sCle == sCle; });
    Montre();
}
