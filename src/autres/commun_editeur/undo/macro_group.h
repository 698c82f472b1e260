#pragma once

#include "base/text/shared_text.h"

#include <vector>

class CDocUndoRedo;
class IEnregistreurMacro;

// Null unless a macro is being recorded; also while the change of another document works on this one, since playing
// that change does the same again.
IEnregistreurMacro* pGetEnregistreurPour(const CDocUndoRedo& clDoc);

// What runs while it lives is a group of the macro, too. Each of its changes is announced as a member of that.
class CGroupeDeMacro
{
public:
    CGroupeDeMacro(CDocUndoRedo& clDoc, const CXYString& sDescription);
    ~CGroupeDeMacro();
    CGroupeDeMacro(const CGroupeDeMacro&) = delete;
    CGroupeDeMacro& operator=(const CGroupeDeMacro&) = delete;

    static bool bOuvert() { return s_bOuvert; }

private:
    IEnregistreurMacro* m_pclEnregistreur;
    static inline bool s_bOuvert = false;
};

// A change without a command of its own, which a macro makes by a group of other commands.
class IGroupeMacro
{
public:
    struct stPAS
    {
        const char16_t* pszCommande;
        CXYString sParametres;
    };
    virtual const std::vector<stPAS>& tabGetPas() const = 0;

protected:
    ~IGroupeMacro() = default;
};
