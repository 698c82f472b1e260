#pragma once
// How columns take part when their table gets another width.

#include <algorithm>
#include <cstdint>
#include <vector>

class IObjetVivant;

constexpr int LARGEUR_LISIBLE = 16; // of a column that still shows something

// How the columns share the width; 0 for hidden ones. Without any share, the anchored column takes it all.
std::vector<int> tabGetTauxColonnes(const IObjetVivant& clTable);

// The widths once their table is so much wider. What a column can't give without getting too narrow, the others do;
// when all together can't, they keep what free room there is behind them.
std::vector<int> tabPartageLargeur(std::vector<int> tabLargeurs, std::vector<int> tabTaux, int nEcart, int nLibre,
                                   int nMini = LARGEUR_LISIBLE);
// Columns that scroll keep their width: their table shows them whole before they get more, and takes back only what
// they got since.
inline int nGetPartDefilantes(int nEcart, int nDepassement) { return std::max(0, nEcart - nDepassement); }
int nGetRendable(const std::vector<int>& tabLargeurs, const std::vector<std::int64_t>& tabRestes,
                 const std::vector<int>& tabTaux);
// The widths of columns that may be squeezed. What they would have with room enough, in thousandths, changes by as
// much, and is what they have again once there is.
std::vector<int> tabPartageExacte(const std::vector<int>& tabLargeurs, std::vector<std::int64_t>& tabExactes,
                                  const std::vector<int>& tabTaux, int nEcart, int nLibre);
bool bSerrees(const std::vector<int>& tabLargeurs, const std::vector<std::int64_t>& tabExactes);
// The widths where another layout of the window has the table so much wider. The table scrolls rather than have a
// column that is next to nothing.
std::vector<int> tabPartageAilleurs(const IObjetVivant& clTable, const std::vector<int>& tabLargeurs, int nEcart);
