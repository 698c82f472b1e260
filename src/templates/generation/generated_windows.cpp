/*
 * Makes the windows of the generated template from those of the master and of the source folder.
 * AppliqueGabaritFenetresPredefinies picks and sorts the files; for each,
 * AppliqueGabaritFenetrePredefinie opens a copy unseen, brings its window templates up to date and
 * takes them out, applies the styles by name and by identifier, sets pictures and background, and
 * saves. EnregistreFenetreVierge uses a blank window just to fill the sheet's window properties,
 * and GenereFenetreExemple a sample window just to draw two pictures; both delete their copy. The
 * style sheet passed in has to hold its final styles by then, and CFenetreGeneree closes each
 * document it opened.
 */
#include "templates/generation/generated_windows.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/ui/progress_gauge.h"
#include "elements/window/window_element.h"
#include "features/templates/template_application.h"
#include "features/templates/template_removal_feature.h"
#include "features/templates/template_update_feature.h"
#include "module/services/module_state.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/core.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"
#include "styles/values/style_access.h"
#include "templates/generation/generated_folder.h"
#include "templates/generation/generated_images.h"
#include "templates/generation/generation_reports.h"
#include "templates/model/default_look.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_FENETREVIERGE = 17960, TEXTE_FENETRES = 17963, TEXTE_APERCU = 21756;
constexpr const char16_t* FENETREVIERGE = u"FenPourExec.kxw";

// These windows come first, in this order; a source folder may have its own.
constexpr const char16_t* TabFenetresPredefinies[] = {u"_0_D.kxw", u"_0.kxw",  u"_1.kxw", u"_13.kxw", u"_22.kxw",
                                                      u"_23.kxw",  u"_24.kxw", u"_D.kmw", u"_0.kmw",  u"_1.kmw"};
// The product knows its own windows by their names, in two languages.
constexpr const char16_t *FENETRESAPERCU[] = {u"Apercu.kxw",
                                              u"Preview.kxw",
                                              u"KX_Patience.kxw",
                                              u"KX_Wait.kxw",
                                              u"KX_Imprimer.kxw",
                                              u"KX_Print.kxw",
                                              u"KX_PopupSelEpaisseur.kxw",
                                              u"KX_PopupSelThickness.kxw",
                                              u"KX_PopupSelCouleur.kxw",
                                              u"KX_PopupSelColor.kxw",
                                              u"KX_Installe_Tabloq.kxw",
                                              u"KX_Install_Tabloq.kxw",
                                              u"KX_Imprimer_Etat.kxw",
                                              u"KX_Print_Report.kxw",
                                              u"KX_PopupZoom.kxw",
                                              u"KX_PopupSelZoom.kxw"},
                         *FENETRESAPROPOS[] = {u"KX_About.kxw", u"KX_AProposMenuInt.kxw"};

bool bParmi(std::span<const char16_t* const> tab, const CXYString& sNom)
{
    return std::ranges::any_of(tab, [&](const char16_t* psz) { return bMemeNom(psz, sNom); });
}

const char16_t* pszExtensionFenetre() { return g_bModeMobile ? u".kmw" : u".kxw"; }

// Of a copy that goes again: a file of the user's may have the name itself.
CXYString sCheminProvisoire(const stETATGENERATION& st, const CXYString& sFichier)
{
    // For a template named "Blue" the blank window is copied to "~BlueFenPourExec.kxw".
    return sCheminDestination(st, sColle({u"~", st.stParametres.sNom, sFichier}));
}

// A window file that nobody sees, for as long as this lives.
class CFenetreGeneree
{
public:
    explicit CFenetreGeneree(const CXYString& sChemin) : m_pclDoc(pOuvreFichierCache(sChemin, FENETRE_NORMALE, true))
    {
        if (m_pclDoc) m_pclDoc->bFixeAffichageErreurs(false);
    }
    // A copy would close the same document a second time.
    CFenetreGeneree(const CFenetreGeneree&) = delete;
    CFenetreGeneree& operator=(const CFenetreGeneree&) = delete;
    ~CFenetreGeneree()
    {
        // In MFC this closes the document and lets the framework delete it, so the pointer isn't
        // deleted here.
        if (m_pclDoc) m_pclDoc->OnCloseDocument();
    }
    // To be tested before the other operators are used: they go straight through the pointer. A
    // document that opened without a window counts as a failure too.
    explicit operator bool() const { return m_pclDoc && m_pclDoc->pGetObjetFenetre()->pGetFenetre(); }
    CDocFenetre& operator*() const { return *m_pclDoc; }
    bool bEnregistre()
    {
        // Set by hand, so that the save doesn't depend on whether the changes before it marked the
        // document.
        m_pclDoc->SetModifiedFlag(TRUE);
        return m_pclDoc->DoFileSave();
    }

private:
    CDocFenetre* m_pclDoc;
};

// Of the master's windows, and of those that the source folder has in their place. A template without any couldn't be
// applied: those that aren't cut out are better than none.
CXYString sDossierFenetres(stETATGENERATION& st, const CXYString& sDossier)
{
    // Empty both when the windows aren't cut out and when there is no folder for those that are.
    // Either way the ordinary folder is looked for, and the result may still be empty.
    const CXYString s =
        bFenetresDetourees(st) ? sSousDossier(sDossier, {u"Fenetre détouré", u"Window cropped"}) : nullptr;
    return s.bEstVide() ? sSousDossier(sDossier, {u"Fenetre", u"Window"}) : s;
}

// The title bar stays where it is.
bool bDeplaceAvecMarges(stETATGENERATION& st, const CEBase& clElement)
{
    constexpr const char16_t* BARRETITRE[] = {u"BTN_SYST_CLOSE",   u"BTN_SYST_MAXIMIZE", u"BTN_SYST_MINIMIZE",
                                              u"BTN_SYST_RESTORE", u"BTN_UMC",           u"IMG_ICONE",
                                              u"RADTITRE"};
    // A toolbar makes room for margins in cut-out windows alone; elsewhere it stays put like the
    // title bar.
    if (clElement.nGetTypeElement() == TYPE_BARREOUTIL && !bFenetresDetourees(st)) return false;
    return !bParmi(BARRETITRE, clElement.sGetNom());
}

// A control that is named like a style shows it.
void AppliqueStylesParNom(const CObjetFenetre& clObjet, const CGabaritFile& clFeuille)
{
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) {
        const CGabaritChamp* pclStyle = clFeuille.pGetGabaritParNom(pcl->sGetNom());
        // The type has to agree as well: a button that happens to be named like the style of an
        // edit control is left alone.
        if (pclStyle && pclStyle->nType == pcl->nGetTypeElement()) bAppliqueGabaritChamp(*pcl, &clFeuille, *pclStyle);
    }
}

void ReappliqueGabaritChampRecursif(CEBase& clElement, CGabaritFile& clFeuille)
{
    const CListeSurchargeStyle::stGABARIT st = clElement.clGetSurchargesStyle().GetGabarit();
    // Null for a control that refers to no style, for an element that isn't a CEChamp, and for an
    // identifier that the sheet doesn't have. Such an element keeps its look.
    const CGabaritChamp* pclStyle =
        st.qwStyle && clElement.pCastCEChamp() ? clFeuille.pGetGabaritParIdentifiant(st.dwA) : nullptr;
    // As large as its author made it.
    if (pclStyle) bAppliqueGabaritChamp(clElement, &clFeuille, *pclStyle, GABARIT_USUEL | GABARIT_GARDESURCHARGES);
    // Children are visited whether or not their parent had a style, since a plain container may
    // hold styled controls.
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i)
        ReappliqueGabaritChampRecursif(*clElement.pGetEnfantBase(i), clFeuille);
}
} // namespace

void FixeIdentifiantGabaritListe(const stETATGENERATION& st, CGabaritFile& clFeuille)
{
    constexpr int HEXADECIMAL = 16;
    // The text is read as hexadecimal: "1F" gives 31. Text that doesn't begin with such a number
    // gives 0, which asks for a new identifier.
    if (const std::uint64_t qw = wcstoull(st.stParametres.sIdentifiant, nullptr, HEXADECIMAL))
        clFeuille.ReprendIdentite(clFeuille.sGetChemin(), qw);
    else
        clFeuille.NouvelIdentifiant(); // the master's identifier is taken
}

// ---- The blank window -----------------------------------------------------------------------------------------------

// The blank window of the source folder, else the master's.
static CXYString sCheminFenetreVierge(const stETATGENERATION& st)
{
    // Looks in four places and takes the first file found: Fenetre and Window of the source
    // folder, then Fenetre and Window of the master's. An empty path means there is none.
    for (const CXYString& sDossier : {st.stParametres.sSource, sGetRepertoire(st.stParametres.sMaitre)})
        for (const char16_t* psz : {u"Fenetre", u"Window"})
            if (CXYString s = sCheminDans(sCheminDans(sDossier, psz), FENETREVIERGE); bFichierExiste(s)) return s;
    return {};
}

void EnregistreFenetreVierge(stETATGENERATION& st, CGabaritFile& clFeuille)
{
    constexpr int NB_ETAPES = 4;
    const CXYString sSource = sCheminFenetreVierge(st), sCopie = sCheminProvisoire(st, FENETREVIERGE);
    // The blank window is optional. Without it the sheet keeps the window properties it already
    // has.
    if (sSource.bEstVide() || !bCopieOrdinaire(sSource, sCopie)) return;
    CJaugeProgression clJauge(st.hParent, TEXTE_FENETREVIERGE, NB_ETAPES);
    // Declared in the if, so that the document is closed before its file is deleted below.
    if (CFenetreGeneree clFenetre(sCopie); clFenetre) {
        clJauge.Avance();
        // Pictures and background have to be set before the sheet reads the root element. The
        // flags are 0 for this file name, which keeps the short-lived copy out of the list of
        // generated files.
        AppliqueGabaritFenetre(st, *clFenetre, sCopie, sSource, nDrapeauxFenetre(FENETREVIERGE));
        clJauge.Avance();
        clFeuille.LitProprietesElement(*(*clFenetre).pGetElementRacine());
        clJauge.Avance();
    }
    bSupprimeFichierForce(sCopie, nullptr);
    clJauge.Avance();
}

// ---- Predefined windows ---------------------------------------------------------------------------------------------

DWORD nDrapeauxFenetre(const CXYString& sFichier)
{
    if (bMemeNom(sFichier, FENETREVIERGE)) return 0;
    // "_1.kxw" gets all three flags. "_0_D.kxw", or "_D.kmw" in mobile mode, goes without
    // FENETRE_MARGES, so ReappliqueModelesFenetre puts its size and controls back as they were.
    return FENETRE_LISTEE | FENETRE_MODELES |
           (bMemeNom(sFichier, g_bModeMobile ? u"_D.kmw" : u"_0_D.kxw") ? 0 : FENETRE_MARGES);
}

CXYString sNomFenetreGeneree(const stETATGENERATION& st, const CXYString& sFichier)
{
    // Names that the product looks for stay as they are. Others get the template's name in front:
    // "_1.kxw" becomes "Blue_1.kxw" for a template named "Blue".
    if (bParmi(FENETRESAPERCU, sFichier) || bParmi(FENETRESAPROPOS, sFichier)) return sFichier;
    return sColle({st.stParametres.sNom, sFichier});
}

CXYString sRepertoireFenetreGeneree(const stETATGENERATION& st, const CXYString& sFichier)
{
    const char16_t* pszDossier = bParmi(FENETRESAPROPOS, sFichier)  ? u"About"
                                 : bParmi(FENETRESAPERCU, sFichier) ? u"Preview"
                                                                    : u"";
    CXYString s = sCheminDestination(st, pszDossier);
    // An empty name stands for the destination folder itself, so there is nothing to create.
    if (*pszDossier) bCreeRepertoire(s, nullptr);
    AjouteAntislashFinal(s);
    return s;
}

void AppliqueGabaritFenetresPredefinies(stETATGENERATION& st, CGabaritFile& clFeuille)
{
    const CXYString sMaitre = sDossierFenetres(st, sGetRepertoire(st.stParametres.sMaitre)),
                    sPropre = sDossierFenetres(st, st.stParametres.sSource);
    std::vector<CXYString> tabNoms;
    // The master's folder alone decides which windows are made. A window that lies just in the
    // source folder isn't picked up.
    for (const CXYString& s : tabGetFichiers(sMaitre, sColle({u"*", pszExtensionFenetre()}), false))
        tabNoms.emplace_back(pGetNomFichier(s));
    if (tabNoms.empty()) return;
    // The place in the predefined list, or 10, its length, for a name that isn't in it: "_13.kxw"
    // ranks 3 and "KX_Wait.kxw" ranks 10.
    const auto nRang = [](const CXYString& sNom) {
        return std::ranges::find_if(TabFenetresPredefinies, [&](const char16_t* psz) { return bMemeNom(psz, sNom); }) -
               std::begin(TabFenetresPredefinies);
    };
    // Stable, because names outside the list share one rank and should stay in the order in which
    // they were found.
    std::ranges::stable_sort(tabNoms, {}, nRang);

    CJaugeProgression clJauge(st.hParent, TEXTE_FENETRES, static_cast<int>(tabNoms.size()));
    for (const CXYString& sNom : tabNoms) {
        // The source folder can replace just the predefined windows, those that rank below 10. For
        // another name the master's file is used even if the source folder has one.
        const bool bPropre = nRang(sNom) < std::ssize(TabFenetresPredefinies) && !sPropre.bEstVide() &&
                             bFichierExiste(sCheminDans(sPropre, sNom));
        clJauge.FixeEtape(sNom);
        AppliqueGabaritFenetrePredefinie(st, sCheminDans(bPropre ? sPropre : sMaitre, sNom), clFeuille);
        clJauge.Avance();
    }
}

void AppliqueGabaritFenetrePredefinie(stETATGENERATION& st, const CXYString& sSource, CGabaritFile& clFeuille)
{
    constexpr int NB_ETAPES = 6;
    const CXYString sFichier = pGetNomFichier(sSource);
    // EnregistreFenetreVierge deals with this one, and it isn't delivered as a window.
    if (bMemeNom(sFichier, FENETREVIERGE)) return;
    const CXYString sCopie = sCheminDans(sRepertoireFenetreGeneree(st, sFichier), sNomFenetreGeneree(st, sFichier));
    const DWORD dwDrapeaux = nDrapeauxFenetre(sFichier);
    if (!bCopieOrdinaire(sSource, sCopie)) return AbandonneFichier(st, sCopie);
    CJaugeProgression clJauge(st.hParent, TEXTE_FENETRES, NB_ETAPES);
    CFenetreGeneree clFenetre(sCopie); // with the languages of the project
    if (!clFenetre) return;
    clJauge.Avance();
    // Comes before the styles: updating a window template makes elements anew, and what had been
    // applied to the old ones would be lost.
    if (dwDrapeaux & FENETRE_MODELES) ReappliqueModelesFenetre(st, *clFenetre, dwDrapeaux);
    clJauge.Avance();
    // By name first, then by the identifier that a control refers to. Where a control has both,
    // the second call has the last word.
    AppliqueStylesParNom(*(*clFenetre).pGetObjetFenetre(), clFeuille);
    ReappliqueGabaritsChamps(*clFenetre, clFeuille);
    clJauge.Avance();
    // Adds the file to the list of generated files. The save comes after it, and a save that fails
    // hands the same path to AbandonneFichier.
    AppliqueGabaritFenetre(st, *clFenetre, sCopie, sSource, dwDrapeaux);
    clJauge.Avance();
    if (!clFenetre.bEnregistre()) AbandonneFichier(st, sCopie);
    clJauge.Avance();
}

void AppliqueGabaritFenetre(stETATGENERATION& st, CDocFenetre& clDoc, const CXYString& sChemin,
                            const CXYString& sSource, DWORD dwDrapeaux)
{
    constexpr int NB_ETAPES = 2;
    constexpr const char16_t* AUTEUR = u"Norvane";
    CJaugeProgression clJauge(st.hParent, TEXTE_FENETRES, NB_ETAPES);
    // The caller must have made sure that the document has a window, which testing a
    // CFenetreGeneree does.
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    const CXYString sDossier = sGetRepertoire(sChemin);
    RenommeImagesArbre(st, clFenetre, sDossier, sSource);
    clJauge.Avance();
    clObjet.stGetTampon().Reinitialise();
    clObjet.stGetTampon().sTexte = AUTEUR;
    // Palette entry 0 is the window's background. It is written to every layout, so that the
    // window looks alike in each language.
    clFenetre.bEcritPropTousAgencements(PROP_COULEURFOND, clValeurCouleur(st.stParametres.tabCouleurs[0]));
    clJauge.Avance();
    if (dwDrapeaux & FENETRE_LISTEE) AjouteFichierGenere(st, pGetNomFichier(sChemin));
}

void ReappliqueGabaritsChamps(CDocFenetre& clDoc, CGabaritFile& clFeuille)
{
    CEFenetre& clFenetre = *clDoc.pGetObjetFenetre()->pGetFenetre();
    // The window is tied to the sheet before its controls are styled from it. The window itself
    // takes no style here; the walk starts at its children.
    clFenetre.FixeIdentifiantGabaritFenetre(clFeuille.qwGetIdentifiant());
    clFenetre.RetientFeuilleGabarit(&clFeuille);
    for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i)
        ReappliqueGabaritChampRecursif(*clFenetre.pGetEnfantBase(i), clFeuille);
}

// ---- Window templates -----------------------------------------------------------------------------------------------

namespace {
// A window that takes wider margins grows, and its controls make room. Those of its title bar stay, and where no room
// is asked for, all do.
class CPlacesFenetre
{
public:
    // Has to be built before the window templates are touched, since it records the window's size
    // and the places as they are then; Rend puts them back afterwards.
    CPlacesFenetre(stETATGENERATION& st, const CEFenetre& clFenetre, bool bAvecMarges)
        : m_taille(clFenetre.GetTaille()), m_bAvecMarges(bAvecMarges)
    {
        // With margins, just the controls that must not move are noted; without, every direct
        // child that didn't come from a window template.
        for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i)
            if (const CEBase& cl = *clFenetre.pGetEnfantBase(i);
                !cl.bACalque() && (!bAvecMarges || !bDeplaceAvecMarges(st, cl))) // templates place their own
                m_tabPlaces.emplace_back(cl.sGetNom(), POINT{cl.GetRect().left, cl.GetRect().top});
    }
    void Rend(CObjetFenetre& clObjet) const
    {
        for (const auto& [sNom, pt] : m_tabPlaces)
            if (CEBase* pcl = clObjet.pChercheElementParNom(sNom)) pcl->Deplace(pt);
        // Say a template grows a window from 300 by 200 to 320 by 220 and shifts its controls by
        // 10. Without margins, size and controls go back. With them the window stays at 320 by
        // 220, the controls keep their shift, and BTN_SYST_CLOSE alone returns to its place.
        if (!m_bAvecMarges) clObjet.pGetFenetre()->ModifieTaille(m_taille, false);
    }

private:
    const SIZE m_taille;
    const bool m_bAvecMarges;
    std::vector<std::pair<CXYString, POINT>> m_tabPlaces; // by name: elements are made anew
};
} // namespace

// What they bring becomes the window's own: the generated template comes without them.
void ReappliqueModelesFenetre(stETATGENERATION& st, CDocFenetre& clDoc, DWORD dwDrapeaux)
{
    constexpr DWORD OPTIONS = MAJMODELE_REGLES | MAJMODELE_FORCE | MAJMODELE_SANSNOTIFICATION;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    const CXYString sModeles = sSousDossier(st.stParametres.sSource, {u"Modele", u"Template"});
    // Each window template counts twice, once for its update and once for its removal.
    CJaugeProgression clJauge(st.hParent, TEXTE_FENETRES, 2 * clObjet.nGetNbTemplates());
    const CPlacesFenetre clPlaces(st, *clObjet.pGetFenetre(), dwDrapeaux & FENETRE_MARGES);
    for (int i = 0; i < clObjet.nGetNbTemplates(); ++i) {
        // Holds the template while the update runs, which may replace it in the window.
        const CTReference<CTemplateBase> cl(clObjet.pGetTemplate(i));
        // Just the file name of the stored path counts, since the folder it names may be that of
        // another project. A template with no file in the source folder isn't updated, but the
        // second loop still removes it.
        const CXYString sModele = sCheminDans(sModeles, pGetNomFichier(cl->sGetCheminStocke()));
        if (!sModeles.bEstVide() && bFichierExiste(sModele)) {
            cl->FixeCheminTemplate(sModele);
            // A template of the project may have the same name.
            auto pclMaj = cl->bEstTemplateChamp() ? pCreeFoncMaj(*cl, OPTIONS)
                                                  : std::make_unique<CFoncTemplateMaj>(sModele, cl.pclGet(), OPTIONS);
            clDoc.bExecuteFoncUtilSansContexte(std::move(pclMaj), nullptr);
        }
        clJauge.Avance();
    }
    // Goes through a list of references instead of the window's own indices, which shift as
    // templates are removed.
    for (const CTReference<CTemplateBase>& cl : tabGetTemplates(clObjet)) {
        clDoc.bExecuteFoncUtilSansContexte(pCreeFoncSupprime(*cl, true), nullptr);
        clJauge.Avance();
    }
    // Waits for both loops, because updates and removals can each move controls.
    clPlaces.Rend(clObjet);
}

bool bFenetresDetourees(stETATGENERATION& st)
{
    if (g_bModeMobile) return false;
    // Negative means not yet known; 0 and 1 are kept, so that the file is opened once in a run.
    // This is why functions that merely ask take a state they can change.
    if (st.nFenetresDetourees < 0) {
        const std::vector<CXYString> tab = tabGetFichiers(st.stParametres.sSource, u"*.kxt", true);
        // With no window template in the source folder the answer is no, and it is kept.
        if (tab.empty()) st.nFenetresDetourees = 0;
        CDocFenetre* pclDoc = tab.empty() ? nullptr : pOuvreFichierCache(tab.front(), FENETRE_MODELE, false);
        // Nothing is kept when the file can't be opened: the value stays negative and the next
        // call tries again.
        if (!pclDoc) return false;
        // The first file found speaks for the whole source folder.
        st.nFenetresDetourees = pclDoc->pGetElementRacine()->nLitProp(PROP_ATTDETOURE) == 1;
        pclDoc->OnCloseDocument();
    }
    return st.nFenetresDetourees == 1;
}

// ---- The example ----------------------------------------------------------------------------------------------------

namespace {
// The template isn't where templates are looked for yet.
class CFenetreAppliqueGabarit_GenGab final : public CFenetreAppliqueGabarit
{
public:
    CFenetreAppliqueGabarit_GenGab(CObjetFenetre& clObjet, const stETATGENERATION& st)
        : CFenetreAppliqueGabarit(clObjet, {}), m_st(st)
    {
    }
    bool nAppliqueGabaritGenere()
    {
        const CNomEdition clNom{m_st.stParametres.sNom, g_bModeMobile ? CNomEdition::MOBILE : CNomEdition::BUREAU};
        constexpr DWORD OPTIONS = APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_FENETRE | APPLIQUE_DECOR |
                                  APPLIQUE_RETIREDECOR | APPLIQUE_SANSFICHIERS | APPLIQUE_PARNOM;
        return nAppliqueGabarit(clNom, 0, OPTIONS, 1);
    }

private:
    CXYString bGetNomFichierGabarit(int nModele) const override
    {
        const CXYString s = CFenetreAppliqueGabarit::bGetNomFichierGabarit(nModele);
        // Keeps the bare name that the base class finds and looks for it in the destination
        // folder. An empty name is passed on as it is; joined to the folder it would look like a
        // file that was found.
        return s.bEstVide() ? s : sCheminDestination(m_st, pGetNomFichier(s));
    }

    // A reference, so the state must outlive this object. GenereFenetreExemple uses it as a
    // temporary within one statement.
    const stETATGENERATION& m_st;
};

bool bEnregistreImageFenetre(CObjetFenetre& clObjet, const CXYString& sChemin)
{
    constexpr DWORD FOND_MAGENTA = 1;
    CWnd* pclPrincipale = AfxGetMainWnd();
    // The drawing needs a device context and a window handle, both taken from the main window.
    // Without one there is no picture.
    if (!pclPrincipale) return false;
    CClientDC clDC(pclPrincipale);
    const auto clImage = clObjet.pCreeImageFenetre(clDC, pclPrincipale->m_hWnd, FOND_MAGENTA);
    return clImage && clImage->bSauve(sChemin, FORMATIMAGE_APERCU);
}

// In the first language that belongs to this one; else it stays in its own.
void SelectionneLangue(CObjetFenetre& clObjet, int nLangIdPrincipal)
{
    // The low ten bits of a Windows language identifier hold the primary language: 0x040C and
    // 0x080C, French of France and of Belgium, both give 0x0C.
    constexpr int MASQUE_PRINCIPAL = 0x3FF;
    for (int i = 0; i < nNombreLanguesCatalogue(); ++i) {
        const int nLangue = nLangueCatalogue(i);
        // The window must also have a layout in that language. Otherwise the search goes on to the
        // next regional variant.
        if ((nLangIdLangue(nLangue) & MASQUE_PRINCIPAL) == nLangIdPrincipal &&
            clObjet.pGetFenetre()->bAgencementExiste(nLangue))
        {
            clObjet.SelectionneLangueTous(nLangue);
            return;
        }
    }
}
} // namespace

void GenereFenetreExemple(stETATGENERATION& st, CGabaritFile& clFeuille)
{
    constexpr int NB_ETAPES = 5, LANG_FRANCAIS = 0x0C, LANG_ANGLAIS = 0x09;
    const CXYString sFichier = sColle({u"FEN_ExempleGabarit", pszExtensionFenetre()});
    const CXYString sVisu = sSousDossier(sGetRepertoire(st.stParametres.sMaitre), {u"PourVisu", u"ForVisu"});
    const CXYString sSource = sCheminDans(sVisu, sFichier), sCopie = sCheminProvisoire(st, sFichier);
    // The example is optional: without the folder, the sample window or the copy, the template
    // simply has no pictures of it.
    if (sVisu.bEstVide() || !bFichierExiste(sSource) || !bCopieOrdinaire(sSource, sCopie)) return;
    CJaugeProgression clJauge(st.hParent, TEXTE_APERCU, NB_ETAPES);
    // Ends with the block, so that the document is closed before its file is deleted.
    if (CFenetreGeneree clFenetre(sCopie); clFenetre) {
        clJauge.Avance();
        CObjetFenetre& clObjet = *(*clFenetre).pGetObjetFenetre();
        // The whole template goes on first; the styles by name and by identifier then settle the
        // look of single controls, as in the predefined windows.
        CFenetreAppliqueGabarit_GenGab(clObjet, st).nAppliqueGabaritGenere();
        AppliqueStylesParNom(clObjet, clFeuille);
        ReappliqueGabaritsChamps(*clFenetre, clFeuille);
        clJauge.Avance();
        clFenetre.bEnregistre(); // pictures are shown from where it lies
        clJauge.Avance();
        for (const auto& [nLangue, pszNom] : {std::pair{LANG_FRANCAIS, u"FEN_ExempleGabarit.png"},
                                              std::pair{LANG_ANGLAIS, u"FEN_ExempleGabaritUS.png"}})
        {
            // If the window has no English layout, the second picture is drawn in the language
            // selected before it.
            SelectionneLangue(clObjet, nLangue);
            // Follows the choice of language, so that the controls are filled anew for each
            // picture.
            clObjet.AppliqueContenuInitialTous();
            bEnregistreImageFenetre(clObjet, sCheminDestination(st, pszNom));
        }
        clJauge.Avance();
    }
    // Reached when the window couldn't be opened as well, so that the working copy doesn't stay in
    // the template's folder.
    bSupprimeFichierForce(sCopie, nullptr);
    clJauge.Avance();
}
