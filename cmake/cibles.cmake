# Sources are found by pattern: a new file needs no edit here.
function(sources_de variable)
  set(motifs)
  foreach(dossier IN LISTS ARGN)
    list(APPEND motifs ${CMAKE_SOURCE_DIR}/${dossier}/*.cpp)
  endforeach()
  file(GLOB_RECURSE fichiers CONFIGURE_DEPENDS ${motifs})
  set(${variable} ${fichiers} PARENT_SCOPE)
endfunction()

# A library whose folders hold no source yet still builds, from an empty one.
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/vide.cpp CONTENT "")

# The names of properties come from their table. A header that says the same as before isn't written, so nothing builds anew.
set(table ${CMAKE_SOURCE_DIR}/data/proprietes.tsv)
set(redacteur ${CMAKE_SOURCE_DIR}/cmake/nombres.awk)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${table} ${redacteur})
execute_process(COMMAND awk -f ${redacteur} ${table} OUTPUT_VARIABLE noms COMMAND_ERROR_IS_FATAL ANY)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/genere/platform/live/interface/property_ids.h CONTENT "${noms}" @ONLY)

function(bibliotheque nom)
  cmake_parse_arguments(A "" "" "SOURCES;PRIVATE;PUBLIC" ${ARGN})
  sources_de(fichiers ${A_SOURCES})
  if(NOT fichiers)
    set(fichiers ${CMAKE_BINARY_DIR}/vide.cpp)
  endif()
  add_library(${nom} SHARED ${fichiers})
  target_include_directories(${nom} PUBLIC ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/src
                             ${CMAKE_BINARY_DIR}/genere)
  target_link_libraries(${nom} PRIVATE ${A_PRIVATE} PUBLIC ${A_PUBLIC})
endfunction()

function(programme nom)
  cmake_parse_arguments(A "" "" "SOURCES;LINK" ${ARGN})
  sources_de(fichiers ${A_SOURCES})
  if(fichiers)
    add_executable(${nom} ${fichiers})
    target_link_libraries(${nom} PRIVATE ${A_LINK})
  endif()
endfunction()

# Seconds after which a test hangs: on a busy machine the longest need more than ten minutes.
set(DELAI_ESSAI 1800)

# One program for each folder of the tests, run in shards: starting one for each
# test would load the libraries hundreds of times.
function(tests_par_dossier racine)
  cmake_parse_arguments(A "" "" "LINK" ${ARGN})
  sources_de(communs ${racine}/support)
  if(NOT communs)
    set(communs ${CMAKE_BINARY_DIR}/vide.cpp)
  endif()
  add_library(essais_communs OBJECT ${communs})
  target_link_libraries(essais_communs PUBLIC ${A_LINK})
  target_link_libraries(essais_communs PRIVATE Qt6::Widgets Qt6::Test)
  set_source_files_properties(${CMAKE_SOURCE_DIR}/${racine}/support/projet.cpp PROPERTIES
    COMPILE_DEFINITIONS DOSSIER_PROJET="${CMAKE_SOURCE_DIR}")

  file(GLOB dossiers CONFIGURE_DEPENDS LIST_DIRECTORIES true ${CMAKE_SOURCE_DIR}/${racine}/*)
  foreach(dossier IN LISTS dossiers)
    get_filename_component(nom ${dossier} NAME)
    sources_de(fichiers ${racine}/${nom})
    if(nom STREQUAL "support" OR NOT fichiers)
      continue()
    endif()
    add_executable(essais_${nom} ${fichiers})
    target_link_libraries(essais_${nom} PRIVATE essais_communs)
    if(nom STREQUAL "host") # plays the other programs that use a database
      target_link_libraries(essais_${nom} PRIVATE SQLite::SQLite3)
    endif()
    if(nom STREQUAL "windows") # the only layer that stands on Qt
      target_link_libraries(essais_${nom} PRIVATE Qt6::Widgets)
    endif()
    foreach(part RANGE 3)
      add_test(NAME ${nom}.${part} COMMAND essais_${nom} --gtest_brief=1)
      set_tests_properties(${nom}.${part} PROPERTIES
        ENVIRONMENT "GTEST_TOTAL_SHARDS=4;GTEST_SHARD_INDEX=${part}" TIMEOUT ${DELAI_ESSAI})
    endforeach()
  endforeach()
endfunction()

# Scripts that the program itself runs, each in a folder of its own with a copy of the sample project.
function(tests_par_script racine)
  file(GLOB scripts CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${racine}/*.script)
  foreach(script IN LISTS scripts)
    get_filename_component(nom ${script} NAME_WE)
    add_test(NAME script.${nom} COMMAND ${CMAKE_SOURCE_DIR}/cmake/joue.sh $<TARGET_FILE:atelier> ${script}
             ${CMAKE_BINARY_DIR}/scripts/${nom})
    set_tests_properties(script.${nom} PROPERTIES TIMEOUT ${DELAI_ESSAI})
  endforeach()
  # The shipped data can still be made, and read.
  add_test(NAME donnees COMMAND ${CMAKE_SOURCE_DIR}/data/styles/tools/donnees.sh $<TARGET_FILE:atelier> ${CMAKE_BINARY_DIR}/donnees)
  set_tests_properties(donnees PROPERTIES TIMEOUT ${DELAI_ESSAI})
endfunction()
