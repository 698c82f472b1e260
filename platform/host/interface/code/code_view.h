#pragma once

// Of the code of a project element: a document opened on it tells whether the user sees it. Tools open others unseen.
class IVueCode
{
public:
    virtual void FixeAvecVue(bool bVue) = 0;

protected:
    virtual ~IVueCode() = default;
};
