#pragma once
// How live objects are stored: sized blocks, numbers little-endian, values in the order of their numbers, defaults left
// out. Blocks of a kind that a reader doesn't know are skipped.

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "platform/live/objects/live_object_impl.h"

#include <string>

// Positions and sizes stay within it, so that whatever adds them up stays within a number.
constexpr LONG MESUREVIVANTE_MAX = 1 << 24;

// Kinds of blocks inside an object.
enum eBLOCVIVANT
{
    BLOC_VALEURS = 1,
    BLOC_APPARENCE = 2,
    BLOC_LISTE = 0x100,  // + number of the list
    BLOC_FENETRE = 0x200 // from here on, those of a window
};

// What a stored object speaks about; the rest is left alone when it is read into an existing one. Lists by their bits.
constexpr unsigned CONTENU_VALEURS = 0x10000, CONTENU_APPARENCE = 0x20000;

// Writes the sample items, too, for a copy that is only drawn.
constexpr std::uint32_t ECRITVIVANT_EXEMPLES = 0x10000;

// One block: CBlocVivant clBloc(clBuffer, BLOC_VALEURS); ... writes its size at the end.
class CBlocVivant
{
public:
    CBlocVivant(CKXBuffer& clBuffer, int nGenre) : m_clBuffer(clBuffer)
    {
        clBuffer.EcritEntier(nGenre);
        m_nDebut = clBuffer.nDebutBlocTaille();
    }
    CBlocVivant(const CBlocVivant&) = delete;
    CBlocVivant& operator=(const CBlocVivant&) = delete;
    ~CBlocVivant() { m_clBuffer.nFinBlocTaille(m_nDebut); }

private:
    CKXBuffer& m_clBuffer;
    DWORD m_nDebut;
};

// An object with what the options ask for.
void EcritObjetVivant(CKXBuffer& clBuffer, const CObjetVivant& clObjet, std::uint32_t dwOptions);
void EcritValeursVivantes(CKXBuffer& clBuffer, const CValeursTriees<CAny>& tabValeurs);

// Reads stored objects and throws a CXError that names the place as soon as something is wrong.
// Throws the CXError of a description that can't be read.
[[noreturn]] void ErreurLectureVivant(const char16_t* pszObjet, const char16_t* pszRaison, int nPosition = 0);

class CLecteurVivant
{
public:
    explicit CLecteurVivant(CKXBuffer& clBuffer);
    CLecteurVivant(const CLecteurVivant&) = delete;
    CLecteurVivant& operator=(const CLecteurVivant&) = delete;
    void VerifieEntete();

    // A new object, made of the bytes at the cursor. It gets the type expected, when the stored one can stand for it; 0
    // expects any type.
    CTReference<CObjetVivant> clLitObjet(int nTypeAttendu);
    // A new object, with what the stored one speaks about.
    CTReference<CObjetVivant> clLitObjet(int nTypeAttendu, unsigned& dwContenu);

    int nLitEntier();
    std::uint64_t qwLitIdentifiant();
    CXYString sLitTexte();
    CValeursTriees<CAny> tabLitValeurs();
    // A count of records of at least that many bytes each.
    int nLitNombre(DWORD nTailleMin);
    // Calls the function with the kind of each block up to the end of the current one; true when it read the block.
    template <class F>
    void LitBlocs(F&& fBloc)
    {
        while (m_clBuffer.nGetPosition() < m_nFin) {
            const int nGenre = nLitEntier();
            const CEtendue clEtendue(*this);
            if (fBloc(nGenre)) VerifieFin();
        }
    }
    [[noreturn]] void Erreur(const char16_t* pszRaison) const;

private:
    // A sized block at the cursor: nothing reads past its end, and the cursor is there afterwards.
    class CEtendue
    {
    public:
        explicit CEtendue(CLecteurVivant& clLecteur);
        CEtendue(const CEtendue&) = delete;
        CEtendue& operator=(const CEtendue&) = delete;
        ~CEtendue();

    private:
        CLecteurVivant& m_clLecteur;
        DWORD m_nFinAvant;
    };

    void Exige(DWORD nTaille) const;
    void VerifieFin() const;
    void LitValeurs(CObjetVivant& clObjet, int nTypeLu);
    void LitListe(CObjetVivant& clObjet, int nListe);
    void LitApparence(CObjetVivant& clObjet);

    CKXBuffer& m_clBuffer;
    DWORD m_nFin, m_nVersion = ~DWORD{0}; // the newest without a header
    std::vector<CXYString> m_tabChemin;   // of the objects being read
};
