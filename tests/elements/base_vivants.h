#pragma once
// Live objects in memory, and a small window of elements over them.

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "elements/base/control_element.h"
#include "elements/base/window_element.h"
#include "platform/live/interface/passerelle.h"

#include <gtest/gtest.h>
#include <map>

inline int g_nVivants = 0; // live objects alive now

class CVivantEssai : public IObjetVivant
{
public:
    explicit CVivantEssai(int nType) : m_nType(nType) { ++g_nVivants; }
    ~CVivantEssai() override
    {
        --g_nVivants;
        for (IObjetVivant* pcl : m_tabEnfants) pcl->Release();
    }

    int AddRef() override { return ++m_nReferences; }
    int Release() override
    {
        const int n = --m_nReferences;
        if (n == 0) delete this;
        return n;
    }

    int nGetType() const override { return m_nType; }
    std::uintptr_t nGetPoignee() const override { return reinterpret_cast<std::uintptr_t>(this); }
    std::uint64_t nGetIdentifiant() const override { return m_qwIdentifiant; }
    void FixeIdentifiant(std::uint64_t qw) override { m_qwIdentifiant = qw; }
    void RenouvelleIdentifiant(bool) override { m_qwIdentifiant = ++s_qwSuivant; }
    void GetIdentite(stIDENTITEVIVANTE& st) const override { st = {m_qwIdentifiant, {}}; }
    std::uint64_t qwGetSuivi() const override { return 0; }
    void FixeSuivi(std::uint64_t) override {}
    CXYString sGetNom() const override { return m_sNom; }
    void FixeNom(const CXYString& sNom) override { m_sNom = sNom; }
    CXYString sGetNomGabarit() const override { return m_sNomGabarit; }
    void FixeNomGabarit(const CXYString& sNom) override { m_sNomGabarit = sNom; }

    bool bLitPropriete(int nId, CAny& clValeur) const override
    {
        const auto it = m_tabValeurs.find(nId);
        if (it == m_tabValeurs.end()) return false;
        clValeur = it->second;
        return true;
    }
    bool bEcritPropriete(int nId, const CAny& clValeur) override
    {
        if (nId == PROP_ABSENTE) return false;
        m_tabValeurs[nId] = clValeur;
        ++m_nEcritures;
        return true;
    }
    int nReglage(int nId) const override
    {
        CAny cl;
        LitReglage(nId, cl);
        return cl.nVersEntier();
    }
    double dReglage(int) const override { return 0; }
    CXYString sReglage(int) const override { return {}; }
    void LitReglage(int nId, CAny& clValeur) const override
    {
        if (!bLitPropriete(nId, clValeur)) clValeur.AffecteEntier(0);
    }
    void FixeReglage(int nId, int nValeur) override { m_tabValeurs[nId] = CAny(nValeur); }
    void FixeReglage(int, double) override {}
    void FixeReglage(int nId, const CXYString& sValeur) override { m_tabValeurs[nId].AffecteChaine(sValeur); }
    void FixeReglage(int nId, const CAny& clValeur) override { m_tabValeurs[nId] = clValeur; }

    IObjetVivant* pGetParent() const override { return m_pclParent; }
    int nNb(eListeVivante) const override { return static_cast<int>(m_tabEnfants.size()); }
    IObjetVivant* pGet(eListeVivante, int n) const override { return m_tabEnfants[n]; }
    IObjetVivant* pCreeDans(eListeVivante, int) override { return nullptr; }
    void Insere(eListeVivante, int nIndice, IObjetVivant* pcl) override
    {
        pcl->AddRef();
        m_tabEnfants.insert(nIndice < 0 ? m_tabEnfants.end() : m_tabEnfants.begin() + nIndice, pcl);
        static_cast<CVivantEssai&>(*pcl).m_pclParent = this;
    }
    void Retire(eListeVivante, IObjetVivant* pcl) override
    {
        std::erase(m_tabEnfants, pcl);
        static_cast<CVivantEssai&>(*pcl).m_pclParent = nullptr;
        pcl->Release();
    }
    void Vide(eListeVivante) override {}
    void Deplace(eListeVivante, int, int) override {}
    void Echange(eListeVivante, int, int) override {}
    int nGetOrdre() const override { return m_nOrdre; }
    void FixeOrdre(int n) override { m_nOrdre = n; }
    void RetrieEnfants() override {}

    POINT GetPosition() const override { return m_pt; }
    void FixePosition(POINT pt) override { m_pt = pt; }
    POINT GetDecalage() const override { return m_ptDecalage; }
    void FixeDecalage(POINT pt) override { m_ptDecalage = pt; }
    SIZE GetTaille() const override { return m_taille; }
    void FixeTaille(SIZE taille) override { m_taille = taille; }
    RECT GetRectClient() const override { return {0, 0, m_taille.cx, m_taille.cy}; }
    void FixeTailleClient(SIZE taille) override { m_taille = taille; }
    void AjusteRect(RECT&, int) const override {}
    bool bGetTailleContenu(SIZE&) const override { return false; }
    stZONEVIVANTE stZoneSousPoint(POINT) const override { return {}; }
    bool bGetRectZone(int, int, RECT&) const override { return false; }

    bool bCreeFenetre(HWND, bool) override { return false; }
    void DetruitFenetre() override {}
    HWND hGetFenetre() const override { return nullptr; }
    bool bFenetreAffichee() const override { return false; }
    void Dessine(HDC, const RECT&) const override {}
    int nGetEtatDessin() const override { return 0; }
    void FixeEtatDessin(int) override {}
    void Rafraichit() override {}
    void TermineLot() override { ++m_nLots; }
    IApparence* pGetApparence() override { return nullptr; }
    void FixeSupplementStyle(ISupplPropStyleEd*) override {}

    void Ecrit(CKXBuffer& clBuffer, std::uint32_t) const override { clBuffer.EcritXYString(m_sNom); }
    void Lit(CKXBuffer& clBuffer) override
    {
        if (!clBuffer.bLitXYString(m_sNom)) throw CXError();
    }
    int nGetEtat() const override { return 1; }
    void FixeEtat(int) override {}

    static constexpr int PROP_ABSENTE = 300; // that no type has
    std::map<int, CAny> m_tabValeurs;
    std::vector<IObjetVivant*> m_tabEnfants;
    IObjetVivant* m_pclParent = nullptr;
    int m_nEcritures = 0, m_nLots = 0;

private:
    static inline std::uint64_t s_qwSuivant = 0;
    int m_nReferences = 1;
    int m_nType;
    std::uint64_t m_qwIdentifiant = ++s_qwSuivant;
    CXYString m_sNom, m_sNomGabarit;
    int m_nOrdre = 0;
    POINT m_pt, m_ptDecalage;
    SIZE m_taille;
};

class CPasserelleEssai : public IPasserelle
{
public:
    IObjetVivant* pDonneObjet(int nGenre) override { return new CVivantEssai(nGenre); }
    IFenetreVivante* pDonneFenetre() override { return nullptr; }
    void ReprendObjet(IObjetVivant* pcl) override { pcl->Release(); }
    IObjetVivant* pGetObjet(std::uintptr_t n) override { return reinterpret_cast<CVivantEssai*>(n); }
    bool bLitPropriete(std::uintptr_t n, int nId, CAny& cl) override { return pGetObjet(n)->bLitPropriete(nId, cl); }
    bool bEcritPropriete(std::uintptr_t n, int nId, const CAny& cl) override
    {
        return pGetObjet(n)->bEcritPropriete(nId, cl);
    }
    bool bProprieteExiste(int, int nId, bool) const override { return nId < 10; }
    bool bEvenementExiste(int, int) const override { return false; }
    CXYString sGetVersion() const override { return {}; }
    bool bAccepteModule(const char16_t*, const char16_t*) const override { return true; }
    void GetVersionModule(const char16_t*, stVERSIONVIVANTE&) const override {}
    void DeclareHote(void*) override {}
    void* pGetHote() const override { return nullptr; }
    CXYString sGetExtensions(bool) const override { return {}; }
    void GetSeparateurs(char16_t&, char16_t&) const override {}
};

// ---- Elements -------------------------------------------------------------------------------------------------------

inline constexpr int s_tabLangueBouton[] = {52, 54};
inline constexpr int s_tabIdsBouton[] = {10001, 10033};
inline constexpr stTYPECHAMP s_stBouton{4,
                                        4,
                                        3,
                                        u"CEChampBouton",
                                        u"OngletBouton",
                                        u"GabaritBouton",
                                        0,
                                        0,
                                        0,
                                        0,
                                        {{80, 24}, {60, 20}, {80, 24}},
                                        s_tabIdsBouton,
                                        s_tabLangueBouton};
inline constexpr stTYPECHAMP s_stCadre{
    40, 40, 25, u"CESuperChamp", u"OngletSuperChamp", u"GabaritBase", 0, 0, 0, 0, {{100, 100}, {100, 100}, {100, 100}},
    {}};

class CBoutonEssai : public CEChamp
{
public:
    explicit CBoutonEssai(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr)
        : CEChamp(pclParent, pclVivant)
    {
        Construit();
    }
    const stTYPECHAMP& stGetTypeChamp() const override { return s_stBouton; }
    CVivantEssai& clVivant() const { return static_cast<CVivantEssai&>(*pGetChampVivant()); }
};

class CCadreEssai : public CTElementConteneur<CEChamp>
{
public:
    explicit CCadreEssai(CElementSelection* pclParent) : CTElementConteneur<CEChamp>(pclParent, nullptr)
    {
        Construit();
    }
    const stTYPECHAMP& stGetTypeChamp() const override { return s_stCadre; }
    bool bEnfantsAvecElement() const override { return m_bEnfants; }
    bool m_bEnfants = true;
};

// Elements over live objects in memory; what is left alive at the end is a fault.
class Elements : public testing::Test
{
protected:
    void SetUp() override { g_pclPasserelle = &m_clPasserelle; }
    void TearDown() override
    {
        m_pclRacine.reset();
        g_pclPasserelle = nullptr;
        EXPECT_EQ(g_nVivants, 0);
    }

    // "FEN" with what is added to it.
    CCadreEssai& clRacine()
    {
        if (!m_pclRacine) {
            m_pclRacine = std::make_unique<CCadreEssai>(nullptr);
            m_pclRacine->FixeNom(u"FEN");
            m_pclRacine->ModifieRect({0, 0, 400, 300});
        }
        return *m_pclRacine;
    }
    template <class T = CBoutonEssai>
    T& Ajoute(CElementSelection& clParent, const char16_t* pszNom, RECT rc)
    {
        auto* pcl = new T(&clParent);
        pcl->FixeNom(pszNom);
        pcl->ModifieRect(rc);
        clParent.AjouteEnfant(pcl, -1);
        return *pcl;
    }

    CPasserelleEssai m_clPasserelle;
    std::unique_ptr<CCadreEssai> m_pclRacine;
};
