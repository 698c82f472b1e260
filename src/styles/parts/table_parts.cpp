#include "styles/parts/table_parts.h"

#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/appearance.h"
#include "styles/values/style_access.h"

namespace {
const CClasseElementStyle s_clFond(u"CStyleElementCadreFondLigne", [](CEBase&, const stPARTIESTYLE&) -> CStyleElement* {
    return new CStyleElementCadreFondLigne;
});

constexpr const char16_t* POSITION_LIBELLE = u"PositionLibelle";

CTReference<ITexteStyle> clGetTexte(ILibelle& clLibelle)
{
    return CTReference<ITexteStyle>::Adopte(clLibelle.pGetTexte());
}
} // namespace

// ---- Column titles --------------------------------------------------------------------------------------------------

CStyleElementLibelleTitreColonneBase::CStyleElementLibelleTitreColonneBase(std::span<const stENTREEVALEUR> tabPositions)
    : CStyleElement(CATEGORIESTYLE_AUTRE, 17, ELTSTYLE_POLICE | ELTSTYLE_VOLET | ELTSTYLE_COULEURPOLICE,
                    POSITION_LIBELLE),
      m_tabPositions(tabPositions)
{
}

void CStyleElementLibelleTitreColonneBase::EcritPolice(IApparence& clCible, const LOGFONTW& stPolice)
{
    clGetTexte(*pGetObjetPartie(clCible))->FixePolice(stPolice);
}

bool CStyleElementLibelleTitreColonneBase::bLitPolice(IApparence& clSource, LOGFONTW& stPolice)
{
    clGetTexte(*pGetObjetPartie(clSource))->GetPolice(stPolice);
    return true;
}

void CStyleElementLibelleTitreColonneBase::EcritPremiereCouleur(IApparence& clCible, COLORREF cl)
{
    clGetTexte(*pGetObjetPartie(clCible))->FixeCouleurTexte(cl);
}

bool CStyleElementLibelleTitreColonneBase::bLitPremiereCouleur(IApparence& clSource, COLORREF& cl)
{
    cl = clGetTexte(*pGetObjetPartie(clSource))->nGetCouleurTexte();
    return true;
}

// ---- Frames of rows -------------------------------------------------------------------------------------------------

CStyleElementCadreLigneBase::CStyleElementCadreLigneBase(int nCategorie, int nIdentifiant, int nPartie)
    : CStyleElement(nCategorie, nIdentifiant, ELTSTYLE_CADRE | ELTSTYLE_CADREIMAGE | ELTSTYLE_SANSDEBORDEMENT,
                    POSITION_LIBELLE),
      m_nPartie(nPartie)
{
}

CTReference<ICadre> CStyleElementCadreLigneBase::pGetObjetPartie(IApparence& clSource) const
{
    return CTReference<ICadre>::Adopte(clSource.pGetCadre(m_nPartie));
}

void CStyleElementCadreLigneBase::EcritTypeCadre(IApparence& clCible, int nType)
{
    constexpr int AUCUN = 1, IMAGE = 24;
    if (nType == AUCUN || nType == IMAGE) pGetObjetPartie(clCible)->FixeTypeCadre(nType);
}

bool CStyleElementCadreLigneBase::bLitTypeCadre(IApparence& clSource, int& nType)
{
    nType = pGetObjetPartie(clSource)->nGetTypeCadre();
    return true;
}

void CStyleElementCadreLigneBase::EcritCadreImage(IApparence& clCible, const CXYString& sImage,
                                                  const stDECOR9IMAGE& stDecor, int nNbEtats, int nDebordement)
{
    const CTReference<ICadre> clCadre = pGetObjetPartie(clCible);
    EcritDecorCadre(*clCadre, stDecor);
    clCadre->FixeImage(sImage);
    clCadre->FixeNbEtatsImage(nNbEtats);
    if (nDebordement >= 0) clCadre->FixeEpaisseur(nDebordement);
}

bool CStyleElementCadreLigneBase::bLitCadreImage(IApparence& clSource, CXYString* psImage, stDECOR9IMAGE* pstDecor,
                                                 int* pnNbEtats, int* pnDebordement)
{
    const CTReference<ICadre> clCadre = pGetObjetPartie(clSource);
    if (psImage) *psImage = clCadre->sGetImage();
    if (pnNbEtats) *pnNbEtats = clCadre->nGetNbEtatsImage();
    if (pnDebordement) *pnDebordement = clCadre->nGetEpaisseur();
    if (pstDecor) *pstDecor = stLitDecorCadre(*clCadre);
    return true;
}

COLORREF CStyleElementCadreLigneBase::AppliqueSurbrillance(IApparence& clSource, COLORREF cl)
{
    bLitTypeCadre(clSource, m_nTypeAvant);
    return CStyleElement::AppliqueSurbrillance(clSource, cl);
}

COLORREF CStyleElementCadreLigneBase::RetireSurbrillance(IApparence& clSource)
{
    pGetObjetPartie(clSource)->FixeTypeCadre(m_nTypeAvant);
    return CStyleElement::RetireSurbrillance(clSource);
}
