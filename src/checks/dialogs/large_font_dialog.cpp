// Which windows follow large fonts of the system: the user chooses for each, or has the check ignore it.
#include "checks/audit/window_checks.h"
#include "checks/dialogs/audit_results_dialog.h"
#include "dialogs/runtime/named_control_access.h"

namespace {
constexpr const char16_t *TABLE = u"TBL_Audit", *COL_FENETRE = u"ColFenetre", *COL_IGNORE = u"ColIgnorer",
                         *COL_AGRANDIT = u"ColAgrandir", *COL_GARDE = u"ColNePasAgrandir", *COL_PTR = u"ColPtr",
                         *APPLIQUE = u"BTN_AppliqueModifs";

class CFAuditStatiqueGrandePolice final : public CFAuditStatiqueFenBase
{
public:
    explicit CFAuditStatiqueGrandePolice(CInfoAuditStatiqueFenBase& clControle)
        : CFAuditStatiqueFenBase(clControle, u"AuditStatiqueGrandePolice")
    {
    }

private:
    using tELEMENT = CElemAuditStatiqueIncoherenceGrandePolice;

    tACTIONS pGetTableActions() override
    {
        using C = CFAuditStatiqueGrandePolice;
        static const CActions s_cl(CFAuditStatiqueFenBase::pGetTableActions(),
                                   {{u"ESC", &C::Annule},
                                    {u"OnChange_Agrandir", &C::OnAgrandit},
                                    {u"OnChange_NePasAgrandir", &C::OnGarde},
                                    {u"OnChange_Ignorer", &C::OnIgnore},
                                    {u"OnAppliqueModif", &C::OnApplique},
                                    {u"OnDoubleClic", &C::OnDoubleClic}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        for (const auto& cl : clGetItem().tabGetElements()) {
            const int nLigne = nTableAjouteLigne(TABLE, std::vector<CXYString>{u""});
            EcritPointeurChampInd(COL_PTR, nLigne, cl.pclGet());
            AfficheLigneAudit(nLigne);
        }
        MajBoutonApplique();
        CFAuditStatiqueFenBase::nInitDialogue();
    }

    CConcentrateurAuditStatiqueItem& clGetItem() const { return *clGetControle().pGetItemAudit(); }
    static tELEMENT* pGetElement(int nLigne)
    {
        return nLigne > 0 ? static_cast<tELEMENT*>(pLitPointeurChampInd(COL_PTR, nLigne)) : nullptr;
    }
    void MajBoutonApplique() const { ActiveDesactiveChamp(APPLIQUE, clGetItem().bModificationsEnAttente()); }

    static void AfficheLigneAudit(int nLigne)
    {
        const tELEMENT& cl = *pGetElement(nLigne);
        const bool bIgnore = cl.bEstDesactive(true);
        EcritValeurChampInd(COL_FENETRE, nLigne,
                            sChaineFormatee(cl.bActionDemandee() ? u"%s*" : u"%s", cl.sGetNomObjet().sGetChaine()));
        EcritValeurChampIndEntier(COL_IGNORE, nLigne, bIgnore);
        EcritValeurChampIndEntier(COL_AGRANDIT, nLigne, !bIgnore && cl.bGetVoulue());
        EcritValeurChampIndEntier(COL_GARDE, nLigne, !bIgnore && !cl.bGetVoulue());
    }

    void Choisit(bool bAgrandit)
    {
        const int nLigne = nLitValeurChamp(TABLE);
        tELEMENT* pcl = pGetElement(nLigne);
        if (!pcl) return;
        if (pcl->bEstDesactive(true)) pcl->DemandeReactivation();
        pcl->FixeVoulue(bAgrandit);
        AfficheLigneAudit(nLigne);
        MajBoutonApplique();
    }
    static bool bCochee(const char16_t* pszColonne)
    {
        const int nLigne = nLitValeurChamp(TABLE);
        return nLigne > 0 && nLitValeurChampInd(pszColonne, nLigne) != 0;
    }
    void OnAgrandit() { Choisit(bCochee(COL_AGRANDIT)); }
    void OnGarde() { Choisit(!bCochee(COL_GARDE)); }
    void OnIgnore()
    {
        const int nLigne = nLitValeurChamp(TABLE);
        tELEMENT* pcl = pGetElement(nLigne);
        if (!pcl) return;
        if (!bCochee(COL_IGNORE)) return Choisit(pcl->bGetVoulue());
        pcl->DemandeDesactivation();
        AfficheLigneAudit(nLigne);
        MajBoutonApplique();
    }
    void OnApplique()
    {
        clGetItem().bAppliqueModifications();
        for (int i = nTableNombre(TABLE); i > 0; --i) AfficheLigneAudit(i);
        MajBoutonApplique();
    }
    void OnDoubleClic()
    {
        if (const tELEMENT* pcl = pGetElement(nTableSelection(TABLE, 1))) MontreElementAudit(*pcl);
    }
};

const CDialogueAudit s_clDialogue(72, [](CInfoAuditStatiqueFenBase& cl) -> CKXDialog* {
    return new CFAuditStatiqueGrandePolice(cl);
});
} // namespace
