#pragma once

#include "platform/windows/types.h"

#include <memory>
#include <vector>

class CEBase;
class CPlacesAvant;
struct stGRANDI;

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
    // While the window has the layout in which it came. The container may have come itself. With the former places what
    // stood in rows there still does.
    static std::unique_ptr<CConteneurSuivi> pCree(CEBase& clConteneur, std::vector<CEBase*> tabVenus, eVENUS eVenus,
                                                  bool bConteneurNeuf, CPlacesAvant* pclAvant);
    // One that became higher, and what may have to go further down for it.
    static std::unique_ptr<CConteneurSuivi> pCreeGrandi(const stGRANDI& st, std::vector<CEBase*> tabVoisins);
    virtual ~CConteneurSuivi() = default;
    virtual void MetAEchelle(int nDe, int nVers) = 0; // for a layout whose texts are drawn at another percentage
    // In another one: all of it is seen, as far as there is room. First how wide it is, from the outer containers to
    // the inner ones, then where there is room for that, the other way round: a new container is as high as what it
    // holds.
    virtual void Etale() const {}
    virtual LONG nPlace() const = 0;              // answers how far down the window has to reach
    virtual LONG nFaitPlace() const { return 0; } // the same for full ones, once all know how they follow them
};

// What came, and whatever may have to change its place or size for it.
std::vector<CEBase*> tabGetSuivent(const std::vector<CEBase*>& tabVenus);
