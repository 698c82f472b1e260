// What keeps the product's own windows in line with the template of the editor.

#include "base/files/file_system_operations.h"
#include "base/text/text_helpers.h"
#include "elements/base/control_element.h"
#include "elements/properties/property_records.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/templates/override_record_cancel.h"
#include "features/templates/template_style_commands.h"
#include "features/templates/template_update_feature.h"
#include "modifications/properties/window_property_change.h"
#include "platform/host/interface/code/code_events.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"
#include "templates/model/template_source.h"
#include "templates/patches/internal_patches.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"

#include <algorithm>

namespace {

CXYString sNomFenetre(const CDocFenetre& clDoc) { return clDoc.pGetObjetFenetre()->sGetNom(); }
// Any answer other than FAIT counts as a refusal.
bool bPermis(CDocFenetre& clDoc) { return clDoc.clGetContremaitre().eVerifieModifiable() == eEXECUTION::FAIT; }
const CListeSurchargeStyle::stGABARIT& stGabarit(const CEBase& cl) { return cl.clGetSurchargesStyle().GetGabarit(); }

// The controls of the window itself: no parts of others, and none that a model brought.
std::vector<CEChamp*> tabGetChamps(const CDocFenetre& clDoc)
{
    // The index runs until pGetElement returns null. Callers get a list taken beforehand, which
    // they can walk while they change the controls, but its pointers own nothing: it must not be
    // kept across a step that makes elements anew.
    std::vector<CEChamp*> tabChamps;
    for (int i = 0; CEBase* pcl = clDoc.pGetObjetFenetre()->pGetElement(i); ++i)
        if (pcl->pCastCEChamp() && !pcl->bHeriteDeGabarit() && !pcl->bTesteEtat(ETAT_INTERNE))
            tabChamps.push_back(pcl->pCastCEChamp());
    return tabChamps;
}

// The element type, the sheet and the style within the sheet must all match. A control that has
// the style's number but is of another type is refused.
bool bStyleEditeur(const CEBase& clChamp, int nType, DWORD dwStyle)
{
    return clChamp.nGetTypeElement() == nType && stGabarit(clChamp).qwStyle == GABARIT_EDITEUR &&
           stGabarit(clChamp).dwA == dwStyle;
}

// ---- From the template of the wizards to that of the editor ----------------------------------------------------

struct stSTYLE
{
    // The same style in both sheets: bChangeStyles searches the table by dwAssistant and then asks
    // the editor's sheet for dwEditeur.
    DWORD dwAssistant, dwEditeur;
    const char16_t* pszAVerifier = nullptr; // the name of a style whose result somebody must look at
};
// A wizard style that isn't listed here is reported and left on its control. The entry with a name
// gets an extra log line once its style has been replaced.
constexpr stSTYLE s_tabStyles[] = {
    {0x603BD86F, 0xDC4DD82F}, {0x74459BA1, 0xD266E48F, u"Lib_Annotation"}, {0x60DF1572, 0x89F2157B}};

// Empty for a picture that isn't the wizards'.
std::u16string sImageEditeur(const char16_t* pszImage)
{
    // Assistant_01_Bg_inst_X.png becomes Editeur_01_Assist_Bg_inst_X.png, Assistant_01_Bg.png
    // becomes Editeur_01_Assist_Bg.png, and Assistant_01_Resize.gif becomes Editeur_01_Resize.gif.
    // Case is ignored in the comparison, and a name found in s_tabMemes comes out in the table's
    // spelling. Any other ending gives an empty string.
    constexpr std::u16string_view ASSISTANT = u"Assistant_01_", INSTALLATION = u"Bg_inst_";
    constexpr const char16_t* s_tabMemes[] = {u"Bg_MessBox.png", u"Bg_NoBanner.png", u"Bg_NoBtn.png",
                                              u"Bg_Popup.png",   u"BgSpecial.jpg",   u"Bg_7Tabs.png",
                                              u"Resize.gif",     u"Resize_PopUp.gif"};
    // Passing data() as a C string works because these views cover whole literals, which end with
    // a zero.
    if (!bCommenceParSansCasse(ASSISTANT.data(), pszImage)) return {};
    const char16_t* pszSuite = pszImage + ASSISTANT.size();
    if (bCommenceParSansCasse(INSTALLATION.data(), pszSuite))
        return sFormate(u"Editeur_01_Assist_Bg_inst_%s", pszSuite + INSTALLATION.size());
    if (!nCompareChaine(pszSuite, u"Bg.png", COMPARE_SANS_CASSE)) return u"Editeur_01_Assist_Bg.png";
    for (const char16_t* pszMeme : s_tabMemes)
        if (!nCompareChaine(pszSuite, pszMeme, COMPARE_SANS_CASSE)) return sFormate(u"Editeur_01_%s", pszMeme);
    return {};
}

// One list goes through all the layouts of the element, so a property can occur once for each of
// them. The entries are separate from the element: a changed one has no effect until it is written
// back.
CListeDepMulti tabGetFichiers(const CEBase& clElement)
{
    CListeDepMulti tabFichiers;
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i)
        clElement.nListeProprietesFichiers(clElement.nGetNumeroAgencement(i), tabFichiers);
    return tabFichiers;
}

// An unknown property is shown by its number, so that the log line still identifies it.
std::u16string sNomPropriete(int nId)
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    return pst ? pst->sControle : sFormate(u"%d", nId);
}

// Returns true when at least one value was written. An entry that has its own pfnApplique is only
// logged, for correction by hand. Where the element is linked to a model, a property that isn't
// overridden in all layouts is skipped, because its value is the model's business.
bool RemplaceImagesAssistant(CEBase& clElement, const CXYString& sRepertoire)
{
    bool bChange = false;
    for (stDEPMULTI& st : tabGetFichiers(clElement)) {
        const std::u16string sImage = sImageEditeur(pGetNomFichier(st.sValeur));
        const CHeritage* pclHeritage = clElement.pGetLienModele();
        if (sImage.empty()) continue;
        if (st.pfnApplique) {
            LogErreur(u"Image a remplacer a la main : %s de %s (%s)", pGetNomFichier(st.sValeur),
                      clElement.NomComplet(), sNomPropriete(st.nIdPropriete));
        } else if (!pclHeritage || pclHeritage->bEstSurchargeTousAgencements(st.nIdPropriete)) {
            // Nothing is put between the two parts, so the folder must come with its own closing
            // separator.
            st.sValeur = sChaineFormatee(u"%s%s", sRepertoire, sImage);
            bChange |= clElement.bEcritValeurPropAgencement(st);
        }
    }
    return bChange;
}

// The list is read afresh. When this runs after RemplaceImagesAssistant, a replaced picture is
// therefore judged by its new path, and what gets logged is what still points into the wizards'
// folder.
void SignaleImagesAssistant(const CEBase& clElement)
{
    for (const stDEPMULTI& st : tabGetFichiers(clElement))
        if (pChercheChaineSansCasse(st.sValeur, u"\\KX\\Assistant\\"))
            LogErreur(u"Image qui pointe dans Assistant : %s de %s (%s)", st.sValeur, clElement.NomComplet(),
                      sNomPropriete(st.nIdPropriete));
}

bool bChangeStyles(CDocFenetre& clDoc)
{
    // Looked up once for all the controls. If the sheet can't be had, no style is changed, but
    // styles without an equivalent are still reported.
    const auto clEditeur = pGetGabaritManager()->pGetStyleParIdentifiant(GABARIT_EDITEUR);
    bool bChange = false;
    for (CEChamp* pclChamp : tabGetChamps(clDoc)) {
        if (stGabarit(*pclChamp).qwStyle != GABARIT_ASSISTANT) continue;
        const stSTYLE* pst = std::ranges::find(s_tabStyles, stGabarit(*pclChamp).dwA, &stSTYLE::dwAssistant);
        if (pst == std::end(s_tabStyles)) {
            LogErreur(u"%s : Style sans équivalent dans le gabarit Editeur", pclChamp->NomComplet());
            continue;
        }
        const CGabaritChamp* pclStyle = clEditeur ? clEditeur->pGetGabaritParIdentifiant(pst->dwEditeur) : nullptr;
        // The sheet can be dereferenced here because pclStyle is null whenever clEditeur is. A
        // replacement that doesn't end with FAIT leaves bChange as it was.
        if (!pclStyle ||
            clDoc.bExecuteFoncUtil(std::make_unique<CFoncChangeGabaritChamp>(*pclChamp, *clEditeur, *pclStyle),
                                   clDoc.pGetVueFenetre()) != eEXECUTION::FAIT)
            continue;
        bChange = true;
        if (pst->pszAVerifier)
            LogErreur(u"%s : Style %s utilisé : IHM à verifier", pclChamp->NomComplet(), pst->pszAVerifier);
    }
    return bChange;
}

// The template's name is the window's again, where the window has a model that it follows.
bool bRendNomGabarit(CDocFenetre& clDoc)
{
    CHeritage* pclHeritage = clDoc.pGetElementRacine()->pGetLienModele();
    if (!pclHeritage) return false;
    CFoncAnnuleSurchargeElem::CItems tabItems = tabGetItems(*pclHeritage);
    // Only overrides of the template's name stay in the list to be cancelled; the window keeps its
    // other overrides.
    std::erase_if(tabItems, [](const auto& cl) { return cl->nGetPropriete() != PROP_ATTGABARIT; });
    // With no such override nothing is run, and the answer is false.
    return !tabItems.empty() &&
           clDoc.bExecuteFoncUtil(std::make_unique<CFoncAnnuleSurchargeElem>(*pclHeritage, std::move(tabItems)),
                                  nullptr) == eEXECUTION::FAIT;
}

// Any difference between the version in the model's file and the one the loaded model reports
// leads to a forced update, whichever is higher. The tests stand in this order because neither
// version can be read without a model.
bool bSuitModeleChange(CDocFenetre& clDoc)
{
    CTReference<CTemplateBase> clModele(pGetTemplatePorte(*clDoc.pGetElementRacine()));
    return clModele &&
           nVersionFichierModele(clModele->sGetCheminTemplate(), clModele->nGetTypeObjet()) !=
               clModele->dwGetVersion() &&
           bMajModeles(clDoc, {clModele}, MAJMODELE_FORCE);
}

// Read from the current root element at each call, since bChangeGabaritFenetre asks before and
// after steps that can change the answer.
bool bEstGabaritAssistant(const CDocFenetre& clDoc)
{
    return clDoc.pGetElementRacine()->qwGetIdentifiantGabarit() == GABARIT_ASSISTANT;
}

// The window first gives up its own template name, then takes in a changed model. Only if it still
// has the wizards' template after both is the name written directly, and then only in a window
// without a model.
bool bChangeGabaritFenetre(CDocFenetre& clDoc)
{
    bool bChange = bEstGabaritAssistant(clDoc) && bRendNomGabarit(clDoc);
    bChange |= bSuitModeleChange(clDoc); // the model may make the elements of the window anew
    // One of the two steps above may already have brought another template, and then nothing is
    // left to write.
    if (!bEstGabaritAssistant(clDoc)) return bChange;
    if (!clDoc.pGetElementRacine()->pGetModele()) {
        if (clDoc.bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(PROP_ATTGABARIT, CAny(u"Editeur"), 0),
                                   nullptr) != eEXECUTION::FAIT)
            return bChange;
        clDoc.pGetElementRacine()->FixeIdentifiantGabaritFenetre(GABARIT_EDITEUR); // counts before the name
        return true;
    }
    // A window with a model isn't rewritten here. It is reported, and the result still tells
    // whether the steps above changed something.
    LogErreur(u"La fenêtre %s est toujours lié au gabarit Assistant : à vérifier", sNomFenetre(clDoc));
    return bChange;
}

// The pictures come last because the change of template can make elements anew. The loop fetches
// the elements after that step, so it works on those that remain.
bool bPasseAuGabaritEditeur(CDocFenetre& clDoc)
{
    // The name is read before permission is asked, because the log needs it after a refusal, when
    // the document may no longer exist; bCorrigeHauteurs allows for that case too.
    const CXYString sNom = sNomFenetre(clDoc);
    if (!bPermis(clDoc)) {
        LogErreur(u"Extraction de %s impossible", sNom);
        return false;
    }
    bool bChange = bChangeStyles(clDoc);
    // The operator |= still makes the call when bChange is already true, whereas || would skip the
    // step.
    bChange |= bChangeGabaritFenetre(clDoc);
    const CXYString sRepertoire = pGetGabaritManager()->GetRepertoireGabarit({u"Editeur"});
    CEBase* pclElement = clDoc.pGetElementRacine();
    // The root element comes first, then pGetElement(0), pGetElement(1) and so on until null.
    // Unlike tabGetChamps, this walk leaves out neither inherited nor internal elements.
    for (int i = 0; pclElement; pclElement = clDoc.pGetObjetFenetre()->pGetElement(i++)) {
        bChange |= RemplaceImagesAssistant(*pclElement, sRepertoire);
        SignaleImagesAssistant(*pclElement);
    }
    return bChange;
}

// ---- Reports ---------------------------------------------------------------------------------------------------

bool bVerifieStyles(CDocFenetre& clDoc)
{
    // The last sheet is kept from one control to the next and looked up again only when the
    // identifier differs. A sheet that isn't found leaves this null, and the control is passed
    // over.
    CTReference<CGabaritFile> clFeuille;
    for (const CEChamp* pclChamp : tabGetChamps(clDoc)) {
        const CListeSurchargeStyle::stGABARIT& st = stGabarit(*pclChamp);
        if (!clFeuille || clFeuille->qwGetIdentifiant() != st.qwStyle)
            clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(st.qwStyle);
        if (!clFeuille) continue;
        const CXYString sGabarit = clFeuille->GetNomGabarit().sNom;
        const CGabaritChamp* pclStyle = clFeuille->pGetGabaritParIdentifiant(st.dwA);
        if (!pclStyle)
            LogTrace(u"%s : %s : Associé au gabarit %s mais pas d'ID de champ", sNomFenetre(clDoc),
                     pclChamp->NomComplet(), sGabarit);
        else if (pclStyle->nType != pclChamp->nGetTypeElement())
            LogTrace(u"%s : %s : Gabarit %s type champ=%d  Style=%s (type %d)", sNomFenetre(clDoc),
                     pclChamp->NomComplet(), sGabarit, pclChamp->nGetTypeElement(), pclStyle->sNom, pclStyle->nType);
    }
    // This only reports. The false result keeps bEntretientFenetre from marking the document as
    // modified.
    return false;
}

bool bVerifieModeOuverture(CDocFenetre& clDoc)
{
    // A window without a link to a model has nothing to override, so nothing is logged for it.
    const CHeritage* pclHeritage = clDoc.pGetElementRacine()->pGetLienModele();
    if (pclHeritage && pclHeritage->bEstSurchargeTousAgencements(PROP_ATTMODEOUVRE))
        LogTrace(u"%s : MODE OUVERTURE SURCHARGEE", sNomFenetre(clDoc));
    return false;
}

// ---- Margins of the background picture -------------------------------------------------------------------------

bool bPlaceMarges(CDocFenetre& clDoc)
{
    struct stFOND
    {
        const char16_t* pszImage;
        // Four widths, not two corners: {202, 58, 22, 47} means 202 on the left, 58 at the top, 22
        // on the right and 47 at the bottom.
        RECT rcMarges;
    };
    // These names are searched for inside the picture's path, without regard to case. The
    // extension belongs to the name, so EDITEUR_01_BG.PNG isn't found in a path that ends with
    // EDITEUR_01_BG_7TABS.PNG.
    constexpr stFOND s_tabFonds[] = {{u"ASSISTANT_01_BG.PNG", {202, 58, 22, 47}},
                                     {u"EDITEUR_01_BG_7TABS.PNG", {116, 57, 10, 40}},
                                     {u"EDITEUR_01_BG.PNG", {24, 63, 24, 47}},
                                     {u"EDITEUR_01_BG_NOBTN.PNG", {8, 62, 8, 8}},
                                     {u"EDITEUR_01_BG_MESSBOX.PNG", {12, 33, 12, 7}}};
    const int nGenre = clDoc.pGetObjetFenetre()->nGetType();
    if (nGenre != FENETRE_NORMALE && nGenre != FENETRE_MODELE) return false;
    if (const CXYString sNom = sNomFenetre(clDoc); !bPermis(clDoc)) {
        LogTrace(u"%s : Impossible d'extraire le fichier", sNom);
        return false;
    }
    const CXYString sImage = clDoc.pGetElementRacine()->sLitProp(PROP_IMAGEFOND);
    const stFOND* pst = std::ranges::find_if(
        s_tabFonds, [&](const stFOND& st) { return pChercheChaineSansCasse(sImage, st.pszImage); });
    // A document without a window view has no rulers to set, and the test below ends the
    // operation.
    CFrameFenetre* pclCadre = clDoc.pGetVueFenetre() ? clDoc.pGetVueFenetre()->pGetFrameFenetre() : nullptr;
    if (pst == std::end(s_tabFonds) || !pclCadre) return false;

    // The picture covers the frame too; the rulers measure what is inside.
    const RECT rcCadre = clDoc.pGetElementRacine()->GetMargesCadre(), &rc = pst->rcMarges;
    // With EDITEUR_01_BG.PNG and a frame margin of 8 on the left, the ruler gets 24 - 8 = 16.
    pclCadre->clGetRegles().clGetBarreH().FixeMarges(rc.left - rcCadre.left, rc.right - rcCadre.right);
    pclCadre->clGetRegles().clGetBarreV().FixeMarges(rc.top - rcCadre.top, rc.bottom - rcCadre.bottom);
    pclCadre->RedessineRegles();
    return true;
}

// ---- Code of tables --------------------------------------------------------------------------------------------

// The control is marked while the user is asked about it.
bool bConfirme(CDocFenetre& clDoc, CEBase& clChamp, const CXYString& sNom)
{
    // Without a view the question is still asked, just without marking the control.
    CVueFenetre* pclVue = clDoc.pGetVueFenetre();
    if (pclVue) {
        pclVue->AssureVisible(&clChamp);
        pclVue->ModifieEtatEtRedessine(clChamp, ETAT_CALQUE_8, true);
    }
    // The box blocks until it is answered, so the mark stays on for exactly that time. It comes
    // off whatever the answer is.
    const bool bOui = AfxMessageBox(sChaineFormatee(u"Appliquer sur %s", sNom), MB_YESNO) == IDYES;
    if (pclVue) pclVue->ModifieEtatEtRedessine(clChamp, ETAT_CALQUE_8, false);
    return bOui;
}

// A table is concerned when its code for EVENEMENT_SORTIE mentions VerifSortieLigne. It then gets
// one line of code for EVENEMENT_TRADUCTION, provided that this event is empty and can be offered,
// and that the user agrees.
bool bCompleteCodeTables(CDocFenetre& clDoc)
{
    constexpr int EVENEMENT_SORTIE = 20, EVENEMENT_TRADUCTION = 0x10202;
    ICodeObjet* pclCode = clDoc.pGetObjetFenetre()->pGetObjetCode();
    bool bChange = false;
    for (CEChamp* pclChamp : tabGetChamps(clDoc)) {
        const CXYString sNom = pclChamp->NomComplet();
        CXYString sCode;
        if (pclChamp->nGetTypeElement() != TYPE_TABLE || !pclCode ||
            !pclCode->bGetCode(sNom, EVENEMENT_SORTIE, sCode) || !pChercheChaineSansCasse(sCode, u"VerifSortieLigne"))
            continue;
        // The variable is reused and now holds the code of the other event. Existing code is never
        // overwritten, so running the operation again leaves finished tables alone.
        if (pclCode->bGetCode(sNom, EVENEMENT_TRADUCTION, sCode) && !sCode.bEstVide()) {
            LogTrace(u"%s : déjà présent", sNom);
            continue;
        }
        if (auto* pclEvenements = dynamic_cast<IEvenementsCode*>(pclCode)) {
            // An event that isn't offered yet is switched on, then the question is put again,
            // because code in an event that stayed off would be of no use. This happens before the
            // user is asked.
            if (!pclEvenements->bEvenementOffert(sNom, EVENEMENT_TRADUCTION))
                pclEvenements->OffreEvenement(sNom, EVENEMENT_TRADUCTION, true);
            if (!pclEvenements->bEvenementOffert(sNom, EVENEMENT_TRADUCTION)) {
                LogTrace(u"%s : erreur le traitement n'est pas actif", sNom);
                continue;
            }
        }
        // A no passes over this table only, and the next ones are still proposed.
        if (!bConfirme(clDoc, *pclChamp, sNom)) continue;
        if (!bPermis(clDoc)) return false;
        pclCode->FixeCode(sNom, EVENEMENT_TRADUCTION,
                          u"RenvoieKXTouche(\"DerouleMenuTraductionInstantanee\") // PATCH30");
        // The code is read back after writing, and only text that is really there counts as a
        // change.
        const bool bEcrit = pclCode->bGetCode(sNom, EVENEMENT_TRADUCTION, sCode) && !sCode.bEstVide();
        LogTrace(bEcrit ? u"%s : ajouté" : u"%s : erreur sur le traitement", sNom);
        bChange |= bEcrit;
    }
    return bChange;
}

// ---- Tabs ------------------------------------------------------------------------------------------------------

void CorrigeVolet(CEBase& clVolet, const CXYString& sOnglet, int nNumero)
{
    constexpr int FRANCAIS = 1;
    std::u16string sImage = clVolet.sLitProp(PROP_IMAGE).sGetChaine();
    // Only the two digits are replaced: icon_24_5.png becomes icon_16_5.png.
    if (const std::size_t n = sImage.find(u"24_5"); n != sImage.npos) {
        // The replacement alters sImage itself, so the check below looks for the new file. The
        // property is written even if that file is missing, which gives a warning.
        clVolet.bEcritPropTousAgencements(PROP_IMAGE, CAny(sImage.replace(n, 2, u"16").c_str()));
        if (!bFichierExiste(sImage.c_str())) LogAttention(u"%s[%d] : Image %s introuvable", sOnglet, nNumero, sImage);
    } else {
        LogAttention(u"%s[%d] : Image de l'onglet a passer en 16 px", sOnglet, nNumero);
    }
    CAny clLibelle;
    CXYString sLibelle;
    if (clVolet.LitPropAgencement(PROP_LIBELLE, FRANCAIS, clLibelle)) clLibelle.nLitChaineW(&sLibelle);
    std::u16string sTexte = sLibelle.sGetChaine();
    // The trimming works inside the buffer and leaves the string's size() as it was. The text must
    // therefore be read through c_str(), up to the zero that ends it.
    SupprimeEspacesFin(sTexte.data());
    SupprimeEspacesDebut(sTexte.data());
    // Two spaces are put before the trimmed text, and the result goes to all layouts. As leading
    // spaces are removed first, a second pass doesn't add more.
    clVolet.bEcritPropTousAgencements(PROP_LIBELLE, CAny(sFormate(u"  %s", sTexte.c_str()).c_str()));
}

void CorrigeOnglet(CEBase& clOnglet)
{
    constexpr int GAUCHE = 26, ELARGIT = 44, HAUTEUR_VOLET = 52, ELARGIT_FENETRE = 49, MARGE_BAS = 40,
                  MARGE_DROITE = 24;
    constexpr int MODE_BOUTONS = 3;
    RECT rc = clOnglet.GetRect();
    // Each pane takes 52 in height. Five panes in a tab 200 high need 260, so 60 are added; a tab
    // that is high enough gets 0.
    const int nEnPlus = std::max<int>(0, HAUTEUR_VOLET * clOnglet.nGetNbEnfants() - rc.nHauteur());
    // The width grows by 44 from a fixed left edge: a tab from 10 to 310 is 300 wide and becomes
    // 26 to 370. All values on the right are still those of the old rectangle.
    rc = {GAUCHE, rc.top, GAUCHE + rc.nLargeur() + ELARGIT, rc.bottom + nEnPlus};
    clOnglet.ModifieRect(rc);

    CEFenetre& clFenetre = *clOnglet.pGetFenetre();
    SIZE taille = clFenetre.GetTailleFenetre();
    // The window becomes 49 wider, or wider still if the tab needs it. With a width of 340 and a
    // tab that ends at 370, the larger of 389 and 394 is taken.
    taille = {std::max(taille.cx + ELARGIT_FENETRE, rc.right + MARGE_DROITE), taille.cy + nEnPlus};
    // At least 40 must remain below the tab. If it ends at 400 in a window 420 high, the height
    // becomes 440.
    if (rc.bottom > taille.cy - MARGE_BAS) {
        taille.cy = rc.bottom + MARGE_BAS;
        LogAttention(u"%s : La fenêtre a été agrandi pour faire tenir l'onglet", clOnglet.NomComplet());
    }
    const int nAncrage = clOnglet.nLitProp(PROP_AUTOEXTENSION);
    // The anchoring is switched off while the window is resized, so that the tab just placed isn't
    // stretched along with it, and is put back afterwards.
    clOnglet.bEcritProp(PROP_AUTOEXTENSION, 0);
    clFenetre.ModifieTaille(taille, true);
    clOnglet.bEcritProp(PROP_AUTOEXTENSION, nAncrage);
    clOnglet.bEcritProp(PROP_ATTMODEBOUTONONGLET, MODE_BOUTONS);
    clOnglet.AppliquePosition(true);
    for (int i = 0; i < clOnglet.nGetNbEnfants(); ++i)
        CorrigeVolet(*clOnglet.pGetEnfantBase(i), clOnglet.NomComplet(), i + 1);
}

bool bCorrigeOnglets(CDocFenetre& clDoc)
{
    constexpr DWORD STYLE_ONGLET = 0x890F30A6, NIVEAU = 16;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    // The level lets the correction run once per window. It adds to sizes, so a second pass would
    // widen the same tabs and their window again.
    if (clObjet.dwGetNiveauMigration() >= NIVEAU) return false;
    if (const CXYString sNom = sNomFenetre(clDoc); !bPermis(clDoc)) {
        LogErreur(u"%s : Extraction impossible", sNom);
        return false;
    }
    for (CEChamp* pclChamp : tabGetChamps(clDoc))
        if (clObjet.nGetType() == FENETRE_NORMALE && bStyleEditeur(*pclChamp, TYPE_ONGLET, STYLE_ONGLET))
            CorrigeOnglet(*pclChamp);
    // The level is raised even if no tab was concerned. That is itself a change to the window,
    // hence the true below.
    clObjet.FixeNiveauMigration(NIVEAU);
    return true;
}

// ---- Heights ---------------------------------------------------------------------------------------------------

bool bCorrigeHauteurs(CDocFenetre& clDoc)
{
    constexpr DWORD STYLE_COMBO = 0x489BE888, STYLE_BOUTON = 0x642B5712;
    constexpr int COMBO = 38, COMBO_MIN = 40, COMBO_MAX = 44, BOUTON_MAX = 24;
    // Taken before the loop because asking for permission can end the document; the guard can
    // still be questioned afterwards.
    const CTReference<CCheckDeleteThis> clGarde = clDoc.pGetCheckDeleteThis();
    bool bChange = false;
    for (CEChamp* pclChamp : tabGetChamps(clDoc)) {
        const RECT rc = pclChamp->GetRect();
        const int nHauteur = rc.nHauteur();
        const CXYString sNom = pclChamp->NomComplet();
        if (bStyleEditeur(*pclChamp, TYPE_BOUTON, STYLE_BOUTON) && nHauteur > BOUTON_MAX)
            LogAttention(u"%s : Bouton à vérifier (h>24)", sNom);
        // Combos from 40 to 44 high are set to 38, and those from 45 up are only reported.
        // Anything below 40 is left alone.
        if (!bStyleEditeur(*pclChamp, TYPE_COMBO, STYLE_COMBO) || nHauteur < COMBO_MIN) continue;
        if (nHauteur > COMBO_MAX) {
            LogAttention(u"%s : Combo à vérifier (h>=45)", sNom);
        } else if (!bPermis(clDoc)) {
            LogErreur(u"%s : Impossible d'extraire le fichier pour corriger la hauteur", sNom);
            // With the document gone, neither it nor the remaining controls may be touched. If it
            // is still there, the loop goes on with the next control.
            if (!clGarde->bVivant()) return false;
        } else {
            // The top edge stays and the bottom moves: a combo from 100 to 142 then ends at 138.
            pclChamp->ModifieRect({rc.left, rc.top, rc.right, rc.top + COMBO});
            pclChamp->AppliquePosition(true);
            LogAttention(u"%s : la hauteur du champ a été 'corrigée' %d -> %d", sNom, nHauteur, COMBO);
            bChange = true;
        }
    }
    return bChange;
}

struct stOPERATION
{
    int nCode;
    // Returns true when the document was changed and must be marked and redrawn.
    bool (*pfn)(CDocFenetre& clDoc);
};
constexpr stOPERATION s_tabOperations[] = {
    {26, bVerifieStyles},         {27, bPlaceMarges},    {30, bCompleteCodeTables}, {31, bVerifieModeOuverture},
    {40, bPasseAuGabaritEditeur}, {50, bCorrigeOnglets}, {52, bCorrigeHauteurs}};
} // namespace

bool bEntretientFenetre(CDocFenetre& clDoc, int nCode)
{
    const stOPERATION* pst = std::ranges::find(s_tabOperations, nCode, &stOPERATION::nCode);
    // An unknown code and an operation without effect both give false. After false the document
    // isn't touched again, which matters because bCorrigeHauteurs can return once it no longer
    // exists.
    if (pst == std::end(s_tabOperations) || !pst->pfn(clDoc)) return false;
    clDoc.SetModifiedFlag(TRUE);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_POSITION);
    return true;
}
