#pragma once

#include "base/buffers/buffer_variants.h"
#include "elements/base/element.h"

// An element whose buffer ends with one more empty block than that of its base.
template <class BASE>
class CTAvecBlocReserve : public BASE
{
public:
    using BASE::BASE;

    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override
    {
        if (!BASE::bToBuffer(clBuffer, dwOptions)) return false;
        BASE::EcritBlocReserve(clBuffer);
        return true;
    }
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override
    {
        WORD wVersion = 0;
        if (!BASE::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
        BASE::SauteBlocReserve(clBuffer, wVersion);
        if (pwVersion) *pwVersion = wVersion;
        return true;
    }
};
