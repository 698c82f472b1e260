#include "platform/live/drawing/time/appointments.h"

#include "base/drawing/lightness.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/series_colours.h"
#include "platform/live/drawing/time/cells.h"
#include "platform/live/drawing/time/dates.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/own_colours.h"

#include <algorithm>
#include <cmath>

namespace temps {
namespace {
// Words that are wider than the place go on in the next line; empty where too few letters fit.
QString sMotsCoupes(const LOGFONTW& stPolice, const QString& sTexte, LONG nLargeur, const QString& sTiret)
{
    const qsizetype nDebut = 1 + sTiret.size();
    const auto bTient = [&](const QString& s) { return TailleTexte(stPolice, sDepuisQt(s), 0, false).cx <= nLargeur; };
    QStringList tabMots = sTexte.split(u' ');
    for (QString& sMot : tabMots) {
        QString sLignes;
        while (!bTient(sMot)) {
            qsizetype n = sMot.size() - nDebut;
            while (n >= nDebut && !bTient(sMot.first(n) + sTiret)) --n;
            if (n < nDebut) return {};
            sLignes += sMot.first(n) + sTiret + u'\n';
            sMot.remove(0, n);
        }
        sMot.prepend(sLignes);
    }
    return tabMots.join(u' ');
}

bool bPlaceEtroite(const LOGFONTW& stPolice, LONG nLargeur) { return nLargeur < 2 * TailleTexte(stPolice, u"Ag").cy; }

// Only in narrow places, if there is room for all of them. The narrowest have none for hyphens.
CXYString sTitreDans(const LOGFONTW& stPolice, const CXYString& sTitre, SIZE place)
{
    if (!bPlaceEtroite(stPolice, place.cx)) return sTitre;
    for (const QString& sTiret : {QStringLiteral("-"), QString()}) {
        const CXYString s = sDepuisQt(sMotsCoupes(stPolice, QString::fromUtf16(sTitre.sGetChaine()), place.cx, sTiret));
        if (!s.bEstVide() && TailleTexte(stPolice, s, place.cx, false).cy <= place.cy) return s;
    }
    return sTitre;
}

// What its picture leaves to them: two thirds at least, and the whole title where there is a single line, or each word
// of it. In a narrow one the picture stands below them.
RECT rcTextesEvenement(const stDESSIN& st, const RECT& rc, const CObjetVivant& clItem, const LOGFONTW& stPolice)
{
    constexpr LONG MOTS = 56, MARGES = 8, BORD = 3, COTE_MIN = 16;
    const CXYString sImage = clItem.sReglage(REGLAGE_ITEMIMAGE), sTitre = clItem.sProp(PROP_LIBELLE);
    if (sImage.bEstVide()) return rc;
    const SIZE taille = TailleTexte(stPolice, sTitre, 0, false);
    const LONG nMots = rc.nHauteur() < 2 * taille.cy + MARGES / 2
                           ? taille.cx + MARGES
                           : std::max(MOTS, TailleTexte(stPolice, sTitre, 1, false).cx + MARGES);
    if (rc.nLargeur() * 2 / 3 >= nMots) return rcApresImage(st, rc, clItem, true);
    LONG yTextes = rc.top + MARGES / 2;
    const SIZE place{std::max<LONG>(rc.nLargeur() - MARGES, 1), rc.nHauteur() - MARGES / 2};
    for (const CXYString& s : {sTitreDans(stPolice, sTitre, place), clItem.sReglage(REGLAGE_CONTENUITEM)})
        if (!s.bEstVide()) yTextes += TailleTexte(stPolice, s, place.cx, false).cy;
    const RECT rcImage{rc.left + BORD, yTextes + BORD, rc.right - BORD,
                       std::min(rc.bottom - BORD, yTextes + rc.nLargeur() - BORD)};
    const bool bImage = std::min(rcImage.nLargeur(), rcImage.nHauteur()) >= COTE_MIN &&
                        bDessineImage(st, rcImage, sImage, 0, IMAGE_REDUITE);
    return {rc.left, rc.top, rc.right, bImage ? yTextes : rc.bottom};
}

// Appointments of an agenda, or of a planning's resource.
bool bSeCouvrent(const CObjetVivant& clItem)
{
    const CObjetVivant* pcl = clItem.pGetParentVivant();
    if (pcl && pcl->nGetType() != TYPE_AGENDA) pcl = pcl->pGetParentVivant();
    return pcl && pcl->nReglage(PROP_ATTMODESUPERPOSEVENEMENT);
}

// In an internal window; a sample has a title at most.
std::vector<CXYString> tabTextesEvenement(const CXYString& sTexte, const CObjetVivant* pclItem)
{
    if (!pclItem) return sTexte.bEstVide() ? std::vector<CXYString>() : std::vector{sTexte};
    const CXYString sTitre = pclItem->sProp(PROP_LIBELLE), sFait = pclItem->sReglage(REGLAGE_AVANCEMENTTACHE);
    if (!sFait.bEstVide()) return {sTitre, sChaineFormatee(u"%s %%", sFait.sGetChaine())};
    const QDateTime clDebut = clDateReglage(*pclItem, REGLAGE_DEBUTTACHE),
                    clFin = clDebut.addMSecs(static_cast<qint64>(pclItem->dReglage(REGLAGE_DUREETACHE)));
    return {sTitre, sDepuisQt(clDebut.toString("HH:mm") + " - " + clFin.toString("HH:mm")),
            pclItem->sReglage(REGLAGE_CONTENUITEM)};
}
} // namespace

CPositions::CPositions(const CObjetVivant& cl)
    : m_clPremier(clDateMontree(cl)), m_dUnite(cl.nGetType() == TYPE_TIMELINE ? 1000 : JOUR)
{
    if (cl.nGetType() == TYPE_TIMELINE && cl.sReglage(REGLAGE_DATEMONTREE).bEstVide())
        m_nHeure = clDateReglage(cl, REGLAGE_JOURDEPART).time().msecsSinceStartOfDay();
}

double CPositions::dGet(const QDateTime& clDate, double dDuree) const
{
    const std::int64_t nJours = m_clPremier.daysTo(clDate.date());
    const std::int64_t nHeure = clDate.time().msecsSinceStartOfDay() - m_nHeure;
    return (static_cast<double>(nJours * JOUR + nHeure) + dDuree) / m_dUnite;
}

std::pair<double, double> CPositions::GetPeriode(const CObjetVivant& clItem) const
{
    const QDateTime clDebut = clDateReglage(clItem, REGLAGE_DEBUTTACHE);
    return {dGet(clDebut), dGet(clDebut, clItem.dReglage(REGLAGE_DUREETACHE))};
}

std::pair<double, double> GetJours(std::pair<double, double> dPeriode)
{
    const double dPremier = std::floor(dPeriode.first);
    return {dPremier, std::max(std::ceil(dPeriode.second), dPremier + 1)};
}

bool bJoursEntiers(const CObjetVivant& cl)
{
    constexpr int MINUTES_JOUR = 1440;
    return cl.nGetType() != TYPE_TIMELINE && cl.nProp(PROP_GRANULARITEDUREE) >= MINUTES_JOUR;
}

bool bDansBandeJournee(const CObjetVivant& cl, std::pair<double, double> dPeriode)
{
    const auto bMinuit = [](double d) { return d == std::floor(d); };
    return cl.nReglage(PROP_ATTJOURNEEENTIERE) && cl.nReglage(PROP_ATTHAUTEURZONEJOURNEEENTIERE) &&
           dPeriode.first < dPeriode.second && bMinuit(dPeriode.first) && bMinuit(dPeriode.second);
}

bool bAvecExemples(const CObjetVivant& cl) { return !cl.nReglage(REGLAGE_ENCOURS) && !cl.nNb(eListeVivante::ITEMS); }

// An appointment has the first part of the room that is free again; those that hang together in time have parts of one
// size. Unless they may cover each other: then short ones lie on top.
void Partage(const CObjetVivant& cl, std::vector<stPLACE>& tab)
{
    if (cl.nReglage(PROP_ATTMODESUPERPOSEVENEMENT)) {
        std::ranges::stable_sort(tab, std::greater(), [](const stPLACE& st) { return st.nA - st.nDe; });
        return;
    }
    std::ranges::stable_sort(tab, {}, &stPLACE::nDe);
    std::vector<LONG> tabFins; // of the parts
    auto itGroupe = tab.begin();
    const auto FinitGroupe = [&](auto itFin) {
        for (; itGroupe != itFin; ++itGroupe) itGroupe->nNb = tabFins.size();
        tabFins.clear();
    };
    for (auto it = tab.begin(); it != tab.end(); ++it) {
        const auto bLibre = [&](LONG nFin) { return nFin <= it->nDe; };
        if (std::ranges::all_of(tabFins, bLibre)) FinitGroupe(it);
        const auto itFin = std::ranges::find_if(tabFins, bLibre);
        it->nPart = static_cast<std::size_t>(itFin - tabFins.begin());
        if (itFin == tabFins.end())
            tabFins.push_back(it->nA);
        else
            *itFin = it->nA;
    }
    FinitGroupe(tab.end());
}

RECT rcPart(const RECT& rc, bool bCoteACote, std::size_t nPart, std::size_t nNb)
{
    constexpr LONG ECART = 2;
    const int i = static_cast<int>(nPart), n = static_cast<int>(nNb);
    RECT rcIci = bCoteACote ? rcColonne({rc.left, rc.top, rc.right + ECART, rc.bottom}, i, n)
                            : rcRangee({rc.left, rc.top, rc.right, rc.bottom + ECART}, i, n);
    (bCoteACote ? rcIci.right : rcIci.bottom) -= ECART;
    return rcIci;
}

LONG nGetHauteurTitre(const CLooksTemps& clLooks)
{
    return TailleTexte(clLooks.stGetTexte(PARTIE_RENDEZVOUS).stPolice, u"Ag").cy + 4;
}

void Pastille(const CToile& clToile, const RECT& rc, COLORREF clFond)
{
    clToile.Peint(rc, [=](QPainter& clPeintre, const QRect& rcQt) {
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(Qt::NoPen);
        clPeintre.setBrush(clDepuisCOLORREF(clFond));
        clPeintre.drawRoundedRect(rcQt, 3, 3);
    });
}

void TextesEvenement(const CToile& clToile, const RECT& rc, const CXYString& sEntier, stTEXTESTYLE stTexte,
                     bool bSeparateur, const CXYString& sContenu)
{
    constexpr LONG MARGE = 4;
    RECT rcTexte = rcGonfle(rc, -MARGE, -2);
    const LONG nLigne = std::max<LONG>(TailleTexte(stTexte.stPolice, u"Ag").cy, 1),
               nLignes = rcTexte.nHauteur() / nLigne;
    if (!nLignes) {
        if (rc.nHauteur() < nLigne * 2 / 3) return;
        rcTexte.top = (rc.top + rc.bottom - nLigne) / 2;
        rcTexte.bottom = rcTexte.top + nLigne;
    }
    // A long title goes on in the lines for which there is room; a narrow place keeps its first letters.
    const CXYString sTitre =
        bSeparateur || nLignes < 2 ? sEntier : sTitreDans(stTexte.stPolice, sEntier, rcTexte.GetTaille());
    const bool bEtroit = bPlaceEtroite(stTexte.stPolice, rcTexte.nLargeur()) && sTitre == sEntier;
    if (bEtroit && TailleTexte(stTexte.stPolice, sTitre.Gauche(1), 0, false).cx > rcTexte.nLargeur()) return;
    const bool bSuite = sTitre != sEntier || (!bEtroit && !bSeparateur && nLignes > 1 &&
                                              TailleTexte(stTexte.stPolice, sTitre, 0, false).cx > rcTexte.nLargeur());
    if (bSuite) rcTexte.bottom = rcTexte.top + nLignes * nLigne;
    const auto nHauteur = [&](const CXYString& s) {
        return s.bEstVide() ? 0 : TailleTexte(stTexte.stPolice, s, rcTexte.nLargeur(), false).cy;
    };
    const LONG nTitre = (bSuite              ? nHauteur(sTitre)
                         : sTitre.bEstVide() ? 0
                                             : nLigne) +
                        (bSeparateur ? MARGE : 0),
               nReste = (rcTexte.nHauteur() - nTitre) / nLigne * nLigne;
    if (!sContenu.bEstVide() && !bEtroit && nReste > 0) {
        const LONG nContenu = std::min<LONG>(nHauteur(sContenu), nReste);
        rcTexte = rcAligne(rcTexte, {rcTexte.nLargeur(), nTitre + nContenu}, 0, bSeparateur ? 0 : stTexte.nV);
        stTexte.nV = 0;
        clToile.Texte(rcPrend(rcTexte, CCote::BAS, nContenu), sContenu, stTexte,
                      CToile::SANSLETTREAPPEL | CToile::PLUSIEURSLIGNES);
    }
    clToile.Texte(rcTexte, sTitre, stTexte,
                  CToile::SANSLETTREAPPEL | (bSuite    ? CToile::PLUSIEURSLIGNES
                                             : bEtroit ? CToile::COUPE
                                                       : 0));
    if (const LONG y = rc.top + nLigne + 3; bSeparateur && y < rc.bottom)
        clToile.Remplit({rc.left + MARGE, y, rc.right - MARGE, y + 1}, stTexte.clTexte);
}

void DessineEvenement(const CToile& clToile, const CLooksTemps& clLooks, const RECT& rc, const CXYString& sTexte,
                      bool bChoisi, std::size_t nSerie, const CObjetVivant* pclItem,
                      const stDESSIN* pstEntier) // with all that the item has to show
{
    if (IFenetreItems* pclFenetre = clLooks.pGetFenetre())
        return DessineParFenetre(*pclFenetre, clToile, rc, bChoisi, pclItem, tabTextesEvenement(sTexte, pclItem));
    enum
    {
        UNI,
        DEGRADE,
        TRAIT_BAS
    };
    const int nPartie = bChoisi ? PARTIE_RENDEZVOUSSELECTION : PARTIE_RENDEZVOUS;
    const CApparence& cl = clLooks.clGet();
    stCADRESTYLE stCadre = clLooks.stGetCadre(nPartie);
    const auto clSerie = bChoisi ? std::nullopt : clSerieDesLooks(cl, nSerie);
    if (clSerie) stCadre.clFond = *clSerie;
    const COLORREF clPropre = pclItem && !bChoisi ? clGetCouleurItem(*pclItem, COULEUR_AUCUNE) : COULEUR_AUCUNE;
    if (clPropre != COULEUR_AUCUNE) {
        stCadre.clFond = clPropre;
        stCadre.stDegrade.reset();
    }
    stTEXTESTYLE stTexte = clLooks.stGetTexte(nPartie);
    stTexte.clTexte = clLisibleSur(stTexte, stCadre.clFond);
    const int nLook = cl.nLit(PARTIE_RENDEZVOUS, ATTRIBUT_MODEDEGRADE);
    if (nLook == DEGRADE && !stCadre.stDegrade && stCadre.clFond <= 0xFFFFFF) {
        const COLORREF clSombre = stCadre.clFond >> 1 & 0x7F7F7F, clClair = RGB(255, 255, 255);
        const auto nEcart = [&](COLORREF clBout) { return nEcartGris(stTexte.clTexte, clBout); };
        stCadre.stDegrade = stDESCDEGRADE{.cl1 = nEcart(clSombre) > nEcart(clClair) ? clSombre : clClair,
                                          .cl2 = stCadre.clFond,
                                          .nAngle = 90,
                                          .nGenre = 2};
    }
    if (pclItem && bSeCouvrent(*pclItem) && (stCadre.cl1 > 0xFFFFFF || stCadre.cl1 == stCadre.clFond)) {
        if (stCadre.nType <= TYPECADRE_AUCUN) stCadre.nType = TYPECADRE_ARRONDI;
        stCadre.nEpaisseur = 1;
        stCadre.cl1 = stCadre.cl2 = RGB(255, 255, 255); // the edge of one that lies on another
    }
    if (cl.nLit(PARTIE_RENDEZVOUS, ATTRIBUT_AVECOMBRE))
        Pastille(clToile, rcDecale(rc, OMBRE, OMBRE), RGB(200, 203, 208));
    clToile.Cadre(rc, stCadre);
    if (nLook == TRAIT_BAS) clToile.Remplit({rc.left, rc.bottom - OMBRE, rc.right, rc.bottom}, CL_GRIS);
    const RECT rcTextes = pstEntier ? rcTextesEvenement(*pstEntier, rc, *pclItem, stTexte.stPolice) : rc;
    const CXYString sContenu = pstEntier ? pclItem->sReglage(REGLAGE_CONTENUITEM) : CXYString();
    if (!sTexte.bEstVide() || !sContenu.bEstVide())
        TextesEvenement(clToile, rcTextes, sTexte, stTexte, cl.nLit(PARTIE_RENDEZVOUS, ATTRIBUT_SEPARATEURHEURES) != 0,
                        sContenu);
}

void DessineEvenement(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, const CXYString& sTexte,
                      std::size_t nSerie, const CObjetVivant& clItem)
{
    const bool bChoisi = bItemChoisi(st.cl, st.clToile.hGet(), rc, &clItem);
    const bool bEntier = sTexte == clItem.sProp(PROP_LIBELLE);
    DessineEvenement(st.clToile, clLooks, rc, sTexte, bChoisi, nSerie, &clItem, bEntier ? &st : nullptr);
}

stTEXTESTYLE stGetTexteSansEvenement(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc)
{
    stTEXTESTYLE stTexte = clLooks.stGetTexte(PARTIE_RENDEZVOUS);
    stTexte.clTexte = clLisibleSur(stTexte, clGetFondPeint(st.clToile.hGet(), rc));
    return stTexte;
}
} // namespace temps
