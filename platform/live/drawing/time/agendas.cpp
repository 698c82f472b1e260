// Agendas: days across and hours down, or a month.

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/time/appointments.h"
#include "platform/live/drawing/time/calendars.h"
#include "platform/live/drawing/time/dates.h"

#include <algorithm>
#include <map>

namespace temps {
namespace {
constexpr std::size_t SERIE = 0; // all appointments of an agenda are one, and have its colour

// ---- Days across, hours down ----------------------------------------------------------------------------------------

// What stands above the hours, and how high they are together when their height is fixed.
struct stHAUTEURSAGENDA
{
    LONG nPeriode, nEntete, nJournee = 0, nHeures = 0;

    stHAUTEURSAGENDA(const CObjetVivant& cl, const CApparence& clApparence)
        : nPeriode(cl.nReglage(PROP_ATTAVECBOUTONCHANGEPERIODE) ? nGetEntete(cl) : 0),
          nEntete(std::clamp(clApparence.nLit(PARTIE_JOURSSEMAINE, ATTRIBUT_HAUTEUR), 0, TAILLEMAX))
    {
        if (!nEntete) nEntete = nGetEntete(cl);
        if (const int n = cl.nReglage(PROP_ATTHAUTEURZONEJOURNEEENTIERE); cl.nReglage(PROP_ATTJOURNEEENTIERE))
            nJournee = n < 0 ? nGetLigne(cl) : std::min(n, TAILLEMAX);
        if (cl.nReglage(PROP_ATTHAUTEURHEUREFIXE)) nHeures = stHEURES(cl).nGetNb() * 2 * nGetLigne(cl);
    }
};

void DisposeAgenda(const stMESURE& st)
{
    const stHAUTEURSAGENDA stHauteurs(st.cl, st.clApparence);
    RECT rc = st.st.rcCorps;
    if (const RECT rcPeriode = rcPrendHaut(rc, stHauteurs.nPeriode); stHauteurs.nPeriode)
        DisposeBoutonsPeriode(st, rcPeriode);
    if (st.cl.nReglage(PROP_ATTMODEAFFAGENDA) == AGENDA_MOIS) return;
    rcPrendHaut(rc, stHauteurs.nEntete + stHauteurs.nJournee);
    DisposeDefilement(st, rc, [&](const RECT&) { return stHauteurs.nHeures; });
    st.AjouteZone(ZONE_VUE, -1, rc);
}

bool bHeureChoisie(const CObjetVivant& cl, QDate clDate, int nHeure)
{
    const QDateTime clDebut = clDateReglage(cl, REGLAGE_DEBUTCHOISI), clFin = clDateReglage(cl, REGLAGE_FINCHOISI);
    const QDateTime clCellule(clDate, QTime(nHeure, 0));
    return clDebut.isValid() && clFin > clCellule && clDebut < clCellule.addSecs(3600);
}

// With less room a title can't be read.
LONG nGetHauteurMini(const CLooksTemps& clLooks) { return nGetHauteurTitre(clLooks) * 3 / 4; }

// Appointments stand one below the other; the last place tells how many there is no room for.
void DessineRendezVousJour(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc,
                           const std::vector<std::size_t>& tabIci)
{
    const auto& tabItems = st.cl.tabGet(eListeVivante::ITEMS);
    const LONG nMini = nGetHauteurMini(clLooks);
    std::size_t nNb = tabIci.size();
    while (nNb > 1 && rcPart(rc, false, 0, nNb).nHauteur() < nMini) --nNb;
    for (std::size_t i = 0; i < nNb; ++i) {
        const auto& clItem = tabItems[tabIci[i]];
        const std::size_t nReste = i + 1 == nNb ? tabIci.size() - nNb : 0;
        const RECT rcIci = rcPart(rc, false, i, nNb);
        if (!nReste) {
            DessineEvenement(st, clLooks, rcIci, clItem->sProp(PROP_LIBELLE), SERIE, *clItem);
            continue;
        }
        const CXYString sNombre = sChaineFormatee(u"+%d", static_cast<int>(nReste) + 1);
        stTEXTESTYLE stTexte = stGetTexteSansEvenement(st, clLooks, rcIci);
        Rapetisse(stTexte.stPolice, sNombre, rcIci.nLargeur());
        TexteEntete(st.clToile, rcIci, sNombre, stTexte);
    }
}

void DessineJourneesEntieres(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, QDate clPremier,
                             int nJours)
{
    const auto dDebut = static_cast<double>(clDateMontree(st.cl).daysTo(clPremier));
    const CPositions clPositions(st.cl);
    for (int nJour = 0; nJour < nJours; ++nJour) {
        std::vector<std::size_t> tabIci;
        for (std::size_t i = 0; const auto& clItem : st.cl.tabGet(eListeVivante::ITEMS)) {
            const auto dPeriode = clPositions.GetPeriode(*clItem);
            if (bDansBandeJournee(st.cl, dPeriode) && dPeriode.first <= dDebut + nJour &&
                dPeriode.second > dDebut + nJour)
                tabIci.push_back(i);
            ++i;
        }
        const RECT rcJour = rcColonne(rc, nJour, nJours);
        DessineRendezVousJour(st, clLooks, {rcJour.left + 3, rcJour.top, rcJour.right - 6, rcJour.bottom - 1}, tabIci);
    }
}

void DessineRendezVous(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, QDate clPremier, int nJours,
                       int nDebut, int nHeures)
{
    const auto& tabItems = st.cl.tabGet(eListeVivante::ITEMS);
    const LONG nHauteur = rc.nHauteur(), nMini = std::min(nGetHauteurMini(clLooks), nHauteur),
               nVoulue = nGetHauteurTitre(clLooks);
    const auto dDebut = static_cast<double>(clDateMontree(st.cl).daysTo(clPremier));
    if (nHauteur <= 0) return;
    const CPositions clPositions(st.cl);
    std::vector<stPLACE> tabPlaces; // days stand one below the other
    for (std::size_t i = 0; i < tabItems.size(); ++i) {
        const auto [dDe, dA] = clPositions.GetPeriode(*tabItems[i]);
        if (bDansBandeJournee(st.cl, {dDe, dA})) continue;
        const auto [dPremier, dFin] = GetJours({dDe, dA});
        for (double dJour = std::max(dPremier, dDebut); dJour < std::min(dFin, dDebut + nJours); ++dJour) {
            const auto dPlace = [&](double d) { return ((d - dJour) * 24 - nDebut) / nHeures; };
            if (dPlace(dDe) >= 1 || dPlace(dA) <= 0) continue; // at other hours
            const auto y = [&](double d) { return static_cast<LONG>(std::clamp(dPlace(d), 0., 1.) * nHauteur); };
            const LONG nJour = static_cast<LONG>(dJour - dDebut) * nHauteur, nDe = std::min(y(dDe), nHauteur - nMini);
            tabPlaces.push_back({i, nJour + nDe, nJour + std::max(y(dA), nDe + nMini)});
        }
    }
    std::ranges::stable_sort(tabPlaces, {}, &stPLACE::nDe);
    for (stPLACE& stPlace : tabPlaces) { // short ones take what the next one leaves
        const auto itSuivante = std::ranges::lower_bound(tabPlaces, stPlace.nA, {}, &stPLACE::nDe);
        const LONG nSuivante = itSuivante == tabPlaces.end() ? nJours * nHauteur : itSuivante->nDe,
                   nFinJour = (stPlace.nDe / nHauteur + 1) * nHauteur;
        stPlace.nA = std::max(stPlace.nA, std::min({stPlace.nDe + nVoulue, nSuivante, nFinJour}));
    }
    Partage(st.cl, tabPlaces);
    for (const stPLACE& stPlace : tabPlaces) {
        const LONG nJour = stPlace.nDe / nHauteur, nHaut = rc.top - nJour * nHauteur;
        const RECT rcJour = rcColonne(rc, static_cast<int>(nJour), nJours);
        const LONG nEcart = stPlace.nA - stPlace.nDe >= nVoulue; // low ones need all their room
        const RECT rcIci{rcJour.left + 3, nHaut + stPlace.nDe + nEcart, rcJour.right - 6,
                         nHaut + stPlace.nA - 1 - nEcart};
        const auto& clItem = tabItems[stPlace.nItem];
        DessineEvenement(st, clLooks, rcPart(rcIci, true, stPlace.nPart, stPlace.nNb), clItem->sProp(PROP_LIBELLE),
                         SERIE, *clItem);
    }
}

// Two appointments.
void DessineExemples(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, int nColonnes, int nRangees)
{
    const auto rcPlace = [&](int nColonne, int nDe, int nA) {
        const RECT rcHaut = rcRangee(rcColonne(rc, nColonne, nColonnes), nDe, nRangees),
                   rcBas = rcRangee(rcColonne(rc, nColonne, nColonnes), nA, nRangees);
        return RECT{rcHaut.left + 3, rcHaut.top + 1, rcHaut.right - 6, rcBas.bottom - 2};
    };
    const int nDe = std::min(1, nRangees - 1), nA = std::min(2, nRangees - 1);
    DessineEvenement(st.clToile, clLooks, rcPlace(0, nDe, nA), u"Rendez-vous", clLooks.bMontreChoisi(), SERIE);
    if (nColonnes > 2) DessineEvenement(st.clToile, clLooks, rcPlace(2, nA, nA), u"Rendez-vous", false, SERIE);
}

// Of an agenda that shows days side by side.
QDate clPremierJour(const CObjetVivant& cl, int nJours)
{
    const QDate clMontree = clDateMontree(cl);
    if (cl.nReglage(PROP_ATTMODEAFFAGENDA) != AGENDA_SEMAINE) return clMontree;
    const QDate clPremier = clDebutSemaineMontree(cl, clMontree, nJours);
    const bool bApercu = !cl.sReglage(REGLAGE_DATEMONTREE).bEstVide(); // a preview is about that day
    return bApercu && clPremier > clMontree ? clMontree.addDays(1 - nJours) : clPremier;
}

// Days side by side below their titles, a row for each hour.
class CJoursAgenda
{
public:
    CJoursAgenda(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, int nJours)
        : m_st(st),
          m_clLooks(clLooks),
          m_nJours(nJours),
          m_clPremier(clPremierJour(st.cl, nJours)),
          m_bApercu(!st.cl.sReglage(REGLAGE_DATEMONTREE).bEstVide()),
          m_bSemaine(st.cl.nReglage(PROP_ATTAVECNUMEROSEMAINE)),
          m_rc(rc)
    {
        const auto nLargeur = [&](int nPartie, const CXYString& s) {
            return TailleTexte(m_clLooks.stGetTexte(nPartie).stPolice, s, 0, false).cx + ECART;
        };
        m_nMarge =
            std::max({st.clApparence.nDense(48), nLargeur(PARTIE_PLAGEHORAIRE, sFormateHeure(st.cl, 20, "HH:MM")),
                      m_bSemaine ? nLargeur(PARTIE_ENTETESEMAINE, sSemaineLaPlusLongue(st.cl)) : 0});
        // All days of a narrow agenda have the same shorter title.
        const QString sVoulu = sMasqueOu(st.cl.sProp(PROP_MASQUETITREDATE), "JJJJ JJ");
        QStringList tabMasques{sAvecMois(st.cl, sVoulu, "", " mmmm").replace(u'|', u' '),
                               sAvecMois(st.cl, "JJJ JJ", "", " mmm")};
        for (const char* psz : TITRES_JOURS) tabMasques << psz;
        for (const QString& s : tabMasques)
            if (m_sMasque = s; bTiennent(s)) break;
    }

    void Dessine()
    {
        const stHAUTEURSAGENDA stHauteurs(m_st.cl, m_st.clApparence);
        const RECT rcTitres = rcPrendHaut(m_rc, stHauteurs.nEntete);
        Marge(rcTitres, m_bSemaine ? sNumeroSemaine(m_st.cl, m_clPremier) : CXYString(), PARTIE_ENTETESEMAINE);
        for (int i = 0; i < m_nJours; i++) Titre(rcJour(rcTitres, i), m_clPremier.addDays(i));
        if (stHauteurs.nJournee) {
            const RECT rc = rcPrendHaut(m_rc, stHauteurs.nJournee);
            Marge(rc, {}, PARTIE_PLAGEHORAIRE);
            for (int i = 0; i < m_nJours; i++) Fond(rcJour(rc, i), m_clPremier.addDays(i), PARTIE_DEFAUT);
            DessineJourneesEntieres(m_st, m_clLooks, rcSansMarge(rc), m_clPremier, m_nJours);
        }
        const CDecoupe clDecoupe(m_st.clToile.hGet(), m_rc);
        if (stHauteurs.nHeures) { // else they share the room
            m_rc.top -= nGetDefilement(m_st);
            m_rc.bottom = m_rc.top + stHauteurs.nHeures;
        }
        const stHEURES stHeures(m_st.cl);
        Heures(stHeures);
        const RECT rcJours = rcSansMarge(m_rc);
        if (const qint64 n = m_clPremier.daysTo(QDate::currentDate()); n >= 0 && n < m_nJours)
            CadreAujourdhui(m_st.clToile, m_clLooks, rcColonne(rcJours, static_cast<int>(n), m_nJours));
        if (bAvecExemples(m_st.cl)) return DessineExemples(m_st, m_clLooks, rcJours, m_nJours, stHeures.nGetNb());
        DessineRendezVous(m_st, m_clLooks, rcJours, m_clPremier, m_nJours, stHeures.nDe, stHeures.nGetNb());
    }

private:
    static constexpr int ECART = 6;

    RECT rcSansMarge(const RECT& rc) const { return {rc.left + m_nMarge, rc.top, rc.right, rc.bottom}; }
    RECT rcJour(const RECT& rcBande, int i) const { return rcColonne(rcSansMarge(rcBande), i, m_nJours); }
    int nGetPartie(QDate clDate) const { return m_nJours == 1 && !m_bApercu ? 0 : nGetPartieJour(m_st.cl, clDate); }

    bool bTiennent(const QString& sMasque) const
    {
        const stTEXTESTYLE stTitre = m_clLooks.stGetTexte(PARTIE_JOURSSEMAINE);
        for (int i = 0; i < m_nJours; i++) {
            const QDate clDate = m_clPremier.addDays(i);
            const LOGFONTW stPolice = m_clLooks.stGetTitreJour(nGetPartie(clDate), stTitre).stPolice;
            if (TailleTexte(stPolice, sFormateDate(m_st.cl, clDate, sMasque), 0, false).cx + ECART >
                (m_rc.nLargeur() - m_nMarge) / m_nJours)
                return false;
        }
        return true;
    }

    void Titre(const RECT& rc, QDate clDate) const
    {
        Cellule(m_st.clToile, rc, m_clLooks, PARTIE_JOURSSEMAINE);
        Separe(rc);
        const stTEXTESTYLE stAutres = m_clLooks.stGetTexte(PARTIE_JOURSSEMAINE);
        stTEXTESTYLE stTitre = m_clLooks.stGetTitreJour(nGetPartie(clDate), stAutres);
        stTitre.clTexte = clLisibleSur(stTitre, clGetFondPeint(m_st.clToile.hGet(), rc));
        TexteEntete(m_st.clToile, rc, sFormateDate(m_st.cl, clDate, m_sMasque), stTitre);
    }

    // The part is that of days which have none of their own.
    void Fond(const RECT& rc, QDate clDate, int nPartie, int nHeure = -1) const
    {
        const int nJour = nHeure >= 0 && bHeureChoisie(m_st.cl, clDate, nHeure) ? PARTIE_SELECTION : nGetPartie(clDate);
        // Hours outside work only hide the colour of a free day by one of their own.
        const bool bRepos = nPartie == PARTIE_HORSBORNES && nJour != PARTIE_SELECTION && m_clLooks.bFondPropre(nPartie);
        const stCADRESTYLE stFond =
            m_clLooks.stGetFond({bRepos ? nPartie : nJour, bRepos ? nJour : nPartie, PARTIE_DEFAUT});
        FondJour(m_st.clToile, rc, stFond, {rc.left, m_rc.top, rc.right, m_rc.bottom});
        m_st.clToile.Remplit({rc.left, rc.bottom - 1, rc.right, rc.bottom}, m_clLooks.clGetTraitHeures(stFond.clFond));
        Separe(rc);
    }
    void Separe(const RECT& rc) const
    {
        m_st.clToile.Remplit({rc.right - m_clLooks.nGetSeparateurJours(), rc.top, rc.right, rc.bottom},
                             m_clLooks.clGetTrait());
    }

    void Marge(const RECT& rcBande, const CXYString& sTexte, int nPartie) const
    {
        const RECT rc{rcBande.left, rcBande.top, rcBande.left + m_nMarge, rcBande.bottom};
        Cellule(m_st.clToile, rc, m_clLooks, nPartie);
        TexteEntete(m_st.clToile, rc, sTexte, m_clLooks.stGetTexte(nPartie));
    }

    // Low rows share a caption, which stands below the line of its hour or on it.
    void Heures(const stHEURES& stHeures) const
    {
        const int nNb = stHeures.nGetNb();
        const LONG nRangee = std::max<LONG>(m_rc.nHauteur() / nNb, 1);
        const int nPas = static_cast<int>((nHauteurChiffres(m_clLooks, PARTIE_PLAGEHORAIRE) + nRangee - 1) / nRangee);
        for (int i = 0; i < nNb; i++) {
            const int nHeure = stHeures.nDe + i, nFin = std::min(i + nPas, nNb);
            const RECT rc = rcRangee(m_rc, i, nNb);
            if (i % nPas == 0)
                NomHeure({rc.left, rc.top, rc.left + m_nMarge, rcRangee(m_rc, nFin - 1, nNb).bottom},
                         nFin == i + nPas ? sFormateHeure(m_st.cl, nHeure, "HH:MM") : CXYString());
            const int nPartie = m_clLooks.bMontreChoisi() && !m_bApercu && i == 0 ? PARTIE_SELECTION
                                : !stHeures.bOuvrable(nHeure)                     ? PARTIE_HORSBORNES
                                                                                  : PARTIE_LIGNEIMPAIRE;
            for (int j = 0; j < m_nJours; j++) Fond(rcJour(rc, j), m_clPremier.addDays(j), nPartie, nHeure);
        }
    }
    void NomHeure(const RECT& rc, const CXYString& sNom) const
    {
        Cellule(m_st.clToile, rc, m_clLooks, PARTIE_PLAGEHORAIRE);
        const stTEXTESTYLE stTexte = m_clLooks.stGetTexte(PARTIE_PLAGEHORAIRE);
        const LONG nLigne = std::max(nGetLigne(m_st.cl), TailleTexte(stTexte.stPolice, u"Ag").cy);
        const auto nDecalage = nDecalageHeure(m_clLooks.bHeuresSurTrait(), rc.top <= m_rc.top, rc.nHauteur(), nLigne);
        if (!nDecalage || sNom.bEstVide()) return;
        if (*nDecalage)
            m_st.clToile.Remplit({rc.left, rc.top - 1, rc.right - TIRET, rc.top},
                                 clGetFondPeint(m_st.clToile.hGet(), rc));
        const RECT rcNom = rcCommun(rc, {0, 0, m_rc.right, rc.top + nLigne});
        TexteEntete(m_st.clToile, rcDecale(rcNom, 0, *nDecalage), sNom, stTexte);
    }

    const stDESSIN& m_st;
    const CLooksTemps& m_clLooks;
    const int m_nJours;
    const QDate m_clPremier;
    const bool m_bApercu, m_bSemaine;
    RECT m_rc; // what is left below the titles
    LONG m_nMarge = 0;
    QString m_sMasque;
};

// ---- A month --------------------------------------------------------------------------------------------------------

// Appointments of each day that the month of the shown one may have in view.
std::map<QDate, std::vector<std::size_t>> tabGetRendezVousMois(const CObjetVivant& cl)
{
    constexpr double AUTOUR = 42;
    std::map<QDate, std::vector<std::size_t>> tab;
    const CPositions clPositions(cl);
    const QDate clMontree = clDateMontree(cl);
    for (std::size_t i = 0; const auto& clItem : cl.tabGet(eListeVivante::ITEMS)) {
        const auto [dPremier, dFin] = GetJours(clPositions.GetPeriode(*clItem));
        for (double d = std::max(dPremier, -AUTOUR); d < std::min(dFin, AUTOUR); ++d)
            tab[clMontree.addDays(static_cast<qint64>(d))].push_back(i);
        ++i;
    }
    return tab;
}

// The numbers of the weeks of a month, beside their rows.
void DessineSemaines(const stDESSIN& st, const CLooksTemps& clLooks, RECT& rcMois)
{
    constexpr int AUTOUR = 12;
    const stTEXTESTYLE stTexte = clLooks.stGetTexte(PARTIE_ENTETESEMAINE);
    const stGRILLEMOIS stGrille(
        st.cl, clLooks,
        rcPrend(rcMois, CCote::GAUCHE,
                TailleTexte(stTexte.stPolice, sSemaineLaPlusLongue(st.cl), 0, false).cx + AUTOUR));
    Cellule(st.clToile, stGrille.rcNoms, clLooks, PARTIE_JOURSSEMAINE);
    for (int i = 0; i < stGrille.nNombre; i++) {
        const RECT rc = rcRangee(stGrille.rcJours, i, stGrille.nNombre);
        Cellule(st.clToile, rc, clLooks, PARTIE_ENTETESEMAINE);
        TexteCentre(st.clToile, rc, sNumeroSemaine(st.cl, stGrille.clPremier.addDays((stGrille.nDebut + i) * 7)),
                    stTexte);
    }
}

// What the number of a day leaves of its room to appointments.
RECT rcSansNumero(const CObjetVivant& cl, RECT rc, const stTEXTESTYLE& stNumero)
{
    constexpr LONG MINI = 6;
    const SIZE taille = TailleTexte(stNumero.stPolice, u"30", 0, false);
    const LONG nLigne = std::max(nGetLigne(cl) - 2, taille.cy), yMilieu = (rc.top + rc.bottom + taille.cy) / 2;
    if (stNumero.nV == CADRAGE_BAS)
        rc.bottom = std::max(rc.bottom - nLigne, rc.top + MINI);
    else if (stNumero.nV == CADRAGE_HAUT || stNumero.nH == CADRAGE_CENTRE)
        rc.top = std::min(stNumero.nV == CADRAGE_HAUT ? rc.top + nLigne : yMilieu, rc.bottom - MINI);
    else
        (stNumero.nH == CADRAGE_DROITE ? rc.right : rc.left) +=
            stNumero.nH == CADRAGE_DROITE ? -taille.cx - 2 : taille.cx + 2;
    return rc;
}

void DessineAgenda(const stDESSIN& st)
{
    const CInterieur clInterieur(st);
    const CLooksTemps clLooks(st.cl);
    RECT rc = st.st.rcCorps;
    const int nMode = st.cl.nReglage(PROP_ATTMODEAFFAGENDA);
    const int nJours = nMode == AGENDA_JOUR ? 1 : std::clamp(st.cl.nReglage(PROP_ATTNBJOURAFFICHAGEAGENDA), 1, 31);
    if (st.cl.nReglage(PROP_ATTAVECBOUTONCHANGEPERIODE)) // a short week may begin after the shown day
        BandeauPeriode(st, clLooks, rcPrendHaut(rc, nGetEntete(st.cl)),
                       sFormateDate(st.cl, std::max(clDateMontree(st.cl), clPremierJour(st.cl, nJours)), "Mmmm AAAA"));
    if (nMode != AGENDA_MOIS) {
        const LONG xBarre = std::exchange(rc.right, st.pGetZone(ZONE_VUE)->right);
        Cellule(st.clToile, {rc.right, rc.top, xBarre, rc.bottom}, clLooks, PARTIE_JOURSSEMAINE);
        CJoursAgenda(st, clLooks, rc, nJours).Dessine();
        return st.Ascenseur(ZONE_ASCENSEURV);
    }
    if (st.cl.nReglage(PROP_ATTAVECNUMEROSEMAINE)) DessineSemaines(st, clLooks, rc);
    constexpr int EXEMPLES[] = {8, 17}; // days with an appointment, so that their looks are seen
    const bool bExemples = bAvecExemples(st.cl);
    const auto tabJours = tabGetRendezVousMois(st.cl);
    DessineMois(st, clLooks, rc, "JJJ", [&](const RECT& rcJour, QDate clDate, int nPartie, int nLigne) {
        FondJour(st.clToile, rcJour, clLooks.stGetFond({nPartie, nLigne, PARTIE_DEFAUT}), rcJour);
        const RECT rc{rcJour.left, rcJour.top, rcJour.right - clLooks.nGetSeparateurJours(), rcJour.bottom - 1};
        st.clToile.Remplit({rc.right, rc.top, rcJour.right, rcJour.bottom}, clLooks.clGetTrait());
        st.clToile.Remplit({rc.left, rc.bottom, rc.right, rcJour.bottom}, clLooks.clGetTrait());
        if (clDate == QDate::currentDate()) CadreAujourdhui(st.clToile, clLooks, rc);
        stTEXTESTYLE stTexte = clLooks.stGetTexte(nPartie);
        stTexte.nH = st.clApparence.nLit(PARTIE_JOURSMODEMOIS, ATTRIBUT_ALIGNEMENTH);
        stTexte.nV = st.clApparence.nLit(PARTIE_JOURSMODEMOIS, ATTRIBUT_ALIGNEMENTV);
        st.clToile.Texte(rcGonfle(rc, -3, -2), sChaineFormatee(u"%d", clDate.day()), stTexte);
        const RECT rcEvenement = rcSansNumero(st.cl, rcGonfle(rc, -2, -2), stTexte);
        if (const auto it = tabJours.find(clDate); it != tabJours.end())
            DessineRendezVousJour(st, clLooks, rcEvenement, it->second);
        for (std::size_t i = 0; bExemples && nPartie != PARTIE_HORSMOIS && i < std::size(EXEMPLES); i++)
            if (clDate.day() == EXEMPLES[i])
                DessineEvenement(st.clToile, clLooks, rcEvenement, u"Rendez-vous", i == 0 && clLooks.bMontreChoisi(),
                                 SERIE);
    });
}

const stINSCRIPTION s_stTypes{{TYPE_AGENDA, DisposeAgenda, DessineAgenda}};
} // namespace
} // namespace temps
