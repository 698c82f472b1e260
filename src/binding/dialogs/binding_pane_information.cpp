// What the selected binding names: beside the tree of the pane "Liaison".

#include "base/text/language_catalogue_numbers.h"
#include "binding/dialogs/binding_pane.h"
#include "description/framework/tab_data_manager.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"

namespace {
// RUBSEL is also a state: while it is empty, no field or variable is shown, and the functions
// below test it to tell the tab only when one appears or goes.
constexpr const char16_t *GR_FICHIER = u"GR_InfoFichier", *GR_RUBRIQUE = u"GR_InfoRubrique",
                         *GR_VARIABLE = u"GR_InfoVariable", *GR_NOTE = u"GR_InfoNote", *GR_FIXE = u"GR_InfoValeurFixe",
                         *CHOISI = u"RUBSEL", *TYPE_VARIABLE = u"INFOVARIABLE", *NOTES = u"NOTE_RUBFIC";

void MasqueTout()
{
    for (const char16_t* psz : {GR_FICHIER, GR_RUBRIQUE, GR_VARIABLE, GR_NOTE, GR_FIXE})
        AfficheMasqueChampSiExiste(psz, false);
}

// A line for each language.
CXYString sFormateNote(UINT nIdTexte, const CTStringPL& clNote)
{
    // An empty result means no note to the caller, which then hides the group.
    if (clNote.bEstVide()) return {};
    CXYString sLignes, sTexte;
    for (int i = 0; i < clNote.nGetNb(); ++i) {
        const CTStringML& cl = clNote.clGetElement(i);
        CTString clLangue;
        ConstruitLibelleParentheses(clLangue, cl.m_nLangue, nullptr, NOMLANGUE_COMPLET);
        sLignes.nAjouteFormate(u"- %s : %s\n", clLangue.pszGetChaine(), cl.m_clTexte.pszGetChaine());
    }
    bFormateRessourceXY(nIdTexte, sTexte, sLignes);
    return sTexte;
}
} // namespace

// Hides all groups first, so that whichever branch follows shows just its own. False means that
// the path could not be resolved, or that it stops at a file without naming a field.
bool CFGIOngletLien::bAfficheInfo(const CXYString& sChemin)
{
    MasqueTout();
    if (bEstValeurFixe(sChemin.sGetChaine())) {
        // A fixed value names no element, so the field is emptied and the next variable or field
        // counts as newly shown.
        EcritValeurChamp(CHOISI, u"");
        AfficheMasqueChampSiExiste(GR_FIXE, true);
        m_clOnglet.OnFichierLieChange(true);
        return true;
    }
    return bCommenceParDeuxPoints(sChemin.sGetChaine()) ? bAfficheInfoVariable(sChemin) : bAfficheInfoFichier(sChemin);
}

bool CFGIOngletLien::bAfficheInfoVariable(const CXYString& sChemin)
{
    CXYString sType;
    AfficheMasqueChampSiExiste(GR_VARIABLE, true);
    // Must come before RUBSEL is written below, since the test relies on its old content.
    if (sLitValeurChamp(CHOISI).bEstVide()) m_clOnglet.OnFichierLieChange(true);
    if (!m_stChamps->clGestion.bGetDescriptionTypeChemin(sType, sChemin)) return false;
    EcritValeurChamp(TYPE_VARIABLE, sType);
    EcritValeurChamp(CHOISI, sTexteVue(pszSansDeuxPoints(sChemin.sGetChaine())));
    return true;
}

// The first data source in the chain is the file, and the element after it the field. With a root,
// a file and a field, n is 1 and the field is element 2. Without a data source n reaches the size,
// the last element gives the caption and the function returns false.
bool CFGIOngletLien::bAfficheInfoFichier(const CXYString& sChemin)
{
    CGIElementLiaisonArrayAuto tabChaine;
    if (!m_stChamps->clGestion.bGetCheminElements(sChemin, tabChaine)) return false;
    std::size_t n = 0;
    while (n < tabChaine.size() && !tabChaine[n]->bEstSourceDonnees()) ++n;
    CGIElementLiaison& clFichier = *(n < tabChaine.size() ? tabChaine[n] : tabChaine.back());
    const CXYString sLibelle = clFichier.pszGetLibelleDescriptif();
    EcritValeurChamp(u"LIB_FICHIER", sLibelle.bEstVide() ? clFichier.pszGetLibelle() : sLibelle);
    AfficheChamp(GR_FICHIER);
    // A file by itself leaves its caption visible; EffaceInfo later keeps that group for the same
    // reason.
    if (n + 1 >= tabChaine.size()) return false;

    CGIElementLiaison& clRubrique = *tabChaine[n + 1];
    if (sLitValeurChamp(CHOISI).bEstVide()) m_clOnglet.OnFichierLieChange(true);
    EcritValeurChamp(CHOISI, sChemin);
    const auto clIFichier = clFichier.pGetIFichierRef();
    const auto clIRubrique = clRubrique.pGetIRubrique();
    // With neither interface the path is shown as a variable. RUBSEL is already filled here, so
    // the tab isn't told a second time.
    if (!clIFichier && !clIRubrique) {
        MasqueChamp(GR_FICHIER);
        return bAfficheInfoVariable(sChemin);
    }
    // Null is passed on when only the file is known.
    m_clOnglet.OnElementLieChange(clIRubrique.pclGet());
    AfficheInfoRubrique(clIFichier.pclGet(), clIRubrique.pclGet());
    return true;
}

void CFGIOngletLien::AfficheInfoRubrique(IFichierGenerique* pclFichier, IRubriqueGenerique* pclRubrique)
{
    constexpr UINT TEXTE_TAILLE = 4247, TEXTE_FORMAT = 4248;
    if (pclRubrique) {
        // Other kinds of file give an empty format, which is still written below so that the
        // format of the previous field disappears.
        const CXYString sFormatRubrique =
            pclRubrique->nGetGenreFichier() == GENREFICHIER_DONNEES ? pclRubrique->sGetFormat() : CXYString();
        CXYString sTaille, sFormat;
        bFormateRessourceXY(TEXTE_TAILLE, sTaille, static_cast<int>(pclRubrique->nGetTailleOctets()));
        if (!sFormatRubrique.bEstVide()) bFormateRessourceXY(TEXTE_FORMAT, sFormat, sFormatRubrique);
        EcritValeurChamp(u"LIB_RUBRIQUE", pclRubrique->sGetLibelle());
        EcritValeurChamp(u"TYPE_RUBRIQUE", pclRubrique->sGetDescriptionType());
        EcritValeurChamp(u"TAILLE_RUBRIQUE", sTaille);
        EcritValeurChamp(u"FORMAT_RUBRIQUE", sFormat);
    }
    AfficheNotes(pclFichier, pclRubrique);
    AfficheMasqueChamp(GR_RUBRIQUE, pclRubrique != nullptr);
}

// Takes notes from data files only, the one of the field first. Either pointer may be null, and a
// line break is put between the notes only when both have text.
void CFGIOngletLien::AfficheNotes(IFichierGenerique* pclFichier, IRubriqueGenerique* pclRubrique)
{
    constexpr UINT TEXTE_NOTERUBRIQUE = 13714, TEXTE_NOTEFICHIER = 13718;
    CXYString sNotes, sNoteFichier;
    if (pclRubrique && pclRubrique->nGetGenreFichier() == GENREFICHIER_DONNEES)
        sNotes = sFormateNote(TEXTE_NOTERUBRIQUE, pclRubrique->clGetNote());
    if (pclFichier && pclFichier->nGetGenre() == GENREFICHIER_DONNEES)
        sNoteFichier = sFormateNote(TEXTE_NOTEFICHIER, pclFichier->clGetNote());
    if (!sNotes.bEstVide() && !sNoteFichier.bEstVide()) sNotes += u"\r\n";
    sNotes += sNoteFichier;
    AfficheMasqueChampSiExiste(GR_NOTE, !sNotes.bEstVide());
    // A window may lack this control, hence the test before writing.
    if (!sNotes.bEstVide() && bChampExiste(NOTES)) EcritValeurChamp(NOTES, sNotes);
}

void CFGIOngletLien::EffaceInfo()
{
    // The caption of a file that is selected by itself stays.
    const bool bFichier = m_stChamps->clArbre.bGetCheminSelection() && nLitPropEntierChamp(GR_FICHIER, 73);
    // Tested before RUBSEL is emptied below: the tab hears of the loss only if something was
    // shown.
    if (!sLitValeurChamp(CHOISI).bEstVide()) m_clOnglet.OnFichierLieChange(false);
    MasqueTout();
    // MasqueTout has just hidden this group too, so it is put back according to the state read at
    // the start.
    AfficheMasqueChamp(GR_FICHIER, bFichier);
    EcritValeurChamp(CHOISI, u"");
    EcritValeurChamp(TYPE_VARIABLE, u"");
    m_clOnglet.OnElementLieChange(nullptr);
}
