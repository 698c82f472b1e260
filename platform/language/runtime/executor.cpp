#include "platform/language/runtime/executor.h"

#include "platform/language/dialogs/dialog_driver.h"
#include "platform/language/dialogs/dialog_view.h"
#include "platform/windows/desk.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <cstdlib>
#include <iostream>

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
    if (--m_cl.m_nProfondeur) return;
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
    const auto it = std::find_if(m_tabFenetres.rbegin(), m_tabFenetres.rend(),
                                 [](const auto& pcl) { return !pcl->stGetDescription().nDuree; });
    return it == m_tabFenetres.rend() ? nullptr : it->get();
}

CFenetreDialogue& CExecuteur::clGetFenetreCourante() const
{
    if (CFenetreDialogue* pcl = pclGetFenetreCourante()) return *pcl;
    throw CErreurLangage(KSE_ERREUR_FENETRE, "no window is open");
}

bool CExecuteur::bEvenementDePopup() const
{
    if (!m_pclContexte) return false;
    const CFenetreDialogue& cl = m_pclContexte->clGetContexte().clGetRacine();
    return cl.eGetGenre() == eOUVERTURE::Popup && CElementDialogue::bVivant(cl.m_pclOuvreur);
}

// ---- Names --------------------------------------------------------------------------------------

CElementDialogue* CExecuteur::pclReserve(const std::u16string& sCleNom) const
{
    if (sCleNom == u"mafenetre" || sCleNom == u"mafenêtre") return &clGetFenetreCourante();
    if (sCleNom == u"moimeme" || sCleNom == u"moimême")
        return CElementDialogue::bVivant(m_pclMoi) ? m_pclMoi : &clGetFenetreCourante();
    if (sCleNom == u"monchamppopup" && bEvenementDePopup())
        return const_cast<CElementDialogue*>(m_pclContexte->clGetContexte().clGetRacine().m_pclOuvreur);
    return nullptr;
}

// In the internal windows of one, when they have that name only once; their own names count, too.
CElementDialogue* CExecuteur::pclDansInternes(const std::u16string& sCleNom, const CFenetreDialogue& cl,
                                              int& nTrouves) const
{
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
    const auto it = std::find_if(m_tabFenetres.rbegin(), m_tabFenetres.rend(),
                                 [&](const auto& pcl) { return sCle(pcl->sNom()) == s; });
    return it == m_tabFenetres.rend() ? nullptr : it->get();
}

CExecuteur::stTROUVE CExecuteur::stCherche(const std::u16string& sNom, CElementDialogue* pclDepuis) const
{
    stTROUVE st;
    if (sNom.empty()) return st;
    CFenetreDialogue* pclFenetre = pclDepuis ? &pclDepuis->clGetContexte() : pclGetFenetreCourante();

    for (std::u16string s : tabDecoupe(sNom, u'.')) {
        if (const std::size_t nCrochet = s.find(u'['); nCrochet != s.npos && s.ends_with(u']')) {
            st.nIndice = nEntier32De(s.substr(nCrochet + 1, s.size() - nCrochet - 2));
            s.resize(nCrochet);
        }
        const std::u16string sCleNom = sCle(s);
        if (st.pcl) {
            // A column is looked up in the window of its table.
            CElementDialogue* pclSuivant = st.pcl->clGetContexte().pclChercheIci(sCleNom);
            if (!pclSuivant) pclSuivant = pclSegment(sCleNom, st.pcl->clGetContexte());
            st.pcl = pclSuivant;
        } else if (pclFenetre) {
            st.pcl = pclReserve(sCleNom);
            if (!st.pcl) st.pcl = pclSegment(sCleNom, *pclFenetre);
            if (!st.pcl) st.pcl = pclFenetreOuverte(s);
        }
        if (!st.pcl) return {};
    }
    return st;
}

CExecuteur::stTROUVE CExecuteur::stTrouve(const std::u16string& sNom) const
{
    stTROUVE st = stCherche(sNom);
    if (!st.pcl && bEnregistre()) st.pcl = pclInvente(sNom);
    if (st.pcl) return st;
    throw CErreurLangage(KSE_ERREUR_CHAMP, "there is no \"" + s8Bits(sNom) + "\"");
}

// ---- Opening ------------------------------------------------------------------------------------

std::shared_ptr<CFenetreDialogue> CExecuteur::pclCree(const std::u16string& sNom, eOUVERTURE eGenre)
{
    const std::size_t nEgal = sNom.find(u'='); // alias=window
    const std::u16string sFenetre = nEgal == sNom.npos ? sNom : sNom.substr(nEgal + 1);
    CDescriptionPtr pst;
    try {
        pst = m_clCatalogue.pGet(sFenetre);
        if (!pst) pst = m_clPropres.pGet(sFenetre);
    } catch (const CErreurDescription& e) {
        SignaleUneFois(e.what());
        throw CErreurLangage(KSE_ERREUR_DESCRIPTION, e.what());
    }
    if (!pst && bEnregistre()) {
        auto pstVide = std::make_shared<stDESCFENETRE>();
        pstVide->sNom = sFenetre;
        pst = pstVide;
    }
    if (!pst) throw CErreurLangage(KSE_ERREUR_FENETRE, "there is no window \"" + s8Bits(sFenetre) + "\"");
    return std::make_shared<CFenetreDialogue>(std::move(pst), sNom.substr(0, nEgal), eGenre);
}

void CExecuteur::ChargeInternes(CFenetreDialogue& cl, int nProfondeur)
{
    constexpr int PROFONDEUR = 8;
    if (nProfondeur > PROFONDEUR) throw CErreurLangage(KSE_ERREUR_DESCRIPTION, s8Bits(cl.sNom()) + " contains itself");
    for (std::size_t i = 0; i < cl.tabGetChamps().size(); ++i) {
        CChampDialogue& clChamp = *cl.tabGetChamps()[i];
        const std::u16string& sFenetre = clChamp.stGetDescription().sFenetre;
        if (sFenetre.empty()) continue;
        auto pcl = pclCree(sFenetre, eOUVERTURE::Interne);
        pcl->m_pclPorteur = &clChamp;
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
    for (std::size_t i = 0; i < cl.tabGetChamps().size() && cl.bOuverte(); ++i)
        if (CFenetreDialogue* pclInterne = cl.tabGetChamps()[i]->pclGetInterne();
            pclInterne && !pclInterne->m_stClient.pfn)
            Annonce(*pclInterne, {});
    if (cl.bOuverte()) Evenement(cl, EVT_INIT);
    for (std::size_t i = 0; i < cl.tabGetChamps().size() && cl.bOuverte(); ++i)
        Evenement(*cl.tabGetChamps()[i], EVT_INIT);
}

tVALEUR CExecuteur::clOuvre(eOUVERTURE eGenre, const std::u16string& sNom, std::vector<tVALEUR> tabParametres,
                            const std::u16string& sReference)
{
    // Meant for this window, also when it can't be opened.
    const auto stClient = std::exchange(m_stClient, {});
    HWND hParent = std::exchange(m_hParent, nullptr);
    const CGarde clGarde(*this);
    const stTROUVE stReference = sReference.empty() ? stTROUVE{m_pclMoi, 0} : stCherche(sReference);
    const auto pcl = pclCree(sNom, eGenre);
    ChargeInternes(*pcl, 0);
    pcl->m_stClient = stClient;
    pcl->m_tabParametres = std::move(tabParametres);
    if (eGenre == eOUVERTURE::Popup) pcl->m_pclOuvreur = dynamic_cast<CChampDialogue*>(stReference.pcl);
    if (!hParent && m_pclContexte) hParent = m_pclContexte->clGetContexte().clGetRacine().clGetVue().hGetFenetre();

    pcl->clGetVue().Cree(hParent);
    if (eGenre == eOUVERTURE::Popup) pcl->clGetVue().PlacePopup(dynamic_cast<const CChampDialogue*>(pcl->m_pclOuvreur));
    m_tabFenetres.push_back(pcl);
    Annonce(*pcl, stClient);
    if (pcl->bOuverte()) pcl->clGetVue().Montre();
    if (eGenre == eOUVERTURE::Libre) return {std::int64_t{0}};
    if (pcl->bOuverte()) Attend(*pcl, hParent);
    return std::int64_t{pcl->m_pclValeurRendue != nullptr};
}

// A popup that belongs to the window's own code: who listens to the window listens to it, too.
void CExecuteur::OuvrePopupDuChamp(CChampDialogue& clChamp)
{
    const CGarde clGarde(*this);
    CFenetreDialogue& clRacine = clChamp.clGetFenetre().clGetRacine();
    const auto pcl = pclCree(clChamp.stGetDescription().sPopup, eOUVERTURE::Popup);
    ChargeInternes(*pcl, 0);
    pcl->m_pclProprietaire = clChamp.clGetFenetre().weak_from_this();
    pcl->m_pclOuvreur = &clChamp;
    pcl->clGetVue().Cree(clRacine.clGetVue().hGetFenetre());
    pcl->clGetVue().PlacePopup(&clChamp);
    m_tabFenetres.push_back(pcl);
    Annonce(*pcl, {});
    if (pcl->bOuverte()) pcl->clGetVue().Montre();
    if (pcl->bOuverte()) Attend(*pcl, clRacine.clGetVue().hGetFenetre());
    if (!pcl->m_pclValeurRendue || !clChamp.clGetFenetre().bOuverte()) return;
    clChamp.Ecrit(PROP_VALEUR, 0, *pcl->m_pclValeurRendue);
    Evenement(clChamp, EVT_MODIFICATION);
}

// For the next window that is loaded into a control, or for the one whose event is handled when nobody listens to it.
void CExecuteur::FixeClientInterne(CFenetreDialogue::stCLIENT st)
{
    CFenetreDialogue* pcl = m_pclContexte ? &m_pclContexte->clGetContexte() : nullptr;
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
    if (CFenetreDialogue* pclAvant = clChamp.pclGetInterne()) {
        Evenement(*pclAvant, EVT_FERMETURE);
        pclAvant->Ferme();
        m_tabFermees.push_back(pclAvant->shared_from_this());
    }
    clChamp.FixeInterne(pcl);
    clChamp.clGetFenetre().clGetVue().CreeInterne(clChamp);
    Annonce(*pcl, stClient);
}

// ---- Waiting and closing ------------------------------------------------------------------------

void CExecuteur::Attend(CFenetreDialogue& cl, HWND hProprietaire)
{
    const HWND hRacine = hProprietaire ? GetAncestor(hProprietaire, GA_ROOT) : nullptr;
    const bool bBloque = cl.eGetGenre() == eOUVERTURE::Modale && hRacine && IsWindowEnabled(hRacine);
    const auto pfnRend = [&] {
        if (bBloque) EnableWindow(hRacine, true);
        if (bBloque) SetActiveWindow(hRacine);
    };
    if (bBloque) EnableWindow(hRacine, false);
    try {
        // Steps of a script act on the windows themselves; a test answers with what it does in the dialog.
        const bool bReponse = bureau::bReponsePrete(bureau::enQUESTION::Fenetre) || !bureau::nEtapes();
        if (bureau::bEnCours() && bReponse)
            Demande(cl, hProprietaire);
        else
            BoucleMessages(cl);
    } catch (...) {
        Ferme(cl, false);
        pfnRend();
        throw;
    }
    Ferme(cl);
    pfnRend();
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
        if (GetMessageW(&msg, nullptr, 0, 0) == 0) return PostQuitMessage(static_cast<int>(msg.wParam));
        if (IsDialogMessageW(hWnd, &msg)) continue;
        TranslateMessage(&msg);
        DispatchMessageW(&msg);
    }
}

bool CExecuteur::bPreTraite(MSG& msg) const
{
    const bool bTouche =
        msg.message == WM_KEYDOWN && (msg.wParam == VK_TAB || msg.wParam == VK_RETURN || msg.wParam == VK_ESCAPE);
    if (!bTouche) return false;
    for (const auto& pcl : std::vector(m_tabFenetres))
        if (IsDialogMessageW(pcl->clGetVue().hGetFenetre(), &msg)) return true;
    return false;
}

void CExecuteur::Ferme(CFenetreDialogue& cl, bool bPrevient)
{
    CFenetreDialogue& clRacine = cl.clGetRacine();
    const auto it = std::find_if(m_tabFenetres.begin(), m_tabFenetres.end(),
                                 [&](const auto& pcl) { return pcl.get() == &clRacine; });
    if (it == m_tabFenetres.end()) return; // closed already
    const CGarde clGarde(*this);
    const std::shared_ptr<CFenetreDialogue> pcl = *it;
    m_tabFenetres.erase(it);
    m_tabFermees.push_back(pcl);
    if (bPrevient) Evenement(*pcl, EVT_FERMETURE);
    if (bEnregistre()) EcritBrouillon(*pcl);
    pcl->Ferme();
    PostMessageW(nullptr, WM_NULL, 0, 0); // whoever waits for its end wakes up
}

void CExecuteur::FermeParPersonne(CFenetreDialogue& cl)
{
    const CGarde clGarde(*this);
    const auto pcl = cl.shared_from_this();
    const bool bClient = cl.m_stClient.pfn != nullptr;
    if (bClient) bAction(cl, u"ESC");
    // A dialog may stay open, to ask something first; a popup never does.
    if (pcl->bOuverte() && (!bClient || pcl->eGetGenre() == eOUVERTURE::Popup)) Ferme(*pcl);
}

// ---- Events -------------------------------------------------------------------------------------

bool CExecuteur::bAction(CElementDialogue& clQui, const std::u16string& sAction)
{
    auto* pclChamp = dynamic_cast<CChampDialogue*>(&clQui);
    CFenetreDialogue& clFenetre = pclChamp ? pclChamp->clGetFenetre() : clQui.clGetContexte();
    CFenetreDialogue::stCLIENT st;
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

void CExecuteur::Evenement(CElementDialogue& clQui, int nEvenement)
{
    const auto* pclChamp = dynamic_cast<const CChampDialogue*>(&clQui);
    const auto& tabActions =
        pclChamp ? pclChamp->stGetDescription().tabActions : clQui.clGetContexte().stGetDescription().tabActions;
    const auto it = tabActions.find(nEvenement);
    if (it != tabActions.end()) bAction(clQui, it->second);
}

void CExecuteur::SignaleUneFois(const std::string& sTexte)
{
    if (m_tabSignales.insert(sTexte).second) std::cerr << sTexte << std::endl;
}
