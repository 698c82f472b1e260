/*
 * Decodes the plane names stored in a window's property and brings the names that the host has
 * declared for that window in line with them. RemplitListePlansFenetre hands the property's value
 * to LitListePlansValeur, and SynchronisePlansHote compares the resulting list with what the host
 * lists.
 */
#include "elements/window/plane_names.h"

#include "base/buffers/buffer_variants.h"
#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/code/declarations.h"
#include "platform/live/interface/property_ids.h"

#include <set>
#include <stdexcept>

void CListePlansNommes::Insere(int nIndice, const stPLANNOMME& stPlan)
{
    if (nIndice < 0) throw std::invalid_argument("Index of a plane");
    // Inserting at 4 into a list of 2 first adds two entries numbered 0 without a name, so that
    // the new one really lands at 4.
    if (nIndice > std::ssize(m_tabPlans)) m_tabPlans.resize(nIndice);
    m_tabPlans.insert(m_tabPlans.begin() + nIndice, stPlan);
}

void CListePlansNommes::Retire(int nIndice)
{
    if (nIndice < 0 || nIndice >= std::ssize(m_tabPlans)) throw std::invalid_argument("Index of a plane");
    m_tabPlans.erase(m_tabPlans.begin() + nIndice);
}

CXYString CListePlansNommes::sGetTexte() const
{
    CXYString sTexte;
    for (const stPLANNOMME& st : m_tabPlans) {
        if (!sTexte.bEstVide()) sTexte.nAjoute(u"\r\n");
        sTexte.nAjouteFormate(u"%d => %s", st.nNumero, st.sNom.sGetChaine());
    }
    return sTexte;
}

CListePlansNommes RemplitListePlansFenetre(const CEFenetre& clFenetre)
{
    return LitListePlansValeur(clFenetre.LitPropValeur(PROP_ATTNOMPLANS));
}

// The number of planes, then the name of each.
CListePlansNommes LitListePlansValeur(const CAny& clValeur)
{
    CListePlansNommes clPlans;
    CXYBuffer clOctets;
    // A value that isn't binary, or is too short to hold the count, gives an empty list.
    if (clValeur.nLitBinaire(&clOctets) != ANY_OK || clOctets.nGetLongueur() < int{sizeof(int)}) return clPlans;
    OnStack<CKXBufferOwnerMemory> clNoms(clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur()));
    const int nNb = clNoms.LitEntier();
    CXYString sNom;
    // Numbers follow the stored position, not the place in the list: with an empty second name,
    // planes 1 and 3 end up at indices 0 and 1. A count larger than the data ends at the first
    // name that can't be read.
    for (int i = 1; i <= nNb && clNoms.bLitXYString(sNom); ++i)
        if (!sNom.bEstVide()) clPlans.Insere(static_cast<int>(clPlans.tabGet().size()), {i, sNom});
    return clPlans;
}

namespace {
struct CBrowserVisiteurGetNomPlan : IBrowserVisiteur
{
    bool bVisiteNoeud(int nGenre, const CXYString& sNom) override
    {
        if (nGenre == GENRENOM_PLAN) m_tabNoms.insert(sNom.sGetChaine());
        return true;
    }
    std::set<std::u16string> m_tabNoms;
};
} // namespace

void SynchronisePlansHote(const CEFenetre& clFenetre)
{
    auto* pclHote = dynamic_cast<IDeclarationsHote*>(g_pclComposante17);
    if (!pclHote) return;
    const CXYString sFenetre = clFenetre.sGetNom();
    const auto sEntree = [&](const char16_t* pszPlan) {
        return CXYString(sFormate(u"%s.%s", sFenetre.sGetChaine(), pszPlan).c_str());
    };
    CBrowserVisiteurGetNomPlan clDeclares;
    pclHote->ParcourtNoms(sFenetre, clDeclares);
    // Starts with all that the host knows; each name still in use is struck out below, and what
    // remains is withdrawn.
    std::set<std::u16string> tabDisparus = clDeclares.m_tabNoms;
    const CListePlansNommes clPlans = RemplitListePlansFenetre(clFenetre);
    for (const stPLANNOMME& st : clPlans.tabGet()) {
        tabDisparus.erase(st.sNom.sGetChaine());
        // The insertion fails for a name that the host has, and also for the second of two planes
        // with the same name, so a name is declared once.
        if (clDeclares.m_tabNoms.insert(st.sNom.sGetChaine()).second)
            pclHote->DeclareNom(sEntree(st.sNom), GENRENOM_PLAN);
    }
    for (const std::u16string& sPlan : tabDisparus) pclHote->RetireNom(sEntree(sPlan.c_str()));
}
