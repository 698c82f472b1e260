#pragma once
// Data pasted or dropped on a window become controls, columns of a table, or a window.

#include "base/containers/reference_counting.h"
#include "binding/model/item_defaults.h"
#include "features/arrange/tab_order_commands.h"
#include "modifications/clipboard/paste_formats.h"
#include "modifications/common/selected_elements.h"
#include "modifications/parts/layout_cell_commands.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/database.h"
#include "wizards/base/creation_wizard.h"

#include <algorithm>
#include <optional>

class CDocEdite;
class CEChampTableBase;
class IVueFenetre;
class IElementGenerique;
class IFichierGenerique;
class IKXGroup;
class IRubriqueGenerique;

// What a table is made to show: the page with which its wizard begins.
constexpr int CREATION_FICHIER = 3, CREATION_TABLEAUSIMPLE = 8, CREATION_TABLEAUSTRUCTURES = 15;

// Whatever comes in goes again in one step. A paste that fails leaves the window as it was.
class CFoncColleDataObjetCreation final : public CGroupeFoncUtil, public CColleDataObjet
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    CFoncColleDataObjetCreation(); // for the automation
    // A target of null is the window. The upper left corner of the first control goes to the point.
    CFoncColleDataObjetCreation(CEBase* pclCible, COleDataObject& clDonnees, const SIZE* ptaille, UINT nFormat,
                                POINT pt);
    // Of a group that the caller has.
    CFoncColleDataObjetCreation(CEBase* pclCible, std::unique_ptr<IKXGroup> pclGroupe, POINT pt);
    ~CFoncColleDataObjetCreation() override;

    CListeElementsBase tabGetElements() const; // the elements that were pasted

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    bool bEnregistrable() override; // always, once the host has the files that became no controls
    void OublieRefaire() override;

    void sGetDescription(CXYString& sTexte) override { DecritColle(sTexte); }
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    struct stCOLLE
    {
        CEBase* pclElement;
        std::unique_ptr<CEBase> pclHors{}; // the element, while it isn't in the window
        CTReference<ICodeDetache> clCode{};
        int nIndice = -1;
        CXYString sNomLu{}; // before it got a name of its own here
    };
    struct stRENOMME
    {
        CXYString sAncien, sNouveau;
    };

    bool bCreeChamps() const override { return true; }
    bool bColle(CDocEdite& clDoc);
    void Abandonne(CDocEdite& clDoc); // what came in goes again
    bool bRetireTous(CDocEdite& clDoc);
    void FixeGroupes(CDocEdite& clDoc, bool bPresents) const;
    void Montre(CDocEdite& clDoc, bool bSelectionne) const;
    CEBase& clGetConteneur(CDocEdite& clDoc) const;
    bool bAColle() const { return !m_tabColles.empty() || !m_tabColonnes.empty(); }

    // ---- One element joins the window. False: its parent refuses it, and it is gone.
    bool bInsereElement(CDocEdite& clDoc, std::unique_ptr<CEBase> pclElement, bool bSansAncrage);
    void AppliqueAncrageAuto(CEBase& clElement, bool bSansAncrage);
    void AjouteGroupes(CDocEdite& clDoc, const CEBase& clElement);

    // ---- Groups
    struct stARRIVEE
    {
        std::unique_ptr<CEBase> pclElement;
        int nEntree;
        std::unique_ptr<CFAssCreation> pclAssistant{};
    };
    bool bColleGroupe(CDocEdite& clDoc);
    bool bLitArrivees(CDocEdite& clDoc, std::vector<stARRIVEE>& tabArrivees, CIdentitesLues& tabIdentites) const;
    void ConvertitGroupe(CDocEdite& clDoc);
    bool bAppliqueDragAssistant(CDocEdite& clDoc, stARRIVEE& stArrivee, bool bSeul) const;
    void EcarteArrivees(CDocEdite& clDoc, std::vector<stARRIVEE>& tabArrivees) const; // what can't come here
    void MetArriveesAEchelle(std::span<const stARRIVEE> tabArrivees, int nPourcentage, std::uint64_t qwAgencement);
    void PlaceArrivees(std::vector<stARRIVEE>& tabArrivees) const;
    // What comes later lies over the others: as it did before, in whatever order they were selected.
    void RangeArrivees(std::vector<stARRIVEE>& tabArrivees) const;
    bool bPrendRevenu(int nEntree, CEBase& clElement, POINT& ptAvant);
    void MontreArrivees(CDocEdite& clDoc, std::span<const stARRIVEE> tabArrivees);
    bool bInsereArrivee(CDocEdite& clDoc, stARRIVEE& stArrivee);
    bool bColleMenusContextuels(CDocEdite& clDoc, int nEntree);
    static CListeElementsBase tabGetHomonymes(const CDocEdite& clDoc, const CEBase& clElement);
    void RenommeEnfants(CDocEdite& clDoc, std::span<CEBase* const> tabHomonymes);
    void RestaureCode(const CEBase& clElement, int nEntree) const;
    void CopieFichiersDependances(CDocEdite& clDoc, CEBase& clElement, int nEntree) const;
    void CorrigeReferencesNoms() const;
    bool bColleChampsGroupe(CDocEdite& clDoc, bool bSinonAlHote); // a group without any may be the host's
    void ColleFenetre(CDocEdite& clDoc, int nEntree);

    // ---- Texts, pictures and files
    bool bColleTexte(CDocEdite& clDoc);
    bool bColleImage(CDocEdite& clDoc);
    bool bColleFichiersDeposes(CDocEdite& clDoc);
    bool bCreeChampFichier(CDocEdite& clDoc, int nType, const CXYString& sChemin, const CXYString& sNom);
    void TransmetFichiersDeposes();
    std::unique_ptr<CEBase> pCreeChamp(CDocEdite& clDoc, int nType) const;
    // Under the one before, with the size that was asked for, or that suits it.
    bool bPlaceEtInsere(CDocEdite& clDoc, std::unique_ptr<CEBase> pclElement, bool bAvecGabarit = true);

    // ---- What other editors of the project drag out
    bool bColleAnalyse(CDocEdite& clDoc);
    bool bColleVariables(CDocEdite& clDoc);
    bool bColleMembre(CDocEdite& clDoc, IElementGenerique& clMembre, const CXYString& sPrefixe);
    bool bColleObjetsExplorateur(CDocEdite& clDoc);
    bool bColleModeleChamps(CDocEdite& clDoc, const CXYString& sModele); // by name or by path
    bool bCollePageAide(CDocEdite& clDoc);
    bool bColleBouton(CDocEdite& clDoc, std::unique_ptr<CEBase> pclBouton, const CXYString& sLibelle,
                      const CXYString& sCode);
    // A control, or a column of a table, that shows something by its binding.
    struct stLIE
    {
        std::vector<int> tabTypes; // types that can show it, the best first
        CXYString sNom, sLibelle, sLiaison;
        bool bTableau = false;                             // an array, of which the control shows the first element
        std::optional<stDescriptionRubrique> stRubrique{}; // the description of an item
        CTReference<IRubriqueGenerique> clRubrique{};      // the item itself

        CXYString sGetNomColonne() const;
    };
    static stLIE stGetLie(IFichierGenerique& clFichier, IRubriqueGenerique& clRubrique);
    static std::vector<stLIE> tabGetLies(IElementGenerique& clMembre, const CXYString& sLiaison);
    static CXYString sNomSelonRegles(int nType, const CXYString& sNom);
    bool bColleLie(CDocEdite& clDoc, const stLIE& st);
    bool bColleFichier(CDocEdite& clDoc, IFichierGenerique& clFichier);
    void AligneColles(CDocEdite& clDoc) const;

    // ---- Tables
    CEBase* pAjouteColonne(CDocEdite& clDoc, CEChampTableBase& clTable, int nTypeContenu, const CXYString& sNom);
    bool bColleColonnes(CDocEdite& clDoc, CEChampTableBase& clTable, std::vector<stARRIVEE>& tabArrivees);
    bool bColleColonneLiee(CDocEdite& clDoc, CEChampTableBase& clTable, const stLIE& st);
    bool bEstTableOlap(CDocEdite& clDoc) const;                                   // what receives it
    bool bRemplitTableOlap(CDocEdite& clDoc, std::span<const CXYString> tabNoms); // of files and items
    bool bCreeTableSource(CDocEdite& clDoc, const CXYString& sSource, int nMode, std::span<const stLIE> tabColonnes);

    CEBase* m_pclCible = nullptr;
    bool m_bMemePlace = false;
    CListeElementsBase m_tabRevenus;       // while the change is made
    std::unique_ptr<IKXGroup> m_pclGroupe; // while the change runs
    std::vector<stCOLLE> m_tabColles;      // in the order in which they came
    CListeElementsBase m_tabColonnes;      // columns that the steps of the change made
    std::vector<stRENOMME> m_tabRenommes;  // elements that got other names here
    std::vector<CXYString> m_tabGroupes;   // groups of controls that the window hadn't
    CCelluleAccueil m_clCellule;
    CMajOrdreNavAuto m_clOrdre;
    const IVueFenetre* m_pclVue = nullptr; // while it runs; may be null
    bool m_bAncrage = false;
    bool m_bRenonce = false;                  // the user closed a wizard: no error
    std::vector<CXYString> m_tabFichiersHote; // dropped files that the host opens
};
