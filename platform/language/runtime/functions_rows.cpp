#include "platform/language/runtime/functions.h"

#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/field_looks.h"
#include "platform/language/dialogs/pictures.h"
#include "platform/language/dialogs/row_grid.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <climits>

// Rows of lists, combos, tables and loopers. The first argument names the control.

namespace {
using A = CAppelLangage;

CChampDialogue& clPorteurDesLignes(CChampDialogue& cl) { return cl.pclGetTable() ? *cl.pclGetTable() : cl; }

// ---- What all of them do ------------------------------------------------------------------------

tVALEUR clVide(const A& a) { return a.clLignes().Vide(), tVALEUR(); }
tVALEUR clNombre(const A& a) { return std::int64_t{a.clLignes().nNombre()}; }
tVALEUR clNbSelection(const A& a) { return static_cast<std::int64_t>(a.clLignes().tabSelection().size()); }

// The current row, or the n-th selected one.
tVALEUR clSelection(const A& a)
{
    const CMagasinLignes& cl = a.clLignes();
    const int n = a.nGet(1, 0);
    const std::vector<int>& tab = cl.tabSelection();
    if (n < 1) return clRangOuAucun(cl.nCourante() || tab.empty() ? cl.nCourante() : tab[0]);
    return clRangOuAucun(n <= static_cast<int>(tab.size()) ? tab[n - 1] : 0);
}

tVALEUR clSupprime(const A& a)
{
    CMagasinLignes& cl = a.clLignes();
    if (a.nNombre() < 2 && a.clChamp().stGetGenre().bContient)
        cl.bSupprime(cl.nCourante());
    else if (a.nNombre() < 2)
        cl.Vide();
    else if (!cl.bSupprime(a.nGet(1)))
        throw CErreurLangage(KSE_ERREUR_CHAMP, "no row " + std::to_string(a.nGet(1)) + " in " + s8Bits(a.sGet(0)));
    return {};
}

// In a table or a looper the next row is selected then, for whoever goes on deleting.
tVALEUR clSupprimeRangee(const A& a)
{
    CMagasinLignes& cl = a.clLignes();
    const int nAvant = cl.nCourante();
    clSupprime(a);
    if (nAvant && !cl.nCourante() && !cl.bMultiselection()) cl.bSelectionne(std::min(nAvant, cl.nNombre()));
    return {};
}

// A row outside deselects; without a row all are selected, where several can be.
tVALEUR clSelectionne(const A& a)
{
    CChampDialogue& clChamp = a.clChamp();
    CMagasinLignes& cl = clChamp.clGetLignes();
    if (a.nNombre() < 2) {
        for (int i = 1; cl.bMultiselection() && i <= cl.nNombre(); ++i) cl.bSelectionne(i);
        return {};
    }
    return clChamp.SelectionneLigne(a.nGet(1)), tVALEUR();
}

tVALEUR clDeselectionne(const A& a)
{
    if (a.nNombre() < 2)
        a.clChamp().SelectionneLigne(0);
    else
        a.clLignes().Deselectionne(a.nGet(1));
    return {};
}

tVALEUR clDeplace(const A& a)
{
    const bool bFait = a.clLignes().bDeplace(a.nGet(1), a.nGet(2));
    return clRangOuAucun(bFait ? a.nGet(2) : 0);
}

// The first row that is seen, or that is to be seen.
tVALEUR clMontre(const A& a)
{
    CChampDialogue& cl = a.clChamp();
    const HWND hWnd = cl.clGetFenetre().clGetVue().hGetChamp(cl);
    if (CGrilleLignes* pclGrille = CGrilleLignes::pclDe(hWnd))
        return a.nNombre() > 1 ? (pclGrille->Montre(a.nGet(1)), tVALEUR()) : clRangOuAucun(pclGrille->nPremiereVue());
    if (a.nNombre() > 1) return bMontreLigne(hWnd, a.nGet(1) - 1), tVALEUR();
    return clRangOuAucun(cl.clGetLignes().nNombre() ? std::max(nLigneSousPoint(hWnd, {2, 30}), 0) + 1 : 0);
}

tVALEUR clSousPoint(const A& a)
{
    CChampDialogue& cl = a.clChamp();
    cl.clGetFenetre().clGetVue().Actualise();
    const POINT pt{a.nGet(a.nNombre() - 2), a.nGet(a.nNombre() - 1)};
    return clRangOuAucun(nLigneAuPoint(cl.clGetFenetre().clGetVue().hGetChamp(cl), pt));
}

tVALEUR clQuitteCellule(const A& a)
{
    CChampDialogue& cl = a.clChamp();
    return QuitteCellule(cl.clGetFenetre().clGetVue().hGetChamp(cl)), tVALEUR();
}

// ---- Lists and combos ---------------------------------------------------------------------------

tVALEUR clAjouteListe(const A& a)
{
    std::u16string s = a.sGet(1);
    // A third text is the hidden value of a row that has an empty one.
    if (const stTEXTELIGNE st = stLitLigne(s); a.nNombre() > 2 && st.bCache && st.sCache.empty())
        s += u"\x1BK" + a.sGet(2) + u"\x1BK";
    return std::int64_t{a.clLignes().nInsere({std::move(s)})};
}

tVALEUR clInsereListe(const A& a) { return std::int64_t{a.clLignes().nInsere({a.sGet(1)}, a.nGet(2))}; }

tVALEUR clRemplaceListe(const A& a)
{
    a.clChamp().Ecrit(VALEUR_CHAMP, a.nGet(2), a.sGet(1));
    return {};
}

// The row with that hidden value, or with that text.
tVALEUR clChercheListe(const A& a)
{
    const CMagasinLignes& cl = a.clLignes();
    const bool bTexte = std::holds_alternative<std::u16string>(a.clGet(1));
    const std::u16string sCherche = a.sGet(1);
    if (bTexte)
        if (const int n = cl.nFilsDeNom(0, stLitLigne(sCherche).sTexte)) return std::int64_t{n};
    for (int i = 1; i <= cl.nNombre(); ++i)
        if (const stTEXTELIGNE st = stLitLigne(cl.pstLigne(i)->sTexte()); st.bCache && st.sCache == sCherche)
            return std::int64_t{i};
    const bool bDebut = bTexte && a.nNombre() > 2 && !a.nGet(2); // the beginning is enough
    for (int i = 1; bDebut && i <= cl.nNombre(); ++i)
        if (sCle(stLitLigne(cl.pstLigne(i)->sTexte()).sTexte).starts_with(sCle(sCherche))) return std::int64_t{i};
    return std::int64_t{-1};
}

tVALEUR clTexteListe(const A& a) { return a.clChamp().clLit(PROP_TEXTEAFFICHE, a.nGet(1)); }

// ---- Tables and loopers -------------------------------------------------------------------------

tVALEUR clAjouteLigne(const A& a) { return std::int64_t{a.clLignes().nInsere(tabCellulesDuTexte(a.sGet(1)))}; }
tVALEUR clAjouteCellules(const A& a) { return std::int64_t{a.clLignes().nInsere(a.tabDepuis(1))}; }
tVALEUR clInsereLigne(const A& a)
{
    return std::int64_t{a.clLignes().nInsere(tabCellulesDuTexte(a.sGet(1)), a.nGet(2))};
}

tVALEUR clRemplaceLigne(const A& a)
{
    a.clChamp().Ecrit(VALEUR_CHAMP, a.nGet(2, 0) ? a.nGet(2) : a.clLignes().nCourante(), a.sGet(1));
    return {};
}

// The row of a column that holds a value, from one on: (column, value[, exactly[, first row]]).
tVALEUR clChercheCellule(const A& a)
{
    CChampDialogue& clColonne = a.clChamp();
    CMagasinLignes& cl = clPorteurDesLignes(clColonne).clGetLignes();
    const std::u16string sCherche = a.sGet(1);
    const int nDebut = a.nSyntaxe() == 0 && a.nNombre() == 3 ? a.nGet(2) : a.nGet(3, 1);
    const bool bNombre = !std::holds_alternative<std::u16string>(a.clGet(1));
    for (int i = std::max(nDebut, 1); i <= cl.nNombre(); ++i) {
        const tVALEUR& clCellule = cl.pstLigne(i)->clCellule(std::max(clColonne.nGetColonne(), 0));
        const stTEXTELIGNE st = stLitLigne(sTexteDe(clCellule));
        const bool bMemeNombre = bNombre && bNombreDe(clCellule) && dReelDe(clCellule) == dReelDe(a.clGet(1));
        if (bMemeNombre || st.sTexte == sCherche || (st.bCache && st.sCache == sCherche)) return std::int64_t{i};
    }
    return std::int64_t{-1};
}

// Sorts by columns joined by tabs, the main one first; "-" in front sorts downwards.
tVALEUR clTrie(const A& a)
{
    struct stCRITERE
    {
        int nColonne;
        bool bDescend;
    };
    std::vector<stCRITERE> tabCriteres;
    CChampDialogue* pclTable = nullptr;
    for (std::u16string s : tabDecoupe(a.sGet(0), u'\t')) {
        const bool bDescend = s.starts_with(u'-');
        if (bDescend || s.starts_with(u'+')) s.erase(0, 1);
        auto* pcl = dynamic_cast<CChampDialogue*>(CExecuteur::clGet().stTrouve(s).pcl);
        if (!pcl) throw CErreurLangage(KSE_ERREUR_ARGUMENT, "\"" + s8Bits(s) + "\" is no column");
        pclTable = &clPorteurDesLignes(*pcl);
        tabCriteres.push_back({std::max(pcl->nGetColonne(), 0), bDescend});
    }
    pclTable->clGetLignes().Trie([&](const stLIGNEMAGASIN& stA, const stLIGNEMAGASIN& stB) {
        for (const auto& [nColonne, bDescend] : tabCriteres) {
            const tVALEUR &clA = stA.clCellule(nColonne), &clB = stB.clCellule(nColonne);
            const double d = bNombreDe(clA) && bNombreDe(clB) ? dReelDe(clA) - dReelDe(clB) : 0;
            int n = d < 0 ? -1 : d > 0;
            if (!n) n = _wcsicmp(stLitLigne(sTexteDe(clA)).sTexte.c_str(), stLitLigne(sTexteDe(clB)).sTexte.c_str());
            if (n) return (n < 0) != bDescend;
        }
        return false;
    });
    return {};
}

// ---- Breaks -------------------------------------------------------------------------------------

// (break, row): the first row under the same header.
tVALEUR clDebutRupture(const A& a) { return clRangOuAucun(nDebutRupture(a.clChamp(), a.nGet(1))); }

// (break): the first row under the header of the row that is about to be seen, else of the current one.
tVALEUR clRuptureCourante(const A& a)
{
    const CMagasinLignes& cl = clPorteurDesLignes(a.clChamp()).clGetLignes();
    return clRangOuAucun(nDebutRupture(a.clChamp(), cl.m_nAffichee ? cl.m_nAffichee : cl.nCourante()));
}

// (looper, row[, break]): the last break when none is named.
tVALEUR clPlieRupture(const A& a)
{
    CChampDialogue* pclRupture = a.nNombre() > 2 ? &a.clChamp(2) : nullptr;
    for (CChampDialogue* pcl : a.clChamp().tabGetFils())
        if (a.nNombre() <= 2 && bGenre(*pcl, u"break")) pclRupture = pcl;
    if (pclRupture) PlieRupture(*pclRupture, a.nGet(1), true);
    return {};
}

tVALEUR clDeplieRuptures(const A& a)
{
    for (CChampDialogue* pcl : a.clChamp().tabGetFils()) PlieRupture(*pcl, a.nGet(1), false);
    return {};
}

tVALEUR clPlieTout(const A& a)
{
    for (CChampDialogue* pcl : a.clChamp().tabGetFils())
        for (int i = a.clLignes().nNombre(); (i = nDebutRupture(*pcl, i)) > 0; --i) PlieRupture(*pcl, i, true);
    return {};
}

// ---- Images and rich texts that rows show ---------------------------------------------------------

// (list, picture, 1, number of images)
tVALEUR clListeParNombre(const A& a)
{
    return DeclareListeImages(a.nGet(0), a.clGet(1), a.nGet(a.nNombre() - 1)), tVALEUR();
}

// (list, picture, width, height)
tVALEUR clListeParTaille(const A& a)
{
    return DeclareListeImages(a.nGet(0), a.clGet(1), 0, {a.nGet(2), a.nGet(3)}), tVALEUR();
}

// (text, attribute, value[, first character, how many])
tVALEUR clAttributRiche(const A& a)
{
    return sAvecAttributRiche(a.sGet(0), static_cast<enATTRIBUTRICHE>(a.nGet(1)), a.sGet(2), a.nGet(3, 1) - 1,
                              a.nGet(4, INT_MAX));
}

constexpr stFONCTION s_tab[] = {
    // Lists and combos
    {1, 8, 2, 3, clAjouteListe},
    {1, 9, 1, 2, clSelection},
    {1, 10, 1, 2, clSupprime},
    {1, 14, 3, 3, clRemplaceListe},
    {1, 15, 1, 2, clVide},
    {1, 16, 2, 2, clSelectionne},
    {1, 17, 1, 2, clDeselectionne},
    {1, 18, 1, 1, clNombre},
    {1, 34, 1, 2, clMontre},
    {1, 93, 2, 3, clChercheListe},
    {1, 113, 1, 1, clNbSelection},
    {1, 117, 2, 2, clTexteListe},
    {1, 132, 3, 3, clInsereListe},
    // Tables
    {1, 7, 1, 2, clSupprimeRangee},
    {1, 20, 2, 2, clAjouteLigne},
    {1, 21, 1, 1, clVide},
    {1, 23, 1, 1, clNombre},
    {1, 24, 2, 2, clSelection},
    {1, 25, 1, 2, clSelectionne},
    {1, 26, 1, 2, clDeselectionne},
    {1, 38, 1, SANS_LIMITE, clAjouteCellules},
    {1, 58, 1, 2, clTrie},
    {1, 72, 2, 4, clChercheCellule},
    {1, 79, 1, 2, clMontre},
    {1, 95, 4, 4, clSousPoint},
    {1, 144, 3, 3, clInsereLigne},
    {1, 76, 2, 3, clRemplaceLigne},
    {1, 94, 2, 3, clRemplaceLigne},
    {1, 145, 3, 3, clRemplaceLigne},
    {1, 222, 1, 1, clNbSelection},
    {1, 358, 3, 3, clDeplace},
    // Loopers
    {1, 265, 1, SANS_LIMITE, clAjouteCellules},
    {1, 266, 2, 2, clAjouteLigne},
    {1, 268, 3, 3, clInsereLigne},
    {1, 269, 1, 2, clSupprimeRangee},
    {1, 272, 1, 1, clVide},
    {1, 273, 1, 1, clNombre},
    {1, 274, 2, 2, clSelection},
    {1, 275, 2, 2, clSelectionne},
    {1, 276, 1, 2, clDeselectionne},
    {1, 277, 1, 2, clMontre},
    {1, 278, 2, 4, clChercheCellule},
    {1, 281, 1, 2, clMontre},
    {1, 282, 3, 3, clSousPoint},
    {1, 287, 1, 1, clNbSelection},
    {1, 359, 3, 4, clDeplace},
    {1, 333, 3, 5, clChercheCellule},
    {1, 263, 1, 1, clQuitteCellule},
    {1, 280, 1, 2, clTrie},
    // Breaks
    {1, 294, 2, 2, clDebutRupture},
    {1, 392, 1, 1, clRuptureCourante},
    {1, 465, 2, 3, clPlieRupture},
    {1, 466, 2, 2, clDeplieRuptures},
    {1, 467, 1, 1, clPlieTout},
    // Images and rich texts
    {1, 116, 3, 4, clListeParNombre},
    {1, 143, 3, 5, clAttributRiche},
    {1, 395, 4, 4, clListeParTaille},
};
} // namespace

std::vector<tVALEUR> tabCellulesDuTexte(const std::u16string& s)
{
    std::vector<tVALEUR> tab;
    for (std::u16string& sCellule : tabDecoupe(s, u'\t')) tab.emplace_back(std::move(sCellule));
    return tab;
}

std::span<const stFONCTION> tabFonctionsLignes() { return s_tab; }
