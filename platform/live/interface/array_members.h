#pragma once
// The members of an array share an identifier; what is kept for each of them goes by a key of its own.

#include "platform/live/interface/anchored_places.h"
#include "platform/windows/text.h"

#include <string_view>
#include <utility>

// From the second member on, its index tells it apart.
inline std::uint64_t qwCleVivante(const IObjetVivant& clObjet)
{
    constexpr int PLACE_INDICE = 56;
    const CXYString sNom = clObjet.sGetNom();
    const std::u16string_view s = sNom.sGetChaine();
    const std::size_t nCrochet = s.ends_with(u']') ? s.rfind(u'[') : s.npos;
    const int nIndice = nCrochet == s.npos ? 0 : _wtoi(s.data() + nCrochet + 1);
    const std::uint64_t qwIdentifiant = clObjet.nGetIdentifiant();
    return nIndice > 1 ? qwIdentifiant ^ static_cast<std::uint64_t>(nIndice) << PLACE_INDICE : qwIdentifiant;
}

// While it lives, what is remembered under the identifier is that of this member.
class CAncreDeMembre
{
public:
    CAncreDeMembre(CAncresVivantes& clAncres, const IObjetVivant& clObjet)
        : m_clAncres(clAncres), m_qwIdentifiant(clObjet.nGetIdentifiant()), m_qwCle(qwCleVivante(clObjet))
    {
        Echange();
    }
    ~CAncreDeMembre() { Echange(); }
    CAncreDeMembre(const CAncreDeMembre&) = delete;
    CAncreDeMembre& operator=(const CAncreDeMembre&) = delete;

private:
    void Echange()
    {
        if (m_qwCle == m_qwIdentifiant) return;
        const stANCREVIVANTE st = m_clAncres.stGet(m_qwIdentifiant);
        m_clAncres.Fixe(m_qwIdentifiant, m_clAncres.stGet(m_qwCle));
        m_clAncres.Fixe(m_qwCle, st);
    }

    CAncresVivantes& m_clAncres;
    std::uint64_t m_qwIdentifiant, m_qwCle;
};
