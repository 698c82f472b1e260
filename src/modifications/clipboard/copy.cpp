#include "modifications/clipboard/copy.h"

#include "base/host/host_services.h"
#include "editing/transfer/clipboard_copy.h"
#include "elements/selection/selection_array.h"
#include "elements/window/window_element.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/macro_recorder.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CFenCopieDansPressePapier> s_clDeclaration(u"CopieDansPressePapier");

POINT ptMilieu(const RECT& rc) { return {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2}; }
} // namespace

CSourcePtr<COleChampFenetreDataSource> pCreeSourceDonneesSelection(CDocEdite& clDoc,
                                                                   std::span<CEBase* const> tabSelection)
{
    using CSource = CSourcePtr<COleChampFenetreDataSource>;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    if (!tabSelection.empty())
        return CSource(new COleChampDataSource(&clObjet, tabSelection, ptMilieu(UnionRectangles(tabSelection)), false));
    const RECT rc = clObjet.pGetFenetre()->GetRect();
    return CSource(new COleFenetreDataSource(clObjet, rc, ptMilieu(rc), false));
}

bool CopieSelectionDansPressePapier(CDocEdite& clDoc, std::span<CEBase* const> tabSelection)
{
    CElementSelectionArrayEx tabComplete;
    for (CEBase* pclElement : tabSelection) tabComplete.Add(pclElement);
    tabComplete.AjouteElementsLies();
    CListeElementsBase tabElements = tabGetElements(tabComplete);
    AjouteLiensGraphiques(tabElements);
    // Each window has an action bar of its own. What comes without a bar takes no room for it.
    const auto bBarre = [](const CEBase* pcl) { return pcl->nGetTypeElement() == TYPE_ACTIONBAR; };
    if (!std::ranges::all_of(tabElements, bBarre)) std::erase_if(tabElements, bBarre);
    return bMetDansPressePapier(pCreeSourceDonneesSelection(clDoc, tabElements).release());
}

bool CopieElementDansPressePapier(CDocEdite& clDoc, CEBase* pclElement)
{
    return CopieSelectionDansPressePapier(clDoc, {&pclElement, pclElement ? 1u : 0u});
}

void EnregistreCopie()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IEnregistreurMacro* pclEnregistreur = pclHote ? pclHote->pGetEnregistreurMacro() : nullptr;
    if (pclEnregistreur && pclEnregistreur->bEnregistre())
        pclEnregistreur->AjoutePas(u"KXFEN", u"CopieDansPressePapier", u"", Arguments());
}

bool CFenCopieDansPressePapier::bExecute(CDocument* pclDoc, CView*)
{
    return CopieSelectionDansPressePapier(static_cast<CDocEdite&>(*pclDoc), m_tabSelection);
}

bool CFenCopieDansPressePapier::bGetParametres(CXYString& sTexte)
{
    sTexte.Vide();
    return true;
}

bool CFenCopieDansPressePapier::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (clParametres.nGetNbParametre() > 0) return false;
    m_tabSelection = tabGetSelection(pclVue);
    return true;
}
