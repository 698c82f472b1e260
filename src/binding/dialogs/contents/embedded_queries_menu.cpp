// The button beside the browsed file: queries that the window keeps are made, changed and deleted there.

#include "base/host/host_services.h"
#include "binding/dialogs/contents/list_content.h"
#include "dialogs/runtime/menus.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/project/named_part.h"

namespace {
// The values have to match the identifiers of the menu resource, as TrackPopupMenu returns them as
// they are.
enum eCOMMANDE : UINT
{
    COMMANDE_MODIFIE = 34259,
    COMMANDE_OUVRE = 34260,
    COMMANDE_SUPPRIME = 34372,
    COMMANDE_AJOUTE = 34373,
};
} // namespace

void CFImpOngletContenuBase::OnRequete()
{
    constexpr UINT MENUS = 2599, OPTIONS = TPM_RETURNCMD | TPM_RIGHTBUTTON;
    constexpr int MENU_REQUETE = 14;
    CGestionElementLiaison* pclGestion = pGetGestion();
    CMenuEx clMenus;
    if (!pclGestion || !clMenus.LoadMenu(MENUS)) return;
    // The submenu is part of the loaded menu, so clMenus has to live until the choice is made.
    CMenu* pclMenu = clMenus.GetSubMenu(MENU_REQUETE);
    if (!pclMenu) return;
    const CXYString sRequete = sGetFichierParcouru();
    const CPtrElementLiaison clElement = sRequete.bEstVide() ? nullptr : pclGestion->pChercheElement(sRequete);
    // These three act on an embedded query. With no file, or with a file of the analysis, they are
    // greyed.
    if (!clElement || !clElement->bEstRequeteIntegree())
        for (const UINT nId : {COMMANDE_MODIFIE, COMMANDE_OUVRE, COMMANDE_SUPPRIME})
            pclMenu->EnableMenuItem(nId, MF_BYCOMMAND | MF_GRAYED);

    RECT rc{};
    GetWindowRect(pHandleChamp(u"BTN_REQUETE"), &rc);
    // Asked of the description: the editor's main window knows nothing of these commands here.
    switch (TrackPopupMenu(pclMenu->m_hMenu, OPTIONS, rc.left, rc.bottom, 0, m_clOnglet.pHandleFenetre(), nullptr)) {
    case COMMANDE_AJOUTE:
        return AjouteRequete();
    case COMMANDE_MODIFIE:
        return ModifieRequete(sRequete);
    case COMMANDE_OUVRE:
        return m_clOnglet.EditeRequete(sRequete);
    case COMMANDE_SUPPRIME:
        return SupprimeRequete(sRequete);
    default:
        return;
    }
}

void CFImpOngletContenuBase::AjouteRequete()
{
    CXYString sNom;
    if (!pGetGestion()->bCreeRequeteIntegree(sNom, m_clOnglet.pHandleFenetre())) return;
    // The list is refilled first, since the new query can be selected only once it is a row there.
    RemplitComboFichier();
    FixeFichierParcouru(sNom);
    m_stChamps->clFichier.bSelectionneValeur(sNom);
    ChangeFichier();
    m_clOnglet.NotifieRequeteCreee(sNom);
}

void CFImpOngletContenuBase::ModifieRequete(const CXYString& sRequete)
{
    CTReference<IPartieNommee> clAvant;
    // The query as it was before is needed to tell the tab what changed. Without it, as after a
    // refusal, nothing is refreshed.
    if (!pGetGestion()->bModifieRequeteIntegree(sRequete, m_clOnglet.pHandleFenetre(), &clAvant) || !clAvant) return;
    ChangeFichier();
    m_clOnglet.NotifieRequeteModifiee(clAvant);
}

void CFImpOngletContenuBase::SupprimeRequete(const CXYString& sRequete)
{
    constexpr UINT TEXTE_SUPPRIMER = 11839;
    // No is the default button, and the deletion is tried only after Yes. The name is the caller's
    // own copy, so it still holds for the notification after the browsed file is cleared.
    if (nMessageHote(m_clOnglet.pHandleFenetre(), TEXTE_SUPPRIMER, MB_YESNO | MB_DEFBUTTON2 | MB_ICONQUESTION) !=
            IDYES ||
        !pGetGestion()->bSupprimeRequeteIntegree(sRequete, true))
        return;
    RemplitComboFichier();
    FixeFichierParcouru({});
    m_stChamps->clFichier.bSelectionneAucun();
    ChangeFichier();
    m_clOnglet.NotifieRequeteSupprimee(sRequete);
}
