/*
 * Keeps an editable list of the breaks of a table or looper, shows it in a table control and turns
 * its differences from the element into modifications. The row actions change m_tabRuptures and
 * the screen, while the element keeps its breaks until the tab applies. InitialiseRuptures has to
 * come first, since it sets the pointers and the active flag on which the rest depends.
 * ChargeRuptures then reads the breaks and ties each entry to its header through m_pclSource,
 * which later tells kept, moved and new breaks apart. Applying takes two steps: pCreeModifRuptures
 * gives the element the same breaks in the same order, and bEcritRuptures then compares names and
 * bindings position by position.
 */
#include "description/tabs/tables/breaks_section.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/model/binding_names.h"
#include "binding/model/binding_paths.h"
#include "binding/tree/binding_manager.h"
#include "description/framework/part_names.h"
#include "description/framework/tab_interfaces.h"
#include "description/framework/tab_items.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/tables/break_binding_dialog.h"
#include "dialogs/tables/breaks_dialog.h"
#include "elements/containers/tables/break_element.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "modifications/properties/window_property_change.h"
#include "modifications/tables/breaks.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr const char16_t *GROUPE = u"GR_RUPTURE", *TABLE = u"TABLE_RUPTURE", *LIAISON = u"TABLE_RUPTURE.COL_Liaison";
}

void DonneFichierParcouru(CSourceRupture& clSource, IGestionLiaisonOnglet* pclGestion, const CXYString& sFichier,
                          const CXYString& sRubrique, bool bParcoursAuto)
{
    // A foreign kind of manager, an empty name, an unknown element or one without a file all end
    // in a null clFichier, and clSource stays as the caller passed it.
    auto* pcl = dynamic_cast<CGestionElementLiaison*>(pclGestion);
    const CPtrElementLiaison clElement = pcl && !sFichier.bEstVide() ? pcl->pChercheElement(sFichier) : nullptr;
    const CTReference<IFichierGenerique> clFichier = clElement ? clElement->pGetIFichierRef() : nullptr;
    if (!clFichier) return;
    // A query has an order without being told one.
    const bool bOrdonne = bParcoursAuto && (!sRubrique.bEstVide() || clFichier->nGetGenre() == GENREFICHIER_REQUETE);
    clSource.InitialiseSource(clFichier.pclGet(), sGetNomSansSource(sFichier, sRubrique), bOrdonne);
}

bool bEstTableauVariable(IGestionLiaisonOnglet* pclGestion, const CXYString& sSource)
{
    auto* pcl = dynamic_cast<CGestionElementLiaison*>(pclGestion);
    // Names without the leading mark are refused before the binding tree is searched.
    if (!pcl || !bCommenceParDeuxPoints(sSource.sGetChaine())) return false;
    const CPtrElementLiaison clVariable = pcl->pChercheElement(sSource);
    return clVariable && clVariable->bEstTableau();
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CGestionFOngletRuptureZone::InitialiseRuptures(CEBase& clElement, CGestionERuptureZone& clZone, bool bActif,
                                                    IFilterFoncEd* pclFiltre)
{
    constexpr int FONC_RUPTURES = 65;
    m_pclElementRuptures = &clElement;
    m_pclZoneRuptures = &clZone;
    // Both conditions count: a dialog without the table control makes the section inert even when
    // bActif is true. The methods that use the two pointers set above test this flag or are
    // reached through ones that do.
    m_bRupturesActives = bActif && bChampExiste(TABLE);
    AfficheMasqueChampSiExiste(GROUPE, bActif);
    if (m_bRupturesActives && pclFiltre)
        nAppliqueEtatFiltre(GROUPE, stFiltreFoncPourElement(*pclFiltre, FONC_RUPTURES, nullptr, &clElement));
}

void CGestionFOngletRuptureZone::ActiveGroupeRupture()
{
    if (!m_bRupturesActives) return;
    m_clOngletRuptures.ActiveChamp(GROUPE);
    // The buttons depend on the chosen row, so their state is worked out again once the group is
    // active.
    MajBoutonsRupture();
}

void CGestionFOngletRuptureZone::DesactiveGroupeRupture()
{
    if (m_bRupturesActives) DesactiveChamp(GROUPE);
}

void CGestionFOngletRuptureZone::AfficheGroupeRupture(bool bVisible)
{
    if (m_bRupturesActives) AfficheMasqueChampSiExiste(GROUPE, bVisible);
}

std::vector<CEBase*> CGestionFOngletRuptureZone::tabGetHauts() const
{
    std::vector<CEBase*> tab;
    // Stops at the first index without a header, so position i in the result is the element's
    // break i.
    for (int i = 0; CEBase* pcl = m_pclZoneRuptures->pGetRupture(i, true); ++i) tab.push_back(pcl);
    return tab;
}

CInfoRupture CGestionFOngletRuptureZone::stLitRupture(int nIndice) const
{
    const IGestionRuptureExec& clGestion = m_pclZoneRuptures->clGetGestionRupture();
    const CXYString sRubrique = clGestion.sGetRubrique(nIndice);
    CEBase* pclHaut = m_pclZoneRuptures->pGetRupture(nIndice, true);
    // The index must be that of an existing break, as both zones are dereferenced. Whether a break
    // is on an attribute isn't stored in the element: it follows from an empty item.
    return {pclHaut,
            sRubrique.bEstVide(),
            sRubrique,
            clGestion.nGetAttribut(nIndice),
            pclHaut->sGetNom(),
            m_pclZoneRuptures->pGetRupture(nIndice, false)->sGetNom()};
}

void CGestionFOngletRuptureZone::ChargeRuptures()
{
    if (!m_bRupturesActives) return;
    const std::vector<CEBase*> tabHauts = tabGetHauts();
    m_tabRuptures.clear();
    for (int i = 0; i < std::ssize(tabHauts); ++i) m_tabRuptures.push_back(stLitRupture(i));
    // Entry i was read from header i, so the two lists match place by place when they are tied
    // together. The table control isn't touched: RemplitTableRuptures has to follow.
    m_clPartiesRuptures.Associe(m_tabRuptures, tabHauts);
    OnRupturesModifiees();
}

CSourceRupture CGestionFOngletRuptureZone::clGetSource()
{
    CSourceRupture clSource;
    // Gathered anew at each call, because the tab's attributes and their bindings can change
    // between two of them.
    RemplitChampsPourRupture(clSource);
    return clSource;
}

void CGestionFOngletRuptureZone::RemplitTableRuptures()
{
    constexpr UINT TEXTE_INVALIDE = 13535;
    constexpr int IMAGES_GENRE = 12, IMAGES_ETAT = 13;
    if (!m_bRupturesActives) return;
    nTableVide(TABLE);
    if (m_tabRuptures.empty()) return;
    // Worked out once for all the rows, and not at all when there are none.
    const stCANDIDATSRUPTURE stCandidats = clGetSource().stGetCandidats();
    for (const CInfoRupture& st : m_tabRuptures) {
        const bool bConnu = st.nAttribut >= 0 && st.nAttribut < nGetNbAttributs();
        // The binary search needs tabChamps in ascending order. An attribute index out of range,
        // such as the -1 that SupprimeAttribut leaves, fails bConnu first; its row then shows the
        // text for an invalid binding and the second state image.
        const bool bValide = st.bSurAttribut ? bConnu && std::ranges::binary_search(stCandidats.tabChamps, st.nAttribut)
                                             : stCandidats.nIndiceRubrique(st.sRubrique) >= 0;
        const CXYString sLiaison = !st.bSurAttribut ? st.sRubrique
                                   : bConnu         ? sGetNomAttribut(st.nAttribut)
                                                    : sTexteRessource(TEXTE_INVALIDE);
        // Tabs part the cells, in the order of the table's columns: state, header, footer, kind,
        // binding.
        nTableAjoute(TABLE,
                     sChaineFormatee(u"%s\t%s\t%s\t%s\t%s", sImageElement(IMAGES_ETAT, bValide ? 1 : 5), st.sNomHaut,
                                     st.sNomBas, sImageElement(IMAGES_GENRE, st.bSurAttribut ? 2 : 1), sLiaison));
    }
}

int CGestionFOngletRuptureZone::nGetRuptureChoisie() const
{
    const int nLigne = m_bRupturesActives ? nLitValeurChamp(TABLE) : 0;
    // Rows count from 1 and entries from 0. With three breaks, row 3 gives 2, while rows 0 and 4
    // give -1.
    return nLigne >= 1 && nLigne <= std::ssize(m_tabRuptures) ? nLigne - 1 : -1;
}

void CGestionFOngletRuptureZone::MajBoutonsRupture()
{
    if (!m_bRupturesActives) return;
    const int i = nGetRuptureChoisie();
    const auto Active = [&](const char16_t* psz, bool b) {
        // The test of i belongs here and not in the calls: without a chosen row i + 1 is 0, which
        // would pass the test for moving down as soon as the list has a break.
        if (b && i >= 0)
            m_clOngletRuptures.ActiveChamp(psz);
        else
            DesactiveChamp(psz);
    };
    Active(u"BTN_DEPLACERRUPTUREHAUT", i > 0);
    Active(u"BTN_DEPLACERRUPTUREBAS", i + 1 < std::ssize(m_tabRuptures));
    Active(u"BTN_SUPPRIMERRUPTURE", true);
    Active(u"BTN_LIAISONRUPTURE", true);
}

void CGestionFOngletRuptureZone::Rafraichit(int nChoisie)
{
    RemplitTableRuptures();
    // Deleting the last of three breaks asks for index 2 with two left, and index 1 is chosen. In
    // an empty list the size less one becomes -1 as an int, and nothing is selected.
    nChoisie = std::min<int>(nChoisie, m_tabRuptures.size() - 1);
    if (nChoisie >= 0) nTableSelectionne(TABLE, nChoisie + 1);
    MajBoutonsRupture();
}

// ---- Actions --------------------------------------------------------------------------------------------------------

bool CGestionFOngletRuptureZone::bTraiteActionRupture(const char16_t* pszAction)
{
    using C = CGestionFOngletRuptureZone;
    static constexpr std::pair<const char16_t*, void (C::*)()> ACTIONS[] = {
        {u"DPRUPT-", &C::MonteRupture},
        {u"DPRUPT+", &C::DescendRupture},
        {u"OnSupprRupture", &C::OnSupprRupture},
        {u"OnModifRupture", &C::OnModifRupture},
        {u"OnExitColLiaison", &C::OnExitColLiaison},
        {u"OnEditLiaisonRupture", &C::OnEditLiaisonRupture},
        {u"OnSelLigneRupture", &C::MajBoutonsRupture},
        {u"onSortieNomRuptBas", &C::OnSortieNomBas},
        {u"onSortieNomRuptHaut", &C::OnSortieNomHaut}};
    for (const auto& [pszNom, pfn] : ACTIONS)
        if (nCompareChaineSansCasse(pszNom, pszAction) == 0) {
            // A known action is reported as handled even when the section is inactive or the tab
            // can't be modified, so that the caller doesn't look for it elsewhere.
            if (m_bRupturesActives && m_clOngletRuptures.bModifiable()) (this->*pfn)();
            return true;
        }
    return false;
}

void CGestionFOngletRuptureZone::DecaleRupture(int nPas)
{
    const int nDe = nGetRuptureChoisie(), nVers = nDe + nPas;
    if (nDe < 0 || nVers < 0 || nVers >= std::ssize(m_tabRuptures)) return;
    // The entries change places whole, with their m_pclSource; that order is what CalculeModifie
    // compares with the element's.
    std::swap(m_tabRuptures[nDe], m_tabRuptures[nVers]);
    Rafraichit(nVers);
}

void CGestionFOngletRuptureZone::OnSupprRupture()
{
    constexpr UINT TEXTE_HAUTETBAS = 13412, TEXTE_HAUT = 13413, TEXTE_BAS = 13414;
    const int i = nGetRuptureChoisie();
    if (i < 0) return;
    // The row may have moved since the breaks were read, so the element's index is found through
    // the header. A break added in the list has no header yet, and bAvecChamps takes a missing
    // zone as one without controls.
    const int nIndice = m_pclZoneRuptures->nIndiceRupture(m_tabRuptures[i].m_pclSource);
    const auto bAvecChamps = [&](bool bHaut) {
        const CEBase* pclZone = m_pclZoneRuptures->pGetRupture(nIndice, bHaut);
        return pclZone && pclZone->nGetNbEnfants() > 0;
    };
    const bool bHaut = bAvecChamps(true), bBas = bAvecChamps(false);
    // Controls in both zones give the first text, in the header alone the second, in the footer
    // alone the third. With neither, the value is unused, as no question is asked.
    const UINT nQuestion = !bBas ? TEXTE_HAUT : bHaut ? TEXTE_HAUTETBAS : TEXTE_BAS;
    if ((bHaut || bBas) &&
        nMessageHote(m_clOngletRuptures.pHandleFenetre(), nQuestion, MB_YESNO | MB_ICONQUESTION) != IDYES)
        return;
    m_tabRuptures.erase(m_tabRuptures.begin() + i);
    Rafraichit(i);
    OnRupturesModifiees();
}

int CGestionFOngletRuptureZone::nIndiceAttribut(const CXYString& sNom)
{
    // Case doesn't count, and of several attributes with the same name the first wins.
    for (int i = 0; i < nGetNbAttributs(); ++i)
        if (nCompareChaineSansCasse(sGetNomAttribut(i), sNom) == 0) return i;
    return -1;
}

void CGestionFOngletRuptureZone::OnModifRupture()
{
    if (!bPeutModifierRuptures()) return;
    const CSourceRupture clSource = clGetSource();
    // The dialog works from a copy, so that the additions below can make m_tabRuptures grow
    // without moving the entries that the dialog was given.
    const std::vector<CInfoRupture> tabAvant = m_tabRuptures;
    CFModifRupture clDialogue(m_clOngletRuptures.pHandleFenetre(), *m_pclZoneRuptures, tabAvant, clSource);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;

    std::vector<CInfoRupture> tabApres;
    for (const CFModifRupture::_stModifInfoRupture& st : clDialogue.tabGetRuptures()) {
        // A new one joins the present list at once, which the next names must differ from.
        if (!st.pstRupture)
            m_tabRuptures.push_back({nullptr, st.bSurAttribut, st.bSurAttribut ? CXYString() : st.sNom,
                                     st.bSurAttribut ? nIndiceAttribut(st.sNom) : -1, sNomZoneUnique({}, true),
                                     sNomZoneUnique({}, false)});
        // A kept break is copied with its m_pclSource, by which it is later recognised as the same
        // one; a new one has null there.
        tabApres.push_back(st.pstRupture ? *st.pstRupture : m_tabRuptures.back());
    }
    m_tabRuptures = std::move(tabApres);
    OnRupturesModifiees();
    Rafraichit(0);
}

void CGestionFOngletRuptureZone::OnEditLiaisonRupture()
{
    constexpr int SOUS_LE_CHAMP = 12;
    const int i = nGetRuptureChoisie();
    if (i < 0) return;
    const CSourceRupture clSource = clGetSource();
    CFLiaisonRupture clPopup(m_clOngletRuptures.pHandleFenetre(), m_tabRuptures[i], clSource);
    if (clPopup.nOuvrePopupRelatif(SOUS_LE_CHAMP, LIAISON) == DIALOGUE_VALIDE) {
        const CInfoRupture& stChoix = clPopup.stGetRupture();
        CInfoRupture& st = m_tabRuptures[i];
        // An entry holds one kind of binding: the item is emptied for an attribute, and the
        // attribute is -1 for an item. A cancelled popup leaves the entry alone.
        st.bSurAttribut = stChoix.bSurAttribut;
        st.sRubrique = st.bSurAttribut ? CXYString() : stChoix.sRubrique;
        st.nAttribut = st.bSurAttribut ? stChoix.nAttribut : -1;
    }
    Rafraichit(i);
}

// The cell of a break on an attribute shows that attribute's name, which is no item.
void CGestionFOngletRuptureZone::OnExitColLiaison()
{
    const int i = nGetRuptureChoisie();
    if (i < 0) return;
    const CXYString sSaisi = sLitValeurChampInd(LIAISON, i + 1);
    CInfoRupture& st = m_tabRuptures[i];
    // Text for an item is taken as typed. For an attribute it has to match a name: with attribute
    // 2 called "City", typing "CITY" finds 2 and typing "xyz" finds nothing and keeps 2, and in
    // both cases the cell goes back to "City".
    if (!st.bSurAttribut)
        st.sRubrique = sSaisi;
    else if (const int nAttribut = nIndiceAttribut(sSaisi); nAttribut >= 0)
        st.nAttribut = nAttribut;
    if (st.bSurAttribut && st.nAttribut >= 0 && st.nAttribut < nGetNbAttributs())
        EcritValeurChampInd(LIAISON, i + 1, sGetNomAttribut(st.nAttribut));
    MajBoutonsRupture();
}

// ---- Names of the zones ---------------------------------------------------------------------------------------------

void CGestionFOngletRuptureZone::SaisieNomZone(bool bHaut)
{
    const int i = nGetRuptureChoisie();
    if (i < 0) return;
    const char16_t* pszColonne = bHaut ? u"TABLE_RUPTURE.COL_HAUT" : u"TABLE_RUPTURE.COL_BAS";
    const CXYString sSaisi = sLitValeurChampInd(pszColonne, i + 1);
    CXYString& sNom = bHaut ? m_tabRuptures[i].sNomHaut : m_tabRuptures[i].sNomBas;
    // The entry's own name is emptied first; otherwise bNomZoneUtilise would find it in the list
    // and a name typed again would come back with a number.
    sNom.Vide();
    sNom = sNomZoneUnique(sNomElementValide(sSaisi), bHaut);
    if (!(sNom == sSaisi)) EcritValeurChampInd(pszColonne, i + 1, sNom);
}

CXYString CGestionFOngletRuptureZone::sNomZoneUnique(CXYString sNom, bool bHaut) const
{
    constexpr UINT TEXTE_HAUT = 13364, TEXTE_BAS = 13365;
    if (sNom.bEstVide())
        sNom = sNomDePartie(*m_pclElementRuptures, CERuptureZone::TYPE, bHaut ? TEXTE_HAUT : TEXTE_BAS);
    else if (!bNomZoneUtilise(sNom))
        return sNom;
    // Reached with a default name or with one that is taken. A name that was given and is free has
    // already been returned unchanged.
    return sNomNumerote(sNom, [&](const CXYString& s) { return bNomZoneUtilise(s); });
}

bool CGestionFOngletRuptureZone::bNomZoneUtilise(const CXYString& sNom) const
{
    // Headers and footers share one set of names. The list is searched as well as the element's
    // surroundings, because names that aren't applied yet exist nowhere else.
    for (const CInfoRupture& st : m_tabRuptures)
        if (bMemeNom(st.sNomHaut, sNom) || bMemeNom(st.sNomBas, sNom)) return true;
    return bNomPrisAilleurs(*m_pclElementRuptures, CERuptureZone::TYPE, sNom);
}

// ---- Attributes -----------------------------------------------------------------------------------------------------

template <class F>
void CGestionFOngletRuptureZone::ChangeAttributs(F fNouveau)
{
    // Entries at -1 have lost their attribute already and must not be renumbered into another one.
    for (CInfoRupture& st : m_tabRuptures)
        if (st.bSurAttribut && st.nAttribut >= 0) st.nAttribut = fNouveau(st.nAttribut);
    // Filling the table again asks the tab for its attribute names, so the tab has to change its
    // own list before it calls any of the three methods below.
    if (bAvecRuptures()) Rafraichit(nGetRuptureChoisie());
}

void CGestionFOngletRuptureZone::SupprimeAttribut(int nIndice)
{
    // Deleting attribute 2 leaves 1 alone, turns 2 into -1 and 3 into 2. The break itself remains,
    // shown as invalid.
    ChangeAttributs([=](int n) { return n == nIndice ? -1 : n - (n > nIndice); });
}

void CGestionFOngletRuptureZone::InsereAttribut(int nIndice)
{
    // The new attribute takes the place nIndice, so the one that stood there moves too: for 2, 1
    // stays, 2 becomes 3 and 3 becomes 4.
    ChangeAttributs([=](int n) { return n + (n >= nIndice); });
}

void CGestionFOngletRuptureZone::DeplaceAttribut(int nDe, int nVers)
{
    // Moving 1 to 3 turns 1 into 3, 2 into 1 and 3 into 2; moving 3 to 1 turns 3 into 1, 1 into 2
    // and 2 into 3. Indices outside that span stay.
    ChangeAttributs([=](int n) { return n == nDe ? nVers : n + (n >= nVers && n < nDe) - (n > nDe && n <= nVers); });
}

// ---- Applying -------------------------------------------------------------------------------------------------------

struct CGestionFOngletRuptureZone::stCHANGEMENT
{
    CEBase* pclZone;
    int nId;
    CAny clValeur;
};

// How the element's break of that index differs.
auto CGestionFOngletRuptureZone::tabGetChangements(const CInfoRupture& st, int nIndice) const
    -> std::vector<stCHANGEMENT>
{
    CEBase *pclHaut = m_pclZoneRuptures->pGetRupture(nIndice, true),
           *pclBas = m_pclZoneRuptures->pGetRupture(nIndice, false);
    // nIndice is the break's place in the element, which can differ from its row until the list
    // has been applied. A missing zone counts as no difference.
    if (!pclHaut || !pclBas) return {};
    const IGestionRuptureExec& clGestion = m_pclZoneRuptures->clGetGestionRupture();
    std::vector<stCHANGEMENT> tab;
    if (!(st.sNomHaut == pclHaut->sGetNom())) tab.push_back({pclHaut, PROP_NOM, CAny(st.sNomHaut.sGetChaine())});
    if (!(st.sNomBas == pclBas->sGetNom())) tab.push_back({pclBas, PROP_NOM, CAny(st.sNomBas.sGetChaine())});
    // Both bindings are written through the header; the footer has its name alone.
    if (!(st.sRubrique == clGestion.sGetRubrique(nIndice)))
        tab.push_back({pclHaut, PROP_ATTRUBRIQUERUPTURE, CAny(st.sRubrique.sGetChaine())});
    if (st.nAttribut != clGestion.nGetAttribut(nIndice))
        tab.push_back({pclHaut, PROP_ATTATTRIBUTRUPTURE, CAny(st.nAttribut)});
    return tab;
}

// Breaks that came in the window meanwhile join the list.
bool CGestionFOngletRuptureZone::CalculeModifie()
{
    if (!m_bRupturesActives) return false;
    const std::vector<CEBase*> tabHauts = tabGetHauts();
    m_clPartiesRuptures.Suit(m_tabRuptures, tabHauts, [&](int nPlace, const CEBase& clHaut) {
        // The place in the list and the index in the element can differ when the user has moved
        // rows, so the index is looked up from the header.
        m_tabRuptures.insert(m_tabRuptures.begin() + nPlace, stLitRupture(m_pclZoneRuptures->nIndiceRupture(&clHaut)));
    });
    // Compares which headers stand where, not names or bindings. A new entry has a null source and
    // so makes the lists differ, as does a removal or another order.
    return !std::ranges::equal(m_tabRuptures, tabHauts, {}, &CInfoRupture::m_pclSource);
}

int CGestionFOngletRuptureZone::nCompteChangements() const
{
    std::size_t n = 0;
    for (const CInfoRupture& st : m_tabRuptures) {
        const int nIndice = m_pclZoneRuptures->nIndiceRupture(st.m_pclSource);
        // A break that the element doesn't have yet counts as one change, whatever its names and
        // bindings.
        n += nIndice < 0 ? 1 : tabGetChangements(st, nIndice).size();
    }
    return static_cast<int>(std::min<std::size_t>(n, 2));
}

std::unique_ptr<CFoncUtil> CGestionFOngletRuptureZone::pCreeModifRuptures()
{
    // Does more than test: it first takes in breaks that appeared in the element meanwhile, which
    // the wanted list below would otherwise leave out.
    if (!CalculeModifie()) return nullptr;
    std::vector<CDescriptionRupture> tabVoulues;
    // The order of this list is the order wanted; the index says which present break goes there.
    for (const CInfoRupture& st : m_tabRuptures)
        tabVoulues.push_back({m_pclZoneRuptures->nIndiceRupture(st.m_pclSource), st.sNomHaut, st.sNomBas});
    return std::make_unique<CFoncRuptureZone>(*m_pclZoneRuptures, std::move(tabVoulues),
                                              m_clPartiesRuptures.tabGetSupprimees());
}

bool CGestionFOngletRuptureZone::bEcritRuptures()
{
    std::vector<std::pair<CEBase*, CXYString>> tabNoms;
    // Row i is compared with the element's break i, which holds once the change from
    // pCreeModifRuptures has run.
    for (int i = 0; i < std::ssize(m_tabRuptures); ++i)
        for (const stCHANGEMENT& st : tabGetChangements(m_tabRuptures[i], i))
            if (st.nId == PROP_NOM)
                st.clValeur.nLitChaineW(&tabNoms.emplace_back(st.pclZone, CXYString()).second);
            else if (!m_clOngletRuptures.bExecuteModification(pCreeModifProp(*st.pclZone, st.nId, st.clValeur, 0)))
                return false;
    return bRenommeEnsemble(m_clOngletRuptures, std::move(tabNoms));
}
