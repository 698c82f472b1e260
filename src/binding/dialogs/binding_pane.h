#pragma once
// The pane "Liaison" of a description: what the control shows and keeps up to date. The binding is chosen in the tree,
// or through links of the database; the description writes it into the element with its other properties.

#include "binding/dialogs/binding_tree.h"
#include "binding/dialogs/link_chain_editor.h"
#include "description/framework/tab_items.h"

#include <optional>

struct stEVENEMENTHOTE;

class CFGIOngletLien : public IOngletLien, public IGestionChainette
{
public:
    CFGIOngletLien(CFOngletDataMgr& clOnglet, int nTypeChamp);
    ~CFGIOngletLien() override;

    void InitialiseVolet() override;
    void OnAction(eACTION eAction) override;
    void LitLiaison() override;
    void Charge() override;
    bool bValide(bool& bChange) override;
    void ActualiseRequetes(bool bReselectionne) override;
    CTReference<IFichierGenerique> pGetFichierLiaison(); // the file that the binding names; null without

    // ---- IGestionChainette
    void ActiveChampHote(const char16_t* pszChamp) override;
    void ActiveBase() override;
    void NotifieRubriqueBase() override;
    void NotifieRubrique(CComboElementLiaison& clFichiers, CComboElementLiaison& clRubriques) override;
    bool bGetRubriqueBase(CXYString& sRubrique) override;
    bool bGetFichierBase(CXYString& sFichier) override;
    void AfficheErreurCleComposee(const CXYString& sFichier, const CXYString& sRubrique) override;

private:
    enum eLIAISON
    {
        LIAISON_INDEFINIE = -1,
        LIAISON_ARBRE = 1,
        LIAISON_LIENS = 2,
    };
    enum ePLAN
    {
        PLAN_IMPOSSIBLE = 0,
        PLAN_ATTENTE = 3, // the two others are those of eLIAISON
    };
    struct stCHAMPS
    {
        stCHAMPS(CFGIOngletLien& clVolet, CGestionElementLiaison& clGestion);

        CGestionElementLiaison& clGestion;
        CArbreElementLiaison clArbre;
        CComboElementLiaison clFichiers, clRubriques;
        CEditeurChainette clChainette;
    };

    void ConfigureFiltres();
    void RemplitArbre();
    void RemplitFichiersBase();
    void OnNotification(const stEVENEMENTHOTE& stEvenement);
    bool bHotePret() const;
    void MontrePlan(int nPlan);

    eLIAISON nGetTypeLiaison();
    void QualifieNom();
    void DecomposeLien();
    bool SelectionneDansArbre();
    void OnTypeLiaison();
    bool bPasseAuTypeArbre();
    bool bPasseAuTypeLien();
    void OnSelectionArbre();
    void MajSelection();
    void ActiveTypeLiaison(const CXYString& sChemin);
    void MajBoutons();
    void MajFichierBase();
    bool bConstruitLiaison(CXYString& sLiaison);

    // ---- What the binding names, beside the tree
    bool bAfficheInfo(const CXYString& sChemin);
    bool bAfficheInfoVariable(const CXYString& sChemin);
    bool bAfficheInfoFichier(const CXYString& sChemin);
    void AfficheInfoRubrique(IFichierGenerique* pclFichier, IRubriqueGenerique* pclRubrique);
    void AfficheNotes(IFichierGenerique* pclFichier, IRubriqueGenerique* pclRubrique);
    void EffaceInfo();

    const int m_nTypeChamp;
    std::optional<stCHAMPS> m_stChamps; // once the window is open
    eLIAISON m_eLiaison = LIAISON_INDEFINIE;
    bool m_bAvecChoix = false;           // the window has the pane
    bool m_bSansSelection = false;       // nothing was chosen: the binding stays as it was
    std::vector<CXYString> m_tabImposes; // files of the table or looper around the control
    bool m_bImposes = false;
    int m_nNotification = -1;
    bool m_bEnAttente = false; // of the host, which looks through the project
};
