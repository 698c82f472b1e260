#include "objects/window/call_letters.h"

#include "base/drawing/nested_rectangles.h"
#include "base/text/text_helpers.h"
#include "elements/base/element.h"
#include "elements/base/surroundings.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <string_view>

namespace {

std::uint64_t qwCle(DWORD dwLettre, int nLangue) { return static_cast<std::uint64_t>(nLangue) << 32 | dwLettre; }

DWORD dwCode(char16_t c)
{
    char16_t sz[] = {c, 0};
    MajusculeChaine(sz);
    return 0x40000000 | sz[0];
}

CXYString sGetLibelle(const CEBase& clElement, int nLangue)
{
    CAny clValeur;
    CXYString sLibelle;
    if (clElement.LitPropAgencement(PROP_LIBELLE, nLangue, clValeur)) clValeur.nLitChaineW(&sLibelle);
    return sLibelle;
}

bool bMajuscule(char16_t c) { return c >= u'A' && c <= u'Z'; }

// A line below the narrow ones can't be seen.
bool bSoulignable(char16_t c)
{
    return (bMajuscule(c) || (c >= u'a' && c <= u'z') || bEstChiffre(c)) && c != u'I' && c != u'i' && c != u'l';
}

bool bPeutAvoirLettre(const CEBase& clElement)
{
    const int nType = clElement.nGetTypeElement();
    return nType != TYPE_LIBELLE && nType != TYPE_OPTIONMENU;
}

bool bAAgencement(const CEBase& clElement, int nLangue)
{
    for (int n = 0; n < clElement.nGetNbAgencements(); ++n)
        if (clElement.nGetNumeroAgencement(n) == nLangue) return true;
    return false;
}
} // namespace

void CHashTableKeyInt64ValuePtr::bConstruit()
{
    for (int i = 0; CEBase* pclElement = m_clObjet.pGetElement(i); ++i) {
        for (int n = 0; bPeutAvoirLettre(*pclElement) && n < pclElement->nGetNbAgencements(); ++n) {
            const int nLangue = pclElement->nGetNumeroAgencement(n);
            if (const DWORD dwLettre = nGetLettreAppel(*pclElement, nLangue))
                m_tabLettres[qwCle(dwLettre, nLangue)].push_back(pclElement);
        }
    }
}

const std::vector<CEBase*>& CHashTableKeyInt64ValuePtr::tabGetElements(DWORD dwLettre, int nLangue) const
{
    static const std::vector<CEBase*> s_tabAucun;
    const auto it = m_tabLettres.find(qwCle(dwLettre, nLangue));
    return it == m_tabLettres.end() ? s_tabAucun : it->second;
}

DWORD CHashTableKeyInt64ValuePtr::nGetLettreAppel(const CEBase& clElement, int nLangue)
{
    const auto dwLettre = static_cast<DWORD>(clElement.nLitProp(PROP_ATTLETTREAPPEL));
    if (LOWORD(dwLettre) != LETTRE_AUTO) return LOWORD(dwLettre) ? dwLettre : 0;
    const CXYString sLibelle = sGetLibelle(clElement, nLangue);
    for (const char16_t* p = sLibelle.sGetChaine(); *p && p[1]; ++p)
        if (*p == u'&' && *++p != u'&') return dwCode(*p);
    return 0;
}

bool CHashTableKeyInt64ValuePtr::bConflit(const CEBase& clA, const CEBase& clB)
{
    if (!bVusEnsemble(clA, clB)) return false;
    CEBase* pclCommun = clA.pGetParentBase();
    while (pclCommun && !clB.bEstDescendantDe(pclCommun)) pclCommun = pclCommun->pGetParentBase();
    if (pclCommun && pclCommun->pCastCEChampAvecVolet()) return false;
    return !bSeCroisent(clA.GetRect(), clB.GetRect());
}

std::vector<CHashTableKeyInt64ValuePtr::stCONFLIT>
CHashTableKeyInt64ValuePtr::ChercheConflits(const CEBase& clElement) const
{
    std::vector<stCONFLIT> tabConflits;
    for (int n = 0; n < clElement.nGetNbAgencements(); ++n) {
        const int nLangue = clElement.nGetNumeroAgencement(n);
        bool bApres = false;
        for (CEBase* pclAutre : tabGetElements(nGetLettreAppel(clElement, nLangue), nLangue)) {
            if (bApres && bConflit(clElement, *pclAutre)) tabConflits.push_back({pclAutre, nLangue});
            bApres |= pclAutre == &clElement;
        }
    }
    return tabConflits;
}

// Without the table: large windows soon have taken all the letters of a caption, and nobody else has to be asked then.
bool CHashTableKeyInt64ValuePtr::bAffecteLettreAuto(const CEBase& clElement, int nLangue, CXYString& sLibelle) const
{
    std::u16string sTexte = sGetLibelle(clElement, nLangue).sGetChaine();
    if (sTexte.find(u'&') != sTexte.npos) return false;
    std::vector<DWORD> tabLibres;
    for (const char16_t c : sTexte)
        if (bSoulignable(c)) tabLibres.push_back(dwCode(c));
    for (int i = 0; const CEBase* pclAutre = tabLibres.empty() ? nullptr : m_clObjet.pGetElement(i); ++i) {
        if (pclAutre == &clElement || !bPeutAvoirLettre(*pclAutre) || !bAAgencement(*pclAutre, nLangue)) continue;
        const DWORD dwLettre = nGetLettreAppel(*pclAutre, nLangue);
        if (std::ranges::find(tabLibres, dwLettre) != tabLibres.end() && bConflit(clElement, *pclAutre))
            std::erase(tabLibres, dwLettre);
    }
    const auto bLibre = [&](char16_t c) {
        return bSoulignable(c) && std::ranges::find(tabLibres, dwCode(c)) != tabLibres.end();
    };
    auto it = std::ranges::find_if(sTexte, [&](char16_t c) { return bMajuscule(c) && bLibre(c); });
    if (it == sTexte.end()) it = std::ranges::find_if(sTexte, bLibre);
    if (it == sTexte.end()) return false;
    sTexte.insert(it, u'&');
    sLibelle = sTexte.c_str();
    return true;
}
