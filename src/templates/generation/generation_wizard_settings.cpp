// Settings of the wizard on their way to its controls and back.

#include "templates/generation/generation_wizard.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/services/module_state.h"
#include "styles/values/image_effect_manager.h"
#include "templates/generation/generation_wizard_controls.h"
#include "templates/generation/parameter_file.h"
#include "templates/generation/template_folders.h"
#include "templates/model/template_manager.h"

#include <algorithm>

using namespace controlesgeneration;

// Carries the settings between m_st and the named controls, and keeps the preview and the table of
// earlier templates up to date. AfficheParametres writes the controls and RecupereParametres reads
// them back; fonts are read separately by RetientPolices. The output folder is always composed
// from what the controls hold at that moment, so it can be checked before m_st is refreshed. The
// table is filled from the stored list and written back whole, so its rows decide what the list
// contains.
void controlesgeneration::EcritCelluleCouleur(const char16_t* pszChamp, COLORREF cl)
{
    EcritPropChamp(pszChamp, PROP_COULEURFOND, static_cast<int>(cl));
    // Written as a signed decimal, which nLitCelluleCouleur turns back into the same bits:
    // 0xFF000000 becomes "-16777216" and returns as 0xFF000000.
    EcritPropChamp(pszChamp, PROP_NOTE, sChaineFormatee(u"%d", static_cast<int>(cl)));
    EcritPropChamp(pszChamp, PROP_BULLE, sChaineFormatee(u"#%06X", cl));
}

// The colours of effects are written without the text.
COLORREF controlesgeneration::nLitCelluleCouleur(const char16_t* pszChamp)
{
    // The note takes precedence: changing only the background of a cell that has a note wouldn't
    // change the colour read here.
    const CXYString sTexte = sLitPropChaineChamp(pszChamp, PROP_NOTE);
    return static_cast<COLORREF>(sTexte.bEstVide() ? nLitPropEntierChamp(pszChamp, PROP_COULEURFOND)
                                                   : _wtoi(sTexte.sGetChaine()));
}

bool controlesgeneration::bCelluleMarqueur(const char16_t* pszChamp)
{
    // Compares names without regard to case, against the table of the template's own colours.
    return std::ranges::any_of(TabMarqueursCouleur,
                               [&](const stMarqueurCouleur& st) { return _wcsicmp(st.pszChamp, pszChamp) == 0; });
}

// ---- What can be chosen ---------------------------------------------------------------------------------------------

void CFAssGenererGabarit::RemplitModesGeneration()
{
    // Bits of a mask. TOUS is 1 + 2 + 4, where 4 stands for every product other than the two named
    // here.
    constexpr int BUREAU = 1, MOBILE = 2, TOUS = 7;
    struct stMODE
    {
        const char16_t* pszLibelle;
        int nMode, nEditions;
    };
    // The two entries with the same label have different modes and no edition in common, so a list
    // never shows both.
    constexpr stMODE MODES[] = {
        {u"Standard", GENERATION_STANDARD, TOUS},
        {u"Système", GENERATION_SYSTEME, TOUS},
        {u"Android", GENERATION_ANDROID, MOBILE},
        {u"Windows Phone 7", GENERATION_WINDOWSPHONE, MOBILE},
        {u"iOS", GENERATION_IOS, MOBILE},
        {u"Android Holo", GENERATION_ANDROIDHOLO, MOBILE},
        {u"Windows RT", GENERATION_WINDOWSRT, BUREAU | MOBILE},
        {u"iOS 7", GENERATION_IOS7, MOBILE},
        {u"Android L (Material Design)", GENERATION_ANDROIDMATERIAL, MOBILE},
        {u"Android L (Material Design)", GENERATION_ANDROIDMATERIALBUREAU, BUREAU},
    };
    // Exactly one bit results: 7 without 1 and 2 leaves 4, and then only the entries marked TOUS
    // are offered.
    const int nEdition = CodeProduitHote == PRODUIT_MOBILE   ? MOBILE
                         : CodeProduitHote == PRODUIT_BUREAU ? BUREAU
                                                             : TOUS & ~(BUREAU | MOBILE);
    // Emptied first, or a second call would double the entries.
    nListeVide(MODE);
    for (const stMODE& st : MODES)
        if (st.nEditions & nEdition)
            AjouteElementListeTexteValeurChaine(MODE, st.pszLibelle, nullptr, sChaineFormatee(u"%d", st.nMode));
    // Positions count from 1. The first entry is open to every edition, so there is always one to
    // select.
    nListeSelectionne(MODE, 1);
}

// Reads the boxes from the controls, not from m_st, so they must be written before this is called.
void CFAssGenererGabarit::MontreEtatsControles()
{
    ActiveDesactiveChamp(u"GR_ParamTSL", nLitValeurChamp(APPLIQUE_TSL) != 0);
    ActiveDesactiveChamp(u"GR_CouleursMenu", nLitValeurChampInd(MENUS, 1) != 0);
    for (int nEtat = 1; nEtat <= NB_ETATIMAGE; ++nEtat) {
        // A state that follows the default has no effects of its own, so all its boxes and groups
        // are greyed.
        const bool bPropres = nLitValeurChamp(sChampEffet("INT_Defaut%s", "", nEtat).c_str()) == 0;
        for (const char* pszEffet : {"Ombre", "Incrustation", "Contour", "TSL", "Symetrie"}) {
            const std::u16string sCase = sChampEffet("INT_%s", pszEffet, nEtat);
            ActiveDesactiveChamp(sCase.c_str(), bPropres);
            // A group needs both: own settings for the state and a checked box for the effect.
            // With the default off and the shadow unchecked, the shadow's box is active but its
            // group stays grey.
            ActiveDesactiveChamp(sChampEffet("GP_%s", pszEffet, nEtat).c_str(),
                                 bPropres && nLitValeurChamp(sCase.c_str()) != 0);
        }
    }
}

// ---- Fonts ----------------------------------------------------------------------------------------------------------

void CFAssGenererGabarit::AffichePolices()
{
    // The order must match that of m_tabPolices and of the array in RetientPolices, or fonts would
    // change places.
    const stPOLICEGENERATION* const tabPolices[] = {&m_st.stGenerale, &m_st.stAnnotation, &m_st.stLegere};
    for (std::size_t i = 0; i < m_tabPolices.size(); ++i) {
        // Zeroed so that the name always ends properly: at most 31 of the 32 characters are copied
        // and the last stays 0.
        LOGFONTW st{};
        // Height and weight are fixed here, because the settings only hold a name and a character
        // set.
        st.lfHeight = 11;
        st.lfWeight = 400;
        st.lfCharSet = static_cast<BYTE>(tabPolices[i]->nJeu);
        wcsncpy(st.lfFaceName, tabPolices[i]->sNom, LF_FACESIZE - 1);
        m_tabPolices[i].AfficheLogFont(st);
    }
}

// A chooser that shows none keeps the font: it may not be installed here.
void CFAssGenererGabarit::RetientPolices()
{
    stPOLICEGENERATION* const tabPolices[] = {&m_st.stGenerale, &m_st.stAnnotation, &m_st.stLegere};
    for (std::size_t i = 0; i < m_tabPolices.size(); ++i) {
        if (m_tabPolices[i].clGetCombo().nIndiceCourant() < 0) continue;
        LOGFONTW st;
        // The chooser fills the whole structure, but only the name and character set are kept;
        // size and weight chosen there have no effect on the settings.
        m_tabPolices[i].pConstruitLogFont(st);
        *tabPolices[i] = {st.lfFaceName, st.lfCharSet};
    }
}

// Counts from 1 while the list of the first chooser counts from 0, so font 1 is entry 0. When the
// list yields no font, the result is made from a null pointer.
CXYString CFAssGenererGabarit::sNomPolice(int nNumero) const
{
    const iDescFont* pcl = m_tabPolices[0].clGetCombo().pGetPolice(nNumero - 1);
    return pcl ? pcl->pszGetNom() : nullptr;
}

// ---- The colour of the system's texts above an action bar -----------------------------------------------------------

void CFAssGenererGabarit::AfficheCouleurSysteme()
{
    // Without a stored colour the chooser is left as it is.
    if (!m_st.clActionBarIOS7.bEstVide())
        m_clCouleurSysteme.clGetOption().SelectionneCouleur(m_st.clActionBarIOS7.nVersEntierNonSigne());
}

void CFAssGenererGabarit::RetientCouleurSysteme()
{
    // Without a valid selection the stored colour stays unchanged.
    if (COptionCouleurEx& cl = m_clCouleurSysteme.clGetOption(); cl.bSelectionValide())
        m_st.clActionBarIOS7.AffecteEntierNonSigne(cl.nGetCouleurSelection());
}

// ---- All settings ---------------------------------------------------------------------------------------------------

void CFAssGenererGabarit::AfficheParametres()
{
    EcritValeurChamp(MAITRE, m_st.sMaitre);
    EcritValeurChamp(SOURCES, m_st.sSource);
    EcritValeurChamp(NOM, m_st.sNom);
    // The folder as typed, not m_st.sDestination: that one already ends with the template's
    // folder, which sCheminSortie would then append a second time.
    EcritValeurChamp(DESTINATION, m_st.sDestinationSaisie);
    EcritValeurChamp(PREFIXE, m_st.sPrefixe);
    EcritValeurChampEntier(TEINTE, m_st.nTeinte);
    EcritValeurChampEntier(SATURATION, m_st.nSaturation);
    EcritValeurChampEntier(LUMINANCE, m_st.nLuminance);
    EcritValeurChampEntier(APPLIQUE_TSL, m_st.bAppliqueTSL);

    const bool bProduit = m_st.bCibleProduit();
    nListeSelectionne(CIBLE, bProduit ? CIBLE_PRODUIT : CIBLE_UTILISATEUR);
    if (bProduit && !m_st.sVersionProduit.bEstVide()) {
        // A version that the list doesn't know is added, since it could not be selected otherwise.
        // Results below 1 mean that it wasn't found.
        if (nListeCherche(VERSION, m_st.sVersionProduit) < 1) nListeAjoute(VERSION, m_st.sVersionProduit);
        nListeSelectionne(VERSION, nListeCherche(VERSION, m_st.sVersionProduit));
    } else
        nListeSelectionne(VERSION, 1);
    AfficheMasqueChamp(CIBLE, g_bModeInterne);
    // A version only matters for templates of the product, and both choices are shown in internal
    // mode only.
    AfficheMasqueChamp(VERSION, bProduit && g_bModeInterne);

    for (int i = 0; i < NB_MARQUEURSCOULEUR; ++i)
        EcritCelluleCouleur(TabMarqueursCouleur[i].pszChamp, m_st.tabCouleurs[i]);
    nListeSelectionne(MODE, nListeCherche(MODE, m_st.nMode));
    EcritValeurChampIndEntier(MENUS, 1, m_st.bPatchMenu);
    EcritValeurChampIndEntier(ICONES, 1, m_st.bActionBarCouleurPoliceIcone);
    AfficheCouleurSysteme();
    EcritValeurChampEntier(SURCHARGE, m_st.bPatchStyleSurcharge);
    AffichePolices();
    // Comes after the boxes are written, because it reads their state from the controls.
    MontreEtatsControles();
    OnChangeNomGabarit();
}

void CFAssGenererGabarit::RecupereParametres()
{
    // A merge has its own two fields, and its source folder is the one that holds the reference
    // parameter file.
    if (m_st.bFusion) {
        m_st.sMaitre = sLitValeurChamp(FUSION_MAITRE);
        m_st.sFusion = sLitValeurChamp(FUSION_PARAMETRES);
        CCheminLong clDossier;
        clDossier.AffecteRepertoire(m_st.sFusion);
        m_st.sSource = clDossier.pszGetTexte();
    } else {
        m_st.sMaitre = sLitValeurChamp(MAITRE);
        m_st.sSource = sLitValeurChamp(SOURCES);
    }
    m_st.sNom = sLitValeurChamp(NOM);
    m_st.sDestinationSaisie = sLitValeurChamp(DESTINATION);
    RetireAntislashFinal(m_st.sDestinationSaisie);
    // For a typed folder D:\Gab and the name Bleu, sDestinationSaisie is D:\Gab and sDestination
    // is D:\Gab\Bleu.
    m_st.sDestination = sCheminSortie();
    m_st.sCible = sLitPropChaineChamp(CIBLE, PROP_TEXTEAFFICHE);
    m_st.sVersionProduit = sLitPropChaineChamp(VERSION, PROP_TEXTEAFFICHE);
    // An entry in angle brackets is a placeholder, not a version, and must not end up in the
    // settings.
    if (m_st.sVersionProduit.sGetChaine()[0] == u'<') m_st.sVersionProduit = nullptr; // "<sans>"
    m_st.sPrefixe = sLitValeurChamp(PREFIXE);
    m_st.nTeinte = nLitValeurChamp(TEINTE);
    m_st.nSaturation = nLitValeurChamp(SATURATION);
    m_st.nLuminance = nLitValeurChamp(LUMINANCE);
    m_st.bAppliqueTSL = nLitValeurChamp(APPLIQUE_TSL) != 0;
    m_st.bPatchMenu = nLitValeurChampInd(MENUS, 1) != 0;
    m_st.bActionBarCouleurPoliceIcone = nLitValeurChampInd(ICONES, 1) != 0;
    RetientCouleurSysteme();
    m_st.bPatchStyleSurcharge = nLitValeurChamp(SURCHARGE) != 0;
    // Cells of effects are not read here, only those listed in the table of markers.
    for (int i = 0; i < NB_MARQUEURSCOULEUR; ++i)
        m_st.tabCouleurs[i] = nLitCelluleCouleur(TabMarqueursCouleur[i].pszChamp);
}

// The folder of the template. Those of the product also tell its version.
CXYString CFAssGenererGabarit::sTexteGabaritCible()
{
    CXYString sTexte;
    // In internal mode, version 12 and the name Bleu give "12 Bleu"; a target other than the
    // product, or a placeholder as version, gives just "Bleu".
    if (g_bModeInterne && nLitValeurChamp(CIBLE) == CIBLE_PRODUIT)
        if (const CXYString sVersion = sLitPropChaineChamp(VERSION, PROP_TEXTEAFFICHE);
            !sVersion.bEstVide() && sVersion.sGetChaine()[0] != u'<')
            sTexte = sChaineFormatee(u"%s ", sVersion);
    return sChaineFormatee(u"%s%s", sTexte, sLitValeurChamp(NOM));
}

// Works on the controls alone, so bPlanValide can check the folder while m_st still holds older
// values.
CXYString CFAssGenererGabarit::sCheminSortie()
{
    CCheminLong clChemin(sLitValeurChamp(DESTINATION));
    clChemin.AjouteChemin(sTexteGabaritCible());
    return clChemin.pszGetTexte();
}

// ---- Preview --------------------------------------------------------------------------------------------------------

// The standard button, else any other. Some files only describe a picture.
static CTReference<IImagePeinture> pChercheBouton(const CXYString& sDossier)
{
    // One image object serves all attempts; it is returned as soon as a file loads into it.
    const CTReference<IImagePeinture> clBouton = pCreeImageVide();
    if (!clBouton || sDossier.bEstVide()) return nullptr;
    // All files that match the narrow pattern are tried before the wider one gets its turn.
    for (const char16_t* pszMotif : {u"*Btn_Std*", u"*Btn*"}) {
        CParseDir clParcours;
        char16_t sz[nTAILLE_CHEMIN];
        for (int n = clParcours.nPremier(sDossier, pszMotif, true, sz, nTAILLE_CHEMIN, false); n;
             n = clParcours.nSuivant(sz, nTAILLE_CHEMIN))
            if (clBouton->bChargeFichier(sz)) return clBouton;
    }
    return nullptr;
}

void CFAssGenererGabarit::MontreApercuTSL()
{
    constexpr int ETATS[] = {1, 2, 3, 4, 5};
    // The states are only generated again when the source folder changes or no picture is there. A
    // change of the shifts reuses them.
    if (!m_clImageApercu || !(m_sDossierApercu == m_st.sSource)) {
        m_sDossierApercu = m_st.sSource;
        // Cleared before the search, so that a folder without a button doesn't keep showing the
        // picture of the previous one.
        m_clImageApercu = nullptr;
        if (const auto clBouton = pChercheBouton(m_st.sSource))
            m_clImageApercu =
                CManagerImageEffet(m_st.tabEffets[CATEGORIE_BOUTON].pclGet()).pGenereEtats(*clBouton, ETATS);
    }
    // The picture is prepared by now even if there is no window to show it in yet.
    if (!m_clApercu.m_hWnd) return;
    if (!m_clImageApercu) return m_clApercu.FixeApercu(nullptr);
    constexpr int BITS = 32;
    // The shifts are applied to a copy, as they would add up on the kept picture: a hue of 10
    // followed by 20 would show 30.
    const auto clCopie = CTReference<IImagePeinture>::Adopte(m_clImageApercu->pConvertit(BITS));
    if (!clCopie) return;
    EffetTSL(m_st.nTeinte, m_st.nSaturation, m_st.nLuminance).pclApplique(clCopie);
    m_clApercu.FixeApercu(pCreeApercuImage(*clCopie));
}

// ---- The templates that were generated before -----------------------------------------------------------------------

void CFAssGenererGabarit::LitListeGabarits()
{
    nTableVide(GABARITS);
    for (const stGABARITGENERE& st : tabLitListeGabarits()) {
        CCheminLong clDossier;
        clDossier.AffecteRepertoire(st.sParametres);
        // Tabs separate the columns: version, name, folder and parameter file. bEcritListeGabarits
        // must build its new row in the same order.
        nTableAjoute(GABARITS,
                     sChaineFormatee(u"%s\t%s\t%s\t%s", st.sVersion, st.sNom, clDossier.pszGetTexte(), st.sParametres));
    }
}

bool CFAssGenererGabarit::bEcritListeGabarits(bool bAjoute)
{
    const auto sCellule = [](const char16_t* pszColonne, int i) { return sLitValeurChampInd(pszColonne, i); };
    // Rows count from 1, so less than 1 means that none is selected. With a selected row nothing
    // is added, even if bAjoute is set.
    if (bAjoute && nTableSelection(GABARITS, 1) < 1) {
        nTableAjoute(GABARITS, sChaineFormatee(u"%s\t%s\t%s\t%s", sVersionCourte(m_st), m_st.sNom, m_st.sSource,
                                               sLitValeurChamp(FICHIER)));
        // Selecting the new last row keeps a repeated call from adding it again.
        nTableSelectionne(GABARITS, nTableNombre(GABARITS));
    }
    std::vector<stGABARITGENERE> tab;
    // Collects every row, as the stored list is replaced by these: a row taken out of the table
    // disappears from the list with the next call.
    for (int i = 1; i <= nTableNombre(GABARITS); ++i)
        tab.push_back({sCellule(COL_VERSION, i), sCellule(COL_NOM, i), sCellule(COL_CHEMIN, i)});
    _CXErrorModule355 clErreur;
    // The two colons are needed: the member of the same name would hide the function that writes
    // the list.
    if (::bEcritListeGabarits(tab, clErreur)) return true;
    pGetApplicationHote()->AfficheErreur(clErreur);
    return false;
}

bool CFAssGenererGabarit::bCreeGabaritDepuisProduit()
{
    constexpr UINT ECRASER = 4569;
    const CXYString sNom = sLitValeurChamp(NOUVEAU_NOM), sSource = sLitValeurChamp(NOUVEAUX_SOURCES);
    // For the name Bleu this looks for Bleu.kmg in the folder of sources. Any answer but yes
    // leaves before anything is created.
    if (bFichierExiste(sCheminDans(sSource, sChaineFormatee(u"%s.kmg", sNom))) &&
        nMessageHote(pHandleFenetre(), ECRASER, MB_YESNO | MB_ICONQUESTION, sNom) != IDYES)
        return false;
    _CXErrorModule355 clErreur;
    if (!::bCreeGabaritDepuisProduit(m_st, sNom, sSource, pHandleFenetre(), clErreur)) {
        // A failure without a recorded error, such as a cancelled operation, ends here without a
        // message.
        if (clErreur.bErreur()) pGetApplicationHote()->AfficheErreur(clErreur);
        return false;
    }
    // The order matters: the table is reloaded first, then the path goes into the field from which
    // the new row takes it, and the selection is removed because bEcritListeGabarits adds a row
    // only when none is selected.
    LitListeGabarits();
    EcritValeurChamp(FICHIER, sCheminParametres(m_st));
    nTableDeselectionne(GABARITS);
    return bEcritListeGabarits(true);
}
