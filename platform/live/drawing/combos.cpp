// Combos: a field that unfolds a list or a table.
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/input_areas.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/masks.h"

#include <algorithm>

namespace {
void DisposeCombo(const stMESURE& st) { st.AjouteZone(ZONE_BOUTON, -1, rcBoutonSaisie(st)); }

// The rows of the combo's list; where that is a table, those of the column that the field shows.
const CObjetVivant::TabVivants& tabGetLignesCombo(const CObjetVivant& cl)
{
    const auto& tabContenu = cl.tabGet(eListeVivante::CONTENU);
    if (cl.nGetType() != TYPE_COMBOTABLE || tabContenu.empty()) return cl.tabGet(eListeVivante::ITEMS);
    const auto& tabColonnes = tabContenu[0]->tabGet(eListeVivante::COLONNES);
    if (tabColonnes.empty()) return cl.tabGet(eListeVivante::ITEMS);
    const CXYString sColonne = cl.sReglage(PROP_ATTNOMCOLRETOUR);
    const auto it = std::ranges::find_if(tabColonnes, [&](const auto& cl) { return cl->sGetNom() == sColonne; });
    return (it == tabColonnes.end() ? tabColonnes[0] : *it)->tabGet(eListeVivante::ITEMS);
}

// Null for other types, too.
const CObjetVivant* pGetLigneChoisie(const CObjetVivant& cl)
{
    if (cl.nGetType() != TYPE_COMBO && cl.nGetType() != TYPE_COMBOTABLE) return nullptr;
    const auto& tabItems = tabGetLignesCombo(cl);
    const int nItem = bLibelleAvantExemple(cl) ? -1 : cl.nGetNumeroVolet();
    return nItem >= 0 && nItem < std::ssize(tabItems) ? tabItems[static_cast<std::size_t>(nItem)].pclGet() : nullptr;
}
} // namespace

CXYString sValeurStockee(const CObjetVivant& cl)
{
    if (const CObjetVivant* pclLigne = pGetLigneChoisie(cl)) return pclLigne->sProp(PROP_LIBELLE);
    if (const CXYString s = sDonneeReelle(cl); cl.nGetType() == TYPE_SAISIE && bTexteNonVide(s)) return s;
    const CXYString s = cl.sProp(PROP_VALEUR);
    return bTexteNonVide(s) ? s : cl.sProp(PROP_VALEURINITIALE);
}

static void DessineCombo(const stDESSIN& st)
{
    const auto& tabItems = tabGetLignesCombo(st.cl);
    const CObjetVivant* pclChoisie = pGetLigneChoisie(st.cl);
    const RECT rc = rcZoneSaisie(st);
    DessineEtoiles(st);
    int nPartie = PARTIE_TEXTESAISIE;
    CXYString sTexte;
    const bool bNumero = !st.cl.nReglage(PROP_ATTAVECSAISIE) &&
                         (st.cl.nGetType() == TYPE_COMBO || !bTexteNonVide(st.cl.sProp(PROP_LIENOB)));
    if (pclChoisie)
        sTexte = sAffiche(st.cl, pclChoisie->sProp(PROP_LIBELLE));
    else if (bNumero) { // the value is the number of a row that isn't there
        nPartie = PARTIE_CONSEIL;
        sTexte = st.cl.sProp(bLibelleEnConseil(st.cl) ? PROP_LIBELLE : PROP_TEXTECONSEIL);
    } else
        sTexte = sEchantillon(st.cl, nPartie);
    if (!bTexteNonVide(sTexte) && !tabItems.empty() && !bTexteNonVide(st.cl.sProp(PROP_LIENOB))) {
        sTexte = sAffiche(st.cl, tabItems[0]->sProp(PROP_LIBELLE));
        nPartie = PARTIE_TEXTESAISIE;
    }
    stTEXTESTYLE stTexte;
    // A style that is being edited asks for a row of the list, or the chosen one.
    constexpr int LIGNES[] = {0, PARTIE_ELEMENT, PARTIE_SELECTION};
    if (const int nEtat = bFenetreEnCours(st.cl) ? 0 : st.cl.nGetEtatDessin(); nEtat > 0 && nEtat < std::ssize(LIGNES))
    {
        stTexte = st.clApparence.stGetTexte(LIGNES[nEtat]);
        st.clToile.Remplit(rc, st.clApparence.stGetCadre(LIGNES[nEtat]).clFond);
        if (nPartie == PARTIE_CONSEIL || !bTexteNonVide(sTexte)) sTexte = u"Elément";
    } else if (bTexteNonVide(sTexte)) {
        stTexte = stGetTexteSaisi(st, nPartie, rc, sTexte);
        st.stRegles.Habille(stTexte);
    }
    st.clToile.Texte(rc, sTexte, stTexte, st.nOptionsTexte(CToile::SANSLETTREAPPEL));

    const RECT& rcBouton = *st.pGetZone(ZONE_BOUTON);
    if (bDessineImage(st, rcBouton, st.clApparence.sLit(PARTIE_BOUTON, ATTRIBUT_IMAGECADRE), 0, IMAGE_REDUITE)) return;
    const bool bCadre = st.clApparence.bCadreModifie(PARTIE_BOUTON);
    if (bCadre) {
        const CTransparence clPale(st.clToile.hGet(), rcBouton, st.nOpacitePale());
        st.clToile.Cadre(rcBouton, st.clApparence.stGetCadre(PARTIE_BOUTON));
    }
    if (!bCadre && st.cl.nReglage(PROP_ATTAVECSAISIE)) // the button stands apart from where people type
        st.clToile.Remplit({rcBouton.left, rcBouton.top, rcBouton.left + 1, rcBouton.bottom},
                           clTraitSur(RGB(206, 208, 212), st.clGetFondContenu(rcBouton)));
    st.Fleche(rcBouton, SENS_BAS, st.clApparence.clLitChoisie(PARTIE_BOUTON, ATTRIBUT_COULEURFLECHE));
}

static const stINSCRIPTION s_stTypes{{TYPE_COMBO, DisposeCombo, DessineCombo},
                                     {TYPE_COMBOTABLE, DisposeCombo, DessineCombo}};
