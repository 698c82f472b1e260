#pragma once
// What a text document holds, in the type that its reader asks for. A value that isn't of that type, or is missing
// though it must be there, throws a CXError that names its key and its line.

#include "base/errors/error_records.h"
#include "base/text/date_time_records.h"
#include "base/text/shared_text.h"
#include "objects/yaml/yaml_internal_properties.h"
#include "objects/yaml/yaml_keys.h"

#include <concepts>
#include <limits>
#include <optional>
#include <string_view>
#include <variant>

class CKXBuffer;
class CTStringPL;
class IEdDeserializerObject;
class IEdDeserializerSequence;

// Nothing yet, a plain value as it stands, a text, an object, a sequence.
using CValeurYAML =
    std::variant<std::monostate, std::string_view, std::u16string, IEdDeserializerObject*, IEdDeserializerSequence*>;

// ---- Conversions: false, and nothing changed, for a value that isn't of the type ------------------------------

struct stENTIERYAML
{
    bool bNegatif;
    std::uint64_t qwValeur;
};
// Decimal, hexadecimal after 0x, octal after 0.
std::optional<stENTIERYAML> stLitEntierYAML(std::string_view s);

struct stDATEYAML // 8 digits, or empty
{
    char sz[9] = {};
};
struct stLANGUEYAML
{
    int nLangue = 0;
};

bool bConvertitYAML(const CValeurYAML& clValeur, CXYString& sTexte);
bool bConvertitYAML(const CValeurYAML& clValeur, bool& b);
bool bConvertitYAML(const CValeurYAML& clValeur, float& f);
bool bConvertitYAML(const CValeurYAML& clValeur, double& d);
bool bConvertitYAML(const CValeurYAML& clValeur, stDateHeure& st);
bool bConvertitYAML(const CValeurYAML& clValeur, stDATEYAML& st);
bool bConvertitYAML(const CValeurYAML& clValeur, stLANGUEYAML& st);
template <std::integral T>
bool bConvertitYAML(const CValeurYAML& clValeur, T& nValeur)
{
    const auto* ps = std::get_if<std::string_view>(&clValeur);
    const auto st = ps ? stLitEntierYAML(*ps) : std::nullopt;
    const auto qwMax = static_cast<std::uint64_t>(std::numeric_limits<T>::max());
    if (!st || st->qwValeur > qwMax + (st->bNegatif && std::signed_integral<T>)) return false;
    if (st->bNegatif && st->qwValeur && !std::signed_integral<T>) return false;
    nValeur = static_cast<T>(st->bNegatif ? 0 - st->qwValeur : st->qwValeur);
    return true;
}

// ---- One value -----------------------------------------------------------------------------------------------

class CLecteurValeurYAML
{
public:
    // Text, bool, number, date, language.
    template <class T>
    T Lit() const
    {
        T Valeur{};
        if (!bConvertitYAML(m_clValeur, Valeur)) Refuse();
        return Valeur;
    }
    void LitMultilingue(CTStringPL& clTextes) const;
    IEdDeserializerObject& clGetObjet() const;
    IEdDeserializerSequence& clGetSequence() const;
    IEdDeserializerObject* pGetObjet() const; // null when it is none
    IEdDeserializerSequence* pGetSequence() const;
    int nGetLigne() const { return m_nLigne; }

protected:
    explicit CLecteurValeurYAML(int nLigne) : m_nLigne(nLigne) {}
    virtual ~CLecteurValeurYAML() = default;
    [[noreturn]] virtual void Refuse() const = 0;

    CValeurYAML m_clValeur;
    int m_nLigne;
};

class IEdDeserializerObjectProperty : public CLecteurValeurYAML
{
public:
    virtual IEdDeserializerObjectProperty* pGetSuivante() const = 0;
    virtual int nGetCle() const = 0;
    [[noreturn]] void Refuse() const override; // of another type
    [[noreturn]] void RefuseValeur() const;    // of the right type, but impossible

protected:
    using CLecteurValeurYAML::CLecteurValeurYAML;
};

class IEdDeserializerSequenceItem : public CLecteurValeurYAML
{
public:
    virtual IEdDeserializerSequenceItem* pGetSuivant() const = 0;

protected:
    using CLecteurValeurYAML::CLecteurValeurYAML;
    [[noreturn]] void Refuse() const override;
};

class IEdDeserializerSequence
{
public:
    virtual int nGetNb() const = 0;
    virtual IEdDeserializerSequenceItem* pGetPremier() const = 0;

protected:
    virtual ~IEdDeserializerSequence() = default;
};

// ---- One object ----------------------------------------------------------------------------------------------

class IEdDeserializerObject
{
public:
    // Told the value, or null when there is none; says whether that will do.
    template <class T>
    using PFNVALIDE = bool (*)(const T*);

    // The default for a key that isn't there. Keys asked for in the order of the text are found at once.
    template <class T>
    T Lit(int nCle, const T& Defaut = {}, PFNVALIDE<T> pfnValide = nullptr)
    {
        const IEdDeserializerObjectProperty* pcl = pCherche(nCle);
        if (!pcl) {
            if (pfnValide && !pfnValide(nullptr)) RefuseAbsence(nCle);
            return Defaut;
        }
        const T Valeur = pcl->Lit<T>();
        if (pfnValide && !pfnValide(&Valeur)) pcl->RefuseValeur();
        return Valeur;
    }
    void LitMultilingue(int nCle, CTStringPL& clTextes);
    IEdDeserializerObject* pGetObjet(int nCle, bool bObligatoire);
    IEdDeserializerSequence* pGetSequence(int nCle, bool bObligatoire);
    // The bytes live as long as the document. Null without.
    const stBLOCINTERNE* pGetBloc(int nCle, int nSecondeCle, bool bObligatoire) const;
    bool bGetBloc(int nCle, int nSecondeCle, CKXBuffer& clBuffer, bool bObligatoire) const; // shown, not copied

    CXYString sGetNom(const CXYString& sDefaut = {}) const { return sGetNomLu() ? *sGetNomLu() : sDefaut; }
    CXYString sGetNomObligatoire() const;
    [[noreturn]] void RefuseCle(int nCle); // whether it is there or not

    virtual IEdDeserializerObjectProperty* pGetPremiere() const = 0;
    virtual std::uint64_t qwGetIdentifiant() const = 0; // 0 without

protected:
    virtual ~IEdDeserializerObject() = default;
    virtual IEdDeserializerObjectProperty* pCherche(int nCle) = 0;
    virtual const std::vector<stBLOCINTERNE>& tabGetBlocs() const = 0;
    virtual const CXYString* sGetNomLu() const = 0;
    virtual int nGetLigne() const = 0; // where it begins
    [[noreturn]] void RefuseAbsence(int nCle) const;
};

// Throws an error of the module, with a message of the string table.
template <class... A>
[[noreturn]] void LeveErreurYAML(unsigned nMessage, const A&... a)
{
    _CXErrorModule355 clErreur;
    clErreur.FixeInfosModule(gstErrorDef, true);
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteMessageRes(gstErrorDef, nMessage, a...);
    throw clErreur;
}
