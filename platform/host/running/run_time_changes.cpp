/*
 * Turns the changes made in running windows into lines of tab-separated cells and back, and hands
 * them to visitors. Reading goes from pLit through bAnalyseModificationsExec to bLitModif, line by
 * line; writing goes through tabLigne. Both directions take the layout of a line from s_tabGenres,
 * so a new genre starts there. What was read is moved, window by window, into counted lists that
 * the visitors see.
 */
#include "platform/host/running/run_time_changes.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/text/text_coding.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

namespace {
constexpr const char16_t *FICHIER = u"kxmodif", *VERSION = u"1", *FENETRE = u"fenetre", *ENTIER = u"entier",
                         *REEL = u"reel", *TEXTE = u"texte";
// 64 << 20 is 67,108,864 bytes; a longer text is refused before it is split into lines.
constexpr std::size_t MAX_FICHIER = 64 << 20;

// Behind name, type and reason.
struct stGENRE
{
    int nGenre;
    const char16_t* pszNom;
    std::size_t nNombres; // how many numbers there are
    std::size_t nTextes;  // and what follows them
};
constexpr std::size_t AVEC_VALEUR = 2; // the value's type and the value
// A line has PREMIER cells, then the numbers, then the texts: a rectangle takes 4 + 4 + 0 = 8
// cells, a property 4 + 1 + 2 = 7. A genre that gets written needs its entry here, since tabLigne
// uses what it finds without a test.
constexpr stGENRE s_tabGenres[] = {
    {MODIFEXEC_POSITION, u"position", 2, 0},
    {MODIFEXEC_RECTANGLE, u"rectangle", 4, 0},
    {MODIFEXEC_PROPRIETE, u"propriete", 1, AVEC_VALEUR},
    {MODIFEXEC_CREATION, u"champ", 1, 1},
    {MODIFEXEC_ETAT, u"etat", 1, AVEC_VALEUR},
};
// Index of the first number, behind genre, name, type and reason in cells 0 to 3.
constexpr std::size_t PREMIER = 4;

// ---- Values ---------------------------------------------------------------------------------------------------------

bool bLitValeur(const std::u16string& sGenre, const std::u16string& sValeur, CAny& clValeur)
{
    // A type cell that is unknown, or a number that doesn't parse or isn't finite, refuses the
    // value and leaves clValeur as it was.
    int nEntier;
    double dReel;
    if (sGenre == TEXTE)
        clValeur.AffecteChaine(CXYString(sValeur.c_str()));
    else if (sGenre == ENTIER && bNombreChamp(sValeur, nEntier))
        clValeur.AffecteEntier(nEntier);
    else if (sGenre == REEL && bNombreChamp(sValeur, dReel) && std::isfinite(dReel))
        clValeur.AffecteReel(dReel);
    else
        return false;
    return true;
}

std::u16string sReel(double dValeur)
{
    char sz[32];
    // Without a format, to_chars writes the shortest text that reads back as the same double,
    // whatever the locale. It adds no final zero, so the view ends at the pointer that it returns.
    return sLarge(std::string_view(sz, std::to_chars(sz, std::end(sz), dValeur).ptr));
}

// Tries integer, then real, and writes the rest as text. The type goes in front, so that
// bLitValeur doesn't have to guess: the text "5" and the number 5 stay apart.
void EcritValeur(const CAny& clValeur, CLigneTableau& tab)
{
    int nEntier;
    double dReel;
    CXYString sTexte;
    if (clValeur.nGetEntier(&nEntier) == ANY_OK)
        tab.insert(tab.end(), {ENTIER, sFormate(u"%d", nEntier)});
    else if (clValeur.nLitReel(&dReel) == ANY_OK)
        tab.insert(tab.end(), {REEL, sReel(dReel)});
    else {
        clValeur.nLitChaineW(&sTexte);
        tab.insert(tab.end(), {TEXTE, sTexte.sGetChaine()});
    }
}

// ---- Lines ----------------------------------------------------------------------------------------------------------

// Names begin with their window's.
bool bDeFenetre(const CXYString& sNom, const CXYString& sFenetre)
{
    // In "FEN_Client.BTN_OK" the point is at 10, so the first 10 characters are compared. A name
    // without a point is compared whole, which lets the window itself through.
    const int nPoint = sNom.nCherche(u".");
    return bMemeNom(nPoint < 0 ? sNom : sNom.Gauche(nPoint), sFenetre);
}

// Reads one line behind its window's. The cells come by value because they may be lengthened here;
// on false, st may be half filled, and the caller drops everything.
bool bLitModif(CLigneTableau tab, const stFENETREEXEC& stFenetre, stMODIFEXEC& st)
{
    const auto* pst =
        std::ranges::find_if(s_tabGenres, [&](const stGENRE& stGenre) { return tab[0] == stGenre.pszNom; });
    if (pst == std::end(s_tabGenres)) return false;
    const std::size_t nChamps = PREMIER + pst->nNombres + pst->nTextes;
    // One cell may be missing: a property with an empty text comes with 6 cells instead of 7. As
    // the smallest layout has 6, the cells used below exist after the resize.
    if (tab.size() > nChamps || tab.size() + 1 < nChamps) return false;
    tab.resize(nChamps); // an empty text at the end isn't written
    st.nGenre = pst->nGenre;
    st.sNom = tab[1].c_str();
    st.sRaison = tab[3].c_str();
    if (!bDeFenetre(st.sNom, stFenetre.sNom) || !bNombreChamp(tab[2], st.nType)) return false;
    for (std::size_t i = 0; i < pst->nNombres; ++i)
        if (!bNombreChamp(tab[PREMIER + i], st.tabNombres[i])) return false;
    // Genres with a value have one number, in cell 4, so type and value are cells 5 and 6.
    if (pst->nTextes == AVEC_VALEUR) return bLitValeur(tab[5], tab[6], st.clValeur);
    if (st.nGenre != MODIFEXEC_CREATION) return true;
    std::vector<BYTE> tabOctets;
    // The bytes travel as hexadecimal digits, as raw ones could hold tabs or line ends. A new
    // control without content is refused.
    if (!bLitOctetsHexa(tab[5], tabOctets) || tabOctets.empty()) return false;
    st.sContenu.assign(tabOctets.begin(), tabOctets.end());
    return true;
}

// The mirror of bLitModif, cell for cell: a move to 10, 20 of a control of type 4 gives
// "position", name, "4", reason, "10", "20".
CLigneTableau tabLigne(const stMODIFEXEC& st)
{
    const stGENRE& stGenre = *std::ranges::find(s_tabGenres, st.nGenre, &stGENRE::nGenre);
    CLigneTableau tab = {stGenre.pszNom, st.sNom.sGetChaine(), sFormate(u"%d", st.nType), st.sRaison.sGetChaine()};
    for (std::size_t i = 0; i < stGenre.nNombres; ++i) tab.push_back(sFormate(u"%d", st.tabNombres[i]));
    if (stGenre.nTextes == AVEC_VALEUR) EcritValeur(st.clValeur, tab);
    if (st.nGenre == MODIFEXEC_CREATION) tab.push_back(sOctetsEnHexa(std::as_bytes(std::span(st.sContenu))));
    return tab;
}

// ---- For those who take them over -----------------------------------------------------------------------------------

class CModif final : public IModifE3
{
public:
    // Keeps a reference to the change and no copy, so it mustn't outlive the list that holds it.
    explicit CModif(const stMODIFEXEC& st) : m_st(st) {}
    int nGetGenre() const override { return m_st.nGenre; }
    CXYString sGetNom() const override { return m_st.sNom; }
    int nGetType() const override { return m_st.nType; }
    bool bGetRaison(CXYString& sRaison) const override
    {
        sRaison = m_st.sRaison;
        return !sRaison.bEstVide();
    }
    POINT GetPosition() const override { return {m_st.tabNombres[0], m_st.tabNombres[1]}; }
    void GetRect(RECT& rc) const override
    {
        // How far the sides moved, left, top, right and bottom, and no place in the window.
        rc = {m_st.tabNombres[0], m_st.tabNombres[1], m_st.tabNombres[2], m_st.tabNombres[3]};
    }
    void GetPropriete(int& nPropriete, CAny& clValeur) const override
    {
        nPropriete = m_st.tabNombres[0];
        clValeur = m_st.clValeur;
    }
    void GetCreation(int& nType, CKXBuffer& clContenu) const override
    {
        nType = m_st.tabNombres[0];
        clContenu.Ecrit(m_st.sContenu.data(), static_cast<DWORD>(m_st.sContenu.size()));
    }

private:
    const stMODIFEXEC& m_st;
};

// Owns the changes of one window, so the list can outlive the file's table from which they were
// moved.
class CListeModifs final : public CImplAddRefRelease<IListeModifE3>
{
public:
    explicit CListeModifs(stFENETREEXEC st) : m_st(std::move(st)) {}
    void Parcourt(IVisiteurModifE3ed& clVisiteur) const override
    {
        // A temporary for each change: it is gone when Visite returns, so the visitor has to copy
        // what it wants to keep.
        for (const stMODIFEXEC& st : m_st.tabModifs) clVisiteur.Visite(CModif(st));
    }
    // The layout is answered with the language number of the window's line.
    int nGetAgencement() const override { return m_st.nLangue; }

private:
    const stFENETREEXEC m_st;
};

// None, with the error filled, when the file can't be read.
std::optional<stMODIFICATIONSEXEC> pLit(const char16_t* pszChemin, CXError& clErreur)
{
    std::string sContenu;
    stMODIFICATIONSEXEC st;
    if (bLitFichierEntier(pszChemin, sContenu) && bAnalyseModificationsExec(sContenu, st)) return st;
    // Non-fatal: whoever reads a whole directory notes the file and goes on with the next.
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sTexteHote(TEXTESHELL_MODIFILLISIBLE, pszChemin).c_str());
    return {};
}

std::vector<stMODIFICATIONSEXEC> tabGetExecution(const CXYString& sDebut, const CXYString& sRepertoire,
                                                 CXError& clErreur)
{
    std::vector<stMODIFICATIONSEXEC> tab;
    CParseDir clParcours;
    char16_t szChemin[nTAILLE_CHEMIN];
    for (int n = clParcours.nPremier(sRepertoire, u"*.kxmodif", false, szChemin, nTAILLE_CHEMIN, false); n;
         n = clParcours.nSuivant(szChemin, nTAILLE_CHEMIN))
        if (auto pst = pLit(szChemin, clErreur); pst && pst->sDebut >= sDebut.sGetChaine())
            tab.push_back(std::move(*pst));
    return tab;
}
} // namespace

// Fills a local value and moves it to st at the very end, so st is untouched when any line is
// refused.
bool bAnalyseModificationsExec(std::string_view sContenu, stMODIFICATIONSEXEC& st)
{
    constexpr std::size_t LONGUEUR_DATE = 14;
    if (sContenu.size() > MAX_FICHIER) return false;
    const std::vector<CLigneTableau> tabLignes = tabAnalyseTableau(sContenu);
    if (tabLignes.empty() || tabLignes[0].size() != 3 || tabLignes[0][0] != FICHIER || tabLignes[0][1] != VERSION ||
        tabLignes[0][2].size() != LONGUEUR_DATE)
        return false;
    stMODIFICATIONSEXEC stLu{tabLignes[0][2], {}};
    for (std::size_t i = 1; i < tabLignes.size(); ++i) {
        const CLigneTableau& tab = tabLignes[i];
        // Opens a window, to which the lines behind it belong. A change before the first such line
        // refuses the file, and that test comes first because back() needs a window.
        if (tab[0] == FENETRE) {
            stFENETREEXEC& stFenetre = stLu.tabFenetres.emplace_back();
            if (tab.size() != 3 || !bNombreChamp(tab[2], stFenetre.nLangue)) return false;
            stFenetre.sNom = tab[1].c_str();
            if (stFenetre.sNom.bEstVide()) return false;
        } else if (stLu.tabFenetres.empty() ||
                   !bLitModif(tab, stLu.tabFenetres.back(), stLu.tabFenetres.back().tabModifs.emplace_back()))
            return false;
    }
    st = std::move(stLu);
    return true;
}

// Writes the lines in the order that the reader needs: heading, then each window followed by its
// changes. A window without changes still gets its line.
bool bEcritModificationsExec(const char16_t* pszChemin, const stMODIFICATIONSEXEC& st, CXError& clErreur)
{
    std::vector<CLigneTableau> tab = {{FICHIER, VERSION, st.sDebut}};
    for (const stFENETREEXEC& stFenetre : st.tabFenetres) {
        tab.push_back({FENETRE, stFenetre.sNom.sGetChaine(), sFormate(u"%d", stFenetre.nLangue)});
        for (const stMODIFEXEC& stModif : stFenetre.tabModifs) tab.push_back(tabLigne(stModif));
    }
    return bEcritTableau(pszChemin, tab, &clErreur);
}

// Reads all files of the directory before the first visit. A window changed in several runs is
// visited once for each of them.
void CModificationsExec::ParcourtExecution(const CXYString& sDebut, const CXYString& sRepertoire,
                                           IVisiteurModifFenE3& clVisiteur, CXError& clErreur)
{
    for (stMODIFICATIONSEXEC& st : tabGetExecution(sDebut, sRepertoire, clErreur))
        for (stFENETREEXEC& stFenetre : st.tabFenetres) {
            // Copied first: the next line moves the window away, name included.
            const CXYString sNom = stFenetre.sNom;
            clVisiteur.VisiteFenetre(sNom, *clCreeCompte<CListeModifs>(std::move(stFenetre)));
        }
}

// Takes the file whatever its date, unlike the two others.
void CModificationsExec::ParcourtFichier(const CXYString& sChemin, IVisiteurModifFenE3& clVisiteur, CXError& clErreur)
{
    std::optional<stMODIFICATIONSEXEC> pst = pLit(sChemin, clErreur);
    if (!pst) return;
    for (stFENETREEXEC& stFenetre : pst->tabFenetres) {
        const CXYString sNom = stFenetre.sNom;
        clVisiteur.VisiteFenetre(sNom, *clCreeCompte<CListeModifs>(std::move(stFenetre)));
    }
}

CTReference<IListeModifE3> CModificationsExec::pGetFenetre(const CXYString& sFenetre, const CXYString& sDebut,
                                                           const CXYString& sRepertoire, CXError& clErreur)
{
    // The first match in the order of the search wins, and later runs with the same window are
    // left out. All files have been read by then, so the error can be filled although a list is
    // returned. Null when no window matches.
    for (stMODIFICATIONSEXEC& st : tabGetExecution(sDebut, sRepertoire, clErreur))
        for (stFENETREEXEC& stFenetre : st.tabFenetres)
            if (bMemeNom(stFenetre.sNom, sFenetre)) return clCreeCompte<CListeModifs>(std::move(stFenetre));
    return nullptr;
}
