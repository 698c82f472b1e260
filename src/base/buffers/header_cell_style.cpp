#include "base/buffers/header_cell_style.h"

#include "base/buffers/serialisation_buffer.h"

#include <algorithm>

namespace {

constexpr DWORD VERSION = 1;

// The stored fields, in their order; the name of the picture comes last.
template <class S, class F>
void PourChaqueChamp(S& st, F&& f)
{
    f(st.dwFixes);
    f(st.stPolice);
    f(st.clTexte);
    f(st.clFond);
    f(st.clCadre1);
    f(st.clCadre2);
    f(st.bDegrade);
    f(st.stDegrade);
    f(st.nTypeCadre);
    f(st.dArrondiLargeur);
    f(st.dArrondiHauteur);
    f(st.nEtatsImage);
    f(st.nDebordement);
    f(st.stDecor);
    f(st.nH);
    f(st.nV);
}

} // namespace

void stSTYLESURENTETE::AppliquePolice(LOGFONTW& stCible) const
{
    if (dwFixes & FIXE_NOMPOLICE) std::copy_n(stPolice.lfFaceName, std::size(stPolice.lfFaceName), stCible.lfFaceName);
    if (dwFixes & FIXE_GRAS) stCible.lfWeight = stPolice.lfWeight;
    if (dwFixes & FIXE_ITALIQUE) stCible.lfItalic = stPolice.lfItalic;
    if (dwFixes & FIXE_SOULIGNE) stCible.lfUnderline = stPolice.lfUnderline;
    if (dwFixes & FIXE_BARRE) stCible.lfStrikeOut = stPolice.lfStrikeOut;
    if (dwFixes & FIXE_TAILLE) stCible.lfHeight = stPolice.lfHeight;
}

// Painting can't take any number, and a damaged file holds any.
void stSTYLESURENTETE::Borne()
{
    constexpr int MAXIMUM = 1000;
    for (double* pd : {&dArrondiLargeur, &dArrondiHauteur})
        if (!(*pd >= 0 && *pd <= MAXIMUM)) *pd = 0;
    stPolice.lfHeight = std::clamp<LONG>(stPolice.lfHeight, -MAXIMUM, MAXIMUM);
    stPolice.lfWeight = std::clamp<LONG>(stPolice.lfWeight, 0, MAXIMUM);
    nEtatsImage = std::clamp(nEtatsImage, 1, MAXIMUM);
    nH = std::clamp(nH, 0, 2);
    nV = std::clamp(nV, 0, 2);
}

std::vector<BYTE> stSTYLESURENTETE::tabEcrit() const
{
    if (!dwFixes) return {};
    CKXBuffer clTampon;
    clTampon.EcritEntier(VERSION);
    PourChaqueChamp(*this, [&](const auto& champ) { clTampon.Ecrit(&champ, sizeof champ); });
    clTampon.EcritTexte(sImage);
    const DWORD nTaille = clTampon.nGetTaille();
    return {clTampon.pGetDonnees(), clTampon.pGetDonnees() + nTaille};
}

stSTYLESURENTETE stSTYLESURENTETE::Lit(const std::vector<BYTE>& tabOctets)
{
    if (tabOctets.empty()) return {};
    try {
        stSTYLESURENTETE st;
        CKXBuffer clTampon;
        clTampon.AttacheMemoire(tabOctets.data(), static_cast<DWORD>(tabOctets.size()));
        if (clTampon.LitEntier<DWORD>() != VERSION) return {};
        PourChaqueChamp(st, [&](auto& champ) {
            clTampon.VerifieLecture(sizeof champ);
            clTampon.nLit(&champ, sizeof champ);
        });
        st.stPolice.lfFaceName[std::size(st.stPolice.lfFaceName) - 1] = 0;
        if (!clTampon.LitChaine(st.sImage)) return {};
        st.Borne();
        return st;
    } catch (const CErreurLectureBuffer&) {
        return {};
    }
}
