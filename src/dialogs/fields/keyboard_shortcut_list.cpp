/*
 * Translates shortcuts between their number, their text and the controls of a dialog, using a key
 * table that is read from the data file on first use and then shared. The filling methods put the
 * number of a shortcut into each row as its value; nLitRaccourci takes it from the selected row
 * and adds the boxes that are ticked. Names come from sTexteRaccourci throughout, and
 * nRaccourciDeTexte recognises a text by comparing it with those same names.
 */
#include "dialogs/fields/keyboard_shortcut_list.h"

#include "base/files/data_table.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"

#include <algorithm>

namespace {
using C = CListeRaccourciClavier;
// Its boxes are numbered from 1, in the order of s_tabModificateurs; changing that order shifts
// the meaning of the boxes and the order in which texts are read.
constexpr const char16_t* MODIFICATEURS = u"TOUCHEAVEC";

// In the order of the boxes, and of their names in a shortcut.
constexpr struct
{
    int nBit;
    const char16_t* pszNom;
} s_tabModificateurs[] = {{RACCOURCI_CTRL, u"Ctrl+"}, {RACCOURCI_ALT, u"Alt+"}, {RACCOURCI_SHIFT, u"Shift+"}};

struct stTOUCHE
{
    int nCode;
    std::u16string sNom, sNomMobile;
    bool bPave;
    std::vector<int> tabImagesMobile;

    // No key, and the letter of the caption: neither can be combined with modifiers.
    bool bSpeciale() const { return nCode == 0 || nCode == RACCOURCI_LIBELLE; }
    const std::u16string& sGetNom(int nOptions) const
    {
        // A key without a name for devices falls back on its ordinary one.
        return (nOptions & C::MOBILE) && !sNomMobile.empty() ? sNomMobile : sNom;
    }
};

const std::vector<stTOUCHE>& tabGetTouches()
{
    static const auto s_tab = [] {
        const CTableDonnees clTable("touches.tsv");
        std::vector<stTOUCHE> tab;
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            tab.push_back({clTable.nGet(i, "code"), sLarge(clTable.sGet(i, "nom")), sLarge(clTable.sGet(i, "mobile")),
                           clTable.nGet(i, "pave") != 0, clTable.tabGetNombres(i, "images")});
        return tab;
    }();
    return s_tab;
}

std::vector<stTOUCHE> tabTouchesOffertes(int nOptions)
{
    constexpr int POINT_DU_PAVE = 0x6E;
    std::vector<stTOUCHE> tab;
    for (const stTOUCHE& st : tabGetTouches()) {
        // Ends the whole list, not just this key: the order of the rows in the data file decides
        // what is left out.
        if (st.nCode == POINT_DU_PAVE && !(nOptions & C::TOUTES_TOUCHES)) break;
        if (!st.sGetNom(nOptions).empty() && !(st.nCode == RACCOURCI_LIBELLE && (nOptions & C::SANS_LIBELLE)))
            tab.push_back(st);
    }
    return tab;
}
} // namespace

CXYString CListeRaccourciClavier::sTexteRaccourci(int nRaccourci, bool bSpeciaux, int nOptions)
{
    const auto& tab = tabGetTouches();
    const auto it = std::ranges::find(tab, nRaccourci & RACCOURCI_TOUCHE, &stTOUCHE::nCode);
    // Only the low half is looked up, so 0x30000074 is searched as 0x74, and its two upper bits
    // then give "Ctrl+" and "Shift+".
    if (it == tab.end() || it->sGetNom(nOptions).empty() || (it->bSpeciale() && !bSpeciaux)) return {};
    std::u16string s;
    for (const auto& st : s_tabModificateurs)
        if ((nRaccourci & st.nBit) && !it->bSpeciale()) s += st.pszNom;
    return (s + it->sGetNom(nOptions) + (it->bPave ? u" (NUM)" : u"")).c_str();
}

std::optional<int> CListeRaccourciClavier::nRaccourciDeTexte(std::u16string sTexte)
{
    int nAvec = 0;
    // Each modifier is tried once, at the front of what remains, so they must come in the order
    // Ctrl, Alt, Shift. "Shift+Ctrl+F5" loses only "Shift+", and "Ctrl+F5" then matches no key.
    for (const auto& st : s_tabModificateurs)
        if (bCommenceParSansCasse(st.pszNom, sTexte.c_str())) {
            nAvec |= st.nBit;
            sTexte.erase(0, std::u16string_view(st.pszNom).size());
        }
    // An empty remainder stands for the first key of the table, which must therefore have at least
    // one row.
    const CXYString sTouche(sTexte.empty() ? tabGetTouches().front().sNom.c_str() : sTexte.c_str());
    // The names compared are those without MOBILE, and a key of the keypad needs its " (NUM)".
    for (const stTOUCHE& st : tabGetTouches())
        if (sTouche.bEgalSouple(sTexteRaccourci(st.nCode, true, 0)) && !(st.bSpeciale() && nAvec))
            return st.nCode | nAvec;
    return {};
}

void CListeRaccourciClavier::RemplitListeTouches() const
{
    constexpr int S = RACCOURCI_SHIFT, T = RACCOURCI_CTRL, A = RACCOURCI_ALT;
    const int nPermis =
        (m_nOptions & AVEC_SHIFT ? S : 0) | (m_nOptions & AVEC_CTRL ? T : 0) | (m_nOptions & AVEC_ALT ? A : 0);
    nListeVide(m_sListe);
    // One block of rows for each combination, and a block is skipped if it needs a modifier that
    // isn't permitted. With AVEC_SHIFT and AVEC_CTRL alone, the blocks for 0, S, T and T | S
    // remain.
    for (const int nAvec : {0, S, T, A, A | S, T | S, T | A, T | A | S}) {
        // Combinations belong to a keyboard, so they use its key names even in a list for devices.
        const int nOptions = nAvec ? m_nOptions & ~MOBILE : m_nOptions;
        if (nAvec & ~nPermis) continue;
        for (const stTOUCHE& st : tabTouchesOffertes(nOptions))
            if (!nAvec || !st.bSpeciale())
                AjouteElementListeValeur(m_sListe, sTexteRaccourci(st.nCode | nAvec, true, nOptions), st.nCode | nAvec);
    }
}

// A row shows one picture, in front of its name.
void CListeRaccourciClavier::RemplitListeTouchesIcones() const
{
    constexpr int IMAGE_PAVE = 2;
    nListeVide(m_sListe);
    for (const stTOUCHE& st : tabTouchesOffertes(m_nOptions)) {
        // The picture of a device's button goes before that of the keypad; other keys have none.
        const bool bBouton = (m_nOptions & MOBILE) && !st.tabImagesMobile.empty();
        const CXYString sImage = bBouton || st.bPave
                                     ? sImageElement(m_nImages, bBouton ? st.tabImagesMobile.front() : IMAGE_PAVE)
                                     : CXYString();
        nListeAjoute(m_sListe,
                     sElementListe(sImage, sTexteRaccourci(st.nCode, true, m_nOptions), sValeurCachee(st.nCode)));
    }
}

void CListeRaccourciClavier::AfficheRaccourci(int nRaccourci) const
{
    // Must be tested first: -1 has all bits set and would tick every box.
    if (nRaccourci == -1) {
        nListeDeselectionne(m_sListe);
        return;
    }
    int nCase = 0;
    for (const auto& st : s_tabModificateurs)
        EcritValeurChampIndEntier(MODIFICATEURS, ++nCase, (nRaccourci & st.nBit) != 0);
    // The row is sought by the key alone, as the boxes show the modifiers. An unknown key selects
    // the first row.
    nListeSelectionne(m_sListe, std::max(nListeCherche(m_sListe, nRaccourci & RACCOURCI_TOUCHE), 1));
}

int CListeRaccourciClavier::nLitRaccourci() const
{
    int nLigne;
    const CXYString sCode = sListeSelectionEtIndice(m_sListe, nLigne);
    if (nLigne < 1) return -1;
    int nRaccourci = CAny(sCode.sGetChaine()).nVersEntier(), nCase = 0;
    if (nRaccourci == 0 || nRaccourci == RACCOURCI_LIBELLE) return nRaccourci; // no modifiers: the boxes are greyed
    for (const auto& st : s_tabModificateurs)
        if (nLitValeurChampInd(MODIFICATEURS, ++nCase) == 1) nRaccourci |= st.nBit;
    return nRaccourci;
}
