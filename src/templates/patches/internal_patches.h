#pragma once
// The maintenance of the windows that the product ships, and its log: the trace of the script that runs it.

#include "platform/windows/text.h"

class CDocFenetre;

void EcritLigneJournal(const char16_t* pszNiveau, const std::u16string& sTexte); // without a level: as it is

template <class... A>
void LogTrace(const char16_t* pszFormat, const A&... arg)
{
    EcritLigneJournal(nullptr, sFormate(pszFormat, arg...));
}
template <class... A>
void LogErreur(const char16_t* pszFormat, const A&... arg)
{
    EcritLigneJournal(u"ERREUR: ", sFormate(pszFormat, arg...));
}
template <class... A>
void LogAttention(const char16_t* pszFormat, const A&... arg)
{
    EcritLigneJournal(u"ATTENTION: ", sFormate(pszFormat, arg...));
}
template <class... A>
void LogInfo(const char16_t* pszFormat, const A&... arg)
{
    EcritLigneJournal(u"INFO: ", sFormate(pszFormat, arg...));
}

constexpr std::uint64_t GABARIT_EDITEUR = 0x3F9FF76D12D72E98, GABARIT_ASSISTANT = 0x3FA28BA63A51C4D4;

// Runs an operation on a window, by its number; unknown numbers do nothing. True when the window is to be saved.
bool bEntretientFenetre(CDocFenetre& clDoc, int nCode);

class CPatchInterneEditeur
{
public:
    // Operation 40, 50 or 52 on every window and model of the project.
    static void ExecutePatchInterne(int nCode);
};
