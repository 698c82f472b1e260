#pragma once

class CCalquePoignee;

// A view beside the window's own in which elements are selected.
class IVueSelection
{
public:
    virtual CCalquePoignee* pGetCalqueSelection() const = 0; // null until the view is shown

protected:
    virtual ~IVueSelection() = default;
};
