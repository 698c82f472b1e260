#include "platform/language/runtime/functions.h"

#include "base/host/host_services.h"
#include "platform/language/windows/picker_windows.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/desk.h"
#include "platform/windows/gdi.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <cstdlib>

// Procedures that clients call by name and that belong to no window.

namespace {
using A = CAppelLangage;

// ---- Questions ----------------------------------------------------------------------------------

// A dialog with a message and buttons "1" to "5"; the frame and the Escape key say "ESC".
struct stDIALOGUEQUESTION
{
    std::u16string sTitre, sMessage, sTexte;
    std::vector<std::u16string> tabBoutons; // the description's buttons, when empty
    int nBouton = 0;
    int nCurseur = 0; // where typing goes on in the text, a line's end counting as one character
    bool bLectureSeule = false;
};

void Remplit(const stDIALOGUEQUESTION& st)
{
    CFenetreDialogue& cl = CExecuteur::clGet().clGetFenetreCourante();
    const auto Ecrit = [&](const std::u16string& sChamp, int nPropriete, const tVALEUR& clValeur) {
        if (CElementDialogue* pcl = cl.pclChercheIci(sCle(sChamp))) pcl->Ecrit(nPropriete, 0, clValeur);
    };
    if (!st.sTitre.empty()) cl.Ecrit(PROP_TITRE, 0, st.sTitre);
    Ecrit(u"LIB_MESSAGE", VALEUR_CHAMP, st.sMessage);
    if (st.sMessage.empty()) Ecrit(u"LIB_MESSAGE", PROP_VISIBLE, false);
    Ecrit(u"SAI_TEXTE", VALEUR_CHAMP, st.sTexte);
    if (st.bLectureSeule) Ecrit(u"SAI_TEXTE", PROP_ETAT, std::int64_t{ETAT_INACTIF});
    if (st.nCurseur) Ecrit(u"SAI_TEXTE", PROP_CURSEURTEXTE, std::int64_t{st.nCurseur} + 1);
    for (std::size_t i = 0; i < st.tabBoutons.size(); ++i) {
        const std::u16string sBouton = u"BTN_" + sLarge(std::to_string(i + 1));
        Ecrit(sBouton, PROP_LIBELLE, st.tabBoutons[i]);
        Ecrit(sBouton, PROP_VISIBLE, true);
    }
}

void Recoit(void* pCookie, const char16_t* pszEvenement)
{
    auto& st = *static_cast<stDIALOGUEQUESTION*>(pCookie);
    const std::u16string sEvenement = pszEvenement;
    if (sEvenement == u"Creation") return Remplit(st);
    CExecuteur& cl = CExecuteur::clGet();
    st.nBouton = nEntier32De(sEvenement);
    if (!st.nBouton && sEvenement != u"ESC") return;
    if (CElementDialogue* pcl = cl.clGetFenetreCourante().pclChercheIci(u"sai_texte"))
        st.sTexte = sTexteDe(pcl->clLit(VALEUR_CHAMP, 0));
    cl.Ferme(cl.clGetFenetreCourante());
}

void Demande(const std::u16string& sFenetre, stDIALOGUEQUESTION& st)
{
    CExecuteur::clGet().FixeClient({Recoit, &st});
    CExecuteur::clGet().clOuvre(eOUVERTURE::Modale, sFenetre);
}

std::u16string g_sTitreSuivant;

// (icon, message, captions) -> the button from 1. Closed without a choice, it is the last one.
tVALEUR clQuestion(const A& a)
{
    stDIALOGUEQUESTION stQuestion{std::exchange(g_sTitreSuivant, {}), a.sGet(1), {}, {}};
    for (const tVALEUR& cl : a.tabDepuis(2)) stQuestion.tabBoutons.push_back(sTexteDe(cl));
    const int nDernier = std::max<int>(1, static_cast<int>(stQuestion.tabBoutons.size()));
    if (!bureau::bEnCours() || bureau::bReponsePrete(bureau::enQUESTION::Fenetre)) {
        Demande(u"Question", stQuestion);
        return std::int64_t{stQuestion.nBouton ? stQuestion.nBouton : nDernier};
    }
    // To a script it is a message box, whose yes and no are the first two buttons.
    bureau::stREPONSE st;
    bureau::bDemande({bureau::enQUESTION::Message, stQuestion.sTitre, stQuestion.sMessage, nullptr, nullptr}, st);
    const int nBouton = st.nResultat == IDYES ? 1 : st.nResultat == IDNO ? 2 : st.nResultat;
    return std::int64_t{std::clamp(nBouton, 1, nDernier)};
}

// (message, text) -> the text typed; one that begins with the character 4 when the person gave up.
tVALEUR clSaisieTexte(const A& a)
{
    stDIALOGUEQUESTION st{{}, a.sGet(0), a.sGet(1), {}};
    Demande(u"SaisieTexte", st);
    return st.nBouton == 1 ? st.sTexte : u"\x04";
}
// Of several lines: what was given up stands behind the character. The first line of the message names the window.
// A third parameter tells where the caret stands; with a fourth one the text is only shown.
tVALEUR clSaisieTexteLong(const A& a)
{
    const std::u16string sMessage = a.sGet(0);
    const std::size_t nTitre = std::min(sMessage.find(u'\n'), sMessage.size());
    stDIALOGUEQUESTION st{sMessage.substr(0, nTitre),
                          sMessage.substr(std::min(nTitre + 1, sMessage.size())),
                          a.sGet(1),
                          {},
                          0,
                          a.nGet(2, 0),
                          a.nGet(3, 0) != 0};
    Demande(u"SaisieTexteLong", st);
    return st.nBouton == 1 ? st.sTexte : u"\x04" + st.sTexte;
}

// ---- Messages that needn't come again: (module, text) ---------------------------------------------

constexpr const char16_t* SECTION_NPA = u"NePlusAfficher";

std::u16string sCleMessage(const A& a)
{
    return a.sGet(0) + u":" + sLarge(std::to_string(std::hash<std::u16string>()(a.sGet(1))));
}

// Without a host to keep them, they last as long as the program.
std::set<std::u16string>& tabSansHote()
{
    static std::set<std::u16string> s_tab;
    return s_tab;
}

tVALEUR clLitCoche(const A& a)
{
    int nValeur = 0;
    if (IContexteThread* pcl = pGetContexteThreadCourant())
        pcl->bLitEntierSection(sCleMessage(a).c_str(), &nValeur, SECTION_NPA);
    return std::int64_t{nValeur || tabSansHote().contains(sCleMessage(a))};
}

tVALEUR clEcritCoche(const A& a)
{
    IContexteThread* pcl = pGetContexteThreadCourant();
    if (!pcl || !pcl->EcritEntierSection(sCleMessage(a).c_str(), 1, SECTION_NPA)) tabSansHote().insert(sCleMessage(a));
    return {};
}

// ---- Lists of texts that all windows share: (name), (name, text) -----------------------------------

std::map<std::u16string, std::vector<std::u16string>>& tabTableaux()
{
    static std::map<std::u16string, std::vector<std::u16string>> s_tab;
    return s_tab;
}
tVALEUR clOccurence(const A& a) { return static_cast<std::int64_t>(tabTableaux()[sCle(a.sGet(0))].size()); }
tVALEUR clAjoute(const A& a) { return tabTableaux()[sCle(a.sGet(0))].push_back(a.sGet(1)), tVALEUR(); }

// (prefix of the names that are typed beside it)
tVALEUR clFixePrefixe(const A& a)
{
    CElementDialogue& cl = *CExecuteur::clGet().stTrouve(u"SAI_NOMPREFIXE").pcl;
    cl.Ecrit(VALEUR_CHAMP, 0, a.sGet(0) + u"…");
    cl.Ecrit(PROP_VISIBLE, 0, !a.sGet(0).empty());
    return {};
}

// (whether the rows of the table stand one below the other). Side by side, they have a width.
tVALEUR clChangeSensLignes(const A& a)
{
    if (CElementDialogue* pcl = CExecuteur::clGet().stCherche(u"ATTHAUTEURLIGNESANSMARGE_").pcl)
        pcl->Ecrit(PROP_LIBELLE, 0, std::u16string(a.nGet(0) ? u"Hauteur" : u"Largeur"));
    return {};
}

// ---- Colours and fonts ----------------------------------------------------------------------------

tVALEUR clSansCouleurDeBase(const A&) { return std::int64_t{-1}; }
tVALEUR clCouleurDeBase(const A& a) { return a.clGet(1); }

// (text, face, height in points)
tVALEUR clLargeurApercu(const A& a)
{
    constexpr int POINTS_PAR_POUCE = 72, PIXELS_PAR_POUCE = 96;
    LOGFONTW st{};
    st.lfHeight = -MulDiv(std::abs(a.nGet(2)), PIXELS_PAR_POUCE, POINTS_PAR_POUCE);
    const std::u16string sNom = a.sGet(1), sTexte = stLitLigne(a.sGet(0)).sTexte;
    sNom.copy(st.lfFaceName, std::size(st.lfFaceName) - 1);
    const HFONT hPolice = CreateFontIndirectW(&st);
    const HDC hDC = GetDC(nullptr);
    const HGDIOBJ hAvant = SelectObject(hDC, hPolice);
    SIZE taille{};
    GetTextExtentPoint32W(hDC, sTexte.c_str(), static_cast<int>(sTexte.size()), &taille);
    SelectObject(hDC, hAvant);
    ReleaseDC(nullptr, hDC);
    DeleteObject(hPolice);
    return std::int64_t{taille.cx};
}
} // namespace

tVALEUR clFixeTitreQuestion(const CAppelLangage& clAppel)
{
    g_sTitreSuivant = clAppel.sGet(0);
    return {};
}

void DeclareProceduresLangage(CExecuteur& cl)
{
    DeclareProceduresChoix(cl);
    DeclareProceduresGraphe(cl);
    DeclareProceduresVolets(cl);
    DeclareProceduresAssistants(cl);
    for (const char16_t* psz : {u"KFQuestion2Btn", u"KFQuestion3Btn", u"KFQuestion4Btn", u"KFQuestion5Btn"})
        cl.DeclareProcedure(psz, clQuestion);
    cl.DeclareProcedure(u"SQ_pszSaisieTexte", clSaisieTexte);
    cl.DeclareProcedure(u"SQ_pszSaisieTexteLong", clSaisieTexteLong);
    cl.DeclareProcedure(u"SQ_bLitCocheNPA", clLitCoche);
    cl.DeclareProcedure(u"SQ_EcritCocheNPA", clEcritCoche);
    cl.DeclareProcedure(u"nTableauOccurence_Chaine", clOccurence);
    cl.DeclareProcedure(u"TableauAjoute_Chaine", clAjoute);
    cl.DeclareProcedure(u"PrefixeNom.SetPrefixe", clFixePrefixe);
    cl.DeclareProcedure(u"CFI_MargeEtHauteurLigne.ChangeVerticalEtRafraichie", clChangeSensLignes);
    cl.DeclareProcedure(u"pPalette.GetIDCouleurBaseGeneration", clSansCouleurDeBase);
    cl.DeclareProcedure(u"pPalette.GenereUneCouleurDepuisValeur", clCouleurDeBase);
    cl.DeclareProcedure(u"__nTexteLargeur_LibApercu", clLargeurApercu);
}

// (name, code, arguments). One that isn't written changes nothing. "CONTROL.Procedure" belongs to the internal window
// that the control shows.
tVALEUR CExecuteur::clAppelleProcedure(const CAppelLangage& clAppel)
{
    const std::u16string sNom = sCle(clAppel.sGet(0));
    if (const std::size_t nPoint = sNom.rfind(u'.'); nPoint != sNom.npos && !m_tabProcedures.contains(sNom)) {
        const auto* pclChamp = dynamic_cast<CChampDialogue*>(stCherche(clAppel.sGet(0).substr(0, nPoint)).pcl);
        if (CFenetreDialogue* pclInterne = pclChamp ? pclChamp->pclGetInterne() : nullptr) {
            std::vector<tVALEUR> tab = clAppel.tabDepuis(0);
            tab[0] = clAppel.sGet(0).substr(nPoint + 1);
            CElementDialogue* pclAvant = pclChangeContexte(pclInterne);
            tVALEUR cl = clAppelleProcedure(CAppelLangage(clAppel.nSyntaxe(), std::move(tab)));
            pclChangeContexte(pclAvant);
            return cl;
        }
    }
    auto it = m_tabProcedures.end();
    if (m_pclContexte)
        it = m_tabProcedures.find(sCle(m_pclContexte->clGetContexte().stGetDescription().sNom) + u"." + sNom);
    if (it == m_tabProcedures.end()) it = m_tabProcedures.find(sNom);
    if (it != m_tabProcedures.end()) return it->second(CAppelLangage(clAppel.nSyntaxe(), clAppel.tabDepuis(2)));
    // With another code it is what a control does at that event.
    const int nCode = clAppel.nGet(1, EVT_PROCEDURE);
    if (const stTROUVE st = nCode == EVT_PROCEDURE ? stTROUVE() : stCherche(clAppel.sGet(0)); st.pcl)
        return Evenement(*st.pcl, nCode), std::int64_t{0};
    FauteSiPresent("procedure", clAppel.sGet(0));
    return std::int64_t{0};
}
