/*
 * Moves or copies an element of a project, with the files that it needs, to another folder or
 * project. bPrevoit plans: it lists a source and a target for each file and keeps a context for
 * each element whose references must change. bExecute plans too, then checks out the sources,
 * copies the list from back to front and enters the elements in the project's table; only after
 * that do sources go, while a failure removes the files created. tabPrevoitDeplacement stops at
 * the plan, and bApporteElement uses the same class to bring an element from another project into
 * the open one.
 */
#include "platform/host/project/element_move.h"

#include "autres/commun_editeur/documents/editor_object_base.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/whole_files.h"
#include "base/host/kept_paths.h"
#include "module/interface/window_editor.h"
#include "objects/files/text_file.h"
#include "objects/project/editor_object.h"
#include "objects/project/move_context.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/window_object.h"
#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/texts.h"
#include "platform/host/automation/element_tests.h"
#include "platform/host/automation/names_in_scripts.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/queries.h"
#include "platform/host/project/business_rules.h"
#include "platform/host/tools/post_its.h"
#include "platform/mfc/cstring.h"
#include "platform/windows/file.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <functional>
#include <map>
#include <optional>
#include <ranges>

namespace {
constexpr UINT TEXTE_DOSSIERINTERDIT = 450, TEXTE_NOMPRIS = 451, TEXTE_FICHIERPRIS = 452, TEXTE_ECHECCOPIE = 453,
               TEXTE_MEMEPLACE = 454, TEXTE_ECHECFENETRE = 455, TEXTE_TABLEPROJET = 456, TEXTE_RESTESOURCE = 457;

using std::u16string;

// The form in which paths and file names serve as keys of m_tabPlaces, m_tabContextes and
// m_tabUtilises. A search with a raw path could miss its entry.
u16string sCle(const u16string& sChemin)
{
    u16string s;
    NormaliseChemin(s, sChemin.c_str());
    return s;
}
// Without a separator the text comes back unchanged, which is why a loop that climbs folders must
// test for one.
u16string sRepertoire(const u16string& sChemin) { return sChemin.substr(0, sChemin.find_last_of(u"\\/")); }
u16string sNomFichier(const u16string& sChemin) { return pGetNomFichier(sChemin.c_str()); }
bool bDans(const u16string& sDossier, const u16string& sChemin)
{
    return bCheminDansRepertoire(sDossier.c_str(), sChemin.c_str());
}

// Returns false whatever happens, so a caller can refuse and leave in one statement.
bool bRefuse(CXError& clErreur, const u16string& sTexte)
{
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sTexte.c_str());
    return false;
}

// A folder below that of the project: neither a full path nor one that climbs out.
bool bDossierPermis(const u16string& s)
{
    if (s.find_first_of(u":*?\"<>|") != s.npos || s.starts_with(u'\\')) return false;
    // Goes through the parts between separators: "a\..\b" fails on its second part, "a\\b" on an
    // empty one. The empty text is one empty part and passes: it means the project's own folder.
    for (std::size_t n = 0; n <= s.size();) {
        const std::size_t nFin = std::min(s.find(u'\\', n), s.size());
        const u16string sPartie = s.substr(n, nFin - n);
        if (sPartie == u".." || sPartie == u"." || (sPartie.empty() && !s.empty())) return false;
        n = nFin + 1;
    }
    return true;
}

// An element in text form has a second file, which is made again from the first.
void SupprimeCache(const u16string& sFichier)
{
    if (const CXYString s = sCheminCache(sFichier.c_str()); bFichierExiste(s)) bSupprimeFichier(s, nullptr);
}

// While it lives, elements ask here where their files are going.
class CTraductionEnCours
{
public:
    // Keeps the translation that was in force and the destructor puts it back, so these can nest:
    // bPrevoitElement calls itself while its own is alive, and ListeUtilises can be reached from
    // within a translation.
    CTraductionEnCours(CEnvironnementHote& clEnvironnement, CEnvironnementHote::PFNTRADUCTION pfn)
        : m_clEnvironnement(clEnvironnement), m_pfnAvant(clEnvironnement.FixeTraduction(std::move(pfn)))
    {
    }
    ~CTraductionEnCours() { m_clEnvironnement.FixeTraduction(std::move(m_pfnAvant)); }
    CTraductionEnCours(const CTraductionEnCours&) = delete;
    CTraductionEnCours& operator=(const CTraductionEnCours&) = delete;

private:
    CEnvironnementHote& m_clEnvironnement;
    CEnvironnementHote::PFNTRADUCTION m_pfnAvant;
};

// One object serves one operation. The lists only grow, and bExecute does its own planning, so it
// must not follow bPrevoit on the same object.
class CDeplacement
{
public:
    // pclAutre is the project that the element goes to when that is open already; the element need not be new there.
    CDeplacement(CApplicationHote& clHote, const stDEPLACEMENT& st, CProjetHote& clProjet,
                 CProjetHote* pclAutre = nullptr)
        : m_clHote(clHote),
          m_st(st),
          m_clProjet(clProjet),
          m_sOrigine(m_clProjet.sGetRepertoire().sGetChaine()),
          m_bApporte(pclAutre != nullptr),
          m_clAutre(pclAutre)
    {
        // "a/b/" becomes "a\b". This has to come before bDossierPermis, which refuses empty parts
        // and splits at backslashes only.
        std::ranges::replace(m_st.sDossier, u'/', u'\\');
        while (m_st.sDossier.ends_with(u'\\')) m_st.sDossier.pop_back();
        if (m_st.sProjet.empty()) m_st.sProjet = m_sOrigine;
        m_bAutreProjet = !bMemeChemin(m_st.sProjet.c_str(), m_sOrigine.c_str());
        m_sCible = m_st.sProjet + (m_st.sDossier.empty() ? u"" : u"\\") + m_st.sDossier;
        // Only a copy can have a new name; a move keeps the element's own.
        if (m_st.sNom.empty() || !m_st.bCopie) m_st.sNom = m_st.sElement;
    }

    bool bPrevoit(CXError& clErreur);
    bool bExecute(CXError& clErreur);
    // The files to copy, then the elements that are there already. The latter aren't copied, but
    // the names that they have there are needed by whatever refers to them.
    std::vector<stFICHIERDEPLACE> tabGetFichiers() const
    {
        std::vector<stFICHIERDEPLACE> tab = m_tabFichiers;
        tab.insert(tab.end(), m_tabPresents.begin(), m_tabPresents.end());
        return tab;
    }

private:
    using CContexte = CTReference<IContextePourDeplacementObjet>;

    IEdEditeurObjet* pGetEditeur(int nType) const
    {
        IEditeurFenetre* pclEditeur = m_clHote.clGetModules().pGetEditeurFenetre(nType);
        return pclEditeur ? pclEditeur->pGetEditeurObjet() : nullptr;
    }

    bool bPrevoitElement(const u16string& sElement, CXError& clErreur);
    bool bTraduit(CXYString& sFichier, const CXYString& sDossier, const u16string& sSource);
    u16string sChoisitNom(const u16string& sElement, const u16string& sSource, int nType) const;
    void NotePresent(const u16string& sElement, const u16string& sSource, int nType);
    bool bMemeVersion(const u16string& sSource, const u16string& sSien, int nType) const;
    void PrevoitGabarit(const u16string& sFeuille);
    bool bPrevoitTests(const u16string& sTests, const u16string& sElement, bool bReste, CXError& clErreur);
    bool bSuit(const u16string& sFichier);
    bool bUtiliseAilleurs(const u16string& sFichier);
    bool bNommeDansCode(const u16string& sNom) const;
    CContexte clGetContexteActuel(const CXYString& sNom) const;
    void ListeUtilises();
    u16string sChoisitPlace(const u16string& sFichier, const u16string& sDepuis) const;

    bool bFermeDocument() const; // true: it was open
    bool bCopie(const stFICHIERDEPLACE& st, CXError& clErreur);
    bool bNommeDansTests(const stFICHIERDEPLACE& st, CXError& clErreur) const;
    bool bDonneIdentite(const stFICHIERDEPLACE& st) const;
    bool bInscrit(CXError& clErreur);
    void PorteRemarques() const;
    void RetireCrees();
    bool bExtraitSources(CXError& clErreur) const;
    void RendSources(bool bFait) const;
    void Partage();
    void RetireSources();

    CApplicationHote& m_clHote;
    stDEPLACEMENT m_st;
    CProjetHote& m_clProjet;
    const u16string m_sOrigine;
    u16string m_sCible;
    bool m_bAutreProjet = false;
    const bool m_bApporte;
    CTReference<CProjetHote> m_clAutre;
    // When not empty, it begins with the element asked for, on which the calls of front() rely.
    // What the element names comes after it.
    std::vector<stFICHIERDEPLACE> m_tabFichiers;
    std::vector<stFICHIERDEPLACE> m_tabPresents;  // elements that the other project has: the window will use those
    std::map<u16string, std::size_t> m_tabPlaces; // of each source, by its path
    // By source, as in m_tabPlaces. Filled while planning, since bCopie applies the references
    // that were prepared then.
    std::map<u16string, CContexte> m_tabContextes;
    std::optional<std::vector<u16string>> m_tabUtilises; // names of files that other elements need
    // Targets that bCopie really wrote. A file that lay there before isn't among them, so a
    // failure doesn't delete it.
    std::vector<u16string> m_tabCrees;
};

// ---- What goes where ------------------------------------------------------------------------------------------------

bool CDeplacement::bPrevoit(CXError& clErreur)
{
    if (!bDossierPermis(m_st.sDossier))
        return bRefuse(clErreur, sTexteHote(TEXTE_DOSSIERINTERDIT, m_st.sDossier.c_str()));
    // An element that is brought may exist there already: bPrevoitElement then notes it or finds
    // another name, so a name that is taken is no reason to refuse.
    if (m_bApporte) return bPrevoitElement(m_st.sElement, clErreur);
    if (m_bAutreProjet) {
        m_clAutre = clCreeCompte<CProjetHote>(m_clHote.clGetNotifications(), CXYString(m_st.sProjet.c_str()), true);
        if (!m_clAutre->bOuvre(clErreur)) return false;
    }
    CProjetHote& clArrivee = m_clAutre ? *m_clAutre : m_clProjet;
    // A move within the project keeps its name, and testing it would find the element itself.
    const bool bNouveauNom = m_bAutreProjet || m_st.bCopie;
    if (bNouveauNom && clArrivee.nGetTypeElement(m_st.sNom.c_str()))
        return bRefuse(clErreur, sTexteHote(TEXTE_NOMPRIS, m_st.sNom.c_str()));
    return bPrevoitElement(m_st.sElement, clErreur);
}

// The name that a file of this element will have. False for one that keeps its own.
bool CDeplacement::bTraduit(CXYString& sFichier, const CXYString& sDossier, const u16string& sSource)
{
    // Asked before the name changes, so that a relative name is given back as a relative one, seen
    // from the new folder.
    const bool bRelatif = bCheminRelatif(sFichier);
    const u16string sAncien = sCheminDepuisGarde(sFichier, sDossier).sGetChaine();
    if (!bSuit(sAncien)) return !m_bAutreProjet && bGardeFichier(sFichier, sDossier, m_sCible.c_str());
    // The index is the place that the file is about to take. A second reference to the same file
    // finds the first entry, so each file is copied once and all references get the same target.
    auto [it, bNouveau] = m_tabPlaces.try_emplace(sCle(sAncien), m_tabFichiers.size());
    if (bNouveau) {
        const u16string sPlace = sChoisitPlace(sAncien, sRepertoire(sSource));
        // The source isn't deleted after a copy, when it is its own target, or when another
        // element of the project still needs it.
        const bool bReste = m_st.bCopie || bMemeChemin(sAncien.c_str(), sPlace.c_str()) || bUtiliseAilleurs(sAncien);
        m_tabFichiers.push_back({sAncien, sPlace, {}, 0, bReste});
    }
    CString clNouveau(m_tabFichiers[it->second].sCible.c_str());
    if (bRelatif) bRendCheminRelatif(clNouveau, m_sCible.c_str());
    sFichier = clNouveau.GetString();
    return true;
}

// Elements that the window shows or reads go along into another project, unless that has them.
bool CDeplacement::bPrevoitElement(const u16string& sElement, CXError& clErreur)
{
    const u16string sSource = m_clProjet.sGetCheminElement(sElement.c_str()).sGetChaine();
    const int nType = m_clProjet.nGetTypeElement(sElement.c_str());
    // True for the element that the user asked for, unless it is being brought. Failing to find
    // that one is an error; a missing element that is only referred to is skipped.
    const bool bPremier = m_tabFichiers.empty() && !m_bApporte;
    if (sSource.empty() || !bFichierExiste(sSource.c_str()))
        return !bPremier || bRefuse(clErreur, sTexteHote(TEXTEHOTE_ELEMENTINCONNU, sElement.c_str()));
    // Ends circles: of two windows that name each other, the first has its place noted before its
    // references are followed.
    if (m_tabPlaces.contains(sCle(sSource))) return true;
    const u16string sNom = bPremier ? m_st.sNom : sChoisitNom(sElement, sSource, nType);
    // m_clAutre is set here: further elements are gathered only for another project, and bringing
    // one always has it.
    if (!bPremier && m_clAutre->nGetTypeElement(sNom.c_str())) return NotePresent(sNom, sSource, nType), true;

    u16string sCible = m_sCible + u"\\" + sNomFichier(sSource);
    // A new name replaces the file's name but not its extension.
    if (sNom != sElement) sCible = m_sCible + u"\\" + sNomFichier(sNom) + pGetExtension(sSource.c_str());
    if (bMemeChemin(sSource.c_str(), sCible.c_str()))
        return bRefuse(clErreur, sTexteHote(TEXTE_MEMEPLACE, sElement.c_str()));
    if (bCheminExiste(sCible.c_str())) return bRefuse(clErreur, sTexteHote(TEXTE_FICHIERPRIS, sCible.c_str()));
    m_tabPlaces[sCle(sSource)] = m_tabFichiers.size();
    // Elements that come along stay in their own project too, even in a move; only the one asked
    // for leaves it.
    m_tabFichiers.push_back({sSource, sCible, sNom, nType, !bPremier});

    IEdEditeurObjet* pclEditeur = pGetEditeur(nType);
    const CContexte clContexte =
        pclEditeur ? pclEditeur->pCreeContexteDeplacement(sSource.c_str(), sCible.c_str()) : nullptr;
    if (!clContexte) return true; // a query names no files
    std::vector<u16string> tabElements;
    u16string sTests;
    // Sorts the linked files: a companion within the project is the tests; for another project,
    // template files take their whole template along and files of other elements are collected.
    // Those elements are followed at the end, after this one's references have been prepared.
    clContexte->EnumereFichiersExternes([&](const CXYString& sFichier, int nGenre) {
        if (nGenre == FICHIERLIE_COMPAGNON && bDans(m_sOrigine, sFichier.sGetChaine()))
            sTests = sFichier.sGetChaine();
        else if (m_bAutreProjet && bDansGabarits(m_clProjet.sGetRepertoire(), sFichier))
            PrevoitGabarit(sFichier.sGetChaine());
        else if (const CXYString s = m_clProjet.sGetElementDuFichier(sFichier); m_bAutreProjet && !s.bEstVide())
            tabElements.push_back(s.sGetChaine());
    });
    if (!sTests.empty() && !bPrevoitTests(sTests, sCible, m_st.bCopie || !bPremier, clErreur)) return false;

    // The names that the elements will have are asked of the environment, file by file.
    std::vector<CXYString> tabNouveaux;
    const CTraductionEnCours clTraduction(m_clHote.clGetEnvironnement(),
                                          [&](CXYString& sFichier, const CXYString& sDossier, const CXYString&) {
                                              return bTraduit(sFichier, sDossier, sSource);
                                          });
    if (!clContexte->PrepareReferences([](const CXYString&) { return true; }, tabNouveaux))
        return bRefuse(clErreur, sTexteHote(TEXTE_ECHECFENETRE, sElement.c_str()));
    // Kept only when the preparation succeeded. bCopie finds it by the source and rewrites the
    // copy with it.
    m_tabContextes[sCle(sSource)] = clContexte;
    return std::ranges::all_of(tabElements, [&](const u16string& s) { return bPrevoitElement(s, clErreur); });
}

// The other project has the element.
void CDeplacement::NotePresent(const u16string& sElement, const u16string& sSource, int nType)
{
    const u16string sSien = m_clAutre->sGetCheminElement(sElement.c_str()).sGetChaine();
    // Several windows may refer to the same element; it is listed once. One whose file lies
    // outside the other project's folder isn't listed.
    const bool bConnu = std::ranges::count(m_tabPresents, sElement, &stFICHIERDEPLACE::sElement) > 0;
    if (!bConnu && bDans(m_st.sProjet, sSien))
        m_tabPresents.push_back({.sSource = sSource,
                                 .sCible = sSien,
                                 .sElement = sElement,
                                 .nType = nType,
                                 .bReste = true,
                                 .bAutreVersion = !bMemeVersion(sSource, sSien, nType)});
}

// The other project may have another window of that name, which isn't to be shown instead; or this one, from before,
// also under the name that it had there.
u16string CDeplacement::sChoisitNom(const u16string& sElement, const u16string& sSource, int nType) const
{
    IEditeurFenetre* pclEditeur = m_clHote.clGetModules().pGetEditeurFenetre(nType);
    // Takes off a number that an earlier copy was given: "Fiche_2" leads to "Fiche", while
    // "Fiche2" has no underscore before its digits and stays as it is.
    const u16string sAvant = sElement.substr(0, sElement.find_last_not_of(u"0123456789") + 1);
    const u16string sOrigine = sAvant.ends_with(u'_') ? sAvant.substr(0, sAvant.size() - 1) : sElement;
    const auto bPris = [&](const u16string& s) { return m_clAutre->nGetTypeElement(s.c_str()) != 0; };
    if (!pclEditeur || (!bPris(sElement) && !bPris(sOrigine))) return sElement;
    // Windows are compared by the identifier stored in them, not by name; 0 means that the file
    // couldn't be opened or has none.
    const auto nIdentite = [&](const CXYString& sChemin) {
        const auto clObjet = pclEditeur->pOuvreObjet({}, sChemin);
        return clObjet ? clObjet->nGetIdentifiant() : 0;
    };
    const ULONGLONG nSienne = nIdentite(sSource.c_str());
    const auto nAutre = [&](const u16string& s) { return nIdentite(m_clAutre->sGetCheminElement(s.c_str())); };
    // The same window is there under its original name, so that one will be used.
    if (bPris(sOrigine) && nAutre(sOrigine) == nSienne) return sOrigine;
    u16string s = sElement;
    // A free name won't do if another element of the source project bears it, as that one may have
    // to come along under it. A name that is taken will do if it belongs to the same window, or to
    // one without an identifier.
    const auto bConvient = [&] {
        if (!bPris(s)) return s == sElement || m_clProjet.nGetTypeElement(s.c_str()) == 0;
        const ULONGLONG n = nAutre(s);
        return n == nSienne || !n;
    };
    // With "Fiche" taken by a different window, tries "Fiche_2", "Fiche_3" and so on. A source
    // without an identifier can't be compared and keeps its name.
    for (int n = 2; nSienne && !bConvient(); ++n) s = sOrigine + sFormate(u"_%d", n);
    return s;
}

// Files of windows name their pictures from where they lie.
bool CDeplacement::bMemeVersion(const u16string& sSource, const u16string& sSien, int nType) const
{
    IEditeurFenetre* pclEditeur = m_clHote.clGetModules().pGetEditeurFenetre(nType);
    // Elements without a window editor are compared byte by byte; windows by their date of
    // modification, because the paths in their files differ with the place. If either can't be
    // opened, they count as different.
    if (!pclEditeur) return bMemeContenu(sSource.c_str(), sSien.c_str());
    const auto clIci = pclEditeur->pOuvreObjet({}, sSource.c_str()),
               clAutre = pclEditeur->pOuvreObjet({}, sSien.c_str());
    return clIci && clAutre && clIci->nGetDateModif() == clAutre->nGetDateModif();
}

// A template that the project has takes all its files along, unless the other one has it, too.
void CDeplacement::PrevoitGabarit(const u16string& sFeuille)
{
    const u16string sDossier = sRepertoire(sFeuille);
    // Puts the other project's folder in place of this one's: "C:\p\g\a.css" goes to
    // "D:\q\g\a.css". The chosen target folder plays no part, and the file must lie below
    // m_sOrigine.
    const auto sPlace = [&](const u16string& s) { return m_st.sProjet + s.substr(m_sOrigine.size()); };
    // The folder alone decides whether the other project has the template; its files aren't
    // compared.
    if (bRepertoireExiste(sPlace(sDossier).c_str())) return;
    char16_t szFichier[MAX_PATH + 1];
    CParseDir clDossier;
    for (int n = clDossier.nPremier(sDossier.c_str(), u"*.*", true, szFichier, MAX_PATH, false); n;
         n = clDossier.nSuivant(szFichier, MAX_PATH))
        if (m_tabPlaces.try_emplace(sCle(szFichier), m_tabFichiers.size()).second)
            m_tabFichiers.push_back({.sSource = szFichier, .sCible = sPlace(szFichier), .bReste = true});
}

// Tests lie beside the element and bear its name, there too.
bool CDeplacement::bPrevoitTests(const u16string& sTests, const u16string& sElement, bool bReste, CXError& clErreur)
{
    // The length of the path up to its extension. The tests take the target's path up to there and
    // keep their own extension.
    const std::size_t nNom = static_cast<std::size_t>(pGetExtension(sElement.c_str()) - sElement.c_str());
    const u16string sCible = sElement.substr(0, nNom) + pGetExtension(sTests.c_str());
    if (bCheminExiste(sCible.c_str())) return bRefuse(clErreur, sTexteHote(TEXTE_FICHIERPRIS, sCible.c_str()));
    m_tabPlaces[sCle(sTests)] = m_tabFichiers.size();
    m_tabFichiers.push_back({.sSource = sTests, .sCible = sCible, .bReste = bReste, .bTests = true});
    return true;
}

// Within one project a file that others need stays, and so do all files of a copy.
bool CDeplacement::bSuit(const u16string& sFichier)
{
    // What is missing or lies outside the project's folder is never taken along.
    if (!bFichierExiste(sFichier.c_str()) || !bDans(m_sOrigine, sFichier)) return false;
    return m_bAutreProjet || (!m_st.bCopie && !bUtiliseAilleurs(sFichier));
}

bool CDeplacement::bUtiliseAilleurs(const u16string& sFichier)
{
    // Opening every element is slow, so the list is made only when first needed and then kept.
    if (!m_tabUtilises) ListeUtilises();
    // Only names without folders are compared. A file of the same name elsewhere therefore counts
    // as used too, which at worst leaves a file in place.
    return std::ranges::find(*m_tabUtilises, sCle(sNomFichier(sFichier))) != m_tabUtilises->end() ||
           bNommeDansCode(sNomFichier(sFichier));
}

bool CDeplacement::bNommeDansCode(const u16string& sNom) const
{
    // Opens the other elements one after the other and looks for the name in their code, stopping
    // at the first that has it. The element being moved doesn't count, since its own need is no
    // reason to leave a file behind.
    return std::ranges::any_of(m_clProjet.tabGetElements(0), [&](const CXYString& sElement) {
        if (bMemeNom(sElement, m_st.sElement.c_str())) return false;
        const CPtrEdObjet clObjet(m_clHote.clGetCompilation().clGetObjets().pOuvre(m_clProjet.nGetTypeElement(sElement),
                                                                                   sElement.sGetChaine()));
        const auto* pclCode = clObjet ? dynamic_cast<CCodeObjet*>(clObjet->Ouvre()) : nullptr;
        return pclCode && pclCode->nCompteReferences(sNom) > 0;
    });
}

// What an open element needs now counts, not what it needed when it was saved.
CDeplacement::CContexte CDeplacement::clGetContexteActuel(const CXYString& sNom) const
{
    const int nType = m_clProjet.nGetTypeElement(sNom);
    IEditeurFenetre* pclFenetres = m_clHote.clGetModules().pGetEditeurFenetre(nType);
    IEdEditeurObjet* pclEditeur = pGetEditeur(nType);
    const CXYString sChemin = m_clProjet.sGetCheminElement(sNom);
    if (!pclEditeur) return nullptr;
    // The object is taken by name from the open window; otherwise the saved file is read. Source
    // and target are the same path in both cases, as nothing moves here.
    if (const auto clOuvert = pclFenetres->bFenetreOuverte(sNom) ? pclFenetres->pOuvreObjet(sNom, {}) : nullptr)
        return pclEditeur->pCreeContexteDeplacementObjet(*clOuvert, sChemin);
    return pclEditeur->pCreeContexteDeplacement(sChemin, sChemin);
}

// Finds what is used by the names alone: code builds paths as it likes.
void CDeplacement::ListeUtilises()
{
    // Creates the list even if nothing will be found, so that an empty result isn't worked out
    // again.
    m_tabUtilises.emplace();
    for (const CXYString& sNom : m_clProjet.tabGetElements(0)) {
        if (bMemeNom(sNom, m_st.sElement.c_str())) continue;
        const CContexte clContexte = clGetContexteActuel(sNom);
        std::vector<CXYString> tabFichiers;
        // Refuses every translation, so that the names are gathered without being changed. It also
        // keeps the translation of the element being planned from adding these files to the plan.
        const CTraductionEnCours clSans(m_clHote.clGetEnvironnement(),
                                        [](CXYString&, const CXYString&, const CXYString&) { return false; });
        if (clContexte) clContexte->PrepareReferences([](const CXYString&) { return true; }, tabFichiers);
        for (const CXYString& s : tabFichiers) m_tabUtilises->push_back(sCle(sNomFichier(s.sGetChaine())));
    }
}

// A file below the window's folder keeps its place there; any other comes beside the window. Never over another file;
// where the same one lies already, it serves.
u16string CDeplacement::sChoisitPlace(const u16string& sFichier, const u16string& sDepuis) const
{
    // For a window in "C:\p\w", the file "C:\p\w\img\a.png" keeps "img\a.png", while "C:\p\b.png"
    // becomes "b.png".
    const u16string sReste = bDans(sDepuis, sFichier) ? sFichier.substr(sDepuis.size() + 1) : sNomFichier(sFichier);
    // The disk isn't enough: a target planned earlier in this run may not exist yet, and two
    // sources must not share it.
    const auto bLibre = [&](const u16string& s) {
        return (!bCheminExiste(s.c_str()) || bMemeContenu(s.c_str(), sFichier.c_str())) &&
               std::ranges::none_of(m_tabFichiers, [&](const auto& st) { return sCle(st.sCible) == sCle(s); });
    };
    const u16string sVoulu = m_sCible + u"\\" + sReste;
    const std::size_t nPoint = sVoulu.size() - u16string(pGetExtension(sVoulu.c_str())).size();
    u16string s = sVoulu;
    // The number goes before the extension: "a.png", then "a1.png", "a2.png".
    for (int n = 1; !bLibre(s); ++n) s = sVoulu.substr(0, nPoint) + sFormate(u"%d", n) + sVoulu.substr(nPoint);
    return s;
}

// ---- Doing it -------------------------------------------------------------------------------------------------------

bool CDeplacement::bExecute(CXError& clErreur)
{
    if (!m_st.bCopie) m_clHote.clGetEnvironnement().nOuverture(m_clProjet.sGetCheminElement(m_st.sElement.c_str()));
    if (!bPrevoit(clErreur)) return false;
    if (m_tabFichiers.empty()) return true; // the other project has it all
    // A move changes this project's own table, so it is given up before any file is touched if
    // that can't be written.
    if (!m_st.bCopie && !m_clProjet.bVerifieInscriptible(clErreur)) return false;
    // What nobody had checked out stays everybody's.
    const bool bPourTous =
        !m_st.bCopie && m_clHote.clGetEnvironnement().dwGetEtatSource(m_tabFichiers.front().sSource.c_str()) == 0;
    if (!bExtraitSources(clErreur)) {
        if (bPourTous) RendSources(false);
        return false;
    }
    const bool bOuverte = bFermeDocument();
    // The element comes last: until then nothing in the new place names it.
    const bool bFait = std::ranges::all_of(m_tabFichiers.rbegin(), m_tabFichiers.rend(),
                                           [&](const auto& st) { return bCopie(st, clErreur); }) &&
                       bInscrit(clErreur);
    // Only a move or copy within the project finishes its contexts here.
    if (bFait && !m_bAutreProjet)
        for (const auto& [sSource, clContexte] : m_tabContextes) clContexte->TermineDeplacement();
    m_tabContextes.clear();
    if (bFait && m_bAutreProjet) PorteRemarques();
    // Comes before the sources go, because Partage asks for the state of the element's old file.
    if (bFait) Partage();
    // Either the new files go or the old ones, never both. The sources are deleted only once
    // everything has been copied and entered in the table.
    if (!bFait)
        RetireCrees();
    else if (!m_st.bCopie)
        RetireSources();
    if (bPourTous) RendSources(bFait);
    // Opened again by its name, unless it now belongs to the other project.
    if (bOuverte && (!bFait || m_st.bCopie || !m_bAutreProjet)) m_clHote.bOuvreElement(m_st.sElement);
    return bFait;
}

// The document's file is about to go. The user has saved it, or doesn't want its changes.
bool CDeplacement::bFermeDocument() const
{
    IEditeurFenetre* pclEditeur = m_clHote.clGetModules().pGetEditeurFenetre(m_tabFichiers.front().nType);
    if (m_st.bCopie || !pclEditeur || !pclEditeur->bFenetreOuverte(m_st.sElement.c_str())) return false;
    const auto clObjet = pclEditeur->pOuvreObjet(m_st.sElement.c_str(), {});
    return clObjet && pclEditeur->FermeDocumentObjet(*clObjet);
}

bool CDeplacement::bCopie(const stFICHIERDEPLACE& st, CXError& clErreur)
{
    // The same content is there already. Nothing is written and m_tabCrees doesn't get the file,
    // so it survives a failure.
    if (bCheminExiste(st.sCible.c_str()) && bMemeContenu(st.sCible.c_str(), st.sSource.c_str())) return true;
    const u16string sDossier = sRepertoire(st.sCible), sBrouillon = st.sCible + u"~";
    if (!bRepertoireExiste(sDossier.c_str()) && !bCreeRepertoire(sDossier.c_str(), &clErreur)) return false;
    std::string sOctets; // the content alone: what is shared is read-only where it comes from
    // The draft gets its real name only when complete, so the target never exists half written.
    // MoveFileW fails if the target exists, so a file that appeared since the planning isn't
    // overwritten.
    if (!bLitFichierEntier(st.sSource.c_str(), sOctets) || !bEcritFichierEntier(sBrouillon.c_str(), sOctets, nullptr) ||
        !MoveFileW(sBrouillon.c_str(), st.sCible.c_str()))
    {
        DeleteFileW(sBrouillon.c_str());
        return bRefuse(clErreur, sTexteHote(TEXTE_ECHECCOPIE, st.sCible.c_str()));
    }
    // Noted before the steps below, so that their failure removes this file as well.
    m_tabCrees.push_back(st.sCible);
    if (st.bTests && !bNommeDansTests(st, clErreur)) return false;
    const auto it = m_tabContextes.find(sCle(st.sSource));
    // Pictures, templates and tests have no context: their bytes are all there is to copy.
    if (it == m_tabContextes.end()) return true;
    for (const stFICHIERDEPLACE& stAutre : tabGetFichiers()) {
        const u16string sAncien = m_clProjet.sGetElementDuFichier(stAutre.sSource.c_str()).sGetChaine();
        const bool bModele = stAutre.nType == TYPEELEMENT_MODELE || stAutre.nType == TYPEELEMENT_MODELECHAMPS;
        // Tells the window about elements that are named differently in the new place, and about
        // models even under the same name. The element asked for has bReste false, even in a copy,
        // and is left out; so are plain files, whose names are empty on both sides.
        if (!stAutre.bReste || (stAutre.sElement == sAncien && !bModele)) continue;
        if (stAutre.sSource != st.sSource)
            it->second->SuitNom(sAncien.c_str(), stAutre.sElement.c_str(), stAutre.sCible.c_str(),
                                !stAutre.bAutreVersion);
        else if (stAutre.sElement != sAncien)
            it->second->FixeNom(stAutre.sElement.c_str());
    }
    // Models that go along stay what they are: the window knows their controls by it.
    const bool bMeme = !m_st.bCopie || st.bReste;
    // The order matters: bDonneIdentite loads the target again, so the rewritten references must
    // have been saved to it first.
    if (it->second->AppliqueEtEnregistre(st.sCible.c_str()) && (bMeme || bDonneIdentite(st))) return true;
    return bRefuse(clErreur, sTexteHote(TEXTE_ECHECFENETRE, st.sCible.c_str()));
}

// Tests of a copy under another name open the copy.
bool CDeplacement::bNommeDansTests(const stFICHIERDEPLACE& st, CXError& clErreur) const
{
    std::string sOctets;
    // A move, or a copy under the same name, leaves the tests as they are.
    if (m_st.sNom == m_st.sElement) return true;
    if (!bLitFichierEntier(st.sCible.c_str(), sOctets))
        return bRefuse(clErreur, sTexteHote(TEXTE_ECHECCOPIE, st.sCible.c_str()));
    const u16string sTests = sRenommeDansTests(sLarge(sOctets), m_st.sElement.c_str(), m_st.sNom.c_str());
    return bEcritFichierEntier(st.sCible.c_str(), s8Bits(sTests), &clErreur);
}

// A copy is another window: nothing may take the one for the other. Its controls go on following their styles.
bool CDeplacement::bDonneIdentite(const stFICHIERDEPLACE& st) const
{
    IEditeurFenetre* pclEditeur = m_clHote.clGetModules().pGetEditeurFenetre(st.nType);
    const auto clObjet = pclEditeur->pChargeObjetDepuisFichier(st.sCible.c_str());
    if (!clObjet) return false;
    pclEditeur->PrepareCopieObjet(*clObjet, st.sElement.c_str(), true);
    return pclEditeur->bSauveObjet(*clObjet);
}

bool CDeplacement::bInscrit(CXError& clErreur)
{
    CProjetHote& clArrivee = m_clAutre ? *m_clAutre : m_clProjet;
    bool bFait = true;
    clArrivee.DebutModifications();
    for (const stFICHIERDEPLACE& st : m_tabFichiers) {
        // Pictures, templates and tests are files without a name in the table.
        if (st.sElement.empty()) continue;
        const CXYString sNom(st.sElement.c_str()), sCible(st.sCible.c_str());
        const CXYString sAncien = m_clProjet.sGetElementDuFichier(st.sSource.c_str());
        // Another project gets a new element, in the configurations that correspond to those it
        // had here; a copy is added beside its original; a move only changes the path. One that
        // fails doesn't stop the others, but makes the whole fail.
        bFait &= m_bAutreProjet ? clArrivee.bAjouteElementConfiguration(
                                      sNom, sCible, st.nType, clArrivee.nConfigurationPour(m_clProjet, sAncien))
                 : m_st.bCopie ? m_clProjet.bAjouteCopie(sAncien, sNom, sCible, st.nType)
                               : m_clProjet.bFixeCheminElement(sNom, sCible);
    }
    clArrivee.FinModifications();
    // A table that still waits to be saved after FinModifications couldn't be written, which
    // counts as a failure although the entries were accepted.
    if (bFait && !clArrivee.bAEnregistrer()) return true;
    // Within the project the table is put back as it was: a move gets its old path again and a
    // copy loses its entry. bExecute then removes the files.
    if (!m_bAutreProjet && !m_st.bCopie)
        clArrivee.bFixeCheminElement(m_st.sElement.c_str(), m_tabFichiers.front().sSource.c_str());
    else if (!m_bAutreProjet)
        clArrivee.bRetireElement(m_st.sNom.c_str());
    return bRefuse(clErreur, sTexteHote(TEXTE_TABLEPROJET, m_st.sProjet.c_str()));
}

// What was noted about an element, and must be true of its controls
void CDeplacement::PorteRemarques() const
{
    for (const stFICHIERDEPLACE& st : m_tabFichiers) {
        if (st.sElement.empty()) continue;
        // Found by the source file, so this has to run while the source project still has the
        // element, before RetireSources.
        const u16string sAncien = m_clProjet.sGetElementDuFichier(st.sSource.c_str()).sGetChaine();
        const stPORTEE stPortee{m_sOrigine, sAncien, m_st.sProjet, st.sElement, m_st.bCopie || st.bReste};
        PorteRegles(stPortee);
        PortePostIts(stPortee);
    }
}

// A file that is shared can't go while somebody else has it.
bool CDeplacement::bExtraitSources(CXError& clErreur) const
{
    CEnvironnementHote& clEnvironnement = m_clHote.clGetEnvironnement();
    CXYString sCopie;
    // A copy leaves its sources alone. Otherwise only files that will go are checked out, and one
    // whose state isn't 0 is left as it is. The first refusal ends the search, with its reason in
    // clErreur.
    return m_st.bCopie || std::ranges::all_of(m_tabFichiers, [&](const stFICHIERDEPLACE& st) {
               return st.bReste || clEnvironnement.dwGetEtatSource(st.sSource.c_str()) != 0 ||
                      clEnvironnement.bExtrait(st.sSource.c_str(), sCopie, clErreur);
           });
}

void CDeplacement::RendSources(bool bFait) const
{
    const stFICHIERDEPLACE& st = m_tabFichiers.front();
    OnStack<CXError> clErreur;
    // Gives back only the element's own file: the new one after a move within the project, the old
    // one after a failure. After a move to another project there is no file left here to give
    // back. An error goes no further than the local clErreur.
    if (!bFait || !m_bAutreProjet)
        m_clHote.clGetEnvironnement().bReintegre((bFait ? st.sCible : st.sSource).c_str(), {}, clErreur);
}

// Who shares the project finds them in their new place too, the element after the files that it names.
void CDeplacement::Partage()
{
    constexpr UINT TEXTE_ECHECPARTAGE = 442, TEXTE_NOMPARTAGE = 445;
    if (m_clAutre) m_clHote.clGetEnvironnement().OuvreLieux(*m_clAutre);
    const CDepotSources* pclDepot = (m_clAutre ? *m_clAutre : m_clProjet).pGetDepot();
    const bool bNouveau = m_bAutreProjet || m_st.bCopie;
    // Within the project, a file that wasn't shared before its move isn't shared by it. A copy or
    // an arrival in another project is published wherever there is a depot.
    if (!pclDepot || (!bNouveau && pclDepot->dwGetEtat(m_tabFichiers.front().sSource.c_str()) == ETATSOURCE_NONGERE))
        return;
    for (const stFICHIERDEPLACE& st : std::views::reverse(m_tabFichiers)) {
        const CXYString sCible = st.sCible.c_str();
        // A file that was there already isn't published. One that fails is reported on its own,
        // and the others still follow; the move itself stands.
        if (!std::ranges::count(m_tabCrees, st.sCible) || pclDepot->bPublie(sCible)) continue;
        OnStack<CXError> clErreur;
        bRefuse(clErreur,
                sTexteHote(pclDepot->bNomPris(sCible) ? TEXTE_NOMPARTAGE : TEXTE_ECHECPARTAGE, pGetNomFichier(sCible)));
        m_clHote.AfficheErreur(clErreur);
    }
}

// Takes back what bCopie wrote, with the second files made from it. Folders created on the way
// stay.
void CDeplacement::RetireCrees()
{
    for (const u16string& s : m_tabCrees) {
        bSupprimeFichierForce(s.c_str(), nullptr);
        SupprimeCache(s);
    }
}

// A file that can't go is left behind; the element has moved all the same.
void CDeplacement::RetireSources()
{
    // The one element leaves this project's table; those that came along stay in it. Within the
    // project there is nothing to take out, as bInscrit has changed the path.
    if (m_bAutreProjet) m_clProjet.bRetireElement(m_st.sElement.c_str());
    const CDepotSources* pclDepot = m_clProjet.pGetDepot();
    bool bTous = true;
    for (const stFICHIERDEPLACE& st : m_tabFichiers) {
        if (st.bReste) continue;
        const CXYString sSource = st.sSource.c_str(), sCible = st.sCible.c_str();
        const bool bParti = bSupprimeFichier(sSource, nullptr) != 0;
        bTous &= bParti;
        SupprimeCache(st.sSource);
        // The depot hears of it only once the file is really gone. It gets the new path for a move
        // within the project, and an empty one when the file has left for another.
        if (bParti && pclDepot) pclDepot->bRetire(sSource, m_bAutreProjet ? CXYString() : sCible);
    }
    if (!bTous) m_clHote.AfficheStatut(0, sTexteHote(TEXTE_RESTESOURCE).c_str());
}
} // namespace

// A project must be open: the pointer isn't tested here. bApporteElement tests it beforehand.
static CProjetHote& clGetProjetOuvert(CApplicationHote& clHote)
{
    return *clHote.clGetEnvironnement().pGetProjetCourant();
}

std::vector<stFICHIERDEPLACE> tabPrevoitDeplacement(CApplicationHote& clHote, const stDEPLACEMENT& st,
                                                    CXError& clErreur)
{
    CDeplacement cl(clHote, st, clGetProjetOuvert(clHote));
    // An empty list means that the plan was refused, with the reason in clErreur; otherwise it has
    // at least the element itself.
    return cl.bPrevoit(clErreur) ? cl.tabGetFichiers() : std::vector<stFICHIERDEPLACE>();
}

bool bDeplaceElement(CApplicationHote& clHote, const stDEPLACEMENT& st, CXError& clErreur)
{
    return CDeplacement(clHote, st, clGetProjetOuvert(clHote)).bExecute(clErreur);
}

// Brings an element of another project, found by its file, into the open one. sNom, sChemin and
// bMemeVersion are changed only when it returns true; they then describe the element as the open
// project has it. Only a failed copy shows its error.
bool CApplicationHote::bApporteElement(CXYString& sNom, CXYString& sChemin, bool& bMemeVersion)
{
    if (!m_clEnvironnement.pGetProjetCourant() || !bFichierExiste(sChemin)) return false;
    CProjetHote& clIci = clGetProjetOuvert(*this);
    u16string sDossier = sRepertoire(sChemin.sGetChaine());
    // Climbs to the nearest folder with a project table: for "C:\p\w\a.x" it looks in "C:\p\w",
    // "C:\p" and "C:", then gives up as no separator is left.
    while (!bFichierExiste((sDossier + u'\\' + NOM_TABLEPROJET).c_str())) {
        if (sDossier.find(u'\\') == sDossier.npos) return false;
        sDossier = sRepertoire(sDossier);
    }
    const auto bIci = [&](IProjetHote* pcl) { return bMemeChemin(sDossier.c_str(), pcl->sGetRepertoire()); };
    // There is nothing to bring if the open project has the file, or if the file's project is the
    // open one or one of its components.
    if (!clIci.sGetElementDuFichier(sChemin).bEstVide() || bIci(&clIci) ||
        std::ranges::any_of(clIci.tabGetComposants(), bIci))
        return false;
    _CXErrorModule355 clErreur;
    const auto clOrigine = clCreeCompte<CProjetHote>(m_clNotifications, CXYString(sDossier.c_str()), true);
    if (!clOrigine->bOuvre(clErreur)) return false;
    const stDEPLACEMENT st{.sElement = clOrigine->sGetElementDuFichier(sChemin).sGetChaine(),
                           .sProjet = clIci.sGetRepertoire().sGetChaine(),
                           .bCopie = true};
    // Here the roles are turned round: the project just opened is the source, and the open one is
    // passed as the target. Passing it is what allows the element to exist there already.
    CDeplacement cl(*this, st, *clOrigine, &clIci);
    if (st.sElement.empty()) return false;
    if (!cl.bExecute(clErreur)) {
        AfficheErreur(clErreur);
        return false;
    }
    // The list also has the elements that were present, so the answer is found even if nothing was
    // copied. bMemeVersion is then false when the one there differs from the file given.
    for (const stFICHIERDEPLACE& stFichier : cl.tabGetFichiers())
        if (bMemeChemin(stFichier.sSource.c_str(), sChemin)) {
            sNom = stFichier.sElement.c_str();
            sChemin = stFichier.sCible.c_str();
            bMemeVersion = !stFichier.bAutreVersion;
            return true;
        }
    return false;
}
