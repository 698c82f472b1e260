// What other tools of the host ask of the view: they select controls, write their properties, have values chosen.
#include "view/editview/window_view.h"

#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/properties/property_pane.h"
#include "elements/properties/property_records.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/arrange/group_features.h"
#include "platform/host/interface/tools/colour_chooser.h"
#include "platform/host/interface/tools/property_pane.h"
#include "platform/host/interface/tools/view_tools.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/editview/given_value.h"

#include <algorithm>

namespace {
// The elements that exist, in the order of the names. An internal window's controls are named without their support.
CListeElementsBase ChercheElementsParNoms(const stREQUETEDISTANTE& stRequete, CObjetFenetre& clObjet)
{
    // An internal window's main element is its support and differs from pGetFenetre, which is what
    // the test in the loop relies on.
    const CEBase* pclSupport = clObjet.pGetElementPrincipal();
    CListeElementsBase tabElements;
    for (const CXYString& sDemande : stRequete.tabNoms) {
        // The request stays as it was asked: only this copy gets the support in front. With a
        // support whose relative name is "A", the name "B" is looked up as "A.B".
        CXYString sNom = sDemande;
        if (pclSupport != clObjet.pGetFenetre())
            sNom.nFormate(u"%s.%s", pclSupport->NomRelatif(clObjet.pGetFenetre()).sGetChaine(), sDemande.sGetChaine());
        // A name that finds nothing is passed over, so the list can be shorter than the request,
        // or empty. Callers have to handle the empty list themselves.
        if (CEBase* pclElement = clObjet.pChercheElementParNom(sNom, true)) tabElements.push_back(pclElement);
    }
    return tabElements;
}
} // namespace

void CVueFenetre::SignaleSelection() { m_pclCalquePoignee->RepublieSelectionHote(); }

void CVueFenetre::SelectionneChampsParNom(const std::vector<CXYString>& tabNoms)
{
    // Names are looked up here as they were given, with no support put in front, unlike in
    // ChercheElementsParNoms.
    CElementSelectionArrayEx tabElements;
    for (const CXYString& sNom : tabNoms)
        if (CEBase* pclElement = pGetObjetFenetre()->pChercheElementParNom(sNom)) tabElements.Add(pclElement);
    if (tabElements.IsEmpty())
        m_pclCalquePoignee->RafraichitEtatCommandes();
    else {
        AmeneAuPremierPlan(static_cast<CEBase&>(*tabElements[0]));
        bModifieSelection(tabElements, SELECTION_LISTE);
        // Taken once the selection is made and turned into client coordinates, because the scroll
        // position is added to it below.
        RECT rc = tabElements.GetRectEnglobant();
        ConvertitRectClient(rc);
        const POINT ptDefile = GetDeviceScrollPosition();
        // The middle in the view plus the scroll offset gives the place on the whole surface: an
        // area from 100 to 300 in a view scrolled by 200 has its middle at 200 + 200 = 400.
        CentreSur({ptDefile.x + (rc.left + rc.right) / 2, ptDefile.y + (rc.top + rc.bottom) / 2});
    }
    // Runs on both paths, so the selection is also published again when no name was found.
    SignaleSelection();
}

bool CVueFenetre::bEcritProprieteChamps(const stREQUETEDISTANTE& stRequete)
{
    CListeElementsBase tabElements = ChercheElementsParNoms(stRequete, *pGetObjetFenetre());
    // Where no named element was found, the current target is written, provided that at most one
    // element is selected. With several selected the list stays empty, the property then counts as
    // unknown and the request fails.
    if (tabElements.empty() && nGetNbSelection() <= 1) tabElements = {pGetCible()};
    const int nPropriete = nIdProprieteParNom(stRequete.sPropriete);
    // One element that has the property is enough to go on. A negative number means that the name
    // isn't that of a property.
    const bool bConnue = nPropriete >= 0 && std::ranges::any_of(tabElements, [&](const CEBase* pcl) {
                             return pcl->bProprieteExiste(nPropriete);
                         });
    return bConnue && bEcritProprieteElements(tabElements, nPropriete, stRequete.clValeur);
}

bool CVueFenetre::bEcritProprieteElements(const CListeElementsBase& tabElements, int nPropriete, const CAny& clValeur)
{
    // Refuses the whole list as soon as one element is fixed by a template, before anything has
    // been changed.
    CDocFenetre& clDoc = *pGetDocFenetre();
    // What a template decides would be undone by its next update.
    if (std::ranges::any_of(tabElements, [](auto* pcl) { return pcl->bTesteEtat(ETAT_FIXE_PAR_MODELE); })) return false;
    // The comma returns true whatever FixePlan does. Other elements of the list aren't written
    // once the root is among them.
    if (nPropriete == PROP_PLAN && std::ranges::count(tabElements, pGetElementRacine()))
        return FixePlan(clValeur.nVersEntier(), true), true; // a window's plane is the one that is looked at
    CListeFoncs tabFoncs;
    if (nPropriete == PROP_GROUPE) {
        CGroupeArrayState clEtat;
        clEtat.InitDepuisFenetre(*pGetObjetFenetre());
        // Counted before the names are added: only if the list has grown is there a group to
        // create. That step is put first, so the groups exist before the values that name them are
        // given.
        const std::size_t nConnus = clEtat.m_tabGroupes.size();
        clEtat.AjouteListe(clValeur.sVersTexte(), true);
        if (clEtat.m_tabGroupes.size() > nConnus) tabFoncs.push_back(std::make_unique<CFoncGroupe>(clEtat));
    }
    const CXYString sDossier = sGetDossierImages();
    std::ranges::move(tabDonneValeur(tabElements, nPropriete, clValeur, clDoc.nGetLangueCourante(), sDossier),
                      std::back_inserter(tabFoncs));
    // A single change stays as it is: it can join the one before it. But a picture may have other states than the one
    // that it takes the place of elsewhere.
    const bool bImage =
        std::ranges::any_of(tabElements, [=](auto* pcl) { return bNommeImage(pcl->nGetTypeElement(), nPropriete); });
    std::unique_ptr<CFoncUtil> pclFonc;
    // For a picture a single step is wrapped too, as 1 > 0; for other properties wrapping starts
    // at two, as 1 > 1 is false and the step is run alone.
    if (tabFoncs.size() > (bImage ? 0 : 1))
        pclFonc = std::make_unique<CDonneValeur>(tabElements, nPropriete, clValeur, sDossier, std::move(tabFoncs));
    else if (!tabFoncs.empty())
        pclFonc = std::move(tabFoncs.front());
    // No step at all isn't a failure: nothing is executed, the views are updated and the result is
    // true.
    if (pclFonc && eExecute(std::move(pclFonc)) != eEXECUTION::FAIT) return false;
    if (nGetNbSelection() > 1) EnregistreSelection(clDoc, m_pclCalquePoignee->GetSelection()); // each step selects one
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_POSITION);
    return true;
}

bool CVueFenetre::bChoisitCouleur(const stREQUETEDISTANTE& stRequete, CAny& clValeur)
{
    if (!pGetDocFenetre()->bEstModifiable()) return false;
    COLORREF cl = stRequete.clValeur.nVersEntierNonSigne();
    // A value that isn't a plain RGB colour can't be shown as a starting point, so black stands in
    // for it.
    if (!bEstCouleurRGB(cl)) cl = 0;
    const auto pclSelecteur = pCreeServiceApplicationHote<ISelecteurCouleurHote>(FABRIQUE_COULEUR);
    // The same variable carries the starting colour in and the chosen one out. The caller's value
    // is written only after a choice, so cancelling leaves it untouched.
    if (!pclSelecteur || !pclSelecteur->bChoisit(hGetFenetrePrincipale(), cl)) return false;
    clValeur.AffecteEntierNonSigne(cl);
    return true;
}

bool CVueFenetre::bChoisitImage(const stREQUETEDISTANTE& stRequete, CAny& clValeur)
{
    if (!pGetDocFenetre()->bEstModifiable()) return false;
    const CListeElementsBase tabElements = ChercheElementsParNoms(stRequete, *pGetObjetFenetre());
    CXYString sChemin = stRequete.clValeur.sVersTexte();
    // The first element found gives the context for the choice of the file; without one it is the
    // root element. The path goes in with the present value and comes back with the new one.
    if (!bChoisitFichierImage(tabElements.empty() ? *pGetElementRacine() : *tabElements.front(), sChemin)) return false;
    clValeur = CAny(sChemin);
    return true;
}
