// The popup in which the user chooses what the telemetry shows, and of which days.

#include "base/host/host_services.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/executor_client.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/mfc/core.h"
#include "view/panes/telemetry_results_overlay.h"
#include "view/ribbon/ribbon_popups.h"

namespace {
// Names of the dialog's fields. The strings must match the fields of PopupTlmTelecommande, since
// values are read and written by name.
constexpr const char16_t *DEBUT = u"SAI_DateMin", *FIN = u"SAI_DateMax", *PERIODE = u"gsPeriode",
                         *SEUIL = u"SAI_UtilMinPourcentage", *MAXIMUM = u"SAI_UtilMax_Mult100",
                         *UTILISATION = u"INT_Utilisation", *TEMPS = u"INT_TempsExec", *BUG = u"INT_Bug",
                         *NONUTILISE = u"INT_ChampNonUtilise";

// Works on the CAffichageTlm of one view and keeps no copy of the settings: fields are filled from
// it on opening and handed back on each change. The display must outlive the popup.
class CFPopupTelecommandeTlm : public CKXDialogPilot
{
public:
    CFPopupTelecommandeTlm(CAffichageTlm& clAffichage, HWND hParent)
        : CKXDialogPilot(u"PopupTlmTelecommande", hParent), m_clAffichage(clAffichage)
    {
    }

protected:
    void nInitDialogue() override
    {
        constexpr int TRAITEMENT_CLIC = 18;
        CXYString sDebut, sFin;
        m_clAffichage.stGetDebut().DateEnTexte(sDebut);
        m_clAffichage.stGetFin().DateEnTexte(sFin);
        EcritValeurChamp(DEBUT, sDebut);
        EcritValeurChamp(FIN, sFin);
        const int nSeuil = m_clAffichage.nGetSeuil();
        // A threshold of 0 means that none was chosen yet. The usual one is shown then, the same
        // that MajImageTlm puts in its place.
        EcritValeurChampEntier(SEUIL, nSeuil ? nSeuil : SEUIL_USUEL_TLM);
        EcritValeurChampEntier(UTILISATION, m_clAffichage.bGetOptionUtilisation());
        EcritValeurChampEntier(TEMPS, m_clAffichage.bGetOptionTempsExec());
        EcritValeurChampEntier(BUG, m_clAffichage.bGetOptionBug());
        EcritValeurChampEntier(NONUTILISE, m_clAffichage.bGetOptionChampNonUtilise());
        EcritValeurChamp(PERIODE, m_clAffichage.sGetPeriode());
        nAppelHoteExecuteTraitement(u"BTN_Refresh", TRAITEMENT_CLIC, 0);
        MontreEtat();
        CKXDialogPilot::nInitDialogue();
    }

    tACTIONS pGetTableActions() override
    {
        using C = CFPopupTelecommandeTlm;
        // Built on the first call only. The table of the base class is passed along, so that its
        // actions stay reachable.
        static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"OnChangeDate", &C::OnChangeDate},
                                                                        {u"OnModifParamTLM", &C::OnModifParamTLM},
                                                                        {u"OnEtatTLM", &C::MontreEtat}});
        return s_cl;
    }

private:
    // The results come while the popup is open.
    void MontreEtat()
    {
        // Indexed by the value of nGetEtat: 0 (under way) gives plan 3, 1 (failed) plan 2, 2
        // (ready) plan 1. The order must follow the states of the overlay.
        constexpr int PLANS[] = {3, 2, 1}; // by state
        CXYString sMessage;
        const int nEtat = m_clAffichage.nGetEtat(&sMessage), nMaximum = m_clAffichage.nGetUtilisationMax();
        // The fields are left alone while neither value has changed. Both members start at -1,
        // which is no state, so the first call gets through.
        if (nEtat == m_nEtat && nMaximum == m_nMaximum) return;
        m_nEtat = nEtat;
        m_nMaximum = nMaximum;
        EcritValeurChampEntier(MAXIMUM, nMaximum);
        // The message is wanted for a failure only; while the request is under way it holds just a
        // waiting text.
        if (nEtat == 1) EcritValeurChamp(u"SAI_ERR", sMessage);
        ChangePlanFenetre(PLANS[nEtat]);
    }

    void OnChangeDate()
    {
        constexpr UINT TEXTE_DATE = 92060;
        // An empty date beside a filled day field stops everything: the user gets a message, the
        // input returns to that field, and the display keeps its former period.
        for (const auto& [pszDate, pszJour] : {std::pair(DEBUT, u"SAI_Du"), {FIN, u"SAI_Au"}})
            if (sLitValeurChamp(pszDate).bEstVide() && !sLitValeurChamp(pszJour).bEstVide()) {
                nMessageHote(pHandleFenetre(), TEXTE_DATE, MB_OK | MB_ICONEXCLAMATION);
                nChampReprendSaisie(pszJour);
                return;
            }
        // Applique leaves the marks of change set. Without this, an earlier change of period would
        // make it drop the result again.
        m_clAffichage.RazModifications();
        m_clAffichage.FixePeriode(sLitValeurChamp(DEBUT), sLitValeurChamp(FIN), sLitValeurChamp(PERIODE));
        if (m_clAffichage.nGetEtat() == 1) { // the table may have been mended
            // A failed request stays in place and blocks a new one. Vide removes it, so that the
            // same dates can be tried again, even when Applique finds no change and returns at
            // once.
            m_clAffichage.Vide();
            m_clAffichage.Redessine();
        }
        m_clAffichage.Applique();
        MontreEtat();
    }

    void OnModifParamTLM()
    {
        // These settings alter only the picture. As the period isn't marked as changed, Applique
        // keeps the result and draws it anew.
        m_clAffichage.RazModifications();
        m_clAffichage.FixeOptionUtilisation(nLitValeurChamp(UTILISATION) != 0);
        m_clAffichage.FixeSeuil(nLitValeurChamp(SEUIL));
        m_clAffichage.FixeOptionChampNonUtilise(nLitValeurChamp(NONUTILISE) != 0);
        m_clAffichage.FixeOptionBug(nLitValeurChamp(BUG) != 0);
        m_clAffichage.FixeOptionTempsExec(nLitValeurChamp(TEMPS) != 0);
        m_clAffichage.Applique();
    }

    CAffichageTlm& m_clAffichage;
    int m_nEtat = -1, m_nMaximum = -1;
};

// The value serves only to have the function run during static initialisation, which gives the
// ribbon its way to open this popup.
const bool s_bRuban = [] {
    clGetPopupsRuban().pfnTelemetrie = [](CVueFenetre& clVue) { OuvrePopupTelemetrie(clGetAffichageTlm(clVue)); };
    return true;
}();
} // namespace

void OuvrePopupTelemetrie(CAffichageTlm& clAffichage)
{
    CFPopupTelecommandeTlm(clAffichage, AfxGetMainWnd()->GetSafeHwnd()).nOuvrePopup();
}
