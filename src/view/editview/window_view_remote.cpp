// What other tools of the host ask of the view: they select controls, write their properties, have values chosen.
#include "view/editview/window_view.h"

#include "autres/commun_editeur/undo/single_step.h"
#include "base/host/host_services.h"
#include "base/host/kept_paths.h"
#include "base/text/dates_and_colours.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/view_hints.h"
#include "elements/looks/looks_images.h"
#include "elements/looks/style_values.h"
#include "elements/properties/mask_catalogue.h"
#include "elements/properties/property_pane.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "features/arrange/group_features.h"
#include "modifications/common/selected_elements.h"
#include "modifications/common/stack_group.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/properties/window_property_change.h"
#include "platform/host/interface/tools/colour_chooser.h"
#include "platform/host/interface/tools/view_tools.h"
#include "platform/live/interface/only_frame.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_property_identifiers.h"
#include "view/document/window_document.h"
#include "view/editview/remote_request.h"

#include <algorithm>

namespace {
// Those that exist, in the order of the names. The controls of an internal window are named without their support.
CListeElementsBase ChercheElementsParNoms(const stREQUETEDISTANTE& stRequete, CObjetFenetre& clObjet)
{
    const CEBase* pclSupport = clObjet.pGetElementPrincipal();
    CListeElementsBase tabElements;
    for (const CXYString& sDemande : stRequete.tabNoms) {
        // An internal window is looked up from the whole window, so the name gets the support's
        // path in front: with a support named A.B, the request C searches for A.B.C.
        CXYString sNom = sDemande;
        if (pclSupport != clObjet.pGetFenetre())
            sNom.nFormate(u"%s.%s", pclSupport->NomRelatif(clObjet.pGetFenetre()).sGetChaine(), sDemande.sGetChaine());
        if (CEBase* pclElement = clObjet.pChercheElementParNom(sNom, true)) tabElements.push_back(pclElement);
    }
    return tabElements;
}

// A frame of another kind would hide the picture that it gets. Without its picture it is a plain one again.
void AjouteGenreCadre(CListeFoncs& tabFoncs, CEBase& clElement, int nPropriete, bool bImage)
{
    const auto stImage = stGetPlaceImage(clElement.nGetTypeElement(), nPropriete);
    if (!stImage || stImage->nAttribut != ATTRIBUT_IMAGECADRE) return;
    const DWORD dwGenre = dwIdentifiantStyle(stImage->nPartie, ATTRIBUT_TYPECADRE);
    // What a frame without its picture falls back to: a plain one for the inner frame and for an
    // element type with a single frame, none for the others.
    const bool bSimple = stImage->nPartie == PARTIE_CADREINTERNE || bUnSeulCadre(clElement.nGetTypeElement());
    const int nSansImage = bSimple ? TYPECADRE_SIMPLE : TYPECADRE_AUCUN;
    CAny clAvant;
    if (!bLitProprieteStyleChamp(clElement, dwGenre, clAvant)) return;
    const int nAvant = clAvant.nVersEntier();
    // A new picture changes each kind but two: one that already shows a picture, and none, which
    // stays none. Removing it only changes a frame that showed one.
    if (bImage ? nAvant != TYPECADRE_IMAGE && nAvant != TYPECADRE_AUCUN : nAvant == TYPECADRE_IMAGE)
        tabFoncs.push_back(
            std::make_unique<CModifAttStyle>(clElement, dwGenre, CAny(bImage ? int{TYPECADRE_IMAGE} : nSansImage)));
}

// A value that is kept for each language changes in the one that is shown. While that is the main one, those that had
// the same value aren't translated yet: they follow.
void AjouteModifs(CListeFoncs& tabFoncs, CEBase& clElement, int nPropriete, const CAny& clValeur, int nLangue)
{
    const DWORD dwDerriere = nIdentifiantStyleElement(clElement, nPropriete);
    const DWORD dwAspect = dwDerriere ? dwDerriere : static_cast<DWORD>(nPropriete);
    // Where the element lacks the property itself but its style can be read, the style is changed
    // and nothing else. Without a style identifier behind the property, its own number is tried as
    // one.
    if (CAny clAvant; !clElement.bProprieteExiste(nPropriete) && bLitProprieteStyleChamp(clElement, dwAspect, clAvant))
        return tabFoncs.push_back(std::make_unique<CModifAttStyle>(clElement, dwAspect, clValeur));
    AjouteGenreCadre(tabFoncs, clElement, nPropriete, !clValeur.sVersTexte().bEstVide());
    // What an element browses is forgotten while it has another source.
    if (bool bTrouve; nPropriete == PROP_FICHIERPARCOURU && !clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE, &bTrouve) &&
                      bTrouve && !clValeur.bEgal(CAny(u"")))
        tabFoncs.push_back(pCreeModifProp(clElement, PROP_ATTSOURCEREMPLISSAGE, CAny(1), nLangue));
    // One change is enough where the property has no value per layout or the element has no
    // layouts.
    if (clElement.nIndicePropAgencement(nPropriete) < 0 || clElement.nGetNbAgencements() == 0)
        return tabFoncs.push_back(pCreeModifProp(clElement, nPropriete, clValeur, nLangue));
    CAny clMontree;
    clElement.LitPropAgencement(nPropriete, nLangue, clMontree);
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i) {
        const int nAutre = clElement.nGetNumeroAgencement(i);
        CAny clAutre;
        clElement.LitPropAgencement(nPropriete, nAutre, clAutre);
        const bool bSuit = nAutre == nLangue || nLangue == clElement.nGetNumeroAgencement(0);
        // Say the main one and a second hold OK and a third holds Ja. Writing Go while the main
        // one is shown changes the first two; while the second is shown, just that one. A value
        // that already equals the new one adds no step.
        if (bSuit && clAutre.bEgal(clMontree) && !clAutre.bEgal(clValeur))
            tabFoncs.push_back(pCreeModifProp(clElement, nPropriete, clValeur, nAutre));
    }
}
} // namespace

void CVueFenetre::SignaleSelection() { m_pclCalquePoignee->RepublieSelectionHote(); }

void CVueFenetre::SelectionneChampsParNom(const std::vector<CXYString>& tabNoms)
{
    CElementSelectionArrayEx tabElements;
    for (const CXYString& sNom : tabNoms)
        if (CEBase* pclElement = pGetObjetFenetre()->pChercheElementParNom(sNom)) tabElements.Add(pclElement);
    // With no name found the old selection stays, and only the commands and the host are
    // refreshed.
    if (tabElements.IsEmpty())
        m_pclCalquePoignee->RafraichitEtatCommandes();
    else {
        AmeneAuPremierPlan(static_cast<CEBase&>(*tabElements[0]));
        bModifieSelection(tabElements, SELECTION_LISTE);
        RECT rc = tabElements.GetRectEnglobant();
        ConvertitRectClient(rc);
        const POINT ptDefile = GetDeviceScrollPosition();
        // The rectangle is in client coordinates by now and CentreSur counts from the start of the
        // scrollable area: 100 to 300 at a scroll position of 50 has its middle at 250.
        CentreSur({ptDefile.x + (rc.left + rc.right) / 2, ptDefile.y + (rc.top + rc.bottom) / 2});
    }
    SignaleSelection();
}

bool CVueFenetre::bEcritProprieteChamps(const stREQUETEDISTANTE& stRequete)
{
    CListeElementsBase tabElements = ChercheElementsParNoms(stRequete, *pGetObjetFenetre());
    // Without a name that exists, the request goes to the one selected element, or to the current
    // one when there is none. With several selected the list stays empty, and the request is
    // refused below.
    if (tabElements.empty() && nGetNbSelection() <= 1) tabElements = {pGetCible()};
    const int nPropriete = nIdProprieteParNom(stRequete.sPropriete);
    // One element that has the property is enough. The others are written too, and AjouteModifs
    // tries their style first.
    const bool bConnue = nPropriete >= 0 && std::ranges::any_of(tabElements, [&](const CEBase* pcl) {
                             return pcl->bProprieteExiste(nPropriete);
                         });
    return bConnue && bEcritProprieteElements(tabElements, nPropriete, stRequete.clValeur);
}

// Gathers all changes in one list and runs them as one macro, so the elements change together. A
// single element fixed by its template refuses the whole request before anything is written.
bool CVueFenetre::bEcritProprieteElements(const CListeElementsBase& tabElements, int nPropriete, const CAny& clValeur)
{
    CDocFenetre& clDoc = *pGetDocFenetre();
    // What a template decides would be undone by its next update.
    if (std::ranges::any_of(tabElements, [](auto* pcl) { return pcl->bTesteEtat(ETAT_FIXE_PAR_MODELE); })) return false;
    if (nPropriete == PROP_PLAN && std::ranges::count(tabElements, pGetElementRacine()))
        return FixePlan(clValeur.nVersEntier(), true), true; // that of a window is the one that is looked at
    CListeFoncs tabFoncs;
    if (nPropriete == PROP_GROUPE) {
        CGroupeArrayState clEtat;
        clEtat.InitDepuisFenetre(*pGetObjetFenetre());
        // AjouteListe adds the groups named in the value; a larger count shows that some were
        // unknown. Their step goes first in the list, so the groups exist before an element is put
        // into them.
        const std::size_t nConnus = clEtat.m_tabGroupes.size();
        clEtat.AjouteListe(clValeur.sVersTexte(), true);
        if (clEtat.m_tabGroupes.size() > nConnus) tabFoncs.push_back(std::make_unique<CFoncGroupe>(clEtat));
    }
    // Containers first: what is anchored there follows their size, and then gets its own.
    CListeElementsBase tabOrdonnes = tabElements;
    std::ranges::stable_sort(tabOrdonnes, {}, &CEBase::nGetNiveau);
    for (CEBase* pclElement : tabOrdonnes) {
        // The path of a picture may be typed: it is kept as that of one that is chosen.
        const CAny clGardee = bNommeImage(pclElement->nGetTypeElement(), nPropriete)
                                  ? CAny(sCheminGarde(clValeur.sVersTexte(), sGetDossierImages()))
                                  : clValeur;
        AjouteModifs(tabFoncs, *pclElement, nPropriete, clGardee, clDoc.nGetLangueCourante());
        // These further changes follow from the value as it was given, not from the kept path, and
        // come after the element's own change.
        for (const auto& [nId, st] : tabSuitePropriete(*pclElement, nPropriete, clValeur))
            tabFoncs.push_back(pCreeModifProp(*pclElement, nId, st.clValeur, st.nLangue));
    }
    // A null macro stands for nothing to do: it isn't run, counts as success, and the views are
    // updated all the same.
    if (auto pclFonc = pCreePileMacro(std::move(tabFoncs)); pclFonc && eExecute(std::move(pclFonc)) != eEXECUTION::FAIT)
        return false;
    if (nGetNbSelection() > 1) EnregistreSelection(clDoc, m_pclCalquePoignee->GetSelection()); // each step selects one
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_POSITION);
    return true;
}

bool CVueFenetre::bChoisitCouleur(const stREQUETEDISTANTE& stRequete, CAny& clValeur)
{
    if (!pGetDocFenetre()->bEstModifiable()) return false;
    COLORREF cl = stRequete.clValeur.nVersEntierNonSigne();
    if (!bEstCouleurRGB(cl)) cl = 0;
    const auto pclSelecteur = pCreeServiceApplicationHote<ISelecteurCouleurHote>(FABRIQUE_COULEUR);
    // Without a chooser or after a cancel clValeur stays untouched, and false tells the caller not
    // to use it.
    if (!pclSelecteur || !pclSelecteur->bChoisit(hGetFenetrePrincipale(), cl)) return false;
    clValeur.AffecteEntierNonSigne(cl);
    return true;
}

bool CVueFenetre::bChoisitImage(const stREQUETEDISTANTE& stRequete, CAny& clValeur)
{
    if (!pGetDocFenetre()->bEstModifiable()) return false;
    const CListeElementsBase tabElements = ChercheElementsParNoms(stRequete, *pGetObjetFenetre());
    CXYString sChemin = stRequete.clValeur.sVersTexte();
    // The chooser is opened for the first element found, or for the root element when no name
    // exists; the selection plays no part here, unlike in bEcritProprieteChamps. sChemin goes in
    // as the start and comes out as the choice.
    if (!bChoisitFichierImage(tabElements.empty() ? *pGetElementRacine() : *tabElements.front(), sChemin)) return false;
    clValeur = CAny(sChemin);
    return true;
}
