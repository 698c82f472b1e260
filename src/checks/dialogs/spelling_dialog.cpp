// Texts with spelling mistakes. Each is corrected in its row, left out for good, or opened in its window.
#include "base/containers/name_tables.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/ui/progress_gauge.h"
#include "checks/audit/spelling_check.h"
#include "checks/dialogs/audit_results_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/properties/property_records.h"
#include "module/services/text_ids.h"
#include "platform/windows/fields.h"

#include <algorithm>
#include <set>

namespace {
constexpr const char16_t *TABLE = u"TableOrtho", *COL_LIEU = u"ColLocalisation", *COL_INDICE = u"ColIndRef",
                         *COL_PROPRIETE = u"ColPropriete", *COL_FAUTE = u"ColLibFaute", *COL_TEXTE = u"ColTexte",
                         *COL_LANGUE = u"ColLangue", *COL_DESACTIVE = u"ColDesactive", *CHOIX = u"SEL_Active",
                         *APPLIQUE = u"BTN_AppliqueModifs", *LANGUES = u"CBXFiltreLangue",
                         *RAFRAICHIT = u"BTN_Rafraichir";
constexpr UINT TEXTE_FAUTES = 18547, TEXTE_TOUTES = 18812, TEXTE_MASQUER = 19545, TEXTE_REACTIVER = 19546;
constexpr int CHOIX_ACTIFS = 1, CHOIX_DESACTIVES = 2, TOUTES_LANGUES = 0, IMAGES_DRAPEAUX = 11;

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
        static const CActions s_cl(CFAuditStatiqueFenBase::pGetTableActions(),
                                   {{u"ESC", &C::Annule},
                                    {u"OnDblClicFaute", &C::OnDoubleClic},
                                    {u"OnFiltreLangue", &C::FiltreLangue},
                                    {u"EditeFaute", &C::EditeFaute},
                                    {u"ValideEditInPlace", &C::ValideEdition},
                                    {u"AnnuleEditInPlace", &C::AbandonneEdition},
                                    {u"AppliqueModif", &C::AppliqueModifs},
                                    {u"DesactiveFaute", &C::DesactiveFautes},
                                    {u"ChangeTypeAffiche", &C::ChangeTypeAffichage},
                                    {u"Rafraichir", &C::Rafraichit},
                                    {u"ActiveRafraichir", &C::ActiveRafraichir}});
        return s_cl;
    }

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
        const int n = nLigne > 0 && nLigne <= nTableNombre(TABLE) ? nLitValeurChampInd(COL_INDICE, nLigne) : -1;
        return n >= 0 && n < std::ssize(tab) ? static_cast<CElemAuditStatiqueOrtho*>(tab[n].pclGet()) : nullptr;
    }
    // Whether the list shows a fault. One that was left out a moment ago is already among the others.
    bool bEstAffiche(const CElemAuditStatiqueBase& cl) const
    {
        return cl.bEstValide() && cl.bEstDesactive(true) != m_bActives;
    }
    void MajBoutonApplique() const { ActiveDesactiveChamp(APPLIQUE, m_clOrtho.bModificationsEnAttente()); }

    // Faults in red, in bold.
    static CXYString sTexteMarque(const CCorrectionOrtho& st)
    {
        CXYString s = st.sMarque;
        s.Remplace(MARQUE_DEBUTFAUTE, u"\x1BTRVB(255,0,0)\x1BPG+");
        s.Remplace(MARQUE_FINFAUTE, u"\x1BTRVB(0,0,0)\x1BPG-");
        return s;
    }

    // ---- The list

    void ChangeTypeAffichage()
    {
        m_bActives = nLitValeurChamp(CHOIX) == CHOIX_ACTIFS;
        EcritPropChamp(COL_DESACTIVE, PROP_BULLE, sTexteRessource(m_bActives ? TEXTE_MASQUER : TEXTE_REACTIVER));
        RemplitTable();
    }

    void RemplitTable()
    {
        const auto& tab = m_clOrtho.tabGetElements();
        CJaugeProgression clJauge(m_hWnd, TEXTE_PREPARATIONAUDIT, static_cast<int>(tab.size()));
        nTableVide(TABLE);
        const CXYString sImageBouton = sLitValeurChamp(m_bActives ? u"IMG_DESACTIVE" : u"IMG_REACTIVE");
        std::set<int> tabLangues, tabLanguesObjet;
        CXYString sObjet;
        int nLigneObjet = 0;
        for (int i = 0; i < std::ssize(tab); ++i, clJauge.Avance()) {
            const auto& cl = static_cast<const CElemAuditStatiqueOrtho&>(*tab[i]);
            if (!bEstAffiche(cl)) continue;
            clJauge.FixeEtape(cl.sGetNomComplet());
            if (!nLigneObjet || !bMemeNom(sObjet, cl.sGetNomObjet())) {
                sObjet = cl.sGetNomObjet();
                nTableAjoute(TABLE, u"");
                nLigneObjet = nTableNombre(TABLE);
                tabLanguesObjet.clear();
                EcritValeurChampIndEntier(COL_INDICE, nLigneObjet, -1);
                FixeEtatChamp1Ind(COL_FAUTE, nLigneObjet); // nothing to edit
                EcritPropChampInd(TABLE, nLigneObjet, PROP_IMAGEPLIEE, sImageTypeObjet(cl.nGetTypeObjet()));
                EcritPropChampInd(TABLE, nLigneObjet, PROP_IMAGEDEPLIEE, sImageTypeObjet(cl.nGetTypeObjet()));
            }
            AjouteFaute(nLigneObjet, cl, i, sImageBouton);
            tabLangues.insert(cl.nGetLangue());
            if (tabLanguesObjet.insert(cl.nGetLangue()).second)
                EcritValeurChampInd(COL_LANGUE, nLigneObjet,
                                    sChaineFormatee(u"%s%s", sLitValeurChampInd(COL_LANGUE, nLigneObjet).sGetChaine(),
                                                    sMarqueLangue(cl.nGetLangue()).sGetChaine()));
        }
        for (int i = 1; i <= nTableNombre(TABLE); ++i)
            if (!pGetElement(i)) EcritTitreObjet(i);
        RemplitLangues(tabLangues);
        clJauge.Termine();
    }

    void AjouteFaute(int nLigneObjet, const CElemAuditStatiqueOrtho& cl, int nElement, const CXYString& sImageBouton)
    {
        std::u16string sLieu = cl.sGetNomComplet().sGetChaine();
        sLieu.erase(0, sLieu.find(u'.') + 1);
        const int nLigne = nTableAjouteFils(TABLE, nLigneObjet, sLieu.c_str());
        const CXYString sImage = sImageElement(IMAGES_DRAPEAUX, nDrapeauLangue(cl.nGetLangue()));
        EcritPropChampInd(TABLE, nLigne, PROP_IMAGEPLIEE, sImage);
        EcritPropChampInd(TABLE, nLigne, PROP_IMAGEDEPLIEE, sImage);
        EcritValeurChampInd(COL_PROPRIETE, nLigne, sNomPropriete(cl.nGetPropriete(), false));
        EcritValeurChampIndEntier(COL_INDICE, nLigne, nElement);
        EcritValeurChampInd(COL_DESACTIVE, nLigne, sImageBouton);
        EcritValeurChampInd(COL_LANGUE, nLigne, sMarqueLangue(cl.nGetLangue()));
        EcritTexte(nLigne, cl);
    }

    static CXYString sMarqueLangue(int nLangue) { return sChaineFormatee(u"@%d@", nLangue); }

    // The window, and how many faults the rows below it have.
    void EcritTitreObjet(int nLigneObjet) const
    {
        const CElemAuditStatiqueOrtho* pclPremier = pGetElement(nLigneObjet + 1);
        int nFautes = 0;
        for (int i = nLigneObjet + 1; const CElemAuditStatiqueOrtho* pcl = pGetElement(i); ++i)
            nFautes += pcl->pGetCorrectionCourante().nFautes;
        if (pclPremier)
            EcritValeurChampInd(COL_LIEU, nLigneObjet,
                                sChaineFormatee(u"\x1BPG+%s\x1BPG-\x1BPI+ (%s)\x1BPI-",
                                                pclPremier->sGetNomObjet().sGetChaine(),
                                                sTexteCompte(TEXTE_FAUTES, nFautes).sGetChaine()));
    }

    int nLigneObjetDe(int nLigne) const
    {
        while (pGetElement(nLigne)) --nLigne;
        return nLigne;
    }

    // ---- Languages

    void RemplitLangues(const std::set<int>& tabLangues)
    {
        nListeVide(LANGUES);
        AjouteElementListeResValeur(LANGUES, TEXTE_TOUTES, TOUTES_LANGUES);
        CListeLangue clLangues;
        for (const int n : tabLangues)
            if (clLangues.nAjouteLangue(n) >= 0)
                AjouteElementListeImageValeur(LANGUES, clLangues.pszGetNomLangue(n), IMAGES_DRAPEAUX, nDrapeauLangue(n),
                                              n);
        nListeSelectionne(LANGUES, 1);
    }

    // A window stays while one of its texts is in that language.
    void FiltreLangue()
    {
        const int nLangue = _wtoi(sListeValeurSelectionnee(LANGUES));
        const CXYString sMarque = nLangue == TOUTES_LANGUES ? CXYString() : sMarqueLangue(nLangue);
        nTableDeselectionne(TABLE);
        for (int i = nTableNombre(TABLE); i > 0; --i)
            AfficheMasqueChampInd(TABLE, i,
                                  sMarque.bEstVide() || sLitValeurChampInd(COL_LANGUE, i).nCherche(sMarque) >= 0);
    }

    // ---- The text of a row, edited in its cell

    void EcritTexte(int nLigne, const CElemAuditStatiqueOrtho& cl) const
    {
        const CCorrectionOrtho& st = cl.pGetCorrectionCourante();
        EcritValeurChampInd(COL_TEXTE, nLigne, sTexteSaisie(st));
        EcritValeurChampInd(COL_FAUTE, nLigne, sTexteMarque(st));
    }

    // A rich text is edited without its codes, and gets them back.
    static CXYString sTexteSaisie(const CCorrectionOrtho& st)
    {
        constexpr int FONCTION_TEXTESIMPLE = 180;
        if (!st.bRTF) return st.sTexte;
        std::u16string s = sAppelleTexteKSE(1, FONCTION_TEXTESIMPLE, 0, st.sTexte).sGetChaine();
        s.erase(s.find_last_not_of(u"\r\n") + 1); // the end of its last paragraph
        return s.c_str();
    }
    static CXYString sAvecSaisie(const CCorrectionOrtho& st, const CXYString& sSaisie)
    {
        if (!st.bRTF) return sSaisie;
        const auto sLignes = [](const CXYString& s) { // as the rich text counts its characters
            std::u16string sTexte = s.sGetChaine();
            std::erase(sTexte, u'\r');
            return sTexte;
        };
        const std::u16string sAvant = sLignes(sTexteSaisie(st)), sApres = sLignes(sSaisie);
        const std::size_t nCommun = std::min(sAvant.size(), sApres.size());
        std::size_t nDebut = 0, nFin = 0;
        while (nDebut < nCommun && sAvant[nDebut] == sApres[nDebut]) ++nDebut;
        while (nFin < nCommun - nDebut && sAvant[sAvant.size() - 1 - nFin] == sApres[sApres.size() - 1 - nFin]) ++nFin;
        return sAvecTexteRemplace(st.sTexte.sGetChaine(), static_cast<int>(nDebut),
                                  static_cast<int>(sAvant.size() - nDebut - nFin),
                                  sApres.substr(nDebut, sApres.size() - nDebut - nFin))
            .c_str();
    }

    void EditeFaute() { nChampDonneFocus(pGetElement(nLitValeurChamp(TABLE)) ? COL_FAUTE : TABLE); }

    // The dictionaries may know more words by now.
    void FinEdition(int nLigne)
    {
        ActiveRafraichir();
        m_clOrtho.VideCorrecteurs();
        CElemAuditStatiqueOrtho* pcl = pGetElement(nLigne);
        if (!pcl) return;
        CCorrectionOrtho st;
        m_clOrtho.nVerifieOrthographe(pcl->pGetCorrectionCourante().sTexte, pcl->nGetLangue(), st);
        pcl->bActionDemandee() ? pcl->FixeCorrection(st) : pcl->FixeInitiale(st);
        EcritTexte(nLigne, *pcl);
    }

    void ValideEdition()
    {
        const int nLigne = nLitValeurChamp(TABLE);
        const bool bSuivante = nLitValeurChamp(u"gnCauseValidationEditInPlace") == 1;
        if (CElemAuditStatiqueOrtho* pcl = pGetElement(nLigne)) {
            const CXYString sSaisie = sLitValeurChampInd(COL_TEXTE, nLigne);
            const bool bChange = !(sSaisie == sTexteSaisie(pcl->pGetCorrectionCourante()));
            const CXYString sTexte = bChange ? sAvecSaisie(pcl->pGetCorrectionCourante(), sSaisie) : CXYString();
            FinEdition(nLigne);
            if (bChange) {
                CCorrectionOrtho st;
                m_clOrtho.nVerifieOrthographe(sTexte, pcl->nGetLangue(), st);
                pcl->FixeCorrection(st);
                EcritTexte(nLigne, *pcl);
                EcritTitreObjet(nLigneObjetDe(nLigne));
                MajBoutonApplique();
            }
        }
        if (bSuivante) EditeSuivante(nLigne);
    }

    void EditeSuivante(int nLigne)
    {
        const int nNb = nTableNombre(TABLE);
        do ++nLigne;
        while (nLigne <= nNb && (!pGetElement(nLigne) || !bChampVisibleInd(TABLE, nLigne)));
        if (nLigne > nNb) return void(nChampDonneFocus(TABLE));
        nTableDeselectionne(TABLE);
        nTableSelectionne(TABLE, nLigne);
        EditeFaute();
    }

    void AbandonneEdition()
    {
        FinEdition(nLitValeurChamp(TABLE));
        nChampDonneFocus(TABLE);
    }

    // ---- Left out, or shown again

    void DesactiveFautes()
    {
        std::vector<int> tab = tabGetSelectionTable(TABLE);
        std::erase_if(tab, [this](int n) { return !pGetElement(n); });
        if (tab.empty()) return;
        const int nSuivante = tab.back() + 1;
        int nOtees = 0;
        for (auto it = tab.rbegin(); it != tab.rend(); ++it) {
            CElemAuditStatiqueOrtho& cl = *pGetElement(*it);
            m_bActives ? cl.DemandeDesactivation() : cl.DemandeReactivation();
            const int nObjet = nLigneObjetDe(*it);
            nTableSupprime(TABLE, *it);
            ++nOtees;
            if (pGetElement(nObjet + 1))
                EcritTitreObjet(nObjet);
            else {
                nTableSupprime(TABLE, nObjet);
                ++nOtees;
            }
        }
        MajBoutonApplique();
        nTableDeselectionne(TABLE);
        if (const int nLigne = std::min(nSuivante - nOtees, nTableNombre(TABLE)); nLigne > 0)
            nTableSelectionne(TABLE, nLigne);
        nChampDonneFocus(TABLE);
    }

    void AppliqueModifs()
    {
        m_clOrtho.bAppliqueModifications();
        RemplitTable(); // what somebody else has stays, with its corrections
        if (!m_bActives && nTableNombre(TABLE) == 0) {
            EcritValeurChampEntier(CHOIX, CHOIX_ACTIFS);
            ChangeTypeAffichage();
        }
        MajBoutonApplique();
        if (m_bActives && nTableNombre(TABLE) == 0) CFAuditStatiqueFenBase::Annule();
    }

    void ActiveRafraichir()
    {
        AfficheChamp(RAFRAICHIT);
        ActiveChamp(RAFRAICHIT);
    }

    // Texts that aren't corrected are checked again. The list is filled anew only when one is without faults now.
    void Rafraichit()
    {
        m_clOrtho.VideCorrecteurs();
        const auto& tab = m_clOrtho.tabGetElements();
        CJaugeProgression clJauge(m_hWnd, TEXTE_PREPARATIONAUDIT, static_cast<int>(tab.size()));
        bool bRemplit = false;
        for (const auto& clElement : tab) {
            auto& cl = static_cast<CElemAuditStatiqueOrtho&>(*clElement);
            clJauge.FixeEtape(cl.sGetNomComplet());
            if (cl.bEstValide() && !cl.bActionDemandee()) {
                CCorrectionOrtho st;
                m_clOrtho.nVerifieOrthographe(cl.stGetInitiale().sTexte, cl.nGetLangue(), st);
                if (st.nFautes != cl.stGetInitiale().nFautes) cl.FixeInitiale(st);
                bRemplit |= !cl.bEstValide();
            }
            clJauge.Avance();
        }
        clJauge.Termine();
        if (bRemplit) RemplitTable();
        MasqueChamp(RAFRAICHIT);
        FixeEtatChamp1(RAFRAICHIT);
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
