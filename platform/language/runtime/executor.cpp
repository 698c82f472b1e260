/*
 * Opens dialog windows by name, finds their controls by name, and carries their events to a
 * client's callback or to the window's own procedures. An event passes from Evenement through
 * EnvoieActions to bAction, which looks outwards for the nearest client. Opening runs through
 * pclCree, ChargeInternes, the view and Annonce, then waits in Attend until Ferme takes the window
 * off the list. The shared state is the current place, m_pclContexte and m_pclMoi, and the list of
 * open windows. A CGarde puts that place back at its end; closed windows live until the outermost
 * guard is gone.
 */
#include "platform/language/runtime/executor.h"

#include "platform/language/dialogs/dialog_driver.h"
#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/language/dialogs/number_input.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/desk.h"
#include "platform/windows/kernel.h"
#include "platform/windows/shell.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <cstdlib>
#include <iostream>

namespace {
constexpr const char16_t* CLE_ANNULATION = u"gbannulation";
constexpr std::u16string_view PREFIXE_PROCEDURE = u"call:";
} // namespace

// ---- Arguments ----------------------------------------------------------------------------------

const tVALEUR& CAppelLangage::clGet(int i) const
{
    if (i >= nNombre()) throw CErreurLangage(KSE_ERREUR_ARGUMENT, "argument " + std::to_string(i + 1) + " is missing");
    return m_tab[i];
}

CElementDialogue& CAppelLangage::clElement(int i) const { return *CExecuteur::clGet().stTrouve(sGet(i)).pcl; }

CChampDialogue& CAppelLangage::clChamp(int i) const
{
    if (auto* pcl = dynamic_cast<CChampDialogue*>(&clElement(i))) return *pcl;
    throw CErreurLangage(KSE_ERREUR_ARGUMENT, "\"" + s8Bits(sGet(i)) + "\" is no control");
}

std::vector<tVALEUR> CAppelLangage::tabDepuis(int i) const
{
    return {m_tab.begin() + std::min(i, nNombre()), m_tab.end()};
}

// ---- Where the program is -----------------------------------------------------------------------

CExecuteur& CExecuteur::clGet()
{
    // Built on the first call. DeclareProceduresLangage gets the object as a parameter because
    // clGet() can't be entered again while this initializer runs.
    static CExecuteur* const s_pcl = [] {
        auto* pcl = new CExecuteur; // never destroyed: windows may be left when the program ends
        DeclareProceduresLangage(*pcl);
        pcl->m_clCatalogue.bOuvre(sDossierDonnees() + "/dialogues");
        if (const char* pszDossier = std::getenv("BROUILLON_DIALOGUES")) pcl->EnregistreDescriptions(pszDossier);
        pcl->m_clPropres.bOuvre(sDossierDonnees() + "/langage");
        return pcl;
    }();
    return *s_pcl;
}

// Notes the place, to be restored at the end. Guards nest: m_nProfondeur counts them all,
// m_nEvenements those that were made with bEvenement.
CExecuteur::CGarde::CGarde(CExecuteur& cl, bool bEvenement)
    : m_cl(cl), m_pclContexte(cl.m_pclContexte), m_pclMoi(cl.m_pclMoi), m_bEvenement(bEvenement)
{
    ++cl.m_nProfondeur;
    cl.m_nEvenements += bEvenement;
}

CExecuteur::CGarde::~CGarde()
{
    m_cl.m_pclContexte = m_pclContexte;
    m_cl.m_pclMoi = m_pclMoi;
    m_cl.m_nEvenements -= m_bEvenement;
    if (m_bEvenement && !m_cl.m_nEvenements) m_cl.m_stClientInterne = {}; // no window came for it
    // Only the outermost guard goes on. Code further out may still hold references into a window
    // that was closed below it, so nothing is destroyed before that code is done.
    if (--m_cl.m_nProfondeur) return;
    // Taken out of the member first, so that a window closed while these are destroyed finds an
    // empty list to join. The two checks below drop a restored place that went with them.
    std::exchange(m_cl.m_tabFermees, {}).clear();
    if (!CElementDialogue::bVivant(m_cl.m_pclContexte)) m_cl.m_pclContexte = nullptr;
    if (!CElementDialogue::bVivant(m_cl.m_pclMoi)) m_cl.m_pclMoi = nullptr;
}

bool CExecuteur::bEnEvenement(CFenetreDialogue& cl) const
{
    return m_nEvenements && m_pclContexte && &m_pclContexte->clGetContexte().clGetRacine() == &cl.clGetRacine();
}

CElementDialogue* CExecuteur::pclChangeContexte(CElementDialogue* pcl) { return std::exchange(m_pclContexte, pcl); }

// Where no event is handled, the window opened last; those that go by themselves are nobody's place.
CFenetreDialogue* CExecuteur::pclGetFenetreCourante() const
{
    if (m_pclContexte) return &m_pclContexte->clGetContexte();
    const auto it = std::find_if(m_tabFenetres.rbegin(), m_tabFenetres.rend(), [](const auto& pcl) {
        return !pcl->stGetDescription().nDuree && !pcl->stGetDescription().bAccompagne;
    });
    return it == m_tabFenetres.rend() ? nullptr : it->get();
}

CFenetreDialogue& CExecuteur::clGetFenetreCourante() const
{
    if (CFenetreDialogue* pcl = pclGetFenetreCourante()) return *pcl;
    throw CErreurLangage(KSE_ERREUR_FENETRE, "no window is open");
}

bool CExecuteur::bEvenementDePopup() const
{
    // The root is asked, since the event may come from a window inside the popup. The opener is
    // checked because it may have been destroyed while the popup was open.
    if (!m_pclContexte) return false;
    const CFenetreDialogue& cl = m_pclContexte->clGetContexte().clGetRacine();
    return cl.eGetGenre() == eOUVERTURE::Popup && CElementDialogue::bVivant(cl.m_pclOuvreur);
}

// ---- Names --------------------------------------------------------------------------------------

CElementDialogue* CExecuteur::pclReserve(const std::u16string& sCleNom) const
{
    // Expects a key made by sCle, as these comparisons are exact. The second name falls back on
    // the window when the element itself has gone.
    if (sCleNom == u"mafenetre" || sCleNom == u"mafenêtre") return &clGetFenetreCourante();
    if (sCleNom == u"moimeme" || sCleNom == u"moimême")
        return CElementDialogue::bVivant(m_pclMoi) ? m_pclMoi : &clGetFenetreCourante();
    if (sCleNom == u"monchamppopup" && bEvenementDePopup())
        return const_cast<CElementDialogue*>(m_pclContexte->clGetContexte().clGetRacine().m_pclOuvreur);
    return nullptr;
}

// Looks in the internal windows of one, for a name that they have only once; their own names count, too.
CElementDialogue* CExecuteur::pclDansInternes(const std::u16string& sCleNom, const CFenetreDialogue& cl,
                                              int& nTrouves) const
{
    // nTrouves adds up over all levels, and the result is the last one found; it means something
    // only when the count is 1, which the caller has to check. A name in two sibling windows gives
    // 2 and is ambiguous.
    CElementDialogue* pclTrouve = nullptr;
    for (const auto& pclChamp : cl.tabGetChamps()) {
        CFenetreDialogue* pclInterne = pclChamp->pclGetInterne();
        if (!pclInterne) continue;
        CElementDialogue* pcl = sCle(pclInterne->sNom()) == sCleNom ? pclInterne : pclInterne->pclChercheIci(sCleNom);
        if (pcl) ++nTrouves, pclTrouve = pcl;
        if (CElementDialogue* pclDessous = pclDansInternes(sCleNom, *pclInterne, nTrouves)) pclTrouve = pclDessous;
    }
    return pclTrouve;
}

CElementDialogue* CExecuteur::pclSegment(const std::u16string& sCleNom, CFenetreDialogue& clDepuis) const
{
    // Works outwards: the window's own elements, its own name, a unique match in its internal
    // windows, and then the window that holds or owns it. So the nearest match wins, and an
    // ambiguous one further in doesn't stop the search.
    for (CFenetreDialogue* pcl = &clDepuis; pcl;) {
        if (CElementDialogue* pclIci = pcl->pclChercheIci(sCleNom)) return pclIci;
        if (sCle(pcl->sNom()) == sCleNom) return pcl;
        int nTrouves = 0;
        CElementDialogue* pclDessous = pclDansInternes(sCleNom, *pcl, nTrouves);
        if (nTrouves == 1) return pclDessous;
        const auto pclProprietaire = pcl->m_pclProprietaire.lock();
        pcl = pcl->m_pclPorteur ? &pcl->m_pclPorteur->clGetFenetre() : pclProprietaire.get();
    }
    return nullptr;
}

CFenetreDialogue* CExecuteur::pclFenetreOuverte(const std::u16string& sNom) const
{
    const std::u16string s = sCle(sNom);
    if (CFenetreDialogue* pcl = m_pclContexte ? &m_pclContexte->clGetContexte().clGetRacine() : nullptr)
        if (pcl->bOuverte() && sCle(pcl->sNom()) == s) return pcl;
    const auto it = std::find_if(m_tabFenetres.rbegin(), m_tabFenetres.rend(),
                                 [&](const auto& pcl) { return sCle(pcl->sNom()) == s; });
    return it == m_tabFenetres.rend() ? nullptr : it->get();
}

// The controls inside the copy of a control have the names of those inside the model.
CElementDialogue* CExecuteur::pclDansCopie(const std::u16string& sCleNom, CElementDialogue* pclDepuis)
{
    // A copy of GROUP that is asked for EDIT looks up the key of "GROUP.EDIT" in its window. For
    // an element that isn't a copy the answer is null, and stCherche goes on in the ordinary way.
    const auto* pcl = CElementDialogue::bVivant(pclDepuis) ? dynamic_cast<CChampDialogue*>(pclDepuis) : nullptr;
    if (!pcl || pcl->stGetDescription().sCopie.empty()) return nullptr;
    return pcl->clGetFenetre().pclChercheIci(sCle(pcl->stGetDescription().sCopie) + u"." + sCleNom);
}

CExecuteur::stTROUVE CExecuteur::stCherche(const std::u16string& sNom, CElementDialogue* pclDepuis) const
{
    stTROUVE st;
    if (sNom.empty()) return st;
    CFenetreDialogue* pclFenetre = pclDepuis ? &pclDepuis->clGetContexte() : pclGetFenetreCourante();

    for (std::u16string s : tabDecoupe(sNom, u'.')) {
        // "TABLE[3].COL" gives "TABLE" with index 3, which stays for the column that follows; when
        // several segments have an index, the last counts. In "TABLE[3]" the bracket is at 5, so 8
        // - 5 - 2 = 1 character is read as the number.
        if (const std::size_t nCrochet = s.find(u'['); nCrochet != s.npos && s.ends_with(u']')) {
            st.nIndice = nEntier32De(s.substr(nCrochet + 1, s.size() - nCrochet - 2));
            s.resize(nCrochet);
        }
        const std::u16string sCleNom = sCle(s);
        if (st.pcl) {
            // A column is looked up in its table, then in the window of that.
            CElementDialogue* pclSuivant = pclDansCopie(sCleNom, st.pcl);
            if (const auto* pclTable = dynamic_cast<CChampDialogue*>(st.pcl))
                for (CChampDialogue* pcl : pclTable->tabGetFils())
                    if (pcl->pclGetTable() && sCle(pcl->sNom()) == sCleNom) pclSuivant = pcl;
            if (!pclSuivant) pclSuivant = st.pcl->clGetContexte().pclChercheIci(sCleNom);
            if (!pclSuivant) pclSuivant = pclSegment(sCleNom, st.pcl->clGetContexte());
            st.pcl = pclSuivant;
        } else {
            // Reserved names come first, so a control can't hide them. After them come the
            // controls of a copy, the windows from near to far, and last an open dialog of that
            // name.
            if (pclFenetre) st.pcl = pclReserve(sCleNom);
            if (pclFenetre && !st.pcl) st.pcl = pclDansCopie(sCleNom, pclDepuis ? pclDepuis : m_pclContexte);
            if (pclFenetre && !st.pcl) st.pcl = pclSegment(sCleNom, *pclFenetre);
            if (!st.pcl) st.pcl = pclFenetreOuverte(s);
        }
        if (!st.pcl) return {};
    }
    return st;
}

CExecuteur::stTROUVE CExecuteur::stTrouve(const std::u16string& sNom, bool bQuestion)
{
    stTROUVE st = stCherche(sNom);
    if (!st.pcl && bEnregistre()) st.pcl = pclInvente(sNom);
    if (st.pcl) return st;
    // Who merely asks may name something that isn't there, so that is only noted. Otherwise it's a
    // fault, unless a description declares the name absent. Both ways throw.
    if (bQuestion)
        NoteDemandeVaine(sNom);
    else
        FauteSiPresent("control", sNom);
    throw CErreurLangage(KSE_ERREUR_CHAMP, "there is no \"" + s8Bits(sNom) + "\"");
}

void CExecuteur::NoteDemandeVaine(const std::u16string& sNom) const
{
    if (CFenetreDialogue* pcl = pclGetFenetreCourante()) pcl->clGetRacine().m_tabDemandesVaines.insert(sNom);
}

// ---- Opening ------------------------------------------------------------------------------------

std::shared_ptr<CFenetreDialogue> CExecuteur::pclCree(const std::u16string& sNom, eOUVERTURE eGenre)
{
    // "A=B" opens the window B under the name A. Without the sign nEgal is npos, and substr(0,
    // npos) below keeps the whole name as the window's own.
    const std::size_t nEgal = sNom.find(u'='); // alias=window
    const std::u16string sFenetre = nEgal == sNom.npos ? sNom : sNom.substr(nEgal + 1);
    CDescriptionPtr pst;
    try {
        // A description that can't be read ends the search as a fault; the second catalogue is
        // asked only when the first has none of that name.
        pst = m_clCatalogue.pGet(sFenetre);
        if (!pst) pst = m_clPropres.pGet(sFenetre);
    } catch (const CErreurDescription& e) {
        Faute(e.what());
        throw CErreurLangage(KSE_ERREUR_DESCRIPTION, e.what());
    }
    // While recording, an empty description stands in, so that the window opens and stTrouve can
    // make up its controls as they are asked for.
    if (!pst && bEnregistre()) {
        auto pstVide = std::make_shared<stDESCFENETRE>();
        pstVide->sNom = sFenetre;
        pst = pstVide;
    }
    if (!pst) FauteSiPresent("window", sFenetre);
    if (!pst) throw CErreurLangage(KSE_ERREUR_FENETRE, "there is no window \"" + s8Bits(sFenetre) + "\"");
    return std::make_shared<CFenetreDialogue>(std::move(pst), sNom.substr(0, nEgal), eGenre);
}

void CExecuteur::ChargeInternes(CFenetreDialogue& cl, int nProfondeur)
{
    constexpr int PROFONDEUR = 8;
    // This count is what ends a cycle of windows that contain each other: a dialog starts with 0,
    // and a window at depth 9 throws.
    if (nProfondeur > PROFONDEUR) throw CErreurLangage(KSE_ERREUR_DESCRIPTION, s8Bits(cl.sNom()) + " contains itself");
    for (std::size_t i = 0; i < cl.tabGetChamps().size(); ++i) {
        CChampDialogue& clChamp = *cl.tabGetChamps()[i];
        const std::u16string& sFenetre = clChamp.stGetDescription().sFenetre;
        if (sFenetre.empty()) continue;
        auto pcl = pclCree(sFenetre, eOUVERTURE::Interne);
        pcl->m_pclPorteur = &clChamp;
        // The inner window is filled before the control gets it, so a failure deeper down leaves
        // no half-loaded window in this control.
        ChargeInternes(*pcl, nProfondeur + 1);
        clChamp.FixeInterne(std::move(pcl));
    }
}

// The client first, then the window's own code, and that of the windows inside.
void CExecuteur::Annonce(CFenetreDialogue& cl, const CFenetreDialogue::stCLIENT& st)
{
    const CGarde clGarde(*this);
    m_pclContexte = m_pclMoi = &cl;
    if (st.pfn) st.pfn(st.pCookie, u"Creation");
    // Handlers may close the window or load others into it, hence the open check and the size read
    // again at each turn. An inner window with a client of its own came through ChargeInterne,
    // which announces it itself.
    for (std::size_t i = 0; i < cl.tabGetChamps().size() && cl.bOuverte(); ++i)
        if (CFenetreDialogue* pclInterne = cl.tabGetChamps()[i]->pclGetInterne();
            pclInterne && !pclInterne->m_stClient.pfn)
            Annonce(*pclInterne, {});
    if (cl.bOuverte()) Evenement(cl, EVT_INIT);
    for (std::size_t i = 0; i < cl.tabGetChamps().size() && cl.bOuverte(); ++i)
        Evenement(*cl.tabGetChamps()[i], EVT_INIT);
}

tVALEUR CExecuteur::clOuvre(eOUVERTURE eGenre, const std::u16string& sNom, std::vector<tVALEUR> tabParametres,
                            const std::u16string& sReference, int nPlace)
{
    // Client and parent are meant for this window, or for the plain one when this is a mobile form that doesn't exist.
    if (bFenetreMobile(sNom) && !bEnregistre() && !m_clCatalogue.bExiste(sNom.substr(sNom.find(u'=') + 1)))
        throw CErreurLangage(KSE_ERREUR_FENETRE, "there is no window \"" + s8Bits(sNom) + "\"");
    // Taken and cleared, so that they serve one opening only: a window that this one's handlers
    // open doesn't inherit them. They are spent even if the creation below fails.
    const auto stClient = std::exchange(m_stClient, {});
    HWND hParent = std::exchange(m_hParent, nullptr);
    const CGarde clGarde(*this);
    // Looked up before the new window joins the list, where its own names could answer. Without a
    // name, the element whose event is being handled is taken.
    const stTROUVE stReference = sReference.empty() ? stTROUVE{m_pclMoi, 0} : stCherche(sReference);
    const auto pcl = pclCree(sNom, eGenre);
    ChargeInternes(*pcl, 0);
    pcl->m_stClient = stClient;
    pcl->m_tabParametres = std::move(tabParametres);
    if (eGenre == eOUVERTURE::Popup) pcl->m_pclOuvreur = dynamic_cast<CChampDialogue*>(stReference.pcl);
    if (eGenre == eOUVERTURE::Popup && !stClient.pfn && m_pclContexte) // a popup's actions are those of who opened it
        pcl->m_pclProprietaire = m_pclContexte->clGetContexte().weak_from_this();
    if (!hParent && m_pclContexte) hParent = m_pclContexte->clGetContexte().clGetRacine().clGetVue().hGetFenetre();
    if (eGenre == eOUVERTURE::Modale) // what lies in front waits, too: a click could bring it before this, or close it
        hParent = hParent ? GetLastActivePopup(GetAncestor(hParent, GA_ROOT)) : GetActiveWindow();

    const HWND hActive = GetActiveWindow();
    pcl->clGetVue().Cree(hParent);
    if (eGenre == eOUVERTURE::Popup) pcl->clGetVue().PlacePopup(dynamic_cast<CChampDialogue*>(stReference.pcl), nPlace);
    // On the list before Annonce, because Ferme ignores what isn't there: a handler of "Creation"
    // couldn't close the window otherwise.
    m_tabFenetres.push_back(pcl);
    Annonce(*pcl, stClient);
    if (pcl->bOuverte()) pcl->clGetVue().Montre();
    // A free window stays open and answers 0 at once; the others block here until they are closed.
    if (eGenre == eOUVERTURE::Libre) return {std::int64_t{0}};
    if (pcl->bOuverte()) Attend(*pcl, hParent);
    // The keyboard goes back to the window that was left, not to a drawer beside it.
    if (hActive && hActive == GetWindow(hParent, GW_OWNER)) SetActiveWindow(hActive);
    return std::int64_t{pcl->m_pclValeurRendue != nullptr};
}

// A popup that belongs to the window's own code: who listens to the window listens to it, too.
void CExecuteur::OuvrePopupDuChamp(CChampDialogue& clChamp)
{
    // The second click of a double click comes here, too.
    if (std::ranges::any_of(m_tabFenetres, [&](const auto& pcl) { return pcl->m_pclOuvreur == &clChamp; })) return;
    const CGarde clGarde(*this);
    const std::u16string sAvant = sTexteDe(clChamp.clLit(VALEUR_CHAMP, 0)); // some write the control themselves
    CFenetreDialogue& clRacine = clChamp.clGetFenetre().clGetRacine();
    const auto pcl = pclCree(clChamp.stGetDescription().sPopup, eOUVERTURE::Popup);
    ChargeInternes(*pcl, 0);
    pcl->m_pclProprietaire = clChamp.clGetFenetre().weak_from_this();
    pcl->m_pclOuvreur = &clChamp;
    pcl->clGetVue().Cree(clRacine.clGetVue().hGetFenetre());
    pcl->clGetVue().PlacePopup(&clChamp);
    m_tabFenetres.push_back(pcl);
    Annonce(*pcl, {});
    if (pcl->bOuverte()) MontreChoisie(*pcl, clChamp);
    if (pcl->bOuverte()) pcl->clGetVue().Montre();
    pcl->clGetVue().OuverteParClic();
    if (pcl->bOuverte()) Attend(*pcl, clRacine.clGetVue().hGetFenetre());
    // Other code ran during the wait: the control or its dialog may be gone, and then there is
    // nothing to write to.
    if (!CElementDialogue::bVivant(&clChamp) || !clChamp.clGetFenetre().bOuverte()) return;
    // A returned value is written and announced even if it equals the old one. Without one, the
    // change is announced only if the text differs from sAvant, as when the popup wrote the
    // control directly.
    if (pcl->m_pclValeurRendue)
        clChamp.Ecrit(VALEUR_CHAMP, 0, *pcl->m_pclValeurRendue);
    else if (sTexteDe(clChamp.clLit(VALEUR_CHAMP, 0)) == sAvant)
        return;
    Evenement(clChamp, EVT_MODIFICATION);
}

// The client of the next window that is loaded into a control, or of the one whose event is handled when nobody listens
// to it.
void CExecuteur::FixeClientInterne(CFenetreDialogue::stCLIENT st)
{
    CFenetreDialogue* pcl = m_pclContexte ? &m_pclContexte->clGetContexte() : nullptr;
    // A client that is there already isn't replaced: the new one waits in m_stClientInterne for
    // ChargeInterne, and is forgotten when the outermost event ends without such a window.
    if (pcl && pcl->eGetGenre() == eOUVERTURE::Interne && !pcl->m_stClient.pfn)
        pcl->m_stClient = st;
    else
        m_stClientInterne = st;
}

void CExecuteur::ChargeInterne(CChampDialogue& clChamp, const std::u16string& sNom)
{
    const auto stClient = std::exchange(m_stClientInterne, {});
    const CGarde clGarde(*this);
    const auto pcl = pclCree(sNom, eOUVERTURE::Interne);
    pcl->m_pclPorteur = &clChamp;
    pcl->m_stClient = stClient;
    ChargeInternes(*pcl, 0);
    // The old window goes only once the new one is loaded with all that is inside it, so an
    // unknown name leaves the control as it was.
    DechargeInterne(clChamp);
    clChamp.FixeInterne(pcl);
    clChamp.clGetFenetre().clGetVue().CreeInterne(clChamp);
    Annonce(*pcl, stClient);
}

void CExecuteur::DechargeInterne(CChampDialogue& clChamp)
{
    CFenetreDialogue* pcl = clChamp.pclGetInterne();
    if (!pcl) return;
    const CGarde clGarde(*this);
    // The handler that asked for this may be running in the window itself, so the window is kept
    // until the outermost guard ends.
    m_tabFermees.push_back(pcl->shared_from_this());
    Evenement(*pcl, EVT_FERMETURE);
    pcl->Ferme();
    pcl->m_pclPorteur = nullptr;
    clChamp.FixeInterne(nullptr);
}

// ---- Waiting and closing ------------------------------------------------------------------------

void CExecuteur::Attend(CFenetreDialogue& cl, HWND hProprietaire)
{
    // m_tabBloquees takes only windows that are still enabled, since Ferme enables all that it
    // finds there. When a second dialog opens over a first, the first is listed but not the main
    // window, which the first has disabled and which must stay so.
    const HWND hRacine = hProprietaire ? GetAncestor(hProprietaire, GA_ROOT) : nullptr;
    // With a drawer, the window that it belongs to.
    for (HWND h = cl.eGetGenre() == eOUVERTURE::Modale ? hRacine : nullptr; h; h = GetWindow(h, GW_OWNER))
        if (IsWindowEnabled(h)) cl.m_tabBloquees.push_back(h);
    const HWND hDevant = cl.m_tabBloquees.empty() ? nullptr : cl.m_tabBloquees.front();
    // Goes over a copy: EnableWindow sends messages, and a handler that closed the dialog would
    // empty the list under the loop.
    for (const HWND h : std::vector(cl.m_tabBloquees)) EnableWindow(h, false);
    try {
        // Steps of a script act on the windows themselves; a test answers with what it does in the dialog.
        const bool bReponse = bureau::bReponsePrete(bureau::enQUESTION::Fenetre) || !bureau::nEtapes();
        // After a visit, a window that is still open is closed here; an answer prepared by a test
        // goes through Demande; otherwise messages run until the window is closed.
        if (CVisiteDialogues::bVisite(cl)) {
            if (cl.bOuverte()) FermeParPersonne(cl);
        } else if (bureau::bEnCours() && bReponse) {
            Demande(cl, hProprietaire);
        } else {
            BoucleMessages(cl);
        }
    } catch (...) {
        // Closed without its EVT_FERMETURE handlers, which could throw as well; the windows that
        // it blocked have to be enabled even so.
        Ferme(cl, false);
        if (hDevant) SetActiveWindow(hDevant);
        throw;
    }
    Ferme(cl);
    if (hDevant) SetActiveWindow(hDevant);
}

void CExecuteur::Demande(CFenetreDialogue& cl, HWND hProprietaire)
{
    bureau::stREPONSE stReponse;
    const std::u16string sTitre = sTexteDe(cl.clLit(PROP_TITRE, 0));
    bureau::bDemande({bureau::enQUESTION::Fenetre, cl.sNom(), sTitre, hProprietaire, &cl}, stReponse);
    if (!cl.bOuverte()) return;
    FermeParPersonne(cl);
    bureau::Echoue("nothing closed the dialog \"" + s8Bits(cl.sNom()) + "\"");
}

void CExecuteur::BoucleMessages(CFenetreDialogue& cl)
{
    const HWND hWnd = cl.clGetVue().hGetFenetre();
    const CGarde clGarde(*this);
    m_pclContexte = nullptr; // names are no longer those of the window whose event opened this one
    while (cl.bOuverte()) {
        MSG msg;
        // WM_QUIT is meant for the whole program: taken out of the queue here, it's posted again
        // so that the loops outside end as well. Attend then closes the dialog.
        if (GetMessageW(&msg, nullptr, 0, 0) == 0) return PostQuitMessage(static_cast<int>(msg.wParam));
        if (IsDialogMessageW(hWnd, &msg) || bPreTraite(msg)) continue; // other dialogs may be open over it
        TranslateMessage(&msg);
        DispatchMessageW(&msg);
    }
}

bool CExecuteur::bPreTraite(MSG& msg) const
{
    const bool bTouche =
        msg.message == WM_KEYDOWN && (msg.wParam == VK_TAB || msg.wParam == VK_RETURN || msg.wParam == VK_ESCAPE);
    if (!bTouche) return false;
    const auto bEncadre = [](CFenetreDialogue& cl) { // around a view, which has its own keys
        return cl.stGetDescription().bAccompagne && (GetWindowLongW(cl.clGetVue().hGetFenetre(), GWL_STYLE) & WS_CHILD);
    };
    // A copy of the list, whose pointers also keep the windows alive: a key may close one or open
    // another while it is handled.
    for (const auto& pcl : std::vector(m_tabFenetres))
        if (!bEncadre(*pcl) && IsDialogMessageW(pcl->clGetVue().hGetFenetre(), &msg)) return true;
    return false;
}

void CExecuteur::Ferme(CFenetreDialogue& cl, bool bPrevient)
{
    // An internal window isn't closed alone here, its whole dialog is; DechargeInterne takes out a
    // single one.
    CFenetreDialogue& clRacine = cl.clGetRacine();
    const auto it = std::find_if(m_tabFenetres.begin(), m_tabFenetres.end(),
                                 [&](const auto& pcl) { return pcl.get() == &clRacine; });
    if (it == m_tabFenetres.end()) return; // closed already
    const CGarde clGarde(*this);
    const std::shared_ptr<CFenetreDialogue> pcl = *it;
    // Off the list before the handlers run, so that a second Ferme from one of them finds nothing
    // and returns.
    m_tabFenetres.erase(it);
    m_tabFermees.push_back(pcl);
    if (bPrevient) Evenement(*pcl, EVT_FERMETURE);
    if (bEnregistre()) EcritBrouillon(*pcl);
    // Before the window goes: the keyboard then goes to its owner, not to any window that didn't wait.
    for (const HWND h : std::exchange(pcl->m_tabBloquees, {})) EnableWindow(h, true);
    pcl->Ferme();
    PostMessageW(nullptr, WM_NULL, 0, 0); // whoever waits for its end wakes up
}

void CExecuteur::FermeParPersonne(CFenetreDialogue& cl, bool bAnnule)
{
    const CGarde clGarde(*this);
    const auto pcl = cl.shared_from_this();
    // Set before the client hears "ESC", so that its handler can already read that the dialog was
    // cancelled.
    if (CElementDialogue* pclVariable = cl.pclChercheIci(CLE_ANNULATION); pclVariable && bAnnule)
        pclVariable->Ecrit(VALEUR_CHAMP, 0, true);
    const bool bClient = cl.m_stClient.pfn != nullptr;
    // The client may close the window on this or leave it open. clOuvre gives an owner only to a
    // popup without a client, so bFermePopupPropre doesn't lead this call back here.
    if (bClient) bAction(cl, u"ESC");
    // A dialog may stay open, to ask something first; a popup never does.
    if (pcl->bOuverte() && (!bClient || pcl->eGetGenre() == eOUVERTURE::Popup)) Ferme(*pcl);
}

// ---- Events -------------------------------------------------------------------------------------

// What is typed is left behind, or a wizard's page.
static bool bQuitte(const std::u16string& sAction)
{
    constexpr std::u16string_view QUITTENT[] = {u"RET", u"APP", u"SUI", u"PRE"};
    return std::ranges::find(QUITTENT, sAction) != std::end(QUITTENT);
}

// "RET" and "ESC" end a popup that a control opened, not the dialog of that control.
bool CExecuteur::bFermePopupPropre(CFenetreDialogue& cl, const std::u16string& sAction)
{
    // expired() is also true for a window that never had an owner, so only a popup with a living
    // one ends here. "RET" closes it without marking it as cancelled, "ESC" marks it.
    if (cl.m_pclProprietaire.expired() || (sAction != u"RET" && sAction != u"ESC")) return false;
    return FermeParPersonne(cl, sAction == u"ESC"), true;
}

bool CExecuteur::bAction(CElementDialogue& clQui, const std::u16string& sAction)
{
    auto* pclChamp = dynamic_cast<CChampDialogue*>(&clQui);
    CFenetreDialogue& clFenetre = pclChamp ? pclChamp->clGetFenetre() : clQui.clGetContexte();
    // The answer true says that the action was dealt with, and a refusal counts as that: the
    // client doesn't hear of an action that was stopped by a number.
    if (bQuitte(sAction) && bRefuseNombres(clFenetre.clGetRacine())) return true;
    if (bFermePopupPropre(clFenetre.clGetRacine(), sAction)) return true;
    if (constexpr std::u16string_view APPEL = u"call:"; sAction.starts_with(APPEL)) {
        const CGarde clGarde(*this);
        m_pclContexte = &clFenetre;
        m_pclMoi = &clQui;
        clAppelleProcedure(CAppelLangage(0, {sAction.substr(APPEL.size()), std::int64_t{EVT_PROCEDURE}}));
        return true;
    }
    CFenetreDialogue::stCLIENT st;
    // The nearest client outwards gets the action: an internal window asks the window that holds
    // it, a popup its owner. A window with its own client ends the search at once.
    for (std::shared_ptr<CFenetreDialogue> pcl = clFenetre.weak_from_this().lock(); pcl && !st.pfn;) {
        st = pcl->m_stClient;
        pcl = pcl->m_pclPorteur ? pcl->m_pclPorteur->clGetFenetre().weak_from_this().lock()
                                : pcl->m_pclProprietaire.lock();
    }
    if (!st.pfn || sAction.empty()) return false;
    const CGarde clGarde(*this, true);
    m_pclContexte = &clFenetre;
    m_pclMoi = &clQui;
    st.pfn(st.pCookie, sAction.c_str());
    return true;
}

// An action "call:Name" runs a procedure of the window's own code.
void CExecuteur::EnvoieActions(CElementDialogue& clQui, const std::u16string& sActions)
{
    const CGarde clGarde(*this);
    auto* pclChamp = dynamic_cast<CChampDialogue*>(&clQui);
    CFenetreDialogue& clFenetre = pclChamp ? pclChamp->clGetFenetre() : clQui.clGetContexte();
    const std::vector<std::u16string> tabActions = tabDecoupe(sActions, u',');
    // What is refused stops the actions before it too: they would keep it.
    if (std::ranges::any_of(tabActions, bQuitte) && bRefuseNombres(clFenetre.clGetRacine())) return;
    for (const std::u16string& sAction : tabActions) {
        // With "call:Check,RET", "RET" is no longer sent if Check closes the window or destroys
        // the control. The guard above keeps clFenetre valid for this test.
        if (!CElementDialogue::bVivant(&clQui) || !clFenetre.bOuverte()) return;
        if (!sAction.starts_with(PREFIXE_PROCEDURE)) {
            bAction(clQui, sAction);
            continue;
        }
        const CGarde clGardeAppel(*this, true);
        m_pclContexte = &clFenetre;
        m_pclMoi = &clQui;
        try {
            clAppelleProcedure(
                CAppelLangage(0, {sAction.substr(PREFIXE_PROCEDURE.size()), std::int64_t{EVT_PROCEDURE}}));
        } catch (const CErreurLangage& e) {
            Faute(s8Bits(sAction) + ": " + e.what());
        }
    }
}

// set="gszProp=IMAGE_,gnRang=2"
void CExecuteur::AppliqueAffectations(CChampDialogue& cl)
{
    if (!cl.stGetDescription().bMot(u"set")) return;
    for (const std::u16string& s : tabDecoupe(cl.stGetDescription().sGetMot(u"set"), u',')) {
        // "gszProp=IMAGE_" is split at 7 into the name and "IMAGE_". Without the sign nEgal is the
        // size of the text, and an empty value is written.
        const std::size_t nEgal = std::min(s.find(u'='), s.size());
        const stTROUVE st = stCherche(s.substr(0, nEgal), &cl.clGetFenetre());
        if (st.pcl)
            st.pcl->Ecrit(VALEUR_CHAMP, st.nIndice, s.substr(std::min(nEgal + 1, s.size())));
        else
            Faute(s8Bits(cl.sNomComplet()) + " sets \"" + s8Bits(s) + "\", which isn't there");
    }
}

// gives=NAME: the popup ends with the value of that control, column or variable. Of a list without a chosen row it has
// nothing to give.
void CExecuteur::RendValeur(CChampDialogue& cl)
{
    if (!cl.stGetDescription().bMot(u"gives") || !cl.clGetFenetre().bOuverte()) return;
    const stTROUVE st = stCherche(cl.stGetDescription().sGetMot(u"gives"), &cl.clGetFenetre());
    if (!st.pcl) return Faute(s8Bits(cl.sNomComplet()) + " gives what isn't there");
    const auto* pclDonne = dynamic_cast<CChampDialogue*>(st.pcl);
    const CChampDialogue* pclListe = pclDonne ? pclDonne->pclGetTable() : nullptr;
    // Without a chosen row the popup stays open, and the click has no other effect than the
    // actions that were sent before.
    if (pclListe && !pclListe->pclGetLignes()->nCourante()) return;
    // Written to the root before it closes, as whoever opened the popup looks there for a value
    // when the wait ends.
    cl.clGetFenetre().clGetRacine().Ecrit(PROP_VALEURRENVOYEE, 0, st.pcl->clLit(VALEUR_CHAMP, st.nIndice));
    Ferme(cl.clGetFenetre());
}

// The keyboard begins on the row that was chosen before.
void CExecuteur::MontreChoisie(CFenetreDialogue& clPopup, CChampDialogue& clOuvreur)
{
    const std::u16string sChoisie = sTexteDe(clOuvreur.clLit(PROP_TEXTEAFFICHE, 0));
    for (const auto& pcl : clPopup.tabGetChamps()) {
        CMagasinLignes* pclLignes = pcl->stGetDescription().bMot(u"gives") ? pcl->pclGetLignes() : nullptr;
        const stTROUVE st = pclLignes ? stCherche(pcl->stGetDescription().sGetMot(u"gives"), &clPopup) : stTROUVE();
        if (!st.pcl || sChoisie.empty() || pclLignes->nCourante()) continue;
        for (int i = 1; i <= pclLignes->nNombre() && !pclLignes->nCourante(); ++i)
            if (stLitLigne(sTexteDe(st.pcl->clLit(VALEUR_CHAMP, i))).sTexte == sChoisie) pcl->SelectionneLigne(i);
    }
}

// A double click on a row of a popup chooses it, as its default button does. What has rows below it only unfolds.
void CExecuteur::ChoisitLigne(CChampDialogue& cl)
{
    const CMagasinLignes* pclLignes = cl.pclGetLignes();
    const stLIGNEMAGASIN* pstLigne = pclLignes ? pclLignes->pstLigne(pclLignes->nCourante()) : nullptr;
    if (!pstLigne || pstLigne->nDescendants || !cl.clGetFenetre().bOuverte()) return;
    for (const auto& pcl : cl.clGetFenetre().clGetRacine().tabGetChamps()) {
        const stDESCCHAMP& st = pcl->stGetDescription();
        if (!(st.uOptions & CHAMP_DEFAUT) || !st.bMot(u"gives")) continue;
        // The first such button decides: if it's hidden or inactive, the double click does
        // nothing, and no other button is tried.
        if (pcl->bAffiche() && pcl->bActif()) Evenement(*pcl, EVT_CLIC);
        return;
    }
}

void CExecuteur::Evenement(CElementDialogue& clQui, int nEvenement)
{
    const CGarde clGarde(*this);
    auto* pclChamp = dynamic_cast<CChampDialogue*>(&clQui);
    const auto& tabActions =
        pclChamp ? pclChamp->stGetDescription().tabActions : clQui.clGetContexte().stGetDescription().tabActions;
    const auto it = tabActions.find(nEvenement);
    // The variables are set before the actions, which may read them, and on a click even when the
    // control has no action.
    if (pclChamp && (it != tabActions.end() || nEvenement == EVT_CLIC)) AppliqueAffectations(*pclChamp);
    const bool bAutreChemin = nEvenement == EVT_DOUBLECLIC || nEvenement == EVT_GLISSE;
    // A double click or a glide sends its action only if gestes::bOfferte accepts it for this
    // window; otherwise the event ends here, without reaching ChoisitLigne.
    if (it != tabActions.end() && bAutreChemin && !gestes::bOfferte(clQui.clGetContexte(), it->second)) return;
    if (it != tabActions.end()) EnvoieActions(clQui, std::u16string(it->second));
    // The actions may have destroyed the control, which all that follows reads. For a window there
    // is nothing more to do.
    if (!pclChamp || !CElementDialogue::bVivant(&clQui)) return;
    if (nEvenement == EVT_CLIC) return RendValeur(*pclChamp);
    if (nEvenement == EVT_DOUBLECLIC && it == tabActions.end()) return ChoisitLigne(*pclChamp);
    if (nEvenement != EVT_MODIFICATION) return;
    CFenetreDialogue& clFenetre = pclChamp->clGetFenetre();
    // A change in a copy goes on to the control that pclGetOriginal names, whose own actions then
    // run, too.
    if (CChampDialogue* pclOriginal = clFenetre.pclGetOriginal(*pclChamp); pclOriginal && clFenetre.bOuverte())
        Evenement(*pclOriginal, nEvenement);
}

// ---- Faults -------------------------------------------------------------------------------------

void CExecuteur::Faute(const std::string& sTexte)
{
    static const bool s_bStrict = [] {
        const char* psz = std::getenv("STRICT_DIALOGUES");
        return !psz || std::string_view(psz) != "0";
    }();
    if (m_nTolerances) return;
    // In a test, a strict fault is noted at each occurrence; otherwise a given text goes to the
    // error stream once.
    if (s_bStrict && bureau::bEnCours() && !bEnregistre())
        bureau::NoteFaute(sTexte);
    else if (m_tabSignales.insert(sTexte).second)
        std::cerr << sTexte << std::endl;
}

void CExecuteur::FauteSiPresent(const char* pszQuoi, const std::u16string& sNom)
{
    CFenetreDialogue* pclCourante = pclGetFenetreCourante();
    const std::vector<std::u16string> tabSegments = tabDecoupe(sNom, u'.');
    // Looks for a description that declares the name absent: the dialog's, those of its internal
    // windows, and those of its owner's dialog. For "A.B", a declaration of "A.B", "A" or "B" is
    // enough. It's a std::function because it calls itself.
    const std::function<bool(CFenetreDialogue&)> bVoulu = [&](CFenetreDialogue& cl) {
        const auto pclProprietaire = cl.m_pclProprietaire.lock();
        return cl.stGetDescription().bAbsent(sNom) ||
               std::ranges::any_of(tabSegments, [&](const auto& s) { return cl.stGetDescription().bAbsent(s); }) ||
               std::ranges::any_of(
                   cl.tabGetChamps(),
                   [&](const auto& pcl) { return pcl->pclGetInterne() && bVoulu(*pcl->pclGetInterne()); }) ||
               (pclProprietaire && bVoulu(pclProprietaire->clGetRacine()));
    };
    if (pclCourante && bVoulu(pclCourante->clGetRacine())) return;
    Faute((pclCourante ? "dialog \"" + s8Bits(pclCourante->sNomComplet()) + "\": " : std::string()) + "no " + pszQuoi +
          " \"" + s8Bits(sNom) + "\"");
}
