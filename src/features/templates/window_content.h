#pragma once
// Everything that a window holds, as it was, for changes that make its elements anew.

#include "base/buffers/growable_buffer.h"
#include "base/errors/error_records.h"
#include "platform/host/interface/project/element_group.h"

#include <memory>

class CDocEdite;

class CContenuFenetre
{
public:
    explicit CContenuFenetre(CDocEdite& clDoc); // without it, when it can't be described
    ~CContenuFenetre();

    bool bEstVide() const { return m_nEntree < 0; }
    std::size_t nGetTaille() const { return m_nTaille; }
    // All elements are others afterwards: nothing that the history holds may be used any more.
    bool bRend(CDocEdite& clDoc) const;

private:
    std::unique_ptr<IKXGroup> m_pclGroupe;
    int m_nEntree = -1;
    CSimpleBuffer m_clLangues; // languages of the menus and the action bar
    std::size_t m_nTaille = 0;
};
