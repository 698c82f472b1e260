/*
 * Builds the colours and gradients that a combo offers, writes them as its rows, and turns the
 * selected row back into colours. RemplitPalette rebuilds m_tabEntrees and m_tabDegrades from the
 * option bits, the palette, the host's project colours and the additions remembered from before;
 * RemplitCombo then writes a row for each. The row's hidden value is the index of its entry or
 * gradient, and the choice is read and set through that number. A refill renumbers the lists, so a
 * choice is carried across it by value. Choosing what isn't offered appends it first.
 */
#include "dialogs/fields/colour_choices.h"

#include "base/host/host_services.h"
#include "base/text/simple_heap_text.h"
#include "dialogs/fields/bubble_tags.h"
#include "dialogs/fields/element_context.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/tools/colour_chooser.h"
#include "platform/windows/gdi.h"
#include "styles/values/colour_palette.h"

#include <algorithm>

namespace {

constexpr UINT TEXTE_AUTOMATIQUE = 25948, TEXTE_TRANSPARENT = 25947, TEXTE_FONDMDI = 3914, TEXTE_NONDEFINI = 28867,
               TEXTE_COULEUR = 25963;
constexpr const char16_t* SECTION_COULEUR = u"50_Couleur"; // of the combo's tip
constexpr COLORREF BLANC = 0xFFFFFF;

bool bTransparente(COLORREF cl) { return cl == COULEUR_TRANSPARENT || cl == COULEUR_SANS; }
bool bParticuliere(COLORREF cl) { return bTransparente(cl) || cl == COULEUR_AUTOMATIQUE || cl == COULEUR_COCHESYSTEME; }
// Two codes stand for transparent; folding them into one lets entries be compared with ==.
COLORREF clNormalisee(COLORREF cl) { return cl == COULEUR_SANS ? COULEUR_TRANSPARENT : cl; }

ULONGLONG ullCleDe(const CCouleurPalette& st)
{
    // The casts through DWORD keep a negative position from spreading its sign over the other
    // half. Positions 5 and 1 give 0x100000005, which GetCouleurPaletteSelectionnee splits again.
    return static_cast<ULONGLONG>(static_cast<DWORD>(st.m_nPosition2)) << 32 | static_cast<DWORD>(st.m_nPosition1);
}

CXYString sNomCouleur(COLORREF cl)
{
    CTString sNom;
    return bNomCouleur(cl, sNom) ? static_cast<const char16_t*>(sNom) : u"";
}

CXYString sLibellePlace(const CXYString& sTexte) { return sChaineFormatee(u"\033CG(\036%s\036)", sTexte); }

// ---- Rows of the combo

// What stands for no colour shows as the background of windows, with its high byte set.
COLORREF clDessinable(COLORREF cl)
{
    if (bParticuliere(cl)) return nResoutCouleur(COULEUR_FONDFENETRE) | COULEUR_TRANSPARENT;
    return cl == COULEUR_INVALIDE ? cl : nResoutCouleur(cl);
}

CXYString sPastille(int nGauche, int nDroite, COLORREF cl, const char16_t* pszCadre = u"N")
{
    // GetRValue and its like ignore the high byte that clDessinable may set, so a special value is
    // painted in the plain background colour.
    const COLORREF clVue = clDessinable(cl);
    return sChaineFormatee(u"\033R(%d,2,%d,13,RVB(%d,%d,%d),%s)", nGauche, nDroite, GetRValue(clVue), GetGValue(clVue),
                           GetBValue(clVue), pszCadre);
}

CXYString sAspectNomme(const stDOUBLECOULEUREx& st, bool bDouble)
{
    // The name starts at 40, to the right of the swatches, which fill 3 to 38: one across the
    // whole width, or two that meet at 20 and 21.
    CXYString sTexte = sChaineFormatee(u"\033X40\033Y0 %s", st.sNom);
    if (bDouble) return sChaineFormatee(u"%s%s%s", sTexte, sPastille(3, 20, st.cl1), sPastille(21, 38, st.cl2));
    if (st.cl1 == COULEUR_INVALIDE) return sTexte;
    // The special values share one fill, the window background, so the frame has to tell them
    // apart.
    const char16_t* pszCadre = bTransparente(st.cl1)            ? u"B"
                               : st.cl1 == COULEUR_AUTOMATIQUE  ? u"RVB(0,128,0)"
                               : st.cl1 == COULEUR_COCHESYSTEME ? u"RVB(128,0,0)"
                                                                : u"N";
    return sTexte += sPastille(3, 38, st.cl1, pszCadre);
}

CXYString sAspect(const stDOUBLECOULEUREx& st, int nLargeur)
{
    // A second colour of COULEUR_SANS means that there is none, so the entry is drawn as a single
    // colour.
    const bool bDouble = st.cl1 != st.cl2 && st.cl2 != COULEUR_SANS;
    if (!st.sNom.bEstVide()) return sAspectNomme(st, bDouble);
    if (!bDouble) return sPastille(3, nLargeur - 3, st.cl1, bParticuliere(st.cl1) ? u"B" : u"N");
    // With a width of 128 the middle is 64: the swatches run from 3 to 59 and from 69 to 125, with
    // the slash at 62 between them.
    const int nMilieu = nLargeur / 2;
    return sChaineFormatee(u"%s\033X%d\033Y0/%s", sPastille(3, nMilieu - 5, st.cl1), nMilieu - 2,
                           sPastille(nMilieu + 5, nLargeur - 3, st.cl2));
}

CXYString sAspect(const stDESCDEGRADE& st)
{
    // A kind other than 2 or 3 is written as 4, the form with both steps; 2 carries the end
    // colours alone, and 3 adds the first step.
    const int nGenre = st.nGenre == 2 || st.nGenre == 3 ? st.nGenre : 4;
    CXYString sTexte = sChaineFormatee(u"\033A(%d,%d,%d,%d", int(st.cl1), int(st.cl2), st.nAngle, nGenre);
    if (nGenre > 2) sTexte.nAjouteFormate(u",%d,%d", int(st.clEtape1), st.nPositionEtape1);
    if (nGenre > 3) sTexte.nAjouteFormate(u",%d,%d", int(st.clEtape2), st.nPositionEtape2);
    return sTexte += u")";
}

} // namespace

COptionCouleurEx::COptionCouleurEx(const CXYString& sCombo, DWORD dwOptions, int nLargeur)
    : m_sCombo(sCombo),
      m_dwOptions(dwOptions),
      m_nLargeur(nLargeur),
      m_nIdAutomatique(TEXTE_AUTOMATIQUE),
      m_nIdTransparent(TEXTE_TRANSPARENT)
{
}

// LieComboCouleur was handed this object by reference, so the link must be dropped before the
// object goes.
COptionCouleurEx::~COptionCouleurEx() { DelieComboCouleur(*this); }

void COptionCouleurEx::FixePalette(CPaletteCouleur* pclPalette)
{
    m_pclPalette = CTReference<CPaletteCouleur>(pclPalette);
}

void COptionCouleurEx::FixePaletteEtOption(CPaletteCouleur* pclPalette)
{
    FixePalette(pclPalette);
    // The option follows the palette: set with one, cleared without. The entries stay as they were
    // until the next RemplitPalette.
    m_dwOptions = pclPalette ? m_dwOptions | OPTCOULEUR_PALETTE : m_dwOptions & ~OPTCOULEUR_PALETTE;
}

void COptionCouleurEx::FixeLibelleAutomatique(UINT nId) { m_nIdAutomatique = nId ? nId : TEXTE_AUTOMATIQUE; }
void COptionCouleurEx::FixeLibelleTransparent(UINT nId) { m_nIdTransparent = nId ? nId : TEXTE_TRANSPARENT; }

// Null for an index out of range, -1 included, so callers test the pointer instead of the index.
// It points into m_tabEntrees, so it must not be kept across an append or a refill.
const stDOUBLECOULEUREx* COptionCouleurEx::pstEntree(int nIndice) const
{
    return nIndice >= 0 && nIndice < std::ssize(m_tabEntrees) ? &m_tabEntrees[nIndice] : nullptr;
}

const stCOULDEGRADEDESC* COptionCouleurEx::pstDegrade(int nIndice) const
{
    // Index 10002 is m_tabDegrades[2]. The two ranges stay apart as long as there are fewer than
    // INDICE_DEGRADE entries.
    const bool bDegrade = nIndice >= INDICE_DEGRADE && nIndice - INDICE_DEGRADE < std::ssize(m_tabDegrades);
    return bDegrade ? &m_tabDegrades[nIndice - INDICE_DEGRADE] : nullptr;
}

COLORREF COptionCouleurEx::clResolue(CCouleurPalette st) const
{
    // A position that names no palette of its own is looked up in the list's palette; anything
    // else resolves itself. The parameter is a copy, so the caller's value isn't touched.
    return m_pclPalette && !st.m_pclPalette && !st.bSansPosition() ? *m_pclPalette->pGetCouleur(st) : *st.pResout();
}

// ---- Filling -------------------------------------------------------------------------------------------------------

// What is no colour can't be told by its swatch.
int COptionCouleurEx::nEmpile(COLORREF cl1, COLORREF cl2, DWORD dwGenre, const CXYString& sNom, ULONGLONG ullCle)
{
    const bool bANommer = sNom.bEstVide() && cl1 == cl2 && bParticuliere(cl1);
    // The -1 says that the entry has no row in the popup yet. Appending at the end keeps the
    // indices already written in the combo valid.
    m_tabEntrees.push_back({{cl1, cl2}, ullCle, dwGenre, -1, bANommer ? sNomCouleur(cl1) : sNom});
    return static_cast<int>(m_tabEntrees.size()) - 1;
}

void COptionCouleurEx::EmpilePalette()
{
    for (int i = 0; i < m_pclPalette->nGetNbCouleurs(); ++i) {
        CCouleurPalette st;
        m_pclPalette->GetReference(i, st);
        const COLORREF cl = *m_pclPalette->pGetCouleur(st);
        // The key holds the position in the palette, so two palette colours with the same value
        // remain two entries.
        nEmpile(cl, cl, nGetGroupePaletteCouleur(ullCleDe(st)), m_pclPalette->pszGetNom(st), ullCleDe(st));
    }
}

// The choices that are no plain colours, and those of the system.
void COptionCouleurEx::EmpileParticulieres()
{
    // The option doubles as the entry's kind. That is how the automatic and undefined entries are
    // recognised later, even when they hold an ordinary colour.
    const auto Empile = [&](DWORD dwOption, COLORREF cl, UINT nIdNom) {
        if (!bOffre(dwOption)) return;
        const CXYString sNom = sTexteRessource(nIdNom);
        nEmpile(cl, cl, dwOption, cl == COULEUR_INVALIDE ? sLibellePlace(sNom) : sNom);
    };
    const COLORREF clNonDefinie = clResolue(m_stNonDefinie);
    // Without an RGB colour of its own the undefined entry keeps COULEUR_INVALIDE, and then its
    // row has a name but no swatch.
    Empile(OPTCOULEUR_NONDEFINI, bEstCouleurRGB(clNonDefinie) ? clNonDefinie : COULEUR_INVALIDE, TEXTE_NONDEFINI);
    if (bOffre(OPTCOULEUR_SYSTEME))
        for (const COLORREF cl : tabCouleursSysteme()) nEmpile(cl, cl, OPTCOULEUR_SYSTEME, sNomCouleur(cl));
    Empile(OPTCOULEUR_FONDMDI, COULEUR_FONDMDI, TEXTE_FONDMDI);
    Empile(OPTCOULEUR_TRANSPARENT, COULEUR_TRANSPARENT, m_nIdTransparent);
    Empile(OPTCOULEUR_AUTOMATIQUE, clResolue(m_stAutomatique), m_nIdAutomatique);
    Empile(OPTCOULEUR_COCHESYSTEME, COULEUR_COCHESYSTEME, TEXTE_MOTSYSTEME);
}

void COptionCouleurEx::EmpileCouleursProjet()
{
    // Sets project colours apart from plain ones by their key: number 5 becomes 0x100000005. A
    // search for the same colour without a key therefore doesn't stop at them.
    constexpr ULONGLONG CLE_PROJET = 1ull << 32;
    if (const auto pclHote = pCreeServiceApplicationHote<ISelecteurCouleurHote>(FABRIQUE_COULEUR))
        for (const stCOULEURPROJET& st : pclHote->tabGetCouleursProjet())
            nEmpile(st.cl, st.cl, OPTCOULEUR_AJOUTEES, st.sNom, CLE_PROJET | st.nNumero);
}

void COptionCouleurEx::EmpileDoubles()
{
    // The pair of system shades needs the system option as well as the double one. Here and below,
    // both orders are offered, as raised and sunken frames differ just in that.
    if (bOffre(OPTCOULEUR_SYSTEME)) {
        nEmpile(COULEUR_CLAIR, COULEUR_FONCE, OPTCOULEUR_DOUBLE, u"Bosse sys.");
        nEmpile(COULEUR_FONCE, COULEUR_CLAIR, OPTCOULEUR_DOUBLE, u"Creux sys.");
    }
    for (const auto& [clClaire, clFoncee] : tabCouleursDoubles()) {
        nEmpile(clFoncee, clClaire, OPTCOULEUR_DOUBLE);
        nEmpile(clClaire, clFoncee, OPTCOULEUR_DOUBLE);
    }
}

// Rebuilds both lists from nothing, so indices and pointers obtained earlier no longer hold. With
// bMajCombo false the combo keeps its old rows.
void COptionCouleurEx::RemplitPalette(HWND hProprietaire, DWORD dwOptions, bool bMajCombo)
{
    if (hProprietaire) {
        LieComboCouleur(hProprietaire, *this);
        m_pContexte = nullptr; // the window may be another than last time
    }
    if (dwOptions) m_dwOptions = dwOptions;
    m_tabEntrees.clear();
    m_tabDegrades.clear();

    // The palette must come first: entry i is then palette colour i, which
    // GetCouleurPaletteSelectionnee and nGetTypeSelection rely on when they compare an index with
    // the number of palette colours.
    if (bOffre(OPTCOULEUR_PALETTE) && m_pclPalette) EmpilePalette();
    EmpileParticulieres();
    if (bOffre(OPTCOULEUR_AJOUTEES | OPTCOULEUR_PROJET)) EmpileCouleursProjet();
    if (bOffre(OPTCOULEUR_STANDARD))
        for (const COLORREF cl : tabCouleursStandard()) nEmpile(cl, cl, OPTCOULEUR_STANDARD, sNomCouleur(cl));
    if (bOffre(OPTCOULEUR_DOUBLE)) EmpileDoubles();
    // Added single colours come back whatever the options are; an added pair needs the double
    // option.
    for (const auto& [cl1, cl2] : *m_ptabAjoutees)
        if (cl1 == cl2 || bOffre(OPTCOULEUR_DOUBLE)) nEmpile(cl1, cl2, OPTCOULEUR_AJOUTEES);
    if (bOffre(OPTCOULEUR_DEGRADE)) {
        m_tabDegrades = tabDegradesPredefinis();
        // The added gradients are kept in a list of their own because m_tabDegrades was cleared
        // above. They follow the predefined ones.
        m_tabDegrades.insert(m_tabDegrades.end(), m_tabDegradesAjoutes.begin(), m_tabDegradesAjoutes.end());
    }

    m_bCouleursAjoutees = false;
    // nAjouteEntree writes new rows at once only when this is set; otherwise a row waits until
    // SelectionneIndice needs it.
    m_bComboRempli = bMajCombo && !(m_tabEntrees.empty() && m_tabDegrades.empty());
    if (bMajCombo) RemplitCombo();
}

// The index must designate an entry or a gradient, as the gradient's pointer is used untested. The
// hidden value is appended to the visible text and is what the combo is searched by.
CXYString COptionCouleurEx::sTexteLigne(int nIndice) const
{
    const stDOUBLECOULEUREx* pst = pstEntree(nIndice);
    CXYString sTexte = pst ? sAspect(*pst, m_nLargeur) : sAspect(*pstDegrade(nIndice));
    return sTexte += sValeurCachee(nIndice);
}

void COptionCouleurEx::RemplitCombo()
{
    const CContexteNote clContexte(m_pContexte);
    if (!bChampExiste(m_sCombo)) return;
    // The context is noted after the test, so a missing combo leaves the previous one in place.
    // Emptying the list drops the selection, and callers that want to keep it select again.
    m_pContexte = pAppelHoteGetContexteElement();
    nListeVide(m_sCombo);
    for (int i = 0; i < std::ssize(m_tabEntrees); ++i) nListeAjoute(m_sCombo, sTexteLigne(i));
    for (int i = 0; i < std::ssize(m_tabDegrades); ++i) nListeAjoute(m_sCombo, sTexteLigne(INDICE_DEGRADE + i));
}

void COptionCouleurEx::ChangeOptions(DWORD dwOptions) { RemplitEtReprend(dwOptions, false); }

// Refills and then finds the choice again by value, since its index may designate something else
// afterwards. If there was no valid choice, it just refills.
void COptionCouleurEx::RemplitEtReprend(DWORD dwOptions, bool bToujours)
{
    if (!bSelectionValide()) return RemplitPalette(nullptr, dwOptions);
    if (const stCOULDEGRADEDESC* pst = pGetDegradeSelectionne()) {
        // A copy, because the pointer leads into m_tabDegrades, which RemplitPalette clears. When
        // gradients are no longer offered, the first colour of the gradient is chosen instead.
        const stCOULDEGRADEDESC stChoisi = *pst;
        RemplitPalette(nullptr, dwOptions);
        return bOffre(OPTCOULEUR_DEGRADE) ? SelectionneDegradeDesc(stChoisi) : SelectionneCouleur(stChoisi.cl1);
    }
    CCouleurPalette stChoisie;
    GetCouleurPaletteSelectionnee(stChoisie);
    const stDOUBLECOULEUR stEntree = *pstEntree(nGetIndiceCourant());
    // Without bToujours, options that are 0 or unchanged lead to new rows only, and the entries
    // keep their indices.
    if (bToujours || (dwOptions && dwOptions != m_dwOptions))
        RemplitPalette(nullptr, dwOptions);
    else
        RemplitCombo();
    if (!stChoisie.bSansPosition()) return SelectionneCouleurPalette(stChoisie);
    // For a single colour the code goes on both sides. An automatic entry that shows red gives
    // COULEUR_AUTOMATIQUE twice, which nCherche recognises; red as the second colour would make it
    // an unknown pair.
    SelectionneDoubleCouleur(stChoisie.m_nCouleur, stEntree.cl1 == stEntree.cl2 ? stChoisie.m_nCouleur : stEntree.cl2);
}

// ---- The choice ----------------------------------------------------------------------------------------------------

int COptionCouleurEx::nGetIndiceCourant() const
{
    const CContexteNote clContexte(m_pContexte);
    // A combo that doesn't exist counts as one without a choice.
    const CXYString sIndice = bChampExiste(m_sCombo) ? sListeValeurSelectionnee(m_sCombo) : CXYString();
    return sIndice.bEstVide() ? -1 : _wtoi(sIndice);
}

bool COptionCouleurEx::bSelectionValide() const
{
    const int nIndice = nGetIndiceCourant();
    return pstEntree(nIndice) || pstDegrade(nIndice);
}

COLORREF COptionCouleurEx::nGetCouleur(int nIndice) const
{
    if (const stDOUBLECOULEUREx* pst = pstEntree(nIndice)) return pst->cl1;
    return pstDegrade(nIndice) ? pstDegrade(nIndice)->cl1 : COULEUR_TRANSPARENT;
}

COLORREF COptionCouleurEx::nGetCouleur2(int nIndice) const
{
    if (const stDOUBLECOULEUREx* pst = pstEntree(nIndice)) return pst->cl2;
    return pstDegrade(nIndice) ? pstDegrade(nIndice)->cl2 : COULEUR_TRANSPARENT;
}

// Answers by the entry's kind, not by what it shows: an automatic entry displayed as 0x0000FF
// gives COULEUR_AUTOMATIQUE here, but 0x0000FF from nGetCouleur.
COLORREF COptionCouleurEx::nGetCouleurSelection() const
{
    const int nIndice = nGetIndiceCourant();
    const stDOUBLECOULEUREx* pst = pstEntree(nIndice);
    if (pst && pst->dwGenre == OPTCOULEUR_AUTOMATIQUE) return COULEUR_AUTOMATIQUE;
    return pst && pst->dwGenre == OPTCOULEUR_NONDEFINI ? COULEUR_INVALIDE : nGetCouleur(nIndice);
}

COLORREF COptionCouleurEx::nGetCouleurSelectionneeNormalisee() const { return clNormalisee(nGetCouleurSelection()); }
void COptionCouleurEx::GetCouleur2Selectionnee(COLORREF& cl) const { cl = nGetCouleur2(nGetIndiceCourant()); }

ULONGLONG COptionCouleurEx::nGetClePaletteSelection() const
{
    const stDOUBLECOULEUREx* pst = pstEntree(nGetIndiceCourant());
    return pst ? pst->ullCle : CLE_SANSPALETTE;
}

void COptionCouleurEx::GetCouleurPaletteSelectionnee(CCouleurPalette& st) const
{
    const int nIndice = nGetIndiceCourant();
    const stDOUBLECOULEUREx* pst = pstEntree(nIndice);
    // Palette colours lead the list, so the index serves the palette directly. Other entries hand
    // over their colour code and the two halves of their key.
    if (pst && (pst->dwGenre & OPTCOULEUR_PALETTE) && m_pclPalette && nIndice < m_pclPalette->nGetNbCouleurs())
        return m_pclPalette->GetReference(nIndice, st);
    const ULONGLONG ullCle = nGetClePaletteSelection();
    st.m_nCouleur = nGetCouleurSelection();
    st.m_nPosition1 = static_cast<int>(ullCle);
    st.m_nPosition2 = static_cast<int>(ullCle >> 32);
}

bool COptionCouleurEx::bGetDegradeSelectionne(stDESCDEGRADE& stDegrade, int nIndice) const
{
    const stCOULDEGRADEDESC* pst = pstDegrade(nIndice < 0 ? nGetIndiceCourant() : nIndice);
    // Left unchanged when the index isn't a gradient. The assignment copies the description
    // without the name.
    if (pst) stDegrade = *pst;
    return pst != nullptr;
}

// The order of the tests decides: special codes come before the palette, and the palette before
// pairs. With no choice nGetCouleur gives COULEUR_TRANSPARENT, so the answer is
// OPTCOULEUR_TRANSPARENT.
DWORD COptionCouleurEx::nGetTypeSelection() const
{
    const int nIndice = nGetIndiceCourant();
    if (bOffre(OPTCOULEUR_DEGRADE) && pstDegrade(nIndice)) return OPTCOULEUR_DEGRADE;
    const COLORREF cl = nGetCouleur(nIndice);
    if (bTransparente(cl)) return OPTCOULEUR_TRANSPARENT;
    if (cl == COULEUR_AUTOMATIQUE) return OPTCOULEUR_AUTOMATIQUE;
    if (cl == COULEUR_COCHESYSTEME) return OPTCOULEUR_COCHESYSTEME;
    if (cl == COULEUR_INVALIDE) return OPTCOULEUR_NONDEFINI;
    if (bOffre(OPTCOULEUR_PALETTE) && m_pclPalette && nIndice < m_pclPalette->nGetNbCouleurs())
        return OPTCOULEUR_PALETTE;
    if (cl != nGetCouleur2(nIndice)) return OPTCOULEUR_DOUBLE;
    return bEstCouleurRGB(cl) ? OPTCOULEUR_STANDARD : OPTCOULEUR_SYSTEME;
}

// ---- Choosing ------------------------------------------------------------------------------------------------------

void COptionCouleurEx::SelectionneCouleur(COLORREF cl)
{
    // A single colour is a pair of equal ones. COULEUR_SANS doesn't choose the transparent entry
    // but clears the selection.
    if (cl != COULEUR_SANS) return SelectionneDoubleCouleur(cl, cl);
    const CContexteNote clContexte(m_pContexte);
    if (bChampExiste(m_sCombo)) nListeDeselectionne(m_sCombo);
}

void COptionCouleurEx::SelectionneIndice(int nIndice)
{
    const CContexteNote clContexte(m_pContexte);
    if (!bChampExiste(m_sCombo) || !(pstEntree(nIndice) || pstDegrade(nIndice))) return;
    // An entry may have been appended while the combo wasn't filled, so its row is added now if
    // the search fails. The second search then gives the row's position, which need not match the
    // index.
    if (nListeCherche(m_sCombo, nIndice) <= 0) nListeAjoute(m_sCombo, sTexteLigne(nIndice));
    nListeSelectionne(m_sCombo, nListeCherche(m_sCombo, nIndice));
    EcritTexteCouleur();
}

void COptionCouleurEx::SelectionneIndiceSiPresent(int nIndice)
{
    const CContexteNote clContexte(m_pContexte);
    if (!bChampExiste(m_sCombo)) return;
    if (nListeCherche(m_sCombo, nIndice) > 0) return SelectionneIndice(nIndice);
    nListeDeselectionne(m_sCombo);
    MetAJourTexteElementRuntimeSimple(m_sCombo, SECTION_COULEUR);
}

void COptionCouleurEx::EcritTexteCouleur() const
{
    const COLORREF clChoisie = nGetCouleurSelection(), cl = nResoutCouleurDefaut(clChoisie, BLANC);
    const int r = GetRValue(cl), v = GetGValue(cl), b = GetBValue(cl);
    CXYString sTexte;
    // Special values have no components worth showing, so the text stays empty. The low byte is
    // red: 0x0080FF reads RVB(255,128,0) / [#FF8000].
    if (!bParticuliere(clChoisie) && clChoisie != COULEUR_INVALIDE)
        sTexte.nFormate(u"RVB(%d,%d,%d) / [#%02X%02X%02X]", r, v, b, r, v, b);
    MetAJourTexteElementRuntime(m_sCombo, SECTION_COULEUR, sTexte, sTexteRessource(TEXTE_COULEUR));
}

// The automatic and the undefined entry are found by their codes, whatever colour they show.
int COptionCouleurEx::nCherche(COLORREF cl1, COLORREF cl2, ULONGLONG ullCle) const
{
    // The key must match too, and the first match wins. Normalising lets a search for COULEUR_SANS
    // find the transparent entry.
    const stDOUBLECOULEUR stVoulue{clNormalisee(cl1), clNormalisee(cl2)};
    const auto it = std::ranges::find_if(m_tabEntrees, [&](const stDOUBLECOULEUREx& st) {
        stDOUBLECOULEUR stValeur = st;
        if (st.dwGenre == OPTCOULEUR_AUTOMATIQUE) stValeur = {COULEUR_AUTOMATIQUE, COULEUR_AUTOMATIQUE};
        if (st.dwGenre == OPTCOULEUR_NONDEFINI) stValeur = {COULEUR_INVALIDE, COULEUR_INVALIDE};
        return stValeur == stVoulue && st.ullCle == ullCle;
    });
    return it == m_tabEntrees.end() ? -1 : static_cast<int>(it - m_tabEntrees.begin());
}

// A colour with the shade that frames give it by themselves is that colour alone.
int COptionCouleurEx::nChercheDoubleCouleur(COLORREF cl1, COLORREF cl2) const
{
    if (!bParticuliere(cl1)) {
        // An RGB colour is darkened twice to get its shade, a system colour once. If the colour
        // isn't offered alone, the pair itself is searched for.
        const COLORREF clOmbre = nCouleurPlusFoncee(bEstCouleurRGB(cl1) ? nCouleurPlusFoncee(cl1) : cl1);
        if (const int nSeule = cl2 == clOmbre ? nCherche(cl1, cl1) : -1; nSeule >= 0) return nSeule;
    }
    return nCherche(cl1, cl2);
}

int COptionCouleurEx::nAjouteEntree(COLORREF cl1, COLORREF cl2, ULONGLONG ullCle)
{
    const stDOUBLECOULEUR st{clNormalisee(cl1), clNormalisee(cl2)};
    // Only colours without a palette key are remembered, once each; one with a key is gone after
    // the next RemplitPalette.
    if (ullCle == CLE_SANSPALETTE && !std::ranges::count(*m_ptabAjoutees, st)) m_ptabAjoutees->push_back(st);
    const int nIndice = nEmpile(st.cl1, st.cl2, OPTCOULEUR_AJOUTEES, {}, ullCle);
    m_dwOptions |= OPTCOULEUR_AJOUTEES;
    // bPropage reports this flag, which the next RemplitPalette resets.
    m_bCouleursAjoutees = true;
    const CContexteNote clContexte(m_pContexte);
    if (m_bComboRempli && bChampExiste(m_sCombo) && nListeCherche(m_sCombo, nIndice) <= 0)
        nListeAjoute(m_sCombo, sTexteLigne(nIndice));
    return nIndice;
}

int COptionCouleurEx::nAjouteDoubleCouleur(COLORREF cl1, COLORREF cl2)
{
    const int nIndice = nChercheDoubleCouleur(cl1, cl2);
    return nIndice >= 0 ? nIndice : nAjouteEntree(cl1, cl2, CLE_SANSPALETTE);
}

int COptionCouleurEx::nAjouteCouleurPalette(const CCouleurPalette& st)
{
    const COLORREF cl = clResolue(st);
    // Both colour and position have to match, so the same colour at another position becomes a new
    // entry.
    const int nIndice = nCherche(cl, cl, ullCleDe(st));
    return nIndice >= 0 ? nIndice : nAjouteEntree(cl, cl, ullCleDe(st));
}

int COptionCouleurEx::nAjouteDegrade(const stDESCDEGRADE& stDegrade, const CXYString& sNom)
{
    for (int i = 0; i < std::ssize(m_tabDegrades); ++i)
        if (bDegradeDescEgalValeur(m_tabDegrades[i], stDegrade)) return INDICE_DEGRADE + i;
    m_tabDegrades.push_back({stSansEtapesInutiles(stDegrade), sNom});
    m_tabDegradesAjoutes.push_back(m_tabDegrades.back());
    m_bCouleursAjoutees = true;
    // Read before RemplitCombo empties the combo. The number still holds afterwards, because the
    // new gradient went to the end. The new gradient itself isn't selected; its index is returned,
    // 10003 if it is the fourth.
    const int nChoisi = nGetIndiceCourant();
    RemplitCombo();
    SelectionneIndice(nChoisi);
    return INDICE_DEGRADE + static_cast<int>(m_tabDegrades.size()) - 1;
}

void COptionCouleurEx::AjouteCouleurAjoutee(COLORREF cl1, COLORREF cl2)
{
    for (const COLORREF cl : {cl1, cl2}) {
        if (bTransparente(cl) && !bOffre(OPTCOULEUR_TRANSPARENT)) return;
        if (cl == COULEUR_AUTOMATIQUE && !bOffre(OPTCOULEUR_AUTOMATIQUE)) return;
    }
    // nCherche is used directly, so a colour with its usual shade is kept as a pair instead of
    // being reduced to the single colour.
    if (nCherche(cl1, cl2) < 0) nAjouteEntree(cl1, cl2, CLE_SANSPALETTE);
}
