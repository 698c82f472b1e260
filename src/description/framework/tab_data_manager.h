#pragma once
// The data side of a description tab or creation wizard. It routes the actions of the binding pane and of the content
// pane to the two items that run them, and answers their questions. Without an item, what is meant for it does nothing.

#include "base/containers/reference_counting.h"
#include "dialogs/fields/multilingual_table.h"

#include <vector>

class CDocFenetre;
class CEBase;
class CObjetFenetre;
class CProprieteModifieur;
class IFichierGenerique;
class IGestionLiaisonOnglet;
class IOngletContenu;
class IOngletLien;
class IPartieNommee;
class IRubriqueGenerique;

// Beside DIALOGUE_VALIDE (there is something to apply) and DIALOGUE_ANNULE (nothing): the tab stays open.
constexpr int DIALOGUE_RESTE = 4;

class CFOngletDataMgr : public CTableMultiDialog
{
public:
    CFOngletDataMgr(const CXYString& sFenetre, HWND hParent);
    ~CFOngletDataMgr() override;

    // Leaves DIALOGUE_VALIDE only when the binding changed.
    void Valide() override;

    // ---- Items
    void CreeElementsDonnees(CEBase& clElement, bool bAssistant); // the items that suit the element's type
    void InitialiseLiaison(CEBase& clElement, CDocFenetre* pclDoc, CObjetFenetre* pclObjet = nullptr);
    void FixeOngletLien(IOngletLien* pclLien);
    void FixeOngletContenu(IOngletContenu* pclContenu);
    IOngletLien* pGetOngletLien() const { return m_pclOngletLien.pclGet(); }
    IGestionLiaisonOnglet* pGetGestionElementLiaison() const { return m_pclGestionLiaison.get(); }
    CObjetFenetre* pGetObjetFenetreLiaison() const { return m_pclObjetLiaison; }

    // ---- Binding pane
    bool bLienActif() const;
    void DesactiveLien(); // validating leaves the binding alone
    void FixeTexteLiaison(const CXYString& sLiaison);
    CXYString sGetTexteLiaison() const;
    void FixeLiaisonValeurFixe(bool bValeurFixe); // what an empty binding stands for
    void RemplitVoletLien();
    void InitialiseVoletLien(); // once
    void ReinitialiseVoletLien();
    void MajLibelleFonctionLien(int nType);
    bool bValideLien(bool& bChange); // false when the pane's choice is no binding
    void MajVoletFichier(bool bMasque);

    // ---- Content pane
    bool bAfficheVoletContenu(bool bAvecFichier, bool bInfosPartagees); // true when it is shown
    void InitialiseVoletContenu(bool bRemplit, bool bInfosPartagees);
    void ChangeOngletContenu(int nType); // the tab shows an element of another type
    bool bAvecComboRubriqueParcourue();

    // ---- Embedded queries
    void EditeRequete(const CXYString& sRequete); // once the tab has closed
    bool bOuvreRequeteAEditer(CDocFenetre& clDoc);
    void NotifieRequeteCreee(const CXYString& sRequete);
    void NotifieRequeteModifiee(const CTReference<IPartieNommee>& clAvant);
    void NotifieRequeteSupprimee(const CXYString& sRequete);

    // ---- What the items ask
    virtual CDocFenetre* pGetDocument() { return nullptr; }
    virtual CEBase* pGetElement() { return nullptr; }
    virtual CProprieteModifieur* pGetModifieur() { return nullptr; }
    virtual bool bRemplissageParProgramme() = 0;
    virtual bool bRemplissageAccesDirect() = 0;
    virtual bool bRemplissageEnMemoire() = 0;
    // What the binding tree offers.
    virtual bool bAvecRacineAnalyse() { return true; }
    virtual bool bAvecRacineRequete() { return true; }
    virtual bool bAvecRacineVariable() { return true; }
    virtual bool bAvecRacineChampGenerique() { return false; }
    virtual bool bAvecRacineSupplementaire() { return false; }
    virtual bool bAvecValeurFixe() { return false; }
    // The files that the table or looper around the element browses are appended.
    virtual void RemplitFichiersParents(std::vector<CXYString>& tabFichiers) = 0;
    virtual bool bGetFichiersParents(std::vector<CXYString>& /*tabFichiers*/) { return false; }
    virtual bool bExisteElementDonnees(); // variables can be bound
    virtual bool bSourceAvecDonnees();    // files can
    virtual bool bLiaisonPossible() { return bSourceAvecDonnees() || bExisteElementDonnees() || bAvecValeurFixe(); }
    virtual CTReference<IFichierGenerique> pGetFichierParcouru();
    virtual bool bAvecFichierParcouru(); // the window has the content pane: later panes count one more

    // The following functions hide those of the same names, which know nothing of rights.
    virtual bool bChampExiste(const char16_t* pszChamp);
    virtual bool bElementExiste(const char16_t* pszNom);
    virtual void ActiveChamp(const char16_t* pszChamp);
    virtual void ActiveChampInd(const char16_t* pszChamp, int nLigne);

    // ---- What the items tell
    virtual void MajTableRuptures() {} // the browse mode changed
    virtual void MajTri() {}
    virtual void MajInterface(int /*nSourceRemplissage*/) {}
    virtual void MajRuptures() {}
    virtual void AfficheVoletContenu(bool /*bAffiche*/) {}
    virtual void AfficheVoletFichier(bool /*bAffiche*/) {}
    virtual void OnRequeteCreee(const CXYString& /*sRequete*/) {}
    virtual void OnRequeteSupprimee(const CXYString& /*sRequete*/) {}
    virtual void OnRequeteModifiee(const CTReference<IPartieNommee>& /*clAvant*/) {}
    virtual bool bAvantEditionRequete(const CXYString& /*sRequete*/) { return true; }
    virtual void FermePourEditionRequete(const CXYString& /*sRequete*/) {}
    virtual void FixeRequeteAEditer(const CXYString& sRequete) { m_sRequeteAEditer = sRequete; }
    virtual void OnLienNotifie() {}
    virtual void OnSourceModifiee(int /*nSource*/) {}
    virtual void ChangeRemplissageExecution();
    virtual void OnFichierLieChange(bool /*bLie*/) {}
    virtual void OnElementLieChange(IRubriqueGenerique* /*pclRubrique*/) {}
    virtual void OnLiaisonSelectionnee() {}
    virtual void SignaleLiaisonCleComposee(const CXYString& sFichier, const CXYString& sRubrique);

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

    CTReference<IOngletLien> m_pclOngletLien;
    CTReference<IOngletContenu> m_pclOngletContenu;

private:
    template <auto eAction>
    void Transmet();
    void ActualiseRequetes(bool bReselectionne);

    std::unique_ptr<IGestionLiaisonOnglet> m_pclGestionLiaison;
    CObjetFenetre* m_pclObjetLiaison = nullptr;
    CXYString m_sRequeteAEditer;
};
