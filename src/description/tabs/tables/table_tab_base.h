#pragma once
// The looks of a table: all that its description has for a control of a template, and the base of the whole one.

#include "description/framework/control_tab_base.h"

class CEChampTableBase;
class CEColonneDeTable;

class CFOngletGabaritTable : public CFOngletChamp
{
public:
    explicit CFOngletGabaritTable(const stCREATIONONGLET& stCreation);

protected:
    tACTIONS pGetTableActions() override;
    void CreeCopieTravail() override; // with sample texts in its rows
    virtual void PrepareColonnesApercu() {}
    void RafraichitApercu() override; // the live table lays its columns out again
    bool bStyleSpecifiqueModifie(bool) override { return m_bStyleGanttModifie; }
    bool ApresApplication(bool bApplique) override;

    // Describes the Gantt chart in a column of a table that no document has, with the looks of this description. They
    // come back with the answer "OK", which is true. Only the looks are shown there, if so asked.
    bool bDecritGantt(CEChampTableBase& clTable, CEColonneDeTable& clColonne, bool bStyleSeul);

private:
    void OnEditGabaritGantt();

    bool m_bStyleGanttModifie = false;
};

// Describes a column that shows a Gantt chart; set by that tab. Without it such a column has the usual page.
extern PFNNOUVELONGLET g_pfnOngletColonneGantt;
