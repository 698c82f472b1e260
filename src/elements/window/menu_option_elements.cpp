#include "elements/window/menu_option_elements.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "elements/base/code_events.h"
#include "elements/base/element_factory.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/mfc/doc.h"
#include "platform/windows/user.h"
#include "view/menus/menu_bar.h"

#include <algorithm>

namespace {
const CTypeFabrique s_clType(CEOptionMenu::TYPE, pNouvelElement<CEOptionMenu>);

bool bEstMenu(CElementSelection* pclParent)
{
    return pclParent && pclParent->nGetGenre() == GENRE_ELEMENT && static_cast<CEBase*>(pclParent)->pCastCEOptionMenu();
}
} // namespace

std::pair<CXYString, CXYString> DecoupeLibelleOption(const CXYString& sLibelle)
{
    const std::u16string s = sLibelle.sGetChaine();
    const std::size_t nTab = std::min(s.find(u'\t'), s.size());
    return {s.substr(0, nTab).c_str(), s.substr(nTab).c_str()};
}

CEOptionMenu::CEOptionMenu(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant, TYPE), m_bOption(bEstMenu(pclParent))
{
    nSetEtat(dwGetEtat() | ETAT_INTERNE);
    IObjetVivant* pclMenu = pGetObjetAssocie();
    if (!pclMenu) return;
    m_clApparence = CTReference<IApparence>::Adopte(pclMenu->pGetApparence());
    CreeSousOptions();
    MajEtatSousMenu();
    if (!m_bOption) VerifieNumeroUnique();
    if (const CEBase* pclDessus = pGetParentBase()) {
        CopieAgencementsDe(*pclDessus);
        InitialiseValeursAgencement(false, true);
    }
}

CEOptionMenu::~CEOptionMenu() = default;

// The live options may be others than before.
void CEOptionMenu::CreeSousOptions()
{
    while (nGetNbFils() > 0) {
        const std::unique_ptr<CEBase> pclOption(pGetFils(0));
        m_tabFils.nSupprime(0);
    }
    const IObjetVivant* pclMenu = pGetObjetAssocie();
    for (int i = 0; i < pclMenu->nNb(eListeVivante::ITEMS); ++i)
        AjouteFils(new CEOptionMenu(this, pclMenu->pGet(eListeVivante::ITEMS, i)), -1);
}

int CEOptionMenu::nGetGenreObjet() const
{
    constexpr int SOUSMENU = 22, OPTION = 23;
    return bASousMenu() ? SOUSMENU : OPTION;
}

int CEOptionMenu::nGetIdNomCourtType() const
{
    constexpr int MENU = 3903, OPTION = 3911;
    return bASousMenu() ? MENU : OPTION;
}

// ---- Options --------------------------------------------------------------------------------------------------------

bool CEOptionMenu::bASousMenu() const
{
    const IObjetVivant* pclMenu = pGetObjetAssocie();
    return !m_bOption || !pclMenu || pclMenu->nNb(eListeVivante::ITEMS) > 0 || pclMenu->nReglage(REGLAGE_SOUSMENU);
}

void CEOptionMenu::MajEtatSousMenu()
{
    constexpr DWORD ETAT_MENU = ETAT_CACHE | ETAT_GROUPANT;
    bModifieEtat(ETAT_MENU, bASousMenu());
}

CEOptionMenu* CEOptionMenu::pAjouteSousOption(int nIndice, const CXYString& sLibelle, int nNumero)
{
    IObjetVivant* pclVivant = pGetObjetAssocie()->pCreeDans(eListeVivante::ITEMS, nIndice);
    CAny clLibelle;
    clLibelle.AffecteChaine(sLibelle);
    pclVivant->bEcritPropriete(PROP_LIBELLE, clLibelle);
    pclVivant->FixeReglage(PROP_ATTMENUID, LOWORD(nNumero));
    auto pclOption = std::make_unique<CEOptionMenu>(this, pclVivant);
    AjouteFils(pclOption.get(), nIndice);
    MajEtatSousMenu();
    return pclOption.release();
}

std::unique_ptr<CEOptionMenu> CEOptionMenu::pRetireSousOption(int nIndice)
{
    std::unique_ptr<CEOptionMenu> pclOption(pGetOption(nIndice));
    if (pclOption) nRetireFils(pclOption.get());
    return pclOption;
}

void CEOptionMenu::InsereSousOption(std::unique_ptr<CEOptionMenu> pclOption, int nIndice)
{
    pclOption->FixeParent(this);
    AjouteFils(pclOption.release(), nIndice);
    MajEtatSousMenu();
}

int CEOptionMenu::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    const int nAvant = nIndiceFils(pclEnfant), nDerniere = nGetNbFils() - 1;
    if (nAvant < 0) return -1;
    if (nIndice < 0 || nIndice > nDerniere) nIndice = nDerniere;
    m_tabFils.DeplaceElement(nAvant, nIndice);
    pGetObjetAssocie()->Deplace(eListeVivante::ITEMS, nAvant, nIndice);
    return nAvant;
}

void CEOptionMenu::TransformeEnSousMenu(int nIndice, CXYString& sCode)
{
    CEOptionMenu* pclOption = pGetOption(nIndice);
    if (!pclOption || pclOption->bASousMenu()) return;
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    ICodeObjet* pclCode = pclObjet ? pclObjet->pGetObjetCode() : nullptr;
    const CXYString sNom = pclOption->NomComplet();
    if (pclCode && pclCode->bGetCode(sNom, EVENEMENT_MENU, sCode)) pclCode->bSupprimeCode(sNom, EVENEMENT_MENU);
    pclOption->pGetObjetAssocie()->FixeReglage(REGLAGE_SOUSMENU, 1);
    pclOption->MajEtatSousMenu();
}

void CEOptionMenu::TransformeEnOption(int nIndice, const CXYString& sCode)
{
    CEOptionMenu* pclOption = pGetOption(nIndice);
    if (!pclOption || pclOption->nGetNbFils() > 0) return;
    pclOption->pGetObjetAssocie()->FixeReglage(REGLAGE_SOUSMENU, CAny());
    pclOption->MajEtatSousMenu();
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    ICodeObjet* pclCode = pclObjet ? pclObjet->pGetObjetCode() : nullptr;
    if (pclCode && !sCode.bEstVide()) pclCode->FixeCode(pclOption->NomComplet(), EVENEMENT_MENU, sCode);
}

CEOptionMenu* CEOptionMenu::pGetOptionMenuParent() const
{
    return m_bOption && pGetParentBase() ? pGetParentBase()->pCastCEOptionMenu() : nullptr;
}

CEOptionMenu* CEOptionMenu::pGetOptionRacine()
{
    CEOptionMenu* pcl = this;
    while (CEOptionMenu* pclDessus = pcl->pGetOptionMenuParent()) pcl = pclDessus;
    return pcl;
}

bool CEOptionMenu::bEstOptionCouranteMenu() const
{
    return m_bOption && pGetObjetAssocie() && pGetObjetAssocie()->nGetEtatDessin() > 0;
}

// The deepest one: those above it are shown as chosen, too.
CEOptionMenu* CEOptionMenu::pGetOptionCouranteMenu()
{
    for (int i = 0; i < nGetNbFils(); ++i)
        if (CEOptionMenu* pcl = pGetOption(i)->pGetOptionCouranteMenu()) return pcl;
    return bEstOptionCouranteMenu() ? this : nullptr;
}

// ---- Numbers --------------------------------------------------------------------------------------------------------

int CEOptionMenu::nGetNumero() const
{
    return pGetObjetAssocie() ? LOWORD(pGetObjetAssocie()->nReglage(PROP_ATTMENUID)) : 0;
}

void CEOptionMenu::RenumeroteOptions(int* pnCompteur)
{
    const CEFenetre* pclFenetre = pGetFenetre();
    if (!pclFenetre) return;
    int nCompteur = pnCompteur ? *pnCompteur : pGetOptionMenuParent() ? pGetOptionMenuParent()->nGetNumero() : 0;
    nCompteur = std::max(0, pclFenetre->nNouvelIdMenu(nCompteur + 1)); // 0 when there are none left
    pGetObjetAssocie()->FixeReglage(PROP_ATTMENUID, nCompteur);
    for (int i = 0; i < nGetNbFils(); ++i) pGetOption(i)->RenumeroteOptions(&nCompteur);
    if (pnCompteur) *pnCompteur = nCompteur;
}

// Without its own number, another option still has it.
bool CEOptionMenu::bNumeroLibre(int nNumero) const
{
    const CEFenetre* pclFenetre = pGetFenetre();
    return nNumero == nGetNumero() || !pclFenetre || !pclFenetre->pGetFenetreVivante() ||
           pclFenetre->pGetFenetreVivante()->bNumeroMenuLibre(nNumero);
}

void CEOptionMenu::VerifieNumeroUnique()
{
    const int nNumero = nGetNumero();
    if (nNumero == 0) return;
    IObjetVivant& clVivant = *pGetObjetAssocie();
    clVivant.FixeReglage(PROP_ATTMENUID, 0);
    const bool bUnique = bNumeroLibre(nNumero);
    clVivant.FixeReglage(PROP_ATTMENUID, nNumero);
    if (!bUnique) RenumeroteOptions();
}

// ---- Bar ------------------------------------------------------------------------------------------------------------

CBarreMenu* CEOptionMenu::pGetBarreMenu() const
{
    const CEOptionMenu* pclDessus = pGetOptionMenuParent();
    return pclDessus ? pclDessus->pGetBarreMenu() : m_pclBarre;
}

bool CEOptionMenu::bMenuContextuelAide(CView& clVue, POINT ptEcran, bool bActif)
{
    struct stENTREE
    {
        UINT nCommande, nTexte;
    };
    constexpr stENTREE ENTREES[] = {{34603, 13198}, {34610, 13276}};
    constexpr int HAUTEUR_ENTREE = 24;
    constexpr UINT OPTIONS = TPM_RETURNCMD | TPM_RIGHTBUTTON;
    if (!m_bOption || sGetNom() != u"KorvexHelp") return false;
    const HMENU hMenu = CreatePopupMenu();
    for (const stENTREE& st : ENTREES) {
        const CXYString sTexte = sTexteRessource(st.nTexte);
        AppendMenuW(hMenu, MF_STRING | (bActif ? 0 : MF_GRAYED), st.nCommande, sTexte);
    }
    ptEcran.y -= HAUTEUR_ENTREE * static_cast<int>(std::size(ENTREES));
    const int nCommande = TrackPopupMenu(hMenu, OPTIONS, ptEcran.x, ptEcran.y, 0, clVue.m_hWnd, nullptr);
    DestroyMenu(hMenu);
    if (nCommande) clVue.SendMessage(WM_COMMAND, static_cast<WPARAM>(nCommande));
    return nCommande != 0;
}

DWORD CEOptionMenu::dwGetEtatTracker() const { return 0xA03; }

void CEOptionMenu::MajBarre(bool bFenetre)
{
    if (CBarreMenu* pclBarre = pGetBarreMenu()) pclBarre->Place();
    if (CEFenetre* pclFenetre = bFenetre ? pGetFenetre() : nullptr) pclFenetre->MajApresModifMenu();
}

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CEOptionMenu::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId != PROP_ATTMENUID) return CTElementConteneur::LitPropEtendue(nId, clValeur);
    clValeur.AffecteEntier(nGetNumero());
    return true;
}

bool CEOptionMenu::bEcritPropType(int nId, const CAny& clValeur)
{
    return CTElementConteneur::bEcritPropType(nId,
                                              nId == PROP_ATTMENUID ? CAny(LOWORD(clValeur.nVersEntier())) : clValeur);
}

bool CEOptionMenu::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CTElementConteneur::bEcritPropElement(nId, clValeur)) return false;
    switch (nId) {
    case PROP_ATTMENUSEPARATEUR:
    case PROP_ATTMENUCOCHE:
    case PROP_ATTOPTIONDANSACTIONBAR:
        MajBarre(true);
        break;
    case PROP_LIBELLE:
    case PROP_ETATINITIAL:
    case PROP_IMAGE:
    case PROP_ATTMENUOFFICEXP:
        MajBarre(false);
        break;
    default:
        break;
    }
    return true;
}

void CEOptionMenu::ReappliqueStyle()
{
    CTElementConteneur::ReappliqueStyle();
    MajBarre(false);
}

int CEOptionMenu::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    return nListeTextesAgencements(tabFichiers, PROP_IMAGE, nLangue);
}

void CEOptionMenu::CompleteDeclaration(stDECLARATIONELEMENT& stElement) const
{
    stElement.wDrapeaux = DECLARATION_CHAMP;
}

// ---- Storage --------------------------------------------------------------------------------------------------------

int CEOptionMenu::nDeclareElement(IKXGroup& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi,
                                  IContexteCode* pclContexte)
{
    const int nEntree = CTElementConteneur::nDeclareElement(clGroupe, bFichiers, bCode, hSuivi, pclContexte);
    if (nEntree < 0 || !pGetObjetAssocie()) return nEntree;
    OnStack<CKXBuffer> clVivant;
    pGetObjetAssocie()->Ecrit(clVivant);
    clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_MENU, clVivant.pGetDonnees(), clVivant.nGetTaille());
    return nEntree;
}

int CEOptionMenu::nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur)
{
    CSimpleBuffer clDonnees;
    if (pGetObjetAssocie() && clGroupe.bLitDonnee(nEntree, DONNEEGROUPE_MENU, clDonnees)) {
        OnStack<CKXBufferOwnerMemory> clVivant(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
        try {
            pGetObjetAssocie()->Lit(clVivant);
        } catch (const CXError& clLevee) {
            clErreur.Copie(clLevee);
            return -1;
        }
        CreeSousOptions();
        MajEtatSousMenu();
    }
    return CTElementConteneur::nRelitElementDeclare(clGroupe, nEntree, clErreur);
}

void CEOptionMenu::EcritDonneesChamp(CKXBuffer& clBuffer) const
{
    clBuffer.pEcritPaireEntiers(TYPE, nCodeTypeCorrespondant(true));
    clBuffer.EcritXYString(pGetObjetAssocie() ? pGetObjetAssocie()->sGetNomGabarit() : CXYString());
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    if (m_clApparence) m_clApparence->Ecrit(clBuffer);
    clBuffer.nFinBlocTaille(nBloc);
}

bool CEOptionMenu::bLitDonneesChamp(CKXBuffer& clBuffer)
{
    if (clBuffer.LitEntier() != TYPE) return false;
    const int nCode = clBuffer.LitEntier();
    clBuffer.bSauteTexte();
    const DWORD nFin = nLitBlocEntier(clBuffer), nDebut = clBuffer.nGetPosition();
    if (m_clApparence && nFin > nDebut) {
        OnStack<CKXBufferOwnerMemory> clBloc(clBuffer.pGetDonnees() + nDebut, nFin - nDebut);
        m_clApparence->Lit(clBloc);
    }
    clBuffer.SePositionne(nFin);
    FixeCodeType(nCode);
    return true;
}
