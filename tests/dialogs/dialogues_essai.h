/*
 * Sets up the desk, the host, the executor and the library of test windows, in that order, for
 * each test of the dialogs. A test can pass bAutomate to have the host run without a user.
 */
#pragma once

#include "dialogs/runtime/named_control_access.h"
#include "platform/host/application/application.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "tests/support/projet.h"

#include <gtest/gtest.h>

// The host, and the windows of this folder.
class DialoguesEditeur : public testing::Test
{
protected:
    explicit DialoguesEditeur(bool bAutomate = false)
    {
        bureau::Commence();
        m_pclHote = std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{.bAutomate = bAutomate});
        FixeNomModuleKSE();
        EXPECT_EQ(nChargeExecuteur(u"kx250vm.dll"), KSE_SUCCES);
        EXPECT_EQ(nAppelHoteOuvreKXL(sCheminSysteme(sFichierProjet("/tests/dialogs/KXFEN.KXL")).c_str()), KSE_SUCCES);
    }
    ~DialoguesEditeur() override
    {
        // The executor is unloaded while m_pclHote still exists, since members are destroyed after
        // this body.
        DechargeExecuteur();
        EXPECT_EQ(bureau::sBilan(), "");
    }

    std::unique_ptr<CApplicationHote> m_pclHote;
};
