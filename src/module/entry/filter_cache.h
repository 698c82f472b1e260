#pragma once
// The combined filters of the windows that are open. They are made once, until the project changes.

#include "base/text/shared_text.h"
#include "features/filters/feature_filters.h"
#include "objects/window/element_window_association.h"

#include <map>

class CEBaseCommun;
class CObjetKX;

class CGlobalFilterFoncFenPage : public CAssocEtoOClientItem
{
public:
    CGlobalFilterFoncFenPage() : CAssocEtoOClientItem(g_pclAssocEtoO) {}

    CTReference<IFilterFoncEd> pGetFiltre(CObjetKX& clObjet, bool bConfigCourante);

    void OnRetireObjet(CObjetFenetre& clObjet) override { OublieObjet(clObjet); }
    void OublieObjet(CObjetFenetre& clObjet);
    void OublieElement(int nType, const CXYString& sNom); // by name; case and accents don't count
    void Vide() { m_tabEntrees.clear(); }

private:
    struct stENTREE
    {
        int nVariante = 0;                        // as those of pCreeFiltreFonc
        CTReference<IFilterFoncEd> tabFiltres[2]; // of every configuration; of the current one
    };
    std::map<CObjetKX*, stENTREE> m_tabEntrees;
};
extern CGlobalFilterFoncFenPage* g_pclFiltresFenetres; // null while the module doesn't run

CTReference<IFilterFoncEd> pGetFiltreFoncConfigCourante(CObjetKX* pclObjet); // null as below
CTReference<IFilterFoncEd> pGetFiltreFoncElement(CEBaseCommun* pclElement);  // null outside a window
CTReference<IFilterFoncEd> pCreeFiltreFoncSansCache(CObjetKX& clObjet, bool bConfigCourante = false);
