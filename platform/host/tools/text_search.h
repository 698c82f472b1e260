/*
 * Joins the search with the editors: clients enter themselves for the kinds of elements that they
 * can search, and the search looks them up by kind and takes the receiver from here.
 */
#pragma once

#include "platform/host/interface/tools/project_search.h"
#include "platform/host/interface/tools/text_search.h"

#include <map>

// Texts are found wherever they stand, in either case.
class CRechercheHote : public IRechercheTexteHote, public IRechercheProjetHote
{
public:
    void EnregistreClient(CTReference<IClientRechercheTexte> clClient, std::span<const int> tabTypes) override
    {
        // One client may serve several kinds. A later one for the same kind takes the place of the
        // earlier.
        for (const int nType : tabTypes) m_tabClients[nType] = clClient;
    }
    IReceveurRecherche* pGetReceveur() override { return m_pclReceveur; }
    void FixeReceveur(IReceveurRecherche* pclReceveur) { m_pclReceveur = pclReceveur; }
    IClientRechercheTexte* pGetClient(int nType) const // null for elements without
    {
        const auto it = m_tabClients.find(nType);
        return it == m_tabClients.end() ? nullptr : it->second.pclGet();
    }

    std::unique_ptr<IComparateurTexteHote> pGetComparateur() override;

private:
    std::map<int, CTReference<IClientRechercheTexte>> m_tabClients; // by the kinds of their elements
    // Not owned; null until FixeReceveur is called.
    IReceveurRecherche* m_pclReceveur = nullptr;
};
