#pragma once
// The host's objects that serve a control of a dialog: texts in each language, and images. A dialog makes them in its
// constructor and keeps them as members; they find their controls when the window opens.

#include "dialogs/pictures/image_input_options.h"
#include "dialogs/runtime/dialog_control_controllers.h"
#include "platform/host/interface/tools/multilingual_input.h"

// Empty for an empty name, and when the host has no such service.
template <class I>
class CTPtrChampHote
{
public:
    CTPtrChampHote() = default;
    CTPtrChampHote(CTReference<I> pclObjet, IKXDialChamp& clParent)
        : m_pclLien(pclObjet ? std::make_unique<CLien>(std::move(pclObjet), clParent) : nullptr)
    {
    }

    I* pclGet() const { return m_pclLien ? m_pclLien->m_pObjet.pclGet() : nullptr; }
    I* operator->() const { return pclGet(); }
    explicit operator bool() const { return m_pclLien != nullptr; }

private:
    struct CLien : CKXDialChamp
    {
        CLien(CTReference<I> pclObjet, IKXDialChamp& clParent)
            : CKXDialChamp({}, &clParent), m_pObjet(std::move(pclObjet))
        {
        }
        void OnInitChamps() override { m_pObjet->Initialise(); }
        const CTReference<I> m_pObjet;
    };
    std::unique_ptr<CLien> m_pclLien;
};

using CPtrSaisieMultilangue = CTPtrChampHote<ISaisieMultilangue>;
using CPtrObjetChampHote = CTPtrChampHote<IFDCSaisieImage>;

// The parent is the dialog's clGetChamps(), or the controller that owns the control.
CPtrSaisieMultilangue pCreeSaisieMultilangue(const char16_t* pszChamp, IKXDialChamp& clParent);
CPtrObjetChampHote pCreeObjetChampHote(const char16_t* pszChamp, IKXDialChamp& clParent,
                                       const CTReference<CSaisieImageFDCOptionBase>& pclOptions);
CSaisieImageFDCOptionBase* pGetOptionsSaisieImage(const CPtrObjetChampHote& pclSaisie); // null for an empty holder

// Of a control that the current context has; null without.
CTReference<ISaisieMultilangue> pChercheSaisieMultilangue(const char16_t* pszChamp);
CTReference<IFDCSaisieImage> pChercheSaisieImage(const char16_t* pszChamp);
