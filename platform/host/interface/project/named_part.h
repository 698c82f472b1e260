#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/project/database.h"

class CKXBuffer;
class ITraductionHote;
struct STInfoExplorateur;
struct stInfoTraduction;

// Something of the host's that an element keeps in its file under a name, such as an embedded query.
class IPartieNommee : public IInterfaceAddRefRelease
{
public:
    virtual CXYString sGetNom() = 0;
    virtual void FixeNom(const CXYString& sNom) = 0;
    virtual bool bModifiee() = 0;
    virtual void Ecrit(CKXBuffer& clDescription) = 0;
    virtual CTReference<IFichierGenerique> pGetFichier() { return nullptr; } // of a query: its items and parameters

    virtual void ExporteTraduction(ITraductionHote&) {}
    virtual bool bReintegreTraduction(const stInfoTraduction&, const CXYString& /*sTexte*/, bool& /*bChange*/)
    {
        return false; // the text isn't one of its own
    }
};

// The host's service 23, for the elements that keep such parts.
class IServicePartiesHote
{
public:
    virtual CTReference<IPartieNommee> pDecodePartie(const CXYString& sNom, CKXBuffer& clDescription) = 0;
    // Names of the parts that the project adds to an element's own; false past the last one.
    virtual bool bGetNomPartie(const STInfoExplorateur& stElement, int nIndice, CXYString& sNom) = 0;
    virtual void PartieChangee(IPartieNommee& clPartie) = 0; // added or replaced

protected:
    virtual ~IServicePartiesHote() = default;
};
