/*
 * Lets a test act as a module: values are pushed, an executor function is called, and the answer
 * is read from m_stResultat or m_stErreur, to which the context points. Those two structures are
 * shared by all calls of a client, so a result must be read before the next call. Events travel
 * the other way, through Recoit to a map of actions, and an action may call the same client again.
 * The fixture adds a desk that stands in for the person, and checks its account while the client
 * is still alive.
 */
#pragma once

#include "platform/language/dialogs/dialog_driver.h"
#include "platform/language/interface/executor.h"
#include "platform/windows/desk.h"
#include "tests/support/projet.h"

#include <gtest/gtest.h>
#include <map>

// The module's side of the executor, as small as it can be: one object listens to each window.
class CClientEssai
{
public:
    using tACTIONS = std::map<std::u16string, std::function<void()>>;

    CClientEssai()
    {
        // Both pointers have to be in place before nKSEInitEx and the opening of the library,
        // which receive this context.
        m_stContexte.pstResultat = &m_stResultat;
        m_stContexte.pstErreur = &m_stErreur;
        nKSEInitEx(&m_stContexte, nullptr);
        EXPECT_EQ(nOuvreBibliotheque(sFichierProjet("/tests/language/KXFEN.KXL")), 0);
    }
    ~CClientEssai() { KSETerm(&m_stContexte); }

    int nOuvreBibliotheque(const std::string& sFichier);
    CClientEssai& Empile(int n) { return nKSEEmpile(&m_stContexte, &n, KSE_ENTIER), *this; }
    CClientEssai& Empile(const char16_t* psz) { return nKSEEmpile(&m_stContexte, psz, KSE_TEXTE), *this; }
    template <class... A>
    int nAppelle(int nFamille, int nFonction, int nSyntaxe, A... arg)
    {
        (Empile(arg), ...);
        // The count covers just the arguments given here; values pushed earlier with Empile aren't
        // announced.
        return nKSEAppelle(&m_stContexte, nFamille, nFonction, nSyntaxe, sizeof...(arg));
    }
    // The number that the call answered.
    template <class... A>
    int nDemande(int nFonction, int nSyntaxe, A... arg)
    {
        EXPECT_EQ(nAppelle(1, nFonction, nSyntaxe, arg...), 0) << "1/" << nFonction << " " << sErreur();
        return m_stResultat.nEntier;
    }

    int nOuvre(int nFonction, const char16_t* pszFenetre, tACTIONS tabActions)
    {
        // The executor gets the map's bare address as its cookie. Holding the map by unique_ptr
        // keeps that address valid when the vector grows, and the destructor's KSETerm runs before
        // the maps go.
        m_tabClients.push_back(std::make_unique<tACTIONS>(std::move(tabActions)));
        // Set before the opening, because "Creation" already arrives during it.
        nKSESetCallback(&m_stContexte, Recoit, m_tabClients.back().get());
        return nAppelle(1, nFonction, 0, pszFenetre);
    }
    static void Recoit(void* pCookie, const char16_t* pszEvenement)
    {
        const auto& tab = *static_cast<tACTIONS*>(pCookie);
        if (const auto it = tab.find(pszEvenement); it != tab.end()) it->second();
    }

    template <class V>
    int nEcrit(const char16_t* pszChamp, int nPropriete, V valeur, int nIndice = 0)
    {
        // The write takes its value from the stack, so the push comes first. With nIndice 3 the
        // third element is written; 0 means the field as a whole.
        Empile(valeur);
        return nIndice ? nKSEEcritPropElemInd(&m_stContexte, pszChamp, nIndice, nPropriete)
                       : nKSEEcritPropElem(&m_stContexte, pszChamp, nPropriete);
    }
    int nLit(const char16_t* pszChamp, int nPropriete = -1, int nIndice = 0)
    {
        Lit(pszChamp, nPropriete, nIndice);
        return m_stResultat.nEntier;
    }
    std::u16string sLit(const char16_t* pszChamp, int nPropriete = -1, int nIndice = 0)
    {
        Lit(pszChamp, nPropriete, nIndice);
        return nKSEOperation(&m_stContexte, 5, KSE_TEXTE, 0) ? u"?" : m_stResultat.pszTexte;
    }
    std::string sErreur();

    ResultatKSE m_stResultat{};
    ErreurKSE m_stErreur{};
    ContexteKSE m_stContexte{16, nullptr, nullptr, u"ESSAI", 0, 20};

private:
    void Lit(const char16_t* pszChamp, int nPropriete, int nIndice)
    {
        const int nCode = nIndice ? nKSELitPropElemInd(&m_stContexte, pszChamp, nIndice, nPropriete)
                                  : nKSELitPropElem(&m_stContexte, pszChamp, nPropriete);
        EXPECT_EQ(nCode, 0) << sErreur();
    }
    std::vector<std::unique_ptr<tACTIONS>> m_tabClients;
};

// Nothing waits for a person; what was left over fails the test.
class EssaiDialogue : public testing::Test
{
protected:
    EssaiDialogue() { bureau::Commence(); }
    ~EssaiDialogue() override { EXPECT_EQ(bureau::sBilan(), ""); }

    // Opens the dialog, which closes on "RET" and "ESC" as editors' dialogs do.
    int nOuvreModal(CClientEssai::tACTIONS tabActions = {})
    {
        int nResultat = 0;
        // 1 tells "RET", 2 "ESC", and 0 that neither ran. The actions refer to a local variable,
        // so they may run only while this call lasts.
        tabActions[u"RET"] = [&] { nResultat = 1, m_cl.nAppelle(1, 2, 1, u"AjoutEssai"); };
        tabActions[u"ESC"] = [&] { nResultat = 2, m_cl.nAppelle(1, 2, 1, u"AjoutEssai"); };
        EXPECT_EQ(m_cl.nOuvre(1, u"AjoutEssai", tabActions), 0) << m_cl.sErreur();
        return nResultat;
    }
    CClientEssai m_cl;
};
