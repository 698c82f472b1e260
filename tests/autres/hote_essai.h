#pragma once

#include "base/errors/error_records.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/automation/macro_recorder.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/automation/script_output.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/mfc/core.h"

#include <functional>
#include <gtest/gtest.h>
#include <map>
#include <string>
#include <vector>

// The host's environment, whose source control says yes until told otherwise.
class CEnvironnementEssai : public IObjetHote, public IControleModification
{
public:
    bool bSourceActif() override { return m_bActif; }
    DWORD dwGetEtatSource(const CXYString& sChemin) override
    {
        const auto it = m_tabEtats.find(sChemin.sGetChaine());
        return it == m_tabEtats.end() ? ETATSOURCE_NONGERE : it->second;
    }
    bool bGetElementLie(const CXYString&, CXYString& sCheminLie) override
    {
        sCheminLie = m_sLie.c_str();
        return !m_sLie.empty();
    }
    bool bAutoriseModification(std::span<const CXYString> tabChemins, DWORD dwOptions, bool& bRecharge) override
    {
        EXPECT_EQ(dwOptions, 0x4004u);
        m_tabDemandes.emplace_back();
        for (const CXYString& s : tabChemins) m_tabDemandes.back() += std::u16string(s.sGetChaine()) + u";";
        return m_fnReponse ? m_fnReponse(bRecharge) : true;
    }
    bool bPeutModifier(const CXYString&, bool& bArret) override { return m_fnReponse ? m_fnReponse(bArret) : true; }

    bool m_bActif = false;
    std::map<std::u16string, DWORD> m_tabEtats;
    std::u16string m_sLie;
    std::function<bool(bool& bRecharge)> m_fnReponse;
    std::vector<std::u16string> m_tabDemandes;
};

class CEnregistreurEssai : public IEnregistreurMacro
{
public:
    bool bEnregistre() override { return m_bActif; }
    bool bEnregistreCommande(UINT nCommande) override { return nCommande == ID_FILE_SAVE; }
    void AjoutePas(LPCWSTR pszModule, LPCWSTR pszCommande, LPCWSTR pszFormat, CListeArguments clArguments) override
    {
        m_sMacro += sFormate(u"%s.%s(", pszModule, pszCommande) + sFormateListe(pszFormat, clArguments) + u") ";
    }

    bool m_bActif = false;
    std::u16string m_sMacro;
};

// Keeps what pilots say, a line each behind a letter for its channel.
class CSortieEssai : public IPiloteSortie
{
public:
    int nGetVersion() override { return m_nVersion; }
    void AfficheMessageListe(LPCWSTR psz, CListeArguments cl) override { Note(u"M:", psz, cl); }
    void AfficheInfoListe(LPCWSTR psz, CListeArguments cl) override { Note(u"I:", psz, cl); }
    void AfficheTraceListe(LPCWSTR psz, CListeArguments cl) override { Note(u"T:", psz, cl); }
    void AfficheErreurListe(LPCWSTR psz, CListeArguments cl) override { Note(u"E:", psz, cl); }
    bool ExecuteCommande(IPiloteCommande&) override { return false; }
    void SignaleErreur(const CXError& clErreur) override { m_s += std::u16string(clErreur.sGetMessage()) + u"\n"; }
    bool bDialogueAttend() override { return false; }
    bool bACommandesDialogue(IPiloteEditeur&) override { return !m_tabEvenements.empty(); }
    bool bCommandeSuivante(IPiloteEditeur&, bool& bFin, CXYString& sCommande) override
    {
        bFin = m_tabEvenements.empty();
        if (bFin) return true;
        sCommande = m_tabEvenements.front().c_str();
        m_tabEvenements.erase(m_tabEvenements.begin());
        return true;
    }
    void FinCommandesDialogue(IPiloteEditeur&) override { m_s += u"fin\n"; }
    void ArreteScript(IPiloteEditeur&, const CXYString& sTexte) override { m_s += sTexte.sGetChaine(); }
    int nInterroge(int nQuestion, LPCWSTR pszTexte, int nValeur) override
    {
        return nQuestion * 100 + static_cast<int>(wcslen(pszTexte)) * 10 + nValeur;
    }

    std::vector<std::u16string> m_tabEvenements;
    int m_nVersion = 2;
    std::u16string m_s;

private:
    void Note(LPCWSTR pszCanal, LPCWSTR psz, CListeArguments cl) { m_s += pszCanal + sFormateListe(psz, cl) + u"\n"; }
};

// The application object, as the tests of documents need it.
class CHoteEditeurEssai : public CWinApp, public IApplicationHote
{
public:
    CHoteEditeurEssai() : CWinApp(u"Essai") {}

    IObjetHote* pGetService(int nNumero) override { return nNumero == 2 ? m_pclEnvironnement : nullptr; }
    std::unique_ptr<IObjetHote> pCreeService(int) override { return nullptr; }
    IServiceCouleurHote* pGetServiceCouleurHote() override { return nullptr; }
    std::unique_ptr<IJaugeHote> pCreeJauge(HWND, LPCWSTR, LPCWSTR, int) override { return nullptr; }
    std::unique_ptr<IJaugeHote> pCreeJauge2(HWND, LPCWSTR, LPCWSTR, int) override { return nullptr; }
    void AfficheErreur(const CXError& clErreur) override { m_tabErreurs.emplace_back(clErreur.sGetMessage()); }
    IEnregistreurMacro* pGetEnregistreurMacro() override { return &m_clEnregistreur; }
    bool bControleModifications() override { return true; }
    IPiloteSortie* pGetPiloteSortie() override { return &m_clSortie; }

    CSortieEssai m_clSortie;
    CEnvironnementEssai m_clEnvironnement;
    IObjetHote* m_pclEnvironnement = &m_clEnvironnement;
    CEnregistreurEssai m_clEnregistreur;
    std::vector<std::u16string> m_tabErreurs;
};

// One line of a script, with texts as its parameters.
class CCommandeEssai : public IPiloteCommande
{
public:
    explicit CCommandeEssai(std::vector<std::u16string> tabParametres = {}, std::u16string sNom = {})
        : m_tabParametres(std::move(tabParametres)), m_sNom(std::move(sNom))
    {
    }

    void Release() override { delete this; }
    // The rest begins with a name.
    void Initialise(IPiloteCommande& clCommande, int nPremier) override
    {
        m_sNom = clCommande.sGetParametre(nPremier).sGetChaine();
        for (int i = nPremier + 1; i < clCommande.nGetNbParametre(); ++i)
            m_tabParametres.emplace_back(clCommande.sGetParametre(i).sGetChaine());
    }
    IPiloteCommande* pCreeSousCommande() override { return new CCommandeEssai; }
    LPCWSTR pszGetNom() override { return m_sNom.c_str(); }
    int nGetNbParametre() override { return static_cast<int>(m_tabParametres.size()); }
    int nGetTypeParametre(int) override { return TYPEPARAMETRE_TEXTE; }
    bool GetParametreTexte(int nIndice, CXYString& sTexte) override
    {
        if (nIndice >= nGetNbParametre()) return false;
        sTexte = m_tabParametres[nIndice].c_str();
        return true;
    }
    CXYString sGetParametre(int nIndice) override { return CXYString(m_tabParametres.at(nIndice).c_str()); }
    int nGetParametreEntier(int nIndice) override { return wcstol(m_tabParametres.at(nIndice).c_str(), nullptr, 10); }
    LPCWSTR pszGetParametres() override { return m_tabParametres.empty() ? u"" : m_tabParametres[0].c_str(); }
    bool bEnErreur() override { return !m_sErreur.empty(); }
    void FixeErreur(LPCWSTR pszErreur) override { m_sErreur = pszErreur ? pszErreur : u""; }
    void FixeErreurFormat(LPCWSTR pszFormat, CListeArguments clArguments) override
    {
        m_sErreur = sFormateListe(pszFormat, clArguments);
    }
    LPCWSTR pszGetErreur() override { return m_sErreur.c_str(); }
    void FixeResultat(const CAny&, int) override {}

private:
    std::vector<std::u16string> m_tabParametres;
    std::u16string m_sNom;
    std::u16string m_sErreur;
};
