#pragma once
// How a background picture is stretched over its button.

enum eETIREMENT
{
    ETIREMENT_AUCUN,
    ETIREMENT_LARGEUR,
    ETIREMENT_TOUT,
    ETIREMENT_9IMAGES
};
