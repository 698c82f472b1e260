/*
 * Converts the values of a parsed document into the types that callers ask for, and raises the
 * errors when that fails. The bConvertitYAML overloads only report false; CLecteurValeurYAML::Lit
 * turns this into Refuse, whose override builds the message, with key and line for a property and
 * the line alone for a sequence item. Object methods find the property through pCherche, then let
 * it do the reading. Refusing methods throw, so the code after them runs only for a good value.
 */
#include "objects/yaml/yaml_typed_reader.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/text/multilingual_string_lists.h"

#include <algorithm>
#include <charconv>

namespace {
constexpr unsigned MSG_TYPE = 44037, MSG_TYPE_ELEMENT = 44038, MSG_ABSENTE = 44046, MSG_BLOC = 44047,
                   MSG_INVALIDE = 44048;

CXYString sNomCle(int nCle) { return sXYStringDepuisUTF8(pszNomCleYAML(nCle)); }

// Null for a value held as std::u16string, so numbers, booleans, dates and languages are read from
// plain values only.
const std::string_view* pScalaire(const CValeurYAML& clValeur) { return std::get_if<std::string_view>(&clValeur); }

bool bEgalSansCasse(std::string_view s, std::string_view sMot)
{
    // Setting bit 0x20 folds ASCII capitals: 'T' (0x54) becomes 't' (0x74). sMot must therefore be
    // in lower-case letters.
    return std::ranges::equal(s, sMot, [](char a, char b) { return (a | 0x20) == b; });
}

template <class T>
bool bConvertitReel(const CValeurYAML& clValeur, T& d)
{
    const std::string_view* ps = pScalaire(clValeur);
    if (!ps || ps->empty()) return false;
    // std::from_chars takes a minus but no leading plus, so "+1.5" is read from its second
    // character.
    const char* pDebut = ps->data() + (ps->front() == '+');
    const char* pFin = ps->data() + ps->size();
    T dLu;
    const auto st = std::from_chars(pDebut, pFin, dLu);
    // The whole value must be used up: "1.5x" stops at the x and is refused, as is a number out of
    // range. Until then d is untouched.
    if (st.ptr != pFin || st.ec != std::errc()) return false;
    d = dLu;
    return true;
}
} // namespace

// ---- Conversions ---------------------------------------------------------------------------------------------

std::optional<stENTIERYAML> stLitEntierYAML(std::string_view s)
{
    // Sign and magnitude stay apart so that the lowest value of a signed type fits: -128 has
    // magnitude 128, one above the 8-bit maximum.
    stENTIERYAML st{s.starts_with('-'), 0};
    if (st.bNegatif || s.starts_with('+')) s.remove_prefix(1);
    int nBase = 10;
    // After the sign, "0x1F" gives 31 and "010" gives 8. A lone "0" stays decimal, and "08" fails
    // below because 8 is no octal digit.
    if (s.starts_with("0x") || s.starts_with("0X")) {
        nBase = 16;
        s.remove_prefix(2);
    } else if (s.size() > 1 && s.front() == '0')
        nBase = 8;
    const auto stFin = std::from_chars(s.data(), s.data() + s.size(), st.qwValeur, nBase);
    if (s.empty() || stFin.ptr != s.data() + s.size() || stFin.ec != std::errc()) return std::nullopt;
    return st;
}

bool bConvertitYAML(const CValeurYAML& clValeur, CXYString& sTexte)
{
    // A plain value is text too, so 12 without quotes reads as "12". A value still unset gives
    // false, not an empty text.
    if (const auto* ps = std::get_if<std::u16string>(&clValeur))
        sTexte = CXYString(ps->data(), static_cast<int>(ps->size()));
    else if (const std::string_view* psScalaire = pScalaire(clValeur))
        sTexte = sXYStringDepuisUTF8Longueur(psScalaire->data(), static_cast<int>(psScalaire->size()));
    else
        return false;
    return true;
}

bool bConvertitYAML(const CValeurYAML& clValeur, bool& b)
{
    const std::string_view* ps = pScalaire(clValeur);
    if (!ps || !(bEgalSansCasse(*ps, "true") || bEgalSansCasse(*ps, "false"))) return false;
    b = ps->size() == 4;
    return true;
}

bool bConvertitYAML(const CValeurYAML& clValeur, float& f) { return bConvertitReel(clValeur, f); }
bool bConvertitYAML(const CValeurYAML& clValeur, double& d) { return bConvertitReel(clValeur, d); }

bool bConvertitYAML(const CValeurYAML& clValeur, stDateHeure& st)
{
    const std::string_view* ps = pScalaire(clValeur);
    // The copy adds the terminating zero that a std::string_view doesn't promise.
    if (ps) st.LitDateHeureTexte(std::string(*ps).c_str());
    return ps != nullptr;
}

bool bConvertitYAML(const CValeurYAML& clValeur, stDATEYAML& st)
{
    const std::string_view* ps = pScalaire(clValeur);
    if (!ps) return false;
    std::string s(*ps);
    // "2024-03-15T10:00" loses its hyphens, the later one first so that index 4 stays right, and
    // is then cut to "20240315".
    if (s.size() >= 10 && s[4] == '-' && s[7] == '-') s.erase(7, 1).erase(4, 1);
    s.resize(std::min<std::size_t>(s.size(), 8));
    // Eight zeros count as an empty date. With at most 8 characters copied, the ninth byte of sz
    // stays zero and ends the text.
    if (s == "00000000") s.clear();
    st = {};
    s.copy(st.sz, s.size());
    return true;
}

bool bConvertitYAML(const CValeurYAML& clValeur, stLANGUEYAML& st)
{
    const std::string_view* ps = pScalaire(clValeur);
    const int nLangue = ps ? nLangueCleYAML(nCleYAML(*ps)) : 0;
    if (nLangue) st.nLangue = nLangue;
    return nLangue != 0;
}

// ---- One value -----------------------------------------------------------------------------------------------

void CLecteurValeurYAML::LitMultilingue(CTStringPL& clTextes) const
{
    for (const auto* pcl = clGetObjet().pGetPremiere(); pcl; pcl = pcl->pGetSuivante()) {
        const int nLangue = nLangueCleYAML(pcl->nGetCle());
        // A key that is no language throws here. The texts of the properties before it are already
        // in clTextes by then.
        if (!nLangue) pcl->Refuse();
        const CXYString sTexte = pcl->Lit<CXYString>();
        if (clTextes.nChercheLangue(nLangue) < 0) clTextes.AjouteLangueSansActiver(nLangue);
        clTextes.ModifieTexteLangue(sTexte, nLangue);
    }
}

IEdDeserializerObject* CLecteurValeurYAML::pGetObjet() const
{
    const auto* ppcl = std::get_if<IEdDeserializerObject*>(&m_clValeur);
    return ppcl ? *ppcl : nullptr;
}

IEdDeserializerSequence* CLecteurValeurYAML::pGetSequence() const
{
    const auto* ppcl = std::get_if<IEdDeserializerSequence*>(&m_clValeur);
    return ppcl ? *ppcl : nullptr;
}

IEdDeserializerObject& CLecteurValeurYAML::clGetObjet() const
{
    if (!pGetObjet()) Refuse();
    return *pGetObjet();
}

IEdDeserializerSequence& CLecteurValeurYAML::clGetSequence() const
{
    if (!pGetSequence()) Refuse();
    return *pGetSequence();
}

void IEdDeserializerObjectProperty::Refuse() const
{
    LeveErreurYAML(MSG_TYPE, sNomCle(nGetCle()).sGetChaine(), m_nLigne);
}

void IEdDeserializerObjectProperty::RefuseValeur() const
{
    LeveErreurYAML(MSG_INVALIDE, sNomCle(nGetCle()).sGetChaine(), m_nLigne);
}

void IEdDeserializerSequenceItem::Refuse() const { LeveErreurYAML(MSG_TYPE_ELEMENT, m_nLigne); }

// ---- One object ----------------------------------------------------------------------------------------------

void IEdDeserializerObject::RefuseAbsence(int nCle) const
{
    LeveErreurYAML(MSG_ABSENTE, sNomCle(nCle).sGetChaine(), nGetLigne());
}

void IEdDeserializerObject::RefuseCle(int nCle)
{
    // A key that is there is refused for its value, at its own line. Otherwise the absence is
    // reported at the line where the object begins.
    if (const IEdDeserializerObjectProperty* pcl = pCherche(nCle)) pcl->RefuseValeur();
    RefuseAbsence(nCle);
}

void IEdDeserializerObject::LitMultilingue(int nCle, CTStringPL& clTextes)
{
    if (const IEdDeserializerObjectProperty* pcl = pCherche(nCle))
        pcl->LitMultilingue(clTextes);
    else
        clTextes.Vide();
}

IEdDeserializerObject* IEdDeserializerObject::pGetObjet(int nCle, bool bObligatoire)
{
    const IEdDeserializerObjectProperty* pcl = pCherche(nCle);
    if (!pcl && bObligatoire) RefuseAbsence(nCle);
    // Even an optional key must hold an object once it is there: another type throws instead of
    // giving null.
    return pcl ? &pcl->clGetObjet() : nullptr;
}

IEdDeserializerSequence* IEdDeserializerObject::pGetSequence(int nCle, bool bObligatoire)
{
    const IEdDeserializerObjectProperty* pcl = pCherche(nCle);
    if (!pcl && bObligatoire) RefuseAbsence(nCle);
    return pcl ? &pcl->clGetSequence() : nullptr;
}

const stBLOCINTERNE* IEdDeserializerObject::pGetBloc(int nCle, int nSecondeCle, bool bObligatoire) const
{
    for (const stBLOCINTERNE& st : tabGetBlocs())
        if (st.wCle == nCle && st.wSecondeCle == nSecondeCle) return &st;
    if (bObligatoire) LeveErreurYAML(MSG_BLOC, nGetLigne());
    return nullptr;
}

bool IEdDeserializerObject::bGetBloc(int nCle, int nSecondeCle, CKXBuffer& clBuffer, bool bObligatoire) const
{
    const stBLOCINTERNE* pst = pGetBloc(nCle, nSecondeCle, bObligatoire);
    // The buffer points at the document's own bytes, so it must not be used after the document is
    // gone. Without a block it stays untouched.
    if (pst) clBuffer.AttacheMemoire(pst->tabOctets.data(), static_cast<DWORD>(pst->tabOctets.size()));
    return pst != nullptr;
}

CXYString IEdDeserializerObject::sGetNomObligatoire() const
{
    const CXYString sNom = sGetNom();
    // A name that is there but empty is reported as missing too.
    if (sNom.bEstVide()) RefuseAbsence(CLEYAML_NOM);
    return sNom;
}
