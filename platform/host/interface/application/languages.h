#pragma once

#include "platform/windows/types.h"

#include <memory>

// What the project says about one of its languages.
class IDescriptionLangueHote
{
public:
    virtual ~IDescriptionLangueHote() = default;

    virtual const char16_t* pszGetNom() = 0;
    virtual int nGetJeuCaracteres() = 0;
    virtual bool bDroiteAGauche() = 0;
};

// The languages of the current project, found under the host's service 2.
class IServiceLanguesHote
{
public:
    virtual ~IServiceLanguesHote() = default;

    virtual bool bDisponible() = 0;
    // Null for a language that the project doesn't describe.
    virtual std::unique_ptr<IDescriptionLangueHote> pGetLangue(int nLangue, int nOption) = 0;
};

// The language in which the user looks at the project's elements, also found there: what he opens next is shown in it.
class ILangueCouranteHote
{
public:
    virtual int nGetLangueCourante() = 0; // a language of the product's; 0: none was chosen
    virtual void FixeLangueCourante(int nLangue) = 0;

protected:
    virtual ~ILangueCouranteHote() = default;
};
