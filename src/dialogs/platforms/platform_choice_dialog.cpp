/*
 * Shows a selector of devices made by the host and keeps the one picked. nInitDialogue creates the
 * selector, sets its filter and then shows it; Valide reads the choice from it. FixeSourceLibelle
 * has to come before nInitDialogue to affect the texts.
 */
#include "dialogs/platforms/platform_choice_dialog.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/application/environment.h"

#include <algorithm>

CFAjoutePlateformeConfigPrj::CFAjoutePlateformeConfigPrj(std::vector<int> tabPlateformes,
                                                         const std::vector<CTReference<IPlateforme>>& tabPresentes,
                                                         HWND hParent)
    : CKXDialogPilot(u"AjoutePlateformeConfigPrj", hParent), m_tabPlateformes(std::move(tabPlateformes))
{
    for (const CTReference<IPlateforme>& cl : tabPresentes) m_tabPresentes.push_back(cl->sGetNom());
}

void CFAjoutePlateformeConfigPrj::nInitDialogue()
{
    constexpr const char16_t* SELECTION = u"CFI_SelectionPlateforme";
    m_clChoix = nullptr;
    if (!m_sLibelle.bEstVide() && bChampExiste(m_sLibelle)) {
        const std::u16string s = sLitValeurChamp(m_sLibelle).sGetChaine();
        const std::size_t n = s.find(u'\n');
        // For "Add\r\nWhich one?" n is 4 and the \r stands at 3: the title is "Add", the question
        // "Which one?". With neither character the whole text is the title.
        EcritValeurChamp(u"RADTitre", s.substr(0, std::min(n, s.find(u'\r'))).c_str());
        if (n != s.npos) EcritValeurChamp(u"LibAjoutPlateforme", s.substr(n + 1).c_str());
    }
    auto* pclHote = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    m_pclSelecteur = pclHote ? pclHote->pCreeSelecteurPlateforme() : nullptr;
    CKXDialogPilot::nInitDialogue();
    if (!m_pclSelecteur) return;
    // The lambda reads m_tabPresentes through this; that member is declared before the selector
    // and so outlives it.
    m_pclSelecteur->FixeFiltre([this](IPlateforme& cl) {
        const CXYString sNom = cl.sGetNom();
        return std::ranges::any_of(
            m_tabPresentes, [&](const CXYString& s) { return nCompareChaine(s, sNom, COMPARE_SANS_CASSE) == 0; });
    });
    m_pclSelecteur->Affiche(SELECTION, m_tabPlateformes);
    nChampRedispose(SELECTION);
}

void CFAjoutePlateformeConfigPrj::Valide()
{
    m_clChoix = m_pclSelecteur ? m_pclSelecteur->pGetPlateforme() : nullptr;
    // Ends as a cancel when nothing is picked or there is no selector, so a validated dialog has a
    // non-null choice.
    if (!m_clChoix) return Annule();
    CKXDialogPilot::Valide();
}
