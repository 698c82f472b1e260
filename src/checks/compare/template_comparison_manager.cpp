/*
 * Shows a style sheet to the host's comparison as a tree of two levels: the sheet, and under it a
 * part for each style that can be shown. A style is read through a sample control that has been
 * given its looks, so its values come from the same style object as those of a real control. The
 * manager holds the sheet and the root, turns the host's part pointers back into items and passes
 * each question on. A null part gets an empty answer.
 */
#include "checks/compare/template_comparison_manager.h"

#include "base/files/paths.h"
#include "checks/compare/compared_values.h"
#include "elements/base/control_element.h"
#include "elements/base/control_type_table.h"
#include "module/services/text_ids.h"
#include "objects/window/dependency_folder.h"
#include "platform/live/interface/property_ids.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/style_attribute_vocabulary.h"
#include "templates/model/default_look.h"
#include "templates/model/sample_control.h"
#include "templates/model/style_sheet_file.h"

#include <algorithm>

namespace {
constexpr const char16_t* BANDE_OBJETS = u"TypeObjet.PNG";
constexpr SIZE TAILLE_IMAGE{16, 16};

// The cast is unchecked: it holds only for parts that are CDiffGabaritItemBase. Callers test for
// null first, or loop over a count that is 0 for null.
const CDiffGabaritItemBase* pItem(IDiffObjet* pcl) { return static_cast<CDiffGabaritItemBase*>(pcl); }
} // namespace

// ---- The sheet ------------------------------------------------------------------------------------------------------

CDiffGabaritItemRacine::CDiffGabaritItemRacine(const CGabaritFile& clFeuille) : m_clFeuille(clFeuille)
{
    for (const CGabaritChamp& clStyle : clFeuille.tabGetChamps()) {
        // Styles of these three kinds get no part, so they never show up as a difference.
        if (clStyle.nTypeRAD == RAD_FENETRE || clStyle.nTypeRAD == RAD_ACTIONBAR ||
            clStyle.nType == TYPE_SUPPORTFENETRE)
            continue;
        CTReference<CDiffGabaritItemChamp> clItem(new CDiffGabaritItemChamp(*this, clStyle));
        // A style that can't be prepared is dropped, so the index of a child isn't that of its
        // style in the sheet: if the first of three styles is left out, the second becomes child
        // 0.
        if (clItem->bPrepare(clFeuille)) m_tabEnfants.push_back(std::move(clItem));
    }
}

CDiffGabaritItemBase* CDiffGabaritItemRacine::pGetEnfant(int nIndice) const
{
    // An index out of range answers null, as the end of the children.
    return nIndice >= 0 && nIndice < nGetNbEnfants() ? m_tabEnfants[nIndice].pclGet() : nullptr;
}

std::uint64_t CDiffGabaritItemRacine::nGetIdentifiant() const { return m_clFeuille.qwGetIdentifiant(); }

CXYString CDiffGabaritItemRacine::GetNom() const
{
    // The root is named after its file, without folder or extension, so sheets in different
    // folders can bear the same name.
    CCheminLong clNom(m_clFeuille.sGetChemin());
    clNom.GardeNomSansExtension();
    return clNom.pszGetTexte();
}

void CDiffGabaritItemRacine::GetImage(stIMAGEPARTIE& stImage) const
{
    constexpr int IMAGE_GABARIT = 76;
    stImage = {BANDE_OBJETS, TAILLE_IMAGE, IMAGE_GABARIT};
}

// ---- One style ------------------------------------------------------------------------------------------------------

CDiffGabaritItemChamp::CDiffGabaritItemChamp(CDiffGabaritItemRacine& clRacine, const CGabaritChamp& clStyle)
    : m_clRacine(clRacine), m_clStyle(clStyle)
{
}

CDiffGabaritItemChamp::~CDiffGabaritItemChamp() = default;

// Has to succeed before the part is used: the type number, the list of properties and the values
// are read from the two members set here without a test for null. The constructor of the root
// keeps only parts for which this answered true.
bool CDiffGabaritItemChamp::bPrepare(const CGabaritFile& clFeuille)
{
    std::unique_ptr<CEChamp> pclExemple = pCreeChampApercu(m_clStyle.nType);
    if (!pclExemple) return false;
    const RECT rc{0, 0, m_clStyle.taille.cx, m_clStyle.taille.cy};
    pclExemple->ModifieRect(rc);
    if (!m_clStyle.bDonneAChamp(*pclExemple, clFeuille.GetRepertoireFichier(), CEChamp::LECTURE_TOUT)) return false;
    // Set a second time, so that the size of the style holds whatever giving the looks did to the
    // rectangle.
    pclExemple->ModifieRect(rc);
    pclExemple->FixeNom(m_clStyle.sNom);
    m_pclExemple = std::move(pclExemple);
    m_clObjetStyle = CreeStyleObjChamp(m_clStyle.nType);
    // Without a style object there would be no properties to list, so the style is left out.
    return m_clObjetStyle != nullptr;
}

std::uint64_t CDiffGabaritItemChamp::nGetIdentifiant() const { return m_clStyle.dwIdentifiant; }
CXYString CDiffGabaritItemChamp::GetNom() const { return m_clStyle.sNom; }
int CDiffGabaritItemChamp::nGetType() const { return m_clStyle.nType; }
int CDiffGabaritItemChamp::nGetNumeroType() const { return m_pclExemple->nGetTypeObjetHote(); }

void CDiffGabaritItemChamp::GetImage(stIMAGEPARTIE& stImage) const
{
    // A negative index means that the type has no image, and stImage stays as the caller gave it.
    // Otherwise the index, counted from 0, becomes a number counted from 1: 4 gives 5.
    if (const int nImage = nGetImageBTypeChamp(m_clStyle.nType); nImage >= 0)
        stImage = {BANDE_OBJETS, TAILLE_IMAGE, nImage + 1};
}

void CDiffGabaritItemChamp::RemplitProprietes(std::vector<stPROPRIETECOMPAREE>& tabProprietes) const
{
    // Only the low 24 bits serve as identifier: 0x02000123 is listed as 0x123. The label is 0
    // because its text comes from bGetLibelleTexte.
    for (const DWORD dw : m_clObjetStyle->pGetListeProprietes())
        tabProprietes.push_back({static_cast<int>(dw & 0xFFFFFF), 0});
}

bool CDiffGabaritItemChamp::bLitValeur(int nId, CAny& clValeur) const
{
    const auto dw = static_cast<DWORD>(nId);
    if (!m_clObjetStyle->bLitPropriete(dw, clValeur, *m_pclExemple)) return false;
    CXYString sChemin;
    // Only an image with a path that isn't empty is rewritten; other values go out as they were
    // read.
    if (bAttributImage(dw) && clValeur.nLitChaineW(&sChemin) < ANY_ERREUR && !sChemin.bEstVide()) {
        AjouteSousChemin(sChemin, {}, u".");
        clValeur.AffecteChaine(sChemin);
    }
    return true;
}

// ---- The manager ----------------------------------------------------------------------------------------------------

CDiffGabarit::CDiffGabarit(const CTReference<CGabaritFile>& clFeuille)
    : m_clFeuille(clFeuille), m_clRacine(new CDiffGabaritItemRacine(*clFeuille))
{
}
CDiffGabarit::~CDiffGabarit() = default;

CXYString CDiffGabarit::GetNomObjet() { return m_clFeuille->sGetChemin(); }
IDiffObjet* CDiffGabarit::pGetEnfant(IDiffObjet* pcl, int nIndice)
{
    return pcl ? pItem(pcl)->pGetEnfant(nIndice) : nullptr;
}
int CDiffGabarit::nGetNbEnfants(IDiffObjet* pcl) { return pcl ? pItem(pcl)->nGetNbEnfants() : 0; }
IDiffObjet* CDiffGabarit::pGetParent(IDiffObjet* pcl) { return pcl ? pItem(pcl)->pGetParent() : nullptr; }

IDiffObjet* CDiffGabarit::pChercheParIdentifiant(IDiffObjet* pcl, std::uint64_t qwIdentifiant)
{
    // Looks at direct children only, not at the part itself. A null part has no children, so the
    // loop doesn't run and the answer is null.
    for (int i = 0; i < nGetNbEnfants(pcl); ++i)
        if (pItem(pcl)->pGetEnfant(i)->nGetIdentifiant() == qwIdentifiant) return pItem(pcl)->pGetEnfant(i);
    return nullptr;
}

IDiffObjet* CDiffGabarit::pChercheParNom(IDiffObjet* pcl, const CXYString& sNom)
{
    for (int i = 0; i < nGetNbEnfants(pcl); ++i)
        if (pItem(pcl)->pGetEnfant(i)->GetNom() == sNom) return pItem(pcl)->pGetEnfant(i);
    return nullptr;
}

std::uint64_t CDiffGabarit::nGetIdentifiant(IDiffObjet* pcl) { return pcl ? pItem(pcl)->nGetIdentifiant() : 0; }
void CDiffGabarit::GetNom(IDiffObjet* pcl, CXYString& sNom) { sNom = pcl ? pItem(pcl)->GetNom() : CXYString(); }
int CDiffGabarit::nGetType(IDiffObjet* pcl) { return pcl ? pItem(pcl)->nGetType() : 0; }
// Null gives -1 here, not 0 as for the type and the identifier.
int CDiffGabarit::nGetNumeroType(IDiffObjet* pcl) { return pcl ? pItem(pcl)->nGetNumeroType() : -1; }

void CDiffGabarit::GetNomComplet(IDiffObjet* pcl, CXYString& sNom)
{
    sNom.Vide();
    // Climbs from the part to the root and puts each name in front of what is there: for the style
    // Bouton of the sheet Bleu, sNom is first "Bouton", then "Bleu.Bouton". The root has no
    // parent, which ends the loop.
    for (const CDiffGabaritItemBase* p = pcl ? pItem(pcl) : nullptr; p; p = p->pGetParent())
        sNom = sNom.bEstVide() ? p->GetNom() : sChaineFormatee(u"%s.%s", p->GetNom().sGetChaine(), sNom.sGetChaine());
}

// 1 is the type that the root gives for itself; other types are those of controls.
UINT CDiffGabarit::nGetIdLibelleType(int nType) { return nType == 1 ? TEXTE_MOTGABARIT : nGetIdNomTypeChamp(nType); }

void CDiffGabarit::GetImage(IDiffObjet* pcl, stIMAGEPARTIE& stImage)
{
    if (pcl) pItem(pcl)->GetImage(stImage);
}

void CDiffGabarit::RemplitProprietes(IDiffObjet* pcl, std::vector<stPROPRIETECOMPAREE>& tabProprietes)
{
    if (pcl) pItem(pcl)->RemplitProprietes(tabProprietes);
}

UINT CDiffGabarit::nGetIdCategorie(int nId)
{
    const stNOMSTYLE* pst = pInfoPartieStyle(static_cast<DWORD>(nId));
    // 0 when the identifier belongs to no known part of a style.
    return pst ? pst->nIdNom : 0;
}

bool CDiffGabarit::bGetLibelleTexte(CXYString& sLibelle, int nId)
{
    return bLibelleStyle(static_cast<DWORD>(nId), sLibelle);
}

bool CDiffGabarit::bLitValeur(IDiffObjet* pcl, int nId, CAny& clValeur)
{
    return pcl && pItem(pcl)->bLitValeur(nId, clValeur);
}

bool CDiffGabarit::bLitTexte(IDiffObjet* pcl, int nId, CXYString& sTexte)
{
    CAny clValeur;
    // False when the value can't be read as well as when it has no text.
    return bLitValeur(pcl, nId, clValeur) && bTexteValeurStyle(static_cast<DWORD>(nId), clValeur, sTexte);
}

bool CDiffGabarit::nGetIdMessageFusionImpossible(UINT& nMessage)
{
    // The message is the same for every sheet, so the answer is true without looking at anything.
    nMessage = 18029;
    return true;
}
