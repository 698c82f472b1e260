/*
 * Provides the test doubles and the fixture for tests that run elements over real live objects.
 * CBoutonEssai and CCadreEssai are a control and a container that finish their construction
 * themselves; the button also counts the writes and style updates it receives. CGroupeEssai keeps
 * group entries in memory in place of a real group. The fixture Elements sets the global gateway
 * before a test, builds a window on first use, and destroys it before it checks that no live
 * object is left.
 */
#pragma once
// Small windows of elements over the real live objects.

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "elements/base/control_element.h"
#include "elements/window/window_element.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/objects/gateway_impl.h"

#include <gtest/gtest.h>
#include <map>

class CBoutonEssai : public CEChamp
{
public:
    explicit CBoutonEssai(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr)
        : CEChamp(pclParent, pclVivant)
    {
        // Has to run here and not in the base constructor: during that one, virtual calls wouldn't
        // reach nGetTypeElement and the counting bEcritPropBase of this class.
        Construit();
    }
    int nGetTypeElement() const override { return 4; }
    bool bEcritPropBase(int nId, const CAny& clValeur) override
    {
        ++m_nEcritures;
        return CEChamp::bEcritPropBase(nId, clValeur);
    }
    // Counts and does nothing else; the base version isn't called.
    void ReappliqueStyle() override { ++m_nLots; }
    int m_nEcritures = 0, m_nLots = 0;
};

class CCadreEssai : public CTElementConteneur<CEChamp>
{
public:
    explicit CCadreEssai(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr)
        : CTElementConteneur<CEChamp>(pclParent, pclVivant)
    {
        Construit();
    }
    int nGetTypeElement() const override { return 40; }
    bool bEnfantsAvecElement() const override { return m_bEnfants; }
    bool m_bEnfants = true;
};

inline CAny clTexte(const char16_t* psz)
{
    CAny cl;
    cl.AffecteChaine(psz);
    return cl;
}

// Entries in memory.
class CGroupeEssai : public IKXGroup
{
public:
    // Type and parent keep their defaults, 0 and -1, until they are set, as nAjouteEntree gives
    // just the kind and the name. The index n in the methods below isn't checked and must come
    // from nAjouteEntree.
    struct stENTREE
    {
        int nGenre;
        CXYString sNom;
        WORD wType = 0;
        int nParent = -1;
        std::map<int, CSimpleBuffer> tabDonnees{};
    };
    int nGetNbEntrees() const override { return static_cast<int>(tab.size()); }
    void Vide() override { tab.clear(); }
    int nAjouteEntree(int nGenre, const CXYString& sNom, HGLOBAL) override
    {
        tab.push_back({nGenre, sNom});
        return nGetNbEntrees() - 1;
    }
    int nGetGenreEntree(int n) const override { return tab[n].nGenre; }
    CXYString sGetNomEntree(int n) const override { return tab[n].sNom; }
    WORD wGetTypeEntree(int n) const override { return tab[n].wType; }
    void FixeTypeEntree(int n, WORD w) override { tab[n].wType = w; }
    int nGetParentEntree(int n) const override { return tab[n].nParent; }
    void FixeParentEntree(int n, int nParent) override { tab[n].nParent = nParent; }
    void FixeDonnee(int n, int nNumero, const void* p, DWORD dw) override { tab[n].tabDonnees[nNumero].Copie(p, dw); }
    // For a block that wasn't stored, returns false and leaves cl as it was.
    bool bLitDonnee(int n, int nNumero, CSimpleBuffer& cl) const override
    {
        const auto it = tab[n].tabDonnees.find(nNumero);
        if (it != tab[n].tabDonnees.end()) cl = it->second;
        return it != tab[n].tabDonnees.end();
    }
    std::vector<stENTREE> tab;
};

// A live object that outlives the test is a fault.
class Elements : public testing::Test
{
protected:
    void SetUp() override
    {
        g_pclPasserelle = &CPasserelle::clGet();
        // The count before the test is the measure, not zero, since the gateway is shared by the
        // tests of the process.
        m_nVivants = CPasserelle::clGet().nGetNbObjets();
    }
    void TearDown() override
    {
        // The window goes first, as its live objects would count as left over. The gateway pointer
        // is cleared last because the elements may still need it while they are destroyed.
        m_pclRacine.reset();
        EXPECT_EQ(CPasserelle::clGet().nGetNbObjets(), m_nVivants);
        g_pclPasserelle = nullptr;
    }

    // "FEN", with what is added to it.
    CEFenetre& clRacine()
    {
        if (!m_pclRacine) {
            m_pclRacine = std::make_unique<CEFenetre>(nullptr);
            m_pclRacine->FixeNom(u"FEN");
        }
        return *m_pclRacine;
    }
    template <class T = CBoutonEssai>
    T& Ajoute(CElementSelection& clParent, const char16_t* pszNom, RECT rc)
    {
        // The parent takes over the element; the reference stays valid as long as it keeps it.
        // Name and rectangle are set before the element enters the list.
        auto* pcl = new T(&clParent);
        pcl->FixeNom(pszNom);
        pcl->ModifieRect(rc);
        clParent.AjouteEnfant(pcl, -1);
        return *pcl;
    }

private:
    std::unique_ptr<CEFenetre> m_pclRacine;
    std::size_t m_nVivants = 0;
};
