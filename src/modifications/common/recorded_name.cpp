#include "modifications/common/recorded_name.h"

#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"

CXYString sSuiteSiAutre(const CEBase& clElement)
{
    const CListeElementsBase tabSelection = tabGetSelection(clElement.pGetFenetre()->pGetVueCourante());
    if (tabSelection.size() == 1 && tabSelection.front() == &clElement) return {};
    return sChaineFormatee(u",'%s'", sNomPourScript(clElement).sGetChaine());
}
