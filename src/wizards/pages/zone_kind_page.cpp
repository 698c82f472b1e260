/*
 * Fills a looper with one row per model of zone content, then reads back the selected model and
 * the number of lines wanted for a blank multi-line zone. Each row carries its model's identifier
 * in an attribute, so choices are saved and found again by identifier and not by position. The
 * methods that use the short control names first set a context guard, while bListeExiste spells
 * out the full path and needs none.
 */
#include "wizards/pages/zone_kind_page.h"

#include "base/buffers/serialisation_buffer.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "wizards/content/content_row_description.h"

namespace {
constexpr const char16_t *LISTE = u"ZR_ChoixZoneContenu", *CHOIX = u"ATT_ZRContenuIdChoix",
                         *LIGNES = u"ATT_ZRContenuNbLigne";
constexpr int IMAGES = 125, LIGNES_MAXI = 100;
} // namespace

bool CFDCZoneContenuChoixZone::bListeExiste() { return bChampExiste(sChaineFormatee(u"%s.%s", NOM, LISTE)); }

void CFDCZoneContenuChoixZone::RemplitListe()
{
    const CGardeContexteChamp clContexte(*this);
    const CBasculeProprieteChamp clSansDessin(LISTE);
    nZoneRepeteeVide(LISTE);
    for (int i = 0; const STModeleZoneContenu* pst = pGetModeleZoneContenu(i); ++i) {
        CXYString sLibelle, sSousLibelle;
        const CXYString sTexte = sTexteRessource(pst->nIdNom);
        // One resource text holds both captions, parted by a line break: "Liste\nAvec image" gives
        // "Liste" as the caption and "Avec image" below it.
        sTexte.bChamp(0, u"\n", sLibelle);
        sTexte.bChamp(1, u"\n", sSousLibelle);
        nZoneRepeteeAjoute(LISTE, u"");
        const int nLigne = nZoneRepeteeNombre(LISTE);
        const auto Ecrit = [&](const char16_t* pszAttribut, const CXYString& s) {
            EcritValeurChampInd(pszAttribut, nLigne, s);
        };
        Ecrit(u"ATT_ZRContenuRupture", sTexteRessource(pst->nIdGroupe));
        Ecrit(u"ATT_ZRContenuLibelle", sLibelle);
        Ecrit(u"ATT_ZRContenuSousLibelle", sSousLibelle);
        // The literal is cut in two because a hexadecimal escape swallows each hex digit that
        // follows: written in one piece, the B would become part of the escape.
        Ecrit(u"ATT_ZRContenuImage", sChaineFormatee(u"\x1B"
                                                     u"B%d[%d]",
                                                     IMAGES, pst->nRang));
        EcritValeurChampIndEntier(CHOIX, nLigne, static_cast<int>(pst->nIdNom));
        EcritValeurChampIndEntier(LIGNES, nLigne, 1);
        EcritValeurChampIndEntier(u"ATT_ZRContenuNbLigneVisible", nLigne, pst->nIdNom == CONTENU_LIGNES_VIERGE);
    }
    nZoneRepeteeSelectionne(LISTE, 1);
}

UINT CFDCZoneContenuChoixZone::nGetChoix()
{
    const CGardeContexteChamp clContexte(*this);
    const int nLigne = nZoneRepeteeSelection(LISTE, 1);
    // Without a selected row the answer is CONTENU_ACTION, so callers receive a usable choice even
    // then.
    return nLigne > 0 ? static_cast<UINT>(nLitValeurChampInd(CHOIX, nLigne)) : CONTENU_ACTION;
}

bool CFDCZoneContenuChoixZone::bLitNbLignes()
{
    m_nNbLignes = 1;
    if (!bListeExiste() || nGetChoix() != CONTENU_LIGNES_VIERGE) return true;
    const CGardeContexteChamp clContexte(*this);
    const int nLigne = nZoneRepeteeCherche(CHOIX, static_cast<int>(CONTENU_LIGNES_VIERGE));
    if (nLigne > 0) m_nNbLignes = nLitValeurChampInd(LIGNES, nLigne);
    // A count outside 1 to 100 falls back to 1 and is not brought to the nearest bound: 150 gives
    // 1, not 100.
    if (m_nNbLignes < 1 || m_nNbLignes > LIGNES_MAXI) m_nNbLignes = 1;
    return true;
}

bool CFDCZoneContenuChoixZone::bSauve(CKXBuffer& clBuffer)
{
    bLitNbLignes();
    // Zero records that there was no list to read; bRestaure takes it as nothing to select.
    clBuffer.EcritEntier(bListeExiste() ? nGetChoix() : 0u);
    clBuffer.EcritEntier(m_nNbLignes);
    return true;
}

bool CFDCZoneContenuChoixZone::bRestaure(CKXBuffer& clBuffer, bool bApplique)
{
    const int nChoix = clBuffer.LitEntier<int>();
    // Both numbers are read before any early return, so the buffer stands after this page's data
    // even when nothing is applied.
    clBuffer.LitEntier(m_nNbLignes);
    if (!bApplique || nChoix == 0 || !bListeExiste()) return true;
    const CGardeContexteChamp clContexte(*this);
    const int nLigne = nZoneRepeteeCherche(CHOIX, nChoix);
    // An identifier that no row carries leaves the current selection alone.
    if (nLigne <= 0) return true;
    nZoneRepeteeSelectionne(LISTE, nLigne);
    if (nChoix == static_cast<int>(CONTENU_LIGNES_VIERGE)) EcritValeurChampIndEntier(LIGNES, nLigne, m_nNbLignes);
    return true;
}
