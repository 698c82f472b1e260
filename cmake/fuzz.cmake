# The readers of stored data under libFuzzer. Only the code that reads tells what it covers; the rest is compiled as for
# the tests, and so comes from the compiler's cache.
file(GLOB moteurs /usr/lib/llvm-*/lib/clang/*/lib/linux/libclang_rt.fuzzer_no_main-${CMAKE_SYSTEM_PROCESSOR}.a)
if(NOT moteurs)
  message(FATAL_ERROR "libFuzzer is missing: it comes with the package libclang-rt-dev")
endif()
list(GET moteurs -1 moteur)

file(GLOB lecteurs CONFIGURE_DEPENDS
  src/base/buffers/*.cpp src/base/values/variant*.cpp src/base/files/project_element_file.cpp
  src/base/files/binary_file_header.cpp src/objects/yaml*.cpp src/objects/*text*.cpp src/objects/memory_parts.cpp
  src/objects/object_files.cpp src/objects/storage_point.cpp
  src/objects/window_object_editing_part.cpp src/objects/window_object_loading.cpp
  src/elements/base/element_buffer.cpp src/elements/base/property_languages.cpp src/elements/base/layer_element.cpp
  src/binding/style_overrides.cpp src/binding/business_control_link.cpp src/features/template_inheritance.cpp
  src/editing/layout_manager.cpp src/editing/one_layout.cpp
  src/editing/ruler_bars.cpp src/templates/window_rad_information.cpp platform/live/stockage.cpp
  platform/live/apparence.cpp platform/live/fenetre_vivante.cpp platform/live/agencements_vivants.cpp)
set_source_files_properties(${lecteurs} PROPERTIES COMPILE_OPTIONS "-fsanitize-coverage=trace-pc,trace-cmp")
foreach(cible kxfen environnement)
  target_link_options(${cible} PRIVATE -Wl,--wrap=__sanitizer_cov_trace_pc -Wl,-z,undefs)
endforeach()

add_executable(fuzzeur fuzz/main.cpp fuzz/couverture.cpp tests/fuzz/cibles.cpp)
target_link_libraries(fuzzeur PRIVATE environnement ${moteur})
set_target_properties(fuzzeur PROPERTIES ENABLE_EXPORTS ON)
