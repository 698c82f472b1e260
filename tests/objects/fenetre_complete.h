/*
 * Fills a window object with controls, menus, status cells, layouts, guides and templates, so that
 * a test finds many kinds of content in one window. RemplitFenetre drives the work. It sends each
 * control through clAjouteChamp, which makes it, attaches it to its parent and registers it with
 * the window object, and it leaves the menus and the message bar to AjouteMenusEtCases. The
 * English language is added before the first label is written in it, and the layouts and templates
 * come last because they refer to buttons made earlier.
 */
#pragma once
// A window with some of everything that its file can hold: a control of every type, in two languages.

#include "elements/base/element_factory.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/project/storage_point.h"
#include "objects/window/ruler_pair.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_layers.h"

constexpr int LANGUE_ANGLAIS = 4;

// Works in a fixed order: create, name, attach to the parent, add the parts that this type needs,
// then register. It calls itself once more for a repeated or multi-line zone, and stops there
// because type 4, a button, is neither.
inline CEBase& clAjouteChamp(CObjetFenetre& clObjet, CEBase& clParent, int nType, const CXYString& sNom)
{
    CEBase* pcl = CreeEChampSelonType(nType, &clParent, nullptr, false);
    pcl->FixeNom(sNom);
    clParent.AjouteEnfant(pcl, -1);
    if (CEChampAvecVolet* pclOnglet = pcl->pCastCEChampAvecVolet()) pclOnglet->CreeVoletsDefaut(1);
    // Column names carry both numbers, so a table of type N gets COL_N_2 and COL_N_14, and tables
    // of different types in one window don't clash.
    if (auto* pclTable = dynamic_cast<CEChampTableBase*>(pcl))
        for (const int nContenu : {2, 14})
            pclTable->pAjouteNouvelleColonne(-1, sChaineFormatee(u"COL_%d_%d", nType, nContenu), nContenu);
    if (CEChampZoneMultiligne* pclZone = pCastCEChampZoneMultiligne(pcl)) pclZone->AjouteLignes(2);
    CEChampZoneRepete* pclZone = pCastCEChampZoneRepete(pcl);
    if (pclZone) {
        // Both halves of the break are made as a pair. release() ends the hold that st has on them
        // as they pass to the zone.
        stELEMENTSRUPTURE st = pCreeRupturesZone(*pcl, u"RUPT_Haut", u"RUPT_Bas", pclZone->clGetGestionRupture(), 0);
        pclZone->InsereRupture(*st.pclHaut.release(), *st.pclBas.release(), 0);
        pclZone->AjouteEnfant(pCreeAttributZone(*pcl, u"ATT_Nom").release(), -1);
    }

    // Registration waits until here so that the recursive walk also meets the panes, columns,
    // lines and breaks made above.
    clObjet.AjouteElementRecursif(pcl);
    // In a repeated zone the button goes into the zone itself. In a multi-line zone it goes into
    // the child at index 1, which is why the lines have to be added first.
    if (pclZone || nType == CEChampZoneMultiligne::TYPE)
        clAjouteChamp(clObjet, pclZone ? *pcl : *pcl->pGetEnfantBase(1), 4, sChaineFormatee(u"BTN_Dans%d", nType));
    return *pcl;
}

inline void FixeLibelles(CEBase& clElement, const char16_t* pszFrancais, const char16_t* pszAnglais)
{
    clElement.bEcritPropAgencement(PROP_LIBELLE, {1, CAny(pszFrancais)});
    clElement.bEcritPropAgencement(PROP_LIBELLE, {LANGUE_ANGLAIS, CAny(pszAnglais)});
}

inline void AjouteMenusEtCases(CObjetFenetre& clObjet)
{
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    // The first character decides the role: _Menu becomes the window's main menu, MENU_Droit joins
    // the list of context menus.
    for (const char16_t* pszNom : {u"_Menu", u"MENU_Droit"}) {
        auto pclMenu = std::make_unique<CEOptionMenu>(&clFenetre);
        // Taken before the move below, which leaves pclMenu empty. The reference stays usable
        // because the menu itself doesn't move.
        CEOptionMenu& clMenu = *pclMenu;
        clMenu.FixeNom(pszNom);
        *pszNom == u'_' ? clFenetre.FixeMenu(std::move(pclMenu))
                        : clFenetre.AjouteMenuContextuelListe(std::move(pclMenu));
        CEOptionMenu& clOption = *clMenu.pAjouteSousOption(0, u"Quitter", clFenetre.nNouvelIdMenu());
        clOption.FixeNom(sChaineFormatee(u"OPT_%s", pszNom));
        FixeLibelles(clOption, u"Quitter", u"Quit");
        // The option was added after the window received the menu, so the menu is taken out and
        // registered again together with its option.
        clObjet.RetireElementRecursif(&clMenu);
        clObjet.AjouteElementRecursif(&clMenu);
    }
    CEBase* pclCase = clFenetre.pGetBarreMessage()->pCreeCase(u"CASE_Etat").release();
    clFenetre.pGetBarreMessage()->AjouteEnfant(pclCase, -1);
    clObjet.AjouteElementRecursif(pclCase);
    FixeLibelles(*pclCase, u"Prêt", u"Ready");
}

// The object must already have its window. With bTousLesTypes false the loop keeps only the types
// up to 6, but the named buttons, the tab, the menus, the layouts and the templates are added in
// both cases.
inline void RemplitFenetre(CObjetFenetre& clObjet, bool bTousLesTypes)
{
    constexpr int BOUTON = 4, ONGLET = 16, SUPPORTS[] = {21, 32, 42};
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    clObjet.bAjouteLangue(LANGUE_ANGLAIS);
    // Type 5 passes with either flag if it can be created, type 8 only with bTousLesTypes, and
    // type 21 with neither, as it is in SUPPORTS. The type number in the name keeps the names
    // distinct.
    for (const stTYPEELEMENT& st : tabGetTypesElements())
        if (bTypeCreable(st.nType) && std::ranges::find(SUPPORTS, st.nType) == std::end(SUPPORTS) &&
            (bTousLesTypes || st.nType <= 6))
            clAjouteChamp(clObjet, clFenetre, st.nType, sChaineFormatee(u"CHAMP_%d", st.nType));

    CEBase& clDehors = clAjouteChamp(clObjet, clFenetre, BOUTON, u"BTN_Dehors");
    CEBase& clOnglet = clAjouteChamp(clObjet, clFenetre, ONGLET, u"ONG");
    // Pane 0 exists by now because clAjouteChamp makes a default pane for a control that has
    // panes.
    CEBase& clDedans = clAjouteChamp(clObjet, *clOnglet.pGetEnfantBase(0), BOUTON, u"BTN_Dedans");
    FixeLibelles(clDedans, u"Fermer : « oui »", u"Close");
    clDedans.ModifieRect({20, 40, 100, 64});
    clDedans.FusionneGroupe(&clDehors);
    clDedans.bModifieEtat(ETAT_VERROUILLE, true);
    clDedans.stGetIdentifiantSuivi().dwIdentifiant = 77;
    clDehors.pGetPointStockage(true)->AjouteEntree({3, 1, {}});
    AjouteMenusEtCases(clObjet);

    CAgencementEdManager& clAgencements = clFenetre.clGetAgencements();
    clAgencements.pCreeAgencement();
    clAgencements.bSelectionneAgencementIndice(1);
    // Separated while layout 1 is selected and before the rectangle changes, so that the new
    // position belongs to this layout alone.
    clAgencements.DissociePosition(clDehors);
    clDehors.ModifieRect({300, 40, 380, 64});
    // Has to be read before layout 0 is selected again, since it gives the identifier of whichever
    // layout is current.
    const std::uint64_t qwSecond = clAgencements.qwGetCourant();
    clAgencements.bSelectionneAgencementIndice(0);
    clAgencements.SetAgencementsVues(clAgencements.qwGetCourant(), qwSecond);

    clObjet.clGetRegles().clGetBarreH().nAjouteGuide(33);
    // Two passes: the window template receives the outer button, the control template the one
    // inside the tab. Both have the same name and path and differ in type and class.
    for (const int nType : {FENETRE_MODELE, FENETRE_MODELECHAMPS}) {
        CTReference<CTemplateBase> clModele = clCreeCompte<CTemplateFenetre>();
        if (nType == FENETRE_MODELECHAMPS) clModele = clCreeCompte<CTemplateChampFenetre>();
        clModele->InitDepuisNom(u"MODELE", u"C:\\projet\\MODELE.kxw", nType);
        clModele->AjouteEnfant(nType == FENETRE_MODELE ? &clDehors : &clDedans, -1);
        clObjet.AjouteTemplate(clModele.pclGet());
    }
    clFenetre.bEcritProp(PROP_IMAGEFOND, u"C:\\projet\\images\\fond.png");
    clObjet.bChangeRepertoireDependances(u"C:\\projet", false);
}
