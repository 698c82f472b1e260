#pragma once

#include "objects/project/object_manipulator.h"

class CObjetFenetre;

// Makes and opens windows of one kind: windows, internal windows, window models or control models.
class CManipObjetFenetre : public CManipObjetKX
{
public:
    using CManipObjetKX::CManipObjetKX;

    int nGetType() override { return m_nType; }
    std::unique_ptr<CObjetKX> pCreeObjet(IProjetHote* pclProjet) override;
    UINT nGetIdMessageEnregistrement(bool bCodeModifie, bool bModifie) override;

    // Without a manipulator the window belongs to nobody: it declares nothing. Other kinds are taken for windows.
    static std::unique_ptr<CObjetFenetre> pCreeObjetFenetre(int nType, CManipObjetKX* pclManip, IProjetHote* pclProjet);
    // The window as it is now, under a name of its own. It finds its pictures beside the file of the other one.
    static CTReference<CObjetFenetre> pCopieFenetre(CObjetFenetre& clSource, const char16_t* pszNom);
};
