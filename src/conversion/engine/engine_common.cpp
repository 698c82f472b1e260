// Names, languages and plain properties: the same in all editors.

#include "conversion/engine/origin_information.h"
#include "conversion/engine/window_engine.h"

#include "base/files/memory_streams.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
// The position in this array is the index that nIndiceTypeObjet and nTypeObjetIndice exchange, so
// reordering it changes what an index means.
constexpr int GENRES[] = {FENETRE_NORMALE, FENETRE_INTERNE, FENETRE_MODELE, FENETRE_MODELECHAMPS};

// Nothing is checked for null here: the container must already have its window object.
CEFenetre* pGetFenetre(const IMutConteneur& cl) { return cl.pGetObjetFenetre()->pGetFenetre(); }
IEdServiceNom* pGetNommage() { return nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE); }
} // namespace

// ---- Windows --------------------------------------------------------------------------------------------------------

CEBase* CMutageneEditeurBase::nGetInfoConteneur(IMutConteneur* pclConteneur)
{
    return pclConteneur ? pGetFenetre(*pclConteneur) : nullptr;
}

void CMutageneEditeurBase::RemplitDescripteur(IMutConteneur& clConteneur, STInfoExplorateur& stElement)
{
    clConteneur.pGetObjetFenetre()->RemplitInfoExplorateur(stElement);
}

ICodeObjet* CMutageneEditeurBase::pGetObjetHote(IMutConteneur& clConteneur)
{
    return clConteneur.pGetObjetFenetre()->pGetObjetCode();
}

void CMutageneEditeurBase::RemplitLangues(IMutConteneur& clConteneur, CListeLangue& clLangues)
{
    const CEFenetre& cl = *pGetFenetre(clConteneur);
    // Emptied first, so that the list ends up with the languages of this window's layouts alone,
    // in layout order.
    clLangues.Vide();
    for (int i = 0; i < cl.nGetNbAgencements(); ++i) clLangues.nAjouteLangue(cl.nGetNumeroAgencement(i));
}

// The names that the running window knows are those of its planes, in their order.
bool CMutageneEditeurBase::RemplitListeNomsHote(IMutConteneur& clConteneur, std::vector<CXYString>& tabNoms)
{
    const IFenetreVivante* pcl = pGetFenetre(clConteneur)->pGetFenetreVivante();
    // Counts down names, not planes, and pushes empty ones too, so that entry i stands for plane i
    // + 1. With names on planes 1 and 3 the count is 2, and three entries come out, the middle one
    // empty. The list must come in empty, or the positions shift. Without a running window nothing
    // is added and the answer is still true.
    for (int i = 1, nReste = pcl ? pcl->nGetNbNomsPlan() : 0; nReste > 0; ++i) {
        tabNoms.push_back(pcl->sGetNomPlan(i));
        if (!tabNoms.back().bEstVide()) --nReste;
    }
    return true;
}

void CMutageneEditeurBase::AjouteNomsHote(IMutConteneur& clConteneur, const std::vector<CXYString>& tabNoms)
{
    CObjetFenetre& clObjet = *clConteneur.pGetObjetFenetre();
    for (std::size_t i = 0; i < tabNoms.size(); ++i) {
        // Empty entries are only there to hold a position, and a name that the window already
        // knows must not get a second plane.
        if (tabNoms[i].bEstVide() || clObjet.bChercheNomListeExecution(tabNoms[i])) continue;
        CEFenetre& cl = *clObjet.pGetFenetre();
        // Undoes the numbering of RemplitListeNomsHote: entry 2 wants plane 3. If planes 3 and 4
        // are already named, it moves on to 5, so a name in place is never overwritten.
        int nPlan = static_cast<int>(i) + 1;
        while (!cl.sGetNomPlan(nPlan).bEstVide()) ++nPlan;
        cl.FixeNomPlan(nPlan, tabNoms[i]);
    }
}

// nIndice is the caller's cursor: it moves on by one after each part that was read, so calling
// again with the same variable walks through the parts until the answer is false.
bool CMutageneEditeurBase::bLitBufferSuivant(IMutConteneur& clConteneur, CXYString& sNom, CTReference<IXStream>& clFlux,
                                             int& nIndice)
{
    CObjetFenetre& clObjet = *clConteneur.pGetObjetFenetre();
    CXYString sPartie;
    const auto clPartie = clObjet.bGetNomIndice(nIndice, sPartie) ? clObjet.pGetPartieAvecReference(sPartie) : nullptr;
    if (!clPartie) return false;
    const auto clBuffer = clCreeCompte<CKXBuffer>();
    // The part is written out in full first; the stream then reads from that buffer and not from
    // the part.
    clPartie->Ecrit(*clBuffer);
    const auto clNouveau = clCreeCompte<CMemoryStreamKXBuff>(clBuffer.pclGet());
    clNouveau->nOuvre(sPartie, GENERIC_READ, 0, OPEN_EXISTING, 0);
    // The results are set only now, so a call that answers false leaves the name, the stream and
    // the index as they were.
    sNom = sPartie;
    clFlux = clNouveau;
    ++nIndice;
    return true;
}

int CMutageneEditeurBase::nIndiceTypeObjet(int nGenre)
{
    const auto it = std::ranges::find(GENRES, nGenre);
    // An unknown kind gives -1, which nTypeObjetIndice in turn answers with 0.
    return it == std::end(GENRES) ? -1 : static_cast<int>(it - GENRES);
}

int CMutageneEditeurBase::nTypeObjetIndice(int nIndice)
{
    return nIndice >= 0 && nIndice < std::ssize(GENRES) ? GENRES[nIndice] : 0;
}

// ---- The tree -------------------------------------------------------------------------------------------------------

int CMutageneEditeurBase::nGetTypeMutation(CEBase* pcl) { return pcl ? pcl->nGetTypeElement() : 0; }
int CMutageneEditeurBase::nGetNbFils(CEBase* pcl) { return pcl ? pcl->nGetNbEnfants() : 0; }
CEBase* CMutageneEditeurBase::pGetFils(CEBase* pcl, int nIndice)
{
    // The range is checked here, so an index that is too high or negative gives null instead of
    // reaching pGetEnfantBase.
    return pcl && nIndice >= 0 && nIndice < pcl->nGetNbEnfants() ? pcl->pGetEnfantBase(nIndice) : nullptr;
}
CEBase* CMutageneEditeurBase::pGetConteneurElement(CEBase* pcl) { return pcl ? pcl->pGetParentBase() : nullptr; }
CEBase* CMutageneEditeurBase::pChercheFilsParNom(CEBase* pcl, const CXYString& sNom)
{
    return pcl ? static_cast<CEBase*>(pcl->pChercheElementParNom(sNom, true, false, true)) : nullptr;
}

// ---- Names ----------------------------------------------------------------------------------------------------------

CXYString CMutageneEditeurBase::sGetNom(CEBase* pcl) { return pcl ? pcl->sGetNom() : CXYString(); }
CXYString CMutageneEditeurBase::sGetNomComplet(CEBase* pcl) { return pcl ? pcl->NomComplet() : CXYString(); }

CXYString CMutageneEditeurBase::sGetNomSansPrefixe(CEBase* pcl)
{
    IEdServiceNom* pclNommage = pGetNommage();
    // Without the naming service the name comes back with its prefix; sGetNom also covers a null
    // element.
    if (!pcl || !pclNommage) return sGetNom(pcl);
    return pclNommage->sRetirePrefixe(NOMMAGE_CHAMP, pcl->nGetTypeElement(), pcl->sGetNom());
}

void CMutageneEditeurBase::RenommeAvecPrefixe(IMutConteneur& clConteneur, CEBase* pcl, const CXYString& sNom)
{
    IEdServiceNom* pclNommage = pGetNommage();
    // Without an element or a naming service the name goes on unprefixed; Renomme itself turns a
    // null element away.
    Renomme(clConteneur, pcl,
            pcl && pclNommage ? pclNommage->sAjoutePrefixe(NOMMAGE_CHAMP, pcl->nGetTypeElement(), sNom) : sNom);
}

// What refers to the element by its name goes on doing so, and so does its code.
void CMutageneEditeurBase::Renomme(IMutConteneur& clConteneur, CEBase* pcl, const CXYString& sNom)
{
    CObjetFenetre& clObjet = *clConteneur.pGetObjetFenetre();
    // Nothing is done when the element already bears the name. When another element bears it, the
    // renaming goes on and NommeElementUnique settles the name.
    if (!pcl || !clObjet.bContientElement(pcl) || clObjet.pChercheElementParNom(sNom) == pcl) return;
    if (pcl->bTesteEtat(ETAT_SOUSELEMENT)) return; // a part is named by its container
    // Must be taken before the renaming: the code node is still filed under the old full name, and
    // RenommeNoeud needs both. The new name is read back from the element because it may differ
    // from sNom.
    const CXYString sAncien = pcl->NomComplet();
    clObjet.NommeElementUnique(*pcl, sNom);
    if (ICodeObjet* pclCode = pcl->bACodeType() ? clObjet.pGetObjetCode() : nullptr)
        pclCode->RenommeNoeud(sAncien, pcl->NomComplet());
}

void CMutageneEditeurBase::sGetNomTypeChamp(CXYString& sNom, int nType)
{
    // A type without a name has the id 0 and leaves sNom as the caller set it.
    if (const int nId = nGetIdNomTypeChamp(nType)) ChargeChaineDansXYString(static_cast<UINT>(nId), sNom);
}

void CMutageneEditeurBase::sGetNomPropriete(CXYString& sNom, int nPropriete)
{
    const CXYString sLibelle = sNomPropriete(nPropriete, false);
    if (!sLibelle.bEstVide()) sNom = sLibelle;
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CMutageneEditeurBase::bLitPropriete(IMutConteneur*, CEBase* pcl, int nPropriete, CAny& clValeur)
{
    return pcl && pcl->LitPropElement(nPropriete, clValeur);
}

bool CMutageneEditeurBase::bEcritPropriete(IMutConteneur*, CEBase* pcl, int nPropriete, const CAny& clValeur)
{
    return pcl && pcl->bEcritProp(nPropriete, clValeur);
}

bool CMutageneEditeurBase::bProprieteParAgencement(CEBase* pcl, int nPropriete)
{
    // A negative index means that the property has one value for all layouts.
    return pcl && pcl->nIndicePropAgencement(nPropriete) >= 0;
}

bool CMutageneEditeurBase::bLitValeursAgencements(IMutConteneur&, CEBase* pcl, int nPropriete,
                                                  std::vector<stANYMULTI>& tabValeurs)
{
    return pcl && pcl->LitPropTousAgencements(nPropriete, tabValeurs);
}

bool CMutageneEditeurBase::bEcritValeursAgencements(IMutConteneur&, CEBase* pcl, int nPropriete,
                                                    const std::vector<stANYMULTI>& tabValeurs)
{
    bool bEcrit = pcl != nullptr;
    // Languages that the element has no layout for are passed over without counting as a failure.
    // The first write that fails stops the others, and an empty list is a success as long as there
    // is an element.
    for (const stANYMULTI& st : tabValeurs)
        if (bEcrit && pcl->bAgencementExiste(st.nLangue)) bEcrit = pcl->bEcritPropAgencement(nPropriete, st);
    return bEcrit;
}

CTReference<IMutInfoOrigine> CMutageneEditeurBase::pCreeInfoOrigine(IMutConteneur& clConteneur, CEBase* pcl)
{
    return clCreeCompte<CMutInfoOrigineBase>(pcl, *clConteneur.pGetObjetFenetre());
}
