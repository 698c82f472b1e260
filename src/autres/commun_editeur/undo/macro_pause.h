#pragma once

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
