/*
 * Lets the user take a preset zoom or type one, and changes m_nZoom only on acceptance. The
 * options match ZOOMS by position, and typing a value selects the extra option after them.
 */
#include "dialogs/tools/zoom_dialog.h"

#include "dialogs/runtime/named_control_access.h"

#include <algorithm>
#include <array>

namespace {
constexpr std::array ZOOMS{400, 200, 150, 100, 75, 50, 0}; // by option; the next one is the user's own
constexpr int OPTION_PERSO = ZOOMS.size() + 1;
} // namespace

CKXDialog::tACTIONS CFZoomPerso::pGetTableActions()
{
    static const CActions s_cl(
        CKXDialog::pGetTableActions(),
        {{u"RET", &CKXDialog::Valide}, {u"ESC", &CKXDialog::Annule}, {u"SAISIE", &CFZoomPerso::OnSaisie}});
    return s_cl;
}

void CFZoomPerso::nInitDialogue()
{
    EcritValeurChampEntier(u"nZoomPerso", m_nZoom);
    // A zoom of 150 is at index 2 and selects option 3. One that isn't listed gives the end, 7,
    // and so option 8, which is OPTION_PERSO.
    EcritValeurChampEntier(u"SelZoom", static_cast<int>(std::ranges::find(ZOOMS, m_nZoom) - ZOOMS.begin()) + 1);
    CKXDialog::nInitDialogue();
    nChampReprendSaisie(u"nZoomPerso");
}

void CFZoomPerso::OnSaisie() { EcritValeurChampEntier(u"SelZoom", OPTION_PERSO); }

void CFZoomPerso::Valide()
{
    constexpr int ZOOM_MIN = 10, ZOOM_MAX = 1000;
    const int nOption = nLitValeurChamp(u"SelZoom");
    if (nOption == OPTION_PERSO)
        m_nZoom = std::clamp(nLitValeurChamp(u"nZoomPerso"), ZOOM_MIN, ZOOM_MAX);
    else if (nOption >= 1 && nOption < OPTION_PERSO)
        m_nZoom = ZOOMS[nOption - 1];
    CKXDialog::Valide();
}
