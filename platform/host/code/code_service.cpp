/*
 * Keeps the code of open elements as maps from the full names of parts to nodes, with one shared
 * object for each element. A node holds its own texts by event and, apart from them, those of a
 * template that it follows; its own win. CServiceCode lists the open objects without owning them,
 * the active one last, and an object leaves the list when it is destroyed. Nodes are moved, copied
 * and stored as sets whose names are relative to the part that they were taken from. Changes set
 * m_bModifie, and dwGetIndicateurs compares with a saved copy to find out whether anything really
 * differs.
 */
#include "platform/host/code/code_service.h"

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "base/text/simple_heap_text.h"
#include "base/text/text_helpers.h"
#include "platform/host/interface/code/changed_parts.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/project/source_control.h"
#include "platform/host/project/compilation.h"
#include "platform/host/project/configurations.h"

#include <algorithm>
#include <ranges>
#include <tuple>

namespace {
constexpr DWORD VERSION = 1, VERSION_MODELES = 2; // the second also has what parts follow

// Nodes taken out of a map, under relative names: the empty name is the part itself, ".BTN_A" one
// below it. They are constant, so the same set can be inserted more than once.
struct stCODEDETACHE : CImplAddRefRelease<ICodeDetache>
{
    explicit stCODEDETACHE(CNoeudsCode tab) : tabNoeuds(std::move(tab)) {}
    const CNoeudsCode tabNoeuds;
};

// Strictly below, whatever the case: "FEN.BTN" is under "FEN", but "FENETRE" and "FEN" itself
// aren't. The size is tested first, so that the index is valid.
bool bEstSous(const std::u16string& sNom, const std::u16string& sPartie)
{
    return sNom.size() > sPartie.size() && sNom[sPartie.size()] == u'.' &&
           _wcsnicmp(sNom.c_str(), sPartie.c_str(), sPartie.size()) == 0;
}

bool bAvecCode(const CNoeudsCode& tabNoeuds)
{
    return std::ranges::any_of(tabNoeuds, [](const auto& p) { return p.second.bAvecCode(); });
}

// Whether codes are the same as they are stored; or in what stands in them, whatever other parts there are.
bool bMemeCode(const CNoeudsCode& tab, const CNoeudsCode& tabAutres, bool bParties)
{
    // Even when all parts count, a map without any code is seen as empty, because Ecrit stores
    // nothing for it.
    const auto tabVus = [&](const CNoeudsCode& tabTous) {
        const bool bToutes = bParties && bAvecCode(tabTous);
        return std::views::filter(tabTous, [=](const auto& p) { return bToutes || p.second.bAvecCode(); });
    };
    // What EcritNoeuds writes for a node. Offered events, genre and contents aren't stored, so
    // they make no difference.
    const auto Contenu = [](const auto& p) {
        return std::tie(p.first, p.second.ullIdentifiant, p.second.tabCode, p.second.tabModele);
    };
    return std::ranges::equal(tabVus(tab), tabVus(tabAutres), {}, Contenu, Contenu);
}

void EcritCodes(CKXBuffer& clBuffer, const std::map<int, CXYString>& tabCode)
{
    clBuffer.EcritEntier(static_cast<DWORD>(tabCode.size()));
    for (const auto& [nEvenement, sCode] : tabCode) clBuffer.EcritEntier(nEvenement).EcritXYString(sCode);
}

void EcritNoeuds(CKXBuffer& clBuffer, const CNoeudsCode& tabNoeuds)
{
    // The older version is kept as long as no node follows a template. The choice holds for the
    // whole buffer: with the second, each node has a second list, even if it is empty.
    const bool bModeles = std::ranges::any_of(tabNoeuds, [](const auto& p) { return !p.second.tabModele.empty(); });
    clBuffer.EcritEntier(bModeles ? VERSION_MODELES : VERSION).EcritEntier(static_cast<DWORD>(tabNoeuds.size()));
    for (const auto& [sNom, st] : tabNoeuds) {
        clBuffer.EcritTexte(sNom.c_str()).Ecrit(&st.ullIdentifiant, sizeof st.ullIdentifiant);
        EcritCodes(clBuffer, st.tabCode);
        if (bModeles) EcritCodes(clBuffer, st.tabModele);
    }
}

// Turns a failed read into the exception that bLitNoeuds catches, so that the readers in between
// need no checks.
CXYString sLitTexte(CKXBuffer& clBuffer)
{
    CTString s;
    if (!clBuffer.LitChaine(s)) throw CErreurLectureBuffer();
    return CXYString(s);
}

void LitCodes(CKXBuffer& clBuffer, std::map<int, CXYString>& tabCode)
{
    for (auto nCodes = clBuffer.LitEntier<DWORD>(); nCodes > 0; nCodes--) {
        const int nEvenement = clBuffer.LitEntier();
        tabCode[nEvenement] = sLitTexte(clBuffer);
    }
}

// On failure tabNoeuds may hold the nodes that were read so far; callers therefore read into a
// local map and drop it.
bool bLitNoeuds(CKXBuffer& clBuffer, CNoeudsCode& tabNoeuds)
try {
    clBuffer.FixeFormatTexte(FORMATTEXTE_MARQUE);
    const auto dwVersion = clBuffer.LitEntier<DWORD>();
    if (dwVersion != VERSION && dwVersion != VERSION_MODELES) return false;
    for (auto nNoeuds = clBuffer.LitEntier<DWORD>(); nNoeuds > 0; nNoeuds--) {
        const CXYString sNom = sLitTexte(clBuffer);
        stNOEUDCODE& st = tabNoeuds[sNom.sGetChaine()];
        // The identifier is read as raw bytes, so the buffer is asked first whether that many are
        // left.
        clBuffer.VerifieLecture(sizeof st.ullIdentifiant);
        clBuffer.nLit(&st.ullIdentifiant, sizeof st.ullIdentifiant);
        LitCodes(clBuffer, st.tabCode);
        if (dwVersion == VERSION_MODELES) LitCodes(clBuffer, st.tabModele);
    }
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}
} // namespace

// ---- One element ----------------------------------------------------------------------------------------------------

const CXYString* stNOEUDCODE::psGetCode(int nEvenement) const
{
    const auto it = tabCode.find(nEvenement), itModele = tabModele.find(nEvenement);
    // An empty own text over a template's means that the event was deleted here, hence null.
    // Without a template's text, an empty own one is simply code that is empty.
    if (it != tabCode.end()) return itModele != tabModele.end() && it->second.bEstVide() ? nullptr : &it->second;
    return itModele == tabModele.end() ? nullptr : &itModele->second;
}

// The service holds bare pointers, so the object must take itself out before it is gone.
CCodeObjet::~CCodeObjet() { std::erase(m_clService.m_tabOuverts, this); }
void CCodeObjet::FixeAvecVue(bool bVue) { m_clService.Place(*this, bVue); }

// Remembers the node that was found last, since calls often ask for the same part again.
// Insertions leave nodes of a map where they are, but whoever erases nodes or replaces the map
// must reset m_pstDernier. Null for a part that is unknown; nothing is created.
stNOEUDCODE* CCodeObjet::pstCherche(const CXYString& sPartie)
{
    const std::u16string_view sNomPartie(sPartie.sGetChaine(), sPartie.nGetLongueur());
    if (!m_pstDernier || m_pstDernier->first != sNomPartie) {
        const auto it = m_tabNoeuds.find(std::u16string(sNomPartie));
        if (it == m_tabNoeuds.end()) return nullptr;
        m_pstDernier = &*it;
    }
    return &m_pstDernier->second;
}

// sCode stays as it was if there is no code.
bool CCodeObjet::bGetCode(const CXYString& sPartie, int nEvenement, CXYString& sCode)
{
    const stNOEUDCODE* pst = pstCherche(sPartie);
    const CXYString* ps = pst ? pst->psGetCode(nEvenement) : nullptr;
    if (ps) sCode = *ps;
    return ps != nullptr;
}

// What is the template's remains so.
void CCodeObjet::FixeCode(const CXYString& sPartie, int nEvenement, const CXYString& sCode)
{
    // Creates the node if the part isn't known yet.
    stNOEUDCODE& st = m_tabNoeuds[sPartie.sGetChaine()];
    // If the template says "A" and the part "B", writing "A" erases the part's own text; from then
    // on it follows the template again.
    if (const auto it = st.tabModele.find(nEvenement); it != st.tabModele.end() && it->second == sCode)
        st.tabCode.erase(nEvenement);
    else
        st.tabCode[nEvenement] = sCode;
    m_bModifie = true;
}

bool CCodeObjet::bSupprimeCode(const CXYString& sPartie, int nEvenement)
{
    stNOEUDCODE* pst = pstCherche(sPartie);
    const bool bSupprime = pst && pst->psGetCode(nEvenement);
    if (!bSupprime) return false;
    // Erasing alone would let the template's text show through again, so an empty own text is left
    // to hide it.
    if (pst->tabModele.contains(nEvenement))
        pst->tabCode[nEvenement].Vide();
    else
        pst->tabCode.erase(nEvenement);
    return m_bModifie = true;
}

// Offers are ignored for unknown parts. They aren't stored, so they don't mark the code as
// modified.
void CCodeObjet::OffreEvenement(const CXYString& sPartie, int nEvenement, bool bOffert)
{
    stNOEUDCODE* pst = pstCherche(sPartie);
    if (!pst) return;
    if (bOffert)
        pst->tabOfferts.insert(nEvenement);
    else
        pst->tabOfferts.erase(nEvenement);
}

bool CCodeObjet::bEvenementOffert(const CXYString& sPartie, int nEvenement)
{
    const stNOEUDCODE* pst = pstCherche(sPartie);
    return pst && pst->tabOfferts.contains(nEvenement);
}

void CCodeObjet::FixeGenre(const CXYString& sPartie, int nGenre)
{
    if (stNOEUDCODE* pst = pstCherche(sPartie)) pst->nGenre = nGenre;
}

void CCodeObjet::FixeContenu(const CXYString& sPartie, int nGenre, int nType)
{
    stNOEUDCODE* pst = pstCherche(sPartie);
    // The order matters: nContenu is exchanged only once the genre is known to fit. If the type is
    // a new one, the events offered for the former contents no longer apply.
    if (!pst || pst->nGenre != nGenre || std::exchange(pst->nContenu, nType) == nType) return;
    pst->tabOfferts.clear();
}

// ---- Procedures of a part: nodes below it, whose code is their declaration and their body

namespace {
constexpr int CODE_PROCEDURE = 0;
CXYString sNoeudProcedure(const CXYString& sPartie, const CXYString& sNom)
{
    return sChaineFormatee(u"%s.%s.%s", sPartie, NOEUD_PROCEDURES, sNom);
}
} // namespace

// The relative names begin with a point, which is cut off; the container node itself has the empty
// name and is skipped. The result is a copy, so callers may remove nodes while they go through it.
std::vector<CXYString> CCodeObjet::tabGetProcedures(const CXYString& sPartie)
{
    std::vector<CXYString> tab;
    for (const auto& [sNom, st] : tabExtrait(std::u16string(sPartie.sGetChaine()) + u"." + NOEUD_PROCEDURES, true))
        if (sNom.size() > 1) tab.emplace_back(sNom.c_str() + 1);
    return tab;
}

// Takes the lowest free number: with Procédure1 and Procédure3 there, the new one is Procédure2.
// Its text is an empty declaration with that name.
CXYString CCodeObjet::sCreeProcedure(const CXYString& sPartie)
{
    for (int i = 1;; ++i) {
        const CXYString sNom = sChaineFormatee(u"Procédure%d", i), sNoeud = sNoeudProcedure(sPartie, sNom);
        if (bNoeudExiste(sNoeud)) continue;
        FixeCode(sNoeud, CODE_PROCEDURE, sChaineFormatee(u"PROCÉDURE %s()\r\n", sNom));
        return sNom;
    }
}

// False if there was no such procedure.
bool CCodeObjet::bSupprimeProcedure(const CXYString& sPartie, const CXYString& sNom)
{
    return bool(RetireNoeud(sNoeudProcedure(sPartie, sNom)));
}

// ---- What parts follow. Their procedures follow with them.

void CCodeObjet::SuitCode(const CXYString& sPartie, ICodeObjet& clModele, const CXYString& sPartieModele)
{
    SuitNoeud(sPartie, clModele, sPartieModele);
    auto* pclModele = dynamic_cast<CCodeObjet*>(&clModele);
    // Procedures of both sides are visited: the part's own too, so that those which the model has
    // lost no longer follow anything. A name on both sides is done twice, with the same result.
    std::vector<CXYString> tab = tabGetProcedures(sPartie);
    if (pclModele) std::ranges::copy(pclModele->tabGetProcedures(sPartieModele), std::back_inserter(tab));
    for (const CXYString& sNom : tab)
        SuitNoeud(sNoeudProcedure(sPartie, sNom), clModele, sNoeudProcedure(sPartieModele, sNom));
    OublieProceduresVides(sPartie);
}

void CCodeObjet::OublieProceduresVides(const CXYString& sPartie)
{
    for (const CXYString& sNom : tabGetProcedures(sPartie)) {
        const stNOEUDCODE* pst = pstCherche(sNoeudProcedure(sPartie, sNom));
        // An empty own text still counts as an entry here, since it may hide the template's.
        if (pst && pst->tabCode.empty() && pst->tabModele.empty()) RetireNoeud(sNoeudProcedure(sPartie, sNom));
    }
}

void CCodeObjet::SuitNoeud(const CXYString& sPartie, ICodeObjet& clModele, const CXYString& sPartieModele)
{
    auto* pclModele = dynamic_cast<CCodeObjet*>(&clModele);
    const stNOEUDCODE* pstModele = pclModele ? pclModele->pstCherche(sPartieModele) : nullptr;
    // What the model really says: its own template's texts, overlaid with its own. Empty ones are
    // dropped next, as deleted events aren't passed on. A model that is unknown gives nothing to
    // follow.
    std::map<int, CXYString> tabModele = pstModele ? pstModele->tabModele : std::map<int, CXYString>();
    if (pstModele)
        for (const auto& [nEvenement, sCode] : pstModele->tabCode) tabModele[nEvenement] = sCode;
    std::erase_if(tabModele, [](const auto& p) { return p.second.bEstVide(); });
    stNOEUDCODE* pst = pstCherche(sPartie);
    // A part without a node gets none just to follow nothing.
    if (!pst && tabModele.empty()) return;
    if (!pst) pst = &m_tabNoeuds[sPartie.sGetChaine()];
    // Own texts that equal the model's are dropped, and so are empty ones that have nothing left
    // to hide. Other own texts stay and win over the model.
    std::erase_if(pst->tabCode, [&](const auto& p) { // what says the same follows
        const auto it = tabModele.find(p.first);
        return it == tabModele.end() ? p.second.bEstVide() : it->second == p.second;
    });
    // Must come before the move, which empties the local map.
    m_bModifie |= pst->tabModele != tabModele;
    pst->tabModele = std::move(tabModele);
}

void CCodeObjet::OublieCodePropre(const CXYString& sPartie)
{
    for (const CXYString& sNom : tabGetProcedures(sPartie))
        if (stNOEUDCODE* pstProcedure = pstCherche(sNoeudProcedure(sPartie, sNom))) pstProcedure->tabCode.clear();
    // Procedures that had nothing but their own text are left without any, and go.
    OublieProceduresVides(sPartie);
    stNOEUDCODE* pst = pstCherche(sPartie);
    if (!pst || pst->tabCode.empty()) return;
    pst->tabCode.clear();
    m_bModifie = true;
}

void CCodeObjet::QuitteCode(const CXYString& sPartie)
{
    std::vector<CXYString> tab = {sPartie};
    for (const CXYString& sNom : tabGetProcedures(sPartie)) tab.push_back(sNoeudProcedure(sPartie, sNom));
    for (const CXYString& sNoeud : tab) {
        stNOEUDCODE* pst = pstCherche(sNoeud);
        if (!pst || pst->tabModele.empty()) continue;
        // Insertion doesn't replace what is there, so own texts win, and empty ones keep deleted
        // events from coming back. Only after that may the empty ones go. With own {1: ""} and the
        // template {1: "A", 2: "B"}, just {2: "B"} remains.
        pst->tabCode.insert(pst->tabModele.begin(), pst->tabModele.end());
        std::erase_if(pst->tabCode, [](const auto& p) { return p.second.bEstVide(); });
        pst->tabModele.clear();
        m_bModifie = true;
    }
}

// Removes the procedures with their nodes, but keeps the part's own node, with its identifier and
// its offers.
void CCodeObjet::VideCode(const CXYString& sPartie)
{
    for (const CXYString& sNom : tabGetProcedures(sPartie)) bSupprimeProcedure(sPartie, sNom);
    stNOEUDCODE* pst = pstCherche(sPartie);
    if (!pst || (pst->tabCode.empty() && pst->tabModele.empty())) return;
    pst->tabCode.clear();
    pst->tabModele.clear();
    m_bModifie = true;
}

void CCodeObjet::DeclareNoeud(const CXYString& sPartie, ULONGLONG ullIdentifiant, ICodeDetache* pclCode)
{
    // Detached code comes in first, so that the node exists below and gets the identifier of the
    // new part in place of the one it brought.
    if (const auto* pst = dynamic_cast<const stCODEDETACHE*>(pclCode)) Insere(sPartie.sGetChaine(), pst->tabNoeuds);
    const auto [it, bNouveau] = m_tabNoeuds.try_emplace(sPartie.sGetChaine());
    m_bModifie |= bNouveau && m_bStocke; // the stored code must know all parts, or none
    m_pstDernier = &*it;
    m_pstDernier->second.ullIdentifiant = ullIdentifiant;
}

// Names in the result are relative: taken from "FEN.GR", the node "FEN.GR.BTN" becomes ".BTN" and
// the part itself "". The nodes are copies, and an unknown part without anything below it gives an
// empty set.
CNoeudsCode CCodeObjet::tabExtrait(const std::u16string& sPartie, bool bDescendants) const
{
    CNoeudsCode tab;
    const auto it = m_tabNoeuds.find(sPartie);
    if (it != m_tabNoeuds.end()) tab[{}] = it->second;
    // Parts below this one stand behind it, one after the other.
    for (auto itSous = m_tabNoeuds.lower_bound(sPartie + u'.');
         bDescendants && itSous != m_tabNoeuds.end() && bEstSous(itSous->first, sPartie); ++itSous)
        tab[itSous->first.substr(sPartie.size())] = itSous->second;
    return tab;
}

// Puts nodes below another part by joining the names: "FEN2.GR" and ".BTN" give "FEN2.GR.BTN". A
// node with an identifier takes just the texts, and keeps its identifier, its genre and its
// offers.
void CCodeObjet::Insere(const std::u16string& sPartie, const CNoeudsCode& tabNoeuds)
{
    m_bModifie = true;
    for (const auto& [sNom, st] : tabNoeuds) {
        stNOEUDCODE& stIci = m_tabNoeuds[sPartie + sNom];
        if (stIci.ullIdentifiant) { // declared already, as another element
            stIci.tabCode = st.tabCode;
            stIci.tabModele = st.tabModele;
        } else
            stIci = st;
    }
}

CTReference<ICodeDetache> CCodeObjet::RetireNoeud(const CXYString& sPartie)
{
    const std::u16string sNomPartie = sPartie.sGetChaine();
    CNoeudsCode tab = tabExtrait(sNomPartie, true);
    if (tab.empty()) return {};
    // The remembered node may be among those that are erased next.
    m_pstDernier = nullptr;
    for (const auto& [sNom, st] : tab) m_tabNoeuds.erase(sNomPartie + sNom);
    m_bModifie = true;
    return clCreeCompte<stCODEDETACHE>(std::move(tab));
}

// Moves the part with all that lies below it; an unknown part changes nothing. The cast holds
// because RetireNoeud creates no other type.
void CCodeObjet::RenommeNoeud(const CXYString& sAncien, const CXYString& sNouveau)
{
    const CTReference<ICodeDetache> clCode = RetireNoeud(sAncien);
    if (clCode) Insere(sNouveau.sGetChaine(), static_cast<const stCODEDETACHE&>(*clCode).tabNoeuds);
}

bool CCodeObjet::bGetIdentifiantNoeud(const CXYString& sPartie, ULONGLONG& ullIdentifiant)
{
    const stNOEUDCODE* pst = pstCherche(sPartie);
    if (pst) ullIdentifiant = pst->ullIdentifiant;
    return pst != nullptr;
}

// Gives the first match in the order of the names, or an empty name.
CXYString CCodeObjet::sChercheNoeud(ULONGLONG ullIdentifiant)
{
    for (const auto& [sNom, stNoeud] : m_tabNoeuds)
        if (stNoeud.ullIdentifiant == ullIdentifiant) return sNom.c_str();
    return {};
}

// The names of the parts begin with the element's, and follow it; but not away from another holder, of which this one
// is a copy.
void CCodeObjet::Renomme(const CXYString& sNom)
{
    if (nGetReferences() == 1 && !(sNom == m_sNom)) RenommeNoeud(m_sNom, sNom);
    m_sNom = sNom;
}

// An empty buffer is an element without code. On a failed read the present code stays, since the
// map is replaced only after success.
bool CCodeObjet::bLit(CKXBuffer& clCode)
{
    CNoeudsCode tab;
    if (clCode.nGetTaille() > 0 && !bLitNoeuds(clCode, tab)) return false;
    m_tabNoeuds = std::move(tab);
    // It pointed into the map that was just replaced.
    m_pstDernier = nullptr;
    m_bStocke = bAvecCode(m_tabNoeuds);
    FixeModifie(false);
    return true;
}

// A control that was added and taken away again leaves the code as it was.
DWORD CCodeObjet::dwGetIndicateurs()
{
    // Asking also settles the question: if the code equals the saved copy again, the flag is
    // cleared.
    if (m_bModifie && m_tabSauves && bMemeCode(*m_tabSauves, m_tabNoeuds, true)) m_bModifie = false;
    if (!m_bModifie) return 0;
    // CODE_PARTIES says that parts came or went while what stands in the texts is as saved.
    // Without a saved copy, any change is CODE_MODIFIE.
    return m_tabSauves && bMemeCode(*m_tabSauves, m_tabNoeuds, false) ? CODE_PARTIES : CODE_MODIFIE;
}

// False makes the present state the one to compare with. True drops the copy, so the code counts
// as modified until the next save, even if it is changed back.
void CCodeObjet::FixeModifie(bool bModifie)
{
    m_bModifie = bModifie;
    m_tabSauves.reset();
    if (!bModifie) m_tabSauves = m_tabNoeuds;
}

// Without any code the buffer stays empty, which bLit accepts. The modified flag isn't touched
// here; FixeModifie(false) clears it.
void CCodeObjet::Ecrit(CKXBuffer& clCode)
{
    clCode.Vide();
    m_bStocke = bAvecCode(m_tabNoeuds);
    if (m_bStocke) EcritNoeuds(clCode, m_tabNoeuds);
}

// ---- All that are open ----------------------------------------------------------------------------------------------

// A part is named by the last word of its full name. Its own code doesn't count.
std::vector<CCodeObjet::stREFERENCE> CCodeObjet::tabGetReferences(const CXYString& sPartie) const
{
    // Without a point rfind gives npos, and adding 1 makes it 0, so the whole name is taken.
    const std::u16string sComplet = sPartie.sGetChaine(), sNom = sComplet.substr(sComplet.rfind(u'.') + 1);
    const auto bCarNom = [](char16_t c) { return iswalnum(c) || c == u'_'; };
    // Gives the first match that stands as a word of its own, or npos; after a match inside a
    // longer name it tries again one character on.
    const auto nCherche = [&](const std::u16string& s) {
        std::size_t n = s.find(sNom);
        while (n != s.npos && ((n && bCarNom(s[n - 1])) || (n + sNom.size() < s.size() && bCarNom(s[n + sNom.size()]))))
            n = s.find(sNom, n + 1);
        return n;
    };
    std::vector<stREFERENCE> tab;
    for (const auto& [sNoeud, st] : m_tabNoeuds) {
        if (sNom.empty() || bMemeNomStrict(sNoeud.c_str(), sPartie)) continue;
        for (const auto& [nEvenement, sCode] : st.tabCode) {
            const std::u16string s = sCode.sGetChaine();
            const std::size_t n = nCherche(s);
            if (n == s.npos) continue;
            // From the first character of the line that isn't a blank; on the first line npos + 1
            // is 0 again. Each text gives one line, that of its first match.
            const std::size_t nDebut = s.find_first_not_of(u" \t", s.find_last_of(u"\r\n", n) + 1);
            tab.push_back({sNoeud, s.substr(nDebut, std::min(s.find_first_of(u"\r\n", n), s.size()) - nDebut)});
        }
    }
    return tab;
}

std::vector<CCodeObjet::stREFERENCE> CServiceCode::tabGetReferences(const STInfoExplorateur& stElement,
                                                                    const CXYString& sPartie) const
{
    const CCodeObjet* pcl = pCherche(static_cast<int>(stElement.dwType), stElement.pszNom);
    return pcl ? pcl->tabGetReferences(sPartie) : std::vector<CCodeObjet::stREFERENCE>();
}

// Looks among open elements only. The pointer is borrowed and holds no reference.
CCodeObjet* CServiceCode::pCherche(int nType, const CXYString& sNom) const
{
    const auto it = std::ranges::find_if(m_tabOuverts, [&](const CCodeObjet* p) {
        return p->nGetType() == nType && bMemeNomStrict(p->sGetNom(), sNom);
    });
    return it == m_tabOuverts.end() ? nullptr : *it;
}

// An element that is open already keeps the one code that it has.
CTReference<ICodeObjet> CServiceCode::pCreeCodeObjet(const STInfoExplorateur& stElement)
{
    const CXYString sNom(stElement.pszNom);
    const int nType = static_cast<int>(stElement.dwType);
    if (CCodeObjet* pclCode = pCherche(nType, sNom)) return CTReference<ICodeObjet>(pclCode);
    const CTReference<CCodeObjet> clCode = clCreeCompte<CCodeObjet>(*this, nType, sNom);
    // The list takes no reference; the destructor of the object removes the entry.
    m_tabOuverts.push_back(clCode.pclGet());
    return clCode;
}

void CServiceCode::Compile(const STInfoExplorateur& stElement)
{
    if (m_pclCompilation) m_pclCompilation->CompileElement(static_cast<int>(stElement.dwType), stElement.pszNom);
}

// The texts aren't read again here: the present ones simply count as unchanged.
void CServiceCode::Oublie(int nType, const CXYString& sNom)
{
    if (CCodeObjet* pclCode = pCherche(nType, sNom)) pclCode->FixeModifie(false);
}

void CServiceCode::Renomme(int nType, const CXYString& sAncien, const CXYString& sNouveau)
{
    if (CCodeObjet* pclCode = pCherche(nType, sAncien)) pclCode->Renomme(sNouveau);
}

void CServiceCode::Enregistre(int nType, const CXYString& sNom)
{
    if (CCodeObjet* pclCode = pCherche(nType, sNom)) pclCode->FixeModifie(false);
}

namespace {
// The type is part of the text, so that elements of the same name but of different types stay
// apart: type 3 gives "3:" and the name's key.
std::pair<int, std::u16string> stCleLangue(int nType, const CXYString& sNom, int nLangue)
{
    return {nLangue, sFormate(u"%d:", nType) + sCleNom(sNom.sGetChaine())};
}
} // namespace

// Only languages that were taken away are kept, so one that nobody has spoken of counts as
// declared.
bool CServiceCode::bLangueDeclaree(int nType, const CXYString& sNom, int nLangue)
{
    return !m_tabLanguesRetirees.contains(stCleLangue(nType, sNom, nLangue));
}

void CServiceCode::DeclareLangue(int nType, const CXYString& sNom, int nLangue)
{
    m_tabLanguesRetirees.erase(stCleLangue(nType, sNom, nLangue));
}

void CServiceCode::RetireLangue(int nType, const CXYString& sNom, int nLangue)
{
    m_tabLanguesRetirees.insert(stCleLangue(nType, sNom, nLangue));
}

void CServiceCode::Reouvre(int, const CXYString& sNom)
{
    auto* pclProjets = nAppelleApplicationHote<IProjetsHote>(SERVICE_ENVIRONNEMENT);
    auto* pclSource = nAppelleApplicationHote<IControleSourceHote>(SERVICE_ENVIRONNEMENT);
    IProjetHote* pclProjet = pclProjets ? pclProjets->pGetProjetCourant() : nullptr;
    if (pclSource && pclProjet) pclSource->nOuverture(pclProjet->sGetCheminElement(sNom));
}

void CServiceCode::FenetreActive(int nType, const CXYString& sNom, bool bActive)
{
    CCodeObjet* pclCode = pCherche(nType, sNom);
    // Losing the focus changes nothing: the element stays last until another becomes active.
    if (pclCode && bActive) Place(*pclCode, true);
}

// Removed first, so that the object stands in the list once. The last place is that of the active
// element, on which pChercheProprietaire falls back.
void CServiceCode::Place(CCodeObjet& clCode, bool bActif)
{
    std::erase(m_tabOuverts, &clCode);
    m_tabOuverts.insert(bActif ? m_tabOuverts.end() : m_tabOuverts.begin(), &clCode);
}

void CServiceCode::AjouteIndicateurs(const STInfoExplorateur& stElement, DWORD& dwIndicateurs)
{
    CCodeObjet* pclCode = pCherche(static_cast<int>(stElement.dwType), CXYString(stElement.pszNom));
    if (pclCode) dwIndicateurs |= pclCode->dwGetIndicateurs();
}

// ---- Code that travels with elements --------------------------------------------------------------------------------

CCodeObjet* CServiceCode::pChercheProprietaire(std::u16string& sPartie) const
{
    // Looks for the open element whose name begins the part's name, or is the whole of it.
    for (CCodeObjet* pclCode : m_tabOuverts) {
        const std::u16string sElement = pclCode->sGetNom().sGetChaine();
        if (!bEstSous(sPartie, sElement) && !bMemeNomStrict(sPartie.c_str(), sElement.c_str())) continue;
        // If no node has the full name, the element's name and the point are cut off: "FEN.BTN"
        // becomes "BTN". A name that is just the element's becomes empty.
        if (!pclCode->bNoeudExiste(sPartie.c_str())) sPartie.erase(0, std::min(sElement.size() + 1, sPartie.size()));
        return pclCode;
    }
    // A name that belongs to no open element is looked for in the active one, unchanged.
    return m_tabOuverts.empty() ? nullptr : m_tabOuverts.back();
}

void CServiceCode::DeclareCode(int, const CXYString& sNom, IKXGroup& clGroupe, int nEntree, bool bGroupant)
{
    std::u16string sPartie = sNom.sGetChaine();
    const CCodeObjet* pclCode = pChercheProprietaire(sPartie);
    // A group takes all that lies below it along.
    CNoeudsCode tab = pclCode ? pclCode->tabExtrait(sPartie, bGroupant) : CNoeudsCode();
    if (pclCode && !bGroupant) // a part's procedures are its own, unlike what lies in it
        for (const std::u16string sSous = std::u16string(u".") + NOEUD_PROCEDURES;
             const auto& [sNom, st] : pclCode->tabExtrait(sPartie + sSous, true))
            tab[sSous + sNom] = st;
    // Without code the group gets no entry at all.
    if (!bAvecCode(tab)) return;
    OnStack<CKXBuffer> clBuffer;
    EcritNoeuds(clBuffer, tab);
    clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_CODE, clBuffer.pGetDonnees(), clBuffer.nGetTaille());
}

// The counterpart of DeclareCode: the relative names are put below the part that receives them. If
// there is no open element or the data can't be read, nothing is inserted.
void CServiceCode::TransmetCode(int, const CXYString& sNom, const CSimpleBuffer& clCode, WORD, bool)
{
    std::u16string sPartie = sNom.sGetChaine();
    CCodeObjet* pclCode = pChercheProprietaire(sPartie);
    OnStack<CKXBuffer> clBuffer;
    clBuffer.AttacheMemoire(clCode.pGetDonnees(), clCode.nGetTaille());
    CNoeudsCode tab;
    if (!pclCode || !bLitNoeuds(clBuffer, tab)) return;
    pclCode->Insere(sPartie, tab);
}

// ---- Names ----------------------------------------------------------------------------------------------------------

void CServiceCode::DeclarePrefixe(int nCategorie, int nType, const CXYString& sPrefixe)
{
    m_tabPrefixes[{nCategorie, nType}] = sPrefixe.sGetChaine();
}

// A name that has the prefix already, or whose type has none, comes back unchanged.
CXYString CServiceCode::sAjoutePrefixe(int nCategorie, int nType, const CXYString& sNom)
{
    const auto it = m_tabPrefixes.find({nCategorie, nType});
    if (it == m_tabPrefixes.end() || sNom.bCommenceParSouple(it->second.c_str())) return sNom;
    return CXYString((it->second + sNom.sGetChaine()).c_str());
}

CXYString CServiceCode::sRetirePrefixe(int nCategorie, int nType, const CXYString& sNom)
{
    const auto it = m_tabPrefixes.find({nCategorie, nType});
    const bool bPrefixe =
        it != m_tabPrefixes.end() && !it->second.empty() && sNom.bCommenceParSouple(it->second.c_str());
    return bPrefixe ? sNom.Milieu(static_cast<int>(it->second.size())) : sNom;
}

// An empty prefix must be passed over, as every name would begin with it.
bool CServiceCode::bDitUnChamp(const CXYString& sNom) const
{
    return std::ranges::any_of(m_tabPrefixes, [&](const auto& st) {
        return st.first.first == NOMMAGE_CHAMP && !st.second.empty() && sNom.bCommenceParSouple(st.second.c_str());
    });
}

// Below a part that name is taken: its procedures are there.
int CServiceCode::nVerifieNom(const CXYString& sNom, int, int)
{
    return bMemeNomStrict(sNom, NOEUD_PROCEDURES) ? NOM_REFUSE : 0;
}

// "BTN_Valider_tout" says "Valider tout".
CXYString CServiceCode::sGetLibelle(const CXYString& sNom)
{
    CXYString sLibelle = sNom;
    // The first prefix that fits is cut, and no other. Underscores are replaced afterwards, since
    // the prefixes may contain them too.
    for (const auto& [stGenre, sPrefixe] : m_tabPrefixes)
        if (!sPrefixe.empty() && sNom.bCommenceParSouple(sPrefixe.c_str())) {
            sLibelle = sNom.Milieu(static_cast<int>(sPrefixe.size()));
            break;
        }
    sLibelle.Remplace(u"_", u" ");
    return sLibelle;
}
