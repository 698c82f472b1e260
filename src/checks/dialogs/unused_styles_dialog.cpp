// Styles of the project's sheet that no control follows: each with its picture, to be deleted.
#include "base/buffers/buffer_variants.h"
#include "base/host/host_services.h"
#include "checks/audit/window_checks.h"
#include "checks/dialogs/audit_results_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_type_table.h"
#include "elements/base/element.h"
#include "elements/selection/view_hints.h"
#include "objects/window/window_object.h"
#include "styles/dialogs/style_operations.h"
#include "styles/refresh/style_preview.h"
#include "templates/model/template_manager.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t *TABLE = u"TableStyle", *COL_INDICE = u"ColIndRef", *COL_STATUT = u"ColStatus",
                         *COL_APERCU = u"ColApercu", *COL_SUPPRIME = u"ColASupprimer", *APPLIQUE = u"BtnApplique";
constexpr int STATUT_PRET = 1, STATUT_GARDE = 2;

class CFAuditStatiqueStyle final : public CFAuditStatiqueFenBase
{
public:
    explicit CFAuditStatiqueStyle(CInfoAuditStatiqueFenBase& clControle)
        : CFAuditStatiqueFenBase(clControle, u"AuditStatiqueStyle"),
          m_clStyles(static_cast<CIAS_StylesInutlises&>(clControle)),
          m_clFeuille(pGetGabaritManager()->pGetFeuilleStyle())
    {
    }
    void Annule() override
    {
        if (AppliqueSuppression()) CFAuditStatiqueFenBase::Annule();
    }

private:
    using stSTYLE = CIAS_StylesInutlises::stIAS_InfoStyle;

    tACTIONS pGetTableActions() override
    {
        using C = CFAuditStatiqueStyle;
        static const CActions s_cl(CFAuditStatiqueFenBase::pGetTableActions(),
                                   {{u"ESC", &C::Annule},
                                    {u"OnDblClicFaute", &C::OuvreStyle},
                                    {u"OnAffichageTable", &C::AfficheApercu},
                                    {u"OnASupprimer", &C::MajBoutonSupprime},
                                    {u"OnAppliqueModification", &C::OnApplique}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        const auto& tab = m_clStyles.tabGetStyles();
        for (int i = 0; i < std::ssize(tab); ++i) {
            if (tab[i].bIgnore || !pGetStyle(tab[i])) continue;
            nTableAjouteLigne(TABLE,
                              std::vector<CXYString>{sImageTypeChamp(tab[i].nType), tab[i].sNom, u"", u"0",
                                                     sChaineFormatee(u"%d", i), sChaineFormatee(u"%d", STATUT_PRET)});
        }
        constexpr int HAUTEUR_LIGNE = 48;
        EcritPropChamp(TABLE, PROP_HAUTEURLIGNE, HAUTEUR_LIGNE);
        DesactiveChamp(APPLIQUE);
        CFAuditStatiqueFenBase::nInitDialogue();
    }

    const CGabaritChamp* pGetStyle(const stSTYLE& st) const
    {
        return m_clFeuille ? m_clFeuille->pGetGabaritParIdentifiant(st.dwIdentifiant) : nullptr;
    }
    stSTYLE* pGetEntree(int nLigne) const
    {
        auto& tab = m_clStyles.tabGetStyles();
        const int n = nLigne > 0 ? nLitValeurChampInd(COL_INDICE, nLigne) : -1;
        return n >= 0 && n < std::ssize(tab) ? &tab[n] : nullptr;
    }

    // Made when the row is seen: the columns speak of that one then.
    void AfficheApercu()
    {
        constexpr SIZE APERCU{160, 40};
        const auto& tab = m_clStyles.tabGetStyles();
        const int n = nLitValeurChamp(COL_INDICE);
        const CGabaritChamp* pclStyle = n >= 0 && n < std::ssize(tab) ? pGetStyle(tab[n]) : nullptr;
        if (!pclStyle || nLitValeurChamp(COL_STATUT) != STATUT_PRET) return;
        const auto clImage = CApercuStyle(pclStyle->nType).pDessine({m_clFeuille.pclGet(), *pclStyle}, APERCU);
        if (CSimpleBuffer clContenu; clImage && clImage->bExporte(clContenu))
            EcritValeurChampTypee(COL_APERCU, clContenu.pGetDonnees(), clContenu.nGetTaille());
    }

    // From the last one up.
    std::vector<int> tabGetLignesASupprimer() const
    {
        std::vector<int> tab;
        for (int i = nTableNombre(TABLE); i > 0; --i)
            if (nLitValeurChampInd(COL_SUPPRIME, i) && nLitValeurChampInd(COL_STATUT, i) != STATUT_GARDE)
                tab.push_back(i);
        return tab;
    }
    void MajBoutonSupprime() { ActiveDesactiveChamp(APPLIQUE, !tabGetLignesASupprimer().empty()); }

    // False when the styles were to go, but couldn't.
    bool AppliqueSuppression()
    {
        constexpr UINT QUESTION = 18811;
        const std::vector<int> tab = tabGetLignesASupprimer();
        if (tab.empty()) return true;
        const CXYString sQuestion = sTexteCompte(QUESTION, static_cast<int>(tab.size()));
        const CXYString tabBoutons[] = {u"Oui", u"Non"};
        if (nQuestion(pGetApplicationHote()->sGetNomProduit(), sQuestion, tabBoutons, ICONE_QUESTION) != 1) return true;
        return bSupprimeStyles(tab);
    }

    bool bSupprimeStyles(const std::vector<int>& tabLignes)
    {
        if (!m_clFeuille || !bPeutModifierFeuille(*m_clFeuille)) return false;
        for (const int nLigne : tabLignes)
            if (const CGabaritChamp* pclStyle = pGetStyle(*pGetEntree(nLigne))) m_clFeuille->SupprimeChamp(*pclStyle);
        // A sheet that couldn't be saved has its styles again.
        const bool bSauve = bSauveFichierStyle(*m_clFeuille);
        for (const int nLigne : tabLignes)
            if (stSTYLE& st = *pGetEntree(nLigne); !pGetStyle(st)) {
                st.bIgnore = true;
                nTableSupprime(TABLE, nLigne);
            }
        MajBoutonSupprime();
        m_clStyles.RecompteEtSignale();
        return bSauve;
    }
    void OnApplique()
    {
        AppliqueSuppression();
        if (nTableNombre(TABLE) == 0) CFAuditStatiqueFenBase::Annule();
    }

    // In the sheet's own document.
    void OuvreStyle()
    {
        const stSTYLE* pst = pGetEntree(nTableSelection(TABLE, 1));
        if (!pst || !m_clFeuille) return;
        auto* pclDoc = dynamic_cast<CDocFenetre*>(AfxGetApp()->OpenDocumentFile(m_clFeuille->sGetChemin()));
        const CObjetFenetre* pclObjet = pclDoc ? pclDoc->pGetObjetFenetre() : nullptr;
        for (int i = 0; CEBase* pcl = pclObjet ? pclObjet->pGetElement(i) : nullptr; ++i)
            if (pcl->nGetTypeElement() == pst->nType &&
                pcl->clGetSurchargesStyle().GetGabarit().dwA == pst->dwIdentifiant) {
                CIndicationElements clIndication(pcl);
                pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
                if (POSITION pos = pclDoc->GetFirstViewPosition()) pclDoc->GetNextView(pos)->SetFocus();
                return;
            }
    }

    CIAS_StylesInutlises& m_clStyles;
    const CTReference<CGabaritFile> m_clFeuille;
};

const CDialogueAudit s_clDialogue(7, [](CInfoAuditStatiqueFenBase& cl) -> CKXDialog* {
    return new CFAuditStatiqueStyle(cl);
});
} // namespace
