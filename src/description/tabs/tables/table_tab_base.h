#pragma once
// The looks of a table: all that its description has for a control of a template, and the base of the whole one.

#include "description/framework/control_tab_base.h"

class CFOngletGabaritTable : public CFOngletChamp
{
public:
    explicit CFOngletGabaritTable(const stCREATIONONGLET& stCreation);

protected:
    void RafraichitApercu() override; // the live table lays its columns out again
};

// Describes a column that shows a Gantt chart; set by that tab. Without it such a column has the usual page.
extern PFNNOUVELONGLET g_pfnOngletColonneGantt;
