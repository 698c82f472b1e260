// Texts with spelling mistakes. Each is corrected below the list, left out for good, or opened in its window.
#include "base/containers/name_tables.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/ui/text_splitter.h"
#include "checks/audit/spelling_check.h"
#include "checks/dialogs/audit_results_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/properties/property_records.h"

#include <algorithm>
#include <set>

namespace {
constexpr const char16_t *TABLE = u"TableOrtho", *COL_LIEU = u"ColLocalisation", *COL_INDICE = u"ColIndRef",
                         *COL_PROPRIETE = u"ColPropriete", *COL_FAUTE = u"ColLibFaute", *TEXTE = u"SAI_Texte",
                         *CHOIX = u"SEL_Active", *APPLIQUE = u"BTN_AppliqueModifs", *LANGUES = u"CBXFiltreLangue",
                         *DESACTIVE = u"BTN_Desactive", *RAFRAICHIT = u"BTN_Rafraichir";
constexpr UINT TEXTE_PREPARATION = 18782, TEXTE_FAUTES = 18547, TEXTE_TOUTES = 18812, TEXTE_MASQUER = 19545,
               TEXTE_REACTIVER = 19546;
constexpr int CHOIX_ACTIFS = 1, CHOIX_DESACTIVES = 2, TOUTES_LANGUES = 0;

class CFAuditStatiqueOrtho final : public CFAuditStatiqueFenBase
{
public:
    explicit CFAuditStatiqueOrtho(CInfoAuditStatiqueFenBase& clControle)
        : CFAuditStatiqueFenBase(clControle, u"AuditStatiqueOrtho"),
          m_clOrtho(static_cast<CIAS_FautesOrthographe&>(clControle))
    {
    }

    void Annule() override
    {
        const enFINAUDIT eFin = eDemandeFinAudit();
        if (eFin == enFINAUDIT::Reste || (eFin == enFINAUDIT::Applique && !m_clOrtho.bAppliqueModifications())) return;
        if (eFin != enFINAUDIT::Ferme) m_clOrtho.AnnuleModifications();
        CFAuditStatiqueFenBase::Annule();
    }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFAuditStatiqueOrtho;
        static const stACTIONDIALOGUE s_tab[] = {{u"ESC", &C::Annule},
                                                 {u"OnDblClicFaute", &C::OnDoubleClic},
                                                 {u"OnFiltreLangue", &C::RemplitTable},
                                                 {u"EditeFaute", &C::EditeFaute},
                                                 {u"ValideEditInPlace", &C::ValideTexte},
                                                 {u"AnnuleEditInPlace", &C::EditeFaute},
                                                 {u"AppliqueModif", &C::AppliqueModifs},
                                                 {u"DesactiveFaute", &C::DesactiveFautes},
                                                 {u"ChangeTypeAffiche", &C::ChangeTypeAffichage},
                                                 {u"Rafraichir", &C::Rafraichit}};
        return s_tab;
    }
    ACTIONS_HERITEES(CFAuditStatiqueFenBase)

    void nInitDialogue() override
    {
        ChangeTypeAffichage();
        MajBoutonApplique();
        CFAuditStatiqueFenBase::nInitDialogue();
        if (!m_bActives || nTableNombre(TABLE) > 0) return;
        EcritValeurChampEntier(CHOIX, CHOIX_DESACTIVES);
        ChangeTypeAffichage();
    }

    CElemAuditStatiqueOrtho* pGetElement(int nLigne) const
    {
        const auto& tab = m_clOrtho.tabGetElements();
        const int n = nLigne > 0 ? nLitValeurChampInd(COL_INDICE, nLigne) : -1;
        return n >= 0 && n < std::ssize(tab) ? static_cast<CElemAuditStatiqueOrtho*>(tab[n].pclGet()) : nullptr;
    }
    // One that was left out a moment ago is already among the others.
    bool bEstAffiche(const CElemAuditStatiqueBase& cl) const
    {
        return cl.bEstValide() && cl.bEstDesactive(true) != m_bActives;
    }
    void MajBoutonApplique() const { ActiveDesactiveChamp(APPLIQUE, m_clOrtho.bModificationsEnAttente()); }

    // Faults in red.
    static CXYString sTexteMarque(const CCorrectionOrtho& st)
    {
        CXYString s = st.sMarque;
        s.Remplace(MARQUE_DEBUTFAUTE, u"\x1BTRVB(200,0,0)\x1BPG+");
        s.Remplace(MARQUE_FINFAUTE, u"\x1BTRVB(0,0,0)\x1BPG-");
        return s;
    }

    // ---- The list

    void ChangeTypeAffichage()
    {
        m_bActives = nLitValeurChamp(CHOIX) == CHOIX_ACTIFS;
        EcritProp5Champ(DESACTIVE, sTexteRessource(m_bActives ? TEXTE_MASQUER : TEXTE_REACTIVER));
        RemplitLangues();
        RemplitTable();
    }

    void RemplitLangues()
    {
        std::set<int> tabLangues;
        for (const auto& cl : m_clOrtho.tabGetElements())
            if (bEstAffiche(*cl)) tabLangues.insert(static_cast<const CElemAuditStatiqueOrtho&>(*cl).nGetLangue());
        CListeLangue clLangues;
        nListeVide(LANGUES);
        AjouteElementListeResValeur(LANGUES, TEXTE_TOUTES, TOUTES_LANGUES);
        for (const int n : tabLangues)
            if (clLangues.nAjouteLangue(n) >= 0) AjouteElementListeValeur(LANGUES, clLangues.pszGetNomLangue(n), n);
        nListeSelectionne(LANGUES, 1);
    }

    void RemplitTable()
    {
        const int nLangue = _wtoi(sListeValeurSelectionnee(LANGUES));
        const auto& tab = m_clOrtho.tabGetElements();
        CJaugeProgression clJauge(m_hWnd, TEXTE_PREPARATION, static_cast<int>(tab.size()));
        nTableVide(TABLE);
        CXYString sObjet;
        int nLigneObjet = 0, nFautes = 0;
        const auto TermineObjet = [&] {
            if (nLigneObjet)
                EcritValeurChampInd(COL_LIEU, nLigneObjet,
                                    sChaineFormatee(u"\x1BPG+%s\x1BPG- (%s)", sObjet.sGetChaine(),
                                                    sTexteCompte(TEXTE_FAUTES, nFautes).sGetChaine()));
        };
        for (int i = 0; i < std::ssize(tab); ++i, clJauge.Avance()) {
            const auto& cl = static_cast<const CElemAuditStatiqueOrtho&>(*tab[i]);
            if (!bEstAffiche(cl) || (nLangue != TOUTES_LANGUES && cl.nGetLangue() != nLangue)) continue;
            if (!nLigneObjet || !bMemeNom(sObjet, cl.sGetNomObjet())) {
                TermineObjet();
                sObjet = cl.sGetNomObjet();
                nFautes = 0;
                nTableAjoute(TABLE, u"");
                nLigneObjet = nTableNombre(TABLE);
                EcritValeurChampIndEntier(COL_INDICE, nLigneObjet, -1);
                EcritProp145ChampInd(TABLE, nLigneObjet, sImageTypeObjet(cl.nGetTypeObjet()));
                EcritProp146ChampInd(TABLE, nLigneObjet, sImageTypeObjet(cl.nGetTypeObjet()));
            }
            nFautes += cl.pGetCorrectionCourante().nFautes;
            std::u16string sLieu = cl.sGetNomComplet().sGetChaine();
            sLieu.erase(0, sLieu.find(u'.') + 1);
            const int nLigne = nTableAjouteFils(TABLE, nLigneObjet, sLieu.c_str());
            EcritValeurChampInd(COL_PROPRIETE, nLigne, sNomPropriete(cl.nGetPropriete(), false));
            EcritValeurChampInd(COL_FAUTE, nLigne, sTexteMarque(cl.pGetCorrectionCourante()));
            EcritValeurChampIndEntier(COL_INDICE, nLigne, i);
        }
        TermineObjet();
        clJauge.Termine();
        EditeFaute();
    }

    // ---- The text of the row

    void EditeFaute()
    {
        const CElemAuditStatiqueOrtho* pcl = pGetElement(nTableSelection(TABLE, 1));
        EcritValeurChamp(TEXTE, pcl ? pcl->pGetCorrectionCourante().sTexte.sGetChaine() : u"");
        ActiveDesactiveChamp(TEXTE, pcl != nullptr);
        ActiveDesactiveChamp(DESACTIVE, pcl != nullptr);
    }

    void ValideTexte()
    {
        const int nLigne = nTableSelection(TABLE, 1);
        CElemAuditStatiqueOrtho* pcl = pGetElement(nLigne);
        const CXYString sTexte = sLitValeurChamp(TEXTE);
        if (!pcl || sTexte == pcl->pGetCorrectionCourante().sTexte) return;
        CCorrectionOrtho st;
        m_clOrtho.nVerifieOrthographe(sTexte, pcl->nGetLangue(), st);
        pcl->FixeCorrection(st);
        EcritValeurChampInd(COL_FAUTE, nLigne, sTexteMarque(st));
        MajBoutonApplique();
    }

    // ---- Left out, or shown again

    void DesactiveFautes()
    {
        const std::vector<int> tab = tabGetSelectionTable(TABLE);
        for (const int nLigne : tab)
            if (CElemAuditStatiqueOrtho* pcl = pGetElement(nLigne))
                m_bActives ? pcl->DemandeDesactivation() : pcl->DemandeReactivation();
        RemplitTable();
        if (const int nNb = nTableNombre(TABLE); nNb > 0 && !tab.empty())
            nTableSelectionne(TABLE, std::min(tab.front(), nNb));
        EditeFaute();
        MajBoutonApplique();
    }

    void AppliqueModifs()
    {
        if (!m_clOrtho.bAppliqueModifications()) return;
        RemplitTable();
        if (!m_bActives && nTableNombre(TABLE) == 0) {
            EcritValeurChampEntier(CHOIX, CHOIX_ACTIFS);
            ChangeTypeAffichage();
        }
        MajBoutonApplique();
        if (m_bActives && nTableNombre(TABLE) == 0) CFAuditStatiqueFenBase::Annule();
    }

    // The dictionaries may know more words by now.
    void Rafraichit()
    {
        m_clOrtho.VideCorrecteurs();
        const auto& tab = m_clOrtho.tabGetElements();
        CJaugeProgression clJauge(m_hWnd, TEXTE_PREPARATION, static_cast<int>(tab.size()));
        for (const auto& clElement : tab) {
            auto& cl = static_cast<CElemAuditStatiqueOrtho&>(*clElement);
            clJauge.FixeEtape(cl.sGetNomComplet());
            if (cl.bEstValide() && !cl.bActionDemandee()) {
                CCorrectionOrtho st;
                m_clOrtho.nVerifieOrthographe(cl.stGetInitiale().sTexte, cl.nGetLangue(), st);
                if (st.nFautes != cl.stGetInitiale().nFautes) cl.FixeInitiale(st);
            }
            clJauge.Avance();
        }
        clJauge.Termine();
        RemplitTable();
    }

    void OnDoubleClic()
    {
        if (const CElemAuditStatiqueOrtho* pcl = pGetElement(nTableSelection(TABLE, 1))) MontreElementAudit(*pcl);
    }

    CIAS_FautesOrthographe& m_clOrtho;
    bool m_bActives = true;
};

const CDialogueAudit s_clDialogue(24, [](CInfoAuditStatiqueFenBase& cl) -> CKXDialog* {
    return new CFAuditStatiqueOrtho(cl);
});
} // namespace
