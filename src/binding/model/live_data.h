#pragma once
// Controls show the first rows of what they are bound to while their window is designed.

#include "elements/containers/tables/live_data_service.h"
#include "objects/window/element_window_association.h"
#include "platform/host/interface/project/link_paths.h"
#include "platform/host/interface/project/live_rows.h"
#include "platform/host/interface/project/row_reader.h"

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <span>

class CEBase;
class CEChampTableOLAP;
struct stLIE;
struct stSERIE;
class IProjetHote;
class IRubriqueGenerique;

class CLiveDataFenPage : public CAssocEtoOClientItem
{
public:
    CLiveDataFenPage() : CAssocEtoOClientItem(g_pclAssocEtoO) {}

    int bChargeDonneesElements(CEBase& clElement);
    int bChargeDonnees(std::span<CEBase* const> tabElements); // into the provider of the first one's project
    // The files and queries that they are bound to, each once. The first answer that isn't 0.
    virtual int nParcourtSources(std::span<CEBase* const> tabElements, IConsommateurSources* pclConsommateur);
    virtual void RazSourceProjet() {}

    CTReference<IFournisseurDonnees> pGetFournisseur(IProjetHote* pclProjet); // null without a database
    void ActiveFournisseurs();
    void DesactiveFournisseurs();
    void LibereFournisseurs() { m_tabFournisseurs.clear(); }

private:
    std::map<IProjetHote*, CTReference<IFournisseurDonnees>> m_tabFournisseurs; // the key is only compared
};

class CLiveDataFenPageKXFen : public CLiveDataFenPage, public IServiceDonneesReelles
{
public:
    CLiveDataFenPageKXFen() { g_pclServiceDonneesReelles = this; }
    ~CLiveDataFenPageKXFen() override { g_pclServiceDonneesReelles = nullptr; }

    int nParcourtSources(std::span<CEBase* const> tabElements, IConsommateurSources* pclConsommateur) override;
    void RazSourceProjet() override { m_bSourceProjet = false; }
    bool bSourceProjet() const { return m_bSourceProjet; } // one of the last sources was a query of the project
    // What shows an item beside the records of a source, in the window of this control; empty where no link leads
    // there.
    CXYString sGetDepuis(CEBase& clElement, const CXYString& sSource, const stLIE& st);
    // What shows the same beside the records of another source: its own item of that name, where it has one or no link
    // leads to the old one.
    CXYString sGetLiaisonDepuis(CEBase& clElement, const CXYString& sSource, const CXYString& sLiaison);
    CTReference<IRubriqueGenerique> pGetRubrique(const CEBase& clElement, const stLIE& st); // null when it isn't known
    // False where no link leads from the records that a pivot table computes to one of its headers.
    bool bAtteintEntetes(CEChampTableOLAP& clTable);
    using CLignes = std::vector<std::vector<CXYString>>;
    using CTexteValeur = std::function<CXYString(const CXYString&)>;
    // A line for each value of a series of that chart; none for one whose values are written in the chart.
    CLignes tabGetValeursSerie(CEBase& clGraphe, const stSERIE& st, CTexteValeur* pfEtiquette = nullptr);

    // ---- IServiceDonneesReelles
    bool bLitDonnees(std::span<CEBase* const> tabElements, std::vector<CTextes>& tabColonnes) override;
    void MontreDonnees(CEBase& clElement) override;
    void LiaisonPartie(CObjetFenetre& clObjet, const CEBase& clElement) override;
    void PourRangees(CEBase& clElement, const std::function<void()>& fRemplit) override;
    void FixeMontrant(CObjetFenetre& clMontree, CEBase* pclMontrant) override;
    std::vector<std::pair<int, CAny>> tabGetProprietesLiees(CEBase& clElement) override;

private:
    // Records that the control goes through, in its order or that one; as many, and by such keys, as is said. Items may
    // have links behind them, as in stLIE: then the rows have what these lead to.
    CLignes tabGetLignes(CEBase& clElement, const CXYString& sSource, std::vector<CXYString> tabRubriques,
                         const CXYString& sOrdre = {}, const stPARCOURSLIGNES& stParmi = {});
    // What an item has beside each record that this table or looper goes through; without one, in its own file.
    CLignes tabGetLignesDe(CEBase& clElement, const CEBase* pclConteneur, const stLIE& st);
    stPARCOURSLIGNES stGetParcours(CEBase& clElement, const CXYString& sSource, int nNombre);
    CXYString sGetOrdreColonnes(CEBase& clTable, const CXYString& sSource);
    CXYString sGetFiltre(CEBase& clElement, const CXYString& sSource, const CXYString& sCondition);
    std::vector<CXYString> tabSuitFiches(CObjetFenetre* pclObjet, const CEBase* pclSauf);
    CLignes tabGetFiche(CEBase& clElement, const stLIE& st);
    CXYString sGetRubriqueRangees(CEBase& clElement, const stLIE& st);
    const CLignes& tabGetRangees(CEBase& clElement, const stLIE& st);
    std::optional<stLIE> pGetNommeeAutour(CEBase& clElement);
    std::vector<std::pair<CEBase*, stLIE>> tabGetNommeesAutour(CEBase& clElement, bool bParZone);
    std::size_t nGetRangee(const CEBase* pclZone) const
    {
        const auto it = m_tabRangeesZones.find(pclZone);
        return it == m_tabRangeesZones.end() ? 0 : it->second;
    }
    IServiceCheminsLiens::CChemin tabGetChemin(CEBase& clElement, const CXYString& sDe, const CXYString& sVers);
    CLignes tabLitLignes(CEBase& clElement, const CXYString& sSource, const std::vector<CXYString>& tabRubriques,
                         const stPARCOURSLIGNES& stParcours);
    std::vector<CXYString> tabGetRubriquesRuptures(CEBase& clTable, const CXYString& sSource);
    std::u16string sGetGroupes(CEBase& clTable, const CXYString& sSource);
    CLignes tabCalculeRupture(CEBase& clElement);
    struct stCHOIX;
    stCHOIX stGetChoix(CEBase& clElement, const CLignes& tabValeurs);
    void MontreChoix(CEBase& clElement, const stCHOIX& st);
    const stCHOIX* m_pstChoix = nullptr; // for all rows, while a list of a looper is filled for one after the other
    CTexteValeur fGetTexteCellules(CEBase& clChamp, const stLIE& st, const CLignes& tabLignes, std::size_t nColonne);
    void MontreValeurs(CEBase& clElement);
    void MontreCouleursLiees(CEBase& clElement); // in rows

    // ---- Controls that show whole records. False for others.
    bool bMontreEnregistrements(CEBase& clElement);
    struct stCHAMPITEM;
    std::vector<stCHAMPITEM> tabGetChampsItems(CEBase& clElement);
    struct stEVENEMENT;
    std::vector<stEVENEMENT> tabGetEvenements(CEBase& clElement);
    void MontreEvenements(CEBase& clElement);
    CXYString sGetJourNomme(CEBase& clLibelle); // by its code, above an agenda or a planning; empty for others
    std::vector<CLignes> tabGetNiveaux(CEBase& clElement, const std::vector<stLIE>& tabItems, bool bTous,
                                       std::span<CEBase* const> tabColonnes = {});
    void MontreHierarchie(CEBase& clElement);
    bool bLitNiveaux(std::span<CEBase* const> tabElements, std::vector<CTextes>& tabColonnes);
    void MontreCube(CEBase& clElement); // live_cubes.cpp
    bool bMontreNombres(CEChampTableOLAP& clTable);
    void MontreEntetes(CEChampTableOLAP& clTable);
    void MontreSeries(CEBase& clElement, bool bSuitChamps = false); // true: only one that shows rows of other controls

    bool m_bSourceProjet = false;
    // Of the loopers around the control that is being filled, while it isn't their first one.
    std::map<const CEBase*, std::size_t> m_tabRangeesZones;
    std::map<std::u16string, CLignes> m_tabRangees; // what their records have, by "File.Item" and the rows around them
    // The joined files of which each window shows one record; the key is only compared.
    std::map<const CObjetFenetre*, std::vector<CXYString>> m_tabSourcesFiches;
    const CObjetFenetre* m_pclObjetSuivi = nullptr; // whose controls are shown anew, as these have changed
};

// The module's, in hosts that edit; else null.
extern CLiveDataFenPageKXFen* g_pclLiveData;
