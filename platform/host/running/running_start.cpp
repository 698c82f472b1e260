#include "platform/host/running/running_start.h"

#include "binding/model/row_sources.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/row_contents.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/interface/zone_settings.h"
#include "platform/live/objects/live_object_impl.h"

#include <algorithm>

namespace {
// Not the pane that the editor shows: the one to begin with, or the first, unless it is hidden.
void MontreVoletInitial(IObjetVivant& cl)
{
    const auto bMontrable = [&](int i) {
        const IObjetVivant* pclVolet = cl.pGet(eListeVivante::VOLETS, i);
        return pclVolet && CObjetVivant::pDepuis(pclVolet)->nProp(PROP_VISIBLEINITIAL);
    };
    int n = CObjetVivant::pDepuis(&cl)->nProp(PROP_VALEURINITIALE) - 1;
    for (int i = 0; !bMontrable(n) && i < cl.nNb(eListeVivante::VOLETS); ++i) n = i;
    cl.bEcritPropriete(PROP_VALEUR, CAny(n + 1));
}

// The last header of a dynamic tab control adds panes, and describes them in the editor.
void RetireVoletDynamique(IObjetVivant& cl)
{
    const CObjetVivant& clVivant = *CObjetVivant::pDepuis(&cl);
    const int nDernier = clVivant.nProp(PROP_ONGLETDYNAMIQUE) ? cl.nNb(eListeVivante::VOLETS) - 1 : -1;
    IObjetVivant* pclDernier = cl.pGet(eListeVivante::VOLETS, nDernier);
    if (!pclDernier) return;
    pclDernier->bEcritPropriete(PROP_LIBELLE, CAny(u""));
    pclDernier->bEcritPropriete(PROP_VISIBLEINITIAL, CAny(clVivant.nProp(PROP_AVECBOUTONNOUVEAU)));
}

// The value is the number of the box that is ticked; the first one may have a third state.
void CocheInitiale(IObjetVivant& cl)
{
    constexpr int INDETERMINEE = 3; // -1 for those who write it
    const CObjetVivant& clVivant = *CObjetVivant::pDepuis(&cl);
    const int nValeur = std::min(clVivant.nProp(PROP_VALEURINITIALE), cl.nNb(eListeVivante::OPTIONS));
    const bool bIndeterminee = nValeur < 0 && clVivant.nProp(PROP_TROISETAT);
    for (int i = 0; IObjetVivant* pclOption = cl.pGet(eListeVivante::OPTIONS, i); ++i)
        pclOption->bEcritPropriete(PROP_VALEUR, CAny(!i && bIndeterminee ? INDETERMINEE : int{nValeur == i + 1}));
}

// The controls of a looper stand for those of its first row.
void VideRangees(IObjetVivant& cl)
{
    cl.Vide(eListeVivante::ITEMS);
    if (!cl.sReglage(REGLAGE_RANGEESCONTENU).bEstVide()) return; // in others of the looper around it there are some
    for (int i = 0; IObjetVivant* pclChamp = cl.pGet(eListeVivante::CHAMPS, i); ++i)
        pclChamp->bEcritPropriete(PROP_VISIBLE, CAny(0));
}

// The editor fills empty controls with samples: texts, a ticked box, a chosen row.
void RetireExemple(IObjetVivant& cl)
{
    const CObjetVivant& clVivant = *CObjetVivant::pDepuis(&cl);
    if (cl.nGetType() == TYPE_IMAGE) cl.FixeReglage(PROP_ATTAFFICHEMIRE_ED, 0);
    RetireVoletDynamique(cl);
    const bool bParProgramme =
        !bSourceFichier(cl.nReglage(PROP_ATTSOURCEREMPLISSAGE)) || cl.nReglage(REGLAGE_SANSLIGNE);
    constexpr int LISTES[] = {TYPE_LISTE, TYPE_LISTEIMAGE, TYPE_COMBO, TYPE_ARBRE, TYPE_CARROUSEL};
    if (bParProgramme && std::ranges::count(LISTES, cl.nGetType()) && clVivant.sProp(PROP_CONTENUINITIAL).bEstVide())
        cl.Vide(eListeVivante::ITEMS);
    if (!clVivant.sProp(PROP_LIENOB).bEstVide() && cl.nGetType() != TYPE_SAISIE &&
        !cl.nReglage(REGLAGE_SANSENREGISTREMENT))
        return; // a bound value is real; edits keep a sample beside it
    const bool bSansValeur = clVivant.sProp(PROP_VALEURINITIALE).bEstVide();
    switch (cl.nGetType()) {
    case TYPE_ONGLET:
    case TYPE_BOITEAOUTILS:
    case TYPE_RUBAN:
        MontreVoletInitial(cl);
        break;
    case TYPE_INTERRUPTEUR:
        CocheInitiale(cl);
        break;
    case TYPE_LISTE:
    case TYPE_LISTEIMAGE:
    case TYPE_COMBO:
    case TYPE_ARBRE:
    case TYPE_CARROUSEL:
        if (bSansValeur && (cl.nGetType() != TYPE_COMBO || !cl.nNb(eListeVivante::ITEMS)))
            cl.bEcritPropriete(PROP_VALEUR, CAny());
        break;
    case TYPE_TREEMAP:
    case TYPE_ORGANIGRAMME:
    case TYPE_PLANNING:
    case TYPE_TIMELINE:
        if (bParProgramme) cl.Vide(eListeVivante::ITEMS);
        break;
    case TYPE_ZONEREPETEE:
        if (bParProgramme) VideRangees(cl);
        break;
    case TYPE_GANTT: // a table's has tasks from code alone
        if (clVivant.pGetParentVivant()->nGetType() == TYPE_COLONNE) cl.Vide(eListeVivante::ITEMS);
        break;
    case TYPE_SAISIE:
    case TYPE_CODEBARRE:
        if (bSansValeur) cl.bEcritPropriete(PROP_VALEUR, CAny());
        break;
    case TYPE_NOTATION:
        if (bSansValeur) cl.bEcritPropriete(PROP_VALEUR, CAny(0));
        break;
    case TYPE_JAUGE:
    case TYPE_POTAR:
    case TYPE_POTARROT:
    case TYPE_RANGESLIDER:
        if (bSansValeur) cl.bEcritPropriete(PROP_VALEUR, CAny(clVivant.sProp(PROP_BORNEMIN).sGetChaine()));
        break;
    default:
        break;
    }
}
} // namespace

// Breaks lie around each group of rows, not around one row; tables and plannings have no samples, and what is empty
// says nothing of itself.
void MetEnCours(IObjetVivant& clObjet)
{
    RetireExemple(clObjet);
    constexpr int TOUJOURS_EDITES[] = {TYPE_OPTIONMENU, TYPE_REGROUPEMENT, TYPE_CASE, TYPE_CELLULELAYOUT,
                                       TYPE_LIGNEZONEMULTILIGNE}; // the editor hides none of them
    if (std::ranges::count(TOUJOURS_EDITES, clObjet.nGetType()) &&
        !CObjetVivant::pDepuis(&clObjet)->nProp(PROP_VISIBLEINITIAL))
    {
        clObjet.bEcritPropriete(PROP_VISIBLE, CAny(0));
        if (clObjet.nGetType() == TYPE_LIGNEZONEMULTILIGNE) { // the zone is as high as the rows that are there
            CObjetVivant& clZone = *CObjetVivant::pDepuis(&clObjet)->pGetParentVivant();
            const SIZE taille = clZone.GetTaille();
            clZone.FixeTaille({taille.cx, taille.cy - clObjet.nReglage(REGLAGE_HAUTEURLIGNEZML)});
        }
    }
    constexpr int TYPES[] = {TYPE_TABLE,          TYPE_TABLEHIERARCHIQUE,
                             TYPE_ZONEREPETEE,    TYPE_BARREOUTIL,
                             TYPE_SAISIE,         TYPE_FENETREINTERNE,
                             TYPE_AGENDA,         TYPE_PLANNING,
                             TYPE_GRAPHE,         TYPE_TIMELINE,
                             TYPE_GANTT,          TYPE_TABLEOLAP,
                             TYPE_LISTE,          TYPE_LISTEIMAGE,
                             TYPE_ARBRE,          TYPE_IFRAMEACTIONBAR,
                             TYPE_SUPPORTFENETRE, TYPE_ONGLET,
                             TYPE_BOITEAOUTILS,   TYPE_RUBAN,
                             TYPE_LAYOUT,         TYPE_CELLULELAYOUT,
                             TYPE_JAUGEINFINIE,   TYPE_FENETRE};
    if (clObjet.nNb(eListeVivante::RUPTURES) || std::ranges::count(TYPES, clObjet.nGetType()))
        clObjet.FixeReglage(REGLAGE_ENCOURS, 1);
    for (int nListe = 0; nListe < static_cast<int>(eListeVivante::NB); ++nListe)
        for (int i = 0; IObjetVivant* pcl = clObjet.pGet(static_cast<eListeVivante>(nListe), i); ++i) MetEnCours(*pcl);
}

void MetEnCours(IFenetreVivante& clFenetre)
{
    clFenetre.FixeReglage(PROP_PLAN, 1); // the editor may have left it on another one, or on all
    MetEnCours(static_cast<IObjetVivant&>(clFenetre));
    for (IObjetVivant* pcl : {clFenetre.pGetMenu(), clFenetre.pGetBarreMessage()})
        if (pcl) MetEnCours(*pcl);
    for (int i = 0; i < clFenetre.nGetNbMenusContextuels(); ++i) MetEnCours(*clFenetre.pGetMenuContextuel(i));
}
