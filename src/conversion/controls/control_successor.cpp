#include "conversion/controls/successor_rules.h"

#include "base/buffers/buffer_variants.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/text/dates_and_colours.h"
#include "conversion/controls/style_part_copy.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/controls/input/combo_box_element.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/selector_base.h"
#include "elements/looks/control_looks.h"
#include "elements/properties/image_property_ids.h"
#include "modifications/controls/adding_built_element.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/tables/columns.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/style_places.h"
#include "styles/values/style_access.h"
#include "styles/values/style_property_identifiers.h"
#include "templates/model/control_style_record.h"
#include "templates/model/default_look.h"
#include "templates/model/style_sheet_file.h"

#include <algorithm>

stSUCCESSION::stSUCCESSION(CEBase& clAncien, int nNouveauType, DWORD dw)
    : clSource(clAncien), nType(nNouveauType), dwOptions(dw)
{
}

stSUCCESSION::~stSUCCESSION() = default;

namespace {
// ---- From one live control to another -------------------------------------------------------------------------------

CTReference<IObjetVivant> clVivantNeuf(int nType)
{
    return CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(nType));
}

void Relit(const IObjetVivant& clDe, IObjetVivant& clVers)
{
    OnStack<CKXBuffer> clBuffer;
    clDe.Ecrit(clBuffer, ECRITVIVANT_GROUPANT);
    clBuffer.Deplace(0);
    clVers.Lit(clBuffer);
}

// Settings and looks that the new type lacks would stay unseen, and go along into every copy.
void RetireEtrangers(IObjetVivant& clVivant, int nDe)
{
    const std::vector<int>& tabPropres = stGetTypeElement(clVivant.nGetType()).tabProprietes;
    for (const int nId : stGetTypeElement(nDe).tabProprietes)
        if (!std::ranges::count(tabPropres, nId)) clVivant.FixeReglage(nId, CAny());
    if (const auto clApparence = CTReference<IApparence>::Adopte(clVivant.pGetApparence()))
        RetireApparenceEtrangere(clVivant.nGetType(), *clApparence, nDe);
}

// A copy of the same type is made ready for the new one before that reads it.
using PFNPREPARE = void (*)(const stSUCCESSION& st, IObjetVivant& clCopie);

bool bCreeDepuisVivant(stSUCCESSION& st, PFNPREPARE pfnPrepare = nullptr)
try {
    const int nDe = st.clSource.nGetTypeElement();
    const CTReference<IObjetVivant> clCopie = clVivantNeuf(nDe), clNouveau = clVivantNeuf(st.nType);
    Relit(*st.clSource.pGetObjetAssocie(), *clCopie);
    if (pfnPrepare) pfnPrepare(st, *clCopie);
    Relit(*clCopie, *clNouveau);
    if (nDe != st.nType) RetireEtrangers(*clNouveau, nDe);
    st.pclNouveau.reset(CreeEChampSelonType(st.nType, st.clSource.pGetParentBase(), clNouveau.pclGet(), true));
    if (!st.pclNouveau) return false;
    st.pclNouveau->ModifieRect(st.clSource.GetRect());
    if (st.clSource.bACadreInterne() && st.pclNouveau->bACadreInterne())
        st.pclNouveau->ModifieRectInterne(st.clSource.GetRectInterne());
    return true;
} catch (const CXError&) {
    st.pclNouveau.reset();
    return false;
}

// ---- What is the control's own, whatever its type -------------------------------------------------------------------

void CopieParLangue(const CEBase& clDe, CEBase& clVers)
{
    for (int i = 0, nId; (nId = clDe.nIdPropAgencement(i)) >= 0; ++i)
        if (clVers.nIndicePropAgencement(nId) >= 0) clVers.FixeCopies(nId, clDe.tabGetCopies(nId));
}

// Parts of one type, such as columns, are the same afterwards; of others the texts of each language are.
void ReprendPartie(CEBase& clDe, CEBase& clVers)
{
    if (clDe.nGetTypeElement() == clVers.nGetTypeElement()) {
        constexpr DWORD OPTIONS = TAMPON_LANGUES | TAMPON_SUIVI;
        OnStack<CKXBufferMark> clBuffer;
        _CXErrorModule355 clErreur;
        clDe.bToBuffer(clBuffer, OPTIONS);
        clBuffer.Deplace(0);
        clVers.bLitTampon(clBuffer, OPTIONS, clErreur);
    } else {
        CopieParLangue(clDe, clVers);
        clVers.FixeIdentifiantUnique(clDe.qwGetIdentifiantUnique());
    }
}

void ReprendParties(CEBase& clDe, CEBase& clVers)
{
    if (clDe.nGetNbEnfants() != clVers.nGetNbEnfants()) return;
    for (int i = 0; CEBase* pclDe = clDe.pGetEnfantBase(i); ++i) {
        ReprendPartie(*pclDe, *clVers.pGetEnfantBase(i));
        ReprendParties(*pclDe, *clVers.pGetEnfantBase(i));
    }
}

// The template's style for its new type may have none. A caption that was seen still is.
void GardeLibelle(CEBase& clDe, CEBase& clVers)
{
    const IObjetLibelle* pclAvant = clDe.pCastCEChamp()->pGetObjetLibelle();
    IObjetLibelle* pclApres = clVers.pCastCEChamp()->pGetObjetLibelle();
    if (!pclAvant || !pclApres || !pclAvant->bAffiche() || pclApres->bAffiche()) return;
    const int nPosition = pclAvant->nGetModePosition();
    if (bEcritPropriete4139(clVers, CAny(nPosition))) return;
    pclApres->FixeAffiche(true); // switches have no style for it
    pclApres->FixeModePosition(nPosition);
    for (const int nAttribut : {ATTRIBUT_POLICE, ATTRIBUT_COULEURTEXTE})
        if (CAny cl; clDe.pGetObjetChamp()->bLitAttribut(PARTIE_LIBELLE, nAttribut, 0, cl))
            clVers.pGetObjetChamp()->EcritAttribut(PARTIE_LIBELLE, nAttribut, 0, cl);
}

// The style that the sheet has for its new type. What was chosen against that of the former one stays chosen.
void SuitFeuille(const CEBase& clDe, CEBase& clVers, const CGabaritFile& clFeuille)
{
    CListeSurchargeStyle& clLien = clVers.clGetSurchargesStyle();
    clLien.Copie(clDe.clGetSurchargesStyle());
    for (int i = clLien.nGetNb() - 1; i >= 0; --i)
        if (CAny cl; !bLitDuStyle(*clLien.pGetSurcharge(i), clVers, cl)) clLien.bRetireSurchargeIndice(i);
    if (!bReappliqueGabarit(clVers, clFeuille, 0, GABARIT_USUEL | GABARIT_GARDESURCHARGES)) clLien.Vide();
}

void ReprendIdentite(CEBase& clDe, CEBase& clVers)
{
    constexpr DWORD ETAT_GARDE = ETAT_MASQUE_SETETAT & ~ETAT_SURVOL;
    clVers.FixeNom(clDe.sGetNom());
    clVers.pGetObjetAssocie()->FixeIdentifiant(clDe.nGetIdentifiantObjet());
    clVers.stGetIdentifiantSuivi() = clDe.stGetIdentifiantSuivi();
    clVers.FixeIdentifiantUnique(clDe.qwGetIdentifiantUnique());
    clVers.FixeDateCreation(clDe.nGetDateCreation());
    clVers.CopiePropAgencementDe(clDe, PROP_ORDRE, PROP_ORDRE);
    OnStack<CKXBuffer> clLien;
    clDe.clGetLienExterne().bEcrit(clLien);
    clLien.Deplace(0);
    clVers.clGetLienExterne().bLit(clLien);

    const int nCode = clVers.clGetInfo().nCodeType;
    if (bTypesChampCompatibles(clDe.nGetTypeElement(), clVers.nGetTypeElement())) {
        clVers.clGetInfo() = clDe.clGetInfo();
        clVers.clGetSurchargesStyle().Copie(clDe.clGetSurchargesStyle());
        if (clDe.nGetTypeElement() != clVers.nGetTypeElement()) clVers.FixeCodeType(nCode);
    } else {
        clVers.nFixeDrapeaux(clDe.clGetInfo().dwDrapeaux);
        if (!clVers.clGetSurchargesStyle().GetGabarit().dwA) { // the name is that of a style for other controls
            clVers.pGetObjetAssocie()->FixeNomGabarit({});
            clVers.FixeCodeType(CEBase::nCodeTypePourType(clVers.nGetTypeElement()));
            if (const stSTYLESUIVI st(clDe); st.clFeuille) SuitFeuille(clDe, clVers, *st.clFeuille);
        }
        GardeLibelle(clDe, clVers);
    }
    clVers.nSetEtat(clDe.dwGetEtat() & ETAT_GARDE);
    clVers.bModifieEtat(ETAT_VISIBLE, true);
}

// ---- Combos ---------------------------------------------------------------------------------------------------------

bool bListeImage(const CEBase& clCombo) { return clCombo.pGetObjetAssocie()->nReglage(PROP_ATTCOMBOLISTEIMAGE) != 0; }

// What drops down isn't the same: the new control makes its own.
void PrepareCombo(const stSUCCESSION& st, IObjetVivant& clCopie)
{
    const bool bDeTable = st.clSource.nGetTypeElement() == TYPE_COMBOTABLE;
    const bool bImages = bDeTable ? (st.dwOptions & CHANGETYPE_LISTEIMAGE) != 0 : !bListeImage(st.clSource);
    clCopie.Vide(eListeVivante::CONTENU);
    clCopie.FixeReglage(PROP_ATTCOMBOLISTEIMAGE, st.nType == TYPE_COMBO && bImages ? 1 : 0);
}

bool bCreeCombo(stSUCCESSION& st)
{
    constexpr int DE_LA_TABLE[] = {PROP_ATTSOURCEREMPLISSAGE, PROP_ATTSRCFICMEMNBENRMAX, PROP_FICHIERPARCOURU,
                                   PROP_ATTBULLEAUTO, PROP_ATTLARGEURDEROULE};
    if (!bCreeDepuisVivant(st, PrepareCombo)) return false;
    CopieParLangue(st.clSource, *st.pclNouveau);
    if (st.clSource.nGetTypeElement() != st.nType) // a combo with a table has the table keep these
        for (const int nId : DE_LA_TABLE) st.pclNouveau->CopiePropAgencementDe(st.clSource, nId, nId);
    if (CEBase* pclDeroule = pGetDeroule(*st.pclNouveau)) AppliqueGabaritDefaut(*pclDeroule);
    if (CEChampCombo* pclListe = st.pclNouveau->pCastCEChampCombo()) {
        if (st.clSource.nGetTypeElement() == TYPE_COMBOTABLE) {
            for (const auto& [nId, clValeur, tabCopies] :
                 static_cast<const CEChampComboTable&>(st.clSource).m_tabListeAvant) {
                if (!clValeur.bEstVide()) pclListe->bEcritProp(nId, clValeur);
                pclListe->FixeCopies(nId, tabCopies);
            }
        }
        return true;
    }
    constexpr int DE_LA_LISTE[] = {PROP_CONTENUINITIAL, PROP_ATT1LIGNEPERSO, PROP_ATT1LIGNEAFF, PROP_ATT1LIGNEMEM,
                                   PROP_VALEURINITIALE};
    auto& clCombo = static_cast<CEChampComboTable&>(*st.pclNouveau);
    for (const int nId : DE_LA_LISTE)
        clCombo.m_tabListeAvant.push_back({nId, st.clSource.LitPropValeur(nId), st.clSource.tabGetCopies(nId)});
    CEBase& clTable = clCombo.clGetTable();
    clTable.ModifieRect({0, 0, st.clSource.nLitProp(PROP_ATTLARGEURDEROULE), clTable.GetTailleDefaut().cy});
    return true;
}

// The list becomes the only column.
bool bCompleteComboTable(const stSUCCESSION& st, CEBase& clCombo, CDocEdite& clDoc)
{
    CEBase& clTable = static_cast<CEChampComboTable&>(clCombo).clGetTable();
    auto pclInsertion = std::make_unique<CFoncColonneInsere>(clTable, 0);
    const CFoncColonneInsere& clInsertion = *pclInsertion;
    if (!clDoc.bExecuteFoncUtilSansContexte(std::move(pclInsertion), nullptr)) return false;
    CEBase& clColonne = *clInsertion.pGetColonne();
    RECT rc{};
    clTable.bGetRectClient(rc);
    clColonne.bEcritProp(PROP_LARGEURINITIALE, std::max<int>(1, rc.nLargeur()));
    if (const CXYString sLiaison = sGetLiaison(st.clSource, PROP_RUBRIQUEAFFICHEE); !sLiaison.bEstVide())
        clColonne.bEcritProp(PROP_LIENOB, sLiaison);
    clCombo.bEcritProp(PROP_ATTNOMCOLRETOUR, clColonne.sGetNom());
    return true;
}

// ---- Check boxes, radio buttons, toggle switches --------------------------------------------------------------------

void VideImages(CEBase& clElement)
{
    for (const int nId : PROPRIETES_IMAGES)
        if (clElement.bProprieteExiste(nId)) clElement.bEcritPropTousAgencements(nId, CAny(u""));
}

// One radio button is always chosen; check boxes begin unchecked.
bool bCreeOptions(stSUCCESSION& st)
{
    if (!bCreeDepuisVivant(st)) return false;
    CEBase& clNouveau = *st.pclNouveau;
    CopieParLangue(st.clSource, clNouveau);
    ReprendParties(st.clSource, clNouveau);
    clNouveau.bEcritPropTousAgencements(PROP_IMAGE, CAny(u""));
    // A control that follows a template goes on doing so (ReprendIdentite).
    if (!st.clSource.clGetSurchargesStyle().GetGabarit().dwA) AppliqueGabaritDefaut(clNouveau);
    clNouveau.bEcritProp(PROP_VALEURINITIALE, st.nType == TYPE_SELECTEUR ? 1 : 0);
    clNouveau.bEcritProp(PROP_VALEUR, 1);
    return true;
}

bool bCreeBascule(stSUCCESSION& st)
{
    if (!bCreeNeuf(st, false)) return false;
    CEBase& clNouveau = *st.pclNouveau;
    CopieParLangue(st.clSource, clNouveau);
    VideImages(clNouveau);
    AppliqueGabaritDefaut(clNouveau);
    AppliqueFondBascule(clNouveau);
    PrendCouleur(clNouveau, PROP_COULEURFOND, st.clSource); // the colour of the text goes to its parts
    for (const int nPartie : {PARTIE_EXTERNENON, PARTIE_EXTERNEOUI})
        CopiePartieStyle(st.clSource, PARTIE_TEXTESAISIE, clNouveau, nPartie);
    CEBase* pclOption = st.clSource.pGetEnfantBase(0);
    for (int i = 0; CEBase* pclPosition = i < 2 ? clNouveau.pGetEnfantBase(i) : nullptr; ++i) {
        if (pclOption) pclPosition->CopieProprietesDe(*pclOption);
        pclPosition->bEcritProp(PROP_VALEURRENVOYEE, i == 0 ? u"0" : u"1");
    }
    return true;
}

// A box has one text, which both positions have then: one at each side would say it twice.
bool bCompleteBascule(const stSUCCESSION&, CEBase& clBascule, CDocEdite&)
{
    constexpr int LIBELLE_A_DROITE = 2;
    clBascule.bEcritProp(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE, LIBELLE_A_DROITE);
    SIZE taille{}; // a switch is wider than a tick
    if (RECT rc; clBascule.bGetTailleAjustee(taille, rc, true) && rc.nLargeur() > clBascule.GetTaille().cx)
        clBascule.ModifieTaille({rc.nLargeur(), clBascule.GetTaille().cy}, false);
    return true;
}

// A switch looks so different that only its texts suit a box.
void RendAspectNeuf(CEBase& clElement)
{
    const std::unique_ptr<CEBase> pclNeuf(
        CreeEChampSelonType(clElement.nGetTypeElement(), clElement.pGetParentBase(), nullptr, true));
    CopieLooks(*pclNeuf->pGetObjetChamp(), *clElement.pGetObjetChamp());
}

bool bCreeInterrupteur(stSUCCESSION& st)
{
    if (!bCreeNeuf(st, false)) return false;
    CEBase& clNouveau = *st.pclNouveau;
    CopieParLangue(st.clSource, clNouveau);
    RendAspectNeuf(clNouveau);
    AppliqueGabaritDefaut(clNouveau);
    CopiePartieStyle(st.clSource, PARTIE_EXTERNEOUI, clNouveau, PARTIE_TEXTESAISIE);
    for (const int nId : {PROP_COULEUR, PROP_COULEURFOND}) PrendCouleur(clNouveau, nId, st.clSource);
    clNouveau.pCastCEChamp()->pGetObjetLibelle()->FixeAffiche(
        st.clSource.pCastCEChamp()->pGetObjetLibelle()->bAffiche()); // a switch hides its caption
    auto& clOptions = *clNouveau.pCastCEChampSelecteurInterrupteurBase();
    if (clOptions.nGetNbEnfants() == 0) clOptions.CreeOptionsNumerotees(1, 0);
    CEBase& clOption = *clOptions.pGetEnfantBase(0);
    if (CEBase* pclPosition = st.clSource.pGetEnfantBase(1)) clOption.CopieProprietesDe(*pclPosition);
    // A switch does without a text, a box doesn't.
    if (clOption.sLitProp(PROP_LIBELLE).bEstVide()) clOptions.CreeOptionsNumerotees(1, 0);
    return true;
}

// ---- Tables, sliders, instances of control templates ----------------------------------------------------------------

bool bCreeCurseur(stSUCCESSION& st)
{
    if (!bCreeDepuisVivant(st)) return false;
    CopieParLangue(st.clSource, *st.pclNouveau);
    st.pclNouveau->ModifieRect(st.clSource.GetRect());
    return true;
}

bool bCreeTable(stSUCCESSION& st)
{
    if (!bCreeDepuisVivant(st)) return false;
    CopieParLangue(st.clSource, *st.pclNouveau);
    ReprendParties(st.clSource, *st.pclNouveau);
    return true;
}

// A super-control keeps its controls; its looks are those of a frame.
bool bCreeSuperChamp(stSUCCESSION& st)
{
    if (!bCreeDepuisVivant(st, [](const stSUCCESSION&, IObjetVivant& cl) { cl.Vide(eListeVivante::CHAMPS); }))
        return false;
    CopieParLangue(st.clSource, *st.pclNouveau);
    st.tabPassages.push_back({&st.clSource, st.pclNouveau.get()});
    return true;
}

// ---- All pairs ------------------------------------------------------------------------------------------------------

struct stREGLE
{
    int nDe, nVers;
    bool bEnNombre;
    bool (*pfnCree)(stSUCCESSION& st);
    bool (*pfnComplete)(const stSUCCESSION& st, CEBase& clNouveau, CDocEdite& clDoc) = nullptr;
};
constexpr stREGLE s_tabRegles[] = {
    {TYPE_SELECTEUR, TYPE_INTERRUPTEUR, true, bCreeOptions},
    {TYPE_INTERRUPTEUR, TYPE_SELECTEUR, true, bCreeOptions},
    {TYPE_INTERRUPTEUR, TYPE_BASCULE, false, bCreeBascule, bCompleteBascule},
    {TYPE_BASCULE, TYPE_INTERRUPTEUR, false, bCreeInterrupteur},
    {TYPE_COMBO, TYPE_COMBOTABLE, true, bCreeCombo, bCompleteComboTable},
    {TYPE_COMBOTABLE, TYPE_COMBO, true, bCreeCombo},
    {TYPE_COMBO, TYPE_COMBO, true, bCreeCombo},
    {TYPE_POTAR, TYPE_POTARROT, true, bCreeCurseur},
    {TYPE_POTARROT, TYPE_POTAR, true, bCreeCurseur},
    {TYPE_TABLE, TYPE_TABLEHIERARCHIQUE, true, bCreeTable},
    {TYPE_TABLEHIERARCHIQUE, TYPE_TABLE, true, bCreeTable},
    {TYPE_MODELECHAMPS, TYPE_SUPERCHAMP, true, bCreeSuperChamp},
    {TYPE_TABLE, TYPE_ZONEREPETEE, true, bCreeZoneDeTable, bCompleteZoneDeTable},
    {TYPE_TABLEHIERARCHIQUE, TYPE_ZONEREPETEE, true, bCreeZoneDeTable, bCompleteZoneDeTable},
    {TYPE_LISTEIMAGE, TYPE_ZONEREPETEE, true, bCreeZoneDeListe, bCompleteZoneDeListe},
    {TYPE_SAISIE, TYPE_LIBELLE, false, bCreeLibelle, bCompleteLibelle},
};

const stREGLE* pstGetRegle(int nDe, int nVers)
{
    const auto* pst =
        std::ranges::find_if(s_tabRegles, [=](const stREGLE& st) { return st.nDe == nDe && st.nVers == nVers; });
    return pst == std::end(s_tabRegles) ? nullptr : pst;
}

bool bNommeDans(const CEBase& clConteneur, const CXYString& sNom)
{
    for (int i = 0; const CEBase* pcl = clConteneur.pGetEnfantBase(i); ++i)
        if (nCompareNomLogique(pcl->sGetNom(), sNom) == 0) return true;
    return false;
}

void AjouteSansSuite(const stSUCCESSION& st, const CEBase& clConteneur, std::vector<CEBase*>& tab)
{
    for (int i = 0; CEBase* pcl = clConteneur.pGetEnfantBase(i); ++i)
        if (!pcl->bEstChamp() && !pcl->pCastCEColonneDeTable())
            AjouteSansSuite(st, *pcl, tab); // controls of panes and breaks
        else if ((pcl->pCastCEColonneDeTable() || !pcl->bTesteEtat(ETAT_SOUSELEMENT)) &&
                 !bNommeDans(*st.pclNouveau, pcl->sGetNom()))
            tab.push_back(pcl);
}
} // namespace

// ---- What the rules share -------------------------------------------------------------------------------------------

bool bCreeNeuf(stSUCCESSION& st, bool bGabarit)
{
    st.pclNouveau.reset(CreeEChampSelonType(st.nType, st.clSource.pGetParentBase(), nullptr, bGabarit));
    if (!st.pclNouveau) return false;
    st.pclNouveau->CopieProprietesDe(st.clSource);
    st.pclNouveau->FixeNom(st.clSource.sGetNom());
    st.pclNouveau->ModifieRect(st.clSource.GetRect());
    if (st.clSource.bACadreInterne() && st.pclNouveau->bACadreInterne())
        st.pclNouveau->ModifieRectInterne(st.clSource.GetRectInterne());
    return true;
}

void PrendCouleur(CEBase& clElement, int nId, const CEBase& clDe)
{
    const CAny cl = clDe.LitPropValeur(nId);
    if (!cl.bEstVide() && bEstCouleurRGB(nResoutCouleur(cl.nVersEntierNonSigne()))) clElement.bEcritProp(nId, cl);
}

CXYString sGetLiaison(const CEBase& clElement, int nPropriete)
{
    const CXYString sRubrique = clElement.sLitProp(nPropriete), sFichier = clElement.sLitProp(PROP_FICHIERPARCOURU);
    const bool bQualifiee = sRubrique.nCherche(u".") >= 0 || sRubrique.nCherche(u":") == 0;
    if (sRubrique.bEstVide() || sFichier.bEstVide() || bQualifiee) return sRubrique;
    return sChaineFormatee(u"%s.%s", sFichier.sGetChaine(), sRubrique.sGetChaine());
}

bool bAjoute(CDocEdite& clDoc, CEBase& clParent, std::unique_ptr<CEBase> pclElement, int nIndice)
{
    return clDoc.bExecuteFoncUtilSansContexte(
        std::make_unique<CAjouteChampSimple>(&clParent, std::move(pclElement), nIndice), nullptr);
}

void AjusteAuContenu(CEBase& clElement)
{
    SIZE taille;
    RECT rcInterne;
    if (!clElement.bGetTailleAjustee(taille, rcInterne, true)) return;
    const POINT pt = clElement.GetPosition();
    clElement.ModifieRect({pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy});
}

// ---- A successor ----------------------------------------------------------------------------------------------------

bool bCreeSuccesseur(stSUCCESSION& st)
{
    const stREGLE* pst = pstGetRegle(st.clSource.nGetTypeElement(), st.nType);
    if (!(pst ? pst->pfnCree(st) : bCreeNeuf(st))) return false;
    ReprendIdentite(st.clSource, *st.pclNouveau);
    return true;
}

bool bCompleteSuccesseur(const stSUCCESSION& st, CEBase& clNouveau, CDocEdite& clDoc)
{
    const stREGLE* pst = pstGetRegle(st.clSource.nGetTypeElement(), st.nType);
    return !pst || !pst->pfnComplete || pst->pfnComplete(st, clNouveau, clDoc);
}

bool bSuccessionEnNombre(int nDe, int nVers)
{
    const stREGLE* pst = pstGetRegle(nDe, nVers);
    return pst && pst->bEnNombre;
}

std::vector<CEBase*> tabGetSansSuite(const stSUCCESSION& st)
{
    std::vector<CEBase*> tab;
    const auto bPasse = [&](const CEBase* pcl) {
        return std::ranges::any_of(st.tabPassages, [=](const auto& stPassage) {
            return stPassage.pclDe == pcl || pcl->bEstDescendantDe(stPassage.pclDe);
        });
    };
    if (!bPasse(&st.clSource)) AjouteSansSuite(st, st.clSource, tab);
    std::erase_if(tab, bPasse);
    return tab;
}
