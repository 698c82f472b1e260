/*
 * Replaces a colour, a font or an image throughout a given set of elements, one of the three
 * according to the mode. The sources in use are collected into a list; choosing one shows where it
 * occurs, and applying replaces it by the destination through functions that the document
 * executes. After a successful application the sources are collected again, since the old ones may
 * be gone. Images can be renamed on disk along with their references, be replaced by another file,
 * or be renamed in bulk from pairs of names on the clipboard.
 */
#include "templates/dialogs/batch_template_dialog.h"

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/pictures/image_browser.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/transfer/clipboard_copy.h"
#include "elements/base/element.h"
#include "modifications/properties/value_replacement.h"
#include "platform/mfc/core.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t *COULEURSOURCE = u"CBX_COULEURSOURCE", *COULEURDEST = u"CBX_COULEURDEST",
                         *COULEURSTANDARD = u"CBX_COULEURSRCSTD", *POLICESOURCE = u"CBX_POLICESOURCE",
                         *USAGES = u"LST_USAGES", *IMAGESOURCE = u"TABLE_IMAGESOURCE", *NOUVEAUNOM = u"SAI_NouveauNom";
constexpr const char16_t* PRESSEPAPIER_VIDE = u"presse Papier vide ou dans un mauvais format";
constexpr int LARGEUR_COULEUR = 200;
constexpr DWORD OPTIONS_DESTINATION = OPTCOULEUR_USUELLES, OPTIONS_STANDARD = 0x5F;

CXYString sNomSeul(const CXYString& sChemin)
{
    CCheminLong clNom(sChemin);
    clNom.GardeNomSansExtension();
    return clNom.pszGetTexte();
}

// A name alone, which a file can have in place of its own.
bool bNomSimple(const CXYString& sNom)
{
    const std::u16string_view s(sNom.sGetChaine());
    // The dot is refused as well, so "logo2" is a name but "logo2.png" is not: bRenommeImage takes
    // the latter for another file.
    return !s.empty() && s.find_first_of(u"\\/:.") == s.npos;
}

CXYString sRenomme(const CXYString& sChemin, const CXYString& sNom)
{
    // Folder and extension stay those of the old path: "C:\img\a.png" with the name "b" gives
    // "C:\img\b.png". Nothing is put between name and extension, so the latter has to bring its
    // dot.
    CCheminLong clChemin;
    clChemin.AffecteRepertoire(sChemin);
    clChemin.AjouteChemin(sChaineFormatee(u"%s%s", sNom.sGetChaine(), pGetExtension(sChemin)));
    return clChemin.pszGetTexte();
}

bool bMemeImage(const CXYString& sA, const CXYString& sB)
{
    return nCompareChaine(sA, sB, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
}
} // namespace

CFBatchGabarit::CFBatchGabarit(CDocFenetre& clDoc, CListeElementsBase tabElements, eMODE eMode, HWND hParent)
    : CKXDialogPilot(u"BatchGabarit", hParent),
      m_clDoc(clDoc),
      m_tabElements(std::move(tabElements)),
      m_eMode(eMode),
      m_clDestination(COULEURDEST, OPTIONS_DESTINATION, LARGEUR_COULEUR),
      m_clStandard(COULEURSTANDARD, OPTIONS_STANDARD, LARGEUR_COULEUR),
      m_clPolice({.pszCombo = u"POLICE",
                  .pszTaille = u"POLICETAILLE",
                  .pszSouligne = u"POLICESOULIGNE",
                  .pszBarre = u"POLICEBARRE",
                  .pszItalique = u"POLICEITALIQUE",
                  .pszGras = u"POLICEGRAS"})
{
}

CKXDialog::tACTIONS CFBatchGabarit::pGetTableActions()
{
    using C = CFBatchGabarit;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"CCP", &C::OnAutreCouleur},
                                {u"APP", &C::OnApplique},
                                {u"SRC", &C::OnSource},
                                {u"CopiePolice", &C::OnCopiePolice},
                                {u"OnSelImage", &C::OnSelImage},
                                {u"InfoPolice", &C::OnInfoPolice},
                                {u"OnUtilisationImage", &C::OnUtilisationImage},
                                {u"OnParcourirImage", &C::OnParcourirImage},
                                {u"OnImportPressePapier", &C::OnImportPressePapier}});
    return s_cl;
}

bool CFBatchGabarit::bTraiteActionSpecifique(const char16_t* pszAction)
{
    // The font controls get the action first; the colour popup sees only what they did not handle.
    return m_clPolice.bTraiteAction(pszAction) || bTraiteActionPopupCouleur(pHandleFenetre(), pszAction);
}

void CFBatchGabarit::nInitDialogue()
{
    constexpr LONG HAUTEUR = 11, NORMALE = 400;
    // Has to be filled before the sources are collected: AjouteCouleur selects each colour in this
    // combo to read its name.
    m_clStandard.RemplitPalette(pHandleFenetre());
    CollecteSources();
    if (m_eMode == COULEURS) {
        // Looks at the colours just collected, so it must follow CollecteSources. Transparent is
        // offered as a destination only if one of the sources is a special colour.
        const bool bSpeciale = std::ranges::any_of(m_tabCouleurs, bCouleurSpeciale);
        m_clDestination.RemplitPalette(pHandleFenetre(),
                                       OPTIONS_DESTINATION | (bSpeciale ? DWORD{OPTCOULEUR_TRANSPARENT} : 0));
    }
    if (m_eMode == POLICES) {
        m_clPolice.RemplitComboAngles(false, nullptr);
        LOGFONTW st{};
        st.lfHeight = HAUTEUR;
        st.lfWeight = NORMALE;
        m_clPolice.AfficheLogFont(st);
    }
    // The mode's number is also the number of the window plane that holds its controls.
    ChangePlanFenetre(m_eMode);
    CKXDialogPilot::nInitDialogue();
}

// ---- Sources --------------------------------------------------------------------------------------------------------

void CFBatchGabarit::CollecteSources()
{
    // Each list is emptied together with its array, because row n of the list stands for entry n -
    // 1 of the array.
    nListeSupprime(COULEURSOURCE);
    nListeSupprime(POLICESOURCE);
    m_tabCouleurs.clear();
    m_tabPolices.clear();
    if (m_eMode == COULEURS)
        for (const COLORREF cl : tabGetCouleursUtilisees(m_tabElements)) AjouteCouleur(cl);
    if (m_eMode == POLICES)
        for (const LOGFONTW& st : tabGetPolicesUtilisees(m_tabElements)) AjoutePolice(st);
    if (m_eMode == IMAGES) ListeImages();
    MontreUsages({});
}

void CFBatchGabarit::AjouteCouleur(COLORREF cl)
{
    m_tabCouleurs.push_back(cl);
    // The selection serves only to read the combo's text for this colour in the last argument
    // below, so it has to come first.
    m_clStandard.SelectionneCouleur(cl);
    // A COLORREF keeps red in the lowest byte: 0x000000FF gives R=255 V=0 B=0 A=0. The top byte is
    // shown as A.
    const int nRouge = GetRValue(cl), nVert = GetGValue(cl), nBleu = GetBValue(cl), nHaut = static_cast<int>(cl >> 24);
    nListeAjoute(COULEURSOURCE, sChaineFormatee(u"\x1BX40\x1BY0 \x1BR(3,2,38,13,RVB(%d,%d,%d),N)R=%d V=%d B=%d A=%d %s",
                                                nRouge, nVert, nBleu, nRouge, nVert, nBleu, nHaut,
                                                sLitPropChaineChamp(COULEURSTANDARD, PROP_TEXTEAFFICHE).sGetChaine()));
}

void CFBatchGabarit::AjoutePolice(const LOGFONTW& st)
{
    constexpr int POINTS_ECRAN = 96;
    constexpr LONG GRAS = 700;
    m_tabPolices.push_back(st);
    CXYString sTexte = sChaineFormatee(u"%s  %d", st.lfFaceName, nTaillePoints(st, POINTS_ECRAN));
    // Only a weight of exactly 700 is marked. Fonts with other weights may read alike in the list,
    // but the row still tells them apart.
    if (st.lfWeight == GRAS) sTexte.nAjoute(u" Gras");
    if (st.lfItalic) sTexte.nAjoute(u" Ital.");
    if (st.lfUnderline) sTexte.nAjoute(u" Souli.");
    if (st.lfStrikeOut) sTexte.nAjoute(u" Barre");
    nListeAjoute(POLICESOURCE, sTexte);
}

// Null when no row is chosen. The pointer leads into m_tabPolices, so it holds only until
// CollecteSources refills that array.
const LOGFONTW* CFBatchGabarit::pGetPoliceSource() const
{
    const int nLigne = nListeSelectionN(POLICESOURCE, 1);
    return nLigne > 0 && nLigne <= std::ssize(m_tabPolices) ? &m_tabPolices[nLigne - 1] : nullptr;
}

// What the replacement of the chosen source would change.
void CFBatchGabarit::OnSource()
{
    const int nLigne = nListeSelectionN(COULEURSOURCE, 1);
    if (m_eMode == POLICES)
        MontreUsagesPolice(false);
    else if (m_eMode == COULEURS && nLigne > 0 && nLigne <= std::ssize(m_tabCouleurs)) {
        const COLORREF cl = m_tabCouleurs[nLigne - 1];
        // The replacement serves as a search here: its usages are listed, and nothing is executed.
        MontreUsages(tabGetUsages(m_tabElements, fnRemplaceCouleur(cl, 0)));
    }
}

void CFBatchGabarit::MontreUsages(const std::vector<STUsageAspect>& tabUsages)
{
    nListeSupprime(USAGES);
    for (const STUsageAspect& st : tabUsages)
        nListeAjoute(USAGES, st.sPartie.bEstVide()
                                 ? st.sElement
                                 : sChaineFormatee(u"%s : %s", st.sElement.sGetChaine(), st.sPartie.sGetChaine()));
}

void CFBatchGabarit::MontreUsagesPolice(bool bMessage)
{
    const LOGFONTW* pst = pGetPoliceSource();
    if (!pst) return;
    // Replacing the font by itself finds the places that use it without needing a destination.
    const std::vector<STUsageAspect> tab = tabGetUsages(m_tabElements, fnRemplacePolice(*pst, *pst));
    if (!bMessage) return MontreUsages(tab);
    CXYString sTexte;
    for (const STUsageAspect& st : tab) {
        if (!sTexte.bEstVide()) sTexte.nAjoute(u"\r\n");
        sTexte.nAjoute(st.sElement);
        if (!st.sPartie.bEstVide()) sTexte.nAjouteFormate(u" : %s", st.sPartie.sGetChaine());
    }
    AfxMessageBox(sTexte);
}

// ---- Replacing ------------------------------------------------------------------------------------------------------

bool CFBatchGabarit::bExecute(PFNREMPLACEASPECT fnRemplace, const char16_t* pszDescription)
{
    // Looks for usages first, so that a replacement that would touch nothing never reaches the
    // document. The function is moved away only afterwards, on the right of the &&.
    return !tabGetUsages(m_tabElements, fnRemplace).empty() &&
           m_clDoc.bExecuteFoncUtil(
               std::make_unique<CFoncRemplaceAspect>(m_tabElements, std::move(fnRemplace), pszDescription), nullptr) ==
               eEXECUTION::FAIT;
}

// Returns true only if something was changed, which OnApplique relies on. A missing source, or a
// destination equal to the source, gives false without executing anything.
bool CFBatchGabarit::bApplique()
{
    if (m_eMode == IMAGES) return bRenommeImage();
    if (m_eMode == POLICES) {
        const LOGFONTW* pstSource = pGetPoliceSource();
        if (!pstSource) return false;
        LOGFONTW stDestination;
        m_clPolice.pConstruitLogFont(stDestination);
        CompletePolice(stDestination, *pstSource);
        // The angles come from the source and not from the controls, so turned text stays turned:
        // an lfEscapement of 900, a quarter turn, remains 900.
        stDestination.lfEscapement = pstSource->lfEscapement;
        stDestination.lfOrientation = pstSource->lfOrientation;
        return !bMemePolice(*pstSource, stDestination) &&
               bExecute(fnRemplacePolice(*pstSource, stDestination), u"remplacement d'une police");
    }
    const int nLigne = nListeSelectionN(COULEURSOURCE, 1);
    // List rows start at 1 and 0 means no selection, hence the shift by one when the array is
    // read.
    if (nLigne < 1 || nLigne > std::ssize(m_tabCouleurs) || !m_clDestination.bSelectionValide()) return false;
    const COLORREF clSource = m_tabCouleurs[nLigne - 1], clDestination = m_clDestination.nGetCouleurSelection();
    return clSource != clDestination &&
           bExecute(fnRemplaceCouleur(clSource, clDestination), u"remplacement d'une couleur");
}

void CFBatchGabarit::Valide()
{
    // The result is not looked at: the base class's Valide follows even when nothing was replaced.
    bApplique();
    CKXDialogPilot::Valide();
}

void CFBatchGabarit::OnApplique()
{
    if (bApplique()) CollecteSources();
}

void CFBatchGabarit::OnCopiePolice()
{
    if (const LOGFONTW* pst = pGetPoliceSource()) m_clPolice.AfficheLogFont(*pst);
}

void CFBatchGabarit::OnAutreCouleur()
{
    COLORREF cl = m_clDestination.bSelectionValide() ? m_clDestination.nGetCouleurSelectionneeNormalisee() : 0;
    // A special colour is no starting point for the colour chooser, so it begins with black
    // instead.
    if (bCouleurSpeciale(cl)) cl = 0;
    if (!bChoisitCouleurHote(pHandleFenetre(), cl)) return;
    // The new colour must be among the combo's entries before it can be selected there.
    m_clDestination.AjouteCouleurAjoutee(cl, cl);
    m_clDestination.ChangeOptions(0);
    m_clDestination.SelectionneCouleur(cl);
}

// ---- Images ---------------------------------------------------------------------------------------------------------

std::vector<CFBatchGabarit::STReference> CFBatchGabarit::tabGetReferences(const CXYString& sChemin) const
{
    std::vector<STReference> tab;
    for (CEBase* pcl : m_tabElements) {
        CListeDepMulti tabFichiers;
        for (int i = 0; i < pcl->nGetNbAgencements(); ++i)
            pcl->nListeProprietesFichiers(pcl->nGetNumeroAgencement(i), tabFichiers);
        for (const stDEPMULTI& st : tabFichiers)
            if (!st.sValeur.bEstVide() && (sChemin.bEstVide() || bMemeImage(st.sValeur, sChemin)))
                tab.push_back({pcl, st});
    }
    return tab;
}

CXYString CFBatchGabarit::sGetImageSource() const
{
    const int nLigne = nTableSelection(IMAGESOURCE, 1);
    // The path is read from the row itself and not from an array beside the table, so the order of
    // rows doesn't matter.
    return nLigne > 0 ? sLitValeurChampInd(u"TABLE_IMAGESOURCE.COLNOMCOMPLET", nLigne) : CXYString();
}

void CFBatchGabarit::ListeImages()
{
    constexpr int COULEUR_MANQUANTE = 0x6464FF;
    std::vector<CXYString> tabChemins;
    // Each path is listed once, in the order of first use, however many elements refer to it.
    for (const STReference& st : tabGetReferences())
        if (std::ranges::find(tabChemins, st.stValeur.sValeur) == tabChemins.end())
            tabChemins.push_back(st.stValeur.sValeur);
    nTableVide(IMAGESOURCE);
    EcritValeurChamp(NOUVEAUNOM, u"");
    for (const CXYString& s : tabChemins) {
        const CXYString tabColonnes[] = {sNomSeul(s), s};
        const int nLigne = nTableAjouteLigne(IMAGESOURCE, tabColonnes);
        // Marks the images whose file isn't found. As a COLORREF, 0x6464FF is red 255, green 100,
        // blue 100.
        if (!bCheminExiste(s)) EcritPropChampInd(IMAGESOURCE, nLigne, PROP_COULEURFOND, COULEUR_MANQUANTE);
    }
    OnSelImage();
}

void CFBatchGabarit::OnSelImage()
{
    const CXYString sImage = sGetImageSource();
    if (sImage.bEstVide()) return;
    // Starts with the present name, which bRenommeImage takes as nothing to do until the user
    // changes it.
    EcritValeurChamp(NOUVEAUNOM, sNomSeul(sImage));
    std::vector<STUsageAspect> tabUsages;
    for (const STReference& st : tabGetReferences(sImage)) tabUsages.push_back({st.pclElement->sGetNom(), {}});
    MontreUsages(tabUsages);
}

void CFBatchGabarit::OnParcourirImage()
{
    const CXYString sImage = sGetImageSource();
    // The path must be shorter than the buffer, since the copy below writes no final zero and
    // relies on the one left by the initialisation.
    if (sImage.bEstVide() || sImage.nGetLongueur() >= CParcoursImageFen::nTAILLE_CHEMIN_IMAGE) return;
    char16_t szChemin[CParcoursImageFen::nTAILLE_CHEMIN_IMAGE] = {};
    std::ranges::copy(std::u16string_view(sImage.sGetChaine()), szChemin);
    if (CParcoursImageFen().ChoisitImage(szChemin) && *szChemin && !(sImage == szChemin))
        EcritValeurChamp(NOUVEAUNOM, szChemin);
}

void CFBatchGabarit::OnUtilisationImage()
{
    const CXYString sImage = sGetImageSource();
    if (sImage.bEstVide()) return;
    CXYString sTexte = sChaineFormatee(u"Image : %s\r\n\r\n", sImage.sGetChaine());
    for (const STReference& st : tabGetReferences(sImage))
        sTexte.nAjouteFormate(u"\r\n%s (%d)", st.pclElement->sGetNom().sGetChaine(), st.stValeur.nIdPropriete);
    // The same text goes to the clipboard, ready to be pasted elsewhere.
    bCopieTexte(sTexte);
    AfxMessageBox(sTexte);
}

// Points every reference to the old image at the new one, after renaming the file itself if
// bDeplace is set. All of it lies between one DebutModification and one bFinModification. An image
// without references is refused, and its file isn't touched.
bool CFBatchGabarit::bRemplaceImage(const CXYString& sAncien, const CXYString& sNouveau, bool bDeplace)
{
    // Collected before anything changes, since the search goes by the old path.
    const std::vector<STReference> tabReferences = tabGetReferences(sAncien);
    CContremaitre& clContremaitre = m_clDoc.clGetContremaitre();
    if (tabReferences.empty() ||
        clContremaitre.DebutModification(
            sChaineFormatee(u"remplacement de l'image %s", sNomSeul(sAncien).sGetChaine())) != eEXECUTION::FAIT)
        return false;
    const auto bFait = [&](std::unique_ptr<CFoncUtil> pclFonc) {
        return m_clDoc.bExecuteFoncUtil(std::move(pclFonc), nullptr) == eEXECUTION::FAIT;
    };
    // The file goes first: if it can't be renamed, no reference is changed. The loop likewise
    // stops at the first change that fails.
    bool bChange = !bDeplace || bFait(std::make_unique<CFoncRenommeFichier>(sAncien, sNouveau));
    for (std::size_t i = 0; bChange && i < tabReferences.size(); ++i) {
        const STReference& st = tabReferences[i];
        bChange = bFait(std::make_unique<CFoncPropDepMulti>(*st.pclElement, st.stValeur, CAny(sNouveau)));
    }
    // Reached after a failure too, because a modification that was begun has to be ended.
    clContremaitre.bFinModification();
    return bChange;
}

bool CFBatchGabarit::bRenommeImage()
{
    const CXYString sImage = sGetImageSource(), sNom = sLitValeurChamp(NOUVEAUNOM);
    if (sImage.bEstVide() || sNomSeul(sImage) == sNom) return false;
    // A simple name renames the file without asking. Anything else is taken as the path of another
    // image: after a confirmation the references change, and no file is moved.
    if (bNomSimple(sNom)) {
        if (bRemplaceImage(sImage, sRenomme(sImage, sNom), true)) return true;
        AfxMessageBox(sChaineFormatee(u"L'image %s ne peut pas être renommée.", sImage.sGetChaine()),
                      MB_ICONEXCLAMATION);
        return false;
    }
    const CXYString sQuestion =
        sChaineFormatee(u"Confirmer le remplacement de %s par %s", sImage.sGetChaine(), sNom.sGetChaine());
    return AfxMessageBox(sQuestion, MB_OKCANCEL | MB_ICONQUESTION) == IDOK && bRemplaceImage(sImage, sNom, false);
}

// Lines of the clipboard: the present name, a tab, the new one.
void CFBatchGabarit::OnImportPressePapier()
{
    std::vector<std::pair<CXYString, CXYString>> tabNoms;
    const CXYString sTexte = sLitTextePressePapier();
    CXYString sLigne, sAncien, sNouveau;
    // A line counts only if both names are there; blank lines and lines without a tab are passed
    // over. "logo", a tab and "logo2" would rename logo.png to logo2.png.
    for (int i = 0; sTexte.bChamp(i, u"\r\n", sLigne); ++i)
        if (sLigne.bChamp(0, u"\t", sAncien) && sLigne.bChamp(1, u"\t", sNouveau) && !sAncien.bEstVide() &&
            !sNouveau.bEstVide())
            tabNoms.emplace_back(sAncien, sNouveau);
    if (tabNoms.empty()) {
        AfxMessageBox(PRESSEPAPIER_VIDE);
        return;
    }
    const CXYString sQuestion =
        sChaineFormatee(u"Voulez-vous renommer les %d images ?", static_cast<int>(tabNoms.size()));
    if (AfxMessageBox(sQuestion, MB_YESNO | MB_ICONQUESTION) != IDYES) return;
    CXYString sRapport = u"Image Non trouvé :\r\n\r\n";
    // The table isn't refilled until the loop is over, so names are looked up as they stood at the
    // start: a line can't refer to a name that an earlier line has just given.
    for (const auto& [sDe, sVers] : tabNoms) {
        const int nLigne = nTableCherche(u"TABLE_IMAGESOURCE.ColImage", sDe.sGetChaine(), 1);
        const CXYString sImage =
            nLigne > 0 ? sLitValeurChampInd(u"TABLE_IMAGESOURCE.COLNOMCOMPLET", nLigne) : CXYString();
        // A name not found, a new name that isn't simple, or a failed replacement puts the line in
        // the report, and the next one is still tried. Each pair is a modification of its own.
        if (sImage.bEstVide() || !bNomSimple(sVers) || !bRemplaceImage(sImage, sRenomme(sImage, sVers), true))
            sRapport.nAjouteFormate(u"\r\n%s", sDe.sGetChaine());
    }
    CollecteSources();
    sRapport.nAjoute(u"\r\n\r\nEffectué");
    AfxMessageBox(sRapport);
}
