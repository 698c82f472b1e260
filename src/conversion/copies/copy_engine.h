#pragma once
// Builds a window as a copy of another one, for a device that has other controls. It walks the source from its window
// down, and makes of each element what that device has in its place.

#include "conversion/copies/copy_kinds.h"

#include <map>

class IEditeurFenetre;

class CMoteurConversion
{
public:
    CMoteurConversion(IMutageneEditeur& clEditeur, IEditeurFenetre& clFenetres, IMutConteneur& clSource,
                      IMutConteneur& clCible, const stDEMANDECONVERSION& stDemande, stBILANCONVERSION& stBilan);
    ~CMoteurConversion() { m_clEditeur.LibereCacheStyle(); }

    void Convertit();

private:
    static std::u16string sDansFenetre(const CXYString& sNomComplet); // without the window, a working copy here
    void Signale(eREMARQUECONVERSION eGenre, CEBase& cl, const std::u16string& sDetail = {});
    void CopieParties(CObjetFenetre& clVers);

    // ---- Kinds: copy_kinds.cpp
    std::set<int> tabGetTypes() const; // types that the copy may need
    stMutageneContexte stQuestionElement(CEBase& cl);
    int nReconnait(CEBase& cl);
    bool bExiste(int nType, bool bChamp) const;
    CEBase* pCree(CEBase& cl, CEBase& clParent, int nGenre);
    CXYString sEcritImage(const IImagePeinture& clImage, const CXYString& sNomComplet);
    CEBase* pCreeImage(CEBase& cl, CEBase& clParent);
    CEBase* pCreeLibelles(CEBase& cl, CEBase& clParent, std::vector<CEBase*>& tabInitiaux);

    // ---- The tree: copy_tree.cpp
    void ConvertitFils(CEBase& clDe, CEBase& clVers);
    void RetireInitial(CEBase& clParent, CEBase& cl);
    CEBase* Convertit(CEBase& cl, CEBase& clParent, std::vector<CEBase*>& tabInitiaux, bool bSeul);
    CEBase* pCopieEntier(CEBase& cl, CEBase& clParent);
    bool bRejointTableau(CEBase& clDe, CEBase& clVers);
    void Nomme(CEBase& clDe, CEBase& clVers);
    CEBase* pGetReference(int nCle);
    void ConvertitBarres(CEFenetre& clDe, CEFenetre& clVers);
    void ConvertitMenus();
    void ConvertitOptions(CEBase& clDe, CEBase& clVers);

    // ---- Values: copy_values.cpp
    void CopieGeometrie(CEBase& clDe, CEBase& clVers);
    void CopieReste(CEBase& clDe, CEBase& clVers, const CEBase* pclReference);
    void CopieProprietes(CEBase& clDe, CEBase& clVers, CEBase* pclReference);
    bool CopiePropriete(CEBase& clDe, CEBase& clVers, const stMutagenePropAtt& stLigne, CEBase* pclReference);
    void RetablitReste(CEBase& clVers, const stMutagenePropAtt& stLigne, const CAny& clVoulue);
    void CopieAncrage(CEBase& clDe, CEBase& clVers);

    // ---- Looks: copy_looks.cpp
    static std::unique_ptr<CEChamp> pSuitStyle(const CEBase& clDe, CEBase& clVers);
    void CopieLooks(CEBase& clDe, CEBase& clVers, CEBase* pclReference);
    void CopieLooksReste(const CEBase& clDe, CEBase& clVers, const CEBase& clReference) const;

    // ---- Looks that only some controls have: copy_control_looks.cpp
    void CopieAnimation(CEBase& clDe, CEBase& clVers);
    void CopieBouton(CEBase& clDe, CEBase& clVers);
    void CopieLigne(CEBase& clDe, CEBase& clVers);
    void CopieVolets(CEBase& clDe, CEBase& clVers);

    // ---- Names and code: copy_code.cpp
    void CopieCode(CEBase& clDe, CEBase& clVers);
    void SuitNoms();
    void SuitNomsDansCode();
    CXYString sGetNomOrigine() const;

    IMutageneEditeur& m_clEditeur;
    IEditeurFenetre& m_clFenetres;
    IMutConteneur &m_clSource, &m_clCible;
    const stDEMANDECONVERSION& m_stDemande;
    stBILANCONVERSION& m_stBilan;
    const CTReference<IMutConteneur> m_clReference; // a window with new elements, to compare the source's with
    const CCatalogueCopie m_clCatalogue;
    SIZE m_tailleEcran{};                           // 0: any
    std::set<int> m_tabCommunes, m_tabLooksCommuns; // properties, and attributes of looks, that all editors know
    std::map<int, CEBase*> m_tabReferences;
    std::vector<std::pair<CEBase*, CEBase*>> m_tabFaits; // elements and what became of them; the windows first
};
