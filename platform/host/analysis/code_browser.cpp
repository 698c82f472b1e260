/*
 * Presents what the project's code declares, read from a tab-separated table, as elements with
 * types, children and syntaxes. Lit turns the rows into shared declarations: those without an
 * owner go to m_clProjet, the others to their owner in m_tabPorteurs, and members to their
 * structure. The lookups call Lit first, which reads again only if the file's time has changed,
 * and wrap what they find in a new CElementDeclare. Procedures are added or changed by rewriting
 * the table in bChangeTable, after which the next lookup reads it anew.
 */
#include "platform/host/analysis/code_browser.h"

#include "base/containers/name_tables.h"
#include "base/files/file_system_operations.h"
#include "base/files/whole_files.h"
#include "binding/model/binding_paths.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/code/declarations.h"
#include "platform/host/interface/project/database.h"
#include "platform/windows/file.h"
#include "platform/windows/folder_lock.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <sstream>

namespace {
// The bit of each mask that only its own elements have; members belong to several.
constexpr DWORD MASQUE_MEMBRE = 0x1, MASQUE_VARIABLE = 0x10, MASQUE_REQUETE = 0x20;
constexpr int LANGAGE_STRUCTURE = 36, LANGAGE_REQUETE = 152, LANGAGE_TABLEAU = 34;

// Searched both ways: by name when the table is read, by number when a type is described.
constexpr std::pair<const char16_t*, int> TYPES[] = {
    {u"booléen", 1}, {u"entier", 8}, {u"entier long", 9}, {u"monétaire", 10}, {u"réel", 12},  {u"numérique", 13},
    {u"chaîne", 16}, {u"date", 24},  {u"heure", 25},      {u"dateheure", 26}, {u"durée", 27}, {u"buffer", 29}};

// 0 means that the name is no simple type; LitType then takes it for the name of a structure.
int nTypeNomme(const std::u16string& sNom)
{
    const auto* p = std::ranges::find_if(TYPES, [&](const auto& st) { return bMemeNom(st.first, sNom.c_str()); });
    return p == std::end(TYPES) ? 0 : p->second;
}

std::u16string sNomType(int nType)
{
    const auto* p = std::ranges::find(TYPES, nType, &std::pair<const char16_t*, int>::second);
    return p == std::end(TYPES) ? u"" : p->first;
}

// An array answers LANGAGE_TABLEAU as its own type and gives the declared one through
// pGetTypeElements. That element type is made without the array flag, so it has no elements in
// turn.
class CTypeDeclare : public CImplAddRefRelease<ITypeGenerique>
{
public:
    CTypeDeclare(int nType, std::u16string sStructure, bool bTableau)
        : m_nType(nType), m_sStructure(std::move(sStructure)), m_bTableau(bTableau)
    {
    }
    WORD nGetType() override { return static_cast<WORD>(m_bTableau ? LANGAGE_TABLEAU : m_nType); }
    CTReference<ITypeGenerique> pGetTypeElements() override
    {
        if (!m_bTableau) return nullptr;
        return clCreeCompte<CTypeDeclare>(m_nType, m_sStructure, false);
    }
    CXYString sGetDescription() override
    {
        return CXYString((m_sStructure.empty() ? sNomType(m_nType) : m_sStructure).c_str());
    }
    int nGetDetail() override { return 0; }

private:
    const int m_nType;
    const std::u16string m_sStructure;
    const bool m_bTableau;
};

using CListeDeclarations = std::vector<CDeclaration>;

// Copied into each element. The shared list keeps the structures of one reading alive for elements
// that are still held when Lit makes a new list.
struct stCONTEXTEDECLARATIONS
{
    std::shared_ptr<CListeDeclarations> ptabStructures;
    CNavigateurProjet::stHOTE stHote;
};

// One declaration as seen from outside. Children come from tabEnfants and are wrapped anew at each
// request, so two requests for the same child give different objects.
class CElementDeclare : public CImplAddRefRelease<IElementGenerique>
{
public:
    // m_clCode refers to the declaration that m_cl holds, so m_cl has to stay declared before it.
    CElementDeclare(CDeclaration cl, const stCONTEXTEDECLARATIONS& stContexte)
        : m_cl(std::move(cl)), m_stContexte(stContexte), m_clCode(*m_cl)
    {
    }

    CXYString sGetNom() override { return CXYString(m_cl->sNom.c_str()); }
    CXYString sGetNom2() override { return sGetNom(); }
    CTReference<ITypeGenerique> pGetType() override
    {
        // A declaration without a type in the table has type 0 and answers null.
        if (!m_cl->nType) return nullptr;
        return clCreeCompte<CTypeDeclare>(m_cl->nType, m_cl->sStructure, m_cl->bTableau);
    }
    CTReference<ITypeGenerique> pGetTypeSecondaire() override { return nullptr; }
    CTReference<ITypeGenerique> pGetTypeRetour() override
    {
        // For a procedure the type column of the table holds what it returns.
        return m_cl->dwMasque == ELEMENTS_PROCEDURES ? pGetType() : nullptr;
    }
    bool bTableau() override { return m_cl->bTableau; }
    int nGetTailleTableau() override { return m_cl->nTaille; }
    int nGetAcces() override { return ACCES_MEMBRE; }
    int nGetGenre() override { return m_cl->nGenre; }
    int nGetNbParametres() override { return static_cast<int>(m_cl->tabParametres.size()); }
    IDescriptionCode* pGetDescription() override { return &m_clCode; }

    bool bAEnfants(DWORD dwMasque) override
    {
        // One common bit is enough, as the masks asked for may cover several kinds.
        return std::ranges::any_of(tabEnfants(), [&](const auto& cl) { return (cl->dwMasque & dwMasque) != 0; });
    }
    std::vector<CTReference<IElementGenerique>> tabGetEnfants(DWORD dwMasque) override
    {
        std::vector<CTReference<IElementGenerique>> tab;
        for (const CDeclaration& cl : tabEnfants())
            if (cl->dwMasque & dwMasque) tab.push_back(pCree(cl));
        return tab;
    }
    // The filtered list is kept for each mask, so repeated searches compare names only within it.
    // Of two equal names the first wins.
    CTReference<IElementGenerique> pGetEnfant(DWORD dwMasque, const CXYString& sNom) override
    {
        // Windows have many controls, which aren't wanted among their variables.
        const auto [it, bNouveau] = m_tabParMasque.try_emplace(dwMasque);
        if (bNouveau)
            std::ranges::copy_if(tabEnfants(), std::back_inserter(it->second),
                                 [&](const CDeclaration& cl) { return (cl->dwMasque & dwMasque) != 0; });
        for (const CDeclaration& cl : it->second)
            if (bMemeNom(cl->sNom.c_str(), sNom)) return pCree(cl);
        return nullptr;
    }
    // Goes down one name at a time: the head is looked up here, the rest by the child that was
    // found. Ends with null at the first name that isn't there.
    CTReference<IElementGenerique> pGetDescendant(DWORD dwMasque, const CXYString& sChemin, int nSeparateur) override
    {
        const std::u16string s = SupprimeIndices(sChemin.sGetChaine());
        const stCHEMINLIAISON st = SepareCheminLiaison(s);
        const auto clEnfant = pGetEnfant(dwMasque, CXYString(std::u16string(st.sTete).c_str()));
        if (!clEnfant || st.sReste.empty()) return clEnfant;
        return clEnfant->pGetDescendant(dwMasque, CXYString(std::u16string(st.sReste).c_str()), nSeparateur);
    }

    CTReference<IFichierGenerique> pGetFichier() override
    {
        // Null for anything but a query, and also if the host gave no function to describe
        // queries.
        if (m_cl->sSql.empty() || !m_stContexte.stHote.fRequete) return nullptr;
        return m_stContexte.stHote.fRequete(sGetNom(), CXYString(m_cl->sSql.c_str()));
    }
    CTReference<IRubriqueGenerique> pGetRubrique() override { return m_clRubrique; }
    bool bColonneRequete() override { return bool(m_clRubrique); }
    bool bAccepte(IBrowserVisiteur& clVisiteur) override
    {
        // A negative nTypeChamp means that the declaration isn't a control; the visitor isn't
        // asked then.
        return m_cl->nTypeChamp >= 0 && clVisiteur.bVisiteChamp(m_cl->nTypeChamp);
    }
    void GetObsolete(stOBSOLETE&) override {}

    CTReference<IRubriqueGenerique> m_clRubrique; // of a column

private:
    class CCode : public IDescriptionCode
    {
    public:
        explicit CCode(const stDECLARATION& st) : m_st(st)
        {
            // Only procedures have a syntax, exactly one, even if it has no parameters. A
            // parameter of type 0 gets a null type.
            if (st.dwMasque != ELEMENTS_PROCEDURES) return;
            auto& tab = m_tabSyntaxes.emplace_back();
            for (const auto& [sNom, nType] : st.tabParametres)
                tab.push_back({CXYString(sNom.c_str()),
                               nType ? CTReference<ITypeGenerique>(clCreeCompte<CTypeDeclare>(nType, u"", false))
                                     : CTReference<ITypeGenerique>()});
        }
        CXYString sGetNom() override
        {
            // "FEN_Client.Calcule" for a procedure of FEN_Client, the bare name if there is no
            // owner.
            return CXYString((m_st.sPorteur.empty() ? m_st.sNom : m_st.sPorteur + u"." + m_st.sNom).c_str());
        }
        int nGetGenre() override { return m_st.nGenre; }
        int nGetGenrePorteur() override { return m_st.nGenre; }
        const std::vector<std::vector<stPARAMETREGENERIQUE>>* pGetSyntaxes() override
        {
            return m_tabSyntaxes.empty() ? nullptr : &m_tabSyntaxes;
        }

    private:
        // Belongs to the element around it, whose m_cl keeps it alive.
        const stDECLARATION& m_st;
        std::vector<std::vector<stPARAMETREGENERIQUE>> m_tabSyntaxes;
    };

    // Members of a structure are those of its type, columns those that the query answers with.
    const CListeDeclarations& tabEnfants()
    {
        // Looked up by name at each call, so a structure may hold members of its own type without
        // an endless tree. An unknown structure falls through to the declaration's own children.
        if (!m_cl->sStructure.empty() && m_stContexte.ptabStructures)
            for (const CDeclaration& cl : *m_stContexte.ptabStructures)
                if (bMemeNom(cl->sNom.c_str(), m_cl->sStructure.c_str())) return cl->tabEnfants;
        // The columns are fetched at the first need and kept. If the query gave none, the next
        // call asks again.
        if (!m_cl->sSql.empty() && m_tabColonnes.empty())
            if (const auto clFichier = pGetFichier())
                for (WORD i = 0; i < clFichier->nGetNbRubriques(); i++) {
                    const auto clRubrique = clFichier->pGetRubrique(i);
                    auto cl = std::make_shared<stDECLARATION>();
                    cl->sNom = clRubrique->sGetNom().sGetChaine();
                    cl->dwMasque = MASQUE_MEMBRE;
                    cl->nType = clRubrique->nGetTypeLangage();
                    // Both lists grow together: pCree finds the item of a column by its position
                    // in m_tabColonnes.
                    m_tabColonnes.push_back(std::move(cl));
                    m_tabRubriques.push_back(clRubrique);
                }
        return m_cl->sSql.empty() ? m_cl->tabEnfants : m_tabColonnes;
    }
    CTReference<IElementGenerique> pCree(const CDeclaration& cl)
    {
        auto clElement = clCreeCompte<CElementDeclare>(cl, m_stContexte);
        // Compares pointers, not names, so only a declaration made for a column of this query gets
        // an item.
        const auto it = std::ranges::find(m_tabColonnes, cl);
        if (it != m_tabColonnes.end()) clElement->m_clRubrique = m_tabRubriques[it - m_tabColonnes.begin()];
        return clElement;
    }

    const CDeclaration m_cl;
    const stCONTEXTEDECLARATIONS m_stContexte;
    CCode m_clCode;
    CListeDeclarations m_tabColonnes;
    std::vector<CTReference<IRubriqueGenerique>> m_tabRubriques;
    std::map<DWORD, CListeDeclarations> m_tabParMasque;
};

// "ST_Ligne[10]", "chaîne[]"
void LitType(stDECLARATION& st, std::u16string sType)
{
    // "ST_Ligne[10]" has its bracket at 8: the size is read from "10]" as 10 and the name cut to
    // "ST_Ligne", which becomes a structure. "chaîne[]" gives size 0 and type 16.
    if (const std::size_t n = sType.find(u'['); n != sType.npos) {
        st.bTableau = true;
        st.nTaille = _wtoi(sType.c_str() + n + 1);
        sType.resize(n);
    }
    st.nType = nTypeNomme(sType);
    // No type at all stays 0 and doesn't become a structure without a name.
    if (st.nType || sType.empty()) return;
    st.nType = LANGAGE_STRUCTURE;
    st.sStructure = sType;
}

// "sNom: chaîne, nAge: entier"
void LitParametres(stDECLARATION& st, std::u16string_view sParametres)
{
    for (std::u16string_view s : tabDecoupe(sParametres, u',')) {
        // A piece of nothing but spaces finds no other character; the minimum then removes it
        // whole, and it is skipped as empty.
        s.remove_prefix(std::min(s.find_first_not_of(u' '), s.size()));
        const std::size_t n = s.find(u':');
        if (!s.empty())
            st.tabParametres.emplace_back(s.substr(0, n),
                                          n == s.npos ? 0 : nTypeNomme(std::u16string(s.substr(n + 1))));
    }
}
} // namespace

// Columns of a row are the kind, the owner, the name, then the type, SQL text or new name, and
// last the parameters. For a structure, the name stands in the owner's column.
void CNavigateurProjet::Lit()
{
    std::error_code eErreur;
    // With an error code a missing file throws nothing and gives a fixed time, so it is read once,
    // as an empty table, until it appears.
    const auto tFichier = std::filesystem::last_write_time(m_sTable, eErreur);
    if (m_bLue && tFichier == m_tLue) return;
    m_bLue = true;
    m_tLue = tFichier;
    // New objects are made rather than the old ones emptied, since elements given out earlier
    // still share those.
    m_clProjet = std::make_shared<stDECLARATION>();
    m_clProjet->nGenre = GENRECODE_PROJET;
    m_tabPorteurs.clear();
    m_tabRenommages.clear();
    m_ptabStructures = std::make_shared<CListeDeclarations>();
    std::vector<CLigneTableau> tabLignes;
    bLitTableau(sCheminSysteme(m_sTable).c_str(), tabLignes);
    for (CLigneTableau& tab : tabLignes) {
        // Short rows are filled with empty fields so that the five columns can be read without a
        // test; longer ones keep their length.
        tab.resize(std::max<std::size_t>(tab.size(), 5));
        const std::u16string& sGenre = tab[0];
        auto cl = std::make_shared<stDECLARATION>();
        cl->sPorteur = tab[1];
        cl->sNom = tab[2];
        // Has to come before the test for an empty name, as the third column isn't used here.
        if (sGenre == u"structure") {
            cl->sNom = tab[1];
            m_ptabStructures->push_back(cl);
            continue;
        }
        if (cl->sNom.empty()) continue;
        if (sGenre == u"renommee") {
            m_tabRenommages.push_back({tab[1], tab[2], tab[3]});
            continue;
        }
        if (sGenre == u"requete") {
            cl->dwMasque = MASQUE_REQUETE;
            cl->nType = LANGAGE_REQUETE;
            cl->sSql = tab[3];
        } else
            LitType(*cl, tab[3]);
        // A member is attached only to structures already read, so the row of a structure must
        // stand above those of its members.
        if (sGenre == u"membre") {
            cl->dwMasque = MASQUE_MEMBRE;
            for (const CDeclaration& clStructure : *m_ptabStructures)
                if (bMemeNom(clStructure->sNom.c_str(), tab[1].c_str())) clStructure->tabEnfants.push_back(cl);
            continue;
        }
        if (sGenre == u"variable") cl->dwMasque = MASQUE_VARIABLE;
        if (sGenre == u"procedure") {
            cl->dwMasque = ELEMENTS_PROCEDURES;
            LitParametres(*cl, tab[4]);
        }
        // A row without a mask is left out before clPorteur is called, so it doesn't create an
        // owner either.
        if (cl->dwMasque) clPorteur(tab[1])->tabEnfants.push_back(cl);
    }
}

// The window's own come first. A variable may have been renamed more than once.
CXYString CNavigateurProjet::sGetNouveauNom(const CXYString& sSource, const CXYString& sVariable)
{
    // Returns an empty string if the variable was never renamed; otherwise the last name, with a
    // colon in front.
    Lit();
    std::u16string sNom(pszSansDeuxPoints(sVariable.sGetChaine()));
    bool bRenommee = false;
    // The limit also ends circles: with A renamed to B and B to A, two rounds lead from A back to
    // A and the answer is ":A".
    for (std::size_t n = 0; n < m_tabRenommages.size(); ++n) { // as often as there are names
        const auto Cherche = [&](const char16_t* pszPorteur) {
            return std::ranges::find_if(m_tabRenommages, [&](const stRENOMMAGE& st) {
                return bMemeNom(st.sPorteur.c_str(), pszPorteur) && bMemeNom(st.sAncien.c_str(), sNom.c_str());
            });
        };
        auto it = Cherche(sSource);
        // An empty owner stands for the project, whose renames apply if the window has none for
        // this name.
        if (it == m_tabRenommages.end()) it = Cherche(u"");
        if (it == m_tabRenommages.end()) break;
        sNom = it->sNouveau;
        bRenommee = true;
    }
    return bRenommee ? CXYString((u":" + sNom).c_str()) : CXYString();
}

// Finds the owner or adds it, so a call can lengthen m_tabPorteurs. It doesn't call Lit, which
// uses it while reading. The host must have set fTypeElement, as it is called without a test.
CDeclaration CNavigateurProjet::clPorteur(const std::u16string& sNom)
{
    if (sNom.empty()) return m_clProjet;
    for (const CDeclaration& cl : m_tabPorteurs)
        if (bMemeNom(cl->sNom.c_str(), sNom.c_str())) return cl;
    auto cl = std::make_shared<stDECLARATION>();
    cl->sNom = sNom;
    cl->nGenre = m_stHote.fTypeElement(CXYString(sNom.c_str()));
    if (!cl->nGenre) cl->nGenre = GENRECODE_COLLECTION; // of procedures: no element of the project has that name
    m_tabPorteurs.push_back(cl);
    return cl;
}

CTReference<IElementGenerique> CNavigateurProjet::pCree(const CDeclaration& cl) const
{
    return clCreeCompte<CElementDeclare>(cl, stCONTEXTEDECLARATIONS{m_ptabStructures, m_stHote});
}

int CNavigateurProjet::nGetNbCollections()
{
    Lit();
    // The projection reads nGenre through the shared pointer; the braces turn the constant into an
    // int for the comparison.
    return static_cast<int>(std::ranges::count(m_tabPorteurs, int{GENRECODE_COLLECTION}, &stDECLARATION::nGenre));
}

CTReference<IElementGenerique> CNavigateurProjet::pGetCollection(int nIndice)
{
    Lit();
    // The index goes down only at collections. With a window and collections A and B, index 1
    // passes over the window, becomes 0 at A and gives B. An index out of range gives null.
    for (const CDeclaration& cl : m_tabPorteurs)
        if (cl->nGenre == GENRECODE_COLLECTION && nIndice-- == 0) return pCree(cl);
    return nullptr;
}

// A window has its controls beside what its code declares.
CTReference<IElementGenerique> CNavigateurProjet::pGetElement(const CXYString& sNom)
{
    Lit();
    const bool bDeclare =
        std::ranges::any_of(m_tabPorteurs, [&](const auto& cl) { return bMemeNom(cl->sNom.c_str(), sNom); });
    // Names that neither the table nor the host knows are refused here; clPorteur would otherwise
    // add them as collections and change their count.
    if (sNom.bEstVide() || (!bDeclare && !m_stHote.fTypeElement(sNom))) return nullptr;
    // A copy, as the controls added below would otherwise pile up in the shared owner with every
    // call. The children themselves are still shared.
    auto cl = std::make_shared<stDECLARATION>(*clPorteur(sNom.sGetChaine()));
    if (m_stHote.fChamps && cl->nGenre != GENRECODE_COLLECTION)
        for (const CDeclaration& clChamp : m_stHote.fChamps(sNom)) cl->tabEnfants.push_back(clChamp);
    return pCree(cl);
}

std::vector<CTReference<IElementGenerique>> CNavigateurProjet::tabGetElements(const CXYString& sSource)
{
    // A control is told with its window in front.
    const std::u16string sElement = sSource.sGetChaine();
    // "FEN_Client.SAI_Nom" asks for "FEN_Client"; without a dot the whole name is taken.
    const auto cl = pGetElement(CXYString(sElement.substr(0, sElement.find(u'.')).c_str()));
    if (!cl) return {};
    return {cl};
}

CTReference<IElementGenerique> CNavigateurProjet::pGetElementProjet()
{
    Lit();
    return pCree(m_clProjet);
}

// The project's own declarations win over those of owners, which follow in the order in which they
// were first met. Controls aren't searched, since only pGetElement adds them.
CTReference<IElementGenerique> CNavigateurProjet::pCherche(const CXYString& sNom)
{
    Lit();
    const DWORD dwTous = ELEMENTS_VARIABLES | ELEMENTS_REQUETES | ELEMENTS_PROCEDURES;
    if (auto cl = pCree(m_clProjet)->pGetEnfant(dwTous, sNom)) return cl;
    for (const CDeclaration& clPorteur : m_tabPorteurs)
        if (auto cl = pCree(clPorteur)->pGetEnfant(dwTous, sNom)) return cl;
    return nullptr;
}

// ---- Procedures -----------------------------------------------------------------------------------------------------

bool CNavigateurProjet::bPeutCreer(const CXYString& sPorteur)
{
    Lit();
    // A collection is known only by its rows in the table, an element also by the host. The
    // project itself, with its empty name, is refused.
    return !sPorteur.bEstVide() &&
           (m_stHote.fTypeElement(sPorteur) || std::ranges::any_of(m_tabPorteurs, [&](const CDeclaration& cl) {
                return bMemeNom(cl->sNom.c_str(), sPorteur);
            }));
}

// Searches owners only, not what the project declares without one.
CDeclaration CNavigateurProjet::pChercheProcedure(const CXYString& sPorteur, const CXYString& sNom)
{
    Lit();
    for (const CDeclaration& clPorteur : m_tabPorteurs)
        for (const CDeclaration& cl : clPorteur->tabEnfants)
            if (cl->dwMasque == ELEMENTS_PROCEDURES && bMemeNom(clPorteur->sNom.c_str(), sPorteur) &&
                bMemeNom(cl->sNom.c_str(), sNom))
                return cl;
    return nullptr;
}

// What is there, and can't be read, isn't replaced.
bool CNavigateurProjet::bChangeTable(const std::function<void(std::string& sContenu)>& fChange)
{
    m_bLue = false; // the clock may not have moved on since it was read
    const std::u16string sTable = sCheminSysteme(m_sTable);
    {
        // Held from reading to writing, so that no change made under the same lock is lost between
        // them. The block ends before the failure is reported, which releases the folder first.
        const CVerrouDossier clVerrou(sTable);
        std::string s;
        if (bLitFichierEntier(sTable.c_str(), s) || !bCheminExiste(sTable.c_str())) {
            // Without this a row added to a file that lacks its last line end would run into the
            // row before.
            if (!s.empty() && !s.ends_with('\n')) s += '\n';
            fChange(s);
            if (bEcritFichierEntier(sTable.c_str(), s, nullptr)) return true;
        }
    }
    SignaleFichierNonEcrit(sTable.c_str());
    return false;
}

namespace {
std::string sChampTable(const CXYString& s) // a tab or a new line would end it
{
    std::string sChamp = s8Bits(s.sGetChaine());
    for (char& c : sChamp)
        if (static_cast<unsigned char>(c) < ' ') c = ' ';
    return sChamp;
}
} // namespace

CXYString CNavigateurProjet::sCree(const CXYString& sPorteur, const CXYString& sParametres)
{
    if (!bPeutCreer(sPorteur)) return {};
    CXYString sNom = u"Procédure";
    // Tries "Procédure", then "Procédure1", "Procédure2" and so on, until the owner has none of
    // that name.
    for (int n = 1; pChercheProcedure(sPorteur, sNom); ++n) sNom = sChaineFormatee(u"Procédure%d", n);
    // The empty fourth field means that the procedure has no declared return type.
    const std::string sLigne =
        "procedure\t" + sChampTable(sPorteur) + "\t" + sChampTable(sNom) + "\t\t" + sChampTable(sParametres) + "\n";
    return bChangeTable([&](std::string& s) { s += sLigne; }) ? sNom : CXYString();
}

bool CNavigateurProjet::bGetDeclaration(const CXYString& sPorteur, const CXYString& sNom, CXYString& sDeclaration)
{
    const CDeclaration cl = pChercheProcedure(sPorteur, sNom);
    if (!cl) return false;
    std::u16string s;
    // Gives for example "PROCEDURE Calcule(nAge:entier, sNom)"; a parameter of type 0 shows its
    // name alone.
    for (const auto& [sParametre, nType] : cl->tabParametres)
        s += (s.empty() ? u"" : u", ") + sParametre + (nType ? u":" + sNomType(nType) : u"");
    sDeclaration = (u"PROCEDURE " + cl->sNom + u"(" + s + u")").c_str();
    return true;
}

bool CNavigateurProjet::bFixeDeclaration(const CXYString& sPorteur, const CXYString& sNom,
                                         const CXYString& sDeclaration)
{
    const std::u16string s = sDeclaration.sGetChaine();
    // From the first opening to the last closing parenthesis. What stands before them is ignored,
    // so another name there doesn't rename the procedure.
    const std::size_t nDebut = s.find(u'('), nFin = s.rfind(u')');
    if (nDebut == s.npos || nFin == s.npos || nFin < nDebut || !pChercheProcedure(sPorteur, sNom)) return false;
    const std::string sParametres = sChampTable(s.substr(nDebut + 1, nFin - nDebut - 1).c_str());
    return bChangeTable([&](std::string& sContenu) {
        // Takes the old text out and leaves sContenu empty, to be filled again line by line; rows
        // that don't match are copied as they were.
        std::istringstream clAvant(std::exchange(sContenu, {}));
        for (std::string sLigne; std::getline(clAvant, sLigne);) {
            const std::vector<CLigneTableau> tab = tabAnalyseTableau(sLigne);
            if (!tab.empty() && tab[0].size() >= 3 && tab[0][0] == u"procedure" &&
                bMemeNom(tab[0][1].c_str(), sPorteur) && bMemeNom(tab[0][2].c_str(), sNom))
            {
                sLigne.clear();
                // Keeps the first four fields and adds missing ones as empty, so that the
                // parameters land in the fifth, where Lit looks for them.
                for (std::size_t i = 0; i < 4; ++i)
                    sLigne += (i < tab[0].size() ? sChampTable(tab[0][i].c_str()) : std::string()) + '\t';
                sLigne += sParametres;
            }
            sContenu += sLigne + '\n';
        }
    });
}
