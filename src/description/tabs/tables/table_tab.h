#pragma once
// The description of a table, of a hierarchical one, and of the list of a combo, with their columns and breaks.
//
// One page shows the table or the chosen column, in the same controls. Its values are read back into the buffer of what
// it showed before another one is chosen, and the element changes only when the description is applied.

#include "description/framework/buffered_properties.h"
#include "description/framework/described_parts.h"
#include "description/masks/input_sub_types.h"
#include "description/masks/mask_property_binding.h"
#include "description/tabs/tables/breaks_section.h"
#include "description/tabs/tables/page_properties.h"
#include "description/tabs/tables/table_tab_base.h"
#include "dialogs/controls/internal_window_combo_controller.h"
#include "dialogs/fields/colour_choices.h"
#include "dialogs/runtime/text_transposition.h"
#include "dialogs/tables/column_types.h"
#include "elements/base/element.h"

#include <optional>
#include <set>

class CEChampTableBase;
class CEColonneDeTable;
class CFAncrageColonnePopup;
class CGestionElementLiaison;

// Input of a column: never HTML or tokens.
class CChampSousTypeSaisieTexteTable final : public CChampSousTypeSaisie
{
protected:
    bool bSousTypeDisponible(int nSousType) const override;
};

class CFOngletTable : public CFOngletGabaritTable, protected CGestionFOngletRuptureZone
{
public:
    static constexpr int TABLE = -1; // in place of a column's number: the table itself
    static constexpr const char16_t* COULEUR_TIRER = u"COULEURPULLTOREFRESH";

    explicit CFOngletTable(const stCREATIONONGLET& stCreation, int nColonneInitiale = TABLE);
    ~CFOngletTable() override;

    bool bAppliqueModifications() override;

protected:
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction) override;

    // ---- Filling
    void nInitDialogue() override;
    bool ApresApplication(bool bApplique) override;
    void OnVoletAutre(int nVolet, bool bAvecContenu) override;
    void MajInterface(int nSourceRemplissage) override;
    void MajTableRuptures() override { RemplitTableRuptures(); }
    void MajRuptures() override { RemplitTableRuptures(); }
    void OuvreOptionTri() override;
    void MajBoutonTri() override;
    int nGetTypeMiseEnForme() override { return m_nColonne == TABLE ? m_pclElement->nGetTypeElement() : TYPE_COLONNE; }
    void EcritProprieteTousAgencements(int nId) override;
    void ActualiseChampPropriete(int nId) override;
    void AfficheVoletStyle() override;
    void PrepareColonnesApercu() override;

    // ---- Applying
    void RecupereSaisiesSpecifiques() override;
    bool bRecupereSaisie() override;
    void Valide() override;
    int nVerifieNomElement(CEBase& clElement, CXYString* psNom) override;
    bool bCollecteProprietes() override;
    int nGetNbModifsSpecifiques() override;
    bool bAppliqueModifsSpecifiques() override;

    // ---- Breaks
    void RemplitChampsPourRupture(CSourceRupture& clSource) override;
    CXYString sGetNomAttribut(int nIndice) override { return m_tabColonnes[nIndice]->sGetNom(); }
    int nGetNbAttributs() override { return nGetNbColonnes(); }
    void OnRupturesModifiees() override;
    bool bPeutModifierRuptures() override;

private:
    using CPtrColonne = std::unique_ptr<CInfoColonne>;
    struct CColonneModele;
    struct stPRESENT
    {
        int nRang;
        bool bCache;          // by the window: it only holds a value
        bool bMarque = false; // some targets lack the property
    };

    int nGetNbColonnes() const { return static_cast<int>(m_tabColonnes.size()); }
    CInfoColonne* pGetCourante() const { return m_nColonne == TABLE ? nullptr : m_tabColonnes[m_nColonne].get(); }
    CInfoChampBuff& clGetInfoCourante() { return m_nColonne == TABLE ? m_clInfoTable : *m_tabColonnes[m_nColonne]; }
    CEColonneDeTable* pGetElementColonne(const CInfoColonne& st) const; // null for a new one
    bool bTableHierarchique() const { return m_pclElement->nGetTypeElement() == TYPE_TABLEHIERARCHIQUE; }
    int nGetGenreTable() const { return bTableHierarchique() ? PAGE_HIERARCHIQUE : PAGE_TABLE; }
    int nGetGenrePage() const { return m_nColonne == TABLE ? nGetGenreTable() : nGetGenreColonne(*pGetCourante()); }
    eETATPAGE eGetEtat(int nRang, int nGenre) const;

    // ---- Reading the element
    void LitTable();
    void LitColonnes();
    void SuitElements();
    void LitProprietes(CInfoChampBuff& clInfo, const CEBase& clElement, int nGenre);
    void LitToujours(CInfoColonne& st, const CEColonneDeTable& clColonne);
    void ChargeColonne(CInfoColonne& st);
    void LitColonneElement(CInfoColonne& st, const CEColonneDeTable& clColonne);
    void Recharge();

    // ---- Values of the table, whatever is shown
    CAny clValeurTable(int nId);
    int nValeurTable(int nId) { return clValeurTable(nId).nVersEntier(); }
    bool bOptionTable(int nId, bool bDefaut);
    void FixeValeurTable(int nId, const CAny& clValeur);
    bool bVertical();

    // ---- The page
    void RecenseChamps(); // before anybody hides some
    void InitialisePage();
    void RemplitPage();
    void AfficheEtat(const char16_t* pszChamp, eETATPAGE eEtat);
    void AfficheAuxiliaires(int nGenre);
    void PrepareColonne(CInfoColonne& st, int nIndice);
    void CompletePageColonne(CInfoColonne& st, int nGenre);
    void CompletePageTable();
    void RemplitListesDynamiques();
    void ChargeVoletContenu();
    void RemplitIndexAlphabetique();
    void ActiveToutesOptionsEtat(bool bToutes);
    void MajMultiligne();
    void MajSelonOrientation();
    void RemplitChampPrincipal(const CInfoColonne& st);
    bool bSauvePage(); // false when it holds something that can't be kept
    void LitPage(CInfoChampBuff& clInfo, int nGenre);
    bool bVerifieIndice();
    stInfoTypeSaisie stGetTypeSaisie() const;
    void MarqueSelonCibles(stPRESENT& st, int nId, int nType);

    // ---- List of columns
    void RemplitListe();
    void MajLigne(int nColonne);
    void MajNumeros();
    void Montre(int nColonne);
    void MajBoutonsColonnes();
    void InsereColonne(int nPosition, CPtrColonne pclColonne);
    CXYString sNomUnique(CXYString sNom) const;
    bool bNomPris(const CXYString& sNom, const CInfoColonne* pclSauf = nullptr) const;
    void NommeColonne(CInfoColonne& st, const CXYString& sNom);
    void FixeTitreSelonNom(CInfoColonne& st);
    CPtrColonne pCreeColonne();
    bool bConfirmeDeplacement(int nDe, int nVers);
    void DeplaceColonne(int nDe, int nVers);

    void OnLigne();
    void OnTable();
    void FixeActionColonne(const char16_t* pszOption); // what the button beside the menu does
    void OnActionColonne();
    void OnNouvelle();
    void OnInsere();
    void OnDuplique();
    void OnSupprime();
    void OnMonte() { DeplaceColonne(m_nColonne, m_nColonne - 1); }
    void OnDescend() { DeplaceColonne(m_nColonne, m_nColonne + 1); }
    void OnGlisse();
    void OnNomListe();
    void OnNomSaisi();
    void OnMenuListe();

    // ---- Width of the names in the list: that of the longest, or what the user chose, which the columns keep
    int nLargeurNoms() const;
    void AfficheLargeurNoms();
    void LitLargeurNoms();
    void OnAdapteLargeur();

    // ---- The preview has the columns that there will be
    struct stCOLONNEAPERCU
    {
        int nNumero, nType, nLargeur;
        bool bVisible;
        CXYString sTitre;
        bool operator==(const stCOLONNEAPERCU&) const = default;
    };
    std::vector<stCOLONNEAPERCU> tabGetColonnesApercu() const;
    void SuitColonnesApercu();

    // ---- What refers to columns by their places follows them
    enum eCHANGECOLONNE
    {
        COLONNE_INSEREE,
        COLONNE_SUPPRIMEE,
        COLONNE_DEPLACEE
    };
    void SuitColonnes(eCHANGECOLONNE eChange, int nDe, int nVers = -1);
    CTStringPL clGetTitres(const CInfoColonne& st) const;

    // ---- Type, input and masks of a column
    unsigned nGetFiltreTypes(bool bIndicee) const;
    void ChangeType(int nType, int nSousType);
    void ReconstruitColonne(CInfoColonne& st, int nType);
    void RendPlaceAuxTextes(CInfoColonne& st, int nLargeurNeuve);
    void CompleteSaisie(CInfoColonne& st, int nSousType);
    void AppliqueAffichageImage(CInfoColonne& st);
    void AppliqueDefauts(CInfoColonne& st, int nSousType);
    void VerifieConteneur();
    void AfficheTypePopup(const CInfoColonne& st);
    void OnTypeListe();
    void OnTypePopup();
    void OnCreationPopupType();
    void OnSousType();
    void OnInitPopupSousType() { m_clSousType.RemplitZoneSousTypes(); }
    CGestionMasqueSaisie& clChoisitMasque(const CXYString& sChamp, stInfoTypeSaisie& stInfo);
    void OnMasque();
    void OnEntreeMasque();
    void OnSortieMasque();
    void OnMasqueMultilangue();
    void OnInitPopupMasque();
    void OnRechercheMasque() { m_clMasqueSaisie.RemplitTableMasques(stGetTypeSaisie()); }

    // ---- Options
    void BorneEntier(int nId, int nMin);
    void OnColonneAncree();
    void OnColonneArbre();
    void OnColonnesFixes();
    void OnRecherche();
    void OnTriable();
    void OnAscenseurProportionnel();
    void OnLargeurDeroulee();
    void OnVisible();
    void OnOptionImage();
    CInfoColonne::CHorsPage tabLitHorsPage(const CEBase& clElement, int nGenre) const;
    CInfoColonne::CHorsPage tabGetHorsPage(const CInfoColonne& st) const;
    void PrepareColonneGantt(const CInfoColonne& st, CEColonneDeTable& clColonne) const;
    void OnOptionGantt();
    void MajEtatStyleGantt(CKXDialUICmd& clCommande);
    void OnCalcul();
    void OnLibellesCalcul();
    void OnMultiligne();
    void OnFiltre();
    void OnOptionsEuro();
    void OnCompatible();
    void AppliqueCompatible();
    void OnOrientation();
    void RetailleSelonSens();
    void OnCompletion();
    void OnCouleurTirer();
    void OnSurEntetes();
    void OnCalendrier();
    void OnEditeCalendrier();
    CGestionElementLiaison* pGetGestion();
    void AfficheLiaisonDetailLigne();
    void SuitFichierDetailLigne();
    bool bEditeLiaisonDetailLigne(const CXYString& sLiaison);
    void FixeLiaisonDetailLigne(const CXYString& sLiaison);
    void OnEditLiaisonDetailLigne();
    void OnCocheLiaisonDetailLigne();
    void OnCodeElement();
    void OnOptionTable();

    // ---- Anchoring of the columns
    const char16_t* pszGetChampAncrage() const
    {
        return m_nColonne == TABLE ? u"CBX_COLONNESANCREETBL" : u"CBX_COLONNESANCREECOL";
    }
    void RemplitAncrage(CFAncrageColonnePopup& clPopup);
    void MajResumeAncrage();
    void OnAncrage();

    // ---- Update procedures
    void DeclareMajEtats();
    template <int nId, bool (CFOngletTable::*pfnPermis)(UINT& nIdRaison)>
    void MajEtatPage(CKXDialUICmd& clCommande);
    template <int nId, bool (CFOngletTable::*pfnPermis)(UINT& nIdRaison)>
    void DeclareEtat();
    bool bSelonRemplissage(UINT& nIdRaison);
    bool bSelonOrientation(UINT& nIdRaison);
    bool bSelonRafraichissement(UINT& nIdRaison);
    bool bSelonFenetreRafraichissement(UINT& nIdRaison);
    bool bSelonAjout(UINT& nIdRaison);
    bool bSelonScrollRapide(UINT& nIdRaison);
    bool bSelonIndexation(UINT& nIdRaison);
    bool bSelonScrollAuDoigt(UINT& nIdRaison);
    bool bSelonBandeau(UINT& nIdRaison);
    bool bSelonBalayage(UINT& nIdRaison);
    bool bSelonSourceVariable(UINT& nIdRaison);
    bool bSelonGantt(UINT& nIdRaison);
    bool bSelonEtatChargement(UINT& nIdRaison);
    bool bSelonRemplissageDiffere(UINT& nIdRaison);
    bool bSelonFormatDate(UINT& nIdRaison);
    void MajEtatDansZone(CKXDialUICmd& clCommande);
    void MajEtatCalendrier(CKXDialUICmd& clCommande);

    // ---- Applying
    void SuitSourceParcourue();
    bool bStructureModifiee() const;
    bool bEcritTextesSurEntetes();
    bool bAppliqueColonne(CInfoColonne& st, int nIndice, CEColonneDeTable& clColonne);
    bool bAppliqueDifferences(CInfoChampBuff& clInfo, CEBase& clElement, int nGenre, std::span<const int> tabSeules);
    std::unique_ptr<CFoncUtil> pCreeModifColonnes();
    int nCompteDifferences(CInfoColonne& st, int nIndice, CEColonneDeTable& clColonne);

    CEChampTableBase& m_clTable;
    const bool m_bListeCombo;
    std::vector<CPtrColonne> m_tabColonnes;
    CPartiesDecrites m_clParties;
    std::vector<stCOLONNEAPERCU> m_tabApercu;
    CInfoChampBuff m_clInfoTable;
    std::vector<stPRESENT> m_tabPresents; // controls that the window has
    const int m_nColonneInitiale;
    int m_nColonne = TABLE;                        // what the page shows
    int m_nTypeContenu = TYPE_TABLEHIERARCHIQUE;   // the type of the element that the pane "Contenu" is made for
    int m_nResteAvant = 0;                         // the room behind the columns, before they change
    int m_nLargeurNoms = 0, m_nLargeurMontree = 0; // 0: as wide as the longest name
    bool m_bLargeurNomsChoisie = false;            // by the user; else each column keeps its width
    bool m_bPageChargee = false;                   // the page holds the values of m_nColonne
    int m_nMultiligne = -1;                        // of all columns for plain texts; -1 when they differ
    bool m_bAvertitSurEntete = true;
    bool m_bSurEntetesEdites = false; // the cells hold their texts, which the table keeps apart
    bool m_bFiltreSignale = false;
    CXYString m_sLiaisonDetailLigne, m_sFichierDetailLigne; // kept while the table is filled otherwise
    int m_nSourceDetailLigne = 0;
    std::set<int> m_tabCompletionAuto; // columns whose completion of file names follows their mask

    CTypeColonneCellule m_clTypes;
    CTypeColonne m_clTypeChoisi;
    CChampSousTypeSaisieTexteTable m_clSousType;
    CGestionMasqueSaisie m_clMasqueSaisie, m_clMasqueAffichage;
    std::vector<std::pair<int, std::unique_ptr<CFDCComboAttFenetreInterne>>> m_tabFenetresInternes; // by property
    std::vector<CPtrObjetChampHote> m_tabImages;
    COptionCouleurEx m_clCouleurTirer; // of the gauge that appears when the list is pulled down
    std::optional<CTransposeurTextes> m_clTextesOrientation;
};
