#pragma once
// Sets a new pivot table up: its source and values, the headers of its columns and rows, and for each of these the way
// that leads there from the source.

#include "binding/dialogs/binding_tree.h"
#include "wizards/base/creation_wizard.h"
#include "wizards/controls/olap_header_chaining.h"
#include "wizards/pages/olap_measures_page.h"

class CFAssTableOlap final : public CFAssCreation
{
public:
    static constexpr const char16_t* FENETRE = u"AssTableOLAP";
    explicit CFAssTableOlap(const stCREATIONONGLET& stCreation);
    bool bPeutServir() override { return bSourceAvecDonnees() || bExisteElementDonnees(); }
    // A file, or one of its items, which is computed: each call adds one. Others than those of the first file don't
    // count.
    void SetNomSource(const CXYString& sNom) override;

protected:
    tACTIONS pGetTableActions() override;
    void Valide() override;
    void nInitDialogue() override;
    int MajNavigationPage(int nPage, bool bAvant) override;
    void InitPageLiaison(int nPage, bool bAvant) override;
    bool bTerminerAutorise(int nPage) override;
    bool bLitChoixComplementaires() override;
    bool bCreationComplementaire() override;
    void ValideCreation() override {} // the table browses the source of its values

private:
    enum ePAGE_OLAP : int
    {
        PAGE_PRESENTATION = 2,
        PAGE_MESURES = 3,
        PAGE_LIGNES = 4,
        PAGE_COLONNES = 5,
        PAGE_CHAINAGE = 6, // of one header; shown for each
    };
    using eGENRE = CChainageEntetesOlap::eGENRE;

    // The page on which the headers of one axis are chosen.
    struct stENTETES
    {
        stENTETES(const char16_t* pszGenre, CGestionElementLiaison& clGestion);
        bool bSelectionAjoutable();
        int nGetNb() const;
        bool bAvecSelection() const;

        const CXYString sListe, sAjoute, sSupprime, sMonte, sDescend;
        CArbreElementLiaison clArbre;
        CComboElementLiaison clListe;
    };

    void AbonneEtats();
    void MajInterfaceEntetes() { MetAJourUIChamp(); }
    void OnChangeSource();
    void RemplitArbre(stENTETES& st, const CXYString& sSource);
    stENTETES* pGetEntetesDe(const CXYString& sChamp);
    template <void (CArbreElementLiaison::*pfn)()>
    void VersArbre();

    template <eGENRE eGenre>
    void OnAjoute()
    {
        AjouteSelectionArbre(eGenre);
    }
    template <eGENRE eGenre>
    void OnSupprime()
    {
        SupprimeEntetes(eGenre);
    }
    template <eGENRE eGenre, int nSens>
    void OnDeplace()
    {
        DeplaceEntete(eGenre, nSens);
    }
    void AjouteSelectionArbre(eGENRE eGenre);
    void SupprimeEntetes(eGENRE eGenre);
    void DeplaceEntete(eGENRE eGenre, int nSens);
    void FixeListe(eGENRE eGenre, const std::vector<CXYString>& tabChemins, int nSelection);
    std::vector<CXYString> tabGetChemins(eGENRE eGenre);

    void PrepareMesures();
    int nPageApresAxe(eGENRE eGenre);
    void PrepareChainage();

    void MajEtatSuivant(CKXDialUICmd& clCommande);
    void MajEtatTerminer(CKXDialUICmd& clCommande);
    template <eGENRE eGenre>
    void MajEtatAjoute(CKXDialUICmd& clCommande)
    {
        DefinitEtatActivation(clCommande, m_tabEntetes[eGenre].bSelectionAjoutable());
    }
    template <eGENRE eGenre>
    void MajEtatSupprime(CKXDialUICmd& clCommande)
    {
        DefinitEtatActivation(clCommande, m_tabEntetes[eGenre].bAvecSelection());
    }
    template <eGENRE eGenre, int nSens>
    void MajEtatDeplace(CKXDialUICmd& clCommande)
    {
        DefinitEtatActivation(clCommande, bPeutDeplacer(eGenre, nSens));
    }
    bool bPeutDeplacer(eGENRE eGenre, int nSens);

    CGestionElementLiaison& m_clGestion;
    std::vector<int> m_tabHistorique; // of pages, up to the one that is shown
    std::array<stENTETES, CChainageEntetesOlap::NB_GENRES> m_tabEntetes;
    CFIChainageOlap m_clChainage;
    CFITableMesureOLAP m_clMesures;
    CChainageEntetesOlap m_clEntetes;
    CXYString m_sFormatLiaison, m_sFormatRubrique, m_sSourceTable;
    std::vector<CFITableMesureOLAP::stMESURE> m_tabMesures; // what the table begins with; at the end, the chosen ones
};
