#pragma once
// The file of a project element, open, in one of its two forms, and the contexts in which it is written and read.

#include "objects/memory_parts.h"
#include "objects/project_object.h"

class CEdDeserializerYAML;
class CEdSerializerYAML;
class IEdDeserializer;

enum eFORME : int
{
    FORME_AUCUNE = 0,
    FORME_BINAIRE = 1,
    FORME_TEXTE = 2,
};

// Who asked for a save.
enum eGENRESAUVEGARDE : BYTE
{
    SAUVEGARDE_MANUELLE = 0,
    SAUVEGARDE_AUTOMATIQUE = 1, // provisional: a crash leaves it behind
    SAUVEGARDE_UTILISATEUR = 2,
    SAUVEGARDE_RECUPEREE = 4,
};

// What a version says of itself.
struct stENTETEVERSION
{
    BYTE nGenre = SAUVEGARDE_MANUELLE;
    LONGLONG llDate = 0; // seconds since 1970
    CXYString sCommentaire;
};

// The first part of an element's file.
class CEnteteObjetKX
{
public:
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
    CFichierObjetKX();
    ~CFichierObjetKX();
    CFichierObjetKX(const CFichierObjetKX&) = delete;
    CFichierObjetKX& operator=(const CFichierObjetKX&) = delete;

    // Reads a file that exists, or makes a new one that takes the place of the path when it is whole.
    bool Ouvre(CObjetKX& clObjet, const char16_t* pszChemin, DWORD dwAcces, int nVersion = 0);
    bool bCree(CObjetKX& clObjet, const char16_t* pszChemin);
    bool bReouvre(DWORD dwAcces);
    bool bTermine();                                  // after a save: everything was written, and is in its place
    void DiffereRemplacement() { m_bDiffere = true; } // bMetEnPlace does that
    bool bMetEnPlace();
    void Ferme();

    eFORME nGetForme() const;
    CXYString sGetChemin() const;
    bool bEstOuvert() const;
    CXError& clGetErreur() { return m_clErreur; }
    CEltProjetFileEditeur* pGetEltProjetFile() const { return m_pclFichier.get(); } // binary form
    CEltProjetFilePartieMemoire& clGetMagasin() { return m_clMagasin; }

    int nGetPartie(int nNumero) const; // 0 or -1: none
    bool bLitPartie(int nPartie, CKXBuffer& clBuffer);
    bool bLitEntete(CEnteteObjetKX& clEntete);

    DWORD nGetEmpreinte() const; // changes with each save
    BYTE nGetVersionMajeure() const;
    WORD nGetVersionMineure() const;
    bool bGetIndicateurChargement() const { return false; }

private:
    std::unique_ptr<CEltProjetFileEditeur> m_pclFichier;
    CEltProjetFilePartieMemoire m_clMagasin;
    CXYString m_sChemin;
    bool m_bDiffere = false;
    _CXErrorModule355 m_clErreur;
};

// One save of an element: the form chosen, and what is written.
class CEcritureObjetKX
{
public:
    CEcritureObjetKX() = default;
    ~CEcritureObjetKX();
    CEcritureObjetKX(const CEcritureObjetKX&) = delete;
    CEcritureObjetKX& operator=(const CEcritureObjetKX&) = delete;

    // Form 0 is the one in which the object was read, or else the project's.
    void Initialise(int nForme, CObjetKX& clObjet);
    eFORME nGetForme() const { return m_eForme; }
    CObjetKX& clGetObjet() const { return *m_clObjet; }
    CEltProjetFilePartieMemoire* pGetPartieMemoire() { return m_pclParties.get(); }
    void EcritPartie(int nCle, int nPartie, int nValeur, int nPremiereCle, CKXBuffer& clBuffer);

    bool bSauve(CFichierObjetKX& clFichier, const CEnteteObjetKX& clEntete);
    bool bSauveBinaire(CEltProjetFile& clFichier, const CEnteteObjetKX& clEntete);
    static bool bEcritEntete(CEltProjetFile& clFichier, const CEnteteObjetKX& clEntete);

private:
    eFORME m_eForme = FORME_AUCUNE;
    CTReference<CObjetKX> m_clObjet;
    std::unique_ptr<CEltProjetFilePartieMemoire> m_pclParties;
};

// Reads an element's file. The file is lent.
class CDeserializerObjetKX : public CKXUnknown
{
public:
    explicit CDeserializerObjetKX(CFichierObjetKX& clFichier) : m_clFichier(clFichier) {}

    eFORME nGetForme() const { return m_clFichier.nGetForme(); }
    CEltProjetFile* pGetEltProjetFile() const { return m_clFichier.pGetEltProjetFile(); }
    CEltProjetFilePartieMemoire& clGetMagasin() const { return m_clFichier.clGetMagasin(); }

    bool bLitPartie(int nCle, int nPartie, int nPremiereCle, CKXBuffer& clBuffer);
    bool bLitEntete(CEnteteObjetKX& clEntete);

private:
    CFichierObjetKX& m_clFichier;
};
