#include "elements/looks/control_looks.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_values.h"
#include "platform/live/interface/table_cells.h"

#include <algorithm>

namespace {
bool bEcritDonneesElement(const CEChamp& clChamp, CSimpleBuffer& clDonnees)
{
    if (!clChamp.pGetObjetChamp()) return false;
    OnStack<CKXBuffer> clLooks;
    try {
        clChamp.pGetObjetChamp()->Ecrit(clLooks);
    } catch (...) {
        return false;
    }
    clDonnees.Copie(clLooks.pGetDonnees(), clLooks.nGetTailleActuelle());
    return true;
}

class CDonneesTable final : public IDonneesTable
{
public:
    CDonneesTable(CEChamp& clTable, ITableVivante& clVivante) : m_clTable(clTable), m_clVivante(clVivante) {}

    bool bDonneValeur(CSimpleBuffer& clValeur) override { return bEcritDonneesElement(m_clTable, clValeur); }
    bool bReprendValeur(const CSimpleBuffer& clValeur) override { return bLitDonneesElement(m_clTable, clValeur); }
    bool bDonnePartiePerso(CSimpleBuffer& clPartie) override
    {
        const CSimpleBuffer& cl = m_clVivante.clGetPartiePerso();
        clPartie.Copie(cl.pGetDonnees(), cl.nGetTaille());
        return cl.nGetTaille() != 0;
    }
    void ReprendPartiePerso(const CSimpleBuffer& clPartie) override
    {
        if (clPartie.nGetTaille()) m_clVivante.FixePartiePerso(clPartie);
    }

private:
    CEChamp& m_clTable;
    ITableVivante& m_clVivante;
};
} // namespace

bool bLitDonneesElement(CEChamp& clChamp, const CSimpleBuffer& clDonnees)
{
    if (!clChamp.pGetObjetChamp()) return false;
    OnStack<CKXBufferOwnerMemory> clLooks(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
    try {
        clChamp.pGetObjetChamp()->Lit(clLooks);
    } catch (...) {
        return false;
    }
    return true;
}

bool bEcritDonneesAvecPartiePerso(const CEChamp& clChamp, CSimpleBuffer& clDonnees)
{
    auto* pclTable = dynamic_cast<ITableVivante*>(clChamp.pGetChampVivant());
    if (!pclTable) return bEcritDonneesElement(clChamp, clDonnees);
    CDonneesTable clTable(const_cast<CEChamp&>(clChamp), *pclTable);
    return SauvePartiePersoTable(clTable, clDonnees);
}

bool bLitDonneesAvecPartiePerso(CEChamp& clChamp, const CSimpleBuffer& clDonnees)
{
    auto* pclTable = dynamic_cast<ITableVivante*>(clChamp.pGetChampVivant());
    if (!pclTable) return bLitDonneesElement(clChamp, clDonnees);
    CDonneesTable clTable(clChamp, *pclTable);
    return RestaurePartiePersoTable(clTable, clDonnees);
}

bool bCopieDonneesElement(const CEChamp& clSource, CEChamp& clCible)
{
    CSimpleBuffer clDonnees;
    return bEcritDonneesAvecPartiePerso(clSource, clDonnees) && bLitDonneesAvecPartiePerso(clCible, clDonnees);
}

void RetireApparenceEtrangere(int nType, IApparence& clApparence, int nTypeSource)
{
    const std::vector<DWORD> tabPropres = tabGetProprietesStyle(nType);
    for (const DWORD dw : tabGetProprietesStyle(nTypeSource))
        if (!std::ranges::count(tabPropres, dw)) clApparence.EcritAttribut(dw >> 12 & 0x1FF, dw & 0xFFF, dw >> 21, {});
}
