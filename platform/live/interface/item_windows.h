#pragma once
// Internal windows that draw the items of a control: those of organisation charts, appointments and tasks.

#include "platform/live/interface/live_object.h"

#include <memory>
#include <span>

class IFenetreItems
{
public:
    virtual ~IFenetreItems() = default;
    // In the corner. What is bound shows the record of the item, which is null for a sample. The other labels show the
    // texts, from top to bottom, or keep their own.
    virtual void Dessine(HDC hdc, SIZE taille, const IObjetVivant* pclItem, std::span<const CXYString> tabTextes) = 0;
};

// Of whoever knows the windows of the project. Null when it has none of that name.
extern std::unique_ptr<IFenetreItems> (*g_pfnOuvreFenetreItems)(const IObjetVivant& clControle, const CXYString& sNom);
