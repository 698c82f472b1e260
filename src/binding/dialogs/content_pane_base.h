#pragma once
// What the panes "Contenu" of lists, tables and loopers have in common: controls whose use depends on what the project
// has to offer.

#include "description/framework/tab_items.h"

class CFGIOngletContenu : public IOngletContenu
{
public:
    using IOngletContenu::IOngletContenu;

    void InitialiseControlesFichier();
    bool bActiveSelonAnalyse(bool bActif, bool bAvecAnalyse); // the pane; whether it can be used
    void MajSourceRemplissage();                              // leaves out the sources that there aren't

protected:
    virtual void ChangeSourceRemplissage(int nSource) = 0;
    virtual void ActiveContenu(bool /*bActif*/) {}
};
