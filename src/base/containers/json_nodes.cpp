/*
 * Parses JSON text by recursive descent into counted nodes, one class for each kind. pAnalyseJSON
 * hands the text to a CAnalyseurJSON, whose methods share one view of what is still unread;
 * pValeur, pObjet and pTableau call each other for nested values. A null reference from pValeur
 * makes its callers give null too, and the nodes built so far are released on the way up. JSON
 * null is a node of its own, so it isn't mistaken for a failure.
 */
#include "base/containers/json_nodes.h"

#include "base/text/text_helpers.h"
#include "base/values/variant_value.h"

#include <charconv>
#include <vector>

namespace {
class CNoeudValeur : public CImplInterfaceAddRefRelease<INoeudJSON>
{
public:
    int nGetGenre() const override { return NOEUDJSON_VALEUR; }
    bool bEstNul() const override { return m_bNul; }
    bool LitValeur(CAny& clValeur) const override
    {
        // For null, the caller's clValeur stays as it was.
        if (!m_bNul) clValeur = m_clValeur;
        return !m_bNul;
    }

    bool m_bNul = false;
    CAny m_clValeur;
};

class CNoeudObjet : public CImplInterfaceAddRefRelease<INoeudJSON>
{
public:
    int nGetGenre() const override { return NOEUDJSON_OBJET; }
    int nGetNbMembres() const override { return static_cast<int>(m_tabMembres.size()); }
    CXYString sGetNomMembre(int i) const override { return bMembre(i) ? m_tabMembres[i].sNom : CXYString(); }
    CTReference<INoeudJSON> pGetValeurMembre(int i) const override
    {
        return bMembre(i) ? m_tabMembres[i].clValeur : nullptr;
    }
    CTReference<INoeudJSON> pGetMembre(const char16_t* pszNom) const override
    {
        for (const stMEMBRE& st : m_tabMembres)
            if (nCompareChaine(st.sNom, pszNom, COMPARE_SANS_CASSE) == 0) return st.clValeur;
        return nullptr;
    }
    void Visite(IVisiteurJSON& clVisiteur) const override
    {
        // The dereference needs no test: pObjet stores a member only once its value has been read.
        for (const stMEMBRE& st : m_tabMembres) clVisiteur.nVisiteMembre(st.sNom, *st.clValeur);
    }

    struct stMEMBRE
    {
        CXYString sNom;
        CTReference<INoeudJSON> clValeur;
    };
    std::vector<stMEMBRE> m_tabMembres;

private:
    bool bMembre(int i) const { return i >= 0 && i < nGetNbMembres(); }
};

class CNoeudTableau : public CImplInterfaceAddRefRelease<INoeudJSON>
{
public:
    int nGetGenre() const override { return NOEUDJSON_TABLEAU; }
    int nGetNb() const override { return static_cast<int>(m_tabElements.size()); }
    CTReference<INoeudJSON> pGetElement(int i) const override
    {
        return i >= 0 && i < nGetNb() ? m_tabElements[i] : nullptr;
    }

    std::vector<CTReference<INoeudJSON>> m_tabElements;
};

template <class T>
CTReference<T> clNoeud()
{
    // The counter of a new node is already 1. Adopte takes that reference over; counting once more
    // would leave a reference that nobody gives back.
    return CTReference<T>::Adopte(new T);
}

// Each function reads one thing at the start of what is left, and takes it away.
class CAnalyseurJSON
{
public:
    explicit CAnalyseurJSON(std::string_view sv) : m_sv(sv) {}

    CTReference<INoeudJSON> pDocument()
    {
        CTReference<INoeudJSON> clRacine = pValeur(0);
        SauteBlancs();
        // Only blanks may follow the root: "1 2" leaves "2" unread and gives null.
        return m_sv.empty() ? clRacine : nullptr;
    }

private:
    static constexpr int nPROFONDEUR_MAX = 256;

    // find_first_not_of gives npos when only blanks are left, and remove_prefix mustn't go past
    // the end, hence the minimum.
    void SauteBlancs() { m_sv.remove_prefix(std::min(m_sv.find_first_not_of(" \t\r\n"), m_sv.size())); }
    // Blanks go even when the word isn't there. pValeur relies on it: after the failed attempts,
    // its tests for a quote and a number look at the value's first character.
    bool bPrend(std::string_view svMot)
    {
        SauteBlancs();
        if (!m_sv.starts_with(svMot)) return false;
        m_sv.remove_prefix(svMot.size());
        return true;
    }

    CTReference<INoeudJSON> pValeur(int nProfondeur)
    {
        // Bounds the recursion, and so the stack. The root has depth 0; a value inside 256
        // brackets has 256 and is still read, one inside 257 isn't.
        if (nProfondeur > nPROFONDEUR_MAX) return nullptr;
        if (bPrend("{")) return pObjet(nProfondeur + 1);
        if (bPrend("[")) return pTableau(nProfondeur + 1);
        auto clValeur = clNoeud<CNoeudValeur>();
        std::string sTexte;
        if (bPrend("null"))
            clValeur->m_bNul = true;
        else if (bPrend("true"))
            clValeur->m_clValeur.AffecteBooleen(true);
        else if (bPrend("false"))
            clValeur->m_clValeur.AffecteBooleen(false);
        else if (m_sv.starts_with('"') && bTexte(sTexte))
            clValeur->m_clValeur.AffecteChaine(sXYStringDepuisUTF8Longueur(sTexte.data(), nTaille(sTexte)));
        else if (!bNombre(clValeur->m_clValeur))
            return nullptr;
        return clValeur;
    }

    CTReference<INoeudJSON> pObjet(int nProfondeur)
    {
        auto clObjet = clNoeud<CNoeudObjet>();
        if (bPrend("}")) return clObjet;
        do {
            std::string sNom;
            SauteBlancs();
            // bTexte expects the quote at once, hence the blanks skipped before. A comma must
            // bring another name: {"a":1,} fails at the brace.
            if (!bTexte(sNom) || !bPrend(":")) return nullptr;
            CTReference<INoeudJSON> clValeur = pValeur(nProfondeur);
            if (!clValeur) return nullptr;
            clObjet->m_tabMembres.push_back({sXYStringDepuisUTF8Longueur(sNom.data(), nTaille(sNom)), clValeur});
        } while (bPrend(","));
        return bPrend("}") ? clObjet : nullptr;
    }

    CTReference<INoeudJSON> pTableau(int nProfondeur)
    {
        auto clTableau = clNoeud<CNoeudTableau>();
        if (bPrend("]")) return clTableau;
        do {
            CTReference<INoeudJSON> clElement = pValeur(nProfondeur);
            if (!clElement) return nullptr;
            clTableau->m_tabElements.push_back(clElement);
        } while (bPrend(","));
        return bPrend("]") ? clTableau : nullptr;
    }

    static int nTaille(const std::string& s) { return static_cast<int>(s.size()); }

    // Between quotes, with its escapes; into UTF-8.
    bool bTexte(std::string& sTexte)
    {
        if (!m_sv.starts_with('"')) return false;
        m_sv.remove_prefix(1);
        while (!m_sv.empty()) {
            const char c = m_sv.front();
            m_sv.remove_prefix(1);
            if (c == '"') return true;
            // char may be signed: without the cast, UTF-8 bytes from 0x80 up would be negative and
            // pass for control characters.
            if (static_cast<unsigned char>(c) < ' ') return false;
            if (c != '\\')
                sTexte += c;
            else if (!bEchappement(sTexte))
                return false;
        }
        return false;
    }

    bool bEchappement(std::string& sTexte)
    {
        // The two strings run in parallel: 'n' is at 5 in the first, the line feed at 5 in the
        // second.
        constexpr std::string_view svLETTRES = "\"\\/bfnrt", svCARACTERES = "\"\\/\b\f\n\r\t";
        if (m_sv.empty()) return false;
        const char c = m_sv.front();
        m_sv.remove_prefix(1);
        const size_t n = svLETTRES.find(c);
        if (n != svLETTRES.npos) {
            sTexte += svCARACTERES[n];
            return true;
        }
        char16_t tabUnites[2];
        if (c != 'u' || !bUnite(tabUnites[0])) return false;
        const bool bPaire = tabUnites[0] >= 0xD800 && tabUnites[0] < 0xDC00;
        if (bPaire && !(bPrendDirect("\\u") && bUnite(tabUnites[1]))) return false;
        sTexte += s8Bits({tabUnites, bPaire ? 2u : 1u});
        return true;
    }

    bool bPrendDirect(std::string_view svMot)
    {
        if (!m_sv.starts_with(svMot)) return false;
        m_sv.remove_prefix(svMot.size());
        return true;
    }

    bool bUnite(char16_t& cUnite)
    {
        constexpr size_t nCHIFFRES = 4;
        std::uint16_t w = 0;
        if (m_sv.size() < nCHIFFRES) return false;
        const char* pFin = m_sv.data() + nCHIFFRES;
        if (std::from_chars(m_sv.data(), pFin, w, 16).ptr != pFin) return false;
        m_sv.remove_prefix(nCHIFFRES);
        cUnite = w;
        return true;
    }

    // The smallest of the language's types that holds it.
    bool bNombre(CAny& clValeur)
    {
        const size_t nFin = std::min(m_sv.find_first_not_of("+-.0123456789eE"), m_sv.size());
        const std::string_view svNombre = m_sv.substr(0, nFin);
        const std::string_view svChiffres = svNombre.substr(svNombre.starts_with('-'));
        if (svChiffres.empty() || svChiffres.front() < '0' || svChiffres.front() > '9') return false;
        // "012" and "-01" are refused, "0" and "0.5" pass.
        if (svChiffres.size() > 1 && svChiffres[0] == '0' && svChiffres[1] >= '0' && svChiffres[1] <= '9') return false;
        const auto bLit = [&](auto& nombre) {
            const char* pFin = svNombre.data() + svNombre.size();
            const auto st = std::from_chars(svNombre.data(), pFin, nombre);
            return st.ec == std::errc() && st.ptr == pFin;
        };
        std::int64_t ll = 0;
        std::uint64_t qw = 0;
        double r = 0;
        // From narrow to wide: 2147483647 is an int, 2147483648 takes 64 bits, 9223372036854775808
        // only fits unsigned, and 18446744073709551616 becomes a double. So do "1.5" and "1e3",
        // because the integer readings stop before the end.
        if (bLit(ll)) {
            if (ll == static_cast<int>(ll))
                clValeur.AffecteEntier(static_cast<int>(ll));
            else
                clValeur.AffecteValeurBrute(TYPEANY_I8, &ll);
        } else if (bLit(qw)) {
            clValeur.AffecteEntierNonSigne64(qw);
        } else if (bLit(r) && svNombre.back() != '.') {
            // from_chars reads "1." to its end, so the last character is tested apart. 1e999 is
            // out of range and doesn't get here.
            clValeur.AffecteReel(r);
        } else {
            return false;
        }
        m_sv.remove_prefix(nFin);
        return true;
    }

    // What is still unread. It points into the caller's text, which must last until pDocument
    // returns.
    std::string_view m_sv;
};
} // namespace

CTReference<INoeudJSON> pAnalyseJSON(std::string_view svJSON)
{
    // Tested with the mark included. It also keeps the lengths that nTaille turns into int far
    // below the maximum.
    constexpr std::size_t nTAILLE_MAX = 16 << 20;
    constexpr std::string_view svMARQUE = "\xEF\xBB\xBF";
    if (svJSON.size() > nTAILLE_MAX) return nullptr;
    // The byte order mark isn't among the blanks, so left in place it would make pValeur fail.
    if (svJSON.starts_with(svMARQUE)) svJSON.remove_prefix(svMARQUE.size());
    return CAnalyseurJSON(svJSON).pDocument();
}

bool bLitMembreTexte(const INoeudJSON& clObjet, const char16_t* pszNom, CXYString& sTexte)
{
    const CTReference<INoeudJSON> pclMembre = clObjet.pGetMembre(pszNom);
    CAny clValeur;
    // The order matters: a missing member is a null reference, which mustn't be followed. Null,
    // objects and arrays stop at LitValeur.
    return pclMembre && pclMembre->LitValeur(clValeur) && clValeur.nLitChaineW(&sTexte) < ANY_INCOMPATIBLE;
}
