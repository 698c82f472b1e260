#pragma once
// The planes of a window with their pictures: the user puts them in order, names them, and chooses one to show.

#include "dialogs/arrange/plane_pictures.h"
#include "dialogs/arrange/plane_rows_dialog.h"

class CChampThread;
class CDocFenetre;
class CFoncUtil;
class CPileFoncUtilGrp;

class CFEditeListePlan final : public CFEditeListePlan_Common
{
public:
    CFEditeListePlan(CDocFenetre& clDoc, HWND hParent);
    ~CFEditeListePlan() override;

    void Valide() override; // cancels when nothing changed
    void ExecuteModifications();

private:
    class CCellule;

    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void ChargePlans(CVignettes& tabPlans) override;
    void RemplitNom(const CPlanVignette& cl, int nLigne) override;
    bool bTermineSaisieNom() override;
    bool bAbandonneSaisieNom() override;

    void AjouteVignettes();
    void RecoitImage(CPlanVignette& cl, const CAny& clImage);
    void OnEditNomPlan();
    void OnSortieSaisieNom();
    bool bNomAccepte(const CXYString& sNom) const;
    void AjouteModifOrdre(CPileFoncUtilGrp& clPile) const;
    void AjouteModifNoms(CPileFoncUtilGrp& clPile) const;

    CDocFenetre& m_clDoc;
    CImagesPlans m_clImages;
    std::unique_ptr<CChampThread> m_pclVignettes; // ends before what it draws with
    CVignette m_pclNommee;                        // the plane whose name is being typed
    std::unique_ptr<CFoncUtil> m_pclModifications;
};
