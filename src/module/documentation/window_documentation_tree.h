#pragma once
// What the documentation of a project can say about windows: the tree that the host shows.

#include "module/documentation/documentation_tree.h"

#include <span>

class CDossierFenetre;
class CManipObjetFenetre;

IDossierFenetre* pGetDossierFenetre(); // null outside the editor

class CDossierDescFenetre final : public CDossierDescBase
{
public:
    struct stGENRE
    {
        CManipObjetFenetre* pclManip; // borrowed
        UINT nTexte;                  // title of the kind's document template; the first one names the tree
    };
    explicit CDossierDescFenetre(std::span<const stGENRE> tabGenres);
    ~CDossierDescFenetre() override;

    int nGetValeurType() override;
    bool bInitialise() override;
    bool bGereType(int nType) override;

    // For the node below, which stands for one window at a time.
    void ListeObjets(std::vector<stOBJETDOSSIER>& tabObjets, IFiltreDossier* pclFiltre) const;
    bool bOuvreObjet(const CXYString& sObjet, IFiltreDossier* pclFiltre);
    int nGetImageGenre() const;
    CDossierFenetre* pGetCourant() const { return m_pclCourant; } // null: no window is documented

private:
    std::vector<stGENRE> m_tabGenres;
    std::vector<std::unique_ptr<CDossierFenetre>> m_tabDossiers; // one for each kind
    CDossierFenetre* m_pclCourant = nullptr;
};
