/*
 * Loads the roles from colour_roles.tsv on first use and finds them by key. The table is never
 * changed in size afterwards, so references and pointers to its roles stay valid; the one thing
 * that still changes is a role's name, which is composed when first asked for and then kept in the
 * role.
 */
#include "styles/values/colour_roles.h"

#include "base/files/data_table.h"
#include "module/services/resource_strings.h"

#include <algorithm>

const CXYString& stROLECOULEUR::sGetNom() const
{
    if (!m_sNom.bEstVide()) return m_sNom;
    CXYString sTexteRole, sTexteGroupe;
    ChargeChaineDansXYString(nRole, sTexteRole);
    ChargeChaineDansXYString(nGroupe, sTexteGroupe);
    nFormateMessageDansXYString(u"%1!s! (%2!s! %3!d!)", m_sNom, Arguments(sTexteRole, sTexteGroupe, nNumero));
    return m_sNom;
}

const std::vector<stROLECOULEUR>& TableRolesCouleur()
{
    // A local static is initialised once, even when several threads get here first at the same
    // time.
    static const auto s_tabRoles = [] {
        const CTableDonnees clTable("colour_roles.tsv");
        std::vector<stROLECOULEUR> tab(clTable.nGetNbLignes());
        for (int i = 0; i < clTable.nGetNbLignes(); i++) {
            stROLECOULEUR& st = tab[i];
            st.ullCle = clTable.nGet(i, "code");
            st.nGroupe = clTable.nGet(i, "group");
            st.nRole = clTable.nGet(i, "role");
            st.nNumero = clTable.nGet(i, "number");
            st.clDefaut = clTable.nGet(i, "colour");
        }
        return tab;
    }();
    return s_tabRoles;
}

const stROLECOULEUR* pstGetRoleCouleur(ULONGLONG ullCle)
{
    const auto& tab = TableRolesCouleur();
    // The rows stand in display order, not by key, so the search goes through them one by one.
    const auto it = std::ranges::find(tab, ullCle, &stROLECOULEUR::ullCle);
    return it == tab.end() ? nullptr : &*it;
}
