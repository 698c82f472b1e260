// What features, panes and views ask of a window document beside changes of its tree.

#include "base/host/host_services.h"
#include "base/host/source_control.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/live_data.h"
#include "elements/base/element_factory.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filter_base.h"
#include "features/layouts/layout_parameters.h"
#include "features/layouts/layout_prerequisite.h"
#include "modifications/properties/partial_style_copy.h"
#include "modifications/properties/style_copy.h"
#include "module/services/module_state.h"
#include "module/services/window_kinds.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/length_scaling.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/call_letters.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/interface/tools/property_pane.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/ole.h"
#include "view/document/template_renaming.h"
#include "view/document/window_document.h"
#include "view/document/window_followers.h"
#include "view/editview/window_view.h"
#include "view/frame/multi_view_frame.h"

#include <algorithm>
#include <cstdlib>

namespace {
// Only normal windows and templates take part, and a list of one title or none is not treated as
// titles per layout.
bool bATitre(CObjetFenetre& clObjet, const CTStringPL& clTitres)
{
    return (clObjet.nGetType() == FENETRE_NORMALE || clObjet.nGetType() == FENETRE_MODELE) && clTitres.nGetNb() > 1;
}
} // namespace

// Two draws fill the high and the low half: 0x1234 and then 0x0ABC give 0x12340ABC. With the
// Microsoft runtime, rand ends at 0x7FFF, so the top bit of each half stays zero.
DWORD nIdentifiantAleatoire()
{
    const auto dwHaut = static_cast<DWORD>(std::rand()) << 16;
    return dwHaut | LOWORD(std::rand());
}

CXYString CDocFenetre::sGetRepertoireFenetre() const { return m_clObjetFenetre->sGetRepertoireDependance(); }

// The current window view wins, otherwise the first one in the list. Null when there is none, as
// when only menus are open; OnChangedViewList relies on that.
CVueFenetre* CDocFenetre::pGetVueFenetre() const
{
    CVueFenetre* pclPremiere = nullptr;
    for (POSITION pos = GetFirstViewPosition(); pos;) {
        auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, GetNextView(pos));
        if (pclVue && pclVue->bVueCourante()) return pclVue;
        if (!pclPremiere) pclPremiere = pclVue;
    }
    return pclPremiere;
}

// ---- Targets -------------------------------------------------------------------------------------------------

CTReference<IFilterFoncEd> CDocFenetre::pGetFiltre() const { return pGetFiltreFoncObjet(pGetObjetFenetre()); }

bool CDocFenetre::bTypeChampDisponible(int nType) const
{
    return bTypeCreable(nType) && m_clObjetFenetre->bTypeChampDisponible(nType);
}

void CDocFenetre::MajDepuisHote()
{
    // Read before the platform is chosen again, to compare with the value afterwards. If the text
    // percentage changed, the undo history recorded under the old one is emptied.
    const int nPourcentage = nGetPourcentageTextes(pGetElementRacine());
    if (!m_clObjetFenetre || !m_clObjetFenetre->bRechoisitPlateforme()) return;
    if (nGetPourcentageTextes(pGetElementRacine()) != nPourcentage) clGetContremaitre().VideHistorique();
    UpdateAllViews(nullptr);
}

// ---- Around every change -------------------------------------------------------------------------------------

void CDocFenetre::VerifieApresModification()
{
    // Inside a change that is still going on the check is skipped; it is made by a call that comes
    // when none is in progress.
    if (m_clObjetFenetre && !clGetContremaitre().bModificationEnCours()) m_clObjetFenetre->VerifieNoeudsCode();
}

namespace {
// Looks that the user picked up stay so while he gives them to controls. Any other change ends that.
class CReproductionStyle
{
public:
    // A nested function never switches the state off. While a style copy runs, an ordinary change
    // inside it finds true, keeps true and puts true back, so the picked-up look survives. The
    // outer copy then restores false. An ordinary change on its own stays at false, and
    // ApresModification forgets the look.
    explicit CReproductionStyle(const CFoncUtil& clFonc)
        : m_bAvant(std::exchange(s_bEnCours, s_bEnCours || dynamic_cast<const CCopieStyleChamp*>(&clFonc) ||
                                                 dynamic_cast<const CCopiePartielStyleChamp*>(&clFonc)))
    {
    }
    ~CReproductionStyle() { s_bEnCours = m_bAvant; }
    void ApresModification() const
    {
        if (!s_bEnCours) COrigineStyle::Oublie();
    }

private:
    static inline bool s_bEnCours = false;
    const bool m_bAvant;
};

// A window that may only be read stays as it is, whoever asks: commands, scripts and clients elsewhere.
bool bRefuse(CDocFenetre& clDoc, CFoncUtil& clFonc, CView* pclVue)
{
    // Functions that do not modify the document pass, as does everything under a temporary manager
    // or in a modifiable document.
    if (!clFonc.bModifieDocument() || clDoc.clGetContremaitre().bEstTemporaire() || clDoc.bEstModifiable())
        return false;
    // The function hears of the refusal before the user does, and it is never run.
    clFonc.SurRefus(&clDoc, pclVue);
    bPrisParUnAutre(CXYString(clDoc.GetPathName())); // whoever typed something meanwhile reads why it is gone
    return true;
}
} // namespace

// Refusal is tested first, so a refused function is neither wrapped nor able to end a style copy.
// Checks on code nodes and the fate of the picked-up look wait for FAIT; with another result both
// are left alone.
eEXECUTION CDocFenetre::nExecuteFoncUtilManager(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue)
{
    if (bRefuse(*this, *pclFonc, pclVue)) return eEXECUTION::REFUS;
    // Must see the function itself: after the next step the pointer may hold a wrapper, and the
    // casts to the style copies would miss.
    const CReproductionStyle clReproduction(*pclFonc);
    // Keeps the layout, also inside a group: the user may have gone to another one when the change is undone.
    pclFonc = CFoncUtilPrerequisAgencement::pEnveloppe(std::move(pclFonc), *this);
    const eEXECUTION eResultat = CDocumentObjetKX::nExecuteFoncUtilManager(std::move(pclFonc), pclVue);
    if (eResultat != eEXECUTION::FAIT) return eResultat;
    VerifieApresModification();
    clReproduction.ApresModification();
    return eResultat;
}

// Same path as nExecuteFoncUtilManager, but a refusal and a failed change both come back as false.
bool CDocFenetre::bExecuteFoncUtilManager(std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue)
{
    if (bRefuse(*this, *pclFonc, pclVue)) return false;
    const CReproductionStyle clReproduction(*pclFonc);
    pclFonc = CFoncUtilPrerequisAgencement::pEnveloppe(std::move(pclFonc), *this);
    const bool bFait = CDocumentObjetKX::bExecuteFoncUtilManager(std::move(pclFonc), pclVue);
    if (!bFait) return false;
    VerifieApresModification();
    clReproduction.ApresModification();
    return true;
}

// ---- The host and its panes ----------------------------------------------------------------------------------

void CDocFenetre::RenommeObjet(const CXYString& sNom)
{
    // The provisional name has to be read before the rename. When it is empty there is nothing
    // that cites it, and only the host's panes are refreshed.
    const CXYString sProvisoire = sGetNomProvisoire(*m_clObjetFenetre);
    CDocumentObjetKX::RenommeElement(sNom);
    if (!sProvisoire.bEstVide()) PropageNomElement(sProvisoire, m_clObjetFenetre->sGetNom());
    MajPanneauxHote();
}

bool CDocFenetre::bSynchroModifieur()
{
    auto* pclPanneau = dynamic_cast<IPanneauProprietesHote*>(pGetApplicationHote());
    // The option, an open property pane and an active window view are all needed; a menu in front
    // is enough to say no.
    return m_bOptionModifieur && pclPanneau && pclPanneau->bPanneauProprietesOuvert() &&
           DYNAMIC_DOWNCAST(CVueFenetre, pGetVueActive(*this));
}

bool CDocFenetre::bSynchroVisuCode()
{
    return m_bOptionVisuCode && DYNAMIC_DOWNCAST(CVueFenetre, pGetVueActive(*this));
}

bool CDocFenetre::bMajInfoExplorateur()
{
    if (!m_clObjetFenetre || !m_pclNotifications || !bAvecInterface()) return false;
    DiffuseEvenementElement(EVENEMENT_MODIFIE, m_clObjetFenetre->sGetNom());
    return true;
}

void CDocFenetre::ActiveDonneesLive(bool bActive)
{
    // The followers are told even when there is no live data object.
    if (g_pclLiveData) bActive ? g_pclLiveData->ActiveFournisseurs() : g_pclLiveData->DesactiveFournisseurs();
    AnnonceSuiveurs(bActive ? &CSuiveurFenetres::DonneesActivees : &CSuiveurFenetres::DonneesAuRepos, *this);
}

// ---- Texts ---------------------------------------------------------------------------------------------------

bool CDocFenetre::bPeutCreerAgencement()
{
    const CEFenetre& clFenetre = *pGetElementRacine();
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    // A window without platform rules is not refused here; one whose platform has no layouts is.
    if (!bEstModifiable() || !bFenetreAvecAgencements(clFenetre) ||
        (pclRegles && !bGereAgencements(pclRegles->nGetCodePlateforme())))
        return false;
    CListePlateformePourFenetre clListe(true);
    clListe.RemplitPourObjet(*m_clObjetFenetre, true);
    // One platform with layouts among those open to this window is enough.
    return std::ranges::any_of(clListe.GetItems(),
                               [](const auto& st) { return bGereAgencements(st.clPlateforme->nGetCode()); });
}

// Gives the identifier of the new layout, or 0 when the window takes no layouts, the format has no
// rules or no layouts, or the layout could not be added. The views are refreshed only after
// success.
ULONGLONG CDocFenetre::CreeAgencementPourFormat(IPlateforme* pclFormat, int nOrientation)
{
    const CTReference<CFenPlateformeBase> clRegles = pCreeFenPlateforme(pclFormat);
    if (!bPeutCreerAgencement() || !clRegles || !bGereAgencements(clRegles->nGetCodePlateforme())) return 0;
    const stPARAMETRESAGENCEMENT st{clRegles, nOrientation, CAgencementEd::nMasqueDePlateforme(pclFormat->nGetCode())};
    const CAgencementEd* pcl = pAjouteAgencement(*this, st, GetTailleEcran(*pGetElementRacine(), st));
    if (!pcl) return 0;
    RafraichitVuesAgencements(*this, pcl->qwGetIdentifiant());
    return pcl->qwGetIdentifiant();
}

void CDocFenetre::RemplitTitresAgencements(CTStringPL& clTitres)
{
    // The titles are read into a separate list, so the caller's list stays untouched when the
    // window has no such titles or the reading fails. Otherwise it is replaced whole, set to the
    // document's current language.
    CTStringPL clLus;
    if (!bATitre(*m_clObjetFenetre, clTitres) || !pGetElementRacine()->LitPropTousAgencementsTexte(PROP_TITRE, clLus))
        return;
    clLus.FixeLangueCourante(m_nLangueCourante);
    clTitres = clLus;
}

void CDocFenetre::AppliqueTitresAgencements(const CTStringPL& clTitres)
{
    // The document is marked as changed, and its views redrawn, only when the write succeeded.
    if (!bATitre(*m_clObjetFenetre, clTitres) || !bEstModifiable() ||
        !pGetElementRacine()->bEcritPropTousAgencementsTexte(PROP_TITRE, clTitres))
        return;
    SetModifiedFlag(TRUE);
    UpdateAllViews(nullptr);
}

void CDocFenetre::AttribueLettresAppel(CEBase& clElement)
{
    if (clElement.bPlateformeMobile()) return; // no keys lead there
    auto clContexte = CFilterFoncGenContextFen::clDuDocument(this, &clElement);
    // Only elements whose low word asks for an automatic letter go on, and only if the filter does
    // not rule the property out for this type of element in this document.
    if (LOWORD(clElement.nLitProp(PROP_ATTLETTREAPPEL)) != CHashTableKeyInt64ValuePtr::LETTRE_AUTO ||
        pGetFiltre()->GetPropAttDispo(PROP_ATTLETTREAPPEL, clElement.nGetTypeElement(), &clContexte).dwVerdict ==
            DISPO_NON)
        return;
    // Built once from the whole window, before the labels of this element are written.
    const CHashTableKeyInt64ValuePtr clLettres(*m_clObjetFenetre);
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i) {
        stANYMULTI stLibelle;
        // The nLangue field carries the number of the layout here, so each layout gets its own
        // label. Where no letter could be assigned, the layout keeps the label it has.
        stLibelle.nLangue = clElement.nGetNumeroAgencement(i);
        CXYString sLibelle;
        if (!clLettres.bAffecteLettreAuto(clElement, stLibelle.nLangue, sLibelle)) continue;
        stLibelle.clValeur.AffecteChaine(sLibelle);
        clElement.bEcritPropAgencement(PROP_LIBELLE, stLibelle);
    }
}

// ---- Drag and drop -------------------------------------------------------------------------------------------

void CDocFenetre::FixeEtatGlisser(bool bInterne, const POINT* pptDecalage, bool bDeplacementPermis)
{
    m_bGlisserInterne = bInterne;
    m_bDeplacementPermis = bDeplacementPermis;
    // Drags from outside, or without an offset, get zero, so that the offset of an earlier drag
    // does not linger.
    m_ptDecalageGlisser = bInterne && pptDecalage ? *pptDecalage : POINT{};
}

// Shift asks for a move, Control for a copy, both for a link; without keys a drag inside the
// window moves and any other uses dwDefaut. What is wanted but not permitted gives no fallback:
// Control and Shift without DROPEFFECT_LINK in dwPermis end in DROPEFFECT_NONE.
DWORD CDocFenetre::nCalculeEffetDepot(DWORD dwTouches, DWORD dwPermis, DWORD dwDefaut) const
{
    if (!m_bDeplacementPermis) dwPermis &= ~DROPEFFECT_MOVE;
    DWORD dwVoulu = m_bGlisserInterne || (dwTouches & MK_SHIFT) ? DROPEFFECT_MOVE : dwDefaut;
    if (dwTouches & MK_CONTROL) dwVoulu = dwTouches & MK_SHIFT ? DROPEFFECT_LINK : DROPEFFECT_COPY;
    // dwDefaut may hold several effects, and this order picks one. With copy and move both wanted
    // and permitted the result is a move; once moving is forbidden it is a copy.
    for (const DWORD dwEffet : {DROPEFFECT_LINK, DROPEFFECT_MOVE, DROPEFFECT_COPY})
        if (dwVoulu & dwPermis & dwEffet) return dwEffet;
    return DROPEFFECT_NONE;
}
