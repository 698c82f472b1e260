/*
 * Parses a small YAML dialect line by line into a tree of objects, sequences, properties and
 * items. bLitDocument loads the whole text and calls LitLigne until its end; a line that isn't a
 * comment gives a property or an item, and the stack m_tabContextes, with one entry for each open
 * indentation, tells where it belongs. The tree links its nodes by pointers into the m_tab
 * containers, and plain scalars are views into m_sTexte, so neither may move while the tree is in
 * use. A refusal is thrown as an eREFUS, which bLitDocument turns into an error with line and
 * column.
 */
#include "objects/yaml/yaml_reader.h"

#include "base/errors/error_records.h"
#include "base/files/streams.h"
#include "base/text/text_coding.h"
#include "module/services/text_ids.h"

#include <algorithm>

namespace {
constexpr unsigned MSG_ENCODAGE = 44031, MSG_POSITION = 44032;
constexpr LONGLONG TAILLE_MAX = 0x7FFFFFFF;

// Why a text is refused.
enum eREFUS : unsigned
{
    REFUS_ELEMENT_DANS_OBJET = 1, // an item at the indentation of properties
    REFUS_CLE_DANS_SEQUENCE = 2,
    REFUS_PROPRIETE_PLEINE = 3, // deeper lines below a value
    REFUS_ELEMENT_PLEIN = 4,
    REFUS_PROFONDEUR = 5, // deeper lines below nothing
    REFUS_ECHAPPEMENT = 6,
    REFUS_HEXA2 = 7,
    REFUS_HEXA4 = 8,
    REFUS_HEXA8 = 9,
    REFUS_GUILLEMETS = 10,
    REFUS_ENTETE_LIGNES = 11,
    REFUS_INDENTATION_NULLE = 12,
    REFUS_CLE = 13, // no key and colon, or more behind a value
    REFUS_INTERNES = 14,
    REFUS_IDENTIFIANT = 15,
    REFUS_NOM = 16,
    REFUS_COLLECTION = 17
};

void AjouteCaractere(std::u16string& s, char32_t c)
{
    // Above U+FFFF a surrogate pair is needed: for U+1F600, c - 0x10000 is 0xF600, which gives
    // 0xD83D and 0xDE00.
    if (c >= 0x10000) {
        s += static_cast<char16_t>(0xD800 + ((c - 0x10000) >> 10));
        c = 0xDC00 + ((c - 0x10000) & 0x3FF);
    }
    s += static_cast<char16_t>(c);
}

void AjouteUTF8(std::u16string& s, std::string_view sOctets)
{
    if (sOctets.empty()) return;
    const int n = static_cast<int>(sOctets.size());
    const std::size_t nDebut = s.size();
    s.resize(nDebut + static_cast<std::size_t>(nTailleUTF16DepuisUTF8(sOctets.data(), n)));
    const int nEcrits = nUTF8VersUTF16(s.data() + nDebut, static_cast<int>(s.size() - nDebut), sOctets.data(), n);
    s.resize(nDebut + static_cast<std::size_t>(std::max(nEcrits, 0)));
}
} // namespace

// ---- Document ------------------------------------------------------------------------------------------------

void CEdDeserializerSequenceYAML::Ajoute(CEdDeserializerItemYAML& clElement)
{
    (m_pclDernier ? m_pclDernier->m_pclSuivant : m_pclPremier) = &clElement;
    m_pclDernier = &clElement;
    ++m_nNb;
}

void CEdDeserializerObjectYAML::Ajoute(CEdDeserializerPropYAML& clPropriete)
{
    (m_pclDerniere ? m_pclDerniere->m_pclSuivante : m_pclPremiere) = &clPropriete;
    m_pclDerniere = &clPropriete;
}

IEdDeserializerObjectProperty* CEdDeserializerObjectYAML::pCherche(int nCle)
{
    // Searches from behind the last hit to the end, then from the start up to there, so reading
    // the keys in the order of the text takes one step each. A miss leaves the cursor where it
    // was. If a key occurs twice, the cursor decides which one is found.
    const auto pCherche = [&](CEdDeserializerPropYAML* pcl, const CEdDeserializerPropYAML* pclFin) {
        while (pcl != pclFin && pcl->nGetCle() != nCle) pcl = pcl->m_pclSuivante;
        return pcl == pclFin ? nullptr : pcl;
    };
    CEdDeserializerPropYAML* pcl = pCherche(m_pclCurseur, nullptr);
    if (!pcl) pcl = pCherche(m_pclPremiere, m_pclCurseur);
    if (pcl) m_pclCurseur = pcl->m_pclSuivante;
    return pcl;
}

IEdDeserializerObject* CEdDeserializerPartieYAML::pChercheObjet(std::uint64_t qwIdentifiant) const
{
    const auto it = m_tabIdentifiants.find(qwIdentifiant);
    return it == m_tabIdentifiants.end() ? nullptr : it->second;
}

IEdDeserializerObject* CEdDeserializerPartieYAML::pChercheObjet(const STTempKey& stCle) const
{
    const auto it = m_tabTemporaires.find(stCle);
    return it == m_tabTemporaires.end() ? nullptr : it->second;
}

IEdDeserializerPartie* CEdDeserializerYAML::pGetPartie(int nCle, bool bObligatoire)
{
    for (CEdDeserializerPartieYAML& cl : m_tabParties)
        if (cl.nGetCle() == nCle) return &cl;
    if (bObligatoire) LeveErreurYAML(TEXTE_RACINEABSENTE, IEdDeserializerPartie::sGetNomCle(nCle).sGetChaine());
    return nullptr;
}

void CEdDeserializerYAML::Reinitialise()
{
    m_tabContextes.clear();
    m_tabParties.clear();
    m_tabProprietes.clear();
    m_tabElements.clear();
    m_tabSequences.clear();
    m_tabObjets.clear();
    m_nCurseur = 0;
    m_nLigne = 1;
}

// False for what is no 8-bit text either.
bool CEdDeserializerYAML::bLitFlux(IXStream& clFlux, CXError& clErreur)
{
    const LONGLONG llTaille = clFlux.nGetTaille();
    if (llTaille >= 0 && llTaille <= TAILLE_MAX) {
        m_sTexte.resize(static_cast<std::size_t>(llTaille));
        if (!llTaille || clFlux.nLitA(0, m_sTexte.data(), static_cast<DWORD>(llTaille))) {
            // Latin letters in UTF-16 have a zero in every other byte, so a zero among the first
            // two refuses the file. Texts of up to two bytes pass unchecked.
            if (llTaille <= 2 || (m_sTexte[0] && m_sTexte[1])) return true;
            clErreur.Reinitialise();
            clErreur.nFixeErreur(ERREUR_NON_FATALE);
            clErreur.AjouteMessageRes(gstErrorDef, MSG_ENCODAGE);
            clErreur.nFixeInfo(EIT_SRCFILE, clFlux.sGetNom());
            return false;
        }
    }
    clErreur.Copie(*clFlux.pGetErreur());
    if (!clErreur.bErreur()) clErreur.nFixeErreur(ERREUR_NON_FATALE);
    return false;
}

bool CEdDeserializerYAML::bLitDocument(IXStream& clFlux, CXError& clErreur)
{
    // The old tree has to go first: its plain scalars look into m_sTexte, which bLitFlux
    // overwrites.
    Reinitialise();
    if (!bLitFlux(clFlux, clErreur)) return false;
    try {
        // The root at indentation 0 is never left, as no line can be indented less, so
        // m_tabContextes.back() exists for every line.
        m_tabContextes.push_back({0, &m_tabObjets.emplace_back(m_nLigne)});
        while (!bFin()) LitLigne();
        m_tabContextes.clear();
        return true;
    } catch (const eREFUS eRefus) {
        // The position is worked out before Reinitialise sets the cursor to 0. The column counts
        // characters, not bytes: UTF-8 continuation bytes have the form 10xxxxxx and are passed
        // over, so an é counts once. At cursor 0 the search is skipped, as m_nCurseur - 1 would
        // wrap.
        const auto itCurseur = m_sTexte.begin() + static_cast<std::ptrdiff_t>(m_nCurseur);
        const auto nLigne = static_cast<unsigned>(std::count(m_sTexte.begin(), itCurseur, '\n') + 1);
        const std::size_t nDebut = m_nCurseur ? m_sTexte.rfind('\n', m_nCurseur - 1) + 1 : 0;
        const auto bDebutCaractere = [](char c) { return (c & 0xC0) != 0x80; };
        const auto nColonne = static_cast<unsigned>(
            std::count_if(m_sTexte.begin() + static_cast<std::ptrdiff_t>(nDebut), itCurseur, bDebutCaractere) + 1);
        Reinitialise();
        clErreur.Reinitialise();
        clErreur.nFixeErreur(ERREUR_NON_FATALE);
        clErreur.AjouteMessageRes(gstErrorDef, MSG_POSITION, nLigne, nColonne);
        clErreur.nFixeInfo(EIT_SRCFILE, clFlux.sGetNom());
        clErreur.AjouteDebug(u"code=%u", static_cast<unsigned>(eRefus));
        return false;
    }
}

// ---- Characters ----------------------------------------------------------------------------------------------

bool CEdDeserializerYAML::bFinLigne(std::size_t nPosition) const
{
    // A carriage return ends a line only before a line feed or at the end of the text. Positions
    // past the end are allowed; callers ask for m_nCurseur + 1.
    if (nPosition < m_sTexte.size() && m_sTexte[nPosition] == '\r') ++nPosition;
    return nPosition >= m_sTexte.size() || m_sTexte[nPosition] == '\n';
}

std::size_t CEdDeserializerYAML::nSauteEspaces()
{
    const std::size_t nDebut = m_nCurseur;
    m_nCurseur = std::min(m_sTexte.find_first_not_of(' ', nDebut), m_sTexte.size());
    return m_nCurseur - nDebut;
}

void CEdDeserializerYAML::SauteBlancs()
{
    m_nCurseur = std::min(m_sTexte.find_first_not_of(" \t", m_nCurseur), m_sTexte.size());
}

// Up to a comment, the line's end, or a colon that ends a key.
std::string_view CEdDeserializerYAML::sJusquauSeparateur()
{
    const std::size_t nDebut = m_nCurseur;
    const auto bSepare = [&] {
        if (c() == '#' || c() == '\n' || bFinLigne(m_nCurseur)) return true;
        // The colon of 10:30 has no space behind it and stays in the value, whereas a # ends the
        // text wherever it stands. bFinLigne goes first because it also answers for the end of the
        // text, where the index would be out of range.
        return c() == ':' && (bFinLigne(m_nCurseur + 1) || m_sTexte[m_nCurseur + 1] == ' ');
    };
    while (!bFin() && !bSepare()) ++m_nCurseur;
    const std::string_view s = std::string_view(m_sTexte).substr(nDebut, m_nCurseur - nDebut);
    return s.substr(0, s.find_last_not_of(' ') + 1);
}

// ---- Lines ---------------------------------------------------------------------------------------------------

void CEdDeserializerYAML::LitLigne()
{
    const std::size_t nIndentation = nSauteEspaces();
    // sLitLignes sets it when it has consumed the line's end itself and the cursor is on the next
    // line already.
    m_bLigneTerminee = false;
    if (c() == '-')
        LitElement(nIndentation);
    else if (c() != '#')
        LitPropriete(nIndentation);
    if (!m_bLigneTerminee) TermineLigne();
}

void CEdDeserializerYAML::TermineLigne()
{
    SauteBlancs();
    if (c() == '#') m_nCurseur = std::min(m_sTexte.find('\n', m_nCurseur), m_sTexte.size());
    // What is left here is neither blank nor comment, such as the end of "a: b: c", whose value
    // stops at the second colon.
    if (!bFinLigne(m_nCurseur)) throw REFUS_CLE;
    if (c() == '\r') ++m_nCurseur;
    if (bFin()) return;
    ++m_nCurseur;
    ++m_nLigne;
}

void CEdDeserializerYAML::LitElement(std::size_t nIndentation)
{
    ++m_nCurseur;
    CEdDeserializerItemYAML& clElement = m_tabElements.emplace_back(m_nLigne);
    PlaceElement(nIndentation, clElement);
    // Only a value can follow the dash on its line. In "- a: 1" the scalar ends at the colon and
    // TermineLigne refuses the rest, so an item's object begins on the next line, indented deeper.
    clElement.clGetValeur() = clLitValeur(nIndentation);
}

int CEdDeserializerYAML::nLitCle()
{
    const std::string_view sCle = sJusquauSeparateur();
    SauteBlancs();
    const bool bSuivi =
        bFinLigne(m_nCurseur + 1) || m_sTexte[m_nCurseur + 1] == ' ' || m_sTexte[m_nCurseur + 1] == '\t';
    if (c() != ':' || !bSuivi) throw REFUS_CLE;
    ++m_nCurseur;
    return nCleYAML(sCle);
}

void CEdDeserializerYAML::LitPropriete(std::size_t nIndentation)
{
    const int nLigne = m_nLigne, nCle = nLitCle();
    // The other three keys are fields of the object itself. They don't enter its property list, so
    // pCherche doesn't find them, and at the top they open no part. If one occurs twice in an
    // object, the later value replaces the earlier.
    if (nCle != CLEYAML_INTERNES && nCle != CLEYAML_IDENTIFIANT && nCle != CLEYAML_NOM) {
        CEdDeserializerPropYAML& clPropriete = m_tabProprietes.emplace_back(nCle, nLigne);
        PlacePropriete(nIndentation, clPropriete);
        clPropriete.clGetValeur() = clLitValeur(nIndentation);
        return;
    }
    const CValeurYAML clValeur = clLitValeur(nIndentation);
    const auto* psScalaire = std::get_if<std::string_view>(&clValeur);
    std::vector<stBLOCINTERNE> tabBlocs;
    std::uint64_t qwIdentifiant = 0;
    CXYString sNom;
    // The blocks must be a plain scalar: text in quotes or behind a | comes as UTF-16 and is
    // refused.
    if (nCle == CLEYAML_INTERNES && (!psScalaire || !bDeballeBlocs(*psScalaire, tabBlocs))) throw REFUS_INTERNES;
    if (nCle == CLEYAML_IDENTIFIANT && !bConvertitYAML(clValeur, qwIdentifiant)) throw REFUS_IDENTIFIANT;
    if (nCle == CLEYAML_NOM && !bConvertitYAML(clValeur, sNom)) throw REFUS_NOM;

    CEdDeserializerObjectYAML& clObjet = clObjetLigne(nIndentation);
    if (nCle == CLEYAML_INTERNES)
        clObjet.m_tabBlocs = std::move(tabBlocs);
    else if (nCle == CLEYAML_NOM)
        clObjet.m_sNom = sNom;
    else {
        clObjet.m_qwIdentifiant = qwIdentifiant;
        if (!m_tabParties.empty()) m_tabParties.back().Enregistre(qwIdentifiant, clObjet);
    }
}

// ---- Places --------------------------------------------------------------------------------------------------

// Leaves the levels that the line ends.
bool CEdDeserializerYAML::bPlusProfond(std::size_t nIndentation)
{
    while (nIndentation < m_tabContextes.back().nIndentation) m_tabContextes.pop_back();
    // After the loop the open level is at most nIndentation. With the levels 0 and 4 open, a line
    // at 2 leaves 4 and counts as deeper than 0; clValeurEnAttente then refuses it, because the
    // property at 0 has its value already.
    return nIndentation != m_tabContextes.back().nIndentation;
}

CValeurYAML& CEdDeserializerYAML::clValeurEnAttente()
{
    const stCONTEXTE& st = m_tabContextes.back();
    if (!st.pclPropriete && !st.pclElement) throw REFUS_PROFONDEUR;
    CValeurYAML& clValeur = st.pclPropriete ? st.pclPropriete->clGetValeur() : st.pclElement->clGetValeur();
    if (!std::holds_alternative<std::monostate>(clValeur))
        throw st.pclPropriete ? REFUS_PROPRIETE_PLEINE : REFUS_ELEMENT_PLEIN;
    return clValeur;
}

CEdDeserializerObjectYAML& CEdDeserializerYAML::clObjetLigne(std::size_t nIndentation)
{
    if (bPlusProfond(nIndentation)) {
        // The first deeper line creates the object, so a lone identifier is enough to make one. A
        // context without an object belongs to a sequence, where a key can't stand.
        CValeurYAML& clValeur = clValeurEnAttente();
        CEdDeserializerObjectYAML& clObjet = m_tabObjets.emplace_back(m_nLigne);
        clValeur = &clObjet;
        m_tabContextes.push_back({nIndentation, &clObjet});
    }
    if (!m_tabContextes.back().pclObjet) throw REFUS_CLE_DANS_SEQUENCE;
    return *m_tabContextes.back().pclObjet;
}

void CEdDeserializerYAML::PlacePropriete(std::size_t nIndentation, CEdDeserializerPropYAML& clPropriete)
{
    clObjetLigne(nIndentation).Ajoute(clPropriete);
    m_tabContextes.back().pclPropriete = &clPropriete;
    // With only the root open, the property starts a part, and identifiers read from here on are
    // entered in it.
    if (m_tabContextes.size() == 1) m_tabParties.emplace_back(clPropriete);
}

void CEdDeserializerYAML::PlaceElement(std::size_t nIndentation, CEdDeserializerItemYAML& clElement)
{
    // Items need a deeper indentation than their key. With a key at 0 and dashes at 2, the first
    // dash opens the sequence, a key at 4 fills that item with an object, and the next dash at 2
    // closes the object and joins the same sequence.
    if (bPlusProfond(nIndentation)) {
        CValeurYAML& clValeur = clValeurEnAttente();
        CEdDeserializerSequenceYAML& clSequence = m_tabSequences.emplace_back();
        clValeur = &clSequence;
        m_tabContextes.push_back({nIndentation, nullptr, nullptr, &clSequence});
    }
    if (!m_tabContextes.back().pclSequence) throw REFUS_ELEMENT_DANS_OBJET;
    m_tabContextes.back().pclSequence->Ajoute(clElement);
    m_tabContextes.back().pclElement = &clElement;
}

// ---- Values --------------------------------------------------------------------------------------------------

CValeurYAML CEdDeserializerYAML::clLitValeur(std::size_t nIndentation)
{
    SauteBlancs();
    switch (c()) {
    case '"':
        return sLitGuillemets();
    case '|':
        return sLitLignes(nIndentation);
    case '[':
        LitVide(']');
        return &m_tabSequences.emplace_back();
    case '{':
        LitVide('}');
        return &m_tabObjets.emplace_back(m_nLigne);
    default:
        break;
    }
    // Nothing behind the key or dash gives the empty value, which deeper lines may fill later; []
    // and {} are values already and take no more lines.
    if (c() == '#' || bFinLigne(m_nCurseur)) return {};
    return sJusquauSeparateur();
}

void CEdDeserializerYAML::LitVide(char cFin)
{
    ++m_nCurseur;
    SauteBlancs();
    if (c() != cFin) throw REFUS_COLLECTION;
    ++m_nCurseur;
}

std::u16string CEdDeserializerYAML::sLitGuillemets()
{
    std::u16string sTexte;
    for (++m_nCurseur;;) {
        const std::size_t nFin = std::min(m_sTexte.find_first_of("\"\\\n", m_nCurseur), m_sTexte.size());
        AjouteUTF8(sTexte, std::string_view(m_sTexte).substr(m_nCurseur, nFin - m_nCurseur));
        m_nCurseur = nFin;
        if (bFin()) throw REFUS_GUILLEMETS;
        const char cLu = m_sTexte[m_nCurseur++];
        if (cLu == '"') return sTexte;
        if (cLu == '\\') {
            LitEchappement(sTexte);
            continue;
        }
        // A line feed inside the quotes adds one space, and the blanks that begin the next line
        // are dropped, so a long text can be wrapped.
        sTexte += u' ';
        ++m_nLigne;
        SauteBlancs();
    }
}

void CEdDeserializerYAML::LitEchappement(std::u16string& sTexte)
{
    // A letter is replaced by the value at the same index: n, at 4, by a line feed. The two
    // strings must be extended together.
    constexpr std::string_view LETTRES = "abt\tnvfre \"/\\N_LP";
    constexpr std::u16string_view VALEURS = u"\a\b\t\t\n\v\f\r\x1B \"/\\\u0085\u00A0\u2028\u2029";
    static_assert(LETTRES.size() == VALEURS.size());
    if (bFin()) throw REFUS_GUILLEMETS;
    const char cLu = m_sTexte[m_nCurseur++];
    if (const std::size_t n = LETTRES.find(cLu); n != LETTRES.npos)
        sTexte += VALEURS[n];
    else if (cLu == 'x')
        AjouteCaractere(sTexte, cLitHexadecimal(2, REFUS_HEXA2));
    else if (cLu == 'u')
        AjouteCaractere(sTexte, cLitHexadecimal(4, REFUS_HEXA4));
    else if (cLu == 'U')
        AjouteCaractere(sTexte, cLitHexadecimal(8, REFUS_HEXA8));
    else if (bFinLigne(m_nCurseur - 1)) { // the line goes on below
        // The cursor is behind cLu, so after a carriage return the line feed is still to be
        // skipped. No space is added here, unlike at a bare line feed.
        m_nCurseur += cLu == '\r';
        ++m_nLigne;
        SauteBlancs();
    } else
        throw REFUS_ECHAPPEMENT;
}

char32_t CEdDeserializerYAML::cLitHexadecimal(int nChiffres, unsigned nCode)
{
    char32_t cLu = 0;
    for (int i = 0; i < nChiffres; ++i, ++m_nCurseur) {
        const auto bEntre = [&](char a, char b) { return c() >= a && c() <= b; };
        if (bEntre('0', '9'))
            cLu = cLu << 4 | static_cast<char32_t>(c() - '0');
        else if (bEntre('a', 'f') || bEntre('A', 'F'))
            cLu = cLu << 4 | static_cast<char32_t>((c() | 0x20) - 'a' + 10);
        else
            throw static_cast<eREFUS>(nCode);
    }
    // The number is cast back to eREFUS because that is the type bLitDocument catches.
    if (cLu > 0x10FFFF) throw static_cast<eREFUS>(nCode);
    return cLu;
}

std::u16string CEdDeserializerYAML::sLitLignes(std::size_t nIndentation)
{
    char cReste = 0; // what becomes of the last line ends
    std::size_t nRetrait = 0;
    // One sign and one digit may follow, in either order. For "|2-" behind a key indented by 4,
    // the digit puts the margin at 4 + 2 = 6 and the sign drops the line ends at the close.
    // Without a digit nRetrait stays 0 until the first deeper line sets it.
    for (++m_nCurseur; c() == '-' || c() == '+' || (c() >= '0' && c() <= '9'); ++m_nCurseur) {
        if (c() == '0') throw REFUS_INDENTATION_NULLE;
        const bool bSigne = c() == '-' || c() == '+';
        if (bSigne ? cReste != 0 : nRetrait != 0) throw REFUS_ENTETE_LIGNES;
        if (bSigne)
            cReste = c();
        else
            nRetrait = nIndentation + static_cast<std::size_t>(c() - '0');
    }
    SauteBlancs();
    if (!bFinLigne(m_nCurseur)) throw REFUS_ENTETE_LIGNES;
    TermineLigne();
    m_bLigneTerminee = true;

    std::u16string sTexte;
    while (!bFin()) {
        const std::size_t nDebut = m_nCurseur, nEspaces = nSauteEspaces();
        if (!nRetrait && nEspaces > nIndentation) nRetrait = nEspaces;
        const bool bVide = nRetrait && c() == '\n' && !bFin();
        if (!bVide && (!nRetrait || nEspaces < nRetrait)) {
            // The line belongs to what follows, so the cursor goes back to its start, where
            // LitLigne measures the indentation again.
            m_nCurseur = nDebut;
            break;
        }
        // Spaces past the margin are part of the text; a blank line shorter than the margin has
        // none to keep.
        m_nCurseur = std::min(nDebut + nRetrait, m_nCurseur);
        const std::size_t nFin = std::min(m_sTexte.find('\n', m_nCurseur), m_sTexte.size() - 1) + 1;
        AjouteUTF8(sTexte, std::string_view(m_sTexte).substr(m_nCurseur, nFin - m_nCurseur));
        m_nLigne += m_sTexte[nFin - 1] == '\n';
        m_nCurseur = nFin;
    }
    if (cReste == '+') return sTexte;
    // From "a" and two line feeds, - leaves "a", no sign leaves one line feed and + keeps both. A
    // text that ended without a line feed gets none added.
    const bool bFinie = sTexte.ends_with(u'\n');
    while (sTexte.ends_with(u'\n')) {
        sTexte.pop_back();
        if (cReste == '-' && sTexte.ends_with(u'\r')) sTexte.pop_back();
    }
    if (!cReste && bFinie) sTexte += u'\n';
    return sTexte;
}
