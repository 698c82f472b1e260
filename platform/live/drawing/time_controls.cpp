// Calendars, agendas and time scales. They all show the days around today.
#include "platform/live/drawing/time_controls.h"

#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/outer_background.h"
#include "platform/live/drawing/series_colours.h"
#include "platform/live/drawing/tables.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/masks.h"

#include "base/text/dates_and_colours.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>
#include <optional>
#include <QDateTime>
#include <QLocale>

namespace {
constexpr COLORREF CL_FILET = RGB(171, 173, 179), CL_GRILLE = RGB(224, 227, 231), CL_GRIS = RGB(96, 96, 96),
                   CL_REGLETTE = RGB(222, 72, 60), CL_DIMANCHE = RGB(196, 43, 28); // that new calendars begin with
constexpr int LIGNE = 18, ENTETE = 26, BANDE_NOMMEE = 14, TAILLEMAX = 10000;
constexpr LONG JOUR_MIN = 4, EPAISSEUR_MIN = 5; // half an hour in narrow days is seen, too
constexpr QStringView FORMAT_JOUR = u"yyyyMMdd";

// ---- Dates ----------------------------------------------------------------------------------------------------------

CXYString sDepuisQt(const QString& s) { return reinterpret_cast<const char16_t*>(s.utf16()); }
QString sVersQt(const CXYString& s) { return QString::fromUtf16(s.sGetChaine()); }

// J, M and A stand for day, month and year: by number up to two letters, by name from three on. L is the day's initial.
CXYString sFormateDate(const CObjetVivant& cl, QDate clDate, const QString& sMasque)
{
    const QLocale clLangue = clGetLangueDates(cl);
    QString sTexte;
    for (qsizetype i = 0, n; i < sMasque.size(); i += n) {
        const QChar c = sMasque[i].toUpper();
        for (n = 1; i + n < sMasque.size() && sMasque[i + n].toUpper() == c;) n++;
        QString s = sMasque.mid(i, n);
        if (c == u'J' || c == u'M')
            s = clLangue.toString(clDate, QString(std::min<qsizetype>(n, 4), c == u'J' ? u'd' : u'M'));
        if (c == u'A') s = clLangue.toString(clDate, n > 2 ? u"yyyy" : u"yy");
        if (c == u'L') s = clLangue.toString(clDate, u"ddd").left(1);
        if (sMasque[i].isUpper()) s[0] = s[0].toUpper();
        sTexte += s;
    }
    return sDepuisQt(sTexte);
}

QString sMasqueOu(const CXYString& sMasque, const char* pszDefaut)
{
    return sMasque.bEstVide() ? QString(pszDefaut) : sVersQt(sMasque);
}

// The mask of the days, with the month if it is wanted and not in there yet.
QString sAvecMois(const CObjetVivant& cl, const QString& sMasque, const QString& sAvant, const QString& sApres)
{
    if (!cl.nReglage(PROP_ATTAVECMOISSELONMASQUE) || sMasque.contains(u'M', Qt::CaseInsensitive)) return sMasque;
    return sAvant + sMasque + sApres;
}

// Read by hand, as there may be thousands.
QDateTime clDateReglage(const CObjetVivant& cl, int nReglage)
{
    std::u16string s = cl.sReglage(nReglage).sGetChaine();
    if (s.empty()) return {};
    s.resize(17, u'0');
    if (!std::ranges::all_of(s, [](char16_t c) { return c >= u'0' && c <= u'9'; })) return {};
    const auto n = [&](std::size_t nDe, std::size_t nNb) {
        int nNombre = 0;
        for (const char16_t c : s.substr(nDe, nNb)) nNombre = nNombre * 10 + (c - u'0');
        return nNombre;
    };
    return {QDate(n(0, 4), n(4, 2), n(6, 2)), QTime(n(8, 2), n(10, 2), n(12, 2), n(14, 3))};
}

// The days that a calendar has as its value, with blanks between.
QString sJoursChoisis(const CObjetVivant& cl)
{
    return cl.nGetType() == TYPE_CALENDRIER ? sVersQt(cl.sProp(nGetValeur(cl))) : QString();
}

QDate clDebutSemaine(const CObjetVivant& cl, QDate clDate)
{
    const int nReglage = std::clamp(cl.nReglage(PROP_ATTDIMANCHEPREMIER), 0, 6),
              nPremier = nReglage > 1 ? nReglage : 1 - nReglage;
    return clDate.addDays(-(clDate.dayOfWeek() - nPremier + 7) % 7);
}

// A run of 9 stands for the number, which follows a mask without.
CXYString sNumeroSemaine(const CObjetVivant& cl, QDate clDate)
{
    // The week with New Year's Day is the first one of that year; by the standard, the one with its first Thursday.
    const QDate clDebut = clDebutSemaine(cl, clDate),
                clPremiere = clDebutSemaine(cl, QDate(clDebut.addDays(6).year(), 1, 1));
    const int n = cl.nReglage(PROP_ATTSEMAINEISO8601)
                      ? clDebut.addDays((Qt::Thursday - clDebut.dayOfWeek() + 7) % 7).weekNumber()
                      : static_cast<int>(clPremiere.daysTo(clDate)) / 7 + 1;
    QString sMasque = sMasqueOu(cl.sProp(PROP_ATTMASQUENUMEROSEMAINE), "S9");
    if (!sMasque.contains(u'9')) sMasque += " 9";
    const qsizetype nDe = sMasque.indexOf(u'9');
    qsizetype nChiffres = 1;
    while (nDe + nChiffres < sMasque.size() && sMasque[nDe + nChiffres] == u'9') nChiffres++;
    const QString sNumero = QString("%1").arg(n, static_cast<int>(nChiffres), 10, QChar(u'0'));
    return sDepuisQt(sMasque.replace(nDe, nChiffres, sNumero));
}

// Where the week of so many days begins that shows a day. One that a short week leaves out belongs to the next one.
QDate clDebutSemaineMontree(const CObjetVivant& cl, QDate clJour, int nJours)
{
    const QDate clDebut = clDebutSemaine(cl, clJour);
    return clDebut.daysTo(clJour) < nJours ? clDebut : clDebut.addDays(7);
}

bool bEnColonnes(const CObjetVivant& cl) { return cl.nReglage(PROP_ATTMODEAFFPLANNING) != 0; }

// Days and seconds that don't fit can't be seen then, unless buttons lead there.
bool bSansAscenseurJours(const CObjetVivant& cl)
{
    constexpr int JAMAIS = 2;
    return cl.nReglage(bEnColonnes(cl) ? PROP_ATTMODEASCVERT : PROP_ATTMODEASCHORIZ) == JAMAIS;
}

// The first or last day of a planning that shows all appointments; invalid for others.
QDate clJourExtreme(const CObjetVivant& cl, int nReglage)
{
    const bool bTout = cl.nGetType() == TYPE_PLANNING && cl.nReglage(PROP_ATTMODENBJOURSPLANNING) == PLANNING_TOUT;
    const bool bApercu = !cl.sReglage(REGLAGE_DATEMONTREE).bEstVide();
    return bTout && !bApercu && !bSansAscenseurJours(cl) ? clDateReglage(cl, nReglage).date() : QDate();
}

// The first day, or one of the first week or month. A planning begins with its period, except that the first
// appointment of a month might not fit where nobody can scroll to it.
QDate clDateMontree(const CObjetVivant& cl)
{
    const QDateTime clDepart = clDateReglage(cl, REGLAGE_JOURDEPART);
    if (const QDate clDate = QDate::fromString(sJoursChoisis(cl).left(8), FORMAT_JOUR);
        clDate.isValid() && !clDepart.isValid())
        return clDate;
    if (const QDateTime clDate = clDateReglage(cl, REGLAGE_DATEMONTREE); clDate.isValid()) return clDate.date();
    const QDate clJour = clDepart.isValid() ? clDepart.date() : QDate::currentDate();
    if (const QDate clPremier = clJourExtreme(cl, REGLAGE_PREMIERJOUR); clPremier.isValid())
        return std::min(clPremier, clJour);
    const int nMode = cl.nGetType() == TYPE_PLANNING ? cl.nReglage(PROP_ATTMODENBJOURSPLANNING) : 0;
    const bool bDefile = !bSansAscenseurJours(cl) && !cl.nReglage(PROP_ATTNBJOURSELONTAILLE);
    return nMode == PLANNING_SEMAINE5 || nMode == PLANNING_SEMAINE7
               ? clDebutSemaineMontree(cl, clJour, nGetJoursPlanning(nMode, 0))
           : nMode == PLANNING_MOIS && (bDefile || !clDepart.isValid()) ? clJour.addDays(1 - clJour.day())
                                                                        : clJour;
}

// What a column of week numbers has room for.
CXYString sSemaineLaPlusLongue(const CObjetVivant& cl)
{
    return sNumeroSemaine(cl, QDate(clDateMontree(cl).year(), 12, 1));
}

// ---- Looks ----------------------------------------------------------------------------------------------------------

// Those of the control; a table has those of its Gantt column.
class CLooksTemps
{
public:
    explicit CLooksTemps(const CObjetVivant& cl, COLORREF clFondLigne = COULEUR_AUCUNE) : m_clControle(cl)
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

    const CApparence& clGet() const { return *m_cl; }
    const CObjetVivant* pGetTable() const { return m_pclTable; } // null outside
    // That draws the appointments; null without.
    IFenetreItems* pGetFenetre() const
    {
        if (!m_pclFenetre) m_pclFenetre = pOuvreFenetreItems(m_clControle);
        return m_pclFenetre->get();
    }
    bool bMontreChoisi() const { return m_nMontre == 2; } // a style that is being edited asks for it
    // The control's own colour is also behind titles that have none, or one on which its texts would be lost.
    stCADRESTYLE stGetCadre(int nPartie) const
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
        if (!m_pclTable && !bCouleurPropre() && bTitre(nPartie) &&
            m_cl->clLit(nPartie, ATTRIBUT_COULEURFOND).bEstVide() && !nTexteSur(st.clFond) &&
            nTexteSur(clGetFondDesParties()))
            st.clFond = clVersLeGris(clGetFondDesParties());
        if (!bCouleurPropre() || !bTitre(nPartie) || st.clFond > 0xFFFFFF) return st;
        // A style made of a control with one colour gave it to its titles, too.
        if (m_cl->clLit(nPartie, ATTRIBUT_COULEURFOND).bEstVide() || st.clFond == clGetFondDesParties() ||
            (bTextePropre() && nEcartGris(st.clFond, m_clTextePropre) < ECART_VISIBLE))
            st.clFond = COULEUR_AUCUNE;
        return st;
    }

    LONG nGetSeparateurJours() const { return std::clamp(m_cl->nLit(PARTIE_DEFAUT, ATTRIBUT_EPAISSEURTRAIT), 0, 20); }
    COLORREF clGetTrait() const { return clGetTraitChoisi({PARTIE_DEFAUT}, clGetTraitOrdinaire()); }
    COLORREF clGetTraitOrdinaire() const // where none was chosen
    {
        const COLORREF clFond = nGetFond({PARTIE_LIGNEIMPAIRE, PARTIE_DEFAUT});
        return clTraitSur(CL_GRILLE, clFond <= 0xFFFFFF ? clFond : clGetFondEntier());
    }
    // Of the band above a day: that of lines, as it is seen through a pale ground.
    COLORREF clGetBande() const
    {
        const COLORREF clFond = clGetFondEntier();
        return clFond > 0xFFFFFF || nTexteSur(clFond) ? clGetTraitOrdinaire() : clAuTravers(CL_GRILLE, clFond);
    }
    // The first part for which a colour was chosen gives it.
    COLORREF clGetTraitChoisi(std::initializer_list<int> tabParties, COLORREF clSinon = COULEUR_AUCUNE) const
    {
        for (const int nPartie : tabParties)
            if (!m_cl->clLit(nPartie, ATTRIBUT_COULEUR).bEstVide())
                return m_cl->clLitCouleur(nPartie, ATTRIBUT_COULEUR, CL_GRILLE);
        return clSinon;
    }
    // Of the lines around a cell. Hours, and the days of a Gantt chart, have no frame that would show the colour.
    COLORREF clGetTraitCellule(int nPartie) const
    {
        const bool bSansCadre =
            nPartie == PARTIE_PLAGEHORAIRE || (nPartie == PARTIE_JOURSSEMAINE && m_cl->nGetType() == TYPE_GANTT);
        return bSansCadre ? clGetTraitChoisi({nPartie}) : COULEUR_AUCUNE;
    }
    COLORREF clGetTraitHeures(COLORREF clFond) const // across a day with that ground
    {
        return clGetTraitChoisi({PARTIE_PLAGEHORAIRE, PARTIE_DEFAUT},
                                clFond <= 0xFFFFFF ? clTraitSur(CL_GRILLE, clFond) : clGetTraitOrdinaire());
    }
    bool bHeuresSurTrait() const { return m_cl->nLit(PARTIE_PLAGEHORAIRE, ATTRIBUT_TEXTESURTRAIT) != 0; }
    // The first part that has a background gives it; none where that of the whole control is to be seen.
    COLORREF nGetFond(std::initializer_list<int> tabParties) const { return stGetFond(tabParties).clFond; }
    stCADRESTYLE stGetFond(std::initializer_list<int> tabParties) const // without a line around it
    {
        stCADRESTYLE stFond;
        // Rows only keep the colours that they begin with until the default part or the whole has one of its own.
        const auto bPropre = [&](int n) {
            n = nGetPartie(n);
            return !m_cl->clLit(n, ATTRIBUT_COULEURFOND).bEstVide() || m_cl->nLit(n, ATTRIBUT_AVECDEGRADE);
        };
        const bool bFondPropre = m_bFondExterne || bPropre(PARTIE_DEFAUT),
                   bImage = !m_pclTable && !m_cl->stGetCadre(PARTIE_CADREEXTERNE).sImage.bEstVide();
        constexpr int JOURS[] = {PARTIE_AUJOURDHUI, PARTIE_SAMEDI, PARTIE_DIMANCHE, PARTIE_FERIE, PARTIE_HORSBORNES};
        for (const int nPartie : tabParties) {
            const bool bLigne = nPartie == PARTIE_LIGNEPAIRE || nPartie == PARTIE_LIGNEIMPAIRE;
            if (!nPartie || (bLigne && bFondPropre && (!bPropre(nPartie) || m_cl->bFondCede(nPartie)))) continue;
            if (bCouleurPropre() && (bLigne || nPartie == PARTIE_DEFAUT)) continue;
            if (bImage && bLigne && m_cl->bFondDuStyle(nPartie)) continue; // they would hide it
            const bool bFondChoisi = bCouleurPropre() || m_clFondLigne <= 0xFFFFFF ||
                                     (m_bFondExterne && !m_cl->bFondDuStyle(PARTIE_CADREEXTERNE));
            const bool bDuStyle = m_cl->nGetType() != TYPE_CALENDRIER && // its days have plates of their own
                                  std::ranges::count(JOURS, nPartie) &&
                                  (!bPropre(nPartie) || m_cl->bFondDuStyle(nGetPartie(nPartie))),
                       bJour = bDuStyle && (bFondChoisi || !bPropre(nPartie));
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
            if (stFond.clFond == st.clFond) stFond.stDegrade = st.stDegrade;
            break;
        }
        return stFond;
    }

    COLORREF clGetFondVu(std::initializer_list<int> tabParties) const
    {
        const COLORREF clFond = nGetFond(tabParties);
        return clFond <= 0xFFFFFF ? clFond : clGetFondEntier();
    }

    // The default part gives what this one doesn't change; the control's own colour counts as that of its texts. A part
    // without a background shows that of the one behind it.
    stTEXTESTYLE stGetTexte(int nPartie, int nDerriere = 0) const
    {
        nPartie = nGetPartie(nPartie);
        stTEXTESTYLE st = m_cl->stGetTexte(nPartie);
        stTEXTESTYLE stDefaut = m_cl->stGetTexte(PARTIE_DEFAUT);
        if (nPartie == PARTIE_RENDEZVOUS)
            stDefaut.clTexte = st.clTexte; // it has a plate
        else if (bTextePropre())
            stDefaut.clTexte = m_clTextePropre;
        if (nPartie == PARTIE_MOIS) stDefaut.stPolice.lfWeight = FW_BOLD; // unless its own looks say otherwise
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
        if (nPartie == PARTIE_HORSMOIS && bDeFortune) st.clTexte = clPaleSur(st.clTexte, clGetFondVu({nDerriere}));
        PrendPolice(st.stPolice, stDefaut.stPolice, ~nPropres);
        return st;
    }
    // Of one of the titles: a sort of days may have letters of its own; 0 for none.
    stTEXTESTYLE stGetTitreJour(int nPartieJour, stTEXTESTYLE st, int nTitre = PARTIE_JOURSSEMAINE) const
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
    // A text of the table, with what was chosen for all parts of its Gantt column: letters unlike those of its rows.
    stTEXTESTYLE stAvecDefaut(stTEXTESTYLE st) const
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
    // Of a line of the scale. In a table, what it doesn't have of its own is that of the titles of columns.
    stTEXTESTYLE stGetTexteEchelle(int nPartie, const stTEXTESTYLE& stColonne) const
    {
        const stTEXTESTYLE st = stGetTexte(nPartie);
        if (!m_pclTable) return st;
        stTEXTESTYLE stEchelle = stGetTitreJour(nPartie, stAvecDefaut(stColonne), nPartie);
        stEchelle.nH = st.nH;
        return stEchelle;
    }
    // There it is read on whatever is painted behind it.
    stTEXTESTYLE stLisible(stTEXTESTYLE st, const CToile& clToile, const RECT& rc) const
    {
        if (m_pclTable) st.clTexte = clLisibleSur(st, clGetFondPeint(clToile.hGet(), rc), ECART_VISIBLE);
        return st;
    }
    bool bLibelle(int nPartie) const { return m_cl->nLit(nGetPartie(nPartie), ATTRIBUT_LIBELLEAFFICHE) != 0; }

private:
    static constexpr int SURCHARGES_POLICE[] = {SURCHARGE_NOMPOLICE, SURCHARGE_GRAS,  SURCHARGE_ITALIQUE,
                                                SURCHARGE_SOULIGNE,  SURCHARGE_BARRE, SURCHARGE_TAILLEPOLICE};
    static void PrendPolice(LOGFONTW& st, const LOGFONTW& stSource, int nSurcharges)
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

    bool bTextePropre() const { return m_clTextePropre <= 0xFFFFFF; }
    bool bCouleurPropre() const { return m_clFondPropre <= 0xFFFFFF; }
    // Behind all parts.
    COLORREF clGetFondEntier() const
    {
        return bCouleurPropre() ? m_clFondPropre : m_clFondLigne <= 0xFFFFFF ? m_clFondLigne : clGetFondDesParties();
    }
    COLORREF clGetFondDesParties() const
    {
        const COLORREF clDefaut = m_cl->stGetCadre(PARTIE_DEFAUT).clFond;
        return clDefaut <= 0xFFFFFF ? clDefaut : m_cl->stGetCadre(PARTIE_CADREEXTERNE).clFond;
    }

    static bool bSigne(int nPartie)
    {
        constexpr int SIGNES[] = {PARTIE_SELECTION,  PARTIE_RENDEZVOUSSELECTION,
                                  PARTIE_AUJOURDHUI, PARTIE_HORSMOIS,
                                  PARTIE_DIMANCHE,   PARTIE_FERIE,
                                  PARTIE_BOUTON};
        return std::ranges::count(SIGNES, nPartie) != 0;
    }

    static bool bTitre(int nPartie)
    {
        constexpr int TITRES[] = {PARTIE_MOIS,       PARTIE_JOURSSEMAINE, PARTIE_PLAGEHORAIRE,
                                  PARTIE_RESSOURCES, PARTIE_ENTETEMOIS,   PARTIE_ENTETESEMAINE};
        return std::ranges::count(TITRES, nPartie) != 0;
    }

    int nGetPartie(int nPartie) const
    {
        if (m_pclTable && nPartie == PARTIE_LIGNEIMPAIRE) return PARTIE_HORAIREOUVRABLE;
        return m_pclTable && nPartie == PARTIE_SELECTION ? PARTIE_HORAIRESELECTION : nPartie;
    }

    const CObjetVivant& m_clControle;
    mutable std::optional<std::unique_ptr<IFenetreItems>> m_pclFenetre; // once it was asked for
    CTReference<CApparence> m_cl;
    const CObjetVivant* m_pclTable;
    bool m_bFondExterne, m_bTransparent;
    COLORREF m_clFondPropre, m_clTextePropre, m_clFondLigne; // the last one is that of a row in a table
    int m_nMontre;
};

// The part of a sort of days; 0 for working days.
int nGetPartieJour(const CObjetVivant& cl, QDate clDate)
{
    const QString sJour = clDate.toString(FORMAT_JOUR);
    for (const auto& [nReglage, nPartie] :
         {std::pair{REGLAGE_JOURSHORSBORNES, PARTIE_HORSBORNES}, {REGLAGE_JOURSFERIES, PARTIE_FERIE}})
        if (sVersQt(cl.sReglage(nReglage)).contains(sJour)) return nPartie;
    return clDate == QDate::currentDate() ? PARTIE_AUJOURDHUI
           : clDate.dayOfWeek() == 6      ? PARTIE_SAMEDI
           : clDate.dayOfWeek() == 7      ? PARTIE_DIMANCHE
                                          : 0;
}

// ---- Cells ----------------------------------------------------------------------------------------------------------

// One of so many equal parts, across or down.
RECT rcColonne(const RECT& rc, int i, int n)
{
    return {rc.left + rc.nLargeur() * i / n, rc.top, rc.left + rc.nLargeur() * (i + 1) / n, rc.bottom};
}
RECT rcRangee(const RECT& rc, int i, int n)
{
    return {rc.left, rc.top + rc.nHauteur() * i / n, rc.right, rc.top + rc.nHauteur() * (i + 1) / n};
}
// Takes a band off the top.
RECT rcPrendHaut(RECT& rc, LONG nHaut)
{
    const LONG y = std::exchange(rc.top, std::min(rc.top + nHaut, rc.bottom));
    return {rc.left, y, rc.right, rc.top};
}

void TraitsCellule(const CToile& clToile, const RECT& rc, COLORREF clFond, COLORREF clTrait)
{
    if (clTrait == COULEUR_AUCUNE)
        clTrait = clTraitSur(CL_GRILLE, clFond <= 0xFFFFFF ? clFond : clGetFondPeint(clToile.hGet(), rc));
    clToile.Remplit({rc.right - 1, rc.top, rc.right, rc.bottom}, clTrait);
    clToile.Remplit({rc.left, rc.bottom - 1, rc.right, rc.bottom}, clTrait);
}

// With a line at its right and below it.
void Cellule(const CToile& clToile, const RECT& rc, COLORREF clFond)
{
    clToile.Remplit(rc, clFond);
    TraitsCellule(clToile, rc, clFond, COULEUR_AUCUNE);
}

// The same with the frame of a part.
void Cellule(const CToile& clToile, const RECT& rc, const CLooksTemps& clLooks, int nPartie)
{
    const stCADRESTYLE stCadre = clLooks.stGetCadre(nPartie);
    TraitsCellule(clToile, rc, stCadre.clFond, clLooks.clGetTraitCellule(nPartie));
    clToile.Cadre({rc.left, rc.top, rc.right - 1, rc.bottom - 1}, stCadre);
}

// Of a part of a day, over which a gradient goes as a whole.
void FondJour(const CToile& clToile, const RECT& rc, const stCADRESTYLE& stFond, const RECT& rcJour)
{
    const CDecoupe clDecoupe(clToile.hGet(), rc);
    clToile.Cadre(rcJour, stFond);
}

// Hours may stand on their lines, which then end in a dash beside them.
constexpr LONG TIRET = 3;

// How far the name of an hour begins after its line. The first one has no room before it, and gives way where the next
// one needs that after it.
std::optional<LONG> nDecalageHeure(bool bSurTrait, bool bPremiere, LONG nPas, LONG nNom)
{
    if (bSurTrait && !bPremiere) return -nNom / 2;
    return bSurTrait && nPas < nNom + nNom / 3 ? std::nullopt : std::optional<LONG>(0);
}

// A text that doesn't fit is left out rather than cut.
void TexteEntete(const CToile& clToile, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE stTexte)
{
    constexpr LONG MARGE = 4;
    stTexte.nV = 1;
    const LONG nLibre = rc.nLargeur() - TailleTexte(stTexte.stPolice, sTexte, 0, false).cx;
    if (nLibre >= 0)
        clToile.Texte(rcGonfle(rc, -std::min(MARGE, nLibre / 2), 0), sTexte, stTexte, CToile::SANSLETTREAPPEL);
}
void TexteCentre(const CToile& clToile, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE stTexte,
                 COLORREF clTexte = COULEUR_AUCUNE)
{
    stTexte.nH = 1;
    if (clTexte != COULEUR_AUCUNE) stTexte.clTexte = clTexte;
    TexteEntete(clToile, rc, sTexte, stTexte);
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

constexpr LONG OMBRE = 2; // of an event, to the right and below

// Its letters are seen whole, or not at all. What else it says stands below the title, as far as there is room.
void TextesEvenement(const CToile& clToile, const RECT& rc, const CXYString& sTitre, stTEXTESTYLE stTexte,
                     bool bSeparateur = false, const CXYString& sContenu = {})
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
    const bool bEtroit = rcTexte.nLargeur() < 2 * nLigne;
    const bool bSuite = !bEtroit && !bSeparateur && nLignes > 1 &&
                        TailleTexte(stTexte.stPolice, sTitre, 0, false).cx > rcTexte.nLargeur();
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

// What its picture leaves to them: two thirds at least, and the whole title where there is a single line.
RECT rcTextesEvenement(const stDESSIN& st, const RECT& rc, const CObjetVivant& clItem, const LOGFONTW& stPolice)
{
    constexpr LONG MOTS = 56, MARGES = 8;
    if (clItem.sReglage(REGLAGE_ITEMIMAGE).bEstVide()) return rc;
    const SIZE taille = TailleTexte(stPolice, clItem.sProp(PROP_LIBELLE), 0, false);
    const LONG nMots = rc.nHauteur() < 2 * taille.cy + MARGES / 2 ? taille.cx + MARGES : MOTS;
    return rc.nLargeur() * 2 / 3 >= nMots ? rcApresImage(st, rc, clItem, true) : rc;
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

// An appointment or a task. Those of one series, such as a resource, share a colour when the looks have colours for it.
void DessineEvenement(const CToile& clToile, const CLooksTemps& clLooks, const RECT& rc, const CXYString& sTexte,
                      bool bChoisi, std::size_t nSerie, const CObjetVivant* pclItem = nullptr,
                      const stDESSIN* pstEntier = nullptr) // with all that the item has to show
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
    if (const auto clSerie = bChoisi ? std::nullopt : clSerieDesLooks(cl, nSerie)) stCadre.clFond = *clSerie;
    const COLORREF clPropre = pclItem && !bChoisi ? clGetCouleurItem(*pclItem, COULEUR_AUCUNE) : COULEUR_AUCUNE;
    if (clPropre != COULEUR_AUCUNE) {
        stCadre.clFond = clPropre;
        stCadre.stDegrade.reset();
    }
    stTEXTESTYLE stTexte = clLooks.stGetTexte(nPartie);
    if (clPropre != COULEUR_AUCUNE || bTexteDeFortune(cl, {nPartie, ATTRIBUT_COULEURTEXTE}))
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

// One that users may choose; null for what stands for several. One whose title stands elsewhere is bare.
void DessineEvenement(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, const CXYString& sTexte,
                      std::size_t nSerie, const CObjetVivant* pclItem)
{
    const bool bChoisi = pclItem && bItemChoisi(st.cl, st.clToile.hGet(), rc, pclItem);
    const bool bEntier = pclItem && sTexte == pclItem->sProp(PROP_LIBELLE);
    DessineEvenement(st.clToile, clLooks, rc, sTexte, bChoisi, nSerie, pclItem, bEntier ? &st : nullptr);
}

// Draws the frame, and keeps what follows inside it.
class CInterieur
{
public:
    explicit CInterieur(const stDESSIN& st) : m_clDecoupe(st.clToile.hGet(), rcCadre(st)) {}

private:
    static RECT rcCadre(const stDESSIN& st)
    {
        const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
        st.clToile.Cadre(st.st.rcCorps, stCadre);
        return rcGonfle(st.st.rcCorps, -nGetEpaisseurCadre(stCadre), -nGetEpaisseurCadre(stCadre));
    }

    CDecoupe m_clDecoupe;
};

// At both ends of that place.
void DisposeBoutonsPeriode(const stMESURE& st, const RECT& rc)
{
    st.AjouteZone(ZONE_PERIODEPRECEDENTE, -1, {rc.left, rc.top, rc.left + ENTETE, rc.bottom});
    st.AjouteZone(ZONE_PERIODESUIVANTE, -1, {rc.right - ENTETE, rc.top, rc.right, rc.bottom});
}

void BoutonsPeriode(const stDESSIN& st, const CLooksTemps& clLooks)
{
    const stTEXTESTYLE stBoutons = clLooks.stGetTexte(PARTIE_SUIVANTPRECEDENT);
    for (const bool bSuivant : {false, true}) {
        const RECT* prc = st.pGetZone(bSuivant ? ZONE_PERIODESUIVANTE : ZONE_PERIODEPRECEDENTE);
        if (!prc) return;
        const RECT& rcBouton = *prc;
        if (st.clApparence.bCadreModifie(PARTIE_SUIVANTPRECEDENT))
            st.clToile.Cadre(rcGonfle(rcBouton, -3, -3), clLooks.stGetCadre(PARTIE_SUIVANTPRECEDENT));
        const int nImage = bSuivant ? ATTRIBUT_IMAGESUIVANT : ATTRIBUT_IMAGEPRECEDENT;
        if (!bDessineImage(st, rcBouton, st.clApparence.sLit(PARTIE_SUIVANTPRECEDENT, nImage), 0, IMAGE_REDUITE))
            st.Fleche(rcBouton, bSuivant ? SENS_DROITE : SENS_GAUCHE, stBoutons.clTexte ? stBoutons.clTexte : CL_GRIS);
    }
}

void BandeauPeriode(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, const CXYString& sTitre)
{
    constexpr LONG HAUTEUR_MIN = 8;
    const int nPartie = st.cl.nGetType() == TYPE_AGENDA ? PARTIE_JOURSSEMAINE : PARTIE_MOIS; // agendas have no other
    Cellule(st.clToile, rc, clLooks, nPartie);
    const RECT rcTitre = rcGonfle(rc, -ENTETE + 6, 0);
    stTEXTESTYLE stTitre = clLooks.stGetTexte(nPartie);
    if (nPartie != PARTIE_MOIS) stTitre.stPolice.lfWeight = FW_BOLD;
    LONG& nHaut = stTitre.stPolice.lfHeight; // smaller rather than left out
    while (std::abs(nHaut) > HAUTEUR_MIN && TailleTexte(stTitre.stPolice, sTitre, 0, false).cx > rcTitre.nLargeur())
        nHaut += nHaut < 0 ? 1 : -1;
    if (clLooks.bLibelle(PARTIE_MOIS)) TexteEntete(st.clToile, rcTitre, sTitre, stTitre);
    BoutonsPeriode(st, clLooks);
}

// ---- Months ---------------------------------------------------------------------------------------------------------

// Digits leave a quarter of their line free.
LONG nHauteurChiffres(const CLooksTemps& clLooks, int nPartie)
{
    return std::max<LONG>(TailleTexte(clLooks.stGetTexte(nPartie).stPolice, u"8").cy * 3 / 4, 1);
}

// The names of the days, and the weeks below them that fit, that of the shown day among them.
struct stGRILLEMOIS
{
    QDate clMontree, clPremier; // the second one begins the first of six weeks
    RECT rcNoms, rcJours;
    int nDebut, nNombre; // of the weeks
    static constexpr int SEMAINES = 6;

    stGRILLEMOIS(const CObjetVivant& cl, const CLooksTemps& clLooks, const RECT& rc)
        : clMontree(clDateMontree(cl)),
          clPremier(clDebutSemaine(cl, clMontree.addDays(1 - clMontree.day()))),
          rcJours(rc)
    {
        const int nHaut = std::clamp(clLooks.clGet().nLit(PARTIE_JOURSSEMAINE, ATTRIBUT_HAUTEUR), 0, TAILLEMAX);
        rcNoms = rcPrendHaut(rcJours, nHaut ? nHaut : LIGNE + 4);
        nNombre = std::clamp<int>(rcJours.nHauteur() / nHauteurChiffres(clLooks, PARTIE_LIGNEPAIRE), 1, SEMAINES);
        nDebut = std::clamp(static_cast<int>(clPremier.daysTo(clMontree)) / 7 + 1 - nNombre, 0, SEMAINES - nNombre);
    }

    template <class F>
    void PourJours(const F& f) const // its place, its date, and the number of its week
    {
        for (int i = nDebut * 7; i < (nDebut + nNombre) * 7; i++)
            f(rcColonne(rcRangee(rcJours, i / 7 - nDebut, nNombre), i % 7, 7), clPremier.addDays(i), i / 7);
    }
};

template <class F>
void DessineMois(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcMois, const char* pszMasqueJours,
                 F&& fJour)
{
    const stGRILLEMOIS stGrille(st.cl, clLooks, rcMois);
    const RECT &rcNoms = stGrille.rcNoms, &rc = stGrille.rcJours;
    const QString sChoisis =
        clLooks.bMontreChoisi() ? stGrille.clMontree.addDays(1).toString(FORMAT_JOUR) : sJoursChoisis(st.cl);
    st.clToile.Cadre(rcNoms, clLooks.stGetCadre(PARTIE_JOURSSEMAINE));
    const stTEXTESTYLE stNoms = clLooks.stGetTexte(PARTIE_JOURSSEMAINE);
    const auto sNom = [&](int i) { return sFormateDate(st.cl, stGrille.clPremier.addDays(i), pszMasqueJours); };
    for (int i = 0; i < 7; i++) // all have their initials where one of the names doesn't fit
        if (TailleTexte(stNoms.stPolice, sNom(i), 0, false).cx > rcColonne(rcNoms, i, 7).nLargeur())
            pszMasqueJours = "L";
    for (int i = 0; i < 7 && clLooks.bLibelle(PARTIE_JOURSSEMAINE); i++)
        TexteEntete(st.clToile, rcColonne(rcNoms, i, 7), sNom(i), stNoms);
    st.clToile.Remplit({rc.left, rc.top - 1, rc.right, rc.top}, clLooks.clGetTrait());
    stGrille.PourJours([&](const RECT& rcJour, QDate clDate, int nSemaine) {
        const bool bHorsMois = clDate.month() != stGrille.clMontree.month();
        const int nLigne = nSemaine % 2 ? PARTIE_LIGNEPAIRE : PARTIE_LIGNEIMPAIRE,
                  nJour = nGetPartieJour(st.cl, clDate);
        const int nPartie = sChoisis.contains(clDate.toString(FORMAT_JOUR)) ? PARTIE_SELECTION
                            : bHorsMois                                     ? PARTIE_HORSMOIS
                            : nJour                                         ? nJour
                                                                            : nLigne;
        fJour(rcJour, clDate, nPartie, nLigne);
    });
}

RECT rcMoisCalendrier(const RECT& rc) { return rcGonfle(rc, -2, -1); }

// Its days are items, whose indices are their dates.
void DisposeCalendrier(const stMESURE& st)
{
    const CLooksTemps clLooks(st.cl);
    RECT rc = st.st.rcCorps;
    DisposeBoutonsPeriode(st, rcPrendHaut(rc, ENTETE));
    stGRILLEMOIS stGrille(st.cl, clLooks, rcMoisCalendrier(rc));
    if (st.cl.nReglage(PROP_ATTBOUTONAUJOURDHUI)) { // where it leaves room for all weeks
        const RECT rcBouton = {rc.left, std::max(rc.top, rc.bottom - ENTETE), rc.right, rc.bottom};
        const stGRILLEMOIS stDessus(st.cl, clLooks, rcMoisCalendrier({rc.left, rc.top, rc.right, rcBouton.top}));
        if (stDessus.nNombre == stGRILLEMOIS::SEMAINES) {
            stGrille = stDessus;
            st.AjouteZone(ZONE_AUJOURDHUI, -1, rcBouton);
        }
    }
    stGrille.PourJours([&](const RECT& rcJour, QDate clDate, int) {
        st.AjouteZone(ZONE_ITEM, clDate.toString(FORMAT_JOUR).toInt(), rcJour);
    });
}

void DessineCalendrier(const stDESSIN& st)
{
    const CInterieur clInterieur(st);
    const CLooksTemps clLooks(st.cl);
    RECT rc = st.st.rcCorps;
    st.clToile.Cadre(rc, clLooks.stGetCadre(PARTIE_DEFAUT));
    const QString sMasque = sMasqueOu(st.cl.sReglage(PROP_AFFFORMATAFFICHAGEMOIS), "Mmmm AAAA");
    const CXYString sMois = sFormateDate(st.cl, clDateMontree(st.cl), sMasque);
    BandeauPeriode(st, clLooks, rcPrendHaut(rc, ENTETE),
                   sMasque.contains(u"MMMM") ? sDepuisQt(sVersQt(sMois).toUpper()) : sMois);
    if (const RECT* prc = st.pGetZone(ZONE_AUJOURDHUI)) {
        rc.bottom = prc->top;
        st.clToile.Remplit({rc.left, rc.bottom, rc.right, rc.bottom + 1}, clLooks.clGetTrait());
        st.clToile.Cadre(rcGonfle(*prc, -1, -1), clLooks.stGetCadre(PARTIE_BOUTON));
        stTEXTESTYLE stTexte = clLooks.stGetTexte(PARTIE_BOUTON);
        stTexte.nH = stTexte.nV = 1;
        st.clToile.Texte(rcGonfle(*prc, -4, 0), st.cl.sReglage(PROP_ATTLIBELLEAUJORDHUI), stTexte,
                         CToile::SANSLETTREAPPEL); // shortened if need be
    }
    DessineMois(st, clLooks, rcMoisCalendrier(rc), "L", [&](const RECT& rcJour, QDate clDate, int nPartie, int nLigne) {
        const bool bHorsMois = nPartie == PARTIE_HORSMOIS;
        if (bHorsMois && st.cl.nReglage(PROP_ATTHORSMOISMASQUE)) return;
        if (bHorsMois && !st.cl.nReglage(PROP_ATTHORSMOISSTYLE)) nPartie = nLigne;
        st.clToile.Cadre(rcJour, clLooks.stGetFond({nLigne}));
        stCADRESTYLE stCadre = clLooks.stGetCadre(nPartie);
        if (nPartie == nLigne) stCadre = stSansFond(stCadre);                           // its ground is there already
        const bool bEcart = rcJour.nHauteur() > nHauteurChiffres(clLooks, nPartie) + 2; // else it would be too low
        st.clToile.Cadre(rcGonfle(rcJour, -1, -bEcart), stCadre);
        TexteCentre(st.clToile, rcJour, sChaineFormatee(u"%d", clDate.day()), clLooks.stGetTexte(nPartie, nLigne));
    });
}

// ---- Agendas --------------------------------------------------------------------------------------------------------

int nGetHeure(const CXYString& sHeure, int nDefaut)
{
    bool bLue;
    const int nHeure = sVersQt(sHeure).left(2).toInt(&bLue);
    return bLue ? std::clamp(nHeure, 0, 24) : nDefaut;
}

// The hours of a day that a control shows, and those of work.
struct stHEURES
{
    int nDe, nA, nMatin, nSoir;

    explicit stHEURES(const CObjetVivant& cl)
    {
        const bool bEntier = cl.nGetType() == TYPE_TIMELINE;
        const stPLAGEHEURES st = stHeuresVisibles(cl.nGetType());
        nDe = bEntier ? 0 : std::min(nGetHeure(cl.sReglage(st.nIdDebut), st.nDebut), 23);
        nA = bEntier ? 24 : std::max(nGetHeure(cl.sReglage(st.nIdFin), st.nFin), nDe + 1);
        nMatin = nGetHeure(cl.sProp(PROP_HEUREOUVRABLEDEBUT), HEURES_OUVRABLES.nDebut);
        nSoir = nGetHeure(cl.sProp(PROP_HEUREOUVRABLEFIN), HEURES_OUVRABLES.nFin);
    }
    int nGetNb() const { return nA - nDe; }
    bool bOuvrable(int nHeure) const { return nHeure >= nMatin && nHeure < nSoir; }
    // Of a place in days, counted in what is shown of them.
    double dPlace(double dJours) const
    {
        const double dJour = std::floor(dJours);
        return dJour + std::clamp(((dJours - dJour) * 24 - nDe) / nGetNb(), 0., 1.);
    }
};

// H stands for the hour; minutes and seconds of a full hour are 0. The project's own masks are the default one.
CXYString sFormateHeure(const CObjetVivant& cl, int nHeure, const char* pszDefaut)
{
    QString sTexte, sMasque = sMasqueOu(cl.sProp(PROP_ATTMASQUETITREHEURE), pszDefaut);
    if (sMasque.contains("Mask")) sMasque = pszDefaut;
    const bool bMoitiesDuJour = sMasque.endsWith(" AM");
    if (bMoitiesDuJour) sMasque.chop(3);
    const QString sMoitie = !bMoitiesDuJour ? "" : nHeure % 24 < 12 ? " AM" : " PM";
    if (bMoitiesDuJour) nHeure = (nHeure + 11) % 12 + 1;
    for (qsizetype i = 0, n; i < sMasque.size(); i += n) {
        for (n = 1; i + n < sMasque.size() && sMasque[i + n] == sMasque[i];) n++;
        const int nChiffres = static_cast<int>(std::min<qsizetype>(n, 2));
        const QChar c = sMasque[i].toUpper();
        if (c == u'H' && sMasque[i] == u'H')
            sTexte += QString("%1").arg(nHeure % 24, nChiffres, 10, QChar(u'0'));
        else
            sTexte += c == u'M' || c == u'S' || c == u'C' ? QString(nChiffres, u'0') : sMasque.mid(i, n);
    }
    return sDepuisQt(sTexte + sMoitie);
}

// ---- Appointments that a preview was given. A "day" of a time line is a second.

class CPositions // in days from the first one that is shown
{
public:
    explicit CPositions(const CObjetVivant& cl)
        : m_clPremier(clDateMontree(cl)), m_dUnite(cl.nGetType() == TYPE_TIMELINE ? 1000 : JOUR)
    {
        if (cl.nGetType() == TYPE_TIMELINE && cl.sReglage(REGLAGE_DATEMONTREE).bEstVide())
            m_nHeure = clDateReglage(cl, REGLAGE_JOURDEPART).time().msecsSinceStartOfDay();
    }

    double dGet(const QDateTime& clDate, double dDuree = 0) const
    {
        const std::int64_t nJours = m_clPremier.daysTo(clDate.date());
        const std::int64_t nHeure = clDate.time().msecsSinceStartOfDay() - m_nHeure;
        return (static_cast<double>(nJours * JOUR + nHeure) + dDuree) / m_dUnite;
    }
    // Where it begins and ends.
    std::pair<double, double> GetPeriode(const CObjetVivant& clItem) const
    {
        const QDateTime clDebut = clDateReglage(clItem, REGLAGE_DEBUTTACHE);
        return {dGet(clDebut), dGet(clDebut, clItem.dReglage(REGLAGE_DUREETACHE))};
    }

private:
    static constexpr std::int64_t JOUR = 86'400'000;
    const QDate m_clPremier;
    const double m_dUnite;
    int m_nHeure = 0; // a time line begins in the midst of a day
};

// The first day that a period touches, and the one after the last.
std::pair<double, double> GetJours(std::pair<double, double> dPeriode)
{
    const double dPremier = std::floor(dPeriode.first);
    return {dPremier, std::max(std::ceil(dPeriode.second), dPremier + 1)};
}

// Whether they last whole days, and so fill those that they touch.
bool bJoursEntiers(const CObjetVivant& cl)
{
    constexpr int MINUTES_JOUR = 1440;
    return cl.nGetType() != TYPE_TIMELINE && cl.nProp(PROP_GRANULARITEDUREE) >= MINUTES_JOUR;
}

// ---- Appointments at the same time share their room

struct stPLACE
{
    std::size_t nItem;
    LONG nDe, nA;                          // along the time
    LONG nTitreAvant = 0, nTitreApres = 0; // what of it lies beside the event, for its title
    std::size_t nPart = 0, nNb = 1;        // across: which part it has, and of how many
};

// Each has the first part that is free again; those that hang together in time have parts of one size. Unless they may
// cover each other: then short ones lie on top.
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

// That a title needs to be read.
LONG nGetHauteurTitre(const CLooksTemps& clLooks)
{
    return TailleTexte(clLooks.stGetTexte(PARTIE_RENDEZVOUS).stPolice, u"Ag").cy + 4;
}

// ---- Resources, hours or days that don't fit: a bar at the far edge, beside them

// Takes the bar's place off the days. The total may depend on what is left of them.
template <class F>
void DisposeDefilement(const stMESURE& st, RECT& rc, F&& nGetTotal)
{
    const bool bCouche = bEnColonnes(st.cl);
    const LONG nVisible = bCouche ? rc.nLargeur() : rc.nHauteur();
    if (!st.bAvecAscenseur(bCouche ? PROP_ATTMODEASCHORIZ : PROP_ATTMODEASCVERT, nGetTotal(rc) > nVisible)) return;
    const RECT rcBarre =
        CCote(bCouche ? CCote::BAS : CCote::DROITE, rc).rc(0, nVisible, 0, nGetLargeurAscenseur(st.clApparence));
    (bCouche ? rc.bottom : rc.right) = bCouche ? rcBarre.top : rcBarre.left;
    const LONG nTotal = nGetTotal(rc);
    (bCouche ? st.st.tailleContenu.cx : st.st.tailleContenu.cy) = nTotal;
    st.AjouteAscenseur(bCouche ? ZONE_ASCENSEURH : ZONE_ASCENSEURV, rcBarre, nTotal, nVisible);
}

LONG nGetDefilement(const stDESSIN& st) // of the resources or hours
{
    return st.nGetDefilement(bEnColonnes(st.cl) ? ZONE_ASCENSEURH : ZONE_ASCENSEURV);
}

// ---- Agendas: days across, hours down

// What stands above the hours, and how high they are together when their height is fixed.
struct stHAUTEURSAGENDA
{
    LONG nPeriode, nEntete, nJournee = 0, nHeures = 0;

    stHAUTEURSAGENDA(const CObjetVivant& cl, const CApparence& clApparence)
        : nPeriode(cl.nReglage(PROP_ATTAVECBOUTONCHANGEPERIODE) ? ENTETE : 0),
          nEntete(std::clamp(clApparence.nLit(PARTIE_JOURSSEMAINE, ATTRIBUT_HAUTEUR), 0, TAILLEMAX))
    {
        if (!nEntete) nEntete = ENTETE;
        if (const int n = cl.nReglage(PROP_ATTHAUTEURZONEJOURNEEENTIERE); cl.nReglage(PROP_ATTJOURNEEENTIERE))
            nJournee = n < 0 ? LIGNE : std::min(n, TAILLEMAX);
        if (cl.nReglage(PROP_ATTHAUTEURHEUREFIXE)) nHeures = stHEURES(cl).nGetNb() * 2 * LIGNE;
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

// Those that last from midnight to midnight have a band of their own, if the agenda has one.
bool bDansBandeJournee(const CObjetVivant& cl, std::pair<double, double> dPeriode)
{
    const auto bMinuit = [](double d) { return d == std::floor(d); };
    return cl.nReglage(PROP_ATTJOURNEEENTIERE) && cl.nReglage(PROP_ATTHAUTEURZONEJOURNEEENTIERE) &&
           dPeriode.first < dPeriode.second && bMinuit(dPeriode.first) && bMinuit(dPeriode.second);
}

// One below the other; the last place tells how many there is no room for.
void DessineRendezVousJour(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc,
                           const std::vector<std::size_t>& tabIci)
{
    const auto& tabItems = st.cl.tabGet(eListeVivante::ITEMS);
    const auto nPlaces = static_cast<std::size_t>(std::max<LONG>(rc.nHauteur() / nGetHauteurTitre(clLooks), 1));
    const std::size_t nNb = std::min(tabIci.size(), nPlaces);
    for (std::size_t i = 0; i < nNb; ++i) {
        const auto& clItem = tabItems[tabIci[i]];
        const std::size_t nReste = i + 1 == nNb ? tabIci.size() - nNb : 0;
        DessineEvenement(st, clLooks, rcPart(rc, false, i, nNb),
                         nReste ? sChaineFormatee(u"+%d", static_cast<int>(nReste) + 1) : clItem->sProp(PROP_LIBELLE),
                         tabIci[i], nReste ? nullptr : clItem.pclGet());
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
    const LONG nHauteur = rc.nHauteur(), nMini = std::min(nGetHauteurTitre(clLooks), nHauteur);
    const auto dDebut = static_cast<double>(clDateMontree(st.cl).daysTo(clPremier));
    if (nHauteur <= 0) return;
    const CPositions clPositions(st.cl);
    std::vector<stPLACE> tabPlaces; // one day below the other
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
    Partage(st.cl, tabPlaces);
    for (const stPLACE& stPlace : tabPlaces) {
        const LONG nJour = stPlace.nDe / nHauteur, nHaut = rc.top - nJour * nHauteur;
        const RECT rcJour = rcColonne(rc, static_cast<int>(nJour), nJours);
        const RECT rcIci{rcJour.left + 3, nHaut + stPlace.nDe + 1, rcJour.right - 6, nHaut + stPlace.nA - 2};
        const auto& clItem = tabItems[stPlace.nItem];
        DessineEvenement(st, clLooks, rcPart(rcIci, true, stPlace.nPart, stPlace.nNb), clItem->sProp(PROP_LIBELLE),
                         stPlace.nItem, clItem.pclGet());
    }
}

// Where nothing is planned yet, the editor shows samples, so that their looks are seen.
bool bAvecExemples(const CObjetVivant& cl) { return !cl.nReglage(REGLAGE_ENCOURS) && !cl.nNb(eListeVivante::ITEMS); }

// Two appointments.
void DessineExemples(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, int nColonnes, int nRangees)
{
    const auto rcPlace = [&](int nColonne, int nDe, int nA) {
        const RECT rcHaut = rcRangee(rcColonne(rc, nColonne, nColonnes), nDe, nRangees),
                   rcBas = rcRangee(rcColonne(rc, nColonne, nColonnes), nA, nRangees);
        return RECT{rcHaut.left + 3, rcHaut.top + 1, rcHaut.right - 6, rcBas.bottom - 2};
    };
    const int nDe = std::min(1, nRangees - 1), nA = std::min(2, nRangees - 1);
    DessineEvenement(st.clToile, clLooks, rcPlace(0, nDe, nA), u"Rendez-vous", clLooks.bMontreChoisi(), 0);
    if (nColonnes > 2) DessineEvenement(st.clToile, clLooks, rcPlace(2, nA, nA), u"Rendez-vous", false, 1);
}

// Around the whole day; its hours stay in sight.
void CadreAujourdhui(const CToile& clToile, const CLooksTemps& clLooks, const RECT& rcJour)
{
    if (clLooks.clGet().bCadreModifie(PARTIE_AUJOURDHUI))
        clToile.Cadre(rcJour, stSansFond(clLooks.stGetCadre(PARTIE_AUJOURDHUI)));
}

// Of an agenda that shows days side by side.
QDate clPremierJour(const CObjetVivant& cl, int nJours)
{
    const QDate clMontree = clDateMontree(cl);
    if (cl.nReglage(PROP_ATTMODEAFFAGENDA) != AGENDA_SEMAINE) return clMontree;
    const QDate clPremier = clDebutSemaineMontree(cl, clMontree, nJours);
    const bool bApercu = !cl.sReglage(REGLAGE_DATEMONTREE).bEstVide(); // it is about that day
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
        constexpr LONG MARGE_MIN = 48;
        const auto nLargeur = [&](int nPartie, const CXYString& s) {
            return TailleTexte(m_clLooks.stGetTexte(nPartie).stPolice, s, 0, false).cx + ECART;
        };
        m_nMarge = std::max({MARGE_MIN, nLargeur(PARTIE_PLAGEHORAIRE, sFormateHeure(st.cl, 20, "HH:MM")),
                             m_bSemaine ? nLargeur(PARTIE_ENTETESEMAINE, sSemaineLaPlusLongue(st.cl)) : 0});
        // All days of a narrow agenda have the same shorter title.
        const QString sVoulu = sMasqueOu(st.cl.sProp(PROP_MASQUETITREDATE), "JJJJ JJ");
        for (const QString& s :
             {sAvecMois(st.cl, sVoulu, "", " mmmm").replace(u'|', u' '), sAvecMois(st.cl, "JJJ JJ", "", " mmm"),
              QString("JJJ JJ"), QString("L JJ"), QString("J")})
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
        if (stTitre.clTexte != stAutres.clTexte) // which isn't made for a gradient of the titles
            stTitre.clTexte = clLisibleSur(stTitre, clGetFondPeint(m_st.clToile.hGet(), rc), ECART_VISIBLE);
        TexteEntete(m_st.clToile, rc, sFormateDate(m_st.cl, clDate, m_sMasque), stTitre);
    }

    // The part is that of days which have none of their own.
    void Fond(const RECT& rc, QDate clDate, int nPartie, int nHeure = -1) const
    {
        const int nJour = nHeure >= 0 && bHeureChoisie(m_st.cl, clDate, nHeure) ? PARTIE_SELECTION : nGetPartie(clDate);
        const bool bRepos = nPartie == PARTIE_HORSBORNES && nJour != PARTIE_SELECTION;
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
                                : i % 2                                           ? PARTIE_LIGNEPAIRE
                                                                                  : PARTIE_LIGNEIMPAIRE;
            for (int j = 0; j < m_nJours; j++) Fond(rcJour(rc, j), m_clPremier.addDays(j), nPartie, nHeure);
        }
    }
    void NomHeure(const RECT& rc, const CXYString& sNom) const
    {
        Cellule(m_st.clToile, rc, m_clLooks, PARTIE_PLAGEHORAIRE);
        const stTEXTESTYLE stTexte = m_clLooks.stGetTexte(PARTIE_PLAGEHORAIRE);
        const LONG nLigne = std::max<LONG>(LIGNE, TailleTexte(stTexte.stPolice, u"Ag").cy);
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

// Those of each day that the month of the shown one may have in view.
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
RECT rcSansNumero(RECT rc, const stTEXTESTYLE& stNumero)
{
    constexpr LONG MINI = 6;
    const SIZE taille = TailleTexte(stNumero.stPolice, u"30", 0, false);
    const LONG nLigne = std::max<LONG>(LIGNE - 2, taille.cy), yMilieu = (rc.top + rc.bottom + taille.cy) / 2;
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
        BandeauPeriode(st, clLooks, rcPrendHaut(rc, ENTETE),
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
        const RECT rcEvenement = rcSansNumero(rcGonfle(rc, -2, -2), stTexte);
        if (const auto it = tabJours.find(clDate); it != tabJours.end())
            DessineRendezVousJour(st, clLooks, rcEvenement, it->second);
        for (std::size_t i = 0; bExemples && nPartie != PARTIE_HORSMOIS && i < std::size(EXEMPLES); i++)
            if (clDate.day() == EXEMPLES[i])
                DessineEvenement(st.clToile, clLooks, rcEvenement, u"Rendez-vous", i == 0 && clLooks.bMontreChoisi(),
                                 i);
    });
}

// ---- Time scales ----------------------------------------------------------------------------------------------------

LONG nGetTaille(const CObjetVivant& cl, int nReglage, int nMin)
{
    return std::clamp(cl.nReglage(nReglage), nMin, TAILLEMAX);
}
// At least the size that was asked for; those that fill the control share its grid.
LONG nGetTailleRessource(const CObjetVivant& cl, const RECT& rcGrille)
{
    if (cl.nGetType() == TYPE_GANTT) return ENTETE;
    const LONG nMini = nGetTaille(cl, PROP_ATTDIMZONERESSOURCEMIN, 4), nNb = cl.nNb(eListeVivante::ITEMS);
    if (!nNb || !cl.nReglage(PROP_ATTAVECANCRAGERESSOURCE)) return nMini;
    return std::max(nMini, (bEnColonnes(cl) ? rcGrille.nLargeur() : rcGrille.nHauteur()) / nNb);
}

// On the scale of a time line. The largest of hours, minutes, seconds and their parts that the mask names takes the
// rest.
CXYString sInstant(const CObjetVivant& cl, LONG n)
{
    constexpr const char16_t* UNITES[] = {u"s", u"ms", u"µs"};
    enum eUNITE
    {
        SECONDES,
        MILLISECONDES,
        MICROSECONDES
    };
    const int nUnite = std::clamp(cl.nReglage(PROP_ATTMODENBJOURSPLANNING), 6, 8) - 6;
    const QString sMasque = sVersQt(cl.sProp(PROP_ATTMASQUETITREHEURE));
    if (nUnite == MICROSECONDES && sMasque.contains(u'9'))
        return sAfficheMasque(cl.sProp(PROP_ATTMASQUETITREHEURE), sChaineFormatee(u"%d", n));
    constexpr std::pair<char16_t, int> PARTS[] = {{u'H', 3'600'000}, {u'M', 60'000}, {u'S', 1000}, {u'C', 1}};
    const auto bNommee = [&](const auto& stPart) { return sMasque.contains(stPart.first); };
    if (nUnite == MICROSECONDES || sMasque.contains("Mask") || std::ranges::none_of(PARTS, bNommee))
        return sChaineFormatee(u"%d %s", n, UNITES[nUnite]);
    QString sTexte;
    std::int64_t nReste = std::int64_t{n} * (nUnite == SECONDES ? 1000 : 1);
    for (qsizetype i = 0, nLettres; i < sMasque.size(); i += nLettres) {
        for (nLettres = 1; i + nLettres < sMasque.size() && sMasque[i + nLettres] == sMasque[i];) nLettres++;
        const auto* pstPart = std::ranges::find(PARTS, sMasque[i], &std::pair<char16_t, int>::first);
        if (pstPart == std::end(PARTS)) {
            sTexte += sMasque.mid(i, nLettres);
            continue;
        }
        const int nPart = pstPart->first == u'C' && nLettres == 2 ? 10 : pstPart->second;
        sTexte += QString("%1").arg(nReste / nPart, static_cast<int>(nLettres), 10, QChar(u'0'));
        nReste %= nPart;
    }
    return sDepuisQt(sTexte);
}

// Of a time line, in its units: what is seen at once, and what its grid holds with all that can be scrolled to.
std::int64_t nGetEtendueVisible(const CObjetVivant& cl)
{
    return std::clamp(cl.nProp(PROP_FINETENDUEVISIBLE), 1, 1'000'000'000);
}
std::int64_t nGetEtendue(const CObjetVivant& cl)
{
    constexpr int ECRANS_MAX = 1000;
    const std::int64_t nVisible = nGetEtendueVisible(cl);
    return bSansAscenseurJours(cl)
               ? nVisible
               : std::clamp<std::int64_t>(cl.nProp(PROP_FINETENDUETOTALE), nVisible, ECRANS_MAX * nVisible);
}

// How many units of a time line lie between two graduations.
LONG nGetPasTimeLine(const CObjetVivant& cl, LONG nLargeur)
{
    const std::int64_t nVisible = nGetEtendue(cl);
    for (std::int64_t nDecade = 1;; nDecade *= 10)
        for (const int n : {1, 2, 5})
            if (nDecade * n >= nVisible || nDecade * n * nLargeur / nVisible >= nGetTailleJour(cl))
                return static_cast<LONG>(nDecade * n);
}

// Of a planning; 0 for as many as there is room for.
int nGetNbJours(const CObjetVivant& cl)
{
    constexpr qint64 NB_MAX = 100'000; // one may have a wrong year
    if (QDate clDernier = clJourExtreme(cl, REGLAGE_DERNIERJOUR); clDernier.isValid()) {
        clDernier = std::max(clDernier, clDateReglage(cl, REGLAGE_JOURDEPART).date());
        return static_cast<int>(std::min(clDateMontree(cl).daysTo(clDernier) + 1, NB_MAX));
    }
    if (cl.nGetType() != TYPE_PLANNING || cl.nReglage(PROP_ATTNBJOURSELONTAILLE)) return 0;
    const int nMode = cl.nReglage(PROP_ATTMODENBJOURSPLANNING);
    return nMode == PLANNING_MOIS ? clDateMontree(cl).daysInMonth()
                                  : std::max(nGetJoursPlanning(nMode, cl.nReglage(PROP_ATTNBJOURSPLANNINGLIBRE)), 0);
}

// They share the grid, with the band above the first one, unless they are too large for it. What a scroll bar takes is
// no reason for another one. Side by side, those of half a year needn't be whole pixels.
double dGetTailleJour(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture = 0)
{
    const bool bColonnes = bEnColonnes(cl);
    const double dVoulue = cl.dReglage(PROP_ATTDIMZONEJOURSMIN);
    const double dMini = cl.nGetType() == TYPE_PLANNING && !bColonnes && dVoulue > 0 && dVoulue < JOUR_MIN
                             ? dVoulue
                             : nGetTailleJour(cl);
    const LONG nJours = nGetNbJours(cl), nPlace = bColonnes ? rcGrille.nHauteur() + nRupture : rcGrille.nLargeur();
    const bool bTout = cl.nReglage(PROP_ATTMODENBJOURSPLANNING) == PLANNING_TOUT; // free ones may follow
    if (!nJours || bTout || nJours * dMini > nPlace + nGetLargeurAscenseur(*CApparence::clDe(cl)))
        return std::max(dMini, 1.);
    return bColonnes ? std::max<LONG>(nPlace / nJours, JOUR_MIN) : std::max(1. * nPlace / nJours, 1.);
}
LONG nGetTailleJour(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture = 0)
{
    return static_cast<LONG>(dGetTailleJour(cl, rcGrille, nRupture));
}
// From the first one.
LONG nPlaceJour(double dJour, LONG i) { return static_cast<LONG>(std::lround(i * dJour)); }

// A day, or what lies between two graduations.
double dGetTailleCase(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture = 0)
{
    if (cl.nGetType() != TYPE_TIMELINE || bEnColonnes(cl)) return dGetTailleJour(cl, rcGrille, nRupture);
    const LONG nLargeur = rcGrille.nLargeur();
    return std::max<double>(
        JOUR_MIN, std::lround(1. * nLargeur * nGetPasTimeLine(cl, nLargeur) / static_cast<double>(nGetEtendue(cl))));
}
LONG nGetTailleCase(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture = 0)
{
    return static_cast<LONG>(dGetTailleCase(cl, rcGrille, nRupture));
}

constexpr const char *MASQUE_HEURES = "H", *MASQUE_SEMAINES = "S", *MASQUE_LETTRES = "L";
bool bNommeJour(const QString& sMasque)
{
    return sMasque.contains(u'J', Qt::CaseInsensitive) || sMasque.contains(u'L');
}

// How many hours lie between two that are named, when each name takes so much of the day.
int nGetPasHeures(LONG nJour, int nHeures, LONG nNom)
{
    for (const int n : {1, 2, 3, 4, 6, 12})
        if (nJour * n / nHeures >= nNom) return n;
    return nHeures;
}

// One for each line of the scale. Weeks stand above the days.
QStringList tabGetMasques(const CObjetVivant& cl)
{
    QStringList tab =
        sAvecMois(cl, sMasqueOu(cl.sProp(PROP_MASQUETITREDATE), "J"), "Mmmm AAAA|", "").split(u'|').mid(0, 4);
    if (cl.nReglage(PROP_ATTAVECNUMEROSEMAINE))
        tab.insert(std::ranges::find_if(tab, bNommeJour) - tab.begin(), MASQUE_SEMAINES);
    if (cl.nReglage(PROP_ATTAVECHEURE)) tab.push_back(MASQUE_HEURES);
    return tab;
}

LONG nGetLargeurEntete(const stMESURE& st)
{
    if (st.cl.nGetType() == TYPE_GANTT) return 0;
    if (!st.cl.nReglage(PROP_ATTLARGEURZONERESAUTO)) return nGetTaille(st.cl, PROP_ATTLARGEURZONERESINITIALE, 0);
    const LOGFONTW stPolice = st.clApparence.stGetTexte(PARTIE_TEXTESAISIE).stPolice;
    LONG cx = 0;
    for (const auto& clItem : st.cl.tabGet(eListeVivante::ITEMS))
        cx = std::max(cx, TailleTexte(stPolice, clItem->sProp(PROP_LIBELLE), 0, false).cx);
    return cx + 12;
}

// The band that whole days have in each resource's row, or else in each day; 0 without one.
LONG nGetBandeJournee(const CObjetVivant& cl, LONG nPlace)
{
    const int n = cl.nReglage(PROP_ATTHAUTEURZONEJOURNEEENTIERE);
    if (cl.nGetType() != TYPE_PLANNING || !cl.nReglage(PROP_ATTJOURNEEENTIERE)) return 0;
    return std::clamp<LONG>(n < 0 ? LIGNE : n, 0, nPlace / 2);
}

// The rows or columns of the resources, and where their events are. Rows grow until each title can be read, as they can
// be scrolled.
constexpr SIZE MARGE_EVENEMENT{1, 2};

struct stRESSOURCE
{
    LONG nDebut, nBande = 0; // of a row; days have theirs in columns
    std::vector<stPLACE> tabPlaces, tabJournees;
};

class CRessources
{
public:
    CRessources(const CObjetVivant& cl, const CLooksTemps& clLooks, const RECT& rcGrille, LONG nRupture)
        : m_cl(cl),
          m_clHeures(cl),
          m_dJour(dGetTailleCase(cl, rcGrille, nRupture)),
          m_nJour(static_cast<LONG>(m_dJour)),
          m_nBande(bEnColonnes(cl) ? nGetBandeJournee(cl, m_nJour - nRupture) : 0),
          m_dHeures(m_dJour - static_cast<double>(nRupture + m_nBande)),
          m_nPas(cl.nGetType() == TYPE_TIMELINE ? nGetPasTimeLine(cl, rcGrille.nLargeur()) : 1)
    {
        const bool bColonnes = bEnColonnes(cl), bEntiers = bJoursEntiers(cl);
        const CPositions clPositions(cl);
        const LONG nMini = EPAISSEUR_MIN + 2 * (bColonnes ? MARGE_EVENEMENT.cy : MARGE_EVENEMENT.cx),
                   nTaille = nGetTailleRessource(cl, rcGrille), nTitre = nGetHauteurTitre(clLooks),
                   nFin = bColonnes ? rcGrille.nHauteur() : rcGrille.nLargeur(),
                   nBande = nGetBandeJournee(cl, bColonnes ? m_nJour - nRupture : nTaille);
        const auto nHauteur = [&](const std::vector<stPLACE>& tab) {
            std::size_t nParts = 0;
            for (const stPLACE& st : tab) nParts = std::max(nParts, st.nNb);
            return static_cast<LONG>(nParts) * nTitre;
        };
        LONG nDebut = 0;
        for (const auto& clRessource : cl.tabGet(eListeVivante::ITEMS)) {
            stRESSOURCE& st = m_tab.emplace_back(nDebut);
            const auto& tabItems = clRessource->tabGet(eListeVivante::ITEMS);
            for (std::size_t i = 0; i < tabItems.size(); ++i) {
                const auto dPeriode = clPositions.GetPeriode(*tabItems[i]);
                const auto [nDe, nA] = GetEtendue(bEntiers ? GetJours(dPeriode) : dPeriode);
                const LONG nApres = std::max(nA, nDe + nMini);
                if (nDe >= nFin || nApres <= 0) continue;
                if (!nBande || !bDansBandeJournee(cl, dPeriode))
                    st.tabPlaces.push_back(
                        stAvecTitre({i, nDe, nApres}, tabItems[i]->sProp(PROP_LIBELLE), clLooks, nFin));
                else if (!bColonnes)
                    st.tabJournees.push_back({i, nDe, nApres});
                else
                    for (LONG n = std::max<LONG>(nDe / m_nJour, 0) * m_nJour; n < std::min(nA, nFin); n += m_nJour)
                        st.tabJournees.push_back({i, n, n + m_nBande});
            }
            Partage(cl, st.tabPlaces);
            Partage(cl, st.tabJournees);
            LONG nVoulue = 0;
            if (!bColonnes) {
                st.nBande = nBande ? std::max(nBande, nHauteur(st.tabJournees)) : 0;
                const LONG nHeures = nHauteur(st.tabPlaces);
                nVoulue = st.nBande + (nHeures > nTitre || nBande ? nHeures + 2 * MARGE_EVENEMENT.cy : 0);
            }
            nDebut += std::max(nTaille, nVoulue);
        }
        m_nTotal = nDebut;
    }

    LONG nGetDebut(std::size_t nRessource) const
    {
        return nRessource < m_tab.size() ? m_tab[nRessource].nDebut : m_nTotal;
    }
    LONG nGetTotal() const { return m_nTotal; }
    const stRESSOURCE& stGet(std::size_t nRessource) const { return m_tab[nRessource]; }

    // Of a period along the days. The hours of a day lie below its bands; one that ends with a day doesn't reach into
    // the band of the next.
    std::pair<LONG, LONG> GetEtendue(std::pair<double, double> dJours) const
    {
        const auto n = [&](double d, bool bFin) {
            d = m_cl.nGetType() == TYPE_PLANNING ? m_clHeures.dPlace(d) : d / m_nPas;
            const double dJour = bFin ? std::ceil(d) - 1 : std::floor(d);
            return static_cast<LONG>(std::clamp(dJour * m_dJour + m_nBande + (d - dJour) * m_dHeures, -1e9, 1e9));
        };
        return {n(dJours.first, false), n(dJours.second, true)};
    }

private:
    // One that is too short for its title, as an hour in a narrow day, has it beside it: after it, or else before it.
    stPLACE stAvecTitre(stPLACE st, const CXYString& sTitre, const CLooksTemps& clLooks, LONG nFin) const
    {
        constexpr LONG MARGES = 10, LIGNES_MAX = 5;
        const bool bColonnes = bEnColonnes(m_cl);
        const LONG nLigne = nGetHauteurTitre(clLooks);
        if (st.nA - st.nDe >= 2 * nLigne || sTitre.bEstVide()) return st;
        const LOGFONTW stPolice = clLooks.stGetTexte(PARTIE_RENDEZVOUS).stPolice;
        const LONG nTitre = bColonnes
                                ? nLigne
                                : std::min(TailleTexte(stPolice, sTitre, 0, false).cx + MARGES, LIGNES_MAX * nLigne),
                   nDebut = bColonnes ? st.nDe / m_nJour * m_nJour + m_nBande : 0;
        if (st.nA - st.nDe >= nTitre) return st;
        if (st.nA + nTitre <= (bColonnes ? nDebut + static_cast<LONG>(m_dHeures) : nFin))
            st.nA += st.nTitreApres = nTitre;
        else if (st.nDe - nTitre >= nDebut)
            st.nDe -= st.nTitreAvant = nTitre;
        return st;
    }

    const CObjetVivant& m_cl;
    const stHEURES m_clHeures;
    const double m_dJour;
    const LONG m_nJour, m_nBande;
    const double m_dHeures;
    const LONG m_nPas;
    LONG m_nTotal;
    std::vector<stRESSOURCE> m_tab;
};

LONG nGetRupture(const stDESSIN& st)
{
    const RECT* prc = st.pGetZone(ZONE_RUPTUREJOUR);
    return prc ? prc->nHauteur() : 0;
}

LONG nGetLongueurJours(const CObjetVivant& cl, const RECT& rc)
{
    return bEnColonnes(cl) ? rc.nHauteur() : rc.nLargeur();
}

// The day with which a planning opens: the one that its records or its buttons chose, or one before it from which on
// further appointments are seen, too.
QDate clPremierVu(const CObjetVivant& cl, int nJoursVus)
{
    const QDate clDepart = clDateReglage(cl, REGLAGE_JOURDEPART).date(),
                clPremier = clDateReglage(cl, REGLAGE_PREMIERJOUR).date(),
                clDernier = clDateReglage(cl, REGLAGE_DERNIERJOUR).date();
    if (!clPremier.isValid() || clDernier < clDepart) return clDepart;
    return std::min(std::max(clPremier, clDernier.addDays(1 - nJoursVus)), clDepart);
}

// Where all days lie of which a part is seen, or all seconds.
RECT rcTousJours(const stMESURE& st, RECT rc, LONG nRupture)
{
    const LONG nVisible = nGetLongueurJours(st.cl, rc);
    if (bSansAscenseurJours(st.cl)) return rc;
    const bool bColonnes = bEnColonnes(st.cl);
    const LONG nTotal =
        st.cl.nGetType() != TYPE_TIMELINE
            ? std::max(nVisible, nPlaceJour(dGetTailleJour(st.cl, rc, nRupture), nGetNbJours(st.cl)) - nRupture)
        : bColonnes ? nVisible
                    : static_cast<LONG>(nVisible * nGetEtendue(st.cl) / nGetEtendueVisible(st.cl));
    LONG nAvant = st.nGetDefilement(bColonnes ? ZONE_ASCENSEURV : ZONE_ASCENSEURH, nTotal, nVisible);
    if (st.cl.nGetType() == TYPE_PLANNING &&
        st.cl.sReglage(bColonnes ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH).bEstVide())
    { // until someone scrolls
        const double dJour = dGetTailleJour(st.cl, rc, nRupture);
        const QDate clVu = clPremierVu(st.cl, static_cast<int>(nVisible / dJour));
        nAvant = std::clamp<LONG>(nPlaceJour(dJour, static_cast<LONG>(clDateMontree(st.cl).daysTo(clVu))), 0,
                                  nTotal - nVisible);
    }
    (bColonnes ? rc.top : rc.left) -= nAvant;
    (bColonnes ? rc.bottom : rc.right) += nTotal - nVisible - nAvant;
    return rc;
}

// The bar that leads there stands at the far edge.
bool bPrendBarreJours(const stMESURE& st, RECT& rc, LONG nRupture)
{
    const bool bColonnes = bEnColonnes(st.cl);
    const bool bDeborde = nGetLongueurJours(st.cl, rcTousJours(st, rc, nRupture)) > nGetLongueurJours(st.cl, rc);
    if ((!bDeborde && st.cl.nGetType() != TYPE_TIMELINE) ||
        !st.bAvecAscenseur(bColonnes ? PROP_ATTMODEASCVERT : PROP_ATTMODEASCHORIZ, bDeborde))
        return false;
    (bColonnes ? rc.right : rc.bottom) -= nGetLargeurAscenseur(st.clApparence);
    return true;
}

void AjouteBarreJours(const stMESURE& st, const RECT& rcBarre, const RECT& rcGrille, LONG nRupture)
{
    const bool bColonnes = bEnColonnes(st.cl);
    LONG& nTotal = bColonnes ? st.st.tailleContenu.cy : st.st.tailleContenu.cx;
    const RECT rcTous = rcTousJours(st, rcGrille, nRupture);
    nTotal = nGetLongueurJours(st.cl, rcTous);
    st.AjouteAscenseur(bColonnes ? ZONE_ASCENSEURV : ZONE_ASCENSEURH, rcBarre, nTotal,
                       nGetLongueurJours(st.cl, rcGrille),
                       bColonnes ? rcGrille.top - rcTous.top : rcGrille.left - rcTous.left);
}

void DisposeRessources(const stMESURE& st, RECT& rcGrille, LONG nRupture)
{
    if (st.cl.nGetType() == TYPE_GANTT) return;
    DisposeDefilement(st, rcGrille, [&](const RECT& rc) {
        return CRessources(st.cl, CLooksTemps(st.cl), rcTousJours(st, rc, nRupture), nRupture).nGetTotal();
    });
}

// That the titles of days need, or that was chosen for them.
LONG nGetHauteurTitresJours(const CLooksTemps& clLooks)
{
    LONG n = std::clamp(clLooks.clGet().nLit(PARTIE_JOURSSEMAINE, ATTRIBUT_HAUTEUR), 0, TAILLEMAX);
    constexpr int AUCUNE = 0, JOURS[] = {AUCUNE, PARTIE_AUJOURDHUI, PARTIE_SAMEDI, PARTIE_DIMANCHE, PARTIE_FERIE};
    const stTEXTESTYLE stJours = clLooks.stGetTexte(PARTIE_JOURSSEMAINE);
    for (const int nPartie : JOURS)
        n = std::max(n, TailleTexte(clLooks.stGetTitreJour(nPartie, stJours).stPolice, u"Ag").cy);
    return n;
}

// Of the scale, with room for its letters.
LONG nGetHauteurLigne(const CObjetVivant& cl)
{
    const CLooksTemps clLooks(cl);
    LONG n = std::max<LONG>(nGetHauteurTitresJours(clLooks), LIGNE);
    for (const int nPartie : {PARTIE_ENTETEMOIS, PARTIE_ENTETESEMAINE, PARTIE_PLAGEHORAIRE})
        n = std::max(n, TailleTexte(clLooks.stGetTexte(nPartie).stPolice, u"Ag").cy);
    return n;
}

// Answers the grid. The scale is as wide.
RECT rcDisposeEnLignes(const stMESURE& st, RECT rc)
{
    const bool bSecondes = st.cl.nGetType() == TYPE_TIMELINE;
    constexpr LONG REGLE = 6; // below the seconds
    const LONG nTexte = TailleTexte(CLooksTemps(st.cl).stGetTexte(PARTIE_PLAGEHORAIRE).stPolice, u"0").cy;
    const LONG nEchelle = bSecondes ? std::max<LONG>(ENTETE, nTexte + REGLE) : nGetHauteurEchelle(st.cl);
    rc.left += nGetLargeurEntete(st);
    const bool bBarre = bPrendBarreJours(st, rc, 0);
    const bool bEnBas = st.clApparence.nLit(PARTIE_OBJET, ATTRIBUT_BARRETEMPSENBAS);
    const CCote clCote(bEnBas ? CCote::BAS : CCote::HAUT, rc);
    RECT rcGrille = clCote.rc(0, clCote.nLongueur(), nEchelle, std::max(nEchelle, clCote.nProfondeur()));
    DisposeRessources(st, rcGrille, 0);
    if (bBarre)
        AjouteBarreJours(st,
                         {rcGrille.left, rc.bottom, rcGrille.right, rc.bottom + nGetLargeurAscenseur(st.clApparence)},
                         rcGrille, 0);
    st.AjouteZone(ZONE_BANDEAU, -1, clCote.rc(0, rcGrille.nLargeur(), 0, nEchelle));
    return rcGrille;
}

// Of the band above a day. One that names the day has room for its letters.
LONG nGetHauteurRupture(const CObjetVivant& cl, LONG nJour)
{
    const LONG n = std::min(nGetTaille(cl, PROP_ATTHAUTEURRUPTUREJOURS, 0), nJour - 4);
    return n < BANDE_NOMMEE ? n : std::max(n, std::min(nGetHauteurTitresJours(CLooksTemps(cl)), nJour / 2));
}

// The band above a day counts in its size.
void DisposeEchelle(const stMESURE& st)
{
    constexpr int LARGEUR_JOURS = 72;
    RECT rc = st.st.rcCorps;
    SIZE tailleJour{};
    LONG nRupture = 0;
    if (bEnColonnes(st.cl)) {
        rc.top += ENTETE;
        const LONG nJour = nGetTailleJour(st.cl, rc);
        nRupture = nGetHauteurRupture(st.cl, nJour);
        if (nRupture) st.AjouteZone(ZONE_RUPTUREJOUR, -1, {rc.left, rc.top, rc.right, rc.top + nRupture});
        rc = {rc.left + LARGEUR_JOURS, rc.top + nRupture, rc.right, rc.bottom};
        const bool bBarre = bPrendBarreJours(st, rc, nRupture);
        DisposeRessources(st, rc, nRupture);
        if (bBarre)
            AjouteBarreJours(st, {rc.right, rc.top, rc.right + nGetLargeurAscenseur(st.clApparence), rc.bottom}, rc,
                             nRupture);
        tailleJour = {nGetTailleRessource(st.cl, rc), nGetTailleJour(st.cl, rc, nRupture) - nRupture};
    } else {
        rc = rcDisposeEnLignes(st, rc);
        tailleJour = {nGetTailleJour(st.cl, rc), nGetTailleRessource(st.cl, rc)};
    }
    const RECT rcCoin{st.st.rcCorps.left, st.st.rcCorps.top, rc.left, st.st.rcCorps.top + ENTETE};
    if (st.cl.nReglage(PROP_ATTAVECBOUTONCHANGEPERIODE) && rcCoin.nLargeur() >= 2 * ENTETE)
        DisposeBoutonsPeriode(st, rcCoin);
    st.AjouteZone(ZONE_VUE, -1, rc);
    const POINT ptVue{rc.left, rc.top};
    rc = rcTousJours(st, rc, nRupture);
    st.AjouteZone(ZONE_GRILLE, -1, rc);
    const auto nEntiers = [](LONG nCache, LONG nJour) { return nJour > 0 ? (nCache + nJour - 1) / nJour * nJour : 0; };
    const LONG x = rc.left + nEntiers(ptVue.x - rc.left, tailleJour.cx),
               y = rc.top + nEntiers(ptVue.y - rc.top, tailleJour.cy + nRupture);
    st.AjouteZone(ZONE_PREMIERJOUR, -1, {x, y, x + tailleJour.cx, y + tailleJour.cy});
    // The bars lie on the days that go on below them.
    std::ranges::stable_partition(st.st.tabZones, [](const auto& stZone) {
        return stZone.nZone != ZONE_ASCENSEURV && stZone.nZone != ZONE_ASCENSEURH;
    });
}

stCADRESTYLE stGetFondEchelle(const CObjetVivant& cl, const CLooksTemps& clLooks, int nJour)
{
    if (nJour == 1 && clLooks.bMontreChoisi() && cl.sReglage(REGLAGE_DATEMONTREE).bEstVide())
        return clLooks.stGetFond({PARTIE_SELECTION});
    if (cl.nGetType() == TYPE_TIMELINE) return clLooks.stGetFond({PARTIE_DEFAUT});
    int nPartie = nGetPartieJour(cl, clDateMontree(cl).addDays(nJour));
    if (nPartie == PARTIE_SAMEDI && cl.nGetType() == TYPE_GANTT) nPartie = PARTIE_DIMANCHE; // one sort of free days
    return clLooks.stGetFond({nPartie, PARTIE_LIGNEIMPAIRE, PARTIE_DEFAUT});
}

// The hours outside of work, where hours are shown; along the day.
void DessineHorsOuvrables(const CToile& clToile, const CObjetVivant& cl, const CLooksTemps& clLooks,
                          const CCote& clJour)
{
    if (cl.nGetType() == TYPE_TIMELINE || !cl.nReglage(PROP_ATTAVECHEURE)) return;
    const stHEURES stHeures(cl);
    const stCADRESTYLE stFond = clLooks.stGetFond({PARTIE_HORSBORNES});
    for (int i = 0, n = stHeures.nGetNb(); i < n; i++)
        if (!stHeures.bOuvrable(stHeures.nDe + i)) {
            const RECT rcHeure =
                clJour.rc(clJour.nLongueur() * i / n, clJour.nLongueur() * (i + 1) / n, 0, clJour.nProfondeur());
            const CDecoupe clDecoupe(clToile.hGet(), rcHeure);
            clToile.Cadre(stFond.stDegrade ? clJour.rc(0, clJour.nLongueur(), 0, clJour.nProfondeur()) : rcHeure,
                          stFond);
        }
}

// Of days that begin there, as there may be years of them.
LONG nPremierVu(LONG nDebut, LONG nVue, double dJour)
{
    return std::max<LONG>(static_cast<LONG>((nVue - nDebut) / dJour), 0);
}

// Between so small days there would be but lines: then they stand between months.
bool bSepareDuSuivant(const CObjetVivant& cl, LONG i, double dJour)
{
    constexpr double SEPARE = 6;
    return dJour >= SEPARE || clDateMontree(cl).addDays(i + 1).day() == 1;
}

void DessineFondJours(const CToile& clToile, const CObjetVivant& cl, const CLooksTemps& clLooks, const RECT& rc)
{
    const double dJour = dGetTailleCase(cl, rc);
    const bool bRangees = cl.nGetType() == TYPE_GANTT; // drawn one after the other: a day's frame goes on in the next
    const CDecoupe clDecoupe(clToile.hGet(), rc);
    RECT rcVu;
    GetClipBox(clToile.hGet(), &rcVu);
    for (LONG i = nPremierVu(rc.left, rcVu.left, dJour), x; (x = rc.left + nPlaceJour(dJour, i)) < rcVu.right; i++) {
        const RECT rcJour{x, rc.top, rc.left + nPlaceJour(dJour, i + 1), rc.bottom};
        clToile.Cadre(rcJour, stGetFondEchelle(cl, clLooks, i));
        DessineHorsOuvrables(clToile, cl, clLooks, {CCote::HAUT, rcJour});
        if (bSepareDuSuivant(cl, i, dJour))
            clToile.Remplit(
                rcCommun(rc, {rcJour.right - clLooks.nGetSeparateurJours(), rc.top, rcJour.right, rc.bottom}),
                clLooks.clGetTrait());
        if (cl.nGetType() != TYPE_TIMELINE && clDateMontree(cl).addDays(i) == QDate::currentDate())
            CadreAujourdhui(clToile, clLooks, bRangees ? rcGonfle(rcJour, 0, rcJour.nHauteur()) : rcJour);
    }
}

// Where marks stand too close for their texts, some have none.
void DessineSecondes(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, const RECT& rcVue)
{
    constexpr LONG MARGE = 4;
    const CDecoupe clDecoupe(st.clToile.hGet(), rcGonfle(rcVue, 1, 1));
    const LONG nSeconde = nGetTailleCase(st.cl, rc), nPas = nGetPasTimeLine(st.cl, rc.nLargeur());
    st.clToile.Cadre(rc, clLooks.stGetCadre(PARTIE_PLAGEHORAIRE));
    st.clToile.Contour(rcGonfle(rc, 1, 0), clLooks.clGetTraitChoisi({PARTIE_PLAGEHORAIRE}, clLooks.clGetTrait()));
    const COLORREF clFilet = clLooks.clGetTraitChoisi({PARTIE_PLAGEHORAIRE}, CL_FILET);
    const stTEXTESTYLE stTexte = clLooks.stGetTexte(PARTIE_PLAGEHORAIRE);
    const LONG nTexte =
        TailleTexte(stTexte.stPolice, sInstant(st.cl, static_cast<LONG>(nGetEtendue(st.cl)))).cx + MARGE;
    constexpr LONG SAUTS[] = {1, 2, 5, 10};
    const LONG nSaut = *std::find_if(SAUTS, std::end(SAUTS) - 1, [=](LONG n) { return n * nSeconde >= nTexte; });
    for (LONG i = std::max<LONG>(0, (rcVue.left - rc.left) / nSeconde - nSaut), x;
         (x = rc.left + i * nSeconde) < rcVue.right; i++)
    {
        if (i) {
            st.clToile.Remplit({x - 1, rc.bottom - 7, x, rc.bottom}, clFilet);
            if (i % nSaut == 0)
                TexteCentre(st.clToile, {x - nSaut * nSeconde / 2, rc.top, x + nSaut * nSeconde / 2, rc.bottom - 6},
                            sInstant(st.cl, i * nPas), stTexte);
        }
        st.clToile.Remplit({x + nSeconde / 2 - 1, rc.bottom - 4, x + nSeconde / 2, rc.bottom}, clFilet);
    }
}

// Their headers, and the lines between them.
void DessineRessources(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcGrille)
{
    const RECT& rc = st.st.rcCorps;
    const bool bColonnes = bEnColonnes(st.cl);
    const RECT& rcVue = *st.pGetZone(ZONE_VUE);
    const CCote clCote(bColonnes ? CCote::HAUT : CCote::GAUCHE, bColonnes
                                                                    ? RECT{rcVue.left, rc.top, rc.right, rc.bottom}
                                                                    : RECT{rc.left, rcVue.top, rc.right, rcVue.bottom});
    const CDecoupe clDecoupe(st.clToile.hGet(), clCote.rc(0, clCote.nLongueur(), 0, clCote.nProfondeur()));
    const LONG nEntete = bColonnes ? ENTETE : rcVue.left - rc.left;
    const CRessources clRessources(st.cl, clLooks, rcGrille, nGetRupture(st));
    LONG n = -nGetDefilement(st);
    for (std::size_t i = 0; const auto& clItem : st.cl.tabGet(eListeVivante::ITEMS)) {
        if (n >= clCote.nLongueur()) break;
        const LONG nTaille = clRessources.nGetDebut(i + 1) - clRessources.nGetDebut(i);
        const RECT rcEntete = clCote.rc(n, n + nTaille, 0, nEntete);
        if (const LONG nBande = clRessources.stGet(i++).nBande)
            Cellule(st.clToile, clCote.rc(n, n + nBande, nEntete, clCote.nProfondeur()),
                    clLooks.nGetFond({PARTIE_PLAGEHORAIRE}));
        n += nTaille;
        st.clToile.Remplit(clCote.rc(n - 1, n, 0, clCote.nProfondeur()), clLooks.clGetTrait());
        if (bVide(rcEntete)) continue;
        Cellule(st.clToile, rcEntete, clLooks, PARTIE_RESSOURCES);
        // A row may be higher than the control; its name stays in sight.
        const RECT rcVu = rcCommun(rcEntete, clCote.rc(0, clCote.nLongueur(), 0, nEntete));
        st.clToile.Texte(rcGonfle(rcVu.nHauteur() < LIGNE ? rcEntete : rcVu, -5, 0), clItem->sProp(PROP_LIBELLE),
                         clLooks.stGetTexte(PARTIE_RESSOURCES));
    }
}

// Down the margin beside a day, as many as there is room for, with a line through the grid.
void DessineHeuresEnColonne(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcMarge, LONG xFin)
{
    const stHEURES stHeures(st.cl);
    const int nNb = stHeures.nGetNb();
    stTEXTESTYLE stTexte = clLooks.stGetTexte(PARTIE_PLAGEHORAIRE);
    stTexte.nH = CADRAGE_DROITE;
    const LONG nLigne = TailleTexte(stTexte.stPolice, u"00").cy;
    const int nPas = nGetPasHeures(rcMarge.nHauteur(), nNb, nLigne);
    for (int i = 0; i < nNb; i += nPas) {
        const LONG y = rcMarge.top + rcMarge.nHauteur() * i / nNb;
        const auto nDecalage = nDecalageHeure(clLooks.bHeuresSurTrait(), !i, rcMarge.nHauteur() * nPas / nNb, nLigne);
        const LONG xDebut = nDecalage.value_or(0) ? rcMarge.right - TIRET : rcMarge.left;
        if (i)
            st.clToile.Remplit({xDebut, y, xFin, y + 1},
                               clLooks.clGetTraitChoisi({PARTIE_PLAGEHORAIRE}, clLooks.clGetTrait()));
        if (nDecalage && y + *nDecalage + nLigne <= rcMarge.bottom)
            st.clToile.Texte({rcMarge.left, y + *nDecalage, rcMarge.right - TIRET - 1, y + *nDecalage + nLigne + 1},
                             sFormateHeure(st.cl, stHeures.nDe + i, "HH:MM"), stTexte, CToile::SANSLETTREAPPEL);
    }
}

bool bColoree(COLORREF cl)
{
    constexpr int GRIS = 12;
    return cl <= 0xFFFFFF && clDepuisCOLORREF(cl).hsvSaturation() > GRIS;
}

// In their bands, or else beside the grid.
void NommeJoursEnLignes(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcGrille)
{
    const RECT& rc = st.st.rcCorps;
    const LONG nRupture = nGetRupture(st), yDebut = rcGrille.top - nRupture,
               nJour = nGetTailleJour(st.cl, rcGrille, nRupture);
    const CDecoupe clDecoupe(st.clToile.hGet(), {rc.left, rc.top + ENTETE, rc.right, st.pGetZone(ZONE_VUE)->bottom});
    const bool bBande = nRupture >= BANDE_NOMMEE;
    const stTEXTESTYLE stJours = clLooks.stGetTexte(PARTIE_JOURSSEMAINE);
    const LONG nPremier = nPremierVu(yDebut, rc.top, nJour), nLigne = nHauteurChiffres(clLooks, PARTIE_JOURSSEMAINE);
    QString sMasque = sMasqueOu(st.cl.sProp(PROP_MASQUETITREDATE), "JJJ JJ");
    if (sMasque.contains(u'|')) sMasque = "JJJ JJ"; // that of a scale in several lines
    sMasque = sAvecMois(st.cl, sMasque, "", " mmmm");
    if (st.cl.nGetType() == TYPE_PLANNING && !bBande && nJour < nLigne) { // months stand for days without room
        QDate clDate = clDateMontree(st.cl).addDays(nPremier);
        for (LONG y = yDebut + nPremier * nJour, yFin; y < rc.bottom; y = yFin, clDate = clDate.addMonths(1)) {
            yFin = y + (clDate.daysInMonth() - clDate.day() + 1) * nJour;
            if (yFin - y > nLigne)
                TexteEntete(st.clToile, {rc.left, y, rcGrille.left, yFin}, sFormateDate(st.cl, clDate, "Mmm AAAA"),
                            stJours);
            clDate = clDate.addDays(1 - clDate.day());
        }
        return;
    }
    for (LONG i = nPremier, y; (y = yDebut + i * nJour) < rc.bottom; i++) {
        const CXYString sNom = st.cl.nGetType() == TYPE_TIMELINE
                                   ? sInstant(st.cl, i)
                                   : sFormateDate(st.cl, clDateMontree(st.cl).addDays(i), sMasque);
        const RECT rcNom =
            bBande ? RECT{rc.left, y, rc.right, y + nRupture} : RECT{rc.left, y + nRupture, rcGrille.left, y + nJour};
        const int nPartie =
            st.cl.nGetType() == TYPE_TIMELINE ? 0 : nGetPartieJour(st.cl, clDateMontree(st.cl).addDays(i));
        stCADRESTYLE stBande = clLooks.stGetCadre(PARTIE_JOURSSEMAINE);
        if (!bColoree(stBande.clFond)) stBande = stSansFond(stBande); // a grey one would be lost among the rows
        if (bBande) st.clToile.Cadre(rcNom, stBande);
        st.clToile.Texte(rcGonfle(rcNom, -5, 0), sNom, clLooks.stGetTitreJour(nPartie, stJours));
    }
}

void DessineJoursEnLignes(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcGrille)
{
    const bool bHeures = st.cl.nGetType() == TYPE_PLANNING && st.cl.nReglage(PROP_ATTAVECHEURE);
    const RECT& rc = st.st.rcCorps;
    const LONG nRupture = nGetRupture(st), yDebut = rcGrille.top - nRupture,
               nJour = nGetTailleJour(st.cl, rcGrille, nRupture);
    const CDecoupe clDecoupe(st.clToile.hGet(), {rc.left, rc.top + ENTETE, rc.right, st.pGetZone(ZONE_VUE)->bottom});
    for (LONG i = nPremierVu(yDebut, rc.top, nJour), y; (y = yDebut + i * nJour) < rc.bottom; i++) {
        RECT rcMarge{rc.left, y + nRupture, rcGrille.left, y + nJour};
        RECT rcJour{rcGrille.left, rcMarge.top, rc.right, rcMarge.bottom};
        FondJour(st.clToile, rcJour, stGetFondEchelle(st.cl, clLooks, i), rcJour);
        const int nPartieMarge = bHeures ? PARTIE_PLAGEHORAIRE : PARTIE_JOURSSEMAINE;
        const bool bSepare = bSepareDuSuivant(st.cl, i, nJour);
        bSepare ? Cellule(st.clToile, rcMarge, clLooks, nPartieMarge)
                : st.clToile.Cadre(rcMarge, clLooks.stGetCadre(nPartieMarge));
        if (const LONG nBande = nGetBandeJournee(st.cl, rcJour.nHauteur())) {
            Cellule(st.clToile, rcPrendHaut(rcJour, nBande), clLooks.nGetFond({PARTIE_PLAGEHORAIRE}));
            rcMarge.top = rcJour.top;
        }
        DessineHorsOuvrables(st.clToile, st.cl, clLooks, {CCote::GAUCHE, rcJour});
        if (bHeures) DessineHeuresEnColonne(st, clLooks, rcMarge, rc.right);
        if (st.cl.nGetType() == TYPE_PLANNING && clDateMontree(st.cl).addDays(i) == QDate::currentDate())
            CadreAujourdhui(st.clToile, clLooks, {rcGrille.left, y + nRupture, rc.right, y + nJour});
        st.clToile.Remplit({rc.left, y, rc.right, y + nRupture}, clLooks.clGetBande());
        if (bSepare)
            st.clToile.Remplit({rc.left, y + nJour - clLooks.nGetSeparateurJours(), rc.right, y + nJour},
                               clLooks.clGetTrait());
    }
}

// The selected range, and the events of each resource. False when there are none.
bool bDessineApercu(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcGrille)
{
    constexpr LONG DEHORS = 3; // round corners
    const CRessources clRessources(st.cl, clLooks, rcGrille, nGetRupture(st));
    const LONG nDefilement = nGetDefilement(st);
    const auto rcPlace = [&](std::size_t nRessource, LONG nDe, LONG nA) {
        const LONG nDebut = clRessources.nGetDebut(nRessource) - nDefilement,
                   nFin = clRessources.nGetDebut(nRessource + 1) - nDefilement - 1;
        return rcDecale(bEnColonnes(st.cl) ? RECT{nDebut, nDe, nFin, nA} : RECT{nDe, nDebut, nA, nFin}, rcGrille.left,
                        rcGrille.top);
    };
    const auto& tabRessources = st.cl.tabGet(eListeVivante::ITEMS);
    if (const QDateTime clDebut = clDateReglage(st.cl, REGLAGE_DEBUTCHOISI); clDebut.isValid()) {
        const CPositions clPositions(st.cl);
        const auto [nDe, nA] = clRessources.GetEtendue(
            {clPositions.dGet(clDebut), clPositions.dGet(clDateReglage(st.cl, REGLAGE_FINCHOISI))});
        st.clToile.Remplit(rcPlace(0, nDe, nA), clLooks.nGetFond({PARTIE_SELECTION}));
    }
    const bool bColonnes = bEnColonnes(st.cl);
    const RECT& rcVue = *st.pGetZone(ZONE_VUE);
    const LONG nVueDe = (bColonnes ? rcVue.top - rcGrille.top : rcVue.left - rcGrille.left) - DEHORS,
               nVueA = nVueDe + (bColonnes ? rcVue.nHauteur() : rcVue.nLargeur()) + 2 * DEHORS;
    const auto Dessine = [&](std::size_t i, const stPLACE& stPlace, bool bJournee) {
        // The title of one that goes on outside stands in sight.
        const LONG nDe = std::max(stPlace.nDe + stPlace.nTitreAvant, nVueDe),
                   nA = std::min(stPlace.nA - stPlace.nTitreApres, nVueA);
        if (nDe >= nA) return;
        const auto& clItem = tabRessources[i]->tabGet(eListeVivante::ITEMS)[stPlace.nItem];
        const auto rcIci = [&](LONG nDe, LONG nA) {
            RECT rc = rcPlace(i, nDe, nA);
            const RECT rcBande = rcPrendHaut(rc, clRessources.stGet(i).nBande);
            if (bJournee && !bColonnes) rc = rcBande;
            rc = rcGonfle(rc, -MARGE_EVENEMENT.cx, bJournee ? 0 : -MARGE_EVENEMENT.cy);
            return rcPart(rc, bColonnes, stPlace.nPart, stPlace.nNb);
        };
        const CXYString sTitre = clItem->sProp(PROP_LIBELLE);
        const bool bACote = stPlace.nTitreAvant || stPlace.nTitreApres;
        DessineEvenement(st, clLooks, rcIci(nDe, nA), bACote ? CXYString() : sTitre, i, clItem.pclGet());
        if (!bACote || clLooks.pGetFenetre()) return;
        const RECT rcTitre = stPlace.nTitreAvant ? rcIci(stPlace.nDe, nDe) : rcIci(nA, stPlace.nA);
        stTEXTESTYLE stTexte = clLooks.stGetTexte(PARTIE_RENDEZVOUS);
        stTexte.clTexte = clLisibleSur(stTexte, clGetFondPeint(st.clToile.hGet(), rcTitre));
        TextesEvenement(st.clToile, rcTitre, sTitre, stTexte);
    };
    for (std::size_t i = 0; i < tabRessources.size(); ++i) {
        for (const stPLACE& stPlace : clRessources.stGet(i).tabPlaces) Dessine(i, stPlace, false);
        for (const stPLACE& stPlace : clRessources.stGet(i).tabJournees) Dessine(i, stPlace, true);
    }
    return std::ranges::any_of(tabRessources, [](const auto& cl) { return cl->nNb(eListeVivante::ITEMS) > 0; });
}

// Two events in the first rows, so that their looks are seen.
void DessineEvenements(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcGrille)
{
    constexpr LONG JOUR_VU = 16;
    const CDecoupe clDecoupe(st.clToile.hGet(), *st.pGetZone(ZONE_VUE));
    if (bDessineApercu(st, clLooks, rcGrille) || st.cl.nReglage(REGLAGE_ENCOURS)) return;
    const CXYString sTexte = st.cl.nGetType() == TYPE_TIMELINE ? u"Evénement" : u"Rendez-vous";
    const LONG nRupture = nGetRupture(st), nRangee = nGetTailleRessource(st.cl, rcGrille),
               nPlace = bEnColonnes(st.cl) ? rcGrille.nHauteur() : rcGrille.nLargeur(),
               nJour =
                   std::min(std::max(nGetTailleCase(st.cl, rcGrille, nRupture), JOUR_VU), nPlace / 2); // both in a day
    for (int i = 0; i < std::min(2, st.cl.nNb(eListeVivante::ITEMS)); i++) {
        // In columns each has a day, whose caption stands above it.
        const LONG nDe = nJour * (bEnColonnes(st.cl) ? i * 2 : i + 1) / 2, y = i * nRangee - nGetDefilement(st),
                   nA = nDe + (bEnColonnes(st.cl) ? nJour - nRupture : nJour * 3 / 2);
        const RECT rc =
            bEnColonnes(st.cl) ? RECT{y + 2, nDe, y + nRangee - 4, nA} : RECT{nDe, y + 2, nA, y + nRangee - 4};
        DessineEvenement(st.clToile, clLooks, rcDecale(rc, rcGrille.left, rcGrille.top), sTexte,
                         i == 1 && clLooks.bMontreChoisi(), static_cast<std::size_t>(i));
    }
}

void DessineEchelle(const stDESSIN& st)
{
    const CInterieur clInterieur(st);
    const CLooksTemps clLooks(st.cl);
    const RECT &rc = st.st.rcCorps, &rcGrille = *st.pGetZone(ZONE_GRILLE);
    if (bEnColonnes(st.cl)) {
        DessineJoursEnLignes(st, clLooks, rcGrille);
        DessineRessources(st, clLooks, rcGrille);
        NommeJoursEnLignes(st, clLooks, rcGrille); // over the lines of the resources
        BoutonsPeriode(st, clLooks);
        DessineEvenements(st, clLooks, rcGrille);
        st.Ascenseur(ZONE_ASCENSEURV);
        return st.Ascenseur(ZONE_ASCENSEURH);
    }
    const RECT& rcEchelle = *st.pGetZone(ZONE_BANDEAU);
    for (const auto& [x, xFin] : {std::pair(rc.left, rcEchelle.left), std::pair(rcEchelle.right, rc.right)})
        Cellule(st.clToile, {x, rcEchelle.top, xFin, rcEchelle.bottom}, clLooks, PARTIE_PLAGEHORAIRE);
    BoutonsPeriode(st, clLooks);
    const RECT rcTous{rcGrille.left, rcEchelle.top, rcGrille.right, rcEchelle.bottom};
    if (st.cl.nGetType() == TYPE_TIMELINE)
        DessineSecondes(st, clLooks, rcTous, rcEchelle);
    else
        DessineEchelleJours(st.clToile, st.cl, rcTous, clLooks.stGetTexte(PARTIE_JOURSSEMAINE), rcEchelle);
    if (st.cl.nGetType() == TYPE_GANTT) {
        for (LONG y = rcGrille.top, i = 0; y < rcGrille.bottom; y += ENTETE, i++) {
            DessineRangeeGantt(st.clToile, st.cl, {rc.left, y, rc.right, y + ENTETE - 1}, i,
                               clLooks.stGetTexte(PARTIE_DEFAUT));
            st.clToile.Remplit({rc.left, y + ENTETE - 1, rc.right, y + ENTETE}, clLooks.clGetTrait());
        }
        return;
    }
    const RECT& rcVue = *st.pGetZone(ZONE_VUE);
    {
        const CDecoupe clDecoupe(st.clToile.hGet(), rcVue);
        DessineFondJours(st.clToile, st.cl, clLooks, rcGrille);
    }
    DessineRessources(st, clLooks, rcGrille);
    DessineEvenements(st, clLooks, rcGrille);
    if (st.cl.nProp(PROP_REGLETTEVISIBLE)) {
        constexpr LONG DEPASSE = 3;
        const CDecoupe clDecoupe(st.clToile.hGet(), {rcVue.left, rcVue.top - DEPASSE, rcVue.right, rcVue.bottom});
        const LONG x = rcGrille.left + nGetTailleCase(st.cl, rcGrille) * 5 / 2;
        st.clToile.Remplit({x - 1, rcGrille.top, x, rcGrille.bottom}, CL_REGLETTE);
        Pastille(st.clToile, {x - 4, rcGrille.top - DEPASSE, x + 3, rcGrille.top + 5}, CL_REGLETTE);
    }
    st.Ascenseur(ZONE_ASCENSEURH);
    st.Ascenseur(ZONE_ASCENSEURV);
}

// ---- Tasks ----------------------------------------------------------------------------------------------------------

// Its ends, in pixels from the first day.
std::pair<LONG, LONG> GetBarre(const CObjetVivant& clGantt, const CObjetVivant& clTache)
{
    const auto [dDe, dA] = CPositions(clGantt).GetPeriode(clTache);
    const stHEURES stHeures(clGantt);
    const auto x = [&](double dJours) {
        return static_cast<LONG>(stHeures.dPlace(dJours) * static_cast<double>(nGetTailleJour(clGantt)));
    };
    return {x(dDe), std::max(x(dA), x(dDe) + EPAISSEUR_MIN)};
}

bool bSuit(const CObjetVivant& clTache, const CObjetVivant& clAvant)
{
    return clTache.sReglage(REGLAGE_TACHEPREALABLE) == clAvant.sReglage(REGLAGE_IDTACHE);
}

const stINSCRIPTION s_stTypes{
    {TYPE_CALENDRIER, DisposeCalendrier, DessineCalendrier},
    {TYPE_AGENDA, DisposeAgenda, DessineAgenda},
    {TYPE_PLANNING, DisposeEchelle, DessineEchelle},
    {TYPE_TIMELINE, DisposeEchelle, DessineEchelle},
    {TYPE_GANTT, DisposeEchelle, DessineEchelle},
};
} // namespace

LONG nGetTailleJour(const CObjetVivant& cl)
{
    const double d = cl.dReglage(PROP_ATTDIMZONEJOURSMIN);
    return d >= JOUR_MIN ? static_cast<LONG>(std::min<double>(d, TAILLEMAX)) : JOUR_MIN;
}

LONG nGetHauteurEchelle(const CObjetVivant& cl)
{
    return nGetHauteurLigne(cl) * static_cast<LONG>(tabGetMasques(cl).size());
}

// As many as there is room for.
static void DessineHeures(const CToile& clToile, const CObjetVivant& cl, const CLooksTemps& clLooks, const RECT& rc,
                          const RECT& rcVue, const stTEXTESTYLE& stColonne)
{
    const stTEXTESTYLE stTexte = clLooks.stGetTexteEchelle(PARTIE_PLAGEHORAIRE, stColonne);
    const stHEURES stHeures(cl);
    const double dJour = dGetTailleJour(cl, rc);
    const LONG nNb = stHeures.nGetNb(),
               nNom = TailleTexte(stTexte.stPolice, sFormateHeure(cl, 20, MASQUE_HEURES)).cx + 6;
    const int nPas = nGetPasHeures(static_cast<LONG>(dJour), nNb, nNom);
    const auto PourHeures = [&](const auto& f) {
        for (LONG i = nPremierVu(rc.left, rcVue.left, dJour), xJour;
             (xJour = rc.left + nPlaceJour(dJour, i)) < rcVue.right; i++)
        {
            const LONG nJour = rc.left + nPlaceJour(dJour, i + 1) - xJour;
            for (LONG n = 0; n < nNb; n += nPas)
                f(RECT{xJour + n * nJour / nNb, rc.top, xJour + std::min(n + nPas, nNb) * nJour / nNb, rc.bottom}, n);
        }
    };
    PourHeures([&](const RECT& rcHeure, LONG) { Cellule(clToile, rcHeure, clLooks, PARTIE_PLAGEHORAIRE); });
    PourHeures([&](RECT rcHeure, LONG n) {
        const bool bPremiere = rcHeure.left <= rc.left;
        const auto nDecalage = nDecalageHeure(clLooks.bHeuresSurTrait(), bPremiere, rcHeure.nLargeur(), nNom);
        const stTEXTESTYLE stHeure = clLooks.stLisible(stTexte, clToile, rcHeure);
        if (nDecalage.value_or(0)) {
            clToile.Remplit({rcHeure.left - 1, rcHeure.top, rcHeure.left, rcHeure.bottom - TIRET},
                            clGetFondPeint(clToile.hGet(), rcHeure));
            rcHeure = {rcHeure.left + *nDecalage, rcHeure.top, rcHeure.left + *nDecalage + nNom, rcHeure.bottom};
        }
        if (nDecalage)
            clToile.Texte(rcGonfle(rcHeure, -2, 0), sFormateHeure(cl, stHeures.nDe + n, MASQUE_HEURES), stHeure);
    });
}

// Months stand for days that have no room for their letter, or else their number. All have the longest title that fits.
static void NommeMois(const CObjetVivant& cl, const LOGFONTW& stPolice, double dJour, QStringList& tabMasques)
{
    constexpr int MOIS = 12, JOURS_MOIS = 28;
    const auto nLargeur = [&](QDate clDate, const QString& s) {
        return TailleTexte(stPolice, sFormateDate(cl, clDate, s), 0, false).cx;
    };
    const QDate clJour(2000, 1, 26); // with a wide letter
    const char* pszCourt = tabMasques.contains(MASQUE_LETTRES) ? MASQUE_LETTRES : "J";
    if (std::ranges::none_of(tabMasques, bNommeJour) || nLargeur(clJour, pszCourt) <= dJour) return;
    tabMasques.removeIf(bNommeJour);
    auto it = std::ranges::find_if(tabMasques, [](const QString& s) { return s.contains(u'M', Qt::CaseInsensitive); });
    if (it == tabMasques.end()) it = tabMasques.insert(tabMasques.begin(), "Mmmm AAAA");
    for (const QString& s : {*it, QString("Mmm AA"), QString("Mmm"), QString("M")}) {
        *it = s;
        bool bTient = true;
        for (int i = 0; i < MOIS; i++) bTient &= nLargeur(clJour.addMonths(i), s) <= JOURS_MOIS * dJour;
        if (bTient) return;
    }
}

// A line that names no day has a cell for each week or month.
void DessineEchelleJours(const CToile& clToile, const CObjetVivant& cl, RECT rc, stTEXTESTYLE stTexte,
                         const RECT& rcVue)
{
    constexpr int MARGE = 6;
    const CDecoupe clDecoupe(clToile.hGet(), rcVue);
    QStringList tabMasques = tabGetMasques(cl);
    const int nPlaces = rc.nHauteur() / (LIGNE - 2);
    const CLooksTemps clLooks(cl);
    if (tabMasques.last() == MASQUE_HEURES) {
        tabMasques.removeLast();
        if (const int nToutes = static_cast<int>(tabMasques.size()) + 1; nToutes <= nPlaces) {
            DessineHeures(clToile, cl, clLooks, rcRangee(rc, nToutes - 1, nToutes), rcVue, stTexte);
            rc.bottom = rcRangee(rc, nToutes - 1, nToutes).top;
        }
    }
    const double dJour = dGetTailleJour(cl, rc);
    NommeMois(cl, clLooks.stGetTexteEchelle(PARTIE_JOURSSEMAINE, stTexte).stPolice, dJour, tabMasques);
    const int nTous = static_cast<int>(tabMasques.size()), nLignes = std::clamp(nPlaces, 1, nTous);
    const QDate clPremier = clDateMontree(cl);
    for (int nLigne = 0; nLigne < nLignes; nLigne++) {
        QString sMasque = tabMasques[nTous - nLignes + nLigne];
        const bool bParJour = bNommeJour(sMasque), bParSemaine = sMasque == MASQUE_SEMAINES;
        const int nPartie = bParJour                ? PARTIE_JOURSSEMAINE
                            : nLigne || bParSemaine ? PARTIE_ENTETESEMAINE
                                                    : PARTIE_ENTETEMOIS;
        const stTEXTESTYLE stLigne = clLooks.stGetTexteEchelle(nPartie, stTexte);
        const auto bEtroit = [&](const stTEXTESTYLE& st) { // such days keep their number
            return bParJour && sMasque != MASQUE_LETTRES &&
                   TailleTexte(st.stPolice, sFormateDate(cl, clPremier, sMasque)).cx + MARGE > dJour;
        };
        if (bEtroit(stLigne)) sMasque = "J";
        RECT rcCellule = rcRangee(rc, nLigne, nLignes);
        for (QDate clDate = clPremier; rcCellule.left < rcVue.right; rcCellule.left = rcCellule.right) {
            const int nJours = bParJour      ? 1
                               : bParSemaine ? static_cast<int>(clDate.daysTo(clDebutSemaine(cl, clDate).addDays(7)))
                                             : clDate.daysInMonth() - clDate.day() + 1;
            const auto nDepuis = static_cast<LONG>(clPremier.daysTo(clDate));
            rcCellule.right = rc.left + nPlaceJour(dJour, nDepuis + nJours);
            if (rcCellule.right > rcVue.left) {
                Cellule(clToile, rcCellule, clLooks, nPartie);
                const stTEXTESTYLE stTitre =
                    clLooks.stGetTitreJour(bParJour ? nGetPartieJour(cl, clDate) : 0, stLigne, nPartie);
                TexteEntete(clToile, bParJour ? rcCellule : rcCommun(rcCellule, rcVue),
                            bParSemaine ? sNumeroSemaine(cl, clDate)
                                        : sFormateDate(cl, clDate, bEtroit(stTitre) ? "J" : sMasque),
                            clLooks.stLisible(stTitre, clToile, rcCellule));
            }
            clDate = clDate.addDays(nJours);
        }
    }
}

// Nothing of the bar is drawn there, nor the shadow of one that ends there.
static void ExclutJoursChomes(HDC hdc, const CObjetVivant& cl, const RECT& rc, const RECT& rcBarre)
{
    const LONG nJour = nGetTailleJour(cl);
    for (LONG x = rc.left, i = 0; x < rc.right; x += nJour, i++) {
        const int nPartie = nGetPartieJour(cl, clDateMontree(cl).addDays(i));
        if (nPartie && nPartie != PARTIE_AUJOURDHUI)
            ExcludeClipRect(hdc, x, rc.top, x + nJour + (rcBarre.right <= x + nJour ? OMBRE : 0), rc.bottom);
    }
}

// Around the bar of a task; from there to the link to the next one.
constexpr int MARGE_TACHE = 4, COUDE = 6;

// How much of a task is done; samples have more or less of it.
static void DessineAvancement(const CToile& clToile, const CLooksTemps& clLooks, const RECT& rcBarre, int nRangee,
                              const CObjetVivant* pclTache, bool bChoisie)
{
    const bool bExemple = !pclTache || pclTache->sReglage(REGLAGE_AVANCEMENTTACHE).bEstVide();
    const int nFait = bExemple ? 200 / (3 + nRangee) : pclTache->nReglage(REGLAGE_AVANCEMENTTACHE);
    const RECT rcFait{rcBarre.left + 2, rcBarre.bottom - 4, // where it strikes no title through
                      rcBarre.left + rcBarre.nLargeur() * std::min(nFait, 100) / 100, rcBarre.bottom - 1};
    stCADRESTYLE stFait = clLooks.stGetCadre(PARTIE_AVANCEMENT);
    if (bChoisie) stFait.clFond = clLisibleSur(stFait.clFond, clGetFondPeint(clToile.hGet(), rcFait), ECART_VISIBLE);
    if (nFait > 0) clToile.Cadre(rcFait, stFait);
}

// On its bar, or behind it, where that is too short.
static void DessineTitreTache(const CToile& clToile, const CLooksTemps& clLooks, const RECT& rc, const RECT& rcBarre,
                              const CObjetVivant* pclTache, bool bChoisie, stTEXTESTYLE stTexte)
{
    const CApparence& clLook = clLooks.clGet();
    const int nPartie = bChoisie ? PARTIE_RENDEZVOUSSELECTION : PARTIE_RENDEZVOUS;
    const stPLACESTYLE stCouleur{nPartie, ATTRIBUT_COULEURTEXTE};
    const bool bPropre = clLook.bModifiee(nPartie), bDeFortune = bTexteDeFortune(clLook, stCouleur);
    const CObjetVivant* pclTable = clLooks.pGetTable();
    const bool bDeTable = pclTable &&
                          nResoutCouleur(static_cast<COLORREF>(pclTable->nProp(PROP_COULEUR))) <= 0xFFFFFF &&
                          (bDeFortune || bTexteDuStyle(clLook, stCouleur)); // chosen there against the style
    if (bPropre) {
        const COLORREF clLigne = stTexte.clTexte;
        stTexte = clLooks.stGetTexte(nPartie);
        if (bDeTable) stTexte.clTexte = clLigne;
    } else
        stTexte = clLooks.stAvecDefaut(stTexte);
    stTexte.nH = 0;
    stTexte.nV = 1;
    const CXYString sTitre = pclTache ? pclTache->sProp(PROP_LIBELLE) : u"Tâche";
    const bool bDehors = clLook.nLit(PARTIE_RENDEZVOUS, ATTRIBUT_LIBELLEEXTERNE) ||
                         TailleTexte(stTexte.stPolice, sTitre, 0, false).cx > rcBarre.nLargeur() - 2 * MARGE_TACHE;
    const RECT rcTitre =
        bDehors ? RECT{rcBarre.right + 2 * COUDE, rc.top, rc.right, rc.bottom} : rcGonfle(rcBarre, -MARGE_TACHE, 0);
    // Rows have colours for their own ground, bars for the title on them.
    const bool bFondPropre = pclTache && clGetCouleurItem(*pclTache, COULEUR_AUCUNE) != COULEUR_AUCUNE;
    if (!bDehors && !bPropre && stTexte.clTexte == RGB(255, 255, 255)) stTexte.clTexte = 0; // of dark rows
    if (bDehors || !bPropre || bFondPropre || bDeFortune || bDeTable)
        stTexte.clTexte = clLisibleSur(stTexte, clGetFondPeint(clToile.hGet(), rcTitre),
                                       bDeFortune && !bDeTable ? ECART_LISIBLE : ECART_VISIBLE);
    clToile.Texte(rcTitre, sTitre, stTexte);
}

void DessineRangeeGantt(const CToile& clToile, const CObjetVivant& cl, const RECT& rc, int nRangee,
                        stTEXTESTYLE stTexte)
{
    constexpr int NB_EXEMPLES = 2;
    const CLooksTemps clLooks(cl, clGetFondPeint(clToile.hGet(), rc));
    DessineFondJours(clToile, cl, clLooks, rc);
    if (const QDateTime clDebut = clDateReglage(cl, REGLAGE_DEBUTCHOISI); clDebut.isValid()) {
        const auto x = [&](const QDateTime& cl1) {
            return rc.left + static_cast<LONG>(std::lround(CPositions(cl).dGet(cl1) * nGetTailleJour(cl)));
        };
        clToile.Remplit({x(clDebut), rc.top, x(clDateReglage(cl, REGLAGE_FINCHOISI)), rc.bottom},
                        clLooks.nGetFond({PARTIE_SELECTION}));
    }
    const auto& tabTaches = cl.tabGet(eListeVivante::ITEMS);
    const int nTaches = static_cast<int>(tabTaches.size()), nNb = bAvecExemples(cl) ? NB_EXEMPLES : nTaches;
    if (nRangee >= nNb) return;
    // Without tasks there are samples, one after the other, so that their looks are seen.
    const auto GetBarreRangee = [&](int i) {
        const LONG nJour = nGetTailleJour(cl);
        return nTaches ? GetBarre(cl, *tabTaches[static_cast<std::size_t>(i)])
                       : std::pair(nJour / 2 + 2 * i * nJour, nJour / 2 + 2 * (i + 1) * nJour);
    };
    const auto bApres = [&](int i) {
        return !nTaches || bSuit(*tabTaches[static_cast<std::size_t>(i)], *tabTaches[static_cast<std::size_t>(i) - 1]);
    };
    const CDecoupe clDecoupe(clToile.hGet(), rc);
    const auto [xDebut, xFin] = GetBarreRangee(nRangee);
    const RECT rcBarre{rc.left + xDebut, rc.top + MARGE_TACHE, rc.left + xFin, rc.bottom - MARGE_TACHE};
    const LONG y = (rc.top + rc.bottom) / 2;
    const auto* pclTache = nTaches ? &*tabTaches[static_cast<std::size_t>(nRangee)] : nullptr;
    const CObjetVivant* pclTable = clLooks.pGetTable();
    const bool bChoisie = bItemChoisi(pclTable ? *pclTable : cl, clToile.hGet(), rc,
                                      pclTable ? pGetItemLigne(*pclTable, nRangee) : pclTache, nRangee == 0);
    const CApparence& clLook = clLooks.clGet();
    const COLORREF clLien = clLook.clLit(PARTIE_TRAIT, ATTRIBUT_COULEUR).bEstVide()
                                ? clLisibleSur(CL_GRIS, clGetFondPeint(clToile.hGet(), rc))
                                : clLook.clLitCouleur(PARTIE_TRAIT, ATTRIBUT_COULEUR, CL_GRIS);
    const LONG nLien = std::clamp(clLook.nLit(PARTIE_TRAIT, ATTRIBUT_EPAISSEURTRAIT), 0, 20);
    {
        const CDecoupe clOuvres(clToile.hGet(), rc);
        if (clLook.nLit(PARTIE_RENDEZVOUS, ATTRIBUT_ATTENUE)) ExclutJoursChomes(clToile.hGet(), cl, rc, rcBarre);
        DessineEvenement(clToile, clLooks, rcBarre, {}, bChoisie, static_cast<std::size_t>(nRangee), pclTache);
        if (!clLooks.pGetFenetre()) DessineAvancement(clToile, clLooks, rcBarre, nRangee, pclTache, bChoisie);
    }
    if (nRangee > 0 && bApres(nRangee))
        for (LONG i = 0, x = rcBarre.left + COUDE; i < MARGE_TACHE; i++) // the head of the link
            clToile.Remplit({x - i, rcBarre.top - i - 1, x + i + 1, rcBarre.top - i}, clLien);
    if (nLien && nRangee + 1 < nNb && bApres(nRangee + 1)) {
        const LONG x = rc.left + GetBarreRangee(nRangee + 1).first + COUDE;
        clToile.Remplit({rcBarre.right, y, x, y + nLien}, clLien);
        clToile.Remplit({x, y, x + nLien, rc.bottom}, clLien);
    }
    if (!clLooks.pGetFenetre()) // that has shown its title
        DessineTitreTache(clToile, clLooks, rc, rcBarre, pclTache, bChoisie, stTexte);
}
