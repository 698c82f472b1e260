/*
 * Answers small requests from the rest of the host: components by name and version, the selection
 * for scripts, which elements name another one, colours, options and message boxes. Two parts do
 * more than look something up. The selection keeps a map of names with the number at which each
 * was added, and a flag that its reader takes down. The search for uses reads the file of each
 * other element, adds what is packed inside it, takes out the mark of a copy, puts everything in
 * small letters and then looks for the name as a word in two encodings.
 */
#include "platform/host/application/small_services.h"

#include "base/errors/error_records.h"
#include "base/files/project_element_file.h"
#include "objects/files/memory_parts.h"
#include "objects/yaml/yaml_internal_properties.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/settings.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/texts.h"
#include "platform/mfc/core.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <cstring>
#include <ranges>

// ---- Components -----------------------------------------------------------------------------------------------------

HMODULE CComposantes::hGetModule() { return m_sModule.empty() ? nullptr : GetModuleHandleW(m_sModule.c_str()); }

void* CComposantes::pInterroge(LPCWSTR pszNom, int nVersion, CXError* pclErreur)
{
    // The version asked for may be lower than or equal to the declared one: a component declared
    // with 5 answers for 3 and 5, but not for 6. The lookup uses find, so a failed request adds no
    // entry to the map.
    const auto it = m_tab.find(pszNom);
    void* pComposante = it != m_tab.end() && nVersion <= it->second.nVersion ? it->second.pfn() : nullptr;
    // An unknown name, a version that is too high and a factory that returns null all end here
    // with the same message. Without an error object the caller gets the null pointer alone.
    if (!pComposante && pclErreur) {
        pclErreur->nFixeErreur(ERREUR_NON_FATALE);
        pclErreur->AjouteLigneMessage(sTexteHote(TEXTEHOTE_COMPOSANTE, pszNom, nVersion).c_str());
    }
    return pComposante;
}

// ---- Selection ------------------------------------------------------------------------------------------------------

// Each view has its own selection.
void CSelectionHote::SuitVue()
{
    // The flag goes up on each call, even if the caller then changes nothing, such as when it
    // deselects a name that isn't there.
    m_bChange = true;
    m_pfnChange();
    if (std::exchange(m_pVue, m_pfnVueActive()) != m_pVue) m_tabObjets.clear();
}

void CSelectionHote::SelectionneObjet(const stDESCRIPTEURSELECTION& stObjet)
{
    // This has to come before the insertion: it may empty the map because the view is another one,
    // and the new name would go with the rest.
    SuitVue();
    // An object that is selected already keeps its first number, and so its place. The counter
    // goes up all the same; gaps do no harm, since the numbers are used for nothing but order.
    m_tabObjets.try_emplace(stObjet.sNomComplet.sGetChaine(), m_nSuivant++);
}

void CSelectionHote::DeselectionneObjet(const CXYString& sNomComplet)
{
    SuitVue();
    m_tabObjets.erase(sNomComplet.sGetChaine());
}

// Renames the object with what is inside it.
void CSelectionHote::RenommeObjet(const CXYString& sAncienComplet, const CXYString& sNouveauComplet)
{
    // With "A.B" renamed to "A.C", "A.B.X" becomes "A.C.X" and "A.B[1]" becomes "A.C[1]", while
    // "A.BX" stays: after the old name there must be the end, a dot or a bracket.
    const std::u16string sAncien = sAncienComplet.sGetChaine();
    // The names are the keys of the map, so a new map is built instead of changing keys during the
    // loop. Each entry takes its number along, which keeps the order of selection.
    std::map<std::u16string, int> tab;
    for (const auto& [sNom, nOrdre] : m_tabObjets) {
        const bool bRenomme = sNom == sAncien || sNom.starts_with(sAncien + u'.') || sNom.starts_with(sAncien + u'[');
        tab[bRenomme ? sNouveauComplet.sGetChaine() + sNom.substr(sAncien.size()) : sNom] = nOrdre;
        m_bChange |= bRenomme;
    }
    m_tabObjets = std::move(tab);
}

void CSelectionHote::VideSelection()
{
    SuitVue();
    m_tabObjets.clear();
}

std::vector<std::u16string> CSelectionHote::tabGetNoms() const
{
    // Turning the map round sorts by number. No name is lost by it, because the counter gives each
    // new entry a number of its own.
    std::map<int, std::u16string> tabOrdre;
    for (const auto& [sNom, nOrdre] : m_tabObjets) tabOrdre[nOrdre] = sNom;
    const auto tabNoms = tabOrdre | std::views::values;
    return {tabNoms.begin(), tabNoms.end()};
}

bool CSelectionHote::bPrendChangement(std::u16string& sNoms)
{
    // Asking takes the flag down, so a second call without a change in between returns false and
    // leaves the caller's string as it was. A selection that was just emptied returns true with an
    // empty string.
    if (!std::exchange(m_bChange, false)) return false;
    sNoms.clear();
    for (const std::u16string& sNom : tabGetNoms()) (sNoms.empty() ? sNoms : sNoms += u',') += sNom;
    return true;
}

// ---- Uses -----------------------------------------------------------------------------------------------------------

namespace {
bool bCarNom(char16_t c) { return iswalnum(c) || c == u'_'; }

// In either type of characters: code may write names in other letters.
void MinusculeOctets(std::string& s)
{
    // Setting bit 0x20 turns 'A' (0x41) into 'a' (0x61). Bytes that are half of a wider character
    // are changed too if they fall in that range, so whatever is searched for must go through this
    // function as well.
    std::ranges::transform(s, s.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c | 0x20) : c; });
}

// Whether a text that is stored behind its length ends there. What follows is no part of it then.
template <class C>
bool bFinTexte(const std::string& sOctets, std::size_t nFin)
{
    constexpr DWORD LONGUEUR_MAX = 300;
    std::string sLongueur(sizeof(DWORD), 0);
    // Tries each length n that could end at nFin: for n = 3 in single bytes, the text would start
    // at nFin - 3 and the four bytes before it would have to hold 3. The condition keeps both the
    // text and its length inside the buffer.
    for (DWORD n = 1; n < LONGUEUR_MAX && n * sizeof(C) + sizeof n <= nFin; ++n) {
        const std::size_t nDebut = nFin - n * sizeof(C);
        C c;
        std::memcpy(&c, sOctets.data() + nDebut, sizeof c);
        // Going back further would leave the text. A negative char becomes a large unsigned value
        // here, so accented letters pass.
        if (static_cast<unsigned>(c) < '\t') return false; // no text
        std::memcpy(sLongueur.data(), &n, sizeof n);
        // The buffer was put in small letters as a whole, lengths included: a length of 65 is the
        // byte 0x41 and stands there as 0x61. The length to compare needs the same change.
        MinusculeOctets(sLongueur);
        if (sOctets.compare(nDebut - sizeof n, sizeof n, sLongueur) == 0) return true;
    }
    return false;
}

// Whether the bytes, all in small letters, hold the name as a word of its own, in characters of that type.
template <class C>
bool bNomme(const std::string& sOctets, const std::basic_string<C>& sNom)
{
    std::string sCherche(reinterpret_cast<const char*>(sNom.data()), sNom.size() * sizeof(C));
    MinusculeOctets(sCherche);
    // Tells whether a character of a name stands at that position. Where no whole character fits
    // before the end of the buffer, there is no neighbour.
    const auto bVoisin = [&](std::size_t nPosition) {
        C c{};
        if (nPosition > sOctets.size() - std::min(sOctets.size(), sizeof c)) return false;
        std::memcpy(&c, sOctets.data() + nPosition, sizeof c);
        // The unsigned type keeps a byte such as 0xE9 from reaching iswalnum as a negative number.
        return bCarNom(static_cast<std::make_unsigned_t<std::conditional_t<sizeof(C) == 1, char, short>>>(c));
    };
    // Goes on one byte after each match, since a refused one may overlap the right one. "rub" is
    // refused in "rubrique" because a letter follows, unless a stored length shows that the text
    // ends there.
    for (std::size_t n = sOctets.find(sCherche); n != sOctets.npos; n = sOctets.find(sCherche, n + 1))
        if (const std::size_t nFin = n + sCherche.size();
            (n < sizeof(C) || !bVoisin(n - sizeof(C))) && (!bVoisin(nFin) || bFinTexte<C>(sOctets, nFin)))
            return true;
    return false;
}

// What an element that is stored as text doesn't say in words.
void AjouteBlocs(std::string& sOctets)
{
    constexpr std::string_view CLE = "internal_properties : ";
    std::string sBlocs;
    for (std::size_t n = sOctets.find(CLE); n != sOctets.npos; n = sOctets.find(CLE, n)) {
        // Moving past the key lets the loop advance. The unpacked bytes are gathered apart and
        // added at the end, so they are not searched for keys themselves.
        n += CLE.size();
        std::vector<stBLOCINTERNE> tab;
        // On the last line no line break is found, and the length is then so large that substr
        // takes everything up to the end.
        bDeballeBlocs(std::string_view(sOctets).substr(n, sOctets.find_first_of("\r\n", n) - n), tab);
        for (const stBLOCINTERNE& st : tab) sBlocs.append(st.tabOctets.begin(), st.tabOctets.end());
    }
    sOctets += sBlocs;
}

// Of any other element, most is compressed.
void AjouteParties(const char16_t* pszChemin, std::string& sOctets)
{
    CEltProjetFile clFichier(0);
    if (!clFichier.nOuvre(pszChemin, 0, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0))
        return AjouteBlocs(sOctets);
    CEltProjetFilePartieMemoire clParties;
    clParties.FixeFichier(&clFichier);
    for (int nGenre = 0; nGenre < clFichier.nGetNbParties(); ++nGenre) {
        std::vector<int> tabNumeros;
        if (!clParties.GetNumeros(nGenre, tabNumeros)) continue;
        // A kind that lists no numbers is still tried once, under the first number.
        if (tabNumeros.empty()) tabNumeros.push_back(clParties.nPREMIERE);
        for (const int nNumero : tabNumeros)
            if (CKXBuffer clPartie; clParties.bLitPartie(nGenre, nNumero, clPartie))
                sOctets.append(reinterpret_cast<const char*>(clPartie.pGetDonnees()), clPartie.nGetTailleActuelle());
    }
}

// What was copied from another element keeps its name and its type, with the date: it needs nothing of that one.
void RetireOrigine(const CXYString& sNom, int nType, std::string& sOctets)
{
    constexpr DWORD VERSION = 1;
    CKXBuffer clOrigine;
    // Writes the same record as a copied element holds, to search for its bytes. The two zeros
    // take the place of the date, so that the size of the block comes out right.
    clOrigine.EcritEntier(VERSION).EcritXYString(sNom).EcritEntier(nType);
    const DWORD nDate = clOrigine.nDebutBlocTaille();
    clOrigine.EcritEntier(VERSION).EcritEntier(0).EcritEntier(0);
    clOrigine.nFinBlocTaille(nDate);
    // The date differs from copy to copy, so its eight bytes are left out of what is compared.
    const std::string_view sOrigine(reinterpret_cast<const char*>(clOrigine.pGetDonnees()),
                                    clOrigine.nGetTailleActuelle() - sizeof(LONGLONG));
    if (const std::size_t n = sOctets.find(sOrigine); n != sOctets.npos) sOctets.erase(n, sOrigine.size());
}
} // namespace

bool CUtilisationsHote::bModeInterne() { return m_clEnvironnement.bModeInterne(); }

std::vector<CXYString> CUtilisationsHote::tabGetUtilisateurs(const CXYString& sElement)
{
    std::vector<CXYString> tab;
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    if (!pclProjet || sElement.bEstVide()) return tab;
    const std::u16string sNom = sElement.sGetChaine();
    for (const CXYString& sAutre : pclProjet->tabGetElements(0)) {
        std::string sOctets;
        const CXYString sChemin = pclProjet->sGetCheminElement(sAutre);
        // An element doesn't count as a user of itself, and a file that can't be read is passed
        // over.
        if (sAutre.bEgalSouple(sElement) || !bLitFichierEntier(sChemin, sOctets)) continue;
        AjouteParties(sChemin, sOctets);
        // Must come after the parts are added, as the record may be in one of them, and before the
        // change to small letters, as the record is built with the name as it is written.
        RetireOrigine(sElement, pclProjet->nGetTypeElement(sElement), sOctets);
        MinusculeOctets(sOctets);
        // The name may be stored in 16-bit or in 8-bit characters, so both forms are looked for.
        if (bNomme(sOctets, sNom) || bNomme(sOctets, s8Bits(sNom))) tab.push_back(sAutre);
    }
    return tab;
}

// ---- Looks and options ----------------------------------------------------------------------------------------------

COLORREF CCouleursHote::nGetCouleur(int nRole)
{
    static constexpr std::pair<int, COLORREF> s_tabRoles[] = {
        {0, RGB(240, 240, 240)}, {1, RGB(0, 0, 0)},        {8, RGB(255, 255, 255)},  {10, RGB(240, 240, 240)},
        {78, RGB(0, 90, 158)},   {79, RGB(204, 228, 247)}, {80, RGB(200, 60, 40)},   {81, RGB(40, 140, 60)},
        {82, RGB(220, 150, 20)}, {83, RGB(90, 90, 90)},    {84, RGB(170, 170, 170)}, {85, RGB(225, 225, 225)},
        {86, RGB(30, 110, 190)}, {87, RGB(120, 80, 160)},  {88, RGB(255, 226, 130)}, {89, RGB(150, 100, 50)},
        {90, RGB(200, 0, 120)},  {91, RGB(100, 120, 0)},   {93, RGB(250, 245, 220)}, {97, RGB(190, 190, 190)},
        {98, RGB(200, 140, 40)}, {103, RGB(0, 102, 204)},
    };
    const auto it = std::ranges::find(s_tabRoles, nRole, &std::pair<int, COLORREF>::first);
    // A role that isn't in the table is drawn in black.
    return it == std::end(s_tabRoles) ? RGB(0, 0, 0) : it->second;
}

// Templates are edited before a tint of their own: what is changed there reaches other windows.
COLORREF CCouleursHote::nGetCouleurType(int nCouleur, int nType)
{
    constexpr int ROLE_ESPACETRAVAIL = 85;
    struct stTEINTE
    {
        int nType;
        COLORREF tabCouleurs[NB_COULEURTYPE];
    };
    static constexpr stTEINTE s_tabTeintes[] = {
        {8, {RGB(221, 226, 232), RGB(228, 232, 237), RGB(214, 220, 227)}},
        {18, {RGB(235, 228, 214), RGB(240, 234, 222), RGB(230, 222, 206)}},
        {20, {RGB(223, 232, 219), RGB(230, 237, 226), RGB(216, 227, 212)}},
    };
    const auto it = std::ranges::find(s_tabTeintes, nType, &stTEINTE::nType);
    // The index is checked before the array is read. Type 18 with colour 1 gives RGB(240, 234,
    // 222); an unknown type or an index out of range gets the colour of role 85.
    const bool bConnue = it != std::end(s_tabTeintes) && nCouleur >= 0 && nCouleur < NB_COULEURTYPE;
    return bConnue ? it->tabCouleurs[nCouleur] : nGetCouleur(ROLE_ESPACETRAVAIL);
}

bool COptionsHote::bCopieSecours() { return m_clReglages.nLitEntier(REGLAGE_COPIESECOURS, 0) != 0; }
// Scripts get frames that fit their windows: points in them don't depend on the size of the program's window.
bool COptionsHote::bCadresOuvertsMaximises()
{
    return !m_bAutomate && m_clReglages.nLitEntier(REGLAGE_CADRESMAXIMISES, 1) != 0;
}

int CMessagesHote::nAffiche(HWND hParent, LPCWSTR pszModule, UINT nOptions, UINT nIdMessage,
                            CListeArguments clArguments)
{
    const char16_t* pszModele = nullptr;
    // With a size of 0, LoadStringW hands out a pointer to the resource itself instead of a copy,
    // so there is nothing to free. Without such a text no box appears and the result is 0, which
    // stands for no button.
    if (!LoadStringW(GetModuleHandleW(pszModule), nIdMessage, reinterpret_cast<LPWSTR>(&pszModele), 0)) return 0;
    std::u16string sTexte;
    // If the arguments can't be put in, the user sees the text with its placeholders rather than
    // nothing.
    if (!bFormateMessage(sTexte, pszModele, clArguments)) sTexte = pszModele;
    if (!hParent && AfxGetMainWnd()) hParent = AfxGetMainWnd()->m_hWnd;
    return MessageBoxW(hParent, sTexte.c_str(), AfxGetAppName(), nOptions);
}
