#pragma once

#include "autres/commun_editeur/undo/command_objects.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "features/templates/saved_looks.h"
#include "features/templates/template_application.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/saved_values.h"
#include "objects/window/ruler.h"

#include <algorithm>
#include <array>
#include <optional>

class CDocFenetre;

// A window takes the looks of a template, as one step. Its elements stay, so what was done before can still be undone.
class CFoncFenetreAppliqueGabarit final : public CGroupeFoncUtil,
                                          private CFenetreAppliqueGabarit,
                                          private CFoncSubHeritage
{
public:
    CFoncFenetreAppliqueGabarit() : CFenetreAppliqueGabarit({}, -1, 0) {} // for the automation
    CFoncFenetreAppliqueGabarit(const CNomEdition& clGabarit, int nModele, int nMiseEnPage, DWORD dwOptions)
        : CFenetreAppliqueGabarit(clGabarit, nModele, std::max(nMiseEnPage, 0)), m_dwVoulues(dwOptions)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    bool bSupprimeElement(CEBase& clElement) override;
    void AppliqueChamps() override;
    void AvantAppliqueChamp(CEBase& clElement) override;
    bool bAppliqueStyleElement(CEBase& clElement, const CSimpleBuffer& clLooks) override;
    void AvantModifProp(CEBase& clElement, int nPropriete) override;
    void AvantDeplaceElements(CEFenetre& clFenetre) override;
    void AppliqueMarges(CObjetFenetre& clModele) override;
    bool bAjouteElement(std::unique_ptr<CEBase> pclElement, int nIndice) override;

    class CEtape;
    using CMarges = std::array<CRegleBar::stMARGES, 2>; // of both rulers

    bool bExecutePartie(std::unique_ptr<CFoncUtil> pclFonc);
    void CommenceEtape();
    void MemoriseGeometrie();
    void MemorisePropriete(CEBase& clElement, int nPropriete);
    void Associe();
    void EchangeMarges(CMarges& tabMarges);
    void Echange();

    DWORD m_dwVoulues = 0;
    CDocFenetre* m_pclDoc = nullptr;
    bool m_bEtape = false;
    // What its parts don't undo by themselves is exchanged.
    CAspectsSauves m_clAspects;
    CGeometrieSauvee m_clGeometrie;
    std::vector<std::pair<CEBase*, int>> m_tabProprietes; // with their values
    CValeursSauvees m_clValeurs;
    std::uint64_t m_qwGabarit = 0;
    std::optional<CMarges> m_tabMarges;
};

// With the pattern and the page layout that the window follows.
std::unique_ptr<CFoncUtil> pCreeFoncGabarit(const CObjetFenetre& clObjet, const CNomEdition& clGabarit,
                                            DWORD dwOptions);
