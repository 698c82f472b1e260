/*
 * Draws a small picture on the controls for which the project's list of rules has an entry, and
 * opens a menu on it from which the rule can be shown. A start step of the module fetches the rule
 * model from the host; while there is none, pGetRegle gives null and neither picture nor menu
 * appears. Each view that asks gets one CRegleVue, which holds the names of the ruled controls and
 * reads them again when the list or the window's name changes. Drawing and clicking share its
 * pCherche, each with its own tests. The menu leaves a name in it and posts the command that uses
 * it.
 */
#include "view/editview/commands/rules.h"

#include "base/host/host_services.h"
#include "dialogs/runtime/menus.h"
#include "elements/window/window_element.h"
#include "module/services/module_steps.h"
#include "platform/host/interface/application/component_manager.h"
#include "platform/host/interface/tools/element_references.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "view/document/saved_names.h"
#include "view/document/window_document.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <map>
#include <memory>
#include <span>
#include <utility>

namespace {
constexpr UINT ID_AFFICHE_REGLE = 35981, MENU_CONTEXTUEL = 2599;
// COTE is the side of the square picture. The strokes below are rectangles counted from its top
// left corner, so their coordinates have to stay inside 14.
constexpr int MENU_PICTO = 27, COTE = 14;

// Each control may choose its picture and the corner where it stands.
constexpr RECT PAGE[] = {{3, 4, 11, 5}, {3, 7, 11, 8}, {3, 10, 8, 11}}, IMPORTANT[] = {{6, 3, 8, 8}, {6, 9, 8, 11}},
               INFORMATION[] = {{6, 3, 8, 5}, {6, 6, 8, 11}}, DRAPEAU[] = {{4, 3, 5, 11}, {5, 3, 10, 7}};
// The order counts: the index that a control stores picks its entry here, so 1 gives IMPORTANT and
// 3 gives DRAPEAU.
constexpr std::span<const RECT> PICTOS[] = {PAGE, IMPORTANT, INFORMATION, DRAPEAU};

std::span<const RECT> tabGetPicto(const CEBase& clElement)
{
    // The index is read only if the control overrides the default. One outside the table, such as
    // 4 or -1, falls back to the first picture.
    const int n = clElement.nLitProp(PROP_ATTPICTOAMI_SURCHARGE) ? clElement.nLitProp(PROP_ATTPICTOAMI_INDICE) : 0;
    return PICTOS[n >= 0 && n < std::ssize(PICTOS) ? n : 0];
}

// Most of it lies outside, so that what the control shows can be read.
RECT rcGetPicto(const CEBase& clElement, const RECT& rc)
{
    // Of the 14 units of height, 10 lie outside: on a control whose top is at 100 the picture goes
    // from 90 to 104, and with its bottom at 200 from 196 to 210.
    constexpr LONG DEHORS = 10;
    enum
    {
        A_GAUCHE = 1,
        EN_BAS = 2
    };
    // Two bits choose the corner: 0 is top right, 1 top left, 2 bottom right and 3 bottom left.
    // Without an override it is top right.
    const int n = clElement.nLitProp(PROP_ATTPICTOAMI_SURCHARGE) ? clElement.nLitProp(PROP_ATTPICTOAMI_POSITION) : 0;
    const LONG x = n & A_GAUCHE ? rc.left : rc.right - COTE,
               y = n & EN_BAS ? rc.bottom - COTE + DEHORS : rc.top - DEHORS;
    return {x, y, x + COTE, y + COTE};
}

// Set by the start step and cleared by the end step; null whenever the host lacks a part of what
// is needed.
CTReference<IModeleRegles> s_clModele;

// Without it the editor works as well.
const CEtapeModule s_clDebut(eETAPEMODULE::Declarations, [](CEditFenetre&) {
    auto* pclComposantes = nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_COMPOSANTES);
    if (!pclComposantes) return true;
    auto* pclMoteur = pclComposantes->pInterroge<CKXUnknown>(COMPOSANT_MOTEUR, VERSION_MOTEUR, nullptr);
    auto* pclModele = pclComposantes->pInterroge<IComposantModeleRegles>(COMPOSANT_MODELE, VERSION_MODELE, nullptr);
    if (!pclMoteur || !pclModele) return true;
    s_clModele = pclModele->clGetModele(*pclMoteur);
    // Only a model that reports version 2 or later is given the engine by this call.
    if (s_clModele && s_clModele->nGetVersion() >= 2) s_clModele->AttacheMoteur(*pclMoteur);
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::FinOutils, [](CEditFenetre&) {
    s_clModele = nullptr;
    return true;
});

IReglesMetierHote* pGetService()
{
    // Asked for at each use and not kept. A service older than the version that can show a rule
    // counts as none.
    auto* pcl = nAppelleApplicationHote<IReglesMetierHote>(SERVICE_REGLES);
    return pcl && pcl->nGetVersion() >= IReglesMetierHote::VERSION_AFFICHAGE ? pcl : nullptr;
}

class CRegleVue final : public CReglePourElement
{
public:
    explicit CRegleVue(CVueFenetre& clVue) : m_clVue(clVue)
    {
        // Without a list of rules the names stay empty, and pGetRegle then treats the window as
        // one without rules.
        if (bAbonne()) Relit();
    }

    // In the order of the tree: the first whose picture is hit counts. Names are looked at last, as they take longest.
    template <class T, class F>
    CEBase* pCherche(CEBase& clParent, T&& fTouche, F&& fVoulu)
    {
        stPOSITIONPARCOURS stPosition; // leaves out what another pane of a tab control holds
        while (CElementSelection* pclEnfant = clParent.pEnfantSuivant(stPosition)) {
            auto* pcl = dynamic_cast<CEBase*>(pclEnfant);
            RECT rc;
            if (!pcl) continue;
            // The order of the tests matters: bGetRectElement has to fill rc before fTouche reads
            // it. When fVoulu returns true the walk ends with this control, when it returns false
            // the walk goes on.
            if (pcl->bEstChamp() && !pcl->bEstInterne() && m_clVue.bGetRectElement(pcl, rc) && fTouche(rc) &&
                !sGetChampRegle(*pcl).bEstVide() && fVoulu(*pcl, rcGetPicto(*pcl, rc)))
                return pcl;
            // Reached also when the element itself failed the tests, since a ruled control may
            // stand inside one that has no rule.
            if (CEBase* pclDedans = pCherche(*pcl, fTouche, fVoulu)) return pclDedans;
        }
        return nullptr;
    }
    bool bVide()
    {
        const CXYString sFenetre = m_clVue.pGetElementFenetre()->sGetNom();
        // A renamed window sends no notice here, so the name is compared at each use and the list
        // asked again under the new one. The window element must exist; pGetRegle checks that
        // first.
        if (m_sFenetre != sFenetre) Relit();
        return m_tabChamps.empty();
    }

    // The control as its rule names it: until the window is saved, by its former name. Names are put together only for
    // controls whose own name ends one of the rules'.
    CXYString sGetChampRegle(const CEBase& clElement) const
    {
        const auto bConnu = [&](const CXYString& s) {
            return std::ranges::any_of(m_tabChamps, [&](const CXYString& sChamp) { return sChamp.bEgalSouple(s); });
        };
        const CXYString sNom = clElement.sGetNom(),
                        sEnregistre = sGetNomEnregistre(*m_clVue.pGetDocFenetre(), clElement);
        // The saved name goes before the present one, since the rules may still know the control
        // by it.
        if (!sEnregistre.bEstVide() && bConnu(sEnregistre)) return sEnregistre;
        const bool bPossible = std::ranges::any_of(m_tabChamps, [&](const CXYString& sChamp) {
            // With the rule name "FEN.SAISIE" and the control "SAISIE", 10 - 6 leaves 4, and the
            // text from there on is "SAISIE". This is only a quick filter; the complete name
            // decides below. A rest of 0 or less is left out before the pointer is moved.
            const int nReste = sChamp.nGetLongueur() - sNom.nGetLongueur();
            return nReste > 0 && CXYString(sChamp.sGetChaine() + nReste).bEgalSouple(sNom);
        });
        const CXYString sActuel = bPossible ? clElement.NomComplet() : CXYString();
        return bPossible && bConnu(sActuel) ? sActuel : CXYString();
    }

    CXYString m_sChampDemande; // by the menu, for the command that it posts

private:
    void Reagit() override
    {
        Relit();
        m_clVue.Invalidate(FALSE);
    }
    void Relit()
    {
        if (const CEFenetre* pclFenetre = m_clVue.pGetElementFenetre()) m_sFenetre = pclFenetre->sGetNom();
        // The list is null until the subscription has succeeded, and the names are then emptied.
        m_tabChamps = pGetListe() ? pGetListe()->tabGetChamps(m_sFenetre) : std::vector<CXYString>();
    }
    // Only a reference, so the entry must be dropped with OublieRegles before the view is gone.
    CVueFenetre& m_clVue;
    CXYString m_sFenetre;
    std::vector<CXYString> m_tabChamps;
};

// The key is the view's address. An entry left behind could be found by a later view that gets the
// same address.
std::map<const CVueFenetre*, CTReference<CRegleVue>> s_tabRegles;

CRegleVue* pGetRegle(CVueFenetre& clVue)
{
    if (!s_clModele || !clVue.pGetElementFenetre()) return nullptr;
    CTReference<CRegleVue>& cl = s_tabRegles[&clVue];
    // Created at the first request and kept even if the window has no rules yet, so that it stays
    // subscribed and notices when some are added.
    if (!cl) cl = clCreeCompte<CRegleVue>(clVue);
    return cl->bVide() ? nullptr : cl.pclGet();
}
} // namespace

// ---- Following them -------------------------------------------------------------------------------------------------

bool CReglePourElement::bAbonne()
{
    CTReference<IListeRegles> clListe = s_clModele ? s_clModele->clGetListe(REGLES_CHAMPS) : nullptr;
    if (!clListe) return false;
    // Calling it again for the same list changes nothing; for another list the old subscription is
    // ended first.
    if (m_clListe.pclGet() == clListe.pclGet()) return true;
    Desabonne();
    m_clListe = std::move(clListe);
    // The callback holds a plain pointer to this object, which is why the destructor unsubscribes.
    m_clRappel = clCreeCompte<CImplSimpleCallBack_VOID<CReglePourElement>>(this, &CReglePourElement::Appelle);
    m_clListe->tabGetAbonnes().push_back(m_clRappel);
    return true;
}

void CReglePourElement::Desabonne()
{
    if (!m_clListe) return;
    // Takes out this object's own callback, found by identity, and leaves other subscribers alone.
    // It has to happen before m_clRappel is cleared, as that is what is compared.
    std::erase_if(m_clListe->tabGetAbonnes(),
                  [&](const CTReference<ISimpleCallBackVOID>& cl) { return cl.pclGet() == m_clRappel.pclGet(); });
    m_clListe = nullptr;
    m_clRappel = nullptr;
}

void OublieRegles(const CVueFenetre& clVue) { s_tabRegles.erase(&clVue); }

// ---- The pictures ---------------------------------------------------------------------------------------------------

void DessinePictosRegles(CVueFenetre& clVue, CDC& clDC)
{
    constexpr COLORREF FOND = RGB(0, 99, 177), TRAIT = RGB(255, 255, 255);
    CRegleVue* pclRegle = pGetRegle(clVue);
    if (!pclRegle) return;
    const auto bVisible = [&](const RECT& rc) { // small controls have larger pictures
        // On a control 5 wide with the picture at the right, the picture starts 9 to the left of
        // it, and it rises 10 above the top. A margin of 14 on each side covers both.
        const RECT rcPlace{rc.left - COTE, rc.top - COTE, rc.right + COTE, rc.bottom + COTE};
        return clDC.RectVisible(&rcPlace) != FALSE;
    };
    pclRegle->pCherche(*clVue.pGetElementFenetre(), bVisible, [&](const CEBase& clChamp, const RECT& rc) {
        clDC.FillSolidRect(&rc, TRAIT);
        // One unit less on each side leaves a white border around the blue square.
        clDC.FillSolidRect(rc.left + 1, rc.top + 1, COTE - 2, COTE - 2, FOND);
        // Each stroke is copied, since OffsetRect moves it and the tables are constant.
        for (RECT rcTrait : tabGetPicto(clChamp)) {
            OffsetRect(&rcTrait, rc.left, rc.top);
            clDC.FillSolidRect(&rcTrait, TRAIT);
        }
        // Never accepts a control, so the walk goes through the whole tree and draws each visible
        // picture.
        return false;
    });
}

bool bAfficheMenuPictoRegle(CVueFenetre& clVue, POINT ptEcran)
{
    CRegleVue* pclRegle = pGetRegle(clVue);
    if (!pclRegle || !pGetService()) return false;
    POINT pt = ptEcran;
    clVue.ScreenToClient(&pt);
    // The control's own rectangle can't rule out a hit, because most of the picture lies outside
    // it. So the first test lets everything pass and the point is compared with the picture alone.
    const CEBase* pclChamp = pclRegle->pCherche(
        *clVue.pGetElementFenetre(), [](const RECT&) { return true; },
        [&](const CEBase&, const RECT& rc) { return PtInRect(&rc, pt) != FALSE; });
    if (!pclChamp) return false;
    // Taken before the menu opens: messages are handled while it is open, and the control may be
    // gone afterwards. The guard below tells the same about the view.
    const CXYString sChamp = pclRegle->sGetChampRegle(*pclChamp);
    CSubMenuEx clMenu;
    const CTReference<CCheckDeleteThis> clGarde = clVue.pGetCheckDeleteThis();
    if (clMenu.LoadMenu(MENU_CONTEXTUEL) && clMenu.bSelectionneSousMenu(MENU_PICTO) &&
        nAfficheMenuContextuel(clMenu, TPM_RETURNCMD | TPM_RIGHTBUTTON, ptEcran.x, ptEcran.y, clVue.GetParentFrame()) ==
            ID_AFFICHE_REGLE &&
        clGarde->bVivant() && (pclRegle = pGetRegle(clVue)))
    {
        // Stored in the object fetched again after the menu, since the former pointer may no
        // longer hold.
        pclRegle->m_sChampDemande = sChamp;
        clVue.PosteCommande(ID_AFFICHE_REGLE);
    }
    // The click was on a picture, so it counts as handled even if the menu was closed without a
    // choice.
    return true;
}

namespace {
void AfficheRegle(CVueFenetre& clVue)
{
    CRegleVue* pclRegle = pGetRegle(clVue);
    // Takes the name out as it reads it, so the command does nothing if it arrives again without
    // the menu.
    const CXYString sChamp = pclRegle ? std::exchange(pclRegle->m_sChampDemande, {}) : CXYString();
    if (IReglesMetierHote* pclService = pGetService(); pclService && !sChamp.bEstVide())
        pclService->AfficheRegle(sChamp);
}

// Constructing this adds the command to the view's common table, where the posted number is looked
// up.
const CCommandesVue s_clCommandes{Commande<AfficheRegle, &CVueFenetre::OnUpdateToujours>(ID_AFFICHE_REGLE)};
} // namespace
