#pragma once
// The pane "Propriétés": what is selected, by category. The value of the current row is edited in place: typed, chosen
// from a list, or picked with the button beside it.

#include "platform/host/interface/tools/property_pane.h"
#include "platform/mfc/wnd.h"

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

class CVoletProprietes : public CWnd, public IPanneauProprietes
{
public:
    // Texts of the edited module, by their numbers.
    using PFNTEXTE = std::function<std::u16string(UINT)>;
    explicit CVoletProprietes(PFNTEXTE pfnTexte) : m_pfnTexte(std::move(pfnTexte)) {}
    BOOL Create(CWnd* pclParent);

    void FixeClient(CTReference<IModifieurClient_Objet> clClient);
    void Perime() { m_bPerime = true; }
    void Actualise(); // when it is out of date
    void MontrePropriete(UINT nLibelle);

    struct stLIGNE
    {
        std::u16string sCategorie{}, sNom{}, sDescription{}, sValeur{};
        UINT nLibelle = 0;
        bool bLecture = false, bNombre = false;
        int nSaisie = 0;                   // eSAISIEPANNEAU
        std::vector<CXYString> tabChoix{}; // the editor's own texts: some lists name every button of a large window
        int nRang = -1;
        std::u16string sVue() const; // the value, with files as the machine names them
        bool operator==(const stLIGNE&) const = default;
    };
    const std::vector<stLIGNE>& tabGetLignes() const { return m_tabLignes; }
    // Takes the value as if it was typed there; false for one that the editor doesn't take.
    bool bValide(const std::u16string& sNom, const std::u16string& sValeur);

    // ---- IPanneauProprietes
    int nGetVersion() override { return 4; }
    void AjouteEntierLecture(const stTITREPANNEAU& st, int nValeur) override;
    void AjouteTexteLecture(const stTITREPANNEAU& st, const CXYString& sValeur) override;
    void AjouteTexteNomme(UINT nCategorie, const CXYString& sNom, const CXYString& sValeur) override;
    void AjouteEntierNomme(UINT nCategorie, const CXYString& sNom, int nValeur) override;
    void AjouteEntier(const stTITREPANNEAU& st, int nValeur) override;
    void AjouteTexte(const stTITREPANNEAU& st, const CXYString& sValeur) override;
    void AjouteTexteSpecial(const stTITREPANNEAU& st, const CXYString& sValeur, int nSaisie) override;
    void AjouteNombre(const stTITREPANNEAU& st, int nValeur, int nSaisie) override;
    void AjouteChoix(const stTITREPANNEAU& st, const std::vector<CXYString>& tabChoix, int nRang) override;

    BOOL PreTranslateMessage(MSG* pMsg) override;
    void OnSize(UINT nType, int cx, int cy);
    void OnPaint();
    LRESULT OnIdle(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    stLIGNE& stAjoute(const stTITREPANNEAU& st, std::u16string sValeur);
    std::u16string sTitre() const; // whose properties these are
    void Montre();
    int nGetPropriete(int nLigneArbre) const; // index of m_tabLignes, -1 for a category
    // In passing, with the arrows, a value that needs these itself stays closed.
    void EditeLigne(int nLigneArbre, bool bEnPassant = false);
    bool bPrendTouche(const MSG& msg);                                     // in the tree
    void EditeVoisine(int nLigneArbre, int nPas, bool bEnPassant = false); // the next that can be changed, if any
    void PlaceSaisie();
    bool bFermeSaisie(bool bPrend); // false for a value that is refused
    void Choisit(int nPropriete);
    bool bPrend(const stLIGNE& st, const CAny& clValeur);
    bool bPrendTexte(const stLIGNE& st, const std::u16string& sValeur);

    const PFNTEXTE m_pfnTexte;
    CTReference<IModifieurClient_Objet> m_clClient;
    bool m_bPerime = true;
    HWND m_hArbre = nullptr, m_hSaisie = nullptr;
    std::u16string m_sTitre, m_sCourante; // the property that the user looked at last
    int m_nEditee = -1;                   // row of the tree
    DWORD m_dwOuverture = 0;              // when its field was opened
    bool m_bParTouche = false;            // the next change of the list comes from a key
    std::vector<stLIGNE> m_tabLignes;
    std::vector<int> m_tabArbre;            // the property of each row of the tree
    std::set<std::u16string> m_tabRepliees; // categories
    std::vector<stLIGNE> m_tabMontrees;
};
