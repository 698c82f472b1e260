#include "dialogs/tables/row_size.h"

#include "dialogs/runtime/named_control_access.h"

void RafraichitMargeEtHauteurLigne(bool bVertical)
{
    if (bChampExiste(u"CFI_MargeEtHauteurLigne"))
        nExecuteProcedure(u"CFI_MargeEtHauteurLigne.ChangeVerticalEtRafraichie", static_cast<int>(bVertical));
}
