#pragma once

#include "base/containers/callbacks.h"
#include "dialogs/fields/worker_thread_cells.h"
#include "dialogs/runtime/dialog_control_controllers.h"

#include <memory>

// A list of things that a new window can be made from. Each has a caption, a picture and a link, a text by which
// whoever filled the list knows it again.
class CFDCNouvListe final : public CKXDialChamp
{
public:
    CFDCNouvListe(const CXYString& sNom, IKXDialChamp* pclParent) : CKXDialChamp(sNom, pclParent) {}

    using tCALLBACKS = std::vector<CTReference<ISimpleCallBack<CFDCNouvListe&>>>;
    tCALLBACKS m_tabSurSelection, m_tabSurDoubleClic;

    void VideListe();
    void AfficheRuptures(bool bAffiche); // before the rows: those that come while they are hidden have no group
    int nAjouteLigne(const CXYString& sLibelle, const CXYString& sImage, const CXYString& sLien,
                     const CXYString& sRupture = {});
    CXYString sLienSelection(); // empty without a selection
    int nChercheLien(const CXYString& sLien);
    void SelectionneLigne(int nLigne);
    int nLigneSelectionnee(); // 0 without
    void EcritImageLigne(int nLigne, const void* pOctets, int nTaille);
    int nNombreLignes();
    bool bListeVisible(); // on the screen
    CXYString sNomListe();

    // Pictures that take a while: a cell for each row, null for those that have theirs.
    void AjouteVignette(CChampThreadCell* pclCellule);

protected:
    tACTIONS pGetTableActions() override;
    void OnFinDialogue(int) override { m_pclVignettes.reset(); }

private:
    void OnSelectionZRListe()
    {
        nAppelleCallBacks<ISimpleCallBack<CFDCNouvListe&>, CFDCNouvListe&>(m_tabSurSelection, *this);
    }
    void OnDoubleClicZRListe()
    {
        nAppelleCallBacks<ISimpleCallBack<CFDCNouvListe&>, CFDCNouvListe&>(m_tabSurDoubleClic, *this);
    }

    std::unique_ptr<CChampThread> m_pclVignettes;
};
