/*
 * Makes the generated template's style sheet out of a copy of the master's. pOuvreFeuilleStyle
 * copies and loads the sheet, GenereStyles remakes its styles one by one, FusionneFeuilleStyle
 * adds those of Fusion.sty, and EnregistreFeuilleStyle saves the result. A style is remade by way
 * of a control: a control is built that looks like it, its colours, size and pictures are changed,
 * and its look is read back into the style. Menus and action bars take paths of their own. A
 * failure that ends the run sets st.bAbandon, which callers must look at, since GenereStyles and
 * FusionneFeuilleStyle return nothing.
 */
#include "templates/generation/generated_style_sheet.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "base/ui/progress_gauge.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/window/action_bar_element.h"
#include "module/services/module_state.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/file.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/style_access.h"
#include "templates/generation/colour_markers.h"
#include "templates/generation/generated_folder.h"
#include "templates/generation/generated_images.h"
#include "templates/generation/generated_windows.h"
#include "templates/generation/generation_reports.h"
#include "templates/generation/platform_patches.h"
#include "templates/model/default_look.h"
#include "templates/model/part_style.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_STYLES = 17959, FUSION_SANS_FEUILLE = 18169, FUSION_SANS_FENETRES = 18170,
               FUSION_STYLE_PRIS = 18171;

void Renonce(stETATGENERATION& st, const CXYString& sMessage)
{
    // The flag is up before the box opens, because a modal box goes on handling window messages
    // while it waits.
    st.bAbandon = true;
    AfxMessageBox(sMessage, MB_OK | MB_ICONERROR);
}

// Looks like the style, in a control of no window.
std::unique_ptr<CEBase> pCreeElement(const CGabaritFile& clFeuille, const CGabaritChamp& clStyle)
{
    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(clStyle.nType, nullptr, nullptr, false));
    // Null when no control can be made for the type or the style can't be applied to it. Callers
    // then leave the style as it stands.
    if (!pclElement || !bAppliqueGabaritChamp(*pclElement, &clFeuille, clStyle, GABARIT_APERCU)) return nullptr;
    pclElement->FixeNom(clStyle.sNom);
    // A style with a side of zero gives no usable size, so the control keeps the one it has.
    if (clStyle.taille.cx > 0 && clStyle.taille.cy > 0) pclElement->ModifieTaille(clStyle.taille, false);
    return pclElement;
}

void ReprendAspect(CGabaritChamp& clStyle, const CEBase& clElement)
{
    // Carried across PrendChamp, because GenereStyleElement chooses its path by this value.
    const int nTypeRAD = clStyle.nTypeRAD;
    clStyle.PrendChamp(*clElement.pCastCEChamp(), {});
    clStyle.nTypeRAD = nTypeRAD;
    clStyle.clSurcharges.Vide();
    // Comes last, so that the checksum is taken of the finished style.
    clStyle.CalculeCRC();
}

// An override sheet replaces looks. What windows know the style by stays the master's.
bool bPrendSurcharge(CGabaritChamp& clStyle, const CGabaritFile* pclSurcharges)
{
    const CGabaritChamp* pcl =
        pclSurcharges && !clStyle.sNom.bEstVide() ? pclSurcharges->pGetGabaritParNom(clStyle.sNom) : nullptr;
    if (!pcl) return false;
    // Works on a copy: the override sheet stays unchanged, and the four fields below are still
    // read from clStyle before it is overwritten.
    CGabaritChamp clNouveau = *pcl;
    clNouveau.sNom = clStyle.sNom;
    clNouveau.sAutreNom = clStyle.sAutreNom;
    clNouveau.dwIdentifiant = clStyle.dwIdentifiant;
    clNouveau.qwFeuille = clStyle.qwFeuille;
    clStyle = std::move(clNouveau);
    return true;
}
} // namespace

// ---- The sheet ------------------------------------------------------------------------------------------------------

CTReference<CGabaritFile> pOuvreFeuilleStyle(stETATGENERATION& st, const CXYString& sChemin)
{
    // Stays null when the copy fails, so that a failed copy and a sheet that can't be read end in
    // the same message.
    CTReference<CGabaritFile> clFeuille;
    if (bCopieOrdinaire(st.stParametres.sMaitre, sChemin))
        clFeuille = pGetGabaritManager()->pChercheElementParCle(sChemin);
    // Windows may hold the sheet that was there before.
    if (clFeuille && clFeuille->bRecharge() && clFeuille->bLue()) return clFeuille;
    Renonce(st, u"Erreur à l'ouverture de la feuille de style. Génération abandonnée");
    return nullptr;
}

void GenereStyles(stETATGENERATION& st, CGabaritFile& clFeuille)
{
    CTReference<CGabaritFile> clSurcharges;
    // For a template named "Blue" this is "Blue_Surcharge.sty" in the source folder. The file is
    // optional: without it bPrendSurcharge gets null and each style stays the master's.
    const CXYString sSurcharges =
        sCheminDans(st.stParametres.sSource, sChaineFormatee(u"%s_Surcharge.sty", st.stParametres.sNom.sGetChaine()));
    if (bFichierExiste(sSurcharges)) {
        // The master can't override itself: bPrendSurcharge would find its named styles there and
        // count them as overridden, and they would miss the steps that GenereStyleElement keeps
        // for the others.
        if (bMemeChemin(sSurcharges, st.stParametres.sMaitre))
            return Renonce(st,
                           sChaineFormatee(u"Conflit : la feuille de style maître et la feuille de style de surcharge "
                                           u"ont le même chemin :\n%s\nGénération abandonnée.",
                                           st.stParametres.sMaitre.sGetChaine()));
        clSurcharges = pGetGabaritManager()->pChercheElementParCle(sSurcharges);
    }
    // Set before the loop, since AdapteTailleChampPlateforme asks the same object for its patches
    // style by style.
    if (st.pclPlateforme) st.pclPlateforme->FixeModeGeneration(st.stParametres.nMode);

    // The pointers are gathered first so that removing a style doesn't disturb the walk through
    // the sheet. This counts on SupprimeChamp leaving the other styles where they are in memory.
    std::vector<CGabaritChamp*> tabStyles; // some go on the way
    for (CGabaritChamp& clStyle : clFeuille.tabGetChamps()) tabStyles.push_back(&clStyle);
    CJaugeProgression clJauge(st.hParent, TEXTE_STYLES, static_cast<int>(tabStyles.size()));
    for (CGabaritChamp* pclStyle : tabStyles) {
        clJauge.FixeEtape(pclStyle->sNom);
        clJauge.Avance();
        // An excluded style leaves the sheet. For the others bPrendSurcharge runs as an argument,
        // so the style already has its override's look when GenereStyleElement starts on it.
        if (bEstExclu(st, pclStyle->sNom))
            clFeuille.SupprimeChamp(*pclStyle);
        else
            GenereStyleElement(st, clFeuille, *pclStyle, bPrendSurcharge(*pclStyle, clSurcharges.pclGet()));
    }
}

bool EnregistreFeuilleStyle(stETATGENERATION& st, CGabaritFile& clFeuille)
{
    // In a merge the sheet keeps the identifier it has.
    if (!st.stParametres.bFusion) FixeIdentifiantGabaritListe(st, clFeuille);
    clFeuille.Remplace(sCheminAncienneFeuille(st));
    _CXErrorModule355 clErreur;
    if (clFeuille.bEnregistre(clErreur)) return true;
    st.bAbandon = true;
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
    return false;
}

void EcritIniGabaritUtilisateur(const stETATGENERATION& st)
{
    // Windows creates the file if there is none and otherwise changes just this key. In internal
    // mode nothing is written.
    if (!g_bModeInterne)
        WritePrivateProfileStringW(u"GABARIT", u"GABARITUTILISATEUR", u"1", sCheminFeuille(st, u".ini"));
}

// ---- One style ------------------------------------------------------------------------------------------------------

void GenereStyleElement(stETATGENERATION& st, CGabaritFile& clFeuille, CGabaritChamp& clStyle, bool bSurcharge)
{
    if (clStyle.nType == TYPE_OPTIONMENU) return AppliqueStyleMenu(st, clStyle);
    if (clStyle.nTypeRAD == RAD_ACTIONBAR) return GenereStyleActionBar(st, clStyle);
    const std::unique_ptr<CEBase> pclElement = pCreeElement(clFeuille, clStyle);
    if (!pclElement) return;
    CEBase& clElement = *pclElement;
    // The colours of an override were chosen on purpose and stay, unless bPatchStyleSurcharge asks
    // for them to be treated like the master's. The platform's size patch further down has no such
    // option and skips every override.
    if (const auto clObjet = CreeStyleObjChamp(clStyle.nType);
        clObjet && (!bSurcharge || st.stParametres.bPatchStyleSurcharge))
        AppliqueMarqueursCouleurStyle(st, *clObjet, clElement, clStyle.sNom);
    if (!bSurcharge) AdapteTailleChampPlateforme(st, clElement, clStyle);
    // Pictures come before the button's size, which is measured from the picture the button then
    // has.
    TraiteImagesElement(st, clElement);
    AjusteTailleBoutonImage(clElement);
    clFeuille.AppliqueCouleursSerie(clElement);

    ReprendAspect(clStyle, clElement);
}

void AdapteTailleChampPlateforme(stETATGENERATION& st, CEBase& clElement, const CGabaritChamp& clStyle)
{
    // The patch gets the first say. With no platform, or when the patch returns false, the control
    // takes the size written in the style.
    if (!st.pclPlateforme || !st.pclPlateforme->bAppliquePatch(clStyle, clElement))
        clElement.ModifieTaille(clStyle.taille, false);
}

// A button is as large as its picture.
void AjusteTailleBoutonImage(CEBase& clElement)
{
    SIZE taille;
    RECT rc;
    // Other types, and buttons that can't give a fitted size, keep theirs. The rectangle is filled
    // by the call but not needed here.
    if (clElement.nGetTypeElement() == TYPE_BOUTON && clElement.bGetTailleAjustee(taille, rc, true))
        clElement.ModifieTaille(taille, true);
}

void GenereStyleActionBar(stETATGENERATION& st, CGabaritChamp& clStyle)
{
    // Outside mobile mode the style stays as the master has it.
    if (!g_bModeMobile || clStyle.nType != CEActionBar::TYPE) return;
    CEActionBar clBarre(nullptr);
    if (!bDonneAspectPartie(clStyle, clBarre)) return;
    const CPALETTEGENERATION& tab = st.stParametres.tabCouleurs;
    clBarre.bEcritProp(PROP_COULEUR, clValeurCouleur(tab[MARQUEUR_ACTIONBAR_TEXTE]));
    clBarre.bEcritProp(PROP_COULEURFOND, clValeurCouleur(tab[MARQUEUR_ACTIONBAR_FOND]));
    clBarre.bEcritPropBooleen(PROP_ATTICONEMENUMONOCHROME, st.stParametres.bActionBarCouleurPoliceIcone);
    // Type 0 means that no value was set; the property then keeps what the style gave it.
    if (const CAny& cl = st.stParametres.clActionBarIOS7; cl.nGetType() != 0)
        clBarre.bEcritProp(PROP_ATTCOULEURTEXTESYSTEME, cl);
    TraiteImagesElement(st, clBarre);
    // Brings the changed bar back into the style, so it follows the last change to the bar and
    // comes before the checksum.
    PrendAspectPartie(clStyle, clBarre);
    clStyle.CalculeCRC();
}

// ---- Merging --------------------------------------------------------------------------------------------------------

namespace {
CXYString sCheminFusion(const CXYString& sMaitre) { return sCheminDans(sGetRepertoire(sMaitre), u"Fusion.sty"); }
} // namespace

// Has to succeed before FusionneFeuilleStyle is called, which counts on Fusion.sty being there.
// The folder of windows is checked first, and one message is shown at most.
bool bVerifieSourcesFusion(const CXYString& sMaitre, HWND hParent)
{
    const CXYString sDossier = sGetRepertoire(sMaitre), sFusion = sCheminFusion(sMaitre);
    if (sSousDossier(sDossier, {u"Fenetre", u"Window"}).bEstVide()) {
        nMessageHote(hParent, FUSION_SANS_FENETRES, MB_OK | MB_ICONERROR,
                     sCheminDans(sDossier, u"Window").sGetChaine());
        return false;
    }
    if (bFichierExiste(sFusion)) return true;
    nMessageHote(hParent, FUSION_SANS_FEUILLE, MB_OK | MB_ICONERROR, sFusion.sGetChaine());
    return false;
}

void FusionneFeuilleStyle(stETATGENERATION& st, CGabaritFile& clFeuille)
{
    const CTReference<CGabaritFile> clFusion =
        pGetGabaritManager()->pChercheElementParCle(sCheminFusion(st.stParametres.sMaitre));
    for (const CGabaritChamp& clStyle : clFusion->tabGetChamps()) {
        if (bEstExclu(st, clStyle.sNom)) continue;
        // A name that is already taken ends the merge. Styles added before it stay in the sheet in
        // memory, and bAbandon tells the caller that the sheet is incomplete.
        if (clFeuille.pGetGabaritParNom(clStyle.sNom)) {
            st.bAbandon = true;
            nMessageHote(st.hParent, FUSION_STYLE_PRIS, MB_OK | MB_ICONERROR, clStyle.sNom.sGetChaine());
            return;
        }
        CGabaritChamp clNouveau = clStyle;
        clNouveau.dwIdentifiant = 0; // identifiers of the two sheets know nothing of each other
        CGabaritChamp& clAjoute = clFeuille.AjouteChamp(std::move(clNouveau));
        // Built against the sheet that the style comes from, not the one it was added to. Unlike
        // in GenereStyleElement, just the pictures are treated; no markers or platform sizes are
        // applied.
        const auto pclElement = pCreeElement(*clFusion, clAjoute);
        // The style stays in the sheet as it was copied.
        if (!pclElement) continue;
        TraiteImagesElement(st, *pclElement);
        ReprendAspect(clAjoute, *pclElement);
    }
}
