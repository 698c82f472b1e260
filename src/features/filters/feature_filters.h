#pragma once
// Says on which targets (Windows, Android, iOS ...) a control type, a property, a value or a feature exists.
//
// Filters know one family of targets each. The manager asks its factories for those of an element's project and
// combines them into one object, which answers the editor.

#include "base/containers/reference_counting.h"
#include "platform/windows/types.h"

#include <vector>

class CAny;
class IFFContextGen;
class IPltFilterFoncGen;
struct STInfoExplorateur;

// What a filter answers: one of these in the low four bits.
enum eDISPO : DWORD
{
    DISPO_INCONNU = 0, // combined answers only: no filter was asked
    DISPO_NON = 1,
    DISPO_OUI = 2,
    DISPO_MIXTE = 3,         // combined answers: the filters disagree
    DISPO_DEMANDE = 3,       // in a table of control types: the filter's own operation decides
    DISPO_VALEURS = 0x10,    // with a property: only some of its values exist
    DISPO_VALEURAPART = 0x20 // with a value
};
constexpr DWORD DISPO_MASQUE = 0xF, DISPO_MASQUEDETAIL = 0xF0;

// All targets that the last resort stands for.
constexpr DWORD CIBLES_TOUTES = 0xF3FF;

// The features of one family of targets. Type: a control type code. The context is passed on as it is.
class IFilterFoncGen : public CKXUnknown
{
public:
    static constexpr int VERSION_VALEURS = 3, VERSION_CONTEXTE = 4; // knows feature values; takes a context
    virtual int nGetVersion() { return 5; }
    virtual const char16_t* pszGetSuffixeFenetre() = 0; // of the editor's windows that are made for these targets
    virtual DWORD nGetMasqueCible() = 0;

    virtual DWORD nChampDispo(int nType, IFFContextGen* pclContexte) = 0;
    virtual DWORD nPropAttDispo(int nPropriete, int nType, IFFContextGen* pclContexte) = 0;
    virtual DWORD nValeurPropAttDispo(int nPropriete, int nType, const CAny& clValeur, IFFContextGen* pclContexte) = 0;
    virtual DWORD nFeatureDispo(int nFonctionnalite, int nType, IFFContextGen* pclContexte) = 0;
    virtual DWORD nValueFeatureDispo(int nGenre, int nType, const CAny& clValeur, IFFContextGen* pclContexte) = 0;
    virtual IPltFilterFoncGen* pGetPltFilter(IFFContextGen* pclContexte) = 0; // null: none
};

// The element that filters are wanted for.
class IFFEdParam
{
public:
    virtual const STInfoExplorateur& stGetElement() = 0;
    virtual int nGetInfoElement() = 0; // a second value, of the element's object

protected:
    virtual ~IFFEdParam() = default;
};

// What a factory is told.
class IFFFactoryParam
{
public:
    virtual int nGetTypeObjet() = 0; // kind of element: 2 or 258 for a window
    virtual int nGetInfoElement() = 0;
    virtual DWORD nGetMasqueCible() = 0;

protected:
    virtual ~IFFFactoryParam() = default;
};

class CFFFactoryParam : public IFFFactoryParam
{
public:
    CFFFactoryParam(IFFEdParam& clElement, DWORD dwMasque) : m_clElement(clElement), m_dwMasque(dwMasque) {}

    int nGetTypeObjet() override;
    int nGetInfoElement() override { return m_clElement.nGetInfoElement(); }
    DWORD nGetMasqueCible() override { return m_dwMasque; }

private:
    IFFEdParam& m_clElement;
    DWORD m_dwMasque;
};

class CFFFactoryParamPourCompilation : public IFFFactoryParam
{
public:
    CFFFactoryParamPourCompilation(DWORD dwMasque, int nType, int nInfo)
        : m_dwMasque(dwMasque), m_nType(nType), m_nInfo(nInfo)
    {
    }
    int nGetTypeObjet() override { return m_nType; }
    int nGetInfoElement() override { return m_nInfo; }
    DWORD nGetMasqueCible() override { return m_dwMasque; }

private:
    DWORD m_dwMasque;
    int m_nType;
    int m_nInfo;
};

// Makes the filters of one module.
class IFilterFoncFactory : public CKXUnknown
{
public:
    static constexpr int VERSION_PLUSIEURS = 2;
    virtual int nGetVersion() { return VERSION_PLUSIEURS; } // before, a factory had one filter at most
    virtual CTReference<IFilterFoncGen> pGetFiltre(IFFFactoryParam& /*clParam*/) { return nullptr; }
    virtual std::vector<CTReference<IFilterFoncGen>> pGetFiltres(IFFFactoryParam& clParam) = 0;
    virtual CTReference<IFilterFoncGen> pGetFiltreDefaut(IFFFactoryParam& clParam) = 0; // when nothing else applies
};

struct stFFReponse
{
    DWORD dwVerdict = DISPO_INCONNU;
    DWORD dwDetail = 0;           // 1: a filter restricts the property's values; 2: set a value apart
    DWORD dwMasqueDisponible = 0; // targets; only collected for FixeCollecteComplete
    DWORD dwMasqueIndisponible = 0;
};

// The filters of one element, as one.
class IFilterFoncEd : public CKXUnknown
{
public:
    virtual const char16_t* pszGetSuffixeFenetre() = 0; // empty when the filters have different ones
    virtual stFFReponse GetChampDispo(int nType, IFFContextGen* pclContexte) = 0;
    bool bChampDispo(int nType, IFFContextGen* pclContexte)
    {
        return GetChampDispo(nType, pclContexte).dwVerdict == DISPO_OUI;
    }
    virtual stFFReponse GetPropAttDispo(int nPropriete, int nType, IFFContextGen* pclContexte) = 0;
    virtual stFFReponse GetValeurPropAttDispo(int nPropriete, int nType, const CAny& clValeur,
                                              IFFContextGen* pclContexte) = 0;
    virtual stFFReponse GetFeatureDispo(int nFonctionnalite, int nType, IFFContextGen* pclContexte) = 0;
    virtual stFFReponse GetValueFeatureDispo(int nGenre, int nType, const CAny& clValeur,
                                             IFFContextGen* pclContexte) = 0;
    // Only asks the filters that have the control. When none has it, the property counts as available.
    virtual stFFReponse GetPropAttDispoChampNonDispo(int nPropriete, int nType, IFFContextGen* pclContexte) = 0;

    // Asks all filters and tells the targets on both sides; else the first two that disagree are enough.
    virtual void FixeCollecteComplete(bool bComplete) = 0;
    virtual DWORD nGetMasqueCible() = 0;
    virtual int nGetNbFiltres() = 0;
};

// Of two answers: what isn't available wins.
stFFReponse CombineReponses(const stFFReponse& stA, const stFFReponse& stB);
// Two different verdicts make a mixed one.
stFFReponse CombineReponsesStrict(const stFFReponse& stA, const stFFReponse& stB);

class CFilterFoncMixer : public IFilterFoncEd
{
public:
    using CListeFiltres = std::vector<CTReference<IFilterFoncGen>>;

    CFilterFoncMixer(CListeFiltres tabFiltres, DWORD dwMasque)
        : m_tabFiltres(std::move(tabFiltres)), m_dwMasque(dwMasque)
    {
    }

    const char16_t* pszGetSuffixeFenetre() override;
    stFFReponse GetChampDispo(int nType, IFFContextGen* pclContexte) override;
    stFFReponse GetPropAttDispo(int nPropriete, int nType, IFFContextGen* pclContexte) override;
    stFFReponse GetValeurPropAttDispo(int nPropriete, int nType, const CAny& clValeur,
                                      IFFContextGen* pclContexte) override;
    stFFReponse GetFeatureDispo(int nFonctionnalite, int nType, IFFContextGen* pclContexte) override;
    stFFReponse GetValueFeatureDispo(int nGenre, int nType, const CAny& clValeur, IFFContextGen* pclContexte) override;
    stFFReponse GetPropAttDispoChampNonDispo(int nPropriete, int nType, IFFContextGen* pclContexte) override;
    void FixeCollecteComplete(bool bComplete) override { m_bComplete = bComplete; }
    DWORD nGetMasqueCible() override { return m_dwMasque; }
    int nGetNbFiltres() override { return static_cast<int>(m_tabFiltres.size()); }

private:
    template <class F> // the detail is the one that this question reports
    stFFReponse Visite(F&& fnDemande, IFFContextGen* pclContexte, DWORD dwDetail = 0, int nTypeRequis = 0) const;

    CListeFiltres m_tabFiltres;
    DWORD m_dwMasque;
    bool m_bComplete = false;
};

class IFilterFoncManager : public CKXUnknown
{
public:
    // A default factory is also asked when no filter applies.
    virtual void AjouteFactory(const CTReference<IFilterFoncFactory>& clFactory, bool bDefaut) = 0;
    // For all the project's configurations that contain the element; never null.
    virtual CTReference<IFilterFoncEd> pCreeFiltre(IFFEdParam& clElement) = 0;
    virtual CTReference<IFilterFoncEd> pCreeFiltreConfigCourante(IFFEdParam& clElement) = 0;
    // For these targets; null without a project, or when no factory knows them.
    virtual CTReference<IFilterFoncEd> pCreeFiltrePourCompilation(DWORD dwMasque, int nType, int nInfo) = 0;
};

// The module has one manager. It answers the host's service 22.
class CFilterFoncManager : public IFilterFoncManager
{
public:
    void AjouteFactory(const CTReference<IFilterFoncFactory>& clFactory, bool bDefaut) override;
    CTReference<IFilterFoncEd> pCreeFiltre(IFFEdParam& clElement) override;
    CTReference<IFilterFoncEd> pCreeFiltreConfigCourante(IFFEdParam& clElement) override;
    CTReference<IFilterFoncEd> pCreeFiltrePourCompilation(DWORD dwMasque, int nType, int nInfo) override;

private:
    using CListeFactories = std::vector<CTReference<IFilterFoncFactory>>;

    CFilterFoncMixer::CListeFiltres tabCollecte(IFFFactoryParam& clParam) const;
    CTReference<IFilterFoncGen> pGetFiltreDefaut(IFFEdParam& clElement);

    CListeFactories m_tabFactories;
    CListeFactories m_tabDefaut;
    CTReference<IFilterFoncGen> m_clDernierRecours;
};
