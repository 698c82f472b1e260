#include "templates/dialogs/override_selection_dialog.h"

#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/properties/following_values.h"
#include "elements/properties/property_records.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"

#include <algorithm>

namespace {
constexpr const char16_t *TABLE = u"TABLE_PROP", *COCHE = u"TABLE_PROP.COL_INT";

bool bConseillee(int nId) { return nId == PROP_LARGEURINITIALE || nId == PROP_HAUTEURINITIALE || nId == PROP_TITRE; }

CXYString sGetLibelle(int nId)
{
    CXYString sLibelle;
    if (const stPROPCONNUE* pst = pGetProprieteConnue(nId); pst && pst->nIdLibelle)
        ChargeChaineDansXYString(pst->nIdLibelle, sLibelle);
    return sLibelle;
}

// A text that was never given is an empty one.
bool bMemeValeur(const CAny& clA, const CAny& clB)
{
    const auto bSansTexte = [](const CAny& cl) {
        CXYString sTexte;
        const bool bTexte = cl.nGetType() == TYPEANY_DSTRW || cl.nGetType() == TYPEANY_PSTRW;
        return cl.bEstVide() || cl.bEstNul() || (bTexte && (cl.nLitChaineW(&sTexte), sTexte.bEstVide()));
    };
    return clA.bEgal(clB) || (bSansTexte(clA) && bSansTexte(clB));
}

bool bDiffere(const CEBase& clFenetre, const CEBase& clModele, int nId)
{
    return std::ranges::any_of(tabGetLangues(clFenetre, nId), [&](int nLangue) {
        CAny clIci, clLa;
        return clFenetre.LitPropAgencement(nId, nLangue, clIci) && clModele.LitPropAgencement(nId, nLangue, clLa) &&
               !bMemeValeur(clIci, clLa);
    });
}
} // namespace

CFSelPropSurcharge::CFSelPropSurcharge(CEBase& clFenetre, const CEBase& clModele, HWND hParent)
    : CKXDialogPilot(u"SELPROPSURCHARGE", hParent), m_clFenetre(clFenetre)
{
    for (const std::span<const int> tabIds : {clFenetre.pGetListePropHote(), clFenetre.pGetListePropType()})
        for (const int nId : tabIds)
            if (nId != PROP_NOM && !sGetLibelle(nId).bEstVide() && bDiffere(clFenetre, clModele, nId))
                m_tabProprietes.push_back(nId);
    std::ranges::sort(m_tabProprietes, [](int a, int b) {
        if (bConseillee(a) != bConseillee(b)) return bConseillee(a);
        return nCompareChaine(sGetLibelle(a), sGetLibelle(b), COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) < 0;
    });
}

CFSelPropSurcharge::~CFSelPropSurcharge() = default;

CFSelPropSurcharge::tACTIONS CFSelPropSurcharge::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"AUCUN", &CFSelPropSurcharge::OnAucun},
                                                                    {u"CONSEIL", &CFSelPropSurcharge::OnConseil}});
    return s_cl;
}

void CFSelPropSurcharge::nInitDialogue()
{
    for (const int nId : m_tabProprietes)
        nTableAjoute(TABLE, sChaineFormatee(u"%d\t%s", int{bConseillee(nId)}, sGetLibelle(nId).sGetChaine()));
    ActiveDesactiveChamp(u"BTN_CONSEIL", std::ranges::any_of(m_tabProprietes, bConseillee));
    CKXDialogPilot::nInitDialogue();
}

void CFSelPropSurcharge::OnAucun()
{
    for (int n = 1; n <= std::ssize(m_tabProprietes); ++n) EcritValeurChampIndEntier(COCHE, n, 0);
}

void CFSelPropSurcharge::OnConseil()
{
    for (int n = 1; n <= std::ssize(m_tabProprietes); ++n)
        if (bConseillee(m_tabProprietes[n - 1])) EcritValeurChampIndEntier(COCHE, n, 1);
}

void CFSelPropSurcharge::Valide()
{
    for (int n = 1; n <= std::ssize(m_tabProprietes); ++n)
        if (nLitValeurChampInd(COCHE, n)) m_tabChoisies.push_back(m_tabProprietes[n - 1]);
    CKXDialogPilot::Valide();
}

void CFSelPropSurcharge::CreeSurchargesTemporaires()
{
    if (m_tabChoisies.empty()) return;
    m_bHeritageCree = !m_clFenetre.bHeriteDeGabarit();
    CHeritage& clHeritage = *m_clFenetre.pGetHeritage(true);
    for (const int nId : m_tabChoisies)
        for (const int nLangue : tabGetLangues(m_clFenetre, nId))
            if (!clHeritage.bEstSurcharge(nId, nLangue) && clHeritage.bAjouteSurchargeProp(nId, nLangue))
                m_tabCreees.emplace_back(clHeritage.pGetSurcharge(nId, nLangue));
}

void CFSelPropSurcharge::SupprimeSurchargesTemporaires()
{
    if (CHeritage* pclHeritage = m_clFenetre.pGetLienModele())
        for (const auto& clItem : std::exchange(m_tabCreees, {})) pclHeritage->bSupprimeItem(clItem.pclGet());
    if (std::exchange(m_bHeritageCree, false)) m_clFenetre.LibereLienModele();
}
