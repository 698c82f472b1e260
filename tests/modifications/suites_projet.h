/*
 * Adds the changes that reach beyond a single window: pasting from a second window, templates,
 * data bindings, dashboards and dockable panels. CreeAutreFenetre makes and fills the second
 * window and has to run before pColleDeLAutre, which reads m_pclAutre without a test.
 * pChangeProjet picks one builder and returns its CFonc, or null when nothing fits. Two builders
 * imitate the mouse: they write to the control directly, compare the state before and after, and
 * describe the difference as a change.
 */
#pragma once
// More changes for the random sequences, in which the window meets its project: templates of controls, data, internal
// windows, and another window to copy from.

#include "binding/model/binding_accessors.h"
#include "elements/containers/panels/dashboard_control_element.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/override_cancel.h"
#include "features/templates/override_record_cancel.h"
#include "features/templates/template_removal_feature.h"
#include "modifications/binding/binding_changes.h"
#include "modifications/binding/control_synchronisation.h"
#include "modifications/parts/dashboard_widgets.h"
#include "modifications/parts/dockable_panel_commands.h"
#include "templates/model/template_layers.h"
#include "tests/modifications/suites_riches.h"

class CSuitesProjet : public CSuitesRiches
{
protected:
    // The window beside it has controls, too.
    void CreeAutreFenetre()
    {
        // Meuble is given no window, so the members are pointed at the new one while it is filled,
        // and the first document and view are kept here to be put back.
        CDocFenetre* const pclDoc = m_pclDoc;
        CView* const pclVue = m_pclVue;
        // The counter gives FEN_Autre1, then FEN_Autre2, and so on. If the script fails, the
        // function ends here, before a member has been redirected.
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_Autre" + std::to_string(++m_nAutres) + "\")"), "");
        m_pclVue = m_pclProgramme->pGetVueActive();
        m_pclAutre = m_pclDoc = static_cast<CDocFenetre*>(m_pclVue->GetDocument());
        Meuble();
        m_pclDoc = pclDoc;
        m_pclVue = pclVue;
        // Later steps ask for the active view, so the first window has to be in front again, not
        // just back in the members.
        pclVue->GetParentFrame()->ActivateFrame();
    }
    CFonc pColleDeLAutre()
    {
        CListeElementsBase tabAutres;
        // Columns are left out because they cannot stand alone without their table.
        Parcourt(*m_pclAutre->pGetElementRacine(), [&](CEBase& cl) {
            if (cl.bEstChamp() && cl.nGetTypeElement() != COLONNE) tabAutres.push_back(&cl);
        });
        if (tabAutres.empty()) return nullptr;
        CListeElementsBase tabCopies;
        // A control drawn twice is taken once, so three draws of A, B, A copy two controls. The
        // first draw cannot be a duplicate, so the list is never empty.
        for (int n = nEntre(1, 3); n > 0; --n)
            if (CEBase* pcl = clUnDe(tabAutres); std::ranges::count(tabCopies, pcl) == 0) tabCopies.push_back(pcl);
        if (!CopieSelectionDansPressePapier(*m_pclAutre, tabCopies)) return nullptr;
        COleDataObject clDonnees;
        clDonnees.AttachClipboard();
        CEBase* pclCible = pUnConteneur();
        return std::make_unique<CFoncColleDataObjetCreation>(pclCible, clDonnees, nullptr, g_cfKXGroup,
                                                             ptDans(pclCible));
    }

    // ---- Templates of controls

    CFonc pChangeMembre(CEBase& clMembre)
    {
        CHeritage* const pclHeritage = clMembre.pGetLienModele();
        // A member without a link has nothing to cancel yet, so the only step offered is the
        // override that the cases below work on.
        if (!pclHeritage) return std::make_unique<CFoncSurchargeChamp>(clMembre);
        switch (nEntre(0, 5)) {
        case 0:
            return std::make_unique<CFoncAnnuleSurchargeChamp>(clMembre);
        case 1: {
            auto tabItems = tabGetItems(*pclHeritage);
            // The lambda ignores the item and draws a number for each one, so about half of the
            // overridden items remain to be cancelled; if none remains, there is no change.
            std::erase_if(tabItems, [&](const auto&) { return nEntre(0, 1) != 0; });
            return tabItems.empty() ? nullptr
                                    : std::make_unique<CFoncAnnuleSurchargeElem>(*pclHeritage, std::move(tabItems));
        }
        case 2:
            return std::make_unique<CDeplaceSelection>(tabSelectionne({&clMembre}), nEntre(-20, 20), nEntre(-20, 20));
        // Values 3 to 5 all land here, so half of the draws write a property.
        default: {
            const int nId = clUnDe(std::array{PROP_LIBELLE, PROP_LARGEURINITIALE, PROP_VISIBLEINITIAL});
            // The value has to suit the property: text for the caption, 0 or 1 for visibility, 30
            // to 200 for the width.
            const CAny clValeur = nId == PROP_LIBELLE
                                      ? CAny(sUnNom(u"Texte ").sGetChaine())
                                      : CAny(nId == PROP_VISIBLEINITIAL ? nEntre(0, 1) : nEntre(30, 200));
            return pCreeModifPropChampMulti({&clMembre}, nId, clValeur, 0);
        }
        }
    }
    CFonc pChangeModele()
    {
        constexpr int INSTANCE = 43;
        CEBase* pclInstance = pUnDuType(INSTANCE);
        CTemplateBase* pclModele = pclInstance ? pGetTemplatePorte(*pclInstance) : nullptr;
        // Without an instance that has its template, a new template is made from the selected
        // controls, which gives later steps something to work on.
        if (!pclModele)
            return std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = INSTANCE,
                                                                  .taille = {10, 10},
                                                                  .nGenre = GENRE_NOUVEAUMODELE,
                                                                  .clDonnee = tabSelectionne(3)},
                                                  nullptr, POINT{});
        // One draw in five places another instance of the same template. Only the remaining draws
        // reach the deletion below, where one in ten passes.
        if (nEntre(0, 4) == 0)
            return std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = INSTANCE,
                                                                  .taille = {10, 10},
                                                                  .nGenre = GENRE_INSTANCEMODELE,
                                                                  .clDonnee = pclModele->sGetNom()},
                                                  nullptr, ptDans(nullptr));
        if (nEntre(0, 9) == 0) return pCreeFoncSupprime(*pclModele, nEntre(0, 2));
        std::vector<CEBase*> tabMembres = pclModele->tabGetMembres();
        std::erase_if(tabMembres, [](const CEBase* pcl) { return !pcl->bEstChamp(); });
        // The emptiness test comes first because clUnDe needs at least one member. The change is
        // applied to the owner of the member drawn, not to the entry in the template's list.
        return tabMembres.empty() ? nullptr : pChangeMembre(clGetProprietaire(*clUnDe(tabMembres)));
    }

    // ---- Data

    CFonc pChangeLiaison()
    {
        constexpr const char16_t* RUBRIQUES[] = {u"Client.Nom", u"Client.Ville", u"Commande.Date"};
        CEBase& clChamp = *tabSelectionne(1).front();
        const auto clLiaison = pGetGetSetPropLiaison(PROP_LIENOB, &clChamp);
        if (clLiaison && nEntre(0, 2) == 0) return pCreeModifRenomme(*clLiaison, u"Client", u"Personne");
        // This draw happens only when the first one failed, so a bound control is renamed in 1/3
        // of cases and loses the file in 2/3 × 1/3 = 2/9.
        if (clLiaison && nEntre(0, 2) == 0) return pCreeModifSupprime(*clLiaison, u"Client");
        // A table is looked for only when the draw gives 0. When there is none, the step goes on
        // and binds the control instead.
        if (CEBase* pclTable = nEntre(0, 3) ? nullptr : pUnDuType(TABLE))
            return pCreeModifPropChampMulti({pclTable}, PROP_FICHIERPARCOURU, CAny(nEntre(0, 1) ? u"Client" : u""), 0);
        return pCreeModifPropChampMulti({&clChamp}, PROP_LIENOB, CAny(clUnDe(RUBRIQUES)), 0);
    }
    CFonc pChangeRubrique()
    {
        // SAISIE is listed twice, so it is drawn two times out of three.
        CEBase* pcl = pUnDuType(clUnDe(std::array{SAISIE, SAISIE, COLONNE}));
        if (!pcl) return nullptr;
        // Each call draws afresh, so the two descriptions passed below are independent and may
        // differ in type, in size or in both.
        const auto stRubrique = [&] { return stDescriptionRubrique{.nType = nEntre(1, 30), .nTaille = nEntre(1, 80)}; };
        return std::make_unique<CFoncReacChamp>(*pcl, stRubrique(), stRubrique(), nEntre(0, 1));
    }

    // ---- Internal windows and panels

    CFonc pChangeTableauDeBord()
    {
        auto* pcl = dynamic_cast<CEChampTableauDeBord*>(pUnDuType(CEChampTableauDeBord::TYPE));
        if (!pcl)
            return std::make_unique<CAjouteChamp>(
                stCREATIONCHAMP{.nType = CEChampTableauDeBord::TYPE, .taille = {400, 300}}, nullptr, ptDans(nullptr));
        // An empty dashboard has to take this branch, since the other one draws a widget between 0
        // and the count minus one.
        if (!pcl->nGetNbEnfants() || nEntre(0, 1)) {
            CListeParties tab;
            // Removed widgets are not passed on: a widget goes simply by not being in the list.
            for (const int n : stMelange(pcl->nGetNbEnfants()).tabVoulues)
                tab.push_back(n == NOUVEAU ? CPartieVoulue(sUnNom(u"FI_")) : CPartieVoulue(n));
            return std::make_unique<CFoncTableauDeBord>(*pcl, std::move(tab));
        }
        auto pclConfig = std::make_unique<CFoncModifConfigTDB>(*pcl); // as the mouse does
        // The order matters: remember, write to the widget, remember again, then put the old state
        // back. The control is then as it was, and the change alone carries the move when it is
        // run.
        pclConfig->MemoriseAvant();
        CEBase& clWidget = *pcl->pGetEnfantBase(nEntre(0, pcl->nGetNbEnfants() - 1));
        clWidget.bEcritProp(nEntre(0, 1) ? PROP_XINITIAL : PROP_YINITIAL, nEntre(1, 4));
        clWidget.bEcritProp(nEntre(0, 1) ? PROP_LARGEURINITIALE : PROP_HAUTEURINITIALE, nEntre(1, 3));
        const bool bChange = pclConfig->bMemoriseApres();
        pclConfig->RendAvant();
        // The drawn values may equal the old ones; then nothing differs and no change is returned.
        return bChange ? std::move(pclConfig) : nullptr;
    }
    CFonc pChangePanneau()
    {
        auto* pcl = dynamic_cast<CEChampPanneauDockable*>(pUnDuType(CEChampPanneauDockable::TYPE));
        if (!pcl || nEntre(0, 3) == 0)
            return std::make_unique<CAjouteChamp>(
                stCREATIONCHAMP{.nType = CEChampPanneauDockable::TYPE, .taille = {120, 90}, .nGenre = GENRE_SIMPLE},
                nullptr, ptDans(nullptr));
        if (nEntre(0, 2) == 0) return std::make_unique<CFoncVoletPanneauDockableDeplace>(pcl, nEntre(0, 1));
        CEBase& clRacine = clFenetre();
        // Both the configuration and the free area have to be read before the position is written,
        // since the recalculation below replaces them.
        const CXYString sAvant = clFenetre().pGetFenetreVivante()->sGetConfigurationDock(); // as the mouse does
        const RECT rcAvant = pcl->clGetDock().GetZoneLibre();
        pcl->bEcritProp(PROP_ATTPOSITIONDOCK, clUnDe(std::array{0, DOCK_HAUT, DOCK_BAS, DOCK_GAUCHE, DOCK_DROITE}));
        RecalculePanneauxDockables(clRacine);
        // An identical configuration means the panel did not move. Otherwise, unlike with the
        // dashboard, the new position stays in place and the change receives the old
        // configuration.
        if (sAvant == clFenetre().pGetFenetreVivante()->sGetConfigurationDock()) return nullptr;
        return std::make_unique<CFoncConfigPanneauDockable>(sAvant, nEntre(0, 1) ? &rcAvant : nullptr, *pcl);
    }

    CFonc pChangeProjet()
    {
        using PFN = CFonc (CSuitesProjet::*)();
        // The template builder fills three of the eight places because it has the most branches to
        // reach.
        constexpr PFN CHANGEMENTS[] = {&CSuitesProjet::pColleDeLAutre, &CSuitesProjet::pChangeModele,
                                       &CSuitesProjet::pChangeModele,  &CSuitesProjet::pChangeModele,
                                       &CSuitesProjet::pChangeLiaison, &CSuitesProjet::pChangeRubrique,
                                       &CSuitesProjet::pChangePanneau, &CSuitesProjet::pChangeTableauDeBord};
        return (this->*clUnDe(CHANGEMENTS))();
    }

    // Null until CreeAutreFenetre has run.
    CDocFenetre* m_pclAutre = nullptr;
    // It is not lowered when a window is closed, so a name is not used again.
    int m_nAutres = 0; // that were made
};
