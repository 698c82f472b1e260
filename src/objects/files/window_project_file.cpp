/*
 * Accepts a window file's own type or its second number: a file of type 2 takes 258, but not the
 * reverse.
 */
#include "objects/files/window_project_file.h"

bool CEltProjetFileEditeurFEN::bEstDuType(DWORD dwType)
{
    const DWORD dwPropre = nGetType();
    m_bCorrespondance = dwPropre != dwType && nTypeCorrespondant(dwPropre) == dwType;
    return m_bCorrespondance || dwPropre == dwType;
}

bool stCHAINEMOT::bFixeMotSiChaineVide(DWORD dwValeur)
{
    if (!sTexte.bEstVide()) return false;
    dwMot = dwValeur;
    return true;
}
