// What is dropped on a table becomes its columns; a whole file, or an array, becomes a table.

#include "modifications/clipboard/paste_creation.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/model/hierarchical_files.h"
#include "binding/model/shared_information.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "modifications/clipboard/pasted_queries.h"
#include "modifications/tables/column_widths.h"
#include "modifications/tables/columns.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "templates/model/default_look.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

// "Client.Nom" in a table that goes through "Client", at whatever level.
bool bVientDeLaSource(const CEBase& clTable, const CXYString& sLiaison)
{
    std::vector<CXYString> tabSources{clTable.sLitProp(PROP_FICHIERPARCOURU)};
    if (const auto clNiveaux = clCreeCompte<COptionTHFichier>();
        clTable.nGetTypeElement() == TYPE_TABLEHIERARCHIQUE && clNiveaux->bDepuisTexte(tabSources.front()))
        clNiveaux->RemplitListeFichiers(tabSources);
    return std::ranges::any_of(tabSources, [&](const CXYString& sSource) {
        const int nLongueur = sSource.nGetLongueur();
        return nLongueur > 0 && nCompareChaineSansCasse(sLiaison.Gauche(nLongueur), sSource) == 0 &&
               (sLiaison.nGetLongueur() == nLongueur || sLiaison.sGetChaine()[nLongueur] == u'.');
    });
}

int nGetTypeContenu(const CEChampTableBase& clTable, std::span<const int> tabTypes)
{
    for (const int nType : tabTypes)
        if (const int nContenu = clTable.nTypeColonneCompatible(nType); nContenu >= 0) return nContenu;
    return -1;
}

void Remplit(CEBase& clColonne, const CEChampTableBase& clTable, const CXYString& sTitre, const CXYString& sLiaison,
             const std::optional<stDescriptionRubrique>& stRubrique)
{
    if (stRubrique) {
        AppliqueDescriptionRubrique(*stRubrique, clColonne);
        clColonne.nModifieDrapeaux(DRAPEAU_COLLE, 0); // the column follows the item
    }
    if (bVientDeLaSource(clTable, sLiaison)) clColonne.bEcritProp(PROP_LIENOB, sLiaison.sGetChaine());
    clColonne.bEcritPropTousAgencements(PROP_TITRE, CAny(sTitre.sGetChaine()));
    clColonne.pCastCEColonneDeTable()->AjusteAuContenu();
}

// The controls of a super-control lie in the cells as they did in it.
void DeplaceContenu(CDocEdite& clDoc, CEBase& clDe, CEBase& clColonne)
{
    RECT rcDe, rcVers;
    const bool bPlace = clDe.bGetRectClient(rcDe) && clColonne.bGetRectClient(rcVers);
    while (CEBase* pcl = clDe.pGetEnfantBase(0)) {
        clDe.RetireEnfant(pcl);
        pcl->MajIdentifiant(true); // the ones that it was copied from keep theirs
        pcl->FixeParent(&clColonne);
        clDoc.bInsereElementFils(clColonne, -1, *pcl);
        const POINT pt = pcl->GetPosition();
        if (bPlace) pcl->Deplace({pt.x + rcVers.left - rcDe.left, pt.y + rcVers.top - rcDe.top});
    }
}
} // namespace

CXYString CFoncColleDataObjetCreation::stLIE::sGetNomColonne() const
{
    return sNomSelonRegles(CEColonneDeTable::TYPE, sChaineFormatee(bTableau ? u"%s1" : u"%s", sNom.sGetChaine()));
}

// After the last one. It comes and goes as a step of its own.
CEBase* CFoncColleDataObjetCreation::pAjouteColonne(CDocEdite& clDoc, CEChampTableBase& clTable, int nTypeContenu,
                                                    const CXYString& sNom)
{
    if (nTypeContenu < 0) return nullptr;
    auto pclAjout = std::make_unique<CFoncColonneInsere>(clTable, clTable.nGetNbColonnes(), nTypeContenu, -1, sNom);
    const CFoncColonneInsere& clAjout = *pclAjout;
    if (!clDoc.bExecuteFoncUtilSansContexte(std::move(pclAjout), nullptr)) return nullptr;
    return m_tabColonnes.emplace_back(clAjout.pGetColonne());
}

// A control that the table can't show ends it.
bool CFoncColleDataObjetCreation::bColleColonnes(CDocEdite& clDoc, CEChampTableBase& clTable,
                                                 std::vector<stARRIVEE>& tabArrivees)
{
    const int nResteAvant = nGetReste(clTable);
    for (const stARRIVEE& st : tabArrivees) {
        CEBase& clModele = *st.pclElement;
        const CEColonneDeTable* pclCopiee = clModele.pCastCEColonneDeTable();
        const int nType = pclCopiee ? pclCopiee->nGetTypeContenu() : clModele.nGetTypeElement();
        CEBase* pclColonne = pAjouteColonne(clDoc, clTable, clTable.nTypeColonneCompatible(nType), clModele.sGetNom());
        if (!pclColonne) break;
        const CXYString sNom = pclColonne->sGetNom();
        CopieFichiersDependances(clDoc, clModele, st.nEntree);
        if (!bColleMenusContextuels(clDoc, st.nEntree)) return false;
        ColleRequetesIntegrees(*m_pclGroupe, st.nEntree, *clDoc.pGetObjetFenetre(), clModele);
        AjouteGroupes(clDoc, clModele);
        pclColonne->CopieProprietesDe(clModele);
        pclColonne->FixeNom(sNom);
        const bool bContenu = pclColonne->bEstConteneur() && clModele.bEstConteneur();
        const CListeElementsBase tabHomonymes = bContenu ? tabGetHomonymes(clDoc, clModele) : CListeElementsBase();
        if (bContenu) DeplaceContenu(clDoc, clModele, *pclColonne);
        RestaureCode(*pclColonne, st.nEntree);
        RenommeEnfants(clDoc, tabHomonymes);
    }
    // The columns are as wide now as the controls were.
    if (bAColle())
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CAjusteColonnesAncrees>(clTable, nResteAvant), nullptr);
    return bAColle();
}

bool CFoncColleDataObjetCreation::bColleColonneLiee(CDocEdite& clDoc, CEChampTableBase& clTable, const stLIE& st)
{
    // Controls of an item may have a description in common.
    IAnalyseGenerique* pclAnalyse = st.clRubrique ? clDoc.pGetDescriptionDonnees() : nullptr;
    auto pclPartage = pclAnalyse ? pCreeElementInfoPartagee(*pclAnalyse, *st.clRubrique, -1, &clTable) : nullptr;
    int nContenu = pclPartage ? clTable.nTypeColonneCompatible(pclPartage->nGetTypeElement()) : -1;
    if (nContenu < 0) {
        pclPartage.reset();
        nContenu = nGetTypeContenu(clTable, st.tabTypes);
    }
    const int nResteAvant = nGetReste(clTable);
    CEBase* pclColonne = pAjouteColonne(clDoc, clTable, nContenu, st.sGetNomColonne());
    if (!pclColonne) return false;
    if (pclPartage) {
        const CXYString sNom = pclColonne->sGetNom();
        pclColonne->CopieProprietesDe(*pclPartage);
        pclColonne->FixeNom(sNom);
        pclColonne->nModifieDrapeaux(DRAPEAU_COLLE, 0);
    }
    Remplit(*pclColonne, clTable, st.sLibelle, st.sLiaison, pclPartage ? std::nullopt : st.stRubrique);
    // The column is as wide now as its data.
    return clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CAjusteColonnesAncrees>(clTable, nResteAvant), nullptr);
}

// ---- Pivot tables ---------------------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bEstTableOlap(CDocEdite& clDoc) const
{
    return clGetConteneur(clDoc).nGetTypeElement() == CEChampTableOLAP::TYPE;
}

// The table's wizard begins with what the table is to compute, and asks for the headers.
bool CFoncColleDataObjetCreation::bRemplitTableOlap(CDocEdite& clDoc, std::span<const CXYString> tabNoms)
{
    CEBase& clTable = clGetConteneur(clDoc);
    const std::unique_ptr<CFAssCreation> pclAssistant(
        clTable.pCreeAssistantCreation(&clDoc, hGetDernierePopupActive(), -1));
    if (!pclAssistant) return false;
    for (const CXYString& sNom : tabNoms) pclAssistant->SetNomSource(sNom);
    if (!pclAssistant->bChoisitEnPlace()) return m_bRenonce = true, false;
    if (!pclAssistant->bAppliqueModifications()) return false;
    m_tabColonnes.push_back(&clTable);
    return true;
}

// ---- New tables -----------------------------------------------------------------------------------------------------

// The table's wizard chooses the columns; without one, it shows all that the source has.
bool CFoncColleDataObjetCreation::bCreeTableSource(CDocEdite& clDoc, const CXYString& sSource, int nMode,
                                                   std::span<const stLIE> tabColonnes)
{
    constexpr int DEPUIS_FICHIER = 1, DEPUIS_VARIABLE = 3;
    if (clGetConteneur(clDoc).pCastCEChampTableBase()) m_pclCible = m_pclCible->pGetParentBase(); // beside that table
    auto pclTable = clDoc.bTypeChampDisponible(TYPE_TABLE) ? pCreeChamp(clDoc, TYPE_TABLE) : nullptr;
    if (!pclTable) return false;
    pclTable->bEcritPropBase(PROP_FICHIERPARCOURU, CAny(sSource.sGetChaine()));
    pclTable->bEcritPropBase(PROP_ATTSOURCEREMPLISSAGE,
                             CAny(nMode == CREATION_FICHIER ? DEPUIS_FICHIER : DEPUIS_VARIABLE));
    const std::unique_ptr<CFAssCreation> pclAssistant(
        bSousPilotage() ? nullptr : pclTable->pCreeAssistantCreation(&clDoc, hGetDernierePopupActive(), -1));
    if (pclAssistant) {
        pclAssistant->SetParametreCreation(nMode);
        if (nMode != CREATION_FICHIER) {
            pclAssistant->SetParametreCreation2(1);
            pclAssistant->SetNomSource(sSource);
        }
        if (!pclAssistant->bChoisit(pclTable)) return m_bRenonce = true, false;
        return bPlaceEtInsere(clDoc, std::move(pclTable)) && pclAssistant->bAppliqueModifications();
    }

    AppliqueGabaritDefaut(*pclTable); // the columns are measured in its letters
    CEChampTableBase& clTable = *pclTable->pCastCEChampTableBase();
    const std::vector<CEColonneDeTable*> tabVides = clTable.tabGetColonnes();
    for (const stLIE& st : tabColonnes) {
        CXYString sNom = st.sGetNomColonne();
        clDoc.pGetObjetFenetre()->CalculeNomUnique(&clTable, sNom, NOM_ENFANTS_DIRECTS);
        if (CEBase* pclColonne = clTable.pAjouteNouvelleColonne(-1, sNom, nGetTypeContenu(clTable, st.tabTypes)))
            Remplit(*pclColonne, clTable, st.sLibelle, st.sLiaison, st.stRubrique);
    }
    if (clTable.nGetNbColonnes() > std::ssize(tabVides))
        for (CEColonneDeTable* pclVide : tabVides) {
            clTable.SupprimeColonne(clTable.nIndiceColonne(pclVide));
            delete pclVide;
        }
    clTable.bEcritProp(PROP_ATTCOLONNEVARIABLE, clTable.nGetNumeroColonneTexte());
    return bPlaceEtInsere(clDoc, std::move(pclTable), false);
}
