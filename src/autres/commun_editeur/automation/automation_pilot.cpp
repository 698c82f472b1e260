/*
 * Runs script commands by name on the editor's active document. bExecuteCommande looks a name up
 * in the list of functionalities, then in the tables of the active document, of the pilot and of
 * all pilots, and the first match decides, even if it fails. nEvalueTest does the same for
 * conditions with a table of tests. Both take the document from GetDocumentVueActifs, which
 * handles waiting messages first. Messages and questions go to the host's output, and are dropped
 * or answered with a default when there is none.
 */
#include "autres/commun_editeur/automation/automation_pilot.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/host/host_services.h"
#include "base/host/message_pump.h"
#include "base/text/text_helpers.h"

#include <algorithm>

namespace {
// The pilot constructed last. When it goes, this becomes null and doesn't return to an earlier
// one.
CPiloteEditeur* s_pclCourant = nullptr;

// Null without a host or when the host gives no output. It is fetched anew for each use, and each
// caller tests it.
IPiloteSortie* pGetSortie()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pGetPiloteSortie() : nullptr;
}

// The comparison gives 0 for equal texts, hence the negation. Names ignore case and the first
// match wins; the result points into the table.
template <class T>
const T* pstCherche(std::span<const T> tab, LPCWSTR pszNom)
{
    const auto it = std::ranges::find_if(tab, [&](const T& st) { return !nCompareChaineSansCasse(st.pszNom, pszNom); });
    return it == tab.end() ? nullptr : &*it;
}

// ---- Commands of all pilots: this module keeps no statistics of its memory ------------------------------------------

bool bInactive(CPiloteEditeur&, IPiloteCommande& clCommande)
{
    clCommande.FixeErreur(u"Commande inactive");
    return false;
}

// A surplus parameter is reported in preference to the command being inactive.
bool bInactiveSansParametre(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() == 0) return bInactive(clPilote, clCommande);
    clCommande.FixeErreur(u"Pas de paramètre");
    return false;
}

// Checks the number of parameters before the type of the first, which needn't exist otherwise.
bool bInactiveAvecNom(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() != 1)
        clCommande.FixeErreur(u"1 paramètre : nom du dump à générer");
    else if (clCommande.nGetTypeParametre(0) != TYPEPARAMETRE_TEXTE)
        clCommande.FixeErreur(u"Param 1 : nom du dump");
    else
        return bInactive(clPilote, clCommande);
    return false;
}

// Listed although inactive, so that a script gets their own error text instead of "Commande
// inconnue".
constexpr STCommandePilote s_tabCommun[] = {
    {u"Commun_DumpNombreInstance", bInactive},         {u"Commun_AllocDump", bInactiveAvecNom},
    {u"Commun_AllocDumpSansMarque", bInactiveAvecNom}, {u"Commun_AllocMarque", bInactiveSansParametre},
    {u"Commun_AllocTotal", bInactiveSansParametre},    {u"Commun_AllocTotalTous", bInactiveSansParametre},
};
} // namespace

CPiloteEditeur::CPiloteEditeur(const CListeFoncUtil& clFonctionnalites, std::vector<CDocKXTemplate*> tabModeles)
    : m_clFonctionnalites(clFonctionnalites), m_tabModeles(std::move(tabModeles))
{
    s_pclCourant = this;
}

CPiloteEditeur::~CPiloteEditeur()
{
    // An older pilot that ends must not clear a newer one.
    if (s_pclCourant == this) s_pclCourant = nullptr;
}

CPiloteEditeur* CPiloteEditeur::pGetCourant() { return s_pclCourant; }

// ---- Messages -------------------------------------------------------------------------------------------------------

void CPiloteEditeur::Affiche(void (IPiloteSortie::*pfnCanal)(LPCWSTR, CListeArguments), LPCWSTR pszFormat,
                             CListeArguments clArguments)
{
    if (IPiloteSortie* pclSortie = pGetSortie()) (pclSortie->*pfnCanal)(pszFormat, clArguments);
}

void CPiloteEditeur::SignaleErreur(const CXYString& sTexte)
{
    IPiloteSortie* pclSortie = pGetSortie();
    if (!pclSortie) return;
    _CXErrorModule355 clErreur;
    clErreur.AjouteLigneMessage(sTexte);
    pclSortie->SignaleErreur(clErreur);
}

void CPiloteEditeur::AfficheErreurCommande(IPiloteCommande& clCommande)
{
    // The text goes in as an argument, so a percent sign in it isn't read as a format.
    if (clCommande.bEnErreur()) AfficheMessage(u"%s", clCommande.pszGetErreur());
}

// Two messages: the command with its parameters as an error, then the reason, if the command has
// set one.
void CPiloteEditeur::SignaleEchec(IPiloteCommande& clCommande)
{
    AfficheErreur(u"Pb execution commande '%s' (%s)", clCommande.pszGetNom(), clCommande.pszGetParametres());
    AfficheErreurCommande(clCommande);
}

// ---- What scripts hold for dialogs ----------------------------------------------------------------------------------

bool CPiloteEditeur::bACommandesDialogue()
{
    IPiloteSortie* pclSortie = pGetSortie();
    return pclSortie && pclSortie->bACommandesDialogue(*this);
}

bool CPiloteEditeur::bCommandeSuivante(bool& bFin, CXYString& sCommande)
{
    IPiloteSortie* pclSortie = pGetSortie();
    // Set beforehand, so that a caller looping until bFin stops when there is no output.
    bFin = true;
    return pclSortie && pclSortie->bCommandeSuivante(*this, bFin, sCommande);
}

void CPiloteEditeur::FinCommandesDialogue()
{
    if (IPiloteSortie* pclSortie = pGetSortie()) pclSortie->FinCommandesDialogue(*this);
}

void CPiloteEditeur::ArreteScript(const CXYString& sTexte)
{
    if (IPiloteSortie* pclSortie = pGetSortie()) pclSortie->ArreteScript(*this, sTexte);
}

// Asks the host only if its output announces version 2 or later; otherwise the answer is 0, which
// a caller can't tell from a real 0.
int CPiloteEditeur::nInterrogeHote(int nQuestion, LPCWSTR pszTexte, int nValeur)
{
    constexpr int VERSION_QUESTIONS = 2;
    IPiloteSortie* pclSortie = pGetSortie();
    const bool bRepond = pclSortie && pclSortie->nGetVersion() >= VERSION_QUESTIONS;
    return bRepond ? pclSortie->nInterroge(nQuestion, pszTexte, nValeur) : 0;
}

// ---- Active document ------------------------------------------------------------------------------------------------

// After the waiting messages: one of them may open, close or activate a document.
void CPiloteEditeur::GetDocumentVueActifs(CDocUndoRedo*& pclDoc, CView*& pclVue)
{
    PompeMessages();
    pclVue = pGetVueActive();
    CDocument* pclActif = pclVue ? pclVue->GetDocument() : nullptr;
    // Only documents made by one of this module's templates count. pclVue is kept even when pclDoc
    // ends up null, so a view alone doesn't mean that there is a document to work on.
    const bool bModule = pclActif && std::ranges::count(m_tabModeles, pclActif->GetDocTemplate());
    pclDoc = bModule ? dynamic_cast<CDocUndoRedo*>(pclActif) : nullptr;
}

bool CPiloteEditeur::bActiveDocument(IPiloteCommande& clCommande)
{
    // Returns false without setting an error text.
    if (clCommande.nGetNbParametre() != 1) return false;
    const CXYString sTitre = clCommande.sGetParametre(0);
    for (CDocKXTemplate* pclModele : m_tabModeles)
        for (POSITION pos = pclModele->GetFirstDocPosition(); pos;) {
            // GetNextDoc moves pos on, so the loop has no step of its own and continue can't
            // repeat a document.
            CDocument* pclDoc = pclModele->GetNextDoc(pos);
            if (nCompareChaineSansCasse(pclDoc->GetTitle(), sTitre)) continue;
            POSITION posVue = pclDoc->GetFirstViewPosition();
            // The first document with this title settles the matter: without a view the search
            // ends in an error, even if another has the same title.
            if (!posVue) {
                clCommande.FixeErreurFormat(u"Pas de vue pour le document '%s'", Arguments(sTitre.sGetChaine()));
                return false;
            }
            pclDoc->GetNextView(posVue)->GetParentFrame()->ActivateFrame();
            return true;
        }
    clCommande.FixeErreurFormat(u"Pas de document '%s'", Arguments(sTitre.sGetChaine()));
    return false;
}

// ---- Commands -------------------------------------------------------------------------------------------------------

bool CPiloteEditeur::bExecuteCommande(IPiloteCommande& clCommande)
{
    // These names come first and hide equal ones in the tables.
    if (auto pclFonc = m_clFonctionnalites.pCree(clCommande.pszGetNom()))
        return bExecuteFonctionnalite(std::move(pclFonc), clCommande);

    CDocUndoRedo* pclDoc;
    CView* pclVue;
    GetDocumentVueActifs(pclDoc, pclVue);
    // Only INCONNU lets the search go on; ECHEC ends it. With no document, "commun_alloctotal"
    // without parameters is unknown here, is found in s_tabCommun if the pilot's table lacks it,
    // and fails with "Commande inactive".
    eRESULTAT eResultat = pclDoc ? eExecuteCommandeDocument(*pclDoc, pclVue, clCommande) : eRESULTAT::INCONNU;
    if (eResultat == eRESULTAT::INCONNU) eResultat = eExecuteDansTable(pGetTableCommandes(), clCommande);
    if (eResultat == eRESULTAT::INCONNU) eResultat = eExecuteDansTable(s_tabCommun, clCommande);
    if (eResultat == eRESULTAT::INCONNU) AfficheErreur(u"Commande inconnue '%s'", clCommande.pszGetNom());
    return eResultat == eRESULTAT::FAIT;
}

// Takes over pclFonc, which must read its parameters from the command before the document may
// execute it. It needs an active document of this module.
bool CPiloteEditeur::bExecuteFonctionnalite(std::unique_ptr<CFoncUtil> pclFonc, IPiloteCommande& clCommande)
{
    CDocUndoRedo* pclDoc;
    CView* pclVue;
    GetDocumentVueActifs(pclDoc, pclVue);
    const LPCWSTR pszNom = clCommande.pszGetNom();
    if (!pclDoc) {
        AfficheErreur(u"Pas de document actif pour l'exécution de la macro '%s'", pszNom);
        return false;
    }
    if (!pclFonc->bInitialiseDepuisPilote(clCommande, pclDoc, pclVue)) {
        AfficheErreur(u"Pb lors de l'init de la macro '%s'", pszNom);
        AfficheErreurCommande(clCommande);
        return false;
    }
    // Ownership passes to the document, so pclFonc is empty afterwards whatever the result.
    if (pclDoc->bExecuteFoncUtilSansContexte(std::move(pclFonc), pclVue)) return true;
    AfficheMessage(u"Pb lors de l'exécution de la macro '%s'", pszNom);
    return false;
}

CPiloteEditeur::eRESULTAT CPiloteEditeur::eExecuteCommandeDocument(CDocUndoRedo& clDoc, CView* pclVue,
                                                                   IPiloteCommande& clCommande)
{
    // Goes through levels 0, 1, 2 and so on, and the lowest level with the name wins. An empty
    // table marks the end, so a level without commands would hide those after it.
    for (int nNiveau = 0;; ++nNiveau) {
        const auto tabCommandes = clDoc.pGetTableCommandesPilote(nNiveau);
        if (tabCommandes.empty()) return eRESULTAT::INCONNU;
        const stCOMMANDEDOCUMENT* pst = pstCherche(tabCommandes, clCommande.pszGetNom());
        if (!pst) continue;
        if (!pst->pfnCommande(clDoc, clCommande, pclVue)) {
            SignaleEchec(clCommande);
            return eRESULTAT::ECHEC;
        }
        AfficheErreurCommande(clCommande); // the command may have had nothing to do
        // A command that returned true but left an error still counts as failed.
        return clCommande.bEnErreur() ? eRESULTAT::ECHEC : eRESULTAT::FAIT;
    }
}

// Here the return value alone decides: unlike for a document's command, an error text left after
// true is neither shown nor counted.
CPiloteEditeur::eRESULTAT CPiloteEditeur::eExecuteDansTable(std::span<const STCommandePilote> tabCommandes,
                                                            IPiloteCommande& clCommande)
{
    const STCommandePilote* pst = pstCherche(tabCommandes, clCommande.pszGetNom());
    if (!pst) return eRESULTAT::INCONNU;
    if (pst->pfnCommande(*this, clCommande)) return eRESULTAT::FAIT;
    SignaleEchec(clCommande);
    return eRESULTAT::ECHEC;
}

bool ExecuteCommandeHote(IPiloteCommande& clCommande)
{
    IPiloteSortie* pclSortie = pGetSortie();
    return pclSortie && pclSortie->ExecuteCommande(clCommande);
}

// ---- Tests ----------------------------------------------------------------------------------------------------------

int CPiloteEditeur::nEvalueTest(IPiloteCommande& clTest)
{
    // A pilot without tests answers 0 and reports nothing.
    if (pGetTableTests().empty()) return 0;
    // The condition is given back with Release, not delete, on every way out.
    struct stLIBERE
    {
        void operator()(IPiloteCommande* pcl) const { pcl->Release(); }
    };
    const std::unique_ptr<IPiloteCommande, stLIBERE> pclCondition(clTest.pCreeSousCommande());
    pclCondition->Initialise(clTest, 0);
    const LPCWSTR pszNom = pclCondition->pszGetNom();
    const STTestPilote* pst = pstCherche(pGetTableTests(), pszNom);
    if (!pst) {
        AfficheErreur(u"Test inconnu '%s'", pszNom);
        return 0;
    }
    CDocUndoRedo* pclDoc;
    CView* pclVue;
    GetDocumentVueActifs(pclDoc, pclVue);
    // pclDoc and pclVue may be null, which the test has to handle.
    const int nResultat = pst->pfnTest(*this, *pclCondition, pclDoc, pclVue);
    if (pclCondition->bEnErreur()) {
        AfficheErreur(u"Pb execution Test '%s'", pszNom);
        AfficheErreurCommande(*pclCondition);
        // Passed on to clTest because the condition is released on return. The result of the test
        // is returned all the same.
        clTest.FixeErreur(pclCondition->pszGetErreur());
    }
    return nResultat;
}

// ---- List of what there is ------------------------------------------------------------------------------------------

template <class T>
void CPiloteEditeur::ListeTable(LPCWSTR pszTitre, std::span<const T> tab, LPCWSTR pszLigne)
{
    // An empty table prints nothing, not even its title.
    if (tab.empty()) return;
    AfficheInfo(pszTitre, static_cast<int>(tab.size()));
    for (const T& st : tab) AfficheInfo(pszLigne, st.pszNom);
    AfficheInfo(u"----");
}

bool CPiloteEditeur::bListeCommandes()
{
    AfficheInfo(u"Liste des commandes du module %s (%s)", pszGetNomModule(), pszGetVersionModule());
    // Printed in the order in which bExecuteCommande searches, so of two equal names the earlier
    // one is the one that runs.
    const auto tabNoms = CListeFoncUtil::tabGetNoms();
    AfficheInfo(u"Commandes Fonctionnalités : %d", static_cast<int>(tabNoms.size()));
    for (const char16_t* pszNom : tabNoms) AfficheInfo(u"%s()", pszNom);
    AfficheInfo(u"----");

    CDocUndoRedo* pclDoc;
    CView* pclVue;
    GetDocumentVueActifs(pclDoc, pclVue);
    constexpr LPCWSTR pszTitreDocument = u"Commandes Document Actif : %d";
    if (pclDoc) {
        // Stops at the first empty table, as the search in eExecuteCommandeDocument does.
        for (int nNiveau = 0; !pclDoc->pGetTableCommandesPilote(nNiveau).empty(); ++nNiveau)
            ListeTable(pszTitreDocument, pclDoc->pGetTableCommandesPilote(nNiveau), u"%s()");
    } else {
        AfficheInfo(pszTitreDocument, 0);
        AfficheInfo(u" Aucun document Actif");
    }
    constexpr LPCWSTR pszTitrePilote = u"Commandes Pilotage derivé : %d";
    ListeTable(pszTitrePilote, pGetTableCommandes(), u"%s()");
    // The span is written out because the template can't deduce T from an array.
    ListeTable(pszTitrePilote, std::span<const STCommandePilote>(s_tabCommun), u"%s()");
    ListeTable(u"Commandes fonction de test #if : %d", pGetTableTests(), u"%s");
    return true;
}
