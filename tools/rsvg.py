"""Draws SVG with librsvg in this process, as a program of its own for each picture takes longer than the picture."""

import os
from ctypes import CDLL, POINTER, Structure, byref, c_char_p, c_double, c_int, c_size_t, c_uint32, c_void_p

from making import Wrong


class Failure(Structure):
    _fields_ = [("domain", c_uint32), ("code", c_int), ("message", c_char_p)]


class Rectangle(Structure):
    _fields_ = [("x", c_double), ("y", c_double), ("width", c_double), ("height", c_double)]


try:
    rsvg, cairo, glib = CDLL("librsvg-2.so.2"), CDLL("libcairo.so.2"), CDLL("libgobject-2.0.so.0")
except OSError as error:
    raise SystemExit(f"{error}; tools/prepare installs it") from None

WHY = POINTER(POINTER(Failure))
for function, result, *arguments in (
    (rsvg.rsvg_handle_new_from_data, c_void_p, c_char_p, c_size_t, WHY),
    (rsvg.rsvg_handle_set_dpi, None, c_void_p, c_double),
    (rsvg.rsvg_handle_get_intrinsic_size_in_pixels, c_int, c_void_p, POINTER(c_double), POINTER(c_double)),
    (rsvg.rsvg_handle_render_document, c_int, c_void_p, c_void_p, POINTER(Rectangle), WHY),
    (cairo.cairo_image_surface_create, c_void_p, c_int, c_int, c_int),
    (cairo.cairo_create, c_void_p, c_void_p),
    (cairo.cairo_surface_write_to_png, c_int, c_void_p, c_char_p),
    (cairo.cairo_status_to_string, c_char_p, c_int),
    (cairo.cairo_destroy, None, c_void_p),
    (cairo.cairo_surface_destroy, None, c_void_p),
    (glib.g_object_unref, None, c_void_p),
    (glib.g_error_free, None, POINTER(Failure)),
):
    function.restype, function.argtypes = result, arguments


def check(done, why):
    if not done:
        message = why.contents.message.decode()
        glib.g_error_free(why)
        raise Wrong(message)


def draw(svg, zoom, path):
    """Writes the picture as a PNG file. Threads draw side by side."""
    why, width, height = POINTER(Failure)(), c_double(), c_double()
    drawing = rsvg.rsvg_handle_new_from_data(svg, len(svg), byref(why))
    check(drawing, why)
    rsvg.rsvg_handle_set_dpi(drawing, 96)
    rsvg.rsvg_handle_get_intrinsic_size_in_pixels(drawing, byref(width), byref(height))
    place = Rectangle(0, 0, width.value * zoom, height.value * zoom)
    surface = cairo.cairo_image_surface_create(0, int(place.width), int(place.height))
    brush = cairo.cairo_create(surface)
    try:
        check(rsvg.rsvg_handle_render_document(drawing, brush, byref(place), byref(why)), why)
        status = cairo.cairo_surface_write_to_png(surface, os.fsencode(path))
        if status:
            raise Wrong(cairo.cairo_status_to_string(status).decode())
    finally:
        cairo.cairo_destroy(brush)
        cairo.cairo_surface_destroy(surface)
        glib.g_object_unref(drawing)
