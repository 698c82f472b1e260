/*
 * Leads the user through the pages that fill in the settings of a generation, and decides which
 * pages he sees. ApresEntreePlan sets up the controls of a page, RetientPlan copies them into m_st
 * when he leaves it in either direction, and bPeutQuitterPlan does the work that may keep him
 * there. nPlanSuivant then picks the next page from the first choice, the product and the internal
 * mode, so it relies on m_st being up to date. Actions of the controls arrive through a table of
 * names; some change m_st at once, without waiting for the page to be left.
 */
#include "templates/generation/generation_wizard.h"

#include "autres/commun_editeur/documents/file_dialogs.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "dialogs/pictures/series_colours_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/services/module_state.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/project_closing.h"
#include "platform/host/interface/tools/colour_chooser.h"
#include "platform/mfc/folder_dialog.h"
#include "platform/windows/file.h"
#include "templates/generation/generation_wizard_controls.h"
#include "templates/generation/parameter_file.h"
#include "templates/generation/template_folders.h"
#include "templates/model/style_sheet_file.h"

#include <algorithm>

using namespace controlesgeneration;

// The exchange turns s_bCopiesSecours off for as long as the wizard lives and keeps the former
// value for the destructor. The flag is static, so it concerns every style sheet meanwhile.
CFAssGenererGabarit::CFAssGenererGabarit(HWND hParent)
    : CKXAssist(u"AssGenereGabarit", hParent),
      m_tabPolices{{CChampPolice({.pszCombo = u"COMBO_Police_Generale"}),
                    CChampPolice({.pszCombo = u"COMBO_Police_Annotation"}),
                    CChampPolice({.pszCombo = u"COMBO_Police_Light"})}},
      m_clCouleurSysteme(COULEUR_SYSTEME, &clGetChamps(), 0x20253),
      m_bCopiesSecours(std::exchange(CGabaritFile::s_bCopiesSecours, false))
{
    constexpr COLORREF GRIS = 0xC0C0C0;
    m_nPremierPlan = PLAN_DEPART;
    m_nDernierPlan = PLAN_FIN;
    // Each colour starts as its own marker, that is, as the master is painted; grey text is the
    // exception.
    std::ranges::transform(TabMarqueursCouleur, m_st.tabCouleurs.begin(), &stMarqueurCouleur::clMarqueur);
    m_st.tabCouleurs[MARQUEUR_TEXTE_GRIS] = GRIS;
}

CFAssGenererGabarit::~CFAssGenererGabarit()
{
    CGabaritFile::s_bCopiesSecours = m_bCopiesSecours;
    for (const CXYString& s : m_tabDossiersCrees) bSupprimeRepertoire(s);
}

void CFAssGenererGabarit::nFinDialogue()
{
    // The preview is detached while its window still exists. It has no handle when the wizard was
    // cancelled before PrepareControles.
    if (m_clApercu.m_hWnd) m_clApercu.UnsubclassWindow();
    CKXAssist::nFinDialogue();
}

CFAssGenererGabarit::tACTIONS CFAssGenererGabarit::pGetTableActions()
{
    using C = CFAssGenererGabarit;
    // Built at the first call from the base class's table and these entries, then shared by later
    // wizards. It holds pointers to methods and nothing of a single object.
    static const CActions s_cl(CKXAssist::pGetTableActions(), {{u"BT_SELECCOULEUR", &C::OnSelecCouleur},
                                                               {u"ModifTSL", &C::OnModifTSL},
                                                               {u"ChangeCategEffet", &C::OnChangeCategEffet},
                                                               {u"ChangeNomGabarit", &C::OnChangeNomGabarit},
                                                               {u"GenerePalette", &C::OnGenerePalette},
                                                               {u"OnSauveTableKMG", &C::OnSauveTable},
                                                               {u"OnEditCouleurSerie", &C::OnEditCouleurSerie},
                                                               {u"OnParcourir", &C::OnParcourir},
                                                               {u"OnChoixGabarit", &C::OnChoixGabarit},
                                                               {u"OnChoixFichier", &C::OnChoixFichier},
                                                               {u"OnRetireGabarit", &C::OnRetireGabarit},
                                                               {u"OnMetAJour", &C::MontreEtatsControles}});
    return s_cl;
}

bool CFAssGenererGabarit::bTraiteActionSpecifique(const char16_t* pszAction)
{
    // The first font field that takes the action ends the search; the colour popup is asked only
    // when none did.
    return std::ranges::any_of(m_tabPolices, [&](CChampPolice& cl) { return cl.bTraiteAction(pszAction); }) ||
           bTraiteActionPopupCouleur(pHandleFenetre(), pszAction);
}

void CFAssGenererGabarit::nInitDialogue()
{
    CKXAssist::nInitDialogue();
    AfficheCouleurSysteme();
}

// ---- Entering a page ------------------------------------------------------------------------------------------------

// The templates of a project that is open would change under its windows.
bool CFAssGenererGabarit::bFermeProjet()
{
    constexpr UINT QUESTION = 18064;
    constexpr int FERMER = 1;
    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet) return true;
    // Noted before the project closes, since ProposeDossierSources needs the folder later to
    // suggest a place for the pictures.
    m_sDossierProjet = pclProjet->sGetRepertoire();
    auto* pclFermeture = dynamic_cast<IFermetureProjetHote*>(pGetApplicationHote());
    // The project is closed only after he agreed and if the host offers the means. Any other
    // outcome returns false, and ApresEntreePlan cancels the wizard.
    return nAfficheMessageResIcone(2, ICONE_ATTENTION, QUESTION) == FERMER && pclFermeture &&
           pclFermeture->bFermeProjet();
}

void CFAssGenererGabarit::PrepareControles()
{
    for (int i = 0; i < NB_MARQUEURSCOULEUR; ++i)
        EcritCelluleCouleur(TabMarqueursCouleur[i].pszChamp, m_st.tabCouleurs[i]);
    for (const char16_t* psz : {VERSION, CIBLE}) AfficheMasqueChamp(psz, g_bModeInterne);
    AfficheMasqueChamp(SURCHARGE, g_bModeInterne);
    if (const HWND hApercu = pHandleChamp(u"IMG_ApercuTSL")) m_clApercu.SubclassWindow(hApercu);
    for (CChampPolice& cl : m_tabPolices) cl.RemplitComboAngles(false, nullptr);
    AffichePolices();
    RemplitModesGeneration();
    MontreEtatsControles();
}

void CFAssGenererGabarit::EntreeGabaritsExistants()
{
    // The table is filled first, because OnChoixFichier looks for the chosen path among its rows.
    LitListeGabarits();
    OnChoixFichier(); // the one that was chosen before he went back
}

void CFAssGenererGabarit::ProposeDossierSources()
{
    // A folder that he entered himself is left alone, and without a former project there is
    // nothing to suggest.
    if (!sLitValeurChamp(NOUVEAUX_SOURCES).bEstVide() || m_sDossierProjet.bEstVide()) return;
    CXYString sProjet = m_sDossierProjet, sDossier;
    AjouteAntislashFinal(sProjet);
    // The test on n lets the first pass through while sDossier is still empty. If "Images du
    // gabarit" exists, the second pass tries "Images du gabarit 2", and so on until a name is
    // free.
    for (int n = 1; n == 1 || bRepertoireExiste(sDossier); ++n) // among nobody else's files
        sDossier = sChaineFormatee(n == 1 ? u"%sImages du gabarit\\" : u"%sImages du gabarit %d\\", sProjet, n);
    EcritValeurChamp(NOUVEAUX_SOURCES, sDossier);
}

void CFAssGenererGabarit::ActiveTerminer(bool bActif)
{
    ActiveDesactiveChamp(u"TERMINER", bActif);
    m_bTerminerActif = bActif;
}

void CFAssGenererGabarit::ApresEntreePlan(int nPlan, bool bEnAvant)
{
    // Cases that return leave the finish button as they set it or as it was; those that break
    // enable it at the end.
    switch (nPlan) {
    case PLAN_OUVERTURE:
        // The project is dealt with before the controls are filled, so a refusal leaves nothing to
        // undo here.
        if (!bFermeProjet()) return Annule();
        PrepareControles();
        return ActiveTerminer(false);
    case PLAN_DEPART:
        if (CodeProduitHote == PRODUIT_WEB || !g_bModeInterne) MasqueChampInd(DEPART, DEPART_FUSION);
        return;
    case PLAN_EXISTANTS:
        // Only on the way forward: coming back, the page keeps its list and selection.
        if (bEnAvant) EntreeGabaritsExistants();
        return;
    case PLAN_NOUVEAU:
        if (bEnAvant) ProposeDossierSources();
        return;
    case PLAN_FINNOUVEAU: // the files are there already: nothing to go back to, or to give up
        EcritValeurChamp(u"LIB_DossierImages", sLitValeurChamp(NOUVEAUX_SOURCES));
        DesactiveChamp(u"PRECEDENT");
        DesactiveChamp(u"BTN_FERME");
        return;
    case PLAN_FUSION:
        return;
    case PLAN_SOURCES:
        // On the way forward to a new template the name and the destination haven't been shown
        // yet, so finishing isn't offered. Coming back from the next page, they have been.
        if (bEnAvant && !m_bGabaritExistant) return;
        break;
    case PLAN_GABARIT:
        m_bDestinationVue = true;
        // In a merge the name comes from the parameter file, see PLAN_FUSION in bPeutQuitterPlan.
        ActiveDesactiveChamp(NOM, !m_st.bFusion);
        OnChangeNomGabarit();
        break;
    case PLAN_TSL:
        MontreApercuTSL();
        break;
    case PLAN_EFFETS:
        // The list counts from 1 and the table from 0: choice 3 is tabEffets[2], "Tool".
        // ANCIENNE_CATEGORIE has to follow, as it tells OnChangeCategEffet whose values the
        // controls hold.
        if (const int n = nLitValeurChamp(CATEGORIE); n >= 1 && n <= NB_CATEGORIESEFFET) {
            m_st.tabEffets[n - 1]->RemplitDialogue();
            EcritValeurChampEntier(ANCIENNE_CATEGORIE, n);
            MontreEtatsControles();
        }
        break;
    case PLAN_POLICES:
        AfficheMasqueChamp(u"GR_PoliceAnnotation", g_bModeInterne && nLitValeurChamp(CIBLE) != CIBLE_PRODUIT);
        break;
    case PLAN_COULEURSWEB: // sites have a page of their own for half of them
    case PLAN_COULEURS:
        // For sites the backgrounds are on PLAN_COULEURSWEB and the texts on PLAN_COULEURS. Other
        // products never pass the first page and find both groups on the second.
        AfficheMasqueChamp(u"GR_CouleursFonds", CodeProduitHote != PRODUIT_WEB || nPlan == PLAN_COULEURSWEB);
        AfficheMasqueChamp(u"GR_CouleursTextes", nPlan == PLAN_COULEURS);
        break;
    case PLAN_ASCENSEURS:
        EcritValeurChampEntier(FLECHES, m_st.bAscenseurAvecFleche);
        EcritValeurChampEntier(INVERSE, m_st.bJaugeInverseVideo);
        break;
    case PLAN_FIN:
        m_bDestinationVue = true;
        OnChangeNomGabarit();
        EcritValeurChampEntier(SURCHARGE, m_st.bPatchStyleSurcharge);
        break;
    }
    ActiveTerminer(true);
}

// ---- Leaving it -----------------------------------------------------------------------------------------------------

void CFAssGenererGabarit::RetientPlan(int nPlan)
{
    // Runs on the way back as well as forward, so nothing here may refuse. The shifts of PLAN_TSL
    // aren't listed because OnModifTSL stores them at once.
    switch (nPlan) {
    case PLAN_SOURCES:
        m_st.sSource = sLitValeurChamp(SOURCES);
        break;
    case PLAN_GABARIT:
        // Reads the number at the start of the selected value; without digits the result is 0,
        // GENERATION_STANDARD.
        m_st.nMode = _wtoi(sListeValeurSelectionnee(MODE).sGetChaine());
        break;
    case PLAN_EFFETS:
        // Nothing else stores the effect on show. As the category hasn't changed, the call only
        // reads the controls and stops there.
        OnChangeCategEffet();
        m_clImageApercu = nullptr; // the button's states may look otherwise now
        break;
    case PLAN_ACTIONBAR:
    case PLAN_BANDEAU:
        m_st.bActionBarCouleurPoliceIcone = nLitValeurChampInd(ICONES, 1) != 0;
        RetientCouleurSysteme();
        break;
    case PLAN_POLICES:
        RetientPolices();
        break;
    case PLAN_ASCENSEURS:
        m_st.bAscenseurAvecFleche = nLitValeurChamp(FLECHES) != 0;
        m_st.bJaugeInverseVideo = nLitValeurChamp(INVERSE) != 0;
        break;
    case PLAN_MENUS:
    case PLAN_MENUSWEB:
        m_st.bPatchMenu = nLitValeurChampInd(MENUS, 1) != 0;
        break;
    case PLAN_FIN:
        m_st.bPatchStyleSurcharge = nLitValeurChamp(SURCHARGE) != 0;
        break;
    }
}

void CFAssGenererGabarit::Precedent()
{
    // Has to come first: the base class changes the current page.
    RetientPlan(m_nPlan);
    CKXAssist::Precedent();
}

bool CFAssGenererGabarit::bChargeGabarit()
{
    const CXYString sFichier = sLitValeurChamp(FICHIER);
    // The flag follows the reading: a file that can't be read keeps him on the page, and no
    // template counts as loaded.
    m_bGabaritExistant = bLitParametres(sFichier, m_st, pHandleFenetre(), [this](int n) { return sNomPolice(n); });
    if (!m_bGabaritExistant) return false;
    if (m_st.sDestinationSaisie.bEstVide())
        m_st.sDestinationSaisie = sRepertoireGabaritsProduit(); // as those that ship
    // The controls must show the loaded values at once. RetientPlan copies them back page by page,
    // and old contents would overwrite what was just read.
    AfficheParametres();
    return bEcritListeGabarits(true);
}

bool CFAssGenererGabarit::bPeutQuitterPlan(int nPlan)
{
    // Kept before anything is decided, so the values are in m_st even when the page can't be left.
    RetientPlan(nPlan);
    switch (nPlan) {
    case PLAN_DEPART: {
        const int nDepart = nLitValeurChamp(DEPART);
        m_st.bFusion = nDepart == DEPART_FUSION;
        m_bGabaritExistant = nDepart == DEPART_EXISTANT;
        // PLAN_NOUVEAU shortens the way to PLAN_FINNOUVEAU. If the creation fails and he comes
        // back to choose otherwise, the full way has to be restored.
        m_nDernierPlan = PLAN_FIN;
        return true;
    }
    case PLAN_EXISTANTS:
        return bChargeGabarit();
    case PLAN_NOUVEAU:
        m_nDernierPlan = PLAN_FINNOUVEAU;
        return bCreeGabaritDepuisProduit();
    case PLAN_FUSION: {
        CCheminLong clNom(sLitValeurChamp(FUSION_PARAMETRES));
        clNom.GardeNomSansExtension();
        // Name and prefix both take the name of the parameter file: "Bleu.kmg" gives "Bleu" twice.
        // Its folder becomes the source folder.
        for (const char16_t* psz : {NOM, PREFIXE}) EcritValeurChamp(psz, clNom);
        CCheminLong clDossier;
        clDossier.AffecteRepertoire(sLitValeurChamp(FUSION_PARAMETRES));
        m_st.sSource = clDossier.pszGetTexte();
        return true;
    }
    default:
        return true;
    }
}

// For a new desktop template in internal mode the way is SOURCES, GABARIT, POLICES, COULEURS,
// CHAMPS, ASCENSEURS, MENUS, ETATS, EDITEUR, TSL, EFFETS, FIN. A merge takes only FUSION, GABARIT,
// TSL, EFFETS and FIN.
int CFAssGenererGabarit::nPlanSuivant(int nPlan)
{
    const bool bWeb = CodeProduitHote == PRODUIT_WEB;
    switch (nPlan) {
    case PLAN_DEPART:
        return m_st.bFusion         ? PLAN_FUSION
               : m_bGabaritExistant ? PLAN_EXISTANTS
               : g_bModeInterne     ? PLAN_SOURCES
                                    : PLAN_NOUVEAU;
    case PLAN_NOUVEAU:
        return PLAN_FINNOUVEAU;
    case PLAN_SOURCES:
    case PLAN_FUSION:
        return PLAN_GABARIT;
    case PLAN_GABARIT:
        // A merge skips the looks. Otherwise a new template goes on like an existing one.
        if (m_st.bFusion) return PLAN_TSL;
        [[fallthrough]];
    case PLAN_EXISTANTS:
        return bWeb ? PLAN_COULEURSWEB : PLAN_POLICES;
    case PLAN_COULEURSWEB:
        return PLAN_POLICES;
    case PLAN_POLICES:
        return PLAN_COULEURS;
    case PLAN_COULEURS:
        return PLAN_CHAMPS;
    case PLAN_CHAMPS:
        return PLAN_ASCENSEURS;
    case PLAN_ASCENSEURS:
        // The other products go on as if they had just left the menu page.
        if (CodeProduitHote == PRODUIT_BUREAU) return PLAN_MENUS;
        [[fallthrough]];
    case PLAN_MENUS:
        return CodeProduitHote == PRODUIT_MOBILE ? PLAN_ACTIONBAR : PLAN_ETATS;
    case PLAN_ACTIONBAR:
        return PLAN_ETATS;
    case PLAN_ETATS:
        // Sites are tested first, so they get their own two pages even in internal mode and never
        // reach the editor, shift and effect pages.
        return bWeb ? PLAN_MENUSWEB : g_bModeInterne ? PLAN_EDITEUR : PLAN_FIN;
    case PLAN_MENUSWEB:
        return PLAN_BANDEAU;
    case PLAN_EDITEUR:
        return PLAN_TSL;
    case PLAN_TSL:
        return PLAN_EFFETS;
    // PLAN_BANDEAU and PLAN_EFFETS end here too.
    default:
        return PLAN_FIN;
    }
}

// ---- Actions --------------------------------------------------------------------------------------------------------

void CFAssGenererGabarit::OnSelecCouleur()
{
    const CXYString sChamp = sLitNomChamp(MOIMEME, false);
    const auto pclSelecteur = pCreeServiceApplicationHote<ISelecteurCouleurHote>(FABRIQUE_COULEUR);
    if (sChamp.bEstVide() || !pclSelecteur) return;
    const COLORREF clAvant = nLitCelluleCouleur(sChamp);
    COLORREF cl = clAvant;
    // Colours on trial are written into the cell while the chooser is open, which is why clAvant
    // is needed to undo them when he cancels.
    pclSelecteur->FixeSuivi([&](COLORREF clEssai) { EcritCelluleCouleur(sChamp, clEssai); });
    pclSelecteur->FixeAvecDefaut(bCelluleMarqueur(sChamp)); // effects can't do without
    const bool bChoisie = pclSelecteur->bChoisit(pHandleFenetre(), cl);
    // A confirmed but invalid colour is stored as transparent.
    EcritCelluleCouleur(sChamp, !bChoisie ? clAvant : cl == COULEUR_INVALIDE ? COULEUR_TRANSPARENT : cl);
}

void CFAssGenererGabarit::OnModifTSL()
{
    m_st.nTeinte = nLitValeurChamp(TEINTE);
    m_st.nSaturation = nLitValeurChamp(SATURATION);
    m_st.nLuminance = nLitValeurChamp(LUMINANCE);
    MontreApercuTSL();
}

void CFAssGenererGabarit::OnChangeCategEffet()
{
    const int nAncienne = nLitValeurChamp(ANCIENNE_CATEGORIE), nNouvelle = nLitValeurChamp(CATEGORIE);
    // Until ANCIENNE_CATEGORIE is rewritten, the controls belong to the former category and must
    // be read before they are refilled. Going from 2 to 5 stores them in tabEffets[1], shows
    // tabEffets[4] and then notes 5.
    if (nAncienne >= 1 && nAncienne <= NB_CATEGORIESEFFET) m_st.tabEffets[nAncienne - 1]->LitDialogue();
    if (nNouvelle == nAncienne || nNouvelle < 1 || nNouvelle > NB_CATEGORIESEFFET) return;
    m_st.tabEffets[nNouvelle - 1]->RemplitDialogue();
    EcritValeurChampEntier(ANCIENNE_CATEGORIE, nNouvelle);
    MontreEtatsControles();
}

void CFAssGenererGabarit::OnChangeNomGabarit()
{
    pActiveContexteElement(); // a folder's field stands in a window of its own
    const CXYString sChemin = sAvecCheminsReels(sCheminSortie().sGetChaine()).c_str();
    for (const char16_t* psz : {u"LIB_RepGabarit", u"LIB_Destination"}) EcritValeurChamp(psz, sChemin);
    AfficheMasqueChamp(VERSION, g_bModeInterne && nLitValeurChamp(CIBLE) == CIBLE_PRODUIT);
}

void CFAssGenererGabarit::OnSauveTable() { bEcritListeGabarits(false); }

void CFAssGenererGabarit::OnEditCouleurSerie()
{
    CFEditCouleurSerie clDialogue(m_st.tabCouleursSerie, true, pHandleFenetre());
    // A cancelled dialogue leaves the series colours as they were.
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) m_st.tabCouleursSerie = clDialogue.tabGetCouleurs();
}

// The button belongs to the field beside it.
void CFAssGenererGabarit::OnParcourir()
{
    struct stPARCOURS
    {
        const char16_t *pszBouton, *pszChamp, *pszFiltre; // without a filter: a folder
    };
    constexpr const char16_t *FEUILLES = u"Feuilles de styles (*.sty)|*.sty||",
                             *PARAMETRES = u"Paramètres de gabarit (*.kmg)|*.kmg||";
    // Several groups have a button called BTN_PARCOURIR, so the group belongs to the name here.
    constexpr stPARCOURS PARCOURS[] = {
        {u"SC_RepSource.BTN_PARCOURIR", SOURCES, nullptr},
        {u"SC_RepDest.BTN_PARCOURIR", DESTINATION, nullptr},
        {u"BTN_ParcourtDestination", DESTINATION, nullptr},
        {u"BTN_ParcourtSources", NOUVEAUX_SOURCES, nullptr},
        {u"BTN_ParcourtKMG", FICHIER, PARAMETRES},
        {u"SC_GabaritMaitre.BTN_PARCOURIR", MAITRE, FEUILLES},
        {u"SC_GabaritMaitreFusion.BTN_PARCOURIR", FUSION_MAITRE, FEUILLES},
        {u"SC_GabaritRefFusion.BTN_PARCOURIR", FUSION_PARAMETRES, PARAMETRES},
    };
    // Has to outlive the file dialogue, which only keeps a pointer to the initial folder.
    const CXYString sLivres = sRepertoireSourcesLivrees();
    // The button's name is read before pActiveContexteElement changes the context in which names
    // are looked up.
    const std::u16string sBouton = sLitNomChamp(MOIMEME, true).sGetChaine();
    pActiveContexteElement();
    for (const stPARCOURS& st : PARCOURS) {
        // Only the end of the full name is compared, so whatever stands before it doesn't matter.
        if (!sBouton.ends_with(st.pszBouton)) continue;
        CWnd* pclParent = CWnd::FromHandle(pHandleFenetre());
        const CXYString sValeur = sLitValeurChamp(st.pszChamp);
        CString clChoix;
        if (st.pszFiltre) {
            CFileDialogSQE clDialogue(TRUE, nullptr, sValeur, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST, st.pszFiltre,
                                      pclParent);
            // Fields are compared by address, not by text: a row of the table must use the
            // constant itself, not a literal of the same spelling.
            if (sValeur.bEstVide() && st.pszChamp == FICHIER) clDialogue.m_ofn.lpstrInitialDir = sLivres;
            if (clDialogue.DoModal() != IDOK) return;
            clChoix = clDialogue.GetPathName();
        } else {
            CFolderPickerDialog clDialogue(sValeur, pclParent);
            if (clDialogue.DoModal() != IDOK) return;
            clChoix = clDialogue.GetPathName();
        }
        EcritValeurChamp(st.pszChamp, clChoix);
        // A new path has consequences elsewhere: the selected row and the next button for a
        // parameter file, the displayed output path for a destination.
        if (st.pszChamp == FICHIER) OnChoixFichier();
        if (st.pszChamp == DESTINATION) OnChangeNomGabarit();
        return;
    }
}

void CFAssGenererGabarit::OnChoixGabarit()
{
    const int nLigne = nTableSelection(GABARITS, 1);
    // Rows count from 1; anything less means that none is selected.
    if (nLigne < 1) return;
    // bChargeGabarit reads the path from this field and not from the table, so a row and a file
    // picked by hand lead the same way.
    EcritValeurChamp(FICHIER, sLitValeurChampInd(COL_CHEMIN, nLigne));
    ActiveChamp(u"SUIVANT");
}

void CFAssGenererGabarit::OnChoixFichier()
{
    const CXYString sFichier = sLitValeurChamp(FICHIER);
    nTableDeselectionne(GABARITS);
    // A file that isn't in the list leaves no row selected, which doesn't prevent him from going
    // on. Whether it can be read shows only when the page is left.
    if (const int nLigne = nTableCherche(COL_CHEMIN, sFichier); nLigne > 0) nTableSelectionne(GABARITS, nLigne);
    ActiveDesactiveChamp(u"SUIVANT", !sFichier.bEstVide());
}

void CFAssGenererGabarit::OnRetireGabarit()
{
    const int nLigne = nTableSelection(GABARITS, 1);
    if (nLigne < 1) return;
    // Only the row goes, and the list is saved at once. The parameter file itself isn't touched,
    // and the path field keeps its contents.
    nTableSupprime(GABARITS, nLigne);
    OnSauveTable();
}
