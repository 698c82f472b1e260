#include "objects/project/storage_point.h"

#include "base/buffers/checked_fields.h"

namespace {
// In which former versions kept what had made room for what.
constexpr int FICHES_PREMIER = 256, FICHES_DERNIER = 262;
} // namespace

std::vector<const stEntreeDesactivation*> CPointStockage::pGetEntrees(int nGenre) const
{
    std::vector<const stEntreeDesactivation*> tabEntrees;
    for (const stEntreeDesactivation& stEntree : m_tabEntrees)
        if (stEntree.nGenre == nGenre) tabEntrees.push_back(&stEntree);
    return tabEntrees;
}

void CPointStockage::RetireEntree(const stEntreeDesactivation* pstEntree)
{
    for (auto it = m_tabEntrees.begin(); it != m_tabEntrees.end(); ++it)
        if (&*it == pstEntree) {
            m_tabEntrees.erase(it);
            return;
        }
}

void CPointStockage::bEcrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(static_cast<DWORD>(m_tabEntrees.size()));
    for (const stEntreeDesactivation& stEntree : m_tabEntrees) {
        clBuffer.pEcritPaireEntiers(stEntree.nGenre, stEntree.nVersion);
        const DWORD nBloc = clBuffer.nDebutBlocTaille();
        clBuffer.Ecrit(stEntree.clBloc.pGetDonnees(), stEntree.clBloc.nGetTaille());
        clBuffer.nFinBlocTaille(nBloc);
    }
}

void CPointStockage::bLit(CKXBuffer& clBuffer)
{
    std::vector<stEntreeDesactivation> tabEntrees;
    for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n) {
        stEntreeDesactivation& stEntree = tabEntrees.emplace_back();
        clBuffer.pLitPaireEntiers(stEntree.nGenre, stEntree.nVersion);
        const DWORD nFin = nLitBlocEntier(clBuffer);
        stEntree.clBloc.Copie(clBuffer.pGetDonnees() + clBuffer.nGetPosition(), nFin - clBuffer.nGetPosition());
        clBuffer.SePositionne(nFin);
    }
    std::erase_if(tabEntrees,
                  [](const auto& st) { return st.nGenre >= FICHES_PREMIER && st.nGenre <= FICHES_DERNIER; });
    m_tabEntrees = std::move(tabEntrees);
}
