#pragma once
// Compile errors that the user switched off for one window, as its file keeps them.

#include "platform/windows/types.h"

#include <vector>

class CKXBuffer;

class CListeErreurDesactiveFenPageCommun
{
public:
    int nGetNb() const { return static_cast<int>(m_tabEntrees.size()); }
    void VideTout() { m_tabEntrees.clear(); }

    void Ecrit(CKXBuffer& clBuffer) const;
    void Lit(CKXBuffer& clBuffer); // a list of another version counts as empty

private:
    // Each entry whole, behind its size.
    std::vector<std::vector<BYTE>> m_tabEntrees;
};
