/*
 * Finds the picture number for a kind of project element in one of two tables, one for each list
 * of pictures. A kind that isn't in the table gets the caller's fallback: 8 for the tree, -1 for
 * the documentation.
 */
#include "elements/base/project_element_images.h"

#include "base/host/host_services.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace {
constexpr int AUTRE = 8;
constexpr std::pair<int, int> IMAGES[] = {
    {1, 9},        {2, 1},        {3, 2},        {4, 4},        {5, 3},        {6, 7},        {7, 5},
    {8, 22},       {9, 9},        {4097, 9},     {16, 24},      {17, 26},      {18, 27},      {20, 29},
    {21, 32},      {22, 44},      {23, 46},      {24, 52},      {26, 58},      {27, 59},      {28, 60},
    {257, 9},      {258, 21},     {259, 23},     {260, 28},     {261, 30},     {0x10001, 14}, {0x10002, 12},
    {0x10003, 6},  {0x10004, 20}, {0x10005, 16}, {0x10006, 25}, {0x10007, 31}, {0x60001, 33}, {0x70004, 10},
    {0x80002, 10}, {0xE0001, 15}, {0xE0002, 34}};
constexpr std::pair<int, int> IMAGES_DOCUMENTATION[] = {
    {1, 0},   {4097, 0}, {2, 1},   {3, 30},       {21, 30},      {4, 10},       {5, 16},        {7, 31},       {8, 73},
    {17, 93}, {18, 156}, {20, 98}, {0x10001, 60}, {0x10002, 45}, {0x10003, 48}, {0xE0001, 149}, {0xE0002, 149}};

// Type 5 gives 3 in IMAGES; type 6 isn't in IMAGES_DOCUMENTATION and gives nSans. The tables
// aren't sorted by type, so the search has to be linear.
int nCherche(const auto& tab, int nType, int nSans)
{
    const auto* p = std::ranges::find(tab, nType, &std::pair<int, int>::first);
    return p == std::end(tab) ? nSans : p->second;
}
} // namespace

int nGetImageTypeObjet(int nType)
{
    constexpr int PRODUIT_WEB = 30, IMAGE_PAGE = 14;
    // Must come before the table, which has 9 for both types. Type 1 shares that picture but keeps
    // it.
    if ((nType == 9 || nType == 4097) && CodeProduitHote == PRODUIT_WEB) return IMAGE_PAGE;
    return nCherche(IMAGES, nType, AUTRE);
}

int nGetImageTypeObjetDoc(int nType) { return nCherche(IMAGES_DOCUMENTATION, nType, -1); }
