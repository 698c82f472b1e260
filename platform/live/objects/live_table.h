#pragma once

#include "base/buffers/growable_buffer.h"
#include "platform/live/interface/table_cells.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_object_impl.h"

// A table, or one whose rows form a tree.
class CTableVivante final : public CObjetVivant, public ITableVivante
{
public:
    static bool bEstTable(int nType) { return nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE; }

    explicit CTableVivante(int nType) : CObjetVivant(nType) {}

    std::unique_ptr<IObjetCellules> pGetObjetCellules() override;
    const CSimpleBuffer& clGetPartiePerso() const override { return m_clPartiePerso; }
    void FixePartiePerso(const CSimpleBuffer& clPartie) override;

private:
    CSimpleBuffer m_clPartiePerso; // of another runtime: ours has none to give
};
