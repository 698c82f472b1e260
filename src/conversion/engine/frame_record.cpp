/*
 * Turns a frame description into a versioned block of bytes held by a value, and back. Writing
 * uses the newest version with all its fields, while reading takes each later group only from the
 * version that introduced it and leaves defaults for the rest. Both functions must go through the
 * fields in the same order, since nothing in the block names them.
 */
#include "conversion/engine/frame_record.h"

#include "base/buffers/buffer_variants.h"

namespace {
// Each constant is the first version that holds its group of fields. A new group goes at the end,
// under a higher VERSION.
constexpr DWORD VERSION = 6, VERSION_CADREPROPRE = 2, VERSION_IMAGES = 3, VERSION_ARRONDI = 4, VERSION_DEBORDEMENT = 5,
                VERSION_FOND = 6;

bool bLitTexte(CKXBuffer& cl, CXYString& s)
{
    if (!cl.bLitXYString(s)) throw CErreurLectureBuffer();
    return true;
}
} // namespace

bool bEcritValeurBinaireDansBuffer(const CAny& clValeur, CKXBuffer& clBuffer)
{
    CXYBuffer clOctets;
    if (clValeur.bEstNul() || clValeur.nLitBinaire(&clOctets) != ANY_OK) return false;
    const DWORD nDebut = clBuffer.nGetPosition();
    clBuffer.Ecrit(clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur()));
    // Back to the start, so the caller reads from the first byte.
    clBuffer.SePositionne(nDebut);
    return true;
}

CAny clEcritCadreMutation(const stCadreMutation& st)
{
    OnStack<CKXBufferMark> cl;
    cl.EcritEnteteBloc(VERSION, 1);
    for (const auto& stCote : st.tabCotes)
        cl.EcritEntier(stCote.cl).EcritEntier(stCote.nEpaisseur).EcritEntier(stCote.nTrait);
    cl.EcritEntier<int>(!st.tabPropre.empty());
    if (!st.tabPropre.empty())
        cl.EcritEntier(static_cast<DWORD>(st.tabPropre.size()))
            .Ecrit(st.tabPropre.data(), static_cast<DWORD>(st.tabPropre.size()));
    cl.EcritXYString(st.sTexte);
    cl.EcritEntier<int>(st.stStyle9.has_value());
    if (st.stStyle9) {
        cl.EcritXYString(st.stStyle9->sImage).EcritEntier(st.stStyle9->nEtats);
        // Written as raw memory, so the layout of this structure belongs to the format.
        cl.Ecrit(&st.stStyle9->stDecor, sizeof st.stStyle9->stDecor);
    }
    EcritStyleImage(cl, st.clParametres);
    cl.EcritEntier(st.nArrondiLargeur).EcritEntier(st.nArrondiHauteur);
    // The reader uses the same order of indices, 1, 0, 2, 3.
    for (const int i : {1, 0, 2, 3}) cl.EcritEntier(st.tabDebordement[i]);
    cl.EcritEntier(st.clFond);
    CAny clValeur;
    clValeur.FixeBuffer(cl.pGetDonnees(), static_cast<int>(cl.nGetTaille()));
    return clValeur;
}

bool bLitCadreMutation(const CAny& clValeur, stCadreMutation& stCadre)
try {
    OnStack<CKXBufferMark> cl;
    if (!bEcritValeurBinaireDansBuffer(clValeur, cl)) return false;
    DWORD dwVersion = 0;
    // A newer version may hold unknown fields and is refused.
    if (cl.nLitEnteteBloc(VERSION, 1, &dwVersion) != 0 || dwVersion > VERSION) return false;
    stCadreMutation st;
    for (auto& stCote : st.tabCotes) cl.LitEntier(stCote.cl).LitEntier(stCote.nEpaisseur).LitEntier(stCote.nTrait);
    if (dwVersion >= VERSION_CADREPROPRE && cl.LitEntier()) {
        const DWORD nTaille = cl.LitEntier<DWORD>();
        // Checked before the resize, so a false length cannot cause a huge allocation.
        cl.VerifieLecture(nTaille);
        st.tabPropre.resize(nTaille);
        cl.nLit(st.tabPropre.data(), nTaille);
    }
    if (dwVersion >= VERSION_IMAGES) {
        bLitTexte(cl, st.sTexte);
        if (cl.LitEntier()) {
            auto& st9 = st.stStyle9.emplace();
            bLitTexte(cl, st9.sImage);
            cl.LitEntier(st9.nEtats);
            cl.VerifieLecture(sizeof st9.stDecor);
            cl.nLit(&st9.stDecor, sizeof st9.stDecor);
        }
        LitStyleImage(cl, st.clParametres);
    }
    if (dwVersion >= VERSION_ARRONDI) cl.LitEntier(st.nArrondiLargeur).LitEntier(st.nArrondiHauteur);
    if (dwVersion >= VERSION_DEBORDEMENT)
        for (const int i : {1, 0, 2, 3}) cl.LitEntier(st.tabDebordement[i]);
    if (dwVersion >= VERSION_FOND) cl.LitEntier(st.clFond);
    // Everything was read into a local, so a failure halfway leaves the caller's record alone.
    stCadre = std::move(st);
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}
