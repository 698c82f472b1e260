#include "dialogs/runtime/executor_client.h"

#include "platform/windows/kernel.h"

#include <string>
#include <string_view>

namespace {

#define POINTS_ENTREE(X)                                                                                               \
    X(nKSEInitEx)                                                                                                      \
    X(KSETerm)                                                                                                         \
    X(nKSEOuvreKXL)                                                                                                    \
    X(nKSESetCallback)                                                                                                 \
    X(nKSESetCallbackModule)                                                                                           \
    X(nKSESetParent)                                                                                                   \
    X(nKSEExecute)                                                                                                     \
    X(nKSEEvalue)                                                                                                      \
    X(nKSEEmpile)                                                                                                      \
    X(nKSEEmpileEx)                                                                                                    \
    X(nKSEAppelle)                                                                                                     \
    X(nKSEExecuteTraitement)                                                                                           \
    X(nKSELitPropElem)                                                                                                 \
    X(nKSELitPropElemInd)                                                                                              \
    X(nKSELitPropElemInd2)                                                                                             \
    X(nKSELitPropElemAny)                                                                                              \
    X(nKSELitPropElemAnyInd)                                                                                           \
    X(nKSELitPropElemAnyInd2)                                                                                          \
    X(nKSEEcritPropElem)                                                                                               \
    X(nKSEEcritPropElemInd)                                                                                            \
    X(nKSEEcritPropSousElem)                                                                                           \
    X(KSEReprise)                                                                                                      \
    X(nKSEOperation)                                                                                                   \
    X(nKSEGetVM)                                                                                                       \
    X(nKSEGetLibShop)                                                                                                  \
    X(pKSEGetContexteElement)                                                                                          \
    X(pKSEChercheContexteElement)                                                                                      \
    X(pKSEModifieContexteElement)                                                                                      \
    X(pKSERestaureContexteElement)

struct stPOINTSENTREE
{
#define X(nom) decltype(&::nom) pfn##nom = nullptr;
    POINTS_ENTREE(X)
#undef X
};

constexpr int PROPRIETE_VALEUR = -1;

HMODULE g_hExecuteur = nullptr;
stPOINTSENTREE g_stEntrees;
ResultatKSE g_stResultat{};
ErreurKSE g_stErreur{};
ContexteKSE g_stContexte{};

template <class PFN, class... A>
int nAppelle(PFN stPOINTSENTREE::*ppfn, A... arg)
{
    if (!g_hExecuteur) return KSE_NONCHARGE;
    const PFN pfn = g_stEntrees.*ppfn;
    return pfn ? pfn(&g_stContexte, arg...) : KSE_SANSENTREE;
}

template <class PFN, class... A>
void* pAppelle(PFN stPOINTSENTREE::*ppfn, A... arg)
{
    const PFN pfn = g_hExecuteur ? g_stEntrees.*ppfn : nullptr;
    return pfn ? pfn(&g_stContexte, arg...) : nullptr;
}

stPOINTSENTREE stChercheEntrees(HMODULE hModule)
{
    stPOINTSENTREE st;
#define X(nom) st.pfn##nom = reinterpret_cast<decltype(&::nom)>(GetProcAddress(hModule, #nom));
    POINTS_ENTREE(X)
#undef X
    return st;
}

bool bConvertit(int nOperation) { return nAppelle(&stPOINTSENTREE::pfnnKSEOperation, nOperation, KSE_TEXTE, 0) == 0; }

} // namespace

// ---- Loading -------------------------------------------------------------------------------------------------------

void FixeNomModuleKSE()
{
    g_stContexte.pszModule = u"KXFEN";
    g_stContexte.dwZero = 0;
}

int nChargeExecuteur(const char16_t* pszChemin)
{
    if (g_hExecuteur) return KSE_SUCCES;
    const HMODULE hModule = LoadLibraryW(pszChemin);
    if (!hModule) return KSE_SANSBIBLIOTHEQUE;
    const stPOINTSENTREE stEntrees = stChercheEntrees(hModule);
    if (!stEntrees.pfnnKSEInitEx || !stEntrees.pfnKSETerm) {
        FreeLibrary(hModule);
        return KSE_SANSENTREE;
    }
    g_hExecuteur = hModule;
    g_stEntrees = stEntrees;
    g_stContexte.wVersion = 16;
    g_stContexte.pstResultat = &g_stResultat;
    g_stContexte.pstErreur = &g_stErreur;
    g_stContexte.dwVersionClient = 20;

    const std::u16string_view sChemin(pszChemin ? pszChemin : u"");
    const std::u16string sDossier(sChemin.substr(0, sChemin.find_last_of(u"\\/") + 1));
    ParamInitKSE stParam{};
    stParam.dwVersion = 16;
    stParam.dwTaille = sizeof stParam;
    stParam.pszDossier = pszChemin ? sDossier.c_str() : nullptr;
    return g_stEntrees.pfnnKSEInitEx(&g_stContexte, &stParam);
}

void DechargeExecuteur()
{
    if (!g_hExecuteur) return;
    g_stEntrees.pfnKSETerm(&g_stContexte);
    FreeLibrary(g_hExecuteur);
    g_hExecuteur = nullptr;
    g_stEntrees = {};
}

bool bExecuteurCharge() { return g_hExecuteur != nullptr; }

ContexteKSE* pGetContexteKSE() { return &g_stContexte; }

// ---- Calls ---------------------------------------------------------------------------------------------------------

#define ENTREE(nom) &stPOINTSENTREE::pfn##nom

int nAppelHoteOuvreKXL(const char16_t* pszChemin) { return nAppelle(ENTREE(nKSEOuvreKXL), pszChemin); }
int nAppelHoteSetCallback(PFNEVENEMENTKSE pfn, void* pCookie)
{
    return nAppelle(ENTREE(nKSESetCallback), pfn, pCookie);
}
int nAppelHoteSetCallbackModule(PFNEVENEMENTKSE pfn, void* pCookie)
{
    return nAppelle(ENTREE(nKSESetCallbackModule), pfn, pCookie);
}
int nAppelHoteSetParent(HWND hParent) { return nAppelle(ENTREE(nKSESetParent), hParent); }
int nAppelHoteExecute(const char16_t* pszCode) { return nAppelle(ENTREE(nKSEExecute), pszCode); }
int nAppelHoteEmpile(const void* pValeur, int nType) { return nAppelle(ENTREE(nKSEEmpile), pValeur, nType); }
int nAppelHoteEmpileEx(const void* pOctets, int nOctets)
{
    return nAppelle(ENTREE(nKSEEmpileEx), pOctets, nOctets, KSE_OCTETS);
}
int nAppelHoteAppelle(int nFamille, int nFonction, int nSyntaxe, int nArguments)
{
    return nAppelle(ENTREE(nKSEAppelle), nFamille, nFonction, nSyntaxe, nArguments);
}
int nAppelHoteExecuteTraitement(const char16_t* pszChamp, int nTraitement, int nOption)
{
    const int nCode = nAppelle(ENTREE(nKSEExecuteTraitement), pszChamp, nTraitement, nOption);
    return g_stEntrees.pfnnKSEExecuteTraitement ? nCode : KSE_NONCHARGE;
}
int nAppelHoteLitPropElem(const char16_t* pszChamp, int nPropriete)
{
    return nAppelle(ENTREE(nKSELitPropElem), pszChamp, nPropriete);
}
int nAppelHoteLitPropElemInd(const char16_t* pszChamp, int nIndice, int nPropriete)
{
    return nAppelle(ENTREE(nKSELitPropElemInd), pszChamp, nIndice, nPropriete);
}
int nAppelHoteLitPropElemInd2(const char16_t* pszChamp, int nIndice, int nIndice2, int nPropriete)
{
    return nAppelle(ENTREE(nKSELitPropElemInd2), pszChamp, nIndice, nIndice2, nPropriete);
}
int nAppelHoteLitPropElemAny(const char16_t* pszChamp, int nPropriete, CAny& clValeur)
{
    return nAppelle(ENTREE(nKSELitPropElemAny), pszChamp, nPropriete, &clValeur);
}
int nAppelHoteLitPropElemAnyInd(const char16_t* pszChamp, int nIndice, CAny& clValeur)
{
    return nAppelle(ENTREE(nKSELitPropElemAnyInd), pszChamp, nIndice, PROPRIETE_VALEUR, &clValeur);
}
int nAppelHoteLitPropElemAnyInd2(const char16_t* pszChamp, int nIndice, int nIndice2, CAny& clValeur)
{
    return nAppelle(ENTREE(nKSELitPropElemAnyInd2), pszChamp, nIndice, nIndice2, PROPRIETE_VALEUR, &clValeur);
}
int nAppelHoteEcritPropElem(const char16_t* pszChamp, int nPropriete)
{
    return nAppelle(ENTREE(nKSEEcritPropElem), pszChamp, nPropriete);
}
int nAppelHoteEcritPropElemInd(const char16_t* pszChamp, int nIndice, int nPropriete)
{
    return nAppelle(ENTREE(nKSEEcritPropElemInd), pszChamp, nIndice, nPropriete);
}
int nAppelHoteEcritPropSousElem(const char16_t* pszChamp, const char16_t* pszSousElement, int nMot, int nPropriete)
{
    return nAppelle(ENTREE(nKSEEcritPropSousElem), pszChamp, pszSousElement, nMot, nPropriete);
}
void nAppelHoteReprise()
{
    if (g_stEntrees.pfnKSEReprise) g_stEntrees.pfnKSEReprise(&g_stContexte);
}
int nAppelHoteGetVM(IMoteurLangage*& pclMoteur) { return nAppelle(ENTREE(nKSEGetVM), &pclMoteur); }

void* pAppelHoteGetContexteElement() { return pAppelle(ENTREE(pKSEGetContexteElement)); }
void* pAppelHoteChercheContexteElement(void* pContexteProprietaire, const char16_t* pszChemin)
{
    return pAppelle(ENTREE(pKSEChercheContexteElement), pContexteProprietaire, pszChemin);
}
void* pAppelHoteModifieContexteElement(void* pContexte)
{
    return pAppelle(ENTREE(pKSEModifieContexteElement), pContexte);
}
void* pAppelHoteRestaureContexteElement(void* pContexte)
{
    return pAppelle(ENTREE(pKSERestaureContexteElement), pContexte);
}

// ---- Results -------------------------------------------------------------------------------------------------------

int nTypeResultatKSE() { return g_stResultat.wType; }
bool bResultatEstTexte() { return g_stResultat.wType == KSE_TEXTE_RENDU || g_stResultat.wType == KSE_TEXTE; }
int nResultatEntierKSE() { return g_stResultat.nEntier; }
std::int64_t nResultatEntier64() { return g_stResultat.nEntier64; }
double dResultatReel() { return g_stResultat.dReel; }
bool bResultatEstNul() { return g_stResultat.bNul != 0; }
const char16_t* pszResultatTexte()
{
    constexpr int EN_TEXTE = 5;
    return bConvertit(EN_TEXTE) ? g_stResultat.pszTexte : nullptr;
}
int nCodeErreurKSE() { return g_stErreur.nCode; }
const char16_t* pszMessageErreurKSE()
{
    constexpr int MESSAGE = 6;
    return bConvertit(MESSAGE) ? g_stErreur.pszMessage : nullptr;
}
