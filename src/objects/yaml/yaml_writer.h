#pragma once
// Writes project elements as text: code fills parts, objects and properties, then the whole document goes to a stream.

#include "base/text/date_time_records.h"
#include "base/text/shared_text.h"
#include "objects/yaml/yaml_internal_properties.h"
#include "objects/yaml/yaml_keys.h"

#include <concepts>
#include <map>
#include <memory>
#include <variant>

class CKXBuffer;
class CTStringPL;
class CXError;
class IEdSerializerPartie;
class IEdSerializerSeq;
class IXStream;

// Names an object for others of its part, before it has an identifier.
struct STTempKey
{
    DWORD dwCle = 0;
    std::uint64_t qwCle = 0;
    auto operator<=>(const STTempKey&) const = default;
};

// ---- Values as the text has them -----------------------------------------------------------------------------

std::string sScalaireYAML(bool b);
std::string sScalaireYAML(float f);
std::string sScalaireYAML(double d);
std::string sScalaireYAML(const stDateHeure& st);
std::string sScalaireYAML(const CXYString& sTexte); // quoted when it would read as something else
template <std::integral T>
std::string sScalaireYAML(T n)
{
    return std::to_string(n);
}
std::string sDateYAML(const char* pszDate); // 8 digits

// ---- What elements write themselves into ---------------------------------------------------------------------

class IEdSerializerObject
{
public:
    // Text, bool, number. What equals the default is left out, and read back as that.
    template <class T>
    void Ecrit(int nCle, const T& Valeur, const std::type_identity_t<T>& Defaut = {})
    {
        if (!(Valeur == Defaut)) EcritScalaire(nCle, sScalaireYAML(Valeur));
    }
    void EcritDate(int nCle, const char* pszDate); // 8 digits; nothing for an empty one
    void EcritDateHeure(int nCle, const stDateHeure& st) { EcritScalaire(nCle, sScalaireYAML(st)); }
    void EcritMultilingue(int nCle, const CTStringPL& clTextes);
    // A text that is read line by line. Its lines come back ended by carriage return and line feed.
    virtual void EcritLignes(int nCle, const CXYString& sTexte, const CXYString& sDefaut = {}) = 0;

    // The one that the key has already, or a new one.
    virtual IEdSerializerObject& clGetObjet(int nCle) = 0;
    virtual IEdSerializerSeq& clGetSequence(int nCle) = 0;

    virtual void EcritBloc(int nCle, int nSecondeCle, const void* pOctets, DWORD dwTaille) = 0;
    void EcritBloc(int nCle, int nSecondeCle, CKXBuffer& clBuffer);

    virtual void FixeNom(const CXYString& sNom) = 0; // once
    virtual void FixeIdentifiant(std::uint64_t qwIdentifiant) = 0;
    virtual bool bFixeCleTemporaire(const STTempKey& stCle) = 0;
    virtual IEdSerializerPartie& clGetPartie() = 0;

protected:
    virtual ~IEdSerializerObject() = default;
    virtual void EcritScalaire(int nCle, std::string sValeur) = 0;
};

class IEdSerializerSeq
{
public:
    template <class T>
    void Ajoute(const T& Valeur)
    {
        AjouteScalaire(sScalaireYAML(Valeur));
    }
    void AjouteLangue(int nLangue) { AjouteScalaire(pszNomCleYAML(nCleLangueYAML(nLangue))); }
    virtual IEdSerializerObject& clAjouteObjet() = 0;

protected:
    virtual ~IEdSerializerSeq() = default;
    virtual void AjouteScalaire(std::string sValeur) = 0;
};

class IEdSerializerPartie
{
public:
    virtual IEdSerializerObject& clGetRacine() = 0;
    // Null when nobody took that name.
    virtual IEdSerializerObject* pChercheObjet(const STTempKey& stCle) = 0;
    virtual IEdSerializerObject* pChercheObjet(std::uint64_t qwIdentifiant) = 0;

protected:
    virtual ~IEdSerializerPartie() = default;
};

class IEdSerializer
{
public:
    virtual IEdSerializerPartie& pGetPartie(int nCle) = 0; // made when new; the text has them in that order

protected:
    virtual ~IEdSerializer() = default;
};

// ---- The document --------------------------------------------------------------------------------------------

class CEdSerializerPartYAML;
class CEdSerialObjectYAML;
class CEdSerialSequenceYAML;

struct stLIGNESYAML
{
    std::u16string sTexte;
};
using CValeurEcriteYAML = std::variant<std::string, stLIGNESYAML, std::unique_ptr<CEdSerialObjectYAML>,
                                       std::unique_ptr<CEdSerialSequenceYAML>>;

class CEdSerialObjectYAML : public IEdSerializerObject
{
public:
    explicit CEdSerialObjectYAML(CEdSerializerPartYAML& clPartie) : m_clPartie(clPartie) {}

    void EcritLignes(int nCle, const CXYString& sTexte, const CXYString& sDefaut) override;
    IEdSerializerObject& clGetObjet(int nCle) override;
    IEdSerializerSeq& clGetSequence(int nCle) override;
    using IEdSerializerObject::EcritBloc;
    void EcritBloc(int nCle, int nSecondeCle, const void* pOctets, DWORD dwTaille) override;
    void FixeNom(const CXYString& sNom) override;
    void FixeIdentifiant(std::uint64_t qwIdentifiant) override;
    bool bFixeCleTemporaire(const STTempKey& stCle) override;
    IEdSerializerPartie& clGetPartie() override;

    void EcritTexte(std::string& sSortie, std::size_t nNiveau) const; // what follows the colon

protected:
    void EcritScalaire(int nCle, std::string sValeur) override;

private:
    template <class T, class... A>
    T& clTrouveOuCree(int nCle);

    CEdSerializerPartYAML& m_clPartie;
    std::uint64_t m_qwIdentifiant = 0;
    std::string m_sNom; // as it stands in the text
    std::vector<std::pair<int, CValeurEcriteYAML>> m_tabProprietes;
    std::vector<stBLOCINTERNE> m_tabBlocs;
};

class CEdSerialSequenceYAML : public IEdSerializerSeq
{
public:
    explicit CEdSerialSequenceYAML(CEdSerializerPartYAML& clPartie) : m_clPartie(clPartie) {}
    IEdSerializerObject& clAjouteObjet() override;
    void EcritTexte(std::string& sSortie, std::size_t nNiveau) const;

protected:
    void AjouteScalaire(std::string sValeur) override { m_tabElements.emplace_back(std::move(sValeur)); }

private:
    CEdSerializerPartYAML& m_clPartie;
    std::vector<CValeurEcriteYAML> m_tabElements;
};

// A part is its root object, too.
class CEdSerializerPartYAML : public CEdSerialObjectYAML, public IEdSerializerPartie
{
public:
    explicit CEdSerializerPartYAML(int nCle) : CEdSerialObjectYAML(*this), m_nCle(nCle) {}
    int nGetCle() const { return m_nCle; }

    IEdSerializerObject& clGetRacine() override { return *this; }
    IEdSerializerObject* pChercheObjet(const STTempKey& stCle) override;
    IEdSerializerObject* pChercheObjet(std::uint64_t qwIdentifiant) override;
    // The first one keeps the name.
    void Enregistre(const STTempKey& stCle, CEdSerialObjectYAML& cl) { m_tabTemporaires.emplace(stCle, &cl); }
    void Enregistre(std::uint64_t qw, CEdSerialObjectYAML& cl) { m_tabIdentifiants.emplace(qw, &cl); }

private:
    int m_nCle;
    std::map<STTempKey, CEdSerialObjectYAML*> m_tabTemporaires;
    std::map<std::uint64_t, CEdSerialObjectYAML*> m_tabIdentifiants;
};

class CEdSerializerYAML : public IEdSerializer
{
public:
    IEdSerializerPartie& pGetPartie(int nCle) override;
    // The note's lines become comments at the top. False, with the stream's error, when writing fails.
    bool bEcritDocument(IXStream& clFlux, const char* pszNote, CXError& clErreur) const;

private:
    std::vector<std::unique_ptr<CEdSerializerPartYAML>> m_tabParties;
};
