/*
 * Gives tests real window objects together with a small host that answers their requests from
 * memory. The fixture makes a window with clCree, puts controls in it with Ajoute and reaches its
 * code through clCode, which relies on the host's code service having made that code object. The
 * constructor sets the global gateway and notes the number of live objects. The destructor drops
 * the windows first and then expects the same number again, so a test must not keep a live object
 * beyond its end.
 */
#pragma once
// Windows of a project over the real live objects, with a host that keeps their code in memory.

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/base/container_element.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/internal_window_objects.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/code/code_service.h"
#include "platform/host/project/data_file.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/mfc/core.h"
#include "platform/windows/kernel.h"

#include <functional>
#include <gtest/gtest.h>
#include <map>

// ---- Elements ----------------------------------------------------------------------------------------------------

template <int TYPE, int OBJET, class BASE = CEChamp>
class CElementFen : public BASE
{
public:
    CElementFen(CEBase* pclParent, IObjetVivant* pclVivant = nullptr) : BASE(pclParent, pclVivant)
    {
        // Runs in this constructor's body, once BASE is complete, so virtual calls from it reach
        // the type numbers below. Overrides in a class derived from this one, such as CImageFen,
        // aren't in effect yet at that moment.
        this->Construit();
    }
    int nGetTypeElement() const override { return TYPE; }
    int nGetTypeObjetHote() const override { return OBJET; }
};
using CBoutonFen = CElementFen<4, 3>;
using CCadreFen = CElementFen<40, 40, CTElementConteneur<CEChamp>>;
using CSupportInterneFen = CElementFen<32, 32, CTElementConteneur<CEChamp>>;
using CSupportModeleFen = CElementFen<42, 42, CTElementConteneur<CEChamp>>;

class CImageFen : public CElementFen<8, 8>
{
public:
    using CElementFen::CElementFen;
    // Delegates to the search through the layouts' texts, so both the list and the returned count
    // come from there, for the language asked.
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override
    {
        return nListeTextesAgencements(tabFichiers, 34, nLangue);
    }
};

class CLibelleFen : public CElementFen<3, 2>
{
public:
    using CElementFen::CElementFen;
    bool bEstTitreFenetre() const override { return true; }
};

// ---- Host --------------------------------------------------------------------------------------------------------

class CCodeDetacheFen : public CImplAddRefRelease<ICodeDetache>
{
public:
    std::u16string m_sRacine;
    // Keys are what remains of a name once the detached node's own name is cut off: nothing for
    // the node itself, a part that starts with a dot for those beneath it. This lets the code be
    // attached again under another name.
    std::map<std::u16string, std::map<int, std::u16string>> m_tabCode;
};

// Code by full name and event.
class CCodeFen : public CImplAddRefRelease<ICodeObjet>
{
public:
    // Looks up the part with operator[], so asking about an unknown part leaves an empty entry in
    // m_tabCode. It doesn't declare a node, as bNoeudExiste looks only in m_tabNoeuds. sCode is
    // left alone when the answer is false.
    bool bGetCode(const CXYString& sPartie, int nEvenement, CXYString& sCode) override
    {
        const auto it = m_tabCode[sPartie.sGetChaine()].find(nEvenement);
        if (it == m_tabCode[sPartie.sGetChaine()].end()) return false;
        sCode = it->second.c_str();
        return true;
    }
    void FixeCode(const CXYString& sPartie, int nEvenement, const CXYString& sCode) override
    {
        m_tabCode[sPartie.sGetChaine()][nEvenement] = sCode.sGetChaine();
    }
    // True only if there was code for this event. The part keeps its entry even when its last
    // event goes.
    bool bSupprimeCode(const CXYString& sPartie, int nEvenement) override
    {
        return m_tabCode[sPartie.sGetChaine()].erase(nEvenement) != 0;
    }
    // Declares the node and, if detached code is given, puts it back beneath the new name: with
    // sPartie FEN.B, a key .C becomes FEN.B.C. pclCode may be null, but otherwise must be a
    // CCodeDetacheFen, such as RetireNoeud returns.
    void DeclareNoeud(const CXYString& sPartie, ULONGLONG ullIdentifiant, ICodeDetache* pclCode) override
    {
        m_tabNoeuds[sPartie.sGetChaine()] = ullIdentifiant;
        if (auto* pcl = static_cast<CCodeDetacheFen*>(pclCode))
            for (const auto& [sNom, tab] : pcl->m_tabCode) {
                // try_emplace leaves an existing identifier as it is. Without that, the node's own
                // entry, whose key has no remainder, would reset the identifier just stored to 0.
                m_tabNoeuds.try_emplace(sPartie.sGetChaine() + sNom, 0);
                m_tabCode[sPartie.sGetChaine() + sNom] = tab;
            }
    }
    // Takes the node and those beneath it out of both maps. Only code travels in the result, so an
    // identifier has to be given again to DeclareNoeud.
    CTReference<ICodeDetache> RetireNoeud(const CXYString& sPartie) override
    {
        auto clCode = CTReference<CCodeDetacheFen>::Adopte(new CCodeDetacheFen);
        Deplace(sPartie.sGetChaine(), [&](const std::u16string& sReste, std::map<int, std::u16string>&& tab) {
            clCode->m_tabCode[sReste] = std::move(tab);
        });
        return clCode;
    }
    void RenommeNoeud(const CXYString& sAncien, const CXYString& sNouveau) override
    {
        // Read before Deplace, which erases the old name. A node that wasn't declared yields 0.
        const ULONGLONG ull = m_tabNoeuds[sAncien.sGetChaine()];
        // Collected apart and merged after the walk. Were A renamed to A.B directly in m_tabCode,
        // the walk would meet the new entry, which also lies beneath A, and move it again.
        std::map<std::u16string, std::map<int, std::u16string>> tabCode;
        Deplace(sAncien.sGetChaine(), [&](const std::u16string& sReste, std::map<int, std::u16string>&& tab) {
            tabCode[sNouveau.sGetChaine() + sReste] = std::move(tab);
        });
        // merge doesn't overwrite: code already held under the new name stays.
        m_tabCode.merge(tabCode);
        m_tabNoeuds[sNouveau.sGetChaine()] = ull;
    }
    bool bNoeudExiste(const CXYString& sPartie) override { return m_tabNoeuds.contains(sPartie.sGetChaine()); }
    // Changes ullIdentifiant only when the node is found.
    bool bGetIdentifiantNoeud(const CXYString& sPartie, ULONGLONG& ullIdentifiant) override
    {
        const auto it = m_tabNoeuds.find(sPartie.sGetChaine());
        if (it != m_tabNoeuds.end()) ullIdentifiant = it->second;
        return it != m_tabNoeuds.end();
    }
    // Walks the nodes in the order of their names, so if several share an identifier, 0 for
    // instance, the first name wins. The result is empty if there is none.
    CXYString sChercheNoeud(ULONGLONG ullIdentifiant) override
    {
        for (const auto& [sNom, ull] : m_tabNoeuds)
            if (ull == ullIdentifiant) return sNom.c_str();
        return {};
    }
    void Renomme(const CXYString& sNom) override { m_sNom = sNom.sGetChaine(); }
    void Rafraichit() override {}
    DWORD dwGetIndicateurs() override { return 0; }
    void FixeModifie(bool) override {}
    // Reports success without taking a byte, which matches Ecrit below: it writes none, so the
    // buffer's position stays right for what follows.
    bool bLit(CKXBuffer&) override { return true; }
    void Ecrit(CKXBuffer&) override {}

    std::u16string m_sNom;
    std::map<std::u16string, ULONGLONG> m_tabNoeuds;
    std::map<std::u16string, std::map<int, std::u16string>> m_tabCode;

private:
    // Hands each matching entry to fPrend and removes it, then removes the matching nodes. The dot
    // in the test matters: FEN.B takes FEN.B.C along but not FEN.BOUTON. fPrend must not insert
    // into m_tabCode, which is being walked.
    template <class F>
    void Deplace(const std::u16string& sNom, F fPrend)
    {
        const auto bDessous = [&](const std::u16string& s) { return s == sNom || s.starts_with(sNom + u"."); };
        for (auto it = m_tabCode.begin(); it != m_tabCode.end();)
            if (bDessous(it->first)) {
                fPrend(it->first.substr(sNom.size()), std::move(it->second));
                it = m_tabCode.erase(it);
            } else
                ++it;
        std::erase_if(m_tabNoeuds, [&](const auto& st) { return bDessous(st.first); });
    }
};

class CServiceCodeFen : public IObjetHote, public IServiceCodeHote
{
public:
    // Makes a new object at each call, so that windows don't share code. The service keeps a
    // reference to the latest one, and an earlier one lives on through its other holders.
    CTReference<ICodeObjet> pCreeCodeObjet(const STInfoExplorateur&) override
    {
        m_clCode = CTReference<CCodeFen>::Adopte(new CCodeFen);
        return m_clCode;
    }
    void CompileOptimisee(const STInfoExplorateur&) override {}
    CTReference<CCodeFen> m_clCode; // the last one made
};

class CHoteFen : public CWinApp, public IApplicationHote
{
public:
    CHoteFen() : CWinApp(u"Essai") {}
    // The service is a member of the host, so the pointer is good only as long as the host is.
    // Other numbers yield null.
    IObjetHote* pGetService(int nNumero) override { return nNumero == SERVICE_CODE ? &m_clCode : nullptr; }
    // Data files get a real object. For the other numbers a test can supply one through
    // m_fCreeService, and with no function set the answer is null.
    std::unique_ptr<IObjetHote> pCreeService(int nNumero) override
    {
        if (nNumero == FABRIQUE_FICHIERDONNEES) return std::make_unique<CFichierDonneesHote>();
        return m_fCreeService ? m_fCreeService() : nullptr;
    }
    IServiceCouleurHote* pGetServiceCouleurHote() override { return nullptr; }
    std::unique_ptr<IJaugeHote> pCreeJauge(HWND, LPCWSTR, LPCWSTR, int) override { return nullptr; }
    std::unique_ptr<IJaugeHote> pCreeJauge2(HWND, LPCWSTR, LPCWSTR, int) override { return nullptr; }
    void AfficheErreur(const CXError&) override {}
    CXYString sGetNomUtilisateur() override { return u"Zoé"; }

    CServiceCodeFen m_clCode;
    std::function<std::unique_ptr<IObjetHote>()> m_fCreeService;
};

// ---- Fixture -----------------------------------------------------------------------------------------------------

// A live object that outlives the test is a fault.
class Fenetres : public testing::Test
{
protected:
    Fenetres()
    {
        bInitialiseRessources(GetModuleHandleW(u"kxfen.dll"));
        g_pclPasserelle = &CPasserelle::clGet();
        // Counted before the test makes its windows, as the figure to return to.
        m_nVivants = CPasserelle::clGet().nGetNbObjets();
    }
    ~Fenetres() override
    {
        // Windows go first, while gateway and resources are still there. Left to the member's own
        // destruction, they would still be counted in the check below.
        m_tabFenetres.clear();
        EXPECT_EQ(CPasserelle::clGet().nGetNbObjets(), m_nVivants);
        g_pclPasserelle = nullptr;
        TermineRessources();
    }

    // The reference stays valid as more windows are made: the vector may move its pointers, but
    // not the windows they own.
    CObjetFenetre& clCree(const char16_t* pszNom, int nType = FENETRE_NORMALE)
    {
        auto pclObjet = CManipObjetFenetre::pCreeObjetFenetre(nType, nullptr, nullptr);
        pclObjet->InitialiseNouvelObjet(pszNom);
        pclObjet->InitialiseNouvelleFenetre({});
        m_tabFenetres.push_back(std::move(pclObjet));
        return *m_tabFenetres.back();
    }
    // In the tree and in the table.
    template <class T = CBoutonFen>
    T& Ajoute(CObjetFenetre& clObjet, CEBase& clParent, const char16_t* pszNom)
    {
        auto* pcl = new T(&clParent);
        // The control takes over its parent's layouts before it joins the tree, and it is
        // registered last, with its name already set.
        pcl->CopieAgencementsDe(clParent);
        pcl->FixeNom(pszNom);
        clParent.AjouteEnfant(pcl, -1);
        clObjet.AjouteElementRecursif(pcl);
        return *pcl;
    }
    // The cast holds because CServiceCodeFen makes only CCodeFen objects. The window must have its
    // code object.
    CCodeFen& clCode(CObjetFenetre& clObjet) { return *static_cast<CCodeFen*>(clObjet.pGetObjetCode()); }

    CHoteFen m_clHote;

private:
    std::vector<std::unique_ptr<CObjetFenetre>> m_tabFenetres;
    std::size_t m_nVivants = 0;
};
