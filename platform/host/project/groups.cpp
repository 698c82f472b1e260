/*
 * Holds groups of entries with numbered data, and turns a group into one block of memory and back.
 * Both ways of writing share EcritAvec, so their layout is the same, and LitEntree has to read the
 * fields in that order. Data is held through shared pointers: what is set is copied, while what is
 * read points into the block and keeps it alive. Within an entry the data is sorted by number,
 * without duplicates; searching relies on it, and reading refuses anything else.
 */
#include "platform/host/project/groups.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/text/simple_heap_text.h"
#include "platform/windows/kernel.h"
#include "platform/windows/shared_blocks.h"

#include <algorithm>
#include <cstring>
#include <utility>

namespace {
constexpr DWORD MARQUE = 0x50524758; // "XGRP"
constexpr DWORD VERSION = 1;
// Kind 4, parent 4, type 2 and the count of data 4 make 14, which leaves 1 for the shortest name.
constexpr DWORD TAILLE_ENTREE = 15; // the least that an entry takes
// Number and size, 4 bytes each, with no content.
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
    // 0 when the block couldn't be locked. GlobalSize may also give more than was asked for when
    // it was allocated.
    DWORD nGetTaille() const { return m_pOctets ? static_cast<DWORD>(GlobalSize(m_h)) : 0; }

private:
    const HGLOBAL m_h;
    void* const m_pOctets;
};

std::shared_ptr<const BYTE> pCopie(const void* pDonnees, DWORD nTaille)
{
    if (!nTaille) return nullptr;
    const std::shared_ptr<BYTE[]> p(new BYTE[nTaille]);
    std::memcpy(p.get(), pDonnees, nTaille);
    // Shares the ownership of the array but points to its first byte, so that copies and places
    // inside a block have the same type.
    return {p, p.get()};
}
} // namespace

int CGroupeHote::nAjouteEntree(int nGenre, const CXYString& sNom, HGLOBAL hSuivi)
{
    // The count before the entry is added is its index.
    const int nEntree = nGetNbEntrees();
    stENTREE& stEntree = m_tabEntrees.emplace_back();
    stEntree.nGenre = nGenre;
    stEntree.sNom = sNom;
    if (hSuivi) {
        const CBloc clSuivi(hSuivi);
        // The content is copied, so the caller keeps his handle.
        FixeDonnee(nEntree, DONNEEGROUPE_SUIVI, clSuivi.pGet(), clSuivi.nGetTaille());
    }
    return nEntree;
}

void CGroupeHote::FixeDonnee(int nEntree, int nNumero, const void* pDonnees, DWORD nTaille)
{
    auto& tab = m_tabEntrees.at(nEntree).tabDonnees;
    // Finds the place that keeps the numbers ascending; a number that exists already gets its data
    // replaced.
    const auto it = std::ranges::lower_bound(tab, nNumero, {}, &stDONNEE::nNumero);
    stDONNEE st{nNumero, nTaille, pCopie(pDonnees, nTaille)};
    if (it != tab.end() && it->nNumero == nNumero)
        *it = std::move(st);
    else
        tab.insert(it, std::move(st));
}

bool CGroupeHote::bLitDonnee(int nEntree, int nNumero, CSimpleBuffer& clDonnees) const
{
    const auto& tab = stEntree(nEntree).tabDonnees;
    const auto it = std::ranges::lower_bound(tab, nNumero, {}, &stDONNEE::nNumero);
    if (it == tab.end() || it->nNumero != nNumero) return false;
    // Data of size 0 is found as well: the result is true and the buffer gets nothing.
    clDonnees.Copie(it->pOctets.get(), it->nTaille);
    return true;
}

// ---- As a block of memory -------------------------------------------------------------------------------------------

template <class F>
void CGroupeHote::EcritAvec(CKXBuffer& clBuffer, F&& fEcritDonnee) const
{
    // The callback runs right after number and size, at the very place where the bytes belong. One
    // writes them there, the other only notes the position.
    clBuffer.EcritEntier(MARQUE).EcritEntier(VERSION).EcritEntier(nGetNbEntrees());
    for (const stENTREE& st : m_tabEntrees) {
        clBuffer.EcritEntier(st.nGenre).EcritEntier(st.nParent).Ecrit16(st.wType).EcritXYString(st.sNom);
        clBuffer.EcritEntier(static_cast<int>(st.tabDonnees.size()));
        for (const stDONNEE& stDonnee : st.tabDonnees) {
            clBuffer.EcritEntier(stDonnee.nNumero).EcritEntier(stDonnee.nTaille);
            fEcritDonnee(stDonnee);
        }
    }
}

void CGroupeHote::Ecrit(CKXBuffer& clBuffer) const
{
    EcritAvec(clBuffer, [&](const stDONNEE& st) { clBuffer.Ecrit(st.pOctets.get(), st.nTaille); });
}

// The data of many controls are large: what stands between them is written first, and each goes straight to its place.
HGLOBAL CGroupeHote::hEcrit(HGLOBAL hBloc) const
{
    std::vector<std::pair<DWORD, const stDONNEE*>> tabDonnees; // with what stands before them
    OnStack<CKXBuffer> clReste;
    DWORD nTaille = 0;
    // With 40 bytes of remainder and data of 100 and 50 bytes at positions 20 and 30, the block
    // takes 190: 20, then 100, 10, 50 and the last 10.
    EcritAvec(clReste, [&](const stDONNEE& st) {
        tabDonnees.emplace_back(clReste.nGetPosition(), &st);
        nTaille += st.nTaille;
    });
    nTaille += clReste.nGetTailleActuelle();
    if (!hBloc) hBloc = GlobalAlloc(GMEM_MOVEABLE, nTaille);
    const CBloc clBloc(hBloc);
    // Covers a given block that is too small and an allocation or lock that failed, since the size
    // is then 0 and the header alone takes more.
    if (clBloc.nGetTaille() < nTaille) return nullptr;

    auto* pDest = static_cast<BYTE*>(clBloc.pGet());
    const BYTE *const pReste = clReste.pGetDonnees(), *pSuite = pReste;
    for (const auto& [nAvant, pst] : tabDonnees) {
        pDest = std::copy(pSuite, pReste + nAvant, pDest);
        pDest = std::copy_n(pst->pOctets.get(), pst->nTaille, pDest);
        pSuite = pReste + nAvant;
    }
    std::copy(pSuite, pReste + clReste.nGetTailleActuelle(), pDest);
    return hBloc;
}

void CGroupeHote::LitEntree(CKXBuffer& clBuffer, DWORD nNbEntrees, const std::shared_ptr<const BYTE>& pBloc)
{
    stENTREE& st = m_tabEntrees.emplace_back();
    CTString sNom;
    clBuffer.LitEntier(st.nGenre).LitEntier(st.nParent).Lit16(st.wType);
    // A parent is -1 or the index of an entry in this block, which may still be to come.
    if (st.nParent < -1 || st.nParent >= static_cast<int>(nNbEntrees) || !clBuffer.LitChaine(sNom))
        throw CErreurLectureBuffer();
    st.sNom = sNom;
    const auto nNbDonnees = clBuffer.LitEntier<DWORD>();
    // Checked before memory is reserved, so a damaged count can't ask for more than the block
    // could hold: 80 remaining bytes allow 10 at most.
    if (nNbDonnees > clBuffer.nGetReste() / TAILLE_DONNEE) throw CErreurLectureBuffer();
    st.tabDonnees.reserve(nNbDonnees);
    for (DWORD i = 0; i < nNbDonnees; i++) {
        const int nNumero = clBuffer.LitEntier();
        const auto nTaille = clBuffer.LitEntier<DWORD>();
        clBuffer.VerifieLecture(nTaille);
        // Numbers must rise strictly, or the binary search in bLitDonnee would miss some.
        if (i && nNumero <= st.tabDonnees.back().nNumero) throw CErreurLectureBuffer();
        // No copy: the pointer shares pBloc. The buffer's position serves as offset, so pBloc must
        // hold the same bytes from the same start.
        st.tabDonnees.push_back({nNumero, nTaille, {pBloc, pBloc.get() + clBuffer.nGetPosition()}});
        clBuffer.SePositionne(clBuffer.nGetPosition() + nTaille);
    }
}

bool CGroupeHote::bLit(CKXBuffer& clBuffer, std::shared_ptr<const BYTE> pBloc)
try {
    clBuffer.FixeFormatTexte(FORMATTEXTE_MARQUE);
    if (clBuffer.LitEntier<DWORD>() != MARQUE || clBuffer.LitEntier<DWORD>() != VERSION) return false;
    const auto nNbEntrees = clBuffer.LitEntier<DWORD>();
    if (nNbEntrees > clBuffer.nGetReste() / TAILLE_ENTREE) return false;
    // Without a block to share, the whole buffer is copied, header included, so that positions
    // fit.
    if (!pBloc) pBloc = pCopie(clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle());
    m_tabEntrees.reserve(nNbEntrees);
    for (DWORD i = 0; i < nNbEntrees; i++) LitEntree(clBuffer, nNbEntrees, pBloc);
    return true;
} catch (const CErreurLectureBuffer&) {
    // Entries read before the error stay in the group, so a caller has to discard it.
    return false;
}

HGLOBAL CServiceGroupes::hEcritGroupe(const IKXGroup& clGroupe, HGLOBAL hBloc)
{
    // Only groups of this class can be written; others give null.
    const auto* pclGroupe = dynamic_cast<const CGroupeHote*>(&clGroupe);
    return pclGroupe ? pclGroupe->hEcrit(hBloc) : nullptr;
}

// The block may be freed while the group is used: it has a share in it.
std::unique_ptr<IKXGroup> CServiceGroupes::pLitGroupe(HGLOBAL hBloc)
{
    const HGLOBAL h = hPartageBloc(hBloc);
    if (!h) return nullptr;
    // The last data that points into the block unlocks and frees it, possibly long after this
    // method.
    const std::shared_ptr<const BYTE> pBloc(static_cast<const BYTE*>(GlobalLock(h)), [h](const BYTE*) {
        GlobalUnlock(h);
        GlobalFree(h);
    });
    OnStack<CKXBuffer> clBuffer;
    clBuffer.AttacheMemoire(pBloc.get(), static_cast<DWORD>(GlobalSize(h)));
    auto pclGroupe = std::make_unique<CGroupeHote>();
    // On failure the group and the shares go, and the block is freed with them.
    if (!pclGroupe->bLit(clBuffer, pBloc)) return nullptr;
    return pclGroupe;
}
