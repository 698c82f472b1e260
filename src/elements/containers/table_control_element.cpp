/*
 * Adds to the common table base what this table has of its own: a default for new ones, the events
 * it offers, the file it declares and a reserved block in storage. Reads and writes of values go
 * to the base first and stop if it refuses. A write to a setting on which events depend asks for
 * an update of the command states, which MajEtatCommandes works out from the current values.
 */
#include "elements/containers/table_control_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/property_ids.h"
#include "elements/containers/table_style_parts.h"
#include "objects/element_factory.h"
#include "platform/host/interface/collecteur_declaration.h"
#include "wizards/platform/platform_rules.h"
#include "wizards/support/command_state_context.h"

namespace {
const CTypeFabrique s_clType(CEChampTable::TYPE, pNouvelElement<CEChampTable>);
} // namespace

CEChampTable::CEChampTable(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampTableBase(pclParent, pclVivant)
{
    Construit();
}

bool CEChampTable::bTypeCompatible(int nType) const
{
    constexpr int TABLE_HIERARCHIQUE = 35;
    return nType == TABLE_HIERARCHIQUE || CEChampTableBase::bTypeCompatible(nType);
}

bool CEChampTable::bSensVertical() const { return nLitProp(PROP_VERTICAL); }

CStyleElement* CEChampTable::pCreeElementStyleTable(int nIndice, int& nNb)
{
    return pCreePartieStyleTable(*this, nIndice, nNb);
}

void CEChampTable::InitialiseNouvelElement()
{
    CEChampTableBase::InitialiseNouvelElement();
    // Without a platform the value left by the base stays.
    if (const CFenPlateformeBase* pclPlateforme = pGetPlateformeElement())
        bEcritProp(PROP_ATTSANSBANDEAUSELECTION, pclPlateforme->bEstMobile());
}

bool CEChampTable::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!CEChampTableBase::LitPropEtendue(nId, clValeur)) return false;
    // The colour is passed on as unsigned, so a value with its top bit set doesn't come out
    // negative: -1 becomes 0xFFFFFFFF.
    if (nId == PROP_ATTCOULEURPULLTOREFRESH) clValeur.AffecteEntierNonSigne(static_cast<DWORD>(clValeur.nVersEntier()));
    return true;
}

bool CEChampTable::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampTableBase::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_VERTICAL || nId == PROP_FENETREDETAILLIGNE || nId == PROP_LIAISONSDETAILLIGNE ||
        nId == PROP_ATTMODEBALAYAGELIGNE || nId == PROP_ATTPULLTOREFRESH || nId == PROP_ATTAJOUTELEMSUPPL)
        MajEtatCommandesElement();
    return true;
}

void CEChampTable::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    const bool bRemplie = nLitProp(PROP_ATTSOURCEREMPLISSAGE);
    const int nBalayage = nLitProp(PROP_ATTMODEBALAYAGELIGNE);
    const bool bDetails =
        !sLitProp(PROP_FENETREDETAILLIGNE).bEstVide() || !sLitProp(PROP_LIAISONSDETAILLIGNE).bEstVide();
    // Sets the state either way, so an event is also withdrawn once its setting is gone.
    const auto Offre = [&](std::initializer_list<int> tabEvenements, bool bOfferts) {
        for (const int nEvenement : tabEvenements) clContexte.FixeEtat(*this, nEvenement, bOfferts);
    };
    Offre({22, 23, 24, 25, 35}, bRemplie); // those of browsing a source
    // Mode 2 offers 222, 223 and 224, modes 1 and 3 only 224, and any other mode none of them.
    Offre({222, 223}, nBalayage == 2);
    Offre({224}, nBalayage >= 1 && nBalayage <= 3);
    Offre({230}, nLitProp(PROP_ATTPULLTOREFRESH));
    Offre({241}, bSensVertical() && nLitProp(PROP_ATTAJOUTELEMSUPPL));
    Offre({262, 263}, bDetails);
}

// The file that fills it.
bool CEChampTable::bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int) const
{
    constexpr int FICHIER = 11, PARCOURU = 0x70004;
    if (nIndice != 0 || !nLitProp(PROP_ATTSOURCEREMPLISSAGE)) return false;
    stSousElement = {FICHIER, PARCOURU, sLitProp(PROP_FICHIERPARCOURU)};
    return true;
}

bool CEChampTable::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChampTableBase::bToBuffer(clBuffer, dwOptions)) return false;
    // The block follows the base's data; bFromBuffer has to skip it in the same place.
    EcritBlocReserve(clBuffer);
    return true;
}

bool CEChampTable::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    // A local version, as the caller may pass null while SauteBlocReserve needs the value; the
    // caller's is set only after a full read.
    WORD wVersion = 0;
    if (!CEChampTableBase::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    SauteBlocReserve(clBuffer, wVersion);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}
