/*
 * Keeps the followers that are alive in one list, which their constructors and destructors
 * maintain, and calls a given method on each in order of creation.
 */
#include "view/document/window_followers.h"

#include <vector>

namespace {
std::vector<CSuiveurFenetres*>& tabSuiveurs()
{
    static std::vector<CSuiveurFenetres*> s_tab;
    return s_tab;
}
} // namespace

CSuiveurFenetres::CSuiveurFenetres() { tabSuiveurs().push_back(this); }
CSuiveurFenetres::~CSuiveurFenetres() { std::erase(tabSuiveurs(), this); }

void AnnonceSuiveurs(void (CSuiveurFenetres::*pfn)(CDocFenetre&), CDocFenetre& clDoc)
{
    // A follower must not be created or destroyed during this loop, since that changes the list
    // being walked.
    for (CSuiveurFenetres* pclSuiveur : tabSuiveurs()) (pclSuiveur->*pfn)(clDoc);
}

void AnnonceSuiveurs(void (CSuiveurFenetres::*pfn)(CDocFenetre&, CEBase&), CDocFenetre& clDoc, CEBase& clElement)
{
    for (CSuiveurFenetres* pclSuiveur : tabSuiveurs()) (pclSuiveur->*pfn)(clDoc, clElement);
}
