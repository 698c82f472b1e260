// Groups without any control: they can be deleted, looked for in the code, and edited in their window.
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "checks/audit/unused_groups_check.h"
#include "checks/dialogs/audit_results_dialog.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/project/element_uses.h"
#include "platform/host/interface/tools/element_references.h"
#include "platform/windows/user.h"
#include "styles/refresh/look_refresher.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

namespace {
constexpr const char16_t *TABLE = u"Table", *COL_LIEU = u"ColLocalisation", *COL_CODE = u"ColClicCode";
constexpr UINT TEXTE_SUPPRIMER = 19835, TEXTE_REFERENCES = 18554, TEXTE_GROUPES = 18555;

// A group's name in bold, and what is said about it behind.
CXYString sTitre(const CXYString& sNom, const CXYString& sPrecision)
{
    CXYString s = sChaineFormatee(u"\x1BPG+%s\x1BPG-", sNom.sGetChaine());
    if (!sPrecision.bEstVide()) s.nAjouteFormate(u"\x1BPI+ (%s)\x1BPI-", sPrecision.sGetChaine());
    return s;
}

class CFAuditStatiqueGroupe final : public CFAuditStatiqueDesactiveBase
{
public:
    explicit CFAuditStatiqueGroupe(CInfoAuditStatiqueFenBase& clControle)
        : CFAuditStatiqueDesactiveBase(clControle, u"AuditStatiqueGroupe")
    {
    }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFAuditStatiqueGroupe;
        static const CActions s_cl(
            CFAuditStatiqueDesactiveBase::pGetTableActions(),
            {{u"OnClicCode", &C::OnClicCode}, {u"OnSuppr", &C::OnSuppr}, {u"OnTousNoCode", &C::OnTousNoCode}});
        return s_cl;
    }
    UINT nGetLibelleAction() const override { return TEXTE_SUPPRIMER; }
    void LitContexteFenetre() override { m_sImageCode = sLitValeurChamp(u"gsBufferCode"); }

    const CElemAuditStatiqueGroupe* pGetGroupe(int nLigne) const
    {
        return static_cast<const CElemAuditStatiqueGroupe*>(pGetElement(nLigne));
    }

    void RemplitTable() override
    {
        nTableVide(TABLE);
        CXYString sObjet;
        int nLigneObjet = 0, nNb = 0;
        const auto TermineObjet = [&] {
            if (nLigneObjet)
                EcritValeurChampInd(COL_LIEU, nLigneObjet, sTitre(sObjet, sTexteCompte(TEXTE_GROUPES, nNb)));
        };
        PourElementsAffiches([&](const CElemAuditStatiqueBase& cl, int nElement) {
            const auto& clGroupe = static_cast<const CElemAuditStatiqueGroupe&>(cl);
            if (!nLigneObjet || !bMemeNom(sObjet, cl.sGetNomObjet())) {
                TermineObjet();
                sObjet = cl.sGetNomObjet();
                nLigneObjet = nAjouteObjet(cl);
                nNb = 0;
            }
            ++nNb;
            const int nReferences = clGroupe.nGetNbReferences();
            const int nLigne = nTableAjouteFils(
                TABLE, nLigneObjet,
                sTitre(clGroupe.sGetGroupe(), nReferences ? sTexteCompte(TEXTE_REFERENCES, nReferences) : CXYString()));
            AttribueElement(nLigne, nElement);
            const CXYString sImage = sLitValeurChamp(u"ImgChampGenerique");
            EcritPropChampInd(TABLE, nLigne, PROP_IMAGEPLIEE, sImage);
            EcritPropChampInd(TABLE, nLigne, PROP_IMAGEDEPLIEE, sImage);
            if (nReferences && !m_sImageCode.bEstVide()) EcritValeurChampInd(COL_CODE, nLigne, m_sImageCode);
        });
        TermineObjet();
    }

    static CDocFenetre* pOuvreFenetre(const CElemAuditStatiqueBase& cl)
    {
        CDocFenTemplate* pclModele = pGetModeleFenetres(cl.nGetTypeObjet());
        return pclModele ? pclModele->pOuvreDocument(OUVERTURE_NOM, cl.sGetNomObjet()) : nullptr;
    }
    // The window opens with its group editor.
    void AfficheElement(const CElemAuditStatiqueBase& cl) override
    {
        constexpr UINT EDITE_GROUPES = 33240;
        if (pOuvreFenetre(cl) && AfxGetMainWnd()) AfxGetMainWnd()->PostMessage(WM_COMMAND, EDITE_GROUPES);
    }

    // The host lists the lines that name the group.
    void OnClicCode()
    {
        const CElemAuditStatiqueGroupe* pcl = pGetGroupe(nTableSelection(TABLE, 1));
        auto* pclReferences = nAppelleApplicationHote<IReferencesElementHote>(SERVICE_UTILISATIONS);
        const CDocFenetre* pclDoc = pcl && pcl->nGetNbReferences() && pclReferences ? pOuvreFenetre(*pcl) : nullptr;
        if (!pclDoc) return;
        STInfoExplorateur stFenetre;
        pclDoc->pGetObjetFenetre()->RemplitInfoExplorateur(stFenetre);
        pclReferences->MontreReferences(stFenetre, pcl->sGetGroupe());
    }
    void OnSuppr() { FixeActionLignes(tabGetSelectionTable(TABLE), true); }
    void OnTousNoCode()
    {
        std::vector<int> tab = tabGetToutesLignes();
        FixeActionLignes(tab, false);
        std::erase_if(tab, [this](int n) { return !pGetGroupe(n) || pGetGroupe(n)->nGetNbReferences(); });
        FixeActionLignes(tab, true);
    }

    CXYString m_sImageCode;
};

const CDialogueAudit s_clDialogue(4, [](CInfoAuditStatiqueFenBase& cl) -> CKXDialog* {
    return new CFAuditStatiqueGroupe(cl);
});
} // namespace
