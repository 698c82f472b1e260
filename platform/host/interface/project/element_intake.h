#pragma once

#include "base/text/shared_text.h"

class CXError;
struct STInfoExplorateur;

// What a project says to an element that it doesn't know yet.
enum eACCUEIL
{
    ACCUEIL_AJOUTE = 0,     // the caller adds it, and has its code compiled
    ACCUEIL_ECARTE = 1,     // the element's name or file can't stay as it is
    ACCUEIL_ENREGISTRE = 2, // the project has added it by itself
};

// How elements come into a project that asks before. A project (IProjetHote) may implement it.
class IAccueilElements
{
public:
    virtual int nAccueille(const STInfoExplorateur& stElement, const CXYString& sChemin) = 0; // eACCUEIL
    // After ACCUEIL_ECARTE: false leaves the element out of the project. With bAbandon it isn't even opened.
    virtual bool bResoutNom(const STInfoExplorateur& stElement, const CXYString& sChemin, bool& bAbandon) = 0;

    // The element is a copy of one that stays in the project, too. False, and it is still unknown, when it can't be
    // added.
    virtual bool bAjouteCopie(const CXYString& /*sOriginal*/, const CXYString& /*sNom*/, const CXYString& /*sChemin*/,
                              int /*nType*/)
    {
        return false;
    }

    // An element that is saved into the folder of another project goes there, unless either of the two is against it.
    virtual bool bGardeElements() { return false; }
    virtual bool bAccepteElement(const STInfoExplorateur& stElement, const CXYString& sChemin, CXError& clErreur) = 0;

protected:
    virtual ~IAccueilElements() = default;
};
