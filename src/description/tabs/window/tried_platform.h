#pragma once

#include "autres/commun_editeur/undo/tried_change.h"
#include "base/containers/reference_counting.h"

#include <memory>

class CDocFenetre;
class CFoncUtil;
class IPlateforme;

// The window as it is on another platform, until its description is applied or dropped.
class CEssaiPlateforme final : private CEssaiModification
{
public:
    CEssaiPlateforme(CDocFenetre& clDoc, CTReference<IPlateforme> clPlateforme);
    ~CEssaiPlateforme() { Termine(); }
    void Termine();                                // the window has its own platform again
    std::unique_ptr<CFoncUtil> pCreeModif() const; // the change to record, after Termine

private:
    void TermineEssai() override;

    CDocFenetre& m_clDoc;
    const CTReference<IPlateforme> m_clPlateforme;
    std::unique_ptr<CFoncUtil> m_pclFonc; // null once it is taken back
};
