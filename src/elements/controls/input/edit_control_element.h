#pragma once
// An edit control. Some of them form an array: they share a name, followed by the index of each in brackets. Those for
// dates may carry the options of a drop-down calendar.

#include "elements/controls/input/inner_frame_control.h"

class CESupportCalendrier;

enum eTYPESAISIE : int
{
    SAISIE_TEXTE = 0,
    SAISIE_NUMERIQUE = 1,
    SAISIE_DATE = 2,
    SAISIE_HEURE = 3,
    SAISIE_MONETAIREEURO = 4,
    SAISIE_DUREE = 5,
    SAISIE_MONETAIRE = 7
};
constexpr bool bSaisieNumerique(int nType)
{
    return nType == SAISIE_NUMERIQUE || nType == SAISIE_MONETAIRE || nType == SAISIE_MONETAIREEURO;
}

class CEChampSaisie : public CEChampCadreInt
{
public:
    static constexpr int TYPE = 2;

    explicit CEChampSaisie(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    ~CEChampSaisie() override;
    int nGetTypeElement() const override { return TYPE; }
    using CEChampCadreInt::pCastCEChampSaisie;
    CEChampSaisie* pCastCEChampSaisie() override { return this; }

    bool pGetInfoType(bool bRestreint) const override; // amounts that are converted need the whole editor

    // A control for dates holds its calendar; other controls never go into it.
    bool bEstConteneur() const override;
    bool bAccepteEnfantType(int) const override { return false; }
    bool bEnfantsDansBuffer() const override { return false; }
    bool bAccepteFils(WORD) const override { return false; }

    // ---- Values
    void InitialiseNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;

    // ---- Input type
    int nGetTypeSaisie() const;
    // Gives the type with the mask, the alignment and the other values that go with it.
    void AppliqueTypeSaisie(bool bEuro, int nType);
    // The language type of the value, from the mask and the input type.
    void MajTypeValeur();
    bool bJetonsPossibles() const; // several values as tokens
    bool bAfficheJetons() const;
    // An empty value shows a sample of what people will type.
    void FixeValeurApercu(const CAny& clValeur) override;
    void RemplitContenuExemple(const CAny& clContenu) override;

    // ---- Size that the content asks for; -1 where it asks for none
    bool bGetTailleContenu(int& cx, int& cy) const override;
    bool bCalculeTailleTexte(int& cx, int& cy) const; // of the text alone
    // A text that is drawn out to two lines takes several from then on.
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

    // ---- Arrays
    CXYString sGetNom() const override;                // without index
    CXYString sGetNomChemin() const override;          // with the index
    void FixeNom(const CXYString& sNom) override;      // of the whole array
    int nGetIndice() const { return m_nIndice; }       // 0 outside arrays
    bool bEstElementPrincipal() const;                 // alone, or the one that stands for its array
    std::vector<CEChampSaisie*> tabGetMembres() const; // the whole array, this member included; empty outside arrays
    // Joins the array of another control, or begins one. Index -1 takes the first free one.
    void IntegreTableau(CEChampSaisie* pclAutre, int nIndice);
    // Answers the member that followed, null without.
    CEChampSaisie* QuitteTableau(int& nIndice, const CXYString& sNom);
    // While the control is out of the window. False when no other member is left.
    bool bRetireDuTableau();
    bool bReinsereDansTableau();
    void MajIdentifiant(bool bRecursif) override;
    void DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override;
    void DeclareElementSeul(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override;
    void CompleteDeclaration(stDECLARATIONELEMENT& stElement) const override;

    // ---- Calendar
    CESupportCalendrier* pGetCalendrier(); // null while it has no options of its own
    // For a description: one that counts only once it was transferred.
    CESupportCalendrier* pGetCalendrierEdition();
    void TransfereCalendrierAutonome();
    void LibereCalendrierAutonome();

    void DetruitTracker() override;
    void AjouteAgencement(int nLangue, bool bCopieCourant) override;
    void SupprimeAgencement(int nLangue) override;
    void CopieValeursTousAgencements(const CEBaseCommun& clSource) override;
    void CopieValeursAgencement(const CEBaseCommun& clSource, int nLangue) override;
    void NotifieAgencementCourant(int nLangue) override;

    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;

    int nGetRevisionFormatType() const override { return 1; }
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
    int nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur) override;

protected:
    void InitialiseChamp(bool bNouveau) override;

private:
    struct stTABLEAU; // the members of one array, in their order

    bool bMesureTexte(SIZE& taille, const CXYString& sTexte) const;
    void Numerote(const CXYString& sBase, int nIndice);
    IObjetVivant* pGetCalendrierVivant(bool bCree) const;
    void ConstruitCalendrier(IObjetVivant* pclVivant);
    void LitOptionsCalendrier(CAny& clValeur) const;
    void EcritOptionsCalendrier(const CAny& clValeur);
    void ReprendIndiceDuNom();
    void ConvertitMasquesAnciens(); // of a format in which "$", "%" and "-" stood alone

    std::shared_ptr<stTABLEAU> m_pstTableau;
    const CEChampSaisie* m_pclSuivant = nullptr; // the member before which it comes back; never looked into
    int m_nIndice = 0;
    std::unique_ptr<CESupportCalendrier> m_pclCalendrier;
    CTReference<IObjetVivant> m_clCalendrierAutonome;
};

// Of a live object that may have no element.
int nLitTypeSaisieObjet(IObjetVivant* pclVivant); // -1 without
void EcritTypeSaisieObjet(IObjetVivant* pclVivant, int nType);
