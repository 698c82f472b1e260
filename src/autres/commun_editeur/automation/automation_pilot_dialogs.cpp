// What scripts ask of the dialog that is open.

#include "autres/commun_editeur/automation/automation_pilot.h"

#include "dialogs/runtime/named_control_access.h"

int CPiloteEditeur::EcritValeurChamp(LPCWSTR pszChamp, LPCWSTR pszValeur)
{
    // The leading :: picks the free function. Without it the name would resolve to this method,
    // which would call itself without end.
    return ::EcritValeurChamp(pszChamp, pszValeur);
}

int CPiloteEditeur::EcritValeurChampEntier(LPCWSTR pszChamp, int nValeur)
{
    return ::EcritValeurChampEntier(pszChamp, nValeur);
}

int CPiloteEditeur::nExecuteTraitement(LPCWSTR pszChamp, int nTraitement)
{
    return nAppelHoteExecuteTraitement(pszChamp, nTraitement, 1);
}

int CPiloteEditeur::nExecute(LPCWSTR pszCode) { return nAppelHoteExecute(pszCode); }

int CPiloteEditeur::nEmpile(const void* pValeur, int nType) { return nAppelHoteEmpile(pValeur, nType); }

int CPiloteEditeur::nAppelle(int nFamille, int nFonction, int nSyntaxe, int nArguments)
{
    return nAppelHoteAppelle(nFamille, nFonction, nSyntaxe, nArguments);
}

int CPiloteEditeur::nGetCodeErreur() { return nCodeErreurKSE(); }

LPCWSTR CPiloteEditeur::pszGetMessageErreur() { return pszMessageErreurKSE(); }

void CPiloteEditeur::Reprise() { nAppelHoteReprise(); }

int CPiloteEditeur::nGetResultatEntier() { return nResultatEntierKSE(); }

// Turns the result that the host holds after a call into text, and its type decides which reader
// is used. A type without a case here gives false and leaves sTexte as it was.
bool CPiloteEditeur::bGetResultatTexte(CXYString& sTexte)
{
    switch (nTypeResultatKSE()) {
    case KSE_RIEN:
        // Having no result still counts as success, so a caller that must know the difference has
        // to compare with this text.
        sTexte = u"<Vide>";
        return true;
    case KSE_BOOLEEN:
        // Every value other than zero becomes 1.
        sTexte = nResultatEntierKSE() ? u"1" : u"0";
        return true;
    case KSE_ENTIER:
        sTexte.nFormate(u"%d", nResultatEntierKSE());
        return true;
    case KSE_ENTIER64:
        sTexte.nFormate(u"%I64d", nResultatEntier64());
        return true;
    case KSE_REEL:
        // %f writes six decimals: 2.5 gives 2.500000.
        sTexte.nFormate(u"%f", dResultatReel());
        return true;
    case KSE_TEXTE_RENDU:
    case KSE_TEXTE:
        sTexte = pszResultatTexte();
        return true;
    default:
        return false;
    }
}

bool CPiloteEditeur::bLitValeurChamp(LPCWSTR pszChamp, CXYString& sValeur)
{
    return bLitProprieteElement(sValeur, pszChamp, VALEUR_CHAMP);
}

bool CPiloteEditeur::bLitProprieteElement(CXYString& sValeur, LPCWSTR pszChamp, int nPropriete)
{
    // The text is fetched only after the host reports success, so a failed read leaves sValeur
    // unchanged instead of filling it with the result of an earlier call.
    return nAppelHoteLitPropElem(pszChamp, nPropriete) == KSE_SUCCES && bGetResultatTexte(sValeur);
}

bool CPiloteEditeur::bLitProprieteElementInd(CXYString& sValeur, LPCWSTR pszChamp, int nPropriete, int nIndice)
{
    // The host takes the index before the property, the reverse of this method. Both are int, so
    // the compiler wouldn't notice a swap.
    return nAppelHoteLitPropElemInd(pszChamp, nIndice, nPropriete) == KSE_SUCCES && bGetResultatTexte(sValeur);
}

bool CPiloteEditeur::bEcritProprieteElement(LPCWSTR pszChamp, int nPropriete)
{
    // No value is passed here; only the host's status comes back, as true or false.
    return nAppelHoteEcritPropElem(pszChamp, nPropriete) == KSE_SUCCES;
}

bool CPiloteEditeur::bEcritProprieteElementInd(LPCWSTR pszChamp, int nPropriete, int nIndice)
{
    // Index and property change places here too, as in the indexed read.
    return nAppelHoteEcritPropElemInd(pszChamp, nIndice, nPropriete) == KSE_SUCCES;
}

void* CPiloteEditeur::pModifieContexteElement(void* pContexte) { return pAppelHoteModifieContexteElement(pContexte); }

void CPiloteEditeur::RestaureContexteElement(void* pContexte) { pAppelHoteRestaureContexteElement(pContexte); }
