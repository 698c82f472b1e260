/*
 * Drives the random sequences through routes other than a plain change. EcritUnePropriete and
 * ColleDuCatalogue act on the window at once, whereas the builders behind pChangeAvecOutil only
 * hand back a CFonc, or null when the window has nothing suitable. bRejoueEnScript runs such a
 * change, then undoes it and repeats it from the recorded macro lines; bFait tells whether a step
 * that acted directly left an entry in the history. Steps that act by themselves write their
 * description to m_sDernier before they start. ChangeEntreDeux uses the second window, so
 * CreeAutreFenetre has to have run first.
 */
#pragma once
// Steps that other tools take on the window of the random sequences: the property pane, scripts, ready-made controls,
// and what happens to the window between two changes.

#include "editing/transfer/picker_drop_data.h"
#include "elements/containers/tables/break_element.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_modifier.h"
#include "features/arrange/navigation_order.h"
#include "features/templates/template_control_updates.h"
#include "modifications/parts/layout_cells.h"
#include "modifications/parts/multi_line_zone.h"
#include "modifications/properties/stream_list.h"
#include "modifications/properties/style_copy.h"
#include "tests/modifications/suites_projet.h"
#include "view/panes/picker_windows.h"

class CSuitesOutils : public CSuitesProjet
{
protected:
    // ---- The property pane: whatever the controls have

    void EcritUnePropriete()
    {
        // With no control in the window the test stops at empty(), so the window itself is the
        // target and no number is drawn. Otherwise one value in eight picks the window.
        const bool bFenetre = tabChamps().empty() || nEntre(0, 7) == 0; // shown by the pane when nothing is selected
        if (bFenetre) SelectionneElements(m_pclVue, {});
        const CListeElementsBase tab = bFenetre ? CListeElementsBase{&clFenetre()} : tabSelectionne(3);
        // Type and property come from the first element alone, yet the value is later written to
        // the whole list, so the others may be of a type that lacks this property.
        const int nType = tab.front()->nGetTypeElement(), nId = clUnDe(tabGetProprietesElement(*tab.front()));
        const stPROPLANGAGE* pst = pEntreeTableProprietes(nId);
        // What a control shows for the moment is no change, and groups have commands of their own.
        constexpr int AUTRES[] = {PROP_VALEUR, PROP_ETAT, PROP_VISIBLE, PROP_GROUPE};
        // Leaving here writes nothing and keeps the previous text in m_sDernier.
        if (!pst || pst->bMasquee || pst->bFigee || std::ranges::count(AUTRES, nId)) return;
        const std::span<const stCHOIXPROPRIETE> tabChoix = pListeChoixPropriete(nType, nId);
        // A property with a list of choices gets one of the listed values; without a list it
        // starts from a number between 0 and 40.
        CAny clValeur(tabChoix.empty() ? nEntre(0, 40) : clUnDe(tabChoix).nValeur);
        const stPROPCONNUE* pstConnue = pGetProprieteConnue(nId);
        const bool bReel = pstConnue && pstConnue->pfnConvertitPane == ConvertitReel;
        // The name is drawn before bReel is tested, so a real property uses up a random number
        // too, although it keeps its numeric value.
        if (tabChoix.empty() && !pst->bEntier)
            if (const CXYString sNom = sUnNom(u"Texte"); !bReel) clValeur.AffecteChaine(sNom); // as it comes from files
        constexpr int TAILLES[] = {PROP_HAUTEURVIVANTE, PROP_LARGEURVIVANTE, PROP_HAUTEURINITIALE,
                                   PROP_LARGEURINITIALE};
        // A window 0 to 40 wide or high would leave no room for its controls, so its sizes are
        // drawn again between 200 and 700.
        if (tab.front() == &clFenetre() && std::ranges::count(TAILLES, nId)) clValeur = CAny(nEntre(200, 700));
        m_sDernier = "pane " + sTexte(CXYString(pst->sNom.c_str())) + " (" + std::to_string(nId) + ") of " +
                     sTexte(tab.front()->NomCheminComplet());
        static_cast<CVueFenetre&>(*m_pclVue).bEcritProprieteElements(tab, nId, clValeur);
    }

    // ---- Ready-made controls, as a drop from their gallery brings them

    void ColleDuCatalogue()
    {
        // The ASSERT macros leave the function with a plain return, which is why this step has to
        // be void.
        constexpr const char* CATALOGUES[] = {"SCSaisie",  "SCBouton",     "SCSelecteur", "SCCombo",
                                              "SCLibelle", "SCSuperchamp", "SCJauge",     "SCGalerie"};
        const char* pszCatalogue = clUnDe(CATALOGUES);
        const auto clSource = clCreeCompte<CSCSourceFen>(
            CXYString(sCheminSysteme(sFichierProjet("/data/KX/") + pszCatalogue + ".kxw").c_str()));
        ASSERT_TRUE(clSource->bCharge());
        const auto clControleur = clCreeCompte<CSCControleurFen>(*m_pclDoc->pGetObjetFenetre());
        // These are bare pointers into groups that clSource owns, so clSource has to stay alive
        // until the drop is finished.
        std::vector<CSCSourceGroupeBase*> tabGroupes;
        for (int i = 0; const stTYPESC* pst = clSource->pGetType(i); ++i)
            for (const stCATEGORIESC& stCategorie : pst->tabCategories)
                for (const auto& pcl : stCategorie.tabGroupes)
                    if (clControleur->bGroupeAccepte(*pcl)) tabGroupes.push_back(pcl.get());
        if (tabGroupes.empty()) return;
        CSCSourceGroupeBase& clGroupe = *clUnDe(tabGroupes);
        m_sDernier = std::string("gallery ") + pszCatalogue + " " + sTexte(clGroupe.sGetNom());
        clControleur->pCreeAction(clGroupe);
        auto* pclDonnees = new COleChampDataSource(clSource->pGetObjet(), clGroupe.CollecteChamps(), {}, false);
        // The placing information goes into the data source before the clipboard receives it,
        // because the drop below reads only what the clipboard hands back.
        CSCInfoDropBase().bPlaceDansDataSource(*pclDonnees);
        ASSERT_TRUE(bMetDansPressePapier(pclDonnees));
        COleDataObject clDonnees;
        clDonnees.AttachClipboard();
        // The container is drawn once and kept, so that the point from ptDans belongs to the same
        // parent that receives the controls.
        CEBase* pclParent = pUnConteneur();
        static_cast<CVueFenetre&>(*m_pclVue).CreeChampsDepuisDonnees(pclParent, clDonnees, ptDans(pclParent));
    }

    // ---- More commands

    CFonc pCopieStyle()
    {
        // The first draw sets the style's origin, the second its target. Nothing here keeps the
        // two apart, so a control may be given its own style.
        COrigineStyle::Choisit(*tabSelectionne(1).front());
        const COrigineStyle* pcl = COrigineStyle::pGet();
        return pcl ? pcl->pCreeCopie(*tabSelectionne(1).front()) : nullptr;
    }
    CFonc pChangeNumeros()
    {
        const CListeElementsBase tab = tabSelectionne(4);
        std::vector<int> tabNumeros;
        for (const CEBase* pcl : tab) tabNumeros.push_back(pcl->nLitProp(PROP_ORDRE));
        // Numbers are paired with controls by position: controls numbered 2, 5 and 7 get 7, 5 and
        // 2. A single control gets its own number back.
        std::ranges::reverse(tabNumeros);
        return std::make_unique<CModifTabOrderManuel>(tab, tabNumeros);
    }
    CFonc pChangeListeCellules()
    {
        auto* pcl = dynamic_cast<CEChampLayout*>(pUnDuType(CEChampLayout::TYPE));
        if (!pcl) return nullptr;
        const stPARTIES st = stMelange(pcl->nGetNbEnfants());
        std::vector<CDescriptionCelluleLayout> tab;
        // Only a new cell may name an existing one as its second value. With three cells that
        // value runs from -1 to 2; in an empty layout, and for each kept cell, it is -1.
        for (const int n : st.tabVoulues)
            tab.push_back({n, n == NOUVEAU && pcl->nGetNbEnfants() ? nEntre(-1, pcl->nGetNbEnfants() - 1) : -1});
        return std::make_unique<CFoncChampLayout>(*pcl, std::move(tab), st.tabSupprimees);
    }
    CFonc pChangeRupture()
    {
        auto* pcl = dynamic_cast<CERuptureZone*>(pUnDuType(CERuptureZone::TYPE));
        if (!pcl) return nullptr;
        // The rectangle is a copy and only its bottom moves, from 10 up to 40 down; the break
        // itself stays as it is until the change runs.
        RECT rc = pcl->GetRect();
        rc.bottom += nEntre(-10, 40);
        return std::make_unique<CChangeTailleRupture>(*pcl, rc);
    }
    CFonc pMetAJourInstance()
    {
        constexpr int INSTANCE = 43;
        CEBase* pcl = pUnDuType(INSTANCE);
        const CTemplateBase* pclModele = pcl ? pGetTemplatePorte(*pcl) : nullptr;
        // Null comes back both when there is no such control and when it carries no template.
        return pclModele ? std::make_unique<CFoncTemplateChampMaj>(pclModele->sGetNom(), *pcl, 0) : nullptr;
    }
    CFonc pSupprimeRegroupement()
    {
        constexpr int REGROUPEMENT = 88;
        CEBase* pcl = pUnDuType(REGROUPEMENT);
        return pcl ? std::make_unique<CSuppRegroupement>(CListeElementsBase{pcl}) : nullptr;
    }
    CFonc pAjouteParticulier()
    {
        CEBase& clAutre = *tabSelectionne(1).front();
        const std::pair<int, int> tab[] = {{BOUTON, GENRE_IMPRESSION},   {SAISIE, GENRE_COPIEINDICEE},
                                           {SAISIE, GENRE_REMPLACEMENT}, {BOUTON, GENRE_REMPLACEMENT},
                                           {BOUTON, GENRE_ASSISTANT},    {BARRE, GENRE_BARREOUTIL}};
        const auto [nType, nGenre] = clUnDe(tab);
        // Only this kind is tied to the type of the other control; the remaining pairs accept
        // whatever was drawn.
        if (nGenre == GENRE_COPIEINDICEE && clAutre.nGetTypeElement() != SAISIE) return nullptr;
        // The drawn control serves twice: as the data of the new one, and as the source of its
        // parent and position.
        return std::make_unique<CAjouteChamp>(
            stCREATIONCHAMP{.nType = nType, .taille = {80, 24}, .nGenre = nGenre, .clDonnee = &clAutre},
            clAutre.pGetParentBase(), clAutre.GetPosition());
    }
    // The counter rises when the change is built, not when it runs, so names start at FLUX_1 and
    // one is used up even if the change is dropped.
    CFonc pChangeFlux() { return std::make_unique<CFoncFlux>(CXYString(), sChaineFormatee(u"FLUX_%d", ++m_nFlux)); }
    CFonc pChangeAvecOutil()
    {
        using PFN = CFonc (CSuitesOutils::*)();
        constexpr PFN CHANGEMENTS[] = {&CSuitesOutils::pCopieStyle,          &CSuitesOutils::pChangeNumeros,
                                       &CSuitesOutils::pChangeListeCellules, &CSuitesOutils::pChangeRupture,
                                       &CSuitesOutils::pMetAJourInstance,    &CSuitesOutils::pSupprimeRegroupement,
                                       &CSuitesOutils::pAjouteParticulier,   &CSuitesOutils::pChangeFlux};
        return (this->*clUnDe(CHANGEMENTS))();
    }

    // ---- Between two changes

    void ChangeEntreDeux()
    {
        CDocFenetre* const pclDoc = m_pclDoc;
        switch (nEntre(0, 3)) {
        case 0:
            m_sDernier = "saved";
            EXPECT_TRUE(pclDoc->DoFileSave());
            break;
        case 1:
            m_sDernier = "project compiled";
            m_pclProgramme->OnCompileProjet();
            break;
        case 2:
            m_sDernier = "other window closed";
            m_pclAutre->SetModifiedFlag(FALSE);
            // From here until CreeAutreFenetre has stored a new document, m_pclAutre must not be
            // used.
            m_pclAutre->OnCloseDocument();
            CreeAutreFenetre();
            break;
        default:
            m_sDernier = "undone in the other window";
            m_pclAutre->Annule(2);
        }
        bureau::Travaille();
    }

    // A change that macros record is taken back, and made again by their lines.
    bool bRejoueEnScript(CFonc pclFonc)
    {
        const int nAvant = nEntrees();
        // This is a reference, so its size grows while the change records its lines; the old size
        // is therefore copied, and it marks where the new lines begin.
        const auto& tabLignes = clMacro().tabGetLignes();
        const std::size_t nLignes = tabLignes.size();
        // Undoing may leave another selection, and the recorded lines need the one the change
        // started from.
        const CListeElementsBase tabSelection = tabGetSelection(m_pclVue);
        if (!bExecute(std::move(pclFonc))) return false;
        // The replay needs exactly one new history entry, since one undo has to take the whole
        // change back. With another count, or with no new line, the change stays in place and
        // counts as done.
        if (nEntrees() != nAvant + 1 || tabLignes.size() == nLignes) return true;
        std::string sScript;
        for (std::size_t i = nLignes; i < tabLignes.size(); ++i) sScript += s8Bits(tabLignes[i]) + "\n";
        m_pclDoc->Annule(1);
        SelectionneElements(m_pclVue, tabSelection);
        m_sDernier = "script " + sScript;
        // An empty answer means the script ran. On false the original change has already been
        // undone.
        return sLance(sScript).empty(); // some need more to be selected
    }

    // What ran by itself has changed the window when there is a new entry of the history.
    template <class F>
    bool bFait(F&& f)
    {
        // Comparing the last entry rather than a count needs no knowledge of how many entries the
        // step adds.
        const auto* pclAvant = m_pclDoc->clGetContremaitre().pGetDerniereEntree();
        f();
        return pclAvant != m_pclDoc->clGetContremaitre().pGetDerniereEntree();
    }

    int m_nFlux = 0; // that were made
};
