/*
 * Provides a minimal element type, its manipulator and a cast between references, so that tests
 * can create, save and reopen an element without a window. The text goes through a buffer into the
 * editing part and comes back the same way; m_bCharge tells whether it is in memory.
 */
#pragma once
// The smallest element of a project: a text, kept in its editing part.

#include "objects/files/object_files.h"
#include "objects/project/object_manipulator.h"

constexpr int TYPE_TEXTE = 7;

class CElementTexte : public CObjetKX
{
public:
    using CObjetKX::CObjetKX;

    int nGetType() override { return TYPE_TEXTE; }
    bool bAElementFenetre() override { return m_bCharge; }
    bool bChargeSiNecessaire(CXError&) override { return m_bCharge || bRelitContenu(clGetErreur()); }
    bool bRelitContenu(CXError& clErreur) override
    {
        CKXBuffer clTexte;
        m_bCharge = pGetMagasinParties().bLitPartie(PARTIE_EDITION, 0, clTexte) && clTexte.bLitXYString(m_sContenu);
        if (!m_bCharge) clErreur.Copie(pGetMagasinParties().clGetErreur());
        return m_bCharge;
    }
    bool bSauve(CEcritureObjetKX& clCible, int nOption) override
    {
        CKXBuffer clTexte(1, 0u, CKXBuffer::s_nPasAgrandissement); // compressed
        clTexte.EcritXYString(m_sContenu);
        // A text that isn't loaded isn't written, so an empty m_sContenu can't replace the stored
        // one.
        if (m_bCharge) clCible.EcritPartie(0, PARTIE_EDITION, 0, 0, clTexte);
        // With m_bSauvable false the save fails before it is finished and before any file is
        // written.
        return m_bSauvable && bFinitSauvegarde(clCible) && bEcritFichier(clCible, nOption);
    }

    void Change(const char16_t* pszContenu)
    {
        m_sContenu = pszContenu;
        // Counts as loaded, so that bChargeSiNecessaire doesn't read the old text over the new
        // one.
        m_bCharge = true;
        FixeModifie(true);
    }

    CXYString m_sContenu;
    bool m_bCharge = false;
    bool m_bSauvable = true;
};

class CManipTexte : public CManipObjetKX
{
public:
    CManipTexte() : CManipObjetKX(TYPE_TEXTE) {}

    int nGetType() override { return m_nType; }
    std::unique_ptr<CObjetKX> pCreeObjet(IProjetHote* pclProjet) override
    {
        return std::make_unique<CElementTexte>(this, pclProjet);
    }
};

using CRefTexte = CTReference<CElementTexte>;

// The cast isn't checked: it holds only for objects that a CManipTexte made.
inline CRefTexte clTexte(const CTReference<CObjetKX>& cl)
{
    return CRefTexte(static_cast<CElementTexte*>(cl.pclGet()));
}
