/*
 * Connects the layout to the element factory and keeps its editor cells and its live cells in the
 * same order through creation, reading, moving and storage. An element built on an existing live
 * control creates its cells from the live list, while a new one starts with a hidden caption.
 * Reordering swaps both lists together and lays the cells out once at the end. What is written to
 * the buffer must be read back in the same sequence of blocks.
 */
#include "elements/containers/panels/layout_control_element.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "elements/base/element_factory.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementCadreImage", 2, false, 0, 0x30C78, u"PositionLibelle"},
    {u"CStyleElementAscenseurLayout", 29, true},
};
const CTypeFabrique s_clType(CEChampLayout::TYPE, pNouvelElement<CEChampLayout>, PARTIES);
} // namespace

CEChampLayout::CEChampLayout(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampLayoutCommun(pclParent, pclVivant)
{
    // Called at this level because virtual calls made from a base constructor would not reach the
    // overrides of this class.
    Construit();
}

void CEChampLayout::InitialiseChamp(bool bNouveau)
{
    nSetEtat(dwGetEtat() | ETAT_GROUPANT | ETAT_CONTENEUR_SIGNALE);
    CEChampLayoutCommun::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    if (bNouveau)
        CacheLibelle(*this);
    else
        ReconstruitSousElements();
}

void CEChampLayout::InitialiseNouvelElement()
{
    constexpr int DEBORDEMENT_BUREAU = 1, DEBORDEMENT_MOBILE = 3;
    bEcritProp(PROP_ATTDISPOSITIONDEBORDEMENT, bPlateformeMobile() ? DEBORDEMENT_MOBILE : DEBORDEMENT_BUREAU);
    bEcritProp(PROP_ATTDEBORDEMENTREDUIT, 0);
}

int CEChampLayout::nGetLibelleEditionSpecifique() const
{
    constexpr int EDITER = 91200, TERMINER = 23968;
    return bModeEditionInterne() ? TERMINER : EDITER;
}

// ---- Cells ----------------------------------------------------------------------------------------------------------

void CEChampLayout::ReconstruitSousElements()
{
    // With cells already there the base handles them. Otherwise the live list is read until pGet
    // returns null, and one element is appended for each live cell.
    if (nGetNbFils() > 0) return CEChampLayoutCommun::ReconstruitSousElements();
    for (int i = 0; IObjetVivant* pclCellule = pGetChampVivant()->pGet(eListeVivante::CELLULES, i); ++i)
        pAjouteCelluleExistante(pclCellule, -1);
}

CElementSelection* CEChampLayout::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    const RECT rcLayout = GetRect();
    // The index advances before the test, so the next call resumes after the cell returned here
    // and skipped cells are not seen again.
    while (CEBase* pclCellule = pGetFils(stPosition.nIndice++)) {
        RECT rc = pclCellule->GetRect();
        if (bModeEditionInterne() || IntersectRect(&rc, &rc, &rcLayout)) return pclCellule;
    }
    return nullptr;
}

void CEChampLayout::EchangeCellules(int i, int j)
{
    pGetChampVivant()->Echange(eListeVivante::CELLULES, i, j);
    EchangeFils(i, j);
}

int CEChampLayout::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    const int nAvant = nIndiceFils(pclEnfant);
    if (nAvant < 0) return -1;
    // An index without a cell means the last place.
    if (!pGetFils(nIndice)) nIndice = nGetNbFils() - 1;
    const int nPas = nIndice < nAvant ? -1 : 1;
    // Swaps between neighbours keep the order of the others: moving A from 0 to 2 in A B C D gives
    // B A C D, then B C A D.
    for (int i = nAvant; i != nIndice; i += nPas) EchangeCellules(i, i + nPas);
    RecalculeCellules();
    return nAvant;
}

// ---- Storage: a block that holds only its header comes before the empty one -----------------------------------------

bool CEChampLayout::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEBase::bToBuffer(clBuffer, dwOptions)) return false;
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEnteteBloc(0, 0);
    clBuffer.nFinBlocTaille(nBloc);
    EcritBlocReserve(clBuffer);
    return true;
}

bool CEChampLayout::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    WORD wVersion = 0;
    if (!CEBase::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    // The end of the block is kept before its header is read, so that reading goes on at the right
    // place whatever else the block holds. A header other than 0 is refused by an exception.
    const DWORD nFin = nLitBlocEntier(clBuffer);
    if (clBuffer.nLitEnteteBloc(0, 0) != 0) throw CErreurLectureBuffer();
    clBuffer.SePositionne(nFin);
    SauteBlocReserve(clBuffer, wVersion);
    // The version is handed out only once everything has been read.
    if (pwVersion) *pwVersion = wVersion;
    return true;
}
