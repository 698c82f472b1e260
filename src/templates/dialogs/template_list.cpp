/*
 * Shows templates as rows of a repeated zone with small pictures, beside a large view of the
 * selected one. Remplit writes the rows from the given list, then starts a CChampThread that
 * fetches the pictures, one cell per row in row order. Selections pass through bSelectionne, which
 * unfolds the row's group and refreshes the large view, and user events are passed on to the
 * client. Settings may be given before the window exists: they are kept in members until
 * nInitDialogue applies them. Methods called from outside set the field context before they touch
 * the controls.
 */
#include "templates/model/template_lists.h"

#include "base/buffers/growable_buffer.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "dialogs/fields/gliding_controls.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/colours.h"
#include "platform/live/interface/image_component.h"
#include "templates/dialogs/template_previews.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
constexpr const char16_t *ZONE = u"ZRListeGabarit", *LIEN = u"ATTGLien", *IMAGE = u"ATTIMAGEGAB",
                         *RUPTURE = u"HautRupture1", *RUPTURE_PRODUIT = u"HRuptureProduit", *GRANDE = u"ImgApercuFull",
                         *RECHERCHE = u"CBXRecherche";
// Planes of GR_Modes. The view mode of the interface counts from 0 instead: 0 is the grid, 1 the
// view.
constexpr int PLAN_GRILLE = 1, PLAN_VUE = 2;

// The text is more than a heading: ReplieAutres compares it with the rows' break attribute to find
// a group, so rows and search must both take it from here.
UINT nIdCategorie(int nCategorie)
{
    constexpr UINT ACTUELS = 22076, ACTUELS_MOBILE = 24104, UTILISATEUR = 22077, PROJET = 41213, AUTRES = 22078,
                   AUTRES_MOBILE = 24105;
    switch (nCategorie) {
    case CEnumGabaritItem::ACTUEL:
        return g_bModeMobile ? ACTUELS_MOBILE : ACTUELS;
    case CEnumGabaritItem::UTILISATEUR:
        return UTILISATEUR;
    case CEnumGabaritItem::DU_PROJET:
        return PROJET;
    default:
        return g_bModeMobile ? AUTRES_MOBILE : AUTRES;
    }
}

int nRoleCategorie(int nCategorie)
{
    const bool bActuel = nCategorie == CEnumGabaritItem::ACTUEL || nCategorie == CEnumGabaritItem::DU_PROJET;
    return bActuel ? 86 : nCategorie == CEnumGabaritItem::UTILISATEUR ? 87 : 89;
}

// A tint of it, behind pictures and names.
COLORREF nPalit(COLORREF nCouleur)
{
    // Keeps 12 percent of the distance from white, in whole numbers: a component of 0 becomes 255
    // - 30 = 225, 155 becomes 243, and 255 stays 255.
    constexpr int PART = 12;
    const auto nTeinte = [](int n) { return static_cast<BYTE>(255 - (255 - n) * PART / 100); };
    return RGB(nTeinte(GetRValue(nCouleur)), nTeinte(GetGValue(nCouleur)), nTeinte(GetBValue(nCouleur)));
}

class CFEnumGabaritFI final : public CKXDialog, public CImplAddRefRelease<IEnumGabaritFI>
{
public:
    CFEnumGabaritFI() : CKXDialog(u"FIListeGabaritModePlan", nullptr) {}
    // The thread reports to OnVignette on this object, so it goes before the members and the base
    // classes.
    ~CFEnumGabaritFI() override { m_pclVignettes.reset(); }

    // Only stores the list; rows already shown change at the next Remplit.
    void SetListeGabarits(std::vector<stLIGNEGABARIT> tab) override { m_tabGabarits = std::move(tab); }
    void SetAvecAucun(bool bAvecAucun) override { m_bAvecAucun = bAvecAucun; }
    // The client is not owned: it must outlive its use here or be replaced by null, which is
    // tested before each call.
    void SetCallBack(IEnumGabaritFICallBack* pclClient) override { m_pclClient = pclClient; }
    void SetMasqueEdition(int nEditions) override { m_nEditions = nEditions; }

    // A change of source only concerns cells created later, so pictures already asked for stay
    // until Remplit or OptionsApercu launches them anew. The mode set here counts only until the
    // window exists.
    void ApercuStandard() override
    {
        m_nMode = 0;
        m_clApercus->Reinitialise();
    }
    void ApercuFenetreProjet(CObjetFenetre& clObjet, int nPlan, int nModele, int nMiseEnPage) override
    {
        m_nMode = 0;
        m_clApercus->SourceFenetre(clObjet, nPlan, nModele, nMiseEnPage);
    }
    // Relaunches the pictures only if they are running; before the window is filled, or after
    // ArreteApercus, the options just wait for the next Remplit.
    void OptionsApercu(DWORD dwOptions) override
    {
        m_clApercus->FixeOptions(dwOptions);
        const CGardeContexteChamp clGarde(clGetChamps());
        if (m_pclVignettes) LanceVignettes();
    }
    void ApercuFenetreExemple() override { Exemple(g_bModeMobile, nullptr); }
    void ApercuFenetreExempleMobile(IPlateforme* pclPlateforme) override
    {
        if (pclPlateforme)
            Exemple(true, pclPlateforme);
        else
            ApercuStandard();
    }
    void ApercuElementHote(int nModele, int nMiseEnPage) override
    {
        m_nMode = 0;
        m_clApercus->bSourceListeHote(nModele, nMiseEnPage);
    }
    void ApercuSuffixe(const CXYString& sSuffixe) override { m_clApercus->SourceImageSuffixe(sSuffixe); }

    const char16_t* pszGetNomFenetre() override { return sGetNom(); }
    void PrepareFenetreInterne() override { nAttacheFenetreInterne(); }
    void Remplit() override;
    void ArreteApercus() override { m_pclVignettes.reset(); }
    int nGetModeVue() override;
    void SetModeVue(int nMode) override;

    bool bSelectionnePremier() override
    {
        const CGardeContexteChamp clGarde(clGetChamps());
        return bSelectionne(1, false);
    }
    // Searched from the end, so of two rows with the same name the last is chosen. Without a match
    // the selection stays as it was.
    bool bSelectionneGabarit(const CNomEdition& clGabarit) override
    {
        const CGardeContexteChamp clGarde(clGetChamps());
        for (int i = nZoneRepeteeNombre(ZONE); i > 0; --i)
            if (clGetLigne(i).bEgal(clGabarit)) return bSelectionne(i, false);
        return false;
    }
    CNomEdition GetGabaritSelectionne() override;
    // The comma matters: GetGabaritSelectionne refreshes m_sLigne before it is returned.
    CXYString pszGetLigneComplete() override { return GetGabaritSelectionne(), m_sLigne; }
    bool bGetApercuGabarit(const CNomEdition& clGabarit, CAny& clImage) override;

private:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

    void Exemple(bool bMobile, IPlateforme* pclPlateforme);
    // Read back from the row itself, not from m_tabGabarits, whose indices are shifted by one when
    // there is a row for no value.
    CNomEdition clGetLigne(int nLigne) const { return CNomEdition::clDepuisTexte(sLitValeurChampInd(LIEN, nLigne)); }
    void AjouteLigne(const CXYString& sLibelle, int nGeneration, const CNomEdition& clNom, int nCategorie);
    void ReplieAutres(bool bMelange);
    void LanceVignettes();
    bool bSelectionne(int nLigne, bool bPrevient);
    void MontreGrande(bool bAnime = false);
    void RemplaceGrande(int nAvant, int nLigne);

    // Called when a row's picture has arrived. The large view may have been drawn without it, so
    // it is drawn again if that row is the selected one.
    void OnVignette(int nLigne)
    {
        const CGardeContexteChamp clGarde(clGetChamps());
        if (nLigne == nZoneRepeteeSelection(ZONE, 1)) MontreGrande();
    }
    // Rows count from 1 and cells from 0: row 5 asks for cell 4. This relies on LanceVignettes
    // adding a cell for every row.
    void OnAffiche()
    {
        if (const int nLigne = nLitValeurChamp(ZONE); m_pclVignettes && nLigne > 0)
            m_pclVignettes->AjouteDemande(nLigne - 1);
    }
    // One handler for several client events, the method being chosen at compile time. The
    // selection is read first because that also updates m_sLigne; the client gets a copy, which
    // stays unchanged if it calls back and the member is rewritten.
    template <void (IEnumGabaritFICallBack::*PFN)(const CNomEdition&, const CXYString&)>
    void Previent()
    {
        const CNomEdition clGabarit = GetGabaritSelectionne();
        if (m_pclClient) (m_pclClient->*PFN)(clGabarit, CXYString(m_sLigne));
    }
    void OnSelection()
    {
        MontreGrande(true);
        Previent<&IEnumGabaritFICallBack::OnSelection>();
    }
    // From the first row this asks for row 0, which bSelectionne refuses.
    void OnPrecedent() { bSelectionne(nZoneRepeteeSelection(ZONE, 1) - 1, true); }
    void OnSuivant()
    {
        // Without the test, a 0 for no selection would turn into row 1.
        if (const int nLigne = nZoneRepeteeSelection(ZONE, 1); nLigne > 0) bSelectionne(nLigne + 1, true);
    }
    // Entry n of the search list is row n, since AjouteLigne adds to both.
    void OnRecherche() { bSelectionne(nLitValeurChamp(RECHERCHE), true); }
    void OnGrille() { MontrePlan(PLAN_GRILLE); }
    void OnVue() { MontrePlan(PLAN_VUE); }
    void MontrePlan(int nPlan)
    {
        EcritPlanChamp(u"GR_Modes", nPlan);
        ActiveDesactiveChamp(u"BTN_Grid", nPlan != PLAN_GRILLE);
        ActiveDesactiveChamp(u"BTN_Vue", nPlan != PLAN_VUE);
        MontreGrande();
    }

    std::vector<stLIGNEGABARIT> m_tabGabarits;
    const CTReference<CEnumGabaritChampThreadCtx> m_clApercus = clCreeCompte<CEnumGabaritChampThreadCtx>();
    IEnumGabaritFICallBack* m_pclClient = nullptr;
    // m_bCreee isn't reset when the window closes, hence the IsWindow test beside it in the
    // methods that may be called later.
    bool m_bAvecAucun = false, m_bCreee = false;
    int m_nEditions = 7, m_nMode = 0, m_nMontree = -1; // the row that is shown large
    // Last answer of GetGabaritSelectionne, still given once the window is gone; m_sLigne goes
    // with it.
    CNomEdition m_clSelection;
    CXYString m_sLigne;
    std::unique_ptr<CChampThread> m_pclVignettes;
};

// The variable only serves to run the assignment during static initialisation; the comma gives it
// its 0.
const int s_nFabrique = (
    CGabaritManager::s_pfnCreeListe =
        [] { return CTReference<IEnumGabaritFI>(clCreeCompte<CFEnumGabaritFI>().pclGet()); },
    0);

CKXDialog::tACTIONS CFEnumGabaritFI::pGetTableActions()
{
    using C = CFEnumGabaritFI;
    using I = IEnumGabaritFICallBack;
    static const CActions s_cl(CKXDialog::pGetTableActions(),
                               {{u"OnAfficheZRGabarit", &C::OnAffiche},
                                {u"OnClicZRGabarit", &C::Previent<&I::OnClic>},
                                {u"OnSelectionZR", &C::OnSelection},
                                {u"OnDoubleClicZRGabarit", &C::Previent<&I::OnDoubleClic>},
                                {u"OnPrecedentEnumGabarit", &C::OnPrecedent},
                                {u"OnSuivantEnumGabarit", &C::OnSuivant},
                                {u"OnClicSurVue", &C::Previent<&I::OnClicVue>},
                                {u"OnRechercheGabarit", &C::OnRecherche},
                                {u"OnModeGrille", &C::OnGrille},
                                {u"OnModeVue", &C::OnVue}});
    return s_cl;
}

void CFEnumGabaritFI::nInitDialogue()
{
    // Has to precede Remplit, which returns at once while this is false.
    m_bCreee = true;
    // Without a list from the caller, or with an empty one, the manager's templates are shown.
    if (m_tabGabarits.empty())
        for (const auto& clItem : pGetGabaritManager()->GetListeGabarits()) m_tabGabarits.push_back({clItem});
    Remplit();
    // Comes after the rows, because MontrePlan also draws the large view from the selected one.
    MontrePlan(m_nMode == 1 ? PLAN_VUE : PLAN_GRILLE);
    nChampDonneFocus(ZONE); // arrows choose at once
    CKXDialog::nInitDialogue();
}

void CFEnumGabaritFI::Exemple(bool bMobile, IPlateforme* pclPlateforme)
{
    m_nMode = 0;
    char16_t szDonnees[nTAILLE_CHEMIN];
    // Without a thread context or a data directory the former source of pictures remains, though
    // the mode is already reset.
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    if (pclContexte && pclContexte->bGetRepertoire(u"Data", szDonnees, nTAILLE_CHEMIN))
        m_clApercus->bSourceFichier(sCheminDans(szDonnees, bMobile ? u"KM_Gabarit.kmw" : u"KX_Gabarit.kxw"),
                                    pclPlateforme);
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CFEnumGabaritFI::AjouteLigne(const CXYString& sLibelle, int nGeneration, const CNomEdition& clNom, int nCategorie)
{
    constexpr int PREMIERE_MARQUEE = 25, IMAGES_VERSION = 166;
    const int nLigne = nZoneRepeteeAjouteLigne(
        ZONE, std::vector<CXYString>{sTexteRessource(nIdCategorie(nCategorie)), clNom.sGetNomProduit(), sLibelle,
                                     clNom.sNom.bEstVide() ? CXYString() : clNom.sAjouteSuffixeProduit()});
    // Generation 24 hides the version picture, 25 is the first to show it. The row for no value
    // passes 0 and so has none.
    if (nGeneration >= PREMIERE_MARQUEE)
        EcritValeurChampInd(u"ATTImgVersion", nLigne,
                            sChaineFormatee(u"\x1B"
                                            u"B%d[%d]",
                                            IMAGES_VERSION, 1));
    else
        MasqueChampInd(u"IMG_Version", nLigne);
    // A default by category, which Remplit overwrites for a template with a colour of its own.
    if (IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote())
        EcritPropChampInd(ZONE, nLigne, PROP_COULEURFOND,
                          static_cast<int>(nPalit(pclCouleurs->nGetCouleur(nRoleCategorie(nCategorie)))));
    nListeAjoute(RECHERCHE, sLibelle);
}

void CFEnumGabaritFI::Remplit()
{
    if (!m_bCreee) return;
    const CGardeContexteChamp clGarde(clGetChamps());
    // The cells belong to rows by position, so the thread is dropped before the rows are emptied.
    m_pclVignettes.reset();
    // Kept as a row number, not as a name: after a change of the list the same position is
    // selected, if it still exists.
    const int nSelection = nZoneRepeteeSelection(ZONE, 1);
    // Prevents the next large picture from sliding in over a row of the former list.
    m_nMontree = -1;
    bool bMelange = false;
    {
        const CBasculeProprieteChamp clSansDessin(ZONE);
        nZoneRepeteeVide(ZONE);
        nListeVide(RECHERCHE);
        // Takes the category of the first template, so that it stands under the same heading as
        // that one.
        if (m_bAvecAucun)
            AjouteLigne(sTexteRessource(TEXTE_AUCUNEVALEUR), 0, {},
                        m_tabGabarits.empty() ? int{CEnumGabaritItem::ACTUEL} : m_tabGabarits.front().nCategorie);
        int nPremiere = CNomEdition::INDETERMINEE;
        for (const stLIGNEGABARIT& st : m_tabGabarits) {
            const CNomEdition& clNom = st.clItem->GetNomGabarit();
            AjouteLigne(st.clItem->sGetNomAffiche(), st.clItem->nGetGeneration(), clNom, st.nCategorie);
            const int nLigne = nZoneRepeteeNombre(ZONE);
            if (st.clCouleur != stLIGNEGABARIT::SANS_COULEUR)
                EcritPropChampInd(ZONE, nLigne, PROP_COULEURFOND, static_cast<int>(st.clCouleur));
            if (st.nEtat != ETATCHAMP_ACTIF) EcritPropChampInd(ZONE, nLigne, PROP_ETAT, st.nEtat);
            if (!st.bVisible) MasqueChampInd(ZONE, nLigne);
            EcritValeurChampInd(u"ATTLigneComplete", nLigne, st.sLigne);
            // Called once the row is complete, so what the client sets there is not overwritten by
            // the lines above.
            if (m_pclClient) m_pclClient->OnAjouteLigne(clNom, ZONE, nLigne);
            // Templates without a definite edition don't make the list mixed: desktop,
            // undetermined, desktop stays unmixed, while desktop and mobile set bMelange.
            if (clNom.nEdition == CNomEdition::INDETERMINEE) continue;
            if (nPremiere == CNomEdition::INDETERMINEE) nPremiere = clNom.nEdition;
            bMelange |= clNom.nEdition != nPremiere;
        }
    }
    AfficheMasqueChamp(RUPTURE_PRODUIT, bMelange);
    // Folding comes before selecting, because bSelectionne unfolds the group of the row it chooses
    // and would otherwise be undone.
    ReplieAutres(bMelange);
    LanceVignettes();
    if (nSelection > 0) bSelectionne(nSelection, false);
}

// Old templates are folded at first, and of a list for both editions the current ones of that which isn't meant.
void CFEnumGabaritFI::ReplieAutres(bool bMelange)
{
    constexpr int FONCTION_REPLIE = 465;
    const CXYString sAutres = sTexteRessource(nIdCategorie(CEnumGabaritItem::AUTRE));
    if (const int nLigne = nZoneRepeteeCherche(u"ATTRupture", sAutres.sGetChaine()); nLigne > 0)
        nAppelleKSE(1, FONCTION_REPLIE, 0, ZONE, nLigne, RUPTURE);
    const bool bBureau = m_nEditions & EDITION_BUREAU, bMobile = m_nEditions & EDITION_MOBILE;
    // The second folding needs a mixed list and exactly one of the two editions asked for; with
    // both or neither, no edition is the unwanted one.
    if (!bMelange || bMobile == bBureau) return;
    // Despite its name, sDesigne is the edition to fold: mobile when only desktop is asked for,
    // and the reverse.
    const CXYString sDesigne = CNomEdition{{}, bBureau ? CNomEdition::MOBILE : CNomEdition::BUREAU}.sGetNomProduit(),
                    sActuels = sTexteRessource(nIdCategorie(CEnumGabaritItem::ACTUEL));
    // One row of the group is enough to fold it, so the loop stops at the first match.
    for (int i = nZoneRepeteeNombre(ZONE); i > 0; --i)
        if (sLitValeurChampInd(u"ATTRuptProduit", i) == sDesigne && sLitValeurChampInd(u"ATTRupture", i) == sActuels)
            return void(nAppelleKSE(1, FONCTION_REPLIE, 0, ZONE, i, RUPTURE_PRODUIT));
}

void CFEnumGabaritFI::LanceVignettes()
{
    m_pclVignettes = std::make_unique<CChampThread>();
    // As large as the view of one shows them: the list makes them smaller.
    const RECT rc = rcChamp(GRANDE);
    // Keeps the proportions of the small picture at the larger of both heights: for a 100 x 80
    // cell and a large view 400 high, 100 * 400 / 80 gives 500 x 400. The divisor is at least 1,
    // for a control without height.
    const int nLargeur = nLitPropEntierChamp(u"ImgApercuGab", PROP_LARGEURVIVANTE),
              nHauteur = nLitPropEntierChamp(u"ImgApercuGab", PROP_HAUTEURVIVANTE),
              nGrande = std::max<int>(nHauteur, rc.nHauteur());
    m_pclVignettes->m_tailleApercu = {nLargeur * nGrande / std::max(1, nHauteur), nGrande};
    // After a failed attachment the pointer is null again, which the other methods take as no
    // pictures running.
    if (!m_pclVignettes->bAttache(ZONE, &clGetChamps(), IMAGE)) return m_pclVignettes.reset();
    // Registered before the first cell is added, so that no delivery goes unnoticed.
    m_pclVignettes->m_tabApresLivraison.emplace_back(
        clCreeCompte<CImplSimpleCallBack_1Param<CFEnumGabaritFI, int>>(this, &CFEnumGabaritFI::OnVignette).pclGet());
    for (int i = 1; i <= nZoneRepeteeNombre(ZONE); ++i)
        m_pclVignettes->AjouteCellule(m_clApercus->pCreeCellule(clGetLigne(i)).pclGet());
}

// ---- Selection ------------------------------------------------------------------------------------------------------

bool CFEnumGabaritFI::bSelectionne(int nLigne, bool bPrevient)
{
    constexpr int FONCTION_DEBUTRUPTURE = 294, FONCTION_DEPLIE = 466, FONCTION_MONTRE = 277;
    // The callers count on this refusal of rows outside the list, as with the previous and next
    // buttons at either end.
    if (nLigne < 1 || nLigne > nZoneRepeteeNombre(ZONE)) return false;
    // A row in a folded group can't be seen, so the group is opened before the row is selected and
    // scrolled to.
    if (const int nRupture = nAppelleEntierKSE(1, FONCTION_DEBUTRUPTURE, 0, RUPTURE, nLigne); nRupture > 0)
        nAppelleKSE(1, FONCTION_DEPLIE, 0, ZONE, nRupture);
    nZoneRepeteeDeselectionne(ZONE);
    nZoneRepeteeSelectionne(ZONE, nLigne);
    nAppelleKSE(1, FONCTION_MONTRE, 1, ZONE, nLigne);
    // Only a choice by the user animates the change and informs the client; one made by the
    // program just redraws.
    if (bPrevient)
        OnSelection();
    else
        MontreGrande();
    return true;
}

// The former picture gives way towards the side from which the list comes.
void CFEnumGabaritFI::RemplaceGrande(int nAvant, int nLigne)
{
    constexpr int DUREE = 250;
    constexpr const char16_t* ANCIENNE = u"ImgApercuAvant";
    // The large view already holds the new picture here. The old one is read from its row, laid
    // over it and narrowed to nothing: with edges at 100 and 500, going from row 2 to 3 shrinks it
    // to 100, going back to 500.
    CAny clAvant;
    LitValeurChampIndAny(IMAGE, nAvant, clAvant);
    EcritValeurChampType7(ANCIENNE, clAvant);
    const RECT rc = rcChamp(GRANDE);
    PlaceChamp(ANCIENNE, rc);
    AfficheChamp(ANCIENNE);
    const LONG x = nLigne > nAvant ? rc.left : rc.right;
    const stGLISSEMENT st{ANCIENNE, rc, {x, rc.top, x, rc.bottom}};
    Glisse(u"GR_Vue", {&st, 1}, DUREE);
    MasqueChamp(ANCIENNE);
}

void CFEnumGabaritFI::MontreGrande(bool bAnime)
{
    // The row is recorded even when nothing is animated, so that a later slide starts from the
    // picture really shown. Without a selection the picture and name are emptied.
    const int nLigne = nZoneRepeteeSelection(ZONE, 1), nAvant = std::exchange(m_nMontree, nLigne);
    CAny clImage;
    if (nLigne > 0) LitValeurChampIndAny(IMAGE, nLigne, clImage);
    EcritValeurChampType7(GRANDE, clImage);
    EcritValeurChamp(u"LIB_Gabarit", nLigne > 0 ? sLitValeurChampInd(u"ATTLIBELLE", nLigne) : CXYString());
    ActiveDesactiveChamp(u"BTN_Precedent", nLigne > 1);
    ActiveDesactiveChamp(u"BTN_Suivant", nLigne > 0 && nLigne < nZoneRepeteeNombre(ZONE));
    // Slides only between two different existing rows, and only where the large view is on screen.
    if (bAnime && nAvant > 0 && nLigne > 0 && nAvant != nLigne && nPlanChamp(u"GR_Modes") == PLAN_VUE)
        RemplaceGrande(nAvant, nLigne);
}

CNomEdition CFEnumGabaritFI::GetGabaritSelectionne()
{
    if (!m_bCreee || !IsWindow(m_hWnd)) return m_clSelection;
    const CGardeContexteChamp clGarde(clGetChamps());
    const int nLigne = nZoneRepeteeSelection(ZONE, 1);
    m_clSelection = nLigne > 0 ? clGetLigne(nLigne) : CNomEdition();
    m_sLigne = nLigne > 0 ? sLitValeurChampInd(u"ATTLigneComplete", nLigne) : CXYString();
    return m_clSelection;
}

int CFEnumGabaritFI::nGetModeVue()
{
    if (!m_bCreee || !IsWindow(m_hWnd)) return m_nMode;
    const CGardeContexteChamp clGarde(clGetChamps());
    // The comparison gives 1 for the view and 0 for the grid, the same values as m_nMode.
    return nPlanChamp(u"GR_Modes") == PLAN_VUE;
}

void CFEnumGabaritFI::SetModeVue(int nMode)
{
    if (nMode != nGetModeVue() && m_bCreee && IsWindow(m_hWnd)) {
        const CGardeContexteChamp clGarde(clGetChamps());
        MontrePlan(nMode == 1 ? PLAN_VUE : PLAN_GRILLE);
    }
    // Stored even without a window, for nInitDialogue to choose the plane. Any mode but 1 means
    // the grid.
    m_nMode = nMode;
}

// Makes one picture at once in the caller's thread, without the list or its window, from the same
// source as the rows.
bool CFEnumGabaritFI::bGetApercuGabarit(const CNomEdition& clGabarit, CAny& clImage)
{
    constexpr SIZE TAILLE{200, 200};
    const CTReference<CChampThreadCell> clCellule = m_clApercus->pCreeCellule(clGabarit);
    CChampThread clChamp(true);
    clChamp.m_tailleApercu = TAILLE;
    // The interface step runs only if the thread step is absent or fails; one success is enough.
    const bool bFaite = (clCellule->m_pfnPrepareThread && clCellule->m_pfnPrepareThread(clChamp, *clCellule)) ||
                        (clCellule->m_pfnPrepareIHM && clCellule->m_pfnPrepareIHM(clChamp, *clCellule));
    // The pointer form of any_cast gives null for another type of result instead of throwing, and
    // the test below relies on that before it exports.
    const auto* pclImage = std::any_cast<CTReference<IImagePeinture>>(&clCellule->m_clResultat);
    CSimpleBuffer clOctets;
    if (!bFaite || !pclImage || !(*pclImage)->bExporte(clOctets)) return false;
    clImage.FixeBuffer(clOctets.pGetDonnees(), static_cast<int>(clOctets.nGetTaille()));
    return true;
}
} // namespace
