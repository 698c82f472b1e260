#pragma once
// Shows over an edited window what its users do with it, as the project's program has told.

#include "base/text/date_time_records.h"
#include "platform/host/interface/tools/telemetry.h"
#include "platform/mfc/gdi.h"

#include <vector>

constexpr int SEUIL_USUEL_TLM = 50; // least use to be shown, until the user chooses another

class CCmdUI;
class CResultatTlmObj;
class CVueFenetre;

constexpr DWORD INFO_TELEMETRIE = 0x100000; // among what the view's layer shows; the view itself draws it

// The telemetry of one view: loaded when it is drawn first, asked for in the background, shown as a picture.
class CAffichageTlm
{
public:
    explicit CAffichageTlm(CVueFenetre& clVue);
    CAffichageTlm(const CAffichageTlm&) = delete;
    CAffichageTlm& operator=(const CAffichageTlm&) = delete;
    ~CAffichageTlm();

    // ---- What is shown. Changes count from RazModifications on, and show with Applique.

    bool bGetOptionUtilisation() const { return m_dwOptions & TLM_UTILISATION; }
    bool bGetOptionTempsExec() const { return m_dwOptions & TLM_TEMPSEXEC; }
    bool bGetOptionBug() const { return m_dwOptions & TLM_BUG; }
    bool bGetOptionChampNonUtilise() const { return m_dwOptions & TLM_CHAMPNONUTILISE; }
    void FixeOptionUtilisation(bool b) { FixeOption(TLM_UTILISATION, b); }
    void FixeOptionTempsExec(bool b) { FixeOption(TLM_TEMPSEXEC, b); }
    void FixeOptionBug(bool b) { FixeOption(TLM_BUG, b); }
    void FixeOptionChampNonUtilise(bool b) { FixeOption(TLM_CHAMPNONUTILISE, b); }
    int nGetSeuil() const { return m_nSeuil; } // least use in percent of the highest; 0 for the usual one
    void FixeSeuil(int nSeuil);
    int nGetUtilisationMax() const; // in percent of all uses; 0 without result
    const stDateHeure& stGetDebut() const { return m_stDebut; }
    const stDateHeure& stGetFin() const { return m_stFin; }
    const CXYString& sGetPeriode() const { return m_sPeriode; }
    void FixePeriode(const CXYString& sDebut, const CXYString& sFin, const CXYString& sPeriode); // YYYYMMDD...
    void RazModifications() { m_dwModifications = 0; }
    void Applique();

    // 0 on the way, 1 failed, 2 there, or nothing was asked for. The text says so for 0 and 1.
    int nGetEtat(CXYString* psMessage = nullptr) const;

    void Vide();                                       // an answer that is still due is for nobody then
    void DessineTlm(const RECT& rcFenetre, CDC& clDC); // the rectangle of the window, by the context's mapping
    void Redessine() const;

private:
    friend class CResultatTlmObj;
    void FixeOption(DWORD dwOption, bool bActive);
    void FixeResultat(CTReference<IResultatTlm> clResultat);
    void FixeErreur(const CXYString& sMessage);
    bool bChargeDonnees();
    bool bDemandeResultat();
    void MajImageTlm();
    std::vector<stCHAMPTLM> tabGetChamps() const;

    CVueFenetre& m_clVue;
    CXYString m_sCle; // of the data
    CTReference<IDonneesTlm> m_clDonnees;
    CTReference<IResultatTlm> m_clResultat;
    CTReference<CResultatTlmObj> m_clDemande;
    DWORD m_dwOptions = TLM_UTILISATION | TLM_TEMPSEXEC, m_dwModifications = 0;
    int m_nSeuil = 0;
    CXYString m_sMessage;
    stDateHeure m_stDebut, m_stFin;
    CXYString m_sPeriode{u"M"};
    CBitmap m_clImage;
    SIZE m_tailleImage{};
    std::vector<stCHAMPTLM> m_tabChamps; // the controls that the picture shows
};

bool bTelemetrieDisponible();                         // a project is open, in a host that has it
CAffichageTlm& clGetAffichageTlm(CVueFenetre& clVue); // lives until the view forgets it
void OublieAffichageTlm(const CVueFenetre& clVue);
void BasculeAffichageTlm(CVueFenetre& clVue);
void EtatAffichageTlm(CVueFenetre* pclVue, CCmdUI& clEtat);
void OuvrePopupTelemetrie(CAffichageTlm& clAffichage);
