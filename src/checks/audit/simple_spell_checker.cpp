#include "checks/audit/simple_spell_checker.h"

#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/application/component_manager.h"

#include <algorithm>
#include <map>
#include <string>

int CCorrecteurOrthoSimple::nVerifieTexte(const CXYString& sTexte)
{
    constexpr int FONCTION_TEXTESIMPLE = 180;
    std::u16string s =
        (bEstTexteRTF(sTexte) ? sAppelleTexteKSE(1, FONCTION_TEXTESIMPLE, 0, sTexte) : sTexte).sGetChaine();
    std::erase(s, u'&');
    m_sTexte = s.c_str();
    m_tabMotsFautifs.clear();
    if (m_sTexte.bEstVide() || !bPrepareMoteur()) return 0;
    m_pclMoteur->Verifie();
    CollecteMots();
    return m_pclMoteur->nGetNbErreurs();
}

// The table writes "fr-FR"; languages without a country have no dictionary.
bool CCorrecteurOrthoSimple::bPrepareMoteur()
{
    if (!m_pclMoteur) {
        _CXErrorModule355 clErreur; // without the component, nothing is checked
        auto* pclComposantes = nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_COMPOSANTES);
        auto* pclFabrique = pclComposantes ? pclComposantes->pInterroge<IFabriqueOrtho>(COMPOSANT_ORTHOGRAPHE,
                                                                                        VERSION_ORTHOGRAPHE, &clErreur)
                                           : nullptr;
        if (pclFabrique) m_pclMoteur = pclFabrique->pCreeMoteur();
        if (!m_pclMoteur) return false;
        m_pclMoteur->AttacheSource(*this);
    }
    if (m_nLangueDemandee != 0 && m_nLangueDemandee != m_nLangueMoteur) {
        const char16_t* pszCulture = pszCultureLangue(m_nLangueDemandee);
        const std::u16string sCulture = pszCulture ? pszCulture : u"";
        if (const std::size_t nTiret = sCulture.find(u'-'); nTiret != std::u16string::npos) {
            m_pclMoteur->FixeLangue(sCulture.substr(nTiret + 1).c_str(), sCulture.substr(0, nTiret).c_str());
            m_nLangueMoteur = m_nLangueDemandee;
        }
    }
    return m_nLangueMoteur != 0;
}

void CCorrecteurOrthoSimple::CollecteMots()
{
    for (int i = 0; i < m_pclMoteur->nGetNbErreurs(); ++i) {
        const std::unique_ptr<IErreurOrtho> pclErreur = m_pclMoteur->pGetErreur(i);
        const CXYString sMot = m_sTexte.Milieu(pclErreur->nGetDebut(), pclErreur->nGetLongueur());
        if (!sMot.bEstVide() && std::ranges::find(m_tabMotsFautifs, sMot) == m_tabMotsFautifs.end())
            m_tabMotsFautifs.push_back(sMot);
    }
}

// Only where a misspelled word stands alone. Places are sought in the text without marks: their letters are no words.
void CCorrecteurOrthoSimple::MarqueFautes(CXYString& sTexte) const
{
    const std::u16string s = m_sTexte.sGetChaine();
    std::map<std::size_t, std::size_t> tabPlaces; // where each begins and ends
    for (const CXYString& sFautif : m_tabMotsFautifs) {
        const std::u16string_view sMot = sFautif.sGetChaine();
        for (std::size_t n = 0; (n = s.find(sMot, n)) != std::u16string::npos; ++n) {
            const std::size_t nFin = n + sMot.size();
            if ((n == 0 || !iswalpha(s[n - 1])) && (nFin == s.size() || !iswalpha(s[nFin])))
                tabPlaces[n] = std::max(tabPlaces[n], nFin);
        }
    }
    std::u16string sMarque;
    std::size_t nSuite = 0;
    for (const auto& [nDebut, nFin] : tabPlaces) {
        if (nDebut < nSuite) continue; // inside the one before
        sMarque +=
            s.substr(nSuite, nDebut - nSuite) + MARQUE_DEBUTFAUTE + s.substr(nDebut, nFin - nDebut) + MARQUE_FINFAUTE;
        nSuite = nFin;
    }
    sTexte = (sMarque + s.substr(nSuite)).c_str();
}

const char16_t* CCorrecteurOrthoSimple::pszGetTexte(CXYString& sTexte, int)
{
    sTexte = m_sTexte;
    return sTexte.sGetChaine();
}
