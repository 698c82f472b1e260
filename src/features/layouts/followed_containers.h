#pragma once

#include "platform/windows/types.h"

#include <memory>
#include <vector>

class CEBase;

// What came: controls from elsewhere in the window, new ones, or copies of others in the same container, which stand to
// each other as those do, and are as large.
enum class eVENUS
{
    DEPLACES,
    NOUVEAUX,
    COPIES
};

// A container and what came into it in one layout, which follow the window into others.
class CConteneurSuivi
{
public:
    // While the window has the layout in which it came.
    static std::unique_ptr<CConteneurSuivi> pCree(CEBase& clConteneur, std::vector<CEBase*> tabVenus, eVENUS eVenus);
    virtual ~CConteneurSuivi() = default;
    virtual void MetAEchelle(int nDe, int nVers) = 0; // for a layout whose texts are drawn at another percentage
    // In another one: all of it is seen, as far as there is room. Answers how far down the window has to reach for
    // that.
    virtual LONG nSuit() const = 0;
};

// What came, and whatever may have to change its place or size for it.
std::vector<CEBase*> tabGetSuivent(const std::vector<CEBase*>& tabVenus);
