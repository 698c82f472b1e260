#pragma once
// The description of a pivot table. Its first page shows the measures, and the headers of each axis; two more pages
// show the details of one list. Headers are edited on copies of the axes, and go to the table when it is applied.

#include "binding/dialogs/source_button.h"
#include "description/framework/control_tab_base.h"
#include "description/framework/sub_element_editing.h"
#include "dialogs/controls/input_mask_controllers.h"
#include "dialogs/tables/olap_chaining.h"
#include "dialogs/tables/olap_dimension_dialog.h"
#include "dialogs/tables/olap_sources.h"
#include "elements/containers/tables/olap_cube_description.h"
#include "platform/live/interface/olap_cube.h"

#include <array>

class CEChampTableOLAP;

class CFOngletTableOlap final : public CFOngletChamp, public CFOngletPourSubElement, private IEditeurEntetesOlap
{
public:
    explicit CFOngletTableOlap(const stCREATIONONGLET& stCreation);

private:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void CreeCopieTravail() override;
    void EditeTexteMultilangue() override;
    int nGetTypeMiseEnForme() override;
    void RecupereSaisiesSpecifiques() override;
    int nGetNbModifsSpecifiques() override;
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override;
    void MajBoutonsSpecifiques() override;

    void DeclareMajUI();
    void MontreDepart();
    CXYString sGetFichierSource() const;
    void OnFichierSource();
    IAnalyseGenerique* pGetAnalyse() const;

    // ---- Pages
    enum ePAGE
    {
        PAGE_GENERALE,
        PAGE_LIGNES,
        PAGE_COLONNES,
        PAGE_FILTRES,
        PAGE_MESURES
    };
    static int nGetAxe(ePAGE ePage); // of a page of headers
    void BasculePage(ePAGE ePage);
    void GlisseVers(ePAGE ePage);
    void QuittePage(); // for the first one, without a question
    template <ePAGE ePage>
    void OnEditionEntete()
    {
        OuvreDetailEntete(ePage);
    }
    void OnEditionMesure();
    void OnRetourMesure();
    void OnRetourEntete();

    // ---- Measures
    int nGetNbSousElements() override;
    CEBase* pGetSousElement(int nIndice) override;
    int nGetTypeSousElement() override;
    tPROPSOUSELEMENTS pGetTableProprietes() override;
    std::unique_ptr<CFoncUtil> pCreeModificationStructure() override;
    void InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int nPosition, int nArgument) override;
    void AvantSauvegardeInfo(int nIndice, CInfoPourSubElement& clInfo) override;
    void AvantAffichageInfo() override;
    void OnInfoAffichee(CInfoPourSubElement& clInfo) override;
    void AfficheAucun() override;
    void RemplitListe() override;
    void SelectionneDansListe(int nIndice) override;
    void OnInfoInseree(CInfoPourSubElement& clInfo, int nPosition) override;
    void OnInfoSupprimee(int nIndice, CInfoPourSubElement& clInfo) override;
    void OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo) override;
    bool bNomAutorise(const CXYString& sNom) override;
    void EcritLigneMesure(int nLigne, const CInfoPourSubElement& clInfo);
    SIZE GetTailleNouvelleMesure();
    void DeselectionneMesure();
    void OnAjouteMesure() { Nouveau(); }
    void OnSupprimeMesure() { Supprime(); }
    void OnMonteMesure() { Remonte(); }
    void OnDescendMesure() { Descend(); }
    void OnSelectionMesure();
    void OnModifNomMesure();
    void OnSortieNomMesure();
    void OnTypeCalcul();
    void OnSourceMesure();
    int nGetTypeCalcul();
    bool
    bNommeMesure(const CInfoPourSubElement& clInfo); // from the field; false: that name is taken, and another shown
    void AjusteMasqueMesure();

    // ---- Headers on their axes
    void RemplitTablesEntetes();
    void RemplitTableEntete(int nAxe);
    void RemplitDetailEntete(int nAxe);
    void OuvreDetailEntete(ePAGE ePage);
    void OnMenuEntete();
    CInfoHierachyOlapEd* pGetHierarchie(const CInfoLiaisonDimensionOlapEd& clLiaison) const;
    CInfoAxeOlapEd* pGetAxe(const CInfoHierachyOlapEd& clHierarchie);
    template <int nAxe>
    void OnDeplaceVers()
    {
        DeplaceHierarchieVersAxe(nAxe);
    }
    void DeplaceHierarchieVersAxe(int nAxe);
    template <int nAxe, int nAutre>
    void OnEchange()
    {
        EchangeAxes(nAxe, nAutre);
    }
    void EchangeAxes(int nAxe, int nAutre);
    void OnAjouteEntete();
    void OnAjouteNiveau(); // to the hierarchy of what is selected
    void OnSupprimeEntete();
    void OnMonteEntete() { DeplaceEntete(false); }
    void OnDescendEntete() { DeplaceEntete(true); }
    void DeplaceEntete(bool bVersFin);
    void RemplaceFichierSource(const CXYString& sAncien, const CXYString& sNouveau);

    // ---- The tree of one axis: below a hierarchy its links, each below the one before, and the parts of dates
    int nLigneDe(const void* pObjet) const; // 0 without
    void AjouteLigneHierarchie(CInfoHierachyOlapEd& clHierarchie, int nLigne);
    void AjouteLignesLiaison(CInfoHierachyOlapEd& clHierarchie, std::size_t nIndice, int nLigne);
    void AjouteLigneValidation(const CInfoHierachyOlapEd& clHierarchie);
    void RafraichitLiaison(CInfoLiaisonDimensionOlapEd& clLiaison);
    void SelectionneLigneDetail(int nLigne); // 0: none
    void OnSelectionDetail();

    // ---- Details of what is selected there
    void AfficheDetailDimension();
    void AfficheDetailLiaison();
    void AfficheDetailHierarchie();
    void AfficheSources(const CInfoLiaisonDimensionOlapEd& clLiaison);
    bool bValideDetailCourant(bool bDemande); // false: the user goes back to it
    void ValideHierarchie();
    CFIChainageOlap::CNiveaux tabGetNiveaux(const CInfoHierachyOlapEd& clHierarchie) const;
    CTReference<CInfoLiaisonDimensionOlapEd> pCreeLiaisonNiveau(const stNIVEAU& stNiveau) override;
    void MajLiaisonDepuisNiveau(CInfoLiaisonDimensionOlapEd& clLiaison, const stNIVEAU& stNiveau) override;
    void OnSortieNomDimension();
    bool bRendNomPermis(CXYString& sNom); // false: it was taken, and has another number now
    void OnSourceAffichee();
    void AppliqueSourceLiaison(const CAttSourceRubVarProcBase& clSource, CInfoLiaisonDimensionOlapEd& clLiaison);
    void ActiveDimension(CInfoDimensionOlapEd& clDimension, bool bReinitialise);
    void DesactiveDimension(CInfoDimensionOlapEd& clDimension);
    void OnAfficherDate();
    void OnPartiesDate();
    void PrepareMasqueDimension(const CInfoDimensionOlapEd* pclDimension);

    // ---- Applying
    static tPROPSOUSELEMENTS tabGetProprietesDimension();
    void VersInfo(const CInfoDimensionOlapEd& clDimension, CInfoPourSubElement& clInfo) const;
    void DepuisInfo(const CInfoPourSubElement& clInfo, CInfoDimensionOlapEd& clDimension) const;
    std::array<const CInfoAxeOlapEd*, NB_AXES> tabGetAxes() const
    {
        return {&m_tabAxes[0], &m_tabAxes[1], &m_tabAxes[2]};
    }
    CNiveauxOlapEd tabGetDimensions() const; // as they are to stand in the table
    std::vector<CEBase*> tabGetElementsDimensions() const;
    void SuitDimensions();
    int nCompteModifsDimensions();
    bool bAppliqueStructureAxes();
    bool bAppliqueProprietesDimensions();
    bool bAppliqueSources(const CInfoDimensionOlapEd& clDimension, CEBase& clElement);
    bool bEchangeNoms();

    // ---- States
    bool bSourceModifiable() const;
    void MajEtatSupprimeEntete(CKXDialUICmd& clCommande);
    void MajEtatDescendEntete(CKXDialUICmd& clCommande);
    void MajEtatMonteEntete(CKXDialUICmd& clCommande);
    void MajEtatDetailDimension(CKXDialUICmd& clCommande);
    void MajEtatPourDate(CKXDialUICmd& clCommande);
    void MajEtatPartiesDate(CKXDialUICmd& clCommande);
    void MajEtatSourceAffichee(CKXDialUICmd& clCommande);
    void MajEtatProcFiltre(CKXDialUICmd& clCommande);
    void MajEtatTri(CKXDialUICmd& clCommande);
    void MajEtatAjouteEntete(CKXDialUICmd& clCommande);
    void MajEtatAjouteNiveau(CKXDialUICmd& clCommande);
    void MajEtatSourceMesure(CKXDialUICmd& clCommande);
    void MajEtatTotauxVisibles(CKXDialUICmd& clCommande);

    CEChampTableOLAP& m_clTable;
    const CEBase* const m_pclDepart; // the measure or the dimension that was to be described; else the table
    CFIChainageOlap m_clChainage;
    CComboPopupElementLiaison m_clFichierSource;
    CBtnSelectionRubVarProc m_clSourceAffichee, m_clProcFiltre, m_clSourceMesure;
    CMasqueSaisieDialChamp m_clMasqueMesure, m_clMasqueDimension;
    const CPtrObjetChampHote m_pclPictoTri;
    const CPtrSaisieMultilangue m_pclLibelle, m_pclTotalLigne, m_pclTotalColonne;
    std::array<CListeMasques, NB_PARTIESDATE> m_tabMasquesPartieDate;

    std::array<CInfoAxeOlapEd, NB_AXES> m_tabAxes;
    std::vector<CEBase*> m_tabElements; // the dimensions that these count
    ePAGE m_ePage = PAGE_GENERALE;
    CXYString m_sFichierSource; // as the headers know it
    bool m_bAxesModifies = false;
    // What the selected row of the tree holds: one of them at most.
    CInfoDimensionOlapEd* m_pclDimensionCourante = nullptr;
    CInfoLiaisonDimensionOlapEd* m_pclLiaisonCourante = nullptr;
    CInfoHierachyOlapEd* m_pclHierarchieCourante = nullptr;
};

// The table and the tree of the headers, and their columns.
constexpr const char16_t* TABLES_ENTETES[NB_AXES] = {u"TBL_EnteteColonne", u"TBL_EnteteLigne", u"TBL_EnteteFiltre"};
constexpr const char16_t* ARBRE_ENTETES = u"TBL_EnteteDetail";
