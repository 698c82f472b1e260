/*
 * Carries the looks of menus and action bars to and from a style record, as bytes.
 * PrendAspectPartie lets the element's appearance write itself into tabElement and, for an action
 * bar, adds property values in tabObjet. bDonneAspectPartie replays both on an element of the same
 * type, and PrendLooksDuMenu chains the two to pass a menu's looks down to its options.
 */
#include "templates/model/part_style.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/control_style_record.h"

#include <algorithm>

namespace {
// What a bar has beside its looks, and templates decide.
constexpr int PROPRIETES_BARRE[] = {PROP_COULEUR,
                                    PROP_COULEURFOND,
                                    PROP_ATTICONEMENUMONOCHROME,
                                    PROP_ATTCOULEURTEXTESYSTEME,
                                    PROP_ATTCOULEUROPTIONACTIVE,
                                    PROP_ATTCOULEUROPTIONINACTIVE};

// Writes pairs of property number and value with no count in front, so tabGetValeursPartie reads
// until the buffer is used up. A property that the bar can't give is left out.
void PrendValeurs(CGabaritChamp& clStyle, const CEBase& clBarre)
{
    OnStack<CKXBuffer> clBuffer;
    for (const int nPropriete : PROPRIETES_BARRE)
        if (CAny clValeur; clBarre.LitPropElement(nPropriete, clValeur)) {
            clBuffer.EcritEntier(nPropriete);
            clValeur.EcritDansBuffer(clBuffer);
        }
    clStyle.tabObjet.assign(clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle());
}
} // namespace

std::vector<std::pair<int, CAny>> tabGetValeursPartie(const CGabaritChamp& clStyle)
{
    std::vector<std::pair<int, CAny>> tab;
    if (clStyle.nType != CEActionBar::TYPE || clStyle.tabObjet.empty()) return tab;
    OnStack<CKXBufferOwnerMemory> clBuffer(clStyle.tabObjet.data(), static_cast<DWORD>(clStyle.tabObjet.size()));
    try {
        while (clBuffer.nGetReste() > 0) {
            const int nPropriete = clBuffer.LitEntier();
            CAny clValeur;
            clValeur.nLitDepuisBuffer(clBuffer);
            // The value has been read before this test, so an unlisted property is skipped and the
            // next pair still starts at the right place.
            if (std::ranges::count(PROPRIETES_BARRE, nPropriete) > 0) tab.emplace_back(nPropriete, clValeur);
        }
    } catch (const CErreurLectureBuffer&) {
        // All or nothing: the pairs read before the damage are dropped, too.
        tab.clear();
    }
    return tab;
}

CTReference<IApparence> clGetApparence(const CEBase& clPartie)
{
    IObjetVivant* pclVivant = clPartie.pGetObjetAssocie();
    return pclVivant ? CTReference<IApparence>::Adopte(pclVivant->pGetApparence()) : nullptr;
}

void PrendAspectPartie(CGabaritChamp& clStyle, const CEBase& clPartie)
{
    OnStack<CKXBuffer> clLooks;
    if (const auto clApparence = clGetApparence(clPartie)) clApparence->Ecrit(clLooks);
    clStyle.nType = clPartie.nGetTypeElement();
    clStyle.tabElement.assign(clLooks.pGetDonnees(), clLooks.pGetDonnees() + clLooks.nGetTailleActuelle());
    clStyle.VideContenu();
    if (clStyle.nType == CEActionBar::TYPE) PrendValeurs(clStyle, clPartie);
}

bool bDonneAspectPartie(const CGabaritChamp& clStyle, CEBase& clPartie)
{
    const auto clApparence = clGetApparence(clPartie);
    // Tested before the first write, so an element of another type or without looks stays
    // untouched.
    if (!clApparence || clStyle.nType != clPartie.nGetTypeElement()) return false;
    for (const auto& [nPropriete, clValeur] : tabGetValeursPartie(clStyle))
        clPartie.bEcritPropTousAgencements(nPropriete, clValeur);
    OnStack<CKXBufferOwnerMemory> clLooks(clStyle.tabElement.data(), static_cast<DWORD>(clStyle.tabElement.size()));
    try {
        clApparence->Lit(clLooks);
    } catch (const CXError&) {
        return false;
    }
    clPartie.ReappliqueStyle();
    return true;
}

void PrendLooksDuMenu(CEOptionMenu& clOption)
{
    // The option must have a parent menu: the pointer is used untested.
    const CEOptionMenu& clMenu = *clOption.pGetOptionMenuParent();
    // A parent that is itself an option means a level below the first. Returning here also ends
    // the descent into that branch.
    if (clOption.bPlateformeMobile() && clMenu.bEstOption()) return;
    CGabaritChamp clLooks;
    PrendAspectPartie(clLooks, clMenu);
    bDonneAspectPartie(clLooks, clOption);
    // Comes after the option has its looks, since each child copies from its direct parent. The
    // list ends at the first null option.
    for (int i = 0; CEOptionMenu* pcl = clOption.pGetOption(i); ++i) PrendLooksDuMenu(*pcl);
}
