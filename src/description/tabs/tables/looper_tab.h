/*
 * Edits a looper on a working copy: the attributes are read into a list, changed there, and
 * written back only when the tab is applied. Controls added to or removed from the row wait in two
 * lists of their own in the same way. Applying first counts the differences, then changes the
 * structure of attributes and breaks, then moves controls and writes values, and finally reads
 * everything again. The selected row links the list to the binding pane, so an attribute's entries
 * must be saved before the selection moves. The breaks section works on the same attribute list
 * through a few overrides.
 */
#pragma once
// The description of a looper: its attributes, the controls of its row, its breaks, and what it does with its rows.
// Describing an attribute opens it on that attribute.

#include "description/framework/control_tab_base.h"
#include "description/framework/repeated_content.h"
#include "description/tabs/tables/breaks_section.h"
#include "dialogs/controls/control_picker.h"
#include "dialogs/controls/internal_window_combo_controller.h"
#include "dialogs/fields/colour_choices.h"
#include "dialogs/runtime/text_transposition.h"

class CEChampZoneRepete;

// An attribute while the tab edits it.
struct CInfoAttribut
{
    static constexpr int SANS_PROPRIETE = -1;

    // Points to an element of the looper and does not own it. When the structure is applied it is
    // turned into a place among the existing elements.
    CEBase* m_pclSource = nullptr; // null for a new one
    CXYString sNom{};
    CXYString sChamp{}; // the control whose property the attribute gives
    // SANS_PROPRIETE until a property is chosen, so -1 must never be taken for a real identifier.
    int nPropriete = SANS_PROPRIETE;
    CXYString sLiaison{};
    bool bLiaisonLue = true; // the attribute keeps this binding; otherwise it takes that of its control
};

// The second base runs the breaks section and receives this same tab as its IFOngletBase; it calls
// back through the overrides gathered under Breaks and through MajRuptures and MajTableRuptures.
class CFOngletZoneRepetee final : public CFOngletChamp, public CGestionFOngletRuptureZone
{
public:
    explicit CFOngletZoneRepetee(const stCREATIONONGLET& stCreation);
    static std::unique_ptr<CFOngletBase> pNouveauPourAttribut(const stCREATIONONGLET& stCreation);

    bool bAppliqueModifications() override;

private:
    using CListeChamps = std::vector<CEBase*>;

    // ---- Tab
    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction) override;
    void nInitDialogue() override;
    void OnVoletChange(int nVolet, bool bAvecContenu) override;
    void OnMajUIChamp(const char16_t* pszChamp) override;
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override;
    void MajInterface(int nSourceRemplissage) override;
    // The section's two refresh requests end in the same work here: the table of breaks is filled
    // again.
    void MajRuptures() override { RemplitTableRuptures(); }
    void MajTableRuptures() override { RemplitTableRuptures(); }

    // ---- Applying
    void RecupereSaisiesSpecifiques() override;
    int nVerifieAvantApplication(bool bSimpleQuestion) override;
    // Called from nVerifieAvantApplication when the orientation changes; it adds sizes to the
    // pending changes and does not touch the looper itself.
    void AdapteTailleLigne();
    int nGetNbModifsSpecifiques() override;
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override;

    // ---- Attributes (looper_attribute_page.cpp)
    void LitAttributs();
    void RemplitListeChamps();
    void AfficheAttributs();
    void AjusteLargeurs();
    void AfficheAttribut(int nLigne);
    void AfficheChoixProprietes(int nLigne);
    void AfficheLiaison(int nLigne);
    void RemplitIndexAlphabetique(const CXYString& sAncien = {}, const CXYString& sNouveau = {});
    // A row of -1 deselects. With bSauve the entries of the row being left are kept first.
    void SelectionneAttribut(int nLigne, bool bSauve);
    void SauveAttribut();
    void MajEtatPage();
    void MajBoutonsAttribut();
    CXYString sGetFichierParcouru();
    void RemplitFichiersParents(std::vector<CXYString>& tabFichiers) override;
    bool bNomAttribut(CXYString& sNom) const; // makes it free; true when it had to change
    int nGetConflit(int nLigne, const CXYString& sChamp, int nPropriete) const; // -1 without
    void AjouteAttribut(int nLigne);
    void DeplaceLigneAttribut(int nDe, int nVers);
    // The order of this list is the reference for the places that bAppliqueModifications passes
    // on.
    std::vector<CEBase*> tabGetElements() const;
    bool bStructureModifiee();
    int nCompteDifferences() const;
    bool bEcritAttributs();

    // Adding is inserting after the last row: with three attributes the new one is placed at row
    // 3.
    void OnNouvelAttribut() { AjouteAttribut(static_cast<int>(m_tabAttributs.size())); }
    void OnInsereAttribut();
    void OnSupprimeAttribut();
    void OnMonteAttribut();
    void OnDescendAttribut();
    void OnGlisseAttribut();
    void OnSortieNom();
    void OnSortieChamp();
    void OnSortiePropriete();
    void OnAttribut();
    void OnVoletAutres();
    void OnMenuAttribut() { MajBoutonsAttribut(); }

    // ---- Controls of the row (looper_controls_page.cpp)
    CListeChamps tabGetChamps() const; // without those that are only to come
    CEBase* pGetChamp(const CXYString& sNom) const;
    void InitialiseArbre();
    void RemplitArbre();
    void AjouteNomChamp(const CEBase& clChamp);
    void RetireNomChamp(const CEBase& clChamp);
    void RemplitImagesGalerie();
    bool bDeplaceChamps();
    void OnDecritChamp();
    void OnAjouteChamp();
    void OnEnleveChamp();
    void OnSelectionArbre();

    // ---- Options (looper_options_page.cpp)
    struct stREGLE;
    // Declared here without a size or a full type, which C++ allows for a static member; both come
    // with its definition, so the options can change without touching this header.
    static const stREGLE REGLES[];
    // Unrolls the indices of REGLES at compile time, which gives every rule its own instance of
    // MajEtatRegle.
    template <std::size_t... I>
    void DeclareRegles(std::index_sequence<I...>);
    // The index is a template argument, because an update handler receives nothing but the command
    // and could not otherwise tell which rule it serves.
    template <std::size_t I>
    void MajEtatRegle(CKXDialUICmd& clCommande);
    void AppliqueRegle(const stREGLE& stRegle, CKXDialUICmd& clCommande);
    bool bEmpeche(int nTest);
    void InitialiseFenetresInternes();
    void InitialiseOptions();
    void MajEtatGalerie(CKXDialUICmd& clCommande);
    void MajEtatImageMode(CKXDialUICmd& clCommande);
    void MajEtatMemeContenu(CKXDialUICmd& clCommande)
    {
        MontreSiRepete(clCommande, *m_pclElement, bPlateformeMobile());
    }
    bool bRupturesPossibles();
    int nGetImageMode();
    void MajOrientation();
    void OnOrientation();
    void OnModeAffichage();
    void OnColonnes();
    void OnMemoriseMode();
    void OnEtatInitial();
    void OnBalayage();
    void AfficheBalayage();

    // ---- Breaks
    void RemplitChampsPourRupture(CSourceRupture& clSource) override;
    // There is no range check: nIndice has to be from 0 to nGetNbAttributs() - 1.
    CXYString sGetNomAttribut(int nIndice) override { return m_tabAttributs[nIndice].sNom; }
    int nGetNbAttributs() override { return static_cast<int>(m_tabAttributs.size()); }
    void OnRupturesModifiees() override;
    bool bPeutModifierRuptures() override;

    // The same object as m_pclElement, already cast. It shows the looper as it was last applied,
    // while the pending values are in the base class's lists.
    CEChampZoneRepete& m_clZone;
    // The working copy, in the order wanted by the user; a row number anywhere in this class is an
    // index into it.
    std::vector<CInfoAttribut> m_tabAttributs;
    // Remembers the existing attributes that were removed; they are handed to the structure change
    // along with the wanted list.
    CPartiesDecrites m_clParties;
    // An index into m_tabAttributs, or -1 when the panes speak of the looper itself.
    int m_nLigneSelectionnee = -1;
    CXYString m_sFichierVolet; // browsed when the binding pane was last shown
    CArbreSelecteurChamp m_clArbreChamps{u"ArbreChamp"};
    // Neither list is carried out until then, but if either has an entry the tab counts as
    // modified.
    CListeChamps m_tabChampsEnleves, m_tabChampsAjoutes; // when it is applied
    CFDCComboAttFenetreInterne m_clFITirer, m_clFIElements, m_clFIRemplissage, m_clFIDetail;
    COptionCouleurEx m_clCouleurTirer;
    CTransposeurTextes m_clTextesOrientation;
    int m_nModeAffichageMemorise = 0;
};
