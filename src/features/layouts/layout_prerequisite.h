#pragma once

#include "autres/commun_editeur/undo/command_sequences.h"

#include <cstdint>

class CDocEdite;

// A change belongs to the layout in which it was made: it is undone and redone there.
class CFoncUtilPrerequisAgencement final : public CFoncUtilPrerequis
{
    DECLARE_CLASSE_RUNTIME(CFoncUtilPrerequis)

    CFoncUtilPrerequisAgencement(std::unique_ptr<CFoncUtil> pclFonc, std::uint64_t qwAgencement)
        : CFoncUtilPrerequis(std::move(pclFonc)), m_qwAgencement(qwAgencement)
    {
    }
    // For the current layout; the change itself when there is none.
    static std::unique_ptr<CFoncUtil> pEnveloppe(std::unique_ptr<CFoncUtil> pclFonc, const CDocEdite& clDoc);

    int nGetClePrerequis() override { return 4; }
    bool bPrerequisCompatible(CFoncUtilPrerequis& clAutre, CDocument* pclDoc) override;
    void FusionnePrerequis(CFoncUtilPrerequis&, CDocument*) override {}
    bool bEtablitAvantExecution(CDocument* pclDoc, CView*) override { return bEtablit(pclDoc); }
    bool bEtablitAvantAnnulation(CDocument* pclDoc, CView*) override { return bEtablit(pclDoc); }
    bool bEtablitAvantRetablissement(CDocument* pclDoc, CView*) override { return bEtablit(pclDoc); }

private:
    bool bEtablit(CDocument* pclDoc) const;

    const std::uint64_t m_qwAgencement;
};
