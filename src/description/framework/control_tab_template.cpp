// The tab of a control of a template: whether it is the default one of its type, and gives its whole look.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/files/file_object.h"
#include "description/framework/control_tab_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/editor_options.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/part_style.h"
#include "templates/model/style_sheet_file.h"
#include "view/document/window_document.h"

namespace {

constexpr const char16_t *DEFAUT = u"INTDEFAUT", *ASPECT_COMPLET = u"ASPCOMPLET", *NOM_ALTERNATIF = u"NOMALT_";
constexpr int OPTION_ASPECTCOMPLET = 0x1;

CXYString sNomAlternatif(CEBase& clElement, bool bIdentifiant)
{
    // The identifier is always eight hexadecimal digits: 0x1A2B becomes "00001A2B".
    // bEcritChampsGabarit reads it back the same way.
    return bIdentifiant ? sChaineFormatee(u"%08X", clElement.clGetSurchargesStyle().GetGabarit().dwA)
                        : clElement.sGetNomObjetChamp();
}

} // namespace

// Developers edit the identifier of the style in place of its other name.
bool CFOngletChamp::bIdentifiantEditable() const
{
    constexpr int MODE_IDENTIFIANTS = 0x100;
    // Needs a document and bit 0x100 of the option: 0x101 qualifies, 0x001 doesn't.
    // bEcritChampsGabarit relies on the document being there when this is true.
    return m_pclDocument && (nLitOption(u"XModeInterne") & MODE_IDENTIFIANTS);
}

// The settings of a style of a sheet, or of a control of a template's document.
CFOngletChamp::stCHAMPSGABARIT CFOngletChamp::stGetChampsGabarit() const
{
    // A described style takes precedence over the element. The values are read anew at each call,
    // so callers can use them as the state before a change.
    if (const CGabaritChamp* pcl = m_pclStyleDecrit)
        return {pcl->bPrefere, static_cast<int>(pcl->dwOptions), pcl->sAutreNom};
    return {m_pclElement->nLitProp(PROP_STYLEDEFAUT) != 0, m_pclElement->nLitProp(PROP_STYLEOPTIONS),
            sNomAlternatif(*m_pclElement, bIdentifiantEditable())};
}

void CFOngletChamp::RemplitChampsGabarit()
{
    constexpr int VOLET_INTERFACE = 2;
    const stCHAMPSGABARIT st = stGetChampsGabarit();
    AfficheChamp(u"GR_GABARIT");
    if (!m_pclDocument) DesactiveChampInd(u"ONGINFO", VOLET_INTERFACE);
    AfficheMasqueChamp(NOM_ALTERNATIF, bModeInterne());
    // The name is filled in only where its field is shown. bLitChampsGabarit reads it back under
    // the same condition.
    if (bModeInterne()) EcritValeurChamp(NOM_ALTERNATIF, st.sNomAlternatif);
    EcritValeurChampEntier(DEFAUT, st.bDefaut);
    EcritValeurChampEntier(ASPECT_COMPLET, st.nOptions & OPTION_ASPECTCOMPLET);
    for (const char16_t* psz : {DEFAUT, ASPECT_COMPLET}) ActiveDesactiveChampSiExiste(psz, bModifiable());
    if (bAvecChampPropriete(PROP_RETRAITGAUCHE) && m_pclElement->bProprieteExiste(PROP_RETRAITGAUCHE))
        AfficheChamp(pszGetNomChampPropriete(PROP_RETRAITGAUCHE));
}

bool CFOngletChamp::bLitChampsGabarit()
{
    const stCHAMPSGABARIT stAvant = stGetChampsGabarit();
    // Only bit 0x1 of the options follows the box, the others are kept: 0x7 with the box cleared
    // gives 0x6. When the name field is hidden, the former name is kept, so it can't count as a
    // change.
    m_stChampsGabarit = {nLitValeurChamp(DEFAUT) != 0,
                         (stAvant.nOptions & ~OPTION_ASPECTCOMPLET) |
                             (nLitValeurChamp(ASPECT_COMPLET) ? OPTION_ASPECTCOMPLET : 0),
                         bModeInterne() ? sLitValeurChamp(NOM_ALTERNATIF) : stAvant.sNomAlternatif};
    return !(m_stChampsGabarit == stAvant);
}

// A type has one default control at most.
bool CFOngletChamp::bRetireAutresDefauts()
{
    const int nType = m_pclElement->nGetTypeElement(), nGenre = m_pclElement->nCodeTypeCorrespondant(false);
    // Walks the window until pGetElement gives null. Both type codes must match, and the described
    // control itself is skipped.
    for (int i = 0; CEBase* pcl = pGetObjetFenetre()->pGetElement(i); ++i) {
        const bool bMemeType = pcl->nGetTypeElement() == nType && pcl->nCodeTypeCorrespondant(false) == nGenre;
        if (pcl == m_pclElement || !bMemeType || !pcl->nLitProp(PROP_STYLEDEFAUT)) continue;
        // Each default is removed by a modification of its own. A failure stops the loop, and
        // those already removed are not restored here.
        if (!bExecuteModification(pCreeModifPropChamp(*pcl, PROP_STYLEDEFAUT, CAny(0), 0))) return false;
    }
    return true;
}

void CFOngletChamp::EcritChampsStyle() const
{
    const stCHAMPSGABARIT& st = m_stChampsGabarit;
    // The whole sheet is cleared for this type, possibly including the described style, so its own
    // value has to be written after the loop. Requires m_pclStyleDecrit, which the caller checks.
    if (st.bDefaut)
        for (CGabaritChamp& clStyle : m_pclInfoGabarit->tabGetChamps())
            if (clStyle.nType == m_pclStyleDecrit->nType && clStyle.nTypeRAD == m_pclStyleDecrit->nTypeRAD)
                clStyle.bPrefere = false;
    m_pclStyleDecrit->bPrefere = st.bDefaut;
    m_pclStyleDecrit->dwOptions = static_cast<DWORD>(st.nOptions);
    m_pclStyleDecrit->sAutreNom = st.sNomAlternatif;
}

bool CFOngletChamp::bEcritChampsGabarit()
{
    // A style of a sheet is written directly, without modifications, and this can't fail.
    if (m_pclStyleDecrit) return EcritChampsStyle(), true;
    const stCHAMPSGABARIT &st = m_stChampsGabarit, stAvant = stGetChampsGabarit();
    // An unchanged value succeeds without executing anything, so it leaves no empty modification
    // behind.
    const auto bEcrit = [&](int nId, int nAvant, int nValeur) {
        return nAvant == nValeur || bExecuteModification(pCreeModifPropChamp(*m_pclElement, nId, CAny(nValeur), 0));
    };
    // The others lose the default before this control gets it, so two controls of one type don't
    // hold it at the same time. This also runs when the control was the default already.
    if (st.bDefaut && !bRetireAutresDefauts()) return false;
    if (!bEcrit(PROP_STYLEDEFAUT, stAvant.bDefaut, st.bDefaut)) return false;
    if (!bEcrit(PROP_STYLEOPTIONS, stAvant.nOptions, st.nOptions)) return false;
    if (st.sNomAlternatif == stAvant.sNomAlternatif) return true;

    CListeSurchargeStyle& clLien = m_pclElement->clGetSurchargesStyle(); // no undo for these two
    const CListeSurchargeStyle::stGABARIT stLien = clLien.GetGabarit();
    if (!bIdentifiantEditable()) {
        // Only the name changes; the style and its identifier are passed back as they were.
        clLien.FixeGabarit(stLien.qwStyle, stLien.dwA, st.sNomAlternatif);
        return true;
    }
    int nChiffres;
    // Here the text is the identifier: "00001A2B" is stored as 0x1A2B, and the name passed along
    // is the control's present one.
    clLien.FixeGabarit(stLien.qwStyle, static_cast<DWORD>(nLitHexa(st.sNomAlternatif, &nChiffres)),
                       m_pclElement->sGetNomObjetChamp());
    // No modification was executed for this change, so the document has to be marked as modified
    // by hand.
    m_pclDocument->SetModifiedFlag();
    return true;
}
