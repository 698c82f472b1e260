/*
 * Turns the description of one ready-made control into a catalogue entry, and gives derived
 * sources what they need to insert it. Reading sets the folder first, then parses the text and
 * hands the members one by one to bLitMembre, which fills the entry, its categories and the fields
 * of the source. Paths count from that folder, and one that would leave it is dropped. The
 * functions after the reading rely on those fields: they list the other files of the folder, mark
 * inserted elements with the identifier and version, and choose the layout for the language.
 */
#include "wizards/prefab/prefab_description_file.h"

#include "base/files/file_object.h"
#include "base/files/file_system_operations.h"
#include "base/text/interface_language.h"
#include "base/text/text_helpers.h"
#include "base/values/json_values.h"
#include "base/values/variant_value.h"
#include "binding/model/business_control_link.h"
#include "elements/selection/selection_array.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"

#include <algorithm>
#include <ctime>

namespace {
constexpr const char16_t* DESCRIPTION = u"description.json";

bool bEgal(const char16_t* pszA, const char16_t* pszB) { return _wcsicmp(pszA, pszB) == 0; }

// A path that stays below the folder that it counts from.
bool bCheminInterieur(const CXYString& sChemin)
{
    // Both separators count, so "a/../b" is refused like "a\..\b". A leading separator or a colon
    // anywhere refuses "\x", "C:\x" and "C:x". An empty path passes.
    CXYString s = sChemin, sPartie;
    s.Remplace(u"/", u"\\");
    if (s.sGetChaine()[0] == u'\\' || s.nCherche(u":") >= 0) return false;
    for (int i = 0; s.bChamp(i, u"\\", sPartie); ++i)
        if (bEgal(sPartie, u"..")) return false;
    return true;
}

bool bLitTexteFichier(const char16_t* pszChemin, std::string& sTexte)
{
    constexpr LONGLONG TAILLE_MAX = 1 << 20; // more is no description
    CXFile clFichier(new CDiskFile);
    if (!clFichier.Ouvre(pszChemin, GENERIC_READ, FILE_SHARE_READ, OPEN_EXISTING, 0)) return false;
    const LONGLONG nTaille = clFichier.nGetTaille();
    // An empty file fails as well, so there is something to read below. Exactly 1048576 bytes are
    // still accepted.
    if (nTaille <= 0 || nTaille > TAILLE_MAX) return false;
    sTexte.resize(static_cast<std::size_t>(nTaille));
    return clFichier.nLit(sTexte.data(), static_cast<DWORD>(nTaille)) != 0;
}

// ---- Values. What is of another kind leaves the default. ------------------------------------------------------------

void LitTexteLangue(INoeudJSON& clValeur, CXYString& sTexte)
{
    bLitTexteMultilingue(sTexte, clValeur, nGetLangueProduit());
}

void LitListe(const INoeudJSON& clValeur, std::vector<CXYString>& tab)
{
    bLitListeTextes(tab, clValeur);
    // Empty texts go, so that no category without a name and no empty keyword comes of them.
    std::erase_if(tab, [](const CXYString& s) { return s.bEstVide(); });
}

// What is no number counts as 0.
int nLitEntier(const INoeudJSON& clValeur, int nDefaut)
{
    // The kind decides what stands in for a number: for "Version", a text such as "abc" gives 0, a
    // list or an object gives nDefaut, which is 1 there.
    return bLitEntier(clValeur, clValeur.nGetGenre() == NOEUDJSON_VALEUR ? 0 : nDefaut);
}
} // namespace

int nGetLangueProduit()
{
    // Left the number that the interface language has, right the one that projects use: 10 gives
    // LANGUEJSON_ES. A language without a pair gives 0.
    constexpr std::pair<int, int> LANGUES[] = {
        {12, LANGUEJSON_FR}, {9, LANGUEJSON_US}, {10, LANGUEJSON_ES}, {4, LANGUEJSON_CN}};
    const auto* pst = std::ranges::find(LANGUES, nGetLangueInterface(), &std::pair<int, int>::first);
    return pst == std::end(LANGUES) ? 0 : pst->second;
}

// ---- Reading --------------------------------------------------------------------------------------------------------

std::unique_ptr<CChampPrefaBase> CChampPrefa_SourceRepMetier::pLitDescription(const char16_t* pszChemin)
{
    // This must come before the members are read, because "Main" is looked for on the disk through
    // m_sDossier. "D:\Cat\Button\description.json" leaves "D:\Cat\Button\".
    CCheminLong clDossier(pszChemin);
    clDossier.GardeRepertoire();
    clDossier.AjouteSeparateurFinal();
    m_sDossier = clDossier.pszGetTexte();
    std::string sTexte;
    if (!bLitTexteFichier(pszChemin, sTexte)) return nullptr;
    std::string_view sv(sTexte);
    constexpr std::string_view MARQUE_UTF8 = "\xEF\xBB\xBF";
    // The mark is no part of the JSON text, so it is cut off before parsing. The view points into
    // sTexte, which must stay unchanged until then.
    if (sv.starts_with(MARQUE_UTF8)) sv.remove_prefix(MARQUE_UTF8.size());
    const CTReference<INoeudJSON> clRacine = pAnalyseJSON(sv);
    if (!clRacine || clRacine->nGetGenre() != NOEUDJSON_OBJET) return nullptr;
    // The entry holds this source by a counted reference and gives it back when a member below
    // refuses the description. A caller who still needs the source then must hold a reference of
    // its own.
    auto pclPrefa = std::make_unique<CChampPrefaBase>(*this);
    for (int i = 0; i < clRacine->nGetNbMembres(); ++i)
        if (!bLitMembre(*pclPrefa, clRacine->sGetNomMembre(i), *clRacine->pGetValeurMembre(i))) return nullptr;
    // Done after the loop, since the members may come in any order.
    if (m_sIdentifiant.bEstVide()) m_sIdentifiant = m_sPrincipal;
    return pclPrefa;
}

// False for one that makes the whole description useless.
bool CChampPrefa_SourceRepMetier::bLitMembre(CChampPrefaBase& clPrefa, const CXYString& sNom, INoeudJSON& clValeur)
{
    // A path that leaves the folder becomes empty: for a picture that means none, for "Main" it
    // refuses the description.
    const auto LitFichier = [&](CXYString& sFichier) {
        LitTexteLangue(clValeur, sFichier);
        if (!bCheminInterieur(sFichier)) sFichier.Vide();
    };
    // Takes several spellings of a name; case doesn't count.
    const auto bNom = [&](auto... psz) { return (bEgal(sNom, psz) || ...); };
    if (bNom(u"Title"))
        LitTexteLangue(clValeur, clPrefa.m_sTitre);
    else if (bNom(u"Category")) {
        std::vector<CXYString> tabNoms;
        // The value may hold one list for each language, so the language is chosen first and the
        // names are read from what remains.
        LitListe(*pChoisitLangue(clValeur, nGetLangueProduit()), tabNoms);
        for (const CXYString& s : tabNoms) clPrefa.AjouteCategorie(m_clManager.pGetCategorie(s));
    } else if (bNom(u"Thumbnail"))
        LitFichier(m_sVignette);
    else if (bNom(u"AnimatedThumbnail"))
        LitFichier(m_sVignetteAnimee);
    else if (bNom(u"Main")) {
        LitFichier(m_sPrincipal);
        // The one member that can refuse the description: there is nothing to insert without a
        // file that exists.
        return !m_sPrincipal.bEstVide() && bCheminExiste(sGetCheminComplet(m_sPrincipal));
    } else if (bNom(u"Keywords"))
        LitListe(clValeur, clPrefa.m_tabMotsCles);
    else if (bNom(u"UseSkinTemplate"))
        m_bGabaritFenetre = bLitBooleen(clValeur);
    else if (bNom(u"BuildThumbnail"))
        m_bConstruitVignette = bLitBooleen(clValeur);
    else if (bNom(u"IsRunnable", u"IsRunable"))
        m_bExecutable = bLitBooleen(clValeur);
    else if (bNom(u"IDTypeControl"))
        m_nTypeChamp = nLitEntier(clValeur, 0);
    else if (bNom(u"ID"))
        bLitTexte(m_sIdentifiant, clValeur);
    else if (bNom(u"Version"))
        m_nVersion = nLitEntier(clValeur, 1);
    else if (bNom(u"fRepExe")) {
        std::vector<CXYString> tab;
        LitListe(clValeur, tab);
        for (CXYString& s : tab) {
            // The separators are changed first because the prefix is compared with a backslash.
            // "CM/Tool.exe" is kept as "CM\Tool.exe"; "Tool.exe" and "CM\..\Tool.exe" are left
            // out.
            s.Remplace(u"/", u"\\");
            if (s.bCommenceParSouple(u"CM\\") && bCheminInterieur(s)) m_tabExecutables.push_back(s);
        }
    } else
        LitCleSupplementaire(sNom, clValeur);
    // A name that isn't known here doesn't refuse the description; it went to LitCleSupplementaire
    // for derived classes.
    return true;
}

CXYString CChampPrefa_SourceRepMetier::sGetCheminComplet(const CXYString& sNom) const
{
    // An empty name must not give the folder itself, which would pass for the path of a file.
    return sNom.bEstVide() ? CXYString() : sChaineFormatee(u"%s%s", m_sDossier.sGetChaine(), sNom.sGetChaine());
}

void CChampPrefa_SourceRepMetier::GetVignette(CAny& clImage, CObjetFenetre*)
{
    clImage.AffecteChaine(sGetCheminVignette());
}

// ---- Files ----------------------------------------------------------------------------------------------------------

bool CChampPrefa_SourceRepMetier::bEstFichierAnnexe(const char16_t* pszChemin) const
{
    // Only the file name is compared, so the path may come with or without its folder.
    const char16_t* pszNom = pGetNomFichier(pszChemin);
    return !bEgal(pszNom, m_sPrincipal) && !bEgal(pszNom, m_sVignette) && !bEgal(pszNom, m_sVignetteAnimee) &&
           !bEgal(pszNom, DESCRIPTION);
}

const std::vector<CXYString>& CChampPrefa_SourceRepMetier::ListeFichiersAnnexes()
{
    // The flag is set before the search, so the folder is read once, even when it holds nothing.
    // Files added later aren't seen by this source.
    if (std::exchange(m_bAnnexesLues, true)) return m_tabAnnexes;
    CRechercheFichier stEntree;
    const CXYString sMotif = sGetCheminComplet(u"*.*");
    for (int b = bPremierFichier(sMotif, stEntree, 0, FILE_ATTRIBUTE_DIRECTORY); b; b = bFichierSuivant(stEntree))
        if (bEstFichierAnnexe(stEntree.szNom)) m_tabAnnexes.emplace_back(stEntree.szNom);
    return m_tabAnnexes;
}

// ---- What was made of it --------------------------------------------------------------------------------------------

void CChampPrefa_SourceRepMetier::MarqueLienChampMetier(std::span<CEBase* const> tabElements) const
{
    CElementSelectionArrayEx tab;
    for (CEBase* pcl : tabElements) tab.Add(pcl);
    // An element may be given together with what contains it, and would then be in the array
    // twice; hence the removal of duplicates after the descendants are added.
    tab.AjouteDescendants();
    tab.SupprimeDoublons();
    CInfoLienExterneData_ChampMetier clLien;
    clLien.m_sIdentifiant = m_sIdentifiant;
    clLien.m_nVersion = m_nVersion;
    clLien.m_nCatalogue = m_clManager.nGetNomDossier();
    // Read once, so that all elements of one insertion carry the same time.
    clLien.m_nDateCreation = std::time(nullptr);
    for (INT_PTR i = 0; i < tab.GetSize(); ++i) {
        CEBase& clElement = static_cast<CEBase&>(*tab.GetAt(i));
        CInfoLienExterneData_ChampMetier& cl = clElement.clGetLienExterne().pCreeChampMetier();
        cl.Copie(clLien);
        // Set after the copy, which would otherwise overwrite it: the rest is common to all
        // elements, this belongs to each.
        cl.m_qwIdentifiant = clElement.qwGetIdentifiantUnique();
    }
}

void CChampPrefa_SourceRepMetier::SelectionneAgencementLangue(CObjetFenetre& clObjet) const
{
    const CEFenetre& clFenetre = *clObjet.pGetFenetre();
    // French stands in when the window has no layout for the language of the program. With a
    // Spanish program and layouts 1 and 2, nLangue is 1. When French is missing too, the test
    // below leaves the window as it is.
    const int nLangue = clFenetre.bAgencementExiste(nGetLangueProduit()) ? nGetLangueProduit() : LANGUEJSON_FR;
    if (clFenetre.bAgencementExiste(nLangue) && clFenetre.nGetAgencementCourant() != nLangue)
        clObjet.SelectionneLangueTous(nLangue);
}
