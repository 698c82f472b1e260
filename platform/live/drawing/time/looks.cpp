#include "platform/live/drawing/time/looks.h"

#include "base/drawing/lightness.h"
#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/outer_background.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <cstring>

namespace temps {
CLooksTemps::CLooksTemps(const CObjetVivant& cl, COLORREF clFondLigne) : m_clControle(cl)
{
    const auto nPropre = [&](int nId) { return nResoutCouleur(static_cast<COLORREF>(cl.nProp(nId))); };
    const CObjetVivant* pclParent = cl.pGetParentVivant();
    m_pclTable = pclParent && pclParent->nGetType() == TYPE_COLONNE ? pclParent->pGetParentVivant() : nullptr;
    m_clFondLigne = m_pclTable ? clFondLigne : COULEUR_AUCUNE;
    const CObjetVivant* pclStyle = m_pclTable ? m_pclTable : &cl;
    m_cl = CApparence::clDe(*pclStyle);
    m_nMontre = pclStyle->nGetEtatDessin();
    m_bTransparent = static_cast<COLORREF>(cl.nProp(PROP_COULEURFOND)) == COULEUR_TRANSPARENT;
    m_clFondPropre = m_pclTable ? COULEUR_AUCUNE : m_bTransparent ? nFondAutour(cl) : nPropre(PROP_COULEURFOND);
    m_clTextePropre = m_pclTable ? COULEUR_AUCUNE : nPropre(PROP_COULEUR);
    m_bFondExterne = !m_pclTable && bAvecFondExterne(*m_cl);
}

IFenetreItems* CLooksTemps::pGetFenetre() const
{
    if (!m_pclFenetre) m_pclFenetre = pOuvreFenetreItems(m_clControle);
    return m_pclFenetre->get();
}

stCADRESTYLE CLooksTemps::stGetCadre(int nPartie) const
{
    stCADRESTYLE st = m_cl->stGetCadre(nGetPartie(nPartie));
    const bool bTitreSansFond = bTitre(nPartie) && m_cl->clLit(nPartie, ATTRIBUT_COULEURFOND).bEstVide();
    if (m_pclTable && bTitreSansFond) st.clFond = COULEUR_AUCUNE; // the scale lies on the title of its column
    if (bCouleurPropre() && nPartie == PARTIE_DEFAUT) {
        st.clFond = m_bTransparent ? COULEUR_AUCUNE : m_clFondPropre; // a picture may lie behind
        st.stDegrade.reset();
    }
    // The pale ground that titles begin with would glare above dark days.
    if (!m_pclTable && !bCouleurPropre() && bTitreSansFond && !nTexteSur(st.clFond) && nTexteSur(clGetFondDesParties()))
        st.clFond = clVersLeGris(clGetFondDesParties());
    // Without a ground other than that of the days, titles have the common one.
    if (bCouleurPropre() && (bTitreSansFond || (bTitre(nPartie) && st.clFond == clGetFondDesParties())))
        st.clFond = COULEUR_AUCUNE;
    return st;
}

COLORREF CLooksTemps::clGetTraitOrdinaire() const
{
    const COLORREF clFond = nGetFond({PARTIE_LIGNEIMPAIRE, PARTIE_DEFAUT});
    return clTraitSur(CL_GRILLE, clFond <= 0xFFFFFF ? clFond : clGetFondEntier());
}

COLORREF CLooksTemps::clGetBande() const
{
    const COLORREF clFond = clGetFondEntier();
    return clFond > 0xFFFFFF || nTexteSur(clFond) ? clGetTraitOrdinaire() : clAuTravers(CL_GRILLE, clFond);
}

COLORREF CLooksTemps::clGetTraitChoisi(std::initializer_list<int> tabParties, COLORREF clSinon) const
{
    for (const int nPartie : tabParties)
        if (!m_cl->clLit(nPartie, ATTRIBUT_COULEUR).bEstVide())
            return m_cl->clLitCouleur(nPartie, ATTRIBUT_COULEUR, CL_GRILLE);
    return clSinon;
}

COLORREF CLooksTemps::clGetTraitCellule(int nPartie) const
{
    const bool bSansCadre =
        nPartie == PARTIE_PLAGEHORAIRE || (nPartie == PARTIE_JOURSSEMAINE && m_cl->nGetType() == TYPE_GANTT);
    return bSansCadre ? clGetTraitChoisi({nPartie}) : COULEUR_AUCUNE;
}

COLORREF CLooksTemps::clGetTraitHeures(COLORREF clFond) const
{
    return clGetTraitChoisi({PARTIE_PLAGEHORAIRE, PARTIE_DEFAUT},
                            clFond <= 0xFFFFFF ? clTraitSur(CL_GRILLE, clFond) : clGetTraitOrdinaire());
}

bool CLooksTemps::bFondPropre(int nPartie) const
{
    nPartie = nGetPartie(nPartie);
    return !m_cl->clLit(nPartie, ATTRIBUT_COULEURFOND).bEstVide() || m_cl->nLit(nPartie, ATTRIBUT_AVECDEGRADE);
}

stCADRESTYLE CLooksTemps::stGetFond(std::initializer_list<int> tabParties) const
{
    stCADRESTYLE stFond;
    // Rows only keep the colours that they begin with until the default part or the whole has one of its own.
    const bool bSousLignes = m_bFondExterne || bFondPropre(PARTIE_DEFAUT);
    for (const int nPartie : tabParties) {
        const bool bLigne = nPartie == PARTIE_LIGNEPAIRE || nPartie == PARTIE_LIGNEIMPAIRE;
        if (!nPartie || (bLigne && bSousLignes && !bFondPropre(nPartie))) continue;
        if (bCouleurPropre() && (bLigne || nPartie == PARTIE_DEFAUT)) continue;
        const stCADRESTYLE st = stGetCadre(nPartie);
        if (st.clFond > 0xFFFFFF) continue;
        stFond.clFond = st.clFond;
        stFond.stDegrade = st.stDegrade;
        break;
    }
    return stFond;
}

COLORREF CLooksTemps::clGetFondVu(std::initializer_list<int> tabParties) const
{
    const COLORREF clFond = nGetFond(tabParties);
    return clFond <= 0xFFFFFF ? clFond : clGetFondEntier();
}

stTEXTESTYLE CLooksTemps::stGetTexte(int nPartie, int nDerriere) const
{
    nPartie = nGetPartie(nPartie);
    stTEXTESTYLE st = m_cl->stGetTexte(nPartie);
    stTEXTESTYLE stDefaut = m_cl->stGetTexte(PARTIE_DEFAUT);
    if (nPartie == PARTIE_RENDEZVOUS)
        stDefaut.clTexte = st.clTexte; // appointments have a plate
    else if (bTextePropre())
        stDefaut.clTexte = m_clTextePropre;
    if (nPartie == PARTIE_MOIS) stDefaut.stPolice.lfWeight = FW_BOLD; // unless its own looks say otherwise
    if (nPartie == PARTIE_RENDEZVOUSSELECTION) stDefaut.stPolice = stGetTexte(PARTIE_RENDEZVOUS).stPolice;
    const int nPropres = m_cl->nLit(nPartie, ATTRIBUT_SURCHARGES);
    // Only signs keep their colour against that of the control; without one of its own, a part has that of all.
    const bool bSienne = !m_cl->bAutomatique({nPartie, ATTRIBUT_COULEURTEXTE});
    if (!bSigne(nPartie) && nPartie != PARTIE_RENDEZVOUS && (bTextePropre() || (!bSienne && !stDefaut.bAutomatique))) {
        st.clTexte = stDefaut.clTexte;
        st.bAutomatique = false;
    }
    const COLORREF clFond = clGetFondVu({nPartie, nDerriere});
    st.clTexte = nPartie == PARTIE_HORSMOIS && !bSienne ? clPaleSur(clFond) : clLisibleSur(st, clFond);
    PrendPolice(st.stPolice, stDefaut.stPolice, ~nPropres);
    return st;
}

stTEXTESTYLE CLooksTemps::stGetTitreJour(int nPartieJour, stTEXTESTYLE st) const
{
    if (!nPartieJour) return st;
    const stTEXTESTYLE stJour = m_cl->stGetTexte(nPartieJour);
    if (!stJour.bAutomatique && (!bTextePropre() || bSigne(nPartieJour))) {
        st.clTexte = stJour.clTexte;
        st.bAutomatique = false;
    }
    PrendPolice(st.stPolice, stJour.stPolice, m_cl->nLit(nPartieJour, ATTRIBUT_SURCHARGES));
    return st;
}

stTEXTESTYLE CLooksTemps::stAvecDefaut(stTEXTESTYLE st) const
{
    if (!m_pclTable) return st;
    const stTEXTESTYLE stDefaut = m_cl->stGetTexte(PARTIE_DEFAUT);
    const LOGFONTW stTable = m_cl->stGetTexte(PARTIE_ELEMENT).stPolice;
    for (const int nSurcharge : SURCHARGES_POLICE) {
        LOGFONTW stChoisie = stTable;
        PrendPolice(stChoisie, stDefaut.stPolice, nSurcharge);
        if (std::memcmp(&stChoisie, &stTable, sizeof stTable) != 0)
            PrendPolice(st.stPolice, stDefaut.stPolice, nSurcharge);
    }
    if (stDefaut.bAutomatique) return st;
    st.clTexte = stDefaut.clTexte;
    st.bAutomatique = false;
    return st;
}

stTEXTESTYLE CLooksTemps::stGetTexteEchelle(int nPartie, const stTEXTESTYLE& stColonne) const
{
    const stTEXTESTYLE st = stGetTexte(nPartie);
    if (!m_pclTable) return st;
    stTEXTESTYLE stTitres = stAvecDefaut(stColonne);
    stTitres.clTexte = stColonne.clTexte; // made for the ground of the titles
    stTitres.bAutomatique = stColonne.bAutomatique;
    stTEXTESTYLE stEchelle = stGetTitreJour(nPartie, stTitres);
    stEchelle.nH = st.nH;
    return stEchelle;
}

stTEXTESTYLE CLooksTemps::stLisible(stTEXTESTYLE st, const CToile& clToile, const RECT& rc) const
{
    const auto bImage = [this](int nPartie) { return !m_cl->stGetCadre(nPartie).sImage.bEstVide(); };
    if (m_pclTable || bImage(PARTIE_CADREEXTERNE) || bImage(PARTIE_CADREINTERNE))
        st.clTexte = clLisibleSur(st, clGetFondPeint(clToile.hGet(), rc));
    return st;
}

void CLooksTemps::PrendPolice(LOGFONTW& st, const LOGFONTW& stSource, int nSurcharges)
{
    const auto Prend = [&](int nSurcharge, auto LOGFONTW::*pChamp) {
        if (nSurcharges & nSurcharge) st.*pChamp = stSource.*pChamp;
    };
    Prend(SURCHARGE_TAILLEPOLICE, &LOGFONTW::lfHeight);
    Prend(SURCHARGE_GRAS, &LOGFONTW::lfWeight);
    Prend(SURCHARGE_ITALIQUE, &LOGFONTW::lfItalic);
    Prend(SURCHARGE_SOULIGNE, &LOGFONTW::lfUnderline);
    Prend(SURCHARGE_BARRE, &LOGFONTW::lfStrikeOut);
    if (nSurcharges & SURCHARGE_NOMPOLICE) std::ranges::copy(stSource.lfFaceName, st.lfFaceName);
}

COLORREF CLooksTemps::clGetFondEntier() const
{
    return bCouleurPropre() ? m_clFondPropre : m_clFondLigne <= 0xFFFFFF ? m_clFondLigne : clGetFondDesParties();
}

COLORREF CLooksTemps::clGetFondDesParties() const
{
    const COLORREF clDefaut = m_cl->stGetCadre(PARTIE_DEFAUT).clFond;
    return clDefaut <= 0xFFFFFF ? clDefaut : m_cl->stGetCadre(PARTIE_CADREEXTERNE).clFond;
}

bool CLooksTemps::bSigne(int nPartie)
{
    constexpr int SIGNES[] = {
        PARTIE_SELECTION, PARTIE_RENDEZVOUSSELECTION, PARTIE_AUJOURDHUI, PARTIE_HORSMOIS, PARTIE_DIMANCHE, PARTIE_FERIE,
        PARTIE_BOUTON};
    return std::ranges::count(SIGNES, nPartie) != 0;
}

bool CLooksTemps::bTitre(int nPartie)
{
    constexpr int TITRES[] = {PARTIE_MOIS,       PARTIE_JOURSSEMAINE, PARTIE_PLAGEHORAIRE,
                              PARTIE_RESSOURCES, PARTIE_ENTETEMOIS,   PARTIE_ENTETESEMAINE};
    return std::ranges::count(TITRES, nPartie) != 0;
}

int CLooksTemps::nGetPartie(int nPartie) const
{
    if (m_pclTable && nPartie == PARTIE_LIGNEIMPAIRE) return PARTIE_HORAIREOUVRABLE;
    return m_pclTable && nPartie == PARTIE_SELECTION ? PARTIE_HORAIRESELECTION : nPartie;
}
} // namespace temps
