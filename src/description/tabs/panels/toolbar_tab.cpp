// The description of a toolbar: where it docks, and the controls that it holds. These are made, brought in, taken out
// and ordered in a tree; the window gets the result when the tab is applied.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "description/framework/control_tab_base.h"
#include "dialogs/controls/control_picker.h"
#include "dialogs/runtime/menus.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/window/docked_bars.h"
#include "features/arrange/drawing_order_command.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>

namespace {

// Keeps a working copy of a toolbar's content and changes the toolbar only on applying. The tree
// holds the candidates, meaning the controls that the toolbar is to have, in their order; three
// lists record which of them must be created or brought in and which old ones must be deleted.
// Each action updates the candidates and the matching list together, then fills the tree again.
// Applying works through the lists as deletions, creations, associations and at last the order,
// since each step builds on the one before. The allowed docking positions are kept apart from
// this, as a mask of bits.
constexpr const char16_t *ARBRE = u"ArbreChamp", *BOUTONS = u"GR_BTNMODIFBARRE", *RESTAURER = u"BTN_RESTAURER",
                         *POSITIONS = u"INTPOSVALIDE";
// Isn't in the creation table, so the code that reads the menu's answer has to tell it apart by
// itself.
constexpr UINT COMMANDE_SEPARATEUR = 33718;
constexpr int NB_POSITIONS = 5;
// Where a toolbar goes that may not dock in its own place.
constexpr int REPLIS[NB_POSITIONS][NB_POSITIONS] = {
    {0, 1, 2, 3, 4}, {1, 0, 2, 3, 4}, {2, 4, 0, 1, 3}, {3, 2, 4, 0, 1}, {4, 0, 1, 2, 3}};

class CFOngletBarreOutil final : public CFOngletChamp
{
public:
    // The cast is unchecked: it holds because the class is registered at the end for the toolbar
    // type alone.
    explicit CFOngletBarreOutil(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation), m_clBarre(static_cast<CEBarreOutil&>(stCreation.clElement))
    {
    }

private:
    using CListeChamps = CArbreSelecteurChamp::CListeChamps;
    struct stINFOCREER
    {
        // Owns the new control until it is applied or taken out; the tree holds only a plain
        // pointer to it, so it must leave the tree before it is destroyed here.
        std::unique_ptr<CEBase> pclElement;
        int nLigne; // of the creation table; -1 for a separator
    };

    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void RecupereSaisiesSpecifiques() override;
    int nGetNbModifsSpecifiques() override;
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override;

    // ---- Controls
    void InitialiseArbre();
    void RemplitArbre();
    void OnSelectionArbre();
    CEBase* pGetChampSelectionne() const; // a control that the toolbar is to have; null without
    // Place among the candidates, from 0, or -1 when the selection isn't one of them.
    int nIndiceSelection() const;
    void CreeChampDepuisMenu(const char16_t* pszBouton, int nIndice);
    void OnCreeChamp() { CreeChampDepuisMenu(u"BTN_Creer", -1); }
    void OnInsereChamp() { CreeChampDepuisMenu(u"BTN_Inserer", nIndiceSelection()); }
    void OnAjouteChamp();
    void OnEnleveChamp();
    void OnRestaureChamp();
    void OnEditeChamp();
    template <void (CArbreSelecteurChamp::*pfnDeplace)()>
    void OnDeplace()
    {
        (m_clArbre.*pfnDeplace)();
        // Moving a control changes the order of the candidates only; the toolbar follows when the
        // tab is applied.
        OnSelectionArbre();
    }
    bool bRendNomsUniques(CEBase& clElement);

    // ---- Docking
    int nGetMasquePositions() const;
    void AffichePositions();
    void OnPositionsValides();

    CEBarreOutil& m_clBarre;
    CArbreSelecteurChamp m_clArbre{ARBRE};
    std::vector<stINFOCREER> m_tabACreer;
    // Plain pointers to controls that exist already: those to bring in from elsewhere in the
    // window, and those of the toolbar that are to go. A control is in one of the two lists at
    // most, and never while it is still to be created.
    CListeChamps m_tabAAssocier, m_tabASupprimer;
};

CFOngletBarreOutil::tACTIONS CFOngletBarreOutil::pGetTableActions()
{
    using C = CFOngletBarreOutil;
    using A = CArbreSelecteurChamp;
    static const CActions s_cl(CFOngletChamp::pGetTableActions(), {{u"SELTV", &C::OnSelectionArbre},
                                                                   {u"EDITERCHP", &C::OnEditeChamp},
                                                                   {u"CREERCHP", &C::OnCreeChamp},
                                                                   {u"AJOUTERCHP", &C::OnAjouteChamp},
                                                                   {u"INSERERCHP", &C::OnInsereChamp},
                                                                   {u"ENLEVERCHP", &C::OnEnleveChamp},
                                                                   {u"RESTAURERCHP", &C::OnRestaureChamp},
                                                                   {u"HAU", &C::OnDeplace<&A::MonteEnPremier>},
                                                                   {u"MON", &C::OnDeplace<&A::Monte>},
                                                                   {u"DES", &C::OnDeplace<&A::Descend>},
                                                                   {u"BAS", &C::OnDeplace<&A::DescendEnDernier>},
                                                                   {u"POSVALIDE", &C::OnPositionsValides}});
    return s_cl;
}

void CFOngletBarreOutil::nInitDialogue()
{
    CFOngletChamp::nInitDialogue();
    // A template has neither tree nor docking fields to fill; the methods that collect, count and
    // apply make the same distinction.
    if (m_bModeGabaritChamp) return;
    InitialiseArbre();
    AffichePositions();
}

// ---- Docking --------------------------------------------------------------------------------------------------------

int CFOngletBarreOutil::nGetMasquePositions() const
{
    int nMasque = 0;
    // Field 1 gives bit 0 and field 5 gives bit 4, so fields 1 and 3 ticked give 1 + 4 = 5.
    // AffichePositions takes the mask apart in the same way.
    for (int i = 0; i < NB_POSITIONS; ++i) nMasque |= (nLitValeurChampInd(POSITIONS, i + 1) == 1) << i;
    return nMasque;
}

void CFOngletBarreOutil::AffichePositions()
{
    const int nMasque = nGetPropriete(PROP_ATTPOSDOCKVALIDE);
    for (int i = 0; i < NB_POSITIONS; ++i) EcritValeurChampIndEntier(POSITIONS, i + 1, nMasque >> i & 1);
}

// At least one place to dock stays allowed.
void CFOngletBarreOutil::OnPositionsValides()
{
    // A mask of 0 isn't stored. The fields are written again from the property, which brings back
    // the last valid choice.
    if (const int nMasque = nGetMasquePositions())
        SetProprieteEntier(PROP_ATTPOSDOCKVALIDE, nMasque);
    else
        AffichePositions();
}

void CFOngletBarreOutil::RecupereSaisiesSpecifiques()
{
    CFOngletChamp::RecupereSaisiesSpecifiques();
    const int nMasque = m_bModeGabaritChamp ? 0 : nGetMasquePositions();
    const int nAvant = nGetPropriete(PROP_ATTPOSITIONDOCK);
    // The old position is used as an index into the table of replacements, so one outside 0 to 4
    // must stop here. A mask of 0, as in template mode, would find no replacement.
    if (!nMasque || nAvant < 0 || nAvant >= NB_POSITIONS) return;
    if (nMasque != nGetPropriete(PROP_ATTPOSDOCKVALIDE)) SetProprieteEntier(PROP_ATTPOSDOCKVALIDE, nMasque);
    // Each row begins with the position itself and holds all five, so an allowed position stays
    // and a mask that isn't 0 always finds one. From position 2 with only 0 and 3 allowed, the row
    // 2, 4, 0, 1, 3 gives 0.
    const int nPosition = *std::ranges::find_if(REPLIS[nAvant], [=](int n) { return nMasque >> n & 1; });
    if (nPosition == nAvant) return;
    SetProprieteEntier(PROP_ATTPOSITIONDOCK, nPosition);
    const int nId = bBordDebout(nPosition) ? PROP_XINITIAL : PROP_YINITIAL;
    // After a change of side, the value that the toolbar itself still has replaces what the tab
    // held for this coordinate.
    SetProprieteEntier(nId, m_clBarre.nLitProp(nId));
}

// ---- The tree -------------------------------------------------------------------------------------------------------

void CFOngletBarreOutil::InitialiseArbre()
{
    m_clArbre.Initialise(m_clBarre);
    RemplitArbre();
    nArbreSelectionne(ARBRE, m_clBarre.sGetNom());
    // RemplitArbre has already set the buttons, but the selection has moved to the toolbar since
    // then, so they must be set again.
    OnSelectionArbre();
}

void CFOngletBarreOutil::RemplitArbre()
{
    constexpr UINT TEXTE_ASUPPRIMER = 6681;
    // The controls to delete are handed over before the tree is filled, as the user must still be
    // able to select them there to restore them.
    m_clArbre.FixeListeChoisie(m_tabASupprimer, TEXTE_ASUPPRIMER);
    m_clArbre.Remplit();
    OnSelectionArbre();
}

CEBase* CFOngletBarreOutil::pGetChampSelectionne() const
{
    CEBase* pcl = m_clArbre.pGetElementSelectionne();
    // The selection can also be the toolbar itself or a control that is to be deleted. Neither is
    // a candidate, so both give null, and the actions on a control then do nothing.
    return std::ranges::count(m_clArbre.tabGetCandidats(), pcl) ? pcl : nullptr;
}

int CFOngletBarreOutil::nIndiceSelection() const
{
    const CListeChamps& tab = m_clArbre.tabGetCandidats();
    const auto it = std::ranges::find(tab, m_clArbre.pGetElementSelectionne());
    return it == tab.end() ? -1 : static_cast<int>(it - tab.begin());
}

void CFOngletBarreOutil::OnSelectionArbre()
{
    const auto Active = [this](const char16_t* pszChamp, bool bActif) {
        // The cast to void gives both branches the same type, which the conditional operator
        // needs.
        bActif ? ActiveChamp(pszChamp) : void(DesactiveChamp(pszChamp));
    };
    Active(BOUTONS, pGetChampSelectionne() != nullptr);
    // The two groups exclude each other: a control that is to be deleted is no longer a candidate,
    // so it can be restored but not moved or edited.
    Active(RESTAURER, std::ranges::count(m_tabASupprimer, m_clArbre.pGetElementSelectionne()) != 0);
}

// ---- Controls that come and go --------------------------------------------------------------------------------------

// What the window's own menu creates, as far as a toolbar takes it, and a separator.
void CFOngletBarreOutil::CreeChampDepuisMenu(const char16_t* pszBouton, int nIndice)
{
    constexpr UINT MENU_FENETRES = 190, TEXTE_SEPARATEUR = 6682, OPTIONS_MENU = TPM_RETURNCMD | TPM_RIGHTBUTTON;
    constexpr int SOUSMENU_INSERTION = 3, SOUSMENU_CHAMP = 0;
    constexpr int MODE_NOM = NOM_RECHERCHE | NOM_DEPUIS_MARQUE;
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    CMenuEx clMenus;
    if (!pclObjet || !clMenus.LoadMenu(MENU_FENETRES)) return;
    CMenu* pclInsertion = clMenus.GetSubMenu(SOUSMENU_INSERTION);
    CMenu* pclChamps = pclInsertion ? pclInsertion->GetSubMenu(SOUSMENU_CHAMP) : nullptr;
    if (!pclChamps) return;
    // Entries are deleted by command and not by position, so earlier deletions don't shift the
    // later ones. The loop ends at the null row after the last one of the table.
    for (int i = 0; const stLIGNECREATION* pst = pGetLigneCreation(i); ++i)
        if (!m_clBarre.bAccepteEnfantType(pst->nType)) pclChamps->DeleteMenu(pst->nCommandeMenu, MF_BYCOMMAND);
    pclChamps->AppendMenu(MF_SEPARATOR);
    pclChamps->AppendMenu(MF_STRING, COMMANDE_SEPARATEUR, sTexteRessource(TEXTE_SEPARATEUR));
    // The filter comes after the separator entry has been added, so it sees the whole menu.
    CDocFenTemplate::FiltreSousMenu(pclChamps->m_hMenu);

    RECT rc{};
    GetWindowRect(pHandleChamp(pszBouton), &rc);
    // The window takes a toolbar that is being described for one that can't change, and would refuse the separator.
    const bool bMarquee = m_clBarre.bModifieEtat(ETAT_FIXE_PAR_MODELE, false);
    const UINT nCommande = nAfficheMenuContextuel(pclChamps->m_hMenu, OPTIONS_MENU, rc.left, rc.bottom,
                                                  CWnd::FromHandle(pHandleFenetre()));
    // The mark goes back to its earlier value as soon as the menu has closed, before any of the
    // returns below.
    m_clBarre.bModifieEtat(ETAT_FIXE_PAR_MODELE, bMarquee);
    const int nLigne = nCommande == COMMANDE_SEPARATEUR ? -1 : nChercheCommandeCreation(nCommande);
    // The menu gives 0 when it is closed without a choice. Both a separator and an unknown command
    // have row -1, so the command must be compared as well.
    if (!nCommande || (nLigne < 0 && nCommande != COMMANDE_SEPARATEUR)) return;

    // The control is made outside the window, with no change to the document yet. A separator is a
    // shape.
    std::unique_ptr<CEBase> pclElement(
        CreeEChampSelonType(nLigne < 0 ? TYPE_FORME : nGetTypeCreation(nLigne), nullptr, nullptr, false));
    if (!pclElement) return;
    CXYString sNom;
    pclObjet->NomParDefaut(*pclElement, sNom, true);
    // The search for a free name starts with a number: a default name Abc is tried as Abc1.
    sNom.nAjoute(u"1");
    pclObjet->CalculeNomUnique(&m_clBarre, sNom, MODE_NOM);
    // Controls that wait to be created aren't in the toolbar yet, so a name that is free there may
    // be taken by another candidate. The name is captured by reference, so each round tests the
    // one just computed.
    const auto bPris = [&] {
        return std::ranges::any_of(m_clArbre.tabGetCandidats(),
                                   [&](const CEBase* pcl) { return bMemeNom(pcl->sGetNom(), sNom); });
    };
    while (bPris()) pclObjet->CalculeNomUnique(&m_clBarre, sNom, MODE_NOM | NOM_TOUJOURS_NOUVEAU);
    pclElement->FixeNom(sNom);
    // The tree keeps the address of the control. Moving the pointer into the list afterwards
    // changes its owner but not that address.
    m_clArbre.InsereCandidat(*pclElement, nIndice);
    m_tabACreer.push_back({std::move(pclElement), nLigne});
    RemplitArbre();
}

void CFOngletBarreOutil::OnAjouteChamp()
{
    if (!m_pclDocument) return;
    CListeChamps tabExclus{&m_clBarre};
    // Controls already chosen can't be picked twice; those taken out again are no longer in this
    // list and can be.
    tabExclus.insert(tabExclus.end(), m_tabAAssocier.begin(), m_tabAAssocier.end());
    CFSelecteurChamp clSelecteur(*pGetObjetFenetre(), true, pHandleFenetre());
    clSelecteur.FixeExclusions(tabExclus);
    if (clSelecteur.nOuvreModal() != DIALOGUE_VALIDE) return;
    CEBase& clChamp = *clSelecteur.pGetChoisi();
    // Refuses anything that isn't a control, a container in which the toolbar itself lies, since
    // it would end up inside its own content, what the toolbar holds already, and types that it
    // doesn't take.
    if (!clChamp.bEstChamp() || m_clBarre.bEstDescendantDe(&clChamp) || clChamp.bEstDescendantDe(&m_clBarre) ||
        !m_clBarre.bAccepteEnfantType(clChamp.nGetTypeElement()))
        return;
    // Controls chosen earlier that lie inside the new one come along with it, so they lose their
    // own entry in the list and in the tree.
    std::erase_if(m_tabAAssocier, [&](const CEBase* pcl) {
        return pcl->bEstDescendantDe(&clChamp) && m_clArbre.bRetireCandidat(*pcl);
    });
    m_tabAAssocier.push_back(&clChamp);
    m_clArbre.InsereCandidat(clChamp, -1);
    RemplitArbre();
}

void CFOngletBarreOutil::OnEnleveChamp()
{
    CEBase* pclChamp = pGetChampSelectionne();
    if (!pclChamp) return;
    // Must come before the next step, which destroys a control that was only just made while the
    // tree would still point to it.
    m_clArbre.bRetireCandidat(*pclChamp);
    const bool bCree =
        std::erase_if(m_tabACreer, [=](const stINFOCREER& st) { return st.pclElement.get() == pclChamp; });
    // Three cases: a new control is simply dropped, one that was to be brought in stays where it
    // is in the window, and only one that the toolbar really has is noted for deletion.
    if (!bCree && !std::erase(m_tabAAssocier, pclChamp)) m_tabASupprimer.push_back(pclChamp);
    RemplitArbre();
}

void CFOngletBarreOutil::OnRestaureChamp()
{
    CEBase* pclChamp = m_clArbre.pGetElementSelectionne();
    if (!std::erase(m_tabASupprimer, pclChamp)) return;
    // The control returns to its index in the toolbar, not to a place it was given in the tree
    // before it was taken out.
    m_clArbre.InsereCandidat(*pclChamp, pclChamp->nIndiceDansParent());
    RemplitArbre();
}

// A control that was just made must be applied before it has a description.
void CFOngletBarreOutil::OnEditeChamp()
{
    CEBase* pclChamp = pGetChampSelectionne();
    if (!pclChamp || !bRecupereSaisie()) return;
    const int nCode = nVerifieApplication();
    if (nCode == DIALOGUE_RESTE) return;
    if (nCode == DIALOGUE_VALIDE) {
        const bool bCree =
            std::ranges::any_of(m_tabACreer, [=](const stINFOCREER& st) { return st.pclElement.get() == pclChamp; });
        const int nReponse =
            nMessageHote(pHandleFenetre(), TEXTE_APPLIQUERAVANT, (bCree ? MB_YESNO : MB_YESNOCANCEL) | MB_ICONQUESTION);
        // A new control offers only Yes and No, and anything but Yes stays here, because it exists
        // in the window only once applied. For another control, No goes on without applying and
        // Cancel stays. A failed application stays in both cases.
        if (nReponse == IDCANCEL || (bCree && nReponse != IDYES) || (nReponse == IDYES && !nApplique())) return;
    }
    // The next control to describe is noted before this description is left.
    m_pclElementSuivant = pclChamp;
    Annule();
}

// ---- Applying -------------------------------------------------------------------------------------------------------

int CFOngletBarreOutil::nGetNbModifsSpecifiques()
{
    if (m_bModeGabaritChamp) return 0;
    bool bModifie = !m_tabASupprimer.empty() || !m_tabAAssocier.empty() || !m_tabACreer.empty();
    // With empty lists, only the order can differ. Children A, B, C against candidates A, C, B
    // differ at index 1, which is enough.
    for (int i = 0; CEBase * pcl : m_clArbre.tabGetCandidats()) bModifie |= m_clBarre.pGetEnfantBase(i++) != pcl;
    // The 2 stands for several changes and isn't a count.
    return bModifie ? 2 : 0;
}

// In the toolbar it meets other names.
bool CFOngletBarreOutil::bRendNomsUniques(CEBase& clElement)
{
    CXYString sNom = clElement.sGetNom();
    const CElementSelection* pclHomonyme = m_clBarre.pChercheElementParNom(sNom, true);
    // An untouchable control keeps its name even if the toolbar has the same one; its children are
    // still looked at.
    if (pclHomonyme && pclHomonyme != &clElement && !clElement.bTesteEtat(ETAT_INTOUCHABLE)) {
        pGetObjetFenetre()->CalculeNomUnique(&m_clBarre, sNom, NOM_RECHERCHE | NOM_DEPUIS_MARQUE);
        // The new name is a modification of its own, and if it fails the whole check stops.
        if (!bExecuteModification(pCreeModifProp(clElement, PROP_NOM, CAny(sNom.sGetChaine()), 0))) return false;
    }
    // Goes down through the children that are controls, since they enter the toolbar along with
    // their container. A root element isn't entered, and the first null child ends the loop.
    for (int i = 0; CEBase* pcl = clElement.bTesteEtat(ETAT_RACINE) ? nullptr : clElement.pGetEnfantBase(i); ++i)
        if (pcl->bEstChamp() && !bRendNomsUniques(*pcl)) return false;
    return true;
}

bool CFOngletBarreOutil::bAppliqueModifsSpecifiques()
{
    constexpr int FORME_SEPARATEUR = 2;
    constexpr SIZE TAILLE_SEPARATEUR{8, 8};
    if (m_bModeGabaritChamp) return true;
    if (!m_tabASupprimer.empty()) {
        // The list is emptied before the change is executed, so these deletions aren't tried a
        // second time if it fails. The associations below work in the same way.
        const CListeChamps tab = std::exchange(m_tabASupprimer, {});
        if (!bExecuteModification(std::make_unique<CSuppChamp>(CListeElementsBase(tab.begin(), tab.end()))))
            return false;
    }
    while (!m_tabACreer.empty()) { // a control that isn't added is gone; the others wait for the next time
        stINFOCREER st = std::move(m_tabACreer.front());
        m_tabACreer.erase(m_tabACreer.begin());
        const CEBase& clElement = *st.pclElement;
        // Starts with the data of a separator; the row of the creation table replaces it for any
        // other control.
        stCREATIONCHAMP stCreation{TYPE_FORME, FORME_SEPARATEUR, TAILLE_SEPARATEUR};
        if (stLIGNECREATION stLigne;
            st.nLigne >= 0 && bCopieLigneCreation(st.nLigne, stLigne, m_clBarre.pGetPlateformeElement()))
            stCreation = {stLigne.nType, stLigne.nSousType, stLigne.taille};
        stCreation.nGenre = GENRE_PLACEDANSBARRE;
        stCreation.clDonnee = 1;
        // The name is copied first because the next statement gives the control away and leaves
        // the pointer null.
        const CXYString sNom = st.pclElement->sGetNom();
        auto pclAjout =
            std::make_unique<CAjouteChamp>(std::move(st.pclElement), stCreation, &m_clBarre, POINT{}, false);
        pclAjout->FixeNom(sNom);
        if (bExecuteModification(std::move(pclAjout))) continue;
        m_clArbre.bRetireCandidat(clElement);
        return false;
    }
    if (!m_tabAAssocier.empty()) {
        const CListeChamps tab = std::exchange(m_tabAAssocier, {});
        // Comes after the deletions and creations, so names are compared with what the toolbar
        // holds by now. All names are settled before any control is moved.
        for (CEBase* pcl : tab)
            if (!bRendNomsUniques(*pcl)) return false;
        if (!bExecuteModification(
                std::make_unique<CFoncAssoParent>(CListeElementsBase(tab.begin(), tab.end()), &m_clBarre, false)))
            return false;
    }
    // The order comes last, when the controls made or brought in belong to the toolbar too.
    // Without candidates there is nothing to order, and that counts as success.
    const CListeChamps& tabOrdre = m_clArbre.tabGetCandidats();
    return tabOrdre.empty() || bExecuteModification(std::make_unique<CFoncZOrder>(
                                   CListeElementsBase(tabOrdre.begin(), tabOrdre.end()), ORDRE_LISTE));
}

bool CFOngletBarreOutil::ApresApplication(bool bApplique)
{
    if (!CFOngletChamp::ApresApplication(bApplique)) return false;
    if (m_bModeGabaritChamp) return true;
    // After a success the tree starts afresh from the toolbar. After a failure it is only filled
    // again, so the order and the changes that still wait are kept for another try.
    bApplique ? InitialiseArbre() : RemplitArbre();
    return true;
}

const CClasseOnglet<CFOngletBarreOutil> s_clClasse{CEBarreOutil::TYPE};

} // namespace
