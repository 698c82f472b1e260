#include "platform/live/drawing/tables/calculations.h"

#include "base/text/durations.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/tables/titles.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/table_cells.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/masks.h"

#include <bit>
#include <cmath>
#include <set>

namespace {
// "0730" as "07:30", and "073015" as "07:30:15".
std::u16string sHeureStockee(const CXYString& sHeure)
{
    if (sHeure.nCherche(u":") >= 0) return sHeure.sGetChaine();
    std::u16string s = std::u16string(sHeure.sGetChaine()).substr(0, 6);
    for (const std::size_t n : {4, 2})
        if (s.size() > n) s.insert(n, 1, u':');
    return s;
}

// Values of the rows, and of the records that are only counted.
std::vector<CXYString> tabGetValeurs(const CObjetVivant& clColonne)
{
    std::vector<CXYString> tab;
    for (const auto& clItem : clColonne.tabGet(eListeVivante::ITEMS)) tab.push_back(clItem->sProp(PROP_LIBELLE));
    const CXYString sReste = clColonne.sReglage(REGLAGE_VALEURSRANGEES);
    std::u16string_view s = sReste.sGetChaine();
    for (std::size_t n; (n = s.find(SEPARATEUR_RANGEES)) != s.npos; s.remove_prefix(n + 1))
        tab.emplace_back(std::u16string(s.substr(0, n)).c_str());
    return tab;
}

// A column of a hierarchical table doesn't show the records of each level.
int nCompte(const CObjetVivant& clColonne, const std::vector<CXYString>& tabValeurs)
{
    const CObjetVivant* pclTable = clColonne.pGetParentVivant();
    const bool bNiveaux = pclTable && pclTable->nGetType() == TYPE_TABLEHIERARCHIQUE;
    const CXYString sNiveaux = bNiveaux ? pclTable->sReglage(REGLAGE_NIVEAUXLIGNES) : CXYString();
    std::set<int> tabNiveaux, tabMontres;
    for (std::size_t i = 0; const char16_t cNiveau : std::u16string_view(sNiveaux.sGetChaine())) {
        tabNiveaux.insert(cNiveau & ~LIGNE_ENROULEE);
        if (i < tabValeurs.size() && !tabValeurs[i++].bEstVide()) tabMontres.insert(cNiveau & ~LIGNE_ENROULEE);
    }
    const auto nVides = tabMontres == tabNiveaux ? 0 : std::ranges::count_if(tabValeurs, &CXYString::bEstVide);
    return static_cast<int>(std::ssize(tabValeurs) - nVides);
}

// What the records of a column come to, in the mask of its control.
CXYString sCalcule(const CObjetVivant& clColonne, int nCalcul)
{
    enum // in the order of the columns' bits
    {
        SOMME,
        MOYENNE,
        COMPTEUR,
        MINIMUM,
        MAXIMUM
    };
    constexpr int DATE = 2, HEURE = 3;
    const CObjetVivant* pclContenu = pGetContenu(clColonne);
    const int nType = pclContenu ? pclContenu->nProp(PROP_TYPESAISIE) : 0;
    double dSomme = 0, dExtreme = 0, d;
    int nNombres = 0;
    bool bDuree = false, bEntiers = true;
    CXYString sExtreme; // as it is, with all its digits
    const std::vector<CXYString> tabItems = tabGetValeurs(clColonne);
    for (const CXYString& sItem : tabItems) {
        if (bLitDuree(nType == HEURE ? sHeureStockee(sItem) : sItem.sGetChaine(), d))
            bDuree = true;
        else if (!bLitNombre(sItem, d))
            continue;
        dSomme += d;
        bEntiers &= d == std::round(d);
        if (!nNombres++ || (nCalcul == MINIMUM ? d < dExtreme : d > dExtreme)) {
            dExtreme = d;
            sExtreme = sItem;
        }
    }
    if (nCalcul == COMPTEUR) return sChaineFormatee(u"%d", nCompte(clColonne, tabItems));
    if (nCalcul == MINIMUM || nCalcul == MAXIMUM) return sAfficheMasque({}, sDansColonne(pclContenu, sExtreme));
    if (nType == DATE) return {};
    const double dResultat = nCalcul == SOMME ? dSomme : dSomme / std::max(nNombres, 1);
    if (bDuree) return sDansColonne(pclContenu, sDuree(dResultat).c_str());
    constexpr double GRAND = 1e9; // smaller ones have digits to spare for what adding up leaves behind
    const int nChiffres = std::fabs(dResultat) < GRAND ? 12 : 15;
    const CXYString s = QString::number(dResultat, 'g', nChiffres).toStdU16String().c_str();
    const CXYString sColonne = sDansColonne(pclContenu, s);
    // The average of whole numbers seldom is one.
    const bool bArrondie =
        nCalcul == MOYENNE && bEntiers && bLitNombre(sColonne, d) && d == std::round(d) && d != dResultat;
    if (!bArrondie) return sAfficheMasque({}, sColonne);
    std::u16string sMasque = sMasqueAffiche(*pclContenu);
    const std::size_t nFin = sMasque.rfind(u'9') + 1;
    sMasque.insert(nFin, sMasque.find(u',') < nFin ? u".99" : u",99");
    return sAfficheMasque(nFin ? sMasque.c_str() : u"9 999,99", s);
}
} // namespace

// The bits of those that its columns ask for.
static int nGetCalculs(const CObjetVivant& clTable)
{
    int nTous = 0;
    if (clTable.nReglage(PROP_ATTMODEAFFCALCUL))
        for (const auto& cl : clTable.tabGet(eListeVivante::COLONNES))
            nTous |= cl->bVisible() ? cl->nReglage(PROP_ATTTYPECALCUL) : 0;
    return nTous;
}

LONG nGetHauteurCalculs(const CObjetVivant& clTable, const stRANGEE& stRangee)
{
    return std::popcount(static_cast<unsigned>(nGetCalculs(clTable))) * stRangee.nCalcul;
}

LONG nGetLargeurCalculs(const CObjetVivant& clColonne, const LOGFONTW& stPolice)
{
    LONG cx = 0;
    for (int i = 0; i < std::ssize(LIBELLES_CALCULS); ++i)
        if (clColonne.nReglage(PROP_ATTTYPECALCUL) >> i & 1)
            cx = std::max(cx, TailleTexte(stPolice, sCalcule(clColonne, i), 0, false).cx);
    return cx;
}

// A row for each calculation that a column asks for; its caption stands in the first free cell, and goes on into those
// beside it.
void DessineCalculs(const stDESSIN& st, const CColonnesDessinees& clColonnes, const stRANGEE& stRangee, LONG yFin)
{
    const int nTous = nGetCalculs(st.cl);
    const bool bCouchees = bColonnesCouchees(st.cl);
    for (int nCalcul = std::size(LIBELLES_CALCULS) - 1; nCalcul >= 0; nCalcul--) {
        if (!(nTous >> nCalcul & 1)) continue;
        const LONG y = yFin - stRangee.nCalcul;
        const RECT rcBande = clColonnes.rcBande(y, yFin);
        const COLORREF clFond = st.clApparence.stGetCadre(PARTIE_TITRECOLONNE).clFond;
        st.clToile.Remplit(rcBande, st.stGetLigne(0).clFond); // no row shines through
        {
            const CTransparence clPale(st.clToile.hGet(), rcBande, st.nOpacitePale());
            st.clToile.Remplit(rcBande, clFond);
            st.clToile.Remplit(clColonnes.rcBande(y, y + 1), clTraitSur(CL_TRAITFIN, clFond));
        }
        const auto bResultat = [&](int i) { return clColonnes.clGet(i).nReglage(PROP_ATTTYPECALCUL) >> nCalcul & 1; };
        CXYString sLibelle = st.cl.sReglage(LIBELLES_CALCULS[nCalcul]);
        stTEXTESTYLE stTexte = st.clApparence.stGetTexte(PARTIE_ELEMENT);
        stTexte.clTexte = stGetTexteTitre(st, rcBande).clTexte; // results stand on the background of the titles
        for (int i = 0; i < clColonnes.nGetNb(); i++) {
            int nFin = i; // results are as wide as the cells above, so that the numbers line up
            while (bCouchees && !bResultat(i) && nFin + 1 < clColonnes.nGetNb() && !bResultat(nFin + 1)) ++nFin;
            RECT rc = clColonnes.rcCellule(i, nFin, y, yFin);
            rc.left += stRangee.rcMarges.left;
            rc.right -= stRangee.rcMarges.right;
            if (bVide(rc)) continue;
            const CObjetVivant* pclContenu = bResultat(i) ? pGetContenu(clColonnes.clGet(i)) : nullptr;
            stTexte.nH = pclContenu ? pclContenu->nProp(PROP_CADRAGEH) : 0;
            st.clToile.Texte(rc, bResultat(i) ? sCalcule(clColonnes.clGet(i), nCalcul) : std::exchange(sLibelle, {}),
                             stTexte, nOptionsTitre(st));
        }
        yFin = y;
    }
}
