/*
 * Keeps the titles of events by their number, in general and for single types of elements, and
 * makes of them the text that names an event of a part.
 */
#include "platform/host/code/code_events.h"

#include "platform/host/application/texts.h"

void CEvenementsCode::OublieEvenements()
{
    m_tabTitres.clear();
    m_tabParType.clear();
}

// A number that is told again takes the new title; the others stay.
void CEvenementsCode::DeclareEvenements(std::span<const stEVENEMENTHOTECODE> tabEvenements)
{
    for (const stEVENEMENTHOTECODE& st : tabEvenements) m_tabTitres[st.nCode] = st.sTitre.sGetChaine();
}

void CEvenementsCode::DeclareEvenementsType(int nGenreElement, int nType,
                                            std::span<const stEVENEMENTHOTECODE> tabEvenements)
{
    auto& tabTitres = m_tabParType[{nGenreElement, nType}];
    for (const stEVENEMENTHOTECODE& st : tabEvenements) tabTitres[st.nCode] = st.sTitre.sGetChaine();
}

std::u16string CEvenementsCode::sGetTitreEvenement(int nGenreElement, int nType, int nEvenement,
                                                   const std::u16string& sPartie) const
{
    constexpr UINT TEXTE_EVENEMENT = 426;
    std::u16string sTitre;
    if (const auto it = m_tabTitres.find(nEvenement); it != m_tabTitres.end()) sTitre = it->second;
    // Looked up second, so that a title told for the type replaces the general one.
    if (const auto itType = m_tabParType.find({nGenreElement, nType}); itType != m_tabParType.end())
        if (const auto it = itType->second.find(nEvenement); it != itType->second.end()) sTitre = it->second;
    if (sTitre.empty()) return sPartie + u" - " + sTexteHote(TEXTE_EVENEMENT, nEvenement);
    // The long form is sought first: "%1" is its beginning, and replacing that alone would leave
    // "!s!" in "Clic sur %1!s!".
    for (const std::u16string_view sPlace : {u"%1!s!", u"%1"})
        if (const std::size_t n = sTitre.find(sPlace); n != sTitre.npos)
            return sTitre.replace(n, sPlace.size(), sPartie);
    return sTitre;
}
