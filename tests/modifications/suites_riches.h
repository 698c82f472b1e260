/*
 * Builds random edits to the parts of controls and to the window around them. pChangeRiche picks a
 * builder; the builder looks for a control of the type it needs, reads its present shape and wraps
 * the wanted result in a CFonc for the caller to run. When the control is lacking, some builders
 * return the change that adds one, so that a later step can find it, while others return null.
 * Edits to lists of parts share stMelange, which decides what stays, goes, moves or is added.
 */
#pragma once
// More changes for the random sequences: what users do to the parts of controls, to planes, groups, styles and bars.

#include "conversion/controls/type_change.h"
#include "elements/containers/panels/layout_control_element.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/panels/ribbon_control_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/selector_base.h"
#include "elements/window/message_bar_element.h"
#include "features/arrange/anchoring_feature.h"
#include "features/arrange/group_features.h"
#include "features/arrange/guide_features.h"
#include "features/arrange/initialisation_order.h"
#include "features/arrange/plane_features.h"
#include "features/arrange/tab_order_commands.h"
#include "features/templates/applying_template_window.h"
#include "features/templates/template_style_commands.h"
#include "modifications/menus/menu_options.h"
#include "modifications/menus/menu_to_ribbon.h"
#include "modifications/menus/message_bar_cells.h"
#include "modifications/menus/message_bar_separator.h"
#include "modifications/parts/layout_cell_commands.h"
#include "modifications/parts/panes.h"
#include "modifications/parts/ribbon_groups.h"
#include "modifications/parts/selector_options.h"
#include "modifications/properties/window_information_change.h"
#include "modifications/tables/breaks.h"
#include "modifications/tables/column_widths.h"
#include "modifications/tables/looper_attributes.h"
#include "modifications/tables/table_columns.h"
#include "styles/dialogs/style_operations.h"
#include "tests/modifications/suites.h"

class CSuitesRiches : public CSuites
{
protected:
    // ---- Parts of a control: some go, some change places, one may come

    static constexpr int NOUVEAU = -1;
    // Each old index is in exactly one of the two lists. tabVoulues is in the wanted order and may
    // also hold NOUVEAU once; tabSupprimees stays in ascending order.
    struct stPARTIES
    {
        std::vector<int> tabVoulues, tabSupprimees;
    };
    // For four parts, a draw of 0 for index 2 gives wanted {0, 1, 3} and removed {2}; adding a
    // part makes it {0, 1, 3, -1}, and one swap may then lead to {1, 0, 3, -1}.
    stPARTIES stMelange(int nNb)
    {
        stPARTIES st;
        for (int i = 0; i < nNb; ++i) (nEntre(0, 4) ? st.tabVoulues : st.tabSupprimees).push_back(i);
        // A new part comes in half of the cases, and always when nothing was kept. tabVoulues is
        // therefore never empty, even for a count of 0, where it is {-1}.
        if (nEntre(0, 1) || st.tabVoulues.empty()) st.tabVoulues.push_back(NOUVEAU);
        // Swapping on the way up lets one part travel far to the right: {0, 1, 2} becomes {1, 0,
        // 2} and then {1, 2, 0}. A part moves left by one place at most.
        for (std::size_t i = 1; i < st.tabVoulues.size(); ++i)
            if (nEntre(0, 2) == 0) std::swap(st.tabVoulues[i], st.tabVoulues[i - 1]);
        return st;
    }
    // There are only a hundred names for a prefix, so one may come twice; a caller that needs a
    // fresh name has to check for itself.
    CXYString sUnNom(const char16_t* pszPrefixe) { return sChaineFormatee(u"%s%d", pszPrefixe, nEntre(0, 99)); }

    CFonc pChangeRuptures(CGestionERuptureZone& clZone)
    {
        const stPARTIES st = stMelange(clZone.clGetGestionRupture().nGetNbRuptures());
        std::vector<CDescriptionRupture> tab;
        // The old index, or -1 for a new break, travels with the two names, so the change can tell
        // which existing break each entry means.
        for (const int n : st.tabVoulues) tab.push_back({n, u"RUPT_Haut", u"RUPT_Bas"});
        return std::make_unique<CFoncRuptureZone>(clZone, std::move(tab), st.tabSupprimees);
    }
    CFonc pChangeZone()
    {
        // A dynamic_cast of null is null, so the one test below covers both a missing control and
        // one of another class.
        auto* pclZone = dynamic_cast<CEChampZoneRepete*>(pUnDuType(TYPE_ZONEREPETEE));
        if (!pclZone)
            return std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = TYPE_ZONEREPETEE, .taille = {200, 150}},
                                                  nullptr, ptDans(nullptr));
        if (nEntre(0, 1)) return pChangeRuptures(*pclZone);
        const stPARTIES st = stMelange(pclZone->nGetNbAttributs());
        std::vector<CDescriptionAttribut> tab;
        for (const int n : st.tabVoulues) tab.push_back({n, u"ATT_X"});
        return std::make_unique<CFoncAttributZone>(*pclZone, std::move(tab), st.tabSupprimees);
    }
    CFonc pChangeTable()
    {
        auto* pclTable = dynamic_cast<CEChampTableBase*>(pUnDuType(TABLE));
        // A table without columns has to leave here, because the next line draws an index up to
        // the count minus one.
        if (!pclTable || !pclTable->nGetNbColonnes()) return nullptr;
        CEColonneDeTable& clColonne = *pclTable->pGetColonneDeTable(nEntre(0, pclTable->nGetNbColonnes() - 1));
        switch (nEntre(0, 3)) {
        case 0:
            return pChangeRuptures(*pclTable);
        case 1: {
            const stPARTIES st = stMelange(pclTable->nGetNbColonnes());
            std::vector<CDescriptionColonne> tab;
            // Three columns in four get content type 0; the others draw one from the list. This
            // applies to kept columns as well as to a new one.
            for (const int n : st.tabVoulues)
                tab.push_back({.nAnciennePosition = n,
                               .sNom = u"COL_X",
                               .nTypeContenu = nEntre(0, 3) ? 0 : clUnDe(std::array{SAISIE, 5, 8, 14})});
            return std::make_unique<CFoncColTable>(*pclTable, std::move(tab), st.tabSupprimees);
        }
        case 2: {
            // The same offset acts in opposite ways: +40 on the right edge widens the column by
            // 40, on the left edge it narrows it by 40. The rectangle is a copy, so the column
            // does not move yet.
            RECT rc = clColonne.GetRect();
            (nEntre(0, 1) ? rc.right : rc.left) += nEntre(-20, 40);
            return std::make_unique<CChangeTailleColonne>(clColonne, rc);
        }
        default:
            return std::make_unique<CDeplaceSeparateurColonne>(clColonne, nEntre(-20, 120), nEntre(0, 1));
        }
    }
    CFonc pChangeVolets()
    {
        auto* pcl = dynamic_cast<CEChampAvecVolet*>(pUnDuType(ONGLET));
        if (!pcl || !pcl->nGetNbEnfants()) return nullptr;
        // The pane is drawn once for all four cases: insertion uses its index, moving and deleting
        // use the pane itself.
        const int nPlace = nEntre(0, pcl->nGetNbEnfants() - 1);
        CEBase& clVolet = *pcl->pGetEnfantBase(nPlace);
        switch (nEntre(0, 3)) {
        case 0:
            return std::make_unique<CFoncVoletBaseInsere>(*pcl, nPlace);
        case 1:
            return std::make_unique<CFoncVoletBaseDeplace>(clVolet, nEntre(0, 1));
        case 2:
            // The removed list is not passed, so a pane goes by being absent from the wanted one.
            return std::make_unique<CFoncVoletBase>(*pcl, stMelange(pcl->nGetNbEnfants()).tabVoulues);
        default:
            return std::make_unique<CFoncVoletBaseSupprime>(clVolet);
        }
    }
    CFonc pChangeCellules()
    {
        auto* pcl = dynamic_cast<CEChampLayout*>(pUnDuType(CEChampLayout::TYPE));
        if (!pcl)
            return std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = CEChampLayout::TYPE, .taille = {300, 100}},
                                                  nullptr, ptDans(nullptr));
        // An empty layout would give an upper bound of -1, so it is held at 0, which is also the
        // place where the first cell goes in.
        const int nNb = pcl->nGetNbEnfants(), nPlace = nEntre(0, std::max(0, nNb - 1));
        // An empty layout must insert, since moving and deleting need an existing cell. Otherwise
        // one draw in three inserts, and the rest is split evenly between the other two.
        if (nNb == 0 || nEntre(0, 2) == 0) return std::make_unique<CFoncCelluleLayoutInsere>(*pcl, nPlace);
        CEBase& clCellule = *pcl->pGetEnfantBase(nPlace);
        if (nEntre(0, 1)) return std::make_unique<CFoncCelluleLayoutDeplace>(clCellule, nEntre(0, 1));
        return std::make_unique<CFoncCelluleLayoutSupprime>(clCellule);
    }
    CFonc pChangeRuban()
    {
        constexpr int RUBAN = 87;
        auto* pcl = dynamic_cast<CEChampRuban*>(pUnDuType(RUBAN));
        if (!pcl)
            return std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = RUBAN, .taille = {600, 110}}, nullptr,
                                                  POINT{});
        std::vector<stVOLETRUBANVOULU> tab;
        std::vector<stREGROUPEMENTVOULU> tabEnRoute; // on their way to a later pane
        for (const int n : stMelange(pcl->nGetNbEnfants()).tabVoulues) {
            // The reference is good for this round only: the next emplace_back may move the
            // elements of the vector.
            stVOLETRUBANVOULU& st = tab.emplace_back(stVOLETRUBANVOULU{.nAncienIndice = n});
            // The exchange empties the waiting list before this pane adds to it, so a group goes
            // to the very next pane in the new order. Groups still waiting after the last pane are
            // in no list at all.
            for (const stREGROUPEMENTVOULU& stGroupe : std::exchange(tabEnRoute, {})) st.tabGroupes.push_back(stGroupe);
            // NOUVEAU is tested first because -1 is no index of an existing pane; a new pane
            // receives only groups that were on their way, and perhaps a new one.
            for (int i = 0; n != NOUVEAU && i < pcl->pGetEnfantBase(n)->nGetNbEnfants(); ++i) {
                CEBase* pclGroupe = pcl->pGetEnfantBase(n)->pGetEnfantBase(i);
                // One group in eight is left out. Of the others, three in four stay in their pane
                // and one in four moves on, always with its present name.
                if (nEntre(0, 7))
                    (nEntre(0, 3) ? st.tabGroupes : tabEnRoute).push_back({pclGroupe, pclGroupe->sGetNom()});
            }
            // A null pointer marks a group that does not exist yet, which is why it needs a name
            // of its own.
            if (nEntre(0, 2) == 0) st.tabGroupes.push_back({nullptr, sUnNom(u"Regroupement_")});
        }
        return std::make_unique<CFoncVoletRuban>(*pcl, std::move(tab));
    }
    CFonc pChangeOptions()
    {
        CEBase* pcl = pUnDuType(nEntre(5, 6));
        // The cast gives null for a control that has no options of this kind, and is not tried
        // when no control was found.
        auto* pclChamp = pcl ? pcl->pCastCEChampSelecteurInterrupteurBase() : nullptr;
        if (!pclChamp) return nullptr;
        const stPARTIES st = stMelange(pclChamp->nGetNbEnfants());
        return std::make_unique<CFoncOptionSelInt>(*pclChamp, st.tabVoulues, st.tabSupprimees);
    }

    // ---- The window and its bars

    CFonc pChangeMenuPrincipal()
    {
        CEOptionMenu* pclMenu = clFenetre().pGetElementMenu();
        // With no menu, or an empty one, there is no option to work on below, so the step adds a
        // first entry.
        if (!pclMenu || !pclMenu->nGetNbEnfants()) return std::make_unique<CFoncAjoutMenuPrincipal>(sUnNom(u"Menu "));
        // The draw comes first, so whether the menu can become a ribbon is asked only one time in
        // ten.
        if (nEntre(0, 9) == 0 && CFoncTransMenuRuban::bPossible(clFenetre()))
            return std::make_unique<CFoncTransMenuRuban>();
        CEOptionMenu& clOption = clUneOption(*pclMenu);
        const int nNb = clOption.nGetNbEnfants();
        // Deleting needs a child, and its index stops at nNb - 1. Insertion below goes up to nNb,
        // so a new option may also come after the last one.
        if (nNb && nEntre(0, 3) == 0) return std::make_unique<CFoncSupprimeOptionMenu>(&clOption, nEntre(0, nNb - 1));
        return std::make_unique<CFoncAjoutOptionMenu>(&clOption, nEntre(0, nNb), sUnNom(u"Option "));
    }
    CFonc pChangeBarreMessage()
    {
        const auto* pclBarre = clFenetre().pGetBarreMessage();
        // The bar has to exist before its cells can change, so the first step only switches it on.
        if (!pclBarre) return std::make_unique<CModifPropFenetre>(PROP_BARREDEMESSAGE, CAny(1), 0);
        // Moving a separator needs at least one cell to draw from; an empty bar goes on to the
        // list of cells, where stMelange always supplies one.
        if (pclBarre->nGetNbEnfants() && nEntre(0, 2) == 0)
            return std::make_unique<CDeplaceSeparateurCaseBarre>(nEntre(0, pclBarre->nGetNbEnfants() - 1),
                                                                 nEntre(5, 200), nEntre(0, 1));
        return std::make_unique<CFoncBarreMessage>(stMelange(pclBarre->nGetNbEnfants()).tabVoulues);
    }
    CFonc pChangeGroupes()
    {
        const CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
        const auto tabGroupes = tabGetGroupesFenetre(clObjet);
        const CXYString sNouveau = sUnNom(u"GR_");
        // Names have only a hundred values, so a clash is likely after a while; it gives up the
        // whole step, even one that would not have used the name.
        if (std::ranges::any_of(tabGroupes, [&](const CXYString& s) { return s == sNouveau; })) return nullptr;
        CGroupeArrayState clEtat;
        // The state starts as a copy of the window's groups, so that groups not touched below are
        // passed on unchanged.
        clEtat.InitDepuisFenetre(clObjet);
        // A window without groups has to take this branch, as the other two draw from the existing
        // ones. Toggling the membership of up to four controls returns at once; adding and
        // renaming fall through to CFoncGroupe.
        if (tabGroupes.empty() || nEntre(0, 4) == 0)
            clEtat.m_tabGroupes.push_back({{}, sNouveau});
        else if (nEntre(0, 2))
            return std::make_unique<CBasculeGroupe>(tabSelectionne(4), clUnDe(tabGroupes));
        else
            clEtat.m_tabGroupes[nEntre(0, static_cast<int>(tabGroupes.size()) - 1)].sNouveauNom =
                nEntre(0, 1) ? sNouveau : CXYString();
        return std::make_unique<CFoncGroupe>(clEtat);
    }
    CFonc pChangePlans()
    {
        switch (nEntre(0, 4)) {
        case 0:
            return std::make_unique<CInserePlan>(nEntre(1, 3));
        case 1:
            return std::make_unique<CSupprimePlan>(nEntre(1, 3));
        case 2: {
            const int n = nEntre(1, 3);
            // Both halves of the exchange go into one change: for n = 2 they are {2, 3} and {3,
            // 2}. With n = 3 the pair reaches plane 4.
            return std::make_unique<CFoncModifieOrdrePlans>(
                std::vector<CFoncModifieOrdrePlans::STActionOrdrePlan>{{n, n + 1}, {n + 1, n}});
        }
        // Values 3 and 4 both come here, so two draws in five move controls to a plane from 0 to
        // 3.
        default:
            return pCreeModifPropChampMulti(tabSelectionne(3), PROP_PLAN, CAny(nEntre(0, 3)), 0);
        }
    }
    CFonc pChangeOrdre()
    {
        constexpr stTAUXANCRAGE MOITIE{500, 500, 500, 500};
        switch (nEntre(0, 4)) {
        case 0:
            return std::make_unique<CModifTabOrder>(tabSelectionne(4));
        case 1:
            return std::make_unique<CModifTabOrderAuto>(clFenetre(), nEntre(0, 1));
        case 2: {
            CListeElementsBase tab = tabGetOrdreInitialisation(clFenetre());
            // The present order is read and reversed, so the list holds the same elements as
            // before, with none missing or repeated.
            std::ranges::reverse(tab);
            return std::make_unique<CModifOrdreInitialisation>(
                std::vector<CModifOrdreInitialisation::stORDRE>{{&clFenetre(), std::move(tab)}});
        }
        default:
            // 0 to 15 covers every combination of the four bits in the mask 0xF. The rates are
            // either 500 for all four or the default ones.
            return std::make_unique<CFoncAncrage>(tabSelectionne(3), nEntre(0, 15), 0xF,
                                                  nEntre(0, 1) ? MOITIE : stTAUXANCRAGE{});
        }
    }
    CFonc pChangeTextes()
    {
        // The index is drawn among the window's layouts and turned into that layout's number,
        // which then says which language's text is written. The window must have at least one
        // layout.
        const int nLangue = clFenetre().nGetNumeroAgencement(nEntre(0, clFenetre().nGetNbAgencements() - 1));
        if (nEntre(0, 5) == 0)
            return std::make_unique<CModifObjetFenetreFenetre>(CAny(sUnNom(u"Note ").sGetChaine()),
                                                               CModifObjetFenetreFenetre::DESCRIPTION);
        const int nId = clUnDe(std::array{PROP_LIBELLE, PROP_BULLE});
        return pCreeModifPropChampMulti(tabSelectionne(2), nId, CAny(sUnNom(u"Text ").sGetChaine()), nLangue);
    }

    // ---- Looks and types

    CFonc pChangeGabarit()
    {
        constexpr const char16_t* GABARITS[] = {u"250 Azur", u"250 Terre"};
        constexpr DWORD TOUT = APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_FENETRE | APPLIQUE_DECOR |
                               APPLIQUE_RETIREDECOR | APPLIQUE_MARGES;
        // Half of the draws apply every part listed in TOUT, the others only the flags for
        // controls, so the window's own look is left out.
        return pCreeFoncGabarit(*m_pclDoc->pGetObjetFenetre(), {clUnDe(GABARITS)},
                                nEntre(0, 1) ? TOUT : APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS);
    }
    CFonc pSuitStyle()
    {
        CEBase& clChamp = *tabSelectionne(1).front();
        // Both tests come before the draw, since detaching a style and following one need the same
        // kind of control.
        if (!clChamp.pCastCEChamp() || !clChamp.pGetObjetChamp()) return nullptr;
        if (nEntre(0, 2) == 0) return std::make_unique<CFoncDissocieGabaritChamp>(clChamp);
        // pclStyle will point into this sheet, so the reference has to be held until the change
        // has been built.
        const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
        const CGabaritChamp* pclStyle = nullptr;
        // The loop does not stop at a match, so the last style of the control's type wins.
        for (const CGabaritChamp& cl : clFeuille->tabGetChamps())
            if (cl.nType == clChamp.nGetTypeElement()) pclStyle = &cl;
        // Without a style for this type, one is made from the control itself. It enters the sheet
        // now, while the change is being built, and not when the change runs.
        if (!pclStyle) pclStyle = pAjouteStyle(*clFeuille, *clChamp.pCastCEChamp(), sUnNom(u"Style "));
        return pclStyle ? std::make_unique<CFoncChangeGabaritChamp>(*clChamp.pCastCEChamp(), *clFeuille, *pclStyle)
                        : nullptr;
    }
    CFonc pChangeType()
    {
        // Each pair reads from, to. A table has two possible targets, so it comes up as the source
        // more often than most types.
        constexpr std::pair<int, int> TYPES[] = {
            {TYPE_SELECTEUR, TYPE_INTERRUPTEUR}, {TYPE_INTERRUPTEUR, TYPE_SELECTEUR},  {TYPE_COMBO, TYPE_COMBOTABLE},
            {TYPE_COMBOTABLE, TYPE_COMBO},       {TYPE_POTAR, TYPE_POTARROT},          {TYPE_POTARROT, TYPE_POTAR},
            {TYPE_TABLE, TYPE_ZONEREPETEE},      {TYPE_TABLE, TYPE_TABLEHIERARCHIQUE}, {TYPE_SAISIE, TYPE_LIBELLE},
            {TYPE_LISTEIMAGE, TYPE_ZONEREPETEE}, {TYPE_TABLEHIERARCHIQUE, TYPE_TABLE}};
        const auto [nDe, nVers] = clUnDe(TYPES);
        CEBase* pcl = pUnDuType(nDe);
        // TYPE_TABLE is the only source with this target, so the cast is used on tables only. A
        // table that has a break is refused.
        if (pcl && nVers == TYPE_TABLEHIERARCHIQUE && pcl->pCastCGestionERuptureZone()->pGetRupture(0, true))
            return nullptr; // as the menu has it
        return pcl && bPeutChangerDeType(*pcl) ? std::make_unique<CFoncTransforme>(*pcl, nVers) : nullptr;
    }

    CFonc pChangeRiche()
    {
        using PFN = CFonc (CSuitesRiches::*)();
        // Sixteen places, two of them for tables, whose builder has four kinds of edit to reach. A
        // builder that is not listed here, or called by one that is, would not be drawn.
        constexpr PFN CHANGEMENTS[] = {
            &CSuitesRiches::pChangeZone,    &CSuitesRiches::pChangeTable,         &CSuitesRiches::pChangeTable,
            &CSuitesRiches::pChangeVolets,  &CSuitesRiches::pChangeCellules,      &CSuitesRiches::pChangeRuban,
            &CSuitesRiches::pChangeOptions, &CSuitesRiches::pChangeMenuPrincipal, &CSuitesRiches::pChangeBarreMessage,
            &CSuitesRiches::pChangeGroupes, &CSuitesRiches::pChangePlans,         &CSuitesRiches::pChangeOrdre,
            &CSuitesRiches::pChangeTextes,  &CSuitesRiches::pChangeGabarit,       &CSuitesRiches::pSuitStyle,
            &CSuitesRiches::pChangeType};
        return (this->*clUnDe(CHANGEMENTS))();
    }
};
