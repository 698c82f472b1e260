// What a control names beside data: windows of the project, buttons and controls of its own window.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "checks/compile/control_compiler.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/properties/property_records.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/code/names_in_code.h"
#include "platform/host/interface/project/component_names.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
constexpr int FENETRE = 2; // as projects number their elements

// Gives 0 when no project is found for the name, so callers can treat 0 as "no such window". The
// type is asked of the project that pGetProjetDuNom returns, which need not be clProjet.
int nGetTypeFenetre(IProjetHote& clProjet, CXYString sNom)
{
    IProjetHote* pcl = pGetProjetDuNom(&clProjet, sNom);
    return pcl ? pcl->nGetTypeElement(sNom) : 0;
}

// PARTOUT is never equal to the platform that s_clFenetres skips, so rows that carry it are
// checked on both.
enum eCIBLE
{
    PARTOUT,
    MOBILE,
    BUREAU
};

struct stREFERENCEFENETRE
{
    int nType; // of the elements that show it; 0: all that have the property
    int nPropriete;
    int nFenetre = FENETRE_INTERNE;
    eCIBLE eCible = PARTOUT;
};

// Several rows can hold for one control, and each is checked by itself. A TYPE_TABLE compiled for
// mobile, for example, gets the row of type 0 and those for PROP_ATTFIPULLTOREFRESH and
// PROP_ATTFIAJOUTELEMSUPPL, while its BUREAU rows are passed over.
constexpr stREFERENCEFENETRE s_tabFenetres[] = {
    {0, PROP_ATTFENETREINTERNE},
    {TYPE_COMBO, PROP_ATTFENETREPOPUP, FENETRE},
    {TYPE_BOUTON, PROP_ATTFENETREPOPUP, FENETRE},
    {TYPE_FENETRE, PROP_ATTFISWIPEMENUGAUCHE, FENETRE_INTERNE, MOBILE},
    {TYPE_FENETRE, PROP_ATTFISWIPEMENUDROITE, FENETRE_INTERNE, MOBILE},
    {TYPE_ZONEREPETEE, PROP_ATTFIPULLTOREFRESH, FENETRE_INTERNE, MOBILE},
    {TYPE_TABLE, PROP_ATTFIPULLTOREFRESH, FENETRE_INTERNE, MOBILE},
    {TYPE_TABLEHIERARCHIQUE, PROP_ATTFIPULLTOREFRESH, FENETRE_INTERNE, MOBILE},
    {TYPE_ZONEREPETEE, PROP_ATTFIAJOUTELEMSUPPL},
    {TYPE_TABLE, PROP_ATTFIAJOUTELEMSUPPL},
    {TYPE_TABLEHIERARCHIQUE, PROP_ATTFIAJOUTELEMSUPPL},
    {TYPE_ZONEREPETEE, PROP_ATTFIETATCHARGEMENT, FENETRE_INTERNE, BUREAU},
    {TYPE_TABLE, PROP_ATTFIETATCHARGEMENT, FENETRE_INTERNE, BUREAU},
    {TYPE_TABLEHIERARCHIQUE, PROP_ATTFIETATCHARGEMENT, FENETRE_INTERNE, BUREAU},
    {TYPE_ZONEREPETEE, PROP_ATTFIBALAYAGELIGNEGAUCHE},
    {TYPE_ZONEREPETEE, PROP_ATTFIBALAYAGELIGNEDROITE},
    {TYPE_ONGLET, PROP_FENETRESINOUVEAU},
    {TYPE_TABLE, PROP_FENETREDETAILLIGNE, FENETRE_INTERNE, BUREAU},
    {0, PROP_ATTFISOURCERUBAN, FENETRE_INTERNE, BUREAU},
};

// These names are accepted without a lookup, since the project need not have a window called so.
bool bFournieParLeSysteme(const CXYString& sNom)
{
    return bMemeNom(sNom, u"-FI") || bMemeNom(sNom, u"KorvexFAA_PopupAjustementTableur");
}

// What a click opens without code.
void VerifieAction(CCompileChampFenBase& cl, IProjetHote& clProjet)
{
    CAny clAction;
    auto* pclActions = nAppelleApplicationHote<INomsActionHote>(SERVICE_CODE);
    // Without the code service, or when the control has no such action, there is nothing to look
    // through.
    if (!pclActions || !cl.clGetElement().LitPropElement(PROP_ATTACTIONCLIC, clAction)) return;
    // The replacing walk serves only to hand over each name in the action: the callback returns
    // nullptr each time, so it offers no new name.
    pclActions->bRemplaceElement(clAction, [&](const CXYString& sNom) -> const CXYString* {
        // Unlike the table above, an action may name an element of whatever type; only 0, a name
        // that is not found, is an error. The name goes into the message because one action can
        // hold several.
        if (!nGetTypeFenetre(clProjet, sNom))
            cl.AjouteErreur(ERRIHM_REFERENCES_ABSENTES, 0,
                            sChaineFormatee(u"%s : %s", sNomPropriete(PROP_ATTACTIONCLIC, false), sNom));
        return nullptr;
    });
}

const CVerifChamp s_clFenetres(enVERIFCHAMP::FenetresReferencees, [](CCompileChampFenBase& cl) {
    IProjetHote* pclProjet = cl.pGetProjet();
    if (!pclProjet) return;
    // The platform that is not being compiled for. On mobile this is BUREAU, so rows marked MOBILE
    // or PARTOUT remain.
    const eCIBLE eAutre = cl.bEstMobile() ? BUREAU : MOBILE;
    const CEBase& clElement = cl.clGetElement();
    for (const stREFERENCEFENETRE& st : s_tabFenetres) {
        if ((st.nType && st.nType != cl.nGetType()) || st.eCible == eAutre) continue;
        const CXYString sNom = clElement.sLitProp(st.nPropriete);
        // An empty property means that no window was chosen, which is allowed.
        if (sNom.bEstVide() || bFournieParLeSysteme(sNom)) continue;
        // One window that both swipes show is told once.
        if (st.nPropriete == PROP_ATTFIBALAYAGELIGNEDROITE &&
            bMemeNom(sNom, clElement.sLitProp(PROP_ATTFIBALAYAGELIGNEGAUCHE)))
            continue;
        // The type must match exactly, so a window that exists but is of another kind is told just
        // like one that is absent. A combo whose popup property names an internal window fails
        // here, because its row asks for type 2.
        if (nGetTypeFenetre(*pclProjet, sNom) != st.nFenetre)
            cl.AjouteErreur(st.nFenetre == FENETRE ? ERRIHM_POPUP_ABSENTE : ERRIHM_FENETREINTERNE_ABSENTE);
    }
    VerifieAction(cl, *pclProjet);
});

const CVerifChamp s_clBoutons(enVERIFCHAMP::BoutonsClic, [](CCompileChampFenBase& cl) {
    cl.VerifieBoutonAssocie(PROP_CLICDROIT, ERRIHM_BOUTONCLIC_ABSENT);
    cl.VerifieBoutonAssocie(PROP_DOUBLECLIC, ERRIHM_BOUTONCLIC_ABSENT);
});

const CVerifChamp s_clAttributs(enVERIFCHAMP::AttributsZoneRepetee, [](CCompileChampFenBase& cl) {
    // The cast gives null for controls that are not such zones, and the loop condition then ends
    // at once.
    const CEChampZoneRepete* pclZone = pCastCEChampZoneRepete(&cl.clGetElement());
    for (int i = 0; pclZone && i < pclZone->nGetNbAttributs(); ++i) {
        // Attributes are taken to be the first children of the zone, at 0 to nGetNbAttributs() -
        // 1. A change in the order of children would make this read the wrong ones.
        const CEBase& clAttribut = *pclZone->pGetEnfantBase(i);
        const CXYString sChamp = clAttribut.sLitProp(PROP_ATTCHAMPASSOCIE);
        // An attribute without a linked field is fine. A name is looked up in the zone and not in
        // the whole window, and the error goes to the attribute, not to the zone.
        if (!sChamp.bEstVide() && !pclZone->pChercheElementParNom(sChamp, true))
            cl.AjouteErreurElement(&clAttribut, ERRIHM_ATTRIBUT_SANSCHAMP);
    }
});
} // namespace
