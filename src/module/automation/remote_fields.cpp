#include "module/automation/remote_fields.h"

#include "base/containers/json_text_writer.h"
#include "base/errors/error_records.h"
#include "base/values/variant_value.h"

#include <algorithm>

namespace {
// A number that is too large for the type is no value of it.
bool bLitValeur(const INoeudJSON& clNoeud, int nType, CAny& clValeur)
{
    if (clNoeud.nGetGenre() != NOEUDJSON_VALEUR || !clNoeud.LitValeur(clValeur)) return false;
    const int nCode = clValeur.nConvertit(nType);
    return nCode < ANY_ERREUR && nCode != ANY_DEPASSEMENT && clValeur.nGetType() == nType && !clValeur.bEstNul();
}

bool bLit(const INoeudJSON& clNoeud, int& n)
{
    CAny cl;
    return bLitValeur(clNoeud, TYPEANY_I4, cl) && cl.nGetEntier(&n) < ANY_ERREUR;
}

bool bLit(const INoeudJSON& clNoeud, CXYString& s)
{
    CAny cl;
    return bLitValeur(clNoeud, TYPEANY_DSTRW, cl) && cl.nLitChaineW(&s) < ANY_ERREUR;
}

bool bLit(const INoeudJSON& clNoeud, ULONGLONG& ull)
{
    CAny cl;
    if (!bLitValeur(clNoeud, TYPEANY_UI8, cl)) return false;
    return cl.Interne().nGetValeur(&ull) < ANY_ERREUR;
}

bool bLit(const INoeudJSON& clNoeud, BYTE& n)
{
    int nLu = 0;
    if (!bLit(clNoeud, nLu) || nLu < 0 || nLu > 0xFF) return false;
    n = static_cast<BYTE>(nLu);
    return true;
}

bool bLit(const INoeudJSON& clNoeud, stPOINTDISTANT& st) { return bLitPoint(clNoeud, st); }
bool bLit(const INoeudJSON& clNoeud, stRECTDISTANT& st) { return bLitRectangle(clNoeud, st); }
bool bLit(const INoeudJSON& clNoeud, stPROPRIETEDISTANTE& st) { return bLitProprieteValeur(clNoeud, st); }

template <class T>
bool bLit(const INoeudJSON& clNoeud, std::vector<T>& tab)
{
    tab.clear();
    if (clNoeud.nGetGenre() != NOEUDJSON_TABLEAU) return false;
    tab.resize(static_cast<std::size_t>(clNoeud.nGetNb()));
    for (int i = 0; i < clNoeud.nGetNb(); ++i)
        if (!bLit(*clNoeud.pGetElement(i), tab[static_cast<std::size_t>(i)])) return false;
    return true;
}

template <class T>
bool bMembre(const INoeudJSON& clObjet, const char16_t* pszNom, T& valeur)
{
    const CTReference<INoeudJSON> clMembre = clObjet.pGetMembre(pszNom);
    return clMembre && bLit(*clMembre, valeur);
}
} // namespace

bool stRECTDISTANT::bVersRect(RECT& rc) const
{
    constexpr int LIMITE = 0x7FFF;
    const LONGLONG llDroite = LONGLONG{nX} + nLargeur, llBas = LONGLONG{nY} + nHauteur;
    for (const LONGLONG ll : {LONGLONG{nX}, LONGLONG{nY}, llDroite, llBas})
        if (ll < -LIMITE || ll > LIMITE) return false;
    rc = {nX, nY, static_cast<LONG>(llDroite), static_cast<LONG>(llBas)};
    return true;
}

bool bLitRectangle(const INoeudJSON& clObjet, stRECTDISTANT& st)
{
    return bMembre(clObjet, u"X", st.nX) && bMembre(clObjet, u"Y", st.nY) &&
           bMembre(clObjet, u"LARGEUR", st.nLargeur) && bMembre(clObjet, u"HAUTEUR", st.nHauteur);
}

bool bLitPoint(const INoeudJSON& clObjet, stPOINTDISTANT& st)
{
    return bMembre(clObjet, u"X", st.nX) && bMembre(clObjet, u"Y", st.nY);
}

bool bLitNumeroPlan(const INoeudJSON& clObjet, BYTE& nPlan) { return bMembre(clObjet, u"NNUMPLAN", nPlan); }

bool bLitProprieteValeur(const INoeudJSON& clObjet, stPROPRIETEDISTANTE& st)
{
    st.clValeur = clObjet.pGetMembre(u"VALUE");
    return st.clValeur && bMembre(clObjet, u"PROP", st.sNom);
}

bool bLitListeProprietesVersion(const INoeudJSON& clObjet, stLISTEPROPRIETES& st)
{
    return bMembre(clObjet, u"PROPS", st.tabNoms) && bMembre(clObjet, u"VERSION", st.ullVersion);
}

bool bLitModificationProprietes(const INoeudJSON& clObjet, stMODIFICATIONPROPRIETES& st)
{
    return bMembre(clObjet, u"PROPS", st.tabProprietes) && bMembre(clObjet, u"VERSION", st.ullVersion);
}

bool bLitDeplacementElements(const INoeudJSON& clObjet, stDEPLACEMENTELEMENTS& st)
{
    return bMembre(clObjet, u"ELEMENTS", st.tabElements) && bMembre(clObjet, u"OFFSET", st.stDecalage) &&
           bMembre(clObjet, u"ELEMENTPARENT", st.sParent) && bMembre(clObjet, u"VERSION", st.ullVersion);
}

bool bLitPositionsElements(const INoeudJSON& clObjet, stPOSITIONELEMENT& st)
{
    return bMembre(clObjet, u"SID", st.sIdentifiant) && bMembre(clObjet, u"RECTPOSITION", st.stRect);
}

bool bLitListeElements(const INoeudJSON& clObjet, std::vector<CXYString>& tabElements)
{
    return bMembre(clObjet, u"ELEMENTS", tabElements);
}

void EcritErreur(CRedacteurJSON& clRedacteur, const CXError& clErreur)
{
    clRedacteur.AjouteCle(u"ErrorLevel");
    clRedacteur.AjouteEntier(clErreur.nGetNiveau());
    clRedacteur.AjouteCle(u"ErrorCode");
    clRedacteur.AjouteEntier(clErreur.nGetIdentifiant());
    clRedacteur.AjouteCle(u"UserMessage");
    clRedacteur.AjouteChaine(clErreur.sGetMessage());
}
