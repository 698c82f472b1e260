#pragma once

#include "features/layouts/adding_layout.h"
#include "platform/live/interface/anchored_places.h"

#include <optional>

// Deletes a layout; of two, both.
class CFoncSupprimeAgencementEd : public CFoncListeAgencements
{
    DECLARE_CLASSE_RUNTIME(CFoncListeAgencements)

    explicit CFoncSupprimeAgencementEd(std::uint64_t qwAgencement) : m_qwAgencement(qwAgencement) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override { return bRemet(pclDoc); }
    bool bRefait(CDocument* pclDoc, CView*) override;
    unsigned nGetTexteDescription() override { return 24190; } // "Suppression d'un agencement"
    const char16_t* pszGetNomCommande() override { return u"SupprimeConfigIHM"; }

private:
    std::uint64_t m_qwAgencement;
    std::optional<CAncresVivantes> m_clAncres; // of the layout that is shown in its place
};
