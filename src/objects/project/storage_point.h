#pragma once
// Data that other parts of the editor keep with an element, such as audit remarks that the user switched off.

#include "base/buffers/growable_buffer.h"
#include "base/containers/reference_counting.h"

#include <vector>

class CKXBuffer;

struct stEntreeDesactivation
{
    int nGenre = 0;
    int nVersion = 0;
    CSimpleBuffer clBloc;
};

class CPointStockage : public CKXUnknown
{
public:
    void AjouteEntree(const stEntreeDesactivation& stEntree) { m_tabEntrees.push_back(stEntree); }
    // Entries of one kind, good until the next change.
    std::vector<const stEntreeDesactivation*> pGetEntrees(int nGenre) const;
    void RetireEntree(const stEntreeDesactivation* pstEntree);
    bool bEstVide() const { return m_tabEntrees.empty(); }

    void bEcrit(CKXBuffer& clBuffer) const;
    void bLit(CKXBuffer& clBuffer); // throws at the end of the content, and is then as it was

private:
    std::vector<stEntreeDesactivation> m_tabEntrees;
};
