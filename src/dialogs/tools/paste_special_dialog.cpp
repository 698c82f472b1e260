/*
 * Lists the formats that a data object offers for pasting and records the one that the user picks.
 * The constructor builds m_tabFormats in the order of the data object, with a rank for each known
 * format. nInitDialogue fills the list in the same order, so a list line, counted from 1, is an
 * index in m_tabFormats plus 1. Decrit follows the selection, and Valide puts its format in
 * m_nFormat.
 */
#include "dialogs/tools/paste_special_dialog.h"

#include "dialogs/runtime/named_control_access.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "platform/mfc/ole.h"

#include <algorithm>

namespace {
constexpr const char16_t* LISTE = u"LISTEFORMAT";
constexpr UINT TEXTE_NONGERE = 2590;

// The system's own formats have no registered name.
CXYString sNomFormat(UINT nFormat)
{
    static constexpr const char16_t* NOMS_SYSTEME[] = {
        u"CF_UNICODETEXT", u"CF_BITMAP",      u"CF_METAFILEPICT", u"CF_SYLK",    u"CF_DIF",  u"CF_TIFF",
        u"CF_OEMTEXT",     u"CF_DIB",         u"CF_PALETTE",      u"CF_PENDATA", u"CF_RIFF", u"CF_WAVE",
        u"CF_UNICODETEXT", u"CF_ENHMETAFILE", u"CF_HDROP",        u"CF_LOCALE"};
    // The table starts at format 1, so format 8, CF_DIB, is at index 7.
    if (nFormat >= 1 && nFormat <= std::size(NOMS_SYSTEME)) return NOMS_SYSTEME[nFormat - 1];
    char16_t szNom[501];
    // Gives 0 for a number without a registered name, and the number itself is then shown: 17
    // becomes "Format 17".
    if (GetClipboardFormatNameW(nFormat, szNom, std::ssize(szNom)) > 0) return szNom;
    CXYString sNom;
    sNom.nFormate(u"Format %d", nFormat);
    return sNom;
}
} // namespace

CFCollageSpecial::CFCollageSpecial(COleDataObject& clDonnees, HWND hParent) : CKXDialogPilot(u"CollageSpecial", hParent)
{
    if (clDonnees.IsDataAvailable(g_cfFenetreMenuRapide)) return; // only menus take options
    // From the poorest to the richest, with the text that has their name and, on a second line, what they become.
    const std::pair<UINT, UINT> tabConnus[] = {
        {CF_HDROP, 2679},    {CF_BITMAP, 2587},      {CF_ENHMETAFILE, 3289},
        {CF_DIB, 3283},      {CF_UNICODETEXT, 2586}, {g_cfTexteRTF, 3005},
        {g_cfKXGroup, 2588}, {g_cfAnalyse, 4401},    {g_cfFenetreInfoRapide, 2589}};
    // Either of these formats takes the place of g_cfKXGroup, which then isn't listed beside it.
    const bool bGroupeNomme =
        clDonnees.IsDataAvailable(g_cfAnalyse) || clDonnees.IsDataAvailable(g_cfFenetreInfoRapide);
    FORMATETC stFormat;
    for (clDonnees.BeginEnumFormats(); clDonnees.GetNextFormat(&stFormat);) {
        const UINT nFormat = stFormat.cfFormat;
        // An enumeration can give one format several times, for different storage media; the first
        // is enough.
        if ((nFormat == g_cfKXGroup && bGroupeNomme) || std::ranges::count(m_tabFormats, nFormat, &stFORMAT::nFormat))
            continue;
        const auto* pConnu = std::ranges::find(tabConnus, nFormat, &std::pair<UINT, UINT>::first);
        if (pConnu != std::end(tabConnus)) {
            const CXYString sTexte = sTexteRessource(pConnu->second);
            const int nFin = sTexte.nCherche(u"\n");
            // The rank is the place in tabConnus plus 1, so CF_HDROP has 1 and CF_UNICODETEXT 5; 0
            // is left for formats outside that table.
            m_tabFormats.push_back(
                {nFormat, static_cast<int>(pConnu - tabConnus) + 1, sTexte.Gauche(nFin), sTexte.Milieu(nFin + 1)});
        } else if (bModeTestDev())
            m_tabFormats.push_back({nFormat, 0, sChaineFormatee(u"\x1BTG%s", sNomFormat(nFormat)),
                                    sTexteRessource(TEXTE_NONGERE)}); // grey
    }
}

CKXDialog::tACTIONS CFCollageSpecial::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"FOR", &CFCollageSpecial::Decrit}});
    return s_cl;
}

void CFCollageSpecial::nInitDialogue()
{
    for (const stFORMAT& st : m_tabFormats) nListeAjoute(LISTE, st.sNom);
    // With Unicode text and RTF both there, ranks 5 and 6, RTF is selected. If the best rank is 0
    // nothing is selected, and for an empty list max_element returns the end.
    const auto it = std::ranges::max_element(m_tabFormats, {}, &stFORMAT::nRang);
    if (it != m_tabFormats.end() && it->nRang > 0)
        nListeSelectionne(LISTE, static_cast<int>(it - m_tabFormats.begin()) + 1);
    Decrit();
    CKXDialogPilot::nInitDialogue();
}

const CFCollageSpecial::stFORMAT* CFCollageSpecial::pstGetChoisi() const
{
    const int nLigne = nListeSelectionN(LISTE, 1);
    return nLigne >= 1 && nLigne <= std::ssize(m_tabFormats) ? &m_tabFormats[nLigne - 1] : nullptr;
}

void CFCollageSpecial::Decrit()
{
    const stFORMAT* pst = pstGetChoisi();
    EcritValeurChamp(u"szResultat", pst                    ? pst->sDescription.sGetChaine()
                                    : m_tabFormats.empty() ? u"Le presse-papiers ne contient rien à coller."
                                                           : u"");
    ActiveDesactiveChamp(u"BTN_OK", pst != nullptr);
}

void CFCollageSpecial::Valide()
{
    const stFORMAT* pst = pstGetChoisi();
    // Covers a validation that arrives without a selection, although Decrit disables the button in
    // that case.
    if (!pst) return Annule();
    m_nFormat = pst->nFormat;
    CKXDialogPilot::Valide();
}
