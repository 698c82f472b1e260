/*
 * Tells which template a window element follows and what the element overrides, and sets up the
 * same link on another element. Reading and rebuilding go in pairs: nListeModeles or bGetModele
 * describes templates that AppliqueModele can create again, and nGetInfoModele gives the
 * identifier, name and index that RattacheAuModele takes. That index refers to the template list
 * of the window object, so it only means something against a list in the same order. A null
 * element is accepted throughout.
 */
#include "conversion/engine/origin_information.h"

#include "base/errors/error_records.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/type_codes.h"
#include "styles/values/style_property_identifiers.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"

namespace {
stORIGINEMODELE stOrigine(const CTemplateBase& cl)
{
    return {cl.sGetNom(), cl.sGetCheminTemplate(), cl.nGetTypeObjet()};
}

// Null for a null element as well as for one without a link, so that callers need a single test.
const CHeritage* pGetHeritage(const CEBase* pcl) { return pcl ? pcl->pGetLienModele() : nullptr; }
} // namespace

int CMutInfoOrigineBase::nGetNbAgencements()
{
    const CHeritage* pcl = pGetHeritage(m_pclElement);
    return pcl ? pcl->nGetNb() : 0;
}

// Only item 0 is looked at, and only a kind of 0 or 1 counts. No inheritance, an empty one or a
// first item of a higher kind gives 9999, which callers must test for before they use the result
// as a number.
int CMutInfoOrigineBase::nGetPremierAgencement()
{
    constexpr int AUCUN = 9999, GENRE_GEOMETRIE = 1;
    const CHeritage* pcl = pGetHeritage(m_pclElement);
    const CHeritageElem* pclItem = pcl && pcl->nGetNb() ? pcl->pGetItem(0) : nullptr;
    return pclItem && pclItem->nGetGenre() <= GENRE_GEOMETRIE ? pclItem->nGetAgencement() : AUCUN;
}

int CMutInfoOrigineBase::nGetNbSurcharges() { return m_pclElement ? m_pclElement->clGetSurchargesStyle().nGetNb() : 0; }

DWORD CMutInfoOrigineBase::dwGetSurcharge(int nIndice) const
{
    const CStyleSurchargeElem* pcl =
        m_pclElement ? m_pclElement->clGetSurchargesStyle().pGetSurcharge(nIndice) : nullptr;
    return pcl ? pcl->nGetAttribut() : 0;
}
// One DWORD packs the attribute together with the part and its state. This method and the next
// each take their share of it, so both need the same index to describe one look.
int CMutInfoOrigineBase::nGetAttributSurcharge(int nIndice) { return nAttributStyle(dwGetSurcharge(nIndice)); }
int CMutInfoOrigineBase::nGetPartieSurcharge(int nIndice) { return nPartieEtEtatStyle(dwGetSurcharge(nIndice)); }

bool CMutInfoOrigineBase::bGetModele(stORIGINEMODELE& stModele)
{
    const CTemplateBase* pcl = m_pclElement ? pGetTemplateSuivi(*m_pclElement) : nullptr;
    // Without a template stModele keeps what the caller had in it.
    if (pcl) stModele = stOrigine(*pcl);
    return pcl != nullptr;
}

// Windows and template supports are asked for their whole list, which ends at the first null;
// other elements give at most the one template that they follow. Origins are appended and the size
// of the whole vector is returned, so a vector that wasn't empty is counted too.
int CMutInfoOrigineBase::nListeModeles(std::vector<stORIGINEMODELE>& tabModeles)
{
    const int nType = m_pclElement ? m_pclElement->nGetTypeElement() : 0;
    stORIGINEMODELE st;
    if (nType == TYPE_FENETRE || nType == TYPE_SUPPORTMODELE) {
        for (int i = 0; const CTemplateBase* pcl = m_clObjet.pGetTemplate(i); ++i)
            tabModeles.push_back(stOrigine(*pcl));
    } else if (bGetModele(st)) {
        tabModeles.push_back(st);
    }
    return static_cast<int>(tabModeles.size());
}

// The template's own controls aren't brought: those that the element has are attached to them one by one.
void CMutInfoOrigineBase::AppliqueModele(const STInfoExplorateur& st)
{
    constexpr DWORD MODELECHAMPS_ANCIEN = 65543;
    if (!m_pclElement) return;
    const bool bChamp = st.dwType == FENETRE_MODELECHAMPS || st.dwType == MODELECHAMPS_ANCIEN;
    const CTReference<CTemplateBase> clTemplate =
        bChamp ? CTReference<CTemplateBase>(clCreeCompte<CTemplateChampFenetre>())
               : CTReference<CTemplateBase>(clCreeCompte<CTemplateFenetre>());
    // Both type codes of control templates end up as one kind here, and all other types count as
    // window templates.
    const int nGenre = bChamp ? int{FENETRE_MODELECHAMPS} : int{FENETRE_MODELE};
    const CXYString sModele(st.pszNomPhysique && *st.pszNomPhysique ? st.pszNomPhysique : st.pszNom);
    _CXErrorModule355 clErreur;
    const auto clModele = pOuvreModele(sModele, nGenre, clErreur);
    // A model that doesn't open still leaves a link: the template is then described by its names
    // alone, and only the code step at the end is left out, since it needs the opened model.
    if (clModele)
        clTemplate->InitDepuisObjet(*clModele);
    else
        clTemplate->InitDepuisNom(CXYString(st.pszNom), CXYString(st.pszNomPhysique), nGenre);
    m_pclElement->FixeModele(clTemplate.pclGet());
    m_clObjet.AjouteTemplate(clTemplate.pclGet());
    if (clModele) SuitCodeModele(*m_pclElement, *clModele->pGetElementPrincipal());
}

DWORD CMutInfoOrigineBase::nGetInfoModele(ULONGLONG& ullIdentifiant, CXYString& sNom, int& nIndice)
{
    // Without an entry for this element the result is 0 and the outputs stay untouched. nIndice is
    // written only if the window lists the template, so a caller that presets it to a negative
    // number gets the fallback of RattacheAuModele.
    const CTemplateBase* pcl = m_pclElement ? m_pclElement->pGetTemplate() : nullptr;
    const stElementHerite* pst = pcl ? pcl->pChercheEntreeElement(m_pclElement) : nullptr;
    if (!pst) return 0;
    ullIdentifiant = pst->qwIdentifiant;
    sNom = pst->sNom;
    if (const int n = m_clObjet.nIndiceTemplate(pcl); n >= 0) nIndice = n;
    return pcl->dwGetEtat();
}

void CMutInfoOrigineBase::RattacheAuModele(CEBase* pclSource, ULONGLONG ullIdentifiant, const CXYString& sNom,
                                           int nIndice)
{
    constexpr ULONGLONG EDITEUR = 0x8ull << 60, RESTE = ~(0xFull << 60); // identifiers that the editor gives
    if (!m_pclElement || !pclSource) return;
    // A negative index, or one that has no template in this window, falls back on the template of
    // the source element.
    CTemplateBase* pcl = nIndice >= 0 ? m_clObjet.pGetTemplate(nIndice) : nullptr;
    if (!pcl) pcl = pclSource->pGetTemplate();
    if (!pcl) return;
    // The top four bits are replaced by 8 and the other 60 kept: 0x3000000000000025 is entered as
    // 0x8000000000000025. The inheritance below gets the identifier as it came.
    pcl->AjouteElementHerite(
        {.qwIdentifiant = (ullIdentifiant & RESTE) | EDITEUR, .sNom = sNom, .pclElement = m_pclElement});
    m_pclElement->pGetHeritage(true, ullIdentifiant);
}
