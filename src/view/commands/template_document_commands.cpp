// The commands of a style sheet's document, and the descriptions that it opens.

#include "view/document/template_document.h"

#include "autres/commun_editeur/undo/single_step.h"
#include "base/buffers/growable_buffer.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "description/framework/tab_base.h"
#include "description/tabs/window/template_tab.h"
#include "dialogs/pictures/series_colours_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/menus.h"
#include "editing/layers/layers.h"
#include "editing/layers/selection_view.h"
#include "editing/transfer/clipboard_copy.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_element_base.h"
#include "elements/properties/property_languages.h"
#include "elements/properties/property_records.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/templates/template_controls.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/tools/element_tools.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "styles/dialogs/style_operations.h"
#include "templates/dialogs/batch_template_dialog.h"
#include "templates/model/part_style.h"
#include "templates/model/style_sheet_file.h"
#include "view/commands/recorded_steps.h"
#include "view/commands/window_document_commands.h"
#include "view/editview/template_document_factory.h"
#include "view/editview/template_view.h"

#include <algorithm>
#include <array>

namespace {
constexpr UINT ID_FORCEMAJ = 32789, ID_SANSSTYLEXP = 32787, ID_STYLEXP = 32905, ID_BOUTON3IMAGES = 32796,
               ID_BOUTON9IMAGES = 34571, ID_EXPORTNOMS = 32784, ID_VERIFIECHEMINS = 33628, ID_COPIEECRAN = 34821,
               ID_REMPLACEASPECT = 32906, ID_CADRESIMAGE = 34572;

std::vector<CEChamp*> tabGetStyles(const CDocFenetre& clDoc)
{
    std::vector<CEChamp*> tab;
    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i)
        if (CEChamp* pcl = clFenetre.pGetEnfantBase(i)->pCastCEChamp(); pcl && pcl->bAccepteStyle()) tab.push_back(pcl);
    return tab;
}
} // namespace

BEGIN_MESSAGE_MAP(CDocGabaritChamp, CDocFenetre)
ON_UPDATE_COMMAND_UI(32943, &CDocGabaritChamp::OnUpdateDesactive)
ON_UPDATE_COMMAND_UI(32942, &CDocGabaritChamp::OnUpdateDesactive)
ON_UPDATE_COMMAND_UI(33326, &CDocGabaritChamp::OnUpdateDesactive)
ON_UPDATE_COMMAND_UI(33217, &CDocGabaritChamp::OnUpdateDesactive)
ON_UPDATE_COMMAND_UI(ID_FILE_SAVE_AS, &CDocGabaritChamp::OnUpdateToujours)
ON_COMMAND(33376, &CDocGabaritChamp::OnGabaritCreation)
ON_UPDATE_COMMAND_UI(33376, &CDocGabaritChamp::OnUpdateGabaritCreation)
ON_COMMAND(33584, &CDocGabaritChamp::OnGabaritProtege)
ON_UPDATE_COMMAND_UI(33584, &CDocGabaritChamp::OnUpdateGabaritProtege)
ON_COMMAND(33462, &CDocGabaritChamp::OnAvecMenu)
ON_UPDATE_COMMAND_UI(33462, &CDocGabaritChamp::OnUpdateAvecMenu)
ON_COMMAND(35521, &CDocGabaritChamp::OnAvecActionBar)
ON_UPDATE_COMMAND_UI(35521, &CDocGabaritChamp::OnUpdateAvecActionBar)
ON_COMMAND(35917, &CDocGabaritChamp::OnCouleursSeries)
ON_UPDATE_COMMAND_UI(35917, &CDocGabaritChamp::OnUpdateCouleursSeries)
ON_COMMAND(ID_REMPLACEASPECT, &CDocGabaritChamp::OnRemplaceAspect)
ON_UPDATE_COMMAND_UI(ID_REMPLACEASPECT, &CDocGabaritChamp::OnUpdateCouleursSeries)
ON_COMMAND(34119, &CDocGabaritChamp::OnCompare)
ON_COMMAND(34596, &CDocGabaritChamp::OnRecharger)
ON_COMMAND_EX(ID_FORCEMAJ, &CDocGabaritChamp::OnCommandeInterne)
ON_COMMAND_EX(ID_SANSSTYLEXP, &CDocGabaritChamp::OnCommandeInterne)
ON_COMMAND_EX(ID_STYLEXP, &CDocGabaritChamp::OnCommandeInterne)
ON_COMMAND_EX(ID_BOUTON3IMAGES, &CDocGabaritChamp::OnCommandeInterne)
ON_COMMAND_EX(ID_BOUTON9IMAGES, &CDocGabaritChamp::OnCommandeInterne)
ON_COMMAND_EX(ID_EXPORTNOMS, &CDocGabaritChamp::OnCommandeInterne)
ON_COMMAND_EX(ID_VERIFIECHEMINS, &CDocGabaritChamp::OnCommandeInterne)
ON_COMMAND_EX(ID_COPIEECRAN, &CDocGabaritChamp::OnCommandeInterne)
ON_COMMAND_EX(ID_CADRESIMAGE, &CDocGabaritChamp::OnCommandeInterne)
ON_UPDATE_COMMAND_UI(ID_FORCEMAJ, &CDocGabaritChamp::OnUpdateCommandeInterne)
ON_UPDATE_COMMAND_UI(ID_SANSSTYLEXP, &CDocGabaritChamp::OnUpdateCommandeInterne)
ON_UPDATE_COMMAND_UI(ID_STYLEXP, &CDocGabaritChamp::OnUpdateCommandeInterne)
ON_UPDATE_COMMAND_UI(ID_BOUTON3IMAGES, &CDocGabaritChamp::OnUpdateCommandeInterne)
ON_UPDATE_COMMAND_UI(ID_BOUTON9IMAGES, &CDocGabaritChamp::OnUpdateCommandeInterne)
ON_UPDATE_COMMAND_UI(ID_EXPORTNOMS, &CDocGabaritChamp::OnUpdateCommandeInterne)
ON_UPDATE_COMMAND_UI(ID_VERIFIECHEMINS, &CDocGabaritChamp::OnUpdateCommandeInterne)
ON_UPDATE_COMMAND_UI(ID_COPIEECRAN, &CDocGabaritChamp::OnUpdateCommandeInterne)
ON_UPDATE_COMMAND_UI(ID_CADRESIMAGE, &CDocGabaritChamp::OnUpdateCommandeInterne)
END_MESSAGE_MAP()

// ---- Descriptions ---------------------------------------------------------------------------------------------------

// A column is described with its table.
void CDocGabaritChamp::OuvreDescription(CEBase& clElement)
{
    CEBase& clDecrit = clElement.nGetTypeElement() == TYPE_COLONNE ? *clElement.pGetParentBase() : clElement;
    const std::unique_ptr<CFOngletBase> pclOnglet = pCreeOnglet({this, clDecrit, hGetFenetrePrincipale()});
    if (!pclOnglet) return SignaleIndisponible();
    pclOnglet->FixeModeGabaritChamp(m_clGabaritFile.pclGet());
    if (pclOnglet->nOuvreModal() == DIALOGUE_VALIDE) pclOnglet->bAppliqueModifications();
}

void CDocGabaritChamp::DecritFeuille()
{
    CFOngletGabarit clOnglet(*this, *pGetElementRacine(), hGetFenetrePrincipale(), *m_clGabaritFile);
    clOnglet.FixeModeGabaritChamp(m_clGabaritFile.pclGet());
    if (clOnglet.nOuvreModal() == DIALOGUE_VALIDE) clOnglet.bAppliqueModifications();
}

bool CDocGabaritChamp::DecritPartie(CEBase* pclPartie)
{
    const std::unique_ptr<CFOngletBase> pclOnglet =
        pclPartie ? pCreeOnglet({this, *pclPartie, hGetFenetrePrincipale()}) : nullptr;
    if (!pclOnglet) return false;
    pclOnglet->FixeModeGabaritChamp(nullptr);
    if (pclOnglet->nOuvreModal() == DIALOGUE_VALIDE) pclOnglet->bAppliqueModifications();
    return true;
}

// ---- Controls that commands make ------------------------------------------------------------------------------------

bool CDocGabaritChamp::bCreeChampCommande(UINT nCommande, bool)
{
    return CDocFenetre::bCreeChampCommande(nCommande, false);
}

// Shapes and their lines have no styles.
void CDocGabaritChamp::OnUpdateCreeChampCommande(CCmdUI* pCmdUI)
{
    constexpr UINT s_tabSansStyle[] = {33450, 33451, 35298, 35299};
    pCmdUI->Enable(std::ranges::count(s_tabSansStyle, pCmdUI->m_nID) == 0 && pGetObjetFenetre() && bEstModifiable());
}

// ---- The sheet ------------------------------------------------------------------------------------------------------

void CDocGabaritChamp::OnGabaritCreation()
{
    CGabaritFile& cl = *m_clGabaritFile;
    bExecuteFoncUtil(std::make_unique<CFoncModifInfoGabaritFile>(cl, !cl.bGabaritCreation(), cl.bProtege()), nullptr);
}

void CDocGabaritChamp::OnUpdateGabaritCreation(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(m_clGabaritFile && bModeTestDev());
    pCmdUI->SetCheck(m_clGabaritFile && m_clGabaritFile->bGabaritCreation());
}

void CDocGabaritChamp::OnGabaritProtege()
{
    CGabaritFile& cl = *m_clGabaritFile;
    bExecuteFoncUtil(std::make_unique<CFoncModifInfoGabaritFile>(cl, cl.bGabaritCreation(), !cl.bProtege()), nullptr);
}

void CDocGabaritChamp::OnUpdateGabaritProtege(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(m_clGabaritFile && bModeInterne());
    pCmdUI->SetCheck(m_clGabaritFile && m_clGabaritFile->bProtege());
}

void CDocGabaritChamp::OnCouleursSeries()
{
    const auto tabAvant = m_clGabaritFile->tabGetCouleursSerie();
    CFEditCouleurSerie clDialogue({tabAvant.begin(), tabAvant.end()}, bEstModifiable(), hGetFenetrePrincipale());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE || std::ranges::equal(clDialogue.tabGetCouleurs(), tabAvant) ||
        clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT)
        return;
    clGetContremaitre().VideHistorique();
    m_clGabaritFile->FixeCouleursSerie(clDialogue.tabGetCouleurs());
    SetModifiedFlag(TRUE);
    UpdateAllViews(nullptr);
}

void CDocGabaritChamp::MontreDansFenetresOuvertes() { ReactualiseStylesOuverts(); }

// In the selected styles, or in all of them.
void CDocGabaritChamp::OnRemplaceAspect()
{
    static const std::array<CXYString, 4> s_tabBoutons = {u"Batch Couleur", u"Batch Police", u"Batch Image",
                                                          u"Annuler"};
    const int nReponse =
        nQuestion(u"Batch Police/Couleur/Image", u"Quel batch voulez vous ?", s_tabBoutons, ICONE_QUESTION);
    if (nReponse < CFBatchGabarit::COULEURS || nReponse > CFBatchGabarit::IMAGES) return;
    if (clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;
    CListeElementsBase tabElements = tabGetSelection(pGetVueActive(*this));
    if (tabElements.empty())
        for (int i = 0; CEBase* pcl = pGetObjetFenetre()->pGetElement(i); ++i) tabElements.push_back(pcl);
    CFBatchGabarit(*this, std::move(tabElements), static_cast<CFBatchGabarit::eMODE>(nReponse), hGetFenetrePrincipale())
        .nOuvreModal();
}

// ---- Menus and action bar -------------------------------------------------------------------------------------------

// The looks of menus that went are those of the next menus.
void CDocGabaritChamp::OnAvecMenu()
{
    if (clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;
    clGetContremaitre().VideHistorique(); // the history may speak of the menus
    if (m_pclMenuPrincipal)
        SupprimeMenus();
    else
        CreeMenus();
    SetModifiedFlag(TRUE);
}

void CDocGabaritChamp::OnUpdateAvecMenu(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(pGetObjetFenetre() && bEstModifiable());
    pCmdUI->SetCheck(m_pclMenuPrincipal != nullptr);
}

void CDocGabaritChamp::OnAvecActionBar()
{
    if (!bPlateformeMobileDocument() || clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;
    clGetContremaitre().VideHistorique();
    if (m_pclActionBar)
        SupprimeActionBar();
    else if (!CreeActionBar())
        return;
    SetModifiedFlag(TRUE);
    UpdateAllViews(nullptr);
}

void CDocGabaritChamp::OnUpdateAvecActionBar(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(pGetObjetFenetre() && bPlateformeMobileDocument() && bEstModifiable());
    pCmdUI->SetCheck(m_pclActionBar != nullptr);
}

// ---- Host -----------------------------------------------------------------------------------------------------------

void CDocGabaritChamp::OnCompare()
{
    auto* pclComparateur = nAppelleApplicationHote<IComparateurHote>(SERVICE_COMPARATEUR);
    if (!pclComparateur) return;
    STInfoExplorateur stInfo;
    stInfo.dwType = TYPE_FEUILLESTYLE;
    stInfo.pszNomPhysique = m_strPathName;
    pclComparateur->Compare(stInfo);
}

// ---- For developers -------------------------------------------------------------------------------------------------

namespace {
// The user learns when it fails.
bool bEcritFichier(const char16_t* pszChemin, const void* pOctets, std::size_t nTaille)
{
    if (bEcritFichierEntier(pszChemin, pOctets, nTaille, nullptr)) return true;
    SignaleFichierNonEcrit(pszChemin);
    return false;
}

CListeDepMulti tabGetFichiers(const CEChamp& clChamp)
{
    CListeDepMulti tab;
    for (int i = 0; i < clChamp.nGetNbAgencements(); ++i)
        clChamp.nListeProprietesFichiers(clChamp.nGetNumeroAgencement(i), tab);
    return tab;
}

CXYString sChercheImages(const CDocFenetre& clDoc, const CXYString& sRepertoire)
{
    CXYString sRapport;
    for (const CEChamp* pcl : tabGetStyles(clDoc)) {
        for (const stDEPMULTI& st : tabGetFichiers(*pcl)) {
            CCheminLong clRepertoire;
            clRepertoire.AffecteRepertoire(st.sValeur);
            const bool bAilleurs = !bMemeCheminSansAntislashFinal(clRepertoire.pszGetTexte(), sRepertoire);
            if (st.sValeur.bEstVide() || (!bAilleurs && bFichierExiste(st.sValeur))) continue;
            if (!sRapport.bEstVide()) sRapport.nAjoute(u"\r\n");
            sRapport.nAjouteFormate(bAilleurs ? u"Champ=%s   Langue=%d Prop=%s\tChemin=%s"
                                              : u"Image non trouvé : Champ=%s   Langue=%d Prop=%s\tChemin=%s",
                                    pcl->sGetNom().sGetChaine(), st.nLangue,
                                    sNomPropriete(st.nIdPropriete, true).sGetChaine(), st.sValeur.sGetChaine());
        }
    }
    return sRapport;
}

// Names and identifiers of the styles, to be compared with those of other sheets.
std::u16string sListeStyles(const CDocFenetre& clDoc)
{
    std::u16string sListe = u"Type;Nom;ID;CptModif\r\n";
    for (CEChamp* pcl : tabGetStyles(clDoc)) {
        const auto& st = pcl->clGetSurchargesStyle().GetGabarit();
        if (st.dwA)
            sListe += sChaineFormatee(u"%d;%s;0x%08x;%u\r\n", pcl->nGetTypeElement(), pcl->sGetNom().sGetChaine(),
                                      st.dwA, st.dwB)
                          .sGetChaine();
    }
    return sListe;
}

// All frames of a part take the picture of its first one, as when it is chosen in a description.
void ReecritCadresImage(CEChamp& clStyle)
{
    IApparence* pclApparence = clStyle.pGetObjetChamp();
    for (int i = 0; pclApparence; ++i) {
        const CTReference<CStyleElement> clPartie(clStyle.pCreeElementStyle(i));
        if (!clPartie) return;
        CXYString sImage;
        stDECOR9IMAGE stDecor;
        int nType = 0, nNbEtats = 1, nDebordement = 0;
        if (!clPartie->bLitTypeCadre(*pclApparence, nType) || nType != TYPECADRE_IMAGE ||
            !clPartie->bLitCadreImage(*pclApparence, &sImage, &stDecor, &nNbEtats, &nDebordement))
            continue;
        clPartie->EcritTypeCadre(*pclApparence, nType);
        clPartie->EcritCadreImage(*pclApparence, sImage, stDecor, nNbEtats, nDebordement);
    }
}

// Lists each file once, in the order of the styles.
std::u16string sListeDependances(const CDocFenetre& clDoc)
{
    std::vector<CXYString> tabChemins;
    for (const CEChamp* pcl : tabGetStyles(clDoc))
        for (const stDEPMULTI& st : tabGetFichiers(*pcl))
            if (!st.sValeur.bEstVide() &&
                std::ranges::none_of(tabChemins, [&](const CXYString& s) { return bMemeChemin(s, st.sValeur); }))
                tabChemins.push_back(st.sValeur);
    std::u16string sListe = tabChemins.empty() ? u"" : u"\r\n\r\nNom Court;Nom Long\r\n";
    for (const CXYString& s : tabChemins) {
        CCheminLong clNom(s);
        clNom.GardeNomSansExtension();
        sListe += sChaineFormatee(u"%s;%s\r\n", clNom.pszGetTexte(), s.sGetChaine()).sGetChaine();
    }
    return sListe;
}

// The number counts in the sum by which windows know that a style has changed.
void ForceMaj(CDocGabaritChamp& clDoc)
{
    constexpr int REVISION = CGabaritChamp::OPTION_REVISION;
    std::vector<std::unique_ptr<CFoncUtil>> tabChangements;
    for (CEChamp* pcl : tabGetStyles(clDoc))
        if (pcl->clGetSurchargesStyle().GetGabarit().dwA)
            tabChangements.push_back(
                pCreeModifPropChamp(*pcl, PROP_STYLEOPTIONS, CAny(pcl->nLitProp(PROP_STYLEOPTIONS) + REVISION), 0));
    if (!tabChangements.empty())
        eExecuteEnUnPas(clDoc, nullptr, std::move(tabChangements), u"mise à jour forcée des fenêtres");
}

// Of all styles by three images, of the selected ones by nine.
void EtireBoutons(CDocGabaritChamp& clDoc, bool bNeufImages)
{
    constexpr int ETIRE_3IMAGES = 1, ETIRE_9IMAGES = 2;
    CListeElementsBase tabBoutons;
    if (bNeufImages)
        tabBoutons = tabGetSelection(pGetVueActive(clDoc));
    else
        std::ranges::copy(tabGetStyles(clDoc), std::back_inserter(tabBoutons));
    std::erase_if(tabBoutons, [](const CEBase* pcl) { return pcl->nGetTypeElement() != TYPE_BOUTON; });
    if (!tabBoutons.empty())
        clDoc.bExecuteFoncUtil(std::make_unique<CModifPropChamp>(std::move(tabBoutons), PROP_ATTMODEETIREMENTIMAGE,
                                                                 CAny(bNeufImages ? ETIRE_9IMAGES : ETIRE_3IMAGES), 0),
                               nullptr);
}

void CopieEcran(CDocGabaritChamp& clDoc, const CCheminLong& clChemin)
{
    CDCBitmapIO clImage;
    CSimpleBuffer clFichier;
    const auto* pclVue = DYNAMIC_DOWNCAST(CVueGabarit, pGetVueActive(clDoc));
    if (pclVue && pclVue->pCreeImage(clImage) && clImage.bCopieDansBuffer(clFichier) &&
        bEcritFichier(clChemin, clFichier.pGetDonnees(), clFichier.nGetTaille()))
        AfxMessageBox(sChaineFormatee(u"Ok : %s", clChemin.pszGetTexte()));
}
} // namespace

BOOL CDocGabaritChamp::OnCommandeInterne(UINT nCommande)
{
    CCheminLong clChemin(m_strPathName);
    switch (nCommande) {
    case ID_FORCEMAJ:
        ForceMaj(*this);
        break;
    case ID_SANSSTYLEXP:
    case ID_STYLEXP:
        for (const CEChamp* pcl : tabGetStyles(*this))
            if (IApparence* pclApparence = pcl->pGetObjetChamp()) pclApparence->FixeSuitTheme(nCommande == ID_STYLEXP);
        SetModifiedFlag(TRUE);
        UpdateAllViews(nullptr);
        break;
    case ID_BOUTON3IMAGES:
    case ID_BOUTON9IMAGES:
        EtireBoutons(*this, nCommande == ID_BOUTON9IMAGES);
        break;
    case ID_EXPORTNOMS: {
        std::u16string sListe = sListeStyles(*this);
        if (AfxMessageBox(u"Exporter les dependances ?", MB_YESNO) == IDYES) sListe += sListeDependances(*this);
        clChemin.ChangeExtension(u".csv");
        bEcritFichier(clChemin, sListe.data(), sListe.size() * sizeof(char16_t));
        break;
    }
    case ID_VERIFIECHEMINS:
        if (CXYString sRapport = sChercheImages(*this, m_clGabaritFile->GetRepertoireFichier()); !sRapport.bEstVide()) {
            sRapport.nAjoute(u"\r\n\r\nAjouté dans le presse papier");
            bCopieTexte(sRapport);
            AfxMessageBox(sRapport);
        }
        break;
    case ID_CADRESIMAGE:
        for (CEChamp* pcl : tabGetStyles(*this)) ReecritCadresImage(*pcl);
        SetModifiedFlag(TRUE);
        UpdateAllViews(nullptr);
        AfxMessageBox(u"Effectué : il faut sauver !!!");
        break;
    case ID_COPIEECRAN:
        clChemin.ChangeExtension(u".bmp");
        CopieEcran(*this, clChemin);
        break;
    }
    return TRUE;
}

// The whole menu is theirs.
void CDocGabaritChamp::OnUpdateCommandeInterne(CCmdUI* pCmdUI)
{
    if (bModeInterne())
        pCmdUI->Enable(pGetObjetFenetre() != nullptr);
    else if (pCmdUI->m_pSubMenu && pCmdUI->m_pMenu)
        pCmdUI->m_pMenu->DeleteMenu(pCmdUI->m_nIndex, MF_BYPOSITION);
    else
        pCmdUI->Enable(FALSE);
}

// ---- Scripts --------------------------------------------------------------------------------------------------------

namespace {
// Selection("Nom", ...), Selection(1) for everything, Selection(0)
bool bSelection(CDocUndoRedo& clDocument, IPiloteCommande& clCommande, CView* pclVue)
{
    const CObjetFenetre& clObjet = *static_cast<CDocGabaritChamp&>(clDocument).pGetObjetFenetre();
    const auto* pclSelection = dynamic_cast<const IVueSelection*>(pclVue);
    CCalquePoignee* pclCalque = pclSelection ? pclSelection->pGetCalqueSelection() : nullptr;
    if (!pclCalque) return false;
    pclCalque->ToutDeselectionner();
    if (clCommande.nGetNbParametre() > 0 && clCommande.nGetTypeParametre(0) == TYPEPARAMETRE_ENTIER) {
        if (clCommande.nGetParametreEntier(0)) pclCalque->SelectionneTout();
        return true;
    }
    CListeElementsBase tabElements;
    for (int i = 0; i < clCommande.nGetNbParametre(); ++i) {
        CEBase* pclElement = clObjet.pChercheElementParNom(clCommande.sGetParametre(i));
        if (!pclElement) {
            clCommande.FixeErreur(u"Champ introuvable");
            return false;
        }
        tabElements.push_back(pclElement);
    }
    SelectionneElements(pclVue, tabElements);
    return true;
}

bool bDescription(CDocUndoRedo&, IPiloteCommande&, CView* pclVue)
{
    constexpr UINT ID_DESCRIPTION_GABARIT = 33374;
    return pclVue && pclVue->OnCmdMsg(ID_DESCRIPTION_GABARIT, CN_COMMAND, nullptr, nullptr);
}
} // namespace

std::span<const stCOMMANDEDOCUMENT> CDocGabaritChamp::pGetTableCommandesPilote(int nNiveau)
{
    static constexpr stCOMMANDEDOCUMENT s_tabCommandes[] = {{u"Selection", bSelection},
                                                            {u"EditeSelection", bDescription},
                                                            {u"GabaritAjouteChamp", bJoueAjouteStyle},
                                                            {u"GabaritCollePressePapier", bJoueColleStyles},
                                                            {u"SupprimeSelectionGabarit", bJoueSupprimeStyles},
                                                            {u"CopieGabaritDansPressePapier", bJoueCopieStyles},
                                                            {u"ModifieInfoGabaritChamp", bJoueInfoFeuille}};
    return nNiveau == 0 ? s_tabCommandes : CDocFenetre::pGetTableCommandesPilote(nNiveau - 1);
}
