/*
 * Works out the size that a control would like, from its kind, its description and its texts as
 * measured in the dialog font. stTailleChamp asks stTailleDuGenre, which picks a rule for the
 * kind, and then settles where the caption goes. Measuring is costly, so sizes of unbroken texts
 * are kept in two maps, one for each font, that live on between calls.
 */
#include "platform/language/dialogs/control_sizes.h"

#include "platform/language/dialogs/dialog_control.h"
#include "platform/language/dialogs/field_looks.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <unordered_map>

using eTITRE = stTAILLECHAMP::eTITRE;

namespace {
// The BORDS_ values are what a field needs besides its text; they are added to a measured width
// before any limit is applied.
constexpr int LARGEUR_TEXTE = 170, LARGEUR_NOMBRE = 76, LARGEUR_COULEUR = 120, LARGEUR_BOUTON = 84;
constexpr int LARGEUR_LISTE = 200, LARGEUR_PARAGRAPHE = 380, LARGEUR_COMBO_MAXI = 300, LARGEUR_TABLE_MAXI = 560;
constexpr int HAUTEUR_MULTILIGNE = 72, HAUTEUR_GRANDE = 100;
constexpr int BORDS_COCHE = 26, BORDS_COMBO = 36, BORDS_BOUTON = 24, LARGEUR_ICONE = 20, ECART_OPTIONS = 10;

// A weight of 0 keeps that of the system's message font.
HFONT hCreePolice(int nPoids)
{
    NONCLIENTMETRICSW st{};
    // The system reads cbSize to know which form of the structure it is given, so it is set before
    // the call.
    st.cbSize = sizeof st;
    SystemParametersInfoW(SPI_GETNONCLIENTMETRICS, sizeof st, &st, 0);
    if (nPoids) st.lfMessageFont.lfWeight = nPoids;
    return CreateFontIndirectW(&st.lfMessageFont);
}

SIZE tailleMesuree(const std::u16string& s, int nLargeur, HFONT hPolice)
{
    const HDC hDC = GetDC(nullptr);
    const HGDIOBJ hAvant = SelectObject(hDC, hPolice);
    RECT rc{0, 0, nLargeur, 0};
    // DT_CALCRECT only computes the rectangle and draws nothing. DT_NOPREFIX makes an & count as a
    // character. With a width of 0 there is no word break, so only line breaks in the text itself
    // start new lines.
    DrawTextW(hDC, s.c_str(), static_cast<int>(s.size()), &rc,
              DT_CALCRECT | DT_NOPREFIX | (nLargeur ? DT_WORDBREAK : 0));
    // The former font goes back in before the context is released, as a shared context mustn't
    // keep ours selected.
    SelectObject(hDC, hAvant);
    ReleaseDC(nullptr, hDC);
    return rc.GetTaille();
}

// The same captions are measured at every layout.
SIZE tailleRetenue(std::unordered_map<std::u16string, SIZE>& tab, const std::u16string& s, HFONT hPolice)
{
    constexpr std::size_t TEXTES = 8192;
    if (const auto it = tab.find(s); it != tab.end()) return it->second;
    // A full map is emptied as a whole, which bounds the memory; the captions in use are simply
    // measured again.
    if (tab.size() == TEXTES) tab.clear();
    return tab[s] = tailleMesuree(s, 0, hPolice);
}

int nLargeurVue(const std::u16string& s) { return tailleTexteDialogue(stLitLigne(s).sTexte).cx; }

int nLargeurIcone(const CChampDialogue& cl)
{
    return cl.stGetDescription().bMot(u"icon") || cl.pclGetPropriete(PROP_IMAGE) ? LARGEUR_ICONE : 0;
}

// A button with a sign or a picture alone is nearly square.
int nLargeurBouton(const CChampDialogue& cl)
{
    constexpr int PETIT = 28;
    const std::u16string sTexte = stLitLigne(cl.sTitre()).sTexte;
    const int nTexte = tailleTexteDialogue(sTexte).cx;
    // Up to three characters count as a sign, except for the short words OK, Oui and Non. A sign
    // 10 wide without an icon gives 10 + 14 = 24, raised to 28; a caption 70 wide gives 70 + 24 =
    // 94, while one of 50 gets the minimum of 84.
    if (sTexte.empty() || (sTexte.size() <= 3 && sTexte != u"OK" && sTexte != u"Oui" && sTexte != u"Non"))
        return std::max(PETIT, nTexte + 14 + (sTexte.empty() ? 0 : nLargeurIcone(cl)));
    return std::max(LARGEUR_BOUTON, nTexte + BORDS_BOUTON + nLargeurIcone(cl));
}

int nLargeurCombo(CChampDialogue& cl)
{
    constexpr int LIGNES_MESUREES = 12;
    // Starts from the plain text width less the borders, so that a combo without rows comes out at
    // 170. A widest row of 200 gives 236, one of 290 is cut from 326 to 300. Only the first twelve
    // rows are measured, which keeps long lists cheap.
    int nLargeur = LARGEUR_TEXTE - BORDS_COMBO;
    const CMagasinLignes* pclLignes = cl.pclGetLignes();
    for (int i = 1; pclLignes && i <= std::min(pclLignes->nNombre(), LIGNES_MESUREES); ++i)
        nLargeur = std::max(nLargeur, nLargeurVue(pclLignes->pstLigne(i)->sTexte()));
    return std::min(nLargeur + BORDS_COMBO, LARGEUR_COMBO_MAXI);
}

int nLargeurTable(const CChampDialogue& cl)
{
    constexpr int COLONNE = 100, BORDS = 24;
    int nLargeur = BORDS;
    for (const CChampDialogue* pcl : cl.tabGetFils())
        if (pcl->bVisible()) nLargeur += pcl->nGetPropriete(PROP_LARGEURVIVANTE, COLONNE);
    // Lists and trees come here too: without visible columns the 24 of the borders are raised to
    // 200. Two columns of 100 give 224, six give 624, cut to 560.
    return std::clamp(nLargeur, LARGEUR_LISTE, LARGEUR_TABLE_MAXI);
}

stTAILLECHAMP stTailleOptions(CChampDialogue& cl)
{
    // A lone check box has its label beside the box, so it needs no caption of its own.
    if (!bAPlusieursOptions(cl))
        return {eTITRE::Aucun,
                {nLargeurVue(sTexteDe(cl.clLit(PROP_LIBELLE, 0))) + BORDS_COCHE + nLargeurIcone(cl),
                 cl.stGetGenre().nHauteur}};
    SIZE taille{0, 0};
    // Hidden options have empty rectangles, which can't enlarge the maximum.
    for (const RECT& rc : tabPlaceOptions(cl)) taille = {std::max(taille.cx, rc.right), std::max(taille.cy, rc.bottom)};
    return {eTITRE::Devant, taille};
}

stTAILLECHAMP stTailleDuGenre(CChampDialogue& cl)
{
    const stGENRECHAMP& stGenre = cl.stGetGenre();
    const stDESCCHAMP& stDesc = cl.stGetDescription();
    const int nHauteur = stGenre.nHauteur;
    // The order of these tests matters. A colour is shown by a button field too, but bEstBouton
    // refuses it because its caption stands in front; it must then be caught before the switch,
    // whose default would make it wider and let it stretch.
    if (bEstBouton(cl)) return {eTITRE::Aucun, {nLargeurBouton(cl), nHauteur}};
    if (stGenre.eValeur == eVALEURCHAMP::Couleur) return {eTITRE::Devant, {LARGEUR_COULEUR, nHauteur}};
    if (stGenre.eChamp == enCHAMP::Saisie && (uOptionsVoulues(cl) & CHAMP_MULTILIGNE))
        return {eTITRE::Devant, {LARGEUR_LISTE, HAUTEUR_MULTILIGNE}, true, true};
    switch (stGenre.eChamp) {
    case enCHAMP::Case:
    case enCHAMP::Radio:
        return stTailleOptions(cl);
    case enCHAMP::Combo:
        return {eTITRE::Devant, {nLargeurCombo(cl), nHauteur}, true};
    case enCHAMP::Compteur:
        return {eTITRE::Devant, {LARGEUR_NOMBRE, nHauteur}};
    case enCHAMP::Saisie:
        return {eTITRE::Devant, {stDesc.bNombre ? LARGEUR_NOMBRE : LARGEUR_TEXTE, nHauteur}, !stDesc.bNombre};
    case enCHAMP::Liste:
    case enCHAMP::Table:
    case enCHAMP::Arbre:
        return {eTITRE::Dessus, {nLargeurTable(cl), nHauteur}, true, true};
    case enCHAMP::Groupe: // an internal window before one is loaded
        return {eTITRE::Aucun, {0, 0}, true};
    case enCHAMP::Libelle:
        if (!stGenre.bTitreDevant) {
            const std::u16string sTexte = sTexteLibelle(cl);
            // A text 400 wide needs 402, more than 380: it gets 380, may stretch, and its height
            // is left to follow from the final width. An empty label without an icon has height 0
            // and so takes up no line.
            const int nLargeur = tailleTexteDialogue(sTexte).cx + nLargeurIcone(cl) + 2;
            const SIZE taille{std::min(nLargeur, LARGEUR_PARAGRAPHE),
                              sTexte.empty() && !nLargeurIcone(cl) ? 0 : nHauteur};
            return {eTITRE::Aucun, taille, nLargeur > LARGEUR_PARAGRAPHE, false, true};
        }
        [[fallthrough]];
    default:
        // A vertical slider turns its measures round: 24 wide and 100 high.
        if ((stDesc.uOptions & CHAMP_VERTICAL) && stGenre.eValeur == eVALEURCHAMP::Nombre)
            return {eTITRE::Dessus, {nHauteur, HAUTEUR_GRANDE}, false, true};
        // Of the kinds that get here, a surface with its 160 may grow in height, an image with 48
        // may not.
        const bool bGrand = nHauteur >= HAUTEUR_GRANDE;
        return {stGenre.bTitreDevant ? eTITRE::Devant : eTITRE::Dessus, {LARGEUR_TEXTE, nHauteur}, true, bGrand};
    }
}
} // namespace

HFONT hPoliceDialogue()
{
    // Created at the first call and shared from then on, so callers mustn't delete it. The kept
    // sizes rely on it never changing.
    static const HFONT s_hPolice = hCreePolice(0);
    return s_hPolice;
}

HFONT hPoliceTitreDialogue()
{
    static const HFONT s_hPolice = hCreePolice(FW_BOLD);
    return s_hPolice;
}

SIZE tailleTexteDialogue(const std::u16string& s, int nLargeur)
{
    static std::unordered_map<std::u16string, SIZE> s_tab;
    const SIZE taille = tailleRetenue(s_tab, s, hPoliceDialogue());
    // The map holds only unbroken sizes. A text is measured anew, with line breaks, just when it
    // is wider than the width asked for.
    return nLargeur <= 0 || taille.cx <= nLargeur ? taille : tailleMesuree(s, nLargeur, hPoliceDialogue());
}

int nLargeurTitreDialogue(const std::u16string& s)
{
    // A map of its own, because the key is the text alone and the bold font gives other widths.
    static std::unordered_map<std::u16string, SIZE> s_tab;
    return tailleRetenue(s_tab, s, hPoliceTitreDialogue()).cx;
}

bool bEstBouton(const CChampDialogue& cl)
{
    return cl.stGetGenre().eChamp == enCHAMP::Bouton && !cl.stGetGenre().bTitreDevant;
}

bool bAPlusieursOptions(CChampDialogue& cl)
{
    const enCHAMP e = cl.stGetGenre().eChamp;
    // A check box without options counts as several as well; it then has no places and a size of
    // zero.
    return e == enCHAMP::Radio || (e == enCHAMP::Case && cl.clGetLignes().nNombre() != 1);
}

std::u16string sTexteLibelle(CChampDialogue& cl) { return stLitLigne(sTexteDe(cl.clLit(VALEUR_CHAMP, 0))).sTexte; }

std::vector<RECT> tabPlaceOptions(CChampDialogue& cl)
{
    const int nNombre = cl.clGetLignes().nNombre(), nHauteur = cl.stGetGenre().nHauteur;
    const bool bHorizontal = cl.stGetDescription().uPlace & PLACE_HORIZONTAL;
    // At least one column, even for no options, since the remainders below divide by this number.
    const int nColonnes = std::max(1, bHorizontal ? nNombre : cl.stGetDescription().nGetMot(u"columns", 1));
    std::vector<int> tabVues, tabLargeurs(nColonnes);
    for (int i = 1; i <= nNombre; ++i) {
        if (!nEntierDe(cl.clLit(PROP_VISIBLE, i))) continue;
        // Hidden options take no cell: the column follows from the number of visible ones so far,
        // and each column is as wide as its widest label.
        int& nLargeur = tabLargeurs[tabVues.size() % nColonnes];
        nLargeur = std::max(nLargeur, nLargeurVue(sTexteDe(cl.clLit(PROP_LIBELLE, i))) + BORDS_COCHE);
        tabVues.push_back(i);
    }
    std::vector<RECT> tab(nNombre);
    for (int i = 0, x = 0; i < std::ssize(tabVues); ++i) {
        if (i % nColonnes == 0) x = 0;
        const int y = i / nColonnes * nHauteur, nLargeur = tabLargeurs[i % nColonnes];
        // Places are stored by option, not by cell. With columns=2, option 2 of 3 hidden, widths
        // 60 and 80 and height 20, option 3 lands in the second cell at {70, 0, 150, 20}, and
        // option 2 keeps an empty rectangle.
        tab[tabVues[i] - 1] = {x, y, x + nLargeur, y + nHauteur};
        x += nLargeur + ECART_OPTIONS;
    }
    return tab;
}

stTAILLECHAMP stTailleChamp(CChampDialogue& cl)
{
    stTAILLECHAMP st = stTailleDuGenre(cl);
    // Without a caption there is nothing to place, so this comes before the move from front to
    // top.
    if (cl.sTitre().empty()) st.eTitre = eTITRE::Aucun;
    if (st.eTitre == eTITRE::Devant && (cl.stGetDescription().uPlace & PLACE_LARGE)) st.eTitre = eTITRE::Dessus;
    return st;
}
