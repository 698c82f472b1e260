#include "modifications/parts/sub_elements.h"

#include "elements/base/element.h"
#include "objects/window/edited_document.h"

#include <algorithm>
#include <numeric>

CFoncPourSubElement::CFoncPourSubElement(CEBase& clConteneur, const std::vector<int>& tabVoulus,
                                         const std::vector<int>& tabSupprimes)
    : m_clConteneur(clConteneur)
{
    for (const int n : tabSupprimes) m_tabSupprimes.push_back({n});
    for (const int n : tabVoulus)
        if (n == NOUVEAU || !(std::ranges::count(tabSupprimes, n) ||
                              std::ranges::count(m_tabVoulus, n, &CDescriptionSubElement::nAnciennePosition)))
            m_tabVoulus.push_back({n});
}

CFoncPourSubElement::~CFoncPourSubElement() = default;

void CFoncPourSubElement::AppliqueSousElements(CDocEdite& clDoc)
{
    ReordonneSousElements();
    for (int i = std::ssize(m_tabPositions) - 1; i >= 0; --i)
        if (CDescriptionSubElement* pst = pGetSupprime(i)) Sort(clDoc, i, *pst);
    for (int i = 0; i < std::ssize(m_tabVoulus); ++i)
        if (m_tabVoulus[i].nAnciennePosition == NOUVEAU) Entre(clDoc, i, m_tabVoulus[i]);
}

void CFoncPourSubElement::AnnuleSousElements(CDocEdite& clDoc)
{
    for (int i = std::ssize(m_tabVoulus) - 1; i >= 0; --i)
        if (m_tabVoulus[i].nAnciennePosition == NOUVEAU) Sort(clDoc, i, m_tabVoulus[i]);
    for (int i = 0; i < std::ssize(m_tabPositions); ++i)
        if (CDescriptionSubElement* pst = pGetSupprime(i)) Entre(clDoc, i, *pst);
    RestaureOrdreSousElements();
}

void CFoncPourSubElement::AppliqueSansDocument()
{
    CObjetFenetre* pclObjet = m_clConteneur.pGetObjetFenetre();
    ReordonneSousElements();
    for (int i = std::ssize(m_tabPositions) - 1; i >= 0; --i) {
        if (!pGetSupprime(i)) continue;
        const std::unique_ptr<CEBase> pclPartie(pGetSousElement(i));
        if (pclObjet && pclObjet->bContientElement(pclPartie.get())) pclObjet->RetireElementRecursif(pclPartie.get());
        pclPartie->DetruitFenetre();
        m_clConteneur.RetireEnfant(pclPartie.get());
    }
    for (int i = 0; i < std::ssize(m_tabVoulus); ++i)
        if (m_tabVoulus[i].nAnciennePosition == NOUVEAU) pCreeSousElement(i).bCreeFenetre(m_clConteneur.pGetHwnd());
}

// ---- Steps ----------------------------------------------------------------------------------------------------------

// The parts that stay come to the front, in the order that the user wants.
void CFoncPourSubElement::ReordonneSousElements()
{
    const int nNb = nGetNbSousElements();
    m_tabPositions.resize(nNb);
    std::iota(m_tabPositions.begin(), m_tabPositions.end(), 0);
    std::erase_if(m_tabVoulus,
                  [=](const auto& st) { return st.nAnciennePosition < NOUVEAU || st.nAnciennePosition >= nNb; });
    for (int i = 0; const CDescriptionSubElement& st : m_tabVoulus)
        if (st.nAnciennePosition != NOUVEAU) Echange(i++, st.nAnciennePosition);
}

void CFoncPourSubElement::RestaureOrdreSousElements()
{
    for (int i = 0; i < std::ssize(m_tabPositions); ++i) Echange(i, i);
}

void CFoncPourSubElement::Echange(int nPosition, int nAnciennePosition)
{
    const int nAutre = static_cast<int>(std::ranges::find(m_tabPositions, nAnciennePosition) - m_tabPositions.begin());
    if (nAutre == nPosition) return;
    EchangeSousElements(nPosition, nAutre);
    std::swap(m_tabPositions[nPosition], m_tabPositions[nAutre]);
}

CDescriptionSubElement* CFoncPourSubElement::pGetSupprime(int nPosition)
{
    const auto it =
        std::ranges::find(m_tabSupprimes, m_tabPositions[nPosition], &CDescriptionSubElement::nAnciennePosition);
    return it == m_tabSupprimes.end() ? nullptr : &*it;
}

void CFoncPourSubElement::Sort(CDocEdite& clDoc, int nPosition, CDescriptionSubElement& st)
{
    st.pclHors.reset(pGetSousElement(nPosition));
    SupprimeSousElement(clDoc, nPosition, &st.clCode);
}

void CFoncPourSubElement::Entre(CDocEdite& clDoc, int nPosition, CDescriptionSubElement& st)
{
    InsereSousElement(clDoc, nPosition, st.pclHors.release(), st.clCode.pclGet());
    st.clCode = nullptr;
}

// ---- Parts that are ordinary children -------------------------------------------------------------------------------

int CFoncPourSubElement::nGetNbSousElements() const { return m_clConteneur.nGetNbEnfants(); }

CEBase* CFoncPourSubElement::pGetSousElement(int nPosition) const { return m_clConteneur.pGetEnfantBase(nPosition); }

void CFoncPourSubElement::EchangeSousElements(int nPosition1, int nPosition2)
{
    CEBase* pclSecond = pGetSousElement(nPosition2);
    m_clConteneur.DeplaceEnfant(pGetSousElement(nPosition1), nPosition2);
    m_clConteneur.DeplaceEnfant(pclSecond, nPosition1);
}

void CFoncPourSubElement::SupprimeSousElement(CDocEdite& clDoc, int nPosition, CTReference<ICodeDetache>* pclCode)
{
    clDoc.SupprimeElementFils(m_clConteneur, nPosition, pclCode);
}

void CFoncPourSubElement::InsereSousElement(CDocEdite& clDoc, int nPosition, CEBase* pclElement, ICodeDetache* pclCode)
{
    if (pclElement)
        clDoc.bInsereElementFils(m_clConteneur, nPosition, *pclElement, pclCode);
    else
        clDoc.bAttacheElement(pCreeSousElement(nPosition));
}
