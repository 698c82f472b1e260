/*
 * Keeps the template that an element follows and its overrides, and carries the overridden values
 * across a new application of the style. MemoriseValeurs reads the values, CompleteValeurs adds
 * those of overrides that came in meanwhile, and RestaureValeurs writes them back. Values and
 * overrides are matched by position, so between these calls the list may only grow at its end. The
 * list also has a stored form, a block with its size in front, through which Copie duplicates it.
 */
#include "elements/looks/style_overrides.h"

#include "base/buffers/checked_fields.h"
#include "elements/base/element.h"
#include "elements/looks/style_values.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "styles/values/style_property_identifiers.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <string_view>

// ---- Template -------------------------------------------------------------------------------------------------------

void CListeSurchargeStyle::FixeGabarit(std::uint64_t qwStyle, std::uint32_t dwA, const CXYString& sNom)
{
    m_stGabarit = {qwStyle, dwA, 0};
    m_sNomGabarit = sNom;
}

void CListeSurchargeStyle::InitialiseDepuisGabarit(const stGABARIT& stGabarit, const CXYString& sNom,
                                                   bool bGardeSurcharges, std::uint64_t qwStyle)
{
    // Worked out before Vide, which clears both the template and this name. The name only survives
    // when the new template is the one already followed; dwB doesn't count.
    const CXYString sRemplace = bSuit(qwStyle ? qwStyle : stGabarit.qwStyle, stGabarit.dwA) ? m_sNomRemplace : u"";
    if (!bGardeSurcharges) Vide();
    m_stGabarit = stGabarit;
    if (qwStyle) m_stGabarit.qwStyle = qwStyle;
    m_sNomGabarit = sNom;
    m_sNomRemplace = sRemplace;
}

const CXYString& CListeSurchargeStyle::sGetNomGabarit(const IObjetVivant* pclVivant)
{
    // A name found here stays in the member, so later calls skip both lookups.
    if (m_sNomGabarit.bEstVide() && m_stGabarit.dwA)
        if (const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(m_stGabarit.qwStyle))
            if (const CGabaritChamp* pcl = clFeuille->pGetGabaritParIdentifiant(m_stGabarit.dwA))
                m_sNomGabarit = pcl->sNom;
    if (m_sNomGabarit.bEstVide() && pclVivant) {
        const CXYString sNom = pclVivant->sGetNomGabarit();
        const std::u16string_view sVue(sNom.sGetChaine());
        // Without a dot rfind gives npos, and adding 1 wraps it to 0. In "STYLE.Titre" the dot is
        // at 5, so the copy starts at 6 and gives "Titre".
        m_sNomGabarit = sNom.Milieu(static_cast<int>(sVue.rfind(u'.') + 1)); // the whole name without a dot
    }
    return m_sNomGabarit;
}

void CListeSurchargeStyle::MiseAJourBlocInfo(CInfoBase& stInfo) const
{
    stInfo.qwGabarit = m_stGabarit.qwStyle;
    stInfo.dwGabaritA = m_stGabarit.dwA;
    stInfo.dwGabaritB = m_stGabarit.dwB;
}

void CListeSurchargeStyle::ReprendBlocInfo(const CInfoBase& stInfo)
{
    // Only the identifiers come back; the template's name stays as it was.
    m_stGabarit = {stInfo.qwGabarit, stInfo.dwGabaritA, stInfo.dwGabaritB};
}

// ---- Overrides ------------------------------------------------------------------------------------------------------

CStyleSurchargeElem* CListeSurchargeStyle::pGetSurcharge(int nIndice) const
{
    return nIndice >= 0 && nIndice < nGetNb() ? m_tabSurcharges[nIndice].pclGet() : nullptr;
}

bool CListeSurchargeStyle::bAjouteSurcharge(CStyleSurchargeElem& clSurcharge)
{
    // The test goes by key and not by value: an override already there keeps its value, and the
    // new one is dropped.
    if (pChercheSurcharge(clSurcharge)) return false;
    m_tabSurcharges.emplace_back(&clSurcharge);
    return true;
}

// A list that came back from a buffer holds another object for the same override.
bool CListeSurchargeStyle::bRetireSurcharge(const CStyleSurchargeElem* pclSurcharge)
{
    // A null argument counts as not found.
    const auto it = pclSurcharge
                        ? std::ranges::find_if(m_tabSurcharges, [&](auto& cl) { return cl->bMemeCle(*pclSurcharge); })
                        : m_tabSurcharges.end();
    if (it == m_tabSurcharges.end()) return false;
    m_tabSurcharges.erase(it);
    return true;
}

bool CListeSurchargeStyle::bRetireSurchargeIndice(int nIndice)
{
    // pGetSurcharge does the range check, so an index outside the list changes nothing.
    if (!pGetSurcharge(nIndice)) return false;
    m_tabSurcharges.erase(m_tabSurcharges.begin() + nIndice);
    return true;
}

CStyleSurchargeElem* CListeSurchargeStyle::pChercheSurcharge(const CStyleSurchargeElem& clSurcharge) const
{
    for (const auto& cl : m_tabSurcharges)
        if (cl->bMemeCle(clSurcharge)) return cl.pclGet();
    return nullptr;
}

CStyleSurchargeElem* CListeSurchargeStyle::pChercheSurchargeStyle(std::uint32_t dwAttribut) const
{
    // A temporary entry serves as the search key; its empty value plays no part, since entries are
    // matched with bMemeCle.
    OnStack<CStyleSurchargeElem> clCherchee;
    clCherchee.FixeAttribut(dwAttribut, {});
    return pChercheSurcharge(clCherchee);
}

void CListeSurchargeStyle::Vide()
{
    // m_tabValeurs is left alone on purpose of Copie, which fills it before bLit comes through
    // here.
    m_stGabarit = {};
    m_sNomGabarit.Vide();
    m_sNomRemplace.Vide();
    m_tabSurcharges.clear();
}

bool CListeSurchargeStyle::bEgale(const CListeSurchargeStyle& clAutre) const
{
    if (!bMemeGabarit(clAutre)) return false;
    // Without a template the overrides aren't compared at all.
    if (m_stGabarit.dwA == 0) return true;
    // bAjouteSurcharge refuses a second entry for a key, so equal counts with each of the other's
    // keys found here mean the same set, in whatever order.
    return nGetNb() == clAutre.nGetNb() &&
           std::ranges::all_of(clAutre.m_tabSurcharges, [&](const auto& cl) { return pChercheSurcharge(*cl); });
}

// ---- Keeping the overridden values ----------------------------------------------------------------------------------

namespace {
bool bLitValeur(const CStyleSurchargeElem& clSurcharge, const CEBase& clElement, CAny& clValeur)
{
    // An index of 0 or more means a property of the element; below 0 the attribute counts, and an
    // attribute of 0 reads nothing.
    if (clSurcharge.nGetIndice() >= 0) return clElement.LitPropElement(clSurcharge.nGetIndice(), clValeur);
    return clSurcharge.nGetAttribut() && bLitProprieteStyleChamp(clElement, clSurcharge.nGetAttribut(), clValeur);
}

void Garde(CListeSurchargeStyle& clListe, const CEBase& clElement, std::uint32_t dwAttribut)
{
    const auto clSurcharge = clCreeCompte<CStyleSurchargeElem>();
    clSurcharge->FixeAttribut(dwAttribut, {});
    CAny clValeur;
    // A look that the element can't give gets no override.
    if (!bLitValeur(*clSurcharge, clElement, clValeur)) return;
    clSurcharge->FixeValeur(clValeur);
    clListe.bAjouteSurcharge(*clSurcharge);
}

// Round corners are only seen on frames of their kind, and a button's picture that leaves its words has a side.
void GardeCeQuiVaAvec(CListeSurchargeStyle& clListe, const CEBase& clElement)
{
    // Garde may append while the list is walked, so the end is asked for anew at each step and the
    // additions are visited too. They are frame kinds and picture sides, which call for no further
    // additions, so the loop ends.
    for (int i = 0; const CStyleSurchargeElem* pcl = clListe.pGetSurcharge(i); ++i) {
        const std::uint32_t dw = pcl->nGetAttribut();
        const int nAttribut = nAttributStyle(dw);
        // Taking the attribute's number out of the identifier and putting another in keeps the
        // rest of it, so the frame kind belongs to the same part as the corner.
        if (nAttribut == ATTRIBUT_ARRONDIHAUTEUR || nAttribut == ATTRIBUT_ARRONDILARGEUR)
            Garde(clListe, clElement, dw - nAttribut + ATTRIBUT_TYPECADRE);
        if (nAttribut != ATTRIBUT_IMAGEINDEPENDANTE || clElement.nGetTypeElement() != TYPE_BOUTON) continue;
        for (const int nPartie : PARTIES_BOUTON)
            for (const int nCote : {ATTRIBUT_ALIGNEMENTIMAGEH, ATTRIBUT_ALIGNEMENTIMAGEV})
                Garde(clListe, clElement, dwIdentifiantStyle(nPartie, nCote));
    }
}
} // namespace

void CListeSurchargeStyle::MemoriseValeurs(const CEBase& clElement)
{
    // Comes before the reading, so that the overrides it adds get their values as well.
    GardeCeQuiVaAvec(*this, clElement);
    m_tabValeurs.clear();
    CompleteValeurs(clElement);
}

void CListeSurchargeStyle::CompleteValeurs(const CEBase& clElement)
{
    // Goes on where the values stop: with 3 values and 5 overrides it reads those at 3 and 4. A
    // value that can't be read still takes an empty slot, which keeps the positions in step.
    for (std::size_t i = m_tabValeurs.size(); i < m_tabSurcharges.size(); ++i)
        if (CAny& clValeur = m_tabValeurs.emplace_back(); !bLitValeur(*m_tabSurcharges[i], clElement, clValeur))
            clValeur.Vide();
}

void CListeSurchargeStyle::RestaureValeurs(CEBase& clElement)
{
    // The values are taken out of the member, so a second call has nothing to write.
    const std::vector<CAny> tabValeurs = std::exchange(m_tabValeurs, {});
    for (std::size_t i = 0; i < std::min(tabValeurs.size(), m_tabSurcharges.size()); ++i) {
        CAny clDuStyle;
        // An override is passed over when its value couldn't be read before or the style's can't
        // be read now; its entry then stays as it is.
        if (tabValeurs[i].bEstVide() || !bLitValeur(*m_tabSurcharges[i], clElement, clDuStyle)) continue;
        // The history may share the entry: it keeps the value that it had.
        const auto clSurcharge = m_tabSurcharges[i] = clCreeCompte<CStyleSurchargeElem>(*m_tabSurcharges[i]);
        clSurcharge->FixeValeur(clDuStyle);
        // Up to here the element shows what the style gave; clDuStyle had to be read before this
        // write replaces it.
        if (clSurcharge->nGetIndice() >= 0)
            clElement.bEcritPropTousAgencements(clSurcharge->nGetIndice(), tabValeurs[i]);
        else
            bEcritProprieteStyleChamp(clElement, clSurcharge->nGetAttribut(), tabValeurs[i]);
    }
}

// ---- Stored form ----------------------------------------------------------------------------------------------------

void CListeSurchargeStyle::Copie(const CListeSurchargeStyle& clAutre, bool bAvecValeurs)
{
    if (bAvecValeurs) m_tabValeurs = clAutre.m_tabValeurs;
    OnStack<CKXBuffer> clBuffer;
    // Going through the stored form creates new override objects. The element's type isn't part of
    // that form, so the copy keeps its own.
    clAutre.bEcrit(clBuffer);
    clBuffer.Deplace(0);
    bLit(clBuffer);
}

void CListeSurchargeStyle::bEcrit(CKXBuffer& clBuffer) const
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.Ecrit16<WORD>(0); // version
    EcritEntier64(clBuffer, m_stGabarit.qwStyle);
    clBuffer.EcritEntier(m_stGabarit.dwA).EcritEntier(m_stGabarit.dwB).EcritEntier(nGetNb());
    for (const auto& cl : m_tabSurcharges) cl->bEcrit(clBuffer);
    if (!m_sNomRemplace.bEstVide()) clBuffer.EcritXYString(m_sNomRemplace); // older readers pass over the name
    clBuffer.nFinBlocTaille(nBloc);
}

void CListeSurchargeStyle::bLit(CKXBuffer& clBuffer)
{
    Vide();
    const DWORD nFin = nLitBlocEntier(clBuffer);
    // Read only to move past the version.
    clBuffer.Lit16();
    m_stGabarit.qwStyle = qwLitEntier64(clBuffer);
    clBuffer.LitEntier(m_stGabarit.dwA).LitEntier(m_stGabarit.dwB);
    // The block's end bounds the loop as well as the count, so a count too large for the block
    // doesn't lead into the data behind it.
    for (int n = clBuffer.LitEntier(); n > 0 && clBuffer.nGetPosition() < nFin; --n) {
        const auto clSurcharge = clCreeCompte<CStyleSurchargeElem>();
        if (clSurcharge->bLit(clBuffer))
            m_tabSurcharges.push_back(clSurcharge);
        else
            clBuffer.SePositionne(nLitBlocEntier(clBuffer)); // of a kind that isn't known: passed over
    }
    // The name is written last and only when there is one, so bytes left in the block tell that it
    // is there.
    if (clBuffer.nGetPosition() < nFin) clBuffer.bLitXYString(m_sNomRemplace);
    // Whatever else the block holds is skipped, and the next reader starts right behind it.
    clBuffer.SePositionne(nFin);
}
