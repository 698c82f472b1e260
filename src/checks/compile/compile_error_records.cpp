/*
 * Turns what a check found in a window or page into a message, a key for comparison and a
 * versioned record. Fixe and FixeElementReference supply the parts, and sGetMessage formats them
 * once and keeps the result, so they have to be set before the message is first asked for.
 * Comparing keys can also form the message. EcritBuffer and bLitBuffer put the base class's stored
 * form between a version number and the fields of this class.
 */
#include "checks/compile/compile_error_records.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/simple_heap_text.h"
#include "checks/compile/compile_error_kinds.h"
#include "checks/compile/error_manager_base.h"
#include "dialogs/runtime/dialog_control_controllers.h"
#include "elements/base/element.h"
#include "elements/names/name_scope.h"

namespace {
// Versions of the record, each with a field more.
enum eVERSIONERREUR : DWORD
{
    VERSION_REFERENCE = 2,
    VERSION_LANGUE = 3,
    VERSION_TEXTE1 = 4,
    VERSION_NOMBRE = 5,
    VERSION_TEXTE2 = 6,
};

// A null text in a key counts as empty.
bool bMemeTexte(const char16_t* psz, const CXYString& sTexte) { return sTexte == (psz ? psz : u""); }
} // namespace

int nIdentifiantReference(const CEBase& clElement)
{
    const std::uint64_t qw = clElement.nGetIdentifiantObjet();
    // Folds both halves of the 64-bit identifier into 32 bits, the shift binding tighter than the
    // exclusive or: 0x0000000500000003 gives 3 ^ 5 = 6. Different elements can therefore share a
    // number.
    return static_cast<int>(static_cast<DWORD>(qw ^ qw >> 32));
}

void CCplErreurFenPageCommun::Fixe(int nLangue, const CXYString& sTexte1, const CXYString& sTexte2, int nNombre)
{
    m_nLangue = nLangue;
    m_sTexte1 = sTexte1;
    m_sTexte2 = sTexte2;
    m_nNombre = nNombre;
}

void CCplErreurFenPageCommun::FixeElementReference(const CEBase* pclElement)
{
    // The name is stored beside the identifier so that the error can still name the element once
    // it can't be found.
    m_nIdElementReference = pclElement ? nIdentifiantReference(*pclElement) : SANS_ELEMENT;
    m_sNomElementReference = pclElement ? sNomDistinct(*pclElement) : CXYString();
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

CXYString CCplErreurFenPageCommun::sGetMessage()
{
    if (!m_sMessage.bEstVide()) return m_sMessage;
    CTString sLangue;
    // Language 0 leaves the label empty.
    if (m_nLangue) ConstruitLibelleParentheses(sLangue, m_nLangue, nullptr, NOMLANGUE_COMPLET);
    const CXYString sSource = sGetNomSource();
    // The stored name comes first; a search is made when there is none.
    const CXYString sReference = m_sNomElementReference.bEstVide() ? sGetNomElementReference() : m_sNomElementReference;
    const auto sCourt = [](const CXYString& s) { return s.bEstVide() ? s : sApresDernierPoint(s); };
    FormateMessageErreur(
        nGetCode(), m_sMessage,
        {sSource, sReference, CXYString(sLangue), m_sTexte1, m_sTexte2, sCourt(sSource), sCourt(sReference)});
    return m_sMessage;
}

CXYString CCplErreurFenPageCommun::sGetNomElementReference()
{
    if (m_nIdElementReference == SANS_ELEMENT) return m_sNomElementReference;
    const CXYString sNom = sChercheElement(m_nIdElementReference, m_sNomElementReference);
    // A search without result keeps the last known name, which is also what happens with the base
    // version of sChercheElement.
    if (!sNom.bEstVide()) m_sNomElementReference = sNom;
    return m_sNomElementReference;
}

bool CCplErreurFenPageCommun::bEstAccesBase() { return nGetCode() == ERRIHM_ACCES_BASE; }

bool CCplErreurFenPageCommun::bEgaleCle(const stCLEERREURCPL& stCle)
{
    // The message is compared last, so it is formatted only for an error whose other fields
    // already match.
    return stCle.nCode == nGetCode() && stCle.nLangue == m_nLangue && stCle.nNombre == m_nNombre &&
           bMemeTexte(stCle.pszTexte1, m_sTexte1) && bMemeTexte(stCle.pszTexte2, m_sTexte2) &&
           bMemeTexte(stCle.pszMessage, sGetMessage());
}

bool CCplErreurFenPageCommun::bDesactive()
{
    // The cast requires that the manager of such an error is a CGestionErreurFenPageCommun.
    // Without a manager the error stays as it is and the result is false.
    auto* pclGestion = static_cast<CGestionErreurFenPageCommun*>(pGetGestionErreur());
    return pclGestion && pclGestion->bDesactiveErreur(*this);
}

// ---- Stored form ----------------------------------------------------------------------------------------------------

void CCplErreurFenPageCommun::Ecrit(CKXBuffer& clBuffer)
{
    if (IGestionErreur* pclGestion = pGetGestionErreur()) pclGestion->EcritErreur(clBuffer, *this);
}

void CCplErreurFenPageCommun::EcritBuffer(CKXBuffer& clBuffer) const
{
    // The version stands before the sized block of the base class, because the fields it governs
    // come after that block. Their order must match bLitBuffer.
    clBuffer.EcritEntier(VERSION_TEXTE2);
    EcritCplErreur(clBuffer);
    clBuffer.EcritEntier(m_nIdElementReference).EcritEntier(m_nLangue).EcritXYString(m_sTexte1);
    clBuffer.EcritEntier(m_nNombre).EcritXYString(m_sTexte2);
}

bool CCplErreurFenPageCommun::bLitBuffer(CKXBuffer& clBuffer)
{
    try {
        const DWORD nVersion = clBuffer.LitEntier<DWORD>();
        LitCplErreur(clBuffer);
        // Each field is read from the version that introduced it: a record of version 4 holds the
        // reference, the language and the first text, and leaves m_nNombre and m_sTexte2
        // untouched.
        if (nVersion >= VERSION_REFERENCE) clBuffer.LitEntier(m_nIdElementReference);
        if (nVersion >= VERSION_LANGUE) clBuffer.LitEntier(m_nLangue);
        if (nVersion >= VERSION_TEXTE1 && !clBuffer.bLitXYString(m_sTexte1)) return false;
        if (nVersion >= VERSION_NOMBRE) clBuffer.LitEntier(m_nNombre);
        return nVersion < VERSION_TEXTE2 || clBuffer.bLitXYString(m_sTexte2);
    } catch (const CErreurLectureBuffer&) {
        // Fields read before the failure keep their new values, so after false the error may be
        // partly filled.
        return false;
    }
}
