/*
 * Lets a client drive the executor through plain functions and a context record. Values are pushed
 * one by one onto a stack, and the next write or call takes that whole stack. The work runs inside
 * nAppel, which turns an error of the language into a return code, 0 meaning success. A result
 * goes into the client's record and is also kept here, because its text is handed over only when
 * nKSEOperation asks for it. Stack, last result and last error belong to the process, so different
 * contexts share them.
 */
#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/interface/engine.h"
#include "platform/language/runtime/data_library.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <cstring>
#include <filesystem>
#include <limits>

// The exported functions: each hands its arguments to the executor, and fills the client's records.

namespace {
std::vector<tVALEUR> g_tabPile;
tVALEUR g_clResultat;
// These own the characters that nKSEOperation points the client at, so they must outlive the call.
std::u16string g_sResultat, g_sErreur;

void Rend(ContexteKSE* pstContexte, const tVALEUR& clValeur)
{
    // Kept even when the client gave no result record.
    g_clResultat = clValeur;
    ResultatKSE* pst = pstContexte ? pstContexte->pstResultat : nullptr;
    if (!pst) return;
    const std::int64_t n = nEntierDe(clValeur);
    const bool bPetit = n >= std::numeric_limits<int>::min() && n <= std::numeric_limits<int>::max();
    // The order must follow the alternatives of tVALEUR, since index() selects the entry. The type
    // tells which integer field to trust: 3000000000 exceeds the int maximum of 2147483647, so it
    // is announced as KSE_ENTIER64 while the 32-bit field holds -1294967296.
    const int tabTypes[] = {KSE_RIEN,   KSE_BOOLEEN, bPetit ? KSE_ENTIER : KSE_ENTIER64, KSE_REEL, KSE_TEXTE,
                            KSE_OCTETS, KSE_ANY};
    *pst = {static_cast<std::uint16_t>(tabTypes[clValeur.index()]),
            static_cast<std::int32_t>(n),
            n,
            dReelDe(clValeur),
            nullptr,
            bSansValeur(clValeur)};
}

// What a call does; an error of the language becomes its code, and stays in the record until it is cleared.
template <class F>
int nAppel(ContexteKSE* pstContexte, F pfn)
{
    try {
        pfn();
        return 0;
    } catch (const CErreurLangage& e) {
        // The record gets only the code and a null message; the text waits here for nKSEOperation.
        g_sErreur = sLarge(e.what());
        if (pstContexte && pstContexte->pstErreur) *pstContexte->pstErreur = {e.m_nCode, nullptr};
        return e.m_nCode;
    }
}

std::u16string sDe(const char16_t* psz) { return psz ? psz : u""; }

// Rows count from 1; the whole control is asked for without any.
int nIndice(const CExecuteur::stTROUVE& st, int n) { return n > 0 ? n : st.nIndice; }

// The reads by which clients find out whether something exists.
bool bQuestion(const std::u16string& sChamp, int nPropriete)
{
    // For these, stTrouve still throws when nothing is found, so the client gets an error code,
    // but the absence isn't treated as a fault.
    return nPropriete == PROP_NOM || nPropriete == PROP_NOMHOTE || nPropriete == PROP_BULLE ||
           sChamp == u"gnPlateformeEnCours";
}

int nLit(ContexteKSE* pst, const char16_t* pszChamp, int n, int nPropriete, CAny* pclAny = nullptr)
{
    return nAppel(pst, [&] {
        const auto stTrouve = CExecuteur::clGet().stTrouve(sDe(pszChamp), bQuestion(sDe(pszChamp), nPropriete));
        // A row passed as argument wins over one in the name: with 3 in brackets, n = 0 reads row
        // 3 and n = 5 reads row 5.
        const tVALEUR clValeur = stTrouve.pcl->clLit(nPropriete, nIndice(stTrouve, n));
        // Both outputs are filled after the read has succeeded; a name that isn't found leaves
        // them as they were.
        if (pclAny) VersAny(clValeur, *pclAny);
        Rend(pst, clValeur);
    });
}

int nLitEntree(ContexteKSE* pst, const char16_t* pszChamp, int n, int nEntree, int nPropriete, CAny* pclAny = nullptr)
{
    return nAppel(pst, [&] {
        // A window or any other element that isn't a control gives null here and is refused below.
        // Unlike nLit, a row in brackets in the name is ignored.
        auto* pcl = dynamic_cast<CChampDialogue*>(CExecuteur::clGet().stTrouve(sDe(pszChamp)).pcl);
        if (!pcl || nPropriete != VALEUR_CHAMP)
            throw CErreurLangage(KSE_ERREUR_ARGUMENT, "only values have two indexes");
        const tVALEUR clValeur = pcl->clLitEntree(n, nEntree);
        if (pclAny) VersAny(clValeur, *pclAny);
        Rend(pst, clValeur);
    });
}

int nEcrit(ContexteKSE* pst, const std::u16string& sChamp, int n, int nPropriete)
{
    // Emptied before anything can fail, so a refused write leaves no value behind for the next
    // call.
    const auto tab = std::exchange(g_tabPile, {});
    return nAppel(pst, [&] {
        if (tab.empty()) throw CErreurLangage(KSE_ERREUR_ARGUMENT, "no value was pushed");
        const auto stTrouve = CExecuteur::clGet().stTrouve(sChamp);
        // The value pushed last is written; earlier ones are dropped.
        stTrouve.pcl->Ecrit(nPropriete, nIndice(stTrouve, n), tab.back());
    });
}

// Clients hold bare addresses that may outlast their element, so the address is checked before it
// is cast. One that is no longer alive becomes null.
CElementDialogue* pclVivant(void* p)
{
    return CElementDialogue::bVivant(p) ? static_cast<CElementDialogue*>(p) : nullptr;
}

class CMoteurLangage : public IMoteurLangage
{
public:
    bool bEvenementDePopup() override { return CExecuteur::clGet().bEvenementDePopup(); }
};
} // namespace

int nKSEInitEx(ContexteKSE* pst, const ParamInitKSE*)
{
    if (!pst) return KSE_ERREUR_ARGUMENT;
    // Drops the previous result too, so its text can't be fetched after a new start.
    Rend(pst, {});
    if (pst->pstErreur) *pst->pstErreur = {};
    return 0;
}

void KSETerm(ContexteKSE*)
{
    // Closes from the window opened last back to the first, without telling their own code. The
    // loop ends only because Ferme takes the window out of the list.
    CExecuteur& cl = CExecuteur::clGet();
    while (!cl.tabGetFenetres().empty()) cl.Ferme(*cl.tabGetFenetres().back(), false);
    g_tabPile.clear();
}

// The library of windows is the folder "dialogues" beside the file that the client names.
int nKSEOuvreKXL(ContexteKSE* pst, const char16_t* pszChemin)
{
    return nAppel(pst, [&] {
        // Only the folder of the named file matters: "C:/app/x.kxl" leads to "C:/app/dialogues".
        const std::filesystem::path chemin = sCheminReel(sDe(pszChemin));
        if (!CExecuteur::clGet().m_clCatalogue.bOuvre((chemin.parent_path() / "dialogues").string()))
            throw CErreurLangage(KSE_ERREUR_FENETRE, "no library of windows at " + chemin.string());
    });
}

int nKSESetCallback(ContexteKSE*, PFNEVENEMENTKSE pfn, void* pCookie)
{
    return CExecuteur::clGet().FixeClient({pfn, pCookie}), 0;
}

// Held apart from the client set by nKSESetCallback, so setting one leaves the other in place.
int nKSESetCallbackModule(ContexteKSE*, PFNEVENEMENTKSE pfn, void* pCookie)
{
    return CExecuteur::clGet().FixeClientInterne({pfn, pCookie}), 0;
}

int nKSESetParent(ContexteKSE*, HWND hWnd) { return CExecuteur::clGet().FixeParent(hWnd), 0; }

// There is no language to run: a text is the name of a control or variable.
int nKSEExecute(ContexteKSE* pst, const char16_t* pszCode)
{
    return nAppel(pst,
                  [&] { throw CErreurLangage(KSE_ERREUR_CODE, "code can't be executed: " + s8Bits(sDe(pszCode))); });
}

int nKSEEvalue(ContexteKSE* pst, const char16_t* pszExpression) { return nLit(pst, pszExpression, 0, VALEUR_CHAMP); }

int nKSEEmpile(ContexteKSE* pst, const void* pValeur, int nType)
{
    return nAppel(pst, [&] {
        // Copies bytes, so the client's address needs no alignment. The argument only gives the
        // type; its value is overwritten.
        const auto Lit = [&]<class T>(T tValeur) { return std::memcpy(&tValeur, pValeur, sizeof(T)), tValeur; };
        // A null text is allowed and is pushed as an empty one.
        if (!pValeur && nType != KSE_TEXTE) throw CErreurLangage(KSE_ERREUR_ARGUMENT, "a value without address");
        switch (nType) {
        case KSE_BOOLEEN:
            return void(g_tabPile.emplace_back(Lit(std::int32_t{}) != 0));
        case KSE_ENTIER:
            // Widened because integers are held in 64 bits, whatever size the client pushed.
            return void(g_tabPile.emplace_back(std::int64_t{Lit(std::int32_t{})}));
        case KSE_ENTIER64:
            return void(g_tabPile.emplace_back(Lit(std::int64_t{})));
        case KSE_REEL:
            return void(g_tabPile.emplace_back(Lit(double{})));
        case KSE_ANY:
            return void(g_tabPile.push_back(clDepuisAny(*static_cast<const CAny*>(pValeur))));
        case KSE_TEXTE:
            return void(g_tabPile.emplace_back(sDe(static_cast<const char16_t*>(pValeur))));
        default:
            throw CErreurLangage(KSE_ERREUR_ARGUMENT, "values of type " + std::to_string(nType) + " can't be pushed");
        }
    });
}

int nKSEEmpileEx(ContexteKSE* pst, const void* pOctets, int nOctets, int)
{
    return nAppel(pst, [&] {
        // Zero bytes may come with a null address and push an empty value. The length rules, so
        // zero bytes inside the data are kept.
        if (nOctets < 0 || (nOctets && !pOctets)) throw CErreurLangage(KSE_ERREUR_ARGUMENT, "bytes without address");
        g_tabPile.emplace_back(std::string(static_cast<const char*>(pOctets), static_cast<std::size_t>(nOctets)));
    });
}

int nKSEAppelle(ContexteKSE* pst, int nFamille, int nFonction, int nSyntaxe, int nArguments)
{
    // Taken before the function runs, so calls that it makes in turn start with an empty stack.
    auto tab = std::exchange(g_tabPile, {});
    return nAppel(pst, [&] {
        if (nArguments < 0 || nArguments > static_cast<int>(tab.size()))
            throw CErreurLangage(KSE_ERREUR_ARGUMENT, "fewer arguments were pushed than told");
        // The arguments are the values pushed last: with 5 pushed and 2 told, the first 3 go and
        // the fourth and fifth become arguments 0 and 1.
        tab.erase(tab.begin(), tab.end() - nArguments);
        // Must stand before the call: the function may close the window it works on, which has to
        // stay in memory until the result is delivered.
        const CExecuteur::CGarde clGarde(CExecuteur::clGet());
        Rend(pst, clAppelleFonction(nFamille, nFonction, CAppelLangage(nSyntaxe, std::move(tab))));
    });
}

int nKSEExecuteTraitement(ContexteKSE* pst, const char16_t* pszChamp, int nTraitement, int)
{
    return nAppel(pst, [&] {
        // Taken before the lookup, since handling the event may close the window that holds the
        // element found.
        const CExecuteur::CGarde clGarde(CExecuteur::clGet());
        CExecuteur::clGet().Evenement(*CExecuteur::clGet().stTrouve(sDe(pszChamp)).pcl, nTraitement);
    });
}

int nKSELitPropElem(ContexteKSE* pst, const char16_t* pszChamp, int nPropriete)
{
    // Row 0 means none was passed, which leaves a row in the name's brackets in force.
    return nLit(pst, pszChamp, 0, nPropriete);
}
int nKSELitPropElemInd(ContexteKSE* pst, const char16_t* pszChamp, int n, int nPropriete)
{
    return nLit(pst, pszChamp, n, nPropriete);
}
int nKSELitPropElemInd2(ContexteKSE* pst, const char16_t* pszChamp, int n, int n2, int nPropriete)
{
    return nLitEntree(pst, pszChamp, n, n2, nPropriete);
}
int nKSELitPropElemAny(ContexteKSE* pst, const char16_t* pszChamp, int nPropriete, CAny* pclAny)
{
    return nLit(pst, pszChamp, 0, nPropriete, pclAny);
}
int nKSELitPropElemAnyInd(ContexteKSE* pst, const char16_t* pszChamp, int n, int nPropriete, CAny* pclAny)
{
    return nLit(pst, pszChamp, n, nPropriete, pclAny);
}
int nKSELitPropElemAnyInd2(ContexteKSE* pst, const char16_t* pszChamp, int n, int n2, int nPropriete, CAny* pclAny)
{
    return nLitEntree(pst, pszChamp, n, n2, nPropriete, pclAny);
}

int nKSEEcritPropElem(ContexteKSE* pst, const char16_t* pszChamp, int nPropriete)
{
    return nEcrit(pst, sDe(pszChamp), 0, nPropriete);
}
int nKSEEcritPropElemInd(ContexteKSE* pst, const char16_t* pszChamp, int n, int nPropriete)
{
    return nEcrit(pst, sDe(pszChamp), n, nPropriete);
}
int nKSEEcritPropSousElem(ContexteKSE* pst, const char16_t* pszChamp, const char16_t* pszSousElement, int n,
                          int nPropriete)
{
    // Builds a dotted path for the usual search: "TABLE" and "COL" become "TABLE.COL".
    return nEcrit(pst, sDe(pszChamp) + u"." + sDe(pszSousElement), n, nPropriete);
}

void KSEReprise(ContexteKSE* pst)
{
    // Clears the code here and the text below; pushed values and the last result stay.
    if (pst && pst->pstErreur) *pst->pstErreur = {};
    g_sErreur.clear();
}

int nKSEOperation(ContexteKSE* pst, int nOperation, int nType, int)
{
    constexpr int TEXTE_DU_RESULTAT = 5, TEXTE_DE_L_ERREUR = 6, IMPOSSIBLE = 1;
    // Refusals return 1 without touching the record or the kept error text.
    if (!pst || !pst->pstResultat || !pst->pstErreur || nType != KSE_TEXTE) return IMPOSSIBLE;
    if (nOperation == TEXTE_DE_L_ERREUR) {
        // The pointer leads into g_sErreur, so the client must copy the text before the next error
        // or KSEReprise changes it.
        pst->pstErreur->pszMessage = g_sErreur.c_str();
        return 0;
    }
    // Bytes and CAny values have no text form here; numbers and the other kinds are converted.
    const bool bTexte =
        !std::holds_alternative<std::string>(g_clResultat) && !std::holds_alternative<CAny>(g_clResultat);
    if (nOperation != TEXTE_DU_RESULTAT || !bTexte) return IMPOSSIBLE;
    // Replaces the text of the previous request, whose pointer must no longer be used.
    g_sResultat = sTexteDe(g_clResultat);
    pst->pstResultat->pszTexte = g_sResultat.c_str();
    return 0;
}

int nKSEGetVM(ContexteKSE*, IMoteurLangage** ppcl)
{
    // One object without state serves all callers, and it stays owned here.
    static CMoteurLangage s_cl;
    *ppcl = &s_cl;
    return 0;
}

int nKSEGetLibShop(ContexteKSE*, IBibliothequesLangage** ppcl)
{
    *ppcl = &clGetBibliotheques();
    return 0;
}

void* pKSEGetContexteElement(ContexteKSE*)
{
    // Held as CElementDialogue* before it becomes void*, because pclVivant casts back to exactly
    // that type.
    CElementDialogue* pcl = CExecuteur::clGet().pclGetContexte();
    return pcl;
}

void* pKSEChercheContexteElement(ContexteKSE*, void* pContexte, const char16_t* pszChemin)
{
    CElementDialogue* pclDepuis = pclVivant(pContexte);
    // A context that has gone finds nothing. Passing its null on would instead search from the
    // default place.
    if (pContexte && !pclDepuis) return nullptr;
    // stCherche rather than stTrouve: an unknown name gives the client null, not an error.
    CElementDialogue* pcl = CExecuteur::clGet().stCherche(sDe(pszChemin), pclDepuis).pcl;
    // An internal window and the control around it are one place.
    auto* pclChamp = dynamic_cast<CChampDialogue*>(pcl);
    return pclChamp && pclChamp->pclGetInterne() ? pclChamp->pclGetInterne() : pcl;
}

void* pKSEModifieContexteElement(ContexteKSE*, void* pContexte)
{
    // Returns the previous context, which the client keeps and later hands to
    // pKSERestaureContexteElement.
    return CExecuteur::clGet().pclChangeContexte(pclVivant(pContexte));
}

void* pKSERestaureContexteElement(ContexteKSE*, void* pContexte)
{
    // If the saved element has been destroyed meanwhile, the context becomes null rather than a
    // dangling address.
    return CExecuteur::clGet().pclChangeContexte(pclVivant(pContexte));
}
