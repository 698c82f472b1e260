#pragma once

#include "base/drawing/custom_frame_record.h"
#include "platform/windows/gdi/surface.h"

#include <QPainter>
#include <QPainterPath>

Qt::PenStyle eStyleTrait(int nTypeTrait); // continuous for an unknown one
void PeintCadrePerso(QPainter& clPeintre, const QRectF& rc, const stCADREPERSO& stCadre, const QBrush& clFond);
QPainterPath clGetDedansCadrePerso(const QRectF& rc, const stCADREPERSO& stCadre); // empty without round corners
