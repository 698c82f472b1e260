#pragma once
// The links that editor modules have left, by which the program's own panes reach their elements.

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/code/code_links.h"

#include <map>
#include <string>

class CApplicationHote;

class CRegistreLiens : public IObjetHote, public IRegistreLiensHote
{
public:
    static CRegistreLiens& clGet();
    void DeclareLien(int nType, ICode2KXx* pclLien) override;
    ICode2KXx* pGet(int nType) const; // null without

private:
    std::map<int, ICode2KXx*> m_tabLiens;
};

// What the menu of an element in the pane "Projet" offers through its editor.
struct stACTIONELEMENT
{
    int nCommande; // eCOMMANDECODE
    unsigned nTexte;
};
constexpr stACTIONELEMENT ACTIONSELEMENT[] = {{COMMANDECODE_TESTE, 490},
                                              {COMMANDECODE_DECRIT, 494},
                                              {COMMANDECODE_METAJOUR, 491},
                                              {COMMANDECODE_EXTRAIT, 492},
                                              {COMMANDECODE_REINTEGRE, 493}};
bool bActionElementPossible(CApplicationHote& clHote, const std::u16string& sElement, int nCommande);
// Failures are told to the user.
bool bActionElement(CApplicationHote& clHote, const std::u16string& sElement, int nCommande);
