#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <vector>

class CDC;
class CEBaseCommun;

// Shows in which order the keyboard goes through the controls of a window: a badge with its number on each, behind
// those of its containers.
class CCorrelationTabOrder : public CKXUnknown
{
public:
    struct stTABORDERAFF
    {
        CEBaseCommun* pclElement = nullptr;
        int nOrdre = -1; // -1: the keyboard passes over it
        int nIndice = 0; // among the children of its container
        CXYString sLibelle;
    };

    void Calcule(CEBaseCommun& clConteneur);
    // In the text colour and font of the device context.
    void DessineBadges(int nZoom, CDC& clDC) const;
    const std::vector<stTABORDERAFF>& tabGetBadges() const { return m_tabBadges; }

protected:
    virtual int nGetOrdre(const CEBaseCommun& clElement) const; // among its siblings; 0 or less: none

private:
    void RemplitInfo(stTABORDERAFF& st, const CEBaseCommun& clBase) const;
    void AjouteConteneur(CEBaseCommun& clConteneur, const CEBaseCommun& clBase);

    std::vector<stTABORDERAFF> m_tabBadges;
};
