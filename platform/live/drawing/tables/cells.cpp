#include "platform/live/drawing/tables/cells.h"

#include "base/drawing/lightness.h"
#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/rule_looks.h"
#include "platform/live/drawing/tables/columns.h"
#include "platform/live/drawing/time/gantt_charts.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/table_cells.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/gauges.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr int FLECHE = 12; // the button of a combo

// What a column's control shows in one row: no frame and no caption of its own, and texts as the table has them.
struct stCELLULE
{
    const stDESSIN& stTable;
    const CObjetVivant& clColonne;
    const stDESSIN& stContenu;
    const stLOOKSLIGNE& stLigne;
    int nLigne;

    bool bSansEnregistrement() const
    {
        const int nItems = clColonne.nNb(eListeVivante::ITEMS);
        return nItems && nLigne >= nItems;
    }
    // As it is stored; what rules look at.
    CXYString sGetValeur() const
    {
        const CObjetVivant& cl = stContenu.cl;
        if (clColonne.nNb(eListeVivante::ITEMS))
            return clColonne.clGet(eListeVivante::ITEMS, nLigne).sProp(PROP_LIBELLE);
        const CXYString s = cl.sProp(PROP_VALEUR);
        return bTexteNonVide(s) ? s : cl.sProp(PROP_VALEURINITIALE);
    }
    stLOOKSREGLES stGetRegles() const
    {
        return bSansEnregistrement() ? stLOOKSREGLES()
                                     : stGetLooksRegles(stContenu.cl, sGetValeur(), stGetLooksLies(clColonne, nLigne));
    }

    // A chosen row hides that of the column.
    COLORREF clGetFondPropre() const
    {
        return stLigne.bChoisie ? COULEUR_AUCUNE
                                : nResoutCouleur(static_cast<COLORREF>(stContenu.cl.nProp(PROP_COULEURFOND)));
    }

    // Row, column and rules choose texts and grounds.
    void Habille(stTEXTESTYLE& stTexte, const stLOOKSREGLES& stRegles, const RECT& rc, bool bConseil) const
    {
        constexpr stPLACESTYLE TEXTE{PARTIE_TEXTESAISIE, ATTRIBUT_COULEURTEXTE};
        const bool bCouleur = // which may be black
            stTexte.clTexte || !stContenu.clApparence.clLit(TEXTE.nPartie, TEXTE.nAttribut).bEstVide();
        const bool bDeColonne = !stLigne.bChoisie && (bConseil || bCouleur);
        if (!bDeColonne) {
            stTexte.clTexte = stLigne.stTexte.clTexte;
            stTexte.bAutomatique = stLigne.stTexte.bAutomatique;
        }
        stRegles.Habille(stTexte);
        stTexte.clTexte = clLisibleSur(stTexte, clGetFondPeint(stTable.clToile.hGet(), rc));
    }

    void Texte(RECT rc, const stLOOKSREGLES& stRegles) const
    {
        const CObjetVivant& cl = stContenu.cl;
        if (clColonne.nReglage(PROP_ATTBOUTONCOMBO) && rc.nLargeur() > 2 * FLECHE) {
            rc.right -= FLECHE;
            const RECT rcBouton{rc.right, rc.top, rc.right + FLECHE, rc.bottom};
            if (stTable.clApparence.bCadreModifie(PARTIE_BOUTON))
                stTable.clToile.Cadre(rcBouton, stTable.clApparence.stGetCadre(PARTIE_BOUTON));
            stTable.Fleche(rcBouton, SENS_BAS, stTable.clApparence.clLitChoisie(PARTIE_BOUTON, ATTRIBUT_COULEURFLECHE));
        }
        int nPartie;
        CXYString sTexte = sEchantillon(cl, nPartie);
        const CObjetVivant& clListe = clColonne.nNb(eListeVivante::ITEMS) ? clColonne : cl; // real data, or choices
        if (const int nItems = clListe.nNb(eListeVivante::ITEMS)) {
            sTexte = sDansColonne(&cl, clListe.clGet(eListeVivante::ITEMS, nLigne % nItems).sProp(PROP_LIBELLE));
            nPartie = PARTIE_TEXTESAISIE;
        }
        stTEXTESTYLE stTexte = stContenu.stGetTexte(nPartie);
        stTexte.stPolice = stLigne.stTexte.stPolice;
        stTexte.nH = cl.nProp(PROP_CADRAGEH);
        stTexte.nV = clColonne.nProp(PROP_CADRAGEV);
        const bool bLignes = bSurPlusieursLignes(clColonne, cl);
        const bool bAuMilieu = cl.nProp(PROP_ELLIPSE) == DT_PATH_ELLIPSIS;
        const bool bGrise = clColonne.nProp(PROP_ETATINITIAL) == 4 || stRegles.bGrise;
        const bool bChoisi = stRegles.clTexte <= 0xFFFFFF || stContenu.bTexteChoisi();
        Habille(stTexte, stRegles, rc, nPartie == PARTIE_CONSEIL);
        const int nOptions = stTable.nOptionsTexte(
            nOptionsRiches(cl) | CToile::SANSLETTREAPPEL | (bLignes ? CToile::PLUSIEURSLIGNES : 0) |
            (bAuMilieu ? CToile::COUPEMILIEU : 0) | (bGrise ? CToile::GRISE : 0));
        stTable.clToile.Texte(rc, sTexte, stTexte, nOptions & ~(bChoisi ? CToile::AUTREFOND : 0));
    }

    void Case(const RECT& rc) const
    {
        const CObjetVivant& cl = stContenu.cl;
        const bool bOption = cl.nNb(eListeVivante::OPTIONS) > 0;
        int nValeur = nLigne % 2 ? 0 : (bOption ? cl.clGet(eListeVivante::OPTIONS, 0) : cl).nProp(PROP_VALEUR);
        if (clColonne.nNb(eListeVivante::ITEMS)) nValeur = _wtoi(sGetValeur()) != 0; // real data
        const LONG nCase = stTable.clApparence.nDense(TAILLECOCHE);
        const RECT rcCase = rcAligne(rc, {nCase, nCase}, cl.nProp(PROP_CADRAGEH), CADRAGE_CENTRE);
        stTable.Case(rcCase, nValeur, false);
    }

    void Image(const RECT& rc) const
    {
        const CTransparence clPale(stTable.clToile.hGet(), rc, stContenu.nOpacitePale());
        bDessineImage(stContenu, rc, sGetValeur(), PROP_ATTOPTIONIMAGE, IMAGE_PROPORTION);
    }

    // Of a gauge or a rating, from 0 to 1. Samples differ from row to row.
    double dGetPart() const
    {
        if (!clColonne.nNb(eListeVivante::ITEMS)) return (20 + (nLigne * 37 + 45) % 80) / 100.0;
        const double dMin = stContenu.cl.dReglage(PROP_BORNEMIN), dMax = stContenu.cl.dReglage(PROP_BORNEMAX);
        const double d = (wcstod(sGetValeur(), nullptr) - dMin) / (dMax - dMin);
        return std::isfinite(d) ? std::clamp(d, 0.0, 1.0) : 0;
    }

    // Templates give tables no look for gauges, but one for what is done of their tasks.
    stCADRESTYLE stGetBarre(bool bNegative) const
    {
        const CApparence& cl = stTable.clApparence;
        stCADRESTYLE stBarre = cl.stGetCadre(PARTIE_JAUGE);
        const bool bPropre = !cl.clLit(PARTIE_JAUGE, ATTRIBUT_COULEURJAUGE).bEstVide();
        const int nCouleur = bNegative ? ATTRIBUT_COULEURNEGATIVE : ATTRIBUT_COULEURJAUGE;
        stBarre.nType = TYPECADRE_AUCUN;
        stBarre.clFond = stContenu.bGrise()     ? CL_JAUGEGRISE
                         : bNegative || bPropre ? cl.clLitCouleur(PARTIE_JAUGE, nCouleur, COULEUR_AUCUNE)
                                                : cl.stGetCadre(PARTIE_AVANCEMENT).clFond;
        if (bNegative || stContenu.bGrise()) stBarre.stDegrade = {};
        return stBarre;
    }

    // What a bar leaves empty; on light grounds it goes with the bars of a template.
    COLORREF clGetVide(COLORREF clFond) const
    {
        constexpr COLORREF CL_VIDE = RGB(226, 229, 233), CL_VIDE_SOMBRE = RGB(58, 64, 72), BLANC = RGB(255, 255, 255);
        if (nTexteSur(clFond)) return CL_VIDE_SOMBRE;
        const CApparence& cl = stTable.clApparence;
        return cl.bModifiee(PARTIE_AVANCEMENT) ? clVers(BLANC, cl.stGetCadre(PARTIE_AVANCEMENT).clFond, 20) : CL_VIDE;
    }

    void Jauge(const RECT& rcCellule) const
    {
        const HDC hdc = stTable.clToile.hGet();
        const bool bPourcentage = stContenu.cl.nReglage(PROP_ATTJAUGEPOURCENTAGE) ||
                                  stTable.clApparence.nLit(PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE);
        const bool bImage =
            bTexteNonVide(stContenu.cl.sProp(PROP_IMAGE)) || bTexteNonVide(stContenu.cl.sProp(PROP_IMAGEFOND));
        stTEXTESTYLE stTexte = stTable.clApparence.stGetTexte(PARTIE_JAUGE);
        constexpr LONG MINCE = 8, MARGES = 4;
        const LONG nHaut = bImage         ? rcCellule.nHauteur()
                           : bPourcentage ? TailleTexte(stTexte.stPolice, u"0").cy + MARGES
                                          : MINCE;
        const RECT rc = rcCentre(rcCellule, {rcCellule.nLargeur(), std::min(nHaut, rcCellule.nHauteur())});
        const auto [dDebut, dFin] = GetBoutsJauge(stContenu.cl, dGetPart());
        stCADRESTYLE stBarre = stGetBarre(dFin < dDebut);
        stCADRESTYLE stVide;
        stVide.clFond = clGetVide(stLigne.bChoisie ? stLigne.clFondPremiere : clGetFondPeint(hdc, rc));
        const CTextesRangee clRangee(stTable, rc, stLigne.clFondPremiere, stLigne.bChoisie);
        if (bDessineFondJauge(stContenu, rc)) {
            stVide.clFond = clGetFondPeint(hdc, rc);
        } else {
            CTextesRangee::AccordeBarre(stBarre, stVide);
            stTable.clToile.Remplit(rc, stVide.clFond);
        }
        const auto x = [&rc](double d) -> LONG { return rc.left + std::lround(rc.nLargeur() * d); };
        const RECT rcPleine{x(std::min(dDebut, dFin)), rc.top, x(std::max(dDebut, dFin)), rc.bottom};
        if (bDessineImageJauge(stContenu, rc, rcPleine))
            stBarre.clFond = clGetFondPeint(hdc, rcPleine);
        else
            stTable.clToile.Cadre(rcPleine, stBarre);
        if (!bPourcentage) return;
        stTexte.nH = stTexte.nV = CADRAGE_CENTRE;
        // On the bar, text and ground may change places.
        const COLORREF clACote = clLisibleSur(stTexte, stVide.clFond),
                       clDessus = stTable.clApparence.nLit(PARTIE_JAUGE, ATTRIBUT_POURCENTAGEINVERSE)
                                      ? clLisibleSur(stVide.clFond, stBarre.clFond)
                                      : clLisibleSur(stTexte, stBarre.clFond);
        const CXYString sTexte = sChaineFormatee(u"%d %%", static_cast<int>(std::lround(dGetPart() * 100)));
        for (const auto& [xDe, xA, clTexte] : {std::tuple(rcCellule.left, rcPleine.left, clACote),
                                               {rcPleine.left, rcPleine.right, clDessus},
                                               {rcPleine.right, rcCellule.right, clACote}})
        {
            const CDecoupe clDecoupe(hdc, {xDe, rcCellule.top, xA, rcCellule.bottom});
            stTexte.clTexte = clTexte;
            stTable.clToile.Texte(rcCellule, sTexte, stTexte, stTable.nOptionsTexte());
        }
    }

    // Marks as high as a line of text, or as their picture.
    void Notation(const RECT& rc) const
    {
        const int nNotes = std::max(stContenu.cl.nProp(PROP_BORNEMAX), 1);
        const QImage clImage = clImageObjet(stContenu.cl, stContenu.cl.sProp(PROP_IMAGE));
        const LONG nNote = std::min<LONG>(
            rc.nHauteur(), clImage.isNull() ? TailleTexte(stLigne.stTexte.stPolice, u"0").cy : clImage.height());
        const SIZE taille{std::min(rc.nLargeur(), nNote * nNotes), nNote};
        DessineNotes(stContenu, rcAligne(rc, taille, clColonne.nProp(PROP_CADRAGEH), clColonne.nProp(PROP_CADRAGEV)),
                     nNotes * dGetPart());
    }

    void Dessine(const RECT& rcCellule, const RECT& rcMarges) const
    {
        const stLOOKSREGLES stRegles = stGetRegles();
        const CTransparence clPale(stTable.clToile.hGet(), rcCellule, nOpaciteDe(stContenu.cl));
        stTable.clToile.Remplit(rcCellule, stRegles.clFond <= 0xFFFFFF ? stRegles.clFond : clGetFondPropre());
        const RECT rc{rcCellule.left + rcMarges.left + clColonne.nProp(PROP_RETRAITGAUCHE),
                      rcCellule.top + rcMarges.top, rcCellule.right - rcMarges.right,
                      rcCellule.bottom - rcMarges.bottom};
        if (bVide(rc) || stRegles.bCache || bSansEnregistrement()) return;
        switch (stContenu.cl.nGetType()) {
        case TYPE_INTERRUPTEUR:
            return Case(rc);
        case TYPE_IMAGE:
            return Image(rc);
        case TYPE_JAUGE:
            return Jauge(rc);
        case TYPE_SUPERCHAMP: {
            const CRangeeDessinee clRangee(nLigne); // controls inside show their own records
            const CTextesRangee clTextes(stTable, rcCellule, stLigne.clFondPremiere, stLigne.bChoisie);
            return DessineVivant(stContenu.cl, stTable.clToile.hGet(), rcCellule, true);
        }
        case TYPE_NOTATION:
            return Notation(rc);
        case TYPE_GANTT:
            return temps::DessineRangeeGantt(stTable.clToile, stContenu.cl, rcCellule, nLigne, stLigne.stTexte,
                                             rcCellule.left);
        default:
            return Texte(rc, stRegles);
        }
    }
};
} // namespace

stLOOKSLIGNE stDessineChoix(const stDESSIN& stTable, const RECT& rc, COLORREF clFondPremiere)
{
    stTable.clToile.Cadre(rc, stTable.clApparence.stGetCadre(PARTIE_SELECTION));
    return {stTable.stGetTexteSur(rc, PARTIE_SELECTION, false), true, clFondPremiere};
}

void DessineCellule(const stDESSIN& stTable, const CObjetVivant& clColonne, int nLigne, const RECT& rc,
                    const RECT& rcMarges, const stLOOKSLIGNE& stLigne)
{
    const CObjetVivant* pclContenu = pGetContenu(clColonne);
    if (!pclContenu || bVide(rc) || !RectVisible(stTable.clToile.hGet(), &rc)) return;
    const auto clApparence = CApparence::clDe(*pclContenu);
    if (!clApparence) return;
    const stDISPOSITION stVide;
    const stDESSIN stContenu{*pclContenu, *clApparence, rc.GetTaille(), stVide, stTable.clToile, false};
    const IObjetVivant* pclItem = clColonne.pGet(eListeVivante::ITEMS, nLigne);
    const bool bChoisie =
        clColonne.nReglage(REGLAGE_ITEMCHOISISEUL) || (pclItem && pclItem->nReglage(REGLAGE_ITEMCHOISISEUL));
    const stLOOKSLIGNE stCellule = bChoisie ? stDessineChoix(stTable, rc, stLigne.clFondPremiere) : stLigne;
    stCELLULE{stTable, clColonne, stContenu, stCellule, nLigne}.Dessine(rc, rcMarges);
}
