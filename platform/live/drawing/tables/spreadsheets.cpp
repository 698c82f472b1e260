// Spreadsheets: a tool bar, the line of the formula, the cells, and the names of the sheets.
#include "platform/live/drawing/scrolled_contents.h"

#include "platform/live/interface/lists.h"
#include "platform/live/interface/spreadsheet_settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/masks.h"
#include "platform/live/objects/spreadsheet_cells.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <ranges>
#include <string>

namespace {
constexpr int ETENDUE_MAX = 32000;
constexpr LONG HAUTEUR_BARRE = HAUTEUR_OUTILS, HAUTEUR_RUBAN = 3 * HAUTEUR_BARRE - 8, LARGEUR_NUMEROS = 32,
               LARGEUR_FEUILLE = 84, MARGES_FORMULE = 4;
constexpr std::u16string_view SIGNES_CALCUL = u"%€Σ";

// As the control has it, or its letters need it.
LONG nHauteurRangee(const CObjetVivant& cl, const CApparence& clApparence)
{
    const auto nReglage = [&](int nId) { return static_cast<LONG>(std::clamp(cl.nReglage(nId), 1, ETENDUE_MAX)); };
    LONG n = nReglage(PROP_ATTHAUTEURLIGNESANSMARGE);
    for (const int nPartie : {PARTIE_ELEMENT, PARTIE_TITRECOLONNE})
        n = std::max(n, clApparence.nGetHauteurTexte(nPartie));
    return n + nReglage(PROP_ATTMARGEGENERIQUEHAUT) + nReglage(PROP_ATTMARGEGENERIQUEBAS) + 1;
}

LONG nLargeurNumeros(const CApparence& clApparence)
{
    constexpr LONG MARGES = 8;
    return std::max(LARGEUR_NUMEROS,
                    TailleTexte(clApparence.stGetTexte(PARTIE_TITRECOLONNE).stPolice, u"100").cx + MARGES);
}

CXYString sNomColonne(int n) // A to Z, then AA
{
    std::u16string sNom;
    for (; n >= 0; n = n / 26 - 1) sNom.insert(0, 1, static_cast<char16_t>(u'A' + n % 26));
    return sNom.c_str();
}

// A name that nobody chose follows the language.
std::u16string sNomFeuille(const CObjetVivant& cl, std::u16string sNom)
{
    constexpr std::u16string_view FEUILLE = u"Feuille";
    const bool bChoisi =
        !sNom.starts_with(FEUILLE) || sNom.find_first_not_of(u"0123456789", FEUILLE.size()) != sNom.npos;
    return bChoisi || bParleFrancais(cl) ? sNom : sNom.replace(0, FEUILLE.size(), u"Sheet");
}

std::vector<std::u16string> tabGetFeuilles(const CObjetVivant& cl)
{
    std::vector<std::u16string> tab;
    const CXYString sNoms = cl.sReglage(REGLAGE_FEUILLES);
    for (const auto clNom : std::views::split(std::u16string_view(sNoms.sGetChaine()), u'\n'))
        tab.push_back(sNomFeuille(cl, {clNom.begin(), clNom.end()}));
    if (tab.empty()) tab.push_back(sNomFeuille(cl, u"Feuille1"));
    return tab;
}

void DisposeFeuilles(const stMESURE& st, RECT& rc)
{
    const LONG y = std::max(rc.top, rc.bottom - HAUTEUR_BARRE), yFin = std::exchange(rc.bottom, y);
    LONG x = rc.left + LARGEUR_NUMEROS;
    for (int i = 0; i < static_cast<int>(tabGetFeuilles(st.cl).size()) && x < rc.right; ++i, x += LARGEUR_FEUILLE)
        st.AjouteZone(ZONE_VOLET, i, {x, y, std::min(x + LARGEUR_FEUILLE, rc.right), yFin});
    if (x + HAUTEUR_BARRE <= rc.right) st.AjouteZone(ZONE_BOUTON, -1, {x, y, x + HAUTEUR_BARRE, yFin});
}

// The items of a spreadsheet are its rows.
CFeuilleTableur clLitFeuille(const CObjetVivant& cl)
{
    char16_t cDecimale, cMilliers;
    CPasserelle::clGet().GetSeparateurs(cDecimale, cMilliers);
    CFeuilleTableur clFeuille(cDecimale);
    for (const auto& clRangee : cl.tabGet(eListeVivante::ITEMS))
        clFeuille.AjouteRangee(clRangee->sProp(PROP_LIBELLE).sGetChaine());
    return clFeuille;
}

// Of the columns that hold something, as their texts need it; a long one leaves room for others.
std::vector<LONG> tabGetLargeurs(const CObjetVivant& cl, const CApparence& clApparence, LONG nMaximum)
{
    CFeuilleTableur clFeuille = clLitFeuille(cl);
    const LOGFONTW stPolice = clApparence.stGetTexte(PARTIE_ELEMENT).stPolice;
    const LONG nMarges = cl.nReglage(PROP_ATTMARGEGENERIQUEGAUCHE) + cl.nReglage(PROP_ATTMARGEGENERIQUEDROITE) +
                         std::max(0, cl.nProp(PROP_RETRAITGAUCHE)) + 1;
    std::vector<LONG> tab;
    for (int y = 0; y < clFeuille.nGetNbRangees(); ++y)
        for (int x = 0; x < clFeuille.nGetNbCellules(y); ++x) {
            if (x == std::ssize(tab)) tab.push_back(LARGEUR_CELLULE);
            const LONG n = TailleTexte(stPolice, clFeuille.stGetValeur(x, y).sTexte.c_str(), 0, false).cx + nMarges;
            tab[x] = std::max(tab[x], std::min(n, nMaximum));
        }
    return tab;
}

// A sheet goes on past what is seen; it scrolls by whole cells.
void DisposeTableur(const stMESURE& st)
{
    RECT rc = rcDansCadre(st.clApparence, st.st.rcCorps);
    const bool bOutils = st.cl.nProp(PROP_BARREOUTILSVISIBLE), bRuban = st.cl.nReglage(PROP_ATTAVECRUBAN);
    const LONG nFormule = TailleTexte(st.clApparence.stGetTexte(PARTIE_ELEMENT).stPolice, u"Ag").cy + MARGES_FORMULE;
    for (int i = !bOutils; i < 2; i++) {
        const LONG nHaut = i == 1   ? std::max(HAUTEUR_BARRE, nFormule)
                           : bRuban ? nGetHauteurRuban(st.cl, HAUTEUR_RUBAN)
                                    : HAUTEUR_BARRE;
        const LONG y = std::exchange(rc.top, std::min(rc.top + nHaut, rc.bottom));
        st.AjouteZone(ZONE_BANDEAU, i, {rc.left, y, rc.right, rc.top});
    }
    if (st.cl.nProp(PROP_MULTIFEUILLE)) DisposeFeuilles(st, rc);

    constexpr LONG ETENDUE = 4; // in what is seen of it, until somebody scrolls further
    const LONG nPas = nHauteurRangee(st.cl, st.clApparence);
    const LONG nX = std::clamp(st.cl.nReglage(REGLAGE_DEFILEMENTH), 0, ETENDUE_MAX * LARGEUR_CELLULE);
    const LONG nY = std::clamp(st.cl.nReglage(REGLAGE_DEFILEMENTV), 0, ETENDUE_MAX * 100);
    const auto nEtendue = [&](int nReglage, LONG nVue, LONG nDefilement) {
        const LONG nTenue = st.cl.nReglage(nReglage);
        return nTenue > 0 ? nTenue : std::max(ETENDUE * nVue, nDefilement + 2 * nVue);
    };
    st.st.tailleContenu = {nEtendue(REGLAGE_ETENDUEH, rc.nLargeur(), nX),
                           nEtendue(REGLAGE_ETENDUEV, rc.nHauteur(), nY)};
    fPlaceAscenseurs(st, rc, true, true)();
    st.st.tailleContenu = {};

    const POINT pt{rc.left + nLargeurNumeros(st.clApparence), rc.top + nPas}; // of the first cell that is seen
    const std::vector<LONG> tabLargeurs = tabGetLargeurs(st.cl, st.clApparence, rc.nLargeur() / 2);
    const auto nLargeur = [&](int n) { return n < std::ssize(tabLargeurs) ? tabLargeurs[n] : LARGEUR_CELLULE; };
    for (int x = pt.x, n = nX / LARGEUR_CELLULE; x < rc.right; x += nLargeur(n++))
        st.AjouteZone(ZONE_TITRECOLONNE, n, {x, rc.top, x + nLargeur(n), pt.y});
    for (LONG y = pt.y, n = nY / nPas; y < rc.bottom; y += nPas, n++)
        st.AjouteZone(ZONE_LIGNE, static_cast<int>(n), {rc.left, y, pt.x, y + nPas});
}

class CDessinTableur
{
public:
    explicit CDessinTableur(const stDESSIN& st)
        : m_st(st),
          m_clTrait(st.clApparence.clLitTrait(ATTRIBUT_COULEURSEPARATEURH)),
          m_clFeuille(clLitFeuille(st.cl)),
          m_nColonne(st.cl.nReglage(REGLAGE_CELLULECHOISIE) & 0xFFFF),
          m_nRangee(st.cl.nReglage(REGLAGE_CELLULECHOISIE) >> 16),
          m_nDerniereColonne(m_nColonne + (st.cl.nReglage(REGLAGE_PLAGECHOISIE) & 0xFFFF)),
          m_nDerniereRangee(m_nRangee + (st.cl.nReglage(REGLAGE_PLAGECHOISIE) >> 16))
    {
    }

    void Dessine()
    {
        m_st.clToile.Cadre(m_st.st.rcCorps, m_st.stGetCadre(PARTIE_CADREINTERNE));
        const CDecoupe clDansCadre(m_st.clToile.hGet(), rcDansCadre(m_st.clApparence, m_st.st.rcCorps));
        DessineAscenseurs(m_st);
        Barres();
        Feuilles();
        const CDecoupe clDansVue(m_st.clToile.hGet(), *m_st.pGetZone(ZONE_VUE));
        Titres();
        Cellules();
    }

private:
    stTEXTESTYLE stGetTexteCellules() const
    {
        stTEXTESTYLE st = m_st.stGetTexte(PARTIE_ELEMENT);
        st.clTexte = clLisibleSur(st, m_st.clGetFondContenu());
        return st;
    }
    stTEXTESTYLE stGetTexteEntete(int nPartie, const RECT& rc) const
    {
        stTEXTESTYLE st = m_st.stGetTexteSur(rc, nPartie, false);
        if (m_st.clApparence.clLit(nPartie, ATTRIBUT_ALIGNEMENTH).bEstVide())
            st.nH = m_st.clApparence.nLit(PARTIE_TITRECOLONNE, ATTRIBUT_ALIGNEMENTH);
        return st;
    }
    // An open pane, with the tools in two rows and a line behind their group.
    void Ruban(const RECT& rc)
    {
        constexpr LONG LARGEUR = 3 * HAUTEUR_BARRE;
        const LONG y = rc.bottom - 2 * HAUTEUR_BARRE;
        m_st.clToile.Remplit(rc, m_st.clApparence.stGetCadre(PARTIE_TITRECOLONNE).clFond);
        if (bPeintContenu(m_st, m_st.cl, rc)) return;
        const RECT rcVolet{rc.left + 2, rc.top + 2, rc.left + LARGEUR, y + 1};
        m_st.clToile.Contour(rcVolet, m_clTrait);
        stTEXTESTYLE stVolet = stGetTexteEntete(PARTIE_TITRECOLONNE, rcVolet);
        stVolet.nH = CADRAGE_CENTRE;
        m_st.clToile.Texte(rcVolet, bParleFrancais(m_st.cl) ? u"Accueil" : u"Home", stVolet, m_st.nOptionsTexte());
        m_st.clToile.Remplit({rc.left + LARGEUR, y, rc.right, y + 1}, m_clTrait);
        DessineOutils(m_st, {rc.left, y + 1, rc.left + LARGEUR, y + HAUTEUR_BARRE}, sSignesTexte(m_st.cl));
        DessineOutils(m_st, {rc.left, y + HAUTEUR_BARRE, rc.left + LARGEUR, rc.bottom}, SIGNES_CALCUL);
        m_st.clToile.Remplit({rc.left + LARGEUR, y + 4, rc.left + LARGEUR + 1, rc.bottom - 4}, m_clTrait);
    }

    void Barres()
    {
        if (const RECT* prc = m_st.pGetZone(ZONE_BANDEAU, 0)) {
            if (m_st.cl.nReglage(PROP_ATTAVECRUBAN))
                Ruban(*prc);
            else
                DessineOutils(m_st, *prc, sSignesTexte(m_st.cl).append(SIGNES_CALCUL));
        }
        // The line of the formula shows what was typed into the chosen cell.
        const RECT& rc = *m_st.pGetZone(ZONE_BANDEAU, 1);
        const LONG x = rc.left + LARGEUR_NUMEROS + LARGEUR_CELLULE / 2;
        stTEXTESTYLE stTexte = stGetTexteCellules();
        stTexte.nH = CADRAGE_CENTRE;
        m_st.clToile.Contour(rcGonfle(rc, 1, 0), m_clTrait);
        m_st.clToile.Texte({rc.left, rc.top, x, rc.bottom},
                           sChaineFormatee(u"%s%d", sNomColonne(m_nColonne).sGetChaine(), m_nRangee + 1), stTexte,
                           m_st.nOptionsTexte());
        m_st.clToile.Remplit({x, rc.top, x + 1, rc.bottom}, m_clTrait);
        const LONG xContenu = x + rc.nHauteur();
        m_st.clToile.Texte({x, rc.top, xContenu, rc.bottom}, u"fx", stTexte, m_st.nOptionsTexte());
        stTexte.nH = CADRAGE_GAUCHE;
        m_st.clToile.Texte({xContenu, rc.top, rc.right, rc.bottom},
                           m_clFeuille.sGetContenu(m_nColonne, m_nRangee).c_str(), stTexte,
                           m_st.nOptionsTexte(CToile::SANSLETTREAPPEL));
    }

    void Feuilles()
    {
        if (!m_st.pGetZone(ZONE_VOLET, 0)) return;
        const int nMontree = m_st.cl.nReglage(REGLAGE_FEUILLEMONTREE);
        const stTEXTESTYLE stTexte = stGetTexteCellules();
        const std::vector<std::u16string> tab = tabGetFeuilles(m_st.cl);
        const COLORREF clTrait = m_st.clApparence.clLitCouleur(PARTIE_DIVERS, ATTRIBUT_COULEURFEUILLES, m_clTrait);
        for (int i = 0; i < static_cast<int>(tab.size()); ++i)
            if (const RECT* prc = m_st.pGetZone(ZONE_VOLET, i)) {
                if (i != nMontree) m_st.clToile.Cadre(*prc, m_st.clApparence.stGetCadre(PARTIE_TITRECOLONNE));
                m_st.clToile.Contour(*prc, clTrait);
                stTEXTESTYLE stNom = i == nMontree ? stTexte : stGetTexteEntete(PARTIE_TITRECOLONNE, *prc);
                stNom.nH = CADRAGE_CENTRE;
                m_st.clToile.Texte(*prc, tab[i].c_str(), stNom, m_st.nOptionsTexte(CToile::SANSLETTREAPPEL));
            }
        if (const RECT* prc = m_st.pGetZone(ZONE_BOUTON)) m_st.Croix(*prc, stTexte.clChoisie(), true);
    }

    void Titres()
    {
        const RECT& rc = *m_st.pGetZone(ZONE_VUE);
        const stCADRESTYLE stTitres = m_st.clApparence.stGetCadre(PARTIE_TITRECOLONNE);
        m_st.clToile.Cadre({rc.left, rc.top, rc.right, rc.top + nHauteurRangee(m_st.cl, m_st.clApparence)}, stTitres);
        m_st.clToile.Cadre({rc.left, rc.top, rc.left + nLargeurNumeros(m_st.clApparence), rc.bottom}, stTitres);
        for (const stZONEDISPOSEE& stZone : m_st.st.tabZones) {
            const bool bLigne = stZone.nZone == ZONE_LIGNE;
            if (!bLigne && stZone.nZone != ZONE_TITRECOLONNE) continue;
            const int nEntete = nGetPartieEntete(bLigne ? bDansPlage(m_nColonne, stZone.nIndice)
                                                        : bDansPlage(stZone.nIndice, m_nRangee),
                                                 bLigne ? -stZone.nIndice - 1 : stZone.nIndice + 1);
            if (nEntete != PARTIE_TITRECOLONNE) m_st.clToile.Cadre(stZone.rc, m_st.clApparence.stGetCadre(nEntete));
            m_st.clToile.Remplit(bLigne ? RECT{rc.left, stZone.rc.top - 1, rc.right, stZone.rc.top}
                                        : RECT{stZone.rc.left - 1, rc.top, stZone.rc.left, rc.bottom},
                                 m_clTrait);
            m_st.clToile.Texte(rcGonfle(stZone.rc, -3, 0),
                               bLigne ? sChaineFormatee(u"%d", stZone.nIndice + 1) : sNomColonne(stZone.nIndice),
                               stGetTexteEntete(nEntete, stZone.rc), m_st.nOptionsTexte());
        }
    }

    // The one below the mouse and those of the chosen cells may have looks of their own. A style that is being edited
    // may ask for hovered ones in place of these.
    int nGetPartieEntete(bool bChoisie, int nEntete) const
    {
        if (m_st.cl.nReglage(REGLAGE_ITEMSURVOLE) == nEntete && m_st.clApparence.bModifiee(PARTIE_ENTETESURVOL))
            return PARTIE_ENTETESURVOL;
        const int nPartie =
            m_st.cl.nGetEtatDessin() == ETATDESSIN_SURVOL ? PARTIE_ENTETESURVOL : PARTIE_ENTETESELECTION;
        return bChoisie && m_st.clApparence.bModifiee(nPartie) ? nPartie : PARTIE_TITRECOLONNE;
    }

    // Numbers stand at the right, errors in the middle.
    void Cellule(int nColonne, int nRangee, const RECT& rc)
    {
        const bool bChoisie = bMontreChoisie() && bDansPlage(nColonne, nRangee);
        stTEXTESTYLE stTexte = bChoisie ? m_st.stGetTexteSur(rc, PARTIE_SELECTION) : stGetTexteCellules();
        const stVALEURCELLULE& stCellule = m_clFeuille.stGetValeur(nColonne, nRangee);
        stTexte.nH = stCellule.eGenre == stVALEURCELLULE::NOMBRE   ? CADRAGE_DROITE
                     : stCellule.eGenre == stVALEURCELLULE::ERREUR ? CADRAGE_CENTRE
                                                                   : CADRAGE_GAUCHE;
        const bool bEnAnglais = stCellule.eGenre == stVALEURCELLULE::ERREUR && !bParleFrancais(m_st.cl);
        const std::u16string sTexte = bEnAnglais ? sErreurAnglaise(stCellule.sTexte) : stCellule.sTexte;
        const LONG nRetrait = stTexte.nH == CADRAGE_GAUCHE ? std::max(0, m_st.cl.nProp(PROP_RETRAITGAUCHE)) : 0;
        m_st.clToile.Texte({rc.left + m_st.cl.nReglage(PROP_ATTMARGEGENERIQUEGAUCHE) + nRetrait, rc.top,
                            rc.right - m_st.cl.nReglage(PROP_ATTMARGEGENERIQUEDROITE), rc.bottom},
                           sTexte.c_str(), stTexte, m_st.nOptionsTexte(CToile::SANSLETTREAPPEL));
    }

    bool bMontreChoisie() const { return m_st.cl.nGetEtatDessin() == 2; } // a style that is being edited asks for it
    bool bPlage() const { return m_nDerniereColonne > m_nColonne || m_nDerniereRangee > m_nRangee; }
    bool bDansPlage(int nColonne, int nRangee) const
    {
        return nColonne >= m_nColonne && nColonne <= m_nDerniereColonne && nRangee >= m_nRangee &&
               nRangee <= m_nDerniereRangee;
    }

    // The frame of chosen rows, behind the texts of all cells of the range that are seen. The first one may stand out.
    void Plage()
    {
        RECT rcPlage{}, rcPremiere{};
        for (const stZONEDISPOSEE& stLigne : m_st.st.tabZones)
            for (const stZONEDISPOSEE& stTitre : m_st.st.tabZones)
                if (stLigne.nZone == ZONE_LIGNE && stTitre.nZone == ZONE_TITRECOLONNE &&
                    bDansPlage(stTitre.nIndice, stLigne.nIndice)) {
                    const RECT rc{stTitre.rc.left - 1, stLigne.rc.top - 1, stTitre.rc.right, stLigne.rc.bottom};
                    UnionRect(&rcPlage, &rcPlage, &rc);
                    if (stTitre.nIndice == m_nColonne && stLigne.nIndice == m_nRangee) rcPremiere = rc;
                }
        stCADRESTYLE stChoisie = m_st.clApparence.stGetCadre(PARTIE_SELECTION);
        const COLORREF clPremiere = stChoisie.clFond;
        stChoisie.clFond = m_st.clApparence.clLitCouleur(PARTIE_SELECTION, ATTRIBUT_COULEURFOND2, clPremiere);
        m_st.clToile.Cadre(rcPlage, stChoisie);
        if (clPremiere != stChoisie.clFond) m_st.clToile.Remplit(rcPremiere, clPremiere);
        Contour(rcPlage, stChoisie);
    }

    // In the colour of the frame, once somebody chose one.
    void Contour(const RECT& rc, const stCADRESTYLE& stChoisie) const
    {
        const bool bCadre = stChoisie.nType != TYPECADRE_AUCUN &&
                            !m_st.clApparence.clLit(PARTIE_SELECTION, ATTRIBUT_COULEUR).bEstVide();
        m_st.clToile.Contour(rc, bCadre ? stChoisie.cl1 : clLisibleSur(stChoisie.clFond, m_st.clGetFondContenu()), 2);
    }

    void Cellules()
    {
        if (bPlage()) Plage();
        for (const stZONEDISPOSEE& stLigne : m_st.st.tabZones) {
            if (stLigne.nZone != ZONE_LIGNE) continue;
            for (const stZONEDISPOSEE& stTitre : m_st.st.tabZones) {
                if (stTitre.nZone != ZONE_TITRECOLONNE) continue;
                const RECT rc{stTitre.rc.left, stLigne.rc.top, stTitre.rc.right, stLigne.rc.bottom};
                if (!bPlage() && stTitre.nIndice == m_nColonne && stLigne.nIndice == m_nRangee) {
                    const stCADRESTYLE stChoisie = m_st.clApparence.stGetCadre(PARTIE_SELECTION);
                    const RECT rcChoisie{rc.left - 1, rc.top - 1, rc.right, rc.bottom};
                    if (bMontreChoisie()) m_st.clToile.Cadre(rcChoisie, stChoisie);
                    Contour(rcChoisie, stChoisie);
                }
                if (stLigne.nIndice < m_clFeuille.nGetNbRangees() &&
                    stTitre.nIndice < m_clFeuille.nGetNbCellules(stLigne.nIndice))
                    Cellule(stTitre.nIndice, stLigne.nIndice, rc);
            }
        }
    }

    const stDESSIN& m_st;
    const COLORREF m_clTrait;
    CFeuilleTableur m_clFeuille;
    const int m_nColonne, m_nRangee;                 // of the chosen cell
    const int m_nDerniereColonne, m_nDerniereRangee; // of the range that begins there
};

const stINSCRIPTION s_stTableur{
    {TYPE_TABLEUR, DisposeTableur, [](const stDESSIN& st) { CDessinTableur(st).Dessine(); }},
};
} // namespace
