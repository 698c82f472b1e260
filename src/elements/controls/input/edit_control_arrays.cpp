// Arrays of edit controls.

#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

struct CEChampSaisie::stTABLEAU
{
    std::vector<CEChampSaisie*> tabMembres; // each member is followed by the next, and the last by the first
    CEChampSaisie* pclTete = nullptr;       // stands for all members

    int nGetPlace(const CEChampSaisie* pcl) const
    {
        const auto it = std::ranges::find(tabMembres, pcl);
        return it == tabMembres.end() ? -1 : static_cast<int>(it - tabMembres.begin());
    }
    CEChampSaisie* pGetSuivant(int nPlace) const { return tabMembres[(nPlace + 1) % tabMembres.size()]; }
    void Retire(CEChampSaisie* pcl)
    {
        const int nPlace = nGetPlace(pcl);
        if (nPlace < 0) return;
        if (pclTete == pcl) pclTete = tabMembres.size() > 1 ? pGetSuivant(nPlace) : nullptr;
        tabMembres.erase(tabMembres.begin() + nPlace);
    }
};

CEChampSaisie::~CEChampSaisie()
{
    if (m_pstTableau) m_pstTableau->Retire(this);
}

// ---- Names ----------------------------------------------------------------------------------------------------------

CXYString CEChampSaisie::sGetNom() const
{
    const CXYString sNom = CEChampCadreInt::sGetNom();
    const std::size_t nCrochet = m_nIndice > 0 ? std::u16string_view(sNom.sGetChaine()).rfind(u'[') : std::string::npos;
    return nCrochet == std::string::npos ? sNom : sNom.Gauche(static_cast<int>(nCrochet));
}

CXYString CEChampSaisie::sGetNomChemin() const { return CEChampCadreInt::sGetNom(); }

void CEChampSaisie::Numerote(const CXYString& sBase, int nIndice)
{
    m_nIndice = nIndice;
    CEChampCadreInt::FixeNom(sChaineFormatee(u"%s[%d]", sBase.sGetChaine(), nIndice));
}

void CEChampSaisie::FixeNom(const CXYString& sNom)
{
    if (m_nIndice == 0) return CEChampCadreInt::FixeNom(sNom);
    if (!m_pstTableau) return Numerote(sNom, m_nIndice);
    for (CEChampSaisie* pclMembre : m_pstTableau->tabMembres) pclMembre->Numerote(sNom, pclMembre->m_nIndice);
}

void CEChampSaisie::ReprendIndiceDuNom()
{
    const CXYString sNom = CEChampCadreInt::sGetNom();
    const std::u16string_view s = sNom.sGetChaine();
    const std::size_t nCrochet = s.rfind(u'[');
    m_nIndice = nCrochet == s.npos ? 0 : std::max(0, _wtoi(s.data() + nCrochet + 1));
}

// ---- Membership -----------------------------------------------------------------------------------------------------

bool CEChampSaisie::bEstElementPrincipal() const { return !m_pstTableau || m_pstTableau->pclTete == this; }

std::vector<CEChampSaisie*> CEChampSaisie::tabGetMembres() const
{
    return m_pstTableau ? m_pstTableau->tabMembres : std::vector<CEChampSaisie*>();
}

void CEChampSaisie::IntegreTableau(CEChampSaisie* pclAutre, int nIndice)
{
    if (!pclAutre) {
        m_pstTableau = std::make_shared<stTABLEAU>();
        m_pstTableau->tabMembres = {this};
        m_pstTableau->pclTete = this;
        return Numerote(sGetNom(), nIndice == -1 ? 1 : nIndice);
    }
    if (!pclAutre->m_pstTableau) { // an element that was read knows its index only
        pclAutre->m_pstTableau = std::make_shared<stTABLEAU>();
        pclAutre->m_pstTableau->tabMembres = {pclAutre};
        pclAutre->m_pstTableau->pclTete = pclAutre;
    }
    m_pstTableau = pclAutre->m_pstTableau;
    std::vector<CEChampSaisie*>& tabMembres = m_pstTableau->tabMembres;
    if (nIndice == -1) {
        std::vector<int> tabIndices;
        for (const CEChampSaisie* pclMembre : tabMembres) tabIndices.push_back(pclMembre->m_nIndice);
        std::ranges::sort(tabIndices);
        nIndice = 1;
        for (const int n : tabIndices) nIndice += n == nIndice;
    }
    tabMembres.insert(tabMembres.begin() + m_pstTableau->nGetPlace(pclAutre) + 1, this);
    Numerote(pclAutre->sGetNom(), nIndice);
    if (IObjetVivant* pclVivant = pGetChampVivant()) pclVivant->FixeIdentifiant(pclAutre->nGetIdentifiantObjet());
}

CEChampSaisie* CEChampSaisie::QuitteTableau(int& nIndice, const CXYString& sNom)
{
    const CXYString sBase = sGetNom();
    const std::shared_ptr<stTABLEAU> pstTableau = std::move(m_pstTableau);
    const int nPlace = pstTableau ? pstTableau->nGetPlace(this) : -1;
    CEChampSaisie* pclSuivant = nPlace < 0 ? nullptr : pstTableau->pGetSuivant(nPlace);
    const bool bSeul = !pclSuivant || pclSuivant == this;
    nIndice = std::exchange(m_nIndice, 0);
    if (pstTableau) pstTableau->Retire(this);
    CEChampCadreInt::FixeNom(bSeul ? sBase : sNom);
    MajIdentifiant(true);
    return pclSuivant;
}

bool CEChampSaisie::bRetireDuTableau()
{
    const int nPlace = m_pstTableau ? m_pstTableau->nGetPlace(this) : -1;
    if (nPlace < 0 || m_pstTableau->tabMembres.size() < 2) return false;
    m_pclSuivant = m_pstTableau->pGetSuivant(nPlace);
    m_pstTableau->Retire(this);
    return true;
}

bool CEChampSaisie::bReinsereDansTableau()
{
    // The array may have been broken up and formed again since.
    const CObjetFenetre* pclObjet = pGetObjetFenetre();
    if (m_pstTableau && m_pstTableau->nGetPlace(this) < 0 && pclObjet && pclObjet->bContientElement(m_pclSuivant) &&
        m_pclSuivant->m_pstTableau)
        m_pstTableau = m_pclSuivant->m_pstTableau;
    const int nPlace = m_pstTableau ? m_pstTableau->nGetPlace(m_pclSuivant) : -1;
    if (nPlace < 0 || m_pstTableau->nGetPlace(this) >= 0) return false;
    m_pstTableau->tabMembres.insert(m_pstTableau->tabMembres.begin() + nPlace, this);
    return true;
}

// ---- One identifier and one declaration for all ---------------------------------------------------------------------

void CEChampSaisie::MajIdentifiant(bool bRecursif)
{
    if (!bEstElementPrincipal()) return;
    CEChampCadreInt::MajIdentifiant(bRecursif);
    if (!m_pstTableau) return;
    for (const CEChampSaisie* pclMembre : m_pstTableau->tabMembres)
        if (pclMembre != this && pclMembre->pGetChampVivant())
            pclMembre->pGetChampVivant()->FixeIdentifiant(nGetIdentifiantObjet());
}

void CEChampSaisie::DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    if (bEstElementPrincipal()) CEChampCadreInt::DeclareElement(clCollecteur, sPrefixe);
}

void CEChampSaisie::DeclareElementSeul(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    if (bEstElementPrincipal()) CEChampCadreInt::DeclareElementSeul(clCollecteur, sPrefixe);
}

void CEChampSaisie::CompleteDeclaration(stDECLARATIONELEMENT& stElement) const
{
    CEChampCadreInt::CompleteDeclaration(stElement);
    if (m_nIndice > 0) stElement.nTypeObjetHote = TYPE_SUPPORTINDICE;
}
