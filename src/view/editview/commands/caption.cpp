// Texts of the edited window, typed in their place.
#include "view/editview/window_view.h"

#include "autres/commun_editeur/undo/command_sequences.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "base/ui/zoom.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/spreadsheet_element.h"
#include "elements/properties/following_values.h"
#include "elements/selection/view_hints.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/frame_sizes.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/static_registrations.h"
#include "objects/platforms/length_scaling.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/tools/in_place_text_editor.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/editview/given_value.h"
#include "view/editview/selection_frame_editor.h"

#include <algorithm>

namespace {
constexpr int SOUSOBJET_LIBELLE = 5;
constexpr LONG HAUTEUR_LIGNE = 24;

// Texts that aren't the caption of a control: those of its parts belong to its looks.
constexpr struct
{
    int nType, nPropriete, nPartie;
} TEXTES[] = {{TYPE_COLONNE, PROP_TITRE, PARTIE_TITRECOLONNE},
              {TYPE_PANNEAUDOCKABLE, PROP_TITRE, PARTIE_TITREPANNEAU},
              {TYPE_VOLET, PROP_LIBELLE, PARTIE_VOLETACTIF},
              {TYPE_VOLETRUBAN, PROP_LIBELLE, PARTIE_VOLETACTIF},
              {TYPE_REGROUPEMENT, PROP_LIBELLE, PARTIE_LIBELLEREGROUPEMENT},
              {TYPE_OPTIONSELECTEUR, PROP_LIBELLE, PARTIE_TEXTESAISIE},
              {TYPE_OPTIONINTERRUPTEUR, PROP_LIBELLE, PARTIE_TEXTESAISIE}};

CTReference<ITexteStyle> clGetTexte(const CEBase& clElement, int nPropriete)
{
    for (const auto& st : TEXTES) {
        if (st.nType != clElement.nGetTypeElement() || st.nPropriete != nPropriete) continue;
        const CEBase* pclChamp = &clElement;
        while (pclChamp && !pclChamp->pGetObjetChamp()) pclChamp = pclChamp->pGetParentBase();
        return CTReference<ITexteStyle>::Adopte(pclChamp ? pclChamp->pGetObjetChamp()->pGetTexte(st.nPartie) : nullptr);
    }
    const auto* pclChamp = clElement.pCastCEChamp();
    return CTReference<ITexteStyle>::Adopte(pclChamp ? pclChamp->pGetPoliceSousObjet(SOUSOBJET_LIBELLE, 0) : nullptr);
}

// As the text is drawn, at the view's zoom; and its alignment.
void LitPolice(const CEBase& clElement, int nPropriete, int nZoom, stEDITIONENPLACE& st)
{
    const auto clTexte = clGetTexte(clElement, nPropriete);
    if (clTexte) {
        clTexte->GetPolice(st.stPolice);
        const int nAlignement = clTexte->nGetAlignementH();
        st.nAlignement = nAlignement >= 0 && nAlignement <= 2 ? nAlignement : 0;
    } else
        GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof st.stPolice, &st.stPolice);
    st.stPolice.lfHeight =
        nZoomValeur(ContexteEchellePlateforme(&clElement).AppliqueEchelle(st.stPolice.lfHeight), nZoom);
}

// In every language, where windows keep one for each.
void LitTextes(const CEBase& clElement, int nPropriete, CDocFenetre& clDoc, stEDITIONENPLACE& st)
{
    st.nLangue = clDoc.nGetLangueCourante();
    CTStringPL clTextes;
    if (clElement.LitPropTousAgencementsTexte(nPropriete, clTextes))
        for (int i = 0; i < clTextes.nGetNb(); ++i) {
            const CTStringML& cl = clTextes.clGetElement(i);
            const bool bConnue = clDoc.pGetListeLangues()->nChercheLangue(cl.m_nLangue) >= 0;
            st.tabLangues.push_back({cl.m_nLangue,
                                     bConnue ? clDoc.pGetListeLangues()->pszGetNomLangue(cl.m_nLangue) : u"",
                                     cl.m_clTexte.pszGetChaine()});
        }
    const auto it = std::ranges::find(st.tabLangues, st.nLangue, &stTEXTELANGUE::nLangue);
    if (it == st.tabLangues.end()) st.tabLangues = {{st.nLangue, {}, clElement.sLitProp(nPropriete)}};
    st.sTexte = it == st.tabLangues.end() ? st.tabLangues.front().sTexte : it->sTexte;
}

// Between the icon and the buttons of the edited window's title bar.
bool bGetTitre(const CEFenetre& clFenetre, stLIBELLEDESSIN& stPartie)
{
    const IFenetreVivante* pclVivante = clFenetre.pGetFenetreVivante();
    RECT rc, rcVoisine;
    if (!pclVivante || !pclVivante->bGetRectZone(HTCAPTION, -1, rc)) return false;
    if (pclVivante->bGetRectZone(HTSYSMENU, -1, rcVoisine)) rc.left = rcVoisine.right;
    for (const int nBouton : {HTCLOSE, HTMAXBUTTON, HTMINBUTTON, HTHELP})
        if (pclVivante->bGetRectZone(nBouton, -1, rcVoisine)) rc.right = rcVoisine.left;
    const RECT rcFenetre = clFenetre.GetRect();
    OffsetRect(&rc, rcFenetre.left, rcFenetre.top);
    stPartie = {.pclElement = &clFenetre, .rc = rc, .nPropriete = PROP_TITRE};
    return true;
}

// What was typed for a control, and the name that comes from it: undone and done again where the user sees it.
class CTexteTape final : public CDonneValeur
{
public:
    using CDonneValeur::CDonneValeur;

    bool bAnnule(CDocument* pclDoc, CView* pclVue) override
    {
        const bool bFait = CDonneValeur::bAnnule(pclDoc, pclVue);
        SelectionneElements(pclVue, tabGetElements());
        return bFait;
    }
    bool bRefait(CDocument* pclDoc, CView* pclVue) override
    {
        const bool bFait = CDonneValeur::bRefait(pclDoc, pclVue);
        SelectionneElements(pclVue, tabGetElements());
        return bFait;
    }
};
} // namespace

// A control that can be worked in says which of the two keys, and whether a click, lead there. Else it is the caption.
void CVueFenetre::DemarreEditionSelection(UINT nTouche, bool bSouris)
{
    constexpr int PAR_ESPACE = 0x1, PAR_ENTREE = 0x2, PAR_SOURIS = 0x4;
    if (!pGetDocFenetre()->bEstModifiable()) return;
    const int nMode = pGetCible()->nGetEditionSpecifique();
    if (!nGetNbSelection()) {
        if (nMode)
            BasculeModeEditionSpecifique();
        else if (nTouche)
            EditeLibelle(nullptr); // the window's title
        return;
    }
    const int nAutreTouche = nTouche == VK_SPACE ? PAR_ENTREE : PAR_ESPACE;
    const bool bSpecifique = bSouris ? nMode & PAR_SOURIS : (nMode & (PAR_ESPACE | PAR_ENTREE)) != nAutreTouche;
    const POINT pt = ptFenetre(m_stClic.pt);
    if (auto* pclTableur = dynamic_cast<CEChampTableur*>(pGetCible()); pclTableur && bSouris)
        pclTableur->CommenceALaCellule(pt);
    if (bSpecifique && BasculeModeEditionSpecifique()) return;
    EditeLibelle(bSouris ? &pt : nullptr);
}

// A plain click on the one selected column.
bool CVueFenetre::bEditeTitreColonneSurClic(UINT nTouches, POINT pt)
{
    const CEBase* pclColonne = pGetPremier();
    if (nTouches || nGetNbSelection() != 1 || pclColonne->nGetTypeElement() != TYPE_COLONNE ||
        pclColonne->pGetParentBase()->pGetSousElementSousPoint(pt) != pclColonne)
        return false;
    EditeLibelle(&pt);
    return true;
}

void CVueFenetre::EditeLibelle(const POINT* ppt)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    if (!pclCadres || pclCadres->pGetCadreActif() != GetParentFrame()) return;
    const CEBase* pclElement = pGetCible();
    if (!pclElement || !pGetDocFenetre()->bEstModifiable() || pclElement->bTesteEtat(ETAT_FIXE_PAR_MODELE)) return;
    if (!m_pclEditeurTexte)
        m_pclEditeurTexte = pCreeServiceApplicationHote<IEditeurTexteEnPlace>(FABRIQUE_EDITEURTEXTE);
    // An action bar shows the window's title.
    const bool bTitre = pclElement == pGetElementFenetre() || pclElement->nGetTypeElement() == TYPE_ACTIONBAR;
    stLIBELLEDESSIN stPartie;
    if (!m_pclEditeurTexte ||
        !(bTitre ? bGetTitre(*pGetElementFenetre(), stPartie) : pclElement->bGetInfoLibelleSousPoint(stPartie, ppt)))
        return;

    m_stTexteEdite = {const_cast<CEBase*>(stPartie.pclElement), stPartie.nPropriete};
    stEDITIONENPLACE st;
    st.hVue = m_hWnd;
    st.nMsgValide = g_nMsgValidModifEditInPlace;
    st.nMsgAnnule = g_nMsgAnnuleModifEditInPlace;
    const int nType = stPartie.pclElement->nGetTypeElement();
    st.bMultiligne = nType == TYPE_LIBELLE || nType == TYPE_POSTIT;
    st.rc = stPartie.rc;
    if (IsRectEmpty(&st.rc)) { // nothing is drawn yet: one line at the top, so that tables stay in sight
        st.rc = stPartie.pclElement->GetRect();
        if (!st.bMultiligne) st.rc.bottom = std::min(st.rc.bottom, st.rc.top + HAUTEUR_LIGNE);
    }
    ConvertitRectClient(st.rc);
    LitTextes(*stPartie.pclElement, stPartie.nPropriete, *pGetDocFenetre(), st);
    st.bRTF = stPartie.bRTF || bEstTexteRTF(st.sTexte);
    st.bMultiligne |= st.sTexte.nCherche(u"\n") >= 0; // such as the text of a button on two lines
    LitPolice(*stPartie.pclElement, stPartie.nPropriete, m_nZoom, st);
    m_pclEditeurTexte->hEdite(st);
}

// What was typed, once; the element may be gone meanwhile. All languages are one step of the history. Before the window
// is saved or closed the frame editor ends, too.
LRESULT CVueFenetre::OnValidModifEditInPlace(WPARAM bTout, LPARAM)
{
    if (bTout && m_pclEditionCadre) m_pclEditionCadre->FermeEditeurCadre();
    const stTEXTEEDITE st = std::exchange(m_stTexteEdite, {});
    if (!m_pclEditeurTexte || !st.pclElement) return 0;
    const std::vector<stTEXTELANGUE> tabTextes = m_pclEditeurTexte->tabGetChanges();
    m_pclEditeurTexte->Ferme();
    SetFocus();
    const CObjetFenetre* pclObjet = pGetObjetFenetre();
    if (tabTextes.empty() || !pclObjet ||
        (st.pclElement != pclObjet->pGetFenetre() && !pclObjet->bContientElement(st.pclElement)))
        return 0;

    CDocFenetre& clDoc = *pGetDocFenetre();
    CListeFoncs tabFoncs;
    std::vector<int> tabIds(tabTextes.size(), st.nPropriete);
    std::vector<stANYMULTI> tabValeurs;
    for (const stTEXTELANGUE& stTexte : tabTextes) tabValeurs.push_back({stTexte.nLangue, CAny(stTexte.sTexte)});
    for (const stANYMULTI& stValeur : tabValeurs)
        tabFoncs.push_back(pCreeModifProp(*st.pclElement, st.nPropriete, stValeur.clValeur, stValeur.nLangue));
    const auto it = std::ranges::find(tabTextes, clDoc.nGetLangueCourante(), &stTEXTELANGUE::nLangue);
    const bool bRenomme = stGetReglagesClic().bRenomme && GetKeyState(VK_SHIFT) >= 0 && st.nPropriete == PROP_LIBELLE &&
                          it != tabTextes.end() &&
                          !std::u16string_view(it->sTexte.sGetChaine()).starts_with(u"{\\rtf") &&
                          st.pclElement != pGetElementRacine() && !st.pclElement->bTesteEtat(ETAT_SOUSELEMENT);
    if (auto pclNom = bRenomme ? clDoc.pRenommeChampDepuisLibelle(*st.pclElement, it->sTexte) : nullptr)
        tabFoncs.push_back(std::move(pclNom));
    const CXYString sTexte = it == tabTextes.end() ? tabTextes.front().sTexte : it->sTexte;
    const bool bEnsemble = tabFoncs.size() > 1 && st.pclElement != pclObjet->pGetFenetre();
    const eEXECUTION eFait =
        eExecute(bEnsemble ? std::make_unique<CTexteTape>(CListeElementsBase{st.pclElement}, st.nPropriete,
                                                          CAny(sTexte), CXYString(), std::move(tabFoncs))
                           : pCreePileMacro(std::move(tabFoncs)));
    if (eFait == eEXECUTION::PERDU) return 1;
    if (eFait == eEXECUTION::REFUS) m_stClic.bEditionRefusee = true;
    if (eFait != eEXECUTION::FAIT) return 1;
    if (nGetNbSelection() > 1) EnregistreSelection(clDoc, m_pclCalquePoignee->GetSelection()); // the steps selected one
    clDoc.UpdateAllViews(nullptr, MAJ_POSITION);
    // A title says nothing of the size of its window.
    if (stGetReglagesClic().bAdapteTaille && st.pclElement != pGetElementFenetre()) AdapteTailleChamp(*st.pclElement);
    return 0;
}

LRESULT CVueFenetre::OnAnnuleModifEditInPlace(WPARAM, LPARAM)
{
    m_stTexteEdite = {};
    if (m_pclEditeurTexte) m_pclEditeurTexte->Ferme();
    SetFocus();
    return 0;
}

// ---- Size after the content -----------------------------------------------------------------------------------------

// The controls stay; to their right and below them is as much room as on the other sides, up to the bars there. What
// fills the screen of a phone goes on doing so.
static std::unique_ptr<CFoncUtil> pCreeAjusteFenetre(const CEFenetre& clFenetre)
{
    std::vector<CEBase*> tabEnfants = tabGetEnfants(clFenetre);
    std::erase_if(tabEnfants, [](const CEBase* pcl) { return bTientAuBord(*pcl); });
    if (tabEnfants.empty()) return nullptr;
    const RECT rc = UnionRectangles(tabEnfants), rcLibre = clFenetre.GetZoneEntreBarres();
    const SIZE tailleAvant = clFenetre.GetTaille();
    SIZE taille{tailleAvant.cx + rc.right + std::max<LONG>(rc.left - rcLibre.left, 0) - rcLibre.right,
                tailleAvant.cy + rc.bottom + std::max<LONG>(rc.top - rcLibre.top, 0) - rcLibre.bottom};
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    if (const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr) {
        const SIZE tailleEcran = pclMobile->GetTailleUtile(RemplitInfoCadreFenetre(clFenetre), false);
        if (tailleAvant.cx >= tailleEcran.cx && tailleAvant.cy >= tailleEcran.cy)
            taille = {std::max(taille.cx, tailleEcran.cx), std::max(taille.cy, tailleEcran.cy)};
    }
    if (taille == tailleAvant) return nullptr;
    return std::make_unique<CChangeTailleFenetre>(taille, 0);
}

// A caption that is cut beside the inner frame gets its room, and the control becomes as much wider.
static std::unique_ptr<CFoncUtil> pCreeAjusteLibelle(CEChamp& clChamp)
{
    stGEOMETRIELIBELLE st;
    if (!clChamp.bACadreInterne() || !clChamp.bSauveGeometrieLibelle(st)) return nullptr;
    const RECT rcAvant = clChamp.GetRect(), rcInterneAvant = clChamp.GetRectInterne();
    AjusteAuLibelle(clChamp, false);
    const bool bManquait = clChamp.GetTaille().cx > rcAvant.nLargeur();
    SIZE taille;
    if (RECT rc; bManquait && clChamp.bGetTailleAjustee(taille, rc, true)) clChamp.ModifieRect(rc);
    const RECT rc = clChamp.GetRect(), rcInterne = clChamp.GetRectInterne();
    clChamp.RestaureGeometrieLibelle(st);
    clChamp.ModifieRect(rcAvant);
    clChamp.ModifieRectInterne(rcInterneAvant);
    if (!bManquait) return nullptr;
    auto pclPile = std::make_unique<CPileFoncUtilGrp>(u"");
    pclPile->Empile(clChamp.pCreeModifPosTaille(rc, true));
    pclPile->Empile(pCreeChangeTailleInterne(clChamp, rcInterne));
    return pclPile;
}

void CVueFenetre::AdapteTailleChamp(CEBase& clElement)
{
    if (&clElement == pGetElementFenetre()) {
        if (auto pclFonc = pCreeAjusteFenetre(*pGetElementFenetre())) eExecute(std::move(pclFonc));
        return;
    }
    if (CEChamp* pclChamp = clElement.pCastCEChamp())
        if (auto pclFonc = pCreeAjusteLibelle(*pclChamp)) {
            pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), this);
            return;
        }
    SIZE taille;
    RECT rc;
    if (!clElement.bGetTailleAjustee(taille, rc, true)) return;
    const RECT rcAvant = clElement.GetRect();
    const CEBase* pclParent = clElement.pGetParentBase();
    RECT rcParent;
    if (clElement.bEstChamp() && pclParent && pclParent->nGetTypeElement() != TYPE_CELLULELAYOUT && // cells follow
        pclParent->bGetRectClient(rcParent))
        rc.right = std::min(rc.right, std::max(rcAvant.right, rcParent.right - stGetEspacement(false).nEcartX));
    if (CEChamp* pclChamp = clElement.pCastCEChamp(); pclChamp && rc.nLargeur() < taille.cx) {
        if (RECT rcBarre; pclChamp->bGetRectZone(ZONE_ASCENSEURH, -1, rcBarre))
            rc.bottom += rcBarre.nHauteur(); // stays
        if (bPasseALaLigne(clElement)) {
            pclChamp->ModifieRect(rc); // as low as one line
            rc.bottom = rc.top + nGetHauteurDans(*pclChamp, rc.nLargeur());
            pclChamp->ModifieRect(rcAvant);
        }
    }
    auto pclFonc = rc == rcAvant ? nullptr : clElement.pCreeModifPosTaille(rc, true);
    if (!pclFonc) return;
    pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), this);
}

void CVueFenetre::OnAdapteTaille() { AdapteTailleChamp(*pGetCible()); }

void CVueFenetre::OnUpdateAdapteTaille(CCmdUI* pCmdUI)
{
    const CElementSelection* pclPremier = m_pclCalquePoignee ? m_pclCalquePoignee->pGetPrincipal() : nullptr;
    const int nType = pclPremier ? pclPremier->nGetType() : 0;
    pCmdUI->Enable(bModifiable() && nType != TYPE_BOUTON && nType != TYPE_BASCULE);
}

void CVueFenetre::OnUpdateEditeLibelle(CCmdUI* pCmdUI)
{
    const CEBase* pclElement = pGetPremier();
    stLIBELLEDESSIN stPartie;
    pCmdUI->Enable(pclElement && bModifiable() && !pclElement->bTesteEtat(ETAT_FIXE_PAR_MODELE) &&
                   pclElement->bGetInfoLibelleSousPoint(stPartie, nullptr) &&
                   !stPartie.pclElement->bTesteEtat(ETAT_FIXE_PAR_MODELE));
}
