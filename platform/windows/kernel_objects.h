// What stands behind a HANDLE. For the sources of kernel and file only.
#pragma once

#include "platform/windows/types.h"

#include <memory>
#include <mutex>

class CObjetNoyau
{
public:
    CObjetNoyau() = default;
    virtual ~CObjetNoyau() = default;
    CObjetNoyau(const CObjetNoyau&) = delete;
    CObjetNoyau& operator=(const CObjetNoyau&) = delete;

    // The rest is for objects that can be waited for; called under the common lock.
    virtual bool bAttendable() const { return false; }
    virtual bool bSignale() const { return false; }
    virtual void Prend() {} // a wait got the object
};

HANDLE hAjouteObjet(std::shared_ptr<CObjetNoyau> pcl);
// The object of a handle; null, with last error 6, for a handle that isn't open.
std::shared_ptr<CObjetNoyau> pclObjet(HANDLE h);
template <class T>
std::shared_ptr<T> pclObjetDe(HANDLE h);

void ErreurHandle();

template <class T>
std::shared_ptr<T> pclObjetDe(HANDLE h)
{
    auto pcl = std::dynamic_pointer_cast<T>(pclObjet(h));
    if (!pcl) ErreurHandle();
    return pcl;
}

// One lock and one condition for all that is waited for. A change of state is made while this object lives; its end
// wakes up whoever waits, and then the message pump.
class CChangementEtat
{
public:
    CChangementEtat();
    ~CChangementEtat();
    CChangementEtat(const CChangementEtat&) = delete;
    CChangementEtat& operator=(const CChangementEtat&) = delete;

private:
    std::unique_lock<std::mutex> m_clVerrou;
};
