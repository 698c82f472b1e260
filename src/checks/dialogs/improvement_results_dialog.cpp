// What a check of improvements, or of controls without style, found: the window's texts tell which.
#include "checks/dialogs/audit_results_dialog.h"
#include "dialogs/runtime/named_control_access.h"

namespace {
class CFAuditStatiqueAmeliorationIHM final : public CFAuditStatiqueDesactiveFenChampBase
{
public:
    CFAuditStatiqueAmeliorationIHM(CInfoAuditStatiqueFenBase& clControle, int nPlan)
        : CFAuditStatiqueDesactiveFenChampBase(clControle, u"AuditStatiqueAmeliorationIHM"), m_nPlan(nPlan)
    {
    }

private:
    void LitContexteFenetre() override { ChangePlanFenetre(m_nPlan); }
    UINT nGetLibelleAction() const override
    {
        constexpr UINT TEXTE_AMELIORER = 19834;
        return TEXTE_AMELIORER;
    }

    const int m_nPlan;
};

class CFAuditStatiqueStyleDissocie final : public CFAuditStatiqueDesactiveFenChampBase
{
public:
    explicit CFAuditStatiqueStyleDissocie(CInfoAuditStatiqueFenBase& clControle)
        : CFAuditStatiqueDesactiveFenChampBase(clControle, u"AuditStatiqueStyleDissocie")
    {
    }
};

template <int nPlan>
CKXDialog* pCreeAmelioration(CInfoAuditStatiqueFenBase& cl)
{
    return new CFAuditStatiqueAmeliorationIHM(cl, nPlan);
}
const CDialogueAudit s_tabDialogues[] = {
    {43, pCreeAmelioration<1>},
    {44, pCreeAmelioration<2>},
    {45, pCreeAmelioration<3>},
    {56, pCreeAmelioration<4>},
    {51, [](CInfoAuditStatiqueFenBase& cl) -> CKXDialog* { return new CFAuditStatiqueStyleDissocie(cl); }}};
} // namespace
