/*
 * Remembers a file as the CRC-32 of its whole content, and compares that later with a fresh
 * reading to tell whether the content has changed in between.
 */
#include "base/files/file_stamp.h"

#include "base/containers/crc32.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "base/text/shared_text.h"
#include "platform/windows/user.h"

namespace {
// Dates tell less: copies keep them, and what was put back as it was has a new one.
std::optional<DWORD> dwLitContenu(const char16_t* pszChemin)
{
    CXYBuffer clContenu;
    if (!bLitFichierDansBuffer(clContenu, pszChemin)) return {};
    return nCalculeCRC32(clContenu.pGetTampon(), clContenu.nGetLongueur());
}
} // namespace

void CEmpreinteFichier::Note(const char16_t* pszChemin) { m_dwContenu = dwLitContenu(pszChemin); }

bool CEmpreinteFichier::bActuelle(const char16_t* pszChemin) const
{
    // Two empty optionals compare equal, so without the first test a file that could be read
    // neither then nor now would count as current.
    return m_dwContenu && dwLitContenu(pszChemin) == m_dwContenu;
}

bool CEmpreinteFichier::bPeutRemplacer(const char16_t* pszChemin, bool bInteractif) const
{
    constexpr UINT CHANGE_AILLEURS = 90065;
    const std::optional<DWORD> dwContenu = dwLitContenu(pszChemin);
    // With nothing noted, a file that has appeared since differs too and leads to the question.
    if (!dwContenu || dwContenu == m_dwContenu) return true;
    return bInteractif && nMessageHote(hGetDernierePopupActive(), CHANGE_AILLEURS,
                                       MB_YESNO | MB_ICONEXCLAMATION | MB_DEFBUTTON2, pszChemin) == IDYES;
}
