#pragma once
// Controls of a looper are repeated: while one of its rows is drawn, each shows the value that it has there.

#include "base/values/variant_value.h"

class CObjetVivant;

int nGetRangeeDessinee(); // 0 outside

class CValeurRangee
{
public:
    explicit CValeurRangee(const CObjetVivant& cl);
    ~CValeurRangee();
    CValeurRangee(const CValeurRangee&) = delete;
    CValeurRangee& operator=(const CValeurRangee&) = delete;

    bool bPropre() const { return !m_pclPorteur; }   // the row has none
    static const CAny* pGet(const CObjetVivant& cl); // of the control that is being drawn; null for others

private:
    const CValeurRangee* const m_pclAvant;
    const CObjetVivant* m_pclPorteur = nullptr;
    CAny m_clValeur;
};
