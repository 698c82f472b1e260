#include "modifications/controls/adding_control.h"

#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "editing/alignment/automatic_anchoring.h"
#include "editing/layers/selection_view.h"
#include "elements/base/caption_width.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_types.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/docked_bars.h"
#include "elements/window/window_element.h"
#include "features/arrange/anchoring_feature.h"
#include "features/arrange/place_in_order.h"
#include "features/templates/template_zones.h"
#include "modifications/common/lone_drawing.h"
#include "modifications/common/named_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/control_creation_helper.h"
#include "modifications/controls/control_creation_table.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/shapes.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/default_look.h"
#include "templates/model/style_sheet_file.h"
#include "wizards/base/creation_wizard.h"

namespace {
const CDeclareFoncUtil<CAjouteChamp> s_clDeclaration(u"AjouteChamp");

template <class... N>
bool bParmi(int nType, N... n)
{
    return ((nType == n) || ...);
}

bool bFaitDeChamps(int nGenre)
{
    return bParmi(nGenre, GENRE_CADRE, GENRE_ZONE, GENRE_VERSFENETREINTERNE, GENRE_LISTE, GENRE_NOUVEAUMODELE,
                  GENRE_LIEN, GENRE_LAYOUT, GENRE_CADREDECALE);
}

// As large as the controls: what lies between them stays in sight, and where it is.
bool bEntoureJuste(int nGenre)
{
    return bParmi(nGenre, GENRE_CADRE, GENRE_LAYOUT, GENRE_VERSFENETREINTERNE, GENRE_NOUVEAUMODELE);
}

// Controls beside each other, none of which grows in height: the one that goes down with the window, if any.
const CEBase* pGetDescendEnRang(const CListeElementsBase& tabChamps)
{
    RECT rc = tabChamps.front()->GetRect();
    const CEBase* pclDescend = nullptr;
    for (const CEBase* pcl : tabChamps) {
        const int nBits = stANCRAGE::stLit(*pcl).nBits;
        rc = {0, std::max(rc.top, pcl->GetRect().top), 0, std::min(rc.bottom, pcl->GetRect().bottom)};
        if (rc.top >= rc.bottom || nBits & ANCRAGE_HAUTEUR) return nullptr;
        if (nBits & ANCRAGE_BAS) pclDescend = pcl;
    }
    return pclDescend;
}

// What is made of controls moves as they all did when the window grew, or grows itself, so that each still can inside.
// A row of cells goes down as one.
stANCRAGE stAncrageAutour(const CListeElementsBase& tabChamps, bool bCellules)
{
    stANCRAGE st = stANCRAGE::stLit(*tabChamps.front());
    const CEBase* pclDescend = bCellules ? pGetDescendEnRang(tabChamps) : nullptr;
    if (pclDescend) {
        st.nBits |= ANCRAGE_BAS;
        st.nTauxBas = stANCRAGE::stLit(*pclDescend).nTauxBas;
    }
    for (const auto& [nTaille, nPlace, pnTaux, pnTauxPlace] :
         {std::tuple{ANCRAGE_LARGEUR, ANCRAGE_DROITE, &stANCRAGE::nTauxLargeur, &stANCRAGE::nTauxDroite},
          std::tuple{ANCRAGE_HAUTEUR, ANCRAGE_BAS, &stANCRAGE::nTauxHauteur, &stANCRAGE::nTauxBas}})
    {
        if (pclDescend && nPlace == ANCRAGE_BAS) continue;
        const bool bSuivent = std::ranges::all_of(tabChamps, [&](const CEBase* pcl) {
            const stANCRAGE stSien = stANCRAGE::stLit(*pcl);
            return !(stSien.nBits & nTaille) && !((stSien.nBits ^ st.nBits) & nPlace) &&
                   (!(st.nBits & nPlace) || stSien.*pnTauxPlace == st.*pnTauxPlace);
        });
        if (bSuivent) continue;
        st.nBits = (st.nBits & ~nPlace) | nTaille;
        st.*pnTaux = TAUX_ENTIER;
    }
    return st;
}

constexpr int SAISIE_MOBILE = 3; // input mode

// Where a control is, and its input area in it.
struct stPLACE
{
    explicit stPLACE(const CEBase& clElement)
        : rc(clElement.GetRect()), rcInterne(clElement.GetRectInterne()), bInterne(clElement.bACadreInterne())
    {
    }
    void Rend(CEBase& clElement) const
    {
        clElement.ModifieRect(rc);
        if (bInterne && clElement.GetRectInterne() != rcInterne) clElement.ModifieRectAvecInterieur(rc, rcInterne);
    }

    const RECT rc, rcInterne;
    const bool bInterne;
};
} // namespace

void DecritAjout(const CEBase& clElement, CXYString& sTexte) { DecritTypeEtNom(294, clElement, sTexte); }

int nGetPlanCreation(const CDocEdite& clDoc, const IVueFenetre* pclVue, const CEBase& clParent)
{
    for (const CEBase* pcl = &clParent; pcl->pGetParentBase(); pcl = pcl->pGetParentBase())
        if (pcl->nLitProp(PROP_PLAN)) return 0; // the container is shown with its own planes
    return pclVue ? pclVue->nGetPlan() : clDoc.pGetElementRacine()->nLitProp(PROP_PLAN);
}

// ---- Making --------------------------------------------------------------------------------------------------

CAjouteChamp::CAjouteChamp() = default;

CAjouteChamp::CAjouteChamp(const stCREATIONCHAMP& st, CEBase* pclParent, POINT pt, bool bMagnetise)
    : m_pclParent(pclParent),
      m_st(st),
      m_rc{pt.x, pt.y, pt.x + st.taille.cx, pt.y + st.taille.cy},
      m_bMagnetise(bMagnetise)
{
}

CAjouteChamp::CAjouteChamp(std::unique_ptr<CEBase> pclElement, const stCREATIONCHAMP& st, CEBase* pclParent, POINT pt,
                           bool bMagnetise)
    : CAjouteChamp(st, pclParent, pt, bMagnetise)
{
    m_pclHors = std::move(pclElement);
    m_pclElement = m_pclHors.get();
    m_bCreeIci = false;
    m_st.nType = m_pclElement->nGetTypeElement();
}

CAjouteChamp::~CAjouteChamp() = default;

SIZE CAjouteChamp::GetTaillePose(CDocEdite& clDoc, const stCREATIONCHAMP& st)
{
    CAjouteChamp cl({st.nType, st.nSousType, st.taille, GENRE_SIMPLE, 0}, clDoc.pGetElementRacine(), {}, false);
    if (!cl.bCreeElement(clDoc, nullptr)) return st.taille;
    cl.AjusteTaille();
    return cl.m_pclElement->GetTaille();
}

// ---- First time ----------------------------------------------------------------------------------------------

bool CAjouteChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    m_nIndice = -1;
    if (auto* ptabChamps = std::get_if<std::vector<CEBase*>>(&m_st.clDonnee); ptabChamps && m_st.nGenre != GENRE_LIEN)
        std::erase_if(*ptabChamps, [](const CEBase* pcl) { return bPanneauDocke(*pcl); }); // docked panels stay there
    if (!bChoisitParent(clDoc)) return false;
    ChoisitGenre();
    if (!bCreeElement(clDoc, pclVue) || !bOuvreAssistant(clDoc) || !bPrepareGenre(clDoc) || !bInsere(clDoc)) {
        m_clCellule.Annule(clDoc);
        return false;
    }
    const bool bAccepte = !m_pclAssistant || m_pclAssistant->bAppliqueModifications();
    m_pclAssistant.reset();
    const auto bAgit = [&] {
        if (const auto* ptab = std::get_if<std::vector<CEBase*>>(&m_st.clDonnee); ptab && m_st.nGenre != GENRE_LIEN)
            PrendPlaceDansOrdre(clDoc, *m_pclElement, *ptab);
        const CEBarreOutil::CFigee clFigee(m_pclParent); // the bar would close up behind each control that leaves it
        return bAgitSelonGenre(clDoc);
    };
    if (!bAccepte || !bAgit()) {
        CGroupeFoncUtil::bAnnule(pclDoc, pclVue); // the kind may have put other controls into this one
        CGroupeFoncUtil::OublieRefaire();
        clDoc.bRetireElement(*m_pclElement);
        m_pclHors.reset(m_pclElement);
        m_clCellule.Annule(clDoc);
        return false;
    }
    Complete(clDoc);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CAjouteChamp::bChoisitParent(CDocEdite& clDoc)
{
    // What is made of controls takes their place, in the container that they share. What is larger than they
    // are has no room in the cell of a layout.
    const auto* ptabChamps = std::get_if<std::vector<CEBase*>>(&m_st.clDonnee);
    if (!m_pclParent && ptabChamps && !ptabChamps->empty() && m_st.nGenre != GENRE_CADREDECALE) {
        const CListeElementsBase tabChamps = tabSansContenus(*ptabChamps);
        CEBase* pcl = tabChamps.front()->pGetParentBase();
        const auto bAilleurs = [pcl](const CEBase* pclChamp) { return pclChamp->pGetParentBase() != pcl; };
        if (pcl && pcl->nGetTypeElement() == TYPE_CELLULELAYOUT && bParmi(m_st.nGenre, GENRE_ZONE, GENRE_LISTE))
            pcl = pcl->pGetParentBase()->pGetParentBase();
        if (pcl && pcl->bAccepteEnfantType(m_st.nType) && std::ranges::none_of(tabChamps, bAilleurs)) {
            m_pclParent = pcl;
            const auto nRang = [](const CEBase* pclChamp) { return pclChamp->nIndiceDansParent(); };
            if (pcl->nGetTypeElement() == TYPE_BARREOUTIL || bEntoureJuste(m_st.nGenre))
                m_nIndice = nRang(std::ranges::min(tabChamps, {}, nRang));
        }
    }
    if (!m_pclParent) m_pclParent = clDoc.pGetObjetFenetre()->pGetElementPrincipal();
    m_pclParent = m_clCellule.pAccueille(clDoc, pGetConteneurMontre(m_pclParent), ptabChamps ? nullptr : &m_rc);
    return m_pclParent && m_pclParent->bEstConteneur();
}

void CAjouteChamp::ChoisitGenre()
{
    m_bAssistantDemande = m_st.nGenre == GENRE_ASSISTANT;
    if (m_st.nGenre != GENRE_SELONPARENT) return;
    m_st.nGenre = m_pclParent->nGetTypeElement() == TYPE_BARREOUTIL ? GENRE_BARREOUTIL
                  : m_st.nType == TYPE_TIROIR                       ? GENRE_TIROIR
                  : nGetOptionAssCreation() > 0                     ? GENRE_ASSISTANT
                                                                    : GENRE_SIMPLE;
}

bool CAjouteChamp::bCreeElement(CDocEdite& clDoc, CView* pclVue)
{
    auto* pclVueFenetre = dynamic_cast<IVueFenetre*>(pclVue);
    m_nPlan = nGetPlanCreation(clDoc, pclVueFenetre, *m_pclParent);

    if (m_st.nGenre == GENRE_COPIEINDICEE) {
        m_pclHors = pCopieSource();
        if (!m_pclHors) return false;
        m_bCreeIci = false;
        m_sSource = sNomPourScript(*std::get<CEBase*>(m_st.clDonnee));
    }
    if (m_pclHors) {
        m_pclHors->FixeParent(m_pclParent);
        if (m_pclHors->nGetNbAgencements() == 0) {
            m_pclHors->CopieAgencementsDe(*m_pclParent);
            m_pclHors->InitialiseValeursAgencement(true, true);
        }
    } else
        m_pclHors.reset(CreeEChampSelonType(m_st.nType, m_pclParent, nullptr, true));
    m_pclElement = m_pclHors.get();
    if (!m_pclElement || !m_pclParent->bAccepteEnfant(*m_pclElement)) return false;

    AppliqueSousType();
    if (m_st.nGenre != GENRE_COPIEINDICEE) EcritLibelle(clDoc);
    if (!m_sNom.bEstVide()) m_pclElement->FixeNom(m_sNom);
    m_pclElement->bEcritProp(PROP_PLAN, m_nPlan);
    PlaceElement(pclVueFenetre);
    if (m_bCreeIci && m_st.nType == TYPE_SAISIE && m_pclElement->bPlateformeMobile())
        if (IObjetVivant* pclVivant = m_pclElement->pGetObjetAssocie())
            pclVivant->FixeReglage(REGLAGE_MODESAISIE, SAISIE_MOBILE);
    PrendAspect();
    return true;
}

// What the window's template has for it. Some have a style for what is typed on phones, where captions stand inside.
void CAjouteChamp::PrendAspect()
{
    constexpr int STYLE_IMPRESSION = 33, STYLE_SAISIE = 13;
    if (m_st.nGenre == GENRE_COPIEINDICEE) return;
    if (m_st.nType == TYPE_BASCULE)
        AppliqueFondBascule(*m_pclElement);
    else
        AppliqueGabaritDefaut(*m_pclElement, m_st.nGenre == GENRE_IMPRESSION ? STYLE_IMPRESSION : 0,
                              m_bCreeIci ? GABARIT_USUEL : GABARIT_USUEL | GABARIT_TOUT);
    if (!m_bCreeIci || m_st.nType != TYPE_SAISIE || !m_pclElement->bPlateformeMobile()) return;
    const CGabaritFile* const pclFeuille = pGetGabaritFenetre(*m_pclElement);
    if (pclFeuille && !pclFeuille->pGetChampParDefaut(STYLE_SAISIE))
        bAppliqueGabaritParNom(*m_pclElement, u"SAI_Interne");
}

void CAjouteChamp::AppliqueSousType()
{
    constexpr int HORIZONTAL = 1, EURO = 6;
    const int nSousType = m_st.nSousType;
    if (nSousType == -1) return;
    switch (m_st.nType) {
    case TYPE_SAISIE:
        if (CEChampSaisie* pclSaisie = m_pclElement->pCastCEChampSaisie())
            pclSaisie->AppliqueTypeSaisie(nSousType == EURO, nSousType == EURO ? int{SAISIE_MONETAIREEURO} : nSousType);
        break;
    case TYPE_TABLE:
    case TYPE_ZONEREPETEE:
        if (nSousType == HORIZONTAL) m_pclElement->bEcritProp(PROP_VERTICAL, 0);
        break;
    case TYPE_FORME:
        m_pclElement->bEcritProp(PROP_ATTTYPEFORME, nSousType);
        if (nSousType == FORME_FLECHE) m_pclElement->bEcritProp(PROP_ATTTYPEFLECHE, 1); // a head at its end
        break;
    case TYPE_GRAPHE:
        m_pclElement->bEcritProp(PROP_ATTTYPEGRAPHE, nSousType);
        break;
    case TYPE_LAYOUT:
        m_pclElement->bEcritProp(PROP_DISPOSITION, nSousType);
        break;
    }
}

// The name of its type in each language, or in another where it has none. Controls that show something of their own
// begin without a caption, and so do those that a template gives theirs, which may lack some of the languages.
void CAjouteChamp::EcritLibelle(CDocEdite& clDoc)
{
    const bool bVide =
        bParmi(m_st.nGenre, GENRE_INSTANCEMODELE, GENRE_NOUVEAUMODELE) ||
        bParmi(m_st.nType, TYPE_IMAGE, TYPE_FORME, TYPE_WEBCAM, TYPE_SPLITTER, TYPE_FENETREINTERNE, TYPE_SUPERCHAMP);
    const CTStringPL clNoms =
        CTStringPL::CTStringPLRessource(static_cast<unsigned>(m_pclElement->nGetIdNomsMultilingues()));
    const auto Ecrit = [&](int nLangue) {
        const char16_t* pszNom = bVide ? nullptr : clNoms.pszGetTexteDisponible(nullptr, nLangue);
        m_pclElement->bEcritPropAgencement(PROP_LIBELLE, {nLangue, CAny(pszNom ? pszNom : u"")});
    };
    for (int i = 0; i < m_pclElement->nGetNbAgencements(); ++i) Ecrit(m_pclElement->nGetNumeroAgencement(i));
    if (m_pclElement->nGetNbAgencements() == 0) Ecrit(clDoc.nGetLangueCourante());
}

void CAjouteChamp::PlaceElement(IVueFenetre* pclVue)
{
    constexpr int FORME_LIGNE = 2, EPAISSEUR_LIGNE = 2;
    if (m_st.nType == TYPE_FORME && m_pclElement->nLitProp(PROP_ATTTYPEFORME) == FORME_LIGNE) {
        if (m_pclElement->nLitProp(PROP_ATTVERTICAL))
            m_rc.right = m_rc.left + EPAISSEUR_LIGNE;
        else
            m_rc.bottom = m_rc.top + EPAISSEUR_LIGNE;
    }
    m_pclElement->CorrigeRect(m_rc);
    if (pclVue && m_bMagnetise) {
        RECT rcMagnetise;
        pclVue->MagnetiseRect(rcMagnetise, m_rc, true);
        OffsetRect(&m_rc, rcMagnetise.left - m_rc.left, rcMagnetise.top - m_rc.top);
        SortDuTitre(*m_pclParent, m_rc);
    }
    const CEFenetre* const pclFenetre = m_st.nType == TYPE_RUBAN ? m_pclParent->pCastCEFenetre() : nullptr;
    if (pclFenetre) m_rc = rcRuban(*pclFenetre, m_rc.nHauteur()); // wherever it is put
    m_pclElement->ModifieRect(m_rc);
    if (!m_pclElement->bOrientationSelonForme()) return;
    bool bOriente;
    const int nVertical = m_rc.nLargeur() < m_rc.nHauteur();
    if (m_pclElement->nLitProp(PROP_VERTICAL, &bOriente) != nVertical && bOriente) {
        m_pclElement->bEcritProp(PROP_VERTICAL, nVertical);
        EchangeSensAncrage(*m_pclElement);
    }
}

bool CAjouteChamp::bOuvreAssistant(CDocEdite& clDoc)
{
    // A script gets the plain control, unless it asks for the wizard.
    if (m_st.nGenre < GENRE_ASSISTANT || (!m_bAssistantDemande && bSousPilotage())) return true;
    m_pclAssistant.reset(m_pclElement->pCreeAssistantCreation(&clDoc, hGetDernierePopupActive(), m_st.nSousType));
    if (!m_pclAssistant) return true;
    if (!m_pclAssistant->bChoisit(m_pclHors)) return false;
    const bool bAutre = m_pclHors.get() != m_pclElement; // the user chose it in the wizard
    m_pclElement = m_pclHors.get();
    m_st.nType = m_pclElement->nGetTypeElement();
    if (bAutre) PrendAspect();
    m_pclElement->ModifieRect(m_rc);
    return true;
}

bool CAjouteChamp::bInsere(CDocEdite& clDoc)
{
    const bool bNouveau = m_sNom.bEstVide() && m_st.nGenre != GENRE_COPIEINDICEE; // a copy keeps its source's texts
    if (!clDoc.bAjouteNouvelElement(*m_pclElement, true, m_nIndice, bNouveau)) return false;
    m_pclHors.release();
    m_pclElement->bEcritProp(PROP_PLAN, m_nPlan);
    return true;
}

// A caption beside the control that doesn't fit takes what it lacks from the room that the user has drawn, as long as
// enough is left for what the control shows.
void CAjouteChamp::AjusteLibelle()
{
    CEChamp* pclChamp = m_st.nGenre == GENRE_COPIEINDICEE ? nullptr : m_pclElement->pCastCEChamp();
    if (pclChamp) AjusteAuLibelleSurPlace(*pclChamp);
}

void CAjouteChamp::Complete(CDocEdite& clDoc)
{
    AjusteLibelle();
    if (RECT rc; m_pclElement->bACadreExterne() && m_pclElement->bGetRectClient(rc))
        m_pclElement->ModifieRectExterne(rc); // all that its frame leaves, so that nothing scrolls
    RemplitContenu(clDoc);
    m_clCellule.Ajuste(clDoc);
    m_pclElement->AppliquePosition(true);
    const bool bSeul = m_st.nGenre == GENRE_SIMPLE && m_pclParent == clDoc.pGetElementRacine() &&
                       !clDoc.clGetContremaitre().bModificationEnCours() && bSeuleSaPlaceChange(*m_pclElement);
    if (!bSeul) m_pclParent->AppliquePosition(false); // what is inside it may have moved
    m_pclElement->RafraichitContenuInitial();
    if (m_st.nGenre != GENRE_SANSANCRAGE) Ancre();
    if (m_pclParent->bEstGroupant()) clDoc.SignaleModification(*m_pclParent, SUIVI_AUTRE);
    AffecteZonesGabarit(clDoc, {&m_pclElement, 1});
    m_clOrdre.Calcule(clDoc, m_pclParent);
    Declare(clDoc);
    if (!bSeul) return MontreElements(clDoc, m_pclElement);
    CIndicationElements clIndication(m_pclElement);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE | MAJ_RECT, &clIndication);
}

// The columns that came with it weren't there when it was declared.
void CAjouteChamp::Declare(CDocEdite& clDoc)
{
    ICollecteurDeclaration* pclExplorateur = clDoc.pGetExplorateur();
    if (!pclExplorateur || !bParmi(m_st.nType, TYPE_TABLE, TYPE_TABLEHIERARCHIQUE, TYPE_ZONEREPETEE)) return;
    for (int i = 0; i < m_pclElement->nGetNbEnfants(); ++i)
        m_pclElement->pGetEnfantBase(i)->DeclareElementSeulDefaut(*pclExplorateur);
    m_pclElement->DeclareElementSeulDefaut(*pclExplorateur);
}

void CAjouteChamp::Ancre()
{
    const auto* ptabChamps = std::get_if<std::vector<CEBase*>>(&m_st.clDonnee);
    if (ptabChamps && !ptabChamps->empty() &&
        bParmi(m_st.nGenre, GENRE_CADRE, GENRE_ZONE, GENRE_VERSFENETREINTERNE, GENRE_NOUVEAUMODELE, GENRE_LAYOUT))
        return stAncrageAutour(*ptabChamps, m_st.nGenre == GENRE_LAYOUT).Ecrit(*m_pclElement);
    AncreNouveau(*m_pclElement, m_bCreeIci);
}

// ---- Back and forth ------------------------------------------------------------------------------------------

bool CAjouteChamp::bAnnule(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    m_clOrdre.Applique(false);
    const stPLACE stPlace(*m_pclElement);
    if (!CGroupeFoncUtil::bAnnule(pclDoc, nullptr)) return false; // the steps of the change select nothing
    if (m_bRendPlace) stPlace.Rend(*m_pclElement);
    if (!clDoc.bRetireElement(*m_pclElement, &m_clCode, &m_nIndice)) return false;
    m_pclHors.reset(m_pclElement);
    m_clCellule.Annule(clDoc);
    const auto* ptabChamps = std::get_if<std::vector<CEBase*>>(&m_st.clDonnee);
    if (!ptabChamps) return clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS), true;
    CElementSelectionArrayEx tabSelection; // of which it was made
    for (CEBase* pcl : *ptabChamps) tabSelection.Add(pcl);
    CIndicationElements clIndication(tabSelection);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNETOUS, &clIndication);
    return true;
}

bool CAjouteChamp::bRefait(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    const stPLACE stPlace(*m_pclElement);
    m_clCellule.Refait(clDoc);
    if (!clDoc.bInsereElement(*m_pclElement, m_clCode.pclGet(), m_nIndice)) return false;
    m_pclHors.release();
    m_clCode = nullptr;
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    if (m_bRendPlace) stPlace.Rend(*m_pclElement);
    m_clOrdre.Applique(true);
    CIndicationElements clIndication(m_pclElement);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    return true;
}

void CAjouteChamp::OublieRefaire()
{
    CGroupeFoncUtil::OublieRefaire();
    m_pclHors.reset();
    m_clCode = nullptr;
}

// ---- Texts ---------------------------------------------------------------------------------------------------

void CAjouteChamp::sGetDescription(CXYString& sTexte) { DecritAjout(*m_pclElement, sTexte); }

bool CAjouteChamp::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,Rect(%d,%d,%d,%d)", m_st.nType, m_rc.left, m_rc.top, m_rc.right, m_rc.bottom);
    const CEBase* pclParent = pGetConteneurMontre(m_pclParent);
    std::vector<CXYString> tabSuite(4); // name, kind, container, template or sub-type
    if (bParmi(m_st.nGenre, GENRE_IMPRESSION, GENRE_AVECCODE, GENRE_GANTT, GENRE_BALAYAGE, GENRE_ONGLETDYNAMIQUE,
               GENRE_INSTANCEMODELE, GENRE_COPIEINDICEE) ||
        bFaitDeChamps(m_st.nGenre))
        tabSuite[1].nFormate(u"%d", -m_st.nGenre);
    if (pclParent && pclParent->pGetParent()) tabSuite[2].nFormate(u"'%s'", sNomPourScript(*pclParent).sGetChaine());
    if (m_st.nGenre == GENRE_AVECCODE)
        tabSuite[3].nFormate(u"%d", std::get<int>(m_st.clDonnee));
    else if (m_st.nGenre == GENRE_INSTANCEMODELE)
        tabSuite[3].nFormate(u"'%s'", sGetModele().sGetChaine());
    else if (m_st.nGenre == GENRE_COPIEINDICEE)
        tabSuite[3].nFormate(u"'%s'", m_sSource.sGetChaine());
    else if (const auto* psImprime = std::get_if<CXYString>(&m_st.clDonnee); psImprime && !psImprime->bEstVide())
        tabSuite[3].nFormate(u"'%s'", psImprime->sGetChaine());
    else if (m_st.nSousType != -1)
        tabSuite[3].nFormate(u"%d", m_st.nSousType);
    while (!tabSuite.empty() && tabSuite.back().bEstVide()) tabSuite.pop_back();
    for (const CXYString& s : tabSuite) sTexte.nAjoute(sChaineFormatee(u",%s", s.sGetChaine()));
    return true;
}

// Type and rectangle; then, if any, name, kind, container, and control template or sub-type. What is made of
// controls takes the selected ones.
bool CAjouteChamp::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue)
{
    const int nNb = clParametres.nGetNbParametre();
    if (nNb < 2 || nNb > 6 || !clParametres.bGetParametreRect(1, m_rc)) return false;
    m_st.nType = clParametres.nGetTypeParametre(0) == TYPEPARAMETRE_TEXTE
                     ? nGetTypeChampDepuisNom(clParametres.sGetParametre(0))
                     : clParametres.nGetParametreEntier(0);
    // A window, or the content of one, would take the place of the controls that are there.
    if (m_st.nType == -1 || bEstFondFenetre(m_st.nType) || stGetTypeElement(m_st.nType).sClasse.empty()) {
        clParametres.FixeErreur(u"Type de champ inconnu");
        return false;
    }
    if (nNb > 2) m_sNom = clParametres.sGetParametre(2);
    if (nNb > 3) {
        const int nGenre = clParametres.nGetParametreEntier(3);
        if (nGenre <= GENRE_SIMPLE)
            m_st.nGenre = std::abs(nGenre);
        else if (nGenre == 2)
            m_st.nGenre = GENRE_ASSISTANT;
    }
    if (m_st.nGenre == GENRE_COPIEINDICEE) {
        CEBase* pclSource = nNb > 5 ? pPrendElementNomme(clParametres, 5, *pclDoc) : nullptr;
        if (!pclSource || pclSource->nGetTypeElement() != TYPE_SAISIE) return false;
        m_st.clDonnee = pclSource;
    } else if (nNb > 5 && m_st.nGenre == GENRE_AVECCODE)
        m_st.clDonnee = clParametres.nGetParametreEntier(5);
    else if (nNb > 5 && clParametres.nGetTypeParametre(5) == TYPEPARAMETRE_ENTIER)
        m_st.nSousType = clParametres.nGetParametreEntier(5);
    else if (nNb > 5)
        m_st.clDonnee = clParametres.sGetParametre(5);
    if (bFaitDeChamps(m_st.nGenre)) m_st.clDonnee = tabGetSelection(pclVue);
    const bool bConteneur = nNb > 4 && !clParametres.sGetParametre(4).bEstVide();
    return !bConteneur || (m_pclParent = pPrendElementNomme(clParametres, 4, *pclDoc));
}
