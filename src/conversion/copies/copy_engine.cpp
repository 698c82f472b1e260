/*
 * Runs the conversion from start to end. The constructor gathers what the later steps look up: the
 * keys of the shared tables, the catalogue of the target and the size of its screen. Convertit
 * then fills the target window in a fixed order: the window itself, its children, anchors, screen,
 * bars and menus, parts, names and last the code. The steps share m_tabFaits, the pairs of source
 * element and copy, which the later passes walk instead of the tree.
 */
#include "conversion/copies/copy_engine.h"

#include "base/files/streams.h"
#include "base/text/language_catalogue_numbers.h"
#include "conversion/copies/screen_layout.h"
#include "elements/window/window_element.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

// Members are set in the order in which the class declares them, not in the order of this list.
// tabGetTypes() reads m_clEditeur and m_clSource, so both must stay declared before m_clCatalogue,
// and it must not use the sets declared after it. The request and the report are held by reference
// and must outlive the engine.
CMoteurConversion::CMoteurConversion(IMutageneEditeur& clEditeur, IEditeurFenetre& clFenetres, IMutConteneur& clSource,
                                     IMutConteneur& clCible, const stDEMANDECONVERSION& stDemande,
                                     stBILANCONVERSION& stBilan)
    : m_clEditeur(clEditeur),
      m_clFenetres(clFenetres),
      m_clSource(clSource),
      m_clCible(clCible),
      m_stDemande(stDemande),
      m_stBilan(stBilan),
      m_clReference(clEditeur.pCreeConteneurTemporaire(FENETRE_NORMALE, clSource.pGetObjetFenetre())),
      m_clCatalogue(clEditeur, clCible, tabGetTypes(), stDemande.dwCibles)
{
    const auto& clTable = *clEditeur.pGetTablePropAtt();
    for (int i = 0; i < clTable.nGetNb(); ++i) m_tabCommunes.insert(clTable.GetElement(i).nCle);
    const auto& clLooks = *clEditeur.pGetTableStyleAtt();
    // CopieLooksReste skips these attributes, since CopieLooks has dealt with them through the
    // table.
    for (int i = 0; i < clLooks.nGetNb(); ++i) m_tabLooksCommuns.insert(clLooks.GetElement(i).nCle);
    // For the desktop, or without a platform, the size stays 0, which the other steps read as no
    // screen to fit.
    if (stDemande.pclPlateforme && stDemande.pclPlateforme->nGetCode() != PLATEFORME_BUREAU)
        m_tailleEcran = stDemande.pclPlateforme->GetTaille();
}

void CMoteurConversion::Convertit()
{
    CObjetFenetre &clDe = *m_clSource.pGetObjetFenetre(), &clVers = *m_clCible.pGetObjetFenetre();
    CListeLangue clLangues;
    m_clEditeur.RemplitLangues(m_clSource, clLangues);
    for (int i = 0; i < clLangues.nGetNb(); ++i) clVers.bAjouteLangue(clLangues[i].nLangue);
    std::vector<CXYString> tabPlans;
    m_clEditeur.RemplitListeNomsHote(m_clSource, tabPlans);
    m_clEditeur.AjouteNomsHote(m_clCible, tabPlans);

    CEBase *pclDe = m_clEditeur.nGetInfoConteneur(&m_clSource), *pclVers = m_clEditeur.nGetInfoConteneur(&m_clCible);
    // With the windows as the first pair, the passes below treat them like any other element.
    m_tabFaits.emplace_back(pclDe, pclVers);
    const SIZE taille = pclDe->pCastCEFenetre()->GetRectLocal().GetTaille();
    FixeTailleDedans(*pclVers->pCastCEFenetre(), taille); // until all controls are there
    CopieProprietes(*pclDe, *pclVers, pclDe);
    pclVers->CopiePropAgencementDe(*pclDe, PROP_ATTGABARIT, PROP_ATTGABARIT);
    ConvertitFils(*pclDe, *pclVers);
    // A pass of its own after ConvertitFils, so that the copies are all in place before the first
    // anchor is set.
    for (const auto& [pcl1, pcl2] : m_tabFaits) {
        CopieAncrage(*pcl1, *pcl2);
        if (pcl1->bDrapeauxEgalCinq()) // a band that the next template takes away again
            pcl2->nFixeDrapeaux(pcl1->clGetInfo().dwDrapeaux);
    }
    if (m_tailleEcran.cx > 0) {
        constexpr int LECTURE = 1; // phones write in forms, not in tables of records
        // Only tables that have a source to fill them and whose initial state is still 0 are
        // changed; a state that was chosen stays.
        for (const auto& [pcl1, pcl2] : m_tabFaits)
            if (pcl2->nGetTypeElement() == TYPE_TABLE && pcl2->nLitProp(PROP_ATTSOURCEREMPLISSAGE) &&
                !pcl2->nLitProp(PROP_ETATINITIAL))
                pcl2->bEcritProp(PROP_ETATINITIAL, LECTURE);
        AdapteAEcran(clVers);
    }
    ConvertitBarres(*pclDe->pCastCEFenetre(), *pclVers->pCastCEFenetre());
    ConvertitMenus();
    // Set a second time because the bars and menus came after the first. With a screen the
    // source's size isn't restored.
    if (m_tailleEcran.cx <= 0) FixeTailleDedans(*pclVers->pCastCEFenetre(), taille); // whatever lies around it now
    CopieParties(clVers);
    SuitNoms();
    // The code of every pair is copied before SuitNomsDansCode runs.
    for (const auto& [pcl1, pcl2] : m_tabFaits) CopieCode(*pcl1, *pcl2);
    SuitNomsDansCode();
    pclVers->bEcritProp(PROP_ATTORDREAUTO, pclDe->nLitProp(PROP_ATTORDREAUTO)); // once no new control joins the order
    // Clears the modified mark of the source window, not of the copy.
    clDe.FixeModifie(false);
}

// The report names the element without its window: "FEN.TABLE.COL" is listed as "TABLE.COL",
// beside the name of its type.
void CMoteurConversion::Signale(eREMARQUECONVERSION eGenre, CEBase& cl, const std::u16string& sDetail)
{
    CXYString sType;
    m_clEditeur.sGetNomTypeChamp(sType, cl.nGetTypeElement());
    m_stBilan.tabRemarques.push_back(
        {eGenre, sDansFenetre(m_clEditeur.sGetNomComplet(&cl)), sType.sGetChaine(), sDetail});
}

// Embedded queries and the like.
void CMoteurConversion::CopieParties(CObjetFenetre& clVers)
{
    CXYString sNom;
    CTReference<IXStream> clFlux;
    // The loop has no step of its own and relies on bLitBufferSuivant to move i on and to answer
    // false at the end. The stream it fills isn't used: the name alone finds the part in the
    // source window, and a name without a part is passed over.
    for (int i = 0; m_clEditeur.bLitBufferSuivant(m_clSource, sNom, clFlux, i);)
        if (const auto clPartie = m_clSource.pGetObjetFenetre()->pGetPartieAvecReference(sNom))
            clVers.AjoutePartie(clPartie.pclGet());
}
