#include "modifications/parts/internal_window_parts.h"

#include "elements/base/element.h"
#include "modifications/common/selected_elements.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
std::vector<int> tabGetVoulus(const CListeParties& tabParties)
{
    std::vector<int> tab;
    for (const CPartieVoulue& cl : tabParties)
        tab.push_back(cl.index() == 0 ? std::get<int>(cl) : CFoncPourSubElement::NOUVEAU);
    return tab;
}

std::vector<int> tabGetSupprimes(const std::vector<int>& tabVoulus, int nNb)
{
    std::vector<int> tab;
    for (int i = 0; i < nNb; ++i)
        if (!std::ranges::count(tabVoulus, i)) tab.push_back(i);
    return tab;
}
} // namespace

CListeParties tabGetParties(int nNb)
{
    CListeParties tab;
    for (int i = 0; i < nNb; ++i) tab.emplace_back(i);
    return tab;
}

bool bLitParties(IPiloteCommande& clParametres, int nNb, CListeParties& tabParties)
{
    for (int i = 0; i < clParametres.nGetNbParametre(); ++i) {
        if (clParametres.nGetTypeParametre(i) != TYPEPARAMETRE_ENTIER) {
            tabParties.emplace_back(clParametres.sGetParametre(i));
            continue;
        }
        const int n = clParametres.nGetParametreEntier(i);
        if (n < 1 || n > nNb || std::ranges::count(tabGetVoulus(tabParties), n - 1)) {
            clParametres.FixeErreur(u"Indice invalide");
            return false;
        }
        tabParties.emplace_back(n - 1);
    }
    return true;
}

CFoncPartiesFenetre::CFoncPartiesFenetre(CEBase& clConteneur, int nNb, CListeParties tabParties)
    : CFoncPourSubElement(clConteneur, tabGetVoulus(tabParties), tabGetSupprimes(tabGetVoulus(tabParties), nNb)),
      m_tabParties(std::move(tabParties))
{
}

CEBase& CFoncPartiesFenetre::clAvecFenetre(CEBase& clNouvelle, int nPosition) const
{
    if (const auto* psFenetre = std::get_if<CXYString>(&m_tabParties[nPosition]))
        clNouvelle.bEcritProp(PROP_ATTFENETREINTERNE, psFenetre->sGetChaine());
    return clNouvelle;
}

void CFoncPartiesFenetre::Montre(CDocEdite& clDoc) const
{
    m_clConteneur.ReappliqueStyle();
    m_clConteneur.AppliquePosition(true);
    MontreElements(clDoc, &m_clConteneur);
}

void CFoncPartiesFenetre::sGetDescription(CXYString& sTexte) { DecritElement(3124, m_clConteneur, sTexte); }

bool CFoncPartiesFenetre::bGetParametres(CXYString& sTexte)
{
    sTexte.Vide();
    for (const CPartieVoulue& cl : m_tabParties) {
        if (!sTexte.bEstVide()) sTexte.nAjoute(u",");
        sTexte += cl.index() == 0 ? sChaineFormatee(u"%d", std::get<int>(cl) + 1)
                                  : sChaineFormatee(u"'%s'", std::get<CXYString>(cl).sGetChaine());
    }
    return true;
}
