/*
 * Wraps elements of the code browser as items of the binding tree. The base class lists children
 * and follows paths, and both go through the virtual pCreeFils, so a branch keeps the class and
 * the mask it started with. Questions about types, pictures and descriptions are passed on to the
 * wrapped element, with a neutral answer when it is null. The classes for controls, procedures and
 * queries replace what differs, mainly the kind of item, its picture and its type, and fall back
 * on the base class for the rest.
 */
#include "binding/tree/code_items.h"

#include "binding/tree/binding_manager.h"
#include "binding/tree/tree_roots.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_type_table.h"
#include "elements/base/element_types.h"
#include "module/services/resource_strings.h"

#include <algorithm>

namespace {
// How an element is named behind the one that holds it.
const char16_t* pszGetSeparateur(int nAcces)
{
    // With "A" as the holder and "b" as the member this leads to "A..b", "A:b" or "A.b".
    return nAcces == ACCES_MEMBREDOUBLE ? u".." : nAcces == ACCES_ATTRIBUTEXTERNE ? u":" : u".";
}

// Members from outside come first, then the other members.
int nRangTri(CGIElementLiaison& clElement)
{
    // The numbers matter by their order alone: 2 goes before 4, and 100 puts all other kinds of
    // access last.
    IElementGenerique* pcl = clElement.pGetInfo()->pGetIElementGenerique();
    switch (pcl ? pcl->nGetAcces() : 0) {
    case ACCES_MEMBREEXTERNE:
    case ACCES_ATTRIBUTEXTERNE:
        return 2;
    case ACCES_MEMBRE:
    case ACCES_MEMBREDOUBLE:
        return 4;
    default:
        return 100;
    }
}

bool bTypeSimple(WORD wType)
{
    // The low byte alone decides; what the high byte holds makes no difference.
    const int nOctetBas = wType & 0xFF;
    return (nOctetBas >= 1 && nOctetBas <= 31) ||
           std::ranges::count(std::initializer_list<int>{73, 81, 110, 128, 129, 134}, nOctetBas);
}

// Name of the picture of a type, without what tells arrays.
struct stIMAGETYPE
{
    const char16_t* pszNom;
    bool bTableau;
};
// An array is judged by its elements: the call repeats itself on their type with bTableau set. An
// array of classes thus gives FENCLASSE with true, and sNomImage makes "FENCLASSE_Tbl.GIF" of it.
// When the element type is unknown, the simple array picture is used.
stIMAGETYPE stGetImageType(ITypeGenerique& clType, bool bTableau)
{
    const WORD wType = clType.nGetType();
    switch (wType) {
    case LANGAGE_TABLEAU: {
        const auto clElements = clType.pGetTypeElements();
        return clElements ? stGetImageType(*clElements, true) : stIMAGETYPE{u"FENTYPESIMPLE", true};
    }
    case 35:
    case 36:
    case 62:
        return {u"FENSTRUCT", bTableau};
    case LANGAGE_CLASSE:
        return {u"FENCLASSE", bTableau};
    // Types 109 and 112 take the array picture even when bTableau is false.
    case 109:
        return {u"FENDINO", true};
    case 111:
        return {u"FENDINO", bTableau};
    case 112:
        return {u"FENTYPESIMPLE", true};
    default:
        // Of the types that get here, one with low byte 5 inside an array gives
        // "FENTYPESIMPLE_Tbl.GIF", while one with low byte 40 keeps the plain "FENTYPESIMPLE.GIF".
        return {u"FENTYPESIMPLE", bTableau && bTypeSimple(wType)};
    }
}

CXYString sNomImage(const stIMAGETYPE& st)
{
    return sChaineFormatee(st.bTableau ? u"%s_Tbl.GIF" : u"%s.GIF", st.pszNom);
}

// Without a type sType is left untouched, so callers must look at the result before they use the
// text.
bool bDecritType(ITypeGenerique* pclType, CXYString& sType)
{
    if (!pclType) return false;
    sType = pclType->sGetDescription();
    RendEspacesInsecables(sType);
    return true;
}
} // namespace

// ---- Any element ----------------------------------------------------------------------------------------------------

int CGIElementLiaisonIElementGenerique::nGetGenreCode() const
{
    IDescriptionCode* pclCode = m_clElement ? m_clElement->pGetDescription() : nullptr;
    return pclCode ? pclCode->nGetGenre() : 0;
}

// Both kinds count as containers; bEstDansCollection tells them apart where the picture depends on
// it.
bool CGIElementLiaisonIElementGenerique::bConteneurCode() const
{
    const int nGenre = nGetGenreCode();
    return nGenre == GENRECODE_CONTENEUR || nGenre == GENRECODE_COLLECTION;
}

// The children get the default mask, ELEMENTS_VARIABLES. A derived class with another mask has to
// override this, or the levels below its first would list variables.
CPtrElementLiaison CGIElementLiaisonIElementGenerique::pCreeFils(CTReference<IElementGenerique> clElement,
                                                                 const CXYString& sNom)
{
    return clCreeCompte<CGIElementLiaisonIElementGenerique>(std::move(clElement), sNom, m_clGestion);
}

// Below an item without a name the child starts a path: "x" becomes ":x". Its member "y" with
// ordinary access then becomes ":x.y".
CXYString CGIElementLiaisonIElementGenerique::sGetNomFils(IElementGenerique& clFils) const
{
    if (pszGetNom().bEstVide()) return sChaineFormatee(u":%s", clFils.sGetNom());
    return sChaineFormatee(u"%s%s%s", pszGetNom(), pszGetSeparateur(clFils.nGetAcces()), clFils.sGetNom());
}

// Appends to tabFils, and the result looks at the whole array, so it speaks of the children only
// when the array comes in empty.
bool CGIElementLiaisonIElementGenerique::bRemplitFils(CGIElementLiaisonArrayAuto& tabFils)
{
    if (!m_clElement) return false;
    for (const auto& clFils : m_clElement->tabGetEnfants(m_dwMasque))
        tabFils.push_back(pCreeFils(clFils, sGetNomFils(*clFils)));
    return !tabFils.empty();
}

bool CGIElementLiaisonIElementGenerique::bRemplitFilsTries(CGIElementLiaisonArrayAuto& tabFils)
{
    // The sort is stable, so members of equal rank keep the order in which the browser gave them.
    if (bRemplitFils(tabFils))
        std::ranges::stable_sort(tabFils, {}, [](const CPtrElementLiaison& cl) { return nRangTri(*cl); });
    return !tabFils.empty();
}

// Looks up the head of the path here and leaves the rest to the child found, together with the
// separator that stands before that rest. A path fails as a whole when one of its levels isn't
// found.
CPtrElementLiaison CGIElementLiaisonIElementGenerique::pChercheFils(const CXYString& sChemin,
                                                                    eSEPARATEURLIAISON eSeparateur)
{
    const stCHEMINLIAISON st = SepareCheminLiaison(sChemin.sGetChaine());
    const auto clElement =
        m_clElement ? m_clElement->pGetDescendant(m_dwMasque, sTexteVue(st.sTete), eSeparateur) : nullptr;
    if (!clElement) return nullptr;
    // The name is built from the element that was found, not from the text of the path.
    const CPtrElementLiaison clFils =
        pCreeFils(clElement, sChaineFormatee(u"%s%s%s", pszGetNom(), pszGetSeparateur(clElement->nGetAcces()),
                                             clElement->sGetNom()));
    return st.sReste.empty() ? clFils : clFils->pChercheFils(sTexteVue(st.sReste), st.eSeparateur);
}

WORD CGIElementLiaisonIElementGenerique::nGetType()
{
    const auto clType = m_clElement ? m_clElement->pGetType() : nullptr;
    return clType ? clType->nGetType() : 0;
}

// For an array this is the type of its elements; for other items, or when that type is unknown, it
// is the same as nGetType.
WORD CGIElementLiaisonIElementGenerique::nGetTypeElement()
{
    // bEstTableau is false for a null element, which makes the access behind it possible.
    const auto clType = bEstTableau() ? m_clElement->pGetTypeElements() : nullptr;
    return clType ? clType->nGetType() : nGetType();
}

WORD CGIElementLiaisonIElementGenerique::nGetTypeSecondaire()
{
    // An item without children has no secondary type here, even if its element reports one.
    const auto clType = bAFils() && bATypeSecondaire() ? m_clElement->pGetTypeSecondaire() : nullptr;
    return clType ? clType->nGetType() : 0;
}

CXYString CGIElementLiaisonIElementGenerique::pszGetImage()
{
    // AUCUN stands for a null element in this class and in those that inherit this method, so
    // m_clElement can be used from here on.
    if (eGetType() == AUCUN) return {};
    if (const auto clType = m_clElement->pGetType()) {
        const int nAcces = m_clElement->nGetAcces();
        // Access from outside comes before the type: such members show where they come from, not
        // what they are.
        if (nAcces == ACCES_ATTRIBUTEXTERNE) return sNomImage({u"FENATTEXTERN", bEstTableau()});
        if (nAcces == ACCES_MEMBREEXTERNE) return sNomImage({u"FENMEMBREEXTERN", bEstTableau()});
        return sNomImage(stGetImageType(*clType, false));
    }
    // Without a type the element may be a collection. The root of its kind is asked for the scope
    // of the path, and other scopes give no picture.
    const CPtrElementLiaison clRacine = m_clGestion.pGetRacine(eGetTypeRacine());
    auto* pclRacine = clRacine ? clRacine->pGetRacineIElementGeneriqueBase() : nullptr;
    return pclRacine && pclRacine->nGetPorteeChemin(pszGetNom()) == PORTEE_COLLECTION ? u"FENCOLLECTION.GIF" : u"";
}

CTReference<IRubriqueGenerique> CGIElementLiaisonIElementGenerique::pGetIRubrique()
{
    return m_clElement ? m_clElement->pGetRubrique() : nullptr;
}

CTReference<IFichierGenerique> CGIElementLiaisonIElementGenerique::pGetIFichierRef()
{
    return m_clElement ? m_clElement->pGetFichier() : nullptr;
}

bool CGIElementLiaisonIElementGenerique::bGetDescriptionType(CXYString& sType)
{
    // The temporary reference lives until the end of the whole expression, so the bare pointer
    // stays valid while bDecritType reads it.
    return m_clElement && bDecritType(m_clElement->pGetType().pclGet(), sType);
}

bool CGIElementLiaisonIElementGenerique::bGetDescriptionTypeElement(CXYString& sType)
{
    return m_clElement && bDecritType(m_clElement->pGetTypeElements().pclGet(), sType);
}

bool CGIElementLiaisonIElementGenerique::bGetDescriptionTypeSecondaire(CXYString& sType)
{
    return m_clElement && bDecritType(m_clElement->pGetTypeSecondaire().pclGet(), sType);
}

int CGIElementLiaisonIElementGenerique::nGetDetailType()
{
    if (!m_clElement) return 0;
    // The detail of an array is that of its elements; its own type steps in when theirs is
    // unknown.
    auto clType = bEstTableau() ? m_clElement->pGetTypeElements() : nullptr;
    if (!clType) clType = m_clElement->pGetType();
    return clType ? clType->nGetDetail() : 0;
}

void CGIElementLiaisonIElementGenerique::GetMarqueDeconseille(stOBSOLETE& stMarque)
{
    if (m_clElement) m_clElement->GetObsolete(stMarque);
}

// ---- Controls -------------------------------------------------------------------------------------------------------

CPtrElementLiaison CGIElementLiaisonChampGenerique::pCreeFils(CTReference<IElementGenerique> clElement,
                                                              const CXYString& sNom)
{
    return clCreeCompte<CGIElementLiaisonChampGenerique>(std::move(clElement), sNom, m_clGestion);
}

// The text is the same for any control and doesn't depend on the element, so this succeeds even
// without one.
bool CGIElementLiaisonChampGenerique::bGetDescriptionType(CXYString& sType)
{
    constexpr UINT TEXTE_DERNIERE_VALEUR = 19621;
    sType = sTexteRessource(TEXTE_DERNIERE_VALEUR);
    return true;
}

int CGIElementLiaisonChampGenerique::nGetTypeChamp()
{
    // The visitor's answer is kept, and -1 means that there is none yet. If the element refuses
    // the visit, the next call tries again.
    if (m_nTypeChamp == -1 && m_clElement) {
        CBrowserVisiteurGetTypeChamp clVisiteur;
        if (m_clElement->bAccepte(clVisiteur)) m_nTypeChamp = clVisiteur.m_nTypeChamp;
    }
    return m_nTypeChamp;
}

CXYString CGIElementLiaisonChampGenerique::pszGetImage()
{
    if (!m_clElement) return {};
    return nGetTypeChamp() == TYPE_ATTRIBUTZONE ? CXYString(u"FENTYPESIMPLE.GIF") : sImageTypeChamp(nGetTypeChamp());
}

// ---- Procedures -----------------------------------------------------------------------------------------------------

CPtrElementLiaison CGIElementLiaisonProcedureGenerique::pCreeFils(CTReference<IElementGenerique> clElement,
                                                                  const CXYString& sNom)
{
    return clCreeCompte<CGIElementLiaisonProcedureGenerique>(std::move(clElement), sNom, m_clGestion);
}

CGIElementLiaison::eGIEL_Type CGIElementLiaisonProcedureGenerique::eGetType()
{
    // A null element is no container, so it reaches the base class and becomes AUCUN.
    return bConteneurCode() ? CONTENEUR_CODE : CGIElementLiaisonIElementGenerique::eGetType();
}

WORD CGIElementLiaisonProcedureGenerique::nGetType()
{
    const auto clType = m_clElement ? m_clElement->pGetTypeRetour() : nullptr;
    // Without a return type the type of the element itself is given.
    return clType ? clType->nGetType() : CGIElementLiaisonIElementGenerique::nGetType();
}

CXYString CGIElementLiaisonProcedureGenerique::pszGetImage()
{
    if (eGetType() != CONTENEUR_CODE) return CGIElementLiaisonIElementGenerique::pszGetImage();
    return bEstDansCollection() ? u"FENCOLLECTION.GIF" : u"FENPROCEDURE.GIF";
}

const std::vector<CGIElementLiaisonProcedureGenerique::CSyntaxe>*
CGIElementLiaisonProcedureGenerique::pGetSyntaxes() const
{
    IDescriptionCode* pclCode = m_clElement ? m_clElement->pGetDescription() : nullptr;
    return pclCode ? pclCode->pGetSyntaxes() : nullptr;
}

const CGIElementLiaisonProcedureGenerique::CSyntaxe* CGIElementLiaisonProcedureGenerique::pGetSyntaxe(int nIndice) const
{
    const auto* ptab = pGetSyntaxes();
    // The null and range tests are made here once, for those who count parameters and those who
    // fetch one.
    return ptab && nIndice >= 0 && nIndice < std::ssize(*ptab) ? &(*ptab)[nIndice] : nullptr;
}

int CGIElementLiaisonProcedureGenerique::nGetNbSyntaxes()
{
    const auto* ptab = pGetSyntaxes();
    // Without a list one syntax is reported, but nGetNbParametres(0) then gives 0, since
    // pGetSyntaxe finds nothing.
    return ptab ? static_cast<int>(ptab->size()) : 1;
}

int CGIElementLiaisonProcedureGenerique::nGetNbParametres(int nSyntaxe)
{
    const CSyntaxe* ptab = pGetSyntaxe(nSyntaxe);
    return ptab ? static_cast<int>(ptab->size()) : 0;
}

const stPARAMETREGENERIQUE* CGIElementLiaisonProcedureGenerique::pGetParametre(int nSyntaxe, int nParametre)
{
    // With two parameters, 0 and 1 give a pointer while -1 and 2 give null. A wrong nSyntaxe
    // counts as no parameters, so the null that pGetSyntaxe returns for it is never dereferenced.
    return nParametre >= 0 && nParametre < nGetNbParametres(nSyntaxe) ? &(*pGetSyntaxe(nSyntaxe))[nParametre] : nullptr;
}

// ---- Queries of the code --------------------------------------------------------------------------------------------

CPtrElementLiaison CGIElementLiaisonRequeteKS::pCreeFils(CTReference<IElementGenerique> clElement,
                                                         const CXYString& sNom)
{
    return clCreeCompte<CGIElementLiaisonRequeteKS>(std::move(clElement), sNom, m_clGestion);
}

// The order decides: a column is recognised before its type is looked at, and a query before the
// container test. What is left is an ordinary element.
CGIElementLiaison::eGIEL_Type CGIElementLiaisonRequeteKS::eGetType()
{
    if (!m_clElement) return AUCUN;
    if (m_clElement->bColonneRequete()) return COLONNE_REQUETECODE;
    if (nGetType() == LANGAGE_REQUETECODE) return REQUETE_CODE;
    return bConteneurCode() ? CONTENEUR_CODE : ELEMENT_CODE;
}

bool CGIElementLiaisonRequeteKS::bEstTableau()
{
    // A query isn't an array even if the browser calls it one, so nGetTypeElement gives the type
    // of the query itself.
    return eGetType() != REQUETE_CODE && CGIElementLiaisonIElementGenerique::bEstTableau();
}

CXYString CGIElementLiaisonRequeteKS::pszGetImage()
{
    if (eGetType() != CONTENEUR_CODE) return CGIElementLiaisonIElementGenerique::pszGetImage();
    return bEstDansCollection() ? u"FENCOLLECTION.GIF" : u"TvReqKS.png";
}
