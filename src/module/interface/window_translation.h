#pragma once
// The texts of a window, handed out to the host's translators and taken back.

#include "platform/host/interface/tools/text_translation.h"

#include <utility>
#include <vector>

class CAny;
class CEBase;
class CGenereHCObjetFenetre;
class CObjetFenetre;

// What an exchange is about, as the host announced it.
extern bool gbTradAvecReferences;   // also names, images and masks
extern bool gbTradReferencesSeules; // only names, images and masks
extern bool gbTradVerifieMSG;       // developers check that no other language changes

void AnnonceTraduction(int nNotice, int nParametre);

class CObjetForTraductionFen final : public CImplInterfaceAddRefRelease<IObjetForTraduction>
{
public:
    explicit CObjetForTraductionFen(CObjetFenetre& clObjet);
    ~CObjetForTraductionFen() override;

    IEdObjet* pGetObjetEd() override;
    bool bAjouteLangue(int nLangue) override;
    bool bExporteTextes(const CXYString& sNomObjet, int nLangue, ITraductionHote& clHote) override;
    bool bReintegreTextes(const CXYString& sNomObjet, int nLangue, ITraductionHote& clHote) override;
    bool bRazModifie() override { return m_bModifie = false, true; }
    bool GetModifie() const override { return m_bModifie; }
    bool bGereGenerateurHC() override { return true; }
    bool bGenereHCElement(const stInfoTraduction& stInfo, CXYString& sPremierPlan, RECT& rc) override;
    bool bGenereHC(const CXYString& sPremierPlan, const CXYString& sFichier, POINT& ptOrigine) override;

private:
    void InitialiseSession(ITraductionHote* pclHote, int nLangue);
    void ChangeSi(bool bChange) { m_bModifie |= bChange; }
    CGenereHCObjetFenetre& clGetGenerateur();

    // Out
    void ExporteElement(const CEBase& clElement);
    void ExporteReferences(const CEBase& clElement);
    void ExportePropriete(const CEBase& clElement, int nPropriete);
    void ExporteValeurPropriete(const CEBase& clElement, int nPropriete, int nGenre);
    void ExporteLiaisonVariable(const CEBase& clElement, int nPropriete);
    void ExporteSeriesGraphe(const CEBase& clGraphe);
    void ExporteCellulesTable(const CEBase& clTable);
    void ExporteMasqueSaisie(const CEBase& clElement);
    void ExporteReferencesObjet();
    void EmetTexte(int nPropriete, int nGenre, const CXYString& sTexte);
    void EmetReference(int nPropriete, const CXYString& sCle, const CXYString& sTexte);

    // Back
    void ReintegreTexte(const CXYString& sTexte, int nLangueSource, const CXYString& sSource);
    CEBase* pChercheElementTraduction(const stInfoTraduction& stInfo) const;
    void ReintegreValeurPropriete(CEBase& clElement, const CXYString& sTexte, int nLangueSource,
                                  const CXYString& sSource);
    bool bProtegeParGabarit(const CEBase& clElement, int nPropriete) const; // and tells the host
    void EcritTexteLangue(CEBase& clElement, int nPropriete, int nLangue, const CXYString& sTexte);
    bool bEcritValeurLangue(CEBase& clElement, int nPropriete, int nLangue, const CAny& clValeur);
    bool bEcritTexteToutesLangues(CEBase& clElement, int nPropriete, const CXYString& sTexte);
    void ReintegreLiaisonVariable(CEBase& clElement, const CXYString& sTexte);
    void ReintegreSeriesGraphe(CEBase& clGraphe, const CXYString& sTexte);
    void ReintegreCelluleTable(CEBase& clTable, const CXYString& sTexte, int nLigne, int nColonne);
    void AppliqueRenommages();

    // Names that belong to the window itself
    bool bReintegreReferenceObjet(const CXYString& sTexte);
    void RenommeGroupes(const CXYString& sNoms);
    void RenommeModeles(const CXYString& sAncien, const CXYString& sNouveau);
    void RenommeProcedure(const CXYString& sAncien, const CXYString& sNouveau);
    void SignaleRenommage(const CXYString& sAncien, const CXYString& sNouveau, ULONGLONG ullIdentifiant) const;

    struct stRENOMMAGE
    {
        CEBase* pclElement;
        CXYString sNom;
    };
    const CTReference<CObjetFenetre> m_clObjet;
    std::vector<stRENOMMAGE> m_tabRenommages; // done when all texts are back: their keys are the old names
    stInfoTraduction m_stInfo;
    ITraductionHote* m_pclHote = nullptr; // during an exchange
    int m_nLangue = 0;
    bool m_bLangueAjoutee = false; // texts count as new in it, though it began with the same
    bool m_bModifie = false;
    CTReference<CGenereHCObjetFenetre> m_clGenerateur;
};

// The key of an element among the texts; empty for the window.
CXYString sCleTraduction(const CObjetFenetre& clObjet, const CEBase& clElement);

// What people read of a text, and the rest: menu options have their shortcut behind their caption.
std::pair<CXYString, CXYString> GetTexteALire(const CEBase& clElement, int nPropriete, const CXYString& sTexte);
