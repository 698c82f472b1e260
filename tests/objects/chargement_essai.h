/*
 * Gives tests windows of three origins: built in memory, opened from a file on a temporary folder
 * mounted as drive C, or made of raw parts with no file. Raw parts let a test hand nCharge damaged
 * or outdated bytes directly. Managers and part-made windows stay in the fixture's vectors, so
 * they last for the whole test body.
 */
#pragma once
// Windows in files of their own, on a drive that goes with the test.

#include "tests/objects/fenetre_essai.h"

#include "base/buffers/buffer_variants.h"
#include "objects/files/memory_parts.h"
#include "platform/windows/file.h"

#include <filesystem>

inline CAny clTexte(const char16_t* psz)
{
    CAny cl;
    cl.AffecteChaine(psz);
    return cl;
}

inline std::string sErreur(CXError& clErreur)
{
    std::string s;
    const CTString sTexte = clErreur.sGetTexteComplet();
    // Each UTF-16 unit is cut to one byte, so look for ASCII fragments of a message.
    for (const char16_t* p = sTexte.pszGetChaine(); *p; ++p) s += static_cast<char>(*p);
    return s;
}
class Chargement : public Fenetres
{
protected:
    Chargement()
    {
        std::string sModele = (std::filesystem::temp_directory_path() / "essai.XXXXXX").string();
        m_clDossier = mkdtemp(sModele.data());
        MonteLecteur(u'C', m_clDossier.string());
    }
    ~Chargement() override
    {
        // These windows go while drive C is still mounted; the folder is deleted last.
        m_tabLues.clear();
        DemonteLecteurs();
        std::filesystem::remove_all(m_clDossier);
    }

    CObjetFenetre& clNouvelle(const char16_t* pszNom)
    {
        CObjetFenetre& clObjet = clCree(pszNom);
        clObjet.nAddRef(); // it belongs to the fixture
        return clObjet;
    }
    using CRefFenetre = CTReference<CObjetFenetre>;
    CRefFenetre clOuvre(const char16_t* pszChemin)
    {
        // With a manager of its own, each call loads afresh and never gets a window that another
        // call has open.
        CManipObjetFenetre& clManip = *m_tabManips.emplace_back(std::make_unique<CManipObjetFenetre>(FENETRE_NORMALE));
        return CRefFenetre(static_cast<CObjetFenetre*>(clManip.pOuvreObjetParNom(nullptr, pszChemin, false).pclGet()));
    }
    // A window that has these parts and no file yet.
    CObjetFenetre& clAvecParties(const std::vector<std::pair<int, std::string>>& tabParties)
    {
        CObjetFenetre& clObjet =
            *m_tabLues.emplace_back(CManipObjetFenetre::pCreeObjetFenetre(FENETRE_NORMALE, nullptr, nullptr));
        clObjet.nAddRef();
        for (const auto& [nGenre, sOctets] : tabParties) {
            OnStack<CKXBuffer> clPartie;
            clPartie.Ecrit(sOctets.data(), static_cast<DWORD>(sOctets.size()));
            // The comparison serves as the part's number: 1 for the execution part, 0 for other
            // kinds.
            clObjet.pGetMagasinParties().EcritPartie(nGenre, clPartie, true, nGenre == PARTIE_EXECUTION);
        }
        return clObjet;
    }
    static std::string sOctets(const CKXBuffer& clBuffer)
    {
        return {reinterpret_cast<const char*>(clBuffer.pGetDonnees()), clBuffer.nGetTailleActuelle()};
    }
    static std::string sPartie(CObjetFenetre& clObjet, int nGenre, int nNumero = 0)
    {
        OnStack<CKXBuffer> clBuffer;
        // A missing part gives "?", an empty one an empty string.
        if (!clObjet.pGetMagasinParties().bLitPartie(nGenre, nNumero, clBuffer)) return "?";
        return sOctets(clBuffer);
    }

    std::filesystem::path m_clDossier;
    std::vector<std::unique_ptr<CManipObjetFenetre>> m_tabManips;
    std::vector<std::unique_ptr<CObjetFenetre>> m_tabLues;
    _CXErrorModule355 m_clErreur;
};
