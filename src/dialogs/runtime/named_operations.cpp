#include "dialogs/runtime/named_operations.h"

#include "platform/windows/text.h"

const CSubKXToucheMap::stTOUCHE* CSubKXToucheMap::pCherche(const char16_t* pszNom) const
{
    CTable tabTouches = pGetTable();
    for (int nNiveau = 0;; ++nNiveau) {
        for (const stTOUCHE& st : tabTouches)
            if (_wcsicmp(st.pszNom, pszNom) == 0) return &st;
        const CTable tabSuivante = pGetTableSuivante(nNiveau);
        if (tabSuivante.empty() || tabSuivante.data() == tabTouches.data()) return nullptr;
        tabTouches = tabSuivante;
    }
}

bool CSubKXToucheMap::bExecuteTouche(const char16_t* pszNom)
{
    const stTOUCHE* pstTouche = pCherche(pszNom);
    if (!pstTouche || !bEstConcerne(pszNom)) return false;
    pstTouche->pfn(*this);
    return true;
}
