/*
 * Answers the whole tab interface with fixed values: null pointers, zero, false or empty text, and
 * setters that ignore what they get. It keeps no state, so its methods can be called in any order.
 * Code that receives it through IFOngletBase must still test the pointers, since document,
 * element, modifier and window handle are all null.
 */
#pragma once
// A tab for code that needs one and has none: it shows nothing, holds nothing and changes nothing.

#include "autres/commun_editeur/undo/command_objects.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/pictures/image_input_options.h"
#include "elements/properties/property_modifier.h"

class CDocFenetre;

class CIFOngletBaseDoNothing : public IFOngletBase
{
public:
    ~CIFOngletBaseDoNothing() override = default;

    CProprieteModifieur* pGetModifieur() override { return nullptr; }
    CProprieteModifieur* pGetModifieurOnglet() override { return nullptr; }
    // Goes through the virtual pGetModifieur, so a derived class that returns a modifier there
    // gets its filter here without a second override.
    IFilterFoncEd* pGetFiltreFonc() override { return pGetModifieur() ? pGetModifieur()->pGetFiltre() : nullptr; }
    CDocFenetre* pGetDocument() override { return nullptr; }
    CObjetFenetre* pGetObjetFenetre() override { return nullptr; }
    CEBase* pGetElement() override { return nullptr; }
    HWND pHandleFenetre() override { return nullptr; }
    bool bModifiable() override { return false; }

    void MetAJourUIChamp(const char16_t*) override {}
    CKXDialUpdateUI* pGetUpdateUI() override { return nullptr; }
    CXYString sGetNomChampPropriete(int) override { return {}; }
    bool bChampExiste(const char16_t*) override { return false; }
    void ActiveChamp(const char16_t*) override {}
    void ActiveChampInd(const char16_t*, int) override {}

    void SetPropriete(int, const CAny&) override {}
    void SetProprieteEntier(int, int) override {}
    void SetProprieteTexte(int, const CXYString&) override {}
    CXYString sGetProprieteLangue(int, int) override { return {}; }
    CXYString sGetPropriete(int) override { return {}; }
    // The caller's own default comes back, whereas nGetPropriete answers 0 for the same property.
    int nGetProprieteDefaut(int, int nDefaut) override { return nDefaut; }
    int nGetPropriete(int) override { return 0; }
    int nGetProprieteConvertie(int) override { return 0; }
    // False tells that no value was read; the CAny is left as it was.
    bool bGetValeurPropriete(int, CAny&) override { return false; }

    void ValideDepuisExterne() override {}
    void AppliqueDepuisExterne() override {}
    bool bAppliqueEtEditeCode(const CXYString&) override { return false; }
    // The modification is owned by the parameter, so it is destroyed without having been executed.
    bool bExecuteModification(std::unique_ptr<CFoncUtil>) override { return false; }

    CStyleElement* pGetStyleElementCourant() override { return nullptr; }
    CTReference<CSaisieImageFDCOptionBase> pCreeSaisieImage() override { return nullptr; }
    void RafraichitApercu() override {}
    stOBJETSAPERCU* pGetObjetsApercu() override { return nullptr; }
    IOngletContenu* pGetOngletContenu() override { return nullptr; }
};
