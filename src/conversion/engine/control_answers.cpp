#include "conversion/engine/control_answers.h"

#include "base/drawing/nine_image_record.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "conversion/engine/window_engine.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/transparent_drawing.h"
#include "elements/properties/anchoring_values.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/style_access.h"

namespace {
constexpr COLORREF SANS_COULEUR = 0xFF000000;

std::optional<int> nLitLook(const CEStyleObjBase* pclStyle, const CEBase& cl, int nPartie, int nAttribut)
{
    CAny clValeur;
    if (!pclStyle || !pclStyle->bLitPropriete(dwIdentifiantStyle(nPartie, nAttribut), clValeur, cl)) return {};
    int n = 0;
    return clValeur.nConvertit(TYPEANY_I4) < ANY_ERREUR && clValeur.nGetEntier(&n) < ANY_ERREUR ? std::optional(n)
                                                                                                : std::nullopt;
}

std::optional<int> nLitProp(const CEBase& cl, int nPropriete)
{
    bool bTrouve = false;
    const int n = cl.nLitProp(nPropriete, &bTrouve);
    return bTrouve ? std::optional(n) : std::nullopt;
}
} // namespace

// ---- Buttons --------------------------------------------------------------------------------------------------------

CMutBoutonImplFen::CMutBoutonImplFen(CEChamp& clBouton)
    : m_clBouton(clBouton), m_clStyle(CreeStyleObjChamp(clBouton.nGetTypeElement()))
{
}

void CMutBoutonImplFen::GetRectLibelle(RECT& rc)
{
    rc = {};
    if (nLitLook(m_clStyle.pclGet(), m_clBouton, PARTIE_DIVERS, ATTRIBUT_LIBELLEAFFICHE).value_or(1))
        m_clBouton.bGetRectLibelle(rc);
}

int CMutBoutonImplFen::nGetAlignement(bool bVertical) const
{
    const int n = nLitLook(m_clStyle.pclGet(), m_clBouton, PARTIE_LIBELLE,
                           bVertical ? ATTRIBUT_ALIGNEMENTV : ATTRIBUT_ALIGNEMENTH)
                      .value_or(1);
    return n == 0 || n == 2 ? n : 1;
}

bool CMutBoutonImplFen::bGetImageFond(CXYString& sImage)
{
    sImage = m_clBouton.sLitProp(PROP_IMAGEFOND);
    if (!sImage.bEstVide() && bFichierExiste(sCheminImage(m_clBouton, sImage))) return true;
    sImage = m_clBouton.sLitProp(PROP_IMAGE);
    return false;
}

bool CMutBoutonImplFen::bGetNomImage(CXYString& sNom)
{
    CCheminLong clImage(m_clBouton.sLitProp(PROP_IMAGE));
    if (!*clImage.pszGetTexte()) return false;
    clImage.GardeNomSansExtension();
    sNom = clImage.pszGetTexte();
    return true;
}

void CMutBoutonImplFen::GetModeImageFond(int& nMode, std::span<int, 16> tabNeufImages)
{
    constexpr int NEUFIMAGES = 3;
    // The engine has the margins first, its own way round, then the zones.
    constexpr int ORDRE[] = {9, 11, 10, 12, 13, 15, 14, 0, 1, 2, 3, 4, 5, 6, 7, 8};
    const int n = m_clBouton.nLitProp(PROP_ATTMODEETIREMENTIMAGE);
    nMode = n >= 1 && n <= NEUFIMAGES ? n : 0;
    if (nMode != NEUFIMAGES) return;
    const auto tab = stRecordValeur<std::array<int, 16>>(m_clBouton.LitPropValeur(PROP_ATTOPTION9IMAGES));
    for (int i = 0; i < 16; ++i) tabNeufImages[i] = tab[ORDRE[i]];
}

void CMutBoutonImplFen::CopiePartie(int nDe, int nVers)
{
    for (const DWORD dw : m_clStyle->pGetListeProprietes()) {
        CAny clValeur;
        if (nPartieEtEtatStyle(dw) == nDe && m_clStyle->bLitPropriete(dw, clValeur, m_clBouton))
            m_clStyle->bEcritPropriete(dwIdentifiantStyle(nVers, nAttributStyle(dw)), clValeur, m_clBouton);
    }
}

// At rest, hovered, greyed, pressed, with the focus: only the picture, without frame and caption.
CTReference<IImagePeinture> CMutBoutonImplFen::pCreeImageEtats()
{
    constexpr int GRISE = -2, ETATS[] = {0, 2, GRISE, 3, 1}, ETAT_GRISE = 4, SANS_CADRE = 1;
    IObjetVivant* pclVivant = m_clBouton.pGetChampVivant();
    if ((m_clBouton.sLitProp(PROP_IMAGEFOND).bEstVide() && m_clBouton.sLitProp(PROP_IMAGE).bEstVide()) || !pclVivant ||
        !m_clStyle)
        return nullptr;
    const int nEtatDessin = pclVivant->nGetEtatDessin();
    const CAny clEtat = m_clBouton.LitPropValeur(PROP_ETATINITIAL);
    const CAny clSansCouleur = clValeurCouleur(SANS_COULEUR);
    m_clStyle->bEcritPropriete(dwIdentifiantStyle(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE), CAny(SANS_CADRE),
                               m_clBouton);
    m_clStyle->bEcritPropriete(dwIdentifiantStyle(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND), clSansCouleur,
                               m_clBouton);
    m_clStyle->bEcritPropriete(dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE), clSansCouleur, m_clBouton);
    for (const int nPartie : {PARTIE_LIBELLE, PARTIE_CADREEXTERNE})
        for (const int nEtat : {PARTIE_BOUTONSURVOL, PARTIE_BOUTONENFONCE, PARTIE_BOUTONFOCUS})
            CopiePartie(nPartie, nEtat);

    const SIZE taille = m_clBouton.GetRect().GetTaille();
    const auto clImage =
        pDessineTransparent({taille.cx * static_cast<LONG>(std::ssize(ETATS)), taille.cy}, [&](HDC hdc) {
            for (int i = 0; i < std::ssize(ETATS); ++i) {
                pclVivant->FixeEtatDessin(ETATS[i] == GRISE ? 0 : ETATS[i]);
                m_clBouton.bEcritPropBase(PROP_ETATINITIAL, CAny(ETATS[i] == GRISE ? ETAT_GRISE : 0));
                pclVivant->Dessine(hdc, {i * taille.cx, 0, (i + 1) * taille.cx, taille.cy});
            }
        });
    m_clBouton.bEcritPropBase(PROP_ETATINITIAL, clEtat);
    pclVivant->FixeEtatDessin(nEtatDessin);
    return clImage;
}

// ---- Captions -------------------------------------------------------------------------------------------------------

CMutChampAvecLibelleImplFen::~CMutChampAvecLibelleImplFen()
{
    for (auto& pcl : m_tabLibelles)
        if (pcl->nIndiceDansParent() >= 0) pcl.release(); // labels in a window belong to it
}

const CEStyleObjBase* CMutChampAvecLibelleImplFen::pGetStyle()
{
    if (!m_clStyle) m_clStyle = CreeStyleObjChamp(m_clElement.nGetTypeElement());
    return m_clStyle.pclGet();
}

std::optional<int> CMutChampAvecLibelleImplFen::nLitStyle(int nPartie, int nAttribut)
{
    return nLitLook(pGetStyle(), m_clElement, nPartie, nAttribut);
}

bool CMutChampAvecLibelleImplFen::bLibelleVisible()
{
    constexpr int VOLET_ONGLET = 57, VOLET_RUBAN = 89, SANS_LIBELLE = -1;
    const int nType = m_clElement.nGetTypeElement();
    if (nType == VOLET_ONGLET || nType == VOLET_RUBAN) return true;
    if (!pGetStyle()) return false;
    if (const auto n = nLitStyle(PARTIE_DIVERS, ATTRIBUT_LIBELLEAFFICHE)) return *n != 0;
    return nLitStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE).value_or(0) != SANS_LIBELLE;
}

int CMutChampAvecLibelleImplFen::nGetPlacementLibelle()
{
    constexpr int SANS_LIBELLE = -1, AUCUN = 3, AUTRE = 2, CONSEIL = 4;
    const auto nPosition = nLitStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE),
               nV = nLitStyle(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTV);
    if (!nPosition || !nV || !nLitStyle(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTH)) return AUCUN;
    if (*nPosition != 3 && *nPosition != 4) return *nPosition == SANS_LIBELLE ? AUCUN : AUTRE;
    if (*nV == 1) return 1;
    return nLitStyle(PARTIE_LIBELLE, ATTRIBUT_LIBELLEENCONSEIL).value_or(0) ? CONSEIL : 0;
}

// A label in place of the control's caption: it looks like that, and stands where it stood.
std::unique_ptr<CEBase> CMutChampAvecLibelleImplFen::pCreeLibelle(const RECT& rc)
{
    constexpr int COPIEES[] = {PROP_ETATINITIAL,
                               PROP_VISIBLEINITIAL,
                               PROP_GROUPE,
                               PROP_PLAN,
                               PROP_AUTOEXTENSION,
                               PROP_TAUXANCRAGEDROITE,
                               PROP_TAUXANCRAGELARGEUR,
                               PROP_TAUXANCRAGEBAS,
                               PROP_TAUXANCRAGEHAUTEUR};
    std::unique_ptr<CEBase> pcl(CreeEChampSelonType(TYPE_LIBELLE, m_clElement.pGetParentBase(), nullptr, false));
    if (!pcl) return nullptr;
    m_clObjet.NommeElementUnique(*pcl, {});
    std::vector<stANYMULTI> tabTextes;
    if (m_clElement.LitPropTousAgencements(PROP_LIBELLE, tabTextes))
        for (const stANYMULTI& st : tabTextes) pcl->bEcritPropAgencement(PROP_LIBELLE, st);
    for (const int nId : COPIEES)
        if (CAny clValeur; m_clElement.LitPropElement(nId, clValeur)) pcl->bEcritProp(nId, clValeur);
    const auto clCible = CreeStyleObjChamp(TYPE_LIBELLE);
    for (const DWORD dw : clCible->pGetListeProprietes()) {
        constexpr int DERNIER_POLICE = ATTRIBUT_COULEURTEXTE;
        CAny clValeur;
        if (nPartieEtEtatStyle(dw) == PARTIE_LIBELLE && nAttributStyle(dw) <= DERNIER_POLICE &&
            m_clStyle->bLitPropriete(dwSansAcces(dw), clValeur, m_clElement))
            clCible->bEcritPropriete(dwSansAcces(dw), clValeur, *pcl);
    }
    pcl->ModifieRect(rc);
    return pcl;
}

bool CMutChampAvecLibelleImplFen::bDetacheLibelle()
{
    constexpr int SANS_LIBELLE = -1, SANS_CADRE = 1;
    const int nType = m_clElement.nGetTypeElement();
    CEChamp* pcl = m_clElement.pCastCEChamp();
    RECT rcLibelle;
    if (!pcl || !pGetStyle() ||
        !m_clStyle->nChercheIdentifiant(dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE)) ||
        !bLibelleVisible() || nType == TYPE_LIBELLE || nType == TYPE_FORME || nType == TYPE_BOUTON ||
        !pcl->pGetObjetLibelle() || !pcl->bGetRectLibelle(rcLibelle))
        return false;
    const RECT rcCorps = pcl->pGetObjetLibelle()->GetRectCorps(pcl->GetRect());
    std::unique_ptr<CEBase> pclLibelle = pCreeLibelle(rcLibelle);
    if (!pclLibelle) return false;
    m_clStyle->bEcritPropriete(dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE), CAny(SANS_LIBELLE), *pcl);
    m_clStyle->bEcritPropriete(dwIdentifiantStyle(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE), CAny(SANS_CADRE), *pcl);
    if (pcl->bACadreInterne())
        pcl->ModifieRectAvecInterieur(rcCorps, rcCorps);
    else
        pcl->ModifieRect(rcCorps);
    m_tabLibelles.push_back(std::move(pclLibelle));
    return true;
}

int CMutChampAvecLibelleImplFen::nGetNbElementsResultat()
{
    return m_tabLibelles.empty() ? 0 : static_cast<int>(m_tabLibelles.size()) + 1;
}

CEBase* CMutChampAvecLibelleImplFen::pGetElementResultat(int nIndice)
{
    const int nNb = static_cast<int>(m_tabLibelles.size());
    if (nIndice >= 0 && nIndice < nNb) return m_tabLibelles[nIndice].get();
    return nNb && nIndice == nNb ? &m_clElement : nullptr;
}

// ---- Pictures of controls -------------------------------------------------------------------------------------------

CTReference<IImagePeinture> CMutChampDessinImplFen::pCreeImage()
{
    const IObjetVivant* pclVivant = m_clElement.pGetObjetAssocie();
    const SIZE taille = m_clElement.GetRect().GetTaille();
    if (!pclVivant) return nullptr;
    return pDessineTransparent(taille, [&](HDC hdc) { pclVivant->Dessine(hdc, {0, 0, taille.cx, taille.cy}); });
}

void CMutChampDessinImplFen::GetNomComplet(CXYString& sNom) { sNom = m_clElement.NomComplet(); }

// ---- Loopers --------------------------------------------------------------------------------------------------------

int CMutZRImplFen::nGetModeAffichage()
{
    constexpr int VERS_LA_DROITE = 3;
    const int n = m_clZone.nLitProp(PROP_ATTMODEAFFICHAGEZR);
    return n == 1 || n == 2 ? n : m_clZone.nLitProp(PROP_VERTICAL) ? 0 : VERS_LA_DROITE;
}
void CMutZRImplFen::GetTailleLigne(SIZE& taille) { taille = m_clZone.GetRectInterne().GetTaille(); }
void CMutZRImplFen::GetTailleTotale(SIZE& taille) { taille = m_clZone.GetRect().GetTaille(); }

// ---- Moving pictures ------------------------------------------------------------------------------------------------

void CMutPlancheAnimeeFen::Fixe(int nValeur, int n)
{
    CEnregistrementAnimation cl(m_clImage);
    cl.Fixe(nValeur, n);
    cl.EcritDans(m_clImage);
}

void CMutPlancheAnimeeFen::SetMode(int nMode)
{
    Fixe(1, nMode == 2 || nMode == 3);
    Fixe(2, nMode == 1 || nMode == 3);
}

// ---- Anchors --------------------------------------------------------------------------------------------------------

namespace {
constexpr int CONTENU_HAUTEUR = 1, CONTENU_LARGEUR = 2;
} // namespace

// By thousandths of what the container grows by.
int CMutAncrageFen::nGetAncrage(int nBit, int nTaux) const
{
    constexpr int CENTRE = 450, BORD = 550;
    if (!(nLitProp(m_clElement, PROP_AUTOEXTENSION).value_or(0) & nBit)) return 0;
    const int n = nLitProp(m_clElement, nTaux).value_or(0);
    return n >= BORD ? 2 : n >= CENTRE ? 1 : 0;
}

int CMutAncrageFen::nGetEtirement(int nContenu, int nBit, int nTaux) const
{
    if (nLitProp(m_clElement, PROP_ANCRAGEAUCONTENU) == nContenu) return 1;
    const bool bSuit = nLitProp(m_clElement, PROP_AUTOEXTENSION).value_or(0) & nBit;
    return bSuit && nLitProp(m_clElement, nTaux).value_or(0) >= 1 ? 2 : 0;
}

int CMutAncrageFen::nGetAncrageHorizontal() { return nGetAncrage(ANCRAGE_DROITE, PROP_TAUXANCRAGEDROITE); }
int CMutAncrageFen::nGetAncrageVertical() { return nGetAncrage(ANCRAGE_BAS, PROP_TAUXANCRAGEBAS); }
int CMutAncrageFen::nGetEtirementHorizontal()
{
    return nGetEtirement(CONTENU_LARGEUR, ANCRAGE_LARGEUR, PROP_TAUXANCRAGELARGEUR);
}
int CMutAncrageFen::nGetEtirementVertical()
{
    return nGetEtirement(CONTENU_HAUTEUR, ANCRAGE_HAUTEUR, PROP_TAUXANCRAGEHAUTEUR);
}

// ---- Which controls have which --------------------------------------------------------------------------------------

CTReference<IMutBouton> CMutageneFen::pGetMutBouton(CEBase* pcl)
{
    return pcl && pcl->pCastCEChampBouton() ? clCreeCompte<CMutBoutonImplFen>(*pcl->pCastCEChamp()) : nullptr;
}

CTReference<IMutPlancheAnimee> CMutageneFen::pGetMutPlancheAnimee(CEBase* pcl)
{
    return pcl && pcl->pCastCEChampImage() && CMutPlancheAnimeeFen::bAPlanche(*pcl)
               ? clCreeCompte<CMutPlancheAnimeeFen>(*pcl)
               : nullptr;
}

CTReference<IMutChampAvecLibelle> CMutageneFen::pGetMutChampAvecLibelle(IMutConteneur& clConteneur, CEBase* pcl)
{
    const CEStyleObjBase* pclStyle = pcl && pcl->bEstChamp() ? pGetStyleObjet(pcl) : nullptr;
    if (!pclStyle || !pclStyle->nChercheIdentifiant(dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE)))
        return nullptr;
    return clCreeCompte<CMutChampAvecLibelleImplFen>(*pcl, *clConteneur.pGetObjetFenetre());
}

CTReference<IMutAncrage> CMutageneFen::pGetMutAncrage(IMutConteneur& clConteneur, CEBase* pcl)
{
    return pcl && nLitProp(*pcl, PROP_AUTOEXTENSION) ? clCreeCompte<CMutAncrageFen>(*pcl, clConteneurFen(clConteneur))
                                                     : nullptr;
}

CTReference<IMutZoneRepetee> CMutageneFen::pGetMutZoneRepetee(CEBase* pcl)
{
    return pcl && pCastCEChampZoneRepete(pcl) ? clCreeCompte<CMutZRImplFen>(*pcl) : nullptr;
}

CTReference<IMutChampDessin> CMutageneFen::pGetMutChampDessin(CEBase* pcl)
{
    return pcl && pcl->bEstChamp() ? clCreeCompte<CMutChampDessinImplFen>(*pcl) : nullptr;
}
