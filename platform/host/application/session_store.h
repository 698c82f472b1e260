/*
 * Keeps the session of one project in the shared settings by putting the project's folder before
 * each section name, so that projects don't mix. Reads and writes go straight to the settings
 * store, which decides when the file is written. Texts that are read take a further step, which
 * replaces the name of an element whose file has been renamed in the source repository.
 */
#pragma once

#include "base/files/file_system_operations.h"
#include "platform/host/application/settings.h"
#include "platform/host/interface/application/session_store.h"
#include "platform/host/project/project.h"
#include "platform/host/project/source_repository.h"

// What was open in a project is among the user's settings, in sections that begin with the project's folder.
class CMagasinEnvironnement : public IMagasinEnvironnement
{
public:
    CMagasinEnvironnement(CReglagesHote& clReglages, IProjetHote& clProjet)
        : m_clReglages(clReglages), m_clProjet(clProjet)
    {
    }

    void SupprimeSection(const CXYString& sSection) override { m_clReglages.SupprimeSection(sNom(sSection)); }
    CXYString sLit(const CXYString& sSection, const CXYString& sCle) override
    {
        // The value read serves in turn as a key in the same section, where the element's file may
        // be noted.
        return sNomActuel(sSection, Lit<std::u16string>(sSection, sCle, {}).c_str());
    }
    int nLitEntier(const CXYString& sSection, const CXYString& sCle, int nDefaut) override
    {
        return Lit(sSection, sCle, nDefaut);
    }
    void Ecrit(const CXYString& sSection, const CXYString& sCle, const CXYString& sValeur) override
    {
        m_clReglages.Ecrit(sCle, sNom(sSection), std::u16string(sValeur.sGetChaine()));
    }
    void EcritEntier(const CXYString& sSection, const CXYString& sCle, int nValeur) override
    {
        m_clReglages.Ecrit(sCle, sNom(sSection), nValeur);
    }
    IProjetHote* pGetProjet() override { return &m_clProjet; }
    bool bAccepteProjet(IProjetHote* pclProjet) override { return pclProjet == &m_clProjet; }

private:
    CXYString sNom(const CXYString& sSection) const
    {
        // Folder "C:\P" and section "Docs" give "C:\P|Docs". Reading, writing and deleting must
        // all use this form to meet the same section.
        return sChaineFormatee(u"%s|%s", m_clProjet.sGetRepertoire(), sSection);
    }
    // Where a section has the file of an element under its name, a colleague may have renamed that since.
    CXYString sNomActuel(const CXYString& sSection, const CXYString& sElement) const
    {
        const auto* pclProjet = dynamic_cast<const CProjetHote*>(&m_clProjet);
        const CXYString sFichier = Lit<std::u16string>(sSection, sElement, {}).c_str();
        // The stored name stands without a repository or a noted file, and also while that file
        // still exists; the repository is asked only about a file that is gone.
        if (!pclProjet || !pclProjet->pGetDepot() || sFichier.bEstVide() || bFichierExiste(sFichier)) return sElement;
        const CXYString s = m_clProjet.sGetElementDuFichier(pclProjet->pGetDepot()->stGetDernier(sFichier).sNouveau);
        // If the project has no element for the newer file, the old name is returned rather than
        // nothing.
        return s.bEstVide() ? sElement : s;
    }
    template <class T>
    T Lit(const CXYString& sSection, const CXYString& sCle, T defaut) const
    {
        CReglagesHote::CValeur clValeur;
        // A value stored as another type counts as missing: a text read as an int gives the
        // default.
        const T* p = m_clReglages.bLit(sCle, sNom(sSection), clValeur) ? std::get_if<T>(&clValeur) : nullptr;
        return p ? *p : defaut;
    }

    CReglagesHote& m_clReglages;
    IProjetHote& m_clProjet;
};
