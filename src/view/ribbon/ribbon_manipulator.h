/*
 * Declares the object that does the ribbon work behind the host's interface: the overrides answer
 * its calls, and the private part finds the gate, loads stored windows and judges visibility. It
 * holds little state: a gate kept from its first use, and a visibility map that lives for one walk
 * of a pane.
 */
#pragma once

#include "platform/host/interface/application/ribbon.h"
#include "platform/language/interface/runtime_objects.h"

#include <unordered_map>

class CManipRubanEditeur : public IManipRubanEditeur
{
public:
    int nGetVersion() override { return 8; }
    CObjet clGetRubanDeFenetre(HWND hFenetre) override;
    int nGetNbVolets(IObjetLangage* pclRuban) override { return pclRuban ? pclRuban->nGetNbVolets() : 0; }
    int nInsereVoletsVMData(IObjetLangage* pclRuban, int nPosition, int nElement) override;
    void ParcourtVolet(IObjetLangage* pclRuban, int nVolet, PFNPARCOURS pfn, void* pUtilisateur,
                       bool bInitialise) override;
    void TransmetValeurFenetre(IObjetLangage& clObjet, int nValeur) override;
    bool bGetNomObjetFenetre(CXYString& sNom, HWND hFenetre, int* pnType) override;
    int nAppelObjGate(int nType, int nPropriete) override;
    int nInsereVoletVMData(IObjetLangage* pclRuban, int nPosition, int nElement, int nVolet) override;
    int nFixeEtatImage(IObjetLangage& clObjet, int nEtat) override;
    bool bMontreChampRuban(HWND hFenetre, const CXYString& sNom, const CXYString& sMotsCles) override;
    bool bDefileListe(HWND hFenetre, int nSens, int nPosition) override;
    bool bLitPropriete(IObjetLangage& clObjet, int nPropriete, CAny& clValeur) override;
    int nGetEtatBouton(IObjetLangage& clObjet) override;
    // The raw state for any type; nGetEtatBouton and nGetEtatSelonType look at the type first.
    int nGetEtatObjet(IObjetLangage& clObjet) override { return clObjet.nGetEtat(); }
    int nGetEtatSelonType(IObjetLangage& clObjet) override;
    bool bBoutonEnEtat2(IObjetLangage& clObjet) override { return nGetEtatBouton(clObjet) == 2; }
    bool bEstVisible(IObjetLangage& clObjet) override { return bEstVisibleAvecParents(clObjet); }
    bool bLitLibelle(IObjetLangage& clObjet, CAny& clValeur) override;
    void FixeValeurStyleBouton(const CXYString& sChamp, int nValeur) override;

private:
    IPasserelleLangage* pGetObjGate();
    // A window that it returns is the caller's to give back with Libere, once the wanted panes are
    // out of it.
    CObjet clChargeFenetreVMData(int nElement);
    static CObjet clChercheRuban(const IObjetLangage& clFenetre);
    bool bGetNomObjet(CXYString& sNom, std::uintptr_t nIdentifiant);
    bool bEstVisibleAvecParents(IObjetLangage& clObjet);
    void AppliqueAspectInitial(IObjetLangage& clObjet, int nAffichage);
    bool bAfficheObjet(CObjet clObjet);

    // To be used after pGetObjGate has answered non-null; this class doesn't release it.
    IPasserelleLangage* m_pclObjGate = nullptr;
    // True only inside ParcourtVolet; lets bEstVisibleAvecParents add to the map.
    bool m_bParcourt = false;
    std::unordered_map<std::uintptr_t, bool> m_tabVisibles; // while a pane is walked
};
