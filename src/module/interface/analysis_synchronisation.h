#pragma once
// The windows of a project follow what changes in its analysis.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <vector>

class CListeSynModification;
class IProjetHote;

class CSynchronisationAnalyse
{
public:
    // Looks through all windows for what the changes concern. Those that are closed are opened for that, unseen, or
    // left out.
    explicit CSynchronisationAnalyse(CListeSynModification& clListe, bool bOuvertesSeules = false);
    CSynchronisationAnalyse(const CSynchronisationAnalyse&) = delete;
    CSynchronisationAnalyse& operator=(const CSynchronisationAnalyse&) = delete;
    ~CSynchronisationAnalyse();

    bool bConcerne() const { return m_bConcerne; }
    bool bDemande(HWND hParent); // what each control does; false: the user gives up

    // Windows that were open show the change, which can be undone there and is saved with them; others are saved at
    // once. Answers how many couldn't be saved.
    int nApplique();

private:
    CListeSynModification& m_clListe;
    bool m_bConcerne = false;
};

// A control that names an item, a file or a query of the analysis, and the property that does.
struct stCHAMPLIE
{
    CXYString sFenetre, sChamp, sPropriete;
};
std::vector<stCHAMPLIE> tabGetChampsLies(const CXYString& sChemin, bool bOuvertesSeules);
void MontreChampLie(IProjetHote& clProjet, const stCHAMPLIE& st); // selected in its window, which is opened
