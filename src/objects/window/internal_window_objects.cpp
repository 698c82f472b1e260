/*
 * Window objects whose main element is a support, a child of the window found by its type. The
 * support is made for new windows and for those built without one, replaced when a packet is read,
 * and kept under the object's name. Images are drawn by the base class, with the window's
 * background changed for the length of the call. The two classes at the end settle the type of the
 * support and the window element.
 */
#include "objects/window/internal_window_objects.h"

#include "elements/base/code_node.h"
#include "elements/base/element_factory.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

namespace {
constexpr WORD VERSION_MARGES = 0x213; // older internal windows kept margins that they don't show
constexpr DWORD IMAGE_AVECFOND = 0xF01;

// The window's background for as long as it lives.
class CFondProvisoire
{
public:
    // The old value is read in the initialisers, before the body writes the new one.
    CFondProvisoire(CEFenetre& clFenetre, COLORREF clFond)
        : m_clFenetre(clFenetre), m_clAvant(clFenetre.LitPropValeur(PROP_COULEURFOND))
    {
        m_clFenetre.bEcritPropBase(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
    }
    // Puts the old background back however the scope is left, also by an exception.
    ~CFondProvisoire() { m_clFenetre.bEcritPropBase(PROP_COULEURFOND, m_clAvant); }
    // A copy would write the old background back a second time.
    CFondProvisoire(const CFondProvisoire&) = delete;
    CFondProvisoire& operator=(const CFondProvisoire&) = delete;

private:
    CEFenetre& m_clFenetre;
    CAny m_clAvant;
};
} // namespace

// ---- Support -------------------------------------------------------------------------------------------------

CObjetFenetreSupport::CObjetFenetreSupport(CManipObjetKX* pclManip, IProjetHote* pclProjet, int nTypeFenetre,
                                           int nTypeSupport)
    : CObjetFenetre(pclManip, pclProjet, nTypeFenetre), m_nTypeSupport(nTypeSupport)
{
}

// The main element is asked of the tree, where it may be replaced at any time.
CEBase* CObjetFenetreSupport::pGetElementPrincipal()
{
    // Without a window the loop doesn't start and the result is null. Of several children of the
    // type, the first counts.
    for (int i = 0; m_pclFenetre && i < m_pclFenetre->nGetNbEnfants(); ++i)
        if (CEBase* pclEnfant = m_pclFenetre->pGetEnfantBase(i); pclEnfant->nGetTypeElement() == m_nTypeSupport)
            return pclEnfant;
    return nullptr;
}

void CObjetFenetreSupport::CreeSupport()
{
    // Needs a window. The rectangle is copied before the support exists, then given to it, so that
    // the support takes the size that the window had.
    const RECT rc = m_pclFenetre->GetRect(); // which follows the support from its making on
    CEBase* pclSupport = CreeEChampSelonType(m_nTypeSupport, m_pclFenetre.get(), nullptr, true);
    if (!pclSupport) return;
    pclSupport->FixeNom(CObjetKX::sGetNom());
    pclSupport->ModifieRect(rc);
    m_pclFenetre->AjouteElement(pclSupport);
    // Comes once the support is in the tree, with its name and rectangle set.
    PrepareElementEdition(pclSupport, 0);
}

void CObjetFenetreSupport::CreeMenusNouvelleFenetre()
{
    CObjetFenetre::CreeMenusNouvelleFenetre();
    CreeSupport();
    // Last, so that making the menus and the support doesn't leave the code of a new window marked
    // as modified.
    if (ICodeObjet* pclCode = pGetObjetCode()) pclCode->FixeModifie(false);
}

bool CObjetFenetreSupport::bConstruitPartieEdition(int nMode, WORD wVersion)
{
    if (!CObjetFenetre::bConstruitPartieEdition(nMode, wVersion)) return false;
    // Only when the base class has built the window without a support; a second one would never be
    // found as main element.
    if (!pGetElementPrincipal()) CreeSupport();
    return true;
}

int CObjetFenetreSupport::nLitPaquet(IKXGroup& clPaquet, int nEntree, CXError& clErreur)
{
    // The support at hand goes before the read; left in place, it could come before the one read
    // and be taken for the main element. It is detached and withdrawn first, then deleted, and a
    // failed read doesn't bring it back.
    if (CEBase* pclSupport = pGetElementPrincipal()) {
        m_pclFenetre->RetireEnfant(pclSupport);
        RetireElementRecursif(pclSupport);
        delete pclSupport;
    }
    const int nLue = CObjetFenetre::nLitPaquet(clPaquet, nEntree, clErreur);
    // The support takes the object's name, whatever name the packet gave it. After a failed read
    // nothing is renamed.
    if (nLue >= 0) RenommeSupport(CObjetKX::sGetNom());
    return nLue;
}

// ---- Names ---------------------------------------------------------------------------------------------------

void CObjetFenetreSupport::RenommeSupport(const CXYString& sNom)
{
    CEBase* pclSupport = pGetElementPrincipal();
    if (!pclSupport) return;
    // The full name is taken before the change: the code knows its node by the old one.
    const CXYString sAncien = pclSupport->NomComplet();
    RenommeElement(*pclSupport, sNom);
    // The code follows only if the support has a node there and a code record exists.
    if (bANoeudCode(*pclSupport) && bAEnregistrementCode())
        pGetObjetCode()->RenommeNoeud(sAncien, pclSupport->NomComplet());
}

void CObjetFenetreSupport::Renomme(const CXYString& sNom, int nOption)
{
    CObjetFenetre::Renomme(sNom, nOption);
    // After the base class, so that the object bears its new name when the support and its code
    // node follow.
    RenommeSupport(sNom);
}

void CObjetFenetreSupport::RenommeSansFenetre(const CXYString& sNom, int nOption)
{
    CObjetFenetre::RenommeSansFenetre(sNom, nOption);
    // Renames the support alone: unlike RenommeSupport, this leaves the code node as it is.
    if (CEBase* pclSupport = pGetElementPrincipal()) RenommeElement(*pclSupport, sNom);
}

// ---- Rulers and images ---------------------------------------------------------------------------------------

void CObjetFenetreSupport::InitialiseRegles()
{
    CObjetFenetre::InitialiseRegles();
    // After the base class, so that 0 is the value that stays.
    FixeMargesRegles(0);
}

HGLOBAL CObjetFenetreSupport::hCreeVignette(COLORREF clFond)
{
    if (!m_pclFenetre) return nullptr;
    // Lives until the base class has returned its image, then restores the background.
    const CFondProvisoire clProvisoire(*m_pclFenetre, clFond);
    return CObjetFenetre::hCreeVignette(clFond);
}

CTReference<IImagePeinture> CObjetFenetreSupport::pCreeImageFenetre(CDC& clDC, HWND hwndParent, DWORD dwOptions)
{
    constexpr COLORREF TRANSPARENT_IMAGE = RGB(255, 0, 255);
    if (!m_pclFenetre) return nullptr;
    // One bit of the mask is enough to keep the window's own background; otherwise magenta takes
    // its place while the image is made.
    if (dwOptions & IMAGE_AVECFOND) return CObjetFenetre::pCreeImageFenetre(clDC, hwndParent, dwOptions);
    const CFondProvisoire clProvisoire(*m_pclFenetre, TRANSPARENT_IMAGE);
    return CObjetFenetre::pCreeImageFenetre(clDC, hwndParent, dwOptions);
}

// ---- Internal windows ----------------------------------------------------------------------------------------

CObjetFenetreInterne::CObjetFenetreInterne(CManipObjetKX* pclManip, IProjetHote* pclProjet, int nTypeFenetre)
    : CObjetFenetreSupport(pclManip, pclProjet, nTypeFenetre, TYPE_SUPPORTFENETRE)
{
}

std::unique_ptr<CEFenetre> CObjetFenetreInterne::pCreeElementFenetre()
{
    return std::make_unique<CEFenetreInterne>(this);
}

void CObjetFenetreInterne::ApresLecture(int, WORD wVersion)
{
    // A window of version 0x212 loses its margins, one of 0x213 keeps them.
    if (wVersion < VERSION_MARGES) FixeMargesRegles(0);
}

// ---- Control models ------------------------------------------------------------------------------------------

CObjetFenetreModeleChamps::CObjetFenetreModeleChamps(CManipObjetKX* pclManip, IProjetHote* pclProjet, int nTypeFenetre)
    : CObjetFenetreSupport(pclManip, pclProjet, nTypeFenetre, TYPE_SUPPORTMODELE)
{
}

// With the support type given to the constructor above, this settles what the shared support code
// works on.
std::unique_ptr<CEFenetre> CObjetFenetreModeleChamps::pCreeElementFenetre()
{
    return std::make_unique<CEFenetreModeleChamps>(this);
}
