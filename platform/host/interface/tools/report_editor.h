#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <vector>

constexpr int SERVICE_ETATS = 8;
constexpr int TYPEELEMENT_ETAT = 3;

// A control as a report prints it.
struct stCHAMPIMPRIME
{
    struct stCOLONNE
    {
        CXYString sTitre;
        int nLargeur = 0;
        CXYString sLiaison; // "file.item"; empty without
    };
    CXYString sFenetre, sChamp;
    std::vector<stCOLONNE> tabColonnes;
    COLORREF clTexte = 0, clFond = 0xFFFFFF;
    CXYString sImage; // behind it; may be empty
};

// The reports of a host that has some.
class IServiceEtatsHote
{
public:
    // Makes a report that prints the control, and tells its name; empty when there is none.
    virtual CXYString sCreeEtatSurChamp(int nTypeFenetre, const stCHAMPIMPRIME& stChamp, bool bDansProjet) = 0;

protected:
    virtual ~IServiceEtatsHote() = default;
};
