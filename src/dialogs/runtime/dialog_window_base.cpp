#include "dialogs/runtime/dialog_window_base.h"

#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/application/help.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <set>

namespace {

// The runtime may still have events for the window of a dialog that is gone.
std::set<const void*>& tabDialogues()
{
    static std::set<const void*> s_tab;
    return s_tab;
}

constexpr const char16_t* LECTURE_SEULE = u"LectureSeule"; // marks a window

} // namespace

CKXDialog::CKXDialog(const CXYString& sFenetre, HWND hParent, const CXYString& sAlias) : m_hWndParent(hParent)
{
    tabDialogues().insert(this);
    FixeNom(sFenetre);
    if (sAlias.bEstVide()) return;
    m_sNom = sAlias;
    m_sNomOuverture = sChaineFormatee(u"%s=%s", sAlias, sFenetre);
    m_clChamps.FixeNom(m_sNom);
}

CKXDialog::~CKXDialog()
{
    tabDialogues().erase(this);
    m_pclSousClasse.reset();
    if (m_hWnd && !m_bFenetreInterne && IsWindow(m_hWnd)) FermeSaFenetre();
}

void CKXDialog::FixeNom(const CXYString& sFenetre)
{
    m_sNom = m_sNomOuverture = sFenetre;
    m_clChamps.FixeNom(m_sNom);
}

// ---- Opening -------------------------------------------------------------------------------------------------------

void CKXDialog::PrepareOuverture(bool bModal)
{
    m_bFinDemandee = false;
    m_nResultat = DIALOGUE_SANSRESULTAT;
    m_bModal = bModal;
    AvantOuverture();
    nAppelHoteSetCallback(&CKXDialog::AppelEvenementDialogue, this);
}

int CKXDialog::nOuvreFenetre(const CXYString& sNom, HWND hParent)
{
    nAppelHoteSetParent(hParent);
    return nOuvreFenetreKSE(sNom);
}

int CKXDialog::nOuvreFenetreSoeur(const CXYString& sNom, HWND hParent)
{
    nAppelHoteSetParent(hParent);
    return nOuvreFenetreSoeurKSE(sNom);
}

int CKXDialog::nOuvreModal()
{
    PrepareOuverture(true);
    nOuvreFenetre(m_sNomOuverture, m_hWndParent);
    return m_nResultat;
}

int CKXDialog::nOuvreNonModal()
{
    PrepareOuverture(false);
    return nOuvreFenetreSoeur(m_sNomOuverture, m_hWndParent);
}

int CKXDialog::nOuvreIntegre()
{
    m_bIntegre = true;
    return nOuvreNonModal();
}

int CKXDialog::nOuvrePopup()
{
    PrepareOuverture(true);
    nAppelHoteSetParent(m_hWndParent);
    nOuvrePopupKSE(m_sNom);
    return m_nResultat;
}

int CKXDialog::nOuvrePopupRelatif(int nPlace, const char16_t* pszChamp)
{
    PrepareOuverture(true);
    nAppelHoteSetParent(m_hWndParent);
    nOuvrePopupRelatifKSE(m_sNom, nPlace, pszChamp);
    return m_nResultat;
}

int CKXDialog::nOuvreFenetreRelative(const char16_t* pszAlias, const char16_t* pszFenetre, HWND hParent)
{
    return nOuvreFenetreSoeur(sChaineFormatee(u"%s=%s", pszAlias, pszFenetre), hParent);
}

void CKXDialog::nAttacheFenetreInterne()
{
    m_bFenetreInterne = true;
    nAppelHoteSetCallbackModule(&CKXDialog::AppelEvenementDialogue, this);
}

// ---- Events --------------------------------------------------------------------------------------------------------

void CKXDialog::AppelEvenementDialogue(void* pCookie, const char16_t* pszEvenement)
{
    if (tabDialogues().contains(pCookie)) static_cast<CKXDialog*>(pCookie)->TraiteEvenement(pszEvenement);
}

// A handler may close the window and even delete the dialog: past one, nothing of it is touched without asking.
void CKXDialog::TraiteEvenement(const char16_t* pszEvenement)
{
    if (!pszEvenement || !*pszEvenement) return;
    const bool bFinDejaDemandee = m_bFinDemandee, bFenetreInterne = m_bFenetreInterne;
    if (_wcsicmp(pszEvenement, u"Creation") == 0) {
        OnCreation();
        if (!OnCreationFenetre()) return;
    } else {
        const HWND hWnd = pHandleFenetre();
        if (!bAide(pszEvenement)) OnAction(pszEvenement);
        if (!tabDialogues().contains(this) || (!bFenetreInterne && !IsWindow(hWnd))) return;
    }
    if (!bFinDejaDemandee && m_bFinDemandee && !m_bFenetreInterne && bFinParEvenement()) nFinDialogue();
}

void CKXDialog::OnCreation()
{
    m_hWnd = pHandleFenetreEnCours();
    m_clChamps.FixeFenetre(m_hWnd, pAppelHoteGetContexteElement());
    if (const CXYString sNom = sLitNomChamp(MOIMEME, true); !sNom.bEstVide() && !(sNom == m_sNom))
        m_clChamps.FixeNom(sNom);
    if (m_pclSousClasse) m_pclSousClasse->SubclassWindow(m_hWnd);
    if (m_bIntegre) {
        const LONG_PTR nStyle = GetWindowLongPtrW(m_hWnd, GWL_STYLE) & ~static_cast<LONG_PTR>(WS_POPUP | WS_CHILD);
        SetWindowLongPtrW(m_hWnd, GWL_STYLE, nStyle | WS_CHILD);
        SetParent(m_hWnd, m_hWndParent);
    }
    if (!m_bInitialise) nExecuteTablesEchange(ECHANGE_INITIALISE);
    m_clChamps.InitChamps();
    nInitDialogue();
    if (!m_bFinDemandee) m_clChamps.ApresInitChamps();
    if (!m_bModal || m_bFinDemandee || !GetPropW(m_hWndParent, LECTURE_SEULE) || GetPropW(m_hWnd, LECTURE_SEULE))
        return;
    MarqueLectureSeule();
    ActiveDesactiveChampSiExiste(u"BTN_OK", false); // what was chosen would be dropped
}

void CKXDialog::MarqueLectureSeule(bool bLectureSeule)
{
    bLectureSeule ? void(SetPropW(m_hWnd, LECTURE_SEULE, m_hWnd)) : void(RemovePropW(m_hWnd, LECTURE_SEULE));
}

bool CKXDialog::bAide(const char16_t* pszEvenement)
{
    static constexpr struct
    {
        const char16_t* pszEvenement;
        void (CKXDialog::*pfn)();
    } s_tab[] = {{u"CtxHelp", &CKXDialog::AideContextuelle},
                 {u"HLP", &CKXDialog::AfficheAide},
                 {u"AID", &CKXDialog::AfficheAide},
                 {u"HLPPlan", &CKXDialog::AideSurPlan},
                 {u"HLPChamp", &CKXDialog::AideSurChamp}};
    for (const auto& st : s_tab)
        if (_wcsicmp(st.pszEvenement, pszEvenement) == 0) return (this->*st.pfn)(), true;
    return false;
}

void CKXDialog::OnAction(const char16_t* pszAction)
{
    AvantAction();
    if (bTraiteActionSpecifique(pszAction) || m_clChamps.bTraiteAction(pszAction, nullptr)) return;
    if (const stACTIONDIALOGUE::PFNACTION pfn = pChercheAction(pszAction))
        (this->*pfn)();
    else
        nAppelleKSE(0, KSE_FONCTION_ACTIONINCONNUE, 0, pszAction);
}

CKXDialog::tACTIONS CKXDialog::pGetTableActions()
{
    static const CActions s_cl({}, {{u"RET", &CKXDialog::Valide}, {u"ESC", &CKXDialog::Annule}});
    return s_cl;
}

stACTIONDIALOGUE::PFNACTION CKXDialog::pChercheAction(const char16_t* pszAction)
{
    for (const stACTIONDIALOGUE& st : pGetTableActions())
        if (_wcsicmp(st.pszAction, pszAction) == 0) return st.pfnAction;
    return nullptr;
}

// ---- Values --------------------------------------------------------------------------------------------------------

void CKXDialog::nExecuteTablesEchange(eECHANGE eMode)
{
    bool bExecute = false;
    for (tECHANGES tab = pGetTableEchange(), tabAvant; !tab.empty() && tab.data() != tabAvant.data();
         tabAvant = tab, tab = pGetTableEchangeParent())
        for (const stECHANGEDIALOGUE& st : tab) {
            (this->*st.tabEchanges[eMode])();
            bExecute = true;
        }
    if (eMode == ECHANGE_INITIALISE) m_bInitialise = bExecute;
    if (eMode == ECHANGE_LIBERE) m_bInitialise = false;
}

void CKXDialog::LibereDonnees()
{
    if (m_bInitialise) nExecuteTablesEchange(ECHANGE_LIBERE);
}

void CKXDialog::nEchangeDonnees(bool bDepuisFenetre)
{
    nExecuteTablesEchange(bDepuisFenetre ? ECHANGE_DEPUISFENETRE : ECHANGE_VERSFENETRE);
}

void CKXDialog::nInitDialogue()
{
    m_pContexteElement = pAppelHoteGetContexteElement();
    nEchangeDonnees(false);
}

void* CKXDialog::pActiveContexteElement() { return pAppelHoteModifieContexteElement(m_pContexteElement); }

HWND CKXDialog::pHandleFenetre() { return m_hWnd ? m_hWnd : pHandleChamp(m_sNom); }

int CKXDialog::nPlanCourant() { return nPlanChamp(MAFENETRE); }

// ---- End -----------------------------------------------------------------------------------------------------------

int CKXDialog::nFermeAvecResultat(int nResultat)
{
    m_bFinDemandee = true;
    m_nResultat = nResultat;
    return nResultat;
}

void CKXDialog::Valide()
{
    nEchangeDonnees(true);
    nFermeAvecResultat(DIALOGUE_VALIDE);
}

void CKXDialog::Annule() { nFermeAvecResultat(DIALOGUE_ANNULE); }

// Several windows may have this name: the runtime closes the current one.
void CKXDialog::FermeSaFenetre()
{
    void* pAvant = pAppelHoteModifieContexteElement(m_clChamps.pGetContexteElement());
    FermeFenetre(m_sNom);
    pAppelHoteRestaureContexteElement(pAvant);
}

void CKXDialog::nFinDialogue()
{
    if (m_pclSousClasse) {
        m_pclSousClasse->UnsubclassWindow();
        m_pclSousClasse.reset();
    }
    m_clChamps.AvantFinDialogue(m_nResultat);
    if (!m_hWnd || IsWindow(m_hWnd)) FermeSaFenetre();
    m_hWnd = nullptr;
    m_clChamps.FixeFenetre(nullptr, m_clChamps.pGetContexteElement());
    m_clChamps.nFinDialogue(m_nResultat);
    m_clChamps.FixeFenetre(nullptr, nullptr);
}

// ---- Help ----------------------------------------------------------------------------------------------------------

void CKXDialog::AideSurChamp() { AfficheCleAide(m_sNom, sNomChampEnCours()); }

void CKXDialog::AideSurTheme(const CXYString& sNom, int nNumero)
{
    AfficheCleAide(sNom, nNumero > 0 ? sChaineFormatee(u"%d", nNumero) : CXYString());
}

void CKXDialog::AfficheCleAide(const CXYString& sNom, const CXYString& sSuite)
{
    auto* pclAide = nAppelleApplicationHote<IAideHote>(SERVICE_AIDE);
    if (!pclAide || !pclAide->bAffiche(sChaineFormatee(u"%s_%s_%s_%s", u"Korvex", u"KXFEN", sNom, sSuite)))
        AideContextuelle();
}
