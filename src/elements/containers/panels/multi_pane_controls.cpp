/*
 * Turns the property that lists the panes showing a control into a set of panes, and back into
 * text. Decode fills the set from the control's own pane and the numbers in the property. The set
 * can then be changed, compared or renumbered, and EcritPropriete stores what clEncode makes of
 * it. The text counts panes from 1 and the set from 0, so each crossing adds or takes 1. The
 * static questions read the property directly and need no set.
 */
#include "elements/containers/panels/multi_pane_controls.h"

#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <string>

namespace {
CEBase* pGetVoletPropre(const CEBase& clChamp)
{
    CEBase* pclParent = clChamp.pGetParentBase();
    return pclParent && pclParent->pCastCEVoletBase() ? pclParent : nullptr;
}

// Numbers from 1, as the property lists them; empty for a number alone.
std::vector<int> tabLitNumeros(const CAny& clValeur)
{
    // Longer numbers are dropped whole, which also keeps nNumero far from overflowing.
    // "12,,1234567,3" gives 12 and 3: the empty entry has no digit and the third has seven.
    constexpr int CHIFFRES_MAX = 6;
    std::vector<int> tab;
    CXYString sListe;
    if (clValeur.nGetType() <= TYPEANY_INT || clValeur.nLitChaineW(&sListe) != ANY_OK) return tab;
    int nNumero = 0, nChiffres = 0;
    const auto Termine = [&] {
        if (nChiffres > 0 && nChiffres <= CHIFFRES_MAX) tab.push_back(nNumero);
        nNumero = nChiffres = 0;
    };
    for (const char16_t c : std::u16string_view(sListe.sGetChaine())) {
        if (c == u',') Termine();
        // Other characters are passed over without ending the number, so "1 2" reads as 12. Only a
        // comma or the end of the text closes one.
        if (c < u'0' || c > u'9') continue;
        if (++nChiffres <= CHIFFRES_MAX) nNumero = nNumero * 10 + (c - u'0');
    }
    Termine();
    return tab;
}
} // namespace

// ---- The set --------------------------------------------------------------------------------------------------------

void CDecodeurPropVolet::AjouteVolet(CEBase* pclVolet, int nIndice)
{
    // Either match is enough to refuse the pane, so neither a pane nor an index occurs twice.
    const auto bPris = [=](const stVoletIndice& st) { return st.pclVolet == pclVolet || st.nIndice == nIndice; };
    if (pclVolet && std::ranges::none_of(m_tabVolets, bPris)) m_tabVolets.push_back({pclVolet, nIndice});
}

void CDecodeurPropVolet::AjouteIndice(int nIndice)
{
    if (m_pclConteneur) AjouteVolet(m_pclConteneur->pGetEnfantBase(nIndice), nIndice);
}

void CDecodeurPropVolet::AjouteVoletDe(CEBase* pclVolet)
{
    // The first pane fixes the container when none is known; after that, panes with another parent
    // are ignored, as an index has a meaning in one container only.
    if (!m_pclConteneur) m_pclConteneur = pclVolet->pGetParentBase();
    if (pclVolet->pGetParentBase() == m_pclConteneur) AjouteVolet(pclVolet, pclVolet->nIndiceDansParent());
}

bool CDecodeurPropVolet::SupprimeIndice(int nIndice)
{
    return std::erase_if(m_tabVolets, [=](const stVoletIndice& st) { return st.nIndice == nIndice; }) > 0;
}

bool CDecodeurPropVolet::bRenumerote()
{
    bool bChange = false;
    for (stVoletIndice& st : m_tabVolets) {
        // Only the stored indices are refreshed. The entries keep their order, so Trie is needed
        // again where the order matters.
        const int nIndice = st.pclVolet->nIndiceDansParent();
        bChange |= std::exchange(st.nIndice, nIndice) != nIndice;
    }
    return bChange;
}

void CDecodeurPropVolet::Trie() { std::ranges::sort(m_tabVolets, {}, &stVoletIndice::nIndice); }

bool CDecodeurPropVolet::bEgal(const CDecodeurPropVolet& clAutre) const
{
    // Compares the panes alone: neither their order nor an outdated index makes two sets differ.
    return std::ranges::is_permutation(m_tabVolets, clAutre.m_tabVolets, {}, &stVoletIndice::pclVolet,
                                       &stVoletIndice::pclVolet);
}

bool CDecodeurPropVolet::bContientVoletDe(const CEBase& clChamp) const
{
    return std::ranges::find(m_tabVolets, clChamp.pGetParentBase(), &stVoletIndice::pclVolet) != m_tabVolets.end();
}

// ---- The property ---------------------------------------------------------------------------------------------------

void CDecodeurPropVolet::Decode(const CEBase& clChamp)
{
    // With "2,1,3" on the second pane, index 1 goes in first as the own pane, is refused when the
    // list names it again, and 0 and 2 follow. A control that isn't on a pane leaves the set empty
    // and without container.
    m_tabVolets.clear();
    CEBase* pclVolet = pGetVoletPropre(clChamp);
    m_pclConteneur = pclVolet ? pclVolet->pGetParentBase() : nullptr;
    if (!pclVolet) return;
    AjouteVoletDe(pclVolet);
    for (const int nNumero : tabLitNumeros(clChamp.LitPropValeur(PROP_VOLETSASSOCIES))) AjouteIndice(nNumero - 1);
}

CAny CDecodeurPropVolet::clEncode(const CEBase& clChamp) const
{
    // One pane is written as a plain number and an empty set as 0, which tabLitNumeros reads back
    // as no list.
    if (nGetNb() <= 1) return CAny(m_tabVolets.empty() ? 0 : m_tabVolets[0].nIndice + 1);
    CDecodeurPropVolet clTrie = *this;
    // The own pane leads and the others follow in rising order: indices 0, 1, 2 with own index 1
    // give "2,1,3". Sorting a copy leaves this set as it was.
    clTrie.Trie();
    const int nPropre = clChamp.pGetParentBase()->nIndiceDansParent();
    CXYString sListe = sChaineFormatee(u"%d", nPropre + 1).sGetChaine();
    for (const stVoletIndice& st : clTrie.m_tabVolets)
        if (st.nIndice != nPropre) sListe.nAjoute(sChaineFormatee(u",%d", st.nIndice + 1).sGetChaine());
    CAny clValeur;
    clValeur.AffecteChaine(sListe);
    return clValeur;
}

void CDecodeurPropVolet::EcritPropriete(CEBase& clChamp) const
{
    clChamp.bEcritProp(PROP_VOLETSASSOCIES, clEncode(clChamp));
}

// ---- Questions ------------------------------------------------------------------------------------------------------

bool CDecodeurPropVolet::bAssocieAPlusieursVolets(const CEBase& clChamp, CAny* pclValeur, int nVolet)
{
    if (pclValeur) pclValeur->Vide();
    if (!clChamp.bEstChamp() || !pGetVoletPropre(clChamp)) return false;
    const CAny clValeur = clChamp.LitPropValeur(PROP_VOLETSASSOCIES);
    if (pclValeur) *pclValeur = clValeur;
    const std::vector<int> tabNumeros = tabLitNumeros(clValeur);
    // nVolet counts from 0 and the list from 1. A property that is a plain number gives no list,
    // so the answer is false for either question.
    return nVolet == -1 ? tabNumeros.size() > 1 : std::ranges::find(tabNumeros, nVolet + 1) != tabNumeros.end();
}

bool CDecodeurPropVolet::bAfficheDansVolet(const CEBase& clChamp, const CEBase& clVolet)
{
    const CEBase* pclPropre = clChamp.pGetParentBase();
    if (pclPropre == &clVolet) return true;
    // The numbers count within one container, so they are looked at only for a pane beside the
    // control's own.
    return clVolet.pCastCEVoletBase() && pGetVoletPropre(clChamp) &&
           pclPropre->pGetParentBase() == clVolet.pGetParentBase() &&
           bAssocieAPlusieursVolets(clChamp, nullptr, clVolet.nIndiceDansParent());
}
