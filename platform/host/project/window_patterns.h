/*
 * Offers window models through a service interface, both as plain descriptions and as
 * reference-counted pattern objects, and generates windows from either kind. bGenerePattern and
 * bGenereModele take different input, while the private bGenere works from a single plan
 * structure. The nested types are only declared here, which keeps their definitions out of every
 * file that includes this one.
 */
#pragma once

#include "platform/host/interface/project/patterns.h"

class CReglagesHote;
struct stPLANFENETRE;

// The patterns of data/modeles.tsv, and the windows that are made from them.
class CModelesHote final : public IServiceModelesHote
{
public:
    explicit CModelesHote(CReglagesHote& clReglages);
    // Declared only, because m_tabPatterns holds references to CPattern, which is still an
    // incomplete type in this header.
    ~CModelesHote();

    int nGetVersion() override { return VERSION; }
    const std::vector<stMODELERAD>& tabGetModeles() override;
    std::vector<CTReference<IInfoPattern>> tabGetPatterns(std::span<IPlateforme* const> tabPlateformes) override;
    CXYString sGetDernierPattern() override;
    CTReference<IImagePeinture> pGetApercu(const stMODELERAD& stModele, const CXYString& sGabarit,
                                           int nMiseEnPage) override;
    bool bGenerePattern(IInfoPattern& clPattern, IInfoPatternElt& clFenetre, eGENERATION eGenre,
                        IPlateforme* pclPlateforme, const CXYString& sGabarit) override;
    bool bGenereModele(const stMODELERAD& stModele, eGENERATION eGenre, const CXYString& sNom, HWND hParent,
                       const CXYString& sGabarit, int nMiseEnPage) override;

private:
    struct stPATTERN;
    class CPattern;
    class CFenetrePattern;

    void LitTable();
    bool bGenere(stPLANFENETRE& st, HWND hParent);
    const stMODELERAD* pGetModele(int nIdentifiant);

    // Held by reference, so the settings have to outlive this object.
    CReglagesHote& m_clReglages;
    std::vector<stMODELERAD> m_tabModeles;
    std::vector<std::pair<int, CTReference<CPattern>>> m_tabPatterns; // with the editions that they are for
    bool m_bLus = false;
};
