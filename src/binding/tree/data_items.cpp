/*
 * Presents files, views, queries and their items in the binding tree. The file classes get their
 * data through pGetIFichier, which for a query of the project fetches it from the service when
 * first needed, so even a plain question about the kind can trigger that. Files create their items
 * through pCreeRubrique, for listing and for searching. The analysis is asked by name where a file
 * alone can't answer. Marks for what is deprecated go from an item to its file when the item has
 * none.
 */
#include "binding/tree/data_items.h"

#include "binding/tree/binding_manager.h"
#include "platform/host/interface/project/queries.h"

// ---- Any item -------------------------------------------------------------------------------------------------------

bool CGIElementLiaisonInfo::bEstDeconseille(stOBSOLETE* pstMarque)
{
    // The mark is collected locally, so callers that want the yes or no can leave pstMarque null.
    // Flags other than 0 mean deprecated.
    stOBSOLETE stMarque;
    GetMarqueDeconseille(stMarque);
    if (pstMarque) *pstMarque = stMarque;
    return stMarque.dwIndicateurs != 0;
}

// Keeps a type description from being broken in awkward places. In "Text (50 x) : y" the spaces
// after "50" and before ":" are replaced, while those before "(" and after ":" stay.
void RendEspacesInsecables(CXYString& sTexte)
{
    constexpr char16_t INSECABLE = 0xA0;
    std::u16string s = sTexte.sGetChaine();
    // Starts at 1 because the character before is needed; a space at the very start stays as it
    // is.
    for (std::size_t i = 1; i < s.size(); ++i) {
        if (s[i] != u' ') continue;
        const char16_t cAvant = s[i - 1], cApres = i + 1 < s.size() ? s[i + 1] : u'\0';
        if ((cAvant >= u'0' && cAvant <= u'9') || cAvant == u'(' || cAvant == u'[' || cApres == u')' ||
            cApres == u']' || cApres == u':')
            s[i] = INSECABLE;
    }
    sTexte = s.c_str();
}

// ---- Files ----------------------------------------------------------------------------------------------------------

CGIElementLiaison::eGIEL_Type CGIElementLiaisonFichierGenerique::eGetType()
{
    // May load the query now. One that can't be had gives AUCUN, like a missing file.
    IFichierGenerique* pclFichier = pGetIFichier();
    if (!pclFichier) return AUCUN;
    switch (pclFichier->nGetGenre()) {
    case GENREFICHIER_DONNEES:
        return FICHIER;
    case GENREFICHIER_REQUETE:
        return REQUETE;
    case GENREFICHIER_VUE:
        return bEstVueMaterialisee() ? VUE_MATERIALISEE : VUE;
    default:
        return AUCUN;
    }
}

// Tests the kind again because it can be called on any file. Without an analysis the answer is
// false, and eGetType then says VUE.
bool CGIElementLiaisonFichierGenerique::bEstVueMaterialisee()
{
    IFichierGenerique* pclFichier = pGetIFichier();
    IAnalyseGenerique* pclAnalyse = m_clGestion.pGetAnalyse();
    return pclFichier && pclAnalyse && pclFichier->nGetGenre() == GENREFICHIER_VUE &&
           pclAnalyse->bVueMaterialisee(pclFichier->sGetNom());
}

// The item of name "R" in the file "F" gets the path "F.R". The reference must not be null, which
// both callers test first.
CPtrElementLiaison CGIElementLiaisonFichierGenerique::pCreeRubrique(const CTReference<IRubriqueGenerique>& clRubrique)
{
    return clCreeCompte<CGIElementLiaisonRubriqueGenerique>(
        clRubrique, sChaineFormatee(u"%s.%s", pszGetNom(), clRubrique->sGetNom()), m_clGestion);
}

bool CGIElementLiaisonFichierGenerique::bRemplitFils(CGIElementLiaisonArrayAuto& tabFils)
{
    IFichierGenerique* pclFichier = pGetIFichier();
    if (!pclFichier) return false;
    const WORD nNombre = pclFichier->nGetNbRubriques();
    // An index for which the file gives no item is left out, so the list may be shorter than
    // nNombre.
    for (WORD i = 0; i < nNombre; ++i)
        if (const auto clRubrique = pclFichier->pGetRubrique(i)) tabFils.push_back(pCreeRubrique(clRubrique));
    return !tabFils.empty();
}

CXYString CGIElementLiaisonFichierGenerique::pszGetLibelle()
{
    IFichierGenerique* pclFichier = pGetIFichier();
    return pclFichier ? pclFichier->sGetNom() : CXYString();
}

// Items have nothing below them.
CPtrElementLiaison CGIElementLiaisonFichierGenerique::pChercheFils(const CXYString& sChemin, eSEPARATEURLIAISON)
{
    const stCHEMINLIAISON st = SepareCheminLiaison(sChemin.sGetChaine());
    // "R" is looked up, but a path with something behind it, such as "R.x", gives null without
    // asking the file.
    IFichierGenerique* pclFichier = st.sReste.empty() ? pGetIFichier() : nullptr;
    const auto clRubrique = pclFichier ? pclFichier->pGetRubrique(sTexteVue(st.sTete)) : nullptr;
    return clRubrique ? pCreeRubrique(clRubrique) : nullptr;
}

CXYString CGIElementLiaisonFichierGenerique::pszGetImage()
{
    switch (eGetType()) {
    case FICHIER:
        return u"tvfichier.png";
    case REQUETE:
        // A "$" anywhere in the label selects the picture; bEstRequeteIntegree uses a test of its
        // own.
        return pszGetLibelle().nCherche(u"$") >= 0 ? u"TvReqInt.png" : u"TvReq.png";
    case VUE:
        return u"tvvue.png";
    case VUE_MATERIALISEE:
        return u"tvvueMaterial.png";
    default:
        return {};
    }
}

CTReference<IFichierGenerique> CGIElementLiaisonFichierGenerique::pGetIFichierRef()
{
    return CTReference<IFichierGenerique>(pGetIFichier());
}

CTReference<IFichierGenerique> CGIElementLiaisonFichierGenerique::pGetIRequete()
{
    return bEstRequete() ? pGetIFichierRef() : nullptr;
}

// Gives what the analysis holds under the same name, which needn't be the object behind this item.
// Queries and views give null.
CTReference<IFichierGenerique> CGIElementLiaisonFichierGenerique::pGetFichierAnalyse()
{
    IFichierGenerique* pclFichier = pGetIFichier();
    IAnalyseGenerique* pclAnalyse = m_clGestion.pGetAnalyse();
    if (!pclFichier || !pclAnalyse || pclFichier->nGetGenre() != GENREFICHIER_DONNEES) return nullptr;
    return pclAnalyse->pGetFichier(pclFichier->sGetNom());
}

CXYString CGIElementLiaisonFichierGenerique::pszGetLibelleDescriptif()
{
    IFichierGenerique* pclFichier = pGetIFichier();
    return pclFichier ? pclFichier->sGetLibelle() : CXYString();
}

// Stricter than eGetType: a query that isn't to be offered still has type REQUETE, but gives false
// here and so null in pGetIRequete.
bool CGIElementLiaisonFichierGenerique::bEstRequete()
{
    IFichierGenerique* pclFichier = pGetIFichier();
    return pclFichier && pclFichier->nGetGenre() == GENREFICHIER_REQUETE && pclFichier->bRequeteProposable();
}

bool CGIElementLiaisonFichierGenerique::bEstRequeteIntegree()
{
    return bEstRequete() && bEstLiaisonRequete(pszGetLibelle().sGetChaine());
}

// Stops at the first item whose key kind isn't 0; missing items are skipped.
bool CGIElementLiaisonFichierGenerique::bAUneCle()
{
    IFichierGenerique* pclFichier = pGetIFichier();
    const WORD nNombre = pclFichier ? pclFichier->nGetNbRubriques() : 0;
    for (WORD i = 0; i < nNombre; ++i)
        if (const auto clRubrique = pclFichier->pGetRubrique(i); clRubrique && clRubrique->nGetGenreCle()) return true;
    return false;
}

int CGIElementLiaisonFichierGenerique::nGetNbParametresRequete()
{
    const auto clRequete = pGetIRequete();
    return clRequete ? clRequete->nGetNbParametres() : 0;
}

// Without a file the mark stays as the caller passed it.
void CGIElementLiaisonFichierGenerique::GetMarqueDeconseille(stOBSOLETE& stMarque)
{
    if (IFichierGenerique* pclFichier = pGetIFichier()) pclFichier->GetObsolete(stMarque);
}

// ---- Queries of the project -----------------------------------------------------------------------------------------

// A query that can't be read is asked for again: it may have been mended.
IFichierGenerique* CGIElementLiaisonIRequeteDiffere::pGetIFichier()
{
    if (!m_clFichier)
        if (IServiceRequetesHote* pclService = m_clGestion.pGetServiceRequetes()) {
            auto clFichier = pclService->pGetRequete(pszGetNom());
            // Kept only if it can be offered and has at least one item. Otherwise m_clFichier
            // remains null, and that makes the next call ask again.
            if (clFichier && clFichier->bRequeteProposable() && clFichier->nGetNbRubriques())
                m_clFichier = std::move(clFichier);
        }
    return m_clFichier.pclGet();
}

CXYString CGIElementLiaisonIRequeteDiffere::pszGetLibelleDescriptif()
{
    // Looks at the member, not at pGetIFichier, so that showing a label doesn't load the query.
    // Until it is loaded, the description comes from the directory of elements, or is empty when
    // that has none.
    if (m_clFichier) return m_clFichier->sGetLibelle();
    IRepertoireElements* pclRepertoire = m_clGestion.pGetRepertoireElements();
    const auto clElement = pclRepertoire ? pclRepertoire->pGetElement(pszGetNom(), TYPEELEMENT_REQUETE) : nullptr;
    return clElement ? clElement->sGetDescription() : CXYString();
}

// ---- Items ----------------------------------------------------------------------------------------------------------

CGIElementLiaison::eGIEL_Type CGIElementLiaisonRubriqueGenerique::eGetType()
{
    // m_clRubrique is used without a test throughout this class, so an item may only be created
    // with a valid one.
    switch (m_clRubrique->nGetGenreFichier()) {
    case GENREFICHIER_DONNEES:
        return RUBRIQUE;
    case GENREFICHIER_REQUETE:
        return RUBRIQUE_REQUETE;
    case GENREFICHIER_VUE:
        return RUBRIQUE_VUE;
    default:
        return AUCUN;
    }
}

CXYString CGIElementLiaisonRubriqueGenerique::pszGetImage()
{
    // Comes before the type of key, so a composite key has its own picture whether it is unique or
    // not.
    if (bEstCleComposee()) return u"FENCLECOM.png";
    switch (nGetTypeCle()) {
    case CLE_UNIQUE:
    case CLE_UNIQUEAUTRE:
        return u"tvcleu.png";
    case CLE_DOUBLONS:
        return u"TvCleDbl.png";
    default:
        return u"tvrub.png";
    }
}

// Succeeds even when the description is empty.
bool CGIElementLiaisonRubriqueGenerique::bLitType(CXYString& sType)
{
    sType = m_clRubrique->sGetDescriptionType();
    RendEspacesInsecables(sType);
    return true;
}

void CGIElementLiaisonRubriqueGenerique::GetMarqueDeconseille(stOBSOLETE& stMarque)
{
    m_clRubrique->GetObsolete(stMarque);
    // A mark of the item's own wins. Only when its flags are 0 is the file asked, so that the
    // items of a deprecated file count as deprecated too.
    if (stMarque.dwIndicateurs) return;
    if (const auto clFichier = m_clRubrique->pGetFichier()) clFichier->GetObsolete(stMarque);
}
