#pragma once
// The file of a project element: several versions of it, each with numbered parts and named entries.

#include "base/files/binary_file_header.h"
#include "base/files/replacement_file.h"

#include <array>
#include <string>
#include <vector>

class CKXBuffer;
class CSimpleBuffer;

// A named byte string of a version; its offset counts from the table of entries.
struct stENTREENOMMEE
{
    static constexpr DWORD dwTAILLE = 538, dwTAILLE_ANCIENNE = 277; // the old form has an 8-bit name

    ULONGLONG ullDecalage = 0;
    DWORD dwTaille = 0;
    DWORD dwReserve = 0;
    char16_t szNom[nTAILLE_CHEMIN] = {};

    void Lit(CKXBuffer& clBuffer, bool bAncienne);
    void Ecrit(CKXBuffer& clBuffer) const;
};

// The program that wrote a version.
struct stREDACTEUR
{
    static constexpr int nTAILLE_BUILD = 11;

    std::array<WORD, 5> tabVersion{};
    char16_t szBuild[nTAILLE_BUILD] = {};
};

// One version of the element is current: the one read at opening, or the one being written.
//
// A save writes the parts in their order, part 0 first, then the named entries. It goes to a file beside, which takes
// the place of this one when it is closed (or by bTermineEcriture) and everything was written; a save that was cut
// off, or failed, leaves the file as it was.
class CEltProjetFile : public CKXFileBinary
{
public:
    // Bits of a part's kind; the others are its users'.
    static constexpr BYTE nNATURE = 0x0F, nSOUS_PARTIES = 0x10;
    static constexpr DWORD dwSANS_TAILLE = 0xFFFFFFFF;

    // Version 0 is the latest.
    explicit CEltProjetFile(DWORD dwType, int nVersion = 0) : CKXFileBinary(dwType), m_nVersion(nVersion) {}
    ~CEltProjetFile() override { bRemplaceOriginal(); }

    int Ouvre(const char16_t* pszChemin, DWORD dwAcces, DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs,
              BOOL* pbCree = nullptr) override;
    void Ferme() override;
    // Puts what was saved in place now, and goes on. False when it isn't whole, or the file can't be replaced: it is
    // then as it was before.
    bool bTermineEcriture();
    void AbandonneEcriture() { m_bEntier = false; } // the file stays as it was, once this object is closed
    const char16_t* sGetNom() const override;

    bool bLitEntete(ULONGLONG& ullPosition) override;
    bool bEcritEntete(ULONGLONG& ullPosition) override;
    virtual bool bForceEcritureEntete() { return false; } // whether every save writes the file's header again
    virtual void ApresEcritureEntete() {}

    // ---- Versions, from 1 on; 0 is the newest --------------------------------------------------------------------

    int nGetNbVersions();
    ULONGLONG nGetPositionVersion(int nVersion); // 0 when there is none
    int nGetVersion() const { return m_nVersion; }
    const stREDACTEUR& stGetRedacteur() const { return m_stBloc.stRedacteur; }
    bool bCreeNouvelleVersion(); // with the parts of the newest one
    bool bSupprimeVersion(int nVersion);

    // ---- Parts. Item 0 is the whole part. ------------------------------------------------------------------------

    int nGetNbParties() const { return static_cast<int>(m_stBloc.tabParties.size()); }
    void FixeNbParties(int nNombre);
    // Between the start of the save and the writing of the part. The capacity is the number of its items.
    void DecritPartie(int nPartie, BYTE nGenre, WORD wCapacite, DWORD dwMode, DWORD dwPrefixe);
    bool bEcritPartie(int nPartie, CKXBuffer& clBuffer, int nElement = 0);
    bool bLitPartie(int nPartie, CKXBuffer& clBuffer, int nElement = 0);
    bool bLitPartieBrute(int nPartie, CSimpleBuffer& clBloc);
    DWORD nGetTaillePartie(int nPartie, int nElement = 0); // dwSANS_TAILLE for an item that can't be found
    ULONGLONG nGetPositionPartie(int nPartie) const;
    BYTE nGetTypePartie(int nPartie) const;
    BYTE nGetNaturePartie(int nPartie) const { return nGetTypePartie(nPartie) & nNATURE; }
    DWORD nGetModePartie(int nPartie) const;
    DWORD nGetPrefixePartie(int nPartie) const;
    int nChercheNaturePartie(BYTE nNature) const; // -1 when none has it
    int nGetNbSousParties(int nPartie);
    bool bGetIdSousParties(int nPartie, std::vector<WORD>& tabIdentifiants);
    // A positive item is an identifier, -k counts the items; what isn't there gives the first one.
    bool bLocaliseSousPartie(int nPartie, int nElement, DWORD& dwTaille, ULONGLONG& ullPosition);

    // ---- Named entries -------------------------------------------------------------------------------------------

    int nGetNbEntrees() const { return static_cast<int>(m_stBloc.tabEntrees.size()); }
    void FixeNbEntrees(int nNombre);
    bool bEcritEntree(int nEntree, CKXBuffer& clBuffer, const char16_t* pszNom);
    // A stream to write the entry's content to, from its position 0 on.
    CTReference<IXStream> pOuvreEntree(int nEntree, const char16_t* pszNom);
    bool bFermeEntree(int nEntree, CTReference<IXStream> clFlux);
    bool bLitEntree(int nEntree, CKXBuffer& clBuffer);
    bool bLitEntreeParNom(const char16_t* pszNom, CKXBuffer& clBuffer);
    int nChercheEntree(const char16_t* pszNom) const; // case and accents don't count; -1 when absent
    void GetNomEntree(int nEntree, CXYString& sNom) const;
    bool bSupprimeEntree(const char16_t* pszNom);
    bool bRenommeEntree(const char16_t* pszAncien, const char16_t* pszNouveau);
    ULONGLONG nGetPositionEntree(int nEntree) const;

private:
    struct stPARTIE
    {
        BYTE nGenre = 0; // 0xFF until it is written
        DWORD dwTaille = 0;
        DWORD dwMode = 0; // how the content is compressed and scrambled: its users' affair
        DWORD dwPrefixe = 0;
        WORD wCapacite = 0; // of items, during a save
        WORD wEcrits = 0;
    };
    struct stELEMENT // an item of a part
    {
        WORD wIdentifiant = 0;
        DWORD dwTaille = 0;
    };
    struct stBLOC // a version
    {
        ULONGLONG ullPosition = 0;
        ULONGLONG ullNbParties = 0; // where the number of parts stands
        ULONGLONG ullEntrees = 0;   // where the table of entries begins, 0 without one
        DWORD dwEntete = 0;         // length of the header after its link
        DWORD dwVersion = 0;
        stREDACTEUR stRedacteur;
        std::vector<stPARTIE> tabParties;
        std::vector<stENTREENOMMEE> tabEntrees;
    };

    bool bPartie(int nPartie) const { return nPartie >= 0 && nPartie < nGetNbParties(); }
    bool bEntree(int nEntree) const { return nEntree >= 0 && nEntree < nGetNbEntrees(); }

    // Reading. The exact count must come; what is missing is noted for the error record.
    bool bLitOctets(void* pOctets, DWORD dwTaille);
    bool bLitOctetsA(ULONGLONG ullPosition, void* pOctets, DWORD dwTaille);
    bool bResteOctets(ULONGLONG ullPosition, ULONGLONG ullTaille);
    bool bLitTable(CKXBuffer& clTable, ULONGLONG ullTaille);
    bool bLitContenu(ULONGLONG ullPosition, DWORD dwTaille, CKXBuffer& clBuffer, int nNumero);
    bool bLitRepertoire(int nPartie, std::vector<stELEMENT>& tabElements);
    bool bLitChaineVersions(ULONGLONG ullDebut, std::vector<ULONGLONG>& tabPositions);
    bool bLitBlocVersion(ULONGLONG ullPosition);
    bool bLitDescription(stBLOC& stBloc);
    bool bLitParties(stBLOC& stBloc);
    bool bLitEntrees(stBLOC& stBloc);
    bool bRefuseVersion(DWORD dwAttendue, DWORD dwLue);

    // Writing
    bool bEcritOctets(ULONGLONG ullPosition, const void* pOctets, DWORD dwTaille);
    bool bDeplaceOctets(ULONGLONG ullSource, ULONGLONG ullDestination, ULONGLONG ullTaille);
    bool bEcritAilleurs(ULONGLONG ullConserve);
    bool bRemplaceOriginal();
    bool bDebuteChangement(ULONGLONG ullConserve);
    bool bDebutEcriture();
    bool bPoursuitEcriture();
    bool bEcritDebutFichier(bool bAvecEntete);
    bool bEcritBlocVersion(ULONGLONG ullPosition);
    bool bEcritContenuPartie(int nPartie, CKXBuffer& clBuffer, int nElement);
    bool bAjouteElement(stPARTIE& stPartie, ULONGLONG ullPartie, WORD wIdentifiant, DWORD dwTaille);
    bool bEcritDescriptionPartie(int nPartie);
    bool bToutEcrit(int nNombre) const;
    bool bPrepareEntree(int nEntree, const char16_t* pszNom);
    bool bEcritDescriptionEntree(int nEntree);
    bool bNoteResultat(bool bReussi, bool bDernier);

    template <class... A>
    bool bEchec(UINT nIdMessage, const A&... a);

    stBLOC m_stBloc;
    int m_nVersion;
    DWORD m_dwCompteur = 0; // of saves
    ULONGLONG m_ullPremierBloc = 0;
    std::u16string m_sTechnique; // what the next error record tells developers

    // The save under way
    CFichierRemplacant m_clRemplacant;
    CTReference<IXStream> m_clOriginal; // set aside while another file is written
    DWORD m_dwPartage = 0, m_dwAttributs = 0;
    bool m_bEntier = false;  // what is written to holds a whole element
    bool m_bRatee = false;   // something of the save could not be written
    bool m_bProtege = false; // the file of that name holds a whole element
};
