#include "platform/host/application/maintenance_menu.h"

#include "platform/host/interface/tools/maintenance_menu.h"

namespace {
class CMenuMaintenanceHote final : public IObjetHote, public IMenuMaintenanceHote
{
public:
    std::vector<stOPTION> tabGetOptions(HWND, bool) override
    {
        return {{u"Aide", u"// Ouvre l'aide du programme"}, {u"À propos...", u"// Nom et version du programme"}};
    }
};
} // namespace

IObjetHote& clGetServiceMenuMaintenance()
{
    static CMenuMaintenanceHote s_clService;
    return s_clService;
}
