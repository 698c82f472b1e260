#include "platform/language/runtime/functions.h"

#include "platform/live/interface/property_ids.h"
#include "platform/windows/text.h"

// Trees, whose rows are told by the texts from the top joined by tabs, and tree tables, whose rows count like those of
// a table.

namespace {
using A = CAppelLangage;

int nLigneVoulue(const A& a, int i = 1)
{
    const int n = nLigneDuChemin(a.clLignes(), a.sGet(i));
    if (!n) throw CErreurLangage(KSE_ERREUR_CHAMP, "no branch \"" + s8Bits(a.sGet(i)) + "\" in " + s8Bits(a.sGet(0)));
    return n;
}

std::u16string sImage(const tVALEUR& cl) { return std::holds_alternative<std::u16string>(cl) ? sTexteDe(cl) : u""; }

// ---- Trees --------------------------------------------------------------------------------------

// (tree, path, image, unfolded image, identifier, style[, text]): branches on the way are made, too. The text is shown
// in place of the path's last part.
tVALEUR clAjouteBranche(const A& a)
{
    CMagasinLignes& cl = a.clLignes();
    const auto tabChemin = tabDecoupe(a.sGet(1), u'\t');
    const std::u16string sIdentifiant = a.nNombre() > 4 ? sImage(a.clGet(4)) : u"";
    int nParent = 0;
    for (std::size_t i = 0; i < tabChemin.size(); ++i) {
        const bool bDernier = i + 1 == tabChemin.size();
        int n = nLigneDuChemin(cl, tabChemin[i], nParent);
        if (bDernier && n && !sIdentifiant.empty() && cl.pstLigne(n)->sIdentifiant != sIdentifiant) n = 0;
        if (!n) {
            n = cl.nAjouteFils(nParent, {tabChemin[i]});
            cl.pstLigne(n)->bPliee = true;
        }
        nParent = n;
    }
    stLIGNEMAGASIN& st = *cl.pstLigne(nParent);
    st.sIdentifiant = sIdentifiant;
    if (a.nNombre() > 2) st.tabProprietes[PROP_IMAGEPLIEE] = sImage(a.clGet(2));
    if (a.nNombre() > 3) st.tabProprietes[PROP_IMAGEDEPLIEE] = sImage(a.clGet(3));
    if (a.nNombre() > 6 && !sImage(a.clGet(6)).empty()) cl.FixeCellule(nParent, 0, a.sGet(6));
    return std::int64_t{nParent};
}

// (tree, path, new parent, place): 4096 makes it the first branch there, anything else the last.
tVALEUR clDeplaceBranche(const A& a)
{
    constexpr int PREMIERE = 4096;
    const int nParent = a.sGet(2).empty() ? 0 : nLigneVoulue(a, 2);
    if (!a.clLignes().bDeplaceSous(nLigneVoulue(a), nParent, a.nGet(3, 0) == PREMIERE))
        throw CErreurLangage(KSE_ERREUR_ARGUMENT, "a branch can't move below itself");
    return {};
}

tVALEUR clSupprimeBranche(const A& a) { return a.clLignes().bSupprime(nLigneVoulue(a)), tVALEUR(); }
tVALEUR clSupprimeFils(const A& a) { return a.clLignes().SupprimeFils(nLigneVoulue(a)), tVALEUR(); }
tVALEUR clVideArbre(const A& a) { return a.clLignes().Vide(), tVALEUR(); }

tVALEUR clPlieLigne(const A& a, int nLigne, bool bPlie)
{
    CMagasinLignes& cl = a.clLignes();
    if (stLIGNEMAGASIN* pst = cl.pstLigne(nLigne)) pst->bPliee = bPlie;
    cl.SignaleLigne(nLigne);
    return {};
}
tVALEUR clDeplieBranche(const A& a) { return clPlieLigne(a, nLigneVoulue(a), false); }
tVALEUR clPlieBranche(const A& a) { return clPlieLigne(a, nLigneVoulue(a), true); }

// (tree, path, text), or (tree, image, unfolded image's place..., path): the form with more arguments changes images.
tVALEUR clModifieBranche(const A& a)
{
    CMagasinLignes& cl = a.clLignes();
    const int n = nLigneVoulue(a);
    if (a.nNombre() == 3) return cl.FixeCellule(n, 0, a.sGet(2)), tVALEUR();
    cl.pstLigne(n)->tabProprietes[PROP_IMAGEPLIEE] = sImage(a.clGet(3));
    cl.pstLigne(n)->tabProprietes[PROP_IMAGEDEPLIEE] = sImage(a.clGet(a.nNombre() - 1));
    return cl.SignaleLigne(n), tVALEUR();
}

tVALEUR clNombreFils(const A& a)
{
    const CMagasinLignes& cl = a.clLignes();
    const bool bTout = !std::holds_alternative<std::u16string>(a.clGet(1)) || a.sGet(1).empty();
    const int nParent = bTout ? 0 : nLigneVoulue(a);
    std::int64_t n = 0;
    for (int i = cl.nPremierFils(nParent); i; i = cl.nFrereSuivant(i)) ++n;
    return n;
}

// The text of the first child (1), or of the one after that which was answered last (0).
tVALEUR clEnumereFils(const A& a)
{
    CMagasinLignes& cl = a.clLignes();
    const int nParent = a.sGet(1).empty() ? 0 : nLigneVoulue(a);
    const stLIGNEMAGASIN*& pstDernier = cl.m_tabEnumerations[cl.pstLigne(nParent)];
    const int n = a.nGet(2) ? cl.nPremierFils(nParent) : cl.nFrereSuivant(cl.nIndice(pstDernier));
    pstDernier = cl.pstLigne(n);
    return n ? stLitLigne(pstDernier->sTexte()).sTexte : std::u16string();
}

tVALEUR clBrancheSelectionnee(const A& a)
{
    const CMagasinLignes& cl = a.clLignes();
    return sCheminDeLigne(cl, cl.nCourante(), a.nGet(1, 0) != 0);
}

tVALEUR clSelectionneBranche(const A& a)
{
    CMagasinLignes& cl = a.clLignes();
    const int n = nLigneVoulue(a);
    for (stLIGNEMAGASIN* pst = cl.pstLigne(n)->pstParent; pst; pst = pst->pstParent) pst->bPliee = false;
    return cl.bSelectionne(n), tVALEUR();
}

tVALEUR clBrancheExiste(const A& a) { return clRangOuAucun(nLigneDuChemin(a.clLignes(), a.sGet(1))); }

tVALEUR clIdentifiant(const A& a) { return a.clLignes().pstLigne(nLigneVoulue(a))->sIdentifiant; }

// (tree, identifier[, path to start from]) -> path, empty for none.
tVALEUR clCheminIdentifiant(const A& a)
{
    const CMagasinLignes& cl = a.clLignes();
    const int nParent = a.nNombre() > 2 ? nLigneDuChemin(cl, a.sGet(2)) : 0;
    const int nFin = nParent ? nParent + cl.pstLigne(nParent)->nDescendants : cl.nNombre();
    for (int i = nParent + 1; i <= nFin; ++i)
        if (cl.pstLigne(i)->sIdentifiant == a.sGet(1)) return sCheminDeLigne(cl, i);
    return std::u16string();
}

// ---- Tree tables --------------------------------------------------------------------------------

int nParentVoulu(const A& a)
{
    const int n = a.nGet(1);
    if (n > 0 && !a.clLignes().pstLigne(n))
        throw CErreurLangage(KSE_ERREUR_CHAMP, "no row " + std::to_string(n) + " in " + s8Bits(a.sGet(0)));
    return n > 0 ? n : 0;
}

tVALEUR clAjouteFille(const A& a) { return std::int64_t{a.clLignes().nAjouteFils(nParentVoulu(a), a.tabDepuis(2))}; }

// (table, parent, place among its children, cells)
tVALEUR clInsereFille(const A& a)
{
    CMagasinLignes& cl = a.clLignes();
    const int nParent = nParentVoulu(a);
    int nAvant = cl.nPremierFils(nParent);
    for (int i = 1; i < a.nGet(2) && nAvant; ++i) nAvant = cl.nFrereSuivant(nAvant);
    return std::int64_t{cl.nAjouteFils(nParent, a.tabDepuis(3), nAvant)};
}

// (table, row, "Premier"): its first child; (table, row, "+"): the row after it with the same parent.
tVALEUR clParcourtFilles(const A& a)
{
    const CMagasinLignes& cl = a.clLignes();
    return clRangOuAucun(a.sGet(2) == u"+" ? cl.nFrereSuivant(a.nGet(1)) : cl.nPremierFils(nParentVoulu(a)));
}

tVALEUR clMere(const A& a)
{
    const CMagasinLignes& cl = a.clLignes();
    const stLIGNEMAGASIN* pst = cl.pstLigne(a.nGet(1));
    return clRangOuAucun(pst ? cl.nIndice(pst->pstParent) : 0);
}

tVALEUR clPlieFille(const A& a) { return clPlieLigne(a, a.nGet(1), true); }

tVALEUR clSupprimeFilles(const A& a) { return a.clLignes().SupprimeFils(a.nGet(1)), tVALEUR(); }

constexpr stFONCTION s_tab[] = {
    {1, 42, 2, 7, clAjouteBranche},
    {1, 43, 3, 4, clDeplaceBranche},
    {1, 44, 2, 2, clSupprimeBranche},
    {1, 45, 1, 1, clVideArbre},
    {1, 46, 2, 2, clDeplieBranche},
    {1, 47, 2, 2, clPlieBranche},
    {1, 50, 3, 5, clModifieBranche},
    {1, 51, 2, 2, clNombreFils},
    {1, 53, 3, 3, clEnumereFils},
    {1, 54, 1, 2, clBrancheSelectionnee},
    {1, 55, 2, 2, clSelectionneBranche},
    {1, 56, 2, 2, clBrancheExiste},
    {1, 86, 2, 2, clIdentifiant},
    {1, 232, 1, 1, nullptr},
    {1, 245, 2, 2, clSupprimeFils},
    {1, 303, 2, 4, clCheminIdentifiant},
    {1, 306, 2, SANS_LIMITE, clAjouteFille},
    {1, 307, 3, SANS_LIMITE, clInsereFille},
    {1, 314, 2, 2, clSupprimeFilles},
    {1, 318, 2, 2, clPlieFille},
    {1, 321, 3, 3, clParcourtFilles},
    {1, 322, 2, 2, clMere},
};
} // namespace

std::span<const stFONCTION> tabFonctionsArbres() { return s_tab; }
