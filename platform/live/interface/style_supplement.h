#pragma once
// Data that the editor keeps beside the look of a live object and that travel with its style.

class CKXBuffer;

class ISupplPropStyleEd
{
public:
    virtual void Ecrit(CKXBuffer& clBuffer) = 0;
    virtual int nLit(CKXBuffer& clBuffer) = 0; // 0, or the bytes that are missing
    virtual ~ISupplPropStyleEd() = default;
};
