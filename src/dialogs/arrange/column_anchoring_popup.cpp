#include "dialogs/arrange/column_anchoring_popup.h"

#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "dialogs/runtime/text_transposition.h"
#include "elements/base/reserved_block_control.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {
constexpr const char16_t *UNE = u"TableMonoColonne", *PLUSIEURS = u"TableMultiColonne",
                         *TAUX = u"TableMultiColonne.ColMultiTaux";
constexpr int PLAN_UNE = 1, PLAN_PLUSIEURS = 2, ENTIER = 1000; // thousandths
constexpr UINT TEXTE_ANCREE = 22079, TEXTE_AUCUNE = 22080, TEXTE_PROPORTIONNEL = 23608;

using namespace motstransposes;
constexpr int TOUTE_TABLE = 2;
constexpr stTEXTETRANSPOSE TEXTES_ORIENTATION[] = {
    {u"BTN_MULTI", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"BTN_MONO", COLONNE, LIGNE, TEXTETRANSPOSE_LIBELLE},
    {u"BTNRepartir", COLONNE, LIGNE, TEXTETRANSPOSE_BULLE},
};

CXYString sPourcent(int nTaux) { return sChaineFormatee(u"%d.%d", nTaux / 10, nTaux % 10); }
} // namespace

CFAncrageColonnePopup::CFAncrageColonnePopup(HWND hParent) : CKXDialog(u"PopupAncrageColonne", hParent) {}

CFAncrageColonnePopup::tACTIONS CFAncrageColonnePopup::pGetTableActions()
{
    using C = CFAncrageColonnePopup;
    static const CActions s_cl(CKXDialog::pGetTableActions(), {{u"RET", &C::Valide},
                                                               {u"ESC", &C::Annule},
                                                               {u"OnSwapMulti", &C::OnPlusieurs},
                                                               {u"OnSwapMono", &C::OnUne},
                                                               {u"OnCorrigerTaux", &C::OnCorrige},
                                                               {u"OnChangeTauxMulti", &C::OnTaux},
                                                               {u"OnRepartir", &C::OnRepartit}});
    return s_cl;
}

void CFAncrageColonnePopup::AjouteColonne(const CXYString& sNom, int nType, int nTypeSaisie, bool bVisible, int nTaux)
{
    m_tabColonnes.push_back({sNom, nType, nTypeSaisie, bVisible, nTaux, nTaux});
}

void CFAncrageColonnePopup::AjouteColonne(const CEColonneDeTable& clColonne, int nTaux)
{
    const int nType = clColonne.nGetTypeContenu();
    AjouteColonne(clColonne.sGetNom(), nType, nType == CONTENU_SAISIE ? clColonne.nLitProp(PROP_TYPESAISIE) : -1,
                  clColonne.nLitProp(PROP_VISIBLEINITIAL),
                  nTaux < 0 ? clColonne.nLitProp(PROP_TAUXANCRAGELARGEUR) : nTaux);
}

int CFAncrageColonnePopup::nGetTauxColonne(int nIndice, bool& bChange) const
{
    bChange = false;
    if (nIndice < 0 || nIndice >= std::ssize(m_tabColonnes)) return 0;
    const stCOLONNE& st = m_tabColonnes[nIndice];
    bChange = st.nTaux != st.nTauxInitial;
    return st.nTaux;
}

bool CFAncrageColonnePopup::bPlusieurs() const
{
    return std::ranges::any_of(m_tabColonnes, [](const stCOLONNE& st) { return st.nTaux != 0; });
}

// ---- The two panes --------------------------------------------------------------------------------------------------

void CFAncrageColonnePopup::nInitDialogue()
{
    CKXDialog::nInitDialogue();
    CTransposeurTextes(TEXTES_ORIENTATION).Applique(TOUTE_TABLE, !m_bTransposee);
    if (bPlusieurs())
        OnPlusieurs();
    else
        OnUne();
}

void CFAncrageColonnePopup::RemplitUne()
{
    nTableAjoute(UNE, sTexteRessource(TEXTE_AUCUNE));
    for (int i = 0; i < std::ssize(m_tabColonnes); ++i)
        nTableAjoute(UNE, sChaineFormatee(u"%s\t%d", m_tabColonnes[i].sNom, i + 1));
    if (m_nAncree >= 0 && m_nAncree <= std::ssize(m_tabColonnes)) nTableSelectionne(UNE, m_nAncree + 1);
}

void CFAncrageColonnePopup::RemplitPlusieurs()
{
    for (int i = 0; i < std::ssize(m_tabColonnes); ++i)
        nTableAjoute(PLUSIEURS,
                     sChaineFormatee(u"%s\t%d\t%s", m_tabColonnes[i].sNom, i + 1, sPourcent(m_tabColonnes[i].nTaux)));
    if (m_nAncree > 0) nTableSelectionne(PLUSIEURS, m_nAncree);
}

void CFAncrageColonnePopup::OnUne()
{
    if (!nTableNombre(UNE)) RemplitUne();
    ChangePlanFenetre(PLAN_UNE);
    nChampDonneFocus(UNE);
}

void CFAncrageColonnePopup::OnPlusieurs()
{
    if (!nTableNombre(PLUSIEURS)) RemplitPlusieurs();
    ChangePlanFenetre(PLAN_PLUSIEURS);
    OnTaux();
    nChampDonneFocus(PLUSIEURS);
}

// ---- Rates ----------------------------------------------------------------------------------------------------------

std::vector<int> CFAncrageColonnePopup::tabLitTaux() const
{
    std::vector<int> tab;
    for (int i = 1; i <= std::ssize(m_tabColonnes); ++i) {
        const double d = dLitReel(CAny(sLitValeurChampInd(TAUX, i)));
        tab.push_back(std::clamp(static_cast<int>(std::lround(d * 10)), 0, ENTIER));
    }
    return tab;
}

void CFAncrageColonnePopup::FixeTaux(const std::vector<int>& tabTaux)
{
    for (std::size_t i = 0; i < tabTaux.size(); ++i)
        EcritValeurChampInd(TAUX, static_cast<int>(i) + 1, sPourcent(tabTaux[i]));
    OnTaux();
}

void CFAncrageColonnePopup::OnTaux()
{
    const std::vector<int> tabTaux = tabLitTaux(), tabEgaux = tabRepartition();
    const int nTotal = std::accumulate(tabTaux.begin(), tabTaux.end(), 0);
    EcritValeurChamp(u"SAITotalTaux", sPourcent(nTotal));
    AfficheMasqueChamp(u"BTNCorriger", nTotal != 0 && nTotal != ENTIER);
    AfficheMasqueChamp(u"BTNRepartir", !tabEgaux.empty() && tabTaux != tabEgaux);
}

// Among the visible columns for texts; the first of them takes what is left over.
std::vector<int> CFAncrageColonnePopup::tabRepartition() const
{
    const auto bRecoit = [](const stCOLONNE& st) {
        return st.bVisible && st.nType == CONTENU_SAISIE && st.nTypeSaisie == SAISIE_TEXTE;
    };
    const int nNb = static_cast<int>(std::ranges::count_if(m_tabColonnes, bRecoit));
    if (!nNb) return {};
    std::vector<int> tab;
    int nReste = ENTIER % nNb;
    for (const stCOLONNE& st : m_tabColonnes) tab.push_back(bRecoit(st) ? ENTIER / nNb + std::exchange(nReste, 0) : 0);
    return tab;
}

void CFAncrageColonnePopup::OnRepartit() { FixeTaux(tabRepartition()); }

// In the same proportions, up to the whole; the greatest one takes the rounding.
void CFAncrageColonnePopup::OnCorrige()
{
    std::vector<int> tab = tabLitTaux();
    const int nTotal = std::accumulate(tab.begin(), tab.end(), 0);
    if (!nTotal) return;
    for (int& n : tab) n = (n * ENTIER + nTotal / 2) / nTotal;
    *std::ranges::max_element(tab) += ENTIER - std::accumulate(tab.begin(), tab.end(), 0);
    FixeTaux(tab);
}

void CFAncrageColonnePopup::Valide()
{
    const bool bUne = nPlanCourant() == PLAN_UNE;
    if (const int nLigne = bUne ? nLitValeurChamp(UNE) : 0; nLigne > 0) m_nAncree = nLigne - 1;
    const std::vector<int> tabTaux = bUne ? std::vector<int>(m_tabColonnes.size()) : tabLitTaux();
    for (std::size_t i = 0; i < tabTaux.size(); ++i) m_tabColonnes[i].nTaux = tabTaux[i];
    CKXDialog::Valide();
}

// ---- Summary --------------------------------------------------------------------------------------------------------

void CFAncrageColonnePopup::EcritResume(const char16_t* pszChamp) const
{
    const auto sSelonSens = [this](const CXYString& s) {
        return m_bTransposee ? sEchangeMots(s, sTexteRessource(COLONNE), sTexteRessource(LIGNE)) : s;
    };
    CXYString sCourt;
    std::u16string sLong;
    int nNb = 0;
    for (int i = 0; i < std::ssize(m_tabColonnes); ++i) {
        const stCOLONNE& st = m_tabColonnes[i];
        if (!st.nTaux) continue;
        ++nNb;
        sLong += sChaineFormatee(u"\r\n%s (n°%d) : %s%%", st.sNom, i + 1, sPourcent(st.nTaux)).sGetChaine();
    }
    if (nNb) {
        bFormateRessourceXY(TEXTE_PROPORTIONNEL, sCourt, nNb);
        sCourt = sSelonSens(sCourt);
        sLong = sCourt.sGetChaine() + (u"\r\n" + sLong);
    } else {
        const CXYString sAncree = sSelonSens(sTexteRessource(TEXTE_ANCREE));
        sCourt = m_nAncree > 0 && m_nAncree <= std::ssize(m_tabColonnes)
                     ? sChaineFormatee(u"%s %s (n°%d)", sAncree, m_tabColonnes[m_nAncree - 1].sNom, m_nAncree)
                     : sChaineFormatee(u"%s %s", sAncree, sTexteRessource(TEXTE_AUCUNE));
        sLong = sCourt.sGetChaine();
    }
    EcritValeurChamp(pszChamp, sCourt);
    EcritPropChamp(pszChamp, PROP_BULLE, sLong.c_str());
}
