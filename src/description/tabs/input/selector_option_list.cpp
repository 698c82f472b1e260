/*
 * Keeps the rows of a repeated zone in step with a vector of options that somebody else owns.
 * AfficheOption copies an option into its row for the current language and SauveOption copies the
 * row back, so typed text lives in the row alone until it is saved. Whatever shows the rows again
 * from the options, such as a change of language, has to come after a save. The mode setters
 * change flags, which Dispose turns into shown, hidden or enabled columns. Initialise attaches the
 * options; before that the setters work, with no rows to refresh.
 */
#include "description/tabs/input/selector_option_list.h"

#include "base/host/host_services.h"
#include "base/host/kept_paths.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/rich_text.h"
#include "base/text/text_helpers.h"
#include "dialogs/controls/multilingual_text_editor.h"
#include "dialogs/fields/multilingual_table.h"
#include "dialogs/pictures/image_browser.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {

constexpr const char16_t *ZONE = u"ZROption", *LIBELLE = u"ZROption.SAI_LIBOPTION",
                         *SOUSLIBELLE = u"ZROption.SAI_LIBSOUSOPTION", *IMAGE = u"ZROption.IMG_Image",
                         *CHEMIN_IMAGE = u"ZROption.SAI_IMAGE", *VALEUR = u"ZROption.SAI_VALEURRENVOYEE",
                         *HAUTEUR = u"ZROption.SAI_HAUTEUR";
constexpr const char16_t *TRADUCTION = u"BTN_TRAD", *IMAGES_LANGUES = u"BTN_IMAGEMULTI";
constexpr int TRAITEMENT_CLIC = 18;

// Counts on the plain text, so that rich text markup adds no lines. An empty text has one line,
// and "a\r\nb" has two.
int nNbLignesTexte(const CXYString& sTexte)
{
    const CXYString sSimple = sTexteSimple(sTexte);
    return 1 + static_cast<int>(std::ranges::count(std::u16string_view(sSimple.sGetChaine()), u'\n'));
}

// Wraps a plain text as a small RTF document. It is escaped first, since braces and backslashes in
// it would otherwise be read as markup.
CXYString sTexteRiche(const CXYString& sTexte)
{
    return (u"{\\rtf1\\ansi " + sEchappeRTF(sTexte.sGetChaine(), u"\\par ") + u'}').c_str();
}

} // namespace

// Works on a copy of the language entries of one value: the entry for nLangue is replaced, or
// appended when there is none, then the whole set is stored again. The other languages keep their
// texts.
void CInfoOptionSelInt::FixeTexteLangue(int nValeur, int nLangue, const CXYString& sTexte)
{
    CValeurs tab = pGetValeursAgencements(nValeur);
    const auto it = std::ranges::find(tab, nLangue, &stANYMULTI::nLangue);
    if (it == tab.end())
        tab.push_back({nLangue, CAny(sTexte.sGetChaine())});
    else
        it->clValeur = CAny(sTexte.sGetChaine());
    SetValeursAgencements(nValeur, std::move(tab));
}

CFIOptionSelInt::CFIOptionSelInt(bool bSelecteur, IKXDialChamp& clParent)
    : CKXDialChamp({}, &clParent), m_bSelecteur(bSelecteur)
{
}

CKXDialChamp::tACTIONS CFIOptionSelInt::pGetTableActions()
{
    using C = CFIOptionSelInt;
    static const CActions s_cl(
        CKXDialChamp::pGetTableActions(),
        {{u"__OnModifLibOption", &C::OnModifie},
         {u"__OnModifLibSousOption", &C::OnModifie},
         {u"__OnModifImage", &C::OnModifieImage},
         {u"__OnKeyRetLibOption", &C::OnEntreeLibelle},
         {u"__OnKeyRetLibSousOption", &C::OnEntreeSousLibelle},
         {u"__OnMultiLangue", &C::OnMultiLangue},
         {u"__OnEntrerSaisie", &C::OnEntrerSaisie},
         {u"__OnSortieSaisie", &C::OnSortieSaisie},
         {u"__OnParcoursImageOption", &C::OnParcourtImage},
         {u"__OnTestSaisieCascade", &C::OnSaisieCascade},
         {u"OnTradInstantLibOption", &C::TraduitInstantane<CInfoOptionSelInt::LIBELLE>},
         {u"OnTradInstantLibSousOption", &C::TraduitInstantane<CInfoOptionSelInt::SOUSLIBELLE>}});
    return s_cl;
}

// The three members are set before the calls below: Dispose looks at the number of languages to
// show the button for images by language, and RemplitListe dereferences the options. Only pointers
// are kept, so the options and the languages must outlive their use here.
void CFIOptionSelInt::Initialise(COptions& tabOptions, int nLangue, const CListeLangue& clLangues)
{
    m_ptabOptions = &tabOptions;
    m_nLangue = nLangue;
    m_pclLangues = &clLangues;
    Dispose();
    RemplitListe();
}

// Row 1 is element 0. Row 0, which nLigneCourante gives for no selection, a row past the end and a
// list without options yet all give null, so callers test the result instead of the row.
CInfoOptionSelInt* CFIOptionSelInt::pGetOption(int nLigne) const
{
    return m_ptabOptions && nLigne >= 1 && nLigne <= std::ssize(*m_ptabOptions) ? (*m_ptabOptions)[nLigne - 1].get()
                                                                                : nullptr;
}

int CFIOptionSelInt::nLigneCourante() const { return std::max(nZoneRepeteeSelection(ZONE, 1), 0); }

// ---- What the rows show ---------------------------------------------------------------------------------------------

void CFIOptionSelInt::Dispose()
{
    constexpr int COTE_TYPE = 18, COTE_OPTION = 64;
    const int nCote = m_eModeImage == IMAGE_TYPE ? COTE_TYPE : COTE_OPTION;
    EcritPropChamp(IMAGE, PROP_HAUTEURVIVANTE, nCote);
    EcritPropChamp(IMAGE, PROP_LARGEURVIVANTE, nCote);
    AfficheMasqueChamp(IMAGE, m_eModeImage != SANS_IMAGE);
    AfficheMasqueChamp(SOUSLIBELLE, m_bSousLibelle);
    const bool bTraduction = bTraductionInstantanee();
    AfficheMasqueChamp(u"ZROption.IMG_TradLibOption", bTraduction);
    AfficheMasqueChamp(u"ZROption.IMG_TradLibSousOption", bTraduction && m_bSousLibelle);
    for (const char16_t* psz : {CHEMIN_IMAGE, u"ZROption.BTN_PARCOUR", u"ZROption.BTN_CATALOGUEOPTION"})
        AfficheMasqueChamp(psz, m_eModeImage == IMAGE_OPTION);
    // Choosing an image by language makes sense just when the options have image files and there
    // is more than one language.
    AfficheMasqueChamp(IMAGES_LANGUES, m_eModeImage == IMAGE_OPTION && m_pclLangues && m_pclLangues->nGetNb() > 1);
    for (const char16_t* psz : {VALEUR, u"ZROption.LIB_Valeur"}) AfficheMasqueChamp(psz, m_bValeurRenvoyee);
    EcritPropChamp(HAUTEUR, PROP_ETAT, m_bHauteurEditable ? ETATCHAMP_ACTIF : ETATCHAMP_INACTIF);
}

// The new mode must be stored first, because both Dispose and MajImageLigne read it. The guard
// object lives to the end of the method and so spans the column changes and all the row updates.
void CFIOptionSelInt::SetModeImage(eMODEIMAGE eMode)
{
    if (eMode == m_eModeImage) return;
    m_eModeImage = eMode;
    const CBasculeProprieteChamp clSansDessin(ZONE);
    Dispose();
    for (int i = 1; i <= nZoneRepeteeNombre(ZONE); ++i) MajImageLigne(i);
}

void CFIOptionSelInt::SetSousOption(bool bAvec)
{
    if (bAvec == m_bSousLibelle) return;
    m_bSousLibelle = bAvec;
    Dispose();
    RafraichitHauteurs();
}

void CFIOptionSelInt::SetValeurRenvoyee(bool bAvec)
{
    // The exchange stores the new flag and gives the old one, so the columns are laid out again
    // just when it really changed.
    if (std::exchange(m_bValeurRenvoyee, bAvec) != bAvec) Dispose();
}

void CFIOptionSelInt::SetHauteurOption(bool bEditable)
{
    if (std::exchange(m_bHauteurEditable, bEditable) != bEditable) Dispose();
}

void CFIOptionSelInt::RafraichitHauteurs()
{
    const CBasculeProprieteChamp clSansDessin(ZONE);
    for (int i = 1; i <= nZoneRepeteeNombre(ZONE); ++i) RecalculeHauteur(i, 0, 0);
}

// The texts are as high as their lines need, and one more for a line that is being begun.
void CFIOptionSelInt::RecalculeHauteur(int nLigne, int nLignesLibelle, int nLignesSousLibelle)
{
    constexpr int HAUTEUR_SAISIE = 26, HAUTEUR_TEXTE = 18;
    if (nLigne < 1) return;
    // Measures one text of the row. Three lines need 26 + 2 * 18 = 62, and 80 when Enter is about
    // to add a fourth. The height is written only when it differs from the stored one.
    const auto Fixe = [nLigne](const char16_t* pszTexte, const char16_t* pszHauteur, int nEnPlus) {
        const int n =
            HAUTEUR_SAISIE + (nNbLignesTexte(sLitValeurChampInd(pszTexte, nLigne)) - 1 + nEnPlus) * HAUTEUR_TEXTE;
        if (nLitValeurChampInd(pszHauteur, nLigne) != n) EcritValeurChampIndEntier(pszHauteur, nLigne, n);
    };
    Fixe(u"ZROption.ATTVALLIBOPTION", u"ZROption.ATTHAUTEURLIBOPTION", nLignesLibelle);
    Fixe(u"ZROption.ATTVALLIBSOUSOPTION", u"ZROption.ATTHAUTEURLIBSOUSOPTION", nLignesSousLibelle);
}

// With the picture of the control kind, the row copies it from a field that serves as a model.
// With image files, it loads the path that the row holds, not the one in the option, so an unsaved
// path shows at once. An empty path or a failed load gives the "no image" picture. Without images
// the row is left alone.
void CFIOptionSelInt::MajImageLigne(int nLigne)
{
    constexpr const char16_t* VALEUR_IMAGE = u"ZROption.ATTVALIMAGE";
    if (m_eModeImage == IMAGE_TYPE)
        EcritValeurChampInd(VALEUR_IMAGE, nLigne,
                            sLitValeurChamp(m_bSelecteur ? u"IMG_OPTIONSELECTEUR" : u"IMG_OPTIONINTERRUPTEUR"));
    if (m_eModeImage != IMAGE_OPTION) return;
    const CXYString sChemin = sLitValeurChampInd(u"ZROption.ATTVALSAIIMAGE", nLigne);
    if (sChemin.bEstVide() ||
        !ChargeFichierDansChamp(VALEUR_IMAGE, nLigne, sCheminDepuisGarde(sChemin, m_sRepertoireImages)))
        EcritValeurChampInd(VALEUR_IMAGE, nLigne, sLitValeurChamp(u"IMG_NOIMAGE"));
}

// The order matters: rows are saved while the fields still have the old format, and
// ConvertitOption compares the arguments with m_bRTF and m_bMultiligne, so these change after the
// conversion. Rich text always implies several lines. Before Initialise there are no options, and
// just the field properties and the flags are set.
void CFIOptionSelInt::FixeFormatTexte(bool bMultiligne, bool bRTF)
{
    const int nNb = m_ptabOptions ? static_cast<int>(m_ptabOptions->size()) : 0;
    for (int i = 1; i <= nNb; ++i) {
        SauveOption(i);
        ConvertitOption(*pGetOption(i), bMultiligne, bRTF);
    }
    EcritPropChamp(LIBELLE, PROP_RICHEDIT, bRTF);
    EcritPropChamp(LIBELLE, PROP_MULTILIGNE, static_cast<int>(bRTF || bMultiligne));
    m_bRTF = bRTF;
    m_bMultiligne = bRTF || bMultiligne;
    for (int i = 1; i <= nNb; ++i) AfficheOption(i);
}

// Converts the caption in all its languages; the sub-caption is never rich and stays as it is. The
// members still describe the old format here, the arguments the new one.
void CFIOptionSelInt::ConvertitOption(CInfoOptionSelInt& clOption, bool bMultiligne, bool bRTF) const
{
    constexpr const char16_t* FIN_LIGNE = u"\r\n";
    // True when going from several lines to a single plain one. "a\r\nb" then becomes "a b", also
    // when it has just come out of rich text.
    const bool bSurUneLigne = m_bMultiligne && !bMultiligne && !bRTF;
    if (bRTF == m_bRTF && !bSurUneLigne) return;
    CInfoChampBuff::CValeurs tab = clOption.pGetValeursAgencements(CInfoOptionSelInt::LIBELLE);
    for (stANYMULTI& st : tab) {
        CXYString sTexte = clOption.sGetTexte(CInfoOptionSelInt::LIBELLE, st.nLangue);
        // An empty caption must stay empty: wrapped as RTF it would hold markup and no longer pass
        // for a missing translation.
        if (sTexte.bEstVide()) continue;
        if (bRTF && !bEstTexteRTF(sTexte)) {
            sTexte = sTexteRiche(sTexte);
        } else if (!bRTF && bEstTexteRTF(sTexte)) {
            sTexte = sTexteSimple(sTexte);
        }
        if (bSurUneLigne) sTexte.Remplace(FIN_LIGNE, u" ");
        st.clValeur = CAny(sTexte.sGetChaine());
    }
    clOption.SetValeursAgencements(CInfoOptionSelInt::LIBELLE, std::move(tab));
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CFIOptionSelInt::RemplitListe()
{
    const CBasculeProprieteChamp clSansDessin(ZONE);
    nZoneRepeteeVide(ZONE);
    // Ascending order is needed, because AfficheOption adds at most one row, the next one.
    for (int i = 1; i <= std::ssize(*m_ptabOptions); ++i) AfficheOption(i);
}

void CFIOptionSelInt::AfficheOption(int nLigne)
{
    const CInfoOptionSelInt* pclOption = pGetOption(nLigne);
    if (!pclOption) return;
    if (nLigne > nZoneRepeteeNombre(ZONE)) nZoneRepeteeAjoute(ZONE, u"");
    // Ties a value of the option to the row attributes for its text and for its tooltip with the
    // other languages. The returned value has no such tooltip.
    static constexpr struct
    {
        int nValeur;
        const char16_t *pszTexte, *pszBulle;
    } TEXTES[] = {{CInfoOptionSelInt::LIBELLE, u"ZROption.ATTVALLIBOPTION", u"ZROption.ATTBULLELIBOPTION"},
                  {CInfoOptionSelInt::SOUSLIBELLE, u"ZROption.ATTVALLIBSOUSOPTION", u"ZROption.ATTBULLELIBSOUSOPTION"},
                  {CInfoOptionSelInt::IMAGE, u"ZROption.ATTVALSAIIMAGE", u"ZROption.ATTBULLEIMAGE"},
                  {CInfoOptionSelInt::VALEURRENVOYEE, u"ZROption.ATTVALSAIVALEURRENVOYEE", nullptr}};
    for (const auto& st : TEXTES) {
        EcritValeurChampInd(st.pszTexte, nLigne, pclOption->sGetTexte(st.nValeur, m_nLangue));
        if (st.pszBulle) EcritValeurChampInd(st.pszBulle, nLigne, ConstruitBulle(*pclOption, st.nValeur));
    }
    EcritValeurChampIndEntier(u"ZROption.ATTVALSAIHATEUR", nLigne, pclOption->nGetEntier(CInfoOptionSelInt::HAUTEUR));
    // These two read the path and the texts back from the row, so they must follow the writes
    // above.
    MajImageLigne(nLigne);
    RecalculeHauteur(nLigne, 0, 0);
}

// An image that all languages share stays shared.
void CFIOptionSelInt::SauveOption(int nLigne)
{
    CInfoOptionSelInt* pclOption = pGetOption(nLigne);
    // A row that doesn't exist yet has nothing to save; going on would put its missing texts over
    // those of the option.
    if (!pclOption || nLigne > nZoneRepeteeNombre(ZONE)) return;
    using C = CInfoOptionSelInt;
    pclOption->FixeTexteLangue(C::LIBELLE, m_nLangue, sLitValeurChampInd(u"ZROption.ATTVALLIBOPTION", nLigne));
    pclOption->FixeTexteLangue(C::SOUSLIBELLE, m_nLangue, sLitValeurChampInd(u"ZROption.ATTVALLIBSOUSOPTION", nLigne));

    CXYString sImage = sLitValeurChampInd(u"ZROption.ATTVALSAIIMAGE", nLigne);
    // A path that was changed is brought into the form in which paths are kept. An unchanged one
    // is stored as it was, without being converted a second time.
    if (!(sImage == pclOption->sGetTexte(C::IMAGE, m_nLangue))) sImage = sCheminGarde(sImage, m_sRepertoireImages);
    const C::CValeurs tabImages = pclOption->pGetValeursAgencements(C::IMAGE);
    // Decided before anything is written. With the same image in three languages, a new path goes
    // to all three; if one of them differs, it goes to the current language alone.
    const bool bPartagee = std::ranges::all_of(tabImages, [&](const stANYMULTI& st) {
        return pclOption->sGetTexte(C::IMAGE, st.nLangue) == pclOption->sGetTexte(C::IMAGE, tabImages.front().nLangue);
    });
    for (const stANYMULTI& st : tabImages)
        if (bPartagee || st.nLangue == m_nLangue) pclOption->FixeTexteLangue(C::IMAGE, st.nLangue, sImage);

    // While its column is hidden, the returned value keeps what was loaded into the option.
    if (m_bValeurRenvoyee)
        pclOption->SetValeur(C::VALEURRENVOYEE,
                             CAny(sLitValeurChampInd(u"ZROption.ATTVALSAIVALEURRENVOYEE", nLigne).sGetChaine()));
    pclOption->SetValeur(C::HAUTEUR, CAny(nLitValeurChampInd(u"ZROption.ATTVALSAIHATEUR", nLigne)));
}

void CFIOptionSelInt::SelectionneOption(int nLigne)
{
    nZoneRepeteeSelectionne(ZONE, nLigne);
    nChampReprendSaisie(LIBELLE);
}

void CFIOptionSelInt::SupprimeLigne(int nLigne) { nZoneRepeteeSupprime(ZONE, nLigne); }

// Changes the row alone; the option gets the path at the next SauveOption.
void CFIOptionSelInt::FixeImageLigne(const CXYString& sChemin, int nLigne)
{
    EcritValeurChampInd(u"ZROption.ATTVALSAIIMAGE", nLigne, sChemin);
    MajImageLigne(nLigne);
}

void CFIOptionSelInt::OnParcourtImage()
{
    const int nLigne = nLigneCourante();
    if (!nLigne) return;
    char16_t szChemin[CParcoursImageFen::nTAILLE_CHEMIN_IMAGE] = {};
    const CXYString sActuel = sLitValeurChampInd(u"ZROption.ATTVALSAIIMAGE", nLigne);
    // At most one character less than the buffer is copied. The buffer starts zeroed, so the text
    // stays terminated, and a longer path is cut.
    std::u16string_view(sActuel.sGetChaine()).copy(szChemin, std::size(szChemin) - 1);
    CParcoursImageFen clParcours;
    clParcours.AjouteRepertoire(m_sRepertoireImages);
    if (clParcours.ChoisitImage(szChemin) && *szChemin) FixeImageLigne(szChemin, nLigne);
}

// Enter at the end of an option leads to the next one; after the last one, a new one is proposed.
void CFIOptionSelInt::OnSaisieCascade()
{
    // With no row selected this is row 0, so the first option is selected when there is one.
    if (const int nLigne = nLigneCourante(); nLigne < nZoneRepeteeNombre(ZONE)) return SelectionneOption(nLigne + 1);
    constexpr UINT TEXTE_AJOUTEOPTION = 17534;
    // A yes runs the click of the add button, so the new option is made by the tab, which owns the
    // list, and not here.
    if (nMessageHote(pGetFenetre(), TEXTE_AJOUTEOPTION, MB_YESNO | MB_ICONQUESTION) == IDYES)
        nExecuteProcedureEx(u"BTN_AJOUTEOPTSEL", TRAITEMENT_CLIC);
}

// ---- Languages ------------------------------------------------------------------------------------------------------

int CFIOptionSelInt::nChangeLangue(int nLangue)
{
    const int nAvant = std::exchange(m_nLangue, nLangue);
    for (const char16_t* psz : {LIBELLE, SOUSLIBELLE})
        EcritPropChamp(psz, PROP_JEUCARACTERES, nJeuCaracteresLangueHote(nLangue));
    const CBasculeProprieteChamp clSansDessin(ZONE);
    for (int i = 1; i <= std::ssize(*m_ptabOptions); ++i) AfficheOption(i);
    return nAvant;
}

// Tells the text of an option in other languages.
CXYString CFIOptionSelInt::ConstruitBulle(const CInfoOptionSelInt& clOption, int nValeur) const
{
    constexpr int NB_LIGNES = 5;
    CXYString sBulle;
    int nNb = 0;
    for (const stANYMULTI& st : clOption.pGetValeursAgencements(nValeur)) {
        const CXYString sTexte = clOption.sGetTexte(nValeur, st.nLangue);
        if (st.nLangue == m_nLangue || sTexte.bEstVide()) continue;
        const char16_t* pszCode = pszCodeCourtLangue(st.nLangue);
        sBulle =
            sChaineFormatee(u"%s%s%s :%s", sBulle, nNb ? u"\r\n" : u"", pszCode ? pszCode : u"", sTexteSimple(sTexte));
        if (++nNb == NB_LIGNES) return sChaineFormatee(u"%s\r\n...", sBulle);
    }
    return sBulle;
}

// Compares the part after the last dot, so "ZROption.SAI_LIBOPTION" gives LIBELLE. A rich caption
// gives -1, which keeps it away from the translation button and the editor of languages.
int CFIOptionSelInt::nValeurDuChamp(const CXYString& sChamp) const
{
    const CXYString sNom = sApresDernierPoint(sChamp);
    if (sNom == u"SAI_LIBOPTION" && !m_bRTF) return CInfoOptionSelInt::LIBELLE;
    return sNom == u"SAI_LIBSOUSOPTION" ? CInfoOptionSelInt::SOUSLIBELLE : -1;
}

void CFIOptionSelInt::OnEntrerSaisie()
{
    const CXYString sChamp = sNomChampEnCours();
    // Done before the tests, so that the language set for the previous field doesn't stay on when
    // the new one is unknown.
    m_clLangueSaisie.Restaure();
    if (sChamp.bEstVide() || !bChampExiste(sChamp)) return;
    m_clLangueSaisie.ActiveLangue(sChamp, m_nLangue);
    if (nValeurDuChamp(sChamp) < 0 || !bChampExiste(TRADUCTION)) return;
    ActiveChamp(TRADUCTION);
    // The field name is noted on the button. OnMultiLangue and bTraduitSaisieCourante read it
    // there once the focus has left the field.
    EcritPropChamp(TRADUCTION, PROP_NOTE, sApresDernierPoint(sChamp));
}

// The button keeps its text for the click that takes the focus away.
void CFIOptionSelInt::OnSortieSaisie() { m_clLangueSaisie.Restaure(); }

void CFIOptionSelInt::OnMultiLangue()
{
    CXYString sChamp = sNomChampEnCours();
    if (sApresDernierPoint(sChamp) == u"SAI_IMAGE") {
        nExecuteProcedureEx(IMAGES_LANGUES, TRAITEMENT_CLIC);
        return;
    }
    if (nValeurDuChamp(sChamp) < 0 && bChampExiste(TRADUCTION))
        sChamp = sLitPropChaineChamp(TRADUCTION, PROP_NOTE); // by a button
    const int nLigne = nLigneCourante(), nValeur = nValeurDuChamp(sChamp);
    CInfoOptionSelInt* pclOption = pGetOption(nLigne);
    if (!pclOption || nValeur < 0) return;
    // The editor starts from the option, so the row is saved first. After a cancel, what was typed
    // in the row therefore stays in the option.
    SauveOption(nLigne);
    const int nId = nValeur == CInfoOptionSelInt::LIBELLE ? PROP_LIBELLE : PROP_SOUSLIBELLE;
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    CFEditeMultilangue clEditeur(TYPE_SELECTEUR, nId, m_nLangue, m_pclLangues,
                                 pst ? sTexteRessource(pst->nIdLibelle) : CXYString(), pHandleFenetreEnCours());
    clEditeur.FixeValeurs(pclOption->pGetValeursAgencements(nValeur));
    if (clEditeur.nOuvreModal() != DIALOGUE_VALIDE) return;
    std::vector<stANYMULTI> tabValeurs;
    clEditeur.GetValeurs(tabValeurs);
    pclOption->SetValeursAgencements(nValeur, std::move(tabValeurs));
    AfficheOption(nLigne);
}

// The source texts come from the option, the result goes into the row for the current language. It
// reaches the option with the next SauveOption.
template <int nValeur>
void CFIOptionSelInt::TraduitInstantane()
{
    const int nLigne = nLigneCourante();
    const CInfoOptionSelInt* pclOption = pGetOption(nLigne);
    if (!pclOption) return;
    const auto fTexte = [&](int nLangue) { return pclOption->sGetTexte(nValeur, nLangue); };
    CXYString sTexte;
    if (bTraduitInstantanement(*m_pclLangues, m_nLangue, fTexte, sTexte))
        EcritValeurChampInd(nValeur == CInfoOptionSelInt::LIBELLE ? u"ZROption.ATTVALLIBOPTION"
                                                                  : u"ZROption.ATTVALLIBSOUSOPTION",
                            nLigne, sTexte);
}

// False means that the request isn't for this list, and the tab then does its own translation.
// Once a text of an option is noted on the button the answer is true, even with no row selected or
// when the translation is given up.
bool CFIOptionSelInt::bTraduitSaisieCourante(HWND hParent)
{
    const int nValeur = bChampExiste(TRADUCTION) ? nValeurDuChamp(sLitPropChaineChamp(TRADUCTION, PROP_NOTE)) : -1;
    const int nLigne = nLigneCourante();
    CInfoOptionSelInt* pclOption = pGetOption(nLigne);
    if (nValeur < 0) return false;
    if (!pclOption) return true;
    SauveOption(nLigne);
    // A list of texts by language is the form that the translation takes. It is filled from the
    // option, and copied back just when bTraduitListe succeeds.
    CTStringPL clTextes(m_pclLangues);
    for (int i = 0; i < clTextes.nGetNb(); ++i) {
        const int nLangue = clTextes.clGetElement(i).m_nLangue;
        clTextes.ModifieTexteLangue(pclOption->sGetTexte(nValeur, nLangue), nLangue);
    }
    if (!bTraduitListe(clTextes, hParent)) return true;
    for (int i = 0; i < clTextes.nGetNb(); ++i)
        pclOption->FixeTexteLangue(nValeur, clTextes.clGetElement(i).m_nLangue,
                                   clTextes.clGetElement(i).m_clTexte.pszGetChaine());
    AfficheOption(nLigne);
    return true;
}
