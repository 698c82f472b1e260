#include "elements/controls/input/edit_control_element.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/looks/style_element_factory.h"
#include "module/services/editor_options.h"
#include "objects/layouts/saved_layout_values.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"

namespace {
constexpr int ASCENSEUR_SANS = 2;

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelleSaisie", 1},         {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementTexteInterne", 3},          {u"CStyleElementCadreInterneSaisie", 4},
    {u"CStyleElementTexteConseil", 5},          {u"CStyleElementLibelleJeton", 9},
    {u"CStyleElementCadreJetonSaisie", 10},     {u"CStyleElementPictoBtnCalendrier", 6, true},
    {u"CStyleElementAscenseurSaisie", 7, true}, {u"CStyleElementDivers", 8, true},
};
const CTypeFabrique s_clType(CEChampSaisie::TYPE, pNouvelElement<CEChampSaisie>, PARTIES);

// The flag of a scroll bar is another view of its mode; 0 without.
constexpr int nModeAscenseur(int nId)
{
    return nId == PROP_ATTBARREDEFILEMENTH   ? PROP_ATTMODEASCHORIZ
           : nId == PROP_ATTBARREDEFILEMENTV ? PROP_ATTMODEASCVERT
                                             : 0;
}

// Settings of the conversion between currencies, which only one input type has.
constexpr bool bReglageDevise(int nId) { return nId >= PROP_ATTCHAMPLIEEURO && nId <= PROP_ATTDEVISEBULLE; }
} // namespace

CEChampSaisie::CEChampSaisie(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampCadreInt(pclParent, pclVivant)
{
    Construit();
}

void CEChampSaisie::InitialiseChamp(bool bNouveau)
{
    CEChampCadreInt::InitialiseChamp(bNouveau);
    if (bNouveau) return;
    if (IObjetLibelle* pclLibelle = pGetObjetLibelle()) {
        RECT rcMarges;
        pclLibelle->GetMarges(rcMarges);
        if (rcMarges.left + pclLibelle->nGetAjoutGauche() < 0) {
            rcMarges.left = 0;
            pclLibelle->FixeMarges(rcMarges);
        }
    }
    ReprendIndiceDuNom();
    pGetCalendrier();
}

void CEChampSaisie::InitialiseNouvelElement()
{
    const bool bMobile = bPlateformeMobile();
    bEcritPropBase(PROP_TAILLE, CAny(nGetTailleSaisie()));
    bEcritPropBase(PROP_ATTSAISIESMARTPHONE, CAny(bMobile ? 1 : 0));
    bEcritPropBase(PROP_VERIFIEORTHOGRAPHE, CAny(bMobile ? 1 : 0));
    bEcritPropBase(PROP_ATTBARREOUTILSRTF, CAny(bMobile ? 0 : 1));
    MajTypeValeur();
}

bool CEChampSaisie::pGetInfoType(bool bRestreint) const { return !bRestreint || !nLitProp(PROP_ATTEURO); }

bool CEChampSaisie::bEstConteneur() const { return nGetTypeSaisie() == SAISIE_DATE; }

void CEChampSaisie::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int BOUTON_CLAVIER = 169;
    constexpr std::pair<int, UINT> JETONS[] = {{276, 43262}, {277, 43263}, {278, 43391}}; // added, deleted, clicked
    clContexte.FixeEtat(*this, BOUTON_CLAVIER, nLitProp(PROP_ATTBOUTONCLAVIERMOBILE));
    for (const auto& [nEvenement, nIdTexte] : JETONS)
        clContexte.FixeEtatAvecTexte(*this, nEvenement, nLitProp(PROP_JETONACTIF), nIdTexte);
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CEChampSaisie::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (const int nIdMode = nModeAscenseur(nId))
        clValeur.AffecteBooleen(nLitProp(nIdMode) != ASCENSEUR_SANS);
    else if (nId == PROP_ATTINDICE)
        clValeur.AffecteEntier(m_nIndice);
    else if (nId == PROP_ATTBINCALENDRIERSAISIE)
        LitOptionsCalendrier(clValeur);
    else if (bReglageDevise(nId) && nGetTypeSaisie() != SAISIE_MONETAIREEURO)
        return CEBaseCommun::LitPropEtendue(nId, clValeur); // as if it didn't exist
    else
        return CEChampCadreInt::LitPropEtendue(nId, clValeur);
    return true;
}

bool CEChampSaisie::bEcritPropType(int nId, const CAny& clValeur)
{
    const int n = clValeur.bEstVide() ? 0 : clValeur.nVersEntier();
    if (const int nIdMode = nModeAscenseur(nId))
        return CEChampCadreInt::bEcritPropType(nIdMode, CAny(n ? 0 : ASCENSEUR_SANS));
    else if (nId == PROP_ATTINDICE) {
        constexpr int INDICE_MAX = 255;
        if (m_nIndice <= 0 || n < 1 || n > INDICE_MAX) return true;
        const auto clValeurs = CAgencementSaveSurcharge::pCree(*this); // the layouts know it by its index
        Numerote(sGetNom(), n);
        if (clValeurs) clValeurs->nRestaure(*this);
    } else if (nId == PROP_ATTBINCALENDRIERSAISIE)
        EcritOptionsCalendrier(clValeur);
    else if (nId == PROP_ATTEURO && nGetTypeSaisie() != SAISIE_MONETAIREEURO)
        return true;
    else if (bReglageDevise(nId) && nGetTypeSaisie() != SAISIE_MONETAIREEURO)
        return false;
    else if (nId == PROP_ATTMODETOUCHETAB)
        return CEChampCadreInt::bEcritPropType(nId, CAny(n == 1 || n == 2 ? n : 0));
    else if (nId == PROP_ATTBARREOUTILSRTF)
        return CEChampCadreInt::bEcritPropType(nId, CAny(n == 0 || n == 2 ? n : 1));
    else
        return CEChampCadreInt::bEcritPropType(nId, clValeur);
    return true;
}

bool CEChampSaisie::bEcritPropElement(int nId, const CAny& clValeur)
{
    switch (nId) {
    case PROP_MASQUESAISIE:
        if (!bEcritPropBase(nId, clValeur)) return false;
        MajTypeValeur();
        break;
    case PROP_TAILLE:
    case PROP_FORMATMEMORISE: // the sample is written in it
        if (!bEcritPropBase(nId, clValeur)) return false;
        break;
    case PROP_TYPESAISIE:
        if (!bEcritPropBase(nId, clValeur)) return false;
        // The mask of the current language becomes that of all: those of another type wouldn't fit.
        bEcritPropTousAgencements(PROP_MASQUESAISIE, LitPropValeur(PROP_MASQUESAISIE));
        MajTypeValeur();
        break;
    case PROP_ATTDEVISEAFFICHAGE: {
        if (!CEChampCadreInt::bEcritPropElement(nId, clValeur)) return false;
        bEcritPropBase(PROP_DEVISE, clValeur);
        break;
    }
    case PROP_RICHEDIT:
    case PROP_MOTDEPASSE:
    case PROP_FORMATHTML:
        if (!CEChampCadreInt::bEcritPropElement(nId, clValeur)) return false;
        break;
    case PROP_JETONACTIF:
    case PROP_ATTBOUTONCLAVIERMOBILE:
        if (!CEChampCadreInt::bEcritPropElement(nId, clValeur)) return false;
        MajEtatCommandesElement();
        break;
    default:
        return CEChampCadreInt::bEcritPropElement(nId, clValeur);
    }
    RafraichitContenuInitial();
    return true;
}

int CEChampSaisie::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    int nNb = CEChampCadreInt::nListeProprietesFichiers(nLangue, tabFichiers);
    if (!m_pclCalendrier) return nNb;
    const std::size_t nPremier = tabFichiers.size();
    nNb += m_pclCalendrier->nListeProprietesFichiers(nLangue, tabFichiers);
    for (std::size_t i = nPremier; i < tabFichiers.size(); ++i)
        tabFichiers[i].pfnApplique = [](CEBaseCommun& clElement, const stDEPMULTI& stValeur) {
            stDEPMULTI stCalendrier = stValeur;
            stCalendrier.pfnApplique = nullptr;
            CEChampSaisie* pclSaisie = clElement.pGetElementBase()->pCastCEChampSaisie();
            CESupportCalendrier* pclCalendrier = pclSaisie ? pclSaisie->pGetCalendrier() : nullptr;
            return pclCalendrier && pclCalendrier->bEcritValeurPropAgencement(stCalendrier);
        };
    return nNb;
}

// ---- Element buffer -------------------------------------------------------------------------------------------------
// Behind the common part, sized: the calendar, sized and empty without one. Formats before 11 lack the outer size, the
// type's revision 0 lacks the calendar.

bool CEChampSaisie::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEBase::bToBuffer(clBuffer, dwOptions)) return false;
    const DWORD nBloc = clBuffer.nDebutBlocTaille(), nCalendrier = clBuffer.nDebutBlocTaille();
    if (CESupportCalendrier* pclCalendrier = pGetCalendrier())
        if (!pclCalendrier->bToBuffer(clBuffer, dwOptions)) return false;
    clBuffer.nFinBlocTaille(nCalendrier);
    clBuffer.nFinBlocTaille(nBloc);
    return true;
}

bool CEChampSaisie::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    constexpr BYTE VERSION_AVEC_BLOCS = 11, VERSION_MASQUES = 8;
    WORD wVersion = 0;
    if (!CEBase::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    if (pwVersion) *pwVersion = wVersion;
    const BYTE nVersion = LOBYTE(wVersion), nRevision = HIBYTE(wVersion);
    if (nVersion < VERSION_MASQUES) ConvertitMasquesAnciens();

    const DWORD nFin = nVersion >= VERSION_AVEC_BLOCS ? nLitBlocEntier(clBuffer) : 0;
    if (nRevision >= 1) {
        const DWORD nFinCalendrier = nLitBlocEntier(clBuffer);
        CESupportCalendrier* pclCalendrier = pGetCalendrier();
        if (pclCalendrier && clBuffer.nGetPosition() < nFinCalendrier &&
            !pclCalendrier->bFromBuffer(clBuffer, dwOptions, clErreur, nullptr))
            return false;
        if (pclCalendrier) pclCalendrier->AppliqueAgencementCourant();
        clBuffer.SePositionne(nFinCalendrier);
    }
    if (nFin) clBuffer.SePositionne(nFin);
    return true;
}

int CEChampSaisie::nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur)
{
    const int nResultat = CEChampCadreInt::nRelitElementDeclare(clGroupe, nEntree, clErreur);
    if (nResultat == -1) return -1;
    // A copy belongs to no array until it joins one.
    const CXYString sNom = CEChampCadreInt::sGetNom();
    if (const int nCrochet = std::u16string_view(sNom.sGetChaine()).rfind(u'['); nCrochet >= 0 && m_nIndice == 0)
        CEChampCadreInt::FixeNom(sNom.Gauche(nCrochet));
    pGetCalendrier();
    return nResultat;
}

// ---- Calendar -------------------------------------------------------------------------------------------------------

// A live control for dates gets its calendar when there are options to keep.
IObjetVivant* CEChampSaisie::pGetCalendrierVivant(bool bCree) const
{
    IObjetVivant* pclVivant = pGetChampVivant();
    if (!pclVivant) return nullptr;
    IObjetVivant* pclCalendrier = pclVivant->pGet(eListeVivante::CONTENU, 0);
    if (pclCalendrier || !bCree || nGetTypeSaisie() != SAISIE_DATE) return pclCalendrier;
    return pclVivant->pCreeDans(eListeVivante::CONTENU, -1);
}

void CEChampSaisie::ConstruitCalendrier(IObjetVivant* pclVivant)
{
    m_pclCalendrier = std::make_unique<CESupportCalendrier>(*this, *pclVivant);
    m_pclCalendrier->InitialiseTextesNouvelElement();
}

CESupportCalendrier* CEChampSaisie::pGetCalendrier()
{
    if (!m_pclCalendrier)
        if (IObjetVivant* pclVivant = pGetCalendrierVivant(false)) ConstruitCalendrier(pclVivant);
    return m_pclCalendrier.get();
}

CESupportCalendrier* CEChampSaisie::pGetCalendrierEdition()
{
    if (!pGetCalendrier()) {
        m_clCalendrierAutonome =
            CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(CESupportCalendrier::TYPE));
        ConstruitCalendrier(m_clCalendrierAutonome.pclGet());
    }
    return m_pclCalendrier.get();
}

void CEChampSaisie::TransfereCalendrierAutonome()
{
    IObjetVivant* pclVivant = m_clCalendrierAutonome ? pGetCalendrierVivant(true) : nullptr;
    if (!pclVivant) return;
    OnStack<CKXBuffer> clBloc;
    m_clCalendrierAutonome->Ecrit(clBloc);
    clBloc.Deplace(0);
    pclVivant->Lit(clBloc);

    const std::unique_ptr<CESupportCalendrier> pclAutonome = std::move(m_pclCalendrier);
    ConstruitCalendrier(pclVivant);
    for (int i = 0; i < pclAutonome->nGetNbAgencements(); ++i) {
        const int nLangue = pclAutonome->nGetNumeroAgencement(i);
        pclAutonome->nSelectionneAgencement(nLangue);
        m_pclCalendrier->CopieValeursAgencement(*pclAutonome, nLangue);
    }
    m_pclCalendrier->nSelectionneAgencement(nGetAgencementCourant());
    m_pclCalendrier->AppliqueAgencementCourant();
    m_clCalendrierAutonome = nullptr;
}

void CEChampSaisie::LibereCalendrierAutonome()
{
    if (!m_clCalendrierAutonome) return;
    m_pclCalendrier.reset();
    m_clCalendrierAutonome = nullptr;
}

// The live calendar's own block behind its length, then the element.
void CEChampSaisie::LitOptionsCalendrier(CAny& clValeur) const
{
    OnStack<CKXBufferMark> clBuffer;
    if (m_pclCalendrier) {
        OnStack<CKXBuffer> clBloc;
        m_pclCalendrier->pGetChampVivant()->Ecrit(clBloc);
        clBuffer.EcritEntier(clBloc.nGetTailleActuelle()).Ecrit(clBloc.pGetDonnees(), clBloc.nGetTailleActuelle());
        m_pclCalendrier->bToBuffer(clBuffer, TAMPON_LANGUES);
    }
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
}

void CEChampSaisie::EcritOptionsCalendrier(const CAny& clValeur)
{
    CXYBuffer clDonnees;
    if (clValeur.nLitBinaire(&clDonnees) != ANY_OK) return;
    if (clDonnees.bEstVide()) { // as before there was a calendar
        LibereCalendrierAutonome();
        m_pclCalendrier.reset();
        if (IObjetVivant* pclVivant = pGetChampVivant()) pclVivant->Vide(eListeVivante::CONTENU);
        return;
    }
    OnStack<CKXBufferMarkOwnerMemory> clBuffer(clDonnees.pGetDonnees(), static_cast<DWORD>(clDonnees.nGetLongueur()));
    try {
        const DWORD nTaille = clBuffer.LitEntier<DWORD>();
        clBuffer.VerifieLecture(nTaille);
        OnStack<CKXBufferOwnerMemory> clBloc(clBuffer.pGetDonnees() + clBuffer.nGetPosition(), nTaille);
        if (!pGetCalendrierVivant(true) || !pGetCalendrier()) return;
        m_pclCalendrier->pGetChampVivant()->Lit(clBloc);
        clBuffer.SePositionne(clBuffer.nGetPosition() + nTaille);
    } catch (const CErreurLectureBuffer&) {
        return; // damaged options change nothing
    } catch (const CXError&) {
        return;
    }
    CXError clErreur;
    m_pclCalendrier->bLitTampon(clBuffer, 0, clErreur);
}

void CEChampSaisie::DetruitTracker()
{
    if (m_pclCalendrier) m_pclCalendrier->DetruitTracker();
    CEChampCadreInt::DetruitTracker();
}

void CEChampSaisie::AjouteAgencement(int nLangue, bool bCopieCourant)
{
    CEChampCadreInt::AjouteAgencement(nLangue, bCopieCourant);
    if (m_pclCalendrier) m_pclCalendrier->AjouteAgencement(nLangue, bCopieCourant);
}

void CEChampSaisie::SupprimeAgencement(int nLangue)
{
    CEChampCadreInt::SupprimeAgencement(nLangue);
    if (m_pclCalendrier) m_pclCalendrier->SupprimeAgencement(nLangue);
}

namespace {
CESupportCalendrier* pCalendrierDe(const CEBaseCommun& clSource)
{
    CEChampSaisie* pclSaisie = const_cast<CEBaseCommun&>(clSource).pGetElementBase()->pCastCEChampSaisie();
    return pclSaisie ? pclSaisie->pGetCalendrier() : nullptr;
}
} // namespace

void CEChampSaisie::CopieValeursTousAgencements(const CEBaseCommun& clSource)
{
    CEChampCadreInt::CopieValeursTousAgencements(clSource);
    const CESupportCalendrier* pclSource = m_pclCalendrier ? pCalendrierDe(clSource) : nullptr;
    if (pclSource) m_pclCalendrier->CopieValeursTousAgencements(*pclSource);
}

void CEChampSaisie::CopieValeursAgencement(const CEBaseCommun& clSource, int nLangue)
{
    CEChampCadreInt::CopieValeursAgencement(clSource, nLangue);
    const CESupportCalendrier* pclSource = m_pclCalendrier ? pCalendrierDe(clSource) : nullptr;
    if (pclSource) m_pclCalendrier->CopieValeursAgencement(*pclSource, nLangue);
}

void CEChampSaisie::NotifieAgencementCourant(int nLangue)
{
    CEChampCadreInt::NotifieAgencementCourant(nLangue);
    if (m_pclCalendrier) m_pclCalendrier->nSelectionneAgencement(nLangue);
}
