/*
 * Shows a binding in a pane and builds it again from what is chosen there. The binding is one
 * text, m_sLiaison: either a path, shown in a tree, or a chain of links that starts from a file
 * and an item. InitialiseVolet has to come first, as it creates the controls and filters; Charge
 * then fills them and LitLiaison selects the binding. Events arrive through OnAction, and bValide
 * writes the choice back to the text. Two flags guard this: m_bAvecChoix says that the controls
 * exist, m_bCharge that they are filled. While the host is busy, m_bEnAttente delays the loading
 * until a notification.
 */
#include "binding/dialogs/binding_pane.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "description/framework/tab_data_manager.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element_types.h"
#include "module/services/module_state.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/project/element_uses.h"

#include <algorithm>

namespace {
constexpr const char16_t *VOLET = u"VoletLiaison", *TYPE = u"TYPELIAISON", *TEXTE = u"LIENOB_", *ARBRE = u"TVANALYSE",
                         *FICHIER = u"FICBASE", *RUBRIQUE = u"RUBBASE", *VALEUR_FIXE = u"INFOVALEURFIXE";

bool bFixe(const CXYString& s) { return bEstValeurFixe(s.sGetChaine()); }
bool bCode(const CXYString& s) { return bCommenceParDeuxPoints(s.sGetChaine()); }
} // namespace

CFGIOngletLien::stCHAMPS::stCHAMPS(CFGIOngletLien& clVolet, CGestionElementLiaison& cl)
    : clGestion(cl),
      clArbre(ARBRE, u"TABLE_IndiceEnumerateurs", cl),
      clFichiers(FICHIER, cl),
      clRubriques(RUBRIQUE, cl, CComboElementLiaison::TABLEAUX_DEPLIES),
      clChainette(clVolet, cl)
{
}

CFGIOngletLien::CFGIOngletLien(CFOngletDataMgr& clOnglet, int nTypeChamp)
    : IOngletLien(clOnglet), m_nTypeChamp(nTypeChamp)
{
    // The callback holds this, so the subscription must not outlive the pane. The destructor ends
    // it with the number kept here.
    if (g_pclComposante17)
        m_nNotification =
            g_pclComposante17->nAbonne([this](const stEVENEMENTHOTE& st) { OnNotification(st); }, EVENEMENT_MODIFIE);
}

CFGIOngletLien::~CFGIOngletLien()
{
    // -1 stands for no subscription. The host's component is tested again, as it need not be there
    // any more.
    if (g_pclComposante17 && m_nNotification != -1) g_pclComposante17->Desabonne(m_nNotification);
}

// ---- Loading --------------------------------------------------------------------------------------------------------

// What a binding may be depends on what the control shows.
void CFGIOngletLien::ConfigureFiltres()
{
    // RemplitArbre takes this list back as the current filter of the tree and casts it without a
    // test, so its type and its place in the filters must stay in step with that method.
    const auto clListe = clCreeCompte<CELFilterElem_CheckBase>();
    m_stChamps->clArbre.clGetFiltres().AjouteFiltreDeuxListes(clListe, true);
    const auto Ajoute = [&](const CPtrFiltreLiaison& cl) { clListe->AjouteFiltreDeuxListes(cl, false); };
    // Controls that show rows need something with contents, and a switch also takes an array of
    // simple values. Images and documents add a second filter for the kind of data. A type without
    // a case of its own is held to simple types.
    switch (m_nTypeChamp) {
    case TYPE_COMBO:
    case TYPE_LISTE:
    case TYPE_TABLE:
    case TYPE_LISTEIMAGE:
    case TYPE_ZONEREPETEE:
        return Ajoute(clCreeCompte<CELFilterElem_LienOBChampAvecContenu>());
    case TYPE_INTERRUPTEUR:
        return Ajoute(clCreeCompte<CELFilterElem_LienOBTypeSimpleOuTableauTypeSimple>());
    case TYPE_IMAGE:
        Ajoute(clCreeCompte<CELFilterElem_LienOBTypeSimple>());
        return Ajoute(clCreeCompte<CELFilterElem_ChaineOuMemoImg>());
    case TYPE_DOCUMENTTEXTE:
    case TYPE_LECTEURPDF:
        Ajoute(clCreeCompte<CELFilterElem_LienOBTypeSimple>());
        return Ajoute(clCreeCompte<CELFilterElem_ChaineOuMemoBin>());
    default:
        return Ajoute(clCreeCompte<CELFilterElem_LienOBTypeSimple>());
    }
}

void CFGIOngletLien::InitialiseVolet()
{
    // With another kind of manager, or none, the cast gives null. m_bAvecChoix then stays false,
    // and the loading, reading and validation leave at once without touching m_stChamps.
    auto* pclGestion = dynamic_cast<CGestionElementLiaison*>(m_clOnglet.pGetGestionElementLiaison());
    m_eLiaison = LIAISON_INDEFINIE;
    m_bAvecChoix = pclGestion && bChampExiste(TYPE);
    if (!m_bAvecChoix) return;
    m_stChamps.emplace(*this, *pclGestion);
    ConfigureFiltres();
    // Links need a source with data. Without one the type is fixed on the tree, and without any
    // data element the pane shows only that binding is impossible.
    if (!m_clOnglet.bSourceAvecDonnees()) {
        DesactiveChamp(TYPE);
        EcritValeurChampEntier(TYPE, LIAISON_ARBRE);
        if (!m_clOnglet.bExisteElementDonnees()) MontrePlan(PLAN_IMPOSSIBLE);
    }
    m_clOnglet.MajLibelleFonctionLien(m_nTypeChamp);
}

void CFGIOngletLien::MontrePlan(int nPlan) { EcritPropChamp(VOLET, PROP_PLAN, nPlan); }

bool CFGIOngletLien::bHotePret() const
{
    auto* pclHote = nAppelleApplicationHote<IUtilisationsHote>(SERVICE_UTILISATIONS);
    // Only the states 1 to 3 make the pane wait. A host without this service counts as ready.
    return !pclHote || pclHote->nGetEtat() <= 0 || pclHote->nGetEtat() >= 4;
}

void CFGIOngletLien::OnNotification(const stEVENEMENTHOTE& stEvenement)
{
    constexpr DWORD ANALYSE_DEBUT = 0x43, ANALYSE_FIN = 0x45;
    if (!m_bAvecChoix || !m_clOnglet.pHandleFenetre()) return;
    // A start matters only to a pane that is loaded, and an end only to one that waits. This way a
    // repeated or unrelated event changes nothing.
    const bool bDebut = stEvenement.dwSousCode == ANALYSE_DEBUT && m_bCharge;
    if (!bDebut && !(stEvenement.dwSousCode == ANALYSE_FIN && m_bEnAttente)) return;
    // What follows works in the context of this element. The previous one is put back at the end,
    // on both branches.
    void* const pAvant = m_clOnglet.pActiveContexteElement();
    if (bDebut) {
        // Clearing the flag makes OnAction ignore the controls in the meantime, and lets the next
        // Charge fill everything anew.
        m_bCharge = false;
        m_bEnAttente = true;
        MontrePlan(PLAN_ATTENTE);
    } else
        Charge();
    pAppelHoteRestaureContexteElement(pAvant);
}

void CFGIOngletLien::Charge()
{
    if (m_bCharge || !m_bAvecChoix) return;
    // When the host is busy nothing is filled, and m_bCharge stays false. The notification of the
    // end calls this method again, which checks the state once more.
    m_bEnAttente = !bHotePret();
    if (m_bEnAttente) return MontrePlan(PLAN_ATTENTE);
    // Set before the filling, because LitLiaison selects in the controls only when it is true. The
    // imposed files are read next, as both lists depend on them, and the binding comes last
    // because its rows must exist to be selected.
    m_bCharge = true;
    m_tabImposes.clear();
    m_bImposes = m_clOnglet.bGetFichiersParents(m_tabImposes);
    RemplitArbre();
    RemplitFichiersBase();
    LitLiaison();
    m_clOnglet.OnLienNotifie();
}

void CFGIOngletLien::RemplitArbre()
{
    CArbreElementLiaison& clArbre = m_stChamps->clArbre;
    CGestionElementLiaison& clGestion = m_stChamps->clGestion;
    auto& clListe = static_cast<CELFilterElem_CheckBase&>(*clArbre.clGetFiltres().pGetFiltreCourant());
    clArbre.Vide();
    clArbre.AjouteElementAucun();
    // The names of an earlier filling are dropped first, as this may run again after a wait.
    clListe.DefinitNom({});
    // Imposed files replace the whole choice: no root is added, and the filter gets exactly these
    // names.
    if (m_bImposes) {
        for (std::size_t i = 0; i < m_tabImposes.size(); ++i)
            clArbre.AjouteElement(m_tabImposes[i], 0, nullptr, i == 0);
        clListe.AjouteNoms(m_tabImposes);
        return clArbre.TermineRemplissage();
    }

    // Ends as the last root that exists, since null ones are skipped. The current files are added
    // with it, so the roots have to come before them.
    CPtrElementLiaison clDerniere;
    const auto Ajoute = [&](CPtrElementLiaison clRacine) {
        if (!clRacine) return;
        clArbre.AjouteElementRacine(clRacine);
        clDerniere = std::move(clRacine);
    };
    if (m_clOnglet.bAvecRacineAnalyse()) Ajoute(clGestion.pGetRacineAnalyse());
    if (m_clOnglet.bAvecRacineRequete()) {
        Ajoute(clGestion.pGetRacineRequete());
        Ajoute(clGestion.pGetRacineRequeteIntegree());
        Ajoute(clGestion.pGetRacineRequeteKS());
    }
    if (m_clOnglet.bAvecRacineChampGenerique()) Ajoute(clGestion.pGetRacineChampGenerique());
    if (m_clOnglet.bAvecRacineVariable()) Ajoute(clGestion.pGetRacineVariable());
    if (m_clOnglet.bAvecValeurFixe()) clArbre.AjouteElementValeurFixe();

    std::vector<CXYString> tabCourants;
    m_clOnglet.RemplitFichiersParents(tabCourants);
    for (std::size_t i = 0; i < tabCourants.size(); ++i)
        clArbre.AjouteElement(tabCourants[i], TEXTE_ELEMENTCOURANT, clDerniere, i == 0);
    clListe.AjouteNoms(tabCourants);
    clArbre.TermineRemplissage();
}

void CFGIOngletLien::RemplitFichiersBase()
{
    // No chain can start here, so the type is locked and the lists of files stay as they are.
    if (!m_clOnglet.bSourceAvecDonnees() || !m_clOnglet.bAvecRacineAnalyse()) {
        DesactiveChamp(TYPE);
        return;
    }
    CComboElementLiaison& clFichiers = m_stChamps->clFichiers;
    CGestionElementLiaison& clGestion = m_stChamps->clGestion;
    clFichiers.Vide();
    if (m_bImposes && !m_tabImposes.empty()) {
        // Variables among the imposed names are left out, as the links start from a file. A name
        // that leads to no element gives null, which bAjouteElement refuses.
        for (const CXYString& sNom : m_tabImposes)
            if (!bCode(sNom)) clFichiers.bAjouteElement(clGestion.pChercheElement(sNom).pclGet());
    } else {
        // Each call adds to the rows of the one before, so the files are sorted within a root but
        // not across the four.
        for (const CPtrElementLiaison& clRacine :
             {clGestion.pGetRacineAnalyse(), clGestion.pGetRacineRequete(), clGestion.pGetRacineRequeteIntegree(),
              clGestion.pGetRacineRequeteKS()})
            clFichiers.bAjouteFils(clRacine.pclGet());
        clFichiers.AjouteAucunRes();
        // Nothing is selected at first, which differs from selecting the row without a file:
        // bConstruitLiaison keeps the binding in the first case and empties it in the second.
        clFichiers.DeselectionneTout();
    }
    m_stChamps->clChainette.InitialiseFichiers();
}

// A query that the window keeps was made, changed or deleted.
void CFGIOngletLien::ActualiseRequetes(bool bReselectionne)
{
    // The order of the tests matters: the tree is refreshed whenever the pane is loaded, and the
    // last flag decides only whether the selection is then handled again.
    if (m_bCharge && m_stChamps->clArbre.bRafraichitRacine(CGIElementLiaison::RACINE_REQUETESINTEGREES) &&
        bReselectionne)
        OnSelectionArbre();
}

// ---- From the binding to the pane -----------------------------------------------------------------------------------

CFGIOngletLien::eLIAISON CFGIOngletLien::nGetTypeLiaison()
{
    if (m_sLiaison.bEstVide()) return m_bSansSelection ? LIAISON_INDEFINIE : LIAISON_ARBRE;
    m_bSansSelection = false;
    // The dots tell both kinds apart. CLIENT.NOM has one and belongs in the tree, while a chain
    // names at least two items with their files and so has two or more. Variables go to the tree
    // whatever they contain.
    return bCode(m_sLiaison) || nCompteCaractere(m_sLiaison, u'.') < 2 ? LIAISON_ARBRE : LIAISON_LIENS;
}

// Inside a table, an item may be written without the file that the table browses.
void CFGIOngletLien::QualifieNom()
{
    // With CLIENT as the first imposed file, NOM becomes CLIENT.NOM. Variables and names that
    // already have a dot are left alone.
    if (!m_sLiaison.bEstVide() && !bCode(m_sLiaison) && m_sLiaison.nCherche(u".") < 0 && m_bImposes &&
        !m_tabImposes.empty())
        m_sLiaison = sChaineFormatee(u"%s.%s", m_tabImposes[0], m_sLiaison);
}

void CFGIOngletLien::LitLiaison()
{
    if (!m_bAvecChoix) return;
    // Written before QualifieNom runs, so this field shows the binding as it was given, without an
    // added file.
    EcritValeurChamp(TEXTE, m_sLiaison);
    const eLIAISON eLiaison = nGetTypeLiaison();
    if (m_bCharge) {
        if (eLiaison == LIAISON_LIENS)
            DecomposeLien();
        else {
            QualifieNom();
            SelectionneDansArbre();
            if (m_sLiaison.bEstVide()) {
                if (m_bValeurFixe) { // or several elements that are bound differently: nothing is chosen then
                    EcritValeurChamp(ARBRE, u"");
                    m_stChamps->clArbre.SelectionneValeurFixe();
                } else if (!m_bSansSelection)
                    m_stChamps->clArbre.SelectionneAucun();
                m_stChamps->clArbre.MasqueTableIndices();
            }
            // An old chain would make bAvecLien true, and bPasseAuTypeLien would then refuse to
            // carry the tree's item over to the links.
            m_stChamps->clChainette.Vide();
        }
    }
    EcritValeurChampEntier(TYPE, eLiaison);
    if (!m_bEnAttente) MontrePlan(eLiaison == LIAISON_LIENS ? LIAISON_LIENS : LIAISON_ARBRE);
    // Makes OnTypeLiaison treat this as a first display. Both conversions between tree and links
    // require a known previous type, and so leave the binding just read untouched.
    m_eLiaison = LIAISON_INDEFINIE;
    if (m_bCharge) OnTypeLiaison();
}

void CFGIOngletLien::DecomposeLien()
{
    CXYString sBase, sFichier, sRubrique;
    // The part before the first tab is the start of the chain: from CLIENT.NOM come the file
    // CLIENT and the item NOM.
    m_sLiaison.bChamp(0, u"\t", sBase);
    sBase.bChamp(0, u".", sFichier);
    sBase.bChamp(1, u".", sRubrique);
    m_stChamps->clFichiers.bSelectionneValeur(sFichier);
    // Refills the items from the selected file and selects the first one. The right item can
    // therefore be selected only afterwards, and the links are set last, on top of both.
    MajFichierBase();
    m_stChamps->clRubriques.bSelectionneValeur(sRubrique);
    m_stChamps->clChainette.FixeLien(m_sLiaison);
}

// What doesn't exist any more is shown as such, and kept.
bool CFGIOngletLien::SelectionneDansArbre()
{
    constexpr UINT TEXTE_INTROUVABLE = 42708;
    CArbreElementLiaison& clArbre = m_stChamps->clArbre;
    if (m_sLiaison.bEstVide()) return false;
    std::u16string sFixe;
    if (!bEstValeurFixe(m_sLiaison.sGetChaine(), &sFixe)) clArbre.MasqueTableIndices();
    // Written for other bindings too, with an empty text, so that no earlier fixed value stays in
    // the field.
    if (bChampExiste(VALEUR_FIXE)) EcritValeurChamp(VALEUR_FIXE, sFixe.c_str());
    bool bTrouve = clArbre.bSelectionneLiaison(m_sLiaison);
    if (!bTrouve) {
        // The added element carries the missing path itself, so the second search can find it and
        // the binding survives a validation.
        clArbre.AjouteElement(m_sLiaison, TEXTE_INTROUVABLE, nullptr, true, sImageElement(4, 13));
        bTrouve = clArbre.bSelectionneLiaison(m_sLiaison);
    }
    if (bTrouve) OnSelectionArbre();
    return bTrouve;
}

// ---- Events ---------------------------------------------------------------------------------------------------------

void CFGIOngletLien::OnAction(eACTION eAction)
{
    // The handlers use m_stChamps without testing it. m_bCharge is set only once the controls
    // exist, so this one test covers them all.
    if (!m_bCharge) return;
    CEditeurChainette& clChainette = m_stChamps->clChainette;
    switch (eAction) {
    case FICHIER_BASE:
        return MajFichierBase();
    case RUBRIQUE_BASE:
        return NotifieRubriqueBase();
    case LIEN_BASE_RELATION:
        return clChainette.BasculeLien1();
    case FICHIER_RELATION1:
        return clChainette.OnFichierLien1();
    case RUBRIQUE_RELATION1:
        return clChainette.NotifieLien1();
    case LIEN_RELATIONS:
        return clChainette.BasculeLien2();
    case FICHIER_RELATION2:
        return clChainette.OnFichierLien2();
    case RUBRIQUE_RELATION2:
        return clChainette.NotifieLien2();
    case SELECTION_ARBRE:
        return OnSelectionArbre();
    case TYPE_LIAISON:
        return OnTypeLiaison();
    case DEROULE_ARBRE:
        return m_stChamps->clArbre.OnDeroulement();
    case INDICE_ENUMERATEUR:
        // The selected element is still the same and only its path changes with the index, so the
        // tree's own handling of a new selection isn't repeated.
        m_stChamps->clArbre.OnModifIndice();
        return MajSelection();
    }
}

void CFGIOngletLien::OnTypeLiaison()
{
    const int nValeur = nLitValeurChamp(TYPE);
    if (nValeur == LIAISON_LIENS) {
        // Depends on the previous type in m_eLiaison, which is why that is updated only at the end
        // of this method.
        bPasseAuTypeLien();
        MontrePlan(LIAISON_LIENS);
        ActiveBase();
        m_stChamps->clChainette.MajEtats();
    } else {
        MontrePlan(LIAISON_ARBRE);
        // A successful change has already gone through SelectionneDansArbre, which handles the
        // selection it makes. The call is needed only when nothing was carried over.
        if (!bPasseAuTypeArbre()) OnSelectionArbre();
    }
    m_eLiaison = nValeur == LIAISON_LIENS ? LIAISON_LIENS : LIAISON_ARBRE;
    MajBoutons();
}

// The tree begins with the item that was chosen in the lists of files and items.
bool CFGIOngletLien::bPasseAuTypeArbre()
{
    CXYString sRubrique;
    // Only a change from the links carries something over, and only with both a file and an item
    // chosen. The binding then becomes that item alone, without its links.
    if (m_eLiaison != LIAISON_LIENS || !m_stChamps->clFichiers.bASelection() ||
        !m_stChamps->clRubriques.bGetCheminSelection(&sRubrique))
        return false;
    m_sLiaison = sRubrique;
    SelectionneDansArbre();
    return true;
}

bool CFGIOngletLien::bPasseAuTypeLien()
{
    CXYString sChemin;
    // A chain that already has links is kept as it is. Otherwise the path selected in the tree
    // becomes its start.
    if (m_eLiaison != LIAISON_ARBRE || m_stChamps->clChainette.bAvecLien() ||
        !m_stChamps->clArbre.bGetCheminSelection(&sChemin))
        return false;
    m_sLiaison = sChemin;
    DecomposeLien();
    return true;
}

void CFGIOngletLien::OnSelectionArbre()
{
    m_stChamps->clArbre.OnSelection();
    MajSelection();
}

void CFGIOngletLien::MajSelection()
{
    CXYString sChemin;
    if (!m_stChamps->clArbre.bGetCheminSelection(&sChemin) || !bAfficheInfo(sChemin)) EffaceInfo();
    ActiveTypeLiaison(sChemin);
    MajBoutons();
}

// Links start from an item of the database.
void CFGIOngletLien::ActiveTypeLiaison(const CXYString& sChemin)
{
    // The test below looks at the stored binding, not at the path: if that is already a chain, the
    // type stays available so that one can switch. For a tree binding, a variable can't start
    // links. With imposed files and a path of at most one dot, at least one of these files must be
    // a data source, so an empty list locks the type.
    bool bActif = true;
    if (nGetTypeLiaison() == LIAISON_ARBRE) {
        if (bCode(sChemin))
            bActif = false;
        else if (m_bImposes && nCompteCaractere(sChemin, u'.') <= 1)
            bActif = std::ranges::any_of(m_tabImposes, [this](const CXYString& s) {
                const CPtrElementLiaison cl = bCode(s) ? nullptr : m_stChamps->clGestion.pChercheElement(s);
                return cl && cl->bEstSourceDonnees();
            });
    }
    if (bActif && m_clOnglet.bSourceAvecDonnees() && m_clOnglet.bAvecRacineAnalyse())
        m_clOnglet.ActiveChamp(TYPE);
    else
        DesactiveChamp(TYPE);
}

void CFGIOngletLien::MajBoutons()
{
    if (!m_bCharge) return;
    CXYString sChemin;
    // The links plan is accepted here without a look at the chain, which is checked when the
    // binding is built. A fixed value has a test of its own, as it counts even where the tree's
    // filters refuse it.
    const bool bValable =
        nLitValeurChamp(TYPE) == LIAISON_LIENS || m_stChamps->clArbre.bSelectionValide() ||
        (m_stChamps->clArbre.bGetCheminSelection(&sChemin) && bFixe(sChemin) && m_clOnglet.bAvecValeurFixe());
    ActiveDesactiveChampSiExiste(u"BTN_OK", bValable); // OK also closes a window that can't be changed
    for (const char16_t* psz : {u"BTN_APPLIQUE", u"TERMINER", u"SUIVANT"}) {
        // Only the buttons that the window has are touched.
        if (!bChampExiste(psz)) continue;
        if (bValable)
            m_clOnglet.ActiveChamp(psz);
        else
            DesactiveChamp(psz);
    }
}

void CFGIOngletLien::MajFichierBase()
{
    CComboElementLiaison &clFichiers = m_stChamps->clFichiers, &clRubriques = m_stChamps->clRubriques;
    std::vector<CXYString> tabAvant;
    // Taken before the list is emptied, as it shows whether a file was chosen until now.
    // OnFichierLieChange is called only when that changes: going from one file to another doesn't
    // report it, but going to or from none does.
    clRubriques.RemplitValeurs(tabAvant);
    const CPtrElementLiaison clFichier = clFichiers.pGetElementSelection();
    clRubriques.Vide();
    if (!clFichier) {
        if (!tabAvant.empty()) m_clOnglet.OnFichierLieChange(false);
        m_clOnglet.OnElementLieChange(nullptr);
        DesactiveChamp(RUBRIQUE);
        return m_stChamps->clChainette.DesactiveBase2Rel();
    }
    ActiveChampHote(RUBRIQUE);
    m_stChamps->clChainette.ActiveBase2Rel();
    if (tabAvant.empty()) m_clOnglet.OnFichierLieChange(true);
    clRubriques.bAjouteFils(clFichier.pclGet());
    // A default that DecomposeLien replaces right after, when the item comes from an existing
    // binding.
    clRubriques.SelectionnePremier();
    NotifieRubriqueBase();
}

// ---- From the pane to the binding -----------------------------------------------------------------------------------

bool CFGIOngletLien::bConstruitLiaison(CXYString& sLiaison)
{
    CArbreElementLiaison& clArbre = m_stChamps->clArbre;
    // The text comes in with the present binding, so returning true without writing to it means no
    // change. False comes only from the chain, when it can't build a link.
    if (nLitValeurChamp(TYPE) == LIAISON_LIENS) {
        CXYString sFichier;
        m_bSansSelection = !m_stChamps->clFichiers.bASelection();
        if (m_bSansSelection) return true;
        if (m_stChamps->clFichiers.bGetNomCourtSelection(sFichier))
            return m_stChamps->clChainette.bConstruitLien(sLiaison);
        // A selected row with an empty path is a choice of its own, no binding, unlike the case
        // above where no row is selected.
        sLiaison.Vide();
        return true;
    }
    m_bSansSelection = !clArbre.bSelectionPresente();
    if (m_bSansSelection) return true;
    CXYString sChemin;
    clArbre.bGetCheminSelection(&sChemin);
    if (!sChemin.bEstVide() && !bFixe(sChemin) && !clArbre.bSelectionValide()) return true; // only looked at
    sLiaison = sChemin;
    // The tree knows only that a fixed value was chosen. Its text is taken from the input field,
    // behind the prefix by which it is recognised later.
    if (bFixe(sLiaison) && bChampExiste(VALEUR_FIXE))
        sLiaison = sChaineFormatee(u"%s%s", PREFIXE_VALEURFIXE, sLitValeurChamp(VALEUR_FIXE));
    return true;
}

bool CFGIOngletLien::bValide(bool& bChange)
{
    bChange = false;
    // A pane that was never filled can't have changed anything, so it is valid as it stands.
    if (!m_bAvecChoix || !m_bCharge || (!m_clOnglet.bLiaisonPossible() && m_sLiaison.bEstVide())) return true;
    // Built in a copy, so that a failure leaves the present binding and its field as they were.
    CXYString sLiaison = m_sLiaison;
    if (!bConstruitLiaison(sLiaison)) return false;
    // bMemeNom decides what counts as a change. The new text is stored in either case.
    bChange = !bMemeNom(sLiaison, m_sLiaison);
    m_sLiaison = sLiaison;
    EcritValeurChamp(TEXTE, m_sLiaison);
    return true;
}

CTReference<IFichierGenerique> CFGIOngletLien::pGetFichierLiaison()
{
    IAnalyseGenerique* pclAnalyse = m_stChamps ? m_stChamps->clGestion.pGetAnalyse() : nullptr;
    CXYString sFichier;
    // The file is what stands before the first dot, CLIENT in CLIENT.NOM. The result is null
    // before the controls exist, without a database, or when there is no such part.
    return pclAnalyse && m_sLiaison.bChamp(0, u".", sFichier) ? pclAnalyse->pGetFichier(sFichier) : nullptr;
}

// ---- For the links --------------------------------------------------------------------------------------------------

void CFGIOngletLien::ActiveChampHote(const char16_t* pszChamp) { m_clOnglet.ActiveChamp(pszChamp); }

void CFGIOngletLien::ActiveBase()
{
    m_clOnglet.ActiveChamp(FICHIER);
    // Runs each time the links are shown, so the type can be changed back even if the tree had
    // left it disabled.
    ActiveChamp(TYPE);
}

void CFGIOngletLien::NotifieRubriqueBase() { NotifieRubrique(m_stChamps->clFichiers, m_stChamps->clRubriques); }

void CFGIOngletLien::NotifieRubrique(CComboElementLiaison& clFichiers, CComboElementLiaison& clRubriques)
{
    // The file is tested first, because without one the item doesn't count. The tab is notified
    // all the same, with null for no item.
    const CPtrElementLiaison clElement =
        clFichiers.bGetCheminSelection() ? clRubriques.pGetElementSelection() : nullptr;
    const auto clRubrique = clElement ? clElement->pGetIRubrique() : nullptr;
    m_clOnglet.OnElementLieChange(clRubrique.pclGet());
}

bool CFGIOngletLien::bGetRubriqueBase(CXYString& sRubrique)
{
    // The short name comes without its file, which bGetFichierBase gives separately. When nothing
    // is selected, the result is false and the text is left as it was.
    return m_stChamps->clRubriques.bGetNomCourtSelection(sRubrique);
}

bool CFGIOngletLien::bGetFichierBase(CXYString& sFichier)
{
    return m_stChamps->clFichiers.bGetNomCourtSelection(sFichier);
}

void CFGIOngletLien::AfficheErreurCleComposee(const CXYString& sFichier, const CXYString& sRubrique)
{
    m_clOnglet.SignaleLiaisonCleComposee(sFichier, sRubrique);
}
