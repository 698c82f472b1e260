# The readers of stored data under libFuzzer. Only the code that reads tells what it covers; the rest is compiled as for
# the tests, and so comes from the compiler's cache.
file(GLOB moteurs /usr/lib/llvm-*/lib/clang/*/lib/linux/libclang_rt.fuzzer_no_main-${CMAKE_SYSTEM_PROCESSOR}.a)
if(NOT moteurs)
  message(FATAL_ERROR "libFuzzer is missing: it comes with the package libclang-rt-dev")
endif()
list(GET moteurs -1 moteur)

file(GLOB lecteurs CONFIGURE_DEPENDS
  src/base/buffers/*.cpp src/base/values/variant*.cpp src/base/files/project_element_file.cpp
  src/base/files/binary_file_header.cpp src/objects/yaml/*.cpp src/objects/*/*text*.cpp src/objects/files/memory_parts.cpp
  src/objects/files/object_files.cpp src/objects/project/storage_point.cpp
  src/objects/window/window_object_editing_part.cpp src/objects/window/window_object_loading.cpp
  src/elements/base/element_buffer.cpp src/elements/properties/property_languages.cpp src/elements/window/layer_element.cpp
  src/elements/looks/style_overrides.cpp src/binding/model/business_control_link.cpp src/templates/model/template_inheritance.cpp
  src/templates/model/style_sheet_file.cpp src/templates/model/control_style_record.cpp
  src/objects/layouts/layout_manager.cpp src/objects/layouts/layout.cpp
  src/objects/window/element_creation.cpp src/objects/files/environment_file.cpp src/binding/model/analysis_clipboard.cpp
  src/modifications/clipboard/paste_formats.cpp src/conversion/capture/capture_engine.cpp platform/host/tools/foreign_window.cpp
  platform/host/project/groups.cpp platform/host/project/project.cpp platform/host/project/configurations.cpp platform/host/project/source_repository.cpp
  platform/host/tools/reports.cpp platform/host/application/settings.cpp platform/host/automation/script.cpp platform/host/project/business_rules.cpp
  platform/host/application/tab_separated_file.cpp platform/host/tools/translation_table.cpp platform/live/objects/exchange_rates.cpp
  platform/host/analysis/code_browser.cpp platform/language/runtime/rich_text.cpp
  platform/live/images/films.cpp platform/windows/files/ini.cpp platform/windows/gdi/bitmap.cpp
  src/wizards/prefab/prefab_description_file.cpp
  src/objects/window/ruler.cpp src/templates/model/window_rad_information.cpp platform/live/objects/storage.cpp
  platform/live/objects/appearance.cpp platform/live/objects/live_window.cpp platform/live/objects/live_layouts.cpp)
set_source_files_properties(${lecteurs} PROPERTIES COMPILE_OPTIONS "-fsanitize-coverage=trace-pc,trace-cmp")
foreach(cible plateforme kxfen environnement)
  target_link_options(${cible} PRIVATE -Wl,--wrap=__sanitizer_cov_trace_pc -Wl,-z,undefs)
endforeach()

add_executable(fuzzeur fuzz/main.cpp fuzz/couverture.cpp tests/fuzz/cibles.cpp tests/fuzz/cibles_hote.cpp)
target_link_libraries(fuzzeur PRIVATE environnement ${moteur})
set_target_properties(fuzzeur PROPERTIES ENABLE_EXPORTS ON)
