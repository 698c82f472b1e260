#pragma once

#include "base/containers/reference_counting.h"
#include "dialogs/runtime/dialog_pilot.h"

#include <vector>

class CDocFenetre;
class CTemplateBase;

// Lists the templates that a window follows, and acts on those selected at once.
class CFInfoTemplate : public CKXDialogPilot
{
public:
    CFInfoTemplate(CDocFenetre& clDoc, HWND hParent);
    ~CFInfoTemplate() override;

    void Annule() override { Valide(); }

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    using CTemplates = std::vector<CTReference<CTemplateBase>>;

    static bool bOngletChamps();
    int nRemplit(bool bChamps);
    void Remplit();
    CTemplates tabGetSelection() const;
    void Retire(bool bDissocie);

    void OnOuvre();
    void OnMaj();
    void OnDissocie() { Retire(true); }
    void OnSupprime();
    void OnPrincipal();
    void OnInsere();
    void OnParcourt();

    CDocFenetre& m_clDoc;
    CTemplates m_tabLignes[2]; // of the window's table, and of the controls'
};
