#include "modifications/menus/pasting_menu_options.h"

#include "base/buffers/buffer_variants.h"
#include "base/host/host_services.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/mfc/ole.h"
#include "platform/windows/kernel.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
// The options below one whose names the window has already.
void ListeConflits(const CObjetFenetre& clObjet, const CEOptionMenu& clMenu, std::vector<CEOptionMenu*>& tabConflits)
{
    for (int i = 0; CEOptionMenu* pclOption = clMenu.pGetOption(i); ++i) {
        if (clObjet.pChercheElementParNom(pclOption->sGetNom())) tabConflits.push_back(pclOption);
        ListeConflits(clObjet, *pclOption, tabConflits);
    }
}

// One entry of the data, which is needed only for the first execution.
class CColleOption final : public CFoncOptionMenuBase
{
public:
    CColleOption(CEOptionMenu& clCible, int nPosition, IKXGroup& clGroupe, int nEntree)
        : CFoncOptionMenuBase(&clCible, nPosition), m_clGroupe(clGroupe), m_nEntree(nEntree)
    {
    }

    bool bExecute(CDocument* pclDoc, CView*) override;
    bool bAnnule(CDocument* pclDoc, CView*) override { return bRetire(pclDoc); }
    bool bRefait(CDocument* pclDoc, CView*) override { return bMet(pclDoc); }
    void sGetDescription(CXYString&) override {}

private:
    IKXGroup& m_clGroupe;
    const int m_nEntree;
};

bool CColleOption::bExecute(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    m_pclHors = std::make_unique<CEOptionMenu>(m_pclParent);
    CEOptionMenu& clOption = *m_pclHors;
    if (clOption.nRelitElementDeclare(m_clGroupe, m_nEntree, clDoc.clGetErreur()) < 0) return false;
    clOption.RenumeroteOptions();
    clOption.MajIdentifiant(true);
    clOption.RenouvelleIdentite(true);
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    clObjet.NommeElementUnique(clOption, clOption.sGetNom());
    std::vector<CEOptionMenu*> tabConflits;
    ListeConflits(clObjet, clOption, tabConflits);
    bMet(pclDoc);
    if (CSimpleBuffer clCode; m_clGroupe.bLitDonnee(m_nEntree, DONNEEGROUPE_CODE, clCode))
        clOption.TransmetCodeElement(clCode, m_clGroupe.wGetTypeEntree(m_nEntree), false, nullptr, false);
    for (CEOptionMenu* pcl : tabConflits) clObjet.NommeElementUnique(*pcl, pcl->sGetNom()); // their code follows
    return true;
}
} // namespace

CMenuColleDataObjet::CMenuColleDataObjet(CEOptionMenu& clCible, COleDataObject& clDonnees, int nPosition,
                                         bool bPredefini)
    : m_clCible(clCible), m_nPosition(nPosition), m_bPredefini(bPredefini)
{
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const HGLOBAL hBloc = pclGroupes ? clDonnees.GetGlobalData(g_cfKXGroup) : nullptr;
    if (!hBloc) return;
    m_pclGroupe = pclGroupes->pLitGroupe(hBloc);
    GlobalFree(hBloc);
}

CMenuColleDataObjet::~CMenuColleDataObjet() = default;

bool CMenuColleDataObjet::bExecute(CDocument* pclDoc, CView* pclVue)
{
    const std::unique_ptr<IKXGroup> pclGroupe = std::move(m_pclGroupe);
    for (int i = 0; pclGroupe && i < pclGroupe->nGetNbEntrees(); ++i) {
        if (CSimpleBuffer clMenu;
            pclGroupe->nGetParentEntree(i) >= 0 || !pclGroupe->bLitDonnee(i, DONNEEGROUPE_MENU, clMenu))
            continue;
        auto pclOption = std::make_unique<CColleOption>(m_clCible, m_nPosition, *pclGroupe, i);
        if (!pclOption->bExecute(pclDoc, pclVue)) {
            bAnnule(pclDoc, pclVue);
            return false;
        }
        m_tabOptions.push_back(std::move(pclOption));
    }
    return !m_tabOptions.empty();
}

bool CMenuColleDataObjet::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    return std::all_of(m_tabOptions.rbegin(), m_tabOptions.rend(),
                       [&](auto& pcl) { return pcl->bAnnule(pclDoc, pclVue); });
}

bool CMenuColleDataObjet::bRefait(CDocument* pclDoc, CView* pclVue)
{
    return std::ranges::all_of(m_tabOptions, [&](auto& pcl) { return pcl->bRefait(pclDoc, pclVue); });
}

void CMenuColleDataObjet::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TEXTE_PREDEFINI = 3293, TEXTE_FORMATGROUPE = 2588, TEXTE_COLLER = 2564;
    if (m_bPredefini && ChargeChaineDansXYString(TEXTE_PREDEFINI, sTexte)) return;
    CXYString sDescription, sFormat;
    ChargeChaineDansXYString(TEXTE_FORMATGROUPE, sDescription);
    sDescription.bChamp(0, u"\n", sFormat);
    bFormateRessourceXY(TEXTE_COLLER, sTexte, sFormat.sGetChaine());
}
