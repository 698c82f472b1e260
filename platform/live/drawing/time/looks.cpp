#include "platform/live/drawing/time/looks.h"

#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/outer_background.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <cstring>

namespace temps {
namespace {
constexpr COLORREF CL_DIMANCHE = RGB(196, 43, 28); // that new calendars begin with

// White stays white.
COLORREF clPlusMarque(COLORREF cl) { return nTexteSur(cl) ? clVersLeGris(cl) : clAuTravers(cl, cl); }
} // namespace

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
    // Texts for which nobody chose a colour are light on a dark background of the control's own.
    const COLORREF clSurFond = bCouleurPropre() ? nTexteSur(m_clFondPropre) : 0;
    if (clSurFond && !bTextePropre() && !m_cl->stGetTexte(PARTIE_DEFAUT).clTexte) m_clTextePropre = clSurFond;
}

IFenetreItems* CLooksTemps::pGetFenetre() const
{
    if (!m_pclFenetre) m_pclFenetre = pOuvreFenetreItems(m_clControle);
    return m_pclFenetre->get();
}

stCADRESTYLE CLooksTemps::stGetCadre(int nPartie) const
{
    stCADRESTYLE st = m_cl->stGetCadre(nGetPartie(nPartie));
    // In a table, the scale lies on the title of its column, unless it has a colour.
    if (m_pclTable && bTitre(nPartie) && m_cl->clLit(nPartie, ATTRIBUT_COULEURFOND).bEstVide())
        st.clFond = COULEUR_AUCUNE;
    if (bCouleurPropre() && nPartie == PARTIE_DEFAUT) {
        st.clFond = m_bTransparent ? COULEUR_AUCUNE : m_clFondPropre; // a picture may lie behind
        st.stDegrade.reset();
    }
    // The pale ground that titles begin with would glare above dark days.
    if (!m_pclTable && !bCouleurPropre() && bTitre(nPartie) && m_cl->clLit(nPartie, ATTRIBUT_COULEURFOND).bEstVide() &&
        !nTexteSur(st.clFond) && nTexteSur(clGetFondDesParties()))
        st.clFond = clVersLeGris(clGetFondDesParties());
    if (!bCouleurPropre() || !bTitre(nPartie) || st.clFond > 0xFFFFFF) return st;
    // A style made of a control with one colour gave it to its titles, too.
    if (m_cl->clLit(nPartie, ATTRIBUT_COULEURFOND).bEstVide() || st.clFond == clGetFondDesParties() ||
        (bTextePropre() && nEcartGris(st.clFond, m_clTextePropre) < ECART_VISIBLE))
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
    const bool bDefautChoisi = bFondPropre(PARTIE_DEFAUT) && !m_cl->bFondDuStyle(PARTIE_DEFAUT);
    const auto bCede = [&](int n) {
        return !bFondPropre(n) || m_cl->bFondCede(n) || (bDefautChoisi && m_cl->bFondDuStyle(n));
    };
    const bool bSousLignes = m_bFondExterne || bFondPropre(PARTIE_DEFAUT),
               bImage = !m_pclTable && !m_cl->stGetCadre(PARTIE_CADREEXTERNE).sImage.bEstVide();
    constexpr int JOURS[] = {PARTIE_AUJOURDHUI, PARTIE_SAMEDI, PARTIE_DIMANCHE, PARTIE_FERIE, PARTIE_HORSBORNES};
    for (const int nPartie : tabParties) {
        const bool bLigne = nPartie == PARTIE_LIGNEPAIRE || nPartie == PARTIE_LIGNEIMPAIRE;
        if (!nPartie || (bLigne && bSousLignes && bCede(nPartie))) continue;
        if (bCouleurPropre() && (bLigne || nPartie == PARTIE_DEFAUT)) continue;
        if (bImage && bLigne && m_cl->bFondDuStyle(nPartie)) continue; // they would hide it
        const bool bFondChoisi = bCouleurPropre() || m_clFondLigne <= 0xFFFFFF || bDefautChoisi ||
                                 (m_bFondExterne && !m_cl->bFondDuStyle(PARTIE_CADREEXTERNE));
        const bool bDuStyle = m_cl->nGetType() != TYPE_CALENDRIER && // its days have plates of their own
                              std::ranges::count(JOURS, nPartie) &&
                              (!bFondPropre(nPartie) || m_cl->bFondDuStyle(nGetPartie(nPartie))),
                   bJour = bDuStyle && (bFondChoisi || !bFondPropre(nPartie));
        const stCADRESTYLE st = stGetCadre(nPartie);
        if (st.clFond > 0xFFFFFF) continue;
        const COLORREF clLignes = m_cl->stGetCadre(PARTIE_LIGNEIMPAIRE).clFond, clEntier = clGetFondEntier(),
                       clOuvres = clLignes <= 0xFFFFFF ? clLignes : clGetFondDesParties(),
                       clAutour = bFondChoisi && clEntier <= 0xFFFFFF ? clEntier : clOuvres;
        stFond.clFond = bJour ? clFondJour(st.clFond, clOuvres, clEntier, nPartie == PARTIE_AUJOURDHUI) : st.clFond;
        // On a dark ground they stand out at least as a tint of it does.
        const COLORREF clTeinte = clVersLeGris(clAutour);
        const int nAutour = nGris(clAutour);
        if (bDuStyle && nTexteSur(clAutour) && std::abs(nGris(stFond.clFond) - nAutour) < nGris(clTeinte) - nAutour)
            stFond.clFond = clTeinte;
        // Every second week of an agenda may have the same colour.
        if (bDuStyle && m_cl->nGetType() == TYPE_AGENDA && stFond.clFond == m_cl->stGetCadre(PARTIE_LIGNEPAIRE).clFond)
            stFond.clFond = clPlusMarque(stFond.clFond);
        if (stFond.clFond == st.clFond) stFond.stDegrade = st.stDegrade;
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
        stDefaut.clTexte = st.clTexte; // it has a plate
    else if (bTextePropre())
        stDefaut.clTexte = m_clTextePropre;
    if (nPartie == PARTIE_MOIS) stDefaut.stPolice.lfWeight = FW_BOLD; // unless its own looks say otherwise
    if (nPartie == PARTIE_RENDEZVOUSSELECTION) stDefaut.stPolice = stGetTexte(PARTIE_RENDEZVOUS).stPolice;
    const int nPropres = m_cl->nLit(nPartie, ATTRIBUT_SURCHARGES);
    // Without a choice of its own, a part gives way to a colour that was chosen for all; signs only when they are
    // black.
    const auto bDuStyle = [&](int n) { return bTexteDeFortune(*m_cl, {n, ATTRIBUT_COULEURTEXTE}); };
    const bool bDefautChoisi =
        !bDuStyle(PARTIE_DEFAUT) && !bTexteDuStyle(*m_cl, {PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE});
    const bool bCede = !m_pclTable && bDuStyle(nPartie) && bDefautChoisi && !bSigne(nPartie);
    // The grey of some titles is made for their own background, beside black texts.
    const bool bAutreFond =
        bCouleurPropre() || bTextePropre() || !m_cl->clLit(nPartie, ATTRIBUT_COULEURFOND).bEstVide();
    const bool bCommeDefaut = !st.clTexte || bCede || (bAutreFond && bTitre(nPartie));
    const bool bChoisie = !m_cl->clLit(nPartie, ATTRIBUT_COULEURTEXTE).bEstVide() && !bCede &&
                          !(nPartie == PARTIE_DIMANCHE && st.clTexte == CL_DIMANCHE) &&
                          (st.clTexte || !bDuStyle(nPartie) || bDuStyle(PARTIE_DEFAUT));
    // A template gives a colour to each part. Only signs keep theirs against that of the control.
    const bool bRemplacee = bChoisie ? bTextePropre() && !bSigne(nPartie) : bCommeDefaut;
    if (bRemplacee) st.clTexte = stDefaut.clTexte;
    // Blue and red would be lost where the other texts are light.
    if (!bChoisie && (nPartie == PARTIE_BOUTON || nPartie == PARTIE_DIMANCHE))
        st.clTexte = clSigneACote(st.clTexte, m_clTextePropre);
    // Those of a template are made for its background. Some are pale on purpose, or stand on a plate or a title.
    constexpr int AUTREMENT[] = {PARTIE_HORSMOIS, PARTIE_RENDEZVOUS, PARTIE_RENDEZVOUSSELECTION,
                                 PARTIE_SUIVANTPRECEDENT};
    const bool bDuDefaut = !bChoisie && bCommeDefaut && !bDuStyle(PARTIE_DEFAUT);
    const bool bDeFortune = (bRemplacee && bTextePropre()) || (!bDuDefaut && (!bChoisie || bDuStyle(nPartie)));
    const bool bAdapte = bCouleurPropre() ? st.clTexte != m_clTextePropre : !m_pclTable && bDeFortune;
    if (bAdapte && !std::ranges::count(AUTREMENT, nPartie)) {
        const COLORREF clFond = clGetFondVu({nPartie, nDerriere});
        const bool bRouge = nPartie == PARTIE_DIMANCHE && bVive(st.clTexte) && bChoisie; // and stays so
        st.clTexte = bRouge ? clAccentSur(st.clTexte, clGetFondDesParties(), clFond) : clLisibleSur(st, clFond);
    }
    // Vivid ones stay so on the ground that another template brought.
    const stPLACESTYLE stTexte{nPartie, ATTRIBUT_COULEURTEXTE};
    const COLORREF clPrevu = clChoisieSur(*m_cl, stPlaceDuStyle(stTexte), st.clTexte);
    if (!bAdapte && !bRemplacee && clPrevu <= 0xFFFFFF && bTexteDuStyle(*m_cl, stTexte))
        st.clTexte = clAccentSur(st.clTexte, clPrevu, clGetFondVu({nPartie, nDerriere}));
    if (nPartie == PARTIE_HORSMOIS && bDeFortune) st.clTexte = clPaleSur(st.clTexte, clGetFondVu({nDerriere}));
    PrendPolice(st.stPolice, stDefaut.stPolice, ~nPropres);
    return st;
}

stTEXTESTYLE CLooksTemps::stGetTitreJour(int nPartieJour, stTEXTESTYLE st, int nTitre) const
{
    if (!nPartieJour) return st;
    const stTEXTESTYLE stJour = m_cl->stGetTexte(nPartieJour);
    const stPLACESTYLE stCouleur{nPartieJour, ATTRIBUT_COULEURTEXTE}, stAutres{nTitre, ATTRIBUT_COULEURTEXTE};
    // One that a template gave gives way where somebody chose that of all titles.
    const bool bCede = bTexteDuStyle(*m_cl, stCouleur) && (bTextePropre() || !bTexteDuStyle(*m_cl, stAutres));
    if (stJour.clTexte != st.clTexte && !bTexteDeFortune(*m_cl, stCouleur) && !bCede) {
        st.clTexte = clLisibleSur(stJour.clTexte, clGetFondVu({nTitre}), ECART_VISIBLE);
        st.bNoirChoisi = stJour.bNoirChoisi;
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
    constexpr stPLACESTYLE COULEUR{PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE};
    if (m_cl->clLit(COULEUR.nPartie, COULEUR.nAttribut).bEstVide() || bTexteDuStyle(*m_cl, COULEUR)) return st;
    st.clTexte = stDefaut.clTexte;
    st.bNoirChoisi = stDefaut.bNoirChoisi;
    return st;
}

stTEXTESTYLE CLooksTemps::stGetTexteEchelle(int nPartie, const stTEXTESTYLE& stColonne) const
{
    const stTEXTESTYLE st = stGetTexte(nPartie);
    if (!m_pclTable) return st;
    stTEXTESTYLE stEchelle = stGetTitreJour(nPartie, stAvecDefaut(stColonne), nPartie);
    stEchelle.nH = st.nH;
    return stEchelle;
}

stTEXTESTYLE CLooksTemps::stLisible(stTEXTESTYLE st, const CToile& clToile, const RECT& rc) const
{
    const auto bImage = [this](int nPartie) { return !m_cl->stGetCadre(nPartie).sImage.bEstVide(); };
    if (m_pclTable || bImage(PARTIE_CADREEXTERNE) || bImage(PARTIE_CADREINTERNE))
        st.clTexte = clLisibleSur(st, clGetFondPeint(clToile.hGet(), rc), ECART_VISIBLE);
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
