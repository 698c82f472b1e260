/*
 * Connects the generic update tables to a tab. A scope calls the tab's full update pass when it
 * ends, and the procedures receive the tab as their pointer, so that enabling goes through the
 * tab's own methods.
 */
#include "description/framework/update_scopes.h"

#include "description/framework/tab_base.h"
#include "dialogs/runtime/named_control_access.h"

CFOngletAutoAllUpdateUI::CFOngletAutoAllUpdateUI(IFOngletBase& clOnglet, bool bForce)
    : CKXDialAutoAllUpdateUI(*clOnglet.pGetUpdateUI(),
                             [](CKXDialAutoAllUpdateUI& clPortee) {
                                 // The cast holds because only this constructor passes this
                                 // function, always for an object of this class.
                                 static_cast<CFOngletAutoAllUpdateUI&>(clPortee).m_clOnglet.MetAJourUIChamp();
                             }),
      m_clOnglet(clOnglet),
      m_bForce(bForce)
{
}

CFOngletAutoAllUpdateUI::~CFOngletAutoAllUpdateUI()
{
    // Has to come before Termine, which may run the pass. Termine is called here because the
    // function above uses m_clOnglet, which no longer exists in the base destructor.
    if (m_bForce) m_pclUpdateUI->OublieApplicabilite();
    Termine();
}

namespace {
class CFOngletUpdateUIProc : public CKXDialUpdateUIProc
{
public:
    using CKXDialUpdateUIProc::CKXDialUpdateUIProc;

protected:
    void AppliqueEtat(void* pOnglet, const stENTREE& st, CKXDialUICmd::eETAT eEtat) override
    {
        auto& clOnglet = *static_cast<CFOngletBase*>(pOnglet);
        // Only enabling goes through the tab; the other states keep the base behaviour. An index
        // of -1 means the control as a whole.
        if (eEtat != CKXDialUICmd::eETAT::ACTIF)
            CKXDialUpdateUIProc::AppliqueEtat(pOnglet, st, eEtat);
        else if (st.nIndice == -1)
            clOnglet.ActiveChamp(st.sChamp);
        else
            clOnglet.ActiveChampInd(st.sChamp, st.nIndice);
    }

    bool bApplicable(void* pOnglet, const stENTREE& st) override
    {
        // Existence is tested first, since the count is read from the control itself.
        return static_cast<CFOngletBase*>(pOnglet)->bElementExiste(st.sChamp) &&
               (st.nIndice == -1 || st.nIndice <= nLitPropEntierChamp(st.sChamp, PROP_NOMBRE));
    }
};
} // namespace

std::unique_ptr<CKXDialUpdateUIProc> CFOngletUpdateUI::pCreeProc(PFNUPDATEUI pfn)
{
    return std::make_unique<CFOngletUpdateUIProc>(pfn);
}

void DefinitEtatActivation(CKXDialUICmd& clCommande, bool bActif, UINT nIdRaison)
{
    clCommande.m_eEtat = bActif ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::GRISE;
    clCommande.m_nIdRaison = nIdRaison;
    clCommande.m_sRaison.Vide();
}

void DefinitEtatActivation(CKXDialUICmd& clCommande, bool bActif, const char16_t* pszRaison)
{
    // Must come first, because it clears the text of the reason.
    DefinitEtatActivation(clCommande, bActif);
    if (!bActif) clCommande.m_sRaison = pszRaison;
}
