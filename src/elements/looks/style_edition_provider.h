#pragma once
// A control's style, read or written as one value, takes the element's style overrides along while one of these is
// registered with its live object.

#include "platform/live/interface/style_supplement.h"

#include <list>

class CEBase;

class CInfoStyleEdition2StyleObj : public ISupplPropStyleEd
{
public:
    explicit CInfoStyleEdition2StyleObj(CEBase& clElement); // registered for as long as it lives
    ~CInfoStyleEdition2StyleObj() override;
    CInfoStyleEdition2StyleObj(const CInfoStyleEdition2StyleObj&) = delete;
    CInfoStyleEdition2StyleObj& operator=(const CInfoStyleEdition2StyleObj&) = delete;

    void Ecrit(CKXBuffer& clBuffer) override;
    int nLit(CKXBuffer& clBuffer) override;

private:
    CEBase& m_clElement;
};

class CInfoStyleEdition2StyleObjConteneur
{
public:
    void Ajoute(CEBase& clElement) { m_tab.emplace_back(clElement); }

private:
    std::list<CInfoStyleEdition2StyleObj> m_tab;
};
