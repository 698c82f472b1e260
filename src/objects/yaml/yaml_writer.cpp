/*
 * Builds a document in memory and turns it into indented text with CR LF line ends. Callers fill
 * parts, objects and sequences; a scalar becomes text as soon as it is given, while nested nodes
 * are owned by their parent and kept in the order of their adding. bEcritDocument then walks the
 * parts, and each node writes what follows its colon or dash and passes a deeper indentation down.
 * The objects of a part share its two maps, through which they are found again by temporary key or
 * identifier.
 */
#include "objects/yaml/yaml_writer.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/files/streams.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_coding.h"

#include <charconv>
#include <stdexcept>

namespace {
constexpr const char* pszFIN = "\r\n";

// ---- Characters ----------------------------------------------------------------------------------------------

// Two halves of a pair are one character; a half alone stays what it is.
char32_t cSuivant(std::u16string_view s, std::size_t& i)
{
    const char16_t c = s[i++];
    // Needs i below the size on entry, and tests for the end before it reads s[i]. D83D DE00 gives
    // 0x10000 + 0xF400 + 0x200 = 0x1F600, and i moves by two.
    if (c < 0xD800 || c > 0xDBFF || i == s.size() || s[i] < 0xDC00 || s[i] > 0xDFFF) return c;
    return 0x10000 + ((c - 0xD800u) << 10) + (s[i++] - 0xDC00u);
}

// Other readers take the line and paragraph separators for line ends.
bool bImprimable(char32_t c)
{
    // The gap from 0xD800 to 0xF8FF keeps out lone halves and private use characters. Tabs and
    // line ends aren't printable here, so bEnLignes lets them through by itself.
    return (c >= 0x20 && c <= 0x7E) || (c >= 0xA0 && c <= 0xD7FF && c != 0x2028 && c != 0x2029) ||
           (c >= 0xF900 && c <= 0xFFFD) || c >= 0x10000;
}

void AjouteUTF8(std::string& sSortie, char32_t c)
{
    char sz[5];
    sSortie.append(sz, static_cast<std::size_t>(nCodeVersUTF8(c, sz)));
}

// ---- Texts ---------------------------------------------------------------------------------------------------

// A word that stands for a value, alone or before a space.
bool bCommenceParMot(std::u16string_view s)
{
    for (const std::string_view sMot : {"true", "false", "null", "yes", "no", "on", "off"}) {
        if (s.size() < sMot.size() || (s.size() > sMot.size() && s[sMot.size()] != ' ')) continue;
        // The 0x20 bit folds capitals onto small letters, so "No entry" is caught; "north" was
        // passed over above, since its third character is no space.
        if (std::equal(sMot.begin(), sMot.end(), s.begin(), [](char a, char16_t b) { return a == (b | 0x20); }))
            return true;
    }
    return false;
}

bool bSansGuillemets(std::u16string_view s)
{
    constexpr std::u16string_view INTERDITS_DEBUT = u"\t !\"%&'*,-:>?@|~", INTERDITS = u"\n\r#,:[]`{}\uFEFF",
                                  NOMBRE = u"0123456789+-.eTZ";
    // The empty test comes first because front() and back() need a character. Leading or trailing
    // spaces would be lost without quotes.
    if (s.empty() || INTERDITS_DEBUT.find(s.front()) != s.npos || s.back() == ' ' || bCommenceParMot(s)) return false;
    // Text made up only of number or date characters gets quotes, or it could read back as a
    // value: "12" and "1e5" are quoted, "12 px" is not.
    if (s.find_first_not_of(NOMBRE) == s.npos || s.find_first_of(INTERDITS) != s.npos) return false;
    for (std::size_t i = 0; i < s.size();)
        if (!bImprimable(cSuivant(s, i))) return false;
    return true;
}

void AjouteEchappement(std::string& sSortie, char32_t c)
{
    constexpr std::string_view COURTS = "\b\t\n\r\"\\", LETTRES = "btnr\"\\";
    // The bound matters for the cast: U+010A cut down to a char would pass for a line feed. COURTS
    // and LETTRES share one index and must stay in step.
    const std::size_t nCourt = c < 0x80 ? COURTS.find(static_cast<char>(c)) : COURTS.npos;
    sSortie += '\\';
    if (nCourt != COURTS.npos) {
        sSortie += LETTRES[nCourt];
        return;
    }
    const int nChiffres = c < 0xFF ? 2 : c < 0xFFFF ? 4 : 8;
    sSortie += nChiffres == 2 ? 'x' : nChiffres == 4 ? 'u' : 'U';
    for (int i = nChiffres - 1; i >= 0; --i) sSortie += "0123456789abcdef"[c >> (4 * i) & 15];
}

std::string sTexteYAML(std::u16string_view s)
{
    const bool bNu = bSansGuillemets(s);
    std::string sSortie(bNu ? "" : "\"");
    for (std::size_t i = 0; i < s.size();) {
        const char32_t c = cSuivant(s, i);
        if (bImprimable(c) && (bNu || (c != '"' && c != '\\')))
            AjouteUTF8(sSortie, c);
        else
            AjouteEchappement(sSortie, c);
    }
    return bNu ? sSortie : sSortie + '"';
}

std::u16string_view sVue(const CXYString& s) { return {s.sGetChaine(), static_cast<std::size_t>(s.nGetLongueur())}; }

// ---- Lines ---------------------------------------------------------------------------------------------------

// Whether the text can stand line by line: all but line ends and tabs is printable.
bool bEnLignes(std::u16string_view s)
{
    for (std::size_t i = 0; i < s.size();) {
        const char32_t c = cSuivant(s, i);
        // cSuivant has moved i on, so s[i] is the character after the carriage return. A carriage
        // return without a line feed is refused.
        const bool bFinLigne = c == '\n' || (c == '\r' && i < s.size() && s[i] == '\n');
        if (!bImprimable(c) && c != '\t' && !bFinLigne) return false;
    }
    return true;
}

void EcritValeur(std::string& sSortie, const std::string& sScalaire, std::size_t)
{
    sSortie.append(" ").append(sScalaire).append(pszFIN);
}

void EcritValeur(std::string& sSortie, const stLIGNESYAML& stLignes, std::size_t nNiveau)
{
    const std::u16string& s = stLignes.sTexte;
    const bool bFinie = s.ends_with(u'\n');
    // The 1 fixes the indentation of the lines, so a first line that begins with spaces keeps
    // them. The plus sign keeps the last line end, the minus sign says there was none.
    sSortie.append(bFinie ? " |1+" : " |1-").append(pszFIN);
    // The test for i == 0 gives an empty text one line. "a\r\nb\n" takes two turns, with i going
    // 0, 3, 5.
    for (std::size_t i = 0; i < s.size() || i == 0;) {
        const std::size_t nFin = std::min(s.find(u'\n', i), s.size());
        // The carriage return is left out because pszFIN brings its own. On an empty line nFin
        // equals i, and the first test keeps s[nFin - 1] from reaching before the line.
        const std::size_t nContenu = nFin > i && nFin < s.size() && s[nFin - 1] == '\r' ? nFin - 1 : nFin;
        sSortie.append(nNiveau + 1, ' ');
        while (i < nContenu) AjouteUTF8(sSortie, cSuivant(s, i));
        sSortie += pszFIN;
        i = nFin + 1;
    }
}

void EcritValeur(std::string& sSortie, const std::unique_ptr<CEdSerialObjectYAML>& pclObjet, std::size_t nNiveau)
{
    pclObjet->EcritTexte(sSortie, nNiveau + 1);
}

void EcritValeur(std::string& sSortie, const std::unique_ptr<CEdSerialSequenceYAML>& pclSequence, std::size_t nNiveau)
{
    // The level isn't raised here, since the sequence indents its own dashes by one more.
    pclSequence->EcritTexte(sSortie, nNiveau);
}

void EcritVariante(std::string& sSortie, const CValeurEcriteYAML& clValeur, std::size_t nNiveau)
{
    std::visit([&](const auto& Valeur) { EcritValeur(sSortie, Valeur, nNiveau); }, clValeur);
}

template <class T>
std::string sReel(T d)
{
    char sz[32];
    return {sz, std::to_chars(sz, std::end(sz), d).ptr};
}
} // namespace

// ---- Values --------------------------------------------------------------------------------------------------

std::string sScalaireYAML(bool b) { return b ? "true" : "false"; }
// Float has its own overload because the shortest digits depend on the type: widened to double,
// 0.1f would come out as 0.10000000149011612 instead of 0.1.
std::string sScalaireYAML(float f) { return sReel(f); }
std::string sScalaireYAML(double d) { return sReel(d); }
std::string sScalaireYAML(const CXYString& sTexte) { return sTexteYAML(sVue(sTexte)); }

std::string sScalaireYAML(const stDateHeure& st)
{
    char sz[40];
    const int n = std::snprintf(sz, sizeof sz, "%04d-%02d-%02dT%02d:%02d:%02d", st.nAnnee, st.nMois, st.nJour,
                                st.nHeure(), st.nMinute(), st.nSeconde());
    std::string s(sz, static_cast<std::size_t>(n));
    // 250 milliseconds give ".250", then ".25". As the number isn't zero here, another digit than
    // 0 stops the trimming after the point.
    if (st.nMilliseconde()) {
        std::snprintf(sz, sizeof sz, ".%03d", st.nMilliseconde());
        s += sz;
        s.erase(s.find_last_not_of('0') + 1);
    }
    return s + 'Z';
}

std::string sDateYAML(const char* pszDate)
{
    std::string s = pszDate ? pszDate : "";
    if (s.size() != 8) s = "00000000";
    // The later dash goes in first, so that position 4 still holds: 20240105, 202401-05,
    // 2024-01-05.
    return s.insert(6, "-").insert(4, "-");
}

// ---- Objects -------------------------------------------------------------------------------------------------

void IEdSerializerObject::EcritDate(int nCle, const char* pszDate)
{
    if (pszDate && *pszDate) EcritScalaire(nCle, sDateYAML(pszDate));
}

void IEdSerializerObject::EcritMultilingue(int nCle, const CTStringPL& clTextes)
{
    // Returning before clGetObjet matters, as that call would leave an empty object under the key.
    if (clTextes.nGetNb() == 0) return;
    IEdSerializerObject& clObjet = clGetObjet(nCle);
    for (int i = 0; i < clTextes.nGetNb(); ++i)
        clObjet.Ecrit(nCleLangueYAML(clTextes.clGetElement(i).m_nLangue),
                      CXYString(clTextes.clGetElement(i).m_clTexte));
}

void IEdSerializerObject::EcritBloc(int nCle, int nSecondeCle, CKXBuffer& clBuffer)
{
    const DWORD dwTaille = clBuffer.nGetTaille();
    EcritBloc(nCle, nSecondeCle, clBuffer.pGetDonnees(), dwTaille);
}

void CEdSerialObjectYAML::EcritBloc(int nCle, int nSecondeCle, const void* pOctets, DWORD dwTaille)
{
    if (m_tabBlocs.size() == stBLOCINTERNE::nMAX) throw std::length_error("##(CEdSerialObjectYAML)-Trop de blocs##");
    const BYTE* p = static_cast<const BYTE*>(pOctets);
    // The bytes are copied, so the caller keeps its own. The last block given stands first in the
    // list, and the keys keep their low 16 bits.
    m_tabBlocs.insert(m_tabBlocs.begin(), {static_cast<WORD>(nCle), static_cast<WORD>(nSecondeCle), {p, p + dwTaille}});
}

void CEdSerialObjectYAML::EcritScalaire(int nCle, std::string sValeur)
{
    m_tabProprietes.emplace_back(nCle, std::move(sValeur));
}

void CEdSerialObjectYAML::EcritLignes(int nCle, const CXYString& sTexte, const CXYString& sDefaut)
{
    if (sTexte == sDefaut) return;
    if (bEnLignes(sVue(sTexte)))
        m_tabProprietes.emplace_back(nCle, stLIGNESYAML{std::u16string(sVue(sTexte))});
    else
        EcritScalaire(nCle, sScalaireYAML(sTexte));
}

template <class T, class... A>
T& CEdSerialObjectYAML::clTrouveOuCree(int nCle)
{
    // The type must match as well as the key. Nodes sit behind unique_ptr, so references given out
    // earlier stay valid when the table grows.
    for (const auto& [nAutre, clValeur] : m_tabProprietes)
        if (const auto* ppcl = std::get_if<std::unique_ptr<T>>(&clValeur); ppcl && nAutre == nCle) return **ppcl;
    m_tabProprietes.emplace_back(nCle, std::make_unique<T>(m_clPartie));
    return *std::get<std::unique_ptr<T>>(m_tabProprietes.back().second);
}

IEdSerializerObject& CEdSerialObjectYAML::clGetObjet(int nCle) { return clTrouveOuCree<CEdSerialObjectYAML>(nCle); }
IEdSerializerSeq& CEdSerialObjectYAML::clGetSequence(int nCle) { return clTrouveOuCree<CEdSerialSequenceYAML>(nCle); }
IEdSerializerPartie& CEdSerialObjectYAML::clGetPartie() { return m_clPartie; }

void CEdSerialObjectYAML::FixeNom(const CXYString& sNom)
{
    // The first name stays. It is kept as document text, so even an empty name, stored as two
    // quotes, counts as set.
    if (m_sNom.empty()) m_sNom = sScalaireYAML(sNom);
}

void CEdSerialObjectYAML::FixeIdentifiant(std::uint64_t qwIdentifiant)
{
    m_qwIdentifiant = qwIdentifiant;
    // The part keeps a plain pointer to this object, which holds because nodes are never taken out
    // of the tree. If the identifier is taken already, the map keeps the earlier object.
    m_clPartie.Enregistre(qwIdentifiant, *this);
}

bool CEdSerialObjectYAML::bFixeCleTemporaire(const STTempKey& stCle)
{
    m_clPartie.Enregistre(stCle, *this);
    return true;
}

void CEdSerialObjectYAML::EcritTexte(std::string& sSortie, std::size_t nNiveau) const
{
    // Without the braces the key would have no value and read as null.
    if (m_sNom.empty() && !m_qwIdentifiant && m_tabBlocs.empty() && m_tabProprietes.empty()) {
        sSortie.append(" {}").append(pszFIN);
        return;
    }
    const auto Ligne = [&](int nCle) -> std::string& {
        return sSortie.append(nNiveau, ' ').append(pszNomCleYAML(nCle)).append(" :");
    };
    sSortie += pszFIN;
    if (!m_sNom.empty()) Ligne(CLEYAML_NOM).append(" ").append(m_sNom).append(pszFIN);
    if (m_qwIdentifiant) {
        // An exact fit: a space, 0x, 16 digits and the terminator make 20.
        char sz[20];
        std::snprintf(sz, sizeof sz, " 0x%llx", static_cast<unsigned long long>(m_qwIdentifiant));
        Ligne(CLEYAML_IDENTIFIANT).append(sz).append(pszFIN);
    }
    if (!m_tabBlocs.empty()) Ligne(CLEYAML_INTERNES).append(" ").append(sEmballeBlocs(m_tabBlocs)).append(pszFIN);
    for (const auto& [nCle, clValeur] : m_tabProprietes) {
        Ligne(nCle);
        EcritVariante(sSortie, clValeur, nNiveau);
    }
}

// ---- Sequences -----------------------------------------------------------------------------------------------

IEdSerializerObject& CEdSerialSequenceYAML::clAjouteObjet()
{
    m_tabElements.emplace_back(std::make_unique<CEdSerialObjectYAML>(m_clPartie));
    return *std::get<std::unique_ptr<CEdSerialObjectYAML>>(m_tabElements.back());
}

void CEdSerialSequenceYAML::EcritTexte(std::string& sSortie, std::size_t nNiveau) const
{
    sSortie.append(m_tabElements.empty() ? " []" : "").append(pszFIN);
    for (const CValeurEcriteYAML& clElement : m_tabElements) {
        sSortie.append(nNiveau + 1, ' ').append("-");
        // For a sequence directly under a part, the dashes stand after 2 spaces and the keys of
        // its objects after 4.
        EcritVariante(sSortie, clElement, nNiveau + 2);
    }
}

// ---- Document ------------------------------------------------------------------------------------------------

IEdSerializerObject* CEdSerializerPartYAML::pChercheObjet(const STTempKey& stCle)
{
    const auto it = m_tabTemporaires.find(stCle);
    return it == m_tabTemporaires.end() ? nullptr : it->second;
}

IEdSerializerObject* CEdSerializerPartYAML::pChercheObjet(std::uint64_t qwIdentifiant)
{
    const auto it = m_tabIdentifiants.find(qwIdentifiant);
    return it == m_tabIdentifiants.end() ? nullptr : it->second;
}

IEdSerializerPartie& CEdSerializerYAML::pGetPartie(int nCle)
{
    for (const auto& pcl : m_tabParties)
        if (pcl->nGetCle() == nCle) return *pcl;
    // Parts are held by pointer because their objects keep a reference to them, which must survive
    // growth of the table.
    return *m_tabParties.emplace_back(std::make_unique<CEdSerializerPartYAML>(nCle));
}

bool CEdSerializerYAML::bEcritDocument(IXStream& clFlux, const char* pszNote, CXError& clErreur) const
{
    std::string sTexte;
    for (std::string_view sNote = pszNote ? pszNote : ""; !sNote.empty();) {
        const std::size_t nFin = std::min(sNote.find('\n'), sNote.size());
        std::string_view sLigne = sNote.substr(0, nFin);
        if (sLigne.ends_with('\r')) sLigne.remove_suffix(1);
        sTexte.append("#").append(sLigne).append(pszFIN);
        // The last line may lack a line end, and nFin + 1 would then go past the text. "a\nb\n"
        // makes two comments, not three.
        sNote.remove_prefix(std::min(nFin + 1, sNote.size()));
    }
    for (const auto& pcl : m_tabParties) {
        sTexte.append(pszNomCleYAML(pcl->nGetCle())).append(" :");
        pcl->EcritTexte(sTexte, 1);
    }
    const auto dwTaille = static_cast<DWORD>(sTexte.size());
    // The text is complete before the stream is touched. Setting the end comes last, to cut off
    // what a longer earlier content would leave behind; an empty text skips the write but not
    // this.
    if (clFlux.nPositionne(0, nORIGINE_DEBUT) && (!dwTaille || clFlux.nEcrit(sTexte.data(), dwTaille)) &&
        clFlux.nFixeFin(dwTaille, 0))
        return true;
    clErreur.Copie(*clFlux.pGetErreur());
    return false;
}
