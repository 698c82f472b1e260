#pragma once
// What can be read from a database: files, views and queries, with their items. Items are only read when somebody asks
// for them, so that a large analysis opens at once.

#include "platform/host/analysis/sqlite_base.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/row_reader.h"

#include <optional>
#include <string>

struct stRUBRIQUESOURCE
{
    std::string sNom{};     // as in the database
    std::u16string sLien{}; // as bindings know it
    std::u16string sLibelle{}, sMasque{}, sNote{}, sConseil{};
    int nType = 0; // of pGetInfoTypeRubrique
    int nTaille = 0;
    int nEntiers = 0, nDecimales = 0;
    int nDimension = 1;
    int nGenreMemo = 1; // eGENREMEMO, of a binary memo
    int nCle = CLE_AUCUNE;
    std::vector<WORD> tabComposantes{}; // indices; only a composite key has some
};

// The name that bindings know: theirs are paths, in which points, colons and brackets have a meaning.
CXYString sNomLiaison(CXYString sNom);
// Gives one to each item of a file, or to each file: one that is taken, but for case and accents, gets a number.
void NommePourLiaisons(std::vector<stRUBRIQUESOURCE>& tabRubriques);
// The type of an item by that of its column: "VARCHAR(40)", "DECIMAL(10,2)".
stRUBRIQUESOURCE stRubriqueColonne(const std::string& sNom, const std::string& sTypeDeclare);
// Many databases declare every text as TEXT: only beside columns for short texts it means one of several lines.
// A type for each item.
void JugeTextes(std::vector<stRUBRIQUESOURCE>& tabRubriques, const std::vector<std::string>& tabTypes);

class CSourceDonnees : public CImplAddRefRelease<IFichierGenerique>, public ILecteurLignes
{
public:
    CSourceDonnees(std::shared_ptr<CBaseSqlite> pclBase, const std::string& sNom)
        : m_pclBase(std::move(pclBase)), m_sNom(sNom)
    {
    }

    const std::string& sGetNomBase() const { return m_sNom; }
    const std::vector<stRUBRIQUESOURCE>& tabGetRubriques();
    int nCherche(const CXYString& sNom); // the index of an item; -1 without
    bool bRubriquesLues() const { return m_tabRubriques.has_value(); }
    std::string sGetErreur(); // why it can't be read: what it names has gone, for one
    virtual ULONGLONG nGetIdentifiant() { return 0; }
    // Array items by their element, as "Item[2]"; parameters of a query have no values.
    std::vector<std::vector<CXYString>> tabGetLignes(const std::vector<CXYString>& tabRubriques,
                                                     const stPARCOURSLIGNES& stParcours) override;

    CXYString sGetNom() override;
    CXYString sGetLibelle() override { return {}; }
    WORD nGetNbRubriques() override { return static_cast<WORD>(tabGetRubriques().size()); }
    CTReference<IRubriqueGenerique> pGetRubrique(const CXYString& sNom) override;
    CTReference<IRubriqueGenerique> pGetRubrique(WORD nIndice) override;
    CTReference<IRubriqueGenerique> pGetRubriqueNumero(WORD nNumero) override { return pGetRubrique(nNumero); }
    bool bProposable() override { return true; }
    bool bRequeteProposable() override { return false; }
    void GetObsolete(stOBSOLETE&) override {}
    WORD nGetNbCles() override;
    CTReference<IRubriqueGenerique> pGetCle(WORD nIndice) override;
    WORD nGetNbParametres() override { return 0; }

protected:
    struct stTRI
    {
        int nRubrique;
        bool bDescendant;
    };
    virtual std::vector<stRUBRIQUESOURCE> tabLitRubriques() = 0;
    virtual std::string sGetTable();                            // as a statement reads from it
    virtual std::vector<stTRI> tabGetTriPropre() { return {}; } // in which its rows come by themselves
    virtual std::vector<int> tabCles();
    virtual CTReference<IFichierGenerique> pChercheFichier(const std::string& sNom) = 0; // of the same database
    // Gives their type to the items that have no declared one. clLignes reads the source; sSql is its statement, if
    // any.
    void JugeCalculs(std::vector<stRUBRIQUESOURCE>& tabRubriques, const std::vector<std::size_t>& tabSansType,
                     const std::string& sSql, CRequeteSqlite& clLignes);

    const std::shared_ptr<CBaseSqlite> m_pclBase;
    std::string m_sNom;

private:
    // Declared without decimals, most numbers are amounts: they have two, if the first rows agree.
    void JugeDecimales(std::vector<stRUBRIQUESOURCE>& tabRubriques);
    std::string sGetColonne(const CXYString& sRubrique);
    std::string sGetOrdre(const stPARCOURSLIGNES& stParcours);

    std::optional<std::vector<stRUBRIQUESOURCE>> m_tabRubriques;
};

// One SELECT of the project or of an element.
class CRequeteDonnees : public CSourceDonnees
{
public:
    CRequeteDonnees(std::shared_ptr<CBaseSqlite> pclBase, CTReference<IAnalyseGenerique> clAnalyse,
                    const std::string& sNom, std::string sSql)
        : CSourceDonnees(std::move(pclBase), sNom), m_clAnalyse(std::move(clAnalyse)), m_sSql(std::move(sSql))
    {
    }
    int nGetGenre() override { return GENREFICHIER_REQUETE; }
    bool bRequeteProposable() override { return nGetNbRubriques() > 0; }
    WORD nGetNbParametres() override;
    CXYString sGetNomParametre(WORD nIndice) override;

protected:
    std::vector<stRUBRIQUESOURCE> tabLitRubriques() override;
    std::string sGetTable() override;
    std::vector<stTRI> tabGetTriPropre() override;
    std::vector<int> tabCles() override; // by which its rows come in order
    CTReference<IFichierGenerique> pChercheFichier(const std::string& sNom) override;

private:
    const CTReference<IAnalyseGenerique> m_clAnalyse; // of whose items the answer is made
    const std::string m_sSql;
    std::vector<CXYString> m_tabParametres; // names of the parameters, or numbers for those without
    std::vector<stTRI> m_tabTri;
};
