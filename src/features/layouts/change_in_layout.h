#pragma once

#include "autres/commun_editeur/undo/command_objects.h"

#include <cstdint>

// A change that is made in one of the layouts of its window, unseen: 0 is the current one.
class CFoncDansAgencement final : public CFoncUtil
{
public:
    CFoncDansAgencement(std::uint64_t qwAgencement, std::unique_ptr<CFoncUtil> pclFonc)
        : m_qwAgencement(qwAgencement), m_pclFonc(std::move(pclFonc))
    {
    }

    bool bExecute(CDocument* pclDoc, CView*) override { return bJoue(&CFoncUtil::bExecute, pclDoc); }
    bool bAnnule(CDocument* pclDoc, CView*) override { return bJoue(&CFoncUtil::bAnnule, pclDoc); }
    bool bRefait(CDocument* pclDoc, CView*) override { return bJoue(&CFoncUtil::bRefait, pclDoc); }
    void sGetDescription(CXYString& sTexte) override { m_pclFonc->sGetDescription(sTexte); }
    std::size_t nGetPoids() override { return CFoncUtil::nGetPoids() + m_pclFonc->nGetPoids(); }

private:
    bool bJoue(bool (CFoncUtil::*pfnSens)(CDocument*, CView*), CDocument* pclDoc);

    const std::uint64_t m_qwAgencement;
    const std::unique_ptr<CFoncUtil> m_pclFonc;
};
