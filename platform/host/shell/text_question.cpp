#include "platform/host/shell/text_question.h"

#include "platform/host/application/texts.h"
#include "platform/language/runtime/executor.h"
#include "platform/mfc/core.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/user.h"

namespace {
constexpr char16_t ABANDON = u'\x04';
constexpr UINT TEXTE_GARDER = 284;

// Fields end their lines in their own way.
std::u16string sSansRetours(std::u16string s)
{
    std::erase(s, u'\r');
    return s;
}
} // namespace

bool bSaisit(const std::u16string& sQuestion, std::u16string& sTexte)
{
    CExecuteur::clGet().FixeParent(AfxGetMainWnd()->m_hWnd);
    const std::u16string sSaisi = sTexteDe(CExecuteur::clGet().clAppelleProcedure(
        {0, {u"SQ_pszSaisieTexte", std::int64_t{EVT_PROCEDURE}, sQuestion, sTexte}}));
    if (sSaisi.starts_with(ABANDON) || sSaisi == sTexte) return false;
    sTexte = sSaisi;
    return true;
}

bool bSaisitTexte(const std::u16string& sTitre, std::u16string& sTexte, int nCurseur)
{
    for (std::u16string sNouveau = sTexte;;) {
        // Without an owner it would lie behind the main window after a click there.
        if (const CWnd* pclPrincipale = AfxGetMainWnd()) CExecuteur::clGet().FixeParent(pclPrincipale->m_hWnd);
        sNouveau = sTexteDe(CExecuteur::clGet().clAppelleProcedure(
            {0, {u"SQ_pszSaisieTexteLong", std::int64_t{EVT_PROCEDURE}, sTitre, sNouveau, std::int64_t{nCurseur}}}));
        int nReponse = IDYES;
        if (sNouveau.starts_with(ABANDON)) { // a stray Escape must not cost a long text, nor a second one
            sNouveau.erase(0, 1);
            if (sNouveau.empty() || sSansRetours(sNouveau) == sSansRetours(sTexte)) return false;
            nReponse = AfxMessageBox(sTexteHote(TEXTE_GARDER).c_str(), MB_YESNOCANCEL | MB_ICONQUESTION);
        }
        if (nReponse == IDNO) return false;
        if (nReponse != IDYES) continue;
        sTexte = std::move(sNouveau);
        return true;
    }
}

bool bSaisitTexte(const std::u16string& sTitre, std::u16string& sTexte, const std::function<bool()>& fGarde,
                  int nCurseur)
{
    while (bSaisitTexte(sTitre, sTexte, nCurseur))
        if (fGarde()) return true;
    return false;
}

void MontreTexte(const std::u16string& sTitre, const std::u16string& sTexte)
{
    CExecuteur::clGet().FixeParent(AfxGetMainWnd()->m_hWnd);
    CExecuteur::clGet().clAppelleProcedure(
        {0, {u"SQ_pszSaisieTexteLong", std::int64_t{EVT_PROCEDURE}, sTitre, sTexte, std::int64_t{0}, std::int64_t{1}}});
}
