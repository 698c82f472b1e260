#pragma once
// What the engine's kinds of controls, properties, events and looks are here: data/conversion.tsv.

#include "platform/host/interface/tools/window_conversion.h"

// Hands out rows that live as long as the program.
template <class T>
class TTableauStaticRef;
template <class T>
class TTableauStaticRef<const T> final : public ITTableau<const T&>
{
public:
    explicit TTableauStaticRef(const std::vector<T>& tabLignes) : m_tabLignes(tabLignes) {}
    int AddRef() override { return 1; }
    int Release() override { return 1; }
    int nGetNb() const override { return static_cast<int>(m_tabLignes.size()); }
    const T& GetElement(int nIndice) const override { return m_tabLignes[nIndice]; }

private:
    const std::vector<T>& m_tabLignes;
};

const std::vector<stMutageneTypeChamp>& tabGetTypesMutation();
const std::vector<stMutagenePropAtt>& tabGetProprietesMutation();
const std::vector<stMutagenePCode>& tabGetCodesMutation();
const std::vector<stMutageneStyleCategorie>& tabGetPartiesMutation();
const std::vector<stMutageneStyleAtt>& tabGetAttributsMutation();

// Keys of kinds that one type code doesn't tell apart.
constexpr int MUTATION_PIEDRUPTURE = 65 + 16 * 65536; // the header of a break has its type
constexpr int MUTATION_COLONNE = 56; // in the high half; the type of what the column shows in the low one
