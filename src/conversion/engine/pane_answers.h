/*
 * Separates how pictures and looks are worked out from where they are stored. The base class does
 * the reading and cutting, and calls GetImageEtEtapes and GetEtatsImage of the derived class for
 * the sources. Another kind of control therefore needs its own overrides and a case in
 * CMutageneFen::pGetMutOnglet. Single panes have a class of their own.
 */
#pragma once
// What the conversion asks of controls with panes, and of their panes.

#include "platform/host/interface/tools/window_conversion.h"
#include "styles/objects/style_object_base.h"

class CMutageneFen;

class CMutOngletImplFenBase : public CImplInterfaceAddRefRelease<IMutOnglet>
{
public:
    explicit CMutOngletImplFenBase(const CEBase& clChamp);

    int nGetVersion() override { return 4; }
    int nGetAlignHVoletActif() override;
    int nGetAlignVVoletActif() override;
    int nGetAlignHVoletInactif() override;
    int nGetAlignVVoletInactif() override;
    CTReference<IImagePeinture> pCreeImageVolets() override;
    // Passes null for the counts, so every override has to accept null outputs.
    void GetNomImageVolets(CXYString& sImage) override { GetImageEtEtapes(&sImage, nullptr, nullptr); }

protected:
    std::optional<int> nLitStyle(int nPartie, int nAttribut) const;
    int nGetAlignement(int nPartie, int nAttribut) const;

    // Not owned, unlike the style object, which is counted.
    const CEBase& m_clChamp;
    // Chosen once from the element type; nLitStyle copes with null.
    const CTReference<CEStyleObjBase> m_clStyle;
};

// Tab controls: the pictures of the panes are looks, another one for each side.
class CMutOngletImplFen_ChampOnglet final : public CMutOngletImplFenBase
{
public:
    using CMutOngletImplFenBase::CMutOngletImplFenBase;
    void GetPositionVolets(int& nPosition) override;
    void GetImageEtEtapes(CXYString* psImage, int* pnLignes, int* pnColonnes) override;
    void GetEtatsImage(int* pnA, int* pnB) override;
};

// Ribbons and side bars have one picture, as a property.
class CMutOngletImplFen_ChampRubanOuSideBar final : public CMutOngletImplFenBase
{
public:
    using CMutOngletImplFenBase::CMutOngletImplFenBase;
    // No property is read here: the position is fixed.
    void GetPositionVolets(int& nPosition) override { nPosition = 0; }
    void GetImageEtEtapes(CXYString* psImage, int* pnLignes, int* pnColonnes) override;
    void GetEtatsImage(int* pnA, int* pnB) override;
};

class CMutVoletImplFen final : public CImplInterfaceAddRefRelease<IMutVolet>
{
public:
    CMutVoletImplFen(CEBase& clVolet, CMutageneFen& clEditeur) : m_clVolet(clVolet), m_clEditeur(clEditeur) {}
    int nGetVersion() override { return 1; }
    CTReference<IImagePeinture> pCreeImageVolet() override;
    void GetNomImageVolet(CXYString& sImage) override;
    bool bGetCadreInterneParent(stCadreMutation& stCadre) override;

private:
    CEBase& m_clVolet;
    // Needed for the parent's style object and for filling in its frame.
    CMutageneFen& m_clEditeur;
};
