# Run by cpack. Its own search for linked libraries starts a process for each file of the package, content included.
set(place ${CPACK_TOPLEVEL_DIRECTORY}/depends)
file(WRITE ${place}/debian/control "Source: vorlank\n")  # without it dpkg-shlibdeps refuses to work
execute_process(COMMAND dpkg-shlibdeps -O ${CPACK_PROGRAMS_FOLDER}/vorlank ${CPACK_PROGRAMS_FOLDER}/vorlank_server
                WORKING_DIRECTORY ${place} OUTPUT_VARIABLE linked ERROR_QUIET OUTPUT_STRIP_TRAILING_WHITESPACE
                COMMAND_ERROR_IS_FATAL ANY)
string(REPLACE "shlibs:Depends=" "" linked "${linked}")
string(APPEND CPACK_DEBIAN_PACKAGE_DEPENDS ", ${linked}")
