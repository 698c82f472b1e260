#include "platform/live/drawing/charts/axes.h"

#include "platform/live/drawing/charts/figures.h"
#include "platform/live/drawing/edge_rectangle.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
// The text of a graduation may be slanted or upright, and takes another room then.
int nGetAngle(const CObjetVivant& cl, int nReglage)
{
    constexpr int ANGLES[] = {0, 0, 45, 90};
    return ANGLES[std::clamp(cl.nReglage(nReglage), 0, 3)];
}
SIZE TailleTournee(SIZE taille, int nAngle)
{
    const double d = nAngle * std::numbers::pi / 180, dCos = std::cos(d), dSin = std::sin(d);
    return {static_cast<LONG>(std::lround(taille.cx * dCos + taille.cy * dSin)),
            static_cast<LONG>(std::lround(taille.cx * dSin + taille.cy * dCos))};
}

// Only lines that lie are cut where they are drawn.
CXYString sAbrege(const LOGFONTW& stPolice, CXYString sTexte, LONG nLarge)
{
    for (int n = sTexte.nGetLongueur(); n > 0 && TailleTexte(stPolice, sTexte, 0, false).cx > nLarge; n--)
        sTexte = sChaineFormatee(u"%s…", sTexte.Gauche(n - 1).sGetChaine());
    return sTexte;
}

// The lines of the axes, what stands along them, and their titles. X are the categories, wherever they lie.
class CAxes
{
public:
    CAxes(const stDESSIN& st, const stGRAPHE& stGraphe, const RECT& rc)
        : m_st(st),
          m_stGraphe(stGraphe),
          m_bCouche(stGraphe.bCouche()),
          m_bNoms(stGraphe.bNoms()),
          m_bSeries(stGraphe.bEst(GRAPHE_HEATMAP)),
          m_stPolice(st.clApparence.stGetTexte(PARTIE_ETIQUETTES).stPolice),
          m_nHautTexte(nGetLigneTexte(m_stPolice)),
          m_nLarge(rc.nLargeur()),
          m_nEcart(st.clApparence.nDense(4)),
          m_rc(rc)
    {
    }

    // Answers what they leave to the figures.
    RECT rcDessine()
    {
        Titres();
        Mesure();
        Place();
        if (bVide(m_rc)) return m_rc;
        if (m_nSeconde) SecondeEchelle();
        for (const bool bVertical : {false, true}) Graduations(bVertical);
        Traits();
        return m_rc;
    }

private:
    // The title of the vertical axis stands above it, the other one below the labels.
    void Titres()
    {
        CXYString sVertical = m_st.cl.sReglage(PROP_ATTTITREAXEY), sHorizontal = m_st.cl.sReglage(PROP_ATTTITREAXEX);
        if (m_bCouche) std::swap(sVertical, sHorizontal);
        const LONG nTitre = nGetLigneTexte(m_st.clApparence.stGetTexte(PARTIE_AXES).stPolice);
        if (bTexteNonVide(sVertical)) m_st.TexteLigne(rcPrend(m_rc, CCote::HAUT, nTitre), sVertical, PARTIE_AXES, 0);
        if (bTexteNonVide(sHorizontal)) m_st.TexteLigne(rcPrend(m_rc, CCote::BAS, nTitre), sHorizontal, PARTIE_AXES, 1);
    }

    static int nNombre(const stECHELLE& stEchelle) { return static_cast<int>(stEchelle.tabGraduations.size()); }
    CXYString sGraduation(const stECHELLE& stEchelle, int i) const
    {
        const double d = stEchelle.tabGraduations[i];
        return sFormate(m_st.cl.sReglage(PROP_ATTFORMATGRADUATIONS), stEchelle.bSansSigne ? std::abs(d) : d);
    }
    template <class F>
    LONG nLargeurTextes(int nNb, const F& sTexte) const
    {
        LONG n = 0;
        for (int i = 0; i < nNb; i++) n = std::max(n, TailleTexte(m_stPolice, sTexte(i), 0, false).cx);
        return n;
    }
    // Names may be cut short, numbers would say nothing then.
    LONG nPlaceAxe(LONG nTexte, LONG nMax) const
    {
        constexpr LONG LARGEUR_MIN = 28;
        return std::clamp(nTexte + m_nEcart + 2, LARGEUR_MIN, std::max(nMax, LARGEUR_MIN));
    }
    LONG nLargeurEchelle(const stECHELLE& stEchelle) const
    {
        return nPlaceAxe(nLargeurTextes(nNombre(stEchelle), [&](int i) { return sGraduation(stEchelle, i); }),
                         m_nLarge * 2 / 3);
    }

    void Mesure()
    {
        constexpr LONG NOM_LISIBLE = 4 * LIGNE;
        const auto sSerie = [&](int i) { return m_stGraphe.tabEntrees[i].sTitre; };
        m_nValeurs = m_bSeries ? nPlaceAxe(nLargeurTextes(m_stGraphe.nGetNb(), sSerie), m_nLarge * 2 / 5)
                               : nLargeurEchelle(m_stGraphe.tabEchelles[0]);
        m_nSeconde = m_stGraphe.bAvecSecondaire ? nLargeurEchelle(m_stGraphe.tabEchelles[1]) : 0;
        const LONG nNoms = nLargeurTextes(m_stGraphe.nNbCategories, [&](int i) { return m_stGraphe.sGetCategorie(i); }),
                   nHaut = m_rc.nHauteur(),
                   nNomMax =
                       m_bCouche ? m_nLarge * 2 / 5 : std::min(std::max(nHaut / 2, NOM_LISIBLE), nHaut - 2 * LIGNE),
                   nPas = (m_nLarge - m_nValeurs) * m_stGraphe.nPasAbscisses / m_stGraphe.nNbCategories;
        m_nEntier = nNoms + std::abs(m_stPolice.lfHeight) / 3;
        m_nCategories = nPlaceAxe(nNoms, nNomMax);
        // Names that don't fit side by side are slanted by themselves, where enough of their letters have room so.
        const bool bOblique = !m_st.cl.nReglage(PROP_ATTORIENTATIONGRADUATIONX) && m_bNoms && !m_bCouche &&
                              !m_stGraphe.bTemps && m_nEntier > nPas && nPas >= m_nHautTexte &&
                              nNomMax >= std::min(nNoms, NOM_LISIBLE);
        m_nAngleX = bOblique ? 45 : nGetAngle(m_st.cl, PROP_ATTORIENTATIONGRADUATIONX);
        m_nAngleY = nGetAngle(m_st.cl, PROP_ATTORIENTATIONGRADUATIONY);
    }

    void Place()
    {
        // Names that rise to their place begin further left.
        const LONG nAvant = m_nAngleX && !m_bCouche ? TailleTournee({m_nCategories, 0}, m_nAngleX).cx -
                                                          m_nLarge / 2 / m_stGraphe.nNbCategories
                                                    : 0;
        m_nGauche =
            std::max(TailleTournee({m_bCouche ? m_nCategories : m_nValeurs, m_nHautTexte}, m_nAngleY).cx, nAvant);
        m_rc.left += m_nGauche;
        m_rc.top += bSecondeDessus() ? m_nHautTexte : m_nHautTexte / 2;
        m_rc.right -= nGetDroite();
        m_rc.bottom -= TailleTournee({m_bCouche ? m_nValeurs : m_nCategories, m_nHautTexte}, m_nAngleX).cy;
        // Texts that are wider than their step reach beyond the axis: they stand below the lowest number there.
        const double dPas = static_cast<double>(m_rc.nLargeur()) * m_stGraphe.nPasAbscisses / m_stGraphe.nNbCategories;
        const bool bDepassent =
            !m_bCouche && !m_bSeries && !m_nAngleX && (m_stGraphe.bTemps || nPlaceNom(static_cast<LONG>(dPas)) > dPas);
        m_nSousNombre = bDepassent ? m_nHautTexte / 2 : 0;
        m_rc.bottom -= m_nSousNombre;
    }
    // The second scale stands on the right, or above.
    bool bSecondeDessus() const { return m_nSeconde && m_bCouche; }
    LONG nGetDroite() const
    {
        if (m_bCouche) return m_nAngleX ? MARGE : std::max<LONG>(MARGE, m_nValeurs / 2); // half of the last number
        return m_nSeconde ? m_nSeconde : MARGE;
    }

    // Names side by side may keep some letters only while none is left out; dates and numbers are always whole.
    LONG nPlaceNom(LONG nPas) const
    {
        constexpr LONG LETTRES = 3;
        const LONG nLettres = LETTRES * std::abs(m_stPolice.lfHeight);
        return m_bNoms ? std::min(m_nEntier, nPas >= nLettres ? nLettres : std::max(nLettres, m_nLarge / 4))
                       : m_nEntier;
    }
    // Of texts that would lie closer than that, every second one is left, or fewer: hundreds may share a few pixels.
    static int nEcart(int n, double dPas, LONG nEcartMin)
    {
        return n * static_cast<int>(std::ceil(static_cast<double>(nEcartMin) / std::max(dPas, .01)));
    }
    // From one text above another.
    LONG nGetLigne() const { return std::max<LONG>(LIGNE - 4, TailleTexte(m_stPolice, u"0").cy); }

    void SecondeEchelle() const
    {
        const stECHELLE& st = m_stGraphe.tabEchelles[1];
        const bool bDessus = bSecondeDessus();
        const int nSaut =
            nEcart(1, st.dEcart() * (bDessus ? m_rc.nLargeur() : m_rc.nHauteur()), bDessus ? m_nSeconde : nGetLigne());
        for (int i = 0; i < nNombre(st); i += nSaut) {
            const double d = st.dPlace(st.tabGraduations[i]);
            const LONG x = m_rc.left + std::lround(m_rc.nLargeur() * d),
                       y = m_rc.bottom - std::lround(m_rc.nHauteur() * d);
            m_st.TexteLigne(bDessus ? RECT{x - m_nSeconde / 2, m_rc.top - m_nHautTexte, x + m_nSeconde / 2, m_rc.top}
                                    : RECT{m_rc.right + m_nEcart, y - m_nHautTexte / 2, m_rc.right + nGetDroite(),
                                           y + m_nHautTexte / 2},
                            sGraduation(st, i), PARTIE_ETIQUETTES, bDessus ? CADRAGE_CENTRE : CADRAGE_GAUCHE);
        }
    }

    // With the lines of the grid.
    void Graduations(bool bVertical) const
    {
        const RECT rc = m_rc;
        const stECHELLE& stValeurs = m_stGraphe.tabEchelles[0];
        const bool bNomsSeries = m_bSeries && bVertical, bValeurs = bVertical != m_bCouche && !bNomsSeries;
        const int n = bValeurs ? nNombre(stValeurs) : bNomsSeries ? m_stGraphe.nGetNb() : m_stGraphe.nNbCategories;
        const int nSaut = bValeurs || bNomsSeries ? 1 : m_stGraphe.nPasAbscisses;
        const double dPas = (bVertical ? rc.nHauteur() : rc.nLargeur()) * (bValeurs ? stValeurs.dEcart() : 1. / n);
        const bool bCote = !bVertical && !m_nAngleX; // side by side
        const int nSautTexte = nEcart(nSaut, dPas * nSaut,
                                      !bCote     ? nGetLigne()
                                      : bValeurs ? m_nValeurs
                                                 : nPlaceNom(static_cast<LONG>(dPas * nSaut)));
        // On a time scale each text that has room stands where its date is.
        const bool bTemps = m_stGraphe.bTemps && !bValeurs;
        const LONG nDate = bCote ? m_nEntier : nGetLigne();
        LONG nLibre = 0;
        const auto nPlace = [&](LONG nTaille, int i) {
            return bValeurs ? std::lround(nTaille * stValeurs.dPlace(stValeurs.tabGraduations[i]))
                   : bTemps ? std::lround(nTaille * m_stGraphe.tabAbscisses[i])
                            : nTaille * i / n;
        };
        const auto itZero = std::ranges::find(stValeurs.tabGraduations, 0.); // always has its text
        const int nZero = bValeurs && itZero != stValeurs.tabGraduations.end()
                              ? static_cast<int>(itZero - stValeurs.tabGraduations.begin())
                              : 0;
        for (int i = 0; i <= n - (bTemps || bValeurs); i += nSaut) {
            const LONG nHaut = nPlace(rc.nHauteur(), i), x = rc.left + nPlace(rc.nLargeur(), i),
                       y = bValeurs ? rc.bottom - nHaut : rc.top + nHaut;
            if (bTemps && (bVertical ? y : x) < nLibre) continue;
            nLibre = (bVertical ? y : x) + nDate;
            if (m_st.cl.nReglage(bVertical ? PROP_ATTQUADRILLAGEY : PROP_ATTQUADRILLAGEX))
                m_st.clToile.Remplit(bVertical ? RECT{rc.left, y, rc.right, y + 1} : RECT{x, rc.top, x + 1, rc.bottom},
                                     m_st.clApparence.clLitTrait(ATTRIBUT_COULEURQUADRILLAGE));
            if (!bTemps && ((!bValeurs && i == n) || (i - nZero) % nSautTexte)) continue;
            const LONG d = bValeurs || bTemps ? 0 : static_cast<LONG>(dPas / 2);
            const LONG nDemi = std::max(bTemps ? nDate : static_cast<LONG>(dPas * nSautTexte), m_nHautTexte) / 2;
            const CXYString sTexte = bValeurs      ? sGraduation(stValeurs, i)
                                     : bNomsSeries ? m_stGraphe.tabEntrees[i].sTitre
                                                   : m_stGraphe.sGetCategorie(i);
            bVertical
                ? Texte({rc.left - m_nGauche, y + d - m_nHautTexte / 2, rc.left - m_nEcart, y + d + m_nHautTexte / 2},
                        sTexte, true)
                : Texte({x + d - nDemi, rc.bottom + m_nSousNombre, x + d + nDemi,
                         rc.bottom + m_nSousNombre + m_nHautTexte},
                        sTexte, false);
        }
    }

    void Texte(const RECT& rc, const CXYString& sTexte, bool bVertical) const
    {
        const int nAngle = bVertical ? m_nAngleY : m_nAngleX;
        if (!nAngle) return m_st.TexteLigne(rc, sTexte, PARTIE_ETIQUETTES, bVertical ? CADRAGE_DROITE : CADRAGE_CENTRE);
        const stTEXTESTYLE stTexte = m_st.stGetTexteSur(rc, PARTIE_ETIQUETTES);
        const CXYString sMontre = sAbrege(stTexte.stPolice, sTexte, bVertical == m_bCouche ? m_nCategories : m_nLarge);
        const SIZE taille =
            TailleTournee({TailleTexte(stTexte.stPolice, sMontre, 0, false).cx + 2, m_nHautTexte}, nAngle);
        // At the end that lies on the axis.
        const LONG nMontee = (taille.cx - TailleTournee({0, m_nHautTexte}, nAngle).cx) / 2;
        m_st.clToile.TexteTourne(bVertical ? rcAligne(rc, taille, CADRAGE_DROITE, CADRAGE_CENTRE)
                                           : rcDecale(rcAligne(rc, taille, CADRAGE_CENTRE, CADRAGE_HAUT), -nMontee, 0),
                                 sMontre, stTexte, nAngle);
    }

    void Traits() const
    {
        const CToile& cl = m_st.clToile;
        const auto clTrait = [&](int nAttribut) {
            return m_st.clApparence.clLitCouleur(PARTIE_AXES, nAttribut, COULEUR_AUCUNE);
        };
        if (!m_st.clApparence.clLit(PARTIE_AXES, ATTRIBUT_COULEUR2).bEstVide()) { // in relief
            cl.Remplit({m_rc.left + 1, m_rc.top, m_rc.left + 2, m_rc.bottom}, clTrait(ATTRIBUT_COULEUR2));
            cl.Remplit({m_rc.left, m_rc.bottom - 1, m_rc.right, m_rc.bottom}, clTrait(ATTRIBUT_COULEUR2));
        }
        cl.Remplit({m_rc.left, m_rc.top, m_rc.left + 1, m_rc.bottom}, clTrait(ATTRIBUT_COULEUR));
        cl.Remplit({m_rc.left, m_rc.bottom, m_rc.right, m_rc.bottom + 1}, clTrait(ATTRIBUT_COULEUR));
    }

    const stDESSIN& m_st;
    const stGRAPHE& m_stGraphe;
    const bool m_bCouche, m_bNoms, m_bSeries; // bars that lie; names below them; series one above the other
    const LOGFONTW m_stPolice;
    const LONG m_nHautTexte, m_nLarge, m_nEcart; // the last one between the axes and their texts
    RECT m_rc;
    LONG m_nValeurs = 0, m_nCategories = 0, m_nSeconde = 0; // the room of their texts
    LONG m_nEntier = 0;                                     // of a whole name, with a gap to the next one
    LONG m_nGauche = 0, m_nSousNombre = 0;                  // beside the axis, and between it and the names below
    int m_nAngleX = 0, m_nAngleY = 0;
};
} // namespace

RECT rcDessineAxes(const stDESSIN& st, const stGRAPHE& stGraphe, const RECT& rc)
{
    return CAxes(st, stGraphe, rc).rcDessine();
}

LONG nGetLigneTexte(const LOGFONTW& stPolice)
{
    return std::max<LONG>(LIGNE, TailleTexte(stPolice, u"Ag", 0, false).cy);
}
