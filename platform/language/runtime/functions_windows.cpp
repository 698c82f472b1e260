#include "platform/language/runtime/functions.h"

#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/language/dialogs/number_input.h"
#include "platform/language/dialogs/row_grid.h"
#include "platform/language/interface/typed_numbers.h"
#include "platform/language/runtime/rich_text.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/gdi.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <iostream>

// Windows, focus, texts and procedures.

namespace {
using A = CAppelLangage;

CExecuteur& Exec() { return CExecuteur::clGet(); }
std::int64_t nHandle(HWND hWnd) { return reinterpret_cast<std::intptr_t>(hWnd); }

// ---- Windows ------------------------------------------------------------------------------------

// (name, values for the window)
tVALEUR clOuvreModale(const A& a) { return Exec().clOuvre(eOUVERTURE::Modale, a.sGet(0), a.tabDepuis(1)); }
tVALEUR clOuvreLibre(const A& a) { return Exec().clOuvre(eOUVERTURE::Libre, a.sGet(0), a.tabDepuis(1)); }
tVALEUR clOuvrePopup(const A& a) { return Exec().clOuvre(eOUVERTURE::Popup, a.sGet(0), a.tabDepuis(1)); }
// (name, how it stands at the control, control): below it wherever there is room.
tVALEUR clOuvrePopupAuChamp(const A& a)
{
    return Exec().clOuvre(eOUVERTURE::Popup, a.sGet(0), {}, a.sGet(2), a.nGet(1));
}

tVALEUR clFerme(const A& a)
{
    CFenetreDialogue* pcl = a.nNombre() ? Exec().pclFenetreOuverte(a.sGet(0)) : &Exec().clGetFenetreCourante();
    if (!pcl) throw CErreurLangage(KSE_ERREUR_FENETRE, "the window \"" + s8Bits(a.sGet(0)) + "\" isn't open");
    return Exec().Ferme(*pcl), tVALEUR();
}

// The current window; a window or control by its name; one part of a control with options.
tVALEUR clHandle(const A& a)
{
    if (!a.nNombre()) return nHandle(Exec().clGetFenetreCourante().clGetVue().hGetFenetre());
    CElementDialogue& cl = *Exec().stTrouve(a.sGet(0), true).pcl;
    auto* pclChamp = dynamic_cast<CChampDialogue*>(&cl);
    if (pclChamp && !pclChamp->pclGetInterne())
        return nHandle(pclChamp->clGetFenetre().clGetVue().hGetChamp(*pclChamp, a.nGet(1, 0)));
    return nHandle(cl.clGetContexte().clGetVue().hGetFenetre());
}

// A text over the current window that goes by itself.
tVALEUR clMessage(const A& a)
{
    Exec().clOuvre(eOUVERTURE::Libre, u"Message");
    CFenetreDialogue* pcl = Exec().pclFenetreOuverte(u"Message");
    pcl->pclChercheIci(u"lib_message")->Ecrit(VALEUR_CHAMP, 0, a.clGet(0));
    return pcl->clGetVue().Montre(), tVALEUR(); // at the size of its text
}

// (animation, hundredths of a second): whatever the effect, dialogs come and go little by little. One that can be seen
// is about to close.
tVALEUR clAnime(const A& a)
{
    constexpr int CENTIEME = 10;
    CVueDialogue& clVue = Exec().clGetFenetreCourante().clGetVue();
    const auto dwDuree = static_cast<DWORD>(std::max(a.nGet(1), 0) * CENTIEME);
    if (IsWindowVisible(clVue.hGetFenetre()))
        AnimateWindow(clVue.hGetFenetre(), dwDuree, AW_HIDE | AW_BLEND);
    else
        clVue.FixeApparition(dwDuree);
    return tVALEUR();
}

// A wizard goes from one page to the next, and is there.
tVALEUR clChangePage(const A& a)
{
    if (!a.nGet(0)) Exec().clGetFenetreCourante().clGetVue().FocusNouvellePage();
    return tVALEUR();
}

tVALEUR clChargeInterne(const A& a) { return Exec().ChargeInterne(a.clChamp(), a.sGet(1)), tVALEUR(); }

tVALEUR clPlaceDeNouveau(const A& a)
{
    CFenetreDialogue& cl = a.nNombre() ? a.clElement().clGetContexte() : Exec().clGetFenetreCourante();
    return cl.clGetVue().SignaleTout(), tVALEUR();
}

tVALEUR clRedessine(const A& a)
{
    CFenetreDialogue& cl = a.nNombre() ? a.clElement().clGetContexte() : Exec().clGetFenetreCourante();
    cl.clGetVue().Actualise();
    return UpdateWindow(cl.clGetVue().hGetFenetre()), tVALEUR();
}

tVALEUR clPeutOuvrir(const A& a)
{
    constexpr std::int64_t OUI = 8;
    return Exec().m_clCatalogue.bExiste(a.sGet(0)) ? OUI : 0;
}

// (control, new name[, x, y])
tVALEUR clClone(const A& a)
{
    CChampDialogue& cl = a.clChamp();
    const auto& tab = cl.clGetFenetre().tabGetChamps();
    const std::size_t nPremier = tab.size();
    CChampDialogue& clCopie = cl.clGetFenetre().clClone(cl, a.sGet(1));
    for (std::size_t i = nPremier, nFin = tab.size(); i < nFin; ++i) {
        const bool bCommeModele = i == nPremier && cl.pclGetInterne();
        const std::u16string sFenetre = bCommeModele ? cl.pclGetInterne()->sNom() : tab[i]->stGetDescription().sFenetre;
        if (!sFenetre.empty()) Exec().ChargeInterne(*tab[i], sFenetre);
    }
    if (a.nNombre() > 2) clCopie.Ecrit(PROP_XVIVANT, 0, a.clGet(2));
    if (a.nNombre() > 3) clCopie.Ecrit(PROP_YVIVANT, 0, a.clGet(3));
    return {};
}
tVALEUR clSupprimeClone(const A& a)
{
    CChampDialogue& cl = a.clChamp();
    return cl.clGetFenetre().SupprimeClone(cl), tVALEUR();
}

// (control, width, height)
tVALEUR clFixeEtendue(const A& a)
{
    CChampDialogue& cl = a.clChamp();
    return cl.clGetFenetre().clGetVue().FixeEtendue(cl, {a.nGet(1), a.nGet(2)}), tVALEUR();
}

// ---- Focus and mouse ----------------------------------------------------------------------------

tVALEUR clFocus(const A& a)
{
    CChampDialogue& cl = a.clChamp();
    return cl.clGetFenetre().clGetVue().FixeFocus(cl), tVALEUR();
}

tVALEUR clMontreChamp(const A& a) { return gestes::Montre(a.clChamp()), tVALEUR(); }

tVALEUR clNomCourant(const A&) { return Exec().stTrouve(u"MoiMeme").pcl->sNom(); }

POINT ptSouris()
{
    POINT pt = {};
    GetCursorPos(&pt);
    CElementDialogue& cl = *Exec().stTrouve(u"MoiMeme").pcl;
    auto* pclChamp = dynamic_cast<CChampDialogue*>(&cl);
    CVueDialogue& clVue = cl.clGetContexte().clGetVue();
    ScreenToClient(pclChamp && !pclChamp->pclGetInterne() ? clVue.hGetChamp(*pclChamp) : clVue.hGetFenetre(), &pt);
    return pt;
}
tVALEUR clSourisX(const A&) { return std::int64_t{ptSouris().x}; }
tVALEUR clSourisY(const A&) { return std::int64_t{ptSouris().y}; }

// ---- Texts --------------------------------------------------------------------------------------

SIZE tailleTexte(const std::u16string& s)
{
    SIZE taille = {};
    const HDC hDC = GetDC(nullptr);
    for (const std::u16string& sLigne : tabDecoupe(s, u'\n')) {
        SIZE tailleLigne = {};
        GetTextExtentPoint32W(hDC, sLigne.c_str(), static_cast<int>(sLigne.size()), &tailleLigne);
        taille = {std::max(taille.cx, tailleLigne.cx), taille.cy + tailleLigne.cy};
    }
    ReleaseDC(nullptr, hDC);
    return taille;
}
tVALEUR clLargeurTexte(const A& a) { return std::int64_t{tailleTexte(stLitLigne(a.sGet(1)).sTexte).cx}; }
// The height of a text; in a row, with the room around it.
tVALEUR clHauteurTexte(const A& a)
{
    const auto* pclChamp = dynamic_cast<const CChampDialogue*>(Exec().stCherche(a.sGet(0)).pcl);
    const int nMarges = pclChamp && pclChamp->pclGetTable() ? 2 * MARGE_RANGEE : 0;
    return std::int64_t{tailleTexte(stLitLigne(a.sGet(1)).sTexte).cy + nMarges};
}

// Of a rich text, or of the control that has this name.
tVALEUR clTexteSimple(const A& a)
{
    const auto st = Exec().stCherche(a.sGet(0));
    return sTexteSimple(st.pcl ? sTexteDe(st.pcl->clLit(VALEUR_CHAMP, st.nIndice)) : a.sGet(0));
}

// Reference of a picture that comes with the runtime, as image controls take it.
tVALEUR clImageInterne(const A& a) { return u"\033B" + sTexteDe(a.clGet(0)) + u"[" + sTexteDe(a.clGet(1)) + u"]"; }

// (1) asks for the nation, (1, n) sets it.
tVALEUR clNation(const A& a)
{
    static std::int64_t s_nNation = 0;
    if (a.nNombre() > 1) s_nNation = a.nGet(1);
    return s_nNation;
}

tVALEUR clAncienneValeur(const A& a)
{
    static std::int64_t s_nValeur = 0;
    return std::exchange(s_nValeur, a.nGet(0));
}

// ---- Base ---------------------------------------------------------------------------------------

// (control, event): what the control does on that event. (procedure, code, arguments): its answer.
tVALEUR clProcedure(const A& a)
{
    const auto st = Exec().stCherche(a.sGet(0));
    if (!st.pcl) return Exec().clAppelleProcedure(a);
    auto* pclChamp = dynamic_cast<CChampDialogue*>(st.pcl);
    if (pclChamp && a.nGet(1, EVT_PROCEDURE) == EVT_INIT && pclChamp->pclGetLignes()) pclChamp->InitialiseLignes();
    Exec().Evenement(*st.pcl, a.nGet(1, EVT_PROCEDURE));
    return {};
}

tVALEUR clExiste(const A& a)
{
    if (Exec().bEnregistre() && !a.sGet(0).empty()) return std::int64_t{Exec().stTrouve(a.sGet(0)).pcl != nullptr};
    const bool bExiste = Exec().stCherche(a.sGet(0)).pcl != nullptr;
    if (!bExiste) Exec().NoteDemandeVaine(a.sGet(0));
    return std::int64_t{bExiste};
}

tVALEUR clActionInconnue(const A& a) { return Exec().FauteSiPresent("handler for the action", a.sGet(0)), tVALEUR(); }

tVALEUR clNombresAcceptes(const A&)
{
    return std::int64_t{!bRefuseNombres(Exec().clGetFenetreCourante().clGetRacine())};
}

bool g_bTrace = false;
tVALEUR clOuvreTrace(const A&) { return g_bTrace = true, tVALEUR(); }
tVALEUR clTrace(const A& a)
{
    if (g_bTrace) std::cerr << s8Bits(a.sGet(0)) << std::endl;
    return {};
}

constexpr stFONCTION s_tab[] = {
    {0, 0, 1, SANS_LIMITE, clProcedure},
    {0, 95, 1, 1, clExiste},
    {0, 169, 1, 1, clTrace},
    {0, 170, 0, 1, clOuvreTrace},
    {0, KSE_FONCTION_ACTIONINCONNUE, 1, 1, clActionInconnue},
    {0, KSE_FONCTION_NOMBRESACCEPTES, 0, 0, clNombresAcceptes},
    {0, KSE_FONCTION_MONTRECHAMP, 1, 1, clMontreChamp},
    {1, 1, 1, SANS_LIMITE, clOuvreModale},
    {1, 2, 0, 1, clFerme},
    {1, 11, 1, SANS_LIMITE, clOuvreLibre},
    {1, 28, 0, 0, clNomCourant},
    {1, 30, 0, 2, clHandle},
    {1, 41, 1, 2, clFocus},
    {1, 74, 1, 1, clPeutOuvrir},
    {1, 90, 1, 1, clChangePage},
    {1, 96, 1, 1, clFixeTitreQuestion},
    {1, 119, 0, 0, clNomCourant},
    {1, 127, 1, 1, clFocus},
    {1, 136, 0, 0, clSourisX},
    {1, 137, 0, 0, clSourisY},
    {1, 180, 1, 1, clTexteSimple},
    {1, 196, 2, 4, clClone},
    {1, 207, 0, 1, clRedessine},
    {1, 235, 1, 1, clSupprimeClone},
    {1, 237, 1, SANS_LIMITE, clOuvrePopup},
    {1, 238, 3, 3, clOuvrePopupAuChamp},
    {1, 261, 2, 2, clChargeInterne},
    {1, 262, 2, 2, clAnime},
    {1, 284, 0, 1, clPlaceDeNouveau},
    {1, 292, 1, 1, clAncienneValeur},
    {1, 317, 3, 3, clFixeEtendue},
    {1, 323, 1, 2, clNation},
    {1, 452, 1, 5, clMessage},
    {8, 61, 2, 2, clLargeurTexte},
    {8, 62, 2, 2, clHauteurTexte},
    {70, 77, 2, 2, clImageInterne},
};

// Looks, animations, help and translation: nothing depends on them.
constexpr std::pair<int, int> s_tabAcceptees[] = {
    {1, 27},  {1, 29},  {1, 33},  {1, 83},  {1, 116}, {1, 153}, {1, 161}, {1, 192}, {1, 204}, {1, 213}, {1, 214},
    {1, 244}, {1, 263}, {1, 280}, {1, 294}, {1, 302}, {1, 312}, {1, 314}, {1, 315}, {1, 335}, {1, 370}, {1, 371},
    {1, 385}, {1, 386}, {1, 395}, {1, 489}, {1, 502}, {1, 580}, {8, 34},  {8, 405}, {65, 82},
};
} // namespace

std::span<const stFONCTION> tabFonctionsFenetres() { return s_tab; }

tVALEUR clAppelleFonction(int nFamille, int nFonction, const CAppelLangage& clAppel)
{
    static const auto s_tabFonctions = [] {
        std::map<std::pair<int, int>, stFONCTION> tab;
        for (const auto& [nF, nN] : s_tabAcceptees) tab[{nF, nN}] = {nF, nN, 0, SANS_LIMITE, nullptr};
        for (const auto tabPartie : {tabFonctionsLignes(), tabFonctionsArbres(), tabFonctionsFenetres()})
            for (const stFONCTION& st : tabPartie) tab[{st.nFamille, st.nNumero}] = st;
        return tab;
    }();
    const std::string sQui = "function " + std::to_string(nFamille) + "/" + std::to_string(nFonction);
    const auto it = s_tabFonctions.find({nFamille, nFonction});
    if (it == s_tabFonctions.end()) {
        Exec().Faute(sQui + " isn't known");
        return std::int64_t{0};
    }
    const stFONCTION& st = it->second;
    if (clAppel.nNombre() < st.nMini || clAppel.nNombre() > st.nMaxi)
        throw CErreurLangage(KSE_ERREUR_ARGUMENT,
                             sQui + " doesn't take " + std::to_string(clAppel.nNombre()) + " arguments");
    return st.pfn ? st.pfn(clAppel) : tVALEUR(std::int64_t{0});
}
