/*
 * Packs an object's blocks of bytes into one line of Base64 and unpacks it again. Packing lists
 * the keys and sizes, appends the bytes, compresses the whole, scrambles it and puts a clear
 * header of eight bytes in front; unpacking takes the same steps backwards. Text that doesn't fit
 * gives false at the first step that notices it, and the caller's list is replaced only when a
 * whole record has been read.
 */
#include "objects/yaml/yaml_internal_properties.h"

#include "base/buffers/block_compressor.h"
#include "base/buffers/checked_fields.h"
#include "base/buffers/scrambler.h"
#include "base/text/text_coding.h"

namespace {
constexpr DWORD VERSION = 5, TAILLE_ENTETE = 8;
constexpr DWORD TAILLE_MAX = 64 << 20;           // set aside as soon as a text claims that its control has so much
constexpr BYTE BLOC_BRUT = 0, BLOC_COMPRIME = 4; // older texts begin with a compressed block

// Whoever reads the text needs the same key: it belongs to the format and keeps no secret.
const CCryptHomeMade& clBrouilleur()
{
    static const CCryptHomeMade s_cl = [] {
        CCryptHomeMade cl;
        cl.FixeCleTexte(u"internal_properties");
        return cl;
    }();
    return s_cl;
}

bool bBase64(std::string_view sTexte)
{
    // For "QUI=" nFin is 3 and the first character outside the alphabet stands at 3 too, so it
    // passes; a '=' further left would be found before nFin. "====" has nFin 0 and more padding
    // than the two signs allowed.
    const std::size_t nFin = sTexte.find_last_not_of('=') + 1;
    return sTexte.size() % 4 == 0 && sTexte.size() - nFin <= 2 && sTexte.size() < TAILLE_MAX &&
           sTexte.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/") >= nFin;
}

std::vector<BYTE> tabDecode(std::string_view sTexte)
{
    std::vector<BYTE> tab(static_cast<std::size_t>(nTailleDecodeeBase64(static_cast<int>(sTexte.size()))) + 1);
    int n = 0;
    DecodeBase64Vers(sTexte.data(), static_cast<int>(sTexte.size()), tab.data(), n);
    tab.resize(static_cast<std::size_t>(n));
    return tab;
}

// The header stays as it is.
bool bDecomprime(const std::vector<BYTE>& tab, DWORD nEntete, std::vector<BYTE>& tabSortie)
{
    const BYTE* pBloc = tab.data() + nEntete;
    const DWORD nBloc = static_cast<DWORD>(tab.size()) - nEntete;
    const LONGLONG llTaille = CZLWCompresseur::nGetTailleOrigine(pBloc, nBloc);
    if (llTaille < 0 || llTaille > TAILLE_MAX) return false;
    tabSortie.assign(tab.begin(), tab.begin() + nEntete);
    if (llTaille == 0) return true;
    tabSortie.resize(nEntete + static_cast<std::size_t>(llTaille));
    return CCompresseur::nDecompresse(pBloc, nBloc, tabSortie.data() + nEntete, static_cast<DWORD>(llTaille)) ==
           llTaille;
}

bool bLitEnregistrement(const std::vector<BYTE>& tab, std::vector<stBLOCINTERNE>& tabBlocs)
try {
    OnStack<CKXBuffer> clLecture;
    clLecture.AttacheMemoire(tab.data(), static_cast<DWORD>(tab.size()));
    clLecture.LitEntier();
    // The first number of the header is skipped, the second is the version.
    if (clLecture.LitEntier<DWORD>() > VERSION) return false;
    std::vector<stBLOCINTERNE> tabLus(clLecture.nLitOctet());
    std::vector<DWORD> tabTailles;
    for (stBLOCINTERNE& st : tabLus) {
        clLecture.Lit16(st.wCle).Lit16(st.wSecondeCle);
        tabTailles.push_back(clLecture.LitEntier<DWORD>());
    }
    for (std::size_t i = 0; i < tabLus.size(); ++i) {
        // Checked before the resize, so a size larger than the rest of the record is refused
        // before memory is set aside for it.
        clLecture.VerifieLecture(tabTailles[i]);
        tabLus[i].tabOctets.resize(tabTailles[i]);
        clLecture.nLit(tabLus[i].tabOctets.data(), tabTailles[i]);
    }
    tabBlocs = std::move(tabLus);
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}
} // namespace

std::string sEmballeBlocs(const std::vector<stBLOCINTERNE>& tabBlocs)
{
    OnStack<CKXBuffer> clCorps;
    // The count has one byte, hence nMAX. Two blocks of 3 and 10 bytes make 1 + 2 * 8 + 13 = 30
    // bytes.
    clCorps.pEcritOctet(static_cast<BYTE>(tabBlocs.size()));
    for (const stBLOCINTERNE& st : tabBlocs)
        clCorps.Ecrit16(st.wCle).Ecrit16(st.wSecondeCle).EcritEntier(static_cast<DWORD>(st.tabOctets.size()));
    for (const stBLOCINTERNE& st : tabBlocs)
        clCorps.Ecrit(st.tabOctets.data(), static_cast<DWORD>(st.tabOctets.size()));

    const DWORD nCorps = clCorps.nGetTailleActuelle();
    std::vector<BYTE> tab(TAILLE_ENTETE + CZLWCompresseur::nGetTailleTravail(nCorps));
    // The first byte, 5, tells such a text from an older one, which begins with 0 or 4.
    tab[0] = tab[4] = VERSION;
    const DWORD nComprime = CCompresseur::nCompresse(clCorps.pGetDonnees(), nCorps, tab.data() + TAILLE_ENTETE);
    clBrouilleur().Crypte(tab.data() + TAILLE_ENTETE, nComprime);
    tab.resize(TAILLE_ENTETE + nComprime);

    CXYBuffer clTexte;
    clTexte.nAffecte(tab.data(), static_cast<int>(tab.size()));
    EncodeBase64DansTampon(clTexte);
    return {reinterpret_cast<const char*>(clTexte.pGetDonnees())};
}

bool bDeballeBlocs(std::string_view sTexte, std::vector<stBLOCINTERNE>& tabBlocs)
{
    if (sTexte.empty() || !bBase64(sTexte)) return false;
    std::vector<BYTE> tab = tabDecode(sTexte), tabEnregistrement;
    if (tab.empty()) return false;
    DWORD nEntete = 0;
    // An older text has no clear header and isn't scrambled: the whole of it is the compressed
    // block, with the header inside.
    if (tab[0] != BLOC_BRUT && tab[0] != BLOC_COMPRIME) {
        if (tab.size() < TAILLE_ENTETE) return false;
        nEntete = TAILLE_ENTETE;
        clBrouilleur().Decrypte(tab.data() + nEntete, static_cast<DWORD>(tab.size()) - nEntete);
    }
    if (!bDecomprime(tab, nEntete, tabEnregistrement)) return false;
    // A header with nothing behind it stands for no blocks: the result is true and tabBlocs stays
    // as it is.
    return tabEnregistrement.size() == nEntete || bLitEnregistrement(tabEnregistrement, tabBlocs);
}
