/*
 * Lists the animations of a control's events in a looper and turns the user's choices back into
 * the stored value. Filling keeps a copy of the events and adds a row for each one that has
 * something to offer; reading maps every row back to its event and its choice to a code. The pane
 * part fills the list when it shows its state and reads it before the state is compared. The
 * duration of one event is asked for in a popup.
 */
#include "styles/parts/animation_part.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"

#include <algorithm>

namespace {
constexpr const char16_t *ZONE = u"ZRAnim", *CATEGORIE = u"ATTCategorie", *CHOIX = u"ATTValeurAnim",
                         *ETAT = u"ATTEtatParametre";
constexpr int EVENEMENT_IMAGE = 24; // has no setting of the project

// The only value of this part, hence index 0 in clGetValeur and FixeValeur. It names no control
// because the looper stands in for one.
constexpr stVALEURPROPRE ANIMATION[] = {{nullptr, eSaisieStyle::AUCUNE, {PARTIE_DIVERS, ATTRIBUT_ANIMATION}}};
constexpr int ZONES_ANIMATION[] = {ZONESTYLE_ANIMATION};
const CElementsStyle s_clAnimation(pNouvelElementStyle<CStyleElementAnimation>,
                                   {{u"CStyleElementAnimation", CATEGORIESTYLE_ANIMATION, 30, 0x304,
                                     u"FI_VOLETSTYLEANIMATION", ANIMATION, ZONES_ANIMATION}});
} // namespace

// ---- The list -------------------------------------------------------------------------------------------------------

std::vector<int> CListeAnimations::tabGetOffre(const stANIMATIONEVENEMENT& st) const
{
    // The order is what a row's choice number refers to, so AjouteLigne and LitChoix both have to
    // get their list from here. It depends on the event, the targets and m_bDuProjet, not on the
    // animation now chosen.
    std::vector<int> tab{ANIMEVE_AUCUNE};
    if (!m_bDuProjet && st.nEvenement != EVENEMENT_IMAGE) tab.push_back(ANIMEVE_PROJET);
    const std::size_t nAvant = tab.size();
    std::ranges::copy_if(tabGetAnimationsAcceptees(st.nEvenement), std::back_inserter(tab),
                         [&](int nCode) { return bAnimationDisponible(nCode, m_nCibles); });
    // "None" and the project's setting alone are no real choice: without at least one available
    // animation the offer is empty and the event gets no row.
    return tab.size() > nAvant ? tab : std::vector<int>();
}

// Row indices refer to the list held here, so both are replaced together. The targets have to be
// set before rows are added, as tabGetOffre reads them.
void CListeAnimations::Vide(const CAnimationsChamp& tabAnimations, int nCibles)
{
    m_tabAnimations = tabAnimations;
    m_nCibles = nCibles;
    m_tabLignes.clear();
    nZoneRepeteeVide(ZONE);
}

void CListeAnimations::Remplit(const CAnimationsChamp& tabAnimations, int nCibles)
{
    // Set before any row is added, because it decides whether the project's setting is offered.
    m_bDuProjet = false;
    Vide(tabAnimations, nCibles);
    for (int i = 0; i < std::ssize(m_tabAnimations); ++i)
        AjouteLigne(i, nGetCategorieEvenement(m_tabAnimations[i].nEvenement));
    // The heading for categories is of use only if at least one event has a category; a negative
    // number means none.
    AfficheMasqueChampSiExiste(u"HautRuptCategorie", std::ranges::any_of(m_tabAnimations, [](const auto& st) {
                                   return nGetCategorieEvenement(st.nEvenement) >= 0;
                               }));
}

void CListeAnimations::RemplitParCategorie(const CAnimationsChamp& tabAnimations, int nCibles)
{
    m_bDuProjet = true;
    Vide(tabAnimations, nCibles);
    for (const int nCategorie : tabGetCategoriesAnimation()) {
        if (!bCategorieAnimationDisponible(nCategorie, nCibles)) continue;
        for (const int nEvenement : tabGetEvenementsCategorie(nCategorie)) {
            // Rows follow the order of the categories, not that of the list, so each one keeps the
            // index of its event. Events that the list does not contain are passed over.
            const auto it = std::ranges::find(m_tabAnimations, nEvenement, &stANIMATIONEVENEMENT::nEvenement);
            if (it != m_tabAnimations.end()) AjouteLigne(static_cast<int>(it - m_tabAnimations.begin()), nCategorie);
        }
    }
}

namespace {
// Some names have a second line, which the rows have no room for.
CXYString sEvenementSurUneLigne(int nCode)
{
    std::u16string s = sLibelleEvenementAnimation(nCode).sGetChaine();
    // A line break becomes a space, or nothing when a space already stands before it: "a\nb" and
    // "a \nb" both give "a b". Each pass removes one break, so the loop ends.
    for (std::size_t n; (n = s.find(u'\n')) != s.npos;) s.replace(n, 1, n > 0 && s[n - 1] == u' ' ? 0 : 1, u' ');
    return s.c_str();
}
} // namespace

void CListeAnimations::AjouteLigne(int nIndice, int nCategorie)
{
    const stANIMATIONEVENEMENT& st = m_tabAnimations[nIndice];
    const std::vector<int> tabOffre = tabGetOffre(st);
    if (tabOffre.empty() || !bEvenementAnimationDisponible(st.nEvenement, m_nCibles)) return;
    CXYString sOffre;
    for (const int nCode : tabOffre) {
        if (!sOffre.bEstVide()) sOffre += u"\r\n";
        sOffre += sLibelleAnimation(nCode, m_bPremiereImage);
    }
    // Added before the size is taken, so that nLigne is the number of the new row, counted from 1.
    m_tabLignes.push_back(nIndice);
    nZoneRepeteeAjoute(ZONE, u"");
    const int nLigne = static_cast<int>(m_tabLignes.size());
    if (nCategorie >= 0) EcritValeurChampInd(CATEGORIE, nLigne, sLibelleCategorieAnimation(nCategorie));
    EcritValeurChampInd(u"ATTLibelleEve", nLigne, sEvenementSurUneLigne(st.nEvenement));
    EcritValeurChampInd(u"ATTContenuEve", nLigne, sOffre);
    // An event without a setting of the project has none at first.
    const auto itChoix = std::ranges::find(tabOffre, st.nAnimation);
    // Choices count from 1: with the third code of the offer stored, 3 is written. A code that is
    // not offered shows as 1, which is "none".
    EcritValeurChampIndEntier(CHOIX, nLigne, itChoix == tabOffre.end() ? 1 : int(itChoix - tabOffre.begin()) + 1);
    EcritValeurChampIndEntier(ETAT, nLigne, st.bADuree() ? ETATCHAMP_ACTIF : ETATCHAMP_GRISE);
}

void CListeAnimations::FixeJeuImages(bool bPremier)
{
    // The new setting is stored even when there are no rows to rebuild, so the next filling uses
    // it.
    if (std::exchange(m_bPremiereImage, bPremier) != bPremier && !m_tabLignes.empty())
        Remplit(CAnimationsChamp(m_tabAnimations), m_nCibles);
}

void CListeAnimations::SelectionneCategorie(int nCode)
{
    if (!bChampExiste(ZONE)) return;
    const int nLigne = nZoneRepeteeCherche(CATEGORIE, sLibelleCategorieAnimation(nCode));
    if (nLigne > 0) nZoneRepeteeSelectionne(ZONE, nLigne);
}

void CListeAnimations::Active(bool bActive) { ActiveDesactiveChamp(ZONE, bActive); }

void CListeAnimations::LitChoix()
{
    for (int nLigne = 1; nLigne <= std::ssize(m_tabLignes); ++nLigne) {
        stANIMATIONEVENEMENT& st = m_tabAnimations[m_tabLignes[nLigne - 1]];
        const std::vector<int> tabOffre = tabGetOffre(st);
        // A row exists only where the offer was not empty, so the upper bound is at least 1. A
        // looper value of 0 is taken as the first choice.
        const int nChoix = std::clamp(nLitValeurChampInd(CHOIX, nLigne), 1, static_cast<int>(tabOffre.size()));
        const int nAnimation = tabOffre[nChoix - 1];
        if (nAnimation == st.nAnimation) continue;
        // The image event is not offered the project's setting, so a stored ANIMEVE_PROJET shows
        // as "none". Turning "none" back into it keeps a row that nobody touched from changing the
        // stored value.
        const bool bSansReglage = nAnimation == ANIMEVE_AUCUNE && st.nEvenement == EVENEMENT_IMAGE;
        st.nAnimation = bSansReglage ? ANIMEVE_PROJET : nAnimation; // as at first
        // A duration left over from the former animation must not stay with one that has none.
        if (!st.bADuree()) st.nDuree = 0;
        EcritValeurChampIndEntier(ETAT, nLigne, st.bADuree() ? ETATCHAMP_ACTIF : ETATCHAMP_GRISE);
    }
}

bool CListeAnimations::bOuvreParametres(HWND hParent)
{
    const int nLigne = nZoneRepeteeSelection(ZONE, 1);
    if (nLigne < 1 || nLigne > std::ssize(m_tabLignes)) return false;
    stANIMATIONEVENEMENT& st = m_tabAnimations[m_tabLignes[nLigne - 1]];
    if (!st.bADuree()) return false;
    CFPopupParamAnimationChamp clPopup(st.nGetDuree(), hParent);
    if (clPopup.nOuvrePopup() != DIALOGUE_VALIDE) return false;
    // The usual duration is stored as 0, the same as for an event whose duration was never set.
    st.nDuree = clPopup.nGetDuree() == stANIMATIONEVENEMENT::DUREE_USUELLE ? 0 : clPopup.nGetDuree();
    return true;
}

// ---- The duration of one --------------------------------------------------------------------------------------------

void CFPopupParamAnimationChamp::nInitDialogue()
{
    EcritValeurChampEntier(u"PARAM_DUREE", m_nDuree);
    CKXDialogPilot::nInitDialogue();
}

void CFPopupParamAnimationChamp::Valide()
{
    // At least 1, so that the popup cannot return the 0 that stands for the usual duration.
    m_nDuree = std::max(1, nLitValeurChamp(u"PARAM_DUREE"));
    CKXDialogPilot::Valide();
}

// ---- The part of the style pane -------------------------------------------------------------------------------------

CStyleElementAnimation::CStyleElementAnimation(const stCREATIONELEMENTSTYLE& st)
    : CStyleElementValeurs(st),
      m_nType(st.clElement.nGetTypeElement()),
      m_nCibles(st.clElement.bPlateformeMobile() ? CIBLEANIM_MOBILE : CIBLEANIM_BUREAU)
{
}

void CStyleElementAnimation::EcritEtatVolet()
{
    CStyleElementValeurs::EcritEtatVolet();
    if (bChampExiste(ZONE)) m_clListe.Remplit(tabLitAnimationsChamp(m_nType, clGetValeur(0)), m_nCibles);
}

bool CStyleElementAnimation::bRelitEtat()
{
    // The rows have to be read into value 0 before the base class examines the state. Without the
    // looper the value stays as it was.
    if (bChampExiste(ZONE)) {
        m_clListe.LitChoix();
        FixeValeur(0, clEcritAnimationsChamp(m_clListe.tabGetAnimations()));
    }
    return CStyleElementValeurs::bRelitEtat();
}

// A new duration stays in the list until the next bRelitEtat writes it into the value.
void CStyleElementAnimation::OuvreParametres(HWND hParent) { m_clListe.bOuvreParametres(hParent); }
