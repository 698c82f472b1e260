/*
 * Turns a value into the number of a line by looking it up in a map from text to number. Built
 * from keys, it accepts only an exact match. Built from shown texts, it also knows the texts typed
 * in each language of the element, and tries the value as a line number last. The free functions
 * collect shown texts and returned values in line order, so position plus one is the line number.
 */
#include "binding/model/chosen_line.h"

#include "elements/base/element.h"
#include "elements/controls/input/list_box_element.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
// As they were typed in that language.
std::vector<CXYString> tabGetLignesTapees(const CEBase& clElement, int nLangue)
{
    const auto sLit = [=](const CEBase& cl, int nId) {
        CAny clTexte;
        cl.LitPropAgencement(nId, nLangue, clTexte);
        return clTexte.sVersTexte();
    };
    // A selector has its texts on its child options, one each; other elements have them together
    // in their initial content.
    if (clElement.nGetTypeElement() != TYPE_SELECTEUR) return tabLignesContenu(sLit(clElement, PROP_CONTENUINITIAL));
    std::vector<CXYString> tab;
    for (int i = 0; const CEBase* pcl = clElement.pGetEnfantBase(i); ++i) tab.push_back(sLit(*pcl, PROP_LIBELLE));
    return tab;
}
} // namespace

CLigneChoisie::CLigneChoisie(std::span<const CXYString> tabCles)
{
    for (int n = 0; const CXYString& s : tabCles) Ajoute(s, ++n);
}

CLigneChoisie::CLigneChoisie(const CEBase& clElement, std::span<const CXYString> tabTextes)
    : m_nNumerotees(static_cast<int>(tabTextes.size()))
{
    for (int n = 0; const CXYString& s : tabTextes) Ajoute(s, ++n);
    const std::vector<CXYString> tabIci = tabGetLignesTapees(clElement, clElement.nGetAgencementCourant());
    for (int n = 0; n < clElement.nGetNbAgencements(); ++n) {
        const std::vector<CXYString> tab = tabGetLignesTapees(clElement, clElement.nGetNumeroAgencement(n));
        for (std::size_t i = 0; i < std::min(tab.size(), tabIci.size()); ++i)
            if (const int nLigne = nCherche(tabIci[i])) Ajoute(tab[i], nLigne);
    }
}

int CLigneChoisie::nCherche(const CXYString& s) const
{
    const auto it = s.bEstVide() ? m_tabLignes.end() : m_tabLignes.find(s.sGetChaine());
    return it == m_tabLignes.end() ? 0 : it->second;
}

int CLigneChoisie::nGet(const CXYString& sValeur, const CTexteRubrique& clTexte) const
{
    // With keys m_nNumerotees is 0, so the search ends here, without translation or numbering.
    if (const int n = nCherche(sValeur); n || !m_nNumerotees) return n;
    for (const CXYString& s : {clTexte(sValeur), clTexte.sSansTraduction(sValeur)})
        if (const int n = nCherche(s)) return n;
    // Text that doesn't begin with a number gives 0, which is out of range. Among five lines, "3"
    // chooses the third and "7" none.
    const int nNumero = _wtoi(sValeur);
    return nNumero >= 1 && nNumero <= m_nNumerotees ? nNumero : 0;
}

std::vector<CXYString> tabGetTextes(const IObjetVivant& clVivant)
{
    const eListeVivante eListe = clVivant.nNb(eListeVivante::OPTIONS) ? eListeVivante::OPTIONS : eListeVivante::ITEMS;
    std::vector<CXYString> tab;
    for (int i = 0; i < clVivant.nNb(eListe); ++i) {
        CAny clLibelle;
        clVivant.pGet(eListe, i)->bLitPropriete(PROP_LIBELLE, clLibelle);
        tab.push_back(clLibelle.sVersTexte());
    }
    return tab;
}

std::vector<CXYString> tabGetValeursOptions(const CEBase& clElement)
{
    const int nType = clElement.nGetTypeElement();
    std::vector<CXYString> tab;
    // A selector's options count only if the property says so; elements of other types leave the
    // list empty.
    if (nType == TYPE_BASCULE || (nType == TYPE_SELECTEUR && clElement.nLitProp(PROP_ATTVALEURPAROPTION)))
        for (int i = 0; const CEBase* pcl = clElement.pGetEnfantBase(i); ++i)
            tab.push_back(pcl->sLitProp(PROP_VALEURRENVOYEE));
    // If no option returns anything the list is emptied. One filled value is enough to keep them
    // all, blanks included, so that positions still match the options.
    if (std::ranges::all_of(tab, &CXYString::bEstVide)) tab.clear();
    return tab;
}
