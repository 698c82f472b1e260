/*
 * Lets the user edit the free places of a button's caption and picture on a preview copy, then
 * turns the differences into style changes of the button. The copy's style is the working store:
 * two position controllers show the values of the chosen state, or of all four, and report to
 * OnChangePosition, which writes them to the copy and redraws it. The button isn't touched until
 * bAppliquePositionsLibres compares it with the copy; CopiePositionsLibres hands the same values
 * to another look. The preview exists only from nInitDialogue on, and both ways out read from it.
 */
#include "dialogs/controls/button_positions_dialog.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "description/framework/control_preview.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "modifications/properties/style_attribute_change.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/style_places.h"
#include "platform/mfc/gdi.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/button_free_positions.h"
#include "styles/values/style_access.h"
#include "view/document/window_document.h"

namespace {

constexpr const char16_t *ETAT = u"SELEtat", *ZONE = u"ZoneAcceuil";
// TOUS comes right after the states 0 to 3, so it is no valid index: nEtatMontre and
// OnChangePosition replace it before they use PARTIES_BOUTON.
constexpr int TOUS = 4, NB_ETATS_BOUTON = 4;
constexpr DWORD POSITIONS[] = {0x1087, 0x22087, 0x23087, 0x48087}; // the looks that hold them, by state
constexpr DWORD LIBRE = 0x3086;                                    // whether the button follows them

} // namespace

// Without a document there is nothing to apply to, so the dialog then acts as it does for a
// description and hides its apply button.
CFPositionnementLibreBtn::CFPositionnementLibreBtn(CEBase& clBouton, int nEtat, CDocFenetre* pclDoc, bool bOnglet,
                                                   HWND hParent)
    : CKXDialogPilot(u"PositionnementLibreBtn", hParent),
      m_clBouton(clBouton),
      m_nEtat(nEtat),
      m_pclDocument(pclDoc),
      m_bOnglet(bOnglet || !pclDoc),
      m_clLibelle(u"MDC_PosLibreLibelle", &clGetChamps(), [this] { OnChangePosition(); }),
      m_clImage(u"MDC_PosLibreImage", &clGetChamps(), [this] { OnChangePosition(); })
{
}

CFPositionnementLibreBtn::~CFPositionnementLibreBtn() = default;

CKXDialog::tACTIONS CFPositionnementLibreBtn::pGetTableActions()
{
    using C = CFPositionnementLibreBtn;
    static const CActions s_cl(
        CKXDialogPilot::pGetTableActions(),
        {{u"APP", &C::OnApplique}, {u"SIZEZA", &C::OnRedimensionne}, {u"OnChangeEtat", &C::OnChangeEtat}});
    return s_cl;
}

void CFPositionnementLibreBtn::nInitDialogue()
{
    AfficheMasqueChamp(u"BTN_APPLIQUE", !m_bOnglet);
    m_pclApercu = std::make_unique<CApercuChamp>(
        m_clBouton, pHandleFenetre(), PRF_NONCLIENT | PRF_CLIENT | PRF_ERASEBKGND | PRF_CHILDREN | PRF_OWNED, 100);
    // Only the first state is tested. Places that are already set there are kept.
    if (!stLitPositionsLibres(clLooks(), PARTIES_BOUTON[0]).bPlacee())
        InitialisePositionsLibres(*m_pclApercu->pGetCopie()->pGetObjetAssocie()); // from where they stand now
    // The copy follows its free positions from here on, whatever the button does. LIBRE is among
    // the properties compared later, so this can reach the button too.
    EcritStyle(clLooks(), {PARTIE_DIVERS, ATTRIBUT_AVECPOSITIONSLIBRES}, CAny(1));
    // The dialog goes along as the untyped pointer that DessineCadres casts back.
    m_pclApercu->clGetStatique().FixeDessin(&DessineCadres, this);
    m_pclApercu->Montre(pHandleChamp(ZONE));
    const SIZE taille = m_pclApercu->GetTaille();
    EcritValeurChamp(u"SAI_Taille", sChaineFormatee(u"%dx%d", taille.cx, taille.cy));
    // Row 1 is all the states and rows 2 to 5 are the states 0 to 3, so state 2 selects row 4.
    // OnChangeEtat does the reverse.
    EcritValeurChampEntier(ETAT, m_nEtat == TOUS ? 1 : m_nEtat + 2);
    AfficheEtat();
    if (m_pclDocument && !m_pclDocument->bEstModifiable()) {
        DesactiveChamp(u"BTN_APPLIQUE");
        DesactiveChamp(u"BTN_OK");
        FixeEtatChamp1SiExiste(u"GR_DROITTKQ");
    }
    CKXDialogPilot::nInitDialogue();
}

// ---- The state that is shown ----------------------------------------------------------------------------------------

IApparence& CFPositionnementLibreBtn::clLooks() const { return *m_pclApercu->pGetCopie()->pGetObjetChamp(); }
int CFPositionnementLibreBtn::nEtatMontre() const { return m_nEtat == TOUS ? 0 : m_nEtat; }

void CFPositionnementLibreBtn::OnChangeEtat()
{
    const int nLigne = nLitValeurChamp(ETAT);
    // Row 4 gives state 2; row 1, or a value outside the list, gives TOUS.
    m_nEtat = nLigne >= 2 && nLigne <= NB_ETATS_BOUTON + 1 ? nLigne - 2 : TOUS;
    AfficheEtat();
}

void CFPositionnementLibreBtn::AfficheEtat()
{
    // A single state can be drawn at a time, so TOUS shows state 0.
    m_pclApercu->pGetCopie()->pGetChampVivant()->FixeEtatDessin(nEtatMontre());
    const SIZE taille = m_pclApercu->GetTaille();
    m_clLibelle.m_tabPositions.clear();
    m_clImage.m_tabPositions.clear();
    for (int i = 0; i < NB_ETATS_BOUTON; ++i) {
        // TOUS gives one entry per state, in their order; otherwise there is a single entry.
        // OnChangePosition needs this to find the state again.
        if (m_nEtat != TOUS && m_nEtat != i) continue;
        const stPairePositionLibre st = stLitPositionsLibres(clLooks(), PARTIES_BOUTON[i]);
        m_clLibelle.m_tabPositions.push_back(st.stLibelle.stPour(taille));
        m_clImage.m_tabPositions.push_back(st.stImage.stPour(taille));
    }
    m_clLibelle.AffichePosition();
    m_clImage.AffichePosition();
    OnRedimensionne();
}

void CFPositionnementLibreBtn::OnChangePosition()
{
    // With TOUS the index is the state; otherwise the only entry belongs to m_nEtat. Both lists
    // have the same length because AfficheEtat fills them together.
    for (std::size_t i = 0; i < m_clLibelle.m_tabPositions.size(); ++i)
        EcritPositionsLibres(clLooks(), PARTIES_BOUTON[m_nEtat == TOUS ? i : m_nEtat],
                             {.stLibelle = m_clLibelle.m_tabPositions[i], .stImage = m_clImage.m_tabPositions[i]});
    // Until this is set, bAppliquePositionsLibres changes nothing. Opening the dialog and
    // accepting it thus leaves the button alone, although its copy was given free positions.
    m_bChange = true;
    m_pclApercu->Actualise();
    OnRedimensionne();
}

// ---- Picture: the caption's area in red, that of the picture in blue ------------------------------------------------

void CFPositionnementLibreBtn::OnRedimensionne()
{
    // A resize may be handled before the preview or its window exists.
    if (m_pclApercu && m_pclApercu->clGetStatique().m_hWnd) m_pclApercu->clGetStatique().Redimensionne();
}

void CFPositionnementLibreBtn::DessineCadres(CStaticAcceuil*, void* pDialogue, CDC* pclDC)
{
    const auto& cl = *static_cast<const CFPositionnementLibreBtn*>(pDialogue);
    const SIZE taille = cl.m_pclApercu->GetTaille();
    // The frames are read from the copy's style, so they follow what OnChangePosition has just
    // written.
    const stPairePositionLibre st = stLitPositionsLibres(cl.clLooks(), PARTIES_BOUTON[cl.nEtatMontre()]);
    for (const auto& [pst, clTrait] : {std::pair(&st.stLibelle, RGB(255, 0, 0)), {&st.stImage, RGB(0, 0, 255)}}) {
        CBrush clPinceau(clTrait);
        const RECT rc = pst->stPour(taille).GetRect();
        pclDC->FrameRect(&rc, &clPinceau);
    }
}

// ---- Result ---------------------------------------------------------------------------------------------------------

void CFPositionnementLibreBtn::CopiePositionsLibres(IApparence& clCible) const
{
    for (const int nPartie : PARTIES_BOUTON)
        EcritPositionsLibres(clCible, nPartie, stLitPositionsLibres(clLooks(), nPartie));
}

void CFPositionnementLibreBtn::OnApplique()
{
    // False only means that the grouped change couldn't begin.
    if (!bAppliquePositionsLibres()) Annule();
}

bool CFPositionnementLibreBtn::bAppliquePositionsLibres()
{
    constexpr UINT IDS_MODIFICATION = 24467;
    // Having nothing to apply counts as success, so OnApplique doesn't cancel the dialog for it.
    if (!m_pclDocument || !m_pclDocument->bEstModifiable() || !m_pclApercu || !m_bChange) return true;
    const CTReference<CEStyleObjBase> pclStyle = CreeStyleObjPourElement(&m_clBouton);
    std::vector<std::pair<DWORD, CAny>> tabChangees;
    for (const DWORD dw : {POSITIONS[0], POSITIONS[1], POSITIONS[2], POSITIONS[3], LIBRE}) {
        CAny clAvant, clApres;
        // A property counts only if it can be read from both the button and the copy, and differs.
        if (pclStyle->bLitPropriete(dw, clAvant, m_clBouton) &&
            pclStyle->bLitPropriete(dw, clApres, *m_pclApercu->pGetCopie()) && !clAvant.bEgal(clApres))
            tabChangees.emplace_back(dw, clApres);
    }
    CContremaitre& clContremaitre = m_pclDocument->clGetContremaitre();
    // Several changes are enclosed in one modification so that they are undone together; a single
    // one needs no enclosing. The end must be called exactly when the beginning was.
    const bool bGroupe = tabChangees.size() > 1;
    if (bGroupe && clContremaitre.DebutModification(sTexteRessource(IDS_MODIFICATION)) != eEXECUTION::FAIT)
        return false;
    for (const auto& [dw, clValeur] : tabChangees)
        m_pclDocument->bExecuteFoncUtil(std::make_unique<CModifAttStyle>(m_clBouton, dw, clValeur), nullptr);
    if (bGroupe) clContremaitre.bFinModification();
    return true;
}
