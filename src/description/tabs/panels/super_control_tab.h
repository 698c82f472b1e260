#pragma once
// The description of a super control: which controls of the window it groups. They come in and go out when the tab is
// applied.

#include "description/framework/control_tab_base.h"
#include "dialogs/controls/control_picker.h"

class IProceduresPartie;

class CFOngletSuperChamp : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

protected:
    // What the template of the window gave stays as it is.
    virtual bool bPeutDecrire(const CEBase& clChamp) const;

private:
    using CListeChamps = CArbreSelecteurChamp::CListeChamps;

    tACTIONS pGetTableActions() override
    {
        using C = CFOngletSuperChamp;
        static const CActions s_cl(CFOngletChamp::pGetTableActions(), {{u"EDITERCHP", &C::OnEditeChamp},
                                                                       {u"AJOUTERCHP", &C::OnAjouteChamp},
                                                                       {u"ENLEVERCHP", &C::OnEnleveChamp},
                                                                       {u"MAJBTN", &C::MajBoutons},
                                                                       {u"EDITERPROC", &C::OnEditeProcedure},
                                                                       {u"AJOUTERPROC", &C::OnAjouteProcedure},
                                                                       {u"ENLEVERPROC", &C::OnEnleveProcedure},
                                                                       {u"MAJBTNPROC", &C::MajBoutonsProcedure}});
        return s_cl;
    }
    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        InitialiseArbre();
        if (!m_bModeGabaritChamp) RemplitProcedures();
    }
    int nGetNbModifsSpecifiques() override
    {
        constexpr int PLUSIEURS = 2;
        return m_tabEnleves.empty() && m_tabAjoutes.empty() ? 0 : PLUSIEURS;
    }
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override
    {
        if (!CFOngletChamp::ApresApplication(bApplique)) return false;
        if (bApplique) InitialiseArbre();
        return true;
    }

    void InitialiseArbre();
    void RemplitArbre();
    void MajBoutons();
    void OnEditeChamp();
    void OnAjouteChamp();
    void OnEnleveChamp();

    // ---- Procedures: they come and go at once, whatever becomes of the tab
    IProceduresPartie* pGetProcedures();
    void RemplitProcedures();
    void MajBoutonsProcedure();
    void OnEditeProcedure();
    void OnAjouteProcedure();
    void OnEnleveProcedure();

    CArbreSelecteurChamp m_clArbre{u"ArbreChamp"};
    CListeChamps m_tabEnleves, m_tabAjoutes;
};
