#pragma once

// As the frame of the button that adds a tab: the picture of a tab that isn't chosen.
constexpr char16_t IMAGE_VOLETINACTIF[] = u"*VOLET*";
