#include "checks/analysis/window_analysis_dialog.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/containers/callbacks.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/ui/progress_gauge.h"
#include "checks/analysis/harmonisation_tree.h"
#include "checks/analysis/improvement_rules.h"
#include "conversion/windows/automatic_splitters.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/names/name_scope.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/property_ids.h"
#include "styles/refresh/look_refresher.h"
#include "templates/model/template_source.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <cwctype>

namespace {
constexpr UINT AJOUTE_SEPARATEURS = 11814, AJOUTE_ANCRAGES = 11815, REDIMENSIONNE_FENETRE = 11820,
               SAUVE_FENETRE = 11821, REDIMENSIONNE_FENETRES = 13550, SAUVE_FENETRES = 13551;
constexpr const char16_t *TABLE = u"TABLEMODIF", *TABLE_PROJET = u"TABLEMODIF_P", *TABLE_RESULTATS = u"TABLERESULTAT",
                         *OPTION_OUVERTES = u"INTOPTION";
enum ePLAN
{
    PLAN_FENETRE = 1,
    PLAN_PROJET = 2,
    PLAN_RESULTATS = 3
};

void MontrePlan(ePLAN ePlan)
{
    ChangePlanFenetre(ePlan);
    EcritValeurChamp(u"RADTITRE", sLitValeurChamp(sChaineFormatee(u"LIB_TITRE_P%d", int{ePlan})));
}

// Some texts have two forms, with a line "#" between them: one with the number of controls, and one for any.
CXYString sLibelleProposition(UINT nId, int nNb, bool bCompte)
{
    CXYString sTexte, sForme;
    bFormateRessourceXY(nId, sTexte, nNb);
    sTexte.Remplace(u"\r\n", u"\n");
    if (sTexte.nCherche(u"\n#\n") >= 0 && sTexte.bChamp(bCompte ? 0 : 1, u"\n#\n", sForme) && !sForme.bEstVide())
        sTexte = sForme;
    sTexte.Remplace(u"\n", u"\r\n");
    return sTexte;
}

bool bProposeRedimensionnable(CObjetFenetre& clObjet)
{
    const CEFenetre& clFenetre = *clObjet.pGetFenetre();
    if (clFenetre.nLitProp(PROP_ATTREDIMEN)) return false;
    const bool bPleineFenetre = clObjet.nGetType() == FENETRE_NORMALE || clObjet.nGetType() == FENETRE_MODELE;
    return !bPleineFenetre || !clFenetre.bPlateformeMobile() || clFenetre.nLitProp(PROP_ATTTYPECADRE) == 0;
}

// Offered for windows that users move or size, as their position can be kept.
bool bProposeSauvePosition(CObjetFenetre& clObjet, bool bRedimensionnable)
{
    constexpr int OUVERTURE_CENTREE = 1;
    const CEFenetre& clFenetre = *clObjet.pGetFenetre();
    if (clFenetre.nLitProp(PROP_ATTSAUVEPOSITIONFEN)) return false;
    if (bRedimensionnable || clFenetre.nLitProp(PROP_ATTREDIMEN)) return true;
    if (!clFenetre.nLitProp(PROP_ATTBARREDETITRE) && !clFenetre.nLitProp(PROP_ATTDEPLACECLIENT)) return false;
    const int nOuverture = clFenetre.nLitProp(PROP_ATTMODEOUVREDESKTOP);
    return nOuverture >= 0 && nOuverture <= OUVERTURE_CENTREE;
}

void ActivePropriete(CDocFenetre& clDoc, int nId)
{
    CAny clVrai;
    clVrai.AffecteBooleen(true);
    clDoc.bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(nId, clVrai, 0), nullptr);
}

template <class F>
void PourRegles(F&& fRegle) // rules that are proposed
{
    for (int i = 0; const stRegleAmeliorationIHM* pst = pGetRegleAmeliorationIHM(i); ++i)
        if (pst->nIdLibelle) fRegle(*pst);
}
} // namespace

// Frames over the window around what a proposal is about.
class CCadresAnalyse
{
public:
    explicit CCadresAnalyse(CVueFenetre& clVue)
        : m_clVue(clVue),
          m_clGarde(clVue.pGetCheckDeleteThis()),
          m_clDessin(clCreeCompte<CImplSimpleCallBack_1Param<CCadresAnalyse, CDC&>>(this, &CCadresAnalyse::Dessine))
    {
        clVue.pGetCalquePoignee()->AjouteDessin(m_clDessin.pclGet());
    }
    CCadresAnalyse(const CCadresAnalyse&) = delete;
    CCadresAnalyse& operator=(const CCadresAnalyse&) = delete;
    ~CCadresAnalyse()
    {
        if (!m_clGarde->bVivant()) return;
        m_clVue.pGetCalquePoignee()->RetireDessin(m_clDessin.pclGet());
        m_clVue.pGetCalquePoignee()->InvalideRect();
    }

    void Montre(std::vector<RECT> tabPlaces)
    {
        m_tabPlaces = std::move(tabPlaces);
        m_clVue.pGetCalquePoignee()->InvalideRect();
        m_clVue.UpdateWindow();
    }

private:
    void Dessine(CDC& clDC)
    {
        for (const RECT& rc : m_tabPlaces) DessineCadreSuggestion(clDC, rc);
    }

    CVueFenetre& m_clVue;
    const CTReference<CCheckDeleteThis> m_clGarde;
    const CTReference<ISimpleCallBack<CDC&>> m_clDessin;
    std::vector<RECT> m_tabPlaces;
};

// ---- The dialog -----------------------------------------------------------------------------------------------------

CFAnalyserFenetre::CFAnalyserFenetre(CDocFenetre* pclDoc, HWND hParent)
    : CKXDialogPilot(u"ANALYSERFENETRE", hParent), m_pclDoc(pclDoc)
{
}

CFAnalyserFenetre::~CFAnalyserFenetre() = default;

CKXDialog::tACTIONS CFAnalyserFenetre::pGetTableActions()
{
    using C = CFAnalyserFenetre;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"RET", &C::Valide},
                                                                    {u"ESC", &C::Annule},
                                                                    {u"OnTous", &C::OnTous},
                                                                    {u"OnAucun", &C::OnAucun},
                                                                    {u"OnTousP", &C::OnTous},
                                                                    {u"OnAucunP", &C::OnAucun},
                                                                    {u"SEL", &C::OnSelection}});
    return s_cl;
}

// Inside a window of the host nobody is told of it, and the host closes it.
bool CFAnalyserFenetre::OnCreationFenetre()
{
    return m_bAttache ? CKXDialog::OnCreationFenetre() : CKXDialogPilot::OnCreationFenetre();
}
void CFAnalyserFenetre::nFinDialogue() { m_bAttache ? CKXDialog::nFinDialogue() : CKXDialogPilot::nFinDialogue(); }

void CFAnalyserFenetre::nInitDialogue()
{
    if (m_bAttache) {
        MontrePlan(PLAN_PROJET);
        for (const char16_t* psz : {u"RADTITRE", u"BTN_OK", u"BTN_ANNULE", OPTION_OUVERTES})
            MasqueChamp(psz); // the host has its own
        RemplitListeProjet(true);
        return CKXDialog::nInitDialogue();
    }
    if (bAResultats())
        RemplitResultats();
    else if (m_pclDoc)
        InitFenetre();
    else
        InitProjet();
    CKXDialogPilot::nInitDialogue();
}

const char16_t* CFAnalyserFenetre::pszGetTable() const { return m_pclDoc ? TABLE : TABLE_PROJET; }

void CFAnalyserFenetre::CocheTout(bool bCoche)
{
    const CXYString sColonne = sChaineFormatee(u"%s.COLINT", pszGetTable());
    for (int i = nTableNombre(pszGetTable()); i > 0; --i) EcritValeurChampIndEntier(sColonne, i, bCoche);
}

// ---- What can be bettered in one window -----------------------------------------------------------------------------

void CFAnalyserFenetre::AjouteProposition(UINT nId, const CEBase& clChamp)
{
    auto it = std::ranges::find(m_tabPropositions, nId, &stPROPOSITION::nId);
    if (it == m_tabPropositions.end())
        m_tabPropositions.push_back({.nId = nId, .tabChamps = {&clChamp}});
    else {
        ++it->nNb;
        it->tabChamps.push_back(&clChamp);
    }
}

bool CFAnalyserFenetre::bAnalyseFenetre()
{
    CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    m_tabPropositions.clear();
    for (int i = clObjet.nGetNbElements(); i-- > 0;) {
        std::vector<UINT> tabTrouves;
        PourRegles([&](const stRegleAmeliorationIHM& st) {
            if (st.nPortee == PORTEE_CHAMP && st.pfnTeste(clObjet, *clObjet.pGetElement(i), i, nullptr))
                tabTrouves.push_back(st.nIdLibelle);
        });
        for (auto it = tabTrouves.rbegin(); it != tabTrouves.rend(); ++it)
            AjouteProposition(*it, *clObjet.pGetElement(i));
    }

    if (CConstruitSplitterAuto cl(clFenetre); !cl.bFenetreContientSplitter() && cl.bCalculeSplitters())
        m_tabPropositions.push_back({.nId = AJOUTE_SEPARATEURS, .tabPlaces = cl.tabGetPlacesSplitters()});
    bool bRedimensionnable = false;
    if (CConstruitSplitterAuto cl(clFenetre); cl.bCalculeAncrages()) {
        stPROPOSITION st{.nId = AJOUTE_ANCRAGES};
        for (const CEBase* pcl : cl.tabGetChampsAAncrer()) st.tabPlaces.push_back(pcl->GetRect());
        m_tabPropositions.push_back(std::move(st));
        bRedimensionnable = bProposeRedimensionnable(clObjet);
    }
    if (bRedimensionnable) m_tabPropositions.push_back({.nId = REDIMENSIONNE_FENETRE});
    if (!clFenetre.bPlateformeMobile() && bProposeSauvePosition(clObjet, bRedimensionnable))
        m_tabPropositions.push_back({.nId = SAUVE_FENETRE});
    PourRegles([&](const stRegleAmeliorationIHM& st) {
        if (st.nPortee == PORTEE_FENETRE && st.pfnTeste(clObjet, clFenetre, -1, nullptr))
            m_tabPropositions.push_back({.nId = st.nIdLibelle});
    });
    return !m_tabPropositions.empty();
}

void CFAnalyserFenetre::InitFenetre()
{
    MontrePlan(PLAN_FENETRE);
    for (const stPROPOSITION& st : m_tabPropositions) {
        CXYString sLibelle = sLibelleProposition(st.nId, st.nNb, true);
        for (const CEBase* pcl : st.tabChamps)
            sLibelle.nAjouteFormate(u"%s%s", pcl == st.tabChamps.front() ? u"\r\n( " : u", ",
                                    pcl->sGetNom().sGetChaine());
        if (!st.tabChamps.empty()) sLibelle.nAjoute(u" )");
        nTableAjouteLigne(TABLE, std::vector<CXYString>{u"1", sLibelle});
    }
    if (!m_pclDoc->bEstModifiable()) DesactiveChamp(u"BTN_OK");
    if (CVueFenetre* pclVue = m_pclDoc->pGetVueFenetre()) m_pclCadres = std::make_unique<CCadresAnalyse>(*pclVue);
    nTableSelectionne(TABLE, 1);
    OnSelection();
}

void CFAnalyserFenetre::OnSelection()
{
    const int nLigne = m_pclCadres ? nTableSelection(TABLE, 1) : 0;
    if (nLigne < 1 || nLigne > std::ssize(m_tabPropositions)) return;
    const stPROPOSITION& st = m_tabPropositions[nLigne - 1];
    std::vector<RECT> tabPlaces = st.tabPlaces;
    for (const CEBase* pcl : st.tabChamps) tabPlaces.push_back(pcl->GetRect());
    m_pclCadres->Montre(std::move(tabPlaces));
}

// ---- What may be bettered in any ------------------------------------------------------------------------------------

void CFAnalyserFenetre::InitProjet()
{
    constexpr std::size_t NB_MAX_OUVERTES = 20;
    MontrePlan(PLAN_PROJET);
    RemplitListeProjet(false);
    const bool bPeu = tabGetModelesProjet(FENETRE_NORMALE).size() <= NB_MAX_OUVERTES;
    EcritValeurChampEntier(OPTION_OUVERTES, bPeu);
    if (bPeu)
        EcritPropChamp(OPTION_OUVERTES, PROP_BULLE, u"");
    else
        DesactiveChamp(OPTION_OUVERTES);
}

void CFAnalyserFenetre::RemplitListeProjet(bool bIntegre)
{
    m_tabPropositions.clear();
    PourRegles([&](const stRegleAmeliorationIHM& st) {
        if (bEditionMobile() && (st.dwOptions & REGLE_SAUFMOBILE)) return;
        if (!(st.dwOptions & (bIntegre ? REGLE_SAUFINTEGRE : REGLE_SAUFPROJET)))
            m_tabPropositions.push_back({st.nIdLibelle});
    });
    if (!bEditionMobile()) m_tabPropositions.push_back({SAUVE_FENETRES});
    if (!bIntegre)
        for (const UINT nId : {AJOUTE_SEPARATEURS, AJOUTE_ANCRAGES, REDIMENSIONNE_FENETRES})
            m_tabPropositions.push_back({nId});
    nTableVide(TABLE_PROJET);
    for (const stPROPOSITION& st : m_tabPropositions)
        nTableAjouteLigne(TABLE_PROJET, std::vector<CXYString>{u"1", sLibelleProposition(st.nId, 1, false)});
}

// ---- Accepting ------------------------------------------------------------------------------------------------------

void CFAnalyserFenetre::RetireNonCoches()
{
    const CGardeContexteChamp clGarde(clGetChamps());
    const CXYString sColonne = sChaineFormatee(u"%s.COLINT", pszGetTable());
    for (int i = static_cast<int>(m_tabPropositions.size()); i > 0; --i)
        if (!nLitValeurChampInd(sColonne, i)) m_tabPropositions.erase(m_tabPropositions.begin() + i - 1);
}

bool CFAnalyserFenetre::bAuMoinsUneCoche()
{
    const CGardeContexteChamp clGarde(clGetChamps());
    for (int i = nTableNombre(TABLE_PROJET); i > 0; --i)
        if (nLitValeurChampInd(u"TABLEMODIF_P.COLINT", i)) return true;
    return false;
}

void CFAnalyserFenetre::Valide()
{
    if (bAResultats()) return CKXDialogPilot::Valide();
    RetireNonCoches();
    if (m_tabPropositions.empty()) return Annule();
    m_bSauve = !m_pclDoc && !nLitValeurChamp(OPTION_OUVERTES);
    CKXDialogPilot::Valide();
}

void CFAnalyserFenetre::Attache()
{
    m_bAttache = true;
    nAttacheFenetreInterne();
}

// ---- Bettering ------------------------------------------------------------------------------------------------------

bool CFAnalyserFenetre::bPropose(UINT nId) const
{
    return std::ranges::count(m_tabPropositions, nId, &stPROPOSITION::nId) != 0;
}

bool CFAnalyserFenetre::bAppliqueFenetre() { return m_pclDoc->bEstModifiable() && bAppliqueDocument(*m_pclDoc); }

bool CFAnalyserFenetre::bAppliqueDocument(CDocFenetre& clDoc)
{
    constexpr UINT TEXTE_AMELIORATIONS = 11822;
    const CTReference<CCheckDeleteThis> clGarde = clDoc.pGetCheckDeleteThis();
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    if (clContremaitre.DebutModificationId(TEXTE_AMELIORATIONS) != eEXECUTION::FAIT) return false;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    if (bPropose(AJOUTE_SEPARATEURS))
        if (CConstruitSplitterAuto cl(clFenetre); !cl.bFenetreContientSplitter() && cl.bCalculeSplitters())
            cl.bCreeSplitters(clDoc);
    bool bAncrages = false;
    if (bPropose(AJOUTE_ANCRAGES))
        if (CConstruitSplitterAuto cl(clFenetre); cl.bCalculeAncrages()) bAncrages = cl.bAppliqueAncrages(clDoc);
    if (bAncrages && (bPropose(REDIMENSIONNE_FENETRE) || bPropose(REDIMENSIONNE_FENETRES)) &&
        bProposeRedimensionnable(clObjet))
        ActivePropriete(clDoc, PROP_ATTREDIMEN);
    if ((bPropose(SAUVE_FENETRE) || bPropose(SAUVE_FENETRES)) &&
        bProposeSauvePosition(clObjet, bProposeRedimensionnable(clObjet)))
        ActivePropriete(clDoc, PROP_ATTSAUVEPOSITIONFEN);
    AppliqueRegles(clDoc);
    if (!clGarde->bVivant() || !clContremaitre.bFinModification()) return false;
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_POSITION);
    if (m_pclDoc) return true;

    auto* pclGroupe = static_cast<CFoncGroupement*>(clContremaitre.pGetDerniereEntree());
    const auto nDebut = std::ssize(m_tabResultats);
    CXYString sTexte;
    for (int i = 0; pclGroupe->sGetDescriptionMembre(i, sTexte), !sTexte.bEstVide(); ++i)
        m_tabResultats.insert(m_tabResultats.begin() + nDebut, {false, sTexte});
    return true;
}

// A rule may put another control in the place of one: the next rules are for that one.
void CFAnalyserFenetre::AppliqueRegles(CDocFenetre& clDoc)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    std::vector<const stRegleAmeliorationIHM*> tabChamps, tabFenetre;
    for (const stPROPOSITION& st : m_tabPropositions)
        if (const stRegleAmeliorationIHM* pst = pChercheRegleParLibelle(st.nId))
            (pst->nPortee == PORTEE_CHAMP ? tabChamps : tabFenetre).push_back(pst);

    std::vector<CEBase*> tabElements;
    for (int i = 0; !tabChamps.empty() && i < clObjet.nGetNbElements(); ++i)
        tabElements.push_back(clObjet.pGetElement(i));
    for (CEBase* pclElement : tabElements)
        for (const auto* pst : tabChamps) {
            if (!pst->pfnTeste(clObjet, *pclElement, clObjet.nIndiceElement(pclElement), nullptr)) continue;
            const CXYString sNom = sNomDistinct(*pclElement, clObjet.pGetFenetre());
            pst->pfnApplique(clDoc, nullptr, *pclElement);
            if (!clObjet.bContientElement(pclElement)) pclElement = clObjet.pChercheElementParNom(sNom, true);
            if (!pclElement) break;
        }
    for (const auto* pst : tabFenetre)
        if (pst->pfnTeste(clObjet, *clObjet.pGetFenetre(), -1, nullptr))
            pst->pfnApplique(clDoc, nullptr, *clObjet.pGetFenetre());
}

void CFAnalyserFenetre::Applique(std::span<const CXYString> tabFenetres, int nType, bool bSauve)
{
    if (nType == FENETRE_NORMALE || nType == FENETRE_INTERNE) AppliqueFenetres(tabFenetres, nType, bSauve);
}

void CFAnalyserFenetre::AppliqueProjet()
{
    AppliqueFenetres(tabGetModelesProjet(FENETRE_NORMALE), FENETRE_NORMALE, m_bSauve);
}

void CFAnalyserFenetre::AppliqueFenetres(std::span<const CXYString> tabFenetres, int nType, bool bSauve)
{
    constexpr UINT TEXTE_PROGRESSION = 11833;
    m_tabResultats.clear();
    CXYString sProtegees;
    CJaugeProgression clJauge(nullptr, TEXTE_PROGRESSION, static_cast<int>(tabFenetres.size()));
    for (const CXYString& sNom : tabFenetres) {
        clJauge.FixeEtape(sNom);
        if (!bAppliqueUneFenetre(sNom, nType, bSauve)) sProtegees.nAjouteFormate(u"\r\n%s", sNom.sGetChaine());
        clJauge.Avance();
    }
    clJauge.Termine();
    IApplicationHote* pclHote = sProtegees.bEstVide() ? nullptr : pGetApplicationHote();
    if (!pclHote) return;
    OnStack<CXError> clErreur;
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sChaineFormatee(
        u"Ces fenêtres sont en lecture seule et restent comme elles étaient :%s", sProtegees.sGetChaine()));
    pclHote->AfficheErreur(clErreur);
}

// A window that wasn't open is saved, or stays open for the user to look at; also when it couldn't be saved. False: the
// window can't be changed.
bool CFAnalyserFenetre::bAppliqueUneFenetre(const CXYString& sNom, int nType, bool bSauve)
{
    constexpr UINT TEXTE_FENETRE = 11861, TEXTE_INCHANGEE = 11862;
    CDocFenTemplate* pclModele = pGetModeleFenetres(nType);
    CDocFenetre* pclDoc = pclModele ? pclModele->pOuvreDocument(OUVERTURE_NOM, sNom, 0, false) : nullptr;
    if (!pclDoc) return true;
    const bool bMontree = pclDoc->GetFirstViewPosition() != nullptr;
    const CTReference<CCheckDeleteThis> clGarde = pclDoc->pGetCheckDeleteThis();
    const bool bModifiable = pclDoc->bEstModifiable();
    bool bChange = false;
    if (pclDoc->pGetElementRacine() && bModifiable) {
        CXYString sTitre, sInchangee;
        bFormateRessourceXY(TEXTE_FENETRE, sTitre, sNom.sGetChaine());
        m_tabResultats.push_back({true, sTitre});
        bChange = bAppliqueDocument(*pclDoc);
        ChargeChaineDansXYString(TEXTE_INCHANGEE, sInchangee);
        if (!bChange) m_tabResultats.push_back({false, sInchangee});
    }
    if (!clGarde->bVivant() || bMontree) return bModifiable;
    if (bChange && bSauve && !pclDoc->bSauveSiModifie(true, IDYES)) {
        if (!clGarde->bVivant()) return true;
        m_tabResultats.push_back({false, CXYString(pclDoc->clGetErreur().sGetMessage())});
        bSauve = false;
    }
    if (!clGarde->bVivant()) return true;
    if (bChange && !bSauve) {
        pclModele->bOuvreNouveauCadre(*pclDoc);
        return true;
    }
    pclDoc->SetModifiedFlag(FALSE);
    pclDoc->OnCloseDocument();
    return bModifiable;
}

// ---- What was done --------------------------------------------------------------------------------------------------

void CFAnalyserFenetre::RemplitResultats()
{
    constexpr int FOND_TITRE = 0x00E4F7;
    MontrePlan(PLAN_RESULTATS);
    MasqueChamp(u"BTN_OK");
    MasqueChamp(u"BTN_ANNULE");
    for (const stRESULTAT& st : m_tabResultats) {
        std::u16string sTexte = st.sTexte.sGetChaine();
        if (!sTexte.empty()) sTexte[0] = static_cast<char16_t>(std::towupper(sTexte[0]));
        const int nLigne = nTableAjouteLigne(TABLE_RESULTATS, std::vector<CXYString>{sTexte.c_str()});
        if (!st.bTitre) continue;
        EcritPropChampInd(TABLE_RESULTATS, nLigne, PROP_COULEURFOND, FOND_TITRE);
        EcritPropChampInd(TABLE_RESULTATS, nLigne, PROP_GRAS, true);
    }
}

// ---- Commands -------------------------------------------------------------------------------------------------------

void AnalyseFenetre(CDocFenetre& clDoc)
{
    constexpr UINT RIEN_A_AMELIORER = 12220;
    CFAnalyserFenetre clDialogue(&clDoc, hGetDernierePopupActive());
    if (!clDialogue.bAnalyseFenetre())
        nMessageHote(hGetDernierePopupActive(), RIEN_A_AMELIORER, MB_OK | MB_ICONINFORMATION);
    else if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE)
        clDialogue.bAppliqueFenetre();
}

void AnalyseProjet()
{
    CFAnalyserFenetre clDialogue(nullptr, hGetDernierePopupActive());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    clDialogue.AppliqueProjet();
    if (clDialogue.bAResultats()) clDialogue.nOuvreModal();
}
