#include "dialogs/fields/bubble_tags.h"

#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {

// Readers of tips know these marks, and show none of them.
constexpr std::u16string_view DEBUT_TAG = u"\x1BK$§$BT StartTag$", FIN_NOM = u"$§$\x1BK",
                              FIN_TAG = u"\x1BK$§$BT EndTag$\x1BK", DEBUT_TITRE = u"\x1BK$§$BT StartTitle$",
                              FIN_TITRE = u"$§$BT EndTitle$\x1BK", SEPARATEUR = u"\r\n\r\n";

// In points; the tip's title is followed by a thin line of this height. 0 without a font.
double dGetTaillePoliceMessage()
{
    NONCLIENTMETRICSW st = {};
    st.cbSize = sizeof st;
    if (!SystemParametersInfoW(SPI_GETNONCLIENTMETRICS, sizeof st, &st, 0)) return 0;
    int nHauteur = st.lfMessageFont.lfHeight;
    IApplicationHote* pclHote = pGetApplicationHote();
    if (IInterfaceApplication* pcl = pclHote ? pclHote->pGetInterfaceApplication() : nullptr)
        nHauteur = pcl->nConvertitHauteur(pcl->nGetAffichageCourant(), nHauteur);
    return -nHauteur * 72.0 / 96.0;
}

std::u16string sBlocTitre(const std::u16string& sTitre)
{
    std::u16string s = sFormate(u"\x1BK$§$BT StartTitle$%s$§$\x1BK\x1BPG+%s\x1BPG-\r\n", sTitre, sTitre);
    if (const double dTaille = dGetTaillePoliceMessage(); dTaille != 0)
        s += sFormate(u"\x1BPT1T   \x1BPT%.2fT\r\n", dTaille);
    return s + u"\x1BK" + std::u16string(FIN_TITRE);
}

} // namespace

CBulleTag::CBulleTag(std::u16string_view sTexte)
{
    std::size_t nPosition = std::min(sTexte.find(DEBUT_TAG), sTexte.size());
    m_sBase = sTexte.substr(0, nPosition);
    while (bLitTagSuivant(sTexte, nPosition)) {
    }
}

// A section without its end ends the reading.
bool CBulleTag::bLitTagSuivant(std::u16string_view sTexte, std::size_t& nPosition)
{
    const std::size_t nDebut = sTexte.find(DEBUT_TAG, nPosition);
    const std::size_t nFin = nDebut == sTexte.npos ? sTexte.npos : sTexte.find(FIN_TAG, nDebut);
    if (nFin == sTexte.npos) return false;
    nPosition = nFin + FIN_TAG.size();

    std::u16string_view sReste = sTexte.substr(nDebut + DEBUT_TAG.size(), nFin - nDebut - DEBUT_TAG.size());
    const auto pfnPrend = [&](std::u16string_view sJusqua) {
        const std::size_t n = std::min(sReste.find(sJusqua), sReste.size());
        const std::u16string s(sReste.substr(0, n));
        sReste.remove_prefix(std::min(n + sJusqua.size(), sReste.size()));
        return s;
    };
    stBulleTag st;
    st.sNom = pfnPrend(FIN_NOM);
    if (sReste.starts_with(SEPARATEUR)) sReste.remove_prefix(SEPARATEUR.size());
    if (sReste.starts_with(DEBUT_TITRE)) {
        sReste.remove_prefix(DEBUT_TITRE.size());
        st.sTitre = pfnPrend(FIN_NOM);
        pfnPrend(FIN_TITRE); // the title as it is shown
    }
    st.sContenu = sReste;
    m_tabTags.push_back(std::move(st));
    return true;
}

CBulleTag::stBulleTag& CBulleTag::pTrouveOuAjouteTag(const char16_t* pszTag)
{
    for (stBulleTag& st : m_tabTags)
        if (_wcsicmp(st.sNom.c_str(), pszTag) == 0) return st;
    return m_tabTags.emplace_back(stBulleTag{pszTag, {}, {}});
}

std::u16string CBulleTag::sConstruit()
{
    std::erase_if(m_tabTags, [](const stBulleTag& st) { return st.sContenu.empty(); });
    std::ranges::stable_sort(m_tabTags, {}, [](const stBulleTag& st) { return _wtoi(st.sNom.c_str()); });
    std::u16string s = m_sBase;
    for (const stBulleTag& st : m_tabTags) {
        const bool bPremier = s.empty();
        s.append(DEBUT_TAG).append(st.sNom).append(FIN_NOM);
        if (!bPremier) s += SEPARATEUR;
        if (!st.sTitre.empty()) s += sBlocTitre(st.sTitre);
        s.append(st.sContenu).append(FIN_TAG);
    }
    return s;
}

// ---- Texts ---------------------------------------------------------------------------------------------------------

bool bFixeBulleTag(CXYString& sTexte, const char16_t* pszTag, const char16_t* pszContenu, const char16_t* pszTitre)
{
    CBulleTag cl(sTexte.sGetChaine());
    CBulleTag::stBulleTag& st = cl.pTrouveOuAjouteTag(pszTag);
    st.sContenu = pszContenu;
    st.sTitre = pszTitre;
    const std::u16string sNouveau = cl.sConstruit();
    if (sTexte == sNouveau.c_str()) return false;
    sTexte = sNouveau.c_str();
    return true;
}

bool bContientBulleTag(const CXYString& sTexte, const char16_t* pszTag)
{
    const std::u16string sDebut = std::u16string(DEBUT_TAG) + pszTag + std::u16string(FIN_NOM);
    return sTexte.nCherche(sDebut.c_str()) >= 0;
}

bool bSupprimeBulleTag(CXYString& sTexte, const char16_t* pszTag)
{
    return bContientBulleTag(sTexte, pszTag) && bFixeBulleTag(sTexte, pszTag, u"", u"");
}

// ---- Controls of the running dialog --------------------------------------------------------------------------------

namespace {

// Changes the tip of a control, or of its row; -1: of the control itself. Writes it only when something changed.
template <class F>
void ChangeTip(const char16_t* pszElement, int nIndice, F fnChange)
{
    bool bLisible;
    CXYString sTexte =
        nIndice == -1 ? sLitProp4Champ(pszElement, bLisible) : sLitProp4ChampInd(pszElement, nIndice, bLisible);
    if (!bLisible || !fnChange(sTexte)) return;
    nIndice == -1 ? EcritPropChamp(pszElement, PROP_BULLE, sTexte)
                  : EcritPropChampInd(pszElement, nIndice, PROP_BULLE, sTexte);
}

} // namespace

void MetAJourTexteElementRuntimeInd(const char16_t* pszElement, int nIndice, const char16_t* pszTag,
                                    const char16_t* pszContenu, const char16_t* pszTitre)
{
    ChangeTip(pszElement, nIndice, [=](CXYString& s) { return bFixeBulleTag(s, pszTag, pszContenu, pszTitre); });
}

void MetAJourTexteElementRuntimeSimpleInd(const char16_t* pszElement, int nIndice, const char16_t* pszTag)
{
    ChangeTip(pszElement, nIndice, [=](CXYString& s) { return bSupprimeBulleTag(s, pszTag); });
}
