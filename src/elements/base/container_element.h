#pragma once
// An element with children, whatever its base: CTElementConteneur<CEChamp>, CTElementConteneur<CEBase>.

#include "elements/base/element.h"
#include "features/container_children_list.h"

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
        return nDeplaceFils(static_cast<CEBase*>(pclEnfant), nIndice);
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
        IObjetVivant* pclConteneur = pGetInterfaceConteneur();
        IObjetVivant* pclEnfant = pclFils->pGetObjetAssocie();
        // An element made around a live child finds it in its place.
        if (!pclConteneur || !pclEnfant || pclEnfant->pGetParent() == pclConteneur) return;
        pclEnfant->FixeOrdre(nIndice + 1); // 0, the end, for an appended child
        pclConteneur->Insere(eGetListeEnfants(), nIndice, pclEnfant);
        pclConteneur->RetrieEnfants();
    }
    void OnFilsRetire(CEBase* pclFils, int) override
    {
        IObjetVivant* pclConteneur = pGetInterfaceConteneur();
        IObjetVivant* pclEnfant = pclFils->pGetObjetAssocie();
        if (pclConteneur && pclEnfant) pclConteneur->Retire(eGetListeEnfants(), pclEnfant);
    }
};
