#include "styles/parts/table_parts.h"

#include "base/buffers/buffer_variants.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/appearance.h"

namespace {
const CClasseElementStyle s_clFond(u"CStyleElementCadreFondLigne", [](CEBase&, const stPARTIESTYLE&) -> CStyleElement* {
    return new CStyleElementCadreFondLigne;
});

constexpr const char16_t* POSITION_LIBELLE = u"PositionLibelle";

CTReference<ITexteStyle> clGetTexte(ILibelle& clLibelle)
{
    return CTReference<ITexteStyle>::Adopte(clLibelle.pGetTexte());
}

// The sixteen numbers of the record, in their stored order.
template <class DECOR, class F>
void PourChaqueNombre(DECOR& st, F&& fNombre)
{
    for (auto& n : st.tabZones) fNombre(n);
    for (auto* pn : {&st.rcMarges.left, &st.rcMarges.top, &st.rcMarges.right, &st.rcMarges.bottom}) fNombre(*pn);
    for (auto* pn : {&st.nModeLargeur, &st.nModeCentre, &st.nModeHauteur}) fNombre(*pn);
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
    OnStack<CKXBuffer> clDecor;
    PourChaqueNombre(stDecor, [&](int n) { clDecor.EcritEntier(n); });
    CSimpleBuffer clDonnees;
    clDonnees.Copie(clDecor.pGetDonnees(), clDecor.nGetTailleActuelle());
    CTReference<IBlocStyle>::Adopte(clCadre->pGetDecor9Image())->Ecrit(clDonnees);
    clCadre->FixeImage(sImage);
    clCadre->FixeNbEtatsImage(nNbEtats);
    if (nDebordement >= 0) clCadre->FixeEpaisseur(nDebordement);
}

bool CStyleElementCadreLigneBase::bLitCadreImage(IApparence& clSource, CXYString* psImage, stDECOR9IMAGE* pstDecor,
                                                 int* pnNbEtats, int* pnDebordement)
{
    constexpr DWORD TAILLE_DECOR = 64;
    const CTReference<ICadre> clCadre = pGetObjetPartie(clSource);
    if (psImage) *psImage = clCadre->sGetImage();
    if (pnNbEtats) *pnNbEtats = clCadre->nGetNbEtatsImage();
    if (pnDebordement) *pnDebordement = clCadre->nGetEpaisseur();
    if (!pstDecor) return true;
    CSimpleBuffer clDonnees;
    CTReference<IBlocStyle>::Adopte(clCadre->pGetDecor9Image())->Lit(clDonnees);
    OnStack<CKXBufferOwnerMemory> clDecor(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
    *pstDecor = {};
    if (clDonnees.nGetTaille() == TAILLE_DECOR) PourChaqueNombre(*pstDecor, [&](auto& n) { clDecor.LitEntier(n); });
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
