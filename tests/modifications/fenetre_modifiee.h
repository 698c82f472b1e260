#pragma once
// Changes of a window that is shown: each is undone, redone and played again from what a script would say, and the
// window compared by everything that would be stored of it.

#include "base/buffers/buffer_variants.h"
#include "modifications/common/selected_elements.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/automation/script.h"
#include "tests/view/vue_fenetre.h"

// A container of which the controls in it are seen inside.
class CBoiteEssai : public CConteneurEssai
{
public:
    using CConteneurEssai::CConteneurEssai;
    bool bGetRectClient(RECT& rc, int = 0) const override
    {
        rc = GetRect();
        return true;
    }
};

class CFenetreModifiee : public CVues
{
protected:
    using CEtat = std::vector<BYTE>;

    CEBase& clAjoute(int nType, const char16_t* pszNom, const RECT& rc, CEBase* pclParent = nullptr)
    {
        CEBase* pcl = pAjoute(*m_pclDoc, nType, pclParent, pszNom);
        pcl->ModifieRect(rc);
        return *pcl;
    }
    CEBase& clBouton(const char16_t* pszNom, const RECT& rc, CEBase* pclParent = nullptr)
    {
        return clAjoute(4, pszNom, rc, pclParent);
    }
    CEBase& clSuperChamp(const char16_t* pszNom, const RECT& rc)
    {
        auto* pcl = new CBoiteEssai(&clFenetre());
        pcl->CopieAgencementsDe(clFenetre());
        pcl->FixeNom(pszNom);
        EXPECT_TRUE(m_pclDoc->bAjouteNouvelElement(*pcl, true));
        pcl->ModifieRect(rc);
        return *pcl;
    }
    void Selectionne(const CListeElementsBase& tab) { SelectionneElements(m_pclVue, tab); }

    // ---- What would be stored

    static void AjouteElement(CKXBufferMark& clBuffer, CEBase& clElement)
    {
        OnStack<CKXBufferMark> cl;
        EXPECT_TRUE(clElement.bToBuffer(cl, TAMPON_LANGUES));
        clBuffer.Ecrit(cl.pGetDonnees(), cl.nGetTailleActuelle());
        const RECT rc = clElement.GetRect(), rcInterne = clElement.GetRectInterne();
        clBuffer.Ecrit(&rc, sizeof rc);
        clBuffer.Ecrit(&rcInterne, sizeof rcInterne);
        clBuffer.EcritEntier(clElement.nGetNbEnfants());
        for (int i = 0; i < clElement.nGetNbEnfants(); ++i) AjouteElement(clBuffer, *clElement.pGetEnfantBase(i));
    }
    CEtat tabEtat()
    {
        clFenetre().clGetAgencements().MemoriseEtSynchronise(); // as saving does
        OnStack<CKXBufferMark> clBuffer;
        AjouteElement(clBuffer, clFenetre());
        clFenetre().pGetObjetAssocie()->Ecrit(clBuffer, ECRITVIVANT_GROUPANT);
        OnStack<CKXBuffer> clCode;
        m_pclDoc->pGetObjetFenetre()->pGetObjetCode()->Ecrit(clCode);
        clBuffer.Ecrit(clCode.pGetDonnees(), clCode.nGetTailleActuelle());
        return {clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle()};
    }

    // ---- Changes

    int nEntrees()
    {
        int n = 0;
        for (CXYString s; m_pclDoc->clGetContremaitre().bGetTexteAnnuler(n, s);) ++n;
        return n;
    }
    std::unique_ptr<CFoncUtil> pclDepuisScript(const std::u16string& sLigne)
    {
        stLIGNESCRIPT stLigne;
        EXPECT_EQ(nAnalyseLigne(sLigne, stLigne), 0);
        auto pclFonc = CListeFoncUtil().pCree(stLigne.sNom.c_str());
        const CCommandePtr pclCommande(new CCommandeScript(stLigne, m_clVariables));
        const bool bPrete = pclFonc && pclFonc->bInitialiseDepuisPilote(*pclCommande, m_pclDoc, m_pclVue);
        m_sErreur = pclCommande->pszGetErreur();
        return bPrete ? std::move(pclFonc) : nullptr;
    }
    bool bExecute(std::unique_ptr<CFoncUtil> pclFonc)
    {
        return pclFonc && m_pclDoc->bExecuteFoncUtil(std::move(pclFonc), m_pclVue) == eEXECUTION::FAIT;
    }
    std::u16string sDescription()
    {
        CXYString sTexte;
        m_pclDoc->clGetContremaitre().pGetDerniereEntree()->sGetDescription(sTexte);
        return sTexte.sGetChaine();
    }

    void Compare(const CEtat& tabAttendu, const char* pszQuand)
    {
        const CEtat tab = tabEtat();
        if (tab == tabAttendu) return;
        const auto it = std::ranges::mismatch(tab, tabAttendu).in1;
        const auto sAutour = [n = it - tab.begin()](const CEtat& tabOctets) {
            return testing::PrintToString(std::string(tabOctets.begin() + std::max<long>(n - 40, 0),
                                                      tabOctets.begin() + std::min<long>(n + 40, tabOctets.size())));
        };
        ADD_FAILURE() << pszQuand << ": byte " << it - tab.begin() << "\n"
                      << sAutour(tab) << "\n"
                      << sAutour(tabAttendu);
    }

    // The window is left changed. False when the change refused, and changed nothing.
    bool bVerifie(std::unique_ptr<CFoncUtil> pclFonc, bool bAvecScript = true)
    {
        const CListeElementsBase tabSelection = tabGetSelection(m_pclVue);
        CXYString sParametres;
        const bool bScript = pclFonc->bGetParametres(sParametres) && bAvecScript;
        const std::u16string sLigne =
            std::u16string(pclFonc->pszGetNomCommande()) + u"(" + sParametres.sGetChaine() + u")";

        const CEtat tabAvant = tabEtat();
        if (!bExecute(std::move(pclFonc))) {
            EXPECT_EQ(tabEtat(), tabAvant) << "a refused change";
            return false;
        }
        const CEtat tabApres = tabEtat();
        EXPECT_NE(tabApres, tabAvant);
        for (int i = 0; i < 2; ++i) {
            m_pclDoc->Annule(1);
            Compare(tabAvant, "undone");
            m_pclDoc->Refait(1);
            Compare(tabApres, "redone");
        }
        if (!bScript || tabSelection.empty()) return true;
        m_pclDoc->Annule(1);
        Selectionne(tabSelection);
        EXPECT_TRUE(bExecute(pclDepuisScript(sLigne))) << CTStringUTF8(sLigne);
        Compare(tabApres, "from a script");
        return true;
    }
    static std::string CTStringUTF8(const std::u16string& s) { return {s.begin(), s.end()}; }

    CVariablesScript m_clVariables;
    std::u16string m_sErreur;
};
