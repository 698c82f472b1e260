/*
 * Gives access to the one shared manager that loads and creates XML documents.
 */
#pragma once

#include "platform/host/interface/tools/xml_document.h"

IGestionnaireXML* pGetGestionnaireXML();
