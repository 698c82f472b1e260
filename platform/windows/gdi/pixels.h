#pragma once

#include <cstddef>
#include <memory>
#include <QImage>

// Memory of images. A window that paints itself off the screen asks for the same amount each time, and fresh pages
// cost more than the painting: large blocks that were given back serve the next image of exactly that size.

struct stRENDPIXELS
{
    std::size_t nNombre = 0;
    void operator()(QRgb* pPixels) const;
};
using tPIXELS = std::unique_ptr<QRgb[], stRENDPIXELS>;

tPIXELS pPrendPixels(std::size_t nNombre);                 // with any content; null without memory
QImage imageReserve(QSize taille, QImage::Format eFormat); // an image of such pixels; eFormat has 32 bits
