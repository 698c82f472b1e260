#include "platform/host/project/groups.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/text/simple_heap_text.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <cstring>

namespace {
constexpr DWORD MARQUE = 0x50524758; // "XGRP"
constexpr DWORD VERSION = 1;
constexpr DWORD TAILLE_ENTREE = 15; // the least that an entry takes
constexpr DWORD TAILLE_DONNEE = 8;

// A locked memory block.
class CBloc
{
public:
    explicit CBloc(HGLOBAL h) : m_h(h), m_pOctets(GlobalLock(h)) {}
    ~CBloc()
    {
        if (m_pOctets) GlobalUnlock(m_h);
    }
    CBloc(const CBloc&) = delete;
    CBloc& operator=(const CBloc&) = delete;

    void* pGet() const { return m_pOctets; }
    DWORD nGetTaille() const { return m_pOctets ? static_cast<DWORD>(GlobalSize(m_h)) : 0; }

private:
    const HGLOBAL m_h;
    void* const m_pOctets;
};
} // namespace

int CGroupeHote::nAjouteEntree(int nGenre, const CXYString& sNom, HGLOBAL hSuivi)
{
    const int nEntree = nGetNbEntrees();
    stENTREE& stEntree = m_tabEntrees.emplace_back();
    stEntree.nGenre = nGenre;
    stEntree.sNom = sNom;
    if (hSuivi) {
        const CBloc clSuivi(hSuivi);
        FixeDonnee(nEntree, DONNEEGROUPE_SUIVI, clSuivi.pGet(), clSuivi.nGetTaille());
    }
    return nEntree;
}

void CGroupeHote::FixeDonnee(int nEntree, int nNumero, const void* pDonnees, DWORD nTaille)
{
    m_tabEntrees.at(nEntree).tabDonnees[nNumero].Copie(pDonnees, nTaille);
}

bool CGroupeHote::bLitDonnee(int nEntree, int nNumero, CSimpleBuffer& clDonnees) const
{
    const auto& tab = stEntree(nEntree).tabDonnees;
    const auto it = tab.find(nNumero);
    if (it == tab.end()) return false;
    clDonnees = it->second;
    return true;
}

// ---- As a block of memory -------------------------------------------------------------------------------------------

void CGroupeHote::Ecrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(MARQUE).EcritEntier(VERSION).EcritEntier(nGetNbEntrees());
    for (const stENTREE& st : m_tabEntrees) {
        clBuffer.EcritEntier(st.nGenre).EcritEntier(st.nParent).Ecrit16(st.wType).EcritXYString(st.sNom);
        clBuffer.EcritEntier(static_cast<int>(st.tabDonnees.size()));
        for (const auto& [nNumero, clDonnees] : st.tabDonnees)
            clBuffer.EcritEntier(nNumero)
                .EcritEntier(clDonnees.nGetTaille())
                .Ecrit(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
    }
}

void CGroupeHote::LitEntree(CKXBuffer& clBuffer, DWORD nNbEntrees)
{
    stENTREE& st = m_tabEntrees.emplace_back();
    CTString sNom;
    clBuffer.LitEntier(st.nGenre).LitEntier(st.nParent).Lit16(st.wType);
    if (st.nParent < -1 || st.nParent >= static_cast<int>(nNbEntrees) || !clBuffer.LitChaine(sNom))
        throw CErreurLectureBuffer();
    st.sNom = sNom;
    const auto nNbDonnees = clBuffer.LitEntier<DWORD>();
    if (nNbDonnees > clBuffer.nGetReste() / TAILLE_DONNEE) throw CErreurLectureBuffer();
    for (DWORD i = 0; i < nNbDonnees; i++) {
        const int nNumero = clBuffer.LitEntier();
        const auto nTaille = clBuffer.LitEntier<DWORD>();
        clBuffer.VerifieLecture(nTaille);
        CSimpleBuffer& clDonnees = st.tabDonnees[nNumero];
        clDonnees.SetSize(nTaille);
        clBuffer.nLit(clDonnees.pGetDonnees(), nTaille);
    }
}

bool CGroupeHote::bLit(CKXBuffer& clBuffer)
try {
    clBuffer.FixeFormatTexte(FORMATTEXTE_MARQUE);
    if (clBuffer.LitEntier<DWORD>() != MARQUE || clBuffer.LitEntier<DWORD>() != VERSION) return false;
    const auto nNbEntrees = clBuffer.LitEntier<DWORD>();
    if (nNbEntrees > clBuffer.nGetReste() / TAILLE_ENTREE) return false;
    m_tabEntrees.reserve(nNbEntrees);
    for (DWORD i = 0; i < nNbEntrees; i++) LitEntree(clBuffer, nNbEntrees);
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}

HGLOBAL CServiceGroupes::hEcritGroupe(const IKXGroup& clGroupe, HGLOBAL hBloc)
{
    const auto* pclGroupe = dynamic_cast<const CGroupeHote*>(&clGroupe);
    if (!pclGroupe) return nullptr;
    OnStack<CKXBuffer> clBuffer;
    pclGroupe->Ecrit(clBuffer);
    const DWORD nTaille = clBuffer.nGetTaille();
    const bool bNouveau = !hBloc;
    if (bNouveau) hBloc = GlobalAlloc(GMEM_MOVEABLE, nTaille);
    const CBloc clBloc(hBloc);
    if (clBloc.nGetTaille() < nTaille) return nullptr;
    std::memcpy(clBloc.pGet(), clBuffer.pGetDonnees(), nTaille);
    return hBloc;
}

std::unique_ptr<IKXGroup> CServiceGroupes::pLitGroupe(HGLOBAL hBloc)
{
    const CBloc clBloc(hBloc);
    if (!clBloc.pGet()) return nullptr;
    OnStack<CKXBuffer> clBuffer;
    clBuffer.AttacheMemoire(clBloc.pGet(), clBloc.nGetTaille());
    auto pclGroupe = std::make_unique<CGroupeHote>();
    if (!pclGroupe->bLit(clBuffer)) return nullptr;
    return pclGroupe;
}
