/*
 * Declares a window's elements and procedures to the index and the code, and replaces identifiers
 * that occur twice. The constructor opens the run on the index and the destructor ends it, so the
 * declarations belong in between. Two maps remember who holds which identifier, but only for the
 * life of this object: duplicates are found among elements declared through the same one.
 */
#include "objects/window/window_declarations.h"

#include "base/files/file_object.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/code/object_code.h"

namespace {
constexpr int GENRE_PROCEDURE = 0x40;
}

CDeclarationElementsFenetre::CDeclarationElementsFenetre(CObjetFenetre& clObjet, ICollecteurDeclaration* pclIndex,
                                                         ICodeObjet* pclCode)
    : m_clObjet(clObjet), m_pclIndex(pclIndex), m_pclCode(pclCode)
{
    if (m_pclIndex) m_pclIndex->DebutDeclaration();
}

CDeclarationElementsFenetre::~CDeclarationElementsFenetre()
{
    if (m_pclIndex) m_pclIndex->FinDeclaration();
}

void CDeclarationElementsFenetre::DeclareElement(CEBase& clElement)
{
    DeclareIdentifiantPrincipal(clElement);
    VerifieSecondIdentifiant(clElement);
}

void CDeclarationElementsFenetre::DeclareObjet(const CXYString& sNom, std::uint64_t qwIdentifiant)
{
    // The qualified call takes the name as CObjetKX gives it, whatever a derived class makes of
    // sGetNom.
    const CXYString sComplet = sChaineFormatee(u"%s.%s", m_clObjet.CObjetKX::sGetNom().sGetChaine(), sNom.sGetChaine());
    if (m_pclCode) m_pclCode->DeclareNoeud(sComplet, qwIdentifiant);
    if (m_pclIndex) m_pclIndex->Declare(sComplet, {GENRE_PROCEDURE, 0, 0, qwIdentifiant, nullptr});
}

void CDeclarationElementsFenetre::DeclareIdentifiantPrincipal(CEBase& clElement)
{
    if ((!m_pclIndex && !m_pclCode) || !clElement.bACodeType()) return;
    if (!clElement.nGetIdentifiantObjet()) clElement.MajIdentifiant(false);
    if (const std::uint64_t qw = clElement.nGetIdentifiantObjet()) {
        // The first holder keeps its identifier. If A and then B come with 5, B is sent through
        // MajIdentifiant and entered under what it has afterwards. An element that is declared
        // again finds itself and stays as it is.
        const auto [it, bNouveau] = m_tabPrincipaux.try_emplace(qw, &clElement);
        if (!bNouveau && it->second != &clElement) {
            clElement.MajIdentifiant(false);
            m_tabPrincipaux[clElement.nGetIdentifiantObjet()] = &clElement;
            m_clObjet.FixeModifie(true);
        }
    }
    const bool bFenetre = &clElement == m_clObjet.pGetFenetre();
    const CXYString sNom = bFenetre ? m_clObjet.CObjetKX::sGetNom() : clElement.NomComplet();
    // Read again, because the steps above may have changed it. The code gets only elements with an
    // identifier, the index also those with 0.
    const std::uint64_t qwIdentifiant = clElement.nGetIdentifiantObjet();
    if (m_pclCode && qwIdentifiant) m_pclCode->DeclareNoeud(sNom, qwIdentifiant);
    if (m_pclIndex) m_pclIndex->Declare(sNom, {clElement.nGetTypeObjetHote(), 0, 0, qwIdentifiant, &clElement});
}

// The first holder gives its identifier up too, as nobody knows which of the two is meant by it.
void CDeclarationElementsFenetre::VerifieSecondIdentifiant(CEBase& clElement)
{
    const std::uint64_t qw = clElement.qwGetIdentifiantUnique();
    const auto [it, bNouveau] = m_tabSeconds.try_emplace(qw, &clElement);
    // Taken out of the map now, since the insertions below may rehash it and invalidate the
    // iterator.
    CEBase* const pclPremier = it->second;
    if (bNouveau || pclPremier == &clElement || qw == 0) return;
    for (CEBase* pcl : {pclPremier, &clElement}) {
        // If A and B share 9, both get new identifiers. A third holder C still finds A entered
        // under 9, but A has moved on and is skipped, so only C changes.
        if (pcl->qwGetIdentifiantUnique() != qw) continue;
        pcl->FixeIdentifiantUnique(nGenereIdentifiant());
        m_tabSeconds[pcl->qwGetIdentifiantUnique()] = pcl;
        m_clObjet.FixeModifie(true);
    }
}
