#pragma once

#include "objects/files/project_file.h"

// Each kind of window has a second number; other types answer their own.
constexpr DWORD nTypeCorrespondant(DWORD dwType)
{
    switch (dwType) {
    case 2:
        return 258;
    case 8:
        return 259;
    case 18:
        return 260;
    case 20:
        return 261;
    default:
        return dwType;
    }
}

// The file of a window: takes its own kind and the one that corresponds to it.
class CEltProjetFileEditeurFEN : public CEltProjetFileEditeur
{
public:
    using CEltProjetFileEditeur::CEltProjetFileEditeur;

    bool bEstDuType(DWORD dwType);
    void RazEtatType() { m_bCorrespondance = false; }

    bool bTypeAccepte(DWORD dwType) override { return bEstDuType(dwType); }
    void ApresEcritureEntete() override { RazEtatType(); }

private:
    bool m_bCorrespondance = false;
};

// A text and a number: without text, the number becomes the value, and the answer is true.
struct stCHAINEMOT
{
    CXYString sTexte;
    DWORD dwMot = 0;

    bool bFixeMotSiChaineVide(DWORD dwValeur);
};
