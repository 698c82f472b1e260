#pragma once
// What the editors of windows, pages and reports all answer the host.

#include "base/text/shared_text.h"

#include <vector>

class CEBase;
class CObjetFenetre;
class IEdObjet;

struct stINFOLISTEDETAIL
{
    CEBase* pclElement = nullptr;
    int nPropriete = -1; // the property that binds the element
    CXYString sNom{};
};

class IEditeurFenPageEtatCommun
{
public:
    virtual int nGetVersionCommune() = 0;
    virtual IEdObjet* pGetPartieCommune(CObjetFenetre* pclObjet) = 0; // as the host sees it; null for null
    // Adds each file, item and variable that the element is bound to, once for each property. How many.
    virtual int TraiteNomsLogiquesLiaisons(CEBase* pclElement, std::vector<stINFOLISTEDETAIL>& tabNoms) = 0;

protected:
    virtual ~IEditeurFenPageEtatCommun() = default;
};

class CEditeurFenPageEtatCommun : public IEditeurFenPageEtatCommun
{
public:
    int nGetVersionCommune() override { return 2; }
    IEdObjet* pGetPartieCommune(CObjetFenetre* pclObjet) override;
    int TraiteNomsLogiquesLiaisons(CEBase* pclElement, std::vector<stINFOLISTEDETAIL>& tabNoms) override;
};
