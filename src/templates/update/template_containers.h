#pragma once
// Containers of the template, and instances, take nothing from the mouse: what it puts there lies on them, and counts
// as in them. So does what lies on coloured bands of the template.

#include "platform/windows/types.h"

#include <functional>
#include <unordered_map>
#include <utility>

class CEBase;
class CObjetFenetre;

class CConteneursModele
{
public:
    using CCle = std::pair<int, CEBase*>; // its level and the container
    using CPeutPorter = std::function<bool(const CEBase& clConteneur, const CEBase& cl)>;
    explicit CConteneursModele(const CObjetFenetre& clObjet);
    CCle clGetAutour(const CEBase& cl, const CPeutPorter& bPeutPorter) const;

private:
    CEBase* pGetSous(const CEBase& cl, const CEBase* pclParent, const CPeutPorter& bPeutPorter) const;

    std::unordered_multimap<const CEBase*, CEBase*> m_tab; // by what they lie in
};

// By how much it is higher than where the template leads to, for what the window has there; nobody sized it by hand.
LONG nGetPlusHaut(CEBase& clConteneur);
CEBase* pGetCorps(CEBase& clConteneur); // the shown pane of tabs, or the container itself
