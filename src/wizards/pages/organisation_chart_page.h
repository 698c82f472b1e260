#pragma once
// What a wizard asks of organisation charts: the item that tells the nodes apart, the link that leads from a node to
// the one above, and what each node shows.

#include "binding/dialogs/contents/organisation_chart_content.h"
#include "wizards/pages/source_page.h"

#include <memory>

class CFImpOngletContenuAssistantOrganigramme : public CFImpOngletContenuAssSourceBase
{
public:
    using CFImpOngletContenuAssSourceBase::CFImpOngletContenuAssSourceBase;

    void RemplitVolet(bool bInfosPartagees) override;
    bool bChoixRubriqueParcourue() override { return true; }
    void ValideContenu() override;

    // ---- For the wizard
    void PrendSourceSelectionnee(); // by the kind of source
    bool bInitPageLiaison();        // the page of the links is about to be shown
    bool bPageValide();             // an item to browse by is chosen

protected:
    void CreeChamps(CGestionElementLiaison& clGestion) override;
    void OnSourceChoisie(const CXYString& sChemin) override { ChangeFichier(sChemin); }
    void bChoixValide(CArbreElementLiaison& clArbre, bool& bOk) override;
    void ApresChoixVariable(CGIElementLiaison&, const CXYString& sChemin, bool&) override { ChangeFichier(sChemin); }
    void VerifieFichier(const CXYString& sChemin, bool& bOk) override;
    CComboTableElementLiaisonBase* pGetComboRubriqueParcourue() override { return &*m_clParcourue; }

private:
    class CChamps;
    void ChangeFichier(const CXYString& sFichier);
    CXYString sConstruitTexteFichierParcouru();

    std::optional<CTableRubElementLiaison> m_clParcourue;
    std::shared_ptr<CChamps> m_pclChamps;
};
