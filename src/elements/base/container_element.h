#pragma once
// An element with children, whatever its base: CTElementConteneur<CEChamp>, CTElementConteneur<CEBase>.

#include "elements/base/container_children_list.h"
#include "elements/base/element.h"

// Puts a live object into a list of another, or takes it out, without moving it in the window. One that the list holds
// already, such as that of an element made around a live child, stays where it is.
void InsereVivant(IObjetVivant* pclConteneur, eListeVivante eListe, int nIndice, CEBase& clEnfant);
void RetireVivant(IObjetVivant* pclConteneur, eListeVivante eListe, CEBase& clEnfant);

// The live object that holds the children follows the list by itself.
template <class BASE>
class CTElementConteneur : public BASE, public CEConteneur
{
public:
    using BASE::BASE;
    using BASE::pCastCEConteneur;
    CEConteneur* pCastCEConteneur() override { return this; }
    IObjetVivant* pGetInterfaceConteneur() const override { return this->pGetObjetAssocie(); }

    bool bEstConteneur() const override { return true; }
    CElementSelection* pGetEnfant(int nIndice) const override { return pGetFils(nIndice); }
    int nGetNbEnfants() const override { return nGetNbFils(); }
    int nIndiceEnfant(const CElementSelection* pclEnfant) const override { return nIndiceFils(pclEnfant); }
    void AjouteEnfant(CElementSelection* pclEnfant, int nIndice) override
    {
        AjouteFils(static_cast<CEBase*>(pclEnfant), nIndice);
    }
    int RetireEnfant(CElementSelection* pclEnfant) override { return nRetireFils(pclEnfant); }
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override
    {
        const int nAncien = nDeplaceFils(static_cast<CEBase*>(pclEnfant), nIndice);
        IObjetVivant* pclConteneur = pGetInterfaceConteneur();
        if (nAncien >= 0 && pclConteneur && eGetListeEnfants() != eListeVivante::CHAMPS) // controls go by altitude
            pclConteneur->Deplace(eGetListeEnfants(), nAncien, nIndiceFils(pclEnfant));
        return nAncien;
    }

    void ModifieRect(const RECT& rc) override
    {
        BASE::ModifieRect(rc);
        RepositionneEnfants();
    }
    void AppliquePosition(bool bTransmet) override
    {
        BASE::AppliquePosition(bTransmet);
        RepositionneEnfants();
    }
    bool bCreeFenetre(HWND hwndParent) override
    {
        if (!BASE::bCreeFenetre(hwndParent)) return false;
        for (CEBase* pclFils : m_tabFils) pclFils->bCreeFenetre(this->pGetHwnd(pclFils));
        RepositionneEnfants();
        return true;
    }
    bool bCreeFenetreApercu(HWND hwndParent) override
    {
        if (!BASE::bCreeFenetreApercu(hwndParent)) return false;
        for (CEBase* pclFils : m_tabFils) pclFils->bCreeFenetreApercu(this->pGetHwnd(pclFils));
        return true;
    }
    void DetruitFenetre() override
    {
        for (CEBase* pclFils : m_tabFils) pclFils->DetruitFenetre();
        BASE::DetruitFenetre();
    }
    void DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override
    {
        BASE::DeclareElement(clCollecteur, sPrefixe);
        const CXYString sNom = this->sNomDeclare(sPrefixe);
        for (CEBase* pclFils : m_tabFils) pclFils->DeclareElement(clCollecteur, sNom);
    }

protected:
    void RepositionneEnfants()
    {
        for (CEBase* pclFils : m_tabFils) pclFils->AppliquePosition(false);
    }

    virtual eListeVivante eGetListeEnfants() const { return eListeVivante::CHAMPS; }
    void OnFilsAjoute(CEBase* pclFils, int nIndice) override
    {
        InsereVivant(pGetInterfaceConteneur(), eGetListeEnfants(), nIndice, *pclFils);
    }
    void OnFilsRetire(CEBase* pclFils, int) override
    {
        RetireVivant(pGetInterfaceConteneur(), eGetListeEnfants(), *pclFils);
    }
};
