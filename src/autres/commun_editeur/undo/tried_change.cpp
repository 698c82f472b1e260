/*
 * Keeps a list of the trials that are running and ends those of one document, newest first,
 * through TermineEssai.
 */
#include "autres/commun_editeur/undo/tried_change.h"

#include <algorithm>
#include <vector>

namespace {
std::vector<CEssaiModification*> s_tabEssais; // the last one made last
} // namespace

void CEssaiModification::Retient(const CDocument& clDoc)
{
    Oublie();
    m_pclDoc = &clDoc;
    s_tabEssais.push_back(this);
}

void CEssaiModification::Oublie()
{
    std::erase(s_tabEssais, this);
    m_pclDoc = nullptr;
}

void CEssaiModification::TermineSur(const CDocument& clDoc)
{
    // Searches anew each round, since Oublie and TermineEssai may change the list and make
    // iterators stale.
    for (;;) {
        const auto it =
            std::ranges::find(s_tabEssais.rbegin(), s_tabEssais.rend(), &clDoc, &CEssaiModification::m_pclDoc);
        if (it == s_tabEssais.rend()) return;
        CEssaiModification& cl = **it;
        cl.Oublie(); // once, even if it can't be taken back
        cl.TermineEssai();
    }
}
