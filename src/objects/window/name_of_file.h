#pragma once

#include "objects/window/window_object.h"

// A window whose name another open one had was given another name for as long as it is open. Its file keeps the own
// one: the window bears that while it is written.
class CNomDuFichier
{
public:
    explicit CNomDuFichier(CObjetFenetre& clObjet) : m_clObjet(clObjet)
    {
        const CXYString sNom = clObjet.sGetNomLecture();
        if (!clObjet.m_bRenommeSeul || sNom.bEstVide()) return;
        m_sNom = clObjet.sGetNom();
        clObjet.AssureObjetCode(); // whose parts are named after the window
        clObjet.RenommeSansFenetre(sNom);
    }
    ~CNomDuFichier()
    {
        if (!m_sNom.bEstVide()) m_clObjet.RenommeSansFenetre(m_sNom);
    }
    CNomDuFichier(const CNomDuFichier&) = delete;
    CNomDuFichier& operator=(const CNomDuFichier&) = delete;

private:
    CObjetFenetre& m_clObjet;
    CXYString m_sNom; // as long as it is open
};
