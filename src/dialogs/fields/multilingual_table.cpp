/*
 * Keeps one text per language in memory and carries it to and from a table control whose rows
 * depend on the layout: one row per language, a label row above a text row, or a label row above a
 * row for each line. RemplitTable builds the rows, AfficheTable reuses them when their number
 * still fits, and LitTable reads edits back. The translation code works on lists of texts, so the
 * dialog reads the table first, translates, then shows the result. Keyboard switching shares two
 * file-level variables between activation and restoration, which have to come in that order.
 */
#include "dialogs/fields/multilingual_table.h"

#include "base/host/host_services.h"
#include "base/text/language_text_array.h"
#include "base/text/multilingual_string_lists.h"
#include "dialogs/fields/host_inputs.h"
#include "dialogs/fields/typing_language.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/tools/translation_tool.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/core.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <optional>

CXYString sTexteSimple(const char16_t* pszTexteOuChamp) { return sAppelleTexteKSE(1, 180, 0, pszTexteOuChamp); }

namespace {
constexpr UINT TEXTE_SANS_OUTIL = 6756, TEXTE_ECHEC_TRADUCTION = 23106;

// In COLMARQUES: the label row of a plain text, of a rich text, and a line of either.
constexpr const char16_t *MARQUE_SIMPLE = u"", *MARQUE_RICHE = u" ", *MARQUE_LIGNE = u"  ";
// A row can hold line breaks of its own. In the joined text these are \v, while \r\n separates
// rows, so the two kinds survive a trip through the table.
constexpr const char16_t *DEBUT_RICHE = u"{\\rtf1", *FIN_LIGNE = u"\r\n", *SAUT_DANS_LIGNE = u"\v";

std::optional<int> g_nChangeClavier; // the option, read once for each filling
// The setting to put back when the user leaves a text cell; -1 while nothing is saved.
int g_nNationSauvee = -1;

CXYString sColChaine(const char16_t* pszTable) { return sChaineFormatee(u"%s.COLCHAINE", pszTable); }
CXYString sColMarques(const char16_t* pszTable) { return sChaineFormatee(u"%s.COLMARQUES", pszTable); }
int nNbLignes(const char16_t* pszTable) { return nLitPropEntierChamp(pszTable, PROP_NOMBRE); }

std::unique_ptr<IOutilTraductionHote> pGetOutilTraduction()
{
    // A new tool is made at each call, and it can be null, which the callers test before using it.
    return pCreeServiceApplicationHote<IOutilTraductionHote>(FABRIQUE_OUTILTRADUCTION);
}

CXYString sNomLangue(int nLangue)
{
    CTString clNom;
    ConstruitLibelleParentheses(clNom, nLangue, nullptr, NOMLANGUE_COMPLET);
    return clNom.pszGetChaine();
}

bool bTexteRiche(const char16_t* pszTexte)
{
    // Looks at the start of the text alone; plain text with rich marks further on counts as plain.
    const CTString clTexte(pszTexte);
    return clTexte.bCommencePar(DEBUT_RICHE) || clTexte.bCommencePar(u"{\\rtf{");
}

// What the rows of a text hold: each of the rich texts that it is made of, else each of its lines.
std::vector<CXYString> tabLignesDuTexte(const CXYString& sTexte)
{
    std::vector<CXYString> tab;
    if (bTexteRiche(sTexte)) {
        // The search starts one character past the current head, or it would find that same head
        // again. With heads at 0 and 40 the pieces are 0 to 39 and 40 to the end; the -1 of the
        // failed search then ends the loop.
        for (int nDebut = 0; nDebut >= 0;) {
            const int nFin = sTexte.nCherche(DEBUT_RICHE, nDebut + 1);
            tab.push_back(sTexte.Milieu(nDebut, nFin < 0 ? -1 : nFin - nDebut));
            nDebut = nFin;
        }
        return tab;
    }
    // Yields at least one line: an empty text gives one empty line, and "a\r\n" gives "a" and an
    // empty one. A language therefore has a row to type in even without a text.
    for (int nDebut = 0;;) {
        const int nFin = sTexte.nCherche(FIN_LIGNE, nDebut);
        tab.push_back(sTexte.Milieu(nDebut, nFin < 0 ? -1 : nFin - nDebut));
        tab.back().Remplace(SAUT_DANS_LIGNE, FIN_LIGNE);
        if (nFin < 0) return tab;
        // Skips the two characters of FIN_LIGNE.
        nDebut = nFin + 2;
    }
}

// The label rows of a table with marks, then the row after its last one.
std::vector<int> tabLignesLibelles(const char16_t* pszTable)
{
    // Label marks are zero or one character long and line marks two, so the length tells them
    // apart. A first language with two lines and a second with one give rows 1 to 5 and the result
    // {1, 4, 6}.
    std::vector<int> tab;
    const int nLignes = nNbLignes(pszTable);
    for (int i = 1; i <= nLignes; ++i)
        if (sLitValeurChampInd(sColMarques(pszTable), i).nGetLongueur() < 2) tab.push_back(i);
    // This closing entry lets the lines of the last language be bounded like those of the others;
    // callers subtract it when they count languages.
    tab.push_back(nLignes + 1);
    return tab;
}

CXYString sLitLigneSimple(const CXYString& sColonne, int nLigne)
{
    constexpr const char16_t* CONVERTISSEUR = u"RTFChamp";
    CXYString sLigne = sLitValeurChampInd(sColonne, nLigne);
    // With the converter control in the dialog, the rich text goes through it, and sTexteSimple
    // gets the name of that control instead of the text.
    if (bTexteRiche(sLigne) && bChampExiste(CONVERTISSEUR)) {
        // The character set of the cell is handed over before the text, so that it is in place
        // when the converter receives it.
        EcritPropChamp(CONVERTISSEUR, PROP_JEUCARACTERES, nLitPropEntierChampInd(sColonne, nLigne, PROP_JEUCARACTERES));
        EcritValeurChamp(CONVERTISSEUR, sLigne);
        sLigne = sTexteSimple(CONVERTISSEUR);
    } else if (bTexteRiche(sLigne)) { // a plain line could be taken for the name of a control
        sLigne = sTexteSimple(sLigne);
    }
    // Breaks inside the row become \v here, because the caller joins rows with \r\n and they would
    // otherwise come back as additional rows.
    sLigne.Remplace(FIN_LIGNE, SAUT_DANS_LIGNE);
    return sLigne;
}

CXYString sLitLignesMultiples(const char16_t* pszTable, int nIndice)
{
    const std::vector<int> tabLibelles = tabLignesLibelles(pszTable);
    // The last entry is the row after the table, not a label. With {1, 4, 6} the indexes 0 and 1
    // are valid, and 2 gives an empty text.
    if (nIndice + 1 >= std::ssize(tabLibelles)) return {};
    const int nLibelle = tabLibelles[nIndice];
    // The mark on the label row decides how the rows are joined, even if the user has since
    // changed what the cells contain.
    const bool bRiche = !sLitValeurChampInd(sColMarques(pszTable), nLibelle).bEstVide();
    const CXYString sColonne = sColChaine(pszTable);
    CXYString sTexte;
    for (int i = nLibelle + 1; i < tabLibelles[nIndice + 1]; ++i) {
        // Rich texts are put end to end, since tabLignesDuTexte finds them again by their heads.
        // Plain lines get a separator before every line but the first.
        if (!bRiche && i > nLibelle + 1) sTexte.nAjoute(FIN_LIGNE);
        sTexte += bRiche ? sLitValeurChampInd(sColonne, i) : sLitLigneSimple(sColonne, i);
    }
    return sTexte;
}

int nAjouteLigneTable(const char16_t* pszTable, std::initializer_list<CXYString> tabColonnes)
{
    return nTableAjouteLigne(pszTable, std::span(tabColonnes.begin(), tabColonnes.size()));
}

void FixeJeuCaracteres(const char16_t* pszTable, int nLigne, int nLangue)
{
    EcritPropChampInd(sColChaine(pszTable), nLigne, PROP_JEUCARACTERES, nJeuCaracteresLangueHote(nLangue));
}
} // namespace

// ---- CTableMulti ---------------------------------------------------------------------------------------------------

CTableMulti::CTableMulti(const CListeLangue* pclLangues, int nImagesDrapeaux, eDISPOSITION eDisposition)
    : m_pListeLangues(pclLangues), m_nImagesDrapeaux(nImagesDrapeaux), m_nDisposition(eDisposition)
{
    // Starts with an empty text per language, in the order of the list. The list is borrowed: it
    // must outlive this object and keep its order, because labels and texts are matched by index.
    // A null list gives no texts.
    for (int i = 0; pclLangues && i < pclLangues->nGetNb(); ++i)
        m_tabTextes.push_back(std::make_unique<CTStringML>((*pclLangues)[i].nLangue));
}

CTableMulti::~CTableMulti()
{
    // Without a table name, just the keyboard layout is put back and no control is touched.
    if (m_bRestaureClavier) RestaureClavierLangue(nullptr, m_hClavierObjet);
}

CTStringML* CTableMulti::pGetTexteML(int nLangue) const
{
    for (const auto& pcl : m_tabTextes)
        if (pcl->m_nLangue == nLangue) return pcl.get();
    return nullptr;
}

const char16_t* CTableMulti::pszGetTexte(int nLangue) const
{
    const CTStringML* pcl = pGetTexteML(nLangue);
    // The pointer leads into the stored text, so it holds until that text is changed or
    // DepuisListe replaces the texts.
    return pcl ? pcl->m_clTexte.pszGetChaine() : u"";
}

void CTableMulti::FixeTexte(int nLangue, const char16_t* pszTexte)
{
    // A language that isn't held is ignored; no text is added for it.
    if (CTStringML* pcl = pGetTexteML(nLangue)) pcl->m_clTexte = pszTexte;
}

void CTableMulti::VersListe(CTStringPL& clListe) const
{
    // Read before the texts are written and set again afterwards, so the list keeps its current
    // language. A list that had none (0) gets the first language of the table, if there is one.
    const int nCourante = clListe.nGetLangueCourante();
    for (const auto& pcl : m_tabTextes) clListe.ModifieTexteLangue(pcl->m_clTexte, pcl->m_nLangue);
    clListe.FixeLangueCourante(nCourante || m_tabTextes.empty() ? nCourante : m_tabTextes.front()->m_nLangue);
}

void CTableMulti::DepuisListe(const CTStringPL& clListe)
{
    // Discards the texts held so far, and with them the pointers given out by pGetTexteML and
    // pszGetTexte.
    m_tabTextes.clear();
    m_pListeLanguesPropre = std::make_unique<CListeLangue>();
    // From here on the labels come from the object's own list, and the one borrowed at
    // construction is no longer consulted.
    m_pListeLangues = m_pListeLanguesPropre.get();
    for (int i = 0; i < clListe.nGetNb(); ++i) {
        const CTStringML& clElement = clListe.clGetElement(i);
        // A text is added when the index answered for its language is the next free one. With two
        // texts held that is index 2; a language found at 0 or 1 adds nothing, so position i stays
        // the same language in both lists.
        if (m_pListeLanguesPropre->nAjouteLangue(clElement.m_nLangue) == nNombre())
            m_tabTextes.push_back(std::make_unique<CTStringML>(clElement.m_clTexte, clElement.m_nLangue));
    }
}

bool CTableMulti::bTableMultiligne(const char16_t* pszTable) const
{
    // The second live column is the one with the marks; without it a text keeps to a single row.
    return m_nDisposition != COLONNE_LANGUE && nLitPropEntierChamp(pszTable, PROP_NBCOLONNEVIVANT) >= 2;
}

int CTableMulti::nGetNbLanguesTable(const char16_t* pszTable) const
{
    // One less, for the closing entry that follows the last label row.
    if (bTableMultiligne(pszTable)) return static_cast<int>(tabLignesLibelles(pszTable).size()) - 1;
    // With labels above the texts a language takes two rows, so 6 rows are 3 languages.
    return m_nDisposition == COLONNE_LANGUE ? nNbLignes(pszTable) : nNbLignes(pszTable) / 2;
}

CXYString CTableMulti::sTexteDefaut() const
{
    return m_nIdTexteDefaut ? sTexteRessource(m_nIdTexteDefaut) : CXYString();
}

CXYString CTableMulti::sTexteAffiche(int nIndice) const
{
    const CTString& clTexte = m_tabTextes[nIndice]->m_clTexte;
    // The default text stands in for the first language alone. It is for display, and LitTexte
    // turns it back into an empty text.
    return nIndice == 0 && clTexte.bEstVide() ? sTexteDefaut() : CXYString(clTexte);
}

CXYString CTableMulti::sLibelle(int nIndice, int nLargeur) const
{
    constexpr int LARGEUR_LIBELLE = 130, IMAGES_OUTILS = 61, IMAGE_TRADUCTION = 1;
    const stINFOLANGUE& st = (*m_pListeLangues)[nIndice];
    // Half of the width beyond 130, and never negative: a column of 400 gives 135, one of 100
    // gives 0.
    CXYString s = sChaineFormatee(u"\033CGV(\036\033X%d", std::max(0, (nLargeur - LARGEUR_LIBELLE) / 2));
    if (m_nImagesDrapeaux != SANS_DRAPEAUX) s.nAjouteFormate(u"\033B%d[%d]   ", m_nImagesDrapeaux, st.nDrapeau);
    s.nAjouteFormate(u"%s (%d)\036)", sNomLangue(st.nLangue), st.nNation);
    const auto pclOutil = pGetOutilTraduction();
    // The icon is part of the label's text. A click on it is recognised later by its place at the
    // right edge, in nLigneIconeSousSouris.
    if (pclOutil && pclOutil->bInstantanee())
        s.nAjouteFormate(u"\033CDV(\036\033B%d[%d]\036)", IMAGES_OUTILS, IMAGE_TRADUCTION);
    return s;
}

// Label rows look as the first row does, and text rows as the second.
void CTableMulti::AjouteLignesMultiples(const char16_t* pszTable, int nIndice, const CXYString& sLibelleLangue) const
{
    // Adds a row and gives it the character set of the language, then the background of its model
    // row.
    const auto Ajoute = [&](const CXYString& sTexte, const char16_t* pszMarque, int nModele) {
        const int nLigne = nAjouteLigneTable(pszTable, {sTexte, pszMarque});
        FixeJeuCaracteres(pszTable, nLigne, m_tabTextes[nIndice]->m_nLangue);
        // The first label and the first line of the first language are the models themselves. This
        // relies on an emptied table filled in the order of the languages, so that rows 1 and 2
        // exist before others copy from them.
        if (nLigne == nModele) return;
        const int nFond = nLitPropEntierChampInd(sColChaine(pszTable), nModele, PROP_COULEURFOND);
        EcritPropChampInd(sColChaine(pszTable), nLigne, PROP_COULEURFOND, nFond);
        EcritPropChampInd(sColMarques(pszTable), nLigne, PROP_COULEURFOND, nFond);
    };
    const CXYString sTexte = sTexteAffiche(nIndice);
    // The mark is chosen from the text as shown, default text included, since sLitLignesMultiples
    // reads its way of joining from it.
    Ajoute(sLibelleLangue, bTexteRiche(sTexte) ? MARQUE_RICHE : MARQUE_SIMPLE, 1);
    for (const CXYString& sLigne : tabLignesDuTexte(sTexte)) Ajoute(sLigne, MARQUE_LIGNE, 2);
}

// The text of an only language fills the table.
void CTableMulti::AjusteHauteur(const char16_t* pszTable, int nLigne) const
{
    constexpr int LIBELLESPARTEXTE = 4; // least height of a text row, in label rows
    if (!nLitPropEntierChamp(sColChaine(pszTable), PROP_MULTILIGNE)) return;
    // Row 1 is a label row and serves as the unit of height.
    const int nLibelle = nLitPropEntierChampInd(pszTable, 1, PROP_HAUTEURVIVANTE);
    int nMinimum = LIBELLESPARTEXTE * nLibelle;
    RECT rc{};
    // Whole label heights that fit in the table, less one for the label itself. With a height of
    // 205 and labels of 20 this is (10 - 1) * 20 = 180. The test above for a positive height keeps
    // the division from failing.
    if (nNombre() == 1 && nLibelle > 0 && GetClientRect(pHandleChamp(pszTable), &rc))
        nMinimum = (rc.bottom / nLibelle - 1) * nLibelle;
    // A row is made taller where needed, never lower.
    if (nLitPropEntierChampInd(pszTable, nLigne, PROP_HAUTEURVIVANTE) < nMinimum)
        EcritPropChampInd(pszTable, nLigne, PROP_HAUTEURVIVANTE, nMinimum);
}

void CTableMulti::RemplitTable(const char16_t* pszTable)
{
    const bool bMultiligne = bTableMultiligne(pszTable), bColonne = m_nDisposition == COLONNE_LANGUE;
    // Makes the next activation of a keyboard read the option again.
    g_nChangeClavier.reset();
    EcritPropChamp(sColChaine(pszTable), PROP_PROPUNICODE, 1);
    // The width of the column that carries the labels, which sLibelle needs to place them.
    const int nLargeur = nLitPropEntierChamp(
        bColonne ? sChaineFormatee(u"%s.COLLANGUE", pszTable) : sColChaine(pszTable), PROP_LARGEURVIVANTE);
    nTableVide(pszTable);
    for (int i = 0; i < nNombre(); ++i) {
        if (bMultiligne) {
            // The character sets are set while these rows are added, so the common step at the end
            // of the loop is skipped.
            AjouteLignesMultiples(pszTable, i, sLibelle(i, nLargeur));
            continue;
        }
        if (bColonne) {
            nAjouteLigneTable(pszTable, {sLibelle(i, nLargeur), sTexteAffiche(i)});
        } else {
            nAjouteLigneTable(pszTable, {sLibelle(i, nLargeur)});
            AjusteHauteur(pszTable, nAjouteLigneTable(pszTable, {sTexteAffiche(i)}));
        }
        // The rows must already be there: the text of language i is at row i + 1 with a language
        // column, and at row 2 * i + 2 under labels.
        FixeJeuCaracteres(pszTable, nLigneTexte(i), m_tabTextes[i]->m_nLangue);
    }
    // The selection goes to the first row that holds a text, which is row 1 or 2 depending on the
    // layout. An empty table has no row to select.
    if (nNombre()) nTableSelectionne(pszTable, nLigneTexte(0));
}

// False when a language needs other rows than it has.
bool CTableMulti::bAfficheLignesMultiples(const char16_t* pszTable) const
{
    // The caller has checked that the table shows as many languages as are held, so entry i + 1
    // exists for each i below.
    const std::vector<int> tabLibelles = tabLignesLibelles(pszTable);
    for (int i = 0; i < nNombre(); ++i) {
        const CXYString sTexte = sTexteAffiche(i);
        const std::vector<CXYString> tabLignes = tabLignesDuTexte(sTexte);
        int nLigne = tabLibelles[i];
        // Labels at rows 1 and 4 leave 4 - 1 - 1 = 2 rows for lines. On a mismatch, earlier
        // languages may already be written, which does no harm as the caller then refills the
        // whole table.
        if (std::ssize(tabLignes) != tabLibelles[i + 1] - nLigne - 1) return false;
        // Written again because a text can have turned from plain to rich, or back, with the same
        // number of rows.
        EcritValeurChampInd(sColMarques(pszTable), nLigne, bTexteRiche(sTexte) ? MARQUE_RICHE : MARQUE_SIMPLE);
        for (const CXYString& sLigne : tabLignes) EcritValeurChampInd(sColChaine(pszTable), ++nLigne, sLigne);
    }
    return true;
}

void CTableMulti::AfficheTable(const char16_t* pszTable)
{
    // A different number of languages calls for other label rows, so everything is rebuilt.
    if (nGetNbLanguesTable(pszTable) != nNombre()) return RemplitTable(pszTable);
    if (!bTableMultiligne(pszTable)) {
        // Writing the text cells alone leaves the labels and row heights as they are.
        for (int i = 0; i < nNombre(); ++i) EcritValeurChampInd(sColChaine(pszTable), nLigneTexte(i), sTexteAffiche(i));
    } else if (!bAfficheLignesMultiples(pszTable)) {
        RemplitTable(pszTable);
    }
}

void CTableMulti::LitTexte(const char16_t* pszTable, int nIndice)
{
    const CXYString sTexte = bTableMultiligne(pszTable)
                                 ? sLitLignesMultiples(pszTable, nIndice)
                                 : sLitValeurChampInd(sColChaine(pszTable), nLigneTexte(nIndice));
    m_tabTextes[nIndice]->m_clTexte = nIndice == 0 && sTexte == sTexteDefaut() ? u"" : sTexte.sGetChaine();
}

void CTableMulti::LitTable(const char16_t* pszTable)
{
    for (int i = 0; i < nNombre(); ++i) LitTexte(pszTable, i);
}

const char16_t* CTableMulti::pszLitTexteLangue(const char16_t* pszTable, int nLangue)
{
    // An index in the list is also an index in m_tabTextes, as both keep the same order.
    const int nIndice = m_pListeLangues ? m_pListeLangues->nChercheLangue(nLangue) : -1;
    if (nIndice < 0) return nullptr;
    // Refreshes this one text from the table; the others keep what was read before.
    LitTexte(pszTable, nIndice);
    return m_tabTextes[nIndice]->m_clTexte;
}

// ---- Rows and keyboards --------------------------------------------------------------------------------------------

int nGetLangueLigneTable(const char16_t* pszTable, int nLigne, const CListeLangue& clLangues)
{
    if (nLigne < 1) return 0;
    // Assumes one row per language, until the row count shows otherwise.
    int nIndice = nLigne - 1;
    // No layout is passed in, so it is inferred: more rows than languages means that there are
    // label rows.
    if (nNbLignes(pszTable) > clLangues.nGetNb()) {
        // In pairs of label and text, text row 4 gives index 1, the second language. Row 1 gives
        // -1, which the final check turns into 0.
        nIndice = nLigne / 2 - 1;
        if (nLitPropEntierChamp(pszTable, PROP_NBCOLONNEVIVANT) >= 2) {
            const std::vector<int> tab = tabLignesLibelles(pszTable);
            // The first label row beyond nLigne belongs to the next language. With {1, 4, 6}, row
            // 5 stops at the 6, at index 2, and so gives index 1; a row past the end gives 2,
            // which the final check rejects.
            nIndice = static_cast<int>(std::upper_bound(tab.begin(), tab.end(), nLigne) - tab.begin()) - 1;
        }
    }
    return nIndice >= 0 && nIndice < clLangues.nGetNb() ? clLangues[nIndice].nLangue : 0;
}

int nGetLangueLigneCourante(const char16_t* pszTable, const CListeLangue& clLangues)
{
    return nGetLangueLigneTable(pszTable, nLitValeurChamp(pszTable), clLangues);
}

HKL hActiveClavierLangue(const char16_t* pszTable, const CListeLangue& clLangues)
{
    constexpr int CHANGE = 1, TOUTES_LANGUES = 2, JEU_ANSI = 0, JEU_DEFAUT = 1;
    // Kept for later calls until a table is filled again.
    if (!g_nChangeClavier) g_nChangeClavier = nLitOptionCommune(u"ChangeClavier", CHANGE);
    // Without the CHANGE bit the language counts as 0, and nothing is switched or saved.
    const int nLangue = *g_nChangeClavier & CHANGE ? nGetLangueLigneCourante(pszTable, clLangues) : 0;
    if (!nLangue) return nullptr;
    if (bChampExiste(sColChaine(pszTable))) {
        // Saved just once until it is restored; a second activation in between would otherwise
        // save the language of a cell as the setting to come back to.
        if (g_nNationSauvee < 0) g_nNationSauvee = nAppelleEntierKSE(1, 323, 1, 1);
        EcritPropChamp(sColChaine(pszTable), PROP_VERIFIEORTHOGRAPHE, 1);
        nAppelleKSE(1, 323, 0, 1, nNationLangue(nLangue));
    }
    const int nJeu = nJeuCaracteresLangueHote(nLangue);
    const bool bLatin = nJeu == JEU_ANSI || nJeu == JEU_DEFAUT;
    // With the option at 1, a language in one of the two Latin sets keeps the present keyboard and
    // gives null; at 3 its keyboard is activated too. The spelling property and the alphabet have
    // been set by then, so null doesn't mean that there is nothing to undo.
    return !bLatin || (*g_nChangeClavier & TOUTES_LANGUES) ? ActiveClavierLangue(nLangue) : nullptr;
}

void RestaureClavierLangue(const char16_t* pszTable, HKL hClavier)
{
    // Null means that the keyboard was left alone on entry, so there is no layout to return to.
    if (hClavier) ActivateKeyboardLayout(hClavier, 0);
    if (!pszTable || !bChampExiste(sColChaine(pszTable))) return;
    EcritPropChamp(sColChaine(pszTable), PROP_VERIFIEORTHOGRAPHE, 0);
    // Back to -1, so that the next entry into a cell saves afresh.
    nAppelleKSE(1, 323, 0, 1, std::exchange(g_nNationSauvee, -1));
}

// ---- Translation ---------------------------------------------------------------------------------------------------

namespace {
bool bTraduitVersUneLangue(IOutilTraductionHote& clOutil, CTStringPL& clListe)
{
    const int nSource = clOutil.nGetLangueSource(), nCible = clOutil.nGetLangueCible();
    // A language that the tool names must be in the list, as its text is read from there or
    // written there. 0 names none and passes this test.
    for (const int nLangue : {nSource, nCible})
        if (nLangue && clListe.nChercheLangue(nLangue) < 0) return false;
    const CWaitCursor clAttente;
    CXYString sTraduction;
    // An empty translation counts as a failure, so it doesn't wipe out the text that the target
    // has. Without a target the tool is still called, but the list stays as it is.
    if (!clOutil.bTraduit(clListe.sGetTexteLangue(nSource), sTraduction) || !nCible || sTraduction.bEstVide())
        return false;
    clListe.ModifieTexteLangue(sTraduction, nCible);
    return true;
}

bool bTraduitVersToutes(IOutilTraductionHote& clOutil, CTStringPL& clListe, HWND hParent)
{
    CXStringArrayLangue tabTextes, tabTraductions;
    for (int i = 0; i < clListe.nGetNb(); ++i)
        tabTextes.AjouteTexte(clListe.clGetElement(i).m_clTexte, clListe.clGetElement(i).m_nLangue);
    if (!clOutil.bTraduitTextes(tabTextes, clOutil.nGetLangueSource(), hParent, tabTraductions)) return false;
    int nLangue = 0;
    CXYString sTexte;
    // The loop ends at the first index that has no element. A language with an empty translation
    // keeps its present text.
    for (int i = 0; tabTraductions.bGetElement(i, nLangue, sTexte); ++i)
        if (!sTexte.bEstVide()) clListe.ModifieTexteLangue(sTexte, nLangue);
    return true;
}

// Among the other languages that have a text; 0 for none.
int nChoisitLangueSource(const FTEXTELANGUE& fTexte, const CListeLangue& clLangues, int nCible, int nDefaut)
{
    // Command numbers are the language plus this base, which leaves 0 for a menu closed without a
    // choice: language 9 becomes 40110 and comes back as 9.
    constexpr int COMMANDE_LANGUE = 40101;
    const HMENU hMenu = CreatePopupMenu();
    for (int i = 0; i < clLangues.nGetNb(); ++i) {
        const int nLangue = clLangues[i].nLangue;
        // A language can't be translated into itself, and one without a text has nothing to offer.
        if (nLangue == nCible || fTexte(nLangue).bEstVide()) continue;
        AppendMenuW(hMenu, MF_STRING | (nLangue == nDefaut ? MF_DEFAULT : 0), COMMANDE_LANGUE + nLangue,
                    sChaineFormatee(u"%s \t\t-> %s", sNomLangue(nLangue), sNomLangue(nCible)));
    }
    POINT pt{};
    GetCursorPos(&pt);
    // TPM_RETURNCMD makes the call wait and answer the chosen command instead of sending it to the
    // window. An empty menu isn't shown.
    const int nCommande = GetMenuItemCount(hMenu) > 0
                              ? TrackPopupMenu(hMenu, TPM_RETURNCMD, pt.x, pt.y, 0, hGetDernierePopupActive(), nullptr)
                              : 0;
    DestroyMenu(hMenu);
    return nCommande > COMMANDE_LANGUE ? nCommande - COMMANDE_LANGUE : 0;
}

// The label row whose icon the mouse is on; 0 for none.
int nLigneIconeSousSouris(const char16_t* pszTable)
{
    constexpr int LARGEUR_ICONE = 36;
    const int x = nAppelleEntierKSE(1, 136, 0), y = nAppelleEntierKSE(1, 137, 0);
    const int nLigne = nAppelleEntierKSE(1, 95, 0, pszTable, 1, x, y);
    // The icon takes the last 36 units of the table's width: in a table 400 wide it begins at 364.
    const bool bIcone = x >= nLitPropEntierChamp(pszTable, PROP_LARGEURVIVANTE) - LARGEUR_ICONE;
    // Odd rows are labels where label and text rows alternate.
    return nLigne > 0 && nLigne % 2 == 1 && bIcone ? nLigne : 0;
}
} // namespace

bool bTraduitListe(CTStringPL& clListe, HWND hParent)
{
    const auto pclOutil = pGetOutilTraduction();
    if (!pclOutil) return false;
    // The user gets a message when the tool is there but can't be used; when there is no tool at
    // all the answer is a silent false.
    if (!pclOutil->bDisponible()) {
        nMessageHote(hParent, TEXTE_SANS_OUTIL, MB_OK | MB_ICONINFORMATION);
        return false;
    }
    return pclOutil->bPlusieursCibles() ? bTraduitVersToutes(*pclOutil, clListe, hParent)
                                        : bTraduitVersUneLangue(*pclOutil, clListe);
}

bool bTraductionInstantanee()
{
    const auto pclOutil = pGetOutilTraduction();
    return pclOutil && pclOutil->bDisponible() && pclOutil->bInstantanee();
}

bool bTraduitInstantanement(const CListeLangue& clLangues, int nCible, const FTEXTELANGUE& fTexte, CXYString& sTexte)
{
    const auto pclOutil = bTraductionInstantanee() ? pGetOutilTraduction() : nullptr;
    // The tool's own source language is the menu's default entry. Closing the menu gives 0, and
    // the function ends without a message.
    const int nSource = pclOutil ? nChoisitLangueSource(fTexte, clLangues, nCible, pclOutil->nGetLangueSource()) : 0;
    if (!nSource) return false;
    const CWaitCursor clAttente;
    const CXYString sSource = fTexte(nSource);
    // The tool gets plain text: a rich source loses its marks first, so the translation comes back
    // without them.
    if (pclOutil->bTraduitVers(bTexteRiche(sSource) ? sTexteSimple(sSource) : sSource, nSource, sTexte, nCible))
        return true;
    CXYString sEchec;
    bFormateRessourceXY(TEXTE_ECHEC_TRADUCTION, sEchec, sNomLangue(nCible), pclOutil->sGetErreur());
    nMessageEphemere(sEchec, 0, 0);
    return false;
}

// ---- CTableMultiDialog ---------------------------------------------------------------------------------------------

CTableMultiDialog::~CTableMultiDialog()
{
    // Any state but 0 means that a cell was being entered or edited. The null table keeps the
    // controls out of it, as the dialog is going away.
    if (m_nEtatEntreeChaine) RestaureClavierLangue(nullptr, m_hClavierSauve);
}

CKXDialog::tACTIONS CTableMultiDialog::pGetTableActions()
{
    // Built once and shared by the dialogs of this class: the base's actions with these added.
    // Annule and Traduit are virtual, so a derived class's own version is called through these
    // pointers.
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {
                                   {u"ESC", &CTableMultiDialog::Annule},
                                   {u"ENTREECOLCHAINE", &CTableMultiDialog::OnEntreeColChaine},
                                   {u"SORTIECOLCHAINE", &CTableMultiDialog::OnSortieColChaine},
                                   {u"DerouleMenuTraductionInstantanee", &CTableMultiDialog::OnDerouleMenuTraduction},
                                   {u"TRAD", &CTableMultiDialog::Traduit},
                               });
    return s_cl;
}

void CTableMultiDialog::Annule()
{
    // Before the base cancels the dialog, because restoring still asks for the current control and
    // writes to its column.
    if (m_hClavierSauve) OnSortieColChaine();
    CKXDialogPilot::Annule();
}

// A list whose rows hold edits tells their names instead of its own.
CXYString CTableMultiDialog::sTableSaisie()
{
    const CXYString sChamp = sNomChampEnCours();
    return bChampExiste(sColChaine(sChamp)) ? sChamp : sGetNomTableMulti();
}

void CTableMultiDialog::OnEntreeColChaine()
{
    // The first notice, from the table, moves 0 to 1; the second, from the column, activates the
    // keyboard and moves 1 to 2. A further notice without an exit goes back to 0.
    if (m_nEtatEntreeChaine != 1) {
        m_nEtatEntreeChaine = m_nEtatEntreeChaine ? 0 : 1;
    } else if (const CListeLangue* pclLangues = pGetListeLangues()) {
        // The state stays at 1 when there is no list of languages, so a later notice tries again.
        m_hClavierSauve = hActiveClavierLangue(sTableSaisie(), *pclLangues);
        m_nEtatEntreeChaine = 2;
    }
}

void CTableMultiDialog::OnSortieColChaine()
{
    m_nEtatEntreeChaine = 0;
    // The saved keyboard is cleared as it is handed over, so a later exit or cancel won't activate
    // it a second time.
    RestaureClavierLangue(sTableSaisie(), std::exchange(m_hClavierSauve, nullptr));
}

void CTableMultiDialog::Traduit()
{
    const CXYString sTable = sGetNomTableMulti();
    if (sTable.bEstVide()) return;
    CTStringPL clListe;
    // Texts held by an input object are translated there rather than through the table's rows. An
    // indeterminate one is passed over, and the table itself is read.
    if (const auto pclSaisie = pChercheSaisieMultilangue(sTable); pclSaisie && !pclSaisie->bIndetermine()) {
        pclSaisie->GetTextes(clListe);
        if (bTraduitListe(clListe, pHandleFenetre())) pclSaisie->FixeTextes(clListe);
        return;
    }
    CTableMulti clTextes(pGetListeLangues(), nGetImagesDrapeaux(), CTableMulti::LIGNE_LANGUE);
    clTextes.LitTable(sTable);
    clTextes.VersListe(clListe);
    // Nothing has been written to the table yet, so a failure leaves it unchanged.
    if (!bTraduitListe(clListe, pHandleFenetre())) return;
    // Takes the languages from the list too; if their number has changed, AfficheTable rebuilds
    // the rows.
    clTextes.DepuisListe(clListe);
    clTextes.AfficheTable(sTable);
}

void CTableMultiDialog::OnDerouleMenuTraduction()
{
    if (const CListeLangue* pclLangues = pGetListeLangues())
        AfficheMenuTraduction(sGetNomTableMulti(), *pclLangues, nGetImagesDrapeaux());
}

void CTableMultiDialog::AfficheMenuTraduction(const char16_t* pszTable, const CListeLangue& clLangues,
                                              int nImagesDrapeaux)
{
    // The name may be empty but not null, as its first character is read.
    const int nLigne = *pszTable && bTraductionInstantanee() ? nLigneIconeSousSouris(pszTable) : 0;
    if (!nLigne) return;
    // The icon is on the label row and the text is one row below: label row 3 leads to row 4, the
    // second language.
    const int nCible = nGetLangueLigneTable(pszTable, nLigne + 1, clLangues);
    CTableMulti clTextes(&clLangues, nImagesDrapeaux, CTableMulti::LIGNE_LANGUE);
    // The whole table is read, unsaved edits included, because the menu offers just the languages
    // that have a text.
    clTextes.LitTable(pszTable);
    CXYString sTexte;
    const auto fTexte = [&](int nLangue) { return CXYString(clTextes.pszGetTexte(nLangue)); };
    if (!bTraduitInstantanement(clLangues, nCible, fTexte, sTexte)) return;
    clTextes.FixeTexte(nCible, sTexte);
    clTextes.AfficheTable(pszTable);
    // Told last, when the table already shows the translation.
    OnTexteTraduit(pszTable, nCible, sTexte);
}
