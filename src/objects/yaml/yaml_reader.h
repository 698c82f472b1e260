/*
 * Holds a text document as a tree of linked nodes and looks things up in it. bLitDocument fills
 * the tree; pGetPartie then gives a part, whose root object leads to properties, sequences and
 * further objects through raw pointers. The nodes belong to the deques of CEdDeserializerYAML, so
 * callers delete nothing. They work through the abstract classes, while the YAML classes add the
 * write access needed to build the tree.
 */
#pragma once
// Reads the text form of project elements into parts, objects and properties. What it hands out lives as long as it.

#include "objects/yaml/yaml_typed_reader.h"
#include "objects/yaml/yaml_writer.h"

#include <deque>
#include <map>

class CXError;
class IXStream;

class IEdDeserializerPartie
{
public:
    virtual IEdDeserializerObject* pGetRacine() const = 0; // null when the part isn't an object
    virtual IEdDeserializerObject* pChercheObjet(std::uint64_t qwIdentifiant) const = 0;
    virtual IEdDeserializerObject* pChercheObjet(const STTempKey& stCle) const = 0;
    virtual void Enregistre(const STTempKey& stCle, IEdDeserializerObject& clObjet) = 0; // the last one counts
    static CXYString sGetNomCle(int nCle) { return sXYStringDepuisUTF8(pszNomCleYAML(nCle)); }

protected:
    virtual ~IEdDeserializerPartie() = default;
};

class IEdDeserializer
{
public:
    // Null without; throws when it must be there.
    virtual IEdDeserializerPartie* pGetPartie(int nCle, bool bObligatoire = false) = 0;

protected:
    virtual ~IEdDeserializer() = default;
};

// ---- The document --------------------------------------------------------------------------------------------

class CEdDeserializerPropYAML : public IEdDeserializerObjectProperty
{
public:
    CEdDeserializerPropYAML(int nCle, int nLigne) : IEdDeserializerObjectProperty(nLigne), m_nCle(nCle) {}
    IEdDeserializerObjectProperty* pGetSuivante() const override { return m_pclSuivante; }
    int nGetCle() const override { return m_nCle; }
    // Gives write access to the protected value of the base, so that a property can be created
    // first and get its value later, from deeper lines.
    CValeurYAML& clGetValeur() { return m_clValeur; }

    CEdDeserializerPropYAML* m_pclSuivante = nullptr;

private:
    int m_nCle;
};

class CEdDeserializerItemYAML : public IEdDeserializerSequenceItem
{
public:
    explicit CEdDeserializerItemYAML(int nLigne) : IEdDeserializerSequenceItem(nLigne) {}
    IEdDeserializerSequenceItem* pGetSuivant() const override { return m_pclSuivant; }
    CValeurYAML& clGetValeur() { return m_clValeur; }

    CEdDeserializerItemYAML* m_pclSuivant = nullptr;
};

class CEdDeserializerSequenceYAML : public IEdDeserializerSequence
{
public:
    int nGetNb() const override { return m_nNb; }
    IEdDeserializerSequenceItem* pGetPremier() const override { return m_pclPremier; }
    void Ajoute(CEdDeserializerItemYAML& clElement);

private:
    CEdDeserializerItemYAML* m_pclPremier = nullptr;
    CEdDeserializerItemYAML* m_pclDernier = nullptr;
    int m_nNb = 0;
};

class CEdDeserializerObjectYAML : public IEdDeserializerObject
{
public:
    explicit CEdDeserializerObjectYAML(int nLigne) : m_nLigne(nLigne) {}
    IEdDeserializerObjectProperty* pGetPremiere() const override { return m_pclPremiere; }
    std::uint64_t qwGetIdentifiant() const override { return m_qwIdentifiant; }
    void Ajoute(CEdDeserializerPropYAML& clPropriete);

    std::uint64_t m_qwIdentifiant = 0;
    // Unset and empty differ: sGetNom falls back on its default only when the name is unset, while
    // sGetNomObligatoire refuses both.
    std::optional<CXYString> m_sNom;
    // pGetBloc returns addresses inside this vector, so a block added after that could leave them
    // dangling.
    std::vector<stBLOCINTERNE> m_tabBlocs;

protected:
    IEdDeserializerObjectProperty* pCherche(int nCle) override;
    const std::vector<stBLOCINTERNE>& tabGetBlocs() const override { return m_tabBlocs; }
    const CXYString* sGetNomLu() const override { return m_sNom ? &*m_sNom : nullptr; }
    int nGetLigne() const override { return m_nLigne; }

private:
    CEdDeserializerPropYAML* m_pclPremiere = nullptr;
    CEdDeserializerPropYAML* m_pclDerniere = nullptr;
    // Lookups move this cursor, so even reading an object changes it: two threads can't share one
    // without a lock.
    CEdDeserializerPropYAML* m_pclCurseur = nullptr; // after the one found last
    int m_nLigne;
};

class CEdDeserializerPartieYAML : public IEdDeserializerPartie
{
public:
    explicit CEdDeserializerPartieYAML(CEdDeserializerPropYAML& clPropriete) : m_clPropriete(clPropriete) {}
    int nGetCle() const { return m_clPropriete.nGetCle(); }
    // Asks the property at each call, so the root is the value it has by then; a plain value, a
    // text or a sequence gives null.
    IEdDeserializerObject* pGetRacine() const override { return m_clPropriete.pGetObjet(); }
    IEdDeserializerObject* pChercheObjet(std::uint64_t qwIdentifiant) const override;
    IEdDeserializerObject* pChercheObjet(const STTempKey& stCle) const override;
    // operator[] replaces an earlier entry, unlike emplace for identifiers: after A then B, a
    // shared temporary key leads to B, but a shared identifier to A.
    void Enregistre(const STTempKey& stCle, IEdDeserializerObject& cl) override { m_tabTemporaires[stCle] = &cl; }
    // The first one keeps the identifier.
    void Enregistre(std::uint64_t qw, IEdDeserializerObject& cl) { m_tabIdentifiants.emplace(qw, &cl); }

private:
    CEdDeserializerPropYAML& m_clPropriete;
    std::map<std::uint64_t, IEdDeserializerObject*> m_tabIdentifiants;
    std::map<STTempKey, IEdDeserializerObject*> m_tabTemporaires;
};

class CEdDeserializerYAML : public IEdDeserializer
{
public:
    CEdDeserializerYAML() = default;
    // A copy would hold pointers to the nodes of the first reader. Deleting these two also rules
    // out moves, as no move operations are generated.
    CEdDeserializerYAML(const CEdDeserializerYAML&) = delete;
    CEdDeserializerYAML& operator=(const CEdDeserializerYAML&) = delete;

    // False, with the line and the column in the error, for a text that isn't whole.
    bool bLitDocument(IXStream& clFlux, CXError& clErreur);
    IEdDeserializerPartie* pGetPartie(int nCle, bool bObligatoire = false) override;

private:
    struct stCONTEXTE // one level of indentation: an object or a sequence, and what waits for deeper lines
    {
        std::size_t nIndentation = 0;
        CEdDeserializerObjectYAML* pclObjet = nullptr;
        CEdDeserializerPropYAML* pclPropriete = nullptr;
        CEdDeserializerSequenceYAML* pclSequence = nullptr;
        CEdDeserializerItemYAML* pclElement = nullptr;
    };

    void Reinitialise();
    bool bLitFlux(IXStream& clFlux, CXError& clErreur);

    // Lines
    void LitLigne();
    void LitElement(std::size_t nIndentation);
    void LitPropriete(std::size_t nIndentation);
    int nLitCle();
    void TermineLigne();
    CEdDeserializerObjectYAML& clObjetLigne(std::size_t nIndentation);
    void PlacePropriete(std::size_t nIndentation, CEdDeserializerPropYAML& clPropriete);
    void PlaceElement(std::size_t nIndentation, CEdDeserializerItemYAML& clElement);
    bool bPlusProfond(std::size_t nIndentation);
    CValeurYAML& clValeurEnAttente();

    // Values
    CValeurYAML clLitValeur(std::size_t nIndentation);
    std::u16string sLitGuillemets();
    void LitEchappement(std::u16string& sTexte);
    char32_t cLitHexadecimal(int nChiffres, unsigned nCode);
    std::u16string sLitLignes(std::size_t nIndentation);
    void LitVide(char cFin);

    // Characters
    bool bFin() const { return m_nCurseur == m_sTexte.size(); }
    // The '\0' at the end lets the current character be tested without a bounds check. A NUL
    // inside the text looks the same, so only bFin tells the end for sure.
    char c() const { return bFin() ? '\0' : m_sTexte[m_nCurseur]; }
    bool bFinLigne(std::size_t nPosition) const;
    std::size_t nSauteEspaces();
    void SauteBlancs();
    std::string_view sJusquauSeparateur();

    // A std::string_view owns no characters, so changing this text would leave dangling any plain
    // value that still views it.
    std::string m_sTexte;
    std::size_t m_nCurseur = 0;
    int m_nLigne = 1;
    bool m_bLigneTerminee = false; // the value took the end of its line
    std::vector<stCONTEXTE> m_tabContextes;

    // Deques, because adding at either end never moves the elements already there. In a vector,
    // growth would move the nodes and break the links between them, the pointers held in values
    // and contexts, and the reference that each part keeps to its property.
    std::deque<CEdDeserializerObjectYAML> m_tabObjets;
    std::deque<CEdDeserializerSequenceYAML> m_tabSequences;
    std::deque<CEdDeserializerPropYAML> m_tabProprietes;
    std::deque<CEdDeserializerItemYAML> m_tabElements;
    std::deque<CEdDeserializerPartieYAML> m_tabParties;
};
