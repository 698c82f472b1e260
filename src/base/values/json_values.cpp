/*
 * Reads texts, numbers, flags and lists out of JSON nodes, choosing a language first where an
 * object has one member for each. The multilingual readers pass their node through pChoisitLangue
 * and give the result to the plain reader. The plain readers check the kind of node before they
 * ask for its value. Members are named in two ways: the short codes in CODES serve the choice of a
 * language, while the visitor takes culture names and fills a list with all the languages it
 * knows.
 */
#include "base/values/json_values.h"

#include "base/text/language_catalogue_numbers.h"
#include "base/text/text_helpers.h"
#include "base/values/multilingual_value.h"

#include <algorithm>
#include <array>

namespace {
struct stCODELANGUE
{
    int nLangue;
    const char16_t* pszCode;
};
constexpr std::array<stCODELANGUE, 4> CODES{
    {{LANGUEJSON_FR, u"FR"}, {LANGUEJSON_US, u"US"}, {LANGUEJSON_ES, u"ES"}, {LANGUEJSON_CN, u"CN"}}};

bool bEstCodeLangue(const CXYString& sNom)
{
    // Case is ignored, so a member named "fr" counts as a language as well.
    return std::ranges::any_of(
        CODES, [&](const stCODELANGUE& st) { return nCompareChaine(sNom, st.pszCode, COMPARE_SANS_CASSE) == 0; });
}

class CVisiteurAnyPL : public IVisiteurJSON
{
public:
    explicit CVisiteurAnyPL(CTabAnyML& clValeurs) : m_clValeurs(clValeurs) {}
    int nVisiteMembre(const CXYString& sNom, INoeudJSON& clNoeud) override
    {
        int nLangue = 0;
        CAny clValeur;
        // An unknown culture or an unreadable value refuses this member before anything is added.
        if (!bLangueDepuisCulture(sNom, &nLangue) || !clNoeud.LitValeur(clValeur)) return VISITE_REFUSE;
        m_clValeurs.Ajoute(clValeur, nLangue);
        return VISITE_PRIS;
    }

private:
    CTabAnyML& m_clValeurs;
};
} // namespace

CTReference<INoeudJSON> pGetMembreLangue(const INoeudJSON& clObjet, int nLangue)
{
    const auto* pst = std::ranges::find(CODES, nLangue, &stCODELANGUE::nLangue);
    return pst == CODES.end() ? nullptr : clObjet.pGetMembre(pst->pszCode);
}

CTReference<INoeudJSON> pChoisitLangue(INoeudJSON& clNoeud, int nLangue)
{
    // A node that is no object holds one value for all languages, so it is its own choice.
    if (clNoeud.nGetGenre() != NOEUDJSON_OBJET) return CTReference<INoeudJSON>(&clNoeud);
    CTReference<INoeudJSON> pcl = pGetMembreLangue(clNoeud, nLangue);
    if (!pcl) pcl = pGetMembreLangue(clNoeud, LANGUEJSON_US);
    // Takes the first member in the object's order that has a known code: with "ES" before "CN", a
    // request for French that finds neither French nor American ends at "ES".
    for (int i = 0; !pcl && i < clNoeud.nGetNbMembres(); ++i)
        if (bEstCodeLangue(clNoeud.sGetNomMembre(i))) pcl = clNoeud.pGetValeurMembre(i);
    // The answer is never null, so callers may dereference it at once. An object without languages
    // comes back itself, and bLitTexte then refuses it by its kind.
    return pcl ? pcl : CTReference<INoeudJSON>(&clNoeud);
}

bool bLitTexteCAny(CXYString& sTexte, const CAny& clValeur)
{
    // An empty cell is refused first, so it can't pass for an empty text.
    return !clValeur.bEstVide() && clValeur.nLitChaineW(&sTexte) < ANY_ERREUR;
}

bool bLitTexte(CXYString& sTexte, const INoeudJSON& clNoeud)
{
    CAny clValeur;
    return clNoeud.nGetGenre() == NOEUDJSON_VALEUR && clNoeud.LitValeur(clValeur) && bLitTexteCAny(sTexte, clValeur);
}

bool bLitTexteMultilingue(CXYString& sTexte, INoeudJSON& clNoeud, int nLangue)
{
    return bLitTexte(sTexte, *pChoisitLangue(clNoeud, nLangue));
}

int bLitEntier(const INoeudJSON& clNoeud, int nDefaut)
{
    CAny clValeur;
    int n = 0;
    const bool bLu =
        clNoeud.nGetGenre() == NOEUDJSON_VALEUR && clNoeud.LitValeur(clValeur) && clValeur.nGetEntier(&n) < ANY_ERREUR;
    return bLu ? n : nDefaut;
}

bool bLitBooleen(const INoeudJSON& clNoeud)
{
    CAny clValeur;
    // Starts at 1 so that a node without a readable value counts as true; a value that was read
    // but is no number returns true below. Only a number or boolean equal to zero gives false.
    int n = 1;
    if (clNoeud.nGetGenre() == NOEUDJSON_VALEUR && clNoeud.LitValeur(clValeur) &&
        clValeur.nLitNumerique(&n) >= ANY_ERREUR)
        return true;
    return n != 0;
}

bool bLitListeTextes(std::vector<CXYString>& tabTextes, const INoeudJSON& clNoeud)
{
    const auto Ajoute = [&](const INoeudJSON& cl) {
        // Elements that give no text are left out, so positions in the list may differ from those
        // in the array.
        if (CXYString sTexte; bLitTexte(sTexte, cl)) tabTextes.push_back(sTexte);
    };
    if (clNoeud.nGetGenre() == NOEUDJSON_OBJET) return false;
    if (clNoeud.nGetGenre() == NOEUDJSON_VALEUR) Ajoute(clNoeud);
    for (int i = 0; i < clNoeud.nGetNb(); ++i) Ajoute(*clNoeud.pGetElement(i));
    return true;
}

bool bLitListeTextesMultilingue(std::vector<CXYString>& tabTextes, INoeudJSON& clNoeud, int nLangue)
{
    return bLitListeTextes(tabTextes, *pChoisitLangue(clNoeud, nLangue));
}

bool bRemplitMultilingueDepuisJSON(CTabAnyML& clValeurs, const INoeudJSON& clObjet)
{
    CVisiteurAnyPL clVisiteur(clValeurs);
    clObjet.Visite(clVisiteur);
    // True even when no member was taken; what came in shows only in clValeurs.
    return true;
}
