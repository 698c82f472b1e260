#include "templates/dialogs/export_template_dialog.h"

#include "base/host/host_services.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "templates/model/template_manager.h"

namespace {
constexpr const char16_t *MODE = u"SELECT_NOUV", *LISTE = u"THEME", *NOM = u"NOUVEAU_THEME";
constexpr int MODE_NOUVEAU = 1, MODE_EXISTANT = 2;
} // namespace

CFExportGabarit::tACTIONS CFExportGabarit::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"SEL", &CFExportGabarit::OnMode}});
    return s_cl;
}

void CFExportGabarit::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    int nLigne = 0;
    for (const auto& clItem : pGetGabaritManager()->GetListeGabarits()) {
        const CNomEdition& clNom = clItem->GetNomGabarit();
        AjouteElementListeTexteValeurChaine(LISTE, clItem->sGetNomAffiche(), nullptr, clNom.sNom);
        ++nLigne;
        if (!clNom.bEgal({m_sGabarit})) continue;
        nListeSelectionne(LISTE, nLigne);
        m_bNouveau = false;
    }
    EcritValeurChampEntier(MODE, m_bNouveau ? MODE_NOUVEAU : MODE_EXISTANT);
    EcritValeurChamp(NOM, m_bNouveau && !m_sGabarit.bEstVide() ? m_sGabarit : m_sNomLibre);
    ActiveDesactiveChamp(MODE, nLigne > 0);
    OnMode();
}

void CFExportGabarit::OnMode()
{
    m_bNouveau = nLitValeurChamp(MODE) != MODE_EXISTANT;
    ActiveDesactiveChamp(NOM, m_bNouveau);
    ActiveDesactiveChamp(LISTE, !m_bNouveau);
    if (m_bNouveau)
        nListeDeselectionne(LISTE);
    else if (nLitValeurChamp(LISTE) < 1)
        nListeSelectionne(LISTE, 1);
}

void CFExportGabarit::Valide()
{
    m_bNouveau = nLitValeurChamp(MODE) != MODE_EXISTANT;
    m_sGabarit = m_bNouveau ? sLitValeurChamp(NOM) : sListeValeurSelectionnee(LISTE);
    if (m_sGabarit.bEstVide() || CNomEdition{m_sGabarit}.bValide()) return CKXDialogPilot::Valide();
    constexpr UINT NOM_INVALIDE = 15990;
    nMessageHote(pHandleFenetre(), NOM_INVALIDE, MB_OK | MB_ICONWARNING);
    nChampDonneFocus(NOM);
}
