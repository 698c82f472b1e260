#pragma once
// Finds what a piece of code such as "Client.Adresse[3].Ville", dropped on a window, stands for.

#include "platform/host/interface/code/code_element.h"

class CMembresRemplisseur
{
public:
    // The declarations of the owner, normally the window, come before the global ones.
    CMembresRemplisseur(INavigateurCode& clNavigateur, const CXYString& sProprietaire)
        : m_clNavigateur(clNavigateur), m_sProprietaire(sProprietaire)
    {
    }
    virtual ~CMembresRemplisseur() = default;

    // Null when the path designates nothing.
    virtual CTReference<IElementGenerique> pGetPorteeVariable(const CXYString& sChemin); // who declares its variable
    virtual CTReference<ITypeGenerique> pGetTypeChemin(const CXYString& sChemin,
                                                       IElementGenerique* pclPortee = nullptr);
    virtual CTReference<IElementGenerique> pGetMembre(const CXYString& sChemin);
    // A member whose name may stand behind what holds it, as the code editor gives it: "FEN_A:gnTotal".
    CTReference<IElementGenerique> pGetMembreQualifie(const CXYString& sNom);

private:
    CTReference<IElementGenerique> pSuitChemin(const CXYString& sChemin, IElementGenerique* pclPortee);

    INavigateurCode& m_clNavigateur;
    CXYString m_sProprietaire;
};
