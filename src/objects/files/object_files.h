#pragma once
// The file of a project element, open, in one of its two forms, and the contexts in which it is written and read.

#include "base/files/file_stamp.h"
#include "objects/files/memory_parts.h"
#include "objects/project/project_object.h"

class CEdSerializerYAML;
class CFichierTexte;
class IEdDeserializer;
class IEdSerializer;

enum eFORME : int
{
    FORME_AUCUNE = 0,
    FORME_BINAIRE = 1,
    FORME_TEXTE = 2,
};

// The one that an element is saved in: as chosen, else as it was read, else as its project has them.
eFORME eGetForme(CObjetKX& clObjet);

// How a version came to be.
enum eGENRESAUVEGARDE : BYTE
{
    SAUVEGARDE_COMMENTEE = 0,   // a version that the user keeps, with a comment
    SAUVEGARDE_AUTOMATIQUE = 1, // provisional: a crash leaves it behind
    SAUVEGARDE_UTILISATEUR = 2,
    SAUVEGARDE_RECUPEREE = 4, // left by a crash, and read
};

// What a version says of itself.
struct stENTETEVERSION
{
    BYTE nGenre = SAUVEGARDE_UTILISATEUR;
    LONGLONG llDate = 0; // seconds since 1970
    CXYString sCommentaire;
};

// The first part of an element's file.
class CEnteteObjetKX
{
public:
    static constexpr DWORD dwPOSITION_GENRE = 12; // of the save kind, which changes without the rest

    CXYString m_sNom;
    CXYString m_sDescription;
    DWORD m_dwSousType = 0;
    bool m_bCodeIntegre = false;
    stENTETEVERSION m_stVersion;

    void Ecrit(CKXBuffer& clBuffer) const;
    bool bLit(CKXBuffer& clBuffer); // false, and unchanged, for what isn't a header
};

// An element's file, open. It owns what it reads from.
class CFichierObjetKX
{
public:
    explicit CFichierObjetKX(CObjetKX& clObjet);
    ~CFichierObjetKX();
    CFichierObjetKX(const CFichierObjetKX&) = delete;
    CFichierObjetKX& operator=(const CFichierObjetKX&) = delete;

    // Opens a file that exists. Who writes keeps other writers away. Version 0 is the latest.
    bool Ouvre(const char16_t* pszChemin, DWORD dwAcces, int nVersion = 0);
    bool OuvreFlux(IXStream& clFlux);                                     // an open stream, which it reads
    bool bReouvre(DWORD dwAcces);                                         // reads what is at the path now
    void FixeChemin(const char16_t* pszChemin) { m_sChemin = pszChemin; } // for bReouvre
    void Ferme();
    // Of what was read or written last; bReouvre leaves it alone.
    CEmpreinteFichier& clGetConnu() { return m_clConnu; }

    // Begins a new content, beside the path, with or without the versions that are there. bMetEnPlace puts it in the
    // place of the file, which nobody may have open for writing then; without it the file stays as it is.
    bool bCree(const char16_t* pszChemin, bool bGardeVersions);
    bool bCreeTexte(const char16_t* pszChemin); // which has no versions
    bool bCreeFlux(IXStream& clFlux);
    bool bMetEnPlace();

    eFORME nGetForme() const { return m_eForme; }
    const CXYString& sGetChemin() const { return m_sChemin; }
    bool bEstOuvert() const;
    bool bEnEcriture() const;
    CXError& clGetErreur() { return m_clErreur; }
    // The binary form; the cache of a text that is being written.
    CEltProjetFileEditeur* pGetEltProjetFile() const { return m_pclFichier.get(); }
    IXStream* pGetFluxTexte() const { return m_clFluxTexte.pclGet(); }
    CFichierTexte* pGetTexte() const { return m_pclTexte.get(); } // as it was read; null for the binary form
    CEltProjetFilePartieMemoire& clGetMagasin() { return m_clMagasin; }
    // All that a save needs, when the file is open for writing: somebody else may write something else into it.
    void ChargePourEcrire();

    int nGetPartie(int nNumero) const; // 0 or -1: none
    bool bLitPartie(int nPartie, CKXBuffer& clBuffer) { return m_clMagasin.bLitPartie(nPartie, 0, clBuffer); }
    bool bLitEntete(CEnteteObjetKX& clEntete);

    DWORD nGetEmpreinte() const;     // changes with each save
    BYTE nGetVersionMajeure() const; // of the product that wrote the file
    WORD nGetVersionMineure() const;

private:
    bool bOuvre(DWORD dwAcces, DWORD dwCreation, int nVersion);
    bool bOuvreExistant(DWORD dwAcces);
    bool bLitTexte(IXStream& clFlux);
    void OublieTexte();
    bool bMetTexteEnPlace();
    bool bEchec();
    void Abandonne();

    CObjetKX& m_clObjet;
    std::unique_ptr<CEltProjetFileEditeur> m_pclFichier;
    CEltProjetFilePartieMemoire m_clMagasin;
    eFORME m_eForme = FORME_AUCUNE;
    CTReference<IXStream> m_clFluxTexte; // a new text stays in memory until it takes its place
    std::unique_ptr<CFichierTexte> m_pclTexte;
    CXYString m_sChemin;
    CEmpreinteFichier m_clConnu;
    int m_nVersion = 0;
    bool m_bEnCours = false; // a new content isn't in its place yet
    bool m_bNouveau = false; // there was no file
    _CXErrorModule355 m_clErreur;
};

// One save of an element: the form chosen, and what is written.
class CEcritureObjetKX
{
public:
    CEcritureObjetKX();
    ~CEcritureObjetKX();
    CEcritureObjetKX(const CEcritureObjetKX&) = delete;
    CEcritureObjetKX& operator=(const CEcritureObjetKX&) = delete;

    void Initialise(eFORME eForme, CObjetKX& clObjet);
    eFORME nGetForme() const { return m_eForme; }
    CObjetKX& clGetObjet() const { return *m_clObjet; }
    // In the text form, parts of the element's own kinds go to the cache.
    CEltProjetFilePartieMemoire* pGetPartieMemoire() { return m_pclParties.get(); }
    IEdSerializer* pGetTexte() const; // null in the binary form
    // The number is 0, or tells one of several parts of the kind; the first one begins the kind anew. The keys are
    // those of the text form.
    void EcritPartie(int nCle, int nPartie, int nNumero, int nPremiereCle, const CKXBuffer& clBuffer,
                     bool bPremiere = true);

    // Everything but bMetEnPlace.
    bool bSauve(CFichierObjetKX& clFichier, const CEnteteObjetKX& clEntete);
    bool bSauveBinaire(CEltProjetFile& clFichier, const CEnteteObjetKX& clEntete);
    static bool bEcritEntete(CEltProjetFile& clFichier, const CEnteteObjetKX& clEntete);

private:
    bool bSauveTexte(CFichierObjetKX& clFichier, const CEnteteObjetKX& clEntete);

    eFORME m_eForme = FORME_AUCUNE;
    CTReference<CObjetKX> m_clObjet;
    std::unique_ptr<CEdSerializerYAML> m_pclTexte;
    std::unique_ptr<CEltProjetFilePartieMemoire> m_pclParties;
};

// Reads an element's file.
class CDeserializerObjetKX : public CKXUnknown
{
public:
    explicit CDeserializerObjetKX(CObjetKX& clObjet) : m_clObjet(&clObjet) {}

    eFORME nGetForme() const;
    IEdDeserializer* pGetTexte() const; // null for the binary form, like the next
    CEltProjetFilePartieMemoire* pGetCache() const;
    CEltProjetFilePartieMemoire& clGetMagasin() const { return m_clObjet->pGetMagasinParties(); }

    // Throws a CXError when the text has the key, but not the block.
    bool bLitPartie(int nCle, int nPartie, int nPremiereCle, CKXBuffer& clBuffer);
    bool bLitEntete(CEnteteObjetKX& clEntete);

private:
    CTReference<CObjetKX> m_clObjet;
};
