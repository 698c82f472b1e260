#pragma once
// The pane "Comparaison": two versions of a window or of a style sheet, perhaps with their ancestor, and what differs
// between them. The chosen differences are carried over to either side, and the changed versions are saved.

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/tools/element_tools.h"
#include "platform/host/shell/module_pane.h"
#include "platform/host/tools/version_comparison.h"

#include <array>
#include <memory>

class CApplicationHote;
class CChampDialogue;
class CFenetreDialogue;

// The version of an element that lies in the file, by whichever editor has such elements; null without.
CTReference<IDiffObjetManager> clOuvreVersion(CApplicationHote& clHote, const std::u16string& sChemin,
                                              bool bSurDisque = false);

class CVoletComparaison : public CVoletModule
{
public:
    explicit CVoletComparaison(CApplicationHote& clHote);
    ~CVoletComparaison() override;

    // Files; the names of parts narrow the comparison to these.
    struct stVERSION
    {
        std::u16string sChemin{}, sPartie{};
    };
    void Propose(const stVERSION& stGauche, const stVERSION& stDroite); // without a second one it is asked for
    void FixeRepertoire(const CXYString& sRepertoire) { m_sRepertoire = sRepertoire; }
    // Asks what becomes of what was carried over and isn't saved. False: the user wants to go on.
    bool bFerme(bool bAnnulable = true);
    void Vide(); // the files are another project's

    LRESULT OnIdle(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    HWND hOuvre(HWND hParent);
    static void Recoit(void* pCookie, const char16_t* pszEvenement);
    CChampDialogue& clChamp(const char16_t* pszNom) const;
    std::u16string sChemin(int nVersion) const;

    void FixeChemin(int nVersion, const std::u16string& s);
    void ChoisitFichier(int nVersion);
    void Compare();
    void Montre();
    std::u16string sImage(const stDIFFERENCE& st) const;
    void MetAJourBoutons();
    void Reporte(int nVers, bool bTout);
    void Enregistre();
    void AllerA();
    void SuitChangements();

    CApplicationHote& m_clHote;
    CFenetreDialogue* m_pclFenetre = nullptr;
    std::unique_ptr<CComparaisonVersions> m_pclComparaison;
    std::array<std::u16string, 2> m_tabParties;
    CXYString m_sRepertoire;              // of the version that was opened last
    std::array<bool, 2> m_tabModifiees{}; // since they were saved
    bool m_bAEnregistrer = false;         // an open window is compared with its file
    // Changes that are shown, the last ones seen, when these came, and how long comparing takes.
    unsigned m_nMontres = 0, m_nVus = 0;
    DWORD m_nDepuis = 0, m_nDuree = 0; // milliseconds
};

// Service 47.
class CComparateurHote : public IObjetHote, public IComparateurHote
{
public:
    explicit CComparateurHote(CApplicationHote& clHote) : m_clHote(clHote) {}
    void Compare(const STInfoExplorateur& stElement) override;
    void CompareDeux(const STInfoExplorateur& stElement, const STInfoExplorateur& stAutre) override;
    void FixeRepertoire(const CXYString& sRepertoire) override;

private:
    CApplicationHote& m_clHote;
};
