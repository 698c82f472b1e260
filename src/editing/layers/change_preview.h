#pragma once

#include "autres/commun_editeur/documents/deletion_guard.h"
#include "autres/commun_editeur/undo/tried_change.h"
#include "base/host/host_services.h"

class CFoncUtil;
class CVueFenetre;

// A change that somebody outside the view applies and takes back, to show what it would do. The history knows nothing
// of it.
class CTrackingIDClientFonc final : public CTrackingIDClientBase, private CEssaiModification
{
public:
    CTrackingIDClientFonc(std::unique_ptr<CFoncUtil> pclFonc, CVueFenetre& clVue);
    ~CTrackingIDClientFonc() override;

    BOOL bAutoriseActivation() override; // while the user works in that view
    BOOL bValide() override { return m_clGarde->bVivant(); }
    BOOL bDemarre(void*) override;
    BOOL bArrete(void*) override;

private:
    void Prepare() const;
    void TermineEssai() override;

    const std::unique_ptr<CFoncUtil> m_pclFonc;
    CVueFenetre& m_clVue;
    const CTReference<CCheckDeleteThis> m_clGarde;
};
