#pragma once
// Binds further properties of the described control, such as its colour or its tooltip: one line for each. Lines are
// copies of the internal window "SCElementLien" (FEditBindingProp.txt).

#include "binding/dialogs/binding_popups.h"
#include "binding/model/property_links.h"
#include "dialogs/runtime/dialog_pilot.h"

#include <functional>
#include <memory>

class IFOngletBase;

class CFDCBindingPropLigne : public CKXDialChamp
{
public:
    using FRAPPEL = std::function<void(CFDCBindingPropLigne&)>;

    CFDCBindingPropLigne(const CXYString& sNom, IFOngletBase& clOnglet, CGestionElementLiaison& clGestion,
                         IKXDialChamp* pclParent);

    void LitValeurs(int* pnPropriete, CXYString* psLien); // null for what isn't wanted
    void EcritValeurs(const stLIENPROPRIETE& st);
    void ActiveSuppression(bool bSeuleEtVide);
    void Vide();

    void AjouteSurSuppression(FRAPPEL f) { m_tabSurSuppression.push_back(std::move(f)); }
    void AjouteSurChangement(FRAPPEL f) { m_tabSurChangement.push_back(std::move(f)); }

protected:
    tACTIONS pGetTableActions() override;
    void OnInitChamps() override;

private:
    void OnSupprimeLigne() { Notifie(m_tabSurSuppression); }
    void OnChangeCbxPropriete() { Notifie(m_tabSurChangement); }
    void OnLien();
    void MajType();
    void Notifie(const std::vector<FRAPPEL>& tab);

    IFOngletBase& m_clOnglet;
    CGestionElementLiaison& m_clGestion;
    CComboPopupChainette m_clLien;
    std::vector<FRAPPEL> m_tabSurSuppression, m_tabSurChangement;
};

class CFEditBindingProp : public CKXDialogPilot
{
public:
    CFEditBindingProp(IFOngletBase& clOnglet, CGestionElementLiaison& clGestion, HWND hParent);
    ~CFEditBindingProp() override;

    void Valide() override;
    const std::vector<stLIENPROPRIETE>& tabGetLiens() const { return m_tabLiens; }

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    using PTRLIGNE = std::unique_ptr<CFDCBindingPropLigne>;

    void OnAjouteLien();
    CFDCBindingPropLigne& clAjouteLigne();
    void OnSupprimeLigne(CFDCBindingPropLigne& clLigne);
    void DetruitLignesSupprimees();
    void MajBoutonsSupprime();
    int nHauteurVoulue() const;
    void AnimeHauteur(int nDuree);

    IFOngletBase& m_clOnglet;
    CGestionElementLiaison& m_clGestion;
    std::vector<stLIENPROPRIETE> m_tabLiens;            // as the tab has them, then as the user leaves them
    std::vector<PTRLIGNE> m_tabLignes, m_tabSupprimees; // the latter hidden: one of them may be handling an event
    int m_nLigneSuivante = 1, m_nHauteurVide = 0;
};
