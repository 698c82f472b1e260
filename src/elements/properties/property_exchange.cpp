// From the properties of elements to the controls of a description window, and back.

#include "base/values/plane_numbers.h"
#include "base/values/values_in_buffers.h"
#include "dialogs/fields/bubble_tags.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_modifier.h"
#include "elements/properties/property_pane.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/language_properties.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_DANSLANGAGE = 40489, TEXTE_PROPRIETELANGAGE = 40488;

// A property that the language table doesn't know counts as changeable.
bool bFigee(int nId)
{
    const stPROPLANGAGE* pst = pEntreeTableProprietes(nId);
    return pst && pst->bFigee;
}

// The first test relies on the order of the enumeration: a kind inserted between CONTROLE_RANG and
// CONTROLE_RANGOUTEXTE counts as a list, too.
bool bGenreListe(eGENRECONTROLE eGenre)
{
    return (eGenre >= CONTROLE_RANG && eGenre <= CONTROLE_RANGOUTEXTE) || eGenre == CONTROLE_RANGAVECSENS ||
           eGenre == CONTROLE_LISTESAISIE || eGenre == CONTROLE_LISTESANSCASSE;
}

// Null stands for "undetermined" and isn't the same as empty: bConvertitVersStocke refuses it, so
// a control that still gives null on reading yields no change.
CAny clIndetermine()
{
    CAny cl;
    cl.FixeNul();
    return cl;
}

// A number control shows a value that was never set as 0: reading that back is no change. Only an initial value tells
// 0 from none.
bool bInchangee(int nId, int nType, const CAny& clElement, const CAny& clLue)
{
    // For an element without a value, a control that gives 0 is unchanged and one that gives 5 is
    // changed. With a numeric initial value the 0 goes on to bValeursEgales, where it differs from
    // nothing and so counts as a change.
    const bool bSansValeur = clElement.bEstVide() || (bEstValeurTexte(clElement) && clElement.sVersTexte().bEstVide());
    const bool bDistingue = nId == PROP_VALEURINITIALE && bValeurInitialeNombre(nType);
    // The range relies on the type codes of numbers lying between TYPEANY_BOOL and TYPEANY_R8.
    if (bSansValeur && !bDistingue && clLue.nGetType() >= TYPEANY_BOOL && clLue.nGetType() <= TYPEANY_R8)
        return clLue.bEgal(CAny(0));
    return bValeursEgales(nId, clElement, clLue);
}

std::vector<int> tabGetProprietesModifiables(const CEBaseCommun& clElement)
{
    std::vector<int> tabIds = tabGetProprietesElement(clElement);
    std::erase_if(tabIds, bFigee);
    return tabIds;
}

// In the order in which they are written: a width of its own before the width.
std::vector<int> tabGetProprietesEcrites(const CEBaseCommun& clElement)
{
    std::vector<int> tabIds = tabGetProprietesElement(clElement);
    // A stable partition moves these two to the front and leaves the others in their order.
    // Sorting by number instead would lose the order of the element's own list.
    std::ranges::stable_partition(tabIds, [](int nId) {
        return nId == PROP_TYPESAISIE || nId == PROP_POLICETAILLEMIN; // masks begin anew, labels don't grow
    });
    return tabIds;
}
} // namespace

// Lists the host's properties first, then those of the type, each number once. The order counts,
// as controls are filled and changes are collected in it.
std::vector<int> tabGetProprietesElement(const CEBaseCommun& clElement)
{
    const std::span<const int> tabLangage = clElement.pGetListePropHote();
    std::vector<int> tabIds(tabLangage.begin(), tabLangage.end());
    const auto Ajoute = [&](std::span<const int> tab) {
        for (const int nId : tab)
            if (std::ranges::find(tabIds, nId) == tabIds.end()) tabIds.push_back(nId);
    };
    Ajoute(clElement.pGetListePropType());
    // A table column also offers the properties of what its cells contain.
    if (const auto* pclColonne = dynamic_cast<const CEColonneDeTable*>(&clElement))
        Ajoute(stGetTypeElement(pclColonne->nGetTypeContenu()).tabProprietes);
    return tabIds;
}

std::vector<int> tabGetProprietesLues(const CEBaseCommun& clElement)
{
    // Where an element has both numbers of a pair, the first is dropped so that the same thing
    // isn't told twice. An element that has only the first keeps it.
    static constexpr std::pair<int, int> DOUBLES[] = {{PROP_ATTBARREDEFILEMENTH, PROP_ATTMODEASCHORIZ},
                                                      {PROP_ATTBARREDEFILEMENTV, PROP_ATTMODEASCVERT},
                                                      {PROP_MULTISELECTION, PROP_ATTMULTISELECTION}};
    std::vector<int> tabIds = tabGetProprietesElement(clElement);
    for (const auto& [nId, nPrincipale] : DOUBLES)
        if (std::ranges::count(tabIds, nPrincipale)) std::erase(tabIds, nId);
    return tabIds;
}

bool bElementAPropriete(const CEBaseCommun& clElement, int nId)
{
    // The number decides which list is searched: 0 to PROP_DERNIERE_VIVANTE is looked up among the
    // host's properties, any other number among those of the type.
    const bool bLangage = nId >= 0 && nId <= PROP_DERNIERE_VIVANTE;
    return std::ranges::count(bLangage ? clElement.pGetListePropHote() : clElement.pGetListePropType(), nId) > 0;
}

// A text that was never written is empty.
bool bValeursEgales(const CAny& clA, const CAny& clB)
{
    // Empty, null and a text without characters all count as nothing and are equal to one another.
    // The number 0 isn't nothing, so "" and 0 differ.
    const auto bRien = [](const CAny& cl) {
        return cl.bEstVide() || cl.bEstNul() || (bEstValeurTexte(cl) && cl.sVersTexte().bEstVide());
    };
    return bIdentique(clA, clB) || (bRien(clA) ? bRien(clB) : !bRien(clB) && clA.bEgal(clB));
}

bool bValeursEgales(int nId, const CAny& clA, const CAny& clB)
{
    // Planes are compared as the lists read from both values, so that a different way of storing
    // the same planes isn't taken for a change.
    return nId == PROP_PLAN ? bMemesPlans(tabLitPlans(clA), tabLitPlans(clB)) : bValeursEgales(clA, clB);
}

std::vector<int> CProprieteModifieur::tabGetNumerosLangues() const
{
    std::vector<int> tab;
    for (int i = 0; i < clGetLangues().nGetNb(); ++i) tab.push_back(clGetLangues()[i].nLangue);
    // Without any language the list holds 0, so that loops over it still run once.
    if (tab.empty()) tab.push_back(0);
    return tab;
}

// Gives a copy of the record that is tied to another control and to the group named after it. The
// shared record must stay unchanged, since others look it up as well.
std::optional<stPROPCONNUE> CProprieteModifieur::stGetProprieteDans(int nId, const char16_t* pszControle) const
{
    const stPROPCONNUE* pst = pGetProprieteDisponible(nId);
    if (!pst) return {};
    stPROPCONNUE st = *pst;
    st.sControle = pszControle;
    st.sGroupe = u"GR_FF_" + st.sControle;
    return st;
}

// The name of a button is shown as its row, below the row for none.
bool CProprieteModifieur::bVersAffiche(const stPROPCONNUE& stProp, int nType, const CAny& clStocke,
                                       CAny& clAffiche) const
{
    if (stProp.eGenrePane != PANE_BOUTONS || clStocke.bEstNul())
        return bConvertitVersAffiche(nType, stProp, clStocke, clAffiche);
    const CXYString sNom = clStocke.sVersTexte();
    const auto it = std::ranges::find(m_tabBoutons, sNom);
    // With the buttons "OK" and "Annuler", an empty name gives row 0 and "Annuler" row 2. An
    // unknown name writes row 3, but the result is false and the callers here then don't use the
    // row.
    clAffiche.AffecteEntier(sNom.bEstVide() ? 0 : static_cast<int>(it - m_tabBoutons.begin()) + 1);
    return sNom.bEstVide() || it != m_tabBoutons.end();
}

bool CProprieteModifieur::bVersStocke(const stPROPCONNUE& stProp, int nType, const CAny& clAffiche,
                                      CAny& clStocke) const
{
    if (stProp.eGenrePane != PANE_BOUTONS || clAffiche.bEstNul())
        return bConvertitVersStocke(nType, stProp, clAffiche, clStocke);
    const int nRang = clAffiche.nVersEntier();
    // The reverse of bVersAffiche: row 0 is none, and row n is the button n - 1. The number of
    // buttons itself is therefore still a valid row.
    if (nRang < 0 || nRang > std::ssize(m_tabBoutons)) return false;
    clStocke.AffecteChaine(nRang == 0 ? CXYString() : m_tabBoutons[nRang - 1]);
    return true;
}

// ---- Preparing ------------------------------------------------------------------------------------------------------

void CProprieteModifieur::RemplitChoix(const stPROPCONNUE& stProp, int nType, bool bForce)
{
    // Fills the lines of a list control from the names of the window's buttons or menus and from
    // the choices of the property. Controls that aren't lists, or that have nothing to offer, are
    // left alone.
    const char16_t* pszNom = stProp.sControle.c_str();
    const bool bNoms = stProp.eGenrePane == PANE_BOUTONS || stProp.eGenrePane == PANE_MENUS;
    if (!bGenreListe(eGetGenreControle(stProp, nType)) || (!bNoms && stProp.tabChoix.empty())) return;
    // Unless forced, lines that are already there are kept.
    if (!m_pclControles->bExiste(pszNom) || (!bForce && m_pclControles->nGetNbLignes(pszNom) > 0)) return;

    m_pclControles->VideLignes(pszNom);
    // The line for none must come first, because bVersAffiche and bVersStocke count buttons from
    // row 1. Menus get no such line.
    if (stProp.eGenrePane == PANE_BOUTONS) m_pclControles->AjouteLigne(pszNom, sTexteRessource(TEXTE_AUCUNEVALEUR));
    if (bNoms)
        for (const CXYString& sNom : stProp.eGenrePane == PANE_BOUTONS ? m_tabBoutons : m_tabMenus)
            m_pclControles->AjouteLigne(pszNom, sNom);
    for (const stCHOIXPROPRIETE& st : stProp.tabChoix)
        if (st.bOffert(nType)) m_pclControles->AjouteLigne(pszNom, st.sLibelle.c_str());
}

void CProprieteModifieur::RemplitChoixPropriete(int nId, int nType, bool bForce)
{
    if (const stPROPCONNUE* pst = pGetProprieteDisponible(nId)) RemplitChoix(*pst, nType, bForce);
}

void CProprieteModifieur::RemplitChoixElement(const CEBaseCommun& clElement, bool bForce)
{
    for (const int nId : tabGetProprietesElement(clElement))
        RemplitChoixPropriete(nId, clElement.nGetTypeElement(), bForce);
}

void CProprieteModifieur::FixeLibelleChoix(int nId, int nValeur, const CXYString& sLibelle)
{
    const stPROPCONNUE* pst = pGetProprieteDisponible(nId);
    if (!pst || !m_pclControles->bExiste(pst->sControle.c_str())) return;
    const char16_t* pszNom = pst->sControle.c_str();
    // Position of the choice, counted from 0. A value that isn't among the choices gives their
    // number, a position behind the last of them.
    const auto nRang = std::ranges::find(pst->tabChoix, nValeur, &stCHOIXPROPRIETE::nValeur) - pst->tabChoix.begin();
    CListeNoms tabLignes;
    // The list is rebuilt as a whole: the lines are copied, with the one exchanged, before the
    // control is emptied. Positions count from 0 here, but lines of the control from 1.
    for (int i = 0; i < m_pclControles->nGetNbLignes(pszNom); ++i)
        tabLignes.push_back(i == nRang ? sLibelle : m_pclControles->sGetLigne(pszNom, i + 1));
    // Kept before the lines are cleared and set again once they are back, so that the user's
    // choice survives the new label.
    const int nSelection = m_pclControles->nGetSelection(pszNom);
    m_pclControles->VideLignes(pszNom);
    for (const CXYString& s : tabLignes) m_pclControles->AjouteLigne(pszNom, s);
    m_pclControles->Selectionne(pszNom, nSelection);
}

void CProprieteModifieur::AfficheAidePropriete(int nId, int)
{
    const stPROPCONNUE* pst = pGetProprieteDisponible(nId);
    if (!pst || pst->eGenre == CONTROLE_AUCUN || !m_pclControles->bExiste(pst->sControle.c_str())) return;
    CXYString sAide = sTexteRessource(pst->nIdDescription);
    // A property with a name in the language gets a line with that name in its tip, in addition to
    // the description.
    if (const stPROPLANGAGE* pstLangage = pEntreeTableProprietes(nIdProprieteLangage(nId));
        pstLangage && !pstLangage->sNom.empty())
    {
        CXYString sLigne;
        bFormateRessourceXY(TEXTE_PROPRIETELANGAGE, sLigne, pstLangage->sNom.c_str());
        bFixeBulleTag(sAide, u"20_EnKorScript", sLigne, sTexteRessource(TEXTE_DANSLANGAGE));
    }
    // Without a text of its own, the control keeps the tip that its window gives it.
    if (!sAide.bEstVide()) m_pclControles->EcritPropriete(pst->sControle.c_str(), PROP_BULLE, CAny(sAide.sGetChaine()));
}

void CProprieteModifieur::AfficheAidesElement(const CEBaseCommun& clElement)
{
    for (const int nId : tabGetProprietesElement(clElement)) AfficheAidePropriete(nId, clElement.nGetTypeElement());
}

// ---- Showing --------------------------------------------------------------------------------------------------------

// A value that is none of the choices leaves the control undetermined, so that it isn't replaced unasked.
void CProprieteModifieur::AfficheValeur(const stPROPCONNUE& stProp, int nType, const CAny& clValeur)
{
    CAny clAffiche;
    // The output is replaced as a whole after a failure, since it may already hold a row that
    // doesn't exist.
    if (!bVersAffiche(stProp, nType, clValeur, clAffiche)) clAffiche = clIndetermine();
    EcritValeurControle(stProp, eGetGenreControle(stProp, nType), clAffiche, m_nLangue);
}

void CProprieteModifieur::AfficheValeurs(const stPROPCONNUE& stProp, int nType,
                                         const std::vector<stANYMULTI>& tabValeurs)
{
    const eGENRECONTROLE eGenre = eGetGenreControle(stProp, nType);
    if (tabValeurs.empty()) return;
    // A control without languages shows the first value; the others in the list are ignored.
    if (!bGenreMultilangue(eGenre)) return AfficheValeur(stProp, nType, tabValeurs.front().clValeur);
    std::vector<stANYMULTI> tabAffichees;
    // Languages whose value can't be converted are left out rather than shown as undetermined.
    // When none remains, the control isn't touched.
    for (const stANYMULTI& st : tabValeurs)
        if (CAny clAffiche; bVersAffiche(stProp, nType, st.clValeur, clAffiche))
            tabAffichees.push_back({st.nLangue, std::move(clAffiche)});
    // A single value for language 0 is what a project without languages gives, and it is written
    // as a plain value.
    if (tabAffichees.size() == 1 && tabAffichees.front().nLangue == 0)
        EcritValeurControle(stProp, eGenre, tabAffichees.front().clValeur, 0);
    else if (!tabAffichees.empty())
        EcritValeursControle(stProp, eGenre, tabAffichees);
}

std::vector<stANYMULTI> CProprieteModifieur::tabLitValeursElement(const stPROPCONNUE& stProp, int nType,
                                                                  const CEBaseCommun& clElement) const
{
    const bool bParLangue = bGenreMultilangue(eGetGenreControle(stProp, nType));
    std::vector<stANYMULTI> tabValeurs;
    for (const int nLangue : bParLangue ? tabGetNumerosLangues() : std::vector<int>{0}) {
        CAny clValeur;
        // Reading stops at the first language that fails, so the list may be shorter than that of
        // the languages. An empty list means that not even the first value could be read.
        if (!clElement.LitPropAgencement(stProp.nId, nLangue, clValeur)) break;
        tabValeurs.push_back({nLangue, std::move(clValeur)});
    }
    return tabValeurs;
}

// A window needn't have a control for each property, so a missing one is passed over.
void CProprieteModifieur::FixeEtat(const stPROPCONNUE& stProp, int nEtat)
{
    if (m_pclControles->bExiste(stProp.sControle.c_str())) EcritEntier(stProp.sControle.c_str(), PROP_ETAT, nEtat);
}

// Tells which targets of the project lack the property, or some of its values.
void CProprieteModifieur::MarqueSelonFiltre(const stPROPCONNUE& stProp, int nType, const CEBaseCommun& clElement)
{
    const char16_t* pszNom = stProp.sControle.c_str();
    if (!m_clFiltre || !m_pclControles->bExiste(pszNom)) return;
    CObjetFenetre* pclObjet = clElement.pGetInfoRacine();
    const stFFReponse stReponse = stFiltrePropChamp(*m_clFiltre, stProp.nId, nType, pclObjet);
    // Flags are added up over all the properties shown, so one call doesn't wipe out what an
    // earlier one found.
    if (stReponse.dwVerdict != DISPO_OUI) m_dwDrapeauxFiltre |= nAppliqueEtatFiltre(pszNom, stReponse);

    CFilterFoncGenContextFen clContexte(pclObjet);
    // Checking single values makes sense only for a property with choices, and only if the filter
    // accepts the property for this type at all.
    if (stProp.eGenrePane != PANE_CHOIX || !bFiltreAccepteFonc(m_clFiltre.pclGet(), nType, stProp.nId, &clContexte))
        return;
    int nLigne = 0;
    for (const stCHOIXPROPRIETE& st : pListeChoixPropriete(nType, stProp.nId)) {
        const stFFReponse stValeur =
            m_clFiltre->GetValeurPropAttDispo(stProp.nId, nType, CAny(st.nValeur), &clContexte);
        m_dwDrapeauxFiltre |= nColoreChampFiltre(stValeur, pszNom, ++nLigne, true);
    }
}

void CProprieteModifieur::AffichePropriete(int nId, int nType, const CEBaseCommun& clElement)
{
    const stPROPCONNUE* pst = pGetProprieteDisponible(nId);
    if (!pst) return;
    const eGENRECONTROLE eGenre = eGetGenreControle(*pst, nType);
    if (eGenre != CONTROLE_AUCUN) {
        const std::vector<stANYMULTI> tabValeurs = tabLitValeursElement(*pst, nType, clElement);
        // A property that can't be read leaves its control as it is, without state or marks. A
        // multilingual one goes on, so that it can still be made inactive and marked.
        if (tabValeurs.empty() && !bGenreMultilangue(eGenre)) return;
        AfficheValeurs(*pst, nType, tabValeurs);
    }
    // The name of an element for which bACalque holds is made inactive even if its control is of
    // no kind that is filled here.
    if ((eGenre != CONTROLE_AUCUN && (bFigee(nId) || !m_bModifiable)) || (nId == PROP_NOM && clElement.bACalque()))
        FixeEtat(*pst, CONTROLE_INACTIF);
    MarqueSelonFiltre(*pst, nType, clElement);
}

void CProprieteModifieur::AfficheProprietesElement(const CEBaseCommun& clElement)
{
    for (const int nId : tabGetProprietesElement(clElement))
        AffichePropriete(nId, clElement.nGetTypeElement(), clElement);
}

void CProprieteModifieur::AfficheValeurPropriete(int nId, int nType, const CAny& clValeur)
{
    const stPROPCONNUE* pst = pGetProprieteDisponible(nId);
    if (!pst) return;
    AfficheValeur(*pst, nType, clValeur);
    // There is no element here, so neither m_bModifiable nor the filter is looked at; a fixed
    // property is just greyed.
    if (bFigee(nId) && eGetGenreControle(*pst, nType) != CONTROLE_AUCUN) FixeEtat(*pst, CONTROLE_GRISE);
}

void CProprieteModifieur::AfficheValeursPropriete(int nId, int nType, const std::vector<stANYMULTI>& tabValeurs)
{
    if (const stPROPCONNUE* pst = pGetProprieteDisponible(nId)) AfficheValeurs(*pst, nType, tabValeurs);
}

// ---- Reading back ---------------------------------------------------------------------------------------------------

bool CProprieteModifieur::bLitValeur(const stPROPCONNUE& stProp, int nType, CAny& clValeur, bool bVideEstNul,
                                     int nLangue)
{
    const eGENRECONTROLE eGenre = eGetGenreControle(stProp, nType);
    // In restricted mode, properties whose nEchange is 0 are passed over as if they had no
    // control.
    if (eGenre == CONTROLE_AUCUN || (m_bRestreint && stProp.nEchange == 0) ||
        !bControleExiste(stProp.sControle.c_str()))
        return false;
    // Two local values keep clValeur untouched until everything has worked, so a caller may set a
    // default before the call.
    CAny clAffiche, clStocke;
    LitValeurControle(stProp, eGenre, clAffiche, nLangue == LANGUE_COURANTE ? m_nLangue : nLangue, bVideEstNul);
    // A null read from the control is refused here, so an undetermined control counts as not read.
    if (!bVersStocke(stProp, nType, clAffiche, clStocke)) return false;
    clValeur = std::move(clStocke);
    return true;
}

bool CProprieteModifieur::bLitValeurs(const stPROPCONNUE& stProp, int nType, std::vector<stANYMULTI>& tabValeurs,
                                      bool bVideEstNul)
{
    tabValeurs.clear();
    const bool bParLangue = bGenreMultilangue(eGetGenreControle(stProp, nType));
    // Languages that can't be read are skipped, so the list may have gaps: go by nLangue of each
    // entry, not by its position.
    for (const int nLangue : bParLangue ? tabGetNumerosLangues() : std::vector<int>{0})
        if (CAny clValeur; bLitValeur(stProp, nType, clValeur, bVideEstNul, nLangue))
            tabValeurs.push_back({nLangue, std::move(clValeur)});
    return !tabValeurs.empty();
}

bool CProprieteModifieur::bLitValeurPropriete(int nId, int nType, CAny& clValeur, bool bVideEstNul, int nLangue)
{
    const stPROPCONNUE* pst = pGetProprieteDisponible(nId);
    return pst && bLitValeur(*pst, nType, clValeur, bVideEstNul, nLangue);
}

bool CProprieteModifieur::bLitValeursPropriete(int nId, int nType, std::vector<stANYMULTI>& tabValeurs,
                                               bool bVideEstNul)
{
    // Cleared here as well, so that an unknown property doesn't leave old values in the list.
    tabValeurs.clear();
    const stPROPCONNUE* pst = pGetProprieteDisponible(nId);
    return pst && bLitValeurs(*pst, nType, tabValeurs, bVideEstNul);
}

int CProprieteModifieur::nLitEntierDefaut(int nId, int nType, int nDefaut)
{
    CAny clValeur;
    // The default is for a control that can't be read. A value that was read but is no number
    // gives 0 instead.
    if (!bLitValeurPropriete(nId, nType, clValeur)) return nDefaut;
    int nValeur = 0;
    // The value is taken as a number first, and converted to a whole one only when that fails, as
    // for a text of digits.
    if (clValeur.nLitNumerique(&nValeur) != ANY_OK && clValeur.nConvertit(TYPEANY_I4) < ANY_ERREUR)
        clValeur.nGetEntier(&nValeur);
    return nValeur;
}

CXYString CProprieteModifieur::sLitTexteLangue(int nId, int nType, int nLangue)
{
    CAny clValeur;
    // The result isn't needed: after a failure clValeur is still empty, and the text is that of an
    // empty value.
    bLitValeurPropriete(nId, nType, clValeur, false, nLangue);
    return clValeur.sVersTexte();
}

// ---- Collecting -----------------------------------------------------------------------------------------------------

void CProprieteModifieur::CollecteModificationsValeurs(int nId, const CEBaseCommun& clElement,
                                                       const std::vector<stANYMULTI>& tabLues, std::vector<int>& tabIds,
                                                       std::vector<stANYMULTI>& tabValeurs)
{
    // Appends to both lists together, so tabIds[i] always belongs to tabValeurs[i]. A property
    // that was changed in two languages comes twice. Neither list is cleared, which lets the
    // callers collect many properties into the same pair.
    for (const stANYMULTI& st : tabLues) {
        CAny clActuelle;
        // Each value is compared with the element's own in the same language. Where the element
        // can't give one, there is nothing to compare and nothing is collected.
        if (!clElement.LitPropAgencement(nId, st.nLangue, clActuelle) ||
            bInchangee(nId, clElement.nGetTypeElement(), clActuelle, st.clValeur))
            continue;
        tabIds.push_back(nId);
        tabValeurs.push_back(st);
    }
}

void CProprieteModifieur::CollecteModificationsValeur(int nId, const CEBaseCommun& clElement, const CAny& clValeur,
                                                      std::vector<int>& tabIds, std::vector<stANYMULTI>& tabValeurs)
{
    // Passed as a list of one, for language 0, so that the same comparison applies.
    CollecteModificationsValeurs(nId, clElement, {{0, clValeur}}, tabIds, tabValeurs);
}

void CProprieteModifieur::CollecteModificationsPropriete(int nId, int nType, const CEBaseCommun& clElement,
                                                         std::vector<int>& tabIds, std::vector<stANYMULTI>& tabValeurs,
                                                         bool bVideEstNul)
{
    // A control that is missing or undetermined gives no values and therefore no change.
    if (std::vector<stANYMULTI> tabLues; bLitValeursPropriete(nId, nType, tabLues, bVideEstNul))
        CollecteModificationsValeurs(nId, clElement, tabLues, tabIds, tabValeurs);
}

void CProprieteModifieur::CollecteModificationsElement(const CEBaseCommun& clElement, std::vector<int>& tabIds,
                                                       std::vector<stANYMULTI>& tabValeurs)
{
    // The order of tabGetProprietesEcrites carries over into tabIds, so whoever applies the
    // changes should keep it.
    for (const int nId : tabGetProprietesEcrites(clElement))
        CollecteModificationsPropriete(nId, clElement.nGetTypeElement(), clElement, tabIds, tabValeurs);
}

// ---- Several elements -----------------------------------------------------------------------------------------------

void CProprieteModifieur::RemplitChoixTousControles()
{
    for (const stPROPCONNUE& st : tabGetProprietesConnues())
        if (st.wProduit & g_nMasqueProduit) RemplitChoixPropriete(st.nId, -1, true);
}

bool CProprieteModifieur::bValeurCommune(CSelection tabSelection, const CAny& clValeur, int nId, int nLangue)
{
    // The first element is skipped, as the callers take clValeur from it. An element that can't
    // give the property in this language makes the value not common.
    return tabSelection.empty() || std::ranges::all_of(tabSelection.subspan(1), [&](const CEBaseCommun* pclElement) {
               CAny clAutre;
               return pclElement->LitPropAgencement(nId, nLangue, clAutre) && bValeursEgales(nId, clValeur, clAutre);
           });
}

void CProprieteModifieur::AfficheProprieteCommune(const stPROPCONNUE& stProp, CSelection tabSelection)
{
    const eGENRECONTROLE eGenre = eGetGenreControle(stProp, -1);
    // Needs at least one element, since the values of the first are the ones that the others are
    // compared with.
    std::vector<stANYMULTI> tabValeurs = tabLitValeursElement(stProp, -1, *tabSelection.front());
    if (eGenre == CONTROLE_AUCUN || tabValeurs.empty()) return;
    for (stANYMULTI& st : tabValeurs) {
        CAny clAffiche;
        // If one element has 100 and another 120, the control becomes undetermined. The same
        // happens when the common value can't be shown, and it is decided for each language
        // separately.
        const bool bCommune = bValeurCommune(tabSelection, st.clValeur, stProp.nId, st.nLangue) &&
                              bVersAffiche(stProp, -1, st.clValeur, clAffiche);
        st.clValeur = bCommune ? clAffiche : clIndetermine();
    }
    if (bGenreMultilangue(eGenre))
        EcritValeursControle(stProp, eGenre, tabValeurs);
    else
        EcritValeurControle(stProp, eGenre, tabValeurs.front().clValeur, m_nLangue);
    if (!m_bModifiable) FixeEtat(stProp, CONTROLE_INACTIF);
}

void CProprieteModifieur::AfficheSelectionMultiple(CSelection tabSelection, std::vector<int>& tabCommunes)
{
    tabCommunes.clear();
    if (tabSelection.empty()) return;
    // Starts with what can be changed in the first element and strikes out what any other one
    // lacks, so only the intersection remains.
    tabCommunes = tabGetProprietesModifiables(*tabSelection.front());
    for (const CEBaseCommun* pclElement : tabSelection.subspan(1)) {
        std::vector<int> tabIds = tabGetProprietesModifiables(*pclElement);
        // bProprieteCommune does a binary search, which needs ascending numbers.
        std::ranges::sort(tabIds);
        std::erase_if(tabCommunes, [&](int nId) { return !bProprieteCommune(nId, tabIds); });
    }
    // The controls are filled while the list still has the order of the first element.
    for (const int nId : tabCommunes)
        if (const stPROPCONNUE* pst = pGetProprieteDisponible(nId)) AfficheProprieteCommune(*pst, tabSelection);
    // Sorted last, because the caller passes this list on to methods that search it with
    // bProprieteCommune.
    std::ranges::sort(tabCommunes);
}

// tabCommunes must be in ascending order, as AfficheSelectionMultiple leaves it; in any other
// order numbers that are there may not be found.
bool CProprieteModifieur::bProprieteCommune(int nId, std::span<const int> tabCommunes)
{
    return std::ranges::binary_search(tabCommunes, nId);
}

// The first pass hides the controls of properties that aren't common, the second shows those of
// common ones. In the opposite order a shared control would end up hidden.
void CProprieteModifieur::AfficheControlesCommuns(std::span<const int> tabCommunes)
{
    // Two properties may share a control: it shows when either is common.
    for (const bool bVisible : {false, true})
        for (const stPROPCONNUE& st : tabGetProprietesConnues())
            if (st.eGenre != CONTROLE_AUCUN && (st.wProduit & g_nMasqueProduit) &&
                bProprieteCommune(st.nId, tabCommunes) == bVisible)
                for (const std::u16string& s : {st.sControle, st.sControle + u"SENS"}) // a direction goes with it
                    if (bControleExiste(s.c_str())) EcritEntier(s.c_str(), PROP_VISIBLE, bVisible);
}

void CProprieteModifieur::CollecteModificationsSelection(CSelection tabSelection, int nReference,
                                                         std::span<const int> tabCommunes, std::vector<int>& tabIds,
                                                         std::vector<stANYMULTI>& tabValeurs)
{
    // Changes are measured against this one element, so nReference must be a valid index. The
    // others may hold different values where a control was undetermined.
    const CEBaseCommun& clElement = *tabSelection[nReference];
    // With several elements an empty control is asked to count as null, because it may just mean
    // that their values differ; such a property is then not collected. With a single element an
    // empty value is a real one and may be a change.
    for (const int nId : tabGetProprietesEcrites(clElement))
        if (bProprieteCommune(nId, tabCommunes))
            CollecteModificationsPropriete(nId, -1, clElement, tabIds, tabValeurs, tabSelection.size() > 1);
}
