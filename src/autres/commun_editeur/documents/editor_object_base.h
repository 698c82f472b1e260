#pragma once

#include "base/containers/reference_counting.h"
#include "base/host/editor_interface.h"
#include "base/text/shared_text.h"
#include "objects/project/move_context.h"

#include <span>

class CKXBuffer;
class CSimpleBuffer;
class CXError;
class ICodeObjet;
class IEdDocTemplateObjet;
class IManipPropEd;
class IEdModuleTarget;
class IDiffObjetManager;
class IEdObjet;
class IServiceCodeHote;
class IXStream;

// What bCompileObjet may do besides.
constexpr DWORD COMPILE_AVECDOCUMENT = 0x2; // opens the element's document for it, and saves it
constexpr DWORD COMPILE_OPTIMISEE = 0x20;

// An editor, as the host makes it work on elements that no window shows.
class IEdEditeurObjet : public IEdInterface
{
public:
    int nGetVersionInterface() override { return 22; }
    int nGetIdentifiantInterface() override { return 1; }

    virtual IEdModuleTarget* pGetModuleTarget() = 0;
    virtual IEdDocTemplateObjet* pGetDocTemplateObjet() = 0; // null: it has no documents
    virtual bool bEnregistrementAutorise() = 0;              // without one, elements are only saved in mode 1
    // Opens an element, with one reference; null when it can't be opened.
    virtual IEdObjet* pOuvreObjetParInfo(const STInfoExplorateur& stInfo, int nOptions) = 0;

    // Opens the element by the name that it has in the open project.
    virtual IEdObjet* pOuvreObjetParNom(const CXYString& /*sNom*/) { return nullptr; }

    // Gives the element's code, when asked: it lives as long as the element.
    virtual bool bCompileObjet(const STInfoExplorateur& stInfo, DWORD dwOptions, ICodeObjet** ppclCode = nullptr) = 0;
    // The element's file, decoded. False, and the buffer untouched, when it can't be read.
    virtual bool bLitContenuFichier(const STInfoExplorateur& stInfo, CSimpleBuffer& clContenu) = 0;
    // The element as its file would hold it, to be read from the start; null when it can't be written.
    virtual CTReference<IXStream> SerialiseEnMemoire(const STInfoExplorateur& stInfo) = 0;
    virtual bool bEnregistreObjet(const STInfoExplorateur& stInfo, int nMode) = 0;
    virtual bool bEnregistreObjetEx(const STInfoExplorateur& stInfo, int nMode, int /*nOption*/)
    {
        return bEnregistreObjet(stInfo, nMode);
    }

    // ---- What not every editor offers. Elements come with one reference.
    virtual int nGetTypeObjet(int /*nLequel*/) { return 0; } // 0 its kind of elements, 1 the type of their files
    // Elements of nobody's, from the bytes of a file and from a file.
    virtual IEdObjet* pCreeObjetDepuisSerialisation(CKXBuffer&, CXError&) { return nullptr; }
    virtual IEdObjet* pChargeObjetFichier(const CXYString& /*sChemin*/) { return nullptr; }
    virtual IEdObjet* pOuvreObjetFichier(const CXYString& /*sChemin*/, bool /*bLectureSeule*/) { return nullptr; }
    virtual IEdObjet* pImporteFichierFenetre(const CXYString& /*sChemin*/) { return nullptr; } // a new one, shown
    virtual bool nCopieFichierObjet(const CXYString& /*sChemin*/, const CXYString& /*sDestination*/,
                                    bool /*bPlateformeProjet*/)
    {
        return false;
    }
    virtual bool nSauveObjet(IEdObjet&) { return false; }
    virtual bool ReenregistreObjetParNom(const STInfoExplorateur&) { return false; } // if it is in another form
    // The element gets these languages, and no others.
    virtual bool AdapteLanguesObjet(const CXYString& /*sNom*/, std::span<const int> /*tabLangues*/) { return false; }
    // Shows the element, with whatever uses the file selected.
    virtual bool bMontreUtilisationsDependance(const CXYString& /*sNom*/, const CXYString& /*sFichier*/)
    {
        return false;
    }
    virtual bool bGetImageObjet(CKXBuffer& /*clOctets*/, CSimpleBuffer& /*clImage*/) { return false; }
    // A version of an element for comparing, with one reference: the project's, or the one in a file.
    static constexpr DWORD DIFF_LECTURESEULE = 0x8,
                           DIFF_DISQUE = 0x10; // as it was saved, whatever an open editor has changed since
    virtual IDiffObjetManager* pCreeDiff(const CXYString& /*sNom*/, const CXYString& /*sChemin*/, DWORD)
    {
        return nullptr;
    }
    IDiffObjetManager* pCreeDiffSimple(const CXYString& sNom, const CXYString& sChemin)
    {
        return pCreeDiff(sNom, sChemin, 0);
    }
    virtual void MarqueObjet(IEdObjet&, IServiceCodeHote*) {} // the element's parts, in the code that a service keeps
    virtual int nInfoTypeDefaut(int /*nType*/) { return 0; }  // whether its editor has such a type of parts
    // For an element that goes to another folder: by its file, or open. Null when the editor doesn't support that.
    virtual CTReference<IContextePourDeplacementObjet> pCreeContexteDeplacement(const CXYString& /*sSource*/,
                                                                                const CXYString& /*sDestination*/)
    {
        return nullptr;
    }
    virtual CTReference<IContextePourDeplacementObjet> pCreeContexteDeplacementObjet(IEdObjet&,
                                                                                     const CXYString& /*sDestination*/)
    {
        return nullptr;
    }
    virtual IManipPropEd* pGetManipPropriete() { return nullptr; } // the caller releases it
};

// What is the same in all editors.
class CEdEditeurObjetBase : public IEdEditeurObjet
{
public:
    IEdObjet* pOuvreObjetParNom(const CXYString& sNom) override;
    bool bCompileObjet(const STInfoExplorateur& stInfo, DWORD dwOptions, ICodeObjet** ppclCode = nullptr) override;
    bool bLitContenuFichier(const STInfoExplorateur& stInfo, CSimpleBuffer& clContenu) override;
    CTReference<IXStream> SerialiseEnMemoire(const STInfoExplorateur& stInfo) override;
    bool bEnregistreObjet(const STInfoExplorateur& stInfo, int nMode) override;
};
