#include "modifications/menus/pasting_menu_options.h"

#include "base/buffers/buffer_variants.h"
#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "elements/window/menu_option_elements.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/mfc/ole.h"
#include "platform/windows/kernel.h"
#include "view/document/window_document.h"

namespace {
// The options below one whose names the window has already.
void ListeConflits(const CObjetFenetre& clObjet, const CEOptionMenu& clMenu, std::vector<CEOptionMenu*>& tabConflits)
{
    for (int i = 0; CEOptionMenu* pclOption = clMenu.pGetOption(i); ++i) {
        if (clObjet.pChercheElementParNom(pclOption->sGetNom())) tabConflits.push_back(pclOption);
        ListeConflits(clObjet, *pclOption, tabConflits);
    }
}
} // namespace

CMenuColleDataObjet::CMenuColleDataObjet(CEOptionMenu& clCible, COleDataObject& clDonnees, int nPosition)
    : CFoncOptionMenuBase(&clCible, nPosition)
{
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const HGLOBAL hBloc = pclGroupes ? clDonnees.GetGlobalData(g_cfKXGroup) : nullptr;
    if (!hBloc) return;
    m_pclGroupe = pclGroupes->pLitGroupe(hBloc);
    GlobalFree(hBloc);
}

CMenuColleDataObjet::~CMenuColleDataObjet() = default;

bool CMenuColleDataObjet::bExecute(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    const std::unique_ptr<IKXGroup> pclGroupe = std::move(m_pclGroupe);
    CSimpleBuffer clMenu, clCode;
    if (!pclGroupe || pclGroupe->nGetNbEntrees() == 0 || !pclGroupe->bLitDonnee(0, DONNEEGROUPE_MENU, clMenu))
        return false;
    m_pclHors = std::make_unique<CEOptionMenu>(m_pclParent);
    CEOptionMenu& clOption = *m_pclHors;
    if (clOption.nRelitElementDeclare(*pclGroupe, 0, clDoc.clGetErreur()) < 0) return false;
    clOption.RenumeroteOptions();
    clOption.MajIdentifiant(true);
    clOption.RenouvelleIdentite(true);
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    clObjet.NommeElementUnique(clOption, clOption.sGetNom());
    std::vector<CEOptionMenu*> tabConflits;
    ListeConflits(clObjet, clOption, tabConflits);
    bMet(pclDoc);
    if (pclGroupe->bLitDonnee(0, DONNEEGROUPE_CODE, clCode))
        clOption.TransmetCodeElement(clCode, pclGroupe->wGetTypeEntree(0), false, nullptr, false);
    for (CEOptionMenu* pcl : tabConflits) clObjet.NommeElementUnique(*pcl, pcl->sGetNom()); // their code follows
    return true;
}

void CMenuColleDataObjet::sGetDescription(CXYString& sTexte)
{
    CXYString sDescription, sFormat;
    ChargeChaineDansXYString(2588, sDescription);
    sDescription.bChamp(0, u"\n", sFormat);
    bFormateRessourceXY(2564, sTexte, sFormat.sGetChaine());
}
