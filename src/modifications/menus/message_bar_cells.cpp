#include "modifications/menus/message_bar_cells.h"

#include "elements/names/naming_rules.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
CXYString sNomNouvelleCase(CObjetFenetre& clObjet, CEBarreMessage& clBarre)
{
    constexpr UINT MOT_CASE = 10452;
    CXYString sNom = sTexteRessource(MOT_CASE);
    sNom.nAjoute(u"1");
    sNom = sNomSelonCharte(CECaseBarre::TYPE, sNom);
    clObjet.CalculeNomUnique(&clBarre, sNom, NOM_RECHERCHE | NOM_DEPUIS_MARQUE);
    return sNom;
}
} // namespace

std::unique_ptr<CECaseBarre> pCreeCaseDefaut(CObjetFenetre& clObjet, CEBarreMessage& clBarre)
{
    constexpr int LARGEUR_RESTANTE = 2;
    std::unique_ptr<CECaseBarre> pclCase = clBarre.pCreeCase(sNomNouvelleCase(clObjet, clBarre));
    pclCase->bEcritProp(PROP_ATTTYPELARGEUR, LARGEUR_RESTANTE);
    pclCase->bEcritProp(PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER);
    pclCase->bEcritProp(PROP_VISIBLEINITIAL, 1);
    return pclCase;
}

void AjusteCaseUnique(CObjetFenetre& clObjet)
{
    CEBarreMessage* pclBarre = clObjet.pGetFenetre()->pGetBarreMessage();
    if (!pclBarre || pclBarre->nGetNbEnfants() != 1) return;
    pclBarre->pGetEnfantBase(0)->bEcritProp(PROP_LARGEURINITIALE, clObjet.pGetFenetre()->GetTaille().cx);
    pclBarre->ReappliqueStyle();
}

namespace {
CEBarreMessage* pGetBarre(const CDocEdite& clDoc) { return clDoc.pGetElementRacine()->pGetBarreMessage(); }

std::vector<CECaseBarre*> tabGetCases(const CEBarreMessage& clBarre)
{
    std::vector<CECaseBarre*> tab;
    for (int i = 0; i < clBarre.nGetNbEnfants(); ++i)
        tab.push_back(static_cast<CECaseBarre*>(clBarre.pGetEnfantBase(i)));
    return tab;
}
} // namespace

struct CFoncBarreMessage::stHORS
{
    std::unique_ptr<CECaseBarre> pclCase;
    CTReference<ICodeDetache> clCode;
};

CFoncBarreMessage::CFoncBarreMessage(std::vector<int> tabIndices, std::vector<CXYString> tabNoms)
    : m_tabIndices(std::move(tabIndices)), m_tabNoms(std::move(tabNoms))
{
}
CFoncBarreMessage::~CFoncBarreMessage() = default;

std::unique_ptr<CECaseBarre> CFoncBarreMessage::pCreeCase(CObjetFenetre& clObjet, CEBarreMessage& clBarre,
                                                          std::size_t nNouvelle) const
{
    constexpr int LARGEUR = 100;
    if (!clBarre.nGetNbEnfants() && m_tabNoms.empty()) return pCreeCaseDefaut(clObjet, clBarre);
    const bool bNommee = nNouvelle < m_tabNoms.size() && !m_tabNoms[nNouvelle].bEstVide();
    auto pclCase = clBarre.pCreeCase(bNommee ? m_tabNoms[nNouvelle] : sNomNouvelleCase(clObjet, clBarre));
    pclCase->bEcritProp(PROP_LARGEURINITIALE, LARGEUR);
    pclCase->bEcritProp(PROP_VISIBLEINITIAL, 1);
    return pclCase;
}

bool CFoncBarreMessage::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CEBarreMessage* pclBarre = pGetBarre(clDoc);
    if (!pclBarre || std::ranges::any_of(m_tabIndices, [&](int i) { return i >= pclBarre->nGetNbEnfants(); }))
        return false;
    const std::vector<CECaseBarre*> tabCases = tabGetCases(*pclBarre);
    for (const int i : m_tabIndices) {
        if (i == NOUVELLE) m_tabHors.push_back({pCreeCase(*clDoc.pGetObjetFenetre(), *pclBarre, m_tabHors.size()), {}});
        m_tabSuivantes.push_back(i == NOUVELLE ? m_tabHors.back().pclCase.get() : tabCases[static_cast<size_t>(i)]);
    }
    constexpr unsigned POIDS_CASE = 20;
    bAjouteTaille(pclDoc, POIDS_CASE * static_cast<unsigned>(tabCases.size() + m_tabHors.size()));
    return bAnnule(pclDoc, pclVue);
}

void CFoncBarreMessage::Entre(CDocEdite& clDoc, CECaseBarre& clCase, int nPosition)
{
    const auto it = std::ranges::find(m_tabHors, &clCase, [](const stHORS& st) { return st.pclCase.get(); });
    if (it == m_tabHors.end()) return pGetBarre(clDoc)->EchangeCases(nPosition, clCase.nIndiceDansParent());
    CXYString sNom = clCase.sGetNom(); // cells that come together were all named before any was there
    clDoc.pGetObjetFenetre()->CalculeNomUnique(pGetBarre(clDoc), sNom, NOM_RECHERCHE | NOM_DEPUIS_MARQUE);
    clCase.FixeNom(sNom);
    clDoc.bInsereElementFils(*pGetBarre(clDoc), nPosition, *it->pclCase.release(), it->clCode.pclGet());
    m_tabHors.erase(it);
    clCase.AppliquePosition(false);
}

bool CFoncBarreMessage::bAnnule(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    const std::vector<CECaseBarre*> tabVoulues = std::exchange(m_tabSuivantes, tabGetCases(*pGetBarre(clDoc)));
    for (CECaseBarre* pclCase : m_tabSuivantes) {
        if (std::ranges::count(tabVoulues, pclCase)) continue;
        stHORS& st = m_tabHors.emplace_back(std::unique_ptr<CECaseBarre>(pclCase));
        clDoc.SupprimeElementFils(*pGetBarre(clDoc), pclCase->nIndiceDansParent(), &st.clCode);
    }
    for (int i = 0; CECaseBarre * pclCase : tabVoulues) Entre(clDoc, *pclCase, i++);
    pGetBarre(clDoc)->ReappliqueStyle(); // the cells share its width again
    clDoc.UpdateAllViews(nullptr);
    return true;
}
