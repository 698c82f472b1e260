#pragma once

class CEBase;

// A batch of changes on one element: its end applies the style once. Guards inside another one do nothing, and so does
// one without element. It must end before the element does.
class CGardeElement
{
public:
    explicit CGardeElement(CEBase* pclElement);
    CGardeElement(const CGardeElement&) = delete;
    CGardeElement& operator=(const CGardeElement&) = delete;
    ~CGardeElement() { Termine(); }
    void Termine();

private:
    CEBase* m_pclElement; // null when there is nothing to end
};
