/*
 * Links controllers in a tree and routes the actions of a dialog through it by the names of
 * controls. bTraiteAction passes an action down with one CKXDialChamp_ValidContext, which reads
 * the facts of the event on demand and keeps them; the conditions compare these with a
 * controller's name or place. Names are resolved in a current context of the host, shared by all,
 * so code that switches it has to put the former one back. InitChamps, ApresInitChamps,
 * AvantFinDialogue and nFinDialogue walk the same tree at the start and end of a dialog.
 */
#include "dialogs/runtime/dialog_control_controllers.h"

#include "base/containers/name_tables.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/language/interface/engine.h"
#include "platform/windows/text.h"

#include <algorithm>

CXYString sApresDernierPoint(const CXYString& sTexte)
{
    const std::u16string_view s(sTexte.sGetChaine());
    // Without a dot rfind gives npos, and npos + 1 wraps to 0, so the whole text is returned.
    // "A.B.C" gives "C".
    return sTexte.Milieu(static_cast<int>(s.rfind(u'.') + 1));
}

namespace {

bool bCommencePar(const CXYString& sTexte, const CXYString& sDebut)
{
    return bMemeNomStrict(sTexte.Gauche(sDebut.nGetLongueur()), sDebut);
}

// Where the names of controls are looked up, for a moment.
class CContextePour
{
public:
    // Settled once, here, so that the destructor restores only what was switched. A null or
    // already current context changes nothing.
    explicit CContextePour(void* pContexte) : m_bChange(pContexte && pContexte != pAppelHoteGetContexteElement())
    {
        if (m_bChange) m_pAvant = pAppelHoteModifieContexteElement(pContexte);
    }
    ~CContextePour()
    {
        if (m_bChange) pAppelHoteRestaureContexteElement(m_pAvant);
    }
    // A copy would restore the former context a second time.
    CContextePour(const CContextePour&) = delete;
    CContextePour& operator=(const CContextePour&) = delete;

private:
    bool m_bChange;
    void* m_pAvant = nullptr;
};

} // namespace

// ---- What an event is about ----------------------------------------------------------------------------------------

const CKXDialChamp_ValidContext::stNOM& CKXDialChamp_ValidContext::stElement()
{
    // bConnu, not the text, marks a name as read, so that an empty one is not asked for again.
    if (!m_stElement.bConnu) {
        const CXYString s = sLitNomChamp(MOIMEME, true);
        m_stElement = {true, s, sApresDernierPoint(s)};
    }
    return m_stElement;
}

const CKXDialChamp_ValidContext::stNOM& CKXDialChamp_ValidContext::stPopup()
{
    if (!m_stPopup.bConnu) {
        const CXYString s = bDansPopup() ? sLitNomChamp(u"MonChampPopup", true) : CXYString();
        m_stPopup = {true, s, sApresDernierPoint(s)};
    }
    return m_stPopup;
}

const CXYString& CKXDialChamp_ValidContext::sGetNom() { return stElement().sCourt; }
const CXYString& CKXDialChamp_ValidContext::sGetNomComplet() { return stElement().sComplet; }
const CXYString& CKXDialChamp_ValidContext::sGetNomPopup() { return stPopup().sCourt; }
const CXYString& CKXDialChamp_ValidContext::sGetNomCompletPopup() { return stPopup().sComplet; }

const CXYString& CKXDialChamp_ValidContext::sGetNomFenetre()
{
    if (!m_stFenetre.bConnu) m_stFenetre = {true, sNomFenetreEnCours(), {}};
    return m_stFenetre.sComplet;
}

bool CKXDialChamp_ValidContext::bDansPopup()
{
    // Negative means not asked yet. If the engine can't be had, 0 is kept and the event counts as
    // outside a popup.
    if (m_nDansPopup < 0) {
        IMoteurLangage* pclMoteur = nullptr;
        m_nDansPopup = nAppelHoteGetVM(pclMoteur) == 0 && pclMoteur && pclMoteur->bEvenementDePopup();
    }
    return m_nDansPopup != 0;
}

void* CKXDialChamp_ValidContext::pGetContexteElement()
{
    // The first request fixes the context for the whole event; later ones, made while another
    // context is current, still get the first.
    if (!std::exchange(m_bContexteConnu, true)) m_pContexte = pAppelHoteGetContexteElement();
    return m_pContexte;
}

// ---- Tree ----------------------------------------------------------------------------------------------------------

CKXDialChamp::CKXDialChamp(const CXYString& sNom, IKXDialChamp* pclParent) : m_sNom(sNom)
{
    if (pclParent) pclParent->AjouteChampFils(*this);
}

CKXDialChamp::~CKXDialChamp()
{
    // Children are let go, not destroyed, as the tree holds plain pointers. The parent then drops
    // this one too, both from its list and as its current child.
    DetacheFils();
    if (m_pclParent) m_pclParent->SupprimeChampFils(*this);
}

void CKXDialChamp::AjouteChampFils(IKXDialChamp& clFils)
{
    m_tabFils.push_back(&clFils);
    clFils.FixeParent(this);
}

void CKXDialChamp::SupprimeChampFils(IKXDialChamp& clFils)
{
    if (m_pclCourant == &clFils) m_pclCourant = nullptr;
    if (std::erase(m_tabFils, &clFils)) clFils.FixeParent(nullptr);
}

void CKXDialChamp::DetacheFils()
{
    m_pclCourant = nullptr;
    // The list is emptied before the loop, and a child that has since been given to another parent
    // keeps that one.
    for (IKXDialChamp* pclFils : std::exchange(m_tabFils, {}))
        if (pclFils->pGetParent() == this) pclFils->FixeParent(nullptr);
}

void CKXDialChamp::Notifie(DWORD dwQuoi, DWORD dwParametre)
{
    OnNotification(dwQuoi, dwParametre);
    for (IKXDialChamp* pclFils : std::vector(m_tabFils)) pclFils->Notifie(dwQuoi, dwParametre);
}

HWND CKXDialChamp::pGetFenetre()
{
    if (m_hWnd || !m_pclParent) return m_hWnd;
    return m_pclParent->pGetFenetre();
}

IKXDialChamp* CKXDialChamp::pGetProprietaireContexte()
{
    // The nearest controller with a context wins, this one included; pChercheContexte resolves the
    // remaining names from there.
    if (m_pContexteElement) return this;
    return m_pclParent ? m_pclParent->pGetProprietaireContexte() : nullptr;
}

// The names of the controllers above, where they have one, stand at the end of those in the path.
bool CKXDialChamp::bParentsCorrespondent(const CXYString& sNom)
{
    if (!m_pclParent) return true;
    const CXYString& sParent = m_pclParent->sGetNom();
    // An unnamed parent is passed over. Under a parent "TAB", the path "W.TAB.BTN" passes.
    if (!sParent.bEstVide() && sNom.nCherche(sParent) < 0 && !bMemeNomStrict(sNom, sParent)) return false;
    return m_pclParent->bParentsCorrespondent(sNom);
}

void CKXDialChamp::FixeFenetre(HWND hWnd, void* pContexteElement)
{
    m_hWnd = hWnd;
    m_pContexteElement = pContexteElement;
}

// ---- Where names are looked up -------------------------------------------------------------------------------------

// The names from below a controller down to this one.
CXYString CKXDialChamp::sCheminDepuis(const IKXDialChamp& clProprietaire)
{
    CXYString sChemin;
    // Built from the bottom up, without the owner's name: for "C" under an unnamed controller
    // under "B" it goes from "C" to "B.C".
    for (IKXDialChamp* pcl = this; pcl && pcl != &clProprietaire; pcl = pcl->pGetParent()) {
        const CXYString& sNom = pcl->sGetNom();
        if (sNom.bEstVide()) continue;
        sChemin = sChemin.bEstVide() ? sNom : sChaineFormatee(u"%s.%s", sNom, sChemin);
    }
    return sChemin;
}

void* CKXDialChamp::pChercheContexte()
{
    IKXDialChamp* pclProprietaire = pGetProprietaireContexte();
    if (!pclProprietaire) return nullptr;
    void* pContexte = pclProprietaire->pGetContexteElement();
    const CXYString sChemin = sCheminDepuis(*pclProprietaire);
    // The path is empty when this controller is the owner itself, or when no name stands between
    // them; then the owner's context is the answer.
    return sChemin.bEstVide() ? pContexte : pAppelHoteChercheContexteElement(pContexte, sChemin);
}

void* CKXDialChamp::pActiveContexte(bool& bChange)
{
    void* pContexte = pChercheContexte();
    // The caller needs bChange to know whether to restore, as the null returned for no switch
    // could also be a former context.
    bChange = pContexte && pContexte != pAppelHoteGetContexteElement();
    return bChange ? pAppelHoteModifieContexteElement(pContexte) : nullptr;
}

void CKXDialChamp::RestaureContexteElement(void* pAvant) { pAppelHoteRestaureContexteElement(pAvant); }

// ---- Actions -------------------------------------------------------------------------------------------------------

bool CKXDialChamp::bTraiteAction(const char16_t* pszAction, IKXDialChamp_ValidContext* pclContexte)
{
    constexpr int TYPE_RESTE_COURANT = 4;
    CKXDialChamp_ValidContext clContexte;
    if (!pclContexte) pclContexte = &clContexte;

    STPreValidation stPreValidation{*pclContexte, *this};
    // A refusal here closes the whole branch: neither the children nor the controller's own table
    // are asked.
    if (!m_clPreValidation.Appelle(stPreValidation, 1)) return false;
    // The child that last stayed current is asked first, and the loop below skips it.
    if (m_pclCourant && m_pclCourant->bTraiteAction(pszAction, pclContexte)) return true;
    for (IKXDialChamp* pclFils : std::vector(m_tabFils)) {
        // Read before the action runs, since the child may no longer exist afterwards.
        const bool bReste = pclFils->nGetType() >= TYPE_RESTE_COURANT;
        if (pclFils == m_pclCourant || !pclFils->bTraiteAction(pszAction, pclContexte)) continue;
        // The action may have taken the child out, or ended the dialog.
        if (bReste && std::ranges::count(m_tabFils, pclFils)) m_pclCourant = pclFils;
        return true;
    }
    // Children come first, so this controller's own table is reached only when none of them took
    // the action.
    const stACTIONCHAMP::PFNACTION pfn = pChercheAction(pszAction, pclContexte);
    if (!pfn) return bTraiteActionSpecifique(pszAction, pclContexte);
    // The action runs in the context in which the event was raised, whatever the conditions
    // switched to meanwhile.
    const CContextePour clPour(pclContexte->pGetContexteElement());
    (this->*pfn)();
    return true;
}

stACTIONCHAMP::PFNACTION CKXDialChamp::pChercheAction(const char16_t* pszAction, IKXDialChamp_ValidContext* pclContexte)
{
    // Table order counts: the first entry with the name, in any case, whose condition holds is
    // taken. A failed condition lets the search go on, so one name may have several entries.
    // Without an event, conditions are not asked.
    for (const stACTIONCHAMP& st : pGetTableActions())
        if (_wcsicmp(st.pszAction, pszAction) == 0 &&
            (!st.pfnCondition || !pclContexte || (this->*st.pfnCondition)(*pclContexte)))
            return st.pfnAction;
    return nullptr;
}

CKXDialChamp::tACTIONS CKXDialChamp::pGetTableActions()
{
    static const CActions s_cl;
    return s_cl;
}

bool CKXDialChamp::bExecuteAction(const char16_t* pszAction)
{
    // Runs an action without an event: children, pre-validation and conditions are left out.
    const CGardeContexteChamp clGarde(*this);
    const stACTIONCHAMP::PFNACTION pfn = pChercheAction(pszAction, nullptr);
    if (!pfn) return bTraiteActionSpecifique(pszAction, nullptr);
    (this->*pfn)();
    return true;
}

// ---- Conditions ----------------------------------------------------------------------------------------------------

// Whether a control is this one's, or stands somewhere in it.
bool CKXDialChamp::bContient(const CXYString& sNomComplet)
{
    const void* pIci = pChercheContexte();
    // Without this exit, a look-up below that gives null would count as a match.
    if (!pIci) return false;
    std::u16string sNom(sNomComplet.sGetChaine());
    while (!sNom.empty()) {
        // Tries the control, then what encloses it: "A.B.C", "A.B", "A". The context found has to
        // be the very one of this controller.
        if (pAppelHoteChercheContexteElement(nullptr, sNom.c_str()) == pIci) return true;
        const std::size_t nPoint = sNom.rfind(u'.');
        sNom.resize(nPoint == sNom.npos ? 0 : nPoint);
    }
    return false;
}

bool CKXDialChamp::bChaineNommee(const CXYString& sNomComplet)
{
    const CXYString sCourt = sApresDernierPoint(sNomComplet);
    for (IKXDialChamp* pcl = this; pcl; pcl = pcl->pGetParent())
        if (bMemeNomStrict(sApresDernierPoint(pcl->sGetNom()), sCourt)) return true;
    return false;
}

bool CKXDialChamp::bConcerneContexte(IKXDialChamp_ValidContext& clContexte)
{
    const CContextePour clPour(clContexte.pGetContexteElement());
    if (bContient(clContexte.sGetNomComplet())) return true;
    const CXYString& sPopup = clContexte.sGetNomCompletPopup();
    // A control inside a popup also counts when the popup's own control lies in this one, but only
    // if this controller or one above it bears the popup's short name.
    return !sPopup.bEstVide() && bChaineNommee(sPopup) && bContient(sPopup);
}

bool CKXDialChamp::bConcerneElement(IKXDialChamp_ValidContext& clContexte)
{
    const CContextePour clPour(clContexte.pGetContexteElement());
    // In a popup only the control that opened it is judged, not the element inside.
    return bContient(clContexte.bDansPopup() ? clContexte.sGetNomCompletPopup() : clContexte.sGetNomComplet());
}

bool CKXDialChamp::bConcerneChampEtParents(IKXDialChamp_ValidContext& clContexte)
{
    const CXYString& sNom = clContexte.sGetNomComplet();
    return bMemeNomStrict(sNom, m_sNom) && bParentsCorrespondent(sNom);
}

bool CKXDialChamp::bConcernePopupEtParents(IKXDialChamp_ValidContext& clContexte)
{
    const CXYString& sNom = clContexte.sGetNomCompletPopup();
    return bMemeNomStrict(sNom, m_sNom) && bParentsCorrespondent(sNom);
}

bool CKXDialChamp::bConcerneNomCourt(IKXDialChamp_ValidContext& clContexte)
{
    // The last part is compared with m_sNom, the full path with the parents: "W.TAB.BTN" suits a
    // controller "BTN" under "TAB".
    return bMemeNomStrict(clContexte.sGetNom(), m_sNom) && bParentsCorrespondent(clContexte.sGetNomComplet());
}

bool CKXDialChamp::bConcerneChampPrefixe(IKXDialChamp_ValidContext& clContexte)
{
    const CXYString& sNom = clContexte.sGetNomComplet();
    // One controller can serve a family of controls: "BTN_" takes "BTN_1" and "BTN_2".
    return bCommencePar(sNom, m_sNom) && bParentsCorrespondent(sNom);
}

bool CKXDialChamp::bConcernePopupPrefixe(IKXDialChamp_ValidContext& clContexte)
{
    const CXYString& sNom = clContexte.sGetNomCompletPopup();
    return bCommencePar(sNom, m_sNom) && bParentsCorrespondent(sNom);
}

// ---- Life of the dialog --------------------------------------------------------------------------------------------

// Children may leave the tree at each step, and so may those beside them.
void CKXDialChamp::InitChamps()
{
    // An inactive controller leaves its parent's list, and nothing below it is initialised.
    if (!bActif()) {
        if (m_pclParent) m_pclParent->SupprimeChampFils(*this);
        return;
    }
    const CGardeContexteChamp clGarde(*this);
    for (IKXDialChamp* pclFils : std::vector(m_tabFils))
        if (std::ranges::count(m_tabFils, pclFils)) pclFils->InitChamps();
    // Runs after the children are set up. The flag is set only in ApresInitChamps, so a second
    // InitChamps before that calls the hook again.
    if (!m_bInitialise) OnInitChamps();
}

void CKXDialChamp::ApresInitChamps()
{
    const CGardeContexteChamp clGarde(*this);
    // The reverse of InitChamps: this controller first, then its children. The flag is set before
    // the hook runs.
    if (!std::exchange(m_bInitialise, true)) OnApresInitChamps();
    for (IKXDialChamp* pclFils : std::vector(m_tabFils)) pclFils->ApresInitChamps();
}

void CKXDialChamp::AvantFinDialogue(int nResultat)
{
    const CGardeContexteChamp clGarde(*this);
    // Children go first here, while nFinDialogue begins with the controller itself.
    for (IKXDialChamp* pclFils : std::vector(m_tabFils)) pclFils->AvantFinDialogue(nResultat);
    OnAvantFinDialogue(nResultat);
}

void CKXDialChamp::nFinDialogue(int nResultat)
{
    const CGardeContexteChamp clGarde(*this);
    OnFinDialogue(nResultat);
    for (IKXDialChamp* pclFils : std::vector(m_tabFils)) pclFils->nFinDialogue(nResultat);
    // Lets the initialisation hooks run again if the dialog is opened once more.
    m_bInitialise = false;
}

void CKXDialChamp::FixeInitialise(bool bInitialise, bool bFils)
{
    m_bInitialise = bInitialise;
    if (!bFils) return;
    for (IKXDialChamp* pclFils : m_tabFils) pclFils->FixeInitialise(bInitialise, true);
}

void CKXDialChamp::Reinitialise()
{
    // The flags of the whole branch have to be cleared first, or both passes would skip their
    // hooks.
    FixeInitialise(false, true);
    InitChamps();
    ApresInitChamps();
}
