// Calendars, agendas and time scales. They all show the days around today.
#include "platform/live/drawing/time_controls.h"

#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <QDateTime>
#include <QLocale>

namespace {
constexpr COLORREF CL_FILET = RGB(171, 173, 179), CL_GRILLE = RGB(224, 227, 231), CL_ENTETE = RGB(245, 246, 248),
                   CL_REPOS = RGB(243, 245, 248), CL_AUJOURDHUI = RGB(226, 239, 252), CL_ACCENT = RGB(0, 120, 215),
                   CL_TACHE = RGB(140, 190, 236), CL_GRIS = RGB(96, 96, 96), CL_PALE = RGB(160, 164, 170),
                   CL_REGLETTE = RGB(222, 72, 60);
constexpr int LIGNE = 18, ENTETE = 26, TAILLEMAX = 10000;

enum eREGLAGEDATES
{
    PROP_MASQUEDATE = 206,
    PROP_REGLETTE = 234,
    REGLAGE_BOUTONAUJOURDHUI = 10290,
    REGLAGE_PREMIERJOUR = 10291, // 0 Monday, else from 1, Sunday
    REGLAGE_STYLEHORSMOIS = 10293,
    REGLAGE_MASQUEHORSMOIS = 10294,
    REGLAGE_FORMATMOIS = 10295,
    REGLAGE_LIBELLEAUJOURDHUI = 10297,
    REGLAGE_MODEAGENDA = 10356, // 0 a day, 1 several, else a month
    REGLAGE_NBJOURS = 10357,
    REGLAGE_PREMIEREHEURE = 10358,
    REGLAGE_DERNIEREHEURE = 10359,
    REGLAGE_ENCOLONNES = 10373,
    REGLAGE_ENTETEAUTO = 10374,
    REGLAGE_LARGEURENTETE = 10375,
    REGLAGE_TAILLERESSOURCE = 10376,
    REGLAGE_TAILLEJOUR = 10377,
    REGLAGE_HAUTEURRUPTURE = 10380,
    REGLAGE_BOUTONSPERIODE = 10393,
    REGLAGE_NUMEROSEMAINE = 10415,
    REGLAGE_JOURNEEENTIERE = 10464,
    REGLAGE_HAUTEURJOURNEE = 10483, // -1: one line
};

// ---- Dates ----------------------------------------------------------------------------------------------------------

CXYString sDepuisQt(const QString& s) { return reinterpret_cast<const char16_t*>(s.utf16()); }
QString sVersQt(const CXYString& s) { return QString::fromUtf16(s.sGetChaine()); }

QLocale clGetLangue(const CObjetVivant& cl)
{
    constexpr std::pair<int, QLocale::Language> LANGUES[] = {{2, QLocale::English}, {3, QLocale::German},
                                                             {4, QLocale::English}, {5, QLocale::English},
                                                             {8, QLocale::Spanish}, {35, QLocale::Chinese}};
    for (const auto& [nLangue, eLangue] : LANGUES)
        if (nLangue == cl.nReglage(REGLAGE_LANGUEDATES)) return eLangue;
    return QLocale::French;
}

// J, M and A stand for day, month and year: by number up to two letters, by name from three on. L is the day's initial.
CXYString sFormateDate(const CObjetVivant& cl, QDate clDate, const QString& sMasque)
{
    const QLocale clLangue = clGetLangue(cl);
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

QDate clDebutSemaine(const CObjetVivant& cl, QDate clDate)
{
    const int nReglage = std::clamp(cl.nReglage(REGLAGE_PREMIERJOUR), 0, 7), nPremier = nReglage ? nReglage - 1 : 1;
    return clDate.addDays(-(clDate.dayOfWeek() - nPremier + 7) % 7);
}

COLORREF nGetFondJour(QDate clDate)
{
    return clDate == QDate::currentDate() ? CL_AUJOURDHUI : clDate.dayOfWeek() >= 6 ? CL_REPOS : COULEUR_AUCUNE;
}

// ---- Cells ----------------------------------------------------------------------------------------------------------

// One of so many equal parts, across or down.
RECT rcColonne(const RECT& rc, int i, int n)
{
    return {rc.left + nLargeur(rc) * i / n, rc.top, rc.left + nLargeur(rc) * (i + 1) / n, rc.bottom};
}
RECT rcRangee(const RECT& rc, int i, int n)
{
    return {rc.left, rc.top + nHauteur(rc) * i / n, rc.right, rc.top + nHauteur(rc) * (i + 1) / n};
}
// Takes a band off the top.
RECT rcPrendHaut(RECT& rc, LONG nHaut)
{
    const LONG y = std::exchange(rc.top, std::min(rc.top + nHaut, rc.bottom));
    return {rc.left, y, rc.right, rc.top};
}

// With a line at its right and below it.
void Cellule(const CToile& clToile, const RECT& rc, COLORREF clFond)
{
    clToile.Remplit(rc, clFond);
    clToile.Remplit({rc.right - 1, rc.top, rc.right, rc.bottom}, CL_GRILLE);
    clToile.Remplit({rc.left, rc.bottom - 1, rc.right, rc.bottom}, CL_GRILLE);
}

// A text that doesn't fit is left out rather than cut.
void TexteCentre(const CToile& clToile, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE stTexte,
                 COLORREF clTexte = COULEUR_AUCUNE)
{
    stTexte.nH = stTexte.nV = 1;
    if (clTexte != COULEUR_AUCUNE) stTexte.clTexte = clTexte;
    if (TailleTexte(stTexte.stPolice, sTexte, 0, false).cx <= nLargeur(rc))
        clToile.Texte(rc, sTexte, stTexte, CToile::SANSLETTREAPPEL);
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

void BandeauPeriode(const stDESSIN& st, const RECT& rc, const CXYString& sTitre)
{
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_TEXTESAISIE);
    stTexte.stPolice.lfWeight = FW_BOLD;
    Cellule(st.clToile, rc, CL_ENTETE);
    TexteCentre(st.clToile, rcGonfle(rc, -ENTETE + 6, 0), sTitre, stTexte);
    st.Fleche({rc.left, rc.top, rc.left + ENTETE, rc.bottom}, 3, CL_GRIS);
    st.Fleche({rc.right - ENTETE, rc.top, rc.right, rc.bottom}, 2, CL_GRIS);
}

// ---- Months ---------------------------------------------------------------------------------------------------------

// The names of the days, and six weeks below them.
template <class F>
void DessineMois(const stDESSIN& st, RECT rc, const char* pszMasqueJours, F&& fJour)
{
    const QDate clAujourdhui = QDate::currentDate();
    const QDate clPremier = clDebutSemaine(st.cl, clAujourdhui.addDays(1 - clAujourdhui.day()));
    const RECT rcNoms = rcPrendHaut(rc, LIGNE + 4);
    for (int i = 0; i < 7; i++)
        TexteCentre(st.clToile, rcColonne(rcNoms, i, 7), sFormateDate(st.cl, clPremier.addDays(i), pszMasqueJours),
                    st.stGetTexte(PARTIE_TEXTESAISIE), CL_GRIS);
    st.clToile.Remplit({rc.left, rc.top - 1, rc.right, rc.top}, CL_GRILLE);
    for (int i = 0; i < 6 * 7; i++) {
        const QDate clDate = clPremier.addDays(i);
        fJour(rcColonne(rcRangee(rc, i / 7, 6), i % 7, 7), clDate, clDate.month() != clAujourdhui.month());
    }
}

void DessineCalendrier(const stDESSIN& st)
{
    const CInterieur clInterieur(st);
    const stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_TEXTESAISIE);
    const QDate clAujourdhui = QDate::currentDate();
    RECT rc = st.st.rcCorps;
    BandeauPeriode(st, rcPrendHaut(rc, ENTETE),
                   sFormateDate(st.cl, clAujourdhui, sMasqueOu(st.cl.sReglage(REGLAGE_FORMATMOIS), "Mmmm AAAA")));
    if (st.cl.nReglage(REGLAGE_BOUTONAUJOURDHUI)) {
        const LONG yFin = std::exchange(rc.bottom, std::max(rc.top, rc.bottom - ENTETE));
        st.clToile.Remplit({rc.left, rc.bottom, rc.right, rc.bottom + 1}, CL_GRILLE);
        TexteCentre(st.clToile, {rc.left, rc.bottom, rc.right, yFin}, st.cl.sReglage(REGLAGE_LIBELLEAUJOURDHUI),
                    stTexte, CL_ACCENT);
    }
    DessineMois(st, rcGonfle(rc, -2, -1), "L", [&](const RECT& rcJour, QDate clDate, bool bHorsMois) {
        if (bHorsMois && st.cl.nReglage(REGLAGE_MASQUEHORSMOIS)) return;
        COLORREF clTexte = bHorsMois && st.cl.nReglage(REGLAGE_STYLEHORSMOIS) ? CL_PALE : stTexte.clTexte;
        if (clDate == clAujourdhui) {
            Pastille(st.clToile, rcGonfle(rcJour, -1, -1), CL_ACCENT);
            clTexte = RGB(255, 255, 255);
        }
        TexteCentre(st.clToile, rcJour, sChaineFormatee(u"%d", clDate.day()), stTexte, clTexte);
    });
}

// ---- Agendas --------------------------------------------------------------------------------------------------------

int nGetHeure(const CObjetVivant& cl, int nReglage, int nDefaut)
{
    bool bLue;
    const int nHeure = sVersQt(cl.sReglage(nReglage)).left(2).toInt(&bLue);
    return bLue ? std::clamp(nHeure, 0, 24) : nDefaut;
}

void DessineJoursAgenda(const stDESSIN& st, RECT rc, int nJours)
{
    constexpr int MARGE = 48;
    const stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_TEXTESAISIE);
    const QDate clPremier = nJours > 1 ? clDebutSemaine(st.cl, QDate::currentDate()) : QDate::currentDate();
    const QString sMasque = sMasqueOu(st.cl.sProp(PROP_MASQUEDATE), "JJJJ JJ").replace(u'|', u' ');
    const auto Bande = [&](const RECT& rcBande, const CXYString& sMarge, bool bTitres) {
        const RECT rcMarge{rcBande.left, rcBande.top, rcBande.left + MARGE, rcBande.bottom};
        Cellule(st.clToile, rcMarge, CL_ENTETE);
        TexteCentre(st.clToile, bTitres ? rcMarge : rcCommun(rcMarge, {0, 0, rc.right, rcMarge.top + LIGNE}), sMarge,
                    stTexte, CL_GRIS);
        for (int i = 0; i < nJours; i++) {
            const QDate clDate = clPremier.addDays(i);
            const RECT rcJour = rcColonne({rcMarge.right, rcBande.top, rcBande.right, rcBande.bottom}, i, nJours);
            Cellule(st.clToile, rcJour, bTitres ? CL_ENTETE : nJours > 1 ? nGetFondJour(clDate) : COULEUR_AUCUNE);
            if (bTitres) TexteCentre(st.clToile, rcJour, sFormateDate(st.cl, clDate, sMasque), stTexte);
        }
    };
    const bool bSemaine = st.cl.nReglage(REGLAGE_NUMEROSEMAINE);
    Bande(rcPrendHaut(rc, ENTETE), bSemaine ? sChaineFormatee(u"S%d", clPremier.weekNumber()) : CXYString(), true);
    if (const int nHaut = st.cl.nReglage(REGLAGE_HAUTEURJOURNEE); st.cl.nReglage(REGLAGE_JOURNEEENTIERE))
        Bande(rcPrendHaut(rc, nHaut < 0 ? LIGNE : std::min(nHaut, TAILLEMAX)), {}, false);
    const int nDebut = std::min(nGetHeure(st.cl, REGLAGE_PREMIEREHEURE, 8), 23);
    const int nHeures = std::max(1, nGetHeure(st.cl, REGLAGE_DERNIEREHEURE, 19) - nDebut);
    for (int i = 0; i < nHeures; i++) Bande(rcRangee(rc, i, nHeures), sChaineFormatee(u"%02d:00", nDebut + i), false);
}

void DessineAgenda(const stDESSIN& st)
{
    const CInterieur clInterieur(st);
    RECT rc = st.st.rcCorps;
    if (st.cl.nReglage(REGLAGE_BOUTONSPERIODE))
        BandeauPeriode(st, rcPrendHaut(rc, ENTETE), sFormateDate(st.cl, QDate::currentDate(), "Mmmm AAAA"));
    const int nMode = st.cl.nReglage(REGLAGE_MODEAGENDA);
    if (nMode == 0 || nMode == 1)
        return DessineJoursAgenda(st, rc, nMode ? std::clamp(st.cl.nReglage(REGLAGE_NBJOURS), 1, 31) : 1);
    DessineMois(st, rc, "JJJ", [&](const RECT& rcJour, QDate clDate, bool bHorsMois) {
        Cellule(st.clToile, rcJour, nGetFondJour(clDate));
        TexteCentre(st.clToile, rcCommun(rcJour, {rcJour.right - ENTETE, rcJour.top, rcJour.right, rcJour.top + LIGNE}),
                    sChaineFormatee(u"%d", clDate.day()), st.stGetTexte(PARTIE_TEXTESAISIE),
                    bHorsMois ? CL_PALE : COULEUR_AUCUNE);
    });
}

// ---- Time scales: a "day" of a time line is a second ----------------------------------------------------------------

bool bEnColonnes(const CObjetVivant& cl) { return cl.nReglage(REGLAGE_ENCOLONNES) != 0; }
LONG nGetTaille(const CObjetVivant& cl, int nReglage, int nMin)
{
    return std::clamp(cl.nReglage(nReglage), nMin, TAILLEMAX);
}
LONG nGetTailleRessource(const CObjetVivant& cl)
{
    return cl.nGetType() == TYPE_GANTT ? ENTETE : nGetTaille(cl, REGLAGE_TAILLERESSOURCE, 4);
}

// One for each line of the scale.
QStringList tabGetMasques(const CObjetVivant& cl)
{
    return sMasqueOu(cl.sProp(PROP_MASQUEDATE), "J").split(u'|').mid(0, 4);
}

LONG nGetLargeurEntete(const stMESURE& st)
{
    if (st.cl.nGetType() == TYPE_GANTT) return 0;
    if (!st.cl.nReglage(REGLAGE_ENTETEAUTO)) return nGetTaille(st.cl, REGLAGE_LARGEURENTETE, 0);
    const LOGFONTW stPolice = st.clApparence.stGetTexte(PARTIE_TEXTESAISIE).stPolice;
    LONG cx = 0;
    for (const auto& clItem : st.cl.tabGet(eListeVivante::ITEMS))
        cx = std::max(cx, TailleTexte(stPolice, clItem->sProp(PROP_LIBELLE), 0, false).cx);
    return cx + 12;
}

// Answers the grid.
RECT rcDisposeEnLignes(const stMESURE& st, RECT rc)
{
    const bool bSecondes = st.cl.nGetType() == TYPE_TIMELINE;
    const LONG nEchelle = bSecondes ? ENTETE : LIGNE * static_cast<LONG>(tabGetMasques(st.cl).size());
    rc.left += nGetLargeurEntete(st);
    if (bSecondes && st.bAvecAscenseur(REGLAGE_MODEASCH, false)) {
        const LONG y = std::exchange(rc.bottom, rc.bottom - LARGEURASCENSEUR);
        st.AjouteAscenseur(ZONE_ASCENSEURH, {st.st.rcCorps.left, rc.bottom, rc.right, y}, 2, 1);
    }
    const bool bEnBas = st.clApparence.nLit(PARTIE_OBJET, ATTRIBUT_BARRETEMPSENBAS);
    const CCote clCote(bEnBas ? CCote::BAS : CCote::HAUT, rc);
    st.AjouteZone(ZONE_BANDEAU, -1, clCote.rc(0, clCote.nLongueur(), 0, nEchelle));
    return clCote.rc(0, clCote.nLongueur(), nEchelle, std::max(nEchelle, clCote.nProfondeur()));
}

// The band above a day counts in its size.
void DisposeEchelle(const stMESURE& st)
{
    constexpr int LARGEUR_JOURS = 72;
    RECT rc = st.st.rcCorps;
    const LONG nJour = nGetTailleJour(st.cl), nRessource = nGetTailleRessource(st.cl);
    SIZE tailleJour{nJour, nRessource};
    if (bEnColonnes(st.cl)) {
        const LONG nRupture = std::min(nGetTaille(st.cl, REGLAGE_HAUTEURRUPTURE, 0), nJour - 4);
        rc.top += ENTETE;
        if (nRupture) st.AjouteZone(ZONE_RUPTUREJOUR, -1, {rc.left, rc.top, rc.right, rc.top + nRupture});
        rc = {rc.left + LARGEUR_JOURS, rc.top + nRupture, rc.right, rc.bottom};
        tailleJour = {nRessource, nJour - nRupture};
    } else
        rc = rcDisposeEnLignes(st, rc);
    st.AjouteZone(ZONE_GRILLE, -1, rc);
    st.AjouteZone(ZONE_PREMIERJOUR, -1, {rc.left, rc.top, rc.left + tailleJour.cx, rc.top + tailleJour.cy});
}

COLORREF nGetFondEchelle(const CObjetVivant& cl, int nJour)
{
    return cl.nGetType() == TYPE_TIMELINE ? COULEUR_AUCUNE : nGetFondJour(QDate::currentDate().addDays(nJour));
}

void DessineFondJours(const CToile& clToile, const CObjetVivant& cl, const RECT& rc)
{
    const LONG nJour = nGetTailleJour(cl);
    for (LONG x = rc.left, i = 0; x < rc.right; x += nJour, i++) {
        clToile.Remplit(rcCommun(rc, {x, rc.top, x + nJour, rc.bottom}), nGetFondEchelle(cl, i));
        clToile.Remplit(rcCommun(rc, {x + nJour - 1, rc.top, x + nJour, rc.bottom}), CL_GRILLE);
    }
}

void DessineSecondes(const stDESSIN& st, const RECT& rc)
{
    const LONG nSeconde = nGetTailleJour(st.cl);
    st.clToile.Remplit(rc, CL_ENTETE);
    st.clToile.Contour(rcGonfle(rc, 1, 0), CL_GRILLE);
    for (LONG x = rc.left, i = 0; x < rc.right; x += nSeconde, i++) {
        if (i) {
            st.clToile.Remplit({x - 1, rc.bottom - 7, x, rc.bottom}, CL_FILET);
            TexteCentre(st.clToile, {x - nSeconde / 2, rc.top, x + nSeconde / 2, rc.bottom - 6},
                        sChaineFormatee(u"%d s", i), st.stGetTexte(PARTIE_TEXTESAISIE), CL_GRIS);
        }
        st.clToile.Remplit({x + nSeconde / 2 - 1, rc.bottom - 4, x + nSeconde / 2, rc.bottom}, CL_FILET);
    }
}

// Their headers, and the lines between them.
void DessineRessources(const stDESSIN& st, const RECT& rcGrille)
{
    const RECT& rc = st.st.rcCorps;
    const bool bColonnes = bEnColonnes(st.cl);
    const CCote clCote(bColonnes ? CCote::HAUT : CCote::GAUCHE,
                       bColonnes ? RECT{rcGrille.left, rc.top, rc.right, rc.bottom}
                                 : RECT{rc.left, rcGrille.top, rc.right, rcGrille.bottom});
    const CDecoupe clDecoupe(st.clToile.hGet(), clCote.rc(0, clCote.nLongueur(), 0, clCote.nProfondeur()));
    const LONG nEntete = bColonnes ? ENTETE : rcGrille.left - rc.left, nTaille = nGetTailleRessource(st.cl);
    LONG n = 0;
    for (const auto& clItem : st.cl.tabGet(eListeVivante::ITEMS)) {
        if (n >= clCote.nLongueur()) break;
        const RECT rcEntete = clCote.rc(n, n + nTaille, 0, nEntete);
        n += nTaille;
        st.clToile.Remplit(clCote.rc(n - 1, n, 0, clCote.nProfondeur()), CL_GRILLE);
        if (bVide(rcEntete)) continue;
        Cellule(st.clToile, rcEntete, CL_ENTETE);
        st.clToile.Texte(rcGonfle(rcEntete, -5, 0), clItem->sProp(PROP_LIBELLE), st.stGetTexte(PARTIE_TEXTESAISIE));
    }
}

// Days are named in their bands, or else beside the grid.
void DessineJoursEnLignes(const stDESSIN& st, const RECT& rcGrille)
{
    const RECT& rc = st.st.rcCorps;
    const LONG yDebut = rc.top + ENTETE, nJour = nGetTailleJour(st.cl), nRupture = rcGrille.top - yDebut;
    for (LONG y = yDebut, i = 0; y < rc.bottom; y += nJour, i++) {
        const RECT rcMarge{rc.left, y + nRupture, rcGrille.left, y + nJour},
            rcBande{rc.left, y, rc.right, y + nRupture};
        Cellule(st.clToile, {rcGrille.left, y, rc.right, y + nJour}, nGetFondEchelle(st.cl, i));
        Cellule(st.clToile, rcMarge, CL_ENTETE);
        st.clToile.Remplit(rcBande, CL_GRILLE);
        const CXYString sNom = st.cl.nGetType() == TYPE_TIMELINE
                                   ? sChaineFormatee(u"%d s", i)
                                   : sFormateDate(st.cl, QDate::currentDate().addDays(i), "JJJ JJ");
        st.clToile.Texte(rcGonfle(nRupture >= LIGNE - 4 ? rcBande : rcMarge, -5, 0), sNom,
                         st.stGetTexte(PARTIE_TEXTESAISIE));
    }
}

void DessineEchelle(const stDESSIN& st)
{
    const CInterieur clInterieur(st);
    const RECT &rc = st.st.rcCorps, &rcGrille = *st.pGetZone(ZONE_GRILLE);
    if (bEnColonnes(st.cl)) {
        DessineJoursEnLignes(st, rcGrille);
        return DessineRessources(st, rcGrille);
    }
    const RECT& rcEchelle = *st.pGetZone(ZONE_BANDEAU);
    const stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_TEXTESAISIE);
    Cellule(st.clToile, {rc.left, rcEchelle.top, rcEchelle.left, rcEchelle.bottom}, CL_ENTETE);
    if (st.cl.nGetType() == TYPE_TIMELINE)
        DessineSecondes(st, rcEchelle);
    else
        DessineEchelleJours(st.clToile, st.cl, rcEchelle, stTexte);
    if (st.cl.nGetType() == TYPE_GANTT) {
        for (LONG y = rcGrille.top, i = 0; y < rcGrille.bottom; y += ENTETE, i++) {
            DessineRangeeGantt(st.clToile, st.cl, {rc.left, y, rc.right, y + ENTETE - 1}, i, stTexte);
            st.clToile.Remplit({rc.left, y + ENTETE - 1, rc.right, y + ENTETE}, CL_GRILLE);
        }
        return;
    }
    DessineFondJours(st.clToile, st.cl, rcGrille);
    DessineRessources(st, rcGrille);
    if (const LONG x = rcGrille.left + nGetTailleJour(st.cl) * 5 / 2; st.cl.nProp(PROP_REGLETTE)) {
        st.clToile.Remplit({x - 1, rcGrille.top, x, rcGrille.bottom}, CL_REGLETTE);
        Pastille(st.clToile, {x - 4, rcGrille.top - 3, x + 3, rcGrille.top + 5}, CL_REGLETTE);
    }
    st.Ascenseur(ZONE_ASCENSEURH);
}

// ---- Tasks ----------------------------------------------------------------------------------------------------------

// Its ends, in pixels from the beginning of today.
std::pair<LONG, LONG> GetBarre(const CObjetVivant& clGantt, const CObjetVivant& clTache)
{
    constexpr double JOUR = 86'400'000;
    const QString sDebut = sVersQt(clTache.sReglage(REGLAGE_DEBUTTACHE));
    const double dDebut =
        static_cast<double>(QDate::currentDate().daysTo(QDate::fromString(sDebut.left(8), u"yyyyMMdd"))) +
        QTime::fromString(sDebut.mid(8), u"HHmmsszzz").msecsSinceStartOfDay() / JOUR;
    const auto x = [&](double dJours) { return static_cast<LONG>(dJours * nGetTailleJour(clGantt)); };
    return {x(dDebut), x(dDebut + clTache.nReglage(REGLAGE_DUREETACHE) / JOUR)};
}

bool bSuit(const CObjetVivant& clTache, const CObjetVivant& clAvant)
{
    return clTache.sReglage(REGLAGE_TACHEPREALABLE) == clAvant.sReglage(REGLAGE_IDTACHE);
}

const stINSCRIPTION s_stTypes{
    {47, nullptr, DessineCalendrier},
    {76, nullptr, DessineAgenda},
    {80, DisposeEchelle, DessineEchelle},
    {TYPE_TIMELINE, DisposeEchelle, DessineEchelle},
    {TYPE_GANTT, DisposeEchelle, DessineEchelle},
};
} // namespace

LONG nGetTailleJour(const CObjetVivant& cl)
{
    const double d = cl.dReglage(REGLAGE_TAILLEJOUR);
    return d >= 4 ? static_cast<LONG>(std::min<double>(d, TAILLEMAX)) : 4;
}

// A line that names no day has a cell for each month.
void DessineEchelleJours(const CToile& clToile, const CObjetVivant& cl, const RECT& rc, stTEXTESTYLE stTexte)
{
    constexpr int MARGE = 6;
    const CDecoupe clDecoupe(clToile.hGet(), rc);
    const QStringList tabMasques = tabGetMasques(cl);
    const int nTous = static_cast<int>(tabMasques.size()),
              nLignes = std::clamp<int>(nHauteur(rc) / (LIGNE - 2), 1, nTous);
    const LONG nJour = nGetTailleJour(cl);
    const QDate clAujourdhui = QDate::currentDate();
    for (int nLigne = 0; nLigne < nLignes; nLigne++) {
        QString sMasque = tabMasques[nTous - nLignes + nLigne];
        const bool bParJour = sMasque.contains(u'J', Qt::CaseInsensitive) || sMasque.contains(u'L');
        if (bParJour && TailleTexte(stTexte.stPolice, sFormateDate(cl, clAujourdhui, sMasque)).cx + MARGE > nJour)
            sMasque = "J"; // narrow days keep their number
        RECT rcCellule = rcRangee(rc, nLigne, nLignes);
        for (QDate clDate = clAujourdhui; rcCellule.left < rc.right; rcCellule.left = rcCellule.right) {
            const int nJours = bParJour ? 1 : clDate.daysInMonth() - clDate.day() + 1;
            rcCellule.right = rcCellule.left + nJours * nJour;
            Cellule(clToile, rcCellule, CL_ENTETE);
            TexteCentre(clToile, bParJour ? rcCellule : rcCommun(rcCellule, rc), sFormateDate(cl, clDate, sMasque),
                        stTexte, bParJour && clDate == clAujourdhui ? CL_ACCENT : COULEUR_AUCUNE);
            clDate = clDate.addDays(nJours);
        }
    }
}

void DessineRangeeGantt(const CToile& clToile, const CObjetVivant& cl, const RECT& rc, int nRangee,
                        stTEXTESTYLE stTexte)
{
    constexpr int MARGE = 4, COUDE = 6;
    DessineFondJours(clToile, cl, rc);
    const auto& tabTaches = cl.tabGet(eListeVivante::ITEMS);
    const auto nTache = static_cast<std::size_t>(nRangee);
    if (nTache >= tabTaches.size()) return;
    const CDecoupe clDecoupe(clToile.hGet(), rc);
    const CObjetVivant& clTache = *tabTaches[nTache];
    const auto [xDebut, xFin] = GetBarre(cl, clTache);
    const RECT rcBarre{rc.left + xDebut, rc.top + MARGE, rc.left + xFin, rc.bottom - MARGE};
    const LONG y = (rc.top + rc.bottom) / 2;
    Pastille(clToile, rcBarre, CL_TACHE);
    clToile.Remplit({rcBarre.left + 2, y - 1, rcBarre.left + nLargeur(rcBarre) * 2 / (3 + nRangee), y + 2}, CL_ACCENT);
    if (nTache > 0 && bSuit(clTache, *tabTaches[nTache - 1]))
        for (LONG i = 0, x = rcBarre.left + COUDE; i < MARGE; i++) // the head of the link
            clToile.Remplit({x - i, rcBarre.top - i - 1, x + i + 1, rcBarre.top - i}, CL_GRIS);
    if (nTache + 1 < tabTaches.size() && bSuit(*tabTaches[nTache + 1], clTache)) {
        const LONG x = rc.left + GetBarre(cl, *tabTaches[nTache + 1]).first + COUDE;
        clToile.Remplit({rcBarre.right, y, x, y + 1}, CL_GRIS);
        clToile.Remplit({x, y, x + 1, rc.bottom}, CL_GRIS);
    }
    stTexte.nH = 0;
    clToile.Texte({rcBarre.right + 2 * COUDE, rc.top, rc.right, rc.bottom}, clTache.sProp(PROP_LIBELLE), stTexte);
}
