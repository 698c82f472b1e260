// The window's tab: what the project decides, what leads to other tools, and how everything is applied.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "description/framework/refused_field.h"
#include "description/framework/waiting_tab.h"
#include "description/tabs/window/tried_platform.h"
#include "description/tabs/window/window_languages.h"
#include "description/tabs/window/window_mobile_section.h"
#include "description/tabs/window/window_tab.h"
#include "dialogs/controls/small_choice_dialogs.h"
#include "dialogs/platforms/platform_choice_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/names/name_scope.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/templates/project_template.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/text_ids.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "objects/project/object_manipulator.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/tools/programming_standard.h"
#include "platform/host/interface/tools/window_tools.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_name.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

// Links the tab to the project and to the tools around it, and carries out the path from checking
// to applying. nVerifieAvantApplication gathers the changes into the parallel tables
// m_tabProprietesModifiees and m_tabValeursModifiees, and bAppliqueModifications then carries them
// out in a fixed order, as one group when there are several. Platforms are tried at once through
// m_pclEssai, but become a modification only on applying. Languages stand apart:
// bAppliqueAvecLangues applies them after the modifications. ApresApplication then fills the tab
// again, so that later comparisons start from the applied values.
constexpr const char16_t *PLATEFORMES = u"CBX_Plateforme", *TITRE_AUTREPLATEFORME = u"LIB_AutrePlateforme";
// The other values in the list are indexes from 0 upwards, so -1 can't be mistaken for a platform.
constexpr int AUTRE_PLATEFORME = -1;
constexpr UINT TEXTE_NOMPRIS = 3857, TEXTE_GABARIT = 11152, TEXTE_MODIFICATION = 2506,
               TEXTE_PLATEFORMEINCOMPATIBLE = 92012, TEXTE_AUTREPLATEFORME = 22074;
constexpr int VOLET_LANGUES = 5;

} // namespace

// ---- Languages ------------------------------------------------------------------------------------------------------

template <auto pfn>
void CFOngletFen::VersLangues()
{
    // The action is a template argument, so that one handler serves all the language buttons. The
    // state of the controls is refreshed even when there is no language pane.
    if (m_pclLangues) (*m_pclLangues.*pfn)();
    MetAJourUIChamp();
}
// These handlers are defined in this source, so each further language action needs its own
// instantiation here.
template void CFOngletFen::VersLangues<&CLanguesFenetre::Ajoute>();
template void CFOngletFen::VersLangues<&CLanguesFenetre::Supprime>();
template void CFOngletFen::VersLangues<&CLanguesFenetre::ChoisitDefaut>();
template void CFOngletFen::VersLangues<&CLanguesFenetre::Synchronise>();

template <auto pfn>
void CFOngletFen::MajEtatLangues(CKXDialUICmd& clCommande)
{
    if (m_pclLangues) (*m_pclLangues.*pfn)(clCommande);
}

bool CFOngletFen::bLanguesChangees() const { return m_pclLangues && m_pclLangues->bChangees(); }

void CFOngletFen::RemplitLangues()
{
    if (!m_pclLangues) return;
    m_pclLangues->Remplit();
    AjouteMajUI<&CFOngletFen::MajEtatLangues<&CLanguesFenetre::MajEtatDefaut>>(u"BTNLANGUEDEFAUT");
    AjouteMajUI<&CFOngletFen::MajEtatLangues<&CLanguesFenetre::MajEtatSupprime>>(u"BTN_SUPPRIMELANGUE");
}

// ---- Platform -------------------------------------------------------------------------------------------------------

// The platforms of the project's configurations, by name; the window's own where there are none. Without a project any
// other will do.
void CFOngletFen::RemplitPlateformes()
{
    if (!bChampExiste(PLATEFORMES) || !m_pclDocument) return;
    nListeVide(PLATEFORMES);
    m_tabPlateformes.clear();
    // Drops null platforms and those whose identifier is in the table already, so two
    // configurations for the same platform give one row.
    const auto Ajoute = [&](const CTReference<IPlateforme>& cl) {
        const auto bMeme = [&](const auto& clAutre) { return clAutre->nGetIdentifiant() == cl->nGetIdentifiant(); };
        if (cl && std::ranges::none_of(m_tabPlateformes, bMeme)) m_tabPlateformes.push_back(cl);
    };
    CObjetFenetre& clObjet = *pGetObjetFenetre();
    CListePlateformePourFenetre clListe;
    clListe.RemplitPourObjet(clObjet);
    for (const CListePlateformePourFenetreItem& clItem : clListe.GetItems()) Ajoute(clItem.clPlateforme);
    // The platform of the window's layout counts if there is a current layout; otherwise the one
    // of the object does.
    const CFenPlateformeBase* pclAgencement =
        clObjet.pGetFenetre()->clGetAgencements().pGetCourant() ? clObjet.pGetFenetre()->pGetPlateforme() : nullptr;
    const CTReference<IPlateforme> pclCourante(pclAgencement ? &pclAgencement->clGetDescription()
                                                             : clObjet.pGetPlateforme());
    if (m_tabPlateformes.empty()) Ajoute(pclCourante ? pclCourante : pGetPlateformeDefaut());
    // Sorted before the rows are added, because each row carries the index of its platform in this
    // table. Changing the table later without refilling the list would make pChoisitPlateforme
    // return the wrong platform.
    std::ranges::sort(m_tabPlateformes,
                      [](const auto& a, const auto& b) { return nCompareNomLogique(a->sGetNom(), b->sGetNom()) < 0; });
    for (std::size_t i = 0; i < m_tabPlateformes.size(); ++i) {
        AjouteElementListeValeur(PLATEFORMES, m_tabPlateformes[i]->sGetNom(), static_cast<int>(i));
        // Compared by identifier, not by reference, as the same platform may be described by two
        // objects. Rows count from 1, so index 0 is row 1.
        if (pclCourante && m_tabPlateformes[i]->nGetIdentifiant() == pclCourante->nGetIdentifiant())
            nListeSelectionne(PLATEFORMES, static_cast<int>(i) + 1);
    }
    if (!pclCourante) nListeSelectionne(PLATEFORMES, 1);
    const bool bAutre = !clObjet.pGetProjet();
    if (bAutre) AjouteElementListeValeur(PLATEFORMES, sTexteRessource(TEXTE_AUTREPLATEFORME), AUTRE_PLATEFORME);
    // A single platform leaves nothing to choose, unless the entry for another platform is there
    // too.
    ActiveDesactiveChamp(PLATEFORMES, bModifiable() && (bAutre || m_tabPlateformes.size() > 1));
}

CTReference<IPlateforme> CFOngletFen::pChoisitPlateforme()
{
    const int nChoix = _wtoi(sListeValeurSelectionnee(PLATEFORMES));
    // An index outside the table gives null, as does a cancelled dialog. OnPlateforme takes null
    // as giving up and fills the list again, which selects the current platform once more.
    if (nChoix != AUTRE_PLATEFORME)
        return nChoix >= 0 && nChoix < std::ssize(m_tabPlateformes) ? m_tabPlateformes[static_cast<std::size_t>(nChoix)]
                                                                    : nullptr;
    CFAjoutePlateformeConfigPrj clChoix({}, m_tabPlateformes, pHandleFenetre());
    clChoix.FixeSourceLibelle(sChaineFormatee(u"%s.%s", sGetNom(), TITRE_AUTREPLATEFORME));
    const bool bChoisie = clChoix.nOuvreModal() == DIALOGUE_VALIDE;
    return bChoisie ? clChoix.pGetChoix() : nullptr;
}

// The window shows at once what it is like there. A tab that was made for the other kind of platform closes, and is
// applied.
void CFOngletFen::OnPlateforme()
{
    const CTReference<IPlateforme> pclPlateforme = pChoisitPlateforme();
    if (!pclPlateforme) return RemplitPlateformes(); // the user gave up
    const eEXECUTION eDroit = m_pclDocument->clGetContremaitre().eVerifieModifiable();
    // After PERDU nothing more is touched, not even the list. Any other refusal puts the list back
    // to the current platform.
    if (eDroit == eEXECUTION::PERDU) return;
    if (eDroit != eEXECUTION::FAIT) return RemplitPlateformes();
    // Taken before a trial starts or ends, since either may change the size. The mobile section
    // gets it at the end.
    const SIZE tailleAvant = clFenetre().GetTaille();
    // The previous trial is dropped before the platforms are compared, so that two trials never
    // stand at once. If the window is then on the chosen platform already, no new one is made.
    m_pclEssai.reset();
    if (clFenetre().pGetPlateforme()->clGetDescription().nGetIdentifiant() != pclPlateforme->nGetIdentifiant())
        m_pclEssai = std::make_unique<CEssaiPlateforme>(*m_pclDocument, pclPlateforme);
    // The element already answers for the tried platform, while m_bVarianteMobile tells what this
    // tab was made for. When they differ, the fields no longer suit the window.
    if (m_pclElement->bPlateformeMobile() != m_bVarianteMobile) {
        const int nCode = nVerifieApplication();
        // On DIALOGUE_RESTE a check has refused something: the tab stays open and goes on below.
        // Otherwise it closes with the code, and nothing may follow.
        if (nCode != DIALOGUE_RESTE) {
            nMessageHote(m_hWnd, TEXTE_PLATEFORMEINCOMPATIBLE, MB_OK);
            return void(nFermeAvecResultat(nCode));
        }
    }
    RemplitPlateformes();
    if (m_pclMobile && m_bVarianteMobile) m_pclMobile->OnPlateforme(tailleAvant);
}

// ---- Other tools ----------------------------------------------------------------------------------------------------

void CFOngletFen::OnValideAuto()
{
    const char16_t *pszBouton = pszGetNomChampPropriete(PROP_ATTBTNVALIDEAUTO),
                   *pszLibelle = pszGetNomChampPropriete(PROP_ATTLIBVALIDEAUTO);
    const bool bAuto = nGetPropriete(PROP_ATTVALIDEAUTO) != 0;
    // The label needs both the automatic validation and a named button, while the button's field
    // needs only the first. The casts to void give both arms of each conditional the same type.
    const bool bBouton = bAuto && !sGetPropriete(PROP_ATTBTNVALIDEAUTO).bEstVide();
    if (bChampExiste(pszBouton)) bAuto ? ActiveChamp(pszBouton) : void(DesactiveChamp(pszBouton));
    if (bChampExiste(pszLibelle)) bBouton ? ActiveChamp(pszLibelle) : void(DesactiveChamp(pszLibelle));
}

bool CFOngletFen::bBoutonValidationPossible()
{
    constexpr UINT TEXTE_SANSBOUTON = 92063;
    if (!bAvec(PROP_ATTBTNVALIDEAUTO) || !nGetPropriete(PROP_ATTVALIDEAUTO)) return true;
    const CXYString sBouton = sGetPropriete(PROP_ATTBTNVALIDEAUTO);
    // A name that is unchanged from the stored one passes without a search, so a button that has
    // gone meanwhile doesn't block other changes. Only a new name has to exist in the window.
    if (sBouton.bEstVide() || sBouton == m_pclElement->sLitProp(PROP_ATTBTNVALIDEAUTO) ||
        pGetObjetFenetre()->pChercheElementParNom(sBouton, true))
        return true;
    RefuseChamp(m_hWnd, pszGetNomChampPropriete(PROP_ATTBTNVALIDEAUTO), TEXTE_SANSBOUTON, sBouton);
    return false;
}

void CFOngletFen::OnImprime()
{
    auto* pclHote = nAppelleApplicationHote<IDocumentationHote>(SERVICE_DOCUMENTATION);
    if (!pclHote || !m_pclDocument) return;
    STInfoExplorateur stInfo;
    pGetObjetFenetre()->RemplitInfoExplorateur(stInfo);
    pclHote->Imprime(stInfo, pGetObjetFenetre()->sGetNom());
}

void CFOngletFen::OnModeles()
{
    Valide();
    // The models are to be shown only if Valide really got the tab to close; a refused check
    // leaves this false.
    m_bVoirModeles = m_bFinDemandee;
}

void CFOngletFen::OnChampIndice()
{
    CFChampIndice(*m_pclDocument, pHandleFenetre()).nOuvreModal();
    AfficheMasqueChamp(u"CHAMPINDICE", pGetObjetFenetre()->bContientSupportIndice());
}

void CFOngletFen::OnNorme()
{
    auto* pclNormes = nAppelleApplicationHote<IServiceNormeProgrammation>(SERVICE_NORMEPROGRAMMATION);
    CAny clValeur;
    CXYBuffer clNorme;
    if (!pclNormes || !bAvec(PROP_ATTNORMEPROGRAMMATION)) return;
    // If the property can't be read, the editor starts from an empty buffer. It edits that buffer
    // in place, and the property is written only when it reports success.
    if (bGetValeurPropriete(PROP_ATTNORMEPROGRAMMATION, clValeur)) clValeur.nLitBinaire(&clNorme);
    if (!pclNormes->bEdite(pGetObjetFenetre()->sGetNom(), clNorme, pHandleFenetre())) return;
    clValeur.FixeBuffer(clNorme.pGetDonnees(), static_cast<int>(clNorme.nGetLongueur()));
    SetPropriete(PROP_ATTNORMEPROGRAMMATION, clValeur);
}

// Under the name that it has once the changes are applied or dropped.
void CFOngletFen::OnCode()
{
    if (bAppliqueEtEditeCode({})) m_sCodeAEditer = clFenetre().sGetNom();
}

// ---- Checks ---------------------------------------------------------------------------------------------------------

int CFOngletFen::nVerifieNomFenetre()
{
    // DIALOGUE_ANNULE means that there is no new name, DIALOGUE_VALIDE a new one and
    // DIALOGUE_RESTE a refused one that keeps the tab open.
    if (!bAvec(PROP_NOM) || !m_pclDocument) return DIALOGUE_ANNULE;
    CObjetFenetre& clObjet = *pGetObjetFenetre();
    const CXYString sNom = sNomElementValide(sGetPropriete(PROP_NOM)), sActuel = clObjet.sGetNom();
    if (sNom.bEstVide() || sNom == sActuel) {
        // An emptied field gets the present name back, so the window can't lose its name.
        SetProprieteTexte(PROP_NOM, sActuel);
        return DIALOGUE_ANNULE;
    }
    IProjetHote* pclProjet = clObjet.pGetProjet();
    // A name that compares as equal to the present one isn't looked up, since the search would
    // come upon this very window and refuse, say, a change from "Main" to "MAIN".
    const bool bMemeSaufCasse = nCompareNomLogique(sNom, sActuel) == 0;
    // With a project the name must be free among its elements; without one only the open objects
    // can be asked.
    const bool bPris =
        !bMemeSaufCasse && (pclProjet ? pclProjet->nGetTypeElement(sNom) != 0
                                      : m_pclDocument->pGetManipObjet()->pGetObjetOuvert(sNom) != nullptr);
    if (bPris) {
        RefuseChamp(m_hWnd, pszGetNomChampPropriete(PROP_NOM), TEXTE_NOMPRIS, sNom);
        return DIALOGUE_RESTE;
    }
    // Puts the cleaned name in the field, which is what bCollecteProprietes reads afterwards.
    SetProprieteTexte(PROP_NOM, sNom);
    return DIALOGUE_VALIDE;
}

void CFOngletFen::ProposeGabarit(const CXYString& sGabarit)
{
    // A yes stays in m_bAppliqueGabarit until FinApplicationFenetre uses it up, so the question
    // isn't asked again in between.
    if (m_bAppliqueGabarit || sGabarit.bEstVide()) return;
    m_bAppliqueGabarit = nMessageHote(m_hWnd, TEXTE_GABARIT, MB_YESNO | MB_ICONQUESTION,
                                      pszSautePrefixeVersion(CNomEdition::clDepuisTexte(sGabarit).sNom)) == IDYES;
}

void CFOngletFen::RetireMarqueGabarit()
{
    if (bChampExiste(u"INTMAJGABARIT") && nLitValeurChamp(u"INTMAJGABARIT"))
        clFenetre().FixeMarqueMajGabarit(false, false);
}

int CFOngletFen::nVerifieAvantApplication(bool bSimpleQuestion)
{
    // With bSimpleQuestion this only finds out whether anything changed: name and button aren't
    // checked and the user is asked nothing. RecupereChoix has to come first, as it moves the
    // choices of the lists into the property fields that bCollecteProprietes gathers.
    RecupereChoix();
    if (m_bVarianteMobile) m_pclMobile->Recupere();
    const int nNom = bSimpleQuestion ? DIALOGUE_ANNULE : nVerifieNomFenetre();
    if (nNom == DIALOGUE_RESTE || (!bSimpleQuestion && !bBoutonValidationPossible())) return DIALOGUE_RESTE;
    bCollecteProprietes();
    // Has to come before the test for changes, as it may drop the name of a main menu that the
    // window doesn't have. If that was the only change, there is nothing to apply.
    OrdonneModifications();
    const bool bProprietes = !m_tabProprietesModifiees.empty();
    m_nModifMenu = m_bVarianteMobile ? m_pclMobile->nGetModifMenu() : 0;
    m_nModifsBarres = m_bVarianteMobile ? m_pclMobile->nGetNbModifsBarres() : 0;
    m_bOuvreGauche = m_bVarianteMobile && !bSimpleQuestion &&
                     m_pclMobile->bProposeIcone(m_tabProprietesModifiees, m_tabValeursModifiees);
    if (const auto it = std::ranges::find(m_tabProprietesModifiees, PROP_ATTGABARIT);
        !bSimpleQuestion && it != m_tabProprietesModifiees.end())
    {
        // Both tables share their indexes, so the place of the property gives the place of its
        // value.
        CXYString sGabarit = m_tabValeursModifiees[static_cast<std::size_t>(it - m_tabProprietesModifiees.begin())]
                                 .clValeur.sVersTexte();
        ProposeGabarit(sGabarit);
    }
    LitInformations();
    if (!bSimpleQuestion) RetireMarqueGabarit();
    // LitInformations has to have run for the count here. A trial platform, a menu, bar or
    // language change is enough for DIALOGUE_VALIDE even when no property changed.
    return bProprietes || m_pclEssai || m_nModifMenu || m_nModifsBarres || nGetNbInformationsModifiees() ||
                   bLanguesChangees()
               ? DIALOGUE_VALIDE
               : DIALOGUE_ANNULE;
}

// What other values depend on comes first. The size comes late, as frame and bars change it, and moves the limits that
// it passes on its way: they come last.
void CFOngletFen::OrdonneModifications()
{
    constexpr int PREMIERES[] = {PROP_ATTGENREMDI, PROP_ATTMODEOUVREDESKTOP, PROP_ATTMODEOUVREMOBILE};
    constexpr int DERNIERES[] = {PROP_ATTACTIONBAR, PROP_HAUTEURINITIALE, PROP_LARGEURINITIALE, PROP_LARGEURMIN,
                                 PROP_HAUTEURMIN,   PROP_LARGEURMAX,      PROP_HAUTEURMAX};
    // Ranks are -1 for the first group, 0 for a property in neither list, and from 1 upwards for
    // the last group in its own order. PROP_LARGEURMIN, PROP_CURSEURSOURIS and PROP_ATTGENREMDI
    // get 4, 0 and -1, so they are applied in reverse.
    const auto nRang = [&](int nId) {
        if (std::ranges::find(PREMIERES, nId) != std::end(PREMIERES)) return -1;
        const auto it = std::ranges::find(DERNIERES, nId);
        return it == std::end(DERNIERES) ? 0 : 1 + static_cast<int>(it - DERNIERES);
    };
    const CEBase* pclMenu = clFenetre().pGetElementMenuPrincipal();
    const bool bSansMenu = !pclMenu || !pclMenu->nGetNbEnfants(); // there is no menu to name
    // Property and value are joined for the sorting, so that they can't drift apart, and are split
    // into the two tables again afterwards.
    std::vector<std::pair<int, stANYMULTI>> tab;
    for (std::size_t i = 0; i < m_tabProprietesModifiees.size(); ++i)
        if (!bSansMenu || m_tabProprietesModifiees[i] != PROP_ATTNOMMENUPRINCIPAL)
            tab.emplace_back(m_tabProprietesModifiees[i], std::move(m_tabValeursModifiees[i]));
    // The sort has to be stable: properties of rank 0 keep the order in which they were collected.
    std::ranges::stable_sort(tab, {}, [&](const auto& paire) { return nRang(paire.first); });
    // The tables shrink if the menu's name was left out; without this a stale entry would stay at
    // the end.
    m_tabProprietesModifiees.resize(tab.size());
    m_tabValeursModifiees.resize(tab.size());
    for (std::size_t i = 0; i < tab.size(); ++i) {
        m_tabProprietesModifiees[i] = tab[i].first;
        m_tabValeursModifiees[i] = std::move(tab[i].second);
    }
}

// Languages can't be undone, so they are no modification: the user is asked first. What was typed comes before them, as
// a new language copies the texts of another. False when the user went back.
bool CFOngletFen::bAppliqueAvecLangues(bool bModifications)
{
    using enum CLanguesFenetre::eEXAMEN;
    const auto eExamen = m_pclLangues ? m_pclLangues->eExamine() : RIEN;
    // Brings the language pane to the front, so the user sees what was refused.
    if (eExamen == REFUSEES) EcritValeurChampEntier(CHAMP_VOLETS, VOLET_LANGUES);
    // The order of the conditions counts. Nothing is applied before the languages are accepted
    // and, if they changed, the window is found modifiable; the modifications come last.
    // ApresApplication passes false, because they are in by then.
    if (eExamen == REFUSEES ||
        (eExamen == CHANGEES && m_pclDocument->clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) ||
        (bModifications && !bAppliqueModifications()))
        return false;
    if (!m_pclLangues) return true;
    // Unchanged languages need no applying, but the choice of the current language still takes
    // effect.
    eExamen == CHANGEES ? m_pclLangues->Applique() : m_pclLangues->ChangeLangueCourante();
    m_pclLangues->Remplit();
    return true;
}

bool CFOngletFen::bConfirmeAvantEditionCode()
{
    const int nReponse = nMessageHote(m_hWnd, TEXTE_APPLIQUERAVANTCODE, MB_YESNOCANCEL | MB_ICONQUESTION);
    // No goes on to the code without applying, yes only if applying works, and cancel gives false.
    return nReponse == IDNO || (nReponse == IDYES && bAppliqueAvecLangues(true));
}

void CFOngletFen::Valide()
{
    if (!bLitFenetre()) return;
    int nCode = nVerifieApplication();
    if (nCode == DIALOGUE_RESTE) return;
    if (bLanguesChangees()) {
        // Changed languages are applied here, together with the modifications, and not by the
        // closing. A refusal withdraws the request to close, which OnModeles and OnChoixStyle read
        // after this call.
        if (!bAppliqueAvecLangues(true)) return void(m_bFinDemandee = false);
        // With DIALOGUE_VALIDE the closing would apply the same modifications a second time.
        nCode = DIALOGUE_ANNULE; // nothing is left to apply
    } else if (m_pclLangues)
        m_pclLangues->ChangeLangueCourante();
    // Drops the window name that OnCode may have left, so that a plain validation doesn't lead to
    // the code.
    m_sCodeAEditer.Vide();
    nFermeAvecResultat(nCode);
}

// ---- Applying -------------------------------------------------------------------------------------------------------

bool CFOngletFen::bDebutApplicationFenetre(int nNbModifs, bool& bGroupe)
{
    bGroupe = false;
    if (!m_pclDocument || !bModifiable()) return false;
    CContremaitre& clContremaitre = m_pclDocument->clGetContremaitre();
    if (clContremaitre.eVerifieModifiable() != eEXECUTION::FAIT) return false;
    // A single modification needs no group. bGroupe then stays false, and FinApplicationFenetre
    // knows that there is none to close.
    if (nNbModifs <= 1) return true;
    bGroupe = clContremaitre.DebutModification(sTexteRessource(TEXTE_MODIFICATION)) == eEXECUTION::FAIT;
    return bGroupe;
}

void CFOngletFen::FinApplicationFenetre(bool bGroupe)
{
    if (bGroupe) {
        m_pclDocument->clGetContremaitre().bFinModification();
        m_pclDocument->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    }
    // The template command is sent after the group is closed. The flag is cleared in the same
    // step, so the command can't be sent twice for one answer.
    if (std::exchange(m_bAppliqueGabarit, false)) m_pclDocument->OnCommandeFenetre(CMD_APPLIQUEGABARIT);
}

bool CFOngletFen::bAppliqueModifications()
{
    // The local pointer takes over the trial, so m_pclEssai is empty from here on, whatever the
    // outcome. The trial ends before anything is recorded; pCreeModif below makes the platform
    // change as a proper modification.
    const std::unique_ptr<CEssaiPlateforme> pclEssai = std::move(m_pclEssai);
    if (pclEssai) pclEssai->Termine();
    bool bGroupe = false;
    const bool bImpose = std::ranges::count(m_tabProprietesModifiees, PROP_ATTGABARITPROJET);
    // The count only decides whether a group is opened, and each flag adds 1. A lone change of
    // PROP_ATTGABARITPROJET counts twice, once as a property and once through bImpose, so the
    // group also holds what PrendGabaritProjet does afterwards.
    if (!bDebutApplicationFenetre(static_cast<int>(m_tabProprietesModifiees.size()) + nGetNbInformationsModifiees() +
                                      m_bAppliqueGabarit + bImpose + (m_nModifMenu != 0) + m_bOuvreGauche +
                                      m_nModifsBarres + (pclEssai != nullptr),
                                  bGroupe))
        return false;
    // The platform comes first, as the properties that follow are meant for it. The chain stops at
    // the first step that fails, and the project's template is taken only if all of them worked.
    const bool bFait = (!pclEssai || bExecuteModification(pclEssai->pCreeModif())) &&
                       (!m_nModifMenu || m_pclMobile->bAppliqueMenu(m_nModifMenu)) && bAppliqueProprietes() &&
                       bAppliqueInformations() && (!m_bOuvreGauche || m_pclMobile->bAppliqueIcone()) &&
                       (!m_nModifsBarres || m_pclMobile->bAppliqueStyleBarres());
    if (bFait) PrendGabaritProjet(*m_pclDocument);
    // Runs after a failure too, since a group that was opened has to be closed.
    FinApplicationFenetre(bGroupe);
    return bFait;
}

bool CFOngletFen::ApresApplication(bool bApplique)
{
    // The modifications are already in, so only the languages are left to apply. If they are
    // refused or nothing was applied, the fields stay as they are.
    if (!bAppliqueAvecLangues(false) || !bApplique) return true;
    const CFOngletAutoAllUpdateUI clMaj(*this);
    // The property fields are refreshed first, because RemplitLook and ChoisitTaillePredefinie
    // read them. RemplitLook also notes the shown colours and options anew, so the next
    // RecupereChoix compares with what has been applied.
    AfficheProprietes();
    RemplitLook();
    RemplitInformations();
    ChoisitTaillePredefinie();
    if (m_pclMobile && m_bVarianteMobile) m_pclMobile->RemplitTaille();
    // The applied platform becomes the new starting point.
    if (const CFenPlateformeBase* pclPlateforme = clFenetre().pGetPlateforme())
        m_ullPlateformeInitiale = pclPlateforme->clGetDescription().nGetIdentifiant();
    return true;
}
