#include "modifications/common/recorded_rectangle.h"

#include "platform/host/interface/automation/script_command.h"
#include "platform/windows/user.h"

bool bLitRectEnregistre(IPiloteCommande& clCommande, int nIndice, RECT& rc)
{
    if (POINT pt; clCommande.bGetParametrePoint(nIndice, pt))
        OffsetRect(&rc, pt.x, pt.y);
    else if (SIZE taille; clCommande.bGetParametreTaille(nIndice, taille))
        rc = {rc.left, rc.top, rc.left + taille.cx, rc.top + taille.cy};
    else if (!clCommande.bGetParametreRect(nIndice, rc))
        return false;
    return rc.left <= rc.right && rc.top <= rc.bottom;
}
