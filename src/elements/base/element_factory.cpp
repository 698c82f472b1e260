/*
 * Makes elements by type number from a table that CTypeFabrique objects fill, one row per type. A
 * new control gets size, template look, first values, scale and texts in that order, whereas one
 * around a live object skips these and gets, recursively, elements for the controls inside it.
 * Parts of containers take the shorter way through pCreeSousElement.
 */
#include "elements/base/element_factory.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "elements/base/control_element.h"
#include "module/services/editor_options.h"
#include "objects/platforms/length_scaling.h"
#include "objects/platforms/platform_rules.h"
#include "templates/model/default_look.h"
#include "templates/model/standard_templates.h"

#include <algorithm>
#include <array>

namespace {
constexpr int NB_TYPES = 160;

// Classes join it while the library is loaded.
struct stTYPEFABRIQUE
{
    PFNNOUVELELEMENT pfnNouveau;
    std::span<const stPARTIESTYLE> tabParties;
};
std::array<stTYPEFABRIQUE, NB_TYPES>& tabFabrique()
{
    // A local static is built at its first use, so registrations from other source files find it
    // ready whatever the order of static initialisation; unregistered rows stay null.
    static std::array<stTYPEFABRIQUE, NB_TYPES> s_tab{};
    return s_tab;
}

// Columns, panes, options, breaks, cells and parts of bars, which their containers make.
constexpr int SOUS_ELEMENTS[] = {1,   41,  44,  45,  46,  48,  49,  50,  51,  52,  53,  54,  55,  56,  57,  58,
                                 59,  60,  61,  62,  63,  64,  65,  66,  67,  68,  69,  71,  73,  75,  77,  78,
                                 79,  82,  83,  84,  88,  89,  90,  91,  94,  96,  98,  100, 101, 103, 104, 105,
                                 106, 107, 108, 109, 112, 115, 116, 117, 121, 122, 123, 127, 129, 130, 133};

stTYPEFABRIQUE stGetFabrique(int nType)
{
    // Numbers outside 1 to 159 give an empty row, like a type without class.
    return nType > 0 && nType < NB_TYPES ? tabFabrique()[nType] : stTYPEFABRIQUE{};
}
PFNNOUVELELEMENT pfnGetType(int nType) { return stGetFabrique(nType).pfnNouveau; }

bool bDonneGabarit(const CGabaritChamp& clStyle, CEChamp& clChamp, const CXYString& sRepertoire)
try {
    // With stored content for this type, the live object reads those bytes directly; otherwise the
    // template style is applied to the control.
    const std::vector<BYTE>* ptabObjet = clStyle.pGetBufferContenu(clChamp.nGetTypeElement());
    if (!ptabObjet) return clStyle.bDonneAChamp(clChamp, sRepertoire, CEChamp::LECTURE_TOUT);
    OnStack<CKXBufferOwnerMemory> clBuffer(ptabObjet->data(), static_cast<DWORD>(ptabObjet->size()));
    clChamp.pGetObjetAssocie()->Lit(clBuffer);
    return true;
} catch (const CXError&) {
    return false;
}

// The looks that the standard template has for it. False when their data were bad: the control is halfway then.
bool bAppliqueGabaritCreation(CEBase& clElement)
{
    // True also covers having nothing to apply: no control, option off, no template or no matching
    // entry. Only false makes the caller start over.
    CEChamp* pclChamp = clElement.pCastCEChamp();
    if (!pclChamp || !clElement.bAccepteGabaritCreation() || !nLitOption(u"OptionGabaritCreation")) return true;
    CGabaritFile* pclGabarit =
        pGetGabaritStandard(clElement.bPlateformeMobile() ? GABARIT_STANDARDMOBILE : GABARIT_STANDARD);
    if (!pclGabarit) return true;
    // A code of 0 or less accepts the first entry of the type; a code of 4 needs an entry with
    // nTypeRAD 4.
    const int nCode = clElement.nCodeTypeCorrespondant(false);
    const auto it = std::ranges::find_if(pclGabarit->tabGetChamps(), [&](const CGabaritChamp& cl) {
        return cl.nType == clElement.nGetTypeElement() && (nCode <= 0 || cl.nTypeRAD == nCode);
    });
    if (it == pclGabarit->tabGetChamps().end()) return true;
    if (!bDonneGabarit(*it, *pclChamp, pclGabarit->GetRepertoireFichier())) return false;

    // The looks are the control's own now, and the template's name and identity aren't.
    clElement.clGetSurchargesStyle().Vide();
    clElement.FixeCodeType(CEBase::nCodeTypePourType(clElement.nGetTypeElement()));
    if (IObjetVivant* pclVivant = clElement.pGetObjetAssocie()) pclVivant->FixeNomGabarit({});
    clElement.MajIdentifiant(true);
    return true;
}
} // namespace

void ConstruitEnfants(CEBase& clElement)
{
    IObjetVivant* pclVivant = clElement.bEstConteneur() ? clElement.pGetInterfaceConteneur() : nullptr;
    // Existing children stop it, so a second call adds no duplicates.
    if (!pclVivant || clElement.nGetNbEnfants() > 0) return;
    for (int i = 0; i < pclVivant->nNb(eListeVivante::CHAMPS); ++i) {
        IObjetVivant* pclEnfant = pclVivant->pGet(eListeVivante::CHAMPS, i);
        if (CEBase* pcl = CreeEChampSelonType(pclEnfant->nGetType(), &clElement, pclEnfant, true))
            clElement.AjouteEnfant(pcl, -1);
    }
}

void RemetChampsDans(const CEBase& clElement, IObjetVivant& clVivant)
{
    bool bPremier = true;
    for (int i = 0; const CEBase* pclEnfant = clElement.pGetEnfantBase(i); ++i) {
        if (!pclEnfant->bEstChamp()) continue;
        // The live list is emptied just before the first control goes in; an element without
        // controls leaves it as read.
        if (std::exchange(bPremier, false)) clVivant.Vide(eListeVivante::CHAMPS);
        clVivant.Insere(eListeVivante::CHAMPS, -1, pclEnfant->pGetObjetAssocie());
    }
}

CTypeFabrique::CTypeFabrique(int nType, PFNNOUVELELEMENT pfnNouveau, std::span<const stPARTIESTYLE> tabParties)
{
    // at() throws for a number beyond 159, so NB_TYPES must grow before such a type joins. A
    // second registration replaces the first.
    tabFabrique().at(nType) = {pfnNouveau, tabParties};
}

CStyleElement* CEBase::pCreeElementStyle(int nIndice)
{
    return pCreePartieStyle(*this, stGetFabrique(nGetTypeElement()).tabParties, nIndice);
}

// The binary search needs SOUS_ELEMENTS in ascending order. A part such as 41 is refused here even
// when a class is registered for it.
bool bTypeCreable(int nType) { return pfnGetType(nType) && !std::ranges::binary_search(SOUS_ELEMENTS, nType); }

CEBase* CreeEChampSelonType(int nType, CEBase* pclParent, IObjetVivant* pclVivant, bool bGabarit)
{
    if (!bTypeCreable(nType)) return nullptr;
    const PFNNOUVELELEMENT pfnNouveau = pfnGetType(nType);

    // Owned here until release() at the end, so an exception on the way frees the element;
    // afterwards the caller owns it.
    std::unique_ptr<CEBase> pclElement(pfnNouveau(pclParent, pclVivant));
    if (pclParent) pclElement->CopieAgencementsDe(*pclParent);
    if (!pclVivant) {
        pclElement->ModifieTaille(pclElement->GetTailleDefaut(), false);
        // The half-styled control is dropped and a fresh one made without template; with bGabarit
        // false this branch can't be taken again.
        if (bGabarit && !bAppliqueGabaritCreation(*pclElement))
            return CreeEChampSelonType(nType, pclParent, nullptr, false);
        pclElement->InitialiseNouvelElement();
        MetAEchelleDe(pclParent, *pclElement);
    }
    if (pclParent) pclElement->InitialiseValeursAgencement(true, !pclVivant);
    if (!pclVivant) pclElement->InitialiseTextesNouvelElement(); // after the copies, which would take their place

    const CFenPlateformeBase* pclPlateforme = pclParent ? pclParent->pGetPlateformeElement() : nullptr;
    if (pclPlateforme && pclElement->bRecoitPlateforme()) pclPlateforme->AppliqueAObjet(pclElement->pGetObjetAssocie());
    if (pclVivant) ConstruitEnfants(*pclElement);
    return pclElement.release();
}

// Skips the check for parts and the setup of new elements: no default size, look, values or texts
// are given here.
std::unique_ptr<CEBase> pCreeSousElement(int nType, CEBase* pclParent, IObjetVivant* pclVivant)
{
    const PFNNOUVELELEMENT pfnNouveau = pfnGetType(nType);
    std::unique_ptr<CEBase> pclElement(pfnNouveau ? pfnNouveau(pclParent, pclVivant) : nullptr);
    if (pclElement && pclVivant) ConstruitEnfants(*pclElement);
    return pclElement;
}
