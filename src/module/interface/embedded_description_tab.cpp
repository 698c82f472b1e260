/*
 * Shows the description tab of a control inside a window of the host and brings the result back.
 * TraiteInfoOnglets makes an element from the source, or a new one when the source holds none,
 * opens the tab on it and hands both over in stInfo. NotifieModification then tells whether the
 * tab was changed, NotifieApplication writes the element back to the source, and bExecuteEtDetruit
 * ends the tab. The element belongs to no document, so what isn't applied is lost with it.
 */
#include "module/interface/embedded_description_tab.h"

#include "base/text/multilingual_string_lists.h"
#include "description/framework/control_tab_base.h"
#include "description/framework/waiting_tab.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_factory.h"
#include "module/interface/window_editor_interface.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/project/control_description.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/mfc/wnd.h"

#include <utility>

namespace {
std::unique_ptr<CEBase> pCreeNouveauChamp(const stInfoOngletChamp& st)
{
    std::unique_ptr<CEBase> pclChamp(CreeEChampSelonType(st.nType, nullptr, nullptr, true));
    if (!pclChamp) return nullptr;
    pclChamp->Deplace({});
    pclChamp->ModifieTaille(pclChamp->GetTailleDefaut(), false);
    // The layouts are matched to the languages first, because the values and texts below are
    // written to all of them.
    pclChamp->SynchroniseAgencements(*st.pclLangues, false);
    pclChamp->InitialiseValeursAgencement(true, true);
    if (st.stRubrique.nType) AppliqueDescriptionRubrique(st.stRubrique, *pclChamp);
    // Comes after the item's description, so that the source's own texts win where both give one.
    for (const IDescriptionChamp::stTEXTE& stTexte : st.pclSource->tabGetTextes())
        pclChamp->bEcritTexteTousAgencements(stTexte.nCode, stTexte.clTextes);
    return pclChamp;
}

// A window's rectangle inside another one, whose left may be on the right.
RECT rcDansClient(HWND hFenetre, HWND hClient)
{
    constexpr LONG DE_DROITE_A_GAUCHE = 0x400000;
    RECT rc{};
    if (!hFenetre || !GetWindowRect(hFenetre, &rc)) return {};
    MapWindowPoints(nullptr, hClient, reinterpret_cast<POINT*>(&rc), 2);
    if (GetWindowLongW(hClient, GWL_EXSTYLE) & DE_DROITE_A_GAUCHE) std::swap(rc.left, rc.right);
    return rc;
}
} // namespace

void DonneTextes(const CEBase& clElement, IDescriptionChamp& clSource)
{
    // A text that the element can't give is left out, and the source isn't told of it.
    for (const int nCode : {CODETEXTE_LIBELLE, CODETEXTE_CONTENU, CODETEXTE_MESSAGE})
        if (IDescriptionChamp::stTEXTE st{nCode, {}}; clElement.bLitTexteTousAgencements(nCode, st.clTextes))
            clSource.FixeTextes(st);
}

bool CEditeurFenetreInterf::TraiteInfoOnglets(stInfoOngletChamp& stInfo)
{
    if (!stInfo.pclSource || !stInfo.pclLangues) return false;
    const int nTenu = nGetTypeChampSource(*stInfo.pclSource);
    // A type of -1 asks for the one that the source holds. It stays negative when there is none,
    // and the next test has to decide on that.
    if (stInfo.nType == -1) stInfo.nType = nTenu;
    if (!nInfoTypeChamp(stInfo.nType, INFOTYPE_UTILISABLE)) return false;

    std::unique_ptr<CEBase> pclChamp =
        nTenu < 0 ? pCreeNouveauChamp(stInfo)
                  : pCreeElementDepuisDescriptionType(*stInfo.pclSource, stInfo.nType, nullptr, stInfo.pclLangues);
    if (!pclChamp) return false;
    // Marks only an element made from a control of another type, such as one held as 2 and wanted
    // as 4. A new one, or one of the same type, isn't marked.
    if (nTenu >= 0 && nTenu != stInfo.nType) pclChamp->nModifieDrapeaux(DRAPEAU_COLLE, DRAPEAU_COLLE);
    pclChamp->SynchroniseAgencements(*stInfo.pclLangues, false);

    // Both objects are held by local pointers until all has worked, so each early return destroys
    // them. The tab is declared after the element and goes first, while the element that it refers
    // to still exists.
    std::unique_ptr<CFOngletBase> pclOnglet = pCreeOnglet({.pclDocument = nullptr,
                                                           .clElement = *pclChamp,
                                                           .hParent = stInfo.hParent,
                                                           .bInfosPartagees = stInfo.bInfosPartagees});
    if (!pclOnglet) return false;
    // The request isn't tied to this tab object, so it has to be made before the tab opens. With 0
    // none is made.
    if (stInfo.nVolet) CFOngletBase::FixeDemandeOuverture(CFOngletBase::eOUVERTURE::VOLET, stInfo.nVolet);
    const CWaitCursor clAttente;
    if (pclOnglet->nOuvreIntegre() != 0 || !pclOnglet->pHandleFenetre()) return false;

    const HWND hOnglet = pclOnglet->pHandleFenetre();
    stInfo.rcOnglet = rcDansClient(hOnglet, hOnglet);
    // Stays all zero when the tab has no such control.
    stInfo.rcVolets =
        rcDansClient(pHandleChamp(sChaineFormatee(u"%s.%s", pclOnglet->sGetNom().sGetChaine(), CHAMP_VOLETS)), hOnglet);
    // Handed over only now that nothing can fail any more. The tab leaves as a bare pointer, so
    // from here on the caller has to see to its end.
    stInfo.pclOnglet = pclOnglet.release();
    stInfo.pclChamp = std::move(pclChamp);
    return true;
}

int CEditeurFenetreInterf::NotifieModification(CKXDialog* pclOnglet, bool bDemande)
{
    auto* pclChamp = dynamic_cast<CFOngletChamp*>(pclOnglet);
    if (!pclChamp || !bDemande) return 0;
    // Sent before the question, so that whatever the tab does in answer to it counts.
    pclChamp->TraiteEvenement(u"OnAsModif");
    return pclChamp->bModifie();
}

bool CEditeurFenetreInterf::NotifieApplication(IDescriptionChamp& clSource, const CListeLangue* pclLangues,
                                               CKXDialog* pclOnglet, CEBase* pclChamp)
{
    // Having nothing to apply counts as success.
    if (!pclOnglet || !pclChamp) return true;
    // The tab has its turn first, so that the element is complete before it is written to the
    // source.
    pclOnglet->TraiteEvenement(u"APP");
    if (pclLangues) pclChamp->SynchroniseAgencements(*pclLangues, false);
    // Emptied so that no part of the former description stays beside the new one. The texts are
    // given separately afterwards.
    clSource.clGetGroupe().Vide();
    if (pclChamp->nDeclareElement(clSource.clGetGroupe(), false, false, nullptr, nullptr) < 0) return false;
    DonneTextes(*pclChamp, clSource);
    return true;
}

// Without being applied any more.
bool CEditeurFenetreInterf::bExecuteEtDetruit(CKXDialog& clOnglet, std::unique_ptr<CEBase>)
{
    // The element is taken over by value without a name and is destroyed only after this call, so
    // the tab can still use it while it ends.
    clOnglet.Termine();
    return true;
}
