#include "binding/model/binding_text_parts.h"

#include "base/buffers/checked_fields.h"
#include "base/containers/name_tables.h"
#include "base/text/shared_text.h"
#include "base/text/text_helpers.h"

#include <algorithm>

namespace {
constexpr DWORD VERSION = 1;

std::u16string sLitTexte(CKXBuffer& clBuffer)
{
    CXYString sTexte;
    if (!clBuffer.bLitXYString(sTexte)) throw CErreurLectureBuffer();
    return sTexte.sGetChaine();
}
} // namespace

void CPropManipLiaisonFichierTexte::SetTexte(std::u16string_view sTexte)
{
    m_tabParties.clear();
    m_sTexte = sTexte;
}

void CPropManipLiaisonFichierTexte::AjoutePartie(std::u16string_view sIdentifiant, int nDebut, int nLongueur,
                                                 int nGenre)
{
    const int nTaille = static_cast<int>(m_sTexte.size());
    nDebut = std::clamp(nDebut, 0, nTaille);
    nLongueur = std::clamp(nLongueur, 0, nTaille - nDebut);
    m_tabParties.push_back(
        {std::u16string(sIdentifiant), m_sTexte.substr(nDebut, nLongueur), nDebut, nLongueur, nGenre});
}

bool CPropManipLiaisonFichierTexte::bUtiliseIdentifiant(std::u16string_view sIdentifiant) const
{
    const std::u16string sCherche = SupprimeIndices(pszSansDeuxPoints(sIdentifiant));
    return std::ranges::any_of(m_tabParties, [&](const STPartPropTexte& st) {
        const std::u16string s = SupprimeIndices(pszSansDeuxPoints(st.sIdentifiant));
        const std::size_t n = sCherche.size();
        return s.size() >= n && bMemeNomStrict(s.substr(0, n).c_str(), sCherche.c_str()) &&
               (s.size() == n || s[n] == u'.' || s[n] == u':');
    });
}

// ---- New names -----------------------------------------------------------------------------------------------

bool CPropManipLiaisonFichierTexte::ListeEtapesRenommage(CEtapes& tabEtapes, std::u16string_view sAncien,
                                                         std::u16string_view sNouveau)
{
    if (bCommenceParDeuxPoints(sAncien) != bCommenceParDeuxPoints(sNouveau)) return false;
    const std::u16string sDe = SupprimeIndices(pszSansDeuxPoints(sAncien)),
                         sVers = SupprimeIndices(pszSansDeuxPoints(sNouveau));
    stCHEMINLIAISON stDe{{}, sDe}, stVers{{}, sVers};
    while (!stDe.sReste.empty() && !stVers.sReste.empty()) {
        stDe = SepareCheminLiaison(stDe.sReste);
        stVers = SepareCheminLiaison(stVers.sReste);
        if (stVers.sTete.empty() || stDe.eSeparateur != stVers.eSeparateur) break;
        const std::u16string a(stDe.sTete), b(stVers.sTete);
        tabEtapes.push_back({a, b, bMemeNom(a.c_str(), b.c_str()), stDe.eSeparateur});
    }
    return !std::ranges::all_of(tabEtapes, &_STExtractIdentifiant::bEgal);
}

bool CPropManipLiaisonFichierTexte::bRenomme(std::u16string_view sAncien, std::u16string_view sNouveau)
{
    CEtapes tabEtapes;
    if (!ListeEtapesRenommage(tabEtapes, sAncien, sNouveau)) return false;
    bool bChange = false;
    for (std::size_t i = m_tabParties.size(); i-- > 0;)
        bChange |= bRenommePartie(i, tabEtapes, bCommenceParDeuxPoints(sAncien));
    return bChange;
}

bool CPropManipLiaisonFichierTexte::bRenommePartie(std::size_t nIndice, const CEtapes& tabEtapes, bool bAbsolu)
{
    STPartPropTexte& stPartie = m_tabParties[nIndice];
    if (bCommenceParDeuxPoints(stPartie.sIdentifiant) != bAbsolu) return false;
    std::u16string s = stPartie.sIdentifiant;
    std::size_t nReste = s.size() - bAbsolu; // counted from the end, which a new name doesn't move
    for (const _STExtractIdentifiant& stEtape : tabEtapes) {
        const std::size_t nPosition = s.size() - nReste;
        const stCHEMINLIAISON st = SepareCheminLiaison(std::u16string_view(s).substr(nPosition));
        const std::u16string sNom = SupprimeIndices(st.sTete);
        const bool bAncien = bMemeNom(sNom.c_str(), stEtape.sAncien.c_str());
        // The file of an item is told by another property, which may have its new name already.
        const bool bDejaRenomme = !bAbsolu && nPosition == 0 && stPartie.nGenre == GENRE_RUBRIQUE &&
                                  bMemeNom(sNom.c_str(), stEtape.sNouveau.c_str());
        if ((!bAncien && !bDejaRenomme) || (stEtape.eSeparateur && stEtape.eSeparateur != st.eSeparateur)) return false;
        nReste = st.sReste.size();
        if (bAncien && !stEtape.bEgal) s.replace(nPosition, sNom.size(), stEtape.sNouveau);
    }
    if (s == stPartie.sIdentifiant) return false;
    stPartie.sIdentifiant = s;
    AppliquePartie(nIndice);
    return true;
}

void CPropManipLiaisonFichierTexte::AppliquePartie(std::size_t nIndice)
{
    STPartPropTexte& st = m_tabParties[nIndice];
    const std::u16string& s = st.sIdentifiant;
    const std::size_t nPoint = s.find(u'.');
    std::u16string sMontre;
    if (st.nGenre == GENRE_ENTIER || bCommenceParDeuxPoints(s))
        sMontre = s;
    else if (st.nGenre == GENRE_FICHIER)
        sMontre = s.substr(0, nPoint);
    else if (st.nGenre == GENRE_RUBRIQUE && nPoint != s.npos)
        sMontre = s.substr(nPoint + 1);
    m_sTexte.replace(std::min<std::size_t>(st.nDebut, m_sTexte.size()), st.nLongueur, sMontre);
    const int nEcart = static_cast<int>(sMontre.size()) - st.nLongueur;
    st.nLongueur += nEcart;
    for (std::size_t i = nIndice + 1; i < m_tabParties.size(); ++i) m_tabParties[i].nDebut += nEcart;
}

// ---- Stored form ---------------------------------------------------------------------------------------------

bool CPropManipLiaisonFichierTexte::bEcrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEnteteBloc(VERSION, 0);
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritTexte(m_sTexte.c_str()).EcritEntier(static_cast<DWORD>(m_tabParties.size()));
    for (const STPartPropTexte& st : m_tabParties) {
        const DWORD nPartie = clBuffer.nDebutBlocTaille();
        clBuffer.EcritTexte(st.sIdentifiant.c_str()).EcritTexte(st.sTexte.c_str());
        clBuffer.EcritEntier(st.nDebut).EcritEntier(st.nLongueur).EcritEntier(st.nGenre);
        clBuffer.nFinBlocTaille(nPartie);
    }
    clBuffer.nFinBlocTaille(nBloc);
    return true;
}

bool CPropManipLiaisonFichierTexte::bLit(CKXBuffer& clBuffer)
try {
    if (clBuffer.nLitEnteteBloc(VERSION, 0) != 0) return false;
    const DWORD nFin = nLitBlocEntier(clBuffer);
    CPropManipLiaisonFichierTexte cl;
    cl.m_sTexte = sLitTexte(clBuffer);
    for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n) {
        const DWORD nFinPartie = nLitBlocEntier(clBuffer);
        STPartPropTexte& st = cl.m_tabParties.emplace_back();
        st.sIdentifiant = sLitTexte(clBuffer);
        st.sTexte = sLitTexte(clBuffer);
        clBuffer.LitEntier(st.nDebut).LitEntier(st.nLongueur).LitEntier(st.nGenre);
        if (st.nDebut < 0 || st.nLongueur < 0 || st.nLongueur > std::ssize(cl.m_sTexte) - st.nDebut) return false;
        clBuffer.SePositionne(nFinPartie);
    }
    clBuffer.SePositionne(nFin);
    *this = std::move(cl);
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}
