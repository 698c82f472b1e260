/*
 * Runs the dialog that chooses a template and its options, and previews the choice on the open
 * window. Each change of template or option reads the controls again, takes back the preview on
 * show and executes the template function anew under a temporary undo manager. Applying or closing
 * first takes the preview back, so that the window is again as it was. Without a document there is
 * no preview, and the windows ticked in a table are collected instead.
 */
#include "templates/dialogs/apply_template_dialog.h"

#include "base/host/host_services.h"
#include "base/values/plane_numbers.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "features/templates/applying_template_window.h"
#include "module/services/module_state.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/imposed_templates.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/core.h"
#include "platform/windows/user.h"
#include "templates/model/template_manager.h"
#include "templates/model/template_source.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t* FENETRES = u"TABLE_Fenetres";

// Ties a check box to the flags it adds. With pszAvec set, the box is greyed and its flags are
// left out while that other box is unticked.
struct stOPTION
{
    const char16_t* pszChamp;
    bool bInitiale;
    DWORD dwOptions;
    const char16_t* pszAvec = nullptr; // counts only with that one
};
constexpr stOPTION s_tabOptions[] = {{u"INT_ChampDissocie", false, APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS},
                                     {u"INT_SurFenetre", true, APPLIQUE_FENETRE},
                                     {u"INT_MargeGabarit", true, APPLIQUE_MARGES, u"INT_SurFenetre"},
                                     {u"INT_ChampDecors", true, APPLIQUE_DECOR | APPLIQUE_RETIREDECOR},
                                     {u"INT_AppParNom", true, APPLIQUE_PARNOM},
                                     {u"INT_Surcharge", true, APPLIQUE_SURCHARGES, u"INT_AppParNom"}};

// Whether the window's current plane shows anything of its own that a picture could show.
bool bMontreChamps(const CObjetFenetre& clObjet)
{
    constexpr int SANS_IMAGE[] = {1, 32, 42};
    const RECT rcFenetre = clObjet.pGetFenetre()->GetRect();
    const int nPlan = clObjet.pGetFenetre()->nGetPlanCourant();
    // The list of elements ends at the first null. An element lying wholly outside the window
    // doesn't count, as its intersection is empty.
    for (int i = 0; const CEBase* pcl = clObjet.pGetElement(i); ++i) {
        const RECT rc = pcl->GetRect();
        RECT rcCommun;
        if (pcl->bEstChamp() && !pcl->bDrapeauxEgalCinq() && !std::ranges::count(SANS_IMAGE, pcl->nGetTypeElement()) &&
            bSurPlan(pcl->LitPropValeur(PROP_PLAN), nPlan) && IntersectRect(&rcCommun, &rc, &rcFenetre))
            return true;
    }
    return false;
}
} // namespace

std::vector<CXYString> tabGetFenetresProjet()
{
    std::vector<CXYString> tab;
    for (const int nGenre : {FENETRE_MODELECHAMPS, FENETRE_MODELE, FENETRE_NORMALE, FENETRE_INTERNE})
        for (const CXYString& sNom : tabGetModelesProjet(nGenre)) tab.push_back(sNom);
    return tab;
}

CFAppliqueGabarit::CFAppliqueGabarit(CDocFenetre* pclDoc, const CNomEdition& clGabarit, HWND hParent)
    : CKXDialogPilot(u"AppliqueGab", hParent), m_pclDoc(pclDoc), m_clGabarit(clGabarit)
{
}

// Takes the preview back even when the dialog goes away without passing through Valide or Annule.
CFAppliqueGabarit::~CFAppliqueGabarit() { RetireApercu(); }

CKXDialog::tACTIONS CFAppliqueGabarit::pGetTableActions()
{
    using C = CFAppliqueGabarit;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"RET", &C::Valide},
                                                                    {u"ESC", &C::Annule},
                                                                    {u"APP", &C::OnApplique},
                                                                    {u"GAB", &C::MontreApercu},
                                                                    {u"OnModifOption", &C::OnModifOption}});
    return s_cl;
}

// ---- Filling --------------------------------------------------------------------------------------------------------

// On the platform of the window, or of the project's current configuration.
void CFAppliqueGabarit::MontreExemple(IEnumGabaritFI& clListe) const
{
    // Stays null when the window has no platform rules or the project no configuration; the
    // ordinary example is shown then.
    CTReference<IPlateforme> clPlateforme;
    if (m_pclDoc) {
        if (const CFenPlateformeBase* pclRegles = m_pclDoc->pGetElementRacine()->pGetPlateforme())
            clPlateforme = CTReference<IPlateforme>(&pclRegles->clGetDescription());
    } else if (IProjetHote* pclProjet = pGetProjetCourant())
        if (IConfigurationProjet* pcl = pclProjet->pGetConfigurationCourante()) clPlateforme = pcl->pGetPlateforme();
    if (clPlateforme && clPlateforme->nGetCode() != PLATEFORME_BUREAU)
        clListe.ApercuFenetreExempleMobile(clPlateforme.pclGet());
    else
        clListe.ApercuFenetreExemple();
}

void CFAppliqueGabarit::PrepareListe()
{
    IEnumGabaritFI& clListe = *m_clListe.pGetEnumFI();
    clListe.SetCallBack(this);
    clListe.SetMasqueEdition(bMobile() ? EDITION_MOBILE : EDITION_BUREAU);
    // With Ctrl held down while the dialog opens, the example replaces the window's own picture.
    // m_tabPermis then stays empty too, so no template is greyed out.
    const bool bCtrl = GetKeyState(VK_CONTROL) < 0;
    if (!m_pclDoc || bCtrl) return MontreExemple(clListe);
    CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
    m_tabPermis = tabGetGabaritsImposes(clObjet);
    AfficheChamp(u"LIB_AstuceCTRL");
    const bool bInterne = clObjet.nGetType() == FENETRE_INTERNE || clObjet.nGetType() == FENETRE_MODELECHAMPS;
    const CGabaritInfo* pclInfo = clObjet.pGetGabaritInfo();
    // An internal window or control template with nothing visible on its current plane would give
    // an empty picture, so the example stands in for it.
    if (bInterne && !bMontreChamps(clObjet))
        MontreExemple(clListe);
    else
        clListe.ApercuFenetreProjet(clObjet, clObjet.pGetFenetre()->nGetPlanCourant(),
                                    pclInfo ? pclInfo->nGetIdentifiant() : -1, pclInfo ? pclInfo->nGetVariante() : 0);
}

bool CFAppliqueGabarit::bMobile() const { return m_pclDoc ? m_pclDoc->bPlateformeMobileDocument() : g_bModeMobile; }

// The first that is made for such windows: the list may have those of both editions.
bool CFAppliqueGabarit::bSelectionneEdition(IEnumGabaritFI& clListe) const
{
    const int nEdition = bMobile() ? CNomEdition::MOBILE : CNomEdition::BUREAU;
    // The test itself selects: any_of stops at the first template of the right edition that the
    // list accepts, and that one stays selected.
    return std::ranges::any_of(pGetGabaritManager()->GetListeGabarits(), [&](const auto& clItem) {
        const CNomEdition& clNom = clItem->GetNomGabarit();
        return clNom.nEditionEffective() == nEdition && clListe.bSelectionneGabarit(clNom);
    });
}

// m_bPret stays false while the controls are filled, so a selection made meanwhile starts no
// preview. The closing call of OnModifOption then reads everything and shows the first one.
void CFAppliqueGabarit::nInitDialogue()
{
    const bool bGabarits = !pGetGabaritManager()->GetListeGabarits().empty();
    if (!m_pclDoc) {
        DesactiveChamp(u"GR_BTNAPPLIQUE");
        MasqueChamp(u"LIB_PROJET");
        AfficheChamp(u"GR_Fenetres");
        for (const CXYString& sNom : tabGetFenetresProjet())
            nTableAjouteLigne(FENETRES, std::vector<CXYString>{u"1", sNom});
    }
    PrepareListe();
    for (const stOPTION& st : s_tabOptions) EcritValeurChampEntier(st.pszChamp, st.bInitiale);
    CKXDialogPilot::nInitDialogue();
    m_clListe.OuvreFenetreInterne();
    if (!bGabarits) {
        DesactiveChamp(u"BTN_OK");
        DesactiveChamp(u"BTN_APPLIQUE");
    }
    IEnumGabaritFI& clListe = *m_clListe.pGetEnumFI();
    // Falls back in three steps: the template asked for, the first of the window's edition, then
    // the first of the list.
    if (!clListe.bSelectionneGabarit(m_clGabarit) && !bSelectionneEdition(clListe)) clListe.bSelectionnePremier();
    // Without templates this stays false, and MontreApercu does nothing for as long as the dialog
    // lives.
    m_bPret = bGabarits;
    OnModifOption();
}

// A template that the platforms of the window exclude can't be chosen.
void CFAppliqueGabarit::OnAjouteLigne(const CNomEdition& clGabarit, const char16_t* pszZone, int nLigne)
{
    // The permitted names carry the product suffix, so the template has to be compared with its
    // own suffix added.
    if (clGabarit.sNom.bEstVide() || m_tabPermis.empty() ||
        std::ranges::count(m_tabPermis, clGabarit.sAjouteSuffixeProduit()))
        return;
    nColoreChampFiltre({.dwVerdict = DISPO_NON}, pszZone, nLigne, false);
    DesactiveChampInd(pszZone, nLigne);
}

// ---- The choice -----------------------------------------------------------------------------------------------------

void CFAppliqueGabarit::Recupere()
{
    m_clGabarit = m_clListe.pGetEnumFI()->GetGabaritSelectionne();
    m_tabFenetres.clear();
    // Rows count from 1. With a document the loop never runs and the list of windows stays empty.
    for (int i = 1; !m_pclDoc && i <= nTableNombre(FENETRES); ++i)
        if (nLitValeurChampInd(u"COL_Choisie", i)) m_tabFenetres.push_back(sLitValeurChampInd(u"COL_Fenetre", i));
    // Fields are included whatever is ticked; INT_ChampDissocie only adds APPLIQUE_TOUSCHAMPS.
    // With INT_MargeGabarit ticked but INT_SurFenetre not, APPLIQUE_MARGES is left out.
    m_dwOptions = APPLIQUE_CHAMPS;
    for (const stOPTION& st : s_tabOptions)
        if (nLitValeurChamp(st.pszChamp) && (!st.pszAvec || nLitValeurChamp(st.pszAvec))) m_dwOptions |= st.dwOptions;
}

void CFAppliqueGabarit::OnModifOption()
{
    for (const stOPTION& st : s_tabOptions)
        if (st.pszAvec) ActiveDesactiveChamp(st.pszChamp, nLitValeurChamp(st.pszAvec) != 0);
    Recupere();
    m_clListe.pGetEnumFI()->OptionsApercu(m_dwOptions);
    MontreApercu();
}

// An undo manager of its own holds the preview: the document's history never learns of it.
void CFAppliqueGabarit::MontreApercu()
{
    if (!m_pclDoc || !m_bPret) return;
    const CWaitCursor clAttente;
    // The old preview has to go first, or the new template would be laid over the previous one
    // instead of the real window.
    RetireApercu();
    Recupere();
    if (m_clGabarit.sNom.bEstVide()) return;
    const bool bErreurs = m_pclDoc->bFixeAffichageErreurs(false);
    // From here to the second exchange the document records into the temporary manager, while
    // pclPropre keeps its own. Both exchanges must stay paired around the execution.
    auto pclPropre = m_pclDoc->pFixeContremaitre(std::make_unique<CContremaitre>(*m_pclDoc, true));
    const bool bMontre = m_pclDoc->bExecuteFoncUtilSansContexte(
        pCreeFoncGabarit(*m_pclDoc->pGetObjetFenetre(), m_clGabarit, m_dwOptions | APPLIQUE_SANSFICHIERS), nullptr);
    // The exchange hands back the temporary manager with the change in it, which is what
    // RetireApercu needs to undo it.
    m_pclApercu = m_pclDoc->pFixeContremaitre(std::move(pclPropre));
    // When nothing was executed there is nothing to undo, and a manager kept here would make
    // RetireApercu try.
    if (!bMontre) m_pclApercu.reset();
    m_pclDoc->bFixeAffichageErreurs(bErreurs);
}

// Puts the preview's manager back in the document just long enough to undo its one change, then
// restores the document's own. Does nothing when no preview is shown, so callers needn't check.
void CFAppliqueGabarit::RetireApercu()
{
    if (!m_pclApercu) return;
    auto pclPropre = m_pclDoc->pFixeContremaitre(std::move(m_pclApercu));
    m_pclDoc->clGetContremaitre().bAnnuleDernier(nullptr, -1);
    m_pclDoc->pFixeContremaitre(std::move(pclPropre));
}

// What is applied now is a change of the window as it was, not as it is shown.
void CFAppliqueGabarit::OnApplique()
{
    if (!m_pclDoc) return;
    RetireApercu();
    Recupere();
    // Goes through the document's own manager and without APPLIQUE_SANSFICHIERS, unlike the
    // preview. The next preview starts from the window as changed here.
    if (!m_clGabarit.sNom.bEstVide())
        m_pclDoc->bExecuteFoncUtil(pCreeFoncGabarit(*m_pclDoc->pGetObjetFenetre(), m_clGabarit, m_dwOptions), nullptr);
}

void CFAppliqueGabarit::Valide()
{
    // The choice is read while the controls still exist, since the opener asks for it after
    // closing. Clearing m_bPret before the list is stopped keeps a late selection from bringing
    // the preview back.
    RetireApercu();
    Recupere();
    m_bPret = false;
    m_clListe.pGetEnumFI()->ArreteApercus();
    nFermeAvecResultat(DIALOGUE_VALIDE);
}

void CFAppliqueGabarit::Annule()
{
    // Only the preview is undone; what OnApplique has executed stays in the window.
    RetireApercu();
    m_bPret = false;
    m_clListe.pGetEnumFI()->ArreteApercus();
    nFermeAvecResultat(DIALOGUE_ANNULE);
}
