#pragma once
// Fonts of a project's own: the files in its folder "Polices". They can be chosen like those of the machine, for as
// long as the project is open.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <functional>
#include <string>
#include <vector>

class CXError;

class CPolicesProjet
{
public:
    CPolicesProjet(const CXYString& sRepertoire, std::function<void()> pfnChange);
    CPolicesProjet(const CPolicesProjet&) = delete;
    CPolicesProjet& operator=(const CPolicesProjet&) = delete;
    ~CPolicesProjet();

    struct stPOLICE
    {
        std::u16string sFichier; // without its folder
        std::u16string sNom;     // of its families
        HANDLE hPolices;
    };
    const std::vector<stPOLICE>& tabGet() const { return m_tabPolices; }
    bool bAjoute(const CXYString& sChemin, CXError& clErreur); // the file is copied into the project
    bool bRetire(int nIndice, CXError& clErreur);              // the file goes, too

    void Edite(); // lets the user see them, add and remove some

private:
    bool bCharge(const CXYString& sChemin); // false for what is no font

    const CXYString m_sDossier;
    const std::function<void()> m_pfnChange;
    std::vector<stPOLICE> m_tabPolices;
};

bool bPoliceDeProjet(const char16_t* pszNom); // a family that an open project has brought along
