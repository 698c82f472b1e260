#pragma once

#include <utility>

// While one lives, changes are no steps of the macro that is being recorded: it couldn't do them again.
class CMacroSuspendue
{
public:
    explicit CMacroSuspendue(bool bSuspend) : m_nNiveau(bSuspend ? 1 : 0) { s_nNiveaux += m_nNiveau; }
    ~CMacroSuspendue() { s_nNiveaux -= m_nNiveau; }
    CMacroSuspendue(const CMacroSuspendue&) = delete;
    CMacroSuspendue& operator=(const CMacroSuspendue&) = delete;

    static bool bActive() { return s_nNiveaux > 0; }

private:
    const int m_nNiveau;
    static inline int s_nNiveaux = 0;
};

// The next change is a step of that macro although it runs in an open group: dialogs apply what the user has changed
// so.
class CMembreMacro
{
public:
    CMembreMacro() { s_bAttendu = true; }
    ~CMembreMacro() { s_bAttendu = false; }
    CMembreMacro(const CMembreMacro&) = delete;
    CMembreMacro& operator=(const CMembreMacro&) = delete;

    static bool bPrend() { return std::exchange(s_bAttendu, false); } // changes that follow from it are no steps

private:
    static inline bool s_bAttendu = false;
};
