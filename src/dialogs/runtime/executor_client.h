#pragma once
// The way to the language executor, which opens and runs the editor's dialogs. One for the whole process.

#include "platform/language/interface/executor.h"

constexpr int KSE_SUCCES = 0, KSE_SANSENTREE = 1, KSE_SANSBIBLIOTHEQUE = 2, KSE_NONCHARGE = 9;

// Success when it is loaded already.
int nChargeExecuteur(const char16_t* pszChemin);
void DechargeExecuteur();
bool bExecuteurCharge();
void FixeNomModuleKSE(); // before loading
ContexteKSE* pGetContexteKSE();

// Each function makes one call, which the executor's interface explains. Without an executor: KSE_NONCHARGE, or null.
int nAppelHoteOuvreKXL(const char16_t* pszChemin);
int nAppelHoteSetCallback(PFNEVENEMENTKSE pfn, void* pCookie);
int nAppelHoteSetCallbackModule(PFNEVENEMENTKSE pfn, void* pCookie);
int nAppelHoteSetParent(HWND hParent);
int nAppelHoteExecute(const char16_t* pszCode);
int nAppelHoteEmpile(const void* pValeur, int nType);
int nAppelHoteEmpileEx(const void* pOctets, int nOctets);
int nAppelHoteAppelle(int nFamille, int nFonction, int nSyntaxe, int nArguments);
int nAppelHoteExecuteTraitement(const char16_t* pszChamp, int nTraitement, int nOption);
int nAppelHoteLitPropElem(const char16_t* pszChamp, int nPropriete);
int nAppelHoteLitPropElemInd(const char16_t* pszChamp, int nIndice, int nPropriete);
int nAppelHoteLitPropElemInd2(const char16_t* pszChamp, int nIndice, int nIndice2, int nPropriete);
int nAppelHoteLitPropElemAny(const char16_t* pszChamp, int nPropriete, CAny& clValeur);
int nAppelHoteLitPropElemAnyInd(const char16_t* pszChamp, int nIndice, CAny& clValeur); // the value
int nAppelHoteLitPropElemAnyInd2(const char16_t* pszChamp, int nIndice, int nIndice2, CAny& clValeur);
int nAppelHoteEcritPropElem(const char16_t* pszChamp, int nPropriete);
int nAppelHoteEcritPropElemInd(const char16_t* pszChamp, int nIndice, int nPropriete);
int nAppelHoteEcritPropSousElem(const char16_t* pszChamp, const char16_t* pszSousElement, int nMot, int nPropriete);
void nAppelHoteReprise(); // after a call that failed, before the next one
int nAppelHoteGetVM(IMoteurLangage*& pclMoteur);

void* pAppelHoteGetContexteElement();
void* pAppelHoteChercheContexteElement(void* pContexteProprietaire, const char16_t* pszChemin);
void* pAppelHoteModifieContexteElement(void* pContexte); // the previous one
void* pAppelHoteRestaureContexteElement(void* pContexte);

// What the last call gave. Texts are the executor's, until its next call; null when there is none.
int nTypeResultatKSE();
bool bResultatEstTexte();
int nResultatEntierKSE();
std::int64_t nResultatEntier64();
double dResultatReel();
bool bResultatEstNul();
const char16_t* pszResultatTexte();
int nCodeErreurKSE();
const char16_t* pszMessageErreurKSE();
